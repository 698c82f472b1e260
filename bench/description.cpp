// Opening the description of a control until its first pane is drawn, beside a plain dialog with as many fields.
#include "bench/programme.h"
#include "description/framework/open_tabs.h"
#include "description/framework/tab_base.h"
#include "elements/base/element_types.h"
#include "platform/language/dialogs/dialog_driver.h"
#include "platform/live/interface/property_ids.h"

#include <benchmark/benchmark.h>
#include <QCheckBox>
#include <QComboBox>
#include <QDialog>
#include <QFormLayout>
#include <QLineEdit>

namespace {

const std::u16string COLONNES = u"TABLE_SELCOL";
constexpr int COL_NOM = 2, VOLET_LIAISON = 4;

// A window with one control, whose description is shown and left.
class CDescription
{
public:
    // The workshop starts with no controls, so the one made here is the one that is described.
    // nFichiers only matters to LiaisonMontree, which needs a database to show.
    explicit CDescription(int nType, int nFichiers = 0) : m_clAtelier(0, false, nFichiers)
    {
        m_clAtelier.Ouvre();
        CDocFenetre& clDoc = m_clAtelier.clGetDoc();
        m_pclChamp = CreeEChampSelonType(nType, clDoc.pGetElementRacine(), nullptr, true);
        m_pclChamp->ModifieRect({20, 20, 260, 160});
        clDoc.bAjouteNouvelElement(*m_pclChamp, false);
        bureau::Travaille();
    }
    void Ouvre()
    {
        m_clAtelier.clGetDoc().OuvreDescription(*m_pclChamp);
        bureau::Travaille();
    }
    // Looks the window up anew at each call, by the name of the tab that belongs to the control.
    // The description must be open: the result of the search is followed without a test.
    CFenetrePilotee clGetFenetre() const
    {
        return clDialogueOuvert(pChercheOngletNonModal(m_pclChamp)->sGetNom().sGetChaine());
    }
    void Lie(const char16_t* pszLiaison) { m_pclChamp->bEcritProp(PROP_LIENOB, pszLiaison); }
    // Leaves by escape, not by BTN_OK, so the control isn't changed and the next opening finds the
    // same state.
    void Ferme()
    {
        clGetFenetre().Clique(u"ESC");
        bureau::Travaille();
    }
    bool bAColonne(const std::string& sNom)
    {
        return m_clAtelier.clGetDoc().pGetObjetFenetre()->pChercheElementParNom(sLarge(sNom).c_str());
    }
    int nNbChampsVisibles() const
    {
        const CFenetrePilotee cl = clGetFenetre();
        int n = 0;
        // Counts what a user could fill in or click on the pane in front; fields on the other
        // panes are there but not visible.
        for (const stCHAMPPILOTE& st : cl.tabChamps()) n += (st.bValeur || st.bClic) && cl.bVisible(st.sNom);
        return n;
    }

private:
    CAtelier m_clAtelier;
    CEBase* m_pclChamp;
};

// Opens a description once, untimed, so that the plain dialog can be given as many fields.
int nNbChampsPremierVolet(int nType)
{
    CDescription cl(nType);
    cl.Ouvre();
    const int n = cl.nNbChampsVisibles();
    cl.Ferme();
    return n;
}

void DescriptionOuverte(benchmark::State& clEtat)
{
    CDescription cl(static_cast<int>(clEtat.range(0)));
    for (auto _ : clEtat) {
        cl.Ouvre();
        // The clock stands still while the description closes, so only the opening counts.
        clEtat.PauseTiming();
        cl.Ferme();
        clEtat.ResumeTiming();
    }
}

// Opening the description of a table, renaming each of its columns and applying that.
void TableDecrite(benchmark::State& clEtat)
{
    const int nNbColonnes = static_cast<int>(clEtat.range(0));
    // The table gets its columns before the clock starts: BTN_NOUVEAU is clicked until there are
    // enough lines, and BTN_OK applies them, so that each pass opens a table that already has
    // them.
    CDescription cl(TYPE_TABLE);
    cl.Ouvre();
    CFenetrePilotee clFenetre = cl.clGetFenetre();
    while (clFenetre.nLignes(COLONNES) < nNbColonnes) clFenetre.Clique(u"BTN_NOUVEAU");
    clFenetre.Clique(u"BTN_OK");
    int nTour = 0;
    for (auto _ : clEtat) {
        // The prefix changes with each pass, COL_1_ and then COL_2_. So each renaming is a real
        // change, and the check at the end can't be met by names from the pass before.
        const std::string sPrefixe = "COL_" + std::to_string(++nTour) + "_";
        cl.Ouvre();
        // Each opening has its own window, so the one from the last pass can't be used again.
        clFenetre = cl.clGetFenetre();
        // Lines count from 1, so the last column is called by its prefix and nNbColonnes.
        for (int i = 1; i <= nNbColonnes; ++i) {
            clFenetre.Choisit(COLONNES, i);
            clFenetre.EcritCellule(COLONNES, i, COL_NOM, sLarge(sPrefixe + std::to_string(i)));
        }
        clFenetre.Clique(u"BTN_OK");
        bureau::Travaille();
        // Finding the last name is enough to tell that the changes reached the window's elements
        // and didn't stay in the dialog.
        if (!cl.bAColonne(sPrefixe + std::to_string(nNbColonnes))) return clEtat.SkipWithError("not applied");
    }
}

// Opening the description of a bound control on the tree of the database.
void LiaisonMontree(benchmark::State& clEtat)
{
    CDescription cl(TYPE_SAISIE, static_cast<int>(clEtat.range(0)));
    // Names file 50, so there must be more files than that; the sizes registered below, 100 and
    // 1,000, both are.
    cl.Lie(u"F50.r1");
    for (auto _ : clEtat) {
        cl.Ouvre();
        cl.clGetFenetre().Choisit(u"ONGINFO", VOLET_LIAISON);
        bureau::Travaille();
        clEtat.PauseTiming();
        // Checked while the clock stands still: the tree has to stand on the bound item, or the
        // pane wasn't really filled. The number of its lines is reported as well, since the time
        // depends on it.
        if (cl.clGetFenetre().sTexte(u"TVANALYSE") != u"r1") return clEtat.SkipWithError("not shown");
        clEtat.counters["branches"] = cl.clGetFenetre().nLignes(u"TVANALYSE");
        cl.clGetFenetre().Choisit(u"ONGINFO", 1); // the next one opens there
        cl.Ferme();
        clEtat.ResumeTiming();
    }
}

void DialogueSimple(benchmark::State& clEtat)
{
    const int nNbChamps = nNbChampsPremierVolet(static_cast<int>(clEtat.range(0)));
    for (auto _ : clEtat) {
        QDialog clDialogue;
        // Declared after the dialog and so destroyed before it, as a layout on the stack must be.
        // The fields belong to the dialog, which deletes them.
        QFormLayout clPlan(&clDialogue);
        for (int i = 0; i < nNbChamps; ++i) {
            // Three kinds take turns: fields 0, 3 and 6 are line edits, 1, 4 and 7 combo boxes, 2,
            // 5 and 8 check boxes.
            QWidget* pclChamp = i % 3 == 0   ? static_cast<QWidget*>(new QLineEdit(&clDialogue))
                                : i % 3 == 1 ? static_cast<QWidget*>(new QComboBox(&clDialogue))
                                             : new QCheckBox(&clDialogue);
            clPlan.addRow(QStringLiteral("Libellé %1").arg(i), pclChamp);
        }
        clDialogue.show();
        bureau::Travaille();
        clEtat.PauseTiming();
        clDialogue.hide();
        clEtat.ResumeTiming();
    }
    clEtat.counters["fields"] = nNbChamps;
}

} // namespace

// The number of the type becomes part of the run's name, and bench/main.cpp looks for
// DescriptionOuverte/26 and DialogueSimple/26. With another type here the goal there would no
// longer be printed.
BENCHMARK(DescriptionOuverte)->Arg(TYPE_CODEBARRE)->Unit(benchmark::kMillisecond);
BENCHMARK(TableDecrite)->Arg(20)->Arg(200)->Unit(benchmark::kMillisecond);
BENCHMARK(LiaisonMontree)->Arg(100)->Arg(1000)->Unit(benchmark::kMillisecond);
BENCHMARK(DialogueSimple)->Arg(TYPE_CODEBARRE)->Unit(benchmark::kMillisecond);
