#pragma once
// The line of a list, or the option, that a value of the database chooses.

#include "binding/model/live_values.h"

#include <span>
#include <string>
#include <unordered_map>

class CLigneChoisie
{
public:
    CLigneChoisie() = default;                                  // none
    explicit CLigneChoisie(std::span<const CXYString> tabCles); // the one that stands for the value
    // Where lines stand for nothing: the one that reads like the value, in any language, or else that of this number.
    CLigneChoisie(const CEBase& clElement, std::span<const CXYString> tabTextes);

    bool bAucune() const { return m_tabLignes.empty(); }
    int nGet(const CXYString& sValeur, const CTexteRubrique& clTexte) const; // from 1 on; 0 for none

private:
    void Ajoute(const CXYString& s, int nLigne) { m_tabLignes.emplace(s.sGetChaine(), nLigne); }
    int nCherche(const CXYString& s) const;

    std::unordered_map<std::u16string, int> m_tabLignes; // the first one, where several are alike
    int m_nNumerotees = 0;
};

std::vector<CXYString> tabGetTextes(const IObjetVivant& clVivant); // of its options, or else its lines
// What each option returns; empty where they are only numbered.
std::vector<CXYString> tabGetValeursOptions(const CEBase& clElement);
