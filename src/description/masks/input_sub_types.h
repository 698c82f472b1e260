#pragma once
// The choice of what a control takes as input: a combo, and the looper of its popup.

#include "description/masks/mask_combo_list.h"

class CEBaseCommun;
class IFilterFoncEd;
struct stFFReponse;

enum eSOUSTYPESAISIE : int
{
    SOUSTYPE_TEXTE = 1,
    SOUSTYPE_MULTILIGNE = 3,
    SOUSTYPE_MOTDEPASSE = 5,
    SOUSTYPE_NUMERIQUE = 6,
    SOUSTYPE_MONETAIRE = 7,
    SOUSTYPE_EURO = 8,
    SOUSTYPE_DATE = 9,
    SOUSTYPE_HEURE = 10,
    SOUSTYPE_DUREE = 11,
    SOUSTYPE_RTFMONOLIGNE = 14,
    SOUSTYPE_RTF = 15,
    SOUSTYPE_HTMLMONOLIGNE = 16,
    SOUSTYPE_HTML = 17,
    SOUSTYPE_JETONS = 18,
};

// In a window without the combo, nothing is done.
class CChampSousTypeSaisieBase
{
public:
    virtual ~CChampSousTypeSaisieBase() = default;

    // The filter, which may be null, is asked about controls of that type; not at all for -1.
    void InitialiseSousTypes(IFilterFoncEd* pclFiltre, int nType, const CEBaseCommun* pclElement);
    void RemplitZoneSousTypes() { RemplitSousTypes(true); }
    void SelectionneSousType() const;         // the sub-type of m_stInfo
    void LitSelection(bool bSecondNumerique); // into m_stInfo

    // What the descriptor says about lists of masks stays.
    static void DescripteurDeSousType(int nSousType, stInfoTypeSaisie& stInfo, bool bSecondNumerique,
                                      bool bJetonsMultiligne);
    int nSousTypeDeDescripteur(const stInfoTypeSaisie& stInfo) const;
    void NormaliseDescripteur(stInfoTypeSaisie& stInfo) const; // drops the options that exclude each other

    stInfoTypeSaisie m_stInfo;

protected:
    virtual bool bSousTypeDisponible(int nSousType) const = 0;
    virtual void CompleteLigne(bool /*bZone*/, int /*nSousType*/) const {} // the row just added

    const CEBaseCommun* m_pclElement = nullptr;

private:
    struct stSOUSTYPE;
    void RemplitSousTypes(bool bZone) const;
    stFFReponse stReponseFiltre(const stSOUSTYPE& st) const;

    bool m_bPresent = false;
    IFilterFoncEd* m_pclFiltre = nullptr;
    int m_nType = -1;
};

// Of an edit control.
class CChampSousTypeSaisie : public CChampSousTypeSaisieBase
{
protected:
    bool bSousTypeDisponible(int nSousType) const override;
    void CompleteLigne(bool bZone, int nSousType) const override;
};
