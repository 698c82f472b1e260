// The description of an edit control. Its sub-type (text, password, amount, date, tokens...) decides which options
// count.

#include "autres/commun_editeur/undo/single_step.h"
#include "base/host/host_services.h"
#include "description/framework/refused_field.h"
#include "description/masks/date_calendar.h"
#include "description/tabs/input/formatted_tab.h"
#include "dialogs/pictures/image_popups.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "elements/controls/input/edit_control_element.h"
#include "elements/looks/style_element_base.h"
#include "elements/properties/property_converters.h"
#include "elements/properties/property_pane.h"
#include "modifications/common/stack_group.h"
#include "modifications/controls/indexed_control_switch.h"
#include "modifications/geometry/control_move_resize.h"
#include "modifications/properties/control_property_change.h"
#include "platform/live/interface/property_ids.h"
#include "view/document/window_document.h"

#include <algorithm>
#include <utility>

namespace {

// Runs the description tab of an edit control: its type and text flags decide which panes show,
// which options can be used and which changes an apply makes. stGetInfo gathers that state from
// the dialog into an stInfoTypeSaisie, and EcritInfo writes one back when another sub-type is
// picked. The REGLES table ties options to condition bits; bRespecte evaluates them for the open
// dialog through Applique and for a bare element through bUtile. On apply, values and index are
// checked first, nGetNbModifsSpecifiques prepares the index and euro changes, and
// bAppliqueModifications runs them together with the calendar flags that earlier clicks left
// behind.
constexpr const char16_t *EURO = u"EURO", *PLUSIEURSLIGNES = u"ATTMULTILIGNE_",
                         *SANSDEFILEMENT = u"ATTDEFILEMENTH_REBONDINVERSE"; // checked means no scrolling, for phones
constexpr int PARTIE_TEXTECONSEIL = 55, PARTIE_LIBELLEJETON = 171, PARTIE_CADREJETON = 172;

// ---- Which options a sub-type has -----------------------------------------------------------------------------------

enum eCONDITION : unsigned
{
    // One bit per condition, so that a rule can combine several with |. The combination reads as
    // "and": bRespecte wants each named bit to hold. A new bit needs its own case there, because
    // the default case counts as true.
    TEXTE = 1 << 0,
    NONTEXTE = 1 << 1,
    BORNES = 1 << 2, // numbers, dates and durations
    NUMERIQUE = 1 << 3,
    TEXTEOUNOMBRE = 1 << 4,
    DATE = 1 << 5,
    MULTILIGNE = 1 << 6,
    UNELIGNE = 1 << 7,
    SANSMOTDEPASSE = 1 << 8,
    SANSRTF = 1 << 9,
    SANSHTML = 1 << 10,
    HTML = 1 << 11,
    RICHE = 1 << 12,
    JETONS = 1 << 13,
    // The state of these options depends on that of others.
    DEFILABLE = 1 << 14,
    SANSASSISTANCE = 1 << 15,
    MISEABLANC = 1 << 16,
    // An "or" between two facts cannot be written by combining bits, which means "and", so it has
    // a bit of its own, as TEXTEOUNOMBRE has.
    TEXTEOUBLANC = 1 << 17,
    SANSHEURE = 1 << 18, // the date is given back without a time
    SANSROULEAU = 1 << 19,
    CLAVIERLIBELLE = 1 << 20,
};

constexpr const char16_t* INCOMPATIBLE = u"Option non compatible avec le type de saisie sélectionné";
constexpr const char16_t* INCOMPATIBLE_HTML = u"Option non compatible avec le type de saisie HTML";
constexpr const char16_t* INCOMPATIBLE_RTF = u"Option non compatible avec le type de saisie RTF";
constexpr const char16_t* INCOMPATIBLE_MOTDEPASSE = u"Option non compatible avec le type de saisie 'Mot de passe'";
constexpr const char16_t* BLANC_NONCOCHE = u"L'option 'Mise à blanc si zéro' n'est pas cochée.";

// One line of the option table. Visibility and activation are separate: a failed uVisibleSi hides
// the control, a failed entry of tabActifSi greys it and gives the reason.
struct stREGLE
{
    struct stACTIVATION
    {
        // 0 marks an unused entry and ends the list for Applique, so used entries must come first
        // without gaps.
        unsigned uSi = 0;
        const char16_t* pszRaison = u""; // why it is greyed otherwise
    };
    // -1 for a rule that is about a dialog control and no property; such a rule must name the
    // control in pszChamp.
    int nPropriete;
    const char16_t* pszChamp; // in place of the property's control
    unsigned uVisibleSi = 0;  // 0: always
    // Tried in order. The first one that fails supplies the reason shown, so the more basic
    // condition belongs in front.
    std::array<stACTIVATION, 3> tabActifSi{};
};

constexpr unsigned SIMPLE = TEXTE | SANSMOTDEPASSE | SANSHTML, ENRICHI = TEXTE | SANSMOTDEPASSE | RICHE;
// EN_LIGNES is 1 + 64 + 1024 = 1089: a text, on several lines, not HTML. RTF is not excluded by
// it.
constexpr unsigned EN_LIGNES = TEXTE | MULTILIGNE | SANSHTML, DEFILEMENT = TEXTE | SANSHTML | DEFILABLE;
constexpr std::array<stREGLE::stACTIVATION, 3> HORS_HTML{{{SANSHTML, INCOMPATIBLE_HTML}}};
// For a rule with a single combination of bits and the general reason. The two other entries stay
// 0 and end the list.
constexpr std::array<stREGLE::stACTIVATION, 3> Si(unsigned u) { return {{{u, INCOMPATIBLE}}}; }

// The position of a rule in this table becomes a template argument in DeclareRegles, so a new line
// is registered without further code. Keep a property to one line: bUtile looks a rule up by its
// property and takes the first match.
constexpr stREGLE REGLES[] = {
    {PROP_ATTDEFILEMENTH, nullptr, 0, Si(DEFILEMENT)},
    {-1, SANSDEFILEMENT, 0, Si(DEFILEMENT)},
    {PROP_ATTBARREDEFILEMENTH, nullptr, 0, Si(DEFILEMENT)},
    {PROP_ATTDEFILEMENTV, nullptr, 0, Si(EN_LIGNES)},
    {PROP_ATTBARREDEFILEMENTV, nullptr, 0, Si(EN_LIGNES)},
    {PROP_LIENAUTOMATIQUE, nullptr, 0, Si(EN_LIGNES)},
    {PROP_ATTMODEASCVERT, nullptr, 0, Si(EN_LIGNES)},
    {PROP_ATTMODEASCHORIZ, nullptr, 0, Si(TEXTE | SANSHTML)},
    {PROP_ATTSAISIEASSISTE, nullptr, 0, Si(TEXTE)},
    {PROP_VERIFIEORTHOGRAPHE, nullptr, 0, Si(TEXTE | SANSMOTDEPASSE)},
    {PROP_ATTSAISIESMARTPHONE, nullptr, 0, Si(TEXTE | MULTILIGNE)},
    {PROP_ATTMISEABLANC, nullptr, 0, Si(NONTEXTE)},
    {PROP_BORNEMIN, nullptr, 0, Si(BORNES)},
    {PROP_BORNEMAX, nullptr, 0, Si(BORNES)},
    {PROP_ATTAFFBORNEBULLE, nullptr, 0, Si(BORNES)},
    {PROP_ATTAFFBORNETEXTECONSEIL, nullptr, 0, {{{BORNES, INCOMPATIBLE}, {MISEABLANC, BLANC_NONCOCHE}}}},
    {PROP_ATTBARREOUTILSRTF, nullptr, ENRICHI},
    {PROP_SAISIEMANUSCRITE, nullptr, ENRICHI, HORS_HTML},
    {PROP_SECURITEHTML, nullptr, TEXTE | HTML},
    {PROP_ATTCOMPLETIONFILESYS, nullptr, SIMPLE, Si(UNELIGNE | SANSASSISTANCE)},
    {PROP_BOUTONSUPPRESSION, nullptr, SIMPLE | SANSRTF, Si(UNELIGNE)},
    {PROP_BOUTONCALENDRIER, u"GR_BoutonCalendrier", DATE, Si(SANSHEURE)},
    {PROP_BOUTONCALCULATRICE, nullptr, NUMERIQUE},
    {PROP_TEXTECONSEIL, nullptr, 0, {{{SANSHTML, INCOMPATIBLE_HTML}, {TEXTEOUBLANC, BLANC_NONCOCHE}}}},
    {PROP_BULLE, nullptr, 0, HORS_HTML},
    {PROP_VALEURINITIALE, nullptr, 0, HORS_HTML},
    {PROP_ELLIPSE, nullptr, 0, HORS_HTML},
    {PROP_DNDSOURCE, nullptr, 0, HORS_HTML},
    {PROP_DNDCIBLE, nullptr, 0, HORS_HTML},
    {PROP_ATTHISTOSAISIE, nullptr, 0, Si(TEXTEOUNOMBRE | UNELIGNE | SANSMOTDEPASSE | SANSRTF | SANSHTML)},
    {PROP_ATTVALEURPERSISTANTE,
     nullptr,
     0,
     {{{SANSMOTDEPASSE, INCOMPATIBLE_MOTDEPASSE}, {SANSRTF, INCOMPATIBLE_RTF}, {SANSHTML, INCOMPATIBLE_HTML}}}},
    {-1, u"GR_VISIBLEMONO", UNELIGNE},
    {-1, u"GR_VISIBLEMULTI", TEXTE | MULTILIGNE},
    {-1, PLUSIEURSLIGNES, 0, Si(TEXTE | SANSMOTDEPASSE)},
    {-1, u"GR_FF_MASQUESAISIE", 0, HORS_HTML},
    {PROP_TAILLE, nullptr, TEXTE | SANSHTML},
    {PROP_JETONAUTORISEDOUBLON, nullptr, 0, Si(JETONS)},
    {PROP_JETONLISTESEPARATEUR, nullptr, 0, Si(JETONS)},
    {PROP_JETONSUPPRIMABLE, nullptr, 0, Si(JETONS)},
    // Keyboards of phones
    {PROP_ATTBOUTONCLAVIERMOBILE, nullptr, 0, Si(SANSROULEAU)},
    {PROP_ATTLIBBOUTONCLAVIERMOBILE, nullptr, 0, Si(SANSROULEAU | CLAVIERLIBELLE)},
    {-1, u"BTN_LIBBOUTONCLAVIERMULTI", 0, Si(SANSROULEAU | CLAVIERLIBELLE)},
};

// ---- Panes of a sub-type --------------------------------------------------------------------------------------------

int nPlanSousType(const stInfoTypeSaisie& st)
{
    // The values are pane numbers, given to EcritPlanChamp for CFI_TypeSaisie. They run from 1 to
    // 13 in the order written, so an entry inserted in the middle shifts the panes of all that
    // follow.
    enum ePLAN
    {
        LIGNE = 1,
        LIGNES,
        LIGNE_RTF,
        LIGNES_RTF,
        PLAN_HTML,
        MOTDEPASSE,
        NOMBRE,
        MONNAIE,
        MONNAIE_EURO,
        PLAN_DATE,
        HEURE,
        DUREE,
        PLAN_JETONS,
    };
    switch (st.nTypeSaisie) {
    case SAISIE_NUMERIQUE:
    case SAISIE_MONETAIRE:
        return NOMBRE;
    case SAISIE_MONETAIREEURO:
        // stGetInfo sets bEuro for this type alone, from the tick of the EURO control, so one type
        // has two panes.
        return st.bEuro ? MONNAIE_EURO : MONNAIE;
    case SAISIE_DATE:
        return PLAN_DATE;
    case SAISIE_HEURE:
        return HEURE;
    case SAISIE_DUREE:
        return DUREE;
    default:
        // The order settles which flag wins when several are set. A password hides the rest; RTF
        // comes before HTML, and both before tokens. RTF on several lines gives pane 4, whereas
        // HTML, tokens and passwords ignore the number of lines.
        if (st.bMotDePasse) return MOTDEPASSE;
        if (st.bRTF) return st.bMultiligne ? LIGNES_RTF : LIGNE_RTF;
        if (st.bHTML) return PLAN_HTML;
        return st.bJetons ? PLAN_JETONS : st.bMultiligne ? LIGNES : LIGNE;
    }
}

// The token image of the style pane has its popup, like the pictures of other parts.
class CFOngletSaisie final : public CFOngletFormat
{
public:
    explicit CFOngletSaisie(const stCREATIONONGLET& stCreation)
        : CFOngletFormat(stCreation, std::make_unique<CChampSousTypeSaisie>()),
          m_pclConseil(pCreeSaisieMultilangue(pszGetNomChampPropriete(PROP_TEXTECONSEIL), clGetChamps())),
          m_pclValeur(pCreeSaisieMultilangue(pszGetNomChampPropriete(PROP_VALEURINITIALE), clGetChamps())),
          m_clCroixJeton(u"BTN_IMAGECROIXJETON", &clGetChamps(), *this)
    {
    }

    // Collects what must happen before the ordinary property changes and hands it to bAppliqueAvec
    // as one macro; widening comes afterwards. The one-shot flags are cleared after a success, so
    // a failed apply leaves them for the next attempt.
    bool bAppliqueModifications() override
    {
        // In a document that cannot be modified nothing is applied, yet the answer is true, so
        // callers take it for a success. Without a document the question is not asked.
        if (m_pclDocument && !bModifiable()) return true;
        CListeFoncs tabAvant;
        // Joining an array passes the element that carries the index; leaving one passes null.
        // m_bQuitteIndice comes from nGetNbModifsSpecifiques, which therefore has to run first.
        if (m_bCreeChampIndice || m_bQuitteIndice)
            tabAvant.push_back(std::make_unique<CModifChampIndice>(*m_pclElement, m_bCreeChampIndice,
                                                                   m_bCreeChampIndice ? m_pclElementIndice : nullptr));
        const bool bCalendrier = m_pclDocument && bRecoitCalendrier();
        // The user's answer picks one of two paths. Refused: the button is added here with the
        // present size put back. Accepted: Elargit runs below, once the new properties are on the
        // element and its content can be measured with them.
        if (bCalendrier && !m_bElargirPourCalendrier) AjouteCalendrierSurPlace(tabAvant);
        if (!bAppliqueAvec(pCreePileMacro(std::move(tabAvant)))) return false;
        m_bCreeChampIndice = m_bQuitteIndice = false;
        if (bCalendrier && m_bElargirPourCalendrier) Elargit();
        m_bElargirPourCalendrier = false;
        return true;
    }

    // Whether the option counts for an edit control as it is now.
    static bool bUtile(const CEBaseCommun& clElement, int nId)
    {
        // The counterpart of Applique for an element without an open dialog. A property without a
        // rule counts as useful; otherwise both the visibility condition and all the activation
        // conditions must hold.
        const auto* pst = std::ranges::find(REGLES, nId, &stREGLE::nPropriete);
        // The test on nId is needed because rules about a bare control carry -1: a lookup of -1
        // would find the first of them.
        if (nId < 0 || pst == std::end(REGLES)) return true;
        stOPTIONSELEMENT cl{clElement};
        stInfoTypeSaisie st;
        st.nTypeSaisie = cl.nGetPropriete(PROP_TYPESAISIE);
        // The flags are read for text alone, as in stGetInfo. A number whose element still stores
        // a multi-line flag is thus treated as having one line.
        if (st.nTypeSaisie == SAISIE_TEXTE) {
            st.bMultiligne = cl.nGetProprieteConvertie(PROP_MULTILIGNE);
            st.bMotDePasse = cl.nGetProprieteConvertie(PROP_MOTDEPASSE);
            st.bJetons = cl.nGetProprieteConvertie(PROP_JETONACTIF);
            st.bRTF = cl.nGetProprieteConvertie(PROP_RICHEDIT);
            st.bHTML = cl.nGetProprieteConvertie(PROP_FORMATHTML);
        }
        // Unused entries hold 0, and bRespecte answers true for 0 because its loop does not run,
        // so they need no special case here.
        return bRespecte(pst->uVisibleSi, st, cl) && std::ranges::all_of(pst->tabActifSi, [&](const auto& stActif) {
                   return bRespecte(stActif.uSi, st, cl);
               });
    }

private:
    // Relies on the element being an edit control, since the result of the cast is dereferenced
    // directly. The tab is registered for TYPE_SAISIE at the end.
    CEChampSaisie& clSaisie() const { return *m_pclElement->pCastCEChampSaisie(); }

    tACTIONS pGetTableActions() override
    {
        using C = CFOngletSaisie;
        // Static, so the table is built at the first call and shared by all instances of the tab.
        // It starts from the base class's actions, which stay reachable.
        static const CActions s_cl(CFOngletFormat::pGetTableActions(),
                                   {{u"OnAttMultiligne", &C::OnPlusieursLignes},
                                    {u"MUL", &C::OnMultiligne},
                                    {u"ModeAscH", &C::OnModeAscenseurH},
                                    {u"OnRebondInverse", &C::OnSansDefilement},
                                    {u"EDITERCALENDRIER", &C::OnEditeCalendrier},
                                    {u"CALENDAR", &C::OnBoutonCalendrier},
                                    {u"OnNullSiVide", &C::OnMajUI},
                                    {u"VRT", &C::OnFormatRetour},
                                    {u"OnSaisieAssiste", &C::OnMajUI},
                                    {u"OnModifCompletionFileSys", &C::OnCompletion}});
        return s_cl;
    }

    // ---- Filling ----------------------------------------------------------------------------------------------------

    void nInitDialogue() override
    {
        // The EURO tick is filled by hand from PROP_ATTEURO. It comes before the base class's
        // filling because stGetInfo reads the tick and not the property, and would otherwise see a
        // state that was not yet loaded.
        if (bChampExiste(EURO)) EcritValeurChampEntier(EURO, m_pclElement->nLitProp(PROP_ATTEURO));
        CFOngletFormat::nInitDialogue();
        // In this mode the panes are enough: no rule is declared, and index, calendar button and
        // text format are left alone.
        if (m_bModeGabaritChamp) return AffichePlans();
        AfficheIndice();
        // The mask may drive completion if the option was off when the dialog opened. An option
        // already on is taken as a decision of the user and stays as it is.
        m_bCompletionAutomatique =
            bAvecChampPropriete(PROP_ATTCOMPLETIONFILESYS) && !m_pclElement->nLitProp(PROP_ATTCOMPLETIONFILESYS);
        AfficheMasqueChampSiExiste(u"BTN_CALENDRIER", bCalendrierDescriptible());
        // One index per rule, so the pack expansion in DeclareRegles covers the whole table
        // whatever its length.
        DeclareRegles(std::make_index_sequence<std::size(REGLES)>());
        if (!m_pclDocument && !m_bInfosPartagees) DesactiveVoletsFenetre();
        AfficheTexte();
        AffichePlans();
        MetAJourUIChamp();
    }

    bool ApresApplication(bool bApplique) override
    {
        // After a successful apply the tick is read back from the element, again before the base
        // class refreshes. After a failure nothing is reread here, and what the user entered stays
        // visible.
        if (bApplique && bChampExiste(EURO)) EcritValeurChampEntier(EURO, m_pclElement->nLitProp(PROP_ATTEURO));
        const bool bSucces = CFOngletFormat::ApresApplication(bApplique);
        if (!bApplique) return bSucces;
        AffichePlans();
        if (m_bModeGabaritChamp) return bSucces;
        AfficheIndice();
        AfficheTexte();
        return bSucces;
    }

    // A control that belongs to no window is bound to nothing there, and has its looks from whoever shows it.
    void DesactiveVoletsFenetre()
    {
        constexpr int VOLET_LIAISON = 4, VOLET_DERNIER = 8;
        // Panes 4 to 8, both included. They get an update procedure instead of being greyed once,
        // so that each later refresh greys them again.
        for (int n = VOLET_LIAISON; n <= VOLET_DERNIER; ++n)
            AjouteMajUIInd<&CFOngletSaisie::MajEtatVoletFenetre>(u"ONGINFO", n);
        AfficheMasqueChampSiExiste(u"GR_MODEAFFMESSAGEMAC", false);
    }
    void MajEtatVoletFenetre(CKXDialUICmd& clCommande) { DefinitEtatActivation(clCommande, false); }

    // A member of an array has its index beside the name of the array.
    void AfficheIndice()
    {
        // An index of 0 means that the control belongs to no array. The index field is then hidden
        // and the name field is left as it was filled.
        const bool bMembre = clSaisie().nGetIndice() > 0;
        AfficheMasqueChampSiExiste(pszGetNomChampPropriete(PROP_ATTINDICE), bMembre);
        if (bMembre) SetProprieteTexte(PROP_NOM, clSaisie().sGetNom());
    }

    // Completes the base class's answer with the flags of the dialog as it stands, applied or not.
    // For types other than text the flags keep what the base class gave, apart from bEuro.
    stInfoTypeSaisie stGetInfo() override
    {
        stInfoTypeSaisie st = CFOngletFormat::stGetInfo();
        st.bEuro = st.nTypeSaisie == SAISIE_MONETAIREEURO && bChampExiste(EURO) && nLitValeurChamp(EURO);
        if (st.nTypeSaisie != SAISIE_TEXTE) return st;
        st.bMultiligne = nGetProprieteConvertie(PROP_MULTILIGNE);
        st.bMotDePasse = nGetProprieteConvertie(PROP_MOTDEPASSE);
        st.bJetons = nGetProprieteConvertie(PROP_JETONACTIF);
        st.bRTF = nGetProprieteConvertie(PROP_RICHEDIT);
        // The mobile variant does not read PROP_FORMATHTML, and EcritInfo does not write it there
        // either, so a stored HTML flag survives unseen.
        st.bHTML = !m_bVarianteMobile && nGetProprieteConvertie(PROP_FORMATHTML);
        return st;
    }

    // ---- Another sub-type -------------------------------------------------------------------------------------------

    // In each language.
    void GardeCeQuiReste(int nId, int nTypeSaisie)
    {
        // Empties the values that the new type cannot hold, language by language: if two of three
        // translations fit, those two stay and the third becomes empty.
        const int nType = m_pclElement->nGetTypeElement();
        std::vector<stANYMULTI> tab;
        m_clModifieur.bLitValeursPropriete(nId, nType, tab);
        const auto bReste = [&](const stANYMULTI& cl) { return bResteAvecType(nTypeSaisie, cl.clValeur.sVersTexte()); };
        // Leaves before writing when all of them fit, so the property's field is not touched
        // without need.
        if (std::ranges::all_of(tab, bReste)) return;
        for (stANYMULTI& stValeur : tab)
            if (!bReste(stValeur)) stValeur.clValeur = CAny(u"");
        m_clModifieur.AfficheValeursPropriete(nId, nType, tab);
    }

    void EcritInfo(const stInfoTypeSaisie& st) override
    {
        // Must be read before the base class writes: stGetInfo looks at the dialog, and afterwards
        // the old and new states could no longer be compared.
        const stInfoTypeSaisie stAvant = stGetInfo();
        CFOngletFormat::EcritInfo(st);
        for (const int nId : VALEURS_DU_TYPE)
            if (st.nTypeSaisie != stAvant.nTypeSaisie && bAvecChampPropriete(nId)) GardeCeQuiReste(nId, st.nTypeSaisie);
        // Monetary defaults are set when the euro is newly chosen for an element that does not
        // store it. Going away from the euro and back, on an element that already had it, keeps
        // its settings.
        if (st.bEuro && !stAvant.bEuro && !m_pclElement->nLitProp(PROP_ATTEURO)) InitialiseMonetaire();
        if (bChampExiste(EURO)) EcritValeurChampEntier(EURO, st.bEuro);
        SetProprieteEntier(PROP_MULTILIGNE, st.bMultiligne);
        SetProprieteEntier(PROP_MOTDEPASSE, st.bMotDePasse);
        SetProprieteEntier(PROP_JETONACTIF, st.bJetons);
        SetProprieteEntier(PROP_RICHEDIT, st.bRTF);
        if (!m_bVarianteMobile) SetProprieteEntier(PROP_FORMATHTML, st.bHTML);
        // The rest concerns a change of text format alone. Entering RTF or HTML switches off input
        // history and the persistent value, in line with their rules in REGLES; going back to
        // plain text does not switch them on again.
        if (st.bRTF == stAvant.bRTF && st.bHTML == stAvant.bHTML) return;
        if (st.bRTF || st.bHTML)
            for (const int nId : {PROP_ATTHISTOSAISIE, PROP_ATTVALEURPERSISTANTE}) SetProprieteEntier(nId, 0);
        AfficheTexte();
    }

    void ApresChangementType(const stInfoTypeSaisie& st) override
    {
        // Assisted input is dropped when the password is new compared with the stored element. If
        // the element was already a password, its setting is kept.
        if (st.bMotDePasse && !m_pclElement->nLitProp(PROP_MOTDEPASSE) && nGetProprieteConvertie(PROP_ATTSAISIEASSISTE))
            SetProprieteEntier(PROP_ATTSAISIEASSISTE, 0);
        OnMultiligne();
        AffichePlans();
    }

    void AfficheTexte()
    {
        // HTML is tested before RTF, the reverse of nPlanSousType. m_pclValeur may be null, in
        // which case there is no format to set.
        const stInfoTypeSaisie st = stGetInfo();
        if (m_pclValeur)
            m_pclValeur->FixeFormat(st.bHTML ? FORMATSAISIE_HTML : st.bRTF ? FORMATSAISIE_RTF : FORMATSAISIE_TEXTE);
    }

    void AffichePlans()
    {
        const stInfoTypeSaisie st = stGetInfo();
        // This tick is a second view of the multi-line flag, refreshed here so that it follows a
        // sub-type chosen elsewhere. OnPlusieursLignes handles the opposite direction.
        if (bChampExiste(PLUSIEURSLIGNES)) EcritValeurChampEntier(PLUSIEURSLIGNES, st.bMultiligne);
        if (bElementExiste(u"CFI_TypeSaisie")) EcritPlanChamp(u"CFI_TypeSaisie", nPlanSousType(st));
        // Pane 2 for the euro, 3 for tokens, 1 for the rest.
        if (bElementExiste(u"FenIntVoletSaisie"))
            EcritPlanChamp(u"FenIntVoletSaisie", st.bEuro ? 2 : st.bJetons ? 3 : 1);
        AfficheMasqueChampSiExiste(u"Gr_Euro", st.bEuro);
    }

    // The tick is turned into a change of sub-type. The selector works from its own m_stInfo, so
    // the flag has to be set there before SelectionneSousType, and OnSousTypeSaisie then carries
    // the selection through the tab.
    void OnPlusieursLignes()
    {
        const bool bLignes = nLitValeurChamp(PLUSIEURSLIGNES) != 0;
        SetProprieteEntier(PROP_MULTILIGNE, bLignes);
        m_pclSousType->m_stInfo.bMultiligne = bLignes;
        m_pclSousType->SelectionneSousType();
        OnSousTypeSaisie();
    }

    void OnMultiligne()
    {
        const CFOngletAutoAllUpdateUI clMaj(*this);
        const stInfoTypeSaisie st = stGetInfo();
        // Properties that follow from the number of lines come as pairs of identifier and value,
        // and differ for the mobile variant.
        for (const auto& [nId, nValeur] : tabSuiteMultiligne(st.bMultiligne, m_bVarianteMobile))
            SetProprieteEntier(nId, nValeur);
        // History needs a single line of plain text, as its rule says, so it is cleared here and
        // not merely greyed with its old value.
        if (st.bMultiligne || st.bRTF || st.bHTML) SetProprieteEntier(PROP_ATTHISTOSAISIE, 0);
    }

    void OnSansDefilement()
    {
        const CFOngletAutoAllUpdateUI clMaj(*this);
        // The tick says the opposite of the property: ticked writes 0, unticked writes 1. Applique
        // makes the same inversion when it shows the property.
        SetProprieteEntier(PROP_ATTDEFILEMENTH, !nLitValeurChamp(SANSDEFILEMENT));
    }

    void OnModeAscenseurH()
    {
        const CFOngletAutoAllUpdateUI clMaj(*this);
        // Mode 1 of the horizontal scrollbar needs horizontal scrolling, so choosing it turns that
        // on. Other modes leave the option alone, and so does the mobile variant.
        if (nGetPropriete(PROP_ATTMODEASCHORIZ) == 1 && !m_bVarianteMobile) SetProprieteEntier(PROP_ATTDEFILEMENTH, 1);
    }

    // ---- Masks ------------------------------------------------------------------------------------------------------

    // A mask for files or folders completes them, unless the user has decided otherwise.
    void OnMasqueSaisieChoisi(const stInfoTypeSaisie& st) override
    {
        constexpr int MASQUE_FICHIER = 10, MASQUE_REPERTOIRE = 65;
        if (st.nTypeSaisie != SAISIE_TEXTE || !m_bCompletionAutomatique) return;
        const int nMasque = nGetPropriete(PROP_MASQUESAISIE);
        // Written for any mask, so going from a file mask to another one switches completion off
        // again.
        SetProprieteEntier(PROP_ATTCOMPLETIONFILESYS, nMasque == MASQUE_FICHIER || nMasque == MASQUE_REPERTOIRE);
    }

    // From the user's first action on the option, masks no longer change it. The flag is worked
    // out afresh in nInitDialogue.
    void OnCompletion() { m_bCompletionAutomatique = false; }

    // Whether the calendar button can be used depends on the returned format (SANSHEURE), so its
    // group is evaluated again when that format changes.
    void OnFormatRetour() { MetAJourUIChamp(u"GR_BoutonCalendrier"); }

    // ---- Update procedures ------------------------------------------------------------------------------------------

    std::unique_ptr<CKXDialUICmd> pCreeUICmd() override { return std::make_unique<CFOngletUICmdSaisie>(stGetInfo()); }

    // Registers one update procedure per rule, under the name of the rule's control or, without
    // one, under the name of its property's field.
    template <std::size_t... i>
    void DeclareRegles(std::index_sequence<i...>)
    {
        (m_clUpdateUI.AjouteProc(REGLES[i].pszChamp ? CXYString(REGLES[i].pszChamp)
                                                    : CXYString(pszGetNomChampPropriete(REGLES[i].nPropriete)),
                                 &AppliqueRegle<i>),
         ...);
    }
    // The registered procedure is a plain function that receives just the tab and the command. The
    // rule's index therefore travels as a template argument, which gives each rule a function of
    // its own.
    template <std::size_t i>
    static void AppliqueRegle(void* pOnglet, CKXDialUICmd& clCommande)
    {
        // The pointer is first turned back into a CFOngletBase and then cast down. Going straight
        // from void* to the derived class would skip any address adjustment between the two.
        static_cast<CFOngletSaisie*>(static_cast<CFOngletBase*>(pOnglet))->Applique(REGLES[i], clCommande);
    }

    void Applique(const stREGLE& stRegle, CKXDialUICmd& clCommande)
    {
        using enum CKXDialUICmd::eCHOIX;
        // The cast holds because pCreeUICmd creates this type of command. The state is taken from
        // the command, so the rules that share it do not gather it again.
        const stInfoTypeSaisie& stInfo = static_cast<const CFOngletUICmdSaisie&>(clCommande).m_stInfo;
        // Compares addresses, not text: it works because the table uses the same constant. The
        // tick has no property of its own, so its value is refreshed here on the way.
        if (stRegle.pszChamp == SANSDEFILEMENT && bChampExiste(SANSDEFILEMENT))
            EcritValeurChampEntier(SANSDEFILEMENT, !nGetPropriete(PROP_ATTDEFILEMENTH));
        // A rule without a visibility condition leaves m_eVisible untouched, so whatever was
        // decided before stands.
        if (stRegle.uVisibleSi) clCommande.m_eVisible = bRespecte(stRegle.uVisibleSi, stInfo) ? OUI : NON;
        for (const auto& st : stRegle.tabActifSi) {
            if (!st.uSi) return;
            const bool bActif = bRespecte(st.uSi, stInfo);
            DefinitEtatActivation(clCommande, bActif, st.pszRaison);
            // Stops at the first failure; a later condition that holds would otherwise enable the
            // control again and wipe out the reason.
            if (!bActif) return;
        }
    }

    bool bRespecte(unsigned uConditions, const stInfoTypeSaisie& st) { return bRespecte(uConditions, st, *this); }

    // The options are those of the dialog, or of an element.
    template <class O>
    static bool bRespecte(unsigned uConditions, const stInfoTypeSaisie& st, O& clOptions)
    {
        // Answers whether all the conditions named in the bits hold. With EN_LIGNES (1089) and a
        // plain one-line text, TEXTE (1) holds, MULTILIGNE (64) does not, and the answer is false
        // before SANSHTML (1024) is tried.
        const bool bTexte = st.nTypeSaisie == SAISIE_TEXTE;
        const auto bVraie = [&](unsigned u) -> bool {
            switch (u) {
            case TEXTE:
                return bTexte;
            case NONTEXTE:
                return st.bTypeNonTexte();
            case BORNES:
                // Times of day are the non-text type without bounds.
                return st.bTypeNonTexte() && st.nTypeSaisie != SAISIE_HEURE;
            case NUMERIQUE:
                return st.bTypeNumerique();
            case TEXTEOUNOMBRE:
                return bTexte || st.bTypeNumerique();
            case DATE:
                return st.nTypeSaisie == SAISIE_DATE;
            case MULTILIGNE:
                return st.bMultiligne;
            case UNELIGNE:
                return !st.bMultiligne;
            case SANSMOTDEPASSE:
                return !st.bMotDePasse;
            case SANSRTF:
                return !st.bRTF;
            case SANSHTML:
                return !st.bHTML;
            case HTML:
                return st.bHTML;
            case RICHE:
                return st.bRTF || st.bHTML;
            case JETONS:
                return st.bJetons;
            case DEFILABLE:
                // Scrolling is refused for a single combination: RTF on a mobile platform.
                return !(st.bRTF && clOptions.bPlateformeMobile());
            case SANSASSISTANCE:
                return !clOptions.nGetProprieteConvertie(PROP_ATTSAISIEASSISTE);
            case MISEABLANC:
                return clOptions.nGetProprieteConvertie(PROP_ATTMISEABLANC);
            case TEXTEOUBLANC:
                return bTexte || clOptions.nGetProprieteConvertie(PROP_ATTMISEABLANC);
            case SANSHEURE:
                return !bFormatAvecHeure(clOptions.sGetFormatDate());
            case SANSROULEAU:
                // Text and numbers pass whatever their mask. For the other types the mask decides:
                // one that begins with "UseDatePicker" greys the keyboard button options.
                return bTexte || st.bTypeNumerique() ||
                       !std::u16string_view(clOptions.sGetPropriete(PROP_MASQUESAISIE).sGetChaine())
                            .starts_with(u"UseDatePicker");
            case CLAVIERLIBELLE:
                return clOptions.nGetPropriete(PROP_ATTBOUTONCLAVIERMOBILE) == 11;
            default:
                return true;
            }
        };
        // Walks the bits upwards and ends once u exceeds the request. The test of u itself ends
        // the loop if the highest bit is ever used, when the shift would give 0 and 0 would stay
        // below uConditions for ever.
        for (unsigned u = 1; u && u <= uConditions; u <<= 1)
            if ((uConditions & u) && !bVraie(u)) return false;
        return true;
    }

    // Gives an element the same reading methods as the dialog, so that one bRespecte template
    // serves both. A condition that calls a further method on its options needs that method here
    // too. It holds a reference and must not outlive the element.
    struct stOPTIONSELEMENT
    {
        const CEBaseCommun& cl;
        int nGetPropriete(int nId) const { return cl.nLitProp(nId); }
        // Reduces the stored number to a yes or no: 0 and negative values count as no.
        bool nGetProprieteConvertie(int nId) const { return cl.nLitProp(nId) > 0; }
        CXYString sGetPropriete(int nId) const { return cl.sLitProp(nId); }
        CXYString sGetFormatDate() const { return cl.sLitProp(PROP_FORMATMEMORISE); }
        bool bPlateformeMobile() const { return static_cast<const CEBase&>(cl).bPlateformeMobile(); }
    };

    static CXYString sGetFormatDate() { return sLitFormatMemorise(SAISIE_DATE); }
    static bool bFormatAvecHeure(const CXYString& sFormat)
    {
        // The whole format must match one of these. "YYYYMMDDHHmmSS" is found, so SANSHEURE fails
        // and the calendar button is greyed; "YYYYMMDD" is not found and the button stays
        // available.
        constexpr std::u16string_view AVEC_HEURE[] = {u"YYYYMMDDHHmmSS",    u"YYYYMMDDHHmmSSCC",  u"AAAAMMJJHHmmSSCC",
                                                      u"YYYYMMDDHHmmSSCCC", u"AAAAMMJJHHmmSSCCC", u"AAAAMMJJHHmmSS"};
        return std::ranges::count(AVEC_HEURE, std::u16string_view(sFormat.sGetChaine())) != 0;
    }

    void MajEtatUnicode(CKXDialUICmd& clCommande) override
    {
        using enum CKXDialUICmd::eCHOIX;
        CFOngletFormat::MajEtatUnicode(clCommande);
        const bool bTexteSimple = bRespecte(TEXTE | SANSHTML, stGetInfo());
        // A control that the base class has greyed stays greyed with the base class's reason; this
        // condition can restrict further but not enable it again.
        if (clCommande.m_eEtat != CKXDialUICmd::eETAT::GRISE)
            DefinitEtatActivation(clCommande, bTexteSimple, INCOMPATIBLE);
        // Replaces the visibility set by the base class, whatever it was.
        clCommande.m_eVisible = bTexteSimple && !m_bVarianteMobile ? OUI : NON;
    }

    // ---- Calendar ---------------------------------------------------------------------------------------------------

    bool bCalendrierDescriptible() const { return std::ranges::count(tabGetTypesAvecOnglet(), TYPE_CALENDRIER) != 0; }

    void OnBoutonCalendrier()
    {
        constexpr const char16_t* QUESTION =
            u"L'ajout d'un bouton calendrier nécessite parfois d'élargir le champ de saisie.\n"
            u"Désirez vous que cet élargissement soit fait automatiquement ?";
        if (!m_pclDocument) return;
        const bool bNouveau = !m_pclElement->nLitProp(PROP_BOUTONCALENDRIER);
        if (!nGetProprieteConvertie(PROP_BOUTONCALENDRIER)) {
            // The tick was set and removed again on an element that stores no button: the
            // placement, which the calendar defaults may have changed meanwhile, goes back to the
            // stored one.
            if (bNouveau)
                SetPropriete(PROP_ATTBINCALENDRIERSAISIE, m_pclElement->LitPropValeur(PROP_ATTBINCALENDRIERSAISIE));
            return;
        }
        // Defaults are taken when the element had no calendar button. Unticking and ticking again
        // on one that had it keeps its calendar.
        if (bNouveau) PrendCalendrierDefaut(*this);
        // Nothing is resized yet. The answer waits in the flag until bAppliqueModifications;
        // button 1 is "Oui".
        m_bElargirPourCalendrier = nQuestion2Boutons(u"", QUESTION, u"Oui", u"Non", ICONE_QUESTION) == 1;
    }

    // The two lists of changes run in parallel, so the position found in one indexes the other.
    // True when the coming apply writes a non-zero value, which excludes both an untouched button
    // and one being removed.
    bool bRecoitCalendrier() const
    {
        const auto it = std::ranges::find(m_tabProprietesModifiees, PROP_BOUTONCALENDRIER);
        return it != m_tabProprietesModifiees.end() &&
               m_tabValeursModifiees[it - m_tabProprietesModifiees.begin()].clValeur.nVersEntier();
    }

    // A control makes room for its button by itself, unless the user refused that.
    void AjouteCalendrierSurPlace(CListeFoncs& tabFoncs)
    {
        // The order matters: the button comes first, then the size is set to the rectangles asked
        // for here, before either change has run, which cancels any widening caused by the first.
        tabFoncs.push_back(pCreeModifPropChamp(clSaisie(), PROP_BOUTONCALENDRIER, CAny(1), 0));
        tabFoncs.push_back(std::make_unique<CChangePosTailleChamp>(clSaisie(), clSaisie().GetRect(),
                                                                   clSaisie().GetRectInterne(), MODE_TAILLE));
    }

    // Until the text that the masks ask for fits beside the button.
    void Elargit()
    {
        int cx = 0, cy = 0;
        if (!clSaisie().bGetTailleContenu(cx, cy)) return;
        RECT rc = clSaisie().GetRect(), rcInterne = clSaisie().GetRectInterne();
        // Missing width is content plus left indent minus inner width. With a content of 120, an
        // indent of 5 and an inner width of 100, 25 is missing; zero or less means that it fits
        // already.
        const int nManque = cx + clSaisie().nLitProp(PROP_RETRAITGAUCHE) - rcInterne.nLargeur();
        if (nManque <= 0) return;
        // Both rectangles grow by the same amount on the right, so the left edge and the margin
        // between them are unchanged.
        rc.right += nManque;
        rcInterne.right += nManque;
        bExecuteModification(std::make_unique<CChangePosTailleChamp>(clSaisie(), rc, rcInterne, MODE_TAILLE));
    }

    void OnEditeCalendrier() { DecritCalendrier(*this); }

    // ---- Checks -----------------------------------------------------------------------------------------------------

    // Of plain text, nobody could type more.
    UINT nRefusTropLong(const CXYString& sValeur, bool bStockee)
    {
        const stInfoTypeSaisie st = stGetInfo();
        if (st.nTypeSaisie != SAISIE_TEXTE || st.bRTF || st.bHTML || st.bJetons || !bAvecChampPropriete(PROP_TAILLE))
            return 0;
        const int nTaille = nGetPropriete(PROP_TAILLE);
        // A stored value under an unchanged size is let through even if it is too long, so that an
        // old element can still be edited. Shortening the size in the dialog brings the check back
        // for the same value.
        return bStockee && nTaille == m_pclElement->nLitProp(PROP_TAILLE) ? 0 : nRefusLongueur(sValeur, nTaille);
    }

    // A date or time that there isn't is shown, and not taken, nor is a text that is too long, nor bounds that leave
    // out the first value. What was stored stays.
    bool bValeursPossibles()
    {
        const int nType = nGetPropriete(PROP_TYPESAISIE);
        const CXYString sFormat = sGetPropriete(PROP_FORMATMEMORISE);
        const auto bRefuse = [&](UINT nRefus, int nId) {
            if (!nRefus) return false;
            RefuseChamp(pHandleFenetre(), pszGetNomChampPropriete(nId), nRefus);
            return true;
        };
        // The order is relied on twice: the slots are unpacked below as initial value, minimum and
        // maximum, and the last changed one receives the message about the bounds.
        constexpr int VALEURS[] = {PROP_VALEURINITIALE, PROP_BORNEMIN, PROP_BORNEMAX};
        CXYString tabValeurs[std::size(VALEURS)];
        int nChangee = 0;
        for (int i = 0; const int nId : VALEURS) {
            // The slot is taken before the test for the field, so that a missing field leaves an
            // empty text in its place and the following values do not move up.
            CXYString& sValeur = tabValeurs[i++];
            if (!bAvecChampPropriete(nId)) continue;
            sValeur = sGetPropriete(nId);
            // Equal text is not enough: under another type the same characters may no longer be
            // valid, so a change of type sends the value through the checks again.
            const bool bStockee =
                nType == m_pclElement->nLitProp(PROP_TYPESAISIE) && sValeur == m_pclElement->sLitProp(nId);
            UINT nRefus = nId == PROP_VALEURINITIALE ? nRefusTropLong(sValeur, bStockee) : 0;
            if (!nRefus && !bStockee) nRefus = nRefusInstant(nType, sFormat, sValeur);
            if (bRefuse(nRefus, nId)) return false;
            if (!bStockee) nChangee = nId;
        }
        const auto& [sInitiale, sMini, sMaxi] = tabValeurs;
        // The bounds are compared with each other and the first value when at least one of the
        // three has changed. If both minimum and maximum were edited, the refusal is shown on the
        // maximum, the last one recorded.
        return !nChangee || !bRefuse(nRefusBornesInstant(nType, sFormat, sInitiale, sMini, sMaxi), nChangee);
    }

    int nVerifieNomElement(CEBase& clElement, CXYString* psNom) override
    {
        // The values come first, then the index, then the base class's check of the name.
        // DIALOGUE_RESTE is returned at the first refusal.
        if (!bValeursPossibles()) return DIALOGUE_RESTE;
        constexpr UINT IDS_INDICEPRIS = 7236, IDS_INDICEMAXI = 7238;
        constexpr int INDICE_MAXI = 255;
        if (clSaisie().nGetIndice() > 0 && bAvecChampPropriete(PROP_ATTINDICE)) {
            const int nIndice = nGetPropriete(PROP_ATTINDICE);
            const bool bPris = std::ranges::any_of(clSaisie().tabGetMembres(), [&](const CEChampSaisie* pcl) {
                return pcl != m_pclElement && pcl->nGetIndice() == nIndice;
            });
            // 0 is accepted without looking for duplicates, since it takes the control out of its
            // array. 255 passes if no other member has it; 256 is refused, with the message about
            // the maximum even if it is also taken.
            if (nIndice > INDICE_MAXI || (nIndice && bPris)) {
                nMessageHote(pHandleFenetre(), nIndice > INDICE_MAXI ? IDS_INDICEMAXI : IDS_INDICEPRIS,
                             MB_OK | MB_ICONEXCLAMATION);
                return DIALOGUE_RESTE;
            }
        }
        return CFOngletFormat::nVerifieNomElement(clElement, psNom);
    }

    // ---- Changes beside the properties ------------------------------------------------------------------------------

    int nGetNbModifsSpecifiques() override
    {
        // Drops what an earlier attempt may have prepared, then works out the changes that are not
        // plain properties and returns their number, from 0 to 2.
        m_pclModifEuro.reset();
        m_bQuitteIndice = false;
        if (m_bModeGabaritChamp) return 0;
        // An array member whose index is set to 0 leaves the array. That is done by the
        // CModifChampIndice of bAppliqueModifications, so the index is taken off the list of
        // ordinary changes and is not written a second time.
        if (bAvecChampPropriete(PROP_ATTINDICE) && clSaisie().nGetIndice() > 0 && !nGetPropriete(PROP_ATTINDICE)) {
            m_bQuitteIndice = true;
            OublieModification(PROP_ATTINDICE);
        }
        const bool bEuro = bChampExiste(EURO) && nLitValeurChamp(EURO);
        // A change is created only if the tick differs from the element, so applying an untouched
        // dialog adds nothing for the euro.
        if (bChampExiste(EURO) && bEuro != (m_pclElement->nLitProp(PROP_ATTEURO) != 0))
            m_pclModifEuro = pCreeModifEuro(*m_pclElement, bEuro);
        return m_bQuitteIndice + (m_pclModifEuro != nullptr);
    }

    void OublieModification(int nId)
    {
        // Runs backwards so that an erase does not shift the positions still to be visited. Both
        // lists lose the same position, or values would end up on the wrong properties.
        for (std::size_t i = m_tabProprietesModifiees.size(); i-- > 0;)
            if (m_tabProprietesModifiees[i] == nId) {
                m_tabProprietesModifiees.erase(m_tabProprietesModifiees.begin() + i);
                m_tabValeursModifiees.erase(m_tabValeursModifiees.begin() + i);
            }
    }

    bool bAppliqueModifsSpecifiques() override
    {
        // Runs the euro change prepared by nGetNbModifsSpecifiques and succeeds if there is none.
        // Leaving the array is not handled here, as it went into the macro.
        return !m_pclModifEuro || bExecuteModification(std::move(m_pclModifEuro));
    }

    // ---- Preview ----------------------------------------------------------------------------------------------------

    void EcritLibelleApercu(bool bReel) override
    {
        constexpr UINT IDS_ZONESAISIE = 72003, IDS_TEXTECONSEIL = 72053;
        CFOngletFormat::EcritLibelleApercu(bReel);
        if (!m_pclCopieTravail) return;
        const CXYString sValeur = m_pclElement->sLitProp(PROP_VALEURINITIALE);
        // The real value is shown when it is asked for and not empty; otherwise a text from the
        // resources stands in, so that the style can be seen on something.
        m_pclCopieTravail->FixeValeurApercu(
            CAny(bReel && !sValeur.bEstVide() ? sValeur : sTexteRessource(IDS_ZONESAISIE)));
        EcritTexteApercu(PROP_TEXTECONSEIL, bReel && !m_pclElement->sLitProp(PROP_TEXTECONSEIL).bEstVide(),
                         IDS_TEXTECONSEIL);
    }

    // The cue is seen in an empty text, and tokens where there are some.
    bool bChangeStyleElement(CStyleElement* pclAncien, CStyleElement* pclNouveau) override
    {
        const bool bChange = CFOngletFormat::bChangeStyleElement(pclAncien, pclNouveau);
        if (!m_pclCopieTravail) return bChange;
        const auto bMontre = [](const CStyleElement* pcl, std::initializer_list<int> tabParties) {
            return pcl && std::ranges::count(tabParties, pcl->nGetIdentifiant());
        };
        const bool bConseil = bMontre(pclNouveau, {PARTIE_TEXTECONSEIL}),
                   bJetons = bMontre(pclNouveau, {PARTIE_LIBELLEJETON, PARTIE_CADREJETON});
        // The working copy is turned into a text control that can show the chosen part, whatever
        // the real type is. m_pclElement is not touched, which lets the next branch restore from
        // it.
        if (bConseil || bJetons) {
            m_pclCopieTravail->bEcritProp(PROP_TYPESAISIE, CAny(0));
            m_pclCopieTravail->bEcritProp(PROP_JETONACTIF, CAny(bJetons));
            m_pclCopieTravail->bEcritProp(PROP_VALEURINITIALE, CAny(u"")); // a value would take the place of the cue
            // The sample text gives one token per line. For the cue the text is emptied.
            m_pclCopieTravail->FixeValeurApercu(CAny(bJetons ? u"Jeton A\nJeton B" : u""));
        } else if (bMontre(pclAncien, {PARTIE_TEXTECONSEIL, PARTIE_LIBELLEJETON, PARTIE_CADREJETON})) {
            for (const int nId : {PROP_JETONACTIF, PROP_TYPESAISIE, PROP_VALEURINITIALE})
                m_pclCopieTravail->bEcritProp(nId, m_pclElement->LitPropValeur(nId));
            EcritLibelleApercu(!nLitValeurChamp(u"CocheValeurChamp"));
        } else
            return bChange;
        return true;
    }

    const CPtrSaisieMultilangue m_pclConseil, m_pclValeur;
    CFDCPopupImageNbEtatSelonNote m_clCroixJeton;
    // Set by nGetNbModifsSpecifiques and handed over by bAppliqueModifsSpecifiques; null when the
    // euro does not change.
    std::unique_ptr<CFoncUtil> m_pclModifEuro;
    static constexpr DWORD MODE_TAILLE = 0;
    // The answer given in OnBoutonCalendrier, valid until the next successful apply.
    bool m_bElargirPourCalendrier = false;
    bool m_bCompletionAutomatique = false; // the mask decides on it
    bool m_bQuitteIndice = false;          // the control leaves its array
};

// These two constants exist for the effect of their initialisation: one registers the tab for
// TYPE_SAISIE, the other declares bUtile for the same type.
const CClasseOnglet<CFOngletSaisie> s_clClasse{TYPE_SAISIE};
const bool s_bOptions = bDeclareOptionsUtiles(TYPE_SAISIE, &CFOngletSaisie::bUtile);

} // namespace
