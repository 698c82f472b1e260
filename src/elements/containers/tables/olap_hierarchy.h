#pragma once
// The ways by which a pivot table reaches its headers in the data.

#include "base/text/shared_text.h"

#include <vector>

class CAny;
class CAttSourceRubVarProcBase;

// What a level shows of a date. Stored.
enum ePARTIEDATE : int
{
    PARTIEDATE_AUCUNE = -2,
    PARTIEDATE_ANNEE = 0,
    PARTIEDATE_SEMESTRE,
    PARTIEDATE_TRIMESTRE,
    PARTIEDATE_MOIS,
    PARTIEDATE_QUINZAINE,
    PARTIEDATE_JOUR,
    PARTIEDATE_SEMAINE
};
constexpr int NB_PARTIESDATE = 7;

CXYString sGetNomTypeDate(int nPartie);  // empty for what is no part of a date
int nGetBitTypeDate(int nPartie);        // 0
int nGetTypeDatePosition(int nPosition); // from the day to the year; PARTIEDATE_AUCUNE outside

struct stPROCEDUREOLAP
{
    void Lit(CAttSourceRubVarProcBase& clSource) const;
    void Ecrit(const CAttSourceRubVarProcBase& clSource); // anything but a procedure empties it

    CXYString sNom{}; // without ":"
    std::vector<CXYString> tabParametres{};
};

// Where a measure or a header takes its values from: the procedure if it has a name, else the item.
struct stSOURCEOLAP
{
    void Lit(CAttSourceRubVarProcBase& clSource, const CXYString& sFichier) const;
    void Ecrit(const CAttSourceRubVarProcBase& clSource);

    CXYString sRubrique{}; // with a procedure, that of its first parameter
    stPROCEDUREOLAP stProcedure{};
};

struct stNIVEAUOLAP
{
    // True but for parts of a date that follow the day, and share its source and its filter.
    bool bCommenceLiaison() const { return nPartieDate == PARTIEDATE_AUCUNE || nPartieDate == PARTIEDATE_JOUR; }

    CXYString sFichier{};
    CXYString sClePrecedente{}, sCleSuivante{}; // items that join its file to those of the levels around it
    int nPartieDate = PARTIEDATE_AUCUNE;
    stSOURCEOLAP stAffichage{};
    stPROCEDUREOLAP stFiltre{};
};

class CHierarchieOlap
{
public:
    static constexpr int TYPE_DATE = 14;

    // From links with tabs between them, each "file.item.next key.previous key.item shown"; ";" cuts those of a
    // variable. An item that ends in ":14" gives a level for each part of a date. False, and no change, for other
    // texts.
    bool bCharge(const CXYString& sTexte);

    int nGetNbNiveaux() const { return static_cast<int>(m_tabNiveaux.size()); }
    stNIVEAUOLAP* pGetNiveau(int nNiveau);       // null outside
    stNIVEAUOLAP* pGetDebutLiaison(int nNiveau); // this level, or the day that it follows; null without

    std::vector<stNIVEAUOLAP> m_tabNiveaux;
};

using CHierarchiesOlap = std::vector<CHierarchieOlap>;
CAny clEcritHierarchies(const CHierarchiesOlap& tabHierarchies); // empty for none
CHierarchiesOlap tabLitHierarchies(const CAny& clValeur);        // none from a value that can't be read
