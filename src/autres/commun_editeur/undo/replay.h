#pragma once

#include "autres/commun_editeur/undo/command_objects.h"
#include "base/containers/reference_counting.h"

#include <cstdint>
#include <unordered_map>

class CDocUndoRedo;
class CEBase;

// What the last changes acted on.
class CReplayFoncUtilSelection : public CKXUnknown
{
public:
    virtual bool bEgale(const CReplayFoncUtilSelection& clAutre) const = 0;
};

struct stReplaySelEBase
{
    std::uint64_t qwIdentifiant;
    int nType;
};

// The elements of a window that the last changes acted on.
class CReplayFoncUtilSelectionEBase : public CReplayFoncUtilSelection
{
public:
    bool bEgale(const CReplayFoncUtilSelection& clAutre) const override; // in any order
    virtual bool bAjouteElement(CEBase& clElement);
    virtual bool bContientElement(const CEBase& clElement) const;
    // Skips null ones; true when there was an element.
    bool bAjouteElements(std::span<CEBase* const> tabElements);

private:
    std::unordered_map<std::uint64_t, stReplaySelEBase> m_tabElements;
};

// Keeps copies of the last changes of documents of one kind, and runs them again on what is selected later. The undo
// managers tell it what they record.
class CReplayFoncUtil : public CKXUnknown
{
public:
    virtual bool bAccepte(CDocument* pclDoc, CView* pclVue) = 0;
    virtual bool bSelectionModifiable(CView* /*pclVue*/) { return true; }
    // What a change acted on, or null.
    virtual CTReference<CReplayFoncUtilSelection> pCreeSelection(CFoncUtil& clFonc, CDocument* pclDoc,
                                                                 CView* pclVue) = 0;
    virtual CTReference<CReplayFoncUtilSelection> pNouvelleSelection() = 0;
    // Shows what the copies changed; without a selection that is everything they were run on.
    virtual void AfficheResultat(CDocument* pclDoc, CView* pclVue, CReplayFoncUtilSelection* pclSelection) = 0;

    // A new entry of the history. With bRemplace, the last entry has taken in another change.
    void EmpileFonc(CFoncUtil& clFonc, CDocument* pclDoc, CView* pclVue, bool bRemplace);
    void OublieFonc(const CFoncUtil& clFonc);  // undone, and not to be redone any more
    void DetacheFonc(const CFoncUtil& clFonc); // done, and not to be undone any more: the copy stays
    bool bPeutRejouer() const { return !m_tabCourantes.empty(); }
    void RejoueDernier(CDocument* pclDoc);
    // Everything since the selection changed last, as one entry.
    void RejoueTout(CDocument* pclDoc);

private:
    using CListeCopies = std::vector<std::unique_ptr<CFoncUtil>>;
    struct stACTION
    {
        const CFoncUtil* pclEntree; // of the history; null once it has left that
        std::unique_ptr<CFoncUtil> pclCopie;
    };

    void Enchaine(stACTION stAction, CTReference<CReplayFoncUtilSelection> clSelection);
    void Rejoue(const std::vector<CFoncUtil*>& tabFoncs, CDocument* pclDoc, bool bGroupe);
    CListeCopies tabPrepare(const std::vector<CFoncUtil*>& tabFoncs, CDocument* pclDoc, CView* pclVue);
    void Lance(CListeCopies tabCopies, CDocUndoRedo& clDoc, CView* pclVue);

    std::vector<stACTION> m_tabCourantes;   // since the last new entry
    std::vector<stACTION> m_tabAnterieures; // before it, on the same selection
    CTReference<CReplayFoncUtilSelection> m_clSelection;
    bool m_bEnCours = false; // what a replay executes isn't recorded
};

// The module's replay objects, one for each kind of document.
void EnregistreRejoueur(const CTReference<CReplayFoncUtil>& clRejoueur);
void LibereRejoueurs();
CTReference<CReplayFoncUtil> pGetRejoueurDocument(CDocument* pclDoc, CView* pclVue);
