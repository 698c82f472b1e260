#pragma once
// The user of a running window changes it, as far as it lets him: a click selects a control, the mouse moves and sizes
// it, and a menu has the rest. What is different in the end goes into the file of the run.

#include "platform/host/interface/project/run_time_edition.h"
#include "platform/host/running/run_time_changes.h"
#include "platform/host/running/running_columns.h"
#include "platform/host/running/running_controls.h"
#include "platform/live/interface/live_window.h"
#include "platform/mfc/wnd.h"

#include <map>
#include <memory>
#include <optional>
#include <set>

class CAnimationsExecution;
class CDC;
class CObjetFenetre;
class CTransitionExecution;

// The window gets a client area of that size, and anchored controls and columns follow.
void EtireFenetre(IFenetreVivante& clFenetre, SIZE taille);
void PrendLooks(IObjetVivant& clNouveau, const IObjetVivant& clModele); // and its size

class CEditionExecution : public CWnd
{
public:
    CEditionExecution(IFenetreVivante& clFenetre, DWORD dwDroits);
    ~CEditionExecution() override;

    void Reprend(const CXYString& sFichier);   // what the run before remembered
    void Anime(const CObjetFenetre& clSource); // what moves by itself
    void Commence();                           // once the window is there
    bool bExecute(const CXYString& sCode);     // false for other code than that of dates
    // Points count from the window's client area.
    void Appuie(POINT pt, bool bAjoute); // to what is selected
    bool bRoule(POINT pt, int nPixels);  // the wheel; false when nothing there scrolls
    void Survole(POINT pt);              // without a button
    void Bouge(POINT pt);
    void Relache();
    // Behind what the menu has already, numbered above that: such a choice is returned, 0 for any other.
    static constexpr int AVANT_OPTIONS = 10000;
    int nOuvreMenu(HMENU hMenu, POINT pt, POINT ptEcran);
    void FixeTailleFenetre(SIZE taille); // of its client area: no change for the editor

    std::vector<stMODIFEXEC> tabGetModifs(); // at the end: detached panes come back for it

    void OnPaint();
    void OnTimer(UINT_PTR nId);
    DECLARE_MESSAGE_MAP()

private:
    struct stETAT
    {
        POINT pt{};
        SIZE taille{};
        std::u16string sLibelle, sBulle;
        bool bVisible = true;
        POINT ptUsage{}; // how far it went through use alone
        stETATGARDE stGarde{};
    };
    struct stGLISSE
    {
        POINT ptDebut;
        bool bTaille; // else the place
        bool bParti = false;
        std::vector<std::pair<IObjetVivant*, stETAT>> tabAvant{};
    };

    static stETAT stGetEtat(const IObjetVivant& cl);
    using CCle = std::pair<std::uint64_t, std::u16string>; // identifier, which members of an array share, and name
    static CCle clGetCle(const IObjetVivant& cl) { return {cl.nGetIdentifiant(), cl.sGetNom().sGetChaine()}; }
    using CEtats = std::map<CCle, stETAT>;
    CEtats tabGetEtats() const;
    template <class F>
    void Utilise(const F& fUtilise);
    void Choisit(POINT pt, bool bAjoute);
    void AjouteModifs(const IObjetVivant& cl, const CXYString& sNom, POINT ptUsage,
                      std::vector<stMODIFEXEC>& tab) const;

    IObjetVivant* pGetSousPoint(const IObjetVivant& cl, POINT pt) const;
    static RECT GetPoignee(const IObjetVivant& cl); // at its lower right corner
    bool bPermis(DWORD dwDroits) const { return (m_dwDroits & dwDroits) != 0; }
    void Rafraichit();

    std::u16string sPhrase(UINT nTexte, const std::u16string& sInsere = {}) const; // in the language of the window
    std::u16string sNomType(int nType) const;
    void EcritTexte(int nPropriete, UINT nQuestion);
    void Cache();
    void MontreTout();
    void Cree(int nType, POINT pt);

    IFenetreVivante& m_clFenetre;
    const DWORD m_dwDroits;
    const std::unique_ptr<CUsageExecution> m_pclUsage;
    std::unique_ptr<CAnimationsExecution> m_pclAnimations; // null: all is at rest
    std::unique_ptr<CTransitionExecution> m_pclTransition; // after a click, until it has ended
    CColonnesExecution m_clColonnes;
    CEtats m_tabDebut;
    std::vector<IObjetVivant*> m_tabSelection;
    std::optional<stGLISSE> m_stGlisse;
};
