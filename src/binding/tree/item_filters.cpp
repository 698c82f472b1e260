/*
 * Decides which tree items a control may show and which binding names it may take. Rules judge an
 * item directly, while a name is mostly judged by looking up its item and then checking whether
 * the name ends in an index. Groups combine rules in two separate lists, one for items and one for
 * names. The check list at the end is both a rule and a group: it remembers a verdict for each
 * name it was given, and a change to its filters clears those verdicts.
 */
#include "binding/tree/item_filters.h"

#include "base/containers/name_tables.h"
#include "elements/base/element_types.h"

#include <algorithm>

namespace {
bool bParmi(int n, std::initializer_list<int> tab) { return std::ranges::count(tab, n) != 0; }

// Texts, and memos of the kinds given.
bool bChaineOuMemo(CGIElementLiaison& clElement, std::initializer_list<int> tabMemos)
{
    // An array is judged by what its elements hold, so an array of texts counts as text.
    const int nType = clElement.bEstTableau() ? clElement.nGetTypeElement() : clElement.nGetType();
    const int nOctetBas = nType & 0xFF;
    // The first two tests look at the low byte, the last at the whole type. 0x0110 passes because
    // its low byte is 16, but 0x011C does not pass as memo kind 28, since 284 is what gets
    // compared.
    return (nOctetBas >= 16 && nOctetBas <= 23) || bParmi(nOctetBas, {81, 110, 134}) || bParmi(nType, tabMemos);
}

bool bMontreImage(CGIElementLiaison& clElement)
{
    return bChaineOuMemo(clElement, {28, 29, 30, 50}) ||
           bParmi(clElement.nGetTypeChamp(), {TYPE_IMAGE, TYPE_COLONNE, TYPE_COLONNEANCIENNE});
}

// Narrower than bMontreImage(): kind 30 is missing, and the type of the control is not considered.
bool bMontreDocument(CGIElementLiaison& clElement) { return bChaineOuMemo(clElement, {28, 29, 50}); }
} // namespace

// ---- Rules ----------------------------------------------------------------------------------------------------------

bool CFiltreParElement::bAccepteNom(CGestionElementLiaison& clGestion, const CXYString& sNom)
{
    const CPtrElementLiaison clElement = clGestion.pChercheElement(sNom);
    // The rule for items runs first, so bAccepteTrouve() sees an item that has already passed it.
    // Both are virtual; a subclass that loosens one still has the other applied to names.
    return !clElement || (bAccepteElement(clGestion, *clElement) &&
                          bAccepteTrouve(*clElement, bDernierComposantIndice(sNom.sGetChaine())));
}

bool CELFilterElem_LienOBTypeSimple::bAccepteTrouve(CGIElementLiaison& clElement, bool bIndice)
{
    // For an array T, the name T is refused and T[1] accepted. An item with children is refused
    // either way.
    return !clElement.bAFils() && (!clElement.bEstTableau() || bIndice);
}

bool CELFilterElem_LienOBChampAvecContenu::bAccepteTrouve(CGIElementLiaison& clElement, bool bIndice)
{
    // Unlike the rule above, having children is no obstacle here unless the item is a source of
    // data.
    return !clElement.bEstSourceDonnees() && (!clElement.bEstTableau() || bIndice);
}

bool CELFilterElem_LienOBTypeSimpleOuTableauTypeSimple::bAccepteTrouve(CGIElementLiaison& clElement, bool bIndice)
{
    // For arrays the two flags must agree: a field that is an array needs an index, while any
    // other array has to be named without one.
    return !clElement.bAFils() && (!clElement.bEstTableau() || bIndice == clElement.bEstRubrique());
}

bool CELFilterElem_TableauUniquement::bAccepteElement(CGestionElementLiaison&, CGIElementLiaison& clElement)
{
    // Wider than the rule for names below: an item that has children but is neither an array nor a
    // source is shown, yet its name is refused.
    return !clElement.bEstCleComposee() && (clElement.bAFils() || clElement.bEstTableau()) && !clElement.bEstRubrique();
}
bool CELFilterElem_TableauUniquement::bAccepteTrouve(CGIElementLiaison& clElement, bool bIndice)
{
    return clElement.bEstSourceDonnees() || (clElement.bEstTableau() && !bIndice && !clElement.bEstRubrique());
}

bool CELFilterElem_ChaineOuMemoImg::bAccepteElement(CGestionElementLiaison&, CGIElementLiaison& clElement)
{
    // Items with children stay visible so that the texts and images below them can be reached.
    // bAccepteTrouve() leaves that exception out, so naming such a parent is refused unless it can
    // be shown itself.
    return clElement.bAFils() || bMontreImage(clElement);
}
bool CELFilterElem_ChaineOuMemoImg::bAccepteTrouve(CGIElementLiaison& clElement, bool)
{
    return bMontreImage(clElement);
}
bool CELFilterElem_ChaineOuMemoBin::bAccepteElement(CGestionElementLiaison&, CGIElementLiaison& clElement)
{
    return clElement.bAFils() || bMontreDocument(clElement);
}
bool CELFilterElem_ChaineOuMemoBin::bAccepteTrouve(CGIElementLiaison& clElement, bool)
{
    return bMontreDocument(clElement);
}

bool CELFilterElem_RubCleUniquement::bAccepteElement(CGestionElementLiaison& clGestion, CGIElementLiaison& clElement)
{
    return CELFilterElem_NoBinding::bAccepteElement(clGestion, clElement) &&
           (clElement.bAFils() || clElement.nGetTypeCle() != CLE_AUCUNE);
}
bool CELFilterElem_RubCleUniquement::bAccepteNom(CGestionElementLiaison& clGestion, const CXYString& sNom)
{
    if (!CELFilterElem_NoBinding::bAccepteNom(clGestion, sNom)) return false;
    const CPtrElementLiaison clElement = clGestion.pChercheElement(sNom);
    // bAccepteCle() is virtual, and through it the subclass narrows the keys accepted for names
    // without its own bAccepteNom().
    return !clElement || bAccepteCle(clElement->nGetTypeCle());
}

bool CELFilterElem_RubCleSansCleUnique::bAccepteElement(CGestionElementLiaison& clGestion, CGIElementLiaison& clElement)
{
    // The inherited test compares with CLE_AUCUNE directly and does not go through bAccepteCle(),
    // so unique keys have to be refused here as well.
    return CELFilterElem_RubCleUniquement::bAccepteElement(clGestion, clElement) &&
           clElement.nGetTypeCle() != CLE_UNIQUE;
}

bool CELFilterElem_RubOrBinding::bAccepteElement(CGestionElementLiaison& clGestion, CGIElementLiaison& clElement)
{
    const CPtrFiltreLiaison& cl = clElement.bEstElementGenerique() ? m_clElementVariable : m_clElementRubrique;
    return !cl || cl->bAccepteElement(clGestion, clElement);
}
bool CELFilterElem_RubOrBinding::bAccepteNom(CGestionElementLiaison& clGestion, const CXYString& sNom)
{
    // Here the leading colons of the name make the choice, not the item, so no lookup is needed to
    // pick the rule.
    const CPtrFiltreLiaison& cl = bCommenceParDeuxPoints(sNom.sGetChaine()) ? m_clNomVariable : m_clNomRubrique;
    return !cl || cl->bAccepteNom(clGestion, sNom);
}

// ---- Groups ---------------------------------------------------------------------------------------------------------

void CELFilterGroupe::stLISTE::Ajoute(CELFilterGroupe& clGroupe, const CPtrFiltreLiaison& clFiltre, bool bCourant)
{
    // The list holds the counted reference that keeps the raw pclCourant valid. The filter must
    // not be null, because the group calls its filters without a test.
    tab.push_back(clFiltre);
    if (bCourant) pclCourant = clFiltre.pclGet();
    clGroupe.FiltresModifies();
}

void CELFilterGroupe::stLISTE::Vide(CELFilterGroupe& clGroupe)
{
    tab.clear();
    // Must go together with the list, which may have held the last reference to this filter.
    pclCourant = nullptr;
    clGroupe.FiltresModifies();
}

bool CELFilterGroupe::bAccepteElement(CGestionElementLiaison& clGestion, CGIElementLiaison& clElement) const
{
    // An empty list accepts everything.
    return std::ranges::all_of(m_stElements.tab,
                               [&](const auto& cl) { return cl->bAccepteElement(clGestion, clElement); });
}
bool CELFilterGroupe::bAccepteDeveloppement(CGestionElementLiaison& clGestion, CGIElementLiaison& clElement) const
{
    return std::ranges::all_of(m_stElements.tab,
                               [&](const auto& cl) { return cl->bAccepteDeveloppement(clGestion, clElement); });
}
bool CELFilterGroupe::bAccepteNom(CGestionElementLiaison& clGestion, const CXYString& sNom) const
{
    return sNom.bEstVide() ||
           std::ranges::all_of(m_stNoms.tab, [&](const auto& cl) { return cl->bAccepteNom(clGestion, sNom); });
}

void CELFilterElem_CheckBase::DefinitNom(const CXYString& sNom)
{
    m_tabNoms.clear();
    if (!sNom.bEstVide()) AjouteNom(sNom);
}

void CELFilterElem_CheckBase::AjouteNoms(const std::vector<CXYString>& tabNoms)
{
    for (const CXYString& sNom : tabNoms) AjouteNom(sNom);
    // Names that were already in the list lose their verdicts too and are judged again when next
    // asked about.
    ReinitialiseEtats();
}

void CELFilterElem_CheckBase::ReinitialiseEtats()
{
    for (stNOM& st : m_tabNoms) st.eEtat = INCONNU;
}

bool CELFilterElem_CheckBase::bAccepteNom(CGestionElementLiaison& clGestion, const CXYString& sNom)
{
    const auto it = std::ranges::find_if(m_tabNoms, [&](const stNOM& st) { return bMemeNom(st.sNom, sNom); });
    // A name outside the list gets no verdict stored; the group's filters are asked each time.
    if (it == m_tabNoms.end()) return CELFilterGroupe::bAccepteNom(clGestion, sNom);
    const std::size_t n = it - m_tabNoms.begin();
    // The verdict is kept until ReinitialiseEtats(), so a change in the elements themselves does
    // not show before that call.
    if (m_tabNoms[n].eEtat == INCONNU) {
        // Has to be set before the evaluation: a filter that asks for this same name would
        // otherwise start it again without end.
        m_tabNoms[n].eEtat = REFUSE;
        if (bEvalue(clGestion, m_tabNoms[n].sNom)) m_tabNoms[n].eEtat = ACCEPTE;
    }
    return m_tabNoms[n].eEtat == ACCEPTE;
}

// An array named as a whole may stand for its first element.
bool CELFilterElem_CheckBase::bEvalue(CGestionElementLiaison& clGestion, const CXYString& sNom) const
{
    const CPtrElementLiaison clElement = clGestion.pChercheElement(sNom);
    // The opposite of CFiltreParElement: a listed name that leads to no item is refused.
    if (!clElement) return false;
    if (!bAvecFiltresNom() || CELFilterGroupe::bAccepteNom(clGestion, sNom)) return true;
    // With a filter for single values, T is refused as a whole, then tried as T[1] and accepted. A
    // name that already ends in an index gets no second try.
    return clElement->bEstTableau() && !bDernierComposantIndice(sNom.sGetChaine()) &&
           CELFilterGroupe::bAccepteNom(clGestion, sChaineFormatee(u"%s[1]", sNom));
}

void AjouteFiltreCaseACocher(CELFilterGroupe& clGroupe, const CPtrFiltreLiaison& clFiltre)
{
    const auto clListe = clCreeCompte<CELFilterElem_CheckBase>();
    // The rule goes into the new list, not into clGroupe, so its verdicts on known names are
    // remembered there. Its bAccepteDeveloppement() is not asked this way, since the check list
    // accepts all expansion. The list becomes the current filter, which lets the caller get it
    // back through pGetFiltreCourant().
    if (clFiltre) clListe->AjouteFiltreDeuxListes(clFiltre, false);
    clGroupe.AjouteFiltreDeuxListes(clListe, true);
}
