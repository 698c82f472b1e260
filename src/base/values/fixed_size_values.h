// Values that are held whole in the cell and own nothing: the first nTAILLE bytes of a T.
#pragma once

#include "base/values/variant_value.h"

#include <cstring>
#include <type_traits>

template <class T, int nTYPE, int nTAILLE = sizeof(T)>
class CAny_TailleFixe : public CAny_Intern
{
    static_assert(std::is_trivially_copyable_v<T>);

public:
    void CopieVers(CAny& clDest) const override { CopieValeurVers(clDest, nTYPE, &m_Valeur); }

    int nGetTaille(int* pnTaille) const override
    {
        *pnTaille = nTAILLE;
        return ANY_OK;
    }
    int nGetAdresse(const void** ppAdresse) const override
    {
        *ppAdresse = &m_Valeur;
        return ANY_OK;
    }
    int nGetValeur(void* pValeur) const override
    {
        std::memcpy(pValeur, &m_Valeur, nTAILLE);
        return ANY_OK;
    }
    int nGetTailleDonnees(int* pnTaille) const override { return nGetTaille(pnTaille); }
    int nGetAdresseDonnees(const void** ppDonnees) const override { return nGetAdresse(ppDonnees); }
    int nCopieDonnees(void* pDonnees) const override { return nGetValeur(pDonnees); }

    void FixeValeur(const void* pValeur) override { std::memcpy(&m_Valeur, pValeur, nTAILLE); }

protected:
    T m_Valeur{};
};
