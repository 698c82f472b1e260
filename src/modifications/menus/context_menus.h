#pragma once
// A context menu joins a window, or leaves it.

#include "autres/commun_editeur/undo/command_objects.h"
#include "platform/host/interface/code/object_code.h"

class CEBase;
class CEOptionMenu;
class CObjetFenetre;
class CTemplateBase;

// Controls that name the menu lose it while it is away.
class CFoncMenuContextuelBase : public CFoncUtil
{
public:
    ~CFoncMenuContextuelBase() override;

protected:
    CFoncMenuContextuelBase(const CXYString& sNom, std::unique_ptr<CEOptionMenu> pclMenu);
    bool bMet(CDocument* pclDoc);
    bool bRetire(CDocument* pclDoc);

    CXYString m_sNom;
    std::unique_ptr<CEOptionMenu> m_pclHors; // the menu, while it isn't in the window

private:
    std::vector<CEBase*> m_tabUtilisateurs;
    CTReference<ICodeDetache> m_clCode;
    int m_nIndice = -1;
};

class CFoncAjoutMenuContextuel final : public CFoncMenuContextuelBase
{
public:
    explicit CFoncAjoutMenuContextuel(const CXYString& sNom = {}); // a new one, with one option
    explicit CFoncAjoutMenuContextuel(std::unique_ptr<CEOptionMenu> pclMenu);

    bool bExecute(CDocument* pclDoc, CView* pclVue) override;
    bool bAnnule(CDocument* pclDoc, CView*) override { return bRetire(pclDoc); }
    bool bRefait(CDocument* pclDoc, CView*) override { return bMet(pclDoc); }
    unsigned nGetTexteDescription() override { return 3919; } // "nouveau menu contextuel"
    const char16_t* pszGetNomCommande() override { return u"AjoutMenuContextuel"; }
};

// Fails for a name that no menu has.
class CFoncSupprimeMenuContextuel final : public CFoncMenuContextuelBase
{
public:
    explicit CFoncSupprimeMenuContextuel(const CXYString& sNom);

    bool bExecute(CDocument* pclDoc, CView*) override { return bRetire(pclDoc); }
    bool bAnnule(CDocument* pclDoc, CView*) override { return bMet(pclDoc); }
    void sGetDescription(CXYString& sTexte) override;
    const char16_t* pszGetNomCommande() override { return u"AjoutMenuContextuel"; }
};

// The menus that came with a new instance of a control template go with it when its addition is undone.
class CFoncSyncAddTemplateMenuCtx final : public CFoncUtil
{
public:
    explicit CFoncSyncAddTemplateMenuCtx(CEBase& clInstance);
    ~CFoncSyncAddTemplateMenuCtx() override;

    bool bExecute(CDocument*, CView*) override;
    bool bAnnule(CDocument* pclDoc, CView*) override;
    bool bRefait(CDocument* pclDoc, CView*) override;
    unsigned nGetTexteDescription() override { return 3919; } // "nouveau menu contextuel"

private:
    struct stMENU
    {
        CEOptionMenu* pclMenu;
        std::unique_ptr<CEOptionMenu> pclHors{}; // the menu, while it isn't in the window
        CTReference<ICodeDetache> clCode{};
    };
    CEBase& m_clInstance;
    std::vector<stMENU> m_tabMenus;
};

// The context menus of an instance that was deleted pass to another one of its template; without one they are deleted.
class CFoncSyncSuppTemplateMenuCtx final : public CGroupeFoncUtil
{
public:
    explicit CFoncSyncSuppTemplateMenuCtx(CTemplateBase& clTemplate);
    ~CFoncSyncSuppTemplateMenuCtx() override;

    bool bExecute(CDocument* pclDoc, CView* pclVue) override;
    bool bAnnule(CDocument* pclDoc, CView* pclVue) override;
    bool bRefait(CDocument* pclDoc, CView* pclVue) override;

private:
    const CTReference<CTemplateBase> m_clTemplate;
    CTReference<CTemplateBase> m_clAutre;
    std::vector<CEBase*> m_tabTransmis;
};

// Another layer of the window that follows the same template; null without.
CTemplateBase* pGetAutreInstance(const CObjetFenetre& clObjet, const CTemplateBase& clTemplate);
