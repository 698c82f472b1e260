// The type of a column, what it takes as input, and its masks.

#include "base/containers/name_tables.h"
#include "base/drawing/image_options_record.h"
#include "description/tabs/tables/table_tab.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "elements/base/element_factory.h"
#include "elements/containers/tables/table_column_element.h"
#include "elements/containers/tables/table_element_base.h"
#include "elements/controls/input/edit_control_element.h"
#include "elements/looks/control_pictures.h"
#include "elements/window/window_element.h"
#include "module/services/editor_options.h"
#include "objects/layouts/layout_properties.h"
#include "objects/platforms/platform_rules.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/style_places.h"

#include <algorithm>

namespace {

// Changes what a column contains and keeps its values consistent while doing so. The values live
// in a CInfoColonne buffer; to find out what a type brings with it, a temporary column is built in
// a hidden table, takes over the values worth keeping, and is read back into the buffer.
// ChangeType is where the list and the popup meet: it rebuilds the column, completes it and
// applies defaults. Handlers that edit the buffer call bSauvePage first, so that it holds what the
// page shows, and Montre last, so that the page shows the result. Masks go to one of two managers,
// chosen by the name of the control.
CAny clEntier(int n) { return CAny(n); }
} // namespace

// A column of a table like this one, which nobody sees: what a new one begins with.
struct CFOngletTable::CColonneModele
{
    // The hidden table is of the same kind and in the same window as the real one. The struct owns
    // it and the table made the column, so pclColonne must not be used once the struct is gone.
    CColonneModele(const CFOngletTable& clOnglet, int nType)
        : pclTable(CreeEChampSelonType(clOnglet.m_clTable.nGetTypeElement(), clOnglet.m_clTable.pGetFenetre(), nullptr,
                                       false))
    {
        CEChampTableBase& clTable = *pclTable->pCastCEChampTableBase();
        // The orientation is copied only for a table that isn't hierarchical; nGetFiltreTypes
        // likewise never treats a hierarchical one as horizontal.
        if (!clOnglet.bTableHierarchique())
            clTable.bEcritProp(PROP_VERTICAL, clOnglet.m_clInfoTable.pGetValeur(nRangPropriete(PROP_VERTICAL)));
        pclColonne = clTable.pAjouteNouvelleColonne(-1, u"_TEMP", nType);
    }
    const std::unique_ptr<CEBase> pclTable;
    CEColonneDeTable* pclColonne; // null for a content that tables can't show
};

unsigned CFOngletTable::nGetFiltreTypes(bool bIndicee) const
{
    const bool bHorizontale = !bTableHierarchique() && !m_clInfoTable.nGetEntier(nRangPropriete(PROP_VERTICAL));
    // A bool times a flag is the flag or 0. An indexed column of a horizontal table that is
    // neither a combo's list nor hierarchical gives TYPECOLONNE_INDICEE | TYPECOLONNE_HORIZONTALE.
    return m_bListeCombo * TYPECOLONNE_LISTECOMBO | bIndicee * TYPECOLONNE_INDICEE |
           bTableHierarchique() * TYPECOLONNE_HIERARCHIQUE | bHorizontale * TYPECOLONNE_HORIZONTALE;
}

CFOngletTable::CPtrColonne CFOngletTable::pCreeColonne()
{
    const CColonneModele stModele(*this, CONTENU_SAISIE);
    // Positive means that new columns begin as multiline. OnSousType sets -1 once somebody chooses
    // otherwise, and new columns then keep the default of the model.
    if (m_nMultiligne > 0) stModele.pclColonne->bEcritProp(PROP_MULTILIGNE, clEntier(1));
    auto pclNouvelle = std::make_unique<CInfoColonne>();
    LitToujours(*pclNouvelle, *stModele.pclColonne);
    LitColonneElement(*pclNouvelle, *stModele.pclColonne);
    // These come after the reading, which would otherwise leave what the model says, its name
    // _TEMP included. The title is made from the name, so the name has to be set before it.
    pclNouvelle->m_nTypeElement = -1;
    pclNouvelle->m_bNeuve = true;
    pclNouvelle->FixeNom(sNomUnique({}));
    FixeTitreSelonNom(*pclNouvelle);
    return pclNouvelle;
}

// ---- Gantt chart
// ------------------------------------------------------------------------------------------------------
//
// It has a description of its own, on a column that nobody sees. What that changes comes back: into the buffer what the
// page shows, the rest beside it.

// Where a column stands is no value that another one can take.
CInfoColonne::CHorsPage CFOngletTable::tabLitHorsPage(const CEBase& clElement, int nGenre) const
{
    CInfoColonne::CHorsPage tab;
    for (const int nId : tabGetProprietesElement(clElement)) {
        const stPROPCONNUE* pst = pGetProprieteConnue(nId);
        const int nRang = nRangPropriete(nId);
        // A property without a rank has no place in the buffer, and eGetEtat is then not asked. A
        // greyed one counts as shown, since only ETATPAGE_ABSENT leaves it out of the page.
        const bool bMontree = nRang >= 0 && eGetEtat(nRang, nGenre) != ETATPAGE_ABSENT;
        if (pst && !bMontree && nId != PROP_ZORDER && !bEstProprieteGeometrie(nId))
            tab.emplace_back(nId, m_clModifieur.tabLitValeursElement(*pst, TYPE_COLONNE, clElement));
    }
    return tab;
}

// Of the element, and what has changed since.
CInfoColonne::CHorsPage CFOngletTable::tabGetHorsPage(const CInfoColonne& st) const
{
    CInfoColonne::CHorsPage tab;
    // Once the column has another content than its element, the element's values no longer
    // describe it and are left out. Without an element, only the stored changes count.
    if (const CEColonneDeTable* pcl = pGetElementColonne(st); pcl && st.nGetTypeObjet() == pcl->nGetTypeContenu())
        tab = tabLitHorsPage(*pcl, nGetGenreColonne(st));
    for (const auto& stChangee : st.m_tabHorsPage) {
        // A stored change replaces the value of the element with the same id, so that the later
        // one wins and no id is written twice.
        std::erase_if(tab, [&](const auto& stUne) { return stUne.first == stChangee.first; });
        tab.push_back(stChangee);
    }
    return tab;
}

void CFOngletTable::PrepareColonneGantt(const CInfoColonne& st, CEColonneDeTable& clColonne) const
{
    std::vector<int> tabIds;
    CInfoChampBuff::CValeurs tabValeurs;
    // Only differences from the temporary column are gathered. Both lists grow together, entry i
    // of one belonging to entry i of the other, and values from the buffer come after those from
    // beside it.
    for (const auto& [nId, tab] : tabGetHorsPage(st))
        CProprieteModifieur::CollecteModificationsValeurs(nId, clColonne, tab, tabIds, tabValeurs);
    for (int i = 0; i < CInfoColonne::NB_VALEURS; ++i)
        if (const stPROPCONNUE* pst = pGetProprieteRang(i); pst && st.bAValeur(i))
            st.ListeDifferences(i, pst->nId, clColonne, tabIds, tabValeurs);
    for (std::size_t i = 0; i < tabIds.size(); ++i) clColonne.bEcritPropAgencement(tabIds[i], tabValeurs[i]);
}

// Works on a copy throughout: the column is rebuilt on a hidden one, described there, and compared
// with its state before. Giving up therefore leaves the buffer as it was.
void CFOngletTable::OnOptionGantt()
{
    CInfoColonne* pst = pGetCourante();
    if (!pst || !bSauvePage()) return;
    const CColonneModele stModele(*this, CONTENU_GANTT);
    CEColonneDeTable& clColonne = *stModele.pclColonne;
    PrepareColonneGantt(*pst, clColonne);

    // The state before is read from the prepared column and not taken from the buffer, so that a
    // difference found later comes from the description alone.
    CInfoColonne stAvant;
    LitProprietes(stAvant, clColonne, PAGE_GANTT);
    const CInfoColonne::CHorsPage tabAvant = tabLitHorsPage(clColonne, PAGE_GANTT);
    if (!bDecritGantt(*stModele.pclTable->pCastCEChampTableBase(), clColonne, false)) return;

    // The collected lists are thrown away; only whether they are empty matters, which tells if the
    // value differs from what the column has now.
    const auto bChangee = [&](auto&& fCollecte) {
        std::vector<int> tabIds;
        CInfoChampBuff::CValeurs tabValeurs;
        fCollecte(tabIds, tabValeurs);
        return !tabIds.empty();
    };
    // Only changed values are read back. The others stay exactly as the buffer has them.
    for (int i = 0; i < CInfoColonne::NB_VALEURS; ++i)
        if (const stPROPCONNUE* p = pGetProprieteRang(i);
            p && stAvant.bAValeur(i) &&
            bChangee([&](auto& ids, auto& tab) { stAvant.ListeDifferences(i, p->nId, clColonne, ids, tab); }))
            pst->LitElement(i, m_clModifieur, p->nId, clColonne);
    for (const auto& [nId, tabValeurs] : tabAvant) {
        if (!bChangee([&](auto& ids, auto& tab) {
                CProprieteModifieur::CollecteModificationsValeurs(nId, clColonne, tabValeurs, ids, tab);
            }))
            continue;
        // An older entry goes first, so that the list keeps one entry for an id. The property is
        // sure to be known, as tabLitHorsPage takes no others.
        std::erase_if(pst->m_tabHorsPage, [&](const auto& st) { return st.first == nId; });
        pst->m_tabHorsPage.emplace_back(
            nId, m_clModifieur.tabLitValeursElement(*pGetProprieteConnue(nId), TYPE_COLONNE, clColonne));
    }
    Montre(m_nColonne);
}

// ---- Type -----------------------------------------------------------------------------------------------------------

// The column keeps what both types have, but for its masks, and what a full bar or all stars stand for.
void CFOngletTable::ReconstruitColonne(CInfoColonne& st, int nType)
{
    // These aren't carried over, so the new type brings its own. The name is among them because
    // the column of the model has another one; it is saved and put back below.
    static constexpr int PROPRES[] = {PROP_NOM,           PROP_MASQUESAISIE,   PROP_MASQUEAFFICHAGE,
                                      PROP_TYPESAISIE,    PROP_FORMATMEMORISE, PROP_ATTOPTIONIMAGE,
                                      PROP_RETRAITGAUCHE, PROP_BORNEMAX};
    const CColonneModele stModele(*this, nType);
    // For a content that tables can't show, the column stays as it was.
    if (!stModele.pclColonne) return;
    // Must be read before the old values are written, as the old width is one of them.
    const int nLargeurNeuve = stModele.pclColonne->nGetLargeur();
    std::vector<int> tabIds;
    CInfoChampBuff::CValeurs tabValeurs;
    // Where texts stand says nothing about pictures and boxes, nor the other way round.
    const auto bTexte = [](int n) { return n != CONTENU_IMAGE && n != CONTENU_INTERRUPTEUR; };
    // Alignment is carried over only between two contents that are texts: from a combo to an input
    // it stays, from an image to an input it is that of the model.
    const bool bGardeCadrage = bTexte(nType) && bTexte(st.nGetTypeObjet());
    const auto bGarde = [&](int nId) {
        return !std::ranges::count(PROPRES, nId) && (bGardeCadrage || (nId != PROP_CADRAGEH && nId != PROP_CADRAGEV));
    };
    for (int i = 0; i < CInfoColonne::NB_VALEURS; ++i)
        if (const stPROPCONNUE* pst = pGetProprieteRang(i); pst && bGarde(pst->nId))
            st.ListeDifferences(i, pst->nId, *stModele.pclColonne, tabIds, tabValeurs);
    for (std::size_t i = 0; i < tabIds.size(); ++i) stModele.pclColonne->bEcritPropAgencement(tabIds[i], tabValeurs[i]);

    // The name and m_nTypeElement are saved because emptying and reading back would replace them.
    // What was kept beside the page described the old content and is dropped.
    const CXYString sNom = st.sGetNom();
    const int nTypeElement = st.m_nTypeElement;
    st.VideValeurs();
    st.m_tabHorsPage.clear();
    LitToujours(st, *stModele.pclColonne);
    LitColonneElement(st, *stModele.pclColonne);
    st.m_nTypeElement = nTypeElement;
    st.FixeNom(sNom);
    if (!bTexte(nType)) RendPlaceAuxTextes(st, nLargeurNeuve);
    if (nType != CONTENU_IMAGE) return;
    constexpr int RETRAIT_SANSMARGES = 4; // an image doesn't touch the line when rows have no margins
    // One margin, above or below, is enough for an indent of 0; with both at 0 it is 4.
    const bool bMarges = m_clInfoTable.nGetEntier(nRangPropriete(PROP_ATTMARGEGENERIQUEHAUT)) ||
                         m_clInfoTable.nGetEntier(nRangPropriete(PROP_ATTMARGEGENERIQUEBAS));
    st.SetValeur(nRangPropriete(PROP_RETRAITGAUCHE), clEntier(bMarges ? 0 : RETRAIT_SANSMARGES));
}

// Pictures and boxes need no more room than they have: another column takes what is left in the table.
void CFOngletTable::RendPlaceAuxTextes(CInfoColonne& st, int nLargeurNeuve)
{
    // The table stores the number of its variable column counted from 1, hence the + 1 here and
    // below. The first visible text column takes that role over, but only if the changed column
    // had it.
    const int nAncree = nRangPropriete(PROP_ATTCOLONNEVARIABLE), nLargeur = nRangPropriete(PROP_LARGEURINITIALE);
    const auto it = std::ranges::find_if(m_tabColonnes, [](const CPtrColonne& pst) {
        return pst->nGetTypeObjet() == CONTENU_SAISIE && pst->nGetSousType() == SAISIE_TEXTE &&
               pst->nGetEntier(nRangPropriete(PROP_VISIBLEINITIAL));
    });
    if (m_clInfoTable.nGetEntier(nAncree) != m_nColonne + 1 || it == m_tabColonnes.end()) return;
    m_clInfoTable.SetValeur(nAncree, clEntier(static_cast<int>(it - m_tabColonnes.begin()) + 1));
    // With a width of 200 and 60 for a new column, 140 go to the text column and the sum stays the
    // same. A column that is already narrower gives nothing, but still hands over its role.
    const int nRend = std::max(0, st.nGetEntier(nLargeur) - nLargeurNeuve);
    st.SetValeur(nLargeur, clEntier(st.nGetEntier(nLargeur) - nRend));
    (*it)->SetValeur(nLargeur, clEntier((*it)->nGetEntier(nLargeur) + nRend));
}

// Values that only this type of input has are those of a new column.
void CFOngletTable::CompleteSaisie(CInfoColonne& st, int nSousType)
{
    const CColonneModele stModele(*this, CONTENU_SAISIE);
    CInfoColonne stNouvelle;
    // The type of input is written before the reading, so that the values read are those of that
    // type.
    stModele.pclColonne->bEcritProp(PROP_TYPESAISIE, clEntier(nSousType));
    LitToujours(stNouvelle, *stModele.pclColonne);
    LitColonneElement(stNouvelle, *stModele.pclColonne);
    // Only gaps are filled: a value that the column already has is never replaced.
    for (int i = 0; i < CInfoColonne::NB_VALEURS; ++i)
        if (!st.bAValeur(i)) st.CopieValeur(i, stNouvelle);
}

// Some platforms have their own way to fit images into cells.
void CFOngletTable::AppliqueAffichageImage(CInfoColonne& st)
{
    const int nRang = nRangPropriete(PROP_ATTOPTIONIMAGE);
    const CFenPlateformeBase* pclPlateforme = m_clTable.pGetPlateformeElement();
    stOPTIONAFFIMAGE stOptions = stOptionAffImageDepuisAny(st.pGetValeur(nRang));
    // The options are written back only if there is a platform, the column has such a value and
    // the platform answers with a code of its own. Otherwise they stay as they are.
    if (pclPlateforme && st.bAValeur(nRang) && pclPlateforme->bGetCodeFormatHote(stOptions.dwAffichage))
        st.SetValeur(nRang, clEcritEnregistrement(stOptions));
}

// Numbers and dates stand on the right, unless somebody has centred them, and have the length of their mask.
void CFOngletTable::AppliqueDefauts(CInfoColonne& st, int nSousType)
{
    const int nType = st.nGetTypeObjet();
    if (nType == CONTENU_IMAGE) return AppliqueAffichageImage(st);
    if (nType != CONTENU_SAISIE && nType != CONTENU_COMBO) return;
    const int nTaille = nRangPropriete(PROP_TAILLE), nCadrage = nRangPropriete(PROP_CADRAGEH);
    // Only texts have a length here; 0 leaves it to the mask. Going back to text also resets the
    // alignment to 0, except for centred columns.
    st.SetValeur(nTaille, clEntier(nSousType == SAISIE_TEXTE ? nGetTailleSaisie() : 0));
    if (st.nGetEntier(nCadrage) != CADRAGE_CENTRE)
        st.SetValeur(nCadrage, clEntier(nSousType == SAISIE_TEXTE ? 0 : CADRAGE_DROITE));
    // Combos share length and alignment with inputs, but masks are for inputs only.
    if (nType != CONTENU_SAISIE) return;
    stInfoTypeSaisie stInfo;
    stInfo.nTypeSaisie = nSousType;
    stInfo.bEuro = st.nGetEntier(CInfoColonne::VALEUR_EURO) != 0;
    m_clMasqueSaisie.ChangeTypeSaisieColonne(st, stInfo, m_clTable);
    st.SetValeur(nRangPropriete(PROP_MASQUEAFFICHAGE), CAny(u"")); // as for input
}

// A type that the filter refuses, or the one that the column already has, changes nothing. The row
// and the page are written again all the same, so that the controls go back to what is stored.
void CFOngletTable::ChangeType(int nType, int nSousType)
{
    CInfoColonne* pst = pGetCourante();
    if (!pst || !bSauvePage()) return;
    const CFOngletAutoAllUpdateUI clMaj(*this, true);
    const bool bPermis = !bTypeColonneGrise(nType, nGetFiltreTypes(pst->m_bIndicee));
    const bool bAutreContenu = nType != pst->nGetTypeObjet();
    if (bPermis && (bAutreContenu || nSousType != pst->nGetSousType())) {
        // Rebuilding comes before the subtype is set, because it empties the values and reads
        // those of the model.
        if (bAutreContenu) ReconstruitColonne(*pst, nType);
        pst->SetValeur(CInfoColonne::VALEUR_SOUSTYPE, clEntier(nSousType));
        // The euro mark goes with one subtype only, and would otherwise survive the change to
        // another.
        if (nSousType != SAISIE_MONETAIREEURO) pst->SetValeur(CInfoColonne::VALEUR_EURO, clEntier(0));
        // These options make sense for text alone. They are cleared only where the column has
        // them, so that no value appears that the type doesn't know.
        if (nSousType != SAISIE_TEXTE)
            for (const int nId : {PROP_MULTILIGNE, PROP_MOTDEPASSE, PROP_RICHEDIT, PROP_FORMATHTML})
                if (pst->bAValeur(nRangPropriete(nId))) pst->SetValeur(nRangPropriete(nId), clEntier(0));
        if (nType == CONTENU_SAISIE) CompleteSaisie(*pst, nSousType);
        AppliqueDefauts(*pst, nSousType);
        if (bAutreContenu && nType == CONTENU_SUPERCHAMP) VerifieConteneur();
    }
    MajLigne(m_nColonne);
    Montre(m_nColonne);
    MajNumeros();
}

void CFOngletTable::OnTypeListe()
{
    int nType, nSousType;
    // The choice has to be read before OnLigne, which overwrites the cell.
    const int nLigne = nLitValeurChamp(u"TABLE_SELCOL");
    if (!m_clTypes.bLitType(nType, nSousType, nLigne)) return;
    OnLigne(); // the page is written anew, and the cell with it
    // ChangeType acts on the current column, so the choice counts only if its row is the current
    // one. Rows count from 1 and columns from 0: row 3 is column 2.
    if (nLigne == m_nColonne + 1) ChangeType(nType, nSousType);
}

void CFOngletTable::OnTypePopup()
{
    if (int nType, nSousType; m_clTypeChoisi.bLitTypeSelectionne(nType, nSousType)) ChangeType(nType, nSousType);
}

void CFOngletTable::AfficheTypePopup(const CInfoColonne& st)
{
    // The types offered pass the same filter that ChangeType checks, and the list has to be filled
    // before one of them can be selected.
    m_clTypeChoisi.Remplit(nGetFiltreTypes(st.m_bIndicee), true, pGetFiltreFonc());
    m_clTypeChoisi.SelectionneType(st.nGetTypeObjet(), st.nGetSousType());
}

void CFOngletTable::OnCreationPopupType()
{
    const CInfoColonne* pst = pGetCourante();
    if (!pst) return;
    RemplitZoneRepeteeTypes(nGetFiltreTypes(pst->m_bIndicee), pGetFiltreFonc());
    SelectionneTypeZoneRepetee(pst->nGetTypeObjet(), pst->nGetSousType());
}

// The controls of a container can only be used in a table for input; the other columns stay as they were.
void CFOngletTable::VerifieConteneur()
{
    constexpr UINT TEXTE_TABLE_EN_SAISIE = 23633;
    constexpr int EN_SAISIE = 0, EN_AFFICHAGE = 1, OUI = 1;
    const int nEtat = nRangPropriete(PROP_ETATINITIAL);
    // The question comes up only if the table is for display; any answer but yes leaves everything
    // as it is.
    if (m_clInfoTable.nGetEntier(nEtat) != EN_AFFICHAGE ||
        nAfficheMessageResIcone(2, ICONE_QUESTION, TEXTE_TABLE_EN_SAISIE) != OUI)
        return;
    m_clInfoTable.SetValeur(nEtat, clEntier(EN_SAISIE));
    // Once the table takes input, columns marked for input would begin to accept it. They are set
    // to display, except for other containers and the current column.
    for (const CPtrColonne& pst : m_tabColonnes)
        if (pst.get() != pGetCourante() && pst->nGetTypeObjet() != CONTENU_SUPERCHAMP &&
            pst->nGetEntier(nEtat) == EN_SAISIE)
            pst->SetValeur(nEtat, clEntier(EN_AFFICHAGE));
}

// ---- Input ----------------------------------------------------------------------------------------------------------

void CFOngletTable::OnSousType()
{
    CInfoColonne* pst = pGetCourante();
    if (!pst || !bSauvePage()) return;
    const CFOngletAutoAllUpdateUI clMaj(*this, true);
    m_clSousType.LitSelection(pst->nGetSousType() == SAISIE_MONETAIRE);
    const stInfoTypeSaisie& stInfo = m_clSousType.m_stInfo;
    const auto Ecrit = [&](int nId, bool b) {
        // Writes only where the column already has such a value, as not every type has all four
        // options.
        if (const int nRang = nRangPropriete(nId); pst->bAValeur(nRang)) pst->SetValeur(nRang, CAny(b));
    };
    // Compares with the old value, so it must stand before the option is written. The same goes
    // for bEuroAjoute below.
    const bool bAutresLignes = stInfo.nTypeSaisie == SAISIE_TEXTE &&
                               stInfo.bMultiligne != (pst->nGetEntier(nRangPropriete(PROP_MULTILIGNE)) != 0);
    Ecrit(PROP_MULTILIGNE, stInfo.bMultiligne);
    Ecrit(PROP_MOTDEPASSE, stInfo.bMotDePasse);
    Ecrit(PROP_RICHEDIT, stInfo.bRTF);
    Ecrit(PROP_FORMATHTML, stInfo.bHTML);
    // A choice that differs from what new columns begin with ends that default, see pCreeColonne.
    if (stInfo.nTypeSaisie == SAISIE_TEXTE && stInfo.bMultiligne != (m_nMultiligne > 0)) m_nMultiligne = -1;
    const bool bEuroAjoute = stInfo.bEuro && !pst->nGetEntier(CInfoColonne::VALEUR_EURO);
    pst->SetValeur(CInfoColonne::VALEUR_EURO, clEntier(stInfo.bEuro));
    if (pst->nGetSousType() != stInfo.nTypeSaisie) {
        pst->SetValeur(CInfoColonne::VALEUR_SOUSTYPE, clEntier(stInfo.nTypeSaisie));
        CompleteSaisie(*pst, stInfo.nTypeSaisie);
        AppliqueDefauts(*pst, stInfo.nTypeSaisie);
    }
    MajLigne(m_nColonne);
    Montre(m_nColonne);
    // Both follow-ups wait until the page shows the new values.
    if (bAutresLignes) OnMultiligne();
    if (bEuroAjoute) InitialiseMonetaire();
}

// ---- Masks ----------------------------------------------------------------------------------------------------------

// The one that the control belongs to; a display mask may be "as for input".
CGestionMasqueSaisie& CFOngletTable::clChoisitMasque(const CXYString& sChamp, stInfoTypeSaisie& stInfo)
{
    stInfo = stGetTypeSaisie();
    // A control is for display if its name contains MASQUEAFFICHAGE, and any other one is for
    // input. stInfo is marked in the first case only, so callers must pass on the one filled here.
    if (std::u16string_view(sChamp.sGetChaine()).find(u"MASQUEAFFICHAGE") == std::u16string_view::npos)
        return m_clMasqueSaisie;
    stInfo.MarqueInfoMasqueAffichage();
    return m_clMasqueAffichage;
}

void CFOngletTable::OnMasque()
{
    stInfoTypeSaisie stInfo;
    CGestionMasqueSaisie& clMasque = clChoisitMasque(sNomChampEnCours(), stInfo);
    const CXYString sFormat = clMasque.AppliqueChoix(stInfo, TYPE_COLONNE);
    // What follows concerns the input mask alone: the stored format of a date, the length and the
    // completion of file names.
    if (&clMasque != &m_clMasqueSaisie) return;
    if (stInfo.nTypeSaisie == SAISIE_DATE && !sFormat.bEstVide()) AfficheFormatMemorise(sFormat, stInfo.nTypeSaisie);
    // Other types take their length from the mask, so it goes back to 0. A text keeps its own.
    if (stInfo.nTypeSaisie != SAISIE_TEXTE) return SetProprieteEntier(PROP_TAILLE, 0);

    // File names are completed where such a mask asks for one, until somebody decides otherwise.
    constexpr int MASQUES_FICHIER[] = {10, 65};
    const CInfoColonne* pst = pGetCourante();
    CAny clMasqueChoisi;
    // Columns are listed by serial number for as long as the completion is automatic. It also
    // needs the control on the page and a mask that can be read.
    if (!pst || !m_tabCompletionAuto.contains(pst->nGetNumeroSerie()) ||
        !bAvecChampPropriete(PROP_ATTCOMPLETIONFILESYS) || !bGetValeurPropriete(PROP_MASQUESAISIE, clMasqueChoisi))
        return;
    int nMasque = 0;
    // Mask 10 or 65 switches the completion on and another number switches it off. A mask that
    // isn't a number leaves it alone.
    if (clMasqueChoisi.nLitNumerique(&nMasque) == ANY_OK)
        SetProprieteEntier(PROP_ATTCOMPLETIONFILESYS, std::ranges::count(MASQUES_FICHIER, nMasque) != 0);
}

void CFOngletTable::OnEntreeMasque()
{
    stInfoTypeSaisie stInfo;
    // Entering refreshes the language and OnSortieMasque the mark, each for the manager that the
    // control in use belongs to.
    clChoisitMasque(sNomChampEnCours(), stInfo).RafraichitLangue(stInfo, TYPE_COLONNE);
}

void CFOngletTable::OnSortieMasque()
{
    stInfoTypeSaisie stInfo;
    clChoisitMasque(sNomChampEnCours(), stInfo).RafraichitMarque(stInfo, TYPE_COLONNE);
}

void CFOngletTable::OnMasqueMultilangue()
{
    stInfoTypeSaisie stInfo;
    clChoisitMasque(sNomChampEnCours(), stInfo)
        .OuvreMasqueMultilangue(stInfo, pHandleFenetre(), TYPE_COLONNE, m_clModifieur);
}

void CFOngletTable::OnInitPopupMasque()
{
    stInfoTypeSaisie stInfo;
    // The name comes from MonChampPopup here and not from sNomChampEnCours, so that the table of
    // masks is filled for the right one of the two managers.
    clChoisitMasque(sLitNomChamp(u"MonChampPopup", false), stInfo).RemplitTableMasques(stInfo);
}
