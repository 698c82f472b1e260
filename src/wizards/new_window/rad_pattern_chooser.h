#pragma once

#include "platform/host/interface/project/patterns.h"

class CFDCNouvListe;

// A combo of the host's patterns, the popup that shows them with pictures, and the list of the chosen one's windows.
// One more choice, if it is offered, stands for none: the models of the host then take the place of a pattern.
class CGestionPatternRAD
{
public:
    explicit CGestionPatternRAD(eGENERATION eGenre);

    using tPLATEFORMES = std::vector<IPlateforme*>;
    void Initialise(IServiceModelesHote* pclService, CFDCNouvListe& clListe, const CXYString& sImageClassique,
                    const CXYString& sCombo);
    void RemplitCombo(const tPLATEFORMES& tabPlateformes);
    void SelectionneDernierPattern();
    void OnSelectionCombo();
    void RemplitPopup(const tPLATEFORMES& tabPlateformes);
    void ChoixPopup();                    // also closes the popup
    void AppliquePattern();               // adds its windows to the list
    void SuitElementCourant(int nIndice); // of the selected row; -1 for one that is no window of the pattern

    const CTReference<IInfoPattern>& pGetPattern() const { return m_clPattern; } // null without
    const CTReference<IInfoPatternElt>& pGetElement() const { return m_clElement; }

private:
    void ChargePatterns(const tPLATEFORMES& tabPlateformes);
    CXYString SelectionnePattern(int nPosition); // the text to show

    const eGENERATION m_eGenre;
    IServiceModelesHote* m_pclService = nullptr;
    CFDCNouvListe* m_pclListe = nullptr;
    std::vector<CTReference<IInfoPattern>> m_tabPatterns;
    std::vector<CTReference<IInfoPatternElt>> m_tabElements; // of the chosen pattern, once it is applied
    CTReference<IInfoPattern> m_clPattern;
    CTReference<IInfoPatternElt> m_clElement;
    CXYString m_sClassique, m_sImageClassique, m_sCombo;
    bool m_bClassique;
};
