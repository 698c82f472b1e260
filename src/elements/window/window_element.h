#pragma once
// The window element: root of an edited window's tree, with its live window, menus, bars, layouts and platform.

#include "elements/base/element.h"
#include "platform/live/interface/live_window.h"

#include <memory>

class CAgencementEdManager;
class CEActionBar;
class CEBarreMessage;
class CEOptionMenu;
class CView;

class CEFenetre : public CEBase
{
public:
    explicit CEFenetre(CObjetFenetre* pclObjet); // null for a temporary window
    ~CEFenetre() override;

    using CEBase::pCastCEFenetre;
    CEFenetre* pCastCEFenetre() override { return this; }
    CObjetFenetre* pGetObjet() const { return m_pclObjet; }
    CObjetFenetre* pGetInfoRacine() const override { return m_pclObjet; }
    IFenetreVivante* pGetFenetreVivante() const { return m_pclVivante; } // borrowed
    IObjetVivant* pGetObjetAssocie() const override { return m_pclVivante; }
    IObjetVivant* pGetInterfaceConteneur() const override { return m_pclVivante; }

    // ---- What it is
    int nGetTypeElement() const override { return TYPE_FENETRE; }
    CXYString sGetNom() const override;
    void FixeNom(const CXYString& sNom) override;

    // ---- Tree. The children are owned.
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
    // An element around each control of the live window. False when a control has a type that the factory doesn't make.
    using PFNCREEELEMENT = CEBase* (*)(int nType, CEBase* pclParent, IObjetVivant* pclVivant, bool bGabarit);
    bool bConstruitArbre(PFNCREEELEMENT pfnCree);
    void VideEnfants();

    // ---- Menus and bars, owned. Without one, the reader answers null.
    void FixeMenu(std::unique_ptr<CEBase> pclMenu);
    CEBase* pGetElementMenuPrincipal() const { return m_pclMenu.get(); }
    CEOptionMenu* pGetElementMenu() const { return m_pclMenu ? m_pclMenu->pCastCEOptionMenu() : nullptr; }
    void AjouteMenuContextuelListe(std::unique_ptr<CEBase> pclMenu, int nIndice = -1);
    std::unique_ptr<CEBase> pRetireMenuContextuelListe(const CEBase* pclMenu); // null for a stranger
    int nIndiceMenuContextuelListe(const CEBase* pclMenu) const;
    void OublieMenusContextuels() { m_tabMenus.clear(); } // the live window keeps its own
    CEOptionMenu* pGetElementListe(int nIndice) const;
    int nGetNbMenusContextuels() const { return static_cast<int>(m_tabMenus.size()); }
    CEOptionMenu* pChercheElementListe(const char16_t* pszNom) const; // case and accents don't count
    CEBase* pChercheMenuContextuel(const char16_t* pszNom) const;     // a context menu of that name, as any element
    // First of nNb free numbers in a row, -1 when there are none left.
    int nNouvelIdMenu(int nDepuis = 1, int nNb = 1) const;
    void MajApresModifMenu();
    void FixeBarreMessage(std::unique_ptr<CEBase> pclBarre) { m_pclBarreMessage = std::move(pclBarre); }
    CEBarreMessage* pGetBarreMessage() const
    {
        return m_pclBarreMessage ? m_pclBarreMessage->pCastCEBarreMessage() : nullptr;
    }
    void FixeActionBar(std::unique_ptr<CEBase> pclBarre) { m_pclActionBar = std::move(pclBarre); }
    CEActionBar* pGetActionBar() const { return m_pclActionBar ? m_pclActionBar->pCastCEActionBar() : nullptr; }
    bool bAvecActionBar() const; // shown, on mobile windows only
    // Whatever bears a name beside the controls: main menu, context menus, action bar when it is shown.
    std::vector<CEBase*> tabGetMenusEtBarre() const;
    CEBase* pGetElementBarreMessage() const { return m_pclBarreMessage.get(); }

    // ---- Live window and views: one view hosts it at a time, as a disabled child
    void CreeFenetreLive(CView* pclVue, int x, int y); // nothing while another view has it
    void CreeFenetreDansParent(HWND hwndParent, POINT pt);
    void FixeVueCourante(CView* pclVue); // takes the live window over, hidden
    void AfficheFenetreLive(CView* pclVue, bool bAffiche);
    void OublieVue(CView* pclVue); // the live window goes with it
    CView* pGetVueCourante() const { return m_pclVue; }
    HWND pGetHwnd(const CEBase* pclEnfant = nullptr) const override;
    bool bFenetreExiste() const override;
    void DetruitFenetre() override;
    void DessineDans(CDC* pclDC, POINT pt, DWORD dwOptions); // nothing while the live window is being made
    void Dessine(CDC* pclDC, DWORD dwOptions) override { DessineDans(pclDC, {}, dwOptions); }
    // Hit-test code of the frame: 1 client, -2 outside.
    int nTestePointCadre(POINT pt) const;
    int nGetMenuContextuel(POINT pt) const override;

    // ---- Grid
    int nGetPasGrilleX() const { return m_nPasGrilleX; }
    int nGetPasGrilleY() const { return m_nPasGrilleY; }
    COLORREF nGetCouleurGrille() const { return m_clGrille; }
    bool bGrilleActive() const { return m_bGrille; }
    void FixeGrille(int nPasX, int nPasY, COLORREF clGrille, bool bActive);

    // ---- Sizes: the outer rectangle counts from the client origin
    RECT GetRect() const override;
    void ModifieRect(const RECT& rc) override; // the size only: the corner is the frame's
    bool bGetRectClient(RECT& rc, int nOption = 0) const override;
    RECT GetRectLocal() const override; // the client area
    RECT GetMargesCadre() const { return m_rcMarges; }
    SIZE GetTailleFenetre() const; // outer
    RECT LitRectFenetre() const;   // on the user's screen
    // A size that the window's own limits exclude moves them. With bAncre the anchored controls follow.
    void ModifieTaille(SIZE taille, bool bAncre) override;
    void AppliquePosition(bool bTransmet) override;
    void MajMargesCadre();
    // A docked toolbar stands along its side of the window; a free one where it is put.
    void AjustePositionBarreOutil(RECT& rc, const CEBase& clBarre) const;
    // What bars leave free at the sides, all of them or all but one.
    RECT GetZoneEntreBarres(const CEBase* pclSauf = nullptr) const;
    std::unique_ptr<CCadreTracker> pCreeTrackerCadre() override;
    std::unique_ptr<CFoncUtil> pCreeModifSuivi() override;

    // ---- Properties
    bool LitPropBase(int nId, CAny& clValeur) const override;
    bool LitPropEtendue(int nId, CAny& clValeur) const override;
    bool bEcritPropBase(int nId, const CAny& clValeur) override;
    bool bEcritPropType(int nId, const CAny& clValeur) override;

    // ---- Platform, layouts, planes
    CFenPlateformeBase* pGetPlateforme() const { return m_clPlateforme.pclGet(); } // null means the desktop
    void SetPlateforme(CFenPlateformeBase* pclPlateforme);
    CAgencementEdManager& clGetAgencements() const { return *m_pclAgencements; }
    void VideAgencements();
    bool bAccepteAgencements(int nGenreObjet) const; // by the kind of the window object
    int nGetPlanCourant() const { return m_nPlan; }
    CXYString sGetNomPlan(int nPlan) const;
    void FixeNomPlan(int nPlan, const CXYString& sNom);
    // While set, window element and views leave refreshes alone.
    void FixeChangementAgencement(bool bEnCours) { m_nChangementAgencement += bEnCours ? 1 : -1; }
    bool bChangementAgencement() const { return m_nChangementAgencement > 0; }

    // ---- Template, by its identifier, and the layer of what it brought
    CElementCalque* pGetModele() const override { return m_pclModele; }
    void FixeModele(CElementCalque* pclModele) override { m_pclModele = pclModele; }
    std::uint64_t qwGetIdentifiantGabarit() const { return m_qwGabarit; }
    void FixeIdentifiantGabaritFenetre(std::uint64_t qwGabarit) { m_qwGabarit = qwGabarit; }
    void RetientFeuilleGabarit(IInterfaceAddRefRelease* pcl)
    {
        m_clFeuilleGabarit = CTReference(pcl);
    } // keeps it loaded
    // The answer that the user wanted remembered when the template changed; false when there is none.
    void FixeMarqueMajGabarit(bool bMarque, bool bOui) { m_nMarqueGabarit = bMarque ? (bOui ? 1 : 2) : 0; }
    bool bGetMarqueMajGabarit(bool& bOui) const;

    // ---- Storage. Its buffer doesn't hold the children.
    void AjouteAgencement(int nLangue, bool bCopieCourant) override;
    bool bEnfantsDansBuffer() const override { return false; }
    bool bAccepteFils(WORD) const override { return false; }
    bool bToBuffer(CKXBufferMark& clBuffer, DWORD dwOptions) override;
    bool bFromBuffer(CKXBufferMark& clBuffer, DWORD dwOptions, CXError& clErreur, WORD* pwVersion) override;
    // The languages alone, or their absence.
    void bEcritMultilingue(CKXBuffer& clBuffer, bool bAvec) const;
    bool bLitMultilingue(CKXBuffer& clBuffer, CXError& clErreur);
    int nListeProprietesFichiers(int nLangue, CListeDepMulti& tabFichiers) const override;

private:
    CObjetFenetre* m_pclObjet;
    IFenetreVivante* m_pclVivante = nullptr; // holds one reference, given back through the gateway
    CTTableauPtr_DeleteRCV<CEBase> m_tabEnfants{20};
    std::unique_ptr<CEBase> m_pclMenu;
    std::vector<std::unique_ptr<CEBase>> m_tabMenus;
    std::unique_ptr<CEBase> m_pclBarreMessage, m_pclActionBar;
    std::unique_ptr<CAgencementEdManager> m_pclAgencements;
    CTReference<CFenPlateformeBase> m_clPlateforme;
    CElementCalque* m_pclModele = nullptr;
    std::uint64_t m_qwGabarit = 0;
    CTReference<IInterfaceAddRefRelease> m_clFeuilleGabarit;
    RECT m_rcMarges;
    CView* m_pclVue = nullptr;
    bool m_bCreation = false;
    int m_nPasGrilleX = 12, m_nPasGrilleY = 12;
    COLORREF m_clGrille = 0;
    bool m_bGrille = false;
    int m_nPlan = 0;
    int m_nChangementAgencement = 0;
    int m_nMarqueGabarit = 0; // 0 none, 1 yes, 2 no
};
