#pragma once

// The fields for the height and the margins of rows, where the window has them: rows of a horizontal table stand side
// by side.
void RafraichitMargeEtHauteurLigne(bool bVertical);
