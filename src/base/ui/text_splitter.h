#pragma once
// Walks the pieces of a text between its separators, and drives the host's progress gauge.

#include "platform/host/interface/tools/progress.h"
#include "platform/windows/types.h"

#include <memory>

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

// The host's progress gauge during a long operation. Without one, every operation does nothing.
class CJaugeProgression
{
public:
    enum eGENRE
    {
        PREMIER_GENRE,
        SECOND_GENRE
    };

    // The title is the number of a string of the module, or a text. Without parent, the last popup is it.
    CJaugeProgression(HWND hParent, UINT nIdTitre, int nNbEtapes, const char16_t* pszImage = nullptr)
        : CJaugeProgression(hParent, MAKEINTRESOURCEW(nIdTitre), nNbEtapes, pszImage)
    {
    }
    CJaugeProgression(HWND hParent, const char16_t* pszTitre, int nNbEtapes, const char16_t* pszImage = nullptr);
    CJaugeProgression(eGENRE eGenre, HWND hParent, UINT nIdTitre, int nNbEtapes);
    ~CJaugeProgression() { Termine(); }
    CJaugeProgression(const CJaugeProgression&) = delete;
    CJaugeProgression& operator=(const CJaugeProgression&) = delete;

    void Reinitialise(HWND hParent, UINT nIdTitre, int nNbEtapes, const char16_t* pszImage = nullptr);
    void FixeTexteEtape(UINT nIdTexte) { FixeEtape(MAKEINTRESOURCEW(nIdTexte)); }
    void FixeEtape(const char16_t* pszEtape); // a text, or the number of one
    void Avance();
    void Termine();

private:
    void Ouvre(eGENRE eGenre, HWND hParent, const char16_t* pszTitre, int nNbEtapes, const char16_t* pszImage);

    std::unique_ptr<IJaugeHote> m_pJauge;
    int m_nNbEtapes = 0;
    int m_nEtape = 0;
};

// One step of a gauge, from its construction to its end.
class CEtapeJauge
{
public:
    CEtapeJauge(CJaugeProgression* pclJauge, const char16_t* pszEtape) : m_pclJauge(pclJauge)
    {
        if (m_pclJauge) m_pclJauge->FixeEtape(pszEtape);
    }
    ~CEtapeJauge()
    {
        if (m_pclJauge) m_pclJauge->Avance();
    }
    CEtapeJauge(const CEtapeJauge&) = delete;
    CEtapeJauge& operator=(const CEtapeJauge&) = delete;

private:
    CJaugeProgression* m_pclJauge;
};
