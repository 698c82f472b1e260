// A new window of an iOS tablet. It may be split into two sides; the pages of the left one then come again for the
// right one, and each side keeps its choices while the other is being asked for.

#include "base/buffers/serialisation_buffer.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/properties/anchoring_values.h"
#include "elements/window/window_element.h"
#include "modifications/controls/control_creation_helper.h"
#include "module/services/resource_strings.h"
#include "objects/window/window_object.h"
#include "platform/live/interface/property_ids.h"
#include "wizards/windows/mobile_ios_wizard.h"

namespace {
constexpr const char16_t *SEPARATION = u"SEL_TYPESPLIT", *ZONE_DROITE = u"SEL_TYPECONTENUZONEDROITE",
                         *IMAGE_ZONE = u"ImgChoixZone", *IMAGE_FOND = u"ImageFond", *TITRE_CONTENU = u"TITRE_P2";
constexpr int DEUX_ZONES = 2, DROITE_AVECCONTENU = 1;
// Page 9 is visited between 1 and 2, and page 10 between the two sides. A split window with a full
// list on both goes 1, 9, 2, 4, 5, 7, 6, 10, 2, 4, 5, 7, 6 and then to the end.
constexpr int PAGE_NOM = 1, PAGE_SEPARATION = 9, PAGE_ZONEDROITE = 10;

class CFAssFenetrePocketIOSIPadCmdUI final : public CFAssFenetrePocketIOSCmdUI
{
};

class CFAssFenetrePocketIOSIPad final : public CFAssFenetreIOSBase
{
public:
    CFAssFenetrePocketIOSIPad(CDocKXTemplate& clModele, CObjetFenetre& clObjet, CEFenetre& clFenetre, HWND hParent)
        : CFAssFenetreIOSBase(clModele, clObjet, clFenetre, hParent, u"AssFenVierge_IosIPad_06", nullptr)
    {
    }

protected:
    std::unique_ptr<CKXDialUICmd> pCreeUICmd() override { return std::make_unique<CFAssFenetrePocketIOSIPadCmdUI>(); }
    void nInitDialogue() override;
    int MajNavigationPage(int nPage, bool bAvant) override;
    int nPageSuivanteAvant(int nPage) override;
    void InitPageLiaison(int nPage, bool bAvant) override;
    bool bLitChoixComplementaires() override;
    bool bCreationComplementaire() override;

private:
    // The values index m_tabChoix and the first two rows of the table in MajFond, so they have to
    // stay 0 and 1.
    enum eZONE
    {
        GAUCHE, // or the only one
        DROITE,
    };
    static bool bDeuxZones() { return nLitValeurChamp(SEPARATION) == DEUX_ZONES; }
    // ZONE_DROITE keeps its value when the window isn't split, so it means something only together
    // with bDeuxZones.
    static bool bZoneDroiteAvecContenu() { return bDeuxZones() && nLitValeurChamp(ZONE_DROITE) == DROITE_AVECCONTENU; }
    void SauveChoixZone(eZONE eZone);
    void RestaureChoixZone(eZONE eZone, bool bMontre);
    void ChangeZone(eZONE eZone);

    void CreeContenuZone(const RECT& rc, bool bDerniere);
    void CreeFenetreInterne(const RECT& rc);

    void MajImageOutils(CKXDialUICmd& cl) override
    {
        // The selector of the bottom bar is disabled without navigation but keeps its value, so
        // navigation is tested as well. The bars belong to the whole window and are asked for with
        // the left side.
        Montre(cl, m_eZone == GAUCHE && st(cl).m_bNavigation && st(cl).m_nBarreBas == BARREBAS_OUTILS);
    }
    void MajImageOnglets(CKXDialUICmd& cl) override
    {
        const auto& stChoix = st(cl);
        // With navigation off, a selector left on tools still shows the picture of the tabs, pale,
        // as if there were no bottom bar.
        Montre(cl, !stChoix.m_bNavigation || stChoix.m_nBarreBas != BARREBAS_OUTILS);
        Allume(u"Elt_ImgTabBarre", stChoix.m_bNavigation && stChoix.m_nBarreBas == BARREBAS_ONGLETS);
    }
    void MajInfoOnglets(CKXDialUICmd& cl) override
    {
        if (m_eZone == GAUCHE) CFAssFenetreIOSBase::MajInfoOnglets(cl);
    }
    void MajImageZone(CKXDialUICmd& cl);
    void MajFond(CKXDialUICmd& cl);
    void MajGroupeGauche(CKXDialUICmd& cl) { Montre(cl, bDeuxZones() && m_eZone == GAUCHE); }
    void MajGroupeBarres(CKXDialUICmd& cl) { Montre(cl, m_eZone == GAUCHE); }

    // The side whose choices are in the controls right now. The buffer of this side may be behind
    // them until SauveChoixZone is called for it.
    eZONE m_eZone = GAUCHE;
    CKXBuffer m_tabChoix[2]; // by eZONE
    // As read at the end.
    bool m_bDeuxZones = false, m_bDroiteAvecContenu = false;
};

// ---- Pages ----------------------------------------------------------------------------------------------------------

void CFAssFenetrePocketIOSIPad::nInitDialogue()
{
    using C = CFAssFenetrePocketIOSIPad;
    // The same handler serves both groups: the bars are asked for once, with the left side, and
    // disappear on the right.
    AjouteMajUI<&C::MajGroupeBarres>(u"GR_ELEM_TABTOOLBAR"); // before what stands in them
    AjouteMajUI<&C::MajGroupeBarres>(u"GR_ELEM_NAVBAR");
    AjouteMajImages();
    AjouteMajUI<&C::MajImageZone>(IMAGE_ZONE);
    AjouteMajUI<&C::MajFond>(IMAGE_FOND);
    AjouteMajUI<&C::MajGroupeGauche>(u"GR_ZONEGAUCHE_UNIQUEMENT");
    EcritValeurChampEntier(u"INT_NavBarre", 1);
    EcritValeurChampEntier(u"SEL_TabToolBar", BARREBAS_AUCUNE);
    EcritValeurChampEntier(SEPARATION, 1);
    EcritValeurChampEntier(ZONE_DROITE, DROITE_AVECCONTENU);
    m_clContenu.Initialise();
    CFAssFenetreIOSBase::nInitDialogue();
    MetAJourUIChamp();
    // Both buffers are filled with the defaults at once. The first change to the right side reads
    // its buffer before anything else was kept there, and would find it empty otherwise.
    SauveChoixZone(DROITE);
    SauveChoixZone(GAUCHE);
}

void CFAssFenetrePocketIOSIPad::MajImageZone(CKXDialUICmd& cl)
{
    // The range from PAGE_BARRES to nSource, 2 to 7, takes in all the content pages, as nRubriques
    // is 6. The separation page, 9, falls outside it, and page 10 is added by name. The picture is
    // loaded only when it will be seen.
    const int nPage = nGetPage();
    const bool bVisible =
        bDeuxZones() && ((nPage >= PAGE_BARRES && nPage <= PAGES.nSource) || nPage == PAGE_ZONEDROITE);
    Montre(cl, bVisible);
    if (bVisible)
        EcritValeurChamp(IMAGE_ZONE, sLitValeurChamp(m_eZone == GAUCHE ? u"ImgSrcZoneGauche" : u"ImgSrcZoneDroite"));
}

void CFAssFenetrePocketIOSIPad::MajFond(CKXDialUICmd&)
{
    struct
    {
        const char16_t *pszFond, *pszTitre;
    } const tab[] = {{u"ImgSrcFondZoneGauche", u"LIB_ContenuZoneGauche"},
                     {u"ImgSrcFondZoneDroite", u"LIB_ContenuZoneDroite"},
                     {IMAGE_FOND, u"LIB_ContenuZoneFenetre"}};
    // An undivided window takes row 2 whatever m_eZone is. That row names the background itself,
    // which works because its initial value is read and not the current one, which the next line
    // overwrites.
    const auto& st = tab[bDeuxZones() ? int{m_eZone} : 2];
    EcritValeurChamp(IMAGE_FOND, sLitPropChaineChamp(st.pszFond, PROP_VALEURINITIALE));
    EcritValeurChamp(TITRE_CONTENU, sLitPropChaineChamp(st.pszTitre, PROP_LIBELLE));
}

// Page 2 is used for both sides, so the way on from the content pages depends on m_eZone: the left
// side of a split window leads to page 10, the right one and an undivided window lead to the end.
// From page 10 the run starts again at 2 when the right side is to have content.
int CFAssFenetrePocketIOSIPad::nPageSuivanteAvant(int nPage)
{
    switch (nPage) {
    case PAGE_NOM:
        return PAGE_SEPARATION;
    case PAGE_SEPARATION:
        return PAGE_BARRES;
    case PAGE_ZONEDROITE:
        return bZoneDroiteAvecContenu() ? int{PAGE_BARRES} : int{PAGE_FIN};
    default:
        const int n = nPageDansZone(nPage, bDeuxZones() && m_eZone == GAUCHE ? int{PAGE_ZONEDROITE} : int{PAGE_FIN});
        // Zero comes back for a page that isn't part of the run.
        return n ? n : int{PAGE_FIN};
    }
}

int CFAssFenetrePocketIOSIPad::MajNavigationPage(int nPage, bool bAvant)
{
    const int n = CFAssFenetreIOSBase::MajNavigationPage(nPage, bAvant);
    // Page 10 already belongs to the right side, so leaving it backwards is where the left side's
    // choices return to the controls. Going back from page 2 of the right side to page 10 changes
    // nothing.
    if (nPage == PAGE_ZONEDROITE && !bAvant) ChangeZone(GAUCHE);
    return n;
}

void CFAssFenetrePocketIOSIPad::InitPageLiaison(int nPage, bool bAvant)
{
    // The side is changed before the base prepares the page, so that the update handlers find the
    // new m_eZone. Coming back to page 10 needs no change, as the right side is still current.
    if (nPage == PAGE_ZONEDROITE && bAvant) ChangeZone(DROITE);
    CFAssFenetreIOSBase::InitPageLiaison(nPage, bAvant);
}

// ---- Choices of each side -------------------------------------------------------------------------------------------

void CFAssFenetrePocketIOSIPad::ChangeZone(eZONE eZone)
{
    // The controls have to be saved before they are overwritten with the other side's choices.
    // m_eZone changes last, since it names the side being saved.
    SauveChoixZone(m_eZone);
    RestaureChoixZone(eZone, true);
    m_eZone = eZone;
}

void CFAssFenetrePocketIOSIPad::SauveChoixZone(eZONE eZone)
{
    CKXBuffer& clBuffer = m_tabChoix[eZone];
    // The side may have been saved before, so the buffer is emptied first; otherwise old choices
    // would stay in front of the new ones.
    clBuffer.Vide();
    LitChoix();
    // Navigation, bottom bar, content, then the list's own choices: RestaureChoixZone reads in
    // this order.
    clBuffer.EcritEntier(int{m_stChoix.bNavigation})
        .EcritEntier(m_stChoix.nBarreBas)
        .EcritEntier(int{m_stChoix.bContenu});
    m_clContenu.Sauve(clBuffer);
}

void CFAssFenetrePocketIOSIPad::RestaureChoixZone(eZONE eZone, bool bMontre)
{
    CKXBuffer& clBuffer = m_tabChoix[eZone];
    // Reading starts from the beginning, so the same buffer can be restored more than once.
    clBuffer.SePositionne(0);
    m_stChoix.bNavigation = clBuffer.LitEntier<int>() != 0;
    m_stChoix.nBarreBas = clBuffer.LitEntier<int>();
    m_stChoix.bContenu = clBuffer.LitEntier<int>() != 0;
    m_clContenu.Restaure(clBuffer, bMontre);
    // When creating the window, the choices go to m_stChoix and m_clContenu and the fields of the
    // page are left alone. They are written only when the user is to see them.
    if (!bMontre) return;
    EcritValeurChampEntier(u"INT_NavBarre", m_stChoix.bNavigation);
    EcritValeurChampEntier(u"SEL_TabToolBar", m_stChoix.nBarreBas);
    EcritValeurChampEntier(u"INT_ZoneContenu", m_stChoix.bContenu);
}

// Choices for the other side were kept when its pages were left.
bool CFAssFenetrePocketIOSIPad::bLitChoixComplementaires()
{
    // These answers and the current side are taken while the dialog can still be read; creation
    // uses the flags and the buffers.
    m_bDeuxZones = bDeuxZones();
    m_bDroiteAvecContenu = bZoneDroiteAvecContenu();
    SauveChoixZone(m_eZone);
    return true;
}

// ---- The window -----------------------------------------------------------------------------------------------------

bool CFAssFenetrePocketIOSIPad::bCreationComplementaire()
{
    FixeOuverture(OUVERTURE_MAXIMISEE, false);
    RECT rc = AjusteEcran();
    // The wizard may have ended on the right side, so the left one's choices are brought back
    // first. The bars come from them, and for an undivided window the content does too.
    RestaureChoixZone(GAUCHE, false);
    if (m_stChoix.bNavigation) {
        ActiveBarreAction();
        CreeBarreBas(m_stChoix.nBarreBas);
        // The first rectangle ignored the bars, so it is worked out again below them.
        rc = AjusteEcran();
    }
    if (!m_bDeuxZones) {
        CreeContenuZone(rc, true);
        return true;
    }
    // One unit is left free between the sides. For a left side 300 wide in a window from 0 to
    // 1024, the left list goes from 0 to 300 and the right one from 301 to 1024.
    const RECT rcDroite{rc.left + LARGEUR_ZONEGAUCHE + 1, rc.top, rc.right, rc.bottom};
    CreeContenuZone({rc.left, rc.top, rc.left + LARGEUR_ZONEGAUCHE, rc.bottom}, false);
    if (m_bDroiteAvecContenu) {
        // This replaces m_stChoix and the choices in m_clContenu, so the left list has to be made
        // before it.
        RestaureChoixZone(DROITE, false);
        CreeContenuZone(rcDroite, true);
    } else
        CreeFenetreInterne(rcDroite);
    return true;
}

// Uses the side restored last. bDerniere marks content that reaches the right edge of the window
// and may keep the anchoring it was created with.
void CFAssFenetrePocketIOSIPad::CreeContenuZone(const RECT& rc, bool bDerniere)
{
    constexpr int SUIT_DROITE = 4, SUIT_LARGEUR = 8;
    if (!m_stChoix.bContenu) return;
    std::vector<CEBase*> tabCrees;
    m_clContenu.pCreeContenu(rc, m_stChoix.bSousBarres(), &tabCrees);
    if (bDerniere) return;
    // Both the list and a control around it are fixed, or one would grow without the other. Taking
    // out 4 and 8 leaves the other bits alone: 15 becomes 3. The rates to the right and in width
    // are set to 0 to match, while the height may still follow the window.
    for (CEBase* pcl : tabCrees) { // the left side keeps its width
        if (!pcl->bProprieteExiste(PROP_AUTOEXTENSION)) continue;
        pcl->bEcritProp(PROP_AUTOEXTENSION, pcl->nLitProp(PROP_AUTOEXTENSION) & ~(SUIT_DROITE | SUIT_LARGEUR));
        pcl->bEcritProp(PROP_TAUXANCRAGEDROITE, 0);
        pcl->bEcritProp(PROP_TAUXANCRAGELARGEUR, 0);
    }
}

// The internal window shows another window, which the code changes.
void CFAssFenetrePocketIOSIPad::CreeFenetreInterne(const RECT& rc)
{
    constexpr UINT TEXTE_NOM = 11367;
    CHelperChampCreation clAide;
    clAide.Initialise(clGetObjet(), nullptr, 0);
    // The control belongs to this function until it is handed over. When it can't be made, the
    // right side stays empty and the window is still created.
    std::unique_ptr<CEBase> pclInterne =
        clAide.pCreeChamp(clGetFenetre(), TYPE_FENETREINTERNE, sTexteRessource(TEXTE_NOM), {}, rc);
    if (!pclInterne) return;
    // Written before pAjouteElement, because the pointer is given away there. The left side keeps
    // its width, so the internal window takes up the whole change in width, and in height as well.
    pclInterne->bEcritProp(PROP_AUTOEXTENSION, ANCRAGE_LARGEURETHAUTEUR);
    pclInterne->bEcritProp(PROP_TAUXANCRAGELARGEUR, TAUX_ENTIER);
    pclInterne->bEcritProp(PROP_TAUXANCRAGEHAUTEUR, TAUX_ENTIER);
    clAide.pAjouteElement(std::move(pclInterne), clGetFenetre());
}

const CClasseAssistantFenetre s_clClasse{ASSISTANT_IOSTABLETTE, &pNouvelAssistantFenetre<CFAssFenetrePocketIOSIPad>};
} // namespace
