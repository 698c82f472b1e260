// The document of a style sheet: the window that shows the styles, and how their looks come and go.

#include "view/document/template_document.h"

#include "autres/commun_editeur/undo/change_counter.h"
#include "base/buffers/buffer_variants.h"
#include "base/containers/crc32.h"
#include "base/errors/error_records.h"
#include "base/files/file_system_operations.h"
#include "base/files/paths.h"
#include "base/host/host_services.h"
#include "base/text/text_helpers.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/base/control_element.h"
#include "elements/base/element_factory.h"
#include "elements/selection/view_hints.h"
#include "elements/window/action_bar_element.h"
#include "elements/window/menu_option_elements.h"
#include "elements/window/window_element.h"
#include "features/templates/template_controls.h"
#include "modifications/controls/adding_control.h"
#include "module/services/editor_options.h"
#include "module/services/module_state.h"
#include "module/services/resource_strings.h"
#include "module/services/text_ids.h"
#include "objects/window/dependency_folder.h"
#include "objects/window/pending_input.h"
#include "objects/window/window_object_manipulator.h"
#include "platform/host/interface/application/frames.h"
#include "platform/host/interface/code/element_registry.h"
#include "platform/live/interface/live_window.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"
#include "platform/windows/file.h"
#include "templates/model/default_look.h"
#include "templates/model/part_style.h"
#include "templates/model/sample_control.h"
#include "templates/model/style_sheet_file.h"

#include <algorithm>

IMPLEMENT_DYNCREATE(CDocGabaritChamp, CDocFenetre)

namespace {
constexpr int MODE_NOM = NOM_RECHERCHE | NOM_DEPUIS_MARQUE;
constexpr UINT CHARGEMENT_IMPOSSIBLE = 2524;

// Returns false in every case, so that callers can hand its result on. An error that is already
// set keeps its own severity and details; the message goes in as an addition.
bool bEchec(CXError& clErreur, UINT nTexte, const char16_t* pszChemin)
{
    if (!clErreur.bErreur()) clErreur.nFixeErreur(ERREUR_NON_FATALE);
    clErreur.InsereMessageRes(gstErrorDef, nTexte, pszChemin);
    if (IApplicationHote* pclHote = pGetApplicationHote()) pclHote->AfficheErreur(clErreur);
    return false;
}

// Controls that show something of their own have no caption.
bool bSansLibelle(int nType)
{
    constexpr int s_tab[] = {TYPE_IMAGE, TYPE_FORME, TYPE_WEBCAM, TYPE_SPLITTER, TYPE_FENETREINTERNE, TYPE_SUPERCHAMP};
    return std::ranges::count(s_tab, nType) > 0;
}

// The style that an element stands for; 0 for one that isn't in the sheet yet.
DWORD dwGetStyle(const CEBase& clElement) { return clElement.clGetSurchargesStyle().GetGabarit().dwA; }
} // namespace

std::span<const int> tabGetOrdreGenres()
{
    // bConstruitAffichage makes one row for each entry. Styles of a kind that isn't listed get no
    // control and no origin, and ReporteDansFeuille then copies them unchanged.
    static constexpr int s_tab[] = {
        1,  2,  3,   4,   5,   6,   7,   33,  34,  36,  56,  78,  79,  40,  8,   9,   10,  11,  12, 17, 16, 38, 13,
        14, 35, 15,  18,  19,  20,  21,  22,  23,  24,  25,  26,  27,  28,  29,  30,  31,  32,  41, 42, 43, 44, 45,
        46, 47, 48,  49,  37,  39,  50,  51,  52,  53,  54,  55,  57,  58,  59,  61,  66,  67,  68, 69, 70, 72, 73,
        74, 75, 76,  77,  80,  81,  82,  83,  84,  85,  86,  87,  88,  89,  90,  91,  92,  93,  94, 95, 71, 62, 98,
        99, 97, 100, 103, 104, 105, 102, 106, 107, 108, 109, 110, 111, 112, 113, 114, 115, 117, 118};
    return s_tab;
}

CDocGabaritChamp::CDocGabaritChamp() : m_pclManip(std::make_unique<CManipObjetFenetre>(FENETRE_NORMALE)) {}
CDocGabaritChamp::~CDocGabaritChamp() = default;

CGabaritFile* CDocGabaritChamp::pGetGabaritFile() const { return m_clGabaritFile.pclGet(); }

CManipObjetKX* CDocGabaritChamp::pGetManipObjet() { return m_pclManip.get(); }

std::unique_ptr<IPositionProjet> CDocGabaritChamp::pCreePositionProjet() { return nullptr; }

// ---- Opening --------------------------------------------------------------------------------------------------------

bool CDocGabaritChamp::bFinOuverture(const char16_t* pszChemin, bool, bool)
{
    // The sheet is loaded into a local reference first: when that fails, the document still has
    // its former sheet, menus and origins.
    const CTReference<CGabaritFile> clFeuille = clCreeCompte<CGabaritFile>(pszChemin);
    if (clFeuille->sGetChemin().bEstVide() || !clFeuille->bCharge()) {
        _CXErrorModule355 clErreur;
        return bEchec(clErreur, CHARGEMENT_IMPOSSIBLE, pGetNomFichier(pszChemin));
    }
    SupprimeMenus();
    m_tabOrigines.clear();
    m_clGabaritFile = clFeuille;
    m_tabOrdre.clear();
    // Takes in styles that will get no control too, since ReporteDansFeuille can keep only what is
    // listed here.
    for (const CGabaritChamp& clStyle : clFeuille->tabGetChamps()) m_tabOrdre.push_back(clStyle.dwIdentifiant);

    CCheminLong clNom(pszChemin);
    clNom.GardeNomSansExtension();
    // The question mark marks the name of a window that no file holds: a sheet in a file named
    // Bleu becomes "?Bleu". SetTitle and sGetNomFichierDefaut take the mark off again.
    CXYString sNom = sChaineFormatee(u"?%s", clNom.pszGetTexte());
    if (!*clNom.pszGetTexte()) ChargeChaineDansXYString(TEXTE_MOTGABARIT, sNom);
    constexpr int FRANCAIS = 1;
    CListeLangue& clLangues = *pGetListeLangues();
    while (clLangues.nGetNb() > 0) clLangues.SupprimeLangue(clLangues[0].nLangue);
    clLangues.nAjouteLangue(FRANCAIS);
    // The base version keeps the name as it is, mark included. The title for the user comes with
    // SetPathName, further down.
    CDocument::SetTitle(sNom);
    if (!bNouvelleFenetre() || !bConstruitAffichage()) return false;
    SetPathName(pszChemin, FALSE);
    SetModifiedFlag(FALSE);
    // Controls made while the sheet was opened are no edits: they can't be undone, and the
    // document starts as saved.
    clGetContremaitre().VideHistorique();
    clGetContremaitre().MemoriseEtatSauve();
    return true;
}

// Gives each kind of style a row of controls. Menus and action bar take no place in the rows. A
// style that is skipped here is never memorised, which is how saving tells it from one whose
// control was deleted.
bool CDocGabaritChamp::bConstruitAffichage()
{
    constexpr int X = 14, Y = 5, ECART_X = 14, ECART_Y = 20, OUVERTURE_MOBILE = 4;
    CEFenetre& clFenetre = *pGetElementRacine();
    clFenetre.bEcritProp(PROP_ATTBARREDETITRE, 0);
    if (g_bModeMobile) {
        clFenetre.bEcritProp(PROP_ATTMODEOUVREDESKTOP, 0);
        clFenetre.bEcritProp(PROP_ATTMODEOUVREMOBILE, OUVERTURE_MOBILE);
    }
    clFenetre.FixeIdentifiantGabaritFenetre(m_clGabaritFile->qwGetIdentifiant()); // new controls look like the others

    // Example: a control of 100 by 30 at 14, 5 puts the next one at x = 14 + 100 + 14 = 128, and
    // the next row at y = 5 + 30 + 20 = 55. A kind without controls has height 0 and leaves no
    // gap.
    int y = Y;
    for (const int nGenre : tabGetOrdreGenres()) {
        int x = X, nHauteur = 0;
        for (const CGabaritChamp* pclStyle : m_clGabaritFile->pGetListe(nGenre, true)) {
            if (nGenre == RAD_MENUPRINCIPAL && pclStyle->nType == TYPE_OPTIONMENU) {
                // Makes both menus, so the style of a context menu is shown only if one of a main
                // menu came before it.
                CreeMenus();
                bDonneAspectPartie(*pclStyle, *m_pclMenuPrincipal);
                Memorise(*m_pclMenuPrincipal, *pclStyle);
            } else if (nGenre == RAD_MENUPOPUP && pclStyle->nType == TYPE_OPTIONMENU) {
                if (!m_pclMenuPopup) continue;
                bDonneAspectPartie(*pclStyle, *m_pclMenuPopup);
                Memorise(*m_pclMenuPopup, *pclStyle);
            } else if (nGenre == RAD_ACTIONBAR && pclStyle->nType == TYPE_ACTIONBAR) {
                if (!bPlateformeMobileDocument() || !CreeActionBar()) continue;
                bDonneAspectPartie(*pclStyle, *m_pclActionBar);
                Memorise(*m_pclActionBar, *pclStyle);
            } else if (const CEBase* pcl = pCreeChampDepuisGabarit(*pclStyle, {x, y})) {
                const SIZE taille = pcl->GetTaille();
                x += taille.cx + ECART_X;
                nHauteur = std::max(nHauteur, static_cast<int>(taille.cy) + ECART_Y);
            }
        }
        y += nHauteur;
    }
    return true;
}

// Null when the type can't be made, or doesn't take the looks: the sheet keeps the style all the same.
CEBase* CDocGabaritChamp::pCreeChampDepuisGabarit(const CGabaritChamp& clStyle, POINT pt)
{
    // The pointer owns the control until the window has taken it, so each early return deletes it.
    std::unique_ptr<CEBase> pclElement(CreeEChampSelonType(clStyle.nType, pGetElementRacine(), nullptr, true));
    if (!pclElement || !pclElement->pCastCEChamp()) return nullptr;
    CEBase& clElement = *pclElement;
    RemplitChampExemple(clElement);
    if (!bAppliqueGabaritChamp(clElement, m_clGabaritFile.pclGet(), clStyle, GABARIT_APERCU)) return nullptr;
    CXYString sType;
    if (!bSansLibelle(clStyle.nType) && ChargeChaineDansXYString(static_cast<UINT>(clElement.nGetIdNomType()), sType))
        clElement.bEcritPropTousAgencements(PROP_LIBELLE, CAny(sType));
    // Both sides must be positive: a style of 120 by 0 gets the default size of the control, not a
    // width of 120.
    const SIZE taille = clStyle.taille.cx > 0 && clStyle.taille.cy > 0 ? clStyle.taille : clElement.GetTailleDefaut();
    clElement.ModifieRect({pt.x, pt.y, pt.x + taille.cx, pt.y + taille.cy});
    clElement.FixeNom(clStyle.sNom);
    if (!bAjouteNouvelElement(clElement, false)) return nullptr;
    // The window has the element from here on; releasing it earlier would leak it when the
    // insertion fails.
    pclElement.release();
    clElement.AppliquePosition(true);
    // Comes last, so that the name and the fingerprint kept are those of the control as it now
    // stands in the window.
    Memorise(clElement, clStyle);
    return &clElement;
}

// ---- What the controls of styles write ------------------------------------------------------------------------------

DWORD CDocGabaritChamp::dwEmpreinte(const CEBase& clElement) const
{
    // Reads the looks back from the element into a passing style and takes the checksum of that.
    // The result is compared only with earlier results of this method, not with the checksum in
    // the sheet, so what a control can't give back doesn't count as a change.
    CGabaritChamp cl;
    if (const auto* pclChamp = clElement.pCastCEChamp())
        cl.PrendStyle(*pclChamp, m_clGabaritFile->GetRepertoireFichier());
    else
        PrendAspectPartie(cl, clElement);
    cl.CalculeCRC();
    return cl.dwCRC;
}

void CDocGabaritChamp::Memorise(CEBase& clElement, const CGabaritChamp& clStyle)
{
    CListeSurchargeStyle& clLien = clElement.clGetSurchargesStyle();
    // The link names the sheet, the style and the checksum of its looks. dwGetStyle reads the
    // identifier from it later, and that identifier is also the key into the origins.
    clLien.InitialiseDepuisGabarit({m_clGabaritFile->qwGetIdentifiant(), clStyle.dwIdentifiant, clStyle.dwCRC},
                                   clStyle.sAutreNom, false);
    clLien.MiseAJourBlocInfo(clElement.clGetInfo());
    // Neither of these belongs to the looks, so they travel as properties of the element, and
    // clStyleDe reads them back from there.
    clElement.bEcritProp(PROP_STYLEDEFAUT, clStyle.bPrefere);
    clElement.bEcritProp(PROP_STYLEOPTIONS, static_cast<int>(clStyle.dwOptions));
    m_tabOrigines[clStyle.dwIdentifiant] = {clElement.sGetNom(), dwEmpreinte(clElement),
                                            std::make_shared<CGabaritChamp>(clStyle)};
}

// The kind of a part that is no control; 0 for controls.
CGabaritChamp CDocGabaritChamp::clStyleDe(CEBase& clElement, int nGenrePartie)
{
    // Starts from the remembered style and takes the looks of the element only if its fingerprint
    // has changed; an element without an origin is read in full. Identifier 0 never counts as
    // known, even if the map should hold such a key.
    const DWORD dwStyle = dwGetStyle(clElement);
    const auto it = m_tabOrigines.find(dwStyle);
    const stORIGINE* pst = dwStyle && it != m_tabOrigines.end() ? &it->second : nullptr;
    CGabaritChamp clStyle;
    if (pst) clStyle = *pst->pclStyle;
    if (!pst || pst->dwEmpreinte != dwEmpreinte(clElement)) {
        if (const auto* pclChamp = clElement.pCastCEChamp())
            clStyle.PrendStyle(*pclChamp, m_clGabaritFile->GetRepertoireFichier());
        else
            PrendAspectPartie(clStyle, clElement);
        // The overrides belonged to the former looks and don't outlive them.
        clStyle.clSurcharges.Vide();
    }
    clStyle.dwIdentifiant = dwStyle;
    if (nGenrePartie) clStyle.nTypeRAD = nGenrePartie;
    // A control may show another name than its style has. If "Bouton" is shown as "Bouton1" and
    // left so, the style stays "Bouton"; if the user renames the control to "Valider", the style
    // becomes "Valider".
    if (!pst || !(pst->sNomMontre == clElement.sGetNom())) clStyle.sNom = clElement.sGetNom();
    // The preferred flag, the options and the other name are read back for controls only.
    if (nGenrePartie) return clStyle;
    clStyle.bPrefere = clElement.nLitProp(PROP_STYLEDEFAUT) != 0;
    clStyle.dwOptions = static_cast<DWORD>(clElement.nLitProp(PROP_STYLEOPTIONS));
    // Without another name, the link tells the style's own.
    const CXYString& sAutreNom = clElement.sGetNomObjetChamp();
    // With an origin, a name equal to the style's own isn't another name and changes nothing.
    // Without an origin there is nothing to compare with, so whatever isn't empty is taken.
    if (pst ? !(sAutreNom == pst->pclStyle->sNom) : !sAutreNom.bEstVide()) clStyle.sAutreNom = sAutreNom;
    return clStyle;
}

// Lists what can show a style: controls directly in the window first, then the menus and the
// action bar. The pointers are borrowed, so the list must not be kept once an element may have
// been deleted.
std::vector<CDocGabaritChamp::stPARTIE> CDocGabaritChamp::tabGetParties()
{
    std::vector<stPARTIE> tabParties;
    CEFenetre& clFenetre = *pGetElementRacine();
    for (int i = 0; i < clFenetre.nGetNbEnfants(); ++i)
        if (CEBase* pcl = clFenetre.pGetEnfantBase(i); pcl->pCastCEChamp() && pcl->bAccepteStyle())
            tabParties.push_back({pcl, 0});
    if (m_pclMenuPrincipal) tabParties.push_back({m_pclMenuPrincipal.get(), RAD_MENUPRINCIPAL});
    if (m_pclMenuPopup) tabParties.push_back({m_pclMenuPopup.get(), RAD_MENUPOPUP});
    if (m_pclActionBar) tabParties.push_back({m_pclActionBar, RAD_ACTIONBAR});
    return tabParties;
}

// In the order of the file, also for those that come back; the new ones last. What was never shown stays in the sheet.
void CDocGabaritChamp::ReporteDansFeuille()
{
    std::vector<stPARTIE> tabParties = tabGetParties();
    std::vector<CEBase*> tabElements;
    for (const stPARTIE& st : tabParties) tabElements.push_back(st.pclElement);
    bCopieDependances(tabElements, m_clGabaritFile->GetRepertoireFichier()); // the styles name their pictures there

    std::vector<CGabaritChamp> tabStyles;
    // Example: the order is 5, 7, 9; the control of 7 was deleted, 9 was never shown and one
    // control is new. The result is 5, 9 and the new one, with nAnciens = 2. The 7 stays in the
    // order, so that its place is known if an undo brings the control back.
    for (const DWORD dwStyle : m_tabOrdre) {
        const auto it =
            std::ranges::find_if(tabParties, [&](const stPARTIE& st) { return dwGetStyle(*st.pclElement) == dwStyle; });
        if (it != tabParties.end()) {
            tabStyles.push_back(clStyleDe(*it->pclElement, it->nGenre));
            // What is left in the list afterwards is new. A second control linked to the same
            // style stays there too and is treated as new.
            tabParties.erase(it);
        } else if (!m_tabOrigines.contains(dwStyle)) {
            // Copies the style, as the sheet is emptied below. Without an origin it can't have
            // been deleted by the user.
            tabStyles.push_back(*m_clGabaritFile->pGetGabaritParIdentifiant(dwStyle));
        }
    }
    const std::size_t nAnciens = tabStyles.size();
    for (const stPARTIE& st : tabParties) tabStyles.push_back(clStyleDe(*st.pclElement, st.nGenre));

    // Only now may the sheet be emptied: the loops above still read styles from it.
    m_clGabaritFile->Vide();
    for (std::size_t i = 0; i < tabStyles.size(); ++i) {
        const CGabaritChamp& clStyle = m_clGabaritFile->AjouteChamp(std::move(tabStyles[i]));
        if (i < nAnciens) continue;
        // The new styles follow the old ones in the order of the remaining parts: with nAnciens =
        // 2, style 2 belongs to part 0.
        Memorise(*tabParties[i - nAnciens].pclElement, clStyle); // the control shows a style of the sheet now
        m_tabOrdre.push_back(clStyle.dwIdentifiant);
    }
}

// ---- Menus and action bar -------------------------------------------------------------------------------------------

void CDocGabaritChamp::CreeMenus()
{
    // The two menus are made and deleted together, so the main one answers for both.
    if (m_pclMenuPrincipal) return;
    m_pclMenuPrincipal = pCreeMenuContextuel(u"Principal");
    m_pclMenuPopup = pCreeMenuContextuel(u"Popup");
    m_pclMenuPrincipal->bEcritPropTousAgencements(PROP_LIBELLE, CAny(u"Menu principal"));
    m_pclMenuPopup->bEcritPropTousAgencements(PROP_LIBELLE, CAny(u"Menu popup"));
}

void CDocGabaritChamp::SupprimeMenus()
{
    m_pclMenuPrincipal.reset();
    m_pclMenuPopup.reset();
}

bool CDocGabaritChamp::CreeActionBar()
{
    if (m_pclActionBar) return true;
    // The property comes first: only then can the window be asked for its bar, which it doesn't
    // have on every platform. The bar stays the window's, and the document merely borrows it.
    pGetElementRacine()->bEcritProp(PROP_ATTACTIONBAR, 1);
    if (!pGetElementRacine()->pGetActionBar()) return false;
    DeclareActionBar();
    m_pclActionBar = pGetElementRacine()->pGetActionBar();
    return true;
}

void CDocGabaritChamp::SupprimeActionBar()
{
    // The pointer is cleared before the bar goes, so nobody can get a dying bar from this
    // document, and a second call does nothing.
    if (!std::exchange(m_pclActionBar, nullptr)) return;
    bRetireActionBar();
    pGetElementRacine()->bEcritProp(PROP_ATTACTIONBAR, 0);
}

// ---- Elements -------------------------------------------------------------------------------------------------------

bool CDocGabaritChamp::bAjouteNouvelElement(CEBase& clElement, bool, int nPosition, bool)
{
    // The wish to keep the name is ignored: names are made unique in every case, and before the
    // element gets into the window.
    CXYString sNom = clElement.sGetNom();
    pGetObjetFenetre()->RendNomElementUnique(sNom, clElement, MODE_NOM);
    clElement.MajIdentifiant(true);
    return bInsereElement(clElement, nullptr, nPosition);
}

CEBase* CDocGabaritChamp::bCreeChamp(CEBase* pclParent, const stCREATIONCHAMP& stCreation, POINT pt)
{
    const RECT rc{pt.x, pt.y, pt.x + stCreation.taille.cx, pt.y + stCreation.taille.cy};
    auto pclAjout = std::make_unique<CGabaritAjouteChamp>(pclParent, stCreation.nType, rc);
    const CGabaritAjouteChamp& clAjout = *pclAjout;
    // The action changes owner here, so it is reached through the reference afterwards, and only
    // when it was carried out; otherwise it may be gone.
    if (bExecuteFoncUtil(std::move(pclAjout), pGetVueActive(*this)) != eEXECUTION::FAIT) return nullptr;
    CEBase* pclElement = clAjout.pGetElement();
    OuvreDescription(*pclElement);
    return pclElement;
}

// ---- Title and path -------------------------------------------------------------------------------------------------

void CDocGabaritChamp::SetTitle(LPCWSTR pszTitre)
{
    constexpr UINT TITRE = 4598;
    CXYString sTitre = sChaineFormatee(sTexteRessource(TITRE), *pszTitre == u'?' ? pszTitre + 1 : pszTitre);
    // The identifier is shown in internal mode only, and not when it is 0. Its upper half is
    // written before the lower one: 18 and 52 give 0x0000001200000034.
    if (const std::uint64_t qw = m_clGabaritFile ? m_clGabaritFile->qwGetIdentifiant() : 0; qw && bModeInterne())
        sTitre.nAjouteFormate(u" (Id=0x%08x%08x)", static_cast<DWORD>(qw >> 32), static_cast<DWORD>(qw));
    CDocFenetre::SetTitle(sTitre);
}

void CDocGabaritChamp::SetPathName(LPCWSTR pszChemin, BOOL)
{
    // Sets the members itself instead of calling the base class, which would take the title from
    // the file name and could add the path to the recent files. The title comes from the window's
    // name, so that name has to be right before this call.
    m_strPathName = pszChemin;
    m_bEmbedded = FALSE;
    if (pGetObjetFenetre()) SetTitle(pGetObjetFenetre()->sGetNom());
    UpdateFrameCounts();
}

CString CDocGabaritChamp::sGetNomFichierDefaut()
{
    const CXYString sNom = pGetObjetFenetre()->sGetNom();
    return *sNom.sGetChaine() == u'?' ? sNom.sGetChaine() + 1 : sNom.sGetChaine();
}

// The frame in which the user works stays in front, unless it was this document's.
void CDocGabaritChamp::OnRecharger()
{
    // Without changes on either side only the frames are brought up to date; otherwise the
    // document is closed and opened again.
    if (!IsModified() && m_clGabaritFile->clGetConnu().bActuelle(m_strPathName)) return UpdateFrameCounts();
    IApplicationHote* pclHote = pGetApplicationHote();
    ICadresHote* pclCadres = pclHote ? pclHote->pGetCadres() : nullptr;
    CFrameWnd* const pclDevant = pclCadres ? pclCadres->pGetCadreActif() : nullptr;
    const HWND hDevant = pclDevant ? pclDevant->m_hWnd : nullptr;
    CDocTemplate* const pclModele = GetDocTemplate();
    // Closing normally deletes this document, so all that is needed afterwards is copied into
    // locals, and no member may be touched after OnCloseDocument.
    const CString sChemin = m_strPathName;
    OnCloseDocument();
    pclModele->OpenDocumentFile(sChemin);
    // The frame in front may have been closed with the document. Its window handle tells whether
    // it is still there before the pointer is used.
    if (IsWindow(hDevant) && pclCadres->pGetCadreActif() != pclDevant) pclCadres->ActiveCadre(pclDevant);
}

// ---- Saving ---------------------------------------------------------------------------------------------------------

BOOL CDocGabaritChamp::OnSaveDocument(LPCWSTR pszChemin)
{
    const CWaitCursor clAttente;
    ReporteDansFeuille();
    _CXErrorModule355 clErreur;
    if (!m_clGabaritFile->bEnregistre(clErreur, pszChemin)) return bEchec(clErreur, TEXTE_ECHECSAUVEGARDE, pszChemin);
    // The origins now describe what was written, and the next save compares with that. After a
    // failed write they stay as they were, so changed looks still count as changed.
    for (const stPARTIE& st : tabGetParties())
        if (const DWORD dwStyle = dwGetStyle(*st.pclElement))
            m_tabOrigines[dwStyle] = {
                st.pclElement->sGetNom(), dwEmpreinte(*st.pclElement),
                std::make_shared<CGabaritChamp>(*m_clGabaritFile->pGetGabaritParIdentifiant(dwStyle))};
    UpdateAllViews(nullptr);
    return TRUE;
}

bool CDocGabaritChamp::bFichierProtege(const CString& sChemin) const
{
    // A file that doesn't exist isn't protected: it can still be created.
    const DWORD dwAttributs = GetFileAttributesW(sChemin);
    return dwAttributs != INVALID_FILE_ATTRIBUTES && (dwAttributs & FILE_ATTRIBUTE_READONLY);
}

// A copy for good is another template, and has an identity of its own.
BOOL CDocGabaritChamp::DoSave(LPCWSTR pszChemin, BOOL bReplace)
{
    constexpr UINT PROTEGE = 28190, NOUVEAU_GABARIT = 9809;
    // Open input may still change a control, so it has to be finished before the looks are read.
    if (!bTermineSaisiesEtDescriptions(*this)) return FALSE;
    CString sChemin = pszChemin ? pszChemin : u"";
    if (sChemin.IsEmpty()) {
        CXYString sNom;
        bool bAjoute = false;
        sChemin = m_strPathName;
        if (!bDemandeNomFichier(sChemin, bReplace, sNom, bAjoute)) return FALSE;
    }
    // Asks again until the file can be written or the user gives up; the attribute is read anew
    // each time.
    while (bFichierProtege(sChemin))
        if (nMessageHote(hGetDernierePopupActive(), PROTEGE, MB_RETRYCANCEL, sChemin.GetString()) != IDRETRY)
            return FALSE;
    const CXYString sAvant = m_clGabaritFile->sGetChemin();
    // Matters only when the sheet was read from the very file that is about to be written;
    // bPeutRemplacer then decides, and a refusal ends the save before anything has changed.
    if (m_clGabaritFile->bLue() && bMemeChemin(sChemin, sAvant) &&
        !m_clGabaritFile->clGetConnu().bPeutRemplacer(sChemin))
        return FALSE;
    const std::uint64_t qwAvant = m_clGabaritFile->qwGetIdentifiant();
    // True only for a lasting move to another path. Saving to the same file or writing a mere copy
    // with bReplace off keeps the identifier, and so does the first save of a sheet that had no
    // path.
    const bool bNouveau = bReplace && !sAvant.bEstVide() && !bMemeChemin(sChemin, m_strPathName);
    if (bNouveau && nMessageHote(hGetDernierePopupActive(), NOUVEAU_GABARIT, MB_YESNO) != IDYES) return FALSE;
    // Must come before the save, so that the file gets the new identifier.
    if (bNouveau) m_clGabaritFile->NouvelIdentifiant();

    const BOOL bFait = OnSaveDocument(sChemin);
    if (!bFait || !bReplace) { // the document stays that of its own file
        // Also undoes the new identifier when the save has failed.
        m_clGabaritFile->ReprendIdentite(sAvant, qwAvant);
        return bFait;
    }
    pGetElementRacine()->FixeIdentifiantGabaritFenetre(m_clGabaritFile->qwGetIdentifiant());
    CCheminLong clNom(sChemin);
    clNom.GardeNomSansExtension();
    // The window is renamed before SetPathName, which builds the title from this name.
    pGetObjetFenetre()->RenommeSansFenetre(sChaineFormatee(u"?%s", clNom.pszGetTexte()));
    SetPathName(sChemin);
    SetModifiedFlag(FALSE);
    clGetContremaitre().MemoriseEtatSauve();
    MontreDansFenetresOuvertes();
    return TRUE;
}

BOOL CDocGabaritChamp::DoFileSave()
{
    // Without a usable file, DoSave gets no path and asks for one. That covers a file that has
    // vanished, one that is read-only and a document that has no path yet.
    const DWORD dwAttributs = GetFileAttributesW(m_strPathName);
    const bool bAutreNom = dwAttributs == INVALID_FILE_ATTRIBUTES || (dwAttributs & FILE_ATTRIBUTE_READONLY);
    return DoSave(bAutreNom ? nullptr : m_strPathName.GetString(), TRUE);
}

BOOL CDocGabaritChamp::SaveModified()
{
    constexpr UINT MODIFIE = 4404;
    CObjetFenetre* pclObjet = pGetObjetFenetre();
    if (!pclObjet) return TRUE;
    if (bChangeEnCours(*this) || !bTermineSaisiesEtDescriptions(*this)) return FALSE;
    if (IsModified()) {
        const int nReponse =
            nMessageHote(hGetDernierePopupActive(), MODIFIE, MB_YESNOCANCEL, sGetNomFichierDefaut().GetString());
        // Cancel, or a save that didn't succeed, keeps the document open. No goes on and drops the
        // changes.
        if (nReponse == IDCANCEL || (nReponse == IDYES && !DoFileSave())) return FALSE;
    }
    if (m_pclElements) m_pclElements->nFermeture(pclObjet->nGetType(), pclObjet->sGetNom(), true);
    return TRUE;
}

// What the history keeps of the menus goes before them, and they before their window.
void CDocGabaritChamp::OnCloseDocument()
{
    clGetContremaitre().VideHistorique();
    SupprimeMenus();
    // Only borrowed: the bar goes with its window, which the base class closes last.
    m_pclActionBar = nullptr;
    CDocFenetre::OnCloseDocument();
}
