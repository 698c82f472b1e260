#include "features/templates/template_zones.h"

#include "editing/layers/window_handle_layer.h"
#include "elements/base/view_hints.h"
#include "elements/properties/property_ids.h"
#include "elements/window/window_element.h"
#include "modifications/geometry/window_resize.h"
#include "module/services/resource_strings.h"
#include "platform/host/interface/automation/script_command.h"
#include "templates/model/window_rad_information.h"
#include "view/document/window_document.h"
#include "view/editview/window_view.h"
#include "view/editview/window_view_commands.h"

namespace {
const CDeclareFoncUtil<CChangeModeEditionGabarit> s_clDeclaration(u"ChangeModeEditionGabarit");

CGabaritInfo& clGetInfo(CDocument* pclDoc)
{
    return *static_cast<CDocFenetre*>(pclDoc)->pGetObjetFenetre()->pGetGabaritInfo();
}

void Deselectionne(CView* pclVue)
{
    if (auto* pclFenetre = dynamic_cast<CVueFenetre*>(pclVue); pclFenetre && pclFenetre->pGetCalquePoignee())
        pclFenetre->pGetCalquePoignee()->RafraichitEtatCommandes();
}
} // namespace

// ---- Zones or controls ----------------------------------------------------------------------------------------------

void CChangeModeEditionGabarit::Applique(CDocument* pclDoc, bool bZones, int nModele, int nVariante) const
{
    CGabaritInfo& clInfo = clGetInfo(pclDoc);
    if (clInfo.nGetIdentifiant() != nModele || clInfo.nGetVariante() != nVariante)
        clInfo.bChoisitGabarit(nModele, nVariante);
    for (POSITION pos = pclDoc->GetFirstViewPosition(); pos;)
        if (auto* pclVue = DYNAMIC_DOWNCAST(CVueFenetre, pclDoc->GetNextView(pos)))
            bZones ? EntreModeEditionZones(*pclVue, clInfo) : EntreModeEditionChamps(*pclVue, clInfo);
    pclDoc->UpdateAllViews(nullptr, MAJ_ELEMENTS);
}

bool CChangeModeEditionGabarit::bExecute(CDocument* pclDoc, CView* pclVue)
{
    m_nModeleAvant = clGetInfo(pclDoc).nGetIdentifiant();
    m_nVarianteAvant = clGetInfo(pclDoc).nGetVariante();
    return bRefait(pclDoc, pclVue);
}

bool CChangeModeEditionGabarit::bRefait(CDocument* pclDoc, CView*)
{
    const bool bGarde = m_nModele == CGabaritInfo::AUCUN;
    Applique(pclDoc, m_bZones, bGarde ? m_nModeleAvant : m_nModele, bGarde ? m_nVarianteAvant : m_nVariante);
    return true;
}

bool CChangeModeEditionGabarit::bAnnule(CDocument* pclDoc, CView*)
{
    Applique(pclDoc, !m_bZones, m_nModeleAvant, m_nVarianteAvant);
    return true;
}

void CChangeModeEditionGabarit::sGetDescription(CXYString& sTexte) { ChargeChaineDansXYString(4497, sTexte); }

bool CChangeModeEditionGabarit::bGetParametres(CXYString& sTexte)
{
    sTexte.nFormate(u"%d,%d", m_nModele, m_nVariante);
    return true;
}

bool CChangeModeEditionGabarit::bInitialiseDepuisPilote(IPiloteCommande& clParametres, CDocument* pclDoc, CView*)
{
    m_nModele = clParametres.nGetParametreEntier(0);
    if (clParametres.nGetNbParametre() > 1) m_nVariante = clParametres.nGetParametreEntier(1);
    m_bZones = !(clGetInfo(pclDoc).dwGetDrapeaux() & GABARITINFO_MODEZONES);
    return true;
}

// ---- Size of the window ---------------------------------------------------------------------------------------------

bool CChangeTailleGabarit::bExecute(CDocument* pclDoc, CView* pclVue)
{
    const bool bFait = static_cast<CDocFenetre*>(pclDoc)->bExecuteFoncUtil(
                           std::make_unique<CChangeTailleFenetre>(m_taille, m_dwOptions), pclVue) == eEXECUTION::FAIT;
    clGetInfo(pclDoc).MontreZones();
    pclDoc->UpdateAllViews(nullptr, MAJ_ELEMENTS);
    return CGroupeFoncUtil::bExecute(pclDoc, pclVue) && bFait;
}

bool CChangeTailleGabarit::bAnnule(CDocument* pclDoc, CView* pclVue)
{
    if (!CGroupeFoncUtil::bAnnule(pclDoc, pclVue)) return false;
    clGetInfo(pclDoc).MontreZones();
    pclDoc->UpdateAllViews(nullptr, MAJ_ELEMENTS);
    return true;
}

bool CChangeTailleGabarit::bRefait(CDocument* pclDoc, CView* pclVue)
{
    if (!CGroupeFoncUtil::bRefait(pclDoc, pclVue)) return false;
    clGetInfo(pclDoc).MontreZones();
    pclDoc->UpdateAllViews(nullptr, MAJ_ELEMENTS);
    return true;
}

void CChangeTailleGabarit::sGetDescription(CXYString& sTexte) { ChargeChaineDansXYString(2604, sTexte); }

bool CChangeTailleGabarit::bGetParametres(CXYString& sTexte)
{
    sTexte.nFormate(u"Size(%d,%d),%d", m_taille.cx, m_taille.cy, static_cast<int>(m_dwOptions));
    return true;
}

// ---- Zones ----------------------------------------------------------------------------------------------------------

bool CFoncModifZoneGabarit::bExecute(CDocument* pclDoc, CView*)
{
    CGabaritInfo& clInfo = clGetInfo(pclDoc);
    static_cast<stATTRIBUTSZONE&>(m_clZone) = m_stZone;
    if (m_stZone.eOperation == AJOUTEE) {
        m_nIndice = static_cast<int>(clInfo.pGetZonesSauvees().tabZones.size());
        m_clZone.nNumero = clInfo.nGetNumeroLibre();
    }
    Echange(pclDoc, m_stZone.eOperation != SUPPRIMEE);
    return true;
}

bool CFoncModifZoneGabarit::bAnnule(CDocument* pclDoc, CView*)
{
    Echange(pclDoc, m_stZone.eOperation == SUPPRIMEE);
    return true;
}

bool CFoncModifZoneGabarit::bRefait(CDocument* pclDoc, CView*)
{
    Echange(pclDoc, m_stZone.eOperation != SUPPRIMEE);
    return true;
}

// Present: a zone that comes or goes is in the pattern afterwards.
void CFoncModifZoneGabarit::Echange(CDocument* pclDoc, bool bPresente)
{
    CGabaritInfo& clInfo = clGetInfo(pclDoc);
    if (m_stZone.eOperation == MODIFIEE) {
        std::swap(static_cast<stATTRIBUTSZONE&>(clInfo.clGetZone(m_nIndice)), static_cast<stATTRIBUTSZONE&>(m_clZone));
        clInfo.MontreZones();
        if (CElementSelection* pcl = clInfo.pGetEnfant(m_nIndice)) pcl->ModifieRect(pcl->GetRect());
    } else if (bPresente) {
        clInfo.InsereZone(m_nIndice, m_clZone);
    } else {
        for (POSITION pos = pclDoc->GetFirstViewPosition(); pos;) Deselectionne(pclDoc->GetNextView(pos));
        m_clZone = clInfo.clRetireZone(m_nIndice);
    }
    pclDoc->UpdateAllViews(nullptr, MAJ_ELEMENTS);
}

void CFoncModifZoneGabarit::sGetDescription(CXYString& sTexte) { ChargeChaineDansXYString(4668, sTexte); }

// ---- Controls -------------------------------------------------------------------------------------------------------

bool CFoncModifInfoBaseGabarit::bExecute(CDocument* pclDoc, CView*)
{
    static constexpr int s_tabProprietes[] = {PROP_ATTTYPERAD, PROP_ATTANCRAGEGABARIT, PROP_ATTZONEGABARIT};
    for (std::size_t i = 0; i < m_tabSuivant.size(); ++i) {
        const int nAvant = m_pclElement->nLitProp(s_tabProprietes[i]);
        m_pclElement->bEcritProp(s_tabProprietes[i], std::exchange(m_tabSuivant[i], nAvant));
    }
    pclDoc->UpdateAllViews(nullptr, MAJ_ELEMENTS);
    return true;
}

void CFoncModifInfoBaseGabarit::sGetDescription(CXYString& sTexte) { ChargeChaineDansXYString(4669, sTexte); }

bool CFoncModifInfoBaseGabarit::bGetParametres(CXYString& sTexte)
{
    sTexte.nFormate(u"%d,%d,%d", m_tabVoulu[0], m_tabVoulu[1], m_tabVoulu[2]);
    return true;
}
