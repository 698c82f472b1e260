/*
 * Leads from an error found in a window back to that window: it shows the element concerned,
 * renames a binding in it, describes it, or opens the window's object. One error manager, created
 * in a start step and dropped in the destruction step, is shared by the errors, a global pointer
 * and the compile hook. Errors give their source as a dotted name, whose first part opens the
 * window and whose whole finds the element. A rename first brings the window into view, because it
 * runs as a command on the document of that view.
 */
#include "module/interface/window_errors.h"

#include "autres/commun_editeur/documents/document_base.h"
#include "autres/commun_editeur/documents/document_template.h"
#include "base/containers/name_tables.h"
#include "base/errors/error_records.h"
#include "binding/model/binding_accessors.h"
#include "checks/compile/window_compiler.h"
#include "elements/names/name_scope.h"
#include "elements/selection/view_hints.h"
#include "elements/window/window_element.h"
#include "modifications/common/stack_group.h"
#include "modifications/properties/control_property_change.h"
#include "module/entry/module_object.h"
#include "module/interface/elements_for_host.h"
#include "module/interface/window_editor_interface.h"
#include "module/services/module_steps.h"
#include "module/services/resource_strings.h"
#include "objects/window/window_compilation.h"
#include "objects/window/window_object.h"
#include "objects/window/window_object_manipulator.h"
#include "view/document/window_document.h"

#include <memory>

namespace {
// The sole owner of the manager; the global pointer only refers to it.
std::unique_ptr<CGestionErreurFen> s_pclGestion;

// The manager must exist before the pointer, the hook and the declaration that follow. The hook
// looks up s_pclGestion at each call, so it may be called only between this step and the
// destruction step.
const CEtapeModule s_clDebut(eETAPEMODULE::GestionErreur, [](CEditFenetre&) {
    s_pclGestion = std::make_unique<CGestionErreurFen>();
    g_pclGestionErreur = s_pclGestion.get();
    g_pfnCompileIHM = [](CObjetFenetre& clObjet) {
        return static_cast<int>(clCreeCompte<CCompileIHMFen>(clObjet, *s_pclGestion)->bCompile());
    };
    DeclareGestionErreur(*s_pclGestion);
    return true;
});
// The pointer and the hook are cleared before the manager is destroyed, so that neither leads to a
// deleted object.
const CEtapeModule s_clFin(eETAPEMODULE::Destruction, [](CEditFenetre&) {
    g_pclGestionErreur = nullptr;
    g_pfnCompileIHM = nullptr;
    s_pclGestion = nullptr;
    return true;
});

// "A.B.C" gives "A", and a name without a dot is returned whole.
CXYString sFenetreDuNom(const CXYString& sNomComplet)
{
    const int nPoint = sNomComplet.nCherche(u".");
    return nPoint >= 0 ? sNomComplet.Gauche(nPoint) : sNomComplet;
}

// The window itself when it has no such element.
CEBase* pChercheElement(CObjetFenetre& clFenetre, const CXYString& sNomComplet)
{
    // A dot counts only after at least one character, so a plain window name goes straight to the
    // window. An unknown element also ends there, which means callers cannot tell from the result
    // that it was not found.
    CEBase* pclElement = sNomComplet.nCherche(u".") > 0 ? pGetElementQualifie(&clFenetre, sNomComplet) : nullptr;
    return pclElement ? pclElement : clFenetre.pGetFenetre();
}
} // namespace

// True means that the window was opened and the main element shown. The second element is
// optional, and a failure to show it does not change the result.
bool bAtteintElement(int nType, const CXYString& sNomComplet, const CXYString& sAutre)
{
    CEditeurFenetreInterf* pclEditeur = pGetEditeurParType(nType);
    if (!pclEditeur || !pclEditeur->CreeFenetre(sFenetreDuNom(sNomComplet))) return false;
    if (!pclEditeur->bMontreChampQualifie(sNomComplet)) return false;
    if (!sAutre.bEstVide()) pclEditeur->bMontreChampQualifie(sAutre, true);
    return true;
}

// Parts have no place in the name of the error's element, so the binding may be one of theirs.
static void EmpileRenommages(CEBase& clElement, const CXYString& sAncien, const CXYString& sNouveau,
                             CPileFoncUtilGrp& clGroupe)
{
    // The cursor is moved on by each call until no bound attribute is left. Only attributes in
    // which the old name was replaced add a change to the group; nothing is applied here.
    int nCurseur = 0;
    while (const auto cl = nAttributLiaisonSuivant(nCurseur, &clElement))
        if (CAny clValeur; cl->bRenomme(sAncien, sNouveau, clValeur))
            clGroupe.Empile(pCreeModifPropChamp(clElement, cl->nGetPropriete(), clValeur, 0));
    // Only children marked as parts are searched, with their own parts in turn. Other children are
    // elements in their own right and keep their bindings.
    for (int i = 0; i < clElement.nGetNbEnfants(); ++i)
        if (CEBase& clEnfant = *clElement.pGetEnfantBase(i); clEnfant.bTesteEtat(ETAT_SOUSELEMENT))
            EmpileRenommages(clEnfant, sAncien, sNouveau, clGroupe);
}

bool bRemplaceNomLie(ICplErreur& clErreur, const CXYString& sAncien, const CXYString& sNouveau)
{
    // Comes first because the steps below need the current view of the window, which a closed
    // window does not have. Without a view or document the result is false.
    clErreur.AtteintErreur();
    const CPtrEdObjet clObjet(clErreur.pGetObjet());
    auto* pclFenetre = dynamic_cast<CObjetFenetre*>(clObjet.get());
    CEBase* pclElement = pclFenetre ? pChercheElement(*pclFenetre, clErreur.sGetNomSource()) : nullptr;
    CView* pclVue = pclElement ? pclFenetre->pGetFenetre()->pGetVueCourante() : nullptr;
    auto* pclDoc = pclVue ? dynamic_cast<CDocFenetre*>(pclVue->GetDocument()) : nullptr;
    if (!pclDoc) return false;
    auto pclGroupe = std::make_unique<CPileFoncUtilGrpUpdate>(clErreur.sGetLibelleAction(0), MAJ_ELEMENTS);
    EmpileRenommages(*pclElement, sAncien, sNouveau, *pclGroupe);
    // An empty group is not run, so a name that occurs in no binding gives false. All renames run
    // as one command.
    return pclGroupe->bContientFonctionnalites() &&
           pclDoc->bExecuteFoncUtil(std::move(pclGroupe), pclVue) == eEXECUTION::FAIT;
}

// ---- One error ------------------------------------------------------------------------------------------------------

IGestionErreur* CCplErreurFenBase::pGetGestionErreur() { return s_pclGestion.get(); }

void CCplErreurFenBase::AtteintErreur()
{
    bAtteintElement(nGetTypeObjet(), sGetNomSource(), sGetNomElementReference());
}

CXYString CCplErreurFenBase::sChercheElement(int nIdentifiant, const CXYString& sAncien)
{
    const CPtrEdObjet clObjet(pGetObjet());
    const auto* pclFenetre = dynamic_cast<CObjetFenetre*>(clObjet.get());
    if (!pclFenetre || !pclFenetre->pGetFenetre()) return {};
    // The window is compared first, as it is not among the elements that the loop goes through.
    if (nIdentifiantReference(*pclFenetre->pGetFenetre()) == nIdentifiant)
        return pclFenetre->pGetFenetre()->NomComplet();
    CXYString sTrouve;
    // The loop ends at the first index without an element.
    for (int i = 0; const CEBase* pclElement = pclFenetre->pGetElement(i); ++i) {
        if (nIdentifiantReference(*pclElement) != nIdentifiant) continue;
        const CXYString sNom = sNomDistinct(*pclElement);
        // Several elements can share the identifier. The first is kept unless one bears the old
        // name: with A, B and C found and B as the old name, A is taken, then replaced by B, and C
        // changes nothing.
        if (sTrouve.bEstVide() || bMemeNom(sNom, sAncien)) sTrouve = sNom;
    }
    return sTrouve;
}

// ---- The manager ----------------------------------------------------------------------------------------------------

CTReference<CCplErreurFenPageCommun> CGestionErreurFen::pCreeErreurGenre(DWORD nGenre)
{
    // Only simple errors are created here; another kind gives an empty reference.
    return CTReference<CCplErreurFenPageCommun>(nGenre == ERREUR_SIMPLE ? new CCplErreurFenBase : nullptr);
}

CTReference<CObjetFenetre> CGestionErreurFen::pOuvreObjetErreur(ICplErreur& clErreur)
{
    const auto* pclErreur = dynamic_cast<CCplErreurBase*>(&clErreur);
    // The type stored in the error selects the manipulator, so an error of another class, or a
    // type without a manipulator, gives null.
    CManipObjetFenetre* pclManip = pclErreur ? pGetManipParType(pclErreur->nGetTypeObjet()) : nullptr;
    if (!pclManip) return nullptr;
    const CTReference<CObjetKX> clObjet =
        pclManip->pOuvreObjetParNom(sFenetreDuNom(clErreur.sGetNomSource()), nullptr, true);
    _CXErrorModule355 clEchec;
    if (!clObjet || !clObjet->bChargeSiNecessaire(clEchec)) return nullptr;
    return CTReference<CObjetFenetre>(static_cast<CObjetFenetre*>(clObjet.pclGet()));
}

// An open document is only marked as modified, so the change is saved along with the user's other
// work. Without one nobody would save it later, so the object is saved at once.
void CGestionErreurFen::NotifieObjetModifie(IEdObjet& clObjet)
{
    auto& clFenetre = static_cast<CObjetFenetre&>(clObjet);
    const CDocKXTemplate* pclModele = pGetDocTemplateParType(clFenetre.nGetType());
    CDocumentObjetKX* pclDoc = pclModele ? pclModele->pChercheDocumentParNomLogique(clObjet.sGetNom()) : nullptr;
    if (pclDoc)
        pclDoc->SetModifiedFlag(TRUE);
    else if (CEditeurFenetreInterf* pclEditeur = pGetEditeurParType(clFenetre.nGetType()))
        pclEditeur->bSauveObjet(clFenetre);
}

CXYString CGestionErreurFen::sDecritElement(IEdObjet& clObjet, const CXYString& sElement)
{
    // A name that is not found describes the window, following the fallback of pChercheElement.
    // The text is empty only if the object has no window.
    const CEBase* pclElement = pChercheElement(static_cast<CObjetFenetre&>(clObjet), sElement);
    return pclElement ? sTexteRessource(pclElement->nGetIdNomType()) : CXYString();
}
