#pragma once
// Six combos for up to two links of the database, which lead from an item to the one that is shown.

#include "binding/dialogs/binding_controls.h"

// The dialog around them, which knows the item to start from.
class IGestionChainette
{
public:
    virtual void ActiveChampHote(const char16_t* pszChamp) = 0; // as far as the user may change it
    virtual void ActiveBase() = 0;
    virtual void NotifieRubriqueBase() = 0;
    virtual void NotifieRubrique(CComboElementLiaison& clFichiers, CComboElementLiaison& clRubriques) = 0;
    virtual bool bGetRubriqueBase(CXYString& sRubrique) = 0; // false without one
    virtual bool bGetFichierBase(CXYString& sFichier) = 0;
    virtual void AfficheErreurCleComposee(const CXYString& sFichier, const CXYString& sRubrique) = 0;

protected:
    virtual ~IGestionChainette() = default;
};

class CEditeurChainette
{
public:
    CEditeurChainette(IGestionChainette& clHote, CGestionElementLiaison& clGestion);

    void InitialiseFichiers();
    void FixeLien(const CXYString& sLien);
    void Vide();
    void MajEtats();
    bool bConstruitLien(CXYString& sLien); // false, and the user knows why, when it leads nowhere
    bool bAvecLien() { return m_tabLiens[0].clFichiers.bGetCheminSelection(); }

    // ---- Events
    void BasculeLien1();
    void OnFichierLien1() { OnFichierLien(0); }
    void NotifieLien1() { NotifieLien(0); }
    void BasculeLien2();
    void OnFichierLien2() { OnFichierLien(1); }
    void NotifieLien2() { NotifieLien(1); }

    void DesactiveBase2Rel();
    void ActiveBase2Rel();

private:
    struct stLIEN
    {
        const char16_t* pszImage; // the switch before it
        CComboElementLiaison clFichiers, clCles, clRubriques;
    };

    void OnFichierLien(int nLien);
    void NotifieLien(int nLien);
    void Allume(int nLien, const CXYString& sFichier, const CXYString& sRubrique);
    void Eteint(int nLien);
    CXYString sGetPartie(stLIEN& stLien);
    bool bRubriqueMontrable(const CXYString& sNom);

    CGestionElementLiaison& m_clGestion;
    IGestionChainette& m_clHote;
    stLIEN m_tabLiens[2];
};

// A link of the database that leads on from an item: the other file, and its key. Without a link, a file that has a key
// of that name.
bool bChercheLien(const CGestionElementLiaison& clGestion, const CXYString& sFichier, const CXYString& sRubrique,
                  CXYString& sFichierLie, CXYString& sCle, const std::vector<CXYString>& tabEvites = {});
