#pragma once
// Remote commands on windows: what a target names, how properties travel, and each edit on the window's elements.

#include "module/automation/remote_commands.h"
#include "module/automation/remote_editing.h"

class CDocFenetre;

struct stPROPCONNUE;

// Below a document template, as the window editor has it.
class CCloudCmdFenPageEtat : public CCloudCmdDocKXTemplate
{
public:
    using CCloudCmdDocKXTemplate::CCloudCmdDocKXTemplate;

protected:
    // How a client edits the property; 0: it doesn't.
    virtual unsigned nGetTypeCloudPropriete(const stPROPCONNUE& stProp, int nType) const = 0;
    virtual bool bProprieteChemin(int nType, int nId) const = 0; // a file, told from the project's folder
    virtual bool bProprieteType11(int nType, int nId) const = 0; // a colour
    virtual bool bProprieteNom(int nType, int nId) const = 0;
};

class CCloudEditeurGraphiqueFen : public ICloudEditeurGraphique
{
public:
    RECT GetRectElement(const stCIBLEDISTANTE& st) override;
    bool bEstConteneur(const stCIBLEDISTANTE& st) override;
    RECT GetRectAccueil(const stCIBLEDISTANTE& st) override;
    RECT GetRectOrigine(const stCIBLEDISTANTE& st) override;
    bool bVisibleEditeur(const stCIBLEDISTANTE&) override { return true; }
    std::vector<RECT> GetTabRectAction(const stCIBLEDISTANTE&) override { return {}; }
    int nGetIndiceImage(const stCIBLEDISTANTE&) override;
    bool bGetPlan(const stCIBLEDISTANTE& st, int& nPlan) override;
    bool bChoisitPlan(const stCIBLEDISTANTE& st, int nPlan, ICloudNotifModificationPropriete& clNotif) override;
    bool bModifieRectElement(const stCIBLEDISTANTE& st, const RECT& rc,
                             ICloudNotifModificationPropriete& clNotif) override;
    bool bClicElement(const stCIBLEDISTANTE& st, POINT pt, ICloudNotifModificationPropriete& clNotif) override;
    bool bDeplaceElements(const stCIBLEDISTANTE& st, const std::vector<CXYString>& tabNoms, const CXYString& sParent,
                          SIZE tailleDecalage, ICloudNotifModificationPropriete& clNotif) override;
    bool bListeCreationElement(const stCIBLEDISTANTE& st, std::vector<stCREATIONDISTANTE>& tab) override;
    bool bCreeElement(const stCIBLEDISTANTE& st, const CXYString& sIdentifiant, const RECT& rc,
                      CXYString& sNom) override;
    bool bSupprimeElements(const stCIBLEDISTANTE& st, const std::vector<CXYString>& tabNoms) override;

    // The element behind the first dot, or the window without one; null when there is no such element.
    static CEBase* pChercheElement(const CDocFenetre& clDoc, const CXYString& sNomComplet);

private:
    // The element, then all that lies in it, level by level.
    static void NotifieArborescence(const stCIBLEDISTANTE& st, ICloudNotifModificationPropriete& clNotif,
                                    std::initializer_list<int> tabProprietes);
    static bool bChercheElements(const CDocFenetre& clDoc, const std::vector<CXYString>& tabNoms,
                                 std::vector<CEBase*>& tabElements);
};

class CCloudCmdKXFen : public CCloudCmdFenPageEtat,
                       private CCloudEditeurGraphiqueFen,
                       public CCloudCmd_CmdEditeurGraphique
{
public:
    explicit CCloudCmdKXFen(CDocKXTemplate& clModele)
        : CCloudCmdFenPageEtat(clModele), CCloudCmd_CmdEditeurGraphique(static_cast<CCloudEditeurGraphiqueFen&>(*this))
    {
    }

    bool bExecuteCommande(ICloudCmdParam& clParam, ICloudCmdReponse& clReponse) override;
    bool bExecuteCommandeBinaire(ICloudCmdParam& clParam, ICloudCmdReponse& clReponse) override; // the picture

protected:
    bool bTransmetCommandesInconnues() const override { return true; }
    unsigned nGetTypeCloudPropriete(const stPROPCONNUE& stProp, int nType) const override;
    bool bProprieteChemin(int nType, int nId) const override;
    bool bProprieteType11(int nType, int nId) const override;
    bool bProprieteNom(int nType, int nId) const override;

    bool bResoudCible(ICloudCmdParam& clParam, stCIBLEDISTANTE& stCible) override;
    eLECTUREDISTANTE nLitPropriete(const stCIBLEDISTANTE& stCible, int nId, const CXYString& sNom,
                                   CRedacteurJSON& clRedacteur) override;
    eECRITUREDISTANTE nEcritPropriete(const stCIBLEDISTANTE& stCible, int nId, const INoeudJSON& clValeur,
                                      ICloudNotifModificationPropriete& clNotif) override;
    void ListeProprietes(const stCIBLEDISTANTE& stCible, std::vector<stDESCRIPTEURPROPRIETE>& tab) override;
    int nGetIdPropriete(const CXYString& sNom) override;
    bool bGetNomPropriete(int nId, CXYString& sNom) override;

private:
    void RendCheminRelatif(const CEBase& clElement, int nId, CAny& clValeur) const;
    bool bRendCheminComplet(const CEBase& clElement, int nId, const CAny& clAncienne, CAny& clValeur) const;
    bool bModifie(const stCIBLEDISTANTE& stCible, int nId, CAny clValeur, int nLangue) const;
    bool bCommandeImage(ICloudCmdParam& clParam, ICloudCmdReponse& clReponse);

    CCloudCmdModifieur m_clModifieur;
};
