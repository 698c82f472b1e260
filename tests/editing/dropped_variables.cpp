// Variables of the project's code, as they are dragged over a window.

#include "base/buffers/buffer_variants.h"
#include "editing/transfer/drag_outlines.h"
#include "editing/transfer/dragged_variables.h"
#include "module/services/static_registrations.h"
#include "platform/mfc/ole.h"
#include "tests/description/description_essai.h"

namespace {
class VariablesGlissees : public CDescriptionDonneesEssai
{
protected:
    bool bAcceptee(const std::string& sNom, int nGenre)
    {
        OnStack<CKXBuffer> cl;
        cl.EcritEnteteBloc(0, 0);
        const DWORD nCorps = cl.nDebutBlocTaille();
        cl.EcritEntier(1).EcritEnteteBloc(0, 0);
        const DWORD nVariable = cl.nDebutBlocTaille();
        cl.EcritEntier(nGenre).Ecrit(sNom.c_str(), static_cast<DWORD>(sNom.size() + 1)).pEcritOctet(0);
        cl.nFinBlocTaille(nVariable);
        cl.nFinBlocTaille(nCorps);
        HGLOBAL hBloc = nullptr;
        EXPECT_TRUE(bCopieDansGlobal(hBloc, cl.pGetDonnees(), cl.nGetTailleActuelle()));
        COleDataSource clSource;
        clSource.CacheGlobalData(g_cfVariable, hBloc);
        COleDataObject clDonnees;
        clDonnees.Attach(&clSource);
        return bVariablesAcceptees(clDonnees, *clDoc().pGetObjetFenetre());
    }
};
} // namespace

TEST_F(VariablesGlissees, OnlyThoseThatTheWindowCanShowAreTaken)
{
    constexpr int GLOBALE = 1, LOCALE = 2, MEMBRE = 7, AUTRE = 5;
    const struct
    {
        const char* pszNom;
        int nGenre;
        bool bAcceptee;
    } tabCas[] = {{"gsSociete", GLOBALE, true},         {"Projet:gsSociete", GLOBALE, true},
                  {"gsInconnue", GLOBALE, false},       {"FEN_A.gnNumero", LOCALE, true},
                  {"FEN_A.gnInconnu", LOCALE, false},   {"FEN_B.gnNumero", LOCALE, false},
                  {"gnNumero", LOCALE, false},          {"gtabLignes.sReference", MEMBRE, true},
                  {"gtabLignes.sInconnu", MEMBRE, false}, {"gsSociete", MEMBRE, false},
                  {"gsSociete", AUTRE, false}};
    for (const auto& st : tabCas) EXPECT_EQ(bAcceptee(st.pszNom, st.nGenre), st.bAcceptee) << st.pszNom << " " << st.nGenre;
}
