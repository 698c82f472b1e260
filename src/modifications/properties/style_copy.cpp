#include "modifications/properties/style_copy.h"

#include "elements/base/control_element.h"
#include "elements/looks/style_state.h"
#include "modifications/common/selected_elements.h"
#include "modifications/properties/partial_style_copy.h"
#include "module/services/module_steps.h"
#include "module/services/resource_strings.h"
#include "objects/window/edited_document.h"
#include "platform/host/interface/automation/script_command.h"
#include "platform/live/interface/property_ids.h"
#include "templates/model/default_look.h"

namespace {
const CDeclareFoncUtil<CCopieStyleChamp> s_clCopie(u"CopieStyleChamp");

std::unique_ptr<COrigineStyle> s_pclOrigine;
bool s_bAuClic = false; // else only scripts still give these looks

const CEtapeModule s_clFin(eETAPEMODULE::FinOutils, [](CEditFenetre&) {
    COrigineStyle::Oublie();
    return true;
});
} // namespace

// ---- Where the looks come from --------------------------------------------------------------------------------------

COrigineStyle::~COrigineStyle() = default;

const COrigineStyle* COrigineStyle::pGet() { return s_bAuClic ? s_pclOrigine.get() : nullptr; }

void COrigineStyle::Choisit(CEBase& clElement)
{
    CEChamp* pclChamp = clElement.pCastCEChamp();
    if (!pclChamp) return;
    auto pcl = std::make_unique<COrigineStyle>();
    CGabaritChamp clStyle;
    clStyle.PrendStyle(*pclChamp, {});
    pcl->m_pclCopie = clStyle.pCreeChamp();
    if (!pcl->m_pclCopie) return;
    pcl->m_qwElement = clElement.qwGetIdentifiantUnique();
    pcl->m_clLooks.PrendChamp(*pclChamp, {});
    // A picture of its own tells what the button does, and is none of its looks.
    if (const auto pclSansImage = bImagePropre(*pclChamp) ? pcl->m_clLooks.pCreeChamp() : nullptr) {
        pclSansImage->bEcritPropTousAgencements(PROP_IMAGE, CAny(u""));
        pcl->m_clLooks.PrendChamp(*pclSansImage, {});
    }
    pcl->m_bFace = !clElement.sLitProp(PROP_IMAGEFOND).bEstVide() && !bPhotoPropre(*pclChamp);
    pcl->m_clLooks.clSurcharges.Copie(clElement.clGetSurchargesStyle());
    pcl->m_tabCouleurs = tabGetCouleursCommunes(clElement);
    s_pclOrigine = std::move(pcl);
    s_bAuClic = true;
}

void COrigineStyle::Oublie() { s_pclOrigine.reset(); }

bool COrigineStyle::bEst(const CEBase& clElement) const { return clElement.qwGetIdentifiantUnique() == m_qwElement; }

std::unique_ptr<CFoncUtil> COrigineStyle::pCreeCopie(CEBase& clElement) const
{
    if (bTypesChampCompatibles(m_clLooks.nType, clElement.nGetTypeElement()))
        return std::make_unique<CCopieStyleChamp>(*this, clElement);
    return std::make_unique<CCopiePartielStyleChamp>(*m_pclCopie->pGetObjetChamp(), clElement,
                                                     tabCreePartiesStyle(*m_pclCopie));
}

CEBase* COrigineStyle::pGetCiblePilote(IPiloteCommande& clParametres, CView* pclVue)
{
    if (clParametres.nGetNbParametre() > 0) return nullptr;
    const CListeElementsBase tabSelection = tabGetSelection(pclVue);
    if (!s_pclOrigine)
        clParametres.FixeErreur(u"Il n'y a pas d'origine pour la copie de style");
    else if (tabSelection.size() != 1)
        clParametres.FixeErreur(u"Un seul champ doit être sélectionné");
    else if (tabSelection.front()->nGetTypeElement() != s_pclOrigine->m_clLooks.nType)
        clParametres.FixeErreur(u"copie de style sur des champs de type différent impossible");
    else
        return tabSelection.front();
    return nullptr;
}

const COrigineStyle& COrigineStyle::clGetPourPilote()
{
    s_bAuClic = false;
    return *s_pclOrigine;
}

// ---- The change -----------------------------------------------------------------------------------------------------

void CCopieStyleChamp::Prend(const COrigineStyle& clOrigine, CEBase& clElement)
{
    m_pclChamp = clElement.pCastCEChamp();
    m_clLooks = clOrigine.m_clLooks;
    m_bGardePhoto = !clOrigine.m_bFace && m_pclChamp && bPhotoPropre(*m_pclChamp);
    m_tabCouleurs = clOrigine.m_tabCouleurs;
}

bool CCopieStyleChamp::bDonneAspect()
{
    const int nCodeType = m_pclChamp->nCodeTypeCorrespondant(false); // a title among labels stays the only one
    const bool bPris = bAppliqueGabaritChamp(*m_pclChamp, nullptr, m_clLooks,
                                             GABARIT_USUEL | GABARIT_GARDEDISPOSITION | GABARIT_SANSLIEN |
                                                 (m_bGardePhoto ? GABARIT_STYLESEUL : 0));
    m_pclChamp->FixeCodeType(nCodeType);
    if (!bPris) return false;
    EcritCouleursCommunes(*m_pclChamp, m_tabCouleurs);
    CListeSurchargeStyle clLien;
    clLien.Copie(m_clLooks.clSurcharges);
    EchangeLienStyle(*m_pclChamp, clLien);
    GardePlaceLibelle(*m_pclChamp);
    m_bGardePhoto ? GardeCeQuiDiffere(*m_pclChamp) : GardeImagePropre(*m_pclChamp);
    return true;
}

bool CCopieStyleChamp::bExecute(CDocument* pclDoc, CView* pclVue)
{
    if (!m_pclChamp) return false;
    m_clGeometrie.Memorise(*m_pclChamp, true);
    m_clAspects.Memorise(*m_pclChamp);
    if (!bDonneAspect()) return false;
    AjouteElemFenetre(*m_pclChamp);
    bAjouteTaille(pclDoc, m_clAspects.nGetPoids());
    static_cast<CDocEdite*>(pclDoc)->SignaleModification(*m_pclChamp, SUIVI_AUTRE);
    pclDoc->UpdateAllViews(nullptr);
    return CGroupeFoncUtil::bExecute(pclDoc, pclVue);
}

void CCopieStyleChamp::Rejoue(CDocument& clDoc)
{
    m_clGeometrie.EchangeAutour([&] { m_clAspects.Echange(); });
    clDoc.UpdateAllViews(nullptr);
}

bool CCopieStyleChamp::bAnnule(CDocument* pclDoc, CView*)
{
    CGroupeFoncUtil::bAnnule(pclDoc, nullptr); // the steps of the change select nothing
    CFoncSubHeritage::Annule();
    Rejoue(*pclDoc);
    return true;
}

bool CCopieStyleChamp::bRefait(CDocument* pclDoc, CView*)
{
    CFoncSubHeritage::Refait();
    Rejoue(*pclDoc);
    return CGroupeFoncUtil::bRefait(pclDoc, nullptr);
}

void CCopieStyleChamp::sGetDescription(CXYString& sTexte) { ChargeChaineDansXYString(TEXTE_COPIESTYLE, sTexte); }

bool CCopieStyleChamp::bInitialiseDepuisPilote(IPiloteCommande& clParametres, CDocument*, CView* pclVue)
{
    if (CEBase* pclCible = COrigineStyle::pGetCiblePilote(clParametres, pclVue))
        Prend(COrigineStyle::clGetPourPilote(), *pclCible);
    return m_pclChamp != nullptr;
}
