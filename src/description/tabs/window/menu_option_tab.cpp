// The description of a menu or of one of its options.

#include "base/buffers/growable_buffer.h"
#include "base/host/host_services.h"
#include "description/framework/tab_base.h"
#include "description/framework/waiting_tab.h"
#include "description/sections/style_section.h"
#include "description/tabs/window/menu_preview.h"
#include "dialogs/fields/keyboard_shortcut_list.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/looks/style_element_base.h"
#include "elements/looks/style_element_factory.h"
#include "elements/window/menu_option_elements.h"
#include "elements/window/window_element.h"
#include "modifications/geometry/kept_inside.h"
#include "modifications/menus/menu_style_change.h"
#include "modifications/properties/window_property_change.h"
#include "module/services/resource_strings.h"
#include "objects/platforms/filter_marks.h"
#include "platform/live/interface/property_ids.h"
#include "view/document/window_document.h"

#include <algorithm>

namespace {

constexpr const char16_t *TOUCHES = u"ACCELERATEUR", *AVEC_TOUCHES = u"TOUCHEAVEC", *MENU_MDI = u"MENUMDI",
                         *NUMERO = u"GR_MENUID", *IMAGE = u"GR_IMAGE", *ZONE_APERCU = u"ZoneAcceuil";
constexpr UINT TEXTE_MENUCONTEXTUEL = 6665;
constexpr int NUMERO_MDI = 1000, NUMERO_MAX = 0xFFFF;

// The shortcut is stored behind the caption, and shown in its own controls.
class CProprieteModifieurMenu final : public CProprieteModifieur
{
public:
    void FixeRaccourci(int nRaccourci) { m_nRaccourci = nRaccourci; }

private:
    static bool bLibelle(const stPROPCONNUE& stProp) { return stProp.nId == PROP_LIBELLE; }
    static void RetireRaccourci(CAny& clValeur)
    {
        CXYString sTexte;
        if (!clValeur.bEstVide() && !clValeur.bEstNul() && clValeur.nLitChaineW(&sTexte) == ANY_OK)
            clValeur.AffecteChaine(DecoupeLibelleOption(sTexte).first);
    }

    void EcritValeursControle(const stPROPCONNUE& stProp, eGENRECONTROLE eGenre,
                              const std::vector<stANYMULTI>& tabValeurs) override
    {
        if (!bLibelle(stProp)) return CProprieteModifieur::EcritValeursControle(stProp, eGenre, tabValeurs);
        std::vector<stANYMULTI> tab = tabValeurs;
        for (stANYMULTI& st : tab) RetireRaccourci(st.clValeur);
        CProprieteModifieur::EcritValeursControle(stProp, eGenre, tab);
    }
    void LitValeurControle(const stPROPCONNUE& stProp, eGENRECONTROLE eGenre, CAny& clValeur, int nLangue,
                           bool bVideEstNul) override
    {
        CProprieteModifieur::LitValeurControle(stProp, eGenre, clValeur, nLangue, bVideEstNul);
        if (!bLibelle(stProp) || nLangue == TOUTES_LANGUES || clValeur.bEstNul()) return;
        const CXYString sRaccourci = CListeRaccourciClavier::sTexteRaccourci(m_nRaccourci, false, 0);
        if (sRaccourci.bEstVide()) return;
        CXYString sTexte;
        if (!clValeur.bEstVide()) clValeur.nLitChaineW(&sTexte);
        clValeur.AffecteChaine(sChaineFormatee(u"%s\t%s", sTexte, sRaccourci));
    }

    int m_nRaccourci = 0;
};

class CFOngletMenu final : public CFOngletBase
{
public:
    explicit CFOngletMenu(const stCREATIONONGLET& stCreation);
    ~CFOngletMenu() override { m_stApercu = {}; }

    void Valide() override { nValideEtVerifie(); }
    void nFinDialogue() override;
    bool bAppliqueModifications() override;
    CProprieteModifieur* pGetModifieur() override { return &m_clModifieurMenu; }

protected:
    tACTIONS pGetTableActions() override;
    void nInitDialogue() override;
    bool bRecupereSaisie() override { return bLitFenetre(); }
    int nVerifieAvantApplication(bool bSimpleQuestion) override;
    bool ApresApplication(bool bApplique) override;
    bool bGereActionsClic() override { return !clOption().bASousMenu(); }

    void CreeCopieTravail() override;
    CStaticAcceuil* pGetApercu() override { return m_pclApercu ? &m_pclApercu->clGetStatique() : nullptr; }
    void MontreApercu() override;
    void GetRectApercu(RECT& rc) override;
    void DessineApercu(CDC& dc) override
    {
        if (m_pclApercu) m_pclApercu->DessineMenu(dc);
    }

private:
    CEOptionMenu& clOption() const { return static_cast<CEOptionMenu&>(*m_pclElement); }
    bool bMobile() const { return m_pclElement->bPlateformeMobile(); }
    bool bDansMenuPrincipal() const;
    bool bPremierNiveau() const;
    void CreeParties();
    void AdapteMenuContextuel();
    void AdapteOptionMobile();
    void AfficheOptionsCachees(const CEFenetre& clFenetre);
    void RemplitNumero();
    CTReference<CSaisieImageFDCOptionBase> pOptionsImage();

    void OnVolet();
    void OnNumeroPlus();
    void OnNumeroMoins();
    void OnNumero();
    void OnMenuMDI();
    void MajImage();
    int nNumeroLibre(int nDepuis, int nSens) const;
    int nGetNumeroSaisi() { return nGetPropriete(PROP_ATTMENUID); }
    bool bAppliqueStyle();

    CProprieteModifieurMenu m_clModifieurMenu;
    const CListeRaccourciClavier m_clTouches;
    CPtrObjetChampHote m_pclImage;
    std::unique_ptr<CApercuMenu> m_pclApercu;
    std::unique_ptr<CSimpleBuffer> m_pclStyle; // to apply
    bool m_bStylePret = false;
};

CFOngletMenu::CFOngletMenu(const stCREATIONONGLET& stCreation)
    : CFOngletBase(stCreation),
      m_clTouches(TOUCHES, CListeRaccourciClavier::TOUTES_TOUCHES | CListeRaccourciClavier::SANS_LIBELLE |
                               (stCreation.clElement.bPlateformeMobile() ? CListeRaccourciClavier::MOBILE : 0)),
      m_pclImage(pCreeObjetChampHote(pszGetNomChampPropriete(PROP_IMAGE), clGetChamps(), pOptionsImage()))
{
    m_clModifieurMenu.FixePlateformeMobile(bMobile());
    m_clModifieurMenu.FixeLangue(m_clModifieur.nGetLangue(), &m_clModifieur.clGetLangues());
    m_clModifieurMenu.FixeModifiable(m_clModifieur.bModifiable());
    m_clModifieurMenu.FixeFiltre(m_clModifieur.pGetFiltre());
    CreeParties();
}

bool CFOngletMenu::bDansMenuPrincipal() const
{
    const auto* pclMenu = dynamic_cast<const CEOptionMenu*>(m_pclElement->pGetFenetre()->pGetElementMenuPrincipal());
    return pclMenu && pclMenu->bContient(*m_pclElement);
}

bool CFOngletMenu::bPremierNiveau() const
{
    return m_pclElement->pGetParentBase() == m_pclElement->pGetFenetre()->pGetElementMenuPrincipal();
}

void CFOngletMenu::CreeParties()
{
    const DWORD dwBase = bMobile() ? 8 : 9;
    const stPARTIESTYLE tabParties[] = {
        {.pszClasse = u"CStyleElementBarreMenuRepos",
         .nNumero = 1,
         .dwOptions = dwBase | 0x100000u | (bMobile() ? 0x200040u : 0x220040u)},
        {.pszClasse = u"CStyleElementBarreMenuSelectionne", .nNumero = 1, .dwOptions = dwBase | 0x300040},
        {.pszClasse = u"CStyleElementOptionMenuRepos", .nNumero = 1, .dwOptions = dwBase | 0x300040},
        {.pszClasse = u"CStyleElementOptionMenuSelectionne", .nNumero = 1, .dwOptions = dwBase | 0x300040}};
    const std::span<const stPARTIESTYLE> tab = std::span(tabParties).subspan(bDansMenuPrincipal() ? 0 : 2);
    for (int i = 0; CStyleElement* pcl = pCreePartieStyle(*m_pclElement, tab, i); ++i)
        m_tabStyleElements.emplace_back(pcl);
}

CTReference<CSaisieImageFDCOptionBase> CFOngletMenu::pOptionsImage()
{
    const CTReference<CSaisieImageFDCOptionBase> pclOptions = CFOngletBase::pCreeSaisieImage();
    const int nCote = nCoteImageMenu(*m_pclElement, pGetObjetFenetre());
    pclOptions->m_szTaille = {nCote, nCote};
    return pclOptions;
}

CKXDialog::tACTIONS CFOngletMenu::pGetTableActions()
{
    using C = CFOngletMenu;
    static const CActions s_cl(CFOngletBase::pGetTableActions(), {{u"RET", &C::Valide},
                                                                  {u"ESC", &C::Annule},
                                                                  {u"COD", &C::OnEditeCodeElement},
                                                                  {u"PLUS", &C::OnNumeroPlus},
                                                                  {u"MOINS", &C::OnNumeroMoins},
                                                                  {u"IDMENU", &C::OnNumero},
                                                                  {u"MENUMDI", &C::OnMenuMDI},
                                                                  {u"MAJIMAGE", &C::MajImage},
                                                                  {u"BGR", &C::EditeGroupes},
                                                                  {u"VOLETCHANGE", &C::OnVolet}});
    return s_cl;
}

// ---- Filling --------------------------------------------------------------------------------------------------------

void CFOngletMenu::nInitDialogue()
{
    constexpr int CLIC = 0x20, AVEC_CTRL = 1, AVEC_SHIFT = 3;
    const bool bOption = clOption().bEstOption();
    if (!bOption)
        AdapteMenuContextuel();
    else if (m_bVarianteMobile)
        AdapteOptionMobile();
    else if (bPremierNiveau() && bChampExiste(AVEC_TOUCHES))
        for (const int nLigne : {AVEC_CTRL, AVEC_SHIFT}) DesactiveChampInd(AVEC_TOUCHES, nLigne);
    CFOngletBase::nInitDialogue();
    m_clModifieurMenu.FixeRaccourci(m_pclElement->nLitProp(PROP_ATTLETTREAPPEL));
    AfficheProprietes();
    if (!m_bModeGabaritChamp) InitialiseActionsClic(CLIC);
    if (m_pclElement->nGetNbEnfants()) {
        for (const int nId : {PROP_ATTMENUCOCHE, PROP_ATTMENUSEPARATEUR, PROP_ATTOPTIONDANSACTIONBAR})
            ActiveDesactiveChampSiExiste(pszGetNomChampPropriete(nId), false);
    } else
        MajImage();
    if (bChampExiste(TOUCHES)) {
        m_clTouches.RemplitListeTouches();
        m_clTouches.AfficheRaccourci(m_pclElement->nLitProp(PROP_ATTLETTREAPPEL));
    }
    if (!m_bVarianteMobile && bOption) RemplitNumero();
    AdapteBoutonsAuDocument();
    if (m_pclElement->nGetNbEnfants()) ActiveDesactiveChampSiExiste(u"BTN_CODE", false);
    MajBoutonsGroupeEtLegende();
    if (!m_bModeGabaritChamp && m_nPaneInitial == 1 && !m_bPilotage && !bDemandeOuverture())
        nChampReprendSaisie(pszGetNomChampPropriete(PROP_LIBELLE));
    AppliqueDroits();
    MarqueElementDecrit(true);
    MetAJourUIChamp();
}

void CFOngletMenu::nFinDialogue()
{
    MarqueElementDecrit(false);
    CFOngletBase::nFinDialogue();
}

// A whole menu has a name, and its looks.
void CFOngletMenu::AdapteMenuContextuel()
{
    if (m_bModeGabaritChamp) return;
    if (::bElementExiste(u"GR_PREMIERMENU")) MasqueChamp(u"GR_PREMIERMENU");
    AfficheMasqueChampSiExiste(pszGetNomChampPropriete(PROP_ATTMENUOFFICEXP), !m_bVarianteMobile);
    if (m_bVarianteMobile) AfficheMasqueChampSiExiste(u"ATTOPTIONDANSACTIONBAR_MC", true);
    if (bChampExiste(u"RADTITRE")) EcritValeurChamp(u"RADTITRE", sTexteRessource(TEXTE_MENUCONTEXTUEL));
}

void CFOngletMenu::AdapteOptionMobile()
{
    const bool bPremiere = bPremierNiveau();
    for (const char16_t* psz : {u"LIBELLE4", TOUCHES, AVEC_TOUCHES}) AfficheMasqueChampSiExiste(psz, !bPremiere);
    const auto* pclParent = dynamic_cast<const CEOptionMenu*>(m_pclElement->pGetParentBase());
    const bool bImage = bPremiere || (pclParent && !pclParent->bEstOption());
    if (::bElementExiste(IMAGE)) AfficheMasqueChamp(IMAGE, bImage);
    ActiveDesactiveChampSiExiste(pszGetNomChampPropriete(PROP_ATTOPTIONDANSACTIONBAR), bImage);
    const CEFenetre& clFenetre = *m_pclElement->pGetFenetre();
    const bool bTitreEtBarre = clFenetre.nLitProp(PROP_ATTBARREDETITRE) && clFenetre.nLitProp(PROP_ATTACTIONBAR);
    AfficheMasqueChampSiExiste(u"MDL_ANDROIDIMAGE", bImage && bTitreEtBarre);
    if (bPremiere) AfficheOptionsCachees(clFenetre);
}

// A window may show the first options of its menu only. Where all targets do so, there is nothing to say.
void CFOngletMenu::AfficheOptionsCachees(const CEFenetre& clFenetre)
{
    constexpr const char16_t* MESSAGE = u"MDL_ATTNBOPTIONVISIBLEMENUPRINCIPAL";
    IFilterFoncEd* pclFiltre = m_clModifieurMenu.pGetFiltre();
    const int nVisibles = clFenetre.nLitProp(PROP_ATTNBOPTIONSMENU);
    if (!::bElementExiste(MESSAGE) || !pclFiltre || nVisibles <= 0) return;
    const stFFReponse st = stFiltrePropChamp(*pclFiltre, PROP_ATTNBOPTIONSMENU, TYPE_FENETRE, pGetObjetFenetre());
    const auto& clMenu = *static_cast<const CEOptionMenu*>(m_pclElement->pGetParentBase());
    int nRang = 0;
    while (clMenu.pGetOption(nRang) && clMenu.pGetOption(nRang) != m_pclElement) ++nRang;
    if (st.dwVerdict == DISPO_OUI || nRang < nVisibles) return;
    AfficheMasqueChamp(MESSAGE, true);
    nAppliqueEtatFiltre(MESSAGE, st);
}

// The menu of the windows of an MDI parent has a number of its own.
void CFOngletMenu::RemplitNumero()
{
    if (!bChampExiste(MENU_MDI)) return;
    const bool bMDI = nGetNumeroSaisi() == NUMERO_MDI;
    EcritValeurChampEntier(MENU_MDI, bMDI);
    ActiveDesactiveChamp(MENU_MDI, bDansMenuPrincipal() && bModifiable());
    ActiveDesactiveChamp(NUMERO, !bMDI && bModifiable());
}

void CFOngletMenu::MajImage()
{
    ActiveDesactiveChampSiExiste(IMAGE, bModifiable() && !nGetPropriete(PROP_ATTMENUSEPARATEUR));
}

// ---- Looks ----------------------------------------------------------------------------------------------------------

void CFOngletMenu::CreeCopieTravail()
{
    m_pclApercu = std::make_unique<CApercuMenu>(clOption(), bDansMenuPrincipal());
    m_stApercu = {&m_pclApercu->clGetLooks(), &m_pclApercu->clGetFenetre()};
}

void CFOngletMenu::MontreApercu()
{
    if (m_pclApercu && bChampExiste(ZONE_APERCU)) m_pclApercu->Montre(pHandleChamp(ZONE_APERCU));
}

void CFOngletMenu::GetRectApercu(RECT& rc)
{
    const SIZE taille = m_pclApercu ? m_pclApercu->GetTaille() : SIZE{};
    rc = {0, 0, taille.cx, taille.cy};
}

// The pane of the looks is filled when it is seen first.
void CFOngletMenu::OnVolet()
{
    constexpr int VOLET_STYLE = 2;
    if (nLitValeurChamp(CHAMP_VOLETS) != VOLET_STYLE) return;
    if (!std::exchange(m_bStylePret, true)) {
        InitialiseSectionsCommunes();
        for (const CTReference<CStyleElement>& pcl : m_tabStyleElements) pcl->FixeLectureSeule(!bModifiable());
        clGetSectionStyle().RechargeCourant();
    }
    MontreApercu();
}

// ---- Numbers --------------------------------------------------------------------------------------------------------

// The option's own number is free for it. Others are those that no option of the window has, and that the program keeps
// for none.
int CFOngletMenu::nNumeroLibre(int nDepuis, int nSens) const
{
    const CEFenetre& clFenetre = *m_pclElement->pGetFenetre();
    const int nActuel = clOption().nGetNumero();
    for (int n = nDepuis, i = 0; i <= NUMERO_MAX; n = (n + nSens) & NUMERO_MAX, ++i)
        if (n == nActuel || (n > 0 && clFenetre.nNouvelIdMenu(n) == n)) return n;
    return nActuel;
}

void CFOngletMenu::OnNumeroPlus()
{
    if (const int n = nGetNumeroSaisi(); n < NUMERO_MAX) SetProprieteEntier(PROP_ATTMENUID, nNumeroLibre(n + 1, 1));
}

void CFOngletMenu::OnNumeroMoins()
{
    const int n = nGetNumeroSaisi();
    if (n <= 0) return;
    if (const int nLibre = nNumeroLibre(n - 1, -1); nLibre != NUMERO_MAX) SetProprieteEntier(PROP_ATTMENUID, nLibre);
}

void CFOngletMenu::OnNumero() { SetProprieteEntier(PROP_ATTMENUID, nNumeroLibre(nGetNumeroSaisi() & NUMERO_MAX, 1)); }

void CFOngletMenu::OnMenuMDI()
{
    const bool bMDI = nLitValeurChamp(MENU_MDI) != 0;
    const int nActuel = clOption().nGetNumero();
    SetProprieteEntier(PROP_ATTMENUID, bMDI                    ? NUMERO_MDI
                                       : nActuel == NUMERO_MDI ? nNumeroLibre(NUMERO_MDI + 1, 1)
                                                               : nActuel);
    ActiveDesactiveChamp(NUMERO, !bMDI && bModifiable());
}

// ---- Applying -------------------------------------------------------------------------------------------------------

int CFOngletMenu::nVerifieAvantApplication(bool bSimpleQuestion)
{
    if (!m_bModeGabaritChamp && bChampExiste(TOUCHES) && bChampVisible(TOUCHES))
        if (const int nRaccourci = m_clTouches.nLitRaccourci(); nRaccourci != nGetPropriete(PROP_ATTLETTREAPPEL))
            SetProprieteEntier(PROP_ATTLETTREAPPEL, nRaccourci);
    if (const int n = nGetNumeroSaisi(); n != clOption().nGetNumero() && n != NUMERO_MDI)
        OnNumero(); // Enter doesn't leave its field
    const int nNom = bSimpleQuestion ? DIALOGUE_ANNULE : nVerifieNomElement(*m_pclElement);
    if (nNom == DIALOGUE_RESTE) return nNom;
    m_clModifieurMenu.FixeRaccourci(nGetPropriete(PROP_ATTLETTREAPPEL));
    const bool bProprietes = bCollecteProprietes();
    m_pclStyle.reset();
    if (m_bStylePret) {
        clGetSectionStyle().LitCourant();
        if (std::ranges::any_of(m_tabStyleElements, &CStyleElement::bEstModifie)) {
            m_pclStyle = std::make_unique<CSimpleBuffer>();
            m_pclApercu->LitLooks(*m_pclStyle);
        }
    }
    return nNom == DIALOGUE_VALIDE || bProprietes || m_pclStyle ? DIALOGUE_VALIDE : DIALOGUE_ANNULE;
}

// All the options of a menu look alike. On devices only those of the first level have looks.
bool CFOngletMenu::bAppliqueStyle()
{
    CEOptionMenu* pclMenu = &clOption();
    while (pclMenu->bEstOption() && pclMenu->pGetOptionMenuParent()) pclMenu = pclMenu->pGetOptionMenuParent();
    const auto Applique = [&](const auto& fnApplique, CEOptionMenu& clMenu) -> bool {
        if (!bExecuteModification(std::make_unique<CModifStyleMenu>(clMenu, *m_pclStyle))) return false;
        if (bMobile() && clMenu.bEstOption()) return true;
        for (int i = 0; CEOptionMenu* pcl = clMenu.pGetOption(i); ++i)
            if (!fnApplique(fnApplique, *pcl)) return false;
        return true;
    };
    return Applique(Applique, *pclMenu);
}

bool CFOngletMenu::bAppliqueModifications()
{
    constexpr int POIDS_STYLE = 2;
    if (!m_pclDocument || !bModifiable()) return false;
    const int nNbModifs = static_cast<int>(m_tabProprietesModifiees.size()) + (m_pclStyle ? POIDS_STYLE : 0);
    const bool bGroupe = bDebutApplication(nNbModifs);
    bool bFait = bAppliqueProprietes();
    if (bFait && m_pclStyle) {
        const CGardeInterieur clInterieur(*m_pclDocument); // larger letters make the menu bar higher
        bFait = bAppliqueStyle();
        clInterieur.Retablit();
        for (const CTReference<CStyleElement>& pcl : m_tabStyleElements) pcl->MemoriseValeurs();
    }
    m_pclStyle.reset();
    FinApplication(bGroupe);
    return bFait;
}

bool CFOngletMenu::ApresApplication(bool bApplique)
{
    if (bApplique) m_clModifieurMenu.AfficheProprietesElement(*m_pclElement);
    return true;
}

const CClasseOnglet<CFOngletMenu> s_clClasse{CEOptionMenu::TYPE};

} // namespace
