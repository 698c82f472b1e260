// The window's tab: how it is filled, and what closes it.

#include "description/tabs/window/window_tab.h"

#include "base/host/host_services.h"
#include "base/text/interface_language.h"
#include "base/text/local_dates.h"
#include "description/framework/waiting_tab.h"
#include "description/sections/context_menu_section.h"
#include "description/tabs/window/tried_platform.h"
#include "description/tabs/window/window_languages.h"
#include "description/tabs/window/window_mobile_section.h"
#include "description/tabs/window/window_preview.h"
#include "dialogs/controls/mouse_cursor_choice.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/selection/view_hints.h"
#include "elements/window/menu_option_elements.h"
#include "elements/window/window_element.h"
#include "modifications/properties/window_information_change.h"
#include "module/services/editor_options.h"
#include "module/services/resource_strings.h"
#include "objects/platforms/platform_rules.h"
#include "platform/host/interface/project/project.h"
#include "platform/live/interface/property_ids.h"
#include "view/document/window_document.h"

namespace {

constexpr const char16_t* PLANS_STYLE = u"GR_PLANSSTYLE";
constexpr UINT TEXTE_TITREMODELE = 92013, TEXTE_NOMLECTURE = 7063;
// Only the background list gets the transparent and MDI choices on top of the usual colours; the
// two other colour lists are built with the usual ones alone.
constexpr DWORD FOND = OPTCOULEUR_USUELLES | OPTCOULEUR_TRANSPARENT | OPTCOULEUR_FONDMDI;
constexpr int LARGEUR_ECHANTILLON = 128;

// What the preview shows of the window while the tab holds other values.
constexpr int PROPRIETES_APERCU[] = {
    PROP_TITRE,          PROP_IMAGE,           PROP_IMAGEFOND,        PROP_BARREDEMESSAGE,
    PROP_ATTOPTIONIMAGE, PROP_ATTMODE9IMAGES,  PROP_ATTOPTION9IMAGES, PROP_ATTOPTIONIMAGEMDI,
    PROP_ATTGENREMDI,    PROP_ATTBARREDETITRE, PROP_ATTMENUSYSTEME,   PROP_ATTICONEREDUCTION,
    PROP_ATTICONEAGRAND, PROP_ATTBTNAIDECTX,   PROP_ATTASCENSEURAUTO, PROP_ATTICONE,
    PROP_ATTTYPECADRE,   PROP_ATTREDIMEN,      PROP_ATTGRIP,          PROP_ATTGRIPDANSIMAGE,
    PROP_ATTIMAGEGRIP};

} // namespace

CFOngletFen::CFOngletFen(const stCREATIONONGLET& stCreation)
    : CFOngletBase(stCreation),
      m_clCouleurFond(u"COULEURFOND", FOND, LARGEUR_ECHANTILLON),
      m_pclCurseur(std::make_unique<CChoixCurseurSouris>()),
      m_pclLangues(m_pclDocument ? std::make_unique<CLanguesFenetre>(*m_pclDocument) : nullptr),
      m_clCouleurBarre(u"ATTCOULEURFONDBARRE", OPTCOULEUR_USUELLES, LARGEUR_ECHANTILLON),
      m_clCouleurTexteAuto(u"COULEURTEXTEAUTOMATIQUE", OPTCOULEUR_USUELLES, LARGEUR_ECHANTILLON),
      m_clOptionImage(OPTIMAGE_TOUT),
      m_clModeEdition(*this, &clGetChamps()),
      m_clEmplacement(&clGetChamps())
{
    PrepareSaisiesImage();
    // The section exists only for an element of type window on a mobile platform with a document.
    // The action table binds its handlers whatever the platform, so code that reaches the section
    // has to test this pointer or run only where it is known to be set.
    if (m_pclElement->nGetTypeElement() == TYPE_FENETRE && m_pclElement->bPlateformeMobile() && m_pclDocument)
        m_pclMobile = std::make_unique<CSectionFenetreMobile>(*this);
}

// Defined here because the header only declares the classes held by unique_ptr, and destroying
// them needs their full definitions.
CFOngletFen::~CFOngletFen() = default;

// Dereferences without a test: the tab must be describing an element that is a window, and the
// reference is only good as long as that element.
CEFenetre& CFOngletFen::clFenetre() const { return *m_pclElement->pGetFenetre(); }

CKXDialog::tACTIONS CFOngletFen::pGetTableActions()
{
    using C = CFOngletFen;
    using L = CLanguesFenetre;
    using M = CSectionFenetreMobile;
    // Built once, at the first call, and then shared by every tab of this class, so nothing that
    // depends on one window may go in it. The two numbers given to OnInterrupteur are rows of the
    // REGLES table, for the switch on and then off: "BTI" applies row 0 when the caption is on and
    // row 1 when it is off. The template's body is in window_tab_frame.cpp, so a new triple here
    // also needs its explicit instantiation there.
    static const CActions s_cl(CFOngletBase::pGetTableActions(),
                               {{u"RET", &C::Valide},
                                {u"ESC", &C::Annule},
                                {u"COD", &C::OnCode},
                                {u"IMP", &C::OnImprime},
                                {u"MODELE", &C::OnModeles},
                                {u"CHAMPINDICE", &C::OnChampIndice},
                                {u"OnNormeProgrammation", &C::OnNorme},
                                {u"OnChangePlateforme", &C::OnPlateforme},
                                {u"VALIDEAUTO", &C::OnValideAuto},
                                {u"MENU", &C::OnMajTout},
                                {u"BGR", &C::EditeGroupes},
                                {u"VOLETCHANGE", &C::MontreApercu},

                                {u"TAI", &C::OnTaillePredefinie},
                                {u"MHL", &C::ChoisitTaillePredefinie},
                                {u"MINMAX", &C::OnTailleMinMax},
                                {u"POS", &C::OnMajTout},

                                {u"MDI", &C::OnTypeFenetre},
                                {u"TCA", &C::OnTypeCadre},
                                {u"REDIM", &C::OnRedimensionnable},
                                {u"DETOURE", &C::OnDetoure},
                                {u"TRANSPVISTA", &C::MajTransparenceSysteme},
                                {u"SELGRIP", &C::OnChoixGrip},
                                {u"BTI", &C::OnInterrupteur<PROP_ATTBARREDETITRE, 0, 1>},
                                {u"MSY", &C::OnMenuSysteme},
                                {u"IRE", &C::OnInterrupteur<PROP_ATTICONEREDUCTION, 4, 5>},
                                {u"IAG", &C::OnInterrupteur<PROP_ATTICONEAGRAND, 6, 7>},
                                {u"BMS", &C::OnInterrupteur<PROP_BARREDEMESSAGE, 8, 9>},
                                {u"ASC", &C::OnInterrupteur<PROP_ATTASCENSEURAUTO, 10, 11>},
                                {u"GRI", &C::OnGrip},
                                {u"IAI", &C::OnInterrupteur<PROP_ATTBTNAIDECTX, 14, 15>},

                                {u"CFF", &C::OnCouleurFond},
                                {u"CFI", &C::OnCouleurBarre},
                                {u"OPTIONIMG", &C::OnOptionsImage},
                                {u"DECOR9", &C::OnDecor9Image},
                                {u"FLOUVISTA", &C::OnMarges<PROP_ATTMARGEZONENCFLOUVISTA>},
                                {u"ZONECLIENTECHP", &C::OnMarges<PROP_ATTMARGEZONECLIENTECHP>},
                                {u"OPACITE", &C::RafraichitApercu},
                                {u"ANI", &C::OnAnimation},
                                {u"CURSEUR", &C::OnCurseur},
                                {u"SELPLANSTYLE", &C::OnChoixStyle},
                                {u"OnChangeModeAppliqueGabaritOuverture", &C::OnModeGabarit},

                                {u"MAXI1", &C::VersMobile<&M::OnMode>},
                                {u"MODEMAXI", &C::VersMobile<&M::OnBarres>},
                                {u"OnChangeBoutons", &C::VersMobile<&M::OnBoutons>},
                                {u"OnStyleBarreMobile", &C::VersMobile<&M::OnStyleBarres>},
                                {u"OnChangeSizeWidget", &C::VersMobile<&M::OnTailleWidget>},
                                {u"OnSortieFrequenceWidGet", &C::VersMobile<&M::OnFrequence>},
                                {u"OnHCFenetreWidget", &C::VersMobile<&M::OnImageWidget>},

                                {u"SYNLANGUE", &C::VersLangues<&L::Synchronise>},
                                {u"modiflanguedefaut", &C::VersLangues<&L::ChoisitDefaut>},
                                {u"AjoutLanguePilot", &C::VersLangues<&L::Ajoute>},
                                {u"SupprimeLanguePilot", &C::VersLangues<&L::Supprime>}});
    return s_cl;
}

// ---- Filling --------------------------------------------------------------------------------------------------------

void CFOngletFen::nInitDialogue()
{
    {
        // The inner block ends the life of this object before the focus is given to the title
        // below.
        const CFOngletAutoAllUpdateUI clMaj(*this);
        // Must precede MontreApercu and MajApercu, which do nothing while there is no preview
        // object.
        CreeApercu();
        CObjetFenetre* pclObjet = pGetObjetFenetre();
        AfficheMasqueChampSiExiste(u"CHAMPINDICE", pclObjet && pclObjet->bContientSupportIndice());
        RemplitGabarits();
        CFOngletBase::nInitDialogue();
        AfficheProprietes();
        // From here until the flag is cleared, ImposeValeur writes nothing. The filling can thus
        // reuse handlers meant for clicks, such as OnTypeCadre: they grey or enable controls but
        // leave the stored values. A direct SetProprieteEntier is not held back, and leaving the
        // block early would keep the flag set and mute the rules for good.
        m_bRemplissage = true;
        RemplitInformations();
        if (::bElementExiste(u"GR_FENETREONLY"))
            AfficheMasqueChamp(u"GR_FENETREONLY", pclObjet && pclObjet->nGetType() == FENETRE_NORMALE);
        AfficheMasqueChampSiExiste(u"BTN_MARGEZONECLIENTECHP", bModeTestDev());
        AfficheMasqueChampSiExiste(pszGetNomChampPropriete(PROP_ATTTHEMEXP), nGetPropriete(PROP_ATTTHEMEXP) != 0);
        ActiveDesactiveChampSiExiste(u"BTN_NORME", pclObjet && pclObjet->pGetProjet());
        if (pclObjet && pclObjet->bEstModele())
            EcritPropChamp(MAFENETRE, PROP_TITRE, sTexteRessource(TEXTE_TITREMODELE));

        RemplitLook();
        const CEOptionMenu* pclMenu = clFenetre().pGetElementMenu();
        // The control that names the main menu is hidden both when the window has no menu and when
        // its menu has no options.
        AfficheMasqueChampSiExiste(pszGetNomChampPropriete(PROP_ATTNOMMENUPRINCIPAL),
                                   pclMenu && pclMenu->nGetNbEnfants());
        RemplitLangues();
        RemplitTailles();
        // Has to come before OnTypeCadre. It enables the caption switches again for all but an MDI
        // child, and the rule of the frame then greys those that do not apply. In the other order
        // a window without frame would show them enabled.
        AfficheTypeFenetre();
        OnTypeCadre();
        AfficheAnimations();
        // Brings the group to the plan of the style already selected, as no click on the selector
        // has done it yet.
        if (::bChampExiste(PLANS_STYLE)) EcritPlanChamp(PLANS_STYLE, nLitValeurChamp(u"SELPLANSTYLE"));
        if (m_pclMobile && m_bVarianteMobile) m_pclMobile->Remplit();
        RemplitPlateformes();
        // Kept so that nFinDialogue can tell whether the platform was changed. It stays 0 when the
        // window has no platform, and 0 turns that comparison off.
        if (const CFenPlateformeBase* pclPlateforme = clFenetre().pGetPlateforme())
            m_ullPlateformeInitiale = pclPlateforme->clGetDescription().nGetIdentifiant();
        DeclareMajUI();
        OnOptionsImage();
        OnValideAuto();

        // Sets the state only. OnDetoure also ticks this option, which must not happen to a window
        // that is merely being opened.
        ActiveDesactiveChampSiExiste(pszGetNomChampPropriete(PROP_ATTMENUOFFICEXP), !nGetPropriete(PROP_ATTDETOURE));
        ActiveDesactiveChampSiExiste(u"GR_DETOURE", nGetPropriete(PROP_ATTDETOURE) != 0);
        MajTransparenceSysteme();
        clGetSectionMenu().Remplit();
        RemplitModeGabarit();
        m_clModeEdition.Remplit();
        AdapteBoutonsAuDocument();
        MajBoutonsGroupeEtLegende();
        AppliqueDroits();
        PrepareNom();
        MontreApercu();
        MarqueElementDecrit(true);
        // Cleared after the last step of the filling, so that from now on the rules may change
        // values.
        m_bRemplissage = false;
    }
    // The title takes the focus only when the tab opens on pane 1, is not being driven, does not
    // ask to open something and has a control for the title.
    if (m_nPaneInitial == 1 && !m_bPilotage && !bDemandeOuverture() && bAvec(PROP_TITRE))
        nChampReprendSaisie(pszGetNomChampPropriete(PROP_TITRE));
}

void CFOngletFen::PrepareNom()
{
    IProjetHote* pclProjet = m_pclDocument ? pGetObjetFenetre()->pGetProjet() : nullptr;
    // Leaves the name as it is when there is no document or project, when the project may be
    // changed, or when the tab has no control for the name.
    if (!pclProjet || pclProjet->bDroitModification() || !bAvec(PROP_NOM)) return;
    FixeEtatChamp1(pszGetNomChampPropriete(PROP_NOM));
    // The bubble tells the user why the name can't be typed.
    EcritPropChamp(pszGetNomChampPropriete(PROP_NOM), PROP_BULLE, sTexteRessource(TEXTE_NOMLECTURE));
}

// Turns a method of the mobile section into a method of the tab, as the action table requires.
// Without a section the action is ignored.
template <auto pfn>
void CFOngletFen::VersMobile()
{
    if (m_pclMobile) (*m_pclMobile.*pfn)();
}

// Unlike VersMobile it does not test the pointer. It is bound only by DeclareMajUIMobile, which
// DeclareMajUI calls only when the section exists.
template <auto pfn>
void CFOngletFen::MajEtatMobile(CKXDialUICmd& clCommande)
{
    (*m_pclMobile.*pfn)(clCommande);
}

// Binds each control to the section's method that works out its state. Call it only with a
// section: the bound methods dereference it without a test.
void CFOngletFen::DeclareMajUIMobile()
{
    using C = CFOngletFen;
    using M = CSectionFenetreMobile;
    const auto psz = pszGetNomChampPropriete;
    // Both coordinates share one state method, as do the width and the gesture of each side menu
    // further down, so that the controls of a group are enabled by the same conditions.
    for (const int nId : {PROP_XINITIAL, PROP_YINITIAL}) AjouteMajUI<&C::MajEtatMobile<&M::MajEtatPosition>>(psz(nId));
    AjouteMajUI<&C::MajEtatMobile<&M::MajEtatBarreSysteme>>(u"INT_TAILLEBARRESIP");
    AjouteMajUI<&C::MajEtatMobile<&M::MajEtatTitre>>(psz(PROP_ATTBARREDETITRE));
    AjouteMajUI<&C::MajEtatMobile<&M::MajEtatBoutons>>(u"CBX_BTNSysteme");
    AjouteMajUI<&C::MajEtatMobile<&M::MajEtatAnimation>>(psz(PROP_ATTANIMFENMOBILE));
    AjouteMajUI<&C::MajEtatMobile<&M::MajEtatStyleBarres>>(u"BTN_OuvreStyleBarreMobile");
    AjouteMajUI<&C::MajEtatMobile<&M::MajEtatMenu>>(psz(PROP_ATTNOMMENUPRINCIPAL));
    for (const int nId : {PROP_ATTLARGEURFISWIPEMENUGAUCHE, PROP_ATTAVECGESTURESWIPEMENUGAUCHE})
        AjouteMajUI<&C::MajEtatMobile<&M::MajEtatGauche>>(psz(nId));
    for (const int nId : {PROP_ATTLARGEURFISWIPEMENUDROITE, PROP_ATTAVECGESTURESWIPEMENUDROITE})
        AjouteMajUI<&C::MajEtatMobile<&M::MajEtatDroite>>(psz(nId));
    AjouteMajUI<&C::MajEtatMobile<&M::MajEtatEffet>>(psz(PROP_ATTMODESWIPEMENU));
    AjouteMajUI<&C::MajEtatMobile<&M::MajEtatFenetreTirer>>(u"CBX_FITIRER");
    AjouteMajUI<&C::MajEtatMobile<&M::MajEtatCouleurTirer>>(u"COULEURPULLTOREFRESH");
}

void CFOngletFen::DeclareMajUI()
{
    // The two sets of bindings exclude each other: the initial position, for one, is handled by
    // the section on a device and by the tab itself otherwise. Both tests are needed, since the
    // mobile variant may be shown without a section, for instance without a document; the desktop
    // set is then declared.
    if (m_pclMobile && m_bVarianteMobile) return DeclareMajUIMobile();
    using C = CFOngletFen;
    AjouteMajUI<&C::MajEtatGrip>(u"SELGRIP");
    AjouteMajUI<&C::MajEtatPosition>(pszGetNomChampPropriete(PROP_XINITIAL));
    AjouteMajUI<&C::MajEtatPosition>(pszGetNomChampPropriete(PROP_YINITIAL));
    AjouteMajUI<&C::MajEtatRedimensionnable>(pszGetNomChampPropriete(PROP_ATTREDIMEN));
    AjouteMajUI<&C::MajEtatModeGabarit>(u"INT_GABARITFORCE");
}

// The pane of pictures has a page of its own.
void CFOngletFen::AideSurDialogue(int nNumero)
{
    // Must follow the position of the pane in the dialog. On that pane the help theme is the tab's
    // name with "_IMAGE" added; elsewhere the base class finds the page from the number it is
    // given.
    constexpr int VOLET_IMAGE = 4;
    if (bChampExiste(CHAMP_VOLETS) && nLitValeurChamp(CHAMP_VOLETS) == VOLET_IMAGE)
        AideSurTheme(sChaineFormatee(u"%s_IMAGE", sGetNom()), 0);
    else
        CFOngletBase::AideSurDialogue(nNumero);
}

// ---- What the window keeps beside its properties --------------------------------------------------------------------

void CFOngletFen::RemplitInformations()
{
    // The interface language picks the order of the date: year first for 4, month first with a
    // 12-hour clock for 9, day first otherwise. Seven past two in the afternoon reads 02:07 PM in
    // the second and 14:07 in the two others.
    constexpr const char16_t* MOTIF_CHINOIS = u"%Y/%m/%d %H:%M:%S";
    constexpr const char16_t* MOTIF_ANGLAIS = u"%m/%d/%Y %I:%M:%S %p";
    constexpr const char16_t* MOTIF_USUEL = u"%d/%m/%Y %H:%M:%S";
    constexpr int CHINOIS = 4, ANGLAIS = 9;
    CObjetFenetre* pclObjet = pGetObjetFenetre();
    if (!pclObjet) return;
    const int nLangue = nGetLangueInterface();
    // The tabs that share this pane need not have all its controls; a missing one is skipped.
    const auto Ecrit = [](const char16_t* pszChamp, const CXYString& sValeur) {
        if (::bChampExiste(pszChamp)) EcritValeurChamp(pszChamp, sValeur);
    };
    const auto EcritDate = [&](const char16_t* pszChamp, LONGLONG llDate) {
        // Zero or a negative number counts as no date, and the control is left as it was.
        if (llDate <= 0) return;
        Ecrit(pszChamp, sFormateDateLocale(llDate, nLangue == CHINOIS   ? MOTIF_CHINOIS
                                                   : nLangue == ANGLAIS ? MOTIF_ANGLAIS
                                                                        : MOTIF_USUEL));
    };
    Ecrit(u"SZLIBELLE", pclObjet->sGetTexte());
    Ecrit(u"UTILCREATION", pclObjet->sGetCreateur());
    Ecrit(u"UTILMODIFICATION", pclObjet->sGetModificateur());
    EcritDate(u"TIMECREATION", pclObjet->nGetDateCreation());
    EcritDate(u"TIMEMODIFICATION", pclObjet->nGetDateModif());
    if (bChampExiste(u"PCODEINTEGRE")) {
        EcritValeurChampEntier(u"PCODEINTEGRE", pclObjet->bGetInformation());
        // The control is filled before it is hidden, because LitInformations reads it back whether
        // it shows or not; an unfilled one would pass for a change.
        if (m_bVarianteMobile) AfficheMasqueChamp(u"PCODEINTEGRE", bModeTestDev());
    }
    if (bChampExiste(u"INTMAJGABARIT")) {
        // Only the returned value counts: it decides whether the control shows. The value received
        // in bOui is not used, and the control starts at 0 in any case.
        bool bOui = false;
        AfficheMasqueChamp(u"INTMAJGABARIT", clFenetre().bGetMarqueMajGabarit(bOui));
        EcritValeurChampEntier(u"INTMAJGABARIT", 0);
    }
    m_clEmplacement.RemplitEmplacement(*pclObjet);
}

// Copies what was typed into the members that the count and the application below work from, so it
// has to run before them. Where a control is missing the stored value is taken instead, and the
// comparison then finds no change.
void CFOngletFen::LitInformations()
{
    const CObjetFenetre* pclObjet = pGetObjetFenetre();
    if (!pclObjet) return;
    m_sDescription = bChampExiste(u"SZLIBELLE") ? sLitValeurChamp(u"SZLIBELLE") : pclObjet->sGetTexte();
    m_bCodeIntegre =
        bChampExiste(u"PCODEINTEGRE") ? nLitValeurChamp(u"PCODEINTEGRE") != 0 : pclObjet->bGetInformation();
    m_clEmplacement.LitEmplacement();
}

// Each part that differs from the window object counts for one: a new description and a new
// location with the same code option give 1 + 0 + 1 = 2. Without a document or an object it is 0.
int CFOngletFen::nGetNbInformationsModifiees() const
{
    const CObjetFenetre* pclObjet = m_pclDocument ? m_pclDocument->pGetObjetFenetre() : nullptr;
    if (!pclObjet) return 0;
    return !(m_sDescription == pclObjet->sGetTexte()) + (m_bCodeIntegre != pclObjet->bGetInformation()) +
           m_clEmplacement.bEstModifie();
}

// Makes one modification for each part that differs and stops at the first that fails; those
// already made are not undone here. The window object is taken for granted, so the caller must
// have made sure there is one, as a count above 0 does.
bool CFOngletFen::bAppliqueInformations()
{
    using C = CModifObjetFenetreFenetre;
    const CObjetFenetre& clObjet = *pGetObjetFenetre();
    const auto bApplique = [&](const CAny& clValeur, C::eINFORMATION e) {
        return bExecuteModification(std::make_unique<C>(clValeur, e));
    };
    if (CAny clTexte; !(m_sDescription == clObjet.sGetTexte())) {
        clTexte.AffecteChaine(m_sDescription);
        if (!bApplique(clTexte, C::DESCRIPTION)) return false;
    }
    if (m_bCodeIntegre != clObjet.bGetInformation() && !bApplique(CAny(int{m_bCodeIntegre}), C::CODE_INTEGRE))
        return false;
    // An unchanged location is a success; otherwise the result is that of its modification.
    return !m_clEmplacement.bEstModifie() || bApplique(CAny(m_clEmplacement.nGetMode()), C::EMPLACEMENT);
}

// ---- Preview --------------------------------------------------------------------------------------------------------

void CFOngletFen::CreeApercu()
{
    // The preview is built on a live window. Without one m_pclApercu stays null, and the methods
    // below test it.
    if (clFenetre().pGetFenetreVivante()) m_pclApercu = std::make_unique<CApercuFenetre>(clFenetre());
}

CStaticAcceuil* CFOngletFen::pGetApercu() { return m_pclApercu ? &m_pclApercu->clGetStatique() : nullptr; }

void CFOngletFen::MontreApercu()
{
    constexpr const char16_t* ZONE = u"ZoneAcceuil";
    if (m_pclApercu && bChampExiste(ZONE)) m_pclApercu->Montre(pHandleChamp(ZONE));
}

void CFOngletFen::MajApercu()
{
    if (!m_pclApercu) return;
    // Skips a property that has no control in this variant of the tab, or whose value can't be
    // read; the preview then keeps what it had.
    for (const int nId : PROPRIETES_APERCU)
        if (CAny clValeur; bAvec(nId) && bGetValeurPropriete(nId, clValeur)) m_pclApercu->EcritPropriete(nId, clValeur);
    // A colour goes through its list, and only if the selection is valid, so a half-made choice
    // does not reach the preview.
    for (const auto& [nId, pclListe] :
         {std::pair(PROP_COULEURFOND, &m_clCouleurFond), std::pair(PROP_ATTCOULEURFONDBARRE, &m_clCouleurBarre)})
        if (pclListe->bSelectionValide()) m_pclApercu->EcritPropriete(nId, clCouleur(*pclListe));
    m_pclApercu->EcritPropriete(PROP_ATTFONDDEGARDEFEN, clDegradeFond());
    // PROP_ATTOPTIONIMAGE is also in the list gone through above. This write has to come after the
    // loop, so that the value put together from the image options is the one that remains.
    m_pclApercu->EcritPropriete(PROP_ATTOPTIONIMAGE, clOptionsImage());
    if (m_pclMobile && m_bVarianteMobile) m_pclMobile->MontreOuverture(*m_pclApercu);
    // 100 stands in when the property gives no value.
    if (bAvec(PROP_OPACITE)) m_pclApercu->clGetStatique().FixeOpacite(nGetProprieteDefaut(PROP_OPACITE, 100));
}

// ---- End ------------------------------------------------------------------------------------------------------------

void CFOngletFen::nFinDialogue()
{
    MarqueElementDecrit(false);
    // The end of the tab may destroy it, so everything needed after CFOngletBase::nFinDialogue is
    // copied into locals first. No member may be used past that call.
    CDocFenetre* pclDocument = m_pclDocument;
    const CFenPlateformeBase* pclPlateforme = clFenetre().pGetPlateforme();
    // True only if the platform was known at the opening and its identifier is another one now. It
    // is worked out before the trial is ended and while the window can still be reached through
    // the tab.
    const bool bAutrePlateforme = pclDocument && pclPlateforme && m_ullPlateformeInitiale &&
                                  pclPlateforme->clGetDescription().nGetIdentifiant() != m_ullPlateformeInitiale;
    const bool bChoisitGabarit = m_bChoisitGabarit;
    if (m_pclEssai) m_pclEssai->Termine();
    m_pclApercu.reset();
    CFOngletBase::nFinDialogue(); // a modeless tab is gone now
    // The views are refreshed only for a change of platform, and through the local pointer.
    if (bAutrePlateforme) pclDocument->UpdateAllViews(nullptr);
    // Comes last because the command opens a dialog on the same window, and this tab must have
    // finished with it.
    if (bChoisitGabarit) pclDocument->OnCommandeFenetre(CMD_APPLIQUEGABARIT);
}

// Its construction ties the window type to this class; nothing here uses the object by name.
const CClasseOnglet<CFOngletFen> s_clClasseFenetre{TYPE_FENETRE};
