#pragma once
// Controls that show whole records are bound role by role: the title to one item, the start to another. The live
// control keeps the texts; these are working copies, whose stored form is the value of one property.

#include "base/values/variant_value.h"

#include <span>
#include <vector>

class CKXBuffer;
class IObjetVivant;

// A record without title, start, end or resource can't be shown.
constexpr bool bRoleObligatoire(int nRole) { return nRole == 0 || nRole == 3 || nRole == 4 || nRole == 100; }

class CAttBindingComplexeBase
{
public:
    int nCherche(int nIdentifiant, bool bCree); // -1 when it isn't there, and can't be made
    bool bFixeValeur(int nIdentifiant, const CAny& clValeur);
    bool bGetValeur(int nIdentifiant, CAny& clValeur); // an empty text when it isn't there
    bool bGetValeurIndice(int nIndice, int* pnIdentifiant, CAny* pclValeur) const;
    void Vide() { m_tabEntrees.clear(); }
    bool bEstRenseigne() const;

    // The number of entries, then the role and value of each. Reading passes over roles that aren't allowed, and throws
    // at the end of the content.
    void bEcritBuffer(CKXBuffer& clBuffer) const;
    void bLitBuffer(CKXBuffer& clBuffer);
    void bVersAny(CAny& clValeur) const;
    bool bDepuisAny(const CAny& clValeur); // false for a value without bytes

    void LitDepuisChamp(const IObjetVivant& clVivant);
    void EcritVersChamp(IObjetVivant& clVivant) const;
    void LitPourPropriete(const IObjetVivant& clVivant, CAny& clValeur);
    // Roles that the value doesn't name keep their texts. False, and nothing changed, for a value that is cut short.
    bool EcritDepuisPropriete(IObjetVivant& clVivant, const CAny& clValeur);

protected:
    explicit CAttBindingComplexeBase(std::span<const int> tabIdentifiants) : m_tabIdentifiants(tabIdentifiants) {}

private:
    struct _stATTBINDINGCPLX
    {
        int nIdentifiant;
        CAny clValeur;
    };

    std::span<const int> m_tabIdentifiants; // the roles that are allowed; none: all, and no control has them
    std::vector<_stATTBINDINGCPLX> m_tabEntrees;
};

struct CAttBindingComplexe_Agenda : CAttBindingComplexeBase
{
    CAttBindingComplexe_Agenda();
};

struct CAttBindingComplexe_Planning : CAttBindingComplexeBase
{
    CAttBindingComplexe_Planning();
};

struct CAttBindingComplexe_Timeline : CAttBindingComplexeBase
{
    CAttBindingComplexe_Timeline();
};

struct CAttBindingComplexe_Organigramme : CAttBindingComplexeBase
{
    CAttBindingComplexe_Organigramme();
};

// For a binding that is edited as data.
struct CAttBindingComplexeGenerique : CAttBindingComplexeBase
{
    CAttBindingComplexeGenerique() : CAttBindingComplexeBase({}) {}
};
