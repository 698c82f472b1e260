// What is chosen among the looks of a control is seen in all its parts, and stored.
#include "base/buffers/serialisation_buffer.h"
#include "base/errors/error_records.h"
#include "platform/live/interface/lists.h"
#include "platform/live/interface/spreadsheet_settings.h"
#include "platform/live/interface/style_places.h"
#include "tests/live/drawing/drawn_window.h"

#include <algorithm>
#include <tuple>
#include <utility>

// Changes fonts, colours and frames through a control's properties or its appearance, and checks
// that the zones, the pixels and the stored bytes follow. The first three cases run tables of
// control types through one routine: build the control with the content that it needs, measure,
// change one look and measure again. The last one writes an appearance into a buffer, reads it
// into another control and puts the first back as it was. Parts such as the frame and the text are
// fetched from the appearance, and what is written to them has to come out in its bytes.
TEST(DessinVivant, RowsAndScalesHaveRoomForLargeLetters)
{
    constexpr int HAUT = 40;
    constexpr std::tuple<int, int, int, int> CAS[] = {{TYPE_LISTE, PARTIE_SELECTION, ZONE_PASITEM, -1},
                                                      {TYPE_LISTEIMAGE, PARTIE_SELECTION, ZONE_PASITEM, -1},
                                                      {TYPE_ARBRE, PARTIE_SELECTION, ZONE_PASITEM, -1},
                                                      {TYPE_TABLE, PARTIE_SELECTION, ZONE_LIGNE, 0},
                                                      {TYPE_TABLE, PARTIE_ELEMENT, ZONE_COLONNE, 0},
                                                      {TYPE_TABLE, PARTIE_TITRECOLONNE, ZONE_COLONNE, 0},
                                                      {TYPE_TABLEUR, PARTIE_SELECTION, ZONE_LIGNE, 0},
                                                      {TYPE_TABLEUR, PARTIE_ELEMENT, ZONE_LIGNE, 0},
                                                      {TYPE_TABLEUR, PARTIE_TITRECOLONNE, ZONE_LIGNE, 0},
                                                      {TYPE_PLANNING, PARTIE_DEFAUT, ZONE_BANDEAU, -1},
                                                      {TYPE_GANTT, PARTIE_DEFAUT, ZONE_BANDEAU, -1},
                                                      {TYPE_PANNEAUDOCKABLE, PARTIE_TITREPANNEAU, ZONE_LIBELLE, -1}};
    for (const auto& [nType, nPartie, nZone, nIndice] : CAS) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(nType, {10, 10, 410, 410});
        // The zone of a column exists only once there is one, so this type of case gets a column
        // first.
        if (nZone == ZONE_COLONNE) clColonne(cl, u"Nom", 20, TYPE_SAISIE, u""); // it lies
        const auto clTexte = clAdopte(clAdopte(cl.pGetApparence())->pGetTexte(nPartie));
        // The font is read first and written back whole, so that only its height changes.
        LOGFONTW stPolice;
        clTexte->GetPolice(stPolice);
        // A negative height asks Windows for letters of that size, without the extra space that a
        // positive one includes.
        stPolice.lfHeight = -HAUT;
        clTexte->FixePolice(stPolice);
        RECT rc{};
        // The zone is fetched before its height is read, as && goes from left to right. A zone
        // that can't be found fails the case too.
        EXPECT_TRUE(cl.bGetRectZone(nZone, nIndice, rc) && rc.nHauteur() > HAUT) << nType << " " << nPartie;
    }
}

TEST(DessinVivant, ColoursOfAControlAreSeenInItsRowsAndTitles)
{
    constexpr RECT PLACE{10, 10, 400, 300};
    constexpr COLORREF ROUGE = RGB(255, 0, 0);
    // The control covers 390 by 290 = 113100 pixels, so the limits are 56550 for half and 101790
    // for nearly all. A text colour only needs more than 5, as letters cover little.
    constexpr int MOITIE = 390 * 290 / 2, PRESQUE_TOUT = 390 * 290 * 9 / 10, QUELQUES = 5;
    constexpr int DATES[] = {TYPE_CALENDRIER, TYPE_AGENDA, TYPE_PLANNING, TYPE_GANTT};
    const std::tuple<int, int, int> CAS[] = {
        {TYPE_TABLE, PROP_COULEURFOND, MOITIE},       {TYPE_TABLEHIERARCHIQUE, PROP_COULEURFOND, MOITIE},
        {TYPE_ZONEREPETEE, PROP_COULEURFOND, MOITIE}, {TYPE_CARROUSEL, PROP_COULEURFOND, MOITIE},
        {TYPE_CALENDRIER, PROP_COULEUR, QUELQUES},    {TYPE_AGENDA, PROP_COULEUR, QUELQUES},
        {TYPE_PLANNING, PROP_COULEUR, QUELQUES},      {TYPE_GANTT, PROP_COULEUR, QUELQUES},
        {TYPE_LISTEIMAGE, PROP_COULEUR, QUELQUES},    {TYPE_CALENDRIER, PROP_COULEURFOND, PRESQUE_TOUT},
        {TYPE_ONGLET, PROP_COULEUR, QUELQUES},        {TYPE_RUBAN, PROP_COULEUR, QUELQUES},
        {TYPE_BOITEAOUTILS, PROP_COULEUR, QUELQUES}};
    for (const auto& [nType, nPropriete, nMin] : CAS) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(nType, PLACE);
        // Rows, titles and panes are drawn only if there are some, so these types get a text in
        // which a colour can be seen.
        if (nType == TYPE_TABLE || nType == TYPE_TABLEHIERARCHIQUE)
            CMaquette::clAjouteDans(cl, eListeVivante::COLONNES, u"Nom");
        if (nType == TYPE_LISTEIMAGE) CMaquette::clAjouteDans(cl, eListeVivante::ITEMS, u"Nom");
        if (nType == TYPE_ONGLET || nType == TYPE_RUBAN || nType == TYPE_BOITEAOUTILS)
            for (const char16_t* psz : {u"Nom", u"Adresse"}) CMaquette::clAjouteDans(cl, eListeVivante::VOLETS, psz);
        // A control may show red of its own, such as a marked day, so the limit is put on top of
        // this count.
        const int nAvant = nCompteRouges(clMaquette, PLACE);
        cl.bEcritPropriete(nPropriete, CAny(static_cast<int>(ROUGE)));
        const int nApres = nCompteRouges(clMaquette, PLACE);
        EXPECT_GT(nApres, nAvant + nMin) << nType;
        // What follows concerns only the text colour of the controls that show dates.
        if (nPropriete != PROP_COULEUR || !std::ranges::count(DATES, nType)) continue;
        // The value 1 is nearly black. It is written into the style after the control's own
        // colour, and the red may not decrease: the property has to win over the style whatever
        // the order.
        for (const int nPartie :
             {PARTIE_DEFAUT, PARTIE_LIGNEPAIRE, PARTIE_LIGNEIMPAIRE, PARTIE_JOURSSEMAINE}) // a template
            clAdopte(cl.pGetApparence())->EcritAttribut(nPartie, ATTRIBUT_COULEURTEXTE, 0, CAny(1));
        EXPECT_GE(nCompteRouges(clMaquette, PLACE), nApres) << nType;
    }
}

TEST(DessinVivant, ColoursOfRareLooksAreSeen)
{
    constexpr COLORREF ROUGE = RGB(255, 0, 0);
    constexpr RECT PLACE{10, 10, 400, 300};
    constexpr int CHANDELIER = 6;
    // Each entry names a type, the setting that brings out the rare look and the place in the
    // style that colours it.
    constexpr std::tuple<int, std::pair<int, int>, stPLACESTYLE> CAS[] = {
        {TYPE_SELECTEUR, {PROP_ATTLOOKVISTA, 1}, {PARTIE_TEXTESAISIE, ATTRIBUT_COULEURSELECTIONIMAGE}},
        {TYPE_GRAPHE, {PROP_ATTTYPEGRAPHE, CHANDELIER}, {PARTIE_DIVERS, ATTRIBUT_COULEURHAUSSE}},
        {TYPE_TABLEUR, {PROP_MULTIFEUILLE, 1}, {PARTIE_DIVERS, ATTRIBUT_COULEURFEUILLES}},
        {TYPE_TABLEUR, {REGLAGE_PLAGECHOISIE, 1 | 1 << 16}, {PARTIE_SELECTION, ATTRIBUT_COULEURFOND2}}};
    for (const auto& [nType, stReglage, stPlace] : CAS) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(nType, PLACE);
        if (nType == TYPE_SELECTEUR) CMaquette::clAjouteDans(cl, eListeVivante::OPTIONS, u"MMMM");
        // The pair is written both as a setting and as a property, and the result of the second
        // isn't looked at, so one table can hold both kinds.
        cl.FixeReglage(stReglage.first, stReglage.second);
        cl.bEcritPropriete(stReglage.first, CAny(stReglage.second));
        const auto nRouges = [&] { return CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).nCompte(PLACE, ROUGE); };
        // The look is switched on but not yet coloured. No red here means that the red below can
        // only come from the attribute.
        EXPECT_EQ(nRouges(), 0);
        clAdopte(cl.pGetApparence())
            ->EcritAttribut(stPlace.nPartie, stPlace.nAttribut, 0, CAny(static_cast<int>(ROUGE)));
        EXPECT_GT(nRouges(), 5) << nType << " " << stPlace.nAttribut;
    }
}

TEST(DessinVivant, LooksAreReadAsTheyWereWritten)
{
    CMaquette clMaquette;
    IObjetVivant& clBouton = clMaquette.clAjoute(4, {0, 0, 80, 24}, u"OK");
    const auto clApparence = clAdopte(clBouton.pGetApparence());
    // Writes the current looks into a fresh buffer and returns a copy of the bytes, which outlives
    // it. Calling it again shows what has changed since.
    const auto Octets = [&] {
        OnStack<CKXBuffer> clBuffer;
        clApparence->Ecrit(clBuffer);
        return std::string(reinterpret_cast<const char*>(clBuffer.pGetDonnees()), clBuffer.nGetTailleActuelle());
    };
    EXPECT_TRUE(Octets().empty()) << "the theme's looks are not stored";

    const auto clCadre = clAdopte(clApparence->pGetCadreLibelle());
    const auto clTexteStyle = clAdopte(clCadre->pGetTexte());
    // The theme's values are kept here, because the end of the test has to restore them exactly.
    COLORREF cl1, cl2, clFond;
    clCadre->GetCouleurs(cl1, cl2, clFond);
    const int nType = clCadre->nGetTypeCadre();
    const COLORREF clTexte = clTexteStyle->nGetCouleurTexte();
    // These changes go to the frame and the text, not to the appearance itself. They have to be
    // seen through it, both in the drawing and in Octets().
    clCadre->FixeTypeCadre(2);
    clCadre->FixeCouleurFond(RGB(200, 10, 20));
    clTexteStyle->FixeCouleurTexte(RGB(1, 2, 3));
    LOGFONTW stPolice;
    clTexteStyle->GetPolice(stPolice);
    stPolice.lfWeight = 700;
    clTexteStyle->FixePolice(stPolice);
    // This photo includes the window's frame, so its margins are added to reach a point 3 pixels
    // inside the control, which stands at (0, 0).
    EXPECT_EQ(
        CPhoto(*clMaquette, 100).clEn(clMaquette->GetMargesCadre().left + 3, clMaquette->GetMargesCadre().top + 3),
        RGB(200, 10, 20));

    // Another object takes them over; damaged ones change nothing.
    const std::string sOctets = Octets();
    IObjetVivant& clAutre = clMaquette.clAjoute(4, {100, 0, 180, 24}, u"OK");
    const auto clCopie = clAdopte(clAutre.pGetApparence());
    OnStack<CKXBuffer> clBuffer;
    clBuffer.AttacheMemoire(sOctets.data(), static_cast<DWORD>(sOctets.size()));
    clCopie->Lit(clBuffer);
    LOGFONTW stCopie;
    clAdopte(clCopie->pGetTexte(1))->GetPolice(stCopie);
    // 700 is the weight of bold letters. Finding it in the second control shows that the font
    // travelled through the bytes.
    EXPECT_EQ(stCopie.lfWeight, 700);
    // Each shorter beginning of the bytes must be refused. The loop starts at 1, since no bytes at
    // all is what unchanged looks give.
    for (std::size_t n = 1; n < sOctets.size(); n++) {
        OnStack<CKXBuffer> clCoupe;
        clCoupe.AttacheMemoire(sOctets.data(), static_cast<DWORD>(n));
        EXPECT_THROW(clCopie->Lit(clCoupe), CXError) << n;
    }
    BYTE tabValeurCoupee[] = {1, 0, 0, 0, 5, 0, 0, 0, 2, 0, 0, 0, 8, 0}; // one attribute, which is only a type
    OnStack<CKXBuffer> clCoupe;
    clCoupe.AttacheMemoire(tabValeurCoupee, sizeof(tabValeurCoupee));
    EXPECT_THROW(clCopie->Lit(clCoupe), CXError);
    // The colour from the one complete reading is still there after all the failed ones, so a
    // reading that throws must not leave the appearance reset.
    EXPECT_EQ(clAdopte(clCopie->pGetTexte(1))->nGetCouleurTexte(), RGB(1, 2, 3));

    // Colours and kind put back, as after a highlight, leave nothing behind.
    clCadre->FixeTypeCadre(nType);
    clCadre->FixeCouleurFond(clFond);
    clTexteStyle->FixeCouleurTexte(clTexte);
    // The struct still holds the other fields as they were read, so only the weight differs. 400
    // has to be the theme's own weight, or the font would still count as changed.
    stPolice.lfWeight = 400;
    clTexteStyle->FixePolice(stPolice);
    // Writing back the theme's value has to count as no change. If a look were stored merely
    // because it had been written once, bytes would remain here.
    EXPECT_TRUE(Octets().empty());
}
