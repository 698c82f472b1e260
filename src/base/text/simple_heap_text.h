#pragma once

#include "platform/windows/text.h"

#include <iosfwd>

class CXYString;

// Plain UTF-16 text that one object owns. Without text, or with an empty one, it reads as empty.
// Indices and counts are in characters.
class CTString
{
public:
    CTString() = default;
    CTString(const char16_t* pszTexte) { Affecte(pszTexte); }
    CTString(const CTString& cl) { Copie(cl); }
    CTString(CTString&& cl) noexcept : m_pszTexte(cl.pszDetache()) {}
    ~CTString() { Vide(); }
    // At most the first n characters.
    static CTString CTStringN(const char16_t* pszTexte, int n);
    // With every backslash doubled.
    static CTString CTStringDoubleBarres(const char16_t* pszTexte);

    CTString& operator=(const CTString& cl);
    CTString& operator=(CTString&& cl) noexcept;
    CTString& operator=(const char16_t* pszTexte)
    {
        Affecte(pszTexte);
        return *this;
    }
    CTString& operator=(char16_t c)
    {
        AffecteCaractere(c);
        return *this;
    }

    // Never null; pszGetTampon, for writing in place, may be.
    const char16_t* pszGetChaine() const { return m_pszTexte ? m_pszTexte : u""; }
    operator const char16_t*() const { return pszGetChaine(); }
    explicit operator bool() const = delete;
    char16_t* pszGetTampon() { return m_pszTexte; }
    bool bSansTexte() const { return !m_pszTexte; }
    bool bEstVide() const { return !m_pszTexte || !*m_pszTexte; }
    int nLongueur() const { return m_pszTexte ? static_cast<int>(wcslen(m_pszTexte)) : 0; }

    // --- Setting ---
    void Vide();
    // Room for n characters, keeping the text. Without memory: false, and no text left.
    bool Reserve(int n);
    void Affecte(const char16_t* pszTexte);
    // Exactly n characters, zeros among them included.
    void AffecteN(const char16_t* pszTexte, int n);
    // Up to the zero or n characters, whichever comes first.
    void AffecteMax(const char16_t* pszTexte, int n);
    void AffecteCaractere(char16_t c);
    void AffecteUTF8(const char* pszTexte, int n = -1);
    // A numbered text of the module. False, and empty, when there is none.
    bool bChargeRessource(unsigned nId);

    void FormateListe(const char16_t* pszFormat, CListeArguments clArguments);
    template <class... A>
    void Formate(const char16_t* pszFormat, const A&... arg)
    {
        FormateListe(pszFormat, Arguments(arg...));
    }
    // A pattern with numbered inserts ("%1", "%2!d!"). A pattern that can't be formatted changes nothing.
    bool FormateMessageListe(const char16_t* pszModele, CListeArguments clArguments);
    template <class... A>
    bool FormateMessage(const char16_t* pszModele, const A&... arg)
    {
        return FormateMessageListe(pszModele, Arguments(arg...));
    }

    // --- Reading and comparing ---
    char16_t GetAt(int n) const { return m_pszTexte ? m_pszTexte[n] : u'\0'; }
    void SetAt(int n, char16_t c)
    {
        if (m_pszTexte) m_pszTexte[n] = c;
    }
    friend bool operator==(const CTString& a, const CTString& b) { return wcscmp(a, b) == 0; }
    friend bool operator==(const CTString& a, const char16_t* b) { return a.bEgal(b); }
    friend bool operator==(const CTString& a, const CXYString& b);

    bool bEgal(const char16_t* pszTexte) const;
    // Case and accents don't count.
    bool bEgalSansCasse(const char16_t* pszTexte) const;
    bool bEgalSansCasseString(const CTString& cl) const { return bEgalSansCasse(cl); }
    bool bCommencePar(const char16_t* pszTexte) const;
    bool bCommenceParExact(const char16_t* pszTexte) const;

    // All searches answer an index, or -1.
    int nCherche(const char16_t* pszCherche, int nDebut = 0) const;
    int nChercheSansCasse(const char16_t* pszCherche, int nDebut = 0) const;
    int nChercheDernier(const char16_t* pszCherche) const;
    int nChercheCaractere(char16_t c) const;
    int nChercheDernierCaractere(char16_t c) const;
    // First of the letters of a time format, 'H', 'm', 'S' or 'C'.
    int nChercheFormatHeure() const;
    // Matches don't overlap.
    int nCompteOccurrences(const char16_t* pszCherche) const;
    // Value of the leading digits; a sign ends it.
    std::int64_t nValeurEntiere64() const;

    // --- Parts, into another text ---
    void SousChaine(CTString& clSortie, int nDebut, int n) const;
    void Gauche(CTString& clSortie, int n) const { SousChaine(clSortie, 0, n); }
    void FinDepuis(CTString& clSortie, int n) const;
    void Droite(CTString& clSortie, int n) const;
    // Up to the first character of the set.
    void AvantCaracteres(CTString& clSortie, const char16_t* pszEnsemble) const;
    // This text followed by another.
    void Plus(CTString& clSortie, const char16_t* pszTexte) const;

    // --- Editing in place ---
    void Ajoute(const char16_t* pszTexte);
    void AjouteN(const char16_t* pszTexte, int n);
    void AjouteCaractere(char16_t c);
    template <class... A>
    void AjouteFormate(const char16_t* pszFormat, const A&... arg)
    {
        Ajoute(sFormateListe(pszFormat, Arguments(arg...)).c_str());
    }
    CTString& operator+=(const char16_t* pszTexte)
    {
        Ajoute(pszTexte);
        return *this;
    }
    void Insere(const char16_t* pszTexte, int nPosition);
    void InsereParentheseOuvrante();
    void SupprimeCaracteres(int nPosition, int n);
    void Tronque(int n);
    void SupprimeDebut(int n);
    // Only spaces; the next one takes white space of any kind, at both ends.
    void SupprimeEspacesFin();
    void SupprimeEspaces();
    void Majuscules();
    void Minuscules();
    // Through the language's mapping: character by character without accents; whole, without case and accents.
    void ConvertitCaracteres();
    void ConvertitTexte();
    // New characters are '!'.
    void FixeLongueurRemplissage(int n);
    int RemplaceDeuxPoints(char16_t c);
    void Remplace(const char16_t* pszCherche, const char16_t* pszRemplace)
    {
        RemplaceOption(pszCherche, pszRemplace, false);
    }
    void RemplaceSansCasse(const char16_t* pszCherche, const char16_t* pszRemplace)
    {
        RemplaceOption(pszCherche, pszRemplace, true);
    }
    void RemplacePartie(int nPosition, int n, const char16_t* pszTexte);

    // --- Fields: the pieces between separators, from 0; k separators make k + 1 fields ---
    // An empty separator cuts nothing: no field.
    bool bTrouveChamp(int n, const char16_t* pszSeparateur, const char16_t*& pszDebut, int& nLongueur) const;
    bool bTrouveChampCaractere(int n, char16_t cSeparateur, const char16_t*& pszDebut, int& nLongueur) const;
    bool bExtraitChamp(int n, const char16_t* pszSeparateur, CTString& clSortie) const;
    bool bExtraitChampCaractere(int n, char16_t cSeparateur, CTString& clSortie) const;
    bool bPositionChamp(int n, const char16_t* pszSeparateur, int& nPosition, int& nLongueur) const;
    bool bRemplaceChamp(int n, const char16_t* pszSeparateur, const char16_t* pszTexte);

    // --- Dotted names: this text takes one part, the answer is the rest ---
    const char16_t* pPartieAvantPoint(const char16_t* pszTexte);
    const char16_t* pCoupeAuPoint(const char16_t* pszTexte);
    const char16_t* pPartieApresDernierPoint(const char16_t* pszTexte);

private:
    void Copie(const CTString& cl);
    char16_t* pszDetache();
    void RemplaceOption(const char16_t* pszCherche, const char16_t* pszRemplace, bool bSansCasse);
    // Puts n characters of a text in the place of others.
    void RemplacePartieDepuis(int nPosition, int nRetires, const char16_t* pszTexte, int n);
    // True for an address inside the own text, which a change of size would move.
    bool bContient(const char16_t* psz) const;

    char16_t* m_pszTexte = nullptr;
};

// 8-bit counterpart of CTString, for texts of code page 1252.
class CTStringA
{
public:
    CTStringA() = default;
    CTStringA(const CTStringA& cl) { AffecteN(cl.m_pszTexte, cl.nLongueur()); }
    CTStringA(CTStringA&& cl) noexcept : m_pszTexte(cl.m_pszTexte) { cl.m_pszTexte = nullptr; }
    CTStringA& operator=(CTStringA cl) noexcept;
    ~CTStringA() { Vide(); }

    const char* pszGetChaine() const { return m_pszTexte ? m_pszTexte : ""; }
    operator const char*() const { return pszGetChaine(); }
    explicit operator bool() const = delete;
    char* pszGetTampon() { return m_pszTexte; }
    int nLongueur() const;

    void Vide();
    bool Reserve(int n);
    void AffecteN(const char* pszTexte, int n);
    void AffecteWin1252(const char16_t* pszTexte);

private:
    char* m_pszTexte = nullptr;
};

void PrintTo(const CTString& clTexte, std::ostream* pclSortie);
