// The description of a side bar. Its panes are listed by a live side bar: a click on a header chooses the pane.

#include "base/host/host_services.h"
#include "description/framework/pane_tab_base.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/base/control_element.h"
#include "platform/live/interface/gateway.h"
#include "platform/live/interface/inner_zones.h"
#include "platform/live/interface/property_ids.h"
#include "platform/mfc/gdi.h"
#include "platform/mfc/wnd.h"
#include "styles/values/style_access.h"

namespace {

constexpr const char16_t* ZONE = u"ZoneAcceuilSideBar";
constexpr auto VOLETS = eListeVivante::VOLETS;

// The live side bar, in the zone of the window that is kept for it.
class CListeVoletsVivante final : public CStatic
{
public:
    // Both header parts, for the open pane and for the closed ones, are set to bold. The toolbox
    // is then emptied, so that indices match the panes added later.
    CListeVoletsVivante()
        : m_pclBoite(CTReference<IObjetVivant>::Adopte(g_pclPasserelle->pDonneObjet(TYPE_BOITEAOUTILS)))
    {
        const auto pclApparence = CTReference<IApparence>::Adopte(m_pclBoite->pGetApparence());
        for (const int nPartie : {PARTIE_VOLETACTIF, PARTIE_VOLETINACTIF})
            EcritStyle(*pclApparence, {nPartie, ATTRIBUT_GRAS}, 1);
        m_pclBoite->Vide(VOLETS);
    }
    ~CListeVoletsVivante() override
    {
        // The window is destroyed while m_pclBoite still exists, because OnPaint draws from that
        // object.
        if (m_hWnd) DestroyWindow();
    }

    // A negative index appends. The pane is then the last one, so its text goes to the count less
    // one: with three panes after the append, index 2.
    void Ajoute(int nIndice, const CXYString& sLibelle)
    {
        m_pclBoite->pCreeDans(VOLETS, nIndice);
        FixeLibelle(nIndice < 0 ? m_pclBoite->nNb(VOLETS) - 1 : nIndice, sLibelle);
    }
    void FixeLibelle(int nIndice, const CXYString& sLibelle) // a header without a text would be too small
    {
        // An index without a pane changes no text.
        if (IObjetVivant* pclVolet = m_pclBoite->pGet(VOLETS, nIndice))
            pclVolet->bEcritPropriete(PROP_LIBELLE, CAny(sLibelle.bEstVide() ? u"  " : sLibelle.sGetChaine()));
        Redessine();
    }
    void Supprime(int nIndice)
    {
        m_pclBoite->Retire(VOLETS, m_pclBoite->pGet(VOLETS, nIndice));
        Redessine();
    }
    void Echange(int i, int j)
    {
        m_pclBoite->Echange(VOLETS, i, j);
        Redessine();
    }
    void Vide() { m_pclBoite->Vide(VOLETS); }
    void Selectionne(int nIndice)
    {
        // The value counts panes from 1, while indices count from 0: index 0 is written as 1, and
        // -1 as 0.
        m_pclBoite->bEcritPropriete(PROP_VALEUR, CAny(nIndice + 1));
        Redessine();
    }
    int nVoletSousPoint(POINT pt) const // -1 beside the headers
    {
        // The point must be in the client coordinates of this window, since OnPaint draws the
        // toolbox over the whole client area.
        const stZONEVIVANTE stZone = m_pclBoite->stZoneSousPoint(pt);
        return stZone.nZone == ZONE_VOLET ? stZone.nIndice : -1;
    }

    // The preview gets as large as the zone.
    void Suit(HWND hZone)
    {
        // The margin is taken off on each side: a zone of 200 by 100 gives a rectangle from 2,2 to
        // 198,98, so a toolbox of 196 by 96.
        constexpr int BORD = 2;
        RECT rc;
        ::GetClientRect(hZone, &rc);
        InflateRect(&rc, -BORD, -BORD);
        // The first call creates the window as a child of the zone; later calls only move and
        // resize it.
        if (!m_hWnd)
            Create(u"", WS_CHILD | WS_VISIBLE, rc, CWnd::FromHandle(hZone), 0);
        else
            SetWindowPos(nullptr, rc.left, rc.top, rc.nLargeur(), rc.nHauteur(), SWP_NOZORDER | SWP_NOACTIVATE);
        m_pclBoite->FixeTaille(rc.GetTaille());
        Redessine();
    }

    void OnPaint()
    {
        CPaintDC clDC(this);
        RECT rc;
        CWnd::GetClientRect(&rc);
        // The background is filled first, so that whatever the toolbox leaves undrawn has the
        // button face colour.
        clDC.FillSolidRect(&rc, GetSysColor(COLOR_BTNFACE));
        m_pclBoite->Dessine(clDC.GetSafeHdc(), rc);
    }
    DECLARE_MESSAGE_MAP()

private:
    // Panes can be added before Suit has created the window, and then there is nothing to
    // invalidate.
    void Redessine()
    {
        if (m_hWnd) Invalidate();
    }

    const CTReference<IObjetVivant> m_pclBoite;
};

BEGIN_MESSAGE_MAP(CListeVoletsVivante, CStatic)
ON_WM_PAINT()
END_MESSAGE_MAP()

class CFOngletSideBar final : public CFOngletAvecVolet
{
public:
    explicit CFOngletSideBar(const stCREATIONONGLET& stCreation);

private:
    tACTIONS pGetTableActions() override
    {
        static const CActions s_cl(CFOngletAvecVolet::pGetTableActions(), {{u"SIDEBAR", &CFOngletSideBar::OnClicVolet},
                                                                           {u"SIZESIDEBAR", &CFOngletSideBar::OnTaille},
                                                                           {u"VLI", &CFOngletSideBar::OnModifVolet}});
        return s_cl;
    }
    void nInitDialogue() override
    {
        CFOngletAvecVolet::nInitDialogue();
        // This comes after the base initialisation because OnTaille does nothing while there is no
        // list.
        if (!m_bModeGabaritChamp) OnTaille();
    }
    void nFinDialogue() override
    {
        // The list's window is a child of a control of the dialogue, so it is destroyed before the
        // base class ends the dialogue. Methods that test m_pclListe then do nothing.
        m_pclListe.reset();
        CFOngletAvecVolet::nFinDialogue();
    }
    // The second pane is open, so that headers are seen above it and below.
    void EcritLibelleApercu(bool bReel) override
    {
        CFOngletAvecVolet::EcritLibelleApercu(bReel);
        // Panes are counted from 1 here as well, so 2 is the second one.
        if (m_pclCopieTravail) m_pclCopieTravail->bEcritPropBase(PROP_VALEUR, CAny(2));
    }
    // PRF_CHILDREN is the WM_PRINT flag that draws visible child windows too; it is masked out of
    // the base class's options.
    UINT nGetOptionsApercu() override { return CFOngletAvecVolet::nGetOptionsApercu() & ~PRF_CHILDREN; }

    // ---- The list
    void RemplitListe() override
    {
        // The list is created once and refilled afterwards, so its window and size survive a
        // refill. Panes follow the order of m_tabInfos, which keeps both sets of indices equal.
        if (!m_pclListe) m_pclListe = std::make_unique<CListeVoletsVivante>();
        m_pclListe->Vide();
        for (const auto& pclInfo : m_tabInfos) m_pclListe->Ajoute(-1, sGetLibelleVolet(*pclInfo));
    }
    void SelectionneDansListe(int nIndice) override { m_pclListe->Selectionne(nIndice); }
    void OnInfoInseree(CInfoPourSubElement& clInfo, int nPosition) override
    {
        // The count is taken as already including the new pane. With three panes, position 2 is
        // the last and is appended with -1, while position 1 is inserted there.
        m_pclListe->Ajoute(nPosition < nGetNbInfos() - 1 ? nPosition : -1, sGetLibelleVolet(clInfo));
    }
    void OnInfoSupprimee(int nIndice, CInfoPourSubElement&) override { m_pclListe->Supprime(nIndice); }
    void OnInfosEchangees(int nIndice, int nAutre) override { m_pclListe->Echange(nIndice, nAutre); }
    void OnInfoMiseAJour(int nIndice, CInfoPourSubElement& clInfo) override
    {
        if (m_pclListe) m_pclListe->FixeLibelle(nIndice, sGetLibelleVolet(clInfo));
    }

    void OnClicVolet()
    {
        if (!m_pclListe) return;
        POINT pt{nLitValeurChamp(u"gnPosH"), nLitValeurChamp(u"gnPosV")};
        // The click is given relative to the zone, but the hit test needs the list's own
        // coordinates. With the margin of 2, the point 10,20 becomes 8,18. A click beside the
        // headers passes -1 on to SelectionneInfo.
        MapWindowPoints(pHandleChamp(ZONE), m_pclListe->m_hWnd, &pt, 1);
        SelectionneInfo(m_pclListe->nVoletSousPoint(pt));
        nChampReprendSaisie(u"LIBELLE_VOLET");
    }
    void OnTaille()
    {
        if (const HWND hZone = pHandleChamp(ZONE); hZone && m_pclListe) m_pclListe->Suit(hZone);
    }
    void OnModifVolet()
    {
        // The object needs a name: it lives until the end of the method and so spans SauveCourant.
        const CFOngletAutoAllUpdateUI clPortee(*this);
        SauveCourant();
    }

    std::unique_ptr<CListeVoletsVivante> m_pclListe;
    const CPtrObjetChampHote m_pclImage;
};

CFOngletSideBar::CFOngletSideBar(const stCREATIONONGLET& stCreation)
    : CFOngletAvecVolet(stCreation),
      m_pclImage(pCreeObjetChampHote(pszGetNomChampPropriete(PROP_IMAGE), clGetChamps(), pCreeSaisieImage()))
{
    constexpr unsigned GENRE_CADRE = 12;
    // The options can be null, and the image entry is then left as it was created.
    if (CSaisieImageFDCOptionBase* pclOptions = pGetOptionsSaisieImage(m_pclImage)) {
        pclOptions->FixeNbEtatsChamp(pszGetNomChampPropriete(PROP_IMAGE_ETAT));
        pclOptions->RemplaceParValeurUnique(GENRE_CADRE);
    }
}

const CClasseOnglet<CFOngletSideBar> s_clClasse{TYPE_BOITEAOUTILS, TYPE_VOLETBOITEAOUTILS};

} // namespace
