/*
 * Declares the rating control, which puts its marks inside the inner frame of CEChampCadreInt.
 * Most overrides call the base version and add what concerns the picture, the highest mark or the
 * preview.
 */
#pragma once

#include "elements/controls/input/inner_frame_control.h"

// A row of marks, of which the user chooses a number.
class CEChampRating : public CEChampCadreInt
{
public:
    static constexpr int TYPE = 85;

    explicit CEChampRating(CElementSelection* pclParent, IObjetVivant* pclVivant = nullptr);
    int nGetTypeElement() const override { return TYPE; }

    // Starts a new control at 3 marks out of 5.
    void InitialiseNouvelElement() override;
    bool bEcritPropElement(int nId, const CAny& clValeur) override;
    int nListeProprietesFichiers(int nLangue, CListeDepMulti& tabFichiers) const override;
    void RemplitContenuExemple(const CAny& clContenu) override;
    // Does nothing while the control is bound to data; without a value it replaces clValeur by
    // half of the marks, at least 1.
    void FixeValeurApercu(const CAny& clValeur) override;
    bool bGetTailleContenu(int& cx, int& cy) const override; // the size that the picture of the marks needs

    void bEcritDonneesChamp(CKXBuffer& clBuffer, const CXYString& sRepertoire) const override;
    eLECTURE nLitDonneesChamp(CKXBuffer& clBuffer, const CXYString& sRepertoireSource,
                              const CXYString& sRepertoireCible, DWORD dwOptions) override;

protected:
    void InitialiseChamp(bool bNouveau) override;
    void PrepareMargesCadreInterne(RECT& rcMarges) const override;
};
