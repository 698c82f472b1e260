#include "base/containers/arrays.h"

#include "base/text/text_helpers.h"

#include <cstdlib>
#include <cstring>

CTableauDeBuffer::CTableauDeBuffer(int nTailleElement, int nPas)
    : m_nTailleElement(nTailleElement), m_nPas(std::max(nPas, 1))
{
}

CTableauDeBuffer::CTableauDeBuffer(const CTableauDeBuffer& cl) : CTableauDeBuffer(cl.m_nTailleElement, cl.m_nPas)
{
    CopieDepuis(cl);
}

CTableauDeBuffer::CTableauDeBuffer(CTableauDeBuffer&& cl) noexcept : CTableauDeBuffer(cl.m_nTailleElement, cl.m_nPas)
{
    PrendDepuis(cl);
}

CTableauDeBuffer& CTableauDeBuffer::operator=(const CTableauDeBuffer& cl)
{
    CopieDepuis(cl);
    return *this;
}

CTableauDeBuffer& CTableauDeBuffer::operator=(CTableauDeBuffer&& cl) noexcept
{
    PrendDepuis(cl);
    return *this;
}

CTableauDeBuffer::~CTableauDeBuffer() { std::free(m_pDonnees); }

bool CTableauDeBuffer::bFixeCapacite(int nCapacite)
{
    if (nCapacite == m_nCapacite) return true;
    if (nCapacite == 0) {
        std::free(std::exchange(m_pDonnees, nullptr));
        m_nCapacite = 0;
        return true;
    }
    const std::size_t nOctets = static_cast<std::size_t>(nCapacite) * m_nTailleElement;
    auto* pDonnees = nCapacite < 0 ? nullptr : static_cast<char*>(std::realloc(m_pDonnees, nOctets));
    if (!pDonnees) return false;
    m_pDonnees = pDonnees;
    m_nCapacite = nCapacite;
    return true;
}

bool CTableauDeBuffer::Agrandit()
{
    constexpr int GRAND = 1000; // from there on, steps would copy it too often
    if (m_nCapacite >= GRAND) return bFixeCapacite(m_nCapacite + std::max(m_nPas, m_nCapacite / 4));
    const bool bGrandPas = m_nPas == 1 && m_nCapacite > 100 && m_nTailleElement <= 256;
    return bFixeCapacite(m_nCapacite + (bGrandPas ? 20 : m_nPas));
}

void CTableauDeBuffer::InitialiseRepete(const void* pElement, int n)
{
    m_nNb = 0;
    if (n < 0 || !bFixeCapacite(n)) return;
    for (; m_nNb < n; ++m_nNb)
        std::memcpy(m_pDonnees + static_cast<std::size_t>(m_nNb) * m_nTailleElement, pElement, m_nTailleElement);
}

int CTableauDeBuffer::nLibereExces()
{
    bFixeCapacite(m_nNb);
    return m_nNb;
}

bool CTableauDeBuffer::Insere(const void* pElement, int nIndice)
{
    assert(nIndice >= 0 && nIndice <= m_nNb);
    if (m_nNb == m_nCapacite && !Agrandit()) return false;
    ++m_nNb;
    auto* pPlace = static_cast<char*>(pAdresse(nIndice));
    std::memmove(pPlace + m_nTailleElement, pPlace, static_cast<std::size_t>(m_nNb - 1 - nIndice) * m_nTailleElement);
    std::memcpy(pPlace, pElement, m_nTailleElement);
    return true;
}

void CTableauDeBuffer::ModifieElement(const void* pElement, int nIndice)
{
    std::memmove(pAdresse(nIndice), pElement, m_nTailleElement);
}

int CTableauDeBuffer::nSupprime(int nIndice)
{
    if (nIndice < 0 || nIndice >= m_nNb) return m_nNb;
    auto* pPlace = static_cast<char*>(pAdresse(nIndice));
    --m_nNb;
    std::memmove(pPlace, pPlace + m_nTailleElement, static_cast<std::size_t>(m_nNb - nIndice) * m_nTailleElement);
    return m_nNb;
}

void CTableauDeBuffer::SupprimeFin(int n) { m_nNb -= std::clamp(n, 0, m_nNb); }

void CTableauDeBuffer::EchangeElements(int i, int j)
{
    auto* pI = static_cast<char*>(pAdresse(i));
    std::swap_ranges(pI, pI + (i == j ? 0 : m_nTailleElement), static_cast<char*>(pAdresse(j)));
}

void CTableauDeBuffer::DeplaceElement(int nDe, int nVers)
{
    auto* pDe = static_cast<char*>(pAdresse(nDe));
    auto* pVers = static_cast<char*>(pAdresse(nVers));
    if (nDe < nVers)
        std::rotate(pDe, pDe + m_nTailleElement, pVers + m_nTailleElement);
    else
        std::rotate(pVers, pDe, pDe + m_nTailleElement);
}

bool CTableauDeBuffer::Reserve(int n) { return n <= m_nCapacite || bFixeCapacite(n); }

bool CTableauDeBuffer::PrevoitAjouts(int k)
{
    const int nManque = m_nNb + k - m_nCapacite;
    if (k <= 0 || nManque <= 0) return true;
    return bFixeCapacite(m_nCapacite + (nManque + m_nPas - 1) / m_nPas * m_nPas);
}

void CTableauDeBuffer::CopieDepuis(const CTableauDeBuffer& clAutre)
{
    assert(m_nTailleElement == clAutre.m_nTailleElement);
    if (this == &clAutre) return;
    Vide();
    if (clAutre.m_nNb == 0 || !Reserve(clAutre.m_nNb)) return;
    std::memcpy(m_pDonnees, clAutre.m_pDonnees, static_cast<std::size_t>(clAutre.m_nNb) * m_nTailleElement);
    m_nNb = clAutre.m_nNb;
}

void CTableauDeBuffer::PrendDepuis(CTableauDeBuffer& clAutre)
{
    assert(m_nTailleElement == clAutre.m_nTailleElement);
    if (this == &clAutre) return;
    Vide();
    std::swap(m_pDonnees, clAutre.m_pDonnees);
    std::swap(m_nNb, clAutre.m_nNb);
    std::swap(m_nCapacite, clAutre.m_nCapacite);
}

void CTableauDeBuffer::Trie(int (*pfnCompare)(const void*, const void*))
{
    if (m_nNb > 1) std::qsort(m_pDonnees, m_nNb, m_nTailleElement, pfnCompare);
}

void CTableauDeBuffer::Vide()
{
    m_nNb = 0;
    bFixeCapacite(0);
}

// ---- Texts -----------------------------------------------------------------------------------

CTStringArray& CTStringArray::operator=(const CTStringArray& cl)
{
    if (this == &cl) return *this;
    SupprimeTout();
    AjouteTableau(cl);
    return *this;
}

CTStringArray& CTStringArray::operator=(CTStringArray&& cl) noexcept
{
    if (this == &cl) return *this;
    SupprimeTout();
    PrendDepuis(cl);
    return *this;
}

CTStringArray::~CTStringArray()
{
    for (CTString* pcl : *this) delete pcl;
}

void CTStringArray::AjouteTableau(const CTStringArray& clAutre)
{
    // The count is read once: an array may be appended to itself.
    const int nNb = clAutre.nGetNb();
    PrevoitAjouts(nNb);
    for (int i = 0; i < nNb; ++i) Ajoute(clAutre.pszGetTexte(i));
}

void CTStringArray::Ajoute(const char16_t* pszTexte) { Insere(pszTexte, nGetNb()); }

void CTStringArray::Ajoute(const CTString& clTexte) { Ajoute(clTexte.pszGetChaine()); }

void CTStringArray::Insere(const char16_t* pszTexte, int nIndice)
{
    auto pclTexte = std::make_unique<CTString>(pszTexte);
    if (CTTableau<CTString*>::Insere(pclTexte.get(), nIndice)) pclTexte.release();
}

void CTStringArray::Insere(const CTString& clTexte, int nIndice) { Insere(clTexte.pszGetChaine(), nIndice); }

void CTStringArray::Place(const char16_t* pszTexte, int nIndice)
{
    delete std::exchange((*this)[nIndice], new CTString(pszTexte));
}

void CTStringArray::Place(const CTString& clTexte, int nIndice) { Place(clTexte.pszGetChaine(), nIndice); }

void CTStringArray::Supprime(int nIndice)
{
    delete pGetElement(nIndice);
    CTTableau<CTString*>::nSupprime(nIndice);
}

void CTStringArray::SupprimeTout() { SupprimeDerniers(nGetNb()); }

CTString* CTStringArray::pGetElement(int nIndice) const { return (*this)[nIndice]; }

const char16_t* CTStringArray::pszGetTexte(int nIndice) const
{
    const CTString* pcl = pGetElement(nIndice);
    return pcl ? pcl->pszGetChaine() : u"";
}

int CTStringArray::nCherche(const char16_t* pszTexte, bool bCasse, int nDebut) const
{
    if (!pszTexte) pszTexte = u"";
    for (int i = std::max(nDebut, 0); i < nGetNb(); ++i) {
        const char16_t* pszElement = pszGetTexte(i);
        // An empty text equals only another one, not one made of characters that the language ignores.
        const bool bExact = bCasse || !*pszElement;
        if (bExact ? wcscmp(pszElement, pszTexte) == 0
                   : nCompareChaine(pszElement, pszTexte, COMPARE_SANS_CASSE | COMPARE_SANS_ACCENT) == 0)
            return i;
    }
    return -1;
}

namespace {
const char16_t* pszDe(const CTString* pcl) { return pcl ? pcl->pszGetChaine() : u""; }
} // namespace

void CTStringArray::Trie()
{
    CTTableau<CTString*>::Trie([](const CTString* a, const CTString* b) { return wcscmp(pszDe(a), pszDe(b)); });
}

void CTStringArray::TrieSansCasse()
{
    CTTableau<CTString*>::Trie([](const CTString* a, const CTString* b) { return _wcsicmp(pszDe(a), pszDe(b)); });
}

void CTStringArray::TrieDecroissant()
{
    CTTableau<CTString*>::Trie([](const CTString* a, const CTString* b) { return wcscmp(pszDe(b), pszDe(a)); });
}

bool CTStringArray::bJoint(CTString& clSortie, const char16_t* pszSeparateur) const
{
    if (bEstVide()) return true;
    std::u16string s = pszGetTexte(0);
    for (int i = 1; i < nGetNb(); ++i) s.append(pszSeparateur ? pszSeparateur : u"").append(pszGetTexte(i));
    clSortie.AffecteN(s.data(), static_cast<int>(s.size()));
    return !clSortie.bSansTexte();
}

void CTStringArray::Decoupe(const char16_t* pszTexte, const char16_t* pszSeparateur)
{
    // An empty text is one empty piece, where no text at all has none.
    CTString clTexte;
    if (pszTexte) clTexte.AffecteN(pszTexte, static_cast<int>(wcslen(pszTexte)));
    Decoupe(clTexte, pszSeparateur);
}

void CTStringArray::Decoupe(const CTString& clTexte, const char16_t* pszSeparateur)
{
    const CTString clCopie(clTexte); // clTexte may be one of the items
    SupprimeTout();
    if (clCopie.bSansTexte() || !pszSeparateur || !*pszSeparateur) return;
    const std::u16string_view sTexte(clCopie), sSeparateur(pszSeparateur);
    std::size_t nDebut = 0;
    for (;;) {
        const auto nFin = std::min(sTexte.find(sSeparateur, nDebut), sTexte.size());
        AjouteN(clCopie.pszGetChaine() + nDebut, static_cast<int>(nFin - nDebut));
        if (nFin == sTexte.size()) return;
        nDebut = nFin + sSeparateur.size();
    }
}

void CTStringArray::AjouteRepete(const char16_t* pszTexte, int n)
{
    for (; n > 0; --n) Ajoute(pszTexte);
}

void CTStringArray::AjouteN(const char16_t* pszTexte, int n)
{
    CTString cl = CTString::CTStringN(pszTexte, n);
    AjoutePrend(cl);
}

void CTStringArray::SupprimeDerniers(int n)
{
    n = std::clamp(n, 0, nGetNb());
    for (int i = nGetNb() - n; i < nGetNb(); ++i) delete pGetElement(i);
    SupprimeFin(n);
}

void CTStringArray::AjoutePrend(CTString& clTexte)
{
    auto pclTexte = std::make_unique<CTString>(std::move(clTexte));
    if (CTTableau<CTString*>::Ajoute(pclTexte.get())) pclTexte.release();
}

int CTStringArray::nSupprime(int nIndice)
{
    if (nIndice >= 0 && nIndice < nGetNb()) Supprime(nIndice);
    return nGetNb();
}

void CTStringArray::Vide()
{
    SupprimeTout();
    CTableauDeBuffer::Vide();
}

// ---- 32-bit slots ----------------------------------------------------------------------------

bool CTVecteur::FixeTaille(int n)
{
    if (n < 0 || (n > m_nCapacite && !FixeCapacite(n + m_nPas))) return false;
    if (n == 0) VideTampon();
    m_nNb = n;
    return true;
}

bool CTVecteur::FixeCapacite(int n)
{
    if (n <= m_nCapacite) return true;
    auto* pnDonnees = static_cast<int*>(std::realloc(m_pnDonnees, static_cast<std::size_t>(n) * sizeof(int)));
    if (!pnDonnees) return false;
    m_pnDonnees = pnDonnees;
    std::fill(m_pnDonnees + m_nCapacite, m_pnDonnees + n, 0);
    m_nCapacite = n;
    return true;
}

bool CTVecteur::Insere(int nIndice, int nValeur)
{
    assert(nIndice >= 0 && nIndice <= m_nNb);
    if (!FixeTaille(m_nNb + 1)) return false;
    std::copy_backward(m_pnDonnees + nIndice, m_pnDonnees + m_nNb - 1, m_pnDonnees + m_nNb);
    m_pnDonnees[nIndice] = nValeur;
    return true;
}

int* CTVecteur::pElementOuPremier(int nIndice) const
{
    return nIndice >= 0 && nIndice < m_nNb ? m_pnDonnees + nIndice : m_pnDonnees;
}

void CTVecteur::VideTampon()
{
    LibereDonnees();
    m_nNb = m_nCapacite = 0;
}

void CTVecteur::LibereDonnees() { std::free(std::exchange(m_pnDonnees, nullptr)); }
