#include "features/templates/applying_template_window.h"

#include "elements/base/control_element.h"
#include "elements/selection/view_hints.h"
#include "elements/window/window_element.h"
#include "modifications/common/selected_elements.h"
#include "modifications/controls/adding_built_element.h"
#include "modifications/controls/deleting_controls.h"
#include "modifications/menus/menu_style_change.h"
#include "objects/window/ruler_pair.h"
#include "platform/host/interface/automation/script_command.h"
#include "platform/live/interface/property_ids.h"
#include "templates/model/template_manager.h"
#include "templates/model/window_rad_information.h"
#include "view/document/window_document.h"
#include "view/editview/window_view.h"

namespace {
const CDeclareFoncUtil<CFoncFenetreAppliqueGabarit> s_clDeclaration(u"AppliqueGabaritSurFenetre");

// A smaller or larger window may move them.
constexpr int s_tabLimites[] = {PROP_LARGEURMIN, PROP_HAUTEURMIN, PROP_LARGEURMAX, PROP_HAUTEURMAX};
} // namespace

std::unique_ptr<CFoncUtil> pCreeFoncGabarit(const CObjetFenetre& clObjet, const CNomEdition& clGabarit, DWORD dwOptions)
{
    const CGabaritInfo* pclInfo = clObjet.pGetGabaritInfo();
    return std::make_unique<CFoncFenetreAppliqueGabarit>(clGabarit, pclInfo ? pclInfo->nGetIdentifiant() : -1,
                                                         pclInfo ? pclInfo->nGetVariante() : 0, dwOptions);
}

// What the other members of the group don't undo by themselves: between the controls that leave and those that come.
class CFoncFenetreAppliqueGabarit::CEtape final : public CFoncUtil
{
public:
    explicit CEtape(CFoncFenetreAppliqueGabarit& clGroupe) : m_clGroupe(clGroupe) {}

    bool bExecute(CDocument*, CView*) override { return true; } // happens from now on
    bool bAnnule(CDocument*, CView*) override
    {
        m_clGroupe.Echange();
        return true;
    }
    bool bRefait(CDocument* pclDoc, CView* pclVue) override { return bAnnule(pclDoc, pclVue); }
    void sGetDescription(CXYString& sTexte) override { m_clGroupe.sGetDescription(sTexte); }

private:
    CFoncFenetreAppliqueGabarit& m_clGroupe;
};

void CFoncFenetreAppliqueGabarit::CommenceEtape()
{
    if (!std::exchange(m_bEtape, true)) bExecutePartie(std::make_unique<CEtape>(*this));
}

// ---- Doing it -------------------------------------------------------------------------------------------------------

bool CFoncFenetreAppliqueGabarit::bExecute(CDocument* pclDoc, CView* pclVue)
{
    m_pclDoc = static_cast<CDocFenetre*>(pclDoc);
    CObjetFenetre& clObjet = *m_pclDoc->pGetObjetFenetre();
    CXYString sProjet;
    clObjet.bGetRepertoireProjet(sProjet);
    FixeContexte(clObjet, sProjet);
    if (!pclVue) pclVue = m_pclDoc->pGetVueFenetre();
    const CListeElementsBase tabSelection = tabGetSelection(pclVue);
    if (!nAppliqueOption(m_dwVoulues)) {
        m_pclDoc->clGetErreur().Copie(clGetErreurGabarit());
        return false;
    }
    Associe();
    m_pclDoc->SignaleModification(*clObjet.pGetFenetre(), SUIVI_AUTRE);
    bAjouteTaille(pclDoc, m_clAspects.nGetPoids() + m_clGeometrie.nGetPoids() + m_clValeurs.nGetPoids());
    m_pclDoc->UpdateAllViews(nullptr, MAJ_ELEMENTS | MAJ_MENU);
    CListeElementsBase tabRestent;
    for (CEBase* pcl : tabSelection)
        if (clObjet.bContientElement(pcl)) tabRestent.push_back(pcl);
    if (pclVue) SelectionneElements(pclVue, tabRestent);
    return CGroupeFoncUtil::bExecute(pclDoc, pclVue);
}

// The window remembers its template: new controls take their looks from there.
void CFoncFenetreAppliqueGabarit::Associe()
{
    CEFenetre& clFenetre = *clGetObjet().pGetFenetre();
    AvantModifProp(clFenetre, PROP_ATTGABARIT);
    m_qwGabarit = clFenetre.qwGetIdentifiantGabarit();
    CAny clNom;
    clGetGabarit().EcritDansValeur(clNom);
    clFenetre.bEcritPropTousAgencements(PROP_ATTGABARIT, clNom);
}

bool CFoncFenetreAppliqueGabarit::bExecutePartie(std::unique_ptr<CFoncUtil> pclFonc)
{
    return m_pclDoc->bExecuteFoncUtilSansContexte(std::move(pclFonc), nullptr);
}

bool CFoncFenetreAppliqueGabarit::bSupprimeElement(CEBase& clElement)
{
    return bExecutePartie(std::make_unique<CSuppChamp>(clElement));
}

bool CFoncFenetreAppliqueGabarit::bAppliqueStyleElement(CEBase& clElement, const CSimpleBuffer& clLooks)
{
    return bExecutePartie(std::make_unique<CModifStyleMenu>(clElement, clLooks));
}

bool CFoncFenetreAppliqueGabarit::bAjouteElement(std::unique_ptr<CEBase> pclElement, int nIndice)
{
    return bExecutePartie(std::make_unique<CAjouteChampSimple>(nullptr, std::move(pclElement), nIndice));
}

// Looks may move a control, and what lies in it.
void CFoncFenetreAppliqueGabarit::MemoriseGeometrie()
{
    CommenceEtape();
    if (m_clGeometrie.nGetPoids() == 0) m_clGeometrie.Memorise(*clGetObjet().pGetFenetre(), true);
}

void CFoncFenetreAppliqueGabarit::AppliqueChamps()
{
    CListeElementsBase tabChamps;
    for (int i = 0; CEBase* pcl = clGetObjet().pGetElement(i); ++i)
        if (pcl->bEstChamp()) tabChamps.push_back(pcl);
    CFenetreAppliqueGabarit::AppliqueChamps();
}

void CFoncFenetreAppliqueGabarit::AvantAppliqueChamp(CEBase& clElement)
{
    MemoriseGeometrie();
    m_clAspects.Memorise(*clElement.pCastCEChamp());
}

void CFoncFenetreAppliqueGabarit::AvantDeplaceElements(CEFenetre& clFenetre)
{
    MemoriseGeometrie();
    for (const int nPropriete : s_tabLimites) MemorisePropriete(clFenetre, nPropriete);
}

// A window that follows a model keeps what it takes from the template.
void CFoncFenetreAppliqueGabarit::AvantModifProp(CEBase& clElement, int nPropriete)
{
    MemorisePropriete(clElement, nPropriete);
    AjoutePropTousAgencements(clElement, nPropriete);
}

void CFoncFenetreAppliqueGabarit::MemorisePropriete(CEBase& clElement, int nPropriete)
{
    CommenceEtape();
    m_tabProprietes.emplace_back(&clElement, nPropriete);
    m_clValeurs.Memorise(clElement, nPropriete);
}

void CFoncFenetreAppliqueGabarit::AppliqueMarges(CObjetFenetre& clModele)
{
    CRegle& clRegles = clModele.clGetRegles();
    m_tabMarges = CMarges{clRegles.clGetBarreH().stGetMarges(), clRegles.clGetBarreV().stGetMarges()};
    EchangeMarges(*m_tabMarges);
}

// While views show the window, the rulers are theirs.
void CFoncFenetreAppliqueGabarit::EchangeMarges(CMarges& tabMarges)
{
    const CMarges tabVoulues = tabMarges;
    const auto Pose = [&](CRegle& clRegles) {
        tabMarges = {clRegles.clGetBarreH().stGetMarges(), clRegles.clGetBarreV().stGetMarges()};
        clRegles.clGetBarreH().FixeMarges(tabVoulues[0].nDebut, tabVoulues[0].nFin);
        clRegles.clGetBarreV().FixeMarges(tabVoulues[1].nDebut, tabVoulues[1].nFin);
    };
    const std::vector<ICadreAvecRegles*> tabCadres = tabGetCadresAvecRegles(*m_pclDoc);
    for (ICadreAvecRegles* pclCadre : tabCadres) {
        Pose(pclCadre->clGetRegles());
        pclCadre->RedessineRegles();
    }
    if (tabCadres.empty()) Pose(clGetObjet().clGetRegles());
}

// ---- Back and forth -------------------------------------------------------------------------------------------------

void CFoncFenetreAppliqueGabarit::Echange()
{
    CEFenetre& clFenetre = *clGetObjet().pGetFenetre();
    m_clGeometrie.EchangeAutour([&] {
        CValeursSauvees clValeurs;
        for (const auto& [pclElement, nPropriete] : m_tabProprietes) clValeurs.Memorise(*pclElement, nPropriete);
        const std::uint64_t qwGabarit = clFenetre.qwGetIdentifiantGabarit();
        std::exchange(m_clValeurs, std::move(clValeurs)).Restaure();
        clFenetre.FixeIdentifiantGabaritFenetre(std::exchange(m_qwGabarit, qwGabarit));
        // The project may have done without it in the meantime.
        if (CNomEdition clNom; clNom.bLitDepuisValeur(clFenetre.LitPropValeur(PROP_ATTGABARIT)))
            pGetGabaritManager()->bCopieGabaritDansProjet(clNom);
        m_clAspects.Echange();
        clFenetre.MajMargesCadre();
    });
    clFenetre.AppliquePosition(true);
    if (m_tabMarges) EchangeMarges(*m_tabMarges);
}

bool CFoncFenetreAppliqueGabarit::bAnnule(CDocument* pclDoc, CView* pclVue)
{
    if (!CGroupeFoncUtil::bAnnule(pclDoc, pclVue)) return false;
    Annule();
    pclDoc->UpdateAllViews(nullptr, MAJ_ELEMENTS | MAJ_MENU);
    return true;
}

bool CFoncFenetreAppliqueGabarit::bRefait(CDocument* pclDoc, CView* pclVue)
{
    if (!CGroupeFoncUtil::bRefait(pclDoc, pclVue)) return false;
    Refait();
    pclDoc->UpdateAllViews(nullptr, MAJ_ELEMENTS | MAJ_MENU);
    return true;
}

// ---- Texts ----------------------------------------------------------------------------------------------------------

void CFoncFenetreAppliqueGabarit::sGetDescription(CXYString& sTexte)
{
    sTexte = sChaineFormatee(u"application du gabarit '%s' sur la fenêtre", clGetGabarit().sNom.sGetChaine());
}

bool CFoncFenetreAppliqueGabarit::bGetParametres(CXYString& sTexte)
{
    sTexte =
        sChaineFormatee(u"'%s',%d", clGetGabarit().sAjouteSuffixeProduit().sGetChaine(), static_cast<int>(m_dwVoulues));
    return true;
}

bool CFoncFenetreAppliqueGabarit::bInitialiseDepuisPilote(IPiloteCommande& clParametres, CDocument* pclDoc, CView*)
{
    auto* pclDocFenetre = dynamic_cast<CDocFenetre*>(pclDoc);
    if (clParametres.nGetNbParametre() != 2 || !pclDocFenetre) return false;
    const CGabaritInfo* pclInfo = pclDocFenetre->pGetObjetFenetre()->pGetGabaritInfo();
    FixeGabarit(CNomEdition::clDepuisTexte(clParametres.sGetParametre(0)), pclInfo ? pclInfo->nGetIdentifiant() : -1,
                pclInfo ? pclInfo->nGetVariante() : 0);
    m_dwVoulues = static_cast<DWORD>(clParametres.nGetParametreEntier(1));
    return !clGetGabarit().sNom.bEstVide();
}
