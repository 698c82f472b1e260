#include "description/tabs/window/menu_preview.h"

#include "base/buffers/buffer_variants.h"
#include "base/text/dates_and_colours.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/window/action_bar_element.h"
#include "elements/window/menu_option_elements.h"
#include "module/services/resource_strings.h"
#include "objects/platforms/platform_rules.h"
#include "objects/platforms/window_platforms.h"
#include "objects/window/window_object.h"
#include "platform/live/interface/appearance.h"
#include "platform/live/interface/gateway.h"
#include "platform/live/interface/live_window.h"
#include "platform/live/interface/property_ids.h"
#include "styles/values/style_access.h"

#include <algorithm>

namespace {
constexpr UINT TEXTE_MENU = 4013;
constexpr int AU_REPOS = 0, CHOISIE = 1, MARGE = 8;
constexpr SIZE TAILLE_FENETRE{640, 480};

SIZE GetTailleOption(const IObjetVivant& clOption)
{
    SIZE taille{80, 22};
    clOption.bGetTailleContenu(taille);
    return {taille.cx + 2 * MARGE, taille.cy + 2};
}

} // namespace

int nCoteImageMenu(const CEBase& clElement, CObjetFenetre* pclObjet)
{
    constexpr int COTE_BUREAU = 16, COTE_MOBILE = 22; // the second without rules, and in the action bar
    if (!clElement.bPlateformeMobile()) return COTE_BUREAU;
    if (clElement.nGetTypeElement() == CEActionBar::TYPE || clElement.nLitProp(PROP_ATTOPTIONDANSACTIONBAR))
        return nAppliqueEchellePlateforme(clElement.pGetPlateformeElement(), COTE_MOBILE);
    const auto nTaille = [](const CFenPlateformeBase* pcl) {
        return pcl ? nAppliqueEchellePlateforme(pcl, pcl->nGetValeurTaille()) : COTE_MOBILE;
    };
    int nCote = nTaille(clElement.pGetPlateformeElement());
    CListePlateformePourFenetre clListe;
    if (pclObjet) clListe.RemplitPourObjet(*pclObjet);
    for (const CListePlateformePourFenetreItem& cl : clListe.GetItems())
        nCote = std::min(nCote, nTaille(pCreeFenPlateforme(cl.clPlateforme.pclGet()).pclGet()));
    return nCote;
}

// The option of the bar has the looks that are edited; the one below it follows when it is drawn.
CApercuMenu::CApercuMenu(const CEOptionMenu& clOption, bool bAvecBarre)
    : m_bAvecBarre(bAvecBarre),
      m_pclFenetre(CTReference<IFenetreVivante>::Adopte(g_pclPasserelle->pDonneFenetre())),
      m_pclMenu(CTReference<IObjetVivant>::Adopte(g_pclPasserelle->pDonneObjet(CEOptionMenu::TYPE)))
{
    m_pclFenetre->FixeTaille(TAILLE_FENETRE);
    m_pclFenetre->FixeMenu(m_pclMenu.pclGet());
    m_pclDansBarre = m_pclMenu->pCreeDans(eListeVivante::ITEMS, -1);
    m_pclDeroulee = m_pclDansBarre->pCreeDans(eListeVivante::ITEMS, -1);
    CXYString sLibelle = DecoupeLibelleOption(clOption.sLitProp(PROP_LIBELLE)).first;
    if (sLibelle.bEstVide()) sLibelle = sTexteRessource(TEXTE_MENU);
    for (IObjetVivant* pcl : {m_pclDansBarre, m_pclDeroulee}) pcl->bEcritPropriete(PROP_LIBELLE, CAny(sLibelle));
    if (const IApparence* pclLooks = clOption.pGetObjetChamp())
        CopieLooks(*pclLooks, *CTReference<IApparence>::Adopte(m_pclDansBarre->pGetApparence()));
    m_pclLooks = CTReference<IApparence>::Adopte(m_pclDansBarre->pGetApparence());
}

CApercuMenu::~CApercuMenu()
{
    if (m_clStatique.m_hWnd) m_clStatique.DestroyWindow();
    m_pclFenetre->FixeMenu(nullptr);
}

void CApercuMenu::Montre(HWND hZone)
{
    if (hZone && !m_clStatique.m_hWnd) m_clStatique.bCree(this, CWnd::FromHandle(hZone));
}

void CApercuMenu::LitLooks(CSimpleBuffer& clLooks) const
{
    OnStack<CKXBuffer> clOctets;
    m_pclLooks->Ecrit(clOctets);
    clLooks.Copie(clOctets.pGetDonnees(), clOctets.nGetTailleActuelle());
}

SIZE CApercuMenu::GetTaille() const
{
    const SIZE tailleBarre = m_bAvecBarre ? GetTailleOption(*m_pclDansBarre) : SIZE{};
    const SIZE taille = GetTailleOption(*m_pclDeroulee);
    return {std::max(2 * tailleBarre.cx, taille.cx), tailleBarre.cy + 2 * taille.cy};
}

void CApercuMenu::DessineMenu(HDC hDC) const
{
    CopieLooks(*m_pclLooks, *CTReference<IApparence>::Adopte(m_pclDeroulee->pGetApparence()));
    const auto Dessine = [&](IObjetVivant& cl, int nEtat, const RECT& rc) {
        cl.FixeEtatDessin(nEtat);
        cl.Dessine(hDC, rc);
        cl.FixeEtatDessin(AU_REPOS);
    };
    LONG y = 0;
    if (m_bAvecBarre) {
        const SIZE taille = GetTailleOption(*m_pclDansBarre);
        const COLORREF clBarre = nResoutCouleur(clLitCouleurStyle(*m_pclLooks, {PARTIE_MENU, ATTRIBUT_COULEURFOND}));
        if (clBarre <= 0xFFFFFF) CDC::FromHandle(hDC)->FillSolidRect(0, 0, 2 * taille.cx, taille.cy, clBarre);
        Dessine(*m_pclDansBarre, AU_REPOS, {0, 0, taille.cx, taille.cy});
        Dessine(*m_pclDansBarre, CHOISIE, {taille.cx, 0, 2 * taille.cx, taille.cy});
        y = taille.cy;
    }
    const SIZE taille = GetTailleOption(*m_pclDeroulee);
    Dessine(*m_pclDeroulee, AU_REPOS, {0, y, taille.cx, y + taille.cy});
    Dessine(*m_pclDeroulee, CHOISIE, {0, y + taille.cy, taille.cx, y + 2 * taille.cy});
}
