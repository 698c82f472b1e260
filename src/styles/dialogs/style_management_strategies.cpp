/*
 * Gives a tab the strategy for showing the style that its control follows: one that does nothing,
 * or one that owns a drawer window placed next to the tab. The tab and its modifiable flag are
 * kept when the drawer is first opened, so that it can be opened again later without them being
 * passed anew. The drawer is created in Initialise; FixeElement and OuvreTiroir use it without a
 * check and so have to come later, while the other calls do nothing or give an empty answer
 * without it.
 */
#include "styles/dialogs/style_management_strategies.h"

#include "description/framework/control_tab_base.h"
#include "dialogs/fields/drawer_positioner.h"
#include "dialogs/runtime/named_control_access.h"
#include "styles/dialogs/style_drawer.h"
#include "styles/objects/style_object_factory.h"

#include <algorithm>

namespace {

// Shows the style of the control in a drawer beside its description.
class CFGestionStyleHeritage final : public CFGestionStyleBase
{
public:
    void Initialise(HWND hOnglet) override
    {
        m_pclTiroir = std::make_unique<CFStyleTiroirHeritage>(m_clPositionneur, hOnglet);
    }
    void FixeElement(CEChamp* pclChamp) override { m_pclTiroir->FixeChamp(pclChamp); }
    void OuvreTiroir(CFOngletChamp& clOnglet, bool bModifiable) override
    {
        m_pclOnglet = &clOnglet;
        m_bModifiable = bModifiable;
        Ouvre();
    }
    void Actualise() override
    {
        if (m_pclTiroir) m_pclTiroir->Rafraichit();
    }
    void AfficheTiroir(bool bAffiche) override
    {
        if (!m_pclTiroir) return;
        if (bAffiche && !m_pclTiroir->bOuvert()) { // the user has closed it
            Ouvre();
            m_pclTiroir->Rafraichit();
        }
        m_pclTiroir->AfficheTiroir(bAffiche);
    }
    void FermeTiroir() override
    {
        if (m_pclTiroir && m_pclTiroir->bOuvert()) m_pclTiroir->nFinDialogue();
    }
    bool bGereHeritage() const override { return true; }
    bool nGetEtat() const override { return m_pclTiroir && m_pclTiroir->bStyleMisAJour(); }
    CListeFoncs tabPrendMajs() override { return m_pclTiroir ? m_pclTiroir->tabPrendMajs() : CListeFoncs(); }
    stSTYLECHOISI stGetStyleChoisi() const override
    {
        return m_pclTiroir ? m_pclTiroir->stGetStyle() : stSTYLECHOISI();
    }

private:
    // The drawer stands beside the description, nearly as high; where the screen is too narrow for both, it leaves the
    // preview and the buttons below it free.
    void Ouvre()
    {
        constexpr int ECART_HAUT = 3, AJUSTEMENT_BAS = -10;
        RECT rcOnglet{}, rcVolets{};
        const HWND hOnglet = m_pclOnglet->pHandleFenetre();
        GetWindowRect(hOnglet, &rcOnglet);
        GetWindowRect(pHandleChamp(u"ONGINFO"), &rcVolets);
        {
            // The context lasts for the opening alone: the block ends before the drawer is filled
            // for the tab. When the opening fails, nothing is filled or attached.
            const CContexteElementTemporaire clContexte(m_pclOnglet); // the opening changes it
            if (m_pclTiroir->nOuvreNonModal() != 0) return;
        }
        m_pclTiroir->InitialisePourOnglet(*m_pclOnglet, m_bModifiable);
        RECT rcTiroir{};
        GetWindowRect(m_pclTiroir->pHandleFenetre(), &rcTiroir);
        // The pixels by which tab and drawer together are wider than the screen. A tab of 1000 and
        // a drawer of 400 on a screen of 1280 give 120, so they don't fit side by side; twice that
        // is 240, not above 400, so the drawer takes the upper place below. With a tab of 1200 it
        // is 320, and 640 > 400 leads to the lower place.
        const int nCache = rcOnglet.nLargeur() + rcTiroir.nLargeur() - GetSystemMetrics(SM_CXSCREEN);
        const bool bACote = nCache < 0;
        const int nMarge = rcVolets.top - rcOnglet.top - ECART_HAUT;
        // How far the drawer moves up when it can't stand beside the tab. With the tab's top at
        // 200, a margin of 60 and a caption of 23 this is 237, so the top offset given below is 60
        // - 237 = -177. It is never negative, so the drawer isn't pushed down.
        const int nPlusHaut = bACote ? 0 : std::max<int>(rcOnglet.top + nMarge - GetSystemMetrics(SM_CYCAPTION), 0);
        if (2 * nCache > rcTiroir.nLargeur()) { // over the end of the list of columns, not over fields and preview
            constexpr int BOUTONS = 100;
            // The same height as in the case below: a tab of 700 with a margin of 60 gives 280 -
            // 60 = 220, hence a top offset of 700 - 100 - 220 = 380 and a bottom offset of -100.
            const int nHauteur = rcOnglet.nHauteur() * 2 / 5 - nMarge;
            m_clPositionneur.Attache(hOnglet, m_pclTiroir->pHandleFenetre(), rcOnglet.nHauteur() - BOUTONS - nHauteur,
                                     -BOUTONS, true);
            return;
        }
        m_clPositionneur.Attache(hOnglet, m_pclTiroir->pHandleFenetre(), nMarge - nPlusHaut,
                                 bACote ? AJUSTEMENT_BAS : -rcOnglet.nHauteur() * 3 / 5 - nPlusHaut);
    }

    // Declared before the drawer that is built with it, so it is destroyed after the drawer.
    CPositionneurTiroir m_clPositionneur;
    std::unique_ptr<CFStyleTiroirHeritage> m_pclTiroir;
    CFOngletChamp* m_pclOnglet = nullptr;
    bool m_bModifiable = false;
};

} // namespace

// A control gets the drawer only if its information isn't shared, it isn't edited as a template
// and its type has a style object; otherwise the tab can make the same calls to a strategy that
// ignores them.
CTReference<CFGestionStyleBase> pCreeGestionStyle(bool bInfosPartagees, bool bModeGabaritChamp, int nType)
{
    if (bInfosPartagees || bModeGabaritChamp || !CreeStyleObjChamp(nType)) return pCreeGestionStyleNop();
    return clCreeCompte<CFGestionStyleHeritage>();
}
