#pragma once
// For whoever builds controls in a window by himself: rows of lists, bars of phones.

#include "base/text/shared_text.h"
#include "platform/windows/types.h"

#include <memory>
#include <span>

class CAny;
class CDocEdite;
class CEBase;
class CEFenetre;
class CObjetFenetre;

// What was put where the title or the menu of the window, or the headers of tabs hide it goes beside them.
// Of several controls that fit there together, none stays outside a container that would hide it.
void SortDuTitre(const CEBase& clConteneur, RECT& rc);
void SortDesEntetes(const CEBase& clConteneur, std::span<RECT> tabRects); // all by the same distance

class CHelperChampCreation
{
public:
    // Without a document what is made joins the window at once, and can't be undone. Plane 0 is all of them.
    void Initialise(CObjetFenetre& clObjet, CDocEdite* pclDoc, int nPlan);

    // All that is made while this object lives is one step with the given text, unless there is a step already.
    class CModification
    {
    public:
        CModification(const CHelperChampCreation& clAide, UINT nIdTexte);
        ~CModification();
        CModification(const CModification&) = delete;
        CModification& operator=(const CModification&) = delete;
        bool bOuverte() const { return m_bPossible; } // false: the document refuses changes

    private:
        CDocEdite* m_pclDoc = nullptr; // the document whose group is to be closed
        bool m_bPossible = true;
    };

    // In the style of that name, or in that of new controls. It isn't in its container yet. Null for an unknown type.
    std::unique_ptr<CEBase> pCreeChamp(CEBase& clConteneur, int nType, const CXYString& sNom, const CXYString& sStyle,
                                       const RECT& rc) const;
    // Null, and the control is gone, when the document doesn't take it.
    CEBase* pAjouteElement(std::unique_ptr<CEBase> pclElement, CEBase& clConteneur) const;
    // Looper attributes give a control of the row its values: text (1), or visibility (73). Null without either.
    CEBase* pCreeAttributZoneRepetee(CEBase& clZone, const CXYString& sNom, const CEBase* pclChamp,
                                     int nPropriete) const;

    // Code of an event of an element that is in the window. Nothing for one that can't have code.
    void DefinitCodeEvenement(const CXYString& sCode, const CEBase& clElement, int nEvenement) const;
    void AjouteCodeEvenement(const CXYString& sCode, const CEBase& clElement, int nEvenement) const; // below the other
    // A picture that comes with the program, as a file of the project's folder; a file that is there stays. Its path;
    // empty without one.
    CXYString sExtraitFichierExemple(const CXYString& sFichier) const;

    // The control keeps a look that its style has otherwise.
    static void SurchargeStyleSiDifferent(CEBase& clElement, DWORD dwStyle, const CAny& clValeur);
    static void FixeOptionImage(CEBase& clElement, DWORD dwMode);
    static void AjusteAuContenu(CEBase& clElement);

    CObjetFenetre& clGetObjet() const { return *m_pclObjet; }
    CEFenetre& clGetFenetre() const;
    CEBase& clGetConteneur() const; // of the controls: the support of an internal window, else the window
    CDocEdite* pGetDocument() const { return m_pclDoc; }

private:
    CObjetFenetre* m_pclObjet = nullptr;
    CDocEdite* m_pclDoc = nullptr;
    int m_nPlan = 0;
};
