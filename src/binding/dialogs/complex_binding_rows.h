#pragma once
// The fields of a complex binding: one combo for each role, such as the title or the start of an appointment. They are
// copies of the row "SCLien" of a container (complex_binding.inc).

#include "binding/dialogs/binding_popups.h"
#include "binding/model/complex_binding_attributes.h"

#include <memory>

class IFOngletBase;

class CFSuperChampContenuAgenda
{
public:
    using FRAPPEL = CComboPopupElementLiaison::FRAPPEL;
    enum ePIECES : int
    {
        OBLIGATOIRES = 1,
        FACULTATIVES = 2,
        TOUTES = 3,
    };

    CFSuperChampContenuAgenda(const CXYString& sConteneur, CGestionElementLiaison& clGestion, IFOngletBase& clOnglet,
                              IKXDialChamp* pclParent);

    // ---- The binding, as the tab holds it
    void LitBindingComplexe(CAttBindingComplexeBase& clLiaison) const;
    void EcritBindingComplexe(const CAttBindingComplexeBase& clLiaison) const; // roles that it doesn't name stay

    // ---- Rows; once, for the described element. The function fills the tree of each combo.
    void CreeLignes(const CComboPopupElementLiaison::FREMPLIT& fRemplit, int nPieces = TOUTES);
    void ChargeCombos(); // from the tab
    void SauveCombos();  // and back
    void RestaureCombos(CAttBindingComplexeBase& clLiaison);
    void EnregistreCombos(CAttBindingComplexeBase& clLiaison) const;
    void VideCombos(); // also known as ListeFonction15Combos
    bool bUnComboVide() const;
    // Each role takes the item that is named like it.
    void AssocieAutomatiquement(const CXYString& sPrefixe, CGIElementLiaison& clSource);
    void MajLibellesType(const CXYString& sSource); // and what can be used: nothing without a source
    void AjouteSurSelection(FRAPPEL f) { m_tabSurSelection.push_back(std::move(f)); } // of any combo

    static bool bLienObligatoire(int nPiece, int nTypeElement);
    static CXYString sLibellePiece(int nPiece);

private:
    struct stPIECE
    {
        int nCode;
        bool bObligatoire;
        const char16_t *pszFrancais, *pszAnglais, *pszCandidats;
        int nTypeElement; // which the piece is for; -1 for any
    };
    static const stPIECE PIECES[];
    static const stPIECE* pstPiece(int nCode, int nTypeElement);
    static CXYString sLibelle(const stPIECE& st);

    struct _STCplxLienCombo
    {
        const stPIECE* pstPiece;
        CXYString sNom; // of the copied row
        std::unique_ptr<CComboPopupChainette> pclCombo;
    };
    bool bAssocieAutomatiquement(const CXYString& sPrefixe, CGIElementLiaison& clSource, _STCplxLienCombo& stLigne);
    bool bPropose(const CXYString& sPrefixe, CGIElementLiaison& clSource, CGIElementLiaison& clFils,
                  _STCplxLienCombo& stLigne);

    const CXYString m_sConteneur;
    CGestionElementLiaison& m_clGestion;
    IFOngletBase& m_clOnglet;
    IKXDialChamp* const m_pclParent;
    std::vector<_STCplxLienCombo> m_tabLignes;
    std::vector<FRAPPEL> m_tabSurSelection;
};
