/*
 * Manages the modeless description tabs through one shared object, to which they report their
 * opening and their end. In global mode, describing another element first asks the single open tab
 * to validate. Its end allows the replacement and puts a waiting window in its place; the new tab
 * then opens with the old placement, and the waiting window ends. The position and the mode are
 * kept in the editor's options.
 */
#include "description/framework/stacked_tabs.h"

#include "description/framework/open_tabs.h"
#include "description/framework/tab_base.h"
#include "dialogs/runtime/named_control_access.h"
#include "module/services/editor_options.h"
#include "module/services/module_steps.h"
#include "platform/live/interface/property_ids.h"
#include "view/document/window_document.h"

#include <algorithm>

namespace {
constexpr const char16_t *CADENAS = u"BTN_CADENAS", *CADENAS_BASCULE = u"BTN_CADENASBASCULE";
constexpr const char16_t *OPTION_X = u"OngletGlobaleX", *OPTION_Y = u"OngletGlobaleY";
constexpr int PLUSIEURS = 2;

const CEtapeModule s_clOptions(eETAPEMODULE::OutilsEdition, [](CEditFenetre&) {
    CGestionnaireOngletsEmpiles::clGet().ChargeOptions();
    return true;
});

// 0, 1 or PLUSIEURS.
int nCompteOngletsOuverts(const IFOngletEmpile* pclSauf)
{
    // The excepted tab is one that is just opening or ending and asks about the others.
    const auto nOuverts = std::ranges::count_if(tabGetOngletsNonModaux(), [&](CFOngletBase* pclOnglet) {
        return static_cast<IFOngletEmpile*>(pclOnglet) != pclSauf && pclOnglet->bEstEmpilable();
    });
    return std::min(static_cast<int>(nOuverts), PLUSIEURS);
}

void DiffuseEtatEmpile(const IFOngletEmpile* pclSauf)
{
    const int nOuverts = nCompteOngletsOuverts(pclSauf);
    // The exception only changes the count: the message goes to each modeless tab in the list,
    // stackable or not.
    for (CFOngletBase* pclOnglet : tabGetOngletsNonModaux())
        EnvoieActionOnglet(pclOnglet->pGetHandleInitial(), u"UpdateEmpileExterne", nOuverts);
}

void OuvreOnglet(CEBase& clElement, CDocFenetre& clDoc)
{
    CFOngletBase::bOuvreAutonome(pCreeOngletDescription(clDoc, clElement));
}
} // namespace

CGestionnaireOngletsEmpiles& CGestionnaireOngletsEmpiles::clGet()
{
    static CGestionnaireOngletsEmpiles s_cl;
    return s_cl;
}

void CGestionnaireOngletsEmpiles::ChargeOptions()
{
    // Only the corner is stored. If both coordinates are 0 the rectangle stays empty, and
    // DeplaceFenetreEmpilee then leaves the window where it is.
    m_stPlacement = {};
    m_stPlacement.rcFenetre.left = nLitOptionModule(OPTION_X, 0);
    m_stPlacement.rcFenetre.top = nLitOptionModule(OPTION_Y, 0);
    m_bModeGlobal = nGetOngletGlobaleMode() != 0;
}

void CGestionnaireOngletsEmpiles::SauvePosition() const
{
    EcritOptionModule(OPTION_X, m_stPlacement.rcFenetre.left);
    EcritOptionModule(OPTION_Y, m_stPlacement.rcFenetre.top);
}

// ---- Opening --------------------------------------------------------------------------------------------------------

void CGestionnaireOngletsEmpiles::OuvreDescription(CEBase& clElement, CDocFenetre& clDoc)
{
    // True means that the request is dealt with, even when nothing was opened because the open tab
    // refused to end.
    if (m_bModeGlobal && bRemplaceOngletUnique(clElement, clDoc)) return;
    if (!pChercheOngletNonModal(&clElement)) OuvreOnglet(clElement, clDoc);
}

bool CGestionnaireOngletsEmpiles::bRemplaceOngletUnique(CEBase& clElement, CDocFenetre& clDoc)
{
    const int nOuverts = nCompteOngletsOuverts(nullptr);
    if (nOuverts == PLUSIEURS) return false;
    // What the open tab applies may close the document, or take the element out of it.
    const CTReference<CCheckDeleteThis> pclGarde = clDoc.pGetCheckDeleteThis();
    const bool bDansTable = clDoc.pGetObjetFenetre()->bContientElement(&clElement);
    // With no tab open the way is free at once; with one, only OnFinOnglet can set this.
    m_bRemplace = nOuverts == 0;
    if (nOuverts == 1) {
        const std::vector<CFOngletBase*> tabOnglets = tabGetOngletsNonModaux();
        IFOngletEmpile* pclOnglet = *std::ranges::find_if(tabOnglets, &CFOngletBase::bEstEmpilable);
        const HWND hOnglet = pclOnglet->pGetHandleInitial();
        // A disabled window, as under a modal dialog, can't be asked to end, so the new tab opens
        // beside it.
        if (IsWindow(hOnglet) && !IsWindowEnabled(hOnglet)) return false;
        // Set before the action, because OnFinOnglet recognises the tab by it while the action
        // runs. Cleared afterwards, so that a later end of that tab isn't taken for a replacement.
        m_pclOngletRemplace = pclOnglet;
        EnvoieActionOnglet(hOnglet, u"RETExterne");
        m_pclOngletRemplace = nullptr;
    }
    // The guard is tested first, since the document can't be touched once it is gone. Being in the
    // window is only required of an element that was there before.
    if (m_bRemplace && pclGarde->bVivant() && clDoc.pGetObjetFenetre() &&
        (!bDansTable || clDoc.pGetObjetFenetre()->bContientElement(&clElement)))
        OuvreOnglet(clElement, clDoc);
    // The member is emptied before the waiting window ends, and this happens even if no new tab
    // could open.
    if (const std::unique_ptr<CFOngletAttente> pclAttente = std::move(m_pclOngletAttente)) pclAttente->Termine();
    return true;
}

// ---- Life of a tab --------------------------------------------------------------------------------------------------

void CGestionnaireOngletsEmpiles::OnInitOnglet(IFOngletEmpile& clOnglet)
{
    if (!clOnglet.bEstEmpilable()) {
        AfficheMasqueChampSiExiste(CADENAS_BASCULE, false);
        return;
    }
    // A copy, because DeplaceFenetreEmpilee rewrites it with the placement of the new window.
    stPlacementOnglet stPlacement = m_stPlacement;
    if (m_bModeGlobal && (m_pclOngletAttente || !nCompteOngletsOuverts(&clOnglet)))
        clOnglet.DeplaceFenetreEmpilee(stPlacement);
    if (m_pclOngletAttente) m_pclOngletAttente->AppliquePlacement(stPlacement);
    DiffuseEtatEmpile(nullptr);
}

void CGestionnaireOngletsEmpiles::OnFinOnglet(IFOngletEmpile& clOnglet, const stPlacementOnglet& stPlacement)
{
    // This runs inside the action sent by bRemplaceOngletUnique, which reads the flag once the
    // action returns.
    if (&clOnglet == m_pclOngletRemplace) {
        m_bRemplace = true;
        m_pclOngletAttente = std::make_unique<CFOngletAttente>(stPlacement);
        m_pclOngletAttente->nOuvreNonModal();
    }
    DiffuseEtatEmpile(&clOnglet);
    // The placement is only remembered from the last stackable tab, as it serves the next one that
    // opens alone.
    if (!m_bModeGlobal || nCompteOngletsOuverts(&clOnglet)) return;
    m_stPlacement = stPlacement;
    SauvePosition();
}

// ---- Lock buttons ---------------------------------------------------------------------------------------------------

void CGestionnaireOngletsEmpiles::MajBoutonsCadenas() const
{
    const bool bSeul = !bElementExiste(u"glParamUser") || nLitValeurChamp(u"glParamUser") != PLUSIEURS;
    if (bChampExiste(CADENAS)) {
        ActiveDesactiveChamp(CADENAS, bSeul);
        EcritPropChamp(CADENAS, PROP_ENFONCE, m_bModeGlobal);
    }
    if (bChampExiste(CADENAS_BASCULE)) {
        ActiveDesactiveChamp(CADENAS_BASCULE, bSeul);
        EcritValeurChampEntier(CADENAS_BASCULE, m_bModeGlobal);
    }
}

void CGestionnaireOngletsEmpiles::OnChangeBtnCadenas()
{
    const bool bGlobal =
        bChampExiste(CADENAS_BASCULE) ? nLitValeurChamp(CADENAS_BASCULE) : nLitPropEntierChamp(CADENAS, PROP_ENFONCE);
    // The new mode is stored while the old one is compared; without a change, neither the tabs nor
    // the options are told.
    if (bGlobal == std::exchange(m_bModeGlobal, bGlobal)) return;
    DiffuseEtatEmpile(nullptr);
    FixeOngletGlobaleMode(bGlobal);
}

// ---- A tab's part ---------------------------------------------------------------------------------------------------

bool CFOngletBase::bEstEmpilable() { return !m_bModal && !m_bIntegre && !m_bModeGabaritChamp && m_pclDocument; }

void CFOngletBase::GetPlacementOnglet(stPlacementOnglet& stPlacement)
{
    stPlacement = {};
    if (!IsWindow(m_hWnd)) return;
    GetWindowRect(m_hWnd, &stPlacement.rcFenetre);
    stPlacement.nLargeurMin = nLitPropEntierChamp(MAFENETRE, PROP_LARGEURMIN);
    stPlacement.nHauteurMin = nLitPropEntierChamp(MAFENETRE, PROP_HAUTEURMIN);
    if (!::bChampExiste(CHAMP_VOLETS)) return;
    stPlacement.nVolet = nLitValeurChamp(CHAMP_VOLETS);
    // Kept with the pane number, because this pane shifts the numbers of those after it.
    stPlacement.bVoletFichierParcouru = bAvecFichierParcouru();
    stPlacement.nTailleOnglet = nLitPropEntierChamp(CHAMP_VOLETS, PROP_YVIVANT);
}

// A larger one than the last stays within the screen, with the title that stands above its rectangle.
void CFOngletBase::DeplaceFenetreEmpilee(stPlacementOnglet& stPlacement)
{
    if (const RECT& rc = stPlacement.rcFenetre; rc.left || rc.top || rc.right || rc.bottom) {
        RECT rcSienne;
        GetWindowRect(m_hWnd, &rcSienne);
        // On a screen 1920 wide, a window of 600 that should stand at 1500 goes to 1320. One wider
        // than the screen gives a negative value, which becomes 0 below.
        const LONG x = std::min<LONG>(rc.left, GetSystemMetrics(SM_CXSCREEN) - rcSienne.nLargeur()),
                   y = std::min<LONG>(rc.top, GetSystemMetrics(SM_CYSCREEN) - rcSienne.nHauteur());
        SetWindowPos(m_hWnd, nullptr, std::max<LONG>(x, 0), std::max<LONG>(y, GetSystemMetrics(SM_CYCAPTION)), 0, 0,
                     SWP_NOSIZE | SWP_NOZORDER | SWP_NOACTIVATE);
    }
    m_nPaneInitial = stPlacement.nVolet;
    // From VOLET_CONTENU on, numbers depend on the pane of the browsed file. If pane 5 is among
    // them, it becomes 4 when only the earlier tab had that pane, and 6 when only this one has it.
    if (bAvecFichierParcouru() != stPlacement.bVoletFichierParcouru && m_nPaneInitial >= VOLET_CONTENU)
        m_nPaneInitial += stPlacement.bVoletFichierParcouru ? -1 : 1;
    // This call resets the structure, so the adjusted pane has to be put back after it.
    GetPlacementOnglet(stPlacement);
    stPlacement.nVolet = m_nPaneInitial;
}

void CFOngletBase::FixeLectureSeule(bool bLectureSeule)
{
    m_bLectureSeule = bLectureSeule;
    m_clModifieur.FixeModifiable(bModifiable());
    OnChangeLectureSeule(bLectureSeule);
}

void CFOngletBase::OnValideExterne()
{
    // Does what a click on the button would do, hence nothing where it is missing or disabled.
    if (!::bChampExiste(u"BTN_OK") || !bChampActif(u"BTN_OK")) return;
    Valide();
    if (m_bFinDemandee && ::bElementExiste(u"gbRetProc")) EcritValeurChampEntier(u"gbRetProc", 1);
}

void CFOngletBase::OnMajCadenas() { CGestionnaireOngletsEmpiles::clGet().MajBoutonsCadenas(); }
void CFOngletBase::OnChangeCadenas() { CGestionnaireOngletsEmpiles::clGet().OnChangeBtnCadenas(); }
