#pragma once
// Tokens of a field, in pixels: what is around the text of one, and how far it stays from the edges above and below.

constexpr int MARGEJETON = 6, CROIXJETON = 10;
constexpr int MARGEHAUTJETON = 3;

constexpr int nLargeurAutourJeton(bool bSupprimable) { return 2 * MARGEJETON + (bSupprimable ? CROIXJETON : 0); }
