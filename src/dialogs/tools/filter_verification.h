#pragma once

#include "dialogs/runtime/dialog_pilot.h"

#include <span>

class CDocFenetre;
class IFFContextGen;
class IFilterFoncEd;

// For developers: where what the editor knows of types and properties isn't what the filters of the window's targets
// say.
class CFVerifFilterFonc : public CKXDialogPilot
{
public:
    CFVerifFilterFonc(CDocFenetre& clDoc, HWND hParent)
        : CKXDialogPilot(u"VerificationFilterFonc", hParent), m_clDoc(clDoc)
    {
    }

protected:
    tACTIONS pGetTableActions() override;

private:
    void OnAnalyse();
    struct stPLAGE;
    void Verifie(const stPLAGE& stPlage, int nType, std::span<const int> tabIds, IFilterFoncEd& clFiltre,
                 IFFContextGen& clContexte);
    void AjouteLigne(int nType, const CXYString& sMessage);

    CDocFenetre& m_clDoc;
};
