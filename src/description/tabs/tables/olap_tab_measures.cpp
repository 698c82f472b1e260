// The measures of a pivot table: a list that is shown on two pages, and what the selected one computes.

#include "base/containers/name_tables.h"
#include "base/host/host_services.h"
#include "description/tabs/tables/olap_tab.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/containers/tables/olap_table_element.h"
#include "elements/controls/input/edit_control_element.h"
#include "elements/names/name_scope.h"
#include "modifications/tables/olap_parts.h"
#include "module/services/resource_strings.h"
#include "module/services/text_ids.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/style_places.h"

#include <algorithm>

namespace {

// Keeps one record for each measure of a pivot table, mirrors the records in the repeated zones
// LISTE and LISTE_DETAIL, and edits the selected one on a plane of DETAIL. Records count from 0
// and list rows from 1, so each step between the two adds or takes one. Selecting a row shows its
// record and hands its source to m_clSourceMesure. A new computation or source goes to the page's
// controls first, then AjusteMasqueMesure picks the masks that suit both, and ValideCourant comes
// last.
constexpr const char16_t *LISTE = u"ZRMesure", *LISTE_DETAIL = u"ZRMesureDetails", *DETAIL = u"FIDetailMesure",
                         *NOM = u"NOM_MESURE", *SOURCE = u"ATTRUBRIQUEMESUREOLAP_MESURE";
constexpr int PLAN_MESURE = 1, PLAN_AUCUNE = 2;
constexpr UINT IDS_VALEUR = 23160;

// These numbers are the slots of a measure's record and also the places in PROPRIETES:
// nGetTypeCalcul takes PROPRIETES[VALEUR_CALCUL]. A new value therefore needs its row at the same
// place in that table.
enum eVALEURMESURE
{
    VALEUR_NOM,
    VALEUR_CALCUL,
    VALEUR_SOURCE,
    VALEUR_CADRAGE,
    VALEUR_LARGEUR,
    VALEUR_HAUTEUR,
    VALEUR_MASQUE,
    VALEUR_MISEABLANC,
    VALEUR_TOTALLIGNE,
    VALEUR_TOTALCOLONNE,
    VALEUR_MISEENFORME,
    VALEUR_LIBELLE,
    NB_VALEURS
};
// Each row ties a slot to a property and to the control that edits it. The rows stand in the order
// of eVALEURMESURE, because they are also reached by index.
constexpr stPROPSOUSELEMENT PROPRIETES[] = {
    {VALEUR_NOM, PROP_NOM, NOM},
    {VALEUR_CALCUL, PROP_ATTTYPECALCULEMESUREOLAP, u"ATTTYPECALCULEMESUREOLAP_"},
    {VALEUR_SOURCE, PROP_ATTRUBRIQUEMESUREOLAP, SOURCE},
    {VALEUR_CADRAGE, PROP_CADRAGEH, u"CADRAGEH_MESURE"},
    {VALEUR_LARGEUR, PROP_LARGEURINITIALE, u"LARGEURINITIALE_MESURE"},
    {VALEUR_HAUTEUR, PROP_HAUTEURINITIALE, u"HAUTEURINITIALE_MESURE"},
    {VALEUR_MASQUE, PROP_MASQUEAFFICHAGE, u"MASQUEAFFICHAGE_"},
    {VALEUR_MISEABLANC, PROP_ATTMISEABLANC, u"ATTMISEABLANC_MESURE"},
    {VALEUR_TOTALLIGNE, PROP_ATTLIBTOTALLIGNE, u"ATTLIBTOTALLIGNE_"},
    {VALEUR_TOTALCOLONNE, PROP_ATTLIBTOTALCOLONNE, u"ATTLIBTOTALCOLONNE_"},
    {VALEUR_MISEENFORME, PROP_ATTMISEENFORMECONDITIONNEL, u"ATTMISEENFORMECONDITIONNEL_"},
    {VALEUR_LIBELLE, PROP_LIBELLE, u"LIBELLE_MESURE"}};

// How the lists tell what is computed.
constexpr std::pair<int, UINT> PHRASES[] = {
    {MESURE_SOMME, 92300},   {MESURE_MOYENNE, 92301},         {MESURE_NOMBRE, 22832},      {MESURE_MINIMUM, 92302},
    {MESURE_MAXIMUM, 92303}, {MESURE_MOYENNENONNULLE, 92305}, {MESURE_NOMBRENONNUL, 92304}};

CXYString sGetPhrase(int nCalcul, const CXYString& sSource)
{
    // A computation that isn't in PHRASES gets the first phrase, 92300, that of the sum.
    // MESURE_MAXIMUM, for example, gives 92303 with the source's name formatted into it.
    const auto it = std::ranges::find(PHRASES, nCalcul, &std::pair<int, UINT>::first);
    CXYString sPhrase;
    bFormateRessourceXY(it == std::end(PHRASES) ? PHRASES[0].second : it->second, sPhrase, sSource.sGetChaine());
    return sPhrase;
}

CXYString sAttribut(const char16_t* pszListe, const char16_t* pszAttribut)
{
    // Builds the full name of a column of a list: u"ZRMesure" and u"ATT_NomMesure" give
    // "ZRMesure.ATT_NomMesure".
    return sChaineFormatee(u"%s.%s", pszListe, pszAttribut);
}

CAttSourceRubVarProc_SourceMesure clGetSource(const CInfoPourSubElement& clInfo)
{
    // The record holds the source packed in a CAny. The answer of bDepuisAny isn't tested, so
    // callers get an object in either case.
    CAttSourceRubVarProc_SourceMesure cl;
    cl.bDepuisAny(clInfo.pGetValeur(VALEUR_SOURCE));
    return cl;
}

} // namespace

// ---- The measures and their records ---------------------------------------------------------------------------------

int CFOngletTableOlap::nGetNbSousElements() { return m_clTable.nGetNbMesures(); }
CEBase* CFOngletTableOlap::pGetSousElement(int nIndice) { return m_clTable.pGetMesure(nIndice); }
int CFOngletTableOlap::nGetTypeSousElement() { return CEMesureOLAP::TYPE; }
int CFOngletTableOlap::nGetTypeMiseEnForme() { return CEMesureOLAP::TYPE; }
tPROPSOUSELEMENTS CFOngletTableOlap::pGetTableProprietes() { return PROPRIETES; }

std::unique_ptr<CFoncUtil> CFOngletTableOlap::pCreeModificationStructure()
{
    return std::make_unique<CFoncMesureOlap>(m_clTable, tabGetIndicesSource(), tabGetIndicesSupprimes());
}

// A new measure is as large as the first of the list, else as that of the sample.
SIZE CFOngletTableOlap::GetTailleNouvelleMesure()
{
    constexpr SIZE DEFAUT{100, 19};
    SIZE taille{};
    const CEChampTableOLAP* pclCopie = pCastCEChampTableOLAP(m_pclCopieTravail);
    // The first record wins, even if its size is zero. Without records, the first measure of
    // m_clTable is asked and then, while the width is still zero, that of the working copy, which
    // may be null.
    if (const CInfoPourSubElement* pclPremiere = pGetInfo(0))
        taille = {pclPremiere->nGetEntier(VALEUR_LARGEUR), pclPremiere->nGetEntier(VALEUR_HAUTEUR)};
    else
        for (const CEChampTableOLAP* pcl : {static_cast<const CEChampTableOLAP*>(&m_clTable), pclCopie})
            if (const CEMesureOLAP* pclMesure = pcl && !taille.cx ? pcl->pGetMesure(0) : nullptr)
                taille = {pclMesure->nLitProp(PROP_LARGEURINITIALE), pclMesure->nLitProp(PROP_HAUTEURINITIALE)};
    // Width and height fall back separately: a measure 120 wide without a height gives 120 by 19.
    return {taille.cx > 0 ? taille.cx : DEFAUT.cx, taille.cy > 0 ? taille.cy : DEFAUT.cy};
}

void CFOngletTableOlap::InitialiseNouvelleInfo(CInfoPourSubElement& clInfo, int, int)
{
    // Each slot but VALEUR_MISEENFORME gets a value here: the sum as computation, aligned right,
    // with an empty source and empty texts.
    CXYString sNom;
    nNomUnique(sNom, IDS_VALEUR, CEMesureOLAP::TYPE);
    const SIZE taille = GetTailleNouvelleMesure();
    clInfo.SetValeur(VALEUR_NOM, CAny(sNom.sGetChaine()));
    for (const auto& [nValeur, n] : {std::pair<int, int>(VALEUR_CALCUL, MESURE_SOMME),
                                     {VALEUR_CADRAGE, CADRAGE_DROITE},
                                     {VALEUR_LARGEUR, taille.cx},
                                     {VALEUR_HAUTEUR, taille.cy},
                                     {VALEUR_MISEABLANC, 1}})
        clInfo.SetValeur(nValeur, CAny(n));
    // An empty source is packed by bVersAny too, so that clGetSource finds in a new record the
    // same form as in the others.
    CAny clSource;
    CAttSourceRubVarProc_SourceMesure().bVersAny(clSource);
    clInfo.SetValeur(VALEUR_SOURCE, clSource);
    // Texts are held by language: one empty string is prepared for each language number, and the
    // same set serves for the mask, both total labels and the label.
    CInfoChampBuff::CValeurs tabVides;
    for (const int nLangue : m_clModifieur.tabGetNumerosLangues()) tabVides.push_back({nLangue, CAny(u"")});
    for (const int nValeur : {VALEUR_MASQUE, VALEUR_TOTALLIGNE, VALEUR_TOTALCOLONNE, VALEUR_LIBELLE})
        clInfo.SetValeursAgencements(nValeur, tabVides);
}

// ---- The two lists --------------------------------------------------------------------------------------------------

void CFOngletTableOlap::EcritLigneMesure(int nLigne, const CInfoPourSubElement& clInfo)
{
    const CAttSourceRubVarProc_SourceMesure clSource = clGetSource(clInfo);
    // A colon in first place is dropped for display: ":PRIX" is shown as "PRIX", while "A:PRIX"
    // stays whole, as its colon isn't at position 0.
    const CXYString sSource = clSource.m_sNom.nCherche(u":") == 0 ? clSource.m_sNom.Milieu(1) : clSource.m_sNom;
    const CXYString sPhrase = sGetPhrase(clInfo.nGetEntier(VALEUR_CALCUL), sSource);
    // Both lists name their columns alike, so one loop keeps them the same.
    for (const char16_t* pszListe : {LISTE, LISTE_DETAIL}) {
        EcritValeurChampInd(sAttribut(pszListe, u"ATT_NomMesure"), nLigne, clInfo.sGetTexte(VALEUR_NOM));
        EcritValeurChampInd(sAttribut(pszListe, u"ATT_DetailMesure"), nLigne, sPhrase);
    }
}

void CFOngletTableOlap::RemplitListe()
{
    // Blank rows are made in both lists before a text is written, because EcritLigneMesure writes
    // to the two lists at once and needs the row in each.
    for (const char16_t* pszListe : {LISTE, LISTE_DETAIL}) {
        nZoneRepeteeVide(pszListe);
        for (int i = 0; i < nGetNbInfos(); ++i) nZoneRepeteeAjoute(pszListe, u"");
    }
    for (int i = 0; i < nGetNbInfos(); ++i) EcritLigneMesure(i + 1, *pGetInfo(i));
    for (const char16_t* pszListe : {LISTE, LISTE_DETAIL}) nZoneRepeteeDeselectionne(pszListe);
}

void CFOngletTableOlap::SelectionneDansListe(int nIndice)
{
    // A negative index leaves the selection as it was. LISTE never gets a selection here:
    // LISTE_DETAIL is the one that drives the details.
    if (nIndice >= 0) nZoneRepeteeSelectionne(LISTE_DETAIL, nIndice + 1);
}

void CFOngletTableOlap::OnInfoInseree(CInfoPourSubElement& clInfo, int)
{
    // Both lists must have as many rows as there are records, otherwise the step from index to row
    // would point at the wrong measure.
    for (const char16_t* pszListe : {LISTE, LISTE_DETAIL}) nZoneRepeteeAjoute(pszListe, u"");
    EcritLigneMesure(nIndiceInfo(&clInfo) + 1, clInfo);
}

void CFOngletTableOlap::OnInfoSupprimee(int nIndice, CInfoPourSubElement&)
{
    for (const char16_t* pszListe : {LISTE, LISTE_DETAIL}) nZoneRepeteeSupprime(pszListe, nIndice + 1);
}

void CFOngletTableOlap::OnInfoMiseAJour(int nIndice, CInfoPourSubElement& clInfo)
{
    // A record may be updated before it has a row. With 3 rows, indices 0 to 2 are written and 3
    // is passed over.
    if (nIndice < nZoneRepeteeNombre(LISTE)) EcritLigneMesure(nIndice + 1, clInfo);
}

void CFOngletTableOlap::OnSelectionMesure() { SelectionneInfo(nZoneRepeteeSelection(LISTE_DETAIL, 1) - 1); }

void CFOngletTableOlap::DeselectionneMesure()
{
    // Saving comes first, while m_nCourant still names the record that the fields belong to. With
    // -1, OnModifNomMesure computes row 0 and does nothing.
    SauveCourant();
    m_nCourant = -1;
    nZoneRepeteeDeselectionne(LISTE_DETAIL);
    AfficheAucun();
}

// ---- Details of one -------------------------------------------------------------------------------------------------

void CFOngletTableOlap::AvantAffichageInfo() { EcritPlanChamp(DETAIL, PLAN_MESURE); }
void CFOngletTableOlap::AfficheAucun() { EcritPlanChamp(DETAIL, PLAN_AUCUNE); }

void CFOngletTableOlap::OnInfoAffichee(CInfoPourSubElement& clInfo)
{
    // The source must be set before the masks are adjusted, since AjusteMasqueMesure reads it back
    // from m_clSourceMesure.
    m_clSourceMesure.SetSource(clGetSource(clInfo), sGetFichierSource());
    AjusteMasqueMesure();
    // AjusteMasqueMesure loads the masks only when the kind of input changes. Two measures of the
    // same kind can have different masks, so they are loaded here in each case.
    m_clMasqueMesure.Charge();
    MajBoutonMiseEnForme();
}

// Neither a measure nor a header may have the name of another one.
bool CFOngletTableOlap::bNomAutorise(const CXYString& sNom)
{
    // Compares with the headers only. The current header is passed over, and so are those that
    // have no name yet.
    return std::ranges::none_of(tabGetDimensions(), [&](const CInfoDimensionOlapEd* pcl) {
        return pcl != m_pclDimensionCourante && !pcl->m_sNom.bEstVide() && bMemeNom(pcl->m_sNom, sNom);
    });
}

void CFOngletTableOlap::OnModifNomMesure()
{
    // The lists follow the control, not the record, which still holds the old name at this point.
    // Without a current measure the row would be 0.
    const int nLigne = m_nCourant + 1;
    if (nLigne < 1) return;
    for (const char16_t* pszListe : {LISTE, LISTE_DETAIL})
        EcritValeurChampInd(sAttribut(pszListe, u"ATT_NomMesure"), nLigne, sLitValeurChamp(NOM));
}

bool CFOngletTableOlap::bNommeMesure(const CInfoPourSubElement& clInfo)
{
    const CXYString sSaisi = sLitValeurChamp(NOM);
    const CXYString sAncien = clInfo.sGetTexte(VALEUR_NOM);
    // Leaves before the test for uniqueness, so that a measure isn't refused its own name.
    if (bMemeNom(sAncien, sSaisi)) return true;
    CXYString sNom = sNomElementValide(sSaisi);
    // A name that is empty once made valid counts as no change: the old one is put back and the
    // result is true, so no message follows. Otherwise the result is true if nNomUnique answers 0,
    // and the control receives sNom as that call left it.
    const bool bLibre = sNom.bEstVide() || nNomUnique(sNom, IDS_VALEUR, CEMesureOLAP::TYPE) == 0;
    if (sNom.bEstVide()) sNom = sAncien;
    EcritValeurChamp(NOM, sNom);
    return bLibre;
}

void CFOngletTableOlap::OnSortieNomMesure()
{
    const CInfoPourSubElement* pclInfo = pGetInfoCourante();
    if (!pclInfo) return;
    // Kept before bNommeMesure rewrites the control, so that the message can quote what was typed.
    const CXYString sSaisi = sLitValeurChamp(NOM);
    const bool bRefuse = !bNommeMesure(*pclInfo);
    if (bRefuse) {
        nMessageHote(pHandleFenetre(), TEXTE_NOMREFUSE, MB_OK | MB_ICONEXCLAMATION, sSaisi);
        // A refusal restores the recorded name over the one that bNommeMesure has just written.
        // The lists are updated after that, so they show the final name.
        EcritValeurChamp(NOM, pclInfo->sGetTexte(VALEUR_NOM));
    }
    OnModifNomMesure();
    if (bRefuse) nChampDonneFocus(NOM);
}

// The field may not have been left yet.
void CFOngletTableOlap::AvantSauvegardeInfo(int, CInfoPourSubElement& clInfo) { bNommeMesure(clInfo); }

// ---- What it computes -----------------------------------------------------------------------------------------------

int CFOngletTableOlap::nGetTypeCalcul()
{
    // Reads the control through a buffer of one place, not the record, because the choice may not
    // have been saved yet.
    CInfoChampBuff clValeur(1);
    clValeur.LitChamp(0, m_clModifieur, PROP_ATTTYPECALCULEMESUREOLAP, CEMesureOLAP::TYPE,
                      PROPRIETES[VALEUR_CALCUL].pszChamp);
    return clValeur.nGetEntier(0);
}

// Counting the records takes no item.
void CFOngletTableOlap::OnTypeCalcul()
{
    const CFOngletAutoAllUpdateUI clPortee(*this);
    if (nGetTypeCalcul() == MESURE_NOMBRE) {
        m_clSourceMesure.SetSource(CAttSourceRubVarProc_SourceMesure(), sGetFichierSource());
        // OnSourceMesure writes the emptied source to its control, then adjusts the masks and
        // validates, so nothing is left to do here.
        return OnSourceMesure();
    }
    AjusteMasqueMesure();
    ValideCourant();
}

void CFOngletTableOlap::OnSourceMesure()
{
    const CFOngletAutoAllUpdateUI clPortee(*this);
    CAttSourceRubVarProc_SourceMesure clSource;
    // The source goes from m_clSourceMesure through a CAny and a one-place buffer into the control
    // SOURCE, where ValideCourant can pick it up with the other fields.
    m_clSourceMesure.bGetSource(&clSource);
    CAny clValeur;
    clSource.bVersAny(clValeur);
    CInfoChampBuff clInfo(1);
    clInfo.SetValeur(0, clValeur);
    clInfo.EcritChamp(0, m_clModifieur, PROP_ATTRUBRIQUEMESUREOLAP, CEMesureOLAP::TYPE, SOURCE);
    AjusteMasqueMesure();
    ValideCourant();
}

// The masks that suit the result.
void CFOngletTableOlap::AjusteMasqueMesure()
{
    constexpr std::pair<int, int> TYPES[] = {{24, SAISIE_DATE},  {26, SAISIE_DATE},   {128, SAISIE_DATE},
                                             {25, SAISIE_HEURE}, {129, SAISIE_HEURE}, {27, SAISIE_DUREE}};
    // A count is a plain number whatever the item's type, so the item is looked up for the other
    // computations only.
    int nType = SAISIE_NUMERIQUE;
    if (const int nCalcul = nGetTypeCalcul(); !bMesureCompte(nCalcul)) {
        CAttSourceRubVarProc_SourceMesure clSource;
        m_clSourceMesure.bGetSource(&clSource);
        const auto clRubrique = pChercheRubrique(pGetAnalyse(), sGetFichierSource(), clSource);
        // An item that isn't found counts as type 0, which TYPES lacks, and so gets
        // SAISIE_MONETAIREEURO like the other unlisted types. Type 25 gives SAISIE_HEURE.
        const auto it =
            std::ranges::find(TYPES, clRubrique ? clRubrique->nGetTypeLangage() : 0, &std::pair<int, int>::first);
        nType = it == std::end(TYPES) ? SAISIE_MONETAIREEURO : it->second;
    }
    // The exchange stores the new kind and returns the old one, so the masks are loaded again only
    // if the two differ.
    if (std::exchange(m_clMasqueMesure.m_stInfo.nTypeSaisie, nType) != nType) m_clMasqueMesure.Charge();
}
