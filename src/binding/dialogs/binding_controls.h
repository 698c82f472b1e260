#pragma once
// Controls of the dialogs in which a person chooses what something is bound to: combos and tables here, the tree in
// binding_tree.h. Each has filters, and takes its items from the binding manager of its dialog.

#include "binding/tree/item_filters.h"

class CChampElementLiaison
{
public:
    explicit CChampElementLiaison(CGestionElementLiaison& clGestion) : m_clGestion(clGestion) {}
    virtual ~CChampElementLiaison() = default;

    // The path of what is selected. False, and an empty text, for nothing that can be bound to.
    virtual bool bGetCheminSelection(CXYString* psChemin = nullptr) = 0;
    bool bAccepteNomLiaison(const CXYString& sNom);
    bool bSelectionValide();

    CELFilterGroupe& clGetFiltres() { return m_clFiltres; }
    CGestionElementLiaison& clGetGestion() const { return m_clGestion; }

protected:
    CGestionElementLiaison& m_clGestion;
    CELFilterGroupe m_clFiltres;
};

// ---- Marks of what is shown -----------------------------------------------------------------------------------------

constexpr int ROLE_LIAISONABSENTE = 80, ROLE_LIAISONDETAIL = 83, ROLE_LIAISONREFUSEE = 85, ROLE_LIAISONPARTIELLE = 98;
CXYString sFormateCouleur(COLORREF nCouleur);
CXYString sFormateCouleurRole(int nRole); // of the host's palette
CXYString sTexteAbsente(const CXYString& sNom);
// Struck through, in a mix of both colours: it shouldn't be used any more.
CXYString sTexteListeMarque(const CXYString& sTexte, COLORREF nCouleur1, COLORREF nCouleur2);
int nCompteCaractere(const CXYString& sTexte, char16_t c);

bool bTexteUneLigne(CGestionElementLiaison& clGestion, const CXYString& sRubrique);

// ---- Lists ----------------------------------------------------------------------------------------------------------

// Rows count from 1, and hide the path of their item.
class CComboTableElementLiaisonBase : public CChampElementLiaison
{
public:
    enum eOPTIONS : DWORD
    {
        TABLEAUX_DEPLIES = 4, // an array has a row for each of its elements
        SANS_TRI = 8,
    };

    // ---- Filling
    virtual void Vide() = 0;
    // In the first row: what stands for no binding. 0 is the usual text.
    void AjouteAucunRes(UINT nIdTexte = 0, UINT nIdDetail = 0);
    bool bAjouteFils(CGIElementLiaison* pclParent); // whether any was accepted
    bool bAjouteElement(CGIElementLiaison* pclElement);
    bool bAjouteElementChemin(const CXYString& sChemin, const CXYString& sTexte = {}); // whatever the filters say

    // ---- Selection
    bool bGetCheminSelection(CXYString* psChemin = nullptr) override;
    bool bGetNomCourtSelection(CXYString& sNom); // the last component of the path
    CPtrElementLiaison pGetElementSelection();
    virtual bool bASelection() = 0;
    virtual void DeselectionneTout() = 0;
    bool bSelectionneAucun(); // false without such a row
    CXYString sGetDetailAucun() { return bASelection() && !bGetCheminSelection() ? m_sDetailAucun : CXYString(); }
    void SelectionnePremier();
    void SelectionnePremierTexte();                    // what people know a record by; without one the first
    bool bSelectionneValeur(const CXYString& sChemin); // a name without its file is that of any
    bool bSelectionneValeurOuDefaut(const CXYString& sChemin);

    bool bExiste() const;
    void RemplitValeurs(std::vector<CXYString>& tabValeurs);
    const CXYString& sGetNomChamp() const { return m_sNom; }

protected:
    CComboTableElementLiaisonBase(const CXYString& sNom, CGestionElementLiaison& clGestion, DWORD dwOptions)
        : CChampElementLiaison(clGestion), m_sNom(sNom), m_dwOptions(dwOptions)
    {
    }

    virtual void AjouteAucun(const CXYString& sTexte, const CXYString& sDetail) = 0;
    virtual int nGetNbLignes() = 0;
    virtual CXYString sGetValeur(int nLigne) = 0;
    virtual CXYString sGetValeurSelection(const char16_t* pszChamp) = 0;
    virtual void Selectionne(int nLigne) = 0;
    virtual void DebutRemplissage() {}
    virtual void Ajoute(CGIElementLiaison& clElement, const CXYString& sValeur, const CXYString& sTexte) = 0;

    const CXYString m_sNom;

private:
    void Ajoute(CGIElementLiaison& clElement);
    bool bAjouteSiAccepte(CGIElementLiaison& clElement);

    const DWORD m_dwOptions;
    CXYString m_sDetailAucun; // what the row without a binding means
};

class CComboElementLiaison : public CComboTableElementLiaisonBase
{
public:
    CComboElementLiaison(const CXYString& sNom, CGestionElementLiaison& clGestion, DWORD dwOptions = 0)
        : CComboTableElementLiaisonBase(sNom, clGestion, dwOptions)
    {
    }
    void Vide() override;
    bool bASelection() override;
    void DeselectionneTout() override;
    void MontreAbsente(const CXYString& sChemin); // what is gone stays the value, and is shown as such

protected:
    void AjouteAucun(const CXYString& sTexte, const CXYString& sDetail) override;
    int nGetNbLignes() override;
    CXYString sGetValeur(int nLigne) override;
    CXYString sGetValeurSelection(const char16_t* pszChamp) override;
    void Selectionne(int nLigne) override;
    void Ajoute(CGIElementLiaison& clElement, const CXYString& sValeur, const CXYString& sTexte) override;
};

// A table with the columns Image, its text, a detail and Valeur.
class CTableElementLiaison : public CComboTableElementLiaisonBase
{
public:
    CTableElementLiaison(const CXYString& sNom, CGestionElementLiaison& clGestion)
        : CComboTableElementLiaisonBase(sNom, clGestion, TABLEAUX_DEPLIES), m_sColonneValeur(sColonne(u"Valeur"))
    {
    }
    void Vide() override;
    bool bASelection() override;
    void DeselectionneTout() override;

protected:
    void AjouteAucun(const CXYString& sTexte, const CXYString& sDetail) override;
    int nGetNbLignes() override;
    CXYString sGetValeur(int nLigne) override;
    CXYString sGetValeurSelection(const char16_t* pszChamp) override;
    void Selectionne(int nLigne) override;
    void Ajoute(CGIElementLiaison& clElement, const CXYString& sValeur, const CXYString& sTexte) override;

    virtual CXYString sGetImage(CGIElementLiaison&) { return {}; }
    virtual CXYString sPrepareLigne(const CXYString& sLigne, CGIElementLiaison*) { return sLigne; }
    CXYString sColonne(const char16_t* pszColonne) const { return sChaineFormatee(u"%s.%s", m_sNom, pszColonne); }

    const CXYString m_sColonneValeur;
};

// Items, each with the icon of its type.
class CTableRubElementLiaison : public CTableElementLiaison
{
public:
    using CTableElementLiaison::CTableElementLiaison;

protected:
    CXYString sGetImage(CGIElementLiaison& clElement) override;
};

// Items with a box each, to tick several of them.
class CTableRubMultiElementLiaison : public CTableRubElementLiaison
{
public:
    enum eCOCHE
    {
        COCHE_PREMIERE,
        COCHE_TOUTES,
        COCHE_AUCUNE,
        COCHE_SELON, // bCocheElement
    };
    explicit CTableRubMultiElementLiaison(CGestionElementLiaison& clGestion)
        : CTableRubElementLiaison(u"TableCOLONNEAFFICHE", clGestion)
    {
    }
    void FixeModeCoche(eCOCHE eMode) { m_eCoche = eMode; }
    int nGetNbCoches();
    void RemplitValeursCochees(std::vector<CXYString>& tabValeurs, const char16_t* pszColonne = u"Valeur");

protected:
    void AjouteAucun(const CXYString&, const CXYString&) override {}
    CXYString sPrepareLigne(const CXYString& sLigne, CGIElementLiaison* pclElement) override;
    virtual bool bCocheElement(CGIElementLiaison&) { return false; }

private:
    eCOCHE m_eCoche = COCHE_PREMIERE;
};
