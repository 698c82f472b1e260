#pragma once
// The parts of a control are put in another order, taken out and added to, in one step.

#include "base/containers/reference_counting.h"
#include "platform/host/interface/code/object_code.h"

#include <memory>
#include <vector>

class CDocEdite;
class CEBase;

// A part, by its position before the change.
struct CDescriptionSubElement
{
    static constexpr int NOUVEAU = -1;

    int nAnciennePosition = NOUVEAU;
    std::unique_ptr<CEBase> pclHors{}; // the part, while it isn't in its control
    CTReference<ICodeDetache> clCode{};
};

// A second base of such changes. The same parts go and come back, with their code.
class CFoncPourSubElement
{
public:
    static constexpr int NOUVEAU = CDescriptionSubElement::NOUVEAU;
    virtual ~CFoncPourSubElement();

protected:
    // The parts afterwards, each by its present position or NOUVEAU, and those that go. Others stay, behind them.
    CFoncPourSubElement(CEBase& clConteneur, const std::vector<int>& tabVoulus, const std::vector<int>& tabSupprimes);

    void AppliqueSousElements(CDocEdite& clDoc); // the first time, and again
    void AnnuleSousElements(CDocEdite& clDoc);
    void AppliqueSansDocument(); // for good

    // A new part is in the container, at that position; the document doesn't know it yet.
    virtual CEBase& pCreeSousElement(int nPosition) = 0;
    // As for any children, unless a class knows better.
    virtual int nGetNbSousElements() const;
    virtual CEBase* pGetSousElement(int nPosition) const;
    virtual void EchangeSousElements(int nPosition1, int nPosition2); // the first is the lower one
    virtual void SupprimeSousElement(CDocEdite& clDoc, int nPosition, CTReference<ICodeDetache>* pclCode);
    virtual void InsereSousElement(CDocEdite& clDoc, int nPosition, CEBase* pclElement, ICodeDetache* pclCode);

    CEBase& m_clConteneur;

private:
    void ReordonneSousElements();
    void RestaureOrdreSousElements();
    void Echange(int nPosition, int nAnciennePosition); // the part that was at the second comes to the first
    void Sort(CDocEdite& clDoc, int nPosition, CDescriptionSubElement& st);
    void Entre(CDocEdite& clDoc, int nPosition, CDescriptionSubElement& st);
    CDescriptionSubElement* pGetSupprime(int nPosition);

    std::vector<CDescriptionSubElement> m_tabVoulus, m_tabSupprimes;
    std::vector<int> m_tabPositions; // where the part at each position came from, before any went
};
