/*
 * Serves the binding tree and finds what a path in it leads to. The manager holds the source
 * object and control, the project, the analysis and a browser of the code; Initialise and
 * InitialiseAnalyse empty it before they set these anew. From them it makes the root items, and a
 * path is sought in the roots of m_tabTypesRacines, in the order of that list, until one answers.
 * Whether the code has variables, procedures or queries is asked of the elements that
 * RemplitRacinesGeneriques collects, and remembered until RazDisponibilites.
 */
#include "binding/tree/binding_manager.h"

#include "base/containers/name_tables.h"
#include "base/host/host_services.h"
#include "binding/tree/tree_roots.h"
#include "elements/selection/selection_base.h"
#include "objects/project/project_object.h"
#include "platform/host/interface/project/project.h"
#include "platform/host/interface/project/queries.h"

#include <algorithm>

using eType = CGestionElementLiaison::eType;

// ---- Source ---------------------------------------------------------------------------------------------------------

// What has no name of its own is told by what holds it.
stSourceLiaison::stSourceLiaison(CObjetKX& clObjet, const CElementSelection& clElement)
    : sObjet(clObjet.sGetNom()), nType(clObjet.nGetType()), sElement(clElement.NomComplet())
{
    // Without a parent the name stays empty, and RemplitRacinesGeneriques then starts from the
    // object's name instead.
    if (!sElement.bEstVide()) return;
    if (const CElementSelection* pclParent = clElement.pGetParentReel()) sElement = pclParent->NomComplet();
}

// The control is left out on purpose of the comparison: FixeSource keeps its browser while only
// the control changes.
bool stSourceLiaison::bMemeObjet(const stSourceLiaison& stAutre) const { return bMemeNom(sObjet, stAutre.sObjet); }

// ---- What it serves -------------------------------------------------------------------------------------------------

CGestionElementLiaison::~CGestionElementLiaison() = default;

void CGestionElementLiaison::Vide()
{
    // The kept root was made from the analysis and has to go with it: pGetRacineAnalyse makes a
    // new one only when there is none. The query service isn't touched here, as it comes from the
    // host and not from the project.
    m_clRacineAnalyse = nullptr;
    m_clAnalyse = nullptr;
    m_pclObjet = nullptr;
    m_pclNavigateur = nullptr;
    m_pclRepertoire = nullptr;
    m_pclProjet = nullptr;
    m_stSource.Vide();
    RazDisponibilites();
    m_clFiltre = nullptr;
    m_tabTypesRacines.clear();
    m_tabRacinesFigees.reset();
}

void CGestionElementLiaison::RazDisponibilites() { m_bVariables = m_bProcedures = m_bRequetesKS = std::nullopt; }

void CGestionElementLiaison::Initialise(const stSourceLiaison& stSource, IProjetHote* pclProjet, CObjetKX* pclObjet,
                                        IFilterFoncEd* pclFiltre)
{
    const stSourceLiaison stNouvelle = stSource; // the source may be the manager's own
    // The filter may be the one that m_clFiltre holds, as when a manager is initialised from
    // itself. This reference keeps it alive while Vide drops the other.
    const CTReference<IFilterFoncEd> clFiltre(pclFiltre);
    Vide();
    // Set before FixeSource, which gets the browser from the project.
    m_pclProjet = pclProjet;
    FixeSource(stNouvelle);
    // Without a project the object isn't kept either, so pGetRacineRequeteIntegree gives null.
    if (pclProjet) {
        m_pclObjet = pclObjet;
        m_clAnalyse = CTReference<IAnalyseGenerique>(pclProjet->pGetAnalyse());
        m_pclRepertoire = pclProjet->pGetRepertoireElements();
    }
    m_clFiltre = clFiltre;
    FixeTypesRacinesDefaut();
}

void CGestionElementLiaison::InitialiseAnalyse(IAnalyseGenerique* pclAnalyse)
{
    // Holds the analysis across Vide, which may drop the manager's own reference to the same one.
    const CTReference<IAnalyseGenerique> clAnalyse(pclAnalyse);
    Vide();
    m_clAnalyse = clAnalyse;
    FixeTypesRacines({CGIElementLiaison::RACINE_ANALYSE});
}

void CGestionElementLiaison::InitialiseDepuis(const CGestionElementLiaison& clAutre)
{
    // A manager that has an analysis but neither project nor object was set up by its analysis
    // alone, and the copy then shows that root only. Otherwise the copy starts with the default
    // roots: a changed list of types or frozen roots aren't taken over.
    if (!clAutre.m_pclProjet && !clAutre.m_pclObjet && clAutre.m_clAnalyse)
        InitialiseAnalyse(clAutre.pGetAnalyse());
    else
        Initialise(clAutre.m_stSource, clAutre.m_pclProjet, clAutre.m_pclObjet, clAutre.pGetFiltre());
}

void CGestionElementLiaison::FixeSource(const stSourceLiaison& stSource)
{
    // Compared before the assignment, which would make both the same.
    const bool bMeme = m_stSource.bMemeObjet(stSource);
    m_stSource = stSource;
    if (bMeme) return;
    // No browser means no code: the roots that need one are then null, and
    // RemplitRacinesGeneriques gives an empty list unless its roots are frozen.
    m_pclNavigateur = m_pclProjet && !stSource.sObjet.bEstVide() ? m_pclProjet->pGetNavigateur() : nullptr;
    RazDisponibilites();
}

void CGestionElementLiaison::FixeTypesRacinesDefaut()
{
    // The order decides between equal names: a query found among the integrated ones hides a file
    // of that name in the analysis, which is asked last.
    FixeTypesRacines({CGIElementLiaison::RACINE_VARIABLES, CGIElementLiaison::RACINE_REQUETESINTEGREES,
                      CGIElementLiaison::RACINE_REQUETESCODE, CGIElementLiaison::RACINE_REQUETES,
                      CGIElementLiaison::RACINE_ANALYSE});
}

bool CGestionElementLiaison::PlaceTypeApresVariables(eType eRacine)
{
    // Removed first, so that the type isn't listed twice and the iterator below stays valid.
    // Placing RACINE_ANALYSE in {variables, queries, analysis} gives {variables, analysis,
    // queries}. When the variables aren't listed the answer is false, and the type is no longer in
    // the list.
    RetireTypeRacine(eRacine);
    const auto it = std::ranges::find(m_tabTypesRacines, CGIElementLiaison::RACINE_VARIABLES);
    if (it == m_tabTypesRacines.end()) return false;
    m_tabTypesRacines.insert(it + 1, eRacine);
    return true;
}

IServiceRequetesHote* CGestionElementLiaison::pGetServiceRequetes()
{
    // A null answer isn't remembered as such: the host is asked again at the next call.
    if (!m_pclServiceRequetes) m_pclServiceRequetes = nAppelleApplicationHote<IServiceRequetesHote>(SERVICE_REQUETES);
    return m_pclServiceRequetes;
}

int CGestionElementLiaison::nGetTypeSource() const
{
    // Type 0 counts as unknown, and the browser is asked for it when there is one.
    return m_stSource.nType || !bAvecCode() ? m_stSource.nType : m_pclNavigateur->nGetTypeSource(m_stSource.sObjet);
}

// ---- What the code declares -----------------------------------------------------------------------------------------

std::vector<CRacineIElementGeneriquePourBindingBRW> CGestionElementLiaison::RemplitRacinesGeneriques() const
{
    // Frozen roots take precedence over the browser and are given as a copy.
    if (m_tabRacinesFigees) return *m_tabRacinesFigees;
    std::vector<CRacineIElementGeneriquePourBindingBRW> tab;
    if (!m_pclNavigateur) return tab;
    // Null elements are dropped here, so users of the list needn't test for them. Those that
    // aren't to be proposed are kept only with m_bTousElements.
    const auto Ajoute = [&](const CTReference<IElementGenerique>& clElement, bool bCollection) {
        if (clElement && (m_bTousElements || clElement->bProposable())) tab.push_back({clElement, bCollection});
    };
    if (!m_stSource.sObjet.bEstVide())
        for (const auto& clElement :
             m_pclNavigateur->tabGetElements(m_stSource.sElement.bEstVide() ? m_stSource.sObjet : m_stSource.sElement))
            Ajoute(clElement, false);
    // Collections have to stay last: pChercheVariableGenerique looks at the last entry to learn
    // whether there are any that it can use.
    Ajoute(m_pclNavigateur->pGetElementProjet(), false);
    const int nCollections = m_pclNavigateur->nGetNbCollections();
    for (int i = 0; i < nCollections; ++i) Ajoute(m_pclNavigateur->pGetCollection(i), true);
    return tab;
}

bool CGestionElementLiaison::bExisteElementGenerique(DWORD dwMasque) const
{
    // An exact comparison: a mask that combines queries with something else doesn't leave the
    // collections out.
    const bool bRequetes = dwMasque == ELEMENTS_REQUETES; // collections of procedures have none
    return std::ranges::any_of(RemplitRacinesGeneriques(), [&](const auto& st) {
        IDescriptionCode* pclCode = st.clElement->pGetDescription();
        return !(bRequetes && pclCode && pclCode->nGetGenre() == GENRECODE_COLLECTION) &&
               st.clElement->bAEnfants(dwMasque);
    });
}

bool CGestionElementLiaison::bDisponible(std::optional<bool>& bConnu, DWORD dwMasque)
{
    // Tests whether an answer is known, not what it is, so a remembered false doesn't start the
    // search again.
    if (!bConnu) bConnu = bExisteElementGenerique(dwMasque);
    return *bConnu;
}
bool CGestionElementLiaison::bVariablesDisponibles() { return bDisponible(m_bVariables, ELEMENTS_VARIABLES); }
bool CGestionElementLiaison::bProceduresDisponibles() { return bDisponible(m_bProcedures, ELEMENTS_PROCEDURES); }
bool CGestionElementLiaison::bRequetesKSDisponibles() { return bDisponible(m_bRequetesKS, ELEMENTS_REQUETES); }

bool CGestionElementLiaison::bAnalyseDisponible() const
{
    return m_clAnalyse && m_clAnalyse->bValide() && (m_clAnalyse->nGetNbFichiers() || m_clAnalyse->nGetNbVues());
}

CTReference<IElementGenerique> CGestionElementLiaison::pGetElementSource() const
{
    return bAvecCode() ? m_pclNavigateur->pGetElement(m_stSource.sObjet) : nullptr;
}

CTReference<IElementGenerique> CGestionElementLiaison::pChercheVariableGenerique(const CXYString& sNom)
{
    if (!bCommenceParDeuxPoints(sNom.sGetChaine())) return nullptr;
    const std::u16string sChemin = SupprimeIndices(pszSansDeuxPoints(sNom.sGetChaine()));
    // Collections are asked for what follows the head of the path, other roots for the whole of
    // it. With the head "Outils" and the rest "nTotal", a collection gets "nTotal" alone.
    const stCHEMINLIAISON st = SepareCheminLiaison(sChemin);
    const auto tabRacines = RemplitRacinesGeneriques();
    for (const auto& stRacine : tabRacines)
        if (auto cl = stRacine.clElement->pGetEnfant(ELEMENTS_VARIABLES,
                                                     stRacine.bCollection ? sTexteVue(st.sReste) : sTexteVue(sChemin)))
            return cl;
    // The empty list is excluded first, since back() needs an element. The browser is then asked
    // for the head alone, so the result is what the head names and not what the rest would lead
    // to.
    const bool bAilleurs = !tabRacines.empty() && tabRacines.back().bCollection && !st.sReste.empty();
    return bAilleurs ? m_pclNavigateur->pCherche(sTexteVue(st.sTete)) : nullptr;
}

// ---- Roots ----------------------------------------------------------------------------------------------------------

CPtrElementLiaison CGestionElementLiaison::pGetRacineAnalyse()
{
    // Made at the first request and kept until Vide; without an analysis it stays null.
    if (!m_clRacineAnalyse && m_clAnalyse)
        m_clRacineAnalyse = clCreeCompte<CGIElementLiaisonRootAnalyse>(*m_clAnalyse, *this);
    return m_clRacineAnalyse;
}

CPtrElementLiaison CGestionElementLiaison::pGetRacineRequete()
{
    if (!m_pclProjet || !pGetServiceRequetes()) return nullptr;
    return clCreeCompte<CGIElementLiaisonRootRequete>(*m_pclProjet, *this);
}

CPtrElementLiaison CGestionElementLiaison::pGetRacineRequeteIntegree()
{
    if (!m_pclObjet) return nullptr;
    return clCreeCompte<CGIElementLiaisonRootRequeteIntegree>(*m_pclObjet, *this);
}

CPtrElementLiaison CGestionElementLiaison::pGetRacineRequeteKS()
{
    if (!bAvecCode()) return nullptr;
    return clCreeCompte<CGIElementLiaisonRootRequeteKS>(*this);
}

CPtrElementLiaison CGestionElementLiaison::pGetRacineVariable()
{
    if (!bAvecCode()) return nullptr;
    return clCreeCompte<CGIElementLiaisonRootVariable>(*this);
}

CPtrElementLiaison CGestionElementLiaison::pGetRacineProcedure()
{
    if (!bAvecCode()) return nullptr;
    return clCreeCompte<CGIElementLiaisonRootProcedure>(*this);
}

CPtrElementLiaison CGestionElementLiaison::pCreeRacineChampGenerique()
{
    return clCreeCompte<CGIElementLiaisonRootChampGenerique>(m_stSource.sObjet, *this);
}

CPtrElementLiaison CGestionElementLiaison::pGetRacine(eType eRacine)
{
    switch (eRacine) {
    case CGIElementLiaison::RACINE_ANALYSE:
        return pGetRacineAnalyse();
    case CGIElementLiaison::RACINE_REQUETES:
        return pGetRacineRequete();
    case CGIElementLiaison::RACINE_REQUETESINTEGREES:
        return pGetRacineRequeteIntegree();
    case CGIElementLiaison::RACINE_VARIABLES:
        return pGetRacineVariable();
    case CGIElementLiaison::RACINE_CHAMPS:
        return pGetRacineChampGenerique();
    case CGIElementLiaison::RACINE_PROCEDURES:
        return pGetRacineProcedure();
    case CGIElementLiaison::RACINE_REQUETESCODE:
        return pGetRacineRequeteKS();
    default:
        return nullptr;
    }
}

// ---- Paths ----------------------------------------------------------------------------------------------------------

CPtrElementLiaison CGestionElementLiaison::pChercheElementDansRacine(eType eRacine, const CXYString& sNom)
{
    // The leading mark tells names of the code from names of data, so a root that can't know the
    // name is ruled out before it is made. Queries declared in the code go without the mark, like
    // files.
    const bool bCode = bCommenceParDeuxPoints(sNom.sGetChaine());
    switch (eRacine) {
    case CGIElementLiaison::RACINE_VARIABLES:
    case CGIElementLiaison::RACINE_CHAMPS:
    case CGIElementLiaison::RACINE_PROCEDURES:
        if (!bCode) return nullptr;
        break;
    case CGIElementLiaison::RACINE_ANALYSE:
    case CGIElementLiaison::RACINE_REQUETES:
    case CGIElementLiaison::RACINE_REQUETESCODE:
        if (bCode) return nullptr;
        break;
    case CGIElementLiaison::RACINE_REQUETESINTEGREES:
        // Only the head is tested, as it names the query and the rest an item of it.
        if (bCode || !bEstLiaisonRequete(SepareCheminLiaison(sNom.sGetChaine()).sTete)) return nullptr;
        break;
    default:
        // Types without a case above get here, and those that pGetRacine doesn't know end as null
        // below.
        break;
    }
    const CPtrElementLiaison clRacine = pGetRacine(eRacine);
    return clRacine ? clRacine->pChercheFils(sNom, SEPARATEUR_AUCUN) : nullptr;
}

CPtrElementLiaison CGestionElementLiaison::pChercheElement(const CXYString& sChemin)
{
    if (sChemin.bEstVide()) return nullptr;
    const CXYString s = sTexteVue(SupprimeIndices(sChemin.sGetChaine()));
    // The first root that answers wins, and later ones aren't asked.
    for (const eType eRacine : m_tabTypesRacines)
        if (CPtrElementLiaison cl = pChercheElementDansRacine(eRacine, s)) return cl;
    return nullptr;
}

bool CGestionElementLiaison::bGetCheminElements(const CXYString& sChemin, CGIElementLiaisonArrayAuto& tabChaine)
{
    if (sChemin.bEstVide()) return false;
    const std::u16string s = SupprimeIndices(sChemin.sGetChaine());
    const bool bCode = bCommenceParDeuxPoints(s);
    // A path of the code isn't split here: the whole of it serves as the head, so a root is chosen
    // only if it finds the complete path. For data the first name is enough to choose the root.
    const stCHEMINLIAISON st = bCode ? stCHEMINLIAISON{s, {}, SEPARATEUR_AUCUN} : SepareCheminLiaison(s);
    for (const eType eRacine : m_tabTypesRacines) {
        const CPtrElementLiaison clPremier = pChercheElementDansRacine(eRacine, sTexteVue(st.sTete));
        if (!clPremier) continue;
        // The chain is added to, not emptied, and begins with the root. A data path with the head
        // "Client" and the rest "Nom" gives root, Client, Nom.
        tabChaine.push_back(pGetRacine(eRacine));
        // The search above went straight to the end of the path, so the descent starts again at
        // the root to collect the steps between.
        if (bCode) return bDescendChemin(tabChaine.back(), s, tabChaine);
        tabChaine.push_back(clPremier);
        // The root is settled by now: if the rest leads nowhere the answer is false, no other root
        // is tried, and the steps found so far stay in the chain.
        return bDescendChemin(clPremier, st.sReste, tabChaine);
    }
    return false;
}

// Takes clElement by value because the caller passes the last entry of tabChaine: a reference to
// it would dangle once push_back moves the entries. An empty path is a success that adds nothing.
bool CGestionElementLiaison::bDescendChemin(CPtrElementLiaison clElement, std::u16string_view sChemin,
                                            CGIElementLiaisonArrayAuto& tabChaine)
{
    eSEPARATEURLIAISON eSeparateur = SEPARATEUR_AUCUN;
    while (!sChemin.empty()) {
        const std::size_t nMarque = bCommenceParDeuxPoints(sChemin) ? 1 : 0; // part of the name
        const stCHEMINLIAISON st = SepareCheminLiaison(sChemin.substr(nMarque));
        // The mark was skipped for the split and is given back to the name: for ":Client" the head
        // has 6 characters and the name passed on has 7.
        clElement = clElement->pChercheFils(sTexteVue(sChemin.substr(0, nMarque + st.sTete.size())), eSeparateur);
        if (!clElement) return false;
        tabChaine.push_back(clElement);
        // The separator behind this name is the one before the next, which is what pChercheFils
        // expects in the following turn.
        eSeparateur = st.eSeparateur;
        sChemin = st.sReste;
    }
    return true;
}
