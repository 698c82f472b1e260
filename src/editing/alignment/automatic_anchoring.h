#pragma once
// Which controls would run into one another once the window grows, and how a control is to be anchored so that it
// doesn't.

#include "elements/properties/anchoring_values.h"
#include "elements/selection/selection_array.h"

#include <array>
#include <vector>

class CEBase;
class CNoeudPlan;
class CVoisinsPlan;

class CAncrageAuto
{
public:
    struct stINFOCONFLIT
    {
        int nSens;                             // 1: the other runs into the examined control, 0: the examined one does
        int nBords;                            // the anchoring bits that are responsible
        bool bChevauchementH, bChevauchementV; // the controls lie beside each other already, and meet at once
    };

    virtual ~CAncrageAuto() = default;

    // bCalcule and bEssaie tell whether there are conflicts. The element must be there until the next call, or Vide.
    bool bCalcule(CElementSelection* pclElement); // with the controls of its container
    bool bEssaie(const stANCRAGE& stAncrage);     // with another anchoring; the control keeps its own
    // An anchoring that avoids conflicts. False when it leaves some, or when there is none: nothing is given then.
    bool bPropose(stANCRAGE& stAncrage);
    void Vide();

    CElementSelection* pGetElement() const;        // null when there is none
    bool bInchange() const { return m_bInchange; } // the same control as before, with the same ones in its way
    const CElementSelectionArrayEx& tabGetConflits() const { return m_tabConflits; }
    const std::vector<stINFOCONFLIT>& tabGetInfos() const { return m_tabInfos; } // in the same order

protected:
    // A control, or what a plan says of it.
    struct stENTREE
    {
        CEBase* pclElement = nullptr;
        const CNoeudPlan* pclNoeud = nullptr;
    };
    void Commence(const stENTREE& st, const stANCRAGE& stAncrage);
    void AjouteCandidat(const stENTREE& st);
    bool bDetecteConflits();
    // Before conflicts are looked for: those who may be in the way of a control that is anchored so.
    virtual void RassembleVoisins(const stANCRAGE& /*stAncrage*/) {}
    void OublieVoisins();

private:
    using CTaux = std::array<int, 4>; // how much the left, upper, right and lower side move
    struct stCHANGEMENTS;

    static bool bEstFilsDe(const stENTREE& st, const stENTREE& stAutre);
    CTaux GetTauxBords(const stENTREE& st) const;
    // The bits by which the first runs into the other, each with its rates.
    static int nRelation(const stENTREE& st, const CTaux& tabTaux, const stENTREE& stAutre, const CTaux& tabAutre);
    bool bSepares(const RECT& rc, const RECT& rcAutre) const; // by a splitter
    void AnalyseConflit(std::size_t nConflit, stCHANGEMENTS& stChangements) const;
    bool bAppliqueChangements(const stCHANGEMENTS& stChangements, stANCRAGE& stAncrage) const;
    bool bSuitContenu(stANCRAGE& stAncrage) const;
    bool bProposeSelonConflits(stANCRAGE& stAncrage);

    stENTREE m_stExamine;
    stANCRAGE m_stAncrage;
    std::vector<int> m_tabPlans;
    std::vector<stENTREE> m_tabVoisins;
    std::vector<CEBase*> m_tabSeparateurs;
    std::vector<CTaux> m_tabTauxConflits;
    CElementSelectionArrayEx m_tabConflits;
    std::vector<stINFOCONFLIT> m_tabInfos;
    bool m_bInchange = true;
    bool m_bSecondePasse = false;
};

// Finds conflicts with the neighbours and anchorings of a plan of the window.
class CAncrageAutoRef : public CAncrageAuto
{
public:
    CAncrageAutoRef() = default;
    explicit CAncrageAutoRef(CVoisinsPlan& clVoisins) : m_pclVoisins(&clVoisins) {} // finds neighbours faster

    bool bCalculeNoeud(const CNoeudPlan& clNoeud);

protected:
    void RassembleVoisins(const stANCRAGE& stAncrage) override;

private:
    void AjouteEnfants(const CNoeudPlan& clParent, const CNoeudPlan& clExamine);

    CVoisinsPlan* const m_pclVoisins = nullptr;
    const CNoeudPlan* m_pclNoeud = nullptr;
    int m_nMouvements = -1; // for which the neighbours were found
};

// What comes into a window is anchored so that it runs into no other one when that grows. A new control isn't anchored
// at all where that can't be.
void AncreNouveau(CEBase& clElement, bool bNeuf);
