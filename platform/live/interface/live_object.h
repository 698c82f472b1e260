#pragma once
// A live object: the running twin of one element of an edited window. It draws, measures and keeps most values.

#include "base/containers/reference_counting.h"
#include "base/text/shared_text.h"
#include "platform/windows/types.h"

class CAny;
class CKXBuffer;
class IApparence;
class IFenetreVivante;
class ISupplPropStyleEd;

// Lists that a live object may hold, each in the order of its elements.
enum class eListeVivante
{
    CHAMPS,
    VOLETS,
    OPTIONS,
    COLONNES,
    RUPTURES,
    CELLULES,
    LIGNES,
    REGROUPEMENTS,
    WIDGETS,
    ATTRIBUTS,
    ITEMS,   // menu items, message-bar cells; and sample items, whose text is property 5 and which are never stored
    CONTENU, // at most one: a column's control, the list or table part of a combo
    MESURES,
    DIMENSIONS,
    NB
};

// 24 bytes that tell a live object from any other, also across languages.
struct stIDENTITEVIVANTE
{
    std::uint64_t qwIdentifiant = 0;
    std::uint32_t tabReserve[4] = {};
    bool operator==(const stIDENTITEVIVANTE&) const = default;
};

// What was found under a point, for types that have inner zones.
struct stZONEVIVANTE
{
    int nZone = 0; // 0: none
    int nIndice = -1;
};

// Objects belong to the interface thread; only AddRef and Release may come from others.
class IObjetVivant : public IInterfaceAddRefRelease
{
public:
    virtual IFenetreVivante* pCastFenetre() { return nullptr; }

    // ---- Identity
    virtual int nGetType() const = 0; // control type code
    // Names the object to the gateway for as long as it lives.
    virtual std::uintptr_t nGetPoignee() const = 0;
    virtual std::uint64_t nGetIdentifiant() const = 0;
    virtual void FixeIdentifiant(std::uint64_t qwIdentifiant) = 0;
    virtual void RenouvelleIdentifiant(bool bRecursif) = 0;
    virtual void GetIdentite(stIDENTITEVIVANTE& stIdentite) const = 0;
    // Follows an object through copies and undone removals; 0 while nobody follows it.
    virtual std::uint64_t qwGetSuivi() const = 0;
    virtual void FixeSuivi(std::uint64_t qwSuivi) = 0;
    virtual CXYString sGetNom() const = 0;
    virtual void FixeNom(const CXYString& sNom) = 0;
    virtual CXYString sGetNomGabarit() const = 0;
    virtual void FixeNomGabarit(const CXYString& sNom) = 0;

    // ---- Values. Properties up to 9998 follow the type's rules; a property that the type lacks answers false, and
    // then the value is untouched. The initial value (34) and the running one (1) are two, and so are 29 and 22, 74
    // and 73.
    virtual bool bLitPropriete(int nId, CAny& clValeur) const = 0;
    virtual bool bEcritPropriete(int nId, const CAny& clValeur) = 0;
    // Settings: properties from 10000 on, and the named ones of reglages.h. The default of the type until written; an
    // empty value brings it back.
    virtual int nReglage(int nId) const = 0;
    virtual double dReglage(int nId) const = 0;
    virtual CXYString sReglage(int nId) const = 0;
    virtual void LitReglage(int nId, CAny& clValeur) const = 0;
    virtual void FixeReglage(int nId, int nValeur) = 0;
    virtual void FixeReglage(int nId, double dValeur) = 0;
    virtual void FixeReglage(int nId, const CXYString& sValeur) = 0;
    virtual void FixeReglage(int nId, const CAny& clValeur) = 0;

    // ---- Tree. Lists hold one reference on each object. Index -1 means the end.
    virtual IObjetVivant* pGetParent() const = 0; // borrowed
    virtual int nNb(eListeVivante eListe) const = 0;
    virtual IObjetVivant* pGet(eListeVivante eListe, int nIndice) const = 0; // borrowed, null outside
    virtual IObjetVivant* pCreeDans(eListeVivante eListe, int nIndice) = 0;  // borrowed; a new one of the list's type
    virtual void Insere(eListeVivante eListe, int nIndice, IObjetVivant* pclObjet) = 0;
    virtual void Retire(eListeVivante eListe, IObjetVivant* pclObjet) = 0;
    virtual void Vide(eListeVivante eListe) = 0;
    virtual void Deplace(eListeVivante eListe, int nDe, int nVers) = 0;
    virtual void Echange(eListeVivante eListe, int i, int j) = 0;
    virtual int nGetOrdre() const = 0; // from 1; 0 puts the object at the end
    virtual void FixeOrdre(int nOrdre) = 0;
    virtual void RetrieEnfants() = 0; // the controls by their order numbers

    // ---- Geometry in pixels of the edited window: the corner is offset + position. The offset is where the parent's
    // inside begins; what is set counts only for an object without parent. Panes, options, cells and lines lie where
    // their control lays them out.
    virtual POINT GetPosition() const = 0;
    virtual void FixePosition(POINT pt) = 0;
    virtual POINT GetDecalage() const = 0;
    virtual void FixeDecalage(POINT pt) = 0;
    virtual SIZE GetTaille() const = 0;
    virtual void FixeTaille(SIZE taille) = 0;
    virtual RECT GetRectClient() const = 0; // where children lie, in the object's own coordinates
    virtual void FixeTailleClient(SIZE taille) = 0;
    virtual void AjusteRect(RECT& rc, int nPoignee) const = 0;
    // Size that the content would like, false when the type has none.
    virtual bool bGetTailleContenu(SIZE& taille) const = 0;
    // Inner zones, in the object's own coordinates: what is hit is what is drawn.
    virtual stZONEVIVANTE stZoneSousPoint(POINT pt) const = 0;
    virtual bool bGetRectZone(int nZone, int nIndice, RECT& rc) const = 0;

    // ---- Window and drawing
    virtual bool bCreeFenetre(HWND hwndParent, bool bApercu) = 0;
    virtual void DetruitFenetre() = 0;
    virtual HWND hGetFenetre() const = 0; // null before creation
    virtual bool bFenetreAffichee() const = 0;
    // Draws the object and its children into the rectangle, whether it has a window or not.
    virtual void Dessine(HDC hdc, const RECT& rc) const = 0;
    // 0 at rest, 1 hovered, 2 pressed, 3 with the focus, -1 while a menu item is measured.
    virtual int nGetEtatDessin() const = 0;
    virtual void FixeEtatDessin(int nEtat) = 0;
    virtual void Rafraichit() = 0;
    virtual void TermineLot() = 0; // end of a batch of changes: laid out and repainted once

    // ---- Looks, null for objects without any
    virtual IApparence* pGetApparence() = 0; // a new reference
    // While it is set, it adds its data to the style as one value (property 284), and takes them back.
    virtual void FixeSupplementStyle(ISupplPropStyleEd* pclSupplement) = 0;

    // ---- Storage. Reading throws CXError on bad data, and then the object is as it was.
    virtual void Ecrit(CKXBuffer& clBuffer, std::uint32_t dwOptions = 0) const = 0;
    virtual void Lit(CKXBuffer& clBuffer) = 0;
    // 0 while a copy is being loaded: nothing is refreshed.
    virtual int nGetEtat() const = 0;
    virtual void FixeEtat(int nEtat) = 0;
};

// Options of IObjetVivant::Ecrit. Without the first one, the controls inside a container are left out; reading such a
// block leaves those that the object holds.
constexpr std::uint32_t ECRITVIVANT_GROUPANT = 0x2000;   // with the controls of a grouping container
constexpr std::uint32_t ECRITVIVANT_SANSVOLETS = 0x4000; // but panes without theirs
constexpr std::uint32_t ECRITVIVANT_APPARENCE = 0x8000;  // looks only

// ---- What the window of a live object answers

constexpr UINT WM_VIVANT_COMMANDE = 0x06CD; // a child's WM_COMMAND sent back to it
constexpr UINT WM_VIVANT_PEINTRE = 1916;    // wParam: an ICallBackPaintEd that paints the content, or null
constexpr UINT WM_VIVANT_PORTEUR = 2035;    // answers the IPorteurVivant behind the window

class ICallBackPaintEd
{
public:
    virtual void Peint(HDC hdc, int nLargeur, int nHauteur) = 0;
    virtual void OnMessage(WPARAM, LPARAM) {}
    virtual void EnregistreRappel(bool bEnregistre) = 0;

protected:
    virtual ~ICallBackPaintEd() = default;
};

class IPorteurVivant
{
public:
    virtual IObjetVivant* pPrendObjet() = 0; // a new reference

protected:
    virtual ~IPorteurVivant() = default;
};
