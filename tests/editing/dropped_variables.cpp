// Variables of the project's code, as they are dragged over a window.

#include "base/buffers/buffer_variants.h"
#include "editing/transfer/drag_outlines.h"
#include "editing/transfer/dragged_variables.h"
#include "editing/transfer/view_drop_target.h"
#include "module/services/static_registrations.h"
#include "platform/live/interface/property_ids.h"
#include "platform/mfc/ole.h"
#include "tests/description/description_essai.h"
#include "view/editview/window_view.h"

namespace {
// Offers the window a variable packed by hand in the form a drag carries, and checks what becomes
// of it. Offre writes the block into a data source, and both tests start from it. One asks
// bVariablesAcceptees for a plain yes or no; the other takes the source through OnDragEnter and
// OnDropEx of a drop target and looks at the control that results. A change to the layout of the
// block therefore has to be made in Offre.
class VariablesGlissees : public CDescriptionDonneesEssai
{
protected:
    static void Offre(COleDataSource& clSource, const std::string& sNom, int nGenre)
    {
        OnStack<CKXBuffer> cl;
        cl.EcritEnteteBloc(0, 0);
        // The sizes aren't known yet: what nDebutBlocTaille returns is handed to nFinBlocTaille
        // once the content is written, the inner block before the one around it.
        const DWORD nCorps = cl.nDebutBlocTaille();
        cl.EcritEntier(1).EcritEnteteBloc(0, 0);
        const DWORD nVariable = cl.nDebutBlocTaille();
        // The length counts the terminating zero, so "gsSociete" is written as 10 bytes.
        cl.EcritEntier(nGenre).Ecrit(sNom.c_str(), static_cast<DWORD>(sNom.size() + 1)).pEcritOctet(0);
        cl.nFinBlocTaille(nVariable);
        cl.nFinBlocTaille(nCorps);
        HGLOBAL hBloc = nullptr;
        EXPECT_TRUE(bCopieDansGlobal(hBloc, cl.pGetDonnees(), cl.nGetTailleActuelle()));
        // The data source owns the memory from here on and releases it, so it must not be freed
        // here.
        clSource.CacheGlobalData(g_cfVariable, hBloc);
    }
    bool bAcceptee(const std::string& sNom, int nGenre)
    {
        COleDataSource clSource;
        Offre(clSource, sNom, nGenre);
        // Declared after the source it is attached to, so that it is destroyed first.
        COleDataObject clDonnees;
        clDonnees.Attach(&clSource);
        return bVariablesAcceptees(clDonnees, *clDoc().pGetObjetFenetre());
    }
};
} // namespace

TEST_F(VariablesGlissees, OnlyThoseThatTheWindowCanShowAreTaken)
{
    // A name counts only together with its kind: gsSociete is taken as 1 but refused as 7 and as
    // 5, and gnNumero as 2 needs the name of this window before it.
    constexpr int GLOBALE = 1, LOCALE = 2, MEMBRE = 7, AUTRE = 5;
    const struct
    {
        const char* pszNom;
        int nGenre;
        bool bAcceptee;
    } tabCas[] = {{"gsSociete", GLOBALE, true},
                  {"Projet:gsSociete", GLOBALE, true},
                  {"gsInconnue", GLOBALE, false},
                  {"FEN_A.gnNumero", LOCALE, true},
                  {"FEN_A.gnInconnu", LOCALE, false},
                  {"FEN_B.gnNumero", LOCALE, false},
                  {"gnNumero", LOCALE, false},
                  {"gtabLignes.sReference", MEMBRE, true},
                  {"gtabLignes.sInconnu", MEMBRE, false},
                  {"gsSociete", MEMBRE, false},
                  {"gsSociete", AUTRE, false}};
    for (const auto& st : tabCas)
        EXPECT_EQ(bAcceptee(st.pszNom, st.nGenre), st.bAcceptee) << st.pszNom << " " << st.nGenre;
}

TEST_F(VariablesGlissees, OneThatIsDroppedIsShownByANewControlThere)
{
    CVueFenetre& clVue = static_cast<CVueFenetre&>(*m_pclProgramme->pGetVueActive());
    constexpr POINT DANS_FENETRE{40, 30};
    // ptFenetre({}) tells where the corner of the view lies in the window. If that were -10,-10,
    // the drop would have to be made at 50,40 to land at 40,30.
    const POINT ptOrigine = clVue.ptFenetre({}), pt{DANS_FENETRE.x - ptOrigine.x, DANS_FENETRE.y - ptOrigine.y};
    const auto pclDepose = [&](const std::string& sNom) -> CEBase* {
        COleDataSource clSource;
        Offre(clSource, sNom, 1);
        COleDataObject clDonnees;
        clDonnees.Attach(&clSource);
        CObjetFenetre& clObjet = *clDoc().pGetObjetFenetre();
        const int nAvant = clObjet.nGetNbElements();
        CFenetreDropTarget clCible(clVue);
        const DROPEFFECT dwPermis = DROPEFFECT_COPY | DROPEFFECT_MOVE;
        const DROPEFFECT dw = clCible.OnDragEnter(&clVue, &clDonnees, MK_LBUTTON, pt);
        // Expected for the unknown name as well: entering the window doesn't refuse it, the drop
        // merely creates nothing.
        EXPECT_EQ(dw, DROPEFFECT_COPY);
        clCible.OnDropEx(&clVue, &clDonnees, dw, dwPermis, pt);
        // A new control comes last, so its index is the count taken before the drop. Null means
        // that the count didn't grow.
        return clObjet.nGetNbElements() > nAvant ? clObjet.pGetElement(nAvant) : nullptr;
    };
    const CEBase* pcl = pclDepose("gsSociete");
    ASSERT_TRUE(pcl);
    EXPECT_EQ(pcl->sLitProp(PROP_LIENOB), u":gsSociete");
    const RECT rc = pcl->GetRect();
    EXPECT_EQ((POINT{rc.left, rc.top}), DANS_FENETRE);
    EXPECT_FALSE(pclDepose("gsInconnue"));
}
