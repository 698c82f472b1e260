#pragma once
// What the controls of one window can be bound to: the roots of the binding tree, and the items that paths lead to.

#include "binding/tree/binding_item.h"
#include "features/filters/feature_filters.h"
#include "platform/windows/types.h"

#include <initializer_list>
#include <optional>

class CElementSelection;
class CGIElementLiaisonRootAnalyse;
class CObjetKX;
class IPartieNommee;
class IProjetHote;
class IRepertoireElements;
class IServiceRequetesHote;

// Whose bindings are meant: an element, and the window that holds it.
struct stSourceLiaison
{
    stSourceLiaison() = default;
    stSourceLiaison(CObjetKX& clObjet, const CElementSelection& clElement);

    void Vide() { *this = {}; }
    bool bMemeObjet(const stSourceLiaison& stAutre) const; // the elements may differ

    CXYString sObjet;
    int nType = 0; // of the object
    CXYString sElement;
};

// An element that the code browser has at its first level.
struct CRacineIElementGeneriquePourBindingBRW
{
    CTReference<IElementGenerique> clElement;
    bool bCollection; // shown by its name; what the others hold stands directly at the first level
};

class CGestionElementLiaison
{
public:
    using eType = CGIElementLiaison::eGIEL_Type;

    CGestionElementLiaison() = default;
    CGestionElementLiaison(const CGestionElementLiaison&) = delete;
    CGestionElementLiaison& operator=(const CGestionElementLiaison&) = delete;
    virtual ~CGestionElementLiaison();

    // ---- What it serves. Everything may be missing: then there is less to be bound to.
    void Initialise(const stSourceLiaison& stSource, IProjetHote* pclProjet, CObjetKX* pclObjet,
                    IFilterFoncEd* pclFiltre = nullptr);
    void InitialiseAnalyse(IAnalyseGenerique* pclAnalyse); // only its files and items
    void InitialiseDepuis(const CGestionElementLiaison& clAutre);
    void FixeSource(const stSourceLiaison& stSource); // for another element, or another window of the project
    void Vide();
    void RazDisponibilites();

    // ---- Which roots the tree offers, in the order in which paths are looked up
    void FixeTypesRacines(std::initializer_list<eType> tabTypes) { m_tabTypesRacines = tabTypes; }
    void FixeTypesRacines(const std::vector<eType>& tabTypes) { m_tabTypesRacines = tabTypes; }
    virtual void FixeTypesRacinesDefaut();
    bool PlaceTypeApresVariables(eType eRacine); // false without variables
    bool PlaceProceduresApresVariables() { return PlaceTypeApresVariables(CGIElementLiaison::RACINE_PROCEDURES); }
    void RetireTypeRacine(eType eRacine) { std::erase(m_tabTypesRacines, eRacine); }
    const std::vector<eType>& tabGetTypesRacines() const { return m_tabTypesRacines; }

    // ---- Roots; null for a source that there isn't
    virtual CPtrElementLiaison pGetRacine(eType eRacine);
    CPtrElementLiaison pGetRacineAnalyse();
    CPtrElementLiaison pGetRacineRequete();
    CPtrElementLiaison pGetRacineRequeteIntegree();
    CPtrElementLiaison pGetRacineRequeteKS();
    CPtrElementLiaison pGetRacineVariable();
    CPtrElementLiaison pGetRacineProcedure();
    CPtrElementLiaison pGetRacineChampGenerique() { return bAvecCode() ? pCreeRacineChampGenerique() : nullptr; }

    // ---- Paths. Indices of arrays don't count.
    virtual CPtrElementLiaison pChercheElement(const CXYString& sChemin);
    virtual CPtrElementLiaison pChercheElementDansRacine(eType eRacine, const CXYString& sNom);
    // Every item on the way, the root first. False when it ends before the path does.
    bool bGetCheminElements(const CXYString& sChemin, CGIElementLiaisonArrayAuto& tabChaine);
    bool bGetDescriptionTypeChemin(CXYString& sType, const CXYString& sChemin);

    // ---- What there is
    bool bAnalyseDisponible() const; // with files or views
    bool bVariablesDisponibles();
    bool bProceduresDisponibles();
    bool bRequetesKSDisponibles();

    // ---- Queries that the window keeps. False, and nothing changed, when there is none of that path.
    bool bCreeRequeteIntegree(CXYString& sNom, HWND hParent);
    // In place; true when the user accepts it. When he changed it, gives it as it was before, for whoever can undo.
    bool bModifieRequeteIntegree(const CXYString& sChemin, HWND hParent,
                                 CTReference<IPartieNommee>* pclAvant = nullptr);
    bool bSupprimeRequeteIntegree(const CXYString& sChemin, bool bMarqueModifie);
    // From a modal dialog, which makes way for the host's editor meanwhile.
    int nCreeRequeteIntegreeDepuisDialogue(CXYString& sNom, HWND hDialogue); // eETATREQUETE
    int nAppelleServiceRequetesDepuisDialogue(HWND hDialogue);               // a query of the project
    int nTermineServiceRequetes();

    // ---- Its sources, for the items
    IAnalyseGenerique* pGetAnalyse() const { return m_clAnalyse.pclGet(); }
    IProjetHote* pGetProjet() const { return m_pclProjet; }
    CObjetKX* pGetObjet() const { return m_pclObjet; }
    INavigateurCode* pGetNavigateur() const { return m_pclNavigateur; }
    IRepertoireElements* pGetRepertoireElements() const { return m_pclRepertoire; }
    IServiceRequetesHote* pGetServiceRequetes();
    IFilterFoncEd* pGetFiltre() const { return m_clFiltre.pclGet(); } // of the window's targets
    const stSourceLiaison& stGetSource() const { return m_stSource; }
    int nGetTypeSource() const;
    CTReference<IElementGenerique> pGetElementSource() const;
    CTReference<IElementGenerique> pChercheVariableGenerique(const CXYString& sNom);
    std::vector<CRacineIElementGeneriquePourBindingBRW> RemplitRacinesGeneriques() const;

    // From here on the elements of the window share what the code declares, which is asked once. For many searches
    // while nothing changes, until the next Initialise.
    void FigeRacinesGeneriques() { m_tabRacinesFigees = RemplitRacinesGeneriques(); }

    bool m_bTousElements = false; // the browser's own judgement of what is offered doesn't count

protected:
    virtual CPtrElementLiaison pCreeRacineChampGenerique();

private:
    bool bAvecCode() const { return !m_stSource.sObjet.bEstVide() && m_pclNavigateur; }
    bool bExisteElementGenerique(DWORD dwMasque) const;
    bool bDisponible(std::optional<bool>& bConnu, DWORD dwMasque);
    bool bDescendChemin(CPtrElementLiaison clElement, std::u16string_view sChemin,
                        CGIElementLiaisonArrayAuto& tabChaine);

    CObjetKX* m_pclObjet = nullptr; // keeps the embedded queries
    IProjetHote* m_pclProjet = nullptr;
    CTReference<IAnalyseGenerique> m_clAnalyse;
    INavigateurCode* m_pclNavigateur = nullptr;
    IRepertoireElements* m_pclRepertoire = nullptr;
    stSourceLiaison m_stSource;
    IServiceRequetesHote* m_pclServiceRequetes = nullptr;
    CPtrElementLiaison m_clRacineAnalyse;
    std::optional<bool> m_bVariables, m_bProcedures, m_bRequetesKS;
    CTReference<IFilterFoncEd> m_clFiltre;
    std::vector<eType> m_tabTypesRacines;
    std::optional<std::vector<CRacineIElementGeneriquePourBindingBRW>> m_tabRacinesFigees;
};
