#pragma once

#include "elements/base/control_element.h"

// A note stuck on the window. What it says is its initial value, which is typed where others have their caption.
class CEChampPostIt : public CEChamp
{
public:
    static constexpr int TYPE = 119;

    explicit CEChampPostIt(CElementSelection* pclParent, IObjetVivant* pclVivant = nullptr);
    int nGetTypeElement() const override { return TYPE; }

    void RemplitContenuExemple(const CAny& clContenu) override;
    bool bGetRectLibelle(RECT&) const override { return false; }
    void DessineLibelle(std::vector<stLIBELLEDESSIN>& tabLibelles) const override;

protected:
    void InitialiseChamp(bool bNouveau) override;
};
