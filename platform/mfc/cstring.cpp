/*
 * Wraps a std::u16string as the platform's text class, with int lengths and -1 for a search that
 * finds nothing. A null pointer passed as text counts as an empty one. Searches and cuts read
 * through clVue, and the cuts return new texts, while Append, Replace, MakeUpper and MakeLower
 * change the text in place. Whoever writes through GetBuffer must call ReleaseBuffer before
 * relying on the length again.
 */
#include "platform/mfc/cstring.h"

#include "platform/mfc/core.h"
#include "platform/windows/kernel.h"

#include <algorithm>
#include <ostream>

namespace {

// Lets a position be checked inside the index expression itself: n comes back only when bValide
// holds, otherwise the exception leaves before the text is touched.
int nVerifie(bool bValide, int n)
{
    if (!bValide) AfxThrowInvalidArgException();
    return n;
}

int nPositionOuMoins1(size_t n) { return n == std::u16string_view::npos ? -1 : static_cast<int>(n); }

std::u16string_view clTexteDe(const char16_t* psz) { return psz ? std::u16string_view(psz) : std::u16string_view(); }

} // namespace

CString::CString(const char* pszTexte) : m_clTexte(pszTexte ? sLarge(pszTexte, CP_ACP) : std::u16string()) {}

char16_t CString::GetAt(int nIndice) const
{
    // The closing zero may be read, as in any text of the platform.
    return m_clTexte.c_str()[nVerifie(nIndice >= 0 && nIndice <= GetLength(), nIndice)];
}

void CString::SetAt(int nIndice, char16_t c)
{
    // The position equal to the length is refused here, unlike in GetAt, so the closing zero can't
    // be overwritten.
    m_clTexte[nVerifie(nIndice >= 0 && nIndice < GetLength(), nIndice)] = c;
}

CString& CString::operator+=(char16_t c)
{
    m_clTexte += c;
    return *this;
}

CString& CString::Append(const char16_t* pszTexte)
{
    m_clTexte.append(clTexteDe(pszTexte));
    return *this;
}

CString& CString::Append(const CString& clTexte)
{
    m_clTexte.append(clTexte.m_clTexte);
    return *this;
}

int CString::Compare(const char16_t* pszAutre) const { return clVue().compare(clTexteDe(pszAutre)); }

int CString::CompareNoCase(const char16_t* pszAutre) const { return _wcsicmp(GetString(), pszAutre ? pszAutre : u""); }

CString CString::Mid(int nPremier) const { return Mid(nPremier, GetLength()); }

CString CString::Mid(int nPremier, int nNombre) const
{
    // The start is bounded first because the room left for nNombre depends on it: in a text of 5,
    // Mid(3, 10) gives 2 characters.
    nPremier = std::clamp(nPremier, 0, GetLength());
    nNombre = std::clamp(nNombre, 0, GetLength() - nPremier);
    return CString(clVue().substr(nPremier, nNombre));
}

CString CString::SpanExcluding(const char16_t* pszCaracteres) const
{
    const size_t n = clVue().find_first_of(clTexteDe(pszCaracteres));
    // When nothing is found n is npos, and substr then takes the whole text.
    return CString(clVue().substr(0, n));
}

int CString::Find(const char16_t* pszTexte, int nDebut) const
{
    if (nDebut < 0 || nDebut > GetLength()) return -1;
    return nPositionOuMoins1(clVue().find(clTexteDe(pszTexte), nDebut));
}

int CString::Find(char16_t c, int nDebut) const { return nDebut < 0 ? -1 : nPositionOuMoins1(clVue().find(c, nDebut)); }

int CString::ReverseFind(char16_t c) const { return nPositionOuMoins1(clVue().rfind(c)); }

int CString::FindOneOf(const char16_t* pszCaracteres) const
{
    return nPositionOuMoins1(clVue().find_first_of(clTexteDe(pszCaracteres)));
}

int CString::Replace(const char16_t* pszAncien, const char16_t* pszNouveau)
{
    // Copies, since either pointer may lead into m_clTexte, which the loop rewrites.
    const std::u16string clAncien(clTexteDe(pszAncien)), clNouveau(clTexteDe(pszNouveau));
    if (clAncien.empty()) return 0;
    int nNombre = 0;
    // The search goes on behind the inserted text, so replacing a by aa ends: aba becomes aaba,
    // then aabaa, and 2 is returned.
    for (size_t n = 0; (n = m_clTexte.find(clAncien, n)) != std::u16string::npos; n += clNouveau.size(), nNombre++)
        m_clTexte.replace(n, clAncien.size(), clNouveau);
    return nNombre;
}

int CString::Replace(char16_t cAncien, char16_t cNouveau)
{
    const auto nNombre = std::count(m_clTexte.begin(), m_clTexte.end(), cAncien);
    std::replace(m_clTexte.begin(), m_clTexte.end(), cAncien, cNouveau);
    return static_cast<int>(nNombre);
}

CString& CString::MakeUpper()
{
    CharUpperW(m_clTexte.data());
    return *this;
}

CString& CString::MakeLower()
{
    CharLowerW(m_clTexte.data());
    return *this;
}

char16_t* CString::GetBuffer(int nLongueurMin)
{
    if (nLongueurMin > GetLength()) m_clTexte.resize(nLongueurMin);
    return m_clTexte.data();
}

void CString::ReleaseBuffer(int nLongueur)
{
    // The bound keeps the count inside the text when no zero was written.
    if (nLongueur < 0) nLongueur = static_cast<int>(wcsnlen(m_clTexte.c_str(), m_clTexte.size()));
    m_clTexte.resize(std::min(nLongueur, GetLength()));
}

bool CString::LoadString(UINT nID)
{
    m_clTexte = AfxLoadString(nID);
    return !m_clTexte.empty();
}

void PrintTo(const CString& clTexte, std::ostream* pclFlux) { *pclFlux << '"' << s8Bits(clTexte.clVue()) << '"'; }
