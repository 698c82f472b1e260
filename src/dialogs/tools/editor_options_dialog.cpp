/*
 * Shows the options of the window editor in tabs, and applies or stores what the user sets. A
 * table ties each option to its tab, its stored key and its controls; Montre writes a value into
 * these controls and nLit reads it back, so the rest works on plain integers. With a view, the
 * controls start from nGetEnVigueur and Valide hands them to Applique; without one, they start
 * from the stored options and Valide saves tabs 2 to 5. The tree of elements is filled only with a
 * view, and its ticks wait in m_tabLignes until AppliqueElements carries them out.
 */
#include "dialogs/tools/editor_options_dialog.h"

#include "base/text/text_helpers.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "editing/layers/control_information_layer.h"
#include "editing/layers/window_handle_layer.h"
#include "elements/base/control_type_table.h"
#include "elements/window/window_element.h"
#include "features/templates/control_override_feature.h"
#include "module/services/editor_options.h"
#include "module/services/module_state.h"
#include "module/services/resource_strings.h"
#include "platform/live/interface/live_window.h"
#include "view/document/window_document.h"
#include "view/editview/commands/window_view_commands.h"
#include "view/editview/window_view.h"
#include "view/frame/editor_frame.h"

#include <algorithm>

namespace {
constexpr const char16_t *FENETRE = u"OPTIONELEMENT_FEN", *ONGLETS = u"ONG", *ARBRE = u"LISTEELEMENT",
                         *CASES_ELEMENT = u"OPTELEMENT";
constexpr const char16_t* BOUTONS_DEFAUT[] = {u"BTNDEFAUT", u"BTNRESTAUREDEFAUT"};
constexpr int ONGLET_AFFICHAGE = 1, ONGLET_GRILLE = 2, ONGLET_GENERAL = 5;

// Montre and nLit both switch on the form, so a new one needs a case in each: in nLit, a form
// without a case is read as a row of boxes.
enum eFORME
{
    CASE,
    BITS, // a box for each bit, from the lowest
    NOMBRE,
    SELECTEUR, // from 0
    COULEUR
};
struct stOPTION
{
    int nOnglet;
    const char16_t* pszCle;
    eFORME eForme;
    std::array<const char16_t*, 6> tabChamps;
};
// The first rows of the table.
enum eOPTION
{
    // Each name is the index of its row in OPTIONS, so both lists must keep the same order: CENTRE
    // is 14 and must stay the fifteenth row. Rows after it need no name, as they are handled by
    // tab and their value in force is the stored one.
    AFFICHAGE,
    GRILLE,
    PAS_X,
    PAS_Y,
    COULEUR_GRILLE,
    POSITION_AUTO,
    COULEUR_REGLES,
    REGLES,
    DOUBLE_CLIC,
    SIMPLE_CLIC,
    ADAPTE_TAILLE,
    RENOMME,
    MODIFIEUR,
    VISU_CODE,
    CENTRE
};
// For BITS, the order of the fields gives the bits: OPTIONGLOBAL5 holds bit 0 and OPTIONGLOBAL4
// bit 5, so moving a name changes what stored values mean.
constexpr stOPTION OPTIONS[] = {
    {1,
     u"OptionAffichage",
     BITS,
     {u"OPTIONGLOBAL5", u"OPTIONGLOBAL3", u"OPTIONGLOBAL1", u"OPTIONGLOBAL6", u"OPTIONGLOBAL2", u"OPTIONGLOBAL4"}},
    {2, u"GrilleOption", BITS, {u"OPTGRILLE1", u"OPTGRILLE2", u"OPTGRILLE3"}},
    {2, u"GrillePasX", NOMBRE, {u"GRILLE_HORZ"}},
    {2, u"GrillePasY", NOMBRE, {u"GRILLE_VERT"}},
    {2, u"GrilleCouleur", COULEUR, {}},
    {2, u"OptionPosAuto", BITS, {u"POSITIONAUTO1", u"POSITIONAUTO2"}},
    {2, u"RegleCouleur", COULEUR, {}},
    {2, u"RegleOption", BITS, {u"OPTREGLE1", u"OPTREGLE2"}},
    {3, u"OptionDoubleClic", SELECTEUR, {u"ACTDOUBLECLIC"}},
    {3, u"OptionSimpleClic", BITS, {u"OPTIONCLIC"}},
    {3, u"OptionAdapteTailleEdition", CASE, {u"OPTIONADAPTETAILLEEDITION"}},
    {3, u"OptionRenommeChampEdition", CASE, {u"OPTIONRENOMMECHAMPEDITION"}},
    {4, u"OptionModifieur", CASE, {u"OPTSELECTION1"}},
    {4, u"OptionVisuCode", CASE, {u"OPTSELECTION2"}},
    {4, u"OptionFenCentre", SELECTEUR, {u"SELPOSCENTRE"}},
    {5, u"TailleSaisie", NOMBRE, {u"TAILLESAISIEDEF"}},
    {5, u"PoliceLangue", CASE, {u"POLICELANGUE"}},
    {5, u"LettreAppelAuto", CASE, {u"INT_LETTREAPPELAUTO"}},
    {5, u"AvecMireImage", CASE, {u"INT_MIREIMAGE"}},
    {5, u"AncrageCopierColler", CASE, {u"INT_ANCRAGECOPIERCOLLER"}},
    {5, u"OuvreFenIntChamp", CASE, {u"INT_OUVREFENINTCHAMP"}},
    {5, u"ActiveCadreSurvole", CASE, {u"INT_ACTIVECADRESURVOLE"}},
    {5, u"OptionReacAspectAsErrCompile", CASE, {u"INT_ACTIVEERREURIHMGABARITPASAJOUR"}},
    {5, u"ZoomSelonDPIEcran", CASE, {u"INT_ADAPTEZOOMAUDPI"}},
    {5, u"AfficheMarqueTailleOptimale", CASE, {u"OptMarqueTailleOptimale"}},
    {5, u"AfficheMarqueTaille", CASE, {u"OptMarqueTaille"}},
    {5, u"AfficheOmbreSousFenetre", CASE, {u"OptAfficheOmbreSousFenetre"}},
};
constexpr int NB_OPTIONS = std::size(OPTIONS);

constexpr std::array<UINT, 3> COMMANDES_DOUBLE_CLIC{ID_DESCRIPTION, ID_CODE, ID_CHOISIT_STYLE};
constexpr DWORD INFOS_CHOISIES = 0x3F;
// In the order of the first three boxes of OPTELEMENT and of tabCases; the selection box comes
// right after, at index 3. One more state would need a fifth place in tabCases and a fifth box.
constexpr DWORD ETATS_ELEMENT[] = {ETAT_VISIBLE, ETAT_VERROUILLE, ETAT_CALQUE_4};
constexpr int CASE_SELECTION = std::size(ETATS_ELEMENT);

// A control that a template brought, and that the window doesn't keep for itself yet.
bool bSurchargeable(const CEBase& clElement)
{
    return clElement.pGetTemplate() && !clElement.bHeriteDeGabarit() && !clElement.bTesteEtat(ETAT_INTERNE) &&
           !clElement.bTesteEtat(ETAT_SOUSELEMENT);
}

// Position 0 means that the path starts with the bracket, as the groups' branch does in
// RemplitElements; paths of elements start with the name of the window.
bool bGroupeChoisi() { return sArbreSelection(ARBRE).nCherche(u"<") == 0; }
} // namespace

CFOptionEdition::CFOptionEdition(HWND hParent) : CKXDialogPilot(FENETRE, hParent) {}

CFOptionEdition::CFOptionEdition(CVueFenetre& clVue, CEBase* pclElement, bool bCentre, HWND hParent)
    : CKXDialogPilot(FENETRE, hParent), m_pclVue(&clVue), m_pclElement(pclElement), m_bCentre(bCentre)
{
}

// The highlight is a state set on the element itself, so it would outlast the dialog if it weren't
// taken off here. Without a view nothing is highlighted, and Souligne doesn't touch the null
// m_pclVue.
CFOptionEdition::~CFOptionEdition() { Souligne(nullptr); }

CKXDialog::tACTIONS CFOptionEdition::pGetTableActions()
{
    // Built once, at the first call, from the actions of the base and those of this dialog. Valide
    // is virtual, so the pointer to CKXDialog::Valide still reaches the override below.
    static const CActions s_cl(CKXDialogPilot::pGetTableActions(),
                               {{u"RET", &CKXDialog::Valide},
                                {u"ESC", &CKXDialog::Annule},
                                {u"DEF", &CFOptionEdition::OnGardeDefauts},
                                {u"RES", &CFOptionEdition::OnRestaureDefauts},
                                {u"OPT", &CFOptionEdition::MajEtats},
                                {u"EDITE", &CFOptionEdition::OnEdite},
                                {u"VOIR", &CFOptionEdition::OnVoir},
                                {u"OnSurcharge", &CFOptionEdition::OnSurcharge},
                                {u"OnSelArbre", &CFOptionEdition::OnSelArbre},
                                {u"OnEtatElement", &CFOptionEdition::OnEtatElement}});
    return s_cl;
}

void CFOptionEdition::nInitDialogue()
{
    // The palettes come first, as Montre then selects colours in these controls. MajEtats comes
    // after the options and the tab are set, because it reads both from the controls.
    m_clCouleurGrille.RemplitPalette(pHandleFenetre());
    m_clCouleurRegle.RemplitPalette(pHandleFenetre());
    for (int i = 0; i < NB_OPTIONS; i++) Montre(i, m_pclVue ? nGetEnVigueur(i) : nLitOption(OPTIONS[i].pszCle));
    if (m_pclVue)
        RemplitElements();
    else {
        EcritValeurChampEntier(ONGLETS, ONGLET_GRILLE);
        MasqueChampInd(ONGLETS, ONGLET_AFFICHAGE);
    }
    AfficheMasqueChamp(u"GR_MOBILE", m_pclVue ? m_pclVue->pGetElementFenetre()->bPlateformeMobile() : g_bModeMobile);
    MajEtats();
    CKXDialogPilot::nInitDialogue();
}

void CFOptionEdition::Valide()
{
    // The controls are read after the base has validated, so they must still answer at that point.
    // The loop leaves out tab 1, hidden without a view, and its stored option keeps its value.
    CKXDialogPilot::Valide();
    if (m_pclVue) return Applique();
    for (int n = ONGLET_GRILLE; n <= ONGLET_GENERAL; n++) SauveDefauts(n);
}

// ---- Options and their controls -------------------------------------------------------------------------------------

void CFOptionEdition::Montre(int nOption, int nValeur)
{
    const auto& tabChamps = OPTIONS[nOption].tabChamps;
    // With the magnet off, the drawing box is shown unticked whatever its bit says. nLit does the
    // reverse and sets that bit again, so a stored value with the drawing bit alone reads back
    // unchanged and MajEtats sees no difference.
    if (nOption == GRILLE && !(nValeur & GRILLE_AIMANTE)) nValeur &= ~GRILLE_DESSINEE;
    // An unknown value falls back to 0, the first choice, so that the selector has a valid line
    // and Applique a valid index for COMMANDES_DOUBLE_CLIC.
    if (nOption == DOUBLE_CLIC && (nValeur < 0 || nValeur >= std::ssize(COMMANDES_DOUBLE_CLIC))) nValeur = 0;
    if (nOption == CENTRE) nValeur = nValeur != 0;
    switch (OPTIONS[nOption].eForme) {
    case CASE:
        EcritValeurChampEntier(tabChamps[0], nValeur != 0);
        break;
    case BITS:
        // Bit i goes to box i: for OptionAffichage, 5 is 101 in binary and ticks OPTIONGLOBAL5 and
        // OPTIONGLOBAL1. Bits beyond the last box aren't shown, so nLit can't give them back.
        for (std::size_t i = 0; i < tabChamps.size() && tabChamps[i]; i++)
            EcritValeurChampEntier(tabChamps[i], nValeur >> i & 1);
        break;
    case NOMBRE:
        EcritValeurChamp(tabChamps[0], sFormate(u"%d", nValeur).c_str());
        break;
    case SELECTEUR:
        EcritValeurChampEntier(tabChamps[0], nValeur + 1);
        break;
    case COULEUR:
        (nOption == COULEUR_GRILLE ? m_clCouleurGrille : m_clCouleurRegle).SelectionneCouleur(nValeur);
    }
}

int CFOptionEdition::nLit(int nOption)
{
    const auto& tabChamps = OPTIONS[nOption].tabChamps;
    switch (OPTIONS[nOption].eForme) {
    case NOMBRE:
        return _wtoi(sLitValeurChamp(tabChamps[0]));
    case SELECTEUR:
        // Selectors count from 1 and options from 0: choice 3 gives 2. A field value of 0 would
        // give -1, which the floor turns into 0.
        return std::max(0, nLitValeurChamp(tabChamps[0]) - 1);
    case COULEUR:
        return (nOption == COULEUR_GRILLE ? m_clCouleurGrille : m_clCouleurRegle).nGetCouleurSelectionneeNormalisee();
    default:
        break;
    }
    int nBits = 0;
    for (std::size_t i = 0; i < tabChamps.size() && tabChamps[i]; i++)
        nBits |= (nLitValeurChamp(tabChamps[i]) != 0) << i;
    // A grid that is off will be seen when it is switched on.
    return nOption == GRILLE && !(nBits & GRILLE_AIMANTE) ? nBits | GRILLE_DESSINEE : nBits;
}

void CFOptionEdition::MajEtats()
{
    const auto& tabGrille = OPTIONS[GRILLE].tabChamps;
    ActiveDesactiveChamp(tabGrille[1], nLitValeurChamp(tabGrille[0]));
    ActiveDesactiveChamp(tabGrille[2], nLitValeurChamp(tabGrille[0]) && nLitValeurChamp(tabGrille[1]));

    const int nOnglet = nLitValeurChamp(ONGLETS);
    bool bDiffere = false;
    // Only the rows of the tab on show count. The comparison is with the stored options, not with
    // those in force, since the two buttons copy between the controls and the store.
    for (int i = 0; i < NB_OPTIONS; i++)
        bDiffere |= OPTIONS[i].nOnglet == nOnglet && nLit(i) != nLitOption(OPTIONS[i].pszCle);
    for (const char16_t* pszBouton : BOUTONS_DEFAUT) {
        // The general tab is saved by Valide in either mode, and without a view so are the others,
        // so the buttons have a use only for a view's other tabs.
        AfficheMasqueChamp(pszBouton, m_pclVue && nOnglet != ONGLET_GENERAL);
        ActiveDesactiveChamp(pszBouton, bDiffere);
    }
}

// ---- Stored options -------------------------------------------------------------------------------------------------

void CFOptionEdition::SauveDefauts(int nOnglet)
{
    for (int i = 0; i < NB_OPTIONS; i++)
        if (OPTIONS[i].nOnglet == nOnglet) FixeOption(OPTIONS[i].pszCle, nLit(i));
}

void CFOptionEdition::OnGardeDefauts()
{
    SauveDefauts(nLitValeurChamp(ONGLETS));
    MajEtats();
}

void CFOptionEdition::OnRestaureDefauts()
{
    const int nOnglet = nLitValeurChamp(ONGLETS);
    for (int i = 0; i < NB_OPTIONS; i++)
        if (OPTIONS[i].nOnglet == nOnglet) Montre(i, nLitOption(OPTIONS[i].pszCle));
    MajEtats();
}

// ---- Options in force -----------------------------------------------------------------------------------------------

int CFOptionEdition::nGetEnVigueur(int nOption) const
{
    const CEFenetre& clFenetre = *m_pclVue->pGetElementFenetre();
    const CFrameFenetre* pclCadre = m_pclVue->pGetFrameFenetre();
    const stREGLAGESCLIC& stClic = CVueMenu::stGetReglagesClic();
    const int nStockee = nLitOption(OPTIONS[nOption].pszCle);
    switch (nOption) {
    case AFFICHAGE:
        return m_pclVue->pGetCalqueInfo()->dwGetInfos();
    case GRILLE:
        return m_pclVue->dwGetEtatGrille();
    case POSITION_AUTO:
        return m_pclVue->nGetPositionAuto();
    case PAS_X:
        return clFenetre.nGetPasGrilleX();
    case PAS_Y:
        return clFenetre.nGetPasGrilleY();
    case COULEUR_GRILLE:
        return clFenetre.nGetCouleurGrille();
    case COULEUR_REGLES:
        return pclCadre ? static_cast<int>(pclCadre->clGetRegles().GetCouleurGuides()) : nStockee;
    case REGLES:
        // The second bit is inverted: it is set when the guides are hidden. Rulers shown without
        // guides give both bits; rulers and guides together give REGLES_AFFICHEES alone.
        return pclCadre ? (pclCadre->bReglesAffichees() ? REGLES_AFFICHEES : 0) |
                              (pclCadre->bGuidesAffiches() ? 0 : REGLES_SANSGUIDES)
                        : nStockee;
    case DOUBLE_CLIC:
        // Any command but the first and the last of the table counts as 1, so one from outside the
        // table is shown as ID_CODE.
        return stClic.nCommandeDoubleClic == COMMANDES_DOUBLE_CLIC[0]   ? 0
               : stClic.nCommandeDoubleClic == COMMANDES_DOUBLE_CLIC[2] ? 2
                                                                        : 1;
    case SIMPLE_CLIC:
        return stClic.bEditionSimpleClic;
    case ADAPTE_TAILLE:
        return stClic.bAdapteTaille;
    case RENOMME:
        return stClic.bRenomme;
    case MODIFIEUR:
        return m_pclVue->pGetDocFenetre()->bOptionModifieur();
    case VISU_CODE:
        return m_pclVue->pGetDocFenetre()->bOptionVisuCode();
    case CENTRE:
        return m_bCentre;
    default:
        return nStockee;
    }
}

void CFOptionEdition::Applique()
{
    AppliqueElements();
    // The bits of the six boxes are removed before the ticked ones are added, because adding alone
    // wouldn't clear a box that the user unticked.
    m_pclVue->pGetCalqueInfo()->RetireInfo(INFOS_CHOISIES);
    m_pclVue->pGetCalqueInfo()->AjouteInfo(nLit(AFFICHAGE));

    CEFenetre& clFenetre = *m_pclVue->pGetElementFenetre();
    clFenetre.FixeGrille(nLit(PAS_X), nLit(PAS_Y), nLit(COULEUR_GRILLE), clFenetre.bGrilleActive());
    m_pclVue->FixeEtatGrille(nLit(GRILLE));
    m_pclVue->FixePositionAuto(nLit(POSITION_AUTO));
    if (CFrameFenetre* pclCadre = m_pclVue->pGetFrameFenetre()) {
        pclCadre->clGetRegles().FixeCouleurGuides(nLit(COULEUR_REGLES));
        pclCadre->AfficheRegles(nLit(REGLES) & REGLES_AFFICHEES);
        const bool bGuides = !(nLit(REGLES) & REGLES_SANSGUIDES);
        // OnAfficheGuides is called only when the wanted and the present state differ, as a toggle
        // needs. This runs after AfficheRegles, and with the rulers hidden the guides box has no
        // effect.
        if (pclCadre->bReglesAffichees() && bGuides != pclCadre->bGuidesAffiches()) pclCadre->OnAfficheGuides();
    }

    CVueMenu::stGetReglagesClic() = {COMMANDES_DOUBLE_CLIC.at(nLit(DOUBLE_CLIC)), nLit(SIMPLE_CLIC) != 0,
                                     nLit(ADAPTE_TAILLE) != 0, nLit(RENOMME) != 0};
    m_pclVue->pGetDocFenetre()->FixeOptionModifieur(nLit(MODIFIEUR));
    m_pclVue->pGetDocFenetre()->FixeOptionVisuCode(nLit(VISU_CODE));
    m_bCentre = nLit(CENTRE);

    // Read before SauveDefauts, which may change the stored value; the initial content is applied
    // again to the window only if it did.
    const int nMire = nGetAvecMireImage();
    SauveDefauts(ONGLET_GENERAL);
    if (nMire != nGetAvecMireImage()) m_pclVue->pGetObjetFenetre()->AppliqueContenuInitialTous();
}

// ---- The window's elements ------------------------------------------------------------------------------------------

void CFOptionEdition::AjouteEnfants(const CEBase& clParent, const CXYString& sCheminParent)
{
    // A sub-element or an element without a name gets no row, but its children are still visited
    // with the path of the nearest listed ancestor: a button B in an unnamed container of window F
    // is listed as F, tab, B.
    for (int i = 0; i < clParent.nGetNbEnfants(); i++) {
        CEBase* pclEnfant = clParent.pGetEnfantBase(i);
        if (!pclEnfant) continue;
        const CXYString sNom = pclEnfant->sGetNomChemin();
        CXYString sChemin = sCheminParent;
        if (!pclEnfant->bTesteEtat(ETAT_SOUSELEMENT) && !sNom.bEstVide()) {
            sChemin = sFormate(u"%s\t%s", sCheminParent.sGetChaine(), sNom.sGetChaine()).c_str();
            const CXYString sImage = sImageTypeChamp(pclEnfant->nGetTypeElement());
            nArbreAjoute(ARBRE, sChemin, sImage, sImage, nullptr, 0);
            // The reference is valid only until the next emplace_back, so the row is filled before
            // the recursive call, which can make the vector move its rows.
            stLIGNE& st = m_tabLignes.emplace_back(stLIGNE{pclEnfant, sChemin, {}});
            for (int n = 0; n < CASE_SELECTION; n++) st.tabCases[n] = pclEnfant->bTesteEtat(ETATS_ELEMENT[n]);
            st.tabCases[CASE_SELECTION] = m_pclVue->pGetCalquePoignee()->bContientElement(pclEnfant);
        }
        AjouteEnfants(*pclEnfant, sChemin);
    }
}

void CFOptionEdition::RemplitElements()
{
    constexpr UINT TEXTE_GROUPE = 4451, TEXTE_NOMBRE = 6886;
    const CEBase& clRacine = *m_pclVue->pGetElementRacine();
    const CXYString sFenetre = sImageElementNommee(u"PetiteFenetre.bmp"),
                    sGroupe = sImageElementNommee(u"CHAMPGENERIQUE.BMP");
    nArbreAjoute(ARBRE, clRacine.sGetNom(), sFenetre, sFenetre, nullptr, 0);
    AjouteEnfants(clRacine, clRacine.sGetNom());

    const std::u16string sGroupes = sFormate(u"<%s>", sTexteRessource(TEXTE_GROUPE).sGetChaine());
    const IFenetreVivante& clVivante = *m_pclVue->pGetElementFenetre()->pGetFenetreVivante();
    nArbreAjoute(ARBRE, sGroupes.c_str(), sGroupe, sGroupe, nullptr, 0);
    for (int i = 0; i < clVivante.nGetNbGroupes(); i++)
        nArbreAjoute(ARBRE, (sGroupes + u'\t' + clVivante.sGetGroupe(i).sGetChaine()).c_str(), sGroupe, sGroupe,
                     nullptr, 0);
    nArbreDeroule(ARBRE, sGroupes.c_str());

    CXYString sNombre;
    bFormateRessourceXY(TEXTE_NOMBRE, sNombre, static_cast<int>(m_tabLignes.size()));
    EcritValeurChamp(u"NBCHAMP", sNombre);
    if (m_tabLignes.empty())
        DesactiveChamp(ARBRE);
    else {
        const auto it = std::ranges::find(m_tabLignes, m_pclElement, &stLIGNE::pclElement);
        nArbreSelectionne(ARBRE, (it == m_tabLignes.end() ? m_tabLignes.front() : *it).sChemin);
    }
    OnSelArbre();
}

CFOptionEdition::stLIGNE* CFOptionEdition::pGetLigne()
{
    // The path is the key between the tree and the rows. The pointer returned leads into
    // m_tabLignes, which is filled only while the dialog starts, so OnEtatElement can write
    // through it.
    const CXYString sChemin = sArbreSelection(ARBRE);
    const auto it = std::ranges::find_if(m_tabLignes, [&](const stLIGNE& st) { return st.sChemin == sChemin; });
    return it == m_tabLignes.end() ? nullptr : &*it;
}

void CFOptionEdition::OnSelArbre()
{
    const stLIGNE* pstLigne = pGetLigne();
    // Indexed fields count from 1, so state n is box n + 1. Without a row the boxes are cleared as
    // well as disabled, and none keeps the state of the element chosen before.
    for (int n = 0; n <= CASE_SELECTION; n++)
        EcritValeurChampIndEntier(CASES_ELEMENT, n + 1, pstLigne && pstLigne->tabCases[n]);
    ActiveDesactiveChamp(CASES_ELEMENT, pstLigne);
    ActiveDesactiveChamp(u"BTN_VOIR", pstLigne);
    ActiveDesactiveChamp(u"BTNSURCHARGE", m_pclVue->pGetDocFenetre()->bEstModifiable() && pstLigne &&
                                              bSurchargeable(*pstLigne->pclElement));
}

// Unless the document is lost: then the dialog has nothing more to show.
void CFOptionEdition::OnSurcharge()
{
    const stLIGNE* pstLigne = pGetLigne();
    if (!pstLigne || !bSurchargeable(*pstLigne->pclElement)) return;
    // Ownership of the feature moves to the call below. Once it is done the element may no longer
    // qualify, so OnSelArbre works the button out again.
    auto pclFonc = std::make_unique<CFoncSurchargeChamp>(*pstLigne->pclElement);
    if (m_pclVue->pGetDocFenetre()->bExecuteFoncUtil(std::move(pclFonc), m_pclVue) == eEXECUTION::FAIT)
        OnSelArbre();
    else
        Annule();
}

void CFOptionEdition::OnEtatElement()
{
    stLIGNE* pstLigne = pGetLigne();
    // The boxes only fill the row: the elements keep their state until AppliqueElements, so the
    // user can set several of them before validating.
    for (int n = 0; pstLigne && n <= CASE_SELECTION; n++)
        pstLigne->tabCases[n] = nLitValeurChampInd(CASES_ELEMENT, n + 1);
}

void CFOptionEdition::AppliqueElements()
{
    const CCalquePoignee& clCalque = *m_pclVue->pGetCalquePoignee();
    CElementSelectionArrayEx tabSelection;
    bool bChange = false;
    for (const stLIGNE& st : m_tabLignes) {
        for (int n = 0; n < CASE_SELECTION; n++)
            if (st.pclElement->bTesteEtat(ETATS_ELEMENT[n]) != st.tabCases[n])
                m_pclVue->ModifieEtatEtRedessine(*st.pclElement, ETATS_ELEMENT[n], st.tabCases[n]);
        if (!st.pclElement->bEstChamp()) continue;
        if (st.tabCases[CASE_SELECTION]) tabSelection.Add(st.pclElement);
        bChange |= st.tabCases[CASE_SELECTION] != clCalque.bContientElement(st.pclElement);
    }
    // One differing tick is enough to replace the whole selection: with A and B selected and B
    // then unticked, tabSelection holds A alone. If all the ticks match, the element chosen in the
    // tree is added to the selection instead, provided the first tab is on show.
    if (bChange)
        m_pclVue->bModifieSelection(tabSelection, SELECTION_LISTE);
    else if (const stLIGNE* pstLigne = pGetLigne(); pstLigne && nLitValeurChamp(ONGLETS) == ONGLET_AFFICHAGE)
        m_pclVue->SelectionneElement(pstLigne->pclElement, SELECTION_AJOUTE | SELECTION_GARDE);
}

void CFOptionEdition::OnEdite()
{
    constexpr UINT ID_EDITE_GROUPES = 33240;
    if (!m_pclVue) return;
    // The action is only prepared here, and OuvreDescriptionDemandee runs it later. The functions
    // capture this, so the dialog object must still exist then, even though its window has closed.
    // With neither a group nor a row chosen, the window itself is described.
    if (bGroupeChoisi())
        m_fDescription = [this] { m_pclVue->PostMessage(WM_COMMAND, ID_EDITE_GROUPES); };
    else if (const stLIGNE* pstLigne = pGetLigne())
        m_fDescription = [this, pcl = pstLigne->pclElement] { m_pclVue->pGetDocFenetre()->OuvreDescription(*pcl); };
    else
        m_fDescription = [this] { m_pclVue->pGetDocFenetre()->OuvreDescriptionFenetre(); };
    Valide();
}

void CFOptionEdition::OuvreDescriptionDemandee()
{
    Souligne(nullptr);
    if (m_fDescription) m_fDescription();
}

void CFOptionEdition::OnVoir()
{
    const stLIGNE* pstLigne = pGetLigne();
    if (!pstLigne) return;
    CEBase* pclElement = pstLigne->pclElement;
    m_pclVue->AssureVisible(pclElement);
    // Works as a switch: a second press on the highlighted field passes null and takes the
    // highlight off. An element that isn't a field is only brought into view, and an earlier
    // highlight goes.
    Souligne(pclElement->bEstChamp() && pclElement != m_pclSouligne ? pclElement : nullptr);
}

void CFOptionEdition::Souligne(CEBase* pclElement)
{
    if (m_pclSouligne) m_pclVue->ModifieEtatEtRedessine(*m_pclSouligne, ETAT_CALQUE_8, false);
    m_pclSouligne = pclElement;
    if (m_pclSouligne) m_pclVue->ModifieEtatEtRedessine(*m_pclSouligne, ETAT_CALQUE_8, true);
}
