#pragma once
// The window editor, as the host and other modules use it on windows that no view shows.

#include "base/containers/reference_counting.h"
#include "base/text/shared_text.h"

class CAny;
class CDocFenTemplate;
class CEBase;
class CObjetFenetre;
class CTStringPL;
class ICollecteurDeclaration;
class IEdEditeurObjet;
class IEditeurFenPageEtatCommun;

// There is one for each kind of windows. Where a window and an element are told, no element stands for the window
// itself. Changes are made at once and can't be undone.
class IEditeurFenetre
{
public:
    virtual int nGetVersion() = 0;
    virtual IEdEditeurObjet* pGetEditeurObjet() = 0;
    virtual IEditeurFenPageEtatCommun* pGetEditeurFenPageEtatCommun() = 0;
    virtual CDocFenTemplate* pGetDocTemplateFenetre() = 0; // null before the module is loaded

    // ---- Windows; null when it failed. Their content is loaded.

    virtual CTReference<CObjetFenetre> pCreeObjet(const CXYString& sNom) = 0;
    virtual CTReference<CObjetFenetre> pOuvreObjet(const CXYString& sNom, const CXYString& sChemin) = 0; // one will do
    virtual CTReference<CObjetFenetre> pChargeObjetDepuisFichier(const CXYString& sChemin) = 0;
    virtual CTReference<CObjetFenetre> pOuvreOuCreeObjet(const CXYString& sNom) = 0; // shows the one that exists
    // Through the document that shows it, if any. Without a path to its own file.
    virtual bool bSauveObjet(CObjetFenetre& clObjet, const CXYString& sChemin = {}) = 0;
    virtual void DeclareObjet(CObjetFenetre& clObjet, ICollecteurDeclaration* pclCollecteur, int nOption) = 0;

    // Opens the window of that name, or makes a new one.
    virtual bool CreeFenetre(const CXYString& sNom, int nOuverture, bool bEcriture) = 0;
    virtual bool FermeDocumentObjet(CObjetFenetre& clObjet) = 0; // asks about changes; false when none shows it

    // ---- Elements and their properties. False: there is no such thing, or it can't be written.

    virtual CEBase* pChercheElementParNom(CObjetFenetre& clObjet, const CXYString& sNom, bool bQualifie) = 0;
    virtual CXYString sGetNomElementOuFenetre(CObjetFenetre& clObjet, const CEBase* pclElement) = 0;

    virtual bool LitProprieteVariant(CObjetFenetre* pclObjet, CEBase* pclElement, int nId, CAny& clValeur) = 0;
    virtual bool LitProprieteAgencement(CObjetFenetre* pclObjet, CEBase* pclElement, int nId, int nLangue,
                                        CAny& clValeur) = 0;
    virtual bool LitProprieteTousAgencementsTexte(CObjetFenetre* pclObjet, CEBase* pclElement, int nId,
                                                  CTStringPL& clTextes) = 0;
    // Places in the order of the keyboard and in that of the drawing are exchanged with who has them.
    virtual bool EcritProprieteEntier(CObjetFenetre& clObjet, CEBase* pclElement, int nId, int nValeur) = 0;
    virtual bool EcritProprieteTexte(CObjetFenetre& clObjet, CEBase* pclElement, int nId, const CXYString& sTexte) = 0;
    virtual bool EcritProprieteVariant(CObjetFenetre& clObjet, CEBase* pclElement, int nId, const CAny& clValeur) = 0;
    // In every language, but for what people read: that is written in the current one.
    virtual bool EcritProprieteTousAgencements(CEBase& clElement, int nId, const CAny& clValeur) = 0;

protected:
    virtual ~IEditeurFenetre() = default;
};
