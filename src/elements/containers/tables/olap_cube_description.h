#pragma once
// The headers of a pivot table while they are edited: axes hold hierarchies, those links, and those levels. Nothing
// here changes the table.

#include "base/containers/reference_counting.h"
#include "binding/model/binding_source.h"
#include "elements/containers/tables/olap_hierarchy.h"
#include "elements/properties/property_languages.h"
#include "platform/live/interface/property_ids.h"

#include <array>
#include <map>
#include <optional>

class CEChampTableOLAP;
class CInfoAxeOlapEd;
class CInfoDimensionOlapEd;
class CInfoHierachyOlapEd;
class CInfoLiaisonDimensionOlapEd;
class IAnalyseGenerique;

using CNiveauxOlapEd = std::vector<CInfoDimensionOlapEd*>;
using CNomsOlapEd = std::map<std::u16string, CInfoDimensionOlapEd*>;

// A level of a hierarchy. Levels that are shown are the table's dimensions.
class CInfoDimensionOlapEd : public CKXUnknown
{
public:
    // Collapsed at first, ascending, the user may collapse it, may hide it, shown even when null.
    static constexpr int OPTIONS[] = {PROP_ATTREPLIEDEFAUT, PROP_ATTTRICROISSANT, PROP_ATTUSERPEUTDEPLIER,
                                      PROP_ATTUSERPEUTMASQUER, PROP_ATTAFFICHELESNULL};

    CInfoDimensionOlapEd(CInfoLiaisonDimensionOlapEd& clLiaison, int nPartieDate, int nEntree = -1)
        : m_clLiaison(clLiaison), m_nPartieDate(nPartieDate), m_nEntree(nEntree)
    {
    }

    int nGetType() const; // among other parts, the date itself is the day
    void LitDepuisElement(const CEChampTableOLAP& clTable, int nDimension);
    CXYString sGetNomDefaut() const; // after what the level shows; another one may have the name

    CInfoLiaisonDimensionOlapEd& m_clLiaison;
    const int m_nPartieDate;
    const int m_nEntree;      // the level's place in the hierarchy that was loaded,
    int m_nRemplacement = -1; // and in the one that was rebuilt
    bool m_bAffiche = false;
    int m_nElement = -1; // the dimension of the table that it stands for, with its values
    CXYString m_sNom;
    std::vector<stANYMULTI> m_tabMasques;
    std::array<std::optional<bool>, std::size(OPTIONS)> m_tabOptions{}; // without a value, as a new dimension has it
};

// The levels that one item of one file gives: one, or the parts of a date.
class CInfoLiaisonDimensionOlapEd : public CKXUnknown
{
public:
    static constexpr int MASQUE_DATE = 1;

    void AjouteNiveau(const stNIVEAUOLAP& stNiveau, int nEntree);
    void ReinitialiseNiveau();
    void ReinitialiseNiveauxDates();
    CInfoDimensionOlapEd* pChercheNiveau(int nEntree) const; // null without, as the next two
    CInfoDimensionOlapEd* pChercheNiveauType(int nPartieDate) const;
    CInfoDimensionOlapEd* pPremierNiveauAffiche() const;
    bool bNiveauAffiche() const { return pPremierNiveauAffiche(); }
    int nMasqueTypes() const; // 0 for one level; else MASQUE_DATE with the bits of the parts that are shown
    CXYString ConstruitTexte() const;
    // The levels find theirs in the rebuilt hierarchy, from nDebut on. Answers where the next link begins.
    int nAppliqueA(CHierarchieOlap& clReconstruite, int nDebut);

    std::vector<CTReference<CInfoDimensionOlapEd>> m_tabNiveaux;
    CXYString m_sFichier, m_sClePrecedente, m_sCleSuivante; // the keys with their file
    CAttSourceRubVarProc_RubAffDimension m_clAffichage;
    CAttSourceRubVarProc_ProcFiltreDimension m_clFiltre;
};

class CInfoHierachyOlapEd : public CKXUnknown
{
public:
    void Charge(const CHierarchieOlap& clHierarchie);
    CInfoLiaisonDimensionOlapEd& pAjouteLiaison();
    CInfoDimensionOlapEd* pChercheNiveau(int nEntree) const;
    void AjouteNiveauxAffiches(CNiveauxOlapEd& tabNiveaux) const;
    bool bEstPremiere() const;
    bool bEstDerniere() const;

    CXYString ConstruitTexte() const; // from the first link that shows something
    bool bApplique();                 // rebuilds the hierarchy from that text; the user is told when it is refused
    bool bMemeStructure(const CHierarchieOlap& clHierarchie) const;
    CXYString ConstruitSignature() const; // equal for the same way through the files

    // The rebuilt one, else that which was loaded; and the place of a level in it, -1 when it has none.
    const CHierarchieOlap& clGetHierarchie() const { return m_clHierarchie; }
    int nGetNiveau(const CInfoDimensionOlapEd& cl) const { return m_bReconstruite ? cl.m_nRemplacement : cl.m_nEntree; }

    std::vector<CTReference<CInfoLiaisonDimensionOlapEd>> m_tabLiaisons;

private:
    friend class CInfoAxeOlapEd;
    std::vector<CInfoLiaisonDimensionOlapEd*> tabGetLiaisonsDecrites() const;

    CHierarchieOlap m_clHierarchie;
    bool m_bReconstruite = false;
    CInfoAxeOlapEd* m_pclAxe = nullptr;
};

class CInfoAxeOlapEd : public CKXUnknown
{
public:
    using CHierarchies = std::vector<CTReference<CInfoHierachyOlapEd>>;

    CInfoAxeOlapEd() = default;
    CInfoAxeOlapEd(const CInfoAxeOlapEd&) = delete;
    CInfoAxeOlapEd& operator=(const CInfoAxeOlapEd&) = delete;
    ~CInfoAxeOlapEd() override { Vide(); }

    void Vide();
    void Charge(const CEChampTableOLAP& clTable, int nAxe);
    const CHierarchies& tabGetHierarchies() const { return m_tabHierarchies; }
    void AjouteNiveauxAffiches(CNiveauxOlapEd& tabNiveaux) const;
    void AjouteNoms(CNomsOlapEd& tabNoms) const; // names of levels that are shown, when they have one

    CInfoHierachyOlapEd& pAjouteHierarchie();
    void AjouteHierarchie(CInfoHierachyOlapEd& clHierarchie); // the hierarchy leaves the axis that it was on
    bool bSupprimeHierarchie(const CInfoHierachyOlapEd& clHierarchie);
    void EchangeHierarchies(CInfoAxeOlapEd& clAutre);
    int nIndice(const CInfoHierachyOlapEd& clHierarchie) const; // -1 on another axis
    bool bMonte(const CInfoHierachyOlapEd& clHierarchie) { return bDecale(clHierarchie, -1); }
    bool bDescend(const CInfoHierachyOlapEd& clHierarchie) { return bDecale(clHierarchie, 1); }

private:
    bool bDecale(const CInfoHierachyOlapEd& clHierarchie, int nSens);

    CHierarchies m_tabHierarchies;
};

// The parts of a date as the seven boxes of a dialog's control, from the year to the day. Other bits stay.
void AfficheMasqueDates(int nMasque, const char16_t* pszChamp);
void LitMasqueDates(const char16_t* pszChamp, int& nMasque);
bool bEstRubriqueDate(IAnalyseGenerique& clAnalyse, const stNIVEAUOLAP& stNiveau);
