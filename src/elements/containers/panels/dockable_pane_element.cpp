#include "elements/containers/panels/dockable_pane_element.h"

#include "autres/commun_editeur/undo/command_objects.h"
#include "base/text/multilingual_string_lists.h"
#include "editing/trackers/frame_tracker.h"
#include "elements/base/element_factory.h"
#include "elements/containers/panels/pane_elements.h"
#include "elements/containers/panels/toolbar_element.h"
#include "elements/looks/style_element_factory.h"
#include "platform/live/interface/inner_zones.h"
#include "platform/live/interface/property_ids.h"

#include <algorithm>

namespace {
constexpr stPARTIESTYLE PARTIES[] = {
    {u"CStyleElementCadreImage", 2, false, 0, 0xB0C78, u"PositionLibelle"},
    {u"CStyleElementLibelleTitrePanneauDockable", 3},
    {u"CStyleElementCadreTitrePanneauDockable", 4},
    {u"CStyleElementLibelleVoletPanneauDockable", 6, false, 1},
    {u"CStyleElementLibelleVoletPanneauDockable", 7, false, 0},
    {u"CStyleElementImageVoletPanneauDockable", 8, false, 0, 0, u"BTN_IMAGEVOLET"},
    {u"CStyleElementCadreSplitterPanneauDockable", 9},
    {u"CStyleElementImageFlechePanneauDockable", 10, false, 0, 0, u"BTN_IMAGEFLECHESPANNEAUDOCKABLE"},
};
const CTypeFabrique s_clType(CEChampPanneauDockable::TYPE, pNouvelElement<CEChampPanneauDockable>, PARTIES);
} // namespace

CEChampPanneauDockable::CEChampPanneauDockable(CElementSelection* pclParent, IObjetVivant* pclVivant)
    : CEChampConteneur(pclParent, pclVivant)
{
    Construit();
}

void CEChampPanneauDockable::InitialiseChamp(bool bNouveau)
{
    CEChamp::InitialiseChamp(bNouveau);
    nSetEtat(dwGetEtat() | ETAT_GROUPANT | ETAT_CONTENEUR_SIGNALE);
    PrendObjetLibelle();
    if (bNouveau) CacheLibelle(*this);
}

void CEChampPanneauDockable::InitialiseTextesNouvelElement()
{
    constexpr int FRANCAIS = 1;
    const CTStringPL clNoms = CTStringPL::CTStringPLRessource(static_cast<unsigned>(nGetIdNomsMultilingues()));
    if (nGetNbAgencements() == 0) bEcritProp(PROP_TITRE, clNoms.sGetTexteLangueRepli(FRANCAIS));
    for (int i = 0; i < nGetNbAgencements(); ++i) {
        const int nLangue = nGetNumeroAgencement(i);
        bEcritPropAgencement(PROP_TITRE, {nLangue, CAny(clNoms.sGetTexteLangueRepli(nLangue))});
    }
}

// A copy that isn't in a window yet has no place among the panels there.
void CEChampPanneauDockable::ReconstruitSousElements()
{
    CEChampConteneur::ReconstruitSousElements();
    if (!pGetChampVivant()->pGetParent()) clGetDock().Libere();
}

bool CEChampPanneauDockable::bAccepteEnfantType(int nType) const
{
    return CEChamp::bAccepteEnfantType(nType) && nType != CEBarreOutil::TYPE && nType != TYPE;
}

// ---- Docking --------------------------------------------------------------------------------------------------------

IChampPanneauDockable& CEChampPanneauDockable::clGetDock() const
{
    return dynamic_cast<IChampPanneauDockable&>(*pGetChampVivant());
}

int CEChampPanneauDockable::nGetPositionAncrage() const
{
    return clGetDock().nGetNbVolets() > 1 ? 0 : clGetDock().nGetCote();
}

CEChampPanneauDockable& CEChampPanneauDockable::clGetVoletCourant()
{
    if (bCourant()) return *this;
    const IObjetVivant* pclCourant = clGetDock().pGetVolet(clGetDock().nGetVoletCourant());
    for (int i = 0; CEBase* pcl = pGetParentBase()->pGetEnfantBase(i); ++i)
        if (pcl->pGetObjetAssocie() == pclCourant) return static_cast<CEChampPanneauDockable&>(*pcl);
    return *this;
}

bool CEChampPanneauDockable::bPointDans(POINT pt) const { return CEChamp::bPointDans(pt) && bCourant(); }

CElementSelection* CEChampPanneauDockable::pEnfantSuivant(stPOSITIONPARCOURS& stPosition) const
{
    return stPosition.nIndice > 0 || bCourant() ? pEnfantSuivantSurPlan(*this, stPosition) : nullptr;
}

bool bPanneauDocke(const CEBase& clElement)
{
    return clElement.nGetTypeElement() == CEChampPanneauDockable::TYPE &&
           static_cast<const CEChampPanneauDockable&>(clElement).clGetDock().nGetCote() != DOCK_FLOTTANT;
}

bool AjoutePanneauxGroupes(std::span<CEBase* const> tabElements, std::vector<CEBase*>& tabPanneaux)
{
    const std::size_t nAvant = tabPanneaux.size();
    for (const CEBase* pclElement : tabElements) {
        const auto* pclPanneau = dynamic_cast<const CEChampPanneauDockable*>(pclElement);
        const CEBase* pclParent = pclPanneau ? pclPanneau->pGetParentBase() : nullptr;
        for (int i = 0; CEBase* pcl = pclParent ? pclParent->pGetEnfantBase(i) : nullptr; ++i)
            if (pclPanneau->bMemeGroupe(*pcl) && !std::ranges::count(tabElements, pcl) &&
                !std::ranges::count(tabPanneaux, pcl))
                tabPanneaux.push_back(pcl);
    }
    return tabPanneaux.size() > nAvant;
}

bool CEChampPanneauDockable::bMemeGroupe(const CEBase& clAutre) const
{
    for (int i = 0; const IObjetVivant* pclVolet = clGetDock().pGetVolet(i); ++i)
        if (pclVolet == clAutre.pGetObjetAssocie()) return true;
    return false;
}

void RecalculePanneauxDockables(const CEBase& clFenetre)
{
    for (int i = 0; CEBase* pcl = clFenetre.pGetEnfantBase(i); ++i)
        if (pcl->nGetTypeElement() == CEChampPanneauDockable::TYPE) pcl->AppliquePosition(false);
}

void CEChampPanneauDockable::ModifieRect(const RECT& rc)
{
    CEChampConteneur::ModifieRect(rc);
    if (clGetDock().nGetCote() != DOCK_FLOTTANT) RecalculePanneauxDockables(*pGetParentBase());
}

void CEChampPanneauDockable::AppliquePosition(bool bTransmet)
{
    CEChampConteneur::AppliquePosition(bTransmet);
    if (pGetTracker()) pGetTracker()->nModifieDrapeauxEtat(dwGetEtatTracker(), TRACKER_POIGNEES);
}

std::unique_ptr<CCadreTracker> CEChampPanneauDockable::pCreeTrackerCadre() { return CEBase::pCreeTrackerCadre(); }

// A docked one is sized by the side that faces the window.
DWORD CEChampPanneauDockable::dwGetEtatTracker() const
{
    constexpr std::pair<int, DWORD> POIGNEES[] = {
        {DOCK_BAS, 0x100}, {DOCK_GAUCHE, 0x200}, {DOCK_HAUT, 0x400}, {DOCK_DROITE, 0x800}};
    const DWORD dwEtat = CEChamp::dwGetEtatTracker();
    for (const auto& [nCote, dwPoignee] : POIGNEES)
        if (nCote == clGetDock().nGetCote()) return (dwEtat & ~TRACKER_POIGNEES) | dwPoignee;
    return dwEtat;
}

// ---- Tabs and title -------------------------------------------------------------------------------------------------

int CEChampPanneauDockable::nVoletSousPoint(POINT pt) const
{
    const POINT ptCoin = GetPosition();
    const stZONEVIVANTE st = pGetChampVivant()->stZoneSousPoint({pt.x - ptCoin.x, pt.y - ptCoin.y});
    return st.nZone == ZONE_VOLET ? st.nIndice : -1;
}

int CEChampPanneauDockable::nGetMenuContextuel(POINT pt) const
{
    constexpr int PANNEAU = 25, VOLET = 26;
    return nVoletSousPoint(pt) == clGetDock().nGetVoletCourant() ? VOLET : PANNEAU;
}

int CEChampPanneauDockable::nGetCurseur(POINT pt) const
{
    constexpr int MAIN = 17034;
    return nVoletSousPoint(pt) >= 0 ? MAIN : 0;
}

bool CEChampPanneauDockable::bPointSurPartieInterne(POINT pt) const
{
    const int nVolet = nVoletSousPoint(pt);
    return nVolet >= 0 && nVolet != clGetDock().nGetVoletCourant();
}

bool CEChampPanneauDockable::bGereClicInterne(CWnd*, POINT pt, UINT, int, bool, std::unique_ptr<CFoncUtil>& pclModif)
{
    if (!bPointSurPartieInterne(pt)) return false;
    clGetDock().FixeVoletCourant(nVoletSousPoint(pt));
    pclModif = nullptr;
    return true;
}

void CEChampPanneauDockable::DessineLibelle(std::vector<stLIBELLEDESSIN>& tabLibelles) const
{
    if (RECT rc; nLitProp(PROP_ATTBARREDETITRE) && bGetRectZone(ZONE_LIBELLE, -1, rc))
        tabLibelles.push_back({.pclElement = this, .rc = rc, .nPropriete = PROP_TITRE});
}

// ---- Properties -----------------------------------------------------------------------------------------------------

bool CEChampPanneauDockable::LitPropEtendue(int nId, CAny& clValeur) const
{
    return nId == PROP_ATTICONE ? LitPropBase(PROP_ICONEVIVANTE, clValeur) : CEChamp::LitPropEtendue(nId, clValeur);
}

bool CEChampPanneauDockable::bEcritPropType(int nId, const CAny& clValeur)
{
    constexpr int POSITIONS = 0x3F;
    if (nId == PROP_ATTICONE) return bEcritPropBase(PROP_ICONEVIVANTE, clValeur);
    return CEChamp::bEcritPropType(nId,
                                   nId == PROP_ATTPOSDOCKVALIDE ? CAny(clValeur.nVersEntier() & POSITIONS) : clValeur);
}

int CEChampPanneauDockable::nListeProprietesFichiers(int nLangue, CListeDepMulti& tabFichiers) const
{
    const int nIcones = nListeTextesAgencements(tabFichiers, PROP_ATTICONE, nLangue);
    return nIcones + CEChamp::nListeProprietesFichiers(nLangue, tabFichiers);
}
