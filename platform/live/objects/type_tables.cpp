#include "platform/live/objects/type_tables.h"

#include "base/files/data_table.h"
#include "base/text/shared_text.h"
#include "platform/windows/text.h"

#include <algorithm>
#include <stdexcept>
#include <string_view>

namespace {
eListeVivante eListeDeNom(std::string_view s)
{
    static constexpr std::string_view s_tabNoms[] = {"CHAMPS",   "VOLETS",  "OPTIONS",       "COLONNES",  "RUPTURES",
                                                     "CELLULES", "LIGNES",  "REGROUPEMENTS", "WIDGETS",   "ATTRIBUTS",
                                                     "ITEMS",    "CONTENU", "MESURES",       "DIMENSIONS"};
    static_assert(std::size(s_tabNoms) == static_cast<std::size_t>(eListeVivante::NB));
    const auto it = std::ranges::find(s_tabNoms, s);
    if (it == std::end(s_tabNoms)) throw std::runtime_error("types.tsv: " + std::string(s));
    return static_cast<eListeVivante>(it - std::begin(s_tabNoms));
}

std::map<int, stTYPEVIVANT> tabLitTypes()
{
    std::map<int, stTYPEVIVANT> tabTypes;
    const CTableDonnees clTable("types.tsv");
    for (int i = 0; i < clTable.nGetNbLignes(); ++i) {
        stTYPEVIVANT st;
        st.nType = clTable.nGet(i, "code");
        st.nTypeExecution = clTable.nGet(i, "execution");
        st.sClasse = sLarge(clTable.sGet(i, "classe"));
        st.sLibelle = sLarge(clTable.sGet(i, "libelle"));
        st.sPrefixe = sLarge(clTable.sGet(i, "prefixe"));
        st.taille = {clTable.nGet(i, "largeur"), clTable.nGet(i, "hauteur")};
        st.bPlace = clTable.nGet(i, "place");
        st.tabListes.fill(LISTE_ABSENTE);
        for (const std::string_view s : tabCoupe(clTable.sGet(i, "listes"), ' ')) {
            const std::size_t n = s.find(':');
            st.tabListes[static_cast<int>(eListeDeNom(s.substr(0, n)))] = nEntier(s.substr(n + 1));
        }
        tabTypes.emplace(st.nType, std::move(st));
    }
    return tabTypes;
}

eGENREVALEUR eGenreDeLettre(std::string_view s)
{
    static constexpr std::string_view s_szGenres = "vtbicrx";
    const std::size_t n = s.size() == 1 ? s_szGenres.find(s[0]) : s.npos;
    if (n == s.npos) throw std::runtime_error("proprietes.tsv: " + std::string(s));
    return static_cast<eGENREVALEUR>(n);
}

CAny clValeurDeTexte(const stPROPRIETEVIVANTE& st, std::string_view s)
{
    const bool bNombre = s.find_first_not_of("-0123456789") == s.npos && s != "-";
    CAny clValeur;
    if (st.eGenre == eGENREVALEUR::OCTETS) { // words of 32 bits, with slashes between them
        std::vector<int> tabMots;
        for (const std::string_view sMot : tabCoupe(s, '/')) tabMots.push_back(nEntier(sMot));
        clValeur.FixeBuffer(tabMots.data(), static_cast<int>(tabMots.size() * sizeof(int)));
    } else if (st.eGenre == eGENREVALEUR::TEXTE || !bNombre)
        clValeur.AffecteChaine(sLarge(s).c_str());
    else
        clValeur.AffecteEntier(nEntier(s));
    return st.clNormalise(clValeur);
}

// "1", "16@9,35" or several of them, cut by semicolons: a value, and the types that start with it.
void LitDefauts(stPROPRIETEVIVANTE& st, std::string_view sDefauts)
{
    CAny& clDefaut = st.clDefaut;
    if (st.eGenre == eGENREVALEUR::TEXTE)
        clDefaut.AffecteChaine(u"");
    else if (st.eGenre == eGENREVALEUR::REEL)
        clDefaut.AffecteReel(0);
    else if (st.eGenre == eGENREVALEUR::BOOLEEN)
        clDefaut.AffecteBooleen(false);
    else if (st.eGenre == eGENREVALEUR::ENTIER || st.eGenre == eGENREVALEUR::COULEUR)
        clDefaut.AffecteEntier(0);

    for (const std::string_view s : tabCoupe(sDefauts, ';')) {
        const std::size_t n = s.find('@');
        const CAny clValeur = clValeurDeTexte(st, s.substr(0, n));
        if (n == s.npos)
            clDefaut = clValeur;
        else
            for (const std::string_view sType : tabCoupe(s.substr(n + 1), ','))
                st.tabDefauts[nEntier(sType)] = clValeur;
    }
}

std::map<int, stPROPRIETEVIVANTE> tabLitProprietes()
{
    constexpr int DRAPEAU_LONGUEUR = 16;
    std::map<int, stPROPRIETEVIVANTE> tabProprietes;
    const CTableDonnees clTable("proprietes.tsv");
    for (int i = 0; i < clTable.nGetNbLignes(); ++i) {
        stPROPRIETEVIVANTE st;
        st.nId = clTable.nGet(i, "id");
        st.eGenre = eGenreDeLettre(clTable.sGet(i, "genre"));
        LitDefauts(st, clTable.sGet(i, "defaut"));
        st.bTousTypes = clTable.sGet(i, "types") == "*";
        st.bLongueur = clTable.nGet(i, "drapeaux") & DRAPEAU_LONGUEUR;
        if (!st.bTousTypes) st.tabTypes = clTable.tabGetNombres(i, "types");
        tabProprietes.emplace(st.nId, std::move(st));
    }
    const CTableDonnees clTypes("types.tsv"); // each type lists properties from 10000 on, as they are read
    for (int i = 0; i < clTypes.nGetNbLignes(); ++i)
        for (const int nId : clTypes.tabGetNombres(i, "proprietes"))
            tabProprietes.at(nId).tabTypes.push_back(clTypes.nGet(i, "code"));
    for (auto& [nId, st] : tabProprietes) std::ranges::sort(st.tabTypes);
    return tabProprietes;
}
} // namespace

bool stPROPRIETEVIVANTE::bExistePour(int nType) const
{
    return bTousTypes || std::ranges::binary_search(tabTypes, nType);
}

const CAny& stPROPRIETEVIVANTE::GetDefaut(int nType) const
{
    const auto it = tabDefauts.find(nType);
    return it == tabDefauts.end() ? clDefaut : it->second;
}

CAny stPROPRIETEVIVANTE::clNormalise(const CAny& clValeur) const
{
    CAny cl(clValeur);
    cl.FixeDrapeaux(clValeur.wGetMotType() & ANY_NUL);
    const int nType = cl.nGetType();
    if (nType == TYPEANY_PSTRW && eGenre == eGENREVALEUR::TEXTE) cl.nConvertit(TYPEANY_DSTRW);
    const bool bNombre = nType >= TYPEANY_BOOL && nType <= TYPEANY_R8;
    if (!bNombre || cl.bEstNul()) return cl;
    switch (eGenre) {
    case eGENREVALEUR::TEXTE:
        cl.nConvertit(TYPEANY_DSTRW);
        break;
    case eGENREVALEUR::BOOLEEN:
        cl.AffecteBooleen(clValeur.nVersEntier() != 0);
        break;
    case eGENREVALEUR::ENTIER:
    case eGENREVALEUR::COULEUR:
        if (nType != TYPEANY_UI4)
            cl.nConvertit(TYPEANY_I4);
        else
            cl.AffecteEntier(static_cast<int>(clValeur.nVersEntierNonSigne()));
        break;
    case eGENREVALEUR::REEL:
        cl.nConvertit(TYPEANY_R8);
        break;
    case eGENREVALEUR::OCTETS:
    case eGENREVALEUR::LIBRE:
        break;
    }
    return cl;
}

const std::map<int, stTYPEVIVANT>& tabGetTypesVivants()
{
    static const auto& s_tab = *new std::map(tabLitTypes()); // never destroyed: objects may outlive the statics
    return s_tab;
}

const stTYPEVIVANT* pstGetTypeVivant(int nType)
{
    const auto& tab = tabGetTypesVivants();
    const auto it = tab.find(nType);
    return it == tab.end() ? nullptr : &it->second;
}

const std::map<int, stPROPRIETEVIVANTE>& tabGetProprietesVivantes()
{
    static const auto& s_tab = *new std::map(tabLitProprietes());
    return s_tab;
}

const stPROPRIETEVIVANTE* pstGetProprieteVivante(int nId)
{
    static const auto& s_tabParNumero = *[] { // asked at every reading and writing
        const auto& tab = tabGetProprietesVivantes();
        auto* ptab = new std::vector<const stPROPRIETEVIVANTE*>(tab.rbegin()->first + 1);
        for (const auto& [nNumero, st] : tab) ptab->at(nNumero) = &st;
        return ptab;
    }();
    return static_cast<unsigned>(nId) < s_tabParNumero.size() ? s_tabParNumero[nId] : nullptr;
}
