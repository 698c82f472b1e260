#pragma once

#include "modifications/menus/menu_options.h"

class COleDataObject;
class IKXGroup;

// A copied option, with those below it and their code, joins a menu. It fails for data without one.
class CMenuColleDataObjet final : public CFoncOptionMenuBase
{
public:
    CMenuColleDataObjet(CEOptionMenu& clCible, COleDataObject& clDonnees, int nPosition);
    ~CMenuColleDataObjet() override;

    bool bExecute(CDocument* pclDoc, CView* pclVue) override;
    bool bAnnule(CDocument* pclDoc, CView*) override { return bRetire(pclDoc); }
    bool bRefait(CDocument* pclDoc, CView*) override { return bMet(pclDoc); }
    void sGetDescription(CXYString& sTexte) override;
    const char16_t* pszGetNomCommande() override { return u"CollePressePapier"; }

private:
    std::unique_ptr<IKXGroup> m_pclGroupe; // until it is pasted
};
