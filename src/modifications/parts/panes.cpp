#include "modifications/parts/panes.h"

#include "base/text/multilingual_string_lists.h"
#include "base/text/text_helpers.h"
#include "elements/containers/panels/multi_pane_controls.h"
#include "elements/containers/panels/pane_control_base.h"
#include "elements/containers/panels/pane_elements.h"
#include "elements/selection/view_hints.h"
#include "modifications/controls/container_association.h"
#include "modifications/controls/deleting_controls.h"
#include "modifications/parts/ribbon_groups.h"
#include "module/services/resource_strings.h"
#include "module/services/text_ids.h"
#include "platform/host/interface/automation/script_command.h"
#include "platform/live/interface/property_ids.h"
#include "view/document/window_document.h"

#include <algorithm>

namespace {
const CDeclareFoncUtil<CFoncVoletBaseDeplace> s_clDeplace(u"DeplaceVolet");
const CDeclareFoncUtil<CFoncVoletBaseSupprime> s_clSupprime(u"SupprimeVolet");
const CDeclareFoncUtil<CFoncVoletBaseInsere> s_clInsere(u"InsereVolet");

constexpr std::size_t POIDS_VOLET = 440;

// Which panes show each control of a tab, from before a change of the panes to after it.
class CAssociations
{
public:
    explicit CAssociations(const CEBase& clChamp)
    {
        for (int i = 0; i < clChamp.nGetNbEnfants() && !clChamp.pGetEnfantBase(i)->pCastCEVoletRuban(); ++i)
            for (int j = 0; CEBase* pcl = clChamp.pGetEnfantBase(i)->pGetEnfantBase(j); ++j)
                m_tab.emplace_back(pcl, CDecodeurPropVolet()).second.Decode(*pcl);
    }
    void Memorise(CValeursSauvees& clValeurs) const
    {
        for (const auto& [pcl, clVolets] : m_tab) clValeurs.Memorise(*pcl, PROP_VOLETSASSOCIES);
    }
    // Controls of that pane that others show too move to one of them; whatever else it holds is deleted.
    void Vide(CDocFenetre& clDoc, const CEBase& clVolet)
    {
        for (auto& [pcl, clVolets] : m_tab) {
            clVolets.SupprimeIndice(clVolet.nIndiceDansParent());
            if (clVolets.nGetNb() > 0 && pcl->pGetParentBase() == &clVolet)
                clDoc.bExecuteFoncUtilSansContexte(std::make_unique<CFoncAssoParent>(*pcl, clVolets.pGetVolet(0)),
                                                   nullptr);
        }
        std::erase_if(m_tab, [](const auto& paire) { return paire.second.nGetNb() == 0; });
        CListeElementsBase tabSeuls;
        for (int i = 0; CEBase* pcl = clVolet.pGetEnfantBase(i); ++i) tabSeuls.push_back(pcl);
        if (tabSeuls.empty()) return;
        if (clVolet.pCastCEVoletRuban())
            clDoc.bExecuteFoncUtilSansContexte(std::make_unique<CSuppRegroupement>(tabSeuls), nullptr);
        else
            clDoc.bExecuteFoncUtilSansContexte(std::make_unique<CSuppChamp>(tabSeuls), nullptr);
    }
    void Renumerote()
    {
        for (auto& [pcl, clVolets] : m_tab) {
            clVolets.bRenumerote();
            if (!pcl->sLitProp(PROP_VOLETSASSOCIES).bEstVide()) clVolets.EcritPropriete(*pcl);
        }
    }

private:
    std::vector<std::pair<CEBase*, CDecodeurPropVolet>> m_tab;
};

CXYString sLibelleCourt(const CEBase& clVolet)
{
    constexpr int LONGUEUR = 21;
    char16_t szTexte[LONGUEUR + 1];
    AbregeChaine(szTexte, clVolet.sLitProp(PROP_LIBELLE), LONGUEUR, ABREGE_FIN);
    return szTexte;
}

CEChampAvecVolet* pGetChampPilote(IPiloteCommande& clParametres, CView* pclVue)
{
    const CListeElementsBase tabSelection = tabGetSelection(pclVue);
    CEChampAvecVolet* pclChamp = tabSelection.empty() ? nullptr : tabSelection.front()->pCastCEChampAvecVolet();
    if (!pclChamp) clParametres.FixeErreur(u"Pas d'onglet selectionne");
    return pclChamp;
}

CEChampAvecVolet& clGetChamp(const CEBase& clVolet) { return *clVolet.pGetParentBase()->pCastCEChampAvecVolet(); }

// "Volet 3", in each language: by its place, unless another one has that number.
void NumeroteVolet(CEBase& clVolet)
{
    const CTStringPL clNoms = CTStringPL::CTStringPLRessource(static_cast<unsigned>(clVolet.nGetIdNomsMultilingues()));
    const auto sLibelle = [&](int nLangue, int nNumero) {
        return sChaineFormatee(u"%s %d", clNoms.sGetTexteLangueRepli(nLangue), nNumero);
    };
    const int nCourante = clVolet.nGetAgencementCourant();
    const auto bPris = [&](int nNumero) {
        for (int i = 0; const CEBase* pcl = clVolet.pGetParentBase()->pGetEnfantBase(i); ++i)
            if (pcl != &clVolet && pcl->sLitProp(PROP_LIBELLE) == sLibelle(nCourante, nNumero)) return true;
        return false;
    };
    int nNumero = clVolet.nIndiceDansParent() + 1;
    while (bPris(nNumero)) ++nNumero;
    for (int i = 0; i < clVolet.nGetNbAgencements(); ++i) {
        const int nLangue = clVolet.nGetNumeroAgencement(i);
        clVolet.bEcritPropAgencement(PROP_LIBELLE, {nLangue, CAny(sLibelle(nLangue, nNumero))});
    }
}

std::vector<int> tabGetAbsents(const CEBase& clChamp, const std::vector<int>& tabVoulus)
{
    std::vector<int> tabAbsents;
    for (int i = 0; i < clChamp.nGetNbEnfants(); ++i)
        if (std::ranges::count(tabVoulus, i) == 0) tabAbsents.push_back(i);
    return tabAbsents;
}

// The selected element of that rank, when it has panes.
eCIBLE eGetCible(int nCible, CView* pclVue, CEChampAvecVolet*& pclChamp)
{
    const CListeElementsBase tabSelection = tabGetSelection(pclVue);
    if (nCible >= std::ssize(tabSelection)) return eCIBLE::AUCUNE;
    pclChamp = tabSelection[nCible]->pCastCEChampAvecVolet();
    return pclChamp ? eCIBLE::PRISE : eCIBLE::INADAPTEE;
}

bool bConcerneChamp(CReplayFoncUtilSelection& clSelection, CEBase* pclChamp)
{
    return bConcerneElements(clSelection, {&pclChamp, 1});
}
} // namespace

// ---- The whole list -------------------------------------------------------------------------------------------------

CFoncVoletBase::CFoncVoletBase(CEChampAvecVolet& clChamp, const std::vector<int>& tabVoulus)
    : CFoncPourSubElement(clChamp, tabVoulus, tabGetAbsents(clChamp, tabVoulus)),
      m_clChamp(clChamp),
      m_tabIndices(tabVoulus)
{
}

CEBase& CFoncVoletBase::pCreeSousElement(int nPosition)
{
    CEBase& clVolet = *m_clChamp.pInsereVolet(nPosition);
    NumeroteVolet(clVolet);
    return clVolet;
}

void CFoncVoletBase::Montre(CDocument& clDoc, int nNumero) const
{
    m_clChamp.SelectionneVolet(nNumero);
    m_clChamp.ReappliqueStyle();
    m_clChamp.AppliquePosition(true);
    MontreElements(static_cast<CDocFenetre&>(clDoc), &m_clChamp);
}

bool CFoncVoletBase::bExecute(CDocument* pclDoc, CView* pclVue)
{
    auto& clDoc = static_cast<CDocFenetre&>(*pclDoc);
    const auto bReste = [this](int n) { return n == NOUVEAU || m_clChamp.pGetVolet(n); };
    if (std::ranges::count_if(m_tabIndices, bReste) < m_clChamp.nNbVoletsMin()) return false;
    const CEBase* pclCourant = m_clChamp.pGetVoletCourant();
    m_nNumeroAvant = m_clChamp.nLitProp(PROP_VALEUR);
    CAssociations clAssociations(m_clChamp);
    clAssociations.Memorise(m_clAvant);
    for (const int n : tabGetAbsents(m_clChamp, m_tabIndices)) clAssociations.Vide(clDoc, *m_clChamp.pGetVolet(n));
    m_clGeometrie.Memorise(m_clChamp, true); // what lies on the panes follows their headers
    AppliqueSousElements(clDoc);
    clAssociations.Renumerote();
    clAssociations.Memorise(m_clApres);
    m_nNumeroApres = std::max(0, m_clChamp.nIndiceEnfant(pclCourant)) + 1;
    Montre(clDoc, m_nNumeroApres);
    return CGroupeFoncUtil::bExecute(pclDoc, pclVue);
}

bool CFoncVoletBase::bAnnule(CDocument* pclDoc, CView* pclVue)
{
    bool bFait = false;
    m_clGeometrie.EchangeAutour([&] {
        AnnuleSousElements(static_cast<CDocFenetre&>(*pclDoc));
        bFait = CGroupeFoncUtil::bAnnule(pclDoc, pclVue);
        m_clAvant.Restaure();
        Montre(*pclDoc, m_nNumeroAvant);
    });
    return bFait;
}

bool CFoncVoletBase::bRefait(CDocument* pclDoc, CView* pclVue)
{
    bool bFait = false;
    m_clGeometrie.EchangeAutour([&] {
        bFait = CGroupeFoncUtil::bRefait(pclDoc, pclVue);
        AppliqueSousElements(static_cast<CDocFenetre&>(*pclDoc));
        m_clApres.Restaure();
        Montre(*pclDoc, m_nNumeroApres);
    });
    return bFait;
}

void CFoncVoletBase::sGetDescription(CXYString& sTexte) { DecritElement(TEXTE_MODIFICATIONDE, m_clChamp, sTexte); }

// ---- Moving ---------------------------------------------------------------------------------------------------------

bool CFoncVoletBaseDeplace::bDeplace(CDocument& clDoc, bool bDroite)
{
    CEChampAvecVolet& clChamp = clGetChamp(*m_pclVolet);
    const int nDe = m_pclVolet->nIndiceDansParent(), nVers = nDe + (bDroite ? 1 : -1);
    if (!clChamp.pGetVolet(nVers)) return false;
    CAssociations clAssociations(clChamp);
    clChamp.EchangeVolets(nDe, nVers);
    clAssociations.Renumerote();
    clChamp.SelectionneVolet(nVers + 1);
    clDoc.UpdateAllViews(nullptr);
    return true;
}

void CFoncVoletBaseDeplace::sGetDescription(CXYString& sTexte)
{
    constexpr UINT A_GAUCHE = 4161, A_DROITE = 4162;
    bFormateRessourceXY(m_bDroite ? A_DROITE : A_GAUCHE, sTexte, sLibelleCourt(*m_pclVolet));
}

bool CFoncVoletBaseDeplace::bGetParametres(CXYString& sTexte)
{
    sTexte.nFormate(u"'%s',%d", m_bDroite ? u"D" : u"G", m_pclVolet->nIndiceDansParent());
    return true;
}

bool CFoncVoletBaseDeplace::bInitialiseDepuisPilote(IPiloteCommande& clParametres, CDocument*, CView* pclVue)
{
    const CEChampAvecVolet* pclChamp =
        clParametres.nGetNbParametre() == 2 ? pGetChampPilote(clParametres, pclVue) : nullptr;
    if (!pclChamp) return false;
    m_bDroite = nCompareChaineSansCasse(clParametres.sGetParametre(0), u"D") == 0;
    m_pclVolet = pclChamp->pGetVolet(clParametres.nGetParametreEntier(1));
    if (!m_pclVolet) clParametres.FixeErreur(u"Volet introuvable");
    return m_pclVolet != nullptr;
}

std::unique_ptr<CFoncUtil> CFoncVoletBaseDeplace::pCreeCopieRejeu(CDocument* pclDoc, CView* pclVue)
{
    return pCreeRepetition(*this, pclDoc, pclVue);
}

bool CFoncVoletBaseDeplace::bConcerneRejeu(CReplayFoncUtilSelection& clSelection, CDocument*, CView*, CReplayFoncUtil&)
{
    return bConcerneChamp(clSelection, m_pclVolet->pGetParentBase());
}

CMultiFoncUtilItem* CFoncVoletBaseDeplace::pClone(CDocument*, CView*)
{
    auto* pclCopie = new CFoncVoletBaseDeplace;
    pclCopie->m_bDroite = m_bDroite;
    return pclCopie;
}

eCIBLE CFoncVoletBaseDeplace::nAssocieElement(int nCible, CDocument*, CView* pclVue)
{
    CEChampAvecVolet* pclChamp = nullptr;
    if (const eCIBLE eCible = eGetCible(nCible, pclVue, pclChamp); eCible != eCIBLE::PRISE) return eCible;
    m_pclVolet = pclChamp->pGetVoletCourant();
    return m_pclVolet ? eCIBLE::PRISE : eCIBLE::INADAPTEE;
}

bool CFoncVoletBaseDeplace::bRienAFaire(CDocument*, CView*)
{
    return !clGetChamp(*m_pclVolet).pGetVolet(m_pclVolet->nIndiceDansParent() + (m_bDroite ? 1 : -1));
}

// ---- Coming and going -----------------------------------------------------------------------------------------------

CFoncPresenceVolet::CFoncPresenceVolet(CEChampAvecVolet* pclChamp, int nIndice)
    : m_pclChamp(pclChamp), m_nIndice(nIndice)
{
}

CFoncPresenceVolet::~CFoncPresenceVolet() = default;

void CFoncPresenceVolet::Entre(CDocument& clDoc)
{
    static_cast<CDocFenetre&>(clDoc).InsereVolet(*m_pclChamp, m_nIndice, *m_pclHors.release(), m_clCode.pclGet());
    m_clCode = nullptr;
}

void CFoncPresenceVolet::Sort(CDocument& clDoc)
{
    m_pclHors.reset(m_pclChamp->pGetVolet(m_nIndice));
    static_cast<CDocFenetre&>(clDoc).SupprimeElementFils(*m_pclChamp, m_nIndice, &m_clCode);
}

// The pane at its place, or the last one.
void CFoncPresenceVolet::Montre(CDocument& clDoc) const
{
    m_pclChamp->SelectionneVolet(std::min(m_nIndice + 1, m_pclChamp->nGetNbEnfants()));
    m_pclChamp->AppliquePosition(true);
    clDoc.UpdateAllViews(nullptr, MAJ_ELEMENTS);
}

bool CFoncPresenceVolet::bGetParametres(CXYString& sTexte)
{
    sTexte.nFormate(u"%d", m_nIndice);
    return true;
}

bool CFoncPresenceVolet::bInitialiseDepuisPilote(IPiloteCommande& clParametres, CDocument*, CView* pclVue)
{
    m_pclChamp = clParametres.nGetNbParametre() == 1 ? pGetChampPilote(clParametres, pclVue) : nullptr;
    if (m_pclChamp) m_nIndice = clParametres.nGetParametreEntier(0);
    return m_pclChamp != nullptr;
}

CFoncVoletBaseSupprime::CFoncVoletBaseSupprime(CEBase& clVolet)
    : CFoncPresenceVolet(&clGetChamp(clVolet), clVolet.nIndiceDansParent())
{
}

bool CFoncVoletBaseSupprime::bInitialiseDepuisPilote(IPiloteCommande& clParametres, CDocument* pclDoc, CView* pclVue)
{
    if (!CFoncPresenceVolet::bInitialiseDepuisPilote(clParametres, pclDoc, pclVue)) return false;
    if (!m_pclChamp->pGetVolet(m_nIndice)) clParametres.FixeErreur(u"Volet introuvable");
    return m_pclChamp->pGetVolet(m_nIndice) != nullptr;
}

bool CFoncVoletBaseSupprime::bExecute(CDocument* pclDoc, CView* pclVue)
{
    auto& clDoc = static_cast<CDocFenetre&>(*pclDoc);
    if (m_pclChamp->nGetNbEnfants() <= m_pclChamp->nNbVoletsMin()) return false;
    const CEBase& clVolet = *m_pclChamp->pGetVolet(m_nIndice);
    m_sLibelle = sLibelleCourt(clVolet);
    CAssociations clAssociations(*m_pclChamp);
    clAssociations.Memorise(m_clAvant);
    clAssociations.Vide(clDoc, clVolet);
    m_clGeometrie.Memorise(*m_pclChamp, true); // what lies on the panes follows their headers
    Sort(clDoc);
    clAssociations.Renumerote();
    clAssociations.Memorise(m_clApres);
    Montre(clDoc);
    bAjouteTaille(pclDoc, POIDS_VOLET);
    return CGroupeFoncUtil::bExecute(pclDoc, pclVue);
}

bool CFoncVoletBaseSupprime::bAnnule(CDocument* pclDoc, CView* pclVue)
{
    bool bFait = false;
    m_clGeometrie.EchangeAutour([&] {
        Entre(*pclDoc);
        bFait = CGroupeFoncUtil::bAnnule(pclDoc, pclVue);
        m_clAvant.Restaure();
        Montre(*pclDoc);
    });
    return bFait;
}

bool CFoncVoletBaseSupprime::bRefait(CDocument* pclDoc, CView* pclVue)
{
    bool bFait = false;
    m_clGeometrie.EchangeAutour([&] {
        bFait = CGroupeFoncUtil::bRefait(pclDoc, pclVue);
        Sort(*pclDoc);
        m_clApres.Restaure();
        Montre(*pclDoc);
    });
    return bFait;
}

void CFoncVoletBaseSupprime::sGetDescription(CXYString& sTexte)
{
    constexpr UINT TEXTE = 4163;
    bFormateRessourceXY(TEXTE, sTexte, m_sLibelle);
}

bool CFoncVoletBaseInsere::bExecute(CDocument* pclDoc, CView* pclVue)
{
    if (m_nIndice < 0 || m_nIndice > m_pclChamp->nGetNbEnfants()) m_nIndice = m_pclChamp->nGetNbEnfants();
    CAssociations clAssociations(*m_pclChamp);
    m_clGeometrie.Memorise(*m_pclChamp, true); // what lies on the panes follows their headers
    static_cast<CDocFenetre*>(pclDoc)->InsereNouveauVolet(*m_pclChamp, m_nIndice, {});
    clAssociations.Renumerote();
    NumeroteVolet(*m_pclChamp->pGetVolet(m_nIndice));
    Montre(*pclDoc);
    return CGroupeFoncUtil::bExecute(pclDoc, pclVue);
}

bool CFoncVoletBaseInsere::bAnnule(CDocument* pclDoc, CView* pclVue)
{
    if (!CGroupeFoncUtil::bAnnule(pclDoc, pclVue)) return false;
    m_clGeometrie.EchangeAutour([&] {
        CAssociations clAssociations(*m_pclChamp);
        Sort(*pclDoc);
        clAssociations.Renumerote();
        Montre(*pclDoc);
    });
    return true;
}

bool CFoncVoletBaseInsere::bRefait(CDocument* pclDoc, CView* pclVue)
{
    m_clGeometrie.EchangeAutour([&] {
        CAssociations clAssociations(*m_pclChamp);
        Entre(*pclDoc);
        clAssociations.Renumerote();
        Montre(*pclDoc);
    });
    return CGroupeFoncUtil::bRefait(pclDoc, pclVue);
}

void CFoncVoletBaseInsere::sGetDescription(CXYString& sTexte)
{
    constexpr UINT TEXTE = 4164;
    DecritElement(TEXTE, *m_pclChamp, sTexte);
}

std::unique_ptr<CFoncUtil> CFoncVoletBaseInsere::pCreeCopieRejeu(CDocument* pclDoc, CView* pclVue)
{
    return pCreeRepetition(*this, pclDoc, pclVue);
}

bool CFoncVoletBaseInsere::bConcerneRejeu(CReplayFoncUtilSelection& clSelection, CDocument*, CView*, CReplayFoncUtil&)
{
    return bConcerneChamp(clSelection, m_pclChamp);
}

CMultiFoncUtilItem* CFoncVoletBaseInsere::pClone(CDocument*, CView*) { return new CFoncVoletBaseInsere; }

eCIBLE CFoncVoletBaseInsere::nAssocieElement(int nCible, CDocument*, CView* pclVue)
{
    const eCIBLE eCible = eGetCible(nCible, pclVue, m_pclChamp);
    if (eCible == eCIBLE::PRISE) m_nIndice = m_pclChamp->nLitProp(PROP_VALEUR) - 1;
    return eCible;
}
