/*
 * Turns what is done in the program into lines of a script. Between Commence and Termine,
 * AjoutePas formats each step as a command with its arguments, while bSuitCommande runs a menu
 * command and decides whether it needs a line of its own. Termine keeps the lines, so they can
 * still be read or written until the next Commence clears them.
 */
#include "platform/host/automation/macro_recorder.h"

#include "platform/host/application/application.h"
#include "platform/host/application/tab_separated_file.h"
#include "platform/host/automation/macro_notices.h"
#include "platform/host/automation/recorded_line_break.h"
#include "platform/host/automation/script.h"
#include "platform/host/interface/application/editor_module.h"

#include <algorithm>
#include <utility>

void AnnonceMacro(eMACRO eEtape)
{
    constexpr int NOTICE_MACRO = 12;
    auto* pclHote = dynamic_cast<CApplicationHote*>(AfxGetApp());
    if (!pclHote) return;
    for (const auto& pcl : pclHote->clGetModules().tabGetModules())
        if (pcl->pGetModule()) pcl->pGetModule()->NotifieModule(NOTICE_MACRO, static_cast<int>(eEtape), nullptr);
}

void CEnregistreurHote::Commence()
{
    m_tabLignes.clear();
    m_tabPilotes.clear();
    m_bEnregistre = true;
    AnnonceMacro(eMACRO::ENREGISTREE);
}

void CEnregistreurHote::Termine()
{
    m_bEnregistre = false;
    m_tabPilotes.clear();
}

void CEnregistreurHote::AjoutePas(LPCWSTR, LPCWSTR pszCommande, LPCWSTR pszFormat, CListeArguments clArguments)
{
    if (!m_bEnregistre) return;
    const std::u16string sArguments = sFormateListe(pszFormat, clArguments);
    std::u16string sLigne = pszCommande + (u"(" + sArguments) + u")";
    if (stLIGNESCRIPT stLue; nAnalyseLigne(sLigne, stLue) != 0) // the arguments are one text, such as a path
        sLigne = pszCommande + (u"(\"" + sArguments) + u"\")";
    std::ranges::replace(sLigne, u'\n', SAUT_DANS_TEXTE);
    m_tabLignes.push_back(std::move(sLigne));
}

BOOL CEnregistreurHote::bSuitCommande(UINT nCommande, const std::function<BOOL()>& pfnLance)
{
    const bool bRoutee =
        std::ranges::any_of(m_tabPilotes, [=](const auto& cl) { return cl->bEstCommandeRoutee(nCommande); });
    const std::size_t nLignes = m_tabLignes.size();
    // The former number is put back afterwards, so that a command run within another leaves the
    // outer one recognised by bEnregistreCommande.
    const UINT nAvant = std::exchange(m_nCommande, nCommande);
    const BOOL bFaite = pfnLance();
    m_nCommande = nAvant;
    // Fewer lines than before mean that the recording was restarted meanwhile, and the iterator
    // below would then lie past the end.
    if (!bFaite || bRoutee || !m_bEnregistre || m_tabLignes.size() < nLignes) return bFaite;
    // What the command leaves selected comes of it again.
    const auto itNouvelles = m_tabLignes.begin() + static_cast<std::ptrdiff_t>(nLignes);
    const auto bSelection = [](const std::u16string& s) { return s.starts_with(u"Selection("); };
    // Also true when no line was added. With 5 lines before and one Selection after, the sixth is
    // replaced by the Menu line.
    if (!std::all_of(itNouvelles, m_tabLignes.end(), bSelection)) return bFaite;
    m_tabLignes.erase(itNouvelles, m_tabLignes.end());
    m_tabLignes.push_back(sFormate(u"Menu(%u)", nCommande));
    return bFaite;
}

bool CEnregistreurHote::bEcrit(LPCWSTR pszChemin, CXError& clErreur) const
{
    std::string sContenu;
    for (const std::u16string& sLigne : m_tabLignes) sContenu += s8Bits(sLigne) + "\n";
    return bEcritFichierEntier(pszChemin, sContenu, &clErreur);
}
