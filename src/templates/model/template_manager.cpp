#include "templates/model/template_manager.h"

#include "base/files/file_system_operations.h"
#include "base/files/paths.h"
#include "base/files/streams.h"
#include "base/host/host_services.h"
#include "base/text/interface_language.h"
#include "base/text/text_helpers.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "elements/base/control_element.h"
#include "elements/window/action_bar_element.h"
#include "module/services/module_state.h"
#include "module/services/module_steps.h"
#include "objects/platforms/project_configurations.h"
#include "platform/host/interface/application/environment.h"
#include "platform/host/interface/application/notifications.h"
#include "platform/live/interface/appearance.h"
#include "platform/live/interface/property_ids.h"
#include "templates/model/part_style.h"
#include "templates/model/standard_templates.h"
#include "templates/model/template_background_work.h"
#include "templates/model/template_lists.h"

#include <algorithm>
#include <array>

namespace {
constexpr const char16_t* pszINDEX = u"ID2Style"; // section of the settings: the template of each identifier

std::unique_ptr<CGabaritManager>& pclManager()
{
    static std::unique_ptr<CGabaritManager> s_pclManager;
    return s_pclManager;
}

int s_nAbonnement = 0;

void SurEvenementProjet(const stEVENEMENTHOTE& st)
{
    if (st.ullCode & EVENEMENT_PROJETOUVERT) pGetGabaritManager()->SurEvenementProjetOuvert();
    if (st.ullCode & EVENEMENT_PROJETFERME) pGetGabaritManager()->SurEvenementProjetFerme();
    if (st.ullCode & EVENEMENT_PROJETMODIFIE) pGetGabaritManager()->SurEvenementProjetModifie(st.dwSousCode != 0);
}

const CEtapeModule s_clDebut(eETAPEMODULE::GestionnaireGabarits, [](CEditFenetre&) {
    pclManager() = std::make_unique<CGabaritManager>();
    return true;
});
const CEtapeModule s_clEvenements(eETAPEMODULE::Evenements, [](CEditFenetre&) {
    if (g_pclComposante17)
        s_nAbonnement = g_pclComposante17->nAbonne(SurEvenementProjet, EVENEMENT_PROJETOUVERT | EVENEMENT_PROJETFERME |
                                                                           EVENEMENT_PROJETMODIFIE);
    return true;
});
const CEtapeModule s_clFin(eETAPEMODULE::FinModeles, [](CEditFenetre&) {
    if (const int n = std::exchange(s_nAbonnement, 0); n && g_pclComposante17) g_pclComposante17->Desabonne(n);
    pclManager().reset();
    return true;
});

// The name of the product's language comes first.
std::array<CXYString, 2> tabGetDossiersGabarits(const CXYString& sProjet)
{
    std::array tab{sCheminDans(sProjet, u"Gabarits"), sCheminDans(sProjet, u"Templates")};
    if (nExtraitNombreChaineRessource() != 0) std::swap(tab[0], tab[1]);
    return tab;
}

bool bFeuilleExiste(const CXYString& sChemin)
{
    CCheminLong clAncienne(sChemin);
    clAncienne.ChangeExtension(u".gab");
    return !sChemin.bEstVide() && (bFichierExiste(sChemin) || bFichierExiste(clAncienne));
}

CXYString sCleIndex(std::uint64_t qw)
{
    return sChaineFormatee(u"%08x%08x", static_cast<DWORD>(qw >> 32), static_cast<DWORD>(qw));
}

void RetireAttribut(const CXYString& sChemin, DWORD dwAttribut)
{
    DWORD dw = 0;
    if (nLitAttributsFichier(&dw, sChemin, nullptr) && (dw & dwAttribut))
        bFixeAttributsFichier(sChemin, dw & ~dwAttribut, nullptr);
}

// Empty when all the names are taken.
CXYString sNomLibrePourEdition(const CXYString& sImage, const CXYString& sRepertoire)
{
    constexpr int DERNIER_NUMERO = 99;
    CCheminLong clNom(sImage);
    clNom.GardeNomSansExtension();
    for (int n = 0; n <= DERNIER_NUMERO; ++n) {
        const CXYString sNumero = n ? sChaineFormatee(u"%03d", n) : CXYString();
        CXYString sCopie = sCheminDans(sRepertoire, sChaineFormatee(u"%s_Edit%s%s", clNom.pszGetTexte(),
                                                                    sNumero.sGetChaine(), pGetExtension(sImage)));
        if (!bFichierExiste(sCopie)) return sCopie;
    }
    return {};
}

// False for a bar that leaves them to its theme.
bool bLitCouleursBarre(const CGabaritChamp* pclStyle, COLORREF& clTexte, COLORREF& clFond)
{
    CEActionBar clBarre(nullptr);
    if (!pclStyle || !bDonneAspectPartie(*pclStyle, clBarre)) return false;
    const auto clA = static_cast<COLORREF>(clBarre.nLitProp(PROP_COULEUR)),
               clB = static_cast<COLORREF>(clBarre.nLitProp(PROP_COULEURFOND));
    if (clA == COULEUR_NON_FIXEE || clB == COULEUR_NON_FIXEE) return false;
    clTexte = clA;
    clFond = clB;
    return true;
}

bool bLitCouleurs(const CGabaritChamp* pclStyle, COLORREF& clTexte, COLORREF& clFond)
{
    const std::unique_ptr<CEChamp> pclChamp = pclStyle ? pclStyle->pCreeChamp() : nullptr;
    if (!pclChamp) return false;
    clTexte = pclChamp->nLitProp(PROP_COULEUR);
    clFond = pclChamp->nLitProp(PROP_COULEURFOND);
    return true;
}
} // namespace

CGabaritManager* pGetGabaritManager()
{
    if (!pclManager()) pclManager() = std::make_unique<CGabaritManager>();
    return pclManager().get();
}

CNomEdition clGetGabaritProjet()
{
    return clCompleteNomGabarit(
        CNomEdition::clDepuisTexte(g_pclProjet ? g_pclProjet->sGetGabaritProjet() : CXYString()));
}

CGabaritManager::CGabaritManager() : m_pclTravaux(std::make_unique<CTravauxGabarits>()) {}

CGabaritManager::~CGabaritManager() = default;

CXYString sCheminDans(const CXYString& sRepertoire, const char16_t* pszNom)
{
    CCheminLong clChemin(sRepertoire);
    clChemin.AjouteChemin(pszNom);
    return clChemin.pszGetTexte();
}

std::vector<CXYString> tabGetRepertoiresEditions(const CXYString& sRacine)
{
    std::vector<CXYString> tabRepertoires;
    const int nEditions = nGetEditionsUtilisees();
    for (const auto& [nBit, nEdition] :
         {std::pair{EDITION_BUREAU, CNomEdition::BUREAU}, std::pair{EDITION_MOBILE, CNomEdition::MOBILE}})
        if (nEditions & nBit)
            tabRepertoires.push_back(sCheminDans(sRacine, CNomEdition{{}, nEdition}.sGetCodeEdition()));
    return tabRepertoires;
}

char16_t cLettreVariante(int nVariante)
{
    constexpr std::u16string_view LETTRES = u"DGB";
    return nVariante >= 1 && nVariante <= std::ssize(LETTRES) ? LETTRES[nVariante - 1] : 0;
}

// ---- Names and the list ---------------------------------------------------------------------------------------------

std::vector<CNomEdition> CGabaritManager::GetListeNomsGabarits()
{
    std::vector<CNomEdition> tabNoms;
    for (const auto& clItem : GetListeGabarits()) tabNoms.push_back(clItem->GetNomGabarit());
    return tabNoms;
}

void CGabaritManager::FiltreDoublonsGabarits(CListeGabarits& tabGabarits, const CNomEdition* pclCourant) const
{
    CEnumGabarit::FiltreDoublons(tabGabarits, pclCourant);
}

void CGabaritManager::FiltreGabaritsParEdition(CListeGabarits& tabGabarits, int nEditions,
                                               const CNomEdition* pclCourant) const
{
    CEnumGabarit::FiltreParEdition(tabGabarits, nEditions, pclCourant);
}

CTReference<IEnumGabaritFI> CGabaritManager::pCreeEnumGabaritFI() const
{
    return s_pfnCreeListe ? s_pfnCreeListe() : nullptr;
}

CTReference<IEnumGabaritCombo> CGabaritManager::pCreeEnumGabaritCombo() const
{
    return s_pfnCreeCombo ? s_pfnCreeCombo() : nullptr;
}

CXYString CGabaritManager::sGetTexteNomGabarit(const CNomEdition& clNom) const
{
    CNomEdition clComplet = clNom;
    clComplet.CompleteEdition();
    return clComplet.sAjouteSuffixeProduit();
}

CNomEdition CGabaritManager::GetNomGabaritDepuisTexte(const CXYString& sTexte) const
{
    return CNomEdition::clDepuisTexte(sTexte);
}

bool CGabaritManager::bGabaritAncien(const CXYString& sNom) const
{
    constexpr int PREMIERE_ACTUELLE = 14;
    const int nGeneration = DecoupeNomGeneration(sNom);
    return (nGeneration != 0 && nGeneration < PREMIERE_ACTUELLE) ||
           nCompareChaine(sNom, pszGABARIT_ANCIEN, COMPARE_SANS_CASSE | COMPARE_SANS_ACCENT) == 0;
}

// ---- Folders and files ----------------------------------------------------------------------------------------------

CXYString CGabaritManager::GetRepertoireGabaritsPartage() const
{
    char16_t szPartage[nTAILLE_CHEMIN];
    IContexteThread* pclContexte = pGetContexteThreadCourant();
    return pclContexte && pclContexte->bGetRepertoire(u"Templates", szPartage, nTAILLE_CHEMIN) ? szPartage : u"";
}

bool CGabaritManager::bGetRepertoireGabaritsProjet(CXYString& sRepertoire)
{
    sRepertoire.Vide();
    IProjetHote* pclProjet = pGetProjetCourant();
    if (!pclProjet) return false;
    const std::lock_guard clVerrou(m_clVerrou);
    if (m_sProjet != pclProjet->sGetRepertoire()) {
        m_sProjet = pclProjet->sGetRepertoire();
        const auto [sPremier, sSecond] = tabGetDossiersGabarits(m_sProjet);
        m_sGabaritsProjet = !bRepertoireExiste(sPremier) && bRepertoireExiste(sSecond) ? sSecond : sPremier;
    }
    sRepertoire = m_sGabaritsProjet;
    return true;
}

bool CGabaritManager::bGetRepertoireGabarits(CXYString& sRepertoire)
{
    if (!bGetRepertoireGabaritsProjet(sRepertoire)) sRepertoire = GetRepertoireGabaritsPartage();
    return !sRepertoire.bEstVide();
}

bool CGabaritManager::bGetAutreRepertoireGabaritsProjet(CXYString& sRepertoire)
{
    if (!bGetRepertoireGabaritsProjet(sRepertoire)) return false;
    const auto [sPremier, sSecond] = tabGetDossiersGabarits(m_sProjet);
    sRepertoire = bMemeChemin(sRepertoire, sPremier) ? sSecond : sPremier;
    return true;
}

std::vector<CXYString> CGabaritManager::ListeRepertoiresGabaritsProjet(const CXYString& sProjet)
{
    std::vector tab{sCheminDans(sProjet, u"Gabarits"), sCheminDans(sProjet, u"Templates")};
    std::erase_if(tab, [](const CXYString& s) { return !bRepertoireExiste(s); });
    return tab;
}

bool CGabaritManager::bEstDansRepertoireGabaritsProjet(const CXYString& sChemin)
{
    CXYString sGabarits;
    return bGetRepertoireGabaritsProjet(sGabarits) && bCheminDansRepertoire(sGabarits, sChemin);
}

bool CGabaritManager::bEstDansRepertoireGabarits(const CXYString& sChemin)
{
    const CXYString sPartages = GetRepertoireGabaritsPartage();
    return bEstDansRepertoireGabaritsProjet(sChemin) ||
           (!sPartages.bEstVide() && bCheminDansRepertoire(sPartages, sChemin));
}

CXYString CGabaritManager::GetCheminFeuilleStyle(const CNomEdition& clNom, eLIEUGABARIT eLieu, eLIEUGABARIT* peOrigine)
{
    eLIEUGABARIT eOrigine;
    if (!peOrigine) peOrigine = &eOrigine;
    *peOrigine = eLIEUGABARIT::AuMieux;
    if (!clNom.bValide()) return {};
    m_pclTravaux->AttendFinCopie();
    const std::lock_guard clVerrou(m_clVerrou);
    if (CXYString sGabarits; eLieu != eLIEUGABARIT::Partage && bGetRepertoireGabaritsProjet(sGabarits)) {
        *peOrigine = eLIEUGABARIT::Projet;
        CXYString sChemin = sCheminDans(sGabarits, clNom.sGetCheminFeuilleStyle());
        if (eLieu == eLIEUGABARIT::Projet || bFeuilleExiste(sChemin)) return sChemin;
    }
    *peOrigine = eLIEUGABARIT::Partage;
    const CXYString sPartages = GetRepertoireGabaritsPartage();
    return sPartages.bEstVide() ? CXYString() : sCheminDans(sPartages, clNom.sGetCheminFeuilleStyle());
}

CXYString CGabaritManager::sGetCheminPourEcrire(const CNomEdition& clNom)
{
    return GetCheminFeuilleStyle(clNom, eLIEUGABARIT::Projet);
}

bool CGabaritManager::bExisteGabarit(const CNomEdition& clNom, CXYString* psChemin)
{
    const CXYString sChemin = GetCheminFeuilleStyle(clNom);
    if (psChemin) *psChemin = sChemin;
    return bFeuilleExiste(sChemin);
}

CXYString CGabaritManager::GetRepertoireGabarit(const CNomEdition& clNom, eLIEUGABARIT eLieu)
{
    return sGetRepertoire(GetCheminFeuilleStyle(clNom, eLieu));
}

CXYString CGabaritManager::GetCheminFenetreGabarit(const CNomEdition& clNom, int nModele, int nVariante,
                                                   eLIEUGABARIT eLieu)
{
    CCheminLong clChemin(GetCheminFeuilleStyle(clNom, eLieu));
    if (clChemin.bEstVide()) return {};
    clChemin.ChangeExtension(nullptr);
    const char16_t szVariante[] = {u'_', cLettreVariante(nVariante), 0};
    return sChaineFormatee(u"%s_%d%s%s", clChemin.pszGetTexte(), nModele, szVariante[1] ? szVariante : u"",
                           clNom.sGetExtensionFenetre());
}

CXYString CGabaritManager::GetImageGabarit(const CNomEdition& clNom, int nVariante, bool bFenetreVierge)
{
    struct stIMAGE
    {
        bool bVierge, bVariante;
        const char16_t* pszNom;
    };
    static constexpr stIMAGE s_tabImages[] = {
        {true, true, u"RADFEN_00_%c.svg"}, {true, true, u"RADFEN_00_%c.GIF"}, {true, false, u"RADFEN_00.svg"},
        {true, false, u"RADFEN_00.GIF"},   {true, false, u"RADFEN_00.BMP"},   {false, true, u"RADFEN_%c.svg"},
        {false, true, u"RADFEN_%c.GIF"},   {false, false, u"RADFEN.svg"},     {false, false, u"RADFEN.GIF"}};
    const CXYString sRepertoire = GetRepertoireGabarit(clNom);
    const char16_t cLettre = cLettreVariante(nVariante);
    for (const stIMAGE& st : s_tabImages) {
        if ((st.bVierge && !bFenetreVierge) || (st.bVariante && !cLettre)) continue;
        if (CXYString sImage = sCheminDans(sRepertoire, sChaineFormatee(st.pszNom, cLettre)); bFichierExiste(sImage))
            return sImage;
    }
    return sCheminDans(sRepertoire, u"RADFEN.BMP");
}

// ---- Sheets ---------------------------------------------------------------------------------------------------------

CTReference<CGabaritFile> CGabaritManager::pChercheElementParCle(const CXYString& sChemin)
{
    return m_clCache.pGetFichier(sChemin);
}

CTReference<CGabaritFile> CGabaritManager::pGetFeuilleLue(const CXYString& sChemin)
{
    const CTReference<CGabaritFile> clFeuille = pChercheElementParCle(sChemin);
    return clFeuille->bLue() ? clFeuille : nullptr;
}

CTReference<CGabaritFile> CGabaritManager::pChercheElementParNom(const CNomEdition& clNom)
{
    return pGetFeuilleLue(GetCheminFeuilleStyle(clNom));
}

CTReference<CGabaritFile> CGabaritManager::pGetFeuilleStyle(const CXYString& sChemin)
{
    const CXYString sVoulu = sChemin.bEstVide() && pGetProjetCourant() ? g_pclProjet->sGetFeuilleStyle() : sChemin;
    return sVoulu.bEstVide() ? nullptr : pChercheElementParCle(sVoulu);
}

CTReference<CGabaritFile> CGabaritManager::pGetFeuilleStyleProjetDefaut()
{
    if (IProjetHote* pclProjet = pGetProjetCourant()) {
        // The name of a project is any text, that of its sheet stays in its folder.
        const CXYString sNom = CNomEdition{pclProjet->sGetNom()}.bValide() ? pclProjet->sGetNom() : u"Projet";
        g_pclProjet->FixeFeuilleStyle(
            sCheminDans(pclProjet->sGetRepertoire(), sChaineFormatee(u"%s.sty", sNom.sGetChaine())));
    }
    return pGetFeuilleStyle();
}

bool CGabaritManager::bRechargeFeuilleStyleProjet()
{
    const CXYString sChemin = pGetProjetCourant() ? g_pclProjet->sGetFeuilleStyle() : CXYString();
    return !sChemin.bEstVide() && m_clCache.bRecharge(sChemin);
}

CTReference<CGabaritFile> CGabaritManager::pGetFeuilleStyleChargee(std::uint64_t qwIdentifiant) const
{
    return m_clCache.pGetFichierParIdentifiant(qwIdentifiant);
}

CTReference<CGabaritFile> CGabaritManager::pChercheParIndex(std::uint64_t qwIdentifiant)
{
    char16_t szNom[nTAILLE_CHEMIN] = {};
    IContexteThread* pclReglages = pGetContexteThreadCourant();
    if (!pclReglages || !pclReglages->bLitChaineSection(sCleIndex(qwIdentifiant), szNom, nTAILLE_CHEMIN, pszINDEX) ||
        !*szNom)
        return nullptr;
    CTReference<CGabaritFile> clFeuille = pChercheElementParNom(CNomEdition::clDepuisTexte(szNom));
    if (clFeuille && clFeuille->qwGetIdentifiant() == qwIdentifiant) return clFeuille;
    pclReglages->EcritChaineSection(sCleIndex(qwIdentifiant), u"", pszINDEX);
    return nullptr;
}

// Controls may follow the project's sheet and the standard ones, which are no templates.
CTReference<CGabaritFile> CGabaritManager::pChercheHorsGabarits(std::uint64_t qwIdentifiant)
{
    if (auto clProjet = pGetFeuilleStyle(); clProjet && clProjet->qwGetIdentifiant() == qwIdentifiant) return clProjet;
    for (const int nGenre : {GABARIT_STANDARD, GABARIT_STANDARDMOBILE})
        if (CGabaritFile* pcl = pGetGabaritStandard(nGenre); pcl && pcl->qwGetIdentifiant() == qwIdentifiant)
            return CTReference(pcl);
    return nullptr;
}

CTReference<CGabaritFile> CGabaritManager::pChercheParmiTous(std::uint64_t qwIdentifiant)
{
    IContexteThread* pclReglages = pGetContexteThreadCourant();
    for (const CNomEdition& clNom : GetListeNomsGabarits()) {
        const std::uint64_t qwLu = nLitIdentifiantGabarit(clNom);
        if (qwLu != 0 && pclReglages)
            pclReglages->EcritChaineSection(sCleIndex(qwLu), sGetTexteNomGabarit(clNom), pszINDEX);
        if (qwLu == qwIdentifiant) return pChercheElementParNom(clNom);
    }
    return nullptr;
}

CTReference<CGabaritFile> CGabaritManager::pGetStyleParIdentifiant(std::uint64_t qwIdentifiant)
{
    if (qwIdentifiant == 0) return nullptr;
    CTReference<CGabaritFile> clFeuille = pGetFeuilleStyleChargee(qwIdentifiant);
    if (clFeuille || m_tabIntrouvables.contains(qwIdentifiant)) return clFeuille;
    for (const auto pfn : {&CGabaritManager::pChercheParIndex, &CGabaritManager::pChercheHorsGabarits,
                           &CGabaritManager::pChercheParmiTous})
        if ((clFeuille = (this->*pfn)(qwIdentifiant))) return clFeuille;
    m_tabIntrouvables.insert(qwIdentifiant);
    return nullptr;
}

// Templates came or went: what wasn't found may be there now.
void CGabaritManager::OublieRecherches()
{
    m_clListe.MarquePerimee();
    m_tabIntrouvables.clear();
}

void CGabaritManager::FeuilleEnregistree(const CGabaritFile& clFeuille)
{
    OublieRecherches();
    if (CGabaritFile* pcl = m_clCache.pCherche(clFeuille.sGetChemin()); pcl && pcl != &clFeuille) pcl->bRecharge();
}

void CGabaritManager::ActualiseCheminGabarit(const CNomEdition& clNom)
{
    const CXYString sPartage = GetCheminFeuilleStyle(clNom, eLIEUGABARIT::Partage);
    const CXYString sProjet = GetCheminFeuilleStyle(clNom, eLIEUGABARIT::Projet);
    if (bFeuilleExiste(sProjet))
        m_clCache.ChangeChemin(sPartage, sProjet);
    else if (bFeuilleExiste(sPartage))
        m_clCache.ChangeChemin(sProjet, sPartage);
    else
        return;
    OublieRecherches();
}

// ---- Copying into the project ---------------------------------------------------------------------------------------

std::vector<CXYString> CGabaritManager::tabGetMarquesNettoyage(bool bCree)
{
    CXYString sGabarits;
    if (!bGetRepertoireGabaritsProjet(sGabarits)) return {};
    std::vector<CXYString> tabRepertoires = tabGetRepertoiresEditions(sGabarits), tabMarques;
    tabRepertoires.push_back(sGabarits);
    for (const CXYString& sRepertoire : tabRepertoires) {
        if (!bRepertoireExiste(sRepertoire)) continue;
        const CXYString sMarque = sCheminDans(sRepertoire, u".kxignorecleanup");
        if (bCree) {
            if (!bFichierExiste(sMarque))
                CDiskFile().nOuvre(sMarque, GENERIC_WRITE, FILE_SHARE_READ | FILE_SHARE_WRITE, OPEN_ALWAYS, 0);
            RetireAttribut(sMarque, FILE_ATTRIBUTE_HIDDEN);
        }
        if (bFichierExiste(sMarque)) tabMarques.push_back(sMarque);
    }
    return tabMarques;
}

bool CGabaritManager::bCopieGabaritDansProjet(const CNomEdition& clNom)
{
    const std::lock_guard clVerrou(m_clVerrou);
    tabGetMarquesNettoyage(true);
    CXYString sGabarits;
    if (!clNom.bValide() || !bGetRepertoireGabaritsProjet(sGabarits)) return false;
    const CXYString sCopie = sCheminDans(sGabarits, clNom.sGetCheminFeuilleStyle());
    if (bCheminExiste(sCopie)) return true;
    const CXYString sSource = sCheminDans(GetRepertoireGabaritsPartage(), clNom.sGetCheminFeuilleStyle());
    if (!bCheminExiste(sSource) || !bCreeRepertoire(sGetRepertoire(sCopie), nullptr)) return false;
    tabGetMarquesNettoyage(true);
    if (!bCopieFichier(sCopie, sSource, nullptr)) return false;
    OublieRecherches();
    m_clCache.ChangeChemin(sSource, sCopie);
    m_pclTravaux->MetEnFileCopie(sGetRepertoire(sCopie), sGetRepertoire(sSource));
    return true;
}

// ---- Pictures and colours -------------------------------------------------------------------------------------------

bool CGabaritManager::bPrepareEditionImage(CXYString& sChemin, CXYString sRepertoire, stEDITIONIMAGE* pstEdition)
{
    constexpr UINT QUESTION_DUPLIQUER = 42012;
    constexpr int DUPLIQUE = 1, ANNULE = 3;
    if (pstEdition) *pstEdition = {{}, sChemin};
    if (!bFichierExiste(sChemin)) return false;
    if (!bEstDansRepertoireGabarits(sChemin)) return true;
    const int nReponse = nAfficheMessageRes(ANNULE, QUESTION_DUPLIQUER, sChemin.sGetChaine());
    if (nReponse != DUPLIQUE) return nReponse != ANNULE;

    if (sRepertoire.bEstVide() && pGetProjetCourant()) sRepertoire = pGetProjetCourant()->sGetRepertoire();
    const CXYString sCopie = sNomLibrePourEdition(sChemin, sRepertoire);
    if (sCopie.bEstVide() || !bCopieFichier(sCopie, sChemin, nullptr)) return false;
    RetireAttribut(sCopie, FILE_ATTRIBUTE_READONLY);
    if (pstEdition) pstEdition->sCopie = sCopie;
    sChemin = sCopie;
    return true;
}

CXYString CGabaritManager::AnnuleEditionImage(const stEDITIONIMAGE& stEdition)
{
    if (!stEdition.sCopie.bEstVide()) bSupprimeFichier(stEdition.sCopie, nullptr);
    return stEdition.sSource;
}

CTReference<IPaletteDonneCouleur> CGabaritManager::pCreePaletteDonneCouleur(const CNomEdition& clNom, bool bDefauts)
{
    const CTReference<CGabaritFile> clFeuille = pChercheElementParNom(clNom);
    return clFeuille ? clFeuille->pCreePaletteDonneCouleur(bDefauts) : pCreePaletteDonneCouleurDefaut();
}

bool CGabaritManager::bGetCouleursBoutonDefaut(const CNomEdition& clNom, COLORREF& clTexte, COLORREF& clFond)
{
    const CTReference<CGabaritFile> clFeuille = pChercheElementParNom(clNom);
    if (!clFeuille) return false;
    if (g_bModeMobile && bLitCouleursBarre(clFeuille->pGetChampParDefaut(RAD_ACTIONBAR), clTexte, clFond)) return true;
    const CGabaritChamp* pclBouton = clFeuille->pGetChampParDefaut(RAD_BOUTON);
    return bLitCouleurs(pclBouton ? pclBouton : clFeuille->pChercheMeilleurChamp(TYPE_BOUTON, RAD_BOUTON), clTexte,
                        clFond);
}

// ---- The life of the project ----------------------------------------------------------------------------------------

bool CGabaritManager::bNouvelleVersionDisponible(CXYString* psMessage) const
{
    if (psMessage) *psMessage = m_pclTravaux->sGetMessageVersions();
    return m_pclTravaux->nGetNbNouvellesVersions() > 0;
}

void CGabaritManager::VerifieVersions()
{
    CXYString sGabarits;
    if (g_bModeEditeur && bGetRepertoireGabaritsProjet(sGabarits) && bRepertoireExiste(sGabarits))
        m_pclTravaux->LanceVerification(tabGetRepertoiresEditions(sGabarits), GetRepertoireGabaritsPartage());
}

void CGabaritManager::SurEvenementProjetOuvert()
{
    OublieRecherches();
    m_pclTravaux->OublieVerification();
    VerifieVersions();
}

void CGabaritManager::SurEvenementProjetFerme()
{
    m_clListe.OublieGabaritsProjet();
    if (CXYString sGabarits; bGetRepertoireGabaritsProjet(sGabarits)) m_clCache.RetireRepertoire(sGabarits);
    m_pclTravaux->OublieVerification();
    m_sProjet.Vide();
}

void CGabaritManager::SurEvenementProjetModifie(bool bReverifie)
{
    m_pclTravaux->ArreteVerification();
    if (!bReverifie) return;
    OublieRecherches();
    VerifieVersions();
}
