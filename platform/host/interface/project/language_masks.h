#pragma once

#include <optional>
#include <string>
#include <vector>

// How the project writes values in one of its languages. An empty mask follows the system's regional options.
struct stMASQUESLANGUE
{
    std::u16string sNombre, sMonnaie, sDuree;
    std::vector<std::u16string> tabDates, tabHeures; // the first one is in use
    int nJeuCaracteres = 0;
};

// Part of service 2.
class IMasquesProjetHote
{
public:
    virtual std::optional<stMASQUESLANGUE> stGetMasquesLangue(int nLangue) = 0; // none without a project

protected:
    virtual ~IMasquesProjetHote() = default;
};
