#pragma once
// Tells the code of a window which of their optional events its elements have.

#include "base/text/shared_text.h"
#include "platform/windows/types.h"

class CEBase;
class ICodeObjet;
class IEvenementsCode;

bool bEstCodeVide(const CXYString& sCode); // nothing but blanks

class CContexteEtatCommandes
{
public:
    explicit CContexteEtatCommandes(ICodeObjet& clCode);
    explicit CContexteEtatCommandes(const CEBase& clElement); // of the window that the element is in, if it is in one

    // Nothing happens for an element that the code doesn't know.
    bool bGereElement(const CEBase& clElement);
    void FixeEtat(const CEBase& clElement, int nEvenement, bool bOffert);
    // Offers an event that begins with the code of a string, or not. That code goes with it unless somebody changed it.
    void FixeEtatAvecTexte(const CEBase& clElement, int nEvenement, bool bOffert, UINT nIdTexte,
                           const char16_t* pszSuite = u"");

    const CXYString* psGetNom(const CEBase& clElement); // null without a name

    // What a part of a control is, and then what it shows.
    void TransmetPaire(const CEBase& clElement, int nGenre);
    void TransmetPaire2(const CEBase& clElement, int nGenre, int nType);
    // The code of the element goes on with the object, under the name that this has now. The element's own is the one
    // that it had when it was first asked for.
    void TransmetObjet(const CEBase& clElement, ULONGLONG ullIdentifiant, const CEBase& clObjet);

private:
    bool bPrepare(const CEBase& clElement);

    ICodeObjet* m_pclCode; // null: nothing happens for any element
    IEvenementsCode* m_pclEvenements;
    const CEBase* m_pclCourant = nullptr;
    CXYString m_sNom; // of the current one
};
