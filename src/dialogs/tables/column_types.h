#pragma once
// The kinds of column that a table can have, and the lists and loopers in which dialogs offer them.

#include "base/text/shared_text.h"
#include "platform/windows/types.h"

#include <span>
#include <vector>

class IFilterFoncEd;

struct stTYPECOLONNE
{
    int nTypeContenu;
    int nSousType; // the input type of an edit column; 0 for other contents
    int nGenrePage;
    UINT nIdLibelle;
    int nImage; // in the strip IMAGES_TYPESCOLONNE
};
constexpr int IMAGES_TYPESCOLONNE = 114;

std::span<const stTYPECOLONNE> tabGetTypesColonne();
int nPositionTypeColonne(int nTypeContenu, int nSousType);    // -1 without
UINT nGetLibelleTypeColonne(int nTypeContenu, int nSousType); // 0 without

// For whom they are offered.
enum eFILTRETYPECOLONNE : unsigned
{
    TYPECOLONNE_LISTECOMBO = 1, // the list of a combo: no combo, no controls
    TYPECOLONNE_INDICEE = 2,    // only input
    TYPECOLONNE_HIERARCHIQUE = 4,
    TYPECOLONNE_HORIZONTALE = 8, // the Gantt chart is shown, and greyed
};
bool bTypeColonneDisponible(int nTypeContenu, unsigned nFiltre);
bool bTypeColonneGrise(int nTypeContenu, unsigned nFiltre);

// A list or combo of these types. What it holds for a row is the position of the type.
class CTypeColonne
{
public:
    explicit CTypeColonne(const CXYString& sChamp) : m_sChamp(sChamp) {}

    void Remplit(unsigned nFiltre, bool bAvecImages, IFilterFoncEd* pclFiltre);
    void SelectionneType(int nTypeContenu, int nSousType) const;
    bool bLitTypeSelectionne(int& nTypeContenu, int& nSousType) const; // false without a selection

private:
    CXYString m_sChamp;
};

// Types of content in a column of a table, whose cells hold the number of their choice.
class CTypeColonneCellule
{
public:
    explicit CTypeColonneCellule(const CXYString& sColonne) : m_sColonne(sColonne) {}

    // Types that the table has already stay among the choices.
    void Remplit(unsigned nFiltre, std::span<const int> tabPresents);
    void EcritType(int nTypeContenu, int nSousType, int nLigne) const; // for other types the cell stays
    bool bLitType(int& nTypeContenu, int& nSousType, int nLigne) const;

private:
    CXYString m_sColonne;
    std::vector<int> m_tabPositions; // of the choices
};

// The looper "ZRTYPE" of a popup.
void RemplitZoneRepeteeTypes(unsigned nFiltre, IFilterFoncEd* pclFiltre);
void SelectionneTypeZoneRepetee(int nTypeContenu, int nSousType);
