/*
 * Reads the property table and the table of choices when they are first needed, and answers later
 * questions from static lists. One row of the property table can give two records: one for
 * controls and the host's pane, if it has a control name, and one for the language. Both lists are
 * sorted by number, which the binary searches need; lookups by name go through them in turn. Kinds
 * that depend on the element's type stay open in the records and are decided on each call.
 */
#include "elements/properties/property_records.h"

#include "base/containers/name_tables.h"
#include "base/files/data_table.h"
#include "base/text/text_helpers.h"
#include "elements/base/element_types.h"
#include "elements/properties/property_converters.h"
#include "module/services/module_state.h"
#include "module/services/resource_strings.h"
#include "platform/live/interface/property_ids.h"
#include "platform/windows/text.h"

#include <algorithm>
#include <map>
#include <stdexcept>

namespace {
constexpr int LIBELLES_PROPRIETES = 70000; // the label of property n is this string + n
constexpr int DESCRIPTIONS_PROPRIETES = 100000;
constexpr int LANGAGE_FIGEE = 2, LANGAGE_MASQUEE = 8; // in the column "drapeaux"

// Types whose initial value is the path of a picture, or the number of a row, pane or position.
constexpr int TYPES_VALEURIMAGE[] = {TYPE_IMAGE, TYPE_REGROUPEMENT};
constexpr int TYPES_VALEURENTIERE[] = {TYPE_LISTE,        TYPE_ONGLET, TYPE_LISTEIMAGE,
                                       TYPE_BOITEAOUTILS, TYPE_RUBAN,  TYPE_BASCULE};

using TabChoix = std::map<int, std::vector<stCHOIXPROPRIETE>>;

// The map is built once and not changed afterwards, so a span given out here stays valid. The
// choices of a property keep the order of the table, which pListeChoixPropriete builds on.
std::span<const stCHOIXPROPRIETE> tabGetChoix(int nId)
{
    static const TabChoix s_tab = [] {
        const CTableDonnees clTable("choix_proprietes.tsv");
        TabChoix tab;
        for (int i = 0; i < clTable.nGetNbLignes(); ++i)
            tab[clTable.nGet(i, "id")].push_back(
                {clTable.nGet(i, "valeur"), sLarge(clTable.sGet(i, "libelle")), clTable.tabGetNombres(i, "types")});
        return tab;
    }();
    const auto it = s_tab.find(nId);
    return it == s_tab.end() ? std::span<const stCHOIXPROPRIETE>() : it->second;
}

// Takes a record whose number, control kind and choices are already filled in. The first test that
// fits wins, so the properties singled out by number keep their kind whatever the table says of
// the value.
eGENREPANE eGenrePaneDe(const stPROPCONNUE& st, std::string_view sGenreValeur)
{
    constexpr int CHOISIES_AILLEURS[] = {PROP_CURSEURSOURIS, PROP_OPTIONTRI, PROP_ATTACTIONCLIC}; // numbers, or records
    if (std::ranges::count(CHOISIES_AILLEURS, st.nId)) return PANE_AUCUN;
    if (st.nId == PROP_CLICDROIT || st.nId == PROP_DOUBLECLIC) return PANE_BOUTONS;
    if (st.nId == PROP_ATTMENUCONTEXTUEL) return PANE_MENUS;
    if (st.eGenre == CONTROLE_SELONTYPE) return PANE_SELONTYPE;
    // A yes/no value with choices of its own goes on to the last line, so that its rows can say
    // something other than Oui and Non.
    if (sGenreValeur == "b" && st.tabChoix.empty()) return PANE_OUINON;
    if (sGenreValeur == "c") return PANE_COULEUR;
    if (sGenreValeur == "x") return PANE_AUCUN;
    return st.tabChoix.empty() || st.eGenre == CONTROLE_BITS ? PANE_TEXTE : PANE_CHOIX;
}

// An empty name is a valid entry and means that the value needs no conversion. A name that isn't
// in the list throws.
PFNCONVERTIT pfnDeNom(std::string_view sNom)
{
    static constexpr std::pair<std::string_view, PFNCONVERTIT> s_tab[] = {
        {"", nullptr},
        {"CodeOuTexte", ConvertitCodeOuTexte},
        {"Echappements", ConvertitEchappements},
        {"Entier", ConvertitEntier},
        {"EntierNonSigne", ConvertitEntierNonSigne},
        {"Identifiant", ConvertitIdentifiant},
        {"Liaison", ConvertitLiaison},
        {"Nombre", ConvertitNombre},
        {"Plans", ConvertitPlans},
        {"Reel", ConvertitReel},
        {"TexteMultiligne", ConvertitTexteMultiligne},
        {"ValeurInitiale", ConvertitValeurInitiale},
    };
    for (const auto& [s, pfn] : s_tab)
        if (s == sNom) return pfn;
    throw std::runtime_error("proprietes.tsv: " + std::string(sNom));
}

// The number decides before the genre, so an hour or an origin gets its own converter even where
// the table calls it a whole number. Without a match the result is null.
PFNCONVERTIT pfnPourPane(int nId, std::string_view sGenre)
{
    static constexpr int HEURES[] = {PROP_HEUREOUVRABLEDEBUT, PROP_HEUREOUVRABLEFIN, PROP_ATTHEUREMINVISIBLE,
                                     PROP_ATTHEUREMAXVISIBLE},
                         ORIGINES[] = {PROP_ATTORIGINEXMIN, PROP_ATTORIGINEXMAX, PROP_ATTORIGINEYMIN,
                                       PROP_ATTORIGINEYMAX, PROP_ATTORIGINEZMIN, PROP_ATTORIGINEZMAX};
    static constexpr std::pair<int, PFNCONVERTIT> s_tab[] = {
        {PROP_LIENOB, ConvertitLiaison},
        {PROP_AUTOEXTENSION, ConvertitAncrage},
        {PROP_ATTLETTREAPPEL, ConvertitLettreAppel},
        {PROP_VALEURINITIALE, ConvertitValeurInitiale},
        {PROP_PLAN, ConvertitPlans},
        {PROP_CONTENUINITIAL, ConvertitContenuInitial},
    };
    if (std::ranges::count(HEURES, nId)) return ConvertitHeure;
    if (std::ranges::count(ORIGINES, nId)) return ConvertitOrigine;
    for (const auto& [n, pfn] : s_tab)
        if (n == nId) return pfn;
    return sGenre == "i" ? ConvertitEntier : sGenre == "r" ? ConvertitReel : nullptr;
}

std::vector<stPROPLANGAGE> tabLitProprietesLangage()
{
    const CTableDonnees clTable("proprietes.tsv");
    std::vector<stPROPLANGAGE> tab;
    for (int i = 0; i < clTable.nGetNbLignes(); ++i) {
        const std::string_view sNom = clTable.sGet(i, "nom");
        const int nId = clTable.nGet(i, "id"), nDrapeaux = clTable.nGet(i, "drapeaux");
        if (nId > PROP_DERNIERE_VIVANTE) continue;
        // A control name is cut at its last underscore: LIBELLE_ becomes LIBELLE. Rows without one
        // take the column "langage" instead. The flags are separate bits, so 10 makes a property
        // both fixed and hidden.
        tab.push_back({sLarge(sNom.empty() ? clTable.sGet(i, "langage") : sNom.substr(0, sNom.rfind('_'))), nId,
                       clTable.sGet(i, "genre") == "i", (nDrapeaux & LANGAGE_FIGEE) != 0,
                       (nDrapeaux & LANGAGE_MASQUEE) != 0});
    }
    std::ranges::sort(tab, {}, &stPROPLANGAGE::nId);
    return tab;
}

const std::vector<stPROPLANGAGE>& tabGetProprietesLangage()
{
    static const std::vector<stPROPLANGAGE> s_tab = tabLitProprietesLangage();
    return s_tab;
}

std::vector<stPROPCONNUE> tabLitProprietes()
{
    const CTableDonnees clTable("proprietes.tsv");
    std::vector<stPROPCONNUE> tab;
    for (int i = 0; i < clTable.nGetNbLignes(); ++i) {
        const std::string_view sNom = clTable.sGet(i, "nom");
        if (sNom.empty()) continue; // nobody sees it
        stPROPCONNUE& st = tab.emplace_back();
        st.nId = clTable.nGet(i, "id");
        st.nIdLibelle = LIBELLES_PROPRIETES + st.nId;
        st.eGenre = static_cast<eGENRECONTROLE>(clTable.nGet(i, "controle"));
        st.pfnConvertit = pfnDeNom(clTable.sGet(i, "convertisseur"));
        st.pfnConvertitPane = pfnPourPane(st.nId, clTable.sGet(i, "genre"));
        st.sControle = sLarge(sNom);
        // The last character is dropped whatever it is, so control names in the table have to end
        // with their underscore.
        st.sGroupe = u"GR_FF_" + sLarge(sNom.substr(0, sNom.size() - 1));
        st.nEchange = clTable.nGet(i, "echange");
        st.wProduit = static_cast<WORD>(clTable.nGet(i, "produit"));
        st.nIdCategorie = clTable.nGet(i, "categorie");
        st.nIdDescription = DESCRIPTIONS_PROPRIETES + st.nId;
        // Kept before the sort by number, which loses the table's order. Skipped rows count too;
        // that leaves gaps, but the order holds.
        st.nOrdre = i;
        // Has to come before the pane's kind, which depends on whether there are choices.
        st.tabChoix = tabGetChoix(st.nId);
        st.eGenrePane = eGenrePaneDe(st, clTable.sGet(i, "genre"));
    }
    std::ranges::sort(tab, {}, &stPROPCONNUE::nId);
    return tab;
}

} // namespace

std::span<const stPROPCONNUE> tabGetProprietesConnues()
{
    static const std::vector<stPROPCONNUE> s_tab = tabLitProprietes();
    return s_tab;
}

const stPROPCONNUE* pGetProprieteConnue(int nId)
{
    const auto tab = tabGetProprietesConnues();
    const auto it = std::ranges::lower_bound(tab, nId, {}, &stPROPCONNUE::nId);
    return it != tab.end() && it->nId == nId ? &*it : nullptr;
}

const stPROPLANGAGE* pEntreeTableProprietes(int nId)
{
    const auto& tab = tabGetProprietesLangage();
    const auto it = std::ranges::lower_bound(tab, nId, {}, &stPROPLANGAGE::nId);
    return it != tab.end() && it->nId == nId ? &*it : nullptr;
}

// Only CONTROLE_SELONTYPE needs the type. A caption has a text for each language in any type,
// other properties when the type lists them. For the initial value this is asked first, so a type
// with translated values never reaches the tests for numbers.
eGENRECONTROLE eGetGenreControle(const stPROPCONNUE& stProp, int nType)
{
    if (stProp.eGenre != CONTROLE_SELONTYPE) return stProp.eGenre;
    const auto& tabLangues = stGetTypeElement(nType).tabLangues;
    const bool bParLangue = stProp.nId == PROP_LIBELLE || std::ranges::find(tabLangues, stProp.nId) != tabLangues.end();
    if (stProp.nId != PROP_VALEURINITIALE) return bParLangue ? CONTROLE_TEXTEMLHOTE : CONTROLE_VALEUR;
    if (bParLangue) return std::ranges::count(TYPES_VALEURIMAGE, nType) ? CONTROLE_LISTEMLHOTE : CONTROLE_TEXTEMLHOTE;
    if (std::ranges::count(TYPES_VALEURENTIERE, nType)) return CONTROLE_ENTIER;
    return bValeurInitialeNombre(nType) ? CONTROLE_TEXTENOMBRE : CONTROLE_VALEUR;
}

eGENREPANE nGenrePane(const stPROPCONNUE& stProp, int nType)
{
    if (stProp.eGenrePane != PANE_SELONTYPE) return stProp.eGenrePane;
    // Initial content is left out of the pane unless it has a value for each language. Other
    // properties of this kind are shown as text, even with choices in the table.
    return stProp.nId == PROP_CONTENUINITIAL && !bGenreMultilangue(eGetGenreControle(stProp, nType)) ? PANE_AUCUN
                                                                                                     : PANE_TEXTE;
}

bool stCHOIXPROPRIETE::bOffert(int nType) const { return tabTypes.empty() || std::ranges::count(tabTypes, nType); }

std::span<const stCHOIXPROPRIETE> pListeChoixPropriete(int nType, int nId)
{
    static const stCHOIXPROPRIETE s_tabOuiNon[] = {{0, u"Non"}, {1, u"Oui"}};
    const stPROPCONNUE* pst = pGetProprieteConnue(nId);
    if (!pst) return {};
    if (pst->tabChoix.empty() && nGenrePane(*pst, nType) == PANE_OUINON) return s_tabOuiNon;
    // The choices of a type stand together, and not always in front.
    const auto bOffert = [=](const stCHOIXPROPRIETE& st) { return st.bOffert(nType); };
    // Takes one unbroken run: with rows for the types 5, 5 and 7, an element of type 7 gets the
    // third alone. The run ends at the first row that doesn't suit, so the table has to keep a
    // type's rows adjacent. Without a match the span is empty.
    const auto it = std::ranges::find_if(pst->tabChoix, bOffert);
    return {it, std::ranges::find_if_not(it, pst->tabChoix.end(), bOffert)};
}

// ---- By name --------------------------------------------------------------------------------------------------------

int nIdProprieteParNomControle(const char16_t* pszNom)
{
    for (const stPROPCONNUE& st : tabGetProprietesConnues())
        if (st.eGenre != CONTROLE_AUCUN && (st.wProduit & g_nMasqueProduit) &&
            bMemeNomStrict(st.sControle.c_str(), pszNom))
            return st.nId;
    return -1;
}

// The language has its properties in every product.
int nIdProprieteParNom(const char16_t* pszNom)
{
    for (const stPROPLANGAGE& st : tabGetProprietesLangage())
        if (!st.sNom.empty() && bMemeNomStrict(st.sNom.c_str(), pszNom)) return st.nId;
    // What the language doesn't know may still be a control: LIBELLE is then sought as LIBELLE_,
    // and here the product counts.
    return nIdProprieteParNomControle((std::u16string(pszNom) + u"_").c_str());
}

int nIdProprieteParLibelle(int nIdLibelle)
{
    const stPROPCONNUE* pst = pGetProprieteConnue(nIdLibelle - LIBELLES_PROPRIETES);
    return pst && (pst->wProduit & g_nMasqueProduit) ? pst->nId : -1;
}

int nIdProprieteElementPane(int nIdLibelle, const char16_t* pszNom, const stPROPCONNUE** ppstProp)
{
    const int nId = nIdLibelle ? nIdProprieteParLibelle(nIdLibelle) : nIdProprieteParNom(pszNom);
    // A lookup by name sets the record to null even when the property is found.
    if (ppstProp) *ppstProp = nIdLibelle ? pGetProprieteConnue(nId) : nullptr;
    return nId;
}

CXYString sNomPropriete(int nId, bool bNomLangage)
{
    const stPROPCONNUE* pst = pGetProprieteConnue(nId);
    CXYString sNom;
    // What the editor alone keeps may have a label though no pane shows it.
    const bool bLibelle = !bNomLangage && (pst || nId > PROP_DERNIERE_VIVANTE);
    // Without a label string the name in the language follows, then the control's name, and for an
    // unknown number an empty text.
    if (bLibelle && ChargeChaineDansXYString(LIBELLES_PROPRIETES + nId, sNom)) return sNom;
    if (const stPROPLANGAGE* pstLangage = pEntreeTableProprietes(nId)) return pstLangage->sNom.c_str();
    if (!pst) return sNom;
    // The length can't be 0 here, because rows without a control name give no record.
    return CXYString(pst->sControle.substr(0, pst->sControle.size() - 1).c_str());
}
