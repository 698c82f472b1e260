#pragma once
// The audit of the project's own windows, internal windows and templates.

#include "checks/audit/audit_base.h"

class CDocFenetre;

class CConcentrateurAuditStatiqueFen final : public CConcentrateurAuditStatique
{
public:
    using CConcentrateurAuditStatique::CConcentrateurAuditStatique;

    void ListeElements(std::vector<CXYString>& tabNoms) override;
    CTReference<CObjetFenetre> pOuvreDocument(const CXYString& sNom, const CXYString& sChemin, int nType,
                                              bool bModification) override;
    // A window that the user has open isn't saved: it comes to the front, where he sees the changes and can undo them.
    bool bSauveDocument(CObjetFenetre& clObjet) override;
    void LibereDocument(CTReference<CObjetFenetre> clObjet) override;
    static void AfficheObjet(CObjetFenetre* pclObjet); // in its editor

private:
    CTReference<CObjetFenetre> pOuvrePourModification(const CXYString& sNouvelle, const CXYString& sChemin, int nType);

    CDocFenetre* m_pclDocCache = nullptr; // was opened here, unseen, for the changes
};

void ListeFenetresAudit(ICollecteurAudit* pclClient, std::vector<CXYString>& tabNoms);

// All the checks, in the order in which the host lists them.
void AjouteControlesAudit(ICollecteurAudit& clClient);
