#include "base/text/simple_heap_text.h"

#include "base/text/module_texts.h"
#include "base/text/shared_text.h"
#include "base/text/text_helpers.h"
#include "platform/windows/kernel.h"

#include <algorithm>
#include <cstdlib>
#include <cstring>
#include <functional>
#include <ostream>
#include <utility>

namespace {
// Field n of a text cut at a separator: the piece from pszDebut to pszFin, null for the last one.
bool bCherchePiece(const char16_t* pszTexte, int n, std::u16string_view sSeparateur, const char16_t*& pszDebut,
                   int& nLongueur)
{
    if (!pszTexte || n < 0 || sSeparateur.empty()) return false;
    const std::u16string_view sTexte(pszTexte);
    std::size_t nPosition = 0;
    for (; n > 0; --n) {
        const auto nTrouve = sTexte.find(sSeparateur, nPosition);
        if (nTrouve == sTexte.npos) return false;
        nPosition = nTrouve + sSeparateur.size();
    }
    const auto nFin = std::min(sTexte.find(sSeparateur, nPosition), sTexte.size());
    pszDebut = pszTexte + nPosition;
    nLongueur = static_cast<int>(nFin - nPosition);
    return true;
}

const char16_t* pszOuVide(const char16_t* psz) { return psz ? psz : u""; }
} // namespace

// ---- Setting ---------------------------------------------------------------------------------

CTString CTString::CTStringN(const char16_t* pszTexte, int n)
{
    CTString cl;
    cl.AffecteMax(pszTexte, n);
    return cl;
}

CTString CTString::CTStringDoubleBarres(const char16_t* pszTexte)
{
    CTString cl(pszTexte);
    cl.Remplace(u"\\", u"\\\\");
    return cl;
}

void CTString::Copie(const CTString& cl)
{
    if (cl.bSansTexte())
        Vide();
    else
        AffecteN(cl.m_pszTexte, cl.nLongueur());
}

char16_t* CTString::pszDetache() { return std::exchange(m_pszTexte, nullptr); }

CTString& CTString::operator=(const CTString& cl)
{
    if (this != &cl) Copie(cl);
    return *this;
}

CTString& CTString::operator=(CTString&& cl) noexcept
{
    std::swap(m_pszTexte, cl.m_pszTexte);
    return *this;
}

void CTString::Vide() { std::free(pszDetache()); }

bool CTString::Reserve(int n)
{
    const bool bPremier = !m_pszTexte;
    const auto nOctets = (static_cast<std::size_t>(std::max(n, 0)) + 1) * sizeof(char16_t);
    auto* psz = n < 0 ? nullptr : static_cast<char16_t*>(std::realloc(m_pszTexte, nOctets));
    if (!psz) {
        Vide();
        return false;
    }
    m_pszTexte = psz;
    m_pszTexte[bPremier ? 0 : n] = 0;
    return true;
}

bool CTString::bContient(const char16_t* psz) const
{
    return m_pszTexte && std::greater_equal<>()(psz, m_pszTexte) && std::less_equal<>()(psz, m_pszTexte + nLongueur());
}

void CTString::Affecte(const char16_t* pszTexte)
{
    if (pszTexte == m_pszTexte) return;
    if (!pszTexte || !*pszTexte) return Vide();
    AffecteN(pszTexte, static_cast<int>(wcslen(pszTexte)));
}

void CTString::AffecteN(const char16_t* pszTexte, int n)
{
    if (!pszTexte || n < 0) return Vide();
    // A part of the own text is moved down before the block shrinks.
    const bool bPropre = bContient(pszTexte);
    if (bPropre) std::memmove(m_pszTexte, pszTexte, n * sizeof(char16_t));
    if ((n != nLongueur() || !m_pszTexte || bPropre) && !Reserve(n)) return;
    if (!bPropre) std::memcpy(m_pszTexte, pszTexte, n * sizeof(char16_t));
    m_pszTexte[n] = 0;
}

void CTString::AffecteMax(const char16_t* pszTexte, int n)
{
    if (!pszTexte) return Vide();
    AffecteN(pszTexte, nLongueurBornee(pszTexte, n));
}

void CTString::AffecteCaractere(char16_t c)
{
    if (c)
        AffecteN(&c, 1);
    else
        Vide();
}

void CTString::AffecteUTF8(const char* pszTexte, int n)
{
    Vide();
    if (!pszTexte) return;
    if (n == -1) n = static_cast<int>(std::strlen(pszTexte));
    if (n <= 0) return;
    const int nCaracteres = MultiByteToWideChar(CP_UTF8, 0, pszTexte, n, nullptr, 0);
    if (nCaracteres <= 0 || !Reserve(nCaracteres)) return;
    m_pszTexte[MultiByteToWideChar(CP_UTF8, 0, pszTexte, n, m_pszTexte, nCaracteres)] = 0;
}

bool (*g_pfnChargeChaine)(unsigned nId, CTString& clTexte) = nullptr;

bool CTString::bChargeRessource(unsigned nId)
{
    if (g_pfnChargeChaine) return g_pfnChargeChaine(nId, *this);
    const char16_t* pszTexte = nullptr;
    const int n = LoadStringW(g_stServicesTexte.hRessources, nId, reinterpret_cast<char16_t*>(&pszTexte), 0);
    AffecteMax(n > 0 ? pszTexte : nullptr, n);
    return n > 0;
}

// The arguments may be this text itself, so it is formatted before the old one goes.
void CTString::FormateListe(const char16_t* pszFormat, CListeArguments clArguments)
{
    Affecte(sFormateListe(pszFormat, clArguments).c_str());
}

bool CTString::FormateMessageListe(const char16_t* pszModele, CListeArguments clArguments)
{
    std::u16string s;
    if (!bFormateMessage(s, pszModele, clArguments)) return false;
    Affecte(s.c_str());
    return true;
}

// ---- Reading and comparing -------------------------------------------------------------------

bool operator==(const CTString& a, const CXYString& b) { return wcscmp(a.pszGetChaine(), b.sGetChaine()) == 0; }

bool CTString::bEgal(const char16_t* pszTexte) const { return wcscmp(pszGetChaine(), pszOuVide(pszTexte)) == 0; }

bool CTString::bEgalSansCasse(const char16_t* pszTexte) const
{
    pszTexte = pszOuVide(pszTexte);
    if (bEstVide()) return !*pszTexte;
    return nCompareChaine(m_pszTexte, pszTexte, COMPARE_SANS_CASSE | COMPARE_SANS_ACCENT) == 0;
}

bool CTString::bCommencePar(const char16_t* pszTexte) const
{
    pszTexte = pszOuVide(pszTexte);
    return CTStringN(m_pszTexte, static_cast<int>(wcslen(pszTexte))).bEgalSansCasse(pszTexte);
}

bool CTString::bCommenceParExact(const char16_t* pszTexte) const
{
    return std::u16string_view(pszGetChaine()).starts_with(pszOuVide(pszTexte));
}

int CTString::nCherche(const char16_t* pszCherche, int nDebut) const
{
    if (bEstVide() || !pszCherche || nDebut < 0 || nDebut > nLongueur()) return -1;
    const char16_t* pszTrouve = wcsstr(static_cast<const char16_t*>(m_pszTexte) + nDebut, pszCherche);
    return pszTrouve ? static_cast<int>(pszTrouve - m_pszTexte) : -1;
}

int CTString::nChercheSansCasse(const char16_t* pszCherche, int nDebut) const
{
    if (bEstVide() || !pszCherche || nDebut < 0 || nDebut > nLongueur()) return -1;
    const char16_t* pszTrouve = pChercheChaineSansCasse(m_pszTexte + nDebut, pszCherche);
    return pszTrouve ? static_cast<int>(pszTrouve - m_pszTexte) : -1;
}

int CTString::nChercheDernier(const char16_t* pszCherche) const
{
    if (bEstVide() || !pszCherche) return -1;
    const auto nTrouve = std::u16string_view(m_pszTexte).rfind(pszCherche);
    return nTrouve == std::u16string_view::npos ? -1 : static_cast<int>(nTrouve);
}

int CTString::nChercheCaractere(char16_t c) const
{
    const char16_t tab[] = {c, 0};
    return c ? nCherche(tab) : -1;
}

int CTString::nChercheDernierCaractere(char16_t c) const
{
    const char16_t tab[] = {c, 0};
    return c ? nChercheDernier(tab) : -1;
}

int CTString::nChercheFormatHeure() const
{
    const std::size_t n = wcscspn(pszGetChaine(), u"HmSC");
    return pszGetChaine()[n] ? static_cast<int>(n) : -1;
}

int CTString::nCompteOccurrences(const char16_t* pszCherche) const
{
    const int nCherches = static_cast<int>(wcslen(pszOuVide(pszCherche)));
    if (nCherches == 0) return 0;
    int nNb = 0;
    for (int n = nCherche(pszCherche); n >= 0; n = nCherche(pszCherche, n + nCherches)) ++nNb;
    return nNb;
}

std::int64_t CTString::nValeurEntiere64() const { return bEstChiffre(GetAt(0)) ? _wtoi64(m_pszTexte) : 0; }

// ---- Parts -----------------------------------------------------------------------------------

void CTString::SousChaine(CTString& clSortie, int nDebut, int n) const
{
    if (nDebut < 0 || n <= 0 || nDebut >= nLongueur()) return clSortie.Vide();
    clSortie.AffecteMax(m_pszTexte + nDebut, n);
}

void CTString::FinDepuis(CTString& clSortie, int n) const { SousChaine(clSortie, n, nLongueur()); }

void CTString::Droite(CTString& clSortie, int n) const { SousChaine(clSortie, std::max(nLongueur() - n, 0), n); }

void CTString::AvantCaracteres(CTString& clSortie, const char16_t* pszEnsemble) const
{
    Gauche(clSortie, static_cast<int>(wcscspn(pszGetChaine(), pszEnsemble)));
}

void CTString::Plus(CTString& clSortie, const char16_t* pszTexte) const
{
    CTString cl(*this);
    cl.Ajoute(pszTexte);
    clSortie = std::move(cl);
}

// ---- Editing in place ------------------------------------------------------------------------

void CTString::Ajoute(const char16_t* pszTexte)
{
    if (pszTexte) AjouteN(pszTexte, static_cast<int>(wcslen(pszTexte)));
}

void CTString::AjouteN(const char16_t* pszTexte, int n)
{
    if (!pszTexte || n < 1) return;
    RemplacePartieDepuis(nLongueur(), 0, pszTexte, nLongueurBornee(pszTexte, n));
}

void CTString::AjouteCaractere(char16_t c) { AjouteN(&c, 1); }

void CTString::Insere(const char16_t* pszTexte, int nPosition)
{
    if (!pszTexte || !*pszTexte) return;
    nPosition = std::clamp(nPosition, 0, nLongueur());
    RemplacePartieDepuis(nPosition, 0, pszTexte, static_cast<int>(wcslen(pszTexte)));
}

void CTString::InsereParentheseOuvrante() { Insere(u"(", 0); }

void CTString::SupprimeCaracteres(int nPosition, int n)
{
    if (nPosition < 0 || n <= 0 || nPosition > nLongueur()) return;
    RemplacePartieDepuis(nPosition, std::min(n, nLongueur() - nPosition), u"", 0);
}

void CTString::Tronque(int n)
{
    if (m_pszTexte && n >= 0 && n <= nLongueur()) m_pszTexte[n] = 0;
}

void CTString::SupprimeDebut(int n) { SupprimeCaracteres(0, n); }

void CTString::SupprimeEspacesFin()
{
    for (int n = nLongueur(); n > 0 && m_pszTexte[n - 1] == u' '; --n) m_pszTexte[n - 1] = 0;
}

void CTString::SupprimeEspaces() { ::SupprimeEspaces(m_pszTexte); }

void CTString::Majuscules() { MajusculeChaine(m_pszTexte); }

void CTString::Minuscules() { MinusculeChaine(m_pszTexte); }

void CTString::ConvertitCaracteres()
{
    for (int i = 0, n = nLongueur(); i < n; ++i) nMappeCaractere(m_pszTexte[i], &m_pszTexte[i]);
}

void CTString::ConvertitTexte()
{
    if (bEstVide()) return;
    const int n = nLongueur();
    CTString clResultat;
    if (!clResultat.Reserve(n)) return;
    // A mapping that lengthens the text doesn't fit, and leaves it as it was.
    const int nEcrits =
        nMappeChaineLocale(COMPARE_SANS_CASSE | COMPARE_SANS_ACCENT, clResultat.m_pszTexte, n, m_pszTexte, n);
    if (nEcrits <= 0) return;
    clResultat.m_pszTexte[nEcrits] = 0;
    *this = std::move(clResultat);
}

void CTString::FixeLongueurRemplissage(int n)
{
    const int nAvant = nLongueur();
    if (!Reserve(n)) return;
    std::fill(m_pszTexte + std::min(nAvant, n), m_pszTexte + n, u'!');
    m_pszTexte[n] = 0;
}

int CTString::RemplaceDeuxPoints(char16_t c)
{
    const int n = nLongueur();
    std::replace(m_pszTexte, m_pszTexte + n, u':', c);
    return n;
}

void CTString::RemplaceOption(const char16_t* pszCherche, const char16_t* pszRemplace, bool bSansCasse)
{
    const int nCherches = static_cast<int>(wcslen(pszOuVide(pszCherche)));
    if (nCherches == 0 || bEstVide()) return;
    std::u16string s;
    int nDebut = 0;
    for (;;) {
        const int nTrouve = bSansCasse ? nChercheSansCasse(pszCherche, nDebut) : nCherche(pszCherche, nDebut);
        if (nTrouve < 0) break;
        s.append(m_pszTexte + nDebut, nTrouve - nDebut).append(pszOuVide(pszRemplace));
        nDebut = nTrouve + nCherches;
    }
    if (nDebut == 0) return;
    s += m_pszTexte + nDebut;
    AffecteN(s.c_str(), static_cast<int>(s.size()));
}

void CTString::RemplacePartie(int nPosition, int n, const char16_t* pszTexte)
{
    if (bEstVide() || nPosition < 0 || nPosition > nLongueur() || n < 0) return;
    pszTexte = pszOuVide(pszTexte);
    RemplacePartieDepuis(nPosition, std::min(n, nLongueur() - nPosition), pszTexte, static_cast<int>(wcslen(pszTexte)));
}

void CTString::RemplacePartieDepuis(int nPosition, int nRetires, const char16_t* pszTexte, int n)
{
    if (bContient(pszTexte)) return RemplacePartieDepuis(nPosition, nRetires, CTStringN(pszTexte, n), n);
    const int nAvant = nLongueur(), nApres = nAvant - nRetires + n;
    if (nApres > nAvant && !Reserve(nApres)) return;
    if (!m_pszTexte) return;
    std::memmove(m_pszTexte + nPosition + n, m_pszTexte + nPosition + nRetires,
                 (nAvant - nPosition - nRetires) * sizeof(char16_t));
    std::memcpy(m_pszTexte + nPosition, pszTexte, n * sizeof(char16_t));
    m_pszTexte[nApres] = 0;
}

// ---- Fields ----------------------------------------------------------------------------------

bool CTString::bTrouveChamp(int n, const char16_t* pszSeparateur, const char16_t*& pszDebut, int& nLongueur) const
{
    return bCherchePiece(m_pszTexte, n, pszOuVide(pszSeparateur), pszDebut, nLongueur);
}

bool CTString::bTrouveChampCaractere(int n, char16_t cSeparateur, const char16_t*& pszDebut, int& nLongueur) const
{
    return bCherchePiece(m_pszTexte, n, {&cSeparateur, 1}, pszDebut, nLongueur);
}

bool CTString::bExtraitChamp(int n, const char16_t* pszSeparateur, CTString& clSortie) const
{
    const char16_t* pszDebut = nullptr;
    int nLongueur = 0;
    if (!bTrouveChamp(n, pszSeparateur, pszDebut, nLongueur)) return false;
    clSortie.AffecteMax(pszDebut, nLongueur);
    return true;
}

bool CTString::bExtraitChampCaractere(int n, char16_t cSeparateur, CTString& clSortie) const
{
    const char16_t* pszDebut = nullptr;
    int nLongueur = 0;
    const bool bTrouve = !bEstVide() && bTrouveChampCaractere(n, cSeparateur, pszDebut, nLongueur);
    clSortie.AffecteMax(pszDebut, nLongueur);
    return bTrouve;
}

bool CTString::bPositionChamp(int n, const char16_t* pszSeparateur, int& nPosition, int& nLongueur) const
{
    const char16_t* pszDebut = nullptr;
    if (!bTrouveChamp(n, pszSeparateur, pszDebut, nLongueur)) return false;
    nPosition = static_cast<int>(pszDebut - m_pszTexte);
    return true;
}

bool CTString::bRemplaceChamp(int n, const char16_t* pszSeparateur, const char16_t* pszTexte)
{
    int nPosition = 0, nLongueur = 0;
    if (!bPositionChamp(n, pszSeparateur, nPosition, nLongueur)) return false;
    pszTexte = pszOuVide(pszTexte);
    RemplacePartieDepuis(nPosition, nLongueur, pszTexte, static_cast<int>(wcslen(pszTexte)));
    return true;
}

// ---- Dotted names ----------------------------------------------------------------------------

const char16_t* CTString::pPartieAvantPoint(const char16_t* pszTexte)
{
    const char16_t* pszPoint = wcschr(pszTexte, u'.');
    if (!pszPoint) {
        Affecte(pszTexte);
        return nullptr;
    }
    AffecteMax(pszTexte, static_cast<int>(pszPoint - pszTexte));
    return pszPoint + 1;
}

const char16_t* CTString::pCoupeAuPoint(const char16_t* pszTexte)
{
    if (wcschr(pszTexte, u'.')) return pPartieAvantPoint(pszTexte);
    Vide();
    return pszTexte;
}

const char16_t* CTString::pPartieApresDernierPoint(const char16_t* pszTexte)
{
    const char16_t* pszPoint = wcsrchr(pszTexte, u'.');
    Affecte(pszPoint ? pszPoint + 1 : pszTexte);
    return pszPoint ? pszPoint + 1 : nullptr;
}

void PrintTo(const CTString& clTexte, std::ostream* pclSortie)
{
    *pclSortie << '"' << s8Bits(clTexte.pszGetChaine()) << '"';
}

// ---- 8-bit text ------------------------------------------------------------------------------

CTStringA& CTStringA::operator=(CTStringA cl) noexcept
{
    std::swap(m_pszTexte, cl.m_pszTexte);
    return *this;
}

int CTStringA::nLongueur() const { return m_pszTexte ? static_cast<int>(std::strlen(m_pszTexte)) : 0; }

void CTStringA::Vide() { std::free(std::exchange(m_pszTexte, nullptr)); }

bool CTStringA::Reserve(int n)
{
    const bool bPremier = !m_pszTexte;
    auto* psz = n < 0 ? nullptr : static_cast<char*>(std::realloc(m_pszTexte, static_cast<std::size_t>(n) + 1));
    if (!psz) {
        Vide();
        return false;
    }
    m_pszTexte = psz;
    m_pszTexte[bPremier ? 0 : n] = 0;
    return true;
}

void CTStringA::AffecteN(const char* pszTexte, int n)
{
    Vide();
    if (!pszTexte || n <= 0 || !Reserve(n)) return;
    std::memcpy(m_pszTexte, pszTexte, n);
    m_pszTexte[n] = 0;
}

void CTStringA::AffecteWin1252(const char16_t* pszTexte)
{
    const std::string s = pszTexte ? s8Bits(pszTexte, 1252) : std::string();
    AffecteN(s.data(), static_cast<int>(s.size()));
}
