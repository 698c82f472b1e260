#include "elements/containers/charts/chart_control_element.h"

#include "base/buffers/buffer_variants.h"
#include "base/text/multilingual_string_lists.h"
#include "elements/base/element_factory.h"
#include "elements/containers/charts/chart_series.h"
#include "elements/looks/calendar_part_tables.h"
#include "elements/looks/caption_positions.h"
#include "elements/looks/control_pictures.h"
#include "elements/window/window_element.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/time_controls.h"

#include <algorithm>
#include <cmath>

namespace {
constexpr stPARTIESTYLE stPolice(int nIdentifiant, int nPolice)
{
    return stPartieParGenre(u"CStyleElementTexteGraphe", nIdentifiant, nPolice, 3);
}
constexpr stPARTIESTYLE stCouleur(int nIdentifiant, int nCouleur)
{
    return stPartieParGenre(u"CStyleElementCouleurGraphe", nIdentifiant, nCouleur, 4);
}
constexpr stPARTIESTYLE PARTIES[] = {
    {u"CStyleElementLibelle", 1, false, 0, 0x10004F, nullptr, tabPositionsLibelleCadre},
    {u"CStyleElementCadreImage", 2, false, 0, 0xB0C78, u"PositionLibelle"},
    stPolice(5, 0),
    stPolice(6, 1),
    stPolice(7, 2),
    stPolice(8, 3),
    stPolice(119, 4),
    stCouleur(90, 0),
    stCouleur(91, 1),
    stCouleur(92, 6),
    stCouleur(93, 7),
    stCouleur(94, 4),
    stCouleur(95, 5),
    stCouleur(96, 2),
    stPartieParGenre(STYLE_COULEURSERIES, 166, 0, 5),
};
const CTypeFabrique s_clType(CEChampGraphe::TYPE, pNouvelElement<CEChampGraphe>, PARTIES);

// Steps and bounds of the three axes. Sorted.
constexpr int REELS[] = {PROP_ATTGRADUATIONX, PROP_ATTGRADUATIONY, PROP_ATTORIGINEXMIN,
                         PROP_ATTORIGINEYMIN, PROP_ATTORIGINEXMAX, PROP_ATTORIGINEYMAX,
                         PROP_ATTGRADUATIONZ, PROP_ATTORIGINEZMIN, PROP_ATTORIGINEZMAX};
constexpr double RADIANS = 3.14159265 / 180;
// Transparency and filling are two views of the opacity.
constexpr int OPACITE_USUELLE = 100, OPACITE_TRANSPARENTE = 27, OPACITE_PLEINE = 255;

int nGetProprieteTailleZoom(int nId) { return nId == PROP_ATTZOOMX ? PROP_TAILLEZOOMX : PROP_TAILLEZOOMY; }

bool bDecodeSeries(const CEBaseCommun& clGraphe, int nLangue, CSeriesGraphe& clSeries)
{
    const CTReference<IObjetGraphe> clComposant = pGetComposantGraphe();
    CAny clValeur;
    return clComposant && clGraphe.LitPropAgencement(PROP_ATTSERIES, nLangue, clValeur) &&
           clSeries.LitSeries(*clComposant, clValeur);
}

bool bAppliqueImageSerie(CEBaseCommun& clGraphe, const stDEPMULTI& stImage)
{
    CSeriesGraphe clSeries;
    if (!bDecodeSeries(clGraphe, stImage.nLangue, clSeries) || stImage.nIndice >= std::ssize(clSeries.m_tabSeries))
        return false;
    clSeries.m_tabSeries[stImage.nIndice]->stGetReglages().sImage = stImage.sValeur;
    CAny clValeur;
    clSeries.EcritSeries(clValeur);
    return clGraphe.bEcritProp(PROP_ATTSERIES, clValeur);
}
} // namespace

CEChampGraphe::CEChampGraphe(CElementSelection* pclParent, IObjetVivant* pclVivant)
    : CEChampACadres(pclParent, pclVivant)
{
    Construit();
}

void CEChampGraphe::InitialiseChamp(bool bNouveau)
{
    constexpr int SANS_LETTRE = 0xFFFF;
    CEChampACadres::InitialiseChamp(bNouveau);
    if (bNouveau && pGetObjetLibelle()) pGetObjetLibelle()->FixeAffiche(false);
    if (bNouveau) bEcritPropBase(PROP_ATTLETTREAPPEL, CAny(SANS_LETTRE));
    bEcritPropBase(PROP_ANIMATION, CAny(0)); // nothing moves while a window is edited
}

void CEChampGraphe::InitialiseNouvelElement()
{
    const CTStringPL clNoms = CTStringPL::CTStringPLRessource(static_cast<UINT>(nGetIdNomsMultilingues()));
    bEcritProp(PROP_TITRE, clNoms.sGetTexteLangueRepli(nGetAgencementCourant()));
    EffaceTripletPropriete(*this, PROP_ATTOPTION9IMAGES);
    AncreEnLargeurEtHauteur();
    bEcritPropBase(PROP_ATTMEMEINSTANCEPARLIGNEZR, CAny(0));
}

void CEChampGraphe::InitialiseTextesNouvelElement()
{
    EcritTexteParLangue(*this, PROP_TITRE, static_cast<UINT>(nGetIdNomsMultilingues()));
}

bool CEChampGraphe::bCreeFenetre(HWND hwndParent)
{
    if (!CEChampACadres::bCreeFenetre(hwndParent)) return false;
    bEcritPropBase(PROP_ANIMATION, CAny(0));
    return true;
}

// Zones that are placed by hand follow another size from the one that the chart had then, in the layout that was shown.
void CEChampGraphe::ModifieRect(const RECT& rc)
{
    CEChampACadres::ModifieRect(rc);
    const CEFenetre* pclFenetre = pGetFenetre();
    if (nLitProp(PROP_ATTPOSITIONNEMENTMANUEL) || (pclFenetre && pclFenetre->bChangementAgencement())) return;
    bEcritPropBase(PROP_ATTHAUTEURREF, CAny(GetTaille().cy));
    bEcritPropBase(PROP_ATTLARGEURREF, CAny(GetTaille().cx));
}

// ---- Properties -----------------------------------------------------------------------------------------------------

int CEChampGraphe::nGetOpacite() const
{
    CAny clValeur;
    pGetChampVivant()->LitReglage(REGLAGE_OPACITEGRAPHE, clValeur);
    return clValeur.bEstVide() ? OPACITE_USUELLE : clValeur.nVersEntier();
}

void CEChampGraphe::FixeOpacite(int nOpacite)
{
    pGetChampVivant()->FixeReglage(REGLAGE_OPACITEGRAPHE, nOpacite == OPACITE_USUELLE ? CAny() : CAny(nOpacite));
}

// The opacity itself can be read, for those who must give it back.
bool CEChampGraphe::LitPropBase(int nId, CAny& clValeur) const
{
    if (nId != REGLAGE_OPACITEGRAPHE || !pGetChampVivant()) return CEChampACadres::LitPropBase(nId, clValeur);
    clValeur.AffecteEntier(nGetOpacite());
    return true;
}

bool CEChampGraphe::LitPropEtendue(int nId, CAny& clValeur) const
{
    constexpr int TROU_AUTOMATIQUE = -1, TROU = 30;
    const IObjetVivant* pclVivant = pGetChampVivant();
    switch (pclVivant ? nId : 0) {
    case PROP_ATTANGLEBASE:
        clValeur.AffecteEntier(static_cast<int>(std::lround(pclVivant->dReglage(REGLAGE_ANGLEGRAPHE) / RADIANS)));
        return true;
    case PROP_ATTTRANSPARENCE3D:
    case PROP_REMPLISSAGE:
        clValeur.AffecteBooleen(nGetOpacite() != (nId == PROP_REMPLISSAGE ? 0 : OPACITE_USUELLE));
        return true;
    case PROP_ATTZOOMX:
    case PROP_ATTZOOMY:
        clValeur.AffecteBooleen(pclVivant->nReglage(nGetProprieteTailleZoom(nId)) > 0);
        return true;
    case PROP_ATTPOURCENTAGETROU:
        clValeur.AffecteEntier(pclVivant->nReglage(nId) == TROU_AUTOMATIQUE ? TROU : pclVivant->nReglage(nId));
        return true;
    case PROP_ATTMEMEINSTANCEPARLIGNEZR: // the live control knows whether each row has its own
        clValeur.AffecteBooleen(!pclVivant->nReglage(nId));
        return true;
    default:
        return CEChampACadres::LitPropEtendue(nId, clValeur);
    }
}

bool CEChampGraphe::bEcritPropType(int nId, const CAny& clValeur)
{
    constexpr int TAILLE_ZOOM = 20;
    IObjetVivant* pclVivant = pGetChampVivant();
    if (!pclVivant) return false;
    const int n = clValeur.nVersEntier();
    CAny clConvertie(clValeur);
    switch (nId) {
    case PROP_ATTANGLEBASE:
        clConvertie.AffecteReel(n * RADIANS);
        pclVivant->FixeReglage(REGLAGE_ANGLEGRAPHE, n ? clConvertie : CAny());
        return true;
    case REGLAGE_OPACITEGRAPHE:
        return FixeOpacite(n), true;
    case PROP_ATTTRANSPARENCE3D:
        return FixeOpacite(n ? OPACITE_TRANSPARENTE : OPACITE_USUELLE), true;
    case PROP_REMPLISSAGE:
        return FixeOpacite(n ? OPACITE_PLEINE : 0), true;
    case PROP_ATTZOOMX:
    case PROP_ATTZOOMY:
        return CEChampACadres::bEcritPropType(nGetProprieteTailleZoom(nId), CAny(n ? TAILLE_ZOOM : 0));
    case PROP_ATTMEMEINSTANCEPARLIGNEZR:
        clConvertie.AffecteBooleen(!n);
        break;
    case PROP_ATTGRAPHETEMPSREEL:
        if (clValeur.nGetType() != TYPEANY_UI4 && clConvertie.nConvertit(TYPEANY_I4) >= ANY_ERREUR)
            clConvertie.AffecteEntier(-1);
        break;
    default:
        if (std::ranges::binary_search(REELS, nId)) clConvertie.AffecteReel(dLitReel(clValeur));
    }
    return CEChampACadres::bEcritPropType(nId, clConvertie);
}

bool CEChampGraphe::bEcritPropElement(int nId, const CAny& clValeur)
{
    if (!CEChampACadres::bEcritPropElement(nId, clValeur)) return false;
    if (nId == PROP_VALEUR || nId == PROP_IMAGE) bEcritPropBase(PROP_ANIMATION, CAny(0));
    if (nId == PROP_ATTOPTIONIMAGE) RafraichitContenuInitial();
    return true;
}

void CEChampGraphe::RemplitContenuExemple(const CAny&) { FixeValeurApercu(LitPropValeur(PROP_VALEURINITIALE)); }

// An empty value takes the picture away.
void CEChampGraphe::FixeValeurApercu(const CAny& clValeur)
{
    bEcritPropBase(PROP_VALEUR, clValeur);
    bEcritPropBase(PROP_ANIMATION, CAny(0));
}

// ---- Series and files -----------------------------------------------------------------------------------------------

bool CEChampGraphe::LitSeries(CSeriesGraphe& clSeries, int nLangue) const
{
    return bDecodeSeries(*this, nLangue, clSeries);
}

int CEChampGraphe::nAjouteDependancesSeries(int nLangue, CListeDepMulti& tabFichiers) const
{
    CSeriesGraphe clSeries;
    bDecodeSeries(*this, std::max(nLangue, 0), clSeries);
    int nNb = 0;
    for (int i = 0; i < std::ssize(clSeries.m_tabSeries); ++i) {
        const CXYString& sImage = clSeries.m_tabSeries[i]->stGetReglages().sImage;
        if (sImage.bEstVide()) continue;
        tabFichiers.push_back({0, PROP_ATTSERIES, sImage, bAppliqueImageSerie, i});
        ++nNb;
    }
    return nNb;
}

int CEChampGraphe::nListeProprietesFichiers(int nLangue, CListeDepMulti& tabFichiers) const
{
    int nNb = nListeTextesAgencements(tabFichiers, PROP_IMAGE, nLangue);
    nNb += nAjouteDependancesSeries(nLangue, tabFichiers);
    return nNb + CEChampACadres::nListeProprietesFichiers(nLangue, tabFichiers);
}

// ---- With its looks goes the alignment of its picture ---------------------------------------------------------------

void CEChampGraphe::bEcritDonneesChamp(CKXBuffer& clBuffer, const CXYString& sRepertoire) const
{
    CEChampACadres::bEcritDonneesChamp(clBuffer, sRepertoire);
    clBuffer.pEcritPaireEntiers(nLitProp(PROP_CADRAGEH), nLitProp(PROP_CADRAGEV));
}

CEChamp::eLECTURE CEChampGraphe::nLitDonneesChamp(CKXBuffer& clBuffer, const CXYString& sRepertoireSource,
                                                  const CXYString& sRepertoireCible, DWORD dwOptions)
{
    const eLECTURE eLu = CEChampACadres::nLitDonneesChamp(clBuffer, sRepertoireSource, sRepertoireCible, dwOptions);
    if (!(dwOptions & LECTURE_BLOCSEUL) && (eLu == LECTURE_OK || eLu == LECTURE_REFUSE))
        for (const int nId : {PROP_CADRAGEH, PROP_CADRAGEV}) bEcritProp(nId, clBuffer.LitEntier());
    return eLu;
}
