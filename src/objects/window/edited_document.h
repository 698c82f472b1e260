#pragma once
// The document of an edited window, as changes, checks and the mouse see it: its object, and the way elements go in and
// out. What opens, saves and shows it is the business of CDocFenetre.

#include "autres/commun_editeur/documents/deletion_guard.h"
#include "autres/commun_editeur/documents/document_base.h"
#include "objects/window/window_object.h"

class CERuptureZone;
class IAnalyseGenerique;
class IFilterFoncEd;

class CDocEdite : public CDocumentObjetKX
{
public:
    // Null before a window is made or opened, and once it is closed.
    CObjetFenetre* pGetObjetFenetre() const { return m_clObjetFenetre.pclGet(); }
    virtual CEFenetre* pGetElementRacine() const = 0;
    virtual CTReference<CCheckDeleteThis> pGetCheckDeleteThis() const = 0;
    virtual bool bPlateformeMobileDocument() const = 0;
    virtual CTReference<IFilterFoncEd> pGetFiltre() const = 0; // what the targets of the window can do
    virtual bool bTypeChampDisponible(int nType) const = 0;
    virtual IAnalyseGenerique* pGetDescriptionDonnees() = 0; // of its project; null without
    virtual ICollecteurDeclaration* pGetExplorateur() = 0;   // null unless it follows the document

    // The host follows elements by their tracking identifiers, through changes of the phases of ISuiviModifications.
    virtual void SignaleModification(CElementSelection& clElement, int nPhase) = 0;
    virtual bool bMajInfoExplorateur() = 0;

    // ---- Elements
    //
    // What is out of the tree belongs to whoever took it out. Its code goes with it when asked for, and is to be given
    // back with it; else it is lost. Position -1 is the end.

    // A new element, into the parent that it knows, as the last in the order of the keyboard. A name that is to be kept
    // but is taken is asked about; any other is made unique. False: it wasn't inserted, and is still the caller's.
    // One that the user makes gets a call letter.
    virtual bool bAjouteNouvelElement(CEBase& clElement, bool bGarderNom, int nPosition = -1,
                                      bool bInteractif = false) = 0;
    virtual bool bInsereElement(CEBase& clElement, ICodeDetache* pclCode = nullptr, int nPosition = -1,
                                bool bSansDeclaration = false) = 0;
    virtual bool bRetireElement(CEBase& clElement, CTReference<ICodeDetache>* pclCode = nullptr,
                                int* pnPosition = nullptr) = 0;
    // Null stands for the window. The order of the keyboard closes up in the former parent and makes room in the new
    // one; moving back restores both. False when the element can't go there.
    virtual bool bChangeParentElement(CEBase& clElement, CEBase* pclParent, int nPosition = -1,
                                      int* pnAnciennePosition = nullptr, bool bSansRestauration = false) = 0;
    // The element's code follows. Nothing is done for elements that a template brought.
    virtual void RenommeElement(CEBase& clElement, const CXYString& sNom, bool bOption = false) = 0;
    using CDocumentObjetKX::RenommeElement;

    // For parts that their container makes and gives back by itself: right after that, and right before.
    virtual bool bAttacheElement(CEBase& clElement, ICodeDetache* pclCode = nullptr, bool bSansDeclaration = false) = 0;
    virtual void DetacheElement(CEBase& clElement, CTReference<ICodeDetache>* pclCode = nullptr,
                                bool bSansDeclaration = false) = 0;
    virtual bool InsereColonne(CEBase& clTable, int nIndice, CEBase& clColonne, ICodeDetache* pclCode = nullptr,
                               bool bSansDeclaration = false) = 0;
    virtual bool bRetireColonne(CEBase& clTable, int nIndice, CTReference<ICodeDetache>* pclCode = nullptr,
                                bool bGarderDeclaration = false) = 0; // false when there is none
    // A part of any container, which may be a new one that knows its parent. False: it is in, but can't be shown.
    virtual bool bInsereElementFils(CEBase& clParent, int nIndice, CEBase& clFils, ICodeDetache* pclCode = nullptr,
                                    bool bSansDeclaration = false) = 0;
    virtual bool SupprimeElementFils(CEBase& clParent, int nIndice, CTReference<ICodeDetache>* pclCode = nullptr,
                                     bool bSansDeclaration = false) = 0; // false when there is none
    // The header and the footer of a break, which the live control has before they come and after they went.
    virtual bool bInsereRupture(CERuptureZone& clHaut, CERuptureZone& clBas, int nIndice,
                                ICodeDetache* pclCodeHaut = nullptr, ICodeDetache* pclCodeBas = nullptr,
                                bool bSansDeclaration = false) = 0;
    virtual bool bRetireRupture(CERuptureZone& clHaut, CERuptureZone& clBas, int* pnIndice = nullptr,
                                CTReference<ICodeDetache>* pclCodeHaut = nullptr,
                                CTReference<ICodeDetache>* pclCodeBas = nullptr) = 0; // both codes are the caller's

protected:
    CTReference<CObjetFenetre> m_clObjetFenetre;
};
