#pragma once

#include "elements/base/reserved_block_control.h"

// A hierarchy of items. While it is edited it shows a small sample.
class CEChampTreeView : public CEChampReserve
{
public:
    static constexpr int TYPE = 19;

    explicit CEChampTreeView(CElementSelection* pclParent, IObjetVivant* pclVivant = nullptr);
    int nGetTypeElement() const override { return TYPE; }

    void InitialiseNouvelElement() override;
    bool bEcritPropElement(int nId, const CAny& clValeur) override;
    void SauveProprietesConservees(CKXBuffer& clBuffer) const override;
    void RestaureProprietesConservees(CKXBuffer& clBuffer) override;

    void RemplitContenuExemple(const CAny& clContenu) override;
    bool bSuitTracker(CWnd* pclCalque, POINT pt, UINT nOptions, int nZoom,
                      std::unique_ptr<CFoncUtil>& pclModif) override;
    void MajEtatCommandes(CContexteEtatCommandes& clContexte) override;

protected:
    void InitialiseChamp(bool bNouveau) override;
};
