#pragma once
// The readers of stored data, each with sound samples. Whatever bytes one is given, it takes them or refuses them: it
// throws only when it broke its promise, or left something half read.

#include <filesystem>
#include <span>
#include <string>
#include <vector>

struct stCIBLEFUZZ
{
    const char* pszNom;
    std::vector<std::string> (*pfnSains)();
    void (*pfnLit)(const std::string& sOctets);
};
std::span<const stCIBLEFUZZ> tabGetCiblesFuzz();
std::span<const stCIBLEFUZZ> tabGetCiblesHote(); // those among them that read the host's own files

void Exige(bool bVrai, const char* pszPromesse); // throws when it isn't kept

// What they need while they run: texts of the module, live objects, and a drive for files.
class CMilieuFuzz
{
public:
    CMilieuFuzz();
    ~CMilieuFuzz();
    static const std::filesystem::path& clGetDossier(); // what the drive shows
};
