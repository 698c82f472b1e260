/*
 * Finds the display name of a part, attribute, state or value of a look, and sorts attributes into
 * families. The names come from one data table, read into a map at the first lookup and kept from
 * then on; a lookup hands out a pointer into that map, or null. The family tests look at the
 * attribute bits alone. Two of them also steer the text of a value, so that related alignments
 * share one set of names.
 */
#include "styles/values/style_attribute_vocabulary.h"

#include "base/files/data_table.h"
#include "base/values/variant_value.h"
#include "module/services/resource_strings.h"
#include "platform/live/interface/style_places.h"
#include "styles/values/style_property_identifiers.h"

#include <map>
#include <tuple>

namespace {
enum eGENRENOM
{
    PARTIE,
    ATTRIBUT,
    ETAT,
    VALEUR
};
using CNoms = std::map<std::tuple<int, int, int>, stNOMSTYLE>; // by sort, number and value

CNoms tabLitNoms()
{
    constexpr std::string_view GENRES[] = {"partie", "propriete", "etat", "valeur"};
    const CTableDonnees clTable("noms_styles.tsv");
    CNoms tab;
    for (int i = 0; i < clTable.nGetNbLignes(); i++) {
        // The position in GENRES becomes the sort, so its order must stay that of eGENRENOM. An
        // unknown word gives 4, which no lookup asks for.
        const auto nGenre = static_cast<int>(std::ranges::find(GENRES, clTable.sGet(i, "genre")) - GENRES);
        const int nNumero = clTable.nGet(i, "numero");
        tab[{nGenre, nNumero, clTable.nGet(i, "valeur")}] = {nNumero, static_cast<UINT>(clTable.nGet(i, "texte"))};
    }
    return tab;
}

const stNOMSTYLE* pChercheNom(eGENRENOM eGenre, int nNumero, int nValeur = 0)
{
    static const CNoms s_tabNoms = tabLitNoms();
    const auto it = s_tabNoms.find({eGenre, nNumero, nValeur});
    return it == s_tabNoms.end() ? nullptr : &it->second;
}

bool bParmi(DWORD dw, std::initializer_list<int> tabAttributs)
{
    return std::ranges::count(tabAttributs, nAttributStyle(dw)) > 0;
}
} // namespace

const stNOMSTYLE* pInfoPartieStyle(DWORD dw) { return pChercheNom(PARTIE, nPartieStyle(dw)); }
const stNOMSTYLE* pInfoAttributStyle(DWORD dw) { return pChercheNom(ATTRIBUT, nAttributStyle(dw)); }
const stNOMSTYLE* pInfoEtatStyle(DWORD dw) { return pChercheNom(ETAT, nEtatStyle(dw)); }

// Palettes and the copying of pictures pass over a few of the colours and pictures that looks keep.
bool bAttributCouleur(DWORD dw)
{
    return eGetGenreAttribut(nAttributStyle(dw)) == eGenreAttribut::COULEUR &&
           !bParmi(dw, {ATTRIBUT_COULEURTEXTE2, ATTRIBUT_COULEURTEXTE3, ATTRIBUT_COULEURFOND2, ATTRIBUT_COULEURFEUILLES,
                        ATTRIBUT_COULEURFONDTEXTE});
}

bool bAttributImage(DWORD dw)
{
    // Text attributes count as pictures unless listed here, so a new text attribute that holds no
    // picture has to be added.
    return eGetGenreAttribut(nAttributStyle(dw)) == eGenreAttribut::TEXTE &&
           !bParmi(dw, {ATTRIBUT_IMAGEPLUSMOINSRUPTURE, ATTRIBUT_IMAGECOCHE, ATTRIBUT_IMAGE});
}

bool bAttributTaille(DWORD dw) { return bParmi(dw, {ATTRIBUT_HAUTEURLIGNE, ATTRIBUT_HAUTEUR, ATTRIBUT_LARGEUR}); }

bool bAttributAlignementHorizontal(DWORD dw) { return bParmi(dw, {ATTRIBUT_ALIGNEMENTH, ATTRIBUT_ALIGNEMENTIMAGEH}); }

bool bAttributAlignementVertical(DWORD dw)
{
    return bParmi(dw, {ATTRIBUT_ALIGNEMENTV, ATTRIBUT_ALIGNEMENTIMAGEV, ATTRIBUT_POSITIONCOCHE});
}

bool bAttributCadre(DWORD dw)
{
    const int n = nAttributStyle(dw);
    // Relies on the frame attributes being numbered without a gap for others between these two
    // bounds.
    return (n >= ATTRIBUT_TYPECADRE && n <= ATTRIBUT_MARGES) || n == ATTRIBUT_CADREPERSO;
}

bool bTexteValeurAttribut(DWORD dw, const CAny& clValeur, CXYString& sTexte)
{
    const int nType = clValeur.nGetType();
    if ((nType < TYPEANY_UI1 || nType > TYPEANY_I8) && nType != TYPEANY_UIX) return false;
    // Names are stored once per direction: a value of ATTRIBUT_POSITIONCOCHE is looked up under
    // ATTRIBUT_ALIGNEMENTV.
    const int nAttribut = bAttributAlignementHorizontal(dw) ? ATTRIBUT_ALIGNEMENTH
                          : bAttributAlignementVertical(dw) ? ATTRIBUT_ALIGNEMENTV
                                                            : nAttributStyle(dw);
    const stNOMSTYLE* pstNom = pChercheNom(VALEUR, nAttribut, clValeur.nVersEntier());
    return pstNom && ChargeChaineDansXYString(pstNom->nIdNom, sTexte);
}
