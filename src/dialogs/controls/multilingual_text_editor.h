#pragma once

#include "dialogs/fields/host_inputs.h"
#include "dialogs/fields/multilingual_table.h"
#include "elements/properties/property_modifier.h"

// Edits the texts of one property, or of several, in all languages at once. The caller gives the values, opens it
// modally, and takes them back when it was accepted.
class CFEditeMultilangue : public CTableMultiDialog
{
public:
    CFEditeMultilangue(int nType, int nId, int nLangue, const CListeLangue* pclLangues, const CXYString& sTitre,
                       HWND hParent);
    // After a tab, the title holds the caption of the list of properties.
    CFEditeMultilangue(std::span<const int> tabIds, std::span<const CXYString> tabLibelles, int nLangue,
                       const CListeLangue* pclLangues, const CXYString& sTitre, HWND hParent);

    // From and to the controls of another dialog: the properties' own, or the one that is named.
    void ChargeValeurs(CProprieteModifieur& clModifieur, const char16_t* pszChamp = nullptr);
    void EnregistreValeurs(CProprieteModifieur& clModifieur, const char16_t* pszChamp = nullptr) const;
    // Of the first property.
    void FixeValeurs(const std::vector<stANYMULTI>& tabValeurs) { m_tabProprietes.at(0).tabValeurs = tabValeurs; }
    void GetValeurs(std::vector<stANYMULTI>& tabValeurs) const { tabValeurs = m_tabProprietes.at(0).tabValeurs; }
    void FixeTextes(const CTStringPL& clTextes);
    void GetTextes(CTStringPL& clTextes) const;

    void Valide() override;
    const CListeLangue* pGetListeLangues() override { return &m_clModifieur.clGetLangues(); }
    int nGetImagesDrapeaux() override { return IMAGES_DRAPEAUX; }
    CXYString sGetNomTableMulti() override;

    bool m_bTexteAide = false; // the only property is a long text

protected:
    tACTIONS pGetTableActions() override;
    void nInitDialogue() override;

private:
    struct stPROPRIETE
    {
        int nId;
        CXYString sLibelle;
        std::vector<stANYMULTI> tabValeurs;
    };
    void RemplitListe();
    void OnPropriete();
    void LitTable();

    std::vector<stPROPRIETE> m_tabProprietes;
    CXYString m_sTitre;
    int m_nType;
    int m_nCourante = -1;
    CProprieteModifieur m_clModifieur;
    CPtrSaisieMultilangue m_pclTable;
};
