#pragma once

// Function of family 0 by which a client asks whether the fields of the current window accept the numbers that were
// typed there. Whoever typed another one is told.
constexpr int KSE_FONCTION_NOMBRESACCEPTES = 9001;

// Function of family 0 that brings a field into view: (name) chooses the panes on which it stands.
constexpr int KSE_FONCTION_MONTRECHAMP = 9002;
