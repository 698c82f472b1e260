// Byte data, identifiers, geometry and references to objects.
#pragma once

#include "base/containers/reference_counting.h"
#include "base/text/shared_text.h"
#include "base/values/fixed_size_values.h"

// A byte buffer shared with other values and objects.
class CAny_KSBIN : public CAny_Intern
{
public:
    void CopieVers(CAny& clDest) const override { CopieValeurVers(clDest, &m_clDonnees); }

    int nGetTaille(int* pnTaille) const override;
    int nGetAdresse(const void** ppAdresse) const override;
    int nGetValeur(void* pValeur) const override; // a CXYBuffer
    int nGetTailleDonnees(int* pnTaille) const override;
    int nGetAdresseDonnees(const void** ppDonnees) const override;
    int nCopieDonnees(void* pDonnees) const override;

    int nFixeDonnees(const void* pDonnees, int nTaille) override;
    void FixeValeur(const void* pValeur) override;
    void PrendValeurBrute(const void* pValeur) override;

protected:
    CXYBuffer m_clDonnees;
};

// 32 bytes; whatever has another size is ignored.
class CAny_KSUUID_256 : public CAny_KSBIN
{
public:
    static constexpr int TAILLE = 32;

    CAny_KSUUID_256() { m_clDonnees.nRemplit32(0); }
    int nFixeDonnees(const void* pDonnees, int nTaille) override;
    void FixeValeur(const void* pValeur) override;
};

// 16 bytes; data of another size are ignored.
class CAny_KSUUID_128 : public CAny_TailleFixe<std::array<std::uint8_t, 16>>
{
public:
    int nFixeDonnees(const void* pDonnees, int nTaille) override;
};

// Memory of the caller, which must outlive the value and its copies.
struct stANYBUFFER
{
    const void* pDonnees = nullptr;
    int nTaille = 0;
};

class CAny_KSBUFFER : public CAny_TailleFixe<stANYBUFFER>
{
public:
    void CopieVers(CAny& clDest) const override;

    int nGetTailleDonnees(int* pnTaille) const override;
    int nGetAdresseDonnees(const void** ppDonnees) const override;
    int nCopieDonnees(void* pDonnees) const override;

    int nFixeDonnees(const void* pDonnees, int nTaille) override;
    void FixeValeur(const void* pValeur) override; // the address of the memory, its size being 0
    void PrendValeurBrute(const void* pValeur) override;
};

using CAny_KSPOINT = CAny_TailleFixe<POINT>;
using CAny_KSRECTANGLE = CAny_TailleFixe<RECT>;

// One reference on an object. Readers get the pointer without a reference; both ways it is a pointer to OBJET, so
// convert it before it becomes a void*.
template <class OBJET>
class CAny_Reference : public CAny_Intern
{
public:
    void CopieVers(CAny& clDest) const override { CopieValeurVers(clDest, m_clObjet.pclGet()); }

    int nGetTaille(int* pnTaille) const override
    {
        *pnTaille = sizeof(OBJET*);
        return ANY_OK;
    }
    int nGetAdresse(const void** ppAdresse) const override
    {
        *ppAdresse = &m_clObjet;
        return ANY_OK;
    }
    int nGetValeur(void* pValeur) const override
    {
        OBJET* pclObjet = m_clObjet.pclGet();
        std::memcpy(pValeur, &pclObjet, sizeof(pclObjet));
        return ANY_OK;
    }
    int nGetTailleDonnees(int* pnTaille) const override { return nGetTaille(pnTaille); }
    int nGetAdresseDonnees(const void** ppDonnees) const override { return nGetAdresse(ppDonnees); }
    int nCopieDonnees(void* pDonnees) const override { return nGetValeur(pDonnees); }

    void FixeValeur(const void* pValeur) override
    {
        m_clObjet = CTReference<OBJET>(static_cast<OBJET*>(const_cast<void*>(pValeur)));
    }
    void PrendValeurBrute(const void* pValeur) override
    {
        OBJET* pclObjet = nullptr;
        std::memcpy(&pclObjet, pValeur, sizeof(pclObjet));
        m_clObjet = CTReference<OBJET>::Adopte(pclObjet);
    }

    // A text is no object.
    int nFixeChaineA(const char*, int) override { return ANY_INCOMPATIBLE; }
    int nFixeChaineW(const char16_t*, int) override { return ANY_INCOMPATIBLE; }

private:
    CTReference<OBJET> m_clObjet;
};

using CAny_KSDINO = CAny_Reference<IInterfaceAddRefRelease>;
using CAny_KSOBJET_BASE = CAny_Reference<IInterfaceAddRefRelease>;
using CAny_KSOBJET_ANY = CAny_Reference<IInterfaceAddRefRelease>;
using CAny_KSTABVALANY = CAny_Reference<IInterfaceAddRefRelease>;
using CAny_KSCONVOYEUR = CAny_Reference<CKXUnknown>;
using CAny_KSPOLICE = CAny_Reference<CKXUnknown>;
using CAny_KSMEMOIMG = CAny_Reference<CKXUnknown>;
