#include "conversion/windows/automatic_splitters.h"

#include "base/drawing/nested_rectangles.h"
#include "editing/alignment/plan_neighbours.h"
#include "elements/controls/basic/splitter_element.h"
#include "elements/selection/view_hints.h"
#include "elements/window/window_element.h"
#include "features/arrange/anchoring_feature.h"
#include "modifications/controls/adding_control.h"
#include "objects/window/edited_document.h"
#include "platform/live/interface/property_ids.h"

#include <algorithm>

namespace {
constexpr int ENTIER = 1000, EPAISSEUR = 5;

const RECT& rcDe(const CNoeudPlan& clNoeud) { return clNoeud.stGetPlace().rc; }

bool bEstVisible(const CNoeudPlan& clNoeud) { return bSeCroisent(rcDe(clNoeud), rcDe(*clNoeud.pGetParent())); }

bool bPeutGrandir(const CNoeudPlan& clNoeud, bool bHauteur)
{
    constexpr int SAISIE = 2, LISTE = 7, TABLE = 9, COMBO = 14, ASCENSEUR = 18, ARBRE = 19, FORME = 20, LISTEIMAGE = 27,
                  TABLEHIERARCHIQUE = 35, COMBOTABLE = 70;
    constexpr int PREMIERE_SURFACE = 3, DERNIERE_SURFACE = 5;
    const CEBase& cl = clNoeud.clGetElement();
    if (clNoeud.m_stAncrage.nBits & (bHauteur ? ANCRAGE_HAUTEUR : ANCRAGE_LARGEUR)) return true;
    switch (cl.nGetTypeElement()) {
    case LISTE:
    case TABLE:
    case ARBRE:
    case LISTEIMAGE:
    case TABLEHIERARCHIQUE:
        return true;
    case COMBO:
    case COMBOTABLE:
        if (!bHauteur) return true;
        break;
    case SAISIE:
        if (cl.nLitProp(PROP_TYPESAISIE) == 0 && (!bHauteur || cl.nLitProp(PROP_MULTILIGNE))) return true;
        break;
    case FORME:
        if (const int n = cl.nLitProp(PROP_ATTTYPEFORME); n >= PREMIERE_SURFACE && n <= DERNIERE_SURFACE) break;
        [[fallthrough]];
    case ASCENSEUR:
    case CEChampSplitter::TYPE:
        for (const int nPropriete : {PROP_VERTICAL, PROP_ATTVERTICAL}) {
            bool bConnue;
            const bool bVertical = cl.nLitProp(nPropriete, &bConnue) != 0;
            if (bConnue) return bVertical == bHauteur;
        }
    }
    return std::ranges::any_of(clNoeud.tabGetEnfants(), [=](const auto& pcl) { return bPeutGrandir(*pcl, bHauteur); });
}

bool bEcritAncrage(CDocEdite& clDoc, CEBase& clElement, const stANCRAGE& st)
{
    const stTAUXANCRAGE stTaux{st.nTauxDroite, st.nTauxBas, st.nTauxLargeur, st.nTauxHauteur};
    return clDoc.bExecuteFoncUtil(std::make_unique<CFoncAncrage>(clElement, st.nBits, stTaux), nullptr) ==
           eEXECUTION::FAIT;
}

// With bResoudre, what would make a control run into another is mended first, or else dropped.
void AppliqueValeurs(const CNoeudPlan& clNoeud, CDocEdite& clDoc, bool bResoudre)
{
    CEBase& cl = clNoeud.clGetElement();
    if (stANCRAGE st = clNoeud.m_stAncrage; cl.bEstChamp() && st != stANCRAGE::stLit(cl)) {
        CAncrageAuto clAncrage;
        if (bResoudre) clAncrage.bCalcule(&cl);
        if (!clAncrage.pGetElement() || !clAncrage.bEssaie(st) || clAncrage.bPropose(st)) bEcritAncrage(clDoc, cl, st);
    }
    for (const auto& pcl : clNoeud.tabGetEnfants()) AppliqueValeurs(*pcl, clDoc, bResoudre);
}
} // namespace

bool CConstruitSplitterAuto::bPeutGrandirEnHauteur(const CNoeudPlan& clNoeud) { return bPeutGrandir(clNoeud, true); }
bool CConstruitSplitterAuto::bPeutGrandirEnLargeur(const CNoeudPlan& clNoeud) { return bPeutGrandir(clNoeud, false); }

// ---- Splitters ------------------------------------------------------------------------------------------------------

// How a splitter lies. Across it the controls give and take room.
struct CConstruitSplitterAuto::stSENS
{
    LONG RECT::*pnAvant, RECT::*pnApres; // across
    LONG RECT::*pnDebut, RECT::*pnFin;   // along
    DWORD dwMarque;
    bool (*pfnPeutGrandir)(const CNoeudPlan&);
    int nDeplace, nEtire, nEtireLong;
    int stANCRAGE::*pnTauxDeplace, stANCRAGE::*pnTauxEtire;

    LONG nLongueur(const RECT& rc) const { return rc.*pnFin - rc.*pnDebut; }
    bool bCandidat(const CNoeudPlan& cl) const
    {
        return !(cl.m_dwMarques & dwMarque) && bEstVisible(cl) && pfnPeutGrandir(cl);
    }
    void Etire(CNoeudPlan& cl) const
    {
        cl.m_stAncrage.nBits = (cl.m_stAncrage.nBits & ~nDeplace) | nEtire;
        cl.m_stAncrage.*pnTauxEtire = ENTIER;
    }
};

const CConstruitSplitterAuto::stSENS CConstruitSplitterAuto::s_stCouche{&RECT::top,
                                                                        &RECT::bottom,
                                                                        &RECT::left,
                                                                        &RECT::right,
                                                                        1,
                                                                        bPeutGrandirEnHauteur, //
                                                                        ANCRAGE_BAS,
                                                                        ANCRAGE_HAUTEUR,
                                                                        ANCRAGE_LARGEUR,
                                                                        &stANCRAGE::nTauxBas,
                                                                        &stANCRAGE::nTauxHauteur};
const CConstruitSplitterAuto::stSENS CConstruitSplitterAuto::s_stDebout{
    &RECT::left,           &RECT::right,    &RECT::top,      &RECT::bottom,           2,
    bPeutGrandirEnLargeur, //
    ANCRAGE_DROITE,        ANCRAGE_LARGEUR, ANCRAGE_HAUTEUR, &stANCRAGE::nTauxDroite, &stANCRAGE::nTauxLargeur};

bool CConstruitSplitterAuto::bFenetreContientSplitter() const
{
    const auto bContient = [](auto&& fContient, const CEBase& cl) -> bool {
        for (int i = 0; const CEBase* pcl = cl.pGetEnfantBase(i); ++i)
            if (fContient(fContient, *pcl)) return true;
        return cl.nGetTypeElement() == CEChampSplitter::TYPE;
    };
    return bContient(bContient, pGetRacine()->clGetElement());
}

bool CConstruitSplitterAuto::bCalculeSplitters()
{
    LitValeurs(*pGetRacine());
    m_tabSplitters.clear();
    CalculeSplittersNoeud(*pGetRacine());
    RepartitTaux();
    return !m_tabSplitters.empty();
}

void CConstruitSplitterAuto::CalculeSplittersNoeud(CNoeudPlan& clNoeud)
{
    if (clNoeud.clGetElement().bEstConteneur()) {
        for (const stSENS* pst : {&s_stCouche, &s_stDebout}) {
            std::vector<CNoeudPlan*> tab;
            for (const auto& pcl : clNoeud.tabGetEnfants()) tab.push_back(pcl.get());
            std::ranges::stable_sort(tab, {}, [=](const CNoeudPlan* pcl) { // the thickest first
                const RECT rc = rcDe(*pcl);
                return std::pair(rc.*pst->pnAvant - rc.*pst->pnApres, rc.*pst->pnAvant);
            });
            for (CNoeudPlan* pcl : tab) {
                const CEBase& cl = pcl->clGetElement();
                if (cl.bEstChamp() && !(cl.dwGetEtat() & ETAT_INTERNE) && pst->bCandidat(*pcl)) PlaceAutour(*pcl, *pst);
                pcl->m_dwMarques |= pst->dwMarque;
            }
        }
        Fusionne(clNoeud);
        RetireCourts();
    }
    for (const auto& pcl : clNoeud.tabGetEnfants())
        if (pcl->bEstConteneur()) CalculeSplittersNoeud(*pcl);
}

void CConstruitSplitterAuto::PlaceAutour(CNoeudPlan& clNoeud, const stSENS& st)
{
    const RECT rc = rcDe(clNoeud);
    const LONG nEcart = &st == &s_stDebout ? 0 : 1; // neighbours may touch on the left, which leaves no room
    CNoeudPlan *pclAvant = nullptr, *pclApres = nullptr;
    for (const auto& pcl : clNoeud.pGetParent()->tabGetEnfants()) {
        const RECT rcAutre = rcDe(*pcl);
        if (pcl.get() == &clNoeud || rcAutre.*st.pnDebut > rc.*st.pnFin || rcAutre.*st.pnFin < rc.*st.pnDebut) continue;
        if (!st.bCandidat(*pcl)) continue;
        if (rcAutre.*st.pnApres + nEcart <= rc.*st.pnAvant) {
            if (!pclAvant || rcAutre.*st.pnApres > rcDe(*pclAvant).*st.pnApres) pclAvant = pcl.get();
        } else if (rcAutre.*st.pnAvant > rc.*st.pnApres) {
            if (!pclApres || rcAutre.*st.pnAvant < rcDe(*pclApres).*st.pnAvant) pclApres = pcl.get();
        }
    }
    if (!pclAvant && !pclApres) return;
    if (pclAvant && !bPlaceEntre(clNoeud, *pclAvant, st, true)) return;
    if (pclApres && !bPlaceEntre(clNoeud, *pclApres, st, false)) return;
    st.Etire(clNoeud);
}

// Along the longer of the two.
bool CConstruitSplitterAuto::bPlaceEntre(const CNoeudPlan& clNoeud, CNoeudPlan& clVoisin, const stSENS& st, bool bAvant)
{
    const RECT rcNoeud = rcDe(clNoeud), rcVoisin = rcDe(clVoisin);
    const LONG nDebut = (bAvant ? rcVoisin : rcNoeud).*st.pnApres, nFin = (bAvant ? rcNoeud : rcVoisin).*st.pnAvant;
    CEBase* pclParent = clNoeud.clGetElement().pGetParentBase();
    if (nFin - nDebut <= EPAISSEUR || !pclParent->bAccepteEnfantType(CEChampSplitter::TYPE)) return false;

    const bool bSurVoisin = st.nLongueur(rcVoisin) > st.nLongueur(rcNoeud);
    RECT rc = bSurVoisin ? rcVoisin : rcNoeud;
    rc.*st.pnAvant = bSurVoisin == bAvant ? nDebut + 1 : nFin - 1 - EPAISSEUR;
    rc.*st.pnApres = rc.*st.pnAvant + EPAISSEUR;
    const int nBits = &clNoeud.pGetParent()->clGetElement() == pclParent
                          ? (clNoeud.m_stAncrage.nBits | clVoisin.m_stAncrage.nBits) & st.nEtireLong
                          : 0;
    m_tabSplitters.push_back({pclParent, &st, rc, {.nBits = nBits}});
    st.Etire(clVoisin);
    return true;
}

// Splitters on one line become one, unless it would run through a container.
void CConstruitSplitterAuto::Fusionne(const CNoeudPlan& clNoeud)
{
    for (auto i = std::ssize(m_tabSplitters) - 1; i > 0; --i)
        for (auto j = i - 1; j >= 0; --j) {
            const stSPLITTER& st = m_tabSplitters[i];
            stSPLITTER& stAutre = m_tabSplitters[j];
            const auto pnAvant = st.pstSens->pnAvant;
            if (stAutre.pstSens != st.pstSens || stAutre.pclParent != st.pclParent) continue;
            if (stAutre.rc.*pnAvant != st.rc.*pnAvant) continue;
            RECT rc;
            UnionRect(&rc, &st.rc, &stAutre.rc);
            const auto bGene = [&](const auto& pcl) { return pcl->bEstConteneur() && bSeCroisent(rc, rcDe(*pcl)); };
            if (std::ranges::any_of(clNoeud.tabGetEnfants(), bGene)) continue;
            stAutre.rc = rc;
            m_tabSplitters.erase(m_tabSplitters.begin() + i);
            break;
        }
}

void CConstruitSplitterAuto::RetireCourts()
{
    const LONG nMinimum = pGetRacine()->clGetElement().bPlateformeMobile() ? 40 : 30;
    std::erase_if(m_tabSplitters, [=](const stSPLITTER& st) { return st.pstSens->nLongueur(st.rc) < nMinimum; });
}

// Splitters that lie side by side share the growth evenly.
void CConstruitSplitterAuto::RepartitTaux()
{
    std::vector<stSPLITTER*> tabReste;
    for (stSPLITTER& st : m_tabSplitters) tabReste.push_back(&st);
    while (!tabReste.empty()) {
        const stSPLITTER& stPremier = *tabReste.front();
        const stSENS& st = *stPremier.pstSens;
        const auto clGroupe = std::ranges::stable_partition(tabReste, [&](const stSPLITTER* pst) {
            return pst->pstSens != &st || pst->pclParent != stPremier.pclParent ||
                   pst->rc.*st.pnFin <= stPremier.rc.*st.pnDebut || pst->rc.*st.pnDebut >= stPremier.rc.*st.pnFin;
        });
        std::ranges::stable_sort(clGroupe, {}, [&](const stSPLITTER* pst) { return pst->rc.*st.pnAvant; });
        const int nPas = ENTIER / static_cast<int>(clGroupe.size() + 1);
        for (int nTaux = 0; stSPLITTER * pst : clGroupe) {
            pst->stAncrage.nBits |= st.nDeplace;
            pst->stAncrage.*st.pnTauxDeplace = nTaux += nPas;
        }
        tabReste.erase(clGroupe.begin(), clGroupe.end());
    }
}

bool CConstruitSplitterAuto::bCreeSplitters(CDocEdite& clDoc)
{
    for (const stSPLITTER& st : std::exchange(m_tabSplitters, {})) {
        const stCREATIONCHAMP stCreation{
            .nType = CEChampSplitter::TYPE, .taille = st.rc.GetTaille(), .nGenre = GENRE_SANSANCRAGE};
        auto pclAjout = std::make_unique<CAjouteChamp>(stCreation, st.pclParent, POINT{st.rc.left, st.rc.top}, false);
        const CAjouteChamp& clAjout = *pclAjout;
        if (clDoc.bExecuteFoncUtil(std::move(pclAjout), nullptr) != eEXECUTION::FAIT) return false;
        if (!bEcritAncrage(clDoc, *clAjout.pGetElement(), st.stAncrage)) return false;
    }
    AppliqueValeurs(*pGetRacine(), clDoc, true);
    return true;
}

// ---- Anchorings -----------------------------------------------------------------------------------------------------

namespace {
// From the lower right to the upper left. That is no ordering of three or more, so no library sort may be given it.
bool bPasseAvant(const RECT& rc, const RECT& rcAutre)
{
    if (rc.bottom < rcAutre.top || rc.top > rcAutre.bottom) return rc.top > rcAutre.bottom;
    if (rc.right < rcAutre.left || rc.left > rcAutre.right) return rc.left > rcAutre.right;
    return std::pair(rc.bottom, rc.right) > std::pair(rcAutre.bottom, rcAutre.right);
}

void TrieEnfants(CNoeudPlan& clNoeud)
{
    std::vector<CNoeudPlan*> tab;
    for (const auto& pcl : clNoeud.tabGetEnfants()) {
        auto it = tab.end();
        while (it != tab.begin() && bPasseAvant(rcDe(*pcl), rcDe(**std::prev(it)))) --it;
        tab.insert(it, pcl.get());
    }
    for (CNoeudPlan* pcl : tab) TrieEnfants(clNoeud.clAjouteEnfant(pcl->pDetache()));
}

// Calls the function for each control below, parents first. True when any call was.
template <class F>
bool bPourChacun(const CNoeudPlan& clNoeud, F&& pfn)
{
    bool bChange = false;
    for (const auto& pcl : clNoeud.tabGetEnfants()) {
        bChange |= pcl->clGetElement().bEstChamp() && pfn(*pcl);
        bChange |= bPourChacun(*pcl, pfn);
    }
    return bChange;
}

// A control that already grows as it can keeps its rates.
bool bRegleAncrageNoeud(CNoeudPlan& clNoeud)
{
    stANCRAGE st = clNoeud.m_stAncrage;
    if (!(st.nBits & ANCRAGE_BAS) && bPeutGrandir(clNoeud, true)) {
        st.nBits |= ANCRAGE_HAUTEUR;
        st.nTauxHauteur = ENTIER;
    }
    if (!(st.nBits & ANCRAGE_DROITE) && bPeutGrandir(clNoeud, false)) {
        st.nBits |= ANCRAGE_LARGEUR;
        st.nTauxLargeur = ENTIER;
    }
    if (st.nBits == clNoeud.m_stAncrage.nBits) return false;
    clNoeud.m_stAncrage = st;
    return true;
}

bool bResoutConflitsNoeud(CNoeudPlan& clNoeud, CVoisinsPlan& clVoisins)
{
    CAncrageAutoRef clAncrage(clVoisins);
    stANCRAGE st;
    if (!clAncrage.bCalculeNoeud(clNoeud) || !clAncrage.bPropose(st)) return false;
    clNoeud.m_stAncrage = st;
    clVoisins.AncrageChange(clNoeud);
    return true;
}
} // namespace

bool CConstruitSplitterAuto::bCalculeAncrages()
{
    CNoeudPlan& clRacine = *pGetRacine();
    LitValeurs(clRacine);
    TrieEnfants(clRacine);
    bPourChacun(clRacine, bRegleAncrageNoeud);
    CVoisinsPlan clVoisins;
    bPourChacun(clRacine, [&](CNoeudPlan& cl) { return bResoutConflitsNoeud(cl, clVoisins); });
    // The second may have taken back what the first gave.
    return bPourChacun(clRacine, [](CNoeudPlan& cl) { return cl.m_stAncrage != stANCRAGE::stLit(cl.clGetElement()); });
}

std::vector<RECT> CConstruitSplitterAuto::tabGetPlacesSplitters() const
{
    std::vector<RECT> tab;
    for (const stSPLITTER& st : m_tabSplitters) tab.push_back(st.rc);
    return tab;
}

std::vector<const CEBase*> CConstruitSplitterAuto::tabGetChampsAAncrer() const
{
    std::vector<const CEBase*> tab;
    const auto Ajoute = [&](auto&& fAjoute, const CNoeudPlan& clNoeud) -> void {
        for (const auto& pcl : clNoeud.tabGetEnfants()) {
            if (pcl->clGetElement().bEstChamp() && pcl->m_stAncrage != stANCRAGE::stLit(pcl->clGetElement()))
                tab.push_back(&pcl->clGetElement());
            fAjoute(fAjoute, *pcl);
        }
    };
    Ajoute(Ajoute, *pGetRacine());
    return tab;
}

bool CConstruitSplitterAuto::bAppliqueAncrages(CDocEdite& clDoc)
{
    AppliqueValeurs(*pGetRacine(), clDoc, false);
    return true;
}

// ---- Both -----------------------------------------------------------------------------------------------------------

bool bCreeSeparateursEtAncragesAuto(CDocEdite& clDoc, bool bSeparateurs, bool bAncrages)
{
    constexpr UINT SEPARATEURS = 11613, ANCRAGES = 11812, LES_DEUX = 11813;
    CContremaitre& clContremaitre = clDoc.clGetContremaitre();
    const bool bGroupe = !clContremaitre.bModificationEnCours();
    const UINT nTexte = !bAncrages ? SEPARATEURS : bSeparateurs ? LES_DEUX : ANCRAGES;
    if (bGroupe && clContremaitre.DebutModificationId(nTexte) != eEXECUTION::FAIT) return false;
    bool bCree = false;
    if (CConstruitSplitterAuto cl(*clDoc.pGetElementRacine()); bSeparateurs && cl.bCalculeSplitters())
        bCree = cl.bCreeSplitters(clDoc);
    if (CConstruitSplitterAuto cl(*clDoc.pGetElementRacine()); bAncrages && cl.bCalculeAncrages())
        bCree |= cl.bAppliqueAncrages(clDoc);
    if (bCree) clDoc.UpdateAllViews(nullptr, MAJ_ELEMENTS | MAJ_POSITION);
    if (bGroupe) clContremaitre.bFinModification();
    return bCree;
}
