/*
 * Implements the ribbon on top of the shared base for panes with a handle: its table of settings,
 * its default panes and the geometry of the handle. The handle's left edge stands for
 * PROP_ATTDECALAGEVOLET, measured from the control's left edge; GetRectPoignee turns the property
 * into a place and nGetValeurPoignee turns it back. Controls don't lie on the ribbon itself but in
 * the groups of its panes, which is why layout and captions are passed down to them.
 */
#include "elements/containers/panels/ribbon_control_element.h"

#include "base/buffers/buffer_variants.h"
#include "dialogs/runtime/named_control_access.h"
#include "editing/trackers/frame_tracker.h"
#include "elements/base/element_factory.h"
#include "elements/containers/panels/pane_elements.h"
#include "elements/containers/panels/ribbon_group_element.h"
#include "elements/looks/style_element_factory.h"
#include "elements/names/naming_rules.h"
#include "elements/window/docked_bars.h"
#include "elements/window/window_element.h"
#include "module/services/resource_strings.h"
#include "platform/live/interface/inner_zones.h"
#include "platform/live/interface/property_ids.h"

#include <algorithm>

namespace {
constexpr DWORD POIGNEE_GAUCHE = 0x801;

constexpr stPARTIESTYLE PARTIES[] = {
    {u"CStyleElementCouleurFondRuban", 20, false, 0, 0x10008, u"PositionLibelle"},
    {u"CStyleElementLibelleVoletActifRuban", 69},
    {u"CStyleElementLibelleVoletInactifRuban", 70},
    {u"CStyleElementCadreInterneOnglet", 2},
    {u"CStyleElementCouleurTexteAutoConteneur_Onglet", 158},
    {u"CStyleElementFondVoletActif", 71},
    {u"CStyleElementCadreRegroupement", 128},
    {u"CStyleElementLibelleRegroupement", 129},
    {u"CStyleElementCadreDuLibelleRegroupement", 130},
};
const CTypeFabrique s_clType(CEChampRuban::TYPE, pNouvelElement<CEChampRuban>, PARTIES);
} // namespace

// Filled by position, in the order of stGENRE. The last two properties are written and read in
// this order, so swapping them would exchange their values in stored looks.
const CEChampRuban::stGENRE CEChampRuban::s_stGenre = {CRectTracker::dottedLine | CRectTracker::resizeOutside,
                                                       TRACKER_COTES_ACTIFS | POIGNEE_GAUCHE,
                                                       PROP_ATTDECALAGEVOLET,
                                                       {&PROP_IMAGE, 1},
                                                       3,
                                                       {PROP_ATTNBETAPEANIMATION, PROP_IMAGE_ETAT}};

CEChampRuban::CEChampRuban(CElementSelection* pclParent, IObjetVivant* pclVivant)
    : CEChampVoletsAPoignee(pclParent, pclVivant, s_stGenre)
{
    // Called here and not from a base constructor, since virtual calls reach the overrides of this
    // class only once its own constructor runs.
    Construit();
}

// Names in it are its own.
void CEChampRuban::InitialiseChamp(bool bNouveau)
{
    // The states are added before the base class initialises the control, so that they already
    // hold during that step.
    nSetEtat(dwGetEtat() | ETAT_CACHE | ETAT_CONTENEUR_SIGNALE | ETAT_GROUPANT | ETAT_RACINE);
    CEChampVoletsAPoignee::InitialiseChamp(bNouveau);
}

void CEChampRuban::InitialiseNouvelElement()
{
    constexpr int ENTIER = 1000, LARGEUR = 8;
    CEChampVoletsAPoignee::InitialiseNouvelElement();
    // Written after the base class's own settings, so that these values are the ones that remain.
    bEcritPropBase(PROP_TAUXANCRAGELARGEUR, CAny(ENTIER));
    bEcritPropBase(PROP_AUTOEXTENSION, CAny(LARGEUR));
}

void CEChampRuban::LitDonneesFormat(CKXBuffer& clBuffer, BYTE nFormat, const CXYString& sSource,
                                    const CXYString& sCible)
{
    if (nFormat >= 1) bLitImageEntetes(clBuffer, sSource, sCible);
    // Format 0 has none of these fields, 1 has the picture, 2 adds the first number and 3 the
    // second. Reading more than the format holds would take bytes that belong to what follows.
    for (int i = 0; i + 2 <= nFormat; ++i) bEcritProp(s_stGenre.tabNombres[i], clBuffer.LitEntier());
}

// ---- Panes ----------------------------------------------------------------------------------------------------------

void CEChampRuban::CreeVoletsDefaut(int nLangue)
{
    constexpr UINT LIBELLES = 21711;
    const CXYString sLibelles = sTexteRessource(LIBELLES);
    CXYString sLibelle;
    // The resource holds one caption a line, and the loop ends when there is no further line.
    // Panes that exist are reused: with one pane and three lines, pane 0 gets its caption and
    // panes 1 and 2 are inserted. A call for another language thus adds captions, not panes.
    for (int i = 0; sLibelles.bChamp(i, u"\n", sLibelle); ++i) {
        CEVoletRuban& clVolet = *(i < nGetNbFils() ? pGetVolet(i) : pInsereVolet(i))->pCastCEVoletRuban();
        clVolet.bEcritPropAgencement(PROP_LIBELLE, {nLangue, CAny(sLibelle.sGetChaine())});
        const CXYString sNom = CERegroupementRuban::sNomNumerote(i + 1);
        // A group that is there keeps its name and only gets the caption for this language. The
        // number in the name is that of the pane, counted from 1.
        CEBase* pclGroupe = clVolet.nGetNbFils() > 0 ? clVolet.pGetFils(0) : clVolet.pInsereRegroupement(0, sNom);
        const CXYString sLibelleGroupe = sLibelleSelonNom(CERegroupementRuban::TYPE, sNom);
        pclGroupe->bEcritPropAgencement(PROP_LIBELLE, {nLangue, CAny(sLibelleGroupe.sGetChaine())});
    }
}

void CEChampRuban::RafraichitVolets()
{
    // Relies on the children all being ribbon panes, as the result of the cast isn't tested.
    for (CEBase* pclVolet : m_tabFils) pclVolet->pCastCEVoletRuban()->RepositionneRegroupements();
}

void CEChampRuban::DessineLibelle(std::vector<stLIBELLEDESSIN>& tabLibelles) const
{
    CEChampVoletsAPoignee::DessineLibelle(tabLibelles);
    const CEVoletBase* pclVolet = pGetVoletCourant();
    // Only the current pane adds the captions of its groups, since those of the others aren't on
    // view.
    for (int i = 0; pclVolet && i < pclVolet->nGetNbFils(); ++i) pclVolet->pGetFils(i)->DessineLibelle(tabLibelles);
}

// ---- Geometry -------------------------------------------------------------------------------------------------------

SIZE CEChampRuban::GetTailleDefaut(const CFenPlateformeBase* pclPlateforme) const
{
    SIZE taille = CEChampVoletsAPoignee::GetTailleDefaut(pclPlateforme);
    const CEFenetre* pclFenetre = pGetFenetre();
    // Takes the width of the ribbon area of the window. Without a window, or when that width is 0,
    // the base class's width stays; the height is always the base class's.
    if (const LONG nLargeur = pclFenetre ? rcRuban(*pclFenetre, 0).nLargeur() : 0; nLargeur > 0) taille.cx = nLargeur;
    return taille;
}

bool CEChampRuban::bGetRectClient(RECT& rc, int) const
{
    // Success with an empty rectangle, not a failure: the ribbon has a client area, but nothing
    // fits in it.
    rc = {};
    return true;
}

RECT CEChampRuban::GetRectPoignee() const
{
    RECT rc;
    // Top and bottom come from the band of headers, or from the whole control when that zone can't
    // be had.
    if (!bGetRectZone(ZONE_BANDEAU, -1, rc)) rc = GetRect();
    // The offset is held between 0 and the control's width, so the handle stays on the control. At
    // x = 100 and a width of 300, an offset of 20 gives 120, -5 gives 100 and 400 gives 400.
    rc.left = GetPosition().x + std::min<LONG>(GetRect().nLargeur(), std::max(0, nLitProp(PROP_ATTDECALAGEVOLET)));
    return rc;
}

void CEChampRuban::ContraintPoignee(RECT& rc) const
{
    constexpr LONG RETRAIT_MIN = 2;
    // A drag can't bring the offset below 2: with the control at x = 100, a left edge of 95
    // becomes 102. There is no upper limit here.
    rc.left = std::max(rc.left, GetPosition().x + RETRAIT_MIN);
}
