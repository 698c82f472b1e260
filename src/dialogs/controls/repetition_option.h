#pragma once

class IFOngletBase;

// The two delays of a control that repeats its action while the mouse button is held on it. Combos without the "_" of
// the properties offer the usual ones; any other number of milliseconds can be typed.
class COptionRepetition
{
public:
    explicit COptionRepetition(IFOngletBase& clOnglet) : m_clOnglet(clOnglet) {}
    virtual ~COptionRepetition() = default;

    static void RemplitCombos(); // when the current window has both
    void Affiche() const;        // the properties of the tab
    void Lit() const;            // and back

private:
    IFOngletBase& m_clOnglet;
};
