#pragma once
// The headers of a new pivot table, and the way that leads from the file of each to the source of the values. A header
// that another one passes on its way stands below that one and shares its way. The others are shown to the user, one
// after the other, first those of the columns.

#include "dialogs/tables/olap_chaining.h"

#include <array>

class CChainageEntetesOlap
{
public:
    enum eGENRE : int
    {
        COLONNES = 0,
        LIGNES = 1,
        NB_GENRES
    };
    using CNiveaux = CFIChainageOlap::CNiveaux;
    using FSOURCE = std::function<CXYString()>;

    class _clAxe2Chainage : public CKXUnknown // a header
    {
    public:
        CXYString m_sFichier, m_sChemin;
        CNiveaux m_tabNiveaux; // from its file to the source; none below another header
        _clAxe2Chainage* m_pclParent = nullptr;
        bool m_bAChainer = true;    // the user hasn't seen its way yet
        bool m_bSansChemin = false; // no links lead to the source
    };
    using CAxe = _clAxe2Chainage;
    using CAxes = std::vector<CTReference<CAxe>>;

    // The source is asked for whenever it counts: the user may change it at any time.
    CChainageEntetesOlap(CGestionElementLiaison& clGestion, FSOURCE fSource)
        : m_clGestion(clGestion), m_fSource(std::move(fSource))
    {
    }

    // ---- As the lists of the wizard have them
    void SynchroniseAxes(eGENRE eGenre, const std::vector<CXYString>& tabChemins);
    void Reinitialise(); // another source: every way is looked for again
    const CAxes& tabGetAxes(eGENRE eGenre) const { return m_tabGenres[eGenre].tabAxes; }
    bool bAxesComplets(eGENRE eGenre) const; // whether there are headers, each with a way or below another one

    // ---- One at a time. A position is -1 before the first and -2 behind the last one.
    static constexpr int AVANT_PREMIER = -1, APRES_DERNIER = -2;
    void AvanceAxe(eGENRE eGenre);
    int nReculeAxe(eGENRE eGenre);
    int nGetPosition(eGENRE eGenre) const { return m_tabGenres[eGenre].nPosition; }
    CAxe* pGetAxeCourant(eGENRE* peGenre = nullptr) const; // null without
    void ValideAxeCourant(CNiveaux tabNiveaux);            // as the user leaves it
    void GardeNiveaux(CNiveaux tabNiveaux);                // of the current one, for when he comes back to it

private:
    struct stGENRE
    {
        CAxes tabAxes;
        std::vector<CAxe*> tabOrdre; // in which they were shown
        int nPosition = AVANT_PREMIER;
    };

    void ChaineAxes(stGENRE& st);
    bool bChaineUnAxe(stGENRE& st);
    bool bChercheParent(CAxe& clAxe, const CAxes& tabAxes) const;
    void CalculeHierarchie(CAxe& clAxe) const;
    bool bMajAxesDependants(CAxe& clCible, const stGENRE& st) const;
    static bool bAxeDejaTraite(const CAxe& clAxe, const stGENRE& st);
    static void OublieAxesSuivants(stGENRE& st);
    static void ReinitialiseAxe(CAxe& clAxe, const CAxes& tabAxes);

    CGestionElementLiaison& m_clGestion;
    const FSOURCE m_fSource;
    std::array<stGENRE, NB_GENRES> m_tabGenres;
};
