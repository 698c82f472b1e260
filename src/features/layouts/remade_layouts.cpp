/*
 * Builds the other layouts of a window anew after its reference layout has changed, while keeping
 * what somebody arranged in them. The constructor has to run before the change: it notes heights
 * and compares each arranged layout with a trial one made from the reference. bRefait runs after
 * it, makes such trials again from the changed reference, and shifts them by the differences noted
 * before. It is all or nothing: if one layout can't take the result, those already rewritten get
 * their former state back. Trials are made in the document itself, by selecting layouts and
 * resizing the window, so the order of selections matters throughout.
 */
#include "features/layouts/remade_layouts.h"

#include "base/drawing/nested_rectangles.h"
#include "elements/properties/anchoring_values.h"
#include "elements/window/window_element.h"
#include "features/layouts/followed_room.h"
#include "features/layouts/room_given_back.h"
#include "modifications/geometry/window_resize.h"
#include "objects/layouts/layout_manager.h"
#include "objects/layouts/layout_properties.h"
#include "objects/layouts/temporary_layout_switch.h"
#include "objects/window/window_object.h"
#include "platform/live/interface/live_layouts.h"
#include "platform/live/interface/property_ids.h"
#include "view/document/window_document.h"

#include <algorithm>
#include <array>
#include <unordered_map>
#include <unordered_set>

namespace {
using stETAT = stETATAGENCEMENT;

// How it would be had it only now got its size. Nothing has changed then.
stETAT stEssaie(CDocFenetre& clDoc, std::uint64_t qwReference, const CAgencementEd& clAgencement, SIZE taille)
{
    CAgencementEdManager& clManager = clDoc.pGetElementRacine()->clGetAgencements();
    // The trial is created while the reference is on show, and the reference is shown again before
    // the trial is removed.
    clManager.bSelectionneAgencement(qwReference);
    std::uint64_t qwVue1, qwVue2; // views hear of the change
    clManager.GetAgencementsVues(false, qwVue1, qwVue2);
    const CTReference<CAgencementEd> clEssai = clManager.pCreeAgencement();
    // Properties other than places that have values per layout are taken from the layout to be
    // remade, so that the trial differs from it by arrangement only.
    for (const auto& [pcl, nId] : clManager.tabGetDissociees(*clDoc.pGetElementRacine()))
        if (CAny clValeur; !bDePlace(nId) && bLitSurcharge(clAgencement.clGetExec(), *pcl, nId, clValeur))
            clEssai->clGetExec().FixeValeur(pcl->pGetObjetAssocie(), nId, clValeur);
    clManager.bSelectionneAgencement(clEssai->qwGetIdentifiant());
    // Resizes by anchoring, to a size that is meant for the client area.
    CChangeTailleFenetre clTaille(taille, TAILLEFENETRE_ANCRE | TAILLEFENETRE_CLIENT);
    const bool bChange = clTaille.bExecute(&clDoc, nullptr);
    stETAT st = stETAT::stLit(clDoc);
    // Undone while the trial is still selected, and only if the resize did something.
    if (bChange) clTaille.bAnnule(&clDoc, nullptr);
    clManager.bSelectionneAgencement(qwReference);
    clManager.nRetireAgencement(*clEssai);
    // The views get back the layouts that they showed before the trial existed.
    clManager.SetAgencementsVues(qwVue1, qwVue2);
    return st;
}

// Whether the other one has the same value. A rate of anchoring counts with its bit.
bool bPareil(const stETAT& st, const stETAT& stAutre, const decltype(st.tab)::value_type& paire)
{
    constexpr std::pair<int, int> TAUX[] = {{PROP_TAUXANCRAGEDROITE, ANCRAGE_DROITE},
                                            {PROP_TAUXANCRAGEBAS, ANCRAGE_BAS},
                                            {PROP_TAUXANCRAGELARGEUR, ANCRAGE_LARGEUR},
                                            {PROP_TAUXANCRAGEHAUTEUR, ANCRAGE_HAUTEUR}};
    const auto& [cle, clValeur] = paire;
    const auto itBits = st.tab.find({cle.first, PROP_AUTOEXTENSION});
    // A rate whose bit isn't set has no effect, so two layouts may differ in it and still count as
    // the same.
    for (const auto& [nId, nBit] : TAUX)
        if (nId == cle.second && itBits != st.tab.end() && !(itBits->second.nVersEntier() & nBit)) return true;
    const auto it = stAutre.tab.find(cle);
    // A value that the other one lacks counts as different.
    return it != stAutre.tab.end() && it->second.bEgal(clValeur);
}

std::unordered_set<std::uint64_t> tabGetDifferents(const stETAT& st, const stETAT& stAutre)
{
    // A control is counted once, however many of its properties differ.
    std::unordered_set<std::uint64_t> tab;
    for (const auto& paire : st.tab)
        if (!bPareil(st, stAutre, paire)) tab.insert(paire.first.first);
    return tab;
}

// Whether what somebody has moved there is a part of the controls of the window itself, which follow it as in a new
// one.
bool bPeuChange(const CDocFenetre& clDoc, const stETAT& stIci, const stETAT& stNeuf)
{
    // Of ten controls five may differ, but not six.
    constexpr std::size_t MOITIE = 2;
    const std::unordered_set<std::uint64_t> tabBouges = tabGetDifferents(stIci, stNeuf);
    const CElementsParCle tabElements = tabGetParCle(*clDoc.pGetElementRacine());
    // A change of size alone doesn't count as moved here.
    const auto bDeplace = [&](std::uint64_t qw) {
        return std::ranges::any_of(std::array{PROP_XINITIAL, PROP_YINITIAL}, [&](int nId) {
            const auto it = stIci.tab.find({qw, nId});
            return it != stIci.tab.end() && !bPareil(stIci, stNeuf, *it);
        });
    };
    const auto bAncree = [&](const auto& paire) { // as they are there, or anew where they were put
        return bEstProprieteGeometrie(paire.first.second) || bPareil(stIci, stNeuf, paire) ||
               bDeplace(paire.first.first);
    };
    return tabBouges.size() * MOITIE <= stETAT::tabGetElements(clDoc).size() &&
           std::ranges::all_of(stIci.tab, bAncree) && std::ranges::all_of(tabBouges, [&](std::uint64_t qw) {
               // Controls that lie in another container, or are no longer found, rule the layout
               // out.
               const auto it = tabElements.find(qw);
               return it != tabElements.end() && it->second->pGetParentBase() == clDoc.pGetElementRacine();
           });
}

// A visible control with its rectangle and the client area of its container, as they are in the
// layout on show at that moment.
struct stPLACEVUE
{
    const CEBase *pcl, *pclParent;
    RECT rc, rcAutour;
};
std::vector<stPLACEVUE> tabGetVus(const CDocFenetre& clDoc)
{
    std::vector<stPLACEVUE> tab;
    for (const CEBase* pcl : stETAT::tabGetElements(clDoc))
        if (pcl->bEstChamp() && pcl->bTesteEtat(ETAT_VISIBLE) && bAPlace(*pcl))
            tab.push_back({pcl, pcl->pGetParentBase(), pcl->GetRect(), rcGetClient(*pcl->pGetParentBase())});
    return tab;
}

// In the shown layout none lies on another one, or beyond its container, that doesn't in the reference.
bool bEnOrdre(const CDocFenetre& clDoc, const std::vector<stPLACEVUE>& tabReference)
{
    std::unordered_map<const CEBase*, RECT> tabLa;
    for (const stPLACEVUE& st : tabReference) tabLa.emplace(st.pcl, st.rc);
    std::vector<stPLACEVUE> tab = tabGetVus(clDoc);
    // Controls that aren't visible in the reference can't be compared. Dropping them also makes
    // sure that the lookups below find both rectangles.
    std::erase_if(tab, [&](const stPLACEVUE& st) { return !tabLa.contains(st.pcl); });
    // Sorted by container and top, the neighbours that may overlap a control follow it directly.
    // One with a bottom of 50 needs no look at those that begin at 50 or below.
    std::ranges::sort(tab, {}, [](const stPLACEVUE& st) { return std::pair(st.pclParent, st.rc.top); });
    for (auto it = tab.begin(); it != tab.end(); ++it) {
        if (!bDedans(it->rc, it->rcAutour)) return false;
        for (auto itAutre = it + 1;
             itAutre != tab.end() && itAutre->pclParent == it->pclParent && itAutre->rc.top < it->rc.bottom; ++itAutre)
            if (bSeCroisent(it->rc, itAutre->rc) && !bSeCroisent(tabLa.at(it->pcl), tabLa.at(itAutre->pcl)))
                return false;
    }
    return true;
}

LONG nGetPlus(const CAgencementEd& clAgencement) { return static_cast<LONG>(clAgencement.m_stIntact.nPlus); }

LONG nGetHauteur(const CAgencementEdManager& clManager, const CAgencementEd& clAgencement)
{
    // The shown layout is measured in the window, as its stored size may not be up to date until
    // it is memorised.
    return clManager.pGetCourant() == &clAgencement ? clManager.clGetFenetre().GetRectLocal().nHauteur()
                                                    : clAgencement.clGetExec().GetTaille().cy;
}
} // namespace

CAgencementsRefaits::CAgencementsRefaits(CDocFenetre& clDoc, std::uint64_t qwReference)
{
    CAgencementEdManager& clManager = clDoc.pGetElementRacine()->clGetAgencements();
    // A copy of the list, since every trial adds a layout to the manager's own and removes it
    // again while the loop runs.
    const std::vector<CTReference<CAgencementEd>> tab(clManager.tabGetAgencements().begin(),
                                                      clManager.tabGetAgencements().end());
    for (const auto& cl : tab) m_tab.push_back({cl->qwGetIdentifiant(), nGetHauteur(clManager, *cl), cl->bIntact()});
    const auto bArrange = [=](const stAVANT& st) { return !st.bIntact && st.qwAgencement != qwReference; };
    // Without an arranged layout the reference state stays empty, which bChangeBouges takes as its
    // sign that there is nothing to compare.
    if (clManager.clGetFenetre().bPlateformeMobile() || std::ranges::none_of(m_tab, bArrange)) return;
    {
        const CAgencementTemporaire clBascule(clManager.clGetFenetre());
        clManager.bSelectionneAgencement(qwReference);
        m_stReference = stETAT::stLit(clDoc);
    }
    for (std::size_t i = 0; i < tab.size(); ++i) {
        if (!bArrange(m_tab[i])) continue;
        const CAgencementTemporaire clBascule(clManager.clGetFenetre());
        clManager.bSelectionneAgencement(m_tab[i].qwAgencement);
        m_tab[i].stIci = stETAT::stLit(clDoc);
        const SIZE taille = m_tab[i].stIci.taille;
        // The extra height is left out, as it was added after the resize: a layout of 700 with 40
        // extra is tried at 660.
        m_tab[i].stNeuf = stEssaie(clDoc, qwReference, *tab[i], {taille.cx, taille.cy - nGetPlus(*tab[i])});
        m_tab[i].bPeuChange = bPeuChange(clDoc, m_tab[i].stIci, m_tab[i].stNeuf);
    }
}

const CAgencementsRefaits::stAVANT& CAgencementsRefaits::stCherche(const CAgencementEd& clAgencement) const
{
    // Static, because a reference to it is returned for layouts that weren't there at
    // construction.
    static const stAVANT s_stNouveau;
    const auto it = std::ranges::find(m_tab, clAgencement.qwGetIdentifiant(), &stAVANT::qwAgencement);
    return it == m_tab.end() ? s_stNouveau : *it;
}

// Whether the template changed what somebody has moved in one of them.
bool CAgencementsRefaits::bChangeBouges(const CDocFenetre& clDoc) const
{
    if (m_stReference.tab.empty()) return false; // nobody has
    // What changed in the reference between construction and now.
    const std::unordered_set<std::uint64_t> tabChanges = tabGetDifferents(m_stReference, stETAT::stLit(clDoc));
    const CElementsParCle tabElements = tabGetParCle(*clDoc.pGetElementRacine());
    return std::ranges::any_of(m_tab, [&](const stAVANT& st) {
        // Intact layouts were never tried, so both of their states are empty and add nothing.
        return std::ranges::any_of(tabGetDifferents(st.stIci, st.stNeuf), [&](std::uint64_t qw) {
            const auto it = tabElements.find(qw);
            // A control that is gone counts too, since what somebody did to it can't be carried
            // over.
            return tabChanges.contains(qw) && (it == tabElements.end() || it->second->bACalque());
        });
    });
}

// Windows of phones scroll, and fill their screens.
bool CAgencementsRefaits::bRefait(CDocFenetre& clDoc, std::uint64_t qwReference) const
{
    CAgencementEdManager& clManager = clDoc.pGetElementRacine()->clGetAgencements();
    std::vector<CTReference<CAgencementEd>> tab(clManager.tabGetAgencements().begin(),
                                                clManager.tabGetAgencements().end());
    std::erase_if(tab, [=](const auto& cl) { return cl->qwGetIdentifiant() == qwReference; });
    const auto bPeut = [this](const auto& cl) { return stCherche(*cl).bIntact || stCherche(*cl).bPeuChange; };
    // Decided for all layouts together before anything is touched.
    if (tab.empty() || clManager.clGetFenetre().bPlateformeMobile() || !std::ranges::all_of(tab, bPeut)) return false;
    const std::uint64_t qwMontre = clManager.qwGetCourant();
    clManager.bSelectionneAgencement(qwReference);
    const CAgencementEd& clReference = *clManager.pGetCourant();
    // How much the reference has grown since construction; the others grow by as much. From 600 to
    // 640 gives 40.
    const LONG nPlus = nGetHauteur(clManager, clReference) - stCherche(clReference).nHauteur;
    // Read while the reference is selected, as the standard for overlaps in the arranged layouts.
    const std::vector<stPLACEVUE> tabVus = tabGetVus(clDoc);
    struct stGARDE
    {
        CAgencementEd* pcl;
        stETAT st;
        CAgencementEd::stINTACT stIntact;
    };
    std::vector<stGARDE> tabGardes;
    bool bFait = !bChangeBouges(clDoc);
    // Arranged layouts come first, so a refusal shows before the intact ones have been rewritten.
    std::ranges::stable_partition(tab, [this](const auto& cl) { return !stCherche(*cl).bIntact; }); // they may refuse
    for (const auto& cl : tab) {
        if (!bFait) break;
        const CAgencementTemporaire clBascule(clManager.clGetFenetre());
        const stAVANT& stAvant = stCherche(*cl);
        // A layout that was 700 high with 20 extra, in a reference that grew by 40, is tried at
        // 720.
        const SIZE taille{cl->clGetExec().GetTaille().cx, stAvant.nHauteur + nPlus - nGetPlus(*cl)};
        clManager.bSelectionneAgencement(cl->qwGetIdentifiant());
        // Kept before the first change to this layout, so that the one that fails is restored as
        // well.
        tabGardes.push_back({cl.pclGet(), stETAT::stLit(clDoc), cl->m_stIntact});
        stETAT stNeuf = stEssaie(clDoc, qwReference, *cl, taille);
        // The difference between the arranged layout and its earlier trial is what somebody did;
        // it is added to the new trial.
        if (!stAvant.bIntact) stNeuf = stNeuf.stDecale(stAvant.stIci, stAvant.stNeuf);
        stNeuf.DonneA(clDoc, *cl);
        // Noted anew against the tried height: 740 after a trial at 720 leaves 20 extra.
        cl->m_stIntact.nPlus = stNeuf.taille.cy - taille.cy;
        // An intact layout is just the trial itself, so it is marked as intact again and needs no
        // check for overlaps.
        if (stAvant.bIntact) {
            cl->NoteIntact();
            continue;
        }
        // Has to be on show to be checked, because the rectangles are those of the controls in the
        // window.
        clManager.bSelectionneAgencement(cl->qwGetIdentifiant());
        bFait = bEnOrdre(clDoc, tabVus);
        // The next trial and the restoring below start from the reference again.
        clManager.bSelectionneAgencement(qwReference);
    }
    // If the template changed something that was moved, the loop never ran, and the list is empty.
    if (!bFait) {
        const CAgencementTemporaire clBascule(clManager.clGetFenetre());
        for (const auto& [pcl, st, stIntact] : tabGardes) {
            st.DonneA(clDoc, *pcl);
            // Restored along with the state, since both the extra height and the mark of being
            // intact were overwritten.
            pcl->m_stIntact = stIntact;
        }
    }
    // The layout that the user saw is selected again whatever the outcome, and then stored as it
    // now stands.
    clManager.bSelectionneAgencement(qwMontre);
    clManager.MemoriseAgencementCourant();
    return bFait;
}
