#pragma once
// Any element of the window editor: binds an element to its live object, its template and its inheritance.
// The bodies here are those of elements that are no controls: neutral answers.

#include "elements/base/shared_element_base.h"

#include <memory>

class CAgencementSaveSurcharge;
class CCollecteurDeclaration;
class CContexteAction;
class CContexteDessin;
class CDocument;
class CEBase;
class CFOngletBase;
class CFenPlateformeBase;
class CFoncUtil;
class CGabaritChamp;
class CGardeElement;
class CLienChampMetier;
class CListeSurchargeStyle;
class CObjetFenetre;
class CSimpleBuffer;
class CStyleElement;
class CTemplateBase;
class IApparence;

// One virtual cast for each class that callers look for; null by default, the object itself in that class.
class ISafeCastEditeur
{
public:
#define CAST_EDITEUR(nom)                                                                                              \
    virtual class CE##nom* pCastCE##nom() { return nullptr; }                                                          \
    const class CE##nom* pCastCE##nom() const { return const_cast<ISafeCastEditeur*>(this)->pCastCE##nom(); }
    CAST_EDITEUR(Champ)
    CAST_EDITEUR(Fenetre)
    CAST_EDITEUR(Conteneur)
    CAST_EDITEUR(ActionBar)
    CAST_EDITEUR(ColonneDeTable)
    CAST_EDITEUR(OptionMenu)
    CAST_EDITEUR(OptionSelecteur)
    CAST_EDITEUR(OptionInterrupteur)
    CAST_EDITEUR(RuptureZone)
    CAST_EDITEUR(LigneZoneMultiligne)
    CAST_EDITEUR(RegroupementRuban)
    CAST_EDITEUR(SuperChamp)
    CAST_EDITEUR(VoletBase)
    CAST_EDITEUR(VoletOnglet)
    CAST_EDITEUR(VoletRuban)
    CAST_EDITEUR(VoletSideBar)
    CAST_EDITEUR(SupportCalendrier)
    CAST_EDITEUR(SupportFenetreInterne)
    CAST_EDITEUR(SupportModeleChamps)
    CAST_EDITEUR(SupportTable)
    CAST_EDITEUR(ChampAgenda)
    CAST_EDITEUR(ChampAgendaBase)
    CAST_EDITEUR(ChampAvecVolet)
    CAST_EDITEUR(ChampBouton)
    CAST_EDITEUR(ChampCadreInt)
    CAST_EDITEUR(ChampCadreExt)
    CAST_EDITEUR(ChampCombo)
    CAST_EDITEUR(ChampImage)
    CAST_EDITEUR(ChampSaisie)
    CAST_EDITEUR(ChampTableBase)
#undef CAST_EDITEUR

protected:
    ~ISafeCastEditeur() = default;
};

// A text part that is drawn after the elements.
struct stLIBELLEDESSIN
{
    CEBase* pclElement = nullptr;
    RECT rc;
    int nGenre = 5;
    bool bRTF = false;
};

// What declares an element to the host's explorer and code component.
struct stDECLARATIONELEMENT
{
    int nTypeObjetHote = 0;
    WORD wDrapeaux = 0;
    int nNbVolets = 0;
    std::uint64_t qwIdentifiant = 0;
    CEBase* pclElement = nullptr;
};

class CEBase : public CEBaseCommun, public ISafeCastEditeur
{
public:
    explicit CEBase(CElementSelection* pclParent);
    ~CEBase() override;

    using CEBaseCommun::pGetElementBase;
    CEBase* pGetElementBase() override { return this; }
    CEBase* pGetParentBase() const; // null when the parent is no element of the tree
    CEBase* pGetEnfantBase(int nIndice) const { return static_cast<CEBase*>(pGetEnfant(nIndice)); }
    CEFenetre* pGetFenetre() const;          // the window at the top, or null
    CObjetFenetre* pGetObjetFenetre() const; // its window object, or null
    CFenPlateformeBase* pGetPlateformeElement() const;
    int nGetTypeElement() const override { return -1; }

    // ---- Live side
    std::uintptr_t nGetPoignee() const;                            // runtime handle, 0 without live object
    virtual IApparence* pGetObjetChamp() const { return nullptr; } // borrowed
    virtual HWND pGetHwnd(const CEBase* pclEnfant = nullptr) const;
    virtual bool bCreeFenetre(HWND hwndParent); // false when it could not be made
    virtual bool bCreeFenetreApercu(HWND hwndParent);
    virtual void RecreeFenetre() {}
    virtual void DetruitFenetre() { DetruitTracker(); }

    // ---- Creation
    virtual void InitialiseNouvelElement() {}
    virtual void InitialiseTextesNouvelElement() {}
    virtual bool bAccepteGabaritCreation() const { return true; }
    virtual bool bRecoitPlateforme() const { return false; }
    virtual void RemplitContenuExemple(const CAny&) {}
    void RafraichitContenuInitial();
    static bool s_bRafraichitContenu; // off while elements are rebuilt from stored data

    // ---- Properties
    bool LitPropBase(int nId, CAny& clValeur) const override;
    bool bEcritPropBase(int nId, const CAny& clValeur) override;
    bool bEcritPropElement(int nId, const CAny& clValeur) override;
    virtual bool bEcritPropType(int, const CAny&) { return false; }
    bool bProprieteExiste(int nId) const;
    virtual std::span<const int> pGetValeursType() const { return {}; } // locked while a template mark is set
    bool bProprieteFigee(int nId) const;
    virtual void SauveProprietesConservees(CKXBuffer&) const {}
    virtual void RestaureProprietesConservees(CKXBuffer&) {}
    virtual void ReappliqueProprietes() {} // the running state again from its initial twin
    void SignaleModifPropFenetre(int nId, const CAny& clValeur);

    // ---- Geometry
    virtual SIZE GetTailleDefaut(const CFenPlateformeBase*, int) const { return {}; }
    virtual void ModifieRectEx(const RECT& rc, int, int) { ModifieRect(rc); }
    virtual void ModifieTaille(SIZE taille, bool bComplet);
    virtual void Deplace(POINT pt); // same size, new corner
    // The native window and the tracker go where GetRect says; true also hands the rectangle to the live object.
    virtual void AppliquePosition(bool bTransmet);
    virtual void RecalculePosition() {} // the other way: from the live object
    virtual bool bGetTailleAjustee(SIZE&, RECT&, bool) const { return false; }
    virtual void CorrigeRect(RECT&) const {}
    void AppliqueAncrage(int dx, int dy);
    virtual bool bOrientationSelonForme() const { return false; }
    virtual std::unique_ptr<CFoncUtil> pCreeModifPosTaille(const RECT& rc, CEBase* pclConteneur);

    // ---- Trackers and inner clicks
    void CreeTracker() override;
    virtual std::unique_ptr<CCadreTracker> pCreeTrackerCadre();
    int nTestePoigneeElement(CWnd*, POINT, int, int) override { return 0; }
    // True: the element handled the click itself; the caller runs the command given back.
    virtual bool bGereClicInterne(CWnd*, POINT, UINT, int, bool, std::unique_ptr<CFoncUtil>&) { return false; }
    virtual bool bPointSurPartieInterne(POINT) const { return false; }
    virtual int nGetCurseur(POINT) const { return 0; }
    virtual int nGetMenuContextuel(POINT) const { return 1; } // submenu of the context menu
    virtual bool bAccepteColleDataObjet(std::span<const UINT>) const { return false; }

    // ---- Drawing of texts
    virtual void DessineLibelle(std::vector<stLIBELLEDESSIN>&) const {}
    virtual bool bGetInfoLibelleSousPoint(stLIBELLEDESSIN&, const POINT*) const { return false; }
    virtual CEBase* pGetSousElementSousPoint(POINT) { return nullptr; }

    // ---- Templates and styles
    virtual bool bAccepteStyle() const { return false; }
    virtual std::unique_ptr<CStyleElement> pCreeElementStyle(int nPartie); // null past the last part
    virtual const char16_t* sGetNomGabarit() const { return u"GabaritBase"; }
    CXYString sGetNomObjetChamp() const; // the template control that it follows
    CListeSurchargeStyle& clGetSurchargesStyle() { return *m_pclSurcharges; }
    const CListeSurchargeStyle& clGetSurchargesStyle() const { return *m_pclSurcharges; }
    CLienChampMetier& clGetLienChampMetier() { return *m_pclLienMetier; }
    CHeritage* pGetHeritage(bool bCree, std::uint64_t qwGabarit = 0);
    bool bHeriteDeGabarit() const { return bTesteEtat(ETAT_LIE_MODELE); }
    CTemplateBase* pGetTemplate() const { return m_pclTemplate; } // the template that brought the element
    void FixeTemplate(CTemplateBase* pclTemplate) { m_pclTemplate = pclTemplate; }
    bool bAvecTemplate() const { return m_pclTemplate != nullptr; }
    // Takes a template control's data; flags: 1 external files left alone, 2 caption geometry kept, 0x10 overrides
    // reset first, 0x40 no link, 0x80 overrides applied again.
    bool bAppliqueGabaritChamp(const CGabaritChamp& clGabarit, const CXYString& sNom, const CXYString& sRepertoire,
                               DWORD dwOptions);
    virtual void ReappliqueStyle() {} // end of a batch of changes; safe to repeat

    // ---- Layouts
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
    DWORD dwGetIdentifiantFichier() const { return m_dwIdentifiantFichier; }
    void FixeIdentifiantFichier(DWORD dw) { m_dwIdentifiantFichier = dw; }

    // ---- Description, code and declarations
    virtual std::unique_ptr<CFOngletBase> pCreeOngletDescription(CDocument*, CEBase*, int, CWnd*, const char16_t*);
    virtual const char16_t* pszGetNomOngletDescription() const { return u""; }
    virtual void MajEtatCommandes(CContexteAction&) {}
    virtual void DeclareElement(CCollecteurDeclaration& clCollecteur, const CXYString& sPrefixe);
    virtual void DeclareElementSeul(CCollecteurDeclaration& clCollecteur, const CXYString& sPrefixe);
    virtual void DeclareSousElements(CCollecteurDeclaration&, int, const CXYString&, int) {}
    virtual void CompleteDeclaration(stDECLARATIONELEMENT&) const {}
    void NotifieModificationSuivi(CTrackingIDClientBase& clClient, int nPhase);

    // ---- Children moved or resized inside this element
    virtual void RepositionneFilsApres(CEBase*) {}
    void ReagenceApres(CEBase* pclEnfant); // the same, guarded against itself

    CGardeElement* pGetGarde() const { return m_pclGarde; }

private:
    friend class CGardeElement;

    CTemplateBase* m_pclTemplate = nullptr;
    std::unique_ptr<CListeSurchargeStyle> m_pclSurcharges;
    std::unique_ptr<CLienChampMetier> m_pclLienMetier;
    CAgencementSaveSurcharge* m_pclSurchargesAgencement = nullptr; // one reference, while out of the tree
    DWORD m_dwIdentifiantFichier = 0;
    bool m_bReagence = false;
    CGardeElement* m_pclGarde = nullptr;
};

// A batch of changes on one element: its end applies the style once. Inner guards do nothing.
class CGardeElement
{
public:
    explicit CGardeElement(CEBase* pclElement);
    CGardeElement(const CGardeElement&) = delete;
    CGardeElement& operator=(const CGardeElement&) = delete;
    ~CGardeElement() { Termine(); }
    void Termine();

private:
    CEBase* m_pclElement;
};
