#pragma once
// The readers of stored data, each with sound samples. Whatever bytes one is given, it takes them or refuses them: it
// throws only when it broke its promise, or left something half read.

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

// What they need while they run: texts of the module, live objects, and a drive for files.
class CMilieuFuzz
{
public:
    CMilieuFuzz();
    ~CMilieuFuzz();
};
