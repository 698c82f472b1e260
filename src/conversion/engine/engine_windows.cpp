// Windows and elements, which the engine opens and makes.

#include "conversion/engine/window_engine.h"

#include "base/containers/name_tables.h"
#include "base/errors/error_records.h"
#include "base/files/paths.h"
#include "base/host/host_services.h"
#include "base/text/language_catalogue_numbers.h"
#include "binding/model/element_references.h"
#include "elements/base/control_type_table.h"
#include "elements/base/element_factory.h"
#include "elements/containers/panels/dashboard_control_element.h"
#include "elements/containers/panels/dashboard_widget_element.h"
#include "elements/containers/panels/layout_cell.h"
#include "elements/containers/panels/layout_control_base.h"
#include "elements/containers/panels/multi_line_zone_element.h"
#include "elements/containers/panels/multi_line_zone_row.h"
#include "elements/containers/panels/pane_control_base.h"
#include "elements/containers/panels/pane_elements.h"
#include "elements/containers/tables/break_element.h"
#include "elements/containers/tables/looper_element.h"
#include "elements/containers/tables/table_column_element.h"
#include "elements/containers/tables/table_element_base.h"
#include "elements/controls/input/combo_table_element.h"
#include "elements/controls/input/drop_down_supports.h"
#include "elements/controls/input/option_elements.h"
#include "elements/controls/input/selector_base.h"
#include "elements/names/name_scope.h"
#include "elements/window/action_bar_element.h"
#include "elements/window/menu_option_elements.h"
#include "elements/window/message_bar_element.h"
#include "elements/window/window_element.h"
#include "module/services/resource_strings.h"
#include "module/services/text_ids.h"
#include "objects/window/element_creation.h"
#include "objects/window/window_object_manipulator.h"
#include "platform/host/interface/code/naming.h"
#include "platform/host/interface/code/object_code.h"
#include "platform/host/interface/project/project.h"
#include "platform/live/interface/property_ids.h"

#include <cstring>
#include <ctime>

namespace {
// The number of the window's kind replaces %d, so a kind numbered 3 gives "__$$$_3_$$$__" and each
// kind has a temporary name of its own.
constexpr const char16_t* NOM_TEMPORAIRE = u"__$$$_%d_$$$__";
// Put before the name of the source, so the copy of "Client" is called "$$COPIEMUT$$Client" and
// does not answer to the name of the window it was made from.
constexpr const char16_t* NOM_COPIE = u"$$COPIEMUT$$";
constexpr UINT TEXTE_ATTRIBUT = 8813, TEXTE_HAUTRUPTURE = 13364, TEXTE_BASRUPTURE = 13365;
// Content types of a column; nGetTypeMutation reports the second as the first.
constexpr int SAISIE = 2, LIBELLE = 3;

// The cast is not checked, so the object must come from a manipulator of windows. A null reference
// stays null, which lets callers wrap an opening or a copy first and test the result afterwards.
CTReference<CObjetFenetre> clFenetre(const CTReference<CObjetKX>& clObjet)
{
    return CTReference<CObjetFenetre>(static_cast<CObjetFenetre*>(clObjet.pclGet()));
}

CListeLangue clGetLanguesProjet(const CObjetFenetre& clObjet)
{
    CListeLangue clLangues;
    // An object outside a project gives an empty list.
    if (IProjetHote* pclProjet = clObjet.pGetProjet())
        for (const int nLangue : pclProjet->tabGetLangues()) clLangues.nAjouteLangue(nLangue);
    return clLangues;
}

// Loaded, with the files that it names told from its own folder.
CTReference<CObjetFenetre> pOuvre(CManipObjetKX& clManip, const char16_t* pszNom, const char16_t* pszChemin)
{
    // Either the name or the path is enough; with neither there is nothing to look for.
    if ((!pszNom || !*pszNom) && (!pszChemin || !*pszChemin)) return nullptr;
    CTReference<CObjetFenetre> clObjet = clFenetre(clManip.pOuvreObjetParNom(pszNom, pszChemin, false));
    // An object that already has its window element is loaded, perhaps open in an editor. It is
    // handed out as it stands, because loading it again would replace changes that are not saved
    // yet. A failed opening leaves here too, as null.
    if (!clObjet || clObjet->bAElementFenetre()) return clObjet;
    _CXErrorModule355 clErreur;
    if (clObjet->nCharge(0, clErreur) == CHARGE_ECHEC) return nullptr;
    // Without a path there is no folder to tell the object, and it keeps the one it has.
    if (!pszChemin || !*pszChemin) return clObjet;
    CCheminLong clRepertoire;
    clRepertoire.AffecteRepertoire(pszChemin);
    clObjet->bChangeRepertoireDependances(clRepertoire.pszGetTexte());
    return clObjet;
}

// "Colonne1", with the prefix of its type.
CXYString sNomNouveau(UINT nTexte, int nType)
{
    CXYString sNom = sTexteRessource(nTexte);
    // The naming service is optional. Without it the plain text of the resource is used, still
    // followed by the "1".
    if (auto* pclNommage = nAppelleApplicationHote<IEdServiceNom>(SERVICE_NOMMAGE))
        sNom = pclNommage->sAjoutePrefixe(NOMMAGE_CHAMP, nType, sNom);
    return sNom += u"1";
}

// Last step for a new element, once it has its parent and its name: it is registered with its
// children in the window object and gets a control window where one can be made. Null passes
// through, so callers can hand over the result of a creation without testing it.
CEBase* pAttache(CObjetFenetre& clObjet, CEBase* pcl)
{
    if (!pcl) return nullptr;
    clObjet.AjouteElementRecursif(pcl);
    // A parent that is not shown has no handle, and then the element gets no window here. The test
    // on bFenetreExiste keeps an element whose window came with its registration from getting a
    // second one.
    if (CEBase* pclParent = pcl->pGetParentBase())
        if (const HWND hwnd = pclParent->pGetHwnd(pcl); hwnd && !pcl->bFenetreExiste()) pcl->bCreeFenetre(hwnd);
    return pcl;
}

// Makes the top and the bottom break together, since the zone takes them as a pair, and returns
// the top one. The bottom one is fetched afterwards through pCreeElementSelonType with
// MUTATION_PIEDRUPTURE.
CEBase* pCreeRupture(CObjetFenetre& clObjet, CEBase& clZone)
{
    CGestionERuptureZone* pcl = clZone.pCastCGestionERuptureZone();
    if (!pcl) return nullptr;
    // The count serves as the place of the new pair, behind the others: with two pairs present,
    // which have places 0 and 1, the new one gets 2.
    const int nIndice = pcl->clGetGestionRupture().nGetNbRuptures();
    const CXYString sHaut = sNomNouveau(TEXTE_HAUTRUPTURE, CERuptureZone::TYPE),
                    sBas = sNomNouveau(TEXTE_BASRUPTURE, CERuptureZone::TYPE);
    stELEMENTSRUPTURE st = pCreeRupturesZone(clZone, sHaut, sBas, pcl->clGetGestionRupture(), nIndice);
    clObjet.NommeElementUnique(*st.pclHaut, sHaut);
    clObjet.NommeElementUnique(*st.pclBas, sBas);
    pcl->InsereRupture(*st.pclHaut, *st.pclBas, nIndice);
    // The zone has both breaks since InsereRupture, so the structure must let go of them;
    // otherwise its end would delete elements still in use.
    CEBase* pclHaut = pAttache(clObjet, st.pclHaut.release());
    pAttache(clObjet, st.pclBas.release());
    return pclHaut;
}

CEBase* pCreeColonne(CObjetFenetre& clObjet, CEBase& clTable, int nTypeContenu)
{
    // A combo with a table is not a table itself but holds one, and the column belongs to that
    // inner table.
    auto* pclCombo = dynamic_cast<CEChampComboTable*>(&clTable);
    CEChampTableBase* pclTable = pclCombo ? &pclCombo->clGetTable() : clTable.pCastCEChampTableBase();
    // The table decides which contents its columns may have, and a refused type leaves the table
    // untouched.
    if (!pclTable || !pclTable->bTypeColonneAutorise(nTypeContenu)) return nullptr;
    CEBase* pcl = pclTable->pAjouteNouvelleColonne(-1, {}, nTypeContenu);
    // The column is added without a name and named only now; a null goes on to pAttache, which
    // returns it.
    if (pcl) clObjet.NommeElementUnique(*pcl, sNomNouveau(TEXTE_MOTCOLONNE, CEColonneDeTable::TYPE));
    return pAttache(clObjet, pcl);
}

CEBase* pCreeOption(CObjetFenetre& clObjet, CEBase& clParent)
{
    // This local hides the helper clFenetre for the rest of the function.
    CEFenetre& clFenetre = *clObjet.pGetFenetre();
    if (&clParent == &clFenetre) { // a context menu
        auto pclMenu = std::make_unique<CEOptionMenu>(&clFenetre);
        // Kept before the move below, which leaves pclMenu empty; the window owns the menu from
        // then on.
        CEBase* pcl = pclMenu.get();
        clObjet.NommeElementUnique(*pcl, {});
        clFenetre.AjouteMenuContextuelListe(std::move(pclMenu));
        return pAttache(clObjet, pcl);
    }
    CEOptionMenu* pclMenu = clParent.pCastCEOptionMenu();
    // A parent that is neither the window nor a menu option gives -1 and ends in null, without an
    // identifier being drawn for it.
    const int nNumero = pclMenu ? clFenetre.nNouvelIdMenu() : -1;
    if (nNumero < 0) return nullptr;
    // An option inside a menu has to become a submenu before it can take options of its own. One
    // that has no option above it, or is a submenu already, needs no such change.
    if (CEOptionMenu* pclDessus = pclMenu->pGetOptionMenuParent(); pclDessus && !pclMenu->bASousMenu()) {
        CXYString sCode;
        pclDessus->TransformeEnSousMenu(pclMenu->nIndiceDansParent(), sCode);
    }
    CEOptionMenu* pcl = pclMenu->pAjouteSousOption(pclMenu->nGetNbEnfants(), {}, nNumero);
    clObjet.NommeElementUnique(*pcl, {});
    // The window brings its menu up to date once the new option has its name, and only then is the
    // option attached.
    clFenetre.MajApresModifMenu();
    return pAttache(clObjet, pcl);
}

// What only its container makes; null when that has no such part.
CEBase* pCreePartie(CObjetFenetre& clObjet, CEBase& clParent, int nType)
{
    constexpr int FIN = -1, LIGNE = 98, CELLULE = 127, WIDGET = 112, REGROUPEMENT = 88, BOUTON = 96, CASE = 62;
    // The number of children is also the place behind the last one, so parts inserted with it are
    // appended.
    const int nNb = clParent.nGetNbEnfants();
    if (nType == CEOptionMenu::TYPE) return pCreeOption(clObjet, clParent);
    // The branches pair a container with the type of part it makes, and the first that fits is
    // taken. Tabs come first, as their type has to be asked of the container. Selectors and
    // switches are not asked about the type: whatever is wanted from them becomes an option.
    CEBase* pcl = nullptr;
    if (CEChampAvecVolet* pclVolets = clParent.pCastCEChampAvecVolet();
        pclVolets && pclVolets->nGetTypeVolet() == nType)
        pcl = pclVolets->pInsereVolet(nNb);
    else if (CEVoletRuban* pclVolet = clParent.pCastCEVoletRuban(); pclVolet && nType == REGROUPEMENT)
        pcl = pclVolet->pInsereRegroupement(nNb, {});
    else if (auto* pclZone = dynamic_cast<CEChampZoneMultiligne*>(&clParent); pclZone && nType == LIGNE)
        pcl = &pclZone->pAjouteLigne(FIN);
    else if (auto* pclLayout = dynamic_cast<CEChampLayoutCommun*>(&clParent); pclLayout && nType == CELLULE)
        pcl = pclLayout->pAjouteCellule(nNb);
    else if (auto* pclTableau = dynamic_cast<CEChampTableauDeBord*>(&clParent); pclTableau && nType == WIDGET)
        pcl = &pclTableau->pCreeWidget(nNb);
    else if (CEActionBar* pclBarre = clParent.pCastCEActionBar(); pclBarre && nType == BOUTON)
        pcl = &pclBarre->pCreeBouton(nNb);
    else if (CEChampSelecteurInterrupteurBase* pclChamp = clParent.pCastCEChampSelecteurInterrupteurBase())
        pcl = pclChamp->pInsereOption(nNb);
    else if (CEBarreMessage* pclMessages = clParent.pCastCEBarreMessage(); pclMessages && nType == CASE) {
        // The message bar gives the new part away instead of keeping it, so it is released here
        // and added as a child by hand.
        pcl = pclMessages->pCreeCase({}).release();
        pclMessages->AjouteEnfant(pcl, FIN);
    }
    // A part marked as a sub-element is left unnamed, being known by its place in its parent. A
    // name that the container has already given is kept.
    if (pcl && !pcl->bTesteEtat(ETAT_SOUSELEMENT) && pcl->sGetNom().bEstVide()) clObjet.NommeElementUnique(*pcl, {});
    return pAttache(clObjet, pcl);
}
} // namespace

// ---- Windows --------------------------------------------------------------------------------------------------------

CTReference<IMutConteneur> CMutageneFen::pCreeConteneurTemporaire(int nGenre, CObjetFenetre* pclReference)
{
    CManipObjetFenetre* pclManip = m_clGenres.pGetManip(nGenre);
    if (!pclManip) return nullptr;
    const auto clObjet = clFenetre(pclManip->pCreeObjetDepuisBuffer(sChaineFormatee(NOM_TEMPORAIRE, nGenre)));
    // The window starts with the languages of its own project and, when there is a reference, with
    // the platform of that one. The object is given up if this fails, since the lines below need
    // its window.
    if (!clObjet || !clObjet->InitialiseNouvelleFenetre(clGetLanguesProjet(*clObjet),
                                                        pclReference ? pclReference->pGetPlateforme() : nullptr))
        return nullptr;
    if (pclReference) // the style by which the window's looks are known
        clObjet->pGetFenetre()->FixeIdentifiantGabaritFenetre(pclReference->pGetFenetre()->qwGetIdentifiantGabarit());
    const auto clConteneur = pCreeConteneur(clObjet, false);
    clConteneur->CreeFenetreSupport();
    return clConteneur;
}

// Unlike the containers made for new or copied windows, this one gets no support window here. An
// opening that fails goes on to pCreeConteneur as null.
CTReference<IMutConteneur> CMutageneFen::pOuvreConteneur(const STInfoExplorateur& st)
{
    CManipObjetFenetre* pclManip = m_clGenres.pGetManip(static_cast<int>(st.dwType));
    return pclManip ? pCreeConteneur(pOuvre(*pclManip, st.pszNom, st.pszNomPhysique), true) : nullptr;
}

CTReference<IMutConteneur> CMutageneFen::pCreeConteneurNouveau(const STInfoExplorateur& st,
                                                               const stORIGINECONTENEUR& stOrigine)
{
    CManipObjetFenetre* pclManip = m_clGenres.pGetManip(static_cast<int>(st.dwType));
    // A name is required here, for nothing else would identify the new object.
    if (!pclManip || !st.pszNom || !*st.pszNom) return nullptr;
    const auto clObjet = clFenetre(pclManip->pCreeObjetDepuisBuffer(st.pszNom, st.pclProjet));
    if (!clObjet || !clObjet->InitialiseNouvelleFenetre(clGetLanguesProjet(*clObjet))) return nullptr;
    // The stamp records the name, kind and date of what the window was converted from.
    // sGetRemplacant in the duplication reads the same fields to recognise an element made earlier
    // from a given source.
    clObjet->stGetTampon() = {stOrigine.sNom, static_cast<DWORD>(stOrigine.nGenre), stOrigine.llDate};
    const auto clConteneur = pCreeConteneur(clObjet, false);
    clConteneur->CreeFenetreSupport();
    return clConteneur;
}

// The copy is that of the window as it is now, also when it is open and not saved yet.
bool CMutageneFen::pCopieConteneur(stCOPIECONTENEUR& stCopie, const STInfoExplorateur& st)
{
    CManipObjetFenetre* pclManip = m_clGenres.pGetManip(static_cast<int>(st.dwType));
    if (!pclManip || !st.pszNom) return false;
    CXYString sChemin(st.pszNomPhysique);
    // The path given by the caller comes first; the project is asked only when there is none.
    if (sChemin.bEstVide() && st.pclProjet) sChemin = st.pclProjet->sGetCheminElement(st.pszNom);
    // Opened by its path alone. As pOuvre returns a loaded object unchanged, edits that are not
    // saved reach the copy.
    const auto clSource = sChemin.bEstVide() ? nullptr : pOuvre(*pclManip, nullptr, sChemin);
    const auto clCopie =
        clSource ? clFenetre(pclManip->pCopieObjet(sChaineFormatee(u"%s%s", NOM_COPIE, st.pszNom), *clSource))
                 : nullptr;
    if (!clCopie) return false;
    CCheminLong clRepertoire;
    clRepertoire.AffecteRepertoire(sChemin);
    // The copy has another name but depends on the same files as its source, so it is told the
    // source's folder.
    clCopie->bChangeRepertoireDependances(clRepertoire.pszGetTexte());
    const auto clConteneur = pCreeConteneur(clCopie, true);
    clConteneur->CreeFenetreSupport();
    clConteneur->InitialiseInfoSource(st);
    // Filled at the very end, so the caller's structure is unchanged whenever the result is false.
    stCopie = {clConteneur, clCopie->pGetFenetre(), this};
    return true;
}

// Wraps an object that somebody else has opened already, and gives it a support window if a
// container results.
CTReference<IMutConteneur> CMutageneFen::pGetConteneurObjet(CObjetFenetre* pclObjet)
{
    const auto clConteneur = pCreeConteneur(CTReference<CObjetFenetre>(pclObjet), false);
    if (clConteneur) clConteneur->CreeFenetreSupport();
    return clConteneur;
}

void CMutageneFen::CopieNomValeurConteneur(IMutConteneur& clConteneur, stORIGINECONTENEUR& stOrigine)
{
    stOrigine = clConteneurFen(clConteneur).stGetOrigine();
}

// The window takes the identifier, as far as the editor lets it have another one.
bool CMutageneFen::bCompareIdentifiant(IMutConteneur& clConteneur, const std::array<BYTE, 16>& tabEntree,
                                       std::array<BYTE, 16>& tabSortie)
{
    CEFenetre& cl = *clConteneur.pGetObjetFenetre()->pGetFenetre();
    // The sixteen bytes are handled as two words of eight. Only the first goes through the window;
    // the second comes out as it went in.
    std::uint64_t tabMots[2];
    std::memcpy(tabMots, tabEntree.data(), sizeof tabMots);
    cl.FixeIdentifiantGabaritFenetre(tabMots[0]);
    // Read back rather than assumed, because the setter may have kept another value.
    tabMots[0] = cl.qwGetIdentifiantGabarit();
    std::memcpy(tabSortie.data(), tabMots, sizeof tabMots);
    return tabSortie != tabEntree;
}

// ---- Elements -------------------------------------------------------------------------------------------------------

CEBase* CMutageneFen::pCreeElementSelonType(int nCle, IMutConteneur& clConteneur, CEBase* pclParent)
{
    CObjetFenetre& clObjet = *clConteneur.pGetObjetFenetre();
    if (nCle == CERuptureZone::TYPE) return pclParent ? pCreeRupture(clObjet, *pclParent) : nullptr;
    // Nothing is created for this key: the bottom break came with its top one in pCreeRupture. The
    // last pair is taken, at index 2 when there are three, so the call has to follow the creation
    // of the top before another pair is added.
    if (nCle == MUTATION_PIEDRUPTURE) {
        CGestionERuptureZone* pcl = pclParent ? pclParent->pCastCGestionERuptureZone() : nullptr;
        return pcl ? pcl->pGetRupture(pcl->clGetGestionRupture().nGetNbRuptures() - 1, false) : nullptr;
    }
    // The high word marks a column and the low word holds its content type, as nGetTypeMutation
    // packs them. A key made with MAKELONG(2, MUTATION_COLONNE) therefore asks for content type 2.
    if (HIWORD(nCle) == MUTATION_COLONNE) return pclParent ? pCreeColonne(clObjet, *pclParent, LOWORD(nCle)) : nullptr;
    if (!pclParent) pclParent = clObjet.pGetElementPrincipal();
    if (nCle == CEAttributZone::TYPE) {
        if (!pCastCEChampZoneRepete(pclParent)) return nullptr;
        const CXYString sNom = sNomNouveau(TEXTE_ATTRIBUT, CEAttributZone::TYPE);
        auto pclAttribut = pCreeAttributZone(*pclParent, sNom);
        clObjet.NommeElementUnique(*pclAttribut, sNom);
        // The parent takes the attribute before pAttache runs, which looks for the parent's
        // window, and before the smart pointer gives it up.
        pclParent->AjouteEnfant(pclAttribut.get(), -1);
        return pAttache(clObjet, pclAttribut.release());
    }
    // Types that cannot be created alone are parts, which their container has to make.
    if (!bTypeCreable(nCle)) return pCreePartie(clObjet, *pclParent, nCle);
    if (!pclParent->bEstConteneur() || !pclParent->bAccepteEnfantType(nCle)) return nullptr;
    // Held by a smart pointer until the parent has it, so an early return deletes it.
    std::unique_ptr<CEBase> pcl(CreeEChampSelonType(nCle, pclParent, nullptr, true));
    if (!pcl) return nullptr;
    clObjet.NommeElementUnique(*pcl, {});
    // Computed before the element joins its parent's children, so that its own value does not
    // count. If the largest value is 4, the new element gets 5 and comes last.
    pcl->bEcritProp(PROP_ORDRE, clObjet.nMaxValeurPropEnfants(pclParent) + 1);
    pclParent->AjouteEnfant(pcl.get(), -1);
    return pAttache(clObjet, pcl.release());
}

CEBase* CMutageneFen::pCreeElementDepuisBuffer(IKXGroup& clDonnees, IMutConteneur& clConteneur, int& nType)
{
    CObjetFenetre& clObjet = *clConteneur.pGetObjetFenetre();
    CEBase* pclParent = clObjet.pGetElementPrincipal();
    // A negative entry means that the data holds no element.
    const int nEntree = nGetEntreeElement(clDonnees);
    if (nEntree < 0) return nullptr;
    // The leading colons are needed, as the method of the same name hides the free function.
    std::unique_ptr<CEBase> pcl = ::pCreeElementDepuisBuffer(clDonnees, nEntree, pclParent, nullptr);
    if (!pcl) return nullptr;
    pcl->MajIdentifiant(true);
    // The name from the data is what the element asks for; it has to be unique in this window,
    // where the original may be present.
    clObjet.NommeElementUnique(*pcl, pcl->sGetNom());
    pclParent->AjouteEnfant(pcl.get(), -1);
    // Set only on success, and to the plain element type, not to the key that nGetTypeMutation
    // would give.
    nType = pcl->nGetTypeElement();
    return pAttache(clObjet, pcl.release());
}

void CMutageneFen::EcritElementDansBuffer(CEBase& clElement, IKXGroup& clDonnees)
{
    clElement.nDeclareElement(clDonnees, false, false, nullptr, nullptr);
}

// What names the elements, in properties and bindings, is told their names to come; they keep their own.
void CMutageneFen::AppliqueNomsElements(IMutConteneur& clConteneur, const std::vector<stNOMELEMENT>& tabNoms)
{
    CObjetFenetre& clObjet = *clConteneur.pGetObjetFenetre();
    for (const stNOMELEMENT& st : tabNoms) {
        // Entries without an element are passed over, and so are sub-elements, which go by their
        // place and not by a name of their own.
        if (!st.pclElement || st.pclElement->bTesteEtat(ETAT_SOUSELEMENT)) continue;
        // Names that are equal in the logical comparison need no change in what refers to them.
        if (nCompareNomLogique(st.sCible, st.sComparaison) == 0) continue;
        RenommeReferences(clObjet, *st.pclElement, st.sCible);
    }
}

// The reverse of the choice in pCreeElementSelonType: gives the key with which a like element can
// be asked for. A top break keeps its type, a bottom one gets a key of its own, and a column gets
// its content type packed with the column mark.
int CMutageneFen::nGetTypeMutation(CEBase* pcl)
{
    const int nType = CMutageneEditeurBase::nGetTypeMutation(pcl);
    if (nType == CERuptureZone::TYPE) return pcl->pCastCERuptureZone()->bEstHaut() ? nType : MUTATION_PIEDRUPTURE;
    if (nType != CEColonneDeTable::TYPE) return nType;
    const int nContenu = pcl->pCastCEColonneDeTable()->nGetTypeContenu();
    // Content 3 is reported as 2, so both kinds of column share one key and can be matched with
    // each other.
    return MAKELONG(nContenu == LIBELLE ? SAISIE : nContenu, MUTATION_COLONNE);
}

int CMutageneFen::nGetInfoTypeChamp(int nType) { return nInfoPropTypeChamp(nType); }

CEBase* CMutageneFen::pGetMenuFenetre(IMutConteneur& clConteneur, bool& bSansMenuPropre)
{
    CEFenetre& cl = *clConteneur.pGetObjetFenetre()->pGetFenetre();
    CEOptionMenu* pclMenu = cl.pGetElementMenu();
    // A menu without options counts as none, and the flag is then left as the caller set it.
    if (!pclMenu || pclMenu->nGetNbEnfants() == 0) return nullptr;
    bSansMenuPropre = !cl.pGetFenetreVivante() || !cl.pGetFenetreVivante()->pGetMenu();
    return pclMenu;
}

// One step of a walk that starts at index 0 and goes on until the result is false. Each success
// moves the index on by one; at the end, or for a negative index, the element and the index stay
// as they were.
bool CMutageneFen::bElementListeSuivant(IMutConteneur& clConteneur, CEBase*& pclElement, int& nIndice)
{
    CEBase* pcl = nIndice >= 0 ? clConteneur.pGetObjetFenetre()->pGetFenetre()->pGetElementListe(nIndice) : nullptr;
    if (!pcl) return false;
    pclElement = pcl;
    ++nIndice;
    return true;
}

stCODEELEMENT CMutageneFen::pGetObjetHoteElement(CEBase* pclElement, IMutConteneur* pclConteneur)
{
    ICodeObjet* pclCode = pclElement && pclConteneur ? pGetObjetHote(*pclConteneur) : nullptr;
    // The node is found by the object identifier and not by the name, so the search does not
    // depend on a rename. No node gives an empty result, without the code object.
    const CXYString sNoeud = pclCode ? pclCode->sChercheNoeud(pclElement->nGetIdentifiantObjet()) : CXYString();
    return sNoeud.bEstVide() ? stCODEELEMENT{} : stCODEELEMENT{pclCode, sNoeud};
}
