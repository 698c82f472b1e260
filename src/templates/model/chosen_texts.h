#pragma once

#include "platform/live/interface/appearance.h"
#include "platform/live/interface/style_places.h"
#include "platform/windows/types.h"

#include <vector>

class CEChamp;

// The letters of a control, made before it comes to other grounds. Nobody chose their colours for these: those that are
// lost give way there, as if a style had given them, and are as chosen on a ground like the one that they had.
class CTextesChoisis
{
public:
    explicit CTextesChoisis(CEChamp& clChamp) : CTextesChoisis(clChamp, clChamp) {}
    CTextesChoisis(CEChamp& clChamp, CEChamp& clTable); // of a column, whose letters are seen there

    const CEChamp* pGetChamp() const { return m_pclChamp; }
    void Cede() const; // it has come there

private:
    struct stCHOIX
    {
        int nPartie; // 0: the whole control
        stPLACESTYLE stNotee;
        COLORREF cl, clFond = COULEUR_AUCUNE;
    };

    CEChamp *m_pclChamp, *m_pclVu;
    std::vector<stCHOIX> m_tab;
};
