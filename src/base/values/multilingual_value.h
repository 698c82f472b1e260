// One value for each language.
#pragma once

#include "base/containers/arrays.h"
#include "base/values/variant_value.h"

class CTStringPL;

class CAnyML
{
public:
    CAnyML(const CAny& clValeur, int nLangue) : m_clValeur(clValeur), m_nLangue(nLangue) {}
    virtual ~CAnyML() = default;

    CAny m_clValeur;
    int m_nLangue;
};

class CTabAnyML
{
public:
    void Ajoute(const CAny& clValeur, int nLangue);
    void Vide();

    int nGetNb() const { return m_tabElements.nGetNb(); }
    CAnyML& clGetElement(int nIndice) { return *m_tabElements[nIndice]; }
    const CAnyML& clGetElement(int nIndice) const { return *m_tabElements[nIndice]; }
    int nGetLangueCourante() const { return m_nLangueCourante; }
    void FixeLangueCourante(int nLangue) { m_nLangueCourante = nLangue; }

    // Either conversion replaces what the receiver held. Values that are no texts become texts here too.
    void RemplitDepuisStringPL(const CTStringPL& clTextes);
    void VersStringPL(CTStringPL& clTextes);

private:
    CTTableauPtr_DeleteRCV<CAnyML> m_tabElements;
    int m_nLangueCourante = 0;
};
