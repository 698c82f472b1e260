/*
 * Lets a user work with a running window and change its controls, and finds out what was changed.
 * The constructor notes the state of all controls in m_tabDebut; tabGetModifs later compares it
 * with the present one. Whatever comes from mere use, such as an opened drawer, a scroll or a
 * resize, has to run inside Utilise, which shifts the noted start by the same amount, so that the
 * comparison doesn't take it for a change. Presses go to the usage first, and to selection and
 * dragging when it has no use for them. Commence attaches the object to a real window, but much of
 * it also works without one.
 */
#include "platform/host/running/run_time_edition.h"

#include "base/buffers/serialisation_buffer.h"
#include "base/containers/name_tables.h"
#include "base/text/multilingual_string_lists.h"
#include "base/ui/mouse_slip.h"
#include "elements/base/element_types.h"
#include "platform/host/application/tab_separated_file.h"
#include "platform/host/running/running_animations.h"
#include "platform/host/running/running_contents.h"
#include "platform/host/running/running_inner_windows.h"
#include "platform/host/running/running_periods.h"
#include "platform/host/running/running_transitions.h"
#include "platform/host/shell/shell_texts.h"
#include "platform/host/shell/text_question.h"
#include "platform/live/drawing/drawing.h"
#include "platform/live/interface/gateway.h"
#include "platform/live/interface/live_layouts.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/splitter_sides.h"
#include "platform/live/interface/type_codes.h"
#include "platform/live/objects/gateway_impl.h"
#include "platform/live/objects/live_layouts_impl.h"
#include "platform/live/objects/live_object_impl.h"
#include "platform/live/objects/type_tables.h"
#include "platform/mfc/gdi.h"
#include "platform/windows/user.h"

#include <algorithm>
#include <set>

BEGIN_MESSAGE_MAP(CEditionExecution, CWnd)
ON_WM_PAINT()
ON_WM_TIMER()
END_MESSAGE_MAP()

namespace {
constexpr int POIGNEE = 8, TAILLE_MIN = 8;
// The window is subclassed and shares its timer numbers with this class, so these must differ from
// its own.
constexpr UINT_PTR TIMER_TRANSITION = 7300, TIMER_ANIMATIONS = 7301;
constexpr COLORREF COULEUR_SELECTION = RGB(0, 120, 215);
constexpr int s_tabCreables[] = {TYPE_BOUTON, TYPE_LIBELLE, TYPE_SAISIE};

// Ranges in one number: below 100 fixed commands, from 100 a type to create, from 1000 those of
// the usage. A creatable type must therefore stay below 900. Numbers above AVANT_OPTIONS belong to
// the caller's menu.
enum eCHOIX : UINT
{
    CHOIX_LIBELLE = 1,
    CHOIX_BULLE,
    CHOIX_CACHE,
    CHOIX_MONTRETOUT,
    CHOIX_CREE = 100,  // and the type behind that
    CHOIX_USAGE = 1000 // up to CEditionExecution::AVANT_OPTIONS
};

const CObjetVivant& clDe(const IObjetVivant& cl) { return dynamic_cast<const CObjetVivant&>(cl); }

// For new controls: the same looks and size as another of the window.
const IObjetVivant* pChercheModele(const IObjetVivant& clConteneur, int nType)
{
    const IObjetVivant* pclModele = nullptr;
    PourEnfants(clConteneur, true, [&](IObjetVivant& cl) {
        if (!pclModele) pclModele = cl.nGetType() == nType ? &cl : pChercheModele(cl, nType);
    });
    return pclModele;
}
} // namespace

// Copies the looks by writing them to a buffer and reading them back into the new control, then
// sets the size.
void PrendLooks(IObjetVivant& clNouveau, const IObjetVivant& clModele)
{
    OnStack<CKXBuffer> clLooks;
    clModele.Ecrit(clLooks, ECRITVIVANT_APPARENCE);
    // Writing leaves the position at the end, where there would be nothing to read.
    clLooks.SePositionne(0);
    clNouveau.Lit(clLooks);
    clNouveau.FixeTaille(clModele.GetTaille());
}

// tabGetEtats runs among the initialisers and reads m_clFenetre, which must therefore be declared
// before m_tabDebut. Changes made before this moment are part of the start.
CEditionExecution::CEditionExecution(IFenetreVivante& clFenetre, DWORD dwDroits)
    : m_clFenetre(clFenetre),
      m_dwDroits(dwDroits),
      m_pclUsage(std::make_unique<CUsageExecution>(clFenetre)),
      m_clColonnes(clFenetre),
      m_tabDebut(tabGetEtats())
{
}

CEditionExecution::~CEditionExecution()
{
    // Set only when Commence subclassed a window. It must be given back here, as the destructor of
    // CWnd would otherwise destroy it.
    if (!m_hWnd) return;
    for (const UINT_PTR nId : {TIMER_TRANSITION, TIMER_ANIMATIONS}) KillTimer(nId);
    UnsubclassWindow();
}

// Call it before Commence, which starts the timer only when there are animations by then.
void CEditionExecution::Anime(const CObjetFenetre& clSource)
{
    m_pclAnimations = std::make_unique<CAnimationsExecution>(m_clFenetre, clSource);
    if (m_pclAnimations->bVide()) m_pclAnimations.reset();
}

void CEditionExecution::Commence()
{
    constexpr UINT PAS = 40; // milliseconds
    // Without a handle nothing is subclassed, and the later steps that need a window test m_hWnd.
    if (m_clFenetre.hGetFenetre()) SubclassWindow(m_clFenetre.hGetFenetre());
    if (m_hWnd && m_pclAnimations) SetTimer(TIMER_ANIMATIONS, PAS);
}

// Leaves ptUsage at its default: only Utilise adds to it, in the states of the start.
CEditionExecution::stETAT CEditionExecution::stGetEtat(const IObjetVivant& cl)
{
    return {.pt = cl.GetPosition(),
            .taille = cl.GetTaille(),
            .sLibelle = clDe(cl).sProp(PROP_LIBELLE).sGetChaine(),
            .sBulle = clDe(cl).sProp(PROP_BULLE).sGetChaine(),
            .bVisible = clDe(cl).bVisible(),
            .stGarde = CUsageExecution::stGetEtatGarde(clDe(cl))};
}

CEditionExecution::CEtats CEditionExecution::tabGetEtats() const
{
    CEtats tab;
    // The lambda gets itself as its argument, as it can't name itself to go down into the
    // children.
    const auto Note = [&](const auto& fNote, const IObjetVivant& clConteneur) -> void {
        PourEnfants(clConteneur, true, [&](const IObjetVivant& cl) {
            tab[clGetCle(cl)] = stGetEtat(cl);
            fNote(fNote, cl);
        });
    };
    Note(Note, m_clFenetre);
    return tab;
}

// Whoever opens a drawer changes no control: what moves then did so from the start.
template <class F>
void CEditionExecution::Utilise(const F& fUtilise)
{
    // Say a control starts at x = 10, the user drags it to 30, and a drawer then pushes it to 80.
    // The 50 of the drawer are added to the start, which becomes 60, so the user's change is still
    // 20. ptUsage adds up these 50 apart, for AjouteModifs.
    CEtats tabAvant = tabGetEtats();
    fUtilise();
    for (const auto& [clCle, st] : tabGetEtats()) {
        const auto it = m_tabDebut.find(clCle);
        // Controls created since the start have no entry and get none here, so they still count as
        // new.
        if (it == m_tabDebut.end()) continue;
        const stETAT& stAvant = tabAvant[clCle];
        stETAT& stDebut = it->second;
        for (POINT* ppt : {&stDebut.pt, &stDebut.ptUsage})
            *ppt = {ppt->x + st.pt.x - stAvant.pt.x, ppt->y + st.pt.y - stAvant.pt.y};
        stDebut.taille = {stDebut.taille.cx + st.taille.cx - stAvant.taille.cx,
                          stDebut.taille.cy + st.taille.cy - stAvant.taille.cy};
        // Visibility and caption can't be added up: the start takes the new value, and only if
        // this use changed it, so an earlier change by the user remains one. The kept state isn't
        // carried over, which is why an opened pane is still given as MODIFEXEC_ETAT.
        if (st.bVisible != stAvant.bVisible) stDebut.bVisible = st.bVisible;
        if (st.sLibelle != stAvant.sLibelle) stDebut.sLibelle = st.sLibelle;
    }
    Rafraichit();
}

bool CEditionExecution::bExecute(const CXYString& sCode)
{
    bool bFait = false;
    Utilise([&] { bFait = bExecuteDates(m_clFenetre, sCode); });
    return bFait;
}

// Takes only the states from the file and ignores the other genres. A file that can't be read or
// is damaged changes nothing, without a message.
void CEditionExecution::Reprend(const CXYString& sFichier)
{
    std::string sContenu;
    stMODIFICATIONSEXEC st;
    if (!bLitFichierEntier(sFichier, sContenu) || !bAnalyseModificationsExec(sContenu, st)) return;
    const auto Reprend = [&](const auto& fReprend, const IObjetVivant& clConteneur, const CXYString& sNom) -> void {
        PourEnfants(clConteneur, true, [&](CObjetVivant& cl) {
            // Names grow with the depth, window first, just as AjouteModifs builds them; both must
            // stay alike for a state to find its control again.
            const CXYString sChamp = sChaineFormatee(u"%s.%s", sNom.sGetChaine(), cl.sGetNom().sGetChaine());
            for (const stFENETREEXEC& stFenetre : st.tabFenetres)
                for (const stMODIFEXEC& stModif : stFenetre.tabModifs)
                    if (stModif.nGenre == MODIFEXEC_ETAT && bMemeNom(stModif.sNom, sChamp))
                        m_pclUsage->ReprendEtat(cl,
                                                {stModif.tabNombres[0], stModif.clValeur.sVersTexte().sGetChaine()});
            fReprend(fReprend, cl, sChamp);
        });
    };
    // What the states move or show belongs to the start, while the states themselves still count
    // as different and are given again by tabGetModifs.
    Utilise([&] { Reprend(Reprend, m_clFenetre, m_clFenetre.sGetNom()); });
}

// A square centred on the lower right corner: a corner at 100, 50 gives 96 to 104 and 46 to 54.
RECT CEditionExecution::GetPoignee(const IObjetVivant& cl)
{
    const RECT rc = GetRectVu(clDe(cl));
    return {rc.right - POIGNEE / 2, rc.bottom - POIGNEE / 2, rc.right + POIGNEE / 2, rc.bottom + POIGNEE / 2};
}

IObjetVivant* CEditionExecution::pGetSousPoint(const IObjetVivant& cl, POINT pt) const
{
    // Starts at what was touched and climbs until a control's visible rectangle holds the point;
    // null when none does.
    stTOUCHE st = stGetTouche(cl, pt);
    const auto bLa = [&](const RECT& rc) { return PtInRect(&rc, pt); };
    while (st.pcl && !bLa(GetRectVu(clDe(*st.pcl)))) st.Monte(); // only those of a first row
    return st.pcl;
}

void CEditionExecution::Rafraichit()
{
    m_clColonnes.Suit();
    m_clFenetre.Rafraichit();
    BorneDefilement(m_clFenetre);
    if (m_hWnd) Invalidate(FALSE);
}

void CEditionExecution::OnTimer(UINT_PTR nId)
{
    if (nId == TIMER_ANIMATIONS) {
        // This timer runs only after Commence found animations.
        m_pclAnimations->Avance();
        Invalidate(FALSE);
    } else if (nId == TIMER_TRANSITION) {
        // At the end the transition goes first and one more paint follows, so the last picture is
        // drawn without it.
        if (!m_pclTransition || !m_pclTransition->bEnCours()) {
            m_pclTransition.reset();
            KillTimer(nId);
        }
        Invalidate(FALSE);
    } else
        Default();
}

void CEditionExecution::OnPaint()
{
    // The window paints itself first, and the rest is drawn over it. That painting has already
    // validated the area, hence a client DC instead of a second paint DC.
    Default();
    CClientDC clDC(this);
    if (m_pclAnimations) m_pclAnimations->Dessine(clDC);
    if (m_pclTransition) m_pclTransition->Dessine(clDC);
    for (const IObjetVivant* pcl : m_tabSelection) {
        const RECT rc = GetRectVu(clDe(*pcl)), rcPoignee = GetPoignee(*pcl);
        clDC.Draw3dRect(&rc, COULEUR_SELECTION, COULEUR_SELECTION);
        if (bPermis(EDITIONAEXEC_TAILLE)) clDC.FillSolidRect(&rcPoignee, COULEUR_SELECTION);
    }
}

// ---- The mouse ------------------------------------------------------------------------------------------------------

void CEditionExecution::Appuie(POINT pt, bool bAjoute)
{
    constexpr UINT PAS = 15; // milliseconds
    bool bUtilise = false;
    const stTOUCHE stTouche = stGetTouche(m_clFenetre, pt);
    // The order matters: the old transition goes, the new one is prepared while the window still
    // shows its former state, then the usage may change it, and only then can the transition
    // begin. If it doesn't, it is dropped.
    m_pclTransition.reset();
    if (m_hWnd && ::GetKeyState(VK_LBUTTON) < 0) // a script doesn't wait for it
        m_pclTransition = CTransitionExecution::pPrepare(m_clFenetre, stTouche.pcl);
    Utilise([&] { bUtilise = m_pclUsage->bAppuie(stTouche, pt); });
    if (m_pclTransition && m_pclTransition->bCommence())
        SetTimer(TIMER_TRANSITION, PAS);
    else
        m_pclTransition.reset();
    if (bUtilise)
        m_tabSelection.clear(); // the selection may lie on a pane that went
    else
        Choisit(pt, bAjoute);
    Rafraichit();
}

bool CEditionExecution::bRoule(POINT pt, int nPixels)
{
    bool bDefile = false;
    Utilise([&] { bDefile = m_pclUsage->bRoule(stGetTouche(m_clFenetre, pt), nPixels); });
    if (bDefile) Rafraichit();
    return bDefile;
}

void CEditionExecution::Survole(POINT pt)
{
    // Not within Utilise, unlike a press or the wheel.
    if (m_pclUsage->bSurvole(stGetTouche(m_clFenetre, pt))) Rafraichit();
}

void CEditionExecution::Choisit(POINT pt, bool bAjoute)
{
    if (!bPermis(EDITIONAEXEC_SELECTION)) return;
    const auto bSurPoignee = [&](const IObjetVivant* pcl) {
        const RECT rc = GetPoignee(*pcl);
        return PtInRect(&rc, pt) != FALSE;
    };
    // A handle comes before the control under the point: it reaches beyond its own control, and
    // the selection must survive to be resized.
    const bool bTaille = bPermis(EDITIONAEXEC_TAILLE) && std::ranges::any_of(m_tabSelection, bSurPoignee);
    if (!bTaille) {
        IObjetVivant* pclTouche = pGetSousPoint(m_clFenetre, pt);
        // A plain press on a control already selected keeps the whole selection, so that several
        // can be dragged together. Pressing beside them all gives null, which is never in it, and
        // empties it.
        const bool bDejaChoisi = std::ranges::count(m_tabSelection, pclTouche) > 0;
        if (bAjoute && bPermis(EDITIONAEXEC_PLUSIEURS)) {
            if (bDejaChoisi)
                std::erase(m_tabSelection, pclTouche);
            else if (pclTouche)
                m_tabSelection.push_back(pclTouche);
        } else if (!bDejaChoisi)
            m_tabSelection = pclTouche ? std::vector{pclTouche} : std::vector<IObjetVivant*>();
    }
    const CObjetFenetre* pclSource = nullptr;
    if (bTaille || (bPermis(EDITIONAEXEC_PLACE) && !bTireSeul(stGetToucheDedans(m_clFenetre, pt, pclSource)))) {
        // The states at the press are kept, as Bouge computes from them and not from the previous
        // move.
        m_stGlisse = {.ptDebut = pt, .bTaille = bTaille};
        for (IObjetVivant* pcl : m_tabSelection) m_stGlisse->tabAvant.emplace_back(pcl, stGetEtat(*pcl));
    }
}

void CEditionExecution::Bouge(POINT pt)
{
    // A drag of the usage, such as a splitter's, comes first; the user's own drag of controls
    // stays outside Utilise, since it is what has to be found as a change.
    if (m_pclUsage->bGlisse()) return Utilise([&] { m_pclUsage->Bouge(pt); });
    if (!m_stGlisse) return;
    const RECT rcClient = m_clFenetre.GetRectClient(); // where a control is held stays in sight
    // With a width of 300, x stays within 0 and 299; the inner max keeps the bounds in order when
    // the window has no surface.
    pt = {std::clamp<LONG>(pt.x, 0, std::max<LONG>(rcClient.nLargeur() - 1, 0)),
          std::clamp<LONG>(pt.y, 0, std::max<LONG>(rcClient.nHauteur() - 1, 0))};
    // Once the mouse has gone far enough it stays so; otherwise a control brought back near its
    // start would stop following.
    m_stGlisse->bParti |= bTire(m_stGlisse->ptDebut, pt);
    if (!m_stGlisse->bParti) return;
    const int dx = pt.x - m_stGlisse->ptDebut.x, dy = pt.y - m_stGlisse->ptDebut.y;
    // Always from the state at the press: a width of 100 with dx = -95 is held at 8 instead of 5,
    // and returning to dx = 0 gives 100 again.
    for (const auto& [pcl, st] : m_stGlisse->tabAvant)
        if (m_stGlisse->bTaille)
            pcl->FixeTaille(
                {std::max<LONG>(st.taille.cx + dx, TAILLE_MIN), std::max<LONG>(st.taille.cy + dy, TAILLE_MIN)});
        else
            pcl->FixePosition({st.pt.x + dx, st.pt.y + dy});
    Rafraichit();
}

void CEditionExecution::Relache()
{
    if (m_pclUsage->bGlisse()) Utilise([&] { m_pclUsage->Relache(); });
    // The controls already have their new places from Bouge, so there is nothing left to apply.
    m_stGlisse.reset();
}

static void AjouteSepares(const IObjetVivant& clConteneur, std::set<const IObjetVivant*>& tabSepares)
{
    PourEnfants(clConteneur, true, [&](const CObjetVivant& cl) {
        // Notes the container and not the splitter; the set keeps one entry for a container with
        // several.
        if (cl.nGetType() == TYPE_SPLITTER) tabSepares.insert(cl.pGetParent());
        AjouteSepares(cl, tabSepares);
    });
}

void EtireFenetre(IFenetreVivante& clFenetre, SIZE taille)
{
    // Contents, columns and the sides of splitters are noted before the size changes, as they are
    // adjusted afterwards from what they were.
    SuitContenus(clFenetre);
    CColonnesExecution clColonnes(clFenetre);
    CCotesSeparateurs clCotes;
    std::set<const IObjetVivant*> tabSepares; // containers with splitters
    AjouteSepares(clFenetre, tabSepares);
    for (const IObjetVivant* pcl : tabSepares)
        clCotes.Note(*pcl, [](IObjetVivant& cl) { return CObjetVivant::pDepuis(&cl)->bVisible(); });
    auto& clAgencements = static_cast<CAgencementsVivants&>(*clFenetre.pGetAgencements());
    // A layout made just for this: applying it with the new size lets the controls follow their
    // anchors. It is then removed as the last of the list, so no other may be added in between.
    const auto clEtire = CTReference<IAgencementVivant>::Adopte(clAgencements.pCree());
    clEtire->FixeTaille(taille);
    clEtire->Applique();
    clAgencements.Retire(clAgencements.nGetNb() - 1);
    // What lies beside a splitter is shifted, and its content follows the change in size by its
    // anchors.
    clCotes.Suit([&](IObjetVivant& cl, POINT pt, SIZE ecart) {
        Decale(cl, pt);
        clAgencements.SuitAncrageAvecContenu(*CObjetVivant::pDepuis(&cl), ecart);
    });
    clColonnes.Suit();
    SuitContenus(clFenetre);
}

void CEditionExecution::FixeTailleFenetre(SIZE taille)
{
    // Controls that follow the window's size haven't been changed by the user.
    Utilise([&] { EtireFenetre(m_clFenetre, taille); });
}

// ---- The menu -------------------------------------------------------------------------------------------------------

std::u16string CEditionExecution::sPhrase(UINT nTexte, const std::u16string& sInsere) const
{
    return sDansLangue(clDe(m_clFenetre), CTStringPL(sTexteHote(nTexte, sInsere.c_str()).c_str()));
}

std::u16string CEditionExecution::sNomType(int nType) const
{
    const auto nNoms = static_cast<unsigned>(stGetTypeElement(nType).nIdNomsMultilingues);
    return sDansLangue(clDe(m_clFenetre), CTStringPL::CTStringPLRessource(nNoms));
}

// Adds its own entries to the caller's menu and carries them out. Returns the number of a chosen
// option of the caller's, above AVANT_OPTIONS, and 0 for everything else, a closed menu included.
int CEditionExecution::nOuvreMenu(HMENU hMenu, POINT pt, POINT ptEcran)
{
    IObjetVivant* pclTouche = pGetSousPoint(m_clFenetre, pt);
    // A selection that includes the touched control is kept, so that a command applies to all of
    // it.
    if (!std::ranges::count(m_tabSelection, pclTouche)) Choisit(pt, false);
    // Choisit may have begun a drag, which would go on after the menu.
    Relache();
    Rafraichit();
    // Counted before anything is added: with 3 entries of the caller's, the separator goes to
    // position 3, and only if something follows it.
    const int nPropres = GetMenuItemCount(hMenu);
    m_pclUsage->AjouteAuMenu(hMenu, CHOIX_USAGE, pclTouche);
    const auto Ajoute = [&](UINT nChoix, UINT nTexte, DWORD dwDroits) {
        if (bPermis(dwDroits)) AppendMenuW(hMenu, 0, nChoix, sPhrase(nTexte).c_str());
    };
    if (!m_tabSelection.empty()) {
        Ajoute(CHOIX_LIBELLE, TEXTESHELL_CHANGELIBELLE, EDITIONAEXEC_CONTENU);
        Ajoute(CHOIX_BULLE, TEXTESHELL_CHANGEBULLE, EDITIONAEXEC_BULLE);
        Ajoute(CHOIX_CACHE, TEXTESHELL_CACHE, EDITIONAEXEC_VISIBLE);
    }
    Ajoute(CHOIX_MONTRETOUT, TEXTESHELL_MONTRETOUT, EDITIONAEXEC_VISIBLE);
    for (const int nType : s_tabCreables)
        if (bPermis(EDITIONAEXEC_CONTENU))
            AppendMenuW(hMenu, 0, CHOIX_CREE + static_cast<UINT>(nType),
                        sPhrase(TEXTESHELL_AJOUTECHAMP, sNomType(nType)).c_str());
    if (nPropres > 0 && GetMenuItemCount(hMenu) > nPropres)
        InsertMenuW(hMenu, static_cast<UINT>(nPropres), MF_BYPOSITION | MF_SEPARATOR, 0, nullptr);
    // The view draws the options that came with the menu.
    const int nChoix = GetMenuItemCount(hMenu) > 0
                           ? TrackPopupMenu(hMenu, TPM_RETURNCMD, ptEcran.x, ptEcran.y, 0, ::GetParent(m_hWnd), nullptr)
                           : 0;
    if (nChoix > AVANT_OPTIONS) return nChoix;
    if (nChoix == CHOIX_LIBELLE) EcritTexte(PROP_LIBELLE, TEXTESHELL_NOUVEAULIBELLE);
    if (nChoix == CHOIX_BULLE) EcritTexte(PROP_BULLE, TEXTESHELL_NOUVELLEBULLE);
    if (nChoix == CHOIX_CACHE) Cache();
    if (nChoix == CHOIX_MONTRETOUT) MontreTout();
    // Tested from the highest range down, as 1000 and above would also pass for a type. Type 4
    // comes back as 104, and the new control goes where the menu was opened.
    if (nChoix >= int{CHOIX_USAGE})
        Utilise([&] { m_pclUsage->Execute(static_cast<UINT>(nChoix)); });
    else if (nChoix >= int{CHOIX_CREE})
        Cree(nChoix - CHOIX_CREE, pt);
    Rafraichit();
    return 0;
}

void CEditionExecution::EcritTexte(int nPropriete, UINT nQuestion)
{
    // A copy of the selection as it was when the question came up. It mustn't be empty; the menu
    // offers these commands only with a selection. The first control provides the proposed text,
    // and the answer goes to all; a cancelled question changes nothing.
    const std::vector<IObjetVivant*> tab = m_tabSelection;
    std::u16string sTexte = clDe(*tab.front()).sProp(nPropriete).sGetChaine();
    if (!bSaisit(sPhrase(nQuestion, tab.front()->sGetNom().sGetChaine()), sTexte)) return;
    for (IObjetVivant* pcl : tab) pcl->bEcritPropriete(nPropriete, CAny(sTexte.c_str()));
}

void CEditionExecution::Cache()
{
    // The selection is emptied along the way, so no frame stays around a control that can't be
    // seen.
    for (IObjetVivant* pcl : std::exchange(m_tabSelection, {})) pcl->bEcritPropriete(PROP_VISIBLE, CAny(0));
}

// What this user hid: other controls are hidden for good reasons.
void CEditionExecution::MontreTout()
{
    // Reopening is use and goes through Utilise; showing the controls below is the user's doing
    // and stays outside.
    Utilise([this] { m_pclUsage->RouvrePanneaux(); });
    const auto Montre = [this](const auto& fMontre, const IObjetVivant& clConteneur) -> void {
        PourEnfants(clConteneur, true, [&](IObjetVivant& cl) {
            const auto it = m_tabDebut.find(clGetCle(cl));
            // A control without a noted start was created here, so it is shown too.
            if (it == m_tabDebut.end() || it->second.bVisible) cl.bEcritPropriete(PROP_VISIBLE, CAny(1));
            fMontre(fMontre, cl);
        });
    };
    Montre(Montre, m_clFenetre);
}

void CEditionExecution::Cree(int nType, POINT pt)
{
    const auto clNouveau = CTReference<IObjetVivant>::Adopte(CPasserelle::clGet().pDonneObjet(nType));
    if (!clNouveau) return;
    const stTYPEVIVANT& stType = *pstGetTypeVivant(nType);
    // The type's own size, which PrendLooks replaces when the window already has a control of this
    // type.
    clNouveau->FixeTaille(stType.taille);
    if (const IObjetVivant* pclModele = pChercheModele(m_clFenetre, nType)) PrendLooks(*clNouveau, *pclModele);
    // With 5 children in the window, the name is the type's prefix followed by "Nouveau6".
    clNouveau->FixeNom(sFormate(u"%sNouveau%d", stType.sPrefixe.c_str(), m_clFenetre.nGetNbEnfants() + 1).c_str());
    clNouveau->bEcritPropriete(PROP_LIBELLE, CAny(sNomType(nType).c_str()));
    const POINT ptOrigine = clDe(m_clFenetre).GetOrigineEnfants();
    // The point is in the window, but a position counts from where the children begin: a click at
    // 50, 80 with an origin of 0, 30 gives 50, 50.
    clNouveau->FixePosition({pt.x - ptOrigine.x, pt.y - ptOrigine.y});
    m_clFenetre.AttacheChamp(clNouveau.pclGet(), -1);
    m_tabSelection = {clNouveau.pclGet()};
}

// ---- What is different ----------------------------------------------------------------------------------------------

std::vector<stMODIFEXEC> CEditionExecution::tabGetModifs()
{
    std::vector<stMODIFEXEC> tab;
    // Not a mere query: the selection goes first, as reattaching the panes can change what it
    // points to. That happens within Utilise, so it isn't listed as a change.
    m_tabSelection.clear();
    Utilise([this] { m_pclUsage->RattacheVolets(); });
    AjouteModifs(m_clFenetre, m_clFenetre.sGetNom(), {}, tab);
    return tab;
}

// Places are those in the window as it was at first.
void CEditionExecution::AjouteModifs(const IObjetVivant& clConteneur, const CXYString& sNom, POINT ptUsage,
                                     std::vector<stMODIFEXEC>& tab) const
{
    // Can give several entries for one control, such as a place, a caption and a state. ptUsage is
    // how far mere use has shifted the containers around it.
    PourEnfants(clConteneur, true, [&](const IObjetVivant& cl) {
        const CXYString sChamp = sChaineFormatee(u"%s.%s", sNom.sGetChaine(), cl.sGetNom().sGetChaine());
        stMODIFEXEC stModif{.sNom = sChamp, .nType = cl.nGetType()};
        const auto it = m_tabDebut.find(clGetCle(cl));
        // Not there at the start, so it is new: it is given whole, and the return keeps its
        // children from being listed one by one.
        if (it == m_tabDebut.end()) {
            OnStack<CKXBuffer> clContenu;
            cl.Ecrit(clContenu, ECRITVIVANT_GROUPANT);
            const DWORD nTaille = clContenu.nGetTaille();
            stModif.nGenre = MODIFEXEC_CREATION;
            stModif.tabNombres = {cl.nGetType()};
            stModif.sContenu.assign(reinterpret_cast<const char*>(clContenu.pGetDonnees()), nTaille);
            tab.push_back(std::move(stModif));
            return;
        }
        const stETAT &stAvant = it->second, stApres = stGetEtat(cl);
        // Shifts add up from the window inwards. If a drawer pushed the container down by 50 and
        // the control now lies at 200 in the window, 150 is given.
        const POINT ptUsageIci{ptUsage.x + stAvant.ptUsage.x, ptUsage.y + stAvant.ptUsage.y};
        const int dx = stApres.pt.x - stAvant.pt.x, dy = stApres.pt.y - stAvant.pt.y;
        const int cx = stApres.taille.cx - stAvant.taille.cx, cy = stApres.taille.cy - stAvant.taille.cy;
        if (cx || cy) {
            stModif.nGenre = MODIFEXEC_RECTANGLE;
            // Left, top, right, bottom: a control pulled 10 wider to the left has dx = -10 and cx
            // = 10, which gives -10, 0, 0, 0. This includes the move, so no position is added.
            stModif.tabNombres = {dx, dy, dx + cx, dy + cy};
            tab.push_back(stModif);
        } else if (dx || dy) {
            stModif.nGenre = MODIFEXEC_POSITION;
            stModif.tabNombres = {clDe(cl).GetRect().left - ptUsageIci.x, clDe(cl).GetRect().top - ptUsageIci.y};
            tab.push_back(stModif);
        }
        const auto Propriete = [&](int nPropriete, const CAny& clValeur) {
            // The same record is used again with its name and type; assigning one number sets the
            // other three to 0, which clears those of a place or rectangle.
            stModif.nGenre = MODIFEXEC_PROPRIETE;
            stModif.tabNombres = {nPropriete};
            stModif.clValeur = clValeur;
            tab.push_back(stModif);
        };
        if (stApres.sLibelle != stAvant.sLibelle) Propriete(PROP_LIBELLE, CAny(stApres.sLibelle.c_str()));
        if (stApres.sBulle != stAvant.sBulle) Propriete(PROP_BULLE, CAny(stApres.sBulle.c_str()));
        if (stApres.bVisible != stAvant.bVisible) Propriete(PROP_VISIBLE, CAny(stApres.bVisible ? 1 : 0));
        if (stApres.stGarde != stAvant.stGarde) {
            stModif.nGenre = MODIFEXEC_ETAT;
            stModif.tabNombres = {stApres.stGarde.n};
            stModif.clValeur = CAny(stApres.stGarde.s.c_str());
            tab.push_back(stModif);
        }
        // The children are compared even when their container hasn't changed, with the shift added
        // up so far.
        AjouteModifs(cl, sChamp, ptUsageIci, tab);
    });
}
