#pragma once
// Settings of live objects that have no property number. Numbers are stored: never give one to another setting.

enum eREGLAGEVIVANT
{
    REGLAGE_RESTEAFFICHEE = 20000, // window: stays shown while its layout is switched
    REGLAGE_BARREUTILISEE = 20002, // action bar: takes the place of the caption
    REGLAGE_ZONECLIENT = 20003,    // window: paints the whole work area itself
    REGLAGE_HAUTEURVOLET = 20004,  // tabs: one row of headers, 0 to follow the captions
    REGLAGE_PLATEFORME = 20005,    // the host's code of the platform that the object is shown for
    REGLAGE_POURCENTAGE = 20006,   // display percentage of that platform
    REGLAGE_TYPEVALEUR = 20007,    // edits: type of the value in the language, as CAny numbers types
    REGLAGE_SOUSMENU = 20008,      // menu options: opens a menu, even an empty one
    REGLAGE_LIGNEX1 = 20010,       // lines: both ends, in pixels from the corner of the shape
    REGLAGE_LIGNEY1 = 20011,
    REGLAGE_LIGNEX2 = 20012,
    REGLAGE_LIGNEY2 = 20013,
    REGLAGE_MODESAISIE = 20014, // edits: how a phone takes what is typed; 0 leaves it to the phone

    // From here on, how the object is looked at: never stored.
    REGLAGE_PREMIERPASSAGER = 30000,
    REGLAGE_PREMIEREXEMPLE = 30300, // from here on what it shows, which goes with copies that have their sample items
    REGLAGE_DEFILEMENTH = 30000,    // pixels of the content that are scrolled out of sight
    REGLAGE_DEFILEMENTV = 30001,
    REGLAGE_CELLULECHOISIE = 30031, // spreadsheets: its column, and 65536 times its row, both from 0
    REGLAGE_FEUILLES = 30032,       // spreadsheets: the names of the sheets, a line each
    REGLAGE_FEUILLEMONTREE = 30033, // spreadsheets: from 0; the sample items are its rows
    REGLAGE_GALERIEOUVERTE = 30034, // loopers: one picture of the gallery fills them, with its buttons
    REGLAGE_RANGEEETAT = 30039, // in loopers: the row whose control is drawn in its state, "0.2" as the contents are
    REGLAGE_DENSITE = 30042,    // how large its texts are, in percent; its window tells, else what it was scaled for
    REGLAGE_PLACEMENU = 30035,  // mobile windows: their system shows the menu: 0 not at all, 1 above, 2 below them
    // The following come from other values, and can only be read.
    REGLAGE_FORMEMASQUE = 30002,   // edits: the longest text that their mask shows; empty where it is the mask itself
    REGLAGE_FORMEAFFICHEE = 30005, // edits: that text while nobody types there
    REGLAGE_IMAGESH = 30003,       // images: how many frames of an animation their picture has across, and down
    REGLAGE_IMAGESV = 30004,
    REGLAGE_ERREURCODEBARRE = 30026, // bar codes: why their kind can't hold their initial value; empty when it can
    REGLAGE_CAMERAS = 30027,         // cameras: those of the machine, a line each: name, tab, device
    REGLAGE_MEDIACHARGE = 30028,     // media players: 1 when their film can be read
    REGLAGE_MODESVIDEO = 30029,      // media players: the ways in which they can show it, a bit for each number
};
