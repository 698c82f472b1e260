#include "objects/files/memory_parts.h"

#include "base/text/shared_text.h"

#include <algorithm>

namespace {
constexpr UINT nMSG_PARTIE = 28239;

// Bits of the way in which a part is stored.
constexpr DWORD MODE_COMPRESSION = 0x3, MODE_BROUILLAGE = 0x30;

std::unique_ptr<CKXBuffer> pCreeBuffer(DWORD dwMode)
{
    constexpr const char16_t* pszCLE_REGLAGE = nullptr;
    if (dwMode & MODE_BROUILLAGE)
        return std::make_unique<CKXBuffer>(pszCLE_REGLAGE, 0u, CKXBuffer::s_nPasAgrandissement);
    return std::make_unique<CKXBuffer>(static_cast<int>(dwMode & MODE_COMPRESSION), 0u,
                                       CKXBuffer::s_nPasAgrandissement);
}
} // namespace

// ---- Reading -------------------------------------------------------------------------------------------------

bool CEltProjetFilePartieMemoire::GetNumeros(int nGenre, std::vector<int>& tabNumeros)
{
    tabNumeros.clear();
    if (const auto it = m_tabGenres.find(nGenre); it != m_tabGenres.end()) {
        for (const stPARTIE& st : it->second)
            if (st.nNumero) tabNumeros.push_back(st.nNumero);
        return !it->second.empty();
    }
    if (!m_pclFichier) return m_pclSource && m_pclSource->GetNumeros(nGenre, tabNumeros);
    if (m_pclFichier->nGetTaillePartie(nGenre) == 0) return false;
    std::vector<WORD> tabIdentifiants;
    m_pclFichier->bGetIdSousParties(nGenre, tabIdentifiants);
    for (const WORD w : tabIdentifiants)
        if (w) tabNumeros.push_back(w); // 0: a place that wasn't used
    return true;
}

bool CEltProjetFilePartieMemoire::bAbsente(int nGenre, int nNumero)
{
    m_clErreur.nFixeErreur(ERREUR_AUCUNE);
    m_clErreur.FixeInfosModule(gstErrorDef, true);
    m_clErreur.nFixeErreur(ERREUR_NON_FATALE);
    m_clErreur.AjouteDebug(u"##(CEltProjetFilePartieMemoire)-Numero de la partie=<%d>##", nNumero);
    m_clErreur.InsereMessageRes(gstErrorDef, nMSG_PARTIE, nGenre);
    return false;
}

// Reads a part as the file holds it: what becomes of it then is the buffer's affair, which knows how it was stored.
bool CEltProjetFilePartieMemoire::bLitDuFichier(int nGenre, int nNumero, CKXBuffer& clBuffer)
{
    std::vector<int> tabNumeros;
    if (!GetNumeros(nGenre, tabNumeros)) return bAbsente(nGenre, nNumero);
    if (nNumero != nPREMIERE && std::find(tabNumeros.begin(), tabNumeros.end(), nNumero) == tabNumeros.end())
        return bAbsente(nGenre, nNumero);
    const int nElement = nNumero != nPREMIERE ? nNumero : tabNumeros.empty() ? 0 : tabNumeros.front();
    const std::unique_ptr<CKXBuffer> pclLu = pCreeBuffer(m_pclFichier->nGetModePartie(nGenre));
    pclLu->FixePrefixeClair(m_pclFichier->nGetPrefixePartie(nGenre));
    if (!m_pclFichier->bLitPartie(nGenre, *pclLu, nElement)) {
        m_clErreur.Copie(*m_pclFichier->pGetErreur());
        return false;
    }
    clBuffer.Transfere(*pclLu);
    return true;
}

bool CEltProjetFilePartieMemoire::bLitStockee(int nGenre, int nNumero, CKXBuffer& clBuffer)
{
    if (const auto it = m_tabGenres.find(nGenre); it != m_tabGenres.end()) {
        for (const stPARTIE& st : it->second)
            if (nNumero == nPREMIERE || nNumero == st.nNumero) {
                clBuffer = *st.pclBuffer;
                return true;
            }
        return bAbsente(nGenre, nNumero);
    }
    if (m_pclFichier) return bLitDuFichier(nGenre, nNumero, clBuffer);
    if (!m_pclSource) return bAbsente(nGenre, nNumero);
    if (m_pclSource->bLitStockee(nGenre, nNumero, clBuffer)) return true;
    m_clErreur.Copie(m_pclSource->m_clErreur);
    return false;
}

bool CEltProjetFilePartieMemoire::bLitPartie(int nGenre, int nNumero, CKXBuffer& clBuffer)
{
    CKXBuffer clLu;
    if (!bLitStockee(nGenre, nNumero, clLu)) return false;
    if (!clLu.ChargeSuite()) return bAbsente(nGenre, nNumero);
    clLu.SePositionne(0);
    clBuffer.Transfere(clLu);
    return true;
}

int CEltProjetFilePartieMemoire::nGetTaillePartie(int nGenre)
{
    CKXBuffer clPartie;
    return bLitPartie(nGenre, nPREMIERE, clPartie) ? static_cast<int>(clPartie.nGetTaille()) : 0;
}

int CEltProjetFilePartieMemoire::nCopieTexte(int nGenre, CXYString& sTexte)
{
    CKXBuffer clPartie;
    if (!bLitPartie(nGenre, nPREMIERE, clPartie) || !clPartie.bLitXYString(sTexte)) return -1;
    return sTexte.nGetLongueur();
}

int CEltProjetFilePartieMemoire::nGetLongueurTexte(int nGenre)
{
    CXYString sTexte;
    return nCopieTexte(nGenre, sTexte);
}

// ---- Writing into memory -------------------------------------------------------------------------------------

void CEltProjetFilePartieMemoire::EcritPartie(int nGenre, const CKXBuffer& clBuffer, bool bPremiere, int nNumero)
{
    if (!bPremiere) bChargeGenre(nGenre);
    std::vector<stPARTIE>& tabParties = m_tabGenres[nGenre];
    if (bPremiere || nNumero == 0) tabParties.clear();
    auto it = std::find_if(tabParties.begin(), tabParties.end(), [&](const stPARTIE& st) {
        return st.nNumero == nNumero || st.nNumero == 0; // a part without number is alone of its kind
    });
    if (it == tabParties.end()) it = tabParties.insert(it, stPARTIE{});
    it->nNumero = nNumero;
    it->pclBuffer = std::make_unique<CKXBuffer>(clBuffer);
}

void CEltProjetFilePartieMemoire::nEcritPartie(int nGenre, const void* pDonnees, DWORD dwTaille)
{
    CKXBuffer clPartie;
    clPartie.Ecrit(pDonnees, dwTaille);
    EcritPartie(nGenre, clPartie);
}

void CEltProjetFilePartieMemoire::EcritTexte(int nGenre, const CXYString& sTexte)
{
    CKXBuffer clPartie;
    clPartie.EcritXYString(sTexte);
    EcritPartie(nGenre, clPartie);
}

bool CEltProjetFilePartieMemoire::bCopieGenre(CEltProjetFilePartieMemoire& clSource, int nGenre)
{
    if (!clSource.bChargeGenre(nGenre)) return false;
    const auto it = clSource.m_tabGenres.find(nGenre);
    if (it == clSource.m_tabGenres.end()) return true;
    Retire(nGenre);
    for (const stPARTIE& st : it->second) EcritPartie(nGenre, *st.pclBuffer, false, st.nNumero);
    return true;
}

bool CEltProjetFilePartieMemoire::bChargeGenre(int nGenre)
{
    std::vector<int> tabNumeros;
    if (m_tabGenres.count(nGenre) || !GetNumeros(nGenre, tabNumeros)) return true;
    if (tabNumeros.empty()) tabNumeros.push_back(0);
    std::vector<stPARTIE> tabParties;
    for (const int nNumero : tabNumeros) {
        tabParties.push_back({nNumero, std::make_unique<CKXBuffer>()});
        if (!bLitStockee(nGenre, nNumero, *tabParties.back().pclBuffer)) return false;
    }
    m_tabGenres[nGenre] = std::move(tabParties);
    return true;
}

bool CEltProjetFilePartieMemoire::bChargeTout()
{
    for (int nGenre = PARTIE_ENTETE + 1; nGenre < PARTIE_NOMBRE; ++nGenre)
        if (!bChargeGenre(nGenre)) return false;
    return true;
}

// ---- Writing to a file ---------------------------------------------------------------------------------------

bool CEltProjetFilePartieMemoire::bEcritGenre(CEltProjetFile& clFichier, int nGenre)
{
    std::vector<int> tabNumeros;
    const bool bPresent = GetNumeros(nGenre, tabNumeros);
    const auto wCapacite = static_cast<WORD>(tabNumeros.size());
    const BYTE nSousParties = wCapacite ? CEltProjetFile::nSOUS_PARTIES : 0;
    clFichier.DecritPartie(nGenre, static_cast<BYTE>(nGenre | nSousParties), wCapacite, 0, 0);
    if (tabNumeros.empty()) tabNumeros.push_back(0);
    for (const int nNumero : tabNumeros) {
        CKXBuffer clPartie;
        if (bPresent && !bLitStockee(nGenre, nNumero, clPartie)) return false;
        if (clFichier.bEcritPartie(nGenre, clPartie, nNumero)) continue;
        m_clErreur.Copie(*clFichier.pGetErreur());
        return false;
    }
    return true;
}

bool CEltProjetFilePartieMemoire::bEcritDans(CEltProjetFile& clFichier, int nNbGenres)
{
    for (int nGenre = PARTIE_ENTETE + 1; nGenre < nNbGenres; ++nGenre)
        if (!bEcritGenre(clFichier, nGenre)) return false;
    return true;
}
