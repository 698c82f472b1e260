// Platform, rulers, folders and files of a window, and what the host's services are asked for it.

#include "base/buffers/growable_buffer.h"
#include "base/buffers/serialisation_buffer.h"
#include "base/files/paths.h"
#include "base/host/host_services.h"
#include "elements/properties/dependency_counting.h"
#include "elements/properties/property_records.h"
#include "elements/window/window_element.h"
#include "features/filters/feature_filter_base.h"
#include "module/interface/window_editor_interface.h"
#include "module/services/editor_options.h"
#include "module/services/module_state.h"
#include "module/services/window_kinds.h"
#include "objects/layouts/layout_manager.h"
#include "objects/platforms/filter_context.h"
#include "objects/platforms/length_scaling.h"
#include "objects/platforms/platform_rules.h"
#include "objects/platforms/window_platforms.h"
#include "objects/project/dependency_lists.h"
#include "objects/window/ruler_pair.h"
#include "objects/window/window_compilation.h"
#include "objects/window/window_object.h"
#include "objects/window/window_outputs.h"
#include "platform/host/interface/application/environment.h"
#include "platform/host/interface/project/dependency_resolver.h"
#include "platform/host/interface/project/modification_control.h"
#include "platform/live/interface/live_layouts.h"
#include "platform/live/interface/property_ids.h"
#include "templates/model/template_inheritance.h"
#include "templates/model/template_source.h"

#include <algorithm>
#include <set>

namespace {
// The first is the request code that pCreeInfo answers, the second what it returns once it has
// created the counts.
constexpr int INFO_DEPENDANCES = 9, INFO_DEPENDANCES_CREEES = 3;

bool bAvecTexte(const CAny& clValeur)
{
    CXYString sTexte;
    // An empty value is not read: sTexte then stays empty and the answer is false.
    if (!clValeur.bEstVide()) clValeur.nLitChaineW(&sTexte);
    return !sTexte.bEstVide();
}

// On which platforms windows have the property.
int nGetGenreDependance(int nPropriete)
{
    constexpr WORD TOUS = PRODUIT_BUREAU | PRODUIT_MOBILE;
    constexpr BYTE EDITION_MOBILE = 6;
    const stPROPCONNUE* pst = pGetProprieteConnue(nPropriete);
    // A property that the table doesn't know is counted for the platform of the running edition.
    if (!pst) return CodeProduitHote == EDITION_MOBILE ? DEPENDANCE_MOBILE : DEPENDANCE_BUREAU;
    switch (pst->wProduit & TOUS) {
    case PRODUIT_BUREAU:
        return DEPENDANCE_BUREAU;
    case PRODUIT_MOBILE:
        return DEPENDANCE_MOBILE;
    default:
        // Reached when the property belongs to both products or to neither: no single platform is
        // named for it.
        return 0;
    }
}
} // namespace

// ---- Platform ------------------------------------------------------------------------------------------------

// Platforms that this edition can edit go first, and of them those of the current configuration; among equals, the one
// that is most alike. What the window is compared with depends on the platform: its own rules, once it has some.
CTReference<IPlateforme> CObjetFenetre::pChoisitPlateforme(IPlateforme* pclPlateforme)
{
    CListePlateformePourFenetre clListe;
    clListe.RemplitPourObjet(*this);
    // The window may not exist yet, or may have no rules; pclFenetre is then null and the
    // requested platform serves as reference throughout.
    const CFenPlateformeBase* pclRegles = m_pclFenetre ? m_pclFenetre->pGetPlateforme() : nullptr;
    IPlateforme* pclFenetre = pclRegles ? &pclRegles->clGetDescription() : nullptr;
    // The window's own description is the reference only for a candidate with its platform code;
    // other candidates are compared with the requested platform.
    const auto pGetReference = [&](int nCode) {
        return pclFenetre && pclFenetre->nGetCode() == nCode ? pclFenetre : pclPlateforme;
    };
    const CTReference<IPlateforme> clDefaut = pGetPlateformeDefaut();
    CTReference<IPlateforme> clChoix;
    // Lower than any rank that can follow, since the first part of a rank is never below 0: the
    // first candidate is taken even when it can't be edited.
    std::pair<int, int> Meilleur{-1, -1};
    for (const CListePlateformePourFenetreItem& clItem : clListe.GetItems()) {
        IPlateforme* pcl = clItem.clPlateforme.pclGet();
        const bool bEditable = bPlateformeEditable(pcl), bCourante = bEditable && clItem.bCourante;
        // A candidate of the current configuration looks up its reference by the default
        // platform's code, when there is one, instead of its own.
        IPlateforme* pclReference = pGetReference(bCourante && clDefaut ? clDefaut->nGetCode() : pcl->nGetCode());
        // The first part is 0 for a platform that can't be edited, 1 for an editable one and 2 for
        // one that is also current. Pairs compare that part first, so {2, 10} beats {1, 90}, and
        // likeness only decides between equals. On a full tie the earlier candidate stays.
        const std::pair<int, int> Rang{bEditable + bCourante, nScoreProximitePlateforme(pcl, pclReference)};
        if (Rang <= Meilleur) continue;
        clChoix = clItem.clPlateforme;
        Meilleur = Rang;
    }
    // With an empty list the requested platform is taken as it is, and the default one only when
    // none was requested.
    if (!clChoix) clChoix = CTReference<IPlateforme>(pclPlateforme);
    return clChoix ? clChoix : clDefaut;
}

void CObjetFenetre::FixePlateforme(const CTReference<IPlateforme>& clPlateforme)
{
    // The object's reference and the window's rules must name the same platform, so both are set
    // here together. The window must exist, and its size is left alone: ChangePlateforme is the
    // one that keeps the inside.
    m_clPlateforme = clPlateforme;
    m_pclFenetre->SetPlateforme(pCreeFenPlateforme(clPlateforme.pclGet()).pclGet());
}

SIZE GetTailleCadre(const CEFenetre& clFenetre)
{
    const RECT rc = clFenetre.GetMargesCadre();
    return {rc.left + rc.right, rc.top + rc.bottom};
}

void FixeTailleDedans(CEFenetre& clFenetre, SIZE taille)
{
    // The margins are read at the moment of the call, so the platform whose frame is meant must
    // already be set.
    const SIZE cadre = GetTailleCadre(clFenetre);
    clFenetre.ModifieTaille({taille.cx + cadre.cx, taille.cy + cadre.cy}, false);
}

// Runs a change of platform and then gives the window back its inside, scaled when the text
// percentage differs. From 100 to 150, an inside of 200 x 100 becomes 300 x 150, and the new frame
// is added around it.
template <class F>
static void GardeDedans(CEFenetre& clFenetre, const F& fChangePlateforme)
{
    // Both values have to be read before the change, since they describe the old platform and
    // can't be obtained afterwards.
    const SIZE taille = clFenetre.GetRectLocal().GetTaille();
    const int nDe = nGetPourcentageTextes(&clFenetre);
    fChangePlateforme();
    const bool bAgencements = clFenetre.clGetAgencements().bAAgencements(); // each layout has sizes for its own device
    // With layouts both percentages are made equal: nothing is scaled, and only the inner size is
    // restored if it moved.
    const int nVers = bAgencements ? nDe : nGetPourcentageTextes(&clFenetre);
    if (clFenetre.GetRectLocal().GetTaille() == taille && nDe == nVers) return;
    if (nDe != nVers) {
        // The contents are scaled and placed first, the window's own size follows below.
        clFenetre.pGetFenetreVivante()->pGetAgencements()->MetAEchelle(nDe, nVers);
        clFenetre.AppliquePosition(false);
    }
    std::vector<std::pair<int, int>> tabLimites; // the limits of size stay as they were chosen
    // The limits are read after the layouts were scaled and before the resize, then written back
    // only where the resize altered them.
    for (const int nId : {PROP_LARGEURMIN, PROP_HAUTEURMIN, PROP_LARGEURMAX, PROP_HAUTEURMAX})
        tabLimites.emplace_back(nId, clFenetre.nLitProp(nId));
    FixeTailleDedans(clFenetre, {MulDiv(taille.cx, nVers, nDe), MulDiv(taille.cy, nVers, nDe)});
    for (const auto& [nId, n] : tabLimites)
        if (clFenetre.nLitProp(nId) != n) clFenetre.bEcritPropBase(nId, CAny(n));
}

void ChangePlateforme(CObjetFenetre& clObjet, const CTReference<IPlateforme>& clPlateforme)
{
    // The window must exist here. When a window is first given its platform, AppliquePlateforme is
    // used instead, with no inner size to keep.
    GardeDedans(*clObjet.pGetFenetre(), [&] { clObjet.FixePlateforme(clPlateforme); });
}

static int nGetCodePlateforme(const CEFenetre& clFenetre)
{
    const CFenPlateformeBase* pclPlateforme = clFenetre.pGetPlateforme();
    // 0 stands for a window without platform rules, so two such windows count as being on the same
    // platform.
    return pclPlateforme ? pclPlateforme->nGetCodePlateforme() : 0;
}

void CCadreGarde::Memorise(const CEFenetre& clFenetre)
{
    // Has to be called before the platform changes: GetEcart measures against the code and the
    // frame kept here.
    m_nPlateforme = nGetCodePlateforme(clFenetre);
    m_taille = GetTailleCadre(clFenetre);
}

SIZE CCadreGarde::GetEcart(const CEFenetre& clFenetre) const
{
    // On the same platform the difference is zero by definition, even if the margins have changed.
    // Otherwise a frame that goes from 16 x 39 to 0 x 0 gives {-16, -39}.
    if (nGetCodePlateforme(clFenetre) == m_nPlateforme) return {};
    const SIZE taille = GetTailleCadre(clFenetre);
    return {taille.cx - m_taille.cx, taille.cy - m_taille.cy};
}

void CObjetFenetre::AppliquePlateforme(IPlateforme* pclPlateforme)
{
    FixePlateforme(pChoisitPlateforme(pclPlateforme));
}

bool CObjetFenetre::bRechoisitPlateforme()
{
    CAgencementEdManager& clAgencements = m_pclFenetre->clGetAgencements();
    // Once there are layouts, the platform is not chosen again for the window as a whole; the
    // layout manager adjusts its generic layouts, and its answer becomes the result.
    if (clAgencements.bAAgencements()) {
        bool bChange = false;
        GardeDedans(*m_pclFenetre, [&] { bChange = clAgencements.bAjusteAgencementsGeneriques(); });
        return bChange;
    }
    const CTReference<IPlateforme> clChoix = pChoisitPlateforme(m_clPlateforme.pclGet());
    // Platforms are compared by identifier, because two references may lead to different objects
    // for the same platform. An unchanged choice returns before anything is resized.
    if (m_clPlateforme && clChoix && m_clPlateforme->nGetIdentifiant() == clChoix->nGetIdentifiant()) return false;
    ChangePlateforme(*this, clChoix);
    return true;
}

bool CObjetFenetre::bPlateformeDisponible()
{
    // These two kinds are available whatever the platform, even before their window exists, so
    // this test must stay ahead of the one on m_pclFenetre.
    if (m_nTypeFenetre == FENETRE_INTERNE || m_nTypeFenetre == FENETRE_MODELECHAMPS) return true;
    if (!m_pclFenetre) return false;
    const CAgencementEdManager& clAgencements = m_pclFenetre->clGetAgencements();
    // Valid layouts are enough by themselves. If one is not valid, the platform of the window
    // still decides below.
    if (clAgencements.bAAgencements() && clAgencements.bTousValides()) return true;
    // A window with no platform chosen counts as available.
    return !m_clPlateforme || bPlateformeEditable(m_clPlateforme.pclGet());
}

bool CObjetFenetre::bDisponibleProduit(int* pnRaison)
{
    constexpr int SANS_FENETRE = 8, SANS_PLATEFORME = 7;
    if (bPlateformeDisponible()) return true;
    // *pnRaison is written only on failure: 8 when there is no window, 7 when its platform is the
    // obstacle.
    if (pnRaison) *pnRaison = m_pclFenetre ? SANS_PLATEFORME : SANS_FENETRE;
    return false;
}

bool CObjetFenetre::bTypeChampDisponible(int nType)
{
    // The filter is fetched only for a type that is usable at all; otherwise the reference stays
    // empty and the answer is false.
    const CTReference<IFilterFoncEd> clFiltre =
        nInfoTypeChamp(nType, INFOTYPE_UTILISABLE) ? pGetFiltreFoncObjet(this) : nullptr;
    CFilterFoncGenContextFen clContexte(this);
    return clFiltre && clFiltre->bChampDispo(nType, &clContexte);
}

// ---- Rulers --------------------------------------------------------------------------------------------------

void CObjetFenetre::InitialiseRegles()
{
    m_pclRegles->FixeCouleurGuides(static_cast<COLORREF>(nGetRegleCouleur()));
    // Bit 0 of the option tells whether the rulers are shown; the other bits play no part here.
    m_pclRegles->FixeAffichee(nGetRegleOption() & 1);
    constexpr int MARGE_MOBILE = 8; // fingers need more room
    // Before the window exists the default margin is used, so this has to be called again once a
    // mobile window is there.
    FixeMargesRegles(m_pclFenetre && m_pclFenetre->bPlateformeMobile() ? MARGE_MOBILE : CRegleBar::MARGE_DEFAUT);
}

void CObjetFenetre::FixeMargesRegles(int nMarge)
{
    m_pclRegles->clGetBarreH().FixeMarges(nMarge, nMarge);
    m_pclRegles->clGetBarreV().FixeMarges(nMarge, nMarge);
}

void CObjetFenetre::CopieReglesVers(CRegle& clRegles) { clRegles = *m_pclRegles; }
void CObjetFenetre::CopieReglesDepuis(const CRegle& clRegles) { *m_pclRegles = clRegles; }

RECT CObjetFenetre::GetRectRegles()
{
    RECT rc;
    // The margins are recalculated from the window's present state first; without this step the
    // rectangle could be that of an earlier size.
    m_pclRegles->RecalculeDepuisElement(*m_pclFenetre);
    m_pclRegles->GetRectMarges(rc);
    return rc;
}

// ---- Folders and title ---------------------------------------------------------------------------------------

bool CObjetFenetre::bGetRepertoireProjet(CXYString& sRepertoire)
{
    // The object's own project comes first, then the current one. When neither gives a folder,
    // that of the window's file is used.
    IProjetHote* pclProjet = pGetProjet();
    if (!pclProjet) pclProjet = pGetProjetCourant();
    sRepertoire = pclProjet ? pclProjet->sGetRepertoire() : CXYString();
    if (sRepertoire.bEstVide()) {
        CCheminLong clChemin(sGetCheminFichier());
        clChemin.GardeRepertoire();
        sRepertoire = clChemin.pszGetTexte();
    }
    AjouteAntislashFinal(sRepertoire);
    return !sRepertoire.bEstVide();
}

void LitTailleDefautProjet(SIZE& taille)
{
    IProjetHote* pclProjet = pGetProjetCourant();
    const SIZE tailleProjet = pclProjet ? pclProjet->GetTailleFenetreDefaut() : SIZE{};
    // The project's size is taken only when both sides are positive: 800 x 0 leaves the caller's
    // value untouched, so taille must hold a usable default beforehand.
    if (tailleProjet.cx > 0 && tailleProjet.cy > 0) taille = tailleProjet;
}

CEBase* CObjetFenetre::pReporteLibelleTitre(CEBase* pclLibelle, std::vector<stANYMULTI>* ptabTitres)
{
    // Without a label the first element that serves as window title is looked up. The result is
    // the label used, or null when there is none or when the one given is not a title.
    if (!pclLibelle) {
        const auto it =
            std::ranges::find_if(m_tabElements, [](const stENTREE& st) { return st.pclElement->bEstTitreFenetre(); });
        if (it == m_tabElements.end()) return nullptr;
        pclLibelle = it->pclElement;
    }
    if (!pclLibelle->bEstTitreFenetre()) return nullptr;

    for (int i = 0; i < pclLibelle->nGetNbAgencements(); ++i) {
        const int nLangue = pclLibelle->nGetNumeroAgencement(i);
        CAny clLibelle, clTitre;
        // A language in which the label has no text is skipped, and the window keeps its title
        // there.
        if (!pclLibelle->LitPropAgencement(PROP_LIBELLE, nLangue, clLibelle) || !bAvecTexte(clLibelle)) continue;
        // The former title has to be saved before the next write replaces it. Languages where it
        // had no text add no entry, so the list may be shorter than the number of languages
        // copied.
        if (ptabTitres && m_pclFenetre->LitPropAgencement(PROP_TITRE, nLangue, clTitre) && bAvecTexte(clTitre))
            ptabTitres->push_back({nLangue, clTitre});
        m_pclFenetre->bEcritPropAgencement(PROP_TITRE, {nLangue, clLibelle});
        // What the window keeps against its template in one, it keeps in the other.
        const CHeritage* pclSource = pclLibelle->pGetLienModele();
        if (CHeritage* pclCible = m_pclFenetre->pGetLienModele();
            pclCible && pclSource && pclSource->bEstSurcharge(PROP_LIBELLE, nLangue))
            pclCible->bAjouteSurchargeProp(PROP_TITRE, nLangue);
    }
    return pclLibelle;
}

// ---- Files that the window depends on ------------------------------------------------------------------------

bool CObjetFenetre::bEcritDependances(int nIndice, CKXBuffer& clBuffer, int& nLangue,
                                      IResolveurDependances* pclResolveur)
{
    // Only a positive index is checked against the number of layouts. Zero and negative ones mean
    // the first layout, or language 0 when the window has none.
    if (!m_pclFenetre || (nIndice > 0 && nIndice >= m_pclFenetre->nGetNbAgencements())) return false;
    nLangue = m_pclFenetre->nGetNbAgencements() ? m_pclFenetre->nGetNumeroAgencement(std::max(nIndice, 0)) : 0;

    // The set removes duplicates and gives the names a fixed order. The loops below all walk it in
    // that order, so the values match the names by position; nothing may be added between them.
    std::set<std::u16string> tabNoms;
    const auto Ajoute = [&](const CEBase& clElement) {
        CListeDepMulti tabFichiers;
        clElement.nListeProprietesFichiers(nLangue, tabFichiers);
        for (const stDEPMULTI& stFichier : tabFichiers) {
            std::u16string sNom;
            // Names are normalised before they are inserted, so that spellings with the same
            // normalised form count once; empty ones are dropped.
            NormaliseChemin(sNom, stFichier.sValeur);
            if (!sNom.empty()) tabNoms.insert(std::move(sNom));
        }
    };
    Ajoute(*m_pclFenetre);
    for (const stENTREE& st : m_tabElements) Ajoute(*st.pclElement);

    // Blocks with a size are nested, and each start value must go to its own end call, inner ones
    // first. The outer block holds the folder, the number of names, the names and both series of
    // values.
    const DWORD nBloc = clBuffer.nDebutBlocTaille();
    clBuffer.EcritXYString(m_sRepertoireDependance).EcritEntier(static_cast<DWORD>(tabNoms.size()));
    for (const std::u16string& sNom : tabNoms) clBuffer.EcritTexte(sNom.c_str());
    const DWORD nPremieres = clBuffer.nDebutBlocTaille();
    for (const std::u16string& sNom : tabNoms)
        clBuffer.EcritEntier(pclResolveur ? pclResolveur->dwGetPremiereValeur(sNom.c_str()) : 0);
    clBuffer.nFinBlocTaille(nPremieres);
    clBuffer.EcritEntier(1);
    const DWORD nSecondes = clBuffer.nDebutBlocTaille();
    for (const std::u16string& sNom : tabNoms) {
        // In the second series each value has a block of its own, unlike in the first, where the
        // values simply follow one another.
        const DWORD nValeur = clBuffer.nDebutBlocTaille();
        clBuffer.EcritEntier(pclResolveur ? pclResolveur->dwGetSecondeValeur(sNom.c_str()) : 0);
        clBuffer.nFinBlocTaille(nValeur);
    }
    clBuffer.nFinBlocTaille(nSecondes);
    clBuffer.nFinBlocTaille(nBloc);
    // The followed templates come after the outer block is closed and are not part of its size.
    EcritModelesSuivis(*this, clBuffer);
    return true;
}

int CObjetFenetre::pCreeInfo(CDependanceRefCount*& pclInfo, int nCode)
{
    // For another code, or without a window, pclInfo is left as the caller passed it, so the
    // result must be tested before it is used.
    if (nCode != INFO_DEPENDANCES || !m_pclFenetre) return 0;
    // The caller owns the new object and gives it back through LibereInfo.
    pclInfo = new CDependanceRefCount;
    const auto Compte = [&](const CEBase& clElement) {
        CListeDepMulti tabFichiers;
        clElement.nListeProprietesFichiers(0, tabFichiers);
        for (const stDEPMULTI& st : tabFichiers)
            if (!st.sValeur.bEstVide())
                pclInfo->AjouteReferenceGenre(st.sValeur, st.nLangue, st.nIdPropriete,
                                              nGetGenreDependance(st.nIdPropriete));
        // References are counted once per element, after all its files were added, and also for an
        // element without files.
        pclInfo->CompteReferences();
    };
    Compte(*m_pclFenetre);
    for (const stENTREE& st : m_tabElements) Compte(*st.pclElement);
    // The DPI variants are added last, when the set already holds the files of the window and of
    // all its elements.
    AjouteVariantesDpiEnsemble(DPI_VARIANTES | DPI_EXISTANTES, *pclInfo->pGetDependanceSetAt());
    return INFO_DEPENDANCES_CREEES;
}

// The caller's pointer is null before the object is destroyed, and a second call then deletes a
// null pointer, which does nothing.
void CObjetFenetre::LibereInfo(CDependanceRefCount*& pclInfo) { delete std::exchange(pclInfo, nullptr); }

// ---- Services of the host ------------------------------------------------------------------------------------

IEdEditeurObjet* CObjetFenetre::pGetEditeurType() { return pGetEditeurParType(m_nTypeFenetre); }

// Both hooks start out null. As long as one is not set, the matching method below returns null, as
// it does without a window, so callers have to expect that.
PFNOBJETTRADUCTION g_pfnCreeObjetTraduction = nullptr;
PFNGENERATEURHC g_pfnCreeGenerateurHC = nullptr;

IObjetForTraduction* CObjetFenetre::pCreeObjetTraduction()
{
    return g_pfnCreeObjetTraduction && m_pclFenetre ? g_pfnCreeObjetTraduction(*this) : nullptr;
}

IGenereHCObjet* CObjetFenetre::pCreeGenerateurHC()
{
    return g_pfnCreeGenerateurHC && m_pclFenetre ? g_pfnCreeGenerateurHC(*this) : nullptr;
}

bool CObjetFenetre::bEtatFichierAccepte()
{
    const CXYString sChemin = sGetCheminFichier();
    auto* pclControle = nAppelleApplicationHote<IControleModification>(SERVICE_ENVIRONNEMENT);
    // Nothing can be held against a file that is new, has no path or belongs to no project, nor
    // when source control is absent or inactive: these cases are accepted without asking for a
    // state.
    if (bEstNouveau() || sChemin.bEstVide() || !pGetProjet() || !pclControle || !pclControle->bSourceActif())
        return true;
    const DWORD dwEtat = pclControle->dwGetEtatSource(sChemin);
    // A file that source control doesn't manage is accepted, and a managed one only if its state
    // has the modifiable bit.
    return dwEtat == ETATSOURCE_NONGERE || dwEtat & ETATSOURCE_MODIFIABLE;
}

bool CObjetFenetre::bPrepareObjet()
{
    // A window that exists but has no current view is ready as it is; the base class is asked only
    // in the other cases.
    return (m_pclFenetre && !m_pclFenetre->pGetVueCourante()) || CObjetKXElt::bPrepareObjet();
}

bool CObjetFenetre::bChargeSiNecessaire(CXError& clErreur)
{
    // A window already there is not loaded again, and clErreur is then left untouched.
    return bAElementFenetre() || nCharge(0, clErreur) == CHARGE_OK;
}

int CObjetFenetre::nCompileIHM()
{
    auto* pclProjets = nAppelleApplicationHote<IEnvironnementHote>(SERVICE_ENVIRONNEMENT);
    const bool bPossible = pclProjets && pclProjets->bGetOption(OPTIONENV_COMPILE);
    // Compilation needs the host's option, a window, the error management and the hook all at
    // once; if one is missing the result is 0 and nothing is compiled.
    return bPossible && m_pclFenetre && g_pclGestionErreur && g_pfnCompileIHM ? g_pfnCompileIHM(*this) : 0;
}

bool CObjetFenetre::bCopieDonneesFenetre(CSimpleBuffer& clDonnees)
{
    if (!m_pclFenetre) return false;
    // The bytes of the structure are copied as they are in memory, so whoever reads the buffer
    // must use the same stIDENTIFIANTSUIVI layout. Without a window the buffer is not touched.
    const stIDENTIFIANTSUIVI& stSuivi = m_pclFenetre->stGetIdentifiantSuivi();
    clDonnees.Copie(&stSuivi, sizeof stSuivi);
    return true;
}
