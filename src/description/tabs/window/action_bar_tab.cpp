// The description of the action bar of a mobile window. A summary leads to the buttons at its sides, to the views that
// it switches between, and to the options of the window's menu.

#include "description/framework/property_tab.h"
#include "description/framework/sub_element_editing.h"
#include "description/tabs/window/action_bar_menu_editor.h"
#include "description/tabs/window/menu_preview.h"
#include "description/tabs/window/window_mobile_modes.h"
#include "dialogs/controls/internal_window_combo_controller.h"
#include "dialogs/fields/bubble_tags.h"
#include "dialogs/fields/gliding_controls.h"
#include "dialogs/pictures/image_options_dialog.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "elements/window/action_bar_element.h"
#include "elements/window/window_element.h"
#include "modifications/menus/action_bar.h"
#include "modifications/properties/window_property_change.h"
#include "module/services/resource_strings.h"
#include "objects/platforms/filter_context.h"
#include "objects/platforms/filter_marks.h"
#include "objects/platforms/window_platforms.h"
#include "objects/window/window_object.h"
#include "platform/live/interface/action_bar.h"
#include "platform/live/interface/property_ids.h"
#include "styles/dialogs/mobile_bars_dialog.h"

#include <algorithm>

namespace {

constexpr const char16_t *TABLE = u"TABLE_BOUTON", *LIBELLE = u"LIBELLE_BOUTON", *FENETRE = u"ATTFENETREINTERNE_BOUTON",
                         *ICONE = u"ATTICONE_BOUTON_", *ETATS = u"IMAGE_ETAT_BOUTON", *DETAIL = u"FI_VoletActionBar",
                         *PAGES = u"CFI_VoletActionBar", *TIROIR = u"TIR_COMPAT";
constexpr DWORD CIBLE_ANDROID = 0x40, CIBLE_IOS = 0x80;
constexpr UINT TEXTE_AUCUNE = 22080, MOT_VUE = 22118, TEXTE_GRISE = 21068, TEXTE_VISIBLE = 70074,
               TEXTE_SANSZONE = 92040, TEXTE_RETOUR = 92041, TEXTE_ICONE = 92042, TEXTE_INVISIBLE = 92043,
               TEXTE_ZONE = 92044, TEXTE_VUES = 92045, TEXTE_OPTIONS = 92046, TEXTE_SANSMATERIAL = 92047;

// Plan numbers of the PAGES field, so they have to match the dialog: the buttons are on plan 3,
// the views on 5 and the menu on 6.
enum ePAGE
{
    PAGE_RESUME = 1,
    PAGE_TRANSITION,
    PAGE_BOUTONS,
    PAGE_VUES = 5,
    PAGE_MENU
};

// Keys of the values in a view button's copy, used by the list, by new buttons and by the
// structure change.
enum eVALEURBOUTON
{
    VALEUR_LIBELLE,
    VALEUR_FENETRE,
    VALEUR_ICONE,
    VALEUR_ETATS
};
// Links each key to its property and its field; pGetTableProprietes hands it to the shared editing
// code.
constexpr stPROPSOUSELEMENT PROPRIETES[] = {{VALEUR_LIBELLE, PROP_LIBELLE, LIBELLE},
                                            {VALEUR_FENETRE, PROP_ATTFENETREINTERNE, FENETRE},
                                            {VALEUR_ICONE, PROP_ATTICONE, ICONE},
                                            {VALEUR_ETATS, PROP_IMAGE_ETAT, ETATS}};

// The buttons at both sides: their properties, and where the summary shows them.
struct stCOTE
{
    // The numbers are property identifiers; the strings below are fields of the summary.
    int nVisible, nLibelle, nIcone, nAction;
    const char16_t *pszVisible, *pszLibelle, *pszIcone, *pszAction;
};
// The sides are constexpr because DeclareMajUI uses their nVisible as a template argument.
constexpr stCOTE GAUCHE{PROP_ATTVISIBLE_BTNACTIONBAR_GAUCHE,
                        PROP_ATTLIBELLE_BTNACTIONBAR_GAUCHE,
                        PROP_ATTICONE_BTNACTIONBAR_GAUCHE,
                        PROP_ATTACTIONICONEACTIONBAR,
                        u"BtnGauche_VisibleInvisible",
                        u"BtnGauche_Libelle",
                        u"BtnGauche_Picto",
                        u"BtnGauche_Action"};
constexpr stCOTE DROITE{PROP_ATTVISIBLE_BTNACTIONBAR_DROITE,
                        PROP_ATTLIBELLE_BTNACTIONBAR_DROITE,
                        PROP_ATTICONE_BTNACTIONBAR_DROITE,
                        PROP_ATTACTIONICONEACTIONBAR_DROITE,
                        u"BtnDroite_VisibleInvisible",
                        u"BtnDroite_Libelle",
                        u"BtnDroite_Picto",
                        u"BtnDroite_Action"};

// A button of the summary and the title above it glide to where they stand on the page that it opens.
struct stTRAJET
{
    // pszMobile is the field that really moves, from the place of pszBouton to that of pszArrivee.
    // The title has a single moving field, which VaVers names itself.
    const char16_t *pszBouton, *pszTitre, *pszMobile, *pszArrivee, *pszTitreArrivee;
    ePAGE ePage;
};
// These have static storage, as OnVaVers takes them by reference as template arguments.
constexpr stTRAJET VERS_GAUCHE{u"BTN_EditerBtnGauche",      u"LIB_BtnAGauche",      u"BTN_EditerBtnGauche_Anim",
                               u"BTN_EditerBtnGauche_Dest", u"LIB_BtnAGauche_Dest", PAGE_BOUTONS};
constexpr stTRAJET VERS_MENUHAUT{u"BTN_EditerMenuHaut",      u"LIB_BtnMenu",      u"BTN_EditerMenuHaut_Anim",
                                 u"BTN_EditerMenuHaut_Dest", u"LIB_BtnMenu_Dest", PAGE_MENU};
// Leads to the same page and title as the one above, but starts from the button for the options at
// the bottom.
constexpr stTRAJET VERS_MENUBAS{u"BTN_EditerMenuBas",      u"LIB_BtnMenu",      u"BTN_EditerMenuBas_Anim",
                                u"BTN_EditerMenuBas_Dest", u"LIB_BtnMenu_Dest", PAGE_MENU};
constexpr stTRAJET VERS_VUES{u"BTN_EditerTabBar",      u"LIB_BtnVue",      u"BTN_EditerTabBar_Anim",
                             u"BTN_EditerTabBar_Dest", u"LIB_BtnVue_Dest", PAGE_VUES};

CXYString sNombre(UINT nId, int n) // empty for none
{
    CString sTexte;
    // The section of the resource depends on the number: 0 gives an empty text without reading it,
    // 1 takes the first section and 3 the second.
    return n > 0 && bFormateSectionRessource(n > 1, nId, sTexte, n) ? CXYString(sTexte.GetString()) : CXYString();
}

// Joins the tab with the shared editing of sub-elements, which calls the overrides below to read,
// list and create the view buttons. Changes wait in three places: the copies of the buttons, those
// of the menu options in m_clEditeurBarre, and the styles in m_pclStyleBarres.
// nGetNbModifsSpecifiques counts them, bAppliqueModifsSpecifiques applies them in that order, and
// ApresApplication reads buttons and options again.
class CFOngletActionBar final : public CFOngletBaseProp, public CFOngletPourSubElement
{
public:
    explicit CFOngletActionBar(const stCREATIONONGLET& stCreation)
        : CFOngletBaseProp(stCreation),
          CFOngletPourSubElement(static_cast<IFOngletBase&>(*this), 0),
          m_clFenetre(FENETRE, PROP_ATTFENETREINTERNE, &clGetChamps(), [this](auto&) { Valide(); }),
          m_clEditeurBarre(clGetChamps(), pOptionsIcone(nCoteImageMenu(*m_pclElement, pGetObjetFenetre()))),
          m_pclLibelle(pCreeSaisieMultilangue(LIBELLE, clGetChamps())),
          m_pclIconeGauche(
              pCreeObjetChampHote(pszGetNomChampPropriete(GAUCHE.nIcone), clGetChamps(), pOptionsIcone(32))),
          m_pclIconeDroite(
              pCreeObjetChampHote(pszGetNomChampPropriete(DROITE.nIcone), clGetChamps(), pOptionsIcone(32))),
          m_pclIconeBouton(pCreeObjetChampHote(ICONE, clGetChamps(), pOptionsIconeBouton()))
    {
    }

private:
    tACTIONS pGetTableActions() override
    {
        using C = CFOngletActionBar;
        // Caption and internal window both lead to OnModifie, as the row of a view shows these two
        // values.
        static const CActions s_cl(CFOngletBaseProp::pGetTableActions(),
                                   {{u"OnSelSub", &C::OnSelection},
                                    {u"OnNew", &C::OnNouveau},
                                    {u"OnDelete", &C::OnSupprime},
                                    {u"DP-", &C::OnRemonte},
                                    {u"DP+", &C::OnDescend},
                                    {u"OnLibelleBouton", &C::OnModifie},
                                    {u"PostOnChangeFenetreInterne", &C::OnModifie},
                                    {u"OnEditeBtnGauche", &C::OnVaVers<VERS_GAUCHE>},
                                    {u"OnEditeBtnDroite", &C::OnEditeBtnDroite},
                                    {u"OnEditeOptionBarreOutils", &C::OnVaVers<VERS_MENUHAUT>},
                                    {u"OnEditeOptionBarreOutilsBas", &C::OnVaVers<VERS_MENUBAS>},
                                    {u"OnEditeTabBar", &C::OnVaVers<VERS_VUES>},
                                    {u"OnRetourGeneral", &C::OnRetourGeneral},
                                    {u"OnStyleBarreMobile", &C::OnStyleBarreMobile},
                                    {u"VOLETCHANGE", &C::MontreApercu}});
        return s_cl;
    }

    // ---- Tab
    void nInitDialogue() override;
    void DeclareMajUI();
    int nGetNbModifsSpecifiques() override;
    bool bAppliqueModifsSpecifiques() override;
    bool ApresApplication(bool bApplique) override;
    void OnCheminImageModifie(const ISaisieImageFDCOption::STUserChangeChemin*) override;
    CTReference<CSaisieImageFDCOptionBase> pOptionsIcone(int nCote);
    CTReference<CSaisieImageFDCOptionBase> pOptionsIconeBouton();
    void OnOptionsIcone(IFDCSaisieImage*);
    // 0 when there is no filter. The presentation then shows both systems, while the Android
    // drawer stays closed.
    DWORD dwGetCibles() { return pGetFiltreFonc() ? pGetFiltreFonc()->nGetMasqueCible() : 0; }

    // ---- Pages
    template <const stTRAJET& st>
    void OnVaVers()
    {
        // The action table takes methods without arguments, so the journey is fixed by the
        // template argument.
        VaVers(st);
    }
    static void VaVers(const stTRAJET& st);
    // Opens the same page as the left button, but at once: no journey is defined for this side.
    void OnEditeBtnDroite() { EcritPlanChamp(PAGES, PAGE_BOUTONS); }
    void OnRetourGeneral();
    void AfficheResume();
    void AfficheCote(const stCOTE& st);
    bool bTexteDansUneLangue(int nId);
    void AfficheBoutonDroite();
    void AfficheCompatibiliteAndroid();
    void OnStyleBarreMobile();

    // ---- Buttons, each with its view
    CEActionBar& clBarre() const { return static_cast<CEActionBar&>(*m_pclElement); }
    int nGetNbSousElements() override { return clBarre().nGetNbBoutons(); }
    CEBase* pGetSousElement(int nIndice) override { return clBarre().pGetBouton(nIndice); }
    int nGetTypeSousElement() override { return CEBoutonActionBar::TYPE; }
    tPROPSOUSELEMENTS pGetTableProprietes() override { return PROPRIETES; }
    std::unique_ptr<CFoncUtil> pCreeModificationStructure() override;
    void InitialiseNouvelleInfo(CInfoPourSubElement& clInfo, int nPosition, int) override;
    // Plan 1 shows the fields of the current button; plan 2 is for an empty selection.
    void AvantAffichageInfo() override { EcritPlanChamp(DETAIL, 1); }
    void AfficheAucun() override { EcritPlanChamp(DETAIL, 2); }
    void RemplitListe() override;
    // Infos count from 0 and rows from 1, so info 0 is row 1; the methods below convert in the
    // same way.
    void SelectionneDansListe(int nIndice) override { nTableSelectionne(TABLE, nIndice + 1); }
    void OnInfoInseree(CInfoPourSubElement&, int) override { RemplitListe(); }
    void OnInfoSupprimee(int nIndice, CInfoPourSubElement&) override { nTableSupprime(TABLE, nIndice + 1); }
    void OnInfoMiseAJour(int nIndice, CInfoPourSubElement& clInfo) override
    {
        // The copy may be updated before its row exists, and then there is nothing to redraw.
        if (nIndice < nTableNombre(TABLE)) EcritValeurChampInd(TABLE, nIndice + 1, sGetLigne(clInfo));
    }
    CXYString sGetLigne(const CInfoPourSubElement& clInfo);

    void OnSelection()
    {
        // Row 0 means that nothing is selected, and the current button stays.
        if (const int nLigne = nTableSelection(TABLE, 1); nLigne > 0) SelectionneInfo(nLigne - 1);
    }
    void OnNouveau()
    {
        Nouveau();
        nChampReprendSaisie(LIBELLE);
    }
    void OnSupprime() { Supprime(); }
    void OnRemonte() { Remonte(); }
    void OnDescend() { Descend(); }
    void OnModifie()
    {
        // Outlives ValideCourant, so the fields of the button have been taken into its copy when
        // the scope ends.
        const CFOngletAutoAllUpdateUI clPortee(*this);
        ValideCourant();
    }

    // ---- Update procedures
    template <int nId>
    void MajEtatSi(CKXDialUICmd& clCommande)
    {
        // The property is a template argument, so each use is a distinct procedure without
        // arguments beyond the command.
        DefinitEtatActivation(clCommande, nGetPropriete(nId) != 0);
    }
    void MajEtatFenetre(CKXDialUICmd& clCommande)
    {
        const bool bZone = nGetPropriete(PROP_ATTAVECZONEIFRAME) != 0;
        // The internal window needs the zone; when it is missing, the disabled field gets a text
        // that says why.
        DefinitEtatActivation(clCommande, bZone, bZone ? 0 : TEXTE_SANSZONE);
    }
    void MajEtatLibelleGauche(CKXDialUICmd& clCommande);
    void MajEtatLibelleDroite(CKXDialUICmd& clCommande)
    {
        // An icon takes the place of the caption, so the caption can be typed only while the
        // button is visible and has no icon.
        DefinitEtatActivation(clCommande, nGetPropriete(DROITE.nVisible) && sGetPropriete(DROITE.nIcone).bEstVide());
    }
    void MajEtatVidage(CKXDialUICmd& clCommande)
    {
        // The button that clears the history makes sense only when there is a search and it keeps
        // a history.
        DefinitEtatActivation(clCommande, nGetPropriete(PROP_ATTRECHERCHEDSACTIONBAR) &&
                                              nGetPropriete(PROP_ATTHISTORECHERCHEDSACTIONBAR));
    }
    void MajInfoSecondEtat(CKXDialUICmd& clCommande);
    void MajRebondZone(CKXDialUICmd& clCommande);

    CFDCComboAttFenetreInterne m_clFenetre;
    CFDCActionBarEditToolBar m_clEditeurBarre;
    const CPtrSaisieMultilangue m_pclLibelle;
    const CPtrObjetChampHote m_pclIconeGauche, m_pclIconeDroite, m_pclIconeBouton;
    std::unique_ptr<CFStyleBarresMobile> m_pclStyleBarres; // from its validation to the application
};

// ---- Images ---------------------------------------------------------------------------------------------------------

CTReference<CSaisieImageFDCOptionBase> CFOngletActionBar::pOptionsIcone(int nCote)
{
    // Gives the common picture options a square size; each kind of icon brings its own side.
    CTReference<CSaisieImageFDCOptionBase> pclOptions = CFOngletBase::pCreeSaisieImage();
    pclOptions->m_szTaille = {nCote, nCote};
    return pclOptions;
}

CTReference<CSaisieImageFDCOptionBase> CFOngletActionBar::pOptionsIconeBouton()
{
    constexpr int COTE = 25, ETATS_MAX = 2;
    CTReference<CSaisieImageFDCOptionBase> pclOptions = pOptionsIcone(COTE);
    // Ties the icon to the field that holds its number of states, with two at most;
    // MajInfoSecondEtat looks at that same field.
    pclOptions->FixeNbEtatsChamp(ETATS, ETATS_MAX);
    pclOptions->m_tabValeurs = {1, 4};
    pclOptions->FixeActionBouton(ISaisieImageFDCOption::BOUTON_OPTIONS, this, &CFOngletActionBar::OnOptionsIcone);
    return pclOptions;
}

void CFOngletActionBar::OnOptionsIcone(IFDCSaisieImage*)
{
    const CContexteElementTemporaire clContexte(this);
    CFOptionAffImage clDialogue(-1, PROP_ATTICONE, CEBoutonActionBar::TYPE, &m_clModifieur, pHandleFenetre(), 0);
    clDialogue.m_sRepertoire = sGetRepertoireImagesDefaut();
    clDialogue.m_bModifiable = bModifiable();
    // The dialog works on values read from the modifier, so leaving it without validation changes
    // nothing.
    clDialogue.LitValeursMulti(m_clModifieur, ICONE);
    if (clDialogue.nOuvreModal() != DIALOGUE_VALIDE) return;
    clDialogue.EcritValeursMulti(m_clModifieur, ICONE);
    // The values now stand in the fields; this takes them into the copy of the current button,
    // which is what gets applied.
    OnModifie();
}

void CFOngletActionBar::OnCheminImageModifie(const ISaisieImageFDCOption::STUserChangeChemin*)
{
    if (m_bModeGabaritChamp) return;
    const CContexteElementTemporaire clContexte(this);
    const CFOngletAutoAllUpdateUI clPortee(*this);
    // The example draws the icon of the left button, so a new path must show there at once.
    m_clEditeurBarre.AfficheExempleBoutonGauche();
}

// ---- Filling --------------------------------------------------------------------------------------------------------

void CFOngletActionBar::nInitDialogue()
{
    // Declared first, so that it ends after the fields are filled, also on the early return.
    const CFOngletAutoAllUpdateUI clPortee(*this, true);
    CFOngletBaseProp::nInitDialogue();
    // The template mode shows none of the parts below: the editor of menu options never gets its
    // tab there, and the counting method returns 0 for it.
    if (m_bModeGabaritChamp) return;
    // The list of windows is ready before Remplit shows the first button, whose value is one of
    // them.
    m_clFenetre.clGetCombo().RemplitCombo(m_clModifieur, m_pclDocument, *m_pclElement);
    // Must come before AfficheResume, which asks the editor how many options each table holds.
    m_clEditeurBarre.InitOptions(*this);
    DeclareMajUI();
    // Set before Remplit, so that the first button is the current one.
    m_nCourant = 0;
    Remplit();
    if (IFilterFoncEd* pclFiltre = pGetFiltreFonc()) {
        CFilterFoncGenContextFen clContexte(pGetObjetFenetre());
        // The filter is asked about the type of a button, not of the bar, because the views are
        // buttons.
        nAppliqueEtatFiltre(u"BtnVue_Vues", pclFiltre->GetChampDispo(CEBoutonActionBar::TYPE, &clContexte));
        // Copied after the filter has been applied, so the picture explains the same restriction
        // as the field.
        EcritPropChamp(u"IMG_BtnVue", PROP_BULLE, sLitPropChaineChamp(u"BtnVue_Vues", PROP_BULLE));
    }
    AfficheResume();
    AfficheBoutonDroite();
    m_clEditeurBarre.AffichePresentationPlateformes(dwGetCibles());
    AfficheCompatibiliteAndroid();
    EcritPlanChamp(PAGES, PAGE_RESUME);
}

void CFOngletActionBar::DeclareMajUI()
{
    using C = CFOngletActionBar;
    AjouteMajUI<&C::MajEtatSupprime>(u"BTN_SUPPRIME");
    AjouteMajUI<&C::MajEtatDescend>(u"DPPlus");
    AjouteMajUI<&C::MajEtatRemonte>(u"DPMoins");
    AjouteMajUI<&C::MajEtatFenetre>(FENETRE);
    // Action and icon depend on the visible property alone. The captions have procedures of their
    // own, because an icon or an action can rule them out as well.
    for (const int nId : {GAUCHE.nAction, GAUCHE.nIcone})
        AjouteMajUI<&C::MajEtatSi<GAUCHE.nVisible>>(pszGetNomChampPropriete(nId));
    for (const int nId : {DROITE.nAction, DROITE.nIcone})
        AjouteMajUI<&C::MajEtatSi<DROITE.nVisible>>(pszGetNomChampPropriete(nId));
    AjouteMajUI<&C::MajEtatLibelleGauche>(pszGetNomChampPropriete(GAUCHE.nLibelle));
    AjouteMajUI<&C::MajEtatLibelleDroite>(pszGetNomChampPropriete(DROITE.nLibelle));
    AjouteMajUI<&C::MajEtatSi<PROP_ATTRECHERCHEDSACTIONBAR>>(
        pszGetNomChampPropriete(PROP_ATTHISTORECHERCHEDSACTIONBAR));
    AjouteMajUI<&C::MajEtatVidage>(pszGetNomChampPropriete(PROP_ATTBOUTONVIDAGEHISTORECHERCHEAB));
    AjouteMajUI<&C::MajInfoSecondEtat>(u"MDC_Info2emeEtatiOS");
    AjouteMajUI<&C::MajRebondZone>(u"ATTAVECZONEIFRAME_REBOND");
}

void CFOngletActionBar::MajEtatLibelleGauche(CKXDialUICmd& clCommande)
{
    // The first case that fits gives the reason: a hidden button disables the caption without a
    // text, a back button brings its own caption, and an icon replaces it.
    const UINT nRaison = !nGetPropriete(GAUCHE.nVisible)                     ? 0
                         : nGetPropriete(GAUCHE.nAction) == BOUTBARRE_RETOUR ? TEXTE_RETOUR
                         : !sGetPropriete(GAUCHE.nIcone).bEstVide()          ? TEXTE_ICONE
                                                                             : 0;
    // Reason 0 is not enough to enable the field, as a hidden button has it too; hence the second
    // test of the visible property.
    DefinitEtatActivation(clCommande, nGetPropriete(GAUCHE.nVisible) && !nRaison, nRaison);
}

// Icons that take the colour of the bar have no second state there. The bar's style may wait to be applied.
void CFOngletActionBar::MajInfoSecondEtat(CKXDialUICmd& clCommande)
{
    using enum CKXDialUICmd::eCHOIX;
    bool bMonochromes = nGetPropriete(PROP_ATTICONEMENUMONOCHROME) != 0;
    // A style that was validated but not applied yet wins over the property of the window, so the
    // message follows what the user has chosen.
    if (m_pclStyleBarres)
        for (const CFStyleBarresMobile::stMODIFICATION& st : m_pclStyleBarres->tabGetModifications())
            if (st.nId == PROP_ATTICONEMENUMONOCHROME) bMonochromes = st.clValeur.nVersEntier() != 0;
    // The four conditions must hold together: one colour, an iOS target, an icon, and a second
    // state. An icon with 1 state shows no message.
    const bool bMontre =
        bMonochromes && (dwGetCibles() & CIBLE_IOS) && !sLitValeurChamp(ICONE).bEstVide() && nLitValeurChamp(ETATS) > 1;
    clCommande.m_eVisible = bMontre ? OUI : NON;
}

// With a zone and no view yet, the option can be taken back beside the list of views.
void CFOngletActionBar::MajRebondZone(CKXDialUICmd& clCommande)
{
    using enum CKXDialUICmd::eCHOIX;
    const char16_t *pszZone = pszGetNomChampPropriete(PROP_ATTAVECZONEIFRAME), *pszRebond = u"ATTAVECZONEIFRAME_REBOND";
    // Counts the copies, so the field goes as soon as a first view is added, before anything is
    // applied.
    const bool bMontre = nGetPropriete(PROP_ATTAVECZONEIFRAME) && nGetNbInfos() == 0;
    clCommande.m_eVisible = bMontre ? OUI : NON;
    if (!bMontre) return;
    EcritPropChamp(pszRebond, PROP_BULLE, sLitPropChaineChamp(pszZone, PROP_BULLE));
    // The property is known to be set here, so the second field is ticked like the first.
    EcritValeurChampEntier(pszRebond, 1);
}

// ---- Pages ----------------------------------------------------------------------------------------------------------

void CFOngletActionBar::VaVers(const stTRAJET& st)
{
    // Places copies of the button and the title over the originals, shows the transition page,
    // lets them glide to their final places and then opens the target page. It uses nothing of the
    // tab, hence static.
    constexpr const char16_t *MOBILES = u"GR_BTNAnim", *TITRE = u"LIB_Animation";
    constexpr int DUREE = 300;
    const RECT rcArrivee = rcChamp(st.pszTitreArrivee);
    RECT rcTitre = rcChamp(st.pszTitre); // of the whole section, whose first line it is
    // Cut to the height of the arrival: a section 200 high that ends in a title of 20 would
    // otherwise shrink on its way.
    rcTitre.bottom = rcTitre.top + rcArrivee.nHauteur();
    const stGLISSEMENT tabMobiles[] = {{st.pszMobile, rcChamp(st.pszBouton), rcChamp(st.pszArrivee)},
                                       {TITRE, rcTitre, rcArrivee}};
    // The moving fields of the other journeys are hidden first, so that just the one for this
    // button is seen.
    MasqueChamp(MOBILES);
    AfficheChamp(st.pszMobile);
    EcritValeurChamp(TITRE, sLitPropChaineChamp(st.pszTitre, PROP_LIBELLE));
    // They stand at their starting points before the transition page is shown; otherwise they
    // would appear for a moment where the last journey left them.
    for (const stGLISSEMENT& stMobile : tabMobiles) PlaceChamp(stMobile.pszChamp, stMobile.rcDepart);
    EcritPlanChamp(PAGES, PAGE_TRANSITION);
    Glisse(PAGES, tabMobiles, DUREE);
    EcritPlanChamp(PAGES, st.ePage);
}

void CFOngletActionBar::OnRetourGeneral()
{
    // The summary is written before its page is shown, so the old values are not seen.
    AfficheResume();
    EcritPlanChamp(PAGES, PAGE_RESUME);
}

void CFOngletActionBar::AfficheCote(const stCOTE& st)
{
    EcritValeurChamp(st.pszVisible, sTexteRessource(nGetPropriete(st.nVisible) ? TEXTE_VISIBLE : TEXTE_INVISIBLE));
    const auto Montre = [](const char16_t* pszChamp, const CXYString& sTexte) {
        EcritValeurChamp(pszChamp, sTexte);
        EcritPropChamp(pszChamp, PROP_BULLE, sTexte);
    };
    Montre(st.pszLibelle, sGetPropriete(st.nLibelle));
    Montre(st.pszIcone, sGetPropriete(st.nIcone));
    // The action is a number, so the text that its field displays is used instead.
    Montre(st.pszAction, sLitPropChaineChamp(pszGetNomChampPropriete(st.nAction), PROP_TEXTEAFFICHE));
}

void CFOngletActionBar::AfficheResume()
{
    // Brings what was typed for the current button into its copy before the views are counted.
    SauveCourant();
    AfficheCote(GAUCHE);
    AfficheCote(DROITE);
    EcritValeurChamp(u"BtnVue_ZoneActionBar",
                     nGetPropriete(PROP_ATTAVECZONEIFRAME) ? sTexteRessource(TEXTE_ZONE) : CXYString());
    // Counts the copies, not the buttons of the window, and shows an empty text when there are
    // none.
    EcritValeurChamp(u"BtnVue_Vues", sNombre(TEXTE_VUES, nGetNbInfos()));
    int nEnHaut = 0, nEnBas = 0;
    // Options in the bar are the ones at the top, those in its menu the ones at the bottom.
    m_clEditeurBarre.CompteOptions(&nEnHaut, &nEnBas);
    EcritValeurChamp(u"BtnMenu_OptionEnHaut", sNombre(TEXTE_OPTIONS, nEnHaut));
    EcritValeurChamp(u"BtnMenu_OptionEnBas", sNombre(TEXTE_OPTIONS, nEnBas));
}

bool CFOngletActionBar::bTexteDansUneLangue(int nId)
{
    // Looks at each language of the modifier, as a text may exist in another language than the
    // current one.
    return std::ranges::any_of(m_clModifieur.tabGetNumerosLangues(),
                               [&](int nLangue) { return !sGetProprieteLangue(nId, nLangue).bEstVide(); });
}

// Options of the menu have taken its place: only bars that use it still show it.
void CFOngletActionBar::AfficheBoutonDroite()
{
    constexpr int COULISSANTE_DROITE = 4;
    // One trace of use is enough: visible, a caption or an icon in some language, or the sliding
    // action. This is decided when the dialog is filled, so the group does not vanish while its
    // values are being cleared.
    AfficheMasqueChamp(u"GR_BOUTONADROITE", nGetPropriete(DROITE.nVisible) || bTexteDansUneLangue(DROITE.nLibelle) ||
                                                bTexteDansUneLangue(DROITE.nIcone) ||
                                                nGetPropriete(DROITE.nAction) == COULISSANTE_DROITE);
}

// Android only shows the views in its navigation bar with Material Design.
void CFOngletActionBar::AfficheCompatibiliteAndroid()
{
    const auto Replie = [](bool bReplie) { EcritPropChamp(TIROIR, PROP_TIROIROUVERT, !bReplie); };
    // Without an Android target the drawer is closed and its content is left alone.
    if (!(dwGetCibles() & CIBLE_ANDROID)) return Replie(true);
    // Without a window object there are no configurations to ask, and Material Design is assumed.
    const bool bMaterial = !pGetObjetFenetre() || bConfigurationsEnMaterialDesign(*pGetObjetFenetre());
    const bool bDansBarre = nGetPropriete(PROP_ATTAFFICHERVUEDANSACTIONBARCOMPAT) != 0;
    // Views kept out of the action bar with Material Design close the drawer and hide its group.
    // Views in the action bar leave it open and free to change. Out of the action bar without
    // Material Design, it is open but disabled, with the reason as its text.
    Replie(!bDansBarre && bMaterial);
    if (!bDansBarre && bMaterial) MasqueChamp(u"GR_ComboNavBarAndroid");
    if (!bDansBarre || bMaterial) return;
    const char16_t* pszChamp = pszGetNomChampPropriete(PROP_ATTAFFICHERVUEDANSACTIONBARCOMPAT);
    DesactiveChamp(pszChamp);
    MetAJourTexteElementRuntime(pszChamp, u"100_UpdateUIGrisee", sTexteRessource(TEXTE_SANSMATERIAL),
                                sTexteRessource(TEXTE_GRISE));
}

void CFOngletActionBar::OnStyleBarreMobile()
{
    const CFOngletAutoAllUpdateUI clPortee(*this);
    CEFenetre& clFenetre = *m_pclElement->pGetFenetre();
    // A later opening uses the same dialog again, so choices that were validated but not applied
    // are still there.
    const bool bNouveau = !m_pclStyleBarres;
    if (bNouveau) {
        m_pclStyleBarres = std::make_unique<CFStyleBarresMobile>(clFenetre, pHandleFenetre());
        // Done for a new dialog only, so that opening it again does not set the state of the bars
        // anew.
        m_pclStyleBarres->SetEtatBarres(bAvecBarreSysteme(nLigneBarres(stGetMode(clFenetre))), true);
    }
    // A cancelled first opening leaves nothing to apply. Cancelling a later one keeps the dialog,
    // as an earlier validation still waits in it.
    if (m_pclStyleBarres->nOuvreModal() != DIALOGUE_VALIDE && bNouveau) m_pclStyleBarres.reset();
}

// ---- Views ----------------------------------------------------------------------------------------------------------

CXYString CFOngletActionBar::sGetLigne(const CInfoPourSubElement& clInfo)
{
    // Two columns split by a tab: the caption in the current language, then the internal window. A
    // view without a window shows a grey word there instead of an empty cell.
    const CXYString sFenetre = clInfo.sGetTexte(VALEUR_FENETRE);
    return sChaineFormatee(
        u"%s\t%s", clInfo.sGetTexte(VALEUR_LIBELLE, m_clModifieur.nGetLangue()),
        sFenetre.bEstVide() ? sChaineFormatee(u"\033TRVB(180,180,180)%s", sTexteRessource(TEXTE_AUCUNE)) : sFenetre);
}

void CFOngletActionBar::RemplitListe()
{
    const CBasculeProprieteChamp clSansDessin(TABLE);
    nTableVide(TABLE);
    // Rows follow the order of the infos, which the conversions between row and index depend on.
    for (int i = 0; i < nGetNbInfos(); ++i) nTableAjoute(TABLE, sGetLigne(*pGetInfo(i)));
}

void CFOngletActionBar::InitialiseNouvelleInfo(CInfoPourSubElement& clInfo, int nPosition, int)
{
    // Positions count from 0 and captions from 1: a button at position 2 is called "%s 3", with
    // the word for a view.
    const CXYString sLibelle = sChaineFormatee(u"%s %d", sTexteRessource(MOT_VUE), nPosition + 1);
    CInfoChampBuff::CValeurs tabLibelles, tabIcones;
    for (const int nLangue : m_clModifieur.tabGetNumerosLangues()) {
        tabLibelles.push_back({nLangue, CAny(sLibelle.sGetChaine())});
        // An empty icon is stored for each language, next to the caption, so both lists cover the
        // same languages.
        tabIcones.push_back({nLangue, CAny(u"")});
    }
    clInfo.SetValeursAgencements(VALEUR_LIBELLE, std::move(tabLibelles));
    clInfo.SetValeursAgencements(VALEUR_ICONE, std::move(tabIcones));
    clInfo.SetValeur(VALEUR_FENETRE, CAny(u""));
    // A new icon has one state.
    clInfo.SetValeur(VALEUR_ETATS, CAny(1));
}

// ---- Applying -------------------------------------------------------------------------------------------------------

// The options of the menu take several changes, which are undone together.
int CFOngletActionBar::nGetNbModifsSpecifiques()
{
    constexpr int POIDS_MENU = 2;
    // Nothing specific was filled in this mode, so there is nothing to count.
    if (m_bModeGabaritChamp) return 0;
    const int nStyle = m_pclStyleBarres ? static_cast<int>(m_pclStyleBarres->tabGetModifications().size()) : 0;
    // One style change, two button changes and a modified menu give 1 + 2 * 2 + 2 = 7. The call to
    // bModifie is needed even when the rest is not 0: it saves the option fields and matches the
    // copies with the menu, which bValide builds on.
    return nStyle + 2 * nCalculeModifications() + (m_clEditeurBarre.bModifie() ? POIDS_MENU : 0);
}

std::unique_ptr<CFoncUtil> CFOngletActionBar::pCreeModificationStructure()
{
    CListeParties tabBoutons;
    // The sources are in the wanted order, and i walks m_tabInfos in step with them. It must
    // advance for existing buttons too, or a new one would get the window of another.
    for (int i = 0; const int nSource : tabGetIndicesSource()) {
        const CXYString sFenetre = m_tabInfos[i++]->sGetTexte(VALEUR_FENETRE);
        // A negative source is a button to create, described by its window; another number is the
        // former place of a button to keep. Sources 1, -1, 0 swap the first two buttons and put a
        // new one between them.
        tabBoutons.push_back(nSource < 0 ? CPartieVoulue(sFenetre) : CPartieVoulue(nSource));
    }
    return std::make_unique<CFoncBoutonActionBar>(clBarre(), std::move(tabBoutons));
}

bool CFOngletActionBar::bAppliqueModifsSpecifiques()
{
    // Buttons first, then the options of the menu; a refusal in one of them stops before the next,
    // and the styles stay pending.
    if (!bApplique() || !m_clEditeurBarre.bValide()) return false;
    if (!m_pclStyleBarres) return true;
    // Each change names its own element, as the styles may concern other elements than this bar.
    for (const CFStyleBarresMobile::stMODIFICATION& st : m_pclStyleBarres->tabGetModifications())
        if (!bExecuteModification(pCreeModifProp(*st.pclElement, st.nId, st.clValeur, 0))) return false;
    // Reached only when the changes have gone through. After a refusal the dialog is kept, so its
    // choices can be applied again.
    m_pclStyleBarres.reset();
    return true;
}

bool CFOngletActionBar::ApresApplication(bool bApplique)
{
    if (!CFOngletBaseProp::ApresApplication(bApplique)) return false;
    if (bApplique && !m_bModeGabaritChamp) {
        // The copies are read again from the window, so that the next count compares with what has
        // just been applied.
        Recharge();
        m_clEditeurBarre.InitOptions(*this);
        // Comes last, as it shows the numbers of buttons and options that were just read.
        AfficheResume();
    }
    return true;
}

// A button is described with its bar.
std::unique_ptr<CFOngletBase> pNouveauPourBouton(const stCREATIONONGLET& st)
{
    // The bar becomes the element of the tab, which clBarre needs, since it casts m_pclElement to
    // CEActionBar. The other creation values are passed on as they came.
    return std::make_unique<CFOngletActionBar>(
        stCREATIONONGLET{st.pclDocument, *st.clElement.pGetParentBase(), st.hParent, st.sFenetre});
}

// Both types open the same tab: a bar directly, a button by way of pNouveauPourBouton.
const CClasseOnglet<CFOngletActionBar> s_clClasse{CEActionBar::TYPE};
const PFNNOUVELONGLET s_pfnBouton = pfnDeclareOnglet(CEBoutonActionBar::TYPE, &pNouveauPourBouton);

} // namespace
