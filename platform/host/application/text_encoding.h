#pragma once
// Texts that other editors and spreadsheets saved in their own way.

#include <string>

// Some write UTF-16, or the letters of western Europe in one byte each.
std::string sEnUtf8(std::string sContenu);
