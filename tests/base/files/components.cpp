#include "base/errors/error_records.h"
#include "base/files/file_object.h"
#include "base/files/stream_digest.h"
#include "base/host/component_loader.h"
#include "base/values/exchange_rates.h"
#include "platform/language/interface/trace_service.h"
#include "platform/windows/kernel.h"

#include <gtest/gtest.h>
#include <string>

namespace {
int s_nVersion = 25, s_bAccepte = 1, s_nTermines = 0;
std::string s_sTrace;

int nVersion() { return s_nVersion; }
int bInitialise(HMODULE) { return s_bAccepte; }
void Termine() { ++s_nTermines; }
// Doubling shows that the argument goes in and the result comes back. Under the name pQueryProxy
// its mere presence counts.
int nDouble(int n) { return 2 * n; }

class CTraceEssai : public IServiceTrace
{
public:
    void Enregistre(int nModule) override { s_sTrace += std::to_string(nModule); }
    void Desenregistre(int) override { s_sTrace += '.'; }
    void DebutPortee(int, const char*, int, const char*, const char16_t*) override { s_sTrace += '('; }
    void FinPortee(int) override { s_sTrace += ')'; }
};

void* pParametre(int nParametre, int)
{
    static CTraceEssai s_clTrace;
    // The cast comes before the conversion to void*, which loses the type: the receiver must get
    // the address of the IServiceTrace part.
    return nParametre == 1047 ? static_cast<IServiceTrace*>(&s_clTrace) : nullptr;
}
} // namespace

TEST(Composante, ChargeeRefuseeDechargee)
{
    _CXErrorModule355 clErreur;
    stCOMPOSANTE st;
    // Unloading an empty structure is allowed, so callers need not track whether a load took
    // place.
    DechargeComposante(st); // nothing to do

    EXPECT_FALSE(bChargeComposante(st, &clErreur, u"C:\\Programmes"));
    EXPECT_EQ(clErreur.nGetIdentifiant(), 3550002);
    EXPECT_NE(clErreur.dwGetCodeSysteme(), 0u);
    EXPECT_EQ(std::u16string(clErreur.sGetDebug()),
              u"DLL qui provoque le chargement : KXFEN\r\nDLL a charger : DIZOR.dll\r\n"
              u"DLL chargee : C:\\Programmes\\DIZOR.dll\r\nChemin des DLL : C:\\Programmes");

    DeclareModule({.pszNom = u"DIZOR.dll",
                   .tabExports = {{"CheckVersion", pfnExport(nVersion)},
                                  {"bExternalInitLibrary", pfnExport(bInitialise)},
                                  {"ExternalTermLibrary", pfnExport(Termine)},
                                  {"InitDLL", pfnExport(nDouble)},
                                  {"pQueryProxy", pfnExport(nDouble)}}});
    s_nVersion = 24;
    EXPECT_FALSE(bChargeComposante(st, &clErreur, nullptr));
    EXPECT_TRUE(std::u16string(clErreur.sGetDebug()).starts_with(u"Version incompatible\r\n"));
    // A refused component stays loaded, so the caller still has to unload it. That runs its
    // termination function, hence the count of 1.
    EXPECT_TRUE(st.hModule);
    DechargeComposante(st);
    EXPECT_EQ(s_nTermines, 1);

    s_nVersion = 25;
    s_bAccepte = 0;
    // The error object is optional, and this time the initialisation function refuses, not the
    // version.
    EXPECT_FALSE(bChargeComposante(st, nullptr, u""));
    s_bAccepte = 1;
    EXPECT_TRUE(bChargeComposante(st, &clErreur, u""));
    EXPECT_TRUE(st.pfnQueryProxy);
    // An export that the module lacks leaves a null pointer without failing the load. In the same
    // way the missing TermDLL gives 0 below.
    EXPECT_FALSE(st.pfnDeclareProxy);
    EXPECT_EQ(nAppelleInitDLL(st.hModule, 4), 8);
    EXPECT_EQ(nAppelleTermDLL(st.hModule, 4), 0);
    DechargeComposante(st);
    EXPECT_FALSE(st.hModule);
}

TEST(Composante, TraceSeulementAvecLeRuntime)
{
    {
        const CTraceVM clSansService;
    }
    EXPECT_EQ(s_sTrace, "");
    DeclareModule({.pszNom = u"kx250vm.dll", .tabExports = {{"KS_SetParam", pfnExport(pParametre)}}});
    ChargeServiceTrace();
    {
        CTraceVM clTrace;
        // Closes the scope early; the destructor must then not close it again, as the single ')'
        // in the trace shows.
        clTrace.Termine();
    }
    LibereServiceTrace();
    EXPECT_EQ(s_sTrace, "355().");
    // Declared again without exports, so that later code finds no trace service.
    DeclareModule({.pszNom = u"kx250vm.dll"});
}

TEST(Empreinte, NeDependPasDuDecoupage)
{
    std::string s;
    // As 7 is odd, the 200 bytes all differ modulo 256, and a piece taken from the wrong place
    // changes the digest.
    for (int i = 0; i < 200; ++i) s += static_cast<char>(i * 7);
    const auto tabEmpreinte = [&](size_t nTotal, size_t nPas, ULONGLONG ullGraine) {
        stEmpreinte256 st;
        InitialiseEmpreinte256(st, ullGraine);
        for (size_t n = 0; n < nTotal; n += nPas) AjouteEmpreinte256(st, s.data() + n, std::min(nPas, nTotal - n));
        return TermineEmpreinte256(st);
    };
    // The lengths lie around 8 and 32 bytes, and the steps cut at, inside and across those limits.
    // A step of 1000 passes everything in one call and serves as the reference.
    for (const size_t nTotal : {0, 7, 8, 31, 32, 33, 63, 200})
        for (const size_t nPas : {1, 5, 32, 40})
            EXPECT_EQ(tabEmpreinte(nTotal, nPas, 9), tabEmpreinte(nTotal, 1000, 9)) << nTotal << ' ' << nPas;
    EXPECT_NE(tabEmpreinte(7, 7, 9), tabEmpreinte(8, 8, 9));
    EXPECT_NE(tabEmpreinte(0, 1, 1), tabEmpreinte(0, 1, 2));
}

TEST(TauxDeChange, IndicesDeLaTable)
{
    // The letters of "Pts" are listed singly, which adds no terminating zero as a literal would.
    const stTAUXDECHANGE tabTaux[3] = {{1, 2, u"€"}, {6.55957, 2, u"F"}, {166.386, 0, {u'P', u't', u's'}}};
    // The last number is the index of the project's currency, the one before it the number of
    // rates.
    const stTABLETAUXDECHANGE stTable{0, tabTaux, 3, 2};
    EXPECT_EQ(pGetTauxDeChange(stTable, DEVISE_PROJET), &tabTaux[2]);
    EXPECT_EQ(pGetTauxDeChange(stTable, 1), &tabTaux[1]);
    // An index past the end gives an entry with rate 0, not null; the table without entries does
    // give null.
    EXPECT_EQ(pGetTauxDeChange(stTable, 3)->rPourUnEuro, 0);
    EXPECT_EQ(pGetTauxDeChange({0, nullptr, 0, 0}, 0), nullptr);
    EXPECT_EQ(tabTaux[1].sGetSigne(), u"F");
    EXPECT_EQ(tabTaux[2].sGetSigne(), u"Pts");
    // Goes through the euro: 65.5957 / 6.55957 * 1 = 10. With an unknown rate the amount comes
    // back unchanged.
    EXPECT_DOUBLE_EQ(rConvertitMontant(65.5957, tabTaux[1], tabTaux[0]), 10);
    EXPECT_EQ(rConvertitMontant(5, tabTaux[1], *pGetTauxDeChange(stTable, 3)), 5) << "an unknown rate";
}
