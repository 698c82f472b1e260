#pragma once

#include "elements/controls/embedded/embedded_control_base.h"

// Without a value it shows a sample that its kind of code accepts.
class CEChampCodeBarre : public CEChampIncorpore
{
public:
    static constexpr int TYPE = 26;

    explicit CEChampCodeBarre(CElementSelection* pclParent, IObjetVivant* pclVivant = nullptr);
    int nGetTypeElement() const override { return TYPE; }

    // Becomes a code of that kind, with its usual options and its sample; nothing for a kind without sample.
    void AppliqueDefauts(int nGenre);

    void FixeValeurApercu(const CAny& clValeur) override;
    bool LitPropEtendue(int nId, CAny& clValeur) const override;
    bool bEcritPropType(int nId, const CAny& clValeur) override;
    bool bEcritPropElement(int nId, const CAny& clValeur) override;

    void bEcritDonneesChamp(CKXBuffer& clBuffer, const CXYString& sRepertoire) const override;
    eLECTURE nLitDonneesChamp(CKXBuffer& clBuffer, const CXYString& sRepertoireSource,
                              const CXYString& sRepertoireCible, DWORD dwOptions) override;

private:
    int nGetMotOptions() const; // of the live control: the options and the orientation
    void ModifieMotOptions(int nBits, int nMasque);
};
