#include "base/text/shared_text.h"

#include "base/text/text_helpers.h"
#include "platform/language/interface/environment.h"

#include <algorithm>
#include <cassert>
#include <cstring>
#include <ostream>

constinit stSERVICESTEXTE g_stServicesTexte;

namespace {
constexpr long long TAILLE_MAX = 0x7FFFFF00;

bool bTailleValide(long long n) { return n >= 0 && n < TAILLE_MAX; }

IGestionnaireTexte& clMemoire()
{
    assert(g_stServicesTexte.pclTexte && "the language services aren't installed");
    return *g_stServicesTexte.pclTexte;
}
} // namespace

// ---- Buffer ----------------------------------------------------------------------------------

template <class U>
void CTamponPartage<U>::LibereTampon(void* pTampon)
{
    if (!pTampon) return;
    auto& stEntete = static_cast<stENTETETAMPON*>(pTampon)[-1];
    if (std::atomic_ref(stEntete.nReferences).fetch_sub(1, std::memory_order_acq_rel) == 1) clMemoire().Libere(pTampon);
}

template <class U>
void CTamponPartage<U>::CopieEnPosition(const U* pSource, int n, int nPosition)
{
    if (!pSource) return;
    std::memmove(m_pDonnees + nPosition, pSource, n * sizeof(U));
    Termine(nPosition + n);
}

template <class U>
int CTamponPartage<U>::nAlloueEtCopie(int nCapacite, const U* pSource, int n)
{
    if (nCapacite == 0) return TEXTE_OK;
    if (!bTailleValide(nCapacite)) return TEXTE_TAILLE_IMPOSSIBLE;
    void* pNouveau = nullptr;
    if (const int nCode = clMemoire().nAlloue(&pNouveau, static_cast<std::uint32_t>(nCapacite * sizeof(U)), 0))
        return nCode;
    m_pDonnees = static_cast<U*>(pNouveau);
    CopieEnPosition(pSource, n, 0);
    return TEXTE_OK;
}

template <class U>
int CTamponPartage<U>::nReserve(int n)
{
    if (n < 0) return TEXTE_TAILLE_IMPOSSIBLE;
    if (m_pDonnees) return nReserveTampon(n);
    const int nCode = nAlloueEtCopie(n, nullptr, 0);
    if (m_pDonnees) Termine(0);
    return nCode;
}

template <class U>
int CTamponPartage<U>::nReserveTampon(int n)
{
    if (bEstPartage()) {
        // The old buffer is given back only after the copy: its other holders may leave it meanwhile.
        U* pAncien = pDetache();
        const auto& stAncien = reinterpret_cast<stENTETETAMPON*>(pAncien)[-1];
        const int nCode = nAlloueEtCopie(n, pAncien, std::min(n, static_cast<int>(stAncien.dwLongueur / sizeof(U))));
        if (m_pDonnees) pEntete()->dwDrapeaux = stAncien.dwDrapeaux;
        LibereTampon(pAncien);
        return nCode;
    }
    if (n <= nGetCapacite()) return TEXTE_OK;
    if (!bTailleValide(n)) return TEXTE_TAILLE_IMPOSSIBLE;
    void* pTampon = m_pDonnees;
    const int nCode = clMemoire().nAgrandit(&pTampon, static_cast<std::uint32_t>(n * sizeof(U)), 0);
    m_pDonnees = static_cast<U*>(pTampon);
    return nCode;
}

template <class U>
void CTamponPartage<U>::FixeLongueur(int n)
{
    if (!m_pDonnees) return;
    if (n == 0)
        Vide();
    else
        Termine(n);
}

template <class U>
int CTamponPartage<U>::nAffecte(const U* pSource, int n)
{
    if (n <= 0 || !pSource) {
        Vide();
        return TEXTE_OK;
    }
    if (!bTailleValide(n)) return TEXTE_TAILLE_IMPOSSIBLE;
    if (!m_pDonnees || bEstPartage()) {
        U* pAncien = pDetache();
        const int nCode = nAlloueEtCopie(n, pSource, n);
        LibereTampon(pAncien);
        return nCode;
    }
    // A piece of the own text always fits, so its address holds.
    if (n > nGetCapacite())
        if (const int nCode = nReserveTampon(n)) return nCode;
    CopieEnPosition(pSource, n, 0);
    return TEXTE_OK;
}

template <class U>
int CTamponPartage<U>::nAgranditEtAjoute(const U* pSource, int n)
{
    const int nLongueur = nGetLongueur();
    if (nLongueur == 0) return nAffecte(pSource, n);
    if (!bTailleValide(0LL + nLongueur + n)) return TEXTE_TAILLE_IMPOSSIBLE;
    const bool bPropre = bContient(pSource); // the source then moves with the buffer
    const auto nDecalage = bPropre ? pSource - m_pDonnees : 0;
    if (const int nCode = nReserve(nLongueur + n)) return nCode;
    AjouteSurPlace(bPropre ? m_pDonnees + nDecalage : pSource, n, nLongueur);
    return TEXTE_OK;
}

template <class U>
int CTamponPartage<U>::nInsereDebut(const U* pSource, int n)
{
    if (n <= 0 || !pSource) return TEXTE_OK;
    const int nLongueur = nGetLongueur();
    if (nLongueur == 0) return nAffecte(pSource, n);
    if (!bTailleValide(0LL + nLongueur + n)) return TEXTE_TAILLE_IMPOSSIBLE;
    if (bContient(pSource)) {
        CTamponPartage clCopie;
        if (const int nCode = clCopie.nAffecte(pSource, n)) return nCode;
        return nInsereDebut(clCopie.m_pDonnees, n);
    }
    if (const int nCode = nReserve(nLongueur + n)) return nCode;
    std::memmove(m_pDonnees + n, m_pDonnees, nLongueur * sizeof(U));
    std::memcpy(m_pDonnees, pSource, n * sizeof(U));
    Termine(nLongueur + n);
    return TEXTE_OK;
}

template <class U>
void CTamponPartage<U>::Tronque(int n)
{
    if (!m_pDonnees || n < 0 || n >= nGetLongueur()) return;
    if (n == 0) return Vide();
    if (bEstPartage()) {
        U* pAncien = pDetache();
        nAlloueEtCopie(n, pAncien, n);
        LibereTampon(pAncien);
        return;
    }
    pEntete()->dwDrapeaux &= ~1u;
    Termine(n);
}

template <class U>
void CTamponPartage<U>::FixeDrapeau(bool bMarque)
{
    if (m_pDonnees) pEntete()->dwDrapeaux = (pEntete()->dwDrapeaux & ~1u) | (bMarque ? 1u : 0u);
}

template class CTamponPartage<char16_t>;
template class CTamponPartage<char>;
template class CTamponPartage<unsigned char>;

// ---- Wide text -------------------------------------------------------------------------------

bool CXYString::bEstVideOuBlanc() const
{
    const char16_t* psz = sGetChaine();
    while (*psz == u' ' || *psz == u'\t') ++psz;
    return !*psz;
}

int CXYString::nCherche(const char16_t* pszCherche, int nDebut) const
{
    return nCherche(pszCherche, pszCherche ? static_cast<int>(wcslen(pszCherche)) : 0, nDebut);
}

int CXYString::nCherche(const char16_t* pszCherche, int nLongueur, int nDebut) const
{
    return nChercheDansTexte(sGetChaine(), nGetLongueur(), pszCherche, nLongueur, nDebut);
}

int CXYString::nChercheDansTexte(const char16_t* pszTexte, int nTexte, const char16_t* pszCherche, int nCherche,
                                 int nDebut)
{
    if (nCherche <= 0 || nDebut < 0 || nDebut > nTexte - nCherche) return -1;
    const auto nTrouve = std::u16string_view(pszTexte, nTexte)
                             .find({pszCherche, static_cast<std::size_t>(nCherche)}, static_cast<std::size_t>(nDebut));
    return nTrouve == std::u16string_view::npos ? -1 : static_cast<int>(nTrouve);
}

int CXYString::nAffecte(const char16_t* pszTexte, int n)
{
    if (n == -1) n = pszTexte ? static_cast<int>(wcslen(pszTexte)) : 0;
    return CTamponPartage::nAffecte(pszTexte, n);
}

// The arguments may be this text itself, so it is formatted before anything is released.
int CXYString::nFormateListe(const char16_t* pszFormat, CListeArguments clArguments)
{
    const std::u16string s = sFormateListe(pszFormat, clArguments);
    return nAffecte(s.data(), static_cast<int>(s.size()));
}

int CXYString::nAjouteFormateListe(const char16_t* pszFormat, CListeArguments clArguments)
{
    const std::u16string s = sFormateListe(pszFormat, clArguments);
    return nAjoute(s.data(), static_cast<int>(s.size()));
}

int CXYString::nAjoute(const char16_t* pszTexte)
{
    return nAjoute(pszTexte, pszTexte ? static_cast<int>(wcslen(pszTexte)) : 0);
}

int CXYString::nAjoute(const CXYString& clTexte)
{
    if (clTexte.bEstVide()) return TEXTE_OK;
    if (bEstVide()) {
        *this = clTexte;
        return TEXTE_OK;
    }
    const bool bMarque = clTexte.bGetDrapeau();
    const int nCode = nAjoute(clTexte.m_pDonnees, clTexte.nGetLongueur());
    if (nCode == TEXTE_OK) FixeDrapeau(bMarque);
    return nCode;
}

int CXYString::nAjouteCaractere(std::uint32_t dwCaractere)
{
    const std::uint32_t dwReste = dwCaractere - 0x10000;
    const char16_t tab[] = {static_cast<char16_t>(0xD800 + (dwReste >> 10)),
                            static_cast<char16_t>(0xDC00 + (dwReste & 0x3FF))};
    if (dwCaractere >= 0x10000) return nAjoute(tab, 2);
    const auto c = static_cast<char16_t>(dwCaractere);
    return nAjoute(&c, 1);
}

void CXYString::SupprimeEspacesGauche()
{
    if (bEstVide()) return;
    const char16_t* psz = m_pDonnees;
    while (iswspace(*psz)) ++psz;
    const int nBlancs = static_cast<int>(psz - m_pDonnees);
    if (nBlancs > 0) nAffecte(psz, nGetLongueur() - nBlancs);
}

void CXYString::SupprimeEspaces()
{
    SupprimeFinCar(u' ');
    int n = 0;
    while (n < nGetLongueur() && m_pDonnees[n] == u' ') ++n;
    if (n > 0) nAffecte(m_pDonnees + n, nGetLongueur() - n);
}

void CXYString::SupprimeFinCar(char16_t c)
{
    int n = nGetLongueur();
    while (n > 0 && m_pDonnees[n - 1] == c) --n;
    Tronque(n);
}

void CXYString::Remplace(const char16_t* pszCherche, const char16_t* pszRemplace)
{
    const int nCherche = pszCherche ? static_cast<int>(wcslen(pszCherche)) : 0;
    int nTrouve = this->nCherche(pszCherche, nCherche, 0);
    if (nTrouve < 0) return;
    std::u16string s;
    int nDebut = 0;
    for (; nTrouve >= 0; nTrouve = this->nCherche(pszCherche, nCherche, nDebut)) {
        s.append(m_pDonnees + nDebut, nTrouve - nDebut);
        if (pszRemplace) s += pszRemplace;
        nDebut = nTrouve + nCherche;
    }
    s.append(m_pDonnees + nDebut, nGetLongueur() - nDebut);
    nAffecte(s.data(), static_cast<int>(s.size()));
}

CXYString CXYString::Milieu(int nDebut, int n) const
{
    CXYString cl;
    bSousChaine(nDebut, n, cl);
    return cl;
}

bool CXYString::bSousChaine(int nDebut, int n, CXYString& clSortie) const
{
    if (nDebut < 0 || nDebut >= nGetLongueur() || n == 0) return false;
    const int nReste = nGetLongueur() - nDebut;
    if (n < 0 || n > nReste) n = nReste;
    if (n == nGetLongueur())
        clSortie = *this;
    else
        clSortie.nAffecte(m_pDonnees + nDebut, n);
    return true;
}

bool CXYString::bPositionChamp(int n, const char16_t* pszSeparateur, int& nDebut, int& nLongueur) const
{
    const int nSeparateur = pszSeparateur ? static_cast<int>(wcslen(pszSeparateur)) : 0;
    if (bEstVide() || n < 0 || nSeparateur == 0) return false;
    int nPosition = 0;
    for (; n > 0; --n) {
        const int nTrouve = nCherche(pszSeparateur, nSeparateur, nPosition);
        if (nTrouve < 0) return false;
        nPosition = nTrouve + nSeparateur;
    }
    const int nFin = nCherche(pszSeparateur, nSeparateur, nPosition);
    nDebut = nPosition;
    nLongueur = (nFin < 0 ? nGetLongueur() : nFin) - nPosition;
    return true;
}

bool CXYString::bChamp(int n, const char16_t* pszSeparateur, CXYString& clSortie) const
{
    int nDebut = 0, nLongueur = 0;
    if (!bPositionChamp(n, pszSeparateur, nDebut, nLongueur)) return false;
    clSortie.nAffecte(m_pDonnees + nDebut, nLongueur);
    return true;
}

bool CXYString::bEgalSouple(const char16_t* pszTexte) const
{
    const CXYString clTexte(pszTexte);
    return nCompareSouple(*this, nGetLongueur(), clTexte, clTexte.nGetLongueur(), false) == 0;
}

bool CXYString::bCommenceParSouple(const char16_t* pszTexte) const
{
    const CXYString clTexte(pszTexte);
    return nCompareSouple(*this, nGetLongueur(), clTexte, clTexte.nGetLongueur(), true) == 0;
}

int CXYString::nAffecteMultiOctet(const char* pszTexte, int n, int nReserveEnPlus, unsigned nCodePage)
{
    Vide();
    if (pszTexte && n == -1) n = static_cast<int>(strnlen(pszTexte, TAILLE_MAX));
    if (!pszTexte || n < 1) return TEXTE_OK;
    const bool b1252 = nCodePage == 1252;
    const int nUnites = b1252 ? n : MultiByteToWideChar(nCodePage, 0, pszTexte, n, nullptr, 0);
    if (nUnites <= 0) return TEXTE_CONVERSION_VIDE;
    const long long nCapacite = 1LL + nUnites + nReserveEnPlus;
    if (!bTailleValide(nCapacite)) return TEXTE_TAILLE_IMPOSSIBLE;
    if (const int nCode = nReserve(static_cast<int>(nCapacite))) return nCode;
    const int nEcrits = b1252 ? nConvertit1252(pszTexte, n, m_pDonnees, nUnites)
                              : MultiByteToWideChar(nCodePage, 0, pszTexte, n, m_pDonnees, nUnites);
    FixeLongueur(nEcrits);
    return nEcrits > 0 ? TEXTE_OK : TEXTE_CONVERSION_VIDE;
}

bool operator==(const CXYString& a, const CXYString& b)
{
    if (a.m_pDonnees == b.m_pDonnees) return true;
    const int n = a.nGetLongueur();
    return n == b.nGetLongueur() && std::memcmp(a.sGetChaine(), b.sGetChaine(), n * sizeof(char16_t)) == 0;
}

// ---- 8-bit text and bytes --------------------------------------------------------------------

int CXYStringA::nAffecte(const char* pszTexte, int n)
{
    if (n == -1) n = pszTexte ? static_cast<int>(strnlen(pszTexte, TAILLE_MAX)) : 0;
    return CTamponPartage::nAffecte(pszTexte, n);
}

int CXYStringA::nAffecteUTF8(const char16_t* pszTexte, int n, int nReserveEnPlus)
{
    Vide();
    if (pszTexte && n == -1) n = static_cast<int>(wcslen(pszTexte));
    if (!pszTexte || n < 1) return TEXTE_OK;
    const int nOctets = WideCharToMultiByte(CP_UTF8, 0, pszTexte, n, nullptr, 0, nullptr, nullptr);
    if (nOctets <= 0) return TEXTE_CONVERSION_VIDE;
    const long long nCapacite = 1LL + nOctets + nReserveEnPlus;
    if (!bTailleValide(nCapacite)) return TEXTE_TAILLE_IMPOSSIBLE;
    if (const int nCode = nReserve(static_cast<int>(nCapacite))) return nCode;
    const int nEcrits = WideCharToMultiByte(CP_UTF8, 0, pszTexte, n, m_pDonnees, nOctets, nullptr, nullptr);
    FixeLongueur(nEcrits);
    return nEcrits > 0 ? TEXTE_OK : TEXTE_CONVERSION_VIDE;
}

int CXYBuffer::nAffecte(const void* pSource, int n)
{
    if (!bTailleValide(n)) return TEXTE_TAILLE_IMPOSSIBLE;
    return CTamponPartage::nAffecte(static_cast<const unsigned char*>(pSource), n);
}

int CXYBuffer::nRemplit32(unsigned char c)
{
    Vide();
    if (const int nCode = nReserve(32)) return nCode;
    std::memset(m_pDonnees, c, 32);
    FixeLongueur(32);
    return TEXTE_OK;
}

int CXYBuffer::nFixeTailleBuffer(int n)
{
    if (const int nCode = nReserve(n)) return nCode;
    if (m_pDonnees) Termine(n);
    return TEXTE_OK;
}

// ---- Conversions -----------------------------------------------------------------------------

CXYStringA sUTF8DepuisXYString(const CXYString& clTexte)
{
    CXYStringA cl;
    cl.nAffecteUTF8(clTexte);
    return cl;
}

CXYString sXYStringDepuisUTF8(const char* pszTexte) { return sXYStringDepuisUTF8Longueur(pszTexte, -1); }

CXYString sXYStringDepuisUTF8Longueur(const char* pszTexte, int n)
{
    CXYString cl;
    cl.nAffecteUTF8(pszTexte, n);
    return cl;
}

CXYString sXYStringDepuisMultiOctet(const char* pszTexte, int nCodePage)
{
    CXYString cl;
    IEnvironnementLangage* pclEnvironnement = g_stServicesTexte.pclEnvironnement;
    const unsigned nPage = nCodePage != -1    ? static_cast<unsigned>(nCodePage)
                           : pclEnvironnement ? pclEnvironnement->nGetCodePage(nullptr)
                                              : 1252;
    cl.nAffecteMultiOctet(pszTexte, -1, 0, nPage);
    return cl;
}

void PrintTo(const CXYString& clTexte, std::ostream* pclSortie)
{
    *pclSortie << '"' << s8Bits(clTexte.sGetChaine()) << '"';
}
