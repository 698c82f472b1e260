#pragma once
// The program with one window, whose controls are described by a person.

#include "base/buffers/buffer_variants.h"
#include "description/framework/open_tabs.h"
#include "description/framework/tab_base.h"
#include "elements/window/window_element.h"
#include "platform/language/dialogs/dialog_driver.h"
#include "tests/module/editeur/programme_essai.h"
#include "view/document/window_document.h"
#include "view/editview/window_view_commands.h"

class CDescriptionEssai : public CProgrammeEssai
{
protected:
    CDescriptionEssai() : CProgrammeEssai(false) {}
    void SetUp() override
    {
        CProgrammeEssai::SetUp();
        ASSERT_EQ(sLance("CreeFenetre(\"FEN_A\")"), "");
    }

    // While a script steers the module, its dialogs wait for nobody.
    std::string sLance(const std::string& sLignes)
    {
        const std::string s = CProgrammeEssai::sLance(sLignes);
        m_pclProgramme->clGetModules().LiberePilote();
        return s;
    }

    CDocFenetre& clDoc() { return static_cast<CDocFenetre&>(*m_pclProgramme->pGetVueActive()->GetDocument()); }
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

    // All that the window's file would hold of its elements.
    std::string sOctets()
    {
        OnStack<CKXBufferMark> clOctets;
        const auto Ecrit = [&](CEBase& cl) {
            if (const IObjetVivant* pclVivant = cl.pGetObjetAssocie()) pclVivant->Ecrit(clOctets);
            cl.bToBuffer(clOctets, TAMPON_LANGUES);
        };
        Ecrit(*clDoc().pGetElementRacine());
        for (int i = 0; CEBase* pcl = clDoc().pGetObjetFenetre()->pGetElement(i); ++i) Ecrit(*pcl);
        return {reinterpret_cast<const char*>(clOctets.pGetDonnees()), clOctets.nGetTailleActuelle()};
    }
};
