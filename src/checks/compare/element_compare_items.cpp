#include "checks/compare/element_compare_items.h"

#include "base/containers/name_tables.h"
#include "base/errors/error_records.h"
#include "base/values/plane_numbers.h"
#include "base/values/variant_value.h"
#include "checks/compare/compared_values.h"
#include "checks/compare/layout_comparison_merge.h"
#include "checks/compare/window_comparison_manager.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/base/control_type_table.h"
#include "elements/containers/tables/table_column_element.h"
#include "elements/controls/input/edit_control_element.h"
#include "elements/names/name_scope.h"
#include "elements/properties/property_modifier.h"
#include "elements/properties/property_records.h"
#include "elements/window/menu_option_elements.h"
#include "elements/window/window_element.h"
#include "module/services/resource_strings.h"
#include "objects/project/storage_point.h"
#include "objects/window/element_creation.h"
#include "objects/window/window_object.h"
#include "platform/host/interface/code/object_code.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"
#include "styles/objects/style_object_factory.h"
#include "templates/model/template_layers.h"

#include <algorithm>

// ---- Tree -----------------------------------------------------------------------------------------------------------

CDiffChampItemBase* CDiffChampItemBase::pGetEnfant(int nIndice) const
{
    return nIndice >= 0 && nIndice < nGetNbEnfants() ? m_tabEnfants[nIndice].pclGet() : nullptr;
}

void CDiffChampItemBase::AjouteItem(CTReference<CDiffChampItemBase> clEnfant)
{
    clEnfant->m_pclParent = this;
    m_tabEnfants.push_back(std::move(clEnfant));
}

void CDiffChampItemBase::OteItem(const CDiffChampItemBase& clEnfant)
{
    const auto it = std::ranges::find(m_tabEnfants, &clEnfant, &CTReference<CDiffChampItemBase>::pclGet);
    if (it != m_tabEnfants.end()) m_tabEnfants.erase(it);
}

CDiffChampEBase::CDiffChampEBase(CEBase& clElement)
    : m_pclElement(&clElement), m_qwUnique(clElement.qwGetIdentifiantUnique())
{
}

CDiffChampEBase::CDiffChampEBase(stELEMENTHORS stHors, CDiffChampItemBase& clParent)
    : CDiffChampEBase(*stHors.pclElement)
{
    m_stHors = std::move(stHors);
    FixeParent(clParent);
}

CDiffChampEBase::~CDiffChampEBase() = default;

CEBase* CDiffChampEBase::pGetElement() const
{
    if (m_stHors.pclElement) return m_stHors.pclElement.get();
    const CDiffFenetreEx* pclManager = m_pclElement ? pGetManager() : nullptr;
    return pclManager && pclManager->bPresent(m_pclElement, m_qwUnique) ? m_pclElement : nullptr;
}

void CDiffChampEBase::AjouteElement(CEBase& clElement)
{
    auto clItem = CTReference<CDiffChampEBase>::Adopte(new CDiffChampEBase(clElement));
    AjouteItem(clItem);
    clItem->ConstruitArbre();
}

void CDiffChampEBase::ConstruitArbre()
{
    if (m_pclElement->bEstConteneur())
        for (int i = 0; i < m_pclElement->nGetNbEnfants(); ++i) AjouteElement(*m_pclElement->pGetEnfantBase(i));
    const CEFenetre* pclFenetre = m_pclElement->pCastCEFenetre();
    if (!pclFenetre) return;
    if (CEOptionMenu* pclMenu = pclFenetre->pGetElementMenu(); pclMenu && pclMenu->nGetNbEnfants())
        AjouteElement(*pclMenu);
    for (int i = 0; i < pclFenetre->nGetNbMenusContextuels(); ++i) AjouteElement(*pclFenetre->pGetElementListe(i));
}

// ---- What it is -----------------------------------------------------------------------------------------------------

// A sub-element that the live window doesn't number has its own identifier only, and members of an array share theirs.
std::uint64_t CDiffChampEBase::nGetIdentifiant() const
{
    const CEBase* pcl = pGetElement();
    if (!pcl) return 0;
    const std::uint64_t qw = pcl->nGetIdentifiantObjet();
    const bool bPropre = qw == 0 ? pcl->bTesteEtat(ETAT_SOUSELEMENT) : !bMemeNom(sNomPropre(*pcl), pcl->sGetNom());
    return bPropre ? pcl->qwGetIdentifiantUnique() : qw;
}

CXYString CDiffChampEBase::GetNom() const
{
    const CEBase* pcl = pGetElement();
    if (!pcl || !pcl->bTesteEtat(ETAT_SOUSELEMENT)) return pcl ? sNomPropre(*pcl) : CXYString();
    return sChaineFormatee(u"%s[%d]", pcl->sGetNom().sGetChaine(), pcl->nIndiceDansParent());
}

CXYString CDiffChampEBase::GetNomCourt() const
{
    const CEBase* pcl = pGetElement();
    if (!pcl || !pcl->bTesteEtat(ETAT_SOUSELEMENT)) return pcl ? sNomPropre(*pcl) : CXYString();
    return sChaineFormatee(u"[%d]", pcl->nIndiceDansParent());
}

CXYString CDiffChampEBase::GetNomComplet() const
{
    const CEBase* pcl = pGetElement();
    CXYString sNom = pcl ? pcl->NomComplet() : CXYString();
    if (pcl && pcl->bTesteEtat(ETAT_SOUSELEMENT)) sNom += sChaineFormatee(u"[%d]", pcl->nIndiceDansParent());
    return sNom;
}

int CDiffChampEBase::nGetType() const
{
    const CEBase* pcl = pGetElement();
    return pcl ? pcl->nGetTypeElement() : 0;
}

int CDiffChampEBase::nGetNumeroType() const
{
    const CEBase* pcl = pGetElement();
    return pcl ? pcl->nGetTypeObjetHote() : -1;
}

bool CDiffChampEBase::bEtatMarque() const
{
    CEBase* pcl = pGetElement();
    return pcl && pcl->bTesteEtat(ETAT_INTERNE) && !pcl->pCastCEOptionMenu(); // options come and go alone
}

void CDiffChampEBase::GetImage(stIMAGEPARTIE& stImage) const
{
    const CEBase* pcl = pGetElement();
    if (const int nImage = pcl ? nGetImageBElement(*pcl) : -1; nImage >= 0)
        stImage = {u"TypeObjet.PNG", {16, 16}, nImage + 1};
}

int CDiffChampEBase::nGetEntreeCode() const
{
    const CEBase* pcl = pGetElement();
    ICodeObjet* pclCode = pcl && pcl->bACodeType() ? pGetManager()->pGetObjetAnnexe() : nullptr;
    return pclCode && pclCode->bNoeudExiste(pcl->NomComplet());
}

int CDiffChampEBase::nGetEntreeCodeEvenement(const CXYString& sEvenement) const
{
    const CEBase* pcl = pGetElement();
    ICodeObjet* pclCode = pcl ? pGetManager()->pGetObjetAnnexe() : nullptr;
    if (!pclCode) return 0;
    const int nType = pcl->nGetTypeElement(), nGenre = pGetManager()->clGetObjet().nGetType();
    const bool bSupport = nType == TYPE_SUPPORTFENETRE || nType == TYPE_SUPPORTMODELE;
    if (bSupport && (nGenre == FENETRE_INTERNE || nGenre == FENETRE_MODELECHAMPS)) return 0;
    return pclCode->bNoeudExiste(sChaineFormatee(u"%s.%s", pcl->NomComplet().sGetChaine(), sEvenement.sGetChaine()));
}

// ---- Reading --------------------------------------------------------------------------------------------------------

void CDiffChampEBase::RemplitProprietes(std::vector<stPROPRIETECOMPAREE>& tabProprietes) const
{
    const CEBase* pcl = pGetElement();
    if (!pcl) return;
    CDiffFenetreEx& clManager = *pGetManager();
    const std::size_t nDebut = tabProprietes.size();
    const auto& [tabPropres, tabStyles] = clManager.stGetProprietesType(*pcl);
    tabProprietes.insert(tabProprietes.end(), tabPropres.begin(), tabPropres.end());
    if (const CDiffFusionAgencement* pclFusion = clManager.pGetFusion())
        pclFusion->AjoutePseudoProprietes(*pcl, tabProprietes, nDebut);
    tabProprietes.insert(tabProprietes.end(), tabStyles.begin(), tabStyles.end());
}

namespace {
// Makes equal what means the same: a plane may be told alone or as a list, and plane 0 not at all. What was never
// chosen is the first of the choices where these have no 0 of their own.
void Uniformise(int nType, int nId, CAny& clValeur)
{
    const auto tabChoix = pListeChoixPropriete(nType, nId);
    if (!tabChoix.empty() && clValeur.nGetType() == TYPEANY_I4 && clValeur.nVersEntier() == 0 &&
        std::ranges::find(tabChoix, 0, &stCHOIXPROPRIETE::nValeur) == tabChoix.end())
        clValeur = CAny(tabChoix.front().nValeur);
    if (nId != PROP_PLAN) return;
    const std::vector<int> tab = tabLitPlans(clValeur);
    if (tab.size() <= 1) clValeur = CAny(tab.empty() ? 0 : tab[0]);
}
} // namespace

bool CDiffChampEBase::bLitValeur(int nId, CAny& clValeur) const
{
    const CEBase* pcl = pGetElement();
    if (!pcl) return false;
    CDiffFenetreEx& clManager = *pGetManager();
    if (nId == PROP_TYPE) {
        clValeur.AffecteChaine(sTexteRessource(nGetIdNomTypeChamp(pcl->nGetTypeElement())));
        return true;
    }
    if (nId == PROPCOMPAREE_MODELES) {
        clValeur.AffecteChaine(clManager.sGetListeModeles());
        return true;
    }
    // What was chosen for a second currency means nothing in a field for something else, and can't be written there.
    if (const CEChampSaisie* pclSaisie = nId == PROP_ATTEURO ? pcl->pCastCEChampSaisie() : nullptr;
        pclSaisie && pclSaisie->nGetTypeSaisie() != SAISIE_MONETAIREEURO)
    {
        clValeur = CAny(0);
        return true;
    }
    if (bIdPseudo(nId)) return clManager.pGetFusion() && clManager.pGetFusion()->bLitValeurPseudo(*pcl, nId, clValeur);
    const CEStyleObjBase* pclStyle = bIdStyle(nId) ? clManager.pGetStyle(*pcl) : nullptr;
    if (!(bIdStyle(nId) ? pclStyle && pclStyle->bLitPropriete(dwStyleDeId(nId), clValeur, *pcl)
                        : pcl->LitPropElement(nId, clValeur)))
        return false;
    Uniformise(pcl->nGetTypeElement(), nId, clValeur);
    clManager.RendRelatif(clValeur);
    return true;
}

bool CDiffChampEBase::bLitValeurAgencement(int nId, int nLangue, CAny& clValeur) const
{
    const bool bDeLangue = nId != PROP_TYPE && nId != PROPCOMPAREE_MODELES && !bIdPseudo(nId) && !bIdStyle(nId);
    const CEBase* pcl = pGetElement();
    if (!bDeLangue) return bLitValeur(nId, clValeur);
    if (!pcl || !pcl->LitPropAgencement(nId, nLangue, clValeur)) return false;
    Uniformise(pcl->nGetTypeElement(), nId, clValeur);
    pGetManager()->RendRelatif(clValeur);
    return true;
}

bool CDiffChampEBase::bTexteDeValeur(int nId, const CAny& clValeur, CXYString& sTexte) const
{
    const stPROPCONNUE* pst = pGetProprieteConnue(nId);
    if (pst) sTexte = sTexteValeurComparee(*pst, nGetType(), clValeur);
    return pst != nullptr;
}

bool CDiffChampEBase::bLitTexte(int nId, CXYString& sTexte) const
{
    CAny clValeur;
    if (!bLitValeur(nId, clValeur)) return false;
    if (nId == PROP_TYPE || nId == PROPCOMPAREE_MODELES) return clValeur.nLitChaineW(&sTexte) < ANY_ERREUR;
    if (bIdStyle(nId)) return bTexteValeurStyle(dwStyleDeId(nId), clValeur, sTexte);
    return bTexteDeValeur(bIdPseudo(nId) ? pGetManager()->pGetFusion()->nGetPropriete(nId) : nId, clValeur, sTexte);
}

bool CDiffChampEBase::bLitTexteAgencement(int nId, int nLangue, CXYString& sTexte) const
{
    if (nId == PROP_TYPE || nId == PROPCOMPAREE_MODELES) return bLitTexte(nId, sTexte);
    CAny clValeur;
    return bLitValeurAgencement(nId, nLangue, clValeur) && bTexteDeValeur(nId, clValeur, sTexte);
}

// ---- Carrying over --------------------------------------------------------------------------------------------------

bool CDiffChampEBase::bProprieteFusionnable(int nId) const
{
    return nId != PROP_NOM && nId != PROP_TYPE && nId != PROP_ZORDER && nId != PROPCOMPAREE_MODELES;
}

bool CDiffChampEBase::bProprieteParticuliere(int nId) const { return nId == PROP_PLAN && nGetType() == TYPE_FENETRE; }

bool CDiffChampEBase::bEcritValeur(int nId, const CAny& clValeur, int nLangue)
{
    CEBase* pcl = pGetElement();
    return pcl && (bProprieteFusionnable(nId) || nId == PROP_ZORDER) &&
           pGetManager()->bEcrit(*pcl, nId, pGetManager()->clRendAbsolu(clValeur), nLangue);
}

bool CDiffChampEBase::bPeutFusionner(DWORD dwOperations, CXError& clErreur) const
{
    constexpr UINT MSG_MODELE = 13352;
    const CEBase* pcl = pGetElement();
    if (!pcl) return false;
    const CTemplateBase* pclModele = pcl->pGetTemplate();
    if (pcl->bHeriteDeGabarit() && pclModele && dwOperations & (FUSION_SEUL | FUSION_COPIE | FUSION_RETRAIT)) {
        CXYString sMessage;
        bFormateRessourceXY(MSG_MODELE, sMessage, pcl->sGetNom(), pclModele->sGetNom());
        clErreur.AjouteLigneMessage(sMessage);
        return false;
    }
    const int nType = pcl->nGetTypeElement();
    if (nType == CEOptionMenu::TYPE && dwOperations & (FUSION_SEUL | FUSION_VALEUR)) return true;
    return !(dwOperations & FUSION_SEUL) || (nType != TYPE_SUPERCHAMP && !pcl->bTesteEtat(ETAT_INTERNE));
}

CDiffChampItemBase* CDiffChampEBase::pCopieVers(CDiffFenetreEx& clCible, CDiffChampItemBase& clParent)
{
    CEBase* pcl = pGetElement();
    const auto* pclParent = dynamic_cast<const CDiffChampEBase*>(&clParent);
    CEBase* pclElementParent = pclParent ? pclParent->pGetElement() : nullptr;
    stELEMENTHORS stCopie;
    if (!pcl || !pclElementParent || !clCible.bCopie(*pcl, *pclElementParent, stCopie)) return nullptr;
    const auto clCopie = CTReference<CDiffChampEBase>::Adopte(new CDiffChampEBase(std::move(stCopie), clParent));
    clCible.Detient(*clCopie);
    clParent.bAjouteEnfant(*clCopie);
    return clCopie.pclGet();
}

bool CDiffChampEBase::bAjouteEnfant(CDiffChampItemBase& clEnfant)
{
    auto* pclEnfant = dynamic_cast<CDiffChampEBase*>(&clEnfant);
    CEBase* pcl = pGetElement();
    if (!pclEnfant || !pclEnfant->m_stHors.pclElement || !pcl) return false;
    const CTReference<CDiffChampItemBase> clGarde(pclEnfant);
    CDiffFenetreEx* pclAncien = pclEnfant->pGetManager();
    CEBase* pclAjoute = pGetManager()->pMet(pclEnfant->m_stHors, *pcl);
    if (!pclAjoute) return false;
    pclEnfant->m_stHors = {};
    pclEnfant->m_pclElement = pclAjoute;
    pclEnfant->m_qwUnique = pclAjoute->qwGetIdentifiantUnique();
    if (pclAncien) pclAncien->Relache(*pclEnfant);
    AjouteItem(clGarde);
    if (pclEnfant->nGetNbEnfants() == 0) pclEnfant->ConstruitArbre();
    return true;
}

bool CDiffChampEBase::bDetache()
{
    CEBase* pcl = pGetElement();
    if (!pcl || m_stHors.pclElement || !pcl->pGetParentBase() || !pGetParent()) return false;
    if (nGetType() == TYPE_OPTIONBASCULE) return false; // a switch always has two
    const CTReference<CDiffChampItemBase> clGarde(this);
    if (!pGetManager()->bRetire(*pcl, m_stHors)) return false;
    VideItems(); // what lies inside went with it
    m_pclElement = nullptr;
    pGetManager()->Detient(*this);
    pGetParent()->OteItem(*this);
    return true;
}

bool CDiffChampEBase::bAbandonne()
{
    if (!m_stHors.pclElement) return false;
    m_stHors = {};
    m_pclElement = nullptr;
    pGetManager()->Relache(*this); // may destroy this item
    return true;
}
