/*
 * Walks a text piece by piece without copying it, and passes the steps of a long operation on to a
 * gauge that the host makes. A splitter starts at index -1, and bAvance must run before
 * bGetMorceau or bCopieMorceau has a piece to give. A gauge is opened by a constructor or
 * Reinitialise, counts its own steps beside the host's object, and is closed by Termine.
 */
#include "base/ui/text_splitter.h"

#include "base/host/host_services.h"
#include "platform/windows/text.h"

// ---- CDecoupeChaine ------------------------------------------------------------------------------------------

void CDecoupeChaine::Initialise(const char16_t* pszTexte, const char16_t* pszSeparateur)
{
    if (pszTexte) m_pszTexte = pszTexte;
    m_pszDebut = m_pszSeparateurApres = nullptr;
    m_nIndice = -1;
    // Pointers are compared, not texts: the length is measured only when a new pointer comes.
    if (!pszSeparateur || pszSeparateur == m_pszSeparateur) return;
    m_pszSeparateur = pszSeparateur;
    m_nSeparateur = static_cast<int>(wcslen(pszSeparateur));
}

// "a;b;" cut at ";" gives "a", "b" and an empty last piece; the call after that returns false and
// leaves the index at 2.
bool CDecoupeChaine::bAvance()
{
    if (m_nIndice < 0)
        m_pszDebut = m_pszTexte;
    else
        m_pszDebut = m_pszSeparateurApres ? m_pszSeparateurApres + m_nSeparateur : nullptr;
    if (!m_pszDebut) return false;
    ++m_nIndice;
    // An empty separator would be found for ever.
    m_pszSeparateurApres = m_nSeparateur > 0 ? wcsstr(m_pszDebut, m_pszSeparateur) : nullptr;
    return true;
}

bool CDecoupeChaine::bGetMorceau(const char16_t** ppszDebut, int* pnLongueur) const
{
    if (!m_pszDebut) return false;
    *ppszDebut = m_pszDebut;
    *pnLongueur = static_cast<int>(m_pszSeparateurApres ? m_pszSeparateurApres - m_pszDebut : wcslen(m_pszDebut));
    return true;
}

bool CDecoupeChaine::bEncoreMorceau(const char16_t** ppszDebut) const
{
    if (m_nIndice < 0)
        *ppszDebut = m_pszTexte;
    else
        *ppszDebut = m_pszSeparateurApres ? m_pszSeparateurApres + m_nSeparateur : nullptr;
    // After "a" in "a;" this is false, though bAvance would still give an empty piece.
    return *ppszDebut && **ppszDebut;
}

bool CDecoupeChaine::bCopieMorceau(CUseString& clReceveur) const
{
    const char16_t* pszDebut;
    int nLongueur;
    if (!bGetMorceau(&pszDebut, &nLongueur)) return false;
    clReceveur.AffecteTexteLongueur(pszDebut, nLongueur);
    return true;
}

// ---- CJaugeProgression ---------------------------------------------------------------------------------------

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
    // The new gauge is made before the assignment releases the one of before, which gets no
    // Complete.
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
    // Complete is called only when steps are missing, as after 3 of 5. The reset then makes a
    // second call, such as the destructor's, return at once.
    if (m_nEtape < m_nNbEtapes) m_pJauge->Complete();
    m_pJauge.reset();
}
