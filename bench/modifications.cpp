// Moving, deleting, pasting, binding and saving all controls of a window that is shown, and undoing that, beside
// opening the window. Each is measured until the view is drawn again.
#include "bench/programme.h"
#include "features/layouts/layout_parameters.h"
#include "modifications/clipboard/copy.h"
#include "modifications/clipboard/paste_creation.h"
#include "modifications/controls/adding_control.h"
#include "modifications/controls/deleting_controls.h"
#include "modifications/geometry/moving_selection.h"
#include "module/services/static_registrations.h"
#include "platform/host/application/main_window.h"
#include "platform/live/interface/property_ids.h"
#include "view/editview/window_view.h"

#include <benchmark/benchmark.h>

#include <ctime>
#include <malloc.h>

namespace {
// Only the opening of a saved window is timed: the CAtelier is built before the loop, and the
// closing is paused. The "kB" counter is the growth of the allocated heap over one opening; it is
// assigned and not summed, so the figure of the last iteration is reported.
void FenetreMontree(benchmark::State& clEtat)
{
    CAtelier clAtelier(static_cast<int>(clEtat.range(0)));
    for (auto _ : clEtat) {
        const std::size_t nAvant = mallinfo2().uordblks;
        clAtelier.Ouvre();
        clEtat.PauseTiming();
        // Both figures are unsigned. They become double before the subtraction, so that a smaller
        // heap afterwards gives a negative number and not a huge one.
        clEtat.counters["kB"] = (static_cast<double>(mallinfo2().uordblks) - static_cast<double>(nAvant)) / 1024;
        clAtelier.Ferme();
        clEtat.ResumeTiming();
    }
}

// A control is dragged across the others, which attract it. The counters tell what one move of the mouse takes.
void ChampGlisse(benchmark::State& clEtat)
{
    using enum bureau::enSOURIS;
    const auto dMillisecondes = [] { return 1e3 * static_cast<double>(std::clock()) / CLOCKS_PER_SEC; }; // processor
    constexpr int PAS = 60;
    CAtelier clAtelier(static_cast<int>(clEtat.range(0)));
    clAtelier.Ouvre();
    auto& clVue = static_cast<CVueFenetre&>(*clAtelier.pGetVue());
    const CEBase& clChamp = *clAtelier.clGetDoc().pGetElementRacine()->pGetEnfantBase(2);
    // The start of each drag, and what the control is compared with afterwards.
    // ConvertitRectClient changes its argument, so it gets a fresh copy each time.
    const RECT rcAvant = clChamp.GetRect();
    double dTotal = 0, dPire = 0;
    for (auto _ : clEtat) {
        RECT rc = rcAvant;
        clVue.ConvertitRectClient(rc);
        const auto Souris = [&](bureau::enSOURIS eAction, int n) {
            bureau::Souris(clVue.m_hWnd, eAction, (rc.left + rc.right) / 2 + 5 * n, (rc.top + rc.bottom) / 2 + 5 * n,
                           MK_LBUTTON);
        };
        // The steps below refer to dDebut, rc and Souris, which end with the iteration, so they
        // must all have run by then. Only n is held by value, as the loop changes it.
        double dDebut = 0;
        Souris(Appuie, 0);
        // One step more than there are moves, as each step first closes the time of the one
        // before. Step 1 has no move behind it and adds 0; step 61 adds the time of the 60th move
        // and then releases the button. So 60 durations are summed in each iteration.
        for (int n = 1; n <= PAS + 1; ++n)
            bureau::Etape([&, n] {
                const double d = n > 1 ? dMillisecondes() - dDebut : 0;
                dTotal += d;
                dPire = std::max(dPire, d);
                dDebut = dMillisecondes();
                Souris(n <= PAS ? Bouge : Relache, n);
            });
        bureau::Travaille();
        if (clChamp.GetRect() == rcAvant) clEtat.SkipWithError("not moved");
        // Puts the control back for the next drag. This falls in the benchmark's own time, but not
        // in the two counters.
        clAtelier.clGetDoc().Annule(1);
        bureau::Travaille();
    }
    clEtat.counters["mean ms"] = dTotal / PAS / static_cast<double>(clEtat.iterations());
    clEtat.counters["worst ms"] = dPire;
}

using CFonc = std::unique_ptr<CFoncUtil>;

CFonc pDeplace(const CListeElementsBase& tab) { return std::make_unique<CDeplaceSelection>(tab, 7, 5); }
CFonc pSupprime(const CListeElementsBase& tab) { return std::make_unique<CSuppChamp>(tab); }
CFonc pColle(const CListeElementsBase&)
{
    // The elements come from the clipboard and not from the argument, so Selection has to copy
    // them there before the first call.
    COleDataObject clDonnees;
    clDonnees.AttachClipboard();
    return std::make_unique<CFoncColleDataObjetCreation>(nullptr, clDonnees, nullptr, g_cfKXGroup, POINT{7, 5});
}

// The second argument: 0 measures the change, 1 its undoing.
void Selection(benchmark::State& clEtat, CFonc (*pfnCree)(const CListeElementsBase&))
{
    CAtelier clAtelier(static_cast<int>(clEtat.range(0)));
    clAtelier.Ouvre();
    CDocFenetre& clDoc = clAtelier.clGetDoc();
    // Gathered once and used in each iteration, so after an undo the same objects must be in the
    // window again.
    CListeElementsBase tab;
    for (int i = 0; i < clDoc.pGetElementRacine()->nGetNbEnfants(); ++i)
        tab.push_back(clDoc.pGetElementRacine()->pGetEnfantBase(i));
    if (pfnCree == pColle) CopieSelectionDansPressePapier(clDoc, tab);

    // Runs a step and the drawing that follows from it. The timer is stopped around both unless
    // the step is the measured one.
    const auto Etape = [&](bool bMesuree, const auto& fEtape) {
        if (!bMesuree) clEtat.PauseTiming();
        fEtape();
        bureau::Travaille();
        if (!bMesuree) clEtat.ResumeTiming();
    };
    for (auto _ : clEtat) {
        Etape(false, [&] {
            clDoc.clGetContremaitre().VideHistorique();
            SelectionneElements(clAtelier.pGetVue(), tab);
        });
        // With 0 as the second argument this is timed and the undoing below isn't; with 1 it is
        // the other way round. Both run in either case: the undoing needs a change, and the next
        // iteration needs the window as it was.
        Etape(!clEtat.range(1), [&] {
            if (clDoc.bExecuteFoncUtil(pfnCree(tab), clAtelier.pGetVue()) != eEXECUTION::FAIT)
                clEtat.SkipWithError("refused");
        });
        Etape(clEtat.range(1), [&] { clDoc.Annule(1); });
    }
}

void Enregistree(benchmark::State& clEtat)
{
    CAtelier clAtelier(static_cast<int>(clEtat.range(0)));
    clAtelier.Ouvre();
    for (auto _ : clEtat) clAtelier.Enregistre();
}

// Each control to an item of its own.
void Liee(benchmark::State& clEtat)
{
    constexpr int PAR_FICHIER = 40;
    const int nChamps = static_cast<int>(clEtat.range(0));
    // One table for 40 controls, and one more for a remainder: 1000 controls ask for 26 tables, F0
    // to F25.
    CAtelier clAtelier(nChamps, true, 1 + nChamps / PAR_FICHIER);
    clAtelier.Ouvre();
    const CEBase& clFenetre = *clAtelier.clGetDoc().pGetElementRacine();
    for (auto _ : clEtat) {
        // Control 39 goes to F0.r40 and control 40 to F1.r1. PAR_FICHIER must stay below the 50
        // columns that EcritBase gives a table, as id is one of them.
        for (int i = 0; i < clFenetre.nGetNbEnfants(); ++i)
            clFenetre.pGetEnfantBase(i)->bEcritProp(
                PROP_LIENOB, CAny(sFormate(u"F%d.r%d", i / PAR_FICHIER, 1 + i % PAR_FICHIER).c_str()));
        bureau::Travaille();
    }
}

// A user fills a window, which may have a second layout: each control is a step of its own, and is drawn before the
// next.
void ChampsAjoutes(benchmark::State& clEtat)
{
    constexpr int PAR_LIGNE = 40;
    // The saved window is empty. It is closed below without being saved, so each iteration starts
    // from an empty one again.
    CAtelier clAtelier(0);
    for (auto _ : clEtat) {
        clEtat.PauseTiming();
        clAtelier.Ouvre();
        CDocFenetre& clDoc = clAtelier.clGetDoc();
        if (clEtat.range(1) > 1 && !pAjouteAgencement(clDoc, {}, {800, 600})) clEtat.SkipWithError("no layout");
        bureau::Travaille();
        clEtat.ResumeTiming();
        for (int i = 0; i < clEtat.range(0); ++i) {
            // Cells of 100 by 30 for controls of 96 by 24, so that none overlap: control 41 lands
            // at 100, 30.
            const POINT pt{i % PAR_LIGNE * 100, i / PAR_LIGNE * 30};
            auto pcl = std::make_unique<CAjouteChamp>(
                stCREATIONCHAMP{.nType = 4, .taille = {96, 24}, .nGenre = GENRE_SIMPLE}, nullptr, pt);
            if (clDoc.bExecuteFoncUtil(std::move(pcl), clAtelier.pGetVue()) != eEXECUTION::FAIT)
                clEtat.SkipWithError("refused");
            bureau::Travaille();
        }
        clEtat.PauseTiming();
        clAtelier.Ferme();
        clEtat.ResumeTiming();
    }
}

// Another control is selected: the panes and the ribbon, with the pane of that number in front, follow.
void SelectionSuivie(benchmark::State& clEtat)
{
    CAtelier clAtelier(1000, false);
    clAtelier.Ouvre();
    CBarreRuban& clRuban = static_cast<CFenetreHote*>(AfxGetMainWnd())->clGetRuban();
    // A number without a pane makes at() throw, so the range given at registration must fit the
    // panes there are.
    clRuban.bActiveVolet(clRuban.tabGetVolets().at(static_cast<std::size_t>(clEtat.range(0))));
    bureau::Travaille();
    CEBase& clFenetre = *clAtelier.clGetDoc().pGetElementRacine();
    int i = 0;
    for (auto _ : clEtat) {
        // The next control each time, so that the selection really changes; after the last child
        // it goes on with child 0.
        CEBase* const tab[] = {clFenetre.pGetEnfantBase(++i % clFenetre.nGetNbEnfants())};
        SelectionneElements(clAtelier.pGetVue(), tab);
        bureau::Travaille();
    }
}

void Tailles(benchmark::internal::Benchmark* pclBanc)
{
    // Four runs for each captured function: both sizes, each with undo 0 and 1.
    pclBanc->ArgsProduct({{1000, 10000}, {0, 1}})->ArgNames({"", "undo"})->Iterations(3)->Unit(benchmark::kMillisecond);
}
} // namespace

// Pasting doubles the controls of a window.
BENCHMARK(FenetreMontree)->Arg(1000)->Arg(10000)->Iterations(3)->Unit(benchmark::kMillisecond);
BENCHMARK(ChampGlisse)->Arg(1000)->Arg(10000)->Iterations(3)->Unit(benchmark::kMillisecond);
BENCHMARK(ChampsAjoutes)->Args({400, 1})->Args({400, 2})->Iterations(1)->Unit(benchmark::kMillisecond);
BENCHMARK(SelectionSuivie)->DenseRange(0, 5)->Unit(benchmark::kMillisecond);
BENCHMARK(Enregistree)->Arg(1000)->Arg(10000)->Iterations(3)->Unit(benchmark::kMillisecond);
BENCHMARK(Liee)->Arg(1000)->Arg(10000)->Iterations(1)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(Selection, Deplacee, pDeplace)->Apply(Tailles);
BENCHMARK_CAPTURE(Selection, Supprimee, pSupprime)->Apply(Tailles);
BENCHMARK_CAPTURE(Selection, Collee, pColle)->Apply(Tailles);
