#include "styles/refresh/look_refresher.h"

#include "base/containers/name_tables.h"
#include "base/errors/error_records.h"
#include "base/files/file_system_operations.h"
#include "base/host/host_services.h"
#include "base/ui/progress_gauge.h"
#include "elements/base/control_element.h"
#include "elements/window/action_bar_element.h"
#include "elements/window/window_element.h"
#include "features/templates/template_style_commands.h"
#include "modifications/properties/value_replacement.h"
#include "modifications/properties/window_property_change.h"
#include "module/services/resource_strings.h"
#include "objects/platforms/project_configurations.h"
#include "objects/window/edited_document.h"
#include "objects/window/window_object.h"
#include "platform/host/interface/tools/results.h"
#include "styles/refresh/refresh_source_control.h"
#include "templates/model/template_manager.h"
#include "templates/model/template_source.h"
#include "templates/patches/environment_templates.h"
#include "view/document/window_document.h"
#include "view/document/window_document_factory.h"

#include <algorithm>
#include <array>
#include <optional>

namespace {
constexpr UINT TEXTE_FENETRE = 6310, TEXTE_REACTUALISATION = 6318, TEXTE_EXTRACTION = 17659, TEXTE_RECHERCHE = 17660,
               TEXTE_GABARITS = 41225, TEXTE_ELEMENTS = 41226, TEXTE_SUPPRESSION = 41227;
constexpr DWORD OPTIONS_STYLE = GABARIT_USUEL | GABARIT_GARDESURCHARGES;

bool bDans(const CXYString& sRepertoire, const CXYString& sChemin)
{
    return !sRepertoire.bEstVide() && bCheminDansRepertoire(sRepertoire, sChemin);
}

// While it lives, the host writes what the project lists only once.
class COperationLongue
{
public:
    COperationLongue() : m_clProjet(pGetProjetCourant())
    {
        if (m_clProjet) m_clProjet->DebutModifications();
    }
    ~COperationLongue()
    {
        if (m_clProjet) m_clProjet->FinModifications();
    }
    COperationLongue(const COperationLongue&) = delete;
    COperationLongue& operator=(const COperationLongue&) = delete;

private:
    const CTReference<IProjetHote> m_clProjet;
};
} // namespace

CDocFenTemplate* pGetModeleFenetres(int nType)
{
    const CWinApp* pclApplication = AfxGetApp();
    for (POSITION pos = pclApplication ? pclApplication->GetFirstDocTemplatePosition() : nullptr; pos;)
        if (auto* pcl = dynamic_cast<CDocFenTemplate*>(pclApplication->GetNextDocTemplate(pos));
            pcl && static_cast<int>(pcl->nGetTypeDocument()) == nType)
            return pcl;
    return nullptr;
}

// ---- One window -----------------------------------------------------------------------------------------------------

bool CReacAspect_ObjetFen::bTesteElement(const CEBase& clElement)
{
    const CListeSurchargeStyle::stGABARIT& stLien = clElement.clGetSurchargesStyle().GetGabarit();
    if (stLien.dwA == 0 || stLien.qwStyle == 0 || !const_cast<CEBase&>(clElement).pCastCEChamp()) return false;
    const auto [pclFeuille, pclStyle] = m_clGabarits.ObjetEtStyle(stLien.qwStyle, stLien.dwA);
    if (!pclFeuille) return ++m_nFeuillesIntrouvables, false;
    if (pclFeuille->bEndommagee()) return false;
    if (!pclStyle) return ++m_nStylesIntrouvables, false;
    return bTypesChampCompatibles(pclStyle->nType, clElement.nGetTypeElement()) &&
           (m_bForce || pclStyle->dwCRC != stLien.dwB);
}

// Files that lie in the project or among its templates, and that a template has: the element is to use the template's.
std::vector<CReacAspect_ObjetFen::STFichier> CReacAspect_ObjetFen::tabChercheFichiers(CObjetFenetre& clObjet,
                                                                                      bool bDansProjet)
{
    std::vector<STFichier> tab;
    IProjetHote* pclProjet = pGetProjetCourant();
    if (!pclProjet || !clObjet.pGetFenetre()) return tab;
    const CXYString sProjet = pclProjet->sGetRepertoire();
    const std::vector<CXYString> tabGabarits = CGabaritManager::ListeRepertoiresGabaritsProjet(sProjet);
    const std::uint64_t qwFenetre = clObjet.pGetFenetre()->qwGetIdentifiantGabarit();
    const auto Cherche = [&](CEBase& clElement) {
        const std::uint64_t qwStyle = clElement.clGetSurchargesStyle().GetGabarit().qwStyle;
        if (m_clGabarits.bEstStyleProjet(qwStyle)) return;
        CListeDepMulti tabReferences;
        for (int i = 0; i < clElement.nGetNbAgencements(); ++i)
            clElement.nListeProprietesFichiers(clElement.nGetNumeroAgencement(i), tabReferences);
        for (const stDEPMULTI& st : tabReferences) {
            CCheminLong clDossier;
            clDossier.AffecteRepertoire(st.sValeur);
            if (st.sValeur.bEstVide() ||
                (!bMemeCheminSansAntislashFinal(clDossier.pszGetTexte(), sProjet) &&
                 std::ranges::none_of(tabGabarits, [&](const CXYString& s) { return bDans(s, st.sValeur); })))
                continue;
            CXYString sChemin;
            if (m_clGabarits.bTrouveFichier(pGetNomFichier(st.sValeur), sChemin, qwStyle ? qwStyle : qwFenetre) &&
                !bMemeChemin(sChemin, st.sValeur) &&
                (!bDansProjet || pGetGabaritManager()->bEstDansRepertoireGabaritsProjet(sChemin)))
                tab.push_back({&clElement, st, sChemin});
        }
    };
    Cherche(*clObjet.pGetFenetre());
    for (int i = 0; CEBase* pcl = clObjet.pGetElement(i); ++i) Cherche(*pcl);
    return tab;
}

// The window's own looks have no style to be compared with. What it still has of the template as that was before
// follows; what differs from all of that is the user's.
void CReacAspect_ObjetFen::CompareFenetre(CEFenetre& clFenetre, const CGabaritFile& clFeuille)
{
    const auto Compare = [&](CEBase& clElement, int nPropriete, int nCle, const CAny& clVoulue) {
        CAny clValeur;
        if (clVoulue.nGetType() != 0 && clElement.LitPropElement(nPropriete, clValeur) && !clValeur.bEgal(clVoulue) &&
            clFeuille.bAncienneValeur(nCle, clValeur))
            m_tabProprietes.push_back({&clElement, nPropriete, clVoulue});
    };
    for (int i = 0; const int nPropriete : CGabaritFile::tabGetProprietes()) {
        Compare(clFenetre, nPropriete, i, clFeuille.GetPropriete(i));
        ++i;
    }
    if (clFenetre.bAvecActionBar())
        for (const auto& [nPropriete, clVoulue] : clFeuille.tabGetValeursBarre())
            Compare(*clFenetre.pGetActionBar(), nPropriete, nPropriete, clVoulue);
}

void CReacAspect_ObjetFen::Evalue(CObjetFenetre& clObjet)
{
    m_tabChamps.clear();
    m_tabProprietes.clear();
    m_nFeuillesIntrouvables = m_nStylesIntrouvables = 0;
    CEFenetre* pclFenetre = clObjet.pGetFenetre();
    CReacAspect_GabaritItemBase* pclGabarit =
        pclFenetre ? m_clGabarits.pTrouveOuCharge(pclFenetre->qwGetIdentifiantGabarit()) : nullptr;
    const bool bPropre = clObjet.nGetType() == FENETRE_NORMALE || clObjet.nGetType() == FENETRE_MODELE;
    if (const CGabaritFile* pclFeuille = pclGabarit && bPropre ? pclGabarit->pGetObjet() : nullptr)
        CompareFenetre(*pclFenetre, *pclFeuille);
    for (int i = 0; CEBase* pcl = clObjet.pGetElement(i); ++i)
        if (bTesteElement(*pcl)) m_tabChamps.push_back(pcl);
    m_bFichiers = !tabChercheFichiers(clObjet, false).empty();
}

std::vector<CXYString> CReacAspect_ObjetFen::ListeGabaritsUtilises()
{
    constexpr UINT TEXTE_PROJET = 11176;
    const CTReference<CGabaritFile> clProjet = pGetGabaritManager()->pGetFeuilleStyle();
    std::vector<CXYString> tab;
    for (const CEBase* pcl : m_tabChamps) {
        const auto& stLien = pcl->clGetSurchargesStyle().GetGabarit();
        const CGabaritFile* pclFeuille = m_clGabarits.ObjetEtStyle(stLien.qwStyle, stLien.dwA).pclFeuille;
        if (!pclFeuille) continue;
        CXYString sNom = pszSautePrefixeVersion(pclFeuille->GetNomGabarit().sNom);
        if (clProjet && clProjet->qwGetIdentifiant() == stLien.qwStyle) ChargeChaineDansXYString(TEXTE_PROJET, sNom);
        if (std::ranges::find(tab, sNom) == tab.end()) tab.push_back(sNom);
    }
    return tab;
}

eEXECUTION CReacAspect_ObjetFen::nApplique(CDocEdite& clDoc, std::vector<CXYString>* ptabRefus)
{
    if (!bARafraichir()) return eEXECUTION::FAIT;
    CContremaitre& clContremaitre = clDoc.clGetContremaitre();
    const bool bGroupe = !clContremaitre.bModificationEnCours();
    eEXECUTION eResultat = bGroupe ? clContremaitre.DebutModificationId(TEXTE_FENETRE) : eEXECUTION::FAIT;
    if (eResultat != eEXECUTION::FAIT) return eResultat;

    const auto Execute = [&](std::unique_ptr<CFoncUtil> pclFonc, const CEBase& clElement) {
        const CXYString sNom = clElement.sGetNom();
        eResultat = clDoc.bExecuteFoncUtil(std::move(pclFonc), nullptr);
        if (eResultat != eEXECUTION::ECHEC || !ptabRefus) return;
        ptabRefus->push_back(sNom);
        eResultat = eEXECUTION::FAIT;
    };
    for (const auto& [pclElement, nPropriete, clValeur] : m_tabProprietes)
        if (eResultat == eEXECUTION::FAIT) Execute(pCreeModifProp(*pclElement, nPropriete, clValeur, 0), *pclElement);
    for (CEBase* pcl : m_tabChamps) {
        const auto& stLien = pcl->clGetSurchargesStyle().GetGabarit();
        const auto [pclFeuille, pclStyle] = m_clGabarits.ObjetEtStyle(stLien.qwStyle, stLien.dwA);
        if (eResultat == eEXECUTION::FAIT && pclStyle)
            Execute(std::make_unique<CFoncChangeGabaritChamp>(*pcl, *pclFeuille, *pclStyle, OPTIONS_STYLE, false),
                    *pcl);
    }
    if (eResultat == eEXECUTION::FAIT)
        for (const STFichier& st : tabChercheFichiers(*clDoc.pGetObjetFenetre(), true))
            if (eResultat == eEXECUTION::FAIT)
                Execute(std::make_unique<CFoncPropDepMulti>(*st.pclElement, st.stReference, CAny(st.sChemin)),
                        *st.pclElement);
    if (bGroupe && eResultat != eEXECUTION::PERDU) clContremaitre.bFinModification();
    return eResultat;
}

eEXECUTION CReacAspect::nReactualiseFenetre(CDocEdite& clDoc, bool bCompare, bool bForce)
{
    const COperationLongue clOperation;
    CReacAspect_ListeGabarit clGabarits(
        {.pObjetFenetre = clDoc.pGetObjetFenetre(), .nMode = bCompare ? REAC_GABARITSPRODUIT : 0});
    clGabarits.Charge();
    CReacAspect_ObjetFen clFenetre(clGabarits, bForce);
    clFenetre.Evalue(*clDoc.pGetObjetFenetre());
    clGabarits.CompareUtilises();
    clGabarits.LibereObjets();
    if (clGabarits.nNbModifies() > 0) {
        CReacAspect_OperationKVR clSource;
        STReacAspectFichiers stFichiers;
        clGabarits.CollecteOperations(clSource);
        clSource.bExtraitTout(); // what can't be written stays as it is
        clGabarits.SynchroniseUtilises(stFichiers);
        clSource.bValide(false);
        clFenetre.Evalue(*clDoc.pGetObjetFenetre());
    }
    return clFenetre.nApplique(clDoc);
}

// ---- Many windows ---------------------------------------------------------------------------------------------------

std::vector<CReacAspect::_STElement> CReacAspect::tabListeElements() const
{
    if (CObjetFenetre* pcl = m_stParam.pObjetFenetre) return {{pcl->sGetNom(), pcl->nGetType(), pcl->sGetNomElement()}};
    std::vector<_STElement> tab;
    IProjetHote* pclProjet = pGetProjetCourant();
    for (const int nType : {FENETRE_NORMALE, FENETRE_INTERNE, FENETRE_MODELE, FENETRE_MODELECHAMPS}) {
        const CDocFenTemplate* pclModele = pGetModeleFenetres(nType);
        if (!pclModele || (m_stParam.nTypeFenetre && m_stParam.nTypeFenetre != nType)) continue;
        if (m_stParam.bDocumentsOuverts) {
            for (POSITION pos = pclModele->GetFirstDocPosition(); pos;)
                if (auto* pcl = dynamic_cast<CDocEdite*>(pclModele->GetNextDoc(pos));
                    pcl && pcl != m_stParam.pDocExclu && pcl->pGetObjetFenetre())
                    tab.push_back(
                        {pcl->pGetObjetFenetre()->sGetNom(), nType, pcl->pGetObjetFenetre()->sGetNomElement()});
        } else if (pclProjet)
            for (const CXYString& sNom : pclProjet->tabGetElements(nType))
                tab.push_back({sNom, nType, pclProjet->sGetCheminElement(sNom)});
    }
    return tab;
}

CReacAspect::STFenetre& CReacAspect::stNote(const _STElement& st)
{
    const auto it = std::ranges::find_if(
        m_tabFenetres, [&](const STFenetre& stVue) { return stVue.nType == st.nType && stVue.sNom == st.sNom; });
    return it != m_tabFenetres.end() ? *it : m_tabFenetres.emplace_back(STFenetre{.sNom = st.sNom, .nType = st.nType});
}

// Closed windows are only read.
void CReacAspect::ListeFenetres()
{
    const std::vector<_STElement> tabElements = tabListeElements();
    std::optional<CJaugeProgression> clJauge;
    if (m_stParam.bJauge) clJauge.emplace(nullptr, TEXTE_RECHERCHE, static_cast<int>(tabElements.size()));
    for (const _STElement& st : tabElements) {
        const CEtapeJauge clEtape(clJauge ? &*clJauge : nullptr, st.sNom);
        const CDocFenTemplate* pclModele = pGetModeleFenetres(st.nType);
        auto* pclOuvert =
            pclModele ? dynamic_cast<CDocEdite*>(pclModele->pChercheDocumentParNomLogique(st.sNom)) : nullptr;
        _CXErrorModule355 clErreur;
        const CTReference<CObjetFenetre> clObjet =
            pclOuvert ? CTReference(pclOuvert->pGetObjetFenetre()) : pOuvreModele(st.sNom, st.nType, clErreur);
        if (!clObjet) {
            m_bFenetreIllisible = true;
            stNote(st).sEchec = sChaineFormatee(u"ne peut pas être lue. %s", clErreur.sGetMessage());
            continue;
        }
        CReacAspect_ObjetFen clFenetre(m_clGabarits);
        clFenetre.Evalue(*clObjet);
        if (const int n = clFenetre.nGetNbFeuillesIntrouvables() + clFenetre.nGetNbStylesIntrouvables())
            stNote(st).nNbIntrouvables = n;
        if (clFenetre.bARafraichir()) m_tabARafraichir.push_back(st);
    }
}

bool CReacAspect::bDetecte()
{
    constexpr int NB_ETAPES = 4;
    std::optional<CJaugeProgression> clJauge;
    if (m_stParam.bJauge) clJauge.emplace(nullptr, TEXTE_RECHERCHE, NB_ETAPES);
    const auto Avance = [&] {
        if (clJauge) clJauge->Avance();
    };
    m_clGabarits.Charge();
    m_clGabarits.RazUtilisation();
    if (m_stParam.nMode & REAC_GABARITSPRODUIT)
        for (const CNomEdition& clNom : tabGetGenerations()) m_clGabarits.bMarqueUtilise(clNom);
    Avance();
    ListeFenetres();
    Avance();
    m_clGabarits.CompareUtilises();
    Avance();
    m_clGabarits.CompareFichiersProjet();
    Avance();
    m_clGabarits.LibereObjets();
    if (m_clGabarits.nNbModifies() > 0 || !m_tabARafraichir.empty() || m_clGabarits.bBesoinKVR() ||
        (!m_bFenetreIllisible && m_clGabarits.nNbInutilises() > 0))
        return true;
    const CReacAspect_OperationKVR clSource;
    return std::ranges::any_of(pGetGabaritManager()->tabGetMarquesNettoyage(false),
                               [&](const CXYString& s) { return clSource.bHorsBase(s); });
}

void CReacAspect::AppliqueFenetre(const _STElement& st)
{
    CDocFenTemplate* pclModele = pGetModeleFenetres(st.nType);
    const bool bOuverte = pclModele && pclModele->pChercheDocumentParNomLogique(st.sNom);
    CDocEdite* pclDoc = pclModele ? pclModele->pOuvreDocument(OUVERTURE_NOM, st.sNom, 0, false) : nullptr;
    if (!pclDoc) {
        stNote(st).sEchec = u"ne peut pas être ouverte.";
        return;
    }
    const CTReference<CCheckDeleteThis> clGarde = pclDoc->pGetCheckDeleteThis();
    VerifieGabaritEnvironnement(*pclDoc->pGetObjetFenetre());
    CReacAspect_ObjetFen clFenetre(m_clGabarits);
    clFenetre.Evalue(*pclDoc->pGetObjetFenetre());
    const int nNbChamps = clFenetre.nGetNbChamps();
    CXYString sEchec;
    std::vector<CXYString> tabRefus;
    bool bChange = false;
    if (clFenetre.bARafraichir() && !pclDoc->bEstModifiable())
        sEchec = u"est en lecture seule, ou quelqu'un d'autre y travaille.";
    else if (clFenetre.bARafraichir()) {
        const eEXECUTION eResultat = clFenetre.nApplique(*pclDoc, bOuverte ? nullptr : &tabRefus);
        if (eResultat == eEXECUTION::PERDU || !clGarde->bVivant()) {
            stNote(st).sEchec = u"a été fermée entre-temps.";
            return;
        }
        bChange = eResultat == eEXECUTION::FAIT && pclDoc->IsModified();
        if (eResultat != eEXECUTION::FAIT) sEchec = u"n'a pas pris tous ses styles.";
        if (bChange && !bOuverte && !pclDoc->DoFileSave()) {
            bChange = false;
            sEchec = sChaineFormatee(u"ne peut pas être enregistrée. %s", pclDoc->clGetErreur().sGetMessage());
        }
    }
    if (!bOuverte && clGarde->bVivant()) {
        pclDoc->SetModifiedFlag(FALSE);
        pclDoc->OnCloseDocument();
    }
    for (const CXYString& s : tabRefus)
        sEchec.nAjouteFormate(u"%s%s", sEchec.bEstVide() ? u"garde l'aspect de : " : u", ", s.sGetChaine());
    if (!bChange && sEchec.bEstVide()) return;
    STFenetre& stFenetre = stNote(st);
    stFenetre.nNbChamps = bChange ? nNbChamps - static_cast<int>(tabRefus.size()) : 0;
    stFenetre.bOuverte = bOuverte;
    stFenetre.sEchec = sEchec;
}

void CReacAspect::Applique()
{
    constexpr int NB_ETAPES = 4;
    std::optional<CJaugeProgression> clJauge;
    if (m_stParam.bJauge) clJauge.emplace(nullptr, TEXTE_REACTUALISATION, NB_ETAPES);
    const auto Etape = [&](UINT nTexte) {
        if (!clJauge) return;
        clJauge->Avance();
        clJauge->FixeTexteEtape(nTexte);
    };
    const bool bProduit = (m_stParam.nMode & REAC_GABARITSPRODUIT) != 0;
    CReacAspect_OperationKVR clSource;
    Etape(TEXTE_EXTRACTION);
    m_clGabarits.CollecteOperations(clSource);
    if (bProduit && !m_bFenetreIllisible) m_clGabarits.CollecteSuppressions(clSource);
    for (const _STElement& st : m_tabARafraichir)
        if (!st.sChemin.bEstVide()) clSource.Extrait(st.sChemin);
    if (!clSource.bExtraitTout()) {
        m_bExtractionRefusee = m_tabARafraichir.empty();
        for (const _STElement& st : m_tabARafraichir)
            stNote(st).sEchec = u"garde son aspect : des fichiers à changer avec elle ne peuvent pas être extraits.";
        return;
    }
    Etape(TEXTE_GABARITS);
    m_clGabarits.SynchroniseUtilises(m_stFichiers);
    Etape(TEXTE_ELEMENTS);
    for (const _STElement& st : m_tabARafraichir) AppliqueFenetre(st);
    m_clGabarits.LibereObjets();
    Etape(TEXTE_SUPPRESSION);
    if (!m_bFenetreIllisible) m_clGabarits.SupprimeInutilises(m_stFichiers);
    if (bProduit)
        for (const CXYString& s : pGetGabaritManager()->tabGetMarquesNettoyage(true)) clSource.AjouteSiHorsBase(s);
    clSource.bValide(true);
}

void CReacAspect::Reactualise()
{
    const COperationLongue clOperation;
    pGetGabaritManager()->clGetListe().MarquePerimee();
    pGetGabaritManager()->RelitFeuillesChangees();
    if (bDetecte()) Applique();
    pGetGabaritManager()->clGetListe().MarquePerimee();
    if (m_stParam.nMode & REAC_GABARITSPRODUIT) pGetGabaritManager()->SurEvenementProjetModifie(true);
}

// ---- The report -----------------------------------------------------------------------------------------------------

namespace {
std::u16string sPluriel(int n, const char16_t* pszUn, const char16_t* pszPlusieurs)
{
    return n == 1 ? pszUn : sChaineFormatee(pszPlusieurs, n).sGetChaine();
}
} // namespace

void CReacAspect::MontreRapport(bool bDetails) const
{
    auto* pclResultats = dynamic_cast<IResultatsHote*>(pGetApplicationHote());
    if (!pclResultats) return;
    std::vector<stRESULTAT> tab;
    if (m_bExtractionRefusee)
        tab.push_back({.eGenre = enRESULTAT::Erreur,
                       .sTexte = u"Les fichiers ne peuvent pas être extraits : rien n'a été modifié."});
    const auto Ouvre = [](const STFenetre& st) {
        return [sNom = st.sNom, nType = st.nType] {
            if (CDocFenTemplate* pcl = pGetModeleFenetres(nType)) pcl->pOuvreDocument(OUVERTURE_NOM, sNom);
        };
    };
    for (const STFenetre& st : m_tabFenetres)
        if (!st.sEchec.bEstVide())
            tab.push_back({.eGenre = enRESULTAT::Erreur,
                           .sTexte = std::u16string(u"Cette fenêtre ") + st.sEchec.sGetChaine(),
                           .sElement = st.sNom.sGetChaine(),
                           .pfnOuvre = Ouvre(st)});
    for (const CXYString& s : m_stFichiers.tabEchecs)
        tab.push_back({.eGenre = enRESULTAT::Erreur,
                       .sTexte = u"Ce fichier d'un gabarit ne peut pas être mis à jour.",
                       .sElement = s.sGetChaine()});
    if (!bDetails && tab.empty()) return;

    for (const STFenetre& st : m_tabFenetres)
        if (st.nNbIntrouvables)
            tab.push_back({.eGenre = enRESULTAT::Avertissement,
                           .sTexte = sPluriel(st.nNbIntrouvables, u"Un champ suit un style qui n'existe plus.",
                                              u"%d champs suivent des styles qui n'existent plus."),
                           .sElement = st.sNom.sGetChaine(),
                           .pfnOuvre = Ouvre(st)});
    for (const STFenetre& st : m_tabFenetres) {
        if (st.nNbChamps == 0 && !st.sEchec.bEstVide()) continue;
        if (st.nNbChamps == 0 && st.nNbIntrouvables) continue;
        std::u16string sTexte = st.nNbChamps == 0
                                    ? u"Aspect de la fenêtre mis à jour"
                                    : sPluriel(st.nNbChamps, u"Un champ réactualisé", u"%d champs réactualisés");
        if (st.bOuverte) sTexte += u", à enregistrer";
        tab.push_back({.sTexte = sTexte, .sElement = st.sNom.sGetChaine(), .pfnOuvre = Ouvre(st)});
    }
    for (const CXYString& s : m_stFichiers.tabGabarits)
        tab.push_back({.sTexte = u"Gabarit du projet mis à jour", .sElement = pszSautePrefixeVersion(s)});
    for (const CXYString& s : m_stFichiers.tabSupprimes)
        tab.push_back({.sTexte = u"Copie inutilisée d'un gabarit supprimée", .sElement = s.sGetChaine()});
    if (tab.empty()) tab.push_back({.sTexte = u"Toutes les fenêtres sont à jour."});
    pclResultats->MontreResultats(u"Réactualisation des styles", std::move(tab));
}
