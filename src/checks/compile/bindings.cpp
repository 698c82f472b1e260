// What controls are bound to: files, queries, items and variables that must exist, and suit the place of the control.

#include "base/host/host_services.h"
#include "base/text/text_helpers.h"
#include "binding/model/automatic_calculation.h"
#include "binding/model/binding_accessors.h"
#include "binding/model/binding_names.h"
#include "binding/model/binding_paths.h"
#include "binding/model/complex_binding_attributes.h"
#include "binding/model/link_texts.h"
#include "binding/model/live_data.h"
#include "binding/model/live_values.h"
#include "binding/model/row_sources.h"
#include "checks/compile/control_compiler.h"
#include "checks/compile/window_compiler.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/containers/tables/break_manager.h"
#include "elements/containers/tables/olap_table_element.h"
#include "elements/window/window_element.h"
#include "module/services/resource_strings.h"
#include "objects/window/window_object.h"
#include "platform/host/interface/project/compilation.h"
#include "platform/host/interface/project/project.h"
#include "platform/host/interface/tools/compile_errors.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"

#include <algorithm>
#include <ranges>
#include <unordered_map>

namespace {

// The test is on a leading colon alone. Such a name isn't proven to be a variable: pCherche may
// find a procedure-side element or a control of the window behind it.
bool bVariable(const CXYString& sNom) { return bCommenceParDeuxPoints(sNom.sGetChaine()); }
// The comparison with 0 refuses a tab at the very start, so there must be a name in front of it.
// Checks that meet parameters leave the name alone, as bExiste would read its tab as a way through
// links.
bool bAvecParametres(const CXYString& sNom) { return sNom.nCherche(u"\t", 1) > 0; }

// What a binding may name; null without a project.
CGestionElementLiaison* pGetLiaisons(const CCompileChampFenBase& cl)
{
    // Null covers both a missing manager and a manager without a project. Callers take it as
    // nothing to check, not as an error.
    CGestionElementLiaison* pcl = cl.clGetCompileIHM().pGetGestionElementLiaison();
    return pcl && pcl->pGetProjet() ? pcl : nullptr;
}

// Of this window. Its name may stand in front.
bool bDesigneChamp(CGestionElementLiaison& clLiaisons, const CXYString& sNom)
{
    const auto* pclObjet = dynamic_cast<CObjetFenetre*>(clLiaisons.pGetObjet());
    // The head of the path decides, so a name whose later parts don't exist still passes here; the
    // lookup that follows in pCherche settles those. The head is copied because it is a view, and
    // the calls below need a terminated string.
    const std::u16string sTete(SepareCheminLiaison(pszSansDeuxPoints(sNom.sGetChaine())).sTete);
    return pclObjet &&
           (bDesigneNom(sTete, pclObjet->sGetNom().sGetChaine()) || pclObjet->pChercheElementParNom(sTete.c_str()));
}

// The full name goes first, and a name without a colon gets no other try. A variable is then
// looked up without its indices, among the procedures and after that among the controls. The order
// matters for cost: the controls are searched last, and just for a name that bDesigneChamp
// recognises. Null when nothing fits.
CPtrElementLiaison pCherche(CGestionElementLiaison& clLiaisons, const CXYString& sNom)
{
    CPtrElementLiaison cl = clLiaisons.pChercheElement(sNom);
    if (cl || !bVariable(sNom)) return cl;
    const CXYString sSansIndice = SupprimeIndices(sNom.sGetChaine()).c_str();
    cl = clLiaisons.pChercheElementDansRacine(CGIElementLiaison::RACINE_PROCEDURES, sSansIndice);
    // Listing the controls for each name would take long in large windows.
    if (!cl && bDesigneChamp(clLiaisons, sSansIndice))
        cl = clLiaisons.pChercheElementDansRacine(CGIElementLiaison::RACINE_CHAMPS, sSansIndice);
    return cl;
}

// Charts leave out what lies around a table or a list, such as a tab.
bool bChampSansConteneurs(CGestionElementLiaison& clLiaisons, const CXYString& sNom)
{
    const auto* pclObjet = dynamic_cast<CObjetFenetre*>(clLiaisons.pGetObjet());
    // Names without a colon are those of files and items, which can't stand for a control.
    if (!pclObjet || !bVariable(sNom)) return false;
    const stCHEMINLIAISON st = SepareCheminLiaison(pszSansDeuxPoints(sNom.sGetChaine()));
    const CEBase* pcl = pclObjet->pChercheElementParNom(std::u16string(st.sTete).c_str());
    // Without a rest the head is the whole name, so finding it or not is the answer. With a rest,
    // a missing head already rules the name out.
    if (!pcl || st.sReste.empty()) return pcl;
    const std::u16string sReste(st.sReste);
    // The name of the control found, relative to the window, takes the place of the short head. If
    // TABLE1 lies in TAB1, ":TABLE1.COL1" is thus looked up with TAB1 in front, and the column is
    // found although the binding never mentions the tab.
    return pclObjet->pChercheElementParNom(
        sChaineFormatee(u"%s.%s", pcl->NomRelatif(pclObjet->pGetFenetre()), sReste.c_str()), true);
}

// Whether each step of a way through the links of the database exists.
bool bExisteChemin(CGestionElementLiaison& clLiaisons, const CXYString& sLien)
{
    // Steps are taken from 0 until bExtraitPartieLien has no more. Both the item and the key of a
    // step are looked up behind its file, and an empty one is passed over. A way without any step
    // counts as existing.
    CXYString sFichier, sRubrique, sCle;
    for (int i = 0; bExtraitPartieLien(sLien, i, &sFichier, &sRubrique, &sCle); ++i)
        for (const CXYString& s : {sRubrique, sCle})
            if (!s.bEstVide() && !pCherche(clLiaisons, sChaineFormatee(u"%s.%s", sFichier, s))) return false;
    return true;
}

bool bExiste(CGestionElementLiaison& clLiaisons, const CXYString& sNom)
{
    // A tab settles the reading: the name is a way through links and is never tried as a plain
    // name. Names with parameters hold tabs too, so callers must sort them out first.
    if (bContientTabulation(sNom)) return bExisteChemin(clLiaisons, sNom);
    // Fixed values name nothing and so can't be missing. The search through the controls comes
    // last, for what pCherche didn't find.
    return bEstValeurFixe(sNom.sGetChaine()) || pCherche(clLiaisons, sNom) || bChampSansConteneurs(clLiaisons, sNom);
}

// The name as it stands, or behind the file that the control browses.
bool bExisteDans(CGestionElementLiaison& clLiaisons, const CXYString& sNom, const CXYString& sParcouru)
{
    if (bExiste(clLiaisons, sNom)) return true;
    // With CLIENT browsed, NAME is tried as it stands and then as CLIENT.NAME. A variable never
    // belongs to a file, and an empty browsed name would give ".NAME", so neither gets the second
    // try.
    return !bVariable(sNom) && !sParcouru.bEstVide() && bExiste(clLiaisons, sChaineFormatee(u"%s.%s", sParcouru, sNom));
}

// Told in place of a missing name: the variable is there under another one, which can be put in.
bool bSignaleRenommee(CCompileChampFenBase& cl, const CXYString& sNom, int nPropriete)
{
    auto* pclRenommages = dynamic_cast<IRenommagesCode*>(cl.pGetProjet()->pGetNavigateur());
    if (!bVariable(sNom) || !pclRenommages) return false;
    // False tells the caller to add its own error; true means that the message is already out.
    // Doing both would tell one missing name twice.
    const CXYString sNouveau = pclRenommages->sGetNouveauNom(cl.clGetObjet().sGetNom(), sNom);
    if (sNouveau.bEstVide()) return false;
    stSIGNALERREURCPL st{.nCode = ERRIHM_VARIABLE_RENOMMEE,
                         .sTexte1 = sLibelleLiaison(nPropriete),
                         .sTexte2 = std::u16string(pszSansDeuxPoints(sNouveau.sGetChaine())).c_str()};
    // The replacement is an extra: when the host doesn't offer the service, the error goes out
    // without an action. The new name is shown without its colon, but the action gets it in full.
    if (auto* pclActions = nAppelleApplicationHote<IActionsErreurHote>(SERVICE_ACTIONSERREUR))
        st.clAction = pclActions->pCreeRemplacementNom(sNom, sNouveau);
    cl.clGetCompileIHM().AjouteErreurInfo(st);
    return true;
}

// ---- What fills a control -------------------------------------------------------------------------------------------

struct stCODESREFERENCE
{
    int nPropriete;
    DWORD nFichier, nVariable;
};
// nCodeErreurReference uses the row that it finds without asking whether there is one. A property
// must have its row here before a check may pass it on.
constexpr stCODESREFERENCE s_tabCodes[] = {
    {PROP_FICHIERPARCOURU, ERRIHM_PARCOURU_FICHIERABSENT, ERRIHM_PARCOURU_VARIABLEABSENTE},
    {PROP_RUBRIQUEAFFICHEE, ERRIHM_AFFICHEE_FICHIERABSENT, ERRIHM_AFFICHEE_VARIABLEABSENTE},
    {PROP_RUBRIQUEMEMORISEE, ERRIHM_MEMORISEE_FICHIERABSENT, ERRIHM_MEMORISEE_VARIABLEABSENTE},
    {PROP_RUBRIQUEAFFICHEEIMAGE, ERRIHM_AFFICHEEIMAGE_FICHIERABSENT, ERRIHM_AFFICHEEIMAGE_VARIABLEABSENTE},
};

DWORD nCodeErreurReference(int nPropriete, int nSource)
{
    const stCODESREFERENCE* pst = std::ranges::find(s_tabCodes, nPropriete, &stCODESREFERENCE::nPropriete);
    // Whatever isn't SOURCE_VARIABLE gets the code for files.
    return nSource == SOURCE_VARIABLE ? pst->nVariable : pst->nFichier;
}

// False when what the property names doesn't exist, which is told.
bool bVerifieReference(CCompileChampFenBase& cl, CGestionElementLiaison& clLiaisons, int nPropriete, int nSource,
                       const CXYString& sParcouru)
{
    // Without a browsed source there is nothing for the items to come from, so they count as fine.
    // The browsed property itself is exempt, as it is checked with an empty sParcouru.
    if (sParcouru.bEstVide() && nPropriete != PROP_FICHIERPARCOURU) return true;
    // The parts below are views into this string, so it must outlive the loop. From "A|B|" the
    // names A and B are checked and the empty end is skipped. The first missing name ends the
    // check, which keeps it to one message for a property.
    const std::u16string sNoms = cl.clGetElement().sLitProp(nPropriete).sGetChaine();
    for (const std::u16string_view s : tabDecoupe(sNoms, u'|')) { // lines may show several items
        const CXYString sNom = std::u16string(s).c_str();
        if (sNom.bEstVide() || bExisteDans(clLiaisons, sNom, sParcouru)) continue;
        if (!bSignaleRenommee(cl, sNom, nPropriete)) cl.AjouteErreur(nCodeErreurReference(nPropriete, nSource));
        return false;
    }
    return true;
}

// A filter that names what isn't there lets all records through. Its plain names may also be variables or controls.
void VerifieFiltre(CCompileChampFenBase& cl, CGestionElementLiaison& clLiaisons)
{
    // The loop is skipped when the element has no such accessor. A name that isn't found is tried
    // again as a variable, from behind its first dot: "F.X" becomes ":X". Without a dot, find
    // gives npos, and adding 1 wraps to 0, so "X" becomes ":X" as a whole.
    const auto clFiltre = pGetGetSetPropLiaison(PROP_FILTRE, &cl.clGetElement());
    std::u16string s;
    for (int n = 0; clFiltre && clFiltre->bGetIdentifiantSuivant(n, s, true);)
        if (!bExiste(clLiaisons, s.c_str()) && !bExiste(clLiaisons, (u':' + s.substr(s.find(u'.') + 1)).c_str()))
            return cl.AjouteErreur(ERRIHM_REFERENCES_ABSENTES, 0, sLibelleLiaison(PROP_FILTRE));

    // So does one that can't be read.
    bool bTrouve = false;
    // A host project without this interface can't judge a condition, so the filter's form stays
    // unchecked. The same goes for PROP_ATTFILTREBASE when it is present and 0; when it is absent,
    // the check goes on.
    auto* pclCompilation = dynamic_cast<ICompilationProjet*>(cl.pGetProjet());
    const std::u16string sFiltre = cl.clGetElement().sLitProp(PROP_FILTRE).sGetChaine();
    if (sFiltre.empty() || !pclCompilation || (!cl.clGetElement().nLitProp(PROP_ATTFILTREBASE, &bTrouve) && bTrouve))
        return;
    IAnalyseGenerique* pclAnalyse = clLiaisons.pGetAnalyse();
    const CXYString sParcouru = cl.clGetElement().sLitProp(PROP_FICHIERPARCOURU);
    // Changes are made in a copy, because the names found point into sFiltre and their offsets are
    // taken from it. Going backwards keeps these offsets right: in "A=:x AND B=:yy" the variable
    // at 11 is replaced first, then the one at 2. From the front, the first NULL would push the
    // second variable from 11 to 13.
    std::u16string sSansValeurs = sFiltre;
    for (const stNOMCONDITION& st : tabGetNomsCondition(sFiltre) | std::views::reverse) {
        const CXYString sFichier = std::u16string(st.sFichier).c_str();
        // Only a file that the analysis knows is asked for a link. Other heads are left to the
        // lookup of names above.
        const bool bFichier = !sFichier.bEstVide() && pclAnalyse && pclAnalyse->pGetFichier(sFichier);
        if (st.sTout.starts_with(u':'))
            sSansValeurs.replace(static_cast<std::size_t>(st.sTout.data() - sFiltre.data()), st.sTout.size(), u"NULL");
        else if (bFichier && g_pclLiveData && // no link leads to its items
                 g_pclLiveData->sGetDepuis(cl.clGetElement(), sParcouru, {sFichier, u"*"}).bEstVide())
            return cl.AjouteErreur(ERRIHM_REFERENCES_ABSENTES, 0, sLibelleLiaison(PROP_FILTRE));
    }
    // An empty answer means that the host could read the condition. Variables were replaced by
    // NULL, so it judges the form without needing their values.
    const CXYString sErreur = pclCompilation->sGetErreurCondition(sSansValeurs.c_str());
    if (!sErreur.bEstVide())
        cl.AjouteErreur(ERRIHM_TEXTE_HOTE, 0, sChaineFormatee(u"%s : %s", sLibelleLiaison(PROP_FILTRE), sErreur));
}

bool bExterne(const CCompileChampFenBase& cl, const CXYString& sSource)
{
    // Without a project the cast gives null, and the source counts as not external.
    auto* pclCompilation = dynamic_cast<ICompilationProjet*>(cl.pGetProjet());
    return pclCompilation && pclCompilation->bSourceExterne(sSource);
}

// The kind of what fills the control; 0 when nothing is to be checked.
int nGetSourceVerifiable(const CCompileChampFenBase& cl)
{
    const CEBase& clElement = cl.clGetElement();
    const int nSource = pGetLiaisons(cl) ? clElement.nLitProp(PROP_ATTSOURCEREMPLISSAGE) : 0;
    // A result other than 0 also promises that pGetLiaisons isn't null, which callers rely on when
    // they dereference it. External sources give 0, as their names can't be looked up here.
    return nSource && bExterne(cl, clElement.sLitProp(PROP_FICHIERPARCOURU)) ? 0 : nSource;
}

const CVerifChamp s_clRemplissage(enVERIFCHAMP::RubriquesRemplissage, [](CCompileChampFenBase& cl) {
    // The search halves the list, so the type codes must stay in ascending order; a new one
    // belongs in its sorted place.
    constexpr int TYPES[] = {TYPE_LISTE, TYPE_TABLE, TYPE_COMBO, TYPE_LISTEIMAGE, TYPE_ZONEREPETEE};
    const int nType = cl.nGetType();
    const int nSource = std::ranges::binary_search(TYPES, nType) ? nGetSourceVerifiable(cl) : 0;
    if (!nSource) return;
    const CXYString sParcouru = cl.clGetElement().sLitProp(PROP_FICHIERPARCOURU);
    const auto bVerifie = [&](int nPropriete, const CXYString& sDans) {
        return bVerifieReference(cl, *pGetLiaisons(cl), nPropriete, nSource, sDans);
    };
    // A missing file ends the check, since its items would then be reported as well. A missing
    // variable doesn't: the items are still looked at.
    if (!bVerifie(PROP_FICHIERPARCOURU, {}) && !bVariable(sParcouru)) return;
    if (nType != TYPE_TABLE && nType != TYPE_ZONEREPETEE) bVerifie(PROP_RUBRIQUEAFFICHEE, sParcouru);
    if (nType == TYPE_LISTEIMAGE) bVerifie(PROP_RUBRIQUEAFFICHEEIMAGE, sParcouru);
    bVerifie(PROP_RUBRIQUEMEMORISEE, sParcouru);
    VerifieFiltre(cl, *pGetLiaisons(cl));
});

// Appointments and the like: each of their roles has an item of its own.
const CVerifChamp s_clComplexe(enVERIFCHAMP::LiaisonComplexe, [](CCompileChampFenBase& cl) {
    CEBase& clElement = cl.clGetElement();
    bool bTrouve = false;
    const CAny clValeur = clElement.LitPropValeur(PROP_ATTBINDINGCOMPLEXE, &bTrouve);
    const int nSource = bTrouve ? nGetSourceVerifiable(cl) : 0;
    if (!nSource) return;
    CGestionElementLiaison& clLiaisons = *pGetLiaisons(cl);
    // The sources come before the roles. The first missing one ends the whole check, so that the
    // roles that depend on it add no messages.
    if (const auto clParcouru = pGetGetSetPropLiaison(PROP_FICHIERPARCOURU, &clElement)) {
        std::u16string sNom;
        for (int n = 0; clParcouru->bGetIdentifiantSuivant(n, sNom, true);)
            if (!sNom.empty() && !bExiste(clLiaisons, sNom.c_str()))
                return cl.AjouteErreur(nCodeErreurReference(PROP_FICHIERPARCOURU, nSource));
    }
    CAttBindingComplexeGenerique clLiaison;
    if (!clLiaison.bDepuisAny(clValeur)) return;
    constexpr int JOURNEE_ENTIERE = 101;
    const CXYString sParcouru = clElement.sLitProp(PROP_FICHIERPARCOURU);
    // The loop gathers flags and the errors follow behind it, so ten missing roles still give one
    // message. The three cases are told independently of each other.
    bool bAbsente = false, bVide = false, bSansJournee = false;
    int nRole = 0;
    CAny clRole;
    // A filled role must exist, unless it is a variable with parameters, whose tab bExiste would
    // misread. An empty role matters when it is compulsory, or when it is the one for whole days
    // and the element has that attribute set.
    for (int i = 0; clLiaison.bGetValeurIndice(i, &nRole, &clRole); ++i) {
        CXYString sRole = clRole.sVersTexte();
        if (!sRole.bEstVide())
            bAbsente |= !(bVariable(sRole) && bAvecParametres(sRole)) && !bExisteDans(clLiaisons, sRole, sParcouru);
        else if (bRoleObligatoire(nRole))
            bVide = true;
        else if (nRole == JOURNEE_ENTIERE)
            bSansJournee = clElement.nLitProp(PROP_ATTJOURNEEENTIERE) != 0;
    }
    if (bAbsente)
        cl.AjouteErreur(nSource == SOURCE_VARIABLE ? ERRIHM_REMPLISSAGE_VARIABLEABSENTE
                                                   : ERRIHM_REMPLISSAGE_RUBRIQUEABSENTE);
    if (bVide) cl.AjouteErreur(ERRIHM_REMPLISSAGE_VIDE);
    if (bSansJournee) cl.AjouteErreur(ERRIHM_JOURNEE_SANSLIAISON);
});

// A table inside of a repeated control can't have a source: each row would have to read it again.
const CVerifChamp s_clSourceRepetee(enVERIFCHAMP::SourceDansChampRepete, [](CCompileChampFenBase& cl) {
    constexpr int REPETES[] = {TYPE_COLONNE, TYPE_ZONEREPETEE};
    // The source is read straight from the element, not through nGetSourceVerifiable. The rule
    // therefore holds for external sources too, and without a project.
    const CEBase& clElement = cl.clGetElement();
    if ((cl.nGetType() == TYPE_TABLE || cl.nGetType() == TYPE_ZONEREPETEE) &&
        clElement.nLitProp(PROP_ATTSOURCEREMPLISSAGE) && clElement.bAncetreDeType(REPETES))
        cl.AjouteErreur(ERRIHM_SOURCE_REPETEE);
});

// ---- What a control shows -------------------------------------------------------------------------------------------

const CVerifChamp s_clLiaison(enVERIFCHAMP::LiaisonFichier, [](CCompileChampFenBase& cl) {
    const CEBase& clElement = cl.clGetElement();
    CGestionElementLiaison* pclLiaisons = pGetLiaisons(cl);
    if (!pclLiaisons || cl.nGetType() == TYPE_ATTRIBUTZONE) return;
    const CXYString sLiaison = clElement.sLitProp(PROP_LIENOB);
    if (sLiaison.bEstVide() || bAvecParametres(sLiaison)) return;
    CXYString sParcouru;
    // The columns of a table show items of what it browses; those that the program fills are its affair.
    if (auto* pclParent = dynamic_cast<CEBase*>(clElement.pGetParentReel()); pclParent && clElement.bEstInterne()) {
        bool bTrouve = false;
        // A source that is present and 0 ends the check; an absent one doesn't, which is why
        // bTrouve is asked as well.
        if (!pclParent->nLitProp(PROP_ATTSOURCEREMPLISSAGE, &bTrouve) && bTrouve) return;
        // Only a name without a dot takes the parent's file: NAME becomes CLIENT.NAME, while
        // CLIENT.NAME already says where it belongs.
        if (sLiaison.nCherche(u".") < 0) sParcouru = pclParent->sLitProp(PROP_FICHIERPARCOURU);
    }
    if (!bExisteDans(*pclLiaisons, sLiaison, sParcouru) && !bSignaleRenommee(cl, sLiaison, PROP_LIENOB))
        cl.AjouteErreur(bVariable(sLiaison) ? ERRIHM_LIAISON_VARIABLEABSENTE : ERRIHM_LIAISON_FICHIERABSENT);
});

// Controls that the user may change, by what they are bound to.
struct CLiaisons
{
    // The key is the binding in lower case. The indices of each list ascend, as the constructor
    // walks the elements from 0, and the search in s_clIdentiques needs that order.
    std::unordered_map<std::u16string, std::vector<int>> m_tabElements;

    // An empty key means that the element takes no part, either by its type or for want of a
    // binding. The memo and its lookup must both build their keys here, or they wouldn't meet.
    static std::u16string sCle(const CEBase& clElement)
    {
        constexpr int SANS_SAISIE[] = {TYPE_LIBELLE, TYPE_IMAGE, TYPE_ATTRIBUTZONE, TYPE_COLONNE};
        if (std::ranges::binary_search(SANS_SAISIE, clElement.nGetTypeElement())) return {};
        std::u16string s = clElement.sLitProp(PROP_LIENOB).sGetChaine();
        MinusculeChaine(s.data());
        return s;
    }
    explicit CLiaisons(CCompileIHMFen& clFenetre)
    {
        for (int i = 0; const CEBase* pcl = clFenetre.clGetObjet().pGetElement(i); ++i)
            if (std::u16string s = sCle(*pcl); !s.empty()) m_tabElements[std::move(s)].push_back(i);
    }
};

const CVerifChamp s_clIdentiques(enVERIFCHAMP::LiaisonsIdentiques, [](CCompileChampFenBase& cl) {
    const std::u16string sCle = cl.bEstFenetre() ? std::u16string() : CLiaisons::sCle(cl.clGetElement());
    if (sCle.empty()) return;
    // The lookup throws for an unknown key. It counts on the control being among the window's
    // elements, with the same binding as when the memo was built.
    const std::vector<int>& tab = cl.clGetCompileIHM().clGetMemo<CLiaisons>().m_tabElements.at(sCle);
    // Only controls behind this one are reported, so a pair is told once. If 3 and 7 share a
    // binding, the check of 3 marks 7, and the check of 7 finds nothing further.
    for (auto it = std::ranges::upper_bound(tab, cl.nGetIndiceElement()); it != tab.end(); ++it)
        cl.AjouteErreurElement(cl.clGetObjet().pGetElement(*it), ERRIHM_LIAISON_DOUBLE);
});

const CVerifChamp s_clTableau(enVERIFCHAMP::InterrupteurVariableTableau, [](CCompileChampFenBase& cl) {
    CGestionElementLiaison* pclLiaisons = cl.nGetType() == TYPE_INTERRUPTEUR ? pGetLiaisons(cl) : nullptr;
    // A single option can do with a plain variable; from two on, an array is wanted.
    if (!pclLiaisons || cl.clGetElement().nGetNbEnfants() < 2) return;
    const CXYString sLiaison = cl.clGetElement().sLitProp(PROP_LIENOB);
    if (!bVariable(sLiaison) || bAvecParametres(sLiaison)) return;
    // The lookup is direct, as pCherche would drop the indices that matter here. A variable that
    // isn't found is left to s_clLiaison. An array passes as ":a", but ":a[1]" is one of its
    // entries and gets the error.
    const CPtrElementLiaison clVariable = pclLiaisons->pChercheElement(sLiaison);
    if (clVariable && (!clVariable->bEstTableau() || bDernierComposantIndice(sLiaison.sGetChaine())))
        cl.AjouteErreur(ERRIHM_INTERRUPTEUR_SANSTABLEAU);
});

// ---- Pivot tables and charts ----------------------------------------------------------------------------------------

// Of the names that a property has, one below a missing one isn't told again.
void VerifieAttribut(CCompileChampFenBase& cl, CGestionElementLiaison& clLiaisons,
                     CGetSetPropLiaisonFichier& clAttribut)
{
    std::vector<std::u16string> tabNoms;
    std::u16string sNom, sAbsent;
    for (int n = 0; clAttribut.bGetIdentifiantSuivant(n, sNom, true);)
        if (!sNom.empty()) tabNoms.push_back(sNom);
    // Sorting without regard to case puts a name before the longer ones that start with it. When F
    // is missing, F.X comes later and is passed over, because sAbsent still holds F.
    std::ranges::sort(tabNoms, [](const std::u16string& a, const std::u16string& b) {
        return nCompareChaineSansCasse(a.c_str(), b.c_str()) < 0;
    });
    for (const std::u16string& s : tabNoms) {
        if ((!sAbsent.empty() && bDesigneNom(s, sAbsent)) || bExiste(clLiaisons, s.c_str()) ||
            bExterne(cl, CXYString(std::u16string(SepareCheminLiaison(s).sTete).c_str())))
            continue;
        // Kept even when a renaming is told instead of the error, so the names below it stay quiet
        // in both cases.
        sAbsent = s;
        if (!bSignaleRenommee(cl, s.c_str(), clAttribut.nGetPropriete()))
            cl.AjouteErreur(ERRIHM_REFERENCES_ABSENTES, 0, sLibelleLiaison(clAttribut.nGetPropriete()));
    }
}

const CVerifChamp s_clOLAP(enVERIFCHAMP::LiaisonsOLAP, [](CCompileChampFenBase& cl) {
    constexpr int TYPES[] = {TYPE_GRAPHE, TYPE_TABLEOLAP, TYPE_MESUREOLAP, TYPE_DIMENSIONOLAP};
    CGestionElementLiaison* pclLiaisons = std::ranges::binary_search(TYPES, cl.nGetType()) ? pGetLiaisons(cl) : nullptr;
    if (!pclLiaisons) return;
    const bool bGraphe = cl.nGetType() == TYPE_GRAPHE;
    // There is no step in the loop head: the call itself moves n on, and a null accessor ends the
    // loop.
    for (int n = 0; const auto clAttribut = nAttributLiaisonSuivant(n, &cl.clGetElement());) {
        // A chart has just its series checked here. For the other types, the two properties left
        // out have checks of their own, s_clComplexe and s_clCalcul.
        const int nPropriete = clAttribut->nGetPropriete();
        if (bGraphe ? nPropriete == PROP_ATTSERIES
                    : nPropriete != PROP_ATTBINDINGCOMPLEXE && nPropriete != PROP_ATTBINCALCULEAUTO)
            VerifieAttribut(cl, *pclLiaisons, *clAttribut);
    }
    // Null for the other types of the list, which have no headers to reach.
    CEChampTableOLAP* pclTable = pCastCEChampTableOLAP(&cl.clGetElement());
    if (pclTable && g_pclLiveData && !g_pclLiveData->bAtteintEntetes(*pclTable))
        cl.AjouteErreur(ERRIHM_REFERENCES_ABSENTES, 0, sLibelleLiaison(PROP_LIENOB));
});

// ---- Breaks ---------------------------------------------------------------------------------------------------------

const CVerifChamp s_clRupture(enVERIFCHAMP::Rupture, [](CCompileChampFenBase& cl) {
    const CEBase& clRupture = cl.clGetElement();
    bool bTrouve = false;
    // A break that is hidden from the start is left out; without the property it counts as
    // visible.
    if (cl.nGetType() != TYPE_RUPTURE || (!clRupture.nLitProp(PROP_VISIBLEINITIAL, &bTrouve) && bTrouve)) return;
    CEBase* pclParent = clRupture.pGetParentBase();
    CGestionERuptureZone* pclZone = pclParent ? pclParent->pCastCGestionERuptureZone() : nullptr;
    if (!pclZone) return;
    const CXYString sRubrique = clRupture.sLitProp(PROP_ATTRUBRIQUERUPTURE);
    // A break follows either an item or an attribute of the zone. The attribute is looked at when
    // no item is named, and then no bindings are needed.
    if (sRubrique.bEstVide()) {
        if (!pclZone->pGetSousElement(clRupture.nLitProp(PROP_ATTATTRIBUTRUPTURE)))
            cl.AjouteErreur(ERRIHM_RUPTURE_ELEMENTABSENT);
        return;
    }
    CGestionElementLiaison* pclLiaisons = pGetLiaisons(cl);
    const CXYString sParcouru = pclParent->sLitProp(PROP_FICHIERPARCOURU);
    // The item is qualified with the file that the parent browses. Without such a file there is
    // nothing to compare it with, and no error.
    if (pclLiaisons && !sParcouru.bEstVide() && !bExiste(*pclLiaisons, sGetNomQualifieLiaison(sRubrique, sParcouru)))
        cl.AjouteErreur(ERRIHM_RUPTURE_RUBRIQUEABSENTE);
});

const CVerifChamp s_clCalcul(enVERIFCHAMP::CalculAutoRupture, [](CCompileChampFenBase& cl) {
    CGestionElementLiaison* pclLiaisons = pGetLiaisons(cl);
    stAttBinCalculeAuto stCalcul;
    // An element without a calculation ends here, as its value can't be read into the structure or
    // isn't valid.
    if (!pclLiaisons || !stCalcul.bDepuisAny(cl.clGetElement().LitPropValeur(PROP_ATTBINCALCULEAUTO)) ||
        !stCalcul.bEstValide())
        return;
    // An item is looked up among the bindings, any other source from the control itself.
    if (stCalcul.nSource == stAttBinCalculeAuto::SOURCE_RUBRIQUE ? !bExiste(*pclLiaisons, stCalcul.sColonne)
                                                                 : !stCalcul.pGetSource(cl.clGetElement()))
        cl.AjouteErreur(ERRIHM_CALCUL_ABSENT);
});

// ---- Every binding --------------------------------------------------------------------------------------------------

// Names that shouldn't be used any more, and controls that read the database where the project wants code to do it.
const CVerifChamp s_clMots(enVERIFCHAMP::MotsLiaisons, [](CCompileChampFenBase& cl) {
    CEBase& clElement = cl.clGetElement();
    CGestionElementLiaison* pclLiaisons = pGetLiaisons(cl);
    // Starting as already told is what turns the message about database access off when the
    // project doesn't ask for it.
    bool bTrouve = false, bAccesSignale = !cl.clGetCompileIHM().bVerifieAccesBase();
    if (!pclLiaisons || (!clElement.nLitProp(PROP_ATTSOURCEREMPLISSAGE, &bTrouve) && bTrouve)) return;
    std::vector<std::u16string> tabMots;
    std::u16string sMot;
    for (int n = 0; const auto clAttribut = nAttributLiaisonSuivant(n, &clElement);)
        for (int nMot = 0; clAttribut->bGetIdentifiantSuivant(nMot, sMot, true);)
            if (!sMot.empty()) tabMots.push_back(sMot);
    // Case alone can't decide the order, as unique drops only equal neighbours. With the exact
    // comparison for ties, "Ab", "ab", "Ab" sorts to "Ab", "Ab", "ab" and loses its double;
    // spellings that differ in case stay apart.
    std::ranges::sort(tabMots, [](const std::u16string& a, const std::u16string& b) {
        const int n = nCompareChaineSansCasse(a.c_str(), b.c_str());
        return n ? n < 0 : a < b;
    });
    tabMots.erase(std::ranges::unique(tabMots).begin(), tabMots.end());
    for (const std::u16string& s : tabMots) {
        stOBSOLETE stMarque;
        const CPtrElementLiaison clMot = pCherche(*pclLiaisons, s.c_str());
        if (clMot && clMot->pGetInfo()->bEstDeconseille(&stMarque))
            cl.AjouteErreur(ERRIHM_DECONSEILLE, 0, s.c_str(), stMarque.sConseil);
        // The first name without a colon is enough, and later ones add no second message.
        if (!bAccesSignale && !bCommenceParDeuxPoints(s)) {
            bAccesSignale = true;
            cl.AjouteErreur(ERRIHM_ACCES_BASE, 0, stMarque.sConseil);
        }
    }
});
} // namespace
