#pragma once
// The model behind a colour combo. In a window file: combo NAME popup=PopupChoixCouleurAvecDegrade change=ACTION.

#include "dialogs/fields/linked_colour_combos.h"
#include "styles/values/colour_tables.h"

#include <vector>

class CPaletteCouleur;

// What a colour list offers. An entry's kind is the option that offers it, or its group in the palette.
enum eOPTIONCOULEUR : DWORD
{
    OPTCOULEUR_STANDARD = 0x1,
    OPTCOULEUR_SYSTEME = 0x4,
    OPTCOULEUR_DOUBLE = 0x8,
    OPTCOULEUR_TRANSPARENT = 0x10,
    OPTCOULEUR_FONDMDI = 0x20,
    OPTCOULEUR_AJOUTEES = 0x40,
    OPTCOULEUR_NONDEFINI = 0x80,
    OPTCOULEUR_DEGRADE = 0x100,
    OPTCOULEUR_AUTOMATIQUE = 0x200,
    OPTCOULEUR_PALETTE = 0x400, // with the bits of a GROUPEPALETTE_, the popup opens on that group
    OPTCOULEUR_PROJET = 0x800,
    OPTCOULEUR_SANSCONTEXTE = 0x10000, // the popup never shows added and project colours
    OPTCOULEUR_COCHESYSTEME = 0x20000,
    OPTCOULEUR_USUELLES = 0x47
};

// An index designates an entry, or from INDICE_DEGRADE on a gradient; it is the hidden value of the combo's row.
class COptionCouleurEx : public IComboCouleur
{
public:
    static constexpr int INDICE_DEGRADE = 10000;

    explicit COptionCouleurEx(const CXYString& sCombo, DWORD dwOptions = OPTCOULEUR_USUELLES, int nLargeur = 128);
    COptionCouleurEx(const COptionCouleurEx&) = delete;
    COptionCouleurEx& operator=(const COptionCouleurEx&) = delete;
    ~COptionCouleurEx() override;

    // ---- Filling. The popup finds the list under its owner; options of 0 are those that it has.
    void RemplitPalette(HWND hProprietaire, DWORD dwOptions = 0, bool bMajCombo = true);
    void ChangeOptions(DWORD dwOptions); // keeps the choice
    DWORD dwGetOptions() const { return m_dwOptions; }
    void FixePalette(CPaletteCouleur* pclPalette);
    void FixePaletteEtOption(CPaletteCouleur* pclPalette);
    void FixeListeCouleursAjoutees(std::vector<stDOUBLECOULEUR>& tab) { m_ptabAjoutees = &tab; } // outlives the list
    void FixeCouleurAutomatique(const CCouleurPalette& st) { m_stAutomatique = st; }
    void FixeCouleursPerso(std::span<COLORREF> tab) { m_tabCouleursPerso = tab; } // lent to the host's chooser
    void FixeLibelleAutomatique(UINT nIdTexte);                                   // 0: the usual one
    void FixeLibelleTransparent(UINT nIdTexte);
    void PropageCouleursAjoutees() { PropageComboCouleur(*this); } // to the other lists of the owner

    // ---- The choice. Without one, its colours are transparent.
    int nGetIndiceCourant() const; // -1 for none
    bool bSelectionValide() const;
    bool bDegradeSelectionne() const { return nGetIndiceCourant() >= std::ssize(m_tabEntrees); }
    COLORREF nGetCouleurSelection() const;
    void GetCouleurSelectionnee(COLORREF& cl) const { cl = nGetCouleurSelection(); }
    COLORREF nGetCouleurSelectionneeNormalisee() const; // a single code for transparent
    void GetCouleur2Selectionnee(COLORREF& cl) const;
    ULONGLONG nGetClePaletteSelection() const;
    void GetCouleurPaletteSelectionnee(CCouleurPalette& st) const;
    bool bGetDegradeSelectionne(stDESCDEGRADE& stDegrade, int nIndice = -1) const; // -1: the chosen one
    const stCOULDEGRADEDESC* pGetDegradeSelectionne() const { return pstDegrade(nGetIndiceCourant()); }
    DWORD nGetTypeSelection() const; // an eOPTIONCOULEUR
    COLORREF nGetCouleur(int nIndice) const;
    COLORREF nGetCouleur2(int nIndice) const;

    // ---- Choosing; what isn't offered yet is added
    void SelectionneCouleur(COLORREF cl); // -1: nothing
    void SelectionneDoubleCouleur(COLORREF cl1, COLORREF cl2) { SelectionneIndice(nAjouteDoubleCouleur(cl1, cl2)); }
    void SelectionneCouleurPalette(const CCouleurPalette& st) { SelectionneIndice(nAjouteCouleurPalette(st)); }
    void SelectionneDegrade(const stDESCDEGRADE& st) { SelectionneIndice(nAjouteDegrade(st)); }
    void SelectionneDegradeDesc(const stCOULDEGRADEDESC& st) { SelectionneIndice(nAjouteDegrade(st, st.sNom)); }
    void SelectionneIndice(int nIndice);
    void SelectionneIndiceSiPresent(int nIndice); // else nothing is selected

    int nChercheDoubleCouleur(COLORREF cl1, COLORREF cl2) const; // -1 when it isn't offered
    int nAjouteDoubleCouleur(COLORREF cl1, COLORREF cl2);
    int nAjouteCouleurPalette(const CCouleurPalette& st);
    int nAjouteDegrade(const stDESCDEGRADE& stDegrade, const CXYString& sNom = {});
    void AjouteCouleurAjoutee(COLORREF cl1, COLORREF cl2); // unless it is a special value that isn't offered

    // ---- In the popup. The two that ask for more answer the new index, -1 when the user gives up.
    static COptionCouleurEx* pGetOptionPopup(HWND hProprietaire);
    void InitialisePopup();
    void FermePopup(int nIndice); // -1: the one chosen in the popup
    int nPlusDeCouleurs();
    int nPlusDeDegrades();
    void RemplitDegradesPopup(const stVALEURDEGRADEE& stChoisi);

    const CXYString& sGetNom() const override { return m_sCombo; }
    bool bPropage() const override { return m_bCouleursAjoutees; }
    void ReappliqueCouleur() override { RemplitEtReprend(m_dwOptions, true); }

private:
    bool bOffre(DWORD dwOptions) const { return (m_dwOptions & dwOptions) != 0; }
    const stDOUBLECOULEUREx* pstEntree(int nIndice) const;
    const stCOULDEGRADEDESC* pstDegrade(int nIndice) const;
    COLORREF clResolue(CCouleurPalette st) const;

    int nEmpile(COLORREF cl1, COLORREF cl2, DWORD dwGenre, const CXYString& sNom = {},
                ULONGLONG ullCle = CLE_SANSPALETTE);
    void EmpilePalette();
    void EmpileParticulieres();
    void EmpileCouleursProjet();
    void EmpileDoubles();
    int nCherche(COLORREF cl1, COLORREF cl2, ULONGLONG ullCle = CLE_SANSPALETTE) const;
    int nAjouteEntree(COLORREF cl1, COLORREF cl2, ULONGLONG ullCle);
    void RemplitEtReprend(DWORD dwOptions, bool bToujours);

    CXYString sTexteLigne(int nIndice) const;
    void RemplitCombo();
    void EcritTexteCouleur() const;

    void AjouteEntreePopup(int nIndice);
    void AjouteDegradesPopup();
    void DisposePopup() const;
    void MontreChoixPopup() const;

    const CXYString m_sCombo;
    DWORD m_dwOptions;
    const int m_nLargeur; // of the swatch in a row without name
    std::vector<stDOUBLECOULEUREx> m_tabEntrees;
    std::vector<stCOULDEGRADEDESC> m_tabDegrades, m_tabDegradesAjoutes;
    std::vector<stDOUBLECOULEUR> m_tabAjoutees;
    std::vector<stDOUBLECOULEUR>* m_ptabAjoutees = &m_tabAjoutees;
    CCouleurPalette m_stNonDefinie{COULEUR_INVALIDE}, m_stAutomatique{COULEUR_AUTOMATIQUE};
    std::span<COLORREF> m_tabCouleursPerso;
    CTReference<CPaletteCouleur> m_pclPalette;
    UINT m_nIdAutomatique = 0, m_nIdTransparent = 0;
    bool m_bComboRempli = false, m_bCouleursAjoutees = false;
    void* m_pContexte = nullptr; // where the combo was when it was filled
};

// For dialogs that hold colour lists: hands an action of the popup ("PopCoulInitDialog", "PopCoulFerme",
// "PopCoulPlusCouleur", "PopCoulPlusDegrade") to the list that opened it. False for any other action.
bool bTraiteActionPopupCouleur(HWND hProprietaire, const char16_t* pszAction);

// The host's colour chooser. False, and the colour unchanged, when the user gives up.
bool bChoisitCouleurHote(HWND hParent, COLORREF& cl, std::span<COLORREF> tabCouleursPerso = {});
