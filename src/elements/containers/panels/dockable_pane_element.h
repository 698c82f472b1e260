#pragma once
// A container with a title that is docked to a side of its window, alone or as a tab among others, or floats.

#include "elements/containers/panels/plane_container.h"
#include "platform/live/interface/dockable_panel.h"

#include <span>

class CEChampPanneauDockable final : public CEChampConteneur
{
public:
    static constexpr int TYPE = 131;

    explicit CEChampPanneauDockable(CElementSelection* pclParent, IObjetVivant* pclVivant = nullptr);
    int nGetTypeElement() const override { return TYPE; }
    void InitialiseTextesNouvelElement() override;
    bool bAccepteEnfantType(int nType) const override;

    // ---- Docking. Of a group only the current panel is seen, and hit.
    IChampPanneauDockable& clGetDock() const;
    int nGetPositionAncrage() const;             // the panel's side; 0 when it is a tab among others
    CEChampPanneauDockable& clGetVoletCourant(); // the current panel of the group
    bool bCourant() const { return clGetDock().nGetIndiceVolet() == clGetDock().nGetVoletCourant(); }
    bool bMemeGroupe(const CEBase& clAutre) const;
    bool bPointDans(POINT pt) const override;
    CElementSelection* pEnfantSuivant(stPOSITIONPARCOURS& stPosition) const override;

    void ModifieRect(const RECT& rc) override; // docked: its thickness, and the other panels follow
    void AppliquePosition(bool bTransmet) override;
    std::unique_ptr<CCadreTracker> pCreeTrackerCadre() override; // a plain one
    DWORD dwGetEtatTracker() const override;

    // ---- Tabs and title
    int nGetMenuContextuel(POINT pt) const override;
    int nGetCurseur(POINT pt) const override;
    bool bPointSurPartieInterne(POINT pt) const override;
    bool bGereClicInterne(CWnd* pclCalque, POINT pt, UINT nTouches, int nZoom, bool bGauche,
                          std::unique_ptr<CFoncUtil>& pclModif) override;
    void DessineLibelle(std::vector<stLIBELLEDESSIN>& tabLibelles) const override;

    bool LitPropEtendue(int nId, CAny& clValeur) const override;
    bool bEcritPropType(int nId, const CAny& clValeur) override;
    int nListeProprietesFichiers(int nLangue, CListeDepMulti& tabFichiers) const override;

protected:
    void InitialiseChamp(bool bNouveau) override;
    void ReconstruitSousElements() override;

private:
    int nVoletSousPoint(POINT pt) const; // -1 on none
};

bool bPanneauDocke(const CEBase& clElement); // to a side, which is always one of the window

// The other panels of the groups that the elements are tabs of: they share one place. False without any.
bool AjoutePanneauxGroupes(std::span<CEBase* const> tabElements, std::vector<CEBase*>& tabPanneaux);

// Docked panels follow the size of their window, and one another.
void RecalculePanneauxDockables(const CEBase& clFenetre);
