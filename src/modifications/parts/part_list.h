#pragma once
// A list of parts of a control, as someone has edited it, replaces the present one in one step.

#include "autres/commun_editeur/undo/command_objects.h"
#include "modifications/parts/sub_elements.h"

class CDocEdite;

// The controls in a part that goes are deleted, and come back with it.
class CFoncListeParties : public CGroupeFoncUtil, protected CFoncPourSubElement
{
public:
    using CFoncPourSubElement::NOUVEAU;

    bool bExecute(CDocument* pclDoc, CView* pclVue) override;
    bool bAnnule(CDocument* pclDoc, CView* pclVue) override;
    bool bRefait(CDocument* pclDoc, CView* pclVue) override;
    void sGetDescription(CXYString& sTexte) override;

protected:
    // The parts afterwards, each with its position before or NOUVEAU, and the positions of those that go.
    template <class T>
    CFoncListeParties(CEBase& clChamp, const std::vector<T>& tabVoulus, const std::vector<int>& tabSupprimes)
        : CFoncPourSubElement(clChamp, tabGetPositions(tabVoulus), tabSupprimes), m_tabPartent(tabSupprimes)
    {
    }

    // The first time, before and after the parts change. What these run through the document belongs to the step.
    virtual bool bPrepare(CDocEdite&) { return true; }
    virtual void Complete(CDocEdite&) {}
    virtual void VidePartie(CDocEdite& clDoc, int nPosition);
    static void SupprimeContenu(CDocEdite& clDoc, const CEBase* pclPartie);

    // Each time that the change is done or undone.
    virtual void ChangeParties(CDocEdite& clDoc) { AppliqueSousElements(clDoc); }
    virtual void RendParties(CDocEdite& clDoc) { AnnuleSousElements(clDoc); }

    // New parts are made in the order of their list: answers the next of them.
    template <class T>
    T& stGetNouveau(std::vector<T>& tabVoulus)
    {
        while (tabVoulus[m_nSuivant].nAnciennePosition != NOUVEAU) ++m_nSuivant;
        return tabVoulus[m_nSuivant++];
    }

private:
    class CEtape;

    template <class T>
    static std::vector<int> tabGetPositions(const std::vector<T>& tabVoulus)
    {
        std::vector<int> tabPositions;
        for (const T& st : tabVoulus) tabPositions.push_back(st.nAnciennePosition);
        return tabPositions;
    }
    bool bPartieSelectionnee(const CDocEdite& clDoc) const;
    void Montre(CDocEdite& clDoc) const;

    const std::vector<int> m_tabPartent;
    std::size_t m_nSuivant = 0;
};
