#pragma once
// The ribbon above the documents: tabs, and below them the groups of the one in front. Where the window is narrow,
// small buttons lose their captions, then whole groups become one button. A double click on a tab folds it.

#include "platform/host/ribbon/ribbon_model.h"
#include "platform/mfc/frame.h"
#include "platform/mfc/gdi.h"

#include <memory>

class CKXDialog;
class CReglagesHote;
class CRubanHote;
class CTrackingIDClientBase;

class CBarreRuban : public CControlBar
{
public:
    CBarreRuban();
    ~CBarreRuban() override;
    BOOL Create(CFrameWnd* pclCadre);
    void Construit(CRubanHote& clService, CTReference<IManipRubanEditeur> clManip);
    void Vide();
    void FermeGalerie(); // after those who fill it
    void Lit(const CReglagesHote& clReglages);
    void Ecrit(CReglagesHote& clReglages) const;

    void MontreVolet(int nCode); // a pane of the editor's, as soon as it is there
    void Perime(int nEvenement); // the buttons, and with a code the editor's lists
    IKXDialChamp* pGetGalerieStyles();

    // ---- By name, for scripts and tests
    std::vector<std::u16string> tabGetVolets() const; // panes that are there now
    bool bActiveVolet(const std::u16string& sTitre);
    CModeleRuban& clGetModele() { return m_clModele; }
    // As a click does, and with an entry a choice in what drops down; "*" opens that. False for what can't be run now.
    bool bExecute(const std::u16string& sBouton, const std::u16string& sEntree = {});
    void Actualise();                            // now
    bool bEssaie(const std::u16string& sBouton); // in the pane in front: as when the mouse rests on it

    void ArreteEssai(); // the user does something else

    SIZE CalcFixedLayout(BOOL bStretch, BOOL bHorz) override;
    void OnUpdateCmdUI(CFrameWnd* pclCible, BOOL bDisableIfNoHndler) override;
    void DoPaint(CDC* pDC) override;
    BOOL PreTranslateMessage(MSG* pMsg) override;
    BOOL OnEraseBkgnd(CDC*) { return TRUE; }
    void OnSize(UINT nType, int cx, int cy);
    void OnMouseMove(UINT nFlags, POINT pt);
    void OnTimer(UINT_PTR nId);
    void OnDestroy();
    LRESULT OnPorteur(WPARAM, LPARAM) { return reinterpret_cast<LRESULT>(m_clModele.pGetPorteur()); }
    void OnLButtonDown(UINT nFlags, POINT pt);
    void OnLButtonDblClk(UINT nFlags, POINT pt);
    DECLARE_MESSAGE_MAP()

private:
    enum enREDUCTION
    {
        ENTIER,
        SANSTEXTES,
        REPLIE,
    };
    struct stPLACE // of something that can be clicked
    {
        RECT rc{};
        int nGroupe = -1, nBouton = -1; // no button: the whole folded group
        bool bTexte = true;
    };
    struct stPLACEGROUPE
    {
        RECT rc{};
        int nGroupe = 0;
        enREDUCTION eReduction = ENTIER;
    };
    struct stONGLET
    {
        RECT rc{};
        int nVolet = 0;
    };

    CVoletRubanHote* pGetVolet(); // the one in front
    void Active(int nVolet);
    void SuitDisponibles();
    void Plie(bool bPlie);

    // Layout
    int nLargeurTexte(const std::u16string& s, bool bPetit = false);
    std::vector<std::u16string> tabLignes(const std::u16string& s); // one or two, of a high button
    int nLargeurGroupe(const stGROUPERUBAN& st, enREDUCTION e);
    int nLargeurGrand(const std::u16string& sLibelle, bool bFleche);
    int nLargeurBouton(const stBOUTONRUBAN& st, bool bTexte);
    void Place();
    void PlaceGroupe(const stPLACEGROUPE& st);
    void PlaceGalerie();
    void PlaceBulles();

    // Painting
    void DessineBouton(CDC& clDC, const stPLACE& st, bool bSurvol);
    void DessineGroupe(CDC& clDC, const stPLACEGROUPE& st);

    // Mouse
    int nSousPoint(POINT pt) const;
    bool bSurFleche(const stPLACE& st, POINT pt);
    void Survole(int nPlace, int nOnglet);
    bool bLanceEssai(const stBOUTONRUBAN& st);
    bool bAttendRelache(const RECT& rc, bool bCreation);
    void OuvreGroupe(const stPLACE& st);

    CModeleRuban m_clModele;
    CRubanHote* m_pclService = nullptr;
    int m_nVolet = 0;
    int m_nVoulu = 0; // the pane that the user chose: it comes back with the documents
    bool m_bPlie = false, m_bDeplieUnMoment = false;
    bool m_bPerime = true;
    int m_nEvenement = 0;
    DWORD m_dwActualise = 0;
    std::vector<stONGLET> m_tabOnglets;
    std::vector<stPLACEGROUPE> m_tabGroupes;
    std::vector<stPLACE> m_tabPlaces;
    RECT m_rcGalerie{};
    int m_nSurvol = -1, m_nOngletSurvol = -1, m_nEnfonce = -1;
    DWORD m_dwSurvol = 0;                         // when the mouse came to the button; 0: nothing more to try there
    CTReference<CTrackingIDClientBase> m_clEssai; // what the button would do, already seen; null without
    CFont m_clPetite;
    CToolTipCtrl m_clBulle;
    int m_nBulles = 0;
    std::unique_ptr<CKXDialog> m_pclGalerie;
    std::unordered_map<std::u16string, int> m_tabLargeurs;
};
