// What a window tells the host and its code: names and identifiers of all that the language can address.

#include "base/host/host_services.h"
#include "elements/base/code_node.h"
#include "elements/base/optional_events.h"
#include "elements/window/plane_names.h"
#include "elements/window/window_element.h"
#include "module/services/module_state.h"
#include "module/services/resource_strings.h"
#include "objects/window/window_declarations.h"
#include "objects/window/window_object.h"
#include "objects/window/window_streams.h"
#include "platform/host/interface/application/application.h"
#include "platform/host/interface/code/declaration_collector.h"
#include "platform/host/interface/project/length_unit.h"
#include "platform/live/interface/live_window.h"
#include "platform/live/interface/property_ids.h"
#include "platform/windows/user.h"
#include "templates/model/template_layers.h"

#include <ctime>

namespace {
// Declared things that are no elements.
constexpr int GENRE_PROCEDURE = 0x40, GENRE_GROUPE = 0x3A, GENRE_PLAN = 0x81;
constexpr std::uint16_t DECLARATION_COMPLETE = 0x400;

CXYString sDans(const CXYString& sConteneur, const CXYString& sNom)
{
    return sChaineFormatee(u"%s.%s", sConteneur.sGetChaine(), sNom.sGetChaine());
}

// The code or the collector may be missing.
void DeclareNom(ICodeObjet* pclCode, ICollecteurDeclaration* pclCollecteur, const CXYString& sNom,
                const stDECLARATIONELEMENT& stElement)
{
    if (pclCode && stElement.qwIdentifiant) pclCode->DeclareNoeud(sNom, stElement.qwIdentifiant);
    if (pclCollecteur) pclCollecteur->Declare(sNom, stElement);
}

stDECLARATIONELEMENT stGetDeclaration(CEBase& clElement, std::uint16_t wDrapeaux = 0)
{
    return {clElement.nGetTypeObjetHote(), wDrapeaux, 0, clElement.nGetIdentifiantObjet(), &clElement};
}

// The project's of the window, else the one that is open.
int nGetUniteTaillesProjet(const CObjetFenetre& clObjet)
{
    IProjetHote* pclProjet = clObjet.pGetProjet();
    if (!pclProjet) pclProjet = pGetProjetCourant();
    auto* pclUnite = dynamic_cast<IUniteProjet*>(pclProjet);
    return pclUnite ? pclUnite->nGetUniteTailles() : 0;
}

// The window uses the template: under its own name.
void DeclareInstanceModele(ICollecteurDeclaration& clCollecteur, const CEFenetre& clFenetre,
                           const CTemplateBase& clModele)
{
    const stSOUSELEMENTDECLARE stModele{clModele.nGetTypeObjet(), 0, clModele.sGetNomComplet()};
    clCollecteur.Declare(clFenetre.NomComplet(),
                         {FENETRE_MODELE, 0, 0, clModele.nGetIdentifiant(), nullptr, &stModele});
}
} // namespace

// ---- To the code ---------------------------------------------------------------------------------------------

// Outside a project only code that somebody opened counts.
ICodeObjet* CObjetFenetre::pGetCodeDeclaration()
{
    return bAEnregistrementCode() || pGetProjet() ? pGetObjetCode() : nullptr;
}

void CObjetFenetre::DeclareElement(CEBase& clElement, ICodeDetache* pclCode)
{
    ICodeObjet* pclObjetCode = bANoeudCode(clElement) ? pGetCodeDeclaration() : nullptr;
    if (!pclObjetCode) return;
    pclObjetCode->DeclareNoeud(clElement.NomComplet(), clElement.nGetIdentifiantObjet(), pclCode);
    CContexteEtatCommandes clContexte(*pclObjetCode);
    clElement.MajEtatCommandes(clContexte);
}

void CObjetFenetre::RetireDeclarationElement(CEBase& clElement, CTReference<ICodeDetache>* pclCode)
{
    ICodeObjet* pclObjetCode = bANoeudCode(clElement) ? pGetCodeDeclaration() : nullptr;
    if (!pclObjetCode) return;
    const CTReference<ICodeDetache> clRetire = pclObjetCode->RetireNoeud(clElement.NomComplet());
    if (pclCode) *pclCode = clRetire;
}

void CObjetFenetre::DeclareArbreElements(CEBase& clElement, ICollecteurDeclaration* pclCollecteur)
{
    if (!clElement.nGetIdentifiantObjet()) clElement.MajIdentifiant(false);
    DeclareNom(clElement.bACodeType() ? pGetObjetCode() : nullptr, pclCollecteur, clElement.NomComplet(),
               stGetDeclaration(clElement));
    for (int i = 0; i < clElement.nGetNbEnfants(); ++i)
        DeclareArbreElements(*clElement.pGetEnfantBase(i), pclCollecteur);
}

void CObjetFenetre::DeclareIdentifiants(ICollecteurDeclaration* pclCollecteur)
{
    if (!m_pclFenetre) return;
    ICodeObjet* pclCode = pGetObjetCode();
    CDeclarationElementsFenetre clDeclaration(*this, pclCollecteur, pclCode);
    clDeclaration.DeclareElement(*m_pclFenetre);
    if (pclCode) pclCode->Rafraichit();

    for (CEBase* pclMenu : m_pclFenetre->tabGetMenusEtBarre())
        if (pclMenu->nGetNbEnfants() > 0) DeclareArbreElements(*pclMenu, pclCollecteur);
    const IFenetreVivante* pclVivante = m_pclFenetre->pGetFenetreVivante();
    for (int i = 0; i < nGetNbProcedures(); ++i) {
        const stPROCEDUREVIVANTE stProcedure = pclVivante->stGetProcedure(i);
        clDeclaration.DeclareObjet(stProcedure.sNom, stProcedure.qwIdentifiant);
    }
    for (const stENTREE& st : m_tabElements) clDeclaration.DeclareElement(*st.pclElement);
}

// The node of an internal window doesn't tell what the window is.
void CObjetFenetre::RedeclareTout()
{
    DeclareIdentifiants(nullptr);
    ICodeObjet* pclCode = m_pclFenetre ? pGetObjetCode() : nullptr;
    if (!pclCode) return;
    if (m_nTypeFenetre == FENETRE_INTERNE)
        CContexteEtatCommandes(*pclCode).TransmetPaire(*m_pclFenetre, m_pclFenetre->nGetTypeObjetHote());
    DeclareCode();
}

void CObjetFenetre::DeclareCode()
{
    ICodeObjet* pclCode = m_pclFenetre ? pGetObjetCode() : nullptr;
    if (!pclCode) return;
    DeclareNom(pclCode, nullptr, CObjetKX::sGetNom(), stGetDeclaration(*m_pclFenetre));
    for (const stENTREE& st : m_tabElements)
        if (st.pclElement->bACodeType())
            DeclareNom(pclCode, nullptr, st.pclElement->NomComplet(), stGetDeclaration(*st.pclElement));
}

// The code under the old name stays with the element that also bears it.
void CObjetFenetre::RenommeElementDeclare(CEBase& clElement, const CXYString& sNom, const CEBase& clHomonyme)
{
    const CXYString sAncien = clElement.NomComplet();
    RenommeElement(clElement, sNom);
    ICodeObjet* pclCode = clElement.bACodeType() ? pGetCodeDeclaration() : nullptr;
    if (!pclCode) return;
    const CXYString sNouveau = clElement.NomComplet();
    if (clElement.pGetParent() != clHomonyme.pGetParent()) {
        pclCode->RenommeNoeud(sAncien, sNouveau);
        return;
    }
    pclCode->DeclareNoeud(sNouveau, clElement.nGetIdentifiantObjet());
    for (int i = 0; i < clElement.nGetNbEnfants(); ++i) {
        const CXYString sEnfant = clElement.pGetEnfantBase(i)->sGetNom();
        pclCode->RenommeNoeud(sDans(sAncien, sEnfant), sDans(sNouveau, sEnfant));
    }
}

void CObjetFenetre::NouvelleIdentite(ICollecteurDeclaration* pclCollecteur, bool bGardeSurcharges)
{
    if (!m_pclFenetre) return;
    Renomme(CObjetKX::sGetNom());
    m_pclFenetre->MajIdentifiant(false); // the host tells windows apart by it
    DeclareIdentifiants(pclCollecteur);
    m_pclFenetre->RenouvelleIdentite(false);
    for (const stENTREE& st : m_tabElements) {
        if (!bGardeSurcharges) st.pclElement->clGetSurchargesStyle().Vide();
        st.pclElement->RenouvelleIdentite(false);
    }
    MajTamponModification();
    m_nDateCreation = m_nDateModif;
    m_sCreateur = m_sModificateur;
    m_nDateModif = 0;
    m_sModificateur.Vide();
    if (ICodeObjet* pclCode = pGetObjetCode()) pclCode->Rafraichit();
    m_stTampon.Reinitialise();
}

// For developers: every element that may have code must have its place there.
void CObjetFenetre::VerifieNoeudsCode()
{
    constexpr const char16_t* pszQUESTION = u"Noeud de code non trouvé%s. Arreter tout et prevenir Quembra : %s\r\n"
                                            u"Voulez-vous recreer le noeud (le code sera definitivement perdu) ?";
    constexpr const char16_t* pszDEPHASAGE = u"Dephasage Identifiant de code. Arreter tout et prevenir Quembra : %s";
    ICodeObjet* pclCode = g_bModeInterne && m_pclFenetre ? pGetObjetCode() : nullptr;
    if (!pclCode) return;
    for (const stENTREE& st : m_tabElements) {
        const ULONGLONG ullIdentifiant = st.pclElement->nGetIdentifiantObjet();
        if (!st.pclElement->bACodeType() || !ullIdentifiant) continue;
        const CXYString sNom = st.pclElement->NomComplet(), sAutre = pclCode->sChercheNoeud(ullIdentifiant);
        const bool bParNom = pclCode->bNoeudExiste(sNom);
        if (!bParNom || sAutre.bEstVide()) {
            const CXYString sQuestion =
                sChaineFormatee(pszQUESTION, bParNom ? u"( Id NULL)" : u" (par Nom)", sNom.sGetChaine());
            if (MessageBoxW(nullptr, sQuestion, nullptr, MB_YESNO | MB_DEFBUTTON2 | MB_ICONERROR) == IDYES)
                DeclareElement(*st.pclElement);
        } else if (_wcsicmp(sAutre.sGetChaine(), sNom.sGetChaine()) != 0)
            MessageBoxW(nullptr, sChaineFormatee(pszDEPHASAGE, sNom.sGetChaine()), nullptr, MB_OK | MB_ICONERROR);
    }
}

// ---- To the host's explorer ----------------------------------------------------------------------------------

void CObjetFenetre::Declare(ICollecteurDeclaration* pclCollecteur, int, bool bComplet)
{
    if (!m_pclFenetre) return;
    if (bComplet && m_bIndicateur && bEtatFichierAccepte()) RedeclareTout();
    SynchronisePlansHote(*m_pclFenetre);
    if (!pclCollecteur || (bComplet && !pGetFichier())) return;

    const CXYString& sNom = CObjetKX::sGetNom();
    pclCollecteur->DebutDeclaration();
    pclCollecteur->Declare(sNom, stGetDeclaration(*m_pclFenetre, bComplet ? DECLARATION_COMPLETE : 0));
    for (CEBase* pclMenu : m_pclFenetre->tabGetMenusEtBarre())
        if (pclMenu->nGetNbEnfants() > 0) pclMenu->DeclareElement(*pclCollecteur, sNom);
    for (int i = 0; i < m_pclFenetre->nGetNbEnfants(); ++i)
        m_pclFenetre->pGetEnfantBase(i)->DeclareElement(*pclCollecteur, sNom);
    for (const CTReference<CTemplateBase>& clTemplate : m_tabTemplates)
        if (clTemplate->nGetTypeObjet() == FENETRE_MODELE)
            DeclareInstanceModele(*pclCollecteur, *m_pclFenetre, *clTemplate);
    const IFenetreVivante* pclVivante = m_pclFenetre->pGetFenetreVivante();
    for (int i = 0; pclVivante && i < pclVivante->nGetNbGroupes(); ++i)
        pclCollecteur->Declare(sDans(sNom, pclVivante->sGetGroupe(i)), {GENRE_GROUPE});
    for (const CXYString& sFlux : tabGetFlux(*this)) pclCollecteur->Declare(sDans(sNom, sFlux), {GENRE_FLUX});
    for (int i = 0; i < nGetNbProcedures(); ++i) DeclareProcedure(*pclCollecteur, pclVivante->stGetProcedure(i));
    const CListePlansNommes clPlans = RemplitListePlansFenetre(*m_pclFenetre);
    for (const stPLANNOMME& stPlan : clPlans.tabGet()) SignaleElementExplorateur(*pclCollecteur, stPlan.sNom);
    if (CEBase* pclBarre = m_pclFenetre->pGetElementBarreMessage()) pclBarre->DeclareElement(*pclCollecteur, sNom);
    pclCollecteur->FinDeclaration();
}

void CObjetFenetre::SignaleElementExplorateur(ICollecteurDeclaration& clCollecteur, const CXYString& sElement)
{
    clCollecteur.Declare(sDans(CObjetKX::sGetNom(), sElement), {GENRE_PLAN});
}

// ---- Procedures ----------------------------------------------------------------------------------------------

int CObjetFenetre::nGetNbProcedures() const
{
    const IFenetreVivante* pclVivante = m_pclFenetre ? m_pclFenetre->pGetFenetreVivante() : nullptr;
    return pclVivante ? pclVivante->nGetNbProcedures() : 0;
}

CXYString CObjetFenetre::sGetNomProcedure(int nIndice) const
{
    if (nIndice < 0 || nIndice >= nGetNbProcedures()) return {};
    return m_pclFenetre->pGetFenetreVivante()->stGetProcedure(nIndice).sNom;
}

int CObjetFenetre::pChercheProcedure(const CXYString& sNom) const
{
    return nGetNbProcedures() > 0 ? m_pclFenetre->pGetFenetreVivante()->nChercheProcedure(sNom) : -1;
}

bool CObjetFenetre::RenommeProcedure(const CXYString& sNom, const CXYString& sNouveau)
{
    return nGetNbProcedures() > 0 && m_pclFenetre->pGetFenetreVivante()->bRenommeProcedure(sNom, sNouveau);
}

void CObjetFenetre::RetireProcedure(int nIndice, CTReference<ICodeDetache>* pclCode)
{
    const CXYString sNom = sGetNomProcedure(nIndice);
    if (sNom.bEstVide()) return;
    m_pclFenetre->pGetFenetreVivante()->bRetireProcedure(sNom);
    ICodeObjet* pclObjetCode = pGetCodeDeclaration();
    if (!pclObjetCode) return;
    const CTReference<ICodeDetache> clRetire = pclObjetCode->RetireNoeud(sDans(CObjetKX::sGetNom(), sNom));
    if (pclCode) *pclCode = clRetire;
}

bool CObjetFenetre::DeclareProcedureExecution(int nIndice, ICodeDetache* pclCode)
{
    if (nIndice < 0 || nIndice >= nGetNbProcedures()) return false;
    const stPROCEDUREVIVANTE stProcedure = m_pclFenetre->pGetFenetreVivante()->stGetProcedure(nIndice);
    if (ICodeObjet* pclObjetCode = pGetCodeDeclaration())
        pclObjetCode->DeclareNoeud(sDans(CObjetKX::sGetNom(), stProcedure.sNom), stProcedure.qwIdentifiant, pclCode);
    return true;
}

void CObjetFenetre::DeclareProcedure(ICollecteurDeclaration& clCollecteur, const stPROCEDUREVIVANTE& stProcedure)
{
    clCollecteur.Declare(sDans(CObjetKX::sGetNom(), stProcedure.sNom),
                         {GENRE_PROCEDURE, 0, 0, stProcedure.qwIdentifiant, nullptr});
}

void CObjetFenetre::DeclareProcedureParNom(ICollecteurDeclaration& clCollecteur, const CXYString& sNom)
{
    const int nIndice = pChercheProcedure(sNom);
    if (nIndice >= 0) DeclareProcedure(clCollecteur, m_pclFenetre->pGetFenetreVivante()->stGetProcedure(nIndice));
}

// ---- The first code of a window ------------------------------------------------------------------------------

void CObjetFenetre::InitialiseCodeNouvelleFenetre()
{
    constexpr UINT TEXTE_DECLARATION = 23606;
    constexpr int EVENEMENT_DECLARATION = 0, EVENEMENTS_VIDES[] = {11, 12, 13, 17};
    if (!bEstNouveau() || !m_pclFenetre) return;

    const CXYString sNom = m_pclFenetre->NomComplet();
    ICodeObjet* pclCode = pGetObjetCode();
    CXYString sCode;
    if (pclCode && (m_nTypeFenetre == FENETRE_NORMALE || m_nTypeFenetre == FENETRE_INTERNE) &&
        (!pclCode->bGetCode(sNom, EVENEMENT_DECLARATION, sCode) || bEstCodeVide(sCode)))
    {
        ChargeChaineDansXYString(TEXTE_DECLARATION, sCode);
        sCode.nAjoute(u"\n\n");
        pclCode->FixeCode(sNom, EVENEMENT_DECLARATION, sCode);
        pclCode->Rafraichit();
    }
    if (pclCode && (m_nTypeFenetre == FENETRE_NORMALE || m_nTypeFenetre == FENETRE_MODELE))
        for (const int nEvenement : EVENEMENTS_VIDES)
            if (pclCode->bGetCode(sNom, nEvenement, sCode) && bEstCodeVide(sCode))
                pclCode->bSupprimeCode(sNom, nEvenement);
    DeclareCode();
    m_pclFenetre->bEcritPropBooleen(PROP_ATTORDREAUTO, true);
    const int nUnite = nGetUniteTaillesProjet(*this);
    for (CEBase* pcl : {static_cast<CEBase*>(m_pclFenetre.get()), pGetElementPrincipal()})
        if (pcl) pcl->bEcritProp(PROP_ATTUNITEXYMULTIPLATEFORME, nUnite);
}
