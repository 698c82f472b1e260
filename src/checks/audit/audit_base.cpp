#include "checks/audit/audit_base.h"

#include "base/containers/name_tables.h"
#include "base/errors/error_records.h"
#include "base/host/host_services.h"
#include "base/host/source_control.h"
#include "base/text/text_helpers.h"
#include "base/ui/progress_gauge.h"
#include "checks/audit/audit_item_base.h"
#include "dialogs/runtime/dialog_window_base.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/window/window_element.h"
#include "module/services/resource_strings.h"
#include "module/services/text_ids.h"
#include "objects/window/edited_document.h"
#include "objects/window/window_object.h"
#include "platform/host/interface/tools/report_writer.h"
#include "platform/mfc/core.h"
#include "styles/refresh/look_refresher.h"
#include "templates/model/template_source.h"
#include "view/document/window_document_factory.h"

#include <algorithm>
#include <map>
#include <set>

namespace {
constexpr int SERVICE_RAPPORT = 24;
constexpr UINT TEXTE_AUDIT = 18550, TEXTE_APPLICATION = 19707, TEXTE_FENETRES = 18546;

bool bMemeTexteSansCasse(const CXYString& a, const CXYString& b)
{
    return nCompareChaine(a, b, COMPARE_SANS_CASSE) == 0;
}
} // namespace

CXYString sTexteCompte(UINT nId, int nNombre) { return sTexteCompte(nId, nNombre, {}); }

CXYString sTexteCompte(UINT nId, int nNombre, const CXYString& sInsere)
{
    CTString sTexte;
    if (!bFormateSectionRessourceT(nNombre > 1 ? 1 : 0, nId, sTexte, nNombre, sInsere.sGetChaine()))
        bFormateSectionRessourceT(0, nId, sTexte, nNombre, sInsere.sGetChaine()); // one form for any number
    return sTexte.pszGetChaine();
}

void AjouteDesactives(CXYString& sResume, int nDesactives, UINT nIdEntreParentheses, const CXYString& sSeul)
{
    if (nDesactives <= 0) return;
    sResume = sResume.bEstVide() ? sSeul
                                 : sChaineFormatee(u"%s (%s)", sResume, sTexteCompte(nIdEntreParentheses, nDesactives));
}

// ---- Checks, as the host sees them ----------------------------------------------------------------------------------

void CInfoAuditStatique::SignaleEtat(int nResultats, int nDesactives)
{
    constexpr int VERSION_QUESTION = 2;
    if (!m_pclClient || (m_pclClient->nGetVersion() >= VERSION_QUESTION && !m_pclClient->bSuitNiveau(*this))) return;
    if (nResultats > 0)
        m_pclClient->SignaleNiveau(*this, ICollecteurAudit::NIVEAU_RESULTATS);
    else if (nDesactives > 0)
        m_pclClient->SignaleNiveau(*this, ICollecteurAudit::NIVEAU_DESACTIVES);
}

CInfoAuditStatiqueFenBase::CInfoAuditStatiqueFenBase(const stCONTROLEAUDIT& stControle)
    : CInfoAuditStatique(stControle), m_pclRapport(nAppelleApplicationHote<IEcrivainRapport>(SERVICE_RAPPORT))
{
}

int CInfoAuditStatiqueFenBase::AfficheResultats(HWND hParent)
{
    if (::IsWindow(m_hDialogue)) {
        ::BringWindowToTop(m_hDialogue);
        return 0;
    }
    CKXDialog* pclDialogue = m_pclDialogue = pCreeDialogueResultats();
    if (!pclDialogue) return 0;
    m_hParent = hParent;
    const bool bOuvert = pclDialogue->nOuvreNonModal() == 0;
    if (m_pclDialogue != pclDialogue) return 0; // a script has taken it to its end already
    m_hDialogue = bOuvert ? pclDialogue->pHandleFenetre() : nullptr;
    if (m_hDialogue) return 0;
    FinDialogueResultats();
    delete pclDialogue;
    return 0;
}

void CInfoAuditStatiqueFenBase::FermeDialogueResultats()
{
    if (!::IsWindow(m_hDialogue)) return;
    m_pclDialogue->nFermeAvecResultat(DIALOGUE_ANNULE);
    if (m_pclDialogue) m_pclDialogue->Termine();
}

void CInfoAuditStatiqueFenBase::FinDialogueResultats()
{
    m_hDialogue = m_hParent = nullptr;
    m_pclDialogue = nullptr;
}

CKXDialog* CInfoAuditStatiqueFenBase::pCreeDialogueResultats()
{
    const CDialogueAudit::PFNCREE pfn = CDialogueAudit::pfnCherche(nGetIdentifiant());
    return pfn ? pfn(*this) : nullptr;
}

void CInfoAuditStatiqueFenBase::EcritTitreTypeObjet(int nType, bool bPremier)
{
    constexpr int NIVEAU_TITRE = 3;
    CString sGenre;
    if (const CDocFenTemplate* pclModele = pGetModeleFenetres(nType))
        pclModele->GetDocString(sGenre, CDocTemplate::regFileTypeName);
    if (!bPremier) m_pclRapport->Espace(5.0);
    m_pclRapport->Titre(NIVEAU_TITRE, CXYString(sGenre));
}

void CInfoAuditStatiqueFenBase::EcritLigneObjet(ITableRapport& clTable, const CXYString& sNom, bool bPremier)
{
    if (!bPremier) m_pclRapport->Espace(1.0);
    clTable.CommenceLigne();
    clTable.FixeCellule(1, sNom, false);
    clTable.TermineLigne();
}

static std::map<int, CDialogueAudit::PFNCREE>& tabGetDialogues()
{
    static std::map<int, CDialogueAudit::PFNCREE> s_tab;
    return s_tab;
}

CDialogueAudit::CDialogueAudit(int nIdentifiant, PFNCREE pfn) { tabGetDialogues()[nIdentifiant] = pfn; }

CDialogueAudit::PFNCREE CDialogueAudit::pfnCherche(int nIdentifiant)
{
    const auto it = tabGetDialogues().find(nIdentifiant);
    return it == tabGetDialogues().end() ? nullptr : it->second;
}

void CControleFenetres::TermineComptage(int nResultats)
{
    FixeAucunResultat(nResultats <= 0 && nGetNbDesactives() <= 0);
    SignaleEtat(nResultats, nGetNbDesactives());
}

CXYString CControleFenetres::sResumeFenetres(int nResultats, const stTEXTES& stTextes,
                                             const CXYString& sPrecision) const
{
    CXYString s;
    if (nResultats > 0)
        s = sChaineFormatee(u"%s %s", sTexteCompte(stTextes.nResultats, nResultats),
                            sTexteCompte(TEXTE_FENETRES, nGetNbObjets()));
    if (nResultats > 0 && !sPrecision.bEstVide()) s.nAjouteFormate(u" %s", sPrecision.sGetChaine());
    AjouteDesactives(s, nGetNbDesactives(), stTextes.nDesactives,
                     sTexteCompte(stTextes.nSeulDesactives, nGetNbDesactives()));
    return s;
}

std::unique_ptr<ITableRapport> CControleFenetres::pCreeTable(int nMarge, int nPremiere, bool bRemplit)
{
    std::unique_ptr<ITableRapport> pcl = m_pclRapport->pCreeTable();
    pcl->AjouteColonne({}, nMarge, false, ITableRapport::COLONNE_USUELLE);
    pcl->FixeOption(ITableRapport::OPTION_SANSBORD, 0, true);
    pcl->AjouteColonne({}, nPremiere, false, ITableRapport::COLONNE_USUELLE);
    if (bRemplit) pcl->FixeOption(ITableRapport::OPTION_REMPLIT, 1, true);
    return pcl;
}

void CControleFenetres::EcritParFenetre(int nResultats, const stTEXTES& stTextes, int nMarge,
                                        const std::function<void(const CElemAuditStatiqueBase&)>& fEcrit)
{
    const std::unique_ptr<ITableRapport> pclObjets = pCreeTable(nMarge, 98, true);
    for (const bool bDesactives : {false, true}) {
        if (bDesactives && nGetNbDesactives() <= 0) return;
        if (bDesactives && nResultats > 0) {
            m_pclRapport->Espace(10.0);
            m_pclRapport->Paragraphe(sTexteRessource(stTextes.nTitreDesactives));
        }
        int nType = 0;
        CXYString sObjet;
        for (const auto& cl : tabGetElements()) {
            if (cl->bEstDesactive(true) != bDesactives || !cl->bEstValide()) continue;
            if (cl->nGetTypeObjet() != nType) {
                EcritTitreTypeObjet(cl->nGetTypeObjet(), nType == 0);
                nType = cl->nGetTypeObjet();
                sObjet.Vide();
            }
            if (!bMemeNom(cl->sGetNomObjet(), sObjet)) {
                EcritLigneObjet(*pclObjets, cl->sGetNomObjet(), sObjet.bEstVide());
                sObjet = cl->sGetNomObjet();
            }
            fEcrit(*cl);
        }
    }
}

// ---- The pass over the windows --------------------------------------------------------------------------------------

void CConcentrateurAuditStatique::Actualise(int nTampon)
{
    if (nTampon == m_nTampon) return;
    m_nTampon = nTampon;
    for (CConcentrateurAuditStatiqueItem* pcl : m_tabItems) {
        pcl->Reinitialise();
        pcl->Vide();
    }
    const CWaitCursor clSablier;
    std::vector<CXYString> tabNoms;
    ListeElements(tabNoms);
    if (tabNoms.empty()) return;

    for (CConcentrateurAuditStatiqueItem* pcl : m_tabItems) pcl->DebutAudit();
    CJaugeProgression clJauge(nullptr, TEXTE_AUDIT, static_cast<int>(tabNoms.size()));
    IProjetHote* pclProjet = pGetProjetCourant();
    for (const CXYString& sNom : tabNoms) {
        const CEtapeJauge clEtape(&clJauge, sNom);
        CTReference<CObjetFenetre> clObjet =
            pOuvreDocument(sNom, pclProjet ? pclProjet->sGetCheminElement(sNom) : CXYString(), 0, false);
        if (clObjet) AuditeDocument(*clObjet);
        LibereDocument(std::move(clObjet));
    }
    for (CConcentrateurAuditStatiqueItem* pcl : m_tabItems) {
        pcl->FinAudit();
        pcl->bRecompte();
    }
}

void CConcentrateurAuditStatique::AuditeDocument(CObjetFenetre& clObjet)
{
    const auto Audite = [&](CEBase& clElement, int nIndice) {
        for (CConcentrateurAuditStatiqueItem* pcl : m_tabItems) pcl->AvantElement(clObjet, clElement, nIndice);
        for (CConcentrateurAuditStatiqueItem* pcl : m_tabItems) pcl->AuditeElement(clObjet, clElement, nIndice);
        for (CConcentrateurAuditStatiqueItem* pcl : m_tabItems) pcl->ApresElement(clObjet, clElement, nIndice);
    };
    for (CConcentrateurAuditStatiqueItem* pcl : m_tabItems) pcl->DebutDocument(clObjet);
    for (int i = 0; CEBase* pclElement = clObjet.pGetElement(i); ++i) Audite(*pclElement, i);
    Audite(*clObjet.pGetFenetre(), -1);
    for (CConcentrateurAuditStatiqueItem* pcl : m_tabItems) pcl->FinDocument(clObjet);
}

CConcentrateurAuditStatiqueItem::CConcentrateurAuditStatiqueItem(CConcentrateurAuditStatique& clConcentrateur)
    : m_clConcentrateur(&clConcentrateur)
{
    clConcentrateur.m_tabItems.push_back(this);
}

CConcentrateurAuditStatiqueItem::~CConcentrateurAuditStatiqueItem() { std::erase(m_clConcentrateur->m_tabItems, this); }

void CConcentrateurAuditStatiqueItem::Vide()
{
    m_nObjets = m_nDesactives = 0;
    m_tabElements.clear();
}

void CConcentrateurAuditStatiqueItem::ActualiseSiInactif(int nTampon)
{
    if (!m_bSignale) m_clConcentrateur->Actualise(nTampon);
}

void CConcentrateurAuditStatiqueItem::AjouteResultat(const CTReference<CElemAuditStatiqueBase>& clElement,
                                                     CObjetFenetre& clObjet, CEBase& clCible)
{
    clElement->Renseigne(clObjet, clCible);
    clElement->EvalueDesactivation(clObjet, clCible, pstGetDesactivation());
    m_tabElements.push_back(clElement);
}

bool CConcentrateurAuditStatiqueItem::bRecompte()
{
    DebutComptage();
    const int nObjets = m_nObjets, nDesactives = m_nDesactives;
    m_nDesactives = 0;
    std::set<std::u16string> tabObjets;
    for (const auto& cl : m_tabElements) {
        if (!cl->bEstValide()) continue;
        if (cl->bEstDesactive(true)) {
            ++m_nDesactives;
            continue;
        }
        tabObjets.insert(cl->sGetNomObjet().sGetChaine());
        CompteElement(*cl);
    }
    m_nObjets = static_cast<int>(tabObjets.size());
    const bool bChange = bFinComptage();
    return bChange || m_nObjets != nObjets || m_nDesactives != nDesactives;
}

void CConcentrateurAuditStatiqueItem::RecompteEtSignale()
{
    if (!bRecompte()) return;
    m_bSignale = true;
    CInfoAuditStatique& clControle = clGetInfoAudit();
    if (ICollecteurAudit* pclClient = clControle.pGetClientAudit()) pclClient->ResultatsChanges(clControle);
    m_bSignale = false;
}

// ---- What the user decided ------------------------------------------------------------------------------------------

bool CConcentrateurAuditStatiqueItem::bModificationsEnAttente() const
{
    return std::ranges::any_of(m_tabElements, [](const auto& cl) { return cl->bEnAttente(); });
}

void CConcentrateurAuditStatiqueItem::AnnuleModifications()
{
    for (const auto& cl : m_tabElements) {
        if (!cl->bEnAttente()) continue;
        cl->AbandonneAction();
        cl->OublieChange();
    }
}

int CConcentrateurAuditStatiqueItem::nDesactiveTout()
{
    if (!pstGetDesactivation()) return -1;
    for (const auto& cl : m_tabElements) cl->DemandeDesactivation();
    return bAppliqueModifications();
}

bool CConcentrateurAuditStatiqueItem::bAppliqueModifications()
{
    constexpr int NB_ETAPES = 3;
    CJaugeProgression clJauge(hGetDernierePopupActive(), TEXTE_APPLICATION, NB_ETAPES);
    clJauge.FixeTexteEtape(TEXTE_PREPARATIONAUDIT);
    std::vector<CElemAuditStatiqueBase*> tabElements;
    for (const auto& cl : m_tabElements)
        if (cl->bEnAttente()) {
            cl->RetrouveFichier();
            tabElements.push_back(cl.pclGet());
        }
    std::ranges::stable_sort(tabElements, [](const auto* a, const auto* b) {
        return nCompareChaine(a->sGetCheminObjet(), b->sGetCheminObjet(), COMPARE_SANS_CASSE) < 0;
    });
    std::vector<CXYString> tabChemins, tabNouvelles; // the names of windows that have no file yet
    for (const CElemAuditStatiqueBase* pcl : tabElements)
        if (pcl->sGetCheminObjet().bEstVide()) {
            if (tabNouvelles.empty() || !(tabNouvelles.back() == pcl->sGetNomObjet()))
                tabNouvelles.push_back(pcl->sGetNomObjet());
        } else if (tabChemins.empty() || !bMemeTexteSansCasse(tabChemins.back(), pcl->sGetCheminObjet()))
            tabChemins.push_back(pcl->sGetCheminObjet());
    clJauge.Avance();
    if (tabElements.empty()) return true;
    if (!tabChemins.empty() && !bReserveFichiers(tabChemins)) return false;
    clJauge.Avance();

    bool bChange = false, bFait = true;
    CJaugeProgression clFenetres(nullptr, TEXTE_APPLICATION, static_cast<int>(tabChemins.size() + tabNouvelles.size()));
    const auto Applique = [&](const CXYString& sNom, const CXYString& sChemin) {
        std::vector<CElemAuditStatiqueBase*> tabSiens;
        std::ranges::copy_if(tabElements, std::back_inserter(tabSiens), [&](const auto* pcl) {
            return bMemeTexteSansCasse(pcl->sGetCheminObjet(), sChemin) &&
                   (sNom.bEstVide() || pcl->sGetNomObjet() == sNom);
        });
        const CEtapeJauge clEtape(&clFenetres, tabSiens.front()->sGetNomObjet());
        CTReference<CObjetFenetre> clObjet =
            m_clConcentrateur->pOuvreDocument(sNom, sChemin, tabSiens.front()->nGetTypeObjet(), true);
        if (!clObjet) return;
        if (bAppliqueFenetre(*clObjet, tabSiens)) {
            bFait &= m_clConcentrateur->bSauveDocument(*clObjet);
            bChange = true;
        }
        m_clConcentrateur->FermeDocument(std::move(clObjet));
    };
    for (const CXYString& sNom : tabNouvelles) Applique(sNom, {});
    for (const CXYString& sChemin : tabChemins) Applique({}, sChemin);
    // Of a window that can't be changed now, all that was asked for stays so.
    bFait &= std::ranges::none_of(tabElements, &CElemAuditStatiqueBase::bEnAttente);
    if (bChange) RecompteEtSignale();
    return bFait;
}
