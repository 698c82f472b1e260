// The description of an agenda. Its preview shows a day, a week or a month, as the chosen visual part needs it.

#include "description/tabs/charts/time_grid_tab.h"
#include "dialogs/controls/granularity_dialogs.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "elements/base/element.h"
#include "elements/properties/mask_catalogue.h"
#include "platform/live/interface/live_object.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/style_places.h"
#include "platform/live/interface/type_codes.h"

#include <algorithm>

namespace {

constexpr const char16_t *MODES = u"ZRModeAffApercuStyle", *LIBELLE_MODE = u"ATTLibelle", *IMAGE_MODE = u"ATTImage",
                         *VALEUR_MODE = u"ATTValeur", *BOUTON_PERIODE = u"BTN_ModeAffichageAgenda";

// The values must stay 0, 1 and 2: they serve as bit positions in the VU_ masks, as indexes into
// LIBELLES, as offsets from the first image, and as values of PROP_ATTMODEAFFAGENDA.
enum eMODE
{
    JOUR,
    SEMAINE,
    MOIS
};
constexpr int VU_JOUR = 1 << JOUR, VU_SEMAINE = 1 << SEMAINE, VU_MOIS = 1 << MOIS;

// In which modes a part is seen; every other one is seen in all of them.
constexpr std::pair<int, int> MODES_PARTIES[] = {
    {PARTIE_LIGNEPAIRE, VU_MOIS},
    {PARTIE_FERIE, VU_SEMAINE | VU_MOIS},
    {PARTIE_HORSBORNES, VU_JOUR | VU_SEMAINE},
    {PARTIE_HORSMOIS, VU_MOIS},
    {PARTIE_SELECTION, VU_JOUR | VU_SEMAINE},
    {PARTIE_SUIVANTPRECEDENT, VU_JOUR | VU_SEMAINE},
    {PARTIE_PLAGEHORAIRE, VU_JOUR | VU_SEMAINE},
    {PARTIE_JOURSMODEMOIS, VU_MOIS},
    {PARTIE_ENTETESEMAINE, VU_JOUR | VU_SEMAINE},
};

// Keeps the current mode if the part is unlisted or seen in it; otherwise takes the first of week,
// day and month that shows the part. PARTIE_FERIE has mask 2 + 4 = 6, so from JOUR, bit 1, it
// moves to SEMAINE; PARTIE_LIGNEPAIRE has only 4 and moves to MOIS.
int nChoisitMode(int nPartie, int nActuel)
{
    const auto* pst = std::ranges::find(MODES_PARTIES, nPartie, &std::pair<int, int>::first);
    // The shift is evaluated before the &, so this tests the bit of the current mode. A current
    // value above MOIS is always replaced when the part is listed.
    if (pst == std::end(MODES_PARTIES) || (nActuel <= MOIS && (pst->second & 1 << nActuel))) return nActuel;
    return pst->second & VU_SEMAINE ? SEMAINE : pst->second & VU_JOUR ? JOUR : MOIS;
}

class CFOngletAgenda final : public CFOngletAgendaBase
{
public:
    explicit CFOngletAgenda(const stCREATIONONGLET& stCreation) : CFOngletAgendaBase(stCreation)
    {
        // An assignment, not an added bit: it replaces any exclusions set before.
        m_clMasqueDate.m_stInfo.nExclusions = MASQUE_DATERESTREINTE;
    }

private:
    tACTIONS pGetTableActions() override
    {
        static const CActions s_cl(CFOngletAgendaBase::pGetTableActions(),
                                   {{u"OnStyleModeAgenda", &CFOngletAgenda::OnModeApercu},
                                    {u"OnGranulariteAgenda", &CFOngletAgenda::OnGranularite}});
        return s_cl;
    }

    void nInitDialogue() override
    {
        using C = CFOngletAgenda;
        // Declared ahead of the base call so that its lifetime covers the whole initialisation,
        // the early return included.
        const CFOngletAutoAllUpdateUI clPortee(*this, true);
        CFOngletAgendaBase::nInitDialogue();
        if (m_bModeGabaritChamp) return;
        if (!m_bVarianteMobile) {
            // One handler serves both the field and its group, so the two follow the same rule.
            AjouteMajUI<&C::MajEtatHauteurJourneeEntiere>(pszGetNomChampPropriete(PROP_ATTHAUTEURZONEJOURNEEENTIERE));
            AjouteMajUI<&C::MajEtatHauteurJourneeEntiere>(u"GR_FF_ATTHAUTEURZONEJOURNEEENTIERE");
        }
        AjouteMajUI<&C::MajEtatDessinModeMois>(pszGetNomChampPropriete(PROP_ATTDESSINFIENMODEMOIS));
        MasqueContenuSansSource();
        AfficheResume();
    }

    // An agenda scrolls through its hours only.
    void DesactiveGroupesSpecifiques() override { ActiveDesactiveChampSiExiste(u"GR_ASCH", false); }

    void MajEtatDessinModeMois(CKXDialUICmd& clCommande)
    {
        DefinitEtatActivation(clCommande, !sGetPropriete(PROP_ATTFENETREINTERNE).bEstVide());
    }

    // The button text does not follow the properties by itself, so this is called at
    // initialisation and after each accepted change of granularity.
    void AfficheResume() { EcritPropChamp(BOUTON_PERIODE, PROP_LIBELLE, sResumeGranulariteAgenda(*this)); }

    void OnGranularite()
    {
        if (!bEditeGranulariteAgenda(*this)) return;
        bAppliqueModeApercu();
        AfficheResume();
    }

    // ---- Display mode of the preview
    void InitialiseSectionsCommunes() override
    {
        // The rows and their selection must exist before bAppliqueModeApercu, which reads the mode
        // from the list.
        RemplitModes();
        CFOngletAgendaBase::InitialiseSectionsCommunes();
        bAppliqueModeApercu();
    }

    void RemplitModes()
    {
        constexpr UINT LIBELLES[] = {18650, 18651, 18652};
        constexpr int IMAGES = 133, PREMIERE_IMAGE = 2;
        // A list that already has rows is left alone, so a repeated call neither doubles them nor
        // resets the user's choice.
        if (!bChampExiste(MODES) || nZoneRepeteeNombre(MODES) > 0) return;
        for (int nMode = JOUR; nMode <= MOIS; ++nMode) {
            nZoneRepeteeAjoute(MODES, u"");
            // Rows count from 1 and modes from 0: MOIS, 2, goes to row 3 with the text at index 2
            // and image 2 + 2 = 4.
            EcritValeurChampInd(LIBELLE_MODE, nMode + 1, sTexteRessource(LIBELLES[nMode]));
            EcritValeurChampInd(IMAGE_MODE, nMode + 1, sImageElement(IMAGES, PREMIERE_IMAGE + nMode));
            EcritValeurChampIndEntier(VALEUR_MODE, nMode + 1, nMode);
        }
        const int nMode = m_pclElement->nLitProp(PROP_ATTMODEAFFAGENDA);
        // The element's own mode is selected at first; a value outside 0 to 2 falls back to row 1,
        // the day.
        nZoneRepeteeSelectionne(MODES, nMode >= JOUR && nMode <= MOIS ? nMode + 1 : 1);
    }

    // The one chosen in the list. True when the preview had another.
    bool bAppliqueModeApercu()
    {
        if (!m_pclChampRuntime || !bChampExiste(MODES)) return false;
        // The row is held at 1 or more, so a selection below that reads the first row.
        const int nMode = nLitValeurChampInd(VALEUR_MODE, std::max(nZoneRepeteeSelection(MODES, 1), 1));
        if (m_pclChampRuntime->nReglage(PROP_ATTMODEAFFAGENDA) == nMode) return false;
        m_pclChampRuntime->FixeReglage(PROP_ATTMODEAFFAGENDA, nMode);
        // Follows the change of setting, so that the date is shown for the new mode.
        AfficheDateApercu();
        return true;
    }

    void OnModeApercu()
    {
        // Choosing the mode already shown causes no refresh.
        if (bAppliqueModeApercu()) RafraichitApercu();
    }

    void AfficheModePourPartie(int nPartie) override
    {
        const int nActuel = m_pclChampRuntime->nReglage(PROP_ATTMODEAFFAGENDA);
        const int nMode = nChoisitMode(nPartie, nActuel);
        if (nMode == nActuel || !bChampExiste(MODES)) return;
        // The list is changed first because bAppliqueModeApercu takes the mode from the selected
        // row; this also keeps the list in step with the preview.
        nZoneRepeteeSelectionne(MODES, nMode + 1);
        bAppliqueModeApercu();
    }
};

const CClasseOnglet<CFOngletAgenda> s_clClasse{TYPE_AGENDA};

} // namespace
