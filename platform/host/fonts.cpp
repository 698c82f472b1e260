/*
 * Lists the fonts installed in Windows as counted iDescFont objects. Actualise rebuilds the list
 * through the callback nAjoute, and pGetPolice hands out its entries by index.
 */
#include "platform/host/fonts.h"

#include "platform/host/project_fonts.h"
#include "platform/host/texts.h"
#include "platform/windows/user.h"

#include <algorithm>

namespace {

std::u16string sEcriture(BYTE nJeu)
{
    // The texts follow the order of JEUX: SYMBOL_CHARSET has 503, RUSSIAN_CHARSET, fourth in the
    // table, has 506. A new set goes at the end, with its text after 509. Sets that aren't in the
    // table give an empty name.
    constexpr UINT PREMIER_TEXTE = 503;
    constexpr BYTE JEUX[] = {SYMBOL_CHARSET, HEBREW_CHARSET,  ARABIC_CHARSET, RUSSIAN_CHARSET,
                             SHIFTJIS_CHARSET, HANGUL_CHARSET, GB2312_CHARSET};
    const auto* p = std::ranges::find(JEUX, nJeu);
    return p == std::end(JEUX) ? std::u16string() : sTexteHote(PREMIER_TEXTE + static_cast<UINT>(p - JEUX));
}

class CPoliceHote : public iDescFont
{
public:
    explicit CPoliceHote(const LOGFONTW& stPolice) : m_stPolice(stPolice), m_sEcriture(sEcriture(stPolice.lfCharSet)) {}

    const char16_t* pszGetNom() const override { return m_stPolice.lfFaceName; }
    const char16_t* pszGetNomSecondaire() const override { return pszGetNom(); }
    const char16_t* pszGetPlateforme() const override { return m_sEcriture.c_str(); }
    const char16_t* pszGetDescription() const override { return pszGetNom(); }
    BYTE nGetJeuCaracteres() const override { return m_stPolice.lfCharSet; }
    BYTE nGetPitchEtFamille() const override { return m_stPolice.lfPitchAndFamily; }
    DWORD nGetDrapeauxType() const override { return 0; }
    DWORD nGetDrapeauxIcone() const override { return 1; }
    // Asked at each call and not stored, so the answer follows the project's fonts as they change.
    DWORD nGetPlateformes() const override { return bPoliceDeProjet(pszGetNom()) ? POLICE_PERSO : POLICE_WINDOWS; }

    int AddRef() override { return ++m_nReferences; }
    int Release() override
    {
        // Kept in a local variable, because the member can't be read once the object is deleted.
        const int nRestent = --m_nReferences;
        if (nRestent == 0) delete this;
        return nRestent;
    }

private:
    const LOGFONTW m_stPolice;
    const std::u16string m_sEcriture; // empty for the usual one
    std::atomic<int> m_nReferences{0};
};

int nAjoute(const LOGFONTW* pstPolice, const TEXTMETRICW*, DWORD, LPARAM pTableau)
{
    reinterpret_cast<std::vector<CTReference<iDescFont>>*>(pTableau)->emplace_back(new CPoliceHote(*pstPolice));
    // Zero would stop the enumeration at this font.
    return 1;
}

} // namespace

void CListePolicesHote::Actualise()
{
    // Drops the list's references: a pointer obtained from pGetPolice without a reference of its
    // own may be dead afterwards.
    m_tabPolices.clear();
    LOGFONTW stToutes{};
    // With an empty face name, this asks for all fonts in all character sets, so one face can
    // appear several times, once per set.
    stToutes.lfCharSet = DEFAULT_CHARSET;
    const HDC hDC = GetDC(nullptr);
    EnumFontFamiliesExW(hDC, &stToutes, nAjoute, reinterpret_cast<LPARAM>(&m_tabPolices), 0);
    ReleaseDC(nullptr, hDC);
}

iDescFont* CListePolicesHote::pGetPolice(bool bParPlateforme, int nIndice)
{
    // An index out of range gives null. The pointer is borrowed from the list.
    return nIndice >= 0 && nIndice < nGetNbTotal(bParPlateforme) ? m_tabPolices[nIndice].pclGet() : nullptr;
}
