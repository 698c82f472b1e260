/*
 * Edits a gauge that shows activity without a value. Reads and writes of its two own property ids
 * pass through nProprieteVivante(), so both directions reach the same property of the live
 * control. The animation is stopped at each step here that could leave it running: initialisation,
 * creation of the window and a change of picture. The looks are passed on through a buffer whose
 * fields have no tags, so the writer and the reader must keep the same order.
 */
#include "elements/controls/basic/infinite_gauge_control.h"

#include "base/buffers/buffer_variants.h"
#include "editing/trackers/frame_tracker.h"
#include "elements/base/element_factory.h"
#include "elements/base/element_state.h"
#include "elements/looks/caption_positions.h"
#include "elements/looks/control_pictures.h"
#include "elements/looks/copied_looks.h"
#include "elements/looks/style_element_factory.h"
#include "platform/live/interface/gauges.h"
#include "platform/live/interface/property_ids.h"

namespace {
constexpr stPARTIESTYLE PARTIES[] = {
    {u"CStyleElementLibelle", 1, false, 0, 0x10004F, nullptr, tabPositionsLibelleCadre},
    {u"CStyleElementCadreImage", 2, false, 0, 0xB0C78},
};
const CTypeFabrique s_clType(CEChampJaugeInfinie::TYPE, pNouvelElement<CEChampJaugeInfinie>, PARTIES);

constexpr int JAUGE_IMAGE = 2;

// The property of the live control that one of the gauge stands for; 0 for any other.
constexpr int nProprieteVivante(int nId)
{
    // Callers take 0 as "not mapped" and turn to the base class, so a live property whose id is 0
    // could not be mapped here.
    return nId == PROP_ATTTYPEJAUGE_JAUGEINFINIE ? PROP_TYPEJAUGE
           : nId == PROP_ATTNBETAPEANIMATION     ? PROP_NBETAPEANIMATIONVIVANT
                                                 : 0;
}
} // namespace

CEChampJaugeInfinie::CEChampJaugeInfinie(CElementSelection* pclParent, IObjetVivant* pclVivant)
    : CEChampReserve(pclParent, pclVivant)
{
    // Called from this constructor's body, where virtual calls reach the overrides of this class;
    // while a base constructor runs they would not.
    Construit();
}

void CEChampJaugeInfinie::InitialiseChamp(bool bNouveau)
{
    CEChampReserve::InitialiseChamp(bNouveau);
    PrendObjetLibelle();
    // A new gauge starts with its caption hidden, whereas an existing one keeps its own setting.
    // There may be no caption object even after PrendObjetLibelle(), hence the test.
    if (bNouveau && pGetObjetLibelle()) pGetObjetLibelle()->FixeAffiche(false);
    ArreteAnimation();
}

void CEChampJaugeInfinie::ArreteAnimation() { bEcritPropBase(PROP_ANIMATION, CAny(0)); }

bool CEChampJaugeInfinie::bCreeFenetre(HWND hwndParent)
{
    if (!CEChampReserve::bCreeFenetre(hwndParent)) return false;
    // Has to follow the base call, which makes the window; when that fails there is nothing to
    // stop.
    ArreteAnimation();
    return true;
}

void CEChampJaugeInfinie::CreeTracker()
{
    CEChampReserve::CreeTracker();
    if (pGetTracker()) pGetTracker()->nModifieDrapeauxEtat(TRACKER_COINS_PROP_TOUCHE, TRACKER_COINS_PROP_TOUCHE);
}

// ---- Properties -----------------------------------------------------------------------------------------------------

bool CEChampJaugeInfinie::LitPropEtendue(int nId, CAny& clValeur) const
{
    const int nVivante = nProprieteVivante(nId);
    return nVivante ? LitPropBase(nVivante, clValeur) : CEChampReserve::LitPropEtendue(nId, clValeur);
}

bool CEChampJaugeInfinie::bEcritPropType(int nId, const CAny& clValeur)
{
    // Mirrors LitPropEtendue(): a write to PROP_ATTNBETAPEANIMATION lands in
    // PROP_NBETAPEANIMATIONVIVANT, which is where a read of it looks.
    const int nVivante = nProprieteVivante(nId);
    return nVivante ? bEcritPropBase(nVivante, clValeur) : CEChampReserve::bEcritPropType(nId, clValeur);
}

bool CEChampJaugeInfinie::bEcritPropElement(int nId, const CAny& clValeur)
{
    if (!CEChampReserve::bEcritPropElement(nId, clValeur)) return false;
    if (nId == PROP_IMAGE) ArreteAnimation();
    return true;
}

int CEChampJaugeInfinie::nListeProprietesFichiers(int nLangue, CListeDepMulti& tabFichiers) const
{
    const int nNb = nListeTextesAgencements(tabFichiers, PROP_IMAGE, nLangue);
    return nNb + CEChampReserve::nListeProprietesFichiers(nLangue, tabFichiers);
}

void CEChampJaugeInfinie::RemplitEtatElement(stEtatElement& stEtat) const
{
    CEChampReserve::RemplitEtatElement(stEtat);
    stEtat.nValeurType = nLitProp(PROP_TYPEJAUGE);
}

bool CEChampJaugeInfinie::bConstruitTexteInfo(stINFOCATALOGUE& stInfo) const
{
    // Whatever the caller had put in is wiped, so the base starts from default values plus this
    // one property.
    stInfo = {};
    stInfo.nProprieteImage = PROP_VALEURINITIALE;
    return CEChampReserve::bConstruitTexteInfo(stInfo);
}

bool CEChampJaugeInfinie::bGetTailleContenu(int& cx, int& cy) const
{
    SIZE taille;
    // The kind is tested first, so the picture is not looked up for a gauge of another kind. On
    // false, cx and cy keep what they held.
    if (nLitProp(PROP_TYPEJAUGE) != JAUGE_IMAGE || !bGetTailleImage(sCheminImage(*this, sLitProp(PROP_IMAGE)), taille))
        return false;
    cx = taille.cx;
    cy = taille.cy / pGetChampVivant()->nReglage(REGLAGE_ETAPESIMAGE);
    return true;
}

// ---- Looks passed on ------------------------------------------------------------------------------------------------
// Behind the common block: version; then, from version 1: height, width, kind, picture, steps, duration, back and
// forth.

void CEChampJaugeInfinie::bEcritDonneesChamp(CKXBuffer& clBuffer, const CXYString& sRepertoire) const
{
    EcritBlocChamp(clBuffer);
    // The reader goes no further than this byte unless it is 1, so a change to the fields below
    // needs a new version and a reader that knows it.
    clBuffer.pEcritOctet(1);
    EcritTaillePassee(clBuffer, *this);
    clBuffer.EcritEntier(nLitProp(PROP_TYPEJAUGE));
    EcritImagePassee(clBuffer, *this, PROP_IMAGE, sRepertoire);
    clBuffer.EcritEntier(nLitProp(PROP_ATTNBETAPEANIMATION)).EcritEntier(nLitProp(PROP_DUREEANIM));
    clBuffer.EcritEntier(nLitProp(PROP_ANIMATIONALLERRETOUR) ? 1 : 0);
}

CEChamp::eLECTURE CEChampJaugeInfinie::nLitDonneesChamp(CKXBuffer& clBuffer, const CXYString& sRepertoireSource,
                                                        const CXYString& sRepertoireCible, DWORD dwOptions)
{
    const eLECTURE eResultat = nLitBlocChamp(clBuffer, dwOptions);
    // With LECTURE_BLOCSEUL, or a block from another type of control, the rest of the buffer is
    // left unread and no gauge property is written here.
    if (eResultat == LECTURE_AUTRETYPE || (dwOptions & LECTURE_BLOCSEUL)) return eResultat;
    // Version 0 means that nothing follows, and the common block's result stands; 2 or more gives
    // LECTURE_PLUSRECENT, with the gauge's own fields untouched.
    if (const BYTE nVersion = clBuffer.nLitOctet(); nVersion != 1) return nVersion ? LECTURE_PLUSRECENT : eResultat;

    // The size must be taken out of the buffer even when it is not applied below, or the fields
    // after it would be read from the wrong place.
    const SIZE taille = LitTaillePassee(clBuffer);
    const int nType = clBuffer.LitEntier();
    const CXYString sImage = sLitImagePassee(clBuffer, sRepertoireSource, sRepertoireCible);
    bEcritProp(PROP_ATTTYPEJAUGE_JAUGEINFINIE, nType);
    bEcritPropTousAgencements(PROP_IMAGE, CAny(sImage.sGetChaine()));
    // The size belongs to the picture: it is applied for a picture gauge that did get one, and
    // just when everything is to be given back.
    if (!sImage.bEstVide() && nType == JAUGE_IMAGE && (dwOptions & LECTURE_TOUT)) AppliqueTaillePassee(*this, taille);
    for (const int nId : {PROP_ATTNBETAPEANIMATION, PROP_DUREEANIM, PROP_ANIMATIONALLERRETOUR})
        bEcritProp(nId, clBuffer.LitEntier());
    return eResultat;
}
