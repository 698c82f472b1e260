#pragma once
// "Projet > Rechercher et remplacer": a text is looked for in all windows and queries of the project, or in the active
// window. What was found stands in the pane "Résultats", from where one goes there or replaces it.

#include "platform/host/interface/tools/project_search.h"
#include "platform/host/interface/tools/results.h"

#include <functional>
#include <string>
#include <vector>

class CApplicationHote;

class CRechercheProjet : public IReceveurRecherche
{
public:
    explicit CRechercheProjet(CApplicationHote& clHote) : m_clHote(clHote) {}
    void Demande(); // opens the dialog, and does what it asks

    struct stOPTIONS
    {
        std::u16string sTexte{}, sPar{};
        bool bCasse = false, bMotEntier = false, bCode = true, bFenetreActive = false;
    };
    void Cherche(const stOPTIONS& stOptions);
    void Montre(); // in the results
    void RemplaceToutEtMontre();
    int nRemplaceTout(); // all that can be, as it is now; closed windows are saved
    int nGetNombre() const { return static_cast<int>(m_tabTrouves.size()); }

    void Soumet(IElementRecherche& clElement, const stDEMANDERECHERCHE& stDemande) override;

private:
    struct stTROUVE
    {
        std::u16string sFenetre{}, sEmplacement{}, sTexte{}, sApercu{};
        std::u16string sCle{};                 // tells it again after another search
        bool bLibelle = false;                 // with call letters, which nobody reads
        std::vector<stPLAGETEXTE> tabPlages{}; // ranges that are replaced
        std::function<void()> pfnOuvre{};
        CTReference<IActionOnRemplacer> clRemplace{}; // null when it can't be
    };

    void ChercheFenetre(const CXYString& sNom, int nType, const stDEMANDERECHERCHE& stDemande);
    void ChercheCode(const CXYString& sNom);
    void ChercheRequete(const CXYString& sNom, const CXYString& sSql, std::function<void()> fOuvre);
    void Remplace(const std::u16string& sCle);
    int nRemplace(const std::function<bool(const stTROUVE&)>& fVoulu);
    void MajModeles() const; // whose windows may follow them by themselves
    std::u16string sRemplace(const stTROUVE& st) const;
    void MontreTextes(const std::vector<stTROUVE>& tabTextes, const std::u16string& sTitre, bool bActions);

    CApplicationHote& m_clHote;
    stOPTIONS m_stOptions;
    std::u16string m_sFenetre; // the window that is searched
    std::vector<stTROUVE> m_tabTrouves, m_tabRemplaces;
    std::vector<stRESULTAT> m_tabManquent; // what can't be searched
};

// Where the text stands, without overlaps. A caption is found as it is read: "V&alider" is "Valider".
std::vector<stPLAGETEXTE> tabCherche(const std::u16string& sTexte, const std::u16string& sCherche, bool bCasse,
                                     bool bMotEntier, bool bLibelle = false);
