// What copied and dragged elements offer to others.

#include "base/drawing/double_buffered_painting.h"
#include "elements/base/control_element.h"
#include "features/templates/template_style_commands.h"
#include "modifications/clipboard/copy.h"
#include "platform/host/project/groups.h"
#include "platform/live/interface/appearance.h"
#include "platform/live/interface/property_ids.h"
#include "tests/modifications/fenetre_collee.h"

class CColleFormats : public CFenetreCollee
{
protected:
    std::vector<BYTE> tabLit(COleDataSource& clSource, CLIPFORMAT cfFormat)
    {
        COleDataObject clDonnees;
        clDonnees.Attach(&clSource);
        return tabLitDonnees(clDonnees, cfFormat);
    }
    std::u16string sTexte(COleDataSource& clSource, CLIPFORMAT cfFormat)
    {
        const std::vector<BYTE> tab = tabLit(clSource, cfFormat);
        return tab.empty() ? u"(none)" : std::u16string(reinterpret_cast<const char16_t*>(tab.data()));
    }
    static bool bOffre(COleDataSource& clSource, CLIPFORMAT cfFormat)
    {
        COleDataObject clDonnees;
        clDonnees.Attach(&clSource);
        return clDonnees.IsDataAvailable(cfFormat);
    }
};

TEST_F(CColleFormats, NamesOutlinesAndPicturesTellWhatIsCopied)
{
    CEBase& clBarre = clAjoute(22, u"BARRE", {0, 0, 300, 40});
    CEBase& clDedans = clAjoute(4, u"BTN_OK", {10, 10, 40, 30}, &clBarre);
    CEBase& clLibelle = clAjoute(3, u"LIB_Titre", {10, 100, 110, 120});
    const std::u16string sFenetre = m_pclDoc->pGetObjetFenetre()->sGetNom().sGetChaine();

    const auto pclDeux = pCreeSourceDonneesSelection(*m_pclDoc, CListeElementsBase{&clDedans, &clLibelle});
    EXPECT_EQ(sTexte(*pclDeux, g_cfFenetreChamp), sFenetre + u".BARRE.BTN_OK\r\n" + sFenetre + u".LIB_Titre");
    EXPECT_EQ(sTexte(*pclDeux, g_cfDescription), u"BTN_OK; LIB_Titre");
    EXPECT_FALSE(bOffre(*pclDeux, CF_UNICODETEXT));
    const std::vector<BYTE> tabLien = tabLit(*pclDeux, g_cfLienObjetKX);
    ASSERT_EQ(tabLien.size(), 1048u);
    EXPECT_EQ(tabLien[8], FENETRE_NORMALE);

    COleDataObject clDonnees;
    clDonnees.Attach(pclDeux.get());
    CInfoRapide clInfo(clDonnees);
    ASSERT_EQ(clInfo.GetSize(), 2);
    EXPECT_EQ(clInfo.tabGetNoms(), (std::vector<CXYString>{u"BARRE.BTN_OK", u"LIB_Titre"}));
    EXPECT_EQ(clInfo.tabGetTypes(), (std::vector<int>{4, 3}));
    RECT rcUnion = clInfo.GetRectEnglobant();
    EXPECT_EQ(rcUnion.left + rcUnion.right, 0) << "around the middle";

    const auto pclBarre = pCreeSourceDonneesSelection(*m_pclDoc, CListeElementsBase{&clDedans, &clBarre});
    EXPECT_EQ(sTexte(*pclBarre, g_cfDescription), u"BARRE") << "what is in it comes with it";
    const std::vector<BYTE> tabImage = tabLit(*pclBarre, CF_DIB);
    ASSERT_GT(tabImage.size(), sizeof(BITMAPINFOHEADER));
    EXPECT_EQ(reinterpret_cast<const BITMAPINFOHEADER*>(tabImage.data())->biWidth, 300);
}

TEST_F(CColleFormats, ALabelAloneIsAlsoATextAndAControlAloneALook)
{
    CEBase& clLibelle = clAjoute(3, u"LIB_Titre", {10, 100, 210, 130});
    clLibelle.bEcritPropTousAgencements(PROP_LIBELLE, CAny(u"Été"));
    const auto pclSource = [&] { return pCreeSourceDonneesSelection(*m_pclDoc, CListeElementsBase{&clLibelle}); };
    EXPECT_EQ(sTexte(*pclSource(), CF_UNICODETEXT), u"Été");
    EXPECT_FALSE(bOffre(*pclSource(), g_cfTexteRTF));
    clLibelle.bEcritProp(PROP_RICHEDIT, 1);
    EXPECT_FALSE(bOffre(*pclSource(), CF_UNICODETEXT));
    EXPECT_EQ(tabLit(*pclSource(), g_cfTexteRTF), (std::vector<BYTE>{0xC9, 't', 0xE9, 0}));

    CServiceGroupes clGroupes;
    const auto pclGroupe = [&](CLIPFORMAT cfFormat) {
        COleDataObject clDonnees;
        const auto pcl = pclSource();
        clDonnees.Attach(pcl.get());
        const HGLOBAL hBloc = clDonnees.GetGlobalData(cfFormat);
        auto pclLu = clGroupes.pLitGroupe(hBloc);
        ::GlobalFree(hBloc);
        return pclLu;
    };
    CSimpleBuffer clVignette;
    ASSERT_TRUE(pclGroupe(g_cfKXGroup)->bLitDonnee(0, DONNEEGROUPE_FICHIER, clVignette));
    EXPECT_EQ(clVignette.pGetDonnees()[0], 'B');
    EXPECT_EQ(clVignette.pGetDonnees()[18], 48) << "wide";
    EXPECT_EQ(pclGroupe(g_cfGabaritKXGroup)->nGetNbEntrees(), 3);
    EXPECT_EQ(tabLit(*pclSource(), g_cfGabaritInfoRapide).size(), 28u);
}

TEST_F(CColleFormats, TheLooksOfAnotherControlComeAndGoInOneStep)
{
    for (const int nType : {2, 3, 4, 14}) {
        SCOPED_TRACE(nType);
        CEBase &clModele = clAjoute(nType, u"", {10, 10, 110, 40}), &clCible = clAjoute(nType, u"", {10, 60, 160, 84});
        const auto clTexte = [](CEBase& cl) {
            return CTReference<ITexteStyle>::Adopte(cl.pGetObjetChamp()->pGetTexte(1));
        };
        clTexte(clModele)->FixeCouleurTexte(RGB(200, 0, 0));
        const auto pclSource = pCreeSourceDonneesSelection(*m_pclDoc, CListeElementsBase{&clModele});
        COleDataObject clDonnees;
        clDonnees.Attach(pclSource.get());
        EXPECT_TRUE(bVerifie(std::make_unique<CFoncAppliqueGabarit>(*clCible.pCastCEChamp(), clDonnees), false));
        EXPECT_EQ(clTexte(clCible)->nGetCouleurTexte(), RGB(200, 0, 0));
    }
}

TEST_F(CColleFormats, OutlinesTurnAroundTheirMiddle)
{
    CInfoRapide cl({80, 20}, {40, 10}, 4, true);
    EXPECT_EQ(cl.GetAt(0), (RECT{-40, -10, 40, 10}));
    for (int i = 0; i < 2; ++i) {
        cl.FixeOrientation(true);
        EXPECT_EQ(cl.GetAt(0), (RECT{-10, -40, 10, 40}));
    }
    CInfoRapide clImpair({5, 2}, {0, 0}, 4, false);
    clImpair.FixeOrientation(true);
    EXPECT_EQ(clImpair.GetAt(0), (RECT{1, -1, 3, 4}));
}
