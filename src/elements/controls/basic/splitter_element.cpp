#include "elements/controls/basic/splitter_element.h"

#include "base/buffers/buffer_variants.h"
#include "base/buffers/checked_fields.h"
#include "editing/trackers/frame_tracker.h"
#include "elements/base/element_factory.h"
#include "elements/base/element_state.h"
#include "elements/looks/control_pictures.h"
#include "elements/looks/style_element_factory.h"
#include "elements/properties/anchoring_values.h"
#include "objects/window/dependency_folder.h"
#include "platform/live/interface/property_ids.h"

namespace {
constexpr stPARTIESTYLE PARTIES[] = {{u"CStyleElementCadreImage", 0, false, 0, 0xB0C78, u"PositionLibelle"}};
const CTypeFabrique s_clType(CEChampSplitter::TYPE, pNouvelElement<CEChampSplitter>, PARTIES);
constexpr BYTE VERSION_DONNEES = 1;
} // namespace

CEChampSplitter::CEChampSplitter(CElementSelection* pclParent, IObjetVivant* pclVivant)
    : CTChampOriente(pclParent, pclVivant)
{
    Construit();
}

void CEChampSplitter::InitialiseChamp(bool bNouveau)
{
    CEChamp::InitialiseChamp(bNouveau);
    PrendObjetLibelle();
    if (!bNouveau) return;
    pGetObjetLibelle()->FixeAffiche(false);
    bEcritPropBase(PROP_VERTICAL, CAny(0));
    bEcritPropBase(PROP_TAUXANCRAGELARGEUR, CAny(TAUX_ENTIER));
    bEcritPropBase(PROP_AUTOEXTENSION, CAny(ANCRAGE_LARGEUR));
    bEcritPropBase(PROP_ATTSAUVEPOSSPLITER, CAny(1));
}

bool CEChampSplitter::bGetTailleAjustee(SIZE& taille, RECT& rc, bool) const
{
    RECT rcParent;
    if (!pGetParent()) return false;
    if (!pGetParent()->bGetRectClient(rcParent)) rcParent = pGetParent()->GetRectLocal();
    rc = GetRect();
    if (nLitProp(PROP_VERTICAL))
        rc.bottom = rcParent.bottom;
    else
        rc.right = rcParent.right;
    taille = rc.GetTaille();
    return taille.cx > 0 && taille.cy > 0;
}

// Too thin for handles at its corners.
void CEChampSplitter::CreeTracker()
{
    constexpr DWORD COTES = 0xF00;
    CEChamp::CreeTracker();
    pGetTracker()->m_sizeMin = {2, 2};
    pGetTracker()->nModifieDrapeauxEtat(COTES, TRACKER_POIGNEES);
}

// ---- Looks ----------------------------------------------------------------------------------------------------------

int CEChampSplitter::nListeProprietesFichiers(int nLangue, CListeDepMulti& tabFichiers) const
{
    const int nImages = nListeTextesAgencements(tabFichiers, PROP_IMAGE, nLangue);
    return nImages + CEChamp::nListeProprietesFichiers(nLangue, tabFichiers);
}

void CEChampSplitter::RemplitEtatElement(stEtatElement& stEtat) const
{
    CEChamp::RemplitEtatElement(stEtat);
    stEtat.nValeurType = nLitProp(PROP_VERTICAL);
}

void CEChampSplitter::bEcritDonneesChamp(CKXBuffer& clBuffer, const CXYString& sRepertoire) const
{
    EcritBlocChamp(clBuffer);
    clBuffer.pEcritOctet(VERSION_DONNEES);
    clBuffer.EcritEntier(nLitProp(PROP_VERTICAL));
    clBuffer.EcritXYString(sCheminPasse(sLitProp(PROP_IMAGE), sRepertoire));
}

CEChamp::eLECTURE CEChampSplitter::nLitDonneesChamp(CKXBuffer& clBuffer, const CXYString& sRepertoireSource,
                                                    const CXYString& sRepertoireCible, DWORD dwOptions)
{
    const eLECTURE eResultat = nLitBlocChamp(clBuffer, dwOptions);
    if (eResultat == LECTURE_AUTRETYPE || (dwOptions & LECTURE_BLOCSEUL)) return eResultat;
    const BYTE nVersion = clBuffer.nLitOctet();
    if (nVersion != VERSION_DONNEES) return nVersion == 0 ? eResultat : LECTURE_PLUSRECENT;
    const int nVertical = clBuffer.LitEntier();
    CXYString sImage;
    if (!clBuffer.bLitXYString(sImage)) throw CErreurLectureBuffer();
    if (!(dwOptions & LECTURE_GARDETAILLE)) bEcritProp(PROP_VERTICAL, nVertical);
    AjouteSousChemin(sImage, sRepertoireSource, sRepertoireCible);
    bEcritPropTousAgencements(PROP_IMAGE, CAny(sImage.sGetChaine()));
    return eResultat;
}
