#include "module/automation/window_remote_commands.h"

#include "base/buffers/growable_buffer.h"
#include "base/files/data_table.h"
#include "elements/looks/transparent_drawing.h"
#include "elements/selection/view_hints.h"
#include "elements/window/support_window.h"
#include "elements/window/window_element.h"
#include "features/templates/control_override_feature.h"
#include "modifications/controls/adding_control.h"
#include "modifications/controls/control_creation_table.h"
#include "modifications/controls/deleting_controls.h"
#include "modifications/geometry/control_move_resize.h"
#include "modifications/geometry/moving_selection.h"
#include "module/services/resource_strings.h"
#include "platform/live/interface/image_component.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"
#include "platform/mfc/gdi.h"
#include "view/document/window_document.h"

#include <deque>

// ---- What a target names --------------------------------------------------------------------------------------------

CEBase* CCloudEditeurGraphiqueFen::pChercheElement(const CDocFenetre& clDoc, const CXYString& sNomComplet)
{
    const CObjetFenetre* pclObjet = clDoc.pGetObjetFenetre();
    if (!pclObjet) return nullptr;
    if (sNomComplet.nCherche(u".") < 0) return pclObjet->pGetFenetre();
    const CXYString sElement = sElementDeCible(sNomComplet);
    if (sElement.bEstVide()) return nullptr;
    CEBase* pclElement = pclObjet->pChercheElementParNom(sElement, true);
    return pclElement ? pclElement : pclObjet->pChercheElementParNom(sElement);
}

// Finds the elements of all names, or answers false.
bool CCloudEditeurGraphiqueFen::bChercheElements(const CDocFenetre& clDoc, const std::vector<CXYString>& tabNoms,
                                                 std::vector<CEBase*>& tabElements)
{
    for (const CXYString& sNom : tabNoms) {
        CEBase* pclElement = pChercheElement(clDoc, sNom);
        if (!pclElement || pclElement->nGetTypeElement() == TYPE_FENETRE) return false; // the window itself stays
        if (!std::ranges::count(tabElements, pclElement)) tabElements.push_back(pclElement);
    }
    return true;
}

bool CCloudCmdKXFen::bResoudCible(ICloudCmdParam& clParam, stCIBLEDISTANTE& stCible)
{
    const CXYString sCible = clParam.pszGetCible();
    stCible.pclDoc = dynamic_cast<CDocFenetre*>(pOuvreDocument(sCible));
    stCible.pclElement = stCible.pclDoc ? pChercheElement(*stCible.pclDoc, sCible) : nullptr;
    return stCible.pclElement != nullptr;
}

bool CCloudCmdKXFen::bExecuteCommande(ICloudCmdParam& clParam, ICloudCmdReponse& clReponse)
{
    return m_clModifieur.bExecuteCommande(clParam, clReponse) ||
           CCloudCmd_CmdEditeurGraphique::bExecuteCommande(clParam, clReponse) ||
           CCloudCmdFenPageEtat::bExecuteCommande(clParam, clReponse);
}

void CCloudEditeurGraphiqueFen::NotifieArborescence(const stCIBLEDISTANTE& st,
                                                    ICloudNotifModificationPropriete& clNotif,
                                                    std::initializer_list<int> tabProprietes)
{
    const std::vector<int> tab(tabProprietes);
    std::deque<const CElementSelection*> tabAVoir{st.pclElement};
    for (; !tabAVoir.empty(); tabAVoir.pop_front()) {
        const CElementSelection& clElement = *tabAVoir.front();
        clNotif.Ajoute(clElement.NomComplet(), static_cast<int>(st.pclDoc->nGetTypeElement()), tab);
        if (!clElement.bEstConteneur()) continue;
        for (int i = 0; i < clElement.nGetNbEnfants(); ++i)
            if (const CElementSelection* pcl = clElement.pGetEnfant(i)) tabAVoir.push_back(pcl);
    }
}

// ---- Where elements are ---------------------------------------------------------------------------------------------

namespace {
// Of the container that rectangles count from; they count from the window where there is none.
POINT ptOrigineParent(const CEBase& clElement)
{
    const CElementSelection* pclParent = clElement.pGetParentReel();
    if (!pclParent || pclParent->nGetType() == TYPE_FENETRE) return {};
    const RECT rc = pclParent->GetRect();
    return {rc.left, rc.top};
}

RECT rcDecale(const RECT& rc, LONG dx, LONG dy) { return {rc.left + dx, rc.top + dy, rc.right + dx, rc.bottom + dy}; }
} // namespace

RECT CCloudEditeurGraphiqueFen::GetRectElement(const stCIBLEDISTANTE& st)
{
    const POINT pt = ptOrigineParent(*st.pclElement);
    return rcDecale(st.pclElement->GetRect(), -pt.x, -pt.y);
}

bool CCloudEditeurGraphiqueFen::bEstConteneur(const stCIBLEDISTANTE& st) { return st.pclElement->bEstConteneur(); }

RECT CCloudEditeurGraphiqueFen::GetRectAccueil(const stCIBLEDISTANTE& st)
{
    RECT rcEnfants{};
    const RECT rc = st.pclElement->GetRect();
    return st.pclElement->bGetRectClient(rcEnfants) ? rcDecale(rcEnfants, -rc.left, -rc.top) : RECT{};
}

// The client area of a window, as it lies in its picture; any other element is all there is of its own.
RECT CCloudEditeurGraphiqueFen::GetRectOrigine(const stCIBLEDISTANTE& st)
{
    const RECT rc = st.pclElement->GetRect();
    if (st.pclElement->nGetTypeElement() == TYPE_FENETRE)
        return rcDecale(st.pclElement->GetRectLocal(), -rc.left, -rc.top);
    return {0, 0, rc.nLargeur(), rc.nHauteur()};
}

// All pictures share one counter: whoever asks again gets another number.
int CCloudEditeurGraphiqueFen::nGetIndiceImage(const stCIBLEDISTANTE&)
{
    static int s_nIndice = 0;
    return ++s_nIndice;
}

// ---- Edits ----------------------------------------------------------------------------------------------------------

bool CCloudEditeurGraphiqueFen::bGetPlan(const stCIBLEDISTANTE& st, int& nPlan)
{
    if (st.pclElement->nGetTypeElement() != TYPE_FENETRE) return false;
    nPlan = st.pclElement->nLitProp(PROP_PLAN);
    return true;
}

// A setting of the view: nothing to undo.
bool CCloudEditeurGraphiqueFen::bChoisitPlan(const stCIBLEDISTANTE& st, int nPlan,
                                             ICloudNotifModificationPropriete& clNotif)
{
    if (st.pclElement->nGetTypeElement() != TYPE_FENETRE || !st.pclElement->bEcritProp(PROP_PLAN, nPlan)) return false;
    st.pclDoc->UpdateAllViews(nullptr, MAJ_ELEMENTS);
    NotifieArborescence(st, clNotif, {PSEUDO_VISIBLE_EDITEUR});
    return true;
}

bool CCloudEditeurGraphiqueFen::bModifieRectElement(const stCIBLEDISTANTE& st, const RECT& rc,
                                                    ICloudNotifModificationPropriete& clNotif)
{
    if (rc.right < rc.left || rc.bottom < rc.top) return false;
    CEBase& clElement = *st.pclElement;
    const POINT pt = ptOrigineParent(clElement);
    const RECT rcFenetre = rcDecale(rc, pt.x, pt.y);
    SurchargeSiHerite(clElement);
    std::unique_ptr<CFoncUtil> pclModif;
    if (clElement.nGetTypeElement() == TYPE_FENETRE)
        pclModif = clElement.pCreeModifPosTaille(rcFenetre, true);
    else
        pclModif = std::make_unique<CChangePosTailleChamp>(clElement, rcFenetre, CHANGETAILLE_CONTENU);
    if (!pclModif || !st.pclDoc->bExecuteFoncUtilSansContexte(std::move(pclModif), nullptr)) return false;
    NotifieArborescence(st, clNotif,
                        {PROP_XINITIAL, PROP_YINITIAL, PROP_LARGEURINITIALE, PROP_HAUTEURINITIALE, PSEUDO_RECT_ELEMENT,
                         PSEUDO_RECT_ORIGINE, PSEUDO_RECT_ACCUEIL, PSEUDO_INDICE_IMAGE});
    return true;
}

bool CCloudEditeurGraphiqueFen::bClicElement(const stCIBLEDISTANTE& st, POINT pt,
                                             ICloudNotifModificationPropriete& clNotif)
{
    constexpr int ZOOM_NORMAL = 100;
    const RECT rc = st.pclElement->GetRect();
    if (!PtInRect(std::array{RECT{0, 0, rc.nLargeur(), rc.nHauteur()}}.data(), pt)) return false;
    CXAutoCreateSCSupport clSupport(st.pclDoc->pGetElementRacine());
    clSupport.bCree();
    std::unique_ptr<CFoncUtil> pclModif;
    if (!st.pclElement->bGereClicInterne(nullptr, {rc.left + pt.x, rc.top + pt.y}, 0, ZOOM_NORMAL, true, pclModif))
        return false;
    if (pclModif && !st.pclDoc->bExecuteFoncUtilSansContexte(std::move(pclModif), nullptr)) return false;
    st.pclDoc->UpdateAllViews(nullptr, MAJ_POSITION);
    NotifieArborescence(st, clNotif, {PSEUDO_VISIBLE_EDITEUR});
    const int IMAGE[] = {PSEUDO_INDICE_IMAGE};
    clNotif.Ajoute(st.pclElement->NomComplet(), static_cast<int>(st.pclDoc->nGetTypeElement()), IMAGE);
    return true;
}

// A parent that can't be found leaves the elements where they belong.
bool CCloudEditeurGraphiqueFen::bDeplaceElements(const stCIBLEDISTANTE& st, const std::vector<CXYString>& tabNoms,
                                                 const CXYString& sParent, SIZE tailleDecalage,
                                                 ICloudNotifModificationPropriete& clNotif)
{
    constexpr int DECALAGE_MAX = 0x7FFF;
    CListeElementsBase tabElements;
    if (std::abs(LONGLONG{tailleDecalage.cx}) > DECALAGE_MAX || std::abs(LONGLONG{tailleDecalage.cy}) > DECALAGE_MAX ||
        !bChercheElements(*st.pclDoc, tabNoms, tabElements))
        return false;
    CEBase* pclParent = pChercheElement(*st.pclDoc, sParent);
    for (const CEBase* pcl : tabElements) // nothing goes into itself
        if (pclParent && (pcl == pclParent || pclParent->bEstDescendantDe(pcl))) return false;
    if (!tabElements.empty() &&
        !st.pclDoc->bExecuteFoncUtilSansContexte(
            std::make_unique<CDeplaceSelection>(tabElements, static_cast<int>(tailleDecalage.cx),
                                                static_cast<int>(tailleDecalage.cy),
                                                pclParent ? DEPLACE_PARENTIMPOSE : DEPLACE_GARDEPARENT, pclParent),
            nullptr))
        return false;
    for (CEBase* pcl : tabElements)
        NotifieArborescence({st.pclDoc, pcl}, clNotif, {PROP_XINITIAL, PROP_YINITIAL, PSEUDO_RECT_ELEMENT});
    return true;
}

bool CCloudEditeurGraphiqueFen::bSupprimeElements(const stCIBLEDISTANTE& st, const std::vector<CXYString>& tabNoms)
{
    CListeElementsBase tabElements;
    if (!bChercheElements(*st.pclDoc, tabNoms, tabElements)) return false;
    return tabElements.empty() ||
           st.pclDoc->bExecuteFoncUtil(std::make_unique<CSuppChamp>(tabElements), nullptr) == eEXECUTION::FAIT;
}

// ---- New elements ---------------------------------------------------------------------------------------------------

namespace {
// The type, and what tells apart the controls of one type.
CXYString sIdentifiantCreation(const stLIGNECREATION& st)
{
    const int n = st.nSousType >= 0 ? st.nSousType : st.nVariante ? st.nVariante : st.bSeparateurVertical;
    return sChaineFormatee(u"%d_%d", st.nType, n);
}
} // namespace

bool CCloudEditeurGraphiqueFen::bListeCreationElement(const stCIBLEDISTANTE& st, std::vector<stCREATIONDISTANTE>& tab)
{
    static const CTableDonnees s_clTable("creation_distante.tsv");
    const CObjetFenetre* pclObjet = st.pclDoc->pGetObjetFenetre();
    for (int i = 0; i < s_clTable.nGetNbLignes(); ++i) {
        stLIGNECREATION stLigne;
        CXYString sLibelle;
        const int nIndice = nChercheCommandeCreation(static_cast<UINT>(s_clTable.nGet(i, "commande")));
        if (!bCopieLigneCreation(nIndice, stLigne, st.pclDoc->pGetElementRacine()->pGetPlateforme()) ||
            (pclObjet && !const_cast<CObjetFenetre*>(pclObjet)->bTypeChampDisponible(stLigne.nType)) ||
            !ChargeChaineDansXYString(static_cast<UINT>(s_clTable.nGet(i, "libelle")), sLibelle))
            continue;
        tab.push_back({sIdentifiantCreation(stLigne), sLibelle, CXYString(sLarge(s_clTable.sGet(i, "image")).c_str()),
                       stLigne.taille});
    }
    return true;
}

bool CCloudEditeurGraphiqueFen::bCreeElement(const stCIBLEDISTANTE& st, const CXYString& sIdentifiant, const RECT& rc,
                                             CXYString& sNom)
{
    int nIndice = 0;
    const stLIGNECREATION* pst;
    while ((pst = pGetLigneCreation(nIndice)) && sIdentifiantCreation(*pst) != sIdentifiant) ++nIndice;
    if (!pst) return false;
    const bool bSimple = pst->nVariante == GENRE_SELONPARENT || pst->nVariante >= GENRE_ASSISTANT;
    const stCREATIONCHAMP stCreation{.nType = pst->nType,
                                     .nSousType = pst->nSousType,
                                     .taille = {std::abs(rc.nLargeur()), std::abs(rc.nHauteur())},
                                     .nGenre = bSimple ? static_cast<int>(GENRE_SIMPLE) : pst->nVariante};
    const CEBase* pclElement = st.pclDoc->bCreeChamp(st.pclElement, stCreation, {rc.left, rc.top});
    if (pclElement) sNom = pclElement->NomComplet();
    return pclElement != nullptr;
}

// ---- Pictures -------------------------------------------------------------------------------------------------------

bool CCloudCmdKXFen::bExecuteCommandeBinaire(ICloudCmdParam& clParam, ICloudCmdReponse& clReponse)
{
    return clParam.nGetIdCommande() == DISTANTE_IMAGE && bCommandeImage(clParam, clReponse);
}

// Live windows that a document without a view lacks are made for the time of it.
bool CCloudCmdKXFen::bCommandeImage(ICloudCmdParam& clParam, ICloudCmdReponse& clReponse)
{
    stCIBLEDISTANTE st;
    CSimpleBuffer clDonnees;
    if (bResoudCible(clParam, st)) {
        CXAutoCreateSCSupport clSupport(st.pclDoc->pGetElementRacine());
        const bool bFenetre = st.pclElement->nGetTypeElement() == TYPE_FENETRE;
        const SIZE taille = bFenetre ? st.pclDoc->pGetElementRacine()->GetTailleFenetre() : st.pclElement->GetTaille();
        const CTReference<IImagePeinture> clImage =
            clSupport.bCree()
                ? pDessineTransparent(taille, [&](HDC hDC) { st.pclElement->Dessine(CDC::FromHandle(hDC), !bFenetre); })
                : nullptr;
        if (clImage && clImage->bExporte(clDonnees)) {
            clReponse.FixeReponseBinaire(REPONSE_IMAGE, clDonnees.pGetDonnees(), clDonnees.nGetTaille());
            return true;
        }
    }
    clReponse.SignaleEchec();
    return true;
}
