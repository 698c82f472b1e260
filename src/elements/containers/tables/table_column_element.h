#pragma once
// A column of a table. It isn't a control, but owns one: its content, which every cell shows. Columns for input may
// form an indexed group: they share a name, followed by the index of each in brackets.

#include "elements/base/control_element.h"
#include "elements/base/live_part_element.h"

#include <cstdint>
#include <map>

class CEChampTableBase;

// The control types that a column can show.
enum eCONTENUCOLONNE : int
{
    CONTENU_SAISIE = 2,
    CONTENU_LIBELLE = 3,
    CONTENU_INTERRUPTEUR = 5,
    CONTENU_IMAGE = 8,
    CONTENU_JAUGE = 10,
    CONTENU_COMBO = 14,
    CONTENU_HTML = 23,
    CONTENU_SUPERCHAMP = 40,
    CONTENU_NOTATION = 85,
    CONTENU_GANTT = 110
};

class CEColonneDeTable final : public CEPartieVivante
{
public:
    static constexpr int TYPE = 56;

    // Around a live column; without one it is new, with a content of that type.
    CEColonneDeTable(CElementSelection* pclTable, IObjetVivant* pclVivante, int nTypeContenu = CONTENU_SAISIE);
    ~CEColonneDeTable() override;
    int nGetTypeElement() const override { return TYPE; }
    using CEPartieVivante::pCastCEColonneDeTable;
    CEColonneDeTable* pCastCEColonneDeTable() override { return this; }

    CEChampTableBase* pGetTable() const; // also while the table doesn't hold the column
    bool bSensVertical() const;          // of the table; true without
    CEChamp& clGetContenu() const { return *m_pclContenu; }
    int nGetTypeContenu() const { return m_pclContenu->nGetTypeElement(); }
    // Stands for another live column, with the given content or one around that of the live column. Answers the
    // content that it had.
    std::unique_ptr<CEChamp> RattacheColonne(IObjetVivant& clVivante, std::unique_ptr<CEChamp> pclContenu);
    // Gives the column a new content of that type, which takes over the values of the former one, but for what people
    // may type and its mask.
    std::unique_ptr<CEChamp> pChangeTypeContenu(int nType);
    static int nRetraitGaucheColonne(int nTypeContenu, const RECT& rcMarges); // of a new one

    // ---- Children: those of a super-control
    bool bEstConteneur() const override { return nGetTypeContenu() == CONTENU_SUPERCHAMP; }
    CElementSelection* pGetEnfant(int nIndice) const override;
    int nGetNbEnfants() const override;
    int nIndiceEnfant(const CElementSelection* pclEnfant) const override;
    void AjouteEnfant(CElementSelection* pclEnfant, int nIndice) override;
    int RetireEnfant(CElementSelection* pclEnfant) override;
    int DeplaceEnfant(CElementSelection* pclEnfant, int nIndice) override;
    bool bAccepteEnfantType(int nType) const override;
    IObjetVivant* pGetInterfaceConteneur() const override;
    HWND pGetHwnd(const CEBase* pclEnfant = nullptr) const override;
    bool bCreeFenetre(HWND hwndParent) override;
    void DetruitFenetre() override;

    // ---- Names and indexed groups
    CXYString sGetNomBase() const; // without the index
    CXYString sGetNom() const override { return sGetNomBase(); }
    CXYString sGetNomChemin() const override { return CEPartieVivante::sGetNom(); }
    void FixeNom(const CXYString& sNom) override; // of the whole group
    int nGetIndice() const { return m_nIndice; }  // 0 outside groups
    bool bEstElementPrincipal() const { return !m_pclSuivante || m_bPremiere; }
    // Joins the group of another column, or begins one. Index -1 takes the first free one.
    void RejoindreGroupeIndice(CEColonneDeTable* pclPremiere, int nIndice);
    // Answers the member that followed, null without a group.
    CEColonneDeTable* QuitterGroupeIndice(const CXYString& sNom, int& nIndice);
    bool bDetacheDuGroupeIndice(); // while it is out of the table; false when no other member is left
    void RetrouveGroupeIndice();   // in the table, by the name
    void MajIdentifiant(bool bRecursif) override;
    void DeclareElement(ICollecteurDeclaration& clCollecteur, const CXYString& sPrefixe) override;
    void DeclareElementSeul(ICollecteurDeclaration& clCollecteur, const CXYString& sPrefixe) override;
    void CompleteDeclaration(stDECLARATIONELEMENT& stElement) const override;
    void MajEtatCommandes(CContexteEtatCommandes& clContexte) override;

    // ---- Values. What the column doesn't have is asked of its content.
    static std::span<const int> ListeProprietesColonne(int nTypeContenu, bool bAvecColonne); // up to 9998
    std::span<const int> pGetListePropHote() const override { return ListeProprietesColonne(nGetTypeContenu(), true); }
    bool LitPropElement(int nId, CAny& clValeur) const override;
    bool LitPropEtendue(int nId, CAny& clValeur) const override;
    bool bEcritPropBase(int nId, const CAny& clValeur) override;
    bool bEcritPropType(int nId, const CAny& clValeur) override;
    bool bEcritPropElement(int nId, const CAny& clValeur) override;
    void ReappliqueProprietes() override;
    void RemplitContenuExemple(const CAny& clContenu) override;
    void RemplitCellule(); // with the sample of its content
    void CopieProprietesDe(CEBaseCommun& clSource) override;
    void CopiePropAgencementDe(CEBaseCommun& clSource, int nIdSource, int nId) override;
    int nListeProprietesFichiers(int nLangue, CListeDepMulti& tabFichiers) const override;
    const char16_t* sGetNomGabarit() const override;
    const char16_t* pszGetNomOngletDescription() const override;

    // ---- Languages: the content has those of the column
    void AjouteAgencement(int nLangue, bool bCopieCourant) override;
    void SupprimeAgencement(int nLangue) override;
    void CopieValeursTousAgencements(const CEBaseCommun& clSource) override;
    void CopieValeursAgencement(const CEBaseCommun& clSource, int nLangue) override;
    void NotifieAgencementCourant(int nLangue) override;

    // ---- Geometry. Only its width is its own, which it keeps while it is hidden.
    int nGetLargeur() const { return pGetObjetAssocie()->GetTaille().cx; }
    bool EcritLargeur(int nLargeur); // for the current layout; the table is the caller's to place again
    // The one it had in the current layout before its table was turned round; 0 if it wasn't there.
    int nGetLargeurDebout() const;
    void GardeLargeurDebout(int nLargeur);
    RECT GetRect() const override;
    void ModifieRect(const RECT& rc) override;
    void Deplace(POINT) override { AppliquePosition(false); }
    void AppliquePosition(bool bTransmet) override;
    bool bGetRectClient(RECT& rc, int nOption = 0) const override; // the cell of its controls
    bool bPointDans(POINT pt) const override;
    POINT ptPremiereLigne(POINT pt) const; // for a point in any cell: the same place in the first, with the controls
    bool bGetTailleAjustee(SIZE& taille, RECT& rc, bool bAvecLibelle) const override;
    void AjusteAuContenu();               // to the data that it is bound to; without any, to its title and mask
    static constexpr int COTE_IMAGE = 96; // the room for pictures that will come
    bool bGetRectJour(RECT& rc) const;    // the first day of a Gantt chart
    void DessineLibelle(std::vector<stLIBELLEDESSIN>& tabLibelles) const override;

    // ---- Frames: its own, and that of the first day
    void CreeTracker() override;
    void DetruitTracker() override;
    DWORD dwGetEtatTracker() const override;
    void DessineTracker(CDC* pclDC, int nAspect, int nZoom, int nDPI) override;
    void CreeRegionTracker(CRgn& clRegion, CWnd* pclSource, CWnd* pclCible, int nZoom) const override;
    bool bPositionneCurseur(CWnd* pclCalque, UINT nZoneTouchee, POINT ptOrigine, int nZoom) override;
    int nTestePoigneeElement(CWnd* pclCalque, POINT pt, int nOption, int nZoom) override;
    void ContraintRectTracker(CCadreTracker* pclTracker, RECT& rc, int nPoignee) const override;
    bool bSuitTracker(CWnd* pclCalque, POINT pt, UINT nOptions, int nZoom,
                      std::unique_ptr<CFoncUtil>& pclModif) override;
    std::unique_ptr<CFoncUtil> pCreeModifPosTaille(const RECT& rc, bool bContenu) override;

    // ---- The mouse is the table's
    int nGetCurseur(POINT pt) const override;
    bool bPointSurPartieInterne(POINT pt) const override;
    bool bGereClicInterne(CWnd* pclCalque, POINT pt, UINT nTouches, int nZoom, bool bGauche,
                          std::unique_ptr<CFoncUtil>& pclModif) override;

    // ---- Storage
    int nGetRevisionFormatType() const override { return 2; }
    bool bToBuffer(CKXBufferMark& clBuffer, DWORD dwOptions) override;
    bool bFromBuffer(CKXBufferMark& clBuffer, DWORD dwOptions, CXError& clErreur, WORD* pwVersion) override;
    int nDeclareElement(IKXGroup& clGroupe, bool bFichiers, bool bCode, HGLOBAL hSuivi,
                        IContexteCode* pclContexte) override;
    int nRelitElementDeclare(IKXGroup& clGroupe, int nEntree, CXError& clErreur) override;

private:
    // What its content asks for, with the margins of a cell. Data that are known say more than the mask.
    bool bGetTailleCellule(int& cx, int& cy) const;
    void InitialiseColonne(int nTypeNouveau);
    void InitialiseCase();
    void Numerote(const CXYString& sBase, int nIndice);
    void EntreDansGroupe(CEColonneDeTable* pclMembre);
    bool bEcritContenu(int nId, const CAny& clValeur);
    void RepositionneTable();

    std::unique_ptr<CEChamp> m_pclContenu;
    std::unique_ptr<CCadreTracker> m_pclTrackerJour;
    CEColonneDeTable* m_pclSuivante = nullptr; // the members of a group form a ring; null outside one
    bool m_bPremiere = false;
    int m_nIndice = 0;
    int m_nLargeurEdition = 0;                        // in the description
    std::map<std::uint64_t, int> m_tabLargeursDebout; // by layout
};
