#include "wizards/windows/first_layout_wizard.h"

#include "base/text/simple_heap_text.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "elements/window/window_element.h"
#include "features/layouts/layout_deletion.h"
#include "features/layouts/layout_parameters.h"
#include "module/services/text_ids.h"
#include "objects/layouts/layout_manager.h"
#include "platform/host/interface/application/environment.h"
#include "platform/host/interface/project/platform_catalogue.h"
#include "view/document/window_document.h"

#include <algorithm>

namespace {
constexpr const char16_t *APPAREILS = u"SEL_AgtTelTablette", *ORIENTATION = u"SEL_AgtOrientation",
                         *SYSTEMES = u"SEL_AgtOS", *FIN = u"LIB_Termine", *PLUSVOIR = u"INT_NPAEXPLICATION";
constexpr UINT OPTION_PRESENTATION = 40922;

enum ePAGE
{
    PAGE_PRESENTATION = 1,
    PAGE_APPAREILS,
    PAGE_ORIENTATION,
    PAGE_SYSTEMES,
    PAGE_MODELES, // of the first system; the others follow
    PAGE_RIEN = 8,
    PAGE_RESUME = 20,
};
enum eAPPAREILS
{
    APPAREILS_TELEPHONES = 1,
    APPAREILS_TABLETTES,
    APPAREILS_TOUS,
    APPAREILS_AUCUN,
};
constexpr int ORIENTATION_LESDEUX = 1, SYSTEMES_MEMESMODELES = 2;
constexpr int MODELE_TELEPHONE = 10, MODELE_TABLETTE = 11, MODELE_TELEPHONE_IOS = 4002;

bool bTelephoneOuTablette(IPlateforme& cl)
{
    return cl.nGetAppareil() == APPAREIL_TELEPHONE || cl.nGetAppareil() == APPAREIL_TABLETTE;
}

template <class T>
bool bContient(const std::vector<CTReference<IPlateforme>>& tab, int (IPlateforme::*pfn)(), T valeur)
{
    return std::ranges::any_of(tab, [=](const auto& cl) { return (cl.pclGet()->*pfn)() == valeur; });
}
} // namespace

CFAssCreationFirstAgencement::CFAssCreationFirstAgencement(CDocFenetre& clDoc, HWND hParent)
    : CKXAssist(u"AssCreationFirstAgencement", hParent),
      m_clDoc(clDoc),
      m_tabSystemes{{{PLATEFORME_ANDROID, u"FI_PlanAndroid", &clGetChamps()},
                     {PLATEFORME_IOS, u"FI_PlaniOS", &clGetChamps()},
                     {PLATEFORME_WINRT, u"FI_PlanWUA", &clGetChamps()}}}
{
    m_nDernierPlan = PAGE_RESUME;
    m_nPremierPlan = bLitCocheNPA(OPTION_PRESENTATION) ? PAGE_APPAREILS : PAGE_PRESENTATION;
}

CKXDialog::tACTIONS CFAssCreationFirstAgencement::pGetTableActions()
{
    static const CActions s_cl(CKXAssist::pGetTableActions(),
                               {{u"OnPasParAssistant", &CFAssCreationFirstAgencement::OnPasParAssistant}});
    return s_cl;
}

void CFAssCreationFirstAgencement::OnPasParAssistant() { nFermeAvecResultat(SANS_ASSISTANT); }

// ---- What the window is made for ------------------------------------------------------------------------------------

void CFAssCreationFirstAgencement::Prepare()
{
    m_sTexteFin = sLitValeurChamp(FIN);
    m_clPlateformes.RemplitPourObjet(*m_clDoc.pGetObjetFenetre(), true);
    m_clPlateformes.DedoublonneEtTrie();
    for (const auto& st : m_clPlateformes.GetItems()) {
        const int nCode = st.clPlateforme->nGetCode(), nAppareil = st.clPlateforme->nGetAppareil();
        for (stSYSTEME& stSysteme : m_tabSystemes) stSysteme.bPresent |= stSysteme.nCode == nCode;
        m_bBureau |= nCode == PLATEFORME_BUREAU;
        m_bTelephones |= nAppareil == APPAREIL_TELEPHONE;
        m_bTablettes |= nAppareil == APPAREIL_TABLETTE;
    }
    const bool bTous = m_bTelephones && m_bTablettes;
    AfficheMasqueChampInd(APPAREILS, APPAREILS_TABLETTES, m_bTablettes && !bTous);
    AfficheMasqueChampInd(APPAREILS, APPAREILS_TELEPHONES, m_bTelephones && !bTous);
    m_nAppareilsVus = bTous           ? APPAREILS_TOUS
                      : m_bTelephones ? APPAREILS_TELEPHONES
                      : m_bTablettes  ? APPAREILS_TABLETTES
                                      : APPAREILS_AUCUN;
    EcritValeurChampEntier(APPAREILS, m_nAppareilsVus);
    EcritValeurChampEntier(ORIENTATION, ORIENTATION_LESDEUX);
    EcritValeurChampEntier(SYSTEMES, SYSTEMES_MEMESMODELES);
    if (m_tabSystemes.back().bPresent) EcritValeurChamp(u"TITRE_P2", sLitValeurChamp(u"TITRE_P2_WUA"));
    RemplitPages();
}

// The smallest screens are ticked: what suits them suits the others.
void CFAssCreationFirstAgencement::RemplitPages()
{
    const bool bTous = nLitValeurChamp(APPAREILS) == APPAREILS_TOUS;
    for (stSYSTEME& stSysteme : m_tabSystemes) {
        if (!stSysteme.bPresent) continue;
        CPlateformes tab;
        for (const auto& st : m_clPlateformes.GetItems())
            if (st.clPlateforme->nGetCode() == stSysteme.nCode && bTelephoneOuTablette(*st.clPlateforme))
                tab.push_back(st.clPlateforme);
        stSysteme.clPage.RemplitPlateformes(tab);
        const auto CochePlusPetite = [&](auto bConvient) {
            IPlateforme* pclPetite = nullptr;
            for (const auto& cl : tab)
                if (bConvient(*cl) && (!pclPetite || bEcranPlusPetit(*pclPetite, *cl))) pclPetite = cl.pclGet();
            if (pclPetite) stSysteme.clPage.CochePlateforme(*pclPetite);
        };
        if (!bTous) {
            CochePlusPetite([](IPlateforme&) { return true; });
            continue;
        }
        for (const int nAppareil : {APPAREIL_TELEPHONE, APPAREIL_TABLETTE})
            CochePlusPetite([=](IPlateforme& cl) { return cl.nGetAppareil() == nAppareil; });
    }
}

bool CFAssCreationFirstAgencement::bPlusieursSystemes() const
{
    return std::ranges::count_if(m_tabSystemes, &stSYSTEME::bPresent) + m_bBureau > 1;
}

// ---- Pages ----------------------------------------------------------------------------------------------------------

bool CFAssCreationFirstAgencement::bAvantEntreePlan(int nPlan, bool)
{
    m_nDernierPlan = nPlan == PAGE_RIEN ? int{PAGE_RIEN} : int{PAGE_RESUME};
    return true;
}

void CFAssCreationFirstAgencement::ApresEntreePlan(int nPlan, bool bEnAvant)
{
    if (!bEnAvant) return;
    if (nPlan == 0) Prepare();
    if (nPlan != PAGE_RESUME) return;
    CTString sTexte(m_sTexteFin);
    sTexte.FormateMessage(m_sTexteFin, nGetNbAgencements());
    EcritValeurChamp(FIN, sTexte);
}

bool CFAssCreationFirstAgencement::bPeutQuitterPlan(int nPlan)
{
    if (nPlan == PAGE_PRESENTATION && nLitValeurChamp(PLUSVOIR)) EcritCocheNPA(OPTION_PRESENTATION);
    if (nPlan == PAGE_APPAREILS && nLitValeurChamp(APPAREILS) != m_nAppareilsVus) {
        m_nAppareilsVus = nLitValeurChamp(APPAREILS);
        RemplitPages();
    }
    return true;
}

int CFAssCreationFirstAgencement::nPageFin() const { return nGetNbAgencements() > 1 ? PAGE_RESUME : PAGE_RIEN; }

int CFAssCreationFirstAgencement::nPageApres(int nSysteme) const
{
    for (int i = nSysteme + 1; i < std::ssize(m_tabSystemes); ++i)
        if (m_tabSystemes[static_cast<std::size_t>(i)].bPresent) return PAGE_MODELES + i;
    return nPageFin();
}

int CFAssCreationFirstAgencement::nPlanSuivant(int nPlan)
{
    switch (nPlan) {
    case PAGE_PRESENTATION:
    case PAGE_APPAREILS:
        return nPlan + 1;
    case PAGE_ORIENTATION:
        return bPlusieursSystemes() ? int{PAGE_SYSTEMES} : nPageApres(-1);
    case PAGE_SYSTEMES:
        return nLitValeurChamp(SYSTEMES) == SYSTEMES_MEMESMODELES ? nPageFin() : nPageApres(-1);
    case PAGE_MODELES:
    case PAGE_MODELES + 1:
    case PAGE_MODELES + 2:
        return nPageApres(nPlan - PAGE_MODELES);
    default:
        return m_nDernierPlan;
    }
}

// ---- The devices chosen ---------------------------------------------------------------------------------------------

CFAssCreationFirstAgencement::stSOUHAIT CFAssCreationFirstAgencement::stGetSouhait() const
{
    const bool bTous = nLitValeurChamp(APPAREILS) == APPAREILS_TOUS, bTablette = m_bTablettes && !m_bTelephones;
    return {bTous || !bTablette, bTous || bTablette};
}

void CFAssCreationFirstAgencement::AjouteGeneriques(CPlateformes& tab) const
{
    const stSOUHAIT st = stGetSouhait();
    const auto Ajoute = [&](bool bVoulu, int nModele, int nClasse) {
        if (!bVoulu || bContient(tab, &IPlateforme::nGetModele, nModele)) return;
        if (const auto cl = pCreeProfilMultiOS(PLATEFORME_ANDROID, nClasse)) tab.push_back(cl);
    };
    Ajoute(st.bTelephone, MODELE_TELEPHONE, APPAREIL_TELEPHONE);
    Ajoute(st.bTablette, MODELE_TABLETTE, APPAREIL_TABLETTE);
}

void CFAssCreationFirstAgencement::AjouteParDefaut(CPlateformes& tab, int nCode) const
{
    ICataloguePlateformes* pclCatalogue = pGetCataloguePlateformes();
    const stSOUHAIT st = stGetSouhait();
    for (const int nAppareil : {APPAREIL_TELEPHONE, APPAREIL_TABLETTE}) {
        if (!(nAppareil == APPAREIL_TELEPHONE ? st.bTelephone : st.bTablette) || !pclCatalogue) continue;
        const auto cl = pclCatalogue->pGetEntree(nCode, nAppareil);
        if (cl && !bContient(tab, &IPlateforme::nGetModele, cl->nGetModele())) tab.push_back(cl);
    }
}

// What was ticked may lack phones or tablets, which the window is to suit all the same.
void CFAssCreationFirstAgencement::CompleteCochees(CPlateformes& tab, int nCode) const
{
    ICataloguePlateformes* pclCatalogue = pGetCataloguePlateformes();
    const stSOUHAIT st = stGetSouhait();
    for (const int nAppareil : {APPAREIL_TELEPHONE, APPAREIL_TABLETTE}) {
        if (!(nAppareil == APPAREIL_TELEPHONE ? st.bTelephone : st.bTablette) || !pclCatalogue ||
            bContient(tab, &IPlateforme::nGetAppareil, nAppareil))
            continue;
        if (const auto cl = pclCatalogue->pGetEntree(nCode, nAppareil)) tab.push_back(cl);
    }
}

CFAssCreationFirstAgencement::CPlateformes CFAssCreationFirstAgencement::GetPlateformesChoisies() const
{
    CPlateformes tab;
    auto* pclHote = nAppelleApplicationHote<IEnvironnementHote>(SERVICE_ENVIRONNEMENT);
    const bool bPlusieurs = bPlusieursSystemes();
    if (bPlusieurs && nLitValeurChamp(SYSTEMES) == SYSTEMES_MEMESMODELES) {
        AjouteGeneriques(tab);
    } else {
        for (stSYSTEME& st : m_tabSystemes) {
            if (!st.bPresent) continue;
            if (!st.clPage.bChoixDefaut()) {
                const CPlateformes tabCochees = st.clPage.GetPlateformesCochees();
                tab.insert(tab.end(), tabCochees.begin(), tabCochees.end());
                CompleteCochees(tab, st.nCode);
            } else if (bPlusieurs)
                AjouteParDefaut(tab, st.nCode);
            else
                AjouteGeneriques(tab);
        }
        constexpr ULONGLONG PROFIL_BUREAU = 6001;
        const auto clBureau = m_bBureau && pclHote ? pclHote->pGetPlateforme(PROFIL_BUREAU) : nullptr;
        if (clBureau) tab.push_back(clBureau);
    }
    const bool bSeulementIOS = !bPlusieurs && m_tabSystemes[1].bPresent;
    if (bSeulementIOS && pclHote && !bContient(tab, &IPlateforme::nGetModele, MODELE_TELEPHONE_IOS) &&
        !bContient(tab, &IPlateforme::nGetModele, MODELE_TABLETTE)) // a phone is no tablet
        if (const auto clIOS = pclHote->pGetPlateforme(MODELE_TELEPHONE_IOS)) tab.push_back(clIOS);
    return tab;
}

int CFAssCreationFirstAgencement::nGetNbAgencements() const
{
    const int n = static_cast<int>(GetPlateformesChoisies().size());
    return nLitValeurChamp(ORIENTATION) == ORIENTATION_LESDEUX ? 2 * n : n;
}

// ---- Making them ----------------------------------------------------------------------------------------------------

bool CFAssCreationFirstAgencement::bCreeAgencements()
{
    const bool bLesDeux = nLitValeurChamp(ORIENTATION) == ORIENTATION_LESDEUX;
    const CEFenetre& clFenetre = *m_clDoc.pGetElementRacine();
    for (const CTReference<IPlateforme>& cl : GetPlateformesChoisies()) {
        int nClasse;
        const bool bGenerique = CAgencementEd::bClasseAppareilGenerique(cl->nGetModele(), nClasse);
        const DWORD dwMasque = bGenerique ? 0 : CAgencementEd::nMasqueDePlateforme(cl->nGetCode());
        const CTReference<CFenPlateformeBase> clRegles = pCreeFenPlateforme(cl.pclGet());
        const bool bTourne = bLesDeux && cl->nGetAppareil() != APPAREIL_SANSECRAN;
        for (const int nOrientation :
             bTourne ? std::vector{ORIENTATION_PORTRAIT, ORIENTATION_PAYSAGE} : std::vector{ORIENTATION_LIBRE})
        {
            const stPARAMETRESAGENCEMENT st{clRegles, nOrientation, dwMasque};
            if (!pAjouteAgencement(m_clDoc, st, GetTailleEcran(clFenetre, st))) return false;
        }
    }
    // The window as it was came first.
    const CAgencementEd* pclPremier = clFenetre.clGetAgencements().pGetAgencement(0);
    return pclPremier &&
           m_clDoc.bExecuteFoncUtil(std::make_unique<CFoncSupprimeAgencementEd>(pclPremier->qwGetIdentifiant()),
                                    nullptr) == eEXECUTION::FAIT;
}

bool CFAssCreationFirstAgencement::bPeutTerminer()
{
    if (m_nDernierPlan == PAGE_RIEN) { // a single layout would only repeat the window
        Annule();
        return false;
    }
    if (m_clDoc.clGetContremaitre().DebutModification(sTexteRessource(TEXTE_MODIFICATIONAGENCEMENTS)) !=
        eEXECUTION::FAIT)
        return true;
    const bool bFait = bCreeAgencements();
    m_clDoc.clGetContremaitre().bFinModification();
    if (!bFait) return true;
    m_clDoc.pGetElementRacine()->clGetAgencements().bAjusteAgencementsGeneriques();
    RafraichitAgencements(m_clDoc);
    m_clDoc.UpdateAllViews(nullptr);
    return true;
}

bool bProposePremiersAgencements(const CDocFenetre& clDoc)
{
    CObjetFenetre& clObjet = *clDoc.pGetObjetFenetre();
    if (clObjet.nGetType() == FENETRE_INTERNE || clObjet.pGetFenetre()->clGetAgencements().bAAgencements())
        return false;
    CListePlateformePourFenetre clListe;
    clListe.RemplitPourObjet(clObjet, true);
    return clListe.bContientMateriel(APPAREIL_TABLETTE) || clListe.bContientMateriel(APPAREIL_TELEPHONE);
}
