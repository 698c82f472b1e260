#include "elements/properties/property_records.h"

#include "base/containers/name_tables.h"
#include "base/files/data_table.h"
#include "base/text/text_helpers.h"
#include "elements/base/element_types.h"
#include "elements/properties/property_converters.h"
#include "elements/properties/property_ids.h"
#include "module/services/module_state.h"
#include "module/services/resource_strings.h"
#include "platform/windows/text.h"

#include <algorithm>
#include <stdexcept>

namespace {
constexpr int LIBELLES_PROPRIETES = 70000; // the label of property n is this string + n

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
        {"Reel", ConvertitReel},
        {"TexteMultiligne", ConvertitTexteMultiligne},
    };
    for (const auto& [s, pfn] : s_tab)
        if (s == sNom) return pfn;
    throw std::runtime_error("proprietes.tsv: " + std::string(sNom));
}

PFNCONVERTIT pfnPourPane(int nId, bool bEntier)
{
    static constexpr std::pair<int, PFNCONVERTIT> s_tab[] = {
        {PROP_CURSEURSOURIS, ConvertitNombre}, {PROP_LIENOB, ConvertitLiaison}, {PROP_AUTOEXTENSION, ConvertitAncrage}};
    for (const auto& [n, pfn] : s_tab)
        if (n == nId) return pfn;
    return bEntier ? ConvertitEntier : nullptr;
}

std::vector<stPROPLANGAGE> tabLitProprietesLangage()
{
    const CTableDonnees clTable("proprietes.tsv");
    std::vector<stPROPLANGAGE> tab;
    for (int i = 0; i < clTable.nGetNbLignes(); ++i) {
        const std::string_view sNom = clTable.sGet(i, "nom");
        if (const int nId = clTable.nGet(i, "id"); nId <= PROP_DERNIERE_VIVANTE)
            tab.push_back({sLarge(sNom.substr(0, sNom.rfind('_'))), nId, clTable.sGet(i, "genre") == "i"});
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
        st.pfnConvertitPane = pfnPourPane(st.nId, clTable.sGet(i, "genre") == "i");
        st.sControle = sLarge(sNom);
        st.sGroupe = u"GR_FF_" + sLarge(sNom.substr(0, sNom.size() - 1));
        st.nEchange = clTable.nGet(i, "echange");
        st.wProduit = static_cast<WORD>(clTable.nGet(i, "produit"));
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

eGENRECONTROLE eGetGenreControle(const stPROPCONNUE& stProp, int nType)
{
    if (stProp.eGenre != CONTROLE_SELONTYPE) return stProp.eGenre;
    const auto& tabLangues = stGetTypeElement(nType).tabLangues;
    const bool bParLangue = stProp.nId == PROP_LIBELLE || std::ranges::find(tabLangues, stProp.nId) != tabLangues.end();
    return bParLangue ? CONTROLE_TEXTEML : CONTROLE_VALEUR;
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
    return nIdProprieteParNomControle((std::u16string(pszNom) + u"_").c_str());
}

int nIdProprieteParLibelle(int nIdLibelle)
{
    const stPROPCONNUE* pst = pGetProprieteConnue(nIdLibelle - LIBELLES_PROPRIETES);
    return pst && (pst->wProduit & g_nMasqueProduit) ? pst->nId : -1;
}

CXYString sNomPropriete(int nId, bool bNomLangage)
{
    const stPROPCONNUE* pst = pGetProprieteConnue(nId);
    CXYString sNom;
    if (!pst || (!bNomLangage && ChargeChaineDansXYString(pst->nIdLibelle, sNom))) return sNom;
    return CXYString(pst->sControle.substr(0, pst->sControle.size() - 1).c_str());
}
