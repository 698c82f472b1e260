#include "elements/controls/basic/slider_elements.h"

#include "base/buffers/buffer_variants.h"
#include "elements/base/element_factory.h"
#include "elements/looks/caption_positions.h"
#include "elements/looks/copied_looks.h"
#include "elements/looks/style_element_factory.h"

namespace {
const CTypeFabrique s_clRotatif(CEChampPotarRot::TYPE, pNouvelElement<CEChampPotarRot>);
const CTypeFabrique s_clIntervalle(CEChampRangeSlider::TYPE, pNouvelElement<CEChampRangeSlider>);

constexpr stPARTIESTYLE LIBELLE{u"CStyleElementLibelle", 1, false, 0, 0x10004F, nullptr, tabPositionsLibelleCadre};
constexpr stPARTIESTYLE CADRE{u"CStyleElementCadreImage", 2, false, 0, 0xB0C78, u"PositionLibelle"};
constexpr stPARTIESTYLE CURSEUR{u"CStyleElementCadreCurseur", 4};
constexpr stPARTIESTYLE PARTIES[] = {LIBELLE,
                                     CADRE,
                                     {u"CStyleElementCadreSupport", 3},
                                     CURSEUR,
                                     {u"CStyleElementGraduation", 5},
                                     {u"CStyleElementDivers", 6, true}};
const CTypeFabrique s_clPotar(CEChampPotar::TYPE, pNouvelElement<CEChampPotar>, PARTIES);
constexpr stPARTIESTYLE PARTIES_ROTATIF[] = {
    LIBELLE, CADRE, {u"CStyleElementCadreSupportRot", 3}, CURSEUR, {u"CStyleElementGraduationLie", 5}};

constexpr int PASSEES[] = {PROP_VERTICAL, PROP_ATTTYPECURSEUR, PROP_ATTDESSINEREGLEINF, PROP_ATTDESSINEREGLESUP};
} // namespace

// ---- On a track -----------------------------------------------------------------------------------------------------

CEChampPotar::CEChampPotar(CElementSelection* pclParent, IObjetVivant* pclVivant) : CTChampOriente(pclParent, pclVivant)
{
    Construit();
    PrendObjetLibelle();
}

int CEChampPotar::nListeProprietesFichiers(int nLangue, CListeDepMulti& tabFichiers) const
{
    int nNb = 0;
    for (const int nId : {PROP_IMAGE, PROP_IMAGEFOND}) nNb += nListeTextesAgencements(tabFichiers, nId, nLangue);
    return nNb + CEChamp::nListeProprietesFichiers(nLangue, tabFichiers);
}

// Behind the common fields: height, width; direction, thumb, both graduations; background; picture and its states.
void CEChampPotar::bEcritDonneesChamp(CKXBuffer& clBuffer, const CXYString& sRepertoire) const
{
    CEChamp::bEcritDonneesChamp(clBuffer, sRepertoire);
    EcritTaillePassee(clBuffer, *this);
    for (const int nId : PASSEES) clBuffer.EcritEntier(nLitProp(nId));
    EcritImagePassee(clBuffer, *this, PROP_IMAGEFOND, sRepertoire);
    EcritImagePassee(clBuffer, *this, PROP_IMAGE, sRepertoire);
    clBuffer.EcritEntier(nLitProp(PROP_IMAGE_ETAT));
}

CEChamp::eLECTURE CEChampPotar::nLitDonneesChamp(CKXBuffer& clBuffer, const CXYString& sRepertoireSource,
                                                 const CXYString& sRepertoireCible, DWORD dwOptions)
{
    const eLECTURE eResultat = CEChamp::nLitDonneesChamp(clBuffer, sRepertoireSource, sRepertoireCible, dwOptions);
    if ((dwOptions & LECTURE_BLOCSEUL) || (eResultat != LECTURE_OK && eResultat != LECTURE_REFUSE)) return eResultat;
    const SIZE taille = LitTaillePassee(clBuffer);
    for (const int nId : PASSEES) bEcritProp(nId, clBuffer.LitEntier());
    for (const int nId : {PROP_IMAGEFOND, PROP_IMAGE})
        bEcritPropTousAgencements(nId,
                                  CAny(sLitImagePassee(clBuffer, sRepertoireSource, sRepertoireCible).sGetChaine()));
    if (!sLitProp(PROP_IMAGEFOND).bEstVide()) AppliqueTaillePassee(*this, taille);
    bEcritProp(PROP_IMAGE_ETAT, clBuffer.LitEntier());
    return eResultat;
}

// ---- Turning --------------------------------------------------------------------------------------------------------

CEChampPotarRot::CEChampPotarRot(CElementSelection* pclParent, IObjetVivant* pclVivant) : CEChamp(pclParent, pclVivant)
{
    Construit();
    PrendObjetLibelle();
}

bool CEChampPotarRot::bEcritPropElement(int nId, const CAny& clValeur)
{
    if (!CEChamp::bEcritPropElement(nId, clValeur)) return false;
    if (nId == PROP_ATTDESSINEREGLESUP || nId == PROP_ATTDESSINEREGLEINF) ReappliqueStyle();
    return true;
}

CStyleElement* CEChampPotarRot::pCreeElementStyle(int nIndice)
{
    return pCreePartieStyle(*this, PARTIES_ROTATIF, nIndice);
}

// ---- Around a range -------------------------------------------------------------------------------------------------

CEChampRangeSlider::CEChampRangeSlider(CElementSelection* pclParent, IObjetVivant* pclVivant)
    : CEChampAscenseurBase(pclParent, pclVivant)
{
    Construit();
}
