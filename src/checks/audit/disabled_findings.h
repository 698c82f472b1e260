#pragma once
// Findings of the audit that the developer doesn't want to see again. Each is kept with its element in the window's
// file, and goes when it no longer holds.

#include "base/containers/reference_counting.h"
#include "base/text/shared_text.h"

class CEBase;
class CKXBuffer;
class CObjetFenetre;
class CSimpleBuffer;
struct stEntreeDesactivation;

// Describes one finding well enough to know it again. There is a class for each kind.
class CDesactivationBase : public CKXUnknown
{
public:
    virtual int nGetType() const = 0;
    virtual int nGetVersion() const { return 0; }
    virtual bool bEstObsolete(CObjetFenetre& clObjet, CEBase& clElement) const = 0; // the decision holds no more
    bool bIdentique(const CDesactivationBase& clAutre) const;

    // As the element keeps it. Reading throws at the end of the content.
    void VersEntree(stEntreeDesactivation& stEntree) const;
    void DepuisDonnees(const CSimpleBuffer& clBloc);

    CXYString m_sElement; // full name of the element; name and index in the window aren't stored
    int m_nIndice = -1;
    const stEntreeDesactivation* m_pstEntree = nullptr; // read from this entry, until the element's list changes

protected:
    virtual bool bEgal(const CDesactivationBase& clAutre) const = 0; // of the same kind
    virtual void EcritChamps(CKXBuffer&) const {}
    virtual void LitChamps(CKXBuffer&) {}
};

struct STTypeDesactivation
{
    int nGenre;
    CTReference<CDesactivationBase> (*pfnCree)();
};

// ---- What elements keep. A record that can't be read is left alone.

enum class enMODEDESACTIVATION
{
    Aucun,
    Ajoute, // unless there is one that still holds
    Retire,
    Remplace, // only one that is there
};
CTReference<CDesactivationBase> pChercheDesactivation(const STTypeDesactivation& stType, CEBase& clElement,
                                                      const CDesactivationBase& clModele); // null without
bool bEstDesactive(const STTypeDesactivation& stType, CObjetFenetre& clObjet, CEBase& clElement,
                   const CDesactivationBase& clModele);
// True when the element keeps another list than before.
bool bModifieDesactivation(const STTypeDesactivation& stType, enMODEDESACTIVATION eMode, CObjetFenetre& clObjet,
                           CEBase& clElement, const CDesactivationBase& clModele);
bool bPurgePerimees(const STTypeDesactivation& stType, CObjetFenetre& clObjet); // false when all still hold
