/*
 * Keeps the parts of a pivot table in step with the objects of its live control. Measures fill the
 * first m_nMesures places of the child list and dimensions the rest, while the live control has a
 * list for each kind. An added part goes through AjouteEnfant, which picks its place, then
 * OnFilsAjoute, which updates the live list and the count; a swap changes both sides together. The
 * hierarchies live in a setting of the live control, and some values are adapted before the base
 * class stores them. Frames around the measures turn a drag into a change of size.
 */
#include "elements/containers/tables/olap_table_element.h"

#include "binding/model/pivot_hierarchy.h"
#include "dialogs/runtime/named_control_access.h"
#include "editing/trackers/element_trackers.h"
#include "elements/base/element_factory.h"
#include "elements/containers/tables/table_element_base.h"
#include "elements/looks/caption_positions.h"
#include "elements/looks/style_element_factory.h"
#include "modifications/common/stack_group.h"
#include "modifications/properties/control_property_change.h"
#include "module/services/resource_strings.h"
#include "module/services/static_registrations.h"
#include "platform/live/interface/olap_cube.h"
#include "platform/live/interface/property_ids.h"
#include "platform/windows/user.h"

#include <algorithm>

namespace {
const CTypeFabrique s_clType(CEChampTableOLAP::TYPE, pNouvelElement<CEChampTableOLAP>);

constexpr eListeVivante MESURES = eListeVivante::MESURES, DIMENSIONS = eListeVivante::DIMENSIONS;

bool bEstMesure(const CElementSelection& cl) { return cl.nGetType() == CEMesureOLAP::TYPE; }
} // namespace

CEChampTableOLAP::CEChampTableOLAP(CElementSelection* pclParent, IObjetVivant* pclVivant)
    : CTElementConteneur(pclParent, pclVivant)
{
    // Called in this constructor, where virtual calls already reach the overrides of this class;
    // in that of a base they would not.
    Construit();
}

void CEChampTableOLAP::InitialiseChamp(bool bNouveau)
{
    CTElementConteneur::InitialiseChamp(bNouveau);
    nSetEtat(dwGetEtat() | ETAT_GROUPANT | ETAT_RACINE | ETAT_DUNBLOC);
    // Only a table that isn't new has parts to match with live objects; the base has to be
    // initialised by then.
    if (!bNouveau) ReconstruitSousElements();
}

bool CEChampTableOLAP::bTypeCompatible(int nType) const
{
    constexpr int TABLE = 9;
    return nType == TABLE || nType == TYPE;
}

// ---- Children -------------------------------------------------------------------------------------------------------

template <class T>
T* CEChampTableOLAP::pCreePartie(IObjetVivant* pclVivant, int nIndice)
{
    // The smart pointer owns the part until it is in the child list, then lets go of it. A null
    // pclVivant comes with a new part, a set one with a part that the live control already has. An
    // index of -1 puts the part behind the others of its kind.
    auto pclPartie = std::make_unique<T>(this, pclVivant);
    pclPartie->CopieAgencementsDe(*this);
    pclPartie->InitialiseValeursAgencement(false, true);
    AjouteEnfant(pclPartie.get(), nIndice);
    return pclPartie.release();
}

// Elements that are there stand for the live objects that were read, and keep their own where none was.
template <class T>
void CEChampTableOLAP::ReprendParties(eListeVivante eListe, int nPremier, int nNb)
{
    IObjetVivant& clVivant = *pGetChampVivant();
    // With 3 elements and 2 live objects, the first two elements adopt those, and the third
    // inserts its own object at place 2. With 2 elements and 3 objects, the third object is left
    // to the loop below.
    for (int i = 0; i < nNb; ++i) {
        T& clPartie = static_cast<T&>(*pGetFils(nPremier + i));
        if (i < clVivant.nNb(eListe))
            clPartie.AdopteVivant(clVivant.pGet(eListe, i));
        else
            clVivant.Insere(eListe, i, clPartie.pGetObjetAssocie());
    }
    // The count is read again on each pass, so creating a part must not lengthen the live list:
    // OnFilsAjoute skips the insertion for an object whose parent is already the live control.
    for (int i = nNb; i < clVivant.nNb(eListe); ++i) pCreePartie<T>(clVivant.pGet(eListe, i), -1);
}

void CEChampTableOLAP::ReconstruitSousElements()
{
    // Measures have to come first: this call may create some and raise m_nMesures, which the next
    // call uses as the place of the first dimension.
    ReprendParties<CEMesureOLAP>(MESURES, 0, m_nMesures);
    ReprendParties<CEDimensionOLAP>(DIMENSIONS, m_nMesures, nGetNbDimensions());
}

bool CEChampTableOLAP::bAccepteColleDataObjet(std::span<const UINT> tabFormats) const
{
    return std::ranges::count(tabFormats, g_cfAnalyse) > 0;
}

std::pair<int, int> CEChampTableOLAP::GetIntervalleEnfant(const CElementSelection& clEnfant) const
{
    // Without any of its kind the last place is one before the first: with 2 measures and no
    // dimension, a dimension gets (2, 1). The last place plus one is then still the right place to
    // insert.
    return bEstMesure(clEnfant) ? std::pair(0, m_nMesures - 1) : std::pair(m_nMesures, nGetNbFils() - 1);
}

void CEChampTableOLAP::AjouteEnfant(CElementSelection* pclEnfant, int nIndice)
{
    if (!dynamic_cast<CEPartieOLAP*>(pclEnfant)) return;
    const auto [nPremier, nDernier] = GetIntervalleEnfant(*pclEnfant);
    pclEnfant->FixeParent(this);
    // An index outside its kind means the end of that kind. With 2 measures and 3 dimensions, a
    // measure sent to -1 or 4 goes to place 2, and a dimension sent to 1 goes to place 5.
    CTElementConteneur::AjouteEnfant(pclEnfant, nIndice < nPremier || nIndice > nDernier ? nDernier + 1 : nIndice);
}

void CEChampTableOLAP::OnFilsAjoute(CEBase* pclFils, int)
{
    const bool bMesure = bEstMesure(*pclFils);
    IObjetVivant* pclVivant = pclFils->pGetObjetAssocie();
    // An object that came from the live control is already in its list, and a second insertion
    // would double it. The others go in at their rank within their kind, which for a dimension is
    // its place less the measures before it.
    if (pclVivant->pGetParent() != pGetChampVivant())
        pGetChampVivant()->Insere(bMesure ? MESURES : DIMENSIONS, nIndiceFils(pclFils) - (bMesure ? 0 : m_nMesures),
                                  pclVivant);
    // Counted only now: AjouteEnfant relied on the old count to choose the place.
    m_nMesures += bMesure;
    // The number of frames follows from the number of measures, so a tracker that is shown has to
    // be made again, after the count has changed.
    if (bMesure && pGetTracker()) CreeTracker();
}

void CEChampTableOLAP::OnFilsRetire(CEBase* pclFils, int)
{
    const bool bMesure = bEstMesure(*pclFils);
    // The kind is taken from the element itself, as its place no longer tells it. The count then
    // drops before the frames are made again from it.
    pGetChampVivant()->Retire(bMesure ? MESURES : DIMENSIONS, pclFils->pGetObjetAssocie());
    m_nMesures -= bMesure;
    if (bMesure && pGetTracker()) CreeTracker();
}

// Dimensions only move with their axes.
int CEChampTableOLAP::DeplaceEnfant(CElementSelection* pclEnfant, int nIndice)
{
    const int nAvant = nIndiceFils(pclEnfant);
    if (!pGetMesure(nAvant)) return nAvant;
    // A target that is no measure means the last one, so a measure can't end up among the
    // dimensions.
    if (!pGetMesure(nIndice)) nIndice = m_nMesures - 1;
    // Swaps between neighbours shift those in between and keep their order: moving A of A B C from
    // 0 to 2 gives B A C, then B C A. Each swap updates the live list too. The place returned is
    // the old one.
    for (int i = nAvant; i < nIndice; ++i) EchangeMesures(i, i + 1);
    for (int i = nAvant; i > nIndice; --i) EchangeMesures(i, i - 1);
    return nAvant;
}

// The table is declared again behind its parts: they belong to its type.
void CEChampTableOLAP::DeclareElement(ICollecteurDeclaration& clCollecteur, const CXYString& sPrefixe)
{
    CTElementConteneur::DeclareElement(clCollecteur, sPrefixe);
    if (nGetNbFils() > 0) DeclareElementSeul(clCollecteur, sPrefixe);
}

// ---- Measures and dimensions ----------------------------------------------------------------------------------------

CEMesureOLAP* CEChampTableOLAP::pGetMesure(int nIndice) const
{
    // The upper bound matters for the cast: the child at m_nMesures is already a dimension.
    return nIndice < m_nMesures ? static_cast<CEMesureOLAP*>(pGetFils(nIndice)) : nullptr;
}

CEDimensionOLAP* CEChampTableOLAP::pGetDimension(int nIndice) const
{
    // The lower bound matters for the cast: -1 would otherwise give the last measure.
    return nIndice >= 0 ? static_cast<CEDimensionOLAP*>(pGetFils(m_nMesures + nIndice)) : nullptr;
}

CEMesureOLAP* CEChampTableOLAP::pCreeMesure(int nIndice) { return pCreePartie<CEMesureOLAP>(nullptr, nIndice); }

CEDimensionOLAP* CEChampTableOLAP::pCreeDimension(int nIndice, const stENTREEAXE& stEntree, const CXYString& sNom)
{
    // The index is turned from a rank among the dimensions into a place among all children. With 2
    // measures, -1 becomes 1, which lies before the first dimension and so means the end.
    auto* pclDimension = pCreePartie<CEDimensionOLAP>(nullptr, m_nMesures + nIndice);
    pclDimension->FixeNom(sNom);
    pclDimension->FixeEntreeAxe(stEntree);
    pclDimension->InitialiseNouvelElement();
    return pclDimension;
}

void CEChampTableOLAP::EchangeMesures(int i, int j)
{
    if (!pGetMesure(i) || !pGetMesure(j)) return;
    // The live list and the child list have to change together, since parts and live objects are
    // matched by place.
    pGetChampVivant()->Echange(MESURES, i, j);
    EchangeFils(i, j);
}

void CEChampTableOLAP::EchangeDimensions(int i, int j)
{
    if (!pGetDimension(i) || !pGetDimension(j)) return;
    // The live list counts dimensions from 0, the child list has the measures before them.
    pGetChampVivant()->Echange(DIMENSIONS, i, j);
    EchangeFils(m_nMesures + i, m_nMesures + j);
}

// ---- The cube -------------------------------------------------------------------------------------------------------

CHierarchiesOlap CEChampTableOLAP::tabGetHierarchies() const
{
    CAny clValeur;
    pGetChampVivant()->LitReglage(REGLAGE_HIERARCHIES, clValeur);
    // A copy, read anew on each call: a change to it counts only once it is handed to
    // FixeHierarchies.
    return tabLitHierarchies(clValeur);
}

void CEChampTableOLAP::FixeHierarchies(const CHierarchiesOlap& tabHierarchies)
{
    pGetChampVivant()->FixeReglage(REGLAGE_HIERARCHIES, clEcritHierarchies(tabHierarchies));
}

void CEChampTableOLAP::CreeExemple()
{
    // Indexed by axis, so AXE_COLONNES and AXE_LIGNES have to be 0 and 1. In "Fic2....Dim1" the
    // three fields between the file and the item shown are empty.
    constexpr const char16_t* AXES[] = {u"Fic2....Dim1\tFic1....Dim2", u"Fic4....Dim3\tFic3....Dim4\tFic1....Dim5"};
    constexpr int NB_MESURES = 2;
    while (const std::unique_ptr<CEBase> pclFils{pGetFils(0)}) RetireEnfant(pclFils.get());
    CHierarchiesOlap tabHierarchies;
    for (const int nAxe : {AXE_COLONNES, AXE_LIGNES}) {
        CHierarchieOlap& clHierarchie = tabHierarchies.emplace_back();
        // One dimension is made for each level that is loaded. With a level for each link, the
        // axes give 2 and 3 of them, named $$Dim1 to $$Dim5, as the number goes on from one axis
        // to the next.
        clHierarchie.bCharge(AXES[nAxe]);
        for (int i = 0; i < clHierarchie.nGetNbNiveaux(); ++i)
            pCreeDimension(-1, {nAxe, nAxe, i}, sChaineFormatee(u"$$Dim%d", nGetNbDimensions() + 1));
    }
    FixeHierarchies(tabHierarchies);
    for (int i = 0; i < NB_MESURES; ++i) {
        CEMesureOLAP& clMesure = *pCreeMesure(i);
        clMesure.FixeNom(sChaineFormatee(u"%s%d", sTexteRessource(clMesure.nGetIdNomCourtType()).sGetChaine(), i + 1));
    }
    bEcritPropBase(PROP_FICHIERPARCOURU, CAny(u"Fic1"));
    // Comes last, when the hierarchies, the measures and the file are all in place for the
    // refresh.
    RemplitContenuExemple({});
}

std::vector<CXYString> CEChampTableOLAP::pGetNomsSources() const
{
    std::vector<CXYString> tabNoms;
    // The cast holds because AjouteEnfant lets in nothing but parts.
    for (const CEBase* pclFils : m_tabFils) static_cast<const CEPartieOLAP*>(pclFils)->AjouteNomsSources(tabNoms);
    return tabNoms;
}

void CEChampTableOLAP::RemplitContenuExemple(const CAny&)
{
    pGetChampVivant()->Rafraichit();
    AppliquePosition(false);
}

// ---- Values ---------------------------------------------------------------------------------------------------------

bool CEChampTableOLAP::bCoteACote() const { return nLitProp(PROP_ATTVALEURSCOTEACOTE); }

void CEChampTableOLAP::InitialiseNouvelElement()
{
    AncreEnLargeurEtHauteur();
    InitialiseMargesTable(*this);
}

bool CEChampTableOLAP::LitPropEtendue(int nId, CAny& clValeur) const
{
    if (nId == PROP_ATTLIAISONSTCD) {
        // The links are composed from the table at each read; the write below spreads them over
        // the table again instead of storing this value.
        CAttChainageHierachieOlap clChainage;
        clChainage.LitDepuisTable(*this);
        return clChainage.bVersAny(clValeur);
    }
    // The base answers for all but a context menu that is switched off: that state is held by a
    // setting of the live control, and shows as SANS_MENU_CONTEXTUEL.
    if (nId != PROP_ATTMENUCONTEXTUEL || !pGetChampVivant()->nReglage(REGLAGE_SANSMENU))
        return CTElementConteneur::LitPropEtendue(nId, clValeur);
    clValeur.AffecteChaine(SANS_MENU_CONTEXTUEL);
    return true;
}

bool CEChampTableOLAP::bEcritPropType(int nId, const CAny& clValeur)
{
    CXYString sTexte;
    switch (nId) {
    case PROP_ATTLIAISONSTCD: {
        CAttChainageHierachieOlap clChainage;
        // A value that can't be decoded is refused before the table is touched.
        if (!clChainage.bDepuisAny(clValeur)) return false;
        clChainage.EcritVersTable(*this);
        return true;
    }
    case PROP_ATTMENUCONTEXTUEL: {
        clValeur.nLitChaineW(&sTexte);
        // The setting and the stored value never both hold something: "no menu" sets the first and
        // empties the second, a named menu does the reverse, and an empty text clears both.
        const bool bSans = sTexte == SANS_MENU_CONTEXTUEL;
        pGetChampVivant()->FixeReglage(REGLAGE_SANSMENU, bSans ? CAny(1) : CAny());
        return CTElementConteneur::bEcritPropType(nId, bSans || sTexte.bEstVide() ? CAny() : clValeur);
    }
    case PROP_ATTPOSITIONTOTAUX: {
        const int n = clValeur.nVersEntier();
        // One bit beyond these two discards the whole value, not just that bit; either flag, both
        // or none pass as they are.
        return CTElementConteneur::bEcritPropType(nId, CAny(n & ~(TOTAUX_EN_BAS | TOTAUX_A_DROITE) ? 0 : n));
    }
    default:
        return CTElementConteneur::bEcritPropType(nId, clValeur);
    }
}

bool CEChampTableOLAP::bEcritPropElement(int nId, const CAny& clValeur)
{
    if (!CTElementConteneur::bEcritPropElement(nId, clValeur)) return false;
    // The style is applied again only after the base has accepted the new scroll bar mode.
    if (nId == PROP_ATTMODEASCHORIZ || nId == PROP_ATTMODEASCVERT) ReappliqueStyle();
    return true;
}

void CEChampTableOLAP::SauveProprietesConservees(CKXBuffer& clBuffer) const
{
    CTElementConteneur::SauveProprietesConservees(clBuffer);
    SauveProprietes(clBuffer, {&PROP_RETRAITGAUCHE, 1});
}

void CEChampTableOLAP::RestaureProprietesConservees(CKXBuffer& clBuffer)
{
    CTElementConteneur::RestaureProprietesConservees(clBuffer);
    // Has to read in the order in which SauveProprietesConservees writes: the base first, then
    // this one property.
    RestaureProprietes(clBuffer, {&PROP_RETRAITGAUCHE, 1});
}

CStyleElement* CEChampTableOLAP::pCreeElementStyle(int nIndice)
{
    // The second field is not the place in the array: it goes from 10 to 12 and from 13 to 19.
    static constexpr stPARTIESTYLE PARTIES[] = {
        {u"CStyleElementLibelle", 1, false, 0, 0x10004F, nullptr, tabPositionsLibelleCadre, 103},
        {u"CStyleElementCadreImage", 2, false, 0, 0xB4C78, u"PositionLibelle"},
        {u"CStyleElementCadreTitreColonnePictoTriTable", 3},
        {u"CStyleElementLibelleTitreColonneTable", 4},
        {u"CStyleElementCadreInterneTable", 5},
        {u"CStyleElementLigneTable", 6},
        {u"CStyleElementLignePair", 7},
        {u"CStyleElementLigneImpair", 8},
        {u"CStyleElementCadreLigneSelect", 9, false, 0, 0x30000},
        {u"CStyleElementCadreLigneSurvol", 10},
        {u"CStyleElementSeparationVert", 12},
        {u"CStyleElementSeparationHorz", 13},
        {u"CStyleElementAscenseurTableT", 19, true},
        {u"CStyleElementDivers", 20, true},
    };
    return pCreePartieStyle(*this, PARTIES, nIndice);
}

// ---- Frames ---------------------------------------------------------------------------------------------------------

RECT CEChampTableOLAP::GetRectMesure(const CEMesureOLAP& clMesure) const
{
    RECT rc;
    // The place among the children serves as the measure's number, since measures come first. rc
    // is used only if the zone was found.
    return bGetRectZone(ZONE_MESURE, nIndiceFils(&clMesure), rc) ? rc : RECT{};
}

std::unique_ptr<CCadreTracker> CEChampTableOLAP::pCreeCadre(int)
{
    return std::make_unique<CCadreTrackerFen>(RECT{}, CRectTracker::dottedLine | CRectTracker::resizeOutside, false,
                                              false);
}

// As far as it lies in the table.
CEChampACadres::stCADRE CEChampTableOLAP::stGetCadre(int nCadre) const
{
    constexpr DWORD PLEINES = 1, DROITE = 0x200, BAS = 0x400;
    // The frame after those of the measures surrounds them all and works the other way. Side by
    // side, a single measure changes in width and all of them in height; one below the other, it
    // is the reverse. At least one measure is needed, which holds because nGetNbCadres gives 0
    // without any.
    const bool bTous = nCadre == m_nMesures, bEnLargeur = bCoteACote() != bTous;
    RECT rc = pGetMesure(bTous ? 0 : nCadre)->GetRect();
    const RECT rcTable = GetRect(), rcDerniere = pGetMesure(m_nMesures - 1)->GetRect();
    // The first and the last measure are enough to span those between them.
    if (bTous) UnionRect(&rc, &rc, &rcDerniere);
    // A frame wholly outside the table comes back empty.
    if (!IntersectRect(&rc, &rc, &rcTable)) return {};
    return {rc, TRACKER_COTES_ACTIFS | PLEINES | (bEnLargeur ? DROITE : BAS)};
}

void CEChampTableOLAP::ContraintRectTracker(CCadreTracker* pclTracker, RECT& rc, int nPoignee) const
{
    // A negative index means a tracker that is not one of the measure frames, such as the table's
    // own.
    if (nIndiceCadre(pclTracker) < 0) return CTElementConteneur::ContraintRectTracker(pclTracker, rc, nPoignee);
    const RECT rcTable = GetRect();
    // Each side is held within the table: with the table's right side at 300, a drag to 340 stops
    // at 300.
    rc = {std::max(rc.left, rcTable.left), std::max(rc.top, rcTable.top), std::min(rc.right, rcTable.right),
          std::min(rc.bottom, rcTable.bottom)};
}

std::unique_ptr<CFoncUtil> CEChampTableOLAP::pCreeModifCadre(int nCadre, const RECT& rc)
{
    std::vector<CEBase*> tabMesures;
    // Takes one measure, or all of them for the frame numbered m_nMesures. The list can't be empty
    // for a valid frame, and front() below relies on that.
    for (int i = 0; i < m_nMesures; ++i)
        if (i == nCadre || nCadre == m_nMesures) tabMesures.push_back(pGetMesure(i));
    // Compared with the frame as shown, already cut to the table, so that a drag that changes
    // nothing makes no modification.
    const RECT rcAvant = stGetCadre(nCadre).rc;
    const int cx = rc.nLargeur(), cy = rc.nHauteur();
    // A frame has one active side, so one dimension changes; should both differ, the width wins.
    const bool bLargeur = cx != rcAvant.nLargeur();
    if (!bLargeur && cy == rcAvant.nHauteur()) return nullptr;
    const int nId = bLargeur ? PROP_LARGEURINITIALE : PROP_HAUTEURINITIALE;
    CXYString sDescription;
    DecritModifPropriete(nId, tabMesures, sDescription);
    // A macro has to name them: it is the table that is selected.
    auto pclGroupe =
        std::make_unique<CGroupeProprietes>(sDescription, *tabMesures.front(), CGroupeProprietes::CValeurs{});
    // Each measure gets the dragged size undivided, because the frame around them all is pulled
    // across their row and not along it. A size is never less than 1.
    for (CEBase* pclMesure : tabMesures)
        pclGroupe->AjouteGroupe(std::make_unique<CGroupeProprietes>(
            sDescription, *pclMesure, CGroupeProprietes::CValeurs{{nId, std::max(1, bLargeur ? cx : cy)}}));
    return pclGroupe;
}
