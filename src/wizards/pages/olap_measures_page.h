#pragma once
// The measures of a new pivot table: the file that they are computed over, and a row for each, which the user adds and
// takes away. It drives the inner window FITableMesureOLAP.

#include "binding/dialogs/binding_popups.h"
#include "binding/dialogs/source_button.h"
#include "platform/live/interface/olap_cube.h"

#include <functional>
#include <memory>

class CFITableMesureOLAP : public CKXDialChamp
{
public:
    static constexpr const char16_t* NOM = u"FITableMesureOLAP";
    struct stMESURE
    {
        int nCalcul = MESURE_SOMME;
        CAttSourceRubVarProc_SourceMesure clSource{};
    };

    CFITableMesureOLAP(CGestionElementLiaison& clGestion, IKXDialChamp* pclParent);
    ~CFITableMesureOLAP() override;

    void AjouteMesure();
    void AjouteCalcul(const stMESURE& stMesure);
    void FixeSource(const CXYString& sSource); // which the page begins with, before there are measures
    int nGetNbMesures() const { return static_cast<int>(m_tabMesures.size()); }
    bool bMesureUtilisable(); // a source, and at least one measure that can be computed
    CXYString sGetSource();
    std::vector<stMESURE> LitCalculs(); // the rows, in their order

    std::function<void()> m_fSurSource, m_fSurListe, m_fSurMesure; // the user has changed the source, the rows, a row

protected:
    tACTIONS pGetTableActions() override;
    void OnApresInitChamps() override;

private:
    struct stChampPourMesure;
    void OnSource();
    void OnSupprimeMesure();
    void OnCalcul();
    int nMesureCourante() const; // in which the event happened; -1 without
    void Rafraichit(stChampPourMesure& st);
    void Actualise();

    CGestionElementLiaison& m_clGestion;
    CComboPopupElementLiaison m_clSource;
    CXYString m_sSourceInitiale;
    std::vector<std::unique_ptr<stChampPourMesure>> m_tabMesures;
    int m_nSuivante = 1; // number of the next row's name
};
