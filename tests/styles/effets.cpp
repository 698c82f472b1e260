// The pictures of a control's states, made of its normal one.

#include "platform/host/interface/tools/xml_element.h"
#include "platform/live/images/image_service_access.h"
#include "styles/values/effect_categories.h"

#include <gtest/gtest.h>
#include <map>

namespace {

// An XML element in memory. Its attributes are in a map, so sTout lists them by name and not in
// the order they were set, while children keep the order in which they were added.
class CElementEssai : public CImplInterfaceAddRefRelease<IElementXML>
{
public:
    explicit CElementEssai(const char* pszNom, std::map<std::string, std::string> tab = {})
        : m_sNom(pszNom), m_tabAttributs(std::move(tab))
    {
    }
    const char* pszGetNom() const override { return m_sNom.c_str(); }
    CXYString sGetTexte() const override { return {}; }
    const char* pszGetAttribut(const char* psz) const override
    {
        const auto it = m_tabAttributs.find(psz);
        return it == m_tabAttributs.end() ? nullptr : it->second.c_str();
    }
    void FixeAttribut(const char* pszNom, const char* pszValeur) override { m_tabAttributs[pszNom] = pszValeur; }
    // Past the last child the answer is null, which lets a caller count up until there are no
    // more.
    CTReference<IElementXML> pGetEnfant(int n) const override
    {
        return n < static_cast<int>(m_tabEnfants.size()) ? CTReference<IElementXML>(m_tabEnfants[n]) : nullptr;
    }
    CTReference<IElementXML> pChercheEnfant(const char*) const override { return nullptr; }
    CTReference<IElementXML> pAjouteEnfant(const char* pszNom) override { return clAjoute(pszNom); }
    void AjouteEnfantTexte(const char*, const char16_t*) override {}

    CTReference<CElementEssai> clAjoute(const char* pszNom, std::map<std::string, std::string> tab = {})
    {
        return m_tabEnfants.emplace_back(clCreeCompte<CElementEssai>(pszNom, std::move(tab)));
    }
    // Closing tags aren't written, so the text shows the order of the elements but not how deep
    // they are.
    std::string sTout() const
    {
        std::string s = "<" + m_sNom;
        for (const auto& [sNom, sValeur] : m_tabAttributs) s += " " + sNom + "=" + sValeur;
        s += ">";
        for (const auto& cl : m_tabEnfants) s += cl->sTout();
        return s;
    }

private:
    std::string m_sNom;
    std::map<std::string, std::string> m_tabAttributs;
    std::vector<CTReference<CElementEssai>> m_tabEnfants;
};

constexpr DWORD ROUGE = 0xFFFF0000, VERT = 0xFF00FF00;

// Loads the pixels into a picture, applies the effects of the state and reads the pixels back. The
// result has to be the very picture that was given, as effects work in place. Each pixel has 4
// bytes.
std::vector<DWORD> tabApplique(CCategorieEffet& cl, int nEtat, std::vector<DWORD> tab, SIZE taille)
{
    const auto clService = CTReference<IServicePeinture>::Adopte(pGetServicePeintureVivant());
    const auto clImage = CTReference<IImagePeinture>::Adopte(clService->pclCreeImage());
    clImage->ChargePixels(tab.data(), taille);
    const auto clResultat = cl.pclApplique(clImage, nEtat);
    EXPECT_EQ(clResultat.pclGet(), clImage.pclGet());
    clResultat->bLitPixels(tab.data(), static_cast<DWORD>(tab.size() * 4));
    return tab;
}

} // namespace

TEST(Effets, StatesHaveBuiltInEffects)
{
    CCategorieEffet clDetail(CATEGORIE_DETAIL, "Detail"), clBouton(CATEGORIE_BOUTON, "Btn");
    // One pixel wide and two high, so an exchange of the two is a vertical flip. Hovering has no
    // built-in effect and changes nothing.
    EXPECT_EQ(tabApplique(clDetail, ETATIMAGE_ENFONCE, {ROUGE, VERT}, {1, 2}), (std::vector<DWORD>{VERT, ROUGE}));
    EXPECT_EQ(tabApplique(clDetail, ETATIMAGE_SURVOL, {ROUGE, VERT}, {1, 2}), (std::vector<DWORD>{ROUGE, VERT}));

    const DWORD nGris = tabApplique(clBouton, ETATIMAGE_GRISE, {ROUGE}, {1, 1})[0];
    // Red keeps 40 % of itself and takes 60 % of a grey of 145: 102 + 87 = 189. Blue starts from 0
    // and ends at 87. The tolerance of 2 leaves room for rounding.
    EXPECT_NEAR(nGris >> 16 & 0xFF, 255 * 0.4 + 145 * 0.6, 2);
    EXPECT_NEAR(nGris & 0xFF, 145 * 0.6, 2);
    EXPECT_FALSE(clBouton.pclApplique(nullptr, ETATIMAGE_GRISE));
}

TEST(Effets, TheUsersEffectsAreReadAndWritten)
{
    CElementEssai clLu("Btn");
    const auto clEnfonce = clLu.clAjoute("EtatEnfonce");
    // The lower case name is understood and comes out as Contour, with the thickness of 3 that
    // wasn't given here.
    clEnfonce->clAjoute("contour", {{"Couleur", "12517375"}});
    clEnfonce->clAjoute("Incrustation", {{"Opacite", "0.35"}});
    clEnfonce->clAjoute("Incrustation", {{"Opacite", "0.5"}}); // the second of its kind
    clEnfonce->clAjoute("Inconnu");
    // Any number but 0 would do for a yes here: "2" is written back as 1.
    clEnfonce->clAjoute("Symetrie", {{"Vertical", "2"}});
    // An empty state still counts as the user's choice and switches the built-in greying off,
    // which is why the red pixel below stays red.
    clLu.clAjoute("EtatGrise"); // empty: the picture stays as it is
    clLu.clAjoute("EtatInconnu")->clAjoute("Ombre");

    CCategorieEffet cl(CATEGORIE_BOUTON, "Btn");
    cl.Lit(clLu);
    EXPECT_FALSE(cl.bParDefaut(ETATIMAGE_GRISE));
    EXPECT_TRUE(cl.bParDefaut(ETATIMAGE_SURVOL));
    EXPECT_EQ(tabApplique(cl, ETATIMAGE_GRISE, {ROUGE}, {1, 1})[0], ROUGE);

    CElementEssai clEcrit("Effets");
    cl.Ecrit(&clEcrit);
    // What was dropped on reading is missing here: the second Incrustation, the unknown effect and
    // the unknown state. The state without effects isn't written either.
    EXPECT_EQ(clEcrit.sTout(), "<Effets><Btn><EtatEnfonce><Contour Couleur=12517375 Epaisseur=3>"
                               "<Incrustation Couleur=0 Opacite=0.350000><Symetrie Vertical=1>");
    cl.Vide(ETATIMAGE_TOUS);
    EXPECT_TRUE(cl.GetEffets(ETATIMAGE_ENFONCE).empty());
}
