#include "modifications/geometry/followed_cells.h"

#include "elements/containers/panels/layout_cell.h"
#include "elements/containers/panels/layout_control_element.h"
#include "elements/window/window_element.h"
#include "features/layouts/layout_property_overrides.h"
#include "modifications/common/saved_geometry.h"
#include "modifications/common/selected_elements.h"
#include "modifications/geometry/control_move_resize.h"
#include "modifications/geometry/moving_selection.h"
#include "modifications/geometry/room_below.h"
#include "objects/layouts/layout_manager.h"
#include "objects/layouts/sizes_elsewhere.h"
#include "platform/live/interface/anchored_places.h"
#include "platform/live/interface/property_ids.h"
#include "view/document/window_document.h"

#include <algorithm>
#include <functional>

namespace {
std::vector<CEChampLayout*> tabGetLayouts(const CDocFenetre& clDoc)
{
    const CObjetFenetre* pclObjet = clDoc.pGetObjetFenetre();
    std::vector<CEChampLayout*> tab;
    for (int i = 0; CEBase* pcl = pclObjet ? pclObjet->pGetElement(i) : nullptr; ++i)
        if (pcl->nGetTypeElement() == CEChampLayout::TYPE) tab.push_back(static_cast<CEChampLayout*>(pcl));
    return tab;
}

// What exactly held something still does, what was larger gives the rest of its room first, and what cut it off still
// does.
LONG nSuit(LONG nPlace, LONG nAvant, LONG nApres)
{
    if (!nApres || nPlace < nAvant) return nPlace;
    return nPlace == nAvant ? nApres : std::max(nPlace, nApres);
}

// How large the control becomes here, or in that layout of the window. A row that doesn't fit is scrolled.
SIZE GetTailleSuivante(const CEChampLayout& clLayout, SIZE taille, SIZE avant, SIZE apres, const CAgencementEd* pclLa)
{
    constexpr int DEBORDEMENT_ASCENSEUR = 1;
    constexpr LONG ASCENSEUR = 18;
    const SIZE voulue{nSuit(taille.cx, avant.cx, apres.cx),
                      nDansLimites(*clLayout.pGetObjetAssocie(), true, nSuit(taille.cy, avant.cy, apres.cy))};
    const LONG nPlace = taille.cx + clLayout.nGetPlaceADroite(pclLa);
    if (voulue.cx <= nPlace) return voulue;
    const bool bAscenseur =
        !clLayout.bColonne() && clLayout.nLitProp(PROP_ATTDISPOSITIONDEBORDEMENT) == DEBORDEMENT_ASCENSEUR;
    return {nPlace, voulue.cy + (bAscenseur ? ASCENSEUR : 0)};
}

// The size of an element in those layouts of the window that have one of their own for it.
class CRetailleAilleurs final : public CFoncUtil
{
public:
    using FTAILLE = std::function<SIZE(SIZE, const CAgencementEd&)>;
    CRetailleAilleurs(CEBase& clElement, FTAILLE fTaille) : m_clElement(clElement), m_fTaille(std::move(fTaille)) {}
    bool bExecute(CDocument*, CView*) override
    {
        m_clGeometrie.Memorise(m_clElement);
        ChangeTaillesAilleurs(m_clElement, [this](stTAILLEAILLEURS& st, const CAgencementEd& clLa) {
            const SIZE taille = m_fTaille({st.nLargeur, st.nHauteur}, clLa);
            st.nLargeur = taille.cx;
            st.nHauteur = taille.cy;
        });
        return true;
    }
    bool bAnnule(CDocument*, CView*) override { return m_clGeometrie.Echange(), true; }
    bool bRefait(CDocument*, CView*) override { return m_clGeometrie.Echange(), true; }
    void sGetDescription(CXYString& sTexte) override { sTexte.Vide(); }

private:
    CEBase& m_clElement;
    const FTAILLE m_fTaille;
    CGeometrieSauvee m_clGeometrie;
};

bool bTaillePropre(const CEBase& clElement) // in each layout of the window
{
    const CAgencementEdManager* pclManager = CAgencementEdManager::pGetManager(clElement);
    return pclManager && pclManager->bEstDissociee(clElement, PROP_LARGEURINITIALE);
}

// Without the function, other layouts of the window keep what they have.
void Retaille(CDocFenetre& clDoc, CEBase& clElement, SIZE taille, CRetailleAilleurs::FTAILLE fTailleLa)
{
    const POINT pt = clElement.GetPosition();
    const RECT rc{pt.x, pt.y, pt.x + taille.cx, pt.y + taille.cy};
    const DWORD dwMode = fTailleLa ? 0 : CHANGETAILLE_AGENCEMENTS;
    if (fTailleLa && bTaillePropre(clElement))
        clDoc.bExecuteFoncUtilSansContexte(std::make_unique<CRetailleAilleurs>(clElement, std::move(fTailleLa)),
                                           nullptr);
    if (rc != clElement.GetRect())
        clDoc.bExecuteFoncUtilSansContexte(pCreeChangePosTailleChamp(clElement, rc, nullptr, dwMode), nullptr);
}

// The controls of its cells line up, and keep their distance to those before them.
void TourneCellule(CDocFenetre& clDoc, CECelluleLayout& clCellule, bool bColonne)
{
    const RECT rc = clCellule.rcGetContenu();
    const int nEtendue = clCellule.nGetEtendueTournee(bColonne);
    const SIZE ecart = bColonne ? SIZE{-rc.left, rc.left - rc.top} : SIZE{rc.top - rc.left, -rc.top};
    if (ecart != SIZE{})
        clDoc.bExecuteFoncUtilSansContexte(
            std::make_unique<CDeplaceSelection>(tabGetEnfants(clCellule), ecart.cx, ecart.cy, DEPLACE_GARDEPARENT),
            nullptr);
    SIZE taille = clCellule.GetTaille();
    (bColonne ? taille.cy : taille.cx) = nEtendue;
    Retaille(clDoc, clCellule, taille, [=](SIZE, const CAgencementEd&) { return taille; });
}
} // namespace

bool bAvecLayouts(const CDocFenetre& clDoc) { return !tabGetLayouts(clDoc).empty(); }

CCellulesAvant::CCellulesAvant(const CDocFenetre& clDoc)
{
    for (CEChampLayout* pcl : tabGetLayouts(clDoc)) m_tab.push_back(stRegarde(*pcl));
    std::ranges::stable_sort(m_tab, std::greater(), [](const stLAYOUT& st) { return st.pcl->nGetNiveau(); });
}

CCellulesAvant::stLAYOUT CCellulesAvant::stRegarde(CEChampLayout& clLayout)
{
    const SIZE taille = clLayout.GetTaille(), dedans = clLayout.pGetChampVivant()->GetRectClient().GetTaille();
    stLAYOUT st{&clLayout, clLayout.bColonne(), taille, {}, {}};
    SIZE contenu{};
    for (int i = 0; CECelluleLayout* pcl = clLayout.pGetCellule(i); ++i) {
        const RECT rc = pcl->rcGetContenu();
        st.tabCellules.push_back({pcl, pcl->GetTaille(), rc, pcl->nGetNbEnfants()});
        contenu = {std::max(contenu.cx, rc.right), std::max(contenu.cy, rc.bottom)};
    }
    int cx, cy;
    clLayout.bGetTailleContenu(cx, cy);
    (st.bColonne ? contenu.cy : contenu.cx) = st.bColonne ? cy : cx;
    st.besoin = {contenu.cx ? contenu.cx + taille.cx - dedans.cx : 0,
                 contenu.cy ? contenu.cy + taille.cy - dedans.cy : 0};
    return st;
}

const CCellulesAvant::stCELLULE* CCellulesAvant::stLAYOUT::pstGetCellule(const CECelluleLayout& clCellule) const
{
    const auto it = std::ranges::find(tabCellules, &clCellule, &stCELLULE::pcl);
    return it == tabCellules.end() ? nullptr : &*it;
}

// A cell becomes shorter with its controls, but not because one was moved or is gone.
void CCellulesAvant::SuitContenu(CDocFenetre& clDoc, const stCELLULE& stAvant, const stCELLULE& stApres, bool bColonne)
{
    LONG SIZE::*const pn = bColonne ? &SIZE::cy : &SIZE::cx;
    LONG RECT::*const pnFin = bColonne ? &RECT::bottom : &RECT::right;
    const bool bMemes = stApres.rcContenu.left == stAvant.rcContenu.left &&
                        stApres.rcContenu.top == stAvant.rcContenu.top && stApres.nNbDedans == stAvant.nNbDedans;
    const LONG nAvant = stAvant.taille.*pn,
               n = nDansLimites(*stApres.pcl->pGetObjetAssocie(), bColonne,
                                nSuit(nAvant, stAvant.rcContenu.*pnFin, stApres.rcContenu.*pnFin));
    if (stApres.taille.*pn != nAvant || n == nAvant || (n < nAvant && !bMemes)) return;
    const auto Suivante = [=](SIZE taille) {
        taille.*pn += n - nAvant;
        return taille;
    };
    CRetailleAilleurs::FTAILLE fLa;
    if (std::ranges::none_of(tabGetEnfants(*stApres.pcl), [](const CEBase* pcl) { return bTaillePropre(*pcl); }))
        fLa = [=](SIZE taille, const CAgencementEd&) { return Suivante(taille); };
    Retaille(clDoc, *stApres.pcl, Suivante(stApres.taille), fLa);
}

void CCellulesAvant::SuitCellules(CDocFenetre& clDoc, const stLAYOUT& stAvant)
{
    CEChampLayout& clLayout = *stAvant.pcl;
    const stLAYOUT st = stRegarde(clLayout);
    if (st.taille != stAvant.taille || st.besoin == stAvant.besoin) return;
    const auto GetTaille = [&clLayout, avant = stAvant.besoin, apres = st.besoin](SIZE la, const CAgencementEd* pclLa) {
        return GetTailleSuivante(clLayout, la, avant, apres, pclLa);
    };
    const bool bIciSeul =
        st.bColonne == stAvant.bColonne && std::ranges::any_of(st.tabCellules, [&](const stCELLULE& stCellule) {
            const stCELLULE* pst = stAvant.pstGetCellule(*stCellule.pcl);
            return pst && pst->taille != stCellule.taille && bTaillePropre(*stCellule.pcl);
        });
    const SIZE taille = GetTaille(st.taille, nullptr);
    CRetailleAilleurs::FTAILLE fLa;
    if (!bIciSeul) {
        fLa = [=](SIZE la, const CAgencementEd& clLa) { return GetTaille(la, &clLa); };
        const auto* pclManager = CAgencementEdManager::pGetManager(clLayout);
        if (pclManager && std::ranges::any_of(pclManager->tabGetAgencements(), [&](const auto& clLa) {
                return clLa.pclGet() != pclManager->pGetCourant() && fLa(st.taille, *clLa) != taille;
            }))
            clDoc.bExecuteFoncUtilSansContexte(std::make_unique<CFoncSurchargePropChampAgencement>(
                                                   CListeElementsBase{&clLayout}, PROP_LARGEURINITIALE),
                                               nullptr);
    }
    const CHauteursAvant clAutour(clLayout);
    Retaille(clDoc, clLayout, taille, fLa);
    clAutour.EcarteDessous(&clDoc);
}

void CCellulesAvant::Suit(CDocFenetre& clDoc) const
{
    const std::vector<CEChampLayout*> tabLayouts = tabGetLayouts(clDoc);
    for (const stLAYOUT& stAvant : m_tab) {
        if (!std::ranges::count(tabLayouts, stAvant.pcl)) continue; // it is gone
        const stLAYOUT stApres = stRegarde(*stAvant.pcl);
        for (const stCELLULE& st : stApres.tabCellules) {
            if (stApres.bColonne != stAvant.bColonne)
                TourneCellule(clDoc, *st.pcl, stApres.bColonne);
            else if (const stCELLULE* pst = stAvant.pstGetCellule(*st.pcl))
                SuitContenu(clDoc, *pst, st, stApres.bColonne);
        }
        SuitCellules(clDoc, stAvant);
    }
}
