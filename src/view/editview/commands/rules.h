#pragma once
// Controls for which the project has a business rule carry a small picture in the window's view; its menu shows the
// rule.

#include "platform/host/interface/project/business_rules.h"
#include "platform/mfc/wnd.h"

class CDC;
class CVueFenetre;

// Follows the rules of the project, for as long as it lives.
class CReglePourElement : public CKXUnknown
{
public:
    ~CReglePourElement() override { Desabonne(); }
    bool bAbonne(); // false where there are no rules
    void Desabonne();

protected:
    virtual void Reagit() = 0;
    IListeRegles* pGetListe() const { return m_clListe.pclGet(); }

private:
    void Appelle()
    {
        if (m_clListe) Reagit();
    }

    CTReference<IListeRegles> m_clListe;
    CTReference<ISimpleCallBackVOID> m_clRappel;
};

void OublieRegles(const CVueFenetre& clVue); // when the view closes
void DessinePictosRegles(CVueFenetre& clVue, CDC& clDC);
bool bAfficheMenuPictoRegle(CVueFenetre& clVue, POINT ptEcran); // true: the click was on a picture
