/*
 * Decides which controls, properties and property values a window may use on its targets. Two sets
 * of tables, for desktop and mobile, are built on first use and shared by the filters, while a
 * platform object answers what they don't hold. The factory creates a filter when a window type
 * first needs it and then hands out the same one. stChampDispoCibles corrects a combined verdict
 * for mobile windows and for targets without a filter here, and sAjouteDisponibilite turns the
 * result into text for the user.
 */
#include "objects/platforms/window_filters.h"

#include "elements/base/element.h"
#include "elements/base/element_types.h"
#include "elements/properties/property_records.h"
#include "features/filters/platform_answers.h"
#include "module/services/resource_strings.h"
#include "objects/platforms/filter_context.h"
#include "objects/platforms/filter_marks.h"
#include "objects/platforms/platform_rules.h"
#include "objects/window/window_object.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"

#include <algorithm>
#include <array>

namespace {
// Bits of a target mask. The first three each have a filter class below; CIBLE_NET borrows the
// filter of the edition.
constexpr DWORD CIBLE_WINDOWS = 0x1, CIBLE_STATIQUE = 0x2, CIBLE_CE = 0x4, CIBLE_NET = 0x100;

// ---- What no table holds ----------------------------------------------------------------------------------------

struct stEXTENSION
{
    const char16_t* pszExtension;
    bool bWindows, bMobile;
};
// Only extensions listed here can be refused: nExtensionImage accepts an unlisted one on both
// platforms.
constexpr stEXTENSION s_tabExtensions[] = {
    {u"bmp", true, true},  {u"jpg", true, true},  {u"jpeg", true, true}, {u"gif", true, true},  {u"pcd", true, false},
    {u"pcx", true, false}, {u"png", true, true},  {u"psd", true, false}, {u"tga", true, false}, {u"tiff", true, false},
    {u"tif", true, false}, {u"emf", true, false}, {u"wmf", true, false}, {u"ico", true, true},  {u"icw", true, true},
    {u"cur", true, false}, {u"pdf", true, false}, {u"svg", true, false}, {u"swf", false, false}};

// Both ends belong to the range.
struct stPLAGECODES
{
    int nPremier, nDernier;
    bool bWindows, bMobile;
};
// The ranges don't overlap, so the first match is the only one and their order is free. Keep it so
// when adding one, or the earlier entry will win.
constexpr stPLAGECODES s_tabCodes[] = {{40, 40, false, true},    {163, 164, false, false}, {165, 165, false, true},
                                       {169, 169, false, false}, {180, 180, false, false}, {210, 212, false, true},
                                       {220, 221, false, true},  {222, 225, false, false}, {230, 230, true, false},
                                       {231, 233, false, false}, {237, 237, true, false},  {243, 244, false, true}};

DWORD dwDispo(bool bOui) { return bOui ? DISPO_OUI : DISPO_NON; }

// Serves both platforms: the flag given at construction chooses the column of the two tables above
// and switches the few special cases.
class CPltFilterFoncGen : public IPltFilterFoncGen
{
public:
    explicit CPltFilterFoncGen(bool bMobile) : m_bMobile(bMobile) {}

    int nGetVersion() override { return 8; }
    // Case is ignored and the extension is compared without a dot: "PSD" is accepted on Windows
    // and refused on mobile.
    int nExtensionImage(int, const char16_t* pszExtension, IFFContextGen*) override
    {
        for (const stEXTENSION& st : s_tabExtensions)
            if (_wcsicmp(st.pszExtension, pszExtension) == 0) return nDispo(m_bMobile ? st.bMobile : st.bWindows);
        return DISPO_OUI;
    }
    // The special case of one element type comes before the ranges, because its codes lie in none
    // of them: 18 is refused for type 37 on mobile, but accepted there for other types. Code 164
    // is refused on both platforms, 165 on Windows only.
    int nValeurElement(int, int nValeur, IFFContextGen* pclContexte) override
    {
        constexpr int VERSION_AVEC_ELEMENT = 2, TYPE_SANS_CODES = 37, CODES[] = {18, 152, 153};
        // The element type is asked only of contexts from version 2 on. With an older context or
        // none, no value is refused, even one that the ranges exclude.
        if (!pclContexte || pclContexte->nGetVersion() < VERSION_AVEC_ELEMENT) return DISPO_OUI;
        if (m_bMobile && pclContexte->nGetTypeElement() == TYPE_SANS_CODES && std::ranges::count(CODES, nValeur))
            return DISPO_NON;
        for (const stPLAGECODES& st : s_tabCodes)
            if (nValeur >= st.nPremier && nValeur <= st.nDernier) return nDispo(m_bMobile ? st.bMobile : st.bWindows);
        return DISPO_OUI;
    }
    int nValeurGenre5(int, int, IFFContextGen*) override { return DISPO_OUI; }
    int nValeurGenre6(int, int, IFFContextGen*) override { return DISPO_OUI; }
    int nValeurGenre7(int, int, IFFContextGen*) override { return DISPO_OUI; }
    int nFonctionnalite24(int, IFFContextGen*) override { return DISPO_OUI; }
    int nFonctionnalite25(int, IFFContextGen*) override { return DISPO_OUI; }
    // Value 0 is accepted everywhere. Value 14 needs the desktop and a context whose element is of
    // type 15; every other value is refused.
    int nValeurGenre17(int, int nValeur, IFFContextGen* pclContexte) override
    {
        constexpr int VALEUR_BUREAU = 14, TYPE_BUREAU = 15;
        const bool bBureau =
            !m_bMobile && nValeur == VALEUR_BUREAU && pclContexte && pclContexte->nGetTypeElement() == TYPE_BUREAU;
        return nDispo(nValeur == 0 || bBureau);
    }
    int nValeurGenre18(int, int, IFFContextGen*) override { return DISPO_OUI; }
    int nValeurGenre19(std::uintptr_t, IFFContextGen*) override { return DISPO_OUI; }
    int nValeurGenre20(int, IFFContextGen*) override { return DISPO_OUI; }

private:
    static int nDispo(bool bOui) { return static_cast<int>(dwDispo(bOui)); }
    const bool m_bMobile;
};

// ---- Tables -----------------------------------------------------------------------------------------------------

constexpr int SANS_WINDOWS[] = {44,  45,  46,  48,  49,  52,  53,  54,  59,  60,  61,  66,  67,  68, 69,  71,
                                73,  75,  77,  78,  79,  82,  83,  84,  90,  91,  93,  94,  95,  96, 100, 101,
                                103, 104, 105, 107, 109, 112, 115, 116, 117, 121, 122, 123, 129, 130};
// Lists what is present, while SANS_WINDOWS lists what is absent. A type added to the editor but
// to neither list is therefore offered on Windows and refused on mobile.
constexpr int AVEC_CE[] = {1,  2,  3,  4,  5,  6,  7,  8,  9,  10, 11, 12, 14, 16, 17, 18, 19, 20, 24, 27, 28,
                           29, 30, 31, 32, 33, 35, 39, 40, 41, 42, 43, 47, 50, 51, 55, 56, 57, 58, 63, 65, 70};
// Refused for static libraries in addition to what the Windows table refuses.
constexpr int SANS_STATIQUE[] = {25, 36, 37, 38};

// Properties that only have some of their values on Windows, for these types.
struct stVALEURS
{
    int nPropriete;
    std::vector<int> tabTypes, tabValeurs;
};
// A static local, so the list is built once, on the first request for the Windows tables, and the
// returned reference stays valid.
const std::vector<stVALEURS>& tabGetValeursWindows()
{
    static const std::vector<stVALEURS> s_tab = {
        {PROP_CADRAGEH, {2, 3, 5, 6, 7, 8, 10, 14, 21, 26, 27, 33, 56, 62, 70, 86, 106}, {0, 1, 2, 3}},
        {60, {9, 10, 11, 12, 18, 28, 30, 37, 72, 86}, {1, 0}},
        {63, {7, 9, 14, 27, 30, 70}, {0, 1}},
        {108, {14, 27, 70}, {0, 1, 2}},
        {183, {10}, {0, 1}},
        {10027, {4}, {0, 1, 2, 3, 4}},
        {10152, {26}, {1, 2, 3, 4, 5, 6, 10, 14, 15, 17, 19, 20, 21, 22, 23, 24, 25}},
        {10271, {7, 9, 14, 19, 27, 30, 31, 35, 40, 70, 76, 80, 86, 99}, {0, 1, 2, 3}},
        {10518, {113}, {0, 2}}};
    return s_tab;
}

// A filter's tables, from what the editor knows of types and properties.
class CTablesFiltre
{
public:
    // Numbers of rows. Plain properties use their identifier as the row, 0 to 379; extended ones
    // count from PREMIERE_PROP_ETENDUE. An identifier beyond its table has no cell, so a new
    // property above the limit needs a larger number here.
    static constexpr int NB_PROPS = 380, NB_ETENDUES = 612;

    // The steps depend on their order: all cells start as refused, the known properties of each
    // type are then opened, and value lists come last because Restreint only touches cells that
    // are already open.
    CTablesFiltre(WORD wProduit, std::span<const stVALEURS> tabValeurs)
    {
        for (std::size_t i = 0; i < m_tabChamps.size(); ++i) {
            // Types count from 1 and the array from 0: type 44 is at index 43.
            const int nType = static_cast<int>(i) + 1;
            const bool bWindows = wProduit == PRODUIT_BUREAU;
            m_tabChamps[i] =
                dwDispo(bWindows ? !std::ranges::count(SANS_WINDOWS, nType) : std::ranges::count(AVEC_CE, nType) > 0);
        }
        m_tabProps.assign(NB_PROPS * CFilterFoncGen::NB_TYPES, DISPO_NON);
        m_tabEtendues.assign(NB_ETENDUES * CFilterFoncGen::NB_TYPES, DISPO_NON);
        // A type's properties come from two lists. One that is in both is merely opened twice,
        // with the same result.
        for (const stTYPEELEMENT& stType : tabGetTypesElements())
            for (const std::span<const int> tabIds :
                 {tabGetProprietesVivantes(stType.nType), std::span<const int>(stType.tabProprietes)})
                for (const int nId : tabIds) {
                    const stPROPCONNUE* pst = pGetProprieteConnue(nId);
                    // A property without a record is opened for both products; one with a record
                    // must carry the bit of this product.
                    if (DWORD* pdw = pGetCase(nId, stType.nType); pdw && (!pst || pst->wProduit & wProduit))
                        *pdw = DISPO_OUI;
                }
        for (const stVALEURS& st : tabValeurs)
            for (const int nType : st.tabTypes) Restreint(st, nType);
    }

    std::span<const DWORD> GetChamps() const { return m_tabChamps; }
    std::span<const DWORD> GetProps() const { return m_tabProps; }
    std::span<const DWORD> GetEtendues() const { return m_tabEtendues; }
    std::span<const stLISTEVALEURSFILTRE> GetListes(bool bEtendues) const { return m_tabListes[bEtendues]; }

private:
    // Finds the cell of a property and a type, with one row for each property and one column for
    // each type: plain property 60 with type 9 is at 60 * NB_TYPES + 8. Returns null for a type,
    // row or index out of range, which both callers take as nothing to do. The checks come before
    // the address is formed.
    DWORD* pGetCase(int nId, int nType)
    {
        const bool bEtendue = nId >= CFilterFoncGen::PREMIERE_PROP_ETENDUE;
        std::vector<DWORD>& tab = bEtendue ? m_tabEtendues : m_tabProps;
        const int nLigne = bEtendue ? nId - CFilterFoncGen::PREMIERE_PROP_ETENDUE : nId;
        const std::size_t n =
            static_cast<std::size_t>(nLigne) * CFilterFoncGen::NB_TYPES + static_cast<std::size_t>(nType - 1);
        return nType >= 1 && nType <= CFilterFoncGen::NB_TYPES && nLigne >= 0 && n < tab.size() ? &tab[n] : nullptr;
    }
    // Limits an open cell to a list of values. A refused cell stays refused, so a value list can't
    // bring back a property that the type lacks.
    void Restreint(const stVALEURS& st, int nType)
    {
        constexpr int INDICE = 16;
        DWORD* pdw = pGetCase(st.nPropriete, nType);
        if (!pdw || *pdw != DISPO_OUI) return;
        // The cell holds flags in its low half and the index of its list from bit 16 up. The index
        // is the size before the list is appended, so the third list of a table has index 2 and
        // adds 0x20000. Lists must thus never be reordered or removed once cells refer to them.
        auto& tabListes = m_tabListes[st.nPropriete >= CFilterFoncGen::PREMIERE_PROP_ETENDUE];
        *pdw = DISPO_OUI | DISPO_VALEURS | static_cast<DWORD>(tabListes.size()) << INDICE;
        tabListes.push_back({st.nPropriete, nType, false, st.tabValeurs});
    }

    std::array<DWORD, CFilterFoncGen::NB_TYPES> m_tabChamps{};
    std::vector<DWORD> m_tabProps, m_tabEtendues;
    // Indexed by whether the property is extended: 0 for plain ones, 1 for extended ones. Each has
    // its own numbering, matching the table whose cells point into it.
    std::array<std::vector<stLISTEVALEURSFILTRE>, 2> m_tabListes;
};

const CTablesFiltre& clGetTablesWindows()
{
    static const CTablesFiltre s_cl(PRODUIT_BUREAU, tabGetValeursWindows());
    return s_cl;
}
// Mobile has no value lists, so its open cells stay free of any limit on values.
const CTablesFiltre& clGetTablesMobile()
{
    static const CTablesFiltre s_cl(PRODUIT_MOBILE, {});
    return s_cl;
}

// ---- Filters ----------------------------------------------------------------------------------------------------

class CFilterFoncGenKXFen_Genere : public CFilterFoncGen
{
public:
    // The tables are kept by reference and must outlive the filter; the static ones above do. The
    // platform object is taken over, and pGetPltFilter lends it out without giving it up.
    CFilterFoncGenKXFen_Genere(DWORD dwMasque, const CTablesFiltre& clTables,
                               std::unique_ptr<IPltFilterFoncGen> pclPlateforme)
        : m_dwMasque(dwMasque), m_clTables(clTables), m_pclPlateforme(std::move(pclPlateforme))
    {
    }
    DWORD nGetMasqueCible() override { return m_dwMasque; }
    IPltFilterFoncGen* pGetPltFilter(IFFContextGen*) override { return m_pclPlateforme.get(); }

protected:
    std::span<const DWORD> pGetTableChamps() override { return m_clTables.GetChamps(); }
    std::span<const DWORD> pGetTablePropAtt() override { return m_clTables.GetProps(); }
    std::span<const DWORD> pGetTablePropEtendue() override { return m_clTables.GetEtendues(); }
    std::span<const stLISTEVALEURSFILTRE> pGetListesValeursPropAtt() override { return m_clTables.GetListes(false); }
    std::span<const stLISTEVALEURSFILTRE> pGetListesValeursPropEtendue() override { return m_clTables.GetListes(true); }

private:
    const DWORD m_dwMasque;
    const CTablesFiltre& m_clTables;
    const std::unique_ptr<IPltFilterFoncGen> m_pclPlateforme;
};

// The mask is a parameter so that the static library filter can reuse these tables and platform
// answers under its own target bit.
class CFilterFoncGenKXFenWin32 : public CFilterFoncGenKXFen_Genere
{
public:
    explicit CFilterFoncGenKXFenWin32(DWORD dwMasque = CIBLE_WINDOWS)
        : CFilterFoncGenKXFen_Genere(dwMasque, clGetTablesWindows(), pCreePltFilterWin32())
    {
    }
};

class CFilterFoncGenKXFenWin32LibStatic : public CFilterFoncGenKXFenWin32
{
public:
    CFilterFoncGenKXFenWin32LibStatic() : CFilterFoncGenKXFenWin32(CIBLE_STATIQUE) {}
    // Checks its own exclusions first and leaves the other types to the Windows answer, so it can
    // only refuse more than Windows does.
    DWORD nChampDispo(int nType, IFFContextGen* pclContexte) override
    {
        return std::ranges::count(SANS_STATIQUE, nType) ? DWORD{DISPO_NON}
                                                        : CFilterFoncGenKXFenWin32::nChampDispo(nType, pclContexte);
    }
};

class CFilterFoncGenKXFenMobile : public CFilterFoncGenKXFen_Genere
{
public:
    CFilterFoncGenKXFenMobile() : CFilterFoncGenKXFen_Genere(CIBLE_CE, clGetTablesMobile(), pCreePltFilterMobile()) {}
    const char16_t* pszGetSuffixeFenetre() override { return u"06"; }
    // These four features are refused for every type of element, without asking the base class,
    // which decides the others.
    DWORD nFeatureDispo(int nFonctionnalite, int nType, IFFContextGen* pclContexte) override
    {
        constexpr int ABSENTES[] = {4, 19, 21, 22};
        return std::ranges::count(ABSENTES, nFonctionnalite)
                   ? DWORD{DISPO_NON}
                   : CFilterFoncGen::nFeatureDispo(nFonctionnalite, nType, pclContexte);
    }
};

// Creates the filter in an empty slot and later returns that same object, while the slot keeps its
// own reference. C matters only the first time, so a slot must always be used with the same class.
template <class C>
CTReference<IFilterFoncGen> pAssure(CTReference<IFilterFoncGen>& cl)
{
    if (!cl) cl = clCreeCompte<C>();
    return cl;
}

// Guards both factory methods: any other type of object gets a null filter or an empty list.
bool bEstFenetre(int nType)
{
    constexpr int TYPES[] = {2, 8, 18, 20, 258, 259, 260, 261};
    return std::ranges::count(TYPES, nType) > 0;
}
} // namespace

std::unique_ptr<IPltFilterFoncGen> pCreePltFilterWin32() { return std::make_unique<CPltFilterFoncGen>(false); }
std::unique_ptr<IPltFilterFoncGen> pCreePltFilterMobile() { return std::make_unique<CPltFilterFoncGen>(true); }

// The edition alone chooses here; the target mask of the parameter isn't consulted.
CTReference<IFilterFoncGen> CFilterFoncFactoryKXFen::pGetFiltreDefaut(IFFFactoryParam& clParam)
{
    if (!bEstFenetre(clParam.nGetTypeObjet())) return nullptr;
    return bEditionMobile() ? pAssure<CFilterFoncGenKXFenMobile>(m_clWindowsCE)
                            : pAssure<CFilterFoncGenKXFenWin32>(m_clWindows);
}

// Adds one filter for each known bit, always in the order mobile, Windows, static library,
// whatever the caller combined.
std::vector<CTReference<IFilterFoncGen>> CFilterFoncFactoryKXFen::pGetFiltres(IFFFactoryParam& clParam)
{
    std::vector<CTReference<IFilterFoncGen>> tab;
    const DWORD dwMasque = clParam.nGetMasqueCible();
    if (!bEstFenetre(clParam.nGetTypeObjet())) return tab;
    if (dwMasque & CIBLE_CE) tab.push_back(pAssure<CFilterFoncGenKXFenMobile>(m_clWindowsCE));
    if (dwMasque & CIBLE_WINDOWS) tab.push_back(pAssure<CFilterFoncGenKXFenWin32>(m_clWindows));
    if (dwMasque & CIBLE_STATIQUE) tab.push_back(pAssure<CFilterFoncGenKXFenWin32LibStatic>(m_clStatique));
    // The edition's filter stands in only when .NET is left without another: mask 0x100 yields it,
    // 0x101 yields just the Windows filter, and a mask with none of the four bits yields an empty
    // list.
    if (tab.empty() && dwMasque & CIBLE_NET) tab.push_back(pGetFiltreDefaut(clParam));
    return tab;
}

// Asks the filter, then corrects the verdict in two cases: a mobile window refused only by desktop
// targets, and targets that none of the filters here cover.
stFFReponse stChampDispoCibles(IFilterFoncEd& clFiltre, int nType, IFFContextGen* pclContexte)
{
    constexpr DWORD BUREAU = CIBLE_WINDOWS | CIBLE_STATIQUE, CONNUES = BUREAU | CIBLE_CE;
    CEBaseCommun* pclElement = pclContexte ? pclContexte->pGetElement() : nullptr;
    const bool bMobile = pclElement && pclElement->pGetElementBase()->bPlateformeMobile();
    // The correction for mobile windows reads the mask of refusing targets, so full collection is
    // on for that one question. It is switched off again at once because the filter is shared with
    // other callers.
    clFiltre.FixeCollecteComplete(bMobile);
    stFFReponse st = clFiltre.GetChampDispo(nType, pclContexte);
    clFiltre.FixeCollecteComplete(false);
    // A window made for phones doesn't run on desktops.
    if (bMobile && st.dwVerdict == DISPO_MIXTE && !(st.dwMasqueIndisponible & ~BUREAU)) st.dwVerdict = DISPO_OUI;
    const DWORD dwCibles = clFiltre.nGetMasqueCible();
    // A refusal stands if all targets are known: with mask 0x5 nothing changes. With 0x41 the
    // unknown target is taken to have the control, so the verdict becomes mixed, and with 0x40
    // alone it becomes available. An empty mask keeps the refusal, except in the mobile edition,
    // where it becomes available.
    if (st.dwVerdict != DISPO_NON || !(dwCibles ? dwCibles & ~CONNUES : bEditionMobile())) return st;
    st.dwVerdict = dwCibles & CONNUES ? DISPO_MIXTE : DISPO_OUI;
    return st;
}

// Returns the text unchanged when there is no filter or the control is available, and otherwise a
// message formatted around it. A full refusal needs no list of targets; a mixed one names them if
// it can.
CXYString sAjouteDisponibilite(const CXYString& sTexte, int nType, CObjetFenetre* pclObjet, CEBaseCommun* pclElement)
{
    constexpr UINT NONGERE = 18683, PARFOIS_NONGERE = 18682, NONGERE_DANS = 43040;
    const CTReference<IFilterFoncEd> clFiltre = pGetFiltreFoncObjet(pclObjet);
    if (!clFiltre) return sTexte;
    CFilterFoncGenContextFen clContexte(pclObjet, pclElement);
    CXYString sAvec = sTexte;
    const DWORD dwVerdict = stChampDispoCibles(*clFiltre, nType, &clContexte).dwVerdict;
    if (dwVerdict == DISPO_NON) bFormateRessourceXY(NONGERE, sAvec, sTexte);
    if (dwVerdict != DISPO_MIXTE) return sAvec;
    // The first question may have been asked without full collection, so it is put again for the
    // names. Only the mask of this second answer is used; the verdict stays the corrected one.
    clFiltre->FixeCollecteComplete(true);
    const CXYString sCibles = sNomsCibles(clFiltre->GetChampDispo(nType, &clContexte).dwMasqueIndisponible);
    clFiltre->FixeCollecteComplete(false);
    // Without names for the refusing targets, the message only says that support is partial.
    if (sCibles.bEstVide())
        bFormateRessourceXY(PARFOIS_NONGERE, sAvec, sTexte);
    else
        bFormateRessourceXY(NONGERE_DANS, sAvec, sTexte, sCibles);
    return sAvec;
}
