#pragma once
// Explanations that features add to the tip of a control, and take away again: why it is greyed, that its value differs
// between languages. Each is a section with a name, whose number gives its place ("100_UpdateUIGrisee").

#include "base/text/shared_text.h"

#include <string>
#include <vector>

// All answer whether the text changed. A section without content is taken out.
bool bFixeBulleTag(CXYString& sTexte, const char16_t* pszTag, const char16_t* pszContenu, const char16_t* pszTitre);
bool bSupprimeBulleTag(CXYString& sTexte, const char16_t* pszTag);
bool bContientBulleTag(const CXYString& sTexte, const char16_t* pszTag);

// Changes a section in the tip of a control of the running dialog, if it has one; with an index, in that of a row.
void MetAJourTexteElementRuntimeInd(const char16_t* pszElement, int nIndice, const char16_t* pszTag,
                                    const char16_t* pszContenu, const char16_t* pszTitre);
void MetAJourTexteElementRuntimeSimpleInd(const char16_t* pszElement, int nIndice, const char16_t* pszTag);
inline void MetAJourTexteElementRuntime(const char16_t* pszElement, const char16_t* pszTag, const char16_t* pszContenu,
                                        const char16_t* pszTitre)
{
    MetAJourTexteElementRuntimeInd(pszElement, -1, pszTag, pszContenu, pszTitre);
}
inline void MetAJourTexteElementRuntimeSimple(const char16_t* pszElement, const char16_t* pszTag)
{
    MetAJourTexteElementRuntimeSimpleInd(pszElement, -1, pszTag);
}

// A tip taken apart: its own text, then its sections.
class CBulleTag
{
public:
    struct stBulleTag
    {
        std::u16string sNom;
        std::u16string sTitre;
        std::u16string sContenu;
    };

    explicit CBulleTag(std::u16string_view sTexte);
    stBulleTag& pTrouveOuAjouteTag(const char16_t* pszTag); // case doesn't count
    std::u16string sConstruit();

private:
    bool bLitTagSuivant(std::u16string_view sTexte, std::size_t& nPosition);

    std::u16string m_sBase;
    std::vector<stBulleTag> m_tabTags;
};
