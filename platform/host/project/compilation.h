#pragma once
// Compiles the windows of the project, and keeps what was found.

#include "platform/host/interface/application/host_object.h"
#include "platform/host/interface/tools/compile_errors.h"
#include "platform/host/interface/tools/results.h"
#include "platform/host/interface/tools/window_tools.h"

#include <functional>
#include <map>
#include <string>
#include <unordered_map>
#include <vector>

class CApplicationHote;

// Service 51. An error lives as long as the pane shows it.
class CListeErreursHote : public IObjetHote, public IListeErreursHote
{
public:
    // Around the compilation of a project element: what it doesn't have any more is forgotten. Elements are told apart
    // by their names: a file that somebody copied has the identifier of the first.
    void DebutObjet(const std::u16string& sNom);
    void FinObjet();
    std::vector<CTReference<ICplErreur>> tabGetErreurs(const std::u16string& sNom) const; // in the order of its parts
    void Vide();

    // ---- IListeErreursHote
    void DeclareGestion(IGestionErreur&) override {} // each error names its own
    int nOuvreEntree(int nPrecedente, ULONGLONG ullElement, DWORD dwGenre, DWORD dwSousGenre,
                     ULONGLONG ullObjet) override;
    CTReference<ICplErreur> pCreeErreur(IGestionErreur& clGestion, int nEntree, const stCLEERREURCPL& stCle) override;
    void AjouteErreur(ICplErreur& clErreur) override;
    void FermeEntree(int nEntree, int nCle, DWORD dwMarques) override;
    void ErreurRelachee(ICplErreur& clErreur) override;

private:
    using CCle = std::pair<std::u16string, ULONGLONG>; // project element, element in it
    struct stERREUR
    {
        CTReference<ICplErreur> clErreur;
        bool bTrouvee;        // by the present compilation
        std::size_t nCle = 0; // of what it was asked for by
    };
    struct stENTREE
    {
        CCle Cle;
        std::vector<stERREUR> tabErreurs;
    };
    void Oublie(int nEntree);

    std::unordered_map<int, stENTREE> m_tabEntrees;
    std::map<CCle, int> m_tabParElement;
    std::unordered_map<const ICplErreur*, int> m_tabParErreur;
    std::map<std::u16string, std::vector<int>> m_tabParObjet; // entries in the order of the last compilation
    std::u16string m_sObjet;
    std::vector<int> m_tabOuvertes;
    std::size_t m_nCleDemandee = 0;
    int m_nCourante = 0, m_nDerniere = 0;
};

// Service 66.
class CObjetsOuvertsHote : public IObjetHote, public IObjetsOuvertsHote
{
public:
    explicit CObjetsOuvertsHote(CApplicationHote& clApplication) : m_clApplication(clApplication) {}

    // With a reference; null when no module edits such elements, or it can't be read.
    IEdObjet* pOuvre(int nType, const std::u16string& sNom);
    // The element can be asked for from now on.
    void Connait(ULONGLONG ullIdentifiant, int nType, const std::u16string& sNom);

    IEdObjet* pGetObjetCourant() override;
    IEdObjet* pGetObjet(ULONGLONG ullIdentifiant) override;

private:
    CApplicationHote& m_clApplication;
    std::map<ULONGLONG, std::pair<int, std::u16string>> m_tabConnus; // kind and name
};

// Service 29.
class CActionsErreurHote : public IObjetHote, public IActionsErreurHote
{
public:
    CTReference<CActionErreur> pCreeRemplacementNom(const CXYString& sAncien, const CXYString& sNouveau) override;
    CTReference<CActionErreur> pCreeAction(ICplErreur& clErreur, int nType, CKXBuffer& clBuffer) override;
};

class CCompilationHote
{
public:
    explicit CCompilationHote(CApplicationHote& clApplication)
        : m_clApplication(clApplication), m_clObjets(clApplication)
    {
    }

    void CompileElement(int nType, const std::u16string& sNom); // and shows what was found
    void CompileProjet();
    void Vide(); // before the project or the modules go

    CListeErreursHote& clGetErreurs() { return m_clErreurs; }
    CObjetsOuvertsHote& clGetObjets() { return m_clObjets; }
    CActionsErreurHote& clGetActions() { return m_clActions; }

private:
    struct stCOMPILE
    {
        int nType;
        std::u16string sNom;
        ULONGLONG ullObjet = 0; // 0: it couldn't be compiled
        std::vector<CTReference<ICplErreur>> tabDesactivees{};
        std::vector<stRESULTAT> tabCode{}; // what its code names, and nobody has
    };
    void Compile(stCOMPILE& st);
    std::function<void()> pfnVise(std::size_t nCompile); // before one of its errors is reached or changed
    void VerifieCode(stCOMPILE& st, IEdObjet& clObjet);
    void Recompile(std::size_t nCompile);
    void Montre();
    void AjouteResultats(std::vector<stRESULTAT>& tab, std::size_t nCompile);
    stRESULTAT stGetResultat(const CTReference<ICplErreur>& clErreur, std::size_t nCompile);
    void Reactive(std::size_t nCompile, std::size_t nErreur);

    CApplicationHote& m_clApplication;
    CListeErreursHote m_clErreurs;
    CObjetsOuvertsHote m_clObjets;
    CActionsErreurHote m_clActions;
    std::u16string m_sTitre;
    std::vector<stCOMPILE> m_tabCompiles; // what the pane shows
};
