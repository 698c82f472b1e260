#pragma once
// What the controls of a running window do with the mouse, whatever its user may change: panes come to the front,
// drawers open, splitters share the room out, dockable panels move and fold, widgets are arranged, contents scroll,
// branches unfold, rows and items are chosen. Points count from the window's client area.

#include "platform/live/interface/live_window.h"
#include "platform/live/objects/live_object_impl.h"

#include <functional>
#include <map>
#include <memory>
#include <utility>
#include <vector>

class CEBase;
class CObjetFenetre;
class CTStringPL;
class CVoletsDetaches;

// The element that the running control was made from; null without, and without a source. Others of the window may have
// its name, and members of an array share its identifier.
CEBase* pGetElementDe(const CObjetFenetre* pclSource, const IObjetVivant& cl);
// Properties that are bound to items become those of the record.
void SuitProprietesLiees(const IObjetVivant& clConteneur, const CObjetFenetre& clSource);

// What a container holds and shows: its own controls, those of the pane in front, of the groups of a ribbon and of the
// cells of a layout. All that it holds when asked.
template <class F>
void PourEnfants(const IObjetVivant& clConteneur, bool bTous, const F& f)
{
    const CObjetVivant& cl = *CObjetVivant::pDepuis(&clConteneur);
    for (const auto& clChamp : cl.tabGet(eListeVivante::CHAMPS)) f(*clChamp);
    for (int i = 0; const auto& clVolet : cl.tabGet(eListeVivante::VOLETS))
        if (i++ == cl.nGetNumeroVolet() || bTous) PourEnfants(*clVolet, bTous, f);
    for (const eListeVivante eListe : {eListeVivante::REGROUPEMENTS, eListeVivante::CELLULES})
        for (const auto& clPartie : cl.tabGet(eListe))
            if (bTous || clPartie->bVisible()) PourEnfants(*clPartie, bTous, f);
}

void Decale(IObjetVivant& cl, POINT pt);
void Pose(CObjetVivant& cl, const RECT& rc);

// The innermost control at a point; what was drawn last lies on top.
struct stTOUCHE
{
    IObjetVivant* pcl = nullptr;    // null beside all
    POINT pt{};                     // as if it lay in the first rows of the loopers around the control
    std::vector<int> tabRangees{};  // where it does lie, in the outermost looper first
    std::vector<POINT> tabPoints{}; // as seen by each of these loopers

    void Monte(); // to what holds the control
};
stTOUCHE stGetTouche(const IObjetVivant& clConteneur, POINT pt);
inline IObjetVivant* pGetSousPoint(const IObjetVivant& clConteneur, POINT pt)
{
    return stGetTouche(clConteneur, pt).pcl;
}

bool bMuet(const IObjetVivant& cl);       // neither the mouse nor the keyboard does anything with it
bool bTireSeul(const stTOUCHE& stTouche); // what lies there answers a drag itself: the control doesn't come along

// A control that follows a splitter.
struct stVOISINSEPARATEUR
{
    CObjetVivant* pcl;
    bool bApres; // the bar
    LONG nEcart; // from the bar; negative before it
    bool bColle; // to the bar
};

// What the run says by itself, in the language of the window.
std::u16string sDansLangue(const CObjetVivant& cl, const CTStringPL& clTextes);
void BorneDefilement(IFenetreVivante& clFenetre); // a window that became larger, or holds less, scrolls less

// What users did with a control that the next run is to find again; nothing where it begins anew.
struct stETATGARDE
{
    int n = 0;
    std::u16string s{};
    bool operator==(const stETATGARDE&) const = default;
};

class CUsageExecution
{
public:
    explicit CUsageExecution(IFenetreVivante& clFenetre);
    ~CUsageExecution();

    // False when a press there means nothing to the control, which may be null.
    bool bAppuie(stTOUCHE stTouche, POINT pt);
    bool bRoule(stTOUCHE stTouche, int nPixels); // the wheel; false when nothing there scrolls
    bool bSurvole(const stTOUCHE& stTouche);     // the mouse; false when nothing changes there
    bool bGlisse() const { return m_stGlisse.fBouge != nullptr; }
    void Bouge(POINT pt) const { m_stGlisse.fBouge(pt); }
    void Relache();
    void RouvrePanneaux(); // panels that were closed; they float then
    void RattacheVolets(); // panes that have windows of their own

    static stETATGARDE stGetEtatGarde(const CObjetVivant& cl);
    void ReprendEtat(CObjetVivant& cl, const stETATGARDE& st);

    // The widgets of a dashboard, in the menu of whatever lies there.
    void AjouteAuMenu(HMENU hMenu, UINT nPremier, IObjetVivant* pclTouche);
    void Execute(UINT nChoix) const; // an entry that was added

private:
    struct stGLISSE
    {
        std::function<void(POINT)> fBouge; // empty while nothing is held
        std::function<void()> fFin;
    };

    bool bSurvoleItem(stTOUCHE stTouche);
    bool bSurvoleDetails(const stTOUCHE& stTouche);
    bool bUtilise(CObjetVivant& cl, POINT pt);
    void Choisit(stTOUCHE stTouche) const;
    bool bUnDePlus(const CObjetVivant& cl) const; // a press adds to what is chosen, where that may be several
    bool bPeriode(CObjetVivant& cl, POINT pt);
    bool bTiroir(CObjetVivant& cl, POINT pt);
    void FermeTiroir(CObjetVivant& cl, bool bFerme); // or opens it
    void ReplieTiroir(CObjetVivant& cl);
    void SuitTiroir(const CObjetVivant& cl, const RECT& rcAvant, LONG nEcart);
    bool bSeparateur(CObjetVivant& cl, POINT pt);
    bool bPanneau(CObjetVivant& cl, POINT pt);
    void FaitPlace(const CObjetVivant& cl, const RECT& rcAvant, const RECT& rc);
    void PartagePlace(const CObjetVivant& cl, const std::function<void()>& fChange); // of a panel that is docked
    bool bTableauDeBord(CObjetVivant& cl, POINT pt);
    bool bBarreOutil(CObjetVivant& cl, POINT pt);
    bool bTableur(CObjetVivant& cl, POINT pt);
    bool bTableOlap(CObjetVivant& cl, POINT pt);
    bool bArbre(CObjetVivant& cl, POINT pt);
    bool bDefile(CObjetVivant& cl, POINT pt);
    bool bVolet(CObjetVivant& cl, POINT pt);
    void TireVolet(CObjetVivant& cl, int nVolet);
    bool bInterne(CObjetVivant& cl, POINT pt);

    IFenetreVivante& m_clFenetre;
    const std::unique_ptr<CVoletsDetaches> m_pclDetaches;
    stGLISSE m_stGlisse;
    std::vector<CObjetVivant*> m_tabFermes;
    // By splitter, as they lay when it was first moved: it may pass over them, or push them out of the window.
    std::map<const CObjetVivant*, std::vector<stVOISINSEPARATEUR>> m_tabVoisins;
    CObjetVivant* m_pclTableau = nullptr;  // whose widgets are in the menu
    CObjetVivant* m_pclSurvolee = nullptr; // the table that shows the details of the row below the mouse
    CTReference<IObjetVivant> m_clItemSurvole;
    UINT m_nPremier = 0;
};
