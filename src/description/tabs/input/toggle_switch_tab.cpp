// The description of a toggle switch. Its parts are styled for the position and the states that two lists of the style
// pane tell; the preview is in the first of them.

#include "description/framework/toggle_switch_tab_base.h"
#include "description/sections/style_section.h"
#include "dialogs/controls/small_choice_dialogs.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "elements/base/control_element.h"
#include "elements/controls/input/option_elements.h"
#include "elements/controls/input/toggle_switch_element.h"
#include "platform/live/interface/live_object.h"
#include "platform/live/interface/property_ids.h"
#include "styles/dialogs/toggle_images_dialog.h"

#include <algorithm>

namespace {

// Lets the user style a toggle switch for a chosen set of states and a chosen position, and shows
// the result on a working copy of the element. The mask of states lives in the note of the state
// list; the position is the selected row of the other list. A change in either ends in
// AppliqueEtatStyle, which informs the style section, puts the preview in the matching state and
// repaints it. Choosing another style element passes through bChangeStyleElement, which refreshes
// captions, hints and preview. The lists must be filled before these paths read them.
constexpr const char16_t *ETATS = u"FIStyle_CBX_Etat", *POSITIONS = u"FIStyle_CBX_ValeurIAB";
// 0x1F is the sum of the five state bits, 1 + 2 + 4 + 8 + 16. 256 lies outside them, so the row
// for several states can't be confused with a real mask.
constexpr int TOUS_LES_ETATS = 0x1F, PLUSIEURS_ETATS = 256, LES_DEUX_POSITIONS = 2;

// States have one bit each. Those that no row stands for are kept in the note of the list.
constexpr struct
{
    UINT nIdLibelle;
    int nImage, nMasque;
} LIGNES_ETATS[] = {{3570, 2, 1},
                    {3572, 4, 2},
                    {43658, 6, 4},
                    {40622, 5, 8},
                    {3571, 3, 16},
                    {43659, 7, TOUS_LES_ETATS},
                    {43660, 7, PLUSIEURS_ETATS}};

// Gives the value of the row that shows a mask. 4 has its own row and comes back as 4; 3, which
// joins bits 1 and 2, has none and gives PLUSIEURS_ETATS.
int nMasqueDansListe(int nMasque)
{
    const bool bLigne = std::ranges::any_of(LIGNES_ETATS, [=](const auto& st) { return st.nMasque == nMasque; });
    return bLigne ? nMasque : PLUSIEURS_ETATS;
}

// Reads the note and not the selected row, since the row for several states doesn't tell which
// ones are meant.
int nGetMasqueRetenu() { return _wtoi(sLitPropChaineChamp(ETATS, PROP_NOTE)); }

class CFOngletInterrupteurABascule final : public CFOngletInterrupteurABasculeCommun
{
public:
    explicit CFOngletInterrupteurABascule(const stCREATIONONGLET& stCreation)
        : CFOngletInterrupteurABasculeCommun(stCreation),
          m_pclLibelleOn(pCreeSaisieMultilangue(u"LIBELLE_OPTION_ON_", clGetChamps())),
          m_pclLibelleOff(pCreeSaisieMultilangue(u"LIBELLE_OPTION_OFF_", clGetChamps()))
    {
    }

private:
    // The table is built once, on the first call, by adding these handlers to the common ones. A
    // new position goes straight to AppliqueEtatStyle because the mask doesn't change with it.
    tACTIONS pGetTableActions() override
    {
        using C = CFOngletInterrupteurABascule;
        static const CActions s_cl(CFOngletInterrupteurABasculeCommun::pGetTableActions(),
                                   {{u"OnChangeEtatStyle", &C::OnEtatStyle},
                                    {u"OnChangeOnOffStyle", &C::AppliqueEtatStyle},
                                    {u"OnStyle_SelChoixCadre", &C::OnChoixCadre},
                                    {u"OnStyle_BtnParamBoutonCadre", &C::OnParametreImages}});
        return s_cl;
    }

    // The lists come first, so that anything the common initialisation calls back here finds a
    // mask in the note and a selected position.
    void nInitDialogue() override
    {
        if (bChampExiste(ETATS)) RemplitListesEtatStyle();
        CFOngletInterrupteurABasculeCommun::nInitDialogue();
    }

    tPROPSOUSELEMENTS pGetTableProprietesOptions() override
    {
        static constexpr stPROPSOUSELEMENT s_tab[] = {{0, PROP_LIBELLE, u"LIBELLE_OPTION"},
                                                      {1, PROP_VALEURRENVOYEE, u"VALEURRENVOYEE_OPTION"}};
        return s_tab;
    }
    std::span<const int> pGetProprietesTousAgencements() override
    {
        static constexpr int s_tab[] = {PROP_ATTMODEAFFICHAGEINTERRUPTEURBASCULE, PROP_ATTCADRAGEHLIBELLEOPTION,
                                        PROP_ATTCADRAGEHLIBELLEOPTION_INTERNE, PROP_ATTLARGEURCURSEUR_DEMIGLISSIERE};
        return s_tab;
    }
    // Captions are written after the properties, so they stand over any that the update put in the
    // copy.
    void AvantMajApercu() override
    {
        MajProprietesApercu();
        MontreLibelles();
    }

    // The captions as they were typed last, or letters while the looks of captions are chosen.
    void MontreLibelles()
    {
        constexpr const char16_t* SAISIES[] = {u"LIBELLE_OPTION_OFF_", u"LIBELLE_OPTION_ON_"};
        // The condition also fetches the child: the loop ends after two, at a missing child, or at
        // once without a working copy. Child 0 is the off position. Without an input field for a
        // caption, the element's own is used.
        for (int i = 0; CEBase* pcl = m_pclCopieTravail && i < 2 ? m_pclCopieTravail->pGetEnfantBase(i) : nullptr; ++i)
            pcl->bEcritProp(PROP_LIBELLE, m_bLettres ? CXYString(i ? u"#B" : u"#A")
                                          : bChampExiste(SAISIES[i])
                                              ? sLitValeurChamp(SAISIES[i])
                                              : m_pclElement->pGetEnfantBase(i)->sLitProp(PROP_LIBELLE));
    }

    // ---- States and positions that are styled -----------------------------------------------------------------------

    void RemplitListesEtatStyle()
    {
        constexpr int IMAGES_ETATS = 119;
        // The index becomes the value of the row: 0 and 1 are handed to the preview as its value,
        // 2 is LES_DEUX_POSITIONS.
        constexpr UINT NOMS_POSITIONS[] = {72240, 72241, 43659};
        nListeVide(ETATS);
        for (const auto& st : LIGNES_ETATS)
            AjouteElementListeResImageValeur(ETATS, st.nIdLibelle, IMAGES_ETATS, st.nImage, st.nMasque);
        // Needs the rows above, as it looks for the one to select.
        RetientMasque(TOUS_LES_ETATS);
        nListeVide(POSITIONS);
        for (int i = 0; i < std::ssize(NOMS_POSITIONS); ++i)
            AjouteElementListeResValeur(POSITIONS, NOMS_POSITIONS[i], i);
        nListeSelectionne(POSITIONS, 1);
    }

    // The note keeps the exact mask and the row merely displays it: 5 is noted as 5 while the row
    // for several states is selected.
    void RetientMasque(int nMasque)
    {
        EcritPropChamp(ETATS, PROP_NOTE, sChaineFormatee(u"%d", nMasque));
        nListeSelectionne(ETATS, nListeCherche(ETATS, nMasqueDansListe(nMasque)));
    }

    // Several states are ticked in a dialog.
    void OnEtatStyle()
    {
        const int nAvant = nGetMasqueRetenu();
        int nMasque = _wtoi(sListeValeurSelectionnee(ETATS));
        if (nMasque == PLUSIEURS_ETATS) {
            CFChoixMultipleEtatChamp clChoix(nAvant, pHandleFenetre());
            // Cancelling gives back the earlier mask.
            nMasque = clChoix.nOuvreModal() == DIALOGUE_VALIDE ? clChoix.nGetMasque() : nAvant;
        }
        // Called even when the mask is unchanged, because the list still stands on the row for
        // several states after a cancelled dialog. A single state ticked there gets its own row
        // selected.
        RetientMasque(nMasque);
        if (nMasque != nAvant) AppliqueEtatStyle();
    }

    void AppliqueEtatStyle()
    {
        clGetSectionStyle().OnEtatPropre();
        MontreEtatStyle();
        RafraichitApercu();
    }

    bool bChangeStyleElement(CStyleElement* pclAncien, CStyleElement* pclNouveau) override
    {
        CFOngletInterrupteurABasculeCommun::bChangeStyleElement(pclAncien, pclNouveau);
        if (!m_pclCopieTravail || !bChampExiste(ETATS)) return true;
        // Letters are shown for a multiple element whose position reports a negative state.
        m_bLettres =
            pclNouveau && dynamic_cast<CStyleElementMulti*>(pclNouveau) && stGetPositionBascule(*pclNouveau).nEtat < 0;
        MontreLibelles();
        const bool bPlusieurs = dynamic_cast<CStyleElementMulti*>(pclNouveau) != nullptr;
        const bool bLibelles = pclNouveau && (pclNouveau->dwGetOptions() & ELTSTYLE_POLICE);
        // An empty text removes the hint left by the element selected before.
        const auto Indique = [&](const char16_t* psz, bool bValeurs) {
            if (bChampExiste(psz))
                EcritPropChamp(psz, PROP_TEXTECONSEIL, bValeurs ? sTexteRessource(IDS_VALEURMULTIPLE) : CXYString());
        };
        for (const char16_t* psz : {u"CouleurPolice", u"COULEUR", u"COULEURPERSO"}) Indique(psz, bPlusieurs);
        Indique(u"Cadre", bPlusieurs && !bLibelles);
        LOGFONTW stPolice{}; // the name of one that all texts have stays: it may not be installed here
        // The name stays empty if no font is read. The hint is then set for several captions and
        // cleared for other elements; when a name is found, the field is left alone.
        if (bLibelles && m_stApercu.pclObjet) pclNouveau->bLitPolice(*m_stApercu.pclObjet, stPolice);
        if (!stPolice.lfFaceName[0]) Indique(u"Police.COMBO_Police", bPlusieurs && bLibelles);
        MontreEtatStyle();
        return true;
    }

    void MontreEtatStyle()
    {
        constexpr int AU_REPOS = 0, SURVOL = 1, ENFONCE = 2, AVEC_FOCUS = 3, ETAT_GRISE = 4;
        // Indexed by state number less one, so the number must be from 1 to 5: state 2 gives
        // ENFONCE, state 5 gives SURVOL. State 3 is drawn at rest, its greyed look coming from the
        // initial state below.
        constexpr int ETATS_DESSIN[] = {AU_REPOS, ENFONCE, AU_REPOS, AVEC_FOCUS, SURVOL}, GRISE = 3;
        if (!m_pclCopieTravail || !m_pclChampRuntime) return;
        const int nEtat = nPremierEtatDuMasque(nGetMasqueRetenu());
        m_pclChampRuntime->FixeEtatDessin(ETATS_DESSIN[nEtat - 1]);
        // Leaving the greyed state restores the initial state of the edited element.
        const int nEtatInitial = nEtat == GRISE ? ETAT_GRISE : m_pclElement->nLitProp(PROP_ETATINITIAL);
        if (m_pclCopieTravail->nLitProp(PROP_ETATINITIAL) != nEtatInitial)
            m_pclCopieTravail->bEcritProp(PROP_ETATINITIAL, CAny(nEtatInitial));
        const int nPosition = _wtoi(sListeValeurSelectionnee(POSITIONS));
        // With both positions chosen, the preview stays in the one it already shows.
        if (nPosition != LES_DEUX_POSITIONS) m_pclCopieTravail->FixeValeurApercu(CAny(nPosition));
    }

    // ---- Pictures in place of the slide or the knob -----------------------------------------------------------------

    CStyleElementMulti* pGetCadre() const
    {
        // Null tells callers that there is nothing to change. The test of the preview object
        // matters to ChangeImages, which dereferences it.
        auto* pclMulti = dynamic_cast<CStyleElementMulti*>(m_pclStyleElementCourant);
        return pclMulti && pclMulti->bEstCadre() && m_stApercu.pclObjet ? pclMulti : nullptr;
    }

    void ChangeImages(CStyleElementMulti& clCadre, const stIMAGESBASCULE& stImages)
    {
        clCadre.FixeImages(stImages, *m_stApercu.pclObjet);
        clCadre.EcritEtatVolet();
        RafraichitApercu();
    }

    // Works on a copy of the pictures, so a cancelled dialog leaves the frame as it was. True
    // means that the pictures were applied.
    bool bParametreImages(bool bDemandees)
    {
        CStyleElementMulti* pclCadre = pGetCadre();
        if (!pclCadre) return false;
        stIMAGESBASCULE stImages = pclCadre->stGetImages();
        if (CFParamImageIAB(stImages, *this, bDemandees).nOuvreModal() != DIALOGUE_VALIDE) return false;
        ChangeImages(*pclCadre, stImages);
        return true;
    }
    void OnParametreImages() { bParametreImages(false); }

    void OnChoixCadre()
    {
        constexpr const char16_t* CHOIX = u"FIStyle_SEL_ChoixCadre";
        constexpr int IMAGES = 1, DESSINE = 2;
        CStyleElementMulti* pclCadre = pGetCadre();
        if (!pclCadre) return;
        if (nLitValeurChamp(CHOIX) == IMAGES) {
            // Without accepted pictures the choice returns to the drawn frame.
            if (!bParametreImages(true)) EcritValeurChampEntier(CHOIX, DESSINE);
            return;
        }
        stIMAGESBASCULE stImages = pclCadre->stGetImages();
        // Empties just the pictures flagged in tabVoulues; an entry without the flag is kept.
        for (int i = 0; i < 2; ++i)
            if (stImages.tabVoulues[i]) stImages.tabImages[i] = {};
        ChangeImages(*pclCadre, stImages);
    }

    static constexpr UINT IDS_VALEURMULTIPLE = 43807;

    const CPtrSaisieMultilangue m_pclLibelleOn, m_pclLibelleOff;
    bool m_bLettres = false; // in the preview
};

// A position is described with its switch.
std::unique_ptr<CFOngletBase> pNouveauPourPosition(const stCREATIONONGLET& st)
{
    // The tab is opened on the parent, which must exist; document, parent window and sFenetre pass
    // through unchanged.
    return std::make_unique<CFOngletInterrupteurABascule>(
        stCREATIONONGLET{st.pclDocument, *st.clElement.pGetParentBase(), st.hParent, st.sFenetre});
}

const CClasseOnglet<CFOngletInterrupteurABascule> s_clClasse{CEChampInterrupteurABascule::TYPE};
// Initialising this constant is what declares the function for the type of a position.
const PFNNOUVELONGLET s_pfnPosition = pfnDeclareOnglet(CEOptionInterrupteurABascule::TYPE, &pNouveauPourPosition);

} // namespace
