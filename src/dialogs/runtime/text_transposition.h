#pragma once
// A table can be shown transposed, and a looper can repeat across: their windows then speak of columns for rows, of
// widths for heights.

#include "base/text/shared_text.h"
#include "platform/windows/types.h"

#include <span>
#include <vector>

enum eTEXTETRANSPOSE
{
    TEXTETRANSPOSE_BULLE = 4,
    TEXTETRANSPOSE_LIBELLE = 5,
    TEXTETRANSPOSE_VALEUR = 34
};

// The words, as texts of the module.
namespace motstransposes {
constexpr UINT COLONNE = 15458, LIGNE = 15459, LARGEUR = 15460, HAUTEUR = 15461, VERTICAL = 15470, HORIZONTAL = 15471;
}

// Two words that change places in a text of a control; entries on one text follow each other.
struct stTEXTETRANSPOSE
{
    const char16_t* pszChamp;
    UINT nIdMot1, nIdMot2; // texts of the module
    eTEXTETRANSPOSE eTexte;
    int nIndice = 0; // the caption of that row or option
    int nMode = 1;   // in which mode; 1: in all of them
};

// The texts are taken from the window when it first switches.
class CTransposeurTextes
{
public:
    explicit CTransposeurTextes(std::span<const stTEXTETRANSPOSE> tabTextes) : m_tabTextes(tabTextes) {}
    void Applique(int nMode, bool bNormal);

private:
    void Capture();

    const std::span<const stTEXTETRANSPOSE> m_tabTextes;
    std::vector<CXYString> m_tabNormaux, m_tabTransposes; // at the first entry on each text
    int m_nMode = 2;
    bool m_bNormal = true;
};

// Exchanges two words, alone or in the plural; capitals stay.
CXYString sEchangeMots(const CXYString& sTexte, const CXYString& sMot1, const CXYString& sMot2);
