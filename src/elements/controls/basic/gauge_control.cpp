#include "elements/controls/basic/gauge_control.h"

#include "base/buffers/buffer_variants.h"
#include "base/buffers/checked_fields.h"
#include "editing/trackers/frame_tracker.h"
#include "elements/base/element_factory.h"
#include "elements/base/element_state.h"
#include "elements/looks/caption_positions.h"
#include "elements/looks/control_pictures.h"
#include "elements/looks/copied_looks.h"
#include "elements/looks/style_element_factory.h"

#include <algorithm>

namespace {
constexpr stPARTIESTYLE PARTIES[] = {
    {u"CStyleElementLibelle", 1, false, 0, 0x10004F, nullptr, tabPositionsLibelleJauge},
    {u"CStyleElementCadreImage", 2, false, 0, 0xB0C78},
    {u"CStyleElementCadreInterneJauge", 3},
    {u"CStyleElementCouleurJauge", 4},
    {u"CStyleElementCouleurJaugeNeg", 5},
    {u"CStyleElementCouleurJaugeOrigine", 6},
    {u"CStyleElementJaugeCirculaireStyleAiguille", 7, false, 0, 0, u"TYPEAIGUILLE"},
    {u"CStyleElementJaugeCirculairePosTailleAiguille", 8, false, 0, 0, u"RayonAiguille"},
    {u"CStyleElementJaugeCirculaireGraduation", 9, false, 0, 0, u"TailleGraduationJauge"},
    {u"CStyleElementJaugeCirculaireCentre", 10, false, 0, 0, u"RayonCentre"},
    {u"CStyleElementCadreFondJaugeCirculaire", 11},
    {u"CStyleElementCouleurJaugeLCD", 12},
    {u"CStyleElementAnimation", 13},
    {u"CStyleElementDivers", 14, true},
};
const CTypeFabrique s_clType(CEChampJauge::TYPE, pNouvelElement<CEChampJauge>, PARTIES);

constexpr int JAUGE_BARRE = 0, JAUGE_CIRCULAIRE = 1;
constexpr int CONSERVEES[] = {PROP_ATTMODE9IMAGES, PROP_ATTOPTION9IMAGES, PROP_ATTMODE9IMAGES_IMAGE,
                              PROP_ATTOPTION9IMAGES_IMAGE};
} // namespace

CEChampJauge::CEChampJauge(CElementSelection* pclParent, IObjetVivant* pclVivant)
    : CTAvecBlocReserve(pclParent, pclVivant)
{
    Construit();
}

void CEChampJauge::InitialiseNouvelElement()
{
    bEcritPropBase(PROP_ATTMISEABLANC, CAny(0));
    EffaceTripletPropriete(*this, PROP_ATTOPTION9IMAGES);
    EffaceTripletPropriete(*this, PROP_ATTOPTION9IMAGES_IMAGE);
}

bool CEChampJauge::bCreeFenetre(HWND hwndParent)
{
    if (hwndParent && CEChampCadreInt::bCreeFenetre(hwndParent)) return true;
    ReappliqueProprietes();
    return CEBase::bCreeFenetre(hwndParent);
}

// ---- Properties -----------------------------------------------------------------------------------------------------
// The live control says whether the picture moves with the value: the opposite of a fixed one.

bool CEChampJauge::LitPropEtendue(int nId, CAny& clValeur) const
{
    if (!CEChampCadreInt::LitPropEtendue(nId, clValeur)) return false;
    if (nId == PROP_ATTIMAGEFIXE) clValeur.AffecteBooleen(!clValeur.nVersEntier());
    return true;
}

bool CEChampJauge::bEcritPropType(int nId, const CAny& clValeur)
{
    return CEChampCadreInt::bEcritPropType(nId,
                                           nId == PROP_ATTIMAGEFIXE ? CAny(clValeur.nVersEntier() ? 0 : 1) : clValeur);
}

int CEChampJauge::nListeProprietesFichiers(int nLangue, CListeDepMulti& tabFichiers) const
{
    int nNb = 0;
    for (const int nId : {PROP_IMAGE, PROP_IMAGEFOND}) nNb += nListeTextesAgencements(tabFichiers, nId, nLangue);
    return nNb + CEChampCadreInt::nListeProprietesFichiers(nLangue, tabFichiers);
}

void CEChampJauge::SauveProprietesConservees(CKXBuffer& clBuffer) const
{
    CEChampCadreInt::SauveProprietesConservees(clBuffer);
    SauveProprietes(clBuffer, CONSERVEES);
}

void CEChampJauge::RestaureProprietesConservees(CKXBuffer& clBuffer)
{
    CEChampCadreInt::RestaureProprietesConservees(clBuffer);
    if (clBuffer.nGetPosition() < clBuffer.nGetTailleActuelle()) RestaureProprietes(clBuffer, CONSERVEES);
}

// 0 a bar that lies, 1 one that stands, 2 a dial, 3 a dial of segments.
void CEChampJauge::RemplitEtatElement(stEtatElement& stEtat) const
{
    CEChampCadreInt::RemplitEtatElement(stEtat);
    const int nType = nLitProp(PROP_TYPEJAUGE);
    stEtat.nValeurType = nType == JAUGE_CIRCULAIRE ? 2 + (nLitProp(PROP_ATTJAUGECIRCULAIRELCD) != 0)
                                                   : nType == JAUGE_BARRE && nLitProp(PROP_VERTICAL);
}

// ---- Size -----------------------------------------------------------------------------------------------------------

bool CEChampJauge::bGetTailleContenu(int& cx, int& cy) const
{
    cx = cy = 0;
    if (nLitProp(PROP_TYPEJAUGE) != JAUGE_BARRE) return false;
    for (const int nId : {PROP_IMAGEFOND, PROP_IMAGE})
        if (SIZE taille; bGetTailleImage(sCheminImage(*this, sLitProp(nId)), taille)) {
            cx = std::max<int>(cx, taille.cx);
            cy = std::max<int>(cy, taille.cy);
        }
    return cx || cy;
}

bool CEChampJauge::bAiguilleExcentree() const
{
    constexpr int PARTIE_AIGUILLE = 45, POSITION[] = {99, 100}, MILIEU = 500;
    return std::ranges::any_of(POSITION, [this](int nAttribut) {
        CAny clValeur;
        return pGetObjetChamp()->bLitAttribut(PARTIE_AIGUILLE, nAttribut, 0, clValeur) &&
               clValeur.nVersEntier() != MILIEU;
    });
}

// A needle that was placed on the picture of its dial stays there only while the proportions do.
bool CEChampJauge::bSuitTracker(CWnd* pclCalque, POINT pt, UINT nOptions, int nZoom,
                                std::unique_ptr<CFoncUtil>& pclModif)
{
    const bool bProportions = nLitProp(PROP_TYPEJAUGE) == JAUGE_CIRCULAIRE && bAiguilleExcentree();
    if (pGetTracker()) pGetTracker()->nModifieDrapeauxEtat(bProportions ? TRACKER_COINS_PROP : 0, TRACKER_COINS_PROP);
    return CEChampCadreInt::bSuitTracker(pclCalque, pt, nOptions, nZoom, pclModif);
}

// ---- Looks passed on ------------------------------------------------------------------------------------------------
// Behind the common block: version; height, width, 0; direction; background and picture, each with its display options;
// kind and segments (from version 1); the decor of the picture (from 2), and of the background (from 3).

namespace {
constexpr BYTE VERSION_DONNEES = 3;

struct stDECORPASSE
{
    int nImage, nMode, nDecor;
    BYTE nDepuisVersion;
};
constexpr stDECORPASSE DECORS[] = {{PROP_IMAGE, PROP_ATTMODE9IMAGES_IMAGE, PROP_ATTOPTION9IMAGES_IMAGE, 2},
                                   {PROP_IMAGEFOND, PROP_ATTMODE9IMAGES, PROP_ATTOPTION9IMAGES, 3}};

void EcritDecor(CKXBuffer& clBuffer, const CEBase& clJauge, const stDECORPASSE& st)
{
    const int nMode = clJauge.nLitProp(st.nMode);
    clBuffer.EcritEntier(nMode);
    if (!nMode) return;
    const DWORD nBloc = clBuffer.nDebutBlocTaille();
    EcritOctetsPasses(clBuffer, clJauge.LitPropValeur(st.nDecor), TAILLE_DECOR9IMAGE);
    clBuffer.nFinBlocTaille(nBloc);
}

// The mode only counts with its picture.
void LitDecor(CKXBuffer& clBuffer, CEBase& clJauge, const stDECORPASSE& st)
{
    const bool bImage = !clJauge.sLitProp(st.nImage).bEstVide();
    const int nMode = clBuffer.LitEntier();
    if (bImage) clJauge.bEcritProp(st.nMode, nMode);
    if (!nMode) return;
    const DWORD nFin = nLitBlocEntier(clBuffer);
    const CAny clDecor = clLitOctetsPasses(clBuffer, TAILLE_DECOR9IMAGE);
    clBuffer.SePositionne(nFin);
    if (bImage) clJauge.bEcritProp(st.nDecor, clDecor);
}
} // namespace

void CEChampJauge::bEcritDonneesChamp(CKXBuffer& clBuffer, const CXYString& sRepertoire) const
{
    EcritBlocChamp(clBuffer);
    clBuffer.pEcritOctet(VERSION_DONNEES);
    EcritTaillePassee(clBuffer, *this);
    clBuffer.EcritEntier(0).EcritEntier(nLitProp(PROP_VERTICAL));
    EcritImagePassee(clBuffer, *this, PROP_IMAGEFOND, sRepertoire);
    EcritOctetsPasses(clBuffer, LitPropValeur(PROP_ATTOPTIONIMAGEFOND), TAILLE_OPTIONSIMAGE);
    EcritImagePassee(clBuffer, *this, PROP_IMAGE, sRepertoire);
    EcritOctetsPasses(clBuffer, LitPropValeur(PROP_ATTOPTIONIMAGE), TAILLE_OPTIONSIMAGE);
    clBuffer.EcritEntier(nLitProp(PROP_TYPEJAUGE)).EcritEntier(nLitProp(PROP_ATTJAUGECIRCULAIRELCD));
    for (const stDECORPASSE& st : DECORS) EcritDecor(clBuffer, *this, st);
}

CEChamp::eLECTURE CEChampJauge::nLitDonneesChamp(CKXBuffer& clBuffer, const CXYString& sRepertoireSource,
                                                 const CXYString& sRepertoireCible, DWORD dwOptions)
{
    const eLECTURE eResultat = nLitBlocChamp(clBuffer, dwOptions);
    if (eResultat == LECTURE_AUTRETYPE || (dwOptions & LECTURE_BLOCSEUL)) return eResultat;
    const BYTE nVersion = clBuffer.nLitOctet();
    if (nVersion > VERSION_DONNEES) return LECTURE_PLUSRECENT;

    const SIZE taille = LitTaillePassee(clBuffer);
    clBuffer.LitEntier();
    bEcritProp(PROP_VERTICAL, clBuffer.LitEntier());
    const CXYString sFond = sLitImagePassee(clBuffer, sRepertoireSource, sRepertoireCible);
    const CAny clOptionsFond = clLitOctetsPasses(clBuffer, TAILLE_OPTIONSIMAGE);
    bEcritProp(PROP_IMAGEFOND, sFond.sGetChaine());
    if (!sFond.bEstVide() && (dwOptions & LECTURE_TOUT)) AppliqueTaillePassee(*this, taille);
    if (!sFond.bEstVide()) bEcritProp(PROP_ATTOPTIONIMAGEFOND, clOptionsFond);
    bEcritProp(PROP_IMAGE, sLitImagePassee(clBuffer, sRepertoireSource, sRepertoireCible).sGetChaine());
    bEcritProp(PROP_ATTOPTIONIMAGE, clLitOctetsPasses(clBuffer, TAILLE_OPTIONSIMAGE));
    for (const int nId : {PROP_TYPEJAUGE, PROP_ATTJAUGECIRCULAIRELCD})
        bEcritProp(nId, nVersion >= 1 ? clBuffer.LitEntier() : 0);
    for (const stDECORPASSE& st : DECORS)
        if (nVersion >= st.nDepuisVersion) LitDecor(clBuffer, *this, st);
    return eResultat;
}
