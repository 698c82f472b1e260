#include "elements/base/element_types.h"

#include "base/files/data_table.h"
#include "platform/windows/text.h"

#include <algorithm>

namespace {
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
        st.sOnglet = sLarge(clTable.sGet(i, "onglet"));
        const std::string_view sGabarit = clTable.sGet(i, "gabarit");
        st.sGabarit = u"Gabarit" + sLarge(sGabarit.empty() ? "Base" : sGabarit);
        st.tabTaille[0] = {clTable.nGet(i, "largeur"), clTable.nGet(i, "hauteur")};
        st.tabTaille[1] = tailleDeTexte(clTable.sGet(i, "mobile"), st.tabTaille[0]);
        st.tabTaille[2] = tailleDeTexte(clTable.sGet(i, "android"), st.tabTaille[0]);
        st.tabLangues = clTable.tabGetNombres(i, "langues");
        st.tabProprietes = clTable.tabGetNombres(i, "proprietes");
    }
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
    const auto tabTypes = tabGetTypesElements();
    const auto it = std::ranges::lower_bound(tabTypes, nType, {}, &stTYPEELEMENT::nType);
    return it != tabTypes.end() && it->nType == nType ? *it : s_stAucun;
}
