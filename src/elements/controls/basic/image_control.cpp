#include "elements/controls/basic/image_control.h"

#include "base/buffers/buffer_variants.h"
#include "base/buffers/checked_fields.h"
#include "editing/trackers/frame_tracker.h"
#include "elements/base/code_events.h"
#include "elements/base/element_factory.h"
#include "elements/base/element_state.h"
#include "elements/base/flag_block.h"
#include "elements/base/optional_events.h"
#include "elements/looks/caption_positions.h"
#include "elements/looks/control_pictures.h"
#include "elements/looks/style_element_factory.h"
#include "module/services/editor_options.h"
#include "objects/platforms/platform_rules.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/settings.h"

#include <algorithm>

namespace {
constexpr stPARTIESTYLE PARTIES[] = {
    {u"CStyleElementLibelle", 1, false, 0, 0x10004F, nullptr, tabPositionsLibelleCadre},
    {u"CStyleElementCadreImage", 2, false, 0, 0xB3C78},
    {u"CStyleElementAnimation", 3},
    {u"CStyleElementFlou", 4, true},
    {u"CStyleElementAscenseurImage", 5, true},
};
const CTypeFabrique s_clType(CEChampImage::TYPE, pNouvelElement<CEChampImage>, PARTIES);
} // namespace

CEChampImage::CEChampImage(CElementSelection* pclParent, IObjetVivant* pclVivant) : CEChamp(pclParent, pclVivant)
{
    Construit();
}

void CEChampImage::InitialiseChamp(bool bNouveau)
{
    CEChamp::InitialiseChamp(bNouveau);
    PrendObjetLibelle();
    if (bNouveau && pGetObjetLibelle()) pGetObjetLibelle()->FixeAffiche(false);
    bEcritPropBase(PROP_ANIMATION, CAny(0)); // nothing moves while a window is edited
}

void CEChampImage::InitialiseNouvelElement()
{
    if (nLitProp(PROP_ATTCLICABLE)) bEcritPropBase(PROP_ATTPRIORITAIRESOURIS, CAny(0));
    const CFenPlateformeBase* pclPlateforme = pGetPlateformeElement();
    auto tabOptions = stLitEnregistrement<std::array<DWORD, 10>>(LitPropValeur(PROP_ATTOPTIONIMAGE));
    auto &dwAffichage = tabOptions[0], &dwTransparence = tabOptions[1];
    if (bPlateformeMobile()) dwTransparence = 1; // only that of the picture itself
    if (pclPlateforme) pclPlateforme->bGetCodeFormat(dwAffichage);
    bEcritPropBase(PROP_ATTOPTIONIMAGE, clEcritEnregistrement(tabOptions));
    EffaceTripletPropriete(*this, PROP_ATTOPTION9IMAGES);
}

void CEChampImage::MajEtatCommandes(CContexteEtatCommandes& clContexte)
{
    clContexte.FixeEtat(*this, EVENEMENT_CLIC, nLitProp(PROP_ATTCLICABLE));
}

bool CEChampImage::bConstruitTexteInfo(stINFOCATALOGUE& stInfo) const
{
    stInfo = {};
    stInfo.nProprieteImage = PROP_VALEURINITIALE;
    return CEChamp::bConstruitTexteInfo(stInfo);
}

// ---- Properties -----------------------------------------------------------------------------------------------------

bool CEChampImage::LitPropEtendue(int nId, CAny& clValeur) const
{
    if (nId != PROP_ATTAFFICHEMIRE_ED) return CEChamp::LitPropEtendue(nId, clValeur);
    clValeur.AffecteBooleen(m_bMireVisible);
    return true;
}

bool CEChampImage::bEcritPropType(int nId, const CAny& clValeur)
{
    constexpr int MENU_MAX = 5, ZOOM_MIN = 100;
    const int n = clValeur.bEstVide() ? 0 : clValeur.nVersEntier();
    switch (nId) {
    case PROP_ATTAFFICHEMIRE_ED:
        m_bMireVisible = n;
        return true;
    case PROP_ATTMENUFAAMANIPIMAGE:
        return CEChamp::bEcritPropType(nId, CAny(n > MENU_MAX ? 0 : std::max(0, n)));
    case PROP_ATTZOOMMAXDOIGT:
        return CEChamp::bEcritPropType(nId, CAny(std::max(ZOOM_MIN, n)));
    default:
        return CEChamp::bEcritPropType(nId, clValeur);
    }
}

bool CEChampImage::bEcritPropElement(int nId, const CAny& clValeur)
{
    if (!CEChamp::bEcritPropElement(nId, clValeur)) return false;
    switch (nId) {
    case PROP_LARGEURINITIALE:
    case PROP_HAUTEURINITIALE:
    case PROP_ATTOPTIONIMAGE:
    case PROP_ATTANIMPARAM:
    case PROP_ATTORIENTATIONIMGEXIF:
    case PROP_ATTAFFICHEMIRE_ED:
        RafraichitContenuInitial();
        break;
    case PROP_VALEUR:
    case PROP_ANIMATIONINITIAL:
        bEcritPropBase(PROP_ANIMATION, CAny(0));
        break;
    case PROP_ATTCLICABLE:
        MajEtatCommandesElement();
        break;
    default:
        break;
    }
    return true;
}

int CEChampImage::nListeProprietesFichiers(int nLangue, CListeDepMulti& tabFichiers) const
{
    return nListeTextesAgencements(tabFichiers, PROP_VALEURINITIALE, nLangue) +
           CEChamp::nListeProprietesFichiers(nLangue, tabFichiers);
}

// ---- Picture --------------------------------------------------------------------------------------------------------

void CEChampImage::RemplitContenuExemple(const CAny&) { FixeValeurApercu(LitPropValeur(PROP_VALEURINITIALE)); }

void CEChampImage::FixeValeurApercu(const CAny& clValeur)
{
    CAny clImage;
    CXYString sImage = clValeur.sVersTexte();
    clImage.AffecteChaine(sImage);
    bEcritPropBase(PROP_VALEUR, clImage);
    bEcritPropBase(PROP_ANIMATION, CAny(0));
    if (pGetChampVivant())
        pGetChampVivant()->FixeReglage(PROP_ATTAFFICHEMIRE_ED, m_bMireVisible && nGetAvecMireImage() ? 1 : 0);
}

bool CEChampImage::bCreeFenetre(HWND hwndParent)
{
    if (!CEChamp::bCreeFenetre(hwndParent)) return false;
    bEcritPropBase(PROP_ANIMATION, CAny(0));
    return true;
}

void CEChampImage::CreeTracker()
{
    CEChamp::CreeTracker();
    if (pGetTracker()) pGetTracker()->nModifieDrapeauxEtat(TRACKER_COINS_PROP_TOUCHE, TRACKER_COINS_PROP_TOUCHE);
}

bool CEChampImage::bGetTailleContenu(int& cx, int& cy) const
{
    SIZE taille;
    if (!bGetTailleImage(sCheminImage(*this, sLitProp(PROP_VALEURINITIALE)), taille)) return false;
    if (const IObjetVivant* pclVivant = pGetChampVivant()) // the size of one frame of an animation
        taille = {taille.cx / pclVivant->nReglage(REGLAGE_IMAGESH), taille.cy / pclVivant->nReglage(REGLAGE_IMAGESV)};
    const RECT rc = GetRect(), rcCorps = pGetObjetLibelle() ? pGetObjetLibelle()->GetRectCorps(rc) : rc;
    cx = taille.cx + rc.nLargeur() - rcCorps.nLargeur();
    cy = taille.cy + rc.nHauteur() - rcCorps.nHauteur();
    return true;
}

// The content takes in caption and frame already.
bool CEChampImage::bGetTailleAjustee(SIZE& taille, RECT& rc, bool) const
{
    return CEChamp::bGetTailleAjustee(taille, rc, false);
}

// ---- Storage --------------------------------------------------------------------------------------------------------

bool CEChampImage::bToBuffer(CKXBufferMark& clBuffer, DWORD dwOptions)
{
    if (!CEChamp::bToBuffer(clBuffer, dwOptions)) return false;
    EcritBlocIndicateur(clBuffer, m_bMireVisible);
    return true;
}

bool CEChampImage::bFromBuffer(CKXBufferMark& clBuffer, DWORD dwOptions, CXError& clErreur, WORD* pwVersion)
{
    WORD wVersion = 0;
    if (!CEChamp::bFromBuffer(clBuffer, dwOptions, clErreur, &wVersion)) return false;
    LitBlocIndicateur(clBuffer, wVersion, m_bMireVisible);
    if (pwVersion) *pwVersion = wVersion;
    return true;
}

void CEChampImage::bEcritDonneesChamp(CKXBuffer& clBuffer, const CXYString& sRepertoire) const
{
    CEChamp::bEcritDonneesChamp(clBuffer, sRepertoire);
    clBuffer.pEcritPaireEntiers(nLitProp(PROP_CADRAGEH), nLitProp(PROP_CADRAGEV));
}

CEChamp::eLECTURE CEChampImage::nLitDonneesChamp(CKXBuffer& clBuffer, const CXYString& sRepertoireSource,
                                                 const CXYString& sRepertoireCible, DWORD dwOptions)
{
    const eLECTURE eResultat = CEChamp::nLitDonneesChamp(clBuffer, sRepertoireSource, sRepertoireCible, dwOptions);
    if ((dwOptions & LECTURE_BLOCSEUL) || (eResultat != LECTURE_OK && eResultat != LECTURE_REFUSE)) return eResultat;
    int nH, nV;
    clBuffer.pLitPaireEntiers(nH, nV);
    if (!nH && !nV) return eResultat; // the display options tell
    bEcritProp(PROP_CADRAGEH, nH);
    bEcritProp(PROP_CADRAGEV, nV);
    return eResultat;
}
