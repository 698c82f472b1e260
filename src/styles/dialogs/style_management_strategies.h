#pragma once
// What a tab shows of the style that its control follows. The tab calls its strategy at fixed moments; this base does
// nothing at any of them.

#include "autres/commun_editeur/undo/single_step.h"
#include "base/containers/reference_counting.h"
#include "platform/windows/types.h"

class CEChamp;
class CFOngletChamp;
class CGabaritFile;
class CObjetFenetre;
struct CGabaritChamp;

// A style and its sheet, which belong to the strategy; both null without a choice.
struct stSTYLECHOISI
{
    CGabaritFile* pclFeuille = nullptr;
    const CGabaritChamp* pclStyle = nullptr;
};

class CFGestionStyleBase : public CKXUnknown
{
public:
    // ---- When the style pane is first shown, in this order
    virtual void Initialise(HWND /*hOnglet*/) {}
    virtual void FixeObjetFenetre(CObjetFenetre&) {} // only with a document; also known as FixeGabaritManager
    virtual void FixeElement(CEChamp*) {}            // the working copy; again for each new one
    virtual void OuvreTiroir(CFOngletChamp&, bool /*bModifiable*/) {}
    virtual void Actualise() {} // reads the element's style and overrides again

    virtual void AfficheTiroir(bool /*bAffiche*/) {}
    virtual void FermeTiroir() {} // the description closes; its changes may still be applied
    virtual void MetAJourApercu() {}
    virtual bool bGereHeritage() const { return false; }
    virtual bool nGetEtat() const { return false; }               // a style of a sheet was changed
    virtual CListeFoncs tabPrendMajs() { return {}; }             // what can be undone of the choice
    virtual stSTYLECHOISI stGetStyleChoisi() const { return {}; } // also known as nGetSurcharges
};

// For controls that can't follow a style.
class CFGestionStyleNop final : public CFGestionStyleBase
{
};

CTReference<CFGestionStyleBase> pCreeGestionStyle(bool bInfosPartagees, bool bModeGabaritChamp, int nType);
inline CTReference<CFGestionStyleBase> pCreeGestionStyleNop() { return clCreeCompte<CFGestionStyleNop>(); }
