#include "base/text/text_splitter.h"

#include "platform/windows/text.h"

void CDecoupeChaine::Initialise(const char16_t* pszTexte, const char16_t* pszSeparateur)
{
    if (pszTexte) m_pszTexte = pszTexte;
    m_pszDebut = m_pszSeparateurApres = nullptr;
    m_nIndice = -1;
    if (!pszSeparateur || pszSeparateur == m_pszSeparateur) return;
    m_pszSeparateur = pszSeparateur;
    m_nSeparateur = static_cast<int>(wcslen(pszSeparateur));
}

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
