#pragma once
// What a project has beside its elements: its database, its queries, what its code declares.

#include "platform/host/analysis/code_browser.h"
#include "platform/host/analysis/database_analysis.h"
#include "platform/host/interface/project/live_rows.h"
#include "platform/host/interface/project/queries.h"

class CProjetHote;
class IEditeurFenetre;

IEditeurFenetre* pGetEditeurFenetres(); // of the module that has one; null without

class CDonneesProjet : public IRepertoireElements
{
public:
    // The database is made from the script of the same name, when only that is there.
    CDonneesProjet(CProjetHote& clProjet, const std::u16string& sBase);
    void OuvreBase(const std::u16string& sBase); // in place of the one before

    CAnalyseSqlite* pGetAnalyse(); // as it is now; null in a project without a database
    INavigateurCode* pGetNavigateur();
    CTReference<IFournisseurDonnees> pCreeFournisseur();
    CTReference<IElementRequetes> pGetElement(const CXYString& sNom, int nType) override;
    CTReference<IFichierGenerique> pGetRequete(const CXYString& sNom); // of the project; null without
    const std::u16string& sGetErreur() const { return m_sErreur; }     // of the script

private:
    CProjetHote& m_clProjet;
    std::u16string m_sErreur;
    CTReference<CAnalyseSqlite> m_clAnalyse;
    std::unique_ptr<CNavigateurProjet> m_pclNavigateur;
    const std::shared_ptr<const void> m_pVie = std::make_shared<int>(); // tells those who may outlive it
};
