#pragma once

#include "editing/trackers/frame_tracker.h"
#include "elements/controls/input/inner_frame_control.h"

#include <utility>

class CESupportListView;

bool bReglageSaisieCombo(int nPropriete); // of the input area, which only a combo with input has

// What all combos share. A click on the button shows the open list, by which people drag the size of the dropped part.
class CEChampComboBase : public CEChampCadreInt
{
public:
    bool bAccepteEnfantType(int) const override { return false; }

    // ---- Values
    bool LitPropEtendue(int nId, CAny& clValeur) const override;
    bool bEcritPropType(int nId, const CAny& clValeur) override;
    bool bEcritPropElement(int nId, const CAny& clValeur) override;
    bool bGetTailleContenu(int& cx, int& cy) const override;
    void MajEtatCommandes(CContexteEtatCommandes& clContexte) override;

    // ---- Open list
    bool bListeOuverte() const { return m_bOuverte; }
    void OuvreListe();
    bool bFermeListe() { return std::exchange(m_bOuverte, false); } // false when it was closed
    bool bGereClicInterne(CWnd* pclCalque, POINT pt, UINT nTouches, int nZoom, bool bGauche,
                          std::unique_ptr<CFoncUtil>& pclModif) override;
    int nGetCurseur(POINT pt) const override;
    void ModifieRect(const RECT& rc) override;
    void CreeTracker() override;
    void DetruitTracker() override;
    void DessineTracker(CDC* pclDC, int nAspect, int nZoom, int nDPI) override;
    void CreeRegionTracker(CRgn& clRegion, CWnd* pclSource, CWnd* pclCible, int nZoom) const override;
    bool bPositionneCurseur(CWnd* pclCalque, UINT nZoneTouchee, POINT ptDecalage, int nZoom) override;
    int nTestePoigneeElement(CWnd* pclCalque, POINT pt, int nOption, int nZoom) override;
    void ContraintRectTracker(CCadreTracker* pclTracker, RECT& rc, int nPoignee) const override;
    bool bSuitTracker(CWnd* pclCalque, POINT pt, UINT nOptions, int nZoom,
                      std::unique_ptr<CFoncUtil>& pclModif) override;

protected:
    using CEChampCadreInt::CEChampCadreInt;
    void InitialiseChamp(bool bNouveau) override;
    IObjetVivant& clGetPartieDeroulee(int nType); // made with that type when the control has none
    virtual void DessineListe(CDC& clDC, const RECT& rc) = 0;
    virtual std::pair<int, int> GetPasListe() const = 0;              // the height of a line, and that of all else
    virtual RECT GetRectListe() const;                                // where the open list shows
    static bool bSelectionneSeul(CWnd* pclCalque, CEBase& clElement); // false on a layer that selects nothing

private:
    bool bSurBouton(POINT pt) const;
    void PlaceListe();

    bool m_bOuverte = false;
    std::unique_ptr<CCadreTracker> m_pclTrackerListe;
};

class CEChampCombo : public CEChampComboBase
{
public:
    static constexpr int TYPE = 14;

    explicit CEChampCombo(CElementSelection* pclParent, IObjetVivant* pclVivant = nullptr);
    ~CEChampCombo() override;
    int nGetTypeElement() const override { return TYPE; }
    using CEChampComboBase::pCastCEChampCombo;
    CEChampCombo* pCastCEChampCombo() override { return this; }

    // A list of images, which is an element of its own, takes the place of the plain list.
    bool bModeListView() const;
    CESupportListView* pGetSupportListView(); // null with a plain list
    bool bEstConteneur() const override { return bModeListView(); }
    bool bEnfantsDansBuffer() const override { return false; }
    bool bAccepteFils(WORD) const override { return false; }

    // ---- Values
    void InitialiseNouvelElement() override;
    bool LitPropEtendue(int nId, CAny& clValeur) const override;
    bool bEcritPropType(int nId, const CAny& clValeur) override;
    void CopieProprietesDe(CEBaseCommun& clSource) override; // options of check boxes become lines
    // The lines of the initial content, or one that stands for them; then the one that is chosen.
    void RemplitContenuExemple(const CAny& clContenu) override;
    void FixeValeurApercu(const CAny& clValeur) override;
    bool bGetTailleContenu(int& cx, int& cy) const override;

    bool bGetSousElementDeclare(stSOUSELEMENTDECLARE& stSousElement, int nIndice, int nPropriete) const override;

protected:
    void InitialiseChamp(bool bNouveau) override;
    void DessineListe(CDC& clDC, const RECT& rc) override;
    std::pair<int, int> GetPasListe() const override;
    RECT GetRectListe() const override;

private:
    std::unique_ptr<CESupportListView> m_pclListView;
};
