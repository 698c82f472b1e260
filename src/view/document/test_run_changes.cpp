#include "view/document/test_run_changes.h"

#include "base/buffers/serialisation_buffer.h"
#include "base/containers/name_tables.h"
#include "base/errors/error_records.h"
#include "base/files/paths.h"
#include "base/host/host_services.h"
#include "base/text/local_dates.h"
#include "elements/window/window_element.h"
#include "objects/layouts/layout_manager.h"
#include "objects/window/runtime_link.h"
#include "platform/host/interface/application/component_manager.h"
#include "platform/host/interface/application/environment.h"
#include "platform/host/interface/application/options.h"
#include "platform/host/interface/project/run_time_edition.h"
#include "view/document/window_document.h"
#include "view/frame/multi_view_frame.h"

#include <algorithm>
#include <array>
#include <ctime>
#include <numeric>

PFNPROPOSEMODIFS g_pfnProposeModifs = nullptr;

namespace {
IModificationsExec* pGetModificationsExec()
{
    auto* pclObjets = nAppelleApplicationHote<IGestionnaireComposantes>(SERVICE_OBJETS);
    return pclObjets ? pclObjets->pInterroge<IModificationsExec>(COMPOSANT_MODIFEXEC, VERSION_MODIFEXEC, nullptr)
                     : nullptr;
}

IProjetHote* pGetProjetOuvert()
{
    IProjetHote* pclProjet = pGetProjetCourant();
    return pclProjet && pclProjet->bActif() ? pclProjet : nullptr;
}

CDocFenTemplate* pGetModele(DWORD dwType)
{
    const CDocManager* pclModeles = AfxGetApp() ? AfxGetApp()->m_pDocManager.get() : nullptr;
    for (POSITION pos = pclModeles ? pclModeles->GetFirstDocTemplatePosition() : nullptr; pos;) {
        auto* pclModele = dynamic_cast<CDocFenTemplate*>(pclModeles->GetNextDocTemplate(pos));
        if (pclModele && pclModele->nGetTypeDocument() == dwType) return pclModele;
    }
    return nullptr;
}

// "20261231235959"; empty for a time that no clock shows.
CXYString sHorodatage(LONGLONG llDate) { return sFormateDateLocale(llDate, u"%Y%m%d%H%M%S"); }

// Where running windows write what changes. Without a project it is the window's own folder.
CXYString sRepertoireModifications(const CXYString& sFenetre)
{
    if (IProjetHote* pclProjet = pGetProjetOuvert()) {
        auto* pclEdition = dynamic_cast<IEditionAExecProjet*>(pclProjet);
        const CXYString sExecution = pclEdition ? pclEdition->sGetRepertoireExecution() : CXYString();
        return sExecution.bEstVide() ? pclProjet->sGetRepertoire() : sExecution;
    }
    CCheminLong clRepertoire;
    clRepertoire.AffecteRepertoire(sFenetre);
    clRepertoire.RetireSeparateurFinal();
    return clRepertoire.pszGetTexte();
}
} // namespace

// ---- One change -----------------------------------------------------------------------------------------------------

CTReference<CInfoIModifE3> CInfoIModifE3::pCreeInfoModif(const IModifE3& clModif)
{
    constexpr LONG LIMITE = 0x7FFF; // of a window's coordinates
    const auto bSurEcran = [](LONG n) { return n >= -LIMITE && n <= LIMITE; };
    auto cl = clCreeCompte<CInfoIModifE3>();
    cl->nGenre = clModif.nGetGenre();
    cl->sNom = clModif.sGetNom();
    cl->nType = clModif.nGetType();
    if (clModif.bGetRaison(cl->sRaison) && cl->sRaison.bEstVide()) cl->sRaison = u"FI";
    switch (cl->nGenre) {
    case MODIFEXEC_POSITION:
        cl->pt = clModif.GetPosition();
        return bSurEcran(cl->pt.x) && bSurEcran(cl->pt.y) ? cl : nullptr;
    case MODIFEXEC_RECTANGLE:
        clModif.GetRect(cl->rc);
        return std::ranges::all_of(std::array{cl->rc.left, cl->rc.top, cl->rc.right, cl->rc.bottom}, bSurEcran)
                   ? cl
                   : nullptr;
    case MODIFEXEC_PROPRIETE:
        clModif.GetPropriete(cl->nPropriete, cl->clValeur);
        return cl;
    case MODIFEXEC_CREATION: {
        OnStack<CKXBuffer> clContenu;
        clModif.GetCreation(cl->nTypeCree, clContenu);
        const DWORD nTaille = clContenu.nGetTaille();
        cl->clContenu.Copie(clContenu.pGetDonnees(), nTaille);
        return cl;
    }
    default:
        return nullptr;
    }
}

DWORD dwGetReport(int nGenre)
{
    constexpr DWORD s_tab[] = {REPORTE_PLACES, REPORTE_PLACES, REPORTE_PROPRIETES, REPORTE_CREATIONS};
    return nGenre < 0 || nGenre >= std::ssize(s_tab) ? 0 : s_tab[nGenre];
}

// ---- Those of a window ----------------------------------------------------------------------------------------------

void CRecupModifGoFenetre::Vide()
{
    m_sNom.Vide();
    m_sChemin.Vide();
    m_stDocument.FixeDocument(nullptr);
    m_dwOptions = REPORTE_TOUT;
    m_tabModifs.clear();
    m_nAgencement = 0;
}

CTReference<CRecupModifGoFenetre> CRecupModifGoFenetre::pCreePourFenetre(CDocFenetre& clDoc, LONGLONG llDebut)
{
    auto cl = clCreeCompte<CRecupModifGoFenetre>();
    return cl->bCharge(clDoc, llDebut) ? cl : nullptr;
}

CTReference<CRecupModifGoFenetre> CRecupModifGoFenetre::pCreePourNom(const CXYString& sFenetre)
{
    IProjetHote* pclProjet = pGetProjetOuvert();
    const CXYString sChemin = pclProjet ? pclProjet->sGetCheminElement(sFenetre) : CXYString();
    if (sChemin.bEstVide()) return nullptr;
    auto cl = clCreeCompte<CRecupModifGoFenetre>();
    cl->m_sNom = sFenetre;
    cl->m_sChemin = sChemin;
    cl->m_dwTypeDocument = static_cast<DWORD>(pclProjet->nGetTypeElement(sFenetre));
    return cl;
}

bool CRecupModifGoFenetre::bCharge(CDocFenetre& clDoc, LONGLONG llDebut)
{
    Vide();
    m_stDocument.FixeDocument(&clDoc);
    m_sNom = clDoc.pGetObjetFenetre()->sGetNom();
    m_sChemin = clDoc.pGetObjetFenetre()->sGetNomElement();
    m_dwTypeDocument = clDoc.nGetTypeElement();
    const CXYString sDebut = sHorodatage(llDebut), sRepertoire = sRepertoireModifications(m_sChemin);
    IModificationsExec* pclExec = pGetModificationsExec();
    if (!pclExec || sDebut.bEstVide() || sRepertoire.bEstVide()) return false;
    _CXErrorModule355 clErreur; // without changes there is nothing to tell
    const CTReference<IListeModifE3> clListe = pclExec->pGetFenetre(m_sNom, sDebut, sRepertoire, clErreur);
    return clListe && bVisite(*clListe);
}

bool CRecupModifGoFenetre::bVisite(const IListeModifE3& clListe)
{
    m_tabModifs.clear();
    m_nAgencement = clListe.nGetAgencement();
    CVisiteurModifExecFenetre clVisiteur(*this);
    clListe.Parcourt(clVisiteur);
    if (CDocFenetre* pclDoc = pChercheOuverte()) RefuseAbsents(*pclDoc);
    return !m_tabModifs.empty();
}

// The user may have renamed, moved or deleted them while the window ran.
void CRecupModifGoFenetre::RefuseAbsents(CDocFenetre& clDoc)
{
    const CRecupModifGoFenVisiteurFonc clCible(*this, clDoc);
    const auto bCree = [this](const CXYString& sNom) {
        return std::ranges::any_of(
            m_tabModifs, [&](const auto& cl) { return cl->nGenre == MODIFEXEC_CREATION && bMemeNom(cl->sNom, sNom); });
    };
    for (const auto& cl : m_tabModifs)
        if (cl->sRaison.bEstVide() && !clCible.pChercheElement(cl->sNom) && !bCree(cl->sNom)) cl->sRaison = u"ABSENT";
}

bool CRecupModifGoFenetre::bAjouteModif(const IModifE3& clModif)
{
    CTReference<CInfoIModifE3> cl = CInfoIModifE3::pCreeInfoModif(clModif);
    const bool bCree = static_cast<bool>(cl);
    if (bCree) AjouteModif(std::move(cl));
    return bCree;
}

void CRecupModifGoFenetre::AjouteModif(CTReference<CInfoIModifE3> clModif)
{
    m_tabModifs.push_back(std::move(clModif));
}

int CRecupModifGoFenetre::nGetNb(DWORD dwReport) const
{
    return static_cast<int>(
        std::ranges::count_if(m_tabModifs, [=](const auto& cl) { return (dwGetReport(cl->nGenre) & dwReport) != 0; }));
}

// A control is there before it is changed; its changes stay in their order.
void CRecupModifGoFenetre::Trie()
{
    std::ranges::stable_sort(m_tabModifs, [](const auto& clA, const auto& clB) {
        const bool bA = clA->nGenre == MODIFEXEC_CREATION, bB = clB->nGenre == MODIFEXEC_CREATION;
        return bA != bB ? bA : !bA && nCompareNomLogique(clA->sNom, clB->sNom) < 0;
    });
}

void CRecupModifGoFenetre::RenommeElement(const CXYString& sAncien, const CXYString& sNouveau)
{
    for (const CTReference<CInfoIModifE3>& cl : m_tabModifs)
        if (bMemeNom(cl->sNom, sAncien)) cl->sNom = sNouveau;
}

CDocFenetre* CRecupModifGoFenetre::pChercheOuverte() const
{
    if (m_stDocument.bDocumentOuvert()) return const_cast<CDocFenetre*>(m_stDocument.pclDoc);
    CDocFenTemplate* pclModele = pGetModele(m_dwTypeDocument);
    CDocumentObjetKX* pclDoc = pclModele ? pclModele->pChercheDocumentParNomLogique(m_sNom) : nullptr;
    if (pclModele && !pclDoc && !m_sChemin.bEstVide()) pclDoc = pclModele->pChercheDocumentParChemin(m_sChemin);
    return dynamic_cast<CDocFenetre*>(pclDoc);
}

CDocFenetre* CRecupModifGoFenetre::pOuvreFenetre(bool& bOuvert)
{
    CDocFenetre* pclDoc = pChercheOuverte();
    CDocFenTemplate* pclModele = pGetModele(m_dwTypeDocument);
    bOuvert = !pclDoc && pclModele;
    if (!bOuvert) return pclDoc;
    CDocFenetre* pclOuvert = pclModele->pOuvreDocument(OUVERTURE_NOM, m_sNom, 0, false);
    return pclOuvert || m_sChemin.bEstVide()
               ? pclOuvert
               : dynamic_cast<CDocFenetre*>(pclModele->pOuvreOuCreeDocument(m_sChemin, 0, false, true));
}

bool CRecupModifGoFenetre::bAppliqueFenetre()
{
    bool bOuvert;
    CDocFenetre* pclDoc = pOuvreFenetre(bOuvert);
    if (!pclDoc) return false;
    bool bChange = CRecupModifGoFenVisiteurFonc(*this, *pclDoc).bAppliqueModifications();
    if (!bOuvert) return bChange;
    if (bChange && !pclDoc->pGetObjetFenetre()->bEstNouveau()) bChange = pclDoc->DoFileSave();
    pclDoc->OnCloseDocument();
    return bChange;
}

// ---- Those of a project ---------------------------------------------------------------------------------------------

void CVisiteurModifExecProjet::VisiteFenetre(const CXYString& sFenetre, const IListeModifE3& clListe)
{
    if (const auto cl = CRecupModifGoFenetre::pCreePourNom(sFenetre); cl && cl->bVisite(clListe))
        m_tabFenetres.push_back(cl);
}

int CVisiteurModifExecProjet::nNbModifs() const
{
    return std::accumulate(m_tabFenetres.begin(), m_tabFenetres.end(), 0,
                           [](int n, const auto& cl) { return n + cl->nGetNb(REPORTE_TOUT); });
}

void CVisiteurModifExecProjet::CopieFenetres(CListeRecupModif& tab) const
{
    tab.insert(tab.end(), m_tabFenetres.begin(), m_tabFenetres.end());
}

int nRecupereModificationsProjet(CListeRecupModif& tab, LONGLONG llDebut)
{
    const CXYString sDebut = sHorodatage(llDebut), sRepertoire = sRepertoireModifications({});
    IModificationsExec* pclExec = pGetModificationsExec();
    if (!pclExec || sDebut.bEstVide() || sRepertoire.bEstVide()) return 0;
    _CXErrorModule355 clErreur;
    CVisiteurModifExecProjet clVisiteur;
    pclExec->ParcourtExecution(sDebut, sRepertoire, clVisiteur, clErreur);
    clVisiteur.CopieFenetres(tab);
    return clVisiteur.nNbModifs();
}

int nRecupereModificationsFichier(CListeRecupModif& tab, const CXYString& sChemin, CXError& clErreur)
{
    IModificationsExec* pclExec = pGetModificationsExec();
    if (!pclExec) return 0;
    CVisiteurModifExecProjet clVisiteur;
    pclExec->ParcourtFichier(sChemin, clVisiteur, clErreur);
    clVisiteur.CopieFenetres(tab);
    return clVisiteur.nNbModifs();
}

// ---- The run that is under way --------------------------------------------------------------------------------------

CSuiviGoFenetre& clGetSuiviGoFenetre()
{
    static CSuiviGoFenetre s_cl;
    return s_cl;
}

void CSuiviGoFenetre::DebutTest()
{
    IOptionsHote* pclOptions = pGetApplicationHote() ? pGetApplicationHote()->pGetOptions() : nullptr;
    if (pclOptions && pclOptions->bSansRecuperation()) return;
    m_llDebut = std::time(nullptr);
}

void CSuiviGoFenetre::PrepareTestFenetre(CDocFenetre& clDoc)
{
    m_stDocument.FixeDocument(&clDoc);
    m_eRun = clDoc.bPlateformeMobileDocument() ? eRUN::MOBILE : eRUN::FENETRE;
    m_qwAgencement = clDoc.pGetElementRacine()->clGetAgencements().qwGetCourant();
}

void CSuiviGoFenetre::FinTest()
{
    if (m_llDebut && m_eRun != eRUN::MOBILE) RecupereFenetre();
    VideSuivi();
}

// With a project open, whatever windows ran are looked at.
void CSuiviGoFenetre::RecupereFenetre()
{
    CListeRecupModif tab;
    if (pGetProjetOuvert())
        nRecupereModificationsProjet(tab, m_llDebut);
    else if (m_eRun == eRUN::FENETRE && m_stDocument.bDocumentOuvert())
        if (const auto cl =
                CRecupModifGoFenetre::pCreePourFenetre(const_cast<CDocFenetre&>(*m_stDocument.pclDoc), m_llDebut))
            tab.push_back(cl);
    if (tab.empty() || !g_pfnProposeModifs) return;
    if (m_qwAgencement && m_stDocument.bDocumentOuvert()) // the places are those of the layout that ran
        AfficheAgencement(const_cast<CDocFenetre&>(*m_stDocument.pclDoc), m_qwAgencement);
    g_pfnProposeModifs(tab);
}
