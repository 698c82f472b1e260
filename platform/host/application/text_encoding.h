#pragma once
// Texts that other editors and spreadsheets saved in their own way.

#include <string>
#include <string_view>

constexpr std::string_view MARQUE_UTF8 = "\xEF\xBB\xBF"; // spreadsheets spoil the accents of a file that has none

// Some programs write UTF-16, or the letters of western Europe in one byte each.
std::string sEnUtf8(std::string sContenu);
