#pragma once

#include "base/text/shared_text.h"

#include <vector>

// Texts in slots that are added ten at a time.
class CXYStringArray
{
public:
    CXYStringArray() { CXYStringArray::Alloue(PAS); }
    virtual ~CXYStringArray() = default;

    virtual void Alloue(int nTaille) // empties it
    {
        m_tabTextes.assign(nTaille, {});
        m_nNombre = 0;
    }
    virtual void Agrandit(int nEnPlus) { m_tabTextes.resize(nGetTaille() + nEnPlus + PAS); }
    virtual void AgranditDuPas() { Agrandit(0); }
    virtual void LibereTout()
    {
        m_tabTextes = std::vector<CXYString>();
        m_nNombre = 0;
    }

    bool bAjoute(const char16_t* pszTexte)
    {
        if (m_nNombre == nGetTaille()) AgranditDuPas();
        if (m_tabTextes[m_nNombre].nAffecte(pszTexte) != TEXTE_OK) return false;
        ++m_nNombre;
        return true;
    }
    int nGetNombre() const { return m_nNombre; }
    int nGetTaille() const { return static_cast<int>(m_tabTextes.size()); }
    CXYString& operator[](int n) { return m_tabTextes.at(n); }
    const CXYString& operator[](int n) const { return m_tabTextes.at(n); }

private:
    static constexpr int PAS = 10;

    std::vector<CXYString> m_tabTextes;
    int m_nNombre = 0;
};
