#pragma once
// The host's own small files: text lines of fields between tabs.

#include "base/files/whole_files.h"
#include "platform/windows/text.h"

#include <charconv>
#include <functional>
#include <string>
#include <vector>

class CXError;

using CLigneTableau = std::vector<std::u16string>;

constexpr LONGLONG TAILLE_TABLEAU = 64 << 20; // bytes; those of the largest projects have a tenth of it

// The whole content of a file; false when it can't be read. Of one that is too large, the user is told once.
bool bLitFichierEntier(const char16_t* pszChemin, std::string& sContenu, LONGLONG llMaxi = 0xFFFF'FFFF);

// Lines that are empty or begin with "#" are left out.
std::vector<CLigneTableau> tabAnalyseTableau(std::string_view sContenu);
std::string sSansEchappement(std::string_view sChamp);                  // a field as it was before it was written
std::string sTexteTableau(const std::vector<CLigneTableau>& tabLignes); // as it is written
// Numbers in fields: the one at the start, or 0; or else the whole field, false where it is anything more.
inline int nNombreChamp(const std::u16string& sChamp) { return _wtoi(sChamp.c_str()); }
template <class T>
bool bNombreChamp(const std::u16string& sChamp, T& valeur)
{
    const std::string s = s8Bits(sChamp);
    const auto [psz, eErreur] = std::from_chars(s.data(), s.data() + s.size(), valeur);
    return eErreur == std::errc() && psz == s.data() + s.size();
}

bool bLitTableau(const char16_t* pszChemin, std::vector<CLigneTableau>& tabLignes);

// What changed between two states of a table, put over a third one that somebody else may have changed. Lines with the
// same key are one setting, and change together.
std::vector<CLigneTableau> tabReporteChangements(const std::vector<CLigneTableau>& tabAvant,
                                                 const std::vector<CLigneTableau>& tabApres,
                                                 std::vector<CLigneTableau> tabActuel,
                                                 std::u16string (*pfnCle)(const CLigneTableau&));

// Puts such changes over what the file holds by then. A file that is gone or was emptied gets everything again.
bool bReporteTableau(const char16_t* pszChemin, const std::vector<CLigneTableau>& tabAvant,
                     const std::vector<CLigneTableau>& tabApres, std::u16string (*pfnCle)(const CLigneTableau&),
                     CXError* pclErreur);

// The file is replaced whole or not at all.
bool bEcritTableau(const char16_t* pszChemin, const std::vector<CLigneTableau>& tabLignes, CXError* pclErreur);

// Calls the function with that field of each line, and writes those for which it answers true. Remarks stay.
void RenommeDansColonne(const std::u16string& sTable, std::size_t nColonne,
                        const std::function<bool(std::u16string& sNom)>& fRenomme);
