// Windows read from the parts of their files, and written again, with one language and with three.
#include "base/buffers/buffer_variants.h"
#include "base/errors/error_records.h"
#include "base/text/language_catalogue_numbers.h"
#include "elements/base/element_factory.h"
#include "elements/window/window_element.h"
#include "module/services/resource_strings.h"
#include "objects/files/memory_parts.h"
#include "objects/files/object_files.h"
#include "objects/window/window_object.h"
#include "objects/window/window_object_manipulator.h"
#include "platform/live/objects/gateway_impl.h"
#include "platform/windows/file.h"
#include "platform/windows/kernel.h"

#include <benchmark/benchmark.h>
#include <filesystem>

namespace {
constexpr int s_tabTypes[] = {2, 3, 4, 5, 14};

using CRefFenetre = std::unique_ptr<CObjetFenetre>;

CRefFenetre pCree()
{
    // A static, so the resources are set up once, at the first call, and before any window is
    // made.
    static const bool s_bPret = bInitialiseRessources(GetModuleHandleW(u"kxfen.dll"));
    benchmark::DoNotOptimize(s_bPret);
    g_pclPasserelle = &CPasserelle::clGet();
    return CManipObjetFenetre::pCreeObjetFenetre(FENETRE_NORMALE, nullptr, nullptr);
}

// Builds a window in memory for both the reading and the writing measures. The types take turns:
// CHAMP_7 gets the type at index 7 % 5 = 2, which is 4.
CRefFenetre pCreeFenetre(int nChamps, int nLangues)
{
    CRefFenetre pclObjet = pCree();
    pclObjet->InitialiseNouvelObjet(u"FEN");
    pclObjet->InitialiseNouvelleFenetre({});
    CEFenetre& clFenetre = *pclObjet->pGetFenetre();
    for (int i = 0; i < nChamps; ++i) {
        CEBase* pcl = CreeEChampSelonType(s_tabTypes[i % std::size(s_tabTypes)], &clFenetre, nullptr, false);
        pcl->FixeNom(sChaineFormatee(u"CHAMP_%d", i));
        // Two steps for each control: it becomes a child of the window, and then the object takes
        // it among its elements.
        clFenetre.AjouteEnfant(pcl, -1);
        pclObjet->AjouteElementRecursif(pcl, nullptr, true);
    }
    // The first language needs no call, so counting starts at 2: with nLangues at 1 nothing is
    // added, with 3 the languages 2 and 3 are.
    for (int nLangue = 2; nLangue <= nLangues; ++nLangue) pclObjet->bAjouteLangue(nLangue);
    return pclObjet;
}

// Writes one execution part for each layout and, after them, a single edition part for the whole
// window. The first layout is written by the object itself, each other one by an object made for
// its language.
void EcritParties(CObjetFenetre& clObjet, CEltProjetFilePartieMemoire& clParties)
{
    for (int i = 0; i < clObjet.pGetFenetre()->nGetNbAgencements(); ++i) {
        const int nLangue = clObjet.pGetFenetre()->nGetNumeroAgencement(i);
        // A new buffer for each turn, so that no part holds the bytes of the layout before it.
        OnStack<CKXBuffer> clExecution;
        if (i == 0)
            clObjet.bEcritExecutionBuffer(clExecution, clObjet.clGetErreur());
        else
            clObjet.pCreeObjetLangue(nLangue)->Ecrit(clExecution, ECRITVIVANT_GROUPANT);
        clParties.EcritPartie(PARTIE_EXECUTION, clExecution, i == 0, nLangue);
    }
    OnStack<CKXBufferMark> clEdition;
    clObjet.bEcritPartieEdition(clEdition, 0);
    clParties.EcritPartie(PARTIE_EDITION, clEdition);
}

void FenetreEnregistree(benchmark::State& clEtat)
{
    const CRefFenetre pclObjet = pCreeFenetre(static_cast<int>(clEtat.range(0)), static_cast<int>(clEtat.range(1)));
    for (auto _ : clEtat) {
        // New parts in each pass, so that none adds to what an earlier one wrote.
        CEltProjetFilePartieMemoire clParties;
        EcritParties(*pclObjet, clParties);
    }
}

void FenetreOuverte(benchmark::State& clEtat)
{
    CEltProjetFilePartieMemoire clParties;
    // The window is a temporary and gone after this line. What the loop opens comes from the parts
    // alone.
    EcritParties(*pCreeFenetre(static_cast<int>(clEtat.range(0)), static_cast<int>(clEtat.range(1))), clParties);
    for (auto _ : clEtat) {
        const CRefFenetre pclObjet = pCree();
        // The source has to be set before nCharge() reads from it. It is passed by address, and
        // clParties stands outside the loop so that it outlives each window.
        pclObjet->pGetMagasinParties().FixeSource(&clParties);
        _CXErrorModule355 clErreur;
        if (pclObjet->nCharge(0, clErreur) != CHARGE_OK) clEtat.SkipWithError("not read");
    }
}

// Through a file, in the form that the second argument gives.
struct stFICHIER
{
    // Drive B: is mounted on the temporary directory by the constructor, so this file ends up in
    // there.
    static constexpr char16_t pszCHEMIN[] = u"B:\\FEN.kxw";

    // release() hands the window from its unique_ptr to the counted reference, which alone answers
    // for it from then on.
    explicit stFICHIER(const benchmark::State& clEtat)
        : pclObjet(pCreeFenetre(static_cast<int>(clEtat.range(0)), 1).release())
    {
        // mkdtemp() writes the name it has chosen over the six X, so it needs a string that can be
        // changed and not a literal.
        std::string sModele = std::filesystem::temp_directory_path() / "banc.XXXXXX";
        clDossier = mkdtemp(sModele.data());
        MonteLecteur(u'B', clDossier.string());
        // The form is set here, before any saving, and so holds for each bEcritFichier() of the
        // measure.
        pclObjet->nFixeIndicateur(static_cast<eFORME>(clEtat.range(1)));
    }
    ~stFICHIER() { std::filesystem::remove_all(clDossier); }

    CTReference<CObjetFenetre> pclObjet; // saving counts it
    std::filesystem::path clDossier;
};

void FichierEnregistre(benchmark::State& clEtat)
{
    const stFICHIER st(clEtat);
    for (auto _ : clEtat)
        if (!st.pclObjet->bEcritFichier(st.pszCHEMIN)) clEtat.SkipWithError("not written");
}

void FichierOuvert(benchmark::State& clEtat)
{
    const stFICHIER st(clEtat);
    // Written and let go before the clock starts: the loop times the opening and the loading, not
    // the saving.
    st.pclObjet->bEcritFichier(st.pszCHEMIN);
    st.pclObjet->bLibereFichier();
    for (auto _ : clEtat) {
        const CTReference<CObjetKX> clObjet =
            CManipObjetFenetre(FENETRE_NORMALE).pOuvreObjetChemin(st.pszCHEMIN, nullptr, false);
        _CXErrorModule355 clErreur;
        // The reference is tested first, as it is empty when the file couldn't be opened and must
        // not be followed then.
        if (!clObjet || static_cast<CObjetFenetre&>(*clObjet).nCharge(0, clErreur) != CHARGE_OK)
            clEtat.SkipWithError("not read");
    }
}
} // namespace

// ArgsProduct() runs each size with each form, four runs in all. For the two measures in memory
// below, the second argument is the number of languages.
BENCHMARK(FichierOuvert)->ArgsProduct({{1000, 10000}, {FORME_BINAIRE, FORME_TEXTE}})->Unit(benchmark::kMillisecond);
BENCHMARK(FichierEnregistre)->ArgsProduct({{1000, 10000}, {FORME_BINAIRE, FORME_TEXTE}})->Unit(benchmark::kMillisecond);
BENCHMARK(FenetreOuverte)->ArgsProduct({{1000, 10000}, {1, 3}})->Unit(benchmark::kMillisecond);
BENCHMARK(FenetreEnregistree)->ArgsProduct({{1000, 10000}, {1, 3}})->Unit(benchmark::kMillisecond);
