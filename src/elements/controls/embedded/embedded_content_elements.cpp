/*
 * Implements controls for documents, maps, media, OLE objects, banners, conferences and cameras.
 * Property writes go through bEcritPropType, where some controls replace unusable values by
 * defaults, and bEcritPropElement, which refreshes the commands after a successful write.
 * MajEtatCommandes then reads the stored property back to decide which events are available. The
 * media player also asks its live control for the size of the film, and uses the answer both for
 * its own size and for choosing between film and picture.
 */
#include "elements/controls/embedded/embedded_content_elements.h"

#include "editing/trackers/frame_tracker.h"
#include "elements/base/element_factory.h"
#include "elements/base/optional_events.h"
#include "platform/live/interface/property_ids.h"

namespace {
const CTypeFabrique s_clLecteur(CEChampLecteurDocument::TYPE, pNouvelElement<CEChampLecteurDocument>);
const CTypeFabrique s_clCarte(CEChampMapView::TYPE, pNouvelElement<CEChampMapView>);
const CTypeFabrique s_clMedia(CEChampMediaPlayer::TYPE, pNouvelElement<CEChampMediaPlayer>);
const CTypeFabrique s_clOLE(CEChampOLE::TYPE, pNouvelElement<CEChampOLE>);
const CTypeFabrique s_clPub(CEChampPub::TYPE, pNouvelElement<CEChampPub>);
const CTypeFabrique s_clConference(CEChampStream::TYPE, pNouvelElement<CEChampStream>);
const CTypeFabrique s_clCamera(CEChampWebCam::TYPE, pNouvelElement<CEChampWebCam>);

// Returns nDefaut for an empty value or one that can't be converted to a 32-bit integer. The value
// is taken as a copy because the conversion works on it, while the callers hold const references.
// With a default of 1, an empty value gives 1 and a value of 0 stays 0.
int nEntierOu(CAny clValeur, int nDefaut)
{
    return !clValeur.bEstVide() && clValeur.nConvertit(TYPEANY_I4) < ANY_ERREUR ? clValeur.nVersEntier() : nDefaut;
}
} // namespace

// ---- Document viewer ------------------------------------------------------------------------------------------------

CEChampLecteurDocument::CEChampLecteurDocument(CElementSelection* pclParent, IObjetVivant* pclVivant)
    : CEChampDocument(pclParent, pclVivant)
{
    Construit();
}

void CEChampLecteurDocument::FixeValeurApercu(const CAny& clValeur)
{
    constexpr int EXEMPLE = 42404;
    if (bMontreOuDemandeExemple(clValeur)) MontreRessource(EXEMPLE);
}

// ---- Map ------------------------------------------------------------------------------------------------------------

constexpr DWORD AFFICHAGE_ETENDU = 0x200008; // smooth, and large enough to fill the control

CEChampMapView::CEChampMapView(CElementSelection* pclParent, IObjetVivant* pclVivant)
    : CEChampSubstitut(pclParent, pclVivant, u"SubClassMapView.png", AFFICHAGE_ETENDU)
{
    Construit();
}

int CEChampMapView::nListeProprietesFichiers(int nLangue, CListeDepMulti& tabFichiers) const
{
    // The picture property is listed here, not the initial value as in the document controls.
    return nListeAvecFichier(PROP_IMAGE, nLangue, tabFichiers);
}

// ---- Media player ---------------------------------------------------------------------------------------------------

CEChampMediaPlayer::CEChampMediaPlayer(CElementSelection* pclParent, IObjetVivant* pclVivant)
    : CEChampSubstitut(pclParent, pclVivant, u"SubMediaPlayer.jpg")
{
    Construit();
}

void CEChampMediaPlayer::InitialiseChamp(bool bNouveau)
{
    CEChampSubstitut::InitialiseChamp(bNouveau);
    if (bNouveau) bModifieEtat(ETAT_CALQUE_4, true);
}

bool CEChampMediaPlayer::bGetTailleMedia(SIZE& taille) const
{
    // False without a live control or when that control knows no size. Callers must then not read
    // taille, which may be unset.
    return pGetChampVivant() && pGetChampVivant()->bGetTailleContenu(taille);
}

void CEChampMediaPlayer::FixeValeurApercu(const CAny& clValeur)
{
    CEChampSubstitut::FixeValeurApercu(clValeur);
    SIZE taille;
    // The value has to reach the control before this line, since the control is now asked for the
    // size of what it was given. On a mobile platform the test stops early and the control isn't
    // asked.
    FixeEnregistrement(bPlateformeMobile() || !bGetTailleMedia(taille));
}

// Returns true in every case, even on a mobile platform, where both sizes stay 0. Elsewhere the
// film's size, or 160 x 100 without one, is enlarged by what caption and frame take up: if these
// need 20 in height, the result without a film is 160 x 120.
bool CEChampMediaPlayer::bGetTailleContenu(int& cx, int& cy) const
{
    constexpr SIZE SANS_MEDIA{160, 100};
    cx = cy = 0;
    if (SIZE taille; !bPlateformeMobile()) AjouteBords(bGetTailleMedia(taille) ? taille : SANS_MEDIA, cx, cy);
    return true;
}

bool CEChampMediaPlayer::bEcritPropType(int nId, const CAny& clValeur)
{
    // An empty or unusable display mode becomes 1, not 0.
    if (nId == PROP_ATTMODEAFFICHAGEVIDEO) return CEChampSubstitut::bEcritPropType(nId, CAny(nEntierOu(clValeur, 1)));
    if (nId != PROP_ATTMODEBTNVIDEO) return CEChampSubstitut::bEcritPropType(nId, clValeur);
    const int n = nEntierOu(clValeur, BOUTONS_AUCUN);
    // Only 1 and 2 are kept; anything else becomes 0. So 2 stays 2, while 5 or an empty value is
    // stored as 0.
    return CEChampSubstitut::bEcritPropType(nId, CAny(n == BOUTONS_SIMPLES || n == BOUTONS_COMPLETS ? n : 0));
}

bool CEChampMediaPlayer::bEcritPropElement(int nId, const CAny& clValeur)
{
    if (!CEChampSubstitut::bEcritPropElement(nId, clValeur)) return false;
    // Comes after the write, because MajEtatCommandes reads the button mode from the property and
    // would otherwise see the old one.
    if (nId == PROP_ATTMODEBTNVIDEO) MajEtatCommandesElement();
    return true;
}

void CEChampMediaPlayer::MajEtatCommandes(CContexteEtatCommandes& clContexte)
{
    constexpr int EVENEMENTS_BOUTONS[] = {163, 164};
    // Both events are available only with the full set of buttons, the one set that has buttons to
    // change title.
    for (const int nEvenement : EVENEMENTS_BOUTONS)
        clContexte.FixeEtat(*this, nEvenement, nLitProp(PROP_ATTMODEBTNVIDEO) == BOUTONS_COMPLETS);
}

int CEChampMediaPlayer::nListeProprietesFichiers(int nLangue, CListeDepMulti& tabFichiers) const
{
    return nListeAvecFichier(PROP_VALEURINITIALE, nLangue, tabFichiers);
}

// ---- OLE container --------------------------------------------------------------------------------------------------

CEChampOLE::CEChampOLE(CElementSelection* pclParent, IObjetVivant* pclVivant) : CEChamp(pclParent, pclVivant)
{
    Construit();
}

int CEChampOLE::nListeProprietesFichiers(int nLangue, CListeDepMulti& tabFichiers) const
{
    // The same sum as in CEChampIncorpore::nListeAvecFichier, written out because this class
    // derives directly from CEChamp and doesn't have that helper.
    const int nNb = nListeTextesAgencements(tabFichiers, PROP_VALEURINITIALE, nLangue);
    return nNb + CEChamp::nListeProprietesFichiers(nLangue, tabFichiers);
}

CStyleElement* CEChampOLE::pCreeElementStyle(int nIndice)
{
    return pCreePartieStyle(*this, {&PARTIE_CADREETENDU, 1}, nIndice);
}

// ---- Banner ---------------------------------------------------------------------------------------------------------

CEChampPub::CEChampPub(CElementSelection* pclParent, IObjetVivant* pclVivant) : CEChamp(pclParent, pclVivant)
{
    Construit();
}

// Makes the frame snap to the banner sizes, but only while CEChamp follows the mouse. The sizes
// are set before the base call and removed after it, so the result is kept in a variable until the
// tracker is restored.
bool CEChampPub::bSuitTracker(CWnd* pclCalque, POINT pt, UINT nOptions, int nZoom, std::unique_ptr<CFoncUtil>& pclModif)
{
    constexpr SIZE BANNIERES[] = {{320, 50}, {300, 250}, {468, 60}, {768, 90}};
    constexpr DWORD AIMANTS = TRACKER_AIMANT_HAUT | TRACKER_AIMANT_DROITE | TRACKER_AIMANT_BAS | TRACKER_AIMANT_GAUCHE;
    const auto Aimante = [this](std::span<const SIZE> tabTailles) {
        CCadreTracker* pclTracker = pGetTracker();
        if (!pclTracker) return;
        // Emptying the list first keeps sizes from piling up from one drag to the next.
        pclTracker->VideTaillesMagnetiques();
        for (const SIZE taille : tabTailles) pclTracker->AjouteTailleMagnetique({taille.cx, taille.cy, true});
        // The second argument limits the change to the four magnet flags. An empty list passes 0
        // for them and so switches them off.
        pclTracker->nModifieDrapeauxEtat(tabTailles.empty() ? 0 : AIMANTS, AIMANTS);
    };
    Aimante(BANNIERES);
    const bool bSuivi = CEChamp::bSuitTracker(pclCalque, pt, nOptions, nZoom, pclModif);
    Aimante({});
    return bSuivi;
}

CStyleElement* CEChampPub::pCreeElementStyle(int nIndice)
{
    return pCreePartieStyle(*this, {&PARTIE_CADREINCORPORE, 1}, nIndice);
}

// ---- Conference and camera ------------------------------------------------------------------------------------------

void CEChampVideo::InitialiseChamp(bool bNouveau)
{
    CEChampSubstitut::InitialiseChamp(bNouveau);
    // An existing control doesn't get this state here, so a choice stored with it isn't overruled
    // by this line.
    if (bNouveau) bModifieEtat(ETAT_CALQUE_4, true);
}

CStyleElement* CEChampVideo::pCreeElementStyle(int nIndice)
{
    // Unlike the parts in CEChampIncorpore, these pair the embedded caption with the extended
    // frame.
    static constexpr stPARTIESTYLE PARTIES[] = {PARTIE_LIBELLEINCORPORE, PARTIE_CADREETENDU};
    return pCreePartieStyle(*this, PARTIES, nIndice);
}

CEChampStream::CEChampStream(CElementSelection* pclParent, IObjetVivant* pclVivant)
    : CEChampVideo(pclParent, pclVivant, u"SubClassConference.png")
{
    Construit();
}

CEChampWebCam::CEChampWebCam(CElementSelection* pclParent, IObjetVivant* pclVivant)
    : CEChampVideo(pclParent, pclVivant, u"SubClassCamera.png")
{
    Construit();
}

bool CEChampWebCam::bEcritPropType(int nId, const CAny& clValeur)
{
    // Only this property is normalised: an empty or unusable percentage becomes -1, which keeps it
    // apart from a real 0. Other properties pass through unchanged.
    const bool bMire = nId == PROP_ATTPOURCENTAGEMIREDECODEVIDEO;
    return CEChampVideo::bEcritPropType(nId, bMire ? CAny(nEntierOu(clValeur, -1)) : clValeur);
}

bool CEChampWebCam::bEcritPropElement(int nId, const CAny& clValeur)
{
    if (!CEChampVideo::bEcritPropElement(nId, clValeur)) return false;
    // The decoding type decides in MajEtatCommandes whether the decoding event is available, so a
    // change must refresh the commands once it is stored.
    if (nId == PROP_ATTTYPEDECODAGESURVIDEO) MajEtatCommandesElement();
    return true;
}

void CEChampWebCam::MajEtatCommandes(CContexteEtatCommandes& clContexte)
{
    constexpr int EVENEMENT_DECODAGE = 237, DERNIER_DECODAGE = 3;
    constexpr UINT PROCEDURE = 40047;
    const int nDecodage = nLitProp(PROP_ATTTYPEDECODAGESURVIDEO);
    // Types 1 to 3 make the event available; 0 or 4, for example, disables it.
    clContexte.FixeEtatAvecTexte(*this, EVENEMENT_DECODAGE, nDecodage >= 1 && nDecodage <= DERNIER_DECODAGE, PROCEDURE,
                                 u"\n\n");
}
