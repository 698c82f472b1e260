#pragma once

#include "platform/windows/text.h"
#include "platform/windows/types.h"

#include <compare>
#include <functional>
#include <iosfwd>
#include <string>
#include <string_view>

// A 16-bit text of its own. Positions are checked: reading or writing outside throws CInvalidArgException.
class CString
{
public:
    CString() = default;
    CString(const char16_t* pszTexte) : m_clTexte(pszTexte ? pszTexte : u"") {}
    explicit CString(std::u16string_view clTexte) : m_clTexte(clTexte) {}
    explicit CString(const char* pszTexte); // in the system's code page

    CString& operator=(const char16_t* pszTexte) { return *this = CString(pszTexte); }

    int GetLength() const { return static_cast<int>(m_clTexte.size()); }
    bool IsEmpty() const { return m_clTexte.empty(); }
    void Empty() { m_clTexte.clear(); }

    const char16_t* GetString() const { return m_clTexte.c_str(); }
    operator const char16_t*() const { return m_clTexte.c_str(); }
    std::u16string_view clVue() const { return m_clTexte; }

    char16_t GetAt(int nIndice) const;
    char16_t operator[](int nIndice) const { return GetAt(nIndice); }
    void SetAt(int nIndice, char16_t c);

    CString& operator+=(const CString& clTexte) { return Append(clTexte); }
    CString& operator+=(const char16_t* pszTexte) { return Append(pszTexte); }
    CString& operator+=(char16_t c);
    CString& Append(const char16_t* pszTexte);
    CString& Append(const CString& clTexte);

    friend CString operator+(CString clGauche, const CString& clDroite) { return clGauche += clDroite; }
    friend CString operator+(CString clGauche, const char16_t* pszDroite) { return clGauche += pszDroite; }
    friend CString operator+(const char16_t* pszGauche, const CString& clDroite)
    {
        return CString(pszGauche) += clDroite;
    }

    int Compare(const char16_t* pszAutre) const;       // by character value: below, equal or above 0
    int CompareNoCase(const char16_t* pszAutre) const; // as Compare, letters in lower case
    friend bool operator==(const CString& a, const CString& b) { return a.m_clTexte == b.m_clTexte; }
    friend bool operator==(const CString& a, const char16_t* b) { return a.Compare(b) == 0; }
    friend std::strong_ordering operator<=>(const CString& a, const CString& b) { return a.Compare(b) <=> 0; }
    friend std::strong_ordering operator<=>(const CString& a, const char16_t* b) { return a.Compare(b) <=> 0; }

    // Parts of the text; positions beyond its ends are brought back to them.
    CString Mid(int nPremier) const;
    CString Mid(int nPremier, int nNombre) const;
    CString Left(int nNombre) const { return Mid(0, nNombre); }
    CString SpanExcluding(const char16_t* pszCaracteres) const;

    // Positions, -1 when absent.
    int Find(const char16_t* pszTexte, int nDebut = 0) const;
    int Find(char16_t c, int nDebut = 0) const;
    int ReverseFind(char16_t c) const;
    int FindOneOf(const char16_t* pszCaracteres) const;

    int Replace(const char16_t* pszAncien, const char16_t* pszNouveau); // how many were replaced
    int Replace(char16_t cAncien, char16_t cNouveau);
    CString& MakeUpper();
    CString& MakeLower();

    // Room for at least that many characters, to be filled from outside. ReleaseBuffer takes over
    // what was written, up to the given length or the first zero.
    char16_t* GetBuffer(int nLongueurMin = 0);
    void ReleaseBuffer(int nLongueur = -1);

    // Formats as the platform does: %s takes a wide text, %S an 8-bit one, a CString fits both.
    template <class... A>
    void Format(const char16_t* pszFormat, const A&... arg)
    {
        m_clTexte = sFormate(pszFormat, arg...);
    }
    template <class... A>
    void AppendFormat(const char16_t* pszFormat, const A&... arg)
    {
        m_clTexte += sFormate(pszFormat, arg...);
    }
    // The numbered text of the resource chain; false, and an empty text, when there is none.
    bool LoadString(UINT nID);

private:
    std::u16string m_clTexte;
};

void PrintTo(const CString& clTexte, std::ostream* pclFlux); // UTF-8, for test reports

template <>
struct std::hash<CString>
{
    size_t operator()(const CString& clTexte) const noexcept
    {
        return std::hash<std::u16string_view>()(clTexte.clVue());
    }
};
