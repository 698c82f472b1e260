// The description of a combo: what it drops is a list, a list of images, a table, or a window of the project.

#include "base/containers/name_tables.h"
#include "base/host/host_services.h"
#include "conversion/controls/type_change.h"
#include "description/framework/open_tabs.h"
#include "description/framework/part_description.h"
#include "description/framework/refused_field.h"
#include "description/framework/waiting_tab.h"
#include "description/tabs/input/formatted_tab.h"
#include "description/tabs/input/initial_row.h"
#include "description/tabs/input/popup_window_list.h"
#include "dialogs/controls/sort_options_dialog.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/controls/input/combo_table_element.h"
#include "elements/controls/input/drop_down_supports.h"
#include "elements/controls/input/edit_control_element.h"
#include "elements/looks/style_element_base.h"
#include "modifications/properties/control_property_change.h"
#include "module/services/module_state.h"
#include "module/services/resource_strings.h"
#include "objects/platforms/filter_context.h"
#include "objects/platforms/filter_marks.h"
#include "platform/host/interface/application/environment.h"
#include "platform/live/interface/live_object.h"
#include "platform/live/interface/property_ids.h"
#include "view/document/window_document.h"

#include <algorithm>
#include <optional>
#include <utility>

namespace {

constexpr const char16_t *DEROULE = u"TYPEDEROULE", *SANS_POPUP = u"GR_NONPOPUP";
// These are also the row numbers of the TYPEDEROULE field, so they start at 1 and follow its
// order. 0 is free to mean that no kind is asked for.
enum eDEROULE
{
    LISTE = 1,
    LISTE_IMAGE,
    TABLE,
    POPUP
};
constexpr int PARTIE_TEXTECONSEIL = 21; // category

// Where the description stood whose control was replaced: that of the new one takes its place, on the same pane.
std::optional<POINT> s_ptReprise;
// Both this and the position above outlive the description that closes, and the next one takes
// them with std::exchange, so they serve once. The pointer isn't copied: it has to be a string
// literal.
const char16_t* s_pszSuite = nullptr; // what the user asked of the new control; null: nothing

// Narrows the input types offered for a combo to the six in the list.
class CChampSousTypeSaisieCombo final : public CChampSousTypeSaisieBase
{
protected:
    bool bSousTypeDisponible(int nSousType) const override
    {
        constexpr int SOUSTYPES[] = {SOUSTYPE_TEXTE, SOUSTYPE_NUMERIQUE, SOUSTYPE_MONETAIRE,
                                     SOUSTYPE_DATE,  SOUSTYPE_HEURE,     SOUSTYPE_DUREE};
        return std::ranges::count(SOUSTYPES, nSousType) != 0;
    }
};

// Some choices in TYPEDEROULE need a control of another class. Applying then goes through a fixed
// chain: nGetNbModifsSpecifiques notes what is wanted, bAppliqueModifsSpecifiques swaps the
// control and sets m_bRemplace, and ApresApplication closes this description and names the new
// control as the next to describe. nInitDialogue of the new description then takes over the
// position and a pending action. Choices that the present control can hold are applied as ordinary
// properties.
class CFOngletCombo final : public CFOngletFormat
{
public:
    explicit CFOngletCombo(const stCREATIONONGLET& stCreation)
        : CFOngletFormat(stCreation, std::make_unique<CChampSousTypeSaisieCombo>()),
          m_pclConseil(pCreeSaisieMultilangue(pszGetNomChampPropriete(PROP_TEXTECONSEIL), clGetChamps()))
    {
    }

private:
    tACTIONS pGetTableActions() override
    {
        using C = CFOngletCombo;
        // EDITERTABLE and EDITERLISTVIEW are also the names that bRemplaceAvant leaves for the
        // next description, so they must stay the same in both places.
        static const CActions s_cl(CFOngletFormat::pGetTableActions(), {{u"1LIGNE", &C::OnPremiereLigne},
                                                                        {u"EDITERTABLE", &C::OnEditeTable},
                                                                        {u"EDITERLISTVIEW", &C::OnEditeListView},
                                                                        {u"TYPEDEROULE", &C::OnTypeDeroule},
                                                                        {u"LARGPERSO", &C::OnMajUI},
                                                                        {u"REDIM", &C::OnMajUI},
                                                                        {u"SAI", &C::OnAvecSaisie}});
        return s_cl;
    }

    // ---- Filling ----------------------------------------------------------------------------------------------------

    void nInitDialogue() override
    {
        // The lists of columns and windows get their rows before the base fills the window. The
        // kind comes after it, since it is worked out from the element and isn't a property;
        // MajTypeDeroule reads it back from the field, so it has to be written first.
        if (!m_bModeGabaritChamp && pTable()) RemplitColonnes(m_pclElement->sLitProp(PROP_ATTNOMCOLRETOUR));
        if (!m_bModeGabaritChamp) RemplitFenetresPopup();
        CFOngletFormat::nInitDialogue();
        if (m_bModeGabaritChamp) return;
        EcritValeurChampEntier(DEROULE, nGetDerouleElement());
        GriseTypesDeroules();
        MajTypeDeroule();
        AjouteMajUI<&CFOngletCombo::MajEtatAvecSaisie>(u"GR_AvecSaisie");
        AjouteMajUI<&CFOngletCombo::MajEtatLargeur>(pszGetNomChampPropriete(PROP_ATTLARGEURDEROULE));
        AjouteMajUI<&CFOngletCombo::MajEtatMemoriseTaille>(pszGetNomChampPropriete(PROP_ATTDDMEMORISEREDIM));
        AjouteMajUI<&CFOngletCombo::MajEtatTaille>(pszGetNomChampPropriete(PROP_TAILLE));
        AjouteMajUI<&CFOngletCombo::MajEtatGLien>(pszGetNomChampPropriete(PROP_ATTVALEURESTGLIEN));
        if (!m_bVarianteMobile)
            AjouteMajUI<&CFOngletCombo::MajEtatRecherche>(pszGetNomChampPropriete(PROP_RECHERCHEFAA));
        AjouteMajUI<&CFOngletCombo::MajEtatContenu>(pszGetNomChampPropriete(PROP_CONTENUINITIAL));
        MetAJourUIChamp();
        // Taking the value also empties it, so a description opened later in the usual way isn't
        // moved. Only the corner is restored; size, order and activation stay as they are.
        if (const auto pt = std::exchange(s_ptReprise, {}))
            SetWindowPos(m_hWnd, nullptr, pt->x, pt->y, 0, 0, SWP_NOSIZE | SWP_NOZORDER | SWP_NOACTIVATE);
        // The action is posted and not called, so that it doesn't run in the middle of this
        // initialisation.
        if (const char16_t* psz = std::exchange(s_pszSuite, nullptr)) PosteActionOnglet(m_hWnd, psz);
    }

    // The looks that can be chosen are those of the control that drops what was asked for.
    void AfficheVoletStyle() override
    {
        // If the replacement succeeds, this description is on its way out and the pane isn't
        // shown. If applying was refused, m_bRemplace is still false and the looks of the present
        // control appear.
        if (!m_bModeGabaritChamp && m_pclDocument && bAutreChamp(nLitValeurChamp(DEROULE))) Applique();
        if (!m_bRemplace) CFOngletFormat::AfficheVoletStyle();
    }

    // The control that has taken the place of this one is described anew.
    bool ApresApplication(bool bApplique) override
    {
        // By now m_pclElement is already the new control, so this window must close without going
        // through the base. If the rectangle can't be read, no position is passed on and the next
        // window stays where it opens.
        if (m_bRemplace) {
            if (RECT rc; GetWindowRect(m_hWnd, &rc)) s_ptReprise = {rc.left, rc.top};
            m_pclElementSuivant = m_pclElement;
            Annule();
            return true;
        }
        if (bApplique && !m_bModeGabaritChamp && pTable())
            RemplitColonnes(m_pclElement->sLitProp(PROP_ATTNOMCOLRETOUR));
        return CFOngletFormat::ApresApplication(bApplique);
    }

    // Null for a combo without a table; this is also how the class tells its two types of control
    // apart.
    CESupportTable* pTable() const
    {
        const auto* pcl = dynamic_cast<const CEChampComboTable*>(m_pclElement);
        return pcl ? &pcl->clGetTable() : nullptr;
    }
    CESupportListView* pListView() const
    {
        CEChampCombo* pcl = m_pclElement->pCastCEChampCombo();
        return pcl ? pcl->pGetSupportListView() : nullptr;
    }

    // The order decides. The table is asked first, and a combo that has both a window and a list
    // of images counts as POPUP.
    int nGetDerouleElement() const
    {
        if (pTable()) return TABLE;
        if (!m_pclElement->sLitProp(PROP_ATTFENETREPOPUP).bEstVide()) return POPUP;
        return pListView() ? LISTE_IMAGE : LISTE;
    }

    // A table and a list of images belong to controls of their own; a list and a window don't.
    bool bAutreChamp(int nType) const
    {
        // POPUP is folded into LISTE before comparing. From a list to a window is thus no other
        // control, but from a list of images to a window is. A value outside 1 to 4, such as the 0
        // of m_nDerouleVoulu, gives false.
        const auto nChamp = [](int n) { return n == POPUP ? LISTE : n; };
        return nType >= LISTE && nType <= POPUP && nChamp(nType) != nChamp(nGetDerouleElement());
    }

    void GriseTypesDeroules()
    {
        // Without a document, or with an element that comes from a template, the control can't be
        // swapped. The kinds that would need it are disabled: for a plain list, LISTE_IMAGE and
        // TABLE go and POPUP stays.
        const bool bRemplacable = m_pclDocument && !m_pclElement->pGetTemplate();
        for (const int n : {LISTE, LISTE_IMAGE, TABLE, POPUP})
            if (!bRemplacable && bAutreChamp(n)) DesactiveChampInd(DEROULE, n);
        IFilterFoncEd* pclFiltre = pGetFiltreFonc();
        if (!pclFiltre) return;
        // The filter colours rows and doesn't disable them. The list of images and the window are
        // asked about as properties of a combo, the table as a type of control.
        CFilterFoncGenContextFen clContexte(pGetObjetFenetre(), m_pclElement);
        nColoreLigneFiltre(pclFiltre->GetPropAttDispo(PROP_ATTCOMBOLISTEIMAGE, TYPE_COMBO, &clContexte), DEROULE,
                           LISTE_IMAGE);
        nColoreLigneFiltre(pclFiltre->GetPropAttDispo(PROP_ATTFENETREPOPUP, TYPE_COMBO, &clContexte), DEROULE, POPUP);
        nColoreLigneFiltre(pclFiltre->GetChampDispo(TYPE_COMBOTABLE, &clContexte), DEROULE, TABLE);
    }

    // ---- What it drops ----------------------------------------------------------------------------------------------

    void OnTypeDeroule()
    {
        const CFOngletAutoAllUpdateUI clMaj(*this);
        MajTypeDeroule();
    }

    // The field shows what is wanted, pTable() what the element is now. If a plain list is set to
    // TABLE, the notice about another control appears and GR_LISTE goes, but GR_TABLE stays hidden
    // because there is no table yet. Its edit button can show already, as OnEditeTable makes the
    // replacement first. A value outside the enumeration changes nothing.
    void MajTypeDeroule()
    {
        const int nType = nLitValeurChamp(DEROULE);
        if (nType < LISTE || nType > POPUP) return;
        AfficheMasqueChamp(u"LIB_AUTRECHAMP", bAutreChamp(nType));
        AfficheMasqueChamp(u"GR_TABLE", nType == TABLE && pTable());
        AfficheMasqueChamp(u"GR_LISTE", nType != TABLE && !pTable()); // a combo with a table has none of these
        AfficheMasqueChamp(u"GR_EDITETABLE", nType == TABLE && m_bTableDecrite);
        AfficheMasqueChamp(u"GR_LISTVIEW", nType == LISTE_IMAGE);
        for (const char16_t* psz : {u"COMBO_RUBRIQUEAFFICHEEIMAGE", u"COMBO_RUBRIQUEAFFICHEEIMAGEI",
                                    u"COMBO_VARIABLEIMAGE", u"COMBO_VARIABLEIMAGEI"})
            AfficheMasqueChampSiExiste(psz, nType == LISTE_IMAGE);
        AfficheMasqueChamp(u"GR_POPUP", nType == POPUP);
        // The cast gives both branches the type void, which the conditional operator needs here.
        nType != POPUP ? ActiveChamp(SANS_POPUP) : static_cast<void>(DesactiveChamp(SANS_POPUP));
    }

    void RemplitFenetresPopup()
    {
        if (bAvecChampPropriete(PROP_ATTFENETREPOPUP))
            RemplitListeFenetresPopup(pszGetNomChampPropriete(PROP_ATTFENETREPOPUP));
    }

    // The caller must have checked that pTable() isn't null. The children are read until the first
    // null. If the chosen column no longer exists, no row is selected.
    void RemplitColonnes(const CXYString& sChoisie)
    {
        const char16_t* pszListe = pszGetNomChampPropriete(PROP_ATTNOMCOLRETOUR);
        if (!bAvecChampPropriete(PROP_ATTNOMCOLRETOUR)) return;
        nListeVide(pszListe);
        for (int i = 0; const CEBase* pcl = pTable()->pGetEnfantBase(i); ++i) nListeAjoute(pszListe, pcl->sGetNom());
        if (const int nLigne = nListeCherche(pszListe, sChoisie); nLigne > 0) nListeSelectionne(pszListe, nLigne);
    }

    void RecupereSaisiesSpecifiques() override
    {
        CFOngletFormat::RecupereSaisiesSpecifiques();
        // nGetDerouleElement recognises a window by this property alone. Left filled, it would
        // make a combo just set to a list come back as POPUP.
        if (!m_bModeGabaritChamp && nLitValeurChamp(DEROULE) != POPUP) SetProprieteTexte(PROP_ATTFENETREPOPUP, {});
    }

    // What can be typed may begin with any text.
    int nVerifieNomElement(CEBase& clElement, CXYString* psNom) override
    {
        // A list without typing keeps its initial value as a row number, which bPrendLigneInitiale
        // has to accept before the base goes on. If it doesn't, the description stays open.
        const bool bParNumero = nLitValeurChamp(DEROULE) == LISTE && !nGetProprieteConvertie(PROP_ATTAVECSAISIE);
        return bParNumero && !bPrendLigneInitiale(*this) ? DIALOGUE_RESTE
                                                         : CFOngletFormat::nVerifieNomElement(clElement, psNom);
    }

    // Without its window it would be a list again.
    int nVerifieAvantApplication(bool bSimpleQuestion) override
    {
        constexpr UINT TEXTE_SANSFENETRE = 92049;
        const char16_t* pszFenetre = pszGetNomChampPropriete(PROP_ATTFENETREPOPUP);
        // The refusal is kept for a real application with POPUP chosen and the window field empty.
        // A simple question, or template mode, goes straight to the base.
        if (bSimpleQuestion || m_bModeGabaritChamp || nLitValeurChamp(DEROULE) != POPUP ||
            !sLitValeurChamp(pszFenetre).bEstVide())
            return CFOngletFormat::nVerifieAvantApplication(bSimpleQuestion);
        RefuseChamp(m_hWnd, pszFenetre, TEXTE_SANSFENETRE);
        return DIALOGUE_RESTE;
    }

    // ---- Another kind of control ------------------------------------------------------------------------------------

    int nGetNbModifsSpecifiques() override
    {
        m_nDerouleVoulu = m_bModeGabaritChamp || !m_pclDocument ? 0 : nLitValeurChamp(DEROULE);
        // A combo with a table has no such property: the control that replaces it gets the window.
        m_sFenetrePopup = m_nDerouleVoulu == POPUP && pTable()
                              ? sLitValeurChamp(pszGetNomChampPropriete(PROP_ATTFENETREPOPUP))
                              : CXYString();
        return bAutreChamp(m_nDerouleVoulu) + !m_sFenetrePopup.bEstVide();
    }

    bool bAppliqueModifsSpecifiques() override
    {
        // Parent and index are taken before the change, because they are the way to find the new
        // control once the old one has been replaced.
        const CEBase& clParent = *m_pclElement->pGetParentBase();
        const int nIndice = m_pclElement->nIndiceDansParent();
        MarqueElementDecrit(false);
        // LISTE and POPUP both become TYPE_COMBO; a list of images is the same type with one more
        // flag.
        if (!bExecuteModification(std::make_unique<CFoncTransforme>(
                *m_pclElement, m_nDerouleVoulu == TABLE ? TYPE_COMBOTABLE : TYPE_COMBO,
                m_nDerouleVoulu == LISTE_IMAGE ? CHANGETYPE_LISTEIMAGE : 0)))
            return false;
        // From here on the old pointer is of no use. m_bRemplace is set before the window property
        // is written, so ApresApplication still closes this description if that second change
        // fails.
        m_pclElement = clParent.pGetEnfantBase(nIndice);
        m_bRemplace = true;
        return m_sFenetrePopup.bEstVide() ||
               bExecuteModification(
                   pCreeModifPropChamp(*m_pclElement, PROP_ATTFENETREPOPUP, CAny(m_sFenetrePopup.sGetChaine()), 0));
    }

    // ---- Descriptions of what it drops ------------------------------------------------------------------------------

    // What is described belongs to the control that drops it, which may have to come first.
    bool bRemplaceAvant(const char16_t* pszAction)
    {
        if (!m_pclDocument || !bAutreChamp(nLitValeurChamp(DEROULE))) return false;
        // The request is left before applying, so that it is in place whenever the new description
        // opens. If no replacement took place it is withdrawn, or a later description would run
        // it.
        s_pszSuite = pszAction;
        Applique();
        if (!m_bRemplace) s_pszSuite = nullptr;
        // True even if applying was refused: the caller must stop in both cases, since the control
        // it wanted to describe isn't the one at hand.
        return true;
    }

    void OnEditeTable()
    {
        if (bRemplaceAvant(u"EDITERTABLE")) return;
        if (!pTable() || !bDecritPartie(*this, *pTable())) return;
        // The columns may have changed while the table was described. The choice is read from the
        // property before RemplitColonnes empties the list, then looked up among the new names.
        const CXYString sChoisie = sGetPropriete(PROP_ATTNOMCOLRETOUR);
        RemplitColonnes(sChoisie);
    }
    void OnEditeListView()
    {
        if (bRemplaceAvant(u"EDITERLISTVIEW")) return;
        if (pListView()) bDecritPartie(*this, *pListView());
    }

    void OnPremiereLigne()
    {
        // The dialog works from m_clModifieur, so it sees values not yet applied. Cancelling
        // returns before anything is written, and the flag for a custom first row is set only on
        // validation.
        CFOption1Ligne clDialogue(TYPE_COMBO, m_clModifieur, pHandleFenetre());
        if (clDialogue.nOuvreModal() != DIALOGUE_VALIDE) return;
        clDialogue.RestitueValeurs(m_clModifieur);
        SetProprieteEntier(PROP_ATT1LIGNEPERSO, 1);
    }

    void OnAvecSaisie()
    {
        const CFOngletAutoAllUpdateUI clMaj(*this);
        // Assisted input is switched on when typing is newly enabled, meaning set in the window
        // but not yet in the element. For a combo that already had it, the user's own setting
        // isn't overwritten.
        if (nGetProprieteConvertie(PROP_ATTAVECSAISIE) && !m_pclElement->nLitProp(PROP_ATTAVECSAISIE))
            SetProprieteEntier(PROP_ATTSAISIEASSISTE, 1);
    }

    // ---- Update procedures ------------------------------------------------------------------------------------------

    void MajEtatAvecSaisie(CKXDialUICmd& cl) { DefinitEtatActivation(cl, nGetProprieteConvertie(PROP_ATTAVECSAISIE)); }
    void MajEtatLargeur(CKXDialUICmd& cl)
    {
        DefinitEtatActivation(cl, nGetProprieteConvertie(PROP_ATTLARGDEROULEPERSO));
    }
    void MajEtatMemoriseTaille(CKXDialUICmd& cl)
    {
        DefinitEtatActivation(cl, !m_bVarianteMobile && nGetProprieteConvertie(PROP_ATTTABLEREDIM));
    }
    void MajEtatTaille(CKXDialUICmd& cl) { DefinitEtatActivation(cl, nGetProprieteConvertie(PROP_ATTAVECSAISIE)); }
    void MajEtatGLien(CKXDialUICmd& cl)
    {
        DefinitEtatActivation(cl, nLitValeurChamp(DEROULE) != TABLE, u"La combo déroule une table.");
    }
    // Two conditions can close the field. The kind is tested first, so a combo that drops a table
    // and accepts typing gives the kind as its reason.
    void MajEtatRecherche(CKXDialUICmd& cl)
    {
        if (nLitValeurChamp(DEROULE) != LISTE)
            DefinitEtatActivation(cl, false, u"La combo ne déroule pas une liste.");
        else
            DefinitEtatActivation(cl, !nGetProprieteConvertie(PROP_ATTAVECSAISIE), u"La combo est avec saisie.");
    }
    void MajEtatContenu(CKXDialUICmd& cl) { DefinitEtatActivation(cl, !nGetPropriete(PROP_ATTSOURCEREMPLISSAGE)); }

    // ---- Preview ----------------------------------------------------------------------------------------------------

    void EcritLibelleApercu(bool bReel) override
    {
        constexpr UINT IDS_ZONESAISIE = 72003, IDS_TEXTECONSEIL = 72053;
        CFOngletFormat::EcritLibelleApercu(bReel);
        if (!m_pclCopieTravail) return;
        // The hint is written with its real text only if real texts are asked for and the element
        // has one.
        EcritTexteApercu(PROP_TEXTECONSEIL, bReel && !m_pclElement->sLitProp(PROP_TEXTECONSEIL).bEstVide(),
                         IDS_TEXTECONSEIL);
        // The combo's text comes last, as a hint takes the place of none. The combo of a table needs a row for it.
        if (!m_pclChampRuntime->nNb(eListeVivante::ITEMS))
            m_pclChampRuntime->pCreeDans(eListeVivante::ITEMS, -1)
                ->bEcritPropriete(PROP_LIBELLE, CAny(sTexteRessource(IDS_ZONESAISIE).sGetChaine()));
        // A combo with typing shows a text, the others a row. Rows count from 1, so an initial
        // value of 0 shows row 1, while 3 stays 3.
        if (m_pclElement->nLitProp(PROP_ATTAVECSAISIE))
            m_pclCopieTravail->FixeValeurApercu(CAny(sTexteRessource(IDS_ZONESAISIE)));
        else
            m_pclCopieTravail->FixeValeurApercu(CAny(std::max(m_pclElement->nLitProp(PROP_VALEURINITIALE), 1)));
    }

    // Handles the moves into and out of the look of the hint. On the way in, the initial value of
    // the working copy is emptied so that the hint can be seen; on the way out, it is taken back
    // from the element and the preview is written again. Only the working copy changes, so the
    // element keeps its value throughout. For other looks the answer of the base stands.
    bool bChangeStyleElement(CStyleElement* pclAncien, CStyleElement* pclNouveau) override
    {
        const bool bChange = CFOngletFormat::bChangeStyleElement(pclAncien, pclNouveau);
        const auto bConseil = [](const CStyleElement* pcl) {
            return pcl && pcl->nGetCategorie() == PARTIE_TEXTECONSEIL;
        };
        if (!m_pclCopieTravail || !(bConseil(pclAncien) || bConseil(pclNouveau))) return bChange;
        // An initial value would take its place.
        m_pclCopieTravail->bEcritProp(
            PROP_VALEURINITIALE, bConseil(pclNouveau) ? CAny(u"") : m_pclElement->LitPropValeur(PROP_VALEURINITIALE));
        if (bConseil(pclNouveau))
            m_pclCopieTravail->FixeValeurApercu(CAny(u""));
        else
            EcritLibelleApercu(!nLitValeurChamp(u"CocheValeurChamp"));
        return true;
    }

    const CPtrSaisieMultilangue m_pclConseil;
    CXYString m_sFenetrePopup;
    // Worked out once, when the description is built: whether tables have a description of their
    // own. If not, the group for editing the table stays hidden.
    const bool m_bTableDecrite = std::ranges::count(tabGetTypesAvecOnglet(), TYPE_TABLE) != 0;
    int m_nDerouleVoulu = 0;
    // Once true it stays true: the description then has nothing left to do but close.
    bool m_bRemplace = false;
};

// One class serves both types, so a combo swapped for one with a table, or back, is described by
// the same code.
const CClasseOnglet<CFOngletCombo> s_clClasse{TYPE_COMBO, TYPE_COMBOTABLE};

} // namespace
