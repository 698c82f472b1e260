#pragma once
// The program with one window, whose controls are described by a person.

#include "base/buffers/buffer_variants.h"
#include "base/host/host_services.h"
#include "description/framework/open_tabs.h"
#include "description/framework/tab_base.h"
#include "elements/window/window_element.h"
#include "objects/platforms/platform_rules.h"
#include "platform/host/project/device_catalogue.h"
#include "platform/language/dialogs/dialog_driver.h"
#include "tests/module/editeur/programme_essai.h"
#include "tests/support/pictures.h"
#include "tests/support/projet.h"
#include "view/document/window_document.h"

#include <set>

// Where two byte strings begin to differ; empty when they don't.
inline std::string sEcart(const std::string& sAvant, const std::string& sApres)
{
    if (sAvant == sApres) return {};
    const std::size_t n = std::ranges::mismatch(sAvant, sApres).in1 - sAvant.begin();
    std::ostringstream cl;
    cl << "at " << n;
    for (const std::string* ps : {&sAvant, &sApres}) {
        cl << " | of " << std::dec << ps->size() << ":" << std::hex;
        for (const unsigned char c : ps->substr(n < 8 ? 0 : n - 8, 24)) cl << " " << int{c};
    }
    return cl.str();
}

class CDescriptionEssai : public CProgrammeEssai
{
protected:
    explicit CDescriptionEssai(int nEdition = EDITIONHOTE_BUREAU) : CProgrammeEssai(false, nEdition) {}
    void SetUp() override
    {
        CProgrammeEssai::SetUp();
        constexpr const char* INTERNE = "CreeFenetre(\"FI_A\",1)\nSauveFenetre()\nFermeFenetre()\n"; // to choose from
        ASSERT_EQ(sLance(std::string(INTERNE) + "CreeFenetre(\"FEN_A\")"), "");
    }

    // While a script steers the module, its dialogs wait for nobody.
    std::string sLance(const std::string& sLignes)
    {
        const std::string s = CProgrammeEssai::sLance(sLignes);
        m_pclProgramme->clGetModules().LiberePilote();
        return s;
    }

    CEBase& clElement(const char16_t* pszNom)
    {
        CEBase* pclElement = clDoc().pGetObjetFenetre()->pChercheElementParNom(pszNom);
        if (!pclElement) throw std::runtime_error("no element " + s8Bits(pszNom));
        return *pclElement;
    }
    CEBase& clAjoute(int nType, const std::string& sNom = "CHP_A")
    {
        EXPECT_EQ(sLance("AjouteChamp(" + std::to_string(nType) + ",Rect(20,20,260,160),\"" + sNom + "\")"), "");
        return clElement(sLarge(sNom).c_str());
    }

    void PasseSurTelephone()
    {
        const auto clTelephone = CCatalogueAppareils().pGetEntree(PLATEFORME_ANDROID, APPAREIL_TELEPHONE);
        clDoc().pGetElementRacine()->SetPlateforme(pCreeFenPlateforme(clTelephone.pclGet()).pclGet());
    }

    // Its modeless description, on the first pane. The program opens that of a window as a modal one.
    CFenetrePilotee clDecrit(CEBase& clDecrit)
    {
        CFOngletBase::OublieOngletMemorise(clDecrit.nGetTypeElement());
        if (clDecrit.nGetTypeElement() == TYPE_FENETRE)
            CFOngletBase::bOuvreAutonome(pCreeOnglet({&clDoc(), clDecrit, hGetFenetrePrincipale()}));
        else
            clDoc().OuvreDescription(clDecrit);
        bureau::Travaille();
        const CFOngletBase* pclOnglet = pChercheOngletNonModal(&clDecrit);
        if (!pclOnglet) throw std::runtime_error("the description didn't open");
        return clDialogueOuvert(pclOnglet->sGetNom().sGetChaine());
    }

    // All that the window's file would hold of its elements, in its order: that of the tree.
    std::string sOctets()
    {
        OnStack<CKXBufferMark> clOctets;
        std::set<const CEBase*> tabVus;
        const auto Ecrit = [&](auto&& fEcrit, CEBase& cl) -> void {
            if (!tabVus.insert(&cl).second) return;
            if (const IObjetVivant* pclVivant = cl.pGetObjetAssocie()) pclVivant->Ecrit(clOctets);
            cl.bToBuffer(clOctets, TAMPON_LANGUES);
            for (int i = 0; i < cl.nGetNbEnfants(); ++i) fEcrit(fEcrit, *cl.pGetEnfantBase(i));
        };
        Ecrit(Ecrit, *clDoc().pGetElementRacine());
        for (int i = 0; CEBase* pcl = clDoc().pGetObjetFenetre()->pGetElement(i); ++i) Ecrit(Ecrit, *pcl);
        return {reinterpret_cast<const char*>(clOctets.pGetDonnees()), clOctets.nGetTailleActuelle()};
    }

    // What was done before is undone to the byte by one step, and comes back by one.
    void VerifieUnPas(const std::string& sAvant)
    {
        const std::string sApres = sOctets();
        EXPECT_TRUE(sApres != sAvant);
        clDoc().Annule(1);
        EXPECT_EQ(sEcart(sAvant, sOctets()), "") << "one step isn't enough, or leaves something";
        clDoc().Refait(1);
        EXPECT_EQ(sEcart(sApres, sOctets()), "");
    }
};

// In a project with a database, a query and variables.
class CDescriptionDonneesEssai : public CDescriptionEssai
{
protected:
    explicit CDescriptionDonneesEssai(int nEdition = EDITIONHOTE_BUREAU) : CDescriptionEssai(nEdition)
    {
        for (const char* psz : {"exemple.sql", "REQ_ClientsVille.sql"})
            std::filesystem::copy_file(sFichierProjet("/data/projet/") + psz, m_clDossier / "projet" / psz);
        Pose("projet/projet.tsv", "nom\tEssai\nlangue\tfr-FR\nanalyse\texemple.db\n"
                                  "element\t5\tREQ_ClientsVille\tREQ_ClientsVille.sql\n");
        Pose("projet/declarations.tsv", "structure\tST_Ligne\nmembre\tST_Ligne\tsReference\tchaîne\n"
                                        "variable\t\tgsSociete\tchaîne\nvariable\tFEN_A\tgnNumero\tentier\n"
                                        "variable\tFEN_A\tgtabLignes\tST_Ligne[]\n");
    }
};
