#pragma once
// Tables and loopers group their rows by breaks. A break lives in the owner's live control, as a header and a footer
// part; the owner keeps an element for each of the two.

#include "platform/live/interface/live_object.h"

#include <vector>

class CEBase;
class CERuptureZone;

// A break while it is out of its control.
struct stRUPTUREVIVANTE
{
    CTReference<IObjetVivant> clHaut, clBas;
};

// The breaks of one live control, the outermost first. Indices are those of breaks that exist.
class IGestionRuptureExec : public CKXUnknown
{
public:
    virtual int nGetNbRuptures() const = 0;
    virtual int nAjouteRupture(int nIndice) = 0; // outside the list: at its end; answers where it is
    virtual stRUPTUREVIVANTE stRetireRupture(int nIndice) = 0;
    virtual void RemetRupture(int nIndice, const stRUPTUREVIVANTE& stRupture) = 0;
    virtual void EchangeRuptures(int i, int j) = 0;
    void SupprimeRupture(int nIndice) { stRetireRupture(nIndice); }

    // The item whose change starts a new group, and the attribute of a looper that does.
    virtual CXYString sGetRubrique(int nIndice) const = 0;
    virtual void FixeRubrique(int nIndice, const CXYString& sRubrique) = 0;
    virtual int nGetAttribut(int nIndice) const = 0;
    virtual void FixeAttribut(int nIndice, int nAttribut) = 0;

    virtual CTReference<IObjetVivant> clGetPartie(int nIndice, bool bHaut) const = 0; // null outside
    virtual void MontrePartie(int nIndice, bool bHaut, bool bMontre) = 0;             // for previews
    virtual HWND hGetFenetre() const = 0;                                             // of the control
};

// Live tables and loopers keep their breaks alike.
class CGestionRuptureExec final : public IGestionRuptureExec
{
public:
    explicit CGestionRuptureExec(IObjetVivant* pclCible = nullptr) : m_pclCible(pclCible) {}
    void FixeCible(IObjetVivant* pclCible) { m_pclCible = pclCible; }

    int nGetNbRuptures() const override;
    int nAjouteRupture(int nIndice) override;
    stRUPTUREVIVANTE stRetireRupture(int nIndice) override;
    void RemetRupture(int nIndice, const stRUPTUREVIVANTE& stRupture) override;
    void EchangeRuptures(int i, int j) override;
    CXYString sGetRubrique(int nIndice) const override;
    void FixeRubrique(int nIndice, const CXYString& sRubrique) override;
    int nGetAttribut(int nIndice) const override;
    void FixeAttribut(int nIndice, int nAttribut) override;
    CTReference<IObjetVivant> clGetPartie(int nIndice, bool bHaut) const override;
    void MontrePartie(int nIndice, bool bHaut, bool bMontre) override;
    HWND hGetFenetre() const override { return m_pclCible->hGetFenetre(); }

private:
    IObjetVivant* m_pclCible; // borrowed
};

// The side of an element that owns breaks. Its list of break elements is apart from the live one: whoever changes one
// changes the other, the live one first.
class CGestionERuptureZone
{
public:
    virtual CEBase& clGetElementZone() = 0;
    virtual IGestionRuptureExec& clGetGestionRupture() = 0;
    // Over another live object of the owner's type, such as the copy that a preview shows.
    virtual CTReference<IGestionRuptureExec> clCreeGestionRupture(IObjetVivant& clVivant) const = 0;
    virtual void ReinitialiseVivant(IObjetVivant&) const {} // the sample rows of such a copy

    virtual RECT GetRectCorps() const = 0;                  // the first row, between the headers and the footers
    virtual int nGetPixelSousCorps() const = 0;             // the line behind it
    virtual CEBase* pGetSousElement(int nIndice) const = 0; // a column, an attribute

    virtual CERuptureZone* pGetRupture(int nIndice, bool bHaut) const = 0; // null outside
    int nIndiceRupture(const CEBase* pclHaut) const;                       // -1 for one that it doesn't have
    // The numbers of the columns or attributes that the breaks are bound to. They follow these when they come, go and
    // change places; -1 stands for one that has gone.
    std::vector<int> tabGetAttributsRuptures();
    void FixeAttributsRuptures(const std::vector<int>& tabAttributs);
    template <class F>
    void SuitAttributs(const F& fnNouveau)
    {
        std::vector<int> tab = tabGetAttributsRuptures();
        for (int& n : tab)
            if (n >= 0) n = fnNouveau(n);
        FixeAttributsRuptures(tab);
    }

    virtual void EchangeRuptures(int i, int j) = 0;
    virtual void InsereRupture(CERuptureZone& clHaut, CERuptureZone& clBas, int nIndice) = 0; // takes both over
    virtual void RetireRupture(CERuptureZone& clHaut, CERuptureZone& clBas) = 0;              // and gives them back

protected:
    ~CGestionERuptureZone() = default;
};
