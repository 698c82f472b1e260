#pragma once
// Service 23: the queries of the project, each a ".sql" element, and those that its windows keep.

#include "platform/host/interface/application/host_object.h"
#include "platform/host/interface/project/link_paths.h"
#include "platform/host/interface/project/named_part.h"
#include "platform/host/interface/project/queries.h"

class CEnvironnementHote;
class CProjetHote;

class CServiceRequetes : public IObjetHote,
                         public IServiceRequetesHote,
                         public IEditeurRequetesHote,
                         public IServicePartiesHote,
                         public IServiceCheminsLiens
{
public:
    explicit CServiceRequetes(CEnvironnementHote& clEnvironnement) : m_clEnvironnement(clEnvironnement) {}

    // ---- IServiceRequetesHote
    CTReference<IFichierGenerique> pGetRequete(const CXYString& sNom) override;
    CTReference<IPartieNommee> pCree(IProjetHote* pclProjet, const CXYString& sNom, HWND hParent, int& nEtat) override;
    CTReference<IPartieNommee> pRenomme(IPartieNommee& clRequete, const CXYString& sAncien, const CXYString& sNouveau,
                                        CRenommages& tabColonnes) override;
    int nCreeDansProjet(HWND hParent) override;

    bool bModifie(const CXYString& sRequete); // a query of the project, in a text box; false when it can't be read

    // ---- IEditeurRequetesHote: a text box, which closes before anything else goes on
    int nOuvreEditeur(IPartieNommee& clRequete, IInterfaceAddRefRelease& clContexte) override;
    void FermeEditeur(int) override {}
    eEDITIONREQUETE eEditeModal(IPartieNommee& clRequete, HWND hParent) override;

    // ---- IServicePartiesHote
    CTReference<IPartieNommee> pDecodePartie(const CXYString& sNom, CKXBuffer& clDescription) override;
    bool bGetNomPartie(const STInfoExplorateur&, int, CXYString&) override { return false; } // elements keep their own
    void PartieChangee(IPartieNommee&) override {} // parts are read when they are asked for

    // ---- IServiceCheminsLiens
    CChemin tabGetChemin(IAnalyseGenerique& clAnalyse, const CXYString& sDepart, const CXYString& sArrivee,
                         bool bVersUn) override;

private:
    CTReference<IPartieNommee> pSaisit(const CXYString& sNom, HWND hParent, int& nEtat, CXYString sSql = {});

    CEnvironnementHote& m_clEnvironnement;
};

// The query of a text, over the project's database; null, and the reason, when it can't be read or would write.
CTReference<IFichierGenerique> pCreeRequeteDonnees(CProjetHote& clProjet, const CXYString& sNom, const CXYString& sSql,
                                                   CXYString& sErreur);
