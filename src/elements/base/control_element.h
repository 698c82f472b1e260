#pragma once
// A control: owns a live object and relays name, geometry, window and values to it.

#include "elements/base/element.h"
#include "features/container_children_list.h"
#include "platform/live/interface/apparence.h"

#include <concepts>

// Constant facts of a control type that the registry, the factory and the property tables read.
struct stTYPECHAMP
{
    int nType;          // control type code
    int nTypeObjetHote; // code under which the host knows it
    int nGenreObjet;    // number among the object kinds
    const char16_t* pszClasse;
    const char16_t* pszOnglet;  // window of its description tab
    const char16_t* pszGabarit; // its template
    int nIdNom, nIdNomsMultilingues, nIdNomCourt, nIdPrefixe;
    SIZE tabTaille[3];                          // default size on the desktop, on mobiles, on the platform with index 2
    std::span<const int> tabProprietes;         // own property ids
    std::span<const int> tabProprietesLangue{}; // those with a value for each language
};

class CEChamp : public CEBase
{
public:
    ~CEChamp() override;

    CEChamp* pCastCEChamp() override { return this; }
    virtual const stTYPECHAMP& stGetTypeChamp() const = 0;

    // ---- Registry, answered from the record
    int nGetTypeElement() const override { return stGetTypeChamp().nType; }
    int nGetTypeObjetHote() const override { return stGetTypeChamp().nTypeObjetHote; }
    int nGetGenreObjet() const override { return stGetTypeChamp().nGenreObjet; }
    bool bEstChamp() const override { return true; }
    int nGetIdNomType() const override { return stGetTypeChamp().nIdNom; }
    int nGetIdNomsMultilingues() const override { return stGetTypeChamp().nIdNomsMultilingues; }
    int nGetIdNomCourtType() const override { return stGetTypeChamp().nIdNomCourt; }
    int nGetIdPrefixeNom() const override { return stGetTypeChamp().nIdPrefixe; }
    const char16_t* pszGetNomClasse() const override { return stGetTypeChamp().pszClasse; }
    std::span<const int> pGetListePropHote() const override;
    std::span<const int> pGetListePropType() const override { return stGetTypeChamp().tabProprietes; }
    std::span<const int> pListePropAgencementClasse() const override { return stGetTypeChamp().tabProprietesLangue; }
    const char16_t* pszGetNomOngletDescription() const override { return stGetTypeChamp().pszOnglet; }
    const char16_t* sGetNomGabarit() const override { return stGetTypeChamp().pszGabarit; }
    SIZE GetTailleDefaut(const CFenPlateformeBase* pclPlateforme, int nOption) const override;

    // ---- Live object
    IObjetVivant* pGetChampVivant() const { return m_pclVivant; } // borrowed
    IObjetVivant* pGetObjetAssocie() const override { return m_pclVivant; }
    IApparence* pGetObjetChamp() const override { return m_pclApparence; }
    IObjetLibelle* pGetObjetLibelle() const { return m_pclLibelle; } // borrowed, null for types without caption
    HWND pGetHwnd(const CEBase* pclEnfant = nullptr) const override;
    bool bFenetreExiste() const override;
    bool bCreeFenetre(HWND hwndParent) override;
    bool bCreeFenetreApercu(HWND hwndParent) override;
    void RecreeFenetre() override;
    void DetruitFenetre() override;
    void ReappliqueProprietes() override;
    void ReappliqueStyle() override;
    void FixeValeurApercu(const CAny& clValeur) override;

    // ---- Name and state
    CXYString sGetNom() const override;
    void FixeNom(const CXYString& sNom) override;
    DWORD nSetEtat(DWORD dwValeur) override;
    bool bEstCache() const override;

    // ---- Properties. Classes answer their own ids after their base said that it doesn't know them.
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
    bool bGetTailleAjustee(SIZE& taille, RECT& rc, bool bAvecLibelle) const override;
    virtual bool bGetTailleContenu(int& cx, int& cy) const;
    virtual void AjusteLargeurLibelle(int, bool) {}
    virtual bool bGetRectLibelle(RECT& rc) const;
    virtual ICadre* pGetCadreInterne() const { return nullptr; } // with a reference
    std::unique_ptr<CCadreTracker> pCreeTrackerCadre() override;

    // ---- Drawing
    void Dessine(CDC* pclDC, DWORD dwOptions) override;
    void DessineLibelle(std::vector<stLIBELLEDESSIN>& tabLibelles) const override;

    // ---- Storage
    bool bToBuffer(CKXBufferMark& clBuffer, DWORD dwOptions) override;
    bool bFromBuffer(CKXBufferMark& clBuffer, DWORD dwOptions, CXError& clErreur, WORD* pwVersion) override;
    // The control as templates, copies and type changes pass it on.
    virtual bool bEcritDonneesChamp(CKXBuffer& clBuffer, const CXYString& sRepertoire) const;
    enum eLECTURE
    {
        LECTURE_OK,
        LECTURE_PLUSRECENT,
        LECTURE_AUTRETYPE,
        LECTURE_REFUSE
    };
    virtual eLECTURE nLitDonneesChamp(CKXBuffer& clBuffer, const CXYString& sRepertoire);
    bool bRestaureDonneesChamp(CKXBuffer& clBuffer, const CXYString& sRepertoire);
    int nDeclareElement(IGroupeTransfert& clGroupe, bool bFichiers, bool bCode, HGLOBAL hSuivi,
                        IContexteCode* pclContexte) override;
    int nRelitElementDeclare(IGroupeTransfert& clGroupe, int nEntree, CXError& clErreur) override;

    bool bAccepteStyle() const override { return true; }

protected:
    // Takes a reference on the live object, if one is given. Concrete classes then call Construit.
    CEChamp(CElementSelection* pclParent, IObjetVivant* pclVivant);
    // Last line of every concrete constructor: makes the live object when there is none yet, and initialises.
    void Construit();
    // bNouveau: made by the user, not read; only then defaults are written. The base first.
    virtual void InitialiseChamp(bool bNouveau);
    // For classes with a caption.
    void PrendObjetLibelle();

private:
    IObjetVivant* m_pclVivant;             // one reference, given back through the gateway
    IApparence* m_pclApparence = nullptr;  // one reference
    IObjetLibelle* m_pclLibelle = nullptr; // one reference
};

// A control or sub-element with children. The list of the live object that holds them follows by itself.
template <class BASE>
class CTElementConteneur : public BASE, public CEConteneur
{
public:
    using BASE::BASE;
    CEConteneur* pCastCEConteneur() override { return this; }

    bool bEstConteneur() const override { return true; }
    CElementSelection* pGetEnfant(int nIndice) const override { return pGetFils(nIndice); }
    int nGetNbEnfants() const override { return nGetNbFils(); }
    int nIndiceEnfant(const CElementSelection* pclEnfant) const override { return nIndiceFils(pclEnfant); }
    void AjouteEnfant(CElementSelection* pclEnfant, int nIndice) override
    {
        AjouteFils(static_cast<CEBase*>(pclEnfant), nIndice);
    }
    int RetireEnfant(CElementSelection* pclEnfant) override { return nRetireFils(pclEnfant); }
    int DeplaceEnfant(CElementSelection* pclEnfant, int nIndice) override
    {
        return nDeplaceFils(static_cast<CEBase*>(pclEnfant), nIndice);
    }

    void ModifieRect(const RECT& rc) override
    {
        BASE::ModifieRect(rc);
        RepositionneEnfants();
    }
    void AppliquePosition(bool bTransmet) override
    {
        BASE::AppliquePosition(bTransmet);
        RepositionneEnfants();
    }
    bool bCreeFenetre(HWND hwndParent) override
    {
        if (!BASE::bCreeFenetre(hwndParent)) return false;
        for (CEBase* pclFils : m_tabFils) pclFils->bCreeFenetre(this->pGetHwnd(pclFils));
        RepositionneEnfants();
        return true;
    }
    bool bCreeFenetreApercu(HWND hwndParent) override
    {
        if (!BASE::bCreeFenetreApercu(hwndParent)) return false;
        for (CEBase* pclFils : m_tabFils) pclFils->bCreeFenetreApercu(this->pGetHwnd(pclFils));
        return true;
    }
    void DetruitFenetre() override
    {
        for (CEBase* pclFils : m_tabFils) pclFils->DetruitFenetre();
        BASE::DetruitFenetre();
    }

protected:
    void RepositionneEnfants()
    {
        for (CEBase* pclFils : m_tabFils) pclFils->AppliquePosition(false);
    }
    virtual IObjetVivant* pGetVivantConteneur() const { return this->pGetObjetAssocie(); }
    void OnFilsAjoute(CEBase* pclFils, int nIndice) override
    {
        IObjetVivant* pclConteneur = pGetVivantConteneur();
        IObjetVivant* pclEnfant = pclFils->pGetObjetAssocie();
        if (!pclConteneur || !pclEnfant) return;
        pclEnfant->FixeOrdre(nIndice + 1); // 0, the end, for an appended child
        pclConteneur->Insere(eListeVivante::CHAMPS, nIndice, pclEnfant);
        pclConteneur->RetrieEnfants();
    }
    void OnFilsRetire(CEBase* pclFils, int) override
    {
        IObjetVivant* pclConteneur = pGetVivantConteneur();
        IObjetVivant* pclEnfant = pclFils->pGetObjetAssocie();
        if (pclConteneur && pclEnfant) pclConteneur->Retire(eListeVivante::CHAMPS, pclEnfant);
    }
};

// The gateway to the live objects, as the module got it at start-up.
class IPasserelle;
extern IPasserelle* g_pclPasserelle;
