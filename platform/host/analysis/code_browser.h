#pragma once
// What the project's code declares, as the table "declarations.tsv" of its folder tells, and the controls of its
// windows. A line holds a genre, the element that declares, a name and a type, between tabs:
//
//   structure   ST_Adresse                              a type, whose members follow as lines "membre"
//   membre      ST_Adresse   sVille    chaîne
//   variable    FEN_Client   gtabLignes ST_Ligne[10]    of a window, of a collection, or of the project (empty)
//   procedure   COL_Calculs  Remise    réel   rMontant:réel,nQuantite:entier
//   requete     FEN_Client   reqVilles SELECT DISTINCT ville FROM client
//   renommee    FEN_Client   gnAncien  gnNumero     a variable has another name now

#include "platform/host/interface/code/code_element.h"
#include "platform/host/interface/code/procedures.h"
#include "platform/host/interface/project/compilation.h"
#include "platform/windows/types.h"

#include <filesystem>
#include <functional>
#include <memory>
#include <string>

struct stDECLARATION
{
    std::u16string sNom, sPorteur;
    DWORD dwMasque = 0; // the masks that it answers to
    int nType = 0;
    std::u16string sStructure; // whose members it has
    bool bTableau = false;
    int nTaille = 0;     // of an array; 0: it grows
    int nGenre = 0;      // of a container
    int nTypeChamp = -1; // of a control
    std::u16string sSql;
    std::vector<std::pair<std::u16string, int>> tabParametres; // with their types
    std::vector<std::shared_ptr<stDECLARATION>> tabEnfants;
};
using CDeclaration = std::shared_ptr<stDECLARATION>;

class CNavigateurProjet : public INavigateurCode, public IProceduresHote, public IRenommagesCode
{
public:
    struct stHOTE
    {
        std::function<int(const CXYString& sNom)> fTypeElement;
        std::function<std::vector<CDeclaration>(const CXYString& sFenetre)> fChamps;
        std::function<CTReference<IFichierGenerique>(const CXYString& sNom, const CXYString& sSql)> fRequete;
    };
    CNavigateurProjet(std::string sTable, stHOTE stHote) : m_sTable(std::move(sTable)), m_stHote(std::move(stHote)) {}

    int nGetNbCollections() override;
    CTReference<IElementGenerique> pGetCollection(int nIndice) override;
    CTReference<IElementGenerique> pGetElement(const CXYString& sNom) override;
    std::vector<CTReference<IElementGenerique>> tabGetElements(const CXYString& sSource) override;
    CTReference<IElementGenerique> pGetElementProjet() override;
    CTReference<IElementGenerique> pCherche(const CXYString& sNom) override;
    int nGetTypeSource(const CXYString& sNom) override { return m_stHote.fTypeElement(sNom); }

    CXYString sGetNouveauNom(const CXYString& sSource, const CXYString& sVariable) override;

    // ---- IProceduresHote. They are written into the table.
    bool bPeutCreer(const CXYString& sPorteur) override;
    CXYString sCree(const CXYString& sPorteur, const CXYString& sParametres) override;
    bool bGetDeclaration(const CXYString& sPorteur, const CXYString& sNom, CXYString& sDeclaration) override;
    bool bFixeDeclaration(const CXYString& sPorteur, const CXYString& sNom, const CXYString& sDeclaration) override;

private:
    void Lit(); // when the table has changed
    CDeclaration clPorteur(const std::u16string& sNom);
    CDeclaration pChercheProcedure(const CXYString& sPorteur, const CXYString& sNom); // null without
    bool bChangeTable(const std::function<void(std::string& sContenu)>& fChange);
    CTReference<IElementGenerique> pCree(const CDeclaration& cl) const;

    const std::string m_sTable;
    const stHOTE m_stHote;
    std::filesystem::file_time_type m_tLue{};
    bool m_bLue = false;
    CDeclaration m_clProjet;
    std::vector<CDeclaration> m_tabPorteurs; // windows and collections
    struct stRENOMMAGE
    {
        std::u16string sPorteur, sAncien, sNouveau;
    };
    std::vector<stRENOMMAGE> m_tabRenommages;
    std::shared_ptr<std::vector<CDeclaration>> m_ptabStructures;
};
