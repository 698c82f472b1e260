#pragma once
// The host's own small files: text lines of fields between tabs.

#include "base/files/whole_files.h"
#include "platform/windows/types.h"

#include <string>
#include <vector>

class CXError;

using CLigneTableau = std::vector<std::u16string>;

// The whole content of a file; false when it can't be read.
bool bLitFichierEntier(const char16_t* pszChemin, std::string& sContenu);

// Lines that are empty or begin with "#" are left out.
std::vector<CLigneTableau> tabAnalyseTableau(std::string_view sContenu);
std::string sTexteTableau(const std::vector<CLigneTableau>& tabLignes); // as it is written
bool bLitTableau(const char16_t* pszChemin, std::vector<CLigneTableau>& tabLignes);

// The file is replaced whole or not at all.
bool bEcritTableau(const char16_t* pszChemin, const std::vector<CLigneTableau>& tabLignes, CXError* pclErreur);
