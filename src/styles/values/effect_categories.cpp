/*
 * Keeps, for one category of control, a list of effects per state, and applies the right list to a
 * picture to get the picture of that state. The lists come from XML through Lit or from the dialog
 * through LitDialogue, go back through Ecrit and RemplitDialogue, and their effects are made from
 * the rows of TYPES. A state still marked bDefaut uses built-in effects instead, which pclApplique
 * has made from DEFAUTS on first need. States are numbered from 1, so state n lives at index n - 1
 * of m_tabEtats.
 */
#include "styles/values/effect_categories.h"

#include "dialogs/runtime/named_control_access.h"
#include "module/services/module_state.h"
#include "platform/host/interface/tools/xml_element.h"

#include <algorithm>
#include <strings.h>

namespace {

// The order must follow the ETATIMAGE_ numbers: nGetEtat turns a position into a state, and Ecrit
// turns a position back into a name. "EtatGrise" at index 2 is state 3, ETATIMAGE_GRISE.
constexpr const char* ELEMENTS_ETAT[] = {"EtatNormal", "EtatEnfonce", "EtatGrise", "EtatSelectionne", "EtatSurvol"};

constexpr const char* CASE_DEFAUT = "INT_Defaut%s";

template <class T, class... A>
CTReference<IEffet> clEffet(A... arg)
{
    return clCreeCompte<T>(arg...);
}

struct stTYPEEFFET
{
    const char* pszNom;
    CTReference<IEffet> (*pfnCree)(bool bOptionFiltre);
};
// The names must be the ones that the effect classes hand to CEffetBase, because the dialog's
// control names are built from both. The order counts too: LitDialogue goes through the rows from
// the top, so a shadow is applied before a contour when both are ticked.
constexpr stTYPEEFFET TYPES[] = {
    {"Ombre", [](bool b) { return clEffet<EffetOmbre>(b); }},
    {"Incrustation", [](bool b) { return clEffet<EffetIncrustation>(b); }},
    {"Symetrie", [](bool) { return clEffet<EffetSymetrie>(); }},
    {"TSL", [](bool) { return clEffet<EffetTSL>(); }},
    {"Contour", [](bool b) { return clEffet<EffetContour>(b); }},
};

// ---- Built-in effects, in the order in which they are applied ------------------------------------------------------

constexpr COLORREF NOIR = 0, MAGENTA = 0xFF00FF, GRIS = 0x919191, JAUNEPALE = 0xBEFFFF, OR = 0x00C4FD, BLEU = 0xFFAA2A;

// Sets bit n for category n. CADREES holds 0, 3, 4 and 11, so it is 1 + 8 + 16 + 2048 = 2073. The
// highest category is 12; one numbered 16 or more wouldn't fit in a WORD.
constexpr WORD wCategories(std::initializer_list<int> tab)
{
    WORD w = 0;
    for (const int n : tab) w |= 1 << n;
    return w;
}
constexpr WORD CADREES = wCategories({CATEGORIE_BOUTON, CATEGORIE_COMBO, CATEGORIE_SAISIE, CATEGORIE_TITRECOLONNE});
constexpr WORD IMAGES = wCategories({CATEGORIE_BOUTON, CATEGORIE_PICTO, CATEGORIE_OUTIL, CATEGORIE_MEDIA});
constexpr WORD ASCENSEURS = wCategories({CATEGORIE_ASCENSEURH, CATEGORIE_ASCENSEURV});
constexpr WORD MEDIA = wCategories({CATEGORIE_MEDIA});

struct stEFFETDEFAUT
{
    WORD wCategories;
    int nEtat;
    CTReference<IEffet> (*pfnCree)(bool bOptionFiltre);
};
// Several rows can match one state, and their effects then add up. A pressed button gets the
// contour through CADREES, then the shadow and the double veil through IMAGES. Moving a row
// changes what the later effects work on.
constexpr stEFFETDEFAUT DEFAUTS[] = {
    {wCategories({CATEGORIE_DETAIL, CATEGORIE_ASCENSEURV}), ETATIMAGE_ENFONCE,
     [](bool) { return clEffet<EffetSymetrie>(true); }},
    {wCategories({CATEGORIE_ASCENSEURH}), ETATIMAGE_ENFONCE, [](bool) { return clEffet<EffetSymetrie>(false); }},

    {CADREES, ETATIMAGE_ENFONCE, [](bool) { return clEffet<EffetContour>(OR, 1, false); }},
    {CADREES, ETATIMAGE_SURVOL, [](bool) { return clEffet<EffetContour>(OR, 1, false); }},
    {MEDIA, ETATIMAGE_SURVOL, [](bool) { return clEffet<EffetContour>(OR, 3, true); }},
    {CADREES | wCategories({CATEGORIE_OUTIL, CATEGORIE_INTSEL}), ETATIMAGE_SELECTIONNE,
     [](bool) { return clEffet<EffetContour>(BLEU, 1, false); }},
    {MEDIA, ETATIMAGE_SELECTIONNE, [](bool) { return clEffet<EffetContour>(BLEU, 3, true); }},

    {wCategories({CATEGORIE_CURSEUR}), ETATIMAGE_ENFONCE, [](bool) { return clEffet<EffetTSL>(0, -100, 0); }},

    {IMAGES, ETATIMAGE_ENFONCE, [](bool b) { return clEffet<EffetOmbre>(NOIR, 0.70, b); }},

    {wCategories({CATEGORIE_OUTIL}), ETATIMAGE_NORMAL,
     [](bool b) { return clEffet<EffetIncrustation>(MAGENTA, 1.0, b); }},
    {IMAGES, ETATIMAGE_ENFONCE,
     [](bool b) -> CTReference<IEffet> {
         // Both veils take one place in the list; the second is laid over the result of the first.
         return clCreeCompte<CEffetCombine>(
             CListeEffets{clEffet<EffetIncrustation>(NOIR, 0.30, b), clEffet<EffetIncrustation>(JAUNEPALE, 0.35, b)});
     }},
    {wCategories({CATEGORIE_PICTOCOLONNE}), ETATIMAGE_ENFONCE,
     [](bool b) { return clEffet<EffetIncrustation>(NOIR, 0.35, b); }},
    {IMAGES | ASCENSEURS, ETATIMAGE_GRISE, [](bool b) { return clEffet<EffetIncrustation>(GRIS, 0.60, b); }},
    {IMAGES | ASCENSEURS | wCategories({CATEGORIE_PICTOCOLONNE}), ETATIMAGE_SURVOL,
     [](bool b) { return clEffet<EffetIncrustation>(JAUNEPALE, 0.35, b); }},
};

} // namespace

// The filter option is settled here for good: it is on just for the media category in internal
// mode, and a later change of g_bModeInterne doesn't reach an existing object. The element name is
// copied, so the caller's text needn't outlive the call.
CCategorieEffet::CCategorieEffet(int nCategorie, const char* pszElement)
    : m_sElement(pszElement), m_nCategorie(nCategorie), m_bOptionFiltre(nCategorie == CATEGORIE_MEDIA && g_bModeInterne)
{
}

int CCategorieEffet::nGetEtat(const char* pszElement)
{
    // The comparison heeds case. With no match the search ends at index 5, and adding 1 gives 6,
    // which is ETATIMAGE_TOUS.
    const auto* ppsz = std::find_if(std::begin(ELEMENTS_ETAT), std::end(ELEMENTS_ETAT),
                                    [&](const char* psz) { return std::string_view(psz) == pszElement; });
    return static_cast<int>(ppsz - ELEMENTS_ETAT) + 1;
}

CTReference<IEffet> CCategorieEffet::pclCreeEffet(const char* pszNom) const
{
    // Case is ignored here, so "ombre" makes an "Ombre" effect.
    for (const stTYPEEFFET& st : TYPES)
        if (strcasecmp(st.pszNom, pszNom) == 0) return st.pfnCree(m_bOptionFiltre);
    return nullptr;
}

void CCategorieEffet::Lit(const IElementXML& clElement)
{
    // Both loops run until pGetEnfant answers null. Nothing is emptied first, so effects from an
    // earlier call stay in front of those added now.
    for (int i = 0; const auto clEtat = clElement.pGetEnfant(i); ++i) {
        const int nEtat = nGetEtat(clEtat->pszGetNom());
        // An unknown name gives 6, which would index past the five states.
        if (nEtat > NB_ETATIMAGE) continue;
        stETAT& stEtat = m_tabEtats[nEtat - 1];
        // The element's presence is enough to give up the built-in effects, even if it holds no
        // effect that is known.
        stEtat.bDefaut = false;
        for (int j = 0; const auto clDonnee = clEtat->pGetEnfant(j); ++j) {
            const std::string_view sNom = clDonnee->pszGetNom();
            // The first effect of a name wins; a second element with the same name is dropped
            // along with its parameters.
            if (std::ranges::any_of(stEtat.tabEffets, [&](const auto& cl) { return sNom == cl->pszGetNom(); }))
                continue;
            auto clNouveau = pclCreeEffet(clDonnee->pszGetNom());
            if (!clNouveau) continue;
            clNouveau->Lit(*clDonnee);
            stEtat.tabEffets.push_back(std::move(clNouveau));
        }
    }
}

void CCategorieEffet::Ecrit(IElementXML* pclParent) const
{
    // A null parent is allowed and writes nothing. The category's element is added before the
    // states are looked at, so it is there even when no state has anything to store.
    const auto clElement = pclParent ? pclParent->pAjouteEnfant(m_sElement.c_str()) : nullptr;
    if (!clElement) return;
    for (int i = 0; i < NB_ETATIMAGE; ++i) {
        const stETAT& st = m_tabEtats[i];
        if (st.bDefaut || st.tabEffets.empty()) continue;
        const auto clEtat = clElement->pAjouteEnfant(ELEMENTS_ETAT[i]);
        if (!clEtat) continue;
        for (const auto& clEffet : st.tabEffets) clEffet->Ecrit(*clEtat);
    }
}

// ---- Dialog --------------------------------------------------------------------------------------------------------

// Only the states that the pictures of this kind have.
void CCategorieEffet::InitOngletEtats() const
{
    constexpr const char16_t* ONGLET = u"ONG_Etats";
    struct stSANS
    {
        int nCategorie;
        std::initializer_list<int> tabEtats;
    };
    static const stSANS s_tabSans[] = {
        {CATEGORIE_INTSEL, {ETATIMAGE_SELECTIONNE}},
        {CATEGORIE_DETAIL, {ETATIMAGE_SELECTIONNE, ETATIMAGE_GRISE, ETATIMAGE_SURVOL}},
        {CATEGORIE_ASCENSEURH, {ETATIMAGE_SELECTIONNE}},
        {CATEGORIE_ASCENSEURV, {ETATIMAGE_SELECTIONNE}},
        {CATEGORIE_CURSEUR, {ETATIMAGE_SELECTIONNE, ETATIMAGE_GRISE, ETATIMAGE_ENFONCE}},
        {CATEGORIE_PICTOCOLONNE, {ETATIMAGE_SELECTIONNE, ETATIMAGE_GRISE}},
    };
    // Everything is enabled first, so a call for another category leaves no state disabled behind
    // it.
    for (int nEtat = 1; nEtat <= NB_ETATIMAGE; ++nEtat) ActiveChampInd(ONGLET, nEtat);
    for (const stSANS& st : s_tabSans)
        if (st.nCategorie == m_nCategorie)
            for (const int nEtat : st.tabEtats) DesactiveChampInd(ONGLET, nEtat);
    // The normal state is in none of the lists above, so the tab selected here is an enabled one.
    EcritValeurChampEntier(ONGLET, ETATIMAGE_NORMAL);
}

void CCategorieEffet::RemplitDialogue() const
{
    InitOngletEtats();
    for (int nEtat = 1; nEtat <= NB_ETATIMAGE; ++nEtat) {
        const CListeEffets& tabEffets = GetEffets(nEtat);
        EcritValeurChampEntier(sChampEffet(CASE_DEFAUT, "", nEtat).c_str(), tabEffets.empty());
        // Each type is first unticked and its group disabled; the effects that are present then
        // tick and enable their own controls below. In the other order this loop would wipe out
        // what they filled in.
        for (const stTYPEEFFET& st : TYPES) {
            const std::u16string sCase = sChampEffet("INT_%s", st.pszNom, nEtat);
            DesactiveChamp(sChampEffet("GP_%s", st.pszNom, nEtat).c_str());
            ActiveDesactiveChamp(sCase.c_str(), !tabEffets.empty());
            EcritValeurChampEntier(sCase.c_str(), 0);
        }
        for (const auto& clEffet : tabEffets) clEffet->RemplitDialogue(nEtat);
    }
}

void CCategorieEffet::LitDialogue()
{
    // The user's lists are rebuilt from nothing, in the order of TYPES, whatever order the XML
    // had. The built-in lists are kept, as they depend on nothing in the dialog.
    for (int nEtat = 1; nEtat <= NB_ETATIMAGE; ++nEtat) {
        stETAT& stEtat = m_tabEtats[nEtat - 1];
        stEtat.tabEffets.clear();
        stEtat.bDefaut = nLitValeurChamp(sChampEffet(CASE_DEFAUT, "", nEtat).c_str()) != 0;
        if (stEtat.bDefaut) continue;
        for (const stTYPEEFFET& st : TYPES) {
            if (nLitValeurChamp(sChampEffet("INT_%s", st.pszNom, nEtat).c_str()) == 0) continue;
            // The effect starts with its default values, then reads its own controls for this
            // state.
            stEtat.tabEffets.push_back(st.pfnCree(m_bOptionFiltre));
            stEtat.tabEffets.back()->LitDialogue(nEtat);
        }
    }
}

void CCategorieEffet::Vide(int nEtat)
{
    // ETATIMAGE_TOUS empties the five lists, and a number outside 1 to 6 empties none. The bDefaut
    // marks stay as they were.
    for (int i = 1; i <= NB_ETATIMAGE; ++i)
        if (nEtat == i || nEtat == ETATIMAGE_TOUS) m_tabEtats[i - 1].tabEffets.clear();
}

void CCategorieEffet::CreeEffetsDefaut(int nEtat)
{
    for (const stEFFETDEFAUT& st : DEFAUTS)
        if (st.nEtat == nEtat && (st.wCategories >> m_nCategorie & 1))
            m_tabEtats[nEtat - 1].tabDefauts.push_back(st.pfnCree(m_bOptionFiltre));
}

// The given image itself is changed, so a caller that still needs the original must pass a copy,
// as CManagerImageEffet does. The state must be 1 to 5, since it isn't checked.
CTReference<IImagePeinture> CCategorieEffet::pclApplique(const CTReference<IImagePeinture>& clImage, int nEtat)
{
    if (!clImage) return nullptr;
    const stETAT& st = m_tabEtats[nEtat - 1];
    // The reference st sees the list that this call fills. Where no row matches, as for a button's
    // normal state, the list stays empty and the image comes back as it was.
    if (st.bDefaut && st.tabDefauts.empty()) CreeEffetsDefaut(nEtat);
    return pclAppliqueEffets(st.bDefaut ? st.tabDefauts : st.tabEffets, clImage);
}
