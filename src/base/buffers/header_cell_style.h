#pragma once
// The looks of one header cell above a table's columns, as far as they differ from those of all titles.

#include "base/drawing/gradient_records.h"
#include "base/drawing/nine_image_record.h"
#include "base/text/simple_heap_text.h"

#include <vector>

struct stSTYLESURENTETE
{
    // What the cell has of its own. The six of the font are those of the pane for overridden fonts.
    enum eFIXE : DWORD
    {
        FIXE_NOMPOLICE = 0x1,
        FIXE_GRAS = 0x2,
        FIXE_ITALIQUE = 0x4,
        FIXE_SOULIGNE = 0x8,
        FIXE_BARRE = 0x10,
        FIXE_TAILLE = 0x20,
        FIXE_POLICE = 0x3F,
        FIXE_TYPECADRE = 0x40,
        FIXE_COULEURCADRE = 0x80,
        FIXE_ALIGNEMENT = 0x300, // horizontal and vertical go together
        FIXE_FOND = 0x10000,
        FIXE_TEXTE = 0x20000
    };
    DWORD dwFixes = 0;
    LOGFONTW stPolice{};
    COLORREF clTexte = 0, clFond = 0, clCadre1 = 0, clCadre2 = 0;
    int bDegrade = 0; // in place of the background colour
    stDESCDEGRADE stDegrade;
    int nTypeCadre = 0;
    double dArrondiLargeur = 0, dArrondiHauteur = 0;
    int nEtatsImage = 1, nDebordement = 0;
    stDECOR9IMAGE stDecor = DECOR9IMAGE_DEFAUT;
    int nH = 1, nV = 1;
    CTString sImage;

    void Fixe(DWORD dw, bool bFixe) { dwFixes = bFixe ? dwFixes | dw : dwFixes & ~dw; }
    void AppliquePolice(LOGFONTW& stCible) const; // the attributes that the cell has of its own

    std::vector<BYTE> tabEcrit() const;                              // empty when there is nothing of its own
    static stSTYLESURENTETE Lit(const std::vector<BYTE>& tabOctets); // damaged ones: nothing of its own

private:
    void Borne();
};
