// Controls that a command makes: at once from a menu, or held by the mouse from a bar.
#include "view/window_document.h"

#include "base/ui/host_services.h"
#include "editing/data_sources.h"
#include "elements/base/window_element.h"
#include "modifications/adding_control.h"
#include "module/editor_options.h"
#include "module/resource_strings.h"
#include "objects/element_factory.h"
#include "platform/host/interface/statistiques_hote.h"
#include "view/editview/window_view.h"
#include "view/panes/control_creation_table.h"
#include "wizards/platform/platform_rules.h"

// A null handler info means that the command is to be done. With one, MFC only asks who would take
// it, so it gets this document as the target and nothing is made. Other codes, commands unknown to
// the creation table and documents without a root element go to the base class, so
// CreeChampCommande can use the root element without a test.
BOOL CDocFenetre::OnCmdMsg(UINT nID, int nCode, void* pExtra, AFX_CMDHANDLERINFO* pHandlerInfo)
{
    const bool bCommande = nCode == CN_COMMAND || nCode == CN_UPDATE_COMMAND_UI;
    if (!bCommande || nChercheCommandeCreation(nID) < 0 || !pGetElementRacine())
        return CDocumentObjetKX::OnCmdMsg(nID, nCode, pExtra, pHandlerInfo);
    if (pHandlerInfo)
        *pHandlerInfo = {this, nullptr};
    else if (nCode == CN_COMMAND)
        CreeChampCommande(nID);
    else if (pExtra)
        OnUpdateCreeChampCommande(static_cast<CCmdUI*>(pExtra));
    return TRUE;
}

// Where the user is about to make it must take such a control.
void CDocFenetre::OnUpdateCreeChampCommande(CCmdUI* pCmdUI)
{
    // The row number needs no test after OnCmdMsg, which has already sent away the commands for
    // which nChercheCommandeCreation gives a negative number.
    const int nType = pGetLigneCreation(nChercheCommandeCreation(pCmdUI->m_nID))->nType;
    const CMDIFrameWnd* pclCadre = DYNAMIC_DOWNCAST(CMDIFrameWnd, AfxGetMainWnd());
    CMDIChildWnd* pclActif = pclCadre ? pclCadre->MDIGetActive() : nullptr;
    auto* pclVue = DYNAMIC_DOWNCAST(CVueFenetre, pclActif ? pclActif->GetActiveView() : nullptr);
    // The current element of a view on another document says nothing about this one. It counts as
    // none, and then the type and the modifiable state decide alone.
    const CEBase* pclCourant = pclVue && pclVue->GetDocument() == this ? pclVue->pGetElementCourant() : nullptr;
    pCmdUI->Enable(bTypeCreable(nType) && bEstModifiable() &&
                   (!pclCourant || (pclCourant->bEstConteneur() && pclCourant->bAccepteEnfantType(nType))));
}

void CDocFenetre::CreeChampCommande(UINT nCommande)
{
    constexpr UINT TEXTE_INDISPONIBLE = 11034;
    constexpr int TYPE_RUBAN = 87;
    int nChoix;
    const bool bChoix = bPrendChoixCreation(nCommande, nChoix);
    bool bMenu;
    stLIGNECREATION stLigne;
    const CFenPlateformeBase* pclPlateforme = pGetElementRacine()->pGetPlateforme();
    bCopieLigneCreation(nChercheCommandeCreation(nCommande, &bMenu), stLigne, pclPlateforme);
    if (!bTypeCreable(stLigne.nType)) {
        nMessageHote(AfxGetMainWnd()->GetSafeHwnd(), TEXTE_INDISPONIBLE, MB_OK | MB_ICONINFORMATION);
        return;
    }
    if (clGetContremaitre().eVerifieModifiable() != eEXECUTION::FAIT) return;
    // stLigne is a copy of the table row, so the adjusted size and subtype hold for this one
    // control.
    if (pclPlateforme) pclPlateforme->AjusteTailleNouveauChamp(stLigne.nType, stLigne.taille);
    // A row with its own subtype keeps it: with -1 in the row and a choice of 3 the control gets
    // 3, with 2 in the row it stays 2.
    if (bChoix && stLigne.nSousType == -1) stLigne.nSousType = nChoix;
    if (auto* pclStatistiques = nAppelleApplicationHote<IStatistiquesHote>(SERVICE_STATISTIQUES))
        pclStatistiques->Evenement(u"Fenêtres.Création_Champ", stGetTypeElement(stLigne.nType).sClasse.c_str());

    if (bMenu) {
        // Type 87 goes to the origin. Another type goes one grid step in from it, so a grid of 8
        // by 6 gives the point (8, 6).
        const POINT pt = stLigne.nType == TYPE_RUBAN ? POINT{} : POINT{nGetGrillePasX(), nGetGrillePasY()};
        const stCREATIONCHAMP st{.nType = stLigne.nType,
                                 .nSousType = stLigne.nSousType,
                                 .taille = stLigne.taille,
                                 .nGenre = stLigne.nVariante};
        bExecuteFoncUtil(std::make_unique<CAjouteChamp>(st, nullptr, pt), nullptr);
        return;
    }
    // This reference can still be asked if a message closes the document during the drag. No
    // member may be used after the drag unless bVivant answers true.
    const CTReference<CCheckDeleteThis> clGarde = m_clCheckDeleteThis; // messages go on while the mouse holds it
    FixeEtatGlisser(true, nullptr, true);
    const CSourcePtr<COleCreationChampDataSource> pclSource(
        new COleCreationChampDataSource({.nType = stLigne.nType,
                                         .nSousType = stLigne.nSousType,
                                         .nLargeur = stLigne.taille.cx,
                                         .nHauteur = stLigne.taille.cy,
                                         .nGenre = stLigne.nVariante,
                                         .nVertical = stLigne.bSeparateurVertical},
                                        false));
    pclSource->nGlisseCreationChamp(bChoix);
    if (clGarde->bVivant()) FixeEtatGlisser(false, nullptr, true);
}
