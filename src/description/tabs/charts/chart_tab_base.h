#pragma once
// The description of a chart, or only that of its title or its legend, which have windows of their own. A chart stores
// its kind as one number; here it is a kind chosen from a catalogue and a few settings, which make that number.

#include "description/framework/control_tab_base.h"
#include "description/tabs/charts/series_section.h"
#include "elements/containers/charts/chart_types.h"

class CFOngletGrapheCommun : public CFOngletChamp
{
public:
    enum eMODE
    {
        MODE_SELONZONE, // the zone of the chart that the user works on
        MODE_GRAPHE,
        MODE_TITRE,
        MODE_LEGENDE
    };

protected:
    CFOngletGrapheCommun(const stCREATIONONGLET& stCreation, eMODE eMode);

    tACTIONS pGetTableActions() override;
    bool bTraiteActionSpecifique(const char16_t* pszAction) override;
    void nInitDialogue() override;
    void RecupereSaisiesSpecifiques() override;
    bool ApresApplication(bool bApplique) override;
    void PrepareApercu(IObjetVivant& clVivant) override;

    // ---- What the concrete tab says
    virtual bool bModeSimplifie() { return false; } // on phones: no relief in space, fewer kinds
    virtual bool bGrapheComplet() { return !bModeSimplifie(); }
    virtual void MajZoomType(const stTYPEGRAPHEDESC& /*stType*/) {}
    virtual std::unique_ptr<CFOngletGrapheCommun> pCreeOngletPartie(eMODE eMode) = 0;

    const eMODE m_eMode;

private:
    // ---- Kind of the chart (chart_tab_base.cpp)
    const stTYPEGRAPHEDESC& stGetType() const;
    bool bUtile(int nId) const;
    bool bReliefAutorise() { return stGetType().bRelief3D && !bModeSimplifie(); }
    void InitialiseGraphe();
    void MasqueContenu();
    void AfficheType();
    void RemplitTypes();
    void RemplitCatalogue(); // "INITPOPUPTYPE"
    void AfficheTypeGraphe();
    void OnTypeChoisi(); // "TYPECHANGEGRF"
    void MajControlesType();
    void LimiteRelief3D();
    void OnOptionsGraphe(); // "OPTIONGRF"
    void CalculeType();     // "CALCTYPEGRF"
    void MajDegrade();
    void MajLumiere(); // "MAJGRAPHEPHONG"
    void MajAnimationGraphe();
    void MajMire();
    void MajAxes();
    void OnEchelleTemps();
    void ActiveProp(int nId, bool bActif); // for properties that the window may lack
    void AfficheProp(int nId, bool bAffiche);
    bool bProp(int nId) { return nGetPropriete(nId) != 0; }

    // ---- Values behind other controls (chart_tab_values.cpp)
    void AfficheValeurs();
    void LitValeurs();
    void OnAnimation3D();
    void OnQuadrillageRadar();
    void OnEspacementEntonnoir();
    void OnValeursNulles();
    void OnChoixFormat();
    void EditeMultiTitre();
    void OnDecor9Images();
    template <eMODE eMode>
    void EditePartie();

    // ---- Place of the title and of the legend (chart_zones.cpp)
    void InitPositions();
    void OnTypePositionLegende();
    void OnPositionLegende();
    void OnAlignementLegende();
    void OnTypePositionTitre();
    void OnPositionTitre();

    CSectionSeriesGraphe m_clSeries{*this};
    int m_nGroupe = GRAPHE_COURBE;
    std::vector<const stTYPEGRAPHEDESC*> m_tabTypesOfferts; // by the rows of the catalogue
    bool m_bSansPosition = false; // the title, or the legend, had no place when the tab opened
    bool m_bInitialisation = false;
    std::vector<CXYString> m_tabMontres; // bounds and steps of the axes, as they were shown
};
