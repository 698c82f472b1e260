/*
 * Runs the pages of an iOS window and then builds its bars and list, for a phone and for the right
 * side of a tablet. CFAssFenetreIOSBase holds what the sides of a tablet share with a phone:
 * pictures, navigation, reading and the bottom bar. While the dialog is open the fields hold the
 * answers; LitChoix copies them to m_stChoix and m_clContenu, from which bCreationComplementaire
 * works afterwards. The right side reuses the phone's wizard and changes it through bAvecBarres,
 * PrepareFenetre and CalculeZoneContenu.
 */
#include "wizards/windows/mobile_ios_wizard.h"

#include "autres/commun_editeur/documents/document_template.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/window/action_bar_element.h"
#include "elements/window/menu_option_elements.h"
#include "elements/window/window_element.h"
#include "modifications/geometry/control_move_resize.h"
#include "module/services/resource_strings.h"
#include "module/services/text_ids.h"
#include "objects/window/window_object.h"
#include "platform/host/interface/project/platform.h"
#include "platform/live/interface/action_bar.h"
#include "platform/live/interface/property_ids.h"
#include "view/document/window_document.h"

namespace {
constexpr const char16_t *NAVIGATION = u"INT_NavBarre", *BARRE_BAS = u"SEL_TabToolBar", *CONTENU = u"INT_ZoneContenu";
constexpr int PAGE_NOM = 1;

const CClasseAssistantFenetre s_clClasse{ASSISTANT_IOS, &pNouvelAssistantFenetre<CFAssFenetrePocketIOS>};

// The internal window is open already: sizing it is a change of its document.
std::unique_ptr<IAssistantFenetre> pNouvelAssistantZone(CDocKXTemplate& clModele, CObjetFenetre& clObjet, CEFenetre&,
                                                        HWND hParent)
{
    // The document is found by the logical name of the object. When there is none, no wizard is
    // made and the caller gets null.
    auto* pclDoc = static_cast<CDocFenetre*>(clModele.pChercheDocumentParNomLogique(clObjet.sGetNom()));
    return pclDoc ? std::make_unique<CFAssFenetrePocketIOS_FIZoneContenuIPad>(clModele, *pclDoc, hParent) : nullptr;
}
const CClasseAssistantFenetre s_clClasseZone{ASSISTANT_ZONECONTENU, &pNouvelAssistantZone};
} // namespace

// The three fields are read once, on construction, so that handlers given the same command decide
// on the same values.
CFAssFenetrePocketIOSCmdUI::CFAssFenetrePocketIOSCmdUI()
    : m_nBarreBas(nLitValeurChamp(BARRE_BAS)),
      m_bNavigation(nLitValeurChamp(NAVIGATION) != 0),
      m_bContenu(nLitValeurChamp(CONTENU) != 0)
{
}

// ---- Pages ----------------------------------------------------------------------------------------------------------

CFAssFenetreIOSBase::CFAssFenetreIOSBase(CDocKXTemplate& clModele, CObjetFenetre& clObjet, CEFenetre& clFenetre,
                                         HWND hParent, const char16_t* pszFenetre, CDocFenetre* pclDoc)
    : CFAssFenetrePocketBase(clModele, clObjet, clFenetre, hParent, pszFenetre, pclDoc),
      m_clContenu(PAGES, clObjet, pclDoc, *this, clGetChamps())
{
}

// The picture stays visible either way; an element that isn't wanted is shown at an opacity of 10.
void CFAssFenetreIOSBase::Allume(const char16_t* pszImage, bool bAllume)
{
    constexpr int OPAQUE = 100, PALE = 10;
    EcritPropChamp(pszImage, PROP_OPACITE, bAllume ? OPAQUE : PALE);
}

// Without a bottom bar (1) the picture of the tabs is shown pale, with tabs (2) it is shown in
// full, and with a toolbar (3) it is hidden and MajImageOutils shows its own.
void CFAssFenetreIOSBase::MajImageOnglets(CKXDialUICmd& cl)
{
    Montre(cl, st(cl).m_nBarreBas != BARREBAS_OUTILS);
    Allume(u"Elt_ImgTabBarre", st(cl).m_nBarreBas == BARREBAS_ONGLETS);
}

// MajImageOutils, MajImageOnglets and MajInfoOnglets are virtual, so registering them through the
// base still reaches the overrides of a derived wizard.
void CFAssFenetreIOSBase::AjouteMajImages()
{
    using C = CFAssFenetreIOSBase;
    AjouteMajUI<&C::MajImageNavigation>(u"Elt_ImgNavBarre");
    AjouteMajUI<&C::MajImageOutils>(u"Elt_ImgToolBarre");
    AjouteMajUI<&C::MajImageOnglets>(u"Elt_ImgTabBarre");
    AjouteMajUI<&C::MajBarreBas>(BARRE_BAS);
    AjouteMajUI<&C::MajInfoOnglets>(u"MDC_InfoTabBar");
    AjouteMajUI<&C::MajImageContenu>(u"Elt_ImgZoneContenu");
}

// nFin is where the caller wants to go once the content is settled, which for the left side of a
// tablet isn't the end of the wizard. Without content the bars lead straight to it.
int CFAssFenetreIOSBase::nPageDansZone(int nPage, int nFin)
{
    if (nPage == PAGE_BARRES) return nLitValeurChamp(CONTENU) ? PAGES.nGenre : nFin;
    return m_clContenu.nPageSuivante(nPage, nFin);
}

// The base may keep the user on the last page, and its answer also stands when going forward. In
// the other cases a step back takes the page from the history, since the way forward depends on
// answers that may have changed.
int CFAssFenetreIOSBase::MajNavigationPage(int nPage, bool bAvant)
{
    if (nPage == PAGE_FIN) {
        const int n = CFAssFenetrePocketBase::MajNavigationPage(nPage, bAvant);
        if (bAvant || n == PAGE_RESTE) return n;
    }
    return bAvant ? nPageSuivanteAvant(nPage) : m_clHistorique.nRecule();
}

void CFAssFenetreIOSBase::InitPageLiaison(int nPage, bool bAvant)
{
    const CFOngletUpdateUIAuto clPortee(*this);
    // A page reached by going back must not be entered a second time, or the next step back would
    // lead to it again.
    if (bAvant) m_clHistorique.Entre(nPage);
    if (m_clContenu.bPrepare(nPage))
        MajBoutonsNavigation(nPage, bAvant);
    else
        CFAssFenetrePocketBase::InitPageLiaison(nPage, bAvant);
}

// Both halves of the choices are read here, so the fields have to exist still. Creation uses the
// copies.
void CFAssFenetreIOSBase::LitChoix()
{
    m_stChoix = {nLitValeurChamp(NAVIGATION) != 0, nLitValeurChamp(BARRE_BAS), nLitValeurChamp(CONTENU) != 0};
    m_clContenu.LitChoix();
}

// Tabs are buttons of the action bar, so it has to be active before; without one, asking for tabs
// adds nothing. The tools are menu options and don't depend on it. The menu is brought up to date
// at the end even when no bottom bar was asked for, but not when an option could not be made.
void CFAssFenetreIOSBase::CreeBarreBas(int nBarreBas)
{
    constexpr UINT TEXTE_VUE = 22118;
    constexpr int PICTOGRAMMES[] = {7, 10};
    if (CEActionBar* pclBarre = clGetFenetre().pGetActionBar(); pclBarre && nBarreBas == BARREBAS_ONGLETS) {
        const CXYString sVue = sTexteRessource(TEXTE_VUE);
        for (int i = 0; i < 2; ++i) {
            CEBoutonActionBar& clBouton = pclBarre->pCreeBouton(i);
            // The label is written for all layouts at once. The number starts at 1, so buttons 0
            // and 1 get the text followed by 1 and 2.
            clBouton.bEcritPropTousAgencements(PROP_LIBELLE, CAny(sChaineFormatee(u"%s %d", sVue, i + 1)));
            clGetObjet().AjouteElementRecursif(&clBouton);
        }
        pclBarre->SelectionneBouton(1);
    } else if (nBarreBas == BARREBAS_OUTILS) {
        const CXYString sMenu = sTexteLangueFenetre(LIBELLES_MENU);
        for (const int nPictogramme : PICTOGRAMMES) {
            CEBase* pclOption = pAjouteOptionMenu(sMenu);
            if (!pclOption) return;
            pclOption->bEcritProp(PROP_ATTOPTIONDANSACTIONBAR, 0);
            pclOption->bEcritProp(PROP_ATTPICTOPREDEFINIMOBILE, nPictogramme);
        }
    }
    clGetFenetre().MajApresModifMenu();
}

// ---- Phones ---------------------------------------------------------------------------------------------------------

void CFAssFenetrePocketIOS::nInitDialogue()
{
    AjouteMajImages();
    // The switch starts at 1 on a phone and at 0 for the right side of a tablet, which has no
    // bars.
    EcritValeurChampEntier(NAVIGATION, bAvecBarres());
    EcritValeurChampEntier(BARRE_BAS, BARREBAS_AUCUNE);
    m_clContenu.Initialise();
    CFAssFenetreIOSBase::nInitDialogue();
    MetAJourUIChamp();
}

// The page numbers don't follow the order of the visit: a list with content and binding goes 1, 2,
// 4, 5, 7, 6 and then to the end.
int CFAssFenetrePocketIOS::nPageSuivanteAvant(int nPage)
{
    if (nPage == PAGE_NOM) return PAGE_BARRES;
    const int n = nPageDansZone(nPage, PAGE_FIN);
    return n ? n : int{PAGE_FIN};
}

bool CFAssFenetrePocketIOS::bLitChoixComplementaires()
{
    LitChoix();
    return true;
}

bool CFAssFenetrePocketIOS::bCreationComplementaire()
{
    PrepareFenetre();
    // This sizes the window too, so it is called even when the bars will make the result out of
    // date.
    RECT rc = CalculeZoneContenu();
    // The second test keeps the right side of a tablet without bars whatever the field holds.
    if (m_stChoix.bNavigation && bAvecBarres()) {
        ActiveBarreAction();
        CEActionBar& clBarre = *clGetFenetre().pGetActionBar();
        clBarre.bEcritProp(PROP_ATTACTIONICONEACTIONBAR, int{BOUTBARRE_RETOUR});
        clBarre.bEcritProp(PROP_ATTVISIBLE_BTNACTIONBAR_GAUCHE, 1);
        CreeBarreBas(m_stChoix.nBarreBas);
        // The bars take room from the content, so the rectangle is worked out again once they are
        // there; the list would otherwise lie under them.
        rc = CalculeZoneContenu();
    }
    // m_stChoix is combined with bAvecBarres, because a window that can't have bars needs no
    // scrolling control around its list.
    if (m_stChoix.bContenu) m_clContenu.pCreeContenu(rc, m_stChoix.bSousBarres() && bAvecBarres());
    return true;
}

// ---- The right side of a tablet -------------------------------------------------------------------------------------

CFAssFenetrePocketIOS_FIZoneContenuIPad::CFAssFenetrePocketIOS_FIZoneContenuIPad(CDocKXTemplate& clModele,
                                                                                 CDocFenetre& clDoc, HWND hParent)
    : CFAssFenetrePocketIOS(clModele, *clDoc.pGetObjetFenetre(), *clDoc.pGetElementRacine(), hParent, &clDoc)
{
    SetParametreCreation(PAGE_BARRES);
}

void CFAssFenetrePocketIOS_FIZoneContenuIPad::nInitDialogue()
{
    // The title and both groups of bars make no sense for an internal window, so they are hidden
    // before the phone's setup runs. That leaves the content as the question on the page of bars.
    for (const char16_t* psz : {u"GR_FF_TITRE", u"GR_ELEM_NAVBAR", u"GR_ELEM_TABTOOLBAR"}) MasqueChamp(psz);
    EcritPropChamp(MAFENETRE, PROP_TITRE, sLitValeurChamp(u"LIB_RADTitre_PourFIZoneContenu"));
    CFAssFenetrePocketIOS::nInitDialogue();
}

// As wide as the right side upright, and as high as the screen when it is turned.
RECT CFAssFenetrePocketIOS_FIZoneContenuIPad::CalculeZoneContenu()
{
    // Width and height come from two orientations, so the usable size is asked for twice with the
    // same frame information. Were the upright width 768 and the left side 300, the result would
    // be 768 - 300 - 1 = 467 wide; the 1 is the gap that the split window leaves between its
    // sides.
    constexpr int DEBOUT = 2;
    stInfoCadreFenetre stCadre = RemplitInfoCadreFenetre(clGetFenetre());
    stCadre.nOrientation = DEBOUT;
    const LONG nLargeur = clGetRegles().GetTailleUtile(stCadre, false).cx;
    stCadre.nOrientation = stCadre.PAYSAGE;
    const RECT rc{0, 0, nLargeur - LARGEUR_ZONEGAUCHE - 1, clGetRegles().GetTailleUtile(stCadre, false).cy};
    // The rectangle starts at 0,0 because it is the window's own area, not its place on the split
    // window. The same one is returned for the list, which thus fills the window.
    m_pclDocument->bExecuteFoncUtil(
        std::make_unique<CChangePosTailleChamp>(*clGetObjet().pGetElementPrincipal(), rc, CHANGETAILLE_CONTENU),
        nullptr);
    return rc;
}
