#pragma once
// The controls of a template take the place of those that it brought before. What the developer did to these survives:
// his overrides, the controls and parts that he put into them, and where he moved them.

#include "features/arrange/navigation_order.h"
#include "templates/model/template_layers.h"
#include "templates/model/template_source.h"

#include <deque>
#include <unordered_set>

class CDocFenetre;
class CEOptionMenu;
class CERuptureZone;
class CObjetFenetre;
class CTemplateBase;

// One element of the template. Its counterpart in the window is the former one until the new one takes its place.
struct CMajChampElem : stCORRESPONDANCEGABARIT
{
    CEBase* pclAncien = nullptr; // null when the window had none
    CEBase* pclNouveau = nullptr;
    CCodeElement clCode = {}; // the window's own, for the new one
    SIZE moindre{};           // least size for what the window has in the element
};

class CMajChampListe
{
public:
    // Pairs the elements; the former layer may be null. Nothing changes yet. The options are those of the update.
    CMajChampListe(CDocFenetre& clDoc, CEBase& clRacine, CObjetFenetre& clModele, CTemplateBase* pclPrecedent,
                   DWORD dwOptions);
    ~CMajChampListe();

    bool bCreeElements(); // false when one can't be made; the window is still as it was

    void PrepareMaj(); // the former elements leave
    void TermineMaj(CTemplateBase& clNouveau);

private:
    // Something of the developer's, out of its container while that is made anew.
    struct stPARQUE
    {
        std::unique_ptr<CEBase> pclElement, pclBas; // the second: the footer of a break
        CEBase* pclParent;                          // the former one
        int nIndice;
        POINT ptParent, pt; // the second from the corner of that one
    };
    // An element of the template that the developer put into another container.
    struct stDEPLACE
    {
        CMajChampElem* pclElem;
        CEBase* pclParent;
    };

    // A table or a break of one that names a column by its number; null for none.
    struct stCITATION
    {
        CEBase* pclCitant;
        int nId;
        CEBase* pclColonne;
    };

    void NoteSupprimees();
    void Apparie(CEBase& clElement, const std::unordered_map<std::uint64_t, CEBase*>& tabAnciens);
    CMajChampElem* pGetElem(const CEBase* pclElement) const;
    CEBase* pGetResultat(CEBase* pclAncien) const; // what stands for it after the update; null: nothing
    bool bGarde(CEBase& clMembre) const;
    bool bDeplace(const CEBase& clMembre) const;
    std::unique_ptr<CEBase> pCreeElement(CEBase& clElement);
    void Associe(CEBase& clElement, CEBase& clNouveau);
    void PrendIdentite(const CMajChampElem& clElem) const;

    void SauveCodes();
    void NoteCitations(CEBase& clTable);
    void RetireAnciens();
    void CoupePropres(CEBase& clPartant, std::vector<CEBase*>& tabCoupes);
    void CedeNom(CEBase& clElement, std::uint64_t qwIdentifiant);
    void Parque(CEBase& clElement);
    std::unique_ptr<CEBase> pRetire(CEBase& clElement);
    bool bRemetRupture(stPARQUE& st, CEBase& clParent);
    void InsereOption(std::unique_ptr<CEOptionMenu> pclOption);
    void InsereNouveaux();
    void SuitAilleurs(CEBase& clElement) const;
    void ReplaceAjouts();
    void ReplaceDeplaces();
    void Herite(CMajChampElem& clElem, CTemplateBase& clNouveau);
    void SuitRenommages() const;
    void RemetPartiesTableaux() const;

    CDocFenetre& m_clDoc;
    CEBase& m_clRacine;
    CEBase& m_clRacineModele;
    CTemplateBase* const m_pclPrecedent;
    const DWORD m_dwOptions;
    stCORRESPONDANCEGABARIT m_stRacines;
    std::deque<CMajChampElem> m_tabElems;  // elements, each before its children
    CCorrespondances m_tabCorrespondances; // by the template's element and by the former one
    std::vector<CEBase*> m_tabSommets;     // of the template: its outermost controls, then its menus and options
    std::vector<const CMajChampElem*> m_tabSupprimees; // parts that the window does without
    std::vector<CEBase*> m_tabRevenus;                 // elements that the window kept when the template lost them
    std::unordered_set<const CEBase*> m_tabPartants;   // members of the former layer that go
    std::vector<std::unique_ptr<CEBase>> m_tabNouveaux, m_tabRetires;
    std::vector<stPARQUE> m_tabParques;
    std::vector<stDEPLACE> m_tabDeplaces;
    std::vector<stCITATION> m_tabCitations; // the window's own
    std::deque<int> m_tabPlacesOptions;     // in the main menu, for those that come; the last one goes on
    std::vector<std::pair<CEBase*, CCodeElement>> m_tabCodes; // of what is parked
    CZTabOrderMajChamp m_clOrdre;
};
