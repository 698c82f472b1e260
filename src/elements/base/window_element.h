#pragma once
// The window element: root of an edited window's tree, with its live window, menus, bars, layouts, platform and
// template.

#include "elements/base/element.h"
#include "platform/live/interface/fenetre_vivante.h"

class CAgencementEdManager;
class CEActionBar;
class CEBarreMessage;
class CEOptionMenu;
class CView;
class IGabarit;

constexpr int TYPE_FENETRE = 1;

class CEFenetre : public CEBase
{
public:
    explicit CEFenetre(CObjetFenetre* pclObjet); // null for a temporary window
    ~CEFenetre() override;

    CEFenetre* pCastCEFenetre() override { return this; }
    CObjetFenetre* pGetObjet() const { return m_pclObjet; }
    IFenetreVivante* pGetFenetreVivante() const { return m_pclVivante; } // borrowed
    IObjetVivant* pGetObjetAssocie() const override { return m_pclVivante; }

    // ---- What it is
    int nGetTypeElement() const override { return TYPE_FENETRE; }
    int nGetTypeObjetHote() const override { return 1; }
    const char16_t* pszGetNomClasse() const override { return u"CEFenetre"; }
    int nGetIdNomType() const override;
    std::span<const int> pGetListePropHote() const override;
    std::span<const int> pGetListePropType() const override;
    const char16_t* pszGetNomOngletDescription() const override { return u"OngletFenetre"; }
    CXYString sGetNom() const override;
    void FixeNom(const CXYString& sNom) override;
    void* pGetInfoRacine(int) const override;

    // ---- Tree
    bool bEstConteneur() const override { return true; }
    CElementSelection* pGetEnfant(int nIndice) const override;
    int nGetNbEnfants() const override { return m_tabEnfants.nGetNb(); }
    int nIndiceEnfant(const CElementSelection* pclEnfant) const override;
    void AjouteEnfant(CElementSelection* pclEnfant, int nIndice) override;
    int RetireEnfant(CElementSelection* pclEnfant) override;
    int DeplaceEnfant(CElementSelection* pclEnfant, int nIndice) override;
    // Only what the shown plane shows; a mobile window's action bar comes last.
    CElementSelection* pEnfantSuivant(stPOSITIONPARCOURS& stPosition) const override;
    bool bAccepteEnfantType(int nType) const override;
    void AjouteElement(CEBase* pclElement) { AjouteEnfant(pclElement, -1); }
    // The tree from the live window's controls; false when it could not be built.
    bool bConstruitArbre();
    void TermineCreation();
    void VideEnfants();

    // ---- Menus and bars
    void FixeMenu(CEOptionMenu* pclMenu); // takes it over; null for none
    CEOptionMenu* pGetElementMenu() const { return m_pclMenu; }
    void AjouteMenuContextuelListe(CEOptionMenu* pclMenu, int nIndice = -1);
    bool bRetireMenuContextuelListe(CEOptionMenu* pclMenu); // the caller's from then on
    int nIndiceMenuContextuelListe(const CEOptionMenu* pclMenu) const;
    CEOptionMenu* pGetElementListe(int nIndice) const;
    int nGetNbMenusContextuels() const { return m_tabMenus.nGetNb(); }
    CEOptionMenu* pChercheElementListe(const char16_t* pszNom) const;
    int nNouvelIdMenu(int nDepuis = 1, int nNb = 1) const; // free numbers, -1 when there are none left
    void MajApresModifMenu();
    CEBarreMessage* pGetBarreMessage() const { return m_pclBarreMessage; }
    CEActionBar* pGetActionBar() const { return m_pclActionBar; }
    bool bAvecActionBar() const;
    bool bMenuActionBar() const;

    // ---- Live window and views: one view hosts it at a time
    void CreeFenetreLive(CView* pclVue, int x, int y);
    void CreeFenetreDansParent(HWND hwndParent, POINT pt);
    void AfficheFenetreLive(CView* pclVue, bool bAffiche);
    void OublieVue(CView* pclVue); // the live window goes with it
    CView* pGetVueCourante() const { return m_pclVue; }
    HWND pGetHwnd(const CEBase* pclEnfant = nullptr) const override;
    bool bFenetreExiste() const override;
    void DetruitFenetre() override;
    void DessineDans(CDC* pclDC, POINT pt, DWORD dwOptions);
    // Hit-test code of the frame: 1 client, -2 outside.
    int nTestePointCadre(POINT pt) const;

    // ---- Grid
    int nGetPasGrilleX() const { return m_nPasGrilleX; }
    int nGetPasGrilleY() const { return m_nPasGrilleY; }
    COLORREF nGetCouleurGrille() const { return m_clGrille; }
    bool bGrilleActive() const { return m_bGrille; }
    void FixeGrille(int nPasX, int nPasY, COLORREF clGrille, bool bActive);

    // ---- Sizes: the outer rectangle counts from the client origin
    RECT GetRect() const override;
    void ModifieRect(const RECT& rc) override;
    bool bGetRectClient(RECT& rc, int nOption = 0) const override;
    RECT GetRectLocal() const override;
    RECT GetMargesCadre() const { return m_rcMarges; }
    SIZE GetTailleFenetre() const; // outer
    SIZE GetTailleClient() const;
    RECT LitRectFenetre() const; // on the user's screen
    void ModifieTaille(SIZE taille, bool bAncre) override;
    void AppliquePosition(bool bTransmet) override;
    void MajMargesCadre();

    // ---- Properties
    bool LitPropEtendue(int nId, CAny& clValeur) const override;
    bool bEcritPropType(int nId, const CAny& clValeur) override;

    // ---- Platform, layouts, planes
    CFenPlateformeBase* pGetPlateforme() const { return m_pclPlateforme; } // null means the desktop
    void SetPlateforme(CFenPlateformeBase* pclPlateforme);
    CAgencementEdManager& clGetAgencements() { return *m_pclAgencements; }
    bool bAccepteAgencements() const;
    int nGetPlanCourant() const { return m_nPlan; }
    CXYString sGetNomPlan(int nPlan) const;
    void FixeNomPlan(int nPlan, const CXYString& sNom);
    // While set, window element and views leave refreshes alone.
    void FixeChangementAgencement(bool bEnCours) { m_nChangementAgencement += bEnCours ? 1 : -1; }
    bool bChangementAgencement() const { return m_nChangementAgencement > 0; }

    // ---- Template
    IGabarit* pGetGabarit() const; // found by its identifier on first use, then kept
    std::uint64_t qwGetIdentifiantGabarit() const { return m_qwGabarit; }
    void FixeIdentifiantGabaritFenetre(std::uint64_t qwGabarit);
    void FixeMarqueMajGabarit(bool bMarque, bool bOui);
    bool bGetMarqueMajGabarit(bool& bOui) const;

    // ---- Storage
    void AjouteAgencement(int nLangue, bool bCopieCourant) override;
    bool bToBuffer(CKXBufferMark& clBuffer, DWORD dwOptions) override;
    bool bFromBuffer(CKXBufferMark& clBuffer, DWORD dwOptions, CXError& clErreur, WORD* pwVersion) override;
    bool bEcritMultilingue(CKXBuffer& clBuffer);
    bool bLitMultilingue(CKXBuffer& clBuffer, CXError& clErreur);
    int nListeProprietesFichiers(int nLangue, CListeDepMulti& tabFichiers) const override;

protected:
    std::unique_ptr<CCadreTracker> pCreeTrackerCadre() override;

private:
    CObjetFenetre* m_pclObjet;
    IFenetreVivante* m_pclVivante = nullptr; // one reference
    CTTableauPtr_DeleteRCV<CEBase> m_tabEnfants{20};
    CEOptionMenu* m_pclMenu = nullptr; // owned, as the next three
    CTTableauPtr<CEOptionMenu> m_tabMenus{4};
    CEBarreMessage* m_pclBarreMessage = nullptr;
    CEActionBar* m_pclActionBar = nullptr;
    std::unique_ptr<CAgencementEdManager> m_pclAgencements;
    CFenPlateformeBase* m_pclPlateforme = nullptr; // one reference
    std::uint64_t m_qwGabarit = 0;
    mutable IGabarit* m_pclGabarit = nullptr; // one reference
    RECT m_rcMarges;
    CView* m_pclVue = nullptr;
    bool m_bAffichee = false;
    bool m_bCreation = false;
    int m_nPasGrilleX = 12, m_nPasGrilleY = 12;
    COLORREF m_clGrille = 0;
    bool m_bGrille = false;
    int m_nPlan = 0;
    int m_nChangementAgencement = 0;
    int m_nMarqueGabarit = 0; // 0 never asked, 1 yes, 2 no
};
