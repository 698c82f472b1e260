/*
 * Sets up the time line on the zones and frames inherited from CEChampARessources and gives it its
 * own defaults. Its zoom property is translated to the setting that holds the day mode of a
 * planning, and both reading and writing go through that translation to the live control. The
 * place of the time bar is held as an attribute of the control object instead, and is saved and
 * restored along with the kept properties of the base class. Anything else goes to the base class,
 * as do these properties when the object they need is absent.
 */
#include "elements/containers/charts/time_line_element.h"

#include "binding/model/complex_binding_attributes.h"
#include "elements/base/element_factory.h"
#include "elements/base/optional_events.h"
#include "elements/looks/calendar_part_tables.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/time_controls.h"

namespace {
constexpr stPARTIESTYLE PARTIES[] = {
    stPartieParGenre(STYLECALENDRIER_LIBELLE, 38, 0, 1),
    stPartieParGenre(STYLECALENDRIER_SANSCADRE, 39, 1, 2),
    stPartieParGenre(STYLECALENDRIER_SANSCOULEUR, 135, 10, 3),
    stPartieParGenre(STYLECALENDRIER_BOUTONS, 49, 11, 4),
    stPartieParGenre(STYLECALENDRIER_LIBELLE, 133, 20, 7),
    stPartieParGenre(STYLECALENDRIER_EVENEMENT, 131, 16, 5),
    stPartieParGenre(STYLECALENDRIER_CHOISI, 132, 17, 6),
    stPartieParGenre(STYLE_COULEURSERIES, 168, 0, 14),
    stPartieParGenre(STYLECALENDRIER_SANSCADRE, 134, 18, 3),
    {u"CStyleElementAscenseurTableT", 17, true},
    {u"CStyleElementAnimation", 18, true},
};
const CTypeFabrique s_clType(CEChampTimeLine::TYPE, pNouvelElement<CEChampTimeLine>, PARTIES);

// The zoom of a time line is what a planning calls the mode of its days.
int nGetReglage(int nId) { return nId == PROP_ATTMODEZOOMTIMELINE ? PROP_ATTMODENBJOURSPLANNING : nId; }
// Expects an identifier that nGetReglage has already translated; the raw zoom identifier would not
// match.
bool bReglageDesJours(int nReglage)
{
    return nReglage == PROP_ATTMODENBJOURSPLANNING || nReglage == PROP_ATTNBJOURSPLANNINGLIBRE;
}
} // namespace

CEChampTimeLine::CEChampTimeLine(CElementSelection* pclParent, IObjetVivant* pclVivant)
    : CEChampARessources(pclParent, pclVivant)
{
    Construit();
}

// Five seconds are shown of ten.
void CEChampTimeLine::InitialiseNouvelElement()
{
    constexpr int TEXTE_REGLETTE = 237, DEBUT_ETENDUE_TOTALE = 238, DEBUT_ETENDUE_VISIBLE = 240;
    // Comes first, so that the values below replace whatever the base class sets.
    CEChampARessources::InitialiseNouvelElement();
    // Rows together with a header width that isn't automatic are what stGetCadre requires before
    // it offers the header frame for dragging.
    EcritValeurs({{PROP_ATTLARGEURZONERESAUTO, 0},
                  {PROP_ATTMODEAFFPLANNING, RESSOURCES_EN_LIGNES},
                  {PROP_ATTMODEZOOMTIMELINE, 6},
                  {PROP_GRANULARITEDUREE, 1},
                  {PROP_GRANULARITEDEPLACEMENT, 1},
                  {PROP_ATTDIMZONEJOURSMIN, 40}});
    EcritMasqueEchelle();
    EcritValeurs({{PROP_REGLETTEVISIBLE, 1}, {PROP_REGLETTEMODIFIABLE, 1}});
    bEcritProp(PROP_ATTFENETREINTERNE, u"-FI");
    bEcritPropTousAgencements(TEXTE_REGLETTE, CAny(u""));
    EcritValeurs({{PROP_ATTAUTORISECHANGEMENTRESSOURCEUSER, 0},
                  {PROP_ATTAUTORISECHEVAUCHEMENTUSER, 0},
                  {PROP_ATTMODESUPERPOSEVENEMENT, 0}});
    // The last nine digits of the two period bounds are the same as the visible hours below,
    // 000000000 to 000005000, so the four values describe one span and should change together.
    bEcritProp(PROP_DEBUTPERIODE, u"20010101000000000");
    bEcritProp(PROP_FINPERIODE, u"20010101000005000");
    bEcritProp(PROP_ATTHEUREMINVISIBLE, u"000000000");
    bEcritProp(PROP_ATTHEUREMAXVISIBLE, u"000005000");
    EcritValeurs({{DEBUT_ETENDUE_TOTALE, 0},
                  {PROP_FINETENDUETOTALE, 10},
                  {DEBUT_ETENDUE_VISIBLE, 0},
                  {PROP_FINETENDUEVISIBLE, 10},
                  {PROP_ATTDIMZONERESSOURCEMIN, 24},
                  {PROP_ATTMODEASCHORIZ, 1}});
}

// ---- Properties. The place of the time bar is one of the looks, but outlives a change of style. ---------------------

bool CEChampTimeLine::LitPropEtendue(int nId, CAny& clValeur) const
{
    if (nId == PROP_ATTPOSITIONBARRETEMPS && pGetObjetChamp()) {
        CAny clEnBas;
        // True only if the attribute can be read and isn't 0; an attribute that was never set
        // therefore reads as false.
        clValeur.AffecteBooleen(pGetObjetChamp()->bLitAttribut(0, ATTRIBUT_BARRETEMPSENBAS, 0, clEnBas) &&
                                clEnBas.nVersEntier());
    } else if (bReglageDesJours(nGetReglage(nId)) && pGetChampVivant())
        pGetChampVivant()->LitReglage(nGetReglage(nId), clValeur);
    else
        return CEChampARessources::LitPropEtendue(nId, clValeur);
    return true;
}

bool CEChampTimeLine::bEcritPropType(int nId, const CAny& clValeur)
{
    if (nId == PROP_ATTPOSITIONBARRETEMPS && pGetObjetChamp())
        pGetObjetChamp()->EcritAttribut(0, ATTRIBUT_BARRETEMPSENBAS, 0, clValeur.nVersEntier() ? CAny(1) : CAny());
    else if (bReglageDesJours(nGetReglage(nId)) && pGetChampVivant())
        pGetChampVivant()->FixeReglage(nGetReglage(nId), clValeur);
    else
        return CEChampARessources::bEcritPropType(nId, clValeur);
    return true;
}

void CEChampTimeLine::SauveProprietesConservees(CKXBuffer& clBuffer) const
{
    // RestaureProprietesConservees reads in this same order, base class first and then the bar.
    // Another property to keep has to be added to both, at the same place.
    CEChampARessources::SauveProprietesConservees(clBuffer);
    SauveProprietes(clBuffer, {&PROP_ATTPOSITIONBARRETEMPS, 1});
}

void CEChampTimeLine::RestaureProprietesConservees(CKXBuffer& clBuffer)
{
    CEChampARessources::RestaureProprietesConservees(clBuffer);
    // The span covers exactly one identifier, matching what was saved.
    RestaureProprietes(clBuffer, {&PROP_ATTPOSITIONBARRETEMPS, 1});
}

void CEChampTimeLine::MajEtatCommandes(CContexteEtatCommandes& clContexte)
{
    constexpr int EVENEMENT_REGLETTE = 176;
    // The state of the ruler event follows the visibility of the ruler, taken from the property at
    // the time of the call.
    clContexte.FixeEtat(*this, EVENEMENT_REGLETTE, nLitProp(PROP_REGLETTEVISIBLE));
}

void CEChampTimeLine::RemplitDonneesExemple()
{
    constexpr UINT PISTE = 23055;
    // Gives twenty numbered tracks in place of the existing items, without adding events to them.
    RemplitRessources(PISTE);
}

void CEChampTimeLine::LitLiaisonComplexe(const IObjetVivant& clVivant, CAny& clValeur) const
{
    CAttBindingComplexe_Timeline().LitPourPropriete(clVivant, clValeur);
}

bool CEChampTimeLine::EcritLiaisonComplexe(IObjetVivant& clVivant, const CAny& clValeur)
{
    return CAttBindingComplexe_Timeline().EcritDepuisPropriete(clVivant, clValeur);
}
