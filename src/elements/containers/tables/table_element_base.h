#pragma once
// Base of the tables. Its children are the headers and footers of its breaks, in pairs, then its columns; each stands
// for the live object at the same place of the live control, which draws them all.

#include "elements/base/container_element.h"
#include "elements/base/control_element.h"
#include "elements/containers/tables/break_manager.h"

class CAscenseurVivant;
class CEColonneDeTable;
class CGrilleSurEntete;
class ITableVivante;

class CEChampTableBase : public CTElementConteneur<CEChamp>, public CGestionERuptureZone
{
public:
    using CTElementConteneur::pCastCEChampTableBase;
    using CTElementConteneur::pCastCEConteneur;
    CEChampTableBase* pCastCEChampTableBase() override { return this; }
    CEConteneur* pCastCEConteneur() override { return nullptr; } // controls go into its breaks and columns
    CGestionERuptureZone* pCastCGestionERuptureZone() override { return this; }

    // The usual way: columns side by side, rows one under the other. Else "width" and "height" of its parts swap.
    virtual bool bSensVertical() const = 0;

    // ---- Children. Indices of children count the parts of the breaks, those of columns don't.
    bool bAccepteEnfantType(int nType) const override;
    void AjouteEnfant(CElementSelection* pclEnfant, int nIndice) override; // columns only, as in the next two
    int RetireEnfant(CElementSelection* pclEnfant) override;
    int DeplaceEnfant(CElementSelection* pclEnfant, int nIndice) override;
    CElementSelection* pEnfantSuivant(stPOSITIONPARCOURS& stPosition) const override; // children in sight
    // First and last index of the children of that kind.
    std::pair<int, int> GetIntervalleEnfant(const CEBase& clEnfant) const;

    // ---- Columns. An index outside them means the end. The headers above the titles and the anchored column follow.
    int nGetNbColonnes() const { return nGetNbFils() - m_nPartiesRuptures; }
    CEColonneDeTable* pGetColonneDeTable(int nIndice) const;       // null outside
    int nIndiceColonne(const CElementSelection* pclColonne) const; // -1 for anything else
    std::vector<CEColonneDeTable*> tabGetColonnes() const;
    CEColonneDeTable* pGetDerniereColonneVisible() const;                               // else the first one
    CEColonneDeTable* pGetColonneVisibleAvant(const CEColonneDeTable& clColonne) const; // null without
    // The one that grows with a new table on data, from 1: a text of several lines, or else the first text. 0 without.
    int nGetNumeroColonneTexte() const;
    // Null for a content that the table can't show.
    CEColonneDeTable* pAjouteNouvelleColonne(int nIndice, const CXYString& sNom, int nTypeContenu);
    void InsereColonne(int nIndice, CEColonneDeTable& clColonne); // takes it over
    void SupprimeColonne(int nIndice);                            // the column is the caller's then
    void PermuteColonnes(int i, int j);
    bool bTypeColonneAutorise(int nType) const;
    int nTypeColonneCompatible(int nType) const; // this type, or what stands for it; -1 without

    // ---- Breaks
    CEBase& clGetElementZone() override { return *this; }
    IGestionRuptureExec& clGetGestionRupture() override { return m_clGestionRupture; }
    CTReference<IGestionRuptureExec> clCreeGestionRupture(IObjetVivant& clVivant) const override;
    RECT GetRectCorps() const override;
    int nGetPixelSousCorps() const override;
    CEBase* pGetSousElement(int nIndice) const override;
    CERuptureZone* pGetRupture(int nIndice, bool bHaut) const override;
    void EchangeRuptures(int i, int j) override;
    void InsereRupture(CERuptureZone& clHaut, CERuptureZone& clBas, int nIndice) override;
    void RetireRupture(CERuptureZone& clHaut, CERuptureZone& clBas) override;
    bool bPointSurRupture(POINT pt) const;

    // ---- Rows and titles. The total height of a row counts its margins, and the line behind it if asked.
    int nGetHauteurLigneTotale(bool bAvecSeparateur) const;
    int nGetHauteurLigneSansMarges(int nTotale, bool bAvecSeparateur) const;
    void FixeHauteurLigneTotale(int nTotale, bool bAvecSeparateur);
    int nGetHauteurHorsLignes() const; // frame, caption, titles and scroll bar
    static constexpr DWORD STYLE_HAUTEURTITRE = 0xD03A;
    int nGetHauteurTitre() const; // of one row of titles
    void FixeHauteurTitre(int nHauteur);
    int nGetHauteurTitreMax() const;
    ITableVivante& clGetTableVivante() const;
    RECT CalculeRectTitres() const;                     // with the headers above them
    int nHauteurTitreDepuisBandeau(int nBandeau) const; // the height of titles that makes the band so high; at least 1
    bool bTitresDessinesParLive() const;                // titles are cells among headers, no longer the columns' own

    // ---- Geometry
    bool bGetRectClient(RECT& rc, int nOption = 0) const override; // inside frame and scroll bars
    void ModifieTaille(SIZE taille, bool bComplet) override;       // complete: anchored columns share the change
    // How much longer the columns are than the room for them; negative when some is left.
    bool bGetTailleContenu(int& cx, int& cy) const override;
    bool bGetTailleAjustee(SIZE& taille, RECT& rc, bool bAvecLibelle) const override;
    void AjusteColonnesAuContenu();

    // ---- Mouse
    int nZoneSousPoint(POINT pt, int& nColonne) const;
    int nColonneTitreSousPoint(POINT pt) const;       // -1 beside the titles
    CAscenseurVivant clGetAscenseurPrincipal() const; // along the columns
    int nGetPositionAscenseur() const;
    void SimuleClicAscenseur(POINT pt);
    std::unique_ptr<CFoncUtil> pCreeFoncFixeAGauche(int nIndice, bool bFixe) const;
    CEBase* pGetSousElementSousPoint(POINT pt) override; // the column whose title is there
    int nGetCurseur(POINT pt) const override;
    int nGetMenuContextuel(POINT pt) const override;
    bool bPointSurPartieInterne(POINT pt) const override;
    bool bGereClicInterne(CWnd* pclCalque, POINT pt, UINT nTouches, int nZoom, bool bGauche,
                          std::unique_ptr<CFoncUtil>& pclModif) override;
    std::unique_ptr<CFoncUtil> pCreeFoncDoubleClic(POINT pt) override;
    bool bSuitTracker(CWnd* pclCalque, POINT pt, UINT nOptions, int nZoom,
                      std::unique_ptr<CFoncUtil>& pclModif) override;
    bool bAccepteColleDataObjet(std::span<const UINT> tabFormats) const override;
    std::unique_ptr<CFoncUtil> pCreeFoncColleDataObjet(COleDataObject* pclDonnees, POINT pt, UINT nFormat) override;

    // ---- Values
    void InitialiseNouvelElement() override;
    void InitialiseTextesNouvelElement() override;
    bool LitPropEtendue(int nId, CAny& clValeur) const override;
    bool bEcritPropType(int nId, const CAny& clValeur) override;
    bool bEcritPropElement(int nId, const CAny& clValeur) override;
    void RemplitEtatElement(stEtatElement& stEtat) const override;
    void RemplitContenuExemple(const CAny& clContenu) override;
    void SauveProprietesConservees(CKXBuffer& clBuffer) const override;
    void RestaureProprietesConservees(CKXBuffer& clBuffer) override;
    CStyleElement* pCreeElementStyle(int nIndice) override; // the type's own parts, then those of Gantt columns
    static CStyleElement* pCreeElementStyleGantt(CEBase& clElement, int nNumero);

    // ---- Storage
    int nGetRevisionFormatType() const override { return 1; }
    bool bToBuffer(CKXBufferMark& clBuffer, DWORD dwOptions) override;
    bool bFromBuffer(CKXBufferMark& clBuffer, DWORD dwOptions, CXError& clErreur, WORD* pwVersion) override;
    eLECTURE nLitDonneesChamp(CKXBuffer& clBuffer, const CXYString& sRepertoireSource,
                              const CXYString& sRepertoireCible, DWORD dwOptions) override;
    void DeclareElement(ICollecteurDeclaration& clCollecteur, const CXYString& sPrefixe) override;

protected:
    CEChampTableBase(CElementSelection* pclParent, IObjetVivant* pclVivant);
    void InitialiseChamp(bool bNouveau) override;
    void ReconstruitSousElements() override;
    // Null past the last one; tells how many there are.
    virtual CStyleElement* pCreeElementStyleTable(int nIndice, int& nNb) = 0;

private:
    // The live lists follow in the operations above.
    void OnFilsAjoute(CEBase*, int) override {}
    void OnFilsRetire(CEBase*, int) override {}

    void PrendColonne(int nIndice, CEColonneDeTable& clColonne); // the live column is in place
    void ReprendColonnes();
    int nGetDepassement() const;
    int nGetMargesLigne(bool bAvecSeparateur) const;
    LOGFONTW stGetPoliceTitre() const;
    int nGetHauteurTitreAjustee() const;
    std::unique_ptr<CFoncUtil> pSuitSeparateur(CWnd* pclCalque, POINT pt, int nZone, CEColonneDeTable* pclColonne);
    bool bLitSurEntetes(CGrilleSurEntete& clGrille) const; // false without any
    template <class F>
    void ModifieSurEntetes(F&& fModifie);

    CGestionRuptureExec m_clGestionRupture;
    int m_nPartiesRuptures = 0;
};

// What columns and breaks are declared with.
constexpr WORD DECLARATION_PARTIETABLE = 0x1F;

struct stMETRIQUESLIGNE
{
    int nHauteur;
    RECT rcMarges;
};
stMETRIQUESLIGNE GetMetriquesLigneDefaut(const CEBase& clElement); // also for other controls with rows
void InitialiseMargesTable(CEBase& clElement);                     // the element takes these margins

// As the context menu: not even the usual one.
constexpr char16_t SANS_MENU_CONTEXTUEL[] = u"<NO CONTEXT MENU>";

// The breaks and columns of a table take the controls that its own container does.
bool bAccepteChampDansTable(const CEBase* pclTable, int nType);

bool bColonneSuperChamp(const CEBase& clElement);
bool bTableAvecColonneSuperChamp(const CEBase& clElement);
bool bTableAvecColonneGantt(const CEBase& clElement);
// The table in one of whose columns the element stands, or which it is a column of; only columns that hold controls
// count. Null without.
CEChampTableBase* pGetTableDeColonne(CEBase& clElement, CEColonneDeTable** ppclColonne = nullptr);
