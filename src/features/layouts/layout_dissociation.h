#pragma once
// In a window with several layouts, a control may be moved or resized in one of them only: the others keep what they
// had.

#include "platform/windows/types.h"

#include <memory>
#include <span>
#include <vector>

class CDocEdite;
class CEBase;
struct stANCRAGE;
struct STSubAgencementPourUndo;

// Whether that anchoring would at once move or size the element in a larger or smaller layout.
bool bChangeAutresAgencements(const CEBase& clElement, const stANCRAGE& st);

// What lies in an element and may follow its size.
void AjouteAncres(const CEBase& clParent, std::vector<CEBase*>& tab);

// A second base of changes of place and size. A window without layouts has nothing to keep.
class CFoncSubAgencement
{
public:
    CFoncSubAgencement();
    virtual ~CFoncSubAgencement();

protected:
    static constexpr int MODE_OPTIONFENETRE = 0, MODE_DISSOCIE = 1, MODE_AUCUN = 2;

    void InitMode(CDocEdite& clDoc, int nDemande); // before anything moves
    void PositionSelection(CDocEdite& clDoc, std::span<CEBase* const> tabElements);
    void TailleSelection(CDocEdite& clDoc, std::span<CEBase* const> tabElements);  // with what is anchored in them
    void AncrageSelection(CDocEdite& clDoc, std::span<CEBase* const> tabElements); // and what follows from it
    void ApresExecution(CDocEdite& clDoc); // what didn't change after all is shared again
    void Annule(CDocEdite& clDoc);
    void Refait(CDocEdite& clDoc);
    // For a change that takes over the next one.
    void ReprendDissociations(CFoncSubAgencement& clSuivante);

private:
    void PrepareEtApplique(CDocEdite& clDoc, std::span<CEBase* const> tabElements, std::initializer_list<int> tabIds);

    bool m_bDissocie = false;
    std::vector<STSubAgencementPourUndo> m_tabDissociations, m_tabRepartagees;
};
