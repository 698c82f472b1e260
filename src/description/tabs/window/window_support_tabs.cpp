// The descriptions of an internal window and of a control template, which are edited like windows. Their element is the
// support; template and background also belong to the window around it.

#include "base/host/host_services.h"
#include "description/sections/context_menu_section.h"
#include "description/tabs/window/window_languages.h"
#include "description/tabs/window/window_preview.h"
#include "description/tabs/window/window_tab.h"
#include "dialogs/controls/mouse_cursor_choice.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/window/window_element.h"
#include "elements/window/window_supports.h"
#include "modifications/properties/window_property_change.h"
#include "platform/live/interface/property_ids.h"
#include "view/document/window_document.h"

#include <algorithm>

namespace {

// Both have a high byte of 0xFF, which no RGB value has: white is 0x00FFFFFF and so differs from
// COULEUR_SANS.
constexpr COLORREF COULEUR_PARDEFAUT = 0xFF000000, COULEUR_SANS = 0xFFFFFFFF;
bool bParticuliere(COLORREF cl) { return cl == COULEUR_PARDEFAUT || cl == COULEUR_SANS; }

// One tab that edits two elements: the support, m_pclElement, and the window around it,
// clFenetre(). Changes to both are collected into the same arrays, and bDeLaFenetre decides for
// each property number which of the two receives it. Derived tabs supply the colours, whose
// ownership differs.
class CFOngletSupport : public CFOngletFen
{
public:
    using CFOngletFen::CFOngletFen;
    bool bAppliqueModifications() override;

protected:
    void nInitDialogue() override;
    int nVerifieAvantApplication(bool bSimpleQuestion) override;
    bool ApresApplication(bool bApplique) override;
    void MajApercu() override;
    void RecupereChoix() override;

    // Of the window, not of the support. The first also asks whether the window is to take the looks.
    virtual bool bDeLaFenetre(int nId) const { return nId == PROP_NOM || nId == PROP_ATTGABARIT; }
    virtual bool bAvecGabarit() const { return false; }
    virtual void RemplitCouleurs() = 0;
    virtual COLORREF clGetFondApercu() const { return m_clCouleurFond.nGetCouleurSelection(); }
    // Called after the support's own properties have been collected; an override has to call this
    // one too, or a new template is lost.
    virtual void CollecteDeLaFenetre();
    void CollecteValeurFenetre(int nId, const CAny& clValeur)
    {
        // Passes the window as the element, so that the value is collected against it and not
        // against the support.
        CProprieteModifieur::CollecteModificationsValeur(nId, clFenetre(), clValeur, m_tabProprietesModifiees,
                                                         m_tabValeursModifiees);
    }
    void OnCouleurFond()
    {
        m_clCouleurFond.PropageCouleursAjoutees();
        RafraichitApercu();
    }
};

void CFOngletSupport::nInitDialogue()
{
    {
        const CFOngletAutoAllUpdateUI clMaj(*this);
        CreeApercu();
        if (m_pclApercu) m_pclApercu->clGetVivante().FixeModeSupport(true);
        RemplitGabarits();
        CFOngletBase::nInitDialogue();
        AfficheProprietes();
        RemplitInformations();
        RemplitCouleurs();
        RemplitLangues();
        clGetSectionMenu().Remplit();
        // Showing a group would show all that it holds, hidden fields too.
        const bool bBureau = !m_pclElement->bPlateformeMobile();
        // Hence the loop hides fields on a mobile platform and leaves them alone on the desktop,
        // instead of passing bBureau as the state to show.
        for (const char16_t* psz :
             {u"FI_CLICDROIT", u"FI_CURSEURSOURIS", pszGetNomChampPropriete(PROP_ATTAPPLIQUEGABARIT)})
            if (!bBureau && ::bElementExiste(psz)) AfficheMasqueChamp(psz, false);
        // The list has to be filled before the current cursor can be selected in it.
        if (bBureau && bChampExiste(u"CURSEURSOURIS")) {
            m_pclCurseur->RemplitCurseurs();
            m_pclCurseur->SelectionneCurseur(sGetPropriete(PROP_CURSEURSOURIS));
        }
        AdapteBoutonsAuDocument();
        MajBoutonsGroupeEtLegende();
        AppliqueDroits();
        PrepareNom();
        MontreApercu();
        MarqueElementDecrit(true);
    }
    // Stands after the inner block, so that clMaj has been destroyed and the template and colours
    // are already selected when the preview is refreshed.
    RafraichitApercu();
    if (m_nPaneInitial == 1 && !m_bPilotage && !bDemandeOuverture())
        nChampReprendSaisie(pszGetNomChampPropriete(PROP_NOM));
}

void CFOngletSupport::MajApercu()
{
    if (!m_pclApercu) return;
    CAny clFond;
    // Unsigned, since the two special colours have their top bit set and would be negative as an
    // int.
    clFond.AffecteEntierNonSigne(clGetFondApercu());
    m_pclApercu->EcritPropriete(PROP_COULEURFOND, clFond);
}

void CFOngletSupport::RecupereChoix()
{
    // An empty property and the cursor "0" count as the same, so a tab that was left alone does
    // not write "0" over an empty value. Going from "5" to "0" is still a change.
    if (CXYString sCurseur, sAvant = sGetPropriete(PROP_CURSEURSOURIS);
        bChampExiste(u"CURSEURSOURIS") && m_pclCurseur->bLitCurseur(sCurseur) && !(sCurseur == sAvant) &&
        !(sCurseur == u"0" && sAvant.bEstVide()))
        SetProprieteTexte(PROP_CURSEURSOURIS, sCurseur);
}

void CFOngletSupport::CollecteDeLaFenetre()
{
    CAny clGabarit;
    clGabarit.AffecteChaine(sListeValeurSelectionnee(GABARITS));
    CollecteValeurFenetre(PROP_ATTGABARIT, clGabarit);
}

int CFOngletSupport::nVerifieAvantApplication(bool bSimpleQuestion)
{
    // Has to precede bCollecteProprietes, which would otherwise miss the choices that are made
    // outside the property fields.
    RecupereChoix();
    // A simple question skips the name check; DIALOGUE_ANNULE just stands for "not DIALOGUE_RESTE"
    // here. When the check does return DIALOGUE_RESTE, nothing has been collected yet.
    const int nNom = bSimpleQuestion ? DIALOGUE_ANNULE : nVerifieNomFenetre();
    if (nNom == DIALOGUE_RESTE) return nNom;
    bCollecteProprietes();
    CollecteDeLaFenetre();
    // Looks for the template among the collected changes, so it has to follow CollecteDeLaFenetre.
    if (std::ranges::count(m_tabProprietesModifiees, PROP_ATTGABARIT) && bAvecGabarit() && !bSimpleQuestion)
        ProposeGabarit(sListeValeurSelectionnee(GABARITS));
    // Read before the return below counts the modified ones.
    LitInformations();
    if (!bSimpleQuestion) RetireMarqueGabarit();
    return !m_tabProprietesModifiees.empty() || nGetNbInformationsModifiees() || bLanguesChangees() ? DIALOGUE_VALIDE
                                                                                                    : DIALOGUE_ANNULE;
}

bool CFOngletSupport::bAppliqueModifications()
{
    bool bGroupe = false;
    // Announces the number of changes: two properties, one information and a template to apply
    // (true counts as 1) make 4. On refusal nothing has been executed.
    if (!bDebutApplicationFenetre(static_cast<int>(m_tabProprietesModifiees.size()) + nGetNbInformationsModifiees() +
                                      m_bAppliqueGabarit,
                                  bGroupe))
        return false;
    bool bFait = true;
    // The two arrays run in parallel. The first failure ends the loop, and the changes before it
    // are not taken back here.
    for (std::size_t i = 0; bFait && i < m_tabProprietesModifiees.size(); ++i) {
        const int nId = m_tabProprietesModifiees[i];
        const stANYMULTI& st = m_tabValeursModifiees[i];
        bFait =
            bExecuteModification(bDeLaFenetre(nId) ? std::make_unique<CModifPropFenetre>(nId, st.clValeur, st.nLangue)
                                                   : pCreeModifProp(*m_pclElement, nId, st.clValeur, st.nLangue));
    }
    // Skipped after a failure, whereas FinApplicationFenetre is called either way to close what
    // bDebutApplicationFenetre opened, with the bGroupe that it filled in.
    bFait = bFait && bAppliqueInformations();
    FinApplicationFenetre(bGroupe);
    return bFait;
}

bool CFOngletSupport::ApresApplication(bool bApplique)
{
    // Returns true in both cases: the test merely decides whether the fields are filled again.
    if (!bAppliqueAvecLangues(false) || !bApplique) return true;
    AfficheProprietes();
    RemplitInformations();
    RemplitCouleurs(); // what is applied is the former colour of the next change
    return true;
}

// ---- Internal windows -----------------------------------------------------------------------------------------------

class CFOngletSupportFenetreInterne final : public CFOngletSupport
{
public:
    explicit CFOngletSupportFenetreInterne(const stCREATIONONGLET& stCreation)
        : CFOngletSupport(stCreation), m_clCouleurFenetre(u"COULEURFONDFEN", OPTIONS_FENETRE)
    {
    }

private:
    static constexpr DWORD OPTIONS_SUPPORT = 119, OPTIONS_FENETRE = 103;

    tACTIONS pGetTableActions() override
    {
        using C = CFOngletSupportFenetreInterne;
        // Built at the first call and shared by all tabs of this class; it starts from the base's
        // table, so the inherited actions keep working.
        static const CActions s_cl(
            CFOngletSupport::pGetTableActions(),
            {{u"OnCouleurFond", &C::OnCouleurFond}, {u"OnCouleurFondFen", &C::OnCouleurFondFenetre}});
        return s_cl;
    }

    bool bAvecGabarit() const override { return true; }

    // A support without a colour of its own shows that of the window.
    COLORREF clGetFondApercu() const override
    {
        // With 0xFF000000 chosen for the support and 0x0000FF for the window, the preview gets
        // 0x0000FF; a plain colour of the support wins over the window's.
        const COLORREF cl = m_clCouleurFond.nGetCouleurSelection();
        return bParticuliere(cl) ? m_clCouleurFenetre.nGetCouleurSelection() : cl;
    }

    static void Selectionne(COptionCouleurEx& clListe, int nCouleur)
    {
        // Both special values select the default entry: a property of -1 becomes 0xFFFFFFFF, which
        // is COULEUR_SANS, and so selects 0xFF000000. What the list shows can therefore differ
        // from what is stored.
        const auto cl = static_cast<COLORREF>(nCouleur);
        SelectionneCouleur(clListe, CAny(static_cast<int>(bParticuliere(cl) ? COULEUR_PARDEFAUT : cl)));
    }

    void RemplitCouleurs() override
    {
        m_clCouleurFond.RemplitPalette(pHandleFenetre(), OPTIONS_SUPPORT);
        m_clCouleurFenetre.RemplitPalette(pHandleFenetre(), OPTIONS_FENETRE);
        Selectionne(m_clCouleurFond, m_pclElement->nLitProp(PROP_COULEURFOND));
        Selectionne(m_clCouleurFenetre, clFenetre().nLitProp(PROP_COULEURFOND));
        // Changes are recognised by the index and not by the colour. A stored COULEUR_SANS, shown
        // as the default, would otherwise look modified at once. Read after the selection, and
        // again after each application through ApresApplication.
        m_nIndiceSupport = m_clCouleurFond.nGetIndiceCourant();
        m_nIndiceFenetre = m_clCouleurFenetre.nGetIndiceCourant();
    }

    void RecupereChoix() override
    {
        CFOngletSupport::RecupereChoix();
        if (m_clCouleurFond.nGetIndiceCourant() != m_nIndiceSupport)
            SetPropriete(PROP_COULEURFOND, clCouleur(m_clCouleurFond));
    }

    // Support and window both have a colour, under the same number.
    int nVerifieAvantApplication(bool bSimpleQuestion) override
    {
        // The shared arrays cannot take the window's colour: bDeLaFenetre answers false for
        // PROP_COULEURFOND in this class, so it would be applied to the support. It is kept aside
        // and travels with the informations. Set before the base method, which already counts it.
        m_bFondFenetre = m_clCouleurFenetre.nGetIndiceCourant() != m_nIndiceFenetre;
        m_clFondFenetre = clCouleur(m_clCouleurFenetre);
        return CFOngletSupport::nVerifieAvantApplication(bSimpleQuestion);
    }

    bool bAppliqueInformations() override
    {
        // The window's colour goes first; if that change fails, the informations are not applied
        // and the failure reaches bAppliqueModifications.
        return (!m_bFondFenetre ||
                bExecuteModification(std::make_unique<CModifPropFenetre>(PROP_COULEURFOND, m_clFondFenetre, 0))) &&
               CFOngletSupport::bAppliqueInformations();
    }
    int nGetNbInformationsModifiees() const override
    {
        // Adds 1 for the window's colour, so that changing it alone is enough for DIALOGUE_VALIDE
        // and it is part of the number announced when applying starts.
        return CFOngletSupport::nGetNbInformationsModifiees() + m_bFondFenetre;
    }

    void OnCouleurFondFenetre()
    {
        m_clCouleurFenetre.PropageCouleursAjoutees();
        RafraichitApercu();
    }

    COptionCouleurEx m_clCouleurFenetre;
    int m_nIndiceSupport = -1, m_nIndiceFenetre = -1; // the colours that were shown first
    bool m_bFondFenetre = false;
    // Holds the colour from the check until bAppliqueInformations; used when m_bFondFenetre is
    // true.
    CAny m_clFondFenetre;
};

// ---- Control templates ----------------------------------------------------------------------------------------------

class CFOngletSupportModeleChamps final : public CFOngletSupport
{
public:
    using CFOngletSupport::CFOngletSupport;

private:
    tACTIONS pGetTableActions() override
    {
        static const CActions s_cl(CFOngletSupport::pGetTableActions(),
                                   {{u"OnCouleurFond", &CFOngletSupportModeleChamps::OnCouleurFond}});
        return s_cl;
    }

    // The one background colour here is the window's, so it can go through the shared arrays and
    // become a CModifPropFenetre, without the detour that internal windows need.
    bool bDeLaFenetre(int nId) const override { return nId == PROP_COULEURFOND || CFOngletSupport::bDeLaFenetre(nId); }

    void RemplitCouleurs() override
    {
        constexpr DWORD OPTIONS = 103;
        m_clCouleurFond.RemplitPalette(pHandleFenetre(), OPTIONS);
        // Read from the window, to match bDeLaFenetre, and selected as it is stored, special
        // values included.
        SelectionneCouleur(m_clCouleurFond, CAny(clFenetre().nLitProp(PROP_COULEURFOND)));
        m_nIndice = m_clCouleurFond.nGetIndiceCourant();
    }

    void CollecteDeLaFenetre() override
    {
        CFOngletSupport::CollecteDeLaFenetre();
        // An unchanged index means that the user kept the colour shown first, and nothing is
        // collected for it.
        if (m_clCouleurFond.nGetIndiceCourant() != m_nIndice)
            CollecteValeurFenetre(PROP_COULEURFOND, clCouleur(m_clCouleurFond));
    }

    int m_nIndice = -1; // of the colour that was shown first
};

// Built during static initialisation; each object ties a tab class to the TYPE of the support that
// it describes.
const CClasseOnglet<CFOngletSupportFenetreInterne> s_clFenetreInterne{CESupportFenetreInterne::TYPE};
const CClasseOnglet<CFOngletSupportModeleChamps> s_clModeleChamps{CESupportModeleChamps::TYPE};

} // namespace
