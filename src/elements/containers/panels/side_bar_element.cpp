/*
 * Draws on a shared pane-and-handle base for a control whose headers are stacked, and supplies
 * what is particular to it: a table of settings and the arithmetic of the header height.
 * GetRectPoignee turns the stored height into a rectangle, ContraintPoignee limits that rectangle,
 * and nGetValeurPoignee turns it back into a height.
 */
#include "elements/containers/panels/side_bar_element.h"

#include "base/buffers/buffer_variants.h"
#include "editing/trackers/frame_tracker.h"
#include "elements/base/element_factory.h"
#include "elements/looks/style_element_factory.h"
#include "platform/live/interface/property_ids.h"

#include <algorithm>

namespace {
constexpr DWORD POIGNEE_BAS = 0x401;
constexpr int CONSERVEES[] = {PROP_ATTIMAGE3IMAGES, PROP_IMAGE};

constexpr stPARTIESTYLE PARTIES[] = {
    {u"CStyleElementLibelleVoletSideBarActif", 85}, {u"CStyleElementLibelleVoletSideBarInactif", 86},
    {u"CStyleElementCadreInterneSideBar", 2},       {u"CStyleElementFondVoletSideBarActif", 71},
    {u"CStyleElementFondVoletSideBar", 72},         {u"CStyleElementDivers", 9, true},
};
const CTypeFabrique s_clType(CEChampSideBar::TYPE, pNouvelElement<CEChampSideBar>, PARTIES);
} // namespace

const CEChampSideBar::stGENRE CEChampSideBar::s_stGenre = {CRectTracker::dottedLine | CRectTracker::resizeInside,
                                                           TRACKER_COTES_ACTIFS | POIGNEE_BAS,
                                                           PROP_ATTHAUTEURVOLET,
                                                           CONSERVEES,
                                                           1,
                                                           {PROP_IMAGE_ETAT, PROP_ATTIMAGE3IMAGES}};

CEChampSideBar::CEChampSideBar(CElementSelection* pclParent, IObjetVivant* pclVivant)
    : CEChampVoletsAPoignee(pclParent, pclVivant, s_stGenre)
{
    Construit();
}

void CEChampSideBar::InitialiseChamp(bool bNouveau)
{
    nSetEtat(dwGetEtat() | ETAT_CONTENEUR_SIGNALE);
    CEChampVoletsAPoignee::InitialiseChamp(bNouveau);
}

void CEChampSideBar::SelectionneVolet(int nNumero)
{
    // The animation mode is 0 only while the base changes the pane. The saved value is back before
    // the position is applied, so the stored setting survives.
    const CAny clAnimation = LitPropValeur(PROP_ATTMODEANIMATION);
    bEcritPropBase(PROP_ATTMODEANIMATION, CAny(0));
    CEChampVoletsAPoignee::SelectionneVolet(nNumero);
    bEcritPropBase(PROP_ATTMODEANIMATION, clAnimation);
    AppliquePosition(false);
}

void CEChampSideBar::LitDonneesFormat(CKXBuffer& clBuffer, BYTE nFormat, const CXYString& sSource,
                                      const CXYString& sCible)
{
    const bool bImage = bLitImageEntetes(clBuffer, sSource, sCible);
    if (nFormat < 1) return;
    // The integer is read even without an image, or the next read would start on it. Only the
    // write depends on bImage.
    if (const int nEtats = clBuffer.LitEntier(); bImage) bEcritProp(PROP_IMAGE_ETAT, nEtats);
    bEcritProp(PROP_ATTIMAGE3IMAGES, clBuffer.LitEntier());
}

// ---- Height of the headers ------------------------------------------------------------------------------------------

RECT CEChampSideBar::GetRectPoignee() const
{
    RECT rc = GetRect();
    // A stored height of 40 in a control 30 high gives 30; a negative one gives 0.
    rc.bottom = rc.top + std::min<LONG>(rc.nHauteur(), std::max(0, nLitProp(PROP_ATTHAUTEURVOLET)));
    return rc;
}

void CEChampSideBar::ContraintPoignee(RECT& rc) const
{
    constexpr LONG RESTE = 6;
    const RECT rcChamp = GetRect();
    const int nVolets = nGetNbFils();
    rc.top = std::max(rc.top, rcChamp.top);
    // With 4 panes in a control from 0 to 200, a header of 60 needs 4 * 60 + 6 = 246, so the
    // bottom becomes 200 / 4 - 6 = 44. Without panes nothing is divided.
    if (nVolets > 0 && rc.top + rc.nHauteur() * nVolets + RESTE > rcChamp.bottom)
        rc.bottom = rcChamp.top + rcChamp.nHauteur() / nVolets - RESTE;
}

// Many panes in a low control can make the limited rectangle flat or inverted; the height is then
// still 1.
int CEChampSideBar::nGetValeurPoignee(const RECT& rc) const { return std::max<int>(1, rc.nHauteur()); }
