/*
 * Translates between the stored type and depth of a chart and the separate controls for kind,
 * relief, arrangement and bar shape. On opening, `AfficheType` splits the stored pair and sets
 * `m_nGroupe`, which most of the other methods go by. After a change, `MajControlesType` and
 * `OnOptionsGraphe` enable what the kind allows and correct what it rules out, then `CalculeType`
 * joins the controls again and stores the result. `m_bInitialisation` holds that storing back
 * while the controls are first filled. Title and legend use the same class but only need their
 * positions.
 */
#include "description/tabs/charts/chart_tab_base.h"

#include "base/containers/name_tables.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "elements/containers/charts/chart_control_element.h"
#include "elements/properties/property_documentation.h"
#include "module/services/resource_strings.h"
#include "objects/platforms/filter_marks.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"

#include <algorithm>

namespace {

constexpr const char16_t *RELIEF = u"RELIEF", *PROFONDEUR = u"PROFONDEUR", *DISPOSITION = u"DISPOSITION",
                         *CYLINDRES = u"BARRESCYLINDRIQUES", *TYPE = u"TYPEGRAPHE", *CATALOGUE = u"ZR_TypeGraphe";

// What a choice of relief and of bars goes with, by the kind of the chart.
enum eREGLE
{
    // REGLE_ANIMATION and REGLE_SANSCYLINDRES lead to the same result in `OnOptionsGraphe`:
    // neither arrangement nor cylinders, but animation in 3D.
    REGLE_AUCUNE,
    REGLE_SECTEURS,
    REGLE_BARRES,
    REGLE_ANIMATION,
    REGLE_AIRES,
    REGLE_PLAT,
    REGLE_SANSCYLINDRES
};
// Kinds that aren't listed, such as GRAPHE_BEIGNET, GRAPHE_SECTEURMULTI and GRAPHE_NUAGE3D, get
// REGLE_AUCUNE. They keep the relief group in sight but have no arrangement, cylinders or 3D
// animation.
eREGLE eGetRegle(int nGroupe)
{
    switch (nGroupe) {
    case GRAPHE_SECTEUR:
        return REGLE_SECTEURS;
    case GRAPHE_HISTOGRAMME:
    case GRAPHE_HISTOHORIZONTAL:
        return REGLE_BARRES;
    case GRAPHE_COURBE:
    case GRAPHE_NUAGE:
        return REGLE_ANIMATION;
    case GRAPHE_AIRE:
        return REGLE_AIRES;
    case GRAPHE_RADAR:
    case GRAPHE_ENTONNOIR:
    case GRAPHE_PYRAMIDE:
    case GRAPHE_HISTOCOMPARATIF:
        return REGLE_PLAT;
    case GRAPHE_MINMAX:
    case GRAPHE_WATERFALL:
    case GRAPHE_HEATMAP:
        return REGLE_SANSCYLINDRES;
    default:
        return REGLE_AUCUNE;
    }
}

// Gradients across these would show nothing.
bool bSansDegradeHorizontal(int nGroupe)
{
    return nGroupe == GRAPHE_ENTONNOIR || nGroupe == GRAPHE_SECTEURMULTI || nGroupe == GRAPHE_PYRAMIDE;
}

// A mode that is asked for wins. Otherwise the frame that is current in the chart decides, and
// whatever is neither title nor legend counts as the whole chart.
CFOngletGrapheCommun::eMODE eModeSelonZone(const CEBase& clElement, CFOngletGrapheCommun::eMODE eMode)
{
    if (eMode != CFOngletGrapheCommun::MODE_SELONZONE) return eMode;
    const auto* pclGraphe = dynamic_cast<const CEChampGraphe*>(&clElement);
    const int nCadre = pclGraphe ? pclGraphe->nGetCadreCourant() : -1;
    return nCadre == CEChampGraphe::CADRE_TITRE     ? CFOngletGrapheCommun::MODE_TITRE
           : nCadre == CEChampGraphe::CADRE_LEGENDE ? CFOngletGrapheCommun::MODE_LEGENDE
                                                    : CFOngletGrapheCommun::MODE_GRAPHE;
}

} // namespace

CFOngletGrapheCommun::CFOngletGrapheCommun(const stCREATIONONGLET& stCreation, eMODE eMode)
    : CFOngletChamp(stCreation), m_eMode(eModeSelonZone(stCreation.clElement, eMode))
{
    // Title and legend each have a dialog name of their own; the whole chart keeps the one it has
    // from the base.
    if (m_eMode == MODE_TITRE) FixeNom(u"OngletGrapheTitre");
    if (m_eMode == MODE_LEGENDE) FixeNom(u"OngletGrapheLegende");
}

CKXDialog::tACTIONS CFOngletGrapheCommun::pGetTableActions()
{
    using C = CFOngletGrapheCommun;
    // Shared by the instances and built once. The names are those that the controls of the dialog
    // send, so they have to match its layout to the letter.
    static const CActions s_cl(CFOngletChamp::pGetTableActions(),
                               {{u"DECOR9", &C::OnDecor9Images},
                                {u"EDITEMULTITITRE", &C::EditeMultiTitre},
                                {u"OPTIONGRF", &C::OnOptionsGraphe},
                                {u"CALCTYPEGRF", &C::CalculeType},
                                {u"TYPECHANGEGRF", &C::OnTypeChoisi},
                                {u"INITPOPUPTYPE", &C::RemplitCatalogue},
                                {u"ANIMATION3D", &C::OnAnimation3D},
                                {u"MAJGRAPHEDEGRADE", &C::MajDegrade},
                                {u"QUADRILLAGERADAR", &C::OnQuadrillageRadar},
                                {u"EDITERTITRE", &C::EditePartie<MODE_TITRE>},
                                {u"EDITERLEGENDE", &C::EditePartie<MODE_LEGENDE>},
                                {u"SELTYPEPOSLEGENDE", &C::OnTypePositionLegende},
                                {u"SELPOSLEGENDE", &C::OnPositionLegende},
                                {u"SELALIGNEMENTLEGENDE", &C::OnAlignementLegende},
                                {u"SELTYPEPOSTITRE", &C::OnTypePositionTitre},
                                {u"SELPOSTITRE", &C::OnPositionTitre},
                                {u"MAJGRAPHEPHONG", &C::MajLumiere},
                                {u"ModifEspacementEntonnoir", &C::OnEspacementEntonnoir},
                                {u"MAJMIREGRAPHE", &C::MajMire},
                                {u"OnEchelleTemps", &C::OnEchelleTemps},
                                {u"OnValeursNulles", &C::OnValeursNulles},
                                {u"OnChoixFormat", &C::OnChoixFormat}});
    return s_cl;
}

bool CFOngletGrapheCommun::bTraiteActionSpecifique(const char16_t* pszAction)
{
    // The series are asked first, and an action that they take doesn't reach the base.
    return m_clSeries.bExecuteAction(pszAction) || CFOngletChamp::bTraiteActionSpecifique(pszAction);
}

void CFOngletGrapheCommun::nInitDialogue()
{
    // The series have the pane that other controls bind their data on.
    if (m_eMode == MODE_GRAPHE) EcritValeurChampEntier(u"gnOngletFichier", 0);
    // From here there are three ways: a template hides what depends on data, a whole chart is
    // fully set up, and a title or a legend only gets its positions.
    CFOngletChamp::nInitDialogue();
    if (m_bModeGabaritChamp) return MasqueContenu();
    if (m_eMode == MODE_GRAPHE)
        InitialiseGraphe();
    else
        InitPositions();
}

bool CFOngletGrapheCommun::ApresApplication(bool bApplique)
{
    if (!CFOngletChamp::ApresApplication(bApplique)) return false;
    // Shows again what is now stored, since applying may have changed it. A template has none of
    // these values on display.
    if (bApplique && !m_bModeGabaritChamp) m_eMode == MODE_GRAPHE ? AfficheValeurs() : InitPositions();
    return true;
}

// Axes without a title get one in the preview, so that its letters are seen.
void CFOngletGrapheCommun::PrepareApercu(IObjetVivant& clVivant)
{
    // Only the live object of the preview is given the text, here the label of the property
    // itself. The element keeps its empty title.
    for (const int nTitre : {PROP_ATTTITREAXEX, PROP_ATTTITREAXEY})
        if (clVivant.sReglage(nTitre).bEstVide())
            clVivant.FixeReglage(nTitre, CDocumentationProprietes::sGetLibelle(nTitre, TYPE_GRAPHE));
}

// A style says nothing of what a chart shows.
void CFOngletGrapheCommun::MasqueContenu()
{
    constexpr int VOLET_DETAIL = 3, VOLET_SERIES = 4;
    for (const char16_t* psz : {u"TIR_TypeGraphe", u"GR_EFFETRELIEF", u"TIR_OptionsType"}) MasqueChamp(psz);
    for (const int n : {VOLET_DETAIL, VOLET_SERIES}) MasqueChampInd(u"ONGINFO", n);
}

// Some numbers have the same meaning: a chart that nobody changes keeps its own.
void CFOngletGrapheCommun::InitialiseGraphe()
{
    // Read before any control is filled and written back at the end. Splitting a type and joining
    // it again can give another number with the same look, which would alter a chart that was
    // merely opened.
    const int nType = nGetPropriete(PROP_ATTTYPEGRAPHE), nProfondeur = nGetPropriete(PROP_ATTPROFONDEUR);
    // While this is set, `CalculeType` neither stores anything nor proposes a depth. It has to
    // cover `AfficheType` and `AfficheValeurs`, since filling the controls can lead there.
    m_bInitialisation = true;
    AfficheType();
    CAny clSeries;
    bGetValeurPropriete(PROP_ATTSERIES, clSeries);
    m_clSeries.Initialise(clSeries);
    m_clSeries.FixeTypeGraphe(nType);
    AfficheValeurs();
    m_bInitialisation = false;
    SetProprieteEntier(PROP_ATTTYPEGRAPHE, nType);
    SetProprieteEntier(PROP_ATTPROFONDEUR, nProfondeur);
}

// ---- The kind, from and to what is stored ---------------------------------------------------------------------------

const stTYPEGRAPHEDESC& CFOngletGrapheCommun::stGetType() const
{
    const stTYPEGRAPHEDESC* pst = pGetDescTypeGraphe(m_nGroupe);
    // A group without a description falls back on the first one, so callers needn't test the
    // result. The table must not be empty.
    return pst ? *pst : tabGetDescTypesGraphe().front();
}

void CFOngletGrapheCommun::AfficheType()
{
    const int nProfondeur = nGetPropriete(PROP_ATTPROFONDEUR);
    const stTYPEGRAPHE st = DecomposeTypeGraphe(nGetPropriete(PROP_ATTTYPEGRAPHE), nProfondeur, bModeSimplifie());
    // Has to be set before `RemplitTypes` and `MajControlesType` below, as both go by it.
    m_nGroupe = st.nGroupe;
    EcritValeurChampEntier(RELIEF, st.nRelief);
    EcritValeurChampEntier(DISPOSITION, st.nDisposition);
    // Cylinders are shown as chosen only for a complete chart, the same condition that
    // `CalculeType` applies when it reads them back.
    EcritValeurChampIndEntier(CYLINDRES, 1, bGrapheComplet() && st.bCylindres);
    EcritValeurChampEntier(u"gnTypeGraphe", m_nGroupe);
    EcritValeurChampEntier(PROFONDEUR, nProfondeur);
    EcritValeurChampEntier(u"PROFONDEUR_SPIN", nProfondeur);
    RemplitTypes();
    MajControlesType();
}

// Lists the types of charts that the platform has. A click opens the catalogue; the keys go from one to the next.
void CFOngletGrapheCommun::RemplitTypes()
{
    m_tabTypesOfferts.clear();
    nListeVide(TYPE);
    for (const stTYPEGRAPHEDESC& st : tabGetDescTypesGraphe()) {
        if (bModeSimplifie() && !st.bSimplifie) continue;
        // The order in this table is that of the list and of the catalogue, so an index from
        // either leads back to the kind. Refill them whenever it changes.
        m_tabTypesOfferts.push_back(&st);
        nListeAjoute(TYPE, sElementListe(sImageElementNommee(st.pszImage), sTexteRessource(st.nIdLibelle), {}));
    }
    AfficheTypeGraphe();
}

void CFOngletGrapheCommun::RemplitCatalogue()
{
    constexpr int FONCTION_TYPEGRAPHE = 12;
    // Stays in force to the end of the function, over the clearing, the filling and the selection.
    const CBasculeProprieteChamp clSansDessin(CATALOGUE);
    nZoneRepeteeVide(CATALOGUE);
    // Rows count from 1 here, while `m_tabTypesOfferts` counts from 0: its entry 0 becomes row 1.
    for (int nLigne = 1; const stTYPEGRAPHEDESC* pst : m_tabTypesOfferts) {
        nZoneRepeteeAjoute(CATALOGUE,
                           sElementListe(sImageElementNommee(pst->pszImage), sTexteRessource(pst->nIdLibelle), {}));
        EcritValeurChampIndEntier(u"ATTNumero", nLigne, nLigne);
        // With a filter on functions, a row is coloured by whether the representative type of its
        // kind passes.
        if (pGetFiltreFonc())
            nColoreChampFiltre(stFiltreValeurFoncPourElement(*pGetFiltreFonc(), FONCTION_TYPEGRAPHE,
                                                             CAny(pst->nTypeRepresentatif), nullptr, m_pclElement),
                               CATALOGUE, nLigne, false);
        ++nLigne;
    }
    nZoneRepeteeSelectionne(CATALOGUE, nPositionTypeGraphe(m_tabTypesOfferts, m_nGroupe));
}

void CFOngletGrapheCommun::AfficheTypeGraphe()
{
    nListeSelectionne(TYPE, nPositionTypeGraphe(m_tabTypesOfferts, m_nGroupe));
}

void CFOngletGrapheCommun::OnTypeChoisi()
{
    const int n = nLitValeurChamp(u"gnTypeGraphe");
    // An index outside the kinds on offer leaves the chart as it is.
    if (n < 0 || n >= std::ssize(m_tabTypesOfferts)) return;
    m_nGroupe = m_tabTypesOfferts[n]->nGroupe;
    AfficheTypeGraphe();
    // This also stores the new type, by way of `OnOptionsGraphe` and `CalculeType`, so nothing is
    // written here directly.
    MajControlesType();
    MajLumiere();
}

void CFOngletGrapheCommun::CalculeType()
{
    constexpr int PROFONDEUR_USUELLE = 20; // of whoever asks for relief and tells none
    int nProfondeur = nLitValeurChamp(PROFONDEUR);
    // A usual depth is filled in only when the relief itself is being changed. Choosing
    // RELIEF_PROFONDEUR with depth 0 gives 20, but a 0 that is typed into the depth field stays 0.
    if (!m_bInitialisation && !nProfondeur && nLitValeurChamp(RELIEF) == RELIEF_PROFONDEUR &&
        bMemeNom(sNomChampEnCours(), RELIEF))
    {
        nProfondeur = PROFONDEUR_USUELLE;
        EcritValeurChampEntier(PROFONDEUR, nProfondeur);
    }
    const int nType = ComposeTypeGraphe({.nGroupe = m_nGroupe,
                                         .nRelief = nLitValeurChamp(RELIEF),
                                         .nDisposition = nLitValeurChamp(DISPOSITION),
                                         .bCylindres = bGrapheComplet() && nLitValeurChampInd(CYLINDRES, 1)},
                                        nProfondeur);
    // The number is still worked out while the dialog fills, but neither the properties nor the
    // series are touched.
    if (m_bInitialisation) return;
    SetProprieteEntier(PROP_ATTPROFONDEUR, nProfondeur);
    SetProprieteEntier(PROP_ATTTYPEGRAPHE, nType);
    m_clSeries.FixeTypeGraphe(nType);
}

// ---- What goes with it ----------------------------------------------------------------------------------------------

void CFOngletGrapheCommun::ActiveProp(int nId, bool bActif)
{
    // Layouts differ in the controls they have, so a property without one is passed over and
    // callers needn't check.
    if (!bAvecChampPropriete(nId)) return;
    bActif ? ActiveChamp(pszGetNomChampPropriete(nId)) : void(DesactiveChamp(pszGetNomChampPropriete(nId)));
}

void CFOngletGrapheCommun::AfficheProp(int nId, bool bAffiche)
{
    if (bAvecChampPropriete(nId)) AfficheMasqueChamp(pszGetNomChampPropriete(nId), bAffiche);
}

// To a chart of the kind that is chosen.
bool CFOngletGrapheCommun::bUtile(int nId) const { return !bSansEffetGraphe(stGetType().nTypeRepresentatif, nId); }

// Brings the controls in line with `m_nGroupe`. It first enables the choices of relief again, as
// the previous kind may have turned some off, and then takes away what this one lacks.
void CFOngletGrapheCommun::MajControlesType()
{
    const stTYPEGRAPHEDESC& st = stGetType();
    ActiveChamp(RELIEF);
    ActiveChampInd(RELIEF, RELIEF_AUCUN);
    ActiveChampInd(RELIEF, RELIEF_PROFONDEUR);
    m_nGroupe == GRAPHE_SECTEURMULTI ? void(DesactiveChamp(u"BTN_EDITERLEGENDE")) : ActiveChamp(u"BTN_EDITERLEGENDE");
    if (bReliefAutorise())
        ActiveChampInd(RELIEF, RELIEF_3D);
    else
        LimiteRelief3D();
    AfficheProp(PROP_ATTQUADRILLAGEX, m_nGroupe != GRAPHE_RADAR);
    AfficheProp(PROP_ATTQUADRILLAGEY, true);
    MajAxes();
    AfficheMasqueChamp(u"GR_VALEUR", m_nGroupe != GRAPHE_NUAGE);
    ActiveProp(PROP_ATTPOURCENTAGETROU, m_nGroupe == GRAPHE_BEIGNET || m_nGroupe == GRAPHE_SECTEURMULTI);
    AfficheMasqueChamp(u"FI_GrapheAxesChamp", st.nPlanAxes != AXES_AUCUNS);
    // Kinds with axes show the pane of the inner window that suits them; for the others the window
    // is hidden and its pane left alone.
    if (st.nPlanAxes != AXES_AUCUNS) EcritPlanChamp(u"FI_GrapheAxesChamp", st.nPlanAxes);
    EcritPlanChamp(u"FI_GraphePropChamp", st.nPlanProprietes);
    AfficheProp(PROP_ATTTAILLEPOINTS, st.bTaillePoints);
    AfficheMasqueChampSiExiste(u"ATTTAILLEPOINTS_SPIN", st.bTaillePoints);
    ActiveProp(PROP_ATTDESSINVALEURSNULLES, st.bValeursNulles);
    // This control is reached by its own name, so the right to modify has to be tested here as
    // well.
    ActiveDesactiveChampSiExiste(u"DESSINVALEURSNULLES", st.bValeursNulles && bModifiable());
    ActiveProp(PROP_ATTLISSAGE, st.bValeursNulles);
    ActiveProp(PROP_ATTECHELLELOG, st.bEchelles);
    ActiveProp(PROP_ATTECHELLETEMPS, st.bEchelles);
    MajAnimationGraphe();
    MajMire();
    OnEchelleTemps();
    AfficheProp(PROP_ATTETIQUETTES, bUtile(PROP_ATTETIQUETTES));
    AfficheMasqueChampSiExiste(u"GR_ENTONNOIR", m_nGroupe != GRAPHE_PYRAMIDE);
    const bool bPlat = m_nGroupe == GRAPHE_RADAR || m_nGroupe == GRAPHE_SECTEURMULTI ||
                       (m_nGroupe == GRAPHE_SECTEUR && bModeSimplifie());
    // These kinds are always flat. The relief is reset before `OnOptionsGraphe` runs, because that
    // reads the control and has the type composed from it: going from bars with depth to a radar
    // must not keep the depth.
    if (bPlat) {
        EcritValeurChampEntier(RELIEF, RELIEF_AUCUN);
        DesactiveChampInd(RELIEF, RELIEF_PROFONDEUR);
    }
    MajZoomType(st);
    OnOptionsGraphe();
}

void CFOngletGrapheCommun::MajAxes()
{
    for (const int nId : {PROP_ATTTITREAXEX, PROP_ATTTITREAXEY, PROP_ATTORIENTATIONGRADUATIONX,
                          PROP_ATTORIENTATIONGRADUATIONY, PROP_ATTQUADRILLAGEX, PROP_ATTQUADRILLAGEY})
        ActiveProp(nId, bUtile(nId));
    // Buttons and format choices have names that differ from those of their properties, so each is
    // paired with the property that tells whether it is of use. They also stay off where the
    // description can't be modified.
    for (const auto& [psz, nId] : {std::pair(u"BTN_TITREAXEX", PROP_ATTTITREAXEX),
                                   {u"BTN_TITREAXEY", PROP_ATTTITREAXEY},
                                   {u"GRADUATIONS_FORMAT", PROP_ATTFORMATGRADUATIONS},
                                   {u"VALEURS_CHOIX", PROP_ATTFORMATVALEURS},
                                   {u"POURCENTAGES_CHOIX", PROP_ATTFORMATPOURCENTAGE}})
        ActiveDesactiveChampSiExiste(psz, bUtile(nId) && bModifiable());
    OnChoixFormat();
}

void CFOngletGrapheCommun::LimiteRelief3D()
{
    // The choice is moved to RELIEF_PROFONDEUR before the 3D entry is turned off, otherwise the
    // control would stand on an entry that can't be picked. The entry is touched only if the
    // control has that many.
    if (nLitValeurChamp(RELIEF) == RELIEF_3D) EcritValeurChampEntier(RELIEF, RELIEF_PROFONDEUR);
    if (nLitPropEntierChamp(RELIEF, PROP_NOMBRE) >= RELIEF_3D) DesactiveChampInd(RELIEF, RELIEF_3D);
}

// Runs after a change of kind and after a change of the options themselves. It corrects the
// controls first and computes the type last.
void CFOngletGrapheCommun::OnOptionsGraphe()
{
    constexpr UINT TEXTE_SANS3D = 12152;
    const bool bComplet = bGrapheComplet(), b3D = nLitValeurChamp(RELIEF) == RELIEF_3D;
    const eREGLE eRegle = eGetRegle(m_nGroupe);
    if (!bComplet && b3D && !m_clSeries.bMoteurGraphe()) nAfficheMessageRes(1, TEXTE_SANS3D);
    for (const char16_t* psz : {PROFONDEUR, u"PROFONDEUR_SPIN"})
        nLitValeurChamp(RELIEF) == RELIEF_PROFONDEUR ? ActiveChamp(psz) : void(DesactiveChamp(psz));

    // Bars can be arranged everywhere, areas only outside the simplified mode.
    const bool bDispose = eRegle == REGLE_BARRES || (eRegle == REGLE_AIRES && !bModeSimplifie());
    bDispose ? ActiveChamp(DISPOSITION) : void(DesactiveChamp(DISPOSITION));
    if (eRegle == REGLE_BARRES) {
        for (const int n : {1, 2}) ActiveChampInd(DISPOSITION, n);
        if (b3D)
            ActiveChampInd(DISPOSITION, 3);
        else {
            // Arrangement 3 exists for bars only in 3D. When 3D is left, a 3 becomes 1, so that
            // the type isn't composed from a choice that is no longer there.
            if (nLitValeurChamp(DISPOSITION) == 3) EcritValeurChampEntier(DISPOSITION, 1);
            DesactiveChampInd(DISPOSITION, 3);
        }
    } else if (bDispose) {
        for (const int n : {2, 3}) ActiveChampInd(DISPOSITION, n);
        // Areas have arrangements 2 and 3 only, so a 1 that is left over from bars becomes 3.
        if (nLitValeurChamp(DISPOSITION) == 1) EcritValeurChampEntier(DISPOSITION, 3);
        DesactiveChampInd(DISPOSITION, 1);
    }
    // The same box serves two cases, a pie without 3D and bars with it, and in both the chart has
    // to be complete.
    const bool bCylindres = bComplet && ((eRegle == REGLE_SECTEURS && !b3D) || (eRegle == REGLE_BARRES && b3D));
    bCylindres ? ActiveChamp(CYLINDRES) : void(DesactiveChamp(CYLINDRES));
    AfficheMasqueChamp(u"GR_EFFETRELIEF", eRegle != REGLE_PLAT);
    const bool bAnime = bComplet && b3D && eRegle != REGLE_AUCUNE && eRegle != REGLE_PLAT;
    bAnime ? ActiveChamp(u"GR_ANIMGRAPHE3D") : void(DesactiveChamp(u"GR_ANIMGRAPHE3D"));
    AfficheProp(PROP_ATTMAILLAGESURFACE, m_nGroupe != GRAPHE_NUAGE3D);
    // Has to come after the corrections above, which it reads from the controls, and before
    // `MajLumiere`, which reads the depth that is stored here.
    CalculeType();
    MajLumiere();
    MajDegrade();
}

void CFOngletGrapheCommun::MajDegrade()
{
    // A horizontal gradient needs a gradient to begin with, so this is updated again whenever that
    // setting changes.
    ActiveProp(PROP_ATTDEGRADEHORIZONTAL, bProp(PROP_ATTDEGRADE) && !bSansDegradeHorizontal(m_nGroupe));
    ActiveProp(PROP_ATTDEGRADE, m_nGroupe != GRAPHE_SECTEURMULTI);
}

// Realistic light needs the round shapes of a pie.
void CFOngletGrapheCommun::MajLumiere()
{
    if (!bAvecChampPropriete(PROP_ATTPHONG)) return;
    MajAnimationGraphe();
    MajMire();
    const bool bRond = bUtile(PROP_ATTPHONG);
    ActiveProp(PROP_ATTPHONG, bRond);
    // Depth alone is enough for round kinds other than GRAPHE_SECTEUR, which needs the light. With
    // depth 5 and no light, a useful kind such as a donut has the 3D look and a pie has the simple
    // one.
    const bool b3D =
        bRond && (bProp(PROP_ATTPHONG) || (nGetPropriete(PROP_ATTPROFONDEUR) > 0 && m_nGroupe != GRAPHE_SECTEUR));
    // Exactly one of the two groups is active at a time.
    b3D ? ActiveChamp(u"GR_APPARENCE3D") : void(DesactiveChamp(u"GR_APPARENCE3D"));
    b3D ? void(DesactiveChamp(u"GR_APPARENCESIMPLE")) : ActiveChamp(u"GR_APPARENCESIMPLE");
    // A bevel belongs to the 3D look and is cleared without it. The test avoids writing a property
    // that is already 0.
    if (!b3D && bProp(PROP_ATTPOURCENTAGEBISEAU)) SetProprieteEntier(PROP_ATTPOURCENTAGEBISEAU, 0);
    MajDegrade();
}

void CFOngletGrapheCommun::MajAnimationGraphe()
{
    constexpr UINT TEXTE_TYPE = 23999, TEXTE_RELIEF = 24143;
    if (!bAvecChampPropriete(PROP_ATTANIMATIONGRAPHE)) return;
    const bool bSecteurs = m_nGroupe == GRAPHE_SECTEUR || m_nGroupe == GRAPHE_BEIGNET;
    const bool bEffets = bSecteurs && (bProp(PROP_ATTPHONG) || bProp(PROP_ATTPROFONDEUR));
    // The kind is blamed before the relief, and 0 means that nothing stands in the way. The same
    // value chooses the text of the tooltip and enables the control.
    const UINT nIdRefus = !stGetType().bAnimation ? TEXTE_TYPE : bEffets ? TEXTE_RELIEF : 0;
    // Written also when there is no refusal, so that an earlier reason doesn't stay in the
    // tooltip.
    EcritPropChamp(pszGetNomChampPropriete(PROP_ATTANIMATIONGRAPHE), PROP_BULLE,
                   nIdRefus ? sTexteRessource(nIdRefus) : CXYString(u""));
    ActiveProp(PROP_ATTANIMATIONGRAPHE, !nIdRefus);
}

void CFOngletGrapheCommun::MajMire()
{
    const bool bAxes = stGetType().nPlanAxes == AXES_2D;
    ActiveProp(PROP_ATTMIREGRAPHE, bAxes);
    // Depends on the setting above as well as on 2D axes, so it is worked out again each time that
    // setting changes.
    ActiveProp(PROP_ATTMIREMULTIPLEGRAPHE, bAxes && bProp(PROP_ATTMIREGRAPHE));
}

void CFOngletGrapheCommun::OnEchelleTemps()
{
    // Both settings refine the time scale and are open only while it is on. `MajControlesType`
    // calls this too, since another kind can change what the scale allows.
    for (const int nId : {PROP_ATTGRAPHETEMPSREEL, PROP_ATTMODEAFFICHAGEECHELLETEMPORELLE})
        ActiveProp(nId, bProp(PROP_ATTECHELLETEMPS));
}
