/*
 * Builds a window's element tree around its live window, names and stamps it, and takes it apart
 * again. A new window gets its root element first, then one layout per language, its identifier
 * and its declaration to the code, and last its menus and bars, which copy the root's layouts. The
 * root element owns the tree, while the table of elements holds only plain pointers into it, so
 * teardown detaches the templates and empties the table before the root goes. Renaming passes the
 * new name on to the code, the list of disabled errors and the bindings.
 */
#include "objects/window/window_object.h"

#include "base/host/host_services.h"
#include "base/text/interface_language.h"
#include "base/text/language_catalogue_numbers.h"
#include "binding/model/element_references.h"
#include "elements/base/element_factory.h"
#include "elements/window/action_bar_element.h"
#include "elements/window/message_bar_element.h"
#include "elements/window/window_element.h"
#include "module/services/resource_strings.h"
#include "objects/files/window_project_file.h"
#include "objects/window/disabled_error_list.h"
#include "objects/window/element_window_association.h"
#include "objects/window/ruler_pair.h"
#include "platform/host/interface/project/platform.h"
#include "platform/live/interface/live_window.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"
#include "templates/model/template_layers.h"
#include "templates/model/window_rad_information.h"

#include <ctime>
#include <utility>

namespace {
constexpr UINT TEXTE_MENU = 5774, TEXTE_ACTIONBAR = 22109;

// Empty when there is no host application, so a window made without one has no creator or modifier
// name.
CXYString sGetUtilisateur()
{
    IApplicationHote* pclHote = pGetApplicationHote();
    return pclHote ? pclHote->sGetNomUtilisateur() : CXYString();
}
} // namespace

void stTAMPONOBJET::Reinitialise() { *this = {{}, 0, std::time(nullptr)}; }

// ---- Life ----------------------------------------------------------------------------------------------------

CObjetFenetre::CObjetFenetre(CManipObjetKX* pclManip, IProjetHote* pclProjet, int nTypeFenetre)
    : CObjetKXElt(pclManip, pclProjet),
      m_pclRegles(std::make_unique<CRegle>()),
      m_pclErreursDesactivees(std::make_unique<CListeErreurDesactiveFenPageCommun>(this)),
      m_nTypeFenetre(nTypeFenetre)
{
    m_stTampon.Reinitialise();
}

CObjetFenetre::~CObjetFenetre()
{
    VideInstancesModele();
    // The table points at elements that the tree owns, so it is emptied while they still exist.
    VideTable();
    DetruitElementFenetre();
}

std::unique_ptr<CEFenetre> CObjetFenetre::pCreeElementFenetre() { return std::make_unique<CEFenetre>(this); }

CEBase* CObjetFenetre::pGetElementPrincipal() { return m_pclFenetre.get(); }

void CObjetFenetre::CreeElementFenetre()
{
    // The former root has to leave the association while it is still the current one; replacing it
    // directly would skip that.
    DetruitElementFenetre();
    m_pclFenetre = pCreeElementFenetre();
    m_pclFenetre->FixeReferenceHote(m_nTypeFenetre);
    if (g_pclAssocEtoO) g_pclAssocEtoO->AjouteObjet(*this);
}

void CObjetFenetre::DetruitElementFenetre()
{
    // Makes a second call harmless, as when the destructor runs after Vide.
    if (!m_pclFenetre) return;
    if (g_pclAssocEtoO) g_pclAssocEtoO->RetireObjet(*this);
    m_pclGabaritInfo.reset(); // the template's record hangs from the element
    m_pclFenetre.reset();
}

void CObjetFenetre::Vide()
{
    VideInstancesModele();
    VideTable();
    DetruitElementFenetre();
}

void CObjetFenetre::VideInstancesModele()
{
    OublieElements();
    if (m_pclFenetre) m_pclFenetre->FixeModele(nullptr);
    // Templates are counted references and may outlive this window, so each loses its pointer to
    // the window, and its root its model, before the list lets go of them.
    for (const CTReference<CTemplateBase>& clTemplate : m_tabTemplates) {
        clTemplate->FixeObjetFenetre(nullptr);
        if (CEBase* pclInstance = clTemplate->pGetRacine()) pclInstance->FixeModele(nullptr);
    }
    m_tabTemplates.clear();
}

std::unique_ptr<CEltProjetFileEditeur> CObjetFenetre::pCreeEltProjetFile(int nVersion)
{
    return std::make_unique<CEltProjetFileEditeurFEN>(static_cast<DWORD>(m_nTypeFenetre), nVersion);
}

// ---- A new window --------------------------------------------------------------------------------------------

bool CObjetFenetre::InitialiseNouvelleFenetre(const CListeLangue& clLangues, IPlateforme* pclPlateforme)
{
    CreeElementFenetre();
    if (pclPlateforme) FixePlateforme(CTReference<IPlateforme>(pclPlateforme));
    m_pclGabaritInfo = std::make_unique<CGabaritInfo>(m_pclFenetre.get());
    for (const stINFOLANGUE& stLangue : clLangues) m_pclFenetre->AjouteAgencement(stLangue.nLangue, false);
    // An empty language list still gives one layout, with the number taken from the resource
    // strings, so that layout 0 exists for the selection below.
    if (m_pclFenetre->nGetNbAgencements() == 0)
        m_pclFenetre->AjouteAgencement(nExtraitNombreHexaChaineRessource(), false);
    m_pclFenetre->nSelectionneAgencement(m_pclFenetre->nGetNumeroAgencement(0));
    m_pclFenetre->InitialiseValeursAgencement(false, true);

    m_pclFenetre->FixeNom(CObjetKX::sGetNom());
    // Comes before the declaration, because nGetIdentifiant reads the identifier from the root
    // element.
    m_pclFenetre->MajIdentifiant(false);
    if (pGetProjet())
        if (ICodeObjet* pclCode = pGetObjetCode()) pclCode->DeclareNoeud(CObjetKX::sGetNom(), nGetIdentifiant());

    // Needs the layouts made above: each menu and bar copies them from the window.
    CreeMenusNouvelleFenetre();
    m_sRepertoireDependance.Vide();
    m_bSupportIndice = false;
    InitialiseRegles();

    m_nDateCreation = std::time(nullptr);
    m_sCreateur = sGetUtilisateur();
    MajTamponModification();
    // A new window is already at the current level and format, as if it had been read in that
    // version.
    m_dwNiveauMigration = NIVEAU_MIGRATION;
    m_dwVersionLue = VERSION_EDITION;
    return true;
}

// Mode 0 also declares the elements that it prepares.
void CObjetFenetre::CreeMenusNouvelleFenetre() { ConstruitMenus(0); }

void CObjetFenetre::ConstruitMenus(int nMode)
{
    CEFenetre& clFenetre = *m_pclFenetre;
    IFenetreVivante* pclVivante = clFenetre.pGetFenetreVivante();
    if (!pclVivante) return;
    // Passes null through, which is what ends the loop over the context menus. The default text is
    // used only for an element without a name, and a text number of 0 means that there is none.
    const auto pComplete = [&](std::unique_ptr<CEBase> pclElement, UINT nIdNom) {
        if (!pclElement) return pclElement;
        CXYString sNom;
        if (nIdNom && pclElement->sGetNom().bEstVide() && ChargeChaineDansXYString(nIdNom, sNom))
            pclElement->FixeNom(sNom);
        pclElement->CopieAgencementsDe(clFenetre);
        pclElement->InitialiseValeursAgencement(true, true);
        return pclElement;
    };
    const auto pCreeMenu = [&](IObjetVivant* pclVivant) {
        return pComplete(pclVivant ? pCreeSousElement(TYPE_OPTIONMENU, &clFenetre, pclVivant) : nullptr, TEXTE_MENU);
    };

    clFenetre.FixeMenu(pCreeMenu(pclVivante->pGetMenu()));
    if (CEBase* pclMenu = clFenetre.pGetElementMenuPrincipal(); pclMenu && pclMenu->nGetNbEnfants() > 0)
        PrepareElementEdition(pclMenu, nMode);

    // Without this, a second run would append the same menus again.
    clFenetre.OublieMenusContextuels();
    for (int i = 0; auto pclMenu = pCreeMenu(pclVivante->pGetMenuContextuel(i)); ++i) {
        // A menu that had no identifier gets one here, and the window is marked as modified so
        // that the new identifier isn't lost unnoticed.
        if (!pclMenu->nGetIdentifiantObjet()) {
            pclMenu->MajIdentifiant(false);
            FixeModifie(true);
        }
        // Must precede the move below, which leaves pclMenu null.
        PrepareElementEdition(pclMenu.get(), nMode);
        clFenetre.AjouteMenuContextuelListe(std::move(pclMenu));
    }

    if (m_nTypeFenetre == FENETRE_NORMALE || m_nTypeFenetre == FENETRE_MODELE) {
        clFenetre.FixeActionBar(
            pComplete(std::make_unique<CEActionBar>(&clFenetre, pclVivante->pGetActionBar()), TEXTE_ACTIONBAR));
        // The action bar element is made in either case, but is prepared for editing only when the
        // window has both a title bar and an action bar.
        if (clFenetre.nLitProp(PROP_ATTBARREDETITRE) && clFenetre.nLitProp(PROP_ATTACTIONBAR))
            PrepareElementEdition(clFenetre.pGetActionBar(), nMode);
    }

    clFenetre.FixeBarreMessage(
        pComplete(std::make_unique<CEBarreMessage>(&clFenetre, pclVivante->pGetBarreMessage()), 0));
    // Prepares the cells of the message bar, not the bar itself; the first null child ends the
    // loop.
    for (int i = 0; CEBase* pclCase = clFenetre.pGetElementBarreMessage()->pGetEnfantBase(i); ++i)
        PrepareElementEdition(pclCase, nMode);
}

void CObjetFenetre::InitialiseApresCreation(DWORD nEtat)
{
    m_bExecutionSeule = false;
    FixeEtatStockage(nEtat);
    m_pclGabaritInfo = std::make_unique<CGabaritInfo>(m_pclFenetre.get());
    m_sNomExecution = m_pclFenetre->sGetNom();
    // An identifier that came with the content is kept; only 0 is replaced.
    if (nGetIdentifiant() == 0) m_pclFenetre->MajIdentifiant(false);
    if (pGetProjet())
        if (ICodeObjet* pclCode = pGetObjetCode()) pclCode->DeclareNoeud(CObjetKX::sGetNom(), nGetIdentifiant());
    for (const stENTREE& stEntree : m_tabElements) DeclareElement(*stEntree.pclElement);
}

void CObjetFenetre::FixeInfoGabarit(std::unique_ptr<CGabaritInfo> pclInfo)
{
    FixeNouveau(false);
    FixeEtatStockage(ETAT_SANS_FICHIER);
    // Takes ownership. The record must not be null, since flags are added to it at once.
    m_pclGabaritInfo = std::move(pclInfo);
    m_pclGabaritInfo->AjouteDrapeaux(GABARITINFO_DEPUISGABARIT);
    if (!m_pclFenetre->pGetVueCourante()) m_pclGabaritInfo->AjouteDrapeaux(GABARITINFO_MODEZONES);
}

// Sets the modification date and the modifier only; m_stTampon is a separate stamp and stays as it
// is.
void CObjetFenetre::MajTamponModification()
{
    m_nDateModif = std::time(nullptr);
    m_sModificateur = sGetUtilisateur();
}

// ---- Names of the window -------------------------------------------------------------------------------------

void CObjetFenetre::Renomme(const CXYString& sNom, int nOption)
{
    ICodeObjet* pclCode = pGetObjetCode();
    // Read before the base class replaces it; the disabled errors, and sometimes the bindings, are
    // looked up by this name.
    const CXYString sAncien = CObjetKX::sGetNom();
    CObjetKXElt::Renomme(sNom, nOption);
    if (pclCode) pclCode->Renomme(sNom);
    if (m_pclFenetre) {
        m_pclFenetre->FixeNom(sNom);
        m_pclErreursDesactivees->RenommeElement(*m_pclFenetre, sAncien);
    }
    if (m_pclFenetre && !sNom.bEstVide()) { // of a copy, the content still names the original
        // Example: the content says FEN_A, the object is called FEN_B and becomes FEN_C. The
        // bindings are then changed from FEN_A to FEN_C, and FEN_C is remembered for the next
        // time. Only when no content name is known does FEN_B serve as the old name.
        const CXYString sContenu = std::exchange(m_sNomExecution, sNom);
        bSuitNomElement(*this, sContenu.bEstVide() ? sAncien : sContenu, sNom, sGetNomElement());
    }
    RenommeRequetesIntegrees();
}

// Leaves m_sNomExecution alone, so a later Renomme still starts from the name that the content
// uses.
void CObjetFenetre::RenommeSansFenetre(const CXYString& sNom, int nOption)
{
    CObjetKXElt::Renomme(sNom, nOption);
    if (m_pclFenetre) m_pclFenetre->FixeNom(sNom);
}

// ---- Template file -------------------------------------------------------------------------------------------

void CObjetFenetre::FixeFichierGabarit(IInterfaceAddRefRelease* pclFichier)
{
    m_clFichierGabarit = CTReference<IInterfaceAddRefRelease>(pclFichier);
}

// ---- As the host sees it -------------------------------------------------------------------------------------

ULONGLONG CObjetFenetre::nGetIdentifiant() { return m_pclFenetre ? m_pclFenetre->nGetIdentifiantObjet() : ~0ull; }

// Answers 2 for a widget, and -1 both for other windows and before the root element exists.
int CObjetFenetre::nGetModeWidget()
{
    constexpr int MODE_WIDGET = 2;
    return m_pclFenetre && m_pclFenetre->nLitProp(PROP_ATTMODEWIDGETANDROID) ? MODE_WIDGET : -1;
}

CListeErreurDesactiveFenPageCommun* CObjetFenetre::pGetErreursDesactivees() { return m_pclErreursDesactivees.get(); }
