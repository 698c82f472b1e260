// The options of a menu, in the bar and in what drops down from it, at rest and chosen.

#include "styles/parts/frame_caption_parts.h"
#include "styles/parts/style_pane_zones.h"

namespace {

// A text on a background of one colour.
class CStyleElementOptionMenu final : public CStyleElementILibelle
{
public:
    using CStyleElementILibelle::CStyleElementILibelle;

    COLORREF AppliqueSurbrillance(IApparence& clSource, COLORREF cl) override
    {
        // The background is highlighted separately, because it lies in its own attribute, and the
        // base then does the rest.
        Surligne(clSource, stFond(), static_cast<int>(cl));
        return CStyleElementILibelle::AppliqueSurbrillance(clSource, cl);
    }
    // The background has a single colour, so the second one is dropped and the base is not called.
    void EcritSecondeCouleur(IApparence& clCible, COLORREF cl, COLORREF) override
    {
        EcritCouleurStyle(clCible, stFond(), cl);
    }
    bool bLitSecondeCouleur(IApparence& clSource, COLORREF& cl1, COLORREF& cl2) override
    {
        // Both results get the same colour, in keeping with the single one written.
        cl1 = cl2 = clLitCouleurStyle(clSource, stFond());
        return true;
    }

private:
    // The background belongs to the element's first part, so m_tabParties must not be empty.
    stPLACESTYLE stFond() const { return {m_tabParties.front().nPartie, ATTRIBUT_COULEURFOND}; }
};

constexpr stELEMENTSTYLE stOption(const char16_t* pszClasse, int nIdentifiant)
{
    // The options are 0 because bOptionsDuChamp has them come from the control.
    return {.pszClasse = pszClasse,
            .nCategorie = CATEGORIESTYLE_AUTRE,
            .nIdentifiant = nIdentifiant,
            .dwOptions = 0,
            .bOptionsDuChamp = true};
}
// Bar and drop-down options differ only in name and identifier.
const CElementsStyle
    s_clOptions(pNouvelElementStyle<CStyleElementOptionMenu>,
                {stOption(u"CStyleElementBarreMenuRepos", 79), stOption(u"CStyleElementBarreMenuSelectionne", 80),
                 stOption(u"CStyleElementOptionMenuRepos", 81), stOption(u"CStyleElementOptionMenuSelectionne", 82)});

} // namespace
