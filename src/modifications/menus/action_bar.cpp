/*
 * Puts a window's action bar in, takes it out and changes its buttons, through commands that can
 * be undone and redone. SynchroniseActionBar compares what the window's properties want with what
 * the window holds, and runs the command that closes the gap. Deletion first empties the bar with
 * CFoncBoutonActionBar and deletes the zone, and then takes the bar itself out; undo goes the
 * other way. The bar's code waits in m_clCode, which bFixePresence fills when the bar goes and
 * empties when it comes back.
 */
#include "modifications/menus/action_bar.h"

#include "base/buffers/buffer_variants.h"
#include "base/errors/error_records.h"
#include "elements/controls/embedded/internal_window_controls.h"
#include "elements/selection/view_hints.h"
#include "elements/window/action_bar_element.h"
#include "elements/window/window_element.h"
#include "modifications/controls/deleting_controls.h"
#include "modifications/geometry/kept_inside.h"
#include "module/services/resource_strings.h"
#include "platform/host/interface/automation/script_command.h"
#include "platform/live/interface/action_bar.h"
#include "platform/live/interface/property_ids.h"
#include "templates/model/control_style_record.h"
#include "templates/model/default_look.h"
#include "view/document/window_document.h"

#include <algorithm>

namespace {
CEActionBar* pGetBarre(CDocument* pclDoc)
{
    // The cast isn't checked, so pclDoc must be a window document. A bar element without a live
    // object counts as no bar.
    CEActionBar* pclBarre = static_cast<CDocFenetre*>(pclDoc)->pGetElementRacine()->pGetActionBar();
    return pclBarre && pclBarre->pGetObjetAssocie() ? pclBarre : nullptr;
}

// Puts the action bar into the window, or takes it out. Its code is kept while it is absent.
bool bFixePresence(CDocument* pclDoc, bool bPresente, CTReference<ICodeDetache>& clCode)
{
    auto& clDoc = static_cast<CDocFenetre&>(*pclDoc);
    // std::exchange empties clCode, but the temporary that it returns holds the reference until
    // DeclareActionBar is done. The first time that a bar comes, clCode is still null.
    if (bPresente)
        clDoc.DeclareActionBar(std::exchange(clCode, nullptr).pclGet());
    else if (!clDoc.bRetireActionBar(&clCode))
        return false;
    clDoc.UpdateAllViews(nullptr, MAJ_ACTIONBAR | MAJ_ELEMENTS);
    return true;
}

CEBase* pChercheZone(const CObjetFenetre& clObjet)
{
    for (int i = 0; CEBase* pcl = clObjet.pGetElement(i); ++i)
        if (pcl->nGetTypeElement() == CEChampIFrameActionBar::TYPE) return pcl;
    return nullptr;
}
} // namespace

void HabilleActionBar(CEActionBar& clBarre)
{
    clBarre.InitialiseNouvelElement();
    // The left button is set up and shown here only if the window has a left swipe menu. The
    // template's looks come after this.
    if (!clBarre.pGetFenetre()->sLitProp(PROP_ATTFISWIPEMENUGAUCHE).bEstVide()) {
        clBarre.bEcritProp(PROP_ATTACTIONICONEACTIONBAR, int{BOUTBARRE_FENETREGAUCHE});
        clBarre.bEcritProp(PROP_ATTVISIBLE_BTNACTIONBAR_GAUCHE, 1);
    }
    AppliqueGabaritDefaut(clBarre, RAD_ACTIONBAR);
}

void InitialiseActionBar(CEActionBar& clBarre)
{
    constexpr UINT NOM = 22109;
    // The element exists even while the bar is out of the window, so what an earlier bar left in
    // it is cleared before the new one is dressed and named.
    clBarre.ReinitialiseEtat();
    HabilleActionBar(clBarre);
    clBarre.MajIdentifiant(true);
    clBarre.RenouvelleIdentite(true);
    clBarre.pGetObjetFenetre()->NommeElementUnique(clBarre, sTexteRessource(NOM));
}

void SynchroniseActionBar(CDocEdite& clDoc)
{
    const bool bVoulue = clDoc.pGetElementRacine()->bAvecActionBar();
    if (bVoulue == clDoc.pGetObjetFenetre()->bContientElement(clDoc.pGetElementRacine()->pGetActionBar())) return;
    if (bVoulue)
        clDoc.bExecuteFoncUtilSansContexte(std::make_unique<CFoncAjouteActionBar>(), nullptr);
    else
        clDoc.bExecuteFoncUtilSansContexte(std::make_unique<CFoncSupprimeActionBar>(), nullptr);
}

// ---- It comes -------------------------------------------------------------------------------------------------------

void CFoncAjouteActionBar::stETAT::Sauve(CEActionBar& clBarre)
{
    OnStack<CKXBufferMark> clBuffer;
    // The live object's state and the element's own data go to two separate buffers. The second
    // one includes languages and children, so Restaure has to read it with the same flags.
    clBarre.SauveEtat(clVivant);
    clBarre.bToBuffer(clBuffer, TAMPON_LANGUES | TAMPON_ENFANTS);
    clElement.Copie(clBuffer.pGetDonnees(), clBuffer.nGetTailleActuelle());
}

void CFoncAjouteActionBar::stETAT::Restaure(CEActionBar& clBarre) const
{
    OnStack<CKXBufferMark> clBuffer;
    _CXErrorModule355 clErreur;
    clBuffer.Remplace(clElement.pGetDonnees(), clElement.nGetTaille());
    // Filling the buffer comes first, then the return to its start, so that bLitTampon reads from
    // the first byte.
    clBuffer.Deplace(0);
    clBarre.RestaureEtat(clVivant);
    clBarre.bLitTampon(clBuffer, TAMPON_LANGUES | TAMPON_ENFANTS, clErreur);
}

bool CFoncAjouteActionBar::bExecute(CDocument* pclDoc, CView* pclVue)
{
    CEActionBar* pclBarre = pGetBarre(pclDoc);
    if (!pclBarre) return false;
    // The state before is kept for undo. The state after holds the new identifier, identity and
    // name, for redo.
    m_stAvant.Sauve(*pclBarre);
    InitialiseActionBar(*pclBarre);
    m_stApres.Sauve(*pclBarre);
    return bFixePresence(pclDoc, true, m_clCode) && CGroupeFoncUtil::bExecute(pclDoc, pclVue);
}

bool CFoncAjouteActionBar::bAnnule(CDocument* pclDoc, CView* pclVue)
{
    // Undo runs backwards: the group's commands, then the bar with its code, and last the
    // element's old state. That state stays untouched if one of the first two steps fails.
    if (!CGroupeFoncUtil::bAnnule(pclDoc, pclVue) || !bFixePresence(pclDoc, false, m_clCode)) return false;
    m_stAvant.Restaure(*pGetBarre(pclDoc));
    return true;
}

bool CFoncAjouteActionBar::bRefait(CDocument* pclDoc, CView* pclVue)
{
    // InitialiseActionBar isn't called again, because it would give the bar yet another identity.
    // The saved state brings back the one from the first execution.
    m_stApres.Restaure(*pGetBarre(pclDoc));
    return bFixePresence(pclDoc, true, m_clCode) && CGroupeFoncUtil::bRefait(pclDoc, pclVue);
}

// ---- It goes --------------------------------------------------------------------------------------------------------

bool CFoncSupprimeActionBar::bExecute(CDocument* pclDoc, CView* pclVue)
{
    auto& clDoc = static_cast<CDocFenetre&>(*pclDoc);
    CEActionBar* pclBarre = pGetBarre(pclDoc);
    if (!pclBarre || !clDoc.bExecuteFoncUtilSansContexte(
                         std::make_unique<CFoncBoutonActionBar>(*pclBarre, CListeParties(), false), nullptr))
        return false;
    CEBase* pclZone = pChercheZone(*clDoc.pGetObjetFenetre());
    if (pclZone && !clDoc.bExecuteFoncUtilSansContexte(std::make_unique<CSuppChamp>(*pclZone), nullptr)) {
        // The buttons are already gone here, so the group gives them back before the failure is
        // reported.
        CGroupeFoncUtil::bAnnule(pclDoc, pclVue);
        return false;
    }
    return bFixePresence(pclDoc, false, m_clCode) && CGroupeFoncUtil::bExecute(pclDoc, pclVue);
}

bool CFoncSupprimeActionBar::bAnnule(CDocument* pclDoc, CView* pclVue)
{
    // The bar has to be back before its buttons and its zone can return to it. For the same reason
    // bRefait removes those first and the bar last.
    return bFixePresence(pclDoc, true, m_clCode) && CGroupeFoncUtil::bAnnule(pclDoc, pclVue);
}

bool CFoncSupprimeActionBar::bRefait(CDocument* pclDoc, CView* pclVue)
{
    return CGroupeFoncUtil::bRefait(pclDoc, pclVue) && bFixePresence(pclDoc, false, m_clCode);
}

// ---- Its buttons ----------------------------------------------------------------------------------------------------

CFoncBoutonActionBar::CFoncBoutonActionBar(CEActionBar& clBarre, CListeParties tabBoutons, bool bSuivent)
    : CFoncPartiesFenetre(clBarre, clBarre.nGetNbBoutons(), std::move(tabBoutons)),
      m_clBarre(clBarre),
      m_bSuivent(bSuivent)
{
}

int CFoncBoutonActionBar::nGetNbSousElements() const { return m_clBarre.nGetNbBoutons(); }

void CFoncBoutonActionBar::EchangeSousElements(int nPosition1, int nPosition2)
{
    // The live items and the element's children are two lists of the same buttons. Both swap the
    // same positions, or a button would be paired with another one's live item.
    m_clBarre.pGetObjetAssocie()->Echange(eListeVivante::ITEMS, nPosition1, nPosition2);
    m_clBarre.EchangeFils(nPosition1, nPosition2);
}

CEBase& CFoncBoutonActionBar::pCreeSousElement(int nPosition)
{
    return clAvecFenetre(m_clBarre.pCreeBouton(nPosition), nPosition);
}

void CFoncBoutonActionBar::Applique(CDocFenetre& clDoc)
{
    // PROP_VALEUR counts from 1 and the buttons from 0. With buttons A, B, C and value 2 the
    // current one is B; if A goes, B is found at index 0 and the value becomes 1. A negative index
    // is raised to 0, which selects the first button.
    const CEBase* pclCourant = m_clBarre.pGetBouton(m_clBarre.nLitProp(PROP_VALEUR) - 1);
    AppliqueSousElements(clDoc);
    m_clBarre.SelectionneBouton(std::max(0, m_clBarre.nIndiceEnfant(pclCourant)) + 1);
    clDoc.pGetElementRacine()->MajMargesCadre();
}

// The first view brings a bar below the window, and the last one takes it away.
bool CFoncBoutonActionBar::bExecute(CDocument* pclDoc, CView* pclVue)
{
    auto& clDoc = static_cast<CDocFenetre&>(*pclDoc);
    // The guard is made before Applique changes the margins, and Retablit comes after it. Deletion
    // of the whole bar passes false for m_bSuivent and so skips Retablit.
    const CGardeInterieur clInterieur(clDoc);
    m_clCourant = m_clBarre.LitPropValeur(PROP_VALEUR);
    Applique(clDoc);
    if (m_bSuivent) clInterieur.Retablit();
    Montre(clDoc);
    return CGroupeFoncUtil::bExecute(pclDoc, pclVue);
}

bool CFoncBoutonActionBar::bAnnule(CDocument* pclDoc, CView* pclVue)
{
    auto& clDoc = static_cast<CDocFenetre&>(*pclDoc);
    CGroupeFoncUtil::bAnnule(pclDoc, pclVue);
    AnnuleSousElements(clDoc);
    // The saved number belongs to the old set of buttons, so it is written only after
    // AnnuleSousElements has restored them.
    m_clBarre.bEcritProp(PROP_VALEUR, m_clCourant);
    clDoc.pGetElementRacine()->MajMargesCadre();
    Montre(clDoc);
    return true;
}

bool CFoncBoutonActionBar::bRefait(CDocument* pclDoc, CView* pclVue)
{
    auto& clDoc = static_cast<CDocFenetre&>(*pclDoc);
    Applique(clDoc);
    CGroupeFoncUtil::bRefait(pclDoc, pclVue);
    Montre(clDoc);
    return true;
}

bool bPiloteBoutonActionBar(CDocFenetre& clDoc, IPiloteCommande& clCommande, CView* pclVue)
{
    // A bar that the window's properties don't ask for is treated as missing, even if its element
    // has a live object.
    CEActionBar* pclBarre = clDoc.pGetElementRacine()->bAvecActionBar() ? pGetBarre(&clDoc) : nullptr;
    CListeParties tabBoutons;
    // The list is read against the current number of buttons. A missing bar or an unreadable list
    // ends the call before a command is made.
    return pclBarre && bLitParties(clCommande, pclBarre->nGetNbBoutons(), tabBoutons) &&
           clDoc.bExecuteFoncUtil(std::make_unique<CFoncBoutonActionBar>(*pclBarre, tabBoutons), pclVue) ==
               eEXECUTION::FAIT;
}
