/*
 * Shows the styles that suit the first selected control and applies the chosen one to the selected
 * controls of its type. Rafraichit compares the selection with the one last shown, and
 * ConstruitListe refills the rows from caches held per sheet, control type and mode. A click runs
 * the row's command through the document; a move with the keys starts a wait, after which the
 * command is only tried, and leaving the list applies it for good. The wait and the trial must be
 * ended before a style is applied, the menu opens or the dialog closes. A second, smaller class
 * sets what lies behind the pictures and passes that setting between the gallery and its popup.
 */
#include "styles/dialogs/ribbon_style_list.h"

#include "base/text/dates_and_colours.h"
#include "base/text/text_helpers.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "dialogs/runtime/menus.h"
#include "editing/layers/change_preview.h"
#include "elements/controls/embedded/placeholder_painting.h"
#include "elements/window/window_element.h"
#include "features/templates/template_style_commands.h"
#include "module/services/resource_strings.h"
#include "platform/live/interface/property_ids.h"
#include "styles/dialogs/ribbon_style_popup.h"
#include "templates/model/default_look.h"
#include "templates/model/standard_templates.h"
#include "templates/model/template_manager.h"
#include "view/document/window_document.h"
#include "view/editview/commands/window_view_commands.h"
#include "view/editview/window_view.h"

#include <algorithm>

namespace {
constexpr const char16_t *ZONE = u"ZRListeStyle", *DAMIER = u"ImgDamier", *MODIFICATION = u"GR_DROITTKQ";
constexpr int PLAN_LISTE = 1, PLAN_VIDE = 2;

// Null also when the active view is of another kind, so each caller tests the result before using
// it.
CVueFenetre* pGetVueEditee() { return dynamic_cast<CVueFenetre*>(pGetVueActive()); }

// What is chosen in the ribbon is done: keys are for the edited window.
void RendClavier()
{
    if (CVueFenetre* pclVue = pGetVueEditee()) pclVue->SetFocus();
}
} // namespace

// ---- No style -------------------------------------------------------------------------------------------------------

CCacheStyleItemDissocie::CCacheStyleItemDissocie() : m_sNom(sTexteRessource(6278)) {}

// The product's file is handed over as it stands, whatever size is asked for. A file that can't be
// read gives an empty vector.
std::vector<BYTE> CCacheStyleItemDissocie::tabPrepareApercu(CApercuStyle&, SIZE) const
{
    CXYBuffer clOctets;
    if (!bLitFichierProduit(u"StyleDissocieRuban_48.png", clOctets)) return {};
    return {clOctets.pGetDonnees(), clOctets.pGetDonnees() + clOctets.nGetLongueur()};
}

std::unique_ptr<CFoncUtil> CCacheStyleItemDissocie::pCreeFonc(const CListeElementsBase& tabChamps) const
{
    CListeElementsBase tab = tabChamps;
    // A control whose dwA is 0 follows no style and drops out of the copy. With three controls of
    // which one has a style, the command gets that one; with none left there is no command, and
    // AppliqueStyle then does nothing.
    std::erase_if(tab, [](const CEBase* pcl) { return !pcl->clGetSurchargesStyle().GetGabarit().dwA; });
    return tab.empty() ? nullptr : std::make_unique<CFoncDissocieGabaritChamp>(tab);
}

// ---- Background -----------------------------------------------------------------------------------------------------

namespace {
constexpr COLORREF SANS_FOND = 0xFF000000, FOND_BLANC = 0xF2F2F2;
constexpr int FOND_DAMIER = 3, FOND_FENETRE = 4;
// The index is the mode, so the order must agree with FOND_DAMIER, FOND_FENETRE and the fixed
// indexes in AfficheModeFond. Mode 0 has no button: it is what remains when none is pressed. The
// last entry holds no real colour, because AppliqueModeFond puts the window's there.
constexpr struct
{
    const char16_t* pszBouton;
    COLORREF cl;
} FONDS[] = {{nullptr, SANS_FOND}, // by mode
             {u"Btn_CouleurListeStyleNoir", 0},
             {u"Btn_CouleurListeStyleBlanc", FOND_BLANC},
             {u"Btn_CouleurListeStyleDamier", 0xC0C0C0},
             {u"Btn_CouleurListeStyleFondFenetre", COULEUR_INVALIDE}};
} // namespace

// The window's colour starts out invalid, so the first real one differs from it and gets past the
// comparison in FixeCouleurFenetre.
CFDCSelCouleurListeStyleRuban::CFDCSelCouleurListeStyleRuban(CFDCZRListeStyle& clListe, IKXDialChamp* pclParent)
    : CKXDialChamp(u"SCCouleurListeStyle", pclParent), m_clListe(clListe), m_clFenetre(COULEUR_INVALIDE)
{
}

CKXDialChamp::tACTIONS CFDCSelCouleurListeStyleRuban::pGetTableActions()
{
    static const CActions s_cl(CKXDialChamp::pGetTableActions(),
                               {{u"OnClicCouleurListeStyle", &CFDCSelCouleurListeStyleRuban::OnClicCouleur,
                                 &CKXDialChamp::bConcerneContexte}});
    return s_cl;
}

void CFDCSelCouleurListeStyleRuban::AfficheModeFond(int nMode)
{
    const CGardeContexteChamp clGarde(*this);
    // The faces of three buttons are set on the first call only. The fourth shows the window's
    // colour and gets it from FixeCouleurFenetre whenever that changes.
    if (!std::exchange(m_bInitialise, true)) {
        EcritPropChamp(FONDS[2].pszBouton, PROP_COULEURFOND, static_cast<int>(FOND_BLANC));
        EcritPropChamp(FONDS[1].pszBouton, PROP_COULEURFOND, 0);
        EcritPropChamp(FONDS[FOND_DAMIER].pszBouton, PROP_IMAGE, sLitValeurChamp(DAMIER));
    }
    // Starts at 1 because entry 0 has no button name. With mode 0 no index matches, and all four
    // buttons are released.
    for (int i = 1; i < std::ssize(FONDS); ++i) EcritPropChamp(FONDS[i].pszBouton, PROP_ENFONCE, i == nMode);
}

void CFDCSelCouleurListeStyleRuban::OnClicCouleur()
{
    const CXYString sBouton = sApresDernierPoint(sNomChampEnCours());
    if (sBouton.bEstVide()) return;
    // The state of the clicked button decides. If the chequered one now reads as pressed, the mode
    // is 3 and AfficheModeFond releases the others; if the click released it, the mode stays 0 and
    // there is no background.
    int nMode = 0;
    for (int i = 1; i < std::ssize(FONDS); ++i)
        if (nCompareChaine(FONDS[i].pszBouton, sBouton, COMPARE_SANS_CASSE) == 0 &&
            nLitPropEntierChamp(sBouton, PROP_ENFONCE))
            nMode = i;
    AfficheModeFond(nMode);
    AppliqueModeFond(nMode);
}

void CFDCSelCouleurListeStyleRuban::AppliqueModeFond(int nMode)
{
    // Must come before the table is indexed: a mode out of range counts as no background.
    if (nMode < 0 || nMode >= std::ssize(FONDS)) nMode = 0;
    const CGardeContexteChamp clGarde(*this);
    m_clListe.AppliqueFond(nMode, nMode == FOND_FENETRE ? m_clFenetre : FONDS[nMode].cl,
                           nMode == FOND_DAMIER ? sLitValeurChamp(DAMIER) : CXYString());
}

void CFDCSelCouleurListeStyleRuban::FixeCouleurFenetre(COLORREF cl)
{
    if (std::exchange(m_clFenetre, cl) == cl) return;
    const CGardeContexteChamp clGarde(*this);
    EcritPropChamp(FONDS[FOND_FENETRE].pszBouton, PROP_COULEURFOND, static_cast<int>(cl));
    m_clListe.MajCouleurFond(cl);
}

void CFDCSelCouleurListeStyleRuban::CopieDepuis(CFDCSelCouleurListeStyleRuban& clAutre)
{
    // The colour goes first, because mode 4 passes m_clFenetre on to the list; the other way
    // round, the list would be given the old colour.
    FixeCouleurFenetre(clAutre.m_clFenetre);
    clAutre.TransmetModeFond(*this);
}

void CFDCSelCouleurListeStyleRuban::TransmetModeFond(CFDCSelCouleurListeStyleRuban& clAutre)
{
    // The mode is read from the list, not from the buttons, and goes from this object to the
    // other. The popup uses both directions: CopieDepuis when it opens, this one when it closes.
    const int nMode = m_clListe.nGetModeFond();
    clAutre.AfficheModeFond(nMode);
    clAutre.AppliqueModeFond(nMode);
}

// ---- The list -------------------------------------------------------------------------------------------------------

namespace {
CFDCListeStyleRuban* s_pclCourante = nullptr; // the list that the timer means
}

CFDCListeStyleRuban::CFDCListeStyleRuban(IKXDialChamp* pclParent) : CKXDialChamp(u"FI_ListeStyleRuban", pclParent) {}

// Repeats the clean-up in case the dialog's end was never announced. A second run does no harm:
// the timer is 0 and the trial null by then.
CFDCListeStyleRuban::~CFDCListeStyleRuban() { OnFinDialogue(0); }

CKXDialChamp::tACTIONS CFDCListeStyleRuban::pGetTableActions()
{
    using C = CFDCListeStyleRuban;
    static const CActions s_cl(
        CKXDialChamp::pGetTableActions(),
        {{u"OnClic", &C::OnOuvrePopup, &CKXDialChamp::bConcerneContexte},
         {u"OnDoubleClicZRListeStyleRuban", &C::OnDoubleClic, &CKXDialChamp::bConcerneContexte}});
    return s_cl;
}

void CFDCListeStyleRuban::OnApresInitChamps()
{
    // A timer procedure gets no object from Windows, so OnTimer finds its list here. The list
    // initialised last takes the place.
    s_pclCourante = this;
    m_clListe.m_tabSurClic.emplace_back([this] {
        AppliqueStyle(CTReference(m_clListe.pGetItemCourant()));
        // The focus goes back to the edited window only if the click left it in the list itself.
        if (const CGardeContexteChamp clGarde(*this); ::GetFocus() == pHandleChamp(ZONE)) RendClavier();
    });
    m_clListe.m_tabSurClavier.emplace_back([this] { DemarreApercu(); });
    m_clListe.m_tabSurSortie.emplace_back([this] { ValideApercu(); });
    m_clListe.m_tabSurMenu.emplace_back([this] { AfficheMenuStyle(); });
    m_hFenetre = pGetFenetre();
}

// What is only tried stays with nobody who could take it back.
void CFDCListeStyleRuban::OnFinDialogue(int)
{
    // The handle is cleared last because KillTimer needs it. The static pointer is cleared only if
    // it still means this list, since another may have taken its place.
    bArreteAttente();
    bTermineApercu();
    if (s_pclCourante == this) s_pclCourante = nullptr;
    m_hFenetre = nullptr;
}

void CFDCListeStyleRuban::OnDoubleClic()
{
    // Posted, not sent, so that the command runs after this double click has been handled.
    if (CWnd* pclFenetre = AfxGetMainWnd()) pclFenetre->PostMessage(WM_COMMAND, ID_EDITE_STYLE);
}

void CFDCListeStyleRuban::OnOuvrePopup()
{
    constexpr int PLACE = 12;
    if (m_tabSelection.empty()) return;
    {
        // The block ends the popup's life before the buttons are brought into line with the list,
        // whose background the popup may have changed, and before the focus leaves.
        CFPopupListeStyleRuban clPopup(m_clListe, m_clFond, pGetFenetre());
        clPopup.nOuvrePopupRelatif(PLACE, u"Btn_CalagePopup");
    }
    m_clFond.AfficheModeCourant();
    RendClavier();
}

void CFDCListeStyleRuban::VideListe()
{
    // Forgetting the selection, the sources and the type makes the next refresh on a control
    // rebuild the rows. The caches stay, so that rebuild can still be quick.
    m_tabSelection.clear();
    m_clListe.Vide();
    m_tabSources.clear();
    m_nType = -1;
    const CGardeContexteChamp clGarde(*this);
    DesactiveChamp(MODIFICATION);
    ChangePlanFenetre(PLAN_VIDE);
}

void CFDCListeStyleRuban::Rafraichit(bool bForce)
{
    CVueFenetre* pclVue = pGetVueEditee();
    if (!pclVue) return VideListe();
    CDocFenetre& clDoc = *pclVue->pGetDocFenetre();
    const CEFenetre& clFenetre = *clDoc.pGetObjetFenetre()->pGetFenetre();
    // Done before the early return below, since the window's colour can change while the selection
    // stays the same.
    m_clFond.FixeCouleurFenetre(nResoutCouleur(clFenetre.LitPropValeur(PROP_COULEURFOND).nVersEntier()));
    const CListeElementsBase tabSelection = tabGetSelection(pclVue);
    if (tabSelection.empty()) return VideListe();
    const CListeSurchargeStyle::stGABARIT& stStyle = tabSelection.front()->clGetSurchargesStyle().GetGabarit();
    const bool bModifiable = pclVue->bSelectionModifiable();
    // Force skips only this comparison. ConstruitListe makes its own and may still keep the rows.
    if (!bForce && tabSelection == m_tabSelection && stStyle == m_stSelection && bModifiable == m_bModifiable &&
        !bPerimee())
        return;
    m_tabSelection = tabSelection;
    m_stSelection = stStyle;
    m_bModifiable = bModifiable;

    const CEBase& clPremier = *tabSelection.front();
    const bool bChamp = const_cast<CEBase&>(clPremier).pCastCEChamp() != nullptr;
    if (!bChamp) return VideListe();
    const CGardeContexteChamp clGarde(*this);
    const CBasculeProprieteChamp clSansDessin(ZONE);
    ActiveDesactiveChamp(MODIFICATION, bModifiable);
    ChangePlanFenetre(PLAN_LISTE);
    ConstruitListe(clPremier);
    // The rows may have been kept, so the count of overrides shown for an earlier control has to
    // go. SelectionneStyleCourant then puts the new one on its row.
    for (int i = 0; CCacheStyleItem* pclItem = m_clListe.pGetItem(i); ++i)
        if (pclItem->bCompteurPositif()) {
            pclItem->FixeCompteur(0);
            m_clListe.MajLigne(*pclItem);
        }
    SelectionneStyleCourant(tabSelection);
}

// ---- Content --------------------------------------------------------------------------------------------------------

// Of the window's template, its sheet, the product, and of what the control follows.
std::vector<CTReference<CGabaritFile>> CFDCListeStyleRuban::tabGetSources(const CEBase& clElement) const
{
    std::vector<CTReference<CGabaritFile>> tab;
    const auto Ajoute = [&](CGabaritFile* pcl) {
        // Null and repeated sheets are left out: a sheet that is both the window's template and
        // the current one gives its rows once. The order here is the order of the rows.
        if (pcl && std::ranges::find(tab, pcl, &CTReference<CGabaritFile>::pclGet) == tab.end()) tab.emplace_back(pcl);
    };
    Ajoute(pGetGabaritFenetre(clElement));
    Ajoute(pGetGabaritManager()->pGetFeuilleStyle().pclGet());
    Ajoute(pGetGabaritStandard(clElement.bPlateformeMobile() ? GABARIT_STANDARDMOBILE : GABARIT_STANDARD));
    // The sheet that the control follows is added only if none of those above has its identifier;
    // otherwise the control's own style could have no row to select. An identifier of 0 means that
    // it follows none.
    const std::uint64_t qwSuivi = clElement.clGetSurchargesStyle().GetGabarit().qwStyle;
    if (qwSuivi && std::ranges::none_of(tab, [=](const auto& cl) { return cl->qwGetIdentifiant() == qwSuivi; }))
        Ajoute(pGetGabaritManager()->pGetStyleParIdentifiant(qwSuivi).pclGet());
    return tab;
}

// Sheets that it shows got or lost styles.
bool CFDCListeStyleRuban::bPerimee() const
{
    // ConstruitListe takes its own time first and stamps the caches after it, so a stamp at or
    // after m_dwConstruction marks a cache that the list shows. For a list built at 5000, a stamp
    // of 5016 counts and one of 4000 doesn't.
    return std::ranges::any_of(
        m_tabCaches, [&](const auto& cl) { return cl->m_dwDernierUsage >= m_dwConstruction && cl->bPerime(); });
}

void CFDCListeStyleRuban::ConstruitListe(const CEBase& clElement)
{
    const int nType = clElement.nGetTypeElement();
    const bool bMode = clElement.LitPropValeur(PROP_ATTCHAMPNATIF).nVersEntier() != 0;
    const std::vector<CTReference<CGabaritFile>> tabSources = tabGetSources(clElement);
    if (nType == m_nType && bMode == m_bMode && tabSources == m_tabSources && !bPerimee()) return;

    // Has to precede the loop: pGetCacheStyle gives up only caches with an older stamp, so those
    // already used for this build are kept.
    m_dwConstruction = GetTickCount();
    m_clListe.Vide();
    m_clListe.FixeElementSource(clElement);
    if (!m_clDissocie) m_clDissocie = clCreeCompte<CCacheStyleItemDissocie>();
    m_clListe.AjouteLigne(*m_clDissocie);
    for (const auto& clFeuille : tabSources) {
        CCacheStyle& clCache = pGetCacheStyle(*clFeuille, nType, bMode);
        clCache.m_dwDernierUsage = GetTickCount();
        for (const auto& clItem : clCache.tabGetItems()) {
            // Rows belong to the cache and are used again for other controls, so a count may be
            // left from before.
            clItem->FixeCompteur(0);
            m_clListe.AjouteLigne(*clItem);
        }
    }
    m_tabSources = tabSources;
    m_nType = nType;
    m_bMode = bMode;
}

// What this list uses is never given up for another.
CCacheStyle& CFDCListeStyleRuban::pGetCacheStyle(CGabaritFile& clFeuille, int nType, bool bMode)
{
    // One pass looks for a usable cache and notes the least recently used of those that the
    // current build hasn't touched. An outdated match isn't reused; a new cache is made beside it,
    // and the old one ages out.
    auto itAncien = m_tabCaches.end();
    for (auto it = m_tabCaches.begin(); it != m_tabCaches.end(); ++it) {
        if ((*it)->bCorrespond(clFeuille, nType, bMode) && !(*it)->bPerime()) return **it;
        if ((*it)->m_dwDernierUsage < m_dwConstruction &&
            (itAncien == m_tabCaches.end() || (*it)->m_dwDernierUsage < (*itAncien)->m_dwDernierUsage))
            itAncien = it;
    }
    // If all ten serve the current build there is nothing to give up, and the vector grows beyond
    // NB_CACHES.
    if (std::ssize(m_tabCaches) >= NB_CACHES && itAncien != m_tabCaches.end()) m_tabCaches.erase(itAncien);
    return *m_tabCaches.emplace_back(clCreeCompte<CCacheStyle>(clFeuille, nType, bMode));
}

// Controls that have one style in common, without looks of their own, choose its row; else it is only shown. One that
// was deleted is none.
void CFDCListeStyleRuban::SelectionneStyleCourant(const CListeElementsBase& tabSelection)
{
    const CEBase& clPremier = *tabSelection.front();
    const CListeSurchargeStyle& clLien = clPremier.clGetSurchargesStyle();
    const CListeSurchargeStyle::stGABARIT& st = clLien.GetGabarit();
    // A style that no longer exists gives the key 0, 0, which is the one that the "no style" row
    // answers to.
    const bool bStyle = stSTYLESUIVI(clPremier).pclStyle;
    const std::uint64_t qwFeuille = bStyle ? st.qwStyle : 0;
    const DWORD dwStyle = bStyle ? st.dwA : 0;
    // A single control may have overrides. Among several, the first and the others of its type
    // must have none; other types don't count, as pCreeFoncStyle drops them too. Two buttons on
    // one style, one of them with an override, therefore only get the row shown.
    const bool bUniforme =
        (tabSelection.size() == 1 || clLien.nGetNb() == 0) && std::ranges::all_of(tabSelection, [&](const CEBase* pcl) {
            const CListeSurchargeStyle& cl = pcl->clGetSurchargesStyle();
            return pcl == &clPremier || pcl->nGetTypeElement() != clPremier.nGetTypeElement() ||
                   (cl.bSuit(st.qwStyle, st.dwA) && cl.nGetNb() == 0);
        });
    if (!bUniforme) {
        m_clListe.bMontreCle(qwFeuille, dwStyle);
        return;
    }
    // Past this point there is one control with a living style and overrides, and its row shows
    // how many.
    if (!m_clListe.bSelectionneCle(qwFeuille, dwStyle, false) || !bStyle || clLien.nGetNb() == 0) return;
    if (CCacheStyleItem* pclItem = m_clListe.pGetItemCourant()) {
        pclItem->FixeCompteur(clLien.nGetNb());
        m_clListe.MajLigne(*pclItem);
    }
}

// ---- Styles that are applied ----------------------------------------------------------------------------------------

// Only while the list is that of the selected controls.
std::unique_ptr<CFoncUtil> CFDCListeStyleRuban::pCreeFoncStyle(CVueFenetre& clVue, const CCacheStyleItem& clItem) const
{
    CListeElementsBase tab = tabGetSelection(&clVue);
    // The selection can change during the wait of a trial, and the rows would then be meant for
    // another control. Comparing the first one is enough to notice a list built for a different
    // first control.
    if (tab.empty() || m_tabSelection.empty() || tab.front() != m_tabSelection.front()) return nullptr;
    if (!clVue.bSelectionModifiable()) return nullptr;
    // The type is captured before anything is erased, because erasing moves the elements. With a
    // button first, then a field and a button, the command gets the two buttons.
    std::erase_if(tab,
                  [nType = tab.front()->nGetTypeElement()](CEBase* pcl) { return pcl->nGetTypeElement() != nType; });
    return clItem.pCreeFonc(tab);
}

// The row is taken by value on purpose: ValideApercu passes m_clEnAttente, which bArreteAttente
// empties at once, and the refresh at the end may clear the list. The trial is taken back first,
// so that the command starts from the controls as they really are.
void CFDCListeStyleRuban::AppliqueStyle(const CTReference<CCacheStyleItem> clItem)
{
    bArreteAttente();
    bTermineApercu();
    CVueFenetre* pclVue = pGetVueEditee();
    std::unique_ptr<CFoncUtil> pclFonc = clItem && pclVue ? pCreeFoncStyle(*pclVue, *clItem) : nullptr;
    if (pclFonc && pclVue->pGetDocFenetre()->bExecuteFoncUtil(std::move(pclFonc), pclVue) == eEXECUTION::FAIT)
        Rafraichit(true);
}

bool CFDCListeStyleRuban::bArreteAttente()
{
    m_clEnAttente = nullptr;
    const UINT_PTR nTimer = std::exchange(m_nTimer, 0);
    if (nTimer) KillTimer(m_hFenetre, nTimer);
    return nTimer != 0;
}

bool CFDCListeStyleRuban::bTermineApercu()
{
    // The member is emptied before the trial is ended, so a further call finds nothing left to
    // end.
    const CTReference<CTrackingIDClientFonc> clEssai = std::exchange(m_clEssai, nullptr);
    return clEssai && clEssai->bEstValide() && clEssai->bDesactive(nullptr);
}

void CFDCListeStyleRuban::DemarreApercu()
{
    constexpr UINT_PTR NUMERO = 25;
    constexpr UINT ATTENTE = 500;
    // Each move starts the 500 ms again, so rows passed quickly are never tried. The previous
    // trial stays visible until the new wait is over.
    bArreteAttente();
    CCacheStyleItem* pclItem = m_clListe.pGetItemCourant();
    if (!pclItem || !m_hFenetre) return;
    m_clEnAttente = CTReference<CCacheStyleItem>(pclItem);
    m_nTimer = SetTimer(m_hFenetre, NUMERO, ATTENTE, &OnTimer);
}

void CFDCListeStyleRuban::OnTimer(HWND hWnd, UINT, UINT_PTR nTimer, DWORD)
{
    // Windows timers repeat, and this one is meant to fire once. A tick that arrives after the
    // wait was stopped finds m_nTimer at 0 and is dropped.
    KillTimer(hWnd, nTimer);
    if (!s_pclCourante || s_pclCourante->m_nTimer != nTimer) return;
    // Zero tells ValideApercu that nothing is waiting any more. The old trial ends before the next
    // begins, so that two never lie on top of each other.
    s_pclCourante->m_nTimer = 0;
    s_pclCourante->bTermineApercu();
    s_pclCourante->LanceApercu();
}

void CFDCListeStyleRuban::LanceApercu()
{
    // The row is remembered after the wait, because ValideApercu needs it to apply for good what
    // was only tried.
    m_clEssaye = std::exchange(m_clEnAttente, nullptr);
    CVueFenetre* pclVue = pGetVueEditee();
    std::unique_ptr<CFoncUtil> pclFonc = m_clEssaye && pclVue ? pCreeFoncStyle(*pclVue, *m_clEssaye) : nullptr;
    if (!pclFonc) return;
    m_clEssai = CTReference<CTrackingIDClientFonc>::Adopte(new CTrackingIDClientFonc(std::move(pclFonc), *pclVue));
    if (m_clEssai->bPeutActiver()) m_clEssai->bActive(nullptr);
}

void CFDCListeStyleRuban::ValideApercu()
{
    // Leaving the list 200 ms after a key press applies the waiting row without any trial; later,
    // the tried row is applied. With neither, nothing changes.
    if (m_nTimer)
        AppliqueStyle(m_clEnAttente);
    else if (m_clEssai && m_clEssai->bEstValide())
        AppliqueStyle(m_clEssaye);
}

// The click that opens it chooses no style: the menu is about the one that the controls have.
void CFDCListeStyleRuban::AfficheMenuStyle()
{
    constexpr UINT MENU_EDITIONSTYLE = 23;
    bArreteAttente();
    bTermineApercu();
    // Comes after the trial is taken back, so that the selected row is again the one that the
    // controls really follow.
    Rafraichit(true);
    CSubMenuEx clMenu;
    POINT pt{};
    GetCursorPos(&pt);
    if (clMenu.LoadMenu(MENU_CONTEXTUEL) && clMenu.bSelectionneSousMenu(MENU_EDITIONSTYLE))
        nAfficheMenuContextuel(clMenu, TPM_RIGHTBUTTON, pt.x, pt.y, AfxGetMainWnd());
}
