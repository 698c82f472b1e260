/*
 * Derives items of a data file from the controls and table columns of a window.
 * tabGetRubriquesFenetre picks the elements that can hold a value, then gets a type, subtype and
 * size from stTypeChamp and a name from sNomRubriqueChamp. Type and subtype together lead to a row
 * of the constant tables, which supplies the analysis type and, where it has one, a fixed size.
 * Each result keeps a pointer to its element, so the elements must outlive the list.
 */
#include "wizards/data/described_items.h"

#include "base/files/paths.h"
#include "base/host/host_services.h"
#include "base/text/access_letters.h"
#include "binding/model/item_types.h"
#include "elements/base/element.h"
#include "elements/containers/tables/table_column_element.h"
#include "elements/controls/input/edit_control_element.h"
#include "platform/host/interface/code/naming.h"
#include "platform/host/interface/project/binary_memo.h"
#include "platform/live/interface/property_ids.h"

#include <algorithm>
#include <string>

namespace {
constexpr int ANALYSE_TEXTE = 2; // what can't be told is a text

// A subtype is the place of its row, counted from 1. Moving a row or inserting one before others
// changes what existing subtypes mean.
constexpr stSOUSTYPERUBRIQUE TEXTES[] = {{25488, 2, 0}, {25489, 12, 1}, {25490, 29, 8}},
                             NOMBRES[] = {{25491, 4, 1}, {25492, 3, 2},  {25493, 5, 4},  {25494, 25, 8}, {25495, 36, 1},
                                          {25496, 9, 2}, {25497, 26, 4}, {25498, 27, 8}, {25499, 6, 4},  {25500, 7, 8}},
                             MONETAIRES[] = {{25501, 17, 10}},
                             DATES[] = {{25502, 14, 8}, {25503, 34, 8}, {25504, 35, 8}}, HEURES[] = {{25505, 11, 4}},
                             BOOLEENS[] = {{25506, 37, 1}},
                             BINAIRES[] = {{25507, 28, 0},
                                           {25508, 30, 8, GENREMEMO_IMAGE},
                                           {25509, 30, 8, GENREMEMO_SON},
                                           {25510, 30, 8, GENREMEMO_DOCUMENT},
                                           {25511, 30, 8, GENREMEMO_AUTRE}},
                             INTERRUPTEURS[] = {{25512, 36, 1}, {25495, 36, 1}},
                             IDENTIFIANTS[] = {{25513, 38, 4}, {25514, 24, 8}};

// Places in the tables above: ENTIER4 is the third row of NOMBRES, DUREE the third of DATES. They
// must follow when rows move.
constexpr int CHAINE = 1, CARACTERE = 2, MEMOTEXTE = 3, ENTIER4 = 3, DATEHEURE = 2, DUREE = 3, MEMOIMAGE = 2;

// Controls whose value is a number: of an option, of a row, or of a place on a scale.
constexpr int TYPES_NUMERIQUES[] = {3, 6, 7, 10, 11, 12, 13, 14, 27};
// Tested against the element's own type. A number listed above but not here, such as 3 or 27, can
// still count as the content of a column.
constexpr int TYPES_PROPOSES[] = {2, 5, 6, 7, 8, 10, 11, 12, 13, 14, 26, TYPE_COLONNE};

struct stTYPE
{
    int nType = RUBRIQUE_AUCUNE, nSousType = 0;
    int nTaille = 0;
};

stTYPE stTypeSaisie(const CEBase& clChamp)
{
    switch (clChamp.nLitProp(PROP_TYPESAISIE)) {
    case SAISIE_TEXTE: {
        // Bounded because the size ends up in a WORD. 0 gives a text memo, 1 a single character,
        // and 50 a string of 50.
        const int nTaille = std::clamp(clChamp.nLitProp(PROP_TAILLE), 0, 0xFFFF);
        if (nTaille == 0) return {RUBRIQUE_TEXTE, MEMOTEXTE};
        return {RUBRIQUE_TEXTE, nTaille == 1 ? CARACTERE : CHAINE, nTaille};
    }
    case SAISIE_NUMERIQUE:
        return {RUBRIQUE_NUMERIQUE, ENTIER4};
    case SAISIE_DATE: {
        const std::u16string sMasque = clChamp.sLitProp(PROP_MASQUESAISIE).sGetChaine();
        if (sMasque.find(u'H') == sMasque.npos) return {RUBRIQUE_DATE, 1};
        // The mask has hours here. With a day letter, as in "JJ/MM HH:MM", it is a date with time;
        // "HH:MM" alone is a duration.
        return {RUBRIQUE_DATE, sMasque.find_first_of(u"Jj") == sMasque.npos ? DUREE : DATEHEURE};
    }
    case SAISIE_HEURE:
        return {RUBRIQUE_HEURE, 1};
    case SAISIE_MONETAIREEURO:
        return {RUBRIQUE_MONETAIRE, 1};
    case SAISIE_DUREE:
        return {RUBRIQUE_DATE, DUREE};
    default:
        return {};
    }
}

stTYPE stTypeChamp(const CEBase& clChamp)
{
    const CEColonneDeTable* pclColonne = clChamp.pCastCEColonneDeTable();
    // A column is judged by what its cells contain, since its own type would be the same for all
    // columns.
    const int nType = pclColonne ? pclColonne->nGetTypeContenu() : clChamp.nGetTypeElement();
    constexpr int TAILLE_CODEBARRE = 50;
    if (nType == TYPE_SAISIE) return stTypeSaisie(clChamp);
    if (nType == TYPE_INTERRUPTEUR) return {RUBRIQUE_BOOLEEN, 1};
    if (nType == TYPE_IMAGE) return {RUBRIQUE_BINAIRE, MEMOIMAGE};
    if (nType == TYPE_CODEBARRE) return {RUBRIQUE_TEXTE, CHAINE, TAILLE_CODEBARRE};
    if (std::ranges::count(TYPES_NUMERIQUES, nType)) return {RUBRIQUE_NUMERIQUE, ENTIER4};
    return {};
}

CXYString sSansPrefixe(const CEBase& clElement)
{
    auto* pclNommage = nAppelleApplicationHote<IEdServiceNom>(SERVICE_NOMMAGE);
    return pclNommage ? pclNommage->sRetirePrefixe(NOMMAGE_CHAMP, clElement.nGetTypeElement(), clElement.sGetNom())
                      : clElement.sGetNom();
}
} // namespace

std::span<const stSOUSTYPERUBRIQUE> tabGetSousTypes(int nType)
{
    // Indexed by item type, so the order must follow the values of the type constants. A type
    // outside the table gets the empty first entry.
    static constexpr std::span<const stSOUSTYPERUBRIQUE> s_tab[] = {
        {}, TEXTES, NOMBRES, MONETAIRES, DATES, HEURES, BOOLEENS, BINAIRES, INTERRUPTEURS, NOMBRES, IDENTIFIANTS};
    return nType >= 0 && nType < std::ssize(s_tab) ? s_tab[nType] : s_tab[0];
}

const stSOUSTYPERUBRIQUE* stRUBRIQUEGENEREE::pstSousType() const
{
    const auto tab = tabGetSousTypes(nType);
    // Null when the subtype is 0 or beyond the table, so callers must test it.
    return nSousType >= 1 && nSousType <= std::ssize(tab) ? &tab[nSousType - 1] : nullptr;
}

int stRUBRIQUEGENEREE::nTypeAnalyse() const
{
    const stSOUSTYPERUBRIQUE* pst = pstSousType();
    return pst ? pst->nTypeAnalyse : ANALYSE_TEXTE;
}

bool stRUBRIQUEGENEREE::bPeutEtreCle() const
{
    constexpr DWORD TYPERUBRIQUE_SANSCLE = 0x100;
    // An item without a known subtype is judged here as a text, through the default of
    // nTypeAnalyse.
    const CInfoType* pst = pGetInfoTypeRubrique(nTypeAnalyse());
    return pst && !(pst->dwDrapeaux & TYPERUBRIQUE_SANSCLE);
}

CXYString sNomRubriqueValide(const CXYString& sNom)
{
    char16_t szNom[256];
    const std::u16string sTexte = sNom.sGetChaine();
    nNettoieNom(szNom, std::size(szNom), sTexte.c_str(), static_cast<int>(sTexte.size()), nullptr, 0);
    const char16_t* pszDebut = szNom + wcsspn(szNom, u"0123456789_"); // "TABLE_1" without its prefix is "1"
    // A name made of nothing but digits and underscores, such as "2_1", would leave nothing, hence
    // the "x".
    return *pszDebut ? pszDebut : u"x";
}

// With the containers around it, since two of them may have controls of the same name.
CXYString sNomRubriqueChamp(const CEBase& clChamp)
{
    std::u16string sNom = sSansPrefixe(clChamp).sGetChaine();
    // Climbs from the inside out and puts each name in front: "Total" within "Invoice" becomes
    // "Invoice_Total". The outermost element has no parent and is left out.
    for (const CEBase* pcl = clChamp.pGetParentBase(); pcl; pcl = pcl->pGetParentBase())
        if (pcl->bTesteEtat(ETAT_RACINE) && pcl->pGetParentBase())
            sNom = std::u16string(sSansPrefixe(*pcl).sGetChaine()) + u"_" + sNom;
    return sNomRubriqueValide(CXYString(sNom.c_str()));
}

std::vector<stRUBRIQUEGENEREE> tabGetRubriquesFenetre(std::span<CEBase* const> tabElements)
{
    std::vector<stRUBRIQUEGENEREE> tab;
    for (CEBase* pcl : tabElements) {
        if ((pcl->clGetInfo().dwDrapeaux & DRAPEAU_GABARIT_4) ||
            !std::ranges::count(TYPES_PROPOSES, pcl->nGetTypeElement()))
            continue;
        CXYString sLibelle = pcl->sLitProp(PROP_TITRE);
        if (sLibelle.bEstVide()) sLibelle = sSansLettreAppel(pcl->sLitProp(PROP_LIBELLE));
        const stTYPE st = stTypeChamp(*pcl);
        // The number is the place in the result, not in tabElements, as skipped elements don't
        // count. An element whose type can't be told stays in the list with RUBRIQUE_AUCUNE.
        stRUBRIQUEGENEREE stRubrique{
            pcl, static_cast<int>(tab.size()), sNomRubriqueChamp(*pcl), sLibelle, st.nType, st.nSousType};
        const stSOUSTYPERUBRIQUE* pst = stRubrique.pstSousType();
        // The size of the subtype comes first, and the control's own is used where the row has 0:
        // a string keeps its 50, while a number gets the 4 of ENTIER4.
        stRubrique.nTaille = static_cast<WORD>(pst && pst->nTaille ? pst->nTaille : st.nTaille);
        tab.push_back(std::move(stRubrique));
    }
    return tab;
}
