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
class CFoncOptionMenuBase : public CFoncUtil
{
public:
    ~CFoncOptionMenuBase() override;
    unsigned nGetTailleObjet() override { return sizeof *this; }

protected:
    CFoncOptionMenuBase(CEOptionMenu* pclParent, int nPosition);
    void PrepareParent(CDocFenetre& clDoc);
    bool bMet(CDocument* pclDoc);
    bool bRetire(CDocument* pclDoc);
    static void Montre(CDocument& clDoc, CEOptionMenu& clOption);

    CEOptionMenu* m_pclParent;
    int m_nPosition;
    std::unique_ptr<CEOptionMenu> m_pclHors; // while it isn't in the window

private:
    CXYString m_sCodeParent;
    CTReference<ICodeDetache> m_clCode;
};

class CFoncAjoutOptionMenu : public CFoncOptionMenuBase
{
public:
    explicit CFoncAjoutOptionMenu(CEOptionMenu* pclParent = nullptr, int nPosition = -1, // -1: at the end
                                  const CXYString& sLibelle = {});

    bool bExecute(CDocument* pclDoc, CView* pclVue) override;
    bool bAnnule(CDocument* pclDoc, CView*) override;
    bool bRefait(CDocument* pclDoc, CView*) override;
    void sGetDescription(CXYString& sTexte) override;
    const char16_t* pszGetNomCommande() override { return u"AjouteOptionMenu"; }
    bool bInitialiseDepuisPilote(IPiloteCommande& clParametres, CDocument* pclDoc, CView* pclVue) override;

private:
    void EchangeLooks();

    CXYString m_sLibelle;
    // That the menu takes next: its first option gave it those of the template.
    std::optional<CSimpleBuffer> m_clLooks;
};

CEOptionMenu& clExigeMenuPrincipal(CDocFenetre& clDoc); // made when the window has none

// The first option of the main menu, with which the window has one.
class CFoncAjoutMenuPrincipal final : public CFoncAjoutOptionMenu
{
public:
    explicit CFoncAjoutMenuPrincipal(const CXYString& sLibelle) : CFoncAjoutOptionMenu(nullptr, 0, sLibelle) {}

    bool bExecute(CDocument* pclDoc, CView* pclVue) override;
    void sGetDescription(CXYString& sTexte) override;
    const char16_t* pszGetNomCommande() override { return u"AjoutMenuPrincipal"; }
};

// A window that drops all options of the main menu which its template brought gets none from it again.
class CFoncSupprimeOptionMenu final : public CFoncOptionMenuBase, private CFoncSubHeritage
{
public:
    CFoncSupprimeOptionMenu(CEOptionMenu* pclParent, int nPosition) : CFoncOptionMenuBase(pclParent, nPosition) {}

    bool bExecute(CDocument* pclDoc, CView* pclVue) override;
    bool bAnnule(CDocument* pclDoc, CView*) override;
    bool bRefait(CDocument* pclDoc, CView*) override;
    void sGetDescription(CXYString& sTexte) override;
    const char16_t* pszGetNomCommande() override { return u"SupprimeOptionMenu"; }

private:
    CXYString m_sNom;
};
