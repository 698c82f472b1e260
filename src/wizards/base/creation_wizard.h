#pragma once
// Base of the wizards that set a new control or a new window up. The pages of a wizard are the planes of its window.
// What is chosen there stands in the controls of the element's properties, as in a description, and becomes undoable
// changes once the element is in its window.
//
// A wizard joins from its own source:
//
//   class CFAssListe : public CFAssCreation
//   {
//   public:
//       static constexpr const char16_t* FENETRE = u"AssListe";
//       using CFAssCreation::CFAssCreation;
//       ...
//   };
//   const CClasseCreation<CFAssListe> s_clClasse{TYPE_LISTE};
//
// Its window begins with  include wizard_frame  (data/dialogues/common/), and takes the pages that it wants.

#include "description/framework/tab_base.h"
#include "elements/base/wizard_factory.h"

#include <array>

class CDocFenetre;
class CGIElementLiaison;
class IContenuAssistant;

class CFAssCreation : public CFOngletBase
{
public:
    explicit CFAssCreation(const stCREATIONONGLET& stCreation); // a new window has no document
    ~CFAssCreation() override;

    // ---- Before it opens
    virtual int SetParametreCreation(int nPage) { return m_nPremierePage = nPage; } // the page that it begins with
    virtual int SetParametreCreation2(int nParametre) { return m_nParametre = nParametre; }
    virtual void SetNomSource(const CXYString& sSource); // a variable's, with or without its colon
    void FixeSousType(int nSousType) { m_nSousType = nSousType; }
    // Whether a control of that kind opens one at all: a class may hide this.
    static bool bPropose(const CEBase&, int /*nSousType*/) { return true; }
    virtual bool bPeutServir() { return true; } // the project has what it asks for

    // ---- For whoever adds the element to a window
    // Asks the user, who may choose a name, and another element in place of this one. False when he gives up.
    bool bChoisit(std::unique_ptr<CEBase>& pclElement);
    bool bChoisitEnPlace(); // for an element that is in its window: another name is one more change
    // Once the element is in its window: the choices, each an undoable change. Grouping them is the caller's business.
    bool bAppliqueModifications() override;
    const CXYString& sGetNouveauNom() const { return m_sNouveauNom; }

    // ---- Columns that are made of items, for tables and loopers
    static int nTypeChampColonne(int nTypeDonnee);  // the type of the control that shows it
    static int nTypeSaisieColonne(int nTypeDonnee); // of its input; -1 for what can't be typed
    // The prefix is that of the source, which isn't repeated in names.
    static void CalculeNomLibelleRubrique(const CXYString& sNomComplet, const CXYString& sPrefixe, CXYString& sLibelle,
                                          CXYString& sNom);

protected:
    enum ePAGE : int
    {
        PAGE_RESTE = -1,  // the page can't be left
        PAGE_DEFAUT = 0,  // the next number, or the one before
        PAGE_SOURCE = 1,  // where the data comes from
        PAGE_FICHIER = 2, // the file or query
        PAGE_AFFICHEE = 3,
        PAGE_PARCOURUE = 4,
        PAGE_MEMORISEE = 5,
        PAGE_LIEN = 6, // whether the control is bound
        PAGE_LIEN_RUBRIQUE = 7,
        PAGE_OPTIONS = 8,
        PAGE_VARIABLE = 14,
        PAGE_VARIABLE_AFFICHEE = 15,
        PAGE_VARIABLE_MEMORISEE = 16,
        PAGE_FIN = 20, // the name
        NB_PAGES = 21,
    };
    // Of "SELTYPEMEMOIRE".
    enum eMEMOIRE : int
    {
        MEMOIRE_SANS = 0, // the window has no such choice
        MEMOIRE_PROGRAMME = 1,
        MEMOIRE_FICHIER = 2,
        MEMOIRE_REQUETE = 3, // a query that is made now
        MEMOIRE_VARIABLE = 4,
        MEMOIRE_AUTRE = 5,
    };

    // A wizard with actions of its own begins its list with these.
    tACTIONS pGetTableActions() override;

    // ---- What derived wizards replace. An override calls this one for the pages that it leaves alone.
    void Valide() override;        // "Terminer"
    void nInitDialogue() override; // ends by showing the first page
    int nVerifieAvantApplication(
        bool bSimpleQuestion) override;                    // collects the changes; also known as nPrepareModifications
    virtual int MajNavigationPage(int nPage, bool bAvant); // the page that follows, or one of the first two of ePAGE
    virtual void InitPageLiaison(int nPage, bool bAvant);  // before the page is shown
    virtual void ApresChangementPage(int /*nPage*/, bool /*bAvant*/) {}
    virtual bool bTerminerAutorise(int /*nPage*/) { return true; }
    virtual bool bLitChoixComplementaires() { return false; } // with the window still open: whether the next one runs
    virtual bool bCreationComplementaire() { return true; }   // after the changes; false takes the control out again
    virtual int nTypeSourceDefaut() { return 1; }             // of ATTSOURCEREMPLISSAGE_, in a project with data
    virtual void ValideCreation();                            // the binding, into the controls of its properties

    // ---- For derived wizards
    void MajBoutonsNavigation(int nPage, bool bAvant);
    void OnSuivant();
    void OnPrecedent();
    int nGetPage() const { return m_nPage; }
    unsigned nGetVisites(int nPage) const { return m_tabVisites.at(nPage); } // InitPageLiaison counts them at its end
    IContenuAssistant* pGetContenu() const;                                  // null when the element browses nothing
    int nGetSource(); // ATTSOURCEREMPLISSAGE_; 0 for none, and without such a control
    bool bSansSource() { return nGetSource() == 0; }
    int nGetMemoire() const; // eMEMOIRE
    bool bModeleDisponible() { return bSourceAvecDonnees(); }
    bool bPageRubriques() const; // the file has items to browse by
    bool bPageLien() const;      // the element itself can be bound
    CTReference<CGIElementLiaison> pGetElementLie();
    CTReference<CGIElementLiaison> pChercheLiaison(const CXYString& sChemin) const; // null for what doesn't exist
    bool bRequeteParametreeLiee();
    bool bMobile() const;
    // The wizard goes on with another element; nothing returns to the first one.
    void RemplaceElement(std::unique_ptr<CEBase> pclElement);

    bool bMemorisePaneCourant() override { return false; }

    CXYString m_sSource; // without its colon
    int m_nParametre = 0;
    int m_nSousType = -1;
    bool m_bLibelleOnglet = true; // the name is proposed with the caption that was typed
    bool m_bVariable = false;     // the rows are those of an array

private:
    template <auto pfn>
    void VersContenu();
    void OnSelectionVariable();
    bool Va(int nPage, bool bAvant);
    void Montre(int nPage, bool bAvant);
    int nPageApresSource();
    int nChoixRequete(int nAccepte, int nRefuse);
    bool bNomRefuse();
    void InitPageSource();
    void InitPageOptions();
    void ProposeNomLibelle();
    void EtendLibelle();
    bool bLibellePropose(const CAny& cl) const;
    void GenereCodeInitRequete();

    std::unique_ptr<CEBase> m_pclRemplacant;
    CXYString m_sNouveauNom;
    std::array<unsigned, NB_PAGES> m_tabVisites{};
    int m_nPremierePage = PAGE_SOURCE, m_nPage = PAGE_SOURCE, m_nPageRetour = PAGE_OPTIONS;
    bool m_bAvecSource = false, m_bAvecMemoire = false;
    bool m_bCodeRequete = true;
    bool m_bComplement = false;
    std::vector<stANYMULTI> m_tabLibellesProposes; // by language
    bool m_bEnPlace = false;
    bool m_bVariableSimple = false; // an array of single values: it shows itself
};

CDocFenetre* pGetDocFenetre(CDocument* pclDoc);

template <class C>
class CClasseCreation
{
public:
    template <class... N>
    explicit CClasseCreation(N... nType)
    {
        (CClasseAssistant(nType, &pNouveau), ...);
    }

private:
    static CFAssCreation* pNouveau(CEBase& clElement, CDocument* pclDoc, HWND hParent, int nSousType)
    {
        if (!C::bPropose(clElement, nSousType)) return nullptr;
        auto pclAssistant =
            std::make_unique<C>(stCREATIONONGLET{pGetDocFenetre(pclDoc), clElement, hParent, C::FENETRE});
        if (!static_cast<CFAssCreation&>(*pclAssistant).bPeutServir()) return nullptr;
        pclAssistant->FixeSousType(nSousType);
        return pclAssistant.release();
    }
};
