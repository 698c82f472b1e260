#include "dialogs/runtime/dialog_pilot.h"

#include "autres/commun_editeur/automation/automation_pilot.h"
#include "base/files/file_system_operations.h"
#include "base/host/host_services.h"
#include "dialogs/runtime/named_control_access.h"
#include "platform/host/interface/application/dialog_observer.h"
#include "platform/windows/kernel.h"

namespace {

IObservateurDialogues* pGetObservateur()
{
    IApplicationHote* pclHote = pGetApplicationHote();
    return pclHote ? pclHote->pGetObservateurDialogues() : nullptr;
}

bool bScriptUtilise()
{
    IApplicationHote* pclHote = pGetApplicationHote();
    IPiloteSortie* pclSortie = pclHote ? pclHote->pGetPiloteSortie() : nullptr;
    return pclSortie && pclSortie->bDialogueAttend();
}

} // namespace

bool bSousPilotage()
{
    IApplicationHote* pclHote = pGetApplicationHote();
    return CPiloteEditeur::pGetCourant() || (pclHote && pclHote->bSousAutomate());
}

CKXDialogPilot::CKXDialogPilot(const CXYString& sFenetre, HWND hParent)
    : CKXDialog(sFenetre, hParent), m_bPilotage(bSousPilotage()), m_pclPilote(CPiloteEditeur::pGetCourant())
{
}

CKXDialogPilot::~CKXDialogPilot() = default;

void CKXDialogPilot::Trace(const char16_t* pszFormat)
{
    if (!m_pclPilote) return;
    SYSTEMTIME st;
    GetLocalTime(&st);
    m_pclPilote->AfficheTrace(
        pszFormat, sGetNom(),
        sFormate(u"%d/%d/%d a %d:%d:%d", st.wDay, st.wMonth, st.wYear, st.wHour, st.wMinute, st.wSecond));
}

void CKXDialogPilot::TraiteEvenement(const char16_t* pszEvenement)
{
    // The dialog may be gone afterwards.
    const HWND hWnd = m_hWnd;
    IObservateurDialogues* pclObservateur = pGetObservateur();
    if (pclObservateur) pclObservateur->EvenementDebut(hWnd);
    CKXDialog::TraiteEvenement(pszEvenement);
    if (pclObservateur) pclObservateur->EvenementFin(hWnd);
}

void CKXDialogPilot::nInitDialogue()
{
    CKXDialog::nInitDialogue();
    char16_t szDossier[261];
    IContexteThread* pclContexte = pGetContexteThreadCourant();
    if (!pclContexte || !pclContexte->bGetRepertoire(u"Help", szDossier, 261)) return;
    const CXYString sAide = sChaineFormatee(u"%s\\%s", szDossier, u"editeur.hlp");
    if (bCheminExiste(sAide)) nAppelleKSE(1, 204, 0, u"", sAide);
}

bool CKXDialogPilot::OnCreationFenetre()
{
    Trace(u"< (CKXDialogPilot) Ouvre '%s' (%s)");
    const bool bEncadre = m_bFenetreInterne || (m_bIntegre && !m_bModal); // lives and ends with what is around it
    if (m_bFinDemandee) return true;
    if (m_bPilotage && !bEncadre && !bScriptUtilise()) {
        AccepteSansPersonne();
        return true;
    }
    IObservateurDialogues* pclObservateur = pGetObservateur();
    m_bAnnonce = pclObservateur != nullptr;
    if (m_bAnnonce) pclObservateur->DialogueOuvert(pHandleFenetre());
    return true;
}

// With the events that the script has for it, then as if the user pressed Return. Some dialogs take several steps, such
// as wizards.
void CKXDialogPilot::AccepteSansPersonne()
{
    constexpr int PAS_MAXI = 100;
    m_bBouclePilote = true;
    if (m_pclPilote && m_pclPilote->bACommandesDialogue()) {
        bool bFin = false;
        for (CXYString sCommande; !m_bFinDemandee && m_pclPilote->bCommandeSuivante(bFin, sCommande) && !bFin;)
            if (sCommande.nGetLongueur() > 1) TraiteEvenement(sCommande);
        m_pclPilote->FinCommandesDialogue();
    }
    for (int i = 0; i < PAS_MAXI && !m_bFinDemandee; ++i) TraiteEvenement(pszCommandeParDefaut());
    m_bBouclePilote = false;
    if (m_bFinDemandee) return;
    if (m_pclPilote)
        m_pclPilote->SignaleErreur(
            sChaineFormatee(u"BOUCLE : La fenêtre %s ne s'est pas fermée ! Arret de l'éditeur", sGetNom()));
    Annule();
}

void CKXDialogPilot::nFinDialogue()
{
    if (m_pclPilote && nCodeErreurKSE()) {
        m_pclPilote->AfficheErreur(u"Erreur KorScript : %s", pszMessageErreurKSE());
        nAppelHoteReprise();
    }
    Trace(u"> (CKXDialogPilot) Ferme '%s' (%s)");
    if (std::exchange(m_bAnnonce, false)) pGetObservateur()->DialogueFerme(pHandleFenetre());
    CKXDialog::nFinDialogue();
}
