#pragma once
// Makes a fixed window one that can be resized: splitters between the controls that can grow, and anchorings.

#include "conversion/windows/containment_tree_builder.h"

class CDocEdite;

// Computing changes the tree only; the window changes when the result is handed to its document.
class CConstruitSplitterAuto final : public CConstruitRepresentationPlan
{
public:
    explicit CConstruitSplitterAuto(CEFenetre& clFenetre) { Construit(clFenetre, 0); }

    bool bFenetreContientSplitter() const;
    bool bCalculeSplitters(); // false: there is none to add
    bool bCreeSplitters(CDocEdite& clDoc);
    bool bCalculeAncrages(); // false: there is none to change
    bool bAppliqueAncrages(CDocEdite& clDoc);

    // What was computed, for whoever shows it first.
    std::vector<RECT> tabGetPlacesSplitters() const;
    std::vector<const CEBase*> tabGetChampsAAncrer() const;

    static bool bPeutGrandirEnHauteur(const CNoeudPlan& clNoeud);
    static bool bPeutGrandirEnLargeur(const CNoeudPlan& clNoeud);

private:
    struct stSENS;
    struct stSPLITTER
    {
        CEBase* pclParent;
        const stSENS* pstSens;
        RECT rc;
        stANCRAGE stAncrage;
    };

    void CalculeSplittersNoeud(CNoeudPlan& clNoeud);
    void PlaceAutour(CNoeudPlan& clNoeud, const stSENS& stSens);
    bool bPlaceEntre(const CNoeudPlan& clNoeud, CNoeudPlan& clVoisin, const stSENS& stSens, bool bAvant);
    void Fusionne(const CNoeudPlan& clNoeud);
    void RetireCourts();
    void RepartitTaux();

    static const stSENS s_stCouche, s_stDebout;
    std::vector<stSPLITTER> m_tabSplitters;
};

// Makes splitters and anchors as one step for undo. False: there was nothing to make.
bool bCreeSeparateursEtAncragesAuto(CDocEdite& clDoc, bool bSeparateurs, bool bAncrages);
