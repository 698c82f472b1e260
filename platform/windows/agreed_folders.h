#pragma once

#include <string>
#include <string_view>

// The system's name of what a path leads to, behind all links; the path itself where that can't be told.
std::u16string sCheminSansLiens(std::u16string_view sChemin);

// A folder to which links of closed ones may lead while this lives: its user has agreed to it. Links on the way there
// count as they were then.
class CDossierPermis
{
public:
    explicit CDossierPermis(std::u16string_view sDossier);
    ~CDossierPermis();
    CDossierPermis(const CDossierPermis&) = delete;
    CDossierPermis& operator=(const CDossierPermis&) = delete;

private:
    const std::string m_sFin;
};
