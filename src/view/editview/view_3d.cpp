/*
 * Shows the edited window as faces set apart in space, inside the flat view and through a renderer
 * that the host supplies. Bascule makes that renderer and hides the layers and the menu bar;
 * Quitte brings them back. The renderer is given this object as its scene, and tabGetFaces fills,
 * along with the faces, the map by which clicks and the end of 3D find the element of a live
 * object. Keys, wheel and timer move m_tabCamera, which Dessine passes on. A played sequence moves
 * a copy instead, so the user's own position outlasts it.
 */
#include "view/editview/view_3d.h"

#include "autres/commun_editeur/undo/command_objects.h"
#include "base/host/host_services.h"
#include "base/host/message_pump.h"
#include "base/host/program_launch.h"
#include "editing/layers/control_information_layer.h"
#include "editing/layers/window_handle_layer.h"
#include "elements/containers/panels/pane_control_base.h"
#include "elements/containers/panels/pane_elements.h"
#include "elements/window/window_element.h"
#include "platform/live/interface/live_object.h"
#include "platform/windows/file.h"
#include "platform/windows/kernel.h"
#include "view/editview/commands/window_view_commands.h"
#include "view/editview/window_view.h"

#include <algorithm>
#include <utility>

namespace {
constexpr int VK_SCROLL = 145;
constexpr int DELAI_TOUR = 100, DELAI_IMAGE = 50; // in milliseconds
// In tenths of a degree for each DELAI_TOUR: 20 every 100 ms make 2 degrees a tick, so a whole
// turn takes about 18 seconds.
constexpr int TOUR_PAR_DELAI = 20;
constexpr UINT ERREUR_INCONNUE = 10218, ERREUR_AFFICHAGE = 10219, ERREUR_DIRECT3D = 10220, QUESTION_INSTALLER = 10807,
               INSTALLATION_ABSENTE = 10808;

// These stand in nNbPas where a row has its count of steps. RETOUR plays a way back to the
// starting camera, and FIN sends the index to row 0 without showing a picture.
constexpr int RETOUR = -1, FIN = 0;
// The seven numbers follow the order of eCAMERA, so the first row moves DECALAGE_Z by -30 in 6
// steps. FIN must stay last: JoueAnimation looks at the row after the one it plays, and FIN is the
// one row for which it doesn't.
constexpr stETAPE3D s_tabSequence[] = {
    {6, {0, 0, 0, 0, 0, -30, 0}},
    {10, {-250, 250, 0, 0, 0, 0, 0}},
    {10, {0, 0, 0, 0, 0, 0, 10}},
    {5, {100, 0, 0, 0, 0, 0, 0}},
    {20, {0, 0, 0, 0, 0, -50, 0}},
    {6, {0, 0, 0, 0, 0, 0, 0}},
    {10, {50, 300, 10, 10, -10, 70, 0}},
    {5, {0, 0, 0, 0, 0, 0, 10}},
    {15, {-200, -300, 0, 0, 0, 0, 0}},
    {6, {0, 0, 0, -15, 15, 0, 0}},
    {6, {0, 0, 0, 0, 0, 6, 0}},
    {10, {0, 0, 0, 0, 0, 0, 20}},
    {5, {0, 0, 0, 0, 0, 0, -10}},
    {10, {0, 0, 50, 0, 0, 0, 0}},
    {6, {0, 0, 0, 0, 0, -60, 0}},
    {10, {500, 0, 0, 0, 0, 0, 0}},
    {3, {0, 0, 0, 20, 0, 0, 0}},
    {RETOUR, {}},
    {FIN, {}},
};

// 1800 tenths are half a turn, taken as 3.14: 900 gives 1.57.
float fRadians(int nDixiemes) { return static_cast<float>(nDixiemes) / 1800.0F * 3.14F; }

// Two rows that move the camera in different ways flow into each other.
bool bSeMelent(const stETAPE3D& stPremiere, const stETAPE3D& stSuivante, int nDebut)
{
    for (std::size_t i = 0; i < stPremiere.tabPlus.size(); ++i)
        if (stPremiere.tabPlus[i] && stSuivante.tabPlus[i]) return false;
    // nDebut is the number of steps that the first row skips at its start. A row of 3 steps that
    // begins after 2 has one left and doesn't flow on.
    return stPremiere.nNbPas - nDebut > 2 && stSuivante.nNbPas >= 2;
}

// The last two steps of a row are the first ones of the row that flows into it.
CCamera3D tabApresPas(CCamera3D tabCamera, const stETAPE3D& st, int nPas, const stETAPE3D* pstMelee = nullptr)
{
    // The position is worked out from the start of the row, not from the step before, so the
    // rounding of MulDiv doesn't add up: -250 in 10 steps is -75 at step 3 and exactly -250 at
    // step 10.
    for (std::size_t i = 0; i < tabCamera.size(); ++i) {
        tabCamera[i] += MulDiv(st.tabPlus[i], nPas, st.nNbPas);
        if (pstMelee && nPas >= st.nNbPas - 1)
            tabCamera[i] += MulDiv(pstMelee->tabPlus[i], nPas + 1 - st.nNbPas, pstMelee->nNbPas);
    }
    return tabCamera;
}
} // namespace

// ---- On and off -----------------------------------------------------------------------------------------------------

bool CVue3D::bCommandePossible(UINT nId)
{
    // CVueFenetre::OnCmdMsg greys what isn't listed here while 3D is shown, so a command that must
    // stay usable has to be added. Without ID_VUE3D its own menu entry couldn't end the mode.
    static constexpr UINT s_tabPossibles[] = {ID_VUE3D,       ID_ANIMATION3D, ID_ZOOM_PLUS,  ID_ZOOM_MOINS,
                                              ID_DESCRIPTION, ID_CODE,        ID_TOUS_CODES, ID_FILE_SAVE,
                                              ID_FILE_CLOSE,  ID_EDIT_UNDO,   ID_EDIT_REDO};
    return std::ranges::count(s_tabPossibles, nId) != 0;
}

// While a sequence plays, JoueAnimation is still running further up the stack and needs the
// renderer. Hence only the flag is set then, and the caller of JoueAnimation calls this again once
// it has returned.
void CVue3D::Bascule()
{
    if (m_bActive) {
        if (m_eAnimation == eANIMATION::AUCUNE)
            Quitte();
        else
            m_eAnimation = eANIMATION::ARRETDEMANDE;
        return;
    }
    // Nothing has been changed before this point, so a renderer that can't be made leaves the flat
    // view as it was.
    if (!bCreeRendu()) return;
    m_bActive = true;
    CCalquePoigneeFenetre& clPoignees = *m_clVue.pGetCalquePoignee();
    clPoignees.ShowWindow(SW_HIDE);
    m_clVue.pGetCalqueInfo()->ShowWindow(SW_HIDE);
    m_clVue.AfficheBarreMenu(false);
    SuitSelection();
    if (CEBase* pclPremier = m_clVue.pGetElementUnique()) clPoignees.SelectionneElement(pclPremier, 0);
    m_clVue.MajDefilementVue();
}

// The renderer holds one chosen object: with several elements selected pGetElementUnique gives
// null, and the choice is emptied. A renderer must exist.
void CVue3D::SuitSelection()
{
    const CEBase* pclPremier = m_clVue.pGetElementUnique();
    m_pclRendu->FixeChoisi(pclPremier ? pclPremier->pGetObjetAssocie() : nullptr);
    Redessine();
}

void CVue3D::Quitte()
{
    // The timer stops first, since a tick would go on turning a camera that nobody sees.
    // m_tabCamera itself is kept, and 3D opens again from the same place.
    if (m_nTimer) m_clVue.KillTimer(std::exchange(m_nTimer, 0));
    m_bActive = false;
    // The choice lives in the renderer and its element in the map, so both are read before they
    // are emptied below.
    const auto it = m_tabElements.find(m_pclRendu->pGetChoisi());
    CCalquePoigneeFenetre& clPoignees = *m_clVue.pGetCalquePoignee();
    if (it != m_tabElements.end() && !m_clVue.bModeGabarit())
        clPoignees.SelectionneElement(it->second, 0);
    else
        clPoignees.RafraichitEtatCommandes();
    m_pclRendu.reset();
    m_tabElements.clear();
    clPoignees.ShowWindow(SW_SHOWNA);
    m_clVue.pGetCalqueInfo()->ShowWindow(SW_SHOWNA);
    m_clVue.AfficheBarreMenu(true);
    m_clVue.MajDefilementVue();
    m_clVue.PlaceCalques();
    Redessine();
}

// Returns true only with an attached renderer in m_pclRendu; on failure the pointer is null again.
// An exception or a missing renderer counts as ERREUR_INCONNUE, and a refusal without a number of
// its own becomes ERREUR_AFFICHAGE.
bool CVue3D::bCreeRendu()
{
    UINT nErreur = ERREUR_INCONNUE;
    try {
        m_pclRendu = pCreeServiceApplicationHote<IRendu3D>(FABRIQUE_RENDU3D);
        if (m_pclRendu && m_pclRendu->bAttache(*this, m_clVue.m_hWnd)) return true;
        if (m_pclRendu) nErreur = m_pclRendu->nGetErreur();
    } catch (...) { // whatever its drivers do
        nErreur = ERREUR_INCONNUE;
    }
    m_pclRendu.reset();
    SignaleErreur(nErreur ? nErreur : ERREUR_AFFICHAGE);
    return false;
}

// Where the settings name the program that installs what is missing, it is offered.
void CVue3D::SignaleErreur(UINT nErreur)
{
    const HWND hParent = hGetDernierePopupActive();
    char16_t szChemin[MAX_PATH + 1] = {};
    const auto pclContexte = pCreeContexteThread();
    if (pclContexte) pclContexte->bLitChaineSection(u"DirectX", szChemin, MAX_PATH + 1, u"Install");
    // Without a thread context szChemin stays empty, which ends here too, with the plain message.
    if (nErreur != ERREUR_DIRECT3D || !*szChemin) {
        nMessageHote(hParent, nErreur, MB_OK | MB_ICONSTOP);
        return;
    }
    if (nMessageHote(hParent, QUESTION_INSTALLER, MB_YESNO | MB_ICONQUESTION) != IDYES) return;
    while (GetFileAttributesW(szChemin) == INVALID_FILE_ATTRIBUTES)
        if (nMessageHote(hParent, INSTALLATION_ABSENTE, MB_RETRYCANCEL | MB_ICONEXCLAMATION, szChemin) != IDRETRY)
            return;
    const CWaitCursor clAttente;
    // The quotes keep a path with spaces together. 3D stays off after this: bCreeRendu returns
    // false in any case, and the user has to ask for the mode again.
    nLanceProcessus((u"\"" + std::u16string(szChemin) + u"\"").c_str());
}

// ---- The scene ------------------------------------------------------------------------------------------------------

std::vector<stFACE3D> CVue3D::tabGetFaces()
{
    m_tabElements.clear();
    std::vector<stFACE3D> tabFaces;
    if (m_clVue.pGetElementFenetre()) AjouteFaces(*m_clVue.pGetElementFenetre(), 0, tabFaces);
    return tabFaces;
}

void CVue3D::AjouteFaces(CEBase& clElement, int nNiveau, std::vector<stFACE3D>& tabFaces)
{
    // Level 0 is the window itself, which is shown whatever its state. Below it, an invisible
    // element takes all its children out with it.
    if (nNiveau && !clElement.bTesteEtat(ETAT_VISIBLE)) return;
    // An element that is no field gets no face, yet its children still count one level more: a
    // field inside such an element of level 1 stands at level 2.
    if (IObjetVivant* pclObjet = clElement.pGetObjetAssocie(); pclObjet && (!nNiveau || clElement.bEstChamp())) {
        tabFaces.push_back({pclObjet, clElement.GetRect(), nNiveau});
        m_tabElements.emplace(pclObjet, &clElement);
    }
    CEChampAvecVolet* pclVolets = clElement.pCastCEChampAvecVolet();
    // Of a control with panes only the current one is followed; if there is none, pclCourant is
    // null and no child matches.
    const CEBase* pclCourant = pclVolets ? pclVolets->pGetVoletCourant() : nullptr;
    for (int i = 0; i < clElement.nGetNbEnfants(); ++i)
        if (CEBase* pclEnfant = clElement.pGetEnfantBase(i); !pclVolets || pclEnfant == pclCourant)
            AjouteFaces(*pclEnfant, nNiveau + 1, tabFaces);
}

void CVue3D::ContenuChange()
{
    m_pclRendu->Reconstruit();
    Redessine();
}

// Turns go from tenths of a degree to radians and shifts count ten pixels each, so a DECALAGE_X of
// 3 moves by 30. The distance between the levels is passed as it is.
void CVue3D::DonneCamera(const CCamera3D& tabCamera)
{
    constexpr float PIXELS = 10;
    m_pclRendu->FixeParametre(tabCamera[ECART]);
    m_pclRendu->FixeTranslation({static_cast<float>(tabCamera[DECALAGE_X]) * PIXELS,
                                 static_cast<float>(tabCamera[DECALAGE_Y]) * PIXELS,
                                 static_cast<float>(tabCamera[DECALAGE_Z]) * PIXELS});
    m_pclRendu->FixeRotation({fRadians(tabCamera[TOUR_X]), fRadians(tabCamera[TOUR_Y]), fRadians(tabCamera[TOUR_Z])});
}

void CVue3D::Dessine(CDC& clDC)
{
    // During a sequence MontreImage has already set the camera of the picture; m_tabCamera would
    // put the user's position over it.
    if (m_eAnimation == eANIMATION::AUCUNE) DonneCamera(m_tabCamera);
    m_pclRendu->Dessine(clDC.m_hDC);
}

void CVue3D::Redessine() { m_clVue.Invalidate(FALSE); }

// ---- Keys, mouse and timer ------------------------------------------------------------------------------------------

bool CVue3D::bTraiteTouche(UINT nTouche)
{
    constexpr UINT BARRE_OBLIQUE = 191, BARRE_INVERSE = 220;
    struct stTOUCHE
    {
        UINT nTouche;
        int x, y; // turns
    };
    // The four arrows must stay first, because the index tells them from the digits of the number
    // pad, which turn even with Shift.
    static constexpr stTOUCHE s_tabTours[] = {
        {VK_LEFT, 10, 0},          {VK_UP, 0, 10},           {VK_RIGHT, -10, 0},         {VK_DOWN, 0, -10},
        {VK_NUMPAD0 + 1, 10, -10}, {VK_NUMPAD0 + 2, 0, -10}, {VK_NUMPAD0 + 3, -10, -10}, {VK_NUMPAD0 + 4, 10, 0},
        {VK_NUMPAD0 + 6, -10, 0},  {VK_NUMPAD0 + 7, 10, 10}, {VK_NUMPAD0 + 8, 0, 10},    {VK_NUMPAD0 + 9, -10, 10}};

    if (!bSePilote()) return false;
    const bool bMaj = GetKeyState(VK_SHIFT) < 0, bMajOuCtrl = bMaj || GetKeyState(VK_CONTROL) < 0;
    const auto it = std::ranges::find(s_tabTours, nTouche, &stTOUCHE::nTouche);
    if (it != std::end(s_tabTours)) {
        // Left alone adds 10 to TOUR_X, one degree; with Shift it adds -10 / 10 = -1 to
        // DECALAGE_X, ten pixels.
        const bool bDecale = bMaj && it - s_tabTours < 4; // the arrows
        // An arrow shifts the window where it points; it turns the window the other way.
        m_tabCamera[bDecale ? DECALAGE_X : TOUR_X] += bDecale ? -it->x / 10 : it->x;
        m_tabCamera[bDecale ? DECALAGE_Y : TOUR_Y] += bDecale ? it->y / 10 : it->y;
        Redessine();
        return true;
    }
    switch (nTouche) {
    case '0':
    case VK_NUMPAD0:
        m_tabCamera = {};
        m_pclRendu->Reinitialise();
        break;
    case VK_NUMPAD0 + 5:
        // The first three values are the turns, so shifts and the distance between levels stay.
        std::fill_n(m_tabCamera.begin(), 3, 0);
        m_pclRendu->Reinitialise();
        break;
    case VK_ADD:
        m_tabCamera[bMajOuCtrl ? DECALAGE_Z : TOUR_Z] += bMajOuCtrl ? 1 : 10;
        break;
    case VK_SUBTRACT:
        m_tabCamera[bMajOuCtrl ? DECALAGE_Z : TOUR_Z] -= bMajOuCtrl ? 1 : 10;
        break;
    case VK_MULTIPLY:
    case BARRE_INVERSE:
        ++m_tabCamera[ECART];
        break;
    case VK_DIVIDE:
    case BARRE_OBLIQUE:
        m_tabCamera[ECART] = std::max(m_tabCamera[ECART] - 1, 0);
        break;
    case VK_SCROLL:
        LanceSequence(bMaj);
        // The sequence may have ended 3D or even destroyed this object, so no member may be
        // touched after LanceSequence. That rules out the Redessine below, and the key goes on to
        // whoever comes next.
        return false;
    default:
        return false;
    }
    Redessine();
    return true;
}

void CVue3D::ChangeDistance(int nPas)
{
    m_tabCamera[DECALAGE_Z] += nPas;
    Redessine();
}

bool CVue3D::bTraiteMessage(const MSG& stMessage)
{
    if (!m_pclRendu->bTraiteMessage(stMessage)) return false;
    Redessine();
    return true;
}

// A click on a part of the control, such as a tab, does what it does in the flat view.
void CVue3D::Clic(UINT nTouches, POINT pt)
{
    constexpr int SANS_ZOOM = 100;
    CCalquePoigneeFenetre& clPoignees = *m_clVue.pGetCalquePoignee();
    POINT ptObjet;
    IObjetVivant* pclObjet = m_pclRendu->pObjetSousPoint(pt, ptObjet);
    m_pclRendu->FixeChoisi(pclObjet);
    // The map holds no null key, so a click beside the objects ends up here as well.
    const auto it = m_tabElements.find(pclObjet);
    if (it == m_tabElements.end()) {
        clPoignees.RafraichitEtatCommandes();
        return Redessine();
    }
    CEBase& clElement = *it->second;
    clPoignees.SelectionneElement(&clElement, 0);
    // The renderer gives the point relative to the object, while the element expects it in the
    // window, so its corner is added.
    const RECT rc = clElement.GetRect();
    std::unique_ptr<CFoncUtil> pclFonc;
    if (clElement.bGereClicInterne(&clPoignees, {rc.left + ptObjet.x, rc.top + ptObjet.y}, nTouches, SANS_ZOOM, true,
                                   pclFonc))
    {
        // The click may have brought another pane to the front, which changes the faces. This
        // comes before ExecuteSurClic because 3D may be over after that, with no renderer left;
        // m_bActive is tested below for the same reason.
        m_pclRendu->Reconstruit();
        if (pclFonc) m_clVue.ExecuteSurClic(std::move(pclFonc));
    }
    if (m_bActive) Redessine();
}

void CVue3D::OnTimer()
{
    // Started anew at each tick, so that the next one comes a full delay after this one was
    // handled.
    m_clVue.KillTimer(m_nTimer);
    m_tabCamera[TOUR_X] -= TOUR_PAR_DELAI;
    Redessine();
    m_nTimer = m_clVue.SetTimer(TIMER, DELAI_TOUR);
}

// ---- The sequence that plays by itself ------------------------------------------------------------------------------

void CVue3D::LanceSequence(bool bComplete)
{
    if (bComplete) {
        // m_eAnimation is AUCUNE again when JoueAnimation returns true, so Bascule really leaves
        // 3D. On false nothing is touched, as this object may be gone.
        if (JoueAnimation()) Bascule();
    } else if (m_nTimer)
        m_clVue.KillTimer(std::exchange(m_nTimer, 0));
    else
        m_nTimer = m_clVue.SetTimer(TIMER, DELAI_TOUR);
}

void CVue3D::AnimePuisRevient()
{
    if (m_bActive) return;
    Bascule();
    // Bascule may have failed, hence the test. When Scroll Lock ends the sequence, JoueAnimation
    // returns false and 3D stays on.
    if (m_bActive && JoueAnimation()) Bascule();
}

// Pictures follow the clock: one that comes too late is left out.
void CVue3D::MontreImage(const CCamera3D& tabCamera, DWORD& dwPrevue)
{
    // The due time moves on even for a picture that is left out. If one takes until 120 ms after
    // the start, the picture due at 100 is skipped and the one due at 150 is drawn.
    dwPrevue += DELAI_IMAGE;
    // The signed difference stays right when GetTickCount starts again from 0.
    const auto nAvance = [&] { return static_cast<int>(dwPrevue - GetTickCount()); };
    if (nAvance() > 0) {
        DonneCamera(tabCamera);
        m_clVue.RedrawWindow(nullptr, nullptr, RDW_INVALIDATE | RDW_UPDATENOW);
        // The picture is drawn ahead and held until its time. The rest is measured again, as
        // drawing took some of it, and a negative one would become an immense wait.
        Sleep(static_cast<DWORD>(std::max(nAvance(), 0)));
    }
    MSG stMessage; // the keys are read, and the picture reaches the screen
    PeekMessageW(&stMessage, nullptr, WM_KEYFIRST, WM_KEYLAST, PM_NOREMOVE);
}

// Messages wait while a row plays: the view doesn't change under it.
bool CVue3D::JoueAnimation()
{
    const auto bPressee = [](int nTouche) { return (GetAsyncKeyState(nTouche) & 1) != 0; };
    DWORD dwPrevue = GetTickCount();
    const CTReference<CCheckDeleteThis> clGarde = m_clGarde; // the user may close the window between two rows
    PompeMessages();
    // The guard comes first: once the object is destroyed, reading m_bActive is no longer allowed.
    if (!clGarde->bVivant() || !m_bActive) return false;
    // The low bit tells of a press since the last question. Asking once drops older ones, such as
    // the Scroll Lock that started this.
    for (const int nTouche : {VK_SCROLL, VK_ESCAPE}) bPressee(nTouche);
    m_eAnimation = eANIMATION::EN_COURS;

    const CCamera3D tabDebut = m_tabCamera;
    CCamera3D tabCamera = tabDebut;
    bool bArretee = false, bQuitte = false, bMelee = false;
    // Without a stop by the user the rows go round for as long as 3D is shown. After a stop, one
    // more pass plays the way back and leaves by the break.
    for (std::size_t nEtape = 0; m_bActive;) {
        const stETAPE3D* pst = &s_tabSequence[nEtape];
        if (pst->nNbPas == FIN) {
            nEtape = 0;
            continue;
        }
        const bool bRevient = bArretee; // to where the camera stood, which is the end
        stETAPE3D st = *pst;
        if (bRevient || st.nNbPas == RETOUR) {
            constexpr int PAS_RETOUR = 10;
            st.nNbPas = PAS_RETOUR;
            // The difference to the starting camera is taken from where the camera stands now, so
            // the way back is right from a row stopped halfway too.
            for (std::size_t i = 0; i < tabCamera.size(); ++i) st.tabPlus[i] = tabDebut[i] - tabCamera[i];
        }
        const int nDebut = std::exchange(bMelee, false) ? 2 : 0;
        const stETAPE3D& stSuivante = s_tabSequence[nEtape + 1];
        const bool bMele = !bRevient && pst->nNbPas > 0 && bSeMelent(st, stSuivante, nDebut);
        CCamera3D tabValeurs = tabCamera;
        // Both flags are equal until the user stops a row, which ends it at once. On the way back
        // both are true, and it plays to its end.
        for (int nPas = nDebut + 1; nPas <= st.nNbPas && bArretee == bRevient; ++nPas) {
            tabValeurs = tabApresPas(tabCamera, st, nPas, bMele ? &stSuivante : nullptr);
            MontreImage(tabValeurs, dwPrevue);
            const bool bFin = bPressee(VK_ESCAPE) || m_eAnimation == eANIMATION::ARRETDEMANDE;
            const bool bPause = bPressee(VK_SCROLL);
            if (bRevient || !(bFin || bPause)) continue;
            bQuitte = bFin;
            bArretee = true;
        }
        if (bRevient) break;
        // A stopped row goes on from the last picture; a finished one from its own exact end,
        // without what the next row added.
        tabCamera = bArretee ? tabValeurs : tabApresPas(tabCamera, st, st.nNbPas);
        bMelee = bMele;
        if (!bArretee) ++nEtape;
        PompeMessages();
        if (!clGarde->bVivant()) return false;
    }
    // This precedes Redessine so that Dessine takes m_tabCamera again.
    m_eAnimation = eANIMATION::AUCUNE;
    Redessine();
    return bQuitte && m_bActive;
}
