#pragma once

#include "elements/base/element.h"

// An element that is no control, around a live object that belongs to another one: a bar of the window, its cells, its
// buttons. Without a given live object it makes a new one.
class CEPartieVivante : public CEBase
{
public:
    IObjetVivant* pGetObjetAssocie() const override { return m_clVivant.pclGet(); }
    CXYString sGetNom() const override;
    void FixeNom(const CXYString& sNom) override;
    RECT GetRect() const override; // where the live object lays it out
    void ModifieRect(const RECT& rc) override;
    void ReappliqueStyle() override;

protected:
    CEPartieVivante(CElementSelection* pclParent, IObjetVivant* pclVivant, int nGenreVivant);
    // Stands for another live object from now on.
    void AdopteVivant(IObjetVivant* pclVivant) { m_clVivant = CTReference<IObjetVivant>(pclVivant); }

private:
    CTReference<IObjetVivant> m_clVivant;
};
