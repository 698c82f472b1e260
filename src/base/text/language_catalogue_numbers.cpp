#include "base/text/language_catalogue_numbers.h"

#include "base/files/paths.h"
#include "base/host/host_services.h"
#include "platform/host/interface/application/languages.h"
#include "platform/windows/user.h"

#include <iterator>
#include <vector>

namespace {
constexpr int LANGID_NEUTRE = 1024;

// Language n is in row n - 1. Names are numbered texts of the module.
constexpr struct stLANGUE
{
    unsigned nIdNom;
    int nDrapeau;
    int nNation;
    const char16_t* pszCode;
    const char16_t* pszCulture;
    int nLangId;
    int nJeuCaracteres;
} s_tabLangues[] = {
    {28186, 5, 5, u"FR", u"fr-FR", 1036, 0},     // Français
    {28187, 3, 3, u"GB", u"en-GB", 2057, 0},     // Anglais
    {28327, 1, 1, u"DE", u"de-DE", 1031, 0},     // Allemand
    {28328, 2, 2, u"US", u"en-US", 1033, 0},     // Américain
    {28329, 4, 4, u"AU", u"en-AU", 3081, 0},     // Australien
    {28330, 9, 9, u"CA", u"fr-CA", 3084, 0},     // Canadien français
    {28331, 6, 6, u"DA", u"da-DK", 1030, 0},     // Danois
    {28332, 7, 7, u"ES", u"es-ES", 1034, 0},     // Espagnol
    {28333, 8, 8, u"FI", u"fi-FI", 1035, 0},     // Finnois
    {28334, 10, 10, u"IS", u"is-IS", 1039, 0},   // Islandais
    {28335, 11, 11, u"IT", u"it-IT", 1040, 0},   // Italien
    {28336, 12, 12, u"NL", u"nl-NL", 1043, 0},   // Néerlandais
    {28337, 13, 13, u"NO", u"no-NO", 1044, 0},   // Norvégien
    {28338, 14, 14, u"PT", u"pt-PT", 2070, 0},   // Portugais
    {28339, 15, 15, u"BR", u"pt-BR", 1046, 0},   // Portugais brésilien
    {28340, 16, 16, u"RU", u"ru-RU", 1049, 204}, // Russe
    {28341, 17, 17, u"SV", u"sv-SE", 1053, 0},   // Suédois
    {28342, 18, 18, u"CS", u"cs-CZ", 1029, 238}, // Tchèque
    {28343, 19, 201, u"1", u"", 1024, 1},        // Langue 1
    {28344, 19, 202, u"2", u"", 1024, 1},        // Langue 2
    {28345, 19, 203, u"3", u"", 1024, 1},        // Langue 3
    {28346, 19, 204, u"4", u"", 1024, 1},        // Langue 4
    {28347, 19, 205, u"5", u"", 1024, 1},        // Langue 5
    {28348, 19, 206, u"6", u"", 1024, 1},        // Langue 6
    {28349, 19, 207, u"7", u"", 1024, 1},        // Langue 7
    {28350, 19, 208, u"8", u"", 1024, 1},        // Langue 8
    {28351, 19, 209, u"9", u"", 1024, 1},        // Langue 9
    {28352, 19, 210, u"10", u"", 1024, 1},       // Langue 10
    {28353, 19, 211, u"11", u"", 1024, 1},       // Langue 11
    {28354, 19, 212, u"12", u"", 1024, 1},       // Langue 12
    {28959, 20, 19, u"AR", u"ar-SA", 1025, 178}, // Arabe
    {28960, 21, 20, u"BS", u"bs-BA", 1024, 238}, // Bosniaque
    {28961, 22, 21, u"BG", u"bg-BG", 1026, 204}, // Bulgare
    {28962, 23, 22, u"ZH", u"zh-TW", 1028, 136}, // Chinois traditionnel
    {28963, 24, 23, u"ZH", u"zh-CN", 2052, 134}, // Chinois simplifié
    {28964, 25, 24, u"KO", u"ko-KR", 1042, 129}, // Coréen
    {28965, 26, 25, u"HR", u"hr-HR", 1050, 238}, // Croate
    {28966, 27, 26, u"ET", u"et-EE", 1061, 186}, // Estonien
    {28967, 28, 27, u"EL", u"el-GR", 1032, 161}, // Grec
    {28968, 29, 28, u"IW", u"he-IL", 1037, 177}, // Hébreu
    {28969, 30, 29, u"HU", u"hu-HU", 1038, 238}, // Hongrois
    {28970, 31, 30, u"IE", u"en-IE", 6153, 0},   // Irlandais
    {28971, 32, 31, u"JA", u"ja-JP", 1041, 128}, // Japonais
    {28972, 33, 32, u"LV", u"lv-LV", 1062, 186}, // Letton
    {28973, 34, 33, u"LT", u"lt-LT", 1063, 186}, // Lituanien
    {28974, 35, 34, u"PL", u"pl-PL", 1045, 238}, // Polonais
    {28975, 36, 35, u"RO", u"ro-RO", 1048, 238}, // Roumain
    {28976, 37, 36, u"SR", u"sr-CS", 1050, 238}, // Serbe
    {28977, 38, 37, u"SK", u"sk-SK", 1051, 238}, // Slovaque
    {28978, 39, 38, u"SL", u"sl-SI", 1060, 238}, // Slovène
    {28979, 40, 39, u"TH", u"th-TH", 1054, 222}, // Thaï
    {28980, 41, 40, u"TR", u"tr-TR", 1055, 162}, // Turc
    {28981, 42, 41, u"VI", u"vi-VN", 1066, 163}, // Vietnamien
    {25790, 43, 42, u"AF", u"af_ZA", 1078, 0},   // Afrikaans
    {25792, 45, 43, u"BN", u"bn_IN", 1093, 1},   // Bengali
    {25793, 46, 44, u"BE", u"be_BY", 1059, 238}, // Biélorusse
    {25795, 48, 45, u"CA", u"ca_ES", 1027, 0},   // Catalan
    {25798, 51, 46, u"ID", u"id_ID", 1057, 0},   // Indonésien
    {25800, 53, 47, u"MK", u"mk_MK", 1071, 238}, // Macédonien
    {25802, 55, 48, u"PA", u"pa_IN", 1094, 1},   // Pendjabi
    {25804, 56, 49, u"SD", u"ar_SD", 1113, 1},   // Sindhi
    {25808, 19, 213, u"13", u"", 1024, 1},       // Langue 13
    {25809, 19, 214, u"14", u"", 1024, 1},       // Langue 14
    {25825, 19, 215, u"15", u"", 1024, 1},       // Langue 15
    {25870, 57, 50, u"IN", u"hi-IN", 1081, 1},   // Hindi
};
constexpr int NBLANGUES = std::size(s_tabLangues);

const stLANGUE* pstLangue(int nLangue)
{
    return nLangue >= 1 && nLangue <= NBLANGUES ? &s_tabLangues[nLangue - 1] : nullptr;
}

// A field of the language, or the value for those that the catalogue lacks.
template <class T>
T Champ(int nLangue, T stLANGUE::*pChamp, T Sans)
{
    const stLANGUE* pst = pstLangue(nLangue);
    return pst ? pst->*pChamp : Sans;
}

bool bGenerique(int nLangue) { return nNationLangue(nLangue) > 200; }

CTString clNomCatalogue(int nLangue)
{
    CTString clNom;
    if (const stLANGUE* pst = pstLangue(nLangue)) clNom.bChargeRessource(pst->nIdNom);
    return clNom;
}

CTString clNomProjet(int nLangue, IServiceLanguesHote* pclProjet)
{
    if (!pclProjet) pclProjet = nAppelleApplicationHote<IServiceLanguesHote>(2);
    const auto pclLangue = pclProjet ? pclProjet->pGetLangue(nLangue, -1) : nullptr;
    return pclLangue ? CTString(pclLangue->pszGetNom()) : CTString();
}
} // namespace

int nNombreLanguesCatalogue() { return NBLANGUES; }

int nLangueCatalogue(int nRang) { return pstLangue(nRang + 1) ? nRang + 1 : 0; }

int nLangIdLangue(int nLangue) { return Champ(nLangue, &stLANGUE::nLangId, LANGID_NEUTRE); }

int nJeuCaracteresLangue(int nLangue) { return Champ(nLangue, &stLANGUE::nJeuCaracteres, 0); }

UINT nGetCodePageLangue(int nLangue) { return nCodePageDeCharset(nJeuCaracteresLangue(nLangue)); }

int nNationLangue(int nLangue) { return Champ(nLangue, &stLANGUE::nNation, 0); }

int nDrapeauLangue(int nLangue) { return Champ(nLangue, &stLANGUE::nDrapeau, 0); }

const char16_t* pszCodeCourtLangue(int nLangue) { return Champ<const char16_t*>(nLangue, &stLANGUE::pszCode, nullptr); }

const char16_t* pszCultureLangue(int nLangue)
{
    return Champ<const char16_t*>(nLangue, &stLANGUE::pszCulture, nullptr);
}

int nLangueDepuisNation(int nNation)
{
    for (int i = 0; i < NBLANGUES; i++) {
        if (s_tabLangues[i].nNation == nNation) return i + 1;
    }
    return 0;
}

bool bLangueDepuisCulture(const char16_t* pszCulture, int* pnLangue)
{
    for (int i = 0; i < NBLANGUES; i++) {
        if (wcscmp(s_tabLangues[i].pszCulture, pszCulture) != 0) continue;
        *pnLangue = i + 1;
        return true;
    }
    return false;
}

void ConstruitLibelleParentheses(CTString& clTexte, int nLangue, IServiceLanguesHote* pclProjet, int nMode)
{
    if (nMode == NOMLANGUE_PROJET) {
        clTexte = clNomProjet(nLangue, pclProjet);
        return;
    }
    clTexte = clNomCatalogue(nLangue);
    if (nMode == NOMLANGUE_CATALOGUE || !bGenerique(nLangue)) return;
    const CTString clProjet = clNomProjet(nLangue, pclProjet);
    if (!clProjet.bEstVide()) clTexte.Formate(u"%s (%s)", clProjet, CTString(clTexte));
}

HKL ActiveClavierLangue(int nLangue)
{
    constexpr int LANGUEPRINCIPALE = 0x3FF;
    const auto nPrincipale = [](std::uintptr_t n) { return static_cast<int>(n) & LANGUEPRINCIPALE; };

    std::vector<HKL> tabClaviers(static_cast<std::size_t>(GetKeyboardLayoutList(0, nullptr)));
    tabClaviers.resize(
        static_cast<std::size_t>(GetKeyboardLayoutList(static_cast<int>(tabClaviers.size()), tabClaviers.data())));
    for (const HKL hClavier : tabClaviers) {
        if (nPrincipale(reinterpret_cast<std::uintptr_t>(hClavier)) ==
            nPrincipale(static_cast<std::uintptr_t>(nLangIdLangue(nLangue))))
            return ActivateKeyboardLayout(hClavier, 0);
    }
    return nullptr;
}

int CListeLangue::nChercheLangue(int nLangue) const
{
    for (int i = 0; i < nGetNb(); i++) {
        if ((*this)[i].nLangue == nLangue) return i;
    }
    return -1;
}

int CListeLangue::nAjouteLangue(int nLangue)
{
    const int nIndice = nChercheLangue(nLangue);
    const stLANGUE* pst = pstLangue(nLangue);
    if (nIndice >= 0 || !pst) return nIndice;

    stINFOLANGUE stInfo{nLangue, {}, pst->nDrapeau, pst->nNation};
    wcsncpy(stInfo.szNom, clNomCatalogue(nLangue), std::size(stInfo.szNom) - 1);
    return Ajoute(stInfo) ? nGetNb() - 1 : -1;
}

void CListeLangue::SupprimeLangue(int nLangue) { nSupprime(nChercheLangue(nLangue)); }

void CListeLangue::DeplaceLangue(int nLangue, int nPosition)
{
    const int nIndice = nChercheLangue(nLangue);
    if (nIndice >= 0 && nPosition >= 0 && nPosition < nGetNb()) DeplaceElement(nIndice, nPosition);
}
