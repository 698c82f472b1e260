/*
 * Keeps an edited window's controls, menus, bars, names and layouts, and writes them to and reads
 * them from a buffer as numbered blocks. Controls live in the base class's lists; menus and bars
 * are members beside them, so they are attached, detached and told to forget their layout by hand.
 * Dockable panels are listed a second time, through raw pointers that must change together with
 * the list of controls. bLitSupplement fills the members from a buffer, and Reprend moves what
 * another window holds into this one and attaches it.
 */
#include "platform/live/objects/live_window_impl.h"

#include "platform/live/interface/gateway.h"
#include "platform/live/objects/live_layouts_impl.h"
#include "platform/live/objects/live_panel.h"
#include "platform/live/objects/storage.h"

#include "base/text/text_helpers.h"
#include "platform/live/interface/property_ids.h"

#include <algorithm>

namespace {
// These numbers go into the buffer with each block and are matched again in bLitSupplement, so
// renumbering an entry changes how buffers already written are read.
enum eBLOCFENETRE
{
    BLOC_MENU = BLOC_FENETRE,
    BLOC_MENUSCONTEXTUELS,
    BLOC_ACTIONBAR,
    BLOC_BARREMESSAGE,
    BLOC_PROCEDURES,
    BLOC_GROUPES,
    BLOC_PLANS,
    // Leaves BLOC_FENETRE + 7 without a block: BLOC_PLANS is + 6 and this one + 8.
    BLOC_ORDRE = BLOC_PLANS + 2,
    BLOC_AGENCEMENTS,
    BLOC_PLATEFORME,
    BLOC_ANCRES
};

// Looks at the options below the menu, at any depth, but not at the number of pclMenu itself. A
// null menu has no options, which lets callers pass m_clMenu unchecked; the recursion ends at
// options without ITEMS.
bool bNumeroPris(const CObjetVivant* pclMenu, int nNumero)
{
    return pclMenu && std::ranges::any_of(pclMenu->tabGet(eListeVivante::ITEMS), [=](const auto& clOption) {
               return clOption->nReglage(PROP_ATTMENUID) == nNumero || bNumeroPris(clOption.pclGet(), nNumero);
           });
}

// Index of the name in the table, case and accents aside; -1 when it isn't there.
template <class TAB, class NOM>
int nChercheNom(const TAB& tab, const CXYString& sNom, NOM&& pfnNom)
{
    const auto it = std::ranges::find_if(tab, [&](const auto& st) { return pfnNom(st).bEgalSouple(sNom); });
    return it == tab.end() ? -1 : static_cast<int>(it - tab.begin());
}
// The return type is spelled out as a reference; a plain lambda would return by value and copy a
// name at each comparison.
const auto s_pfnNomProcedure = [](const stPROCEDUREVIVANTE& st) -> const CXYString& { return st.sNom; };
} // namespace

// Both bars exist from the start, and the methods below use them without a null test. The layouts
// object gets a reference to this window and so stays tied to it.
CFenetreVivante::CFenetreVivante()
    : CObjetVivant(GENREVIVANT_FENETRE),
      m_clActionBar(clCreeCompte<CObjetVivant>(94)),
      m_clBarreMessage(clCreeCompte<CObjetVivant>(GENREVIVANT_BARREMESSAGE)),
      m_pclAgencements(std::make_unique<CAgencementsVivants>(*this))
{
    RattacheTout(this);
}

// A menu or bar can outlive the window while someone else holds a reference to it. Its parent is
// cleared so that it doesn't point to a destroyed window.
CFenetreVivante::~CFenetreVivante() { RattacheTout(nullptr); }

// Sets the parent of the menus and bars, or clears it when given null. It can be const because it
// changes the objects referred to, not the references.
void CFenetreVivante::RattacheTout(CObjetVivant* pclParent) const
{
    if (m_clMenu) Rattache(*m_clMenu, pclParent);
    for (const auto& clMenu : m_tabMenus) Rattache(*clMenu, pclParent);
    Rattache(*m_clActionBar, pclParent);
    Rattache(*m_clBarreMessage, pclParent);
}

void CFenetreVivante::CopieVers(IFenetreVivante& clCible) const
{
    CopieVers(clCible, ECRITVIVANT_GROUPANT | ECRITVIVANT_EXEMPLES);
}

// Hands the content over as bytes, so the target needs to be known only by its interface. The path
// and code page aren't among the blocks of EcritSupplement and follow through their own setters.
void CFenetreVivante::CopieVers(IFenetreVivante& clCible, std::uint32_t dwOptions) const
{
    OnStack<CKXBuffer> clBuffer;
    Ecrit(clBuffer, dwOptions);
    // Lit has to start at the first byte written, not behind the last.
    clBuffer.SePositionne(0);
    clCible.Lit(clBuffer);
    clCible.FixeChemin(m_sChemin);
    clCible.FixeCodePage(m_nCodePage);
}

namespace {
// Goes down through the lists of each object. Menus and bars are members of the window, not in its
// lists, and aren't reached this way.
void OublieDispositions(const CObjetVivant& clObjet)
{
    clObjet.OublieDisposition();
    for (const auto& tab : clObjet.tabGetListes())
        for (const auto& clEnfant : tab) OublieDispositions(*clEnfant);
}
} // namespace

// Options of a menu have more room of their own on phones.
void CFenetreVivante::FixePlateforme(int nPlateforme)
{
    m_nPlateforme = nPlateforme;
    OnChange();
    // The window's own OublieDisposition passes over the menu, so its options are reached from
    // here.
    if (m_clMenu) OublieDispositions(*m_clMenu);
}

// What isn't on the plane that is shown takes no room, a column among others.
void CFenetreVivante::FixeReglage(int nId, const CAny& clValeur)
{
    // The plane is compared before and after the change, so nothing here depends on which nId
    // moves it.
    const int nPlan = nGetPlan();
    CObjetVivant::FixeReglage(nId, clValeur);
    if (nGetPlan() != nPlan) OublieDispositions(*this);
}

// ---- Controls -------------------------------------------------------------------------------------------------------

stDESCENFANTVIVANT CFenetreVivante::stGetEnfant(int nIndice) const
{
    // The last field counts from 1: the control at index 0 gets 1. Without an object at the index,
    // the description is empty.
    IObjetVivant* pclObjet = pGet(eListeVivante::CHAMPS, nIndice);
    return pclObjet ? stDESCENFANTVIVANT{pclObjet, pclObjet->nGetType(), nIndice + 1} : stDESCENFANTVIVANT{};
}

// Goes through the overridden Insere, so that a panel attached as a control is also entered in
// m_tabPanneaux.
void CFenetreVivante::AttacheChamp(IObjetVivant* pclChamp, int nIndice)
{
    Insere(eListeVivante::CHAMPS, nIndice, pclChamp);
}
void CFenetreVivante::DetacheChamp(IObjetVivant* pclChamp) { Retire(eListeVivante::CHAMPS, pclChamp); }

// ---- Dockable panels ------------------------------------------------------------------------------------------------

void CFenetreVivante::Insere(eListeVivante eListe, int nIndice, IObjetVivant* pclObjet)
{
    CObjetVivant::Insere(eListe, nIndice, pclObjet);
    if (!pclObjet || pclObjet->nGetType() != CPanneauVivant::TYPE) return;
    // Goes to the end whatever nIndice is, and the pointer doesn't own the panel.
    m_tabPanneaux.push_back(dynamic_cast<CPanneauVivant*>(pclObjet));
    OublieDisposition();
}

void CFenetreVivante::Retire(eListeVivante eListe, IObjetVivant* pclObjet)
{
    // The panel leaves m_tabPanneaux and is refreshed before the base class lets go of the object,
    // as that may be the last reference to it. std::erase returns 0 for other controls, which
    // skips the refresh.
    if (eListe == eListeVivante::CHAMPS && std::erase(m_tabPanneaux, pclObjet)) pclObjet->Rafraichit();
    CObjetVivant::Retire(eListe, pclObjet);
}

void CFenetreVivante::Vide(eListeVivante eListe)
{
    // Comes before the base class empties the list, or the raw pointers could point to released
    // panels.
    if (eListe == eListeVivante::CHAMPS) m_tabPanneaux.clear();
    CObjetVivant::Vide(eListe);
}

CXYString CFenetreVivante::sGetConfigurationDock() const { return CPanneauVivant::sEcritConfiguration(m_tabPanneaux); }

void CFenetreVivante::FixeConfigurationDock(const CXYString& sTexte)
{
    CPanneauVivant::LitConfiguration(m_tabPanneaux, sTexte);
}

// ---- Menus ----------------------------------------------------------------------------------------------------------

void CFenetreVivante::FixeMenu(IObjetVivant* pclMenu)
{
    // The old menu is detached before the new one is attached, so setting the same menu again
    // still leaves it with this window as parent.
    if (m_clMenu) Rattache(*m_clMenu, nullptr);
    m_clMenu = CTReference<CObjetVivant>(pDepuis(pclMenu));
    if (m_clMenu) Rattache(*m_clMenu, this);
    MajBarreMenu();
}

// The menu bar is a zone of the frame, so the window is placed again once the change is signalled.
void CFenetreVivante::MajBarreMenu()
{
    OnChange();
    PlaceFenetre();
}

IObjetVivant* CFenetreVivante::pGetMenuContextuel(int nIndice) const
{
    return nIndice < 0 || nIndice >= nGetNbMenusContextuels() ? nullptr
                                                              : m_tabMenus[static_cast<std::size_t>(nIndice)].pclGet();
}

void CFenetreVivante::AjouteMenuContextuel(IObjetVivant* pclMenu, int nIndice)
{
    // The reference is taken at once, so the menu is held from here on. When it is empty, nothing
    // is added.
    const CTReference<CObjetVivant> clMenu(pDepuis(pclMenu));
    if (!clMenu) return;
    // A negative index, or one past the last, appends: with 3 menus, -1, 3 and 7 put the menu at
    // the end, and 1 puts it before the second.
    const bool bFin = nIndice < 0 || nIndice >= nGetNbMenusContextuels();
    m_tabMenus.insert(bFin ? m_tabMenus.end() : m_tabMenus.begin() + nIndice, clMenu);
    Rattache(*clMenu, this);
}

void CFenetreVivante::RetireMenuContextuel(IObjetVivant* pclMenu)
{
    const auto it = std::ranges::find(m_tabMenus, pDepuis(pclMenu), [](const auto& cl) { return cl.pclGet(); });
    if (it == m_tabMenus.end()) return;
    // Detached while the vector still holds it; after erase the iterator is invalid and the menu
    // may be gone.
    Rattache(**it, nullptr);
    m_tabMenus.erase(it);
}

// A number is free when no option of the menu or of a context menu has it, submenus included.
bool CFenetreVivante::bNumeroMenuLibre(int nNumero) const
{
    return !bNumeroPris(m_clMenu.pclGet(), nNumero) &&
           std::ranges::none_of(m_tabMenus, [=](const auto& cl) { return bNumeroPris(cl.pclGet(), nNumero); });
}

// ---- Frame and drawing ----------------------------------------------------------------------------------------------

void CFenetreVivante::OublieDisposition() const
{
    CObjetVivant::OublieDisposition();
    // The bars stand outside the object's lists and are told separately; the panels are reached
    // through m_tabPanneaux.
    m_clActionBar->OublieDisposition();
    m_clBarreMessage->OublieDisposition();
    for (const CPanneauVivant* pclPanneau : m_tabPanneaux) pclPanneau->OublieDisposition();
}

SIZE CFenetreVivante::GetTailleClient() const
{
    const RECT rc = GetRectClient();
    return rc.GetTaille();
}

RECT CFenetreVivante::GetMargesCadre() const
{
    // The client rectangle is in window coordinates, so its left and top are margins already and
    // the other two are what remains. A 200 by 150 window with client {4, 30, 196, 146} gives {4,
    // 30, 4, 4}.
    const SIZE taille = GetTaille();
    const RECT rc = GetRectClient();
    return {rc.left, rc.top, taille.cx - rc.right, taille.cy - rc.bottom};
}

int CFenetreVivante::nGetHauteurTitre() const
{
    RECT rc;
    // rc may be read only when the zone was found; a window without a caption gives 0.
    return bGetRectZone(HTCAPTION, -1, rc) ? rc.nHauteur() : 0;
}

POINT CFenetreVivante::GetPositionMenu() const
{
    RECT rc;
    return bGetRectZone(HTMENU, -1, rc) ? POINT{rc.left, rc.top} : POINT{};
}

int CFenetreVivante::nTesteCadre(POINT pt) const
{
    // pt counts from the corner of the client area, so points above or left of it are negative.
    // With the client at (4, 30), (10, 5) becomes (14, 35) in the window, and (10, -20) becomes
    // (14, 10), which lies in the frame.
    const RECT rcClient = GetRectClient();
    const SIZE taille = GetTaille();
    const POINT ptFenetre{pt.x + rcClient.left, pt.y + rcClient.top};
    if (PtInRect(&rcClient, ptFenetre)) return HTCLIENT;
    const RECT rc{0, 0, taille.cx, taille.cy};
    if (!PtInRect(&rc, ptFenetre)) return HTERROR;
    // A point of the frame that belongs to no zone counts as border.
    const int nZone = stZoneSousPoint(ptFenetre).nZone;
    return nZone ? nZone : HTBORDER;
}

void CFenetreVivante::DessineFenetre(HDC hdc, POINT pt, std::uint32_t dwOptions) const
{
    const bool bCadre = !(dwOptions & DESSINEVIVANT_SANSCADRE);
    const SIZE taille = GetTaille(), tailleClient = GetTailleClient();
    // With the frame, pt is the corner of the whole window. Without it the offset is 0 and the
    // content itself starts at pt.
    const RECT rcClient = bCadre ? GetRectClient() : RECT{};
    const POINT ptClient{pt.x + rcClient.left, pt.y + rcClient.top};
    // Needs both the window's own setting and the option of this call. stGetGrille gives the flag
    // out during the drawing, and it is cleared afterwards so that other drawing finds no grid.
    m_stGrille.bAffichee = m_bGrille && (dwOptions & DESSINEVIVANT_GRILLE);
    DessineVivant(*this, hdc, {ptClient.x, ptClient.y, ptClient.x + tailleClient.cx, ptClient.y + tailleClient.cy},
                  true);
    m_stGrille.bAffichee = false;
    // Made smaller, the content may cover what lies beside it.
    if (bCadre) DessineCadreVivant(*this, hdc, {pt.x, pt.y, pt.x + taille.cx, pt.y + taille.cy});
}

void CFenetreVivante::FixeModeSupport(bool bSupport)
{
    m_bSupport = bSupport;
    OnChange();
    PlaceFenetre();
}

void CFenetreVivante::FixeGrille(int nPasX, int nPasY, COLORREF clGrille, bool bAffichee)
{
    // The flag inside the structure starts false: the caller's choice goes to m_bGrille, and
    // DessineFenetre raises the other one while it draws.
    m_stGrille = {nPasX, nPasY, clGrille, false};
    m_bGrille = bAffichee;
}

// WS_DISABLED keeps Windows from giving the window mouse and keyboard input.
DWORD CFenetreVivante::dwGetStyleFenetre() const { return CObjetVivant::dwGetStyleFenetre() | WS_DISABLED; }

// ---- Names ----------------------------------------------------------------------------------------------------------

stPROCEDUREVIVANTE CFenetreVivante::stGetProcedure(int nIndice) const
{
    return nIndice < 0 || nIndice >= nGetNbProcedures() ? stPROCEDUREVIVANTE{}
                                                        : m_tabProcedures[static_cast<std::size_t>(nIndice)];
}

int CFenetreVivante::nChercheProcedure(const CXYString& sNom) const
{
    return nChercheNom(m_tabProcedures, sNom, s_pfnNomProcedure);
}

// The name isn't compared with those present; of two alike, nChercheProcedure finds the first.
void CFenetreVivante::AjouteProcedure(const stPROCEDUREVIVANTE& stProcedure) { m_tabProcedures.push_back(stProcedure); }

bool CFenetreVivante::bRenommeProcedure(const CXYString& sNom, const CXYString& sNouveau)
{
    const int n = nChercheProcedure(sNom);
    if (n < 0) return false;
    // Only the name changes; the identifier and the place in the list stay.
    m_tabProcedures[static_cast<std::size_t>(n)].sNom = sNouveau;
    return true;
}

bool CFenetreVivante::bRetireProcedure(const CXYString& sNom)
{
    const int n = nChercheProcedure(sNom);
    if (n < 0) return false;
    m_tabProcedures.erase(m_tabProcedures.begin() + n);
    return true;
}

int CFenetreVivante::nChercheGroupe(const CXYString& sNom) const
{
    // A group is nothing but its name, so identity serves as the accessor.
    return nChercheNom(m_tabGroupes, sNom, std::identity());
}

CXYString CFenetreVivante::sGetGroupe(int nIndice) const
{
    return nIndice < 0 || nIndice >= nGetNbGroupes() ? CXYString() : m_tabGroupes[static_cast<std::size_t>(nIndice)];
}

void CFenetreVivante::AjouteGroupe(const CXYString& sNom)
{
    // "Ventes" and "VENTES" are one group, so the second isn't added.
    if (nChercheGroupe(sNom) < 0) m_tabGroupes.push_back(sNom);
}

bool CFenetreVivante::bRenommeGroupe(const CXYString& sNom, const CXYString& sNouveau)
{
    const int n = nChercheGroupe(sNom);
    if (n < 0) return false;
    m_tabGroupes[static_cast<std::size_t>(n)] = sNouveau;
    return true;
}

bool CFenetreVivante::bRetireGroupe(const CXYString& sNom)
{
    const int n = nChercheGroupe(sNom);
    if (n < 0) return false;
    m_tabGroupes.erase(m_tabGroupes.begin() + n);
    return true;
}

CXYString CFenetreVivante::sGetNomPlan(int nPlan) const
{
    // find instead of operator[], which would add an empty name and isn't available in a const
    // method.
    const auto it = m_tabPlans.find(nPlan);
    return it == m_tabPlans.end() ? CXYString() : it->second;
}

void CFenetreVivante::FixeNomPlan(int nPlan, const CXYString& sNom)
{
    // An empty name removes the entry, so the size of m_tabPlans stays the number of named planes.
    if (sNom.nGetLongueur())
        m_tabPlans[nPlan] = sNom;
    else
        m_tabPlans.erase(nPlan);
}

IAgencementsVivants* CFenetreVivante::pGetAgencements() { return m_pclAgencements.get(); }

// ---- Storage --------------------------------------------------------------------------------------------------------

void CFenetreVivante::EcritSupplement(CKXBuffer& clBuffer, std::uint32_t dwOptions) const
{
    // A member with nothing in it gets no block at all, so reading such a buffer leaves that
    // member as it was.
    const auto Bloc = [&](int nGenre, std::size_t nNombre, auto&& pfnContenu) {
        if (!nNombre) return;
        // Has to be a named variable: it lives until the content is written, whereas a temporary
        // would end before it.
        const CBlocVivant clBloc(clBuffer, nGenre);
        pfnContenu(static_cast<int>(nNombre));
    };
    const auto Objet = [&](const auto& clObjet) { EcritObjetVivant(clBuffer, *clObjet, dwOptions); };

    Bloc(BLOC_MENU, m_clMenu ? 1 : 0, [&](int) { Objet(m_clMenu); });
    Bloc(BLOC_MENUSCONTEXTUELS, m_tabMenus.size(), [&](int n) {
        clBuffer.EcritEntier(n);
        for (const auto& clMenu : m_tabMenus) Objet(clMenu);
    });
    Bloc(BLOC_ACTIONBAR, 1, [&](int) { Objet(m_clActionBar); });
    Bloc(BLOC_BARREMESSAGE, 1, [&](int) { Objet(m_clBarreMessage); });
    // Each procedure is its name, then its identifier as raw bytes; bLitSupplement must take them
    // in the same order.
    Bloc(BLOC_PROCEDURES, m_tabProcedures.size(), [&](int n) {
        clBuffer.EcritEntier(n);
        for (const auto& st : m_tabProcedures)
            clBuffer.EcritXYString(st.sNom).Ecrit(&st.qwIdentifiant, sizeof(st.qwIdentifiant));
    });
    Bloc(BLOC_GROUPES, m_tabGroupes.size(), [&](int n) {
        clBuffer.EcritEntier(n);
        for (const auto& sNom : m_tabGroupes) clBuffer.EcritXYString(sNom);
    });
    // A map goes through its keys in rising order, so the planes are written by number.
    Bloc(BLOC_PLANS, m_tabPlans.size(), [&](int n) {
        clBuffer.EcritEntier(n);
        for (const auto& [nPlan, sNom] : m_tabPlans) clBuffer.EcritEntier(nPlan).EcritXYString(sNom);
    });
    Bloc(BLOC_ORDRE, m_tabOrdre.size(), [&](int n) {
        clBuffer.EcritEntier(n);
        for (const std::uint64_t qw : m_tabOrdre) clBuffer.Ecrit(&qw, sizeof(qw));
    });
    Bloc(BLOC_AGENCEMENTS, static_cast<std::size_t>(m_pclAgencements->nGetNb()),
         [&](int) { m_pclAgencements->Ecrit(clBuffer); });
    Bloc(BLOC_PLATEFORME, m_nPlateforme ? 1 : 0, [&](int) { clBuffer.EcritEntier(m_nPlateforme); });
    // Taken once, so that the count that decides on the block and the anchors written are the
    // same.
    const CAgencementsVivants::TabAncres tabAncres = m_pclAgencements->tabGetAncresInexactes();
    Bloc(BLOC_ANCRES, tabAncres.size(), [&](int) { CAgencementsVivants::EcritAncres(clBuffer, tabAncres); });
}

// Reads one block into the members. Lists are added to, not replaced, and menus and bars aren't
// attached here: Reprend does that when it takes them over. False tells the caller that the number
// isn't one of the window's.
bool CFenetreVivante::bLitSupplement(int nBloc, CLecteurVivant& clLecteur)
{
    switch (nBloc) {
    case BLOC_MENU:
        m_clMenu = clLecteur.clLitObjet(GENREVIVANT_MENU);
        break;
    case BLOC_MENUSCONTEXTUELS:
        for (int i = clLecteur.nLitNombre(13); i > 0; i--) m_tabMenus.push_back(clLecteur.clLitObjet(GENREVIVANT_MENU));
        break;
    case BLOC_ACTIONBAR:
        // Asks for the type of the bar in place, so that bar must still be there when this runs.
        m_clActionBar = clLecteur.clLitObjet(m_clActionBar->nGetType());
        break;
    case BLOC_BARREMESSAGE:
        m_clBarreMessage = clLecteur.clLitObjet(GENREVIVANT_BARREMESSAGE);
        break;
    case BLOC_PROCEDURES:
        for (int i = clLecteur.nLitNombre(9); i > 0; i--) {
            const CXYString sNom = clLecteur.sLitTexte();
            m_tabProcedures.push_back({sNom, clLecteur.qwLitIdentifiant()});
        }
        break;
    case BLOC_GROUPES:
        for (int i = clLecteur.nLitNombre(1); i > 0; i--) m_tabGroupes.push_back(clLecteur.sLitTexte());
        break;
    case BLOC_PLANS:
        for (int i = clLecteur.nLitNombre(5); i > 0; i--) {
            // Read in a statement of its own: an assignment evaluates its right side first, so
            // reading both in one would take the text before the number.
            const int nPlan = clLecteur.nLitEntier();
            m_tabPlans[nPlan] = clLecteur.sLitTexte();
        }
        break;
    case BLOC_ORDRE:
        for (int i = clLecteur.nLitNombre(8); i > 0; i--) m_tabOrdre.push_back(clLecteur.qwLitIdentifiant());
        break;
    case BLOC_AGENCEMENTS:
        m_pclAgencements->Lit(clLecteur);
        break;
    case BLOC_PLATEFORME:
        m_nPlateforme = clLecteur.nLitEntier();
        break;
    case BLOC_ANCRES:
        m_pclAgencements->LitAncres(clLecteur);
        break;
    default:
        return false;
    }
    return true;
}

// Controls come over through the base class, the rest only with CONTENU_VALEURS. The path, code
// page, grid and simulation source of this window stay as they are.
void CFenetreVivante::Reprend(CObjetVivant& clLu, unsigned dwContenu)
{
    // Emptied first, since the base class may replace the controls these point to, and then
    // rebuilt from the list in its order.
    m_tabPanneaux.clear();
    CObjetVivant::Reprend(clLu, dwContenu);
    for (const auto& clChamp : tabGet(eListeVivante::CHAMPS))
        if (clChamp->nGetType() == CPanneauVivant::TYPE)
            m_tabPanneaux.push_back(static_cast<CPanneauVivant*>(clChamp.pclGet()));
    if (!(dwContenu & CONTENU_VALEURS)) return;
    // A cast to a reference throws std::bad_cast when clLu isn't a window.
    auto& clFenetre = dynamic_cast<CFenetreVivante&>(clLu);
    // The old menus and bars lose their parent while they are still members; the ones taken over
    // get theirs once they are in place.
    RattacheTout(nullptr);
    // std::exchange leaves the other window without menus. One still held there would lose its new
    // parent when that window's destructor runs RattacheTout(nullptr).
    m_clMenu = std::exchange(clFenetre.m_clMenu, {});
    m_tabMenus = std::exchange(clFenetre.m_tabMenus, {});
    std::swap(m_clActionBar, clFenetre.m_clActionBar); // neither window goes without its bars
    std::swap(m_clBarreMessage, clFenetre.m_clBarreMessage);
    RattacheTout(this);
    m_tabProcedures = std::move(clFenetre.m_tabProcedures);
    m_tabGroupes = std::move(clFenetre.m_tabGroupes);
    m_tabPlans = std::move(clFenetre.m_tabPlans);
    m_tabOrdre = std::move(clFenetre.m_tabOrdre);
    // The content is taken over instead of the pointer, since each layouts object was built with a
    // reference to its own window.
    m_pclAgencements->Reprend(*clFenetre.m_pclAgencements);
    m_nPlateforme = clFenetre.m_nPlateforme;
}
