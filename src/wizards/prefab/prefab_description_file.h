#pragma once
// The folder of a ready-made control, as its "description.json" tells: the window that holds the control, pictures, and
// the files that it needs. Texts may be given for each language: {"FR": "...", "US": "..."}.

#include "wizards/prefab/prefab_catalogue.h"

#include <span>

class CEBase;
class INoeudJSON;

// The language of the program, as projects number them: 1 French, 2 American, 8 Spanish, 35 Chinese; 0 for another.
int nGetLangueProduit();

class CChampPrefa_SourceRepMetier : public CChampPrefa_SourceBase
{
public:
    explicit CChampPrefa_SourceRepMetier(CChampPrefaManagerBase& clManager) : m_clManager(clManager) {}

    // Null for a file that can't be read, and for one that names nothing to insert.
    std::unique_ptr<CChampPrefaBase> pLitDescription(const char16_t* pszChemin);
    const CXYString& sGetDossier() const { return m_sDossier; } // ends with a separator

    CXYString sGetCheminComplet(const CXYString& sNom) const; // empty for an empty name
    CXYString sGetCheminVignette() const override { return sGetCheminComplet(m_sVignette); }
    CXYString sGetCheminVignetteAnimee() const override { return sGetCheminComplet(m_sVignetteAnimee); }
    void GetVignette(CAny& clImage, CObjetFenetre* pclFenetre) override;
    void GetVignetteSiDisponible(CAny& clImage, CObjetFenetre* pclFenetre) override
    {
        GetVignette(clImage, pclFenetre);
    }
    bool bCorrespondTypeChamp(int nType) const override { return nType == 0 || nType == m_nTypeChamp; }
    bool bEstExecutable() const override { return m_bExecutable; }
    CXYString sGetID() const override { return m_sIdentifiant; }

protected:
    virtual bool bEstFichierAnnexe(const char16_t* pszChemin) const;
    virtual void LitCleSupplementaire(const CXYString& /*sNom*/, INoeudJSON& /*clValeur*/) {}

    const std::vector<CXYString>& ListeFichiersAnnexes();                   // names, without the folders below
    void MarqueLienChampMetier(std::span<CEBase* const> tabElements) const; // and what lies in them
    void SelectionneAgencementLangue(CObjetFenetre& clObjet) const;

    CChampPrefaManagerBase& m_clManager;
    CXYString m_sDossier;
    CXYString m_sPrincipal; // the file with the control
    CXYString m_sIdentifiant;
    int m_nVersion = 1;
    std::vector<CXYString> m_tabExecutables; // below the folder of the programs' files: "CM\..."
    CXYString m_sVignette, m_sVignetteAnimee;
    bool m_bGabaritFenetre = true; // takes the looks of the edited window
    bool m_bConstruitVignette = true;
    bool m_bExecutable = true;
    int m_nTypeChamp = 0; // which the control stands for; 0: any

private:
    bool bLitMembre(CChampPrefaBase& clPrefa, const CXYString& sNom, INoeudJSON& clValeur);

    std::vector<CXYString> m_tabAnnexes;
    bool m_bAnnexesLues = false;
};
