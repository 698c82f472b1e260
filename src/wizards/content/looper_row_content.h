#pragma once
// What the rows of a list are to show, chosen beside an example of one; then the list is made so.

#include "dialogs/runtime/dialog_control_controllers.h"
#include "dialogs/runtime/update_ui_tables.h"
#include "wizards/content/zone_creation.h"

class CDocEdite;
class CKXBuffer;

// The choice by itself, without a dialog.
class CConfigurationZoneContenu
{
public:
    virtual ~CConfigurationZoneContenu() = default;

    void FixeContexte(CObjetFenetre& clObjet, CDocEdite* pclDoc) // null: nothing that is made can be undone
    {
        m_pclObjet = &clObjet;
        m_pclDoc = pclDoc;
    }
    void FixeRectComplet(bool bComplet) { m_bRectComplet = bComplet; }

    UINT nGetTypeContenu() const { return m_nTypeContenu; }
    void FixeTypeContenu(UINT nIdNom); // the present type keeps what was chosen; an unknown one changes nothing
    const STDescriptionZoneContenu& stGetConfiguration() const { return m_st; }
    void FixeConfiguration(const STDescriptionZoneContenu& st);
    void bEcrit(CKXBuffer& clBuffer) const;
    void bLit(CKXBuffer& clBuffer, bool bMontre); // throws at the end of the content

    // A blank multi-line zone gets that many lines. Null when nothing was made.
    CEBase* pCreeContenu(const RECT& rc, int nNbLignes, CPartiesZone* ptabParties = nullptr);
    CEBase* pCreeSuperChampEnglobant(const RECT& rc, CEBase& clElement);
    void AjouteLignes(CEBase& clZone, int nNbLignes); // like the first one

protected:
    virtual void AfficheConfiguration() {}

    UINT m_nTypeContenu = 0;
    STDescriptionZoneContenu m_st;

private:
    std::unique_ptr<CIZoneContenuBaseCreation> pCreeCreation(CIZoneContenuIOSPlacement_EChamp& clPlacement) const;

    CObjetFenetre* m_pclObjet = nullptr;
    CDocEdite* m_pclDoc = nullptr;
    bool m_bRectComplet = false;
};

// The internal window "FI_ConfigZRZoneMultiligneIos".
class CFIConfigZRZoneMultiligneIOS final : public CKXDialChamp, public CConfigurationZoneContenu
{
public:
    CFIConfigZRZoneMultiligneIOS(const CXYString& sChamp, IKXDialChamp* pclParent) : CKXDialChamp(sChamp, pclParent) {}
    void Initialise(); // once the window is there

protected:
    tACTIONS pGetTableActions() override;
    void AfficheConfiguration() override;

private:
    void RafraichitExemple();
    void OnChangeParametre();
    void OnUpdateUI();

    CIZoneContenuIOSPlacement_Exemple m_clExemple;
    CKXDialUpdateUI m_clUpdateUI{this};
};
