#include "features/templates/template_update_feature.h"

#include "elements/selection/view_hints.h"
#include "elements/window/plane_names.h"
#include "elements/window/window_element.h"
#include "features/arrange/tab_order_commands.h"
#include "features/layouts/layout_parameters.h"
#include "features/templates/template_control_updates.h"
#include "features/templates/window_content.h"
#include "module/services/module_state.h"
#include "module/services/resource_strings.h"
#include "objects/layouts/layout_manager.h"
#include "objects/layouts/sizes_elsewhere.h"
#include "platform/live/interface/live_layouts.h"
#include "platform/live/interface/property_ids.h"
#include "templates/model/template_inheritance.h"
#include "templates/model/template_layers.h"
#include "templates/patches/environment_templates.h"
#include "templates/update/chosen_template.h"
#include "templates/update/client_zone_margins.h"
#include "templates/update/conflict_check.h"
#include "templates/update/control_replacement.h"
#include "templates/update/own_bars.h"
#include "templates/update/root_update.h"
#include "view/document/window_document.h"

#include <algorithm>
#include <cstdlib>
#include <optional>

namespace {
const CDocEdite* s_pclEnCours = nullptr; // the document whose content a change makes anew now

constexpr SIZE SANS_LIMITE{0x7FFF, 0x7FFF}; // templates of controls have most room in the largest layout

// The layout in which the window comes nearest to that size, the shown one before others; 0 without any.
std::uint64_t qwGetAgencementProche(const CEBase& clRacine, SIZE voulue)
{
    const CAgencementEdManager& clManager = clRacine.pGetFenetre()->clGetAgencements();
    const CAgencementEd* const pclCourant = clManager.pGetCourant();
    const auto nEcart = [&](const CAgencementEd* pcl) { // of a window that nobody has seen yet none is shown
        const SIZE ici = clRacine.GetTaille(), plus = pcl == pclCourant ? SIZE{} : GetEcartLa(clRacine, *pcl);
        return std::pair(std::abs(ici.cx + plus.cx - voulue.cx), std::abs(ici.cy + plus.cy - voulue.cy));
    };
    const CAgencementEd* pclProche = pclCourant;
    for (const auto& cl : clManager.tabGetAgencements())
        if (nEcart(cl.pclGet()) < nEcart(pclProche)) pclProche = cl.pclGet();
    return pclProche ? pclProche->qwGetIdentifiant() : 0;
}

// A group that is open would go on naming elements that are gone.
void TermineHistorique(CDocEdite& clDoc)
{
    clDoc.clGetContremaitre().bFinModification();
    clDoc.clGetContremaitre().VideHistorique();
    clDoc.clGetContremaitre().OublieEtatSauve();
}
} // namespace

CFoncMajContenu::CFoncMajContenu() = default;
CFoncMajContenu::~CFoncMajContenu() = default;

bool CFoncMajContenu::bExecute(CDocument* pclDoc, CView* pclVue)
{
    auto& clDoc = static_cast<CDocEdite&>(*pclDoc);
    if (s_pclEnCours == &clDoc || !bAnnulable())
        return eMetAJour(clDoc) != ECHEC && CGroupeFoncUtil::bExecute(pclDoc, pclVue);

    struct stGARDE
    {
        explicit stGARDE(const CDocEdite& clDoc) : pclAvant(std::exchange(s_pclEnCours, &clDoc)) {}
        ~stGARDE() { s_pclEnCours = pclAvant; }
        const CDocEdite* const pclAvant;
    } const stGarde(clDoc);
    Ferme(); // the steps of this change aren't undone one by one
    auto pclAvant = std::make_unique<CContenuFenetre>(clDoc);
    try {
        const eRESULTAT eResultat = eMetAJour(clDoc);
        if (eResultat != FAIT) return eResultat == RIEN;
        TermineHistorique(clDoc);
        CMajOrdreNavAuto().Calcule(clDoc);
    } catch (...) {
        TermineHistorique(clDoc);
        pclAvant->bRend(clDoc);
        throw;
    }
    FixeAutre(clDoc, std::move(pclAvant));
    return CGroupeFoncUtil::bExecute(pclDoc, pclVue);
}

bool CFoncMajContenu::bEnregistrable() { return m_pclAutre || (!bAnnulable() && !bEstVide()); }

void CFoncMajContenu::FixeAutre(CDocEdite& clDoc, std::unique_ptr<CContenuFenetre> pclAutre)
{
    bAjouteTaille(&clDoc, pclAutre->nGetTaille());
    m_pclAutre = std::move(pclAutre);
}

std::uint64_t qwGetAgencementSuivi(const CDocEdite& clDoc)
{
    const CTemplateBase* pclModele = pGetTemplatePorte(*clDoc.pGetElementRacine());
    const SIZE taille = pclModele ? pclModele->GetTailleModele() : SIZE{};
    return qwGetAgencementProche(*clDoc.pGetElementRacine(), taille == SIZE{} ? SANS_LIMITE : taille);
}

bool CFoncMajContenu::bEchange(CDocEdite& clDoc)
{
    const auto pclRendu = std::exchange(m_pclAutre, std::make_unique<CContenuFenetre>(clDoc));
    if (!m_sNomAutre.bEstVide()) {
        const CXYString sNom = std::exchange(m_sNomAutre, clDoc.pGetObjetFenetre()->sGetNom());
        clDoc.RenommeElement(sNom);
    }
    return pclRendu->bRend(clDoc);
}

namespace {
// What another change had done, or will do again. It is made on one side of that change, and run on the other.
class CFoncEntiere final : public CFoncMajContenu
{
public:
    CFoncEntiere(const CDocEdite& clDoc, const CXYString& sTexte)
        : m_sTexte(sTexte), m_sNom(clDoc.pGetObjetFenetre()->sGetNom())
    {
        Ferme();
    }
    bool bExecute(CDocument* pclDoc, CView*) override
    {
        auto& clDoc = static_cast<CDocEdite&>(*pclDoc);
        FixeAutre(clDoc, std::make_unique<CContenuFenetre>(clDoc));
        if (const CXYString sNom = clDoc.pGetObjetFenetre()->sGetNom(); !(sNom == m_sNom)) m_sNomAutre = sNom;
        return true;
    }
    void sGetDescription(CXYString& sTexte) override { sTexte = m_sTexte; }

private:
    eRESULTAT eMetAJour(CDocEdite&) override { return ECHEC; }

    const CXYString m_sTexte, m_sNom;
};
} // namespace

std::unique_ptr<CFoncUtil> CFoncMajContenu::pCreeEntiere(CDocument& clDoc, const CXYString& sTexte)
{
    return std::make_unique<CFoncEntiere>(static_cast<CDocEdite&>(clDoc), sTexte);
}

bool CFoncMajContenu::bAnnule(CDocument* pclDoc, CView* pclVue)
{
    if (!bAnnulable()) return CGroupeFoncUtil::bAnnule(pclDoc, pclVue);
    auto& clDoc = static_cast<CDocEdite&>(*pclDoc);
    if (!m_pclAutre || m_pclAutre->bEstVide()) {
        pclDoc->UpdateAllViews(nullptr);
        return false;
    }
    return bEchange(clDoc);
}

bool CFoncMajContenu::bRefait(CDocument* pclDoc, CView* pclVue)
{
    return bAnnulable() ? bEchange(static_cast<CDocEdite&>(*pclDoc)) : CGroupeFoncUtil::bRefait(pclDoc, pclVue);
}

// ---- One layer ------------------------------------------------------------------------------------------------------

CFoncTemplateMaj::CFoncTemplateMaj(const CXYString& sModele, CTemplateBase* pclPrecedent, DWORD dwOptions)
    : m_clPrecedent(pclPrecedent), m_sModele(sModele), m_dwOptions(dwOptions)
{
}

CFoncTemplateMaj::~CFoncTemplateMaj() = default;

CTReference<CTemplateBase> CFoncTemplateMaj::pCreeNouveauTemplate() const { return clCreeCompte<CTemplateFenetre>(); }

CEBase& CFoncTemplateMaj::pGetElementCible(CObjetFenetre& clObjet) const { return *clObjet.pGetElementPrincipal(); }

bool CFoncTemplateMaj::bPeutMettreAJour(CObjetFenetre& clObjet) const
{
    return m_clPrecedent || bAccepteModeleFenetre(clObjet);
}

// Only one template gives the window its properties.
bool CFoncTemplateMaj::bTemplatePrincipal(CObjetFenetre& clObjet) const
{
    const CEBase& clRacine = pGetElementCible(clObjet);
    if (m_clPrecedent && m_clPrecedent->bPrincipal()) return true;
    return (m_dwOptions & MAJMODELE_PRINCIPAL) && !clRacine.pGetModele() &&
           (clRacine.pCastCEFenetre() || clRacine.pCastCESupportModeleChamps());
}

CFoncMajContenu::eRESULTAT CFoncTemplateMaj::eMetAJour(CDocEdite& clDoc)
{
    CObjetFenetre& clObjet = *clDoc.pGetObjetFenetre();
    if (!bPeutMettreAJour(clObjet)) return ECHEC;
    const CTReference<CTemplateBase> clNouveau = pCreeNouveauTemplate();
    const bool bEntreModeles = clObjet.nGetType() == FENETRE_MODELECHAMPS && !clNouveau->bEstTemplateChamp();
    const int nType = m_clPrecedent   ? m_clPrecedent->nGetTypeObjet()
                      : bEntreModeles ? FENETRE_MODELECHAMPS // a control template follows another
                                      : clNouveau->nGetTypeObjet();
    const CTReference<CObjetFenetre> clSource = pOuvreModele(m_sModele, nType, clDoc.clGetErreur());
    if (!clSource || clSource.pclGet() == &clObjet) return ECHEC;
    clNouveau->InitDepuisObjet(*clSource);
    clNouveau->FixePrincipal(bTemplatePrincipal(clObjet));
    if (m_clPrecedent) clNouveau->Remplace(*m_clPrecedent);
    m_sNom = (m_clPrecedent ? m_clPrecedent : clNouveau)->sGetNom();

    const bool bAJour = m_clPrecedent && m_clPrecedent->dwGetVersion() == clNouveau->dwGetVersion();
    if (bAJour && !(m_dwOptions & MAJMODELE_FORCE)) return RIEN;
    const CTReference<CObjetFenetre> clCopie = pCopieTravailModele(*clSource, clDoc.clGetErreur());
    if (clCopie && m_clPrecedent) HabilleCommeAvant(*clCopie, clObjet, *m_clPrecedent);
    const std::uint64_t qwGabarit = clObjet.pGetFenetre()->qwGetIdentifiantGabarit();
    if (!clCopie || !bReconstruit(clDoc, *clCopie, *clNouveau)) return ECHEC;
    if (clObjet.pGetFenetre()->qwGetIdentifiantGabarit() != qwGabarit) HabilleChampsPropres(clObjet);
    SynchronisePlansHote(*clObjet.pGetFenetre());
    if (!(m_dwOptions & MAJMODELE_SANSNOTIFICATION)) clDoc.NotifieElementProjet(false);
    clDoc.UpdateAllViews(nullptr, MAJ_ELEMENTS);
    return FAIT;
}

// The copy becomes what the window is to show of the template; then the window's own elements take their places in it.
bool CFoncTemplateMaj::bReconstruit(CDocEdite& clDoc, CObjetFenetre& clModele, CTemplateBase& clNouveau)
{
    CObjetFenetre& clObjet = *clDoc.pGetObjetFenetre();
    CEBase& clRacine = pGetElementCible(clObjet);
    CEBase& clRacineModele = *clModele.pGetElementPrincipal();
    const DWORD dwOptions = m_dwOptions | (clNouveau.bPrincipal() ? MAJMODELE_PRINCIPAL : 0);
    const bool bSpeciaux = !tabGetSpeciaux(clModele).empty();
    if (!clNouveau.bPrincipal()) RetireSpeciaux(clModele);
    if (!CVerifApplicationTemplate(clModele, clNouveau.sGetNom())
             .bVerifie(clObjet, dwOptions, &clDoc.clGetErreur(), clRacine, m_clPrecedent.pclGet()))
        return false;
    CMajChampListe clListe(static_cast<CDocFenetre&>(clDoc), clRacine, clModele, m_clPrecedent.pclGet(), dwOptions);
    if (!clListe.bCreeElements()) return false;

    // In a narrow layout anchored controls would be squeezed on their way.
    CAgencementEdManager& clManager = clDoc.pGetElementRacine()->clGetAgencements();
    const std::uint64_t qwMontre = clManager.qwGetCourant();
    if (clRacine.pCastCEFenetre() || m_clPrecedent)
        clManager.bSelectionneAgencement(clRacine.bEstChamp()
                                             ? qwGetAgencementSuivi(clDoc)
                                             : qwGetAgencementProche(clRacine, clRacineModele.GetTaille()));

    std::optional<CBarresPropres> clBarres;
    if (clRacine.pCastCEFenetre()) clBarres.emplace(clDoc);
    if (bSpeciaux && clNouveau.bPrincipal()) SupprimeSpeciauxPropres(clDoc);
    AjouteGroupesModele(clDoc, clModele);
    if (bAnnulable()) TermineHistorique(clDoc); // while all that it names exists
    CEFenetre* const pclFenetre = clNouveau.bPrincipal() ? clRacine.pCastCEFenetre() : nullptr;
    const auto tabPleins = pclFenetre ? tabGetAgencementsPleins(*pclFenetre) : std::vector<stAGENCEMENTPLEIN>();
    if (clNouveau.bPrincipal()) PrendTaille(clRacine, clRacineModele);
    CZoneClienteChamp clZone(clRacine);
    clListe.PrepareMaj();
    const int nPlace = clObjet.nIndiceTemplate(m_clPrecedent.pclGet());
    clObjet.RetireTemplate(m_clPrecedent.pclGet());
    clObjet.AjouteTemplate(&clNouveau, nPlace);
    if (clNouveau.bPrincipal()) {
        clRacine.FixeModele(&clNouveau);
        MajElementRacine(clDoc, clRacine, clRacineModele, m_clPrecedent.pclGet(), clZone);
        if (pclFenetre && (!m_clPrecedent || (m_dwOptions & MAJMODELE_REGLES))) PrendRegles(clDoc, clModele);
    }
    clListe.TermineMaj(clNouveau);
    if (pclFenetre) {
        GardeTitre(clObjet);
        clObjet.pReporteLibelleTitre(nullptr);
    }
    if (clBarres) clBarres->Reviennent();
    if (pclFenetre) RemplitEcrans(*pclFenetre, tabPleins);
    clManager.bSelectionneAgencement(qwMontre);
    clRacine.AppliquePosition(false);
    const CEBase* pclMenu = clDoc.pGetElementRacine()->pGetElementMenuPrincipal();
    const LPARAM lMenu = pclMenu && pclMenu->nGetNbEnfants() ? MAJ_MENUCREE : 0;
    clDoc.UpdateAllViews(nullptr, MAJ_ELEMENTS | lMenu); // while the elements that they may have selected still exist
    return true;
}

void CFoncTemplateMaj::sGetDescription(CXYString& sTexte) { bFormateRessourceXY(9433, sTexte, m_sNom.sGetChaine()); }

// ---- Several --------------------------------------------------------------------------------------------------------

std::vector<CTReference<CTemplateBase>> tabGetTemplates(const CObjetFenetre& clObjet)
{
    std::vector<CTReference<CTemplateBase>> tab;
    for (int i = 0; i < clObjet.nGetNbTemplates(); ++i) tab.emplace_back(clObjet.pGetTemplate(i));
    return tab;
}

int nCompteObjets(const CObjetFenetre& clObjet, int nType, int nEtat)
{
    if (nType == TOUS_TEMPLATES && nEtat == TOUS_TEMPLATES) return clObjet.nGetNbTemplates();
    return static_cast<int>(std::ranges::count_if(tabGetTemplates(clObjet), [=](const auto& cl) {
        return (nType == TOUS_TEMPLATES || cl->nGetTypeObjet() == nType) &&
               (nEtat == TOUS_TEMPLATES || cl->dwGetEtat() & static_cast<DWORD>(nEtat));
    }));
}

bool bAccepteModeleFenetre(const CObjetFenetre& clObjet)
{
    return !clObjet.bEstModele() || g_bModeInterne ||
           std::ranges::all_of(tabGetTemplates(clObjet), [](const auto& cl) { return cl->bEstTemplateChamp(); });
}

std::unique_ptr<CFoncUtil> pCreeFoncMaj(CTemplateBase& clTemplate, DWORD dwOptions)
{
    if (clTemplate.bEstTemplateChamp()) return std::make_unique<CFoncTemplateChampMajAll>(clTemplate, dwOptions);
    return std::make_unique<CFoncTemplateMaj>(clTemplate.sGetCheminTemplate(), &clTemplate, dwOptions);
}

namespace {
// The one that gives the window its size comes first. Instances of one template are done together, and have other
// layers then.
class CFoncMajModeles final : public CFoncMajContenu
{
public:
    CFoncMajModeles(std::vector<CTReference<CTemplateBase>> tabTemplates, DWORD dwOptions, bool& bTous)
        : m_tabTemplates(std::move(tabTemplates)), m_dwOptions(dwOptions), m_bTous(bTous)
    {
        std::ranges::stable_partition(m_tabTemplates,
                                      [](const auto& cl) { return !cl->bEstTemplateChamp() && cl->bPrincipal(); });
        m_sNom = m_tabTemplates.front()->sGetNom();
    }

    void sGetDescription(CXYString& sTexte) override { bFormateRessourceXY(9433, sTexte, m_sNom.sGetChaine()); }
    const char16_t* pszGetNomCommande() override { return u"MajTemplate"; }

private:
    eRESULTAT eMetAJour(CDocEdite& clDoc) override
    {
        bool bFait = false;
        CXError clErreur;
        for (const CTReference<CTemplateBase>& clTemplate : std::exchange(m_tabTemplates, {})) {
            if (!clTemplate->pGetObjetFenetre()) continue;
            clDoc.clGetErreur().Reinitialise();
            const bool bPris = clDoc.bExecuteFoncUtilSansContexte(pCreeFoncMaj(*clTemplate, m_dwOptions), nullptr);
            bFait |= bPris;
            if (bPris && !clDoc.clGetErreur().bErreur()) continue; // else some instances stay behind
            clErreur.Copie(clDoc.clGetErreur());
            m_bTous = false;
        }
        if (!m_bTous) clDoc.clGetErreur().Copie(clErreur); // later ones began with none
        return bFait ? FAIT : ECHEC;
    }

    std::vector<CTReference<CTemplateBase>> m_tabTemplates;
    const DWORD m_dwOptions;
    bool& m_bTous; // the caller's, while it runs
    CXYString m_sNom;
};
} // namespace

bool bMajModeles(CDocEdite& clDoc, std::vector<CTReference<CTemplateBase>> tabTemplates, DWORD dwOptions)
{
    VerifieGabaritEnvironnement(*clDoc.pGetObjetFenetre());
    std::erase_if(tabTemplates, [&](const CTReference<CTemplateBase>& cl) {
        const DWORD dwVersion = nVersionFichierModele(cl->sGetCheminTemplate(), cl->nGetTypeObjet());
        return dwVersion && dwVersion == cl->dwGetVersion() && !(dwOptions & MAJMODELE_FORCE);
    });
    if (tabTemplates.empty()) return true;
    bool bTous = true;
    auto pclMaj = std::make_unique<CFoncMajModeles>(std::move(tabTemplates), dwOptions, bTous);
    return clDoc.bExecuteFoncUtil(std::move(pclMaj), nullptr) == eEXECUTION::FAIT && bTous;
}
