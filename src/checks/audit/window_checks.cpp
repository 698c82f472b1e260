#include "checks/audit/window_checks.h"

#include "base/host/editor_interface.h"
#include "base/host/host_services.h"
#include "checks/audit/disabled_finding_kinds.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/containers/tables/table_column_element.h"
#include "elements/window/window_element.h"
#include "module/services/resource_strings.h"
#include "objects/platforms/platform_rules.h"
#include "objects/window/window_object.h"
#include "platform/host/interface/project/configuration.h"
#include "platform/host/interface/tools/report_writer.h"
#include "platform/live/interface/property_ids.h"
#include "templates/model/style_sheet_file.h"
#include "templates/model/template_manager.h"
#include "templates/model/template_source.h"

#include <algorithm>

namespace {
constexpr UINT TEXTE_FENETRES = 18546, TEXTE_DESACTIVES = 19699;
constexpr int TYPE_PROJETFENETRE = 2, TYPE_PROJETMODELE = 18;
} // namespace

// ---- Improvements ---------------------------------------------------------------------------------------------------

struct stAMELIORATION
{
    int nIdentifiant;
    UINT nIdCompte, nIdTitre;
    bool bDansFenetres; // the summary tells in how many
    bool (*pfnApplicable)(const CObjetFenetre& clObjet, const CEBase& clElement);
    bool (*pfnCorrige)(CDocEdite& clDoc, CEBase& clElement);
};

namespace {
bool bCombo(const CEBase& clElement)
{
    const int nType = clElement.nGetTypeElement() == TYPE_COLONNE
                          ? static_cast<const CEColonneDeTable&>(clElement).nGetTypeContenu()
                          : clElement.nGetTypeElement();
    return nType == TYPE_COMBO || nType == TYPE_COMBOTABLE;
}

// A property that the element has, with that value.
bool bVaut(const CEBase& clElement, int nPropriete, int nValeur)
{
    bool bTrouve = false;
    return clElement.nLitProp(nPropriete, &bTrouve) == nValeur && bTrouve;
}

bool bHauteurAutomatique(const CObjetFenetre&, const CEBase& clElement)
{
    bool bTrouve = false;
    return bCombo(clElement) && clElement.nLitProp(PROP_ATTCOMBOLISTEIMAGE) == 0 &&
           clElement.sLitProp(PROP_ATTFENETREPOPUP).bEstVide() &&
           clElement.nLitProp(PROP_ATTHAUTEURDEROULE, &bTrouve) != 0 && bTrouve &&
           bProprieteModifiable(clElement, PROP_ATTHAUTEURDEROULE);
}

bool bDerouleRedimensionnable(const CObjetFenetre&, const CEBase& clElement)
{
    return bCombo(clElement) && clElement.sLitProp(PROP_ATTFENETREPOPUP).bEstVide() &&
           bVaut(clElement, PROP_ATTTABLEREDIM, 0) && clElement.sLitProp(PROP_CONTENUINITIAL).bEstVide() &&
           bProprieteModifiable(clElement, PROP_ATTTABLEREDIM);
}

bool bSauvegardePosition(const CObjetFenetre& clObjet, const CEBase& clElement)
{
    constexpr int SANSCADRE = 4, PLEINECRAN = 5; // opening modes whose windows stay where they are
    const int nType = const_cast<CObjetFenetre&>(clObjet).nGetType();
    if ((nType != TYPE_PROJETFENETRE && nType != TYPE_PROJETMODELE) || clElement.nGetTypeElement() != TYPE_FENETRE ||
        !bVaut(clElement, PROP_ATTSAUVEPOSITIONFEN, 0) || !bProprieteModifiable(clElement, PROP_ATTSAUVEPOSITIONFEN))
        return false;
    if (clElement.nLitProp(PROP_ATTBARREDETITRE) == 0 && clElement.nLitProp(PROP_ATTDEPLACECLIENT) == 0 &&
        clElement.nLitProp(PROP_ATTREDIMEN) == 0)
        return true;
    const int nMode = clElement.nLitProp(PROP_ATTMODEOUVREDESKTOP);
    return nMode != SANSCADRE && nMode != PLEINECRAN;
}

bool bAideChemin(const CObjetFenetre&, const CEBase& clElement)
{
    constexpr int MASQUE_FICHIER = 10, MASQUE_REPERTOIRE = 65;
    const int nType = clElement.nGetTypeElement();
    int nMasque = 0;
    return (nType == TYPE_SAISIE || nType == TYPE_COLONNE) && bVaut(clElement, PROP_ATTCOMPLETIONFILESYS, 0) &&
           clElement.nLitProp(PROP_TYPESAISIE) == 0 &&
           clElement.LitPropValeur(PROP_MASQUESAISIE).nGetEntier(&nMasque) < ANY_ERREUR &&
           (nMasque == MASQUE_FICHIER || nMasque == MASQUE_REPERTOIRE) &&
           bProprieteModifiable(clElement, PROP_ATTCOMPLETIONFILESYS);
}

template <int PROPRIETE, int VALEUR>
bool bCorrige(CDocEdite& clDoc, CEBase& clElement)
{
    return bCorrigePropriete(clDoc, clElement, PROPRIETE, CAny(VALEUR));
}

bool bCorrigeRedimensionnable(CDocEdite& clDoc, CEBase& clElement)
{
    const bool bFait = bCorrige<PROP_ATTTABLEREDIM, 1>(clDoc, clElement);
    return (clElement.bProprieteExiste(PROP_ATTDDMEMORISEREDIM) &&
            bProprieteModifiable(clElement, PROP_ATTDDMEMORISEREDIM) &&
            bCorrige<PROP_ATTDDMEMORISEREDIM, 1>(clDoc, clElement)) ||
           bFait;
}

constexpr stAMELIORATION s_tabAmeliorations[NB_AMELIORATIONS] = {
    {43, 19695, 19694, true, bHauteurAutomatique, bCorrige<PROP_ATTHAUTEURDEROULE, 0>},
    {44, 19697, 19698, true, bDerouleRedimensionnable, bCorrigeRedimensionnable},
    {45, 19700, 19701, false, bSauvegardePosition, bCorrige<PROP_ATTSAUVEPOSITIONFEN, 1>},
    {56, 21403, 21404, true, bAideChemin, bCorrige<PROP_ATTCOMPLETIONFILESYS, 1>},
};

stCONTROLEAUDIT stGetControle(const stAMELIORATION& st)
{
    return {.nIdentifiant = st.nIdentifiant, .nNiveau = 5, .nIdTitre = st.nIdTitre};
}
} // namespace

bool bAmeliorationApplicable(int nAmelioration, const CObjetFenetre& clObjet, const CEBase& clElement)
{
    return nAmelioration >= 1 && nAmelioration <= NB_AMELIORATIONS && !clObjet.pGetFenetre()->bPlateformeMobile() &&
           s_tabAmeliorations[nAmelioration - 1].pfnApplicable(clObjet, clElement);
}

bool CElemAuditStatiqueAmeliorationIHM::bAppliqueAction(CDocEdite& clDoc, CEBase& clElement)
{
    return bAmeliorationApplicable(m_nAmelioration, *clElement.pGetObjetFenetre(), clElement) &&
           s_tabAmeliorations[m_nAmelioration - 1].pfnCorrige(clDoc, clElement);
}

CTReference<CDesactivationBase> CElemAuditStatiqueAmeliorationIHM::pCreeDesactivation() const
{
    return clCreeCompte<CDesactivationAmeliorationIHM>(m_nAmelioration);
}

CIAS_AmeliorationIHM::CIAS_AmeliorationIHM(CConcentrateurAuditStatique& clConcentrateur, int nAmelioration)
    : CControleFenetres(::stGetControle(s_tabAmeliorations[nAmelioration - 1]), clConcentrateur),
      m_nAmelioration(nAmelioration),
      m_stAmelioration(s_tabAmeliorations[nAmelioration - 1])
{
}

const STTypeDesactivation* CIAS_AmeliorationIHM::pstGetDesactivation() const
{
    return &CDesactivationAmeliorationIHM::TYPE;
}

void CIAS_AmeliorationIHM::AuditeElement(CObjetFenetre& clObjet, CEBase& clElement, int)
{
    if (bAmeliorationApplicable(m_nAmelioration, clObjet, clElement))
        AjouteResultat(clCreeCompte<CElemAuditStatiqueAmeliorationIHM>(m_nAmelioration), clObjet, clElement);
}

bool CIAS_AmeliorationIHM::bFinComptage()
{
    TermineComptage(m_nElements);
    return m_nElements != m_nElementsAvant;
}

CXYString CIAS_AmeliorationIHM::GetResume()
{
    constexpr UINT TEXTE_SEULDESACTIVEES = 19690, TEXTE_DESACTIVEES = 19691;
    CXYString sResume;
    if (m_nElements > 0) {
        sResume = sTexteCompte(m_stAmelioration.nIdCompte, m_nElements);
        if (m_stAmelioration.bDansFenetres)
            sResume = sChaineFormatee(u"%s %s", sResume, sTexteCompte(TEXTE_FENETRES, nGetNbObjets()));
    }
    AjouteDesactives(
        sResume, nGetNbDesactives(), TEXTE_DESACTIVEES,
        sTexteCompte(TEXTE_SEULDESACTIVEES, nGetNbDesactives(), sTexteRessource(m_stAmelioration.nIdTitre)));
    if (!sResume.bEstVide()) sResume.nAjoute(u".");
    return sResume;
}

// ---- Large fonts ----------------------------------------------------------------------------------------------------

void CElemAuditStatiqueIncoherenceGrandePolice::FixeVoulue(bool bVoulue)
{
    AbandonneAction();
    if (bVoulue == m_bActive) return;
    m_bVoulue = bVoulue;
    DemandeAction();
}

bool CElemAuditStatiqueIncoherenceGrandePolice::bAppliqueAction(CDocEdite& clDoc, CEBase& clElement)
{
    return bCorrigePropriete(clDoc, clElement, PROP_ATTGRANDEPOLICE, CAny(int{m_bVoulue}));
}

void CElemAuditStatiqueIncoherenceGrandePolice::ValideAction(CObjetFenetre& clObjet)
{
    m_bActive = m_bVoulue = clObjet.pGetFenetre()->nLitProp(PROP_ATTGRANDEPOLICE) != 0;
}

CTReference<CDesactivationBase> CElemAuditStatiqueIncoherenceGrandePolice::pCreeDesactivation() const
{
    return clCreeCompte<CDesactivationGrandePolice>();
}

CIAS_IncoherenceGrandePolice::CIAS_IncoherenceGrandePolice(CConcentrateurAuditStatique& clConcentrateur)
    : CControleFenetres({.nIdentifiant = 72, .nNiveau = 5, .nIdTitre = 42579, .nIdConseil = 42580}, clConcentrateur)
{
}

const STTypeDesactivation* CIAS_IncoherenceGrandePolice::pstGetDesactivation() const
{
    return &CDesactivationGrandePolice::TYPE;
}

static bool bMobile(IConfigurationProjet& clConfiguration)
{
    for (int i = 0; i < clConfiguration.nGetNbPlateformes(); ++i)
        if (const auto cl = pCreeFenPlateforme(clConfiguration.pGetPlateforme(i).pclGet()); cl && cl->bEstMobile())
            return true;
    return bEditionMobile();
}

void CIAS_IncoherenceGrandePolice::DebutAudit()
{
    constexpr int GENRE_FENETRES = 0;
    m_tabConfigurations.clear();
    IProjetHote* pclProjet = pGetProjetCourant();
    for (int i = 0; pclProjet && i < pclProjet->nGetNbConfigurations(); ++i)
        if (IConfigurationProjet* pcl = pclProjet->pGetConfiguration(i);
            pcl && pcl->bAccepteGenre(GENRE_FENETRES) && !bMobile(*pcl))
            m_tabConfigurations.push_back(pcl);
}

void CIAS_IncoherenceGrandePolice::DebutDocument(CObjetFenetre& clObjet)
{
    if (clObjet.nGetType() != TYPE_PROJETFENETRE) return;
    STInfoExplorateur stInfo;
    static_cast<CObjetKX&>(clObjet).RemplitInfoExplorateur(stInfo);
    if (std::ranges::none_of(m_tabConfigurations, [&](auto* pcl) { return pcl->bContientElement(stInfo); })) return;
    CEFenetre& clFenetre = *clObjet.pGetFenetre();
    AjouteResultat(
        clCreeCompte<CElemAuditStatiqueIncoherenceGrandePolice>(clFenetre.nLitProp(PROP_ATTGRANDEPOLICE) != 0), clObjet,
        clFenetre);
}

void CIAS_IncoherenceGrandePolice::CompteElement(CElemAuditStatiqueBase& clElement)
{
    m_nActives += static_cast<CElemAuditStatiqueIncoherenceGrandePolice&>(clElement).bGetActive();
}

bool CIAS_IncoherenceGrandePolice::bFinComptage()
{
    TermineComptage(m_nActives != 0 && m_nActives != nGetNbObjets());
    return m_nActives != m_nActivesAvant;
}

CXYString CIAS_IncoherenceGrandePolice::GetResume()
{
    constexpr UINT TEXTE_DIFFERENTES = 42577, TEXTE_SEULDESACTIVEES = 42578;
    const int nMinorite = std::min(m_nActives, nGetNbObjets() - m_nActives);
    CXYString sResume;
    if (nMinorite >= 1) sResume = sTexteCompte(TEXTE_DIFFERENTES, nMinorite);
    AjouteDesactives(sResume, nGetNbDesactives(), TEXTE_DESACTIVES,
                     sTexteCompte(TEXTE_SEULDESACTIVEES, nGetNbDesactives()));
    return sResume;
}

// ---- Styles ---------------------------------------------------------------------------------------------------------

CIAS_StylesInutlises::CIAS_StylesInutlises(CConcentrateurAuditStatique& clConcentrateur)
    : CControleFenetres({.nIdentifiant = 7, .nNiveau = 1, .nIdTitre = 18419, .bRapport = true}, clConcentrateur)
{
}

void CIAS_StylesInutlises::Reinitialise()
{
    CControleFenetres::Reinitialise();
    m_tabStyles.clear();
    m_tabUtilises.clear();
    m_nInutilises = 0;
    m_qwFeuille = 0;
}

void CIAS_StylesInutlises::DebutAudit()
{
    const CTReference<CGabaritFile> clFeuille = pGetGabaritManager()->pGetFeuilleStyle();
    if (!clFeuille) return;
    for (const CGabaritChamp& clStyle : clFeuille->tabGetChamps())
        m_tabStyles.push_back({clStyle.sNom, clStyle.dwIdentifiant, clStyle.nType});
    m_qwFeuille = clFeuille->qwGetIdentifiant();
}

void CIAS_StylesInutlises::AuditeElement(CObjetFenetre&, CEBase& clElement, int)
{
    const CListeSurchargeStyle::stGABARIT& stLien = clElement.clGetSurchargesStyle().GetGabarit();
    if (m_qwFeuille != 0 && stLien.qwStyle == m_qwFeuille && stLien.dwA != 0) m_tabUtilises.insert(stLien.dwA);
}

void CIAS_StylesInutlises::FinAudit()
{
    std::erase_if(m_tabStyles, [this](const stIAS_InfoStyle& st) { return m_tabUtilises.contains(st.dwIdentifiant); });
    m_tabUtilises.clear();
}

bool CIAS_StylesInutlises::bFinComptage()
{
    const int nAvant = m_nInutilises;
    m_nInutilises = static_cast<int>(std::ranges::count(m_tabStyles, false, &stIAS_InfoStyle::bIgnore));
    TermineComptage(m_nInutilises);
    return m_nInutilises != nAvant;
}

CXYString CIAS_StylesInutlises::GetResume()
{
    constexpr UINT TEXTE_STYLES = 18557;
    return m_nInutilises > 0 ? sTexteCompte(TEXTE_STYLES, m_nInutilises) : CXYString();
}

void CIAS_StylesInutlises::EcritRapport()
{
    if (!m_pclRapport) return;
    const std::unique_ptr<ITableRapport> pclTable = m_pclRapport->pCreeTable();
    pclTable->AjouteColonne({}, 25, false, ITableRapport::COLONNE_USUELLE);
    pclTable->FixeOption(ITableRapport::OPTION_SANSBORD, 0, true);
    pclTable->FixeOption(ITableRapport::OPTION_REMPLIT, 0, true);
    pclTable->AjouteColonne({}, 75, false, ITableRapport::COLONNE_USUELLE);
    int nType = -1;
    for (const stIAS_InfoStyle& st : m_tabStyles) {
        if (st.bIgnore) continue;
        if (st.nType != nType) m_pclRapport->Espace(0.5);
        pclTable->CommenceLigne();
        pclTable->FixeCellule(0, st.nType != nType ? sTexteRessource(nGetIdNomTypeChamp(st.nType)) : CXYString(),
                              false);
        pclTable->FixeCellule(1, st.sNom, false);
        pclTable->TermineLigne();
        nType = st.nType;
    }
}

// ---- Spelling -------------------------------------------------------------------------------------------------------

void CIAS_FautesOrthographeFen::AuditeElement(CObjetFenetre& clObjet, CEBase& clElement, int)
{
    const int nType = clElement.nGetTypeElement();
    if (nType != TYPE_SPIN && nType != TYPE_ASCENSEUR) {
        const bool bTitre = nType == TYPE_FENETRE || nType == TYPE_COLONNE || clElement.bProprieteExiste(PROP_TITRE);
        VerifieProprieteOrtho(clObjet, clElement, bTitre ? PROP_TITRE : PROP_LIBELLE);
    }
    for (const int nPropriete : {PROP_BULLE, PROP_SOUSLIBELLE, PROP_MESSAGE})
        VerifieProprieteOrtho(clObjet, clElement, nPropriete);
}
