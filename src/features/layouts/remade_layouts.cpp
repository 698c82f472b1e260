#include "features/layouts/remade_layouts.h"

#include "elements/window/window_element.h"
#include "features/layouts/layout_property_overrides.h"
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

namespace {
using CSurcharge = CFoncSurchargePropChampAgencement;
constexpr std::array GROUPES = {PROP_XINITIAL, PROP_LARGEURINITIALE, PROP_AUTOEXTENSION};

struct stETAT // of a layout
{
    SIZE taille;
    CListeSubAgencement tab;
};

CListeElementsBase tabGetElements(const CDocFenetre& clDoc)
{
    CListeElementsBase tab;
    for (int i = 0; CEBase* pcl = clDoc.pGetObjetFenetre()->pGetElement(i); ++i)
        if (bGardeParAgencement(pcl)) tab.push_back(pcl);
    return tab;
}

stETAT stLit(const CDocFenetre& clDoc) // of the shown one
{
    stETAT st{clDoc.pGetElementRacine()->GetRectLocal().GetTaille()};
    for (CEBase* pcl : tabGetElements(clDoc))
        for (const int nGroupe : GROUPES)
            for (const int nId : tabGetGroupeAgencement(nGroupe))
                if (CAny clValeur; bProprieteAgencable(*pcl, nId) && bLitValeurAgencement(*pcl, nId, clValeur))
                    st.tab.push_back({pcl, nId, std::move(clValeur)});
    return st;
}

// How it would be had it only now got its size. Nothing has changed then.
stETAT stEssaie(CDocFenetre& clDoc, std::uint64_t qwReference, const CAgencementEd& clAgencement, SIZE taille)
{
    CAgencementEdManager& clManager = clDoc.pGetElementRacine()->clGetAgencements();
    clManager.bSelectionneAgencement(qwReference);
    std::uint64_t qwVue1, qwVue2; // views hear of the change
    clManager.GetAgencementsVues(false, qwVue1, qwVue2);
    const CTReference<CAgencementEd> clEssai = clManager.pCreeAgencement();
    for (const auto& [pcl, nId] : clManager.tabGetDissociees(*clDoc.pGetElementRacine()))
        if (CAny clValeur; !bDePlace(nId) && bLitSurcharge(clAgencement.clGetExec(), *pcl, nId, clValeur))
            clEssai->clGetExec().FixeValeur(pcl->pGetObjetAssocie(), nId, clValeur);
    clManager.bSelectionneAgencement(clEssai->qwGetIdentifiant());
    CChangeTailleFenetre clTaille(taille, TAILLEFENETRE_ANCRE | TAILLEFENETRE_CLIENT);
    const bool bChange = clTaille.bExecute(&clDoc, nullptr);
    stETAT st = stLit(clDoc);
    if (bChange) clTaille.bAnnule(&clDoc, nullptr);
    clManager.bSelectionneAgencement(qwReference);
    clManager.nRetireAgencement(*clEssai);
    clManager.SetAgencementsVues(qwVue1, qwVue2);
    return st;
}

// It is so from now on. What all layouts have in common is shared again.
void Prend(CDocFenetre& clDoc, CAgencementEd& clAgencement, const stETAT& stVoulu)
{
    CEFenetre& clFenetre = *clDoc.pGetElementRacine();
    CListeSubAgencement tabPropres;
    for (const int nGroupe : GROUPES)
        CSurcharge::bPrepareSurcharges(clFenetre, tabGetElements(clDoc), nGroupe, tabPropres);
    CSurcharge::AppliqueSurcharges(clFenetre, tabPropres, true);
    for (const auto& st : stVoulu.tab)
        clAgencement.clGetExec().FixeValeur(st.pclElement->pGetObjetAssocie(), st.nId, st.clValeur);
    clAgencement.clGetExec().FixeTaille(stVoulu.taille);
    CSurcharge::ReassocieProprietesIdentiques(clFenetre, tabPropres);
    clAgencement.NoteIntact();
}

LONG nGetHauteur(const CAgencementEdManager& clManager, const CAgencementEd& clAgencement)
{
    return clManager.pGetCourant() == &clAgencement ? clManager.clGetFenetre().GetRectLocal().nHauteur()
                                                    : clAgencement.clGetExec().GetTaille().cy;
}
} // namespace

CAgencementsIntacts::CAgencementsIntacts(const CDocFenetre& clDoc)
{
    const CAgencementEdManager& clManager = clDoc.pGetElementRacine()->clGetAgencements();
    for (const auto& cl : clManager.tabGetAgencements())
        m_tab.push_back({cl->qwGetIdentifiant(), nGetHauteur(clManager, *cl), cl->bIntact()});
}

const CAgencementsIntacts::stAVANT& CAgencementsIntacts::stCherche(const CAgencementEd& clAgencement) const
{
    static constexpr stAVANT s_stNouveau{};
    const auto it = std::ranges::find(m_tab, clAgencement.qwGetIdentifiant(), &stAVANT::qwAgencement);
    return it == m_tab.end() ? s_stNouveau : *it;
}

// Windows of phones scroll, and fill their screens.
bool CAgencementsIntacts::bRefait(CDocFenetre& clDoc, std::uint64_t qwReference) const
{
    CAgencementEdManager& clManager = clDoc.pGetElementRacine()->clGetAgencements();
    std::vector<CTReference<CAgencementEd>> tab(clManager.tabGetAgencements().begin(),
                                                clManager.tabGetAgencements().end());
    std::erase_if(tab, [=](const auto& cl) { return cl->qwGetIdentifiant() == qwReference; });
    if (tab.empty() || clManager.clGetFenetre().bPlateformeMobile() ||
        !std::ranges::all_of(tab, [this](const auto& cl) { return stCherche(*cl).bIntact; }))
        return false;
    const std::uint64_t qwMontre = clManager.qwGetCourant();
    clManager.bSelectionneAgencement(qwReference);
    const CAgencementEd& clReference = *clManager.pGetCourant();
    const LONG nPlus = nGetHauteur(clManager, clReference) - stCherche(clReference).nHauteur;
    for (const auto& cl : tab) {
        const CAgencementTemporaire clBascule(clManager.clGetFenetre());
        const SIZE taille{cl->clGetExec().GetTaille().cx,
                          stCherche(*cl).nHauteur + nPlus - static_cast<LONG>(cl->m_stIntact.nPlus)};
        const stETAT st = stEssaie(clDoc, qwReference, *cl, taille);
        Prend(clDoc, *cl, st);
        cl->m_stIntact.nPlus = st.taille.cy - taille.cy;
    }
    clManager.bSelectionneAgencement(qwMontre);
    clManager.MemoriseAgencementCourant();
    return true;
}
