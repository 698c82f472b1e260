// Sizes, anchoring and scroll bars: what doesn't fit into the window, or into the screen.

#include "checks/compile/check_questions.h"
#include "checks/compile/control_compiler.h"
#include "checks/compile/window_compiler.h"
#include "editing/alignment/automatic_anchoring.h"
#include "elements/containers/tables/table_column_element.h"
#include "elements/containers/tables/table_element_base.h"
#include "elements/window/window_element.h"
#include "modifications/controls/adding_built_element.h"
#include "objects/platforms/filter_marks.h"
#include "objects/platforms/platform_rules.h"
#include "objects/window/window_object.h"
#include "platform/host/interface/project/compilation.h"
#include "platform/host/interface/project/platform.h"
#include "platform/live/interface/property_ids.h"

#include <algorithm>

namespace {
constexpr int POURMILLE = 1000;

// Platforms marked REGLES_MONTRE rule resizing out before any property is read. Otherwise both
// properties must agree: resizing is switched on and the frame isn't the simple one. A window
// without platform rules is judged by its properties alone.
bool bRedimensionnable(const CEFenetre& clFenetre)
{
    constexpr int CADRE_SIMPLE = 1; // never resized
    const CFenPlateformeBase* pclRegles = clFenetre.pGetPlateforme();
    if (pclRegles && pclRegles->bParmi(REGLES_MONTRE)) return false; // nobody turns it
    return clFenetre.nLitProp(PROP_ATTREDIMEN) && clFenetre.nLitProp(PROP_ATTTYPECADRE) != CADRE_SIMPLE;
}

// One dimension over the limit is enough, and the limit itself still fits. With a screen 1920 wide
// and a tolerance of 5, MulDiv gives 96, so a width of 2016 passes and 2017 doesn't.
bool bDepasse(SIZE taille, SIZE ecran, int nTolerance) // percent
{
    return taille.cx > ecran.cx + MulDiv(ecran.cx, nTolerance, 100) ||
           taille.cy > ecran.cy + MulDiv(ecran.cy, nTolerance, 100);
}

// The first element in sight that the function has a word about.
template <class F>
void SignalePremier(CCompileChampFenBase& cl, F&& fnErreur)
{
    const CObjetFenetre& clObjet = cl.clGetObjet();
    // Indexes run until pGetElement returns null. An element outside the window area counts as
    // code 0, like one fnErreur has nothing against. The return after the first nonzero code keeps
    // this to one error per call.
    for (int i = 0; const CEBase* pcl = clObjet.pGetElement(i); ++i)
        if (const DWORD nCode = cl.clGetCompileIHM().bDansZoneFenetre(*pcl) ? fnErreur(*pcl) : 0)
            return cl.AjouteErreur(nCode);
}

// ---- Anchoring ------------------------------------------------------------------------------------------------------

const CVerifChamp s_clColonnes(enVERIFCHAMP::AncrageColonnesTable, [](CCompileChampFenBase& cl) {
    CEChampTableBase* pclTable = cl.bEstChamp() ? cl.clGetElement().pCastCEChampTableBase() : nullptr;
    if (!pclTable || (cl.nGetType() != TYPE_TABLE && cl.nGetType() != TYPE_TABLEHIERARCHIQUE)) return;
    // On mobile the check goes on whether or not the window can be resized; elsewhere a window of
    // fixed size never stretches the table.
    if (!cl.bEstMobile() && !bRedimensionnable(*cl.clGetObjet().pGetFenetre())) return;
    const std::vector<CEColonneDeTable*> tabColonnes = pclTable->tabGetColonnes();
    // The table widens with the window, but no column has a rate by which to take up the extra
    // width. The test for empty matters because all_of is true for an empty range: a table without
    // columns would be reported.
    if (pclTable->nLitProp(PROP_VERTICAL) && pclTable->nLitProp(PROP_AUTOEXTENSION) & ANCRAGE_LARGEUR &&
        !pclTable->nLitProp(PROP_ATTCOLONNEVARIABLE) && !tabColonnes.empty() &&
        std::ranges::all_of(tabColonnes, [](const auto* pcl) { return !pcl->nLitProp(PROP_TAUXANCRAGELARGEUR); }))
        cl.AjouteErreur(ERRIHM_TABLE_SANSCOLONNEANCREE);
});

const CVerifChamp s_clAncrage(enVERIFCHAMP::AncrageFenetre, [](CCompileChampFenBase& cl) {
    if (!cl.bEstFenetre() || !bFenetreEntiere(cl)) return;
    const CEFenetre& clFenetre = *cl.clGetObjet().pGetFenetre();
    if (!bRedimensionnable(clFenetre)) return;
    constexpr DWORD FIGE_PAR_GABARIT = 5;
    // Tells a window whose children all lack anchoring from one where no child counts. Without it
    // an empty window would get the error too.
    bool bCompte = false;
    for (int i = 0; i < clFenetre.nGetNbEnfants(); ++i) {
        CEBase& clEnfant = *clFenetre.pGetEnfantBase(i);
        bool bTrouve = false;
        const int nAncrage = clEnfant.nLitProp(PROP_AUTOEXTENSION, &bTrouve);
        // Children that say nothing about anchoring are left out: those without the property, not
        // visible, or outside the window area. Both bits of FIGE_PAR_GABARIT must be set to
        // exclude a child: flags of 4 give 4 & 5 = 4, which isn't 5, so that child still counts.
        if (!bTrouve || clEnfant.nLitProp(PROP_VISIBLE) != 1 || !cl.clGetCompileIHM().bDansZoneFenetre(clEnfant) ||
            (clEnfant.clGetInfo().dwDrapeaux & FIGE_PAR_GABARIT) == FIGE_PAR_GABARIT)
            continue;
        // One anchored child settles the matter for the whole window.
        if (nAncrage) return;
        bCompte = true;
    }
    if (bCompte) cl.AjouteErreur(ERRIHM_FENETRE_SANSANCRAGE);
});

const CVerifChamp s_clAncrageWidget(enVERIFCHAMP::AncrageWidget, [](CCompileChampFenBase& cl) {
    if (!cl.bEstMobile() || !cl.bCible(CIBLE_ANDROID) ||
        !cl.clGetObjet().pGetFenetre()->nLitProp(PROP_ATTMODEWIDGETANDROID))
        return;
    // Pairs each anchoring flag with the property that holds its rate.
    constexpr struct
    {
        int nAncrage, nTaux;
    } s_tab[] = {{ANCRAGE_BAS, PROP_TAUXANCRAGEBAS},
                 {ANCRAGE_DROITE, PROP_TAUXANCRAGEDROITE},
                 {ANCRAGE_HAUTEUR, PROP_TAUXANCRAGEHAUTEUR},
                 {ANCRAGE_LARGEUR, PROP_TAUXANCRAGELARGEUR}};
    const CEBase& clElement = cl.clGetElement();
    const int nAncrage = clElement.nLitProp(PROP_AUTOEXTENSION);
    // A rate is read only if its flag is set, so one left on a side that isn't anchored is
    // ignored. Rates of 0 and 1000 pass; 500, for example, is reported. However many rates fail,
    // any_of leads to a single error.
    if (std::ranges::any_of(s_tab, [&](const auto& st) {
            const int nTaux = nAncrage & st.nAncrage ? clElement.nLitProp(st.nTaux) : 0;
            return nTaux != 0 && nTaux != POURMILLE;
        }))
        cl.AjouteErreur(ERRIHM_WIDGET_ANCRAGE);
});

// ---- Size -----------------------------------------------------------------------------------------------------------

const CVerifChamp s_clTaille(enVERIFCHAMP::TailleFenetre, [](CCompileChampFenBase& cl) {
    constexpr int TOLERANCE = 5;
    // Null when the project doesn't offer the compilation interface; the screen size is then
    // unavailable and the check ends.
    auto* pclProjet = dynamic_cast<ICompilationProjet*>(cl.pGetProjet());
    if (!pclProjet || !cl.bEstFenetre() || cl.bEstMobile() || cl.clGetObjet().nGetType() != FENETRE_NORMALE) return;
    const SIZE ecran = pclProjet->GetTailleEcrans();
    // A screen size of zero means there is nothing to compare with; without this guard nearly any
    // window would count as too large.
    if (ecran.cx > 0 && ecran.cy > 0 && bDepasse(cl.clGetObjet().pGetFenetre()->GetTailleFenetre(), ecran, TOLERANCE))
        cl.AjouteErreur(ERRIHM_FENETRE_TROPGRANDE);
});

// The screen as the window wants it held; free windows follow their own shape.
SIZE GetEcran(const CEFenetre& clFenetre, SIZE taille, SIZE ecran)
{
    enum
    {
        LIBRE = 0,
        PAYSAGE = 3
    };
    bool bTrouve = false;
    const int nOrientation = clFenetre.nLitProp(PROP_ATTORIENTATIONFENMOBILE, &bTrouve);
    // A square window has no orientation to follow, so it is measured against a square as wide as
    // the screen: on 360 by 640 that is 360 by 360.
    if (bTrouve && nOrientation == LIBRE && taille.cx == taille.cy) return {ecran.cx, ecran.cx};
    // A free window wider than it is high counts as landscape: one of 600 by 300 on a screen of
    // 360 by 640 is compared with 640 by 360.
    const bool bCouche = nOrientation == PAYSAGE || (nOrientation == LIBRE && taille.cx > taille.cy);
    // If the window has no orientation property, the screen stays as it is, whatever value was
    // read.
    return bTrouve && bCouche ? SIZE{ecran.cy, ecran.cx} : ecran;
}

// Returns 0 when the element doesn't compete with the scrolling of the window. Images count only
// if a finger can scroll or zoom them, graphs if either axis can be zoomed; graphs share the code
// of the controls that scroll.
DWORD nErreurAscenseurs(const CEBase& clElement)
{
    const int nType = clElement.nGetTypeElement();
    if (bTypeAvecDefilement(clElement.nGetTypeElement())) return ERRIHM_ASCENSEURS_CHAMPS;
    if (nType == TYPE_IMAGE && clElement.nLitProp(PROP_ATTSCROLLZOOMDOIGT)) return ERRIHM_ASCENSEURS_IMAGE;
    const bool bZoom = clElement.nLitProp(PROP_ATTZOOMX) || clElement.nLitProp(PROP_ATTZOOMY);
    return nType == TYPE_GRAPHE && bZoom ? DWORD{ERRIHM_ASCENSEURS_CHAMPS} : 0;
}

const CVerifChamp s_clTailleMobile(enVERIFCHAMP::TailleFenetreMobile, [](CCompileChampFenBase& cl) {
    constexpr int FONCTION_DEFILEMENTIMBRIQUE = 11, PLEINECRAN = 1, PLEINECRANSANSBARRE = 2, TOLERANCE = 2;
    const CFenPlateformeBase* pclRegles = cl.clGetCompileIHM().pGetPlateforme();
    if (!cl.bEstFenetre() || !cl.bEstMobile() || !bFenetreEntiere(cl) || !pclRegles ||
        pclRegles->bParmi(REGLES_MONTRE | REGLES_WIDGETIOS))
        return;
    CEFenetre& clFenetre = *cl.clGetObjet().pGetFenetre();
    bool bTrouve = false;
    const int nAscenseurs = clFenetre.nLitProp(PROP_ATTASCENSEURAUTO, &bTrouve);
    const int nOuverture = clFenetre.nLitProp(PROP_ATTMODEOUVREMOBILE);
    // Only windows that fill the screen are compared with it, and only if they have the scroll bar
    // property at all.
    if (!bTrouve || (nOuverture != PLEINECRAN && nOuverture != PLEINECRANSANSBARRE)) return;
    // The two branches exclude each other. Without automatic scroll bars the content has to fit;
    // with them its size doesn't matter, but an element that scrolls by itself does, where nested
    // scrolling is reported as unavailable.
    if (!nAscenseurs) {
        const SIZE taille = clFenetre.GetTailleFenetre(), ecran = pclRegles->clGetDescription().GetTaille();
        // With 2 percent, a screen of 360 by 640 accepts up to 367 by 653, since MulDiv rounds to
        // the nearest unit.
        if (ecran.cx > 0 && ecran.cy > 0 && bDepasse(taille, GetEcran(clFenetre, taille, ecran), TOLERANCE))
            cl.AjouteErreur(ERRIHM_FENETRE_TROPGRANDEMOBILE);
    } else if (stFiltreFoncGlobal(FONCTION_DEFILEMENTIMBRIQUE, &cl.clGetObjet(), &clFenetre).dwVerdict == DISPO_NON) {
        SignalePremier(cl, nErreurAscenseurs);
    }
});

const CVerifChamp s_clTirerRelacher(enVERIFCHAMP::TirerRelacherFenetre, [](CCompileChampFenBase& cl) {
    if (cl.bEstFenetre() && cl.bEstMobile() && cl.bCible(CIBLE_ANDROID) &&
        cl.clGetElement().nLitProp(PROP_ATTPULLTOREFRESH))
        SignalePremier(cl, [](const CEBase& clAutre) {
            // Narrower than nErreurAscenseurs: zoomable images and graphs aren't counted here.
            return bTypeAvecDefilement(clAutre.nGetTypeElement()) ? DWORD{ERRIHM_RAFRAICHISSEMENT_ASCENSEURS} : 0;
        });
});

const CVerifChamp s_clTirerRelacherChamp(enVERIFCHAMP::TirerRelacherChamp, [](CCompileChampFenBase& cl) {
    // Runs for the control, so the error lands on it and not on the window that refreshes too.
    if (!cl.bEstFenetre() && cl.bEstMobile() && cl.clGetElement().nLitProp(PROP_ATTPULLTOREFRESH) &&
        cl.bDansZoneFenetre() && cl.clGetObjet().pGetFenetre()->nLitProp(PROP_ATTPULLTOREFRESH))
        cl.AjouteErreur(ERRIHM_RAFRAICHISSEMENT_DOUBLE);
});

// ---- Inside a control -----------------------------------------------------------------------------------------------

const CVerifChamp s_clEtoile(enVERIFCHAMP::EtoileSaisie, [](CCompileChampFenBase& cl) {
    const CEChamp* pclChamp = cl.clGetElement().pCastCEChamp();
    const IObjetLibelle* pclLibelle = pclChamp && !cl.bEstMobile() ? pclChamp->pGetObjetLibelle() : nullptr;
    if (!pclLibelle) return;
    const RECT rcChamp = pclChamp->GetRect(), rcSaisie = pclLibelle->GetRectCorps(rcChamp);
    // The sides are judged separately, so one control can get both errors.
    for (const bool bDroite : {true, false}) {
        RECT rc, rcCommun;
        if (!bGetRectEtoile(*pclChamp, bDroite, rc)) continue;
        // The star lies wholly inside the control only if their intersection is the star itself. A
        // star from 95 to 105 in a control ending at 100 leaves 95 to 100, which differs.
        const bool bDedans = ::IntersectRect(&rcCommun, &rc, &rcChamp) && ::EqualRect(&rcCommun, &rc);
        // Being inside isn't enough: the star mustn't cover any of the input area either.
        if (!bDedans || ::IntersectRect(&rcCommun, &rc, &rcSaisie))
            cl.AjouteErreur(bDroite ? ERRIHM_ETOILE_DROITE : ERRIHM_ETOILE_GAUCHE);
    }
});

// Tells controls that would hide one which grows with its content. Layout controls make room by themselves.
const CVerifChamp s_clHorsDisposition(enVERIFCHAMP::AncrageContenuHorsDisposition, [](CCompileChampFenBase& cl) {
    enum
    {
        EN_HAUTEUR = 1,
        EN_LARGEUR = 2
    };
    constexpr int DISPOSES[] = {TYPE_ZONEREPETEE, TYPE_LAYOUT, TYPE_CELLULELAYOUT};
    const CEBase& clElement = cl.clGetElement();
    const int nSens = clElement.nLitProp(PROP_ANCRAGEAUCONTENU);
    const CEBase* pclParent = clElement.pGetParentBase();
    // Growth in exactly one direction is examined; any other value ends the check.
    if ((nSens != EN_HAUTEUR && nSens != EN_LARGEUR) || !pclParent || cl.nGetType() == TYPE_LAYOUT ||
        clElement.bAncetreDeType(DISPOSES))
        return;
    const bool bHauteur = nSens == EN_HAUTEUR;
    const RECT rc = clElement.GetRect(), rcParent = pclParent->GetRect();
    // The strip the control would grow into, from its far edge to that of the parent: with bottoms
    // at 80 and 200 it runs from 80 to 200. std::max keeps it from turning inside out when the
    // control already reaches past its parent; it is then empty and IntersectRect ends the check.
    const RECT rcZone = bHauteur ? RECT{rc.left, rc.bottom, rc.right, std::max(rc.bottom, rcParent.bottom)}
                                 : RECT{rc.right, rc.top, std::max(rc.right, rcParent.right), rc.bottom};
    RECT rcCommun;
    if (!::IntersectRect(&rcCommun, &rcZone, &rcParent)) return;
    for (const auto& [pclAutre, rcAutre] : cl.clGetCompileIHM().tabGetEnfantsDans(*pclParent, rcZone)) {
        // The comparison is strict, so a control that starts before the strip or exactly at its
        // edge isn't reported. With the edge at 80, a top of 80 passes and 81 doesn't.
        const bool bApres = bHauteur ? rcAutre.top > rcZone.top : rcAutre.left > rcZone.left;
        // The error goes to the neighbour, once for each one found.
        if (bApres && pclAutre != &clElement) cl.AjouteErreurElement(pclAutre, ERRIHM_ANCRECONTENU_HORSDISPOSITION);
    }
});
} // namespace
