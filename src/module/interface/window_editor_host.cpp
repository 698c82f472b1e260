// What the host's own tools ask of a window: its live side, its code, and the templates that it follows.

#include "module/interface/window_editor_interface.h"

#include "base/containers/name_tables.h"
#include "base/files/paths.h"
#include "base/host/host_services.h"
#include "elements/window/window_element.h"
#include "objects/window/window_object.h"
#include "objects/window/window_object_manipulator.h"
#include "platform/host/interface/code/code_editor.h"
#include "platform/host/interface/code/element_registry.h"
#include "platform/live/interface/live_window.h"
#include "platform/mfc/core.h"
#include "platform/mfc/wnd.h"
#include "templates/model/template_layers.h"

#include <utility>

// Answers the host's tools about a window: whether a command can run now, its live state, its code
// and the templates it follows. The calls keep no state of their own; they work on the object
// passed in, on a host service looked up for the call, or on the main window. The window's live
// side is reached through one helper, and the calls that replace a state return the old one, which
// lets a caller put it back. Replacing templates ends by marking the object modified and
// announcing it once.
ICodeObjet* CEditeurFenetreInterf::pGetObjetHoteAttache(CObjetFenetre& clObjet) { return clObjet.pGetObjetCode(); }

int CEditeurFenetreInterf::AppelleCodeObjet(CObjetFenetre& clObjet, int nValeur)
{
    auto* pclElements = nAppelleApplicationHote<IRegistreElementsHote>(SERVICE_CODE);
    // nValeur counts merely as zero or not, so 1 and 5 ask for the same thing. Without the service
    // the answer is 0.
    return pclElements ? pclElements->nFermeture(clObjet.nGetType(), clObjet.sGetNom(), nValeur != 0) : 0;
}

bool CEditeurFenetreInterf::bInterrogeHote(UINT nCommande)
{
    AFX_CMDHANDLERINFO stInfo;
    CWnd* pclPrincipale = AfxGetMainWnd();
    // Given a handler structure, OnCmdMsg reports whether a handler exists instead of running it,
    // so asking does not trigger the command.
    return pclPrincipale && pclPrincipale->OnCmdMsg(nCommande, CN_COMMAND, nullptr, &stInfo);
}

bool CEditeurFenetreInterf::bInterrogeHote2(UINT nCommande)
{
    struct stETAT : CCmdUI
    {
        void Enable(BOOL bOn) override
        {
            bPossible = bOn;
            // Tells DoUpdate that a handler has decided. Left FALSE, DoUpdate would call Enable
            // itself, going by whether a command handler exists.
            m_bEnableChanged = TRUE;
        }
        // No menu item or control stands behind this object, so these do nothing instead of
        // reaching the base class, which expects one.
        void SetCheck(int) override {}
        void SetRadio(BOOL) override {}
        void SetText(LPCWSTR) override {}
        bool bPossible = true;
    } stEtat;
    if (!bInterrogeHote(nCommande)) return false;
    stEtat.m_nID = nCommande;
    stEtat.DoUpdate(AfxGetMainWnd(), TRUE);
    return stEtat.bPossible;
}

void CEditeurFenetreInterf::GetValeursElementCode(CObjetFenetre& clObjet, const CEBase& clElement, ULONGLONG* pullStyle,
                                                  DWORD* pdwGabarit)
{
    GetValeursElement(clElement, pullStyle, pdwGabarit);
    auto* pclCode = nAppelleApplicationHote<IEdServiceCode>(SERVICE_CODE);
    // The style and template values are filled in by now; what follows merely brings the code
    // service up to date.
    if (!pclCode || !clElement.bACodeType()) return;
    clObjet.AssureObjetCode();
    pclCode->Actualise(clElement.nGetReferenceHote(), clElement.NomComplet());
}

// ---- The live side --------------------------------------------------------------------------------------------------

namespace {
// The window element must be loaded and have a live window.
IFenetreVivante& clGetVivante(const CObjetFenetre& clObjet) { return *clObjet.pGetFenetre()->pGetFenetreVivante(); }

int nChangeEtatDessin(IObjetVivant& clVivant, int nEtat)
{
    const int nAvant = clVivant.nGetEtatDessin();
    clVivant.FixeEtatDessin(nEtat);
    // Redraws only on a real change: from 1 to 3 it refreshes and returns 1; asked for 3 again, it
    // returns 3 without drawing.
    if (nAvant != nEtat) clVivant.Rafraichit();
    return nAvant;
}
} // namespace

int CEditeurFenetreInterf::TransmetFenetreViveA(CObjetFenetre& clObjet, int nEtatDessin)
{
    return nChangeEtatDessin(clGetVivante(clObjet), nEtatDessin);
}

int CEditeurFenetreInterf::TransmetFenetreViveB(CObjetFenetre& clObjet, int nEtat)
{
    IFenetreVivante& clVivante = clGetVivante(clObjet);
    const int nAvant = clVivante.nGetEtat();
    clVivante.FixeEtat(nEtat);
    return nAvant;
}

int CEditeurFenetreInterf::TransmetFenetreViveC(CObjetFenetre& clObjet, int nPlateforme)
{
    IFenetreVivante& clVivante = clGetVivante(clObjet);
    const int nAvant = clVivante.nGetPlateforme();
    if (nAvant != nPlateforme) {
        clVivante.FixePlateforme(nPlateforme);
        clVivante.TermineLot();
    }
    return nAvant;
}

int CEditeurFenetreInterf::TransmetFenetreViveValeur(CObjetFenetre& clObjet, int nReglage, int nValeur)
{
    clGetVivante(clObjet).FixeReglage(nReglage, nValeur);
    return 1;
}

int CEditeurFenetreInterf::TransmetObjetVifValeur(CObjetFenetre& clObjet, CEBase& clElement, int nEtatDessin)
{
    // An element of another window is treated like one without a live object: nothing is touched
    // and the answer is 0.
    IObjetVivant* pclVivant = clObjet.bContientElement(&clElement) ? clElement.pGetObjetAssocie() : nullptr;
    return pclVivant ? nChangeEtatDessin(*pclVivant, nEtatDessin) : 0;
}

// ---- Templates that have moved --------------------------------------------------------------------------------------

int CEditeurFenetreInterf::RemplaceModeles(CObjetFenetre& clObjet, const CXYString& sFichier, const CXYString& sNom,
                                           const CXYString& sAncienNom, const CXYString& sAncienFichier)
{
    if (sFichier.bEstVide() || sNom.bEstVide()) return 0;
    int nRemplaces = 0;
    for (int i = 0; i < clObjet.nGetNbTemplates(); ++i) {
        CTemplateBase& clTemplate = *clObjet.pGetTemplate(i);
        // Either the old name or the old path is enough for a match, and an empty old value
        // matches nothing. A template found by name is replaced even if its path differs from
        // sAncienFichier.
        const bool bNomme = !sAncienNom.bEstVide() && nCompareNomLogique(sAncienNom, clTemplate.sGetNom()) == 0;
        if (!bNomme && (sAncienFichier.bEstVide() || !bMemeChemin(sAncienFichier, clTemplate.sGetCheminStocke())))
            continue;
        clTemplate.FixeNom(sNom);
        clTemplate.FixeCheminTemplate(sFichier);
        ++nRemplaces;
    }
    if (!nRemplaces) return 0;
    clObjet.FixeModifie(true);
    MontreChangement(clObjet);
    SignaleChangement(clObjet);
    return nRemplaces;
}
