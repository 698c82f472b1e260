/*
 * Keeps the free places of a button's caption and picture as one record per part of its look. A
 * write starts from the stored pair and applies the request to it, so reading is a step of each
 * write. Initialising measures the live button once, builds one pair from its zones and writes
 * that pair to each part of PARTIES_BOUTON.
 */
#include "styles/values/button_free_positions.h"

#include "platform/live/interface/inner_zones.h"
#include "platform/live/interface/live_object.h"
#include "styles/values/style_access.h"

stPairePositionLibre stLitPositionsLibres(const IApparence& clSource, int nPartie)
{
    return stRecordValeur<stPairePositionLibre>(clLitStyle(clSource, {nPartie, ATTRIBUT_POSITIONSLIBRES}));
}

void EcritPositionsLibres(IApparence& clCible, int nPartie, const stPairePositionLibre& stDemande)
{
    stPairePositionLibre st = stLitPositionsLibres(clCible, nPartie);
    st.stLibelle.Applique(stDemande.stLibelle);
    st.stImage.Applique(stDemande.stImage);
    // A pair in which nothing is placed is stored as an empty value instead of a record.
    EcritStyle(clCible, {nPartie, ATTRIBUT_POSITIONSLIBRES}, st.bPlacee() ? clValeurRecord(st) : CAny());
}

void InitialisePositionsLibres(IObjetVivant& clBouton)
{
    constexpr stPLACESTYLE LIBRE{PARTIE_DIVERS, ATTRIBUT_AVECPOSITIONSLIBRES};
    constexpr int TOUT = 1000, MOITIE = 500; // in thousandths; a picture's alignment, 0 to 2, counts halves
    const auto pclApparence = CTReference<IApparence>::Adopte(clBouton.pGetApparence());
    const bool bLibre = nLitStyle(*pclApparence, LIBRE);
    // The zones have to be those that the button lays out by itself, so its free positions are off
    // while it is measured and are put back after the writes.
    if (bLibre) EcritStyle(*pclApparence, LIBRE, CAny(0));

    stPairePositionLibre st;
    RECT rcLibelle{}, rcImage{};
    clBouton.bGetRectZone(ZONE_LIBELLE, -1, rcLibelle);
    const bool bImage = clBouton.bGetRectZone(ZONE_PICTO, -1, rcImage);
    st.stLibelle = {.reference = clBouton.GetTaille(), .tabTaux = {TOUT, TOUT, TOUT, TOUT}};
    st.stImage = st.stLibelle;
    st.stLibelle.FixeRect(rcLibelle);
    st.stLibelle.nAncrage = LIBRE_SUIT_LARGEUR | LIBRE_SUIT_HAUTEUR;
    st.stImage.FixeRect(rcImage);

    // A picture that is yet to come will stand at the side that the caption leaves free.
    const auto nAlignement = [&](int nAttribut) { return nLitStyle(*pclApparence, {PARTIE_LIBELLE, nAttribut}); };
    // A caption alignment of 0 gives 2 - 0 = 2 and so a rate of 2 * 500 = 1000; an alignment of 1
    // gives 500. With 0 as the result the picture gets no anchor on that axis.
    const int nH = bImage ? nAlignement(ATTRIBUT_ALIGNEMENTIMAGEH) : 2 - nAlignement(ATTRIBUT_ALIGNEMENTH);
    const int nV = bImage ? nAlignement(ATTRIBUT_ALIGNEMENTIMAGEV) : 1;
    if (nH == 1 || nH == 2) st.stImage.nAncrage |= LIBRE_SUIT_X, st.stImage.tabTaux[0] = nH * MOITIE;
    if (nV == 1 || nV == 2) st.stImage.nAncrage |= LIBRE_SUIT_Y, st.stImage.tabTaux[1] = nV * MOITIE;

    for (const int nPartie : PARTIES_BOUTON) EcritPositionsLibres(*pclApparence, nPartie, st);
    if (bLibre) EcritStyle(*pclApparence, LIBRE, CAny(1));
}
