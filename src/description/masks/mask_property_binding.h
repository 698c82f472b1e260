#pragma once

#include "description/masks/mask_combo_list.h"
#include "elements/properties/property_languages.h"
#include "platform/windows/types.h"

#include <functional>

class CEBase;
class CInfoChampBuff;
class IFOngletBase;

// Binds a mask property, which the tab's modifier keeps in its control for each language, to the combo that shows it.
// A value that differs between languages is shown with the flag of the current one, and only changes in a dialog.
// nType is the type of the described element.
class CGestionMasqueSaisie
{
public:
    explicit CGestionMasqueSaisie(CProprieteModifieur& clModifieur); // of the input mask, in "MasqueSaisie"

    void FixePropriete(int nId);
    void FixeCombo(const char16_t* pszCombo) { m_clMasques.m_sCombo = pszCombo; }
    bool bParLangue() const { return m_bParLangue; } // the values differ, as it was last shown

    void Charge(const stInfoTypeSaisie& stInfo, int nType, const char16_t* pszMasque = nullptr);
    // "MSK". Answers the format in which the chosen mask is best memorised, if any. A second modifier, such as one over
    // a buffer, hands its values to this one's control.
    CXYString AppliqueChoix(const stInfoTypeSaisie& stInfo, int nType, CProprieteModifieur* pclSecond = nullptr);
    void RafraichitLangue(const stInfoTypeSaisie& stInfo, int nType); // "ENTERMSK": without decorations
    void RafraichitMarque(const stInfoTypeSaisie& stInfo, int nType); // "EXITMSK"
    void OuvreMasqueMultilangue(const stInfoTypeSaisie& stInfo, HWND hParent, int nType,
                                CProprieteModifieur& clModifieur);

    // Every language gets the default mask of the input type. Both answer the type's memorised format.
    CXYString ChangeTypeSaisie(const CEBase& clElement, const stInfoTypeSaisie& stInfo);
    CXYString ChangeTypeSaisieColonne(CInfoChampBuff& clColonne, const stInfoTypeSaisie& stInfo,
                                      const CEBase& clElement);

    void AfficheAides(const stInfoTypeSaisie& stInfo, int nType, const char16_t* pszMasque = nullptr);
    void CopieProprieteCode() const { m_clMasques.CopieProprieteCode(); }
    void RemplitTableMasques(const stInfoTypeSaisie& stInfo) const { m_clMasques.RemplitTableMasques(stInfo); }
    void RemplitZoneMasquesTexte() const { m_clMasques.RemplitZoneMasquesTexte(); }

private:
    CAny clLitMasque(int nType, int nLangue) const; // empty when it can't be read
    bool bCommun(int nType) const { return !clLitMasque(nType, 0).bEstVide(); }
    void AfficheDecore(const stInfoTypeSaisie& stInfo, int nType);
    void MajResume(CProprieteModifieur& clModifieur, const stInfoTypeSaisie& stInfo, int nType) const;

    CProprieteModifieur& m_clModifieur;
    CMasqueTypeSaisie m_clMasques;
    int m_nIdPropriete;
    bool m_bParLangue = false;
    bool m_bMasqueSysteme = false;
};

// Whether the masks that the tab's combos hold can show values of that type; if not, people are told, and go back
// there. What the properties had before stays.
bool bPrendMasques(IFOngletBase& clOnglet, int nTypeSaisie, const std::function<CXYString(int nId)>& fStockee);

// The codes of a mask property, language by language, as its control holds them.
std::vector<stANYMULTI> tabLitCodesMasque(CProprieteModifieur& clModifieur, int nId);
void EcritCodesMasque(CProprieteModifieur& clModifieur, int nId, const std::vector<stANYMULTI>& tabCodes);
