#pragma once
// Remote commands that edit a document as a drawing: clicks, planes, moving, creating, deleting. What they come to is
// an editor's own, behind ICloudEditeurGraphique.

#include "module/automation/remote_property_commands.h"

struct stCREATIONDISTANTE
{
    CXYString sIdentifiant, sLibelle, sImage;
    SIZE taille{};
};

// Rectangles are in pixels of the edited window. Elements are named as targets are. False: nothing changed.
class ICloudEditeurGraphique
{
public:
    virtual int nGetVersion() { return 1; }
    virtual RECT GetRectElement(const stCIBLEDISTANTE& st) = 0; // within its container
    virtual bool bEstConteneur(const stCIBLEDISTANTE& st) = 0;
    virtual RECT GetRectAccueil(const stCIBLEDISTANTE& st) = 0; // of its children, within the element
    virtual RECT GetRectOrigine(const stCIBLEDISTANTE& st) = 0;
    virtual bool bVisibleEditeur(const stCIBLEDISTANTE& st) = 0;
    virtual std::vector<RECT> GetTabRectAction(const stCIBLEDISTANTE& st) = 0;
    virtual int nGetIndiceImage(const stCIBLEDISTANTE& st) = 0; // a new number whenever the picture may have changed
    virtual bool bGetPlan(const stCIBLEDISTANTE& st, int& nPlan) = 0;
    virtual bool bChoisitPlan(const stCIBLEDISTANTE& st, int nPlan, ICloudNotifModificationPropriete& clNotif) = 0;
    virtual bool bModifieRectElement(const stCIBLEDISTANTE& st, const RECT& rc,
                                     ICloudNotifModificationPropriete& clNotif) = 0;
    virtual bool bClicElement(const stCIBLEDISTANTE& st, POINT pt, ICloudNotifModificationPropriete& clNotif) = 0;
    virtual bool bDeplaceElements(const stCIBLEDISTANTE& st, const std::vector<CXYString>& tabNoms,
                                  const CXYString& sParent, SIZE tailleDecalage,
                                  ICloudNotifModificationPropriete& clNotif) = 0;
    virtual bool bListeCreationElement(const stCIBLEDISTANTE& st, std::vector<stCREATIONDISTANTE>& tab) = 0;
    virtual bool bCreeElement(const stCIBLEDISTANTE& st, const CXYString& sIdentifiant, const RECT& rc,
                              CXYString& sNom) = 0;
    virtual bool bSupprimeElements(const stCIBLEDISTANTE& st, const std::vector<CXYString>& tabNoms) = 0;

protected:
    virtual ~ICloudEditeurGraphique() = default;
};

class CCloudCmd_CmdEditeurGraphique : public CCloudCmd_CmdGetSetProp
{
public:
    explicit CCloudCmd_CmdEditeurGraphique(ICloudEditeurGraphique& clEditeur) : m_clEditeur(clEditeur) {}
    bool bExecuteCommande(ICloudCmdParam& clParam, ICloudCmdReponse& clReponse) override;

protected:
    void EnvoieNotifications(ICloudNotifModificationPropriete& clNotif) override;
    // The value of one of the editor's own properties; false when it is none of them.
    bool nLitPseudoPropriete(const stCIBLEDISTANTE& stCible, int nId, const CXYString& sNom,
                             CRedacteurJSON& clRedacteur);

    ICloudEditeurGraphique& m_clEditeur;

private:
    using PFNCOMMANDE = bool (CCloudCmd_CmdEditeurGraphique::*)(const stCIBLEDISTANTE&, const INoeudJSON*,
                                                                ICloudNotifModificationPropriete&, CRedacteurJSON&);
    struct stCOMMANDE
    {
        WORD wNumero;
        PFNCOMMANDE pfn;
    };
    static const stCOMMANDE s_tabCommandes[];

    // False is answered as a failure. One that writes nothing is answered as done.
    bool bCommandeClic(const stCIBLEDISTANTE& st, const INoeudJSON* pclContenu,
                       ICloudNotifModificationPropriete& clNotif, CRedacteurJSON& clRedacteur);
    bool bCommandePlan(const stCIBLEDISTANTE& st, const INoeudJSON* pclContenu,
                       ICloudNotifModificationPropriete& clNotif, CRedacteurJSON& clRedacteur);
    bool bCommandeDeplace(const stCIBLEDISTANTE& st, const INoeudJSON* pclContenu,
                          ICloudNotifModificationPropriete& clNotif, CRedacteurJSON& clRedacteur);
    bool bCommandeListeProprietes(const stCIBLEDISTANTE& st, const INoeudJSON* pclContenu,
                                  ICloudNotifModificationPropriete& clNotif, CRedacteurJSON& clRedacteur);
    bool bCommandeListeCreation(const stCIBLEDISTANTE& st, const INoeudJSON* pclContenu,
                                ICloudNotifModificationPropriete& clNotif, CRedacteurJSON& clRedacteur);
    bool bCommandeCreeElement(const stCIBLEDISTANTE& st, const INoeudJSON* pclContenu,
                              ICloudNotifModificationPropriete& clNotif, CRedacteurJSON& clRedacteur);
    bool bCommandeSupprimeElements(const stCIBLEDISTANTE& st, const INoeudJSON* pclContenu,
                                   ICloudNotifModificationPropriete& clNotif, CRedacteurJSON& clRedacteur);
};
