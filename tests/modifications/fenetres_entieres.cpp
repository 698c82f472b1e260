// What concerns a window as a whole: the element that stands for an internal one, and closing at the wrong time.

#include "autres/commun_editeur/undo/command_objects.h"
#include "elements/window/window_element.h"
#include "objects/window/window_object.h"
#include "platform/live/interface/property_ids.h"
#include "tests/module/editeur/programme_essai.h"
#include "view/document/window_document.h"

namespace {
class CFenetresEntieres : public CProgrammeEssai
{
protected:
    CFenetresEntieres() : CProgrammeEssai(true) {}
    CDocFenetre& clDoc() { return *static_cast<CDocFenetre*>(m_pclProgramme->pGetVueActive()->GetDocument()); }
};

class CFermePendantModif : public CFoncUtil
{
public:
    bool bExecute(CDocument* pclDoc, CView*) override
    {
        pclDoc->OnFileClose();
        return static_cast<CDocFenetre*>(pclDoc)->pGetElementRacine() != nullptr;
    }
    bool bAnnule(CDocument*, CView*) override { return true; }
    bool bRefait(CDocument*, CView*) override { return true; }
    void sGetDescription(CXYString& sTexte) override { sTexte = u"essai"; }
};
} // namespace

TEST_F(CFenetresEntieres, AnInternalWindowAndItsElementHaveOneSize)
{
    constexpr int ANCRAGELARGEUR = 8;
    for (const char* pszNom : {"FI_A\", 1", "MDLC_A\", 3"}) {
        ASSERT_EQ(sLance("CreeFenetre(\"" + std::string(pszNom) + ")\nAjouteChamp(2, Rect(20,20,120,44), \"SAI_A\")"),
                  "");
        CObjetFenetre& clObjet = *clDoc().pGetObjetFenetre();
        CEBase &clSupport = *clObjet.pGetElementPrincipal(), &clSaisie = *clObjet.pChercheElementParNom(u"SAI_A");
        clSaisie.bEcritProp(PROP_AUTOEXTENSION, ANCRAGELARGEUR);
        clSaisie.bEcritProp(PROP_TAUXANCRAGELARGEUR, 1000);
        const SIZE tailleAvant = clSupport.GetTaille();
        const RECT rcAvant = clSaisie.GetRect();
        const auto Verifie = [&](SIZE taille, int nPlus) {
            EXPECT_EQ(clSupport.GetTaille(), taille);
            EXPECT_EQ(clObjet.pGetFenetre()->GetTaille(), taille);
            EXPECT_EQ(clSaisie.GetRect(), (RECT{rcAvant.left, rcAvant.top, rcAvant.right + nPlus, rcAvant.bottom}));
        };
        const struct
        {
            const char* pszLigne;
            SIZE taille;
            int nPlus;
        } tabCas[] = {{"ChangeTailleFenetre(Size(900,700), 0)", {900, 700}, 0},
                      {"ChangeTailleFenetre(Size(900,700), 2)", {900, 700}, 900 - static_cast<int>(tailleAvant.cx)},
                      {"ProprieteFenetre(\"LARGEUR\", 800)", {800, tailleAvant.cy}, 0}};
        for (const auto& st : tabCas) {
            SCOPED_TRACE(std::string(pszNom) + ": " + st.pszLigne);
            ASSERT_EQ(sLance(st.pszLigne), "");
            Verifie(st.taille, st.nPlus);
            clDoc().Annule(1);
            Verifie(tailleAvant, 0);
            clDoc().Refait(1);
            Verifie(st.taille, st.nPlus);
            clDoc().Annule(1);
        }
    }
}

TEST_F(CFenetresEntieres, AWindowStaysOpenWhileAChangeRuns)
{
    ASSERT_EQ(sLance("CreeFenetre(\"FEN_A\")"), "");
    EXPECT_EQ(clDoc().bExecuteFoncUtil(std::make_unique<CFermePendantModif>(), nullptr), eEXECUTION::FAIT);
    EXPECT_EQ(sLance("SauveFenetre()\nFermeFenetre()"), "");
    EXPECT_EQ(m_pclProgramme->pGetVueActive(), nullptr);
}
