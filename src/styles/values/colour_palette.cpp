/*
 * Holds colours in order of arrival, with a hash index from each 64-bit key to its position.
 * References carry a key, a remembered position and a colour of their own; access through them
 * goes by pCherche, which refreshes the position. nAjouteInfo is where both containers grow, which
 * keeps them in step. Reading replaces the whole content and then completes the roles, if need be
 * with colours that the language runtime computes.
 */
#include "styles/values/colour_palette.h"

#include "base/buffers/checked_fields.h"
#include "base/files/file_object.h"
#include "dialogs/runtime/named_control_access.h"
#include "platform/mfc/core.h"
#include "platform/windows/gdi.h"
#include "platform/windows/kernel.h"
#include "styles/values/colour_roles.h"

namespace {

constexpr COLORREF PREMIERE_SPECIALE = 0x1000000, BLANC = 0xFFFFFF;
constexpr int NB_ROLES = 134;

// The key is split over two ints: 0x100000002 is position 1 = 2 and position 2 = 1. The cast to
// DWORD comes before the widening, or a negative first position would fill the upper half with
// ones.
ULONGLONG ullCleDe(const stREFCOULEUR& st)
{
    return static_cast<ULONGLONG>(static_cast<DWORD>(st.m_nPosition2)) << 32 | static_cast<DWORD>(st.m_nPosition1);
}
void FixeCle(stREFCOULEUR& st, ULONGLONG ullCle)
{
    st.m_nPosition1 = static_cast<int>(ullCle);
    st.m_nPosition2 = static_cast<int>(ullCle >> 32);
}

// A value with anything in its top byte isn't a plain RGB colour: 0xF4800000 gives white, 0x0000FF
// stays as it is.
COLORREF nRVB(COLORREF nCouleur) { return nCouleur < PREMIERE_SPECIALE ? nCouleur : BLANC; }

} // namespace

// ---- Colours -------------------------------------------------------------------------------------------------------

const CPaletteCouleur::CInfoCouleurPalette* CPaletteCouleur::pCherche(stREFCOULEUR& st) const
{
    const ULONGLONG ullCle = ullCleDe(st);
    // The remembered position is only a hint. It may date from before a reading or from another
    // palette, so it counts only if it is in range and the key there matches; otherwise the index
    // decides and the hint is renewed.
    if (st.m_nIndice >= 0 && st.m_nIndice < nGetNbCouleurs() && m_tabCouleurs[st.m_nIndice].ullCle == ullCle)
        return &m_tabCouleurs[st.m_nIndice];
    const auto it = m_tabIndices.find(ullCle);
    if (it == m_tabIndices.end()) return nullptr;
    st.m_nIndice = it->second;
    return &m_tabCouleurs[it->second];
}

void CPaletteCouleur::GetReference(int nIndice, stREFCOULEUR& st) const
{
    // A position out of range throws std::out_of_range.
    const CInfoCouleurPalette& stInfo = m_tabCouleurs.at(nIndice);
    FixeCle(st, stInfo.ullCle);
    st.m_nIndice = nIndice;
    st.m_nCouleur = stInfo.nCouleur;
}

const COLORREF* CPaletteCouleur::pGetCouleur(stREFCOULEUR& st) const
{
    const CInfoCouleurPalette* pst = pCherche(st);
    // The pointer leads into the palette or into the reference itself, and is valid no longer than
    // its source. Adding a colour doesn't move the others, as a deque grows at its end without
    // moving elements; nLit does invalidate it.
    return pst ? &pst->nCouleur : &st.m_nCouleur;
}

COLORREF CPaletteCouleur::nGetCouleurRVB(stREFCOULEUR& st) const { return nRVB(*pGetCouleur(st)); }

const char16_t* CPaletteCouleur::pszGetNom(stREFCOULEUR& st) const
{
    const CInfoCouleurPalette* pst = pCherche(st);
    return pst ? pst->sNom.sGetChaine() : nullptr;
}

void CPaletteCouleur::FixeCouleur(stREFCOULEUR& st, COLORREF nCouleur)
{
    // Once pCherche has succeeded, m_nIndice is the right position, so it can be used directly.
    if (pCherche(st)) m_tabCouleurs[st.m_nIndice].nCouleur = nCouleur;
}

void CPaletteCouleur::FixeNom(stREFCOULEUR& st, const CXYString& sNom)
{
    if (pCherche(st)) m_tabCouleurs[st.m_nIndice].sNom = sNom;
}

int CPaletteCouleur::nAjouteInfo(CInfoCouleurPalette stInfo)
{
    const int nIndice = nGetNbCouleurs();
    // emplace leaves a known key alone: if stored content has a key twice, lookups by key find the
    // first colour, while the second still counts and is written again.
    m_tabIndices.emplace(stInfo.ullCle, nIndice);
    m_tabCouleurs.push_back(std::move(stInfo));
    return nIndice;
}

stREFCOULEUR CPaletteCouleur::pAjouteCouleur(ULONGLONG ullCle)
{
    // The colour stays COULEUR_INVALIDE until the caller sets it through the reference that is
    // returned.
    CInfoCouleurPalette stInfo{ullCle == CLE_NOUVELLE ? nGenereIdentifiant() : ullCle};
    if (const stROLECOULEUR* pstRole = pstGetRoleCouleur(stInfo.ullCle)) stInfo.sNom = pstRole->sGetNom();
    stREFCOULEUR stReference;
    GetReference(nAjouteInfo(std::move(stInfo)), stReference);
    return stReference;
}

// ---- Stored form ---------------------------------------------------------------------------------------------------

DWORD CPaletteCouleur::nEcrit(CKXBuffer& cl) const
{
    const DWORD nBloc = cl.nDebutBlocTaille();
    cl.EcritEnteteBloc(0, 0);
    cl.EcritEntier(nGetNbCouleurs());
    for (const CInfoCouleurPalette& st : m_tabCouleurs) {
        // Each colour has a sized block of its own, which lets nLit go on at the next one wherever
        // the fields it knows end.
        const DWORD nCouleur = cl.nDebutBlocTaille();
        cl.EcritEntier(st.nCouleur);
        EcritEntier64(cl, st.ullCle);
        cl.EcritXYString(st.sNom);
        cl.nFinBlocTaille(nCouleur);
    }
    return cl.nFinBlocTaille(nBloc);
}

bool CPaletteCouleur::nLit(CKXBuffer& cl)
{
    // Filled apart from the members, so that an exception halfway leaves the palette as it was.
    std::vector<CInfoCouleurPalette> tab;
    const DWORD nFin = nLitBlocEntier(cl);
    if (cl.nLitEnteteBloc(0, 0) == 0)
        for (int nReste = cl.LitEntier<int>(); nReste > 0; --nReste) {
            const DWORD nFinCouleur = nLitBlocEntier(cl);
            CInfoCouleurPalette& st = tab.emplace_back(CInfoCouleurPalette{0});
            cl.LitEntier(st.nCouleur);
            st.ullCle = qwLitEntier64(cl);
            cl.bLitXYString(st.sNom);
            cl.SePositionne(nFinCouleur);
        }
    cl.SePositionne(nFin);

    m_tabCouleurs.clear();
    m_tabIndices.clear();
    for (CInfoCouleurPalette& st : tab) nAjouteInfo(std::move(st));
    return bCompleteRoles();
}

// ---- Roles ---------------------------------------------------------------------------------------------------------

bool CPaletteCouleur::bCompleteRoles()
{
    bool bAjoute = false;
    // With |= each role is tried; || would stop calling after the first one that was added.
    for (int nCle = 0; nCle < NB_ROLES; ++nCle) bAjoute |= bCompleteRole(nCle, 0);
    return bAjoute;
}

// A role without a colour of its own gets one made from another role's, by the language runtime: on its thread only.
bool CPaletteCouleur::bCompleteRole(ULONGLONG ullCle, int nProfondeur)
{
    // A key is added only after its base is made, so a circle of bases isn't noticed by the index;
    // the depth ends that recursion.
    if (m_tabIndices.contains(ullCle) || nProfondeur > NB_ROLES) return false;
    const stROLECOULEUR* pstRole = pstGetRoleCouleur(ullCle);
    COLORREF nCouleur = pstRole ? pstRole->clDefaut : CLR_INVALID;
    // CLR_INVALID is negative as an int, and so is any colour with its top bit set. A key without
    // role gets here too.
    if (static_cast<int>(nCouleur) < 0) {
        const CWinApp* pclApplication = AfxGetApp();
        if (pclApplication && pclApplication->m_nThreadID != GetCurrentThreadId()) return false;
        const auto nCle = static_cast<std::int64_t>(ullCle);
        if (nExecuteProcedure(u"pPalette.GetIDCouleurBaseGeneration", nCle) != 0) return false;
        COLORREF nBase = 0;
        if (const std::int64_t nCleBase = nResultatEntier64(); nCleBase != -1) {
            bCompleteRole(static_cast<ULONGLONG>(nCleBase), nProfondeur + 1);
            // The reference has black as its own colour, so a base that couldn't be made counts as
            // black, like a base key of -1.
            stREFCOULEUR stBase(COLORREF{0});
            FixeCle(stBase, static_cast<ULONGLONG>(nCleBase));
            nBase = nGetCouleurRVB(stBase);
        }
        if (nExecuteProcedure(u"pPalette.GenereUneCouleurDepuisValeur", nCle, static_cast<int>(nBase)) != 0)
            return false;
        nCouleur = static_cast<COLORREF>(nResultatEntierKSE());
    }
    stREFCOULEUR stReference = pAjouteCouleur(ullCle);
    FixeCouleur(stReference, nCouleur);
    return true;
}
