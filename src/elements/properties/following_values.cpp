#include "elements/properties/following_values.h"

#include "base/containers/name_tables.h"
#include "base/drawing/painting_service_access.h"
#include "base/text/multilingual_string_lists.h"
#include "binding/model/item_defaults.h"
#include "elements/base/element.h"
#include "elements/base/element_types.h"
#include "elements/containers/charts/chart_series.h"
#include "elements/containers/charts/chart_types.h"
#include "elements/containers/charts/planning_periods.h"
#include "elements/containers/panels/plane_container.h"
#include "elements/containers/tables/looper_element.h"
#include "elements/controls/embedded/internal_window_painter.h"
#include "elements/controls/input/edit_control_element.h"
#include "elements/controls/input/row_sorting.h"
#include "elements/looks/control_pictures.h"
#include "elements/properties/mask_catalogue.h"
#include "elements/properties/property_converters.h"
#include "elements/properties/property_pane.h"
#include "module/services/resource_strings.h"
#include "module/services/text_ids.h"
#include "objects/platforms/time_control_defaults.h"
#include "platform/live/interface/picture_stretching.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/style_places.h"
#include "platform/live/interface/type_codes.h"

#include <algorithm>

bool bTexteDeNouveau(int nType, const CXYString& sTexte)
{
    constexpr UINT TEXTE_OPTION = 3911;
    std::u16string s = sTexte.sGetChaine();
    std::erase(s, u'&');
    s.erase(s.find_last_not_of(u" 0123456789") + 1);
    const bool bColonne = nType == TYPE_COLONNE;
    const auto nNoms = static_cast<UINT>(stGetTypeElement(nType).nIdNomsMultilingues);
    if (bColonne || !nNoms) return bMemeNom(s.c_str(), sTexteRessource(bColonne ? TEXTE_MOTCOLONNE : TEXTE_OPTION));
    std::vector<UINT> tabNoms{nNoms};
    if (nType == TYPE_BOUTON) // buttons that came with another control
        tabNoms.insert(tabNoms.end(), {LIBELLES_CALCULER, LIBELLES_ENROULER});
    if (nType == TYPE_COMBOTABLE) // a combo that the wizard made of another
        tabNoms.push_back(static_cast<UINT>(stGetTypeElement(TYPE_COMBO).nIdNomsMultilingues));
    return std::ranges::any_of(tabNoms, [&](UINT n) {
        const CTStringPL clNoms = CTStringPL::CTStringPLRessource(n);
        for (int i = 0; i < clNoms.nGetNb(); ++i)
            if (bMemeNom(s.c_str(), clNoms.clGetElement(i).m_clTexte.pszGetChaine())) return true;
        return false;
    });
}

static bool bEstNom(int nPropriete) { return nPropriete == PROP_LIBELLE || nPropriete == PROP_TITRE; }

// Wizards put what a control shows behind the name of its type, which each language has: "Combo Client".
static bool bNomsDeNouveau(int nType, const CXYString& sPrincipale, const CXYString& sAutre)
{
    if (bTexteDeNouveau(nType, sPrincipale) && bTexteDeNouveau(nType, sAutre)) return true;
    const std::u16string_view sA = sPrincipale.sGetChaine(), sB = sAutre.sGetChaine();
    const auto bType = [&](std::u16string_view s, std::size_t nSuite) {
        return bTexteDeNouveau(nType, std::u16string(s.substr(0, s.size() - nSuite)).c_str());
    };
    for (std::size_t n = sA.find(u' '); n != sA.npos; n = sA.find(u' ', n + 1))
        if (const std::u16string_view sSuite = sA.substr(n); sB.ends_with(sSuite))
            return bType(sA, sSuite.size()) && bType(sB, sSuite.size());
    return false;
}

bool bNonTraduit(int nType, int nPropriete, const CAny& clPrincipale, const CAny& clAutre)
{
    return clAutre.bEgal(clPrincipale) ||
           (bEstNom(nPropriete) && bNomsDeNouveau(nType, clPrincipale.sVersTexte(), clAutre.sVersTexte()));
}

std::vector<int> tabGetLangues(const CEBase& clElement, int nPropriete)
{
    std::vector<int> tab(clElement.nIndicePropAgencement(nPropriete) < 0 ? 0 : clElement.nGetNbAgencements());
    for (int n = 0; int& nLangue : tab) nLangue = clElement.nGetNumeroAgencement(n++);
    return tab.empty() ? std::vector{0} : tab;
}

namespace {
// A first value and bounds mean the same day or time in another format.
std::vector<std::pair<int, stANYMULTI>> tabSuiteFormatMemorise(const CEBase& clElement, const CXYString& sFormat)
{
    std::vector<std::pair<int, stANYMULTI>> tab;
    CAny clAvant;
    for (const int nId : VALEURS_DU_TYPE)
        for (const int nLangue : tabGetLangues(clElement, nId)) {
            if (!clElement.LitPropAgencement(nId, nLangue, clAvant) || !bEstValeurTexte(clAvant)) continue;
            const CAny cl(sInstantDansFormat(clElement.nLitProp(PROP_TYPESAISIE),
                                             clElement.sLitProp(PROP_FORMATMEMORISE), sFormat, clAvant.sVersTexte()));
            if (!cl.bEgal(clAvant)) tab.push_back({nId, {nLangue, cl}});
        }
    return tab;
}

// A photograph behind the words, of which only the middle would be seen.
bool bDepasse(const CEBase& clBouton, const CXYString& sImage)
{
    SIZE taille;
    return !clBouton.nLitProp(PROP_ATTMODEETIREMENTIMAGE) && bGetTailleImage(sCheminImage(clBouton, sImage), taille) &&
           (taille.cx > clBouton.GetTaille().cx || taille.cy > clBouton.GetTaille().cy);
}
} // namespace

bool bAutreLangueGardeEtats(const CEBase& clElement, int nPropriete, const stANYMULTI& stImage, int nEtats)
{
    const int nLangue = stImage.nLangue ? stImage.nLangue : clElement.nGetAgencementCourant();
    return std::ranges::any_of(clElement.tabGetCopies(nPropriete), [&](const stANYMULTI& st) {
        const CXYString sAutre = st.clValeur.sVersTexte();
        return st.nLangue != nLangue && !sAutre.bEstVide() &&
               nEtatsImage(sCheminImage(clElement, sAutre), nEtats) == nEtats;
    });
}

// Texts have numbers for their masks: a typed one was meant for the type that is chosen next.
static bool bGardeMasque(const CEBase& clElement, int nTypeSaisie)
{
    const CXYString sLu = clElement.sLitProp(PROP_MASQUESAISIE);
    const std::u16string_view sMasque = sLu.sGetChaine();
    return clElement.nLitProp(PROP_TYPESAISIE) == SAISIE_TEXTE &&
           sMasque.find_first_not_of(u"0123456789") != sMasque.npos && !nRefusMasque(nTypeSaisie, sMasque);
}

// The number of its states.
static std::vector<std::pair<int, CAny>> tabSuiteImage(const CEBase& clElement, int nPropriete, const CAny& clValeur)
{
    std::vector<std::pair<int, CAny>> tab;
    const int nEtats = nPropriete == PROP_IMAGEFOND                  ? PROP_IMAGEFOND_ETAT
                       : clElement.bProprieteExiste(PROP_IMAGE_ETAT) ? PROP_IMAGE_ETAT
                                                                     : PROP_ATTIMAGEETAT;
    const int nAvant = clElement.bProprieteExiste(nEtats) ? std::max(1, clElement.nLitProp(nEtats)) : 0;
    int nApres = nAvant ? nEtatsImage(sCheminImage(clElement, clValeur.sVersTexte()), nAvant) : 0;
    // An image with fewer states is drawn whole, except behind the words.
    if (nApres < nAvant && nPropriete != PROP_IMAGEFOND &&
        bAutreLangueGardeEtats(clElement, nPropriete, {0, clValeur}, nAvant))
        nApres = nAvant;
    if (nApres != nAvant) tab.emplace_back(nEtats, CAny(nApres));
    if (nPropriete == PROP_IMAGEFOND && nApres == 1 && bDepasse(clElement, clValeur.sVersTexte()))
        tab.emplace_back(PROP_ATTMODEETIREMENTIMAGE, CAny(ETIREMENT_TOUT));
    return tab;
}

static void Ajoute(std::vector<std::pair<int, CAny>>& tab, const std::vector<std::pair<int, int>>& tabNombres)
{
    for (const auto& [nId, n] : tabNombres) tab.emplace_back(nId, CAny(n));
}

static std::vector<std::pair<int, CAny>> tabSuiteGenreSaisie(const CEBase& clElement, int nTypeSaisie)
{
    auto tab = tabSuiteTypeSaisie(nTypeSaisie, false); // the conversion is a property of its own
    if (bGardeMasque(clElement, nTypeSaisie))
        std::erase_if(tab, [](const auto& suite) { return suite.first == PROP_MASQUESAISIE; });
    else if (const CXYString s = sMasqueLie(clElement, nTypeSaisie, clElement.sLitProp(PROP_LIENOB)); !s.bEstVide())
        std::ranges::find(tab, PROP_MASQUESAISIE, &std::pair<int, CAny>::first)->second = CAny(s);
    if (nTypeSaisie != SAISIE_TEXTE && clElement.nLitProp(PROP_MULTILIGNE)) {
        tab.emplace_back(PROP_MULTILIGNE, CAny(0));
        Ajoute(tab, tabSuiteMultiligne(false, clElement.bPlateformeMobile()));
    }
    return tab;
}

std::vector<std::pair<int, stANYMULTI>> tabSuitePropriete(const CEBase& clElement, int nPropriete, const CAny& clValeur)
{
    constexpr int LIGNES[] = {PROP_CONTENUINITIAL, PROP_TRIEE, PROP_OPTIONTRI, PROP_ATT1LIGNEPERSO, PROP_ATT1LIGNEAFF},
                  ETIQUETTES[] = {PROP_ATTFORMATVALEURS, PROP_ATTFORMATPOURCENTAGE,
                                  PROP_ATTETIQUETTESSECTEUREXTERIEURES}; // to be seen, they need the labels
    if (nPropriete == PROP_FORMATMEMORISE) return tabSuiteFormatMemorise(clElement, clValeur.sVersTexte());
    const int nType = clElement.nGetTypeElement();
    const bool bSaisie = nType == TYPE_SAISIE || nType == TYPE_COLONNE;
    std::vector<std::pair<int, CAny>> tab;
    const auto clApres = [&](int nId) { return nId == nPropriete ? clValeur : clElement.LitPropValeur(nId); };
    if (nPropriete == PROP_TYPESAISIE)
        tab = tabSuiteGenreSaisie(clElement, clValeur.nVersEntier());
    else if (nPropriete == PROP_MULTILIGNE && bSaisie)
        Ajoute(tab, tabSuiteMultiligne(clValeur.nVersEntier() != 0, clElement.bPlateformeMobile()));
    else if (nPropriete == PROP_IMAGE || nPropriete == PROP_IMAGEFOND || nPropriete == PROP_ATTICONE)
        tab = tabSuiteImage(clElement, nPropriete, clValeur);
    else if (bListeDeLignes(nType) && std::ranges::count(LIGNES, nPropriete)) {
        const int n = nSuitLigneInitiale(clElement, clApres);
        if (n != clElement.nLitProp(PROP_VALEURINITIALE)) tab.emplace_back(PROP_VALEURINITIALE, CAny(n));
    } else if (nPropriete == PROP_ATTTYPEGRAPHE) {
        const CAny clSeries = clSeriesDuType(clElement.LitPropValeur(PROP_ATTSERIES), clValeur.nVersEntier());
        if (!clSeries.bEstVide()) tab.emplace_back(PROP_ATTSERIES, clSeries);
        const auto nLit = [&](int nId) { return clElement.nLitProp(nId); };
        Ajoute(tab, tabSuiteTypeGraphe(nLit(nPropriete), clValeur.nVersEntier(), nLit));
    } else if (std::ranges::count(ETIQUETTES, nPropriete)) {
        const CXYString sValeur = clValeur.sVersTexte();
        if (!sValeur.bEstVide() && !(sValeur == u"0")) tab.emplace_back(PROP_ATTETIQUETTES, CAny(1));
    } else if (nPropriete == PROP_ATTFENETREINTERNE && nType == TYPE_ORGANIGRAMME) {
        if (RECT rc; CFIPainter::bGetRectFenetreInterne(clValeur.sVersTexte(), rc)) // the chart draws each item whole
            tab = {{PROP_LARGEURELEMENT, CAny(int{rc.nLargeur()})}, {PROP_HAUTEURELEMENT, CAny(int{rc.nHauteur()})}};
    } else if (nPropriete == PROP_ATTMODEAFFAGENDA)
        tab.emplace_back(PROP_ATTNBJOURAFFICHAGEAGENDA, CAny(nGetJoursUsuels(clElement)));
    else if (nPropriete == PROP_ATTMODEAFFICHAGEZR)
        tab = tabSuiteAffichage(clElement, tabGetEnfants(clElement), clElement.nLitProp(nPropriete), clApres);
    else if (nType == TYPE_PLANNING)
        tab = tabSuitePeriode(clElement, nPropriete, clValeur.nVersEntier());
    // What is centred stays, and only edits and columns move to the other side.
    const bool bGardeCadrage = !bSaisie || clElement.nLitProp(PROP_CADRAGEH) == CADRAGE_CENTRE;
    std::vector<std::pair<int, stANYMULTI>> tabParLangue;
    for (const auto& [nId, cl] : tab) {
        if (!clElement.bProprieteExiste(nId) || (nId == PROP_CADRAGEH && bGardeCadrage)) continue;
        for (const int nLangue : tabGetLangues(clElement, nId)) tabParLangue.push_back({nId, {nLangue, cl}});
    }
    return tabParLangue;
}
