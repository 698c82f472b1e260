// Two versions of a window, or of a style sheet: what differs, and what becomes of it when it is carried over.

#include "autres/commun_editeur/documents/editor_object_base.h"
#include "elements/properties/property_ids.h"
#include "elements/properties/property_records.h"
#include "elements/window/window_element.h"
#include "module/interface/window_editor.h"
#include "objects/window/window_object.h"
#include "platform/host/analysis/project_data.h"
#include "platform/host/tools/version_comparison.h"
#include "tests/module/editeur/programme_essai.h"
#include "view/document/window_document.h"

#include <random>

namespace {
constexpr int TYPES[] = {2, 3, 4, 5, 6, 7, 8, 10, 14, 12, 13, 16, 18, 20, 21, 25, 40, 47, 85, 87, 92};

template <class... A>
std::string sFormate8(const char* psz, A... a)
{
    char sz[400];
    std::snprintf(sz, sizeof sz, psz, a...);
    return sz;
}

std::u16string sTexteModule(UINT nId)
{
    return static_cast<CApplicationHote*>(AfxGetApp())->sGetTexteModules(nId);
}

class Comparaison : public CProgrammeEssai
{
protected:
    // A window with controls, open in the editor, and a copy of its file as it was then.
    void Prepare(const std::string& sLignes, const std::string& sSuite = {})
    {
        ASSERT_EQ(sLance("CreeFenetre(\"FEN_A\")\n" + sLignes + "SauveFenetre()\n"), "");
        std::filesystem::create_directory(m_clDossier / "autre");
        std::filesystem::copy_file(m_clDossier / "projet/FEN_A.kxw", m_clDossier / "autre/FEN_A.kxw",
                                   std::filesystem::copy_options::overwrite_existing);
        if (!sSuite.empty()) {
            ASSERT_EQ(sLance(sSuite), "");
        }
        m_pclProgramme->clGetModules().LiberePilote();
    }
    static CTReference<IDiffObjetManager> clVersion(const char16_t* pszChemin)
    {
        return CTReference<IDiffObjetManager>::Adopte(
            pGetEditeurFenetres()->pGetEditeurObjet()->pCreeDiff({}, pszChemin, 0));
    }
    static CComparaisonVersions clCompare(const char16_t* pszA, const char16_t* pszB, const char16_t* pszAncetre = nullptr)
    {
        return {clVersion(pszA), clVersion(pszB), pszAncetre ? clVersion(pszAncetre) : nullptr, sTexteModule};
    }
    static std::string sDifferences(const CComparaisonVersions& cl)
    {
        std::string s;
        for (const stDIFFERENCE& st : cl.tabGetDifferences())
            s += s8Bits(st.sPartie + u"|" + st.sPropriete + u"|" + st.tabTextes[0] + u"|" + st.tabTextes[1] + u"\n");
        return s;
    }
    static constexpr const char16_t *A = u"C:\\projet\\FEN_A.kxw", *B = u"C:\\autre\\FEN_A.kxw";
};

constexpr const char* CHAMPS = "AjouteChamp(4, Rect(20,20,120,50), \"BTN_A\")\n"
                               "AjouteChamp(2, Rect(20,80,220,104), \"SAI_B\")\n"
                               "AjouteChamp(3, Rect(20,120,220,140), \"LIB_C\")\n";

TEST_F(Comparaison, TellsAndCarriesOverWhatChanged)
{
    Prepare(CHAMPS, "Selection(\"BTN_A\")\nEcritChamp(\"Libellé\", \"Valider\")\n"
                 "AjouteChamp(4, Rect(20,160,120,190), \"BTN_D\")\n");
    CComparaisonVersions cl = clCompare(A, B);
    EXPECT_EQ(sDifferences(cl), "BTN_D|Champ|Bouton|(absent)\nBTN_A|Libellé (Français)|Valider|Bouton\n");
    CXError clErreur;
    EXPECT_EQ(cl.nReporteTout(VERSION_GAUCHE, clErreur), 0) << sDifferences(cl);
    EXPECT_TRUE(cl.clGetVersion(VERSION_DROITE).bSauve());
}

// Whatever two windows are like, one becomes the other: the one that is shown undoes that in one step.
TEST_F(Comparaison, CarriesOverAllOfRandomWindows)
{
    std::mt19937 clHasard(7);
    const auto n = [&](int nFin) { return static_cast<int>(clHasard() % nFin); };
    std::string sChamps;
    for (int i = 0; i < 40; ++i)
        sChamps += sFormate8("AjouteChamp(%d, Rect(%d,%d,%d,%d), \"C_%d\")\n", TYPES[i % std::size(TYPES)], 10 + i, 10 + i * 9,
                             110 + i, 40 + i * 9, i);
    Prepare(sChamps);
    for (const int nDe : {VERSION_DROITE, VERSION_GAUCHE}) {
        CComparaisonVersions cl = clCompare(A, B);
        IDiffObjetManager& clModifiee = cl.clGetVersion(VERSION_DROITE);
        CXError clErreur;
        int nEcrites = 0;
        for (int i = clModifiee.nGetNbEnfants(clModifiee.pGetRacine()); i-- > 0;) {
            IDiffObjet* pcl = clModifiee.pGetEnfant(clModifiee.pGetRacine(), i);
            if (n(8) == 0 && clModifiee.bDetache(pcl)) {
                clModifiee.bAbandonne(pcl);
                continue;
            }
            std::vector<stPROPRIETECOMPAREE> tab;
            clModifiee.RemplitProprietes(pcl, tab);
            for (const stPROPRIETECOMPAREE& st : tab) {
                const stPROPCONNUE* pst = st.nId > 0 ? pGetProprieteConnue(st.nId) : nullptr;
                const int nType = clModifiee.nGetType(pcl);
                CAny clValeur;
                if (!pst || n(6) || !clModifiee.bProprieteFusionnable(pcl, st.nId) ||
                    !clModifiee.bLitValeur(pcl, st.nId, clValeur))
                    continue;
                const auto tabChoix = pListeChoixPropriete(nType, st.nId);
                if (!tabChoix.empty())
                    clValeur = CAny(tabChoix[n(static_cast<int>(tabChoix.size()))].nValeur);
                else if (pst->eGenre == CONTROLE_INTERRUPTEUR)
                    clValeur = CAny(!clValeur.nVersEntier());
                else if (bGenreMultilangue(pst->eGenre))
                    clValeur = CAny(sFormate(u"Texte %d", n(99)).c_str());
                else
                    continue;
                nEcrites += clModifiee.bEcritValeur(pcl, st.nId, clValeur, 0, clErreur);
            }
        }
        EXPECT_GT(nEcrites, 100);
        cl.Compare();
        EXPECT_GT(cl.tabGetDifferences().size(), 80u);
        const std::string sAvant = sDifferences(cl);
        EXPECT_EQ(cl.nReporteTout(nDe, clErreur), 0) << sDifferences(cl);
        if (nDe == VERSION_GAUCHE) continue;
        auto& clDoc = static_cast<CDocFenetre&>(*m_pclProgramme->pGetVueActive()->GetDocument());
        clDoc.Annule(1);
        cl.Compare();
        EXPECT_TRUE(cl.bPerime());
        CComparaisonVersions clApres(clVersion(A), CTReference(&clModifiee), nullptr, sTexteModule);
        EXPECT_EQ(sDifferences(clApres), sAvant);
        clDoc.Refait(1);
        CComparaisonVersions clRefait(clVersion(A), CTReference(&clModifiee), nullptr, sTexteModule);
        EXPECT_EQ(sDifferences(clRefait), "");
    }
}

TEST_F(Comparaison, ItselfHasNoDifference)
{
    Prepare(CHAMPS);
    EXPECT_EQ(sDifferences(clCompare(A, A)), "");
    EXPECT_EQ(sDifferences(clCompare(A, B)), "");
}
} // namespace
