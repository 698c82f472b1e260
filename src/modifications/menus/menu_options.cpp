/*
 * Adds options to a window's menus and deletes them, with undo and redo. CFoncOptionMenuBase sets
 * the order: the derived command makes its change first and the group's commands follow, while
 * undo takes the group back first. bMet and bRetire move the option between the window and
 * m_pclHors, and turn the parent into a submenu or back as it gains its first option or loses its
 * last. The adding commands also handle the parent's looks and create the main menu when it is
 * needed; deletion also records when the last option from the template leaves the main menu.
 */
#include "modifications/menus/menu_options.h"

#include "base/buffers/buffer_variants.h"
#include "elements/containers/panels/plane_container.h"
#include "elements/selection/view_hints.h"
#include "elements/window/menu_option_elements.h"
#include "elements/window/window_element.h"
#include "modifications/geometry/kept_inside.h"
#include "module/services/resource_strings.h"
#include "platform/host/interface/automation/script_command.h"
#include "platform/live/interface/appearance.h"
#include "platform/live/interface/property_ids.h"
#include "templates/model/default_look.h"
#include "templates/model/part_style.h"
#include "templates/model/style_sheet_file.h"
#include "view/document/window_document.h"

#include <algorithm>

namespace {
// This is the name that pszGetNomCommande returns. The constructor's defaults leave the parent
// null until bInitialiseDepuisPilote finds one.
const CDeclareFoncUtil<CFoncAjoutOptionMenu> s_clDeclaration(u"AjouteOptionMenu");

CSimpleBuffer clLitLooks(const CEBase& clMenu)
{
    CSimpleBuffer clLooks;
    OnStack<CKXBuffer> clBuffer;
    // A menu without an appearance gives an empty buffer.
    if (const auto clApparence = clGetApparence(clMenu)) clApparence->Ecrit(clBuffer);
    clLooks.Copie(clBuffer.pGetDonnees(), clBuffer.nGetTailleActuelle());
    return clLooks;
}
} // namespace

CFoncOptionMenuBase::CFoncOptionMenuBase(CEOptionMenu* pclParent, int nPosition)
    : m_pclParent(pclParent), m_nPosition(nPosition)
{
}

CFoncOptionMenuBase::~CFoncOptionMenuBase() = default;

void CFoncOptionMenuBase::PrepareParent(CDocFenetre& clDoc)
{
    // A parent that already opens a menu is left alone, so m_sCodeParent is touched only for its
    // first option.
    if (!m_pclParent->bASousMenu()) clDoc.nTransformeEnSousMenu(*m_pclParent, m_sCodeParent);
}

void CFoncOptionMenuBase::Montre(CDocument& clDoc, CEOptionMenu& clOption)
{
    // Only a change under the window's main menu adds MAJ_MENUCREE; context menus do without it.
    const bool bPrincipal = clOption.pGetOptionRacine() == clOption.pGetFenetre()->pGetElementMenu();
    CIndicationElements clIndication(&clOption);
    clDoc.UpdateAllViews(nullptr, MAJ_ELEMENTS | MAJ_MENU | (bPrincipal ? MAJ_MENUCREE : 0), &clIndication);
}

bool CFoncOptionMenuBase::bExecute(CDocument* pclDoc, CView* pclVue)
{
    // The guard is made before bChange, since the change may bring a menu bar, and Retablit runs
    // only after a change that worked.
    const CGardeInterieur clInterieur(static_cast<CDocFenetre&>(*pclDoc));
    if (!bChange(pclDoc)) return false;
    clInterieur.Retablit();
    return CGroupeFoncUtil::bExecute(pclDoc, pclVue);
}

bool CFoncOptionMenuBase::bAnnule(CDocument* pclDoc, CView* pclVue)
{
    return CGroupeFoncUtil::bAnnule(pclDoc, pclVue) && bDefait(pclDoc);
}

bool CFoncOptionMenuBase::bRefait(CDocument* pclDoc, CView* pclVue)
{
    return bRechange(pclDoc) && CGroupeFoncUtil::bRefait(pclDoc, pclVue);
}

bool CFoncOptionMenuBase::bMet(CDocument* pclDoc)
{
    auto& clDoc = static_cast<CDocFenetre&>(*pclDoc);
    // The reference is taken before the move empties m_pclHors; Montre needs the option once it is
    // in the window.
    CEOptionMenu& clOption = *m_pclHors;
    PrepareParent(clDoc);
    clDoc.nInsereOptionMenu(*m_pclParent, m_nPosition, std::move(m_pclHors), m_clCode.pclGet());
    m_clCode = nullptr;
    Montre(clDoc, clOption);
    return true;
}

bool CFoncOptionMenuBase::bRetire(CDocument* pclDoc)
{
    auto& clDoc = static_cast<CDocFenetre&>(*pclDoc);
    m_pclHors = clDoc.SupprimeOptionMenu(*m_pclParent, m_nPosition, &m_clCode);
    if (!m_pclHors) return false;
    // The views are pointed at a neighbour of the removed option. If the last of four goes,
    // position 3 is limited to 2, the new last one; if position 1 goes, the option that moved up
    // to 1 is shown.
    if (const int nReste = m_pclParent->nGetNbEnfants())
        Montre(clDoc, *m_pclParent->pGetOption(std::min(m_nPosition, nReste - 1)));
    else if (clDoc.nTransformeEnOptionSimple(*m_pclParent, std::exchange(m_sCodeParent, {})))
        Montre(clDoc, *m_pclParent);
    else {
        CIndicationElements clIndication(m_pclParent);
        clDoc.UpdateAllViews(nullptr, MAJ_ELEMENTS | MAJ_CADREMENU, &clIndication);
    }
    return true;
}

// ---- Adding ---------------------------------------------------------------------------------------------------------

CFoncAjoutOptionMenu::CFoncAjoutOptionMenu(CEOptionMenu* pclParent, int nPosition, const CXYString& sLibelle)
    : CFoncOptionMenuBase(pclParent, nPosition), m_sLibelle(sLibelle)
{
}

bool CFoncAjoutOptionMenu::bChange(CDocument* pclDoc)
{
    auto& clDoc = static_cast<CDocFenetre&>(*pclDoc);
    // Both checks come before PrepareParent, so a missing parent or the lack of a new identifier
    // changes nothing.
    if (!m_pclParent || clDoc.pGetElementRacine()->nNouvelIdMenu() < 0) return false;
    // A position out of range means the end: with three options, -1 and 9 both become 3. The
    // result is stored, because undo and redo use the same position.
    if (m_nPosition < 0 || m_nPosition > m_pclParent->nGetNbEnfants()) m_nPosition = m_pclParent->nGetNbEnfants();
    PrepareParent(clDoc);
    // The looks must be read before the insertion, since the first option changes them. For a
    // later option m_clLooks stays without a value, and EchangeLooks does nothing.
    if (m_pclParent->nGetNbEnfants() == 0) m_clLooks = clLitLooks(*m_pclParent);
    CEOptionMenu& clOption = *clDoc.nInsereNouvelleOptionMenu(*m_pclParent, m_nPosition, m_sLibelle);
    // On a mobile platform the new option follows its root menu: it gets the property only if the
    // root has it.
    if (clDoc.bPlateformeMobileDocument() && clOption.pGetOptionRacine()->nLitProp(PROP_ATTOPTIONDANSACTIONBAR))
        clOption.bEcritProp(PROP_ATTOPTIONDANSACTIONBAR, 1);
    bAjouteTaille(pclDoc, static_cast<std::size_t>(m_sLibelle.nGetLongueur()));
    Montre(clDoc, clOption);
    return true;
}

void CFoncAjoutOptionMenu::EchangeLooks()
{
    if (!m_clLooks) return;
    // The current looks are read before the stored ones are replaced, so each call swaps the two.
    // Undo brings back the old looks and keeps the new ones, and redo does the reverse.
    const CSimpleBuffer clVoulus = std::exchange(*m_clLooks, clLitLooks(*m_pclParent));
    OnStack<CKXBufferOwnerMemory> clBuffer(clVoulus.pGetDonnees(), clVoulus.nGetTaille());
    clGetApparence(*m_pclParent)->Lit(clBuffer);
    m_pclParent->ReappliqueStyle();
}

bool CFoncAjoutOptionMenu::bDefait(CDocument* pclDoc)
{
    // The option goes before the looks change back; bRechange swaps the looks first and then
    // inserts.
    if (!bRetire(pclDoc)) return false;
    EchangeLooks();
    return true;
}

bool CFoncAjoutOptionMenu::bRechange(CDocument* pclDoc)
{
    EchangeLooks();
    return bMet(pclDoc);
}

void CFoncAjoutOptionMenu::sGetDescription(CXYString& sTexte)
{
    bFormateRessourceXY(3918, sTexte, m_sLibelle.sGetChaine());
}

// AjouteOptionMenu(parent[, position[, caption]])
bool CFoncAjoutOptionMenu::bInitialiseDepuisPilote(IPiloteCommande& clParametres, CDocument* pclDoc, CView*)
{
    CXYString sNom;
    if (!clParametres.GetParametreTexte(0, sNom) || sNom.bEstVide()) return false;
    CEBase* pclParent = static_cast<CDocFenetre*>(pclDoc)->pGetObjetFenetre()->pChercheElementParNom(sNom);
    // An element that exists but isn't a menu option gives null as well, and the command is
    // refused at the end.
    m_pclParent = pclParent ? pclParent->pCastCEOptionMenu() : nullptr;
    // Anything but an integer leaves the default of -1, so the option goes to the end. The range
    // is checked later, in bChange.
    if (clParametres.nGetTypeParametre(1) == TYPEPARAMETRE_ENTIER) m_nPosition = clParametres.nGetParametreEntier(1);
    clParametres.GetParametreTexte(2, m_sLibelle);
    return m_pclParent != nullptr;
}

// Once made, the menu stays with the window, also without options: the history points at it.
CEOptionMenu& clExigeMenuPrincipal(CDocFenetre& clDoc)
{
    constexpr UINT NOM_MENU = 5774;
    CEFenetre& clFenetre = *clDoc.pGetElementRacine();
    if (!clFenetre.pGetElementMenu()) {
        CXYString sNom = sTexteRessource(NOM_MENU);
        std::unique_ptr<CEOptionMenu> pclMenu = clDoc.pCreeMenuContextuel(sNom);
        // The new menu isn't in the window yet, so a match is another element that already has the
        // name. Only then is a unique one made.
        if (clDoc.pGetObjetFenetre()->pChercheElementParNom(sNom))
            clDoc.pGetObjetFenetre()->NommeElementUnique(*pclMenu, sNom);
        clFenetre.FixeMenu(std::move(pclMenu));
        const CGabaritFile* pclFeuille = clDoc.bPlateformeMobileDocument() ? nullptr : pGetGabaritFenetre(clFenetre);
        const CGabaritChamp* pclStyle = pclFeuille ? pclFeuille->pGetChampParDefaut(RAD_MENUPRINCIPAL) : nullptr;
        // A style of another type is ignored, and on a mobile platform no template is looked up at
        // all.
        if (pclStyle && pclStyle->nType == CEOptionMenu::TYPE)
            bDonneAspectPartie(*pclStyle, *clFenetre.pGetElementMenu());
    }
    return *clFenetre.pGetElementMenu();
}

bool CFoncAjoutMenuPrincipal::bChange(CDocument* pclDoc)
{
    // The parent is found or made at the first execution only. Undo removes the option but not
    // this menu, so m_pclParent can still be used by redo.
    m_pclParent = &clExigeMenuPrincipal(static_cast<CDocFenetre&>(*pclDoc));
    return CFoncAjoutOptionMenu::bChange(pclDoc);
}

// ---- Deleting -------------------------------------------------------------------------------------------------------

bool CFoncSupprimeOptionMenu::bChange(CDocument* pclDoc)
{
    // Whether the option came from a template is read before bRetire, because afterwards this
    // position belongs to the next option or to none.
    const CEBase* pclOption = m_pclParent ? m_pclParent->pGetEnfantBase(m_nPosition) : nullptr;
    const bool bDuModele = pclOption && pclOption->pGetTemplate();
    if (!m_pclParent || !bRetire(pclDoc)) return false;
    m_sNom = m_pclHors->sGetNom();
    CEFenetre& clFenetre = *static_cast<CDocFenetre*>(pclDoc)->pGetElementRacine();
    // Take a main menu with T1 and T2 from the template and one option of its own. Deleting T1
    // adds nothing, since T2 remains; deleting T2 then adds the property, because what is left has
    // no template. An empty menu counts the same way.
    if (bDuModele && m_pclParent == clFenetre.pGetElementMenu() &&
        std::ranges::none_of(tabGetEnfants(*m_pclParent), &CEBase::pGetTemplate))
        AjouteProp(clFenetre, PROP_ATTNOMMENUPRINCIPAL);
    return true;
}

bool CFoncSupprimeOptionMenu::bDefait(CDocument* pclDoc)
{
    CFoncSubHeritage::Annule();
    return bMet(pclDoc);
}

bool CFoncSupprimeOptionMenu::bRechange(CDocument* pclDoc)
{
    CFoncSubHeritage::Refait();
    return bRetire(pclDoc);
}

void CFoncSupprimeOptionMenu::sGetDescription(CXYString& sTexte)
{
    // The name was copied at deletion, because m_pclHors is empty again once undo has put the
    // option back.
    bFormateRessourceXY(4016, sTexte, m_sNom.sGetChaine());
}
