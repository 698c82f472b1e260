/*
 * Turns the further property links of a control from their stored text into a list and back, and
 * tells which properties a control type lets follow an item. The text has one line "name=link" for
 * each property, while the list has a numeric id in place of the name. Reading drops lines that
 * name no property and writing drops links that are empty, so a text that is read and written
 * again can come back shorter.
 */
#include "binding/model/property_links.h"

#include "binding/model/binding_paths.h"
#include "elements/base/element.h"
#include "elements/properties/property_records.h"
#include "platform/live/interface/property_ids.h"

#include <algorithm>

std::vector<stLIENPROPRIETE> tabLitLiensProprietes(const CXYString& sTexte)
{
    std::vector<stLIENPROPRIETE> tab;
    for (const std::u16string_view sLigne : tabDecoupe(sTexte.sGetChaine(), u'\n')) {
        // The first "=" splits the line, so the link may contain others: "A=b=c" gives the name
        // "A" and the link "b=c".
        const std::size_t nNom = sLigne.find(u'=');
        if (nNom == sLigne.npos) continue;
        const int nPropriete = nIdProprieteParNom(std::u16string(sLigne.substr(0, nNom)).c_str());
        if (nPropriete != AUCUNE_PROPRIETE)
            tab.push_back({nPropriete, std::u16string(sLigne.substr(nNom + 1)).c_str()});
    }
    return tab;
}

CXYString sEcritLiensProprietes(const std::vector<stLIENPROPRIETE>& tab)
{
    std::u16string s;
    for (const stLIENPROPRIETE& st : tab) {
        // The table entry is used below without a test for null, so an id that passes here must be
        // in the property table.
        if (st.nPropriete == AUCUNE_PROPRIETE || st.sLien.bEstVide()) continue;
        if (!s.empty()) s += u'\n';
        s += pEntreeTableProprietes(st.nPropriete)->sNom + u'=' + st.sLien.sGetChaine();
    }
    return s.c_str();
}

std::vector<int> ListeProprietesLiables(int nType, bool bMobile)
{
    struct stLIABLE
    {
        int nId;
        bool bBureauSeul = false;
    };
    constexpr int X = 8, Y = 9, HAUTEUR = 10, LARGEUR = 11;
    constexpr stLIABLE LIABLES[] = {{PROP_LIBELLE},
                                    {PROP_TITRE},
                                    {PROP_BULLE},
                                    {PROP_MESSAGE, true},
                                    {PROP_TEXTECONSEIL},
                                    {PROP_IMAGE},
                                    {PROP_IMAGEFOND},
                                    {PROP_COULEUR},
                                    {PROP_COULEURFOND},
                                    {PROP_OPACITE},
                                    {PROP_ETAT},
                                    {PROP_VISIBLE},
                                    {PROP_CONTENU},
                                    {PROP_BORNEMIN},
                                    {PROP_BORNEMAX},
                                    {PROP_MASQUEAFFICHAGE},
                                    {X},
                                    {Y},
                                    {LARGEUR},
                                    {HAUTEUR}};
    std::vector<int> tab;
    // The binary search needs the properties of the type in ascending order. The result keeps the
    // order of LIABLES, not that of the ids.
    for (const stLIABLE& st : LIABLES)
        if (!(st.bBureauSeul && bMobile) && std::ranges::binary_search(tabGetProprietesVivantes(nType), st.nId))
            tab.push_back(st.nId);
    return tab;
}
