#pragma once
// Sliders: a thumb on a track, a knob that turns, two thumbs around a range.

#include "elements/controls/basic/scroll_bar_element.h"

class CEChampPotar : public CTChampOriente<CEChamp>
{
public:
    static constexpr int TYPE = 12;

    explicit CEChampPotar(CElementSelection* pclParent, IObjetVivant* pclVivant = nullptr);
    int nGetTypeElement() const override { return TYPE; }

    int nListeProprietesFichiers(int nLangue, CListeDepMulti& tabFichiers) const override;
    void bEcritDonneesChamp(CKXBuffer& clBuffer, const CXYString& sRepertoire) const override;
    eLECTURE nLitDonneesChamp(CKXBuffer& clBuffer, const CXYString& sRepertoireSource,
                              const CXYString& sRepertoireCible, DWORD dwOptions) override;
};

class CEChampPotarRot : public CEChamp
{
public:
    static constexpr int TYPE = 13;

    explicit CEChampPotarRot(CElementSelection* pclParent, IObjetVivant* pclVivant = nullptr);
    int nGetTypeElement() const override { return TYPE; }

    bool bEcritPropElement(int nId, const CAny& clValeur) override;
    CStyleElement* pCreeElementStyle(int nIndice) override;
};

class CEChampRangeSlider : public CEChampAscenseurBase
{
public:
    static constexpr int TYPE = 72;

    explicit CEChampRangeSlider(CElementSelection* pclParent, IObjetVivant* pclVivant = nullptr);
    int nGetTypeElement() const override { return TYPE; }
};
