#pragma once
// The tree of what something can be bound to. Branches are read when they are opened, so that a large database costs no
// more than a small one. Arrays are chosen by their index, in a table beside the tree.

#include "binding/dialogs/binding_controls.h"

#include <functional>
#include <map>
#include <string>

class CArbreElementLiaison : public CChampElementLiaison
{
public:
    enum eOPTIONS : DWORD
    {
        INDICES_ADROITE = 1, // where the window has the table of indices
        GARDE_COULEUR = 2,   // also when the selected element can't be bound to
    };

    // One level of the path that leads to what is selected.
    struct stIndiceInfo
    {
        CXYString sNom{}; // path of the item
        CXYString sLibelle{};
        CXYString sChemin{}; // of its branch; may be empty
        CXYString sDetail{};
        bool bIndice = false; // the path names one element of it
        int nIndice = -1;     // from 1; -1: not chosen yet
        bool bDeconseille = false;
    };
    using CIndices = std::vector<stIndiceInfo>;

    CArbreElementLiaison(const CXYString& sArbre, const CXYString& sTableIndices, CGestionElementLiaison& clGestion,
                         DWORD dwOptions = 0)
        : CChampElementLiaison(clGestion), m_sArbre(sArbre), m_sTableIndices(sTableIndices), m_dwOptions(dwOptions)
    {
    }

    // ---- Filling: empty it, add roots and entries, select the present binding, then end
    void Vide();
    void AjouteElementRacine(const CPtrElementLiaison& clRacine); // null adds nothing
    void AjouteElementAucun(UINT nIdTexte = 0);
    void AjouteElementValeurFixe();
    // A path by itself, once: at the top, or below a root. The text says what it is.
    void AjouteElement(const CXYString& sChemin, UINT nIdTexte, const CPtrElementLiaison& clRacine, bool bSelectionne,
                       const CXYString& sImageDefaut = {});
    void TermineRemplissage();
    // The source of a root has changed. True when what was selected is gone.
    bool bRafraichitRacine(CGIElementLiaison::eGIEL_Type eRacine);

    // ---- Events of the window
    void OnDeroulement();
    void OnSelection();
    void OnModifIndice();
    void AjouteSurSelection(std::function<void()> f) { m_tabSurSelection.push_back(std::move(f)); }
    bool bConcerneChamp(const CXYString& sChamp) const; // the tree, or a column of its indices

    // ---- Selection
    bool bGetCheminSelection(CXYString* psChemin = nullptr) override; // with the indices
    bool bSelectionneLiaison(const CXYString& sChemin);               // false: its nearest branch, if any, is selected
    bool bSelectionneLiaisonDeroulee(const CXYString& sChemin);
    bool bSelectionneChemin(CGIElementLiaison::eGIEL_Type eRacine); // opens a root; false without it
    void SelectionneAucun() { SelectionneIdentifiant({}); }
    void SelectionneValeurFixe() { SelectionneIdentifiant(PREFIXE_VALEURFIXE); }
    bool bSelectionPresente() const;
    bool bSelectionRacine() const;             // "Analyse" and the like only hold what can be chosen
    CPtrElementLiaison pGetElementSelection(); // null for what is no item
    CPtrElementLiaison pGetRacineSelection();  // of its branch
    bool bGetLiaisonsFils(const CXYString& sChemin, std::vector<CXYString>& tabFils);
    void MajCouleurSelection();

    // ---- Indices of arrays
    bool bGetIndicesSelection(CIndices& tabIndices); // the selected item first; whether any is an array
    void RemplitTableIndices();
    void MasqueTableIndices();

private:
    struct _stOrdreTV
    {
        CXYString sChemin;
        UINT nIdTexte;
    };
    using CDossiers = std::vector<_stOrdreTV>;

    // Branches are told by identifiers: the item's path, or one of those that begin with "%".
    CXYString sCheminIdentifiant(const CXYString& sIdentifiant) const; // empty without such a branch
    CXYString sGetIdentifiantSelection() const;
    void SelectionneIdentifiant(const CXYString& sIdentifiant);
    CPtrElementLiaison pGetElementIdentifiant(const CXYString& sIdentifiant);

    void AjouteBranche(const CXYString& sChemin, const CXYString& sImage, const CXYString& sIdentifiant,
                       int nStyle = 0);
    void InsereNoeud(const CXYString& sParent, CGIElementLiaison& clElement);
    CXYString sFormateTexteNoeud(const CXYString& sTexte, int nIndice, const CXYString& sDetail, bool bMarque);
    void ChargeFilsChemin(const CXYString& sChemin);
    void AjouteFils(const CXYString& sChemin, CGIElementLiaison& clElement);
    CXYString sChoisitDossier(const CXYString& sChemin, CGIElementLiaison& clParent, CGIElementLiaison& clFils,
                              CDossiers& tabDossiers);
    void AjouteDossier(CXYString& sChemin, UINT nIdTexte, const CXYString& sImage, CDossiers& tabDossiers);
    void TrieDossiers(CDossiers tabDossiers);
    void MontreIndice(const stIndiceInfo& st);
    void AppliqueIndicesChemin(const CXYString& sChemin);

    const CXYString m_sArbre, m_sTableIndices;
    const DWORD m_dwOptions;
    COLORREF m_nCouleurFond = 0, m_nCouleurTexte = 0;
    bool m_bCouleursLues = false;
    std::vector<CXYString> m_tabEntrees;           // paths that were added by themselves
    std::map<std::u16string, int> m_tabIndicesLus; // of arrays, by their paths
    std::vector<std::function<void()>> m_tabSurSelection;
};
