/*
 * Orders fonts for lists and loads the dialog font's description from the resources when it is
 * first asked for. The comparison works out a result for each criterion, strongest first, and
 * returns the first that isn't 0, so a later criterion counts only between fonts that are equal in
 * the earlier ones.
 */
#include "base/drawing/font_descriptions.h"

#include "module/services/resource_strings.h"
#include "platform/windows/text.h"

namespace {

constexpr UINT IDS_POLICE_SYSTEME = 41083;
constexpr DWORD PLATEFORME_8 = 0x8;

// Below 0 when only the first has it, above when only the second does.
int nPremier(bool bA, bool bB) { return static_cast<int>(bB) - static_cast<int>(bA); }

int nCompareJeux(BYTE nA, BYTE nB)
{
    if (nA == nB) return 0;
    if (nA == SYMBOL_CHARSET || nB == SYMBOL_CHARSET) return nA == SYMBOL_CHARSET ? 1 : -1;
    return nA - nB;
}

} // namespace

const char16_t* CDescFontMSShellDlg::pszGetDescription() const
{
    if (m_sDescription.bEstVide()) ChargeChaineDansXYString(IDS_POLICE_SYSTEME, m_sDescription);
    return m_sDescription.sGetChaine();
}

int nCompareDescFont(const iDescFont* pclA, const iDescFont* pclB)
{
    // A null pointer sorts before a font and two null ones are equal, so the calls below have both
    // objects.
    if (!pclA || !pclB) return nPremier(!pclA, !pclB);
    const DWORD dwA = pclA->nGetPlateformes(), dwB = pclB->nGetPlateformes();
    // Descriptions count only when both fonts have bit 0x8; otherwise that criterion gives 0.
    const bool bDescriptions = dwA & dwB & PLATEFORME_8;
    const int tabOrdre[] = {
        nPremier(dwA & POLICE_PERSO, dwB & POLICE_PERSO),
        nPremier(pclA->nGetDrapeauxType() & TYPEPOLICE_NONDEFINI, pclB->nGetDrapeauxType() & TYPEPOLICE_NONDEFINI),
        nCompareJeux(pclA->nGetJeuCaracteres(), pclB->nGetJeuCaracteres()),
        _wcsicmp(pclA->pszGetNom(), pclB->pszGetNom()),
        _wcsicmp(pclA->pszGetPlateforme(), pclB->pszGetPlateforme()),
        pclA->nGetPitchEtFamille() - pclB->nGetPitchEtFamille(),
        static_cast<int>(pclA->nGetGraisse()) - static_cast<int>(pclB->nGetGraisse()),
        bDescriptions ? _wcsicmp(pclA->pszGetDescription(), pclB->pszGetDescription()) : 0,
    };
    for (const int n : tabOrdre)
        if (n != 0) return n;
    return 0;
}
