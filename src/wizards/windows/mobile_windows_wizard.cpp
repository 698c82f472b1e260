/*
 * Runs the wizard that creates a window for Windows Mobile, either filling the screen with
 * optional bars or smaller with a row of standard buttons. The preset of the device supplies the
 * dialog name and says which options exist. Choices live in the wizard's properties and in
 * m_tabChoisis; each change goes from there to a hidden window object, which m_clApercu paints
 * scaled down. At the end bLitChoixComplementaires copies the remaining choices into members, and
 * bCreationComplementaire builds the real window from them. pCreeBouton serves both preview and
 * result, so they agree.
 */
#include "wizards/windows/mobile_windows_wizard.h"

#include "base/text/multilingual_string_lists.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "elements/properties/anchoring_values.h"
#include "elements/window/window_element.h"
#include "features/templates/template_application.h"
#include "modifications/controls/control_creation_helper.h"
#include "modifications/controls/default_event_code.h"
#include "module/services/resource_strings.h"
#include "module/services/text_ids.h"
#include "objects/window/window_object.h"
#include "objects/window/window_object_manipulator.h"
#include "platform/host/interface/project/platform.h"
#include "platform/live/interface/property_ids.h"
#include "platform/windows/user.h"

#include <algorithm>

namespace {
constexpr const char16_t *TYPE_FENETREMOBILE = u"SEL_TYPEFENETRE", *APERCU = u"SUPPORT_NONMAXI",
                         *PLACE_DEBUT = u"POS1_SUPPORT_NONMAXI", *PLACE_SUITE = u"POS2_SUPPORT_NONMAXI",
                         *LISTE = u"LISTEIMAGEBOUTON", *COLONNE_CHOISI = u"COL_Choisi";
constexpr const char16_t *BOUTONS_1 = u"ATTTYPEBOUTONFEN_1", *BOUTONS_2 = u"ATTTYPEBOUTONFEN_2";
constexpr int MAXIMISEE = 1, ENTIER = 100;
constexpr int CADRE_STANDARD = 0, CADRE_SIMPLE = 1, CADRE_SANS = 2;
constexpr int BOUTON_NORMAL = 0, BOUTON_VALIDE = 1, BOUTON_ANNULE = 3;
constexpr UINT TEXTE_BOUTONS = 17060, CODE_FERMETURE = 11011, CODE_OUI = 11009, CODE_NON = 11010;

// The position in this table is the kind of button everywhere: it also indexes m_tabChoisis, the
// rows of the list and the texts in clGetLibelles. A change of order must be made in all of them.
constexpr struct
{
    const char16_t* pszImage; // control that names the picture of the button
    int nType;
    UINT nIdReponse; // what closing the window answers; 0 for nothing
} s_tabBoutons[] = {{u"bouton_OK", BOUTON_VALIDE, CODE_OUI}, {u"bouton_Annuler", BOUTON_ANNULE, CODE_NON},
                    {u"bouton_Reessayer", BOUTON_NORMAL, 0}, {u"bouton_Abandonner", BOUTON_ANNULE, CODE_NON},
                    {u"bouton_Ignorer", BOUTON_NORMAL, 0},   {u"bouton_Fermer", BOUTON_ANNULE, 0},
                    {u"bouton_Quitter", BOUTON_ANNULE, 0}};

CTStringPL clGetLibelles(int nGenre)
{
    CXYString sTextes;
    // One resource holds the captions of all kinds, separated by tabs. The part that is cut out
    // holds the caption in its several languages.
    sTexteRessource(TEXTE_BOUTONS).bChamp(nGenre, u"\t", sTextes);
    return CTStringPL(sTextes);
}

const CClasseAssistantFenetre s_clClasse{ASSISTANT_WINDOWSMOBILE, &pNouvelAssistantFenetre<CFAssFenetrePocket>};
} // namespace

CFAssFenetrePocket::CFAssFenetrePocket(CDocKXTemplate& clModele, CObjetFenetre& clObjet, CEFenetre& clFenetre,
                                       HWND hParent)
    : CFAssFenetrePocketBase(clModele, clObjet, clFenetre, hParent, u""),
      m_pclPreset(pCreeAssFenetreMobile(clGetRegles()))
{
    // The preset can only be made once the base class can give the rules, so the base starts with
    // an empty name and gets the real one here. The pointer to the wizard must be set before any
    // hook uses it.
    m_pclPreset->FixeAssistant(*this);
    FixeNom(m_pclPreset->sGetNomFenetreAssistant());
}

CFAssFenetrePocket::~CFAssFenetrePocket() = default;

CFAssFenetrePocket::tACTIONS CFAssFenetrePocket::pGetTableActions()
{
    using C = CFAssFenetrePocket;
    // Built once, on top of the table of the base class. Frame and title bar share a handler,
    // because both decide which other options are enabled.
    static const CActions s_cl(CFAssFenetrePocketBase::pGetTableActions(), {{u"TAILLE", &C::OnTaille},
                                                                            {u"CADRE", &C::OnCadre},
                                                                            {u"BARRETITRE", &C::OnCadre},
                                                                            {u"SLB", &C::OnListeBoutons},
                                                                            {u"APERCU", &C::OnApercu},
                                                                            {u"MAXI", &C::OnMaxi},
                                                                            {u"BOUTONSFEN", &C::OnBoutonsFenetre},
                                                                            {u"PostInitCreation", &C::OnPostInit}});
    return s_cl;
}

// ---- Opening and end ------------------------------------------------------------------------------------------------

void CFAssFenetrePocket::nInitDialogue()
{
    EcritValeurChampEntier(TYPE_FENETREMOBILE, MAXIMISEE);
    // The preview object exists before the base class starts the pages, since entering the frame
    // page reads its size.
    CreeApercu();
    m_pclPreset->AvantInit();
    CFAssFenetrePocketBase::nInitDialogue();
    // Writes the stored bits back into the controls of both pages. ApresInit may then replace
    // them, and the picture comes after it to show the final value.
    FixeBoutonsFenetre(nGetBoutonsFenetre());
    m_pclPreset->ApresInit();
    m_pclPreset->MajImageMaximisee();
    MajEtatCadre();
}

void CFAssFenetrePocket::nFinDialogue()
{
    // The control is released while the dialog still stands, before the base class ends it.
    LibereApercu();
    CFAssFenetrePocketBase::nFinDialogue();
}

// A size that was typed for a smaller window doesn't count for one that fills the screen.
void CFAssFenetrePocket::Valide()
{
    // Puts the size of the window itself back into the properties before the base class validates
    // them.
    if (nLitValeurChamp(TYPE_FENETREMOBILE) == MAXIMISEE)
        for (const int nId : {PROP_LARGEURINITIALE, PROP_HAUTEURINITIALE})
            SetProprieteEntier(nId, clGetFenetre().nLitProp(nId));
    CFAssFenetrePocketBase::Valide();
}

// ---- Pages ----------------------------------------------------------------------------------------------------------

int CFAssFenetrePocket::MajNavigationPage(int nPage, bool bAvant)
{
    // Hidden on each move; ApresChangementPage shows it again on the pages that have a place for
    // it.
    MasqueChamp(APERCU);
    m_clApercu.MontreFleches(false);
    switch (nPage) {
    case PAGE_TYPE:
        // The way splits here: a window that fills the screen goes to the bars and then to the
        // end, a smaller one to the frame, the buttons and the end. Going back follows the same
        // branches.
        return !bAvant ? int{PAGE_DEFAUT} : nLitValeurChamp(TYPE_FENETREMOBILE) == MAXIMISEE ? PAGE_BARRES : PAGE_CADRE;
    case PAGE_BARRES:
        return bAvant ? int{PAGE_FIN} : PAGE_TYPE;
    case PAGE_CADRE:
        return bAvant ? PAGE_BOUTONS : PAGE_TYPE;
    case PAGE_BOUTONS:
        return bAvant ? int{PAGE_FIN} : PAGE_CADRE;
    default:
        return CFAssFenetrePocketBase::MajNavigationPage(nPage, bAvant);
    }
}

void CFAssFenetrePocket::InitPageLiaison(int nPage, bool bAvant)
{
    // Read before the base class runs, so that its handling of the page can't affect the answer.
    const bool bPremiereFois = bAvant && !nGetVisites(nPage);
    CFAssFenetrePocketBase::InitPageLiaison(nPage, bAvant);
    if (nPage != PAGE_CADRE || !bPremiereFois) return;
    // The first time the frame page is entered going forward, it takes its size from the preview
    // and gets a simple frame, with a title if the device offers one. Later visits keep what the
    // user chose.
    const SIZE taille = m_clObjetApercu->pGetFenetre()->GetTailleFenetre();
    SetProprieteEntier(PROP_LARGEURINITIALE, taille.cx);
    SetProprieteEntier(PROP_HAUTEURINITIALE, taille.cy);
    SetProprieteEntier(PROP_ATTBARREDETITRE, m_pclPreset->bOptionBarreTitre());
    SetProprieteEntier(PROP_ATTTYPECADRE, CADRE_SIMPLE);
    MajEtatCadre();
}

// The preview stands where the page that is seen now has its place.
void CFAssFenetrePocket::ApresChangementPage(int nPage, bool)
{
    if (nPage != PAGE_TYPE && nPage != PAGE_CADRE && nPage != PAGE_BOUTONS) return;
    PlaceSupport(nPage == PAGE_TYPE ? PLACE_DEBUT : PLACE_SUITE);
    AfficheChamp(APERCU);
    m_clApercu.MontreFleches(nPage == PAGE_CADRE);
    MajApercu(nPage);
}

void CFAssFenetrePocket::OnPostInit()
{
    // The first page is open without a page change having placed the preview, so that step is made
    // up for here.
    if (m_clObjetApercu) ApresChangementPage(nGetPage(), true);
}

// ---- Choices --------------------------------------------------------------------------------------------------------

void CFAssFenetrePocket::OnTaille()
{
    // The size comes first, because the grid of buttons is computed from the window's rectangle.
    MajApercu(PAGE_CADRE);
    MajBoutonsApercu();
}

void CFAssFenetrePocket::OnCadre()
{
    MajEtatCadre();
    OnTaille();
}

// A window without frame has neither title nor buttons, and only the standard one can be dragged larger.
void CFAssFenetrePocket::MajEtatCadre()
{
    const int nCadre = nGetPropriete(PROP_ATTTYPECADRE);
    // Any value outside the three known frames leaves the controls as they are.
    if (nCadre < CADRE_STANDARD || nCadre > CADRE_SANS) return;
    const auto Etat = [this](const char16_t* pszChamp, bool bActif) {
        // The dialogs of the devices don't all have the same fields; a missing one is skipped.
        if (!::bChampExiste(pszChamp)) return;
        if (bActif)
            ActiveChamp(pszChamp);
        else
            DesactiveChamp(pszChamp);
    };
    const bool bTitre = nCadre != CADRE_SANS;
    Etat(u"ATTBARREDETITRE_", bTitre);
    // Window buttons sit in the title, so they need both a frame and a title bar.
    Etat(BOUTONS_2, bTitre && nGetPropriete(PROP_ATTBARREDETITRE));
    Etat(u"ATTREDIMEN_", nCadre == CADRE_STANDARD);
}

// Some devices show both buttons, the others one of them.
void CFAssFenetrePocket::FixeBoutonsFenetre(int nBits)
{
    // The property holds the value, and the controls on the two pages are brought into line with
    // it, so either page shows the latest choice.
    SetProprieteEntier(PROP_ATTTYPEBOUTONFEN, nBits);
    for (const char16_t* psz : {BOUTONS_1, BOUTONS_2}) {
        if (!::bChampExiste(psz)) continue;
        // On Windows CE each bit has its own check box: 3 checks both. Elsewhere it is a single
        // choice counted from 1, so the bits 0, 1 and 2 select options 1, 2 and 3.
        if (clGetRegles().bRegleWinCE())
            for (int i = 0; i < 2; ++i) EcritValeurChampIndEntier(psz, i + 1, (nBits >> i) & 1);
        else
            EcritValeurChampEntier(psz, nBits + 1);
    }
}

void CFAssFenetrePocket::OnBoutonsFenetre()
{
    // The same handler serves the controls of both pages, so the name of the current field tells
    // which one to read.
    const CXYString sChamp = sNomChampEnCours();
    const bool bCumules = clGetRegles().bRegleWinCE();
    // The reverse of what FixeBoutonsFenetre writes: both boxes checked give 1 + 2 = 3, and the
    // third single option gives 3 - 1 = 2.
    FixeBoutonsFenetre(bCumules ? nLitValeurChampInd(sChamp, 1) + 2 * nLitValeurChampInd(sChamp, 2)
                                : nLitValeurChamp(sChamp) - 1);
    m_pclPreset->MajImageMaximisee();
    if (nGetPage() == PAGE_CADRE) MajApercu(PAGE_CADRE);
}

int CFAssFenetrePocket::nGetNbChoisis() const { return static_cast<int>(std::ranges::count(m_tabChoisis, true)); }

void CFAssFenetrePocket::RemplitListeBoutons()
{
    // Emptied first, so that row i + 1 stands for button i, which OnListeBoutons relies on.
    nTableVide(LISTE);
    for (int i = 0; i < NB_BOUTONS; ++i) {
        const CXYString sLibelle = clGetLibelles(i).sGetTexteLangueRepli(m_clModifieur.nGetLangue());
        const CXYString sImage = sImageElementNommee(sLitValeurChamp(s_tabBoutons[i].pszImage));
        nTableAjouteLigne(LISTE, std::array<CXYString, 2>{m_tabChoisis[static_cast<std::size_t>(i)] ? u"1" : u"0",
                                                          sElementListe(sImage, sLibelle, {})});
    }
}

void CFAssFenetrePocket::OnListeBoutons()
{
    // Reads all rows again instead of working out which one changed.
    for (int i = 0; i < NB_BOUTONS; ++i)
        m_tabChoisis[static_cast<std::size_t>(i)] = nLitValeurChampInd(COLONNE_CHOISI, i + 1) != 0;
    MajBoutonsApercu();
}

// ---- Preview --------------------------------------------------------------------------------------------------------

void CFAssFenetrePocket::CreeApercu()
{
    // OK and Annuler are chosen at first; the remaining entries become false. This precedes the
    // list, which shows these values as its check marks.
    m_tabChoisis = {true, true};
    RemplitListeBoutons();
    m_clObjetApercu =
        CTReference<CObjetFenetre>(CManipObjetFenetre::pCreeObjetFenetre(FENETRE_NORMALE, nullptr, nullptr).release());
    m_clObjetApercu->InitialiseNouvelObjet(u"**");
    m_clObjetApercu->InitialiseNouvelleFenetre(m_clModifieur.clGetLangues(), clGetObjet().pGetPlateforme());
    CEFenetre& clFenetre = *m_clObjetApercu->pGetFenetre();
    clFenetre.bEcritProp(PROP_ATTMODEOUVREMOBILE, OUVERTURE_CENTREE);
    clFenetre.bEcritProp(PROP_ATTTYPECADRE, CADRE_SIMPLE);
    clFenetre.bEcritProp(PROP_ATTBARREDETITRE, 1);
    clFenetre.ModifieTaille(clGetRegles().GetTailleDemiEcran(), false);
    // Without the control the object still exists and keeps the sizes, but nothing is painted.
    if (m_clApercu.bPrend(APERCU)) {
        m_clObjetApercu->CreeFenetreApercu(m_clApercu.m_hWnd);
        ShowWindow(clFenetre.pGetHwnd(), SW_HIDE); // the preview draws the window smaller
        m_clApercu.FixeObjetFenetre(m_clObjetApercu.pclGet());
    }
    // Comes last, as the buttons need the window object and the initial choices.
    MajBoutonsApercu();
}

void CFAssFenetrePocket::LibereApercu()
{
    // The order matters: the painter borrows the object, so it lets go first. The buttons are only
    // forgotten, not deleted, because they belong to the window, and the preview window is
    // destroyed before its object is released.
    m_clApercu.Relache();
    m_tabBoutonsApercu.clear();
    if (m_clObjetApercu) m_clObjetApercu->DetruitFenetreApercu();
    m_clObjetApercu = nullptr;
}

void CFAssFenetrePocket::PlaceSupport(const char16_t* pszPlace)
{
    const int nLargeur = nLitPropEntierChamp(pszPlace, PROP_LARGEURVIVANTE),
              nHauteur = nLitPropEntierChamp(pszPlace, PROP_HAUTEURVIVANTE);
    EcritPropChamp(APERCU, PROP_XVIVANT, nLitPropEntierChamp(pszPlace, PROP_XVIVANT));
    EcritPropChamp(APERCU, PROP_YVIVANT, nLitPropEntierChamp(pszPlace, PROP_YVIVANT));
    EcritPropChamp(APERCU, PROP_LARGEURVIVANTE, nLargeur);
    EcritPropChamp(APERCU, PROP_HAUTEURVIVANTE, nHauteur);
    const SIZE ecran = clGetAppareil().GetTaille();
    // The smaller ratio makes the whole screen fit. A screen of 240 by 320 in a place of 180 by
    // 208 gives 75 and 65, so the zoom is 65.
    m_clApercu.FixeEcran(ecran, std::min(MulDiv(nLargeur, ENTIER, ecran.cx), MulDiv(nHauteur, ENTIER, ecran.cy)));
}

void CFAssFenetrePocket::MajApercu(int nPage)
{
    if (!m_clObjetApercu) return;
    const SIZE ecran = clGetAppareil().GetTaille();
    const bool bDebut = nPage == PAGE_TYPE;
    // The first page always shows half a screen, whatever size was entered; the other pages show
    // the chosen size.
    SIZE taille = bDebut ? clGetRegles().GetTailleDemiEcran()
                         : SIZE{nGetPropriete(PROP_LARGEURINITIALE), nGetPropriete(PROP_HAUTEURINITIALE)};
    const auto Borne = [&](LONG& n, LONG nMaxi, int nId) {
        if (n <= nMaxi) return;
        n = nMaxi;
        // A size beyond the screen is also cut in the property: 300 on a screen 240 wide becomes
        // 240. The half screen of the first page was not chosen by the user, so it is not written
        // back.
        if (!bDebut) SetProprieteEntier(nId, nMaxi);
    };
    Borne(taille.cx, ecran.cx, PROP_LARGEURINITIALE);
    Borne(taille.cy, ecran.cy, PROP_HAUTEURINITIALE);

    CEFenetre& clFenetre = *m_clObjetApercu->pGetFenetre();
    if (!bDebut)
        for (const int nId : {PROP_ATTBARREDETITRE, PROP_ATTTYPECADRE, PROP_ATTTYPEBOUTONFEN})
            clFenetre.bEcritProp(nId, nGetPropriete(nId));
    clFenetre.bEcritProp(PROP_TITRE, CAny(m_sNomPrecedent));
    clFenetre.ModifieTaille(taille, true);
    // Centred on the screen: 180 by 130 on 240 by 320 stands at (30,95).
    const POINT pt{(ecran.cx - taille.cx) / 2, (ecran.cy - taille.cy) / 2};
    m_clApercu.FixePosition(pt);
    // The targets depend on size and position, so they are renewed before the repaint.
    if (nPage == PAGE_CADRE) MajFleches(taille, pt);
    m_clApercu.Redessine();
}

void CFAssFenetrePocket::MajFleches(SIZE taille, POINT pt)
{
    constexpr COLORREF VERT = 0x058725, JAUNE = 0x03A9DB, ROSE = 0x793FFF, BLEU = 0xEBA600, VERT_CLAIR = 0xA6EB00;
    // The targets are in device pixels; the painter applies the zoom. For 180 by 130 at (30,95),
    // the title arrow ends at (81,95) and the resizing arrow at the corner (210,225). Options that
    // the device doesn't offer get no arrow.
    const LONG x = pt.x, y = pt.y, cx = taille.cx, cy = taille.cy;
    const auto FlecheVersChamp = [this](COLORREF nCouleur, const char16_t* pszChamp, POINT ptEcran) {
        m_clApercu.AjouteFleche(nCouleur, pHandleChamp(pszChamp), ptEcran);
    };
    if (m_pclPreset->bOptionBarreTitre()) FlecheVersChamp(VERT, u"ATTBARREDETITRE_", {cx / 3 + x - 9, y});
    if (m_pclPreset->bOptionDeplaceClient())
        FlecheVersChamp(JAUNE, u"ATTDEPLACECLIENT_", {x + cx - cx / 4 - 9, y + cy / 2});
    if (m_pclPreset->bOptionTypeCadre()) FlecheVersChamp(ROSE, u"ATTTYPECADRE_", {x + cx, y + cy / 4});
    if (m_pclPreset->bOptionRedimensionnable()) FlecheVersChamp(BLEU, u"ATTREDIMEN_", {x + cx, y + cy});
    if (m_pclPreset->bOptionBoutonsFenetre()) FlecheVersChamp(VERT_CLAIR, BOUTONS_2, {x + cx - 6, y + 4});
}

void CFAssFenetrePocket::MajBoutonsApercu()
{
    if (!m_clObjetApercu) return;
    CEFenetre& clFenetre = *m_clObjetApercu->pGetFenetre();
    // The member is emptied before anything is deleted, so it never holds a dead pointer. Each
    // button loses its window, then its place in the object and in the parent, and only then is it
    // deleted.
    for (CEBase* pcl : std::exchange(m_tabBoutonsApercu, {})) {
        pcl->DetruitFenetre();
        m_clObjetApercu->RetireElementRecursif(pcl);
        clFenetre.RetireEnfant(pcl);
        delete pcl;
    }
    const int nNb = nGetNbChoisis();
    // The kind i runs through the table, while k counts the chosen ones and gives the place in the
    // grid. With kinds 0, 1 and 5 chosen, the places are 0, 1 and 2.
    for (int i = 0, k = 0; i < NB_BOUTONS; ++i) {
        if (!m_tabChoisis[static_cast<std::size_t>(i)]) continue;
        if (CEBase* pcl = pCreeBouton(*m_clObjetApercu, i, nNb, k++)) {
            m_tabBoutonsApercu.push_back(pcl);
            pcl->bCreeFenetreApercu(clFenetre.pGetHwnd(pcl));
        }
    }
    // Applied after the buttons are made, so that the new ones get the template as well.
    if (!m_clGabarit.sNom.bEstVide()) {
        constexpr DWORD TOUTES_OPTIONS = 0x7F;
        CFenetreAppliqueGabarit(*m_clObjetApercu, {}).nAppliqueGabarit(m_clGabarit, 0, TOUTES_OPTIONS, m_nMiseEnPage);
    }
    m_clApercu.Redessine();
}

// ---- Buttons --------------------------------------------------------------------------------------------------------

CFAssFenetrePocket::stPLACEBOUTON CFAssFenetrePocket::nPlaceBoutonGrille(int nNb, int nIndice, const RECT& rc,
                                                                         SIZE tailleBouton)
{
    constexpr int ECART = 8, MARGE = 8, BORD = 2, COLONNES_MAXI = 3;
    const int nLargeur = rc.nLargeur(), nHauteur = rc.nHauteur();
    // Four buttons make two rows of two; otherwise a row holds up to three, so seven need three
    // rows. The count must be at least 1, because it ends up as a divisor.
    const int nColonnes = nNb == 4 ? 2 : std::min(nNb, COLONNES_MAXI);
    const int nLignes = (nNb + COLONNES_MAXI - 1) / COLONNES_MAXI;
    const int nColonne = nIndice % nColonnes, nLigne = nIndice / nColonnes;
    int cx = tailleBouton.cx, cy = tailleBouton.cy;
    // Buttons that don't fit are narrowed, not dropped: in a width of 180, three buttons have 180
    // - 4 - 16 - 16 = 144 pixels, so a width of 60 becomes 48. The height follows the same
    // principle.
    if (const int nPlace = nLargeur - 2 * BORD - 2 * MARGE - (nColonnes - 1) * ECART; nColonnes * cx > nPlace)
        cx = nPlace / nColonnes;
    if (const int nPlace = nHauteur - 2 * MARGE - (nLignes - 1) * ECART; nLignes * cy > nPlace) cy = nPlace / nLignes;
    const int nReste = nLargeur - MARGE - 2 * BORD - (nColonnes - 1) * ECART - nColonnes * cx;
    const LONG x = rc.left + BORD + MARGE + nReste / 2 + nColonne * (ECART + cx);
    // Rows are measured up from the bottom edge. In a height of 130, two rows of 20 start at 72
    // and 100, and the last one ends 10 above the edge.
    const LONG y = rc.top + nHauteur - BORD - MARGE - nLignes * cy - (nLignes - 1) * ECART + nLigne * (cy + ECART);
    // The columns share the right anchoring rate: with two, each gets half.
    return {{x, y, x + cx, y + cy}, TAUX_ENTIER / nColonnes};
}

CEBase* CFAssFenetrePocket::pCreeBouton(CObjetFenetre& clObjet, int nGenre, int nNb, int nIndice) const
{
    CEFenetre& clFenetre = *clObjet.pGetFenetre();
    CHelperChampCreation clAide;
    clAide.Initialise(clObjet, nullptr, 0);
    const CTStringPL clLibelles = clGetLibelles(nGenre);
    const CXYString sLibelle = clLibelles.sGetTexteLangueRepli(m_clModifieur.nGetLangue());
    std::unique_ptr<CEBase> pclBouton = clAide.pCreeChamp(clFenetre, TYPE_BOUTON, sLibelle, {}, {});
    if (!pclBouton) return nullptr;
    // The caption in the current language is written to all layouts, then the loop gives each
    // layout the text of its own language, with a fallback where there is none.
    pclBouton->bEcritPropTousAgencements(PROP_LIBELLE, CAny(sLibelle));
    for (int i = 0; i < pclBouton->nGetNbAgencements(); ++i) {
        const int nLangue = pclBouton->nGetNumeroAgencement(i);
        pclBouton->bEcritPropAgencement(PROP_LIBELLE, {nLangue, CAny(clLibelles.sGetTexteLangueRepli(nLangue))});
    }
    SIZE taille = pclBouton->GetTailleDefaut(&clGetRegles());
    // The default size is doubled for these devices before the grid is computed, which may still
    // shrink it.
    if (clGetAppareil().bDoubleDensite()) taille = {2 * taille.cx, 2 * taille.cy};
    const stPLACEBOUTON st = nPlaceBoutonGrille(nNb, nIndice, clFenetre.GetRectLocal(), taille);
    pclBouton->bEcritProp(PROP_AUTOEXTENSION, ANCRAGE_DROITE | ANCRAGE_BAS);
    pclBouton->bEcritProp(PROP_TAUXANCRAGEDROITE, st.nTauxAncrage);
    pclBouton->bEcritProp(PROP_TAUXANCRAGEBAS, TAUX_ENTIER);
    pclBouton->ModifieRect(st.rc);
    // Ownership passes with the move; callers get a pointer they may use, or null if the field
    // couldn't be created.
    return clAide.pAjouteElement(std::move(pclBouton), clFenetre);
}

// ---- The new window -------------------------------------------------------------------------------------------------

bool CFAssFenetrePocket::bLitChoixComplementaires()
{
    // Read into members here because the creation works from them and not from the dialog.
    m_bMaximisee = nLitValeurChamp(TYPE_FENETREMOBILE) == MAXIMISEE;
    m_nBarres = 0;
    if (!m_bMaximisee) return true;
    const auto Ajoute = [this](int nBarre, bool bOfferte, const char16_t* pszCase) {
        // A bar counts only if the device offers it, the dialog has its field and the field is
        // checked. An unoffered bar is thus ignored even when its field has a value.
        if (bOfferte && ::bChampExiste(pszCase) && nLitValeurChamp(pszCase)) m_nBarres |= nBarre;
    };
    Ajoute(BARRE_SUPERIEURE, m_pclPreset->bOptionBarreSuperieure(), u"INT_BARRESUP");
    Ajoute(BARRE_ACTION, m_pclPreset->bOptionBarreAction(), u"INT_ACTIONBAR");
    Ajoute(BARRE_ONGLETS, m_pclPreset->bOptionOnglet(), u"INT_ONGLET");
    Ajoute(BARRE_MENU, true, u"INT_MENU");
    return true;
}

bool CFAssFenetrePocket::bCreationComplementaire()
{
    if (m_bMaximisee)
        CreeFenetreMaximisee();
    else
        CreeFenetreBoutons();
    return true;
}

void CFAssFenetrePocket::CreeFenetreMaximisee()
{
    // A menu changes how the window opens, so the mode is chosen from the same flag that adds the
    // options below.
    clGetFenetre().bEcritProp(PROP_ATTMODEOUVREMOBILE,
                              m_nBarres & BARRE_MENU ? OUVERTURE_AVECMENU : OUVERTURE_MAXIMISEE);
    if (m_nBarres & BARRE_MENU) {
        pAjouteOptionMenu(sTexteLangueFenetre(LIBELLES_MENU));
        m_pclPreset->CreeMenuComplementaire(clGetObjet());
    }
    // The free rectangle passes from step to step: the top bar moves its upper edge down, and the
    // tabs, which come last, get what remains.
    RECT rc = AjusteEcran();
    m_pclPreset->CreeBarreSuperieure((m_nBarres & BARRE_SUPERIEURE) != 0, clGetObjet(), rc);
    m_pclPreset->CreeBarreAction((m_nBarres & BARRE_ACTION) != 0, clGetObjet(), rc);
    constexpr int EN_BAS = 1; // where these devices have them
    if (m_nBarres & BARRE_ONGLETS) clAjouteOnglets(rc).bEcritProp(PROP_ATTPOSVOLET, EN_BAS);
}

// Return and Escape reach one button each.
void CFAssFenetrePocket::CreeFenetreBoutons()
{
    CHelperChampCreation clAide;
    clAide.Initialise(clGetObjet(), nullptr, 0);
    clGetFenetre().bEcritProp(PROP_ATTMODEOUVREMOBILE, OUVERTURE_CENTREE);
    // These remember whether a validating and a cancelling button were already given out.
    bool bValide = false, bAnnule = false;
    const int nNb = nGetNbChoisis();
    for (int i = 0, k = 0; i < NB_BOUTONS; ++i) {
        if (!m_tabChoisis[static_cast<std::size_t>(i)]) continue;
        CEBase* pclBouton = pCreeBouton(clGetObjet(), i, nNb, k++);
        if (!pclBouton) continue;
        const auto& st = s_tabBoutons[i];
        // std::exchange returns the old value and marks the role as taken. With Annuler and Fermer
        // both chosen, Annuler becomes the cancelling button and Fermer a normal one.
        const bool bPris = st.nType == BOUTON_VALIDE   ? std::exchange(bValide, true)
                           : st.nType == BOUTON_ANNULE ? std::exchange(bAnnule, true)
                                                       : false;
        pclBouton->bEcritProp(PROP_ATTTYPEBOUTON, bPris ? BOUTON_NORMAL : st.nType);
        CXYString sCode;
        // A button without an answer puts an empty text into the closing code. If the code can't
        // be formatted, the button stays without a click event.
        const CXYString sReponse = st.nIdReponse ? sTexteRessource(st.nIdReponse) : CXYString();
        if (bFormateRessourceXY(CODE_FERMETURE, sCode, sReponse))
            clAide.DefinitCodeEvenement(sCode, *pclBouton, EVENEMENT_CLIC);
    }
}
