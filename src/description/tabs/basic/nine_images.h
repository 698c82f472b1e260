#pragma once

class CFOngletBase;

// The properties that go with a picture which may be cut into nine.
struct stPROPS9IMAGES
{
    int nImage, nOptions; // how it is shown
    int nMode, nDecor;
};

// The user cuts the picture; true when that was accepted, and the properties of the tab hold it.
bool bEditeDecor9Images(CFOngletBase& clOnglet, const stPROPS9IMAGES& st);
