#pragma once
// What a control, a column or a part of a pivot table takes its values from: an item of a file, or a procedure.

#include "base/text/shared_text.h"

#include <cstdint>
#include <vector>

class CAny;
class CKXBuffer;

class CAttSourceRubVarProcBase
{
public:
    enum eGENRE : std::uint32_t
    {
        AUCUN,
        RUBRIQUE,  // the name is the item's, without its file
        PROCEDURE, // the name begins with ":"
    };
    // What its owner asks of the dialog in which it is chosen.
    enum eOPTIONS : std::uint32_t
    {
        PREMIER_OBLIGATOIRE = 1,  // the first parameter is given
        PREMIER_SANS_LIAISON = 2, // the first parameter belongs to the file itself
        PROCEDURES_SEULES = 4,    // no items
    };

    virtual ~CAttSourceRubVarProcBase() = default;
    // The integers are written by every class, and read back by those that use them.
    virtual bool bGereParametresEntiers() const { return false; }

    void Vide(); // the integers stay
    bool bEstVide() const { return m_eGenre == AUCUN || m_sNom.bEstVide(); }
    void AffecteNom(const CXYString& sNom);                    // "file.item", "item" or ":variable"
    bool bEgal(const CAttSourceRubVarProcBase& clAutre) const; // case and accents don't count
    // For the user: the qualified item, or the first parameter of the procedure.
    CXYString sGetTexte(const CXYString& sSource) const;
    CXYString sGetTexteEntree(int nIndice) const; // fixed entries, named by strings, then parameters

    bool bVersAny(CAny& clValeur) const;
    bool bDepuisAny(const CAny& clValeur); // false, and empty, for a value that can't be read
    void Copie(const CAttSourceRubVarProcBase& clAutre);

    eGENRE m_eGenre = AUCUN;
    CXYString m_sNom;
    std::vector<CXYString> m_tabParametres; // of the procedure, in call order
    CXYString m_sSource;                    // file of the item
    std::vector<std::uint32_t> m_tabEntiers;
    std::uint32_t m_dwSupplement = 0; // eOPTIONS; kept with the integers

private:
    void Ecrit(CKXBuffer& clBuffer) const;
    bool bLit(CKXBuffer& clBuffer);
};

// For editing, whatever the source belongs to.
class CAttSourceRubVarProcGenerique : public CAttSourceRubVarProcBase
{
public:
    bool bGereParametresEntiers() const override { return true; }
};

// Of a measure, of what a dimension shows, and of the procedure that filters it.
class CAttSourceRubVarProc_SourceMesure : public CAttSourceRubVarProcBase
{
};
class CAttSourceRubVarProc_RubAffDimension : public CAttSourceRubVarProcBase
{
};
class CAttSourceRubVarProc_ProcFiltreDimension : public CAttSourceRubVarProcBase
{
};
