/*
 * Reads one row per element type from types.tsv at the first question and answers from memory
 * afterwards. The rows, sorted by number, back a second table indexed by number for looking up a
 * single type; searches by object kind or short name walk the rows. Both tables are static and not
 * changed once built, so references, spans and string pointers into them stay valid.
 */
#include "elements/base/element_types.h"

#include "base/files/data_table.h"
#include "base/text/text_helpers.h"
#include "module/services/resource_strings.h"
#include "platform/live/interface/type_codes.h"
#include "platform/windows/text.h"

#include <algorithm>

namespace {
// 120x40 gives 120 by 40; text without an x, such as an empty cell, gives tailleDefaut.
SIZE tailleDeTexte(std::string_view s, SIZE tailleDefaut)
{
    const std::size_t n = s.find('x');
    return n == s.npos ? tailleDefaut : SIZE{nEntier(s.substr(0, n)), nEntier(s.substr(n + 1))};
}

std::vector<stTYPEELEMENT> tabLitTypes()
{
    const CTableDonnees clTable("types.tsv");
    std::vector<stTYPEELEMENT> tabTypes(clTable.nGetNbLignes());
    for (int i = 0; i < clTable.nGetNbLignes(); ++i) {
        stTYPEELEMENT& st = tabTypes[i];
        st.nType = clTable.nGet(i, "code");
        st.nTypeObjetHote = clTable.nGet(i, "hote");
        st.nGenreObjet = clTable.nGet(i, "execution");
        st.bBase = clTable.nGet(i, "base");
        st.sClasse = sLarge(clTable.sGet(i, "classe"));
        st.nIdNom = clTable.nGet(i, "nom");
        st.nIdNomCourt = clTable.nGet(i, "court");
        st.nIdNomsMultilingues = clTable.nGet(i, "noms");
        st.nIdPrefixeNom = clTable.nGet(i, "idPrefixe");
        st.sPrefixe = sLarge(clTable.sGet(i, "prefixe"));
        st.sOnglet = sLarge(clTable.sGet(i, "onglet"));
        const std::string_view sGabarit = clTable.sGet(i, "gabarit");
        // An empty cell gives GabaritBase, Bouton gives GabaritBouton.
        st.sGabarit = u"Gabarit" + sLarge(sGabarit.empty() ? "Base" : sGabarit);
        st.tabTaille[0] = {clTable.nGet(i, "largeur"), clTable.nGet(i, "hauteur")};
        // The other two sizes fall back to the desktop size of the row, which must therefore be
        // set first.
        st.tabTaille[1] = tailleDeTexte(clTable.sGet(i, "mobile"), st.tabTaille[0]);
        st.tabTaille[2] = tailleDeTexte(clTable.sGet(i, "android"), st.tabTaille[0]);
        st.tabLangues = clTable.tabGetNombres(i, "langues");
        st.tabProprietes = clTable.tabGetNombres(i, "proprietes");
    }
    // stGetTypeElement takes the last row as the highest number, so this order is required.
    std::ranges::sort(tabTypes, {}, &stTYPEELEMENT::nType);
    return tabTypes;
}
} // namespace

std::span<const stTYPEELEMENT> tabGetTypesElements()
{
    static const std::vector<stTYPEELEMENT> s_tabTypes = tabLitTypes();
    return s_tabTypes;
}

const stTYPEELEMENT& stGetTypeElement(int nType)
{
    static const stTYPEELEMENT s_stAucun;
    static const std::vector<const stTYPEELEMENT*> s_tabParNumero = [] { // asked at nearly every use of a property
        // One slot per number up to the highest type, gaps pointing to the empty row: with 5 as
        // highest there are 6 slots. back() needs at least one row.
        std::vector tab(tabGetTypesElements().back().nType + 1, &s_stAucun);
        for (const stTYPEELEMENT& st : tabGetTypesElements()) tab[st.nType] = &st;
        return tab;
    }();
    // The cast turns -1 into 4294967295, so one comparison rejects negative numbers as well as
    // those past the end.
    return static_cast<unsigned>(nType) < s_tabParNumero.size() ? *s_tabParNumero[nType] : s_stAucun;
}

// ---- Questions by number --------------------------------------------------------------------------------------------

namespace {

// Parts that their container makes: sorted.
constexpr int PARTIES[] = {
    TYPE_SUPPORTINDICE, TYPE_ATTRIBUTZONE,  TYPE_OPTIONINTERRUPTEUR, TYPE_OPTIONSELECTEUR, TYPE_OPTIONMENU,
    TYPE_COLONNE,       TYPE_VOLET,         TYPE_VOLETBOITEAOUTILS,  TYPE_VOLETRUBAN,      TYPE_LIGNEZONEMULTILIGNE,
    TYPE_WIDGET,        TYPE_CELLULELAYOUT, TYPE_OPTIONBASCULE,      TYPE_BARREMESSAGE};
} // namespace

int nInfoTypeChamp(int nType, eINFOTYPE eInfo)
{
    const bool bExistence = eInfo == INFOTYPE_CONNU || eInfo == INFOTYPE_UTILISABLE;
    // Answered before the table: 1 for known and usable, 0 for everything else.
    if (nType == TYPE_FLUX) return bExistence;
    // The second number of table columns: they are never offered by it.
    const stTYPEELEMENT& st = stGetTypeElement(nType == TYPE_COLONNEANCIENNE ? TYPE_COLONNE : nType);
    if (!st.nIdNom) return 0;
    switch (eInfo) {
    case INFOTYPE_IDNOM:
        return st.nIdNom;
    case INFOTYPE_GENREOBJET:
        return st.nGenreObjet;
    default:
        // Serves INFOTYPE_CONNU, INFOTYPE_UTILISABLE and INFOTYPE_RESTREINT: the first two hold
        // for any row with a name, the last needs bBase. TYPE_COLONNEANCIENNE gets 0 for all
        // three, although it shares name and kind with TYPE_COLONNE.
        return nType != TYPE_COLONNEANCIENNE && (bExistence || st.bBase);
    }
}

int nGetIdNomTypeChamp(int nType)
{
    constexpr int GROUPE_DE_CHAMPS = 11399, FLUX = 10618, PLAN = 2657;
    // nInfoTypeChamp gives 0 as the name of TYPE_FLUX, so its string has to come from here.
    switch (nType) {
    case TYPE_GROUPE:
        return GROUPE_DE_CHAMPS;
    case TYPE_FLUX:
        return FLUX;
    case TYPE_PLAN:
        return PLAN;
    default:
        return nInfoTypeChamp(nType, INFOTYPE_IDNOM);
    }
}

bool bEstTypeChampElement(int nType)
{
    return nType != TYPE_FENETRE && nType != TYPE_SUPPORTFENETRE && nInfoTypeChamp(nType, INFOTYPE_CONNU);
}

bool bEstFondFenetre(int nType)
{
    return nType == TYPE_FENETRE || nType == TYPE_SUPPORTFENETRE || nType == TYPE_SUPPORTMODELE;
}

const char16_t* sGetNomClasseTypeChamp(int nType)
{
    return stGetTypeElement(nType == TYPE_COLONNEANCIENNE ? TYPE_COLONNE : nType).sClasse.c_str();
}

int nTypeChampDepuisTypeObjet(int nGenreObjet)
{
    // Rows are in type order, so the lowest matching type wins when several share a kind. Kind 0
    // matches nothing.
    for (const stTYPEELEMENT& st : tabGetTypesElements())
        if (st.nGenreObjet == nGenreObjet && nGenreObjet != 0 && !std::ranges::binary_search(PARTIES, st.nType))
            return st.nType;
    return -1;
}

int nGetTypeChampDepuisNom(const char16_t* pszNom)
{
    for (const stTYPEELEMENT& st : tabGetTypesElements()) {
        CXYString sNom;
        if (!st.nIdNomCourt || st.nType == TYPE_OPTIONMENU || st.nType == TYPE_COLONNE)
            continue; // other types have their names
        // A name that can't be loaded is passed over, and the lowest type wins when two names
        // match.
        if (ChargeChaineDansXYString(st.nIdNomCourt, sNom) &&
            nCompareChaine(sNom, pszNom, COMPARE_SANS_CASSE | COMPARE_SANS_ACCENT) == 0)
            return st.nType;
    }
    return -1;
}
