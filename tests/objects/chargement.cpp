// Windows saved to their files and read again.

#include "tests/objects/chargement_essai.h"

#include "base/host/host_services.h"
#include "elements/base/element_factory.h"
#include "elements/controls/input/calendar_control_element.h"
#include "modifications/clipboard/pasted_files.h"
#include "objects/project/storage_point.h"
#include "objects/window/ruler_pair.h"
#include "platform/host/interface/project/element_group.h"
#include "platform/host/project/groups.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/style_places.h"
#include "templates/model/template_layers.h"

#include <fstream>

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
    const CTReference<CTemplateBase> clModele(new CTemplateFenetre);
    clModele->InitDepuisNom(u"MODELE", u"C:\\MODELE.kxw", FENETRE_MODELE);
    clModele->AjouteEnfant(&clB, -1);
    clObjet.AjouteTemplate(clModele.pclGet());
    const std::uint64_t qwA = clA.qwGetIdentifiantUnique();
    ASSERT_TRUE(clObjet.bEcritCopie(u"C:\\a.kxw", &m_clErreur)) << sErreur(m_clErreur);

    const CRefFenetre clLue = clOuvre(u"C:\\a.kxw");
    ASSERT_TRUE(clLue);
    ASSERT_EQ(clLue->nCharge(0, m_clErreur), CHARGE_OK) << sErreur(m_clErreur);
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
    const CTemplateBase* pclModele = clLue->pChercheTemplateParId(clModele->nGetIdentifiant());
    ASSERT_TRUE(pclModele);
    EXPECT_EQ(pclModele->sGetCheminTemplate(), u"C:\\MODELE.kxw");
    EXPECT_EQ(clBLue.pGetTemplate(), pclModele);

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

// A former editor put a chosen colour aside where a template hid it, and noted what had made room for what.
TEST_F(Chargement, AChosenColourThatWasPutAsideIsBackAndFormerNotesAreGone)
{
    constexpr int ECARTEE = ATTRIBUT_IMAGESTYLE + 75, ROUGE = 139, VERT = 0x8000, ANCIENNE = 256, REMARQUE = 5;
    constexpr std::pair<const char16_t*, int> CAS[] = {{u"CAL_A", ROUGE}, {u"CAL_B", VERT}};
    CObjetFenetre& clObjet = clNouvelle(u"FEN_A");
    for (const auto& [pszNom, nVoulue] : CAS) {
        auto& cl = Ajoute<CEChampCalendrier>(clObjet, *clObjet.pGetFenetre(), pszNom);
        if (nVoulue != ROUGE) cl.bEcritProp(PROP_COULEUR, CAny(nVoulue)); // chosen since
        cl.pGetObjetChamp()->EcritAttribut(PARTIE_OBJET, ECARTEE, 0, CAny(ROUGE));
        for (const int nGenre : {ANCIENNE, REMARQUE})
            cl.pGetPointStockage(true)->AjouteEntree({nGenre, 1, CSimpleBuffer("abcd", 4)});
    }
    ASSERT_TRUE(clObjet.bEcritCopie(u"C:\\a.kxw", &m_clErreur)) << sErreur(m_clErreur);
    const CRefFenetre clLue = clOuvre(u"C:\\a.kxw");
    ASSERT_TRUE(clLue);
    ASSERT_EQ(clLue->nCharge(0, m_clErreur), CHARGE_OK) << sErreur(m_clErreur);
    for (const auto& [pszNom, nVoulue] : CAS) {
        CEBase& cl = *clLue->pChercheElementParNom(pszNom);
        EXPECT_EQ(cl.nLitProp(PROP_COULEUR), nVoulue);
        CAny clNote;
        EXPECT_FALSE(cl.pGetObjetChamp()->bLitAttribut(PARTIE_OBJET, ECARTEE, 0, clNote) && !clNote.bEstVide());
        EXPECT_TRUE(cl.pGetPointStockage(false)->pGetEntrees(ANCIENNE).empty());
        EXPECT_EQ(cl.pGetPointStockage(false)->pGetEntrees(REMARQUE).size(), 1u);
    }
}

TEST_F(Chargement, AWindowTravelsWithItsLanguages)
{
    CObjetFenetre& clObjet = clNouvelle(u"FEN_A");
    auto& clA = Ajoute(clObjet, *clObjet.pGetFenetre(), u"A");
    ASSERT_TRUE(clObjet.bAjouteLangue(4));
    clA.bEcritPropAgencement(PROP_LIBELLE, {4, clTexte(u"Close")});
    CGroupeHote clPaquet;
    ASSERT_EQ(clObjet.nEcritPaquetAvecInfo(clPaquet), 0);

    CObjetFenetre& clCopie = clAvecParties({});
    clCopie.InitialiseNouvelObjet(u"FEN_B");
    ASSERT_EQ(clCopie.nLitPaquet(clPaquet, 0, m_clErreur), 0) << sErreur(m_clErreur);
    EXPECT_EQ(clCopie.pGetFenetre()->sGetNom(), u"FEN_B");
    EXPECT_NE(clCopie.nGetIdentifiant(), clObjet.nGetIdentifiant());
    EXPECT_EQ(clCopie.SelectionneLangueTous(4), 1);
    EXPECT_EQ(clCopie.pGetElement(0)->sLitProp(PROP_LIBELLE), u"Close");

    const auto pclInterne = CManipObjetFenetre::pCreeObjetFenetre(FENETRE_INTERNE, nullptr, nullptr);
    EXPECT_EQ(pclInterne->nLitPaquet(clPaquet, 0, m_clErreur), -1) << "another kind of window";
    for (const WORD wProduit : {0, 6}) {
        clPaquet.FixeTypeEntree(0, wProduit);
        CodeProduitHote = 4;
        EXPECT_EQ(clCopie.nLitPaquet(clPaquet, 0, m_clErreur), -1);
        CodeProduitHote = 0;
        EXPECT_EQ(m_clErreur.GetMessagesRes().back(), wProduit ? 11124u : 11123u);
    }
}

// Into another project, where nobody has the pictures of its controls.
TEST_F(Chargement, AWindowTravelsWithTheFilesOfItsControls)
{
    std::filesystem::create_directories(m_clDossier / "ailleurs");
    std::filesystem::create_directories(m_clDossier / "cible");
    std::ofstream(m_clDossier / "ailleurs/a.png") << "image";
    CObjetFenetre& clObjet = clNouvelle(u"FEN_A");
    CEFenetre& clFenetre = *clObjet.pGetFenetre();
    ASSERT_TRUE(clObjet.bEcritCopie(u"C:\\cible\\b.kxw", &m_clErreur));
    for (const char16_t* pszNom : {u"JAU_A", u"JAU_B"}) {
        CEBase* pcl = CreeEChampSelonType(TYPE_JAUGE, &clFenetre, nullptr, false);
        pcl->FixeNom(pszNom);
        clFenetre.AjouteEnfant(pcl, -1);
        clObjet.AjouteElementRecursif(pcl);
        pcl->bEcritProp(PROP_IMAGE, u"C:\\ailleurs\\a.png");
    }
    CGroupeHote clPaquet;
    ASSERT_EQ(clObjet.nEcritPaquet(clPaquet, nullptr), 0);
    int nContenus = 0;
    for (int i = 1; i < clPaquet.nGetNbEntrees(); ++i) {
        CSimpleBuffer cl;
        nContenus += clPaquet.bLitDonnee(i, DONNEEGROUPE_FICHIER, cl) && cl.nGetTaille() == 5;
    }
    EXPECT_EQ(nContenus, 1) << "both name the same file";
    std::filesystem::remove_all(m_clDossier / "ailleurs");

    const CRefFenetre clCopie = clOuvre(u"C:\\cible\\b.kxw");
    ASSERT_TRUE(clCopie && clCopie->nCharge(0, m_clErreur) == CHARGE_OK);
    ASSERT_EQ(clCopie->nLitPaquet(clPaquet, 0, m_clErreur), 0) << sErreur(m_clErreur);
    ColleDependancesFenetre(*clCopie, clPaquet, 0);
    for (int i = 0; i < 2; ++i) EXPECT_EQ(clCopie->pGetElement(i)->sLitProp(PROP_IMAGE), u".\\a.png");
    EXPECT_TRUE(std::filesystem::exists(m_clDossier / "cible/a.png"));
}

TEST_F(Chargement, ThumbnailsKeepTheProportionsOfTheirWindow)
{
    const struct
    {
        SIZE tailleFenetre, taille;
    } tabCas[] = {{{800, 600}, {150, 113}}, {{200, 1000}, {30, 150}}, {{100, 100}, {40, 40}}};
    for (const auto& st : tabCas) {
        const SIZE taille = GetTailleVignette(st.tailleFenetre);
        EXPECT_EQ(taille.cx, st.taille.cx);
        EXPECT_EQ(taille.cy, st.taille.cy);
    }
}
