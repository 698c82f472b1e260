/*
 * Adds context menus to a window and removes them, with undo and redo. Adding and deleting share
 * two opposite steps, bMet and bRetire; between them the command holds the menu, its code, its
 * index and the elements that named it. Two more commands serve control templates: one takes out
 * and puts back the menus that an added instance brought, the other hands the menus of a deleted
 * instance to another instance of the same model, or deletes them when there is none.
 */
#include "modifications/menus/context_menus.h"

#include "base/text/multilingual_string_lists.h"
#include "base/text/text_helpers.h"
#include "elements/window/menu_option_elements.h"
#include "elements/window/window_element.h"
#include "modifications/menus/menu_options.h"
#include "module/services/resource_strings.h"
#include "module/services/text_ids.h"
#include "platform/live/interface/property_ids.h"
#include "templates/model/default_look.h"
#include "templates/model/part_style.h"
#include "templates/model/style_sheet_file.h"
#include "templates/model/template_layers.h"
#include "view/document/window_document.h"

namespace {
// The option gets the name of its type in each of its languages.
void DonneLibelle(CEOptionMenu& clOption, UINT nIdTextes)
{
    const CTStringPL clTextes = CTStringPL::CTStringPLRessource(nIdTextes);
    // The loop follows the option's own languages, not those of the resource, so a text is asked
    // for in each language that the option has.
    for (int i = 0; i < clOption.nGetNbAgencements(); ++i) {
        const int nLangue = clOption.nGetNumeroAgencement(i);
        clOption.bEcritPropAgencement(PROP_LIBELLE, {nLangue, CAny(clTextes.sGetTexteLangueRepli(nLangue))});
    }
    if (clOption.bPlateformeMobile()) clOption.bEcritProp(PROP_ATTOPTIONDANSACTIONBAR, 1);
}
} // namespace

CFoncMenuContextuelBase::CFoncMenuContextuelBase(const CXYString& sNom, std::unique_ptr<CEOptionMenu> pclMenu)
    : m_sNom(sNom), m_pclHors(std::move(pclMenu))
{
}

CFoncMenuContextuelBase::~CFoncMenuContextuelBase() = default;

bool CFoncMenuContextuelBase::bMet(CDocument* pclDoc)
{
    // The reference is taken before the move empties m_pclHors, because the menu's name is still
    // needed afterwards.
    const CEOptionMenu& clMenu = *m_pclHors;
    static_cast<CDocFenetre*>(pclDoc)->AjouteMenuContextuel(std::move(m_pclHors), m_clCode.pclGet(), m_nIndice);
    m_clCode = nullptr;
    // The name is read back from the menu: a command that was given a finished menu has none until
    // now, and bRetire later searches by it.
    m_sNom = clMenu.sGetNom();
    // The list is emptied while it is used, so that the next bRetire starts from nothing. Its
    // pointers don't own the elements, which must still exist here.
    for (CEBase* pclElement : std::exchange(m_tabUtilisateurs, {}))
        pclElement->bEcritProp(PROP_ATTMENUCONTEXTUEL, m_sNom);
    return true;
}

bool CFoncMenuContextuelBase::bRetire(CDocument* pclDoc)
{
    auto& clDoc = static_cast<CDocFenetre&>(*pclDoc);
    CEOptionMenu* pclMenu = clDoc.pGetElementRacine()->pChercheElementListe(m_sNom);
    // Nothing has changed yet at this point, so an unknown name makes the command fail without a
    // trace.
    if (!pclMenu) return false;
    // The index must be read while the menu is still in the window; bMet uses it to put the menu
    // back in the same place.
    m_nIndice = clDoc.nIndiceMenuContextuel(*pclMenu);
    m_pclHors = clDoc.SupprimeMenuContextuel(*pclMenu, &m_clCode);
    const auto Detache = [&](CEBase& clElement) {
        // A result other than 0 means a different name. Case and accents don't count, so an
        // element that says "MENU" is detached from a menu called "menu", and bMet then writes the
        // menu's own spelling.
        if (nCompareChaine(clElement.sLitProp(PROP_ATTMENUCONTEXTUEL), m_sNom,
                           COMPARE_SANS_CASSE | COMPARE_SANS_ACCENT))
            return;
        clElement.bEcritProp(PROP_ATTMENUCONTEXTUEL, u"");
        m_tabUtilisateurs.push_back(&clElement);
    };
    // The window itself can name a context menu too, and it isn't left to the loop over its
    // elements.
    Detache(*clDoc.pGetElementRacine());
    for (int i = 0; CEBase* pclElement = clDoc.pGetObjetFenetre()->pGetElement(i); ++i) Detache(*pclElement);
    return true;
}

CFoncAjoutMenuContextuel::CFoncAjoutMenuContextuel(const CXYString& sNom) : CFoncMenuContextuelBase(sNom, nullptr) {}

CFoncAjoutMenuContextuel::CFoncAjoutMenuContextuel(std::unique_ptr<CEOptionMenu> pclMenu)
    : CFoncMenuContextuelBase({}, std::move(pclMenu))
{
}

bool CFoncAjoutMenuContextuel::bExecute(CDocument* pclDoc, CView*)
{
    constexpr UINT LIBELLES_OPTION = 17046;
    // A finished menu from the constructor goes in as it is, without new captions, template looks
    // or a first option.
    if (m_pclHors) return bMet(pclDoc);
    auto& clDoc = static_cast<CDocFenetre&>(*pclDoc);
    // This is asked before anything is made, so a failure leaves the window unchanged.
    if (clDoc.pGetElementRacine()->nNouvelIdMenu(1, 2) < 0) return false;
    m_pclHors = clDoc.pCreeMenuContextuel(m_sNom);
    CEOptionMenu& clMenu = *m_pclHors;
    if (clDoc.bPlateformeMobileDocument()) DonneLibelle(clMenu, LIBELLES_MENU);
    const CGabaritFile* pclFeuille = pGetGabaritFenetre(*clDoc.pGetElementRacine());
    if (const CGabaritChamp* pclStyle = pclFeuille ? pclFeuille->pGetChampParDefaut(RAD_MENUPOPUP) : nullptr)
        bDonneAspectPartie(*pclStyle, clMenu);
    bMet(pclDoc);
    // The option is inserted once the menu is in the window, and clMenu still refers to it there.
    // It needs no undo of its own: bRetire takes out the whole menu with the option in it.
    DonneLibelle(*clDoc.nInsereNouvelleOptionMenu(clMenu, 0, {}), LIBELLES_OPTION);
    return true;
}

CFoncSupprimeMenuContextuel::CFoncSupprimeMenuContextuel(const CXYString& sNom) : CFoncMenuContextuelBase(sNom, nullptr)
{
}

void CFoncSupprimeMenuContextuel::sGetDescription(CXYString& sTexte)
{
    bFormateRessourceXY(6429, sTexte, m_sNom.sGetChaine());
}

// ---- The menus of control templates ---------------------------------------------------------------------------------

CFoncSyncAddTemplateMenuCtx::CFoncSyncAddTemplateMenuCtx(CEBase& clInstance) : m_clInstance(clInstance) {}
CFoncSyncAddTemplateMenuCtx::~CFoncSyncAddTemplateMenuCtx() = default;

bool CFoncSyncAddTemplateMenuCtx::bExecute(CDocument*, CView*)
{
    // The menus are already in the window, so the first execution only notes them. Without a
    // template the list stays empty, and undo and redo do nothing.
    if (const CTemplateBase* pclTemplate = pGetTemplatePorte(m_clInstance))
        for (CEBase* pclMenu : pclTemplate->tabGetMenus()) m_tabMenus.push_back({pclMenu->pCastCEOptionMenu()});
    return true;
}

bool CFoncSyncAddTemplateMenuCtx::bAnnule(CDocument* pclDoc, CView*)
{
    // Ownership of each menu and its code moves into the list here, and bRefait gives the menu
    // back from there.
    for (stMENU& st : m_tabMenus)
        st.pclHors = static_cast<CDocFenetre*>(pclDoc)->SupprimeMenuContextuel(*st.pclMenu, &st.clCode);
    return true;
}

bool CFoncSyncAddTemplateMenuCtx::bRefait(CDocument* pclDoc, CView*)
{
    for (stMENU& st : m_tabMenus)
        static_cast<CDocFenetre*>(pclDoc)->AjouteMenuContextuel(std::move(st.pclHors), st.clCode.pclGet());
    return true;
}

CTemplateBase* pGetAutreInstance(const CObjetFenetre& clObjet, const CTemplateBase& clTemplate)
{
    // The instance itself is told apart by its address, since it would match its own model.
    for (int i = 0; CTemplateBase* pcl = clObjet.pGetTemplate(i); ++i)
        if (pcl != &clTemplate && pcl->bMemeModele(clTemplate)) return pcl;
    return nullptr;
}

static std::unique_ptr<CFoncUtil> pCreeSuppression(CEOptionMenu& clMenu)
{
    // A whole menu is deleted by its name, an option by its parent and index. The index is only
    // right at the time of the call, so the command has to run before the next one is made: after
    // option 2 goes, the former option 3 is at 2.
    if (!clMenu.bEstOption()) return std::make_unique<CFoncSupprimeMenuContextuel>(clMenu.sGetNom());
    return std::make_unique<CFoncSupprimeOptionMenu>(clMenu.pGetOptionMenuParent(), clMenu.nIndiceDansParent());
}

CFoncSyncSuppTemplateMenuCtx::CFoncSyncSuppTemplateMenuCtx(CTemplateBase& clTemplate) : m_clTemplate(&clTemplate) {}
CFoncSyncSuppTemplateMenuCtx::~CFoncSyncSuppTemplateMenuCtx() = default;

bool CFoncSyncSuppTemplateMenuCtx::bExecute(CDocument* pclDoc, CView* pclVue)
{
    auto& clDoc = static_cast<CDocFenetre&>(*pclDoc);
    // The receiver is chosen once and kept, so undo and redo move the menus between the same two
    // instances.
    m_clAutre = CTReference<CTemplateBase>(pGetAutreInstance(*clDoc.pGetObjetFenetre(), *m_clTemplate));
    for (CEBase* pclMenu : m_clTemplate->tabGetMenus())
        if (m_clAutre) {
            m_clTemplate->TransmetElement(*pclMenu, *m_clAutre);
            m_tabTransmis.push_back(pclMenu);
        } else
            clDoc.bExecuteFoncUtilSansContexte(pCreeSuppression(*pclMenu->pCastCEOptionMenu()), pclVue);
    return CGroupeFoncUtil::bExecute(pclDoc, pclVue);
}

bool CFoncSyncSuppTemplateMenuCtx::bAnnule(CDocument* pclDoc, CView* pclVue)
{
    // Without another instance m_tabTransmis is empty, so m_clAutre isn't used while it is null.
    // The deleted menus come back through the group.
    for (CEBase* pclMenu : m_tabTransmis) m_clAutre->TransmetElement(*pclMenu, *m_clTemplate);
    return CGroupeFoncUtil::bAnnule(pclDoc, pclVue);
}

bool CFoncSyncSuppTemplateMenuCtx::bRefait(CDocument* pclDoc, CView* pclVue)
{
    for (CEBase* pclMenu : m_tabTransmis) m_clTemplate->TransmetElement(*pclMenu, *m_clAutre);
    return CGroupeFoncUtil::bRefait(pclDoc, pclVue);
}
