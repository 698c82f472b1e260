#pragma once
// The properties by which an element is bound: its link, the file that it browses, the items that it shows and stores,
// its roles, calculations and pivot levels. Each accessor serves one of them, so that files, items and queries can be
// listed, renamed and cleared without knowing how each property is written.

#include "base/containers/reference_counting.h"
#include "base/text/shared_text.h"
#include "base/values/variant_value.h"

#include <span>
#include <string>
#include <utility>
#include <vector>

class CEBase;

class CGetSetPropLiaisonFichier : public CKXUnknown
{
public:
    CGetSetPropLiaisonFichier(int nPropriete, CEBase* pclElement) : m_nPropriete(nPropriete), m_pclElement(pclElement)
    {
    }
    int nGetPropriete() const { return m_nPropriete; }
    CEBase* pGetElement() const { return m_pclElement; }

    bool bCharge(); // reads the property again; false when it names nothing
    bool bReferenceIdentifiant(const CXYString& sNom);

    // The files, items and variables that it names, from cursor 0; false when none is left. The last one of a link is
    // what the element shows.
    virtual bool bGetIdentifiantSuivant(int& nCurseur, std::u16string& sNom, bool bSansIndice,
                                        bool* pbDernier = nullptr) = 0;
    // The value that the property takes when something has another name, or is gone; false when it stays as it is.
    // Without names, all of it is cleared.
    virtual bool bRenomme(const CXYString& sAncien, const CXYString& sNouveau, CAny& clValeur) = 0;
    virtual bool bSupprime(std::span<const CXYString> tabNoms, CAny& clValeur) = 0;

protected:
    virtual void Reinitialise() {}
    virtual bool bLit() = 0;

private:
    const int m_nPropriete;
    CEBase* const m_pclElement;
    bool m_bCharge = false;
};

// Not loaded; null for a property that binds nothing.
CTReference<CGetSetPropLiaisonFichier> pCreeGetSetPropLiaisonFichier(int nPropriete, CEBase* pclElement);
// Loaded; null when the element hasn't that property, or it is empty.
CTReference<CGetSetPropLiaisonFichier> pGetGetSetPropLiaison(int nPropriete, CEBase* pclElement);
// All that the element has, one after the other from cursor 0; null at the end.
CTReference<CGetSetPropLiaisonFichier> nAttributLiaisonSuivant(int& nCurseur, CEBase* pclElement);
// The caption of a binding. Bindings that people only meet in a dialog of their own have that of a control's main
// binding.
CXYString sLibelleLiaison(int nPropriete);

// ---- Of all properties at once

// Renames that file, item or variable, and what lies below it, wherever bindings name them. Answers whether any did.
bool bRenommeDansLiaisons(CEBase& clElement, const CXYString& sAncien, const CXYString& sNouveau);
// Bindings that name one of these, or something below it, with what is left of them.
std::vector<std::pair<int, CAny>> tabSupprimeLiaisons(CEBase& clElement, std::span<const CXYString> tabNoms);

// What a binding names, as "file", "file.item" or ":variable".
struct stLIAISONELEMENT
{
    int nPropriete;
    std::vector<std::u16string> tabNoms;
};
std::vector<stLIAISONELEMENT> tabGetLiaisonsElement(CEBase& clElement);
