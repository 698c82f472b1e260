#include "modifications/geometry/moving_selection.h"

#include "editing/layers/selection_view.h"
#include "elements/containers/panels/multi_pane_controls.h"
#include "elements/containers/panels/toolbar_element.h"
#include "elements/selection/view_hints.h"
#include "elements/window/window_element.h"
#include "features/arrange/drawing_order_command.h"
#include "features/templates/template_zones.h"
#include "modifications/common/lone_drawing.h"
#include "modifications/common/named_element.h"
#include "modifications/controls/container_association.h"
#include "modifications/controls/control_creation_helper.h"
#include "modifications/geometry/control_move_resize.h"
#include "modifications/parts/layout_cell_commands.h"
#include "objects/window/edited_document.h"
#include "platform/host/interface/automation/script_command.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"
#include "platform/windows/user.h"

#include <algorithm>
#include <iterator>
#include <map>

namespace {
const CDeclareFoncUtil<CDeplaceSelection> s_clDeclaration(u"DeplaceSelection");

bool s_bGardeParent = false;

POINT ptMilieu(const RECT& rc) { return {(rc.left + rc.right) / 2, (rc.top + rc.bottom) / 2}; }

bool bContientPoint(const RECT& rc, POINT pt) { return PtInRect(&rc, pt); }

// The pane that holds it, where another one of the same control came up while it was dragged there.
CEBase* pGetVoletQuitte(const CEBase& clElement, CEBase* pclMontre)
{
    const int nType = pclMontre ? pclMontre->nGetTypeElement() : 0;
    if (nType != TYPE_VOLET && nType != TYPE_VOLETBOITEAOUTILS) return pclMontre;
    for (CEBase* pcl = clElement.pGetParentBase(); pcl; pcl = pcl->pGetParentBase())
        if (pcl->pGetParentBase() == pclMontre->pGetParentBase()) return pcl;
    return pclMontre;
}

// The containers of a window, in drawing order: to look under many points without walking over all controls for each.
class CConteneurs
{
public:
    explicit CConteneurs(const CElementSelection& clParent)
    {
        stPOSITIONPARCOURS stPosition;
        while (CElementSelection* pcl = clParent.pEnfantSuivant(stPosition)) {
            if (!pcl->bEstConteneur()) continue;
            CConteneurs clDedans(*pcl);
            const bool bDernier = clDedans.m_tabConteneurs.empty();
            if (RECT rc; !bDernier || pcl->bGetRectClient(rc)) // check boxes have no room
                m_tabConteneurs.emplace_back(
                    stCONTENEUR{pcl, pcl->GetRect(), bDernier || pcl->bTesteEtat(ETAT_CONTENEUR_DECOUPE)},
                    std::move(clDedans));
        }
    }

    // The deepest one; null for none.
    CElementSelection* pSousPoint(POINT pt, const CElementSelection& clExclu) const
    {
        CElementSelection* pclResultat = nullptr;
        for (const auto& [st, clDedans] : m_tabConteneurs) {
            CElementSelection* const pcl = st.pcl;
            if (pcl == &clExclu || (st.bRienDehors && !bContientPoint(st.rc, pt))) continue;
            const bool bDedans = pcl->bPointDans(pt), bComposite = pcl->bTesteEtat(ETAT_COMPOSITE);
            RECT rc;
            const bool bTouche =
                bDedans && !pcl->bTesteEtat(ETAT_INTOUCHABLE) && pcl->bGetRectClient(rc) && bContientPoint(rc, pt);
            if (bTouche) pclResultat = pcl;
            if (bTouche && !bComposite && pcl->bTesteEtat(ETAT_CONTENEUR_OPAQUE)) continue;
            if (!bDedans && pcl->bTesteEtat(ETAT_CONTENEUR_DECOUPE)) continue;
            CElementSelection* pclPlusBas = clDedans.pSousPoint(pt, clExclu);
            if (pclPlusBas && !(bComposite && pclPlusBas->pGetParent() == pcl)) pclResultat = pclPlusBas;
        }
        return pclResultat;
    }

private:
    struct stCONTENEUR
    {
        CElementSelection* pcl;
        RECT rc;
        bool bRienDehors; // no container outside of it: most points are answered by the rectangle
    };
    std::vector<std::pair<stCONTENEUR, CConteneurs>> m_tabConteneurs;
};
} // namespace

bool bGardeParent() { return s_bGardeParent; }
void FixeGardeParent(bool bGarde) { s_bGardeParent = bGarde; }

CDeplaceSelection::CDeplaceSelection(CEBase& clElement, POINT pt)
    : CDeplaceSelection({&clElement}, pt.x, pt.y, DEPLACE_GARDEPARENT | DEPLACE_XABSOLU | DEPLACE_YABSOLU)
{
}

CDeplaceSelection::CDeplaceSelection(CListeElementsBase tabSelection, int dx, int dy, DWORD dwOptions,
                                     CEBase* pclParent)
    : CModifGeometrieSelection(std::move(tabSelection)),
      m_dx(dx),
      m_dy(dy),
      m_dwOptions(dwOptions),
      m_pclParent(pclParent)
{
}

// ---- Offset ---------------------------------------------------------------------------------------------------------

// What the elements will really move by.
SIZE CDeplaceSelection::tailleDecalage(CView* pclVue) const
{
    SIZE decalage{m_dx, m_dy};
    const RECT rcPremier = m_tabSelection.front()->GetRect();
    if (m_dwOptions & DEPLACE_XABSOLU) decalage.cx -= rcPremier.left;
    if (m_dwOptions & DEPLACE_YABSOLU) decalage.cy -= rcPremier.top;
    auto* pclFenetre = m_dwOptions & DEPLACE_MAGNETISE ? dynamic_cast<IVueFenetre*>(pclVue) : nullptr;
    const RECT rcBloc = m_dwOptions & DEPLACE_SELONPREMIER ? rcPremier : UnionRectangles(m_tabSelection);
    RECT rc = rcBloc;
    OffsetRect(&rc, decalage.cx, decalage.cy);
    if (pclFenetre) pclFenetre->MagnetiseRect(rc, RECT(rc), true);
    decalage = {rc.left - rcBloc.left, rc.top - rcBloc.top};
    const CEBase* pclCible = pGetConteneurMontre(m_pclParent);
    if (!pclCible) return decalage;
    std::vector<RECT> tabRects;
    for (const CEBase* pclElement : m_tabSelection) {
        tabRects.push_back(pclElement->GetRect());
        OffsetRect(&tabRects.back(), decalage.cx, decalage.cy);
    }
    SortDesEntetes(*pclCible, tabRects);
    return {tabRects.front().left - rcPremier.left, tabRects.front().top - rcPremier.top};
}

// ---- Execution ------------------------------------------------------------------------------------------------------

bool CDeplaceSelection::bExecute(CDocument* pclDoc, CView* pclVue)
{
    if (m_tabSelection.empty()) return false;
    auto& clDoc = static_cast<CDocEdite&>(*pclDoc);
    const SIZE decalage = tailleDecalage(pclVue);
    m_dx = decalage.cx;
    m_dy = decalage.cy;
    if (m_dx == 0) m_dwOptions &= ~DEPLACE_XABSOLU;
    if (m_dy == 0) m_dwOptions &= ~DEPLACE_YABSOLU;
    if (m_dx == 0 && m_dy == 0) return false;

    m_tabDeplaces = tabSansContenus(m_tabSelection);
    AjouteLiensGraphiques(m_tabDeplaces);
    const RECT rcAvant = rcGetVisible(*m_tabSelection.front());
    m_clGeometrie.Memorise(m_tabDeplaces);
    bAjouteTaille(pclDoc, m_clGeometrie.nGetPoids());

    InitMode(clDoc, m_dwOptions & DEPLACE_AGENCEMENTS ? MODE_OPTIONFENETRE : MODE_AUCUN);
    PositionSelection(clDoc, m_tabSelection);
    for (CEBase* pclElement : m_tabDeplaces) Deplace(*pclElement, m_dx, m_dy);
    CFoncSubAgencement::ApresExecution(clDoc);
    bool bRattache = false;
    {
        const CEBarreOutil::CFigee clFigee(m_pclParent); // where the elements were dropped tells their place in it
        bRattache = !(m_dwOptions & DEPLACE_GARDEPARENT) && bRattacheAuConteneur(clDoc, pclVue);
        AjouteTaillePosTableau(m_tabDeplaces);
        for (CEBase* pclElement : m_tabDeplaces) {
            RangeDansBarre(clDoc, *pclElement);
            clDoc.SignaleModification(*pclElement, SUIVI_POSITION);
        }
    }
    ReagenceParents(m_tabDeplaces);
    AffecteZonesGabarit(clDoc, m_tabDeplaces);
    m_clOrdre.Calcule(clDoc);

    if (bRedessineSeul()) {
        const RECT rcApres = rcGetVisible(*m_tabSelection.front());
        RECT rc;
        UnionRect(&rc, &rcAvant, &rcApres);
        CIndicationRect clIndication(rc);
        clDoc.UpdateAllViews(nullptr, MAJ_RECT | MAJ_POSITION, &clIndication);
    } else
        clDoc.UpdateAllViews(nullptr, MAJ_POSITION);
    if (nGetMessage()) m_dwOptions |= DEPLACE_SEUL; // the message would be lost with the move before
    if (bRattache) {
        m_dwOptions |= DEPLACE_SEUL;
        SelectionneElements(pclVue, m_tabDeplaces);
    }
    return CGroupeFoncUtil::bExecute(pclDoc, pclVue);
}

void CDeplaceSelection::Deplace(CEBase& clElement, int dx, int dy)
{
    RECT rc = clElement.GetRect();
    OffsetRect(&rc, dx, dy);
    if (clElement.nGetTypeElement() == CEBarreOutil::TYPE)
        clElement.pGetFenetre()->AjustePositionBarreOutil(rc, clElement);
    clElement.ModifieRect(rc);
}

// Whether nothing else looks different now.
bool CDeplaceSelection::bRedessineSeul() const
{
    return m_tabSelection.size() == 1 && bEstVide() && bSeuleSaPlaceChange(*m_tabSelection.front());
}

// A bar keeps its controls in the order in which they stand.
void CDeplaceSelection::RangeDansBarre(CDocEdite& clDoc, CEBase& clElement)
{
    CEBase* pclBarre = clElement.pGetParentBase();
    if (pclBarre->nGetTypeElement() != CEBarreOutil::TYPE) return;
    int nIndice = 0;
    for (int i = 0; i < pclBarre->nGetNbEnfants(); ++i) {
        const CEBase* pclFrere = pclBarre->pGetEnfantBase(i);
        nIndice += pclFrere != &clElement && pclFrere->GetRect().left < clElement.GetRect().left;
    }
    if (m_dx != 0 && nIndice != clElement.nIndiceDansParent())
        clDoc.bExecuteFoncUtilSansContexte(std::make_unique<CFoncZOrder>(clElement, nIndice), nullptr);
    pclBarre->AppliquePosition(true);
}

// ---- New parents ----------------------------------------------------------------------------------------------------

bool CDeplaceSelection::bRattacheAuConteneur(CDocEdite& clDoc, CView* pclVue)
{
    const CConteneurs clConteneurs(*clDoc.pGetElementRacine());
    CListeElementsBase tabRepetes = m_tabDeplaces; // by the rows of a table
    std::erase_if(tabRepetes, [](const CEBase* pcl) { return !pcl->bAncetreDeType({&TYPE_COLONNE, 1}, nullptr); });
    std::vector<std::pair<CEBase*, CListeElementsBase>> tabCibles; // in the order of the elements
    for (CEBase* pclElement : m_tabDeplaces) {
        CEBase* pclCible = pGetNouveauParent(clDoc, *pclElement, [&](POINT pt) {
            CElementSelection* pcl = clConteneurs.pSousPoint(pt, *pclElement);
            const bool bFerme = pcl && pcl->bTesteEtat(ETAT_CONTENEUR_SIGNALE) && pcl->bTesteEtat(ETAT_ACTIF);
            return pcl && !bFerme ? static_cast<CEBase*>(pcl) : clDoc.pGetElementRacine();
        });
        if (!pclCible) continue;
        auto it = std::ranges::find(tabCibles, pclCible, &std::pair<CEBase*, CListeElementsBase>::first);
        if (it == tabCibles.end()) it = tabCibles.insert(it, {pclCible, {}});
        it->second.push_back(pclElement);
    }

    bool bRattache = false;
    for (auto& [pclCible, tabElements] : tabCibles) {
        CEBase* pclParent = pclCible == clDoc.pGetElementRacine() ? nullptr : pclCible;
        const RECT rc = UnionRectangles(tabElements);
        if (const stNOUVELLECELLULE st(pclParent, &rc); st.pclLayout) {
            bRattache |= bAssocieANouvelleCellule(clDoc, std::move(tabElements), st);
            continue;
        }
        EntraineTableaux(clDoc, tabElements, pclParent);
        bRattache |=
            clDoc.bExecuteFoncUtilSansContexte(std::make_unique<CFoncAssoParent>(tabElements, pclParent), pclVue);
        std::ranges::copy_if(tabElements, std::back_inserter(m_tabHomonymes), [&](const CEBase* pcl) {
            return pcl->pGetParent()->pElementRacine() != pclCible->pElementRacine(); // or what lies in them
        });
    }
    RameneRetenus(tabRepetes);
    return bRattache;
}

// What goes along with them keeps its distance.
void CDeplaceSelection::EntraineTableaux(CDocEdite& clDoc, const CListeElementsBase& tabElements,
                                         const CEBase* pclParent) const
{
    CListeElementsBase tabTous = tabElements;
    AjouteMembresIndices(tabTous, pclParent);
    for (CEBase* pcl : tabTous) {
        if (std::ranges::count(m_tabDeplaces, pcl)) continue;
        RECT rc = pcl->GetRect();
        OffsetRect(&rc, m_dx, m_dy);
        clDoc.bExecuteFoncUtilSansContexte(pCreeChangePosTailleChamp(*pcl, rc, nullptr, 0), nullptr);
    }
}

// Null: it stays where it is.
CEBase* CDeplaceSelection::pGetNouveauParent(CDocEdite& clDoc, CEBase& clElement,
                                             const std::function<CEBase*(POINT)>& fConteneur)
{
    CEBase* const pclParent = clElement.pGetParentBase();
    const POINT pt = ptMilieu(clElement.GetRect());
    CEBase* pclAvant = pGetConteneurMontre(fConteneur({pt.x - m_dx, pt.y - m_dy}));
    if (m_dwOptions & DEPLACE_PARENTIMPOSE) pclAvant = pGetVoletQuitte(clElement, pclAvant);
    CEBase* pclCible = m_pclParent;
    if (!(m_dwOptions & DEPLACE_PARENTIMPOSE))
        pclCible = fConteneur(pt);
    else if (!pclCible)
        pclCible = clDoc.pGetElementRacine();
    pclCible = pGetConteneurMontre(pclCible);

    if (!pclCible || !pclAvant || pclCible == pclParent || pclCible == &clElement) return nullptr;
    // An element that was let go outside of what cuts it off leaves that, even if its middle lay outside before.
    const bool bCoupe =
        m_dwOptions & DEPLACE_PARENTIMPOSE && bCacheDehors(*pclParent) && !pclCible->bEstDescendantDe(pclParent);
    if (pclCible == pclAvant && !bCoupe) return nullptr;
    // What lay over another container beside it goes along when that leaves their container, which would cut it off.
    const bool bQuitte = pclAvant->bEstDescendantDe(pclParent) && !pclCible->bEstDescendantDe(pclParent);
    if (pclParent != pclAvant && !pclParent->bEstDescendantDe(pclAvant) && !bQuitte) return nullptr;
    // By the type of the element: the pane of a ribbon only takes groups, and gets one for it.
    if (pclCible->bEstDescendantDe(&clElement) || !pclCible->bAccepteEnfantType(clElement.nGetTypeElement()))
        return nullptr;
    if (CDecodeurPropVolet::bAfficheDansVolet(clElement, *pclCible)) return nullptr; // the pane shows it already
    return bMemeEspace(clDoc, clElement, *pclCible) ? pclCible : nullptr;
}

// Containers with names of their own take only what may leave its own, and isn't called like something in them.
bool CDeplaceSelection::bMemeEspace(CDocEdite& clDoc, CEBase& clElement, CEBase& clCible)
{
    CEBase& clParent = *clElement.pGetParentBase();
    if (clCible.pElementRacine() == clParent.pElementRacine()) return true;
    const CElementSelection* pcl = &clCible;
    while (pcl && pcl->bTesteEtat(ETAT_SOUSELEMENT)) pcl = pcl->pGetParent();
    if (!pcl) pcl = &clCible;
    // A ribbon gives its controls back to the window: they would go with its pane, though they lie outside.
    const bool bAccueille = pcl == clDoc.pGetElementRacine() || pcl->bTesteEtat(ETAT_CONTENEUR_SIGNALE);
    if (!bAccueille || pcl->bTesteEtat(ETAT_ACTIF) || clParent.bTesteEtat(ETAT_CONTENEUR_OPAQUE)) return false;
    if (!clDoc.pGetObjetFenetre()->pChercheConflitNom(clCible, clElement)) return true;
    m_tabHomonymes.push_back(&clElement);
    return false;
}

UINT CDeplaceSelection::nGetMessage() const
{
    constexpr UINT CONFLIT_NOM = 42155;
    return m_tabHomonymes.empty() ? 0 : CONFLIT_NOM;
}

// What a table repeats in its rows doesn't leave its column, and what had to keep its container isn't cut off by it.
void CDeplaceSelection::RameneRetenus(const CListeElementsBase& tabRepetes)
{
    std::erase_if(m_tabDeplaces, [&](CEBase* pclElement) {
        CEBaseCommun* pclColonne;
        const bool bSortDeColonne = std::ranges::count(tabRepetes, pclElement) &&
                                    pclElement->bAncetreDeType({&TYPE_COLONNE, 1}, &pclColonne) &&
                                    !bContientPoint(pclColonne->GetRect(), ptMilieu(pclElement->GetRect()));
        const bool bCoupe =
            std::ranges::count(m_tabHomonymes, pclElement) && bCacheDehors(*pclElement->pGetParentBase());
        if (!bSortDeColonne && !bCoupe) return false;
        Deplace(*pclElement, -m_dx, -m_dy);
        return true;
    });
}

// ---- Steps in a row -------------------------------------------------------------------------------------------------

// Nudges of the same elements in one direction. What did more than move stays a step of its own.
bool CDeplaceSelection::bAbsorbe(std::unique_ptr<CFoncUtil>& pclFonc, CDocument* pclDoc)
{
    if (bEstOuvert()) return CGroupeFoncUtil::bAbsorbe(pclFonc, pclDoc);
    auto* pclSuivant = dynamic_cast<CDeplaceSelection*>(pclFonc.get());
    if (!pclSuivant || (pclSuivant->m_dwOptions & DEPLACE_SEUL) || !bEstVide() || !pclSuivant->bEstVide()) return false;
    if (pclSuivant->m_tabSelection != m_tabSelection || pclSuivant->m_tabDeplaces != m_tabDeplaces) return false;
    if (!bMemeSens({m_dx, m_dy}, {pclSuivant->m_dx, pclSuivant->m_dy})) return false;
    m_dx += pclSuivant->m_dx;
    m_dy += pclSuivant->m_dy;
    m_clOrdre.Fusionne(pclSuivant->m_clOrdre);
    Reprend(*pclSuivant);
    ReprendDissociations(*pclSuivant);
    return true;
}

// ---- Texts and repetition -------------------------------------------------------------------------------------------

void CDeplaceSelection::sGetDescription(CXYString& sTexte) { DecritSelection(2103, 2532, sTexte); }

// Writes the move as it will be, so that a script does the same without a view.
bool CDeplaceSelection::bGetParametres(CXYString& sTexte)
{
    SIZE decalage{m_dx, m_dy};
    if (!m_tabSelection.empty()) decalage = tailleDecalage(m_tabSelection.front()->pGetFenetre()->pGetVueCourante());
    sTexte.nFormate(u"%d,%d", decalage.cx, decalage.cy);
    const bool bAgencements = (m_dwOptions & DEPLACE_AGENCEMENTS) && bPlusieursAgencements();
    const CEBase* pclCible = pGetConteneurMontre(m_pclParent); // a macro may find another pane shown
    if (m_dwOptions & DEPLACE_GARDEPARENT)
        sTexte += u",0";
    else if (m_dwOptions & DEPLACE_PARENTIMPOSE)
        sTexte += sChaineFormatee(u",'%s'",
                                  pclCible && pclCible->pGetParent() ? sNomPourScript(*pclCible).sGetChaine() : u"");
    else if (bAgencements)
        sTexte += u",";
    if (bAgencements) sTexte += sChaineFormatee(u",%d", DEPLACE_AGENCEMENTS);
    return true;
}

// (horizontally, vertically[, the container that they go into, '' for the window, or 0 when they keep theirs[,
// options]])
bool CDeplaceSelection::bInitialiseDepuisPilote(IPiloteCommande& clParametres, CDocument* pclDoc, CView* pclVue)
{
    const int nNb = clParametres.nGetNbParametre();
    if (nNb < 2 || nNb > 4 || !bPrendSelection(clParametres, pclVue, m_tabSelection)) return false;
    m_dx = clParametres.nGetParametreEntier(0);
    m_dy = clParametres.nGetParametreEntier(1);
    if (nNb > 3) m_dwOptions |= static_cast<DWORD>(clParametres.nGetParametreEntier(3)) & DEPLACE_AGENCEMENTS;
    const bool bParent = nNb > 2 && clParametres.nGetTypeParametre(2) != TYPEPARAMETRE_VIDE;
    if (bParent ? clParametres.nGetTypeParametre(2) == TYPEPARAMETRE_ENTIER : bGardeParent()) {
        m_dwOptions |= DEPLACE_GARDEPARENT;
    } else if (bParent) {
        const bool bNomme = !clParametres.sGetParametre(2).bEstVide();
        if (bNomme && !(m_pclParent = pPrendElementNomme(clParametres, 2, *pclDoc))) return false;
        m_dwOptions |= DEPLACE_PARENTIMPOSE;
    }
    return true;
}

std::unique_ptr<CFoncUtil> CDeplaceSelection::pCreeCopieRejeu(CDocument*, CView*)
{
    const POINT pt = m_tabSelection.empty() ? POINT{} : m_tabSelection.front()->GetPosition();
    return std::make_unique<CDeplaceSelection>(CListeElementsBase(), m_dwOptions & DEPLACE_XABSOLU ? pt.x : m_dx,
                                               m_dwOptions & DEPLACE_YABSOLU ? pt.y : m_dy, m_dwOptions | DEPLACE_SEUL);
}
