#pragma once
// Any element of the window editor: binds an element to its live object, its template and its inheritance.
// The bodies here are those of elements that are no controls: neutral answers.

#include "binding/model/business_control_link.h"
#include "elements/base/element_casts.h"
#include "elements/base/element_guard.h"
#include "elements/base/element_types.h"
#include "elements/base/shared_element_base.h"
#include "elements/looks/style_overrides.h"

#include <atomic>

class CAgencementSaveSurcharge;
class CContexteEtatCommandes;
class CDocument;
class CFAssCreation;
class CFenPlateformeBase;
class COleDataObject;
class CStyleElement;
class CTemplateBase;
class IApparence;
class ICollecteurDeclaration;
class IPasserelle;
struct stDECLARATIONELEMENT;
struct stEtatElement;

// Properties up to 9998 that live objects of a type have, in their order; asked once.
std::span<const int> tabGetProprietesVivantes(int nType);

// A text part that is drawn after the elements.
struct stLIBELLEDESSIN
{
    const CEBase* pclElement = nullptr;
    RECT rc;
    int nPropriete = 5; // the property that holds the text
    bool bRTF = false;
};

// What the live object shows now: pane, state, visibility.
struct stETATAFFICHAGE
{
    CAny clValeur, clEtat, clVisible;
};

class CEBase : public CEBaseCommun, public ISafeCastEditeur
{
public:
    explicit CEBase(CElementSelection* pclParent);
    ~CEBase() override;

    // ---- Surroundings; null where there are none
    CEBase* pGetElementBase() override { return this; }
    CEBase* pGetParentBase() const { return static_cast<CEBase*>(pGetParentCommun()); }
    CEBase* pGetEnfantBase(int nIndice) const { return static_cast<CEBase*>(pGetEnfant(nIndice)); }
    CEFenetre* pGetFenetre() const;
    CObjetFenetre* pGetObjetFenetre() const { return pGetInfoRacine(); }
    CFenPlateformeBase* pGetPlateformeElement() const; // borrowed; null also means the desktop
    bool bPlateformeMobile() const;

    // ---- Type registry: the row of data/types.tsv answers. A class only tells which, and what differs.
    int nGetTypeElement() const override { return -1; }
    const stTYPEELEMENT& stGetType() const { return stGetTypeElement(nGetTypeElement()); }
    virtual bool pGetInfoType(bool bRestreint) const // may be used, also where little is edited
    {
        return nInfoTypeChamp(nGetTypeElement(), bRestreint ? INFOTYPE_RESTREINT : INFOTYPE_UTILISABLE);
    }
    int nGetTypeObjetHote() const override { return stGetType().nTypeObjetHote; }
    int nGetGenreObjet() const override { return stGetType().nGenreObjet; }
    int nGetIdNomType() const override { return stGetType().nIdNom; }
    int nGetIdNomsMultilingues() const override { return stGetType().nIdNomsMultilingues; }
    int nGetIdNomCourtType() const override { return stGetType().nIdNomCourt; }
    int nGetIdPrefixeNom() const override { return stGetType().nIdPrefixeNom; }
    const char16_t* pszGetNomClasse() const override { return stGetType().sClasse.c_str(); }
    std::span<const int> pGetListePropHote() const override { return tabGetProprietesVivantes(nGetTypeElement()); }
    std::span<const int> pGetListePropType() const override { return stGetType().tabProprietes; }
    std::span<const int> pListePropAgencementClasse() const override { return stGetType().tabLangues; }

    // ---- Live side
    virtual IApparence* pGetObjetChamp() const { return nullptr; } // borrowed
    // The live object whose lists hold the children, borrowed.
    virtual IObjetVivant* pGetInterfaceConteneur() const { return nullptr; }
    virtual HWND pGetHwnd(const CEBase* = nullptr) const { return nullptr; } // for a child: the window it lives in
    // With it comes the frame tracker. False when it could not be made.
    virtual bool bCreeFenetre(HWND);
    virtual bool bCreeFenetreApercu(HWND hwndParent) { return bCreeFenetre(hwndParent); }
    virtual void RecreeFenetre() {}
    virtual void DetruitFenetre() { DetruitTracker(); }

    // ---- Creation
    virtual void InitialiseNouvelElement() {}
    virtual void InitialiseTextesNouvelElement() {}
    // A new one, the caller's; null for types without.
    virtual CFAssCreation* pCreeAssistantCreation(CDocument* pclDoc, HWND hParent, int nSousType);
    virtual bool bAccepteGabaritCreation() const { return true; }
    virtual bool bRecoitPlateforme() const { return false; }
    virtual void RemplitContenuExemple(const CAny&) {}
    void RafraichitContenuInitial();
    static thread_local bool s_bRafraichitContenu; // off while elements are rebuilt from stored data

    // ---- Properties
    bool LitPropBase(int nId, CAny& clValeur) const override;
    bool bEcritPropBase(int nId, const CAny& clValeur) override;
    bool bEcritPropElement(int nId, const CAny& clValeur) override;
    // From 10000 on: settings of the live object, one to one, when the type lists them. A class overrides both to
    // convert a value or to keep it elsewhere, and asks its base for the others.
    bool LitPropEtendue(int nId, CAny& clValeur) const override;
    virtual bool bEcritPropType(int nId, const CAny& clValeur);
    bool bProprieteExiste(int nId) const;
    // Grows whenever the place of any element in the order of the keyboard is written.
    static std::uint64_t nGetGenerationOrdre() { return s_nGenerationOrdre; }
    virtual std::span<const int> pGetValeursType() const { return {}; } // locked while a template mark is set
    bool bProprieteFigee(int nId) const;
    virtual void SauveProprietesConservees(CKXBuffer&) const {}
    virtual void RestaureProprietesConservees(CKXBuffer&) {}
    virtual void ReappliqueProprietes() {} // the running state again from its initial twin
    // Around a change of the tree, which the live object may take for a new start.
    stETATAFFICHAGE SauveEtatAffichage() const;
    void RestaureEtatAffichage(const stETATAFFICHAGE& stEtat);
    // The layouts of the window keep a value that they don't share; nothing outside a window.
    void SignaleModifPropFenetre(int nId, const CAny& clValeur);

    // ---- Geometry
    virtual SIZE GetTailleDefaut(const CFenPlateformeBase* = nullptr) const { return {}; }
    virtual void ModifieRectEx(const RECT& rc, int, int) { ModifieRect(rc); }
    // The change of the rectangle as a command, not run yet; null when none can be made.
    virtual std::unique_ptr<CFoncUtil> pCreeModifPosTaille(const RECT& rc, bool bContenu);
    virtual void ModifieTaille(SIZE taille, bool bComplet); // complete: what lies inside follows
    virtual void Deplace(POINT pt);                         // same size, new corner
    // The native window and the tracker go where GetRect says; true also hands the rectangle to the live object.
    virtual void AppliquePosition(bool bTransmet);
    virtual void RecalculePosition() {} // reads the rectangle back from the live object
    virtual bool bGetTailleAjustee(SIZE&, RECT&, bool) const { return false; }
    virtual void CorrigeRect(RECT&) const {}
    void AppliqueAncrage(int dx, int dy); // the container grew by that much
    virtual bool bOrientationSelonForme() const { return false; }
    virtual bool bEstTitreFenetre() const { return false; } // a label that shows the title of its window

    // ---- Trackers and inner clicks
    void CreeTracker() override;
    virtual std::unique_ptr<CCadreTracker> pCreeTrackerCadre(); // null: the element shows no frame
    virtual DWORD dwGetEtatTracker() const;                     // options of the element's tracker
    int nTestePoigneeElement(CWnd*, POINT, int, int) override { return 0; }
    bool bSuitTracker(CWnd* pclCalque, POINT pt, UINT nOptions, int nZoom,
                      std::unique_ptr<CFoncUtil>& pclModif) override;
    virtual std::unique_ptr<CFoncUtil> pCreeModifSuivi(); // what a drag of the frame comes to; may be null
    // True: the element handled the click itself; the caller runs the command given back.
    virtual bool bGereClicInterne(CWnd*, POINT, UINT, int, bool, std::unique_ptr<CFoncUtil>&) { return false; }
    virtual std::unique_ptr<CFoncUtil> pCreeFoncDoubleClic(POINT); // null: the usual command of a double click
    virtual bool bPointSurPartieInterne(POINT) const { return false; }
    virtual int nGetCurseur(POINT) const { return 0; }
    virtual int nGetMenuContextuel(POINT) const { return 1; } // submenu of the context menu
    // Dropped or pasted data: the clipboard formats that the element takes, and the command that does it.
    virtual bool bAccepteColleDataObjet(std::span<const UINT>) const { return false; }
    virtual std::unique_ptr<CFoncUtil> pCreeFoncColleDataObjet(COleDataObject* pclDonnees, POINT pt, UINT nFormat);
    virtual int nGetEditionSpecifique() const { return 0; } // a special editing mode, and the text of its command
    virtual int nGetLibelleEditionSpecifique() const { return 0; }

    // ---- Drawing of texts
    virtual void DessineLibelle(std::vector<stLIBELLEDESSIN>&) const {}
    // The smallest text part there, or the first one without a point. An empty rectangle: that of the whole element.
    bool bGetInfoLibelleSousPoint(stLIBELLEDESSIN& stLibelle, const POINT* ppt) const;
    virtual CEBase* pGetSousElementSousPoint(POINT) { return nullptr; }

    // ---- Templates and styles
    virtual bool bAccepteStyle() const { return false; }
    virtual void RemplitEtatElement(stEtatElement& stEtat) const;
    virtual CStyleElement* pCreeElementStyle(int nIndice); // a new counted one; null past the last part of its type
    virtual const char16_t* sGetNomGabarit() const { return stGetType().sGabarit.c_str(); }
    CXYString sGetNomObjetChamp() { return m_clSurcharges.sGetNomGabarit(pGetObjetAssocie()); }
    CListeSurchargeStyle& clGetSurchargesStyle() { return m_clSurcharges; }
    const CListeSurchargeStyle& clGetSurchargesStyle() const { return m_clSurcharges; }
    CInfoLienExterne& clGetLienExterne() { return m_clLienExterne; }
    const CInfoLienExterne& clGetLienExterne() const { return m_clLienExterne; }
    CHeritage* pGetHeritage(bool bCree, std::uint64_t qwGabarit = 0); // borrowed
    bool bHeriteDeGabarit() const { return pGetLienModele() != nullptr; }
    CTemplateBase* pGetTemplate() const; // the template that brought the element: the layer that it is in
    // The looks of the live object, as one block: first written, then read, each if asked for. False, and nothing
    // changed, for a block that the element can't take. The caption may keep its place.
    virtual bool bAppliqueDonneesChamp(const CSimpleBuffer*, bool, CSimpleBuffer*) { return false; }
    virtual void ReappliqueStyle() {} // end of a batch of changes; safe to repeat

    // ---- Per-layout values, kept while the element is out of the tree
    void SauveSurchargesAgencement();
    void RestaureSurchargesAgencement();
    void CopieSurchargesAgencement(const CEBase& clAutre);

    // ---- Storage. The order of the fields is told beside bToBuffer.
    bool bToBuffer(CKXBufferMark& clBuffer, DWORD dwOptions) override;
    bool bFromBuffer(CKXBufferMark& clBuffer, DWORD dwOptions, CXError& clErreur, WORD* pwVersion) override;
    virtual int nGetRevisionFormatType() const { return 0; }
    virtual bool bEnfantsDansBuffer() const { return bEstConteneur(); }
    virtual bool bAccepteFils(WORD) const { return bEstConteneur(); } // children are in a buffer of that version
    virtual bool bTypeCompatible(int nType) const { return nType == nGetTypeElement(); }
    // Copies the files that the element names into the folder, unless they are below it, and names the copies. With
    // an origin, only those below that. False when one could not be copied: it stays where it is.
    bool CopieDependances(const CXYString& sRepertoire, const CXYString& sOrigine = {});
    // By which other elements of the same file name it. Whoever writes the file chooses it.
    DWORD dwGetIdentifiantFichier() const { return m_dwIdentifiantFichier; }
    void FixeIdentifiantFichier(DWORD dw) { m_dwIdentifiantFichier = dw; }

    // ---- Description, code and declarations
    DWORD dwGetOptionsEvenements() const override;
    virtual const char16_t* pszGetNomOngletDescription() const { return stGetType().sOnglet.c_str(); }
    // Tells the window's code which of the type's optional events the element has now.
    virtual void MajEtatCommandes(CContexteEtatCommandes&) {}
    void MajEtatCommandesElement();
    // Under the name of its container, with a dot between them when there is one.
    virtual void DeclareElement(ICollecteurDeclaration& clCollecteur, const CXYString& sPrefixe);
    virtual void DeclareElementSeul(ICollecteurDeclaration& clCollecteur, const CXYString& sPrefixe);
    void DeclareElementSeulDefaut(ICollecteurDeclaration& clCollecteur); // under its full name
    virtual void DeclareSousElements(ICollecteurDeclaration&, int, const CXYString&, int) {}
    virtual void CompleteDeclaration(stDECLARATIONELEMENT&) const {}
    void NotifieModificationSuivi(ISuiviModifications& clSuivi, int nPhase)
    {
        RapporteIdentifiantsSuivi(clSuivi, nPhase);
    }

    // ---- Children moved or resized inside this element
    virtual void RepositionneFilsApres(CEBase*) {}
    void ReagenceApres(CEBase* pclEnfant); // RepositionneFilsApres, guarded against itself

protected:
    CXYString sNomDeclare(const CXYString& sPrefixe) const; // behind the prefix and a dot
    bool bLitMultilingue(CKXBuffer& clBuffer, int nNb, CXError& clErreur);
    // The empty block that keeps the place of later fields; older formats lack it.
    static void EcritBlocReserve(CKXBuffer& clBuffer);
    static void SauteBlocReserve(CKXBuffer& clBuffer, WORD wVersion);

private:
    friend class CGardeElement;
    static std::atomic<std::uint64_t> s_nGenerationOrdre; // previews make elements on threads of their own
    bool bEcritEnfants(CKXBufferMark& clBuffer, DWORD dwOptions);
    bool bLitEnfants(CKXBufferMark& clBuffer, DWORD dwOptions, CXError& clErreur);

    CListeSurchargeStyle m_clSurcharges;
    CInfoLienExterne m_clLienExterne;
    CTReference<CAddRefRelease> m_clSurchargesAgencement; // a CAgencementSaveSurcharge
    DWORD m_dwIdentifiantFichier = 0;
    bool m_bReagence = false;
    CGardeElement* m_pclGarde = nullptr;
};

// The gateway to the live objects, as the module got it at start-up; null before.
extern IPasserelle* g_pclPasserelle;
