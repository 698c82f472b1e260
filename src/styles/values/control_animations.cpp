/*
 * Answers from a table, loaded once, which categories, events and animations exist, what they are
 * called and where they are available, and turns the choices of a control or a project into bytes
 * and back. The bytes start with a version; a project's have its switch next; then come a count
 * and three integers per event. Reading starts from a complete list with default values and lays
 * the stored entries over it, so stored data can change entries but never add any.
 */
#include "styles/values/control_animations.h"

#include "base/buffers/serialisation_buffer.h"
#include "base/files/data_table.h"
#include "dialogs/runtime/named_control_access.h"
#include "module/services/resource_strings.h"

#include <algorithm>
#include <map>

namespace {
// The first integer of a stored value. Bytes with another version are treated like an empty value.
constexpr int VERSION_ANIMATIONS = 1;
constexpr int IMAGES_ANIMATIONS = 17;
constexpr int CATEGORIE_IMAGE = 11, ONGLET_VERTICAL = 4, ONGLET_HORIZONTAL = 5;

struct stLIGNE
{
    int nPartie; // of the text that holds all labels of its kind
    // The first or the second image of the animation; negative for none.
    int tabImages[2];
    // A set of CIBLEANIM bits.
    int nCibles;
    std::vector<int> tabTypes, tabAnimations, tabEvenements;
};

// In the order of the file, which is that of the rows.
struct stGENRE
{
    UINT nIdTexte;
    std::map<int, stLIGNE> tabLignes;
    // Keeps the order of the file, which the map, sorted by code, loses. Both are filled together,
    // so each code in here has a row.
    std::vector<int> tabCodes;

    const stLIGNE* pst(int nCode) const
    {
        const auto it = tabLignes.find(nCode);
        return it == tabLignes.end() ? nullptr : &it->second;
    }
    // Targets of 9 are 1 + 8, desktop and mobile: 9 & 8 isn't 0, so such a row is available for
    // mobile. One shared bit is enough.
    bool bDisponible(int nCode, int nCibles) const { return !pst(nCode) || (pst(nCode)->nCibles & nCibles); }
    CXYString sLibelle(int nCode) const
    {
        if (!pst(nCode)) return sChaineFormatee(u"\033TRInconnu %d\033TN", nCode);
        CXYString sPartie;
        sTexteRessource(nIdTexte).bChamp(pst(nCode)->nPartie, u";", sPartie);
        // The view looks into sPartie, which has to live as long as the trimming goes on.
        std::u16string_view s = sPartie.sGetChaine();
        while (s.starts_with(u'\n') || s.starts_with(u'\r')) s.remove_prefix(1);
        while (s.ends_with(u'\n') || s.ends_with(u'\r')) s.remove_suffix(1);
        // After remove_suffix the view needn't end at a null character, so its text is copied
        // before it is passed on as a C string.
        return CXYString(std::u16string(s).c_str());
    }
};

struct stTABLES
{
    stGENRE stCategories{17441, {}, {}}, stEvenements{17442, {}, {}}, stAnimations{17443, {}, {}};

    stTABLES()
    {
        const CTableDonnees cl("animations.tsv");
        for (int i = 0; i < cl.nGetNbLignes(); ++i) {
            const std::string_view sGenre = cl.sGet(i, "kind");
            // A kind other than category or event counts as an animation.
            stGENRE& st = sGenre == "category" ? stCategories : sGenre == "event" ? stEvenements : stAnimations;
            const int nCode = cl.nGet(i, "code");
            st.tabCodes.push_back(nCode);
            st.tabLignes[nCode] = {cl.nGet(i, "label"),
                                   {cl.nGet(i, "image1"), cl.nGet(i, "image2")},
                                   cl.nGet(i, "targets"),
                                   cl.tabGetNombres(i, "types"),
                                   cl.tabGetNombres(i, "animations"),
                                   cl.tabGetNombres(i, "events")};
        }
    }
};

const stTABLES& stGet()
{
    // The file is read at the first question, and the references handed out stay valid from then
    // on.
    static const stTABLES s_st;
    return s_st;
}
} // namespace

// ---- Values ---------------------------------------------------------------------------------------------------------

namespace {
// Stored animations of the table take their values; nothing changes when the bytes are damaged.
void LitAnimations(CKXBuffer& cl, CAnimationsChamp& tab)
{
    // A count of 0 or less reads nothing.
    for (int n = cl.LitEntier<int>(); n > 0; --n) {
        // All three integers are read before the event is looked up, so that an entry to be
        // skipped doesn't shift the ones behind it. Declarators are evaluated from left to right,
        // which makes this the stored order.
        const int nEvenement = cl.LitEntier<int>(), nAnimation = cl.LitEntier<int>(), nDuree = cl.LitEntier<int>();
        const auto it = std::ranges::find(tab, nEvenement, &stANIMATIONEVENEMENT::nEvenement);
        // An event that the list lacks is dropped; of two entries for the same event the later one
        // stays.
        if (it != tab.end()) *it = {nEvenement, nAnimation, nDuree};
    }
}

void EcritAnimations(CKXBuffer& cl, const CAnimationsChamp& tab)
{
    cl.EcritEntier(static_cast<int>(tab.size()));
    for (const stANIMATIONEVENEMENT& st : tab)
        cl.EcritEntier(st.nEvenement).EcritEntier(st.nAnimation).EcritEntier(st.nDuree);
}

// False for an empty value and for one of another version.
bool bOuvreAnimations(const CAny& clValeur, CKXBuffer& cl)
{
    CXYBuffer clOctets;
    if (clValeur.bEstVide() || clValeur.nLitBinaire(&clOctets) != ANY_OK || clOctets.nGetLongueur() == 0) return false;
    cl.Remplace(clOctets.pGetDonnees(), clOctets.nGetLongueur());
    // This also moves past the version, so the caller goes on reading right behind it.
    return cl.LitEntier<int>() == VERSION_ANIMATIONS;
}

CAny clVersValeur(CKXBuffer& cl)
{
    CAny clValeur;
    clValeur.FixeBuffer(cl.pGetDonnees(), static_cast<int>(cl.nGetTailleActuelle()));
    return clValeur;
}
} // namespace

CAnimationsChamp tabLitAnimationsChamp(int nType, const CAny& clValeur)
{
    CAnimationsChamp tab;
    const stGENRE& stEvenements = stGet().stEvenements;
    for (const int nCode : stEvenements.tabCodes)
        if (std::ranges::count(stEvenements.pst(nCode)->tabTypes, nType)) tab.push_back({nCode});
    // The entries go into a copy. When the bytes end too early, some of them may already have been
    // changed, and the untouched list is returned instead.
    CAnimationsChamp tabLues = tab;
    OnStack<CKXBuffer> cl;
    try {
        if (bOuvreAnimations(clValeur, cl)) LitAnimations(cl, tabLues);
    } catch (const CErreurLectureBuffer&) {
        return tab;
    }
    return tabLues;
}

CAny clEcritAnimationsChamp(const CAnimationsChamp& tabAnimations)
{
    CAnimationsChamp tab = tabAnimations;
    // An entry goes when it equals a fresh one for its event, that is animation 0 and duration 0.
    // With animation 0 and duration 500 it would stay.
    std::erase_if(tab, [](const stANIMATIONEVENEMENT& st) { return st == stANIMATIONEVENEMENT{st.nEvenement}; });
    OnStack<CKXBuffer> cl;
    // For an empty list not even the version is written: the buffer stays empty, and
    // bOuvreAnimations takes a value of length 0 for none.
    if (!tab.empty()) EcritAnimations(cl.EcritEntier(VERSION_ANIMATIONS), tab);
    return clVersValeur(cl);
}

stANIMATIONSPROJET::stANIMATIONSPROJET()
{
    for (const int nCode : stGet().stEvenements.tabCodes) {
        const std::vector<int>& tabAcceptees = tabGetAnimationsAcceptees(nCode);
        // The first animation that the event accepts is the default, so the order of that list in
        // the table matters.
        tabAnimations.push_back({nCode, tabAcceptees.empty() ? ANIMEVE_AUCUNE : tabAcceptees.front()});
    }
}

// The delegated constructor has already set a new project's values, so each early return leaves a
// complete object.
stANIMATIONSPROJET::stANIMATIONSPROJET(const CAny& clReglages) : stANIMATIONSPROJET()
{
    stANIMATIONSPROJET stLus;
    OnStack<CKXBuffer> cl;
    try {
        if (!bOuvreAnimations(clReglages, cl)) return;
        stLus.bActives = cl.LitEntier<int>() != 0;
        // The switch and the list are read into stLus and moved over together; damage in the list
        // therefore doesn't leave a switch from the stored value behind.
        LitAnimations(cl, stLus.tabAnimations);
        *this = std::move(stLus);
    } catch (const CErreurLectureBuffer&) {
        return;
    }
}

CAny stANIMATIONSPROJET::clGetReglages() const
{
    OnStack<CKXBuffer> cl;
    // Version, switch, list: the constructor reads them in this order. All events are written,
    // also those with their default, so a later change of the defaults doesn't alter a stored
    // project.
    EcritAnimations(cl.EcritEntier(VERSION_ANIMATIONS).EcritEntier(int{bActives}), tabAnimations);
    return clVersValeur(cl);
}

// ---- Events and animations ------------------------------------------------------------------------------------------

// A change of panes is there twice, once for each place where their tabs may stand.
int nGetCategorieEvenement(int nEvenement)
{
    // Event 6 belongs to category 4 and event 10 to category 5.
    if (nEvenement >= 5 && nEvenement <= 8) return ONGLET_VERTICAL;
    return nEvenement >= 9 && nEvenement <= 12 ? ONGLET_HORIZONTAL : -1;
}

const std::vector<int>& tabGetCategoriesAnimation() { return stGet().stCategories.tabCodes; }

const std::vector<int>& tabGetEvenementsCategorie(int nCategorie)
{
    // The result is a reference, so an unknown code needs an empty list that outlives the call.
    static const std::vector<int> s_tabAucun;
    const stLIGNE* pst = stGet().stCategories.pst(nCategorie);
    return pst ? pst->tabEvenements : s_tabAucun;
}

const std::vector<int>& tabGetAnimationsAcceptees(int nEvenement)
{
    static const std::vector<int> s_tabAucune;
    const stLIGNE* pst = stGet().stEvenements.pst(nEvenement);
    return pst ? pst->tabAnimations : s_tabAucune;
}

CXYString sLibelleCategorieAnimation(int nCode) { return stGet().stCategories.sLibelle(nCode); }
CXYString sLibelleEvenementAnimation(int nCode) { return stGet().stEvenements.sLibelle(nCode); }

CXYString sLibelleAnimation(int nCode, bool bPremiereImage)
{
    const stGENRE& stAnimations = stGet().stAnimations;
    const stLIGNE* pst = stAnimations.pst(nCode);
    // The negation makes the index: true gives 0, the first image, and false gives 1.
    const int nImage = pst ? pst->tabImages[!bPremiereImage] : -1;
    const CXYString sLibelle = stAnimations.sLibelle(nCode);
    return nImage < 0 ? sLibelle : sChaineFormatee(u"\033B%d[%d] %s", IMAGES_ANIMATIONS, nImage, sLibelle);
}

bool bCategorieAnimationDisponible(int nCode, int nCibles)
{
    // This category is unavailable whatever its targets are; the others go by their row.
    return nCode != CATEGORIE_IMAGE && stGet().stCategories.bDisponible(nCode, nCibles);
}
bool bEvenementAnimationDisponible(int nCode, int nCibles) { return stGet().stEvenements.bDisponible(nCode, nCibles); }
bool bAnimationDisponible(int nCode, int nCibles) { return stGet().stAnimations.bDisponible(nCode, nCibles); }
