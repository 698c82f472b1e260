#include "modifications/parts/multi_line_zone.h"

#include "base/host/host_services.h"
#include "elements/containers/panels/multi_line_zone_element.h"
#include "elements/containers/tables/break_element.h"
#include "elements/selection/view_hints.h"
#include "modifications/clipboard/paste_creation.h"
#include "modifications/common/named_element.h"
#include "modifications/common/selected_elements.h"
#include "objects/window/edited_document.h"
#include "platform/host/interface/automation/script_command.h"
#include "platform/host/interface/project/element_group.h"
#include "platform/host/interface/project/group_service.h"
#include "platform/live/interface/property_ids.h"

#include <algorithm>

// ---- Lines ----------------------------------------------------------------------------------------------------------

CFoncZoneMultiligne::CFoncZoneMultiligne(CEChampZoneMultiligne& clZone, std::vector<CDescriptionLigneZML> tabVoulus,
                                         const std::vector<int>& tabSupprimes)
    : CFoncListeParties(clZone, tabVoulus, tabSupprimes), m_clZone(clZone), m_tabLignes(std::move(tabVoulus))
{
}

CFoncZoneMultiligne::~CFoncZoneMultiligne() = default;

bool CFoncZoneMultiligne::bPrepare(CDocEdite&)
{
    auto* pclGroupes = nAppelleApplicationHote<IServiceGroupesHote>(SERVICE_GROUPES);
    for (const CDescriptionLigneZML& stLigne : m_tabLignes) {
        if (stLigne.nAnciennePosition != NOUVEAU) continue;
        stNOUVELLE& st = m_tabNouvelles.emplace_back(stNOUVELLE{m_clZone.pGetEnfantBase(stLigne.nModele)});
        if (!st.pclModele || st.pclModele->nGetNbEnfants() == 0) continue;
        if (!pclGroupes || !(st.pclChamps = pclGroupes->pCreeGroupe())) return false;
        for (int i = 0; CEBase* pclChamp = st.pclModele->pGetEnfantBase(i); ++i)
            if (pclChamp->nDeclareElement(*st.pclChamps, true, true, nullptr, nullptr) < 0) return false;
        const POINT ptLigne = st.pclModele->GetPosition(), pt = st.pclModele->pGetEnfantBase(0)->GetPosition();
        st.ptPremier = {pt.x - ptLigne.x, pt.y - ptLigne.y};
    }
    return true;
}

CEBase& CFoncZoneMultiligne::pCreeSousElement(int nPosition)
{
    stNOUVELLE& st = *std::ranges::find(m_tabNouvelles, nullptr, &stNOUVELLE::pclLigne);
    st.pclLigne = &m_clZone.pAjouteLigne(nPosition);
    for (const int nId : {PROP_HAUTEURINITIALE, PROP_ATTMODESELECTIONLIGNEZML})
        if (st.pclModele) st.pclLigne->bEcritPropBase(nId, st.pclModele->LitPropValeur(nId));
    return *st.pclLigne;
}

void CFoncZoneMultiligne::EchangeSousElements(int nPosition1, int nPosition2)
{
    m_clZone.EchangeLignes(nPosition1, nPosition2);
}

void CFoncZoneMultiligne::Complete(CDocEdite& clDoc)
{
    for (stNOUVELLE& st : m_tabNouvelles) {
        if (!st.pclChamps) continue;
        const POINT ptLigne = st.pclLigne->GetPosition(), pt{ptLigne.x + st.ptPremier.x, ptLigne.y + st.ptPremier.y};
        clDoc.bExecuteFoncUtilSansContexte(
            std::make_unique<CFoncColleDataObjetCreation>(st.pclLigne, std::move(st.pclChamps), pt), nullptr);
    }
}

// ---- Breaks ---------------------------------------------------------------------------------------------------------

CChangeTailleRupture::CChangeTailleRupture(CERuptureZone& clRupture, const RECT& rc)
    : m_pclRupture(&clRupture), m_nVoulue(clRupture.bEnLargeur() ? rc.nLargeur() : rc.nHauteur()), m_nHauteur(m_nVoulue)
{
}

bool CChangeTailleRupture::bExecute(CDocument* pclDoc, CView*)
{
    if (!m_pclRupture) return false;
    const int nHauteur = std::exchange(m_nHauteur, m_pclRupture->nLitProp(PROP_ATTHAUTEURRUPTURE));
    m_pclRupture->bEcritProp(PROP_ATTHAUTEURRUPTURE, nHauteur);
    pclDoc->UpdateAllViews(nullptr, MAJ_POSITION);
    return true;
}

void CChangeTailleRupture::SurRefus(CDocument* pclDoc, CView*)
{
    if (m_pclRupture) m_pclRupture->AppliquePosition(false);
    pclDoc->UpdateAllViews(nullptr, MAJ_POSITION);
}

void CChangeTailleRupture::sGetDescription(CXYString& sTexte) { DecritElement(929, *m_pclRupture, sTexte); }

bool CChangeTailleRupture::bGetParametres(CXYString& sTexte)
{
    sTexte.nFormate(u"'%s',%d", m_pclRupture->NomComplet().sGetChaine(), m_nVoulue);
    return true;
}

bool CChangeTailleRupture::bInitialiseDepuisPilote(IPiloteCommande& clParametres, CDocument* pclDoc, CView*)
{
    CEBase* pclElement = clParametres.nGetNbParametre() == 2 ? pPrendElementNomme(clParametres, 0, *pclDoc) : nullptr;
    m_pclRupture = pclElement ? pclElement->pCastCERuptureZone() : nullptr;
    m_nVoulue = m_nHauteur = clParametres.nGetParametreEntier(1);
    return m_pclRupture && m_nVoulue > 0;
}

std::unique_ptr<CFoncUtil> CChangeTailleRupture::pCreeCopieRejeu(CDocument* pclDoc, CView* pclVue)
{
    return pCreeRepetition(*this, pclDoc, pclVue);
}

bool CChangeTailleRupture::bConcerneRejeu(CReplayFoncUtilSelection& clSelection, CDocument*, CView*, CReplayFoncUtil&)
{
    return bConcerneElements(clSelection, CListeElementsBase{m_pclRupture});
}

CMultiFoncUtilItem* CChangeTailleRupture::pClone(CDocument*, CView*)
{
    auto* pclCopie = new CChangeTailleRupture;
    pclCopie->m_nVoulue = pclCopie->m_nHauteur = m_nVoulue;
    return pclCopie;
}

eCIBLE CChangeTailleRupture::nAssocieElement(int nCible, CDocument*, CView* pclVue)
{
    const CListeElementsBase tabSelection = tabGetSelection(pclVue);
    if (nCible >= std::ssize(tabSelection)) return eCIBLE::AUCUNE;
    m_pclRupture = tabSelection[nCible]->pCastCERuptureZone();
    return m_pclRupture ? eCIBLE::PRISE : eCIBLE::INADAPTEE;
}
