/*
 * Turns each step into a call written as text, gathers these lines while recording is on, and
 * writes them all to a file on request.
 */
#include "platform/host/macro_recorder.h"

#include "platform/host/tab_separated_file.h"

void CEnregistreurHote::Commence()
{
    m_tabLignes.clear();
    m_bEnregistre = true;
}

void CEnregistreurHote::AjoutePas(LPCWSTR, LPCWSTR pszCommande, LPCWSTR pszFormat, CListeArguments clArguments)
{
    if (m_bEnregistre) m_tabLignes.push_back(pszCommande + (u"(" + sFormateListe(pszFormat, clArguments)) + u")");
}

bool CEnregistreurHote::bEcrit(LPCWSTR pszChemin, CXError& clErreur) const
{
    // Every line ends with a line feed, the last included.
    std::string sContenu;
    for (const std::u16string& sLigne : m_tabLignes) sContenu += s8Bits(sLigne) + "\n";
    return bEcritFichierEntier(pszChemin, sContenu, &clErreur);
}
