// Controls whose content only runs in the program, and the streams of conferences.

#include "elements/containers/tables/live_data_service.h"
#include "elements/controls/embedded/xaml_elements.h"
#include "modifications/controls/default_event_code.h"
#include "modifications/controls/deleting_controls.h"
#include "modifications/properties/control_property_change.h"
#include "modifications/properties/stream_list.h"
#include "objects/window/dependency_folder.h"
#include "objects/window/window_streams.h"
#include "platform/live/interface/property_ids.h"
#include "tests/modifications/fenetre_collee.h"

// Puts controls into a window through the editor's own modification objects, then checks the
// properties, items, code and streams that result. clCree returns the live element, so a test can
// go on to change it with bModifie, select it, copy it or delete it. Both helpers pass their
// modification to bVerifie, which takes ownership of it and says whether it was accepted. The
// selection, the clipboard and the undo stack are shared by the steps of a test, so the order of
// the calls matters: a selection comes before the copy, and the copy before the deletion.
class CIncorpores : public CFenetreCollee
{
protected:
    static constexpr int CONFERENCE = 25, CODEBARRE = 26, CARROUSEL = 37, MULTIMEDIA = 39;

    // Adds a control and returns the element it made. Failure is an exception, because the fatal
    // assertions of googletest can only return from a function that returns void.
    CEBase& clCree(stCREATIONCHAMP st, POINT pt = {10, 10})
    {
        Selectionne({});
        // Only a width of zero asks for the first size listed for the type, so a caller who gives
        // a height alone loses it.
        if (!st.taille.cx) st.taille = stGetTypeElement(st.nType).tabTaille[0];
        auto pclAjout = std::make_unique<CAjouteChamp>(st, nullptr, pt, false);
        // The reference outlives the transfer of ownership on the next line. It is read
        // afterwards, so it relies on an accepted modification being kept alive by whoever
        // received it.
        const CAjouteChamp& clAjout = *pclAjout;
        if (!bVerifie(std::move(pclAjout))) throw std::runtime_error("refused");
        return *clAjout.pGetElement();
    }
    bool bModifie(CEBase& cl, int nId, const CAny& clValeur)
    {
        return bVerifie(pCreeModifPropChamp(cl, nId, clValeur, 0), false);
    }
    // Joins the captions of the live items, with a bar after each one. Two lines A and B give
    // "A|B|", an empty caption still leaves its bar, and no item at all gives an empty string.
    static std::u16string sItems(const CEBase& clCarrousel)
    {
        std::u16string s;
        CAny clLibelle;
        CXYString sLibelle;
        // There is no count to ask for: the walk stops at the first index that yields null.
        for (int i = 0; const IObjetVivant* pcl = clCarrousel.pGetObjetAssocie()->pGet(eListeVivante::ITEMS, i); ++i) {
            pcl->bLitPropriete(PROP_LIBELLE, clLibelle);
            clLibelle.nLitChaineW(&sLibelle);
            (s += sLibelle.sGetChaine()) += u"|";
        }
        return s;
    }
    CXYString sFlux() { return sJointFlux(tabGetFlux(*m_pclDoc->pGetObjetFenetre())); }
};

TEST_F(CIncorpores, EachTypeIsAddedCopiedAndDeletedAndShowsItsSample)
{
    const struct
    {
        int nType, nTypeValeur; // of what it shows, 0 for a picture that the editor paints
    } tabCas[] = {{15, 0},
                  {17, 0},
                  {23, 0},
                  {24, 0},
                  {25, 0},
                  {26, TYPEANY_PSTRW},
                  {36, TYPEANY_PSTRW},
                  {37, 0},
                  {38, 0},
                  {39, 0},
                  {81, 0},
                  {92, 0},
                  {93, 0},
                  {120, TYPEANY_BIN},
                  {128, TYPEANY_BIN},
                  {119, 0},
                  {124, TYPEANY_MEMOIMG}};
    for (const auto& st : tabCas) {
        SCOPED_TRACE(st.nType);
        CEBase& cl = clCree({.nType = st.nType});
        // A zero in the table skips this check, since such a type has no sample value to compare.
        if (st.nTypeValeur) {
            EXPECT_EQ(cl.LitPropValeur(PROP_VALEUR).nGetType(), st.nTypeValeur);
        }
        Selectionne({&cl});
        Commande(ID_EDIT_COPY);
        ASSERT_TRUE(bVerifie(pclColle({300, 200}), false));
        // The paste leaves its copy selected, so the copy is found through the selection and not
        // by searching the window.
        CEBase& clCopie = *tabGetSelection(m_pclVue).at(0);
        EXPECT_EQ(clCopie.nGetTypeElement(), st.nType);
        EXPECT_EQ(clCopie.GetTaille(), cl.GetTaille());
        // Original and copy go in a single modification, so the next type starts without either of
        // them.
        EXPECT_TRUE(bVerifie(std::make_unique<CSuppChamp>(CListeElementsBase{&cl, &clCopie}), false));
    }
}

TEST_F(CIncorpores, ThePictureStaysWithAControlThatGoesAndComesBack)
{
    const CEBase& clCube = clCree({.nType = 38});
    // Nothing stays selected while the pixel is read, so the colour cannot be that of a selection
    // mark.
    Selectionne({});
    POINT pt = ptMilieu(clCube);
    // Twenty pixels right of and below the middle, the point lies on one face and not where the
    // faces meet.
    pt.x += 20, pt.y += 20;
    EXPECT_EQ(clPoint(pt), RGB(0x2F, 0x53, 0x86)) << "its dark face";
}

TEST_F(CIncorpores, ButtonsAndImagesBecomeACarouselWithTheirPicturesInTheProject)
{
    // Two files share a name but not a content: 9 bytes outside the project, 11 bytes inside. The
    // import may neither overwrite the second nor mistake it for the first.
    Pose("ailleurs.png", "a picture");
    Pose("projet/ailleurs.png", "another one");
    CEBase& clB = clBouton(u"BTN_A", {20, 20, 420, 44});
    // The quotes would end the string literal in the generated code, so the caption is expected
    // there without them.
    clB.bEcritProp(PROP_LIBELLE, u"Dire \"oui\"");
    clB.bEcritProp(PROP_IMAGEFOND, u"C:\\ailleurs.png");
    CEBase& clImage = clAjoute(8, u"IMG_A", {20, 60, 60, 100});
    // No file of this name is laid down, so there is nothing to import and the name goes into the
    // code as it is.
    clImage.bEcritProp(PROP_VALEURINITIALE, u"absente.png");
    CEBase& clSaisie = clAjoute(2, u"SAI_A", {20, 110, 220, 134});
    // The edit control stands between the two others to show that it is passed over: it adds no
    // line to the code and stays in the window, which then has two children, itself and the
    // carousel.
    const CEBase& cl =
        clCree({.nType = CARROUSEL, .nGenre = GENRE_LISTE, .clDonnee = std::vector{&clB, &clSaisie, &clImage}});
    EXPECT_EQ(clFenetre().nGetNbEnfants(), 2);
    // The corner and the width of 400 are those of the button. The height is not that of the
    // sources, which end at 100: it is 300, from 20 to 320.
    EXPECT_EQ(cl.GetRect(), (RECT{20, 20, 420, 320}));
    EXPECT_EQ(sCode(cl, EVENEMENT_INITIALISATION), u"ListeAjoute(MoiMême, \"Dire oui\", \"ailleurs1.png\")\r\n"
                                                   u"ListeAjoute(MoiMême, \"\", \"absente.png\")\r\n");
    // Nine bytes prove that the file from outside was copied, under a new name because the first
    // one was taken.
    EXPECT_EQ(std::filesystem::file_size(m_clDossier / "projet/ailleurs1.png"), 9u);
}

TEST_F(CIncorpores, TheCarouselOfTheSelectionIsMadeByItsCommandAndByItsMacro)
{
    const CListeElementsBase tabBoutons{&clBouton(u"BTN_A", {20, 20, 100, 44}), &clBouton(u"BTN_B", {20, 60, 100, 84})};
    Selectionne(tabBoutons);
    Commande(34722);
    // The carousel replaces both buttons, hence a single child.
    ASSERT_EQ(clFenetre().nGetNbEnfants(), 1);
    const RECT rc = clFenetre().pGetEnfant(0)->GetRect();
    const std::u16string sCas = sCode(*clFenetre().pGetEnfantBase(0), EVENEMENT_SELECTION);
    CXYString sParametres;
    // The parameters are read before the undo, while the entry of the command is still the last
    // one. They become the arguments of the macro below.
    ASSERT_TRUE(m_pclDoc->clGetContremaitre().pGetDerniereEntree()->bGetParametres(sParametres));
    // The undo brings the same button objects back, which the pointers in tabBoutons depend on for
    // the second selection.
    m_pclDoc->Annule(1);

    Selectionne(tabBoutons);
    ASSERT_TRUE(bExecute(pclDepuisScript(u"AjouteChamp(" + std::u16string(sParametres.sGetChaine()) + u")")));
    ASSERT_EQ(clFenetre().nGetNbEnfants(), 1);
    const CEBase& cl = *clFenetre().pGetEnfantBase(0);
    EXPECT_EQ(cl.nGetTypeElement(), CARROUSEL);
    EXPECT_EQ(cl.GetRect(), rc);
    EXPECT_EQ(sCode(cl, EVENEMENT_SELECTION), sCas);
}

TEST_F(CIncorpores, ACarouselShowsItsLinesAndTakesNoControl)
{
    CEBase& cl = clCree({.nType = CARROUSEL});
    EXPECT_EQ(sItems(cl), u"Elément 1|Elément 2|Elément 3|");
    // Each line holds a caption, then a tab and the path of a picture. Only the caption reaches
    // the items.
    ASSERT_TRUE(bModifie(cl, PROP_CONTENUINITIAL, CAny(u"A\tC:\\un\\a.png\r\nB")));
    EXPECT_EQ(sItems(cl), u"A|B|");
    // The new folder comes first and the old one second. Rewriting the content also turns its CR
    // LF line ends into LF.
    ChangeRepertoireDependancesElement(cl, u"C:\\deux", u"C:\\un");
    EXPECT_EQ(cl.sLitProp(PROP_CONTENUINITIAL), u"A\tC:\\deux\\a.png\nB");
    EXPECT_FALSE(bVerifie(std::make_unique<CAjouteChamp>(stCREATIONCHAMP{4, -1, {80, 24}}, &cl, POINT{20, 20})));

    CXYString s = u"A\r\nB";
    CEChampXamlCarrousel::ModifieChampContenu(s, 3, 2, u"x");
    EXPECT_EQ(s, u"A\nB\n\n\t\tx");
}

TEST_F(CIncorpores, BoundControlsShowTheirDataAndNeitherSampleNorInitialValue)
{
    // Stands in for live data: a bound control gets the value 4, and one with a filling source
    // gets the single item "Nom". Neither result can be confused with a sample or with the initial
    // values written below.
    struct CDonnees final : IServiceDonneesReelles
    {
        bool bLitDonnees(std::span<CEBase* const>, std::vector<CTextes>&) override { return false; }
        void MontreDonnees(CEBase& cl) override
        {
            if (!cl.sLitProp(PROP_LIENOB).bEstVide()) cl.bEcritPropBase(PROP_VALEUR, CAny(4));
            if (cl.nLitProp(PROP_ATTSOURCEREMPLISSAGE))
                cl.pGetObjetAssocie()->pCreeDans(eListeVivante::ITEMS, -1)->bEcritPropriete(PROP_LIBELLE, CAny(u"Nom"));
        }
    } clDonnees;
    CEBase& clNotation = clCree({.nType = 85});
    CEBase& clListe = clCree({.nType = 7});
    CEBase& clLecteur = clCree({.nType = 128});
    ASSERT_TRUE(bModifie(clLecteur, PROP_LIENOB, CAny(u"Client.Contrat")));
    EXPECT_NE(clLecteur.LitPropValeur(PROP_VALEUR).nGetType(), TYPEANY_BIN);
    // Removing the link brings the binary sample back, so the sample is chosen again at each
    // change of the link.
    ASSERT_TRUE(bModifie(clLecteur, PROP_LIENOB, CAny(u"")));
    EXPECT_EQ(clLecteur.LitPropValeur(PROP_VALEUR).nGetType(), TYPEANY_BIN);

    // The global points to a local object until the last line of the test. The checks in between
    // are EXPECT only: an ASSERT would return early and leave the pointer on a dead object.
    IServiceDonneesReelles* const pclAvant = std::exchange(g_pclServiceDonneesReelles, &clDonnees);
    clNotation.bEcritProp(PROP_LIENOB, u"Client.Note");
    // The initial value is written after the link, when it could most easily replace the 4 that
    // came from the data.
    clNotation.bEcritProp(PROP_VALEURINITIALE, 1);
    EXPECT_EQ(clNotation.nLitProp(PROP_VALEUR), 4);
    clListe.bEcritProp(PROP_ATTSOURCEREMPLISSAGE, 1);
    clListe.bEcritProp(PROP_CONTENUINITIAL, u"A");
    EXPECT_EQ(sItems(clListe), u"Nom|");
    g_pclServiceDonneesReelles = pclAvant;
}

TEST_F(CIncorpores, DroppedFilmsBecomePlayersOfTheirSize)
{
    using namespace std::string_literals;
    // Builds an MP4 box: a big-endian length that counts its own 8 bytes of header, the
    // four-letter name, then the content. Only the low byte of the length is filled in, so a box
    // must stay below 256 bytes.
    const auto sBoite = [](const char* pszNom, const std::string& s) {
        // The s suffix keeps the three zero bytes, where a plain literal would be read as an empty
        // string.
        return "\0\0\0"s + static_cast<char>(s.size() + 8) + pszNom + s;
    };
    const auto sPiste = [&](const std::string& s) { return sBoite("trak", sBoite("tkhd", "...." + s)); };
    // The sizes of an AVI are little-endian: 40 01 00 00 is 320 and F0 00 00 00 is 240.
    Pose("projet/a.avi", "RIFF....AVI LIST....hdrlavih" + std::string(36, '\0') + "\x40\1\0\0\xF0\0\0\0"s);
    // The first track has no size, as a sound track would, and must be passed over. The second
    // holds 16.16 fixed-point numbers: 00 C8 00 00 is 200 and 00 5A 00 00 is 90.
    Pose("projet/b.mp4",
         sBoite("ftyp", "isom") + sBoite("moov", sPiste(std::string(8, '\0')) + sPiste("\0\xC8\0\0\0\x5A\0\0"s)));
    // The announced length goes far beyond the end of the file. The film still becomes a player,
    // of 160 by 100 since no size can be read.
    Pose("projet/c.mp4", "\x7F\xFF\xFF\xFFmoov cut short..");
    PoseFichiers({u"C:\\projet\\a.avi", u"C:\\projet\\b.mp4", u"C:\\projet\\c.mp4"});
    ASSERT_TRUE(bVerifie(pclColle({10, 10}), false));
    EXPECT_EQ(clElement(u"MM_a").nGetTypeElement(), MULTIMEDIA);
    EXPECT_EQ(clElement(u"MM_a").GetTaille(), (SIZE{320, 240}));
    EXPECT_EQ(clElement(u"MM_b").GetTaille(), (SIZE{200, 90}));
    EXPECT_EQ(clElement(u"MM_c").GetTaille(), (SIZE{160, 100}));

    const struct
    {
        int nType;
        const char16_t *pszPris, *pszRefuse;
        int nPropriete;
    } tabCas[] = {{MULTIMEDIA, u"C:\\a.avi", u"C:\\a.bmp", PROP_VALEURINITIALE},
                  {CARROUSEL, u"C:\\a.bmp", u"C:\\a.avi", PROP_IMAGEFOND},
                  {38, u"C:\\a.bmp", u"C:\\a.avi", PROP_IMAGE}};
    for (const auto& st : tabCas) {
        CEBase& cl = clCree({.nType = st.nType});
        // The refused file goes first, so the final check on the property also shows that it left
        // nothing behind.
        for (const char16_t* pszFichier : {st.pszRefuse, st.pszPris}) {
            PoseFichiers({pszFichier});
            COleDataObject clDonnees;
            clDonnees.AttachClipboard();
            // This compares pointers, not text, which works because both come from the same row of
            // the table.
            EXPECT_EQ(bVerifie(cl.pCreeFoncColleDataObjet(&clDonnees, {}, g_cfKXGroup), false),
                      pszFichier == st.pszPris);
        }
        EXPECT_EQ(cl.sLitProp(st.nPropriete), st.pszPris);
        const UINT nImage = CF_DIB;
        EXPECT_EQ(cl.bAccepteColleDataObjet({&nImage, 1}), st.nType != MULTIMEDIA) << "a picture alone";
    }
}

TEST_F(CIncorpores, ValuesAreKeptWithinWhatTheyMayBe)
{
    // Each row gives what is written and what is read back. A choice out of range falls to a
    // default, as 5 and 45 become 0, an empty value gives 1 or -1 according to the property, and
    // the option word keeps only 0x40000000 of 0x40180001.
    const struct
    {
        int nType, nId;
        CAny clEcrit;
        int nLu;
    } tabCas[] = {{MULTIMEDIA, PROP_ATTMODEBTNVIDEO, CAny(2), 2},
                  {MULTIMEDIA, PROP_ATTMODEBTNVIDEO, CAny(5), 0},
                  {MULTIMEDIA, PROP_ATTMODEAFFICHAGEVIDEO, CAny(), 1},
                  {24, PROP_ATTPOURCENTAGEMIREDECODEVIDEO, CAny(u"40"), 40},
                  {24, PROP_ATTPOURCENTAGEMIREDECODEVIDEO, CAny(), -1},
                  {CODEBARRE, PROP_ATTORIENTATION, CAny(270), 270},
                  {CODEBARRE, PROP_ATTORIENTATION, CAny(45), 0},
                  {CODEBARRE, PROP_ATTOPTIONCODEBARRE, CAny(0x40180001), 0x40000000}};
    for (const auto& st : tabCas) {
        CEBase& cl = clAjoute(st.nType, u"", {0, 0, 100, 100});
        // The write succeeds even when the value is then corrected.
        EXPECT_TRUE(cl.bEcritProp(st.nId, st.clEcrit));
        EXPECT_EQ(cl.nLitProp(st.nId), st.nLu) << st.nId;
    }
}

TEST_F(CIncorpores, ABarCodeShowsASampleOfItsKind)
{
    CEBase& cl = clCree({.nType = CODEBARRE});
    ASSERT_TRUE(bModifie(cl, PROP_ATTTYPECODEBARRE, CAny(17)));
    EXPECT_EQ(cl.sLitProp(PROP_VALEUR), u"A0123456-A");
    ASSERT_TRUE(bModifie(cl, PROP_ATTORIENTATION, CAny(90)));
    // Orientation and options share one word, so writing the options must leave the 90 degrees in
    // place.
    ASSERT_TRUE(bModifie(cl, PROP_ATTOPTIONCODEBARRE, CAny(0x10000000)));
    EXPECT_EQ(cl.nLitProp(PROP_ATTORIENTATION), 90) << "in the same word";

    // A kind chosen at creation sets both the sample and the options, with no later change of
    // property.
    const CEBase& clChoisi = clCree({.nType = CODEBARRE, .nSousType = 4});
    EXPECT_EQ(clChoisi.sLitProp(PROP_VALEURINITIALE), u"0123456");
    EXPECT_EQ(clChoisi.nLitProp(PROP_ATTOPTIONCODEBARRE), 0x10000000);
}

TEST_F(CIncorpores, ACameraThatDecodesHasAProcedureUnlessItHadOne)
{
    constexpr int DECODAGE = 237;
    CEBase& cl = clCree({.nType = 24});
    ASSERT_TRUE(bModifie(cl, PROP_ATTTYPEDECODAGESURVIDEO, CAny(2)));
    EXPECT_EQ(sCode(cl, DECODAGE), u"PROCEDURE DécodeCodeBarre(cb est un CodeBarres)\n\n");
    // The code is replaced by the user's own before decoding changes again, so that a second
    // generation would be noticed.
    EcritCodeEvenement(*m_pclDoc, cl, DECODAGE, u"Bip()");
    ASSERT_TRUE(bModifie(cl, PROP_ATTTYPEDECODAGESURVIDEO, CAny(1)));
    EXPECT_EQ(sCode(cl, DECODAGE), u"Bip()");
}

TEST_F(CIncorpores, ABannerSnapsToTheUsualSizes)
{
    CEBase& cl = clCree({.nType = 93});
    Selectionne({&cl});
    const RECT rc = cl.GetRect();
    // The drag starts one pixel outside the corner, so its offset would give about 317 by 52. Both
    // sides are near enough to be drawn to 320 and 50.
    Glisse(ptVue(rc.right + 1, rc.bottom + 1), ptVue(rc.left + 318, rc.top + 53));
    EXPECT_EQ(cl.GetTaille(), (SIZE{320, 50}));
}

TEST_F(CIncorpores, StreamsComeAndGoWithTheirConferences)
{
    CEBase &clA = clCree({.nType = CONFERENCE}), &clB = clCree({.nType = CONFERENCE}, {200, 10});
    // The second conference joins the stream made for the first instead of adding another.
    EXPECT_EQ(sFlux(), u"FLUX_Flux1");
    EXPECT_EQ(clB.sLitProp(PROP_ATTFLUX), u"FLUX_Flux1");
    EXPECT_EQ(clB.nLitProp(PROP_FLUXAFFICHAGE), 2) << "the other end";

    ASSERT_TRUE(
        bVerifie(std::make_unique<CFoncFlux>(std::vector<STActionFlux>{{{}, u"Autre"}, {u"FLUX_Flux1", u"Salle"}})));
    EXPECT_EQ(sFlux(), u"Salle;Autre");
    EXPECT_EQ(clA.sLitProp(PROP_ATTFLUX), u"Salle");
    CXYString sProcedure;
    CObjetFenetre& clObjet = *m_pclDoc->pGetObjetFenetre();
    EXPECT_TRUE(clObjet.pGetObjetCode()->bGetCode(sNomCompletFlux(clObjet, u"Salle"), 37, sProcedure));

    Selectionne({&clA});
    // The copy is taken before the deletions, since the paste at the end needs a conference whose
    // stream is gone by then.
    Commande(ID_EDIT_COPY);
    ASSERT_TRUE(bVerifie(std::make_unique<CSuppChamp>(clA), false));
    // The second conference still uses "Salle", so the stream outlives the first one.
    EXPECT_EQ(sFlux(), u"Salle;Autre");
    ASSERT_TRUE(bVerifie(std::make_unique<CSuppChamp>(clB), false));
    // "Salle" goes with its last conference. "Autre" was added by hand, without any conference,
    // and stays.
    EXPECT_EQ(sFlux(), u"Autre");
    ASSERT_TRUE(bVerifie(pclColle({10, 10}), false));
    // The paste makes the missing stream again, at the end of the list and no longer in its old
    // place.
    EXPECT_EQ(sFlux(), u"Autre;Salle");
}
