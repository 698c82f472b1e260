// Queries that a window keeps, and the types of what it is bound to.

#include "base/host/host_services.h"
#include "binding/tree/binding_manager.h"
#include "dialogs/runtime/named_control_access.h"
#include "modifications/binding/query_changes.h"
#include "module/services/resource_strings.h"
#include "objects/project/project_object.h"
#include "platform/host/interface/project/named_part.h"
#include "platform/host/interface/project/queries.h"
#include "platform/windows/user.h"

namespace {
// The host's editor takes the place of a modal dialog.
class CDialogueEcarte
{
public:
    // The parent is enabled before the dialog is hidden, so that activation has an enabled window
    // of the program to go to.
    explicit CDialogueEcarte(HWND hDialogue) : m_hDialogue(hDialogue), m_hParent(GetParent(hDialogue))
    {
        EnableWindow(m_hParent, TRUE);
        ShowWindow(m_hDialogue, SW_HIDE);
    }
    ~CDialogueEcarte()
    {
        // The reverse order: the dialog is visible again before its parent is disabled, which
        // restores the modal state.
        ShowWindow(m_hDialogue, SW_SHOW);
        EnableWindow(m_hParent, FALSE);
    }
    CDialogueEcarte(const CDialogueEcarte&) = delete;
    CDialogueEcarte& operator=(const CDialogueEcarte&) = delete;
    HWND hGetParent() const { return m_hParent; }

private:
    const HWND m_hDialogue, m_hParent;
};
} // namespace

// Gives three kinds of answer: an item that is no array describes itself, a path that ends in an
// index describes one element, and a whole array whose elements are described as "X" gives the
// array word followed by " [X]".
bool CGestionElementLiaison::bGetDescriptionTypeChemin(CXYString& sType, const CXYString& sChemin)
{
    constexpr UINT TEXTE_TABLEAU = 16855;
    const CPtrElementLiaison clElement = pChercheElement(sChemin);
    if (!clElement) return false;
    if (!clElement->bEstTableau()) return clElement->bGetDescriptionType(sType);
    // The search ignores indices, so it finds the same item with or without one; the text of the
    // path has to tell the two apart.
    if (bDernierComposantIndice(sChemin.sGetChaine())) return clElement->bGetDescriptionTypeElement(sType);
    // A local text, so that sType stays as it was when the element type is unknown.
    CXYString sElement;
    if (!clElement->bGetDescriptionTypeElement(sElement)) return false;
    sType = sChaineFormatee(u"%s [%s]", sTexteRessource(TEXTE_TABLEAU), sElement);
    return true;
}

// The query joins the object only when the service returns one and leaves the state at
// REQUETE_CREEE. Once the service was called, nTermine follows in either case.
bool CGestionElementLiaison::bCreeRequeteIntegree(CXYString& sNom, HWND hParent)
{
    IServiceRequetesHote* pclService = pGetServiceRequetes();
    if (!pclService || !m_pclObjet) return false;
    int nEtat = REQUETE_CREEE;
    const auto clRequete = pclService->pCree(m_pclProjet, m_pclObjet->sGetNouveauNomPartie(), hParent, nEtat);
    const bool bCree = clRequete && nEtat == REQUETE_CREEE;
    if (bCree) {
        m_pclObjet->AjoutePartie(clRequete.pclGet());
        m_pclObjet->FixeModifie(true);
        sNom = clRequete->sGetNom();
    }
    pclService->nTermine();
    return bCree;
}

// The caller marks the object: it may still give up.
int CGestionElementLiaison::nCreeRequeteIntegreeDepuisDialogue(CXYString& sNom, HWND hDialogue)
{
    // Emptied first, so a caller that gets another state than REQUETE_CREEE finds no name.
    sNom.Vide();
    IServiceRequetesHote* pclService = pGetServiceRequetes();
    if (!pclService || !m_pclObjet) return REQUETE_IMPOSSIBLE;
    const CDialogueEcarte clEcarte(hDialogue);
    int nEtat = REQUETE_CREEE;
    const auto clRequete =
        pclService->pCree(m_pclProjet, m_pclObjet->sGetNouveauNomPartie(), clEcarte.hGetParent(), nEtat);
    // On success the service isn't ended here; nTermineServiceRequetes does that when the caller
    // asks for it.
    if (clRequete && nEtat == REQUETE_CREEE) {
        m_pclObjet->AjoutePartie(clRequete.pclGet());
        sNom = clRequete->sGetNom();
    } else
        pclService->nTermine();
    // No query while the state still says REQUETE_CREEE counts as given up; otherwise the state is
    // returned as the service left it.
    return clRequete || nEtat != REQUETE_CREEE ? nEtat : int{REQUETE_ABANDONNEE};
}

int CGestionElementLiaison::nAppelleServiceRequetesDepuisDialogue(HWND hDialogue)
{
    IServiceRequetesHote* pclService = pGetServiceRequetes();
    if (!pclService) return 0;
    // Comes after the test for the service, so the dialog doesn't flicker away for nothing.
    const CDialogueEcarte clEcarte(hDialogue);
    return pclService->nCreeDansProjet(clEcarte.hGetParent());
}

int CGestionElementLiaison::nTermineServiceRequetes()
{
    IServiceRequetesHote* pclService = pGetServiceRequetes();
    return pclService ? pclService->nTermine() : 0;
}

bool CGestionElementLiaison::bSupprimeRequeteIntegree(const CXYString& sChemin, bool bMarqueModifie)
{
    const CPtrElementLiaison clElement = m_pclObjet ? pChercheElement(sChemin) : nullptr;
    if (!clElement || !clElement->bEstRequeteIntegree()) return false;
    // The object knows its parts by their label, not by the path in the tree.
    m_pclObjet->SupprimePartie(clElement->pszGetLibelle());
    if (bMarqueModifie) m_pclObjet->FixeModifie(true);
    return true;
}

bool CGestionElementLiaison::bModifieRequeteIntegree(const CXYString& sChemin, HWND hParent,
                                                     CTReference<IPartieNommee>* pclAvant)
{
    auto* pclEditeur = nAppelleApplicationHote<IEditeurRequetesHote>(SERVICE_REQUETES);
    const CPtrElementLiaison clElement = m_pclObjet && pclEditeur ? pChercheElement(sChemin) : nullptr;
    if (!clElement || !clElement->bEstRequeteIntegree()) return false;
    const auto clPartie = m_pclObjet->pGetPartieAvecReference(clElement->pszGetLibelle());
    if (!clPartie) return false;
    // The editor works on the part itself, so the copy has to be taken before it opens.
    const auto clAvant = pCopieRequete(*clPartie);
    const eEDITIONREQUETE eEdition = pclEditeur->eEditeModal(*clPartie, hParent);
    if (eEdition == eEDITIONREQUETE::MODIFIEE) {
        if (pclAvant) *pclAvant = clAvant;
        m_pclObjet->FixeModifie(true);
    }
    // Accepting without a change also gives true, but then neither the object is marked nor
    // pclAvant filled.
    return eEdition != eEDITIONREQUETE::ABANDONNEE;
}
