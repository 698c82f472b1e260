#pragma once
// The elements of the project are brought up to date with the templates that they follow. Those that were closed are
// opened unseen for it; all are saved.

#include "templates/update/template_update_tree.h"

// The answers tell whether an update ran.
class CReactualisationTemplate
{
public:
    // Without messages the user isn't asked either.
    bool bMajTousModeles(bool bOuvertsSeuls, bool bAvecMessages);
    bool bMajDepuisModele(const CXYString& sModele);
    bool bForceMajDepuisModele(const CXYString& sModele); // also those that are up to date
    void AfficheImpactModele(const CXYString& sModele);

private:
    enum eCHOIX
    {
        TOUS,
        EN_RETARD,
        OUVERTS_EN_RETARD
    };
    static std::vector<STTemplateAReac> tabGetUtilisateurs(const CXYString& sModele, eCHOIX eChoix);
    static CTreeMaj clCherche(const std::vector<CXYString>& tabModeles, eCHOIX eChoix);
    static bool bAppliqueMaj(CTreeMaj& clArbre, bool bDemande, bool bForce);
};
