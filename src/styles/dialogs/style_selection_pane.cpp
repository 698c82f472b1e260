/*
 * Fills a picture list with the styles that suit the selected controls, and edits, copies,
 * creates, deletes or marks as default the styles of sheets that may be written. Initialise must
 * run first: it stores the window name that sNom needs, takes a copy of each control's looks and
 * works out the sources. ConstruitListe then turns the source mask into m_tabEntrees, whose
 * indices are shared by the list rows, the preview cells and m_nSelection. The entries are bare
 * pointers into sheets or into m_tabAspects, so commands that change a sheet empty them first and
 * rebuild the list afterwards.
 */
#include "styles/dialogs/style_selection_pane.h"

#include "base/drawing/saved_dc.h"
#include "base/host/host_services.h"
#include "description/framework/tab_base.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "elements/base/control_element.h"
#include "module/services/editor_options.h"
#include "module/services/resource_strings.h"
#include "platform/host/interface/application/colours.h"
#include "styles/dialogs/style_operations.h"
#include "styles/refresh/style_preview.h"
#include "templates/model/sample_control.h"
#include "templates/model/standard_templates.h"
#include "templates/model/template_manager.h"

#include <algorithm>

namespace {
constexpr const char16_t *LISTE = u"LISTEIMAGESTYLE", *THEME = u"THEME";
constexpr int THEME_CHAMPS = -1; // the looks of the selected controls
constexpr UINT TEXTE_CHAMPS = 6225;
constexpr COLORREF BLANC = RGB(255, 255, 255);
constexpr UINT MSG_DESSIN = 0x741, MSG_REDESSINE = 0x745; // of a list that shows pictures

constexpr const char16_t* CAT_SOURCES = u"CatStyleSelection"; // the option that keeps the sources
// The bits are combined in m_dwSources, and that mask is what the option stores, so a changed
// value would make saved options mean other sources.
constexpr DWORD SOURCE_DEFAUT = 1, SOURCE_PROJET = 2, SOURCE_FENETRE = 4, SOURCE_THEME = 8;
struct stSOURCE
{
    DWORD dwBit;
    const char16_t *pszCase, *pszLegende;
    int nRoleCouleur;
};
// clGetCouleurSource uses the row it finds without testing for the end of the table, so a new
// source bit needs its row here.
constexpr stSOURCE s_tabSources[] = {{SOURCE_PROJET, u"ASPSEL1", u"IMAGECOULEURFONDPROJET", 89},
                                     {SOURCE_FENETRE, u"ASPSEL2", u"IMAGECOULEURFONDGABARIT", 86},
                                     {SOURCE_DEFAUT, u"ASPSEL3", u"IMAGECOULEURFONDDEFAUT", 91},
                                     {SOURCE_THEME, u"ASPSEL4", u"IMAGECOULEURFONDAUTRE", 87}};

// A pale shade of the host's colour, on which names can be read.
COLORREF clGetCouleurSource(DWORD dwSource)
{
    IServiceCouleurHote* pclCouleurs = pGetServiceCouleurHote();
    if (!pclCouleurs) return BLANC;
    const COLORREF cl =
        pclCouleurs->nGetCouleur(std::ranges::find(s_tabSources, dwSource, &stSOURCE::dwBit)->nRoleCouleur);
    // One part colour to three parts white: 0 gives 765 / 4 = 191, 100 gives 216 and 255 stays
    // 255, so each component ends between 191 and 255.
    const auto nPale = [](int n) { return (n + 3 * 255) / 4; };
    return RGB(nPale(GetRValue(cl)), nPale(GetGValue(cl)), nPale(GetBValue(cl)));
}

// A null reference gives 0, so two null references compare equal; a caller that looks for a real
// match must rule out 0 itself.
std::uint64_t qwIdentifiant(const CTReference<CGabaritFile>& cl) { return cl ? cl->qwGetIdentifiant() : 0; }
} // namespace

CPlanSelStyle::CPlanSelStyle(std::vector<CEBase*> tabChamps, CGabaritFile* pclGabaritFenetre)
    : m_tabChamps(std::move(tabChamps)), m_clGabaritFenetre(pclGabaritFenetre)
{
}

CPlanSelStyle::~CPlanSelStyle() = default;

CXYString CPlanSelStyle::sNom(const char16_t* pszControle) const
{
    // With a window "FEN", the control "THEME" becomes "FEN.THEME". The name is right only once
    // Initialise has set m_sFenetre.
    return sChaineFormatee(u"%s.%s", m_sFenetre.sGetChaine(), pszControle);
}

// The first control speaks for all of them; Initialise goes no further unless the others are
// compatible with its type.
int CPlanSelStyle::nGetType() const { return m_tabChamps.front()->nGetTypeElement(); }

CGabaritFile* CPlanSelStyle::pGetFeuilleDefaut() const
{
    return pGetGabaritStandard(m_tabChamps.front()->bPlateformeMobile() ? GABARIT_STANDARDMOBILE : GABARIT_STANDARD);
}

// ---- The selection --------------------------------------------------------------------------------------------------

const CPlanSelStyle::stENTREE* CPlanSelStyle::pstGetSelection() const
{
    // The index can outlive the entries, as while m_tabEntrees is emptied for a change of sheet;
    // the range test then gives null. The pointer itself ends with the next change of
    // m_tabEntrees.
    return m_nSelection >= 0 && m_nSelection < std::ssize(m_tabEntrees) ? &m_tabEntrees[m_nSelection] : nullptr;
}

CGabaritChamp* CPlanSelStyle::pGetGabaritChampSelectionne() const
{
    return pstGetSelection() ? pstGetSelection()->pclStyle : nullptr;
}

CGabaritFile* CPlanSelStyle::pGetFichierSelectionne() const
{
    return pstGetSelection() ? pstGetSelection()->pclFeuille : nullptr;
}

// With one control, the entry without a sheet is that control's present looks, so there is nothing
// to apply. With several, it is the looks of one of them, which the others can take.
bool CPlanSelStyle::bAAppliquer() const { return pstGetSelection() && (bPlusieurs() || pGetFichierSelectionne()); }

bool CPlanSelStyle::bSelectionModifiable() const
{
    return pGetFichierSelectionne() && !bFeuilleEnLectureSeule(*pGetFichierSelectionne());
}

bool CPlanSelStyle::bFeuilleProjetModifiable() const { return m_clProjet && !bFeuilleEnLectureSeule(*m_clProjet); }

void CPlanSelStyle::Selectionne(int nIndice)
{
    // The index is stored first because pstGetSelection and MajCommandes read it. Indices start at
    // 0 and list rows at 1; -1 selects nothing, empties the status text and disables the commands.
    m_nSelection = nIndice;
    const stENTREE* pst = pstGetSelection();
    if (pst) nListeSelectionne(sNom(LISTE), nIndice + 1);
    EcritValeurChamp(sNom(u"ASPSTATUS"), pst ? sChaineFormatee(u"%s : %s", sGetTexteSource(*pst).sGetChaine(),
                                                               sGetNomAffiche(*pst).sGetChaine())
                                             : CXYString());
    MajCommandes();
}

// Most buttons are in the list's menu too.
void CPlanSelStyle::MajCommandes() const
{
    constexpr UINT TEXTE_PARDEFAUT = 6386, TEXTE_SANSDEFAUT = 6387;
    // A copy only reads the selected style, so its own sheet may be read-only; it is the project
    // sheet that must be writable.
    const bool bModifiable = bSelectionModifiable(), bCopiable = pstGetSelection() && bFeuilleProjetModifiable();
    // bModifiable also guarantees a selected style, so it must be tested before bPrefere is read.
    // The text announces what OnDefaut would do: set the default or remove it.
    const CXYString sDefaut =
        sTexteRessource(bModifiable && pGetGabaritChampSelectionne()->bPrefere ? TEXTE_SANSDEFAUT : TEXTE_PARDEFAUT);
    ActiveDesactiveChamp(sNom(u"GR_BTNASPMODIF"), bModifiable);
    // The same command is reached twice, for example as BTN_ASPCREER and as MENU_BTN_ASPCREER.
    for (const char16_t* pszOu : {u"", u"MENU_"}) {
        const auto sCommande = [&](const char16_t* psz) { return sNom(sChaineFormatee(u"%s%s", pszOu, psz)); };
        EcritPropChamp(sCommande(u"BTN_ASPDEFAUT"), PROP_LIBELLE, sDefaut);
        ActiveDesactiveChamp(sCommande(u"BTN_ASPDEFAUT"), bModifiable);
        // The last entry of the list can't be deleted.
        ActiveDesactiveChamp(sCommande(u"BTN_ASPSUPPRIMER"), bModifiable && m_tabEntrees.size() > 1);
        for (const char16_t* psz : {u"BTN_ASPAJOUTER", u"BTN_ASPCREER"})
            ActiveDesactiveChamp(sCommande(psz), bCopiable);
    }
}

void CPlanSelStyle::OnClicListe()
{
    // A result of 0 or less is no row, and the earlier selection then stays.
    if (const int nLigne = nListeSelectionN(sNom(LISTE), 1); nLigne > 0) Selectionne(nLigne - 1);
}

// ---- Sources --------------------------------------------------------------------------------------------------------

void CPlanSelStyle::Initialise(HWND hParent, const CXYString& sFenetre)
{
    m_hParent = hParent;
    m_sFenetre = sFenetre;
    // Because each control passes the cast here, later code uses the result of pCastCEChamp
    // without testing it.
    const auto bConvient = [&](CEBase* pcl) {
        return pcl->pCastCEChamp() && bTypesChampCompatibles(nGetType(), pcl->nGetTypeElement());
    };
    // Leaving here keeps the preview objects null and the source mask at 0, so Remplit gives an
    // empty list.
    if (!std::ranges::all_of(m_tabChamps, bConvient)) return;
    for (CEBase* pcl : m_tabChamps) {
        // m_tabAspects runs parallel to m_tabChamps, which RemplitVignettes relies on. It must not
        // grow after this loop, as entries point to its elements.
        m_tabAspects.emplace_back().PrendStyle(*pcl->pCastCEChamp(), {});
        m_tabAspects.back().sNom = pcl->sGetNom();
    }
    m_pclApercu = std::make_unique<CApercuStyle>(nGetType(), bPlusieurs() ? nullptr : m_tabChamps.front());
    m_pclVignettes = std::make_unique<CChampThread>();
    m_pclVignettes->bAttache(sNom(LISTE));
    const HWND hListe = pHandleChamp(sNom(LISTE));
    // The pane's address comes back as pPlan in DessineElementListe, so the pane must stay where
    // it is for as long as the list draws with it.
    SendMessageW(hListe, MSG_DESSIN, reinterpret_cast<WPARAM>(&DessineElementListe), reinterpret_cast<LPARAM>(this));
    SendMessageW(hListe, MSG_REDESSINE, 0, 0);

    // The saved mask is read before the sources are set up, because bInitialiseThemes may add
    // SOURCE_THEME to it and a later read would lose that bit.
    m_dwSources = nGetCatStyleSelection();
    const DWORD dwDisponibles = dwInitialiseSources();
    for (const stSOURCE& st : s_tabSources) {
        EcritPropChamp(sNom(st.pszLegende), PROP_COULEURFOND, static_cast<int>(clGetCouleurSource(st.dwBit)));
        ActiveDesactiveChamp(sNom(st.pszCase), dwDisponibles & st.dwBit);
    }
    // Saved sources that aren't available now are dropped. A saved 4 (window) with 11 available
    // (default, project, theme) leaves 0, and the next line then takes 11 & 6 = 2, the project.
    m_dwSources &= dwDisponibles;
    if (m_dwSources == 0) m_dwSources = dwDisponibles & (SOURCE_PROJET | SOURCE_FENETRE);
    // A window without a template has its looks from the default sheet, until the user chooses.
    const bool bSansGabarit = !(dwDisponibles & SOURCE_FENETRE) && !nLitOptionModule(CAT_SOURCES, 0);
    // The default sheet is always among the available sources, so the mask can't be 0 after this
    // line.
    if (bSansGabarit || m_dwSources == 0) m_dwSources |= SOURCE_DEFAUT;
    EcritSources();
}

DWORD CPlanSelStyle::dwInitialiseSources()
{
    m_clProjet = pGetFeuilleStyleProjet();
    DWORD dwDisponibles = SOURCE_DEFAUT | (m_clProjet ? SOURCE_PROJET : 0);
    // A window template that is the project sheet itself is not offered as a second source.
    // Without a project its identifier is compared with 0.
    if (m_clGabaritFenetre && qwIdentifiant(m_clGabaritFenetre) != qwIdentifiant(m_clProjet)) {
        EcritPropChampInd(sNom(u"ASPSEL2"), 1, PROP_LIBELLE,
                          sChaineFormatee(u"'%s'", pszSautePrefixeVersion(m_clGabaritFenetre->GetNomGabarit().sNom)));
        dwDisponibles |= SOURCE_FENETRE;
    }
    const bool bThemes = bInitialiseThemes();
    ActiveDesactiveChamp(sNom(THEME), bThemes);
    return dwDisponibles | (bThemes ? SOURCE_THEME : 0);
}

// The template that a single control follows is shown from the start.
bool CPlanSelStyle::bInitialiseThemes()
{
    if (bPlusieurs()) AjouteElementListeResValeur(sNom(THEME), TEXTE_CHAMPS, THEME_CHAMPS);
    // 0 means that there is no followed template to look for: several controls are selected, or
    // the only one follows none.
    const std::uint64_t qwSuivi = bPlusieurs() ? 0 : m_tabAspects.front().clSurcharges.GetGabarit().qwStyle;
    // Until a followed template is found, a single control starts on the first template, several
    // on their own looks.
    int nChoisi = bPlusieurs() ? THEME_CHAMPS : 0;
    for (const auto& clItem : pGetGabaritManager()->GetListeGabarits()) {
        // The window's template has its own source, so it is left out here.
        if (m_clGabaritFenetre && clItem->GetNomGabarit().bEgal(m_clGabaritFenetre->GetNomGabarit())) continue;
        // The value of a row is its index in m_tabThemes, not in the manager's list, where the
        // skipped template would shift the numbers.
        const int nIndice = static_cast<int>(m_tabThemes.size());
        m_tabThemes.push_back(clItem->GetNomGabarit());
        AjouteElementListeValeur(sNom(THEME), clItem->sGetNomAffiche(), nIndice);
        // When the template is found, its source is switched on even if the saved option left it
        // out.
        if (qwSuivi == 0 || nLitIdentifiantGabarit(m_tabThemes.back()) != qwSuivi) continue;
        nChoisi = nIndice;
        m_dwSources |= SOURCE_THEME;
    }
    // With one control and no template, nChoisi is 0 and m_tabThemes[0] doesn't exist, so the
    // method must end before it is read.
    if (!bPlusieurs() && m_tabThemes.empty()) return false;
    if (nChoisi != THEME_CHAMPS) m_clTheme = pGetGabaritManager()->pChercheElementParNom(m_tabThemes[nChoisi]);
    nListeSelectionne(sNom(THEME), nListeCherche(sNom(THEME), nChoisi));
    return true;
}

void CPlanSelStyle::EcritSources() const
{
    for (const stSOURCE& st : s_tabSources) EcritValeurChampEntier(sNom(st.pszCase), (m_dwSources & st.dwBit) != 0);
}

void CPlanSelStyle::OnChangeSources()
{
    DWORD dwSources = 0;
    for (const stSOURCE& st : s_tabSources) dwSources |= nLitValeurChamp(sNom(st.pszCase)) ? st.dwBit : 0;
    // At least one source stays ticked: when the last box is cleared, the former mask is written
    // back to the boxes and nothing is saved.
    if (dwSources == 0) return EcritSources();
    EcritOptionModule(CAT_SOURCES, m_dwSources = dwSources);
    ConstruitListe();
}

void CPlanSelStyle::OnChangeTheme()
{
    // Rows count from 1, and with several controls the first row is their own looks. Row 1 then
    // gives 1 - 1 - 1 = -1, no template, and row 3 gives 1; for a single control row 1 gives 0.
    const int nTheme = nLitValeurChamp(sNom(THEME)) - 1 - bPlusieurs();
    const bool bGabarit = nTheme >= 0 && nTheme < std::ssize(m_tabThemes);
    const auto clTheme = bGabarit ? pGetGabaritManager()->pChercheElementParNom(m_tabThemes[nTheme]) : nullptr;
    // The list is made again only if the template has really changed. For several controls, a null
    // m_clTheme makes ConstruitListe show their own looks.
    if (std::exchange(m_clTheme, clTheme) != clTheme) ConstruitListe();
}

// ---- The list -------------------------------------------------------------------------------------------------------

void CPlanSelStyle::AjouteSource(CGabaritFile* pclFeuille)
{
    if (!pclFeuille) return;
    // The entries keep the addresses of the sheet's styles, so they must be rebuilt whenever the
    // sheet gains or loses one.
    for (CGabaritChamp& clStyle : pclFeuille->tabGetChamps())
        if (bTypesChampCompatibles(clStyle.nType, nGetType())) m_tabEntrees.push_back({&clStyle, pclFeuille});
}

// The entry that all the controls follow, the first without overrides; -1 without.
int CPlanSelStyle::nChercheStyleDesChamps() const
{
    if (m_tabAspects.empty() || m_tabAspects.front().clSurcharges.nGetNb() > 0) return -1;
    // A match needs the identifiers of both the sheet and the style. Entries without a sheet can't
    // match, since they are looks and not something to follow.
    const auto it = std::ranges::find_if(m_tabEntrees, [&](const stENTREE& st) {
        return st.pclFeuille && std::ranges::all_of(m_tabAspects, [&](const CGabaritChamp& cl) {
                   return cl.clSurcharges.bSuit(st.pclFeuille->qwGetIdentifiant(), st.pclStyle->dwIdentifiant);
               });
    });
    return it == m_tabEntrees.end() ? -1 : static_cast<int>(it - m_tabEntrees.begin());
}

void CPlanSelStyle::ConstruitListe(const CGabaritChamp* pclVoulu)
{
    m_tabEntrees.clear();
    // The order of the sources is the order of the list, and it decides between equals: the first
    // match wins in nChercheStyleDesChamps and for the star in DessineMarques.
    if (m_dwSources & SOURCE_PROJET) AjouteSource(m_clProjet.pclGet());
    if (m_dwSources & SOURCE_FENETRE) AjouteSource(m_clGabaritFenetre.pclGet());
    if (m_dwSources & SOURCE_DEFAUT) AjouteSource(pGetFeuilleDefaut());
    if (m_dwSources & SOURCE_THEME) AjouteSource(m_clTheme.pclGet());
    if ((m_dwSources & SOURCE_THEME) && !m_clTheme && bPlusieurs())
        for (CGabaritChamp& clAspect : m_tabAspects) m_tabEntrees.push_back({&clAspect, nullptr});

    int nSelection = nChercheStyleDesChamps();
    // A single control that follows none of the entries, or that overrides its style, is shown
    // with its own looks in the first row. This comes before the rows are filled, as row i + 1
    // must stay entry i.
    if (nSelection < 0 && m_tabAspects.size() == 1) {
        m_tabEntrees.insert(m_tabEntrees.begin(), {&m_tabAspects.front(), nullptr});
        nSelection = 0;
    }
    nListeVide(sNom(LISTE));
    for (int i = 0; i < std::ssize(m_tabEntrees); ++i) {
        nListeAjoute(sNom(LISTE), sGetNomAffiche(m_tabEntrees[i]));
        EcritPropChampInd(sNom(LISTE), i + 1, PROP_COULEURFOND, static_cast<int>(clGetCouleur(m_tabEntrees[i])));
        // pclVoulu is compared by address, so it must be valid in the sheet as it is now. When it
        // is null or not listed, the selection found above remains.
        if (m_tabEntrees[i].pclStyle == pclVoulu) nSelection = i;
    }
    RemplitVignettes();
    Selectionne(nSelection);
}

CXYString CPlanSelStyle::sGetNomAffiche(const stENTREE& st) const
{
    constexpr UINT TEXTE_STYLEENCOURS = 15809;
    if (!st.pclFeuille && !bPlusieurs()) return sTexteRessource(TEXTE_STYLEENCOURS);
    return sGetNomAffichageStyle(st.pclFeuille, *st.pclStyle);
}

CXYString CPlanSelStyle::sGetTexteSource(const stENTREE& st) const
{
    constexpr UINT TEXTE_PROJET = 6210, TEXTE_ACTUEL = 6554, TEXTE_DEFAUT = 6184, TEXTE_GABARIT = 6209;
    if (!st.pclFeuille) return sTexteRessource(bPlusieurs() ? TEXTE_CHAMPS : TEXTE_ACTUEL);
    // The project is tested first, as in clGetCouleur, so that the text and the colour of an entry
    // agree.
    if (st.pclFeuille == m_clProjet.pclGet()) return sTexteRessource(TEXTE_PROJET);
    if (bEstGabaritStandard(st.pclFeuille)) return sTexteRessource(TEXTE_DEFAUT);
    CXYString sTexte;
    bFormateRessourceXY(TEXTE_GABARIT, sTexte, pszSautePrefixeVersion(st.pclFeuille->GetNomGabarit().sNom));
    return sTexte;
}

COLORREF CPlanSelStyle::clGetCouleur(const stENTREE& st) const
{
    // The looks of several controls are listed through the template source, so they take its
    // colour; the present looks of one control stay white.
    if (!st.pclFeuille) return bPlusieurs() ? clGetCouleurSource(SOURCE_THEME) : BLANC;
    if (st.pclFeuille == m_clProjet.pclGet()) return clGetCouleurSource(SOURCE_PROJET);
    if (st.pclFeuille == m_clGabaritFenetre.pclGet()) return clGetCouleurSource(SOURCE_FENETRE);
    return clGetCouleurSource(bEstGabaritStandard(st.pclFeuille) ? SOURCE_DEFAUT : SOURCE_THEME);
}

// ---- Previews -------------------------------------------------------------------------------------------------------

void CPlanSelStyle::RemplitVignettes()
{
    constexpr SIZE TAILLE{188, 92};
    if (!m_pclVignettes) return;
    // The cells are all replaced and added in the order of m_tabEntrees, because DessineElement
    // asks for a cell by the index of its entry.
    m_pclVignettes->SupprimeToutesCellules();
    for (const stENTREE& st : m_tabEntrees) {
        // For looks without a sheet, the distance from the start of m_tabAspects is the index of
        // the control: the look at data() + 2 belongs to m_tabChamps[2].
        const auto stFige =
            st.pclFeuille
                ? stSTYLEFIGE(st.pclFeuille, *st.pclStyle)
                : stSTYLEFIGE(nullptr,
                              clGetAspectMontre(*m_tabChamps[st.pclStyle - m_tabAspects.data()]->pCastCEChamp()));
        const auto clCellule = clCreeCompte<CCelluleApercuStyle>(*m_pclApercu, stFige, TAILLE);
        // When a picture is delivered, the list is told to draw again; DessineElement then finds
        // the image in the cell.
        clCellule->m_pfnLivre = [](CChampThread& clChamp, CChampThreadCell&, int) {
            SendMessageW(clChamp.m_hWnd, MSG_REDESSINE, 0, 0);
        };
        m_pclVignettes->AjouteCellule(clCellule.pclGet());
    }
}

int CPlanSelStyle::DessineElementListe(HDC hDC, SIZE* pTaille, int nIndice, void* pPlan)
{
    const auto& clPlan = *static_cast<const CPlanSelStyle*>(pPlan);
    // A draw can arrive while the entries are emptied but the rows are still there; 0 is then
    // returned and nothing is drawn.
    if (!clPlan.m_pclVignettes || nIndice < 0 || nIndice >= std::ssize(clPlan.m_tabEntrees)) return 0;
    clPlan.DessineElement(hDC, *pTaille, nIndice);
    return 1;
}

// What is seen and isn't ready comes before the others.
void CPlanSelStyle::DessineElement(HDC hDC, SIZE taille, int nIndice) const
{
    constexpr std::uint64_t GABARIT_SOMBRE = 0x117424800019EC60; // a template whose styles are made for a black window
    const stENTREE& st = m_tabEntrees[nIndice];
    const bool bSombre = st.pclFeuille && st.pclFeuille->qwGetIdentifiant() == GABARIT_SOMBRE;
    CDC::FromHandle(hDC)->FillSolidRect(0, 0, taille.cx, taille.cy, bSombre ? RGB(0, 0, 0) : BLANC);
    // The reference holds the cell while its image is drawn. Without an image, only a cell still
    // in the state A_PREPARER is asked for, so repeated draws don't repeat the request.
    const CTReference<CChampThreadCell> clCellule = m_pclVignettes->pGetCellule(nIndice);
    if (IImagePeinture* pclImage = clCellule ? static_cast<CCelluleApercuStyle&>(*clCellule).pGetImage() : nullptr) {
        // The image is centred: one 100 wide in a tile of 188 starts at (188 - 100) / 2 = 44.
        const int x = (taille.cx - pclImage->nGetLargeur()) / 2, y = (taille.cy - pclImage->nGetHauteur()) / 2;
        pclImage->FixeRectangle({x, y, x + pclImage->nGetLargeur(), y + pclImage->nGetHauteur()});
        pclImage->Dessine(hDC);
    } else if (clCellule && clCellule->eGetEtat() == CChampThreadCell::A_PREPARER)
        m_pclVignettes->AjouteDemande(nIndice);
    // The marks come last so that they lie over the picture.
    DessineMarques(hDC, taille.cx, st);
}

// From the right: whose style it is, that it is the default of its type, that the control overrides it.
void CPlanSelStyle::DessineMarques(HDC hDC, int nDroite, const stENTREE& st) const
{
    constexpr int COTE = 13;
    constexpr COLORREF ENCRE = RGB(90, 100, 115);
    const CListeSurchargeStyle& clLien = st.pclStyle->clSurcharges;
    const bool bSurcharge = !st.pclFeuille && !bPlusieurs() && clLien.GetGabarit().dwA && clLien.nGetNb() > 0;
    // A control with overrides is marked by the sheet that it follows, other entries by their own
    // sheet. 0 means neither, and prevents a match with a missing project or window template.
    const std::uint64_t qw = bSurcharge      ? clLien.GetGabarit().qwStyle
                             : st.pclFeuille ? st.pclFeuille->qwGetIdentifiant()
                                             : 0;
    // At most one star is shown: if several sheets have a default, the first in the list gets it.
    const auto itDefaut =
        std::ranges::find_if(m_tabEntrees, [](const stENTREE& stUn) { return stUn.pclStyle->bPrefere; });
    const std::pair<bool, const char16_t*> tabMarques[] = {
        {qw && qw == qwIdentifiant(m_clProjet), u"P"},
        {qw && qw == qwIdentifiant(m_clGabaritFenetre) && qw != qwIdentifiant(m_clProjet), u"G"},
        {itDefaut != m_tabEntrees.end() && itDefaut->pclStyle == st.pclStyle, u"★"},
        {bSurcharge, u"±"}};
    CDC* pclDC = CDC::FromHandle(hDC);
    const CEtatDC clEtat(pclDC);
    pclDC->SelectStockObject(DEFAULT_GUI_FONT);
    pclDC->SetTextColor(BLANC);
    pclDC->SetBkMode(TRANSPARENT);
    for (const auto& [bMontree, pszSigne] : tabMarques) {
        // A hidden mark takes no room. With nDroite at 188 the first one shown covers 175 to 188,
        // and the next 161 to 174, one pixel apart.
        if (!bMontree) continue;
        RECT rc{nDroite - COTE, 0, nDroite, COTE};
        pclDC->FillSolidRect(&rc, ENCRE);
        DrawTextW(hDC, pszSigne, -1, &rc, DT_CENTER | DT_VCENTER | DT_SINGLELINE);
        nDroite -= COTE + 1;
    }
}

// ---- Changing the sheets. After a save, also one that failed, the list is made again from them. ---------------------

// A shared sheet is checked out when it is first changed, and may be read again then.
bool CPlanSelStyle::bPrendFeuille(CGabaritFile* pclFeuille)
{
    const stENTREE* pst = pstGetSelection();
    if (!pclFeuille || !pst) return false;
    // These values are copied out now because pst points into m_tabEntrees, which is emptied
    // below.
    CGabaritFile* pclChoisie = pst->pclFeuille;
    const CGabaritChamp* pclStyle = pst->pclStyle;
    const auto dwStyle = pclStyle->dwIdentifiant;
    // The entries go before the sheet can be read again, as that may end the styles they point to;
    // a draw in between finds an empty list.
    m_tabEntrees.clear();
    const bool bPermis = bPeutModifierFeuille(*pclFeuille);
    // A sheet's style is looked up again by its identifier, as its address may have changed. The
    // looks of a control stay in m_tabAspects and keep theirs. The list is rebuilt even when the
    // change is refused.
    ConstruitListe(pclChoisie ? pclChoisie->pGetGabaritParIdentifiant(dwStyle) : pclStyle);
    // True also promises a selection, which the callers use without a test.
    return bPermis && pstGetSelection();
}

bool CPlanSelStyle::bEditeStyle(bool bNouveau)
{
    // The entry is copied because ConstruitListe replaces m_tabEntrees. The style is copied too,
    // so that the update can hold its state before the change.
    const stENTREE st = *pstGetSelection();
    const CGabaritChamp clAvant = *st.pclStyle;
    // The user edits a temporary control that wears the style; its values go to the sheet only
    // after he has validated and they could be applied.
    const std::unique_ptr<CEChamp> pclChamp = pCreeChampApercu(st.pclStyle->nType);
    if (!pclChamp) return false;
    AppliqueStyleAElement(*pclChamp, st.pclFeuille, *st.pclStyle);
    pclChamp->ModifieTaille(st.pclStyle->taille, true);
    pclChamp->FixeNom(sGetNomAffiche(st));
    const std::unique_ptr<CFOngletBase> pclOnglet = pCreeOnglet({nullptr, *pclChamp, m_hParent});
    if (!pclOnglet) return false;
    pclOnglet->FixeModeGabaritChamp(st.pclFeuille, st.pclStyle);
    if (pclOnglet->nOuvreModal() != DIALOGUE_VALIDE || !pclOnglet->bAppliqueModifications()) return false;

    // An empty name, or one by which the sheet already finds this style, changes nothing. Any
    // other is made unique in the sheet first.
    if (!pclChamp->sGetNom().bEstVide() && st.pclFeuille->pGetGabaritParNom(pclChamp->sGetNom()) != st.pclStyle)
        st.pclStyle->sNom = RendNomUnique(*st.pclFeuille, pclChamp->sGetNom());
    // An update is kept for tabPrendMajs only if the replacement succeeded, and not for a style
    // just created, which has no earlier state that controls could follow.
    if (bRemplaceStyle(*st.pclFeuille, *st.pclStyle, *pclChamp) && !bNouveau)
        m_tabMajs.push_back(std::make_unique<CFoncMajStyle>(*st.pclFeuille, clAvant, *st.pclStyle));
    // True means that the user validated, not that the replacement succeeded; OnCreer relies on
    // this to keep or remove its copy.
    ConstruitListe(st.pclStyle);
    return true;
}

void CPlanSelStyle::OnEditer()
{
    if (bSelectionModifiable() && bPrendFeuille(pGetFichierSelectionne())) bEditeStyle(false);
}

// The entry is taken by value, since the caller passes one from m_tabEntrees and the rebuild below
// would end it.
const CGabaritChamp* CPlanSelStyle::AjouteAFeuilleProjet(stENTREE st)
{
    constexpr UINT TEXTE_COPIEDE = 6213;
    CXYString sCopie;
    bFormateRessourceXY(TEXTE_COPIEDE, sCopie, sGetNomAffichageStyle(st.pclFeuille, *st.pclStyle).sGetChaine());
    const CGabaritChamp* pclAjoute = pAjouteStyle(*m_clProjet, *st.pclStyle, st.pclFeuille, sCopie);
    // The project source is switched on so that the copy is in the list and can be selected. The
    // saved option is left as it was.
    m_dwSources |= SOURCE_PROJET;
    EcritSources();
    ConstruitListe(pclAjoute);
    return pclAjoute;
}

void CPlanSelStyle::OnAjouter()
{
    // bPrendFeuille selects the same style again after taking the project sheet, so the entry read
    // here is the one the user chose.
    if (bFeuilleProjetModifiable() && bPrendFeuille(m_clProjet.pclGet())) AjouteAFeuilleProjet(*pstGetSelection());
}

// From the default style of the type. One that the user then doesn't describe goes again.
void CPlanSelStyle::OnCreer()
{
    if (!bFeuilleProjetModifiable() || !bPrendFeuille(m_clProjet.pclGet())) return;
    CGabaritFile* pclDefaut = pGetFeuilleDefaut();
    const CGabaritChamp* pclModele =
        pclDefaut ? pclDefaut->pChercheMeilleurChamp(nGetType(), CEBaseCommun::nCodeTypePourType(nGetType())) : nullptr;
    // Without a default style to start from, the selected style is copied instead, and no editor
    // opens.
    if (!pclModele) return OnAjouter();
    const CGabaritChamp* pclAvant = pGetGabaritChampSelectionne();
    // bEditeStyle works on the selection, which AjouteAFeuilleProjet has just put on the copy.
    // When it returns false it hasn't rebuilt the list, so the selection deleted below is still
    // that copy.
    if (!AjouteAFeuilleProjet({pclDefaut->pGetGabaritParIdentifiant(pclModele->dwIdentifiant), pclDefaut}) ||
        bEditeStyle(true))
        return;
    SupprimeSelection();
    ConstruitListe(pclAvant);
}

void CPlanSelStyle::SupprimeSelection()
{
    // The entry is copied and the list emptied before the style goes, so no entry points to a
    // deleted style. The caller must call ConstruitListe afterwards.
    const stENTREE st = *pstGetSelection();
    m_tabEntrees.clear();
    st.pclFeuille->SupprimeChamp(*st.pclStyle);
    bSauveFichierStyle(*st.pclFeuille);
}

void CPlanSelStyle::OnSupprimer()
{
    constexpr UINT QUESTION_SUPPRIMER = 6215;
    // The question comes before bPrendFeuille, so that a refusal doesn't check the sheet out.
    if (!bSelectionModifiable() ||
        nMessageHote(m_hParent, QUESTION_SUPPRIMER, MB_YESNO, sGetNomAffiche(*pstGetSelection()).sGetChaine()) !=
            IDYES ||
        !bPrendFeuille(pGetFichierSelectionne()))
        return;
    // The next entry is selected after the deletion, or the previous one at the end: of 5 entries,
    // index 1 gives 2 and index 4 gives 3. It must be found before SupprimeSelection empties the
    // entries.
    const int nVoisin = m_nSelection + 1 < std::ssize(m_tabEntrees) ? m_nSelection + 1 : m_nSelection - 1;
    const CGabaritChamp* pclVoisin = nVoisin >= 0 ? m_tabEntrees[nVoisin].pclStyle : nullptr;
    SupprimeSelection();
    ConstruitListe(pclVoisin);
}

void CPlanSelStyle::OnDefaut()
{
    if (!bSelectionModifiable() || !bPrendFeuille(pGetFichierSelectionne())) return;
    const stENTREE st = *pstGetSelection();
    const bool bPrefere = !st.pclStyle->bPrefere;
    // The loop keeps at most one default per type in the sheet: setting one clears the others, and
    // removing it leaves none. The type must be equal here, whereas the list also takes compatible
    // types.
    for (CGabaritChamp& clStyle : st.pclFeuille->tabGetChamps())
        if (clStyle.nType == st.pclStyle->nType) clStyle.bPrefere = bPrefere && &clStyle == st.pclStyle;
    bSauveFichierStyle(*st.pclFeuille);
    ConstruitListe(st.pclStyle);
}
