#include "features/templates/saved_looks.h"

#include "elements/base/control_element.h"
#include "platform/live/interface/live_object.h"
#include "platform/live/interface/property_ids.h"

void EchangeLienStyle(CEBase& clElement, CListeSurchargeStyle& clLien)
{
    CListeSurchargeStyle& clActuel = clElement.clGetSurchargesStyle();
    clLien.FixeTypeElement(clActuel.nGetTypeElement());
    std::swap(clActuel, clLien);
    clActuel.MiseAJourBlocInfo(clElement.clGetInfo());
    // Saving tells running programs the name of the style. Without one, they aren't told the former.
    if (IObjetVivant* pclVivant = clActuel.GetGabarit().dwA ? nullptr : clElement.pGetObjetAssocie())
        pclVivant->FixeNomGabarit({});
}

CAspectsSauves::stASPECT::stASPECT(CEChamp& clSource)
    : pclChamp(&clSource),
      tabCouleurs(tabGetCouleursCommunes(clSource)),
      nCodeType(clSource.nCodeTypeCorrespondant(false))
{
    clLooks.PrendChamp(clSource, {});
    clLooks.clSurcharges = clSource.clGetSurchargesStyle(); // shares its entries, which other changes take back out
    for (const int nId : {PROP_IMAGE, PROP_IMAGEFOND}) clImages.Memorise(clSource, nId);
}

void CAspectsSauves::stASPECT::Rend() const
{
    clLooks.bDonneAChamp(*pclChamp, {}, CEChamp::LECTURE_TOUT);
    clImages.Restaure();
    EcritCouleursCommunes(*pclChamp, tabCouleurs);
    pclChamp->FixeCodeType(nCodeType);
    CListeSurchargeStyle clLien = clLooks.clSurcharges;
    EchangeLienStyle(*pclChamp, clLien);
    pclChamp->ReappliqueStyle();
}

void CAspectsSauves::Memorise(CEChamp& clChamp) { m_tabAspects.emplace_back(clChamp); }

void CAspectsSauves::Echange()
{
    for (stASPECT& st : m_tabAspects) std::exchange(st, stASPECT(*st.pclChamp)).Rend();
}

std::size_t CAspectsSauves::nGetPoids() const
{
    std::size_t nPoids = 0;
    for (const stASPECT& st : m_tabAspects) nPoids += sizeof st + st.clLooks.tabElement.size();
    return nPoids;
}
