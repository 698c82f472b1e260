#pragma once
// The looper repeats one row of controls. Its children are its attributes, then the headers and footers of its breaks,
// in pairs, then the controls of the row.

#include "elements/base/control_element.h"
#include "elements/base/live_part_element.h"
#include "elements/base/reserved_block.h"
#include "elements/containers/tables/break_manager.h"

#include <functional>
#include <utility>
#include <vector>

// A value that differs from row to row, and the property of a control that shows it. It has a name, and no place.
class CEAttributZone final : public CTAvecBlocReserve<CEPartieVivante>
{
public:
    static constexpr int TYPE = 41;

    CEAttributZone(CEBase* pclZone, IObjetVivant* pclAttribut);
    int nGetTypeElement() const override { return TYPE; }
    void LieAttribut(IObjetVivant& clAttribut) { AdopteVivant(&clAttribut); }
    bool bEcritPropElement(int nId, const CAny& clValeur) override;

    RECT GetRect() const override { return {}; }
    void ModifieRect(const RECT&) override {}
    void CreeTracker() override {}
};

// The attribute knows the looper, which doesn't hold it yet. Without a live attribute it is a new one of that name.
std::unique_ptr<CEAttributZone> pCreeAttributZone(CEBase& clZone, const CXYString& sNom,
                                                  IObjetVivant* pclAttribut = nullptr);

class CEChampZoneRepete final : public CTElementConteneur<CTAvecBlocReserve<CEChamp>>, public CGestionERuptureZone
{
public:
    static constexpr int TYPE = 30;

    explicit CEChampZoneRepete(CElementSelection* pclParent, IObjetVivant* pclVivant = nullptr);
    ~CEChampZoneRepete() override;
    int nGetTypeElement() const override { return TYPE; }
    CGestionERuptureZone* pCastCGestionERuptureZone() override { return this; }

    // ---- Children. Each stays among those of its kind; only controls move.
    bool bAccepteEnfantType(int nType) const override;
    void AjouteEnfant(CElementSelection* pclEnfant, int nIndice) override;
    int DeplaceEnfant(CElementSelection* pclEnfant, int nIndice) override;
    void InitParcours(int* pnPremier, int* pnDernier) const override;
    CElementSelection* pEnfantSuivant(stPOSITIONPARCOURS& stPosition) const override; // without the attributes
    std::pair<int, int> GetIntervalleEnfant(const CEBase& clEnfant) const; // first and last index of its kind

    // ---- Attributes
    int nGetNbAttributs() const { return m_nAttributs; }
    void EchangeAttributs(int i, int j);
    std::vector<CEBase*> tabGetAttributsDe(const CEBase& clChamp) const; // attributes with the control's binding
    void SuitLiaison(const CEBase& clChamp);                             // after the control's binding has changed

    // ---- Breaks
    CEBase& clGetElementZone() override { return *this; }
    IGestionRuptureExec& clGetGestionRupture() override { return m_clGestionRupture; }
    CTReference<IGestionRuptureExec> clCreeGestionRupture(IObjetVivant& clVivant) const override;
    void ReinitialiseVivant(IObjetVivant& clVivant) const override;
    RECT GetRectCorps() const override { return GetRectInterne(); }
    int nGetPixelSousCorps() const override { return 0; }
    CEBase* pGetSousElement(int nIndice) const override;
    CERuptureZone* pGetRupture(int nIndice, bool bHaut) const override;
    void EchangeRuptures(int i, int j) override;
    void InsereRupture(CERuptureZone& clHaut, CERuptureZone& clBas, int nIndice) override;
    void RetireRupture(CERuptureZone& clHaut, CERuptureZone& clBas) override;

    // ---- Geometry. The inner frame is the first row, without the lines behind it.
    bool bACadreInterne() const override { return true; }
    RECT GetRectInterne() const override;
    void ModifieRectInterne(const RECT& rc) override; // only its size counts
    bool bGetRectClient(RECT& rc, int nOption = 0) const override;
    void RecalculePosition() override { AppliquePosition(false); }
    void ReappliqueStyle() override;
    bool bGetTailleContenu(int& cx, int& cy) const override; // how much larger the row should be for its controls
    bool bGetTailleAjustee(SIZE& taille, RECT& rc, bool bAvecLibelle) const override;
    SIZE GetTailleLignesEntieres(SIZE tailleLigne) const; // next to the present one, and cutting no row
    // Puts controls one under the other, and in further columns below a limit, if any. Answers what would hold them.
    RECT DisposeChampsLigne(int nLimite = -1);
    SIZE GetTailleLigneMin() const;        // of a row that shows all of its controls
    int nGetLargeurPropre() const;         // of cells that no longer follow the width of the looper: its controls fit
    POINT ptPremiereLigne(POINT pt) const; // for a point in any row: the same place in the first, with the controls
    void ChampsSuiventCellule(SIZE tailleAvant); // controls follow by their anchoring
    // Cells as wide as the room allows, or that many square ones side by side. False when nothing changed.
    bool bAjusteColonnes();
    bool bFixeNombreColonnes(int nColonnes);

    // ---- The frame of the first row
    CCadreTracker* pGetTrackerLigne() const { return pGetCadre(0); }
    void CreeRegionTracker(CRgn& clRegion, CWnd* pclSource, CWnd* pclCible, int nZoom) const override;
    void ContraintRectTracker(CCadreTracker* pclTracker, RECT& rc, int nPoignee) const override;
    bool bSuitTracker(CWnd* pclCalque, POINT pt, UINT nOptions, int nZoom,
                      std::unique_ptr<CFoncUtil>& pclModif) override;

    // ---- Values
    void InitialiseNouvelElement() override;
    bool LitPropEtendue(int nId, CAny& clValeur) const override;
    bool bEcritPropType(int nId, const CAny& clValeur) override;
    bool bEcritPropElement(int nId, const CAny& clValeur) override;
    void RemplitContenuExemple(const CAny& clContenu) override;
    eLECTURE nLitDonneesChamp(CKXBuffer& clBuffer, const CXYString& sRepertoireSource,
                              const CXYString& sRepertoireCible, DWORD dwOptions) override;
    void MajEtatCommandes(CContexteEtatCommandes& clContexte) override;
    void DeclareElement(ICollecteurDeclaration& clCollecteur, const CXYString& sPrefixe) override;

private:
    void InitialiseChamp(bool bNouveau) override;
    void ReconstruitSousElements() override;
    void ReprendAttributs();
    void ReprendChamps();
    void OnFilsAjoute(CEBase* pclFils, int nIndice) override;
    void OnFilsRetire(CEBase* pclFils, int nIndice) override;
    int nGetPremierChamp() const { return m_nAttributs + m_nPartiesRuptures; }

    bool bEstVerticale() const;
    bool bColonnesAncrees() const; // the width of columns is chosen, and doesn't follow that of the looper
    bool bNombreColonnesFixe() const;
    int nGetEcart() const; // between controls, and around them
    SIZE GetSeparateurs() const;
    RECT GetRectVue() const;
    std::vector<RECT> tabGetLignes() const; // the rows that are shown, the first one included
    bool bRetailleCellule(SIZE taille);

    int nGetNbCadres() const override { return 1; }
    std::unique_ptr<CCadreTracker> pCreeCadre(int nCadre) override;
    stCADRE stGetCadre(int nCadre) const override;
    void CompleteCadre(CCadreTracker& clCadre) const override;
    std::unique_ptr<CFoncUtil> pCreeModifCadre(int nCadre, const RECT& rc) override;

    CGestionRuptureExec m_clGestionRupture;
    int m_nAttributs = 0, m_nPartiesRuptures = 0;
};

// Null for any other element.
inline CEChampZoneRepete* pCastCEChampZoneRepete(CEBase* pclElement)
{
    return dynamic_cast<CEChampZoneRepete*>(pclElement);
}

// What goes with another way of showing its cells, as fApres tells its values: a gallery begins with the largest
// picture of the row, and in rows it holds as many as fit, until somebody chooses a number.
std::vector<std::pair<int, CAny>> tabSuiteAffichage(const CEBase& clZone, std::vector<CEBase*> tabChamps, int nAvant,
                                                    const std::function<CAny(int nId)>& fApres);
