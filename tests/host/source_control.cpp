// Two people with a copy of the project each, and the folder through which they share its windows.
#include "platform/host/source_repository.h"
#include "tests/host/hote.h"

class Depot : public CDossierEssai
{
protected:
    Depot()
    {
        bureau::Commence();
        std::filesystem::create_directory(m_sDossier + "/depot");
        for (const char* psz : {"anne", "bruno"})
            Pose(std::string(psz) + "/projet.tsv", "nom\tVentes\nidentifiant\t7\nlangue\tfr-FR\ndepot\t../depot\n");
        m_pclProgramme = std::make_unique<CApplicationHote>(
            CApplicationHote::stCONDITIONS{.bAutomate = true, .pclSortie = &m_clSortie});
        EXPECT_TRUE(m_pclProgramme->InitInstance());
    }
    ~Depot() override
    {
        m_pclProgramme.reset();
        EXPECT_EQ(bureau::sBilan(), "");
    }

    // The failure, else what the script says, each in a session of its own.
    std::string sTravaille(const char* pszQui, const std::string& sLignes)
    {
        EXPECT_TRUE(m_pclProgramme->bOuvreProjet(u"C:\\" + std::u16string(pszQui, pszQui + std::strlen(pszQui))));
        m_clSortie.str("");
        CPilotageHote clPilotage(*m_pclProgramme, m_clSortie);
        clPilotage.AjouteLignes("essai", sLignes);
        clPilotage.Demarre();
        while (m_pclProgramme->PumpMessage()) {
        }
        return clPilotage.sGetEchec().empty() ? m_clSortie.str() : clPilotage.sGetEchec();
    }
    bool bProtege(const std::string& sFichier) const
    {
        return GetFileAttributesW(sLarge("C:\\" + sFichier).c_str()) & FILE_ATTRIBUTE_READONLY;
    }
    bool bExiste(const std::string& sFichier) const { return std::filesystem::exists(m_sDossier + "/" + sFichier); }

    std::ostringstream m_clSortie;
    std::unique_ptr<CApplicationHote> m_pclProgramme;
};

TEST_F(Depot, AWindowIsOneUsersUntilHeHandsItIn)
{
    EXPECT_EQ(sTravaille("anne", "CreeFenetre(\"FEN_A\")\nAjouteChamp(4,Rect(10,10,90,34),\"BTN_A\")\nSauveFenetre()\n"),
              "");
    EXPECT_TRUE(bExiste("depot/FEN_A.kxw"));
    EXPECT_FALSE(bProtege("anne\\FEN_A.kxw")) << "she goes on with it";

    // The other one sees it, and can't change it.
    const std::string sAjoute = "OuvreFenetre(\"FEN_A\",1)\nAjouteChamp(4,Rect(10,50,90,74),\"BTN_B\")\nSauveFenetre()\n";
    EXPECT_NE(sTravaille("bruno", sAjoute), "");
    sTravaille("bruno", "OuvreFenetre(\"FEN_A\",1)\nExtraire()\n");
    EXPECT_TRUE(bProtege("bruno\\FEN_A.kxw"));

    EXPECT_EQ(sTravaille("anne", "OuvreFenetre(\"FEN_A\",1)\nReintegrer()\n"), "");
    EXPECT_TRUE(bProtege("anne\\FEN_A.kxw"));

    // Now the first change checks it out.
    EXPECT_EQ(sTravaille("bruno", sAjoute), "");
    EXPECT_FALSE(bProtege("bruno\\FEN_A.kxw"));
    EXPECT_FALSE(sLit("depot/FEN_A.kxw") == sLit("bruno/FEN_A.kxw")) << "nobody gets half a piece of work";
    EXPECT_EQ(sTravaille("bruno", "OuvreFenetre(\"FEN_A\",1)\nReintegrer()\n"), "");

    const std::string sCherche = "OuvreFenetre(\"FEN_A\",1)\n#if ChampExiste(\"BTN_B\")\nAffiche(\"là\")\n#endif\n";
    EXPECT_EQ(sTravaille("anne", sCherche), "là\n");
    EXPECT_EQ(sTravaille("anne", "OuvreFenetre(\"FEN_A\",1)\nExtraire()\nSelection(\"BTN_B\")\nSupprimeSelection()\n"
                                 "Reintegrer()\n"),
              "");
    EXPECT_FALSE(bExiste("depot/FEN_A.kxw.extrait"));
    EXPECT_NE(sLit("depot/historique.tsv").find("modification\tFEN_A.kxw"), std::string::npos);
}

// A document that shows the former version has the file open.
TEST_F(Depot, WhatIsCheckedOutIsTheLatestVersion)
{
    const CXYString s = u"C:\\anne\\essai.kxw";
    const CDepotSources clAnne(u"C:\\anne", u"C:\\depot"), clBruno(u"C:\\bruno", u"C:\\depot");
    Pose("depot/essai.kxw", "un");
    Pose("anne/essai.kxw", "un");
    EXPECT_TRUE(clAnne.tabMetToutAJour().empty());
    EXPECT_TRUE(bProtege("anne\\essai.kxw")) << "she has the same, and hasn't checked it out";
    Pose("depot/essai.kxw", "deux");
    const HANDLE h = CreateFileW(s, GENERIC_READ, FILE_SHARE_READ | FILE_SHARE_WRITE, nullptr, OPEN_EXISTING, 0, nullptr);
    EXPECT_TRUE(clAnne.bExtrait({&s, 1}));
    CloseHandle(h);
    EXPECT_EQ(sLit("anne/essai.kxw"), "deux");

    // Another window of that name, which was never checked out, doesn't take its place.
    const CXYString sAutre = u"C:\\bruno\\essai.kxw";
    EXPECT_EQ(clAnne.eRend(s, {}), CDepotSources::enRETOUR::Rendu);
    Pose("bruno/essai.kxw", "trois");
    EXPECT_FALSE(clBruno.bPublie(sAutre));
    EXPECT_EQ(clBruno.eRend(sAutre, {}), CDepotSources::enRETOUR::ChangeParAutre);
    EXPECT_EQ(sLit("depot/essai.kxw"), "deux");
}

// It was there before the project had a repository.
TEST_F(Depot, AnOldWindowIsGivenToTheOthers)
{
    constexpr int PARTAGE = 34619;
    Pose("anne/projet.tsv", "nom\tVentes\nlangue\tfr-FR\n");
    EXPECT_EQ(sTravaille("anne", "CreeFenetre(\"FEN_V\")\nSauveFenetre()\n"), "");
    Pose("anne/projet.tsv", sLit("anne/projet.tsv") + "depot\t../depot\n");
    EXPECT_EQ(sTravaille("anne", "OuvreFenetre(\"FEN_V\",1)\n"), "");
    EXPECT_FALSE(bExiste("depot/FEN_V.kxw"));
    EXPECT_EQ(sTravaille("anne", "OuvreFenetre(\"FEN_V\",1)\nMenu(" + std::to_string(PARTAGE) + ")\n"), "");
    EXPECT_EQ(sTravaille("bruno", "OuvreFenetre(\"FEN_V\",1)\n"), "");
}
