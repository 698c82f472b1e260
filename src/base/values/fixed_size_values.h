// Values that are held whole in the cell and own nothing: the first nTAILLE bytes of a T.
#pragma once

#include "base/values/variant_value.h"

#include <cstring>
#include <type_traits>

// Holds a plain value inside the object itself and gives out its size, its address or a copy of
// its bytes. As nothing is held elsewhere, the methods for the data simply forward to those for
// the value. An address that is handed out points at m_Valeur, so it ends with the object and
// shows later changes.
template <class T, int nTAILLE = sizeof(T)>
class CAny_TailleFixe : public CAny_Intern
{
    // The value is moved with memcpy, which is only defined for such types.
    static_assert(std::is_trivially_copyable_v<T>);

public:
    void CopieVers(CAny& clDest) const override { CopieValeurVers(clDest, &m_Valeur); }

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

    int nFixeDonnees(const void* pDonnees, int nTaille) override
    {
        // A negative size means a whole value; bytes beyond nTAILLE are ignored.
        if (nTaille < 0 || nTaille >= nTAILLE) {
            this->FixeValeur(pDonnees);
            return ANY_OK;
        }
        // Short input is laid over a fresh T, so nothing of the old value remains: two bytes given
        // to a four-byte integer leave its other two at zero.
        T Valeur{};
        if (nTaille > 0) std::memcpy(&Valeur, pDonnees, static_cast<std::size_t>(nTaille));
        this->FixeValeur(&Valeur);
        return ANY_OK;
    }
    void FixeValeur(const void* pValeur) override { std::memcpy(&m_Valeur, pValeur, nTAILLE); }

protected:
    T m_Valeur{};
};
