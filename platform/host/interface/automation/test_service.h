#pragma once

#include "base/text/code_names.h"
#include "base/text/shared_text.h"
#include "platform/host/interface/application/host_object.h"
#include "platform/windows/types.h"

class CCmdUI;
class CObjetKX;

// Elements of one kind, as the host prepares them for their tests. What it opens, it gives back.
class IManipFichierTest
{
public:
    virtual int nGetValeurManip() = 0;                                   // the kind
    virtual CObjetKX* pOuvreObjet(const CXYString& sNom, int nType) = 0; // null when it can't be tested
    // The element's tests are in that file from now on; it is saved if it never was.
    virtual bool bEcritFichierTest(CObjetKX& clObjet, const CXYString& sChemin) = 0;
    virtual int LibereObjet(CObjetKX& clObjet) = 0;
    virtual void GetCheminFichier(const CXYString& sNom, int nType, CXYString& sChemin) = 0; // stays without tests

protected:
    virtual ~IManipFichierTest() = default;
};

// The host's service 63: the tests that go with the elements of a project.
class IServiceTestsHote : public IObjetHote
{
public:
    virtual void Declare(IManipFichierTest& clManip) = 0; // which outlives the documents
    virtual void ElementEnregistre(int nType, const CXYString& sNom) = 0;
    virtual void FixeCheminTest(const CXYString& sChemin) = 0;       // the file of an open element's tests
    virtual CXYString sGetCheminTest(const CXYString& sElement) = 0; // of an element's file; empty when it has none
    // The element's file has another name now, and so has the element: its tests follow.
    virtual void FichierRenomme(const CXYString& sAncien, const CXYString& sNouveau) = 0;
    virtual void PartiesRenommees(std::span<const stPARTIERENOMMEE> tab) = 0; // one after the other
    // Runs, records, adds or edits tests, by the number of the menu's command.
    virtual bool bLance(const CXYString& sNom, UINT nCommande) = 0;
    virtual bool bMetAJour(const CXYString& sNom, CCmdUI& clCommande) = 0; // false: there is nothing to do
};
