/*
 * Checks time zone rules, ISO date texts, colour codes and palette references against values
 * worked out by hand. The zones are built here, so the table of instants does not depend on the
 * machine's own; the trip from local time to UTC and back does use that one, so only its return is
 * compared. Colours are compared as packed COLORREF numbers, or within 1 per channel where
 * rounding comes in.
 */
#include "base/text/date_time_records.h"
#include "base/text/dates_and_colours.h"
#include "base/text/simple_heap_text.h"
#include "platform/windows/gdi.h"
#include "platform/windows/kernel.h"

#include <gtest/gtest.h>

namespace {
// The last Sunday of March and October, at 2 and 3 o'clock, one hour east of Greenwich.
TIME_ZONE_INFORMATION stParis()
{
    TIME_ZONE_INFORMATION st{};
    st.Bias = -60;
    st.DaylightBias = -60;
    // Year 0 makes this a yearly rule: month 10, day of week 0 for Sunday, week 5 for the last
    // one, 3 o'clock. The hour is in the time in force before the change.
    st.StandardDate = {0, 10, 0, 5, 3, 0, 0, 0};
    st.DaylightDate = {0, 3, 0, 5, 2, 0, 0, 0};
    return st;
}

// The first Sunday of April and October, at 3 and 2 o'clock, ten hours east.
TIME_ZONE_INFORMATION stSydney()
{
    TIME_ZONE_INFORMATION st{};
    // UTC is local time plus the bias, so east is negative. In daylight time both add up:
    // -600-60=-660. Daylight time runs from October to April here, across the new year.
    st.Bias = -600;
    st.DaylightBias = -60;
    st.StandardDate = {0, 4, 0, 1, 3, 0, 0, 0};
    st.DaylightDate = {0, 10, 0, 1, 2, 0, 0, 0};
    return st;
}

FILETIME stInstant(int nAnnee, int nMois, int nJour, int nHeure, int nMinute)
{
    const SYSTEMTIME st{static_cast<WORD>(nAnnee), static_cast<WORD>(nMois),   0, static_cast<WORD>(nJour),
                        static_cast<WORD>(nHeure), static_cast<WORD>(nMinute), 0, 0};
    FILETIME stFichier{};
    SystemTimeToFileTime(&st, &stFichier);
    return stFichier;
}
} // namespace

TEST(Fuseaux, PeriodesEtDecalages)
{
    // Period 1 is standard time, 2 daylight time. In Paris the change at 2 o'clock falls at 1:00
    // UTC, so 0:59 is still -60 and 1:00 already -120. In Sydney 3 o'clock daylight time on 5
    // April is 16:00 UTC on the 4th.
    const struct
    {
        TIME_ZONE_INFORMATION stFuseau;
        bool bLocal;
        int nMois, nJour, nHeure, nMinute;
        int nPeriode, nDecalage;
    } tab[] = {
        {stParis(), false, 3, 29, 0, 59, 1, -60},   {stParis(), false, 3, 29, 1, 0, 2, -120},
        {stParis(), false, 10, 25, 0, 59, 2, -120}, {stParis(), false, 10, 25, 1, 0, 1, -60},
        {stParis(), true, 3, 29, 1, 59, 1, -60},    {stParis(), true, 7, 14, 12, 0, 2, -120},
        {stParis(), false, 12, 31, 23, 59, 1, -60}, {stSydney(), false, 4, 4, 15, 59, 2, -660},
        {stSydney(), false, 4, 4, 16, 0, 1, -600},  {stSydney(), true, 10, 4, 2, 0, 2, -660},
        {stSydney(), true, 1, 1, 0, 0, 2, -660},
    };
    for (const auto& st : tab) {
        SCOPED_TRACE(testing::Message() << st.nMois << '/' << st.nJour << ' ' << st.nHeure << ':' << st.nMinute);
        const FILETIME stQuand = stInstant(2020, st.nMois, st.nJour, st.nHeure, st.nMinute);
        int nMinutes = 0;
        EXPECT_EQ(nPeriodeFuseau(st.stFuseau, stQuand, st.bLocal), st.nPeriode);
        EXPECT_TRUE(bDecalageFuseau(st.stFuseau, stQuand, st.bLocal, &nMinutes));
        EXPECT_EQ(nMinutes, st.nDecalage);
    }

    TIME_ZONE_INFORMATION st = stParis();
    // In a yearly rule wDay is a week from 1 to 5, so 29 is refused.
    st.DaylightDate.wDay = 29;
    int nMinutes = 0;
    EXPECT_FALSE(bDecalageFuseau(st, stInstant(2020, 7, 1, 0, 0), true, &nMinutes));
    EXPECT_EQ(GetLastError(), DWORD{ERROR_INVALID_PARAMETER});
    // Month 0 means no daylight time at all: the 29 no longer matters and July gets the plain -60.
    st.DaylightDate.wMonth = 0;
    EXPECT_TRUE(bDecalageFuseau(st, stInstant(2020, 7, 1, 0, 0), true, &nMinutes));
    EXPECT_EQ(nMinutes, -60);

    const SYSTEMTIME stLocale{2020, 7, 2, 14, 12, 30, 15, 250};
    SYSTEMTIME stUTC{}, stRetour{};
    ASSERT_TRUE(bHeureLocaleVersUTC(stLocale, &stUTC));
    ASSERT_TRUE(bHeureUTCVersLocale(stUTC, &stRetour));
    EXPECT_EQ(stRetour.wHour, 12);
    EXPECT_EQ(stRetour.wMilliseconds, 250);
}

TEST(Dates, TextesISO)
{
    char sz[DATEHEUREISO_MAX];
    EXPECT_TRUE(bDateVersISO("20191202", sz));
    EXPECT_STREQ(sz, "2019-12-02");
    // Seven digits are no date: the text becomes all zeros, yet the call returns true.
    EXPECT_TRUE(bDateVersISO("2019120", sz));
    EXPECT_STREQ(sz, "0000-00-00");
    // Trailing zeros go and leading ones stay: 50 gives .05, 500 gives .5, and 0 gives no point at
    // all.
    for (const auto& [nMillisecondes, pszFin] : {std::pair{0, ""}, {50, ".05"}, {500, ".5"}, {123, ".123"}}) {
        stDateHeure st;
        st.FixeDateHeure(2019, 12, 2, 13, 5, 9, nMillisecondes);
        EXPECT_TRUE(bDateHeureVersISO(st, sz));
        EXPECT_EQ(std::string(sz), std::string("2019-12-02T13:05:09") + pszFin);
    }
}

TEST(Couleurs, CodesEtNoms)
{
    EXPECT_EQ(nResoutCouleur(COULEUR_BOUTON), GetSysColor(15));
    EXPECT_EQ(nResoutCouleur(0x123456), 0x123456u);
    EXPECT_EQ(nResoutCouleur(COULEUR_INVALIDE), 0xFFFFFFFF);
    bool bResolue = true;
    EXPECT_EQ(nResoutCouleurDefaut(COULEUR_AUTOMATIQUE, 5, &bResolue), 5u);
    EXPECT_FALSE(bResolue);
    EXPECT_EQ(nResoutCouleurDefaut(7, 5), 7u);
    EXPECT_EQ(nCouleurOuBlanc(COULEUR_CLAIR), 0xFFFFFFu);

    // 64 comes off each channel; a named shade moves to another named shade instead.
    EXPECT_EQ(nCouleurPlusFoncee(RGB(128, 80, 64)), RGB(64, 16, 0));
    EXPECT_EQ(nCouleurPlusFoncee(COULEUR_TRESCLAIR), COULEUR_CLAIR);
    EXPECT_EQ(nCouleurPlusFoncee(COULEUR_TRESFONCE), 0u);
    EXPECT_EQ(nCouleurPlusFoncee(COULEUR_TRANSPARENT), COULEUR_TRANSPARENT);

    const struct
    {
        COLORREF nCode;
        const char16_t* pszNom;
    } tab[] = {{0xFF0000, u"Bleu"},      {0, u"Noir"},          {COULEUR_CLAIR, u"Clair <Système>"},
               {0xFFFFFFFE, u"Système"}, {0xDCDCDC, u"(rien)"}, {0xF7800000, u"(rien)"}};
    for (const auto& st : tab) {
        CTString cl(u"(rien)");
        // A name starting with '(' marks a code without a name: the call returns false and leaves
        // the text as it was.
        EXPECT_EQ(bNomCouleur(st.nCode, cl), st.pszNom[0] != u'(');
        EXPECT_EQ(cl, st.pszNom);
    }
}

TEST(Couleurs, TeinteSaturationLuminosite)
{
    // Hue is the low byte, then saturation, then luminosity on top: red has 0, 255 and 127, green
    // has a third of 255, 85, as its hue.
    EXPECT_EQ(nCouleurVersTSLCompacte(RGB(255, 0, 0)), 0x7FFF00u) << "the half of 255 goes down";
    EXPECT_EQ(nCouleurVersTSLCompacte(RGB(0, 255, 0)), 0x7FFF55u);
    EXPECT_EQ(nCouleurVersTSLCompacte(RGB(128, 128, 128)), 0x800000u);
    for (const COLORREF nCouleur : {RGB(255, 0, 0), RGB(10, 200, 90), RGB(1, 2, 250), RGB(77, 77, 77)}) {
        const COLORREF nRetour = nTSLVersCouleur(CouleurVersTSL(nCouleur));
        EXPECT_NEAR(GetRValue(nRetour), GetRValue(nCouleur), 1);
        EXPECT_NEAR(GetGValue(nRetour), GetGValue(nCouleur), 1);
        EXPECT_NEAR(GetBValue(nRetour), GetBValue(nCouleur), 1);
    }
    EXPECT_GE(GetGValue(nModifieLuminosite(RGB(10, 200, 90), 1)), 254);
    EXPECT_EQ(nModifieLuminosite(RGB(10, 200, 90), -1), 0u);
    const COLORREF nGris = nModifieSaturation(RGB(10, 200, 90), -1);
    EXPECT_EQ(GetRValue(nGris), GetGValue(nGris));
    // A tie goes down, below zero too: -0.5 gives -1.
    EXPECT_EQ(nArrondi(2.5), 2);
    EXPECT_EQ(nArrondi(2.51), 3);
    EXPECT_EQ(nArrondi(-0.5), -1);
}

TEST(Couleurs, ReferenceDePalette)
{
    class CEntree : public CImplInterfaceAddRefRelease<IEntreePalette>
    {
        const COLORREF* pGetCouleur(const stREFCOULEUR&) override { return &m_tab[0]; }
        const COLORREF* pGetCouleurVariante(const stREFCOULEUR&) override { return &m_tab[1]; }
        COLORREF m_tab[2] = {11, 22};
    };
    class CPalette : public CImplInterfaceAddRefRelease<ISourcePalette>
    {
    public:
        CTReference<CEntree> m_clEntree = clCreeCompte<CEntree>();

    private:
        IEntreePalette* pGetEntree(int n1, int) override
        {
            if (n1 != 1) return nullptr;
            // The caller receives a reference of its own to release; the count of 1 checked below
            // shows that it does.
            m_clEntree->AddRef();
            return m_clEntree.pclGet();
        }
    };
    const auto clPalette = clCreeCompte<CPalette>();
    stREFCOULEUR st(COLORREF{33});
    st.FixePalette(clPalette.pclGet());
    EXPECT_EQ(*st.pResout(), 33u) << "bound to no entry";
    // Until here pGetEntree returned null and the colour 33 held by st was used; position 1 is the
    // one that has an entry.
    st.m_nPosition1 = 1;
    const stREFCOULEUR stCopie = st;
    // clPalette, st and stCopie each hold one reference.
    EXPECT_EQ(clPalette->nGetReferences(), 3);
    EXPECT_EQ(*stCopie.pResout(), 11u);
    EXPECT_EQ(*stCopie.pResoutVariante(), 22u);
    EXPECT_EQ(clPalette->m_clEntree->nGetReferences(), 1);
    st.m_nPosition1 = 2;
    EXPECT_EQ(*st.pResout(), 33u);
    EXPECT_EQ(*stREFCOULEUR(clPalette.pclGet()).pResout(), COULEUR_INVALIDE);
}
