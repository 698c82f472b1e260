#pragma once

#include "elements/base/reserved_block.h"
#include "elements/controls/basic/oriented_control.h"
#include "elements/controls/input/inner_frame_control.h"

// A gauge: a bar that fills, or a dial.
class CEChampJauge : public CTAvecBlocReserve<CTChampOriente<CEChampCadreInt>>
{
public:
    static constexpr int TYPE = 10;

    explicit CEChampJauge(CElementSelection* pclParent, IObjetVivant* pclVivant = nullptr);
    int nGetTypeElement() const override { return TYPE; }

    void InitialiseNouvelElement() override;
    bool LitPropEtendue(int nId, CAny& clValeur) const override;
    bool bEcritPropType(int nId, const CAny& clValeur) override;
    int nListeProprietesFichiers(int nLangue, CListeDepMulti& tabFichiers) const override;
    void SauveProprietesConservees(CKXBuffer& clBuffer) const override;
    void RestaureProprietesConservees(CKXBuffer& clBuffer) override;
    void RemplitEtatElement(stEtatElement& stEtat) const override;

    bool bCreeFenetre(HWND hwndParent) override;             // also without a parent, as the content of a column
    bool bGetTailleContenu(int& cx, int& cy) const override; // the size that the pictures of a bar need
    bool bSuitTracker(CWnd* pclCalque, POINT pt, UINT nOptions, int nZoom,
                      std::unique_ptr<CFoncUtil>& pclModif) override;

    void bEcritDonneesChamp(CKXBuffer& clBuffer, const CXYString& sRepertoire) const override;
    eLECTURE nLitDonneesChamp(CKXBuffer& clBuffer, const CXYString& sRepertoireSource,
                              const CXYString& sRepertoireCible, DWORD dwOptions) override;

private:
    bool bAiguilleExcentree() const;
};
