#include "features/templates/control_override_feature.h"

#include "elements/names/name_scope.h"
#include "elements/selection/view_hints.h"
#include "elements/window/window_element.h"
#include "modifications/common/selected_elements.h"
#include "module/services/resource_strings.h"
#include "objects/window/edited_document.h"
#include "platform/host/interface/automation/script_command.h"
#include "templates/model/template_inheritance.h"
#include "templates/model/template_layers.h"

namespace {
const CDeclareFoncUtil<CFoncSurchargeChamp> s_clDeclaration(u"SurchargeChamp");
}

CEBase& clGetProprietaire(CEBase& clElement)
{
    return bEstElementExclu(clElement) && clElement.pGetParentBase() ? clGetProprietaire(*clElement.pGetParentBase())
                                                                     : clElement;
}

CListeElementsBase tabGetAvecParties(CEBase& clElement)
{
    CListeElementsBase tab = {&clElement};
    for (std::size_t n = 0; n < tab.size(); ++n)
        for (int i = 0; i < tab[n]->nGetNbEnfants(); ++i)
            if (CEBase* pcl = tab[n]->pGetEnfantBase(i); bEstElementExclu(*pcl)) tab.push_back(pcl);
    return tab;
}

void SurchargeSiHerite(CDocEdite& clDoc, CEBase& clElement)
{
    if (CEBase& cl = clGetProprietaire(clElement); cl.pGetTemplate() && !cl.bHeriteDeGabarit())
        clDoc.bExecuteFoncUtilSansContexte(std::make_unique<CFoncSurchargeChamp>(cl), nullptr);
}

void SurchargeSiHerite(CEBase& clElement)
{
    for (CEBase* pcl : tabGetAvecParties(clGetProprietaire(clElement)))
        if (const CTemplateBase* pclTemplate = pcl->pGetTemplate()) {
            const stElementHerite* pst = pclTemplate->pChercheEntreeElement(pcl);
            pcl->pGetHeritage(true, pst ? pst->qwIdentifiant : 0);
        }
}

void DecritSurcharge(const CEBase& clElement, CXYString& sTexte)
{
    const CTemplateBase* pclTemplate = pGetTemplateSuivi(clElement);
    bFormateRessourceXY(14301, sTexte, sNomPropre(clElement).sGetChaine(),
                        (pclTemplate ? pclTemplate->sGetNom() : CXYString()).sGetChaine());
}

void MontreSurcharge(CDocument& clDoc, CEBase& clElement)
{
    CIndicationElements clIndication(&clElement);
    if (clElement.bEstChamp())
        clDoc.UpdateAllViews(nullptr, MAJ_ELEMENTS | MAJ_SELECTIONNE, &clIndication);
    else
        clDoc.UpdateAllViews(nullptr, clElement.pCastCEOptionMenu() ? MAJ_MENU : MAJ_ELEMENTS);
    if (clElement.pCastCEFenetre()) static_cast<CDocEdite&>(clDoc).bMajInfoExplorateur(); // the names may change
}

CEBase* pChercheChampHerite(IPiloteCommande& clParametres, CDocument& clDoc, const CXYString& sNom)
{
    CObjetFenetre& clObjet = *static_cast<CDocEdite&>(clDoc).pGetObjetFenetre();
    CEBase* pclElement = sNom.bEstVide() ? clObjet.pGetElementPrincipal() : pChercheDepuisScript(clDoc, sNom);
    if (pclElement && pGetTemplateSuivi(*pclElement)) return pclElement;
    clParametres.FixeErreur(pclElement ? u"Ce champ n'est pas associé au modèle" : u"Nom de champ invalide");
    return nullptr;
}

CFoncSurchargeChamp::CFoncSurchargeChamp() = default;
CFoncSurchargeChamp::CFoncSurchargeChamp(CEBase& clElement) : m_pclElement(&clGetProprietaire(clElement)) {}
CFoncSurchargeChamp::~CFoncSurchargeChamp() = default;

bool CFoncSurchargeChamp::bExecute(CDocument* pclDoc, CView* pclVue)
{
    for (CEBase* pcl : tabGetAvecParties(*m_pclElement))
        if (!pcl->bHeriteDeGabarit() && pcl->pGetTemplate()) m_tabLiens.emplace_back(pcl, nullptr);
    SurchargeSiHerite(*m_pclElement);
    for (auto& [pclElement, clLien] : m_tabLiens) clLien = pclElement->pDetacheLienModele();
    return bAnnule(pclDoc, pclVue);
}

bool CFoncSurchargeChamp::bAnnule(CDocument* pclDoc, CView*)
{
    for (auto& [pclElement, clLien] : m_tabLiens) {
        const CTReference<CHeritage> clSuivant = std::exchange(clLien, pclElement->pDetacheLienModele());
        pclElement->FixeLienModele(clSuivant.pclGet());
        pclElement->MajEtatCommandesElement();
    }
    MontreSurcharge(*pclDoc, *m_pclElement);
    return true;
}

void CFoncSurchargeChamp::sGetDescription(CXYString& sTexte) { DecritSurcharge(*m_pclElement, sTexte); }

bool CFoncSurchargeChamp::bGetParametres(CXYString& sTexte)
{
    sTexte.nFormate(u"'%s'", sNomPourScript(*m_pclElement).sGetChaine());
    return true;
}

bool CFoncSurchargeChamp::bInitialiseDepuisPilote(IPiloteCommande& clParametres, CDocument* pclDoc, CView*)
{
    return clParametres.nGetNbParametre() == 1 &&
           (m_pclElement = pChercheChampHerite(clParametres, *pclDoc, clParametres.sGetParametre(0)));
}
