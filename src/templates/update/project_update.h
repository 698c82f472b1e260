#pragma once
// The elements of the project are brought up to date with the templates that they follow. Those that were closed are
// opened unseen for it; all are saved.

#include "templates/model/template_source.h"
#include "templates/update/template_update_tree.h"

#include <span>
#include <unordered_map>

class CDocEdite;

// A template, and the stamp of its file that somebody saw last; 0: whichever.
struct stMODELEVU
{
    CXYString sNom;
    DWORD dwVersion = 0;
};

// The answers tell whether an update ran. No element is opened to find who follows a template.
class CReactualisationTemplate
{
public:
    // Without messages the user isn't asked either.
    bool bMajTousModeles(bool bOuvertsSeuls, bool bAvecMessages);
    bool bMajDepuisModele(const CXYString& sModele, const CDocEdite* pclSaute = nullptr);
    bool bForceMajDepuisModele(const CXYString& sModele); // also updates elements that are up to date
    void AfficheImpactModele(const CXYString& sModele);
    bool bEstSuivi(const CXYString& sModele); // some element uses it, up to date or not
    // Only templates that changed since, and only those who followed them as they were then. Nobody is asked.
    bool bMajModelesModifies(std::span<const stMODELEVU> tabModeles);
    // How many elements, or how many of these, are behind one of their templates.
    int nCompteElementsPasAJour(const std::vector<CXYString>* ptabNoms = nullptr);

private:
    struct stCHOIX
    {
        bool bAussiAJour = false;
        bool bOuvertsSeuls = false;
        const CDocEdite* pclSaute = nullptr; // never updated
        DWORD dwVersion = 0;                 // which the users have applied; 0: any
        bool bMontrent = false;              // also windows that show an internal window which follows
    };

    const std::vector<stMODELESUIVI>& tabGetSuivis(const CXYString& sNom, int nType);
    std::vector<STTemplateAReac> tabGetUtilisateurs(const CXYString& sModele, const stCHOIX& stChoix);
    CTreeMaj clCherche(const std::vector<stMODELEVU>& tabModeles, stCHOIX stChoix);
    static bool bAppliqueMaj(CTreeMaj& clArbre, bool bDemande, bool bForce);

    std::unordered_map<std::u16string, std::vector<stMODELESUIVI>> m_tabSuivis; // of the elements that were asked
};
