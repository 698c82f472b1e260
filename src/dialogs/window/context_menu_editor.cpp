/*
 * Keeps a working list of context menus beside the table that shows them, and turns the
 * differences into changes when the dialog is accepted. Each row carries the index of its record
 * in m_tabMenus; records are not removed while the dialog lives, so those indices stay right when
 * rows go. Valide checks the names of all rows and stores them, then bApplique compares old and
 * new names. Editing, describing and pasting need the real document, so they accept the dialog
 * first and go on only if that succeeded.
 */
#include "dialogs/window/context_menu_editor.h"

#include "autres/commun_editeur/undo/single_step.h"
#include "base/containers/name_tables.h"
#include "base/host/host_services.h"
#include "base/text/text_helpers.h"
#include "dialogs/runtime/named_control_access.h"
#include "editing/transfer/clipboard_copy.h"
#include "editing/transfer/data_sources.h"
#include "elements/names/name_scope.h"
#include "elements/names/naming_rules.h"
#include "elements/window/menu_option_elements.h"
#include "elements/window/window_element.h"
#include "modifications/menus/context_menus.h"
#include "modifications/menus/pasting_menu_options.h"
#include "modifications/properties/control_property_change.h"
#include "module/services/resource_strings.h"
#include "module/services/text_ids.h"
#include "platform/live/interface/property_ids.h"
#include "view/document/window_document.h"

namespace {
constexpr const char16_t *TABLE = u"TableMenuCtx", *NOM = u"COLMENUCTX";
constexpr int MODE_NOM = NOM_RECHERCHE | NOM_DEPUIS_MARQUE;

void EditeLigne(int nLigne)
{
    nTableSelectionne(TABLE, nLigne);
    nChampDonneFocus(NOM);
}
} // namespace

CFMenuContextuel::tACTIONS CFMenuContextuel::pGetTableActions()
{
    static const CActions s_cl(CKXDialogPilot::pGetTableActions(), {{u"AJT", &CFMenuContextuel::OnAjoute},
                                                                    {u"SUP", &CFMenuContextuel::OnSupprime},
                                                                    {u"EDITER", &CFMenuContextuel::OnEdite},
                                                                    {u"DESC", &CFMenuContextuel::OnDecrit},
                                                                    {u"OnCopierMenu", &CFMenuContextuel::OnCopierMenu},
                                                                    {u"OnCollerMenu", &CFMenuContextuel::OnCollerMenu},
                                                                    {u"OnSelection", &CFMenuContextuel::OnSelection},
                                                                    {u"Entree", &CFMenuContextuel::OnEntree},
                                                                    {u"Sortie", &CFMenuContextuel::OnSortie}});
    return s_cl;
}

void CFMenuContextuel::nInitDialogue()
{
    for (const int i : m_clDoc.TrieMenusContextuels()) {
        const CEOptionMenu& clMenu = *m_clDoc.pGetElementRacine()->pGetElementListe(i);
        // Old and new name start equal, which bApplique takes as nothing to do.
        AjouteLigne({clMenu.sGetNom(), clMenu.sGetNom(), clMenu.bACalque()});
    }
    if (const int nLigne = nLigneDuNom(m_sMenu, -1); nLigne > 0) nTableSelectionne(TABLE, nLigne);
    const bool bModifiable = m_clDoc.bEstModifiable();
    ActiveInactiveChamp(NOM, bModifiable);
    ActiveDesactiveChamp(u"BTN_AJOUTER", bModifiable);
    MajBoutons();
    CKXDialogPilot::nInitDialogue();
}

// ---- Rows and names ------------------------------------------------------------------------------------------

void CFMenuContextuel::AjouteLigne(const STActionMenu& st)
{
    // The second column is the index that the record is about to get, so this must run before
    // push_back: the first row carries 0.
    nTableAjoute(TABLE, sChaineFormatee(u"%s\t%d", st.sNouveau.sGetChaine(), static_cast<int>(m_tabMenus.size())));
    m_tabMenus.push_back(st);
}

CFMenuContextuel::STActionMenu& CFMenuContextuel::stGetLigne(int nLigne)
{
    // Goes through the stored index, not the row number. With records 0, 1 and 2, deleting row 2
    // leaves a row 2 that still reads index 2. The row must exist: at() throws on an index out of
    // range.
    return m_tabMenus.at(static_cast<std::size_t>(nLitValeurChampInd(u"VALEUR", nLigne)));
}

CEOptionMenu* CFMenuContextuel::pGetMenuExistant(int nLigne)
{
    // Searched by the old name, because the document keeps it until the dialog is accepted.
    // Without a selection the row is below 1 and the answer is null.
    return nLigne < 1 ? nullptr : m_clDoc.pGetElementRacine()->pChercheElementListe(stGetLigne(nLigne).sAncien);
}

int CFMenuContextuel::nLigneDuNom(const CXYString& sNom, int nSauf) const
{
    // Rows count from 1. The row nSauf is passed over so that a name does not clash with itself;
    // -1 compares with all rows.
    for (int n = 1; n <= nTableNombre(TABLE); ++n)
        if (n != nSauf && bMemeNom(sLitValeurChampInd(NOM, n), sNom)) return n;
    return -1;
}

// For that row; -1 for a new one.
bool CFMenuContextuel::bNomLibre(const CXYString& sNom, int nLigne)
{
    if (sNom.bEstVide() || nLigneDuNom(sNom, nLigne) > 0) return false;
    // The document still holds this row's old name and could refuse it as taken, so keeping it, or
    // going back to it, is allowed before the document is asked.
    if (nLigne > 0 && bMemeNom(stGetLigne(nLigne).sAncien, sNom)) return true;
    // A menu made just for this test tries to take the name; a true result from
    // bAppliqueNomElement counts as a refusal.
    const auto pclNouveau = m_clDoc.pCreeMenuContextuel({});
    return !m_clDoc.pGetObjetFenetre()->bAppliqueNomElement(pclNouveau.get(), sNom, MODE_NOM);
}

CXYString CFMenuContextuel::sNomParDefaut()
{
    constexpr UINT BASE = 3903, SUFFIXE_MODELE = 12722;
    CXYString sBase, sSuffixe;
    ChargeChaineDansXYString(BASE, sBase);
    if (m_clDoc.pGetObjetFenetre()->bEstModele()) ChargeChaineDansXYString(SUFFIXE_MODELE, sSuffixe);
    sBase = sNomSelonCharte(CEOptionMenu::TYPE, sChaineFormatee(u"%s%s", sBase, sSuffixe));
    // Takes the first free number, with rows not yet applied counted as taken: if 1 and 2 are in
    // use, the name ends in 3.
    for (int n = 1;; ++n) {
        const CXYString sNom = sChaineFormatee(u"%s%d", sBase, n);
        if (bNomLibre(sNom, -1)) return sNom;
    }
}

// ---- Actions -------------------------------------------------------------------------------------------------

void CFMenuContextuel::MajBoutons()
{
    const int nLigne = nLitValeurChamp(TABLE);
    for (const char16_t* psz : {u"BTN_EDITER", u"BTN_DECRIRE"}) ActiveDesactiveChamp(psz, nLigne > 0);
    // bProtege is read only after the row is known to be valid, since stGetLigne needs an existing
    // row.
    ActiveDesactiveChamp(u"BTN_SUPPRIMER", nLigne > 0 && m_clDoc.bEstModifiable() && !stGetLigne(nLigne).bProtege);
    // Only a menu that the document already has can be copied; an added row has nothing behind it
    // yet.
    ActiveDesactiveChamp(u"BTN_COPIER", pGetMenuExistant(nLitValeurChamp(TABLE)) != nullptr);
    ActiveDesactiveChamp(u"BTN_COLLER", m_clDoc.bEstModifiable() && CMenuCopie(m_clDoc));
}

void CFMenuContextuel::OnAjoute()
{
    // The empty old name is what marks the record as an addition for bApplique.
    AjouteLigne({{}, sNomParDefaut()});
    EditeLigne(nTableNombre(TABLE));
    MajBoutons();
}

void CFMenuContextuel::OnSupprime()
{
    const int nLigne = nLitValeurChamp(TABLE);
    if (nLigne < 1 || stGetLigne(nLigne).bProtege) return;
    // Must come before the row goes, as the row is the way to the record. The record stays, with
    // an empty new name, to tell bApplique to delete the menu. A menu added and deleted again has
    // two empty names and leads to no change.
    stGetLigne(nLigne).sNouveau.Vide();
    nTableSupprime(TABLE, nLigne);
    // Selects the row that moved up, or the new last one: deleting row 3 of 3 selects row 2. An
    // emptied table gets no selection.
    if (const int nReste = nTableNombre(TABLE)) nTableSelectionne(TABLE, std::min(nLigne, nReste));
    MajBoutons();
}

void CFMenuContextuel::OnEdite()
{
    const int nLigne = nLitValeurChamp(TABLE);
    if (nLigne < 1) return;
    const CXYString sNom = sLitValeurChampInd(NOM, nLigne);
    Valide();
    // A refused name keeps the dialog open and a failed change cancels it; in neither case is the
    // menu opened.
    if (nGetResultat() == DIALOGUE_VALIDE) m_clDoc.OuvreMenuContextuel(sNom);
}

void CFMenuContextuel::OnDecrit()
{
    const int nLigne = nLitValeurChamp(TABLE);
    if (nLigne < 1) return;
    const CXYString sNom = sLitValeurChampInd(NOM, nLigne);
    Valide();
    if (nGetResultat() != DIALOGUE_VALIDE) return;
    if (CEOptionMenu* pclMenu = m_clDoc.pGetElementRacine()->pChercheElementListe(sNom))
        m_clDoc.OuvreDescription(*pclMenu);
}

void CFMenuContextuel::OnCopierMenu()
{
    CEBase* pclMenu = pGetMenuExistant(nLitValeurChamp(TABLE));
    if (pclMenu) bMetDansPressePapier(new COleMenuDataSource({&pclMenu, 1}));
    // The clipboard has just changed, so the paste button may have to change too.
    MajBoutons();
}

void CFMenuContextuel::OnCollerMenu()
{
    // The pending changes go in first, so that the pasted menu is added to a document that already
    // has them.
    Valide();
    if (nGetResultat() != DIALOGUE_VALIDE) return;
    if (const CEOptionMenu* pclMenu = CMenuCopie(m_clDoc).pColle()) m_clDoc.OuvreMenuContextuel(pclMenu->sGetNom());
}

void CFMenuContextuel::OnEntree()
{
    const int nLigne = nLitValeurChamp(TABLE);
    if (nLigne < 1) return;
    // An empty cell is given a free name at once; a protected one is left before anything can be
    // typed.
    if (sLitValeurChampInd(NOM, nLigne).bEstVide())
        EcritValeurChampInd(NOM, nLigne, sNomParDefaut());
    else if (stGetLigne(nLigne).bProtege)
        nChampQuitteCellule(TABLE);
}

void CFMenuContextuel::OnSortie()
{
    const int nLigne = nLitValeurChamp(TABLE);
    if (nLigne < 1) return;
    if (stGetLigne(nLigne).bProtege) return void(EcritValeurChampInd(NOM, nLigne, stGetLigne(nLigne).sAncien));
    const CXYString sSaisi = sLitValeurChampInd(NOM, nLigne);
    // A cell that was emptied falls back on the last name accepted for that row; typed text is
    // first made a valid name.
    const CXYString sNom = sSaisi.bEstVide() ? stGetLigne(nLigne).sNouveau : sNomElementValide(sSaisi);
    if (bNomLibre(sNom, nLigne)) {
        EcritValeurChampInd(NOM, nLigne, sNom);
        stGetLigne(nLigne).sNouveau = sNom;
        return;
    }
    nMessageHote(pHandleFenetre(), TEXTE_NOMENCONFLIT, MB_OK);
    // The record keeps its earlier name while the user is sent back to the cell to correct the
    // typed one.
    EditeLigne(nLigne);
}

// ---- Accepting -----------------------------------------------------------------------------------------------

void CFMenuContextuel::Valide()
{
    // All rows are checked before anything is applied. The first bad name gets the focus and the
    // dialog stays open. Records of deleted rows are not met here, as they have no row left.
    for (int n = 1; n <= nTableNombre(TABLE); ++n) {
        const CXYString sNom = sNomElementValide(sLitValeurChampInd(NOM, n));
        if (!bNomLibre(sNom, n)) return EditeLigne(n);
        if (!stGetLigne(n).bProtege) stGetLigne(n).sNouveau = sNom;
    }
    if (bApplique())
        CKXDialogPilot::Valide();
    else
        Annule();
}

bool CFMenuContextuel::bApplique()
{
    constexpr UINT TEXTE_GROUPE = 6430;
    std::vector<std::unique_ptr<CFoncUtil>> tabChangements;
    // The pair of names decides: A and A is skipped, empty and B adds B, A and empty deletes A, A
    // and B renames A. A menu to rename that is no longer found is passed over.
    for (const STActionMenu& st : m_tabMenus) {
        if (st.sAncien == st.sNouveau) continue;
        if (st.sAncien.bEstVide())
            tabChangements.push_back(std::make_unique<CFoncAjoutMenuContextuel>(st.sNouveau));
        else if (st.sNouveau.bEstVide())
            tabChangements.push_back(std::make_unique<CFoncSupprimeMenuContextuel>(st.sAncien));
        else if (CEOptionMenu* pclMenu = m_clDoc.pGetElementRacine()->pChercheElementListe(st.sAncien))
            tabChangements.push_back(pCreeModifPropChamp(*pclMenu, PROP_NOM, CAny(st.sNouveau.sGetChaine()), 0));
    }
    const CXYString sTexte = sTexteRessource(TEXTE_GROUPE);
    return eExecuteEnUnPas(m_clDoc, nullptr, std::move(tabChangements), sTexte) == eEXECUTION::FAIT;
}
