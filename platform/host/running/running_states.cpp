/*
 * Tracks which control is below the mouse and which has the focus, and gives each its drawing
 * state. stGetEtat turns a point into a control with its looper rows; Survole and PrendFocus
 * compare that with what is stored, reset the old control and show the new one. A control can be
 * both, and then the hover look lies over that of the focus and gives way to it again. The message
 * cell's own text is remembered once, so one object must stay with one window.
 */
#include "platform/host/running/running_states.h"

#include "platform/host/running/running_inner_windows.h"
#include "platform/host/running/running_keys.h"
#include "platform/live/drawing/type_routines.h"
#include "platform/live/interface/lists.h"
#include "platform/live/interface/row_contents.h"
#include "platform/live/interface/type_codes.h"

CXYString sGetTexteVu(const CObjetVivant& cl, int nTexte)
{
    CXYString sVu = cl.sProp(nTexte);
    // Goes through all the rules, so the last text that isn't empty wins.
    for (const auto& [nId, clValeur] : stGetLooksRegles(cl).tabProprietes)
        if (const CXYString s = clValeur.sVersTexte(); nId == nTexte && !s.bEstVide()) sVu = s;
    return sVu;
}

CEtatsExecution::stETAT CEtatsExecution::stGetEtat(const IFenetreVivante& clFenetre, POINT pt, int nEtat)
{
    const CObjetFenetre* pclSource = nullptr;
    const stTOUCHE stTouche = stGetToucheDedans(clFenetre, pt, pclSource);
    stETAT st{CTReference<IObjetVivant>(stTouche.pcl), {}, nEtat};
    // Rows 2 and 5 of nested loopers give "2.5", so the same control in another row counts as
    // another state.
    for (const int n : stTouche.tabRangees)
        st.sRangees += (st.sRangees.empty() ? u"" : u".") + std::u16string(sChaineFormatee(u"%d", n));
    return st;
}

void CEtatsExecution::stETAT::Montre() const
{
    // Needs a control, which callers test first. Without rows the setting is emptied, or a row
    // from before would remain.
    clChamp->FixeReglage(REGLAGE_RANGEEETAT, sRangees.empty() ? CAny() : CAny(sRangees.c_str()));
    clChamp->FixeEtatDessin(nEtat);
}

void CEtatsExecution::PrendFocus(IFenetreVivante& clFenetre, stETAT st)
{
    // A press beside the controls or on an inactive one leaves the focus where it is.
    if (!st || st == m_stFocus || bInactif(*st.clChamp)) return;
    if (m_stFocus) m_stFocus.clChamp->FixeEtatDessin(0);
    // Otherwise the next Survole would find its state unchanged and return before it drew the
    // hover look again.
    if (st.clChamp.pclGet() == m_stSurvole.clChamp.pclGet()) m_stSurvole = {}; // comes again, above that
    m_stFocus = std::move(st);
    m_stFocus.Montre();
    MontreMessage(clFenetre, nullptr);
    clFenetre.Rafraichit();
}

void CEtatsExecution::Appuie(IFenetreVivante& clFenetre, POINT pt)
{
    PrendFocus(clFenetre, stGetEtat(clFenetre, pt, ETATDESSIN_FOCUS));
}

void CEtatsExecution::DonneFocus(IFenetreVivante& clFenetre, IObjetVivant& cl)
{
    PrendFocus(clFenetre, {CTReference<IObjetVivant>(&cl), {}, ETATDESSIN_FOCUS});
}

// Of the menu bar; null beside it.
static IObjetVivant* pGetOptionSousPoint(const IFenetreVivante& clFenetre, POINT pt)
{
    // The zones count from the window's corner: with a client area at 8, 50 the point 5, 5 becomes
    // 13, 55.
    const RECT rcClient = clFenetre.GetRectClient();
    const stZONEVIVANTE st = clFenetre.stZoneSousPoint({pt.x + rcClient.left, pt.y + rcClient.top});
    return st.nZone == HTMENU ? clFenetre.pGetMenu()->pGet(eListeVivante::ITEMS, st.nIndice) : nullptr;
}

// Buttons and the pictures of knobs have looks of their own below the mouse, and while they are pressed; options of the
// menu bar below it. Others may have rules for it.
void CEtatsExecution::Survole(IFenetreVivante& clFenetre, POINT pt, bool bAppuye)
{
    stETAT st = stGetEtat(clFenetre, pt, 1);
    if (IObjetVivant* pclOption = pGetOptionSousPoint(clFenetre, pt)) st.clChamp = CTReference(pclOption);
    const CObjetVivant* pcl = CObjetVivant::pDepuis(st.clChamp.pclGet());
    const bool bCurseur = pcl && pcl->nGetType() == TYPE_POTAR && !pcl->sProp(PROP_IMAGE).bEstVide();
    const bool bPresse = bCurseur || (pcl && pcl->nGetType() == TYPE_BOUTON);
    const bool bRepond = bPresse || (pcl && pcl->nGetType() == TYPE_OPTIONMENU);
    CAny clRegles;
    if (pcl && !bRepond) pcl->LitReglage(PROP_ATTMISEENFORMECONDITIONNEL, clRegles);
    // Controls that answer to the mouse must be active, and others need conditional formats; else
    // nothing counts as hovered.
    if (bRepond ? bInactif(*pcl) : clRegles.bEstVide()) st = {};
    if (st && bAppuye && bPresse) st.nEtat = 2;
    // Moves within the same control and row end here, without a repaint.
    if (st == m_stSurvole) return;
    if (m_stSurvole) m_stSurvole.clChamp->FixeEtatDessin(0);
    // The reset above also wiped the focus look of a control that had both. The new state is shown
    // last, so that it lies on top.
    if (m_stFocus && m_stFocus.clChamp.pclGet() == m_stSurvole.clChamp.pclGet()) m_stFocus.Montre();
    m_stSurvole = std::move(st);
    if (m_stSurvole) m_stSurvole.Montre();
    clFenetre.Rafraichit();
}

void CEtatsExecution::MontreMessage(IFenetreVivante& clFenetre, const CObjetVivant* pcl)
{
    const IObjetVivant* pclBarre = clFenetre.pGetBarreMessage();
    CObjetVivant* pclCase = pclBarre ? CObjetVivant::pDepuis(pclBarre->pGet(eListeVivante::ITEMS, 0)) : nullptr;
    if (!pclCase) return;
    // Taken before the first message overwrites the cell; later it could be some control's
    // message.
    if (!m_sTexteCase) m_sTexteCase = pclCase->sProp(PROP_VALEURINITIALE);
    CXYString sTexte = *m_sTexteCase;
    const CObjetVivant* pclFocus = CObjetVivant::pDepuis(m_stFocus.clChamp.pclGet());
    for (const CObjetVivant* pclDit : {pclFocus, pcl}) // what is pointed at comes first
        if (const CXYString s = pclDit ? sGetTexteVu(*pclDit, PROP_MESSAGE) : CXYString(); !s.bEstVide()) sTexte = s;
    if (sTexte == pclCase->sProp(PROP_VALEURINITIALE)) return;
    pclCase->FixeReglage(PROP_VALEURINITIALE, sTexte);
    clFenetre.Rafraichit();
}
