/*
 * Turns a live window on the screen into a window object of the project, in two phases. Opening
 * creates the object, measures and photographs the source, reads its menu and lists its child
 * windows in a table. Accepting applies the kinds chosen there, writes the window properties,
 * creates the elements, keeps what is left of the picture as background and builds the menu. Both
 * phases share m_tabChamps, where entry n - 1 belongs to table row n, and both read the source
 * window, which therefore has to exist until the end.
 */
#include "dialogs/tools/window_capture_dialog.h"

#include "base/buffers/growable_buffer.h"
#include "base/drawing/image_options_record.h"
#include "base/files/paths.h"
#include "base/files/whole_files.h"
#include "base/values/variant_value.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/window/menu_option_elements.h"
#include "elements/window/window_element.h"
#include "module/services/module_state.h"
#include "module/services/resource_strings.h"
#include "objects/window/window_object.h"
#include "platform/live/interface/image_component.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"
#include "platform/mfc/gdi.h"
#include "platform/windows/text.h"
#include "platform/windows/user.h"
#include "templates/model/window_rad_information.h"
#include "view/document/window_document_factory.h"

#include <algorithm>
#include <functional>

namespace {
constexpr const char16_t *INFO = u"LIB_INFO", *ETAPE = u"LIB_ETAPE", *TEXTEJAUGE = u"LIB_JAUGE",
                         *JAUGE = u"nJaugeReconstruit", *IMAGE = u"IMG_Temoin", *TABLE = u"TAB_CHAMPS",
                         *GENRE = u"nChampKX", *ALERTE = u"LIB_WARNING_ONGLET";
constexpr std::u16string_view CLASSE_DIALOGUE = u"(Dialog)";
constexpr int SANS_CHAMP = 1; // in the column of the kinds, which are types otherwise

std::u16string sTexteFenetre(HWND hFenetre)
{
    // One character more than the reported length, for the terminator that GetWindowTextW writes.
    // The second resize keeps only what was copied: a title of 5 characters gets a buffer of 6 and
    // ends as 5, a failure ends as an empty string.
    std::u16string s(static_cast<std::size_t>(GetWindowTextLengthW(hFenetre)) + 1, u'\0');
    s.resize(static_cast<std::size_t>(std::max(0, GetWindowTextW(hFenetre, s.data(), static_cast<int>(s.size())))));
    return s;
}

std::u16string sClasseFenetre(HWND hFenetre)
{
    constexpr int TAILLE = 1025;
    char16_t sz[TAILLE];
    // The returned length leaves out the terminator, and a failure returns 0, hence an empty name.
    return {sz, static_cast<std::size_t>(std::max(0, GetClassNameW(hFenetre, sz, TAILLE)))};
}

// Without what the frameworks of some programs put around the name of a class.
std::u16string sClasseNormalisee(std::u16string s)
{
    constexpr std::u16string_view ATL = u"ATL:", WINFORMS = u"WindowsForms10.";
    if (s.starts_with(ATL)) s.erase(0, ATL.size());
    // The system's own dialog class is named #32770, so the number sign is enough to tell it. The
    // ATL prefix has to be gone by then for this test to see the sign.
    if (s.starts_with(u'#')) return std::u16string(CLASSE_DIALOGUE);
    if (!s.starts_with(WINFORMS)) return s;
    s.erase(0, WINFORMS.size());
    // Only the part after the last dot is dropped: WindowsForms10.EDIT.app gives EDIT. With no dot
    // left, rfind gives npos and the whole rest is kept.
    return s.substr(0, s.rfind(u'.'));
}

// A model of type 0 makes no control, yet the column needs a value for it, so it is shown as
// SANS_CHAMP. AppliqueChoix turns that back into 0.
int nGenre(const _stCHAMP_ASPIRE& st) { return st.pstModele->nTypeChamp ? st.pstModele->nTypeChamp : SANS_CHAMP; }

// What completes a control of a type that the user chose.
eCOMPLETIONASPIRE eCompletion(int nType)
{
    // The cast relies on both enumerations using the same numbers from TYPE_SAISIE to TYPE_SPIN. A
    // type inserted in that range has to be added to both.
    if (nType >= TYPE_SAISIE && nType <= TYPE_SPIN) return static_cast<eCOMPLETIONASPIRE>(nType);
    switch (nType) {
    case TYPE_POTAR:
    case TYPE_POTARROT:
        return COMPLETION_POTAR;
    case TYPE_COMBO:
        return COMPLETION_COMBO;
    case TYPE_ONGLET:
        return COMPLETION_ONGLET;
    case TYPE_ASCENSEUR:
        return COMPLETION_ASCENSEUR;
    case TYPE_ARBRE:
        return COMPLETION_ARBRE;
    default:
        return COMPLETION_AUCUNE;
    }
}
} // namespace

CFenAspirateur::CFenAspirateur(CDocFenTemplate& clModele, const stDEMANDE& stDemande, HWND hParent)
    : CKXDialogPilot(u"ManipImageFen", hParent), m_clModele(clModele), m_stDemande(stDemande)
{
}

CKXDialog::tACTIONS CFenAspirateur::pGetTableActions()
{
    static const CActions s_cl(CKXDialogPilot::pGetTableActions(), {{u"RET", &CFenAspirateur::Valide},
                                                                    {u"ESC", &CFenAspirateur::Annule},
                                                                    {u"ChoixDefaut", &CFenAspirateur::OnChoixDefaut},
                                                                    {u"SelectChamp", &CFenAspirateur::OnSelectChamp}});
    return s_cl;
}

// ---- What there is --------------------------------------------------------------------------------------------------

void CFenAspirateur::nInitDialogue()
{
    constexpr UINT RECHERCHE = 9239, TROUVE = 10021;
    CKXDialogPilot::nInitDialogue();
    EcritValeurChamp(INFO, sTexteRessource(RECHERCHE));
    m_sTitre = sTexteFenetre(m_stDemande.hFenetre);
    // Without an object there is nothing to fill, so the dialog cancels itself before the source
    // window is touched.
    if (!bCreeObjet()) return Annule();
    // The order matters: the picture needs the measured size, and AjouteChamp needs both the
    // measured origin and the picture.
    MesureFenetre();
    Photographie();
    m_tabMenu = tabLitMenu(GetMenu(m_stDemande.hFenetre));
    // EnumChildWindows also goes down into children of children, so nested controls arrive through
    // the same callback. The dialog itself travels in the LPARAM.
    EnumChildWindows(m_stDemande.hFenetre, bTrouveFenetre, reinterpret_cast<LPARAM>(this));
    // The rows are written only after the enumeration, because a dialog found late is inserted at
    // the front and would shift the rows already there.
    for (const _stCHAMP_ASPIRE& st : m_tabChamps) {
        const CXYString tabColonnes[] = {CXYString(st.sClasse.c_str()), CXYString(st.sTexte.c_str()),
                                         sChaineFormatee(u"%d", nGenre(st))};
        nTableAjouteLigne(TABLE, tabColonnes);
    }
    MontreImage(nullptr);
    MasqueChamp(JAUGE);
    EcritValeurChamp(INFO, sTexteRessource(TROUVE));
    AfficheMasqueChamp(ALERTE, m_bOnglets);
}

bool CFenAspirateur::bCreeObjet()
{
    constexpr int TAILLE_NOM = 256;
    char16_t szNom[TAILLE_NOM];
    // The name made from the title serves only when the request brings none.
    nVerifieNom(szNom, TAILLE_NOM, m_sTitre.c_str(), -1, false);
    CXYString sNom = m_stDemande.sNom.bEstVide() ? CXYString(szNom) : m_stDemande.sNom;
    m_clModele.sGetNomLogiqueUnique(sNom);
    m_clObjet = m_clModele.pCreeObjetDepuisGabarit(sNom, {}, MAKELONG(CGabaritInfo::AUCUN, 0), nullptr);
    return static_cast<bool>(m_clObjet);
}

void CFenAspirateur::MesureFenetre()
{
    RECT rc{};
    POINT ptClient{};
    GetWindowRect(m_stDemande.hFenetre, &rc);
    ClientToScreen(m_stDemande.hFenetre, &ptClient);
    m_taille = rc.GetTaille();
    // The corner of the whole window as seen from its client area, so usually negative: a window
    // at 100,100 whose client area starts at 108,131 gives -8,-31. Subtracting it turns client
    // coordinates into picture coordinates.
    m_ptOrigine = {rc.left - ptClient.x, rc.top - ptClient.y};
    m_dwStyle = static_cast<DWORD>(GetWindowLongW(m_stDemande.hFenetre, GWL_STYLE));
}

// In front of all others meanwhile, for what hides it would be in the picture.
void CFenAspirateur::Photographie()
{
    constexpr UINT SUR_PLACE = SWP_NOMOVE | SWP_NOSIZE | SWP_NOACTIVATE;
    const HWND hFenetre = m_stDemande.hFenetre;
    // Read before the window is raised, since raising it sets WS_EX_TOPMOST and the former state
    // could no longer be told.
    const LONG lStyleEtendu = GetWindowLongW(hFenetre, GWL_EXSTYLE);
    SetWindowPos(hFenetre, HWND_TOPMOST, 0, 0, 0, 0, SUR_PLACE);
    // RDW_UPDATENOW has the painting done before the call returns, so that the copy below doesn't
    // take stale or hidden areas.
    RedrawWindow(hFenetre, nullptr, nullptr, RDW_INVALIDATE | RDW_FRAME | RDW_ALLCHILDREN | RDW_UPDATENOW);
    // The DC of the whole window, because m_taille includes the frame. A window without extent
    // gets no DC and so no picture.
    if (const HDC hDC = m_taille.cx > 0 && m_taille.cy > 0 ? GetWindowDC(hFenetre) : nullptr) {
        CDC clMemoire;
        CBitmap clBitmap;
        clMemoire.Attach(CreateCompatibleDC(hDC));
        clBitmap.Attach(CreateCompatibleBitmap(hDC, m_taille.cx, m_taille.cy));
        CBitmap* pclAvant = clMemoire.SelectObject(&clBitmap);
        BitBlt(clMemoire, 0, 0, m_taille.cx, m_taille.cy, hDC, 0, 0, SRCCOPY);
        // The bitmap has to leave the memory DC before it is handed on, for GDI lets a bitmap be
        // selected into only one DC at a time.
        clMemoire.SelectObject(pclAvant);
        ReleaseDC(hFenetre, hDC);
        if (g_pclImageMain)
            m_clImage = CTReference<IImagePeinture>::Adopte(g_pclImageMain->pChargeBitmap(clBitmap, nullptr));
    }
    // Done whether or not a picture was taken. The window goes back among the topmost ones only if
    // it was there before, and SWP_FRAMECHANGED makes the restored style take effect.
    SetWindowLongW(hFenetre, GWL_EXSTYLE, lStyleEtendu);
    SetWindowPos(hFenetre, lStyleEtendu & WS_EX_TOPMOST ? HWND_TOPMOST : HWND_NOTOPMOST, 0, 0, 0, 0,
                 SUR_PLACE | SWP_FRAMECHANGED);
    if (!m_clImage) return;
    const CXYString sImage = m_clObjet->GetNomImageLibre(u"FEN");
    // A failed save is reported but doesn't stop the capture, which goes on with the picture in
    // memory.
    if (!m_clImage->bSauve(sImage, FORMATIMAGE_BMP)) SignaleFichierNonEcrit(sImage);
}

// ---- Its windows ----------------------------------------------------------------------------------------------------

BOOL CFenAspirateur::bTrouveFenetre(HWND hFenetre, LPARAM lDialogue)
{
    reinterpret_cast<CFenAspirateur*>(lDialogue)->AjouteChamp(hFenetre);
    // TRUE keeps the enumeration going, also past windows that AjouteChamp turned down.
    return TRUE;
}

// What can be seen. Pages count though they are hidden behind others; what they hold doesn't.
bool CFenAspirateur::bCapturable(HWND hFenetre, const std::u16string& sClasse) const
{
    // Reads the window's own style bit. IsWindowVisible would also take the parents into account
    // and so reject the pages that are to be let through.
    const auto bMontree = [](HWND h) { return (GetWindowLongW(h, GWL_STYLE) & WS_VISIBLE) != 0; };
    RECT rc{};
    // The class is the raw one here, so a dialog page still shows its number sign. An empty client
    // area rules out even a visible window.
    if ((!bMontree(hFenetre) && !sClasse.starts_with(u'#') && sClasse != u"TTabSheet") ||
        !GetClientRect(hFenetre, &rc) || rc.right <= rc.left || rc.bottom <= rc.top)
        return false;
    // Climbs to the captured window, which isn't tested itself. Pages get no exception on this
    // path, so one hidden page on the way rules out everything inside it.
    for (HWND h = GetParent(hFenetre); h && h != m_stDemande.hFenetre; h = GetParent(h))
        if (!bMontree(h)) return false;
    return true;
}

void CFenAspirateur::AjouteChamp(HWND hFenetre)
{
    const std::u16string sClasse = sClasseFenetre(hFenetre);
    if (!bCapturable(hFenetre, sClasse)) return;
    _stCHAMP_ASPIRE st;
    st.hFenetre = hFenetre;
    st.sTexte = sTexteFenetre(hFenetre);
    st.sClasse = sClasseNormalisee(sClasse);
    st.dwStyle = static_cast<DWORD>(GetWindowLongW(hFenetre, GWL_STYLE));
    st.dwStyleEtendu = static_cast<DWORD>(GetWindowLongW(hFenetre, GWL_EXSTYLE));
    GetWindowRect(hFenetre, &st.rcClient);
    // The screen rectangle is first made relative to the client area, then to the picture. With
    // the client area at 108,131 and the origin at -8,-31, a control at 120,150 on the screen is
    // at 12,19 in rcClient and at 20,50 in rcImage.
    POINT ptClient{};
    ClientToScreen(m_stDemande.hFenetre, &ptClient);
    OffsetRect(&st.rcClient, -ptClient.x, -ptClient.y);
    st.rcImage = st.rcClient;
    OffsetRect(&st.rcImage, -m_ptOrigine.x, -m_ptOrigine.y);
    st.clImage = m_clImage;
    // Comes after the class, text, styles, rectangles and picture are filled in, since the record
    // is all that the choice is given. Only the address of the model is kept, so the model has to
    // outlive the list.
    st.pstModele = &ChoisitModele(st);
    if (st.pstModele->eCompletion == COMPLETION_VOLET) m_tabVolets.push_back(st.sTexte);
    if (st.pstModele->eCompletion == COMPLETION_ONGLET) {
        // Points to the dialog's own list rather than to a copy, so pages found after their tab
        // control are still seen through it.
        st.ptabVolets = &m_tabVolets;
        m_bOnglets = true;
    }
    const bool bDialogue = st.sClasse == CLASSE_DIALOGUE;
    // Each dialog goes to the very front, the others to the end. Found in the order A, dialog 1,
    // B, dialog 2, they end as dialog 2, dialog 1, A, B, so dialogs are created before the
    // controls that may lie on them.
    m_tabChamps.insert(bDialogue ? m_tabChamps.begin() : m_tabChamps.end(), std::move(st));
}

std::vector<CFenAspirateur::stOPTIONMENU> CFenAspirateur::tabLitMenu(HMENU hMenu)
{
    constexpr int TAILLE = 1025;
    std::vector<stOPTIONMENU> tab;
    // For a window without a menu the handle is null and the count is -1, so the loop doesn't run
    // and the list is empty.
    for (int i = 0; i < GetMenuItemCount(hMenu); ++i) {
        // Zeroed on each turn, so an item without a text, such as a separator, gives an empty
        // string and not the previous caption.
        char16_t szTexte[TAILLE] = {};
        // Items are read by position, since separators and submenus have no command number to find
        // them by.
        GetMenuStringW(hMenu, static_cast<UINT>(i), szTexte, TAILLE, MF_BYPOSITION);
        const HMENU hSousMenu = GetSubMenu(hMenu, i);
        tab.push_back({szTexte, GetMenuState(hMenu, static_cast<UINT>(i), MF_BYPOSITION),
                       hSousMenu ? tabLitMenu(hSousMenu) : std::vector<stOPTIONMENU>()});
    }
    return tab;
}

// ---- What the user does ---------------------------------------------------------------------------------------------

// The picture of the captured window, with a frame around the chosen control.
void CFenAspirateur::MontreImage(const _stCHAMP_ASPIRE* pstEncadre)
{
    constexpr int HACHURES = 3;
    constexpr DWORD TAILLE_REELLE = 1;
    if (!m_clImage || !g_pclPeintureMain) return;
    const auto clSurface = CTReference<ISurfacePeinture>::Adopte(g_pclPeintureMain->pCreeSurface(m_taille));
    if (!clSurface) return;
    clSurface->DessineImage(*m_clImage, {0, 0, m_taille.cx, m_taille.cy}, TAILLE_REELLE);
    if (pstEncadre) {
        const HDC hDC = clSurface->hPrendDC();
        const HBRUSH hHachures = CreateHatchBrush(HACHURES, RGB(255, 0, 0));
        const HGDIOBJ hAvant = SelectObject(hDC, hHachures);
        // The pen comes from the system's stock and needs no deletion. The hatched brush is ours,
        // and has to be replaced by the former one before DeleteObject can free it.
        SelectObject(hDC, GetStockObject(BLACK_PEN));
        // Leaves the gaps between the hatches unpainted, so that the control shows through.
        SetBkMode(hDC, TRANSPARENT);
        const RECT& rc = pstEncadre->rcImage;
        Rectangle(hDC, rc.left, rc.top, rc.right, rc.bottom);
        SelectObject(hDC, hAvant);
        DeleteObject(hHachures);
        // The DC is given back before the surface is asked for its picture, so that the drawing is
        // finished by then.
        clSurface->RendDC(hDC);
    }
    CSimpleBuffer clOctets;
    const auto clImage = CTReference<IImagePeinture>::Adopte(clSurface->pGetImage());
    if (clImage && clImage->bExporte(clOctets))
        EcritValeurChampTypee(IMAGE, clOctets.pGetDonnees(), static_cast<int>(clOctets.nGetTaille()));
}

void CFenAspirateur::OnSelectChamp()
{
    const int nLigne = nTableSelection(TABLE, 1);
    const bool bChamp = nLigne >= 1 && nLigne <= std::ssize(m_tabChamps);
    // Row 1 is entry 0. With no row selected the picture is shown without a frame.
    MontreImage(bChamp ? &m_tabChamps[static_cast<std::size_t>(nLigne - 1)] : nullptr);
}

void CFenAspirateur::OnChoixDefaut()
{
    // The models aren't changed before the dialog is accepted, so they still hold the kinds that
    // were detected and can refill the column.
    for (std::size_t i = 0; i < m_tabChamps.size(); ++i)
        EcritValeurChampIndEntier(GENRE, static_cast<int>(i) + 1, nGenre(m_tabChamps[i]));
}

// ---- The new window -------------------------------------------------------------------------------------------------

void CFenAspirateur::Valide()
{
    constexpr UINT IMPORTATION = 9240;
    // The choices come first, as the creation works from the models. FixeFond needs the elements
    // that ReconstruitChamps has recorded, and the base class closes the dialog only once the
    // object is complete.
    AppliqueChoix();
    AfficheChamp(JAUGE);
    EcritValeurChamp(INFO, sTexteRessource(IMPORTATION));
    EcritProprietesFenetre();
    ReconstruitChamps();
    FixeFond();
    ReconstruitMenuPrincipal();
    CKXDialogPilot::Valide();
}

void CFenAspirateur::AppliqueChoix()
{
    for (std::size_t i = 0; i < m_tabChamps.size(); ++i) {
        const int nChoix = nLitValeurChampInd(GENRE, static_cast<int>(i) + 1);
        // An unchanged kind keeps its detected model, which would otherwise be replaced by a
        // standard one of the same type. A value below SANS_CHAMP counts as no choice.
        if (nChoix < SANS_CHAMP || nChoix == nGenre(m_tabChamps[i])) continue;
        const int nType = nChoix == SANS_CHAMP ? 0 : nChoix;
        m_tabChamps[i].pstModele = &pCreeModeleChampStandard(u"temp", nType, eCompletion(nType));
    }
}

void CFenAspirateur::EcritProprietesFenetre()
{
    CEFenetre& clFenetre = *m_clObjet->pGetFenetre();
    const auto Ecrit = [&](int nValeur, std::initializer_list<int> tabProprietes) {
        for (const int n : tabProprietes) clFenetre.bEcritProp(n, nValeur);
    };
    CAny clTitre;
    clTitre.AffecteChaine(m_sTitre.c_str());
    // A window with several layouts has its title written to all of them, else only some would
    // carry it.
    if (clFenetre.nGetNbAgencements() > 0)
        clFenetre.bEcritPropTousAgencements(PROP_TITRE, clTitre);
    else
        clFenetre.bEcritProp(PROP_TITRE, clTitre);
    // The same captured size, frame included, goes into all four properties of each dimension.
    Ecrit(static_cast<int>(m_taille.cx), {PROP_LARGEURINITIALE, PROP_LARGEURVIVANTE, PROP_LARGEURMAX, PROP_LARGEURMIN});
    Ecrit(static_cast<int>(m_taille.cy), {PROP_HAUTEURINITIALE, PROP_HAUTEURVIVANTE, PROP_HAUTEURMAX, PROP_HAUTEURMIN});
    // WS_CAPTION is made of two bits, one of which is WS_BORDER. Testing for any bit would give a
    // title bar to a window that merely has a border.
    clFenetre.bEcritPropBooleen(PROP_ATTBARREDETITRE, (m_dwStyle & WS_CAPTION) == WS_CAPTION);
    clFenetre.bEcritPropBooleen(PROP_ATTMENUSYSTEME, (m_dwStyle & WS_SYSMENU) != 0);
    clFenetre.bEcritPropBooleen(PROP_ATTICONEAGRAND, (m_dwStyle & WS_MAXIMIZEBOX) != 0);
    clFenetre.bEcritPropBooleen(PROP_ATTICONEREDUCTION, (m_dwStyle & WS_MINIMIZEBOX) != 0);
    clFenetre.bEcritPropBooleen(PROP_ATTREDIMEN, false);
    clFenetre.bEcritPropBooleen(PROP_ATTGRIPDANSIMAGE, true);
    clFenetre.bEcritProp(PROP_ATTICONE, u"");
}

void CFenAspirateur::ReconstruitChamps()
{
    constexpr UINT RECONSTRUCTION = 9993, OPTIMISATION = 9994;
    CEFenetre& clFenetre = *m_clObjet->pGetFenetre();
    int nNombre = static_cast<int>(m_tabChamps.size()), nFaits = 0;
    EcritPropChamp(JAUGE, PROP_BORNEMAX, nNombre);
    EcritValeurChampEntier(JAUGE, 0);
    EcritValeurChamp(ETAPE, sTexteRessource(RECONSTRUCTION));
    // The last control that was really created. One that was skipped never becomes the predecessor
    // of the next.
    const _stCHAMP_ASPIRE* pstPrecedent = nullptr;
    for (_stCHAMP_ASPIRE& st : m_tabChamps) {
        std::unique_ptr<CEBase> pclElement =
            m_clMoteur.pCreeChamp(st, pstPrecedent, clFenetre, *m_clObjet, m_stDemande.bIgnoreInconnus);
        if (!pclElement) {
            // Skipped controls leave the total in the text: of 10 controls with one skipped, the
            // third created after it reads as n / 9.
            --nNombre;
            continue;
        }
        // The unique_ptr gives up the element here, before it is added to the window. The plain
        // pointer left in the record tells FixeFond that this control was made.
        st.pclElement = pclElement.release();
        clFenetre.AjouteElement(st.pclElement);
        m_clObjet->AjouteElementRecursif(st.pclElement);
        pstPrecedent = &st;
        EcritValeurChampEntier(JAUGE, ++nFaits);
        EcritValeurChamp(TEXTEJAUGE, sChaineFormatee(u"%d / %d", nFaits, nNombre));
    }
    EcritValeurChamp(ETAPE, sTexteRessource(OPTIMISATION));
}

// What no control stands for stays visible behind them: the picture, without the places of those that do.
void CFenAspirateur::FixeFond()
{
    constexpr DWORD OPACITE = 0xFF000000, TAILLE_REELLE = 1;
    RECT rc{};
    GetClientRect(m_stDemande.hFenetre, &rc);
    // A client rectangle starts at 0,0, so its right and bottom are the size. It has to be read
    // before the shift below.
    const SIZE taille{rc.right, rc.bottom};
    // From client to picture coordinates: with the origin at -8,-31, a client area of 300 by 200
    // becomes 8,31,308,231.
    OffsetRect(&rc, -m_ptOrigine.x, -m_ptOrigine.y);
    const auto clClient = CTReference<IImagePeinture>::Adopte(m_clImage ? m_clImage->pCoupe(rc) : nullptr);
    std::vector<DWORD> tabPixels(static_cast<std::size_t>(taille.cx) * static_cast<std::size_t>(taille.cy));
    if (!clClient || !clClient->bLitPixels(tabPixels.data(), static_cast<DWORD>(tabPixels.size() * sizeof(DWORD))))
        return;
    const COLORREF clFace = GetSysColor(COLOR_BTNFACE);
    // A COLORREF has red in its lowest byte, the pixels have blue there, so the colour is put
    // together anew. A face of 240,230,220 becomes 0xFFF0E6DC.
    const DWORD dwFace =
        OPACITE | static_cast<DWORD>(GetRValue(clFace) << 16 | GetGValue(clFace) << 8 | GetBValue(clFace));
    for (const _stCHAMP_ASPIRE& st : m_tabChamps) {
        const eCOMPLETIONASPIRE eFaite = st.pstModele->eCompletion;
        // A control without an element keeps its place in the picture, as nothing else will show
        // it. Toolbars and status bars are painted over even so.
        if (!st.pclElement && eFaite != COMPLETION_BARRE && eFaite != COMPLETION_BARREETAT) continue;
        // Cut to the client area, since a coordinate outside would land in another row or beyond
        // the buffer. A control from -5 to 20 fills the columns 0 to 19.
        for (LONG y = std::max<LONG>(st.rcClient.top, 0); y < std::min(st.rcClient.bottom, taille.cy); ++y)
            for (LONG x = std::max<LONG>(st.rcClient.left, 0); x < std::min(st.rcClient.right, taille.cx); ++x)
                tabPixels[static_cast<std::size_t>(y * taille.cx + x)] = dwFace;
    }
    // Looks for two neighbouring pixels that differ. If there are none the picture is one plain
    // colour, and no file is written for it.
    if (std::ranges::adjacent_find(tabPixels, std::not_equal_to()) == tabPixels.end()) return; // nothing is left
    const CXYString sFond = m_clObjet->GetNomImageLibre(u"FEN");
    if (!clClient->ChargePixels(tabPixels.data(), taille)) return;
    if (!clClient->bSauve(sFond, FORMATIMAGE_BMP)) return SignaleFichierNonEcrit(sFond);
    CEFenetre& clFenetre = *m_clObjet->pGetFenetre();
    const stOPTIONAFFIMAGE stOptions{.dwAffichage = TAILLE_REELLE};
    CAny clOptions;
    clOptions.FixeBuffer(&stOptions, sizeof stOptions);
    // Written only after the save has succeeded, so the window doesn't refer to a picture that
    // isn't there.
    clFenetre.bEcritProp(PROP_IMAGEFOND, sFond);
    clFenetre.bEcritProp(PROP_ATTOPTIONIMAGEFOND, clOptions);
}

void CFenAspirateur::ReconstruitMenuPrincipal()
{
    CEFenetre& clFenetre = *m_clObjet->pGetFenetre();
    if (m_tabMenu.empty()) return;
    // The root of the menu is created, named and registered before any option is put below it. One
    // that the window already has is used as it is.
    if (!clFenetre.pGetElementMenu()) {
        clFenetre.FixeMenu(std::make_unique<CEOptionMenu>(&clFenetre));
        m_clObjet->NommeElementUnique(*clFenetre.pGetElementMenu(), {});
        m_clObjet->AjouteElementRecursif(clFenetre.pGetElementMenu());
    }
    ReconstruitMenu(*clFenetre.pGetElementMenu(), m_tabMenu);
    // Called once, after the whole tree is built, and not for each option.
    clFenetre.MajApresModifMenu();
}

void CFenAspirateur::ReconstruitMenu(CEOptionMenu& clMenu, const std::vector<stOPTIONMENU>& tabOptions)
{
    constexpr int GRISE = 4;
    for (std::size_t i = 0; i < tabOptions.size(); ++i) {
        const stOPTIONMENU& st = tabOptions[i];
        const int nNumero = m_clObjet->pGetFenetre()->nNouvelIdMenu();
        // Ends this level and keeps the options already added to it.
        if (nNumero < 0) return; // no numbers are left
        CEOptionMenu* pclOption = clMenu.pAjouteSousOption(static_cast<int>(i), st.sTexte.c_str(), nNumero);
        // Only the name is stripped, the option itself keeps the full caption. "&Open\tCtrl+O"
        // gives the name "Open", and a caption without a tab is taken whole.
        std::u16string sNom = st.sTexte.substr(0, st.sTexte.find(u'\t')); // the caption without its keys
        std::erase(sNom, u'&');
        m_clObjet->NommeElementUnique(*pclOption, sNom.c_str());
        m_clObjet->AjouteElementRecursif(pclOption);
        pclOption->bEcritPropBooleen(PROP_ATTMENUCOCHE, (st.uEtat & MF_CHECKED) != 0);
        // For an item with a submenu, GetMenuState returns the number of its options in the high
        // byte. Eight options give 0x800, which is the value of MF_SEPARATOR, so the bit is tested
        // only where there are none.
        if (st.tabOptions.empty()) pclOption->bEcritPropBooleen(PROP_ATTMENUSEPARATEUR, (st.uEtat & MF_SEPARATOR) != 0);
        pclOption->bEcritProp(PROP_ETAT, st.uEtat & MF_GRAYED ? GRISE : 0);
        // An option without a submenu passes an empty list, which ends the recursion.
        ReconstruitMenu(*pclOption, st.tabOptions);
    }
}
