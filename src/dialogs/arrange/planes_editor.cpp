/*
 * Lists the planes of a window with their names and pictures, and gathers what the user changes
 * into one group of modifications. The base class fills the list through ChargePlans, then
 * nInitDialogue queues one picture cell per plane, and RecoitImage places each finished picture.
 * At most one name is typed at a time, in the row of m_pclNommee. Planes keep both their starting
 * number, which the unchanged document still uses, and their current one. Valide only prepares the
 * modifications; ExecuteModifications applies them and has to come after it.
 */
#include "dialogs/arrange/planes_editor.h"

#include "autres/commun_editeur/undo/command_sequences.h"
#include "base/buffers/serialisation_buffer.h"
#include "base/containers/name_tables.h"
#include "base/host/host_services.h"
#include "base/text/text_helpers.h"
#include "base/values/plane_numbers.h"
#include "description/framework/tab_property_access.h"
#include "dialogs/fields/worker_thread_cells.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/names/name_scope.h"
#include "elements/window/window_element.h"
#include "features/arrange/plane_features.h"
#include "modifications/properties/window_property_change.h"
#include "module/services/text_ids.h"
#include "platform/live/interface/image_component.h"
#include "platform/live/interface/property_ids.h"
#include "view/document/window_document.h"

#include <algorithm>
#include <map>
#include <set>

namespace {
constexpr const char16_t *ZONE = u"ZRListeDnd", *IMAGE = u"IMG_PLAN", *SAISIE = u"SAI_NomPlan", *TEXTE = u"LibTexte";

using CNomsPlans = std::map<int, CXYString>; // by their numbers; without those that have none

// Goes up the plane numbers until as many names are found as the window counts, so unnamed planes
// in between are passed over. With a count of 2 and names on planes 1 and 4, the loop stops after
// 4. The count must match the names that aren't empty, or the loop wouldn't end.
CNomsPlans tabNomsFenetre(const CEFenetre& clFenetre)
{
    CNomsPlans tab;
    const int nNb = clFenetre.pGetFenetreVivante()->nGetNbNomsPlan();
    for (int i = 1; static_cast<int>(tab.size()) < nNb; ++i)
        if (const CXYString sNom = clFenetre.sGetNomPlan(i); !sNom.bEstVide()) tab[i] = sNom;
    return tab;
}

// Writes the highest named number, then one string for each plane from 1 up to it, empty where
// there is no name. Names on 1 and 3 give 3, the first name, an empty string and the third name;
// an empty map gives just 0.
CAny clValeurNoms(const CNomsPlans& tabNoms)
{
    const int nNb = tabNoms.empty() ? 0 : tabNoms.rbegin()->first;
    OnStack<CKXBuffer> clNoms;
    clNoms.EcritEntier(nNb);
    for (int i = 1; i <= nNb; ++i) clNoms.EcritXYString(tabNoms.contains(i) ? tabNoms.at(i) : CXYString());
    CAny clValeur;
    clValeur.FixeBuffer(clNoms.pGetDonnees(), static_cast<int>(clNoms.nGetTailleActuelle()));
    return clValeur;
}
} // namespace

// ---- Pictures -------------------------------------------------------------------------------------------------------

class CFEditeListePlan::CCellule final : public CChampThreadCell
{
public:
    CCellule(CFEditeListePlan& clDialogue, CVignette pclVignette)
        : m_clDialogue(clDialogue), m_pclVignette(std::move(pclVignette))
    {
        // Draws by nInitial and not by nNumero, because the document keeps the old numbers until
        // the modifications are executed.
        m_pfnPrepareIHM = [](CChampThread& clChamp, CChampThreadCell& clCellule) {
            auto& cl = static_cast<CCellule&>(clCellule);
            if (auto pclImage = cl.m_clDialogue.m_clImages.pDessine(cl.m_pclVignette->nInitial, clChamp.m_hWnd))
                cl.m_clResultat = clImageReduite(*pclImage, clChamp.m_tailleApercu);
            return cl.m_clResultat.has_value();
        };
        m_pfnLivre = [](CChampThread&, CChampThreadCell& clCellule, int) {
            auto& cl = static_cast<CCellule&>(clCellule);
            cl.m_clDialogue.RecoitImage(*cl.m_pclVignette, std::any_cast<const CAny&>(cl.m_clResultat));
            cl.m_clResultat.reset();
        };
    }

private:
    CFEditeListePlan& m_clDialogue;
    // The cell holds on to the plane itself and not to a row number, as rows can move before the
    // picture arrives.
    const CVignette m_pclVignette;
};

CFEditeListePlan::CFEditeListePlan(CDocFenetre& clDoc, HWND hParent)
    : CFEditeListePlan_Common(u"EditeListePlan", hParent), m_clDoc(clDoc), m_clImages(*clDoc.pGetObjetFenetre())
{
}

CFEditeListePlan::~CFEditeListePlan() = default;

CKXDialog::tACTIONS CFEditeListePlan::pGetTableActions()
{
    static const CActions s_cl(CFEditeListePlan_Common::pGetTableActions(),
                               {{u"OnEditNomPlan", &CFEditeListePlan::OnEditNomPlan},
                                {u"OnSortieSaisieNom", &CFEditeListePlan::OnSortieSaisieNom}});
    return s_cl;
}

void CFEditeListePlan::nInitDialogue()
{
    constexpr int HAUTEUR_VIDE = 90; // for the sentence that says so
    const SIZE taille{nLitPropEntierChamp(IMAGE, PROP_LARGEURVIVANTE), nLitPropEntierChamp(IMAGE, PROP_HAUTEURVIVANTE)};
    if (const auto pclNue = m_clImages.pDessine(0, pHandleFenetre()))
        m_clImageIntervalle = clImageReduite(*pclNue, taille);
    // The base call has to come before tabGetListe() is read, since it is what fills the list.
    CFEditeListePlan_Common::nInitDialogue();
    if (tabGetListe().empty()) return void(EcritPropChamp(MAFENETRE, PROP_HAUTEURVIVANTE, HAUTEUR_VIDE));
    if (!m_clImages.bPretes()) return;
    m_pclVignettes = std::make_unique<CChampThread>();
    // Without the attachment the object is dropped, and the dialog goes on without pictures in its
    // plane rows.
    if (!m_pclVignettes->bAttache(ZONE)) return m_pclVignettes.reset();
    // The size must be set before the cells are added, because each cell reads it when it reduces
    // its picture.
    m_pclVignettes->m_tailleApercu = taille;
    for (const CVignette& pcl : tabGetListe())
        if (pcl->bEstPlan()) m_pclVignettes->AjouteCellule(clCreeCompte<CCellule>(*this, pcl).pclGet());
}

// The row may be elsewhere by now, or gone while it is dragged.
void CFEditeListePlan::RecoitImage(CPlanVignette& cl, const CAny& clImage)
{
    const CContexteElementTemporaire clContexte(this);
    // The picture stays with the plane even if no row shows it at the moment.
    cl.clImage = clImage;
    if (const int nLigne = nChercheLigne(cl)) EcritValeurChampIndType7(IMAGE, nLigne, clImage);
}

// ---- Planes and their names -----------------------------------------------------------------------------------------

// Lists the planes that have a name or a control.
void CFEditeListePlan::ChargePlans(CVignettes& tabPlans)
{
    CObjetFenetre& clObjet = *m_clDoc.pGetObjetFenetre();
    const CEFenetre& clFenetre = *m_clDoc.pGetElementRacine();
    const CNomsPlans tabNoms = tabNomsFenetre(clFenetre);
    // The set merges both sources in ascending order and without duplicates. A name on plane 2 and
    // a control on planes 2 and 5 give rows for 2 and 5.
    std::set<int> tabNumeros;
    for (const auto& [nPlan, sNom] : tabNoms) tabNumeros.insert(nPlan);
    for (int i = 0; i < clObjet.nGetNbElements(); ++i)
        if (const CEBase& clElement = *clObjet.pGetElement(i); !clElement.bEstInterne())
            for (const int nPlan : tabLitPlans(clElement.LitPropValeur(PROP_PLAN)))
                if (nPlan > 0) tabNumeros.insert(nPlan);
    for (const int n : tabNumeros) tabPlans.push_back(pCreePlan(n, tabNoms.contains(n) ? tabNoms.at(n) : CXYString()));
}

// Whether a row shows its text or the input field depends on m_pclNommee alone. Callers therefore
// change that pointer first and fill the row again afterwards.
void CFEditeListePlan::RemplitNom(const CPlanVignette& cl, int nLigne)
{
    CFEditeListePlan_Common::RemplitNom(cl, nLigne);
    if (m_pclNommee.get() != &cl) return;
    constexpr int EFFACEE = 30;
    EcritPropChampInd(IMAGE, nLigne, 135, EFFACEE);
    AfficheMasqueChampInd(TEXTE, nLigne, false);
    AfficheMasqueChampInd(u"BtnEdit", nLigne, false);
    AfficheMasqueChampInd(SAISIE, nLigne, true);
}

void CFEditeListePlan::OnEditNomPlan()
{
    const int nLigne = nZoneRepeteeSelection(ZONE, 1);
    const CVignette pcl = pGetLigne(nLigne);
    // bTermineSaisieNom comes last, so an earlier name is only closed when the new row can really
    // be edited. If that name is refused, its field stays open and nothing else happens.
    if (!pcl || !pcl->bEstPlan() || pcl == m_pclNommee || !bTermineSaisieNom()) return;
    nZoneRepeteeDeselectionne(ZONE);
    nZoneRepeteeSelectionne(ZONE, nLigne);
    m_pclNommee = pcl;
    EcritValeurChampInd(SAISIE, nLigne, pcl->sNom);
    RemplitLigne(*pcl, nLigne);
    // The focus comes after RemplitLigne, which makes the field visible.
    nChampDonneFocus(SAISIE);
}

// An empty name is always accepted. Another must differ from the current names of the other
// planes, and must be free in the window unless a listed plane bore it at the start. So when plane
// 1 gives up "A", plane 2 can take it, although the document still has "A" on plane 1.
bool CFEditeListePlan::bNomAccepte(const CXYString& sNom) const
{
    if (sNom.bEstVide()) return true;
    const bool bPris = std::ranges::any_of(
        tabGetListe(), [&](const CVignette& pcl) { return pcl != m_pclNommee && bMemeNom(pcl->sNom, sNom); });
    const bool bAncien = std::ranges::any_of(tabGetListe(), [&](const CVignette& pcl) {
        return pcl->nInitial > 0 && bMemeNom(m_clDoc.pGetElementRacine()->sGetNomPlan(pcl->nInitial), sNom);
    });
    return !bPris &&
           (bAncien || !m_clDoc.pGetObjetFenetre()->bAppliqueNomElement(m_clDoc.pGetElementRacine(), sNom, 0));
}

bool CFEditeListePlan::bTermineSaisieNom()
{
    if (!m_pclNommee) return true;
    const int nLigne = nChercheLigne(*m_pclNommee);
    CXYString sSaisi = sLitValeurChampInd(SAISIE, nLigne);
    sSaisi.SupprimeEspaces();
    // The cleaned name is both tested and stored, so the user may get back something slightly
    // different from what was typed.
    const CXYString sNom = sNomElementValide(sSaisi);
    if (!bNomAccepte(sNom)) {
        nMessageHote(pHandleFenetre(), TEXTE_NOMENCONFLIT, MB_OK);
        return false;
    }
    // The pointer is cleared before the row is filled, so that RemplitNom leaves the text visible.
    // On a conflict it stays set, and the false result stops the caller.
    const CVignette pcl = std::exchange(m_pclNommee, nullptr);
    pcl->sNom = sNom;
    RemplitLigne(*pcl, nLigne);
    return true;
}

void CFEditeListePlan::OnSortieSaisieNom()
{
    if (!bTermineSaisieNom()) nChampDonneFocus(SAISIE);
}

bool CFEditeListePlan::bAbandonneSaisieNom()
{
    // The typed text is never copied to sNom, so filling the row brings the former name back.
    const CVignette pcl = std::exchange(m_pclNommee, nullptr);
    if (pcl) RemplitLigne(*pcl, nChercheLigne(*pcl));
    return pcl != nullptr;
}

// ---- Changes --------------------------------------------------------------------------------------------------------

void CFEditeListePlan::AjouteModifOrdre(CPileFoncUtilGrp& clPile) const
{
    // Collects a pair of old and new number for each plane that moved. Exchanging 2 and 3 gives
    // (2, 3) and (3, 2), while plane 1 adds nothing.
    std::vector<CFoncModifieOrdrePlans::STActionOrdrePlan> tabActions;
    for (const CVignette& pcl : tabGetListe())
        if (pcl->bEstPlan() && pcl->nNumero != pcl->nInitial) tabActions.push_back({pcl->nInitial, pcl->nNumero});
    if (!tabActions.empty()) clPile.Empile(std::make_unique<CFoncModifieOrdrePlans>(std::move(tabActions)));
}

void CFEditeListePlan::AjouteModifNoms(CPileFoncUtilGrp& clPile) const
{
    // The names are keyed by the new numbers and compared with those of the document. A named
    // plane that moves from 2 to 3 thus counts as a change of names too, even if nobody typed
    // anything.
    CNomsPlans tabNoms;
    for (const CVignette& pcl : tabGetListe())
        if (pcl->bEstPlan() && !pcl->sNom.bEstVide()) tabNoms[pcl->nNumero] = pcl->sNom;
    if (tabNoms != tabNomsFenetre(*m_clDoc.pGetElementRacine()))
        clPile.Empile(std::make_unique<CModifPropFenetre>(PROP_ATTNOMPLANS, clValeurNoms(tabNoms), 0));
}

void CFEditeListePlan::Valide()
{
    if (!bTermineSaisieNom()) return;
    auto pclPile = std::make_unique<CPileFoncUtilGrp>(u"");
    AjouteModifOrdre(*pclPile);
    AjouteModifNoms(*pclPile);
    // Calls the pilot's Annule directly, because the nearer override would first end a drag or a
    // name instead of closing.
    if (!pclPile->bContientFonctionnalites()) return CKXDialogPilot::Annule();
    m_pclModifications = std::move(pclPile);
    CKXDialogPilot::Valide();
}

void CFEditeListePlan::ExecuteModifications()
{
    // The move empties the pointer, so a second call does nothing, as does a call after a
    // cancelled dialog.
    if (m_pclModifications) m_clDoc.bExecuteFoncUtil(std::move(m_pclModifications), nullptr);
}
