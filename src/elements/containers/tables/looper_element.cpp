// Loopers: their attributes, breaks and controls, and their values.
#include "elements/containers/tables/looper_element.h"

#include "base/containers/name_tables.h"
#include "base/text/text_helpers.h"
#include "editing/trackers/element_trackers.h"
#include "elements/base/element_factory.h"
#include "elements/base/optional_events.h"
#include "elements/containers/tables/break_element.h"
#include "elements/containers/tables/live_data_service.h"
#include "elements/containers/tables/table_control_element.h"
#include "elements/looks/caption_positions.h"
#include "elements/looks/composite_frame.h"
#include "elements/looks/style_element_factory.h"
#include "elements/properties/anchoring_values.h"
#include "objects/platforms/platform_rules.h"
#include "platform/live/interface/looper_display.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"

#include <algorithm>
#include <cstdint>

namespace {
constexpr eListeVivante ATTRIBUTS = eListeVivante::ATTRIBUTS, CHAMPS = eListeVivante::CHAMPS;
constexpr int NB_LIGNES_EXEMPLE = 20;

constexpr stPARTIESTYLE PARTIES[] = {
    {u"CStyleElementLibelle", 1, false, 0, 0x10004F, nullptr, tabPositionsLibelleCadre, 103},
    {u"CStyleElementCadreImage", 2, false, 0, 0xB0C78, u"PositionLibelle"},
    {u"CStyleElementCadreInterneTable", 3},
    {u"CStyleElementCouleurColZR", 4, false, 1},
    {u"CStyleElementCouleurColZR", 5},
    {u"CStyleElementCadreLigneSelect", 6, false, 0, 0x20000},
    {u"CStyleElementCadreLigneSurvol", 7},
    {u"CStyleElementCadreFondLigne", 8},
    {u"CStyleElementSeparationVert", 9},
    {u"CStyleElementSeparationHorz", 10},
    {u"CStyleElementFondRuptureTable", 11},
    {u"CStyleElementBtnSuivantPrecedentGalerieZR", 13},
    {u"CStyleElementBtnFermeGalerieZR", 14},
    {u"CStyleElementCouleurPopupGalerieZR", 15},
    {u"CStyleElementCadreFocus", 12, true},
    {u"CStyleElementAscenseurTableT", 29, true},
    {u"CStyleElementAnimation", 30, true},
    {u"CStyleElementDivers", 31, true},
};
// Registers the type, the function that creates it and its style parts while static objects are
// built; PARTIES must stay above it.
const CTypeFabrique s_clType(CEChampZoneRepete::TYPE, pNouvelElement<CEChampZoneRepete>, PARTIES);

// The buttons of a gallery's popup have one picture for all their states. Null for the other properties.
CTReference<ICadre> clGetCadreGalerie(const CEBase& clZone, int nId)
{
    static constexpr int PRECEDENT_SUIVANT[] = {60, 61}, FERMER[] = {68};
    if (nId == PROP_ATTIMAGESTYLECADRE4) return clCreeCadreMultiple(*clZone.pGetObjetChamp(), PRECEDENT_SUIVANT);
    return nId == PROP_ATTIMAGESTYLECADRE5 ? clCreeCadreMultiple(*clZone.pGetObjetChamp(), FERMER) : nullptr;
}

// With the right count already there, the rows stay as they are. Otherwise all are dropped and
// created anew, so whatever they held is lost; 0 leaves the list empty.
void FixeNbLignes(IObjetVivant& clVivant, int nNb)
{
    if (clVivant.nNb(eListeVivante::ITEMS) == nNb) return;
    clVivant.Vide(eListeVivante::ITEMS);
    while (nNb-- > 0) clVivant.pCreeDans(eListeVivante::ITEMS, -1);
}

bool bMemeTexte(const CXYString& sA, const CXYString& sB)
{
    // Names are compared without regard to case or accents, so that "Prix" and "PRIX" are one.
    return nCompareChaine(sA, sB, COMPARE_SANS_CASSE | COMPARE_SANS_ACCENT) == 0;
}
} // namespace

// An attribute that changes, comes or goes gives them another value; so does another way through the records.
void RafraichitChamps(const CEBase* pclZone)
{
    // A null zone ends the loop before it starts, so callers may pass a parent that isn't there.
    for (int i = 0; CEBase* pcl = pclZone ? pclZone->pGetEnfantBase(i) : nullptr; ++i) {
        // A child that isn't a control isn't refreshed itself, but the walk still goes through it
        // to reach what it holds.
        if (pcl->bEstChamp()) pcl->RafraichitContenuInitial();
        RafraichitChamps(pcl);
    }
}

void RafraichitRuptures(const CEBase* pclZone)
{
    // Looks at the direct children only, and starts the refresh below each break that it finds.
    for (int i = 0; const CEBase* pcl = pclZone ? pclZone->pGetEnfantBase(i) : nullptr; ++i)
        if (pcl->pCastCERuptureZone()) RafraichitChamps(pcl);
}

CEAttributZone::CEAttributZone(CEBase* pclZone, IObjetVivant* pclAttribut)
    : CTAvecBlocReserve(pclZone, pclAttribut, TYPE)
{
    nSetEtat(dwGetEtat() | ETAT_INTERNE | ETAT_CACHE);
}

bool CEAttributZone::bEcritPropElement(int nId, const CAny& clValeur)
{
    // After a refused write nothing has changed, and the controls needn't be filled again.
    if (!CTAvecBlocReserve::bEcritPropElement(nId, clValeur)) return false;
    // These three decide which control gets what. The whole zone is refreshed, because the control
    // that the attribute fed before is affected as much as the one that it feeds now.
    if (nId == PROP_LIENOB || nId == PROP_ATTCHAMPASSOCIE || nId == PROP_ATTPROPASSOCIE)
        RafraichitChamps(pGetParentBase());
    return true;
}

// Without a live attribute it makes a new one, which takes the name; with one, sNom is ignored and
// the element stands for what was read. The caller owns the result until it hands it to a parent.
std::unique_ptr<CEAttributZone> pCreeAttributZone(CEBase& clZone, const CXYString& sNom, IObjetVivant* pclAttribut)
{
    auto pclElement = std::make_unique<CEAttributZone>(&clZone, pclAttribut);
    if (!pclAttribut) pclElement->FixeNom(sNom);
    // The layouts come before the values, which are initialised for them.
    pclElement->CopieAgencementsDe(clZone);
    pclElement->InitialiseValeursAgencement(true, !pclAttribut);
    return pclElement;
}

// ---- Life -----------------------------------------------------------------------------------------------------------

CEChampZoneRepete::CEChampZoneRepete(CElementSelection* pclParent, IObjetVivant* pclVivant)
    : CTElementConteneur(pclParent, pclVivant)
{
    Construit();
}

CEChampZoneRepete::~CEChampZoneRepete() = default;

void CEChampZoneRepete::InitialiseChamp(bool bNouveau)
{
    constexpr int LIBELLE_A_GAUCHE = 4, SANS_LETTRE = 65535;
    CEChamp::InitialiseChamp(bNouveau);
    nSetEtat(dwGetEtat() | ETAT_SUIVI_PARENT | ETAT_CONTENEUR_SIGNALE | ETAT_GROUPANT | ETAT_RACINE);
    // The break manager uses its target without a test, so it needs one before
    // ReconstruitSousElements reads the breaks.
    m_clGestionRupture.FixeCible(pGetChampVivant());
    // Has to come before the caption object is used below.
    PrendObjetLibelle();
    if (bNouveau) {
        pGetObjetLibelle()->FixeAffiche(false);
        pGetObjetLibelle()->FixeModePosition(LIBELLE_A_GAUCHE);
        bEcritPropBase(PROP_ATTLETTREAPPEL, CAny(SANS_LETTRE));
    }
    // Without a source a leftover file name would have no meaning, so it is emptied on reading as
    // well as for a new looper.
    if (!nLitProp(PROP_ATTSOURCEREMPLISSAGE)) bEcritPropBase(PROP_FICHIERPARCOURU, CAny(u""));
    ReconstruitSousElements();
}

void CEChampZoneRepete::InitialiseNouvelElement()
{
    constexpr std::pair<int, int> VALEURS[] = {
        {PROP_ATTDEPLACEMENTPIXEL, 1},          {PROP_ATTMEMEINSTANCEPARLIGNEZR, 0},
        {PROP_ATTDECHARGEMENT1FIPARLIGNE, 2},   {PROP_TAUXANCRAGELARGEUR, TAUX_ENTIER},
        {PROP_TAUXANCRAGEHAUTEUR, TAUX_ENTIER}, {PROP_AUTOEXTENSION, ANCRAGE_LARGEURETHAUTEUR}};
    for (const auto& [nId, nValeur] : VALEURS) bEcritPropBase(nId, CAny(nValeur));
    constexpr int FAMILLE_WINDOWS = 1;
    bEcritPropBase(PROP_ATTSCROLLAUDOIGT, CAny(bPlateformeMobile() ? 1 : 0));
    // There may be no platform rules at all; the property is then left at what it had.
    if (const CFenPlateformeBase* pclRegles = pGetPlateformeElement(); pclRegles && pclRegles->bEstMobile())
        bEcritPropBase(PROP_ATTSANSBANDEAUSELECTION,
                       CAny(pclRegles->nGetFamillePlateforme() != FAMILLE_WINDOWS ? 1 : 0));
}

// The sample rows come first: whether they scroll decides on the width of the row. A copy has those of its source.
void CEChampZoneRepete::ReconstruitSousElements()
{
    // Rows that are there are kept, whatever their number; only an empty list gets the samples.
    if (!pGetChampVivant()->nNb(eListeVivante::ITEMS)) FixeNbLignes(*pGetChampVivant(), NB_LIGNES_EXEMPLE);
    ReprendAttributs();
    ReprendRuptures(*this);
    ReprendChamps();
}

// Attributes that are there take the live ones that were read; without any they keep their own.
void CEChampZoneRepete::ReprendAttributs()
{
    IObjetVivant& clVivant = *pGetChampVivant();
    for (int i = 0; i < m_nAttributs; ++i) {
        auto& clAttribut = static_cast<CEAttributZone&>(*pGetFils(i));
        // Elements and live attributes are paired by place. Where the live list is shorter, the
        // element puts its own live attribute there, so both lists match up to m_nAttributs.
        if (IObjetVivant* pclLu = clVivant.pGet(ATTRIBUTS, i))
            clAttribut.LieAttribut(*pclLu);
        else
            clVivant.Insere(ATTRIBUTS, i, clAttribut.pGetObjetAssocie());
    }
    // Adding the element raises m_nAttributs in OnFilsAjoute, which moves the loop on to the next
    // one. The live attribute already belongs to this control, so it isn't inserted a second time.
    while (IObjetVivant* pclLu = clVivant.pGet(ATTRIBUTS, m_nAttributs))
        AjouteEnfant(pCreeAttributZone(*this, {}, pclLu).release(), -1);
}

// Controls that are there take the place of those that were read.
void CEChampZoneRepete::ReprendChamps()
{
    IObjetVivant& clVivant = *pGetChampVivant();
    // Attributes and breaks fill the places in front of nGetPremierChamp, so a larger count means
    // that there are controls. This is why they are taken up last.
    if (nGetNbFils() > nGetPremierChamp()) return RemetChampsDans(*this, clVivant);
    // A type for which no element can be made is passed over, and the loop goes on with the next.
    for (int i = 0; IObjetVivant* pclLu = clVivant.pGet(CHAMPS, i); ++i)
        if (CEBase* pclChamp = CreeEChampSelonType(pclLu->nGetType(), this, pclLu, true)) AjouteFils(pclChamp, -1);
}

// ---- Children -------------------------------------------------------------------------------------------------------

bool CEChampZoneRepete::bAccepteEnfantType(int nType) const
{
    constexpr int CARTE = 92, DISPOSITION = 126;
    // Refused here before the platform is asked; without a platform, whatever the base accepts is
    // allowed.
    if (nType == CARTE || nType == DISPOSITION || !CEChamp::bAccepteEnfantType(nType)) return false;
    const CFenPlateformeBase* pclPlateforme = pGetPlateformeElement();
    return !pclPlateforme || pclPlateforme->bTypeAccepteDansZoneRepetee(nType);
}

// The children lie in three groups: attributes, break parts, controls. With 2 attributes and 1
// break these are 0 to 1, 2 to 3, and 4 onwards. An empty group has its last place one below its
// first, so that last + 1 is still where its first child goes.
std::pair<int, int> CEChampZoneRepete::GetIntervalleEnfant(const CEBase& clEnfant) const
{
    if (clEnfant.nGetTypeElement() == CEAttributZone::TYPE) return {0, m_nAttributs - 1};
    if (clEnfant.pCastCERuptureZone()) return {m_nAttributs, nGetPremierChamp() - 1};
    return {nGetPremierChamp(), nGetNbFils() - 1};
}

void CEChampZoneRepete::AjouteEnfant(CElementSelection* pclEnfant, int nIndice)
{
    auto& clEnfant = static_cast<CEBase&>(*pclEnfant);
    const auto [nPremier, nDernier] = GetIntervalleEnfant(clEnfant);
    // A negative index means the end of the child's own group, and any other is brought into that
    // group: with controls from 4 on, a control meant for 1 goes to 4. The counters and
    // pGetRupture rely on the groups never mixing.
    AjouteFils(&clEnfant, nIndice < 0 ? nDernier + 1 : std::clamp(nIndice, nPremier, nDernier + 1));
}

// The live breaks are the business of whoever brings and takes their elements.
void CEChampZoneRepete::OnFilsAjoute(CEBase* pclFils, int nIndice)
{
    IObjetVivant* pclVivant = pclFils->pGetObjetAssocie();
    if (pclFils->nGetTypeElement() == CEAttributZone::TYPE) {
        // Counted first: the comparison below takes the new attribute as included.
        ++m_nAttributs;
        // A live attribute that is already in this control was read with it, and the breaks then
        // have the right numbers. Only one that comes from outside moves the others.
        if (pclVivant->pGetParent() != pGetChampVivant()) {
            // Breaks bound to this place or a later one move up: with a new attribute at 1, a
            // break bound to 2 is now bound to 3. At the end of the list nothing moves.
            if (nIndice < m_nAttributs - 1) SuitAttributs([=](int n) { return n + (n >= nIndice); });
            pGetChampVivant()->Insere(ATTRIBUTS, nIndice, pclVivant);
        }
        if (!pclFils->sLitProp(PROP_LIENOB).bEstVide()) RafraichitChamps(this);
    } else if (pclFils->pCastCERuptureZone())
        ++m_nPartiesRuptures;
    else
        InsereVivant(pGetChampVivant(), CHAMPS, nIndice < 0 ? -1 : nIndice - nGetPremierChamp(), *pclFils);
}

void CEChampZoneRepete::OnFilsRetire(CEBase* pclFils, int nIndice)
{
    // The kind of the child is told from its old place, so the counters must still include it here
    // and are lowered only afterwards.
    if (nIndice < m_nAttributs) {
        --m_nAttributs;
        // A break bound to the attribute that leaves gets -1; higher numbers close the gap, so
        // that after removing 1, a 3 becomes 2.
        SuitAttributs([=](int n) { return n == nIndice ? -1 : n - (n > nIndice); });
        pGetChampVivant()->Retire(ATTRIBUTS, pclFils->pGetObjetAssocie());
        // An attribute without a link gave the controls nothing from the records, so they stay as
        // they are.
        if (!pclFils->sLitProp(PROP_LIENOB).bEstVide()) RafraichitChamps(this);
    } else if (nIndice < nGetPremierChamp())
        --m_nPartiesRuptures;
    else
        RetireVivant(pGetChampVivant(), CHAMPS, *pclFils);
}

// A place in front of the controls is that of the first one.
int CEChampZoneRepete::DeplaceEnfant(CElementSelection* pclEnfant, int nIndice)
{
    const int nAncien = nIndiceFils(pclEnfant), nPremier = nGetPremierChamp(), nDernier = nGetNbFils() - 1;
    // Attributes and break parts keep their place here; they have their own exchange methods,
    // which keep the live lists in step.
    if (nAncien < nPremier) return nAncien;
    // Negative means the last place.
    nIndice = nIndice < 0 ? nDernier : std::clamp(nIndice, nPremier, nDernier);
    CEBase* pclChamp = m_tabFils[nAncien];
    m_tabFils.nSupprime(nAncien);
    m_tabFils.Insere(pclChamp, nIndice);
    // The z-order counts the controls alone, from 1: with the first control at 4, a move to place
    // 6 writes 3.
    pclChamp->bEcritProp(PROP_ZORDER, nIndice - nPremier + 1);
    return nAncien;
}

void CEChampZoneRepete::InitParcours(int* pnPremier, int* pnDernier) const
{
    CEChamp::InitParcours(pnPremier, pnDernier);
    // The walk begins behind the attributes, at the break parts; the caller may leave out the
    // pointer.
    if (pnPremier) *pnPremier = m_nAttributs;
}

CElementSelection* CEChampZoneRepete::pEnfantSuivant(stPOSITIONPARCOURS& stPosition) const
{
    // Raises a starting place among the attributes to the first one behind them, in agreement with
    // InitParcours.
    stPosition.nIndice = std::max(stPosition.nIndice, m_nAttributs);
    return CEChamp::pEnfantSuivant(stPosition);
}

// The looper is declared again behind its attributes: they belong to its type.
void CEChampZoneRepete::DeclareElement(ICollecteurDeclaration& clCollecteur, const CXYString& sPrefixe)
{
    CTElementConteneur::DeclareElement(clCollecteur, sPrefixe);
    if (m_nAttributs > 0) DeclareElementSeul(clCollecteur, sPrefixe);
}

// ---- Attributes -----------------------------------------------------------------------------------------------------

CEBase* CEChampZoneRepete::pGetSousElement(int nIndice) const
{
    return nIndice < m_nAttributs ? pGetFils(nIndice) : nullptr;
}

void CEChampZoneRepete::EchangeAttributs(int i, int j)
{
    if (!pGetSousElement(i) || !pGetSousElement(j)) return;
    // i + j - n turns each of the two numbers into the other: for 1 and 3, a 1 becomes 3 and a 3
    // becomes 1. Live list, elements and bindings all have to change together.
    SuitAttributs([=](int n) { return n == i || n == j ? i + j - n : n; });
    pGetChampVivant()->Echange(ATTRIBUTS, i, j);
    EchangeFils(i, j);
}

// The attributes that give the control its value; a label shows it as its caption.
std::vector<CEBase*> CEChampZoneRepete::tabGetAttributsDe(const CEBase& clChamp) const
{
    std::vector<CEBase*> tabAttributs;
    for (int i = 0; CEBase* pclAttribut = pGetSousElement(i); ++i) {
        // The attribute names its control by text, so several attributes can match, and all of
        // them are returned in their order.
        const int nPropriete = pclAttribut->nLitProp(PROP_ATTPROPASSOCIE);
        if ((nPropriete == PROP_VALEUR || (nPropriete == PROP_LIBELLE && clChamp.nGetTypeElement() == TYPE_LIBELLE)) &&
            bMemeTexte(pclAttribut->sLitProp(PROP_ATTCHAMPASSOCIE), clChamp.sGetNom()))
            tabAttributs.push_back(pclAttribut);
    }
    return tabAttributs;
}

void CEChampZoneRepete::SuitLiaison(const CEBase& clChamp)
{
    const CXYString sLiaison = clChamp.sLitProp(PROP_LIENOB);
    // Carries the link of a control over to its attributes. An equal one isn't written, since
    // writing a link makes the attribute refresh all controls of the looper.
    for (CEBase* pclAttribut : tabGetAttributsDe(clChamp))
        if (!bMemeTexte(pclAttribut->sLitProp(PROP_LIENOB), sLiaison))
            pclAttribut->bEcritProp(PROP_LIENOB, sLiaison.sGetChaine());
}

// ---- Breaks ---------------------------------------------------------------------------------------------------------

CTReference<IGestionRuptureExec> CEChampZoneRepete::clCreeGestionRupture(IObjetVivant& clVivant) const
{
    // The manager only borrows clVivant, which must outlive it.
    return CTReference<IGestionRuptureExec>(new CGestionRuptureExec(&clVivant));
}

void CEChampZoneRepete::ReinitialiseVivant(IObjetVivant& clVivant) const
{
    // Works on the live object that is passed, not on this looper's own: its controls go, and it
    // gets the sample rows.
    clVivant.Vide(CHAMPS);
    FixeNbLignes(clVivant, NB_LIGNES_EXEMPLE);
}

CERuptureZone* CEChampZoneRepete::pGetRupture(int nIndice, bool bHaut) const
{
    // Between the two steps of InsereRupture the count is odd; the division then leaves out the
    // half break, so 3 parts are 1 break.
    if (nIndice < 0 || nIndice >= m_nPartiesRuptures / 2) return nullptr;
    // With 2 attributes, the footer of break 1 is child 2 + 2 + 1 = 5.
    return static_cast<CERuptureZone*>(pGetFils(m_nAttributs + 2 * nIndice + !bHaut));
}

void CEChampZoneRepete::EchangeRuptures(int i, int j)
{
    // First the headers, then the footers. This changes the elements alone; the live breaks are
    // exchanged by the caller.
    for (const int n : {m_nAttributs, m_nAttributs + 1}) EchangeFils(n + 2 * i, n + 2 * j);
}

void CEChampZoneRepete::InsereRupture(CERuptureZone& clHaut, CERuptureZone& clBas, int nIndice)
{
    // In front of the break that has this number now, or behind the last one if there is none. The
    // place is computed once, before the first part shifts what follows.
    const int nPlace = pGetRupture(nIndice, true) ? m_nAttributs + 2 * nIndice : nGetPremierChamp();
    AjouteFils(&clHaut, nPlace);
    AjouteFils(&clBas, nPlace + 1);
}

void CEChampZoneRepete::RetireRupture(CERuptureZone& clHaut, CERuptureZone& clBas)
{
    // If the header isn't a child, the footer isn't touched either.
    if (nRetireFils(&clHaut) >= 0) nRetireFils(&clBas);
}

// ---- Values ---------------------------------------------------------------------------------------------------------

// The live looper keeps whether each row has a content of its own: the opposite of the property.
bool CEChampZoneRepete::LitPropEtendue(int nId, CAny& clValeur) const
{
    constexpr int PREMIER_MODE_SELECTION = 3; // numbers below stand for the same modes, as they were stored formerly
    // The pictures of the gallery's buttons are read from the style's frame, so the base isn't
    // asked for them.
    if (const CTReference<ICadre> clCadre = clGetCadreGalerie(*this, nId)) {
        clValeur.AffecteChaine(clCadre->sGetImage());
        return true;
    }
    if (!CEChamp::LitPropEtendue(nId, clValeur)) return false;
    // A stored 1 is read as 4, while 3 and above stay as they are. The other two cases turn the
    // stored flag round and give the colour as an unsigned number.
    if (nId == PROP_ATTMODESAISIE && clValeur.nVersEntier() < PREMIER_MODE_SELECTION)
        clValeur.AffecteEntier(clValeur.nVersEntier() + PREMIER_MODE_SELECTION);
    else if (nId == PROP_ATTMEMEINSTANCEPARLIGNEZR)
        clValeur.AffecteBooleen(!clValeur.nVersEntier());
    else if (nId == PROP_ATTCOULEURPULLTOREFRESH)
        clValeur.AffecteEntierNonSigne(static_cast<DWORD>(clValeur.nVersEntier()));
    return true;
}

bool CEChampZoneRepete::bEcritPropType(int nId, const CAny& clValeur)
{
    // The reverse of what LitPropEtendue does; both have to change together, or a value would come
    // back inverted.
    if (nId == PROP_ATTMEMEINSTANCEPARLIGNEZR)
        return CEChamp::bEcritPropType(nId, CAny(clValeur.nVersEntier() ? 0 : 1));
    CXYString sTexte = clValeur.sVersTexte();
    if (const CTReference<ICadre> clCadre = clGetCadreGalerie(*this, nId)) {
        clCadre->FixeImage(sTexte);
        return true;
    }
    // The live looper has a separate switch for the index, which follows from whether there is a
    // name. The name itself is still written by the base below.
    if (nId == PROP_ATTNOMATTRIBUTINDEXATIONALPHAZR)
        pGetChampVivant()->FixeReglage(PROP_ATTINDEXATIONALPHABETHIQUE, sTexte.bEstVide() ? 0 : 1);
    return CEChamp::bEcritPropType(nId, clValeur);
}

bool CEChampZoneRepete::bEcritPropElement(int nId, const CAny& clValeur)
{
    if (!CEChamp::bEcritPropElement(nId, clValeur)) return false;
    const auto bParmi = [nId](std::initializer_list<int> tabIds) { return std::ranges::count(tabIds, nId) != 0; };
    // These decide which other properties and events are available, so the commands are worked out
    // again.
    if (bParmi({PROP_VERTICAL, PROP_ATTMODEBALAYAGELIGNE, PROP_ATTMODEDEPLACEMENTLIGNE, PROP_ATTPULLTOREFRESH,
                PROP_ATTAJOUTELEMSUPPL, PROP_PARCOURTAUTO, PROP_ATTSOURCEREMPLISSAGE}))
        MajEtatCommandesElement();
    if (nId == PROP_PROPUNICODE) RafraichitContenuInitial();
    // Another source, file, item or filter means other records, so every control in the looper
    // gets new values.
    if (bParmi({PROP_FICHIERPARCOURU, PROP_RUBRIQUEPARCOURUE, PROP_FILTRE, PROP_ATTSOURCEREMPLISSAGE,
                PROP_ATTSRCFICMEMNBENRMAX}))
        RafraichitChamps(this);
    // Each of these can change the size or the arrangement of the rows, so the position is applied
    // again.
    if (bParmi({PROP_ATTNBCOLONNE, PROP_ATTMODEASCHORIZ, PROP_ATTMODEASCVERT, PROP_ATTMODEANCRAGECOLZR, PROP_VERTICAL,
                PROP_HAUTEURLIGNE, PROP_ATTLARGEURCOL, PROP_ATTMODEAFFICHAGEZR}))
        AppliquePosition(false);
    // The test of the property stands in the loop's condition: for any other nId the loop ends at
    // once. It covers the header and footer elements, which lie between attributes and controls.
    for (int i = m_nAttributs; nId == PROP_ATTENROULEAUTORUPTURE && i < nGetPremierChamp(); ++i)
        pGetFils(i)->MajEtatCommandesElement();
    return true;
}

// Shows as many rows as the source has, where the host can tell.
void CEChampZoneRepete::RemplitContenuExemple(const CAny&)
{
    const std::vector<CEBase*> tabElements = {this};
    bool bDonnees = false;
    if (g_pclServiceDonneesReelles)
        g_pclServiceDonneesReelles->PourRangees(*this, [&] {
            // May run several times, once for each row of a looper around this one. So the list is
            // fresh each time and the rows are set inside; bDonnees keeps the answer of the last
            // run.
            std::vector<IServiceDonneesReelles::CTextes> tabDonnees;
            bDonnees = nLitProp(PROP_ATTSOURCEREMPLISSAGE) &&
                       g_pclServiceDonneesReelles->bLitDonnees(tabElements, tabDonnees) && !tabDonnees.empty();
            // A failed read leaves no rows here, and the samples come in after the loop.
            FixeNbLignes(*pGetChampVivant(), bDonnees ? static_cast<int>(tabDonnees.front().size()) : 0);
        });
    if (!bDonnees) FixeNbLignes(*pGetChampVivant(), NB_LIGNES_EXEMPLE);
    // Comes after the rows, since their number decides whether they scroll, and so how wide a row
    // is.
    RecalculePosition();
}

void CEChampZoneRepete::MajEtatCommandes(CContexteEtatCommandes& clContexte)
{
    // This sets the states first; the two events below are then switched on where the property
    // exists and isn't 0, and otherwise keep what they have.
    MajEtatCommandesLignes(*this, clContexte);
    if (bProprieteExiste(PROP_ATTMODEDEPLACEMENTLIGNE) && nLitProp(PROP_ATTMODEDEPLACEMENTLIGNE))
        for (const int nEvenement : {101, 102}) clContexte.FixeEtat(*this, nEvenement, true);
}

CEChamp::eLECTURE CEChampZoneRepete::nLitDonneesChamp(CKXBuffer& clBuffer, const CXYString& sRepertoireSource,
                                                      const CXYString& sRepertoireCible, DWORD dwOptions)
{
    // Has to be listed before the read: afterwards the owner has its new looks, and it can't be
    // told which breaks differed from the old ones.
    const std::vector<CERuptureZone*> tabRuptures = ListeRupturesStyleSpecifique(*this, dwOptions);
    const eLECTURE eResultat = CEChamp::nLitDonneesChamp(clBuffer, sRepertoireSource, sRepertoireCible, dwOptions);
    // After a failed read the breaks keep their pictures.
    if (eResultat == LECTURE_OK) ReappliqueStyleRuptures(*this, tabRuptures, sRepertoireCible);
    return eResultat;
}

// Works out which properties should follow a change of the display mode, and returns them as pairs
// without writing any. nAvant is the former mode, and fApres gives the values that hold after the
// change. An empty result means that nothing has to follow.
std::vector<std::pair<int, CAny>> tabSuiteAffichage(const CEBase& clZone, std::vector<CEBase*> tabChamps, int nAvant,
                                                    const std::function<CAny(int nId)>& fApres)
{
    std::vector<std::pair<int, CAny>> tab;
    const int nAffichage = fApres(PROP_ATTMODEAFFICHAGEZR).nVersEntier(),
              nAncrage = fApres(PROP_ATTMODEANCRAGECOLZR).nVersEntier();
    // The list came by value, so the caller keeps its other controls.
    std::erase_if(tabChamps, [](const CEBase* pcl) { return pcl->nGetTypeElement() != TYPE_IMAGE; });
    const CXYString sImage = fApres(PROP_ATTCHAMPPOURGALERIE).sVersTexte();
    // A picture is chosen only on the way from mode 0 to another, and only if the one that is
    // named isn't among the images.
    if (nAffichage && !nAvant && !tabChamps.empty() &&
        std::ranges::none_of(tabChamps, [&](const CEBase* pcl) { return bMemeNom(pcl->sGetNom(), sImage); }))
    {
        // Takes the largest area, in 64 bits so that the product can't overflow: 100 by 50 wins
        // over 60 by 60. Of equal ones the first is taken.
        const CEBase* pclGrande = *std::ranges::max_element(tabChamps, {}, [](const CEBase* pcl) {
            return static_cast<std::int64_t>(pcl->GetTaille().cx) * pcl->GetTaille().cy;
        });
        tab.emplace_back(PROP_ATTCHAMPPOURGALERIE, CAny(pclGrande->sGetNom()));
    }
    // With several columns the anchoring stays as it is, but a picture that was chosen above is
    // still returned.
    if (fApres(PROP_ATTNBCOLONNE).nVersEntier() > 1) return tab;
    // Entering the gallery of rows sets this anchoring. Leaving it takes it back only if it still
    // stands: to a fixed number where the looper itself has a display mode other than 0, else to
    // the value that the looper holds.
    if (nAffichage == AFFICHAGE_GALERIELIGNES)
        tab.emplace_back(PROP_ATTMODEANCRAGECOLZR, CAny(int{ANCRAGE_AUTANTQUEPOSSIBLE}));
    else if (nAvant == AFFICHAGE_GALERIELIGNES && nAncrage == ANCRAGE_AUTANTQUEPOSSIBLE)
        tab.emplace_back(PROP_ATTMODEANCRAGECOLZR, clZone.nLitProp(PROP_ATTMODEAFFICHAGEZR)
                                                       ? CAny(int{ANCRAGE_NOMBREFIXE})
                                                       : clZone.LitPropValeur(PROP_ATTMODEANCRAGECOLZR));
    return tab;
}
