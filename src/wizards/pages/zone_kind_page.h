#pragma once
// Which kind of list a new mobile window begins with: a looper or a multi-line zone, and how its rows are chosen. It
// drives the inner window FInt_ZoneContenuChoixListe.

#include "dialogs/runtime/dialog_control_controllers.h"

class CKXBuffer;

class CFDCZoneContenuChoixZone : public CKXDialChamp
{
public:
    static constexpr const char16_t* NOM = u"FInt_ZoneContenuChoixListe";
    explicit CFDCZoneContenuChoixZone(IKXDialChamp* pclParent) : CKXDialChamp(NOM, pclParent) {}

    void RemplitListe();
    UINT nGetChoix(); // CONTENU_ACTION and its like
    bool bLitNbLignes();
    int nGetNbLignes() const { return m_nNbLignes; } // of a blank multi-line zone

    bool bSauve(CKXBuffer& clBuffer);
    bool bRestaure(CKXBuffer& clBuffer, bool bApplique); // throws at the end of the content

private:
    bool bListeExiste();
    int m_nNbLignes = 1;
};
