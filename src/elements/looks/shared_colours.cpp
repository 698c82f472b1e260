#include "elements/looks/shared_colours.h"

#include "base/text/dates_and_colours.h"
#include "elements/base/element.h"
#include "elements/looks/style_values.h"
#include "platform/live/interface/own_colours.h"
#include "platform/live/interface/property_ids.h"
#include "styles/values/style_access.h"
#include "styles/values/style_property_identifiers.h"

#include <algorithm>

namespace {
// What is drawn with them, the caption first.
constexpr stPLACESTYLE TEXTES[] = {{PARTIE_LIBELLE, ATTRIBUT_COULEURTEXTE},
                                   {PARTIE_TEXTESAISIE, ATTRIBUT_COULEURTEXTE}, // the bars of a bar code
                                   {PARTIE_ELEMENT, ATTRIBUT_COULEURTEXTE},
                                   {PARTIE_CELLULE, ATTRIBUT_COULEURTEXTE},
                                   {PARTIE_LIGNEPAIRE, ATTRIBUT_COULEUR},
                                   {PARTIE_LIGNEIMPAIRE, ATTRIBUT_COULEUR},
                                   {PARTIE_DEFAUT, ATTRIBUT_COULEURTEXTE},
                                   {PARTIE_MOIS, ATTRIBUT_COULEURTEXTE},
                                   {PARTIE_JOURSSEMAINE, ATTRIBUT_COULEURTEXTE},
                                   {PARTIE_LIGNEPAIRE, ATTRIBUT_COULEURTEXTE},
                                   {PARTIE_LIGNEIMPAIRE, ATTRIBUT_COULEURTEXTE},
                                   {PARTIE_ENTETEMOIS, ATTRIBUT_COULEURTEXTE},
                                   {PARTIE_ENTETESEMAINE, ATTRIBUT_COULEURTEXTE},
                                   {PARTIE_PLAGEHORAIRE, ATTRIBUT_COULEURTEXTE},
                                   {PARTIE_RESSOURCES, ATTRIBUT_COULEURTEXTE},
                                   {PARTIE_SAMEDI, ATTRIBUT_COULEURTEXTE},
                                   {PARTIE_VOLETACTIF, ATTRIBUT_COULEURTEXTE},
                                   {PARTIE_TITREGRAPHE, ATTRIBUT_COULEURTEXTE},
                                   {PARTIE_AXES, ATTRIBUT_COULEURTEXTE},
                                   {PARTIE_LEGENDE, ATTRIBUT_COULEURTEXTE},
                                   {PARTIE_ETIQUETTES, ATTRIBUT_COULEURTEXTE},
                                   {PARTIE_GROUPE, ATTRIBUT_COULEURTEXTE},
                                   {PARTIE_SOUSLIBELLE, ATTRIBUT_COULEURTEXTE},
                                   {PARTIE_SUIVANTPRECEDENT, ATTRIBUT_COULEURTEXTE}};
constexpr stPLACESTYLE FONDS[] = {
    {PARTIE_CADREINTERNE, ATTRIBUT_COULEURFOND},  {PARTIE_LIGNEPAIRE, ATTRIBUT_COULEURFOND},
    {PARTIE_LIGNEIMPAIRE, ATTRIBUT_COULEURFOND},  {PARTIE_VOLETACTIF, ATTRIBUT_COULEURFOND},
    {PARTIE_DEFAUT, ATTRIBUT_COULEURFOND},        {PARTIE_MOIS, ATTRIBUT_COULEURFOND},
    {PARTIE_JOURSSEMAINE, ATTRIBUT_COULEURFOND},  {PARTIE_ENTETEMOIS, ATTRIBUT_COULEURFOND},
    {PARTIE_ENTETESEMAINE, ATTRIBUT_COULEURFOND}, {PARTIE_PLAGEHORAIRE, ATTRIBUT_COULEURFOND},
    {PARTIE_RESSOURCES, ATTRIBUT_COULEURFOND},    {PARTIE_HORAIREOUVRABLE, ATTRIBUT_COULEURFOND}};

// Of days, hours and resources.
bool bTitre(const stPLACESTYLE& st)
{
    constexpr int TITRES[] = {PARTIE_MOIS,       PARTIE_JOURSSEMAINE, PARTIE_PLAGEHORAIRE,
                              PARTIE_RESSOURCES, PARTIE_ENTETEMOIS,   PARTIE_ENTETESEMAINE};
    return std::ranges::count(TITRES, st.nPartie) != 0;
}

std::vector<stPLACESTYLE> tabGetPlaces(int nId, int nType)
{
    const bool bTexte = nId == PROP_COULEUR;
    if (nType == TYPE_RUBAN) // around the open pane
        return {bTexte ? stPLACESTYLE{PARTIE_VOLETINACTIF, ATTRIBUT_COULEURTEXTE}
                       : stPLACESTYLE{PARTIE_CADREEXTERNE, ATTRIBUT_COULEURFOND}};
    if (nType == TYPE_PANNEAUDOCKABLE && bTexte) return {{PARTIE_TITREPANNEAU, ATTRIBUT_COULEURTEXTE}};
    if (nType == TYPE_PANNEAUDOCKABLE)
        return {{PARTIE_CADREEXTERNE, ATTRIBUT_COULEURFOND}, {PARTIE_TITREPANNEAU, ATTRIBUT_COULEURFOND}};
    if (nType == TYPE_LIENGRAPHIQUE && bTexte)
        return {{PARTIE_CADREEXTERNE, ATTRIBUT_COULEUR}, {PARTIE_CADREEXTERNE, ATTRIBUT_COULEUR2}};
    if (nType == TYPE_BASCULE && bTexte) // but for white texts on the slide
        return {{PARTIE_INTERNENON, ATTRIBUT_COULEURTEXTE},  {PARTIE_INTERNEOUI, ATTRIBUT_COULEURTEXTE},
                {PARTIE_EXTERNENON, ATTRIBUT_COULEURTEXTE},  {PARTIE_EXTERNEOUI, ATTRIBUT_COULEURTEXTE},
                {PARTIE_EXTERNENON, ATTRIBUT_COULEURTEXTE2}, {PARTIE_EXTERNEOUI, ATTRIBUT_COULEURTEXTE2}};
    if (nType == TYPE_FORME && !bTexte) return {{PARTIE_TRAIT, ATTRIBUT_COULEURFOND}};
    if (nType == TYPE_FORME)
        return {{PARTIE_TRAIT, ATTRIBUT_COULEUR},
                {PARTIE_TRAIT, ATTRIBUT_COULEUR2},
                {PARTIE_LIBELLE, ATTRIBUT_COULEURTEXTE}};
    std::vector<stPLACESTYLE> tab(std::begin(FONDS), std::end(FONDS));
    if (bTexte) tab.assign(std::begin(TEXTES) + bLibelleHorsCouleur(nType), std::end(TEXTES));
    // Over a Gantt column they look like those of the other columns, and below it the days have grounds of their own.
    if (nType == TYPE_TABLE || nType == TYPE_TABLEHIERARCHIQUE)
        std::erase_if(tab, [](const stPLACESTYLE& st) { return bTitre(st) || st.nPartie == PARTIE_HORAIREOUVRABLE; });
    if (nType == TYPE_LISTEIMAGE) // the ground of the cells in a list of images
        std::erase_if(tab, [](const stPLACESTYLE& st) { return st.nAttribut == ATTRIBUT_COULEUR; });
    return tab;
}

bool bChoisie(const CAny& clCouleur)
{
    return !clCouleur.bEstVide() && bEstCouleurRGB(nResoutCouleur(clCouleur.nVersEntierNonSigne()));
}

// Titles with a ground of their own, other than that of the days, keep it.
bool bTitreColore(CEBase& clElement, const stPLACESTYLE& st)
{
    if (st.nAttribut != ATTRIBUT_COULEURFOND) return false;
    IApparence& clLooks = *clElement.pGetObjetChamp();
    if (st.nPartie == PARTIE_VOLETACTIF && clElement.nGetTypeElement() == TYPE_ONGLET) return bEntetePropre(clLooks);
    if (!bTitre(st)) return false;
    CAny clSienne, clDuTheme, clJours;
    clLooks.bLitAttribut(PARTIE_DEFAUT, st.nAttribut, 0, clJours);
    clLooks.bLitAttribut(st.nPartie, st.nAttribut, 0, clSienne);
    clLooks.EcritAttribut(st.nPartie, st.nAttribut, 0, {});
    clLooks.bLitAttribut(st.nPartie, st.nAttribut, 0, clDuTheme);
    clLooks.EcritAttribut(st.nPartie, st.nAttribut, 0, clSienne);
    return !clSienne.bEgal(clDuTheme) && !clSienne.bEgal(clJours);
}

// No style of a control template has a text colour, for one.
bool bStylesOnt(const CEBase& clElement, int nId)
{
    std::vector<stPLACESTYLE> tab = tabGetPlaces(nId, clElement.nGetTypeElement());
    if (nId == PROP_COULEURFOND) tab.push_back({PARTIE_CADREEXTERNE, ATTRIBUT_COULEURFOND});
    return std::ranges::any_of(tab, [&](const stPLACESTYLE& st) {
        CAny cl;
        return bLitProprieteStyleChamp(clElement, dwIdentifiantStyle(st.nPartie, st.nAttribut), cl);
    });
}

CAny clAucune()
{
    CAny cl;
    cl.AffecteEntierNonSigne(COULEUR_INVALIDE);
    return cl;
}
} // namespace

CCouleursCommunes tabGetCouleursCommunes(const CEBase& clElement)
{
    CCouleursCommunes tab;
    for (const int nId : COULEURS_PROPRES)
        if (const CAny cl = clElement.LitPropValeur(nId);
            !cl.bEstVide() && !stPlaceCouleurPropre(clElement.nGetTypeElement(), nId == PROP_COULEUR))
            tab.emplace_back(nId, cl);
    return tab;
}

CCouleursCommunes tabGetCouleursChoisies(const CEBase& clElement)
{
    CCouleursCommunes tab = tabGetCouleursCommunes(clElement);
    std::erase_if(tab, [](const auto& couleur) { return !bChoisie(couleur.second); });
    return tab;
}

void EcritCouleursCommunes(CEBase& clElement, const CCouleursCommunes& tab)
{
    for (const auto& [nId, cl] : tab) clElement.bEcritProp(nId, cl);
}

void RetireCouleursCommunes(CEBase& clElement)
{
    for (const auto& [nId, cl] : tabGetCouleursChoisies(clElement))
        if (bStylesOnt(clElement, nId)) clElement.bEcritProp(nId, clAucune());
}

// The look that is the colour of the whole control, as the property is.
static std::optional<stPLACESTYLE> stGetPlaceEntiere(const CEBase& clElement, int nId)
{
    constexpr int A_PART[] = {TYPE_JAUGE, TYPE_FORME}; // the frame of these types isn't behind what fills them
    const int nType = clElement.nGetTypeElement();
    if (!std::ranges::count(COULEURS_PROPRES, nId) || !clElement.bEstChamp() || std::ranges::count(A_PART, nType) ||
        stPlaceCouleurPropre(nType, nId == PROP_COULEUR) || bLibelleHorsCouleur(nType))
        return {};
    if (nId == PROP_COULEURFOND) return stPLACESTYLE{PARTIE_CADREEXTERNE, ATTRIBUT_COULEURFOND};
    return stPLACESTYLE{nType == TYPE_CODEBARRE ? PARTIE_TEXTESAISIE : PARTIE_DEFAUT, ATTRIBUT_COULEURTEXTE};
}

std::optional<stCOULEURENTIERE> stGetCouleurEntiere(const CEBase& clElement, int nId)
{
    const auto st = stGetPlaceEntiere(clElement, nId);
    stCOULEURENTIERE stEntiere;
    if (!st || !bLitProprieteStyleChamp(clElement, stEntiere.dwLook = dwIdentifiantStyle(st->nPartie, st->nAttribut),
                                        stEntiere.clValeur))
        return {};
    return bEstCouleurRGB(stEntiere.clValeur.nVersEntierNonSigne()) ? std::optional(stEntiere) : std::nullopt;
}

static void EcritCouleursEntieres(CEBase& clCopie, const CEBase* pclElement)
{
    for (const auto& [nId, clCommune] : tabGetCouleursChoisies(clCopie))
        if (const auto st = stGetPlaceEntiere(clCopie, nId)) {
            const DWORD dw = dwIdentifiantStyle(st->nPartie, st->nAttribut);
            CAny cl = clCommune;
            if (!pclElement || bLitProprieteStyleChamp(*pclElement, dw, cl)) bEcritProprieteStyleChamp(clCopie, dw, cl);
        }
}
void MontreCouleursEntieres(CEBase& clCopie) { EcritCouleursEntieres(clCopie, nullptr); }
void CacheCouleursEntieres(CEBase& clCopie, const CEBase& clElement) { EcritCouleursEntieres(clCopie, &clElement); }

bool bDonneCouleursAuxParties(CEBase& clCopie, const CEBase& clElement)
{
    bool bDonne = false;
    for (const auto& [nId, cl] : tabGetCouleursChoisies(clElement)) {
        const auto bEcrit = [&](const stPLACESTYLE& st) {
            return bEcritProprieteStyleChamp(clCopie, dwIdentifiantStyle(st.nPartie, st.nAttribut), cl);
        };
        std::vector<stPLACESTYLE> tabPlaces = tabGetPlaces(nId, clElement.nGetTypeElement());
        std::erase_if(tabPlaces, [&](const stPLACESTYLE& st) { return bTitreColore(clCopie, st); });
        bool bPris = false;
        for (const stPLACESTYLE& st : tabPlaces) bPris |= bEcrit(st);
        // The outer frame is the ground of images, and of what the cells of a planning leave free.
        constexpr DWORD CELLULES = dwIdentifiantStyle(PARTIE_DEFAUT, ATTRIBUT_COULEURFOND);
        if (CAny clCellules;
            nId == PROP_COULEURFOND && (!bPris || bLitProprieteStyleChamp(clElement, CELLULES, clCellules)))
            bPris |= bEcrit({PARTIE_CADREEXTERNE, ATTRIBUT_COULEURFOND});
        bDonne |= bPris;
    }
    return bDonne;
}

bool bRendCouleursAuxParties(CEBase& clCopie, const CEBase& clElement, const stCOULEURCHOISIE& stChoisie)
{
    bool bRendu = false;
    for (const auto& [nId, clCommune] : tabGetCouleursChoisies(clCopie)) {
        std::vector<stPLACESTYLE> tabPlaces = tabGetPlaces(nId, clElement.nGetTypeElement());
        const auto stMontree = stGetPlaceEntiere(clElement, nId);
        const auto bChangee = [&](const stPLACESTYLE& st) {
            CAny clAvant, clApres;
            const DWORD dw = dwIdentifiantStyle(st.nPartie, st.nAttribut);
            const bool bMontree = stMontree && dw == dwIdentifiantStyle(stMontree->nPartie, stMontree->nAttribut);
            return bLitProprieteStyleChamp(clElement, dw, clAvant) && bLitProprieteStyleChamp(clCopie, dw, clApres) &&
                   ((bMontree ? clApres.nVersEntierNonSigne() != clCommune.nVersEntierNonSigne()
                              : !clAvant.bEgal(clApres)) ||
                    (st.nPartie == stChoisie.nPartie && bChoisie(clApres) &&
                     nResoutCouleur(clApres.nVersEntierNonSigne()) == nResoutCouleur(stChoisie.cl)));
        };
        // What is chosen for the whole takes the place of the common colour; beside another part the others keep that.
        // Rows lie on both frames, days on the default part.
        const int nType = clElement.nGetTypeElement();
        const bool bLignes = bLibelleHorsCouleur(nType);
        const int nSous = bLignes || nType == TYPE_ZONEREPETEE ? PARTIE_CADREINTERNE : PARTIE_DEFAUT;
        const bool bEntier =
            (stMontree && bChangee(*stMontree)) ||
            (nId == PROP_COULEURFOND && (bChangee({nSous, ATTRIBUT_COULEURFOND}) ||
                                         (bLignes && bChangee({PARTIE_CADREEXTERNE, ATTRIBUT_COULEURFOND}))));
        if (!bEntier && std::ranges::none_of(tabPlaces, bChangee)) continue;
        std::erase_if(tabPlaces,
                      [&](const stPLACESTYLE& st) { return bEntier || bChangee(st) || bTitreColore(clCopie, st); });
        for (const stPLACESTYLE& st : tabPlaces)
            bEcritProprieteStyleChamp(clCopie, dwIdentifiantStyle(st.nPartie, st.nAttribut), clCommune);
        bRendu |= clCopie.bEcritProp(nId, clAucune());
    }
    return bRendu;
}

std::vector<int> tabGetCouleursRendues(const CEBase& clCopie, const CEBase& clElement)
{
    std::vector<int> tab;
    for (const auto& [nId, cl] : tabGetCouleursCommunes(clCopie))
        if (!cl.bEgal(clElement.LitPropValeur(nId))) tab.push_back(nId);
    return tab;
}
