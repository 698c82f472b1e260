#include "module/documentation/window_documentation_tree.h"

#include "base/host/host_services.h"
#include "elements/base/project_element_images.h"
#include "module/documentation/window_documentation.h"
#include "module/entry/module_object.h"
#include "module/services/module_state.h"
#include "module/services/module_steps.h"
#include "module/services/resource_strings.h"
#include "objects/window/window_object_manipulator.h"
#include "platform/host/interface/application/environment.h"
#include "platform/host/interface/project/configuration.h"
#include "platform/host/interface/tools/window_tools.h"

#include <algorithm>
#include <array>

namespace {
// The window that the root has open.
CDossierFenetre* pGetFenetre(IDossierDesc& clNoeud)
{
    return static_cast<CDossierDescFenetre&>(*clNoeud.pGetRacine()).pGetCourant();
}

// ---- What this module writes itself ---------------------------------------------------------------------------------

class CDossierDescFenImage final : public CDossierDescBase
{
public:
    explicit CDossierDescFenImage(IDossierDesc* pcl) : CDossierDescBase(pcl, 2, 6182, u"Image") {}
    bool bPrepare(const CXYString&, IFiltreDossier*) override { return pGetFenetre(*this); }
    void Ecrit(IEcritureDossier& clEcriture) override
    {
        if (CDossierFenetre* pcl = pGetFenetre(*this))
            for (const CDossierFenetre::stPLAN& st : pcl->ListePlans()) pcl->ImprimeImage(clEcriture, st);
    }
};

class CDossierDescFenInfoGene final : public CDossierDescBase
{
public:
    explicit CDossierDescFenInfoGene(IDossierDesc* pcl) : CDossierDescBase(pcl, 0x100008, 5008, u"InfoGene") {}
    bool bPrepare(const CXYString&, IFiltreDossier*) override { return pGetFenetre(*this); }
    void Ecrit(IEcritureDossier& clEcriture) override
    {
        if (CDossierFenetre* pcl = pGetFenetre(*this)) pcl->ImprimeInfoGenerales(clEcriture);
    }
};

class CDossierDescFenChamps final : public CDossierDescBase
{
public:
    explicit CDossierDescFenChamps(IDossierDesc* pcl) : CDossierDescBase(pcl, 8, 6328, u"Champs") {}
    bool bInitialise() override { return m_clOptions.nAjouteOption(u"Details"), true; }
    int nGetNbOptions() override { return m_clOptions.nGetNombre(); }
    DWORD nGetOption(int n, CXYString* psLibelle, CXYString* psCle) override
    {
        return m_clOptions.nGetValeur(n, psLibelle, psCle);
    }
    void FixeOption(int n, DWORD dwValeur) override { m_clOptions.FixeValeur(n, dwValeur); }
    bool bPrepare(const CXYString&, IFiltreDossier*) override
    {
        const CDossierFenetre* pcl = pGetFenetre(*this);
        return pcl && pcl->bAChamps();
    }
    void Ecrit(IEcritureDossier& clEcriture) override
    {
        CDossierFenetre* pcl = pGetFenetre(*this);
        if (!pcl) return;
        pcl->ImprimeListeChamps(clEcriture);
        if (m_clOptions.nGetValeur(0)) pcl->ImprimeDetailChamps(clEcriture);
    }

private:
    CDossierOption m_clOptions;
};

class CDossierDescFenMenu final : public CDossierDescBase
{
public:
    explicit CDossierDescFenMenu(IDossierDesc* pcl) : CDossierDescBase(pcl, 8, 6329, u"Menu") {}
    bool bPrepare(const CXYString&, IFiltreDossier*) override
    {
        const CDossierFenetre* pcl = pGetFenetre(*this);
        return pcl && pcl->bAMenus();
    }
    void Ecrit(IEcritureDossier& clEcriture) override
    {
        if (CDossierFenetre* pcl = pGetFenetre(*this)) pcl->ImprimeMenus(clEcriture);
    }
};

// ---- What the host has about a window -------------------------------------------------------------------------------

struct stSECTIONHOTE
{
    eCONTENUDOSSIER eContenu;
    const char16_t* pszNom;
    UINT nTitre;
    DWORD dwCategories;
    const char16_t* pszOption = nullptr;
};
constexpr stSECTIONHOTE s_tabSectionsHote[] = {
    {CONTENUDOSSIER_MESSAGES, u"Message", 6349, 0},
    {CONTENUDOSSIER_CODE, u"Code", 5071, 0x2000C},
    {CONTENUDOSSIER_CODECHAMPS, u"CodeChamp", 5119, 0x2000C},
    {CONTENUDOSSIER_PROCEDURES, u"Procedure", 5120, 0x2000C},
    {CONTENUDOSSIER_NOTES, u"PersoNotes", 13600, 0x20000},
    {CONTENUDOSSIER_REGLES, u"RegleMetier", 14581, 0x20000, u"RegleDetails"},
};

// Also known as CDossierDescFenMessage, CDossierDescFenCode and so on, one for each row.
class CDossierDescObjetFenObjet final : public CDossierDescBase
{
public:
    CDossierDescObjetFenObjet(IDossierDesc* pclParent, const stSECTIONHOTE& st)
        : CDossierDescBase(pclParent, st.dwCategories, st.nTitre, st.pszNom), m_st(st)
    {
    }
    bool bInitialise() override { return m_st.pszOption && m_clOptions.nAjouteOption(m_st.pszOption) >= 0; }
    int nGetNbOptions() override { return m_clOptions.nGetNombre(); }
    DWORD nGetOption(int n, CXYString* psLibelle, CXYString* psCle) override
    {
        return m_clOptions.nGetValeur(n, psLibelle, psCle);
    }
    void FixeOption(int n, DWORD dwValeur) override { m_clOptions.FixeValeur(n, dwValeur); }

    bool bPrepare(const CXYString&, IFiltreDossier*) override
    {
        auto* pclHote = nAppelleApplicationHote<IDossierHote>(SERVICE_DOCUMENTATION);
        IEcritureDossier* pclEcriture = pclHote ? pclHote->pGetEcriture() : nullptr;
        CXYString sNom;
        int nType = 0;
        return pclEcriture && bGetObjet(sNom, nType) && pclEcriture->bAContenu(m_st.eContenu, nType, sNom, nOption());
    }
    void Ecrit(IEcritureDossier& clEcriture) override
    {
        CXYString sNom;
        int nType = 0;
        if (bGetObjet(sNom, nType)) clEcriture.EcritContenu(m_st.eContenu, nType, sNom, nOption());
    }

private:
    bool bGetObjet(CXYString& sNom, int& nType)
    {
        const CDossierFenetre* pcl = pGetFenetre(*this);
        return pcl && pcl->bGetObjet(sNom, nType) && !sNom.bEstVide() && nType != 0;
    }
    int nOption() const { return m_clOptions.nGetNombre() ? static_cast<int>(m_clOptions.nGetValeur(0)) : 0; }

    const stSECTIONHOTE& m_st;
    CDossierOption m_clOptions;
};

// The sections about a window, which open one window at a time.
class CDossierDescFenElement final : public CDossierDescBase
{
public:
    explicit CDossierDescFenElement(CDossierDescFenetre& clRacine)
        : CDossierDescBase(&clRacine, 0, 0, nullptr), m_clRacine(clRacine)
    {
    }
    bool bInitialise() override
    {
        AjouteFils(new CDossierDescFenImage(this));
        AjouteFils(new CDossierDescFenInfoGene(this));
        AjouteFils(new CDossierDescFenChamps(this));
        AjouteFils(new CDossierDescFenMenu(this));
        for (const stSECTIONHOTE& st : s_tabSectionsHote) AjouteFils(new CDossierDescObjetFenObjet(this, st));
        return true;
    }
    bool bListeObjets(std::vector<stOBJETDOSSIER>& tabObjets, IFiltreDossier* pclFiltre) override
    {
        return m_clRacine.ListeObjets(tabObjets, pclFiltre), true;
    }
    bool bPrepare(const CXYString& sObjet, IFiltreDossier* pclFiltre) override
    {
        return m_clRacine.bOuvreObjet(sObjet, pclFiltre);
    }
    void Termine() override
    {
        if (CDossierFenetre* pcl = m_clRacine.pGetCourant()) pcl->Ferme();
    }
    int nGetImage() override { return m_clRacine.nGetImageGenre(); }

private:
    CDossierDescFenetre& m_clRacine;
};

IProjetHote* pGetProjet(IFiltreDossier* pclFiltre)
{
    IProjetHote* pclProjet = pclFiltre ? pclFiltre->pGetProjet() : nullptr;
    return pclProjet ? pclProjet : pGetProjetCourant();
}
} // namespace

CDossierDescFenetre::CDossierDescFenetre(std::span<const stGENRE> tabGenres)
    : CDossierDescBase(nullptr, 0x100, 0, nullptr), m_tabGenres(tabGenres.begin(), tabGenres.end())
{
    constexpr int CHAMP_NOM = 5, CHAMP_TITRE = 6;
    for (const stGENRE& st : m_tabGenres) {
        const CXYString sTexte = sTexteRessource(st.nTexte);
        if (m_sNom.bEstVide()) sTexte.bChamp(CHAMP_NOM, u"\n", m_sNom);
        if (m_sTitre.bEstVide()) sTexte.bChamp(CHAMP_TITRE, u"\n", m_sTitre);
        m_tabDossiers.push_back(std::make_unique<CDossierFenetre>(*st.pclManip));
    }
}

CDossierDescFenetre::~CDossierDescFenetre() = default;

int CDossierDescFenetre::nGetValeurType()
{
    return m_tabGenres.empty() ? CDossierDescBase::nGetValeurType() : m_tabGenres.front().pclManip->nGetType();
}

bool CDossierDescFenetre::bInitialise()
{
    AjouteFils(new CDossierDescFenElement(*this));
    return true;
}

bool CDossierDescFenetre::bGereType(int nType)
{
    return std::ranges::any_of(m_tabGenres, [=](const stGENRE& st) { return st.pclManip->nGetType() == nType; });
}

int CDossierDescFenetre::nGetImageGenre() const
{
    return m_tabGenres.empty() ? -1 : nGetImageTypeObjetDoc(m_tabGenres.front().pclManip->nGetType());
}

void CDossierDescFenetre::ListeObjets(std::vector<stOBJETDOSSIER>& tabObjets, IFiltreDossier* pclFiltre) const
{
    IProjetHote* pclProjet = pGetProjet(pclFiltre);
    if (!pclProjet) return;
    IConfigurationProjet* pclConfiguration = pclProjet->pGetConfigurationCourante();
    for (const stGENRE& st : m_tabGenres) {
        const int nType = st.pclManip->nGetType();
        for (const CXYString& sNom : pclProjet->tabGetElements(nType)) {
            STInfoExplorateur stElement;
            stElement.pszNom = sNom;
            stElement.dwType = static_cast<DWORD>(nType);
            const bool bExclu = pclConfiguration && !pclConfiguration->bContientElement(stElement);
            if (!bExclu && (!pclFiltre || pclFiltre->bAccepte(sNom, nType)))
                tabObjets.push_back({sNom, nGetImageTypeObjetDoc(nType)});
        }
    }
}

bool CDossierDescFenetre::bOuvreObjet(const CXYString& sObjet, IFiltreDossier* pclFiltre)
{
    IProjetHote* pclProjet = pGetProjet(pclFiltre);
    const int nType = pclProjet ? pclProjet->nGetTypeElement(sObjet) : 0;
    if (m_pclCourant) m_pclCourant->Ferme();
    m_pclCourant = nullptr;
    for (std::size_t i = 0; i < m_tabGenres.size() && !m_pclCourant; ++i)
        if (m_tabGenres[i].pclManip->nGetType() == nType) m_pclCourant = m_tabDossiers[i].get();
    return m_pclCourant && m_pclCourant->bOuvre(sObjet);
}

// ---- The two trees, for as long as the module is there
// ----------------------------------------------------------------

namespace {
struct stARBRE
{
    std::array<std::pair<eGENREFENETRE, UINT>, 2> tabGenres; // kind, text of its document template
    DWORD dwMasque;
};
constexpr stARBRE s_tabArbres[] = {{{{{GENRE_FENETRE, 190}, {GENRE_FENETREINTERNE, 11444}}}, 0xC0},
                                   {{{{GENRE_MODELE, 14099}, {GENRE_MODELECHAMPS, 14673}}}, 0x140}};
std::vector<CTReference<CDossierDescFenetre>> s_tabDescriptions;
std::unique_ptr<CDossierFenetre> s_pclDossier; // for the host

IDossierHote* pGetHote() { return nAppelleApplicationHote<IDossierHote>(SERVICE_DOCUMENTATION); }

const CEtapeModule s_clDebut(eETAPEMODULE::Descriptions, [](CEditFenetre& clModule) {
    if (g_bModeEditeur) s_pclDossier = std::make_unique<CDossierFenetre>(*clModule.pGetManip(GENRE_FENETRE));
    IDossierHote* pclHote = g_bHoteRestreint ? nullptr : pGetHote();
    if (!pclHote) return true;
    for (const stARBRE& st : s_tabArbres) {
        std::vector<CDossierDescFenetre::stGENRE> tabGenres;
        for (const auto& [eGenre, nTexte] : st.tabGenres) tabGenres.push_back({clModule.pGetManip(eGenre), nTexte});
        auto clRacine = CTReference<CDossierDescFenetre>::Adopte(new CDossierDescFenetre(tabGenres));
        clRacine->bInitialise();
        pclHote->DeclareDescription(*clRacine, st.dwMasque);
        s_tabDescriptions.push_back(std::move(clRacine));
    }
    return true;
});
const CEtapeModule s_clFin(eETAPEMODULE::FinLiens, [](CEditFenetre&) {
    for (const auto& cl : std::exchange(s_tabDescriptions, {}))
        if (IDossierHote* pclHote = pGetHote()) pclHote->RetireDescription(*cl);
    s_pclDossier.reset();
    return true;
});
} // namespace

IDossierFenetre* pGetDossierFenetre() { return s_pclDossier.get(); }
