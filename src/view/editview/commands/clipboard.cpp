// Cut, copy, paste and duplicate; controls made of what is pasted or dropped.
#include "view/editview/window_view.h"

#include "autres/commun_editeur/undo/macro_group.h"
#include "autres/commun_editeur/undo/macro_pause.h"
#include "base/host/host_services.h"
#include "dialogs/tools/paste_special_dialog.h"
#include "editing/alignment/alignment_engine.h"
#include "editing/alignment/automatic_anchoring.h"
#include "editing/layers/window_handle_layer.h"
#include "editing/transfer/clipboard_copy.h"
#include "editing/transfer/view_drop_target.h"
#include "elements/base/element_factory.h"
#include "elements/base/hit_test.h"
#include "elements/containers/panels/toolbar_element.h"
#include "elements/window/window_element.h"
#include "features/arrange/alignment_feature.h"
#include "features/arrange/anchoring_feature.h"
#include "features/arrange/tab_order_commands.h"
#include "modifications/clipboard/copy.h"
#include "modifications/clipboard/paste_creation.h"
#include "modifications/controls/adding_control.h"
#include "modifications/controls/control_creation_table.h"
#include "modifications/controls/deleting_controls.h"
#include "module/services/editor_options.h"
#include "module/services/static_registrations.h"
#include "objects/layouts/layout_manager.h"
#include "platform/host/interface/automation/macro_recorder.h"
#include "platform/host/interface/project/element_group.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"
#include "styles/refresh/look_refresher.h"
#include "view/document/window_document.h"
#include "view/editview/commands/window_view_commands.h"
#include "view/menus/menu_bar.h"

#include <algorithm>

namespace {
constexpr POINT SANS_POINT{-1, -1};

int nEspacementStandard(const CDocFenetre& clDoc) { return clDoc.bPlateformeMobileDocument() ? 8 : 6; }
} // namespace

// ---- Copy and cut ---------------------------------------------------------------------------------------------------

bool CVueFenetre::bCopieSelection()
{
    if (nGetNbSelection()) return CopieSelectionDansPressePapier(*pGetDocFenetre(), tabGetSelection(this));
    return CopieElementDansPressePapier(*pGetDocFenetre(), pGetElementUnique());
}

void CVueFenetre::OnUpdateCopier(CCmdUI* pCmdUI)
{
    pCmdUI->Enable(pGetElementFenetre() && !bModeGabarit() && !bSelectionInterne() &&
                   pGetObjetFenetre()->nEtatStockage() != ETAT_JAMAIS_ECRIT);
}

void CVueFenetre::OnCmdCouper()
{
    if (!bSelectionChangeable() || !bCopieSelection()) return;
    if (nGetNbSelection()) EnregistreCopie(); // the deletion is another step
    DeselectionneIssusDeModele();
    if (nGetNbSelection()) eExecute(std::make_unique<CSuppChamp>(tabGetSelection(this), SUPPRESSION_COUPE));
}

// ---- Duplicate ------------------------------------------------------------------------------------------------------

// A step of the grid to the right and down.
void CVueFenetre::OnCmdDupliquer()
{
    const CEBase* pclPremier = pGetPremier();
    if (!pclPremier || bSelectionInterne()) return;
    const int nEspace = nEspacementStandard(*pGetDocFenetre());
    POINT pt = pclPremier->GetPosition();
    pt.x += std::max(pGetElementFenetre()->nGetPasGrilleX(), nEspace);
    pt.y += std::max(pGetElementFenetre()->nGetPasGrilleY(), nEspace);
    CElementSelectionArrayEx tabElements = m_pclCalquePoignee->GetSelection();
    CEBase* pclParent = pclPremier->pGetParentBase();
    if (std::ranges::any_of(tabElements, [&](const auto* pcl) { return pcl->pGetParent() != pclParent; }))
        pclParent = nullptr;
    if (const auto* pclBarre = dynamic_cast<const CEBarreOutil*>(pclParent)) { // a bar lines up: behind the first
        pt = pclPremier->GetPosition();
        const SIZE taille = pclPremier->GetTaille();
        (pclBarre->bEstHorizontale() ? pt.x : pt.y) += pclBarre->bEstHorizontale() ? taille.cx : taille.cy;
    }
    tabElements.AjouteElementsLies();

    CListeElementsBase tabCopies = tabGetElements(tabElements);
    AjouteLiensGraphiques(tabCopies);
    const auto pclSource = pCreeSourceDonneesSelection(*pGetDocFenetre(), tabCopies);
    COleDataObject clDonnees;
    clDonnees.Attach(pclSource.get());
    m_ptDernierClic = SANS_POINT;
    EnregistreCopie();
    CreeChampsDepuisDonnees(pclParent, clDonnees, pt);
}

void CVueFenetre::OnUpdateDupliquer(CCmdUI* pCmdUI)
{
    pCmdUI->Enable(nGetNbSelection() > 0 && bModifiable() && !bSelectionInterne());
}

// Right below, under the same name with the next index.
void CVueFenetre::OnCmdDupliquerIndice()
{
    CEBase* pclElement = pGetPremier();
    if (!pclElement || pclElement->nGetTypeElement() != TYPE_SAISIE) return;
    const stCREATIONCHAMP st{
        .nType = TYPE_SAISIE, .taille = pclElement->GetTaille(), .nGenre = GENRE_COPIEINDICEE, .clDonnee = pclElement};
    POINT pt = pclElement->GetPosition();
    pt.y += st.taille.cy + nEspacementStandard(*pGetDocFenetre());
    eExecute(std::make_unique<CAjouteChamp>(st, pclElement->pGetParentBase(), pt));
}

void CVueFenetre::OnUpdateDupliquerIndice(CCmdUI* pCmdUI)
{
    if (nGetNbSelection() == 1 && pGetPremier()->nGetTypeElement() == TYPE_SAISIE)
        OnUpdateDupliquer(pCmdUI);
    else
        pCmdUI->Enable(FALSE);
}

// ---- Paste ----------------------------------------------------------------------------------------------------------

// Commands of the context menu paste where it was opened, once.
POINT CVueFenetre::ptPrendCollage(UINT nId)
{
    const bool bIci = nId == ID_COLLER_ICI || nId == ID_COLLAGE_SPECIAL_ICI;
    return bIci && m_ptDernierClic != SANS_POINT ? std::exchange(m_ptDernierClic, SANS_POINT) : POINT{};
}

// Into the innermost container there that takes them all.
static void ColleAuPoint(CVueFenetre& clVue, COleDataObject& clDonnees, POINT pt, UINT nFormat)
{
    const CEBase& clRacine = *clVue.pGetElementCourant();
    CElementSelection* pcl = nullptr;
    if (pt != POINT{})
        CRechercheSousPoint(clRacine).pElementSousPoint(pt, TOUCHE_SIGNALES | TOUCHE_DANSOPAQUES | TOUCHE_INTOUCHABLES,
                                                        nullptr, &pcl);
    const auto pclGroupe = pcl && clDonnees.IsDataAvailable(g_cfKXGroup) ? pLitGroupe(clDonnees) : nullptr;
    const std::vector<int> tabTypes = pclGroupe ? CInfoRapide(*pclGroupe).tabGetTypes() : std::vector<int>();
    while (pcl && pcl != &clRacine && !CFenetreDropTarget::bConteneurOuvert(*pcl, tabTypes)) pcl = pcl->pGetParent();
    clVue.CreeChampsDepuisDonnees(pcl == &clRacine ? nullptr : dynamic_cast<CEBase*>(pcl), clDonnees,
                                  CFenetreDropTarget::ptPremiereLigne(pcl, pt), nullptr, nFormat);
}

void CVueFenetre::OnCmdColler(UINT nId)
{
    COleDataObject clDonnees;
    if (!bCollagePossible() || !clDonnees.AttachClipboard()) return;
    if (clDonnees.IsDataAvailable(g_cfFenetreInfoRapide) && nId != ID_COLLER_ICI && nId != ID_COLLAGE_SPECIAL_ICI)
        GlisseDonnees(clDonnees, DROPEFFECT_COPY | DROPEFFECT_LINK);
    else
        ColleAuPoint(*this, clDonnees, ptPrendCollage(nId), 0);
}

void CVueFenetre::OnCmdCollageSpecial(UINT nId)
{
    COleDataObject clDonnees;
    if (!bCollagePossible()) return;
    clDonnees.AttachClipboard(); // an empty one offers nothing
    CFCollageSpecial clDialogue(clDonnees, hGetFenetrePrincipale());
    if (clDialogue.nOuvreModal() != DIALOGUE_VALIDE) return;
    const UINT nFormat = clDialogue.nGetFormat();
    if (nFormat == g_cfKXGroup || nFormat == g_cfFenetreInfoRapide)
        OnCmdColler(nId);
    else
        ColleAuPoint(*this, clDonnees, ptPrendCollage(nId), nFormat);
}

bool CVueFenetre::bCollagePossible()
{
    return pGetElementCourant() && bModifiable() && pGetElementCourant()->bEstConteneur();
}

void CVueFenetre::OnUpdateColler(CCmdUI* pCmdUI)
{
    COleDataObject clDonnees;
    pCmdUI->Enable(bCollagePossible() && clDonnees.AttachClipboard() && CFenetreDropTarget::bFormatConnu(clDonnees) &&
                   !clDonnees.IsDataAvailable(g_cfFenetreMenuRapide));
}

void CVueFenetre::OnUpdateCollageSpecial(CCmdUI* pCmdUI)
{
    COleDataObject clDonnees;
    pCmdUI->Enable(bCollagePossible() && clDonnees.AttachClipboard());
}

// ---- Drops ----------------------------------------------------------------------------------------------------------

void CVueFenetre::OnCmdDepot(UINT nId) { m_pclCibleDepot->Choisit(nId); }

void CVueFenetre::OnUpdateDepot(CCmdUI* pCmdUI)
{
    pCmdUI->Enable(pCmdUI->m_nID == ID_DEPOT_ANNULE || (!bModeGabarit() && m_pclCibleDepot->bOffre(pCmdUI->m_nID)));
}

namespace {
// Ready-made controls come with styles of a template that the project may not have yet, or have in another version. Its
// files can't be taken back, and so there is no way back behind them.
void PrendStylesNouveaux(CDocFenetre& clDoc, int nPremier)
{
    bool bStyle = false;
    for (int i = nPremier; const CEBase* pcl = clDoc.pGetObjetFenetre()->pGetElement(i); ++i)
        bStyle |= pcl->clGetSurchargesStyle().GetGabarit().dwA != 0;
    if (bStyle && CReacAspect::nReactualiseFenetre(clDoc, true, true) == eEXECUTION::FAIT)
        clDoc.clGetContremaitre().VideHistorique();
}

// Controls that came behind that many elements, without their parts and the cell that they got.
CListeElementsBase tabGetNouveaux(const CObjetFenetre& clObjet, int nAvant)
{
    CListeElementsBase tab;
    for (int i = nAvant; CEBase* pcl = clObjet.pGetElement(i); ++i)
        if (!pcl->bTesteEtat(ETAT_SOUSELEMENT)) tab.push_back(pcl);
    return tab;
}

// A step of the macro that is recorded, also where several make one change.
eEXECUTION eExecuteEnMacro(CVueFenetre& clVue, std::unique_ptr<CFoncUtil> pclFonc)
{
    const CMembreMacro clMembre;
    return clVue.pGetDocFenetre()->bExecuteFoncUtil(std::move(pclFonc), &clVue);
}
} // namespace

bool CVueFenetre::CreeChampsDepuisDonnees(CEBase* pclParent, COleDataObject& clDonnees, POINT pt, const SIZE* ptaille,
                                          UINT nFormat, bool bMagnetise)
{
    if (m_pclBarreMenu) { // keys are for what comes now
        m_pclBarreMenu->ExecuteAction(CBarreMenu::ACTION_FERME);
        m_pclBarreMenu->nFixeActif(false);
    }
    // Controls of the picker get names of their own.
    if ((!nFormat || nFormat == g_cfKXGroup) && clDonnees.IsDataAvailable(g_cfSelecteurChamp))
        nFormat = g_cfSelecteurChamp;
    const int nAvant = pGetObjetFenetre()->nGetNbElements();
    std::unique_ptr<CFoncUtil> pclFonc;
    int nType = -1; // of what may take the room that there is
    stENREGISTREMENTCREATION st;
    if (bLitCreation(clDonnees, pGetElementFenetre()->pGetPlateforme(), st)) {
        if (st.nGenre == GENRE_SELONPARENT && (m_pclCibleDepot->dwGetTouches() & MK_CONTROL)) st.nGenre = GENRE_SIMPLE;
        const stCREATIONCHAMP stCreation{.nType = st.nType,
                                         .nSousType = st.nSousType,
                                         .taille = ptaille ? *ptaille : SIZE{st.nLargeur, st.nHauteur},
                                         .nGenre = st.nGenre,
                                         .clDonnee = st.nDonnee};
        pclFonc = std::make_unique<CAjouteChamp>(stCreation, pclParent, pt, bMagnetise);
        nType = st.nType;
    } else {
        if (const auto pclGroupe = nFormat == g_cfSelecteurChamp ? pLitGroupe(clDonnees) : nullptr)
            if (const std::vector<int> tabTypes = CInfoRapide(*pclGroupe).tabGetTypes(); tabTypes.size() == 1)
                nType = tabTypes.front();
        pclFonc = std::make_unique<CFoncColleDataObjetCreation>(pclParent, clDonnees, ptaille,
                                                                nFormat ? nFormat : g_cfKXGroup, pt);
    }

    const bool bAligne = bTypeAvecAlignementCreation(nType, *pGetObjetFenetre()); // in one step with its making
    CContremaitre& clContremaitre = pGetDocFenetre()->clGetContremaitre();
    if (bAligne && clContremaitre.DebutModification({}) != eEXECUTION::FAIT) return false;
    const eEXECUTION eFait = eExecuteEnMacro(*this, std::move(pclFonc));
    if (eFait == eEXECUTION::PERDU) return false;
    if (bAligne) {
        if (eFait == eEXECUTION::FAIT) AligneNouveauxChamps(nType, nAvant);
        const CListeElementsBase tabNouveaux = tabGetNouveaux(*pGetObjetFenetre(), nAvant);
        CEBase* const pclNouveau = tabNouveaux.empty() ? nullptr : tabNouveaux.front();
        if (pclNouveau && bOrdreNavAutomatique(*pGetDocFenetre())) // none of these steps renumbers
            pGetDocFenetre()->bExecuteFoncUtilSansContexte(
                std::make_unique<CModifTabOrderAuto>(*pGetElementFenetre(), nGetSensTabOrder()), this);
        clContremaitre.bFinModification();
        if (pclNouveau) ::SelectionneElement(this, *pclNouveau);
    }
    if (eFait != eEXECUTION::FAIT) return false;
    if (nFormat == g_cfWizDrag) PrendStylesNouveaux(*pGetDocFenetre(), nAvant);
    SetFocus(); // controls may come from a pane: keys are for them now
    return true;
}

// Large controls were anchored among those around the place where they were put down, before they took the room there.
static void AncreASaPlace(const CDocFenetre& clDoc, CEBase& clNouveau, const CListeElementsBase& tabVenus)
{
    const stANCRAGE stPose = stANCRAGE::stLit(clNouveau);
    const std::unique_ptr<CEBase> pclNeuf(
        CreeEChampSelonType(clNouveau.nGetTypeElement(), clNouveau.pGetParentBase(), nullptr, true));
    stANCRAGE::stLit(*pclNeuf).Ecrit(clNouveau);
    for (CEBase* pcl : tabVenus) AncreNouveau(*pcl, true);
    const stANCRAGE st = stANCRAGE::stLit(clNouveau);
    IEnregistreurMacro* pclMacro = pGetEnregistreurPour(clDoc);
    if (!pclMacro || st == stPose) return;
    CXYString sParametres;
    CFoncAncrage(clNouveau, st.nBits, {st.nTauxDroite, st.nTauxBas, st.nTauxLargeur, st.nTauxHauteur})
        .bGetParametres(sParametres);
    pclMacro->AjoutePas(u"KXFEN", u"AncrageSelection", u"%s", Arguments(sParametres.sGetChaine()));
}

// Large controls take the room where they were dropped, unless Alt was held.
void CVueFenetre::AligneNouveauxChamps(int nType, int nAvant)
{
    CObjetFenetre& clObjet = *pGetObjetFenetre();
    if ((m_pclCibleDepot->dwGetTouches() & MK_ALT) || !bTypeAvecAlignementCreation(nType, clObjet)) return;
    CElementSelectionArrayEx tabNouveaux;
    for (CEBase* pcl : tabGetNouveaux(clObjet, nAvant)) tabNouveaux.Add(pcl);
    const DWORD dwMode = nGetModeAlignementCreation(tabNouveaux, clObjet);
    if (!dwMode) return;
    eExecuteEnMacro(*this, std::make_unique<CFoncAlign>(dwMode, REFERENCE_PREMIER, tabGetElements(tabNouveaux), true));
    AncreASaPlace(*pGetDocFenetre(), static_cast<CEBase&>(*tabNouveaux.GetAt(0)), tabGetElements(tabNouveaux));
}
