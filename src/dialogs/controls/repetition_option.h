#pragma once

// The two delays of a control that repeats its action while the mouse button is held on it.
class COptionRepetition
{
public:
    virtual ~COptionRepetition() = default;

    static void RemplitCombos(); // when the current window has both

    // Milliseconds of each row; -1 is the system's.
    static constexpr int s_tabDelaisAvant[] = {100, 300, 700, -1}, s_tabDelaisEntre[] = {10, 50, 100, -1};
};
