#pragma once
// Who in the host wants to know what is selected in the active window.

#include "base/text/shared_text.h"

#include <vector>

struct stDESCRIPTEURSELECTION
{
    CXYString sNom;
    CXYString sNomComplet; // with the names of its containers, joined by dots
};

// The host's selection: its panes and its catalogue follow it.
class IServiceSelectionHote
{
public:
    virtual void SelectionneObjet(const stDESCRIPTEURSELECTION& stObjet) = 0;
    virtual void DeselectionneObjet(const CXYString& sNomComplet) = 0;
    virtual void RenommeObjet(const CXYString& sAncienComplet, const CXYString& sNouveauComplet) = 0; // selected or not
    virtual void VideSelection() = 0;
    // Between the two, many objects are one selection.
    virtual void DebutLot() = 0;
    virtual void AjouteObjetLot(const stDESCRIPTEURSELECTION& stObjet) = 0;
    virtual void FinLot() = 0;

protected:
    virtual ~IServiceSelectionHote() = default;
};

// Follows the selection of one editor by names. The reference is that of the editor, given back with every call.
class IObservateurSelection
{
public:
    virtual void SelectionneNom(const CXYString& sNomComplet, int nReference) = 0;
    virtual void AjouteNom(const CXYString& sNomComplet, int nReference) = 0;
    virtual void RetireNom(const CXYString& sNomComplet, int nReference) = 0;
    virtual void FixeSelectionNoms(const std::vector<CXYString>& tabNoms, int nReference) = 0;
    virtual void FenetreSelectionnee(int nReference, const CXYString& sNomComplet, bool bRedessine) = 0;

protected:
    virtual ~IObservateurSelection() = default;
};
