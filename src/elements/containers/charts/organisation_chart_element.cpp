/*
 * Builds the organisation chart control on top of a live control whose items form a tree, and
 * fills it with a sample read from a resource text. The one frame that can be dragged is that of
 * the first item: stGetCadre places it from the live zone, and pCreeModifCadre turns the dragged
 * rectangle into width and height changes. When those two properties are written,
 * bEcritPropElement applies the position again. The complex binding is read from and written to
 * the live control directly, and goes to the base class while there is none.
 */
#include "elements/containers/charts/organisation_chart_element.h"

#include "binding/model/complex_binding_attributes.h"
#include "dialogs/runtime/named_control_access.h"
#include "editing/trackers/frame_tracker.h"
#include "elements/base/element_factory.h"
#include "elements/looks/caption_positions.h"
#include "elements/looks/style_element_factory.h"
#include "modifications/common/stack_group.h"
#include "modifications/properties/control_property_change.h"
#include "module/services/resource_strings.h"
#include "platform/live/interface/inner_zones.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/time_controls.h"

namespace {
constexpr stPARTIESTYLE PARTIES[] = {
    {.pszClasse = u"CStyleElementLibelle", .pfnPositions = tabPositionsLibelleCadre},
    {.pszClasse = u"CStyleElementCadreImage", .pszControle = u"PositionLibelle", .nIdentifiant = 1},
    {.pszClasse = u"CStyleElementLibelleElementOrga", .nIdentifiant = 122},
    {.pszClasse = u"CStyleElementCadreElementOrga", .pszControle = u"INT_AVECOMBRE", .nIdentifiant = 123},
    {.pszClasse = u"CStyleElementLibelleElementSelOrga", .nIdentifiant = 124},
    {.pszClasse = u"CStyleElementCadreElementSelOrga", .nIdentifiant = 125},
    {.pszClasse = u"CStyleElementLibelleSousTitreOrga", .nIdentifiant = 127},
    {.pszClasse = u"CStyleElementCouleurEpaisseurFlecheOrga", .pszControle = u"EpaisseurPersoEx", .nIdentifiant = 126},
    {.pszClasse = u"CStyleElementAscenseurOrganigramme", .bBureau = true, .nIdentifiant = 29},
};
const CTypeFabrique s_clType(CEChampOrganigramme::TYPE, pNouvelElement<CEChampOrganigramme>, PARTIES);

class CCadreTrackerGraphicDataOrganigramme final : public CCadreTrackerGraphicData
{
public:
    CCadreTrackerGraphicDataOrganigramme() : CCadreTrackerGraphicData(RGB(255, 0, 0), RGB(255, 0, 0)) {}
};

// Takes the text up to the separator off the front.
std::u16string sPrend(std::u16string_view& sReste, char16_t cSeparateur)
{
    // Without a separator, find gives npos and substr takes all that is left. Cutting "a;b;2" at
    // ';' gives "a" and leaves "b;2".
    const std::u16string s(sReste.substr(0, sReste.find(cSeparateur)));
    // The extra 1 drops the separator too. The last field has none behind it, so the minimum keeps
    // remove_prefix from going past the end, which would be undefined.
    sReste.remove_prefix(std::min(s.size() + 1, sReste.size()));
    return s;
}

// A line is a name, a role, and how many of the people behind it report to that one. Those who are too deep to be shown
// have no parent.
void AjoutePersonne(IObjetVivant* pclParent, std::u16string_view& sLignes, int nProfondeur)
{
    const std::u16string sLigne = sPrend(sLignes, u'\n');
    // This is a view into sLigne, which therefore has to stay a named string until the fields are
    // cut.
    std::u16string_view sChamps = sLigne;
    const std::u16string sNom = sPrend(sChamps, u';'), sRole = sPrend(sChamps, u';'), sNombre(sChamps);
    // With a depth of 1 the root gets an item and the people below it get none, yet their lines
    // are still read.
    IObjetVivant* pclItem = nProfondeur > 0 ? pclParent->pCreeDans(eListeVivante::ITEMS, -1) : nullptr;
    if (pclItem) {
        pclItem->bEcritPropriete(PROP_LIBELLE, CAny(sNom.c_str()));
        pclItem->FixeReglage(REGLAGE_CONTENUITEM, CXYString(sRole.c_str()));
    }
    // The text is in depth-first order: a line with a count of 2 owns the next two lines, each
    // followed by its own people. The recursion must run even for people who aren't shown, or
    // their lines would be taken for those of the next colleague. A missing count reads as 0, and
    // a count that is too high stops at the end of the text.
    for (auto n = _wtoi(sNombre.c_str()); n > 0 && !sLignes.empty(); --n)
        AjoutePersonne(pclItem, sLignes, nProfondeur - 1);
}
} // namespace

CEChampOrganigramme::CEChampOrganigramme(CElementSelection* pclParent, IObjetVivant* pclVivant)
    : CEChampACadres(pclParent, pclVivant)
{
    // Called here rather than in a base constructor, where virtual calls wouldn't reach the
    // overrides of this class.
    Construit();
}

void CEChampOrganigramme::InitialiseChamp(bool bNouveau)
{
    constexpr int DANS_CADRE = 3;
    CEChampACadres::InitialiseChamp(bNouveau);
    // A chart that is loaded keeps its own label settings; the defaults below are for new ones.
    if (!bNouveau || !pGetObjetLibelle()) return;
    AncreEnLargeurEtHauteur();
    pGetObjetLibelle()->FixeAffiche(false);
    pGetObjetLibelle()->FixeModePosition(DANS_CADRE);
}

// ---- Values ---------------------------------------------------------------------------------------------------------

bool CEChampOrganigramme::LitPropEtendue(int nId, CAny& clValeur) const
{
    if (nId != PROP_ATTBINDINGCOMPLEXE || !pGetChampVivant()) return CEChampACadres::LitPropEtendue(nId, clValeur);
    CAttBindingComplexe_Organigramme().LitPourPropriete(*pGetChampVivant(), clValeur);
    return true;
}

bool CEChampOrganigramme::bEcritPropType(int nId, const CAny& clValeur)
{
    if (nId != PROP_ATTBINDINGCOMPLEXE || !pGetChampVivant()) return CEChampACadres::bEcritPropType(nId, clValeur);
    return CAttBindingComplexe_Organigramme().EcritDepuisPropriete(*pGetChampVivant(), clValeur);
}

bool CEChampOrganigramme::bEcritPropElement(int nId, const CAny& clValeur)
{
    if (!CEChampACadres::bEcritPropElement(nId, clValeur)) return false;
    // The base class has to store the size first, since the position is applied with the new
    // value.
    if (nId == PROP_LARGEURELEMENT || nId == PROP_HAUTEURELEMENT) AppliquePosition(true);
    if (nId == PROP_ATTSOURCEREMPLISSAGE) MajEtatCommandesElement();
    return true;
}

void CEChampOrganigramme::RemplitContenuExemple(const CAny&)
{
    if (!pGetChampVivant()) return;
    // Items are added at the end, so without this a second call would double the sample.
    pGetChampVivant()->Vide(eListeVivante::ITEMS);
    RemplitExempleOrganigramme(*pGetChampVivant());
}

void CEChampOrganigramme::RemplitExempleOrganigramme(IObjetVivant& clVivant, int nProfondeur)
{
    constexpr UINT PERSONNES = 21587;
    const CXYString sPersonnes = sTexteRessource(PERSONNES);
    // A view into sPersonnes, which must outlive the call. AjoutePersonne moves it on as it reads,
    // and a single call takes the whole tree of the first line.
    std::u16string_view sLignes = sPersonnes.sGetChaine();
    AjoutePersonne(&clVivant, sLignes, nProfondeur);
}

// ---- The frame of the first item ------------------------------------------------------------------------------------

std::unique_ptr<CCadreTracker> CEChampOrganigramme::pCreeCadre(int nCadre)
{
    auto pclCadre = CEChampACadres::pCreeCadre(nCadre);
    pclCadre->FixeDonneesGraphiques(clCreeCompte<CCadreTrackerGraphicDataOrganigramme>());
    return pclCadre;
}

CEChampACadres::stCADRE CEChampOrganigramme::stGetCadre(int) const
{
    constexpr DWORD DROITE_ET_BAS = 0x641;
    const RECT rcCorps = GetRectCorps();
    RECT rc;
    // With no item there is nothing to measure, and the empty result stands for no frame.
    if (!bGetRectZone(ZONE_ITEM, 0, rc)) return {};
    // The body of the control is the largest size the item can be dragged to.
    return {rc, DROITE_ET_BAS, rcCorps.GetTaille()};
}

std::unique_ptr<CFoncUtil> CEChampOrganigramme::pCreeModifCadre(int nCadre, const RECT& rc)
{
    // Measured again from the live zone, so this has to run before the new size is applied.
    const RECT rcAvant = stGetCadre(nCadre).rc;
    CGroupeProprietes::CValeurs tabValeurs;
    if (rc.right != rcAvant.right) tabValeurs.emplace_back(PROP_LARGEURELEMENT, rc.nLargeur());
    if (rc.bottom != rcAvant.bottom) tabValeurs.emplace_back(PROP_HAUTEURELEMENT, rc.nHauteur());
    if (tabValeurs.empty()) return nullptr;
    // One changed side needs just a plain property change, while two go into a group so that they
    // form a single modification. Dragging 100 by 40 to 120 by 40 writes the width 120 alone; an
    // unchanged frame has already returned null.
    if (tabValeurs.size() == 1) return pCreeModifPropChamp(*this, tabValeurs[0].first, CAny(tabValeurs[0].second), 0);
    return std::make_unique<CGroupeProprietes>(u"Modification des dimensions minimale de l'élément", *this, tabValeurs);
}
