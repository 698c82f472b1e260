#pragma once
// The ribbon above the documents: what editors tell it, and what it asks of them.

#include "base/containers/reference_counting.h"
#include "base/text/shared_text.h"
#include "platform/host/interface/application/host_object.h"
#include "platform/windows/types.h"

#include <functional>
#include <vector>

class CMenu;
class CSubMenuEx;
class IKXDialChamp;
class IObjetLangage;
class CAny;

constexpr int RUBAN_SELECTION = 5; // another selection
constexpr int RUBAN_ACTUALISE = 6;

// Panes that an editor fills, by the host's numbers.
enum eVOLETRUBAN : int
{
    VOLET_CREATION = 0,
    VOLET_CREATIONMOBILE = 1,
    VOLET_MODIFICATION = 2, // what applies to the selection, and grouping
    VOLET_ALIGNEMENT = 3,
    VOLET_STYLES = 4,
    VOLET_FENETRE = 5,
    VOLET_INTERNE = 7, // for developers
};

// What a button drops down, until its last reference is given back.
class IPopupKSBarreBouton : public IInterfaceAddRefRelease
{
public:
    virtual bool bCreePopup(HWND hParent) = 0;
    virtual int nAffiche(const RECT& rcBouton) = 0; // on the screen; 0 when nothing was chosen
    virtual COLORREF nGetCouleurFond() = 0;
    virtual bool bOccupe() { return false; } // with something that it started: no other takes its place meanwhile
};

// A list of entries in groups, each with its picture. Some run a command, others tell a value.
class IPopupListeRuban : public IInterfaceAddRefRelease
{
public:
    using PFNCHOIX = std::function<bool(const void* pSource, int nValeur)>;

    virtual void InitialiseListe(const CXYString& sFenetre) = 0;
    virtual void AjouteCommande(const CXYString& sImage, const CXYString& sLibelle, UINT nCommande,
                                const CXYString& sGroupe) = 0;
    virtual IPopupKSBarreBouton* Affiche() = 0; // with a reference
    virtual void GetCommandes(std::vector<UINT>& tabCommandes) = 0;
    virtual void FixeTailleElement(int nLargeur, int nHauteur) = 0;
    virtual void PrepareValeurs() = 0; // a name only shows while the mouse is on its picture
    virtual void FixeNbColonnes(int nNombre) = 0;
    virtual void AjouteValeur(const CXYString& sImage, const CXYString& sLibelle, int nValeur,
                              const CXYString& sGroupe) = 0;
    virtual void FixeRappelChoix(PFNCHOIX pfn) = 0;
};

// An editor's panes. Names of buttons may begin with that of their window and a dot.
class IVoletsRubanEditeur : public IInterfaceAddRefRelease
{
public:
    virtual int nGetVersion() = 0;
    virtual const char16_t* pszGetNomRuban() = 0; // of the window that the ribbon's panes come from
    virtual bool bVoletDisponible(int nVolet) = 0;
    virtual bool bReserve1(int) { return false; }
    virtual void Reserve2(int, int) {}
    virtual void Reserve3(int, int) {}
    virtual void MajVolet(int nVolet) = 0;        // brings its buttons up to date
    virtual void InitialiseVolet(int nVolet) = 0; // before it is first shown
    virtual void ActiveVolet(int nVolet) = 0;     // the pane is in front from now on
    virtual bool bReserve4(int) { return false; }
    virtual void Reserve5(int, int) {}
    virtual void* ModifieContexteElement(void* pContexte) = 0;
    virtual void* RestaureContexteElement(void* pContexte) = 0;
    virtual bool bGetMenuBouton(int nVolet, const CXYString& sBouton, CSubMenuEx& clMenu) = 0;
    virtual int nFusionneMenu(CMenu& clMenu, const CXYString& sNom, int nPosition) = 0; // answers its items
    virtual IPopupKSBarreBouton* pOuvrePopupBouton(int nVolet, const CXYString& sBouton, UINT nCommande) = 0;
    virtual bool bGereIdentifiant(int nIdentifiant) = 0;
    virtual bool bReserve6(int) { return false; }
    virtual void EvenementVolet(int nVolet, int nEvenement, int nParam1, int nParam2) = 0;
    virtual bool bExecuteActionVolet(int nVolet, const CXYString& sAction, const CXYString& sParametre) = 0;
    virtual void FinVolet(int nVolet) = 0; // nothing of it goes on in the background
};

// Service 80.
class IRubanHote : public IObjetHote
{
public:
    virtual void Notifie(int nCode, int nParam1, int nParam2) = 0;
    virtual void MontreVolet(int nIdentifiant, int nVolet) = 0;    // of the editor that answers for the identifier
    virtual void DeclareVolets(IVoletsRubanEditeur& clVolets) = 0; // takes a reference
    virtual CTReference<IPopupListeRuban> clCreeListe() = 0;
    virtual IKXDialChamp* pGetGalerieStyles() = 0; // the running dialog that its window stands in; null without
};

// An editor's hands on the controls of the ribbon (module object 24).
class IManipRubanEditeur : public CKXUnknown
{
public:
    using CObjet = CTReference<IObjetLangage>;
    using PFNPARCOURS = void (*)(void* pUtilisateur, const CXYString& sNom, int nType, IObjetLangage& clObjet);

    virtual int nGetVersion() = 0;
    virtual CObjet clGetRubanDeFenetre(HWND hFenetre) = 0; // null when no ribbon stands behind it
    virtual int nGetNbVolets(IObjetLangage* pclRuban) = 0;
    // Panes move from a window of the product's library into the ribbon. Answers how many; the second where it is.
    virtual int nInsereVoletsVMData(IObjetLangage* pclRuban, int nPosition, int nElement) = 0;
    virtual void ParcourtVolet(IObjetLangage* pclRuban, int nVolet, PFNPARCOURS pfn, void* pUtilisateur,
                               bool bInitialise) = 0; // each group, followed by its controls
    virtual void TransmetValeurFenetre(IObjetLangage& clObjet, int nValeur) = 0;
    virtual bool bGetNomObjetFenetre(CXYString& sNom, HWND hFenetre, int* pnType) = 0;
    virtual int nAppelObjGate(int nType, int nPropriete) = 0;
    virtual int nInsereVoletVMData(IObjetLangage* pclRuban, int nPosition, int nElement, int nVolet) = 0;
    virtual int nFixeEtatImage(IObjetLangage& clObjet, int nEtat) = 0; // the one before; below 0 only asks
    virtual bool bMontreChampRuban(HWND hFenetre, const CXYString& sNom, const CXYString& sMotsCles) = 0;
    virtual bool bDefileListe(HWND hFenetre, int nSens, int nPosition) = 0;
    virtual bool bLitPropriete(IObjetLangage& clObjet, int nPropriete, CAny& clValeur) = 0;
    virtual int nGetEtatBouton(IObjetLangage& clObjet) = 0;
    virtual int nGetEtatObjet(IObjetLangage& clObjet) = 0;
    virtual int nGetEtatSelonType(IObjetLangage& clObjet) = 0;
    virtual bool bBoutonEnEtat2(IObjetLangage& clObjet) = 0;
    virtual bool bEstVisible(IObjetLangage& clObjet) = 0; // with all that it stands in
    virtual bool bLitLibelle(IObjetLangage& clObjet, CAny& clValeur) = 0;
    virtual void FixeValeurStyleBouton(const CXYString& sChamp, int nValeur) = 0;
};
