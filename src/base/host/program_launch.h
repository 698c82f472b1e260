#pragma once

// Starts a program and waits until it is ready for input. 33 when it runs; 2 and 3 when it doesn't exist, 11 when it is
// no program, 0 otherwise.
int nLanceProcessus(const char16_t* pszCommande);
