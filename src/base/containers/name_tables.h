// Tables keyed by names. The product compares logical names without regard to case or accents.
#pragma once

#include "base/containers/hash_tables.h"

// One value (as a rule the address of the object named) for each logical name. A table that doesn't own its keys keeps
// the caller's pointers: the names must outlive it.
class CHashNomLogique : public CHashTableBounce
{
public:
    explicit CHashNomLogique(bool bPossedeCles);
    CHashNomLogique(const CHashNomLogique&) = delete;
    CHashNomLogique& operator=(const CHashNomLogique&) = delete;
    ~CHashNomLogique() override { CHashNomLogique::Vide(); }

    // False, and the first value stays, when the name is there already.
    virtual bool bAjouteNom(const char16_t* pszNom, UINT_PTR nValeur);
    virtual bool bSupprimeNom(const char16_t* pszNom, UINT_PTR* pnValeur = nullptr);
    virtual void Vide();
    // The name as it is stored, or null when absent.
    virtual const char16_t* nGetValeur(const char16_t* pszNom, UINT_PTR* pnValeur = nullptr) const;
    // Takes the other's entries, in place of the own ones or beside them. Names that are present stay as they are.
    virtual bool bCopie(CHashNomLogique& clAutre, bool bGarde);

protected:
    CHashNomLogique(FCompare pfCompare, FHache pfHache);

private:
    void LibereCle(UINT_PTR nCle);

    bool m_bPossedeCles;
};

// A table of names compared exactly. It owns its keys.
class CHashNomStrict : public CHashNomLogique
{
public:
    CHashNomStrict();
};

int nCompareNomLogique(const char16_t* pszA, const char16_t* pszB); // 0 when equal
inline bool bMemeNom(const char16_t* pszA, const char16_t* pszB) { return nCompareNomLogique(pszA, pszB) == 0; }
bool bMemeNomStrict(const char16_t* pszA, const char16_t* pszB); // accents count, case still doesn't
DWORD nHacheNomLogique(const char16_t* pszNom);
DWORD nHacheSommeCaracteres(const char16_t* pszNom);

// Logical names as keys of the table template; their owner keeps them alive.
struct CHashCompStringLogique
{
    DWORD nHache(const char16_t* psz) const { return nHacheNomLogique(psz); }
    bool bEgal(const char16_t* pszA, const char16_t* pszB) const { return nCompareNomLogique(pszA, pszB) == 0; }
};
template <class VALEUR>
using CTemplateHashTableNomLogique = CTemplateHashTable<const char16_t*, VALEUR, CHashCompStringLogique>;
// A set of names. Add with bAjouteSiAbsent, ask with bRecherche.
using CTHashNomLogique = CTemplateHashTableNomLogique<BYTE>;
