#pragma once
// The series of a chart while its description is open: their table, the options of the selected one, where its values
// come from, and the labels of the categories. The element only changes when the tab applies what Sauve writes.

#include "dialogs/fields/colour_choices.h"
#include "dialogs/pictures/image_display_options.h"
#include "dialogs/runtime/dialog_window_base.h"
#include "elements/containers/charts/chart_series.h"
#include "elements/properties/property_languages.h"

class CFOngletBase;

class CSectionSeriesGraphe : public CSeriesGraphe
{
public:
    using tTITRES = std::vector<stANYMULTI>; // of one series, in the order of the languages

    explicit CSectionSeriesGraphe(CFOngletBase& clOnglet);

    bool bMoteurGraphe();                           // made when it is first needed; false in a host without
    bool bExecuteAction(const char16_t* pszAction); // false for one that isn't the section's

    void Initialise(const CAny& clValeur);
    bool bSauve(CAny& clValeur); // false, and untouched, when nothing has changed; the titles go to their control
    void FixeTypeGraphe(int nType);
    int nGetDecimales() const; // the most that a value has

    // ---- For the titles in all languages
    int nGetSerie() const; // the selected one, from 0; -1 without
    tTITRES& tabGetTitres(int nSerie) { return m_tabTitres[nSerie]; }
    void EcritLigneSerie(int nSerie);
    void CreeSerieNouvelleLigne(); // when the empty row is selected

private:
    struct stACTION
    {
        const char16_t* pszNom;
        void (CSectionSeriesGraphe::*pfn)();
    };
    static const stACTION ACTIONS[];

    // ---- Actions (series_section.cpp)
    void ChangeSerie();
    void ChangeOptionsSerie();
    void AjouteSerie();
    void SupprimeSerie();
    void MonteSerie() { DeplaceSerie(-1); }
    void DescendSerie() { DeplaceSerie(1); }
    void ModifieNomSerie();
    void ModifieTypeSerie();
    void ModifieSourceSerie();
    void FocusSerie();
    void FocusEtiquettes();
    void ModifieTypeEtiquettes();
    void ModifieSourceEtiquettes();
    void ModifieMajEtiquettes();
    void ParcourtImageSerie();
    void EditeImage9Serie();
    void CatalogueImageSerie();

    // ---- Choosing where values come from (series_sources.cpp)
    void ListeRubriques();
    void ListeRubriquesParcours();
    void ListeColonnes();
    void ListeListes();
    void ListeTableaux();
    void OuvreSource();
    void ValideSource();

    void ChargeTitres();
    tTITRES tabNouveauxTitres(const CXYString& sTitre) const;
    CTReference<ISerie> pCreeSerie();
    void RemplitListes();
    void RemplitTableSeries(int nLigne);
    void AjouteLigneVide();
    void DeplaceSerie(int nSens);
    void RemplitTypesSerie(const stSERIE* pst);
    void RemplitReferencesSerie();
    void AfficheOptions(const stSERIE& st);
    void AfficheOptionsType(int nType, int nPlan);
    void AfficheCalcul(int nCalcul, const stSERIE& st);
    void AfficheEtiquettes();
    void PubliePourPopup(const stSERIE& st) const;
    static void ChangeTypeSource(stSERIE& st);
    static CXYString sGetTexteSource(stSERIE& st, bool bNettoie);
    int nGetOpaciteGraphe() const;
    CXYString sTitreCourant(int nSerie) const;

    CFOngletBase& m_clOnglet;
    CTReference<IObjetGraphe> m_pclMoteur;
    std::vector<tTITRES> m_tabTitres; // as many as there are series
    int m_nLangueCourante = 0;        // the language's place among the titles
    int m_nTypeGraphe = -1;           // the type that the chart's tab told
    CAny m_clAvant;                   // the series as they were opened
    std::vector<tTITRES> m_tabTitresAvant;
    bool m_bEntier = true; // all that is stored could be read
    COptionAffImage m_clOptionImage;
    COptionCouleurEx m_clCouleur;
};
