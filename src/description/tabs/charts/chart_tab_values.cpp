// The values of a chart that other controls than their own show: steps and bounds of the axes, formats, the movement in
// space, titles in all languages, the decor, and the dialogs of the title and of the legend.

#include "base/text/text_helpers.h"
#include "binding/model/item_types.h"
#include "description/tabs/basic/nine_images.h"
#include "description/tabs/charts/chart_tab_base.h"
#include "dialogs/controls/multilingual_text_editor.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "elements/containers/charts/chart_control_element.h"
#include "elements/properties/property_records.h"
#include "module/services/resource_strings.h"
#include "platform/live/interface/property_ids.h"
#include "styles/objects/style_object_factory.h"

#include <algorithm>

namespace {

// Bounds can be zero or negative, so "automatic" needs a value far below any useful one; for the
// steps 0 is enough, as a step is positive.
constexpr double ORIGINE_AUTOMATIQUE = -2000000000;

// On each plane of the axes the value has a combo, whose first row stands for "automatic".
struct stVALEURAXE
{
    int nId;
    // The test is strict: a step of 0 is automatic and 0.5 is a number, while a bound of -5 is a
    // number, as it lies above ORIGINE_AUTOMATIQUE.
    double dAutomatique; // this value, and all below, stand for "automatic"
    // psz2D is null for the Z axis, which has no combo on the flat plane; psz3D is set in each
    // row, and AfficheValeurs relies on that.
    const char16_t *psz2D, *psz3D;
};
// The index of a row here is also its index in m_tabMontres, which AfficheValeurs fills and
// LitValeurs compares with, so both must go through the table in the same order.
constexpr stVALEURAXE VALEURS_AXES[] = {{PROP_ATTGRADUATIONX, 0, u"ATTGRADUATIONX_VALEUR", u"ATTGRADUATIONX_VALEUR_3D"},
                                        {PROP_ATTGRADUATIONY, 0, u"ATTGRADUATIONY_VALEUR", u"ATTGRADUATIONY_VALEUR_3D"},
                                        {PROP_ATTGRADUATIONZ, 0, nullptr, u"ATTGRADUATIONZ_VALEUR3D"},
                                        {PROP_ATTORIGINEXMIN, ORIGINE_AUTOMATIQUE, u"ATTXMIN", u"ATTXMIN_3D"},
                                        {PROP_ATTORIGINEXMAX, ORIGINE_AUTOMATIQUE, u"ATTXMAX", u"ATTXMAX_3D"},
                                        {PROP_ATTORIGINEYMIN, ORIGINE_AUTOMATIQUE, u"ATTYMIN", u"ATTYMIN_3D"},
                                        {PROP_ATTORIGINEYMAX, ORIGINE_AUTOMATIQUE, u"ATTYMAX", u"ATTYMAX_3D"},
                                        {PROP_ATTORIGINEZMIN, ORIGINE_AUTOMATIQUE, nullptr, u"ATTZMIN_3D"},
                                        {PROP_ATTORIGINEZMAX, ORIGINE_AUTOMATIQUE, nullptr, u"ATTZMAX_3D"}};

// The choice is not stored by itself: an empty format in the property means that it is off.
constexpr struct
{
    int nId;
    const char16_t *pszChoix, *pszFormat;
} FORMATS[] = {{PROP_ATTFORMATVALEURS, u"VALEURS_CHOIX", u"VALEURS_FORMAT"},
               {PROP_ATTFORMATPOURCENTAGE, u"POURCENTAGES_CHOIX", u"POURCENTAGES_FORMAT"}};

constexpr const char16_t *ANIMATION = u"ANIMATION3D", *NULLES = u"DESSINVALEURSNULLES",
                         *ENTONNOIR = u"ATTESPACEMENT_ENTONNOIR", *RADAR = u"QUADRILLAGERADAR",
                         *GRADUATIONS = u"GRADUATIONS_FORMAT";
constexpr int NB_MOUVEMENTS = 4;

} // namespace

// Fills the combos from the property controls and notes the texts that result, which LitValeurs
// needs to tell what the user changed.
void CFOngletGrapheCommun::AfficheValeurs()
{
    m_tabMontres.clear();
    for (const stVALEURAXE& st : VALEURS_AXES) {
        const double d = pLitValeurChampReel(pszGetNomChampPropriete(st.nId));
        for (const char16_t* psz : {st.psz2D, st.psz3D}) {
            if (!psz) continue;
            // Both planes get the same value, so that either shows it when the kind of chart
            // changes. An automatic one takes the text of the combo's first row.
            if (d > st.dAutomatique)
                EcritValeurChampReel(psz, d);
            else
                EcritValeurChamp(psz, sLitValeurChampInd(psz, 1));
        }
        // Read back from the control rather than formatted here, because LitValeurs compares with
        // the text exactly as the control gives it.
        m_tabMontres.push_back(sLitValeurChamp(st.psz3D));
    }
    // One bit for each movement: a stored 5, binary 101, ticks options 1 and 3. OnAnimation3D does
    // the reverse.
    for (int i = 0; i < NB_MOUVEMENTS; ++i)
        EcritValeurChampIndEntier(ANIMATION, i + 1, nGetPropriete(PROP_ATTANIMATION3D) >> i & 1);
    for (const auto& st : FORMATS) {
        const CXYString sFormat = sGetPropriete(st.nId);
        EcritValeurChampEntier(st.pszChoix, !sFormat.bEstVide());
        EcritValeurChamp(st.pszFormat, sFormat);
    }
    // Must come after both formats are written. A choice is on here only if its format isn't
    // empty, so this sets which fields are active and fills in no usual format.
    OnChoixFormat();
    EcritValeurChamp(GRADUATIONS, sGetPropriete(PROP_ATTFORMATGRADUATIONS));
    EcritValeurChampEntier(ENTONNOIR, nGetPropriete(PROP_ATTESPACEMENT));
    EcritValeurChampIndEntier(RADAR, 1, nGetPropriete(PROP_ATTQUADRILLAGEY) != 0);
    // Showing the values writes here: a stored -1 becomes 0 in the property itself.
    if (nGetPropriete(PROP_ATTEXCENTRAGE) == -1) SetProprieteEntier(PROP_ATTEXCENTRAGE, 0);

    constexpr int IMAGES_NULLES = 32;
    constexpr UINT IDS_NULLES[] = {17209, 17210, 17211}; // not drawn, passed over, back to zero
    nListeVide(NULLES);
    // Row i + 1 carries the value i + 1, so the stored values run from 1 to 3 in the order of the
    // texts.
    for (int i = 0; i < std::ssize(IDS_NULLES); ++i)
        AjouteElementListeResImageValeur(NULLES, IDS_NULLES[i], IMAGES_NULLES, i + 2, i + 1);
    // A value out of range still selects a row: 0 gives the first, 7 the third.
    nListeSelectionne(NULLES, std::clamp(nGetPropriete(PROP_ATTDESSINVALEURSNULLES), 1, 3));
}

// A text that was only shown doesn't go back: it may have lost digits.
void CFOngletGrapheCommun::LitValeurs()
{
    // Without axes none of these values is read. The test on the size of m_tabMontres does the
    // same as long as AfficheValeurs hasn't run, as there is nothing to compare with.
    const int nAxes = stGetType().nPlanAxes;
    for (std::size_t i = 0; i < std::size(VALEURS_AXES) && nAxes != AXES_AUCUNS && i < m_tabMontres.size(); ++i) {
        const stVALEURAXE& st = VALEURS_AXES[i];
        // Only the combo of the current plane counts; the other one may still hold the former
        // text.
        const char16_t* psz = nAxes == AXES_3D ? st.psz3D : st.psz2D;
        if (!psz) continue;
        const CXYString sValeur = sLitValeurChamp(psz);
        // If 0.123456 is shown as 0.12 and left alone, the texts are equal and the property keeps
        // all its digits.
        if (sValeur == m_tabMontres[i]) continue;
        // An empty text, or one that begins with a letter like the word for "automatic", is no
        // number. "-5" begins with a sign and is read as one.
        const bool bNombre = *sValeur.sGetChaine() && !iswalpha(*sValeur.sGetChaine());
        const double d = bNombre ? pLitValeurChampReel(psz) : st.dAutomatique;
        // Nothing below the automatic value is stored: a step typed as -3 becomes 0, and so
        // automatic.
        EcritValeurChampReel(pszGetNomChampPropriete(st.nId), std::max(d, st.dAutomatique));
        // The new text becomes the reference, so a second reading without a change writes nothing.
        m_tabMontres[i] = sValeur;
    }
    // Switching the choice off stores an empty format even if its field still holds text, which is
    // how AfficheValeurs finds the choice off again.
    for (const auto& st : FORMATS)
        SetProprieteTexte(st.nId, nLitValeurChamp(st.pszChoix) ? sLitValeurChamp(st.pszFormat) : CXYString(u""));
    SetProprieteTexte(PROP_ATTFORMATGRADUATIONS, sLitValeurChamp(GRADUATIONS));
}

// The dialogs of the title and of the legend share this class but skip the axes and the series, as
// does the template mode. LitValeurs writes into property controls, so it runs before the base
// class gathers the entries. The series are stored only if bSauve returns true.
void CFOngletGrapheCommun::RecupereSaisiesSpecifiques()
{
    if (m_eMode == MODE_GRAPHE && !m_bModeGabaritChamp) {
        LitValeurs();
        if (CAny clSeries; m_clSeries.bSauve(clSeries)) SetPropriete(PROP_ATTSERIES, clSeries);
    }
    CFOngletChamp::RecupereSaisiesSpecifiques();
}

// What is chosen without a format gets the usual one, as an empty one stands for no choice: values keep their decimals.
void CFOngletGrapheCommun::OnChoixFormat()
{
    constexpr int NB_CHIFFRES = 6;
    for (const auto& st : FORMATS) {
        const bool bChoisi = nLitValeurChamp(st.pszChoix) != 0;
        // The format can be edited only if its choice is on and is itself active.
        bChoisi&& bChampActif(st.pszChoix) ? ActiveChamp(st.pszFormat) : void(DesactiveChamp(st.pszFormat));
        // Only an empty field is filled, so a format that the user typed survives switching the
        // choice off and on.
        if (bChoisi && sLitValeurChamp(st.pszFormat).bEstVide())
            EcritValeurChamp(st.pszFormat, st.nId == PROP_ATTFORMATVALEURS
                                               ? sMasqueNumerique(NB_CHIFFRES, m_clSeries.nGetDecimales(), false)
                                               : CXYString(u"999 %"));
    }
}

void CFOngletGrapheCommun::OnAnimation3D()
{
    int n = 0;
    // Options 1 and 3 give 1 | 4 = 5, the same bits that AfficheValeurs takes apart.
    for (int i = 0; i < NB_MOUVEMENTS; ++i) n |= (nLitValeurChampInd(ANIMATION, i + 1) != 0) << i;
    SetProprieteEntier(PROP_ATTANIMATION3D, n);
}

void CFOngletGrapheCommun::OnQuadrillageRadar()
{
    SetProprieteEntier(PROP_ATTQUADRILLAGEY, nLitValeurChampInd(RADAR, 1) != 0);
}
void CFOngletGrapheCommun::OnEspacementEntonnoir()
{
    SetProprieteEntier(PROP_ATTESPACEMENT, nLitValeurChamp(ENTONNOIR));
}
void CFOngletGrapheCommun::OnValeursNulles()
{
    SetProprieteEntier(PROP_ATTDESSINVALEURSNULLES, nLitValeurChamp(NULLES));
}

// ---- Dialogs --------------------------------------------------------------------------------------------------------

void CFOngletGrapheCommun::EditeMultiTitre()
{
    constexpr UINT IDS_TITRE = 2694, IDS_AXEX = 11952, IDS_AXEY = 11954, IDS_SERIE = 12041;
    // The control gszProp says which property's titles to edit; with "_" added it has the form of
    // a control name, and can be compared and looked up as one.
    const CXYString sChamp = sChaineFormatee(u"%s_", sLitValeurChamp(u"gszProp"));
    const bool bSerie = sChamp == pszGetNomChampPropriete(PROP_ATTSERIESTITRE);
    // On the row for a new entry the series must exist before its index is read; if there is still
    // none, the index is negative and no dialog opens.
    if (bSerie) m_clSeries.CreeSerieNouvelleLigne();
    const int nSerie = m_clSeries.nGetSerie();
    if (bSerie && nSerie < 0) return;
    const int nId = nIdProprieteParNomControle(sChamp);
    const UINT nIdTitre = nId == PROP_TITRE          ? IDS_TITRE
                          : nId == PROP_ATTTITREAXEX ? IDS_AXEX
                          : nId == PROP_ATTTITREAXEY ? IDS_AXEY
                                                     : IDS_SERIE;
    CFEditeMultilangue clDialogue(CEChampGraphe::TYPE, nId, m_clModifieur.nGetLangue(), &m_clModifieur.clGetLangues(),
                                  sTexteRessource(nIdTitre), pHandleFenetre());
    // Titles of series live in m_clSeries until the tab is saved, while the other titles go
    // through m_clModifieur, both when loading and when storing.
    if (bSerie)
        clDialogue.FixeValeurs(m_clSeries.tabGetTitres(nSerie));
    else
        clDialogue.ChargeValeurs(m_clModifieur);
    if (clDialogue.nOuvreModal() != DIALOGUE_VALIDE) return;
    if (!bSerie) return clDialogue.EnregistreValeurs(m_clModifieur);
    // The values go straight into the titles that the section holds, then the row is written again
    // to show them.
    clDialogue.GetValeurs(m_clSeries.tabGetTitres(nSerie));
    m_clSeries.EcritLigneSerie(nSerie);
}

void CFOngletGrapheCommun::OnDecor9Images()
{
    if (bEditeDecor9Images(*this, {PROP_IMAGE, PROP_ATTOPTIONIMAGE, PROP_ATTMODE9IMAGES, PROP_ATTOPTION9IMAGES}))
        MajProprietesApercu();
}

// The dialog of a part changes the element. What it changed is shown here, too; the rest of what this tab holds stays.
template <CFOngletGrapheCommun::eMODE eMode>
void CFOngletGrapheCommun::EditePartie()
{
    // Takes all looks and values before and after the dialog and compares them by index. Only what
    // differs is brought over, so entries in this tab that aren't applied yet aren't overwritten.
    const CTReference<CEStyleObjBase> pclStyle = CreeStyleObjPourElement(m_pclElement);
    const std::vector<int> tabIds = tabGetProprietesElement(*m_pclElement);
    std::vector<CAny> tabLooks, tabNouveauxLooks;
    std::vector<std::vector<stANYMULTI>> tabValeurs, tabNouvelles; // in all languages
    // Both calls must go through the same lists in the same order, since the comparisons below
    // pair the entries by position.
    const auto Releve = [&](std::vector<CAny>& tabL, std::vector<std::vector<stANYMULTI>>& tabV) {
        for (const DWORD dw : pclStyle->pGetListeProprietes()) {
            tabL.emplace_back();
            pclStyle->bLitPropriete(dw, tabL.back(), *m_pclElement);
        }
        for (const int nId : tabIds) {
            m_pclElement->LitPropTousAgencements(nId, tabV.emplace_back());
            // The current value is added under language 0, so a change that shows only there is
            // found too.
            tabV.back().push_back({0, m_pclElement->LitPropValeur(nId)});
        }
    };
    const auto bPareils = [](const stANYMULTI& stA, const stANYMULTI& stB) {
        return stA.nLangue == stB.nLangue && bValeursEgales(stA.clValeur, stB.clValeur);
    };
    Releve(tabLooks, tabValeurs);
    const std::unique_ptr<CFOngletGrapheCommun> pclOnglet = pCreeOngletPartie(eMode);
    // A cancelled dialog, or changes that couldn't be applied, leave this tab as it is.
    if (pclOnglet->nOuvreModal() != DIALOGUE_VALIDE || !pclOnglet->bAppliqueModifications()) return;

    Releve(tabNouveauxLooks, tabNouvelles);
    for (std::size_t i = 0; i < tabIds.size(); ++i)
        if (!std::ranges::equal(tabValeurs[i], tabNouvelles[i], bPareils))
            m_clModifieur.AffichePropriete(tabIds[i], CEChampGraphe::TYPE, *m_pclElement);
    // Looks are copied only if there is a working copy; without one the loop ends at once.
    for (std::size_t i = 0; m_pclCopieTravail && i < tabLooks.size(); ++i)
        if (!tabLooks[i].bEgal(tabNouveauxLooks[i]))
            pclStyle->bEcritPropriete(pclStyle->pGetListeProprietes()[i], tabNouveauxLooks[i], *m_pclCopieTravail);
    RafraichitApercu();
}
// The template is defined in this file alone, so its two uses elsewhere need these instances to
// link. Another mode would need a line of its own.
template void CFOngletGrapheCommun::EditePartie<CFOngletGrapheCommun::MODE_TITRE>();
template void CFOngletGrapheCommun::EditePartie<CFOngletGrapheCommun::MODE_LEGENDE>();
