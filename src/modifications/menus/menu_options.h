#pragma once
// An option joins a menu of the window, or leaves it.

#include "autres/commun_editeur/undo/command_objects.h"
#include "base/buffers/growable_buffer.h"
#include "features/templates/inheritance_bookkeeping.h"
#include "platform/host/interface/code/object_code.h"

#include <optional>

class CDocFenetre;
class CEOptionMenu;

// A parent that gets its first option opens a menu from then on, and its code waits here until it loses the last.
class CFoncOptionMenuBase : public CGroupeFoncUtil
{
public:
    ~CFoncOptionMenuBase() override;
    bool bExecute(CDocument* pclDoc, CView* pclVue) override; // the window makes room for a bar that comes with it
    bool bAnnule(CDocument* pclDoc, CView* pclVue) override;
    bool bRefait(CDocument* pclDoc, CView* pclVue) override;

protected:
    CFoncOptionMenuBase(CEOptionMenu* pclParent, int nPosition);
    // As for an option that joins.
    virtual bool bChange(CDocument* pclDoc) = 0; // the first time
    virtual bool bDefait(CDocument* pclDoc) { return bRetire(pclDoc); }
    virtual bool bRechange(CDocument* pclDoc) { return bMet(pclDoc); }

    void PrepareParent(CDocFenetre& clDoc);
    bool bMet(CDocument* pclDoc);
    bool bRetire(CDocument* pclDoc);
    static void Montre(CDocument& clDoc, CEOptionMenu& clOption);

    CEOptionMenu* m_pclParent;
    int m_nPosition;
    std::unique_ptr<CEOptionMenu> m_pclHors; // the option, while it isn't in the window

private:
    CXYString m_sCodeParent;
    CTReference<ICodeDetache> m_clCode;
};

class CFoncAjoutOptionMenu : public CFoncOptionMenuBase
{
public:
    explicit CFoncAjoutOptionMenu(CEOptionMenu* pclParent = nullptr, int nPosition = -1, // -1: at the end
                                  const CXYString& sLibelle = {});

    void sGetDescription(CXYString& sTexte) override;
    const char16_t* pszGetNomCommande() override { return u"AjouteOptionMenu"; }
    bool bInitialiseDepuisPilote(IPiloteCommande& clParametres, CDocument* pclDoc, CView* pclVue) override;

protected:
    bool bChange(CDocument* pclDoc) override;

private:
    bool bDefait(CDocument* pclDoc) override;
    bool bRechange(CDocument* pclDoc) override;
    void EchangeLooks();

    CXYString m_sLibelle;
    // The looks that the menu takes next: its first option gave it those of the template.
    std::optional<CSimpleBuffer> m_clLooks;
};

CEOptionMenu& clExigeMenuPrincipal(CDocFenetre& clDoc); // made when the window has none

// The first option of the main menu, with which the window has one.
class CFoncAjoutMenuPrincipal final : public CFoncAjoutOptionMenu
{
public:
    explicit CFoncAjoutMenuPrincipal(const CXYString& sLibelle) : CFoncAjoutOptionMenu(nullptr, 0, sLibelle) {}

    unsigned nGetTexteDescription() override { return 4100; } // "nouveau menu principal"
    const char16_t* pszGetNomCommande() override { return u"AjoutMenuPrincipal"; }

private:
    bool bChange(CDocument* pclDoc) override;
};

// A window that drops all options of the main menu which its template brought gets none from it again.
class CFoncSupprimeOptionMenu final : public CFoncOptionMenuBase, private CFoncSubHeritage
{
public:
    CFoncSupprimeOptionMenu(CEOptionMenu* pclParent, int nPosition) : CFoncOptionMenuBase(pclParent, nPosition) {}

    void sGetDescription(CXYString& sTexte) override;
    const char16_t* pszGetNomCommande() override { return u"SupprimeOptionMenu"; }

private:
    bool bChange(CDocument* pclDoc) override;
    bool bDefait(CDocument* pclDoc) override;
    bool bRechange(CDocument* pclDoc) override;

    CXYString m_sNom;
};
