#include "features/templates/template_control_updates.h"

#include "elements/containers/panels/template_instance_element.h"
#include "module/services/resource_strings.h"
#include "objects/window/edited_document.h"
#include "templates/model/template_layers.h"

CFoncTemplateChampMaj::CFoncTemplateChampMaj(const CXYString& sModele, CEBase& clInstance, DWORD dwOptions)
    : CFoncTemplateMaj(sModele, pGetTemplatePorte(clInstance), dwOptions), m_clInstance(clInstance)
{
}

CTReference<CTemplateBase> CFoncTemplateChampMaj::pCreeNouveauTemplate() const
{
    return clCreeCompte<CTemplateChampFenetre>();
}

bool CFoncTemplateChampMaj::bPeutMettreAJour(CObjetFenetre&) const
{
    return m_clInstance.nGetTypeElement() == CEChampModeleChamps::TYPE;
}

CFoncTemplateChampMajAll::CFoncTemplateChampMajAll(CTemplateBase& clTemplate, DWORD dwOptions)
    : m_clTemplate(&clTemplate), m_dwOptions(dwOptions)
{
}

CFoncTemplateChampMajAll::~CFoncTemplateChampMajAll() = default;

CFoncMajContenu::eRESULTAT CFoncTemplateChampMajAll::eMetAJour(CDocEdite& clDoc)
{
    const CXYString sChemin = m_clTemplate->sGetCheminTemplate();
    std::vector<CEBase*> tabInstances;
    for (const CTReference<CTemplateBase>& cl : tabGetTemplates(*clDoc.pGetObjetFenetre()))
        if (cl->bEstTemplateChamp() && cl->pGetRacine() && cl->bMemeModele(*m_clTemplate))
            tabInstances.push_back(cl->pGetRacine());
    bool bFait = false;
    for (CEBase* pclInstance : tabInstances) {
        if (!clDoc.bExecuteFoncUtilSansContexte(std::make_unique<CFoncTemplateChampMaj>(
                                                    sChemin, *pclInstance, m_dwOptions | MAJMODELE_SANSNOTIFICATION),
                                                nullptr))
            return bFait ? FAIT : ECHEC;
        bFait = true;
    }
    if (bFait && !(m_dwOptions & MAJMODELE_SANSNOTIFICATION)) clDoc.NotifieElementProjet(false);
    return bFait ? FAIT : RIEN;
}

void CFoncTemplateChampMajAll::sGetDescription(CXYString& sTexte)
{
    bFormateRessourceXY(9433, sTexte, m_clTemplate->sGetNom().sGetChaine());
}
