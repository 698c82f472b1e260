// A new window of an Android phone or tablet: whether it fills the screen, and which bar and content it has then.

#include "dialogs/runtime/named_control_access.h"
#include "elements/window/window_element.h"
#include "platform/live/interface/property_ids.h"
#include "wizards/windows/mobile_content_pages.h"
#include "wizards/windows/mobile_page_history.h"
#include "wizards/windows/mobile_wizard_base.h"

namespace {
// The two INT_ fields are switches and the SEL_ fields say what kind is meant, so a bar or a
// content is described by a pair of fields that have to be read together.
constexpr const char16_t *TYPE_FENETREMOBILE = u"SEL_TYPEFENETRE", *BARRE = u"INT_BarreTitre",
                         *GENRE_BARRE = u"SEL_BARRETITREACTIONBAR", *CONTENU = u"INT_CONTENU",
                         *GENRE_CONTENU = u"SEL_ONGLETOUZR";
// Values that the selectors hold, not positions of pages. ONGLETS and LISTE belong to one
// selector, so a window gets tabs or a list but not both.
constexpr int PLEIN_ECRAN = 1, BARRE_TITRE = 1, BARRE_ACTION = 2, ONGLETS = 1, LISTE = 2;
constexpr int PAGE_TYPE = 1, PAGE_BARRES = 2;
// In the order of stPAGESCONTENU: kind 6, description 7, source 8, then 9 for what comes after the
// source.
constexpr stPAGESCONTENU PAGES{6, 7, 8, 9};
constexpr int OPAQUE = 100, ETEINT = 40, ETEINT_ACTION = 35;

class CFAssFenetrePocketAndroid final : public CFAssFenetrePocketBase
{
public:
    CFAssFenetrePocketAndroid(CDocKXTemplate& clModele, CObjetFenetre& clObjet, CEFenetre& clFenetre, HWND hParent)
        : CFAssFenetrePocketBase(clModele, clObjet, clFenetre, hParent, u"AssFenVierge_Android_06"),
          m_clContenu(PAGES, clObjet, nullptr, *this, clGetChamps())
    {
    }

protected:
    void nInitDialogue() override;
    int MajNavigationPage(int nPage, bool bAvant) override;
    void InitPageLiaison(int nPage, bool bAvant) override;
    void OnRemplissage() override { m_clContenu.OnRemplissage(); }
    bool bLitChoixComplementaires() override;
    bool bCreationComplementaire() override;

private:
    // A selector keeps its value while its switch is off, so the kind counts only together with
    // the switch. With BARRE at 0 and GENRE_BARRE at 2, BARRE_ACTION is not chosen.
    static bool bChoisi(const char16_t* pszCase, const char16_t* pszGenre, int nGenre)
    {
        return nLitValeurChamp(pszCase) && nLitValeurChamp(pszGenre) == nGenre;
    }
    // Visibility goes through the command, but the opacity is written straight to the picture's
    // property, even when the picture is hidden.
    static void Montre(CKXDialUICmd& clCommande, const char16_t* pszImage, bool bVisible, int nOpacite)
    {
        clCommande.m_eVisible = bVisible ? CKXDialUICmd::eCHOIX::OUI : CKXDialUICmd::eCHOIX::NON;
        EcritPropChamp(pszImage, PROP_OPACITE, nOpacite);
    }

    void MajGenreBarre(CKXDialUICmd& cl) { DefinitEtatActivation(cl, nLitValeurChamp(BARRE) != 0); }
    void MajGenreContenu(CKXDialUICmd& cl) { DefinitEtatActivation(cl, nLitValeurChamp(CONTENU) != 0); }
    void MajImageAction(CKXDialUICmd& cl)
    {
        Montre(cl, u"Elt_ImgActionBar", bChoisi(BARRE, GENRE_BARRE, BARRE_ACTION),
               nLitValeurChamp(BARRE) ? OPAQUE : ETEINT_ACTION);
    }
    // Without a bar this picture stands in for both kinds, faded to 40, while MajImageAction hides
    // its own because bChoisi fails. With a bar, GENRE_BARRE decides which of the two is seen.
    void MajImageTitre(CKXDialUICmd& cl)
    {
        const bool bBarre = nLitValeurChamp(BARRE) != 0;
        Montre(cl, u"Elt_ImgBarreTitre", !bBarre || nLitValeurChamp(GENRE_BARRE) == BARRE_TITRE,
               bBarre ? OPAQUE : ETEINT);
    }
    // The kind alone decides visibility here and in MajImageContenu. Switching the content off
    // therefore leaves the picture of the selected kind in place and dims it from 100 to 40.
    void MajImageOnglet(CKXDialUICmd& cl)
    {
        Montre(cl, u"Elt_ImgOnglet", nLitValeurChamp(GENRE_CONTENU) == ONGLETS,
               nLitValeurChamp(CONTENU) ? OPAQUE : ETEINT);
    }
    void MajImageContenu(CKXDialUICmd& cl)
    {
        Montre(cl, u"Elt_ImgContenu", nLitValeurChamp(GENRE_CONTENU) == LISTE,
               nLitValeurChamp(CONTENU) ? OPAQUE : ETEINT);
    }

    CHistoriquePages m_clHistorique;
    CPagesContenuMobile m_clContenu;
    // As read at the end.
    bool m_bPleinEcran = false, m_bListe = false, m_bOnglets = false, m_bBarreTitre = false, m_bBarreAction = false;
};

// The defaults are written before m_clContenu and the base are initialised, and the refresh comes
// last so that the handlers see final values. They start as a full screen with an action bar and a
// list.
void CFAssFenetrePocketAndroid::nInitDialogue()
{
    using C = CFAssFenetrePocketAndroid;
    AjouteMajUI<&C::MajGenreBarre>(GENRE_BARRE);
    AjouteMajUI<&C::MajGenreContenu>(GENRE_CONTENU);
    AjouteMajUI<&C::MajImageAction>(u"Elt_ImgActionBar");
    AjouteMajUI<&C::MajImageTitre>(u"Elt_ImgBarreTitre");
    AjouteMajUI<&C::MajImageOnglet>(u"Elt_ImgOnglet");
    AjouteMajUI<&C::MajImageContenu>(u"Elt_ImgContenu");
    EcritValeurChampEntier(TYPE_FENETREMOBILE, PLEIN_ECRAN);
    EcritValeurChampEntier(BARRE, 1);
    EcritValeurChampEntier(GENRE_BARRE, BARRE_ACTION);
    EcritValeurChampEntier(CONTENU, 1);
    EcritValeurChampEntier(GENRE_CONTENU, LISTE);
    m_clContenu.Initialise();
    CFAssFenetrePocketBase::nInitDialogue();
    MetAJourUIChamp();
}

// On the last page the base has its say first. Its answer stands when going forward, or when it
// wants to stay; otherwise going back follows the history, because the pages that were passed
// depend on the answers. Going forward, a window that doesn't fill the screen skips from page 1 to
// the end, and tabs or no content skip from page 2 to the end.
int CFAssFenetrePocketAndroid::MajNavigationPage(int nPage, bool bAvant)
{
    if (nPage == PAGE_FIN) {
        const int n = CFAssFenetrePocketBase::MajNavigationPage(nPage, bAvant);
        if (bAvant || n == PAGE_RESTE) return n;
    }
    if (!bAvant) return m_clHistorique.nRecule();
    if (nPage == PAGE_TYPE)
        return nLitValeurChamp(TYPE_FENETREMOBILE) == PLEIN_ECRAN ? int{PAGE_BARRES} : int{PAGE_FIN};
    if (nPage == PAGE_BARRES) return bChoisi(CONTENU, GENRE_CONTENU, LISTE) ? PAGES.nGenre : int{PAGE_FIN};
    // Zero means that the page isn't one of the content pages, and it is turned into the end so
    // that navigation has a real page to go to.
    const int n = m_clContenu.nPageSuivante(nPage, PAGE_FIN);
    return n ? n : int{PAGE_FIN};
}

void CFAssFenetrePocketAndroid::InitPageLiaison(int nPage, bool bAvant)
{
    const CFOngletUpdateUIAuto clPortee(*this);
    // Pages are recorded on the way forward only; going back has already taken its step through
    // nRecule.
    if (bAvant) m_clHistorique.Entre(nPage);
    // When bPrepare has set up the page itself, just the navigation buttons remain to be updated.
    // The base prepares the others.
    if (m_clContenu.bPrepare(nPage))
        MajBoutonsNavigation(nPage, bAvant);
    else
        CFAssFenetrePocketBase::InitPageLiaison(nPage, bAvant);
}

bool CFAssFenetrePocketAndroid::bLitChoixComplementaires()
{
    m_bPleinEcran = nLitValeurChamp(TYPE_FENETREMOBILE) == PLEIN_ECRAN;
    // The remaining flags stay false, and bCreationComplementaire leaves before it would look at
    // them.
    if (!m_bPleinEcran) return true;
    m_bListe = bChoisi(CONTENU, GENRE_CONTENU, LISTE);
    m_bOnglets = bChoisi(CONTENU, GENRE_CONTENU, ONGLETS);
    m_bBarreTitre = bChoisi(BARRE, GENRE_BARRE, BARRE_TITRE);
    m_bBarreAction = bChoisi(BARRE, GENRE_BARRE, BARRE_ACTION);
    m_clContenu.LitChoix();
    return true;
}

bool CFAssFenetrePocketAndroid::bCreationComplementaire()
{
    if (!m_bPleinEcran) {
        FixeOuverture(OUVERTURE_CENTREE, false);
        clGetFenetre().ModifieTaille(clGetRegles().GetTailleDemiEcran(), false);
        return true;
    }
    // The window scrolls by default; pCreeContenu takes this back when there is a list, so it has
    // to run after this line.
    clGetFenetre().bEcritProp(PROP_ATTASCENSEURAUTO, 1);
    FixeOuverture(OUVERTURE_MAXIMISEE, m_bBarreTitre);
    // Both branches give the rectangle left for the content, and with an action bar it comes from
    // activating the bar. Tabs or list are then placed in it, so the bar must come first.
    const RECT rc = m_bBarreAction ? ActiveBarreAction() : AjusteEcran();
    if (m_bOnglets) clAjouteOnglets(rc);
    if (m_bListe) m_clContenu.pCreeContenu(rc, false);
    return true;
}

const CClasseAssistantFenetre s_clClasse{ASSISTANT_ANDROID, &pNouvelAssistantFenetre<CFAssFenetrePocketAndroid>};
} // namespace
