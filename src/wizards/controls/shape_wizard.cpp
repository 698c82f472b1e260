// A new shape: which one, and how it is drawn. The preview follows every choice.

#include "base/host/host_services.h"
#include "base/text/dates_and_colours.h"
#include "dialogs/fields/colour_choices.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "elements/window/window_element.h"
#include "modifications/controls/control_creation_table.h"
#include "platform/host/interface/application/colours.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/shapes.h"
#include "wizards/base/creation_wizard.h"
#include "wizards/controls/wizard_preview.h"

#include <algorithm>

namespace {
// Lets the user pick a shape and style it, with a preview that is updated at each choice. m_nForme
// holds the current shape, and its row in FORMES tells which button to mark and which style fields
// to show. Colours stay in the two colour lists and reach the element only in Valide, while
// thickness, arrow type, direction and angle are read from the wizard's properties. The preview is
// built at the start of nInitDialogue and must exist before the methods that write to it are
// called. After validation, bCreationComplementaire adjusts the size of the element.
constexpr int SANS_FOND = static_cast<int>(0xFF000000), ROLE_CHOISI = 78;
constexpr int EPAISSEUR_SEPARATEUR = 2, EPAISSEUR_MAX = 8, NB_FLECHES = 4;
constexpr int MARGE = 3;

// The button that chooses a shape, and what the page "style" asks about it.
constexpr struct stFORME
{
    // The line and the separator share button 4. The actions offer no choice of a line, so that
    // shape comes only from the element the wizard was opened with.
    int nForme, nBouton;
    bool bFond, bArrondi, bSens, bEpaisseur, bFleche;
} FORMES[] = {
    {FORME_FLECHE, 3, false, false, false, true, true},      {FORME_LIGNE, 4, false, false, false, true, false},
    {FORME_SEPARATEUR, 4, false, false, true, false, false}, {FORME_RECTANGLE, 1, true, true, false, true, false},
    {FORME_ELLIPSE, 2, true, false, false, true, false},     {FORME_LOSANGE, 5, true, false, false, true, false}};

class CFAssForme final : public CFAssCreation
{
public:
    static constexpr const char16_t* FENETRE = u"AssForme";
    static bool bPropose(const CEBase&, int nSousType) { return nSousType < 0; } // the menu may name the shape

    explicit CFAssForme(const stCREATIONONGLET& stCreation)
        : CFAssCreation(stCreation), m_nForme(stCreation.clElement.nLitProp(PROP_ATTTYPEFORME))
    {
    }

    void RafraichitApercu() override
    {
        if (m_pclApercu) m_pclApercu->Rafraichit();
    }

private:
    enum
    {
        PAGE_FORME = 1,
        PAGE_STYLE = 8,
        PAGE_AVANTFIN = 19,
    };

    tACTIONS pGetTableActions() override
    {
        using C = CFAssForme;
        static const CActions s_cl(CFAssCreation::pGetTableActions(), {{u"Rect", &C::Choisit<FORME_RECTANGLE>},
                                                                       {u"Ellipse", &C::Choisit<FORME_ELLIPSE>},
                                                                       {u"Fleche", &C::Choisit<FORME_FLECHE>},
                                                                       {u"Separ", &C::Choisit<FORME_SEPARATEUR>},
                                                                       {u"Losange", &C::Choisit<FORME_LOSANGE>},
                                                                       {u"TypeFleche", &C::MajTypeFleche},
                                                                       {u"Fleche1", &C::ChoisitFleche<0>},
                                                                       {u"Fleche2", &C::ChoisitFleche<1>},
                                                                       {u"Fleche3", &C::ChoisitFleche<2>},
                                                                       {u"Fleche4", &C::ChoisitFleche<3>},
                                                                       {u"Vertical", &C::MajSens},
                                                                       {u"Angle", &C::MajAngleRond},
                                                                       {u"STY", &C::MajStyle}});
        return s_cl;
    }

    const stFORME* pstForme() const
    {
        // Gives null for a shape type that has no row in FORMES; callers then leave the preview
        // and the style fields alone.
        const auto* pst = std::ranges::find(FORMES, m_nForme, &stFORME::nForme);
        return pst == std::end(FORMES) ? nullptr : pst;
    }

    void nInitDialogue() override
    {
        constexpr UINT OPTIONS_DESSIN = 62;
        m_pclApercu.emplace(*m_pclElement, pHandleFenetre(), OPTIONS_DESSIN, ZOOM_AUTOMATIQUE);
        const auto pszEpaisseur = pszGetNomChampPropriete(PROP_ATTEPAISSEUR);
        // Filled only when empty, so rows that are already there aren't doubled. Each row shows
        // its thickness as a bar centred near 9: for n = 4 it runs from 9 - 2 = 7 to 7 + 4 = 11.
        // The value of the row is n itself.
        if (nListeNombre(pszEpaisseur) == 0)
            for (int n = 1; n <= EPAISSEUR_MAX; ++n)
                AjouteElementListeValeur(
                    pszEpaisseur,
                    sChaineFormatee(u"%d  \x1bR(24,%d,60,%d,RVB(59,70,82),N)", n, 9 - n / 2, 9 - n / 2 + n), n);
        CFAssCreation::nInitDialogue();
        m_clFond.RemplitPalette(pHandleFenetre());
        m_clTrait.RemplitPalette(pHandleFenetre());
        m_clTrait.SelectionneCouleur(clLitCouleur(PROP_COULEUR, COULEUR_AUTOMATIQUE));
        m_clFond.SelectionneCouleur(clLitCouleur(PROP_COULEURFOND, COULEUR_AUCUNE));
        // Read back from the lists once the starting colours are selected, so that Valide compares
        // like with like and can tell a changed colour from an untouched one.
        m_clTraitAvant = m_clTrait.nGetCouleurSelection();
        m_clFondAvant = m_clFond.nGetCouleurSelection();
        MajImagesForme();
        MajStyle();
    }

    // A new shape may have none of its own.
    COLORREF clLitCouleur(int nId, COLORREF clDefaut)
    {
        constexpr COLORREF AUCUNE = 0xFFFFFFFF;
        CAny clValeur;
        bGetValeurPropriete(nId, clValeur);
        const auto cl = static_cast<COLORREF>(clValeur.nVersEntier());
        // Both markers mean that no colour is set. The caller's default then applies: automatic
        // for the line, none for the background.
        return cl == AUCUNE || cl == COULEUR_INVALIDE ? clDefaut : cl;
    }
    static CAny clChoisie(const COptionCouleurEx& clListe)
    {
        const COLORREF cl = clListe.nGetCouleurSelection();
        CAny clValeur;
        // Automatic is a choice in the list and not a colour to draw with, so it is resolved to a
        // real one here; other selections pass unchanged.
        clValeur.AffecteEntierNonSigne(cl == COULEUR_AUTOMATIQUE ? nResoutCouleur(cl) : cl);
        return clValeur;
    }

    // ---- The preview follows ----------------------------------------------------------------------------------------

    template <int nForme>
    void Choisit()
    {
        m_nForme = nForme;
        // Clicking the current shape again keeps the colours the user has set, since only a shape
        // other than m_nFormeVue resets them.
        if (m_nForme != m_nFormeVue) ReprendCouleurs();
        MajImagesForme();
    }

    static void MarqueBouton(const char16_t* pszFormat, int nBouton, bool bChoisi)
    {
        IServiceCouleurHote* pclCouleurs = pGetServiceCouleurHote();
        // Without the colour service, even the chosen button is left unmarked.
        EcritPropChamp(sChaineFormatee(pszFormat, nBouton), PROP_COULEURFOND,
                       bChoisi && pclCouleurs ? static_cast<int>(pclCouleurs->nGetCouleur(ROLE_CHOISI)) : SANS_FOND);
    }

    void EcritApercu(int nId, int nValeur) { m_pclApercu->clGetChamp().bEcritProp(nId, CAny(nValeur)); }

    void MajImagesForme()
    {
        const stFORME* pst = pstForme();
        if (!pst || !m_pclApercu) return;
        // The side of a square that fits the height with a margin above and below: a preview 60
        // high gives 60 - 6 = 54. The lower bound of 1 covers a preview that has no height yet.
        const int nCote = std::max<int>(m_pclApercu->GetTaille().cy - 2 * MARGE, 1);
        CEChamp& clChamp = m_pclApercu->clGetChamp();
        // The control is therefore resized as a rectangle, and takes its real shape only
        // afterwards.
        EcritApercu(PROP_ATTTYPEFORME, FORME_RECTANGLE); // a line keeps its ends when it takes another size
        clChamp.ModifieRect({0, 0, nCote, nCote});
        EcritApercu(PROP_ATTTYPEFORME, m_nForme);
        for (const stFORME& st : FORMES)
            if (st.nForme != FORME_LIGNE) MarqueBouton(u"Image%d", st.nBouton, st.nBouton == pst->nBouton);
        // A separator isn't square: MajSens replaces the size set above, and does the redraw.
        if (m_nForme == FORME_SEPARATEUR) return MajSens();
        RafraichitApercu();
    }

    void MajTypeFleche()
    {
        constexpr int OPACITE = 50;
        const int nChoisi = nListeSelectionN(pszGetNomChampPropriete(PROP_ATTTYPEFLECHE), 1);
        // Buttons are numbered from 1 and arrow types from 0, so the button Fleche3 writes type 2.
        // The loop goes over all four buttons, which also clears the mark of the previous choice.
        for (int n = 1; n <= NB_FLECHES; ++n) {
            MarqueBouton(u"Fleche%d", n, n == nChoisi);
            EcritPropChamp(sChaineFormatee(u"Fleche%d", n), PROP_OPACITE, OPACITE);
        }
        EcritApercu(PROP_ATTTYPEFLECHE, nGetPropriete(PROP_ATTTYPEFLECHE));
        RafraichitApercu();
    }

    template <int nType>
    void ChoisitFleche()
    {
        SetProprieteEntier(PROP_ATTTYPEFLECHE, nType);
        MajTypeFleche();
    }

    void MajSens()
    {
        const bool bVertical = nGetPropriete(PROP_ATTVERTICAL) != 0;
        const SIZE taille = m_pclApercu->GetTaille();
        // Made smaller, a groove would lose one of its two lines.
        const int nLongueur = std::max<int>(std::min(taille.cx, taille.cy) - 2 * MARGE, 1);
        EcritApercu(PROP_ATTVERTICAL, bVertical);
        m_pclApercu->clGetChamp().ModifieRect(
            {0, 0, bVertical ? EPAISSEUR_SEPARATEUR : nLongueur, bVertical ? nLongueur : EPAISSEUR_SEPARATEUR});
        RafraichitApercu();
    }

    void MajAngleRond()
    {
        EcritApercu(PROP_ATTANGLEROND, nGetPropriete(PROP_ATTANGLEROND));
        RafraichitApercu();
    }

    void MajStyle()
    {
        // The colours come from the lists and not from the properties, which don't know the user's
        // choice before Valide.
        EcritApercu(PROP_ATTEPAISSEUR, nGetPropriete(PROP_ATTEPAISSEUR));
        m_pclApercu->clGetChamp().bEcritProp(PROP_COULEUR, clChoisie(m_clTrait));
        m_pclApercu->clGetChamp().bEcritProp(PROP_COULEURFOND, clChoisie(m_clFond));
        RafraichitApercu();
    }

    // ---- Pages ------------------------------------------------------------------------------------------------------

    int MajNavigationPage(int nPage, bool bAvant) override
    {
        if (nPage == PAGE_FORME && bAvant) {
            // Set on the way forward, when the shape is settled; going back and choosing another
            // one sets it again.
            m_bLibelleOnglet = m_nForme == FORME_FLECHE;
            return PAGE_STYLE;
        }
        if (nPage == PAGE_STYLE) return bAvant ? int{PAGE_FIN} : int{PAGE_FORME};
        if (nPage == PAGE_AVANTFIN && !bAvant) return PAGE_STYLE;
        return CFAssCreation::MajNavigationPage(nPage, bAvant);
    }

    // Another kind of shape begins with colours of its own.
    void ReprendCouleurs()
    {
        // An arrow starts again with type 1, which is the second button. The line colour is reset
        // for every shape, but the background selection is kept.
        if (m_nForme == FORME_FLECHE) {
            SetProprieteEntier(PROP_ATTTYPEFLECHE, 1);
            MajTypeFleche();
        }
        m_clTrait.SelectionneCouleur(m_nForme == FORME_SEPARATEUR ? COULEUR_CLAIR : COULEUR_AUTOMATIQUE);
        MajStyle();
        // Remembering the shape here means that a second click on it no longer resets anything.
        m_nFormeVue = m_nForme;
    }

    void InitPageLiaison(int nPage, bool bAvant) override
    {
        if (nPage == PAGE_FORME) {
            // The shape on entry becomes the reference for Choisit, so coming back to this page
            // and keeping the same shape preserves its colours.
            m_nFormeVue = m_nForme;
            MajImagesForme();
        }
        if (const stFORME* pst = pstForme(); pst && nPage == PAGE_STYLE) {
            AfficheMasqueChamp(u"GR_COULEURFOND", pst->bFond);
            AfficheMasqueChamp(u"GR_TYPEFLECHE", pst->bFleche);
            AfficheMasqueChamp(pszGetNomChampPropriete(PROP_ATTANGLEROND), pst->bArrondi);
            AfficheMasqueChamp(pszGetNomChampPropriete(PROP_ATTVERTICAL), pst->bSens);
            AfficheMasqueChamp(pszGetNomChampPropriete(PROP_ATTEPAISSEUR), pst->bEpaisseur);
            // These bring the preview in line with fields that have just appeared. MajSens also
            // resizes it, which suits only a separator, the one shape with bSens.
            if (pst->bFleche) MajTypeFleche();
            if (pst->bSens) MajSens();
            RafraichitApercu();
        }
        // The caption group is hidden in one case only: a separator on the last page.
        AfficheMasqueChamp(u"GR_LIBELLE", nPage != PAGE_FIN || m_nForme != FORME_SEPARATEUR);
        CFAssCreation::InitPageLiaison(nPage, bAvant);
    }

    // ---- End --------------------------------------------------------------------------------------------------------

    void Valide() override
    {
        // An untouched colour isn't written, so the element keeps what it had, including having
        // none. A reset by ReprendCouleurs counts as a change if it leaves another selection than
        // the first.
        if (m_clTrait.nGetCouleurSelection() != m_clTraitAvant) SetPropriete(PROP_COULEUR, clChoisie(m_clTrait));
        if (m_clFond.nGetCouleurSelection() != m_clFondAvant) SetPropriete(PROP_COULEURFOND, clChoisie(m_clFond));
        m_pclElement->bEcritProp(PROP_ATTTYPEFORME, CAny(m_nForme));
        CFAssCreation::Valide();
    }

    // True in just the cases where bCreationComplementaire has work to do: a separator to flatten,
    // or a shape that differs from the first one.
    bool bLitChoixComplementaires() override { return m_nForme == FORME_SEPARATEUR || m_nForme != m_nFormeAvant; }

    // Another shape than the first one has its own usual size, unless the user has drawn it.
    bool bCreationComplementaire() override
    {
        const auto taille = [&](int nForme) {
            return GetTailleDefautTypeCreation(TYPE_FORME, nForme, m_pclElement->pGetFenetre()->pGetPlateforme());
        };
        // A size equal to the usual one of the first shape is taken as not drawn by the user, and
        // becomes the usual size of the new shape. Any other size is kept.
        if (m_nForme != m_nFormeAvant && m_pclElement->GetTaille() == taille(m_nFormeAvant))
            m_pclElement->ModifieTaille(taille(m_nForme), true);
        if (m_nForme != FORME_SEPARATEUR) return true;
        // Read after the possible change of size, so the length of the separator comes from the
        // final rectangle. Its left and top stay in place: a vertical one with its left at 10 gets
        // its right at 12.
        RECT rc = m_pclElement->GetRect();
        if (m_pclElement->nLitProp(PROP_ATTVERTICAL))
            rc.right = rc.left + EPAISSEUR_SEPARATEUR;
        else
            rc.bottom = rc.top + EPAISSEUR_SEPARATEUR;
        m_pclElement->ModifieRect(rc);
        return true;
    }

    int m_nForme;
    // Initialised from m_nForme, so it must stay declared after it: members are initialised in the
    // order of their declaration.
    const int m_nFormeAvant = m_nForme;
    int m_nFormeVue = FORME_RECTANGLE; // when the page of the shapes was entered
    COLORREF m_clTraitAvant = COULEUR_AUCUNE, m_clFondAvant = COULEUR_AUCUNE;
    COptionCouleurEx m_clTrait{u"COULEUR", OPTCOULEUR_USUELLES | OPTCOULEUR_AUTOMATIQUE, 150};
    COptionCouleurEx m_clFond{u"COULEURFOND", OPTCOULEUR_USUELLES | OPTCOULEUR_TRANSPARENT, 150};
    std::optional<CApercuAssistant> m_pclApercu;
};

const CClasseCreation<CFAssForme> s_clClasse{TYPE_FORME};
} // namespace
