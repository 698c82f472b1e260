#pragma once
// What lies below a control that became higher, or at the right of a wider one.

#include "elements/base/caption_width.h"
#include "modifications/tables/column_widths.h"
#include "platform/windows/types.h"

#include <array>
#include <span>
#include <utility>
#include <vector>

class CAgencementEd;
class CDocFenetre;
class CDocument;
class CEBase;

// Those that it would cover go down, with all that is below them, as far as there is room. Windows make room, and so do
// frames around it and the containers that grow: with the row or the line that holds them, if there is one. When it
// becomes lower again, they come back; where another one that became higher is in the way, they do once that one
// becomes lower. These are steps of the change that runs.
bool bDescendDessous(CDocFenetre& clDoc, CEBase& clGrandi, const RECT& rcAvant);

// One that takes the place of others is wider than they were: the columns at their right keep their distance, as far as
// there is room. What is anchored in width there becomes narrower.
void EcarteADroite(CDocFenetre& clDoc, const CEBase& clGrandi, const RECT& rcAvant);

// Of what comes into a looper or a multi-line zone, only what lies in the first row or in its line is seen: that
// becomes larger, and the looper for its row. They keep their places.
void MontreDansRangee(CDocFenetre& clDoc, std::span<CEBase* const> tabVenus);

// A control that came into a container and goes on below its end: that becomes higher, if it may.
void FaitPlaceAuBas(CDocFenetre& clDoc, CEBase& clVenu);

// The same around a change of texts, looks or parts, and in all layouts of the window: each gives a text the lines that
// it needs there. First the fields in the columns of those that change make room for the longest caption, and columns
// of tables for their data.
class CHauteursAvant
{
public:
    explicit CHauteursAvant(std::span<CEBase* const> tabElements, bool bTitres = false); // of columns
    explicit CHauteursAvant(CEBase& clElement) : CHauteursAvant(std::array{&clElement}) {}
    void EcarteDessous(CDocument* pclDoc) const; // nothing without a document

private:
    struct stAVANT
    {
        CEBase* pcl;
        RECT rc;
        LONG yInterieur; // where what the caption leaves begins, from its corner
        std::vector<std::pair<const CAgencementEd*, SIZE>> tabAilleurs; // in the lengths of the shown layout
    };
    std::vector<stAVANT> m_tab; // from bottom to top
    CChampsAlignes m_clColonnes;
    std::vector<CSuitDonnees> m_tabTables;
};
