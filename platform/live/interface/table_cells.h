#pragma once
// What the live object of a table adds: the cells above its titles, and what its runtime keeps beside values and looks.

#include "base/text/shared_text.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"

#include <memory>

class CSimpleBuffer;

constexpr int HAUTEURTITRE_NOUVELLE = 24; // of the titles of a new table

// A click on a title searches the rows: of a file that is read while it scrolls only those that are seen are known.
constexpr bool bRechercheParTitre(int nType, bool bAscenseurProportionnel, int nSource)
{
    return nType == TYPE_TABLEHIERARCHIQUE || bAscenseurProportionnel || nSource == 0;
}

// The captions of its calculations, in the order of the bits by which columns ask for them.
constexpr int LIBELLES_CALCULS[] = {PROP_ATTLIBCALCULSOMME, PROP_ATTLIBCALCULMOY, PROP_ATTLIBCALCULCPT,
                                    PROP_ATTLIBCALCULMIN, PROP_ATTLIBCALCULMAX};

// The header cells as they are shown. Positions must lie among them.
class IObjetCellules
{
public:
    virtual ~IObjetCellules() = default;

    virtual int nGetLignes() const = 0;
    virtual int nGetColonnes() const = 0;
    virtual CXYString sGetTexte(int nColonne, int nLigne) const = 0;
    virtual void FixeTexte(int nColonne, int nLigne, const CXYString& sTexte) = 0;
};

class ITableVivante
{
public:
    virtual std::unique_ptr<IObjetCellules>
    pGetObjetCellules() = 0;                                   // null without any; what it is told counts once it ends
    virtual const CSimpleBuffer& clGetPartiePerso() const = 0; // empty without one
    virtual void FixePartiePerso(const CSimpleBuffer& clPartie) = 0;

protected:
    ~ITableVivante() = default;
};
