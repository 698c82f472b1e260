#pragma once
// The items that run the binding pane and the content pane of a tab, as its data manager sees them. Data binding joins
// through stGetLiaisonOnglets; until then tabs have no items, and nothing can be bound.

#include "base/containers/reference_counting.h"
#include "base/text/shared_text.h"
#include "platform/windows/types.h"

#include <memory>

class CEBase;
class CFOngletDataMgr;
class CObjetFenetre;
class IFOngletBase;
class IFichierGenerique;

class CFOngletDataMgrItem : public CKXUnknown
{
public:
    explicit CFOngletDataMgrItem(CFOngletDataMgr& clOnglet) : m_clOnglet(clOnglet) {}

    virtual void InitialiseVolet() = 0; // with the tab's window

protected:
    CFOngletDataMgr& m_clOnglet; // outlives its items
};

class IOngletLien : public CFOngletDataMgrItem
{
public:
    using CFOngletDataMgrItem::CFOngletDataMgrItem;

    enum eACTION
    {
        FICHIER_BASE,
        RUBRIQUE_BASE,
        LIEN_BASE_RELATION,
        FICHIER_RELATION1,
        RUBRIQUE_RELATION1,
        LIEN_RELATIONS,
        FICHIER_RELATION2,
        RUBRIQUE_RELATION2,
        SELECTION_ARBRE,
        TYPE_LIAISON,
        DEROULE_ARBRE,
        INDICE_ENUMERATEUR,
    };
    virtual void OnAction(eACTION eAction) = 0;

    virtual void LitLiaison() = 0;           // fills the pane from the binding
    virtual void Charge() = 0;               // builds the tree, and fills the pane
    virtual bool bValide(bool& bChange) = 0; // takes the binding from the pane
    virtual void ActualiseRequetes(bool bReselectionne) = 0;

    CXYString m_sLiaison;
    bool m_bActif = true;
    bool m_bValeurFixe = false; // an empty binding stands for a fixed value
    bool m_bCharge = false;
};

class IOngletContenu : public CFOngletDataMgrItem
{
public:
    using CFOngletDataMgrItem::CFOngletDataMgrItem;

    enum eACTION
    {
        FICHIER_PARCOURU,
        MODE_REMPLISSAGE,
        MODE_PARCOURS,
        RUBRIQUE_AFFICHEE,
        RUBRIQUE_MEMORISEE,
        RUBRIQUE_PARCOURUE,
        RUBRIQUE_IMAGE,
        REQUETE,
        REMPLISSAGE_EXECUTION,
        SELECTION_LIAISON,
        LIAISON_REFLEXIVE,
        AJOUTE_LIAISON,
        SUPPRIME_LIAISON,
        IMAGE_NIVEAU,
    };
    virtual void OnAction(eACTION eAction) = 0;

    virtual void RemplitVolet(bool bInfosPartagees) = 0;
    virtual bool bAvecComboRubriqueParcourue() = 0;
    virtual CTReference<IFichierGenerique> pGetFichierParcouru() = 0; // null for a variable, or none
};

// What the element of a tab can be bound to.
class IGestionLiaisonOnglet
{
public:
    virtual ~IGestionLiaisonOnglet() = default;

    virtual bool bExisteElementDonnees() = 0;
    virtual bool bSourceAvecDonnees() = 0;
};

struct stLIAISONONGLETS
{
    // Gives the tab the items that suit the element, through FixeOngletLien and FixeOngletContenu.
    void (*pfnCreeElements)(CFOngletDataMgr& clOnglet, CEBase& clElement) = nullptr;
    void (*pfnCreeElementsAssistant)(CFOngletDataMgr& clOnglet, CEBase& clElement) = nullptr; // for a creation wizard
    void (*pfnCreeContenu)(CFOngletDataMgr& clOnglet, int nType) = nullptr; // for an element that browses something
    std::unique_ptr<IGestionLiaisonOnglet> (*pfnCreeGestion)(CObjetFenetre& clObjet, CEBase& clElement) = nullptr;
    void (*pfnEditeProprietesLiees)(IFOngletBase& clOnglet, HWND hParent) = nullptr;
};
stLIAISONONGLETS& stGetLiaisonOnglets();
