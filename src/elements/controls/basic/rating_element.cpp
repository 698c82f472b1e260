/*
 * Edits a row of marks: its starting values, its preview, the size that its picture asks for and
 * the looks it passes on. The preview depends on the data binding, the values and the highest
 * mark, so a change of binding or of highest mark refreshes it. The looks follow the fields of
 * CEChampCadreInt in the buffer, and are read back in the order in which they were written.
 */
#include "elements/controls/basic/rating_element.h"

#include "base/buffers/buffer_variants.h"
#include "elements/base/element_factory.h"
#include "elements/looks/caption_positions.h"
#include "elements/looks/control_pictures.h"
#include "elements/looks/copied_looks.h"
#include "elements/looks/style_element_factory.h"
#include "platform/live/interface/gauges.h"
#include "platform/live/interface/property_ids.h"

#include <algorithm>

namespace {
constexpr stPARTIESTYLE PARTIES[] = {
    {u"CStyleElementLibelle", 1, false, 0, 0x10004F, nullptr, tabPositionsLibelleCadre},
    {u"CStyleElementCadreImage", 2, false, 0, 0xB0C78, u"PositionLibelle"},
    {u"CStyleElementCadreFocus", 12, true},
    {u"CStyleElementAnimation", 30},
};
const CTypeFabrique s_clType(CEChampRating::TYPE, pNouvelElement<CEChampRating>, PARTIES);
} // namespace

CEChampRating::CEChampRating(CElementSelection* pclParent, IObjetVivant* pclVivant)
    : CEChampCadreInt(pclParent, pclVivant)
{
    Construit();
}

void CEChampRating::InitialiseChamp(bool bNouveau)
{
    constexpr int LIBELLE_A_GAUCHE = 4;
    CEChampCadreInt::InitialiseChamp(bNouveau);
    // What follows is for new controls; one that already exists keeps the caption settings it has.
    if (!bNouveau || !pGetObjetLibelle()) return;
    pGetObjetLibelle()->FixeModePosition(LIBELLE_A_GAUCHE);
    pGetObjetLibelle()->FixeAffiche(false);
    pGetObjetLibelle()->FixeMarges({});
}

void CEChampRating::InitialiseNouvelElement()
{
    bEcritProp(PROP_VALEURINITIALE, 3);
    bEcritProp(PROP_BORNEMAX, 5);
}

void CEChampRating::PrepareMargesCadreInterne(RECT& rcMarges) const
{
    // A negative left margin is raised to 0, so -4 becomes 0 while 6 stays 6; the other three
    // sides are left alone.
    rcMarges.left = std::max<LONG>(0, rcMarges.left);
}

// ---- Marks ----------------------------------------------------------------------------------------------------------

bool CEChampRating::bEcritPropElement(int nId, const CAny& clValeur)
{
    if (!CEChampCadreInt::bEcritPropElement(nId, clValeur)) return false;
    // FixeValeurApercu() uses both: a binding makes it leave the preview alone, and the highest
    // mark gives the half that it shows. The refresh waits until the base has accepted the value.
    if (nId == PROP_LIENOB || nId == PROP_BORNEMAX) RafraichitContenuInitial();
    return true;
}

int CEChampRating::nListeProprietesFichiers(int nLangue, CListeDepMulti& tabFichiers) const
{
    const int nNb = nListeTextesAgencements(tabFichiers, PROP_IMAGE, nLangue);
    return nNb + CEChampCadreInt::nListeProprietesFichiers(nLangue, tabFichiers);
}

void CEChampRating::RemplitContenuExemple(const CAny&) { FixeValeurApercu(LitPropValeur(PROP_VALEURINITIALE)); }

// Without any value, half of the marks show what chosen ones look like.
void CEChampRating::FixeValeurApercu(const CAny& clValeur)
{
    if (!sLitProp(PROP_LIENOB).bEstVide()) return; // shows the data that it is bound to
    const bool bValeur = nLitProp(PROP_VALEURINITIALE) || nLitProp(PROP_VALEUR);
    const int nMoitie = nLitProp(PROP_BORNEMAX) / 2;
    // A highest mark of 5 shows 2. With 1 the half is 0, which would show no chosen mark, so 1 is
    // used instead.
    CEChampCadreInt::FixeValeurApercu(bValeur ? clValeur : CAny(nMoitie ? nMoitie : 1));
}

bool CEChampRating::bGetTailleContenu(int& cx, int& cy) const
{
    constexpr int NOTES_MAX = 1000;
    SIZE taille;
    if (!bGetTailleImage(sCheminImage(*this, sLitProp(PROP_IMAGE)), taille)) return false;
    // The clamp keeps at least one mark in the row and bounds the multiplication below.
    const int nNotes = std::clamp(nLitProp(PROP_BORNEMAX), 1, NOTES_MAX), nEtats = nLitProp(PROP_IMAGE_ETAT);
    // If the picture holds several marks, its width is divided by the number of states found for
    // it. Otherwise it holds one mark in its states, side by side: 100 wide with 4 states and 5
    // marks gives 100 / 4 * 5 = 125. A state count of 0 is taken as 1.
    cx = nLitProp(PROP_ATTRATINGNOTEMULTI) ? taille.cx / nEtatsNotes(taille, nEtats, nNotes)
                                           : taille.cx / std::max(1, nEtats) * nNotes;
    cy = taille.cy;
    return true;
}

// ---- Looks passed on ------------------------------------------------------------------------------------------------
// Behind the common fields: height, width, picture; then its states, which older sheets lack. Without a picture a style
// leaves the control's own, unless all is given back.

void CEChampRating::bEcritDonneesChamp(CKXBuffer& clBuffer, const CXYString& sRepertoire) const
{
    CEChampCadreInt::bEcritDonneesChamp(clBuffer, sRepertoire);
    EcritTaillePassee(clBuffer, *this);
    EcritImagePassee(clBuffer, *this, PROP_IMAGE, sRepertoire);
    clBuffer.EcritEntier(nLitProp(PROP_IMAGE_ETAT));
}

CEChamp::eLECTURE CEChampRating::nLitDonneesChamp(CKXBuffer& clBuffer, const CXYString& sRepertoireSource,
                                                  const CXYString& sRepertoireCible, DWORD dwOptions)
{
    const eLECTURE eResultat =
        CEChampCadreInt::nLitDonneesChamp(clBuffer, sRepertoireSource, sRepertoireCible, dwOptions);
    // LECTURE_REFUSE does not stop the reading: the marks' own fields are still applied, and that
    // result is returned at the end.
    if ((dwOptions & LECTURE_BLOCSEUL) || (eResultat != LECTURE_OK && eResultat != LECTURE_REFUSE)) return eResultat;
    const SIZE taille = LitTaillePassee(clBuffer);
    const CXYString sImage = sLitImagePassee(clBuffer, sRepertoireSource, sRepertoireCible);
    if (sImage.bEstVide() && !(dwOptions & LECTURE_TOUT)) return eResultat;
    bEcritProp(PROP_IMAGE, sImage.sGetChaine());
    // When the buffer ends here, the control keeps its present number of states.
    if (clBuffer.nGetReste()) bEcritProp(PROP_IMAGE_ETAT, clBuffer.LitEntier());
    if (!sImage.bEstVide() && (dwOptions & LECTURE_TOUT)) AppliqueTaillePassee(*this, taille);
    return eResultat;
}
