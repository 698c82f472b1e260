#include "base/ui/progress_gauge.h"

#include "base/host/host_services.h"
#include "platform/windows/kernel.h"

CJaugeProgression::CJaugeProgression(HWND hParent, const char16_t* pszTitre, int nNbEtapes, const char16_t* pszImage)
{
    Ouvre(PREMIER_GENRE, hParent, pszTitre, nNbEtapes, pszImage);
}

CJaugeProgression::CJaugeProgression(eGENRE eGenre, HWND hParent, UINT nIdTitre, int nNbEtapes)
{
    Ouvre(eGenre, hParent, MAKEINTRESOURCEW(nIdTitre), nNbEtapes, nullptr);
}

void CJaugeProgression::Reinitialise(HWND hParent, UINT nIdTitre, int nNbEtapes, const char16_t* pszImage)
{
    Ouvre(PREMIER_GENRE, hParent, MAKEINTRESOURCEW(nIdTitre), nNbEtapes, pszImage);
}

void CJaugeProgression::Ouvre(eGENRE eGenre, HWND hParent, const char16_t* pszTitre, int nNbEtapes,
                              const char16_t* pszImage)
{
    constexpr int nDELAI_IMAGE = 30;
    if (!hParent) hParent = hGetDernierePopupActive();
    m_nEtape = 0;
    m_nNbEtapes = nNbEtapes;
    m_pJauge = (eGenre == PREMIER_GENRE ? pCreeJaugeHote : pCreeJaugeHote2)(hParent, pszTitre, nNbEtapes);
    if (m_pJauge && pszImage) m_pJauge->FixeImage(pszImage, nDELAI_IMAGE);
}

void CJaugeProgression::FixeEtape(const char16_t* pszEtape)
{
    if (m_pJauge) m_pJauge->FixeEtape(pszEtape);
}

void CJaugeProgression::Avance()
{
    ++m_nEtape;
    if (m_pJauge) m_pJauge->Avance(1);
}

void CJaugeProgression::Termine()
{
    if (!m_pJauge) return;
    if (m_nEtape < m_nNbEtapes) m_pJauge->Complete();
    m_pJauge.reset();
}

CJaugeTardive::CJaugeTardive(const char16_t* pszTitre, std::size_t nNbEtapes)
    : m_sTitre(pszTitre), m_nNbEtapes(static_cast<int>(nNbEtapes)), m_dwDebut(::GetTickCount())
{
}

void CJaugeTardive::Avance(const char16_t* pszEtape)
{
    constexpr DWORD DELAI = 700;
    ++m_nEtape;
    if (!m_pJauge && ::GetTickCount() - m_dwDebut < DELAI) return;
    const bool bNouvelle = !m_pJauge;
    if (bNouvelle) m_pJauge = pCreeJaugeHote(hGetDernierePopupActive(), m_sTitre.c_str(), m_nNbEtapes);
    if (!m_pJauge) return;
    m_pJauge->FixeEtape(pszEtape);
    m_pJauge->Avance(bNouvelle ? m_nEtape : 1);
}
