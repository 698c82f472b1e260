#pragma once
// Something that controls are bound to has changed in the analysis: what each of them can do about it.

#include "autres/commun_editeur/undo/command_objects.h"
#include "binding/model/analysis_modification.h"
#include "platform/host/interface/project/named_part.h"

#include <memory>

class CDocFenetre;
class CEBase;

// What follows from such a change in a window.
class CSynFenetre : public CSynModification
{
public:
    CSynFenetre(CDocFenetre& clDoc, std::span<const int> tabActions, int nDefaut);

    CXYString sGetNomPorteur() const override { return m_sFenetre; }
    DWORD nGetTypeCible() const override { return m_dwTypeFenetre; }
    virtual CXYString sDescription() const { return {}; } // the place in what it concerns

protected:
    bool bFenetre(CDocFenetre& clDoc) const; // the document is the window's

private:
    const CXYString m_sFenetre;
    const DWORD m_dwTypeFenetre;
};

class CSynFenPageCommun : public CSynFenetre
{
public:
    CSynFenPageCommun(CDocFenetre& clDoc, CEBase& clElement, int nPropriete, CModificationAnalyse& clSource,
                      std::span<const int> tabActions, int nDefaut);

    UINT nGetIdLibelleAction(int nAction) const override;
    CXYString sGetNomElement() const override { return m_sNom; }
    CXYString sDescription() const override; // the caption of the property

    bool bAssocieDocument(CDocument& clDoc) override; // finds the control again; false when it is gone
    std::unique_ptr<CFoncUtil> pCreeFonc() override;

protected:
    std::unique_ptr<CFoncUtil> pCreeSuppression() const;

    const CXYString m_sNom;
    const int m_nType, m_nPropriete;
    CModificationAnalyse& m_clSource; // the change keeps the record
    CEBase* m_pclElement = nullptr;
};

class CSynModSuppression final : public CSynFenPageCommun
{
public:
    CSynModSuppression(CDocFenetre& clDoc, CEBase& clElement, int nPropriete, CModificationAnalyse& clSource);
    std::unique_ptr<CFoncUtil> pCreeFonc() override;
};

class CSynModType final : public CSynFenPageCommun
{
public:
    CSynModType(CDocFenetre& clDoc, CEBase& clElement, int nPropriete, CModificationAnalyse& clSource);
    std::unique_ptr<CFoncUtil> pCreeFonc() override;
};

class CSynModModification final : public CSynFenPageCommun
{
public:
    CSynModModification(CDocFenetre& clDoc, CEBase& clElement, int nPropriete, CModificationAnalyse& clSource);
    std::unique_ptr<CFoncUtil> pCreeFonc() override;
};

class CSynModInfoRad final : public CSynFenPageCommun
{
public:
    CSynModInfoRad(CDocFenetre& clDoc, CEBase& clElement, int nPropriete, CModificationAnalyse& clSource);
    bool bAssocieDocument(CDocument& clDoc) override;
    std::unique_ptr<CFoncUtil> pCreeFonc() override;

private:
    CDocFenetre* m_pclDoc = nullptr;
};

class CSynModRenommageViaPropLiaison final : public CSynFenPageCommun
{
public:
    CSynModRenommageViaPropLiaison(CDocFenetre& clDoc, CEBase& clElement, int nPropriete,
                                   CModificationAnalyse& clSource);
    std::unique_ptr<CFoncUtil> pCreeFonc() override;
};

// A query that the window keeps reads something that has another name: it is replaced by one that reads the same.
class CSynchroRenommeRequeteIntegre final : public CSynFenetre
{
public:
    CSynchroRenommeRequeteIntegre(CDocFenetre& clDoc, const CXYString& sRequete, CTReference<IPartieNommee> clNouvelle);

    CXYString sGetNomElement() const override { return m_sRequete; }
    UINT nGetIdLibelleAction(int nAction) const override;
    bool bAssocieDocument(CDocument& clDoc) override;
    std::unique_ptr<CFoncUtil> pCreeFonc() override;

private:
    const CXYString m_sRequete;
    const CTReference<IPartieNommee> m_clNouvelle;
    CDocFenetre* m_pclDoc = nullptr;
};

// Attach a record to each change that concerns the window, or one of its controls. False when none does.
bool bSynchroniseModificationsAnalyse(CDocFenetre& clDoc, CListeSynModification& clListe);
bool bSynchroniseLiaisonsElement(CDocFenetre& clDoc, CEBase& clElement, CListeSynModification& clListe);
