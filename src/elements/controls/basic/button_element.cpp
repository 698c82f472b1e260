#include "elements/controls/basic/button_element.h"

#include "base/buffers/growable_buffer.h"
#include "base/buffers/serialisation_buffer.h"
#include "base/files/paths.h"
#include "elements/base/element_factory.h"
#include "elements/base/element_state.h"
#include "elements/base/optional_events.h"
#include "elements/controls/basic/button_picture_animation.h"
#include "elements/looks/caption_positions.h"
#include "elements/looks/control_pictures.h"
#include "elements/looks/style_element_factory.h"
#include "objects/window/dependency_folder.h"
#include "platform/live/interface/gauges.h"
#include "platform/live/interface/inner_zones.h"
#include "platform/live/interface/picture_stretching.h"
#include "platform/live/interface/property_ids.h"

#include <algorithm>

namespace {
constexpr bool bHauteurLibre(int nEtirement) { return nEtirement == ETIREMENT_TOUT || nEtirement == ETIREMENT_9IMAGES; }

constexpr int CONSERVEES[] = {PROP_ATTOPTIONIMAGEFOND, PROP_ATTOPTIONIMAGE};
constexpr int FIGEES[] = {PROP_LARGEURINITIALE, PROP_HAUTEURINITIALE};

// The parts of the looks that hold the caption at rest, hovered, pressed and with the focus.
constexpr int PARTIES_ETATS[] = {1, 34, 35, 72};
constexpr int PARTIE_LIBELLE = 5;

constexpr int TOUSETATS = 4;
constexpr stPARTIESTYLE stLibelle(int nNumero, int nEtat)
{
    return {.pszClasse = u"CStyleElementLibelleBouton",
            .nNumero = nNumero,
            .nEtat = nEtat,
            .pfnPositions = tabPositionsLibelleBouton};
}
constexpr stPARTIESTYLE PARTIES[] = {
    stLibelle(0, TOUSETATS),
    {u"CStyleElementCadreBoutonLiseret", 1},
    {u"CStyleElementBoutonSeparateurFleche", 2, true, 0, 0x10C, u"GR_OPACITESEPARATEURFLECHE"},
    {u"CStyleElementBoutonPourRuban", 3, true, 0, 0x4, u"IntAlignementRuban"},
    {u"CStyleElementDivers", 4, true},
    stLibelle(5, 0),
    {u"CStyleElementCadreBouton", 6, false, 0},
    stLibelle(7, 1),
    {u"CStyleElementCadreBouton", 8, false, 1},
    stLibelle(9, 2),
    {u"CStyleElementCadreBouton", 10, false, 2},
    stLibelle(11, 3),
    {u"CStyleElementCadreBouton", 12, false, 3},
};
const CTypeFabrique s_clType(CEChampBouton::TYPE, pNouvelElement<CEChampBouton>, PARTIES);
} // namespace

CEChampBouton::CEChampBouton(CElementSelection* pclParent, IObjetVivant* pclVivant) : CEChamp(pclParent, pclVivant)
{
    Construit();
}

// ---- Properties -----------------------------------------------------------------------------------------------------

void CEChampBouton::InitialiseNouvelElement() { EffaceTripletPropriete(*this, PROP_ATTOPTION9IMAGES); }

bool CEChampBouton::bEcritPropElement(int nId, const CAny& clValeur)
{
    if (!CEChamp::bEcritPropElement(nId, clValeur)) return false;
    if (nId == PROP_ATTMODEBOUTONFLECHE) MajEtatCommandesElement();
    return true;
}

bool CEChampBouton::LitPropEtendue(int nId, CAny& clValeur) const
{
    if (!CEChamp::LitPropEtendue(nId, clValeur)) return false;
    if (nId == PROP_ATTPARAMANIMPICTOBOUTON && clValeur.bEstVide()) clValeur = CParamAnimPictoBouton().clVersValeur();
    return true;
}

bool CEChampBouton::bEcritPropType(int nId, const CAny& clValeur)
{
    if (nId != PROP_ATTPARAMANIMPICTOBOUTON) return CEChamp::bEcritPropType(nId, clValeur);
    CParamAnimPictoBouton clAnimation;
    try {
        if (!clAnimation.bDepuisValeur(clValeur)) return true;
    } catch (const CErreurLectureBuffer&) {
        return true; // damaged parameters change nothing
    }
    return CEChamp::bEcritPropType(nId, clAnimation == CParamAnimPictoBouton() ? CAny() : clAnimation.clVersValeur());
}

std::span<const int> CEChampBouton::pGetValeursType() const { return FIGEES; }

int CEChampBouton::nListeProprietesFichiers(int nLangue, CListeDepMulti& tabFichiers) const
{
    return nListeTextesAgencements(tabFichiers, PROP_IMAGE, nLangue) +
           nListeTextesAgencements(tabFichiers, PROP_IMAGEFOND, nLangue) +
           CEChamp::nListeProprietesFichiers(nLangue, tabFichiers);
}

void CEChampBouton::SauveProprietesConservees(CKXBuffer& clBuffer) const
{
    CEChamp::SauveProprietesConservees(clBuffer);
    SauveProprietes(clBuffer, CONSERVEES);
}

void CEChampBouton::RestaureProprietesConservees(CKXBuffer& clBuffer)
{
    CEChamp::RestaureProprietesConservees(clBuffer);
    if (clBuffer.nGetReste() > 0) RestaureProprietes(clBuffer, CONSERVEES);
}

void CEChampBouton::MajEtatCommandes(CContexteEtatCommandes& clContexte)
{
    constexpr int CLIC_FLECHE = 161, FLECHE_SEPAREE = 2;
    clContexte.FixeEtat(*this, CLIC_FLECHE, nLitProp(PROP_ATTMODEBOUTONFLECHE) == FLECHE_SEPAREE);
}

void CEChampBouton::RemplitEtatElement(stEtatElement& stEtat) const
{
    CEChamp::RemplitEtatElement(stEtat);
    stEtat.bLibellesParEtat = bLibellesParEtat();
    stEtat.tabValeurs = {LitPropValeur(PROP_IMAGE), LitPropValeur(PROP_IMAGEFOND)};
}

// The picture has as many states as the background, or all five.
bool CEChampBouton::bConstruitTexteInfo(stINFOCATALOGUE& stInfo) const
{
    constexpr int NB_ETATS = 5;
    stInfo.nProprieteImage = PROP_IMAGE;
    stInfo.nProprieteEtats = PROP_IMAGE_ETAT;
    stInfo.nMode = sLitProp(PROP_IMAGEFOND).bEstVide() ? NB_ETATS : nLitProp(PROP_IMAGEFOND_ETAT);
    return CEChamp::bConstruitTexteInfo(stInfo);
}

// ---- Captions -------------------------------------------------------------------------------------------------------

bool CEChampBouton::bLibellesParEtat() const
{
    const IApparence* pclLooks = pGetObjetChamp();
    return pclLooks &&
           std::ranges::any_of(std::span(PARTIES_ETATS).subspan(1), [=](int n) { return pclLooks->bModifiee(n); });
}

// A state without looks of its own has those of the button at rest.
ITexteStyle* CEChampBouton::pGetPoliceSousObjet(int nPartie, int nEtat) const
{
    IApparence* pclLooks = pGetObjetChamp();
    if (nPartie != PARTIE_LIBELLE || nEtat < 0 || nEtat >= TOUSETATS || !pclLooks) return nullptr;
    return pclLooks->pGetTexte(PARTIES_ETATS[pclLooks->bModifiee(PARTIES_ETATS[nEtat]) ? nEtat : 0]);
}

// Where the caption of each language ends in each state; states that agree are told once.
void CEChampBouton::bListePositionsLettreAppel(std::vector<stPOSITIONLETTRE>& tabPositions) const
{
    RECT rcTexte;
    if (!bLibellesParEtat() || !bGetRectZone(ZONE_LIBELLE, -1, rcTexte)) return;
    const LONG nLargeur = rcTexte.nLargeur();
    const SIZE marges{GetTaille().cx - nLargeur, GetTaille().cy - rcTexte.nHauteur()};
    CListeDepMulti tabTextes;
    nListeTextesAgencements(tabTextes, PROP_LIBELLE, 0);
    for (stDEPMULTI& stTexte : tabTextes) {
        stTexte.sValeur.Remplace(u"&", u"");
        const std::size_t nPremiere = tabPositions.size();
        for (int nEtat = 0; nEtat < TOUSETATS; ++nEtat) {
            LOGFONTW stPolice;
            CTReference<ITexteStyle>::Adopte(pGetPoliceSousObjet(PARTIE_LIBELLE, nEtat))->GetPolice(stPolice);
            const SIZE taille = TailleTexteChamp(stPolice, stTexte.sValeur, nLargeur);
            const POINT pt = stTexte.sValeur.bEstVide() ? POINT{} : POINT{taille.cx + marges.cx, taille.cy + marges.cy};
            if (std::ranges::count(std::span(tabPositions).subspan(nPremiere), pt, &stPOSITIONLETTRE::pt) == 0)
                tabPositions.push_back({pt, stTexte.nLangue, nEtat});
        }
    }
}

// ---- Size -----------------------------------------------------------------------------------------------------------

// A direction in which the picture is stretched only has to be large enough.
bool CEChampBouton::bGetTailleAjustee(SIZE& taille, RECT& rc, bool) const
{
    const int nEtats = nLitProp(PROP_IMAGEFOND_ETAT), nEtirement = nLitProp(PROP_ATTMODEETIREMENTIMAGE);
    SIZE tailleImage;
    if (nEtats < 1 || !bGetTailleImage(sCheminImage(*this, sLitProp(PROP_IMAGEFOND)), tailleImage)) return false;
    const bool bHalo = !bPlateformeMobile();
    const LONG xHalo = bHalo ? nLitProp(PROP_ATTLARGEURHALO) : 0, yHalo = bHalo ? nLitProp(PROP_ATTHAUTEURHALO) : 0;
    const LONG cx = tailleImage.cx / nEtats - 2 * xHalo;
    const IObjetVivant* pclVivant = pGetChampVivant(); // a picture that moves by itself has one step
    const LONG cy = tailleImage.cy / std::max(1, pclVivant ? pclVivant->nReglage(REGLAGE_ETAPESIMAGE) : 1) - 2 * yHalo;

    taille = GetTaille();
    if (nEtirement == ETIREMENT_AUCUN || taille.cx < cx) taille.cx = cx;
    if (!bHauteurLibre(nEtirement) || taille.cy < cy) taille.cy = cy;
    rc = GetRect();
    rc.right = rc.left + taille.cx;
    rc.bottom = rc.top + taille.cy;
    return true;
}

// ---- Looks passed on ------------------------------------------------------------------------------------------------
// Behind the common block: version; height, width; background: path, states with stretching, display options; picture:
// path, states, display options; animation steps (from version 1); halo (from version 2).

namespace {
constexpr BYTE VERSION_DONNEES = 2;
constexpr DWORD TAILLE_OPTIONS = 40; // of the display options of a picture

void EcritOptions(CKXBuffer& clBuffer, const CEBase& clElement, int nPropriete)
{
    CXYBuffer clOptions;
    clElement.LitPropValeur(nPropriete).nLitBinaire(&clOptions);
    const BYTE tabVide[TAILLE_OPTIONS] = {};
    const bool bOptions = clOptions.nGetLongueur() == static_cast<int>(TAILLE_OPTIONS);
    clBuffer.Ecrit(bOptions ? clOptions.pGetDonnees() : tabVide, TAILLE_OPTIONS);
}

struct stOPTIONSLUES
{
    BYTE tabDonnees[TAILLE_OPTIONS];

    void Lit(CKXBuffer& clBuffer)
    {
        if (!clBuffer.nLit(tabDonnees, TAILLE_OPTIONS)) throw CErreurLectureBuffer();
    }
    int nGetMode() const { return tabDonnees[0] | tabDonnees[1] << 8; }
    CAny clValeur() const // empty for options that nobody ever set
    {
        CAny cl;
        if (std::ranges::any_of(tabDonnees, [](BYTE n) { return n != 0; }))
            cl.FixeBuffer(tabDonnees, static_cast<int>(TAILLE_OPTIONS));
        return cl;
    }
};

struct stDONNEESBOUTON
{
    int nHauteur = 0, nLargeur = 0;
    CXYString sFond, sImage;
    int nEtatsFond = 0, nEtirement = 0, nEtatsImage = 0;
    stOPTIONSLUES stFond, stImage;
    int nEtapes = 0, nLargeurHalo = 0, nHauteurHalo = 0;

    void Lit(CKXBuffer& clBuffer, BYTE nVersion)
    {
        clBuffer.LitEntier(nHauteur).LitEntier(nLargeur);
        if (!clBuffer.bLitXYString(sFond)) throw CErreurLectureBuffer();
        const DWORD dwFond = clBuffer.LitEntier<DWORD>();
        nEtatsFond = LOWORD(dwFond);
        nEtirement = HIWORD(dwFond);
        stFond.Lit(clBuffer);
        if (!clBuffer.bLitXYString(sImage)) throw CErreurLectureBuffer();
        clBuffer.LitEntier(nEtatsImage);
        stImage.Lit(clBuffer);
        if (nVersion >= 1) clBuffer.LitEntier(nEtapes);
        if (nVersion >= 2) clBuffer.LitEntier(nLargeurHalo).LitEntier(nHauteurHalo);
    }
};
} // namespace

void CEChampBouton::bEcritDonneesChamp(CKXBuffer& clBuffer, const CXYString& sRepertoire) const
{
    EcritBlocChamp(clBuffer);
    clBuffer.pEcritOctet(VERSION_DONNEES);
    clBuffer.EcritEntier(nLitProp(PROP_HAUTEURINITIALE)).EcritEntier(nLitProp(PROP_LARGEURINITIALE));
    clBuffer.EcritXYString(sCheminPasse(sLitProp(PROP_IMAGEFOND), sRepertoire));
    clBuffer.EcritEntier(MAKELONG(nLitProp(PROP_IMAGEFOND_ETAT), nLitProp(PROP_ATTMODEETIREMENTIMAGE)));
    EcritOptions(clBuffer, *this, PROP_ATTOPTIONIMAGEFOND);
    clBuffer.EcritXYString(sCheminPasse(sLitProp(PROP_IMAGE), sRepertoire));
    clBuffer.EcritEntier(nLitProp(PROP_IMAGE_ETAT));
    EcritOptions(clBuffer, *this, PROP_ATTOPTIONIMAGE);
    for (const int nId : {PROP_ATTNBETAPEANIMATION, PROP_ATTLARGEURHALO, PROP_ATTHAUTEURHALO})
        clBuffer.EcritEntier(nLitProp(nId));
}

CEChamp::eLECTURE CEChampBouton::nLitDonneesChamp(CKXBuffer& clBuffer, const CXYString& sRepertoireSource,
                                                  const CXYString& sRepertoireCible, DWORD dwOptions)
{
    const eLECTURE eResultat = nLitBlocChamp(clBuffer, dwOptions);
    if (eResultat == LECTURE_AUTRETYPE || (dwOptions & LECTURE_BLOCSEUL)) return eResultat;
    const BYTE nVersion = clBuffer.nLitOctet();
    if (nVersion > VERSION_DONNEES) return LECTURE_PLUSRECENT;
    stDONNEESBOUTON st;
    st.Lit(clBuffer, nVersion);

    const auto EcritImage = [&](int nPropriete, CXYString& sImage) {
        AjouteSousChemin(sImage, sRepertoireSource, sRepertoireCible);
        CAny clImage;
        clImage.AffecteChaine(sImage);
        bEcritPropTousAgencements(nPropriete, clImage);
        return clImage;
    };
    constexpr int MODE_ETIRE = 3;
    const bool bImpose = !st.sFond.bEstVide() && st.stFond.nGetMode() != MODE_ETIRE && !bHauteurLibre(st.nEtirement);
    bEcritPropType(PROP_ATTOPTIONIMAGEFOND, st.stFond.clValeur());
    EcritImage(PROP_IMAGEFOND, st.sFond);
    bEcritProp(PROP_IMAGEFOND_ETAT, st.nEtatsFond);
    bEcritProp(PROP_ATTMODEETIREMENTIMAGE, st.nEtirement);
    if (bImpose || !(dwOptions & LECTURE_GARDETAILLE)) {
        bEcritProp(PROP_HAUTEURINITIALE, st.nHauteur);
        if (st.nEtirement == ETIREMENT_AUCUN || (dwOptions & LECTURE_TOUT))
            bEcritProp(PROP_LARGEURINITIALE, st.nLargeur);
    }

    if (!(dwOptions & LECTURE_GARDEIMAGE) && (!st.sImage.bEstVide() || (dwOptions & LECTURE_TOUT))) {
        constexpr std::uint32_t STYLE_IMAGE = 0x41088;
        const CXYString sAvant = pGetNomFichier(sLitProp(PROP_IMAGE));
        const CAny clImage = EcritImage(PROP_IMAGE, st.sImage);
        if ((dwOptions & LECTURE_MARQUEIMAGE) && !st.sImage.bEstVide() &&
            !sAvant.bEgalSouple(pGetNomFichier(st.sImage))) {
            const auto clSurcharge = clCreeCompte<CStyleSurchargeElem>();
            clSurcharge->FixeAttribut(STYLE_IMAGE, clImage);
            clGetSurchargesStyle().bAjouteSurcharge(*clSurcharge);
        }
        bEcritProp(PROP_IMAGE_ETAT, st.nEtatsImage);
        bEcritPropType(PROP_ATTOPTIONIMAGE, st.stImage.clValeur());
    }
    if (nVersion >= 1) bEcritProp(PROP_ATTNBETAPEANIMATION, st.nEtapes);
    if (nVersion >= 2) {
        bEcritProp(PROP_ATTLARGEURHALO, st.nLargeurHalo);
        bEcritProp(PROP_ATTHAUTEURHALO, st.nHauteurHalo);
    }
    return eResultat;
}
