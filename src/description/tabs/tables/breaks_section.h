#pragma once
// The breaks of a table or a looper while its tab edits them; the controls are those of "include breaks".
//
// The tab derives from this class too, and:
//   nInitDialogue              InitialiseRuptures, ChargeRuptures, RemplitTableRuptures, MajBoutonsRupture
//   bTraiteActionSpecifique    bTraiteActionRupture
//   nGetNbModifsSpecifiques    nCompteChangements, and 2 more when CalculeModifie
//   bAppliqueModifications     runs pCreeModifRuptures first
//   bAppliqueModifsSpecifiques bEcritRuptures, once the attributes are in place
//   ApresApplication           ChargeRuptures, RemplitTableRuptures

#include "binding/model/break_sources.h"
#include "description/framework/described_parts.h"

#include <memory>

class CEBase;
class CFoncUtil;
class CGestionERuptureZone;
class IFilterFoncEd;
class IFOngletBase;
class IGestionLiaisonOnglet;

// The file or query whose rows the control shows, for breaks on its items.
void DonneFichierParcouru(CSourceRupture& clSource, IGestionLiaisonOnglet* pclGestion, const CXYString& sFichier,
                          const CXYString& sRubrique, bool bParcoursAuto);
// A variable whose elements are the rows: the user can add some, and delete them.
bool bEstTableauVariable(IGestionLiaisonOnglet* pclGestion, const CXYString& sSource);

class CGestionFOngletRuptureZone
{
public:
    explicit CGestionFOngletRuptureZone(IFOngletBase& clOnglet) : m_clOngletRuptures(clOnglet) {}
    virtual ~CGestionFOngletRuptureZone() = default;

protected:
    // ---- What the tab supplies. An attribute is a column of a table, an attribute of a looper.
    virtual void RemplitChampsPourRupture(CSourceRupture& clSource) = 0;
    virtual CXYString sGetNomAttribut(int nIndice) = 0;
    virtual int nGetNbAttributs() = 0;
    virtual void OnRupturesModifiees() {}
    virtual bool bPeutModifierRuptures() { return true; }

    // ---- Filling. While the section isn't active, nothing here does anything.
    void InitialiseRuptures(CEBase& clElement, CGestionERuptureZone& clZone, bool bActif, IFilterFoncEd* pclFiltre);
    void ChargeRuptures(); // in place of those that it holds
    void RemplitTableRuptures();
    void MajBoutonsRupture();
    void ActiveGroupeRupture();
    void DesactiveGroupeRupture();
    void AfficheGroupeRupture(bool bVisible);
    bool bAvecRuptures() const { return !m_tabRuptures.empty(); }

    bool bTraiteActionRupture(const char16_t* pszAction); // false for an action that isn't the section's

    // ---- Breaks stay with their attributes
    void SupprimeAttribut(int nIndice);
    void InsereAttribut(int nIndice);
    void DeplaceAttribut(int nDe, int nVers);

    // ---- Applying
    bool CalculeModifie();                           // some were added, removed or moved
    int nCompteChangements() const;                  // 0, 1, or 2 for more
    std::unique_ptr<CFoncUtil> pCreeModifRuptures(); // gives the element this list; null unless CalculeModifie
    bool bEcritRuptures();                           // names and bindings, after that change

private:
    struct stCHANGEMENT;
    std::vector<stCHANGEMENT> tabGetChangements(const CInfoRupture& st, int nIndice) const;
    CSourceRupture clGetSource();
    int nGetRuptureChoisie() const; // -1 without
    void Rafraichit(int nChoisie);
    std::vector<CEBase*> tabGetHauts() const; // the headers of the breaks, which stand for them
    CInfoRupture stLitRupture(int nIndice) const;
    template <class F>
    void ChangeAttributs(F fNouveau);

    void MonteRupture() { DecaleRupture(-1); }
    void DescendRupture() { DecaleRupture(1); }
    void DecaleRupture(int nPas);
    void OnSupprRupture();
    void OnModifRupture();
    void OnExitColLiaison();
    void OnEditLiaisonRupture();
    void OnSortieNomHaut() { SaisieNomZone(true); }
    void OnSortieNomBas() { SaisieNomZone(false); }
    void SaisieNomZone(bool bHaut);

    int nIndiceAttribut(const CXYString& sNom);
    CXYString sNomZoneUnique(CXYString sNom, bool bHaut) const;
    bool bNomZoneUtilise(const CXYString& sNom) const;

    IFOngletBase& m_clOngletRuptures;
    std::vector<CInfoRupture> m_tabRuptures;
    CPartiesDecrites m_clPartiesRuptures;
    CEBase* m_pclElementRuptures = nullptr;
    CGestionERuptureZone* m_pclZoneRuptures = nullptr;
    bool m_bRupturesActives = false;
};
