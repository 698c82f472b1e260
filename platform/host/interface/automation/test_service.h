#pragma once

#include "base/text/shared_text.h"
#include "platform/host/interface/application/host_object.h"
#include "platform/windows/types.h"

class CCmdUI;

// The host's service 63: the tests that go with the elements of a project.
class IServiceTestsHote : public IObjetHote
{
public:
    virtual void ElementEnregistre(int nType, const CXYString& sNom) = 0;
    virtual void FixeCheminTest(const CXYString& sChemin) = 0; // the file of an open element's tests
    // Runs, records, adds or edits tests, by the number of the menu's command.
    virtual bool bLance(const CXYString& sNom, UINT nCommande) = 0;
    virtual bool bMetAJour(const CXYString& sNom, CCmdUI& clCommande) = 0; // false: there is nothing to do
};
