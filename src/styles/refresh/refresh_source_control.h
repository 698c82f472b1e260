#pragma once
// The files that a refresh will write, add and delete, as source control has to know them: checked out together before
// it, handed in together afterwards. Without source control nothing is to be done, and everything succeeds.

#include "base/text/shared_text.h"

#include <string>
#include <unordered_set>
#include <vector>

class IControleModification;
class IDepotSourcesHote;

class CReacAspect_OperationKVR
{
public:
    CReacAspect_OperationKVR();

    bool bHorsBase(const CXYString& sChemin) const;   // false without source control
    bool bPeutEcrire(const CXYString& sChemin) const; // as it is now

    // The first that is said of a path holds.
    void AjouteSiHorsBase(const CXYString& sChemin);
    void Extrait(const CXYString& sChemin);
    void PrepareEcriture(const CXYString& sChemin);
    void PrepareSuppression(const CXYString& sChemin);
    void SupprimeRepertoire(const CXYString& sChemin);

    bool bExtraitTout();
    bool bValide(bool bDossiers); // with the folders that are to go

private:
    enum EKVROperation
    {
        EXTRACTION = 1,
        AJOUT,
        SUPPRESSION,
        SUPPRESSION_DOSSIER
    };
    struct STReacAspect_KVR
    {
        CXYString sChemin;
        EKVROperation eOperation;
    };
    void Note(const CXYString& sChemin, EKVROperation eOperation);
    std::vector<CXYString> tabGet(EKVROperation eOperation) const;
    bool bDossierDansBase(const CXYString& sChemin) const;

    IControleModification* m_pclControle = nullptr; // null without source control
    IDepotSourcesHote* m_pclDepot = nullptr;
    std::vector<STReacAspect_KVR> m_tabOperations;
    std::unordered_set<std::u16string> m_tabChemins;
};
