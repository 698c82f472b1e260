#pragma once

#include "elements/base/reserved_block_control.h"

// Shows that something goes on, without a value. Its picture may hold the steps of its animation, one below the other.
class CEChampJaugeInfinie : public CEChampReserve
{
public:
    static constexpr int TYPE = 113;

    explicit CEChampJaugeInfinie(CElementSelection* pclParent, IObjetVivant* pclVivant = nullptr);
    int nGetTypeElement() const override { return TYPE; }

    bool LitPropEtendue(int nId, CAny& clValeur) const override;
    bool bEcritPropType(int nId, const CAny& clValeur) override;
    bool bEcritPropElement(int nId, const CAny& clValeur) override;
    int nListeProprietesFichiers(int nLangue, CListeDepMulti& tabFichiers) const override;
    void RemplitEtatElement(stEtatElement& stEtat) const override;
    bool bConstruitTexteInfo(stINFOCATALOGUE& stInfo) const override;

    bool bCreeFenetre(HWND hwndParent) override;
    void CreeTracker() override;
    bool bGetTailleContenu(int& cx, int& cy) const override; // the size of one step of the picture

    void bEcritDonneesChamp(CKXBuffer& clBuffer, const CXYString& sRepertoire) const override;
    eLECTURE nLitDonneesChamp(CKXBuffer& clBuffer, const CXYString& sRepertoireSource,
                              const CXYString& sRepertoireCible, DWORD dwOptions) override;

protected:
    void InitialiseChamp(bool bNouveau) override;

private:
    void ArreteAnimation(); // nothing moves while a window is edited
};
