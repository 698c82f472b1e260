#pragma once
// What a host may offer to the description of a control. Each is asked of the object of a service, or of the factory,
// and a host that lacks it simply doesn't implement it.

#include "base/text/shared_text.h"
#include "platform/host/interface/application/host_object.h"
#include "platform/host/interface/project/control_description.h"
#include "platform/windows/types.h"

#include <memory>
#include <vector>

class CAny;
class IAnalyseGenerique;
class IRubriqueGenerique;
struct STInfoExplorateur;

constexpr int ACTION_IMPRIMEETAT = 4; // the action's parameter is the report

// Of SERVICE_CODE: edits what a click on a control does, in the controls of a description window.
class IEditeurActionsHote
{
public:
    struct stCONTEXTE
    {
        CXYString sFenetre, sElement; // the edited ones
        int nEvenement;
        const STInfoExplorateur* pstFenetre;        // null outside a document
        std::vector<CXYString> tabFenetresInternes; // controls of the edited window that show another one
    };
    // The key is the full name of the control that holds the action.
    virtual void Initialise(const CXYString& sCle, const stCONTEXTE& stContexte) = 0;
    virtual void Reinitialise(const CXYString& sCle) = 0;

    virtual void Edite(const CXYString& sDescription) = 0;
    virtual void Selectionne(const CXYString& sDescription) = 0;
    virtual void AffecteFenetreInterne(const CXYString& sDescription) = 0;

    // The value of an action, as elements keep it; false for one that the host doesn't have.
    virtual bool bCreeAction(int nAction, const CXYString& sParametre, CAny& clAction) = 0;

protected:
    virtual ~IEditeurActionsHote() = default;
};

// Of SERVICE_AIDE.
class INumeroAideHote
{
public:
    virtual bool bChoisitNumero(int& nNumero) = 0; // from the current one on; false when the user gives up

protected:
    virtual ~INumeroAideHote() = default;
};

// Of SERVICE_ENVIRONNEMENT.
class IModeUnicodeHote
{
public:
    virtual bool bConfigurationUnicode() = 0; // the current one keeps all texts as Unicode

protected:
    virtual ~IModeUnicodeHote() = default;
};

// Of SERVICE_ENVIRONNEMENT.
class IFonctionnalitesProjetHote
{
public:
    virtual CAny clGetReglagesProjet() = 0; // as the editor's dialog of the project's features gave them

protected:
    virtual ~IFonctionnalitesProjetHote() = default;
};

// ---- Items of the analysis ------------------------------------------------------------------------------------------

// Of SERVICE_UTILISATIONS. Items are named "file.item".
class IImpactsHote
{
public:
    virtual std::vector<CXYString> tabGetChampsLies(const CXYString& sRubrique) = 0; // each "element.control"
    virtual void OuvreAnalyseImpact(const CXYString& sRubrique) = 0;

protected:
    virtual ~IImpactsHote() = default;
};

// The description that the analysis keeps for the controls bound to an item; its group is empty at first.
class IFicheInfosPartagees : public IDescriptionChamp
{
public:
    ~IFicheInfosPartagees() override = default;
    virtual bool bLit() { return false; } // what was kept goes into the group, and the texts; false without
    virtual bool bEnregistre() = 0;
};

// Of SERVICE_ENVIRONNEMENT.
class IInfosPartageesHote
{
public:
    // To be read or written; null for an item that can't have any.
    virtual std::unique_ptr<IFicheInfosPartagees> pOuvreFiche(IAnalyseGenerique&, IRubriqueGenerique&) = 0;
    virtual void AbandonneDescription() = 0; // the user leaves the description that the host has embedded

protected:
    virtual ~IInfosPartageesHote() = default;
};

// ---- Ready-made images ----------------------------------------------------------------------------------------------

constexpr int FABRIQUE_CATALOGUEIMAGES = 15;

class ICatalogueImagesHote : public IObjetHote
{
public:
    struct stCHOIX
    {
        bool bIcones = false;
        CXYString sRepertoire; // where the chosen image is put
        CXYString sImage;
        int nEtatsMax = 5; // of a picture that has more, the first ones are put there
        int nNbEtats = 1;  // of the picture before, and of the chosen one
        int nNbEtapes = 0; // of an animation; 0: none is offered
        int nTaille = 0;   // of one state, in pixels; 0: as the picture is
    };
    virtual bool bChoisit(HWND hParent, stCHOIX& stChoix) = 0; // false when the user gives up
};
