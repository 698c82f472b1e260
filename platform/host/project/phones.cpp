/*
 * Decides which controls, properties and values the editor may offer for Android and iOS windows,
 * and checks windows for watches against a fixed list of controls. For each phone target asked
 * for, the factory wraps each filter that the window factory returns for small devices; the
 * wrapper settles some questions itself and passes the others on to the filter that it holds.
 * DeclareTelephones hands the factory to the module's filter manager, if there is one. The watch
 * check stands apart from these filters and shares no state with them.
 */
#include "platform/host/project/phones.h"

#include "base/values/variant_value.h"
#include "elements/base/element.h"
#include "objects/platforms/filter_variants.h"
#include "objects/platforms/window_filters.h"
#include "objects/window/window_object.h"
#include "platform/host/application/texts.h"
#include "platform/host/interface/application/editor_module.h"
#include "platform/host/interface/tools/external_check.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"

#include <algorithm>

namespace {
// One bit for each target, so that one mask can ask for several: 0xC0 asks for Android and iOS
// together.
constexpr DWORD CIBLE_ANDROID = 0x40, CIBLE_IOS = 0x80, CIBLE_PETITSAPPAREILS = 0x4;

// Controls, and looks of charts, that only computers have.
constexpr int CHAMPS_ABSENTS[] = {TYPE_OLE,   TYPE_ACTIVEX,         TYPE_XAML,        TYPE_DOTNET, TYPE_TIMELINE,
                                  TYPE_GANTT, TYPE_PANNEAUDOCKABLE, TYPE_BOITEAOUTILS};
// Settings of windows that only some have: Android has widgets, with neither bars nor gestures, and shortens menus.
constexpr int ANDROID_SEUL[] = {PROP_ATTMODEWIDGETANDROID, PROP_ATTIMAGEPREVIEWWIDGET, PROP_ATTFREQUENCEREFRESHWIDGET,
                                PROP_ATTNBOPTIONSMENU};
constexpr int ABSENTS_WIDGET[] = {PROP_ATTBARREDETITRE,
                                  PROP_ATTTYPEBOUTONFEN,
                                  PROP_ATTACTIONBAR,
                                  PROP_ATTTRANSPBARRESYSTEME,
                                  PROP_ATTORIENTATIONFENMOBILE,
                                  PROP_ATTANIMFENMOBILE,
                                  PROP_ATTASCENSEURAUTO,
                                  PROP_ATTNOMMENUPRINCIPAL,
                                  PROP_ATTPULLTOREFRESH,
                                  PROP_ATTFISWIPEMENUGAUCHE,
                                  PROP_ATTLARGEURFISWIPEMENUGAUCHE,
                                  PROP_ATTAVECGESTURESWIPEMENUGAUCHE,
                                  PROP_ATTFISWIPEMENUDROITE,
                                  PROP_ATTLARGEURFISWIPEMENUDROITE,
                                  PROP_ATTAVECGESTURESWIPEMENUDROITE,
                                  PROP_ATTMODESWIPEMENU};
// Has to stay in ascending order, as nValueFeatureDispo looks it up with a binary search. A number
// out of place could be missed, and its chart would then be offered.
constexpr int GRAPHES_ABSENTS[] = {11, 12, 13, 14, 15, 16, 17, 18, 19, 20, 21, 22, 26, 29, 30, 34, 38, 39, 40};

// Phones have what other small devices have, and most controls of computers.
class CFiltreTelephone : public IFilterFoncGen
{
public:
    // The wrapped filter is used without a test for null, so it has to exist.
    CFiltreTelephone(DWORD dwCible, bool bWidget, CTReference<IFilterFoncGen> clPetits)
        : m_dwCible(dwCible), m_bWidget(bWidget), m_clPetits(std::move(clPetits))
    {
    }
    const char16_t* pszGetSuffixeFenetre() override { return m_clPetits->pszGetSuffixeFenetre(); }
    DWORD nGetMasqueCible() override { return m_dwCible; }
    // The wrapped filter has no say here: a control that isn't in the list is available, even if
    // that filter would refuse it.
    DWORD nChampDispo(int nType, IFFContextGen*) override { return nDispo(!std::ranges::count(CHAMPS_ABSENTS, nType)); }
    DWORD nPropAttDispo(int nPropriete, int nType, IFFContextGen* pcl) override
    {
        return bAbsente(nPropriete, nType) ? nDispo(false) : m_clPetits->nPropAttDispo(nPropriete, nType, pcl);
    }
    DWORD nValeurPropAttDispo(int nPropriete, int nType, const CAny& clValeur, IFFContextGen* pcl) override
    {
        // A property that is absent has no value to offer either, so the value isn't looked at.
        return bAbsente(nPropriete, nType) ? nDispo(false)
                                           : m_clPetits->nValeurPropAttDispo(nPropriete, nType, clValeur, pcl);
    }
    DWORD nFeatureDispo(int nFonctionnalite, int nType, IFFContextGen* pcl) override
    {
        constexpr int TITRE_PLEINECRAN = 4;     // a title above a window that fills the screen
        constexpr int DEFILEMENT_IMBRIQUE = 11; // a control that scrolls in a window that scrolls
        // Feature 4 is granted and feature 11 refused for whatever type of control; other numbers
        // go to the wrapped filter.
        if (nFonctionnalite == TITRE_PLEINECRAN) return nDispo(true);
        return nFonctionnalite == DEFILEMENT_IMBRIQUE ? nDispo(false)
                                                      : m_clPetits->nFeatureDispo(nFonctionnalite, nType, pcl);
    }
    DWORD nValueFeatureDispo(int nGenre, int nType, const CAny& clValeur, IFFContextGen* pcl) override
    {
        constexpr int TYPE_DE_GRAPHE = 12;
        int nGraphe = 0;
        if (nGenre != TYPE_DE_GRAPHE) return m_clPetits->nValueFeatureDispo(nGenre, nType, clValeur, pcl);
        clValeur.nLitNumerique(&nGraphe);
        // Type 13 is in the list and gives no, 23 isn't and gives yes. The wrapped filter isn't
        // asked about types of charts.
        return nDispo(!std::ranges::binary_search(GRAPHES_ABSENTS, nGraphe));
    }
    IPltFilterFoncGen* pGetPltFilter(IFFContextGen* pcl) override { return m_clPetits->pGetPltFilter(pcl); }

private:
    static DWORD nDispo(bool b) { return b ? DISPO_OUI : DISPO_NON; }
    bool bAbsente(int nPropriete, int nType) const
    {
        // Concerns windows alone: the same property of a control goes on to the wrapped filter.
        // For an Android window that is no widget neither list applies; for a widget on iOS both
        // do.
        return nType == TYPE_FENETRE && ((m_bWidget && std::ranges::count(ABSENTS_WIDGET, nPropriete)) ||
                                         (m_dwCible == CIBLE_IOS && std::ranges::count(ANDROID_SEUL, nPropriete)));
    }

    const DWORD m_dwCible;
    const bool m_bWidget;
    const CTReference<IFilterFoncGen> m_clPetits;
};

class CFabriqueTelephones : public IFilterFoncFactory
{
public:
    std::vector<CTReference<IFilterFoncGen>> pGetFiltres(IFFFactoryParam& clParam) override
    {
        // The window factory is asked with the bit of small devices in place of the caller's mask;
        // the type of object and the element's information go along unchanged.
        CFFFactoryParamPourCompilation clPetits(CIBLE_PETITSAPPAREILS, clParam.nGetTypeObjet(),
                                                clParam.nGetInfoElement());
        const bool bWidget = clParam.nGetInfoElement() == VARIANTE_WIDGET;
        std::vector<CTReference<IFilterFoncGen>> tab;
        // A mask of 0xC0 and two filters for small devices give four wrappers, the Android pair
        // first. A mask with neither bit gives an empty list.
        for (const DWORD dwCible : {CIBLE_ANDROID, CIBLE_IOS})
            if (clParam.nGetMasqueCible() & dwCible)
                for (const auto& cl : m_clFenetres.pGetFiltres(clPetits))
                    tab.push_back(clCreeCompte<CFiltreTelephone>(dwCible, bWidget, cl));
        return tab;
    }
    CTReference<IFilterFoncGen> pGetFiltreDefaut(IFFFactoryParam&) override { return nullptr; }

private:
    CFilterFoncFactoryKXFen m_clFenetres;
};

// Watches only have a few controls, and no way to tell so before the window runs on one.
class CVerificationMontre : public IVerificationExterne
{
public:
    // Finds one control at a time. With st.pclElement null the search begins at the first control,
    // else just after that one, so a caller goes on by passing the same st again. If B and C of A,
    // B, C are unsuitable, the first call stops at B, the second at C, and the third returns true.
    bool bVerifie(CDocTemplate&, IEdObjet& clFenetre, stPROBLEME& st) override
    {
        constexpr int CHAMP_INCONNU = 2;
        // A cast to a reference throws std::bad_cast for an object of another class, so this check
        // is for windows.
        const auto& clObjet = dynamic_cast<const CObjetFenetre&>(clFenetre);
        bool bVu = !st.pclElement;
        for (int i = 0; const CEBase* pcl = clObjet.pGetElement(i); ++i) {
            // std::exchange gives bVu as it was before this element. The element at which the last
            // call stopped is therefore still skipped, and the one after it is the first to be
            // judged.
            if (!std::exchange(bVu, bVu || pcl == st.pclElement) || !pcl->bEstChamp() || pcl->bEstInterne() ||
                bChampMontre(pcl->nGetTypeElement()))
                continue;
            st = {CHAMP_INCONNU, sTexteHote(TEXTEHOTE_CHAMPMONTRE, pcl->sGetNom().sGetChaine()).c_str(), pcl};
            return false;
        }
        return true;
    }
};
} // namespace

bool bChampMontre(int nType)
{
    constexpr int CHAMPS_MONTRE[] = {TYPE_LIBELLE, TYPE_BOUTON, TYPE_INTERRUPTEUR, TYPE_SELECTEUR,  TYPE_LISTE,
                                     TYPE_IMAGE,   TYPE_TABLE,  TYPE_JAUGE,        TYPE_POTAR,      TYPE_COMBO,
                                     TYPE_FORME,   TYPE_CARTE,  TYPE_ZONEREPETEE,  TYPE_MULTIMEDIA, TYPE_BASCULE};
    return std::ranges::count(CHAMPS_MONTRE, nType) != 0;
}

void DeclareTelephones(IModuleEditeur& clModule)
{
    constexpr int SERVICE_FILTRES = 22;
    // A module without an object under this code gets no phone filters, and nothing is reported.
    if (void* pManager = clModule.pGetObjetParCode(SERVICE_FILTRES))
        CTReference<IFilterFoncManager>::Adopte(static_cast<IFilterFoncManager*>(pManager))
            ->AjouteFactory(clCreeCompte<CFabriqueTelephones>(), false);
}

IObjetHote& clGetServiceVerificationMontre()
{
    // Made at the first call and kept until the program ends, so callers may hold on to the
    // reference.
    static CVerificationMontre s_cl;
    return s_cl;
}
