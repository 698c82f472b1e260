#pragma once
// A description shows a mask with two controls: a combo of the masks that suit the described control, and a hidden one
// that holds the code for the property modifier.

#include "elements/properties/mask_catalogue.h"

#include <optional>

class CProprieteModifieur;
struct stMASQUESLANGUE;

// What a control takes as input, and which masks it is offered.
struct stInfoTypeSaisie
{
    int nTypeSaisie = 0;
    bool bEuro = false;
    bool bMultiligne = false;
    bool bMotDePasse = false;
    bool bAutreOptionTexte = false;
    bool bHTML = false;
    bool bRTF = false;
    bool bJetons = false;
    const CListeMasques* ptabMasques = nullptr; // in place of the catalogue's
    int nExclusions = 0;                        // see stCONTEXTEMASQUE
    int nOptionsListe = 0;
    int nIdLibelleSpecial = 0; // string

    static constexpr int SANS_MASQUESPROJET = 1, LIGNE_AUCUN = 2, LIGNE_SPECIALE = 4; // in nOptionsListe

    bool bTypeNumerique() const;
    bool bTypeNonTexte() const;
    void MarqueInfoMasqueAffichage(); // for a display mask, which may be "the same as for input"
};

std::optional<stMASQUESLANGUE> stGetMasquesProjet(int nLangue);

class CMasqueTypeSaisie
{
public:
    explicit CMasqueTypeSaisie(CProprieteModifieur* pclModifieur); // for its feature filter; may be null

    // ---- Entries: row n of the combo is entry n - 1. Without a combo, only the entries are made.
    void RemplitCombo(const stInfoTypeSaisie& stInfo, const char16_t* pszCombo);
    const CListeMasques& tabGetEntrees() const { return m_tabEntrees; }
    // The row of a code, -1 for a mask of the user's own; and how it is written for people.
    int nChercheLigne(const stInfoTypeSaisie& stInfo, const std::u16string& sCode, std::u16string& sTexte) const;
    int nLigneDuTexte(const std::u16string& sTexte) const; // -1 without
    // For -1, an entry made of the typed text.
    stValeurRetour MasqueDeLigne(const stInfoTypeSaisie& stInfo, int nLigne, const std::u16string& sTexte) const;

    // ---- The two controls
    stValeurRetour AppliqueSelection(const stInfoTypeSaisie& stInfo); // from the combo to the code
    // A stored value, between two decorations. An empty or null one selects nothing.
    void AfficheValeurElement(const stInfoTypeSaisie& stInfo, const CAny& clValeur, const std::u16string& sAvant = {},
                              const std::u16string& sApres = {});
    void InitialiseCombo(const stInfoTypeSaisie& stInfo, const std::u16string& sCode); // for all languages
    void CopieProprieteCode() const;                                                   // the tip

    // ---- Larger views of the entries
    void RemplitTableMasques(const stInfoTypeSaisie& stInfo) const;
    void RemplitZoneMasquesTexte() const; // only masks with the words of the search field
    void RemplitColonneCombo(const stInfoTypeSaisie& stInfo, const std::u16string& sCode, int nLigne);
    void RemplitColonneComboLangue(const stInfoTypeSaisie& stInfo, int nLangue); // with the project's own masks

    // Between the separators that labels are written with and those of the project.
    std::u16string sVersProjet(const std::u16string& sMasque) const;
    std::u16string sVersAffichage(const std::u16string& sMasque) const;

    std::u16string m_sControleCode = u"MasqueSaisie_";
    std::u16string m_sCombo = u"MasqueSaisie";

private:
    void AjouteEntreeCombo(const char16_t* pszCombo, stValeurRetour st);
    int nAfficheValeur(const stInfoTypeSaisie& stInfo, const std::u16string& sCode, const std::u16string& sAvant,
                       const std::u16string& sApres);
    void AfficheControlesType(const stInfoTypeSaisie& stInfo) const;
    void MajTaille(const stInfoTypeSaisie& stInfo, int nTaille, bool bEcrit) const;

    CListeMasques m_tabEntrees;
    CProprieteModifieur* m_pclModifieur;
    char16_t m_cMilliers, m_cDecimal;
    std::u16string m_sAffiche, m_sAfficheSansDecor; // what the combo was given last
};

// ---- Formats in which values are returned

constexpr const char16_t* COMBO_FORMATMEMORISE = u"FormatMemorise";

void RemplitFormatsMemorises(int nTypeSaisie);
void AfficheFormatMemorise(const CXYString& sFormat, int nTypeSaisie);
void ChargeFormatMemorise(int nTypeSaisie, const char16_t* pszFormat); // null: the type's default
CXYString sLitFormatMemorise(int nTypeSaisie);
