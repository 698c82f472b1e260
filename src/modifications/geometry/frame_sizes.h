#pragma once
// Commands that change the frame inside or around a control, and leave the control's own rectangle.

#include "autres/commun_editeur/undo/command_objects.h"
#include "features/layouts/layout_dissociation.h"
#include "features/templates/inheritance_bookkeeping.h"
#include "modifications/common/saved_geometry.h"
#include "modifications/common/saved_values.h"
#include "platform/windows/types.h"

class CEBase;

// The two frames of a control change alike: a table tells them apart.
struct stCADRECHAMP;

class CChangeTailleCadre : public CFoncUtil, public CFoncSubHeritage, public CFoncSubAgencement
{
public:
    bool bExecute(CDocument* pclDoc, CView* pclVue) override;
    bool bAnnule(CDocument* pclDoc, CView* pclVue) override;
    bool bRefait(CDocument* pclDoc, CView* pclVue) override;
    void SurRefus(CDocument* pclDoc, CView* pclVue) override;
    void sGetDescription(CXYString& sTexte) override;
    const char16_t* pszGetNomCommande() override;
    bool bGetParametres(CXYString& sTexte) override;
    bool bInitialiseDepuisPilote(IPiloteCommande& clParametres, CDocument* pclDoc, CView* pclVue) override;

protected:
    CChangeTailleCadre(const stCADRECHAMP& stCadre, CEBase* pclElement, const RECT& rc);

private:
    void Echange(CDocument* pclDoc);
    void Applique(CDocument* pclDoc);

    const stCADRECHAMP& m_stCadre;
    CEBase* m_pclElement;
    RECT m_rc;                  // to set next
    RECT m_rcVoulu{};           // the first time
    CGeometrieSauvee m_clAvant; // a frame doesn't tell all the values that it comes from
};

class CChangeTailleInterneBase final : public CChangeTailleCadre
{
public:
    CChangeTailleInterneBase(); // for the automation
    CChangeTailleInterneBase(CEBase& clElement, const RECT& rcInterne);
};

class CChangeTailleExterneBase final : public CChangeTailleCadre
{
public:
    CChangeTailleExterneBase(); // for the automation
    CChangeTailleExterneBase(CEBase& clElement, const RECT& rcExterne);
};

std::unique_ptr<CFoncUtil> pCreeChangeTailleInterne(CEBase& clElement, const RECT& rcInterne);
