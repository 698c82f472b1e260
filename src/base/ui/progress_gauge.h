#pragma once

#include "platform/host/interface/tools/progress.h"
#include "platform/windows/types.h"

#include <memory>
#include <string>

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

// For work that may be over at once: it is seen when that takes longer.
class CJaugeTardive
{
public:
    CJaugeTardive(const char16_t* pszTitre, std::size_t nNbEtapes);
    void Avance(const char16_t* pszEtape); // pszEtape: the step that begins

private:
    const std::u16string m_sTitre;
    const int m_nNbEtapes;
    const DWORD m_dwDebut;
    int m_nEtape = 0;
    std::unique_ptr<IJaugeHote> m_pJauge;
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
