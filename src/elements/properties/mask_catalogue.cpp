#include "elements/properties/mask_catalogue.h"

#include "base/files/data_table.h"
#include "elements/controls/input/edit_control_element.h"
#include "elements/properties/property_converters.h"

#include <algorithm>
#include <map>

namespace {
// By type and mask, or by type and format.
using TabExemples = std::map<std::pair<int, std::u16string>, std::u16string>;

TabExemples tabLitExemples(const char* pszFichier, std::string_view sColonne)
{
    TabExemples tab;
    const CTableDonnees clTable(pszFichier);
    for (int i = 0; i < clTable.nGetNbLignes(); ++i)
        tab.try_emplace({clTable.nGet(i, "type"), sLarge(clTable.sGet(i, sColonne))},
                        sLarge(clTable.sGet(i, "exemple")));
    return tab;
}

bool bCherche(const TabExemples& tab, int nType, const CXYString& sCle, CXYString& sExemple)
{
    const auto it = tab.find({nType, sCle.sGetChaine()});
    if (it != tab.end()) sExemple = it->second.c_str();
    return it != tab.end();
}

// "9 999,99" as a program writes it: "9999.99".
CXYString sNombreSimple(const CXYString& sTexte, char16_t cMilliers, char16_t cDecimal)
{
    std::u16string s = sTexte.sGetChaine();
    std::erase_if(s, [=](char16_t c) { return c != cDecimal && (c == cMilliers || (cMilliers && c == u' ')); });
    if (const std::size_t n = s.find(cDecimal); n != s.npos) s[n] = u'.';
    return s.c_str();
}
} // namespace

bool bExempleMasque(int nTypeSaisie, const CAny& clMasque, char16_t cMilliers, char16_t cDecimal, CXYString& sExemple)
{
    static const TabExemples s_tabMasques = tabLitExemples("masques.tsv", "masque");
    if (nTypeSaisie < SAISIE_TEXTE || nTypeSaisie > SAISIE_MONETAIRE || nTypeSaisie == 6) return false;
    CXYString sMasque;
    clMasque.nLitChaineW(&sMasque);
    const bool bTexte = bEstValeurTexte(clMasque);
    const int nListe = nTypeSaisie == SAISIE_MONETAIRE ? SAISIE_NUMERIQUE : nTypeSaisie;
    const bool bNombre = bSaisieNumerique(nTypeSaisie);
    const bool bConnu = bTexte != (nTypeSaisie == SAISIE_TEXTE); // as masks of the type are written
    if (bConnu && bCherche(s_tabMasques, nListe, sMasque, sExemple)) {
        if (bNombre) sExemple = sNombreSimple(sExemple, 0, u',');
        return true;
    }
    if (!bTexte) return false;
    sExemple = bNombre ? sNombreSimple(sMasque, cMilliers, cDecimal) : sMasque; // a mask is its own example
    return true;
}

bool bExempleFormatMemorise(int nTypeSaisie, const CXYString& sFormat, CXYString& sExemple)
{
    static const TabExemples s_tabFormats = tabLitExemples("formats_memorises.tsv", "format");
    return bCherche(s_tabFormats, nTypeSaisie, sFormat, sExemple);
}

CAny clMasqueDefaut(int nTypeSaisie, bool bEuro)
{
    CAny clMasque;
    switch (nTypeSaisie) {
    case SAISIE_TEXTE:
        clMasque.AffecteEntier(0);
        break;
    case SAISIE_NUMERIQUE:
    case SAISIE_MONETAIRE:
        clMasque.AffecteChaine(u"MoneySystemMask");
        break;
    case SAISIE_MONETAIREEURO:
        clMasque.AffecteChaine(bEuro ? u"MoneySystemMask" : u"MoneySystemMask$");
        break;
    case SAISIE_DATE:
    case SAISIE_HEURE:
        clMasque.AffecteChaine(u"UseSystemMask");
        break;
    case SAISIE_DUREE:
        clMasque.AffecteChaine(u"DureeProjetMask");
        break;
    default:
        break;
    }
    return clMasque;
}

const char16_t* sFormatMemoriseDefaut(int nTypeSaisie)
{
    switch (nTypeSaisie) {
    case SAISIE_DATE:
        return u"AAAAMMJJ";
    case SAISIE_HEURE:
        return u"HHMMSS";
    case SAISIE_DUREE:
        return u"JHHMMSSLLL";
    default:
        return u"";
    }
}
