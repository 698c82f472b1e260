// Values and stored data of the window element.

#include "base/buffers/buffer_variants.h"
#include "base/buffers/checked_fields.h"
#include "base/errors/error_records.h"
#include "elements/base/window_element.h"

#include <algorithm>

namespace {
constexpr int PROP_PLAN = 36;
constexpr int PROP_NOM_MENU = 10100, PROP_NOMS_PLANS = 10579;

// Sorted. All but the two above are settings of the live window.
constexpr int s_tabProprietes[] = {
    10028, 10039, 10040, 10041, 10042, 10043, 10044, 10045, 10047, 10049, 10050, 10058, 10059, 10060, 10087,
    10091, 10100, 10102, 10103, 10112, 10114, 10125, 10126, 10127, 10128, 10129, 10132, 10136, 10138, 10144,
    10165, 10166, 10184, 10222, 10223, 10224, 10225, 10257, 10258, 10259, 10263, 10266, 10283, 10329, 10347,
    10391, 10399, 10428, 10436, 10455, 10479, 10480, 10481, 10489, 10490, 10491, 10492, 10493, 10494, 10495,
    10511, 10516, 10517, 10522, 10539, 10540, 10551, 10562, 10572, 10575, 10579, 10584,
};
static_assert(std::ranges::is_sorted(s_tabProprietes));
constexpr DWORD SANS_LANGUES = 0xFFFFFFFF;
} // namespace

std::span<const int> CEFenetre::pGetListePropType() const { return s_tabProprietes; }

bool CEFenetre::LitPropEtendue(int nId, CAny& clValeur) const
{
    if (!m_pclVivante || !std::ranges::binary_search(s_tabProprietes, nId))
        return CEBase::LitPropEtendue(nId, clValeur);
    if (nId == PROP_NOM_MENU)
        clValeur.AffecteChaine(m_pclMenu ? m_pclMenu->sGetNom() : CXYString());
    else if (nId == PROP_NOMS_PLANS) {
        OnStack<CKXBuffer> clNoms;
        clNoms.EcritEntier(m_pclVivante->nGetNbNomsPlan());
        for (int i = 1; i <= m_pclVivante->nGetNbNomsPlan(); ++i) clNoms.EcritXYString(sGetNomPlan(i));
        clValeur.FixeBuffer(clNoms.pGetDonnees(), static_cast<int>(clNoms.nGetTailleActuelle()));
    } else
        m_pclVivante->LitReglage(nId, clValeur);
    return true;
}

bool CEFenetre::bEcritPropType(int nId, const CAny& clValeur)
{
    if (!m_pclVivante || !std::ranges::binary_search(s_tabProprietes, nId))
        return CEBase::bEcritPropType(nId, clValeur);
    if (nId == PROP_NOM_MENU) {
        CXYString sNom;
        clValeur.nLitChaineW(&sNom);
        if (m_pclMenu) m_pclMenu->FixeNom(sNom);
        return m_pclMenu != nullptr;
    }
    if (nId == PROP_NOMS_PLANS) {
        CXYBuffer clOctets;
        if (clValeur.nLitBinaire(&clOctets) != ANY_OK) return false;
        OnStack<CKXBufferOwnerMemory> clNoms(clOctets.pGetDonnees(), static_cast<DWORD>(clOctets.nGetLongueur()));
        if (clNoms.nGetReste() < sizeof(int)) return false;
        const int nNb = clNoms.LitEntier();
        CXYString sNom;
        for (int i = 1; i <= nNb && clNoms.bLitXYString(sNom); ++i) FixeNomPlan(i, sNom);
        return true;
    }
    m_pclVivante->FixeReglage(nId, clValeur);
    return true;
}

bool CEFenetre::bEcritPropBase(int nId, const CAny& clValeur)
{
    if (!CEBase::bEcritPropBase(nId, clValeur)) return false;
    if (nId == PROP_PLAN) m_nPlan = clValeur.nVersEntier();
    return true;
}

int CEFenetre::nListeProprietesFichiers(int nLangue, CListeDepMulti& tabFichiers) const
{
    constexpr int FICHIERS[] = {54, 10050, 10165, 10480}; // background, icon, size grip, widget
    int nNb = 0;
    for (const int nId : FICHIERS) nNb += nListeTextesAgencements(tabFichiers, nId, nLangue);
    return nNb;
}

// ---- Languages ------------------------------------------------------------------------------------------------------

void CEFenetre::AjouteAgencement(int nLangue, bool bCopieCourant)
{
    CEBase::AjouteAgencement(nLangue, bCopieCourant);
    if (m_pclMenu) m_pclMenu->AjouteAgencement(nLangue, bCopieCourant);
    if (m_pclActionBar) m_pclActionBar->AjouteAgencement(nLangue, bCopieCourant);
}

void CEFenetre::bEcritMultilingue(CKXBuffer& clBuffer, bool bAvec) const
{
    clBuffer.EcritEntier(bAvec ? static_cast<DWORD>(nGetNbAgencements()) : SANS_LANGUES);
    if (bAvec) bEcritAgencements(clBuffer);
}

bool CEFenetre::bLitMultilingue(CKXBuffer& clBuffer, CXError& clErreur)
{
    const DWORD nNb = clBuffer.LitEntier<DWORD>();
    return nNb == SANS_LANGUES || CEBase::bLitMultilingue(clBuffer, static_cast<int>(nNb), clErreur);
}

// ---- Buffer: that of all elements, then a sized block ---------------------------------------------------------------

bool CEFenetre::bToBuffer(CKXBufferMark& clBuffer, DWORD dwOptions)
{
    if (!CEBase::bToBuffer(clBuffer, dwOptions)) return false;
    const DWORD nBloc = clBuffer.nDebutBlocTaille();
    clBuffer.EcritEntier(m_nMarqueGabarit);
    EcritEntier64(clBuffer, m_qwGabarit);
    clBuffer.nFinBlocTaille(nBloc);
    return true;
}

bool CEFenetre::bFromBuffer(CKXBufferMark& clBuffer, DWORD dwOptions, CXError& clErreur, WORD* pwVersion)
{
    if (!CEBase::bFromBuffer(clBuffer, dwOptions, clErreur, pwVersion)) return false;
    const DWORD nFin = nLitBlocEntier(clBuffer);
    m_nMarqueGabarit = std::clamp(clBuffer.LitEntier(), 0, 2);
    m_qwGabarit = qwLitEntier64(clBuffer);
    clBuffer.SePositionne(nFin);
    return true;
}
