#pragma once
// Settings of layouts and drawers. Numbers below 30000 are stored.

enum eREGLAGEDISPOSITION
{
    REGLAGE_LARGEURCELLULE = 20200, // what a cell of a layout asks for, in a row
    REGLAGE_HAUTEURCELLULE = 20201, // and in a column
    REGLAGE_TIROIRFERME = 20210,
    REGLAGE_AUTREHAUTEUR = 20211,  // drawers: the height of the state that isn't shown
    REGLAGE_TOUTESCELLULES = 30200 // layouts: cells are also seen outside
};
