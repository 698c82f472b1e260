// Changes that a comparison makes in a window: through the document that shows it, or directly.

#include "autres/commun_editeur/undo/undo_manager.h"
#include "base/buffers/buffer_variants.h"
#include "base/errors/error_records.h"
#include "base/host/host_services.h"
#include "base/text/language_catalogue_numbers.h"
#include "checks/compare/compared_values.h"
#include "checks/compare/layout_comparison_merge.h"
#include "checks/compare/window_comparison_manager.h"
#include "elements/base/code_node.h"
#include "elements/selection/view_hints.h"
#include "elements/window/menu_option_elements.h"
#include "elements/window/window_element.h"
#include "features/arrange/drawing_order_command.h"
#include "features/layouts/layout_property_overrides.h"
#include "features/templates/control_override_feature.h"
#include "features/templates/inheritance_bookkeeping.h"
#include "modifications/clipboard/pasted_files.h"
#include "modifications/controls/adding_control.h"
#include "modifications/controls/deleting_controls.h"
#include "modifications/controls/indexed_control_switch.h"
#include "modifications/menus/context_menus.h"
#include "modifications/menus/menu_options.h"
#include "modifications/properties/style_attribute_change.h"
#include "modifications/properties/window_property_change.h"
#include "modifications/tables/columns.h"
#include "objects/layouts/layout_manager.h"
#include "objects/window/element_creation.h"
#include "objects/window/window_object.h"
#include "platform/host/interface/project/element_group.h"
#include "platform/host/interface/project/group_service.h"
#include "platform/live/interface/property_ids.h"
#include "styles/objects/style_object_factory.h"
#include "view/document/window_document.h"

#include <algorithm>

namespace {
constexpr int MODE_NOM = 5;

// A control, or a part that only its container makes, joins the window or leaves it. What is out is held here.
class CFoncPlaceElement final : public CFoncUtil
{
public:
    // For an element that comes in. Until bMet succeeds, m_pclHors owns it, while m_clElement
    // refers to it wherever it is. The reference is declared before the owner and so is bound
    // before the pointer is moved.
    CFoncPlaceElement(CEBase& clParent, std::unique_ptr<CEBase> pclElement)
        : m_clParent(clParent), m_clElement(*pclElement), m_pclHors(std::move(pclElement)), m_bEntre(true)
    {
    }
    // For an element that goes out. It must have a parent, and the window still owns it, so
    // m_pclHors starts empty.
    explicit CFoncPlaceElement(CEBase& clElement)
        : m_clParent(*clElement.pGetParentBase()), m_clElement(clElement), m_bEntre(false)
    {
    }

    bool bExecute(CDocument* pclDoc, CView*) override { return m_bEntre ? bMet(*pclDoc) : bRetire(*pclDoc); }
    // Undoing runs the opposite of bExecute, so each of bMet and bRetire must leave what the other
    // needs: the place, the detached code and the owner.
    bool bAnnule(CDocument* pclDoc, CView*) override
    {
        if (m_bEntre) return bRetire(*pclDoc);
        if (!bMet(*pclDoc)) return false;
        if (m_clElement.pCastCEColonneDeTable()) m_clSuites.Restaure(m_clParent); // the table forgot what it was for it
        return true;
    }
    void sGetDescription(CXYString& sTexte) override { DecritAjout(m_clElement, sTexte); }

private:
    // Sub-elements and whatever isn't a control go in and out as children of their parent; other
    // controls go through the document's own way for controls.
    bool bPartie() const { return m_clElement.bTesteEtat(ETAT_SOUSELEMENT) || !m_clElement.bEstChamp(); }
    bool bMet(CDocument& clDocument)
    {
        auto& clDoc = static_cast<CDocFenetre&>(clDocument);
        // The parent is set before the insertion, also when the element comes back after a
        // removal.
        m_clElement.FixeParent(&m_clParent);
        if (bPartie())
            clDoc.bInsereElementFils(m_clParent, m_nIndice, m_clElement, m_clCode.pclGet());
        else if (!clDoc.bInsereElement(m_clElement, m_clCode.pclGet(), m_nIndice))
            return false;
        // Ownership is given up only now that the window has the element. After the early return
        // above, this function still owns it and will delete it.
        m_pclHors.release();
        m_clCode = nullptr;
        // The hint names the new element, so that the views can select it.
        CIndicationElements clIndication(&m_clElement);
        clDoc.UpdateAllViews(nullptr, MAJ_ELEMENTS | MAJ_SELECTIONNE, &clIndication);
        return true;
    }
    bool bRetire(CDocument& clDocument)
    {
        auto& clDoc = static_cast<CDocFenetre&>(clDocument);
        // The rank is noted while the element is still in its parent, so that bMet can put it back
        // in the same place.
        m_nIndice = m_clElement.nIndiceDansParent();
        // Must come before the removal, after which the table no longer knows what the column was
        // for it.
        if (m_clElement.pCastCEColonneDeTable()) m_clSuites.Memorise(m_clParent);
        if (!(bPartie() ? clDoc.SupprimeElementFils(m_clParent, m_nIndice, &m_clCode)
                        : clDoc.bRetireElement(m_clElement, &m_clCode, &m_nIndice)))
            return false;
        // From here on the element belongs to this function, which deletes it if it is never put
        // back.
        m_pclHors.reset(&m_clElement);
        clDoc.UpdateAllViews(nullptr, MAJ_ELEMENTS);
        return true;
    }

    CEBase &m_clParent, &m_clElement;
    std::unique_ptr<CEBase> m_pclHors;
    CTReference<ICodeDetache> m_clCode;
    CSuitesColonnes m_clSuites;
    // Stays -1 for a new element until a removal has noted a rank; doing it again after undoing
    // then uses that rank.
    int m_nIndice = -1;
    const bool m_bEntre;
};

// An option of a menu that was read elsewhere.
class CFoncRecoitOption final : public CFoncOptionMenuBase
{
public:
    // The option goes behind those the menu has: with three options it gets index 3. Its name is
    // copied before the pointer is moved away.
    CFoncRecoitOption(CEOptionMenu& clParent, std::unique_ptr<CEOptionMenu> pclOption)
        : CFoncOptionMenuBase(&clParent, clParent.nGetNbEnfants()), m_sNom(pclOption->sGetNom())
    {
        m_pclHors = std::move(pclOption);
    }
    void sGetDescription(CXYString& sTexte) override { sTexte = m_sNom; }

private:
    bool bChange(CDocument* pclDoc) override { return bMet(pclDoc); }

    const CXYString m_sNom;
};

// What the window keeps from now on, where nobody can undo it.
class CSurcharges final : public CFoncSubHeritage
{
public:
    using CFoncSubHeritage::AjouteElemFenetre;
    using CFoncSubHeritage::AjouteProp;
};

// The cast isn't checked: the caller must have asked for the type first, as with
// pCastCEOptionMenu. The source pointer is empty afterwards.
template <class T>
std::unique_ptr<T> pConvertit(std::unique_ptr<CEBase>& pcl)
{
    return std::unique_ptr<T>(static_cast<T*>(pcl.release()));
}

// Writes the element into a new group, from which bCopie can read a twin and pMet can take files
// and code. A negative result means that there is no usable entry, as when the host has no group
// service.
int nDeclareDans(CEBase& clElement, stELEMENTHORS& st)
{
    auto* pclService = nAppelleApplicationHote<IServiceGroupesHote>(SERVICE_GROUPES);
    std::shared_ptr<IKXGroup> pclGroupe = pclService ? pclService->pCreeGroupe() : nullptr;
    st.nEntree = pclGroupe ? clElement.nDeclareElement(*pclGroupe, true, true, nullptr, nullptr) : -1;
    st.pclGroupe = std::move(pclGroupe);
    return st.nEntree;
}
} // namespace

bool CDiffFenetreEx::bExecute(std::unique_ptr<CFoncUtil> pclFonc)
{
    // Only for a window that is open in a document: the pointer isn't tested. A null function
    // gives false.
    CDocFenetre& clDoc = *pGetDocument();
    return pclFonc && clDoc.bExecuteFoncUtil(std::move(pclFonc), nullptr) == eEXECUTION::FAIT;
}

void CDiffFenetreEx::Dissocie(CEBase& clElement, int nId)
{
    // Nothing to do where the property already has a value for each layout; this also spares the
    // history an empty step.
    if (m_clObjet->pGetFenetre()->clGetAgencements().bEstDissociee(clElement, nId)) return;
    if (pGetDocument())
        bExecute(std::make_unique<CFoncSurchargePropChampAgencement>(CListeElementsBase{&clElement}, nId));
    else
        CFoncSurchargePropChampAgencement::bDissocieProprieteElement(&clElement, nId, true);
}

void CDiffFenetreEx::DebutFusion(const CXYString& sDescription)
{
    // Opens a step only when none is under way, so that the changes of one merge can be undone
    // together. A window without a document has no history.
    if (const CDocFenetre* pclDoc = pGetDocument(); pclDoc && pclDoc->clGetContremaitre().bAuRepos())
        pclDoc->clGetContremaitre().DebutModification(sDescription);
}

void CDiffFenetreEx::FinFusion()
{
    if (const CDocFenetre* pclDoc = pGetDocument()) pclDoc->clGetContremaitre().bFinModification();
}

// ---- Values ---------------------------------------------------------------------------------------------------------

bool CDiffFenetreEx::bEcrit(CEBase& clElement, int nId, const CAny& clValeur, int nLangue)
{
    // Comes back through bEcritPropriete with the real property number, once the right layout is
    // current.
    if (bIdPseudo(nId)) return m_clFusion && m_clFusion->bEcritValeurPseudo(*this, clElement, nId, clValeur);
    if (nId != PROP_TYPESAISIE) return bEcritPropriete(clElement, nId, clValeur, nLangue);

    // The type of the input brings a mask of its own: masks are carried over by themselves.
    std::vector<stANYMULTI> tabMasques;
    // The masks are read for all layouts before the type is written, since afterwards the old ones
    // would be lost.
    const bool bMasques = clElement.LitPropTousAgencements(PROP_MASQUESAISIE, tabMasques);
    const bool bFait = bEcritPropriete(clElement, nId, clValeur, nLangue);
    if (bFait && bMasques)
        for (const stANYMULTI& st : tabMasques) {
            CAny clActuel;
            // Only masks that have changed or can't be read any more are written, which keeps
            // needless steps out of the history.
            if (!clElement.LitPropAgencement(PROP_MASQUESAISIE, st.nLangue, clActuel) ||
                !bValeursEgales(clActuel, st.clValeur))
                bEcritPropriete(clElement, PROP_MASQUESAISIE, st.clValeur, st.nLangue);
        }
    // Tells about the type alone; a mask that couldn't be put back doesn't change the answer.
    return bFait;
}

bool CDiffFenetreEx::bEcritPropriete(CEBase& clElement, int nId, const CAny& clValeur, int nLangue)
{
    CDocFenetre* const pclDoc = pGetDocument();
    const bool bDocument = pclDoc != nullptr;
    // An inherited element has to become an override before it is changed. With a document this
    // goes through the document.
    if (bDocument)
        SurchargeSiHerite(*pclDoc, clElement);
    else
        SurchargeSiHerite(clElement);
    if (bIdStyle(nId)) {
        const CEStyleObjBase* pclStyle = pGetStyle(clElement);
        // A style without this attribute can't take the value, so the write is refused before any
        // function is made.
        if (!pclStyle || !pclStyle->nChercheIdentifiant(dwStyleDeId(nId))) return false;
        if (bDocument) return bExecute(std::make_unique<CModifAttStyle>(clElement, dwStyleDeId(nId), clValeur));
        // Without a document no function runs, so the window is marked as modified here and the
        // override is recorded by hand below.
        m_clObjet->FixeModifie(true);
        const bool bFait = pclStyle->bEcritPropriete(dwStyleDeId(nId), clValeur, clElement);
        CSurcharges().AjouteElemFenetre(clElement);
        return bFait;
    }
    if (nId == PROP_ZORDER) { // the order of the parent's children tells it
        // The property counts from 1 and the children from 0: the value 3 means index 2.
        const int nIndice = clValeur.nVersEntier() - 1;
        if (bDocument) return bExecute(std::make_unique<CFoncZOrder>(clElement, nIndice));
        m_clObjet->FixeModifie(true);
        return bChangeAltitude(clElement, nIndice);
    }
    if (bDocument) return bExecute(pCreeModifPropSeule(clElement, nId, clValeur, nLangue));
    m_clObjet->FixeModifie(true);
    const bool bFait = clElement.bEcritPropAgencement(nId, {nLangue, clValeur});
    // Records the property with its layout and language number, so that the override covers just
    // what was written.
    CSurcharges().AjouteProp(clElement, nId, nLangue);
    return bFait;
}

// ---- Elements -------------------------------------------------------------------------------------------------------

bool CDiffFenetreEx::bCopie(CEBase& clSource, CEBase& clParent, stELEMENTHORS& st)
{
    // The copy is made by writing the source into a group and reading it back as a new element.
    // The group stays in st, because pMet still needs its files and code.
    if (nDeclareDans(clSource, st) < 0) return false;
    auto& clGroupe = const_cast<IKXGroup&>(*st.pclGroupe);
    if (clSource.pCastCEOptionMenu()) {
        CEOptionMenu* pclMenu = clParent.pCastCEOptionMenu();
        const CEFenetre* pclFenetre = clSource.pGetFenetre();
        // Noted now, because the copy itself no longer tells that it was the main menu; pMet
        // treats it differently.
        st.bMenuPrincipal = pclFenetre && pclFenetre->pGetElementMenuPrincipal() == &clSource;
        if (pclMenu)
            st.pclElement = pCreeOptionMenuDepuisBuffer(clGroupe, st.nEntree, pclMenu);
        else if (clParent.pCastCEFenetre()) {
            // An option directly under the window is the main menu or a context menu. If reading
            // fails, st.pclElement stays null and the method answers false.
            auto pclCopie = std::make_unique<CEOptionMenu>(&clParent);
            CXError clErreur;
            if (pclCopie->nRelitElementDeclare(clGroupe, st.nEntree, clErreur) >= 0)
                st.pclElement = std::move(pclCopie);
        }
        return st.pclElement != nullptr;
    }
    st.pclElement = pCreeElementDepuisBuffer(clGroupe, st.nEntree, &clParent, nullptr);
    if (!st.pclElement) return false;
    // Gives the copy the source's rectangle, whatever its creation made of it.
    st.pclElement->ModifieRect(clSource.GetRect());
    return true;
}

// Names that the window has already; those of sub-elements may repeat.
static void ListeConflits(const CObjetFenetre& clObjet, CEBase& clElement, std::vector<CEBase*>& tabConflits)
{
    // Must run before the element joins the window, or it would find itself. A sub-element isn't
    // listed, but its children are still looked at.
    if (!clElement.bTesteEtat(ETAT_SOUSELEMENT) && clObjet.pChercheElementParNom(clElement.sGetNom()))
        tabConflits.push_back(&clElement);
    for (int i = 0; !clElement.bTesteEtat(ETAT_RACINE) && i < clElement.nGetNbEnfants(); ++i)
        ListeConflits(clObjet, *clElement.pGetEnfantBase(i), tabConflits);
}

void CDiffFenetreEx::RenommeConflits(const std::vector<CEBase*>& tabConflits)
{
    for (CEBase* pcl : tabConflits) {
        CXYString sNom = pcl->sGetNom();
        // Changes sNom only; the element gets the name afterwards, through the document if there
        // is one.
        m_clObjet->RendNomElementUnique(sNom, *pcl, MODE_NOM);
        if (CDocFenetre* pclDoc = pGetDocument())
            pclDoc->RenommeElement(*pcl, sNom);
        else
            pcl->FixeNom(sNom);
    }
}

// The window has one main menu, which stays when it loses its options: they come and go instead.
CEBase* CDiffFenetreEx::pMetMenuPrincipal(stELEMENTHORS& st, CEFenetre& clFenetre)
{
    auto pclCopie = pConvertit<CEOptionMenu>(st.pclElement);
    const int nNb = pclCopie->nGetNbEnfants();
    // Without a menu and without a document, the whole copy becomes the menu. The raw pointer is
    // taken first because FixeMenu takes over the owner.
    if (!pGetDocument() && !clFenetre.pGetElementMenu()) {
        CEOptionMenu* pclMenu = pclCopie.get();
        clFenetre.FixeMenu(std::move(pclCopie));
        m_clObjet->AjouteElementRecursif(pclMenu);
        return pclMenu;
    }
    // On a document the menu is made with a first option, which then gives way.
    if (pGetDocument() && (nNb == 0 || !bExecute(std::make_unique<CFoncAjoutMenuPrincipal>(CXYString(u"Menu")))))
        return nullptr;
    CEOptionMenu& clMenu = *clFenetre.pGetElementMenu();
    for (int i = 0; i < nNb; ++i) {
        stELEMENTHORS stOption;
        // Index 0 each time, as the remaining options move up. These options have no group, so
        // pMet copies neither files nor code for them.
        stOption.pclElement = pclCopie->pRetireSousOption(0);
        if (!pMet(stOption, clMenu)) return nullptr;
    }
    // The provisional option goes last. The real ones were added behind it, so it is still at
    // index 0.
    if (pGetDocument()) bExecute(std::make_unique<CFoncSupprimeOptionMenu>(&clMenu, 0));
    return &clMenu;
}

CEBase* CDiffFenetreEx::pMet(stELEMENTHORS& st, CEBase& clParent)
{
    // The reference is taken before the pointer moves on; from then on it is the way to reach the
    // element.
    CEBase& clElement = *st.pclElement;
    CEOptionMenu *pclOption = clElement.pCastCEOptionMenu(), *pclMenu = clParent.pCastCEOptionMenu();
    // An option fits into a menu or a window. Anything else needs a container, and a control must
    // also be accepted by it.
    if (pclOption ? !pclMenu && !clParent.pCastCEFenetre()
                  : !clParent.bEstConteneur() || (clElement.bEstChamp() && !clParent.bAccepteEnfant(clElement)))
        return nullptr;
    if (st.bMenuPrincipal && !pclMenu) {
        CEBase* pclFait = pMetMenuPrincipal(st, *clParent.pCastCEFenetre());
        NoteEtat();
        return pclFait;
    }
    std::vector<CEBase*> tabConflits;
    // Collected before the insertion, while a name found in the window can only belong to another
    // element.
    if (!pclOption) ListeConflits(*m_clObjet, clElement, tabConflits);
    // The files that came with the element are copied to the directory of this window before the
    // element goes in.
    if (CCheminLong clRepertoire; st.pclGroupe) {
        clRepertoire.AffecteRepertoire(GetNomObjet());
        CopieFichiersColles(clElement, *st.pclGroupe, st.nEntree, clRepertoire.pszGetTexte());
    }

    bool bFait;
    if (!pGetDocument())
        bFait = bMetSansDocument(st, clParent);
    else if (pclOption && pclMenu)
        bFait = bExecute(std::make_unique<CFoncRecoitOption>(*pclMenu, pConvertit<CEOptionMenu>(st.pclElement)));
    else if (pclOption)
        bFait = bExecute(std::make_unique<CFoncAjoutMenuContextuel>(pConvertit<CEOptionMenu>(st.pclElement)));
    else
        bFait = bExecute(std::make_unique<CFoncPlaceElement>(clParent, std::move(st.pclElement)));
    // The owner was moved into the call, so after a failure clElement may be gone and must not be
    // used.
    if (!bFait) return nullptr;

    CSimpleBuffer clCode;
    if (st.pclGroupe && bANoeudCode(clElement) && st.pclGroupe->bLitDonnee(st.nEntree, DONNEEGROUPE_CODE, clCode)) {
        // The window needs an object for code before the element can be given any.
        m_clObjet->AssureObjetCode();
        clElement.TransmetCodeElement(clCode, st.pclGroupe->wGetTypeEntree(st.nEntree), false, nullptr, false);
    }
    RenommeConflits(tabConflits);
    // The table is found by the name in the group's entry, as the element itself may just have
    // been renamed.
    if (CMembresVenus tabVenus; st.pclGroupe && pGetDocument())
        RejointTableau(*pGetDocument(), clElement, st.pclGroupe->sGetNomEntree(st.nEntree), tabVenus);
    NoteEtat();
    return &clElement;
}

bool CDiffFenetreEx::bMetSansDocument(stELEMENTHORS& st, CEBase& clParent)
{
    CEBase& clElement = *st.pclElement;
    // Kept and written back at the end, since joining a parent may move or resize the element.
    const RECT rc = clElement.GetRect();
    if (CEOptionMenu* pclOption = clElement.pCastCEOptionMenu()) {
        if (CEOptionMenu* pclMenu = clParent.pCastCEOptionMenu())
            pclMenu->InsereSousOption(pConvertit<CEOptionMenu>(st.pclElement), pclMenu->nGetNbEnfants());
        else
            clParent.pCastCEFenetre()->AjouteMenuContextuelListe(std::move(st.pclElement));
        m_clObjet->AjouteElementRecursif(pclOption);
        return true;
    }
    // The parent takes ownership through the released pointer; the object then registers the
    // element with its children.
    clElement.FixeParent(&clParent);
    clParent.AjouteEnfant(st.pclElement.release(), -1);
    m_clObjet->AjouteElementRecursif(&clElement);
    clElement.ModifieRect(rc);
    return true;
}

bool CDiffFenetreEx::bRetire(CEBase& clElement, stELEMENTHORS& st)
{
    // Done before anything is removed: if the element can't be written to a group, the window
    // stays as it was.
    if (nDeclareDans(clElement, st) < 0) return false;
    CEBase& clParent = *clElement.pGetParentBase();
    CEOptionMenu *pclOption = clElement.pCastCEOptionMenu(), *pclMenu = clParent.pCastCEOptionMenu();
    bool bFait;
    if (pclOption && clElement.pGetFenetre()->pGetElementMenuPrincipal() == &clElement) {
        // The main menu itself stays, so st gets a copy of it with its options, made before the
        // loop empties it.
        bCopie(clElement, clParent, st);
        bFait = true;
        while (bFait && pclOption->nGetNbEnfants()) {
            stELEMENTHORS stOption;
            // The options have the menu as parent, so the call takes the branch for ordinary
            // options. What each call returns in stOption is dropped.
            bFait = bRetire(*pclOption->pGetEnfantBase(0), stOption);
        }
    } else if (!pGetDocument())
        bFait = bRetireSansDocument(clElement, st);
    else {
        // The history keeps the element for undoing. Whoever has a place for it puts another one like it there.
        bCopie(clElement, clParent, st);
        if (pclOption && pclMenu)
            bFait = bExecute(std::make_unique<CFoncSupprimeOptionMenu>(pclMenu, clElement.nIndiceDansParent()));
        else if (pclOption)
            bFait = bExecute(std::make_unique<CFoncSupprimeMenuContextuel>(clElement.sGetNom()));
        else if (clElement.bEstChamp() && !clElement.bTesteEtat(ETAT_SOUSELEMENT))
            bFait = bExecute(std::make_unique<CSuppChamp>(clElement, SUPPRESSION_INTERNE));
        else
            bFait = bExecute(std::make_unique<CFoncPlaceElement>(clElement));
        // The element is still in the window, so the copy is dropped; otherwise it could be placed
        // as a duplicate.
        if (!bFait) st = {};
    }
    NoteEtat();
    return bFait;
}

bool CDiffFenetreEx::bRetireSansDocument(CEBase& clElement, stELEMENTHORS& st)
{
    CEBase& clParent = *clElement.pGetParentBase();
    const RECT rc = clElement.GetRect();
    // The object forgets the element and its children while they still hang in the window.
    m_clObjet->RetireElementRecursif(&clElement);
    CEOptionMenu* pclMenu = clParent.pCastCEOptionMenu();
    if (clElement.pCastCEOptionMenu() && pclMenu)
        st.pclElement = pclMenu->pRetireSousOption(clElement.nIndiceDansParent());
    else if (clElement.pCastCEOptionMenu())
        st.pclElement = clParent.pCastCEFenetre()->pRetireMenuContextuelListe(&clElement);
    else {
        clParent.RetireEnfant(&clElement);
        // The parent has let go of the child, and st becomes its owner.
        st.pclElement.reset(&clElement);
    }
    if (!st.pclElement) return false;
    // The old parent may end before the element does, so the link is cut; the rectangle is then
    // put back as it was.
    clElement.FixeParent(nullptr);
    clElement.ModifieRect(rc);
    return true;
}

void CDiffFenetreEx::Relache(const CDiffChampItemBase& clItem)
{
    // Compares addresses, not contents. This may release the last reference, so clItem must not be
    // used after the call.
    std::erase_if(m_tabDetaches, [&](const auto& cl) { return cl.pclGet() == &clItem; });
}
