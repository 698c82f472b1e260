// The description of a button. Its caption and frame are styled for each of its states, or for all of them at once; one
// button of a window may be run by the window's timer.

#include "base/containers/name_tables.h"
#include "base/drawing/image_options_record.h"
#include "base/drawing/nine_image_record.h"
#include "base/text/multilingual_string_lists.h"
#include "description/framework/control_tab_base.h"
#include "description/sections/style_section.h"
#include "dialogs/controls/arrow_button_popup.h"
#include "dialogs/controls/button_positions_dialog.h"
#include "dialogs/controls/picture_animation_dialog.h"
#include "dialogs/frames/nine_image_dialog.h"
#include "dialogs/pictures/image_display_options.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "elements/base/control_element.h"
#include "elements/looks/control_pictures.h"
#include "elements/properties/following_values.h"
#include "elements/window/window_element.h"
#include "modifications/properties/window_property_change.h"
#include "module/services/resource_strings.h"
#include "platform/live/interface/live_object.h"
#include "platform/live/interface/picture_stretching.h"
#include "platform/live/interface/property_ids.h"
#include "styles/objects/style_object_factory.h"
#include "styles/parts/button_parts.h"
#include "view/document/window_document.h"

#include <algorithm>

namespace {

// Edits a button through the common control tab, and adds what a button has of its own. A combo of
// states steers the style panel: nGetIndiceElement turns the listed caption or frame into the part
// for the chosen state. The timer belongs to the window, so its changes are gathered by
// nGetNbModifsSpecifiques and carried out by bAppliqueModifsSpecifiques. Dialogues and popups
// write back properties only when accepted. Opening the tab and applying it both reread the timer,
// the arrow, the picture's movement and the caption's format.
constexpr const char16_t *ETAT = u"Etat", *MINUTERIE = u"INT_BTNVALIDE", *GROUPE_MINUTERIE = u"GR_BTNVALIDE",
                         *LIBELLE_RTF = u"INT_RTF", *FLECHE = u"BTN_BoutonFleche",
                         *ANIMATION = u"BTN_ATTPARAMANIMPICTOBOUTON";

// In the order of their rows.
constexpr struct
{
    // Row n of the combo is entry n - 1: row 1 stands for all states, and row 2 for state 0.
    int nEtat;
    UINT nIdLibelle;
    int nImage;
} ETATS[] = {{ETATSBOUTON_TOUS, 43659, 7}, {0, 3570, 2}, {1, 3571, 3}, {2, 3572, 4}, {3, 40622, 5}};
constexpr int IMAGES_ETATS = 119;

constexpr int PARTIE_SEPARATEURFLECHE = 147;
// Has to stay in ascending order: InitialiseOngletSpecifique keeps the last size that fits.
constexpr int TAILLES_PICTO[] = {16, 24, 32, 40, 48, 64, 80, 128, 256};
constexpr int DELAI_MINUTERIE = 10; // seconds

// Looks of the caption that a text keeps when it becomes a rich one, and the attribute that each comes to.
constexpr DWORD STYLE_TAILLE = 4098;
// Style 4100 is listed twice on purpose of the result: one look sets two attributes of the text.
constexpr std::pair<DWORD, int> ATTRIBUTS_RTF[] = {{4097, 6}, {STYLE_TAILLE, 5}, {4099, 0}, {4101, 1},
                                                   {4100, 2}, {4100, 8},         {4106, 3}};

// Of a part that is styled state by state; -1 for the others.
int nEtatPartie(const CStyleElement& clPartie)
{
    // The two kinds of part share no type that gives the state, so each is tried in turn.
    if (const auto* pcl = dynamic_cast<const CStyleElementCadreBouton*>(&clPartie)) return pcl->nGetEtatBouton();
    const auto* pcl = dynamic_cast<const CStyleElementLibelleBouton*>(&clPartie);
    return pcl ? pcl->nGetEtatBouton() : -1;
}

// Holds the two picture inputs for as long as the tab lives, and the pending changes to the window
// between their counting and their execution.
class CFOngletBouton final : public CFOngletChamp
{
public:
    explicit CFOngletBouton(const stCREATIONONGLET& stCreation)
        : CFOngletChamp(stCreation),
          m_pclSaisieImage(pCreeObjetChampHote(pszGetNomChampPropriete(PROP_IMAGE), clGetChamps(), pCreeSaisieImage())),
          m_pclSaisieImageFond(
              pCreeObjetChampHote(pszGetNomChampPropriete(PROP_IMAGEFOND), clGetChamps(), pCreeSaisieImage()))
    {
    }

private:
    tACTIONS pGetTableActions() override
    {
        using C = CFOngletBouton;
        static const CActions s_cl(CFOngletChamp::pGetTableActions(),
                                   {{u"ETA", &C::OnChangeEtat},
                                    {u"OnTypeFleche", &C::OnTypeFleche},
                                    {u"BTNVALIDE", &C::OnBoutonValidation},
                                    {u"OnMode9Image", &C::OnMode9Image},
                                    {u"OnStyleBtnPosLibellePerso", &C::OnPositionLibrePerso},
                                    {u"OnLibelleRTF", &C::OnLibelleRTF},
                                    {u"OnEditParamAnimationPictoBouton", &C::OnParamAnimationPicto}});
        return s_cl;
    }

    void nInitDialogue() override
    {
        constexpr int ACTION_CLIC = 18;
        // Filled first, so that a state asked for while the base class initialises finds row 1
        // selected.
        if (bChampExiste(ETAT)) RemplitComboEtat();
        CFOngletChamp::nInitDialogue();
        if (!m_bModeGabaritChamp) InitialiseActionsClic(ACTION_CLIC);
        RemplitMinuterie();
        MajBoutonFleche();
        MajBoutonAnimationPicto();
        AjouteMajUI<&CFOngletBouton::MajEtatDecor9Images>(u"BTN_DECOR9IMAGE");
        AjouteMajUI<&CFOngletBouton::MajEtatReductionRuban>(pszGetNomChampPropriete(PROP_ATTREDUTIONDSRUBAN));
        InitialiseLibelleRTF();
        MetAJourUIChamp();
    }

    bool ApresApplication(bool bApplique) override
    {
        // A failure of the base class is passed on. When nothing was applied, the fields are still
        // right and aren't reread.
        if (!CFOngletChamp::ApresApplication(bApplique)) return false;
        if (!bApplique) return true;
        RemplitMinuterie();
        MajBoutonFleche();
        MajBoutonAnimationPicto();
        InitialiseLibelleRTF();
        return true;
    }

    std::span<const int> pGetProprietesTousAgencements() override
    {
        static constexpr int s_tab[] = {
            PROP_IMAGE,          PROP_IMAGE_ETAT,         PROP_ATTOPTIONIMAGE,   PROP_IMAGEFOND,
            PROP_IMAGEFOND_ETAT, PROP_ATTOPTIONIMAGEFOND, PROP_ATTOPTION9IMAGES, PROP_ATTMODEETIREMENTIMAGE};
        return s_tab;
    }

    // ---- States -----------------------------------------------------------------------------------------------------

    void RemplitComboEtat()
    {
        nListeVide(ETAT);
        for (int i = 0; i < std::ssize(ETATS); ++i)
            AjouteElementListeResImageValeur(ETAT, ETATS[i].nIdLibelle, IMAGES_ETATS, ETATS[i].nImage, i);
        nListeSelectionne(ETAT, 1);
    }

    int nGetEtatSelectionne()
    {
        // A tab without the combo counts as row 1. A row out of range, such as 0 for no selection,
        // falls back to all states; row 3 gives ETATS[2], which is state 1.
        const int nLigne = bChampExiste(ETAT) ? nListeSelectionN(ETAT, 1) : 1;
        return ETATS[nLigne >= 1 && nLigne <= std::ssize(ETATS) ? nLigne - 1 : 0].nEtat;
    }

    // The list has one row for the caption, and one for the frame: the combo tells for which state.
    bool bPartieListee(const CStyleElement& clPartie) override
    {
        // Leaves out the parts of single states, which are reached through the combo. Parts
        // without states are listed as usual.
        const int nEtat = nEtatPartie(clPartie);
        return nEtat == -1 || nEtat == ETATSBOUTON_TOUS;
    }

    int nGetIndiceElement() override
    {
        const int nIndice = CFOngletChamp::nGetIndiceElement();
        // An index outside the array goes back unchanged, so the -1 of the base class still means
        // no element.
        if (nIndice < 0 || nIndice >= std::ssize(m_tabStyleElements)) return nIndice;
        const CStyleElement& clListee = *m_tabStyleElements[nIndice];
        if (nEtatPartie(clListee) == -1) return nIndice;
        // Looks for a part of the same class with the state of the combo. The search begins at the
        // listed part, so the parts for single states have to come after the one for all states.
        // With the caption at index 4 and state 2 chosen, it returns the first caption from 4 on
        // that has state 2, and 0 if there is none.
        for (int i = nIndice; i < std::ssize(m_tabStyleElements); ++i)
            if (m_tabStyleElements[i]->pGetClasseRuntime() == clListee.pGetClasseRuntime() &&
                nEtatPartie(*m_tabStyleElements[i]) == nGetEtatSelectionne())
                return i;
        return 0;
    }

    void OnChangeEtat()
    {
        const int nEtat = nGetEtatSelectionne();
        // The live control can't draw all states at once, so that choice shows state 0.
        if (m_pclChampRuntime) m_pclChampRuntime->FixeEtatDessin(nEtat == ETATSBOUTON_TOUS ? 0 : nEtat);
        RafraichitApercu();
        // Selects the style part again: the row in the list hasn't changed, but nGetIndiceElement
        // now leads to another part.
        clGetSectionStyle().OnSelection();
    }

    // The arrow is seen while its separator is styled, also on a button that has none.
    bool bChangeStyleElement(CStyleElement* pclAncien, CStyleElement* pclNouveau) override
    {
        const bool bChange = CFOngletChamp::bChangeStyleElement(pclAncien, pclNouveau);
        if (bPlateformeMobile() || !m_pclCopieTravail) return bChange;
        const bool bSeparateur = pclNouveau && pclNouveau->nGetIdentifiant() == PARTIE_SEPARATEURFLECHE;
        // Only the working copy is changed. When another part is chosen, the arrow mode goes back
        // to the one that the element has.
        const int nFleche = bSeparateur ? stFLECHEBOUTON::SEPAREE : m_pclElement->nLitProp(PROP_ATTMODEBOUTONFLECHE);
        // Writes only a real difference, which spares the working copy a needless update.
        if (m_pclCopieTravail->nLitProp(PROP_ATTMODEBOUTONFLECHE) != nFleche)
            m_pclCopieTravail->bEcritProp(PROP_ATTMODEBOUTONFLECHE, CAny(nFleche));
        return true;
    }

    void FixeEtatSurcharge(bool bLectureSeule) override
    {
        CFOngletChamp::FixeEtatSurcharge(bLectureSeule);
        const bool bImageFond = !sGetPropriete(PROP_IMAGEFOND).bEstVide(); // drawn in place of the frame
        for (const CTReference<CStyleElement>& pcl : m_tabStyleElements) {
            // A frame hidden by the background picture can be looked at but not edited.
            if (bImageFond && dynamic_cast<CStyleElementCadreBouton*>(pcl.pclGet())) pcl->FixeLectureSeule(true);
            // AfficheVoletStyle calls this method again, and the test of bAvecCallback keeps a
            // caption from getting a second callback.
            if (auto* pclLibelle = dynamic_cast<CStyleElementLibelleBouton*>(pcl.pclGet());
                pclLibelle && !pclLibelle->bAvecCallback())
                pclLibelle->AjouteCallback(*clCreeCompte<CImplSimpleCallBack_VOID<CFOngletBouton>>(
                    this, &CFOngletBouton::OnLibelleStyleModifie));
        }
    }

    // The picture may have been chosen since.
    void AfficheVoletStyle() override
    {
        CFOngletChamp::AfficheVoletStyle();
        // Run again before the current part is reloaded, so that the panel takes up the new
        // read-only state of the frame.
        FixeEtatSurcharge(false);
        clGetSectionStyle().RechargeCourant();
    }

    void OnLibelleStyleModifie()
    {
        // The callback set in FixeEtatSurcharge leads here, so an edit of the caption's style
        // shows on the working copy.
        if (m_pclCopieTravail) m_pclCopieTravail->ReappliqueStyle();
    }

    void OnPositionLibrePerso()
    {
        if (!m_pclCopieTravail) return;
        CFPositionnementLibreBtn clDialogue(*m_pclCopieTravail, nGetEtatSelectionne(), m_pclDocument, true,
                                            pHandleFenetre());
        if (clDialogue.nOuvreModal() == DIALOGUE_VALIDE) {
            // The positions go to the previewed object first. The current style part then reads
            // its state from that object, and the panel is written from the part; in another order
            // it would show the old positions.
            clDialogue.CopiePositionsLibres(*m_stApercu.pclObjet);
            if (m_pclStyleElementCourant) {
                m_pclStyleElementCourant->LitEtatSource(*m_stApercu.pclObjet, true);
                m_pclStyleElementCourant->EcritEtatVolet();
            }
        }
        // Runs after a cancel too, as the dialogue was opened on the working copy itself.
        RafraichitApercu();
    }

    // ---- The window's timer -----------------------------------------------------------------------------------------

    // Null where the tab doesn't edit it.
    CEFenetre* pGetFenetreMinuterie()
    {
        // The single gate for the timer: each method below asks here, and a null leaves the fields
        // alone, gives 0 or yields no change.
        return m_pclDocument && !m_bModeGabaritChamp && !m_bInfosPartagees && bChampExiste(MINUTERIE)
                   ? m_pclElement->pGetFenetre()
                   : nullptr;
    }

    void RemplitMinuterie()
    {
        constexpr UINT IDS_AUTREBOUTON = 11756;
        CEFenetre* pclFenetre = pGetFenetreMinuterie();
        if (!pclFenetre) return;
        const int nType = pclFenetre->nGetTypeElement();
        // These two properties are shown from the window, under the window's type, not from the
        // button.
        for (const int nId : {PROP_ATTVALIDEAUTO, PROP_ATTLIBVALIDEAUTO})
            m_clModifieur.AffichePropriete(nId, nType, *pclFenetre);
        const CXYString sBouton = pclFenetre->sLitProp(PROP_ATTBTNVALIDEAUTO);
        const bool bActive = pclFenetre->nLitProp(PROP_ATTVALIDEAUTO) != 0;
        // The box is ticked only if the timer is on and names this button. If it is on for another
        // one, the box stays clear and the text names that button; if it is off, there is no text.
        const bool bCeBouton = bActive && bMemeNom(sBouton, m_pclElement->sGetNom());
        EcritValeurChampEntier(MINUTERIE, bCeBouton);
        CXYString sInfo;
        if (bActive && !bCeBouton && !sBouton.bEstVide()) bFormateRessourceXY(IDS_AUTREBOUTON, sInfo, sBouton);
        EcritValeurChamp(u"LIB_INFOBTNVALIDE", sInfo);
        AfficheMasqueChamp(u"LIB_INFOBTNVALIDE", !sInfo.bEstVide());
        GriseMinuterie();
    }

    void GriseMinuterie()
    {
        // The cast gives both branches the type void, which the conditional operator needs here.
        nLitValeurChamp(MINUTERIE) ? ActiveChamp(GROUPE_MINUTERIE)
                                   : static_cast<void>(DesactiveChamp(GROUPE_MINUTERIE));
    }

    int nGetMinuterie(int nId)
    {
        const CEFenetre* pclFenetre = pGetFenetreMinuterie();
        // Reads what the tab's fields hold now, which may differ from the window until the changes
        // are applied.
        return pclFenetre ? m_clModifieur.nLitEntier(nId, pclFenetre->nGetTypeElement()) : 0;
    }

    void OnBoutonValidation()
    {
        const CEFenetre* pclFenetre = pGetFenetreMinuterie();
        if (!pclFenetre) return;
        GriseMinuterie();
        if (!nLitValeurChamp(MINUTERIE)) return;
        // Ticking the box fills only what is 0: an empty delay becomes 10 seconds, but a delay of
        // 30 stays. The second property becomes 1 in the same way.
        for (const auto& [nId, nDefaut] : {std::pair(PROP_ATTVALIDEAUTO, DELAI_MINUTERIE), {PROP_ATTLIBVALIDEAUTO, 1}})
            if (!nGetMinuterie(nId)) m_clModifieur.SetProprieteEntier(nId, pclFenetre->nGetTypeElement(), nDefaut);
    }

    int nGetNbModifsSpecifiques() override
    {
        // Counting may happen more than once, and without this each count would add the same
        // changes again.
        m_tabModifsFenetre.clear();
        const CEFenetre* pclFenetre = pGetFenetreMinuterie();
        if (!pclFenetre) return 0;
        const auto Collecte = [&](int nId, const CAny& clValeur) {
            // A property that the window lacks, or that already has the value, makes no change.
            if (pclFenetre->bProprieteExiste(nId) && !bValeursEgales(clValeur, pclFenetre->LitPropValeur(nId)))
                m_tabModifsFenetre.emplace_back(nId, clValeur);
        };
        const CXYString sBouton = pclFenetre->sLitProp(PROP_ATTBTNVALIDEAUTO);
        if (nLitValeurChamp(MINUTERIE)) {
            // Takes the name from the tab's field, so that a rename made in the same edit reaches
            // the window. The comparison below uses the element's present name, which is the one
            // that the window may hold.
            Collecte(PROP_ATTBTNVALIDEAUTO, CAny(sGetPropriete(PROP_NOM)));
            for (const int nId : {PROP_ATTVALIDEAUTO, PROP_ATTLIBVALIDEAUTO}) Collecte(nId, CAny(nGetMinuterie(nId)));
        } else if (!sBouton.bEstVide() && bMemeNom(sBouton, m_pclElement->sGetNom())) {
            // Clearing the box stops the timer only if it ran this button. A timer set for another
            // button is left alone.
            Collecte(PROP_ATTBTNVALIDEAUTO, CAny(u""));
            Collecte(PROP_ATTVALIDEAUTO, CAny(0));
        }
        return static_cast<int>(m_tabModifsFenetre.size());
    }

    bool bAppliqueModifsSpecifiques() override
    {
        // Relies on the list made by nGetNbModifsSpecifiques. It stops at the first change that
        // fails, with the earlier ones already carried out; an empty list succeeds.
        return std::ranges::all_of(m_tabModifsFenetre, [&](const auto& modif) {
            return bExecuteModification(std::make_unique<CModifPropFenetre>(modif.first, modif.second, 0));
        });
    }

    // ---- Images -----------------------------------------------------------------------------------------------------

    void InitialiseOngletSpecifique() override
    {
        constexpr unsigned GENRE_FONDBOUTON = 12;
        CFOngletChamp::InitialiseOngletSpecifique();
        if (CSaisieImageFDCOptionBase* pcl = pGetOptionsSaisieImage(m_pclSaisieImageFond)) {
            // The inputs are given the names of the fields for states and steps, so that they can
            // work with those fields themselves.
            pcl->FixeNbEtatsChamp(pszGetNomChampPropriete(PROP_IMAGEFOND_ETAT));
            pcl->FixeChampNbEtapes(pszGetNomChampPropriete(PROP_ATTNBETAPEANIMATION));
            pcl->RemplaceParValeurUnique(GENRE_FONDBOUTON);
            pcl->FixeActionBouton(ISaisieImageFDCOption::BOUTON_OPTIONS, this, &CFOngletBouton::OnDescriptionImageFond);
        }
        if (CSaisieImageFDCOptionBase* pcl = pGetOptionsSaisieImage(m_pclSaisieImage)) {
            pcl->FixeNbEtatsChamp(pszGetNomChampPropriete(PROP_IMAGE_ETAT));
            pcl->FixeActionBouton(ISaisieImageFDCOption::BOUTON_OPTIONS, this, &CFOngletBouton::OnDescriptionImage);
            const RECT rc = m_pclElement->GetRect();
            // Keeps the largest size that fits the shorter side: a button of 100 by 35 gives 32,
            // since 40 is too large. Below 16 nothing fits, and the input keeps its own size.
            for (const int nTaille : TAILLES_PICTO)
                if (nTaille <= std::min(rc.nLargeur(), rc.nHauteur())) pcl->m_szTaille = {nTaille, nTaille};
        }
    }

    // What a background takes along is seen at once, and another choice may follow.
    void OnCheminImageModifie(const ISaisieImageFDCOption::STUserChangeChemin* pstChemin) override
    {
        // Only a real change of the background counts; the other picture input reports here too.
        // The values that go with the new picture are set before the base class handles the path.
        if (m_pclCopieTravail && pstChemin->bChange && pstChemin->pclSaisie == m_pclSaisieImageFond.pclGet())
            for (const auto& [nId, st] :
                 tabSuitePropriete(*m_pclCopieTravail, PROP_IMAGEFOND, CAny(pstChemin->sChemin)))
                SetPropriete(nId, st.clValeur);
        CFOngletChamp::OnCheminImageModifie(pstChemin);
    }

    void OnDescriptionImageFond(IFDCSaisieImage*)
    {
        constexpr UINT IDS_IMAGEDUCADRE = 4400;
        if (bEditeOptionsImage(IDS_IMAGEDUCADRE, PROP_ATTOPTIONIMAGEFOND, OPTIMAGE_TOUT)) MajProprietesApercu();
    }

    void OnDescriptionImage(IFDCSaisieImage*)
    {
        constexpr UINT IDS_IMAGEDUBOUTON = 4399;
        // The picture takes three kinds of option, while the background above takes them all.
        if (bEditeOptionsImage(IDS_IMAGEDUBOUTON, PROP_ATTOPTIONIMAGE,
                               OPTIMAGE_ROTATION | OPTIMAGE_SYMETRIE | OPTIMAGE_TRANSPARENCE))
            MajProprietesApercu();
    }

    void OnMode9Image()
    {
        // A property that can't be read leaves its value empty, and the dialogue still opens.
        CAny clDecor, clOptions;
        bGetValeurPropriete(PROP_ATTOPTION9IMAGES, clDecor);
        bGetValeurPropriete(PROP_ATTOPTIONIMAGEFOND, clOptions);
        // The background is a grid: its states are the columns and its animation steps are the
        // rows. The dialogue needs both to find one image in the file.
        CFDecor9Image clDialogue(sCheminImage(*m_pclElement, sGetPropriete(PROP_IMAGEFOND)),
                                 m_pclElement->GetRectLocal(), stLitEnregistrement<stDECOR9IMAGE>(clDecor),
                                 {.nMode = 0,
                                  .nColonnes = nGetPropriete(PROP_IMAGEFOND_ETAT),
                                  .nLignes = nGetPropriete(PROP_ATTNBETAPEANIMATION),
                                  .nModeAffichage = stOptionAffImageDepuisAny(clOptions).nTransparence},
                                 pHandleFenetre(), pGetFiltreFonc());
        if (clDialogue.nOuvreModal() != DIALOGUE_VALIDE) return;
        // The record is stored as raw bytes, so its layout has to match what stLitEnregistrement
        // reads back above.
        clDecor.FixeBuffer(&clDialogue.stGetDecor(), sizeof(stDECOR9IMAGE));
        SetPropriete(PROP_ATTOPTION9IMAGES, clDecor);
        MajProprietesApercu();
    }

    void MajEtatDecor9Images(CKXDialUICmd& clCommande)
    {
        // The button for the nine images is enabled only while the stretching mode is the one that
        // uses them.
        DefinitEtatActivation(clCommande, nGetPropriete(PROP_ATTMODEETIREMENTIMAGE) == ETIREMENT_9IMAGES);
    }

    void MajEtatReductionRuban(CKXDialUICmd& clCommande)
    {
        constexpr int TYPES[] = {TYPE_REGROUPEMENT};
        using enum CKXDialUICmd::eCHOIX;
        // Shown only for a button with a TYPE_REGROUPEMENT among its ancestors, and hidden
        // otherwise.
        clCommande.m_eVisible = m_pclElement->bAncetreDeType(TYPES) ? OUI : NON;
    }

    // ---- Arrow, and movement of the picture -------------------------------------------------------------------------

    stFLECHEBOUTON stGetFleche()
    {
        // Filled by position: the mode, the menu, the window, then the copied option. Menu and
        // window are both texts, so swapping them would compile and go unnoticed.
        return {nGetPropriete(PROP_ATTMODEBOUTONFLECHE), sGetPropriete(PROP_ATTMENUPOPUPFLECHE),
                sGetPropriete(PROP_ATTFENETREPOPUP), nGetPropriete(PROP_ATTRECOPIEOPTIONMENUFLECHE) != 0};
    }

    void MajBoutonFleche()
    {
        if (bChampExiste(FLECHE)) EcritValeurChamp(FLECHE, CFPopupBoutonFleche::sGetResume(stGetFleche()));
    }

    void OnTypeFleche()
    {
        CFPopupBoutonFleche clPopup(m_pclDocument, stGetFleche(), pHandleFenetre());
        if (clPopup.nOuvrePopup() != DIALOGUE_VALIDE) return;
        // Refers into the popup object, which outlives the writes below.
        const stFLECHEBOUTON& st = clPopup.stGetValeurs();
        SetProprieteEntier(PROP_ATTMODEBOUTONFLECHE, st.nType);
        SetProprieteTexte(PROP_ATTFENETREPOPUP, st.sFenetre);
        SetProprieteTexte(PROP_ATTMENUPOPUPFLECHE, st.sMenu);
        SetProprieteEntier(PROP_ATTRECOPIEOPTIONMENUFLECHE, st.bRecopieOption);
        MajBoutonFleche();
    }

    CParamAnimPictoBouton clGetAnimation()
    {
        CParamAnimPictoBouton cl;
        // Without a stored value, the default animation is returned.
        if (CAny clValeur; bGetValeurPropriete(PROP_ATTPARAMANIMPICTOBOUTON, clValeur)) cl.bDepuisValeur(clValeur);
        return cl;
    }

    void MajBoutonAnimationPicto()
    {
        if (!bChampExiste(ANIMATION)) return;
        const CParamAnimPictoBouton cl = clGetAnimation();
        // The button looks pressed while the picture is animated, and its tooltip sums up the
        // settings.
        EcritPropChamp(ANIMATION, PROP_ENFONCE, cl.bAnime());
        EcritPropChamp(ANIMATION, PROP_BULLE, cl.sGetResume());
    }

    void OnParamAnimationPicto()
    {
        CFOptionParamAnimPictoBouton clDialogue(clGetAnimation(), bModifiable(), pHandleFenetre());
        // The dialogue also opens on a tab that can't be modified, to show the settings, but its
        // result is then dropped.
        if (clDialogue.nOuvreModal() == DIALOGUE_VALIDE && bModifiable())
            SetPropriete(PROP_ATTPARAMANIMPICTOBOUTON, clDialogue.clGetAnimation().clVersValeur());
        // Runs after a cancel too, so that the pressed look follows the stored value and not the
        // click.
        MajBoutonAnimationPicto();
    }

    // ---- Rich caption -----------------------------------------------------------------------------------------------

    void InitialiseLibelleRTF()
    {
        if (m_bModeGabaritChamp || m_bVarianteMobile || !bChampExiste(LIBELLE_RTF)) return;
        // The text itself tells whether it is rich: RTF begins with this mark, and no property
        // records it.
        const bool bRTF = std::u16string_view(sGetPropriete(PROP_LIBELLE).sGetChaine()).starts_with(u"{\\rtf");
        EcritValeurChampEntier(LIBELLE_RTF, bRTF);
        if (ISaisieMultilangue* pcl = pGetTexteMulti(PROP_LIBELLE))
            pcl->FixeFormat(bRTF ? FORMATSAISIE_RTF : FORMATSAISIE_TEXTE);
    }

    void OnLibelleRTF()
    {
        const bool bRTF = nLitValeurChamp(LIBELLE_RTF) != 0;
        if (ISaisieMultilangue* pcl = pGetTexteMulti(PROP_LIBELLE)) {
            // The format changes before the looks are added, so the input is already in rich mode
            // when it receives the marked texts. Going back to plain text adds nothing.
            pcl->FixeFormat(bRTF ? FORMATSAISIE_RTF : FORMATSAISIE_TEXTE);
            if (bRTF) HabilleLibelle(*pcl);
        }
        nChampDonneFocus(pszGetNomChampPropriete(PROP_LIBELLE));
    }

    void HabilleLibelle(ISaisieMultilangue& clSaisie)
    {
        // Handles the caption in each language of the list: the texts are read together, changed
        // one by one, and put back in one call.
        CTStringPL clTextes(&m_clModifieur.clGetLangues());
        clSaisie.GetTextes(clTextes);
        for (int i = 0; i < clTextes.nGetNb(); ++i) {
            CTString& clTexte = clTextes.clGetElement(i).m_clTexte;
            clTexte = sHabille(clTexte.pszGetChaine()).sGetChaine();
        }
        clSaisie.FixeTextes(clTextes);
    }

    CXYString sHabille(CXYString sTexte)
    {
        constexpr int POINTS_PAR_POUCE = 72, PIXELS_PAR_POUCE = 96;
        const CTReference<CEStyleObjBase> pclStyle = CreeStyleObjPourElement(m_pclCopieTravail);
        // An empty caption stays empty, as marks around no text would make it count as filled.
        if (!pclStyle || sTexte.bEstVide()) return sTexte;
        for (const auto& [dwStyle, nAttribut] : ATTRIBUTS_RTF) {
            CAny clValeur;
            // A look that the style lacks or leaves empty is skipped, and the text keeps its
            // default for it.
            if (!pclStyle->bLitPropriete(dwStyle, clValeur, *m_pclCopieTravail) || clValeur.bEstVide()) continue;
            // A negative size is a height in pixels and is turned into points: -16 gives 16 * 72 /
            // 96 = 12. The product comes first, as 72 / 96 alone is 0 in whole numbers; -15 is
            // rounded down to 11.
            if (dwStyle == STYLE_TAILLE && clValeur.nVersEntier() < 0)
                clValeur = CAny(-clValeur.nVersEntier() * POINTS_PAR_POUCE / PIXELS_PAR_POUCE);
            // Each pass works on the result of the one before, so the attributes add up in the
            // text.
            sTexte = sAppelleTexteKSE(1, 143, 0, sTexte, nAttribut, clValeur);
        }
        return sTexte;
    }

    const CPtrObjetChampHote m_pclSaisieImage, m_pclSaisieImageFond;
    // Filled by nGetNbModifsSpecifiques and read by bAppliqueModifsSpecifiques, so the count has
    // to run before the changes are applied.
    std::vector<std::pair<int, CAny>> m_tabModifsFenetre; // with the property of the window
};

const CClasseOnglet<CFOngletBouton> s_clClasse{TYPE_BOUTON};

} // namespace
