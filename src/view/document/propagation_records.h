#pragma once
// Something that controls are bound to has changed in the analysis: what each of them can do about it.

#include "autres/commun_editeur/documents/synchronisation_records.h"
#include "autres/commun_editeur/undo/command_objects.h"

#include <memory>

class CDocFenetre;
class CEBase;

// One change of the analysis, with the records of the controls that it concerns.
class CModificationAnalyse : public CSynModification
{
public:
    enum eGENRE : int
    {
        SUPPRESSION = 1,
        RENOMMAGE = 2,
        MODIFICATION = 3, // of the type
        INFOSPARTAGEES = 5,
    };
    // A file, or "file.item"; the new name of a renamed one; the types of an item that has another.
    CModificationAnalyse(eGENRE eGenre, const CXYString& sAncien, const CXYString& sNouveau, int nAncienType = 0,
                         int nNouveauType = 0);

    eGENRE eGetGenre() const { return m_eGenre; }
    const CXYString& sGetAncien() const { return m_sAncien; }
    const CXYString& sGetNouveau() const { return m_sNouveau; }
    int nGetAncienType() const { return m_nAncienType; }
    int nGetNouveauType() const { return m_nNouveauType; }
    bool bConcerne(const CXYString& sLiaison) const; // that name, or something below it

    int nGetCategorie() const override { return m_eGenre; }
    CXYString sGetNomPorteur() const override { return m_sAncien; }

private:
    const eGENRE m_eGenre;
    const CXYString m_sAncien, m_sNouveau;
    const int m_nAncienType, m_nNouveauType;
};

class CSynFenPageCommun : public CSynModification
{
public:
    CSynFenPageCommun(CDocFenetre& clDoc, CEBase& clElement, int nPropriete, CModificationAnalyse& clSource,
                      std::span<const int> tabActions, int nDefaut);

    UINT nGetIdLibelleAction(int nAction) const override;
    CXYString sGetNomPorteur() const override { return m_sFenetre; }
    CXYString sGetNomElement() const override { return m_sNom; }
    CXYString sDescription() const; // the caption of the property

    DWORD nGetTypeCible() const override { return m_dwTypeFenetre; }
    bool bAssocieDocument(CDocument& clDoc) override; // finds the control again; false when it is gone
    std::unique_ptr<CFoncUtil> pCreeFonc() override;

protected:
    std::unique_ptr<CFoncUtil> pCreeSuppression() const;

    const CXYString m_sFenetre, m_sNom;
    const DWORD m_dwTypeFenetre;
    const int m_nType, m_nPropriete;
    CModificationAnalyse& m_clSource; // which keeps the record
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

class CSynModRenommageViaPropLiaison final : public CSynFenPageCommun
{
public:
    CSynModRenommageViaPropLiaison(CDocFenetre& clDoc, CEBase& clElement, int nPropriete,
                                   CModificationAnalyse& clSource);
    std::unique_ptr<CFoncUtil> pCreeFonc() override;
};

// Attach a record to each change that concerns the window, or one of its controls. False when none does.
bool bSynchroniseModificationsAnalyse(CDocFenetre& clDoc, CListeSynModification& clListe);
bool bSynchroniseLiaisonsElement(CDocFenetre& clDoc, CEBase& clElement, CListeSynModification& clListe);
