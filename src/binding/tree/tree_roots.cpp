/*
 * Supplies the top nodes of the binding tree and finds items below them by path. Data roots turn
 * files, views and queries into items through pChercheFichier() and pCreeFichier(), which return
 * null for what cannot be offered. Code roots walk the generic roots kept by the manager, and each
 * concrete root supplies a mask and the class of item to create. The root for controls starts from
 * the element of one named window. Filling and searching are separate paths, so a change to what
 * is offered usually concerns both.
 */
#include "binding/tree/tree_roots.h"

#include "base/containers/name_tables.h"
#include "base/text/text_helpers.h"
#include "binding/tree/binding_manager.h"
#include "binding/tree/code_items.h"
#include "binding/tree/data_items.h"
#include "elements/base/control_type_table.h"
#include "elements/base/element_types.h"
#include "module/services/resource_strings.h"
#include "objects/project/project_object.h"
#include "platform/host/interface/project/named_part.h"
#include "platform/host/interface/project/project.h"
#include "platform/host/interface/project/queries.h"

CXYString CGIElementLiaisonRoot::pszGetLibelle() { return sTexteRessource(m_nIdLibelle); }

// ---- Data -----------------------------------------------------------------------------------------------------------

CPtrElementLiaison
CGIElementLiaisonRoot_BuildIFichierBase::pCreeFichier(const CTReference<IFichierGenerique>& clFichier)
{
    // Nothing is created for a missing source, one that is not to be offered, or one without
    // fields. Callers rely on the null: Ajoute() drops it when filling, and a search reports it as
    // not found.
    if (!clFichier || !clFichier->bProposable() || !clFichier->nGetNbRubriques()) return nullptr;
    return clCreeCompte<CGIElementLiaisonFichierGenerique>(clFichier, clFichier->sGetNom(), m_clGestion);
}

void CGIElementLiaisonRoot_BuildIFichierBase::Ajoute(CGIElementLiaisonArrayAuto& tabFils, CPtrElementLiaison clFils)
{
    if (clFils) tabFils.push_back(std::move(clFils));
}

CPtrElementLiaison CGIElementLiaisonRoot_BuildIFichierBase::pChercheFils(const CXYString& sChemin,
                                                                         eSEPARATEURLIAISON eSeparateur)
{
    const stCHEMINLIAISON st = SepareCheminLiaison(sChemin.sGetChaine());
    const CPtrElementLiaison clFichier = pChercheFichier(sTexteVue(st.sTete));
    // A path such as CLIENT.NOM is split into CLIENT, which is looked up here, and NOM, which is
    // passed on to the item found. With a head alone the source itself is the answer.
    return st.sReste.empty() || !clFichier ? clFichier : clFichier->pChercheFils(sTexteVue(st.sReste), eSeparateur);
}

CGIElementLiaisonRootAnalyse::CGIElementLiaisonRootAnalyse(IAnalyseGenerique& clAnalyse,
                                                           CGestionElementLiaison& clGestion)
    : CGIElementLiaisonRoot_BuildIFichierBase(clGestion, 4744), m_clAnalyse(clAnalyse)
{
}

bool CGIElementLiaisonRootAnalyse::bRemplitFils(CGIElementLiaisonArrayAuto& tabFils)
{
    const WORD nFichiers = m_clAnalyse.nGetNbFichiers(), nVues = m_clAnalyse.nGetNbVues();
    // Files come before views. Positions whose source is refused leave no gap, so an index in
    // tabFils is not an index in the analysis.
    for (WORD i = 0; i < nFichiers; ++i) Ajoute(tabFils, pCreeFichier(m_clAnalyse.pGetFichier(i)));
    for (WORD i = 0; i < nVues; ++i) Ajoute(tabFils, pCreeFichier(m_clAnalyse.pGetVue(i)));
    // Tells whether the array holds anything, including what the caller had in it before.
    return !tabFils.empty();
}

CPtrElementLiaison CGIElementLiaisonRootAnalyse::pChercheFichier(const CXYString& sNom)
{
    const auto clFichier = m_clAnalyse.pGetFichier(sNom);
    // A file wins over a view of the same name. If neither exists, pCreeFichier() receives null
    // and returns null.
    return pCreeFichier(clFichier ? clFichier : m_clAnalyse.pGetVue(sNom));
}

CGIElementLiaisonRootRequete::CGIElementLiaisonRootRequete(IProjetHote& clProjet, CGestionElementLiaison& clGestion)
    : CGIElementLiaisonRoot_BuildIFichierBase(clGestion, 4745), m_clProjet(clProjet)
{
}

bool CGIElementLiaisonRootRequete::bAFils()
{
    // Asks just whether the project has any query, not whether one can be linked, so the root may
    // announce children and then list none.
    return m_clGestion.pGetServiceRequetes() && !m_clProjet.tabGetElements(TYPEELEMENT_REQUETE).empty();
}

bool CGIElementLiaisonRootRequete::bRemplitFils(CGIElementLiaisonArrayAuto& tabFils)
{
    // Without the directory pChercheFichier() would return null for each name, so the project's
    // list is not even read.
    if (!m_clGestion.pGetRepertoireElements()) return false;
    for (const CXYString& sNom : m_clProjet.tabGetElements(TYPEELEMENT_REQUETE)) Ajoute(tabFils, pChercheFichier(sNom));
    return !tabFils.empty();
}

CPtrElementLiaison CGIElementLiaisonRootRequete::pChercheFichier(const CXYString& sNom)
{
    IRepertoireElements* pclRepertoire = m_clGestion.pGetRepertoireElements();
    const auto clElement = pclRepertoire ? pclRepertoire->pGetElement(sNom, TYPEELEMENT_REQUETE) : nullptr;
    const int nNombre = clElement ? clElement->nGetNbRequetes() : 0;
    for (int i = 0; i < nNombre; ++i)
        if (clElement->bRequeteLiable(i)) return clCreeCompte<CGIElementLiaisonIRequeteDiffere>(sNom, m_clGestion);
    return nullptr;
}

CGIElementLiaisonRootRequeteIntegree::CGIElementLiaisonRootRequeteIntegree(CObjetKX& clObjet,
                                                                           CGestionElementLiaison& clGestion)
    : CGIElementLiaisonRoot_BuildIFichierBase(clGestion, 11267), m_clObjet(clObjet)
{
}

bool CGIElementLiaisonRootRequeteIntegree::bAFils()
{
    CXYString sNom;
    // Index 0 stands for the whole list: if there is no first name, there are no others to look
    // for.
    return m_clGestion.pGetServiceRequetes() && m_clObjet.bGetNomIndice(0, sNom);
}

bool CGIElementLiaisonRootRequeteIntegree::bRemplitFils(CGIElementLiaisonArrayAuto& tabFils)
{
    CXYString sNom;
    // There is no count to ask for; the loop ends at the first index for which no name is
    // returned, and sNom is refilled on each round.
    for (int i = 0; m_clObjet.bGetNomIndice(i, sNom); ++i) Ajoute(tabFils, pChercheFichier(sNom));
    return !tabFils.empty();
}

CPtrElementLiaison CGIElementLiaisonRootRequeteIntegree::pChercheFichier(const CXYString& sNom)
{
    const auto clPartie = m_clObjet.pGetPartieAvecReference(sNom);
    const auto clFichier = clPartie ? clPartie->pGetFichier() : nullptr;
    // Two sets of conditions apply: bRequeteProposable() here, then those of pCreeFichier(), so an
    // embedded query without fields is still left out.
    return clFichier && clFichier->bRequeteProposable() ? pCreeFichier(clFichier) : nullptr;
}

// ---- Code -----------------------------------------------------------------------------------------------------------

bool CGIElementLiaisonRootIElementGeneriqueBase::bAccepteRacineGenerique(
    const CRacineIElementGeneriquePourBindingBRW& stRacine)
{
    IDescriptionCode* pclCode = stRacine.clElement->pGetDescription();
    // Roots without a description and roots that are no collection pass at once. A collection
    // needs at least one child that fits the mask, unless the manager is set to show all elements.
    return !pclCode || pclCode->nGetGenre() != GENRECODE_COLLECTION || m_clGestion.m_bTousElements ||
           stRacine.clElement->bAEnfants(m_dwMasque);
}

bool CGIElementLiaisonRootIElementGeneriqueBase::bRemplitFils(CGIElementLiaisonArrayAuto& tabFils)
{
    for (const auto& stRacine : m_clGestion.RemplitRacinesGeneriques()) {
        if (!bAccepteRacineGenerique(stRacine)) continue;
        // A collection becomes a node of its own, named with the root's prefix. Any other root
        // stays invisible: a temporary item without a name puts its children straight into
        // tabFils, at the same level as the collections.
        if (stRacine.bCollection)
            tabFils.push_back(pCreeElement(stRacine.clElement,
                                           sChaineFormatee(u"%s%s", pszGetPrefixe(), stRacine.clElement->sGetNom())));
        else if (const auto clPorteur = pCreeElement(stRacine.clElement, {}); clPorteur->bAFils())
            clPorteur->bRemplitFils(tabFils);
    }
    return !tabFils.empty();
}

CTReference<IElementGenerique>
CGIElementLiaisonRootIElementGeneriqueBase::pChercheRacineGenerique(const std::u16string& sChemin,
                                                                    std::u16string* psReste)
{
    const stCHEMINLIAISON st = SepareCheminLiaison(sChemin);
    const CXYString sTete = sTexteVue(st.sTete);
    for (const auto& stRacine : m_clGestion.RemplitRacinesGeneriques()) {
        if (!bAccepteRacineGenerique(stRacine)) continue;
        // Follows the way the tree is filled: a collection is recognised by its own name, any
        // other root by having a child with the name at the head of the path. The first root that
        // fits wins, so the manager's order settles duplicates.
        if (stRacine.bCollection ? !bMemeNom(stRacine.clElement->sGetNom(), sTete)
                                 : !stRacine.clElement->pGetEnfant(m_dwMasque, sTete))
            continue;
        // For a collection the head has been used up, so COL.Total leaves Total. For another root
        // the head is already the child to look for, so Total.x stays whole.
        if (psReste) *psReste = stRacine.bCollection ? std::u16string(st.sReste) : sChemin;
        return stRacine.clElement;
    }
    return nullptr;
}

CPtrElementLiaison CGIElementLiaisonRootIElementGeneriqueBase::pChercheFils(const CXYString& sChemin,
                                                                            eSEPARATEURLIAISON eSeparateur)
{
    std::u16string sReste;
    // Leading colons and indices are removed just for the search. The item is created with sChemin
    // as it came, so the index is still in its name for the filters that test it.
    auto clElement = pChercheRacineGenerique(SupprimeIndices(pszSansDeuxPoints(sChemin.sGetChaine())), &sReste);
    // An empty rest means that the path named a collection itself, which is then the result.
    if (clElement && !sReste.empty()) clElement = clElement->pGetDescendant(m_dwMasque, sTexteVue(sReste), eSeparateur);
    return clElement ? pCreeElement(std::move(clElement), sChemin) : nullptr;
}

ePORTEE CGIElementLiaisonRootIElementGeneriqueBase::nGetPorteeChemin(const CXYString& sChemin)
{
    if (!bGereChemin(sChemin)) return PORTEE_AUCUNE;
    const std::u16string s = SupprimeIndices(pszSansDeuxPoints(sChemin.sGetChaine()));
    const auto clPorteur = pChercheRacineGenerique(s);
    IDescriptionCode* pclCode = clPorteur ? clPorteur->pGetDescription() : nullptr;
    // Covers both a path that leads to no root and a root without a description; neither has a
    // scope to report.
    if (!pclCode) return PORTEE_AUCUNE;

    const auto clSource = m_clGestion.pGetElementSource();
    // The element being edited is compared first, so a path into it is reported as its source or a
    // member of it, whatever kind of carrier it has.
    if (IDescriptionCode* pclSource = clSource ? clSource->pGetDescription() : nullptr) {
        const CXYString sSource = sTexteVue(pszSansDeuxPoints(pclSource->sGetNom().sGetChaine())),
                        sPorteur = sTexteVue(pszSansDeuxPoints(pclCode->sGetNom().sGetChaine()));
        const int n = sSource.nGetLongueur();
        // Looks at the character after the common part. With the source FEN, the carrier FEN gives
        // 0 and FEN.Sub gives a dot, which both fit, while FENETRE gives E and does not. A carrier
        // shorter than the source gets x, which fails the test and avoids reading past its end.
        const char16_t cSuite = n <= sPorteur.nGetLongueur() ? sPorteur[n] : u'x';
        // The test of n is needed because an empty source name would be a prefix of any carrier's
        // name.
        if (n && (!cSuite || cSuite == u'.' || cSuite == u':') && bMemeNom(sPorteur.Gauche(n), sSource))
            return bAAuMoinsComposants(s, 2) ? PORTEE_MEMBRE : PORTEE_SOURCE;
    }
    switch (pclCode->nGetGenrePorteur()) {
    case GENRECODE_COLLECTION:
        // Longest form first, as a path with three components also has two. COL is the collection,
        // COL.a something in it, and COL.a.b a member of that.
        return bAAuMoinsComposants(s, 3)   ? PORTEE_MEMBRE
               : bAAuMoinsComposants(s, 2) ? PORTEE_DANSCOLLECTION
                                           : PORTEE_COLLECTION;
    case GENRECODE_PROJET:
        // Project elements are named without a carrier in front, so two components already mean a
        // member here, where a collection needs three.
        return bAAuMoinsComposants(s, 2) ? PORTEE_MEMBRE : PORTEE_PROJET;
    default:
        return PORTEE_AUCUNE;
    }
}

CGIElementLiaisonRootVariable::CGIElementLiaisonRootVariable(CGestionElementLiaison& clGestion)
    : CGIElementLiaisonRootIElementGeneriqueBase(clGestion, 16507, ELEMENTS_VARIABLES)
{
}
// Relies on the manager's answer and does not walk the roots, so this can be true while the
// filters for roots leave nothing to list.
bool CGIElementLiaisonRootVariable::bAFils() { return m_clGestion.bVariablesDisponibles(); }
CPtrElementLiaison CGIElementLiaisonRootVariable::pCreeElement(CTReference<IElementGenerique> clElement,
                                                               const CXYString& sNom)
{
    return clCreeCompte<CGIElementLiaisonIElementGenerique>(std::move(clElement), sNom, m_clGestion);
}

CGIElementLiaisonRootProcedure::CGIElementLiaisonRootProcedure(CGestionElementLiaison& clGestion)
    : CGIElementLiaisonRootIElementGeneriqueBase(clGestion, 23215, ELEMENTS_PROCEDURES)
{
}
bool CGIElementLiaisonRootProcedure::bAFils() { return m_clGestion.bProceduresDisponibles(); }
CPtrElementLiaison CGIElementLiaisonRootProcedure::pCreeElement(CTReference<IElementGenerique> clElement,
                                                                const CXYString& sNom)
{
    // Filling and searching in the base class both create their items through this method, so
    // procedures get the same class of item on either path.
    return clCreeCompte<CGIElementLiaisonProcedureGenerique>(std::move(clElement), sNom, m_clGestion);
}

CGIElementLiaisonRootRequeteKS::CGIElementLiaisonRootRequeteKS(CGestionElementLiaison& clGestion)
    : CGIElementLiaisonRootIElementGeneriqueBase(clGestion, 42719, ELEMENTS_REQUETES)
{
}
bool CGIElementLiaisonRootRequeteKS::bAFils() { return m_clGestion.bRequetesKSDisponibles(); }
CPtrElementLiaison CGIElementLiaisonRootRequeteKS::pCreeElement(CTReference<IElementGenerique> clElement,
                                                                const CXYString& sNom)
{
    return clCreeCompte<CGIElementLiaisonRequeteKS>(std::move(clElement), sNom, m_clGestion);
}
bool CGIElementLiaisonRootRequeteKS::bAccepteRacineGenerique(const CRacineIElementGeneriquePourBindingBRW& stRacine)
{
    IDescriptionCode* pclCode = stRacine.clElement->pGetDescription();
    // Stricter than the rule of the base class: a collection is refused whatever its children are
    // and even when the manager shows all elements.
    return !pclCode || pclCode->nGetGenre() != GENRECODE_COLLECTION;
}

// ---- Controls -------------------------------------------------------------------------------------------------------

CGIElementLiaisonRootChampGenerique::CGIElementLiaisonRootChampGenerique(const CXYString& sObjet,
                                                                         CGestionElementLiaison& clGestion)
    : CGIElementLiaisonRoot(clGestion, 19471), m_sObjet(sObjet)
{
}

CXYString CGIElementLiaisonRootChampGenerique::pszGetImage() { return sImageTypeChamp(TYPE_BOUTON); }

CTReference<IElementGenerique> CGIElementLiaisonRootChampGenerique::pGetElementFenetre()
{
    INavigateurCode* pclNavigateur = m_clGestion.pGetNavigateur();
    // Null if no object is named or there is no navigator, so callers have to test it. The element
    // is looked up on each call and not kept, so it cannot go stale between two uses of the root.
    return m_sObjet.bEstVide() || !pclNavigateur ? nullptr : pclNavigateur->pGetElement(m_sObjet);
}

bool CGIElementLiaisonRootChampGenerique::bAFils()
{
    const auto clFenetre = pGetElementFenetre();
    return clFenetre && clFenetre->bAEnfants(ELEMENTS_CHAMPS);
}

bool CGIElementLiaisonRootChampGenerique::bRemplitFils(CGIElementLiaisonArrayAuto& tabFils)
{
    if (auto clFenetre = pGetElementFenetre())
        clCreeCompte<CGIElementLiaisonChampGenerique>(std::move(clFenetre), CXYString(), m_clGestion)
            ->bRemplitFils(tabFils);
    return !tabFils.empty();
}

CPtrElementLiaison CGIElementLiaisonRootChampGenerique::pChercheFils(const CXYString& sChemin,
                                                                     eSEPARATEURLIAISON eSeparateur)
{
    auto clElement = pGetElementFenetre();
    const std::u16string s = SupprimeIndices(pszSansDeuxPoints(sChemin.sGetChaine()));
    // If nothing is left of the path after colons and indices are removed, the element stays the
    // window's own and the item stands for the window.
    if (clElement && !s.empty()) clElement = clElement->pGetDescendant(ELEMENTS_CHAMPS, sTexteVue(s), eSeparateur);
    if (!clElement) return nullptr;
    // Takes the path as it was given, indices included, although the search ran without them.
    return clCreeCompte<CGIElementLiaisonChampGenerique>(std::move(clElement), sChemin, m_clGestion);
}
