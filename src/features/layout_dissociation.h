#pragma once
// In a window with several layouts, a control may be moved or resized in one of them only: the others keep what they
// had.

#include <span>

class CDocFenetre;
class CEBase;

// A second base of changes of place and size. A window without layouts has nothing to keep.
class CFoncSubAgencement
{
public:
    virtual ~CFoncSubAgencement() = default;

protected:
    static constexpr int MODE_OPTIONFENETRE = 0, MODE_DISSOCIE = 1, MODE_AUCUN = 2;

    void InitMode(CDocFenetre& clDoc, int nDemande); // before anything moves
    void PositionEtTaille(CDocFenetre& clDoc, CEBase& clElement);
    void PositionSelection(CDocFenetre& clDoc, std::span<CEBase* const> tabElements);
    void TailleSelection(CDocFenetre& clDoc, std::span<CEBase* const> tabElements);
    void ApresExecution(CDocFenetre& clDoc); // layouts that ended up with the same values share them again
    void Annule(CDocFenetre& clDoc);
    void Refait(CDocFenetre& clDoc);
};
