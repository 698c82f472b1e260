// The list of a table's columns: choosing, adding, naming, moving and deleting them, all in their buffers.

#include "base/containers/name_tables.h"
#include "base/host/host_services.h"
#include "base/text/date_time_records.h"
#include "base/text/text_helpers.h"
#include "base/values/column_header_grid.h"
#include "description/framework/part_names.h"
#include "description/tabs/tables/table_tab.h"
#include "dialogs/fields/control_previews.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "elements/containers/tables/table_column_element.h"
#include "elements/containers/tables/table_element_base.h"
#include "elements/names/name_scope.h"
#include "elements/names/naming_rules.h"
#include "modifications/tables/column_widths.h"
#include "module/services/text_ids.h"
#include "objects/window/window_object.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/time_controls.h"
#include "platform/live/interface/type_codes.h"

#include <algorithm>

namespace {
constexpr const char16_t *LISTE = u"TABLE_SELCOL", *COL_NOM = u"TABLE_SELCOL.COL_Nom",
                         *COL_NUM = u"TABLE_SELCOL.COL_Num", *ACTION = u"BTN_ACTION";

// The picture of a column's calculations, in the strip of those.
int nImageCalcul(int nCalculs)
{
    // Pairs of calculation and picture, found by exact match: 4 gives picture 15. A sum such as 1
    // + 2 = 3 has no pair and gets PLUSIEURS.
    constexpr std::pair<int, int> IMAGES[] = {{1, 2}, {2, 3}, {4, 15}, {8, 7}, {16, 8}};
    constexpr int PLUSIEURS = 16;
    const auto* pst = std::ranges::find(IMAGES, nCalculs, &std::pair<int, int>::first);
    return pst == std::end(IMAGES) ? PLUSIEURS : pst->second;
}

CAny clTexte(const CXYString& s) { return CAny(s.sGetChaine()); }

CXYString sTitreSelonNom(const CXYString& sNom) { return sLibelleSelonNom(TYPE_COLONNE, sNom); }

// In the preview of a Gantt column a working day to come shows how holidays look.
void MontreJourFerie(const CEColonneDeTable& cl)
{
    constexpr int JOURS = 4, SAMEDI = 6; // Sunday is 0
    IObjetVivant* pclContenu = cl.pGetObjetAssocie()->pGet(eListeVivante::CONTENU, 0);
    if (!pclContenu || pclContenu->nGetType() != TYPE_GANTT) return;
    stDateHeure dh;
    dh.FixeDateCourante();
    // The loop below skips both ends of the week, as 0 % 6 and 6 % 6 are both 0. From a Tuesday,
    // four days on is Saturday, so the date moves on to Monday.
    dh.bAjouteJours(JOURS);
    while (dh.nJourSemaine() % SAMEDI == 0) dh.bAjouteJours(1);
    char16_t szDate[9] = {};
    dh.DateEnTexteCourt(szDate, 8);
    pclContenu->FixeReglage(REGLAGE_JOURSFERIES, CXYString(szDate));
}
} // namespace

// ---- Rows -----------------------------------------------------------------------------------------------------------

void CFOngletTable::RemplitListe()
{
    const CBasculeProprieteChamp clFige(LISTE);
    // The types in use go to m_clTypes along with the filter before any row exists, because
    // MajLigne writes the type of its row through m_clTypes.
    std::vector<int> tabTypes;
    for (const CPtrColonne& pst : m_tabColonnes)
        tabTypes.push_back(nPositionTypeColonne(pst->nGetTypeObjet(), pst->nGetSousType()));
    m_clTypes.Remplit(nGetFiltreTypes(false), tabTypes);
    nTableVide(LISTE);
    for (int i = 0; i < nGetNbColonnes(); ++i) {
        // The row is added empty and filled by MajLigne. Columns count from 0 and rows from 1,
        // hence the + 1 wherever a column index meets the list.
        nTableAjoute(LISTE, u"");
        MajLigne(i);
    }
    MajNumeros();
    AfficheLargeurNoms();
}

int CFOngletTable::nLargeurNoms() const
{
    // A width chosen by the user wins over the measured one. Otherwise the longest name decides,
    // in steps of PAS: a name measuring 123 gives 133 / 10 * 10 + 10 = 140. One of 90 gives 110
    // and so stays at MINIMUM, and one of 250 is cut from 270 to MAXIMUM.
    constexpr int MINIMUM = 112, MAXIMUM = 200, MARGE = 10, PAS = 10;
    if (m_nLargeurNoms > 0) return m_nLargeurNoms;
    int nLargeur = MINIMUM;
    for (const CPtrColonne& pst : m_tabColonnes)
        nLargeur = std::max(nLargeur, (nFonctionFamille8No61(COL_NOM, pst->sGetNom()) + MARGE) / PAS * PAS + MARGE);
    return std::min(nLargeur, MAXIMUM);
}

void CFOngletTable::AfficheLargeurNoms()
{
    // Read first, or a title that the user has dragged would be overwritten with the old width.
    LitLargeurNoms();
    const int nLargeur = nLargeurNoms();
    if (nLargeur == m_nLargeurMontree) return;
    EcritPropChamp(COL_NOM, PROP_LARGEURVIVANTE, nLargeur);
    // The types give way, so that the list needn't scroll.
    constexpr int LES_DEUX = 288, TYPE_MINIMUM = 120;
    // Names at 140 leave 148 to the types. Names at 200 would leave 88, so the types keep 120 and
    // the two together exceed LES_DEUX.
    EcritPropChamp(u"TABLE_SELCOL.COL_Type", PROP_LARGEURVIVANTE, std::max(LES_DEUX - nLargeur, TYPE_MINIMUM));
    // Read back from the control instead of keeping nLargeur: LitLargeurNoms takes any difference
    // from this value for a drag, even if the control had merely adjusted the width.
    m_nLargeurMontree = nLitPropEntierChamp(COL_NOM, PROP_LARGEURVIVANTE);
}

// The user may have dragged the title.
void CFOngletTable::LitLargeurNoms()
{
    // Zero in m_nLargeurMontree means that no width was shown yet, so the first width of the
    // control isn't mistaken for a choice of the user.
    if (const int nLargeur = nLitPropEntierChamp(COL_NOM, PROP_LARGEURVIVANTE);
        m_nLargeurMontree && nLargeur != m_nLargeurMontree)
    {
        m_nLargeurNoms = m_nLargeurMontree = nLargeur;
        m_bLargeurNomsChoisie = true;
    }
}

void CFOngletTable::OnAdapteLargeur()
{
    LitLargeurNoms();
    EcritPropChamp(COL_NOM, PROP_LARGEURVIVANTE,
                   m_nLargeurMontree); // a width that the list was told already changes nothing
    // Zero lets nLargeurNoms measure the names again. AfficheLargeurNoms calls LitLargeurNoms once
    // more, but the control now agrees with m_nLargeurMontree, so the dragged width doesn't come
    // back.
    m_nLargeurNoms = 0;
    m_bLargeurNomsChoisie = true;
    AfficheLargeurNoms();
}

void CFOngletTable::MajLigne(int nColonne)
{
    const CInfoColonne& st = *m_tabColonnes[nColonne];
    EcritValeurChampInd(COL_NOM, nColonne + 1, st.sGetNom());
    m_clTypes.EcritType(st.nGetTypeObjet(), st.nGetSousType(), nColonne + 1);
}

// The place of each column, and marks for its calculations and for one that is hidden at first.
void CFOngletTable::MajNumeros()
{
    constexpr int IMAGES_CALCULS = 5;
    const bool bCalculs = bVertical();
    for (int i = 0; i < nGetNbColonnes(); ++i) {
        // Edits of the column on show are still in the page and reach its buffer with bSauvePage,
        // so its marks are read from the page. While the page is being changed, m_bPageChargee is
        // false and the buffer answers for that column too.
        const bool bMontree = i == m_nColonne && m_bPageChargee;
        const CInfoColonne& st = *m_tabColonnes[i];
        const auto nValeur = [&](int nId) {
            return bMontree ? nGetPropriete(nId) : st.nGetEntier(nRangPropriete(nId));
        };
        std::u16string s = sChaineFormatee(u"%d ", i + 1).sGetChaine();
        // Without a vertical table the count is taken as 0, which leaves the picture out. That
        // also keeps 0 away from nImageCalcul, which would answer PLUSIEURS.
        if (const int nCalculs = bCalculs ? nValeur(PROP_ATTTYPECALCUL) : 0)
            s += sImageElement(IMAGES_CALCULS, nImageCalcul(nCalculs)).sGetChaine();
        if (!nValeur(PROP_VISIBLEINITIAL)) s += sImageElementNommee(u"eye-off").sGetChaine();
        EcritValeurChampInd(COL_NUM, i + 1, s.c_str());
    }
}

// ---- Choosing -------------------------------------------------------------------------------------------------------

void CFOngletTable::Montre(int nColonne)
{
    // Shows the page of a column, or that of the table itself for TABLE. It doesn't save the page
    // it replaces: a caller that wants to keep those edits calls bSauvePage first.
    const CFOngletAutoAllUpdateUI clMaj(*this);
    // Until the page is filled, m_nColonne and the controls don't belong together. The flag tells
    // MajNumeros not to read values from the page meanwhile.
    m_bPageChargee = false;
    m_nColonne = nColonne;
    EcritPropChamp(u"NOM_TABLE_ACTIF", PROP_ENFONCE, nColonne == TABLE);
    if (nColonne == TABLE)
        nTableDeselectionne(LISTE);
    else {
        nTableSelectionne(LISTE, nColonne + 1);
        // The buffer must be loaded before RemplitPage fills the controls from the chosen column.
        ChargeColonne(*m_tabColonnes[nColonne]);
    }
    MajBoutonsColonnes();
    RemplitPage();
    m_bPageChargee = true;
    ChargeVoletContenu();
    // The preview can only follow once its window exists.
    if (const CStaticAcceuil* pcl = pGetApercu(); pcl && pcl->m_hWnd) SuitColonnesApercu();
}

void CFOngletTable::OnLigne()
{
    // No selected row reads as 0 and becomes -1, which the test below turns away together with the
    // row already on show.
    const int nColonne = nLitValeurChamp(LISTE) - 1;
    if (nColonne == m_nColonne || nColonne < 0 || nColonne >= nGetNbColonnes()) return;
    // When the page can't be saved it stays, and the selection goes back to its row so that list
    // and page still agree.
    if (bSauvePage())
        Montre(nColonne);
    else if (m_nColonne != TABLE)
        nTableSelectionne(LISTE, m_nColonne + 1);
}

void CFOngletTable::OnTable()
{
    // The else branch sets the button to match the page that is really shown: pressed if the table
    // was chosen already, released if the page of a column couldn't be saved.
    if (m_nColonne != TABLE && bSauvePage())
        Montre(TABLE);
    else
        EcritPropChamp(u"NOM_TABLE_ACTIF", PROP_ENFONCE, m_nColonne == TABLE);
}

void CFOngletTable::MajBoutonsColonnes()
{
    // Null when the table itself is chosen, which disables the actions that need a column.
    const CInfoColonne* pst = pGetCourante();
    const auto Active = [&](const char16_t* psz, bool bPossible) {
        if (bPossible)
            ActiveChamp(psz);
        else
            DesactiveChamp(psz);
    };
    if (!pst) FixeActionColonne(u"BTN_NOUVEAU"); // other actions need a column
    AfficheMasqueChamp(u"BTN_PopupAction", pst != nullptr);
    Active(u"BTN_ACTION", true);
    Active(u"BTN_NOUVEAU", true);
    Active(u"BTN_INSERER", pst);
    Active(u"BTN_DUP", pst);
    // A table keeps at least one column, and an inherited one can't be deleted. OnSupprime tests
    // the same again, so both places must change together.
    Active(u"BTN_SUPPRIMER", pst && nGetNbColonnes() > 1 && !pst->m_bHeritee);
    Active(u"BTN_DEPLACERGAUCHE", m_nColonne > 0);
    Active(u"BTN_DEPLACERDROITE", pst && m_nColonne < nGetNbColonnes() - 1);
}

void CFOngletTable::OnMenuListe()
{
    constexpr std::pair<const char16_t*, const char16_t*> OPTIONS[] = {{u"OPT_NOUVELLECOLONNE", u"BTN_NOUVEAU"},
                                                                       {u"OPT_INSERERAVANT", u"BTN_INSERER"},
                                                                       {u"OPT_DUPLIQUER", u"BTN_DUP"},
                                                                       {u"OPT_SUPPRIMERCOLONNE", u"BTN_SUPPRIMER"}};
    // The buttons are brought up to date first, because the options of the menu copy their states.
    // The conditions thus stand in one place for both.
    MajBoutonsColonnes();
    for (const auto& [pszOption, pszBouton] : OPTIONS)
        EcritPropChamp(pszOption, PROP_ETAT, nLitPropEntierChamp(pszBouton, PROP_ETAT));
    // A title dragged just before the menu opened counts as a chosen width, and only a chosen
    // width can be given up for the measured one.
    LitLargeurNoms();
    ActiveDesactiveChamp(u"OPT_ADAPTELARGEURCOLONNE", m_nLargeurNoms > 0);
}

// ---- Names ----------------------------------------------------------------------------------------------------------

bool CFOngletTable::bNomPris(const CXYString& sNom, const CInfoColonne* pclSauf) const
{
    // A name is looked for in the buffers first, then put to the window object if there is one,
    // and last searched among the elements. pclSauf lets a column keep its own name.
    for (const CPtrColonne& pst : m_tabColonnes)
        if (pst.get() != pclSauf && bMemeNom(pst->sGetNom(), sNom)) return true;
    CObjetFenetre* pclObjet = m_clTable.pGetInfoRacine();
    CElementSelection* pclPortee = m_clTable.pElementRacine();
    if (pclObjet && !pclObjet->bNomAccepte(pclPortee, sNom)) return true;
    const CElementSelection* pclAutre = pclPortee->pChercheElementParNom(sNom, true, true);
    // Elements directly in this table don't count, as the buffers speak for its columns. After a
    // rename from A to B in the buffers, the element may still be called A although A is free
    // again.
    return pclAutre && pclAutre->pGetParent() != &m_clTable;
}

// From an empty name, that of a new column.
CXYString CFOngletTable::sNomUnique(CXYString sNom) const
{
    constexpr UINT TEXTE_LIGNE = 15510;
    const bool bLigne = !bTableHierarchique() && !m_clInfoTable.nGetEntier(nRangPropriete(PROP_VERTICAL));
    // An empty name goes on to be numbered from the base word, while a given name that is free
    // comes back unchanged. The numbering tries its candidates with bNomPris.
    if (sNom.bEstVide())
        sNom = sNomDePartie(m_clTable, TYPE_COLONNE, bLigne ? TEXTE_LIGNE : TEXTE_MOTCOLONNE);
    else if (!bNomPris(sNom))
        return sNom;
    return sNomNumerote(sNom, [this](const CXYString& s) { return bNomPris(s); });
}

void CFOngletTable::FixeTitreSelonNom(CInfoColonne& st)
{
    const CAny clTitre = clTexte(sTitreSelonNom(st.sGetNom()));
    CInfoChampBuff::CValeurs tab;
    // The same title goes to each language of the description, replacing whatever the column had
    // there.
    for (const int nLangue : m_clModifieur.tabGetNumerosLangues()) tab.push_back({nLangue, clTitre});
    st.SetValeursAgencements(nRangPropriete(PROP_TITRE), std::move(tab));
}

// Columns that form an array share the name. The title follows it in each language where it says the same.
void CFOngletTable::NommeColonne(CInfoColonne& st, const CXYString& sNom)
{
    // A copy, since Nomme overwrites the name in st while the comparisons below still need the old
    // one.
    const CXYString sAncien = st.sGetNom();
    const int nTitre = nRangPropriete(PROP_TITRE);
    // A title follows the name if it matches what the old name would give. An empty title follows
    // only in a column without a source element; in an existing column it stays empty.
    const auto bSuit = [&](const CXYString& sTitre) {
        return bMemeNom(sTitreSelonNom(sTitre), sTitreSelonNom(sAncien)) || (sTitre.bEstVide() && !st.m_pclSource);
    };
    if (CInfoChampBuff::CValeurs tab = st.pGetValeursAgencements(nTitre); !tab.empty()) {
        // Languages are judged one by one, so a translated title stays while one that repeats the
        // name changes with it.
        for (stANYMULTI& stValeur : tab)
            if (bSuit(stValeur.clValeur.sVersTexte())) stValeur.clValeur = clTexte(sTitreSelonNom(sNom));
        st.SetValeursAgencements(nTitre, std::move(tab));
    } else if (bSuit(st.sGetTexte(nTitre)))
        st.SetValeur(nTitre, clTexte(sTitreSelonNom(sNom)));
    // Renames the buffer and the cell of its row together. The row is found by address, because
    // names may be shared within an array.
    const auto Nomme = [&](CInfoColonne& stColonne) {
        stColonne.FixeNom(sNom);
        const auto it = std::ranges::find(m_tabColonnes, &stColonne, &CPtrColonne::get);
        EcritValeurChampInd(COL_NOM, static_cast<int>(it - m_tabColonnes.begin()) + 1, sNom);
    };
    if (st.m_bIndicee)
        for (const CPtrColonne& pst : m_tabColonnes)
            if (pst->m_bIndicee && bMemeNom(pst->sGetNom(), sAncien)) Nomme(*pst);
    // Needed for a column outside an array. A member of one was named in the loop already, and
    // naming it again changes nothing.
    Nomme(st);
    // The table names the column that its index follows.
    const int nIndex = nRangPropriete(PROP_ATTNOMATTRIBUTINDEXATIONALPHAZR);
    if (const CXYString sIndex = m_clInfoTable.sGetTexte(nIndex); !sIndex.bEstVide() && bMemeNom(sIndex, sAncien))
        m_clInfoTable.SetValeur(nIndex, clTexte(sNom));
}

void CFOngletTable::OnNomListe()
{
    constexpr UINT TEXTE_CREER_INDICE = 7232;
    // The edited row may not be the one on show, so it is chosen first; all that follows works on
    // the current column.
    OnLigne();
    CInfoColonne* pst = pGetCourante();
    // Taken before bSauvePage, which may write the unchecked name from the page into the buffer.
    const CXYString sAncien = pst ? pst->sGetNom() : CXYString();
    if (!pst || !bSauvePage()) return;
    pst->FixeNom(sAncien); // the page may show the new one, which isn't checked yet
    const CXYString sSaisi = sLitValeurChampInd(COL_NOM, m_nColonne + 1);
    if (sSaisi == sAncien) return;
    // A column can't lose its name: the cell gets the old one back, and Montre reloads the page
    // from the buffer.
    if (sSaisi.bEstVide()) {
        EcritValeurChampInd(COL_NOM, m_nColonne + 1, sAncien);
        return Montre(m_nColonne);
    }
    // A spelling that bMemeNom takes for the same name is kept as typed. Anything else goes
    // through sNomElementValide first, and the tests below use the result.
    CXYString sNom = bMemeNom(sSaisi, sAncien) ? sSaisi : sNomElementValide(sSaisi);
    const auto it = std::ranges::find_if(
        m_tabColonnes, [&](const CPtrColonne& p) { return p.get() != pst && bMemeNom(p->sGetNom(), sNom); });
    const bool bPris = !bMemeNom(sNom, sAncien) && bNomPris(sNom, pst);
    // Columns for input may share a name, as an array.
    const bool bIndicable = bPris && it != m_tabColonnes.end() && pst->nGetTypeObjet() == CONTENU_SAISIE &&
                            (*it)->nGetTypeObjet() == CONTENU_SAISIE && !pst->m_bIndicee;
    // Any answer but yes goes on to the refusal below, because the name is still taken.
    if (bIndicable && nMessageHote(pHandleFenetre(), TEXTE_CREER_INDICE, MB_YESNO | MB_ICONQUESTION) == IDYES) {
        // The other column is noted by its serial number, and applying the description does the
        // rest. The name in the buffer stays the old one here.
        pst->m_nReferenceIndice = (*it)->nGetNumeroSerie();
        Applique();
        return;
    }
    if (bPris) {
        // The message quotes the name as typed, not the form made valid.
        nMessageHote(pHandleFenetre(), TEXTE_NOMREFUSE, MB_OK | MB_ICONEXCLAMATION, sSaisi);
        EcritValeurChampInd(COL_NOM, m_nColonne + 1, sAncien);
        return Montre(m_nColonne);
    }
    NommeColonne(*pst, sNom);
    Montre(m_nColonne);
    // A longer or shorter name may call for another width, unless the user has chosen one.
    AfficheLargeurNoms();
}

// In the control of the page, or that of the table above the list.
void CFOngletTable::OnNomSaisi()
{
    const bool bTable = bMemeNom(sNomChampEnCours(), u"NOM_TABLE");
    const CXYString sSaisi = sLitValeurChamp(bTable ? u"NOM_TABLE" : pszGetNomChampPropriete(PROP_NOM));
    if (!bTable && m_nColonne != TABLE) {
        // Read before the next line overwrites the cell. OnNomListe takes the new name from that
        // cell, so both ways of typing a name share its checks.
        const CXYString sAncien = sLitValeurChampInd(COL_NOM, m_nColonne + 1);
        EcritValeurChampInd(COL_NOM, m_nColonne + 1, sSaisi);
        OnNomListe();
        // OnNomListe returns nothing, so a refusal is recognised by its effect: a name was typed,
        // it differs from the old one, and yet the cell shows the old one again.
        const bool bRefuse =
            !sSaisi.bEstVide() && !(sSaisi == sAncien) && sLitValeurChampInd(COL_NOM, m_nColonne + 1) == sAncien;
        if (bRefuse) nChampReprendSaisie(pszGetNomChampPropriete(PROP_NOM));
        return;
    }
    // The name of the table is held in its buffer, in the control above the list and, while its
    // page is shown, in the page. All of them are written so that a later save of the page doesn't
    // bring the old name back.
    m_clInfoTable.SetValeur(CInfoColonne::VALEUR_NOM, clTexte(sSaisi));
    EcritValeurChamp(u"NOM_TABLE", sSaisi);
    if (m_nColonne == TABLE) SetProprieteTexte(PROP_NOM, sSaisi);
}

// ---- Adding and deleting --------------------------------------------------------------------------------------------

void CFOngletTable::InsereColonne(int nPosition, CPtrColonne pclColonne)
{
    // The buffer comes first: MajLigne reads it, and SuitColonnes needs the new count and the
    // titles of the inserted column. nPosition may equal the count, which appends. Callers have
    // saved the page by now.
    m_tabColonnes.insert(m_tabColonnes.begin() + nPosition, std::move(pclColonne));
    nTableInsere(LISTE, u"", nPosition + 1);
    MajLigne(nPosition);
    SuitColonnes(COLONNE_INSEREE, nPosition);
    // m_nColonne still holds the place from before the insertion, which may now belong to another
    // column, so the page no longer counts until Montre has run.
    m_bPageChargee = false;
    Montre(nPosition);
    // The columns after the new one have all moved by one place, so the numbers are written for
    // the whole list.
    MajNumeros();
    AfficheLargeurNoms();
    nChampReprendSaisie(COL_NOM);
}

void CFOngletTable::FixeActionColonne(const char16_t* pszOption)
{
    // pszOption must be one of these three, because the result of the search is used directly.
    constexpr std::pair<std::u16string_view, const char16_t*> IMAGES[] = {
        {u"BTN_NOUVEAU", u"plus"}, {u"BTN_INSERER", u"playlist-plus"}, {u"BTN_DUP", u"content-copy"}};
    // The note of the button remembers the option, and OnActionColonne reads it back to repeat
    // that action.
    EcritPropChamp(ACTION, PROP_NOTE, pszOption);
    EcritPropChamp(
        ACTION, PROP_IMAGE,
        std::ranges::find(IMAGES, pszOption, &std::pair<std::u16string_view, const char16_t*>::first)->second);
    EcritPropChamp(ACTION, PROP_BULLE, sLitPropChaineChamp(pszOption, PROP_LIBELLE));
}

void CFOngletTable::OnActionColonne()
{
    const CXYString sOption = sLitPropChaineChamp(ACTION, PROP_NOTE);
    if (bMemeNom(sOption, u"BTN_INSERER"))
        OnInsere();
    else if (bMemeNom(sOption, u"BTN_DUP"))
        OnDuplique();
    else
        OnNouvelle();
}

void CFOngletTable::OnNouvelle()
{
    // Set before the save, so the button remembers the action even if the page can't be saved and
    // nothing is inserted.
    FixeActionColonne(u"BTN_NOUVEAU");
    if (bSauvePage()) InsereColonne(nGetNbColonnes(), pCreeColonne());
}

void CFOngletTable::OnInsere()
{
    if (m_nColonne == TABLE) return;
    FixeActionColonne(u"BTN_INSERER");
    // The new column takes the place of the current one, which moves one to the right.
    if (bSauvePage()) InsereColonne(m_nColonne, pCreeColonne());
}

void CFOngletTable::OnDuplique()
{
    if (m_nColonne == TABLE) return;
    FixeActionColonne(u"BTN_DUP");
    if (!bSauvePage()) return;
    // Fetched after the save so that the copy includes the edits of the page. The reference
    // outlasts the insertion, as the list holds pointers and not the columns themselves.
    const CInfoColonne& stSource = *pGetCourante();
    auto pclCopie = std::make_unique<CInfoColonne>();
    pclCopie->CopieValeurs(stSource);
    pclCopie->m_tabHorsPage = tabGetHorsPage(stSource);
    pclCopie->m_bChargee = true;
    // The copy doesn't join the array of its source.
    pclCopie->SetValeur(nRangPropriete(PROP_ATTINDICE), CAny(0));
    if (!pclCopie->nGetEntier(nRangPropriete(PROP_ATTCOMPLETIONFILESYS)))
        m_tabCompletionAuto.insert(pclCopie->nGetNumeroSerie());
    // The source is still in the list under this name, so the copy gets a numbered one, and its
    // title is made from that in each language.
    pclCopie->FixeNom(sNomUnique(stSource.sGetNom()));
    FixeTitreSelonNom(*pclCopie);
    InsereColonne(m_nColonne + 1, std::move(pclCopie));
}

void CFOngletTable::OnSupprime()
{
    const CInfoColonne* pst = pGetCourante();
    // The same conditions as for the button, tested here because the menu and other ways lead to
    // this method too.
    if (!pst || nGetNbColonnes() < 2 || pst->m_bHeritee || !bModifiable()) return;
    const int nColonne = m_nColonne;
    // The page and the current column are given up before the erase, so that nothing refers to the
    // buffer that goes. The page isn't saved, as its edits go with the column.
    m_bPageChargee = false;
    m_nColonne = TABLE;
    m_tabColonnes.erase(m_tabColonnes.begin() + nColonne);
    nTableSupprime(LISTE, nColonne + 1);
    SuitColonnes(COLONNE_SUPPRIMEE, nColonne);
    // The next column takes over the place, or the new last one does: after deleting column 4 of 0
    // to 4, min(4, 3) shows column 3.
    Montre(std::min(nColonne, nGetNbColonnes() - 1));
    MajNumeros();
}

// Columns that came in the window meanwhile join the list, and others may have got back their former type there.
void CFOngletTable::SuitElements()
{
    // PrepareColonnesApercu compares this type with that of the buffer to decide whether the
    // column of the element can still be used.
    for (const CPtrColonne& pst : m_tabColonnes)
        if (const CEColonneDeTable* pcl = pGetElementColonne(*pst)) pst->m_nTypeElement = pcl->nGetTypeContenu();
    const int nAvant = nGetNbColonnes();
    m_clParties.Suit(m_tabColonnes, m_clTable.tabGetColonnes(), [this](int nPlace, const CEColonneDeTable& clColonne) {
        auto pcl = std::make_unique<CInfoColonne>();
        LitToujours(*pcl, clColonne);
        m_tabColonnes.insert(m_tabColonnes.begin() + nPlace, std::move(pcl));
        SuitColonnes(COLONNE_INSEREE, nPlace);
        // Adds 1 when the new column comes at or before the current one, so that m_nColonne goes
        // on naming the same column.
        m_nColonne += m_nColonne >= nPlace;
    });
    // With no new column the rows and the page still fit, so they are left as they are.
    if (nGetNbColonnes() == nAvant) return;
    RemplitListe();
    Montre(m_nColonne);
}

// ---- Moving ---------------------------------------------------------------------------------------------------------

bool CFOngletTable::bConfirmeDeplacement(int nDe, int nVers)
{
    constexpr UINT TEXTE_SURENTETES = 40334;
    const CAny& clSurEntetes = m_clInfoTable.pGetValeur(nRangPropriete(PROP_ATTSURENTETE));
    // No question when there are no such headers, when bPeutDeplacerColonne allows the move, or
    // when the user agreed to an earlier one. A no leaves the warning on for the next move.
    if (!m_bAvertitSurEntete || clSurEntetes.bEstVide() || bPeutDeplacerColonne(clSurEntetes, nDe, nVers)) return true;
    if (nMessageHote(pHandleFenetre(), TEXTE_SURENTETES, MB_YESNO | MB_ICONQUESTION) != IDYES) return false;
    m_bAvertitSurEntete = false;
    return true;
}

void CFOngletTable::DeplaceColonne(int nDe, int nVers)
{
    if (nDe < 0 || nVers < 0 || nVers >= nGetNbColonnes() || nDe == nVers || !bModifiable()) return;
    // The user is asked before the page is saved, so a no leaves everything as it was.
    if (!bConfirmeDeplacement(nDe, nVers) || !bSauvePage()) return;
    const auto it = m_tabColonnes.begin();
    // Only the columns between the two places shift. In A B C D, moving 0 to 2 gives B C A D, and
    // moving 3 to 1 gives A D B C.
    if (nDe < nVers)
        std::rotate(it + nDe, it + nDe + 1, it + nVers + 1);
    else
        std::rotate(it + nVers, it + nDe, it + nDe + 1);
    SuitColonnes(COLONNE_DEPLACEE, nDe, nVers);
    m_bPageChargee = false;
    for (int i = std::min(nDe, nVers); i <= std::max(nDe, nVers); ++i) MajLigne(i);
    Montre(nVers);
    MajNumeros();
}

// The list has moved the row already: it is written anew, whether the column follows or not.
void CFOngletTable::OnGlisse()
{
    const int nDe = nLitValeurChamp(u"gnLigneSource") - 1, nVers = nLitValeurChamp(u"gnLigneCible") - 1;
    if (nDe < 0 || nDe >= nGetNbColonnes()) return;
    // Tells afterwards whether the selection has to be restored: a move that was turned down
    // doesn't reach Montre, which would have selected the row.
    const int nAvant = m_nColonne;
    DeplaceColonne(nDe, nVers);
    for (int i = 0; i < nGetNbColonnes(); ++i) MajLigne(i);
    MajNumeros();
    if (m_nColonne == nAvant && nAvant != TABLE) nTableSelectionne(LISTE, nAvant + 1);
}

// ---- The preview ----------------------------------------------------------------------------------------------------

std::vector<CFOngletTable::stCOLONNEAPERCU> CFOngletTable::tabGetColonnesApercu() const
{
    // A snapshot of what the preview shows of the columns. The serial number makes a change of
    // order count even between columns that look alike; titles are those of the current language.
    std::vector<stCOLONNEAPERCU> tab;
    for (const CPtrColonne& pst : m_tabColonnes)
        tab.push_back({pst->nGetNumeroSerie(), pst->nGetTypeObjet(),
                       pst->nGetEntier(nRangPropriete(PROP_LARGEURINITIALE)),
                       pst->nGetEntier(nRangPropriete(PROP_VISIBLEINITIAL)) != 0,
                       pst->sGetTexte(nRangPropriete(PROP_TITRE), m_clModifieur.nGetLangue())});
    return tab;
}

void CFOngletTable::SuitColonnesApercu()
{
    // m_tabApercu is the snapshot that PrepareColonnesApercu last worked from, so equal lists
    // spare a rebuild.
    if (m_pclCopieTravail && tabGetColonnesApercu() != m_tabApercu) AppliqueEtRafraichit();
}

void CFOngletTable::AfficheVoletStyle()
{
    if (bSauvePage()) SuitColonnesApercu();
    CFOngletGabaritTable::AfficheVoletStyle();
}

// The preview begins with the columns of the element.
void CFOngletTable::PrepareColonnesApercu()
{
    m_tabApercu = tabGetColonnesApercu();
    CEChampTableBase* pclTable = m_pclCopieTravail ? m_pclCopieTravail->pCastCEChampTableBase() : nullptr;
    if (!pclTable) return;
    // The copy starts with the same columns in the same order as the element, so a place in
    // tabElements also serves in tabAvant.
    const std::vector<CEColonneDeTable*> tabElements = m_clTable.tabGetColonnes(),
                                         tabAvant = pclTable->tabGetColonnes();
    const int nResteAvant = nGetReste(*pclTable);
    int nPlace = 0;
    bool bNouvelles = false, bSupprimees = false;
    for (std::size_t i = 0; i < m_tabColonnes.size(); ++i) {
        const CInfoColonne& st = *m_tabColonnes[i];
        const int nSource = nPlacePartie(tabElements, st.m_pclSource);
        // A column is reused if its source has a place in the copy and its type hasn't changed;
        // otherwise a new one is made with the type of the buffer.
        const bool bGardee = nSource >= 0 && nSource < std::ssize(tabAvant) && st.nGetTypeObjet() == st.m_nTypeElement;
        CEColonneDeTable* pcl = bGardee ? tabAvant[static_cast<std::size_t>(nSource)]
                                        : pclTable->pAjouteNouvelleColonne(nPlace, st.sGetNom(), st.nGetTypeObjet());
        if (!pcl) continue;
        // Places below nPlace are finished and in the order of the buffers. What is left from
        // nPlace on after the loop belongs to no buffer, and the second loop removes it.
        pclTable->PermuteColonnes(nPlace++, pclTable->nIndiceColonne(pcl));
        bNouvelles |= !bGardee;
        if (pcl->sLitProp(PROP_TITRE) != m_tabApercu[i].sTitre)
            pcl->bEcritProp(PROP_TITRE, clTexte(m_tabApercu[i].sTitre));
        if (pcl->nGetLargeur() != m_tabApercu[i].nLargeur) pcl->EcritLargeur(m_tabApercu[i].nLargeur);
        if ((pcl->nLitProp(PROP_VISIBLEINITIAL) != 0) != m_tabApercu[i].bVisible)
            pcl->bEcritProp(PROP_VISIBLEINITIAL, CAny(m_tabApercu[i].bVisible ? 1 : 0));
        MontreJourFerie(*pcl);
    }
    while (pclTable->nGetNbColonnes() > nPlace) {
        // Fetched before the removal, after which nPlace would name the next column. The pointer
        // then deletes the column at the end of each pass.
        const std::unique_ptr<CEColonneDeTable> pclSupprimee(pclTable->pGetColonneDeTable(nPlace));
        pclTable->SupprimeColonne(nPlace);
        bSupprimees = true;
    }
    // Widths stay as described unless a column was added, or a removal left more by nGetReste than
    // before. The figure from before the changes is what the adjustment starts from.
    if (!bNouvelles && !(bSupprimees && nGetReste(*pclTable) > nResteAvant)) return;
    const std::vector<int> tabLargeurs =
        tabAjusteColonnesAncrees(*pclTable, tabGetLargeursColonnes(*pclTable), nResteAvant);
    for (int i = 0; i < nPlace; ++i) pclTable->pGetColonneDeTable(i)->EcritLargeur(tabLargeurs[i]);
}

// ---- What refers to columns by their places -------------------------------------------------------------------------

CTStringPL CFOngletTable::clGetTitres(const CInfoColonne& st) const
{
    CTStringPL clTitres(&m_clModifieur.clGetLangues());
    const int nTitre = nRangPropriete(PROP_TITRE);
    for (const int nLangue : m_clModifieur.tabGetNumerosLangues())
        clTitres.ModifieTexteLangue(st.sGetTexte(nTitre, nLangue), nLangue);
    return clTitres;
}

void CFOngletTable::SuitColonnes(eCHANGECOLONNE eChange, int nDe, int nVers)
{
    // Where a column is afterwards, counted from 0; -1 when it has gone.
    const auto nNouvelle = [=](int n) {
        // Inserting at 2 leaves column 1 in place and turns 2 into 3.
        if (eChange == COLONNE_INSEREE) return n + (n >= nDe);
        if (n == nDe) return eChange == COLONNE_SUPPRIMEE ? -1 : nVers;
        if (eChange == COLONNE_SUPPRIMEE) return n - (n > nDe);
        // Moving 1 to 3 turns 2 into 1 and 3 into 2; moving 3 to 1 turns 1 into 2 and 2 into 3.
        // Columns outside that range stay.
        return n + (n >= nVers && n < nDe) - (n > nDe && n <= nVers);
    };
    const auto Suit = [&](int nRang) {
        const int n = m_clInfoTable.nGetEntier(nRang);
        // These references count from 1, and 0 stands for no column.
        if (n <= 0) return;
        const int nApres = nNouvelle(n - 1);
        // nDe counts from 0, so read as a reference it is the column before: deleting the third
        // column turns 3 into 2. Deleting the first gives 0, no column.
        m_clInfoTable.SetValeur(nRang, CAny(nApres < 0 ? nDe : nApres + 1)); // the column before the one that has gone
    };
    const int nArbre = nRangPropriete(PROP_ATTCOLONNETV);
    Suit(nRangPropriete(PROP_ATTCOLONNEVARIABLE));
    if (bTableHierarchique()) {
        Suit(nArbre);
        if (!m_clInfoTable.nGetEntier(nArbre)) m_clInfoTable.SetValeur(nArbre, CAny(1)); // some column shows the tree
    }

    const int nFixes = m_clInfoTable.nGetEntier(CInfoColonne::VALEUR_COLONNESFIXES);
    // The number of fixed columns changes when a column enters or leaves their range. With 2
    // fixed, inserting at 1 gives 3 and inserting at 2 keeps 2; moving 4 to 0 gives 3 and moving 0
    // to 3 gives 1.
    const int nDelta = eChange == COLONNE_INSEREE ? nDe < nFixes
                       : eChange == COLONNE_SUPPRIMEE
                           ? -(nDe < nFixes)
                           : (nVers < nFixes && nDe >= nFixes) - (nDe < nFixes && nVers >= nFixes);
    // The count is the one after the change, so m_tabColonnes must be altered before this method
    // is called.
    m_clInfoTable.SetValeur(CInfoColonne::VALEUR_COLONNESFIXES, CAny(std::min(nFixes + nDelta, nGetNbColonnes())));

    const int nRang = nRangPropriete(PROP_ATTSURENTETE);
    CAny clSurEntetes = m_clInfoTable.pGetValeur(nRang);
    // The new column is in the list already, so the last place is the count less one. A column at
    // the end is appended to the headers instead of being inserted before another.
    const bool bDerniere = eChange == COLONNE_INSEREE && nDe == nGetNbColonnes() - 1;
    const bool bChange =
        !clSurEntetes.bEstVide() && !clSurEntetes.bEstNul() &&
        (bDerniere                      ? AjouteColonneSurEntete(clSurEntetes, clGetTitres(*m_tabColonnes[nDe]))
         : eChange == COLONNE_INSEREE   ? InsereColonneSurEntete(clSurEntetes, nDe, clGetTitres(*m_tabColonnes[nDe]))
         : eChange == COLONNE_SUPPRIMEE ? SupprimeColonneSurEntete(clSurEntetes, nDe)
                                        : DeplaceColonneSurEntete(clSurEntetes, nDe, nVers));
    // The functions above work on a local copy, which is stored only if they report a change.
    if (bChange) m_clInfoTable.SetValeur(nRang, clSurEntetes);

    // The attributes are kept by place as well, so they take the same step as the columns.
    if (eChange == COLONNE_INSEREE)
        InsereAttribut(nDe);
    else if (eChange == COLONNE_SUPPRIMEE)
        SupprimeAttribut(nDe);
    else
        DeplaceAttribut(nDe, nVers);
}
