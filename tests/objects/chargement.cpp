// Windows saved to their files and read again.

#include "tests/objects/fenetre_essai.h"

#include "base/buffers/buffer_variants.h"
#include "editing/ruler_pair.h"
#include "elements/base/property_ids.h"
#include "objects/memory_parts.h"
#include "platform/windows/file.h"

#include <filesystem>

namespace {
CAny clTexte(const char16_t* psz)
{
    CAny cl;
    cl.AffecteChaine(psz);
    return cl;
}

std::string Narrow(CXError& clErreur)
{
    std::string s;
    const CTString sTexte = clErreur.sGetTexteComplet();
    for (const char16_t* p = sTexte.pszGetChaine(); *p; ++p) s += static_cast<char>(*p);
    return s;
}
} // namespace

class Chargement : public Fenetres
{
protected:
    Chargement()
    {
        std::string sModele = (std::filesystem::temp_directory_path() / "essai.XXXXXX").string();
        m_clDossier = mkdtemp(sModele.data());
        MonteLecteur(u'C', m_clDossier.string());
    }
    ~Chargement() override
    {
        DemonteLecteurs();
        std::filesystem::remove_all(m_clDossier);
    }

    CObjetFenetre& clNouvelle(const char16_t* pszNom)
    {
        CObjetFenetre& clObjet = clCree(pszNom);
        clObjet.nAddRef(); // it belongs to the fixture
        return clObjet;
    }
    using CRefFenetre = CTReference<CObjetFenetre>;
    CRefFenetre clOuvre(const char16_t* pszChemin)
    {
        CManipObjetFenetre& clManip = *m_tabManips.emplace_back(std::make_unique<CManipObjetFenetre>(FENETRE_NORMALE));
        return CRefFenetre(static_cast<CObjetFenetre*>(clManip.pOuvreObjetParNom(nullptr, pszChemin, false).pclGet()));
    }
    static std::string sPartie(CObjetFenetre& clObjet, int nGenre, int nNumero = 0)
    {
        OnStack<CKXBuffer> clBuffer;
        if (!clObjet.pGetMagasinParties().bLitPartie(nGenre, nNumero, clBuffer)) return "?";
        return {reinterpret_cast<const char*>(clBuffer.pGetDonnees()), clBuffer.nGetTailleActuelle()};
    }

    std::filesystem::path m_clDossier;
    std::vector<std::unique_ptr<CManipObjetFenetre>> m_tabManips;
    _CXErrorModule355 m_clErreur;
};

TEST_F(Chargement, AWindowComesBackAsItWas)
{
    CObjetFenetre& clObjet = clNouvelle(u"FEN_A");
    CEFenetre& clFenetre = *clObjet.pGetFenetre();
    clFenetre.bEcritProp(PROP_TITRE, u"Clients");
    auto& clA = Ajoute(clObjet, clFenetre, u"BTN_A");
    auto& clCadre = Ajoute<CCadreFen>(clObjet, clFenetre, u"CADRE");
    auto& clB = Ajoute(clObjet, clCadre, u"BTN_B");
    clA.bEcritProp(PROP_LIBELLE, u"Fermer");
    clB.ModifieRect({10, 20, 90, 44});
    ASSERT_TRUE(clObjet.bAjouteLangue(4));
    clA.bEcritPropAgencement(PROP_LIBELLE, {4, clTexte(u"Close")});
    clB.bEcritPropAgencement(PROP_LIBELLE, {4, clTexte(u"Inside")});
    clFenetre.bEcritPropAgencement(PROP_TITRE, {4, clTexte(u"Customers")});
    clA.FusionneGroupe(&clB);
    clA.bModifieEtat(ETAT_VERROUILLE, true);
    clObjet.clGetRegles().clGetBarreH().nAjouteGuide(33);
    clB.stGetIdentifiantSuivi().dwIdentifiant = 77;
    const std::uint64_t qwA = clA.qwGetIdentifiantUnique();
    ASSERT_TRUE(clObjet.bEcritCopie(u"C:\\a.kxw", &m_clErreur)) << Narrow(m_clErreur);

    const CRefFenetre clLue = clOuvre(u"C:\\a.kxw");
    ASSERT_TRUE(clLue);
    ASSERT_EQ(clLue->nCharge(0, m_clErreur), CHARGE_OK) << Narrow(m_clErreur);
    EXPECT_EQ(clLue->pGetFenetre()->sLitProp(PROP_TITRE), u"Clients");
    ASSERT_EQ(clLue->nGetNbElements(), 3);
    CEBase& clALue = *clLue->pChercheElementParNom(u"BTN_A");
    CEBase& clBLue = *clLue->pChercheElementParNom(u"CADRE.BTN_B", true);
    EXPECT_EQ(clALue.sLitProp(PROP_LIBELLE), u"Fermer");
    EXPECT_EQ(clALue.qwGetIdentifiantUnique(), qwA);
    EXPECT_TRUE(clALue.bTesteEtat(ETAT_VERROUILLE));
    EXPECT_TRUE(clALue.bDansGroupe(&clBLue));
    EXPECT_EQ(clBLue.GetRect().left, 10);
    EXPECT_EQ(clBLue.stGetIdentifiantSuivi().dwIdentifiant, 77u);
    EXPECT_EQ(clLue->clGetRegles().clGetBarreH().GetGuides(), std::vector{33});
    EXPECT_EQ(clLue->sGetCreateur(), u"Zoé");

    EXPECT_EQ(clLue->SelectionneLangueTous(4), 1);
    EXPECT_EQ(clALue.sLitProp(PROP_LIBELLE), u"Close");
    EXPECT_EQ(clBLue.sLitProp(PROP_LIBELLE), u"Inside");
    EXPECT_EQ(clLue->pGetFenetre()->sLitProp(PROP_TITRE), u"Customers");
    clLue->SelectionneLangueTous(1);

    ASSERT_TRUE(clLue->bEcritCopie(u"C:\\b.kxw", &m_clErreur));
    const CRefFenetre clAutre = clOuvre(u"C:\\b.kxw");
    EXPECT_EQ(sPartie(*clLue, PARTIE_EXECUTION, 1), sPartie(*clAutre, PARTIE_EXECUTION, 1));
    EXPECT_EQ(sPartie(*clLue, PARTIE_EXECUTION, 4), sPartie(*clAutre, PARTIE_EXECUTION, 4));
    EXPECT_EQ(sPartie(*clLue, PARTIE_EDITION), sPartie(*clAutre, PARTIE_EDITION));
}
