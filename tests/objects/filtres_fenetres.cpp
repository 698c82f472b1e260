// What Windows and Windows CE offer, as the window editor's filters tell it.

#include "base/values/variant_value.h"
#include "elements/base/element.h"
#include "elements/properties/property_records.h"
#include "features/filters/platform_answers.h"
#include "objects/platforms/filter_context.h"
#include "objects/platforms/filter_marks.h"
#include "objects/platforms/window_filters.h"
#include "platform/live/objects/objects_module.h"

#include <gtest/gtest.h>

namespace {
// One bit for each target, so they can be combined: WINDOWS | CE is 5.
constexpr DWORD WINDOWS = 1, STATIQUE = 2, CE = 4, ANDROID = 0x40, NET = 0x100;
constexpr int FENETRE = 2, REQUETE = 5;

// A context without an element: the base receives a null pointer, with a cast to give it a type,
// and the element type that filters ask for comes from m_nType.
struct CContexte : CFilterFoncGenContextFen
{
    explicit CContexte(int nType) : CFilterFoncGenContextFen(static_cast<CEBaseCommun*>(nullptr)), m_nType(nType) {}
    int nGetTypeElement() const override { return m_nType; }
    const int m_nType;
};

// Builds the mixer that the tests question: the factory picks filters for the targets in the mask,
// and the mixer joins their answers under the same mask. The live objects are installed before the
// first filter is made.
CTReference<IFilterFoncEd> pCombine(DWORD dwMasque, bool bComplet = true)
{
    InstalleObjetsVivants();
    CFilterFoncFactoryKXFen clFactory;
    CFFFactoryParamPourCompilation clParam(dwMasque, FENETRE, -1);
    auto cl = clCreeCompte<CFilterFoncMixer>(clFactory.pGetFiltres(clParam), dwMasque);
    cl->FixeCollecteComplete(bComplet);
    return cl;
}
} // namespace

TEST(FiltresFenetres, TargetsChooseTheFilters)
{
    CFilterFoncFactoryKXFen clFactory;
    // WINDOWS | CE gives two filters and adding STATIQUE gives three, one for each bit, while
    // ANDROID gives none. The same masks with REQUETE in place of FENETRE must give an empty list.
    for (const auto& [dwMasque, nNb] :
         {std::pair{WINDOWS, 1u}, {WINDOWS | CE, 2u}, {WINDOWS | STATIQUE | CE, 3u}, {ANDROID, 0u}, {NET, 1u}})
    {
        CFFFactoryParamPourCompilation clFenetre(dwMasque, FENETRE, -1), clRequete(dwMasque, REQUETE, -1);
        EXPECT_EQ(clFactory.pGetFiltres(clFenetre).size(), nNb) << dwMasque;
        EXPECT_TRUE(clFactory.pGetFiltres(clRequete).empty());
    }
}

TEST(FiltresFenetres, WhatOneTargetLacksIsToldWithItsName)
{
    const auto clDeux = pCombine(WINDOWS | CE), clStatique = pCombine(STATIQUE), clWindows = pCombine(WINDOWS);
    // Control 13 exists on Windows but not on CE, hence the mixed verdict, with bit 1 in the
    // available mask and CE named from the other one. bChampDispo is stricter and says no as soon
    // as one target lacks the control.
    const stFFReponse st = clDeux->GetChampDispo(13, nullptr);
    EXPECT_EQ(st.dwVerdict, DISPO_MIXTE);
    EXPECT_EQ(st.dwMasqueDisponible, WINDOWS);
    EXPECT_EQ(s8Bits(sNomsCibles(st.dwMasqueIndisponible).sGetChaine()), " - Windows CE/Pocket PC");
    // 0x41 is 0x40 | 1, Android and Windows. The names come in the order of the bits, with a line
    // break between them and none at the end.
    EXPECT_EQ(s8Bits(sNomsCibles(0x41).sGetChaine()), " - Windows\r\n - Android");
    EXPECT_FALSE(clDeux->bChampDispo(13, nullptr));
    EXPECT_FALSE(clStatique->bChampDispo(36, nullptr));
    EXPECT_TRUE(clStatique->bChampDispo(2, nullptr));
    // With a single target the verdict is plain yes or no. The same feature is asked of both
    // targets to show that the answer depends on the mask.
    EXPECT_EQ(pCombine(CE)->GetFeatureDispo(19, -1, nullptr).dwVerdict, DISPO_NON);
    EXPECT_EQ(clWindows->GetFeatureDispo(19, -1, nullptr).dwVerdict, DISPO_OUI);
    EXPECT_EQ(clWindows->GetValeurPropAttDispo(10027, 4, CAny(2), nullptr).dwVerdict, DISPO_OUI);
    EXPECT_EQ(clWindows->GetValeurPropAttDispo(10027, 4, CAny(9), nullptr).dwVerdict, DISPO_NON);
}

TEST(FiltresFenetres, WindowsHasEveryPropertyThatItsControlsDescribe)
{
    const auto clWindows = pCombine(WINDOWS);
    for (const stTYPEELEMENT& st : tabGetTypesElements()) {
        // Controls that Windows doesn't offer are left out, since nothing is expected of their
        // properties.
        if (!clWindows->bChampDispo(st.nType, nullptr)) continue;
        for (const int nId : tabGetProprietesVivantes(st.nType)) {
            const stPROPCONNUE* pst = pGetProprieteConnue(nId);
            // & binds tighter than &&, so the null test comes first and an unknown property simply
            // counts as not described.
            const bool bDecrite = pst && pst->wProduit & PRODUIT_BUREAU;
            // An implication written with "or": properties that aren't described pass, and for the
            // others any verdict but DISPO_NON will do.
            EXPECT_TRUE(!bDecrite || clWindows->GetPropAttDispo(nId, st.nType, nullptr).dwVerdict != DISPO_NON)
                << nId << " " << st.nType;
        }
    }
}

TEST(FiltresFenetres, ValuesThatNoTableHoldsDependOnTheDevice)
{
    const auto pclWindows = pCreePltFilterWin32(), pclMobile = pCreePltFilterMobile();
    struct stCAS
    {
        const char16_t* pszExtension;
        DWORD dwWindows, dwMobile;
    };
    // An unknown extension such as xyz is accepted by both. Swf is refused by both, so it must
    // have been recognised in spite of its capital letter.
    for (const stCAS& st : {stCAS{u"JPG", DISPO_OUI, DISPO_OUI},
                            {u"svg", DISPO_OUI, DISPO_NON},
                            {u"tif", DISPO_OUI, DISPO_NON},
                            {u"Swf", DISPO_NON, DISPO_NON},
                            {u"ico", DISPO_OUI, DISPO_OUI},
                            {u"xyz", DISPO_OUI, DISPO_OUI}})
    {
        EXPECT_EQ(pclWindows->nExtensionImage(8, st.pszExtension, nullptr), static_cast<int>(st.dwWindows))
            << s8Bits(st.pszExtension);
        EXPECT_EQ(pclMobile->nExtensionImage(8, st.pszExtension, nullptr), static_cast<int>(st.dwMobile))
            << s8Bits(st.pszExtension);
    }
    // Three element types, because the answer can depend on the type as well as the code: on
    // mobile, code 18 is accepted for clImage and refused for clAutre.
    CContexte clImage(8), clAutre(37), clForme(15);
    struct stCODE
    {
        int nCode;
        // Held by reference, so the contexts above must outlive the loop.
        CContexte& clContexte;
        DWORD dwWindows, dwMobile;
    };
    // 0x10028 is 0x10000 + 40. Windows refuses plain 40 for the same context but accepts it with
    // the high bit added.
    for (const stCODE& st : {stCODE{40, clImage, DISPO_NON, DISPO_OUI},
                             {163, clImage, DISPO_NON, DISPO_NON},
                             {18, clImage, DISPO_OUI, DISPO_OUI},
                             {18, clAutre, DISPO_OUI, DISPO_NON},
                             {0x10028, clImage, DISPO_OUI, DISPO_OUI},
                             {230, clImage, DISPO_OUI, DISPO_NON}})
    {
        EXPECT_EQ(pclWindows->nValeurElement(0, st.nCode, &st.clContexte), static_cast<int>(st.dwWindows)) << st.nCode;
        EXPECT_EQ(pclMobile->nValeurElement(0, st.nCode, &st.clContexte), static_cast<int>(st.dwMobile)) << st.nCode;
    }
    EXPECT_EQ(pclWindows->nValeurGenre17(0, 14, &clForme), static_cast<int>(DISPO_OUI));
    EXPECT_EQ(pclMobile->nValeurGenre17(0, 14, &clForme), static_cast<int>(DISPO_NON));
}
