#pragma once
// Sizes that are changed by dragging a line. The control shows each step, and is as it was afterwards: the caller makes
// the change for good. Sizes and points are in pixels of the edited window.

#include "base/values/variant_value.h"
#include "platform/windows/types.h"

#include <vector>

class CEBase;
class CEChampTableBase;
class CEColonneDeTable;
class CWnd;

class CSepTrackerBase
{
public:
    // From a press at that point until the button is let go. True when the line ended elsewhere.
    bool bSuit(CWnd* pclCalque, POINT pt);
    int nGetTaille() const { return m_nTaille; }

protected:
    // The separator is the right edge of the part that it ends, or its bottom edge.
    CSepTrackerBase(CEBase& clChamp, bool bBordDroit) : m_clChamp(clChamp), m_bBordDroit(bBordDroit) {}
    ~CSepTrackerBase() = default;

    virtual RECT GetRectSeparateur() const = 0; // the part that the separator ends, before the drag
    virtual int nContraint(int nTaille) const { return nTaille; }
    virtual void Montre(int nTaille) = 0;
    virtual void FinSuivi() = 0; // takes back what was shown

private:
    void PrepareSelection(CWnd* pclCalque) const;

    CEBase& m_clChamp;
    const bool m_bBordDroit;
    int m_nTaille = 0;
};

// A negative width takes from the columns before.
class CSepColTracker final : public CSepTrackerBase
{
public:
    explicit CSepColTracker(CEColonneDeTable& clColonne);
    bool bCompense() const { return m_bCompense; } // with Shift or Alt, the next column gives or takes the difference

private:
    RECT GetRectSeparateur() const override;
    void Montre(int nTaille) override;
    void FinSuivi() override;
    void MontreLargeurs(const std::vector<int>& tabLargeurs) const;

    CEColonneDeTable& m_clColonne;
    const std::vector<int> m_tabLargeurs;
    bool m_bCompense = false;
};

// The height of a row with its margins.
class CSepLigneTracker final : public CSepTrackerBase
{
public:
    explicit CSepLigneTracker(CEChampTableBase& clTable);

private:
    RECT GetRectSeparateur() const override;
    int nContraint(int nTaille) const override;
    void Montre(int nTaille) override;
    void FinSuivi() override;

    CEChampTableBase& m_clTable;
    const CAny m_clAvant;
};

// The height of the titles with the headers above them.
class CSepTitreTableTracker final : public CSepTrackerBase
{
public:
    explicit CSepTitreTableTracker(CEChampTableBase& clTable);

private:
    RECT GetRectSeparateur() const override;
    int nContraint(int nTaille) const override;
    void Montre(int nTaille) override;
    void FinSuivi() override;

    CEChampTableBase& m_clTable;
    const int m_nAvant;
};

class CSepJourGanttTableTracker final : public CSepTrackerBase
{
public:
    explicit CSepJourGanttTableTracker(CEColonneDeTable& clColonne);

private:
    RECT GetRectSeparateur() const override;
    int nContraint(int nTaille) const override;
    void Montre(int nTaille) override;
    void FinSuivi() override;

    CEColonneDeTable& m_clColonne;
    const CAny m_clAvant;
};
