/*
 * Gathers the checks that the editor modules supply, has them bring their results up to date, and
 * shows these as a list or saves them as a report. The two entry points set scope and title, then
 * share one run that clears what the last one left, refreshes the checks and builds the list. The
 * checks talk back through the collector interface, asking for element names and telling levels
 * and changes, so the scope must stand before they are refreshed. The title also marks that an
 * audit was done: the report needs it, and emptying the state clears it.
 */
#include "platform/host/tools/audit.h"

#include "base/errors/error_records.h"
#include "base/text/language_catalogue_numbers.h"
#include "module/services/ed_module_target.h"
#include "objects/project/editor_object.h"
#include "platform/host/application/application.h"
#include "platform/host/application/tab_separated_file.h"
#include "platform/host/interface/application/editor_module.h"
#include "platform/host/shell/shell_texts.h"
#include "platform/host/tools/spelling_engine.h"
#include "platform/mfc/wnd.h"

#include <algorithm>

namespace {
constexpr int VERSION_INTERFACE = 7;

// Unused styles, and fonts that differ from most: the answer lies in all windows, so one alone isn't asked.
constexpr int s_tabProjetEntier[] = {7, 72};

// The list and the report both ask this, so they leave out the same checks. For the whole project
// it is true whatever the identifier.
bool bRepond(const IInfoAuditStatique& clControle, bool bElementsChoisis)
{
    return !bElementsChoisis ||
           std::ranges::find(s_tabProjetEntier, clControle.nGetIdentifiant()) == std::end(s_tabProjetEntier);
}

// Without what dialogs take for bold and italics.
std::u16string sSansMise(const CXYString& sTexte)
{
    std::u16string s = sTexte.sGetChaine();
    // Each escape character goes with the three characters behind it. The position isn't moved on
    // after the erase, so a sequence that directly follows is found too.
    for (std::size_t n = 0; (n = s.find(u'\x1B', n)) != s.npos;) s.erase(n, 4);
    while (!s.empty() && s.back() == u' ') s.pop_back();
    std::ranges::replace(s, u'\n', u' ');
    return s;
}
} // namespace

std::u16string CAuditHote::sGetTexte(UINT nId) const { return m_clApplication.sGetTexteModules(nId); }

// ---- Running -------------------------------------------------------------------------------------------------------

void CAuditHote::AuditeProjet()
{
    IProjetHote* pclProjet = m_clApplication.clGetEnvironnement().pGetProjetCourant();
    if (!pclProjet) return;
    // An empty name is what stands for the whole project; left over from an audit of one window,
    // it would keep the scope narrow.
    m_sFenetre.clear();
    m_sTitre = sTexteHote(TEXTESHELL_AUDITPROJET, pclProjet->sGetNom().sGetChaine());
    Audite();
}

// Type and name are copied, so the checks can ask for them later without the window being in
// front. Without a current object the last audit stays as it was.
void CAuditHote::AuditeFenetre()
{
    const CPtrEdObjet clObjet(m_clApplication.clGetCompilation().clGetObjets().pGetObjetCourant());
    if (!clObjet) return;
    m_nTypeFenetre = clObjet->nGetType();
    m_sFenetre = clObjet->sGetNom().sGetChaine();
    m_sTitre = sTexteHote(TEXTESHELL_AUDITFENETRE, m_sFenetre.c_str());
    Audite();
}

void CAuditHote::Audite()
{
    // The checks are asked for once and kept from audit to audit; after Vide the list is empty and
    // the modules are asked again. A module without an editor or without this interface adds
    // nothing.
    if (m_tabControles.empty())
        for (const auto& pclModule : m_clApplication.clGetModules().tabGetModules())
            if (IModuleEditeur* pclEditeur = pclModule->pGetModule())
                if (IEdModuleTarget* pclCible = pclEditeur->pGetInterfaceModule(VERSION_INTERFACE))
                    pclCible->AjouteElementsAuditStatique(*this);
    // Levels and unreadable elements belong to one run. They go before the refresh, since clearing
    // afterwards would lose what the checks report during it.
    m_tabNiveaux.clear();
    m_tabManquent.clear();
    ++m_nTampon;
    for (const auto& cl : m_tabControles) cl->Actualise(m_nTampon);

    m_tabSansDictionnaire.clear();
    for (std::string sCulture : CFabriqueOrtho::clGet().tabPrendManquants()) {
        // The culture comes with an underscore and is looked up with a hyphen: fr_CA becomes
        // fr-CA. If the lookup fails, that code itself serves as the name in the message.
        std::ranges::replace(sCulture, '_', '-');
        const std::u16string s(sCulture.begin(), sCulture.end());
        int nLangue = 0;
        CTString sNom(s.c_str());
        if (bLangueDepuisCulture(s.c_str(), &nLangue))
            ConstruitLibelleParentheses(sNom, nLangue, nullptr, NOMLANGUE_CATALOGUE);
        m_tabSansDictionnaire.push_back(sTexteHote(TEXTESHELL_SANSDICTIONNAIRE, sNom.pszGetChaine()));
    }
    Montre();
}

void CAuditHote::Vide()
{
    // The dialogs are closed while the references still hold the checks. The levels must go along
    // with the checks, as their keys are bare addresses that a later check could have again.
    for (const auto& cl : m_tabControles) cl->FermeDialogueResultats();
    m_tabControles.clear();
    m_tabNiveaux.clear();
    m_tabSansDictionnaire.clear();
    m_sTitre.clear();
}

// ---- What the checks ask and tell ----------------------------------------------------------------------------------

void CAuditHote::AjouteElements(std::vector<CXYString>& tabNoms, int nType)
{
    IProjetHote* pclProjet = m_clApplication.clGetEnvironnement().pGetProjetCourant();
    if (!m_sFenetre.empty()) {
        // A check that asks for another type gets no names, and so has nothing of that type to
        // look at outside the chosen window.
        if (nType == m_nTypeFenetre) tabNoms.push_back(m_sFenetre.c_str());
    } else if (pclProjet)
        std::ranges::copy(pclProjet->tabGetElements(nType), std::back_inserter(tabNoms));
}

void CAuditHote::SignaleNiveau(IInfoAuditStatique& clControle, eNIVEAU eNiveau) { m_tabNiveaux[&clControle] = eNiveau; }

void CAuditHote::ResultatsChanges(IInfoAuditStatique& clControle)
{
    // Dropping the level keeps an old one from deciding how the row looks when the check finds
    // something again.
    if (clControle.bGetAucunResultat()) m_tabNiveaux.erase(&clControle);
    Montre();
}

// ---- The list ------------------------------------------------------------------------------------------------------

void CAuditHote::Montre()
{
    std::vector<stRESULTAT> tab;
    for (const auto& clControle : m_tabControles) {
        if (!bRepond(*clControle, bElementsChoisis())) continue;
        // This reference holds only until the vector grows, so the row of advice is added after
        // the last use of st.
        stRESULTAT& st = tab.emplace_back();
        const std::u16string sResume = sSansMise(clControle->GetResume()),
                             sTitre = sGetTexte(clControle->nGetIdTitre());
        st.sTexte = sTitre + u" : " + (sResume.empty() ? sTexteHote(TEXTESHELL_SANSRESULTAT) : sResume);
        if (clControle->bGetAucunResultat()) continue;
        const auto itNiveau = m_tabNiveaux.find(clControle.pclGet());
        // A check that told no level counts as a warning as soon as it has a summary; a level
        // other than NIVEAU_RESULTATS leaves the row in its default kind.
        if (!sResume.empty() && (itNiveau == m_tabNiveaux.end() || itNiveau->second == NIVEAU_RESULTATS))
            st.eGenre = enRESULTAT::Avertissement;
        const HWND hParent = m_clApplication.m_pMainWnd ? m_clApplication.m_pMainWnd->m_hWnd : nullptr;
        // The row takes its own copy of the reference to the check, so it doesn't depend on
        // m_tabControles, which Vide empties.
        st.pfnOuvre = [clControle, hParent] { clControle->AfficheResultats(hParent); };
        if (clControle->bDesactivable() && st.eGenre == enRESULTAT::Avertissement)
            st.tabActions.push_back(
                {sTexteHote(TEXTESHELL_IGNORERTOUT), [clControle] { clControle->DesactiveTout(); }});
        if (clControle->nGetIdConseil() != 0 && st.eGenre == enRESULTAT::Avertissement)
            tab.push_back({.sTexte = sSansMise(sGetTexte(clControle->nGetIdConseil()).c_str()), .nProfondeur = 1});
    }
    for (const std::u16string& s : m_tabSansDictionnaire)
        tab.push_back({.eGenre = enRESULTAT::Avertissement, .sTexte = s});
    // Copied, not moved: the report reads these rows later, and ResultatsChanges can build the
    // list again.
    std::ranges::copy(m_tabManquent, std::back_inserter(tab));
    m_clApplication.MontreResultats(m_sTitre, std::move(tab));
}

// ---- The report ----------------------------------------------------------------------------------------------------

void CAuditHote::EnregistreRapport()
{
    if (!bFait()) return;
    CFileDialog clDialogue(FALSE, u"html", u"audit", OFN_HIDEREADONLY | OFN_OVERWRITEPROMPT,
                           sTexteHote(TEXTESHELL_FILTRERAPPORT).c_str(), m_clApplication.m_pMainWnd);
    if (clDialogue.DoModal() != IDOK) return;
    m_clRapport.Commence(m_sTitre);
    for (const stRESULTAT& st : m_tabManquent) m_clRapport.Paragraphe((st.sElement + u" : " + st.sTexte).c_str());
    for (const auto& cl : m_tabControles) {
        // Unlike the list, which keeps a row for a check without results, the report drops it
        // entirely.
        if (cl->bGetAucunResultat() || !bRepond(*cl, bElementsChoisis())) continue;
        m_clRapport.Titre(2, sGetTexte(cl->nGetIdTitre()).c_str());
        m_clRapport.Paragraphe(sSansMise(cl->GetResume()).c_str());
        if (cl->nGetIdConseil() != 0) m_clRapport.Paragraphe(sGetTexte(cl->nGetIdConseil()).c_str());
        if (cl->bARapport()) cl->EcritRapport();
    }
    _CXErrorModule355 clErreur;
    if (!bEcritFichierEntier(clDialogue.GetPathName(), m_clRapport.sTermine(), &clErreur))
        m_clApplication.AfficheErreur(clErreur);
}
