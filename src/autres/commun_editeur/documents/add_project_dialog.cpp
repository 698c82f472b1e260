/*
 * Proposes a logical name and closes with success only once the name entered is neither empty nor
 * known to the project. The right to modify the project is tested at opening and again at
 * validation, since it may be gone by then; without it the dialog is cancelled. The stored name
 * changes only after all tests, so a refused entry never reaches sGetNomLogique().
 */
#include "autres/commun_editeur/documents/add_project_dialog.h"

#include "base/host/host_services.h"
#include "dialogs/runtime/named_control_access.h"
#include "platform/host/interface/project/project.h"

CFAjoutProjet::CFAjoutProjet(IProjetHote& clProjet, bool bConflit, const CXYString& sNom, HWND hParent)
    : CKXDialogPilot(u"AjoutProjet", hParent), m_clProjet(clProjet), m_bConflit(bConflit), m_sNomLogique(sNom)
{
}

void CFAjoutProjet::nInitDialogue()
{
    constexpr UINT SANS_DROITS = 28553;
    if (!m_clProjet.bDroitModification()) {
        nMessageHote(pHandleFenetre(), SANS_DROITS, MB_OK);
        Annule();
        return;
    }
    ActiveChamp(u"NOMLOGIQUE");
    AfficheMasqueChamp(u"LIBERREUR", m_bConflit);
    EcritValeurChamp(u"NOMLOGIQUE", m_sNomLogique);
    CKXDialogPilot::nInitDialogue();
}

void CFAjoutProjet::Valide()
{
    constexpr UINT NOM_VIDE = 25665, NOM_PRIS = 28438;
    if (!m_clProjet.bDroitModification()) return Annule();
    const CXYString sNom = sLitValeurChamp(u"NOMLOGIQUE");
    // Emptiness is tested first, so the project is asked only about real names. A type of 0 means
    // that no element has the name.
    const UINT nRefus = sNom.bEstVide() ? NOM_VIDE : m_clProjet.nGetTypeElement(sNom) != 0 ? NOM_PRIS : 0;
    if (nRefus) {
        nMessageHote(pHandleFenetre(), nRefus, MB_OK);
        return;
    }
    m_sNomLogique = sNom;
    CKXDialogPilot::Valide();
}
