// Runs what is measured, and prints how it compares with the goals.
#include "platform/language/runtime/text_services.h"
#include "platform/language/runtime/value_operations.h"
#include "platform/windows/user.h"

#include <benchmark/benchmark.h>
#include <cmath>
#include <cstdlib>
#include <iomanip>
#include <map>
#include <string>
#include <vector>

namespace {
// The processor time of some runs, as a part of that of others.
struct stOBJECTIF
{
    // The times in tabMesures are added up and divided by the sum of those in tabAupres. With 2
    // and 5 ms over 10 and 15 ms the result is 0.28, which meets a dAuPlus of 0.35.
    const char* pszTravail;
    std::vector<std::string> tabMesures, tabAupres;
    double dAuPlus;
};
// Each name must be spelt as ReportRuns() builds it, or its line is left out of the report. Where
// ten times the controls may take 12 times as long, growth in a straight line passes with a fifth
// to spare.
const stOBJECTIF OBJECTIFS[] = {
    {"make and draw 1,000 controls, to plain widgets",
     {"CreeVivants/1000", "DessineVivants/1000"},
     {"CreeWidgets/1000", "DessineWidgets/1000"},
     0.35},
    {"a drag frame among 10,000, to 1,000", {"ChampGlisse/10000"}, {"ChampGlisse/1000"}, 2},
    {"move 10,000, to 1,000", {"Selection/Deplacee/10000/undo:0"}, {"Selection/Deplacee/1000/undo:0"}, 12},
    {"undo that", {"Selection/Deplacee/10000/undo:1"}, {"Selection/Deplacee/1000/undo:1"}, 12},
    {"delete 10,000, to 1,000", {"Selection/Supprimee/10000/undo:0"}, {"Selection/Supprimee/1000/undo:0"}, 12},
    {"undo that", {"Selection/Supprimee/10000/undo:1"}, {"Selection/Supprimee/1000/undo:1"}, 12},
    {"bind 10,000, to 1,000", {"Liee/10000"}, {"Liee/1000"}, 12},
    {"save 10,000, to 1,000", {"Enregistree/10000"}, {"Enregistree/1000"}, 12},
    {"add a control with two layouts, to one", {"ChampsAjoutes/400/2"}, {"ChampsAjoutes/400/1"}, 1.2},
    {"open a description, to a plain dialog", {"DescriptionOuverte/26"}, {"DialogueSimple/26"}, 4},
};

class CRapport : public benchmark::ConsoleReporter
{
public:
    using ConsoleReporter::ConsoleReporter;

    void ReportRuns(const std::vector<Run>& tabMesures) override
    {
        ConsoleReporter::ReportRuns(tabMesures);
        for (const Run& st : tabMesures) {
            const auto it = st.counters.find("mean ms"); // of one step among others
            // Runs that failed and figures worked out over repetitions are passed over. The key is
            // the function and its arguments, as in CreeVivants/1000, without what the library
            // adds for a fixed number of iterations. Times are kept in the unit of their run, so
            // both sides of a goal must use the same one.
            if (!st.error_occurred && st.run_type == Run::RT_Iteration)
                m_tabTemps[st.run_name.function_name + (st.run_name.args.empty() ? "" : '/' + st.run_name.args)] =
                    it == st.counters.end() ? st.GetAdjustedCPUTime() : it->second.value;
        }
    }
    void Finalize() override
    {
        const auto dSomme = [this](const std::vector<std::string>& tab) {
            double d = 0;
            // A measure that didn't run, as under a filter, makes the sum NAN. The quotient is
            // then NAN too, d > 0 is false, and the goal isn't printed.
            for (const std::string& s : tab) d += m_tabTemps.contains(s) ? m_tabTemps[s] : NAN;
            return d;
        };
        std::ostream& cl = GetOutputStream();
        cl << "\nMeasured  At most\n" << std::fixed << std::setprecision(2);
        for (const stOBJECTIF& st : OBJECTIFS)
            if (const double d = dSomme(st.tabMesures) / dSomme(st.tabAupres); d > 0)
                cl << std::setw(8) << d << std::setw(9) << st.dAuPlus << (d > st.dAuPlus ? " !  " : "    ")
                   << st.pszTravail << '\n';
    }

private:
    std::map<std::string, double> m_tabTemps;
};
} // namespace

// Same surroundings as the tests have, so that the figures compare from machine to machine.
int main(int argc, char** argv)
{
    // The 0 leaves a value that is already set, so another platform can be chosen from outside. Qt
    // reads this when it starts, so it has to come before clInterface.
    setenv("QT_QPA_PLATFORM", "offscreen", 0);
    setenv("QT_LOGGING_RULES", "default.warning=false", 0); // it tells of each window that it can't raise
    const CInterface clInterface(argc, argv);
    InstalleServicesTexte();
    InstalleOperationsValeurs();

    // Takes the library's own options out of argv; whatever is left after that is unknown and ends
    // the program with 1.
    benchmark::Initialize(&argc, argv);
    if (benchmark::ReportUnrecognizedArguments(argc, argv)) return 1;
    CRapport clRapport(benchmark::ConsoleReporter::OO_None);
    // Calls ReportRuns() as results come in and Finalize() at the end, which is when the goals are
    // printed.
    benchmark::RunSpecifiedBenchmarks(&clRapport);
    benchmark::Shutdown();
    return 0;
}
