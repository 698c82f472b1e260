#include "features/templates/template_control_updates.h"

#include "elements/containers/panels/template_instance_element.h"
#include "templates/model/template_layers.h"
#include "view/document/window_document.h"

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

bool CFoncTemplateChampMajAll::bExecute(CDocument* pclDoc, CView* pclVue)
{
    auto& clDoc = static_cast<CDocFenetre&>(*pclDoc);
    const CXYString sChemin = m_clTemplate->sGetCheminTemplate();
    std::vector<CEBase*> tabInstances;
    for (const CTReference<CTemplateBase>& cl : tabGetTemplates(*clDoc.pGetObjetFenetre()))
        if (cl->bEstTemplateChamp() && cl->pGetRacine() && cl->bMemeModele(*m_clTemplate))
            tabInstances.push_back(cl->pGetRacine());
    for (CEBase* pclInstance : tabInstances)
        if (!clDoc.bExecuteFoncUtilSansContexte(std::make_unique<CFoncTemplateChampMaj>(
                                                    sChemin, *pclInstance, m_dwOptions | MAJMODELE_SANSNOTIFICATION),
                                                pclVue))
            return false;
    if (!(m_dwOptions & MAJMODELE_SANSNOTIFICATION)) clDoc.NotifieElementProjet(false);
    return CGroupeFoncUtil::bExecute(pclDoc, pclVue);
}
