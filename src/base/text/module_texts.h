#pragma once

class CTString;

// Reads the numbered texts of the module, once it is loaded: its host may replace them. Null before, when they come
// straight from the module's own.
extern bool (*g_pfnChargeChaine)(unsigned nId, CTString& clTexte);
