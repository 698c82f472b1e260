/*
 * Turns the tree of nodes that tabConstruitNoeuds builds into a rectangle for each control, handed
 * to the window's view. The first node is the body, the others are footers that stand below it.
 * Measuring goes down the tree with a width and a caption column and comes back with a minimum and
 * an ideal height; placing goes down again, measures each child anew at its real width and shares
 * out the height. Both passes must therefore agree on margins, indents and gaps. Two members
 * change while placing: the view being filled, which internal windows swap, and the reach of
 * freely placed controls, which scrolling zones swap.
 */
#include "platform/language/dialogs/dialog_layout.h"

#include "platform/language/dialogs/dialog_window.h"
#include "platform/live/interface/property_ids.h"
#include "platform/windows/gdi.h"
#include "platform/windows/user.h"

#include <algorithm>
#include <numeric>

// Heights, which follow from widths, and then places.

using eGENRE = stNOEUD::eGENRE;
using eTITRE = stTAILLECHAMP::eTITRE;

namespace {
constexpr int HAUTEUR_TITRE = 20, HAUTEUR_TRAIT = 7, HAUTEUR_MINI = 64, ECART_SECTIONS = 12, ECART_CASES = 2;
constexpr int MARGE_POPUP = 6, LARGEUR_MINI = 40;

RECT rcRetreci(const RECT& rc, int n) { return {rc.left + n, rc.top + n, rc.right - n, rc.bottom - n}; }

bool bCase(const stNOEUD& st)
{
    // Only a box without a caption of its own counts, so that a run of them reads as one list, 2
    // apart instead of 6.
    return st.eGenre == eGENRE::Champ && st.stTaille.eTitre == eTITRE::Aucun &&
           st.pcl->stGetGenre().eValeur == eVALEURCHAMP::Cases;
}

// Whether a node begins, or ends, with a section. Of planes, one that does is enough: the gap has room on all of them.
bool bSectionAuBord(const stNOEUD& st, bool bDebut)
{
    // A container without children has no edge to look at; returning here also keeps front() and
    // back() below from being called on an empty vector.
    if (st.eGenre == eGENRE::Section || st.tabFils.empty()) return st.eGenre == eGENRE::Section;
    if (st.eGenre == eGENRE::Plans)
        return std::ranges::any_of(st.tabFils, [=](const stNOEUD& stPlan) { return bSectionAuBord(stPlan, bDebut); });
    // Goes down the first children for the upper edge and the last ones for the lower edge, so a
    // section nested deep in piles still gets the wide gap.
    return bSectionAuBord(bDebut ? st.tabFils.front() : st.tabFils.back(), bDebut);
}

int nEcartAvant(const stNOEUD& stPile, std::size_t i)
{
    // The first child has no gap, since the container's own margin is already above it.
    if (i == 0) return 0;
    const stNOEUD &stAvant = stPile.tabFils[i - 1], &st = stPile.tabFils[i];
    if (bCase(stAvant) && bCase(st)) return ECART_CASES;
    const auto bBloc = [](const stNOEUD& stBloc, bool bDebut) {
        return stBloc.bPied || bSectionAuBord(stBloc, bDebut);
    };
    // The gap looks at the lower edge of the node before and the upper edge of this one; a section
    // or a footer on either side makes it 12 instead of 6.
    return bBloc(stAvant, false) || bBloc(st, true) ? ECART_SECTIONS : ECART_DIALOGUE;
}

bool bTitrePropre(const stNOEUD& stLigne)
{
    // Such a row carries a caption for all its members. The caption takes the column itself, and
    // the members start after it.
    return stLigne.eGenre == eGENRE::Ligne && stLigne.pcl && !stLigne.pcl->sTitre().empty();
}

// The column of captions that a child of a row or split goes by.
int nColonneDuFils(const stNOEUD& st, std::size_t i, int nColonne)
{
    // Only the first child of a row without its own caption lines up with the fields above and
    // below it. The others keep the column that their own caption needs.
    return i == 0 && st.eGenre == eGENRE::Ligne && st.nChamp && !bTitrePropre(st) ? nColonne : st.tabFils[i].nTitre;
}

// Members that stretch share what is left by their weights; none gets less than it needs while there is room.
std::vector<int> tabLargeurs(const stNOEUD& st, int nLargeur, int nColonne)
{
    std::vector<int> tab;
    std::vector<std::size_t> tabSouples;
    // Rigid members, gaps and the row's own caption come off first; what remains is for the
    // members that stretch, and nBesoin is what these need at least.
    int nReste = nLargeur - (bTitrePropre(st) ? nColonne : 0), nBesoin = 0;
    for (std::size_t i = 0; i < st.tabFils.size(); ++i) {
        tab.push_back(st.tabFils[i].nLargeur(nColonneDuFils(st, i, nColonne)));
        const bool bSouple = st.tabFils[i].stTaille.bEtire && st.tabFils[i].nPoids > 0;
        if (bSouple) tabSouples.push_back(i), nBesoin += tab[i];
        nReste -= nEcartEntre(st, i) + (bSouple ? 0 : tab[i]);
    }
    if (nReste < nBesoin) {
        // Too narrow: the members that stretch shrink in proportion to their needs, while rigid
        // ones keep their width. With 100 left for needs of 80 and 120, they get 40 and 60.
        for (const std::size_t i : tabSouples) tab[i] = nBesoin ? std::max(nReste, 0) * tab[i] / nBesoin : 0;
        return tab;
    }
    // Those that need most for their weight choose first. With 300 left, equal weights and needs
    // of 200 and 50, the first takes 200 and the second the remaining 100. In the other order the
    // second would take 150, the first still 200, and the row would overflow by 50.
    // Cross-multiplying compares the ratios without rounding.
    std::ranges::sort(tabSouples, [&](std::size_t a, std::size_t b) {
        return tab[a] * st.tabFils[b].nPoids > tab[b] * st.tabFils[a].nPoids;
    });
    int nPoids = 0;
    for (const std::size_t i : tabSouples) nPoids += st.tabFils[i].nPoids;
    for (const std::size_t i : tabSouples) {
        // Dividing by the weights still to serve, not by the total, gives the rounding remainder
        // to the last one, so the widths add up to the room.
        tab[i] = std::max(tab[i], nReste * st.tabFils[i].nPoids / nPoids);
        nReste -= tab[i];
        nPoids -= st.tabFils[i].nPoids;
    }
    return tab;
}

// A pane, or the body of a window, has a margin inside its zone.
int nMargeZone(const stNOEUD& st, int nMargeFenetre)
{
    // A zone without a control is the body of the window; otherwise the key names the control and,
    // when it isn't 0, a pane of it.
    const auto& [pcl, nVolet] = st.cleZone;
    if (!pcl) return nMargeFenetre;
    return nVolet && !(pcl->stGetDescription().uPlace & PLACE_NU) ? MARGE_DIALOGUE : 0;
}

int nBandeOnglet(const stNOEUD& st) { return st.pcl->stGetDescription().uPlace & PLACE_NU ? 0 : HAUTEUR_ONGLETS; }

int nHauteurTitreDevant(const stNOEUD& st, int nColonne)
{
    // The text wraps within the column less its gap to the field, but never at less than 40, so a
    // very narrow column doesn't give an absurdly tall caption.
    return tailleTexteDialogue(stLitLigne(st.pcl->sTitre()).sTexte, std::max(nColonne - ECART_TITRE, LARGEUR_MINI)).cy;
}

// A caption stands at the height of the first line of its field.
RECT rcTitreDevant(const stNOEUD& st, const RECT& rc, int nColonne, int nLigne)
{
    // A caption taller than the line starts at the top instead of rising above its field.
    const int nTexte = nHauteurTitreDevant(st, nColonne), y = rc.top + std::max(0, (nLigne - nTexte) / 2);
    return {rc.left, y, rc.left + nColonne - ECART_TITRE, y + nTexte};
}
} // namespace

int nMargeDialogue(const CFenetreDialogue& cl)
{
    // A negative margin in the description means that none was given, and the kind of window
    // decides. 0 is a valid margin.
    if (cl.stGetDescription().nMarge >= 0) return cl.stGetDescription().nMarge;
    return cl.eGetGenre() == eOUVERTURE::Interne ? 0
           : cl.eGetGenre() == eOUVERTURE::Popup ? MARGE_POPUP
                                                 : MARGE_DIALOGUE;
}

bool bEstPied(const CChampDialogue& cl)
{
    const stDESCCHAMP& st = cl.stGetDescription();
    // Inside an internal window nothing is a footer, so such controls stay in the flow of its
    // pile.
    return (st.eDisposition == eDISPOSITION::Pied || (st.uPlace & PLACE_FINAL)) &&
           cl.clGetFenetre().eGetGenre() != eOUVERTURE::Interne;
}

bool bEstSection(const CChampDialogue& cl)
{
    const stDESCCHAMP& st = cl.stGetDescription();
    return cl.stGetGenre().eChamp == enCHAMP::Groupe && cl.stGetGenre().bContient && !(st.uPlace & PLACE_DEFILE) &&
           (st.eDisposition == eDISPOSITION::Groupe || st.eDisposition == eDISPOSITION::Pile) && !cl.sTitre().empty();
}

int nBorne(const CChampDialogue& cl, int n, int nProprieteMini, int nProprieteMaxi)
{
    // The minimum is applied last and wins over a smaller maximum: 50 with a maximum of 100 and a
    // minimum of 120 gives 120. A maximum of 0 or less sets no limit.
    const int nMaxi = cl.nGetPropriete(nProprieteMaxi, 0);
    return std::max(nMaxi > 0 ? std::min(n, nMaxi) : n, cl.nGetPropriete(nProprieteMini, 0));
}

// The tree is built once, here, and keeps pointers to the controls, which must outlive this
// object.
CPlaceurDialogue::CPlaceurDialogue(CFenetreDialogue& clFenetre, ePORTEE ePortee)
    : m_pclVue(&clFenetre.clGetVue()),
      m_tabNoeuds(tabConstruitNoeuds(clFenetre, ePortee)),
      m_nMarge(nMargeDialogue(clFenetre))
{
}

// ---- Heights ------------------------------------------------------------------------------------

CPlaceurDialogue::stHAUTEUR CPlaceurDialogue::stHauteurChamp(const stNOEUD& st, int nLargeur, int nColonne) const
{
    const stTAILLECHAMP& stTaille = st.stTaille;
    int nIdeale = stTaille.taille.cy;
    // Wrapped text gets taller as its width shrinks, so its height can only be known here, once
    // the width is given.
    if (stTaille.bCoupe)
        nIdeale = std::max<int>(nIdeale,
                                tailleTexteDialogue(sTexteLibelle(*st.pcl), std::max(nLargeur, LARGEUR_MINI)).cy + 2);
    int nMini = nIdeale;
    // A field that grows may also be squeezed, down to its minimum height or 64, but its minimum
    // never exceeds its ideal. An ideal of 200 without a set minimum gives 64 and 200, or 84 and
    // 220 with a caption above.
    if (stTaille.bGrandit) nMini = std::min(nIdeale, st.pcl->nGetPropriete(PROP_HAUTEURMIN, HAUTEUR_MINI));
    if (stTaille.eTitre == eTITRE::Dessus) return {nMini + HAUTEUR_TITRE, nIdeale + HAUTEUR_TITRE};
    const int nTitre = stTaille.eTitre == eTITRE::Devant ? nHauteurTitreDevant(st, nColonne) : 0;
    return {std::max(nMini, nTitre), std::max(nIdeale, nTitre)};
}

CPlaceurDialogue::stHAUTEUR CPlaceurDialogue::stHauteurPile(const stNOEUD& st, int nLargeur, int nColonne) const
{
    stHAUTEUR stSomme;
    for (std::size_t i = 0; i < st.tabFils.size(); ++i) {
        const stNOEUD& stFils = st.tabFils[i];
        // The indent comes off the column as well as the width, so that an indented field still
        // starts at the same x as the others. PosePile must do the same.
        const stHAUTEUR stFait = stHauteur(stFils, nLargeur - stFils.nRetrait, nColonne - stFils.nRetrait);
        stSomme = {stSomme.nMini + stFait.nMini + nEcartAvant(st, i),
                   stSomme.nIdeale + stFait.nIdeale + nEcartAvant(st, i)};
    }
    return stSomme;
}

CPlaceurDialogue::stHAUTEUR CPlaceurDialogue::stHauteurCotes(const stNOEUD& st, int nLargeur, int nColonne) const
{
    // The widths come from the function that PoseCotes uses too; members wrap at these widths, so
    // the heights hold only for them.
    const std::vector<int> tab = tabLargeurs(st, nLargeur, nColonne);
    const int nTitre = bTitrePropre(st) ? nHauteurTitreDevant(st, nColonne) : 0;
    stHAUTEUR stMaxi{nTitre, nTitre};
    for (std::size_t i = 0; i < tab.size(); ++i) {
        const stHAUTEUR stFait = stHauteur(st.tabFils[i], tab[i], nColonneDuFils(st, i, nColonne));
        stMaxi = {std::max(stMaxi.nMini, stFait.nMini), std::max(stMaxi.nIdeale, stFait.nIdeale)};
    }
    return stMaxi;
}

CPlaceurDialogue::stHAUTEUR CPlaceurDialogue::stHauteurSuperposes(const stNOEUD& st, int nLargeur, int nColonne) const
{
    stHAUTEUR stMaxi;
    for (const stNOEUD& stFils : st.tabFils) {
        const stHAUTEUR stFait = stHauteur(stFils, nLargeur, nColonne);
        stMaxi = {std::max(stMaxi.nMini, stFait.nMini), std::max(stMaxi.nIdeale, stFait.nIdeale)};
    }
    return stMaxi;
}

// The places of the children of a flow, grid or canvas, from its corner.
std::vector<RECT> CPlaceurDialogue::tabCellules(const stNOEUD& st, int nLargeur) const
{
    // 0 columns stands for a flow or a canvas, whose children keep their own width; a grid has at
    // least one column, which keeps the divisions below valid.
    const int nColonnes =
        st.eGenre == eGENRE::Grille ? std::max(1, st.pcl->stGetDescription().nGetMot(u"columns", 2)) : 0;
    std::vector<RECT> tab;
    int x = 0, y = 0, nBas = 0;
    for (const stNOEUD& stFils : st.tabFils) {
        // One gap is added before dividing because n columns have only n - 1 gaps. A width of 306
        // in 3 columns gives 312 / 3 - 6 = 98, and 3 * 98 + 2 * 6 is 306 again.
        const int n = nColonnes ? (nLargeur + ECART_DIALOGUE) / nColonnes - ECART_DIALOGUE : stFils.nLargeur();
        if (st.eGenre == eGENRE::Toile) {
            x = stFils.pcl->stGetDescription().nGetMot(u"x", 0);
            y = stFils.pcl->stGetDescription().nGetMot(u"y", 0);
        } else if (x && (nColonnes ? tab.size() % nColonnes == 0 : x + n > nLargeur)) {
            x = 0;
            y = nBas + ECART_DIALOGUE;
        }
        tab.push_back({x, y, x + n, y + stHauteur(stFils, n, nColonnes ? st.nTitre : stFils.nTitre).nIdeale});
        // The lowest edge so far, not that of the last child, decides where the next line starts,
        // so a tall cell is never overlapped.
        nBas = std::max<int>(nBas, tab.back().bottom);
        x += n + ECART_DIALOGUE;
    }
    return tab;
}

CPlaceurDialogue::stHAUTEUR CPlaceurDialogue::stHauteur(const stNOEUD& st, int nLargeur, int nColonne) const
{
    stHAUTEUR stFait;
    int nBords = 0;
    switch (st.eGenre) {
    case eGENRE::Champ:
        return stHauteurChamp(st, nLargeur, nColonne);
    case eGENRE::Espace:
        break;
    case eGENRE::Trait:
        nBords = HAUTEUR_TRAIT;
        break;
    case eGENRE::Pile:
        stFait = stHauteurPile(st, nLargeur, nColonne);
        break;
    case eGENRE::Section:
        // A closed drawer is only its title. Its minimum equals its ideal, so a pile that lacks
        // room takes nothing from it.
        if (!st.pcl->bTiroirOuvert()) return {HAUTEUR_TITRE_SECTION - 4, HAUTEUR_TITRE_SECTION - 4};
        stFait = stHauteurPile(st, nLargeur - RETRAIT_SECTION, nColonne - RETRAIT_SECTION);
        nBords = HAUTEUR_TITRE_SECTION;
        break;
    case eGENRE::Interne:
        nBords = 2 * nMargeDialogue(*st.pcl->pclGetInterne());
        stFait = stHauteurPile(st, nLargeur - nBords, nColonne - nBords / 2);
        break;
    case eGENRE::Defile:
        nBords = 2 * nMargeZone(st, m_nMarge);
        stFait = stHauteurPile(st, nLargeur - nBords, st.nTitre);
        // A zone can scroll, so however tall its content is, it may be squeezed to 64 plus its
        // margins.
        stFait.nMini = std::min(stFait.nMini, HAUTEUR_MINI);
        break;
    case eGENRE::Ligne:
    case eGENRE::Colonnes:
        stFait = stHauteurCotes(st, nLargeur, nColonne);
        break;
    case eGENRE::Flux:
    case eGENRE::Grille:
    case eGENRE::Toile:
        for (const RECT& rc : tabCellules(st, nLargeur)) nBords = std::max<int>(nBords, rc.bottom);
        break;
    case eGENRE::Plans:
        stFait = stHauteurSuperposes(st, nLargeur, nColonne);
        break;
    case eGENRE::Onglet:
        stFait = stHauteurSuperposes(st, nLargeur - 2, nColonne);
        nBords = nBandeOnglet(st) + (nBandeOnglet(st) && st.stTaille.bGrandit);
        break;
    }
    const int nVoulue = st.stTaille.taille.cy;
    // A height given to a zone or tab control replaces that of the content; for other kinds it is
    // only a floor. A zone with 300 of content and margins of 10 wants 320, but with a given
    // height of 200 it reports a minimum of 84 and an ideal of 200.
    const bool bImposee = nVoulue && (st.eGenre == eGENRE::Defile || st.eGenre == eGENRE::Onglet);
    const int nIdeale = bImposee ? nVoulue : std::max(stFait.nIdeale + nBords, nVoulue);
    // Equal heights tell PosePile that this node has nothing to give up.
    if (!st.stTaille.bGrandit && st.eGenre != eGENRE::Defile) return {nIdeale, nIdeale};
    const int nMini = std::max(stFait.nMini + nBords, st.pcl ? st.pcl->nGetPropriete(PROP_HAUTEURMIN, 0) : 0);
    return {std::min(nMini, nIdeale), nIdeale};
}

int CPlaceurDialogue::nHauteurPieds(int nLargeur) const
{
    int n = 0;
    for (std::size_t i = 1; i < m_tabNoeuds.size(); ++i) {
        const int nPied = stHauteur(m_tabNoeuds[i], nLargeur - 2 * m_nMarge, m_tabNoeuds[i].nTitre).nIdeale;
        // Each footer brings the margin below it; the one above the first belongs to the body. A
        // footer of height 0 brings none. Place must step by the same amounts.
        if (nPied) n += nPied + m_nMarge;
    }
    return n;
}

SIZE CPlaceurDialogue::tailleIdeale(int nLargeur) const
{
    const stNOEUD& stCorps = m_tabNoeuds[0];
    // Without a width, the widest of the body and the footers decides, each with a margin on both
    // sides.
    if (nLargeur <= 0)
        for (const stNOEUD& st : m_tabNoeuds) nLargeur = std::max(nLargeur, st.nLargeur() + 2 * m_nMarge);
    // Measures the body as a plain pile, even if it scrolls, so that the ideal window shows all of
    // its content.
    const int nCorps = stHauteurPile(stCorps, nLargeur - 2 * m_nMarge, stCorps.nTitre).nIdeale + 2 * m_nMarge;
    return {nLargeur, nCorps + nHauteurPieds(nLargeur)};
}

// ---- Places -------------------------------------------------------------------------------------

void CPlaceurDialogue::Place(SIZE taille)
{
    m_pclVue->CommencePlacement();
    const stNOEUD& stCorps = m_tabNoeuds[0];
    // Footers are held at the bottom and the body gets what is above. At a height of 300 with one
    // footer of 25 and a margin of 10, the body ends at 265 and the footer at 290. If even the
    // footers don't fit, the body has no height and they run past the lower edge.
    int y = std::max<int>(0, taille.cy - nHauteurPieds(taille.cx));
    const RECT rcCorps{0, 0, taille.cx, y};
    // A body that scrolls takes its margin off in PoseZone, because the zone itself reaches the
    // window's edges; another body has it taken off here.
    Pose(stCorps, stCorps.eGenre == eGENRE::Defile ? rcCorps : rcRetreci(rcCorps, m_nMarge), stCorps.nTitre);
    for (std::size_t i = 1; i < m_tabNoeuds.size(); ++i) {
        const stNOEUD& st = m_tabNoeuds[i];
        const int nHauteur = stHauteur(st, taille.cx - 2 * m_nMarge, st.nTitre).nIdeale;
        Pose(st, {m_nMarge, y, taille.cx - m_nMarge, y + nHauteur}, st.nTitre);
        if (nHauteur) y += nHauteur + m_nMarge;
    }
}

void CPlaceurDialogue::Note(const stNOEUD& st, const RECT& rc)
{
    if (st.pcl) m_pclVue->NotePlace(*st.pcl, rc, false, st.bCache);
    for (const CChampDialogue* pcl : st.tabGroupes) m_pclVue->NotePlace(*pcl, rc, true, st.bCache);
}

void CPlaceurDialogue::Pose(const stNOEUD& st, RECT rc, int nColonne)
{
    // Containers are bounded before their children are placed, since these are laid out in the
    // final rectangle. Fields are left to PoseChamp, which first has to separate the caption and
    // the unit.
    if (st.pcl && st.eGenre != eGENRE::Champ) {
        if (st.stTaille.taille.cx && !st.stTaille.bEtire) rc.right = std::min<LONG>(rc.right, rc.left + st.nLargeur());
        rc.right = rc.left + nBorne(*st.pcl, rc.nLargeur(), PROP_LARGEURMIN, PROP_LARGEURMAX);
        rc.bottom = rc.top + nBorne(*st.pcl, rc.nHauteur(), PROP_HAUTEURMIN, PROP_HAUTEURMAX);
        m_pclVue->AppliquePlaceForcee(*st.pcl, rc);
    }
    switch (st.eGenre) {
    case eGENRE::Champ:
        PoseChamp(st, rc, nColonne);
        break;
    case eGENRE::Espace:
    case eGENRE::Trait:
        break;
    case eGENRE::Pile:
        PosePile(st, rc, nColonne);
        break;
    case eGENRE::Section:
        PosePile(st, {rc.left + RETRAIT_SECTION, rc.top + HAUTEUR_TITRE_SECTION, rc.right, rc.bottom},
                 nColonne - RETRAIT_SECTION);
        break;
    case eGENRE::Interne:
        PoseInterne(st, rc, nColonne);
        break;
    case eGENRE::Defile:
        PoseZone(st, rc);
        break;
    case eGENRE::Ligne:
    case eGENRE::Colonnes:
        PoseCotes(st, rc, nColonne);
        break;
    case eGENRE::Flux:
    case eGENRE::Grille:
    case eGENRE::Toile:
        PoseCellules(st, rc);
        break;
    case eGENRE::Plans:
        // Planes share one rectangle, so switching between them moves nothing around them.
        for (const stNOEUD& stPlan : st.tabFils) Pose(stPlan, rc, nColonne);
        break;
    case eGENRE::Onglet: {
        const int nBande = nBandeOnglet(st), nBord = nBande ? 1 : 0;
        for (const stNOEUD& stVolet : st.tabFils)
            Pose(stVolet, {rc.left + nBord, rc.top + nBande, rc.right - nBord, rc.bottom - nBord}, 0);
        break;
    }
    }
    // This comes after the children because PoseChamp reduces rc to the field itself, and that is
    // the place to note.
    Note(st, rc);
    // Only controls placed by the program that are shown widen the scrolling range; PoseZone reads
    // it once its children are placed.
    if (st.bLibre && !st.bCache && st.pcl->bPlaceMontree())
        m_etendue = {std::max(m_etendue.cx, rc.right), std::max(m_etendue.cy, rc.bottom)};
}

// Leaves the place of the field itself in rc.
void CPlaceurDialogue::PoseChamp(const stNOEUD& st, RECT& rc, int nColonne)
{
    const stTAILLECHAMP& stTaille = st.stTaille;
    CChampDialogue& cl = *st.pcl;
    RECT rcTitre{};
    if (stTaille.eTitre == eTITRE::Devant) {
        // The caption lines up with the first option of a control that has several, not with the
        // middle of the whole control.
        const int nLigne = bAPlusieursOptions(cl) ? cl.stGetGenre().nHauteur : HAUTEUR_LIGNE_DIALOGUE;
        rcTitre = rcTitreDevant(st, rc, nColonne, std::min<int>(nLigne, stTaille.taille.cy));
        rc.left += nColonne;
    } else if (stTaille.eTitre == eTITRE::Dessus) {
        rcTitre = {rc.left, rc.top + 1, rc.right, rc.top + HAUTEUR_TITRE};
        rc.top += HAUTEUR_TITRE;
    }
    // The text after the field keeps its width; the field gets the rest, and nothing when there is
    // no rest.
    const int nPlace = std::max(rc.nLargeur() - st.nUnite, 0);
    const bool bEtire = stTaille.bEtire || (stTaille.bCoupe && !cl.pclGetPropriete(PROP_LARGEURVIVANTE));
    const int nLargeur = bEtire ? nPlace : std::min<int>(nPlace, stTaille.taille.cx);
    const int nHauteur = stTaille.bGrandit || stTaille.bCoupe ? rc.nHauteur() : stTaille.taille.cy;
    rc.right = rc.left + nBorne(cl, nLargeur, PROP_LARGEURMIN, PROP_LARGEURMAX);
    rc.bottom = rc.top + nBorne(cl, nHauteur, PROP_HAUTEURMIN, PROP_HAUTEURMAX);
    const POINT ptAvant{rc.left, rc.top};
    m_pclVue->AppliquePlaceForcee(cl, rc);
    // The caption follows its field when a forced place moves it: vertically in any case, but
    // sideways only for a free control, so that the others keep their captions in the column.
    OffsetRect(&rcTitre, st.bLibre ? rc.left - ptAvant.x : 0, rc.top - ptAvant.y);
    m_pclVue->stGetVu(cl).rcTitre = rcTitre;
}

// What is left of the height goes to those that grow; what is missing is taken from them.
void CPlaceurDialogue::PosePile(const stNOEUD& st, const RECT& rc, int nColonne)
{
    std::vector<stHAUTEUR> tab;
    int nReste = rc.nHauteur(), nMarge = 0, nPoids = 0;
    for (std::size_t i = 0; i < st.tabFils.size(); ++i) {
        const stNOEUD& stFils = st.tabFils[i];
        tab.push_back(stHauteur(stFils, rc.nLargeur() - stFils.nRetrait, nColonne - stFils.nRetrait));
        nReste -= tab[i].nIdeale + nEcartAvant(st, i);
        // What the children can give up in total, which limits the squeeze; below it the pile
        // overflows its rectangle.
        nMarge += tab[i].nIdeale - tab[i].nMini;
        if (stFils.stTaille.bGrandit) nPoids += std::max(stFils.nPoids, 1);
    }
    nReste = std::max(nReste, -nMarge);
    int y = rc.top;
    for (std::size_t i = 0; i < st.tabFils.size(); ++i) {
        const stNOEUD& stFils = st.tabFils[i];
        // When room is missing, each child gives in proportion to its distance from its minimum;
        // when there is some to spare, those that grow take it by weight, at least 1 each.
        const int nPart =
            nReste < 0 ? tab[i].nIdeale - tab[i].nMini : (stFils.stTaille.bGrandit ? std::max(stFils.nPoids, 1) : 0);
        int& nTotal = nReste < 0 ? nMarge : nPoids;
        // Share and total both go down at each step, so rounding loses nothing: 100 over three
        // equal weights gives 33, 33 and 34. Lacking 30 with 40 and 20 to give, the children lose
        // 20 and 10. A child without a part skips the division, whose total may then be 0.
        const int nEnPlus = nPart ? nReste * nPart / nTotal : 0;
        nTotal -= nPart;
        nReste -= nEnPlus;
        y += nEcartAvant(st, i);
        const int nBas = y + tab[i].nIdeale + nEnPlus;
        Pose(stFils, {rc.left + stFils.nRetrait, y, rc.right, nBas}, nColonne - stFils.nRetrait);
        y = nBas;
    }
    PoseHorsFlux(st, {rc.left, st.tabFils.empty() ? y : y + ECART_DIALOGUE, rc.right, rc.bottom}, nColonne);
}

void CPlaceurDialogue::PoseCotes(const stNOEUD& st, const RECT& rc, int nColonne)
{
    const std::vector<int> tab = tabLargeurs(st, rc.nLargeur(), nColonne);
    const int nLigne = std::min(rc.nHauteur(), HAUTEUR_LIGNE_DIALOGUE + 2);
    int x = rc.left;
    if (bTitrePropre(st)) {
        m_pclVue->stGetVu(*st.pcl).rcTitre = rcTitreDevant(st, rc, nColonne, nLigne);
        x += nColonne;
    }
    for (std::size_t i = 0; i < tab.size(); ++i) {
        const stNOEUD& stFils = st.tabFils[i];
        const int nSaColonne = nColonneDuFils(st, i, nColonne);
        const int nHauteur = stFils.stTaille.bGrandit ? rc.nHauteur() : stHauteur(stFils, tab[i], nSaColonne).nIdeale;
        // In a row, members lower than the first line are centred on it and taller ones start at
        // the top. Columns all start at the top.
        const int y = rc.top + (st.eGenre == eGENRE::Ligne ? std::max(0, (nLigne - nHauteur) / 2) : 0);
        x += nEcartEntre(st, i);
        Pose(stFils, {x, y, x + tab[i], y + nHauteur}, nSaColonne);
        x += tab[i];
    }
    PoseHorsFlux(st, rc, 0);
}

void CPlaceurDialogue::PoseCellules(const stNOEUD& st, const RECT& rc)
{
    std::vector<RECT> tab = tabCellules(st, rc.nLargeur());
    for (std::size_t i = 0; i < tab.size(); ++i) {
        OffsetRect(&tab[i], rc.left, rc.top);
        // A copy, because the tree is const here and a button has to fill its grid cell, which its
        // own node doesn't ask for.
        stNOEUD stFils = st.tabFils[i];
        stFils.stTaille.bEtire |= st.eGenre == eGENRE::Grille && bEstBouton(*stFils.pcl);
        Pose(stFils, tab[i], st.eGenre == eGENRE::Grille ? st.nTitre : stFils.nTitre);
    }
    PoseHorsFlux(st, rc, st.nTitre);
}

// The scroll bar takes its room from the content.
void CPlaceurDialogue::PoseZone(const stNOEUD& st, const RECT& rc)
{
    const int nMarge = nMargeZone(st, m_nMarge);
    RECT rcContenu = rcRetreci(rc, nMarge);
    // The test uses the minimum, so content is squeezed first and scrolls only when that isn't
    // enough.
    if (stHauteurPile(st, rcContenu.nLargeur(), st.nTitre).nMini > rcContenu.nHauteur()) {
        rcContenu.right -= GetSystemMetrics(SM_CXVSCROLL) + (nMarge ? 0 : ECART_DIALOGUE);
        // Measured again, since text may wrap onto more lines in the narrower width. Content that
        // scrolls gets its ideal height and is no longer squeezed.
        rcContenu.bottom = rcContenu.top + stHauteurPile(st, rcContenu.nLargeur(), st.nTitre).nIdeale;
    }
    // The reach starts at the zone's left edge and the content's bottom, so only free controls can
    // add to it. The value of the zone around is put back afterwards, as what lies in this zone
    // scrolls here and not there.
    const SIZE etendueAutour = std::exchange(m_etendue, {rc.left, rcContenu.bottom + nMarge});
    PosePile(st, rcContenu, st.nTitre);
    m_pclVue->NoteZone(st.cleZone, rc, {m_etendue.cx - rc.left, m_etendue.cy - rc.top});
    m_etendue = etendueAutour;
}

void CPlaceurDialogue::PoseInterne(const stNOEUD& st, const RECT& rc, int nColonne)
{
    CFenetreDialogue& clInterne = *st.pcl->pclGetInterne();
    const int nMarge = nMargeDialogue(clInterne);
    // From here on, places go to the internal window's own view and count from its own corner. The
    // outer view must be back before Pose notes the control that holds the window.
    CVueDialogue* pclAutour = std::exchange(m_pclVue, &clInterne.clGetVue());
    const SIZE etendueAutour = m_etendue;
    m_pclVue->CommencePlacement();
    PosePile(st, rcRetreci({0, 0, rc.nLargeur(), rc.nHauteur()}, nMarge), std::max(nColonne, st.nTitre) - nMarge);
    // Reaches measured in the internal window's coordinates mean nothing in the zone around it.
    m_etendue = etendueAutour;
    m_pclVue = pclAutour;
}

// Controls out of the flow start where the next control would, at the size that they like.
void CPlaceurDialogue::PoseHorsFlux(const stNOEUD& st, const RECT& rc, int nColonne)
{
    for (const stNOEUD& stFils : st.tabHorsFlux) {
        const bool bPlan = !stFils.pcl;
        const int nSaColonne = stFils.bLibre ? stFils.nTitre : std::max(nColonne, stFils.nTitre);
        // One that stretches takes at least the room there is, unless the program has placed its
        // control, which then keeps the width that it needs.
        const int nLargeur = stFils.stTaille.bEtire && (bPlan || !stFils.bLibre)
                                 ? std::max(rc.nLargeur(), stFils.nLargeur(nSaColonne))
                                 : stFils.nLargeur(nSaColonne);
        const int nHauteur = stHauteur(stFils, nLargeur, nSaColonne).nIdeale;
        const SIZE etendue = m_etendue;
        Pose(stFils, {rc.left, rc.top, rc.left + nLargeur, rc.top + nHauteur}, nSaColonne);
        if (stFils.pcl && (stFils.pcl->stGetDescription().uPlace & PLACE_DESSOUS)) m_etendue = etendue; // needs no room
    }
}
