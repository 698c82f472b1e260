#pragma once
// The action bar of a window that follows a template is as it is there. What the window changed stays: that is any
// value which is no longer the one that the template gave, or, before it gave any, that of a new bar.

#include "base/values/variant_value.h"

#include <map>

class CDocEdite;
class CEBase;
class CEFenetre;
class CTemplateBase;

class CActionBarSuivie
{
public:
    // Before the window takes anything from the template. The former layer may be null.
    CActionBarSuivie(CEBase& clRacine, const CTemplateBase* pclPrecedent);
    // Once both have theirs, or none. The window's layer remembers what the bar was given.
    void Applique(CDocEdite& clDoc, const CEFenetre& clModele) const;

private:
    // By the view, from 1, or 0 for the bar, and the property. One that has languages has several.
    using CValeurs = std::multimap<std::pair<int, int>, CAny>;

    // False when it was given to another bar, or to none.
    bool bLit(const CTemplateBase& clPrecedent, std::uint64_t qwBarre);
    // The element takes what it doesn't keep. What the template has is noted.
    void Donne(CEBase& clElement, const CEBase& clModele, int nVue, CValeurs& tabNouvelles) const;
    int nDonneVues(CDocEdite& clDoc, const CEFenetre& clModele, CValeurs& tabNouvelles) const;

    bool m_bNouvelle = true;
    CValeurs m_tabDonnees;
    int m_nVues = 0; // how many the bar was given; -1 while the window has others
};
