#pragma once
// Chooses a font by its name: in a combo, or in the popup that opens from it and shows every font by a sample.

#include "base/containers/reference_counting.h"
#include "base/drawing/font_descriptions.h"
#include "dialogs/runtime/named_operations.h"

#include <memory>
#include <optional>
#include <string>
#include <vector>

class IComparateurTexteHote;
class IConvertisseurPoliceHote;
class IFilterFoncEd;
class IListePolicesHote;

// Which part of the host's fonts is listed.
constexpr int POLICES_PREMIERES = 0x1, POLICES_AUTRES = 0x2, POLICES_TOUTES = 0x3;
constexpr int POLICES_PLATEFORME = 0x4; // labels tell the platform
constexpr int POLICES_VERTICALES = 0x8;

class CComboPolice : public CSubKXToucheMap
{
public:
    explicit CComboPolice(const char16_t* pszFenetre); // the internal window that the combo stands in
    CComboPolice(const CComboPolice&) = delete;
    CComboPolice& operator=(const CComboPolice&) = delete;
    ~CComboPolice() override;

    // ---- The list, in the order of nCompareDescFont. False when it is empty.
    bool bRemplitListe(int nMode);
    int nGetNbPolices() const { return static_cast<int>(m_tabPolices.size()); }
    iDescFont* pGetPolice(int nIndice) const;                            // null outside
    void FixeOffreNonDefini(bool bOffre) { m_bOffreNonDefini = bOffre; } // before it is filled
    bool bEstNonDefini(int nIndice) const { return pGetPolice(nIndice) == &m_clNonDefini; }
    // The font that is most like it; -1 when no font has its name.
    int nChercheMeilleure(const LOGFONTW& stPolice) const;

    // ---- The current font; the combo shows it
    iDescFont* pGetCourante() const { return m_clCourante.pclGet(); }
    int nIndiceCourant() const; // -1 for none
    void nSelectionneIndice(int nIndice);
    void nSelectionneLogFont(const LOGFONTW& stPolice);
    void nDeselectionne() { Selectionne(nullptr); }
    void SelectionneNonDefini() { Selectionne(&m_clNonDefini); }
    // Name, weight, slant, character set and family. All zeros for the entry that stands for no font.
    void RemplitLogFont(LOGFONTW& stPolice) const;

    // ---- The combo in its dialog
    void RemplitCombo();
    void AfficheSelection();
    void Affiche(bool bVisible);
    void Active(bool bActif);
    void EcritProp153(const char16_t* pszTexte); // shown while nothing is chosen
    void FixePlateformes(DWORD dwCibles);        // targets that the project is generated for
    void FixeTexteExemple(const char16_t* pszTexte);
    void FixeHauteurExemple(int nHauteur) { m_nHauteurExemple = nHauteur; }
    // What the targets can do. Where they have a choice of fonts, the popup lists those, and recommends them.
    void FixeFiltreFonc(const CTReference<IFilterFoncEd>& clFiltre);

    // ---- The popup "PopupChoixPolice"
    CTable pGetTable() const override;
    bool bEstConcerne(const char16_t* pszAction) override;
    void OnRemplitTable();
    void OnSelectionTable();
    void OnSelectionCombo();
    void OnAffichagePolice();
    void OnCaractereFiltre();
    void OnAnnule();
    void OnModifFiltre();
    void OnAffichageRupture();
    void OnModifPlateforme();
    void OnAjoutPolicePerso();

private:
    void Selectionne(iDescFont* pclPolice);
    bool bInsereTrie(iDescFont* pclPolice);
    bool bCombo() const;
    void Abonne();

    CXYString sLibellePolice(const iDescFont& clPolice) const;
    CXYString sTexteLigneCombo(const iDescFont& clPolice) const;
    CXYString sCelluleExemple(const iDescFont& clPolice) const;
    std::u16string sNomExemple(const iDescFont& clPolice) const;
    std::optional<DWORD> dwVerdict(const iDescFont& clPolice) const; // none: the targets take any font
    std::optional<CXYString> sLibelleFiltre(const iDescFont& clPolice, const char16_t* pszFiltre) const;
    void RemplitTable(const char16_t* pszFiltre);
    void AjouteLigneTable(iDescFont& clPolice, const CXYString& sLibelle, DWORD dwEnPlus);
    void EcritCellules(int nLigne, iDescFont& clPolice, const CXYString& sLibelle, DWORD dwEnPlus);
    void AfficheFiltrePlateformes();
    void LitFiltrePlateforme();
    void MiseEnPagePopupPolice();
    iDescFont* pPoliceDeTexte(const char16_t* pszPointeur) const; // null for one that isn't listed

    CXYString m_sFenetre, m_sCombo;
    std::unique_ptr<IListePolicesHote> m_pclListe;
    int m_nMode = POLICES_TOUTES | POLICES_PLATEFORME;
    CDescFontNonDefini m_clNonDefini;
    CDescFontMSShellDlg m_clDialogue;
    std::vector<CTReference<iDescFont>> m_tabPolices;
    CTReference<iDescFont> m_clCourante;
    bool m_bOffreNonDefini = false;
    bool m_bComboAJour = false; // the combo's rows are those of the list
    DWORD m_dwColonnes = 0;     // platforms that have a column in the popup
    DWORD m_dwFiltre = POLICE_WINDOWS | POLICE_PERSO;
    int m_nHauteurExemple = -11;
    CXYString m_sExemple;
    int m_nAbonnement = 0;
    int m_nConseillees = 0; // rows at the top of the table
    std::unique_ptr<IComparateurTexteHote> m_pclComparateur;
    std::unique_ptr<IConvertisseurPoliceHote> m_pclConvertisseur;
    CTReference<IFilterFoncEd> m_clFiltreFonc;
};

// Name, weight, slant, character set and family.
void RemplitLogFontDepuisDesc(const iDescFont& clPolice, LOGFONTW& stPolice);
