#pragma once
// A control: owns a live object and relays name, geometry, window and values to it.

#include "elements/base/container_element.h"
#include "platform/live/interface/appearance.h"

#include <climits>

struct stINFOCATALOGUE;
struct stSOUSELEMENTDECLARE;

// Of a text in a font; with a width, cut into the lines that fit.
SIZE TailleTexteChamp(const LOGFONTW& stPolice, const CXYString& sTexte, int nLargeur = 0);

// Size of a control's caption in one language.
struct stTAILLETEXTE
{
    int nLangue = 0;
    SIZE taille;
};

// Place of the letter by which the keyboard calls a control, from the control's corner.
struct stPOSITIONLETTRE
{
    POINT pt;
    int nLangue = 0;
    int nEtat = 0;
};

struct stGEOMETRIELIBELLE
{
    int nPosition = 0, n1 = 0, n2 = 0, nAjoutGauche = 0;
    RECT rcMarges;
    bool operator==(const stGEOMETRIELIBELLE&) const = default;
};

class CEChamp : public CEBase
{
public:
    ~CEChamp() override;

    using CEBase::pCastCEChamp;
    CEChamp* pCastCEChamp() override { return this; }
    bool bEstChamp() const override { return true; }
    // Without rules, those of the element's window count, or the edition of the product.
    SIZE GetTailleDefaut(const CFenPlateformeBase* pclPlateforme = nullptr) const override;

    // ---- Live object. Without one every relay answers as CEBase does.
    IObjetVivant* pGetChampVivant() const { return m_pclVivant; } // borrowed
    IObjetVivant* pGetObjetAssocie() const override { return m_pclVivant; }
    IApparence* pGetObjetChamp() const override { return m_clApparence.pclGet(); }
    IObjetLibelle* pGetObjetLibelle() const { return m_clLibelle.pclGet(); } // borrowed; null for types without caption
    HWND pGetHwnd(const CEBase* pclEnfant = nullptr) const override;
    bool bFenetreExiste() const override;
    bool bCreeFenetre(HWND hwndParent) override;
    bool bCreeFenetreApercu(HWND hwndParent) override;
    void RecreeFenetre() override; // for settings that need another native window
    void DetruitFenetre() override;
    void ReappliqueProprietes() override;
    void ReappliqueStyle() override;

    // ---- Name and state
    CXYString sGetNom() const override;
    void FixeNom(const CXYString& sNom) override;
    DWORD nSetEtat(DWORD dwValeur) override;
    bool bEstCache() const override;

    // ---- Properties. Beyond those of CEBase: settings that every control has, and images of its looks.
    bool LitPropEtendue(int nId, CAny& clValeur) const override;
    bool bEcritPropType(int nId, const CAny& clValeur) override;
    bool bEcritPropElement(int nId, const CAny& clValeur) override;
    int nListeProprietesFichiers(int nLangue, CListeDepMulti& tabFichiers) const override;
    void SauveProprietesConservees(CKXBuffer& clBuffer) const override;
    void RestaureProprietesConservees(CKXBuffer& clBuffer) override;

    // ---- Geometry
    RECT GetRect() const override;
    void ModifieRect(const RECT& rc) override;
    void ModifieTaille(SIZE taille, bool bComplet) override;
    void AppliquePosition(bool bTransmet) override;
    void ContraintRectTracker(CCadreTracker* pclTracker, RECT& rc, int nPoignee) const override;
    void CorrigeRect(RECT& rc) const override;
    std::unique_ptr<CCadreTracker> pCreeTrackerCadre() override;
    std::unique_ptr<CFoncUtil> pCreeModifSuivi() override; // other elements may have followed
    bool bGetTailleAjustee(SIZE& taille, RECT& rc, bool bAvecLibelle) const override;
    virtual bool bGetTailleContenu(int& cx, int& cy) const; // 0 when the type doesn't know

    // An inner zone of the live control, in pixels of the edited window; false when it has none such.
    bool bGetRectZone(int nZone, int nIndice, RECT& rc) const;

    // ---- Frames of its parts, beside the one around it: an inner frame, the width of its boxes. A class says how many
    // it has, and where (nGetNbCadres); they come and go with the one around it, and follow the mouse after it.
    CCadreTracker* pGetCadre(int nCadre) const; // placed anew; null while it isn't shown
    void CreeTracker() override;
    void DetruitTracker() override;
    void DessineTracker(CDC* pclDC, int nAspect, int nZoom, int nDPI) override;
    bool bGetRectTracker(RECT& rc, int nZoom) const override;
    void CreeRegionTracker(CRgn& clRegion, CWnd* pclSource, CWnd* pclCible, int nZoom) const override;
    bool bPositionneCurseur(CWnd* pclCalque, UINT nZoneTouchee, POINT ptOrigine, int nZoom) override;
    int nTestePoigneeElement(CWnd* pclCalque, POINT pt, int nOption, int nZoom) override;
    bool bSuitTracker(CWnd* pclCalque, POINT pt, UINT nOptions, int nZoom,
                      std::unique_ptr<CFoncUtil>& pclModif) override;

    // ---- Caption
    virtual bool bGetRectLibelle(RECT& rc) const;
    virtual void AjusteLargeurLibelle(int, bool) {}
    virtual void AjustePositionLibelle(int&) const {} // to a position that the type knows
    virtual void CalculeTaillesTexte(std::vector<stTAILLETEXTE>& tabTailles) const;
    virtual void bListePositionsLettreAppel(std::vector<stPOSITIONLETTRE>&) const {}
    bool bGetPositionMaxLettreAppel(POINT& pt) const;                   // the greatest x and y; false without any
    bool bSauveGeometrieLibelle(stGEOMETRIELIBELLE& stGeometrie) const; // false without caption
    void RestaureGeometrieLibelle(const stGEOMETRIELIBELLE& stGeometrie);
    // Text looks of a part, with a reference; null when there is none. Part 5, index 0 is the caption.
    virtual ITexteStyle* pGetPoliceSousObjet(int nPartie, int nIndice) const;

    // ---- Drawing
    void Dessine(CDC* pclDC, DWORD dwOptions) override;
    void DessineLibelle(std::vector<stLIBELLEDESSIN>& tabLibelles) const override;

    // ---- Storage
    bool bToBuffer(CKXBufferMark& clBuffer, DWORD dwOptions) override;
    bool bFromBuffer(CKXBufferMark& clBuffer, DWORD dwOptions, CXError& clErreur, WORD* pwVersion) override;
    // The control as templates, copies and type changes pass it on: its looks, a format byte and the type's own fields.
    // Types with such fields call EcritBlocChamp and nLitBlocChamp first; the others need nothing.
    enum eLECTURE
    {
        LECTURE_OK,
        LECTURE_PLUSRECENT,
        LECTURE_AUTRETYPE,
        LECTURE_REFUSE // the looks could not be applied; the fields behind them can still be read
    };
    static constexpr DWORD LECTURE_BLOCSEUL = 0x1;      // the looks only
    static constexpr DWORD LECTURE_GARDETAILLE = 0x4;   // but for a size that a background picture imposes
    static constexpr DWORD LECTURE_TOUT = 0x10;         // also what templates leave to the control: width, alignment
    static constexpr DWORD LECTURE_ALIGNEMENT = 0x40;   // alignment, but not the width
    static constexpr DWORD LECTURE_MARQUEIMAGE = 0x400; // a picture unlike the former one becomes the control's own
    static constexpr DWORD LECTURE_GARDEIMAGE = 0x1000; // a button keeps its picture
    virtual void bEcritDonneesChamp(CKXBuffer& clBuffer, const CXYString& sRepertoire) const;
    virtual eLECTURE nLitDonneesChamp(CKXBuffer& clBuffer, const CXYString& sRepertoireSource,
                                      const CXYString& sRepertoireCible, DWORD dwOptions);
    // Reads the looks, but the properties that a change of style leaves alone stay. False when nothing could be read.
    bool bRestaureDonneesChamp(CKXBuffer& clBuffer, const CXYString& sRepertoireSource,
                               const CXYString& sRepertoireCible, DWORD dwOptions);
    bool bAppliqueDonneesChamp(const CSimpleBuffer* pclDonnees, bool bGardeLibelle, CSimpleBuffer* pclAvant) override;
    int nDeclareElement(IKXGroup& clGroupe, bool bFichiers, bool bCode, HGLOBAL hSuivi,
                        IContexteCode* pclContexte) override;
    int nRelitElementDeclare(IKXGroup& clGroupe, int nEntree, CXError& clErreur) override;

    // ---- What the control tells others
    void CompleteDeclaration(stDECLARATIONELEMENT& stElement) const override;
    // What the control uses of the project through a property, -1 for all properties. False past the last one.
    virtual bool bGetSousElementDeclare(stSOUSELEMENTDECLARE&, int /*nIndice*/, int /*nPropriete*/) const
    {
        return false;
    }
    void DeclareSousElements(ICollecteurDeclaration& clCollecteur, int nChangement, const CXYString& sAncienNom,
                             int nPropriete) override;
    void RemplitEtatElement(stEtatElement& stEtat) const override;
    virtual bool bConstruitTexteInfo(stINFOCATALOGUE& stInfo) const;

    bool bAccepteStyle() const override { return true; }
    // Buttons, images and others that show a picture take pasted ones.
    bool bAccepteColleDataObjet(std::span<const UINT> tabFormats) const override;
    std::unique_ptr<CFoncUtil> pCreeFoncColleDataObjet(COleDataObject* pclDonnees, POINT pt, UINT nFormat) override;

protected:
    // Takes a reference on the live object, if one is given. Concrete classes then call Construit.
    CEChamp(CElementSelection* pclParent, IObjetVivant* pclVivant);
    // Last line of every concrete constructor: makes the live object when there is none yet, and initialises.
    void Construit();
    // bNouveau: made by the user, not read; only then defaults are written. The base first.
    virtual void InitialiseChamp(bool bNouveau);
    void PrendObjetLibelle(); // for classes with a caption
    // Like the live object, without window or parent: values can be tried on it.
    CTReference<IObjetVivant> clCopieVivante() const;
    // The live object was read again: containers make their sub-elements anew.
    virtual void ReconstruitSousElements() {}

    struct stCADRE
    {
        RECT rc{};
        DWORD dwOptions = 0; // of its tracker; none: not shown
        SIZE tailleMax{INT_MAX, INT_MAX};
    };
    // Frames of parts are numbered in the order in which the mouse tries them.
    virtual int nGetNbCadres() const { return 0; }
    virtual std::unique_ptr<CCadreTracker> pCreeCadre(int nCadre); // null: that part goes without
    virtual stCADRE stGetCadre(int /*nCadre*/) const { return {}; }
    virtual void CompleteCadre(CCadreTracker&) const {} // with what only trackers of the type's own kind show
    virtual std::unique_ptr<CFoncUtil> pCreeModifCadre(int nCadre, const RECT& rc); // dragged there; may be null
    virtual bool bCadreEntierSuit() const { return true; }   // false: the mouse reaches only the parts
    int nIndiceCadre(const CCadreTracker* pclTracker) const; // -1 for any other

    void EcritBlocChamp(CKXBuffer& clBuffer) const;
    eLECTURE nLitBlocChamp(CKXBuffer& clBuffer, DWORD dwOptions);
    // For the properties that survive a change of style.
    void SauveProprietes(CKXBuffer& clBuffer, std::span<const int> tabIds) const;
    void RestaureProprietes(CKXBuffer& clBuffer, std::span<const int> tabIds);

private:
    // Images of the frame, of the type's own looks and of its scroll bars, by their property; false for another one.
    bool bLitImage(int nId, CXYString& sImage) const;
    bool bEcritImage(int nId, const CAny& clValeur);
    bool bImageDesLooks(int nId) const;

    IObjetVivant* m_pclVivant; // holds one reference, given back through the gateway
    CTReference<IApparence> m_clApparence;
    CTReference<IObjetLibelle> m_clLibelle;
    std::vector<std::unique_ptr<CCadreTracker>> m_tabCadres;
};
