/*
 * Lets the user reorder and renumber the planes of a window in a looper, by mouse or menu. The
 * order and numbers live in m_tabListe: the commands change it, and Synchronise then brings the
 * looper into line, finding rows by the address of their CPlanVignette. A drag goes from
 * OnLButtonDown through OnMouseMove to OnLButtonUp and moves looper rows alone until Depose
 * changes the list. m_nLigneSource is non-zero while the button is held on a plane that can be
 * dragged, m_nLigneCible once the drag is under way.
 */
#include "dialogs/arrange/plane_rows_dialog.h"

#include "dialogs/runtime/list_rows_and_questions.h"
#include "platform/windows/user.h"

#include <algorithm>
#include <utility>

namespace {
constexpr const char16_t *ZONE = u"ZRListeDnd", *POINTEUR = u"ATT_PTRVIGNETTE", *VISIBLE = u"ATT_VISIBLE",
                         *FLOTTANTE = u"CFI_Vignette", *IMAGE = u"IMG_PLAN";
constexpr int LIGNE_PLANZERO = 1;

int nZoneRepeteeDeplace(const char16_t* pszZone, int nDe, int nVers)
{
    return nAppelleKSE(1, 359, 0, pszZone, nDe, nVers);
}

// Where the mouse is, and over which row: the window's own code keeps that.
int nLigneSurvolee() { return nLitValeurChamp(u"gnIndiceZRSurvol"); }
POINT ptSouris() { return {nLitValeurChamp(u"gnX"), nLitValeurChamp(u"gnY")}; }

// Plane 7 reads "7" and a single free number "(4)". A gap from 4 to 11 is split over its two rows:
// "(4 >>" on the right of the first, from sTexteDroite, and ">> 11)" on the left of the last.
CXYString sTexteGauche(const CPlanVignette& cl)
{
    constexpr UINT TEXTE_AUCUN = 43114;
    if (cl.bEstPlan()) return sChaineFormatee(u"%d", cl.nNumero);
    if (!cl.nIntervalle) return sChaineFormatee(u"(%s)", sTexteRessource(TEXTE_AUCUN));
    if (cl.eIntervalle == CPlanVignette::DEBUT) return {};
    return sChaineFormatee(cl.eIntervalle == CPlanVignette::FIN ? u">> %d)" : u"(%d)", cl.nIntervalle);
}

CXYString sTexteDroite(const CPlanVignette& cl)
{
    const bool bDebut = !cl.bEstPlan() && cl.eIntervalle == CPlanVignette::DEBUT;
    return bDebut ? CXYString(sChaineFormatee(u"(%d >>", cl.nIntervalle)) : CXYString();
}

int nOpacite(const CPlanVignette& cl) { return cl.bEstPlan() ? 100 : cl.nIntervalle ? 50 : 80; }
} // namespace

void PositionneChamp(const char16_t* pszChamp, POINT pt)
{
    EcritPropChamp(pszChamp, PROP_XVIVANT, pt.x);
    EcritPropChamp(pszChamp, PROP_YVIVANT, pt.y);
}

// ---- One number -----------------------------------------------------------------------------------------------------

void CFSelectionUnPlan::nInitDialogue()
{
    // The bounds and the start value come from the members, so the caller fills these in before
    // nOuvreModal.
    EcritPropChamp(u"SAI_Plan", 56, m_nMinimum);
    EcritPropChamp(u"SAI_Plan", 57, m_nMaximum);
    EcritValeurChampEntier(u"SAI_Plan", m_nValeur);
    CKXDialogPilot::nInitDialogue();
}

void CFSelectionUnPlan::Valide()
{
    // A number outside the range becomes the nearest bound. The minimum must not be above the
    // maximum, as std::clamp requires.
    m_nValeur = std::clamp(nLitValeurChamp(u"SAI_Plan"), m_nMinimum, m_nMaximum);
    CKXDialogPilot::Valide();
}

// ---- Rows -----------------------------------------------------------------------------------------------------------

CKXDialog::tACTIONS CFEditeListePlan_Common::pGetTableActions()
{
    using C = CFEditeListePlan_Common;
    static const CActions s_cl(CKXDialogPilot::pGetTableActions(), {{u"OnLButtonDown", &C::OnLButtonDown},
                                                                    {u"OnMouseMove", &C::OnMouseMove},
                                                                    {u"OnLButtonUp", &C::OnLButtonUp},
                                                                    {u"OnDoubleClic", &C::OnDoubleClic},
                                                                    {u"OnUpdateMenuCtx", &C::OnUpdateMenuCtx},
                                                                    {u"OnTermineMenuCtx", &C::OnTermineMenuCtx},
                                                                    {u"OnMenu_InsererPlan", &C::OnInserePlan},
                                                                    {u"OnMenu_SupprimerPlan", &C::OnSupprimePlan},
                                                                    {u"OnMenu_CommencerPlan", &C::OnCommenceA},
                                                                    {u"OnMenu_EchangerPlan", &C::OnEchangePlans}});
    return s_cl;
}

void CFEditeListePlan_Common::nInitDialogue()
{
    nZoneRepeteeVide(ZONE);
    MasqueChamp(FLOTTANTE);
    ChargePlans(m_tabListe);
    // An empty list skips Synchronise, which would add the row of plane 0 and so make the list
    // look filled.
    ChangePlanFenetre(m_tabListe.empty() ? 2 : 1);
    if (!m_tabListe.empty()) Synchronise();
    CKXDialogPilot::nInitDialogue();
}

CVignette CFEditeListePlan_Common::pGetLigne(int nLigne) const
{
    // Looper rows count from 1, and a number outside the list, such as 0, gives null. During a
    // drag the rows no longer match the list.
    return nLigne >= 1 && nLigne <= std::ssize(m_tabListe) ? m_tabListe[nLigne - 1] : nullptr;
}

int CFEditeListePlan_Common::nChercheLigne(const CPlanVignette& cl) const
{
    // 0 means that the looper has no row for it, which Synchronise takes as the sign to insert
    // one.
    return std::max(nZoneRepeteeCherche(POINTEUR, sFormatePointeur(&cl).sGetChaine()), 0);
}

void CFEditeListePlan_Common::RemplitNom(const CPlanVignette& cl, int nLigne)
{
    EcritValeurChampInd(u"LibTexte", nLigne, cl.sNom);
    AfficheMasqueChampInd(u"LibTexte", nLigne, true);
    AfficheMasqueChampInd(u"SAI_NomPlan", nLigne, false);
    AfficheMasqueChampInd(u"BtnEdit", nLigne, cl.bEstPlan());
}

void CFEditeListePlan_Common::RemplitLigne(const CPlanVignette& cl, int nLigne)
{
    constexpr COLORREF FOND_PLAN = RGB(255, 255, 255), FOND_PLANZERO = RGB(232, 240, 250),
                       FOND_LIBRE = RGB(243, 243, 243);
    EcritValeurChampInd(u"LIB_INDICEGAUCHE", nLigne, sTexteGauche(cl));
    EcritValeurChampInd(u"LIB_INDICEDROITE", nLigne, sTexteDroite(cl));
    EcritValeurChampIndType7(IMAGE, nLigne, cl.bEstPlan() ? cl.clImage : m_clImageIntervalle);
    EcritPropChampInd(IMAGE, nLigne, 135, nOpacite(cl));
    RemplitNom(cl, nLigne);
    EcritValeurChampIndEntier(VISIBLE, nLigne, 1);
    EcritPropChampInd(ZONE, nLigne, PROP_ETAT, cl.bEstPlan() ? ETATCHAMP_ACTIF : ETATCHAMP_GRISE);
    EcritPropChampInd(ZONE, nLigne, PROP_COULEURFOND,
                      static_cast<int>(cl.bEstPlan()    ? FOND_PLAN
                                       : cl.nIntervalle ? FOND_LIBRE
                                                        : FOND_PLANZERO));
}

void CFEditeListePlan_Common::Synchronise()
{
    IntercalePlansLibres(m_tabListe);
    const CBasculeProprieteChamp clSansDessin(ZONE);
    for (int nLigne = 1; const CVignette& pcl : m_tabListe) {
        // Rows above nLigne are already in place, so an entry is found at nLigne or below. With A,
        // X, B in the looper and A, B in the list, B moves from row 3 to 2 and X ends up last.
        const int nAvant = nChercheLigne(*pcl);
        if (!nAvant) {
            nZoneRepeteeInsere(ZONE, u"", nLigne);
            EcritPointeurChampInd(POINTEUR, nLigne, pcl.get());
        } else if (nAvant != nLigne) {
            nZoneRepeteeDeplace(ZONE, nAvant, nLigne);
        }
        RemplitLigne(*pcl, nLigne++);
    }
    // Rows whose entry has left the list have been pushed past its end by now.
    for (int i = nZoneRepeteeNombre(ZONE); i > std::ssize(m_tabListe); --i) nZoneRepeteeSupprime(ZONE, i);
}

CVignettes CFEditeListePlan_Common::tabPlansSelectionnes() const
{
    CVignettes tab;
    for (int i = 1, nLigne; (nLigne = nZoneRepeteeSelection(ZONE, i)) >= 1; ++i)
        if (const CVignette pcl = pGetLigne(nLigne); pcl && pcl->bEstPlan()) tab.push_back(pcl);
    return tab;
}

void CFEditeListePlan_Common::Annule()
{
    // One call undoes one thing: a drag first, then a name being typed. The dialog closes only
    // when bAbandonneSaisieNom returns false.
    if (m_nLigneCible) return TermineGlisse();
    if (!bAbandonneSaisieNom()) CKXDialogPilot::Annule();
}

void CFEditeListePlan_Common::OnDoubleClic()
{
    const CVignette pcl = pGetLigne(nLigneSurvolee());
    if (!pcl || !bTermineSaisieNom()) return;
    // A plane needs an initial number above 0 to be shown. A free row is accepted and gives its
    // free number, 0 included.
    if (pcl->bEstPlan() && pcl->nInitial <= 0) return;
    m_nPlanAAfficher = pcl->nGetNumero();
    Valide();
}

// ---- Dragging -------------------------------------------------------------------------------------------------------

void CFEditeListePlan_Common::OnLButtonDown()
{
    // Cleared before the tests, so that an early return leaves no drag behind: OnMouseMove and
    // OnLButtonUp do nothing while it is 0.
    m_nLigneSource = 0;
    const int nLigne = nLigneSurvolee();
    const CVignette pcl = pGetLigne(nLigne);
    if (!bTermineSaisieNom() || !pcl || !pcl->bEstPlan()) return;
    const CVignettes tabSelection = tabPlansSelectionnes();
    const auto nPlans = std::ranges::count_if(m_tabListe, [](const CVignette& p) { return p->bEstPlan(); });
    if (std::ssize(tabSelection) == nPlans && std::ssize(m_tabListe) == nPlans + 1) return; // nowhere to go
    if (!std::ranges::count(tabSelection, pcl)) return;
    m_nLigneSource = nLigne;
    m_ptAppui = ptSouris();
    EcritValeurChampEntier(u"gbSendMouseMove", 1);
    // With the capture, moves and the release reach the looper even when the mouse has left it,
    // which the scrolling in DeplaceCible relies on.
    SetCapture(pHandleChamp(ZONE));
}

void CFEditeListePlan_Common::OnMouseMove()
{
    constexpr int SEUIL = 5;
    if (!m_nLigneSource) return;
    const POINT pt = ptSouris();
    // A move of 4 both ways is still a click; 5 in either direction starts the drag. After that
    // the distance no longer counts.
    if (!m_nLigneCible && std::abs(pt.x - m_ptAppui.x) < SEUIL && std::abs(pt.y - m_ptAppui.y) < SEUIL) return;
    if (!m_nLigneCible) CommenceGlisse();
    PositionneChamp(
        FLOTTANTE,
        {nLitPropEntierChamp(ZONE, PROP_XVIVANT) + pt.x - nLitPropEntierChamp(FLOTTANTE, PROP_LARGEURVIVANTE) / 2,
         nLitPropEntierChamp(ZONE, PROP_YVIVANT) + pt.y - nLitPropEntierChamp(FLOTTANTE, PROP_HAUTEURVIVANTE) / 2});
    DeplaceCible();
}

void CFEditeListePlan_Common::CommenceGlisse()
{
    // Read before the selection is cleared. Only looper rows are deleted below; m_tabListe stays
    // whole, so Synchronise can bring everything back after a cancelled drag.
    m_tabGlissees = tabPlansSelectionnes();
    const CVignette pclSource = pGetLigne(m_nLigneSource);
    nZoneRepeteeDeselectionne(ZONE);
    int nCible = m_nLigneSource;
    for (auto it = m_tabGlissees.rbegin(); it != m_tabGlissees.rend(); ++it) {
        const int nLigne = nChercheLigne(**it);
        nZoneRepeteeSupprime(ZONE, nLigne);
        // Each dragged row above the one pressed moves the gap up by one. With rows 3, 5 and 6
        // dragged by row 6, it opens at row 4.
        nCible -= nLigne < m_nLigneSource;
    }
    // Both start out equal, so a release before the gap has moved is no drop for OnLButtonUp.
    m_nLigneSource = m_nLigneCible = nCible;
    nZoneRepeteeInsere(ZONE, u"", nCible); // keeps the place free
    // The 0 marks the row as a placeholder, and TermineGlisse deletes it by that.
    EcritValeurChampIndEntier(VISIBLE, nCible, 0);
    AfficheMasqueChampInd(u"SAI_NomPlan", nCible, false);
    AfficheMasqueChampInd(u"BtnEdit", nCible, false);
    EcritValeurChamp(u"CFI_Vignette.LIB_INDICEGAUCHE", sTexteGauche(*pclSource));
    EcritValeurChamp(u"CFI_Vignette.LibTexte", m_tabGlissees.size() > 1
                                                   ? CXYString(sChaineFormatee(u"+ %d", m_tabGlissees.size() - 1))
                                                   : pclSource->sNom);
    EcritValeurChampType7(u"CFI_Vignette.IMG_PLAN", pclSource->clImage);
    AfficheChamp(FLOTTANTE);
}

// Nothing goes before plane 0. The list scrolls while the mouse is above or below it.
void CFEditeListePlan_Common::DeplaceCible()
{
    const POINT pt = ptSouris();
    const HWND hZone = pHandleChamp(ZONE);
    if (pt.y < 0 || pt.y > nLitPropEntierChamp(ZONE, PROP_HAUTEURVIVANTE))
        SendMessageW(hZone, WM_VSCROLL, pt.y < 0 ? SB_LINEUP : SB_LINEDOWN, 0);
    const int nSous = nAppelleEntierKSE(1, 282, 0, ZONE, static_cast<int>(pt.x), static_cast<int>(pt.y));
    // With no row under the mouse, the last one is the target. Over row 1 the target becomes row
    // 2.
    const int nCible = std::max(nSous > 0 ? nSous : nZoneRepeteeNombre(ZONE), LIGNE_PLANZERO + 1);
    if (nCible != m_nLigneCible) nZoneRepeteeDeplace(ZONE, std::exchange(m_nLigneCible, nCible), nCible);
}

void CFEditeListePlan_Common::OnLButtonUp()
{
    if (!m_nLigneSource) return;
    if (m_nLigneCible && m_nLigneCible != m_nLigneSource) Depose();
    // Both are read now, as TermineGlisse sets the members to 0.
    const bool bGlissee = m_nLigneCible != 0;
    const int nLigne = m_nLigneSource;
    TermineGlisse();
    // A plain click on one of several leaves that one selected.
    if (bGlissee || GetKeyState(VK_CONTROL) < 0 || GetKeyState(VK_SHIFT) < 0) return;
    nZoneRepeteeDeselectionne(ZONE);
    nZoneRepeteeSelectionne(ZONE, nLigne);
}

// The rows come back as the list says.
void CFEditeListePlan_Common::TermineGlisse()
{
    m_nLigneSource = 0;
    EcritValeurChampEntier(u"gbSendMouseMove", 0);
    ReleaseCapture();
    if (!std::exchange(m_nLigneCible, 0)) return;
    MasqueChamp(FLOTTANTE);
    // The dragged planes lost their rows in CommenceGlisse, so Synchronise inserts them again once
    // the placeholder is gone, and only then can they be selected.
    for (int i = nZoneRepeteeNombre(ZONE); i > 0; --i)
        if (!nLitValeurChampInd(VISIBLE, i)) nZoneRepeteeSupprime(ZONE, i);
    Synchronise();
    for (const CVignette& pcl : std::exchange(m_tabGlissees, {})) nZoneRepeteeSelectionne(ZONE, nChercheLigne(*pcl));
}

void CFEditeListePlan_Common::Depose()
{
    // Works on a copy, so leaving the number box without confirming keeps m_tabListe as it was.
    CVignettes tabReste = m_tabListe;
    std::erase_if(tabReste, [&](const CVignette& pcl) { return std::ranges::count(m_tabGlissees, pcl) != 0; });
    // The looper now shows tabReste plus the placeholder. At row 4 it has three rows above it, so
    // the planes go in at index 3.
    const int nIndice = m_nLigneCible - 1;
    int nNumero = 0;
    if (bDansIntervalle(tabReste, nIndice)) {
        // Mouse input goes to the window that has the capture, so it is given up before the box
        // opens.
        ReleaseCapture();
        MasqueChamp(FLOTTANTE);
        CFSelectionUnPlan clDialogue(tabReste[nIndice - 1]->nIntervalle, pHandleFenetre());
        clDialogue.m_nMinimum = tabReste[nIndice - 1]->nIntervalle;
        clDialogue.m_nMaximum = tabReste[nIndice]->nIntervalle;
        if (clDialogue.nOuvreModal() != DIALOGUE_VALIDE) return;
        nNumero = clDialogue.m_nValeur;
    }
    InserePlans(tabReste, nIndice, m_tabGlissees, nNumero);
    m_tabListe = std::move(tabReste);
    // InserePlans leaves the moved planes with their old numbers; this gives them those of their
    // new place. The free rows follow when TermineGlisse calls Synchronise.
    RenumeroteVignettes(m_tabListe);
}

// ---- Menu -----------------------------------------------------------------------------------------------------------

void CFEditeListePlan_Common::OnUpdateMenuCtx()
{
    const int nLigne = nLigneSurvolee();
    const CVignette pcl = pGetLigne(nLigne);
    // A row outside the selection becomes the only one selected, so that the menu acts on what the
    // user sees marked. A row within it leaves the selection alone, which the exchange of two
    // planes needs.
    if (pcl && !std::ranges::count(tabPlansSelectionnes(), pcl)) {
        ActiveChampInd(ZONE, nLigne);
        nZoneRepeteeDeselectionne(ZONE);
        nZoneRepeteeSelectionne(ZONE, nLigne);
    }
    const bool bPlan = pcl && pcl->bEstPlan() && pcl->nInitial > 0, bLibre = pcl && pcl->nIntervalle > 0;
    // Inserting and starting later both push the last plane up, so its number has to be below
    // PLAN_MAX.
    const bool bPlace = nDernierPlan(m_tabListe) < PLAN_MAX;
    ActiveDesactiveChamp(u"MenuCtx_InsererPlan", (bPlan || bLibre) && bPlace);
    ActiveDesactiveChamp(u"MenuCtx_CommencerA", bPlan && bPlace);
    ActiveDesactiveChamp(u"MenuCtx_SupprimerPlan", bLibre);
    ActiveDesactiveChamp(u"MenuCtx_EchangerPlan", bPlan && tabPlansSelectionnes().size() == 2);
}

void CFEditeListePlan_Common::OnTermineMenuCtx()
{
    for (int i = 1; i <= std::ssize(m_tabListe); ++i) {
        if (m_tabListe[i - 1]->bEstPlan()) continue;
        // Takes back what OnUpdateMenuCtx did to a free row, which RemplitLigne shows greyed.
        nZoneRepeteeDeselectionne(ZONE, i);
        DesactiveChampInd(ZONE, i);
    }
}

void CFEditeListePlan_Common::OnInserePlan()
{
    const CVignette pcl = pGetLigne(nLigneSurvolee());
    if (!pcl || pcl->nGetNumero() <= 0 || nDernierPlan(m_tabListe) >= PLAN_MAX) return;
    // With planes 1, 2 and 3, inserting at 2 gives 1, 3 and 4, and Synchronise shows the freed 2
    // as a row.
    DecalePlans(m_tabListe, pcl->nGetNumero(), 1);
    Synchronise();
}

void CFEditeListePlan_Common::OnSupprimePlan()
{
    const CVignette pcl = pGetLigne(nLigneSurvolee());
    if (!pcl || pcl->nIntervalle <= 0) return;
    // The number taken out is free, so the planes after it move down without meeting another. With
    // planes 3 and 6, removing 4 turns 6 into 5.
    DecalePlans(m_tabListe, pcl->nIntervalle, -1);
    Synchronise();
}

// The planes after it go along, as far as there are numbers for the last one.
void CFEditeListePlan_Common::OnCommenceA()
{
    const CVignette pcl = pGetLigne(nLigneSurvolee());
    if (!pcl || !pcl->bEstPlan()) return;
    const int nNumero = pcl->nNumero;
    CFSelectionUnPlan clDialogue(nNumero, pHandleFenetre());
    clDialogue.m_nMinimum = nNumero;
    // With the last plane 2 below PLAN_MAX, plane 5 can start at 7 at most.
    clDialogue.m_nMaximum = nNumero + PLAN_MAX - nDernierPlan(m_tabListe);
    if (clDialogue.nOuvreModal() != DIALOGUE_VALIDE || clDialogue.m_nValeur == nNumero) return;
    DecalePlans(m_tabListe, nNumero, clDialogue.m_nValeur - nNumero);
    Synchronise();
}

void CFEditeListePlan_Common::OnEchangePlans()
{
    const CVignettes tab = tabPlansSelectionnes();
    if (tab.size() != 2) return;
    std::swap(tab[0]->nNumero, tab[1]->nNumero);
    // Numbers and places are both swapped, because IntercalePlansLibres needs the list in
    // ascending order. A at 2 and B at 5 become B at 2 and A at 5.
    std::iter_swap(std::ranges::find(m_tabListe, tab[0]), std::ranges::find(m_tabListe, tab[1]));
    Synchronise();
}
