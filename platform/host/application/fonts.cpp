/*
 * Builds the list of fonts that the editor's dialogs offer: what GDI enumerates on this machine,
 * followed by the phone fonts of a table that suit the open project and are not installed here.
 * Actualise fills m_tabPolices with reference-counted descriptors, and pGetPolice gives them out
 * by index, so the list is empty until Actualise has run. The phones that count are worked out
 * from the project's configurations, so the list has to be refreshed when these change. The
 * converter uses the same table to put a similar face in place of a phone font.
 */
#include "platform/host/application/fonts.h"

#include "base/files/data_table.h"
#include "base/text/text_helpers.h"
#include "platform/host/application/application.h"
#include "platform/host/application/texts.h"
#include "platform/host/interface/project/platform.h"
#include "platform/host/project/project_fonts.h"
#include "platform/windows/text.h"
#include "platform/windows/user.h"

#include <algorithm>

namespace {

// The position in JEUX is the offset of the text: HEBREW_CHARSET stands at 1 and gives text 504,
// GB2312_CHARSET at 6 gives 509. The order of the array must therefore follow that of the texts. A
// character set that is not in it gives an empty string.
std::u16string sEcriture(BYTE nJeu)
{
    constexpr UINT PREMIER_TEXTE = 503;
    constexpr BYTE JEUX[] = {SYMBOL_CHARSET,   HEBREW_CHARSET, ARABIC_CHARSET, RUSSIAN_CHARSET,
                             SHIFTJIS_CHARSET, HANGUL_CHARSET, GB2312_CHARSET};
    const auto* p = std::ranges::find(JEUX, nJeu);
    return p == std::end(JEUX) ? std::u16string() : sTexteHote(PREMIER_TEXTE + static_cast<UINT>(p - JEUX));
}

struct stPOLICEMOBILE
{
    std::u16string sNom;
    DWORD dwPlateformes;
    // Face name that bConvertit writes over that of the phone font.
    std::u16string sSemblable; // here
};

const std::vector<stPOLICEMOBILE>& tabGetPolicesMobiles()
{
    // Read at the first call and kept until the program ends, so the pointers that
    // pstGetPoliceMobile returns into it stay valid. Whatever is not exactly "ios" in the column
    // counts as Android, an empty cell too.
    static const std::vector<stPOLICEMOBILE> s_tab = [] {
        const CTableDonnees clTable("polices_mobiles.tsv");
        std::vector<stPOLICEMOBILE> tab;
        for (int i = 0; i < clTable.nGetNbLignes(); ++i)
            tab.push_back({sLarge(std::string(clTable.sGet(i, "nom"))),
                           clTable.sGet(i, "systemes") == "ios" ? POLICE_IOS : POLICE_ANDROID,
                           sLarge(std::string(clTable.sGet(i, "semblable")))});
        return tab;
    }();
    return s_tab;
}

// Case does not matter in the name. The result is null for a font that is not in the table.
const stPOLICEMOBILE* pstGetPoliceMobile(const char16_t* pszNom)
{
    const auto& tab = tabGetPolicesMobiles();
    const auto it = std::ranges::find_if(tab, [=](const auto& st) { return _wcsicmp(st.sNom.c_str(), pszNom) == 0; });
    return it == tab.end() ? nullptr : &*it;
}

// The phones that the open project is made for.
DWORD dwPlateformesProjet()
{
    auto* pclHote = dynamic_cast<CApplicationHote*>(AfxGetApp());
    IProjetHote* pclProjet = pclHote ? pclHote->clGetEnvironnement().pGetProjetCourant() : nullptr;
    DWORD dw = 0;
    for (int i = 0; pclProjet && i < pclProjet->nGetNbConfigurations(); ++i) {
        const auto clPlateforme = pclProjet->pGetConfiguration(i)->pGetPlateforme();
        const int nCode = clPlateforme ? clPlateforme->nGetCode() : 0;
        // Bits add up over the configurations: a project with one for Android and one for iOS
        // gives both, and other platforms add nothing. Without a project the loop does not run and
        // the result is 0.
        dw |= nCode == PLATEFORME_ANDROID ? POLICE_ANDROID : nCode == PLATEFORME_IOS ? POLICE_IOS : 0;
    }
    return dw;
}

class CPoliceHote : public iDescFont
{
public:
    CPoliceHote(const LOGFONTW& stPolice, DWORD dwPlateformes)
        : m_stPolice(stPolice), m_dwPlateformes(dwPlateformes), m_sEcriture(sEcriture(stPolice.lfCharSet))
    {
    }

    const char16_t* pszGetNom() const override { return m_stPolice.lfFaceName; }
    const char16_t* pszGetNomSecondaire() const override { return pszGetNom(); }
    const char16_t* pszGetPlateforme() const override { return m_sEcriture.c_str(); }
    const char16_t* pszGetDescription() const override { return pszGetNom(); }
    BYTE nGetJeuCaracteres() const override { return m_stPolice.lfCharSet; }
    BYTE nGetPitchEtFamille() const override { return m_stPolice.lfPitchAndFamily; }
    DWORD nGetDrapeauxType() const override { return 0; }
    DWORD nGetDrapeauxIcone() const override { return 1; }
    DWORD nGetPlateformes() const override { return m_dwPlateformes; }

    // The count starts at zero, so whoever takes a new object must call AddRef first; the Release
    // that brings it back to zero deletes it.
    int AddRef() override { return ++m_nReferences; }
    int Release() override
    {
        // The count is copied because no member may be read after the delete.
        const int nRestent = --m_nReferences;
        if (nRestent == 0) delete this;
        return nRestent;
    }

private:
    const LOGFONTW m_stPolice;
    const DWORD m_dwPlateformes;
    const std::u16string m_sEcriture; // empty for the usual one
    std::atomic<int> m_nReferences{0};
};

// GDI calls this for the fonts that it finds, with the address of the list in pTableau; returning
// 0 would end the enumeration. A font of the project is marked POLICE_PERSO alone, others
// POLICE_WINDOWS with the project's phones that know the same name.
int nAjoute(const LOGFONTW* pstPolice, const TEXTMETRICW*, DWORD, LPARAM pTableau)
{
    const stPOLICEMOBILE* pst = pstGetPoliceMobile(pstPolice->lfFaceName);
    const DWORD dwMobiles = pst ? pst->dwPlateformes & dwPlateformesProjet() : 0;
    reinterpret_cast<std::vector<CTReference<iDescFont>>*>(pTableau)->emplace_back(new CPoliceHote(
        *pstPolice, bPoliceDeProjet(pstPolice->lfFaceName) ? DWORD{POLICE_PERSO} : POLICE_WINDOWS | dwMobiles));
    return 1;
}

} // namespace

void CListePolicesHote::Actualise()
{
    m_tabPolices.clear();
    // An empty face name with DEFAULT_CHARSET asks for all faces in all character sets, so one
    // name can come several times, with different scripts.
    LOGFONTW stToutes{};
    stToutes.lfCharSet = DEFAULT_CHARSET;
    const HDC hDC = GetDC(nullptr);
    EnumFontFamiliesExW(hDC, &stToutes, nAjoute, reinterpret_cast<LPARAM>(&m_tabPolices), 0);
    ReleaseDC(nullptr, hDC);
    const DWORD dwProjet = dwPlateformesProjet();
    for (const stPOLICEMOBILE& st : tabGetPolicesMobiles()) {
        const auto bIci = [&](const auto& cl) { return _wcsicmp(cl->pszGetNom(), st.sNom.c_str()) == 0; };
        // A phone font that is installed here is already in the list, so it is not added a second
        // time. The ones added below lack POLICE_WINDOWS.
        if (!(st.dwPlateformes & dwProjet) || std::ranges::any_of(m_tabPolices, bIci)) continue;
        LOGFONTW stPolice{};
        nCopieChaineCapacite(stPolice.lfFaceName, LF_FACESIZE, st.sNom.c_str());
        stPolice.lfCharSet = DEFAULT_CHARSET;
        m_tabPolices.emplace_back(new CPoliceHote(stPolice, st.dwPlateformes));
    }
}

// Only the face name changes; height, weight and the rest are kept. On false stConvertie is left
// as it was.
bool CConvertisseurPoliceHote::bConvertit(const LOGFONTW& stPolice, DWORD dwPlateformes, LOGFONTW& stConvertie)
{
    const stPOLICEMOBILE* pst = pstGetPoliceMobile(stPolice.lfFaceName);
    if (!pst || !(pst->dwPlateformes & dwPlateformes)) return false;
    stConvertie = stPolice;
    nCopieChaineCapacite(stConvertie.lfFaceName, LF_FACESIZE, pst->sSemblable.c_str());
    return true;
}

iDescFont* CListePolicesHote::pGetPolice(bool bParPlateforme, int nIndice)
{
    return nIndice >= 0 && nIndice < nGetNbTotal(bParPlateforme) ? m_tabPolices[nIndice].pclGet() : nullptr;
}
