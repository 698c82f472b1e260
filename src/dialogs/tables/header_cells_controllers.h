#pragma once
// The two panes in which the header cells of a table are edited: which columns they span, and how each one looks.

#include "base/buffers/header_cell_style.h"
#include "dialogs/fields/colour_combo.h"
#include "dialogs/frames/frame_editing_dialog.h"
#include "dialogs/frames/frame_style_combo.h"
#include "dialogs/tables/header_cells_model.h"
#include "styles/dialogs/font_override_pane.h"

#include <optional>

class CCopieVivante;
class CEChampTableBase;

// A surface as wide as its columns, with a scroll bar below it.
class CFDCSurfaceSurEntete : public CKXDialChamp
{
public:
    CFDCSurfaceSurEntete(const CXYString& sNom, IKXDialChamp* pclParent, const char16_t* pszSurface,
                         const char16_t* pszAscenseur)
        : CKXDialChamp(sNom, pclParent), m_pszSurface(pszSurface), m_pszAscenseur(pszAscenseur)
    {
    }

protected:
    void OnApresInitChamps() override;
    void OnAvantFinDialogue(int) override { m_clSurface.Relache(); }
    void Dimensionne(SIZE tailleContenu); // of what is drawn
    void OnDefile();
    void OnSortie() { Survole({-1, -1}); }
    void Redessine() { m_clSurface.Redessine(); }

    virtual void Dessine(CDC& clDC) = 0; // from its corner on, scrolled
    virtual void Survole(POINT pt) = 0;
    virtual void Clique(POINT pt) = 0;

private:
    using STSouris = CWndSubMereEditInPlace::STCallbackMouseEvent;

    void OnPaint(CWndSubMereEditInPlace::STCallbackPaint& st);
    void OnSize(CWndSubMereEditInPlace::STCallbackOnSize&) { Dimensionne(m_tailleContenu); }
    void OnMouseMove(STSouris& st) { Survole({st.pt.x + m_nDefilement, st.pt.y}); }
    void OnLButtonUp(STSouris& st) { Clique({st.pt.x + m_nDefilement, st.pt.y}); }

    const char16_t *m_pszSurface, *m_pszAscenseur;
    CWndSubMereEditInPlace m_clSurface;
    SIZE m_tailleContenu{};
    int m_nDefilement = 0;
};

// Cells are cut and merged by a click on their edges, and named by a click inside.
class CFDCSurEnteteColonne : public CFDCSurfaceSurEntete
{
public:
    CFDCSurEnteteColonne(IKXDialChamp* pclParent, std::vector<CFColSurEntete>& tabColonnes, CGrilleSurEntete& clGrille,
                         const CListeLangue& clLangues, int nLangue);

    void Recharge();
    void Valide() { m_clModele.EcritDansGrille(m_clGrille); }
    bool bASurEntete() const { return m_clModele.bASurEntete(); }

    tCALLBACKSVOID m_tabSurModification;

protected:
    tACTIONS pGetTableActions() override;
    void Dessine(CDC& clDC) override;
    void Survole(POINT pt) override;
    void Clique(POINT pt) override;

private:
    // A line's buttons have no column; -1 is the place below all lines.
    struct stENDROIT
    {
        int nColonne = -1, nLigne = -1;
        eZONECELLULE eZone = ZONECELLULE_AUCUNE;
        bool bAjoute = false, bSupprime = false;
        bool operator==(const stENDROIT&) const = default;
    };
    stENDROIT stTestePosition(POINT pt) const;
    RECT rcCellule(int nColonne1, int nLigne1, int nColonne2, int nLigne2) const;
    RECT rcBouton(int nLigne, bool bAjoute) const;
    void DessineBoutons(CDC& clDC) const;
    void DessineBords(CDC& clDC, int nColonne, int nLigne) const;
    template <class F>
    void PourChaqueCellule(F&& f);
    void DessineFonds(CDC& clDC);
    void DessineTitres(CDC& clDC);
    void DessineColonnes(CDC& clDC) const;
    void FixeCurseur(eMarqueSurEntete eMarque) const;
    void EditeTitre(int nColonne, int nLigne);
    void OnModifie();

    std::vector<CFColSurEntete>& m_tabColonnes;
    CGrilleSurEntete& m_clGrille;
    const CListeLangue& m_clLangues;
    const int m_nLangue;
    CModeleSurEntete m_clModele;
    std::vector<int> m_tabX; // where columns begin, and the end of the last one
    stENDROIT m_stSurvol;
    CFont m_clPolice, m_clPoliceSurvol, m_clPoliceColonne;
};

// The cells as the table draws them. What is chosen for one of them is seen at once.
class CFDCStyleSurEnteteColonne : public CFDCSurfaceSurEntete
{
public:
    CFDCStyleSurEnteteColonne(IKXDialChamp* pclParent, const std::vector<CFColSurEntete>& tabColonnes,
                              CGrilleSurEntete& clGrille, CEChampTableBase& clTable, int nLangue);
    ~CFDCStyleSurEnteteColonne() override;

    void AfficheStyle(); // with no cell chosen

protected:
    tACTIONS pGetTableActions() override;
    void OnApresInitChamps() override;
    void Dessine(CDC& clDC) override;
    void Survole(POINT pt) override;
    void Clique(POINT pt) override;

private:
    struct stDIM
    {
        RECT rc;
        int nColonne, nLigne; // in the grid, from the top
    };
    void PrepareTable();
    void CalculeCellules();
    int nCelluleSous(POINT pt) const; // -1 beside them
    void MontreChoisie();
    void AfficheStyleCellule(const stSTYLESURENTETE& st);
    LOGFONTW stPoliceTitres() const;
    std::vector<BYTE>& tabStyleChoisi();
    template <class F>
    void Modifie(F&& fModifie);

    void OnPolice(CFDCChampPoliceSurcharge*);
    void OnFond(CKXDialComboCouleur*);
    void OnTexte(CKXDialComboCouleur*);
    void OnCouleurCadre(CKXDialComboCouleur*);
    void OnFiltreCadres(CFDCComboCadre::tTYPES& tab);
    void OnTypeCadre(CFDCComboCadre*);
    int nRemplitPopupCadre(CFDCComboCadre::STValeurBtnCadre& st);
    void OnValeursCadre(CFDCComboCadre::STValeurBtnCadre& st);
    void OnPositionLibelle();
    void OnParDefaut();
    void OnCopier();
    void OnColler();

    const std::vector<CFColSurEntete>& m_tabColonnes;
    CGrilleSurEntete& m_clGrille;
    CEChampTableBase& m_clTable;
    const int m_nLangue;
    std::unique_ptr<CCopieVivante> m_pclApercu;
    std::vector<stDIM> m_tabCellules;
    int m_nSurvolee = -1, m_nChoisie = -1;
    std::optional<std::vector<BYTE>> m_tabCopie;

    CFDCChampPoliceSurcharge m_clPolice{this};
    CKXDialComboCouleur m_clFond, m_clTexte, m_clCouleurCadre;
    CFDCComboCadre m_clCadre{this};
};
