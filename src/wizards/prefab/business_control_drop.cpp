/*
 * Turns a ready-made control into an action that can put it into a window, either by drag and drop
 * or straight into a view. The source loads its main file as a window object, keeps the controls
 * that are not decor, and wraps them in a data source that both ways of dropping share. Only after
 * a successful drop does the source import its accompanying files into the project, so an
 * abandoned one changes nothing there.
 */
#include "wizards/prefab/business_control_drop.h"

#include "base/host/host_services.h"
#include "base/text/text_helpers.h"
#include "editing/transfer/picker_drop_data.h"
#include "elements/window/window_element.h"
#include "module/services/static_registrations.h"
#include "objects/window/window_object.h"
#include "platform/host/interface/application/statistics.h"
#include "platform/host/interface/automation/macro_recorder.h"
#include "platform/windows/user.h"
#include "view/document/window_document.h"
#include "view/editview/window_view.h"

#include <algorithm>

// Walks the window's direct children until the first null. The pointers belong to the window of
// clObjet, so they may be used only as long as that object lives.
std::vector<CEBase*> tabGetChampsSansDecor(const CObjetFenetre& clObjet)
{
    std::vector<CEBase*> tab;
    for (int i = 0; CEBase* pcl = clObjet.pGetFenetre()->pGetEnfantBase(i); ++i)
        if (pcl->bEstChamp() && !pcl->sGetNom().bCommenceParSouple(u"DECORS_")) tab.push_back(pcl);
    return tab;
}

namespace {
// Macros place it again by its name, which they can only do in the window itself.
void EnregistreDepot(const CXYString& sIdentifiant, const CEBase& clPremier)
{
    IApplicationHote* pclHote = pGetApplicationHote();
    IEnregistreurMacro* pclEnregistreur = pclHote ? pclHote->pGetEnregistreurMacro() : nullptr;
    if (!pclEnregistreur || !pclEnregistreur->bEnregistre() || sIdentifiant.bEstVide()) return;
    // A control that landed inside another one is not recorded: its position would be relative to
    // that parent, while the macro step names none.
    if (clPremier.pGetParentBase() != clPremier.pGetFenetre()) return;
    const POINT pt = clPremier.GetPosition();
    pclEnregistreur->AjoutePas(u"KXFEN", u"ColleChampMetier", u"\"%s\",Point(%d,%d)",
                               Arguments(sIdentifiant.sGetChaine(), pt.x, pt.y));
}
} // namespace

// Gives null when there is no main file, when it can't be loaded, or when it holds nothing but
// decor. The action takes the object along because the control pointers lead into it.
CTReference<CChampPrefaAction> CChampPrefa_SourceRepMetierFEN::pCreeAction(CObjetFenetre& clFenetre)
{
    const CTReference<CObjetFenetre> clObjet =
        m_sPrincipal.bEstVide() ? nullptr : pChargeObjetElement({stUSAGEPREFA::INSERTION, &clFenetre}, m_sPrincipal);
    const std::vector<CEBase*> tab = clObjet ? tabGetChampsSansDecor(*clObjet) : std::vector<CEBase*>();
    if (tab.empty()) return nullptr;
    MarqueLienChampMetier(tab);
    return clCreeCompte<CChampPrefaActionOleDrop_RepMetierFEN>(*this, clObjet, tab);
}

// The parameter clObjet is empty once moved from, hence m_clObjet for the support window. That
// works because the header declares m_clObjet before m_clSupport; the same order makes the data
// source go first and the object last on destruction.
CChampPrefaActionOleDrop_RepMetierFEN::CChampPrefaActionOleDrop_RepMetierFEN(CChampPrefa_SourceRepMetierFEN& clSource,
                                                                             CTReference<CObjetFenetre> clObjet,
                                                                             const std::vector<CEBase*>& tabChamps)
    : m_clSource(&clSource), m_clObjet(std::move(clObjet)), m_clSupport(m_clObjet->pGetFenetre())
{
    m_clSupport.bCree();
    RECT rc{};
    for (const CEBase* pcl : tabChamps) {
        // UnionRect ignores an empty rectangle, so the zero rc doesn't pull the union towards the
        // origin. The centre of the result becomes the grip point: left 10 and right 110 give x =
        // 60.
        const RECT rcAvant = rc, rcChamp = pcl->GetRect();
        ::UnionRect(&rc, &rcAvant, &rcChamp);
    }
    m_pclDonnees.reset(new COleChampDataSource(m_clObjet.pclGet(), tabChamps,
                                               {(rc.left + rc.right) / 2, (rc.top + rc.bottom) / 2}, false));
    CSCInfoDropBase().bPlaceDansDataSource(*m_pclDonnees);
}

bool CChampPrefaActionOleDrop_RepMetierFEN::bGlisseDepose(CObjetFenetre& clFenetre)
{
    // New elements are expected at the end: with 5 before the drop, the first new one has index 5.
    // If the count hasn't grown, no macro step is recorded.
    const int nAvant = clFenetre.nGetNbElements();
    if (!bGlisseDepuisCurseur(*m_pclDonnees)) return false;
    auto* pclStatistiques = nAppelleApplicationHote<IStatistiquesHote>(SERVICE_STATISTIQUES);
    const CXYString sIdentifiant = m_clSource->sGetID();
    if (nAvant < clFenetre.nGetNbElements()) EnregistreDepot(sIdentifiant, *clFenetre.pGetElement(nAvant));
    if (pclStatistiques && !sIdentifiant.bEstVide())
        pclStatistiques->Evenement(u"Fenêtres.Création_Champ_Métier", sIdentifiant);
    m_clSource->ImporteDansProjet(clFenetre);
    return true;
}

// Unlike the drag, this way records neither a macro step nor a statistics event. When the view
// creates nothing, the import is skipped as well.
bool CChampPrefaActionOleDrop_RepMetierFEN::bDeposeDansVue(CVueFenetre& clVue, POINT pt)
{
    COleDataObject clDonnees;
    clDonnees.Attach(m_pclDonnees.get());
    if (!clVue.CreeChampsDepuisDonnees(nullptr, clDonnees, pt, nullptr, g_cfSelecteurChamp)) return false;
    m_clSource->ImporteDansProjet(*clVue.pGetDocFenetre()->pGetObjetFenetre());
    return true;
}
