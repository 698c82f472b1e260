#pragma once

// A text of any class, as the splitter fills it.
class CUseString
{
public:
    virtual ~CUseString() = default;

    virtual int nGetLongueur() const = 0;
    virtual void AffecteTexteLongueur(const char16_t* pszTexte, int nLongueur) = 0;
    virtual void AffecteTexte(const char16_t* pszTexte) = 0;
};

// Cuts a text at each occurrence of a separator, without copying it: one piece more than there are separators.
// Text and separator stay the caller's, and must live as long.
class CDecoupeChaine
{
public:
    CDecoupeChaine(const char16_t* pszTexte, const char16_t* pszSeparateur) { Initialise(pszTexte, pszSeparateur); }

    // Starts again; null keeps the text or the separator of before.
    void Initialise(const char16_t* pszTexte, const char16_t* pszSeparateur);
    bool bAvance();
    bool bGetMorceau(const char16_t** ppszDebut, int* pnLongueur) const;
    // Where the next piece would start, and whether anything stands there.
    bool bEncoreMorceau(const char16_t** ppszDebut) const;
    bool bCopieMorceau(CUseString& clReceveur) const;
    bool bSuivant(CUseString& clReceveur) { return bAvance() && bCopieMorceau(clReceveur); }
    int nGetIndice() const { return m_nIndice; }

private:
    const char16_t* m_pszTexte = nullptr;
    const char16_t* m_pszDebut = nullptr;           // of the piece
    const char16_t* m_pszSeparateurApres = nullptr; // after the piece; null when it is the last one
    const char16_t* m_pszSeparateur = nullptr;
    int m_nSeparateur = -1;
    int m_nIndice = -1;
};
