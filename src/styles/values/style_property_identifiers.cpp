/*
 * Builds the readable name of a look from its identifier, with names searched row by row in a data
 * table. The attribute comes first; with a separator, part and state are put before it. A missing
 * attribute or part name makes it fail with the caller's text untouched, while a missing state is
 * just left out.
 */
#include "styles/values/style_property_identifiers.h"

#include "base/files/data_table.h"
#include "platform/windows/text.h"

namespace {
std::u16string sGetNom(std::string_view sGenre, std::uint32_t dwNumero)
{
    static const CTableDonnees s_clTable("noms_styles.tsv");
    for (int i = 0; i < s_clTable.nGetNbLignes(); ++i)
        if (s_clTable.sGet(i, "genre") == sGenre && s_clTable.nGet(i, "numero") == static_cast<int>(dwNumero))
            return sLarge(s_clTable.sGet(i, "nom"));
    return {};
}
} // namespace

bool bConstruitNomPropriete(std::uint32_t dwIdentifiant, const CXYString& sSeparateur, CXYString& sNom)
{
    // Both are whole looks in state 0: 0x7029 is part 7, attribute 0x29. In state 1 it would be
    // 0x207029 and take the table's name.
    constexpr std::uint32_t ASCENSEUR_BOUTONS = 0x7029, ASCENSEUR_FOND = 0x7037;
    const std::uint32_t dwLook = dwIdentifiant & 0xFFFFFF;
    std::u16string sTexte = dwLook == ASCENSEUR_BOUTONS ? u"Couleur des boutons"
                            : dwLook == ASCENSEUR_FOND  ? u"Couleur de fond"
                                                        : sGetNom("propriete", dwLook & 0xFFF);
    if (sTexte.empty()) return false;
    if (!sSeparateur.bEstVide()) {
        const std::u16string sPartie = sGetNom("partie", dwLook >> 12 & 0x1FF), sEtat = sGetNom("etat", dwLook >> 21);
        if (sPartie.empty()) return false;
        sTexte = sPartie + (sEtat.empty() ? sEtat : u" (" + sEtat + u")") + sSeparateur.sGetChaine() + sTexte;
    }
    sNom.nAjoute(sTexte.c_str());
    return true;
}
