#include "base/text/multilingual_string_lists.h"

#include "base/buffers/serialisation_buffer.h"
#include "base/files/paths.h"
#include "base/text/language_catalogue_numbers.h"
#include "base/text/text_helpers.h"

#include <array>
#include <memory>

namespace {
constexpr int ENTETEPACKE = 3; // digits of the language number before a packed text
constexpr char16_t SEPARATEUR = u'|';

// The languages to try when one has no item, in order; 0 ends them.
using tREPLIS = std::array<int, 3>;

tREPLIS tabReplis(int nLangue)
{
    if (nLangue < 1 || nLangue > nNombreLanguesCatalogue()) return {};
    switch (nLangue) {
    case 2:
        return {4};
    case 4:
        return {2};
    case 6:
        return {1, 4, 2};
    case 14:
        return {15, 2, 4};
    case 15:
        return {14, 2, 4};
    case 34:
        return {35, 2, 4};
    case 35:
        return {34, 2, 4};
    case 57:
        return {8, 2, 4};
    default:
        return {2, 4};
    }
}

// Old records hold 8-bit text in the code page of their language.
bool bLitTexteLangue(CKXBuffer& clBuffer, int nLangue, CTString& clTexte)
{
    const DWORD nFormat = clBuffer.nGetFormatTexte();
    const UINT nPageCode = nCodePageDeCharset(nJeuCaracteresLangue(nLangue));
    const int nCapacite = clBuffer.nLitTexte(nullptr, -1, nFormat, nPageCode);
    if (nCapacite < 0 || !clTexte.Reserve(nCapacite)) return false;
    return clBuffer.nLitTexte(clTexte.pszGetTampon(), nCapacite, nFormat, nPageCode) >= 0;
}
} // namespace

CTStringPL::CTStringPL(const CListeLangue* pclLangues)
{
    if (!pclLangues || pclLangues->bEstVide()) return;
    for (const auto& stLangue : *pclLangues) m_tabElements.Ajoute(pCreeElementValeur(stLangue.nLangue));
    m_nLangueCourante = (*pclLangues)[0].nLangue;
}

CTStringPL CTStringPL::CTStringPLRessource(unsigned nId)
{
    CTString clTexte;
    return clTexte.bChargeRessource(nId) ? CTStringPL(clTexte.pszGetChaine()) : CTStringPL();
}

CTStringPL& CTStringPL::operator=(const CTStringPL& clAutre)
{
    if (this == &clAutre) return *this;
    Vide();
    for (const CTStringML* pclElement : clAutre.m_tabElements) m_tabElements.Ajoute(pCreeElement(*pclElement));
    m_nLangueCourante = clAutre.m_nLangueCourante;
    return *this;
}

CTStringML* CTStringPL::pCreeElement(const CTStringML& clElement) const { return new CTStringML(clElement); }

CTStringML* CTStringPL::pCreeElementTexte(const char16_t* pszTexte, int nLangue) const
{
    return new CTStringML(pszTexte, nLangue);
}

CTStringML* CTStringPL::pCreeElementValeur(int nLangue) const { return new CTStringML(nLangue); }

void CTStringPL::Vide()
{
    m_tabElements.Vide();
    m_nLangueCourante = 0;
}

// ---------------------------------------------------------------------------------------------
// Reading

int CTStringPL::nChercheLangue(int nLangue) const
{
    for (int i = 0; i < nGetNb(); i++) {
        if (m_tabElements[i]->m_nLangue == nLangue) return i;
    }
    return -1;
}

const char16_t* CTStringPL::pszTexteIndice(int nIndice) const
{
    return nIndice >= 0 ? m_tabElements[nIndice]->m_clTexte.pszGetChaine() : u"";
}

const char16_t* CTStringPL::sGetTexteLangue(int nLangue) const { return pszTexteIndice(nChercheLangue(nLangue)); }

// The first item of the language and those that replace it that is accepted.
template <class F>
int CTStringPL::nChercheRepli(int nLangue, F bAccepte) const
{
    const auto nCherche = [&](int n) {
        const int nIndice = nChercheLangue(n);
        return nIndice >= 0 && bAccepte(*m_tabElements[nIndice]) ? nIndice : -1;
    };
    int nIndice = nCherche(nLangue);
    for (const int nRepli : tabReplis(nLangue)) {
        if (nIndice >= 0 || nRepli == 0) break;
        nIndice = nCherche(nRepli);
    }
    return nIndice;
}

int CTStringPL::nChercheLangueRepli(int nLangue) const
{
    return nChercheRepli(nLangue, [](const CTStringML&) { return true; });
}

const char16_t* CTStringPL::sGetTexteLangueRepli(int nLangue) const
{
    return pszTexteIndice(nChercheLangueRepli(nLangue));
}

int CTStringPL::nChercheTexteDisponible(int nLangue) const
{
    const auto bAvecTexte = [](const CTStringML& clElement) { return !clElement.m_clTexte.bEstVide(); };
    const int nIndice = nLangue != 0 ? nChercheRepli(nLangue, bAvecTexte) : -1;
    if (nIndice >= 0) return nIndice;
    for (int i = 0; i < nGetNb(); i++) {
        if (bAvecTexte(*m_tabElements[i])) return i;
    }
    return -1;
}

const char16_t* CTStringPL::pszGetTexteDisponible(int* pnLangue, int nLangue) const
{
    const int nIndice = nChercheTexteDisponible(nLangue);
    if (nIndice < 0) return nullptr;
    if (pnLangue) *pnLangue = m_tabElements[nIndice]->m_nLangue;
    return pszTexteIndice(nIndice);
}

bool CTStringPL::bEstVide() const { return nChercheTexteDisponible(0) < 0; }

bool CTStringPL::bTextesIdentiques() const
{
    for (int i = 1; i < nGetNb(); i++) {
        if (nCompareChaine(pszTexteIndice(i), pszTexteIndice(0)) != 0) return false;
    }
    return true;
}

bool CTStringPL::bEgal(const CTStringPL& clAutre) const
{
    if (nGetNb() != clAutre.nGetNb()) return false;
    for (const CTStringML* pclElement : m_tabElements) {
        const int nIndice = clAutre.nChercheLangue(pclElement->m_nLangue);
        if (nIndice < 0 || pclElement->bDifferent(*clAutre.m_tabElements[nIndice])) return false;
    }
    return true;
}

// ---------------------------------------------------------------------------------------------
// Changing

void CTStringPL::AjouteLangue(int nLangue, const char16_t* pszTexte)
{
    if (nChercheLangue(nLangue) < 0) {
        CTStringML* pclElement = pCreeElementValeur(nLangue);
        if (pszTexte) pclElement->m_clTexte = pszTexte;
        m_tabElements.Ajoute(pclElement);
    }
    m_nLangueCourante = nLangue;
}

void CTStringPL::AjouteLangueSansActiver(int nLangue)
{
    const int nCourante = m_nLangueCourante;
    AjouteLangue(nLangue);
    m_nLangueCourante = nCourante;
}

void CTStringPL::ModifieTexteLangue(const char16_t* pszTexte, int nLangue)
{
    if (nLangue == 0) return;
    AjouteLangueSansActiver(nLangue);
    m_tabElements[nChercheLangue(nLangue)]->m_clTexte = pszTexte;
}

void CTStringPL::FixeTousTextes(const char16_t* pszTexte)
{
    const CTString clTexte(pszTexte); // pszTexte may be the text of an item
    for (CTStringML* pclElement : m_tabElements) pclElement->m_clTexte = clTexte;
}

void CTStringPL::RemplaceDansTextes(const char16_t* pszDe, const char16_t* pszPar)
{
    for (CTStringML* pclElement : m_tabElements) pclElement->m_clTexte.Remplace(pszDe, pszPar);
}

int CTStringPL::bSupprimeLangue(int nLangue)
{
    const int nIndice = nChercheLangue(nLangue);
    return nIndice >= 0 ? bSupprimeIndex(nIndice) : -1;
}

int CTStringPL::bSupprimeIndex(int nIndice)
{
    if (nIndice < 0 || nIndice >= nGetNb()) return 0;
    if (m_tabElements[nIndice]->m_nLangue == m_nLangueCourante) m_nLangueCourante = 0;
    m_tabElements.RelacheElement(nIndice);
    return 1;
}

void CTStringPL::SupprimeTextesVides()
{
    for (int i = nGetNb() - 1; i >= 0; i--) {
        if (m_tabElements[i]->m_clTexte.bEstVide()) bSupprimeIndex(i);
    }
}

void CTStringPL::TrieParLangue()
{
    m_tabElements.Trie(
        [](const CTStringML* pclA, const CTStringML* pclB) { return pclA->m_nLangue - pclB->m_nLangue; });
}

void CTStringPL::Synchronise(const CListeLangue& clLangues, const char16_t* pszDefaut)
{
    SupprimeHorsListe(clLangues);
    for (const auto& stLangue : clLangues) AjouteLangue(stLangue.nLangue, pszDefaut);
    OrdonneSelonListe(clLangues);
}

void CTStringPL::SynchroniseRepli(const CListeLangue& clLangues)
{
    SupprimeHorsListe(clLangues);
    for (const auto& stLangue : clLangues) {
        if (nChercheLangue(stLangue.nLangue) < 0)
            AjouteLangue(stLangue.nLangue, sGetTexteLangueRepli(stLangue.nLangue));
    }
    OrdonneSelonListe(clLangues);
}

void CTStringPL::SupprimeHorsListe(const CListeLangue& clLangues)
{
    for (int i = nGetNb() - 1; i >= 0; i--) {
        if (clLangues.nChercheLangue(m_tabElements[i]->m_nLangue) < 0) bSupprimeIndex(i);
    }
}

void CTStringPL::OrdonneSelonListe(const CListeLangue& clLangues)
{
    int nCible = 0;
    for (const auto& stLangue : clLangues) {
        const int nIndice = nChercheLangue(stLangue.nLangue);
        if (nIndice < 0) continue;
        if (nIndice != nCible) m_tabElements.DeplaceElement(nIndice, nCible);
        nCible++;
    }
}

// ---------------------------------------------------------------------------------------------
// Packed and stored forms

void CTStringPL::Analyse(const char16_t* pszCompose)
{
    while (pszCompose) {
        const char16_t* pszFin = wcschr(pszCompose, SEPARATEUR);
        const auto nLongueur = pszFin ? static_cast<std::size_t>(pszFin - pszCompose) : wcslen(pszCompose);
        const std::u16string sChamp(pszCompose, nLongueur);

        // A field without a number is a text of no language.
        int nLangue = 0;
        const bool bNombre = swscanf(sChamp.substr(0, ENTETEPACKE).c_str(), u"%d", &nLangue) == 1;
        const std::size_t nTexte = bNombre ? std::min<std::size_t>(ENTETEPACKE, nLongueur) : 0;
        m_tabElements.Ajoute(pCreeElementTexte(sChamp.c_str() + nTexte, nLangue));
        m_nLangueCourante = m_tabElements[0]->m_nLangue;

        pszCompose = pszFin ? pszFin + 1 : nullptr;
    }
}

void CTStringPL::Compose(CTString& clSortie) const
{
    CTString clCompose;
    for (const CTStringML* pclElement : m_tabElements) {
        if (pclElement->m_clTexte.bEstVide()) continue;
        if (!clCompose.bEstVide()) clCompose.AjouteCaractere(SEPARATEUR);
        clCompose.AjouteFormate(u"%03d%s", pclElement->m_nLangue, pclElement->m_clTexte);
    }
    clSortie = std::move(clCompose);
}

bool CTStringPL::bEcrit(CKXBuffer& clBuffer) const
{
    clBuffer.EcritEntier(m_nLangueCourante).EcritEntier(nGetNb());
    for (const CTStringML* pclElement : m_tabElements)
        clBuffer.EcritEntier(pclElement->m_nLangue).EcritTexte(pclElement->m_clTexte);
    return true;
}

bool CTStringPL::bLit(CKXBuffer& clBuffer)
try {
    constexpr DWORD TAILLEMIN = 5; // the language and an empty text

    Vide();
    m_nLangueCourante = clBuffer.LitEntier();
    const DWORD nNb = clBuffer.LitEntier<DWORD>();
    if (nNb > clBuffer.nGetReste() / TAILLEMIN) return false;
    m_tabElements.PrevoitAjouts(static_cast<int>(nNb));

    for (DWORD i = 0; i < nNb; i++) {
        const int nLangue = clBuffer.LitEntier();
        std::unique_ptr<CTStringML> pclElement(pCreeElementValeur(nLangue));
        if (!pclElement) {
            if (!clBuffer.bSauteTexte(clBuffer.nGetFormatTexte())) return false;
            continue;
        }
        if (!bLitTexteLangue(clBuffer, nLangue, pclElement->m_clTexte)) return false;
        m_tabElements.Ajoute(pclElement.release());
    }
    return true;
} catch (const CErreurLectureBuffer&) {
    return false;
}
