#pragma once

#include "templates/model/style_sheet_file.h"

// The kinds of styles that may stand in for one that a sheet lacks, the best first.
std::span<const int> tabGetTypesRADCompatibles(int nTypeRAD);

// The sheets that are in use, each read once. A sheet leaves when nobody else holds it.
class CManipGabaritChamp
{
public:
    CManipGabaritChamp() = default;
    CManipGabaritChamp(const CManipGabaritChamp&) = delete;
    CManipGabaritChamp& operator=(const CManipGabaritChamp&) = delete;
    ~CManipGabaritChamp();

    // Never null: a file that is missing or can't be read gives an empty sheet with an identifier of its own.
    CTReference<CGabaritFile> pGetFichier(const CXYString& sChemin);
    // Of those that are there; null without.
    CTReference<CGabaritFile> pGetFichierParIdentifiant(std::uint64_t qwIdentifiant) const;
    CGabaritFile* pCherche(const CXYString& sChemin) const;

    bool bRecharge(const CXYString& sChemin); // true for a sheet that isn't there
    void RelitChangees();                     // sheets that somebody else wrote since
    void ChangeChemin(const CXYString& sChemin, const CXYString& sNouveau);
    void Retire(CGabaritFile& clFeuille);
    void RetireRepertoire(const CXYString& sRepertoire);

    static std::uint64_t nNouvelIdentifiant();

private:
    std::vector<CTReference<CGabaritFile>> m_tabFeuilles;
};
