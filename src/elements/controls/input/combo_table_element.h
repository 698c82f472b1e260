#pragma once

#include "elements/controls/input/combo_box_element.h"

class CESupportTable;

// A combo that drops a table. The columns of that table are its children.
class CEChampComboTable : public CEChampComboBase
{
public:
    static constexpr int TYPE = 70;

    explicit CEChampComboTable(CElementSelection* pclParent, IObjetVivant* pclVivant = nullptr);
    ~CEChampComboTable() override;
    int nGetTypeElement() const override { return TYPE; }
    CESupportTable& clGetTable() const { return *m_pclTable; }

    // What the list whose place it took had beyond a table: for a list that takes its own, while the window is open.
    struct stAVANT
    {
        int nId;
        CAny clValeur;
        std::vector<stANYMULTI> tabCopies; // in each language
    };
    std::vector<stAVANT> m_tabListeAvant;

    // ---- Columns: the mouse doesn't meet them
    bool bEstConteneur() const override { return true; }
    CElementSelection* pGetEnfant(int nIndice) const override;
    int nGetNbEnfants() const override;
    int nIndiceEnfant(const CElementSelection* pclEnfant) const override;
    CElementSelection* pEnfantSuivant(stPOSITIONPARCOURS&) const override { return nullptr; }
    void DeclareElement(ICollecteurDeclaration& clCollecteur, const CXYString& sPrefixe) override;

    // ---- The open table: its columns are selected, sized, fixed and made searchable there
    bool bGetRectColonne(const CEBase& clColonne, RECT& rc) const; // false while it isn't open
    void CreeRegionTable(CRgn& clRegion, CWnd* pclSource, CWnd* pclCible, int nZoom) const;
    bool bClicTable(CWnd* pclCalque, POINT pt, UINT nOptions, int nZoom, std::unique_ptr<CFoncUtil>& pclModif);
    bool bSuitTracker(CWnd* pclCalque, POINT pt, UINT nOptions, int nZoom,
                      std::unique_ptr<CFoncUtil>& pclModif) override;
    bool bPositionneCurseur(CWnd* pclCalque, UINT nZoneTouchee, POINT ptOrigine, int nZoom) override;
    int nTestePoigneeElement(CWnd* pclCalque, POINT pt, int nOption, int nZoom) override;
    CEBase* pGetSousElementSousPoint(POINT pt) override; // the column whose title is there

    // ---- The table follows
    bool bCreeFenetre(HWND hwndParent) override;
    void DetruitFenetre() override;
    void AjouteAgencement(int nLangue, bool bCopieCourant) override;
    void SupprimeAgencement(int nLangue) override;
    void CopieValeursTousAgencements(const CEBaseCommun& clSource) override;
    void CopieValeursAgencement(const CEBaseCommun& clSource, int nLangue) override;
    void NotifieAgencementCourant(int nLangue) override;

    // ---- Values
    void InitialiseNouvelElement() override;
    void InitialiseTextesNouvelElement() override;
    void RemplitContenuExemple(const CAny& clContenu) override; // the rows of the table
    bool LitPropBase(int nId, CAny& clValeur) const override;
    bool bEcritPropBase(int nId, const CAny& clValeur) override;
    bool LitPropEtendue(int nId, CAny& clValeur) const override;
    bool bEcritPropType(int nId, const CAny& clValeur) override;
    bool bGetSousElementDeclare(stSOUSELEMENTDECLARE& stSousElement, int nIndice, int nPropriete) const override;
    int nGetMenuContextuel(POINT) const override { return 5; }

protected:
    void InitialiseChamp(bool bNouveau) override;
    void ReconstruitSousElements() override;
    void DessineListe(CDC& clDC, const RECT& rc) override;
    std::pair<int, int> GetPasListe() const override;

private:
    CEBase* pGetColonneAffichee() const; // null without columns

    std::unique_ptr<CESupportTable> m_pclTable;
};

// The combo whose closed list hides this table; null for a table that is seen, or that no combo drops.
CEChampComboTable* pGetComboFermee(const CEBase& clTable);
