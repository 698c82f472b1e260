/*
 * Edits the options of a mobile window's menu through copies kept in m_tabOptions, which appear in
 * one of two tables according to their m_eTable. InitOptions comes first: it sets the tab that the
 * other methods work with and reads the copies. A table row holds the address of its copy, which
 * leads from a selection to the copy whose details fill the fields; those are saved back before
 * another copy takes their place. For applying, bModifie saves the fields and matches the copies
 * with the menu, then bValide adds, deletes, orders and updates the window's options.
 */
#include "description/tabs/window/action_bar_menu_editor.h"

#include "base/host/kept_paths.h"
#include "description/framework/tab_interfaces.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "elements/properties/property_modifier.h"
#include "elements/window/menu_option_elements.h"
#include "elements/window/window_element.h"
#include "features/arrange/drawing_order_command.h"
#include "features/templates/control_override_feature.h"
#include "modifications/clipboard/pasted_files.h"
#include "modifications/menus/menu_options.h"
#include "modifications/properties/control_property_change.h"
#include "objects/platforms/filter_marks.h"
#include "objects/window/window_object.h"
#include "platform/live/interface/action_bar.h"
#include "platform/live/interface/property_ids.h"

#include <algorithm>
#include <ranges>
#include <utility>

namespace {

// Keys of the values in a copy. They run from 0 without a gap, as NB_VALEURS is handed to the base
// class as their number.
enum eVALEUROPTION
{
    VALEUR_LIBELLE,
    VALEUR_PICTO,
    VALEUR_IMAGE,
    NB_VALEURS
};
constexpr const char16_t *LIBELLE = u"LIBELLE_OPTMENU", *DETAIL = u"CFI_DetailOptionActionBar",
                         *CODE = u"BTN_CodeOption",
                         *OPTION = u"Option"; // what a new one is called, in every language
// Keep this in the order of eVALEUROPTION: the constructor finds the image field with
// PROPRIETES[VALEUR_IMAGE].
constexpr stPROPSOUSELEMENT PROPRIETES[] = {
    {VALEUR_LIBELLE, PROP_LIBELLE, LIBELLE},
    {VALEUR_PICTO, PROP_ATTPICTOPREDEFINIMOBILE, u"ATTPICTOPREDEFINIMOBILE_OPTMENU"},
    {VALEUR_IMAGE, PROP_IMAGE, u"IMAGE_OPTMENU"}};
// Picto 0 is a real one, so -1 stands for none.
constexpr int SANS_PICTO = -1, IMAGES_OPTION = 200, IMAGES_PICTOS = 202; // the first stands for an image of its own

// The fields of one table and its buttons; pszChange is the button that sends an option to the
// other table.
struct stTABLEOPTIONS
{
    const char16_t *pszTable, *pszPointeur, *pszImage, *pszTexte;
    const char16_t *pszAjoute, *pszSupprime, *pszMonte, *pszDescend, *pszChange;
};
// Indexed by eTABLE, so the bar must stay first and the menu second.
constexpr stTABLEOPTIONS TABLES[] = {
    {u"TABLE_DsActionBar", u"TABLE_DsActionBar.COL_PtrOptionDsActionBar", u"TABLE_DsActionBar.COL_ImgDsActionBar",
     u"TABLE_DsActionBar.COL_DsActionBarDesc", u"BTN_AddDsActionBar", u"BTN_SupDsActionBar", u"BTN_UpDsActionBar",
     u"BTN_DownDsActionBar", u"BTN_ActionBar2Menu"},
    {u"TABLE_DsMenu", u"TABLE_DsMenu.COL_PtrOptionDsMenu", u"TABLE_DsMenu.COL_ImgDsMenu", u"TABLE_DsMenu.COL_DsMenu",
     u"BTN_AddDsMenu", u"BTN_SupDsMenu", u"BTN_UpDsMenu", u"BTN_DownDsMenu", u"BTN_Menu2ActionBar"}};

} // namespace

// The working copy of one option. m_pclSource is the option of the window, or null while the
// window has none for it. The copies are held by unique_ptr, so their addresses survive when the
// list grows or is reordered; the table rows and m_pclOptionEnCours depend on that.
class CFDCActionBarEditToolBar::CInfoOptionMenu final : public CInfoPourSubElement
{
public:
    explicit CInfoOptionMenu(eTABLE eTable) : CInfoPourSubElement(NB_VALEURS), m_eTable(eTable) {}
    bool bChange() // of an option that the window has
    {
        // Needs a source. In bModifie a copy without one already makes bOrdreModifie true, so this
        // is not reached; in bValide the new options have got theirs before.
        return nCompteDifferences(PROPRIETES, *m_pclSource) ||
               (m_pclSource->nLitProp(PROP_ATTOPTIONDANSACTIONBAR) != 0) != (m_eTable == DANS_BARRE);
    }

    // The table that the user wants, which may differ from the window's property until the changes
    // are applied.
    eTABLE m_eTable;
};

// The tab is not known yet: m_pclOnglet stays null until InitOptions.
CFDCActionBarEditToolBar::CFDCActionBarEditToolBar(IKXDialChamp& clParent,
                                                   const CTReference<CSaisieImageFDCOptionBase>& pclOptionsImage)
    : CKXDialChamp({}, &clParent),
      m_pclLibelle(pCreeSaisieMultilangue(LIBELLE, clParent)),
      m_pclImageOption(pCreeObjetChampHote(PROPRIETES[VALEUR_IMAGE].pszChamp, clParent, pclOptionsImage))
{
}

// Defined here because destroying m_tabOptions needs the complete CInfoOptionMenu, which the
// header only declares.
CFDCActionBarEditToolBar::~CFDCActionBarEditToolBar() = default;

CKXDialChamp::tACTIONS CFDCActionBarEditToolBar::pGetTableActions()
{
    using C = CFDCActionBarEditToolBar;
    // Built at the first call and shared by later ones, on top of the base table. The table and
    // the direction are template arguments, so one method serves several buttons:
    // Deplace<DANS_MENU, 1> is the menu's down button.
    static const CActions s_cl(CKXDialChamp::pGetTableActions(),
                               {{u"OnAddDsActionBar", &C::Ajoute<DANS_BARRE>},
                                {u"OnSuppDsActionBar", &C::Supprime<DANS_BARRE>},
                                {u"OnUpDsActionBar", &C::Deplace<DANS_BARRE, -1>},
                                {u"OnDownDsActionBar", &C::Deplace<DANS_BARRE, 1>},
                                {u"OnAddDsMenu", &C::Ajoute<DANS_MENU>},
                                {u"OnSuppDsMenu", &C::Supprime<DANS_MENU>},
                                {u"OnUpDsMenu", &C::Deplace<DANS_MENU, -1>},
                                {u"OnDownDsMenu", &C::Deplace<DANS_MENU, 1>},
                                {u"OnSelTableDsActionBar", &C::OnSelTable<DANS_BARRE>},
                                {u"OnSelTableDsMenu", &C::OnSelTable<DANS_MENU>},
                                {u"OnMenu2ActionBar", &C::DeplaceVers<DANS_MENU>},
                                {u"OnActionBar2Menu", &C::DeplaceVers<DANS_BARRE>},
                                {u"OnEditCodeoptionEnCours", &C::EditeCodeOption},
                                {u"OnForceUpdateFromDetail_Option", &C::ActualiseDepuisDetail},
                                {u"OnUpdateExempleBtnGauche", &C::AfficheExempleBoutonGauche}});
    return s_cl;
}

// ---- The window's menu ----------------------------------------------------------------------------------------------

CEOptionMenu* CFDCActionBarEditToolBar::pGetMenu() const
{
    // A missing tab, window or main menu gives null at the step where it is missing.
    const CEFenetre* pclFenetre = m_pclOnglet ? m_pclOnglet->pGetElement()->pGetFenetre() : nullptr;
    CEBase* pclMenu = pclFenetre ? pclFenetre->pGetElementMenuPrincipal() : nullptr;
    return pclMenu ? pclMenu->pCastCEOptionMenu() : nullptr;
}

CListeElementsBase CFDCActionBarEditToolBar::tabGetElements() const
{
    CListeElementsBase tab;
    const CEOptionMenu* pclMenu = pGetMenu();
    // Stops at the first place without an option; without a menu the condition is null at once and
    // the list stays empty.
    for (int i = 0; CEOptionMenu* pcl = pclMenu ? pclMenu->pGetOption(i) : nullptr; ++i) tab.push_back(pcl);
    return tab;
}

std::unique_ptr<CFDCActionBarEditToolBar::CInfoOptionMenu>
CFDCActionBarEditToolBar::pLitOption(const CEBase& clElement) const
{
    // The window's property decides in which table the option starts.
    auto pcl =
        std::make_unique<CInfoOptionMenu>(clElement.nLitProp(PROP_ATTOPTIONDANSACTIONBAR) ? DANS_BARRE : DANS_MENU);
    pcl->LitSousElement(PROPRIETES, *m_pclOnglet->pGetModifieur(), clElement);
    return pcl;
}

// Options that came in the window meanwhile join the list; those that have gone there are new again.
void CFDCActionBarEditToolBar::SuitMenu()
{
    const CListeElementsBase tabElements = tabGetElements();
    // Clearing these sources first makes bValide create the options again, instead of changing an
    // element that has left the menu.
    for (const auto& pcl : m_tabOptions)
        if (nPlacePartie(tabElements, pcl->m_pclSource) < 0) pcl->m_pclSource = nullptr;
    const std::size_t nAvant = m_tabOptions.size();
    // The copy goes in at the place that Suit gives, which keeps m_tabOptions in the order of the
    // menu.
    m_clParties.Suit(m_tabOptions, tabElements, [this](int nPlace, const CEBase& clElement) {
        m_tabOptions.insert(m_tabOptions.begin() + nPlace, pLitOption(clElement));
    });
    // Only the insertion above can make the list grow, and only then do rows lack. Refilling
    // reloads the detail fields from the copy, which is why bModifie saves them before it calls
    // this method.
    if (m_tabOptions.size() > nAvant) RemplitTables();
}

void CFDCActionBarEditToolBar::InitOptions(IFOngletBase& clOnglet)
{
    CProprieteModifieur& clModifieur = *clOnglet.pGetModifieur();
    // The exchange returns the former tab, so this is true at the first call alone. Later calls,
    // such as the one after an application, skip the set-up of the fields and just read the
    // options again.
    const bool bPremiere = !std::exchange(m_pclOnglet, &clOnglet);
    for (const stPROPSOUSELEMENT& st : PROPRIETES) {
        const auto stProp = clModifieur.stGetProprieteDans(st.nId, st.pszChamp);
        if (!bPremiere || !stProp) continue;
        clModifieur.RemplitChoix(*stProp, CEOptionMenu::TYPE, false);
        if (!clOnglet.bModifiable()) clOnglet.ActiveChamp(st.pszChamp);
        if (IFilterFoncEd* pclFiltre = clOnglet.pGetFiltreFonc())
            nAppliqueEtatFiltre(st.pszChamp,
                                stFiltrePropChamp(*pclFiltre, st.nId, CEOptionMenu::TYPE, clOnglet.pGetObjetFenetre()));
    }
    // This points into m_tabOptions. It must be null before the list is cleared, or RemplitTables
    // would choose a copy that no longer exists.
    m_pclOptionEnCours = nullptr;
    m_tabOptions.clear();
    const CListeElementsBase tabElements = tabGetElements();
    for (const CEBase* pcl : tabElements) m_tabOptions.push_back(pLitOption(*pcl));
    // Both lists have the same length and order here, which pairs each copy with its element.
    m_clParties.Associe(m_tabOptions, tabElements);
    RemplitTables();
    AfficheExempleBoutonGauche();
}

void CFDCActionBarEditToolBar::CompteOptions(int* pnDansBarre, int* pnDansMenu) const
{
    // Only the bar is counted, since an option is in one table or the other: with 5 options, 2 of
    // them in the bar, the menu has 3.
    const auto nDansBarre = std::ranges::count(m_tabOptions, DANS_BARRE, [](const auto& pcl) { return pcl->m_eTable; });
    if (pnDansBarre) *pnDansBarre = static_cast<int>(nDansBarre);
    if (pnDansMenu) *pnDansMenu = static_cast<int>(std::ssize(m_tabOptions) - nDansBarre);
}

// ---- Tables ---------------------------------------------------------------------------------------------------------

int CFDCActionBarEditToolBar::nIndice(const CInfoOptionMenu* pclOption) const
{
    // Compares addresses without reading through the pointer, so null or the address of a copy
    // that has gone simply gives -1.
    const auto it = std::ranges::find(m_tabOptions, pclOption, [](const auto& pcl) { return pcl.get(); });
    return it == m_tabOptions.end() ? -1 : static_cast<int>(it - m_tabOptions.begin());
}

int CFDCActionBarEditToolBar::nLigne(const CInfoOptionMenu& clOption) const
{
    // Looks for the text that AjouteLigne wrote in the row, so both must format the address in the
    // same way.
    return nTableCherche(TABLES[clOption.m_eTable].pszPointeur, sFormatePointeur(&clOption).sGetChaine());
}

CFDCActionBarEditToolBar::CInfoOptionMenu* CFDCActionBarEditToolBar::pGetLigne(eTABLE eTable, int nLigne) const
{
    // Rows count from 1. Row 0, which means no selection, and the row behind the last give null;
    // Deplace relies on this at both ends of a table.
    if (nLigne < 1 || nLigne > nTableNombre(TABLES[eTable].pszTable)) return nullptr;
    auto* pcl = static_cast<CInfoOptionMenu*>(pLitPointeurChampInd(TABLES[eTable].pszPointeur, nLigne));
    // The address comes from a table cell and is returned only if it belongs to a copy in the
    // list.
    return nIndice(pcl) < 0 ? nullptr : pcl;
}

CFDCActionBarEditToolBar::CInfoOptionMenu* CFDCActionBarEditToolBar::pGetSelection(eTABLE eTable) const
{
    return pGetLigne(eTable, nTableSelection(TABLES[eTable].pszTable, 1));
}

void CFDCActionBarEditToolBar::RemplitTables()
{
    // Both tables are emptied before the single pass over the options, which shares them out by
    // their m_eTable.
    for (const stTABLEOPTIONS& st : TABLES) nTableVide(st.pszTable);
    for (const auto& pcl : m_tabOptions) AjouteLigne(*pcl);
    // The rows are new, so the selection has to be made again. This also writes the copy into the
    // detail fields: callers save what was typed there first.
    m_pclOptionEnCours ? Choisit(*m_pclOptionEnCours) : SelectionneOption(nullptr);
}

void CFDCActionBarEditToolBar::AjouteLigne(CInfoOptionMenu& clOption) const
{
    const char16_t* pszTable = TABLES[clOption.m_eTable].pszTable;
    // The address goes in first; the new row is the last one, which AfficheLigne then completes.
    nTableAjoute(pszTable, sFormatePointeur(&clOption));
    AfficheLigne(clOption, nTableNombre(pszTable));
}

void CFDCActionBarEditToolBar::AfficheLigne(const CInfoOptionMenu& clOption, int nLigne) const
{
    const stTABLEOPTIONS& st = TABLES[clOption.m_eTable];
    const int nLangue = m_pclOnglet->pGetModifieur()->nGetLangue();
    CXYString sLibelle = clOption.sGetTexte(VALEUR_LIBELLE, nLangue);
    // An option that is in the menu also shows its name: caption Open and name OPT_1 give "Open
    // (OPT_1)". The place is checked first, because a new option has no source to ask.
    if (nPlacePartie(tabGetElements(), clOption.m_pclSource) >= 0)
        sLibelle = sChaineFormatee(u"%s (%s)", sLibelle, clOption.m_pclSource->sGetNom());
    EcritValeurChampInd(st.pszTexte, nLigne, sLibelle);
    const int nPicto = clOption.nGetEntier(VALEUR_PICTO);
    const bool bImage = !clOption.sGetTexte(VALEUR_IMAGE, nLangue).bEstVide();
    // A picto wins over an image. Picto 0 becomes picture 1 of IMAGES_PICTOS; -1 with an image
    // gives the general image mark, and -1 without one empties the cell.
    EcritValeurChampInd(st.pszImage, nLigne,
                        nPicto != SANS_PICTO ? sImageElement(IMAGES_PICTOS, nPicto + 1)
                        : bImage             ? sImageElement(IMAGES_OPTION, 1)
                                             : CXYString());
}

// True for an option of a template: it goes when the template lets it go.
bool CFDCActionBarEditToolBar::bDuModele(const CInfoOptionMenu* pclOption) const
{
    // The order matters: the template is asked for only once the source is known to be in the
    // menu.
    return pclOption && nPlacePartie(tabGetElements(), pclOption->m_pclSource) >= 0 &&
           pclOption->m_pclSource->pGetTemplate();
}

void CFDCActionBarEditToolBar::MajBoutons() const
{
    const bool bModifiable = m_pclOnglet->bModifiable();
    for (const stTABLEOPTIONS& st : TABLES) {
        // Choosing in one table deselects the other, so at most one of them enables the buttons
        // that need a row.
        const int nLigne = nTableSelection(st.pszTable, 1);
        ActiveDesactiveChamp(st.pszAjoute, bModifiable);
        ActiveDesactiveChamp(st.pszSupprime, bModifiable && nLigne > 0 && !bDuModele(m_pclOptionEnCours));
        ActiveDesactiveChamp(st.pszChange, bModifiable && nLigne > 0);
        // In a table of 3 rows, row 1 can only go down, row 3 only up and row 2 both ways. With no
        // selection the row is 0 and both buttons are off.
        ActiveDesactiveChamp(st.pszMonte, bModifiable && nLigne > 1);
        ActiveDesactiveChamp(st.pszDescend, bModifiable && nLigne > 0 && nLigne < nTableNombre(st.pszTable));
    }
    // An option that has not been applied is not in the window yet, so it has no code to edit.
    const bool bAvecCode = m_pclOptionEnCours && m_pclOptionEnCours->m_pclSource;
    AfficheMasqueChamp(CODE, bAvecCode);
    ActiveDesactiveChamp(CODE, bAvecCode && bModifiable);
}

// ---- Details --------------------------------------------------------------------------------------------------------

void CFDCActionBarEditToolBar::SauveDetail()
{
    // Takes the detail fields into the current copy, then redraws its row, as the caption or
    // picture may have changed. Without a current option the fields belong to nobody and are
    // ignored.
    if (!m_pclOptionEnCours) return;
    for (const stPROPSOUSELEMENT& st : PROPRIETES)
        m_pclOptionEnCours->LitChamp(st.nCle, *m_pclOnglet->pGetModifieur(), st.nId, CEOptionMenu::TYPE, st.pszChamp);
    if (const int n = nLigne(*m_pclOptionEnCours); n > 0) AfficheLigne(*m_pclOptionEnCours, n);
}

void CFDCActionBarEditToolBar::SelectionneOption(CInfoOptionMenu* pclOption)
{
    // The fields still hold the former option, so they are saved before m_pclOptionEnCours
    // changes. Choosing the same option again saves nothing and reloads the fields from its copy.
    if (pclOption != m_pclOptionEnCours) SauveDetail();
    m_pclOptionEnCours = pclOption;
    if (pclOption)
        for (const stPROPSOUSELEMENT& st : PROPRIETES)
            pclOption->EcritChamp(st.nCle, *m_pclOnglet->pGetModifieur(), st.nId, CEOptionMenu::TYPE, st.pszChamp);
    // Plan 1 holds the detail fields; plan 2 is shown when no option is chosen.
    EcritPlanChamp(DETAIL, pclOption ? 1 : 2);
    MajBoutons();
}

void CFDCActionBarEditToolBar::Choisit(CInfoOptionMenu& clOption)
{
    const eTABLE eAutre = clOption.m_eTable == DANS_BARRE ? DANS_MENU : DANS_BARRE;
    nTableDeselectionne(TABLES[eAutre].pszTable);
    // The row is selected before SelectionneOption, because MajBoutons reads the selection from
    // the tables.
    nTableSelectionne(TABLES[clOption.m_eTable].pszTable, nLigne(clOption));
    SelectionneOption(&clOption);
}

void CFDCActionBarEditToolBar::ActualiseDepuisDetail() { SauveDetail(); }

void CFDCActionBarEditToolBar::EditeCodeOption()
{
    // An option that was just added, or whose element has left the menu, is not found here and
    // nothing happens.
    if (m_pclOptionEnCours && nPlacePartie(tabGetElements(), m_pclOptionEnCours->m_pclSource) >= 0)
        m_pclOnglet->bAppliqueEtEditeCode(m_pclOptionEnCours->m_pclSource->NomComplet());
}

// ---- What the user does ---------------------------------------------------------------------------------------------

template <CFDCActionBarEditToolBar::eTABLE eTable>
void CFDCActionBarEditToolBar::Ajoute()
{
    // The copy gets no source, which is how bValide knows that it has to create the option.
    auto pclOption = std::make_unique<CInfoOptionMenu>(eTable);
    CInfoChampBuff::CValeurs tabLibelles;
    for (const int nLangue : m_pclOnglet->pGetModifieur()->tabGetNumerosLangues())
        tabLibelles.push_back({nLangue, CAny(OPTION)});
    pclOption->SetValeursAgencements(VALEUR_LIBELLE, std::move(tabLibelles));
    // Values are set for each of the three keys, as there is no element to read them from.
    pclOption->SetValeur(VALEUR_PICTO, CAny(SANS_PICTO));
    pclOption->SetValeur(VALEUR_IMAGE, CAny(u""));
    // Last in the list, whatever its table, so it is also the last row there. The reference is
    // taken from the list because pclOption is empty after the move.
    CInfoOptionMenu& clOption = *m_tabOptions.emplace_back(std::move(pclOption));
    AjouteLigne(clOption);
    Choisit(clOption);
    nChampReprendSaisie(LIBELLE);
}

template <CFDCActionBarEditToolBar::eTABLE eTable>
void CFDCActionBarEditToolBar::Supprime()
{
    const char16_t* pszTable = TABLES[eTable].pszTable;
    const int nLigne = nTableSelection(pszTable, 1);
    CInfoOptionMenu* pclOption = pGetLigne(eTable, nLigne);
    if (!pclOption) return;
    // Must come before the erasure: it saves the fields into a copy that still exists and leaves
    // m_pclOptionEnCours null.
    SelectionneOption(nullptr);
    m_tabOptions.erase(m_tabOptions.begin() + nIndice(pclOption));
    nTableSupprime(pszTable, nLigne);
    // The next option now has the same row number. Deleting row 3 of 3 gives min(3, 2) = 2, the
    // new last one; deleting the only row gives 0, so no option is chosen and just the buttons are
    // updated.
    if (CInfoOptionMenu* pclSuivante = pGetLigne(eTable, std::min(nLigne, nTableNombre(pszTable))))
        Choisit(*pclSuivante);
    else
        MajBoutons();
}

// The options between the two places move up by one.
void CFDCActionBarEditToolBar::DeplaceDansMenu(int nDe, int nVers)
{
    const auto it = m_tabOptions.begin();
    // With A B C D, going from 0 to 2 gives B C A D, and going from 3 to 1 gives A D B C. Equal
    // places change nothing.
    if (nDe < nVers)
        std::rotate(it + nDe, it + nDe + 1, it + nVers + 1);
    else
        std::rotate(it + nVers, it + nDe, it + nDe + 1);
}

template <CFDCActionBarEditToolBar::eTABLE eTable, int nPas>
void CFDCActionBarEditToolBar::Deplace()
{
    const int nLigne = nTableSelection(TABLES[eTable].pszTable, 1);
    // Neighbours in a table may be apart in the menu. With bar option A, menu option M and bar
    // option B, moving B up takes it from place 2 to 0: B A M. The order inside the other table
    // does not change.
    CInfoOptionMenu *pclOption = pGetLigne(eTable, nLigne), *pclVoisine = pGetLigne(eTable, nLigne + nPas);
    if (!pclOption || !pclVoisine) return;
    // RemplitTables reloads the fields from the copy, so what was typed has to be saved first.
    SauveDetail();
    DeplaceDansMenu(nIndice(pclOption), nIndice(pclVoisine));
    RemplitTables();
}

template <CFDCActionBarEditToolBar::eTABLE eTable>
void CFDCActionBarEditToolBar::OnSelTable()
{
    CInfoOptionMenu* pclOption = pGetSelection(eTable);
    // The shown option was selected again, or there is still none: no need to save or reload.
    if (pclOption == m_pclOptionEnCours) return;
    // Keeps the selection in one table at a time, as MajBoutons expects.
    nTableDeselectionne(TABLES[eTable == DANS_BARRE ? DANS_MENU : DANS_BARRE].pszTable);
    SelectionneOption(pclOption);
}

// The option comes behind the last one of the other table, unless it is there already.
template <CFDCActionBarEditToolBar::eTABLE eDepuis>
void CFDCActionBarEditToolBar::DeplaceVers()
{
    constexpr eTABLE eVers = eDepuis == DANS_MENU ? DANS_BARRE : DANS_MENU;
    CInfoOptionMenu* pclOption = pGetSelection(eDepuis);
    if (!pclOption) return;
    SauveDetail();
    // An empty target table gives -1, and max then leaves the option where it is. With M at 0 and
    // the bar's A and B at 1 and 2, M goes to 2: A B M. Had M been at 3, it would stay there and
    // merely change table.
    const int nDe = nIndice(pclOption), nDerniere = nIndice(pGetLigne(eVers, nTableNombre(TABLES[eVers].pszTable)));
    DeplaceDansMenu(nDe, std::max(nDe, nDerniere));
    // The copy itself has not moved, just its owner in the list, so the pointer still holds.
    pclOption->m_eTable = eVers;
    RemplitTables();
}

// ---- Applying -------------------------------------------------------------------------------------------------------

bool CFDCActionBarEditToolBar::bModifie()
{
    if (!m_pclOnglet) return false;
    // Saving comes before SuitMenu, which may refill the tables and reload the fields.
    SauveDetail();
    SuitMenu();
    // The order is compared first, which also keeps bChange away from copies without a source.
    return bOrdreModifie() || std::ranges::any_of(m_tabOptions, [](const auto& pcl) { return pcl->bChange(); });
}

bool CFDCActionBarEditToolBar::bOrdreModifie() const
{
    // Compares the elements by identity, place by place. New copies have a null source, so
    // additions, deletions and moves all count as a difference.
    return !std::ranges::equal(m_tabOptions, tabGetElements(), {}, [](const auto& pcl) { return pcl->m_pclSource; });
}

// The last count has read the controls; the window may have closed since.
bool CFDCActionBarEditToolBar::bValide()
{
    if (!m_pclOnglet) return true;
    const int nLangue = m_pclOnglet->pGetModifieur()->nGetLangue();
    for (const auto& pcl : m_tabOptions) {
        CInfoOptionMenu& cl = *pcl;
        // This loop creates the options that the window lacks; the others wait for the steps
        // below.
        if (cl.m_pclSource) continue;
        CXYString sLibelle = cl.sGetTexte(VALEUR_LIBELLE, nLangue);
        if (sLibelle.bEstVide()) sLibelle = OPTION;
        // Asked again at each turn, since the first addition creates the main menu when the window
        // has none.
        CEOptionMenu* pclMenu = pGetMenu();
        // The number of children is the place behind the last one, so additions do not shift the
        // places of existing options.
        const int nPosition = pclMenu ? pclMenu->nGetNbEnfants() : 0;
        std::unique_ptr<CFoncUtil> pclAjout;
        if (pclMenu)
            pclAjout = std::make_unique<CFoncAjoutOptionMenu>(pclMenu, nPosition, sLibelle);
        else
            pclAjout = std::make_unique<CFoncAjoutMenuPrincipal>(sLibelle);
        // A refusal ends the work here; changes already executed are not taken back by this
        // method.
        if (!m_pclOnglet->bExecuteModification(std::move(pclAjout)) || !pGetMenu()) return false;
        // From now on the copy stands for a real option, which the ordering and the updates below
        // need.
        cl.m_pclSource = pGetMenu()->pGetOption(nPosition);
    }
    // Read backwards: with places 1 and 3 to delete, removing 1 first would turn 3 into 2.
    for (const int nPlace : m_clParties.tabGetSupprimees() | std::views::reverse)
        if (!m_pclOnglet->bExecuteModification(std::make_unique<CFoncSupprimeOptionMenu>(pGetMenu(), nPlace)))
            return false;
    // Compared with the menu as it is after additions and deletions. By now the copies have their
    // sources, so tabOrdre is a full list of the wanted order.
    if (bOrdreModifie()) {
        CListeElementsBase tabOrdre;
        for (const auto& pcl : m_tabOptions) tabOrdre.push_back(pcl->m_pclSource);
        if (!m_pclOnglet->bExecuteModification(std::make_unique<CFoncZOrder>(std::move(tabOrdre), ORDRE_LISTE)))
            return false;
    }
    for (const auto& pcl : m_tabOptions) {
        const bool bDansBarre = pcl->m_eTable == DANS_BARRE;
        if (!pcl->bChange()) continue;
        // An option of a template must be overridden before its values can differ from it; one
        // that is overridden already skips this.
        if (bDuModele(pcl.get()) && !pcl->m_pclSource->bHeriteDeGabarit() &&
            !m_pclOnglet->bExecuteModification(std::make_unique<CFoncSurchargeChamp>(*pcl->m_pclSource)))
            return false;
        if (!pcl->bAppliqueDifferences(PROPRIETES, *pcl->m_pclSource, *m_pclOnglet)) return false;
        // Where the option is shown is not in PROPRIETES, so bAppliqueDifferences does not cover
        // it and it needs a change of its own.
        if ((pcl->m_pclSource->nLitProp(PROP_ATTOPTIONDANSACTIONBAR) != 0) != bDansBarre &&
            !m_pclOnglet->bExecuteModification(
                pCreeModifPropChamp(*pcl->m_pclSource, PROP_ATTOPTIONDANSACTIONBAR, CAny(bDansBarre ? 1 : 0), 0)))
            return false;
    }
    return true;
}

// ---- How devices show the bar ---------------------------------------------------------------------------------------

// Without a known target, both are shown.
void CFDCActionBarEditToolBar::AffichePresentationPlateformes(DWORD dwCibles) const
{
    constexpr DWORD CIBLE_ANDROID = 0x40, CIBLE_IOS = 0x80;
    // The targets are bits: 0x40 shows the Android fields, 0x80 the iOS ones, and 0xC0 or neither
    // bit shows both.
    const bool bAucune = !(dwCibles & (CIBLE_ANDROID | CIBLE_IOS));
    for (const char16_t* psz : {u"SC_PresentationIos", u"SC_BtnGaucheIos"})
        AfficheMasqueChamp(psz, bAucune || (dwCibles & CIBLE_IOS));
    for (const char16_t* psz : {u"SC_PresentationAndroid", u"SC_BtnGaucheAndroid"})
        AfficheMasqueChamp(psz, bAucune || (dwCibles & CIBLE_ANDROID));
}

void CFDCActionBarEditToolBar::AfficheExempleBoutonGauche()
{
    constexpr UINT TEXTE_RETOUR = 21929;
    // There is nothing to show until InitOptions has given the tab.
    if (!m_pclOnglet) return;
    const int nAction = m_pclOnglet->nGetPropriete(PROP_ATTACTIONICONEACTIONBAR);
    const CXYString sLibelle = m_pclOnglet->sGetPropriete(PROP_ATTLIBELLE_BTNACTIONBAR_GAUCHE),
                    sIcone = m_pclOnglet->sGetPropriete(PROP_ATTICONE_BTNACTIONBAR_GAUCHE);
    const CXYString sFichierIcone =
        sCheminDepuisGarde(sIcone, sGetRepertoireFichiers(*m_pclOnglet->pGetObjetFenetre()));
    const bool bRetour = nAction == BOUTBARRE_RETOUR, bSansIcone = sIcone.bEstVide();
    // Both systems are asked with the same action and the same presence of caption and icon, so
    // the two examples differ by system alone.
    const auto stGet = [&](bool bAndroid) {
        return stGetBoutBarre(bAndroid, nAction, !sLibelle.bEstVide(), !bSansIcone);
    };
    const stBOUTBARRE stIos = stGet(false), stAndroid = stGet(true);
    const CXYString sSymbole = sLitValeurChamp(bRetour ? u"SrcIconeFenRetour" : u"SrcIconeFenCoulissante");
    // A hidden field keeps its former value, which does no harm as it is written again when shown.
    const auto Montre = [](const char16_t* pszChamp, bool bVisible, const CXYString& sValeur) {
        AfficheMasqueChamp(pszChamp, bVisible);
        if (bVisible) EcritValeurChamp(pszChamp, sValeur);
    };
    const auto MontreImage = [&](const char16_t* pszChamp, bool bVisible) {
        AfficheMasqueChamp(pszChamp, bVisible);
        // Without an icon the application's picture is shown; an icon whose file cannot be loaded
        // is replaced by the picture for custom ones.
        if (bVisible && (bSansIcone || !ChargeFichierDansChamp(pszChamp, -1, sFichierIcone)))
            EcritValeurChamp(pszChamp, sLitValeurChamp(bSansIcone ? u"SrcIconeAppli" : u"SrcIconePerso"));
    };
    Montre(u"ImgExempleBtnGauche_IconeRetourIos", stIos.bSigne, sSymbole);
    Montre(u"ImgExempleBtnGauche_LibRetourIos", stIos.bLibelle, bRetour ? sTexteRessource(TEXTE_RETOUR) : sLibelle);
    MontreImage(u"ImgExempleBtnGauche_ImgIconeAppliIos", stIos.bIcone);
    // On Android a back button also needs the button's visible property; the iOS example above
    // does not look at it.
    Montre(u"ImgExempleBtnGauche_IconeRetourAndroid",
           stAndroid.bSigne && (!bRetour || m_pclOnglet->nGetPropriete(PROP_ATTVISIBLE_BTNACTIONBAR_GAUCHE)), sSymbole);
    MontreImage(u"ImgExempleBtnGauche_IconeAppliAndroid", stAndroid.bIcone);
}
