#include "module/services/editor_options.h"

#include "base/files/data_table.h"
#include "base/host/host_services.h"
#include "platform/windows/text.h"

#include <algorithm>
#include <span>
#include <string_view>
#include <unordered_map>

namespace {
constexpr int nLONGUEUR_SECTION = 100;
char16_t s_szSection[nLONGUEUR_SECTION + 1];

struct stOPTION
{
    bool bCommune;
    int nDefaut;
};

const stOPTION& stGetOption(LPCWSTR pszCle)
{
    static const auto s_tabOptions = [] {
        const CTableDonnees clTable("options.tsv");
        std::unordered_map<std::u16string, stOPTION> tab;
        for (int i = 0; i < clTable.nGetNbLignes(); i++)
            tab[sLarge(clTable.sGet(i, "key"))] = {clTable.sGet(i, "section") == "common", clTable.nGet(i, "default")};
        return tab;
    }();
    return s_tabOptions.at(pszCle);
}

// Null stands for the common section.
bool bLit(LPCWSTR pszCle, int& nValeur, LPCWSTR pszSection)
{
    IContexteThread* pclContexte = pGetContexteThreadCourant();
    return pclContexte && pclContexte->bLitEntierSection(pszCle, &nValeur, pszSection);
}

void Ecrit(LPCWSTR pszCle, int nValeur, LPCWSTR pszSection)
{
    if (IContexteThread* pclContexte = pGetContexteThreadCourant())
        pclContexte->EcritEntierSection(pszCle, nValeur, pszSection);
}

void Efface(LPCWSTR pszCle, LPCWSTR pszSection)
{
    if (IContexteThread* pclContexte = pGetContexteThreadCourant())
        pclContexte->SupprimeValeurSection(pszCle, pszSection);
}

bool bLitBinaire(LPCWSTR pszCle, std::span<BYTE> tab, LPCWSTR pszSection)
{
    IContexteThread* pclContexte = pGetContexteThreadCourant();
    return pclContexte && pclContexte->bLitBinaireSection(pszCle, tab.data(), static_cast<int>(tab.size()), pszSection);
}
} // namespace

void InstalleSectionOptions(LPCWSTR pszSection)
{
    const std::u16string_view sSection = std::u16string_view(pszSection).substr(0, nLONGUEUR_SECTION);
    *std::ranges::copy(sSection, s_szSection).out = 0;

    // Internal windows were once opened or not by a choice that no longer counts.
    if (nLitOption(u"VersionModule") < 1) {
        EffaceOptionCommune(u"OuvreFenIntChamp");
        EcritOptionCommune(u"VersionModule", 1);
    }
    if (nLitOption(u"VersionUserModule") < 1) {
        EffaceOptionModule(u"OuvreFenIntChamp");
        EcritOptionModule(u"VersionUserModule", 1);
    }
}

int nLitOptionModule(LPCWSTR pszCle, int nDefaut)
{
    int nValeur;
    return bLit(pszCle, nValeur, s_szSection) ? nValeur : nLitOptionCommune(pszCle, nDefaut);
}

int nLitOptionCommune(LPCWSTR pszCle, int nDefaut)
{
    int nValeur;
    return bLit(pszCle, nValeur, nullptr) ? nValeur : nDefaut;
}

void EcritOptionModule(LPCWSTR pszCle, int nValeur) { Ecrit(pszCle, nValeur, s_szSection); }
void EcritOptionCommune(LPCWSTR pszCle, int nValeur) { Ecrit(pszCle, nValeur, nullptr); }
void EffaceOptionModule(LPCWSTR pszCle) { Efface(pszCle, s_szSection); }
void EffaceOptionCommune(LPCWSTR pszCle) { Efface(pszCle, nullptr); }

int nLitOption(LPCWSTR pszCle)
{
    const stOPTION& st = stGetOption(pszCle);
    return st.bCommune ? nLitOptionCommune(pszCle, st.nDefaut) : nLitOptionModule(pszCle, st.nDefaut);
}

void FixeOption(LPCWSTR pszCle, int nValeur)
{
    if (nLitOption(pszCle) != nValeur) Ecrit(pszCle, nValeur, stGetOption(pszCle).bCommune ? nullptr : s_szSection);
}

ULONGLONG LitOptionIDPlateformeFenetreVierge()
{
    BYTE tab[8];
    constexpr LPCWSTR pszCLE = u"IDPlateformeFenetreVierge";
    if (!bLitBinaire(pszCLE, tab, s_szSection) && !bLitBinaire(pszCLE, tab, nullptr)) return 0;
    ULONGLONG n = 0;
    for (int i = 8; i-- > 0;) n = n << 8 | tab[i];
    return n;
}

void EcritOptionIDPlateformeFenetreVierge(ULONGLONG nIdentifiant)
{
    BYTE tab[8];
    for (BYTE& o : tab) {
        o = static_cast<BYTE>(nIdentifiant);
        nIdentifiant >>= 8;
    }
    if (IContexteThread* pclContexte = pGetContexteThreadCourant())
        pclContexte->EcritBinaireSection(u"IDPlateformeFenetreVierge", tab, sizeof tab, s_szSection);
}

stOPTIONVIGNETTE LitOptionVignetteFenetre()
{
    BYTE tab[5];
    if (!bLitBinaire(u"VignetteFenetre", tab, nullptr)) return {};
    return {tab[0], static_cast<SHORT>(tab[1] | tab[2] << 8), static_cast<SHORT>(tab[3] | tab[4] << 8)};
}
