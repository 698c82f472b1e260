/*
 * Keeps a stack of line elements in step with the live lines and derives the height of the zone
 * from them. Children that are added or removed reach the live list through OnFilsAjoute and
 * OnFilsRetire, while swaps change both lists directly. Any rectangle set through ModifieRect
 * passes CorrigeRect, which replaces its height by that of the lines plus the caption's room. So
 * AppliquePosition(true) is the step that makes the zone follow after lines or style have changed.
 * Mouse and cursor requests go to the lines first and then to the zone.
 */
#include "elements/containers/panels/multi_line_zone_element.h"

#include "elements/base/element_factory.h"
#include "elements/base/part_frames.h"
#include "elements/containers/tables/table_control_element.h"
#include "elements/looks/caption_positions.h"
#include "elements/looks/style_element_factory.h"
#include "platform/live/interface/property_ids.h"

#include <algorithm>

namespace {
constexpr eListeVivante LIGNES = eListeVivante::LIGNES;

constexpr stPARTIESTYLE PARTIES[] = {
    {u"CStyleElementLibelle", 0, false, 0, 0x10004F, nullptr, tabPositionsLibelleCadre},
    {u"CStyleElementCadreImage", 0, false, 0, 0xB0C78, u"PositionLibelle"},
    {u"CStyleElementCadreLigneZML"},
    {u"CStyleElementCouleurTexteAutoConteneur_ZML"},
    {u"CStyleElementCadreLigneSelectZML"},
};
const CTypeFabrique s_clType(CEChampZoneMultiligne::TYPE, pNouvelElement<CEChampZoneMultiligne>, PARTIES);
} // namespace

CEChampZoneMultiligne::CEChampZoneMultiligne(CElementSelection* pclParent, IObjetVivant* pclVivant)
    : CTElementConteneur(pclParent, pclVivant)
{
    Construit();
}

void CEChampZoneMultiligne::InitialiseChamp(bool bNouveau)
{
    constexpr int LIBELLE_A_GAUCHE = 4;
    nSetEtat(dwGetEtat() | ETAT_COMPOSITE | ETAT_CONTENEUR_SIGNALE | ETAT_GROUPANT | ETAT_CONTENEUR_OPAQUE);
    CEChamp::InitialiseChamp(bNouveau);
    PrendObjetLibelle();
    // An existing zone takes its lines from the live control and keeps its caption as read; the
    // settings below are for a new one.
    if (!bNouveau) return ReconstruitSousElements();
    pGetObjetLibelle()->FixeAffiche(false);
    pGetObjetLibelle()->FixeModePosition(LIBELLE_A_GAUCHE);
}

void CEChampZoneMultiligne::InitialiseNouvelElement()
{
    constexpr int HAUTEUR_LIGNE = 48, ENTIER = 1000, EN_LARGEUR = 8;
    // On a mobile platform the new zone gets an anchoring rate and automatic extension for its
    // width; elsewhere it gets a default line height, which pAjouteLigne later gives to new lines.
    if (bPlateformeMobile()) {
        bEcritPropBase(PROP_TAUXANCRAGELARGEUR, CAny(ENTIER));
        bEcritPropBase(PROP_AUTOEXTENSION, CAny(EN_LARGEUR));
    } else
        bEcritPropBase(PROP_HAUTEURLIGNE, CAny(HAUTEUR_LIGNE));
}

// Lines that are there take the live ones that were read; without any they keep their own.
void CEChampZoneMultiligne::ReconstruitSousElements()
{
    IObjetVivant& clVivant = *pGetChampVivant();
    for (int i = 0; CEBase* pclLigne = pGetFils(i); ++i) {
        // With two lines here and three live ones read, both lines take over the live ones at
        // their index and the loop below adds the third. With none read, each line puts its own
        // live object into the list.
        if (IObjetVivant* pclLue = clVivant.pGet(LIGNES, i))
            pclLigne->pCastCELigneZoneMultiligne()->RemplaceLigne(*pclLue);
        else
            clVivant.Insere(LIGNES, i, pclLigne->pGetObjetAssocie());
    }
    // The count grows with each line added, so it is always the index of the next live line
    // without an element.
    while (IObjetVivant* pclLue = clVivant.pGet(LIGNES, nGetNbFils()))
        AjouteFils(new CELigneZoneMultiligne(*this, pclLue), -1);
}

// ---- Lines ----------------------------------------------------------------------------------------------------------

void CEChampZoneMultiligne::OnFilsAjoute(CEBase* pclFils, int nIndice)
{
    IObjetVivant* pclLigne = pclFils->pGetObjetAssocie();
    // A line built from a live one that was read already belongs to the zone; without this test it
    // would be inserted a second time.
    if (pclLigne->pGetParent() != pGetChampVivant()) pGetChampVivant()->Insere(LIGNES, nIndice, pclLigne);
}

void CEChampZoneMultiligne::OnFilsRetire(CEBase* pclFils, int)
{
    pGetChampVivant()->Retire(LIGNES, pclFils->pGetObjetAssocie());
}

CELigneZoneMultiligne& CEChampZoneMultiligne::pAjouteLigne(int nPosition)
{
    auto* pclLigne = new CELigneZoneMultiligne(*this, nullptr);
    // The line joins the zone before its height is written. That write goes straight to the live
    // setting and does not resize the zone, so the caller applies the position afterwards.
    AjouteFils(pclLigne, nPosition);
    pclLigne->bEcritPropBase(PROP_HAUTEURINITIALE, LitPropValeur(PROP_HAUTEURLIGNE));
    return *pclLigne;
}

void CEChampZoneMultiligne::AjouteLignes(int nNb)
{
    while (nNb-- > 0) pAjouteLigne(-1);
    // Once for all new lines, rather than after each.
    AppliquePosition(true);
}

void CEChampZoneMultiligne::EchangeLignes(int i, int j)
{
    // Both indexes are checked first, so that the two lists are either both swapped or both left
    // alone.
    if (!pGetFils(i) || !pGetFils(j)) return;
    pGetChampVivant()->Echange(LIGNES, i, j);
    EchangeFils(i, j);
}

int CEChampZoneMultiligne::DeplaceEnfant(CElementSelection* pclEnfant, int nIndice)
{
    const int nAncien = nIndiceFils(pclEnfant);
    if (nAncien < 0) return -1;
    // An index without a line means the last place.
    if (!pGetFils(nIndice)) nIndice = nGetNbFils() - 1;
    for (int i = nAncien; i < nIndice; ++i) EchangeLignes(i, i + 1);
    for (int i = nAncien; i > nIndice; --i) EchangeLignes(i, i - 1);
    return nAncien;
}

// ---- Geometry -------------------------------------------------------------------------------------------------------

bool CEChampZoneMultiligne::bGetRectClient(RECT& rc, int) const
{
    // The whole rectangle, with the caption's part included.
    rc = GetRect();
    return true;
}

void CEChampZoneMultiligne::CorrigeRect(RECT& rc) const
{
    CEChamp::CorrigeRect(rc);
    SIZE tailleLignes;
    // If the live control gives no size for its content, the height from the base correction
    // stands.
    if (!pGetChampVivant()->bGetTailleContenu(tailleLignes)) return;
    constexpr RECT GRAND{0, 0, 10000, 10000}; // leaves the caption all the room that it wants
    const RECT rcCorps = pGetObjetLibelle()->GetRectCorps(GRAND);
    // What the caption takes from the large rectangle is added to the lines. If it leaves a body
    // 9970 high out of 10000, lines of 96 in all make a zone of 96 + 10000 - 9970 = 126.
    rc.bottom = rc.top + tailleLignes.cy + GRAND.bottom - rcCorps.nHauteur();
}

void CEChampZoneMultiligne::ModifieRect(const RECT& rc)
{
    RECT rcCorrige = rc;
    // Works on a copy, and whatever height the caller asks for gives way to that of the lines.
    CorrigeRect(rcCorrige);
    CTElementConteneur::ModifieRect(rcCorrige);
}

void CEChampZoneMultiligne::AppliquePosition(bool bTransmet)
{
    // Setting the current rectangle again looks idle, but it goes through the correction and so
    // picks up a changed line height. Without bTransmet the height is not recomputed here.
    bTransmet ? ModifieRect(GetRect()) : CTElementConteneur::AppliquePosition(false);
}

void CEChampZoneMultiligne::ReappliqueStyle()
{
    CEChamp::ReappliqueStyle();
    // A new style can change the room that the caption takes, and with it the height.
    AppliquePosition(true);
}

// ---- Frames ---------------------------------------------------------------------------------------------------------

// Only the width can be dragged: the height is that of the lines.
DWORD CEChampZoneMultiligne::dwGetEtatTracker() const { return CEChamp::dwGetEtatTracker() & ~0x5F0U; }

void CEChampZoneMultiligne::DessineTracker(CDC* pclDC, int nAspect, int nZoom, int nDPI)
{
    CEChamp::DessineTracker(pclDC, nAspect, nZoom, nDPI);
    // Drawn after the zone's own frame, so the frames of the lines lie on top, in agreement with
    // the order in which the mouse is tested.
    for (CEBase* pclLigne : m_tabFils) pclLigne->DessineTracker(pclDC, nAspect, nZoom, nDPI);
}

void CEChampZoneMultiligne::CreeRegionTracker(CRgn& clRegion, CWnd* pclSource, CWnd* pclCible, int nZoom) const
{
    CEChamp::CreeRegionTracker(clRegion, pclSource, pclCible, nZoom);
    for (CEBase* pclLigne : m_tabFils)
        AjouteRegionCadrePartie(pclLigne->pGetTracker(), clRegion, pclSource, pclCible, nZoom);
}

bool CEChampZoneMultiligne::bPositionneCurseur(CWnd* pclCalque, UINT nZoneTouchee, POINT ptOrigine, int nZoom)
{
    // The first line that sets a cursor wins; otherwise the zone decides for its own frame.
    for (CEBase* pclLigne : m_tabFils)
        if (pclLigne->bPositionneCurseur(pclCalque, nZoneTouchee, ptOrigine, nZoom)) return true;
    return CEChamp::bPositionneCurseur(pclCalque, nZoneTouchee, ptOrigine, nZoom);
}

int CEChampZoneMultiligne::nTestePoigneeElement(CWnd* pclCalque, POINT pt, int nOption, int nZoom)
{
    // A hit on any line is reported as 1, without telling which; bSuitTracker asks the lines again
    // to find it.
    for (CEBase* pclLigne : m_tabFils)
        if (pclLigne->nTestePoigneeElement(pclCalque, pt, nOption, nZoom)) return 1;
    return CEChamp::nTestePoigneeElement(pclCalque, pt, nOption, nZoom);
}

bool CEChampZoneMultiligne::bSuitTracker(CWnd* pclCalque, POINT pt, UINT nOptions, int nZoom,
                                         std::unique_ptr<CFoncUtil>& pclModif)
{
    for (CEBase* pclLigne : m_tabFils)
        if (pclLigne->bSuitTracker(pclCalque, pt, nOptions, nZoom, pclModif)) return true;
    return CEChamp::bSuitTracker(pclCalque, pt, nOptions, nZoom, pclModif);
}

// ---- Values ---------------------------------------------------------------------------------------------------------

bool CEChampZoneMultiligne::bEcritPropElement(int nId, const CAny& clValeur)
{
    if (!CEChamp::bEcritPropElement(nId, clValeur)) return false;
    // The commands are brought up to date only after the base has accepted the value.
    if (nId == PROP_ATTMODEBALAYAGELIGNE) MajEtatCommandesElement();
    return true;
}

void CEChampZoneMultiligne::MajEtatCommandes(CContexteEtatCommandes& clContexte)
{
    MajEtatCommandesBalayage(*this, clContexte);
}
