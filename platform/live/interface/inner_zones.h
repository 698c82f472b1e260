#pragma once
// Inner zones of live objects, for IObjetVivant::stZoneSousPoint and bGetRectZone. Those of a live window are the
// hit-test codes of the windowing system; HTMENU with an index is one option of the menu bar, HTCAPTION the whole
// caption.

enum eZONEVIVANTE
{
    ZONE_AUCUNE = 0,
    // Scroll bars, those of windows too; index -1 is the whole bar, 0 to 4 its parts (ePARTIEASCENSEUR).
    ZONE_ASCENSEURV = 24,
    ZONE_ASCENSEURH = 25,
    ZONE_VUE = 15, // what is seen of a content that scrolls; its whole size is that of the content
    // Tables; the index is the column's. Their titles stand in a ZONE_BANDEAU.
    ZONE_TITRECOLONNE = 3,
    ZONE_SEPARATEURCOLONNE = 4,
    ZONE_LOUPE = 5,
    ZONE_FIXATION = 6,
    ZONE_SEPARATEURLIGNE = 10, // under the first row
    ZONE_SEPARATEURTITRE = 11,
    ZONE_SEPARATEURJOUR = 12,
    ZONE_COLONNE = 13,       // title and rows together; hit only beside what is finer
    ZONE_LIGNE = 14,         // sample rows, from 0
    ZONE_COLONNESFIXES = 16, // columns that stay in sight while the others scroll, together
    // Tabs; the index is the pane's.
    ZONE_VOLET = 20,
    ZONE_VOLETPRECEDENT = 21,
    ZONE_VOLETSUIVANT = 22,
    ZONE_BANDEAU = 23, // the headers' whole band (index -1) and its rows, from 0; hit only beside the headers
    // Every control that has them
    ZONE_LIBELLE = 30,
    ZONE_PICTO = 31,
    ZONE_BOUTON = 32, // opens a list or a calendar
    ZONE_OPTION = 33,
    ZONE_ITEM = 34,
    // What the texts of an option may take; the options of a toggle switch have them for its present value
    ZONE_TEXTEOPTION = 35,
    ZONE_SOUSLIBELLE = 36,
    // Action bars; the index is that of an option of the window's menu
    ZONE_OPTIONBARRE = 40, // an option that stands in the bar
    ZONE_SUITEMENU = 41    // the button that opens the others, of which it has the first one's index
};

constexpr int HTHELP = 21; // a hit-test code of windows, too: the "?" in a caption

constexpr int EPAISSEUR_ASCENSEUR = 17;

enum ePARTIEASCENSEUR
{
    ASCENSEUR_LIGNEAVANT,
    ASCENSEUR_PAGEAVANT,
    ASCENSEUR_CURSEUR,
    ASCENSEUR_PAGEAPRES,
    ASCENSEUR_LIGNEAPRES
};
