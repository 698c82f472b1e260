#include "features/templates/template_zones.h"

#include "editing/layers/selection_view.h"
#include "editing/layers/window_handle_layer.h"
#include "elements/selection/view_hints.h"
#include "elements/window/window_element.h"
#include "modifications/geometry/window_resize.h"
#include "module/services/resource_strings.h"
#include "objects/window/edited_document.h"
#include "platform/host/interface/automation/script_command.h"
#include "platform/live/interface/property_ids.h"
#include "templates/model/window_rad_information.h"

namespace {
const CDeclareFoncUtil<CChangeModeEditionGabarit> s_clDeclaration(u"ChangeModeEditionGabarit");

CGabaritInfo& clGetInfo(CDocument* pclDoc)
{
    return *static_cast<CDocEdite*>(pclDoc)->pGetObjetFenetre()->pGetGabaritInfo();
}

// Controls whose middle lies in another zone than theirs, with all that they hold.
CZonesChamps tabGetChangements(const CGabaritInfo& clInfo, std::span<CEBase* const> tabElements)
{
    CZonesChamps tabZones;
    const auto Cherche = [&](const auto& fSuite, CEBase& clElement) -> void {
        bool bPossible = clElement.bEstChamp();
        const int nAvant = bPossible ? clElement.nLitProp(PROP_ATTZONEGABARIT, &bPossible) : -1;
        const RECT rc = clElement.GetRect();
        const int nZone =
            clInfo.pGetZonesSauvees().nGetZoneSousPoint({(rc.left + rc.right) / 2, (rc.top + rc.bottom) / 2});
        if (bPossible && nZone != nAvant) tabZones.emplace_back(&clElement, nZone);
        for (int i = 0; i < clElement.nGetNbEnfants(); ++i) fSuite(fSuite, *clElement.pGetEnfantBase(i));
    };
    for (CEBase* pclElement : tabElements) Cherche(Cherche, *pclElement);
    return tabZones;
}

void Echange(CZonesChamps& tabZones)
{
    for (auto& [pclElement, nZone] : tabZones) {
        const int nAvant = pclElement->nLitProp(PROP_ATTZONEGABARIT);
        pclElement->bEcritProp(PROP_ATTZONEGABARIT, std::exchange(nZone, nAvant));
    }
}

// Undo and redo are the same exchange.
class CChangeZonesChamps final : public CFoncUtil
{
public:
    explicit CChangeZonesChamps(CZonesChamps tabZones) : m_tabZones(std::move(tabZones)) {}

    bool bExecute(CDocument*, CView*) override
    {
        Echange(m_tabZones);
        return true;
    }
    bool bAnnule(CDocument* pclDoc, CView* pclVue) override { return bExecute(pclDoc, pclVue); }
    unsigned nGetTexteDescription() override { return 4669; } // "modification du gabarit"

private:
    CZonesChamps m_tabZones;
};

void Deselectionne(CView* pclVue)
{
    if (auto* pclFenetre = dynamic_cast<IVueFenetre*>(pclVue); pclFenetre && pclFenetre->pGetCalqueSelection())
        pclFenetre->pGetCalqueSelection()->RafraichitEtatCommandes();
}
} // namespace

// ---- Zones or controls ----------------------------------------------------------------------------------------------

void CChangeModeEditionGabarit::Applique(CDocument* pclDoc, bool bZones)
{
    CGabaritInfo& clInfo = clGetInfo(pclDoc);
    for (POSITION pos = pclDoc->GetFirstViewPosition(); pos;) Deselectionne(pclDoc->GetNextView(pos));
    if (m_clAutre != clInfo.pGetZonesSauvees()) clInfo.Echange(m_clAutre);
    Echange(m_tabZones);
    for (POSITION pos = pclDoc->GetFirstViewPosition(); pos;)
        if (auto* pclVue = dynamic_cast<IVueFenetre*>(pclDoc->GetNextView(pos)))
            bZones ? pclVue->EntreModeEditionZones(clInfo) : pclVue->EntreModeEditionChamps(clInfo);
    pclDoc->UpdateAllViews(nullptr, MAJ_ELEMENTS);
}

bool CChangeModeEditionGabarit::bExecute(CDocument* pclDoc, CView*)
{
    CGabaritInfo& clInfo = clGetInfo(pclDoc);
    m_bZonesAvant = clInfo.dwGetDrapeaux() & GABARITINFO_MODEZONES;
    clInfo.CompleteZones();
    m_clAutre = clInfo.pGetZonesSauvees();
    if (m_nModele != CGabaritInfo::AUCUN &&
        (clInfo.nGetIdentifiant() != m_nModele || clInfo.nGetVariante() != m_nVariante)) {
        for (POSITION pos = pclDoc->GetFirstViewPosition(); pos;) Deselectionne(pclDoc->GetNextView(pos));
        if (!clInfo.bChoisitGabarit(m_nModele, m_nVariante)) return false;
        CEBase* const pclFenetre = static_cast<CDocEdite*>(pclDoc)->pGetElementRacine();
        m_tabZones = tabGetChangements(clInfo, {&pclFenetre, 1});
        clInfo.Echange(m_clAutre); // Applique exchanges them again
    }
    Applique(pclDoc, m_bZones);
    return true;
}

bool CChangeModeEditionGabarit::bRefait(CDocument* pclDoc, CView*)
{
    Applique(pclDoc, m_bZones);
    return true;
}

bool CChangeModeEditionGabarit::bAnnule(CDocument* pclDoc, CView*)
{
    Applique(pclDoc, m_bZonesAvant);
    return true;
}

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
    const bool bFait = static_cast<CDocEdite*>(pclDoc)->bExecuteFoncUtil(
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
        const CGabarit& clGabarit = clInfo.pGetZonesSauvees();
        const bool bLibre = m_stZone.nNumero >= 0 && clGabarit.bNumeroLibre(m_stZone.nNumero);
        m_clZone.nNumero = bLibre ? m_stZone.nNumero : clGabarit.nGetNumeroLibre();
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

void AffecteZonesGabarit(CDocEdite& clDoc, std::span<CEBase* const> tabElements, bool bDAilleurs)
{
    const CGabaritInfo& clInfo = *clDoc.pGetObjetFenetre()->pGetGabaritInfo();
    CZonesChamps tabZones = bDAilleurs || clInfo.bAZones() ? tabGetChangements(clInfo, tabElements) : CZonesChamps();
    if (!tabZones.empty())
        clDoc.bExecuteFoncUtilSansContexte(std::make_unique<CChangeZonesChamps>(std::move(tabZones)), nullptr);
}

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

bool CFoncModifInfoBaseGabarit::bGetParametres(CXYString& sTexte)
{
    sTexte.nFormate(u"%d,%d,%d", m_tabVoulu[0], m_tabVoulu[1], m_tabVoulu[2]);
    return true;
}
