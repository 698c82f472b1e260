/*
 * Lets the user edit a list of rows that mirrors the layouts of a window, and turns the
 * differences into modifications when the dialog is validated. Opening builds m_tabItems from the
 * layout manager and shows one table row for each item, in the same order. Adding and removing
 * change just the items, the table and the preview. Valide then counts the differences, and
 * bApplique creates, adjusts and deletes layouts until the document agrees with the rows.
 */
#include "dialogs/layouts/window_layouts_dialog.h"

#include "dialogs/layouts/layout_parameters_dialog.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "elements/window/window_element.h"
#include "features/layouts/layout_deletion.h"
#include "modifications/properties/window_property_change.h"
#include "module/services/resource_strings.h"
#include "module/services/text_ids.h"
#include "objects/layouts/layout_manager.h"
#include "objects/platforms/length_scaling.h"
#include "platform/host/interface/project/platform.h"
#include "platform/live/interface/live_layouts.h"
#include "platform/live/interface/property_ids.h"
#include "view/document/window_document.h"

#include <algorithm>

namespace {
constexpr const char16_t* TABLE = u"TableAgencement";
constexpr const char16_t* LIGNE = u"COLPTRAG";
constexpr int IMAGES_PLATEFORMES = 67, IMAGE_TOUTES = 7, IMAGES_ORIENTATIONS = 138, IMAGE_LIBRE = 2;

// A null platform counts as free too, so code that has found the size not free may dereference the
// pointer.
bool bTailleLibre(const CFenPlateformeBase* pcl)
{
    return !pcl || CAgencementEd::nGetClasseAppareil(pcl->clGetDescription()) == APPAREIL_SANSECRAN;
}

CXYString sTaille(SIZE taille) { return sChaineFormatee(u"%d x %d", taille.cx, taille.cy); }

SIZE GetTailleClient(const CEFenetre& clFenetre)
{
    // Right and bottom serve as width and height, which takes the local rectangle to start at 0,
    // 0.
    const RECT rc = clFenetre.GetRectLocal();
    return {rc.right, rc.bottom};
}
} // namespace

CFAjouteAgencement::CFAjouteAgencement(CDocFenetre& clDoc, HWND hParent)
    : CKXDialogPilot(u"AjouteAgencement", hParent), m_clDoc(clDoc), m_clApercu(*clDoc.pGetElementRacine())
{
}

CEFenetre& CFAjouteAgencement::clFenetre() const { return *m_clDoc.pGetElementRacine(); }

CKXDialog::tACTIONS CFAjouteAgencement::pGetTableActions()
{
    static const CActions s_cl(CKXDialogPilot::pGetTableActions(),
                               {{u"OnSelAgencementFen", &CFAjouteAgencement::OnSelAgencementFen},
                                {u"OnSuppPlateforme", &CFAjouteAgencement::OnSuppPlateforme},
                                {u"OnAjouteAgencement", &CFAjouteAgencement::OnAjouteAgencement}});
    return s_cl;
}

// ---- Rows -----------------------------------------------------------------------------------------------------------

void CFAjouteAgencement::RemplitAgencements()
{
    const CAgencementEdManager& clManager = clFenetre().clGetAgencements();
    m_tabItems.clear();
    for (const auto& cl : clManager.tabGetAgencements()) {
        const bool bCourant = cl.pclGet() == clManager.pGetCourant();
        // The current layout is measured on the window itself, the others by the size kept in
        // their own data.
        CPltZRItemAgencement st{cl, stGetParametres(*cl),
                                bCourant ? GetTailleClient(clFenetre()) : cl->clGetExec().GetTaille(), bCourant};
        // A generic layout is shown as a device class, not as one device. Only the row's copy of
        // the parameters changes.
        if (cl->bEstGenerique() && cl->pGetDescription())
            st.stParametres.clPlateforme =
                pCreePlateformeMultiOS(PLATEFORME_ANDROID, CAgencementEd::nGetClasseAppareil(*cl->pGetDescription()));
        // Each item is allocated on its own because the table keeps its address: growing the
        // vector moves the pointers, not the items.
        m_tabItems.push_back(std::make_unique<CPltZRItemAgencement>(std::move(st)));
    }
    if (!m_tabItems.empty()) return;

    // A window without layouts gets one row that stands for the window itself: no layout, but
    // current. OnAjouteAgencement relies on there being a first row to copy.
    CPltZRItemAgencement st{nullptr, {}, GetTailleClient(clFenetre()), true};
    CTReference<CFenPlateformeBase> clRegles(clFenetre().pGetPlateforme());
    // The rules come from the window's own platform, else from the current one; if both are
    // missing, the code falls back to that of the desktop.
    if (!clRegles) clRegles = pCreeFenPlateformeCourante();
    const int nCode = clRegles ? clRegles->clGetDescription().nGetCode() : int{PLATEFORME_BUREAU};
    // An internal window fills no screen of its own, so it has neither a size, an orientation nor
    // target systems to show.
    if (m_clDoc.pGetObjetFenetre()->nGetType() == FENETRE_INTERNE)
        st.stParametres = {pCreePlateformeMultiOS(nCode, APPAREIL_SANSECRAN), ORIENTATION_LIBRE, 0};
    else
        st.stParametres = {clRegles, CAgencementEd::nOrientationFenetre(clFenetre()),
                           CAgencementEd::nMasqueDePlateforme(nCode)};
    m_tabItems.push_back(std::make_unique<CPltZRItemAgencement>(std::move(st)));
}

void CFAjouteAgencement::RemplitLigneAgencement(const CPltZRItemAgencement& st)
{
    constexpr UINT TEXTE_TAILLEFENETRE = 43854, TEXTE_SELONFENETRE = 43855;
    CFenPlateformeBase* pclRegles = st.stParametres.clPlateforme.pclGet();
    const bool bLibre = bTailleLibre(pclRegles);
    int nClasse = 0;
    const bool bTous =
        pclRegles && CAgencementEd::bClasseAppareilGenerique(pclRegles->clGetDescription().nGetModele(), nClasse);
    CXYString sOrientation;
    int nImage = CAgencementEd::nLibelleOrientation(st.stParametres.nOrientation, &sOrientation);
    // Replaces what nLibelleOrientation gave: with a free size the orientation follows the window,
    // whatever the parameters hold.
    if (bLibre) {
        nImage = IMAGE_LIBRE;
        sOrientation = sTexteRessource(TEXTE_SELONFENETRE);
    }
    CXYString sAppareil;
    if (pclRegles)
        sAppareil.nFormate(u"%s%s",
                           sImageElement(IMAGES_PLATEFORMES, bTous ? IMAGE_TOUTES : pclRegles->nGetFamillePlateforme()),
                           CAgencementEd::sGetNomAvecCibles(pclRegles->clGetDescription(), st.stParametres.dwMasque));
    const CXYString sLibre = sTexteRessource(TEXTE_TAILLEFENETRE);
    // The cells follow the order of the table's columns. The last one is the item's address, which
    // pGetSelection reads back through LIGNE.
    const CXYString tab[] = {st.bCourant ? sImageElementNommee(u"pencil") : CXYString(),
                             sAppareil,
                             bLibre ? sLibre : sTaille(pclRegles->clGetDescription().GetTaille()),
                             bLibre ? sLibre : sTaille(st.taille),
                             sChaineFormatee(u"%s%s", sImageElement(IMAGES_ORIENTATIONS, nImage), sOrientation),
                             sFormatePointeur(&st)};
    nTableAjouteLigne(TABLE, tab);
}

void CFAjouteAgencement::nInitDialogue()
{
    // The button rules are registered before OnSelAgencementFen runs below, since that call
    // already has them evaluated. The lambdas capture nothing and reach the dialog through p.
    m_clUpdateUI.AjouteProc(u"BTNAjouter", [](void* p, CKXDialUICmd& clCommande) {
        const auto& cl = *static_cast<CFAjouteAgencement*>(p);
        clCommande.m_eEtat = cl.m_clDoc.bEstModifiable() ? CKXDialUICmd::eETAT::ACTIF : CKXDialUICmd::eETAT::GRISE;
    });
    m_clUpdateUI.AjouteProc(u"BTNSupprimer", [](void* p, CKXDialUICmd& clCommande) {
        const auto& cl = *static_cast<CFAjouteAgencement*>(p);
        const CPltZRItemAgencement* pst = cl.pGetSelection();
        // The current row can't be removed, as it is the layout that the window shows now.
        // OnSuppPlateforme tests the same conditions again.
        const bool bPossible = cl.m_clDoc.bEstModifiable() && pst && !pst->bCourant;
        clCommande.m_eEtat = bPossible ? CKXDialUICmd::eETAT::ACTIF : CKXDialUICmd::eETAT::GRISE;
    });
    m_clApercu.AfficheFond();
    RemplitAgencements();
    nTableVide(TABLE);
    for (const auto& pst : m_tabItems) RemplitLigneAgencement(*pst);
    const auto it = std::ranges::find_if(m_tabItems, [](const auto& pst) { return pst->bCourant; });
    // Table rows count from 1: a current item at index 2 selects row 3.
    if (it != m_tabItems.end()) nTableSelectionne(TABLE, static_cast<int>(it - m_tabItems.begin()) + 1);
    OnSelAgencementFen();
    CKXDialogPilot::nInitDialogue();
}

CPltZRItemAgencement* CFAjouteAgencement::pGetSelection() const
{
    const int nLigne = nTableSelection(TABLE, 1);
    const void* p = nLigne > 0 ? pLitPointeurChampInd(LIGNE, nLigne) : nullptr;
    // The address from the table is only compared, not dereferenced, so one that matches no item
    // gives null.
    const auto it = std::ranges::find_if(m_tabItems, [=](const auto& pst) { return pst.get() == p; });
    return it == m_tabItems.end() ? nullptr : it->get();
}

void CFAjouteAgencement::OnSelAgencementFen()
{
    // Without a selection the preview keeps its last picture, but the buttons are still brought up
    // to date.
    if (const CPltZRItemAgencement* pst = pGetSelection()) m_clApercu.MajApercu(pst->stParametres, pst->taille);
    m_clUpdateUI.nMetAJour();
}

void CFAjouteAgencement::OnSuppPlateforme()
{
    const CPltZRItemAgencement* pst = pGetSelection();
    if (!pst || pst->bCourant || !m_clDoc.bEstModifiable()) return;
    const int nLigne = nTableSelection(TABLE, 1);
    // The row goes before the item, because it holds the item's address. After the erase pst
    // points to nothing and must not be used. The document itself stays untouched until Valide.
    nTableSupprime(TABLE, nLigne);
    std::erase_if(m_tabItems, [=](const auto& p) { return p.get() == pst; });
    // Removing row 2 of 3 selects row 2 again, formerly the third; removing row 3 of 3 leaves two
    // items and selects row 2.
    nTableSelectionne(TABLE, std::min(nLigne, static_cast<int>(m_tabItems.size()))); // the one that is in its place
    OnSelAgencementFen();
}

// ---- Adding ---------------------------------------------------------------------------------------------------------

// Where windows have no screen to fill, there is nothing to ask.
bool CFAjouteAgencement::bSansQuestion() const
{
    if (m_clDoc.pGetObjetFenetre()->nGetType() == FENETRE_INTERNE) return true;
    CListePlateformePourFenetre clListe;
    clListe.RemplitPourObjet(*m_clDoc.pGetObjetFenetre(), true);
    return clListe.nGetNb() == 1 && CAgencementEd::nGetClasseAppareil(*clListe.pGetPlateforme(0)) == APPAREIL_SANSECRAN;
}

bool CFAjouteAgencement::bVerifieDoublon(const stPARAMETRESAGENCEMENT& st)
{
    // The first item for the same screen is reported by its row number, so index 0 is layout 1.
    // Without such an item nothing is asked.
    const auto it = std::ranges::find_if(m_tabItems, [&](const auto& p) { return bMemeEcran(p->stParametres, st); });
    return it == m_tabItems.end() ||
           bConfirmeDoublon(hGetDernierePopupActive(), static_cast<int>(it - m_tabItems.begin()) + 1);
}

void CFAjouteAgencement::AjouteItem(CPltZRItemAgencement st)
{
    m_tabItems.push_back(std::make_unique<CPltZRItemAgencement>(std::move(st)));
    // Has to follow the push_back: the table must receive the address of the item that m_tabItems
    // owns, not that of the parameter.
    RemplitLigneAgencement(*m_tabItems.back());
    nTableSelectionne(TABLE, static_cast<int>(m_tabItems.size()));
    OnSelAgencementFen();
}

void CFAjouteAgencement::OnAjouteAgencement()
{
    const CPltZRItemAgencement* pstChoisi = pGetSelection();
    // Without a selection the first row lends its parameters, while the size comes from the
    // window.
    const CPltZRItemAgencement stModele = pstChoisi ? *pstChoisi : *m_tabItems.front();
    const SIZE taille = pstChoisi ? stModele.taille : GetTailleClient(clFenetre());
    if (bSansQuestion()) return AjouteItem({nullptr, stModele.stParametres, taille});

    CFParametreAgencement clDialogue(m_clDoc, true, pHandleFenetre());
    // Both callbacks must be in place before nOuvreModal. They refer to locals of this method,
    // which outlive the modal run.
    clDialogue.clGetParametres().SurInitialisation(
        [&](CFDCParametreAgencement& cl) { cl.FixeParametres(stModele.stParametres); });
    clDialogue.clGetParametres().SurPrevalidation([this](CFDCParametreAgencement& cl) {
        // False keeps the parameters from being accepted: either no device is chosen or the user
        // declined a second layout for that screen.
        return cl.stGetChoix().clPlateforme && bVerifieDoublon(cl.stGetChoix());
    });
    if (clDialogue.nOuvreModal() != DIALOGUE_VALIDE) return;
    const stPARAMETRESAGENCEMENT& st = clDialogue.clGetParametres().stGetChoix();
    // From here on this local hides the function bMemeEcran, which bVerifieDoublon uses.
    const bool bMemeEcran = bMemeAppareil(st.clPlateforme.pclGet(), stModele.stParametres.clPlateforme.pclGet()) &&
                            st.nOrientation == stModele.stParametres.nOrientation;
    // An empty size means that no screen size applies, and the model's size is used instead.
    const SIZE tailleEcran = bMemeEcran ? SIZE{} : GetTailleEcran(clFenetre(), st);
    const int nDe = nGetPourcentageTextes(&clFenetre(), stModele.stParametres.clPlateforme.pclGet()),
              nVers = nGetPourcentageTextes(&clFenetre(), st.clPlateforme.pclGet());
    // Keeps the room in proportion to the texts: 400 x 300 going from 100 to 150 percent becomes
    // 600 x 450. nDe must not be 0, for which MulDiv returns -1.
    const SIZE memeTaille{MulDiv(taille.cx, nVers, nDe), MulDiv(taille.cy, nVers, nDe)};
    AjouteItem({nullptr, st, tailleEcran == SIZE{} ? memeTaille : tailleEcran});
}

// ---- Carrying it out ------------------------------------------------------------------------------------------------

int CFAjouteAgencement::nGetOrientationFenetre() const
{
    const int nValeur = clFenetre().nLitProp(PROP_ATTORIENTATIONFENMOBILE);
    // The present value stays if it is 0, if there are fewer than two rows, or if each row is free
    // or has that orientation. A single row that differs makes the result 0. nCompteModifications
    // and bApplique both rely on this answer.
    const bool bConvient = nValeur == 0 || m_tabItems.size() < 2 || std::ranges::all_of(m_tabItems, [=](const auto& p) {
                               const int nOrientation = p->stParametres.nOrientation;
                               return nOrientation == ORIENTATION_LIBRE ||
                                      CAgencementEd::nValeurOrientationFenetre(nOrientation) == nValeur;
                           });
    return bConvient ? nValeur : 0;
}

int CFAjouteAgencement::nCompteModifications() const
{
    int nAjoutes = 0, nGardes = 0;
    // A row is kept if it has a layout or is the current one; the others are still to be made.
    for (const auto& pst : m_tabItems) pst->clAgencement || pst->bCourant ? ++nGardes : ++nAjoutes;
    // What the window had, less what is kept, was removed. With 3 layouts, one removed and two
    // added: 2 + 3 - 2 = 3. A window without layouts counts as 1, matching its single row, so an
    // untouched list gives 0.
    const int n = nAjoutes + std::max(clFenetre().clGetAgencements().nGetNb(), 1) - nGardes;
    // The orientation counts only alongside another change, so it doesn't make a modification by
    // itself.
    return n > 0 && nGetOrientationFenetre() != clFenetre().nLitProp(PROP_ATTORIENTATIONFENMOBILE) ? n + 1 : n;
}

bool CFAjouteAgencement::bCreeAgencement(CPltZRItemAgencement& st)
{
    // Storing the new layout in its row is what keeps bSupprimeAgencementsRetires from deleting it
    // again.
    st.clAgencement = CTReference(pAjouteAgencement(m_clDoc, st.stParametres, st.taille));
    return st.clAgencement.pclGet() != nullptr;
}

// The window had none: its first one is what the row says.
bool CFAjouteAgencement::bAppliqueAgencementCourant(const CPltZRItemAgencement& st)
{
    CAgencementEd* pcl = clFenetre().clGetAgencements().pGetCourant();
    // Still without a current layout after the creations, there is nothing to write the row into.
    if (!pcl) return true;
    pcl->bSetPlateforme(st.stParametres.clPlateforme.pclGet());
    pcl->clGetExec().FixeOrientation(st.stParametres.nOrientation);
    pcl->clGetExec().FixeMasqueCible(st.stParametres.dwMasque);
    return true;
}

bool CFAjouteAgencement::bSupprimeAgencementsRetires()
{
    // A layout goes when no row holds it. The second test spares the current one when its row was
    // made without a layout, and so holds null.
    const auto bRetire = [this](const CTReference<CAgencementEd>& cl) {
        return std::ranges::none_of(m_tabItems, [&](const auto& pst) {
            return pst->clAgencement == cl ||
                   (pst->bCourant && cl.pclGet() == clFenetre().clGetAgencements().pGetCourant());
        });
    };
    for (;;) {
        // The list is read anew after each deletion, since the previous copy no longer matches the
        // manager. The loop ends because each successful deletion shortens it.
        const auto tab = clFenetre().clGetAgencements().tabGetAgencements();
        const auto it = std::ranges::find_if(tab, bRetire);
        if (it == tab.end()) return true;
        if (m_clDoc.bExecuteFoncUtil(std::make_unique<CFoncSupprimeAgencementEd>((*it)->qwGetIdentifiant()), nullptr) !=
            eEXECUTION::FAIT)
            return false;
    }
}

bool CFAjouteAgencement::bApplique()
{
    // Creations come first: the current row without a layout can be written only once the window
    // has one, and the deletions compare with the layouts stored here. The first failure stops the
    // rest.
    for (const auto& pst : m_tabItems)
        if (!pst->clAgencement && !pst->bCourant && !bCreeAgencement(*pst)) return false;
    for (const auto& pst : m_tabItems)
        if (!pst->clAgencement && pst->bCourant && !bAppliqueAgencementCourant(*pst)) return false;
    if (!bSupprimeAgencementsRetires()) return false;
    const int nOrientation = nGetOrientationFenetre();
    return nOrientation == clFenetre().nLitProp(PROP_ATTORIENTATIONFENMOBILE) ||
           m_clDoc.bExecuteFoncUtil(
               std::make_unique<CModifPropFenetre>(PROP_ATTORIENTATIONFENMOBILE, CAny(nOrientation), 0), nullptr) ==
               eEXECUTION::FAIT;
}

void CFAjouteAgencement::Valide()
{
    // A document that can't be modified counts as no change, and the dialog then closes as if
    // cancelled.
    const int nChangements = m_clDoc.bEstModifiable() ? nCompteModifications() : 0;
    if (nChangements <= 0) return Annule();
    // A single change is a step of its own; several need a group so that they are undone together.
    const bool bGroupe = nChangements > 1;
    if (bGroupe && m_clDoc.clGetContremaitre().DebutModification(sTexteRessource(TEXTE_MODIFICATIONAGENCEMENTS)) !=
                       eEXECUTION::FAIT)
        return Annule();
    const bool bFait = bApplique();
    // Closed after a failure too, or the group would stay open. The views are refreshed in both
    // cases, because some of the changes may have been carried out.
    if (bGroupe) m_clDoc.clGetContremaitre().bFinModification();
    RafraichitAgencements(m_clDoc);
    m_clDoc.UpdateAllViews(nullptr);
    bFait ? CKXDialogPilot::Valide() : Annule();
}
