// What scripts can do with windows, and what they are told when they can't.

#include "platform/host/interface/project/project.h"
#include "tests/module/editeur/programme_essai.h"

// Runs script lines against the program and compares what they print, or the message that ends
// them. sLance returns either in one string, so an empty answer means that nothing failed and
// nothing was printed. The tests build their windows by script, save the last one, which feeds the
// program's own driver instead. State carries over from one sLance to the next: the windows, their
// undo steps and the selection outlive the driver that each call makes.
class CPilotageEssai : public CProgrammeEssai
{
};

TEST_F(CPilotageEssai, CommandsAnswerOrSayWhyNot)
{
    // The rows below lean on these places: Rect(0,0,100,40) holds BTN_A, which ends at 90,34, but
    // not SAI_B, which starts at 50.
    ASSERT_EQ(sLance("CreeFenetre(\"FEN_A\")\nAjouteChamp(4,Rect(10,10,90,34),\"BTN_A\")\n"
                     "AjouteChamp(2,Rect(0,50,200,74),\"SAI_B\")\nSauveFenetre()"),
              "");
    constexpr const char* s_pszPropriete = "Propriete inconnue";
    // Pairs of script and expected text, run in this order on one window, so that a row may build
    // on the one before: Undo() brings back Bouton after Barton. The replacing rows also show that
    // case is ignored and that the new text is cut to the length of the old one: in Bouton, ton
    // gives way to the first three letters of its replacement, hence Bouche.
    const std::pair<const char*, const char*> s_tab[] = {
        {"selection(\"btn_a\")\nNomComplet(x)\nAffiche(x)", "FEN_A.BTN_A\n"},
        {"Selection(\"BTN_A\",\"SAI_B\")\nNomComplet(x)", "NomComplet"},
        {"Selection(\"BTN_A\",\"BTN_Z\")", "Champ introuvable"},
        {"Selection(Rect(0,0,100,40))\nNomComplet(x)\nAffiche(x)", "FEN_A.BTN_A\n"},
        {"Selection(\"BTN_A\")\nSelection(\"SAI_B\",1)\nGetRectTracker(x)", "Sélection multiple interdite"},
        {"Selection(\"BTN_A\",\"SAI_B\")\nSelection(\"SAI_B\")\nNomComplet(x)\nAffiche(x)", "FEN_A.SAI_B\n"},
        {"Selection(0)\nGetRectTracker(x)", "Tracker non trouvé"},
        {"ValeurPropriete(\"INCONNUE\",x)", s_pszPropriete},
        {"ValeurPropriete(\"LIBELLE\",\"x\")", "Le paramètre 2 n'est pas une variable"},
        {"ValeurPropriete(\"LIBELLE\",x,\"BTN_Z\")", "Le champ 'BTN_Z' est inconnu"},
        {"ValeurPropriete(5,x,\"BTN_A\")\nAffiche(x)", "Bouton\n"},
        {"Selection(\"BTN_A\")\nProprieteRemplace(5,\"OU\",\"ar\")\nValeurPropriete(5,x)\nAffiche(x)", "Barton\n"},
        {"Undo()\nValeurPropriete(5,x)\nAffiche(x)", "Bouton\n"},
        {"ProprieteRemplace(5,\"ton\",\"ches et plus\")\nValeurPropriete(5,x)\nAffiche(x)", "Bouche\n"},
        {"Patch(9,x,\"abc\")\nAffiche(x)", "abc\n"},
        {"ProprieteFenetre(35,\"Un "
         "titre\")\nSelection(0)\nProprieteRemplace(35,\"un\",\"Le\")\nValeurPropriete(35,x)\nAffiche(x)",
         "Le titre\n"},
        {"Menu(33769)\nProprieteFenetre(35,\"Its title\")\nMenu(33770)\nValeurPropriete(35,x)\nAffiche(x)",
         "Le titre\n"}, // which was written in the other language
        {"ActiveVolet(1)", "Pas d'onglet selectionne"},
        {"AjouteChamp(16,Rect(12,96,312,240),\"ONG\")\nActiveVolet(9)\nValeurPropriete(1,x)\nAffiche(x)\nUndo()",
         "2\n"},
        {"PTChampFenetre()\nNomComplet(x)\nAffiche(x)", "FEN_A.SAI_B\n"},
        {"Propriete(44,\"Client.Nom\",\"SAI_B\")\nListeLiaisonOB(\"\",x,1)\nAffiche(x)",
         "FEN_A.SAI_B\tLiaison des données(0)\t44\t0\tClient.Nom"},
        {"ListeLiaisonOB(3,x)", "Le champ '' est inconnu"},
        {"ValeurPropriete(5)", "ValeurPropriete"},
        {"Selection(\"BTN_A\")\nModifieInfoBaseGabarit(3,5,-1)\nValeurPropriete(\"ATTANCRAGEGABARIT\",x)\nAffiche(x)",
         "5\n"},
        {"ListeLiaisonOB(\"SAI_B\",x,\"1\")", "Le paramètre 3 n'est pas un entier"},
        {"CompareStyleSurcharge(\"BTN_A\",\"BTN_Z\",x)", "Champ 2 introuvable"},
        {"CompareStyleSurcharge(\"BTN_A\",\"SAI_B\",x)", "Champ pas du meme type"},
        {"ListeHeritageStyle(\"BTN_A\",1)", "Pas de variable"},
        {"RemplaceStyleChamps(\"1\",\"0\",\"1\",\"1\")", "Id de gabarit source invalide"},
        {"RemplaceStyleChamps(\"1\",\"1\",\"x\",\"1\")", "Id de gabarit de remplacement invalide"},
        {"RemplaceStyleChamps(\"1\",\"1\",\"1\",\"1\")", "Impossible de charger le gabarit déstination"},
        {"ExporteVersGabarit(1,2)", "pb de param"},
        {"ExporteVersGabarit()", "pas de gabarit associe"},
        {"AppliqueGabarit(31,\"Bleu\")", "chargement du gabarit Bleu"},
        {"ColleChampMetier(\"Horloge\")", "Champ metier non trouvé"},
        {"Selection(\"BTN_A\")\nCopieDansPressePapier()\nColleDepuisPressePapier()\nNomComplet(x)\nAffiche(x)\nUndo()",
         "FEN_A.BTN_A1\n"},
        {"ActivePlan()", "ActivePlan"},
        {"AspireFenetre(12345,\"FEN_X\")", "Le handle fourni n'est pas une fenêtre valide"},
        {"OuvreFenetre(\"C:\\projet\\projet.tsv\")", "OuvreFenetre"},
        {"OuvreFenetre(\"FEN_A\",1,2)", "OuvreFenetre"},
        {"NbStyleParGabarit(\"Bleu\",0)", "NbStyleParGabarit"},
        {"CibleFilterFoncObjet(\"FEN_Z\")", "CibleFilterFoncObjet"},
        {"StatProjet()", "Fenêtre FEN_A : Champ SAI_B trop près du bord gauche"},
        {"StatProjet(0)", "1 fenêtres dont :"},
        {"InfoEltPrjFile(\"C:\\projet\")", "FEN_A.kxw;00000002;"},
        {"InfoEltPrjFile(\"C:\\vide\")", "InfoEltPrjFile"},
        {"CreeFenetre(\"FEN_B\")\nSauveFenetre()", "FEN_B.kxw existe déjà"},
    };
    // Written behind the program's back, so that the last row finds its file name taken when it
    // saves FEN_B.
    Pose("projet/FEN_B.kxw", "somebody's own");
    for (const auto& [pszLignes, pszTexte] : s_tab) {
        // Brings FEN_A to the front, whatever the row before left there. It doesn't read the file
        // again, or the Undo() row would have nothing to undo.
        EXPECT_EQ(sLance("OuvreFenetre(\"FEN_A\",1)"), "");
        const std::string sTexte = sLance(pszLignes);
        // Part of the answer is enough, as a message may say more than the text listed.
        EXPECT_NE(sTexte.find(pszTexte), sTexte.npos) << pszLignes << "\n" << sTexte;
    }
}

TEST_F(CPilotageEssai, TheProjectBeginsWithAWindowOrNone)
{
    ASSERT_EQ(sLance("CreeFenetre(\"FEN_A\")\nSauveFenetre()\nPremiereFenetreProjet()"), "");
    EXPECT_EQ(clProjet().sGetPremiereFenetre(), u"FEN_A");
    // The same command on the window that is already first takes the mark away again.
    EXPECT_EQ(sLance("PremiereFenetreProjet()"), "");
    EXPECT_EQ(clProjet().sGetPremiereFenetre(), u"");
}

TEST_F(CPilotageEssai, ALanguageTakesTheTextsOfAnother)
{
    constexpr const char* s_pszTexte = "ValeurPropriete(5,x,\"BTN_A\")\nAffiche(x)";
    ASSERT_EQ(sLance("CreeFenetre(\"FEN_A\")\nAjouteChamp(4,Rect(10,10,90,34),\"BTN_A\")"), "");
    EXPECT_EQ(sLance("PatchLangue(5,5)\n" + std::string(s_pszTexte)), "Bouton\n"); // French stays
    EXPECT_NE(sLance("PatchLangue(77,5)"), "");                                    // no such language
    // The texts of 5 go to 3 and 5 itself disappears, which is why the same command fails when
    // repeated.
    EXPECT_EQ(sLance("PatchLangue(5,3)\n" + std::string(s_pszTexte)), "Bouton\n");
    EXPECT_NE(sLance("PatchLangue(5,3)"), "") << "French is gone";
}

TEST_F(CPilotageEssai, ACommandRunsOnEveryWindow)
{
    // Closed again, so that the command has to reach both through their files.
    for (const char* pszNom : {"FEN_A", "FEN_B"})
        ASSERT_EQ(sLance("CreeFenetre(\"" + std::string(pszNom) + "\")\nSauveFenetre()\nFermeFenetre()"), "");
    EXPECT_EQ(sLance("PatchToutFenetre(0,\"AjouteChamp\",4,Rect(10,10,90,34),\"BTN_A\")\nOuvreFenetre(\"FEN_B\",1)\n"
                     "#if ChampExiste(\"BTN_A\")\nAffiche(\"oui\")\n#endif"),
              "oui\n");
    EXPECT_NE(sLance("PatchToutFenetre(0,\"Inconnue\")"), "");
}

TEST_F(CPilotageEssai, ScriptsGiveNoValueThatNothingCanHave)
{
    ASSERT_EQ(sLance("CreeFenetre(\"FEN_A\")\nAjouteChamp(4,Rect(10,10,90,34),\"BTN_A\")"), "");
    // A valid value first, so that the refusal of abc can be seen to leave 50 in place.
    ASSERT_EQ(sLance("Propriete(\"OPACITE\",\"50\",\"BTN_A\")"), "");
    EXPECT_NE(sLance("Propriete(\"OPACITE\",\"abc\",\"BTN_A\")").find("nombre entier"), std::string::npos);
    EXPECT_EQ(sLance("ValeurPropriete(\"OPACITE\",x,\"BTN_A\")\nAffiche(x)"), "50\n");
    // Both have a negative width: 20 - 30 = -10 in the first, -5 in the second.
    for (const char* psz : {"Rect(30,30,20,40)", "Size(-5,10)"})
        EXPECT_NE(sLance("Selection(\"BTN_A\")\nChangeTailleChamp(" + std::string(psz) + ")"), "") << psz;
}

TEST_F(CPilotageEssai, AMisspeltTestEndsTheScript)
{
    CPilotageHote& clPilotage = m_pclProgramme->clGetPilotage(); // the editor complains to the program's own
    clPilotage.AjouteLignes("essai", "#if ChampExist(\"BTN_A\")\n#endif");
    clPilotage.Demarre();
    // The script has ended only when pumping has, so its failure is read after the loop.
    while (m_pclProgramme->PumpMessage()) {
    }
    // The name given to AjouteLignes, the line counted from 1, then the reason.
    EXPECT_EQ(clPilotage.sGetEchec(), "essai:1: Test inconnu 'ChampExist'");
}
