#pragma once
// The description of a window while its zones are edited: the zones with their kinds, texts and places, and what its
// controls are in the pattern. Zones of the host's patterns only change their anchoring.

#include "description/framework/tab_base.h"
#include "features/templates/template_zones.h"
#include "templates/dialogs/rad_pattern_list.h"

#include <array>

class CDocFenetre;
class CGabaritInfo;

class CFDescriptionGabarit final : public CFOngletBase
{
public:
    // The zone is shown first; -1 for the controls.
    CFDescriptionGabarit(CDocFenetre& clDoc, HWND hParent, int nZone = -1);

    void Valide() override { nValideEtVerifie(); }
    bool bAppliqueModifications() override;
    bool bDecritFenetre() const { return m_bDecritFenetre; } // the user wants to describe the window next

protected:
    tACTIONS pGetTableActions() override;
    void nInitDialogue() override;
    bool bEstEmpilable() override { return false; }
    bool bMemorisePaneCourant() override { return false; }
    int nVerifieAvantApplication(bool bSimpleQuestion) override;

private:
    using stDESCZONE = CFoncModifZoneGabarit::stDESCZONE;
    struct stCHAMP
    {
        CEBase* pclElement;
        int nType, nAncrage, nZone;
    };

    // ---- Controls
    static stCHAMP stDe(CEBase& clElement);
    void RemplitChamps();
    void MontreChamps();
    std::array<CXYString, 3> tabDecritChamp(const stCHAMP& st) const;
    stCHAMP* pGetChampChoisi();
    void EcritLigneChamp();
    void OnSelectionChamp();
    void OnAncrageChamp();
    void OnTypeRADChamp();
    void OnZoneChamp();

    // ---- Zones
    void AdapteAuModele();
    void RemplitZones();
    void MajZonesAssociees();
    void RenommeReferences(const CXYString& sAncien, const CXYString& sNouveau);
    void AjouteLigneZone(int nIndice);
    void MontreMiseEnPage();
    void LitSaisie(); // what the zones' controls show
    void LitTableZones();
    void LitDetail();
    void LitMiseEnPage();
    stDESCZONE* pGetZone(int nIndice);
    bool bZoneChangee(int nIndice) const;
    void OnModele();
    void OnVolet();
    void OnSelectionZone();
    void OnAjouteZone();
    void OnSupprimeZone();
    void OnAncrageZone();
    void OnAncrageZoneMiseEnPage();
    void OnSelectionMiseEnPage();
    void OnDescription();

    CGabaritInfo& m_clInfo;
    const int m_nZoneVoulue;
    CComboModeleRAD m_clModeles{u"MODELE"};
    CGabarit m_clDepart;                // the template as it is, or as the chosen pattern gives it
    std::vector<stDESCZONE> m_tabZones; // zones of m_clDepart, then new ones; deleted ones stay
    std::vector<stCHAMP> m_tabChamps;
    bool m_bLibres = true;  // zones of the window's own
    int m_nZone = -1;       // the zone whose details are shown
    int m_nMiseEnPage = -1; // the page layout whose places are shown
    bool m_bDecritFenetre = false;
};
