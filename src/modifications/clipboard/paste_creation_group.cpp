// Groups of this editor's controls: they come as one block, with their code and files, and keep what binds them to each
// other.

#include "modifications/clipboard/paste_creation.h"

#include "base/buffers/buffer_variants.h"
#include "base/buffers/checked_fields.h"
#include "base/buffers/growable_buffer.h"
#include "base/containers/name_tables.h"
#include "base/host/host_services.h"
#include "base/text/text_helpers.h"
#include "binding/model/element_references.h"
#include "editing/transfer/clipboard_copy.h"
#include "elements/base/code_node.h"
#include "elements/base/element_types.h"
#include "elements/containers/tables/looper_element.h"
#include "elements/containers/tables/table_column_element.h"
#include "elements/containers/tables/table_element_base.h"
#include "elements/controls/input/edit_control_element.h"
#include "elements/names/name_scope.h"
#include "elements/properties/anchoring_values.h"
#include "elements/window/docked_bars.h"
#include "elements/window/menu_option_elements.h"
#include "elements/window/window_element.h"
#include "features/arrange/place_in_order.h"
#include "features/layouts/layout_property_overrides.h"
#include "modifications/clipboard/pasted_code.h"
#include "modifications/clipboard/pasted_files.h"
#include "modifications/clipboard/pasted_queries.h"
#include "modifications/controls/container_association.h"
#include "modifications/controls/control_creation_helper.h"
#include "modifications/controls/indexed_control_switch.h"
#include "modifications/geometry/moving_selection.h"
#include "modifications/menus/context_menus.h"
#include "modifications/menus/pasting_menu_options.h"
#include "modifications/properties/control_property_change.h"
#include "module/services/static_registrations.h"
#include "module/services/window_kinds.h"
#include "objects/layouts/layout_manager.h"
#include "objects/layouts/layout_properties.h"
#include "objects/platforms/length_scaling.h"
#include "objects/window/element_creation.h"
#include "objects/window/window_object_manipulator.h"
#include "platform/host/interface/code/object_code.h"
#include "platform/host/interface/project/group_service.h"
#include "platform/host/interface/tools/paste.h"
#include "platform/live/interface/live_layouts.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/style_places.h"
#include "platform/live/interface/type_codes.h"
#include "templates/model/default_look.h"
#include "templates/model/template_layers.h"
#include "templates/model/template_source.h"
#include "view/document/window_document.h"
#include "view/document/window_document_factory.h"

#include <algorithm>
#include <cstring>
#include <map>
#include <unordered_map>
#include <unordered_set>

using CSurcharge = CFoncSurchargePropChampAgencement;

namespace {
// bColleChampsGroupe and bColleMenusContextuels both report this error, when a control or a menu
// in the group can't be read.
constexpr int ERREUR_COLLE = 3550011;
constexpr int ENTREE_FENETRE = 7;

// One type serves as both hash and equality of the maps below. Both go by the logical comparison
// of names, so two spellings that compare as equal must also hash alike, or a lookup would miss
// one of them.
struct CMemeNom
{
    std::size_t operator()(const CXYString& sNom) const { return nHacheNomLogique(sNom); }
    bool operator()(const CXYString& a, const CXYString& b) const { return nCompareNomLogique(a, b) == 0; }
};

// Reads the start of a data block as a plain value. A longer block is accepted, so a POINT can be
// read from the head of the block whose sixth integer RangeArrivees uses. A missing or shorter
// block gives false and leaves the value as it was: callers count on this when they set a default
// first. T must be trivially copyable.
template <class T>
bool bLitValeur(const IKXGroup& clGroupe, int nEntree, int nNumero, T& valeur)
{
    CSimpleBuffer clDonnees;
    if (!clGroupe.bLitDonnee(nEntree, nNumero, clDonnees) || clDonnees.nGetTaille() < sizeof valeur) return false;
    std::memcpy(&valeur, clDonnees.pGetDonnees(), sizeof valeur);
    return true;
}

// The size is in bytes, and an odd one at the end is dropped: 7 bytes give 3 characters. As the
// result is built from a zero-terminated pointer, the text ends at its first zero, and a stored
// terminator doesn't become part of it.
CXYString sLitTexteEntree(const IKXGroup& clGroupe, int nEntree, int nNumero)
{
    CSimpleBuffer clDonnees;
    if (!clGroupe.bLitDonnee(nEntree, nNumero, clDonnees) || clDonnees.bEstVide()) return {};
    std::u16string sTexte(clDonnees.nGetTaille() / sizeof(char16_t), u'\0');
    std::memcpy(sTexte.data(), clDonnees.pGetDonnees(), sTexte.size() * sizeof(char16_t));
    return sTexte.c_str();
}

// With those that lie in them, which come later in the list.
template <class T, class F>
void Ecarte(std::vector<T>& tabArrivees, F&& fEcarte)
{
    // The discarded elements are only noted during the loop and removed after it. The walk up the
    // parents of later elements still passes through them, so they must stay alive until then. The
    // list must have parents before their contents, which the sort at the end of bLitArrivees
    // provides.
    std::unordered_set<const CElementSelection*> tabEcartes;
    for (T& st : tabArrivees) {
        const CElementSelection* pcl = st.pclElement->pGetParent();
        while (pcl && !tabEcartes.contains(pcl)) pcl = pcl->pGetParent();
        // For contents of a discarded element the test isn't called at all, so no wizard comes up
        // for a control that goes with its container anyway.
        if (pcl || fEcarte(st)) tabEcartes.insert(st.pclElement.get());
    }
    std::erase_if(tabArrivees, [&](const T& st) { return tabEcartes.contains(st.pclElement.get()); });
}

// A column is built with its table as parent and takes over the table's layouts before it reads
// its own data. The result is null when the data can't be read, which makes bLitArrivees give up
// the whole paste.
std::unique_ptr<CEBase> pLitColonne(IKXGroup& clGroupe, int nEntree, CEBase& clTable)
{
    auto pclColonne = std::make_unique<CEColonneDeTable>(&clTable, nullptr);
    pclColonne->CopieAgencementsDe(clTable);
    CXError clErreur;
    if (pclColonne->nRelitElementDeclare(clGroupe, nEntree, clErreur) < 0) return nullptr;
    return pclColonne;
}

// The copy of one member of an array belongs to none; arrays in what was copied are arrays of their own.
void FormeTableaux(CEBase& clElement)
{
    // The first member met of each array, by the name relative to the copied element, so that
    // arrays of different contents stay apart.
    std::unordered_map<CXYString, CEChampSaisie*, CMemeNom, CMemeNom> tabPremiers;
    for (CEBase* pcl : tabGetArbre(clElement)) {
        CEChampSaisie* pclSaisie = pcl->pCastCEChampSaisie();
        int nIndice = pclSaisie ? pclSaisie->nGetIndice() : 0;
        if (nIndice == 0) continue;
        // The copied element itself leaves its array and keeps its name as a single control. The
        // index is passed along since it was read before the array is left.
        if (pcl == &clElement) {
            pclSaisie->QuitteTableau(nIndice, pclSaisie->sGetNom());
            continue;
        }
        // The entry is null for the first member, which thus starts a new array, and is then set
        // to it. With members 1, 2 and 3 in a copied container, 1 is joined to nothing, then 2 and
        // 3 are joined to 1. As this is a reference into the map, setting it is enough for the
        // later ones.
        CEChampSaisie*& pclPremier = tabPremiers[pclSaisie->NomRelatif(&clElement)];
        pclSaisie->IntegreTableau(pclPremier, nIndice);
        if (!pclPremier) pclPremier = pclSaisie;
    }
}

// True for an array member other than the main one. tabGetHomonymes leaves these out, so that an
// array isn't renamed once for each member.
bool bMembreSuivant(CEBase& clElement)
{
    const CEChampSaisie* pclSaisie = clElement.pCastCEChampSaisie();
    return pclSaisie && !pclSaisie->bEstElementPrincipal();
}

CXYString sRenommeCopie(CDocEdite& clDoc, CEBase& clElement)
{
    // Stands for the whole function: the copy is renamed while this object lives.
    const CRenommageDeCopies clCopies;
    // The name goes in as the one the copy has now and comes back as one that is free in the scope
    // of the element. The caller gets it so as to note the pair of old and new names for
    // CorrigeReferencesNoms.
    CXYString sNom = clElement.sGetNom();
    clDoc.pGetObjetFenetre()->CalculeNomUnique(pPorteeDuNom(clElement), sNom,
                                               NOM_RECHERCHE | NOM_DEPUIS_MARQUE | NOM_TOUJOURS_NOUVEAU);
    clDoc.RenommeElement(clElement, sNom);
    clDoc.pGetObjetFenetre()->DeclareElement(clElement); // a namesake may have taken its place in the code
    return sNom;
}

// Goes through all children too, as a control inside a pasted container can have a link of its
// own.
void VideLienExterne(CEBase& clElement)
{
    clElement.clGetLienExterne().Vide();
    for (int i = 0; i < clElement.nGetNbEnfants(); ++i) VideLienExterne(*clElement.pGetEnfantBase(i));
}

// Copies of grouped controls are grouped with each other.
void ReprendRegroupements(const IKXGroup& clGroupe, const CIdentitesLues& tabIdentites)
{
    // Layout of one record in the group's data: the identifier of an element as it was when
    // copied, then that of its group. The size of this struct is the step of the loop below, so
    // its fields must stay as they are.
    struct stPAIRE
    {
        std::uint64_t qwElement, qwGroupe;
    } st;
    CSimpleBuffer clPaires;
    // The pairs are kept with the first entry, for the whole group of copied controls. Without
    // entries there is nothing to ask for.
    if (clGroupe.nGetNbEntrees() == 0 || !clGroupe.bLitDonnee(0, DONNEEGROUPE_REGROUPEMENTS, clPaires)) return;
    std::unordered_map<std::uint64_t, CEBase*> tabPremiers; // by group
    // A cut record at the end is ignored: of 40 bytes, two records of 16 are read and the last 8
    // are left.
    for (std::size_t n = 0; n + sizeof st <= clPaires.nGetTaille(); n += sizeof st) {
        std::memcpy(&st, clPaires.pGetDonnees() + n, sizeof st);
        const auto it = tabIdentites.find(st.qwElement);
        if (it == tabIdentites.end()) continue;
        // The first copy of a group is only remembered, the later ones are merged with it. From
        // the pairs (A, 1), (B, 1), (C, 2), B joins A while C stays alone, as no other copy of its
        // group came along.
        const auto [itPremier, bPremier] = tabPremiers.emplace(st.qwGroupe, it->second);
        if (!bPremier) it->second->FusionneGroupe(itPremier->second);
    }
}

// In another layout than the one in which it was copied, it comes as its original stands there.
void SuitAgencement(IKXGroup& clGroupe, int nEntree, CEBase& clElement, std::uint64_t qwAgencement)
{
    // No place is found when the group holds none for the layout shown, and the element then stays
    // as it was read.
    const std::optional<RECT> rc = rcLitPlace(clGroupe, nEntree, qwAgencement);
    CSimpleBuffer clPlace;
    if (!rc || !clGroupe.bLitDonnee(nEntree, DONNEEGROUPE_NOMBRE, clPlace)) return;
    // The size comes before the position, and only when it differs, so that an element of the same
    // size is merely moved.
    if (rc->GetTaille() != clElement.GetTaille()) clElement.ModifieTaille(rc->GetTaille(), true);
    clElement.Deplace({rc->left, rc->top});
    std::memcpy(clPlace.pGetDonnees(), &*rc, sizeof *rc);
    // The place is written back to the group as well, since PlaceArrivees and bPrendRevenu read it
    // from there and not from the element. Without this they would reckon with the place in the
    // layout of the copy.
    clGroupe.FixeDonnee(nEntree, DONNEEGROUPE_NOMBRE, clPlace.pGetDonnees(), clPlace.nGetTaille());
}

// What is pasted has in the other layouts what its original had there, as far from it as it is here.
void ReprendAgencements(const IKXGroup& clGroupe, CEFenetre& clFenetre, const CListeElementsBase& tabColles,
                        const CIdentitesLues& tabIdentites)
{
    const CAgencementEdManager& clManager = clFenetre.clGetAgencements();
    CSimpleBuffer clDonnees;
    // Without a current layout there is no value to compare with, so nothing is taken over. As
    // with the regroupings, the data lie with the first entry.
    if (!clManager.pGetCourant() || clGroupe.nGetNbEntrees() == 0 ||
        !clGroupe.bLitDonnee(0, DONNEEGROUPE_AGENCEMENTS, clDonnees))
        return;
    std::unordered_set<const CEBase*> tabArrives; // other elements that were read may be gone
    const auto Ajoute = [&](auto&& fAjoute, const CEBase& cl) -> void {
        tabArrives.insert(&cl);
        for (int i = 0; i < cl.nGetNbEnfants(); ++i) fAjoute(fAjoute, *cl.pGetEnfantBase(i));
    };
    for (const CEBase* pcl : tabColles) Ajoute(Ajoute, *pcl);

    // Keyed by copy and property, with the values of the original in each layout. The map sorts by
    // the copy first, so all properties of one copy follow each other, which the loop that fills
    // tabCopies relies on.
    std::map<std::pair<CEBase*, int>, std::vector<std::pair<std::uint64_t, CAny>>> tabValeurs; // by layout
    CKXBufferOwnerMemory clBuffer(clDonnees.pGetDonnees(), clDonnees.nGetTaille());
    try {
        // Each record has the element's identifier, the layout's identifier, the property and its
        // value. The value must be read even when the element isn't among the pasted ones, since
        // its length is only known by reading it and the next record starts behind it.
        while (clBuffer.nGetReste() > 0) {
            const auto it = tabIdentites.find(qwLitEntier64(clBuffer));
            const std::uint64_t qwAgencement = qwLitEntier64(clBuffer);
            const int nId = clBuffer.LitEntier();
            CAny clValeur;
            clValeur.nLitDepuisBuffer(clBuffer);
            if (it != tabIdentites.end() && tabArrives.contains(it->second))
                tabValeurs[{it->second, nId}].emplace_back(qwAgencement, std::move(clValeur));
        }
    } catch (const CErreurLectureBuffer&) {
        // Nothing has been changed up to here, so data that end too early leave the pasted
        // elements as they are instead of with half of their layouts.
        return; // the data of another program are cut short
    }
    const auto pGetValeur = [](const auto& tabSiennes, std::uint64_t qwAgencement) {
        const auto it = std::ranges::find(tabSiennes, qwAgencement, &std::pair<std::uint64_t, CAny>::first);
        return it == tabSiennes.end() ? nullptr : &it->second;
    };
    const std::uint64_t qwCourant = clManager.qwGetCourant();
    // A property without a value for the current layout is dropped: there would be nothing to
    // measure the difference from. The loop below counts on this when it uses the value of the
    // current layout without a check.
    std::erase_if(tabValeurs, [&](const auto& st) { return !pGetValeur(st.second, qwCourant); });

    CListeElementsBase tabCopies;
    // Comparing with the last one is enough to list each copy once, given the order of the map.
    for (const auto& [stQuoi, tabSiennes] : tabValeurs)
        if (tabCopies.empty() || tabCopies.back() != stQuoi.first) tabCopies.push_back(stQuoi.first);
    CListeSubAgencement tabPropres;
    // The overrides are prepared for all copies before values are set in the layouts further down,
    // and tabPropres collects them for the call at the end that links equal ones again.
    for (const int nId : {PROP_XINITIAL, PROP_LARGEURINITIALE})
        CSurcharge::bPrepareSurcharges(clFenetre, tabCopies, nId, tabPropres);
    CSurcharge::AppliqueSurcharges(clFenetre, tabPropres, true);
    for (const auto& [stQuoi, tabSiennes] : tabValeurs) {
        const auto [pclCopie, nId] = stQuoi;
        const CAny& clIci = *pGetValeur(tabSiennes, qwCourant);
        CAny clCopie;
        if (!bLitValeurAgencement(*pclCopie, nId, clCopie)) continue;
        // Elements inside a pasted one take the value that their original has here. The pasted
        // ones themselves keep theirs, since the paste has just given them a place of their own.
        if (!std::ranges::count(tabColles, pclCopie) && !clCopie.bEgal(clIci)) { // lies in one
            pclCopie->bEcritProp(nId, clIci);
            clCopie = clIci;
        }
        const bool bPlace = nId == PROP_XINITIAL || nId == PROP_YINITIAL;
        // How far the copy is from its original in the current layout; it counts for positions
        // only. If the original is at 100 here and the copy at 120, the difference is 20, and an
        // original at 50 in another layout puts the copy at 70 there. Other properties are taken
        // over unchanged.
        const int nEcart = bPlace ? clCopie.nVersEntier() - clIci.nVersEntier() : 0;
        for (const auto& cl : clManager.tabGetAgencements()) {
            const CAny* pcl = pGetValeur(tabSiennes, cl->qwGetIdentifiant());
            // The current layout, and those for which the original has no value, get what the copy
            // has now.
            const bool bComme = !pcl || cl->qwGetIdentifiant() == qwCourant;
            cl->clGetExec().FixeValeur(pclCopie->pGetObjetAssocie(), nId,
                                       bComme   ? clCopie
                                       : bPlace ? CAny(pcl->nVersEntier() + nEcart)
                                                : *pcl);
        }
        // Writing the property into the layouts isn't enough for visibility: the state of the
        // element itself is brought in line here.
        if (nId == PROP_VISIBLEINITIAL) MajEtatVisibilite(*pclCopie);
    }
    CSurcharge::ReassocieProprietesIdentiques(clFenetre, tabPropres);
}

// Tool bars and ribbons belong at their side of the window, wherever they were put down.
void AncreBarre(CEFenetre& clFenetre, CEBase& clBarre)
{
    RECT rc = clBarre.GetRect();
    if (clBarre.nGetTypeElement() == TYPE_RUBAN)
        rc = rcRuban(clFenetre, rc.nHauteur());
    else if (clBarre.nGetTypeElement() == TYPE_BARREOUTIL) {
        // A rectangle of the bar's size at the origin, which the window then moves to the proper
        // side. The bar's own rectangle is left alone until it is known whether it is docked.
        RECT rcBord{0, 0, rc.nLargeur(), rc.nHauteur()};
        clFenetre.AjustePositionBarreOutil(rcBord, clBarre);
        if (clBarre.nLitProp(PROP_ATTPOSITIONDOCK) <= BORD_DROITE) rc = rcBord; // other bars float
    } else
        return;
    // Reached for ribbons and tool bars only. A floating bar gets the rectangle it had, and the
    // window is laid out again in either case.
    clBarre.ModifieRect(rc);
    clFenetre.AppliquePosition(false);
}
} // namespace

// ---- The whole group ------------------------------------------------------------------------------------------------

bool CFoncColleDataObjetCreation::bColleGroupe(CDocEdite& clDoc)
{
    // The group is read from the clipboard's memory only when there is none yet, so a group that
    // was set before is used as it is. Without the service or a readable group nothing is pasted.
    auto* pclGroupes = nAppelleApplicationHote<IServiceGroupesHote>(SERVICE_GROUPES);
    if (!m_pclGroupe && pclGroupes) m_pclGroupe = pclGroupes->pLitGroupe(m_stMedium.hGlobal);
    if (!m_pclGroupe) return false;
    // Comes before the entries are looked at, as the conversion may put another group in place of
    // this one.
    ConvertitGroupe(clDoc);
    int nFenetre = -1;
    // Going from the end to the start without stopping leaves the first window entry in nFenetre,
    // or -1 when there is none.
    for (int i = m_pclGroupe->nGetNbEntrees() - 1; i >= 0; --i)
        if (m_pclGroupe->nGetGenreEntree(i) == ENTREE_FENETRE) nFenetre = i;
    // The controls come before the window, because ColleFenetre corrects the combos among
    // m_tabColles. The host gets its turn with an empty result only when the group holds no window
    // either.
    const bool bColle = bColleChampsGroupe(clDoc, nFenetre < 0);
    if (nFenetre >= 0) ColleFenetre(clDoc, nFenetre); // nothing of it to undo here
    return bColle;
}

// Control templates that show each other, at whatever depth, would never be up to date.
static bool bCreeCycle(CObjetFenetre& clObjet, CEBase& clElement)
{
    // The whole tree is searched, since a container can hold a control that shows a template at
    // any depth. One that isn't accepted is enough to refuse the element.
    return std::ranges::any_of(tabGetArbre(clElement), [&](const CEBase* pcl) {
        const CTemplateBase* pclModele = pGetTemplatePorte(*pcl);
        return pclModele && !bAccepteModele(clObjet, pclModele->sGetNom());
    });
}

void CFoncColleDataObjetCreation::EcarteArrivees(CDocEdite& clDoc, std::vector<stARRIVEE>& tabArrivees) const
{
    CEBase& clConteneur = clGetConteneur(clDoc);
    CObjetFenetre& clObjet = *clDoc.pGetObjetFenetre();
    // True when the window already has an element of this name from the same template as the
    // copied one. An entry without a template path is an ordinary control and is kept.
    const auto bDejaDuModele = [&](const stARRIVEE& st) {
        const CXYString sChemin = sLitTexteEntree(*m_pclGroupe, st.nEntree, DONNEEGROUPE_CALQUE);
        if (sChemin.bEstVide()) return false;
        const CEBase* pcl = clObjet.pChercheElementParNom(m_pclGroupe->sGetNomEntree(st.nEntree).sGetChaine());
        return pcl && pcl->pGetTemplate() && pcl->pGetTemplate()->sGetCheminTemplate() == sChemin;
    };
    // Settled before any is discarded. If each of the arrivals is in the window by its template,
    // all are kept as new copies; if only some are, these are left out and the others are pasted.
    const bool bSeulsDuModele = std::ranges::all_of(tabArrivees, bDejaDuModele); // a second copy is wanted
    Ecarte(tabArrivees, [&](stARRIVEE& st) {
        if (!bSeulsDuModele && bDejaDuModele(st)) return true;
        if (bCreeCycle(clObjet, *st.pclElement)) return true;
        // Only those that go directly into the target are tested here. For those inside another
        // arrival bLitArrivees has already asked the new parent.
        if (st.pclElement->pGetParent() == &clConteneur && !clConteneur.bAccepteEnfant(*st.pclElement)) return true;
        // The wizard comes last since it can ask the user something, which would be pointless for
        // a control that one of the tests above refuses. The count is still that of the full list,
        // as the discarded ones are removed after the loop.
        return m_nGenreColle == COLLE_ASSISTANT && !bAppliqueDragAssistant(clDoc, st, tabArrivees.size() == 1);
    });
}

void CFoncColleDataObjetCreation::RangeArrivees(std::vector<stARRIVEE>& tabArrivees) const
{
    // Containers come before what lies in them, because of the level, and neighbours follow in
    // their former rank. An entry without these data keeps rank 0, and the stable sort leaves
    // equal ones in the order they had.
    std::ranges::stable_sort(tabArrivees, {}, [&](const stARRIVEE& st) {
        int tabPlace[6]{}; // the rank among the neighbours comes last
        bLitValeur(*m_pclGroupe, st.nEntree, DONNEEGROUPE_NOMBRE, tabPlace);
        return std::pair(st.pclElement->nGetNiveau(), tabPlace[5]);
    });
}

void CFoncColleDataObjetCreation::MetArriveesAEchelle(std::span<const stARRIVEE> tabArrivees, int nPourcentage,
                                                      std::uint64_t qwAgencement)
{
    // True as soon as one of the arrivals has a place stored for the layout shown.
    const bool bAutreAgencement = std::ranges::any_of(tabArrivees, [&](const stARRIVEE& st) {
        return rcLitPlace(*m_pclGroupe, st.nEntree, qwAgencement).has_value();
    });
    // Zero means that the scale of the source isn't known: that of the target is then used, so
    // nothing is scaled.
    if (!m_nPourcentageTextes) m_nPourcentageTextes = nPourcentage;
    for (const stARRIVEE& st : tabArrivees) MetAEchelle(*st.pclElement, m_nPourcentageTextes, nPourcentage);
    // Must follow the scaling above, which still needs the old value. Afterwards PlaceArrivees
    // divides by the same percentage that it multiplies by, so that the places SuitAgencement
    // takes from the group aren't scaled a second time.
    if (bAutreAgencement) m_nPourcentageTextes = nPourcentage; // the places are those of the layout that is shown
}

bool CFoncColleDataObjetCreation::bColleChampsGroupe(CDocEdite& clDoc, bool bSinonAlHote)
{
    std::vector<stARRIVEE> tabArrivees;
    CIdentitesLues tabIdentites;
    // All arrivals are read before the window is touched, so a control that can't be read leaves
    // nothing half pasted.
    if (!bLitArrivees(clDoc, tabArrivees, tabIdentites)) {
        clDoc.clGetErreur().nFixeErreurDef(gstErrorDef, ERREUR_COLLE);
        return false;
    }
    if (auto* pclHote = dynamic_cast<IColleHote*>(pGetApplicationHote());
        pclHote && bSinonAlHote && tabArrivees.empty())
        pclHote->ColleGroupe(*m_pclGroupe);
    CEBase& clConteneur = clGetConteneur(clDoc);
    const std::uint64_t qwAgencement = clDoc.pGetElementRacine()->clGetAgencements().qwGetCourant();
    MetArriveesAEchelle(tabArrivees, nGetPourcentageTextes(&clConteneur), qwAgencement);
    // Into a table only columns make sense, and these need neither a place nor an anchoring: the
    // rest of this function is for controls.
    if (CEChampTableBase* pclTable = clConteneur.pCastCEChampTableBase())
        return bColleColonnes(clDoc, *pclTable, tabArrivees);
    EcarteArrivees(clDoc, tabArrivees);
    // After the unwanted ones are gone and before PlaceArrivees, which reads the places that this
    // step writes to the group.
    for (const stARRIVEE& st : tabArrivees) SuitAgencement(*m_pclGroupe, st.nEntree, *st.pclElement, qwAgencement);
    if (!m_bMemePlace) PlaceArrivees(tabArrivees);
    MontreArrivees(clDoc, tabArrivees);
    // Each control would be compared with all the others: many keep the anchoring that they had among themselves.
    constexpr std::size_t COMPARAISONS_MAX = 20'000;
    // Comparisons grow with the arrivals times all controls there will be. 100 arrivals in a
    // container of 100 give 100 * 200 = 20,000 and switch the anchoring off; 99 give 99 * 199 =
    // 19,701 and keep it.
    if (tabArrivees.size() * (clConteneur.nGetNbEnfants() + tabArrivees.size()) >= COMPARAISONS_MAX) m_bAncrage = false;
    RangeArrivees(tabArrivees);
    std::unordered_map<const CEBase*, int> tabNumeros; // places in the order of the keyboard
    // Read before the controls join the window, so that GardeOrdreDesOriginaux gets the numbers
    // they brought along, whatever the insertion makes of them.
    for (const stARRIVEE& st : tabArrivees) tabNumeros[st.pclElement.get()] = st.pclElement->nLitProp(PROP_ORDRE);
    CMembresVenus tabMembres;
    std::map<const CEBase*, stANCRAGE> tabAncrages; // as they were where they come from
    SIZE decalage{};
    for (stARRIVEE& st : tabArrivees) {
        // The reference is taken before bInsereArrivee moves the pointer out of st; the element
        // itself stays where it is in memory. The anchoring is read before the insertion for the
        // same reason as the numbers above.
        CEBase& clElement = *st.pclElement;
        tabAncrages[&clElement] = stANCRAGE::stLit(clElement);
        if (!bInsereArrivee(clDoc, st)) return false;
        // The distance from the former place to the present one, for a control that was cut and
        // comes back. From (10, 20) to (40, 20) it is (30, 0).
        if (POINT pt; bPrendRevenu(st.nEntree, clElement, pt))
            decalage = {clElement.GetPosition().x - pt.x, clElement.GetPosition().y - pt.y};
        RejointTableau(clDoc, clElement, m_pclGroupe->sGetNomEntree(st.nEntree), tabMembres);
    }
    std::vector<stNUMEROLU> tabVenus;
    for (const stCOLLE& st : m_tabColles) tabVenus.push_back({st.pclElement, tabNumeros[st.pclElement]});
    GardeOrdreDesOriginaux(std::move(tabVenus));
    // Waits until all arrivals are in, since a control can name one that comes later and gets its
    // new name only then.
    CorrigeReferencesNoms();
    // With a single layout, or when nothing has moved, the place already reached is the right one.
    const bool bDeplace = clDoc.pGetElementRacine()->clGetAgencements().nGetNb() > 1 && decalage != SIZE{};
    if (bDeplace)
        for (CEBase* pcl : tabSansContenus(m_tabRevenus)) {
            // Returning controls go back to where they were, with their anchoring, before the
            // layouts are restored. ReprendAgencements then finds no difference from the original
            // and gives back the former places in all layouts. The move that follows brings them
            // to the new place, in the other layouts too. In the other order the distance would
            // count twice.
            const POINT pt = pcl->GetPosition();
            pcl->Deplace({pt.x - decalage.cx, pt.y - decalage.cy});
            tabAncrages[pcl].Ecrit(*pcl);
        }
    ReprendAgencements(*m_pclGroupe, *clDoc.pGetElementRacine(), tabGetElements(), tabIdentites);
    if (bDeplace)
        clDoc.bExecuteFoncUtilSansContexte(
            std::make_unique<CDeplaceSelection>(m_tabRevenus, decalage.cx, decalage.cy,
                                                DEPLACE_AGENCEMENTS | DEPLACE_GARDEPARENT),
            nullptr);
    return !m_tabColles.empty();
}

// What was cut and comes back under its name to its container only moves there, as by the mouse.
bool CFoncColleDataObjetCreation::bPrendRevenu(int nEntree, CEBase& clElement, POINT& ptAvant)
{
    std::uint64_t qwParent;
    // The stored identifier is that of the parent at the time of the copy. If it isn't the present
    // parent, the control has changed container and counts as new.
    if (!bLitValeur(*m_pclGroupe, nEntree, DONNEEGROUPE_PARENT, qwParent) ||
        qwParent != clElement.pGetParentBase()->qwGetIdentifiantUnique())
        return false;
    // A changed name tells that the original is still there, or that another control has taken its
    // name, so this is a copy. Tool bars are left out, since AncreBarre has given them their
    // place.
    if (clElement.sGetNomChemin() != m_pclGroupe->sGetNomEntree(nEntree) ||
        !bLitValeur(*m_pclGroupe, nEntree, DONNEEGROUPE_NOMBRE, ptAvant) ||
        !bProprieteAgencable(clElement, PROP_XINITIAL) || clElement.nGetTypeElement() == TYPE_BARREOUTIL)
        return false;
    m_tabRevenus.push_back(&clElement);
    return true;
}

// Controls of the host's other editors, such as those of a report.
void CFoncColleDataObjetCreation::ConvertitGroupe(CDocEdite& clDoc)
{
    constexpr int TYPES_FENETRE[] = {FENETRE_NORMALE, FENETRE_INTERNE, FENETRE_MODELE, FENETRE_MODELECHAMPS};
    auto* pclHote = dynamic_cast<IColleHote*>(pGetApplicationHote());
    const int nSource = static_cast<int>(m_stLienColle.dwGenre);
    // Groups from this editor's own window kinds need no conversion, nor can those of an unknown
    // source be converted. When the host returns nothing the group stays as it is.
    if (!pclHote || m_stLienColle.dwReserve || nSource == 0 || std::ranges::count(TYPES_FENETRE, nSource)) return;
    if (auto pclConverti = pclHote->pConvertitGroupe(nSource, clDoc.pGetObjetFenetre()->nGetType(), *m_pclGroupe))
        m_pclGroupe = std::move(pclConverti);
}

// In the order in which they can join the window. False when one can't be read.
bool CFoncColleDataObjetCreation::bLitArrivees(CDocEdite& clDoc, std::vector<stARRIVEE>& tabArrivees,
                                               CIdentitesLues& tabIdentites) const
{
    CEBase& clConteneur = clGetConteneur(clDoc);
    bool bActionBar = false;
    for (int i = 0; i < m_pclGroupe->nGetNbEntrees(); ++i) {
        // Entries with a parent, such as the menus of a control, are handled with the control they
        // belong to, by bColleMenusContextuels.
        if (m_pclGroupe->nGetGenreEntree(i) != ENTREEGROUPE_ELEMENT || m_pclGroupe->nGetParentEntree(i) >= 0) continue;
        const auto bDuType = [&](int nType) {
            return m_pclGroupe->wGetTypeEntree(i) == stGetTypeElement(nType).nGenreObjet;
        };
        if (bDuType(TYPE_ACTIONBAR)) { // the window has one of its own, or none
            bActionBar = true;
            continue;
        }
        const bool bColonne = bDuType(CEColonneDeTable::TYPE);
        // A column can't live outside a table, so elsewhere it is passed over without an error.
        if (bColonne && !clConteneur.pCastCEChampTableBase()) continue;
        auto pclElement = bColonne ? pLitColonne(*m_pclGroupe, i, clConteneur)
                                   : pCreeElementDepuisBuffer(*m_pclGroupe, i, &clConteneur, nullptr, &tabIdentites);
        if (!pclElement) return false;
        FormeTableaux(*pclElement);
        QuitteStylesOrigine(*pclElement, *m_pclGroupe);
        tabArrivees.push_back({std::move(pclElement), i});
    }
    // An action bar is skipped among other controls, but when nothing else was copied the paste
    // fails rather than seeming to have worked.
    if (bActionBar && tabArrivees.empty()) return false;
    // What lay in a control that comes along lies in its copy.
    for (stARRIVEE& st : tabArrivees) {
        std::uint64_t qwParent;
        if (!bLitValeur(*m_pclGroupe, st.nEntree, DONNEEGROUPE_PARENT, qwParent)) continue;
        // The identifiers in the map are those of the originals, so the parent found here is the
        // copy. This is a second pass because a parent can come later in the group than its
        // content.
        const auto it = tabIdentites.find(qwParent);
        CEBase* pclParent = it == tabIdentites.end() ? nullptr : it->second;
        // The parent must not be the element itself nor lie in it, which would close a circle, and
        // it must accept the element. Otherwise the element stays in the target container.
        if (pclParent && pclParent != st.pclElement.get() && !pclParent->bEstDescendantDe(st.pclElement.get()) &&
            pclParent->bEstConteneur() && pclParent->bAccepteEnfant(*st.pclElement))
            st.pclElement->FixeParent(pclParent);
    }
    ReprendRegroupements(*m_pclGroupe, tabIdentites);
    // Sorted after the parents are set, as these decide the levels. Ecarte and the insertion need
    // containers before their contents.
    std::ranges::stable_sort(tabArrivees, {}, [](const stARRIVEE& st) { return st.pclElement->nGetNiveau(); });
    return true;
}

// False when the user doesn't want the control after all.
bool CFoncColleDataObjetCreation::bAppliqueDragAssistant(CDocEdite& clDoc, stARRIVEE& st, bool bSeul) const
{
    constexpr int SANS_GABARIT = 0x1, SANS_ASSISTANT = 0x2;
    const CXYString sOptions = sLitTexteEntree(*m_pclGroupe, st.nEntree, DONNEEGROUPE_TEXTE);
    // The options are a number behind a '#': "#1" leaves out the default look, "#2" the wizard,
    // "#3" both. Text without the sign counts as 0, so both are applied.
    const int nOptions = sOptions.sGetChaine()[0] == u'#' ? _wtoi(sOptions.sGetChaine() + 1) : 0;
    if (!(nOptions & SANS_GABARIT)) AppliqueGabaritDefaut(*st.pclElement);
    // What lies in a control that the wizard replaces would lose its parent.
    if (!(nOptions & SANS_ASSISTANT) && !bSousPilotage() && (bSeul || !st.pclElement->bEstConteneur()))
        st.pclAssistant.reset(st.pclElement->pCreeAssistantCreation(&clDoc, hGetDernierePopupActive(), -1));
    // The wizard receives the owning pointer and can put another control in it, so the reference
    // below must be taken after this call.
    if (st.pclAssistant && !st.pclAssistant->bChoisit(st.pclElement)) return false;

    CEBase& clElement = *st.pclElement;
    // A size was drawn only when both sides are set, and it is for the control that goes directly
    // into the target, not for what lies in it.
    if (m_tailleColle.cx == 0 || m_tailleColle.cy == 0 || clElement.pGetParent() != &clGetConteneur(clDoc)) return true;
    clElement.ModifieTaille(m_tailleColle, false);
    // Controls that turn with their shape become vertical when drawn higher than wide: 20 by 100
    // is vertical, 100 by 20 is not.
    if (clElement.bOrientationSelonForme()) clElement.bEcritProp(PROP_VERTICAL, m_tailleColle.cx < m_tailleColle.cy);
    return true;
}

// All pasted controls move by the same distance, which brings the first copied one to the point: also where that isn't
// pasted, since their outlines are drawn so.
void CFoncColleDataObjetCreation::PlaceArrivees(std::vector<stARRIVEE>& tabArrivees) const
{
    if (tabArrivees.empty()) return;
    const int nPourcentage = nGetPourcentageTextes(tabArrivees.front().pclElement.get());
    // Brings a stored place to the scale of the target: at 150 % for a source of 100 %, 40 becomes
    // 60. The point is left as it was when the entry has none, so callers can put a fallback in
    // it.
    const auto bLitPlace = [&](int nEntree, POINT& pt) {
        if (!bLitValeur(*m_pclGroupe, nEntree, DONNEEGROUPE_NOMBRE, pt)) return false;
        pt = {MulDiv(pt.x, nPourcentage, m_nPourcentageTextes), MulDiv(pt.y, nPourcentage, m_nPourcentageTextes)};
        return true;
    };
    std::vector<RECT> tabRects;
    for (const stARRIVEE& st : tabArrivees) {
        const RECT rc = st.pclElement->GetRect();
        POINT pt{rc.left, rc.top};
        bLitPlace(st.nEntree, pt); // as it was in its window
        tabRects.push_back({pt.x, pt.y, pt.x + rc.nLargeur(), pt.y + rc.nHauteur()});
    }
    // The list is sorted by level by now, so the first copied control is found by its entry number
    // and not by its position.
    const auto itPremier = std::ranges::min_element(tabArrivees, {}, &stARRIVEE::nEntree);
    const RECT& rcPremier = tabRects[itPremier - tabArrivees.begin()];
    POINT ptPremier{rcPremier.left, rcPremier.top};
    // Looks for an earlier element of the group that was discarded or skipped; the first with a
    // readable place becomes the reference, otherwise the first arrival remains it.
    for (int i = 0; i < itPremier->nEntree; ++i)
        if (m_pclGroupe->nGetGenreEntree(i) == ENTREEGROUPE_ELEMENT && bLitPlace(i, ptPremier)) break;
    // With the reference at (100, 50) and the paste at (10, 10), all move by (-90, -40): a
    // neighbour at (130, 50) gets to (40, 10) and keeps its distance of 30.
    for (RECT& rc : tabRects) OffsetRect(&rc, m_ptColle.x - ptPremier.x, m_ptColle.y - ptPremier.y);
    const bool bGrandit = dynamic_cast<const CEChampZoneRepete*>(m_pclCible); // a looper's rows grow for what comes
    if (m_pclCible && !bGrandit) SortDesEntetes(*m_pclCible, tabRects);
    // Both lists have the same order, so nothing may be sorted or removed between filling tabRects
    // and this line.
    for (std::size_t i = 0; i < tabRects.size(); ++i) tabArrivees[i].pclElement->ModifieRect(tabRects[i]);
}

// What would lie beside a container that hides it comes in.
void CFoncColleDataObjetCreation::MontreArrivees(CDocEdite& clDoc, std::span<const stARRIVEE> tabArrivees)
{
    CEBase& clConteneur = clGetConteneur(clDoc);
    CListeElementsBase tabDedans;
    for (const stARRIVEE& st : tabArrivees)
        if (st.pclElement->pGetParent() == &clConteneur) tabDedans.push_back(st.pclElement.get());
    // One return point is worked out for all of them together before the first is moved; those
    // inside other arrivals follow their container.
    const POINT ptRetour = ptRetourDans(clConteneur, tabDedans);
    for (CEBase* pcl : tabDedans) RameneDans(clConteneur, ptRetour, *pcl);
}

// ---- One control ----------------------------------------------------------------------------------------------------

// Of the controls in it, those whose names the window has, too.
CListeElementsBase CFoncColleDataObjetCreation::tabGetHomonymes(const CDocEdite& clDoc, const CEBase& clElement)
{
    CListeElementsBase tabHomonymes;
    const auto Cherche = [&](auto&& fCherche, const CEBase& clParent) -> void {
        // The contents of an element in the root state aren't searched. The copied element itself
        // isn't tested, only what lies in it.
        for (int i = 0; !clParent.bTesteEtat(ETAT_RACINE) && i < clParent.nGetNbEnfants(); ++i) {
            CEBase& clEnfant = *clParent.pGetEnfantBase(i);
            // Sub-elements and further array members are not listed, but the search still goes
            // into them.
            if (!clEnfant.bTesteEtat(ETAT_SOUSELEMENT) && !bMembreSuivant(clEnfant) &&
                clDoc.pGetObjetFenetre()->pChercheElementParNom(clEnfant.sGetNom()))
                tabHomonymes.push_back(&clEnfant);
            fCherche(fCherche, clEnfant);
        }
    };
    Cherche(Cherche, clElement);
    return tabHomonymes;
}

bool CFoncColleDataObjetCreation::bInsereArrivee(CDocEdite& clDoc, stARRIVEE& stArrivee)
{
    CEBase& clElement = *stArrivee.pclElement;
    CopieFichiersDependances(clDoc, clElement, stArrivee.nEntree);
    if (!bColleMenusContextuels(clDoc, stArrivee.nEntree)) return false;
    ColleRequetesIntegrees(*m_pclGroupe, stArrivee.nEntree, *clDoc.pGetObjetFenetre(), clElement);
    if (m_nGenreColle != COLLE_SELECTEUR) VideLienExterne(clElement);

    // The names must be compared before the insertion: afterwards the window would find the new
    // children themselves under these names, and all would be renamed.
    const CListeElementsBase tabConflits = tabGetHomonymes(clDoc, clElement);
    if (!bInsereElement(clDoc, std::move(stArrivee.pclElement), false)) return false;
    if (clElement.pGetParent() == clDoc.pGetElementRacine()) AncreBarre(*clDoc.pGetElementRacine(), clElement);
    RestaureCode(clElement, stArrivee.nEntree);
    RenommeEnfants(clDoc, tabConflits);
    // Only a paste of copied controls goes on to the tracking identifier and the help number. In
    // the other cases the wizard, if there is one, does its remaining work now that the control is
    // in the window.
    if (m_nGenreColle != COLLE_GROUPE)
        return !stArrivee.pclAssistant || stArrivee.pclAssistant->bAppliqueModifications();
    stIDENTIFIANTSUIVI stSuivi;
    if (bLitValeur(*m_pclGroupe, stArrivee.nEntree, DONNEEGROUPE_SUIVI, stSuivi))
        clElement.stGetIdentifiantSuivi() = stSuivi;
    // Goes by the tracking identifier that may have been set just above, so the order matters. The
    // property is written only when it isn't 0 already.
    if (!clElement.bAIdentifiantSuivi() && !clElement.bPlateformeMobile() && clElement.nLitProp(PROP_NUMEROAIDE))
        clElement.bEcritProp(PROP_NUMEROAIDE, 0); // the help number belongs to the original
    return true;
}

// A menu that the window has already is used as it is there, by whatever name: it comes once, however many controls
// show it.
bool CFoncColleDataObjetCreation::bColleMenusContextuels(CDocEdite& clDoc, int nEntree)
{
    const CEFenetre& clFenetre = *clDoc.pGetElementRacine();
    // The entries that belong to a control follow it directly, so the first one without a parent
    // ends the search.
    for (int i = nEntree + 1; i < m_pclGroupe->nGetNbEntrees() && m_pclGroupe->nGetParentEntree(i) >= 0; ++i) {
        const CXYString sNom = m_pclGroupe->sGetNomEntree(i);
        const int nGenre = m_pclGroupe->nGetGenreEntree(i);
        // Files and queries are also kept below the control, but other methods paste them.
        if (nGenre == ENTREEGROUPE_FICHIER || nGenre == ENTREEGROUPE_REQUETE) continue;
        auto pclMenu = static_cast<CDocFenetre&>(clDoc).pCreeMenuContextuel(sNom);
        CEOptionMenu& clMenu = *pclMenu;
        if (clMenu.nRelitElementDeclare(*m_pclGroupe, i, clDoc.clGetErreur()) < 0) {
            clDoc.clGetErreur().nFixeErreurDef(gstErrorDef, ERREUR_COLLE);
            return false;
        }
        // The menu's identifier as it was copied, kept here since the identity is renewed further
        // down.
        const std::uint64_t qwMenu = clMenu.qwGetIdentifiantUnique();
        const CEBase* pclLa = nullptr;
        for (int n = 0; !pclLa && n < clFenetre.nGetNbMenusContextuels(); ++n)
            if (const CEBase* pcl = clFenetre.pGetElementListe(n); pcl->qwGetIdentifiantUnique() == qwMenu) pclLa = pcl;
        if (pclLa) {
            // The menu in the window can have been renamed since the copy. The pair of names lets
            // CorrigeReferencesNoms lead the pasted controls to it.
            if (!(pclLa->sGetNom() == sNom)) m_tabRenommes.push_back({sNom, pclLa->sGetNom()});
            continue;
        }
        clMenu.RenumeroteOptions(nullptr);
        clMenu.MajIdentifiant(true);
        clMenu.RenouvelleIdentite(true);
        // The unique identifier is put back after the identity was renewed, so that the search
        // above finds this menu when the next control of the group, or a later paste, brings it
        // again.
        clMenu.FixeIdentifiantUnique(qwMenu);
        CopieFichiersDependances(clDoc, clMenu, i);
        // Made before the menu joins the window, while a namesake found there can't yet be one of
        // the menu's own options. The renaming itself waits until the menu is in and has its code.
        const COptionsHomonymes clHomonymes(*clDoc.pGetObjetFenetre(), clMenu);
        // This takes the pointer over, and clMenu is used afterwards only when it succeeds. On
        // failure the menu is left out and the controls are pasted without it.
        if (!clDoc.bExecuteFoncUtilSansContexte(std::make_unique<CFoncAjoutMenuContextuel>(std::move(pclMenu)),
                                                nullptr))
            continue;
        RestaureCode(clMenu, i);
        for (const auto& [sAncien, sNouveau] : clHomonymes.Renomme()) m_tabRenommes.push_back({sAncien, sNouveau});
        if (!(clMenu.sGetNom() == sNom)) m_tabRenommes.push_back({sNom, clMenu.sGetNom()});
    }
    return true;
}

void CFoncColleDataObjetCreation::RestaureCode(const CEBase& clElement, int nEntree) const
{
    CSimpleBuffer clCode;
    // Code is handed over only to an element that has a code node, and only if some was copied
    // with it.
    if (bANoeudCode(clElement) && m_pclGroupe->bLitDonnee(nEntree, DONNEEGROUPE_CODE, clCode))
        clElement.TransmetCodeElement(clCode, m_pclGroupe->wGetTypeEntree(nEntree), false, nullptr, false);
}

void CFoncColleDataObjetCreation::RenommeEnfants(CDocEdite& clDoc, std::span<CEBase* const> tabHomonymes)
{
    for (CEBase* pclEnfant : tabHomonymes) {
        // The old name is copied before the renaming changes it.
        const CXYString sAncien = pclEnfant->sGetNom();
        m_tabRenommes.push_back({sAncien, sRenommeCopie(clDoc, *pclEnfant)});
    }
}

// Controls that name each other name the copies.
void CFoncColleDataObjetCreation::CorrigeReferencesNoms() const
{
    // Holds pointers into m_tabRenommes, which must not grow while the map is in use. If an old
    // name occurs twice, the first pair counts, since emplace doesn't replace it.
    std::unordered_map<CXYString, const CXYString*, CMemeNom, CMemeNom> tabNoms(m_tabRenommes.size());
    for (const stRENOMME& st : m_tabRenommes)
        if (!st.sAncien.bEstVide()) tabNoms.emplace(st.sAncien, &st.sNouveau);
    if (tabNoms.empty()) return;
    const auto pNouveau = [&](const CXYString& sNom) {
        const auto it = tabNoms.find(sNom);
        return it == tabNoms.end() ? nullptr : it->second;
    };
    const auto Corrige = [&](auto&& fCorrige, CEBase& clElement) -> void {
        RemplaceReferences(clElement, pNouveau);
        for (int i = 0; i < clElement.nGetNbEnfants(); ++i) fCorrige(fCorrige, *clElement.pGetEnfantBase(i));
    };
    // Goes through the pasted controls with all that they contain; the rest of the window keeps
    // its references, as it means the originals.
    for (const stCOLLE& st : m_tabColles) {
        Corrige(Corrige, *st.pclElement);
        if (m_nGenreColle == COLLE_SELECTEUR)
            RenommeDansCode(*st.pclElement, pNouveau); // written for these very controls
    }
}

// ---- A window -------------------------------------------------------------------------------------------------------

// Becomes a new window of its own: this one stays as it is.
void CFoncColleDataObjetCreation::ColleFenetre(CDocEdite& clDoc, int nEntree)
{
    // For a window entry the data that hold a control's parent are read as a size and a window
    // type. Without them the window counts as a normal one.
    struct stGENRE
    {
        DWORD dwTaille, dwTypeFenetre;
    } stGenre{0, FENETRE_NORMALE};
    bLitValeur(*m_pclGroupe, nEntree, DONNEEGROUPE_PARENT, stGenre);
    const int nType = static_cast<int>(stGenre.dwTypeFenetre);
    // A type without a document template of this kind gives null, and so does a window that can't
    // be opened: in both cases no window comes and the combos stay unchanged.
    auto* pclModele = dynamic_cast<CDocFenTemplate*>(pGetDocTemplateParType(nType));
    CDocEdite* pclNouveau =
        pclModele ? pclModele->pOuvreDepuisDonnees(*m_pclGroupe, nEntree, clDoc.clGetErreur()) : nullptr;
    if (!pclNouveau) return;
    // The window may have got another name than the combos that came with it know.
    const CXYString sAncien = m_pclGroupe->sGetNomEntree(nEntree), sNouveau = pclNouveau->pGetObjet()->sGetNom();
    // Only the combos pasted along with it are corrected, and of these only the ones whose popup
    // window is the copied one by its old name.
    for (const stCOLLE& st : m_tabColles)
        if (CEBase* pclColle = st.pclElement; pclColle->nGetTypeElement() == TYPE_COMBO &&
                                              bMemeNomStrict(pclColle->sLitProp(PROP_ATTFENETREPOPUP), sAncien))
            pclColle->bEcritProp(PROP_ATTFENETREPOPUP, sNouveau);
}

// Files of the pasted controls that lie outside the project, or are gone, are copied into it.
void CFoncColleDataObjetCreation::CopieFichiersDependances(CDocEdite& clDoc, CEBase& clElement, int nEntree) const
{
    CopieFichiersColles(clElement, *m_pclGroupe, nEntree, sGetRepertoireFichiers(*clDoc.pGetObjetFenetre()), true);
}
