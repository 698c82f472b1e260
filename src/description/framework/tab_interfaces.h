#pragma once
// A description tab as its sections, popups and helper dialogs see it, and as the manager of stacked tabs does.

#include "base/containers/reference_counting.h"
#include "base/text/shared_text.h"
#include "platform/windows/types.h"

#include <memory>

class CAny;
class CDocFenetre;
class CEBase;
class CFoncUtil;
class CKXDialUpdateUI;
class CObjetFenetre;
class CProprieteModifieur;
class CSaisieImageFDCOptionBase;
class CStyleElement;
class IApparence;
class IFilterFoncEd;
class IObjetVivant;
class IOngletContenu;
struct stPlacementOnglet;

// What the preview of a tab shows; both are null without a working copy.
struct stOBJETSAPERCU
{
    IApparence* pclObjet = nullptr;     // the looks of the working copy
    IObjetVivant* pclFenetre = nullptr; // the hidden live window that holds it
};

class IFOngletBase
{
public:
    virtual CProprieteModifieur* pGetModifieur() = 0;       // the one in use, which may be a buffered one
    virtual CProprieteModifieur* pGetModifieurOnglet() = 0; // the one that works on the tab's controls
    virtual IFilterFoncEd* pGetFiltreFonc() = 0;            // of the described window; null without
    virtual CDocFenetre* pGetDocument() = 0;                // null for an element outside a document
    virtual CObjetFenetre* pGetObjetFenetre() = 0;          // the document's
    virtual CEBase* pGetElement() = 0;
    virtual HWND pHandleFenetre() = 0;
    virtual bool bModifiable() = 0;

    // ---- Controls of the tab's window
    virtual void MetAJourUIChamp(const char16_t* pszChamp = nullptr) = 0; // runs its update procedures; null: all
    virtual CKXDialUpdateUI* pGetUpdateUI() = 0;
    virtual CXYString sGetNomChampPropriete(int nId) = 0;
    virtual bool bChampExiste(const char16_t* pszChamp) = 0;
    // In a tab that may change nothing these make the control inactive.
    virtual void ActiveChamp(const char16_t* pszChamp) = 0;
    virtual void ActiveChampInd(const char16_t* pszChamp, int nLigne) = 0;

    // ---- Pending values, which live in the controls. A property without a control reads as 0, "" or the default.
    virtual void SetPropriete(int nId, const CAny& clValeur) = 0;
    virtual void SetProprieteEntier(int nId, int nValeur) = 0;
    virtual void SetProprieteTexte(int nId, const CXYString& sValeur) = 0;
    virtual CXYString sGetProprieteLangue(int nId, int nLangue) = 0;
    virtual CXYString sGetPropriete(int nId) = 0;
    virtual int nGetProprieteDefaut(int nId, int nDefaut) = 0;
    virtual int nGetPropriete(int nId) = 0;
    virtual int nGetProprieteConvertie(int nId) = 0;               // 0 or 1
    virtual bool bGetValeurPropriete(int nId, CAny& clValeur) = 0; // false leaves the value alone

    // ---- Applying. The first three may be called from another window's event.
    virtual void ValideDepuisExterne() = 0;
    virtual void AppliqueDepuisExterne() = 0;
    // Closes the tab and opens that code, or the element's for an empty name. False: the tab stays open.
    virtual bool bAppliqueEtEditeCode(const CXYString& sCode) = 0;
    virtual bool bExecuteModification(std::unique_ptr<CFoncUtil> pclModif) = 0;

    // ---- Sections
    virtual CStyleElement* pGetStyleElementCourant() = 0;
    virtual CTReference<CSaisieImageFDCOptionBase> pCreeSaisieImage() = 0; // options of an image input of the tab
    virtual void RafraichitApercu() = 0;
    virtual stOBJETSAPERCU* pGetObjetsApercu() = 0;
    virtual IOngletContenu* pGetOngletContenu() = 0;

protected:
    virtual ~IFOngletBase() = default;
};

class IFOngletEmpile
{
public:
    virtual HWND pGetHandleInitial() = 0; // the tab's window; kept once that has closed
    virtual int nOuvreNonModal() = 0;
    virtual bool bEstEmpilable() = 0;
    // Goes to that place and pane; the placement is the tab's own afterwards.
    virtual void DeplaceFenetreEmpilee(stPlacementOnglet& stPlacement) = 0;
    virtual void FixeLectureSeule(bool bLectureSeule) = 0;
    virtual CEBase* pGetElement() = 0;

protected:
    virtual ~IFOngletEmpile() = default;
};
