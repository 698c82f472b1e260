/*
 * Builds JSON by appending to a single string, that of the writer at the end of the chain of
 * links. Commas are decided by looking back at the last character that isn't blank, so linked
 * writers can take turns without sharing any other state. Termine alone works on the writer's own
 * string.
 */
#include "base/containers/json_text_writer.h"

#include <string>

void EcritChaineJSON(CXYStringA& sJSON, const char16_t* pszTexte)
{
    constexpr std::u16string_view sEchappes = u"\"/\\\b\t\n\f\r";
    constexpr std::string_view sLettres = "\"/\\btnfr";
    constexpr std::string_view sHexa = "0123456789abcdef";

    std::string sTexte = "\"";
    for (const char16_t* p = pszTexte ? pszTexte : u""; *p; ++p) {
        if (const size_t n = sEchappes.find(*p); n != sEchappes.npos)
            sTexte += {'\\', sLettres[n]};
        else if (*p >= 32 && *p <= 127)
            sTexte += static_cast<char>(*p);
        else
            sTexte += {'\\', 'u', sHexa[*p >> 12], sHexa[*p >> 8 & 15], sHexa[*p >> 4 & 15], sHexa[*p & 15]};
    }
    sTexte += '"';
    sJSON.nAjoute(sTexte.data(), static_cast<int>(sTexte.size()));
}

CRedacteurJSON* CRedacteurJSON::pGetRacine()
{
    CRedacteurJSON* pcl = this;
    while (pcl->m_pclLien) pcl = pcl->m_pclLien;
    return pcl;
}

// Blanks don't count. A text without anything else counts as opened; a control character doesn't.
bool CRedacteurJSON::bApres(std::string_view sOuvertures) const
{
    const CXYStringA& sRacine = const_cast<CRedacteurJSON*>(this)->sRacine();
    const std::string_view sTexte(sRacine.sGetChaine(), static_cast<size_t>(sRacine.nGetLongueur()));
    // A bracket inside a string can't mislead this, since the string ends with its quote.
    const size_t n = sTexte.find_last_not_of("\t\n\r ");
    return n == sTexte.npos || sOuvertures.find(sTexte[n]) != sOuvertures.npos;
}

void CRedacteurJSON::AjouteSeparateur()
{
    if (!bApresOuverture()) Ajoute(",");
}

void CRedacteurJSON::AjouteCle(const char16_t* pszNom)
{
    if (sRacine().bEstVide())
        Ajoute("{");
    else
        AjouteSeparateur();
    EcritChaineJSON(sRacine(), pszNom);
    Ajoute(":");
}

void CRedacteurJSON::AjouteCleTableau(const char16_t* pszNom)
{
    AjouteCle(pszNom);
    Ajoute("[");
}

void CRedacteurJSON::AjouteChaine(const char16_t* pszTexte) { EcritChaineJSON(sRacine(), pszTexte); }
void CRedacteurJSON::AjouteEntier(LONGLONG nValeur) { Ajoute(std::to_string(nValeur)); }
void CRedacteurJSON::AjouteEntierNonSigne(ULONGLONG nValeur) { Ajoute(std::to_string(nValeur)); }
void CRedacteurJSON::AjouteTexteBrut(const CXYStringA& sTexte)
{
    Ajoute({sTexte.sGetChaine(), static_cast<size_t>(sTexte.nGetLongueur())});
}

void CRedacteurJSON::Termine(CXYStringA& sTexte)
{
    // The flag makes a second call harmless: without it, "{}" would become "{}}". A linked
    // writer's own text stays empty, so it gives "{}" and leaves the root open.
    if (m_sTexte.bEstVide())
        m_sTexte.nAffecte("{}");
    else if (!m_bTermine)
        m_sTexte.nAjoute("}", 1);
    m_bTermine = true;
    sTexte = m_sTexte;
}
