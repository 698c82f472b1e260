// The description of the header or the footer of a break. Its preview is a copy of the table or looper that is left
// with this break alone.

#include "base/buffers/growable_buffer.h"
#include "description/framework/control_preview.h"
#include "description/framework/property_tab.h"
#include "description/sections/style_section.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/base/control_element.h"
#include "elements/containers/tables/break_element.h"
#include "elements/looks/style_element_base.h"
#include "modifications/properties/control_style_change.h"
#include "platform/live/interface/live_window.h"
#include "platform/live/interface/property_ids.h"

#include <algorithm>

namespace {

constexpr const char16_t* ZONE_APERCU = u"ZoneAcceuil";
constexpr int VOLET_STYLE = 3;

// Two zones are in play: m_clRupture belongs to the edited window, m_pclZone to the copy in the
// preview. Looks are taken from the copy and reach the element through bAppliqueModifsSpecifiques.
// m_pclZone stays null until CreeCopieTravail has found the zone in its copy.
class CFOngletRupture final : public CFOngletBaseProp
{
public:
    explicit CFOngletRupture(const stCREATIONONGLET& stCreation)
        : CFOngletBaseProp(stCreation), m_clRupture(*m_pclElement->pCastCERuptureZone())
    {
        // Indices rise from 0 until pCreeElementStyle gives null, so a gap in them would cut the
        // list short.
        for (int i = 0; CStyleElement* pclPartie = m_pclElement->pCreeElementStyle(i); ++i)
            m_tabStyleElements.emplace_back(pclPartie);
    }
    // Runs while the members still live, so that m_stApercu, which the base class holds, keeps no
    // pointer into a destroyed copy.
    ~CFOngletRupture() override { DetruitCopie(); }

private:
    tACTIONS pGetTableActions() override
    {
        using C = CFOngletRupture;
        static const CActions s_cl(CFOngletBaseProp::pGetTableActions(), {{u"RET", &C::Valide},
                                                                          {u"ESC", &C::Annule},
                                                                          {u"VOLETCHANGE", &C::OnVolet},
                                                                          {u"VOLETSTYLE", &C::OnVoletStyle}});
        return s_cl;
    }

    void nInitDialogue() override
    {
        CFOngletBaseProp::nInitDialogue();
        if (!m_bModeGabaritChamp)
            for (const char16_t* psz : {u"ATTHAUTRUPTURETOUJOURSVISIBLE_", u"LIB_PARAMRUPTURE"})
                AjouteMajUI<&CFOngletRupture::MajVisibiliteHautRupture>(psz);
        MetAJourUIChamp();
    }
    void MajVisibiliteHautRupture(CKXDialUICmd& clCommande)
    {
        clCommande.m_eVisible = m_clRupture.bEstHaut() ? CKXDialUICmd::eCHOIX::OUI : CKXDialUICmd::eCHOIX::NON;
    }

    // ---- Preview
    void OnVolet()
    {
        if (nLitValeurChamp(u"ONGINFO") == VOLET_STYLE) OnVoletStyle();
    }
    void OnVoletStyle()
    {
        MontreApercu();
        ChangePlanFenetre(1);
    }
    void CreeCopieTravail() override;
    void RecreeCopieTravail() override;
    void DetruitCopie();
    // Tests the zone and not m_pclApercu, since CreeCopieTravail can return early with a preview
    // in which the zone wasn't found.
    CStaticAcceuil* pGetApercu() override { return m_pclZone ? &m_pclApercu->clGetStatique() : nullptr; }
    void MontreApercu() override
    {
        if (m_pclApercu && bChampExiste(ZONE_APERCU)) m_pclApercu->Montre(pHandleChamp(ZONE_APERCU));
    }
    void MajApercu() override
    {
        if (m_pclApercu) m_pclApercu->Actualise();
    }
    void GetRectApercu(RECT& rc) override
    {
        const SIZE taille = m_pclApercu ? m_pclApercu->GetTaille() : SIZE{};
        rc = {0, 0, taille.cx, taille.cy};
    }
    void DessineApercu(CDC& dc) override
    {
        if (m_pclApercu) m_pclApercu->Dessine(dc);
    }

    // ---- Applying: the looks are the one change beside the properties
    int nGetNbModifsSpecifiques() override
    {
        // Comes before the style elements are asked for their state. The result counts as 0 or 1,
        // and is 0 without a zone; bAppliqueModifsSpecifiques uses m_pclZone untested and relies
        // on that.
        clGetSectionStyle().LitCourant();
        return m_pclZone && std::ranges::any_of(m_tabStyleElements, &CStyleElement::bEstModifie);
    }
    bool bAppliqueModifsSpecifiques() override;
    bool ApresApplication(bool bApplique) override;

    CERuptureZone& m_clRupture;
    std::unique_ptr<CApercuChamp> m_pclApercu;
    CERuptureZone* m_pclZone = nullptr; // the part in the preview's copy
};

// Copies the whole parent control, then strips the copy of the other breaks, which leaves the kept
// one at index 0. An early return leaves m_pclZone null.
void CFOngletRupture::CreeCopieTravail()
{
    CEBase& clConteneur = *m_clRupture.pGetParentBase();
    m_pclApercu = std::make_unique<CApercuChamp>(
        clConteneur, pHandleFenetre(), PRF_NONCLIENT | PRF_CLIENT | PRF_ERASEBKGND | PRF_CHILDREN, nGetZoomApercu());
    CEChamp* pclCopie = m_pclApercu->pGetCopie();
    CGestionERuptureZone* pclZones = pclCopie ? pclCopie->pCastCGestionERuptureZone() : nullptr;
    if (!pclZones) return;
    IGestionRuptureExec& clGestion = pclZones->clGetGestionRupture();
    const int nGardee = std::max(m_clRupture.nGetIndiceRupture(), 0);
    // Goes from the last to the first, so that a removal doesn't shift the indices still to come.
    // With three breaks and nGardee 1, it removes 2, skips 1 and removes 0; the kept break slides
    // to 0.
    for (int i = clGestion.nGetNbRuptures() - 1; i >= 0; --i) {
        if (i == nGardee) continue;
        // Both zones are fetched before SupprimeRupture, after which the index no longer stands
        // for this break. The unique_ptrs delete them at the end of the turn, once RetireRupture
        // has taken them out of the copy.
        const std::unique_ptr<CERuptureZone> pclHaut(pclZones->pGetRupture(i, true)),
            pclBas(pclZones->pGetRupture(i, false));
        clGestion.SupprimeRupture(i);
        pclZones->RetireRupture(*pclHaut, *pclBas);
    }
    const bool bHaut = m_clRupture.bEstHaut();
    m_pclZone = pclZones->pGetRupture(0, bHaut);
    if (!m_pclZone) return;
    clGestion.MontrePartie(0, bHaut, true);
    m_stApercu = {m_pclZone->pGetObjetChamp(), &m_pclApercu->clGetFenetre()};
}

void CFOngletRupture::DetruitCopie()
{
    // The pointers into the copy are cleared before the copy itself goes.
    m_stApercu = {};
    m_pclZone = nullptr;
    m_pclApercu.reset();
}

// The looks that were being edited go on.
void CFOngletRupture::RecreeCopieTravail()
{
    // bAppliqueDonneesChamp works both ways: it fills the buffer given last and takes the looks
    // from the one given first. The old copy has to be read before DetruitCopie.
    CSimpleBuffer clLooks;
    const bool bLooks = m_pclZone && m_pclZone->bAppliqueDonneesChamp(nullptr, false, &clLooks);
    const bool bMontre = m_pclZone && m_pclApercu->clGetStatique().m_hWnd;
    DetruitCopie();
    CreeCopieTravail();
    if (bLooks && m_pclZone) m_pclZone->bAppliqueDonneesChamp(&clLooks, false, nullptr);
    if (bMontre) MontreApercu();
}

bool CFOngletRupture::bAppliqueModifsSpecifiques()
{
    CSimpleBuffer clLooks;
    if (!m_pclZone->bAppliqueDonneesChamp(nullptr, false, &clLooks) ||
        !bExecuteModification(std::make_unique<CModifStyleChamp>(*m_pclElement, clLooks, true)))
        return false;
    // Reached once the change has run; after a failure the remembered values stay as they were.
    for (const CTReference<CStyleElement>& pcl : m_tabStyleElements) pcl->MemoriseValeurs();
    return true;
}

bool CFOngletRupture::ApresApplication(bool bApplique)
{
    if (!bApplique) return true;
    m_clModifieur.AfficheProprietesElement(*m_pclElement);
    // The reverse of applying: the element's looks go into the copy, so that the section and the
    // preview start again from what the element now has.
    if (CSimpleBuffer clLooks; m_pclZone && m_pclElement->bAppliqueDonneesChamp(nullptr, false, &clLooks))
        m_pclZone->bAppliqueDonneesChamp(&clLooks, false, nullptr);
    clGetSectionStyle().RechargeTous();
    RafraichitApercu();
    return true;
}

const CClasseOnglet<CFOngletRupture> s_clClasse{CERuptureZone::TYPE};

} // namespace
