#include "features/templates/template_style_commands.h"

#include "base/buffers/growable_buffer.h"
#include "base/files/paths.h"
#include "base/host/host_services.h"
#include "editing/layers/selection_view.h"
#include "editing/transfer/data_sources.h"
#include "elements/base/control_element.h"
#include "elements/selection/view_hints.h"
#include "module/services/static_registrations.h"
#include "objects/window/dependency_folder.h"
#include "objects/window/edited_document.h"
#include "objects/window/window_object.h"
#include "platform/host/interface/automation/script_command.h"
#include "platform/host/interface/project/group_service.h"
#include "platform/mfc/doc.h"
#include "platform/windows/kernel.h"
#include "templates/model/style_sheet_file.h"

namespace {
CXYString sDecritAspect(const CEBase& clChamp)
{
    return sChaineFormatee(u"changement d'aspect de '%s'", clChamp.sGetNom().sGetChaine());
}

bool bMontre(CDocument& clDoc)
{
    if (!static_cast<CDocEdite&>(clDoc).clGetContremaitre().bModificationEnCours())
        clDoc.UpdateAllViews(nullptr, MAJ_ELEMENTS);
    return true;
}
} // namespace

// ---- Leaving a style ------------------------------------------------------------------------------------------------

bool CFoncDissocieGabaritChamp::bEchange(CDocument& clDoc)
{
    for (std::size_t i = 0; i < m_tabSelection.size(); ++i) EchangeLienStyle(*m_tabSelection[i], m_tabLiens[i]);
    return bMontre(clDoc);
}

bool CFoncDissocieGabaritChamp::bExecute(CDocument* pclDoc, CView*)
{
    m_tabLiens.resize(m_tabSelection.size());
    bEchange(*pclDoc);
    if (m_bHeritage) AjouteElemFenetreTableau(m_tabSelection);
    return true;
}

bool CFoncDissocieGabaritChamp::bAnnule(CDocument* pclDoc, CView*)
{
    CFoncSubHeritage::Annule();
    return bEchange(*pclDoc);
}

bool CFoncDissocieGabaritChamp::bRefait(CDocument* pclDoc, CView*)
{
    CFoncSubHeritage::Refait();
    return bEchange(*pclDoc);
}

void CFoncDissocieGabaritChamp::sGetDescription(CXYString& sTexte)
{
    if (!m_tabSelection.empty()) sTexte = sDecritAspect(*m_tabSelection.front());
}

std::unique_ptr<CFoncUtil> CFoncDissocieGabaritChamp::pCreeCopieRejeu(CDocument*, CView*)
{
    return std::make_unique<CFoncDissocieGabaritChamp>(CListeElementsBase(), m_bHeritage);
}

// ---- Another link ---------------------------------------------------------------------------------------------------

CFoncChangeIDGabaritChamp::CFoncChangeIDGabaritChamp(int nType, const CListeSurchargeStyle& clLien) : m_nType(nType)
{
    m_clVoulu.Copie(clLien);
    m_clSuivant.Copie(clLien);
}

CFoncChangeIDGabaritChamp::CFoncChangeIDGabaritChamp(CEBase& clChamp, const CListeSurchargeStyle& clLien)
    : CFoncChangeIDGabaritChamp(clChamp.nGetTypeElement(), clLien)
{
    m_pclChamp = &clChamp;
}

bool CFoncChangeIDGabaritChamp::bEchange()
{
    const CGardeElement clGarde(m_pclChamp);
    EchangeLienStyle(*m_pclChamp, m_clSuivant);
    return true;
}

bool CFoncChangeIDGabaritChamp::bExecute(CDocument*, CView*)
{
    if (!m_pclChamp) return false;
    bEchange();
    AjouteElemFenetre(*m_pclChamp);
    return true;
}

bool CFoncChangeIDGabaritChamp::bAnnule(CDocument*, CView*)
{
    CFoncSubHeritage::Annule();
    return bEchange();
}

bool CFoncChangeIDGabaritChamp::bRefait(CDocument*, CView*)
{
    CFoncSubHeritage::Refait();
    return bEchange();
}

void CFoncChangeIDGabaritChamp::sGetDescription(CXYString& sTexte)
{
    if (m_pclChamp) sTexte = sDecritAspect(*m_pclChamp);
}

std::unique_ptr<CFoncUtil> CFoncChangeIDGabaritChamp::pCreeCopieRejeu(CDocument* pclDoc, CView* pclVue)
{
    return pCreeRepetition(*this, pclDoc, pclVue);
}

eCIBLE CFoncChangeIDGabaritChamp::nAssocieElement(int nCible, CDocument*, CView* pclVue)
{
    const CListeElementsBase tabSelection = tabGetSelection(pclVue);
    if (nCible >= std::ssize(tabSelection)) return eCIBLE::AUCUNE;
    if (!bTypesChampCompatibles(m_nType, tabSelection[nCible]->nGetTypeElement())) return eCIBLE::INADAPTEE;
    m_pclChamp = tabSelection[nCible];
    return eCIBLE::PRISE;
}

// ---- Taking a style -------------------------------------------------------------------------------------------------

CFoncChangeGabaritChamp::CFoncChangeGabaritChamp(CListeElementsBase tabChamps, CGabaritFile* pclFeuille,
                                                 const CGabaritChamp& clStyle, DWORD dwOptions, bool bHeritage)
    : CTFoncSelection(std::move(tabChamps)),
      m_clFeuille(pclFeuille),
      m_clStyle(clStyle),
      m_dwOptions(dwOptions),
      m_bHeritage(bHeritage)
{
}

CFoncChangeGabaritChamp::~CFoncChangeGabaritChamp() = default;

// The pictures of a sheet from outside the project come into it.
void CFoncChangeGabaritChamp::ApporteFichiers(CEBase& clChamp, CDocument& clDoc) const
{
    CObjetFenetre& clObjet = *static_cast<CDocEdite&>(clDoc).pGetObjetFenetre();
    CXYString sProjet;
    if (!m_clFeuille || (m_dwOptions & GABARIT_STYLESEUL) || !clObjet.bGetRepertoireProjet(sProjet)) return;
    clChamp.CopieDependances(sProjet, m_clFeuille->GetRepertoireFichier());
    ChangeRepertoireDependancesElement(clChamp, u".", clObjet.sGetRepertoireDependance());
}

void CFoncChangeGabaritChamp::EchangeAspects()
{
    m_clGeometrie.EchangeAutour([&] { m_clAspects.Echange(); });
}

bool CFoncChangeGabaritChamp::bExecute(CDocument* pclDoc, CView*)
{
    m_clGeometrie.Memorise(m_tabSelection, true);
    for (CEBase* pcl : m_tabSelection) {
        if (pcl->pCastCEChamp()) m_clAspects.Memorise(*pcl->pCastCEChamp());
        if (!bAppliqueGabaritChamp(*pcl, m_clFeuille.pclGet(), m_clStyle, m_dwOptions)) {
            EchangeAspects();
            return false;
        }
        if (m_dwOptions & GABARIT_STYLESEUL) GardeCeQuiDiffere(*pcl->pCastCEChamp());
        pcl->AppliquePosition(true);
    }
    for (CEBase* pcl : m_tabSelection) {
        ApporteFichiers(*pcl, *pclDoc);
        static_cast<CDocEdite*>(pclDoc)->SignaleModification(*pcl, SUIVI_AUTRE);
    }
    bAjouteTaille(pclDoc, m_clAspects.nGetPoids());
    if (m_bHeritage) AjouteElemFenetreTableau(m_tabSelection);
    return bMontre(*pclDoc);
}

bool CFoncChangeGabaritChamp::bAnnule(CDocument* pclDoc, CView*)
{
    CFoncSubHeritage::Annule();
    EchangeAspects();
    return bMontre(*pclDoc);
}

bool CFoncChangeGabaritChamp::bRefait(CDocument* pclDoc, CView*)
{
    CFoncSubHeritage::Refait();
    EchangeAspects();
    return bMontre(*pclDoc);
}

void CFoncChangeGabaritChamp::sGetDescription(CXYString& sTexte)
{
    sTexte = m_tabSelection.size() == 1 ? sDecritAspect(*m_tabSelection.front())
                                        : CXYString(u"changement d'aspect de la sélection");
}

// The style is repeated as its sheet has it now, and not at all when it was removed.
std::unique_ptr<CFoncUtil> CFoncChangeGabaritChamp::pCreeCopieRejeu(CDocument*, CView*)
{
    const CGabaritChamp* pcl =
        m_clFeuille ? m_clFeuille->pGetGabaritParIdentifiant(m_clStyle.dwIdentifiant) : &m_clStyle;
    if (!pcl) return nullptr;
    return std::make_unique<CFoncChangeGabaritChamp>(CListeElementsBase(), m_clFeuille.pclGet(), *pcl, m_dwOptions,
                                                     m_bHeritage);
}

eREJEU CFoncChangeGabaritChamp::nPrepareRejeu(CDocument* pclDoc, CView* pclVue, CReplayFoncUtil&)
{
    return nAjusteRejeu(pclDoc, pclVue);
}

eREJEU CFoncChangeGabaritChamp::nAjusteRejeu(CDocument*, CView* pclVue)
{
    m_tabSelection = tabGetSelection(pclVue);
    std::erase_if(m_tabSelection, [&](CEBase* pcl) { return !pcl->bTypeCompatible(m_clStyle.nType); });
    return m_tabSelection.empty() ? REJEU_RETIRE : REJEU_GARDE;
}

// ---- From data ------------------------------------------------------------------------------------------------------

namespace {
const CDeclareFoncUtil<CFoncAppliqueGabarit> s_clDeclaration(u"AppliqueGabaritPressePapier");
}

// The looks hang below an entry that tells their type.
void CFoncAppliqueGabarit::PrendDonnees(CEChamp& clChamp, COleDataObject& clDonnees)
{
    constexpr int DONNEE_LOOKS = 21;
    m_sChamp = clChamp.sGetNom();
    auto* pclGroupes = nAppelleApplicationHote<IServiceGroupesHote>(SERVICE_GROUPES);
    const HGLOBAL hBloc = pclGroupes ? clDonnees.GetGlobalData(g_cfGabaritKXGroup) : nullptr;
    if (!hBloc) return;
    const std::unique_ptr<IKXGroup> pclGroupe = pclGroupes->pLitGroupe(hBloc);
    GlobalFree(hBloc);
    for (int i = 0; pclGroupe && !m_pclFonc && i < pclGroupe->nGetNbEntrees(); ++i) {
        CSimpleBuffer clLooks;
        const int nParent = pclGroupe->nGetParentEntree(i);
        if (nParent < 0 || !pclGroupe->bLitDonnee(i, DONNEE_LOOKS, clLooks)) continue;
        CGabaritChamp clStyle;
        clStyle.nType = pclGroupe->wGetTypeEntree(nParent);
        const auto* pOctets = static_cast<const BYTE*>(clLooks.pGetDonnees());
        clStyle.tabElement.assign(pOctets, pOctets + clLooks.nGetTaille());
        if (clChamp.bTypeCompatible(clStyle.nType))
            m_pclFonc = std::make_unique<CFoncChangeGabaritChamp>(CListeElementsBase{&clChamp}, nullptr, clStyle);
    }
}

void CFoncAppliqueGabarit::sGetDescription(CXYString& sTexte)
{
    sTexte = sChaineFormatee(u"application du gabarit sur '%s'", m_sChamp.sGetChaine());
}

bool CFoncAppliqueGabarit::bInitialiseDepuisPilote(IPiloteCommande& clParametres, CDocument*, CView* pclVue)
{
    auto* pclVueFenetre = dynamic_cast<IVueFenetre*>(pclVue);
    CEBase* pclElement = pclVueFenetre ? pclVueFenetre->pGetElementUnique() : nullptr;
    if (clParametres.nGetNbParametre() != 0 || !pclElement || !pclElement->pCastCEChamp()) return false;
    COleDataObject clDonnees;
    if (!clDonnees.AttachClipboard() || !clDonnees.IsDataAvailable(g_cfGabaritKXGroup)) {
        clParametres.FixeErreur(u"Pas de format dispo pour l'application de gabarit");
        return false;
    }
    PrendDonnees(*pclElement->pCastCEChamp(), clDonnees);
    return true;
}
