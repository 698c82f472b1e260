#pragma once
// Everything that can be selected, framed, hit-tested and named in the window editor.

#include "base/text/shared_text.h"
#include "platform/mfc/collections.h"
#include "platform/windows/types.h"

#include <memory>

class CCadreTracker;
class CDC;
class CElementCalque;
class CElementSelection;
class CFoncUtil;
class CObjetFenetre;
class CRgn;
class CWnd;

// ---- The state word ------------------------------------------------------------------------------------------------

constexpr DWORD ETAT_VISIBLE = 0x00000001;
constexpr DWORD ETAT_VERROUILLE = 0x00000002;
constexpr DWORD ETAT_CALQUE_4 = 0x00000004; // this state and the next two are taken from the layer
constexpr DWORD ETAT_CALQUE_8 = 0x00000008;
constexpr DWORD ETAT_FIXE_PAR_MODELE = 0x00000010;
constexpr DWORD ETAT_INTOUCHABLE = 0x00000020;      // hit tests pass it over
constexpr DWORD ETAT_SAUTE = 0x00000080;            // passed over by most hit tests
constexpr DWORD ETAT_CONTENEUR_OPAQUE = 0x00000100; // hit instead of its children
constexpr DWORD ETAT_DUNBLOC = 0x00000200;          // a container whose content isn't selected with everything else
constexpr DWORD ETAT_RACINE = 0x00000400;
constexpr DWORD ETAT_CONTENEUR_DECOUPE = 0x00000800; // children are hit only inside it
constexpr DWORD ETAT_SOUSELEMENT = 0x00001000;       // a part of its parent: no place in dotted names
constexpr DWORD ETAT_GROUPANT = 0x00002000;          // descendants go with it in selections and copies
constexpr DWORD ETAT_CONTENEUR_SIGNALE = 0x00004000; // told to callers that look for the container hit
constexpr DWORD ETAT_CACHE = 0x00008000;
constexpr DWORD ETAT_INTERNE = 0x00020000;
constexpr DWORD ETAT_SUIVI_PARENT = 0x00040000; // tracking reports go on past it
constexpr DWORD ETAT_PASCIBLE = 0x00100000;
constexpr DWORD ETAT_LIE_MODELE = 0x00200000; // holds a link to a template
constexpr DWORD ETAT_COMPOSITE = 0x00800000;  // hit instead of its direct children
constexpr DWORD ETAT_SURVOL = 0x01000000;     // under the mouse; never stored
constexpr DWORD ETAT_ACTIF = 0x02000000;
constexpr DWORD ETAT_VERROU_PROPRE = 0x04000000;  // a sub-element that doesn't take the lock of its parent
constexpr DWORD ETAT_MASQUE_SETETAT = 0x030000FF; // bits that nSetEtat replaces

// ---- Options of the hit tests ---------------------------------------------------------------------------------------

constexpr DWORD TOUCHE_CONTENEURS = 0x1; // only containers answer
constexpr DWORD TOUCHE_SANSVERROU = 0x2; // elements that are neither locked nor passed over
constexpr DWORD TOUCHE_VISIBLES = 0x4;
constexpr DWORD TOUCHE_ZONECLIENT = 0x8; // inside the client area
constexpr DWORD TOUCHE_SIGNALES = 0x10;
constexpr DWORD TOUCHE_DANSOPAQUES = 0x20; // looks inside opaque containers
constexpr DWORD TOUCHE_CIBLES = 0x40;
constexpr DWORD TOUCHE_INTOUCHABLES = 0x80; // also elements that hit tests pass over
constexpr DWORD TOUCHE_SANSSAUTE = 0x100;
constexpr DWORD TOUCHE_TOUSCONTENEURS = 0x200;

// Kinds of selectable things; all but the first stand outside the window's tree.
constexpr int GENRE_ELEMENT = 0;
constexpr int GENRE_ZONERADIO = 1;
constexpr int GENRE_INFOGABARIT = 2;
constexpr int GENRE_CALQUE = 5;

struct stPOSITIONPARCOURS
{
    int nIndice = 0;
    int nDernier = -1;
    int n1 = 0, n2 = 0; // for classes that enumerate in an order of their own
};

// Tells a control of the running program from any other through renames and moves. Copied as a block.
#pragma pack(push, 1)
struct stIDENTIFIANTSUIVI
{
    WORD wSequence = 0xFFFF; // never initialised
    DWORD dwIdentifiant = 0; // 0: the element has none
    SYSTEMTIME stDate{};
    WORD w1 = 0, w2 = 0, w3 = 0;
    BYTE tabReste[78] = {};
};
#pragma pack(pop)
static_assert(sizeof(stIDENTIFIANTSUIVI) == 106);

// Phases of a tracked change.
constexpr int SUIVI_AUTRE = 0, SUIVI_TAILLE = 1, SUIVI_POSITION = 2, SUIVI_LIAISON = 4;

// Who follows the changes of tracked elements: the host's change tracker.
class ISuiviModifications
{
public:
    virtual void Signale(const stIDENTIFIANTSUIVI& stSuivi, int nPhase) = 0;

protected:
    ~ISuiviModifications() = default;
};

class IVisiteurElement
{
public:
    virtual void Visite(CElementSelection* pclElement) = 0;

protected:
    ~IVisiteurElement() = default;
};

// What guides and magnetism ask of an element.
class IElemGuide
{
public:
    virtual int nGetType() const = 0;
    virtual bool bEstConteneur() const = 0;
    virtual RECT GetRect() const = 0; // in pixels of the edited window
    virtual CElementSelection* pGetParent() const = 0;
    virtual void VisiteEnfants(IVisiteurElement& clVisiteur) = 0;
    virtual bool bEstInterne() const = 0;
    virtual bool bEstCache() const = 0;
    virtual CElementSelection* pGetElementSelection() = 0;
    // The area where children lie; false without one.
    virtual bool bGetRectClient(RECT& rc, int nOption = 0) const = 0;

protected:
    ~IElemGuide() = default;
};

class CElementSelection : public IElemGuide
{
public:
    explicit CElementSelection(CElementSelection* pclParent);
    CElementSelection(const CElementSelection&) = delete;
    CElementSelection& operator=(const CElementSelection&) = delete;
    virtual ~CElementSelection();

    // ---- What it is
    int nGetType() const override { return -1; }
    virtual int nGetGenre() const { return GENRE_ELEMENT; }
    bool bEstConteneur() const override { return false; }
    bool bEstInterne() const override { return bTesteEtat(ETAT_INTERNE); }
    bool bEstCache() const override { return bTesteEtat(ETAT_CACHE); }
    // Has no stored data of its own; searches by name look through it.
    virtual bool bEstTransparent() const { return false; }
    CElementSelection* pGetElementSelection() override { return this; }

    // ---- State. Some bits come from the layer or the parent, so ask bTesteEtat and not the word.
    DWORD dwGetEtat() const { return m_dwEtat; }
    bool bTesteEtat(DWORD dwMasque) const;
    virtual bool bEtatActif(DWORD dwMasque) const { return bTesteEtat(dwMasque); }
    // Sets or clears every bit of the mask, through nSetEtat; answers whether any was set before.
    bool bModifieEtat(DWORD dwMasque, bool bActive);
    virtual DWORD nSetEtat(DWORD dwValeur);

    // ---- Tree
    CElementSelection* pGetParent() const override { return m_pclParent; }
    void FixeParent(CElementSelection* pclParent) { m_pclParent = pclParent; }
    CElementSelection* pGetParentReel() const; // skips sub-elements
    CElementSelection* pElementRacine();       // the top, or the first element on the way that is a root of its own
    CElementSelection* pGetElementRacine();    // the top, null when that is no container
    bool bEstDescendantDe(const CElementSelection* pclAncetre) const;
    virtual CElementSelection* pGetEnfant(int) const { return nullptr; }
    virtual int nGetNbEnfants() const { return 0; }
    virtual int nIndiceEnfant(const CElementSelection*) const { return -1; }
    int nIndiceDansParent() const { return m_pclParent ? m_pclParent->nIndiceEnfant(this) : -1; }
    // Index -1 means the end. The tree never destroys what is taken out of it.
    virtual void AjouteEnfant(CElementSelection*, int) {}
    virtual int RetireEnfant(CElementSelection*) { return 0; }
    virtual int DeplaceEnfant(CElementSelection*, int) { return 0; } // answers the former index
    virtual void InitParcours(int* pnPremier, int* pnDernier) const;
    virtual CElementSelection* pEnfantSuivant(stPOSITIONPARCOURS& stPosition) const;
    void VisiteEnfants(IVisiteurElement& clVisiteur) override;
    virtual CObjetFenetre* pGetInfoRacine() const; // the window object, asked of the element at the top
    int nGetNiveau() const;

    // ---- Names. Path names may differ from names, and an empty one leaves the element out.
    virtual CXYString sGetNom() const = 0;
    virtual CXYString sGetNomChemin() const { return sGetNom(); }
    virtual CXYString NomComplet(const char16_t* pszSeparateur = u".") const;
    virtual CXYString NomRelatif(const CElementSelection* pclAncetre, const char16_t* pszSeparateur = u".") const;
    virtual CXYString NomCheminComplet(const char16_t* pszSeparateur = u".") const;
    virtual CXYString NomCheminRelatif(const CElementSelection* pclAncetre, const char16_t* pszSeparateur = u".") const;
    // Case and accents don't count.
    virtual CElementSelection* pChercheElementParNom(const char16_t* pszNom, bool bRecursif, bool bSauteRacines = false,
                                                     bool bNomChemin = false) const;
    // The element below this one that its path name designates.
    CElementSelection* pChercheElementParChemin(const char16_t* pszChemin, char16_t cSeparateur = u'.') const;

    // ---- Geometry
    virtual void ModifieRect(const RECT& rc) = 0;
    virtual RECT GetRectLocal() const; // at the origin
    virtual RECT GetRectEnfants() const;
    virtual RECT GetRectEnglobant() const; // with everything inside
    virtual RECT GetRectAffichage() const { return GetRect(); }
    bool bGetRectClient(RECT&, int = 0) const override { return false; }
    virtual bool bPointDans(POINT pt) const;

    // ---- Hit tests: the last child in order wins. The container hit is told to *ppclConteneur.
    CElementSelection* pElementSousPoint(POINT pt, DWORD dwOptions, const CElementSelection* pclExclu = nullptr,
                                         CElementSelection** ppclConteneur = nullptr) const;
    using CListeElements = CTypedPtrArray<CPtrArray, CElementSelection*>;
    void pElementsSousPoint(POINT pt, CListeElements& tabElements, DWORD dwOptions) const; // topmost first
    void ListeElementsSousPoint(POINT pt, CListeElements& tabElements, bool bTous) const
    {
        pElementsSousPoint(pt, tabElements, bTous ? TOUCHE_CIBLES : TOUCHE_CIBLES | TOUCHE_SANSVERROU);
    }

    // ---- Frame tracker, owned; null when no frame is shown. Zooms are in percent; the window is the layer that shows
    // the frames.
    CCadreTracker* pGetTracker() const { return m_pclTracker.get(); }
    void FixeTracker(std::unique_ptr<CCadreTracker> pclTracker, int nTaillePoignee);
    virtual void DetruitTracker();
    // Whether a handle lies under the point; not 0 when one does.
    virtual int nTestePoigneeElement(CWnd* pclCalque, POINT pt, int nOption, int nZoom) = 0;
    bool bTestePoignee(CWnd* pclCalque, POINT pt, int nOption, int nZoom, int& nPoignee);
    virtual void DessineTracker(CDC* pclDC, int nAspect, int nZoom, int nDPI);
    virtual bool bGetRectTracker(RECT& rc, int nZoom) const; // zoomed, never thinner than a finger; false without frame
    virtual void CreeRegionTracker(CRgn& clRegion, CWnd* pclSource, CWnd* pclCible, int nZoom) const;
    virtual bool bPositionneCurseur(CWnd* pclCalque, UINT nZoneTouchee, POINT ptOrigine, int nZoom);
    virtual void ContraintRectTracker(CCadreTracker*, RECT&, int) const {}
    // A press on the element's own frames. True: handled, and the command to run, if any, is given back.
    virtual bool bSuitTracker(CWnd*, POINT, UINT, int, std::unique_ptr<CFoncUtil>&) { return false; }
    virtual bool bGereTouche(UINT, std::unique_ptr<CFoncUtil>&) { return false; }
    static void CreeRegionSelection(const RECT& rc, DWORD dwMode, CRgn& clRegion, int nZoom);

    // ---- Drawing
    virtual void Dessine(CDC*, DWORD) {}
    virtual bool bFenetreExiste() const { return false; }

    // ---- Group ring
    void ListeGroupe(CListeElements& tabElements);
    void FusionneGroupe(CElementSelection* pclAutre);
    CElementSelection* QuitteGroupe(); // the ring it left, or itself
    bool bDansGroupe(const CElementSelection* pclAutre) const;
    bool bEstGroupe() const { return m_pclGroupe != this; }
    void DissoutGroupe(); // everybody in the ring is alone then

    // ---- Layer, set by the layer itself
    CElementCalque* pGetCalque() const { return m_pclCalque; }
    void FixeCalque(CElementCalque* pclCalque) { m_pclCalque = pclCalque; }
    bool bACalque() const { return m_pclCalque != nullptr; }

    int nGetValeurAuxiliaire() const { return m_nValeurAuxiliaire; }
    int FixeValeurAuxiliaire(int n) { return m_nValeurAuxiliaire = n; }

    // ---- Tracking identifier
    void InitialiseIdentifiantSuivi(WORD wValeur);
    HGLOBAL hCopieIdentifiantSuivi(); // the element keeps the handle
    void LibereCopieSuivi(bool bSansRestauration);
    void RestaureIdentifiantSuivi(const void* pBloc);
    bool bGetIdentifiantSuivi(stIDENTIFIANTSUIVI** ppstSuivi);
    bool bAIdentifiantSuivi() const { return m_stSuivi.dwIdentifiant != 0; }
    stIDENTIFIANTSUIVI& stGetIdentifiantSuivi() { return m_stSuivi; }
    // Tells the change of this element, then of those around it that follow their parts.
    void RapporteIdentifiantsSuivi(ISuiviModifications& clSuivi, int nPhase);

protected:
    // Lets the user drag the frame tracker: 1 changed, other answers not; 2 also without a tracker.
    int nSuitTracker(CWnd* pclCalque, POINT pt, UINT nOptions, int nZoom);

private:
    CElementSelection* pSuiviSuivant();

    std::unique_ptr<CCadreTracker> m_pclTracker;
    CElementSelection* m_pclParent;
    CElementCalque* m_pclCalque = nullptr;
    DWORD m_dwEtat = ETAT_VISIBLE;
    CElementSelection* m_pclGroupe = this;
    int m_nValeurAuxiliaire = 0;
    stIDENTIFIANTSUIVI m_stSuivi;
    HGLOBAL m_hCopieSuivi = nullptr;
};
