// Controls, their parts and menu options come, move and go.

#include "module/interface/window_editor_interface.h"

#include "base/buffers/growable_buffer.h"
#include "base/containers/name_tables.h"
#include "base/host/host_services.h"
#include "base/text/multilingual_string_lists.h"
#include "binding/model/binding_names.h"
#include "binding/model/item_control_types.h"
#include "binding/model/item_defaults.h"
#include "binding/model/shared_information.h"
#include "binding/tree/item_search.h"
#include "checks/analysis/window_analysis_dialog.h"
#include "conversion/controls/control_successor.h"
#include "elements/base/element_factory.h"
#include "elements/containers/panels/pane_control_base.h"
#include "elements/containers/panels/pane_elements.h"
#include "elements/containers/tables/break_element.h"
#include "elements/containers/tables/looper_element.h"
#include "elements/containers/tables/olap_table_element.h"
#include "elements/containers/tables/table_column_element.h"
#include "elements/containers/tables/table_element_base.h"
#include "elements/controls/input/edit_control_element.h"
#include "elements/controls/input/option_elements.h"
#include "elements/controls/input/selector_base.h"
#include "elements/names/name_scope.h"
#include "elements/names/naming_rules.h"
#include "elements/window/menu_option_elements.h"
#include "elements/window/message_bar_element.h"
#include "elements/window/window_element.h"
#include "modifications/clipboard/paste_content.h"
#include "modifications/controls/default_event_code.h"
#include "modifications/menus/message_bar_cells.h"
#include "module/interface/control_interfaces.h"
#include "module/services/resource_strings.h"
#include "objects/platforms/platform_rules.h"
#include "objects/platforms/restricted_project.h"
#include "objects/window/element_creation.h"
#include "platform/host/interface/code/declaration_collector.h"
#include "platform/host/interface/project/control_description.h"
#include "platform/host/interface/project/database.h"
#include "platform/host/interface/project/element_group.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"
#include "templates/model/default_look.h"
#include "view/document/window_document.h"
#include "wizards/content/external_zone_generation.h"

#include <algorithm>

namespace {
// Creates, names, moves and removes controls, columns, panes, options and menu entries in a window
// at a host's request. A new element is made with its parent already set, receives its properties
// and look, then InsereNouvelElement names it and puts it under that parent. pAttache then
// registers it with the open document, or with the window object when there is none. Detruit
// undoes this in reverse, unregistering first and freeing last. Requests on project data go
// through stResout, which turns a "file.item" text into a file and an item. Returned elements
// belong to the window's tree, save where a unique_ptr or an output parameter hands them to the
// caller.
constexpr int MODE_NOM = NOM_RECHERCHE | NOM_DEPUIS_MARQUE;

// Where an element comes from, in its flags.
constexpr DWORD ORIGINE_UTILISATEUR = 0x1, ORIGINE_GENEREE = 0x2, ORIGINE_HOTE = 0x40;

// "name[3]": the name, and the index; -1 without brackets.
struct stNOMINDICE
{
    explicit stNOMINDICE(const CXYString& sComplet) : sNom(sComplet)
    {
        // The last bracket counts: "a[1][2]" gives the name "a[1]" and the index 2.
        const char16_t* pszCrochet = wcsrchr(sComplet.sGetChaine(), u'[');
        if (!pszCrochet) return;
        sNom = sComplet.Gauche(static_cast<int>(pszCrochet - sComplet.sGetChaine()));
        constexpr int INDICE_MAX = 1'000'000;
        // Stops at the first character that isn't a digit, so "a[]" and "a[x]" give 0, which
        // callers treat like no index. Capping at each digit keeps the product far from overflow:
        // "a[12000000]" reaches 1200000, is cut to 1000000, and stays there for the last digit.
        for (nIndice = 0; *++pszCrochet >= u'0' && *pszCrochet <= u'9';)
            nIndice = std::min(nIndice * 10 + (*pszCrochet - u'0'), INDICE_MAX);
    }

    CXYString sNom;
    int nIndice = -1;
};

// False when the name belongs to something else than such an array; an index that is taken gives the first free one.
bool bRejointTableau(CObjetFenetre& clObjet, CEBase& clElement, const stNOMINDICE& st)
{
    CEChampSaisie* pclSaisie = clElement.pCastCEChampSaisie();
    // Only edit controls form such arrays, and their indices start at 1; with 0 or -1 the caller
    // goes on to give an ordinary unique name.
    if (!pclSaisie || st.nIndice <= 0) return false;
    auto* pclHomonyme = static_cast<CEBase*>(clElement.pGetParent()->pChercheElementParNom(st.sNom, false));
    CEChampSaisie* pclMembre = pclHomonyme ? pclHomonyme->pCastCEChampSaisie() : nullptr;
    // An edit control found under the name must already have an index, since one with 0 stands
    // alone. When no edit control is found, the name's scope is asked instead, and a positive
    // answer there also refuses the array.
    if (pclMembre ? pclMembre->nGetIndice() == 0
                  : clObjet.bAppliqueNomElement(pPorteeDuNom(clElement), st.sNom, MODE_NOM))
        return false;
    // Asking for "a[2]" when the members are 1, 2 and 3 passes -1 below. With no member found,
    // bPris stays false, so "a[3]" can start an array at 3.
    const bool bPris =
        pclMembre && std::ranges::count(pclMembre->tabGetMembres(), st.nIndice, &CEChampSaisie::nGetIndice);
    pclSaisie->FixeNom(st.sNom);
    pclSaisie->IntegreTableau(pclMembre, bPris ? -1 : st.nIndice);
    return true;
}

// New controls go into what the user takes for the window.
std::unique_ptr<CEBase> pCreeChamp(CObjetFenetre& clObjet, int nType, bool bGabarit)
{
    // The parent is only recorded in the new element here. InsereNouvelElement reads it back later
    // to know where to add the child, so an element made without a parent can't be passed to it.
    return std::unique_ptr<CEBase>(CreeEChampSelonType(nType, clObjet.pGetElementPrincipal(), nullptr, bGabarit));
}

// The element takes the looks that the window's template has for its kind.
void PositionneNouvelElement(CEBase& clElement, stMOTSGABARIT stMots)
{
    // A zero code means that the caller has no particular one in mind, and the usual code for the
    // element's type is taken. The look below still receives the caller's own value, zero
    // included.
    clElement.FixeCodeType(stMots.nCode ? stMots.nCode : CEBase::nCodeTypePourType(clElement.nGetTypeElement()));
    AppliqueGabaritDefaut(clElement, stMots.nCode);
    // The flag is read once the look has been applied; when it is set, the element's template word
    // stays as it is.
    if (!(clElement.clGetInfo().dwDrapeaux & DRAPEAU_GABARIT_8)) clElement.clGetInfo().nMotGabarit = stMots.nMot;
}

// ---- The project's data

struct stLIAISON
{
    CTReference<IFichierGenerique> clFichier;
    CTReference<IRubriqueGenerique> clRubrique; // null when a file is named alone
};

// Empty for a name that stands for nothing.
stLIAISON stResout(CObjetFenetre& clObjet, const CXYString& sLiaison)
{
    IAnalyseGenerique* pclAnalyse = clObjet.pGetProjet() ? clObjet.pGetProjet()->pGetAnalyse() : nullptr;
    if (!pclAnalyse) return {};
    // "CLIENT.NOM" has its point at 6, giving the file "CLIENT" and, from position 7, the item
    // "NOM". Without a point the whole text is a file name.
    const int nPoint = sLiaison.nCherche(u".");
    stLIAISON st{pclAnalyse->pGetFichier(nPoint < 0 ? sLiaison : sLiaison.Gauche(nPoint)), nullptr};
    if (!st.clFichier && nPoint >= 0) { // of a query, or what a control is bound to
        CRechercheRubriqueFen clRecherche(clObjet, *clObjet.pGetFenetre());
        if (clRecherche.bChercheParNom(sLiaison)) return {clRecherche.pGetFichier(), clRecherche.pGetRubrique()};
    }
    // Covers both a file named alone, returned with a null item, and a name that found nothing,
    // returned empty.
    if (!st.clFichier || nPoint < 0) return st;
    // An index on the item is dropped for the lookup: "CLIENT.TEL[2]" looks for "TEL".
    st.clRubrique = st.clFichier->pGetRubrique(stNOMINDICE(sLiaison.Milieu(nPoint + 1)).sNom);
    // A known file with an unknown item gives an empty result. Returning the file would make
    // pCreeChampPourLiaison build a table for the whole file where one control was asked for.
    return st.clRubrique ? st : stLIAISON{};
}

// As the analysis describes the controls of that item; null where it doesn't.
std::unique_ptr<CEBase> pCreePartage(CObjetFenetre& clObjet, IRubriqueGenerique& clRubrique, CEBase* pclParent)
{
    IAnalyseGenerique* pclAnalyse = clObjet.pGetProjet() ? clObjet.pGetProjet()->pGetAnalyse() : nullptr;
    return pclAnalyse ? pCreeElementInfoPartagee(*pclAnalyse, clRubrique, -1, pclParent) : nullptr;
}

void LieARubrique(CEBase& clElement, IRubriqueGenerique& clRubrique)
{
    // An item that has no file is left unbound, as the binding text needs the file's name.
    if (const auto clFichier = clRubrique.pGetFichier())
        clElement.bEcritProp(PROP_LIENOB, sLiaisonRubrique(clFichier->sGetNom(), clRubrique));
}

// ---- Menus

CEColonneDeTable* pChercheColonne(const CEChampTableBase& clTable, const CXYString& sNom)
{
    // Compares names without their index, so the first column of an array answers for the array. A
    // null column marks the end of the table.
    for (int i = 0; CEBase* pcl = clTable.pGetColonneDeTable(i); ++i)
        if (CEColonneDeTable* pclColonne = pcl->pCastCEColonneDeTable();
            pclColonne && nCompareNomLogique(pclColonne->sGetNomBase(), sNom) == 0)
            return pclColonne;
    return nullptr;
}

// The menu that an element is, or the window's main one.
CEOptionMenu* pGetMenu(const CObjetFenetre& clObjet, CEBase* pclMenu)
{
    // Null stands for the main menu, but an element that isn't a menu gives null and doesn't fall
    // back to the main one.
    return pclMenu ? pclMenu->pCastCEOptionMenu() : clObjet.pGetFenetre()->pGetElementMenu();
}
} // namespace

// ---- In and out of the window ----------------------------------------------------------------------------------

CEBase* CEditeurFenetreInterf::InsereNouvelElement(CObjetFenetre& clObjet, std::unique_ptr<CEBase> pclElement,
                                                   const CXYString& sNom)
{
    // Null passes straight through, so callers can hand over what a factory returned without
    // testing it first.
    if (!pclElement) return nullptr;
    CEBase& clParent = *pclElement->pGetParentBase();
    // When the array can't be joined, the name is used without its brackets: "a[3]" becomes a
    // request for a unique name starting from "a".
    if (const stNOMINDICE st(sNom); !bRejointTableau(clObjet, *pclElement, st))
        clObjet.NommeElementUnique(*pclElement, st.sNom);
    // Computed before the element becomes a child, so its own value can't count: with 5 as the
    // highest among the siblings, it gets 6.
    pclElement->bEcritProp(PROP_ORDRE, clObjet.nMaxValeurPropEnfants(&clParent) + 1);
    // The unique_ptr still owns the element during this call, so an exception here frees it;
    // ownership is let go only on the next line.
    clParent.AjouteEnfant(pclElement.get(), -1);
    return pAttache(clObjet, pclElement.release());
}

CEBase* CEditeurFenetreInterf::pAttache(CObjetFenetre& clObjet, CEBase* pclPartie)
{
    // The part must already be under its parent, as it is for each caller here. Null is accepted
    // so that a failed insertion can be passed on as the result.
    if (!pclPartie) return nullptr;
    if (CDocFenetre* pclDoc = pGetDocument(clObjet))
        pclDoc->bAttacheElement(*pclPartie);
    else
        clObjet.AjouteElementRecursif(pclPartie);
    MontreChangement(clObjet);
    return pclPartie;
}

// Neither the selection nor what could be undone may go on pointing at the part.
void CEditeurFenetreInterf::Detache(CObjetFenetre& clObjet, CEBase& clPartie)
{
    if (CDocFenetre* pclDoc = pGetDocument(clObjet)) {
        // The history is emptied before the element leaves the document, as a past step could
        // otherwise bring back a pointer to something about to be freed.
        pclDoc->clGetContremaitre().VideHistorique();
        pclDoc->DetacheElement(clPartie);
    } else if (clObjet.bContientElement(&clPartie)) {
        // Reached only for an element that the window has registered. A menu without options, for
        // example, isn't, and is then left alone.
        clObjet.RetireElementRecursif(&clPartie);
    }
}

void CEditeurFenetreInterf::Detruit(CObjetFenetre& clObjet, CEBase& clPartie)
{
    // Comes first, while the element is whole and still has its parent. The element must be on the
    // heap and have a parent, as this method frees it and calls that parent without a test.
    Detache(clObjet, clPartie);
    const std::unique_ptr<CEBase> pclPartie(&clPartie); // while the views let go of it
    // A member of an array leaves it before being freed, so the other members don't keep it in
    // their list.
    if (CEChampSaisie* pclSaisie = clPartie.pCastCEChampSaisie(); pclSaisie && pclSaisie->nGetIndice() > 0)
        pclSaisie->bRetireDuTableau();
    // The parent only lets go of the child; the unique_ptr above frees it at the end of the
    // method, after the change has been shown.
    clPartie.pGetParent()->RetireEnfant(&clPartie);
    MontreChangement(clObjet);
}

void CEditeurFenetreInterf::RetireElement(CObjetFenetre& clObjet, CEBase& clElement)
{
    // Menu options are taken back from their menu as a unique_ptr and need the menu updated, so
    // they have their own path. The other branch silently ignores the window's principal element,
    // elements of another window and those with no place in their parent.
    if (clElement.pCastCEOptionMenu())
        SupprimeOptionMenu(clObjet, clElement);
    else if (&clElement != clObjet.pGetElementPrincipal() && clObjet.bContientElement(&clElement) &&
             clElement.nIndiceDansParent() >= 0 && !clElement.pCastCERuptureZone()) // the parts of a break are a pair
        Detruit(clObjet, clElement);
}

// ---- New controls ----------------------------------------------------------------------------------------------

CEBase* CEditeurFenetreInterf::pCreeChampType(CObjetFenetre& clObjet, int nType, const CXYString& sNom)
{
    std::unique_ptr<CEBase> pclChamp = pCreeChamp(clObjet, nType, false);
    if (!pclChamp) return nullptr;
    // Both the control and the window are marked as touched by the host, the window only once a
    // control could be made.
    pclChamp->nFixeDrapeaux(ORIGINE_HOTE);
    clObjet.pGetFenetre()->nFixeDrapeaux(ORIGINE_HOTE);
    return InsereNouvelElement(clObjet, std::move(pclChamp), sNom);
}

CEBase* CEditeurFenetreInterf::pCreeOuSelectionneChamp(CObjetFenetre& clObjet, int nType, const CXYString& sNom,
                                                       stMOTSGABARIT stMots)
{
    clObjet.pGetFenetre()->nFixeDrapeaux(ORIGINE_GENEREE);
    // The search runs only for codes that bCodeOrdinaire rejects. With an ordinary code the loop
    // ends at once and a new control is made, even if a similar one exists.
    for (int i = 0; !bCodeOrdinaire(stMots.nCode) && i < clObjet.nGetNbElements(); ++i) {
        CEBase& clElement = *clObjet.pGetElement(i);
        const CInfoBase& stInfo = clElement.clGetInfo();
        if (clElement.nGetTypeElement() != nType || stInfo.nCodeType != stMots.nCode ||
            stInfo.nMotGabarit != stMots.nMot)
            continue;
        // A match must have the same type, code and template word. It is shown again and keeps its
        // own name, so sNom goes unused here.
        clElement.bModifieEtat(ETAT_VISIBLE, true);
        clElement.nFixeDrapeaux(ORIGINE_GENEREE | DRAPEAU_GABARIT_4);
        return &clElement;
    }
    std::unique_ptr<CEBase> pclChamp = pCreeChamp(clObjet, nType, true);
    if (!pclChamp) return nullptr;
    pclChamp->nFixeDrapeaux(ORIGINE_GENEREE);
    PositionneNouvelElement(*pclChamp, stMots);
    return InsereNouvelElement(clObjet, std::move(pclChamp), sNom);
}

CEBase* CEditeurFenetreInterf::pCreeChampDepuisFlux(CObjetFenetre& clObjet, IKXGroup& clGroupe, const CXYString& sNom)
{
    // A negative entry means that the group holds no element. The null then goes through
    // InsereNouvelElement and stops the test on pclInsere before the entry is used to read the
    // code.
    const int nEntree = nGetEntreeElement(clGroupe);
    std::unique_ptr<CEBase> pclChamp =
        nEntree < 0 ? nullptr : pCreeElementDepuisBuffer(clGroupe, nEntree, clObjet.pGetElementPrincipal(), nullptr);
    if (pclChamp) pclChamp->MajIdentifiant(true);
    CEBase* pclInsere = InsereNouvelElement(clObjet, std::move(pclChamp), sNom);
    if (CSimpleBuffer clCode; pclInsere && clGroupe.bLitDonnee(nEntree, DONNEEGROUPE_CODE, clCode)) {
        // The code is passed on after the insertion, when the element has its final name, and
        // needs the window's code object to exist first.
        clObjet.AssureObjetCode();
        pclInsere->TransmetCodeElement(clCode, clGroupe.wGetTypeEntree(nEntree), false, nullptr, false);
    }
    return pclInsere;
}

CEBase* CEditeurFenetreInterf::pInsereLie(CObjetFenetre& clObjet, std::unique_ptr<CEBase> pclChamp,
                                          const CXYString& sNom, stMOTSGABARIT stMots)
{
    // Requires a control that isn't null. A kind that has no type information for the current sort
    // of project is refused, and the unique_ptr frees the control on return.
    if (!pclChamp->pGetInfoType(bProjetRestreint())) return nullptr;
    pclChamp->nModifieDrapeaux(ORIGINE_GENEREE, ORIGINE_GENEREE | ORIGINE_UTILISATEUR);
    PositionneNouvelElement(*pclChamp, stMots);
    return InsereNouvelElement(clObjet, std::move(pclChamp), sNom);
}

CEBase* CEditeurFenetreInterf::pCreeChampPourFichier(CObjetFenetre& clObjet, IFichierGenerique& clFichier,
                                                     const CXYString& sNom, stMOTSGABARIT stMots)
{
    constexpr int REMPLIE_PAR_FICHIER = 1;
    // A file without items would give a table with no column to show, so nothing is created for
    // it.
    std::unique_ptr<CEBase> pclNouvelle = clFichier.nGetNbRubriques() ? pCreeChamp(clObjet, TYPE_TABLE, true) : nullptr;
    if (!pclNouvelle) return nullptr;
    pclNouvelle->bEcritProp(PROP_ATTSOURCEREMPLISSAGE, REMPLIE_PAR_FICHIER);
    pclNouvelle->bEcritProp(PROP_FICHIERPARCOURU, clFichier.sGetNom());
    CEBase* pclTable = pInsereLie(clObjet, std::move(pclNouvelle), sNom, stMots);
    if (!pclTable) return nullptr;
    // A new table may come with columns of its own. The file's columns are added behind them, then
    // the first ones are removed at index 0: with 2 initial columns and 5 items there are 7, then
    // 5. Counting before the loop is what tells the two sorts apart.
    int nNbInitiales = pclTable->nGetNbEnfants();
    for (WORD i = 0; i < clFichier.nGetNbRubriques(); ++i)
        pCreeColonneDepuisRubrique(clObjet, *pclTable, *clFichier.pGetRubrique(i), {});
    while (nNbInitiales-- > 0) SupprimeColonne(clObjet, *pclTable, 0);
    // Widths are adjusted last, when only the file's columns remain.
    pclTable->pCastCEChampTableBase()->AjusteColonnesAuContenu();
    return pclTable;
}

CEBase* CEditeurFenetreInterf::pCreeChampPourRubrique(CObjetFenetre& clObjet, IRubriqueGenerique& clRubrique,
                                                      const CXYString& sNom, stMOTSGABARIT stMots)
{
    const stDescriptionRubrique st = RemplitDepuisRubrique(clRubrique);
    std::unique_ptr<CEBase> pclChamp;
    // Three sources are tried in order: the item's own description of its control, then the shared
    // control of the analysis, then a control of the default type filled from the item's
    // description. Only the last one needs AppliqueDescriptionRubrique.
    if (auto* pclDescription = dynamic_cast<IDescriptionChamp*>(&clRubrique)) { // some describe their own control
        pclChamp = pCreeElementDepuisDescription(*pclDescription, clObjet.pGetElementPrincipal(), nullptr);
        // The item's label is written in each layout, over the one that came with the description.
        if (pclChamp) pclChamp->bEcritPropTousAgencements(PROP_LIBELLE, CAny(st.sLibelle));
    } else if (!(pclChamp = pCreePartage(clObjet, clRubrique, clObjet.pGetElementPrincipal()))) {
        pclChamp = pCreeChamp(clObjet, nGetTypeChampPourRubrique(clRubrique), true);
        if (pclChamp) AppliqueDescriptionRubrique(st, *pclChamp);
    }
    if (!pclChamp) return nullptr;
    // The binding is written after the control has been filled, whichever source it came from, so
    // the filling can't replace it.
    LieARubrique(*pclChamp, clRubrique);
    return pInsereLie(clObjet, std::move(pclChamp), sNom, stMots);
}

CEBase* CEditeurFenetreInterf::pCreeChampPourLiaison(CObjetFenetre& clObjet, const CXYString& sLiaison,
                                                     const CXYString& sNom, stMOTSGABARIT stMots)
{
    const stLIAISON st = stResout(clObjet, sLiaison);
    // An item takes precedence, as stResout returns its file as well. A file alone gives a table,
    // and a name that stands for nothing gives null.
    if (st.clRubrique) return pCreeChampPourRubrique(clObjet, *st.clRubrique, sNom, stMots);
    return st.clFichier ? pCreeChampPourFichier(clObjet, *st.clFichier, sNom, stMots) : nullptr;
}

CEBase* CEditeurFenetreInterf::bInsereElement(CObjetFenetre& clObjet, std::unique_ptr<CEBase> pclElement,
                                              bool bGardeParent)
{
    if (!pclElement) return nullptr;
    // The parent is kept only if the caller asks for it and this window holds it. Otherwise the
    // element goes into the principal element, since its old parent may belong to another window.
    if (!bGardeParent || !clObjet.bContientElement(static_cast<CEBase*>(pclElement->pGetParent())))
        pclElement->FixeParent(clObjet.pGetElementPrincipal());
    // The name is copied beforehand because the order in which arguments are evaluated isn't
    // fixed; reading it inside the call could go through a pointer that has already been moved
    // from.
    const CXYString sNom = pclElement->sGetNom();
    return InsereNouvelElement(clObjet, std::move(pclElement), sNom);
}

std::unique_ptr<CEBase> CEditeurFenetreInterf::pConvertitSelecteurEnCombo(CEBase& clSelecteur)
{
    // Returns a separate combo that is in no list of children yet; the selector stays in place,
    // and exchanging the two is up to the caller.
    if (clSelecteur.nGetTypeElement() != TYPE_SELECTEUR) return nullptr;
    std::unique_ptr<CEBase> pclCombo(CreeEChampSelonType(TYPE_COMBO, clSelecteur.pGetParentBase(), nullptr, true));
    if (!pclCombo) return nullptr;
    // Read before the selector's properties are copied, so that the combo keeps the size it was
    // created with.
    SIZE taille = pclCombo->GetTaille();
    pclCombo->FixeNom(clSelecteur.sGetNom());
    pclCombo->CopieProprietesDe(clSelecteur);
    if (CTStringPL clOptions; clSelecteur.bLitTexteTousAgencements(CODETEXTE_CONTENU, clOptions))
        pclCombo->bEcritTexteTousAgencements(CODETEXTE_CONTENU, clOptions);
    const POINT pt = clSelecteur.GetPosition();
    // The selector gives the corner and the combo the size: a selector at (10, 20) and a combo of
    // 120 by 24 give (10, 20, 130, 44). The next step may refine this rectangle.
    pclCombo->ModifieRect({pt.x, pt.y, pt.x + taille.cx, pt.y + taille.cy});
    if (RECT rc; pclCombo->bGetTailleAjustee(taille, rc, true)) pclCombo->ModifieRect(rc);
    return pclCombo;
}

std::unique_ptr<IZoneContenuGenerationExterne> CEditeurFenetreInterf::pCreeZoneContenuGenerationExterne()
{
    // The leading :: reaches the free function; without it the method would call itself without
    // end.
    return ::pCreeZoneContenuGenerationExterne();
}

// The label and the frame are the caller's, who puts them in place of the edit control.
bool CEditeurFenetreInterf::bSepareLibelleSaisie(CObjetFenetre& clObjet, CEBase& clSaisie, CEBase*& pclLibelle,
                                                 CEBase** ppclCadre)
{
    std::unique_ptr<CEBase> pclCadre;
    auto pcl =
        clObjet.bContientElement(&clSaisie) ? pCreeLibelleDeSaisie(clSaisie, ppclCadre ? &pclCadre : nullptr) : nullptr;
    // Success needs both parts when a frame was asked for. If the frame is missing, the label is
    // freed and the caller's pointers are left untouched.
    if (!pcl || (ppclCadre && !pclCadre)) return false;
    pclLibelle = pcl.release();
    if (ppclCadre) *ppclCadre = pclCadre.release();
    return true;
}

IAnalyserFenetre* CEditeurFenetreInterf::pCreeAnalyseFenetre() { return new CFAnalyserFenetre(nullptr, nullptr); }

void CEditeurFenetreInterf::AjouteBoutonAide(CObjetFenetre& clObjet, const CXYString& sPage, const CXYString& sLibelle,
                                             int nValeurAction)
{
    constexpr int BOUTON_AIDE = 4, MARGE = 30;
    constexpr UINT OUVRE_PAGE = 12529;
    ICodeObjet* pclCode = clObjet.pGetObjetCode();
    // The button serves to carry the click code, so without a code object nothing is added.
    if (!pclCode) return;
    std::u16string sCitee = sPage.sGetChaine(); // quotes in the page's name would end the code's text
    // Control characters go too, as a line break would cut the quoted text in two. A page called
    // Aide "1" is cited as Aide 1.
    std::erase_if(sCitee, [](char16_t c) { return c == u'"' || c < u' '; });
    CXYString sCode;
    bFormateRessourceXY(OUVRE_PAGE, sCode, sCitee.c_str());

    auto* pclExplorateur = nAppelleApplicationHote<ICollecteurDeclaration>(SERVICE_NOTIFICATIONS);
    CEBase* pclBouton = nullptr;
    // The loop ends either on the first help button or with a null pointer after the last element,
    // and that null is what leads to a new button below.
    for (int i = 0; (pclBouton = clObjet.pGetElement(i)); ++i)
        if (pclBouton->nGetTypeElement() == TYPE_BOUTON && pclBouton->nLitProp(PROP_ATTTYPEBOUTON) == BOUTON_AIDE)
            break;
    if (pclBouton) {
        CXYString sAncien;
        // The existing click code is read now because FixeCode replaces it further down. It is put
        // back under the new line, which is added as a comment, so what the button did before
        // still runs.
        pclCode->bGetCode(pclBouton->NomComplet(), EVENEMENT_CLIC, sAncien);
        sCode = sChaineFormatee(u"//%s\r\n%s", sCode.sGetChaine(), sAncien.sGetChaine());
    } else {
        std::unique_ptr<CEBase> pclNouveau = pCreeChamp(clObjet, TYPE_BOUTON, true);
        if (!pclNouveau) return;
        pclNouveau->bEcritProp(PROP_ATTTYPEBOUTON, BOUTON_AIDE);
        pclNouveau->bEcritProp(PROP_LIBELLE, sLibelle);
        // Puts the button near the lower left corner: a height of 600 and a button of 24 give 600
        // - 24 - 30 = 546. In a very low window the result would be negative, and 0 is used.
        pclNouveau->Deplace({0, std::max(0, GetTailleFenetre(clObjet).cy - pclNouveau->GetTaille().cy - MARGE)});
        AppliqueGabaritDefaut(*pclNouveau);
        pclBouton = InsereNouvelElement(clObjet, std::move(pclNouveau), {});
        if (pclExplorateur) DeclareElementSeul(*pclExplorateur, *pclBouton);
    }
    // An action value that is already set on the button is kept; nValeurAction only replaces zero.
    if (!pclBouton->nLitProp(PROP_ATTVALEURACTION)) pclBouton->bEcritProp(PROP_ATTVALEURACTION, nValeurAction);
    // The code is filed under the button's full name, so this has to follow the insertion, which
    // settles the name of a new button.
    pclCode->FixeCode(pclBouton->NomComplet(), EVENEMENT_CLIC, sCode);
    DeclareObjetHote(pclExplorateur, clObjet);
}

// ---- Containers and panes --------------------------------------------------------------------------------------

bool CEditeurFenetreInterf::bDeplaceElementDansConteneur(CObjetFenetre& clObjet, CEBase& clConteneur, CEBase& clElement)
{
    // Moving an element into itself or into one of its descendants would make a loop and cut that
    // branch off from the window.
    if (&clConteneur == &clElement || clConteneur.bEstDescendantDe(&clElement)) return false;
    if (!clConteneur.bEstConteneur() || !clConteneur.bAccepteEnfant(clElement)) return false;
    // The rectangle is kept aside and written back after the change of parent, so the element has
    // the same one as before. If the document refuses the change, the method ends before touching
    // it.
    const RECT rc = clElement.GetRect();
    if (CDocFenetre* pclDoc = pGetDocument(clObjet)) {
        if (!pclDoc->bChangeParentElement(clElement, &clConteneur)) return false;
    } else {
        clObjet.ChangeParentElement(&clElement, &clConteneur, -1);
    }
    clElement.ModifieRect(rc);
    MontreChangement(clObjet);
    return true;
}

bool CEditeurFenetreInterf::bDeplaceElementDansVolet(CObjetFenetre& clObjet, CEBase& clChamp, int nVolet,
                                                     CEBase& clElement)
{
    CEBase* pclVolet = clChamp.pCastCEChampAvecVolet() ? clChamp.pGetEnfantBase(nVolet) : nullptr;
    if (!pclVolet) return false;
    CEChampSaisie* pclSaisie = clElement.pCastCEChampSaisie();
    const int nIndice = pclSaisie ? pclSaisie->nGetIndice() : 0;
    const CXYString sNom = clElement.sGetNom();
    // Searched before the move, since afterwards the moved control would itself be in the pane
    // under that name. Only a control with an index looks for a homonym, so a control that stands
    // alone is never merged into an array.
    auto* pclTrouve = nIndice > 0 ? static_cast<CEBase*>(pclVolet->pChercheElementParNom(sNom, false)) : nullptr;
    CEChampSaisie* pclHomonyme = pclTrouve && pclTrouve != &clElement ? pclTrouve->pCastCEChampSaisie() : nullptr;
    if (!bDeplaceElementDansConteneur(clObjet, *pclVolet, clElement)) return false;
    // The control leaves its old array, takes the homonym's name and joins its array with -1,
    // which leaves the choice of index to the array. Nothing is done if it already belongs there,
    // as two parts of the same array would.
    if (pclHomonyme && std::ranges::count(pclHomonyme->tabGetMembres(), pclSaisie) == 0) {
        pclSaisie->bRetireDuTableau();
        pclSaisie->FixeNom(pclHomonyme->sGetNom());
        pclSaisie->IntegreTableau(pclHomonyme, -1);
        MontreChangement(clObjet);
    }
    return true;
}

bool CEditeurFenetreInterf::DeplaceDansConteneur(CObjetFenetre& clObjet, CEBase& clElement, CEBase& clConteneur)
{
    // The highest order is read before the move, so a control coming from elsewhere doesn't count
    // itself. If writing the order then fails, the result is false although the element has moved.
    const int nOrdre = clObjet.nMaxValeurPropEnfants(&clConteneur) + 1;
    return bDeplaceElementDansConteneur(clObjet, clConteneur, clElement) && clElement.bEcritProp(PROP_ORDRE, nOrdre);
}

CEBase* CEditeurFenetreInterf::pAjouteVolet(CObjetFenetre& clObjet, CEBase& clChamp, const CXYString& sLibelle)
{
    CEChampAvecVolet* pclChamp = clChamp.pCastCEChampAvecVolet();
    // The number of children serves as the index, which puts the new pane last. A control without
    // panes leaves null, and pAttache returns it unchanged.
    CEBase* pclVolet = pclChamp ? pclChamp->pInsereVolet(pclChamp->nGetNbEnfants()) : nullptr;
    if (pclVolet) pclVolet->bEcritProp(PROP_LIBELLE, sLibelle);
    return pAttache(clObjet, pclVolet);
}

// ---- Options ---------------------------------------------------------------------------------------------------

CEBase* CEditeurFenetreInterf::pAjouteOption(CObjetFenetre& clObjet, CEBase& clChamp)
{
    CEChampSelecteurInterrupteurBase* pclChamp = clChamp.pCastCEChampSelecteurInterrupteurBase();
    return pclChamp ? pAttache(clObjet, pclChamp->pInsereOption(pclChamp->nGetNbEnfants())) : nullptr;
}

bool CEditeurFenetreInterf::bSupprimeOption(CObjetFenetre& clObjet, CEBase& clChamp, int nIndice)
{
    // The type is checked first so that this method can't remove the children of some other
    // container by index.
    CEBase* pclOption = clChamp.pCastCEChampSelecteurInterrupteurBase() ? clChamp.pGetEnfantBase(nIndice) : nullptr;
    if (pclOption) Detruit(clObjet, *pclOption);
    return pclOption != nullptr;
}

void CEditeurFenetreInterf::FixeOptionsDepuisTexte(CObjetFenetre& clObjet, CEBase& clChamp, const CXYString& sLignes)
{
    CEChampSelecteurInterrupteurBase* pclChamp = clChamp.pCastCEChampSelecteurInterrupteurBase();
    if (!pclChamp) return;
    // Brings the number of options to the number of lines before the texts are filled in. Only the
    // end of the list changes: going from 5 options to 3 destroys those at 4, then 3, and the
    // first three remain the same elements.
    const auto nNb = std::ssize(CEChampSelecteurInterrupteurBase::DecoupeTexteOptions(sLignes));
    while (pclChamp->nGetNbEnfants() < nNb) pAjouteOption(clObjet, clChamp);
    while (pclChamp->nGetNbEnfants() > nNb) bSupprimeOption(clObjet, clChamp, pclChamp->nGetNbEnfants() - 1);
    pclChamp->RemplitOptionsDepuisTexte(sLignes, 0, false);
    MontreChangement(clObjet);
}

// ---- Columns ---------------------------------------------------------------------------------------------------

CEBase* CEditeurFenetreInterf::pCreeColonneType(CObjetFenetre& clObjet, CEBase& clTable, int nType,
                                                const CXYString& sNom)
{
    CEChampTableBase* pclTable = clTable.pCastCEChampTableBase();
    if (!pclTable || !pclTable->bTypeColonneAutorise(nType)) return nullptr;
    const stNOMINDICE st(sNom);
    // Looked up before the new column exists, so it can't be found as its own homonym.
    CEColonneDeTable* pclHomonyme = st.nIndice > 0 ? pChercheColonne(*pclTable, st.sNom) : nullptr;
    CEBase* pclNouvelle = pclTable->pAjouteNouvelleColonne(-1, {}, nType);
    CEColonneDeTable* pclColonne = pclNouvelle->pCastCEColonneDeTable();
    if (!pclHomonyme || !pclColonne) {
        clObjet.NommeElementUnique(*pclNouvelle, st.sNom);
        // With no array to join, the column starts one of its own at the index that was asked for.
        if (pclColonne && st.nIndice > 0) pclColonne->RejoindreGroupeIndice(nullptr, st.nIndice);
    } else {
        bool bPris = false;
        // The new column is left out of the check. With "Prix[1]" and "Prix[2]" present, asking
        // for "Prix[2]" finds the index taken and passes -1, so the group chooses another.
        for (int i = 0; const CEBase* pcl = pclTable->pGetColonneDeTable(i); ++i)
            bPris |= pcl != pclColonne && pcl->pCastCEColonneDeTable()->sGetNomBase() == pclHomonyme->sGetNomBase() &&
                     pcl->pCastCEColonneDeTable()->nGetIndice() == st.nIndice;
        pclColonne->RejoindreGroupeIndice(pclHomonyme, bPris ? -1 : st.nIndice);
    }
    return pAttache(clObjet, pclNouvelle);
}

CEBase* CEditeurFenetreInterf::pCreeColonneDepuisRubrique(CObjetFenetre& clObjet, CEBase& clTable,
                                                          IRubriqueGenerique& clRubrique, const CXYString& sNom)
{
    const CEChampTableBase* pclTable = clTable.pCastCEChampTableBase();
    if (!pclTable) return nullptr;
    auto pclPartage = pCreePartage(clObjet, clRubrique, &clTable);
    // A shared control whose kind can't be a column is dropped, and the type is then chosen as if
    // the analysis had none.
    if (pclPartage && !pclTable->bTypeColonneAutorise(pclPartage->nGetTypeElement())) pclPartage.reset();
    int nType = pclPartage ? pclPartage->nGetTypeElement() : nGetTypeChampPourRubrique(clRubrique);
    // Moves through the compatible types until one is allowed, then keeps it. If none is, a
    // refused type remains, and pCreeColonneType turns it down, which gives null.
    for (const int nAutre : ::pGetTypesChampsCompatibles(clRubrique))
        if (!pclTable->bTypeColonneAutorise(nType)) nType = nAutre;
    // Without a name from the caller, the item's name is made valid and shaped by the naming rules
    // for columns.
    CEBase* pclColonne = pCreeColonneType(
        clObjet, clTable, nType,
        sNom.bEstVide() ? sNomSelonCharte(TYPE_COLONNE, sNomElementValide(clRubrique.sGetNom())) : sNom);
    if (!pclColonne) return nullptr;
    if (pclPartage) {
        const CXYString sNomColonne = pclColonne->sGetNom();
        pclColonne->CopieProprietesDe(*pclPartage);
        // pCreeColonneType has already settled a unique name, so it is restored after the shared
        // control's properties have been copied.
        pclColonne->FixeNom(sNomColonne);
    } else
        AppliqueDescriptionRubrique(RemplitDepuisRubrique(clRubrique), *pclColonne);
    LieARubrique(*pclColonne, clRubrique);
    pclColonne->nModifieDrapeaux(DRAPEAU_COLLE, 0); // the column follows the item
    return pclColonne;
}

CEBase* CEditeurFenetreInterf::pCreeColonneDepuisSource(CObjetFenetre& clObjet, CEBase& clTable,
                                                        IDescriptionChamp& clSource, const CXYString& sNom)
{
    const int nType = nGetTypeChampSource(clSource);
    // Lists and selectors become combos in a table; other types are asked for as they are and may
    // be refused by the table.
    const bool bChoix = nType == TYPE_LISTE || nType == TYPE_SELECTEUR;
    CEBase* pclColonne = pCreeColonneType(clObjet, clTable, bChoix ? TYPE_COMBO : nType, sNom);
    if (!pclColonne) return nullptr;
    // The control built from the source only serves as a model to copy from and is freed at the
    // end of this block. If it can't be built, the column stays with its default properties.
    if (const auto pclChamp = pCreeElementDepuisDescription(clSource, &clTable, nullptr)) {
        pclColonne->CopieProprietesDe(*pclChamp);
        pclColonne->nModifieDrapeaux(DRAPEAU_COLLE, 0);
    }
    return pclColonne;
}

bool CEditeurFenetreInterf::bAjouteColonnesLiaison(CObjetFenetre& clObjet, CEBase& clTable, const CXYString& sLiaison,
                                                   const CXYString& sNom)
{
    const stLIAISON st = stResout(clObjet, sLiaison);
    if (st.clRubrique && pCreeColonneDepuisRubrique(clObjet, clTable, *st.clRubrique, sNom)) return true;
    bool bAjoute = false;
    // Columns made for a file ignore sNom and are named after their items. One that succeeds is
    // enough for true, even if the table refuses others.
    for (WORD i = 0; st.clFichier && i < st.clFichier->nGetNbRubriques(); ++i)
        bAjoute |= pCreeColonneDepuisRubrique(clObjet, clTable, *st.clFichier->pGetRubrique(i), {}) != nullptr;
    return bAjoute;
}

void CEditeurFenetreInterf::SupprimeColonne(CObjetFenetre& clObjet, CEBase& clTable, int nIndice)
{
    const CEChampTableBase* pclTable = clTable.pCastCEChampTableBase();
    // An element that isn't a table, or an index with no column, changes nothing.
    if (CEBase* pclColonne = pclTable ? pclTable->pGetColonneDeTable(nIndice) : nullptr) Detruit(clObjet, *pclColonne);
}

CEBase* CEditeurFenetreInterf::pAjouteAttributZone(CObjetFenetre& clObjet, CEBase& clZone, const CXYString& sNom)
{
    if (!pCastCEChampZoneRepete(&clZone)) return nullptr;
    auto pclAttribut = pCreeAttributZone(clZone, sNom);
    // The name is made unique before the attribute joins the zone, and the pointer is released
    // only once the zone has it.
    clObjet.NommeElementUnique(*pclAttribut, sNom);
    clZone.AjouteEnfant(pclAttribut.get(), -1);
    return pAttache(clObjet, pclAttribut.release());
}

bool CEditeurFenetreInterf::AjusteColonnesZoneRepetee(CEBase& clZone)
{
    CEChampZoneRepete* pclZone = pCastCEChampZoneRepete(&clZone);
    return pclZone && pclZone->bAjusteColonnes();
}

bool CEditeurFenetreInterf::FixeNombreColonnesZoneRepetee(CEBase& clZone, int nColonnes)
{
    CEChampZoneRepete* pclZone = pCastCEChampZoneRepete(&clZone);
    return pclZone && pclZone->bFixeNombreColonnes(nColonnes);
}

std::vector<CXYString> CEditeurFenetreInterf::pGetListeNomsOLAP(CEBase& clTable)
{
    const CEChampTableOLAP* pclTable = pCastCEChampTableOLAP(&clTable);
    return pclTable ? pclTable->pGetNomsSources() : std::vector<CXYString>();
}

bool CEditeurFenetreInterf::CreeRupturesZone(CObjetFenetre& clObjet, CEBase& clZone, const CXYString& sNomHaut,
                                             const CXYString& sNomBas, CEBase** ppclHaut, CEBase** ppclBas)
{
    CGestionERuptureZone* pclZone = clZone.pCastCGestionERuptureZone();
    // The two halves need distinct names from the start; the comparison is the logical one used
    // for names, not a plain match of characters.
    if (!pclZone || sNomHaut.bEstVide() || sNomBas.bEstVide() || nCompareNomLogique(sNomHaut, sNomBas) == 0)
        return false;
    // The count before the insertion is the index of the new break: with 2 breaks present, it
    // becomes number 2, behind 0 and 1.
    const int nIndice = pclZone->clGetGestionRupture().nGetNbRuptures();
    stELEMENTSRUPTURE st = pCreeRupturesZone(clZone, sNomHaut, sNomBas, pclZone->clGetGestionRupture(), nIndice);
    clObjet.NommeElementUnique(*st.pclHaut, sNomHaut);
    clObjet.NommeElementUnique(*st.pclBas, sNomBas);
    // Both halves enter the zone in one call, while st still owns them, and are registered one
    // after the other afterwards.
    pclZone->InsereRupture(*st.pclHaut, *st.pclBas, nIndice);
    CEBase *pclHaut = pAttache(clObjet, st.pclHaut.release()), *pclBas = pAttache(clObjet, st.pclBas.release());
    // Either output may be null if the caller doesn't need that half. Neither is written when the
    // method returns false.
    if (ppclHaut) *ppclHaut = pclHaut;
    if (ppclBas) *ppclBas = pclBas;
    return true;
}

// ---- Menus. One without options isn't among the window's elements. ---------------------------------------------

CEBase* CEditeurFenetreInterf::pGetMenuFenetre(CObjetFenetre& clObjet) { return pGetMenu(clObjet, nullptr); }

CEBase* CEditeurFenetreInterf::pGetElementListe(CObjetFenetre& clObjet, int nIndice)
{
    return clObjet.pGetFenetre()->pGetElementListe(nIndice);
}

CEBase* CEditeurFenetreInterf::AjouteOptionMenu(CObjetFenetre& clObjet, const CXYString& sNom)
{
    auto pclNouveau = std::make_unique<CEOptionMenu>(clObjet.pGetFenetre());
    // Despite the method's name, a whole contextual menu is added to the window's list. The
    // pointer is taken here because pclNouveau is empty after the move.
    CEBase* pclMenu = pclNouveau.get();
    clObjet.NommeElementUnique(*pclMenu, sNom);
    clObjet.pGetFenetre()->AjouteMenuContextuelListe(std::move(pclNouveau));
    return pAttache(clObjet, pclMenu);
}

CEBase* CEditeurFenetreInterf::pGetOptionMenu(CObjetFenetre& clObjet, CEBase* pclMenu, int nIndice)
{
    const CEOptionMenu* pcl = pGetMenu(clObjet, pclMenu);
    return pcl ? pcl->pGetOption(nIndice) : nullptr;
}

CEBase* CEditeurFenetreInterf::pAjouteOptionSousMenu(CObjetFenetre& clObjet, CEBase* pclMenu, const CXYString& sNom,
                                                     int nIndice, const CXYString& sLibelle)
{
    CEFenetre& clFenetre = *clObjet.pGetFenetre();
    // The main menu is made on demand, at its first option, and must exist before pGetMenu is
    // called below.
    if (!pclMenu && !clFenetre.pGetElementMenu()) {
        clFenetre.FixeMenu(std::make_unique<CEOptionMenu>(&clFenetre));
        clObjet.NommeElementUnique(*clFenetre.pGetElementMenu(), {});
    }
    CEOptionMenu* pclParent = pGetMenu(clObjet, pclMenu);
    const int nNumero = clFenetre.nNouvelIdMenu();
    // A negative number means that no identifier could be given, and no option is added.
    if (!pclParent || nNumero < 0) return nullptr;
    // When the receiving entry is itself an option of another menu, that menu turns it into a
    // submenu before it gets its first or next option.
    if (CEOptionMenu* pclDessus = pclParent->pGetOptionMenuParent()) {
        CXYString sCode;
        pclDessus->TransformeEnSousMenu(pclParent->nIndiceDansParent(), sCode);
    }
    CEOptionMenu* pclOption =
        pclParent->pAjouteSousOption(nIndice < 0 ? pclParent->nGetNbEnfants() : nIndice, sLibelle, nNumero);
    if (pGetGabaritFenetre(clFenetre)) AppliqueGabaritDefaut(*pclOption);
    clObjet.NommeElementUnique(*pclOption, sNom);
    clFenetre.MajApresModifMenu();
    // A menu that had no options wasn't registered, so the menu is attached and brings the new
    // option with it. One that is already registered needs only the option.
    pAttache(clObjet, clObjet.bContientElement(pclParent) ? pclOption : pclParent);
    return pclOption;
}

void CEditeurFenetreInterf::ModifieOptionMenu(CObjetFenetre& clObjet, CEBase& clOption, const CXYString& sLibelle,
                                              const CXYString& sMessage, const CXYString& sRaccourci)
{
    // Options of another window are ignored, because the menu update below applies to this window
    // alone.
    if (!clOption.pCastCEOptionMenu() || clOption.pGetObjetFenetre() != &clObjet) return;
    CXYString sTexte = sLibelle;
    // The shortcut follows a tab in the label. "Ouvrir", tab, "Ctrl+O" is cut to "Ouvrir", then
    // "F3" is added behind a new tab; with an empty sRaccourci the label ends up without a
    // shortcut.
    if (const int nTabulation = sTexte.nCherche(u"\t"); nTabulation > 0) sTexte.Tronque(nTabulation);
    if (!sRaccourci.bEstVide()) sTexte.nAjouteFormate(u"\t%s", sRaccourci.sGetChaine());
    clOption.bEcritProp(PROP_LIBELLE, sTexte);
    clOption.bEcritProp(PROP_MESSAGE, sMessage);
    clObjet.pGetFenetre()->MajApresModifMenu();
    MontreChangement(clObjet);
}

void CEditeurFenetreInterf::ActualiseOptionMenu(CEBase& clOption)
{
    if (IObjetVivant* pclVivant = clOption.pCastCEOptionMenu() ? clOption.pGetObjetAssocie() : nullptr)
        pclVivant->Rafraichit();
}

bool CEditeurFenetreInterf::SupprimeOptionMenu(CObjetFenetre& clObjet, CEBase& clOption)
{
    CEOptionMenu* pclMenu =
        clOption.pCastCEOptionMenu() ? clOption.pCastCEOptionMenu()->pGetOptionMenuParent() : nullptr;
    // A menu that isn't an option of another one, such as the main menu, can't be removed this
    // way.
    if (!pclMenu) return false;
    Detache(clObjet, clOption);
    // The index is read while the option is still in its menu. The unique_ptr then keeps the
    // option alive until the method returns, after the menu and the views have been updated.
    const std::unique_ptr<CEOptionMenu> pclOption = pclMenu->pRetireSousOption(clOption.nIndiceDansParent());
    // An emptied main menu is unregistered but stays with the window, ready for
    // pAjouteOptionSousMenu to attach it again with its next option.
    if (pclMenu == pGetMenuFenetre(clObjet) && pclMenu->nGetNbEnfants() == 0) Detache(clObjet, *pclMenu);
    clObjet.pGetFenetre()->MajApresModifMenu();
    MontreChangement(clObjet);
    return true;
}

void CEditeurFenetreInterf::ModifieBarreMessage(CObjetFenetre& clObjet, bool bPresente, int nEcartEuro)
{
    CEFenetre& clFenetre = *clObjet.pGetFenetre();
    // A negative value leaves the euro setting as it is; it is handled before the test below, so
    // it can change even when the bar doesn't.
    if (nEcartEuro >= 0) clFenetre.bEcritPropBooleen(PROP_ATTBARREEURO, nEcartEuro != 0);
    // A bar already in the requested state returns here, which keeps the cells it has.
    if ((clFenetre.nLitProp(PROP_BARREDEMESSAGE) != 0) == bPresente) return;
    clFenetre.bEcritPropBooleen(PROP_BARREDEMESSAGE, bPresente);
    CEBarreMessage* pclBarre = clFenetre.pGetBarreMessage();
    // Old cells are destroyed from the front in both directions, so a bar being shown starts empty
    // and receives exactly one default cell.
    if (!pclBarre) return;
    while (CEBase* pclCase = pclBarre->pGetEnfantBase(0)) Detruit(clObjet, *pclCase);
    if (!bPresente) return;
    CECaseBarre* pclCase = pCreeCaseDefaut(clObjet, *pclBarre).release();
    pclBarre->AjouteEnfant(pclCase, 0);
    pAttache(clObjet, pclCase);
    // Done last, as the single cell has to be in the bar and registered before its size is
    // adjusted.
    AjusteCaseUnique(clObjet);
}

// ---- Controls that suit the project's data ---------------------------------------------------------------------

int CEditeurFenetreInterf::nGetTypeChampPourRubrique(IRubriqueGenerique& clRubrique)
{
    // Without the leading ::, the name would be found in the class, where the method takes numbers
    // and not an item.
    return ::nTypeChampDefaut(clRubrique);
}

int CEditeurFenetreInterf::nTypeChampDefaut(int nTypeRubrique, int nGenreMemo)
{
    // The leading :: matters here too: the method has the same name and parameters as the function
    // it calls, and would otherwise call itself.
    return ::nTypeChampDefaut(nTypeRubrique, nGenreMemo);
}

int CEditeurFenetreInterf::nTypeChampDefautCode(int nCode) { return ::nTypeChampDefautCode(nCode); }

std::span<const int> CEditeurFenetreInterf::pGetTypesChampsCompatibles(int nTypeRubrique, int nGenreMemo)
{
    return ::pGetTypesChampsCompatibles(nTypeRubrique, nGenreMemo);
}

std::span<const int> CEditeurFenetreInterf::pGetTypesChampsCompatiblesCode(int nCode)
{
    return ::pGetTypesChampsCompatiblesCode(nCode);
}
