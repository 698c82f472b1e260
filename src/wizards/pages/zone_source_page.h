#pragma once
// What fills the rows of a list in a new mobile window: a file, a query or an array, and the items that they show. It
// drives the inner window FInt_ZoneContenuComboFichier; without one it only holds the choices.

#include "binding/dialogs/binding_popups.h"
#include "dialogs/runtime/update_ui_tables.h"
#include "wizards/content/content_row_placement.h"

class CKXBuffer;
class IFOngletBase;

class CFIZoneContenuComboFichier : public CKXDialChamp
{
public:
    static constexpr const char16_t* NOM = u"FInt_ZoneContenuComboFichier";
    enum eSOURCE : int
    {
        SOURCE_AUCUNE = 0,
        SOURCE_FICHIER = 2,
        SOURCE_VARIABLE = 3,
    };
    struct stCHOIX
    {
        int nSource = SOURCE_AUCUNE;
        CXYString sSource{}, sParcourue{}, sMemorisee{}, sLibelle{}, sSousLibelle{}, sImage{};
    };

    CFIZoneContenuComboFichier(CGestionElementLiaison& clGestion, IFOngletBase* pclOnglet, IKXDialChamp* pclParent);

    void Initialise();          // once its window is there; also known as InitChampsPropres
    int nOnChangeRemplissage(); // the selector changed: its value
    bool bLitValeurs();
    const stCHOIX& stGetChoix() const { return m_stChoix; }
    void FixeChoix(const stCHOIX& st) { m_stChoix = st; }

    bool bSauve(CKXBuffer& clBuffer);
    bool bRestaure(CKXBuffer& clBuffer, bool bApplique); // throws at the end of the content

    void AppliqueAuxChamps(const CPartiesZone& tabParties); // the zone and what a row holds
    void AfficheCombos(bool bLibelle, bool bSousLibelle, bool bImage);

private:
    void PrepareCombo(CComboPopupElementLiaison& clCombo, const CPtrFiltreLiaison& clFiltre);
    void LieSource(int nChoix);
    void OnSource();
    void MajUI();
    void LieChampRubrique(CEBase* pclChamp, const CXYString& sRubrique);

    CGestionElementLiaison& m_clGestion;
    IFOngletBase* const m_pclOnglet;
    CKXDialUpdateUI m_clUpdateUI{this};
    int m_nRemplissage = 2;
    CComboPopupElementLiaison m_clSource, m_clMemorisee, m_clLibelle, m_clSousLibelle, m_clImage;
    CComboElementLiaison m_clParcourue;
    stCHOIX m_stChoix;
};
