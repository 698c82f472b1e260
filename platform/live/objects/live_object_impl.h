#pragma once
// The one class of all live objects. What differs between types is in the tables and in dessin.h.

#include "base/containers/reference_counting.h"
#include "base/containers/sorted_values.h"
#include "base/values/variant_value.h"
#include "platform/live/drawing/drawing.h"
#include "platform/live/interface/live_object.h"
#include "platform/live/objects/type_tables.h"

#include <array>
#include <atomic>
#include <memory>
#include <span>
#include <vector>

class CFenetreVivante;
class CLecteurVivant;
struct stECHELLEVIVANTE;

class CObjetVivant : public virtual IObjetVivant, public IPorteurVivant
{
public:
    explicit CObjetVivant(int nType); // of the table of types
    CObjetVivant(const CObjetVivant&) = delete;
    CObjetVivant& operator=(const CObjetVivant&) = delete;

    // The object behind an interface; null for null.
    static CObjetVivant* pDepuis(IObjetVivant* pclObjet) { return dynamic_cast<CObjetVivant*>(pclObjet); }
    static const CObjetVivant* pDepuis(const IObjetVivant* pclObjet)
    {
        return dynamic_cast<const CObjetVivant*>(pclObjet);
    }

    int AddRef() override { return ++m_nReferences; }
    int Release() override;
    IObjetVivant* pPrendObjet() override;

    const stTYPEVIVANT& stGetType() const { return m_stType; }
    CObjetVivant* pGetParentVivant() const { return m_pclParent; }
    const CObjetVivant& clGetRacine() const;
    const CFenetreVivante* pGetFenetreVivante() const { return clGetRacine().pCommeFenetre(); } // at the top, or null
    const IFenetreVivante* pCastFenetreConst() const { return const_cast<CObjetVivant*>(this)->pCastFenetre(); }
    using TabVivants = std::vector<CTReference<CObjetVivant>>;
    const TabVivants& tabGet(eListeVivante eListe) const
    {
        return m_ptabListes ? (*m_ptabListes)[static_cast<std::size_t>(eListe)] : s_tabVide;
    }
    const CObjetVivant& clGet(eListeVivante eListe, int nIndice) const // of those that it has
    {
        return *tabGet(eListe)[static_cast<std::size_t>(nIndice)];
    }
    std::span<const TabVivants> tabGetListes() const; // none while nothing is inside
    // -1 when the list doesn't hold it.
    int nIndice(eListeVivante eListe, const IObjetVivant* pclObjet) const;

    // ---- For drawing and layout
    const stDISPOSITION& stGetDisposition() const; // worked out once after each change
    virtual void OublieDisposition() const;
    CXYString sProp(int nId) const; // empty for a property that the type lacks
    int nProp(int nId) const;       // 0
    bool bVisible() const;          // shown now, and on the plane that the window shows
    static constexpr int GRISE = 4; // of PROP_ETATINITIAL
    bool bGrise() const;            // itself, or what it stands in
    int nGetNumeroVolet() const;    // index of the pane or item shown, -1 for none
    ICallBackPaintEd* pGetPeintre() const { return m_pclPeintre; }
    virtual RECT GetPlace() const;                // in what is around it
    POINT GetOrigineEnfants() const;              // of the inside, in pixels of the edited window
    RECT GetRect() const;                         // the object itself, in the same
    void MetAEchelle(const stECHELLEVIVANTE& st); // with all that lies in it
    // What was set, also for an object that its parent lays out.
    SIZE GetTaillePropre() const { return m_taille; }

    // ---- IObjetVivant
    int nGetType() const override { return m_stType.nType; }
    std::uintptr_t nGetPoignee() const override { return m_nPoignee; }
    std::uint64_t nGetIdentifiant() const override { return m_qwIdentifiant; }
    void FixeIdentifiant(std::uint64_t qwIdentifiant) override { m_qwIdentifiant = qwIdentifiant; }
    void RenouvelleIdentifiant(bool bRecursif) override;
    void GetIdentite(stIDENTITEVIVANTE& stIdentite) const override;
    std::uint64_t qwGetSuivi() const override { return m_qwSuivi; }
    void FixeSuivi(std::uint64_t qwSuivi) override { m_qwSuivi = qwSuivi; }
    CXYString sGetNom() const override { return m_sNom; }
    void FixeNom(const CXYString& sNom) override;
    CXYString sGetNomGabarit() const override { return m_sNomGabarit; }
    void FixeNomGabarit(const CXYString& sNom) override { m_sNomGabarit = sNom; }

    bool bLitPropriete(int nId, CAny& clValeur) const override;
    bool bEcritPropriete(int nId, const CAny& clValeur) override;
    int nReglage(int nId) const override;
    double dReglage(int nId) const override;
    CXYString sReglage(int nId) const override;
    void LitReglage(int nId, CAny& clValeur) const override;
    void FixeReglage(int nId, int nValeur) override { FixeReglage(nId, CAny(nValeur)); }
    void FixeReglage(int nId, double dValeur) override;
    void FixeReglage(int nId, const CXYString& sValeur) override;
    void FixeReglage(int nId, const CAny& clValeur) override;

    IObjetVivant* pGetParent() const override { return m_pclParent; }
    int nNb(eListeVivante eListe) const override { return static_cast<int>(tabGet(eListe).size()); }
    IObjetVivant* pGet(eListeVivante eListe, int nIndice) const override;
    IObjetVivant* pCreeDans(eListeVivante eListe, int nIndice) override;
    void Insere(eListeVivante eListe, int nIndice, IObjetVivant* pclObjet) override;
    void Retire(eListeVivante eListe, IObjetVivant* pclObjet) override;
    void Vide(eListeVivante eListe) override;
    void Deplace(eListeVivante eListe, int nDe, int nVers) override;
    void Echange(eListeVivante eListe, int i, int j) override;
    int nGetOrdre() const override { return m_nOrdre; }
    void FixeOrdre(int nOrdre) override;
    void RetrieEnfants() override;

    POINT GetPosition() const override;
    void FixePosition(POINT pt) override;
    POINT GetDecalage() const override;
    void FixeDecalage(POINT pt) override { m_ptDecalage = pt; }
    SIZE GetTaille() const override { return GetPlace().GetTaille(); }
    void FixeTaille(SIZE taille) override;
    RECT GetRectClient() const override { return stGetDisposition().rcClient; }
    void FixeTailleClient(SIZE taille) override;
    void AjusteRect(RECT& rc, int nPoignee) const override;
    bool bGetTailleContenu(SIZE& taille) const override;
    stZONEVIVANTE stZoneSousPoint(POINT pt) const override;
    bool bGetRectZone(int nZone, int nIndice, RECT& rc) const override;

    bool bCreeFenetre(HWND hwndParent, bool bApercu) override;
    void DetruitFenetre() override;
    HWND hGetFenetre() const override { return m_hFenetre; }
    bool bFenetreAffichee() const override;
    void Dessine(HDC hdc, const RECT& rc) const override { DessineVivant(*this, hdc, rc, true); }
    int nGetEtatDessin() const override; // 0 in rows of a looper for which it isn't meant
    bool bEtatParRangee() const;         // in a looper: only some of its rows have it
    void FixeEtatDessin(int nEtat) override;
    void Rafraichit() override;
    void TermineLot() override { Rafraichit(); }

    IApparence* pGetApparence() override;
    void FixeSupplementStyle(ISupplPropStyleEd* pclSupplement) override { m_pclSupplement = pclSupplement; }

    void Ecrit(CKXBuffer& clBuffer, std::uint32_t dwOptions = 0) const override;
    void Lit(CKXBuffer& clBuffer) override;
    int nGetEtat() const override { return m_nEtat; }
    void FixeEtat(int nEtat) override { m_nEtat = nEtat; }

protected:
    friend class CContenuRangee;
    friend class CValeurRangee;
    friend class CLecteurVivant;
    friend class CRedacteurVivant;

    ~CObjetVivant() override; // by the last Release

    // Something changed that is seen: laid out again when asked next, and repainted.
    void OnChange();
    void OnNomChange() const;

    // What a window adds to a stored object, in numbered blocks of its own. Reading fills a new object.
    virtual void EcritSupplement(CKXBuffer&, std::uint32_t) const {}
    virtual bool bLitSupplement(int, CLecteurVivant&) { return false; }
    // Takes over what an object that was read speaks about; the rest stays.
    virtual void Reprend(CObjetVivant& clLu, unsigned dwContenu);
    // For objects that hang below a window without being in one of its lists.
    static void Rattache(CObjetVivant& clObjet, CObjetVivant* pclParent);

    LRESULT OnMessage(HWND hWnd, UINT uMsg, WPARAM wParam, LPARAM lParam);
    virtual DWORD dwGetStyleFenetre() const;
    virtual const CFenetreVivante* pCommeFenetre() const { return nullptr; }
    void PlaceFenetre();

    HWND m_hFenetre = nullptr;

private:
    using TabValeurs = CValeursTriees<CAny>;
    static const TabVivants s_tabVide;

    static LRESULT Procedure(HWND hWnd, UINT uMsg, WPARAM wParam, LPARAM lParam);
    // Where a property is kept, or the value that was worked out; null for one that the type lacks.
    const CAny* pclLit(int nId, CAny& clCalculee) const;
    bool bLitCellule(int nId, CAny& clValeur) const;
    bool bEcritCellule(int nId, const CAny& clValeur);
    void LitStyle(CAny& clValeur) const;
    bool bEcritStyle(const CAny& clValeur);
    void MontreVolet();
    const RECT* pGetPlace() const;
    bool bCompteAutour() const;                 // looks and place of the object may lay its parent out in another way
    TabVivants& tabPrend(eListeVivante eListe); // to change it
    void Renumerote(eListeVivante eListe, int nDepuis);
    RECT GetRectFenetre(HWND hwndParent) const;
    void Peint(HDC hdc, DWORD dwOptions, POINT ptClient) const;

    const stTYPEVIVANT& m_stType;
    std::atomic<int> m_nReferences{1};
    const std::uintptr_t m_nPoignee;
    std::uint64_t m_qwIdentifiant;
    std::uint64_t m_qwSuivi = 0;
    CXYString m_sNom, m_sNomGabarit;
    CObjetVivant* m_pclParent = nullptr;
    eListeVivante m_eListe = eListeVivante::CHAMPS;                                                    // of the parent
    std::unique_ptr<std::array<TabVivants, static_cast<std::size_t>(eListeVivante::NB)>> m_ptabListes; // when needed
    int m_nOrdre = 0;
    bool m_bOrdreDemande = false; // until the parent sorts
    bool m_bATrier = false;       // one of the controls inside asked for another place
    POINT m_ptPosition, m_ptDecalage;
    SIZE m_taille;
    TabValeurs m_tabValeurs; // properties and settings; those with their default value are left out
    mutable std::unique_ptr<stDISPOSITION> m_pstDisposition;
    IApparence* m_pclApparence = nullptr; // made when first asked for, with one reference
    ISupplPropStyleEd* m_pclSupplement = nullptr;
    ICallBackPaintEd* m_pclPeintre = nullptr;
    int m_nEtat = 1;
    int m_nEtatDessin = 0;
};
