#pragma once
// A dockable panel. Its own place and size are those that it has while it floats; a docked one lies where its side, its
// thickness and the other panels put it.

#include "platform/live/interface/dockable_panel.h"
#include "platform/live/objects/live_object_impl.h"

class CPanneauVivant final : public CObjetVivant, public IChampPanneauDockable
{
public:
    static constexpr int TYPE = 131;
    using CPanneaux = std::vector<CPanneauVivant*>;

    CPanneauVivant() : CObjetVivant(TYPE) {}

    // Where all the panels of a window are. Reading throws CXError on a text that it didn't write.
    static CXYString sEcritConfiguration(const CPanneaux& tabPanneaux);
    static void LitConfiguration(const CPanneaux& tabPanneaux, const CXYString& sTexte);

    CPanneaux tabGetGroupe() const; // in the order of the tabs
    bool bCourant() const { return nGetIndiceVolet() == nGetVoletCourant(); }

    // The tabs of a group stand at one side, that of its first panel. Whichever gets another one takes all along.
    void LitReglage(int nId, CAny& clValeur) const override;
    using CObjetVivant::FixeReglage;
    void FixeReglage(int nId, const CAny& clValeur) override;

    RECT GetPlace() const override;
    void FixePosition(POINT pt) override;  // nothing while it is docked
    void FixeTaille(SIZE taille) override; // the thickness of its group then

    int nGetCote() const override;
    void Libere() override { FixeDock({}); }
    RECT GetZoneLibre() const override;
    int nGetNbVolets() const override { return static_cast<int>(tabGetGroupe().size()); }
    int nGetIndiceVolet() const override;
    IObjetVivant* pGetVolet(int nIndice) const override;
    int nGetVoletCourant() const override;
    void FixeVoletCourant(int nIndice) override;
    bool bVoletsEmpiles() const override;
    void DeplaceVolet(bool bVersFin) override;
    bool bReplie() const override { return m_nDeplie != 0; }
    void BasculeRepli() override;
    void SuitDock(HWND hVue, POINT ptEcran, const RECT& rcFenetre, IChangeDock& clRappel) override;

private:
    // All 0 while it floats. Groups with lower numbers lie further out.
    struct stDOCK
    {
        int nCote = 0, nGroupe = 0, nRang = 0, nEpaisseur = 0;
    };
    struct stPLACE
    {
        stDOCK stDock;
        RECT rcFlottant;
    };

    const CPanneaux& tabGetPanneaux() const; // of its window; none unless it stands right in one
    stDOCK stGetDock() const;
    void FixeDock(const stDOCK& st);
    stPLACE stGetPlace() const;
    void FixePlace(const stPLACE& st);
    RECT rcLibreAvant(int nGroupe) const;
    RECT rcDocke() const;
    stDOCK stDockSousPoint(POINT pt) const;
    void OnDockChange();

    int m_nDeplie = 0;           // while it is folded: how thick it was, or how high while it floats
    std::uint64_t m_nMontre = 0; // when it last came to the front of its group
};
