#include "platform/live/objects/exchange_rates.h"

#include "base/files/data_table.h"
#include "base/files/streams.h"
#include "platform/windows/text.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <string>
#include <vector>

namespace {
double rLit(std::string_view s)
{
    double r = 0;
    std::from_chars(s.data(), s.data() + s.size(), r);
    return r;
}

std::vector<stTAUXDECHANGE> tabLitDevises()
{
    const CTableDonnees clTable("devises.tsv");
    std::vector<stTAUXDECHANGE> tab;
    for (int i = 0; i < clTable.nGetNbLignes(); ++i) {
        const auto nNumero = static_cast<std::size_t>(clTable.nGet(i, "numero"));
        if (nNumero >= tab.size()) tab.resize(nNumero + 1);
        stTAUXDECHANGE& st = tab[nNumero];
        st.rPourUnEuro = rLit(clTable.sGet(i, "taux"));
        st.wDecimales = static_cast<WORD>(clTable.nGet(i, "decimales"));
        const std::u16string sSigne = sLarge(std::string(clTable.sGet(i, "signe")));
        std::copy_n(sSigne.begin(), std::min(sSigne.size(), std::size(st.tabSigne)), st.tabSigne);
    }
    return tab;
}

std::string sLitFichier(const CXYString& sChemin)
{
    CDiskFile clFichier;
    if (!clFichier.nOuvre(sChemin, GENERIC_READ, FILE_SHARE_READ | FILE_SHARE_WRITE, OPEN_EXISTING, 0)) return {};
    constexpr LONGLONG TAILLE_MAX = 0x10000;
    std::string s(static_cast<std::size_t>(std::min(clFichier.nGetTaille(), TAILLE_MAX)), '\0');
    return clFichier.nLit(s.data(), static_cast<DWORD>(s.size())) ? s : std::string();
}

class CTableTaux
{
public:
    void Charge(const CXYString& sRepertoire)
    {
        const std::lock_guard clGarde(clGetVerrouTauxDeChange());
        static const std::vector<stTAUXDECHANGE> s_tabDevises = tabLitDevises();
        m_tabTaux = s_tabDevises;
        m_stTable = {0, m_tabTaux.data(), static_cast<WORD>(m_tabTaux.size()), 0};
        if (sRepertoire.bEstVide()) return;
        const std::string sFichier = sLitFichier(sChaineFormatee(u"%s\\devises.tsv", sRepertoire.sGetChaine()));
        for (std::string_view sLigne : tabCoupe(sFichier, '\n')) {
            if (sLigne.ends_with('\r')) sLigne.remove_suffix(1);
            const auto tabChamps = tabCoupe(sLigne, '\t');
            if (tabChamps.size() < 2 || tabChamps[0].starts_with('#')) continue;
            const bool bProjet = tabChamps[0] == "projet";
            const int nDevise = nEntier(tabChamps[bProjet ? 1 : 0]);
            if (nDevise < 0 || nDevise >= std::ssize(m_tabTaux)) continue;
            if (bProjet)
                m_stTable.wDefaut = static_cast<WORD>(nDevise);
            else if (const double r = rLit(tabChamps[1]); r > 0 && std::isfinite(r))
                m_tabTaux[nDevise].rPourUnEuro = r;
        }
    }
    const stTABLETAUXDECHANGE& stGet()
    {
        const std::lock_guard clGarde(clGetVerrouTauxDeChange());
        if (m_tabTaux.empty()) Charge({});
        return m_stTable;
    }

private:
    std::vector<stTAUXDECHANGE> m_tabTaux;
    stTABLETAUXDECHANGE m_stTable{};
} g_clTaux;
} // namespace

std::recursive_mutex& clGetVerrouTauxDeChange()
{
    static std::recursive_mutex s_clVerrou;
    return s_clVerrou;
}

const stTABLETAUXDECHANGE* OBJ_pclGetTauxDeChange() { return &g_clTaux.stGet(); }

void FixeProjetTauxDeChange(const CXYString& sRepertoire) { g_clTaux.Charge(sRepertoire); }
