#pragma once
// What the steps of one generation share. Each subject has its functions in a source of its own, and takes this first:
//   generated_style_sheet  the sheet: opened from the master, its styles, merged, saved
//   colour_markers         marker colours, fonts and menus of a style
//   generated_images       pictures: found, recoloured, named, with one state beside the other
//   generation_reports     what was made, what is excluded, what is missing
//   generated_windows      blank, predefined and example windows
//   generated_print_reports  the template's reports
//   generated_folder       names and clean-up of the folder that everything goes to
//   platform_patches       the looks of each system

#include "base/containers/hash_tables.h"
#include "templates/generation/generation_settings.h"
#include "templates/generation/name_triples.h"

#include <optional>
#include <string>
#include <unordered_map>

class CGenerationGabaritPlateforme;

struct stSANSCASSE // hashes and compares
{
    std::size_t operator()(const std::u16string& s) const { return CHashCompStringI().nHache(s.c_str()); }
    bool operator()(const std::u16string& a, const std::u16string& b) const
    {
        return CHashCompStringI().bEgal(a.c_str(), b.c_str());
    }
};
template <class T>
using TABLECHEMINS = std::unordered_map<std::u16string, T, stSANSCASSE, stSANSCASSE>;

struct stETATGENERATION
{
    explicit stETATGENERATION(stPARAMETRESGENERATION& st, HWND hFenetre = nullptr) : stParametres(st), hParent(hFenetre)
    {
    }

    stPARAMETRESGENERATION& stParametres;
    HWND hParent;
    CGenerationGabaritPlateforme* pclPlateforme = nullptr; // the looks of a system; null: none are given

    bool bAbandon = false; // set by the step that gives up, once the user has been told why

    std::vector<CXYString> tabFichiersGeneres, tabExclusions;
    CListeTriplets clManquantes, clListees; // rows of the reports: where, which element, which picture

    std::vector<TABLECHEMINS<CXYString>> tabImages; // of the source folder and of the master's, by name, once needed
    TABLECHEMINS<std::optional<std::u16string>> tabSources; // of a referenced picture; empty: it isn't drawn
    TABLECHEMINS<SIZE> tabTailles;
    TABLECHEMINS<bool> tabAvant;                      // files of the destination that were there before
    TABLECHEMINS<bool> tabProduits;                   // files that this run made
    std::unordered_map<DWORD, std::u16string> tabSvg; // by checksum: the first drawing of each content
    int nFenetresDetourees = -1;                      // not asked yet
};
