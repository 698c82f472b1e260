#pragma once

#include "platform/language/runtime/executor.h"

#include <span>

// One function of the language by its number, with as many arguments as it takes. Without a body it is accepted and
// does nothing.
struct stFONCTION
{
    int nFamille, nNumero;
    int nMini, nMaxi;
    tVALEUR (*pfn)(const CAppelLangage&);
};

constexpr int SANS_LIMITE = 1000;

std::span<const stFONCTION> tabFonctionsLignes();   // lists, combos, tables, loopers
std::span<const stFONCTION> tabFonctionsArbres();   // trees and tree tables
std::span<const stFONCTION> tabFonctionsFenetres(); // windows, focus, texts, images, procedures

inline tVALEUR clRangOuAucun(int n) { return std::int64_t{n > 0 ? n : -1}; }

// The columns of a row that is given as one text, or as one text each.
std::vector<tVALEUR> tabCellulesDuTexte(const std::u16string& s);

tVALEUR clFixeTitreQuestion(const CAppelLangage& clAppel); // of the next one that is asked
