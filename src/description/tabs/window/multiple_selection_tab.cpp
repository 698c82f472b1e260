// The description of several controls at once: what they all have, and their value where it is the same. It stays open
// and follows the selection.

#include "base/host/host_services.h"
#include "description/framework/open_tabs.h"
#include "description/framework/refused_field.h"
#include "description/framework/tab_base.h"
#include "description/framework/tab_items.h"
#include "description/framework/waiting_tab.h"
#include "description/sections/context_menu_section.h"
#include "description/tabs/charts/time_grid_tab.h"
#include "dialogs/arrange/anchoring_dialogs.h"
#include "dialogs/controls/mouse_cursor_choice.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "dialogs/window/call_letter_dialog.h"
#include "editing/layers/window_handle_layer.h"
#include "elements/controls/input/edit_control_element.h"
#include "elements/properties/property_pane.h"
#include "elements/properties/property_records.h"
#include "elements/selection/view_hints.h"
#include "elements/window/window_element.h"
#include "modifications/common/selected_elements.h"
#include "modifications/properties/window_property_change.h"
#include "module/services/resource_strings.h"
#include "module/services/text_ids.h"
#include "platform/host/interface/application/colours.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"
#include "view/document/window_document.h"
#include "view/editview/window_view.h"

#include <algorithm>
#include <numeric>

namespace {

constexpr const char16_t *IMAGE_ANCRAGE = u"IMG_ANCRAGE", *LIBELLE_ANCRAGE = u"LIB_ANCRAGE",
                         *SANS_SELECTION = u"GR_SANSSELECTION";
constexpr UINT TEXTE_ANCRAGE = 2704, TEXTE_MODIFSELECTION = 6762;
constexpr int SAISIE_EURO = 4; // amounts in two currencies
// This order is a contract: tabLitTaux fills the CTaux array by walking it, and OnAncrage writes
// the dialog's rate number i back to TAUX[i]. Moving an entry here alone would give one side the
// rate of another.
constexpr int TAUX[] = {PROP_TAUXANCRAGEDROITE, PROP_TAUXANCRAGEBAS, PROP_TAUXANCRAGELARGEUR, PROP_TAUXANCRAGEHAUTEUR};

// Remplit shows the shared properties and notes what each field then holds.
// nVerifieAvantApplication later turns what differs into one flat list of changes, cut up by
// element through m_tabBornes, and bAppliqueModifications carries that list out. OnRafraichir
// replaces the selection and comes back to Remplit through MajEtatSelection.
class CFOngletMultiSel final : public CFOngletBase, public CFDescNonModalSync
{
public:
    // The list must hold at least one element, as the first is handed to the base class before the
    // body runs. The function registered at the end of the file returns null for an empty list
    // instead of coming here.
    CFOngletMultiSel(CDocFenetre& clDoc, const CElementSelectionArrayEx& tabElements, HWND hParent)
        : CFOngletBase({&clDoc, static_cast<CEBase&>(*tabElements[0]), hParent, u"ONGLETMULTISEL"}),
          m_clObjetLiaison(clDoc.pGetObjetFenetre()),
          m_pclValeur(pCreeSaisieMultilangue(pszGetNomChampPropriete(PROP_VALEURINITIALE), clGetChamps()))
    {
        m_tabDecrits.Copy(tabElements);
        for (const int nId : {PROP_IMAGE, PROP_IMAGEFOND, PROP_ATTICONE})
            m_tabImages.push_back(pCreeObjetChampHote(pszGetNomChampPropriete(nId), clGetChamps(), pCreeSaisieImage()));
        CreeElementsDonnees(*m_pclElement, false);
        InitialiseLiaison(*m_pclElement, m_pclDocument);
    }

    void Valide() override { nValideEtVerifie(); }
    bool bAppliqueModifications() override;
    std::u16string sRefusValeurs(const CEBase& clElement, std::size_t nRang, int& nChangee);

    void DetacheDocument() override;
    bool bEstFenetreAncrage() const override { return false; }
    CKXDialog* pGetDialogue() override { return this; }
    CDocFenetre* pGetDocument() const override { return m_pclDocument; }
    CDocFenetre* pGetDocument() override { return m_pclDocument; }

protected:
    tACTIONS pGetTableActions() override;
    void nInitDialogue() override;
    void nFinDialogue() override;
    void EditeGroupes() override {}
    bool bEstEmpilable() override { return false; }
    bool bMemorisePaneCourant() override { return false; }
    bool bRecupereSaisie() override { return bLitFenetre(); }
    int nVerifieAvantApplication(bool bSimpleQuestion) override;
    bool ApresApplication(bool bApplique) override;

private:
    using CTaux = CFAncrage::CTaux;
    using CSaisies = std::vector<std::pair<int, CXYString>>; // properties, and what their fields show

    CListeElementsBase tabGetDecrits() const { return tabGetElements(m_tabDecrits); }
    // A binary search, so m_tabCommunes must stay in ascending order. Remplit only takes entries
    // out of it, which keeps the order.
    bool bCommune(int nId) const { return std::ranges::binary_search(m_tabCommunes, nId); }
    bool bPlusieurs() const { return m_tabDecrits.GetSize() > 1; }

    void OnRafraichir();
    void MajEtatSelection(bool bAvait, const CSaisies& tabSaisies = {});
    void Remplit(const CSaisies& tabSaisies = {});
    CSaisies tabGetSaisies();
    void ReporteCurseur();
    void RemplitNom();
    void SuitFenetreLiaison();
    void RemplitLiaison();
    void RemplitAncrage();
    void RemplitLettreAppel();
    CTaux tabLitTaux();

    void OnCode();
    void OnCurseur() { m_clCurseur.ChoisitFichierCurseur(sGetRepertoireImagesDefaut()); }
    void OnLettreAppel();
    void OnAncrage();
    void OnVolet();

    CTReference<CObjetFenetre> m_clObjetLiaison; // what can be bound is read there, also when it is closed
    CChoixCurseurSouris m_clCurseur;
    const CPtrSaisieMultilangue m_pclValeur;
    std::vector<CPtrObjetChampHote> m_tabImages;
    std::vector<int> m_tabCommunes;
    // Texts of the fields right after filling, which tabGetSaisies compares with the present ones.
    // A field that reads the same as here counts as untouched.
    CSaisies m_tabAffichees;                  // as the elements have them
    std::vector<const char16_t*> m_tabCaches; // of another product, or hold values that other controls show
    // Each entry is the end of one element's changes in the flat lists. Three elements with 2, 0
    // and 3 changes give 2, 2, 5: the second has the empty range from 2 to 2, the third has places
    // 2 to 4.
    std::vector<std::size_t> m_tabBornes;     // of the changes of each element, in the order of the selection
    CEFenetre m_clPersonne{nullptr};          // is described while nothing is selected
    int m_nVoletMemorise = 1;
    // m_nMasqueCotes has the bits that were decided and m_nCotes their new values. A mask of 0
    // means that nothing is pending, whatever m_nCotes still holds.
    int m_nCotes = 0, m_nMasqueCotes = 0; // what was decided of an anchoring that the elements don't share
};

CKXDialog::tACTIONS CFOngletMultiSel::pGetTableActions()
{
    using C = CFOngletMultiSel;
    static const CActions s_cl(CFOngletBase::pGetTableActions(), {{u"RET", &C::Valide},
                                                                  {u"ESC", &C::Annule},
                                                                  {u"COD", &C::OnCode},
                                                                  {u"CURSEUR", &C::OnCurseur},
                                                                  {u"LETTRE", &C::OnLettreAppel},
                                                                  {u"ANCRAGE", &C::OnAncrage},
                                                                  {u"RAFRAICHIR", &C::OnRafraichir},
                                                                  {u"VOLETCHANGE", &C::OnVolet}});
    return s_cl;
}

// ---- The selection --------------------------------------------------------------------------------------------------

void CFOngletMultiSel::nInitDialogue()
{
    m_hFenetre = pHandleFenetre();
    // This has to look before anything is filled, since Remplit hides these fields again after
    // showing the shared ones. The loop variable is a reference because the pointer into its
    // string is kept; with a copy it would dangle after each turn.
    for (const stPROPCONNUE& st : tabGetProprietesConnues())
        if (::bChampExiste(st.sControle.c_str()) &&
            (!bChampVisible(st.sControle.c_str()) || !m_clModifieur.pGetProprieteDisponible(st.nId)))
            m_tabCaches.push_back(st.sControle.c_str());
    m_clModifieur.RemplitChoixTousControles();
    if (!m_bVarianteMobile) m_clCurseur.RemplitCurseurs();
    CFOngletBase::nInitDialogue();
    // True stands for "there was a selection before", so the pane that is current now isn't
    // replaced by the remembered one.
    MajEtatSelection(true);
    // Cleared last, when the fields hold their values; nFinDialogue sets it again before the base
    // class ends the dialog.
    m_bSuspendu = false;
}

void CFOngletMultiSel::nFinDialogue()
{
    m_bSuspendu = true;
    CFOngletBase::nFinDialogue();
}

void CFOngletMultiSel::DetacheDocument()
{
    m_pclDocument = nullptr;
    m_tabDecrits.RemoveAll();
    m_pclElement = &m_clPersonne;
    m_clModifieur.FixeLangue(0, nullptr);
    m_nResultat = DIALOGUE_SANSRESULTAT;
}

// What another window handed over, else the selection of the view in which the user works now.
void CFOngletMultiSel::OnRafraichir()
{
    m_bRafraichissement = true;
    // Both are read before the selection is replaced: the flag tells MajEtatSelection whether a
    // pane is to be remembered or put back, the list tells whether the same elements are still
    // described.
    const bool bAvait = !m_tabDecrits.IsEmpty();
    const auto tabAvant = tabGetDecrits();
    // The exchange empties the waiting document, and the waiting elements are removed below, so
    // that a handover is used once and the next refresh goes back to the active view.
    if (CDocFenetre* pclDoc = std::exchange(m_pclDocAttente, nullptr)) m_pclDocument = pclDoc;
    if (!m_tabAttente.IsEmpty()) {
        m_tabDecrits.Copy(m_tabAttente);
        m_tabAttente.RemoveAll();
    } else {
        auto* pclVue = DYNAMIC_DOWNCAST(CVueFenetre, pGetVueActive());
        if (!pclVue) {
            // With another kind of view active, the elements described so far stay as they are.
            // Only an empty selection passes through MajEtatSelection, to put the controls in
            // their disabled state.
            if (m_tabDecrits.IsEmpty()) MajEtatSelection(bAvait);
            m_bRafraichissement = false;
            return;
        }
        m_pclDocument = pclVue->pGetDocFenetre();
        m_tabDecrits.Copy(pclVue->pGetCalquePoignee()->GetSelection());
    }
    // The described elements were changed elsewhere: what was typed here meanwhile is still to be applied.
    MajEtatSelection(bAvait, std::ranges::equal(tabAvant, tabGetDecrits()) ? tabGetSaisies() : CSaisies());
}

// An element whose own description is open is left to that.
void CFOngletMultiSel::MajEtatSelection(bool bAvait, const CSaisies& tabSaisies)
{
    // One such element is enough to empty the whole selection, not just to leave itself out. The
    // rest of the method then takes the path for no selection.
    if (std::ranges::any_of(tabGetDecrits(), [](const CEBase* pcl) { return pChercheOngletNonModal(pcl) != nullptr; }))
        m_tabDecrits.RemoveAll();
    const bool bAvec = !m_tabDecrits.IsEmpty();
    m_pclElement = bAvec ? tabGetDecrits().front() : &m_clPersonne;
    // The document is null after DetacheDocument. A selection that isn't empty needs one, as
    // SuitFenetreLiaison uses it without a test.
    if (m_pclDocument) {
        m_clModifieur.FixeLangue(m_pclDocument->nGetLangueCourante(), m_pclDocument->pGetListeLangues());
        m_clModifieur.FixeModifiable(bModifiable());
    }
    if (bAvec) {
        ActiveDesactiveChamp(CHAMP_VOLETS, true);
        ActiveDesactiveChamp(u"BTN_OK", true);
        ActiveDesactiveChampSiExiste(u"BTN_CODE", (pGetObjetFenetre()->nGetDroitsAcces(false) & DROIT_CODE) != 0);
        ActiveDesactiveChamp(u"BTN_APPLIQUE", bModifiable());
        MarqueLectureSeule(!bModifiable()); // until a control of another window is selected
        ActiveInactiveChamp(u"GR_DROITTKQ", bModifiable());
        MasqueChamp(SANS_SELECTION);
        // Before Remplit, because RemplitLiaison works with the binding pane, which must by then
        // belong to the window of the new selection.
        SuitFenetreLiaison();
        // Only on the way back from an empty selection, as otherwise the user's pane is still
        // current. It also comes before Remplit, which may have to leave the binding pane again
        // when these elements can't be bound.
        if (!bAvait) EcritValeurChampEntier(CHAMP_VOLETS, m_nVoletMemorise);
        Remplit(tabSaisies);
    } else {
        // Remembered only when elements were described until now. On a second refresh without a
        // selection the field already holds the 1 written below, and reading it would lose the
        // user's pane.
        if (bAvait) m_nVoletMemorise = nLitValeurChamp(CHAMP_VOLETS);
        EcritValeurChampEntier(CHAMP_VOLETS, 1);
        AfficheChamp(SANS_SELECTION);
        for (const char16_t* psz : {CHAMP_VOLETS, u"BTN_CODE", u"BTN_APPLIQUE", u"BTN_OK"})
            ActiveDesactiveChampSiExiste(psz, false);
    }
    m_bRafraichissement = false;
}

// ---- Filling --------------------------------------------------------------------------------------------------------

// What was changed since the fields were filled.
CFOngletMultiSel::CSaisies CFOngletMultiSel::tabGetSaisies()
{
    // The cursor is chosen in controls of its own. Its value must reach the property's field
    // first, or the comparison below would miss a new cursor.
    ReporteCurseur();
    CSaisies tab;
    for (const auto& [nId, sAffichee] : m_tabAffichees)
        if (CXYString s = sLitValeurChamp(pszGetNomChampPropriete(nId)); !(s == sAffichee)) tab.emplace_back(nId, s);
    return tab;
}

// Callers make sure that the selection isn't empty. With no elements the all_of test below would
// be true for every property and would clear the shared list.
void CFOngletMultiSel::Remplit(const CSaisies& tabSaisies)
{
    // Refilling drops a decision on single sides that wasn't applied. m_nCotes can keep its old
    // bits, as they are used only with a mask other than 0.
    m_nMasqueCotes = 0;
    const CBasculeProprieteChamp clSansDessin(MAFENETRE);
    const CListeElementsBase tabDecrits = tabGetDecrits();
    const std::vector<CEBaseCommun*> tabSelection(tabDecrits.begin(), tabDecrits.end());
    for (const CEBase* pcl : tabDecrits) ListeHeuresDe(*pcl);
    m_clModifieur.AfficheSelectionMultiple(tabSelection, m_tabCommunes);
    // A time line keeps seconds of its scale there, as its own description doesn't show either.
    if (std::ranges::any_of(tabDecrits, [](const CEBase* pcl) { return pcl->nGetTypeElement() == TYPE_TIMELINE; }))
        std::erase_if(m_tabCommunes,
                      [](int nId) { return nId == PROP_ATTHEUREMINVISIBLE || nId == PROP_ATTHEUREMAXVISIBLE; });
    // A property goes only when it is useless for all the elements, so one element that can use it
    // keeps it. With two columns and an edit control, a property that has no effect on columns
    // stays because of the edit control, unless it is the initial content and that type has no
    // pane for it.
    std::erase_if(m_tabCommunes, [&](int nId) { // a table places its columns, and only some types have rows
        return std::ranges::all_of(tabDecrits, [nId](const CEBase* pcl) {
            const int nType = pcl->nGetTypeElement();
            return nType == TYPE_COLONNE
                       ? bSansEffet(*pcl, nId)
                       : nId == PROP_CONTENUINITIAL && nGenrePane(*pGetProprieteConnue(nId), nType) == PANE_AUCUN;
        });
    });
    // After both removals, so that a property taken out above isn't shown, and before the texts
    // are noted, so that they are those of the filled fields.
    m_clModifieur.AfficheControlesCommuns(m_tabCommunes);
    m_tabAffichees.clear();
    for (const int nId : m_tabCommunes)
        if (const char16_t* psz = pszGetNomChampPropriete(nId); ::bChampExiste(psz))
            m_tabAffichees.emplace_back(nId, sLitValeurChamp(psz));
    // Written after m_tabAffichees is complete. The values typed earlier thus still differ from
    // the noted ones and are found as changes when the user applies; the other way round they
    // would look untouched.
    for (const auto& [nId, sSaisie] : tabSaisies) EcritValeurChamp(pszGetNomChampPropriete(nId), sSaisie);
    // The shared properties were shown without regard to m_tabCaches, so its fields are hidden
    // again after that step.
    for (const char16_t* psz : m_tabCaches) MasqueChamp(psz);
    // The second currency shows only when the property is available and all the elements agree on
    // that input type. For differing types the default of 0 is compared, which isn't SAISIE_EURO.
    if (bCommune(PROP_ATTEURO))
        AfficheMasqueChamp(u"GR_EURO", m_clModifieur.pGetProprieteDisponible(PROP_ATTEURO) &&
                                           nLitProprieteCommune(PROP_TYPESAISIE, 0) == SAISIE_EURO);
    RemplitNom();
    RemplitLiaison();
    RemplitAncrage();
    RemplitLettreAppel();
    const bool bCurseur = !m_bVarianteMobile && bCommune(PROP_CURSEURSOURIS);
    if (bCurseur) {
        const CXYString sCurseur = sLitValeurChamp(pszGetNomChampPropriete(PROP_CURSEURSOURIS));
        // An empty field, as when the elements have different cursors, is passed on as null and
        // not as an empty text.
        m_clCurseur.SelectionneCurseur(sCurseur.bEstVide() ? nullptr : sCurseur.sGetChaine());
    }
    for (const char16_t* psz : {u"CURSEURSOURIS", u"BTNCURSEUR"}) AfficheMasqueChampSiExiste(psz, bCurseur);
    for (const char16_t* psz : {u"MENUCON", u"COMBO_MENUCONTEXTUEL"})
        AfficheMasqueChampSiExiste(psz, bCommune(PROP_ATTMENUCONTEXTUEL));
    if (bCommune(PROP_ATTMENUCONTEXTUEL)) clGetSectionMenu().Remplit();
}

// Several names can only be read.
void CFOngletMultiSel::RemplitNom()
{
    constexpr int NOMS_MAX = 10, ROLE_TEXTEINACTIF = 89, COULEUR_DU_CHAMP = -1;
    const char16_t* pszNom = pszGetNomChampPropriete(PROP_NOM);
    AfficheChamp(pszNom);
    if (IServiceCouleurHote* pclCouleurs = pGetServiceCouleurHote())
        EcritPropChamp(pszNom, PROP_COULEUR,
                       bPlusieurs() ? static_cast<int>(pclCouleurs->nGetCouleur(ROLE_TEXTEINACTIF)) : COULEUR_DU_CHAMP);
    // One element has a name that can be edited, and its field was filled with the other
    // properties. What follows is for several elements only.
    if (!bPlusieurs()) return CFOngletBase::ActiveChamp(pszNom);
    FixeEtatChamp1(pszNom);
    CXYString sNoms;
    // At most ten names are written, the first without a comma. Twelve elements give ten names
    // followed by ", ..."; exactly ten give no dots.
    for (int i = 0; i < std::min(m_tabDecrits.GetSize(), NOMS_MAX); ++i)
        sNoms.nAjouteFormate(i ? u", %s" : u"%s", m_tabDecrits[i]->sGetNom().sGetChaine());
    if (m_tabDecrits.GetSize() > NOMS_MAX) sNoms += u", ...";
    EcritValeurChamp(pszNom, sNoms);
}

// Another window has other queries and variables. The panes go first, as they refer to what is replaced.
void CFOngletMultiSel::SuitFenetreLiaison()
{
    CObjetFenetre* pclObjet = m_pclDocument->pGetObjetFenetre();
    // Most changes of selection stay in the same window and end here, so the panes and the data
    // elements are rebuilt only for another window object.
    if (m_clObjetLiaison.pclGet() == pclObjet) return;
    FixeOngletLien(nullptr);
    FixeOngletContenu(nullptr);
    InitialiseLiaison(*m_pclElement, m_pclDocument);
    m_clObjetLiaison = CTReference<CObjetFenetre>(pclObjet);
    CreeElementsDonnees(*m_pclElement, false);
    // Either pane may be missing, hence the tests. OnVolet then fills the binding pane if it is
    // the one on display.
    if (IOngletLien* pclLien = pGetOngletLien()) pclLien->InitialiseVolet();
    if (IOngletContenu* pclContenu = pGetOngletContenu()) pclContenu->InitialiseVolet();
    OnVolet();
}

// Buttons can't be bound.
void CFOngletMultiSel::RemplitLiaison()
{
    // The field holds the number of the binding pane. Where it doesn't exist the result is 0, and
    // there is no pane to enable or to fill.
    const int nVolet = ::bElementExiste(u"gnOngletFichier") ? nLitValeurChamp(u"gnOngletFichier") : 0;
    if (nVolet <= 0) return;
    // All the elements must share the property and none may be a button. Where binding isn't
    // possible in itself, a link that is already there still keeps the pane open.
    const bool bPossible =
        pGetOngletLien() && bLienActif() && bCommune(PROP_LIENOB) &&
        (bLiaisonPossible() || !sGetPropriete(PROP_LIENOB).bEstVide()) &&
        std::ranges::none_of(tabGetDecrits(), [](const CEBase* pcl) { return pcl->nGetTypeElement() == TYPE_BOUTON; });
    // The first pane is chosen before this one is disabled, so that the user isn't left on a
    // disabled pane.
    if (!bPossible && nLitValeurChamp(CHAMP_VOLETS) == nVolet) EcritValeurChampEntier(CHAMP_VOLETS, 1);
    ActiveDesactiveChampInd(CHAMP_VOLETS, nVolet, bPossible);
    if (!bPossible) return;
    const CXYString sPremiere = m_pclElement->sLitProp(PROP_LIENOB);
    // True as soon as one link differs from that of the first element: "A", "A", "B" gives true,
    // and three times "A" gives false.
    FixeLiaisonValeurFixe(std::ranges::any_of(
        tabGetDecrits(), [&](const CEBase* pcl) { return !(pcl->sLitProp(PROP_LIENOB) == sPremiere); }));
    FixeTexteLiaison(sGetPropriete(PROP_LIENOB));
    RemplitVoletLien();
}

CFOngletMultiSel::CTaux CFOngletMultiSel::tabLitTaux()
{
    CTaux tabTaux;
    // A rate that the elements don't share is read as -1, the default passed here, and that value
    // goes on to the description and to the dialog.
    std::ranges::transform(TAUX, tabTaux.begin(), [&](int nId) { return nLitProprieteCommune(nId, -1); });
    return tabTaux;
}

void CFOngletMultiSel::RemplitAncrage()
{
    AfficheMasqueChamp(u"GR_ANCRAGE", bCommune(PROP_AUTOEXTENSION));
    if (!bCommune(PROP_AUTOEXTENSION)) return;
    // -1 stands for an anchoring that the elements don't share. There is then no picture, but the
    // caption is still written from the description that stDecritAncrage gives for -1.
    const int nAncrage = nLitProprieteCommune(PROP_AUTOEXTENSION, -1);
    const stDESCANCRAGE st = stDecritAncrage(nAncrage, tabLitTaux(), -1);
    AfficheMasqueChamp(IMAGE_ANCRAGE, nAncrage >= 0); // else the words need its room
    if (nAncrage >= 0) EcritValeurChamp(IMAGE_ANCRAGE, sImageElement(IMAGES_ANCRAGE, st.nImage));
    EcritValeurChamp(LIBELLE_ANCRAGE, sChaineFormatee(u"%s :\r\n%s", sTexteRessource(TEXTE_ANCRAGE),
                                                      sTexteRessource(st.nIdDescription)));
}

void CFOngletMultiSel::RemplitLettreAppel()
{
    for (const char16_t* psz : {u"LETTREAPPEL", u"BTN_ATTLETTREAPPEL"})
        AfficheMasqueChampSiExiste(psz, bCommune(PROP_ATTLETTREAPPEL));
    if (!bCommune(PROP_ATTLETTREAPPEL)) return;
    CAny clValeur;
    // When no value can be read for the whole selection, the field below is emptied rather than
    // showing the shortcut of one element.
    const bool bLue = m_clModifieur.bLitValeurPropriete(PROP_ATTLETTREAPPEL, -1, clValeur, bPlusieurs());
    EcritValeurChamp(u"LETTREAPPEL", bLue ? CListeRaccourciClavier::sTexteRaccourci(
                                                clValeur.nVersEntier(), true,
                                                m_pclElement->bPlateformeMobile() ? CListeRaccourciClavier::MOBILE : 0)
                                          : CXYString());
}

// ---- What the user does ---------------------------------------------------------------------------------------------

void CFOngletMultiSel::OnVolet()
{
    // The binding pane is filled only when it becomes the current one. SuitFenetreLiaison also
    // calls this, as that pane may be on display already when the window changes.
    if (!::bElementExiste(u"gnOngletFichier") || nLitValeurChamp(CHAMP_VOLETS) != nLitValeurChamp(u"gnOngletFichier"))
        return;
    const CWaitCursor clAttente;
    InitialiseVoletLien();
}

void CFOngletMultiSel::OnLettreAppel()
{
    CFLettreAppel clDialogue(nLitProprieteCommune(PROP_ATTLETTREAPPEL, -1), m_pclElement->bPlateformeMobile(),
                             pHandleFenetre());
    if (clDialogue.nOuvreModal() != DIALOGUE_VALIDE) return;
    // Only the dialog's value changes here; the elements follow when the modifications are
    // applied. The field is then written from that value, in the same way as on filling.
    SetProprieteEntier(PROP_ATTLETTREAPPEL, clDialogue.nGetRaccourci());
    RemplitLettreAppel();
}

void CFOngletMultiSel::OnAncrage()
{
    CFAncrage clDialogue(nLitProprieteCommune(PROP_AUTOEXTENSION, -1), tabLitTaux(), pHandleFenetre());
    if (clDialogue.nOuvreModal() != DIALOGUE_VALIDE) return;
    SetProprieteEntierCommune(PROP_AUTOEXTENSION, clDialogue.nGetAncrage());
    clDialogue.GetChangement(m_nCotes, m_nMasqueCotes);
    // An anchoring of 0 or more holds for all the elements and travels through the property's
    // field. Otherwise the decided sides stay pending, and nVerifieAvantApplication merges them
    // into each element's own anchoring.
    if (clDialogue.nGetAncrage() >= 0) m_nMasqueCotes = 0;
    for (std::size_t i = 0; i < std::size(TAUX); ++i) SetProprieteEntierCommune(TAUX[i], clDialogue.tabGetTaux()[i]);
    RemplitAncrage();
}

void CFOngletMultiSel::OnCode()
{
    if (!bRecupereSaisie()) return;
    const int nCode = nVerifieApplication();
    if (nCode == DIALOGUE_RESTE) return;
    // DIALOGUE_VALIDE means that there are changes to apply; without any, the code opens without a
    // question.
    if (nCode == DIALOGUE_VALIDE &&
        nMessageHote(m_hWnd, TEXTE_APPLIQUERAVANTCODE, MB_YESNOCANCEL | MB_ICONQUESTION) == IDYES)
        bAppliqueModifications();
    // The names are read after the changes were applied, since one of them may have been a new
    // name.
    std::vector<CXYString> tabNoms;
    for (const CEBase* pcl : tabGetDecrits()) tabNoms.push_back(pcl->NomComplet());
    if (CVueFenetre* pclVue = m_pclDocument->pGetVueFenetre()) pclVue->OuvreCode(tabNoms, false);
}

// ---- Applying -------------------------------------------------------------------------------------------------------

void CFOngletMultiSel::ReporteCurseur()
{
    CXYString sCurseur;
    if (m_bVarianteMobile || !bCommune(PROP_CURSEURSOURIS) || !m_clCurseur.bLitCurseur(sCurseur)) return;
    const char16_t* pszChamp = pszGetNomChampPropriete(PROP_CURSEURSOURIS);
    // "0" isn't written into an empty field: the text would then differ from the one noted in
    // m_tabAffichees, and a cursor that nobody touched would count as a change.
    if (!(sCurseur == u"0") || !sLitValeurChamp(pszChamp).bEstVide()) EcritValeurChamp(pszChamp, sCurseur);
}

int CFOngletMultiSel::nVerifieAvantApplication(bool bSimpleQuestion)
{
    if (m_tabDecrits.IsEmpty()) return DIALOGUE_ANNULE;
    ReporteCurseur();
    int nNom = DIALOGUE_ANNULE;
    // With several elements the field holds the joined list of names, which must not be collected
    // as a new name. It is emptied for the time of the collection, and RemplitNom writes the list
    // again afterwards.
    if (bPlusieurs())
        EcritValeurChamp(pszGetNomChampPropriete(PROP_NOM), u"");
    else if (!bSimpleQuestion)
        nNom = nVerifieNomElement(*m_pclElement);
    if (nNom == DIALOGUE_RESTE) return nNom;

    // The three lists belong together and are built anew on each check, so that an earlier check
    // that was refused leaves nothing behind.
    m_tabProprietesModifiees.clear();
    m_tabValeursModifiees.clear();
    m_tabBornes.clear();
    const CListeElementsBase tabDecrits = tabGetDecrits();
    const std::vector<CEBaseCommun*> tabSelection(tabDecrits.begin(), tabDecrits.end());
    for (int i = 0; i < static_cast<int>(tabSelection.size()); ++i) {
        m_clModifieur.CollecteModificationsSelection(tabSelection, i, m_tabCommunes, m_tabProprietesModifiees,
                                                     m_tabValeursModifiees);
        // The end of the previous element is the start of this one. AjouteSuites gets it to know
        // which changes are those of this element.
        const std::size_t nDebut = m_tabBornes.empty() ? 0 : m_tabBornes.back();
        AjouteSuites(*tabDecrits[i], nDebut);
        const int nAncrage = tabSelection[i]->nLitProp(PROP_AUTOEXTENSION);
        // The masked bits are replaced and the others kept. With an anchoring of 5, a mask of 3
        // and sides of 2, 5 & ~3 is 4, and 4 | 2 gives 6. An element that already has the result
        // gets no change.
        if (const int nNouveau = (nAncrage & ~m_nMasqueCotes) | m_nCotes; m_nMasqueCotes && nNouveau != nAncrage) {
            m_tabProprietesModifiees.push_back(PROP_AUTOEXTENSION);
            m_tabValeursModifiees.push_back({0, CAny(nNouveau)});
        }
        // Added last, after the follow-ups and the anchoring, so that these are within the
        // element's range. An element without changes repeats the previous number.
        m_tabBornes.push_back(m_tabProprietesModifiees.size());
    }
    if (bPlusieurs()) RemplitNom();
    // A separate loop, as sRefusValeurs needs the end of the element's range. The first refusal
    // names its field and its element and keeps the dialog open; a mere question skips these
    // checks and their messages.
    for (std::size_t i = 0; !bSimpleQuestion && i < tabDecrits.size(); ++i) {
        int nChangee = 0;
        const std::u16string sRefus = sRefusValeurs(*tabDecrits[i], i, nChangee);
        if (sRefus.empty()) continue;
        RefuseChamp(pHandleFenetre(), pszGetNomChampPropriete(nChangee), sRefus, tabDecrits[i]->sGetNom());
        return DIALOGUE_RESTE;
    }
    return m_tabProprietesModifiees.empty() ? nNom : DIALOGUE_VALIDE;
}

// Of an element, as its changes leave it: what its own description refuses.
std::u16string CFOngletMultiSel::sRefusValeurs(const CEBase& clElement, std::size_t nRang, int& nChangee)
{
    constexpr int VALEURS[] = {PROP_VALEURINITIALE, PROP_BORNEMIN, PROP_BORNEMAX};
    const int nType = clElement.nGetTypeElement();
    const std::size_t nDebut = nRang ? m_tabBornes[nRang - 1] : 0;
    // Reads a property as it will be after applying: the element's pending change if there is one,
    // else its present value. If the minimum goes from 0 to 10 in the same step, the initial value
    // is thus compared with 10.
    const CLitValeurs sValeur = [&](int nId) {
        for (std::size_t i = nDebut; i < m_tabBornes[nRang]; ++i)
            if (m_tabProprietesModifiees[i] == nId) return m_tabValeursModifiees[i].clValeur.sVersTexte();
        return clElement.sLitProp(nId);
    };
    const std::string sMini = sBornePropriete(PROP_VALEURINITIALE, eBORNE::Mini, nType);
    const bool bEntreSesBornes = sMini == "BORNEMIN_"; // else a choice, or a text
    // Only edit controls have an input type to ask for; the others count as numeric, and whether
    // they have bounds decides the rest.
    const int nSaisie = nType == TYPE_SAISIE ? CAny(sValeur(PROP_TYPESAISIE)).nVersEntier() : SAISIE_NUMERIQUE;
    const bool bNombres = !sMini.empty() && bSaisieNumerique(nSaisie);
    for (const auto& [nId, s] : tabGetSaisies()) // what can't become a number isn't among the changes
        if (nChangee = nId; bNombres && std::ranges::count(VALEURS, nId) && !s.bEstVide() && !dNombre(CAny(s)))
            return stBORNESNOMBRE{}.sRefus();
    for (std::size_t i = nDebut; i < m_tabBornes[nRang]; ++i) {
        nChangee = m_tabProprietesModifiees[i];
        CAny& clValeur = m_tabValeursModifiees[i].clValeur;
        std::u16string sRefus = sRefusHeures(nType, nChangee, sValeur);
        if (nChangee == PROP_VALEURINITIALE) sRefus = sPrendLigneInitiale(clElement, sValeur, clValeur);
        if (!sRefus.empty()) return sRefus;
        if (const UINT n = nRefusValeur(nType, nChangee, sValeur)) return sTexteRessource(n).sGetChaine();
        const auto dValeur = dNombre(clValeur);
        // A value that isn't a number has no bounds to meet. When the bounds are properties of the
        // element itself, the three values are compared together after the loop, because each
        // depends on the others.
        if (!dValeur || (bEntreSesBornes && std::ranges::count(VALEURS, nChangee))) continue;
        const stBORNESNOMBRE st{dBornePropriete(clElement, nChangee, eBORNE::Mini, sValeur),
                                dBornePropriete(clElement, nChangee, eBORNE::Maxi, sValeur)};
        if (!st.bPrend(*dValeur)) return st.sRefus();
    }
    const auto bChange = [&](int nId) { return !(sValeur(nId) == clElement.sLitProp(nId)); };
    const auto pnId = std::ranges::find_if(VALEURS, bChange);
    // Nothing is compared when none of the three values changes, so an element that already breaks
    // its own bounds doesn't block a change of something else.
    if (!bEntreSesBornes || !bNombres || pnId == std::end(VALEURS)) return {};
    nChangee = *pnId;
    const auto dLit = [&](int nId) { return dNombre(CAny(sValeur(nId))); };
    const std::optional<double> dInitiale = dLit(PROP_VALEURINITIALE), dMaxi = dLit(PROP_BORNEMAX);
    // With a minimum of 1 and a maximum of 0, only the lower bound is checked: 7 passes and 0 is
    // refused. An empty initial value isn't compared at all.
    const stBORNESNOMBRE stBornes{dLit(PROP_BORNEMIN), dMaxi > 0. ? dMaxi : std::nullopt}; // 0 is no upper bound
    return dInitiale && !stBornes.bPrend(*dInitiale) ? stBornes.sRefus() : std::u16string();
}

// A change that fails ends those of its element only.
bool CFOngletMultiSel::bAppliqueModifications()
{
    if (!m_pclDocument || !bModifiable()) return true;
    // Two changes or more are opened as one group under a common text; a single one is carried out
    // without a group. FinApplication gets the same flag, so that the end matches the beginning.
    const bool bGroupe = m_tabProprietesModifiees.size() > 1;
    if (bGroupe) {
        CXYString sTexte = sTexteRessource(TEXTE_MODIFSELECTION);
        if (!bPlusieurs()) DecritElement(TEXTE_MODIFICATIONDE, *m_pclElement, sTexte);
        if (m_pclDocument->clGetContremaitre().DebutModification(sTexte) != eEXECUTION::FAIT) return false;
    }
    const CListeElementsBase tabDecrits = tabGetDecrits();
    // Containers first: what is anchored there follows their size, and then gets its own.
    std::vector<std::size_t> tabOrdre(std::min(m_tabBornes.size(), tabDecrits.size()));
    std::iota(tabOrdre.begin(), tabOrdre.end(), 0u);
    // The sort moves places, not elements, as m_tabBornes is in the order of the selection. Levels
    // 1, 0, 1 give the order 1, 0, 2; elements of the same level keep their order.
    std::ranges::stable_sort(tabOrdre, {}, [&](std::size_t i) { return tabDecrits[i]->nGetNiveau(); });
    bool bTout = true;
    for (const std::size_t i : tabOrdre)
        for (std::size_t n = i ? m_tabBornes[i - 1] : 0; n < m_tabBornes[i]; ++n)
            if (const stANYMULTI& st = m_tabValeursModifiees[n]; !bExecuteModification(
                    pCreeModifProp(*tabDecrits[i], m_tabProprietesModifiees[n], st.clValeur, st.nLangue)))
            {
                bTout = false;
                // Leaves the loop over this element's changes only; the next element still gets
                // its own, and the result is false in the end.
                break;
            }
    FinApplication(bGroupe);
    return bTout;
}

bool CFOngletMultiSel::ApresApplication(bool bApplique)
{
    // Filled from the elements without any typed values, which also renews m_tabAffichees: what
    // was just applied no longer counts as changed.
    if (bApplique && !m_tabDecrits.IsEmpty()) Remplit();
    return true;
}

// Runs while the program's static objects are initialised. The class is local to this file, so
// other code can create the tab only through this pointer.
const bool s_bDeclare = [] {
    g_pfnOngletSelectionMultiple = [](CDocFenetre& clDoc, const CElementSelectionArrayEx& tabElements,
                                      HWND hParent) -> std::unique_ptr<CFOngletBase> {
        return tabElements.IsEmpty() ? nullptr : std::make_unique<CFOngletMultiSel>(clDoc, tabElements, hParent);
    };
    return true;
}();

} // namespace
