// The list of the project's help pages, from which a control gets its number. They are lines of its file "aide.tsv".

#include "base/errors/error_records.h"
#include "base/host/host_services.h"
#include "platform/host/application/environment.h"
#include "platform/host/application/small_services.h"
#include "platform/host/application/tab_separated_file.h"
#include "platform/host/interface/application/application.h"
#include "platform/language/runtime/executor.h"

#include <algorithm>

namespace {
// The columns are the same in the file and in the window's table.
constexpr int COLONNE_NUMERO = 0, COLONNE_TITRE = 1;

// Lives on the stack of bChoisitNumero and reaches the window's events through the cookie. That
// holds because the window is modal and closes before the method returns.
struct stCHOIXAIDE
{
    std::u16string sFichier;
    int nNumero;
    // Stays false when the window is left with ESC.
    bool bValide = false;
    CXError* pclErreur;
    // bEnregistre compares the window with these lines, so they must stay as they were read.
    std::vector<CLigneTableau> tabConnues = {}; // of the file, when it was shown
};

// Works only while the window is the current one. The cast to a reference throws if the field is
// of another type.
CChampDialogue& clTable()
{
    return dynamic_cast<CChampDialogue&>(*CExecuteur::clGet().clGetFenetreCourante().pclChercheIci(u"table_aide"));
}

void Remplit(stCHOIXAIDE& st)
{
    bLitTableau(st.sFichier.c_str(), st.tabConnues);
    CChampDialogue& cl = clTable();
    for (const CLigneTableau& tabChamps : st.tabConnues)
        if (const int nNumero = nEntier32De(tabChamps[COLONNE_NUMERO]); nNumero > 0) {
            // A line may end after its number; its title is then empty.
            const std::u16string sTitre = tabChamps.size() > COLONNE_TITRE ? tabChamps[COLONNE_TITRE] : u"";
            const int nLigne = cl.clGetLignes().nInsere({std::int64_t{nNumero}, sTitre});
            // The window opens on the number that the control has now.
            if (nNumero == st.nNumero) cl.SelectionneLigne(nLigne);
        }
}

// The new number is one above the greatest: 3, 7 and 5 give 8, and an empty table gives 1. Gaps
// are not filled, and lines are counted from 1.
void Ajoute()
{
    CMagasinLignes& clLignes = clTable().clGetLignes();
    int nDernier = 0;
    for (int i = 1; i <= clLignes.nNombre(); ++i)
        nDernier = std::max(nDernier, nEntier32De(clLignes.pstLigne(i)->clCellule(COLONNE_NUMERO)));
    clTable().SelectionneLigne(clLignes.nInsere({std::int64_t{nDernier + 1}, std::u16string()}));
}

bool bEnregistre(const stCHOIXAIDE& st)
{
    std::vector<CLigneTableau> tab;
    const CMagasinLignes& clLignes = clTable().clGetLignes();
    for (int i = 1; i <= clLignes.nNombre(); ++i) {
        const stLIGNEMAGASIN& stLigne = *clLignes.pstLigne(i);
        tab.push_back({sTexteDe(stLigne.clCellule(COLONNE_NUMERO)), sTexteDe(stLigne.clCellule(COLONNE_TITRE))});
    }
    // An unchanged table counts as saved, and the file is not written.
    if (tab == st.tabConnues) return true;
    // The number identifies a line, so a page whose title alone was changed keeps its key.
    const auto sCle = [](const CLigneTableau& tabChamps) { return tabChamps[COLONNE_NUMERO]; };
    return bReporteTableau(st.sFichier.c_str(), st.tabConnues, tab, sCle, st.pclErreur);
}

void Valide(stCHOIXAIDE& st)
{
    const CMagasinLignes& clLignes = clTable().clGetLignes();
    const stLIGNEMAGASIN* pst = clLignes.pstLigne(clLignes.nCourante());
    if (pst) st.nNumero = nEntier32De(pst->clCellule(COLONNE_NUMERO));
    // Saving comes first in the condition, so that changes are written even when no line is
    // selected; the choice itself then does not count.
    st.bValide = bEnregistre(st) && pst;
}

// Takes the events of the window by name; pCookie is the stCHOIXAIDE given to FixeClient. RET and
// ESC both close the window, RET also when saving failed: bChoisitNumero shows the error
// afterwards.
void Recoit(void* pCookie, const char16_t* pszEvenement)
{
    auto& st = *static_cast<stCHOIXAIDE*>(pCookie);
    const std::u16string_view sEvenement = pszEvenement;
    if (sEvenement == u"Creation") return Remplit(st);
    if (sEvenement == u"NEW") return Ajoute();
    if (sEvenement == u"DEL") {
        clTable().clGetLignes().bSupprime(clTable().clGetLignes().nCourante());
        return;
    }
    if (sEvenement != u"RET" && sEvenement != u"ESC") return;
    if (sEvenement == u"RET") Valide(st);
    CExecuteur::clGet().Ferme(CExecuteur::clGet().clGetFenetreCourante());
}
} // namespace

// nNumero goes in as the line to select and is changed only when true is returned. False means no
// project, a cancelled window, no line selected, or a failed save.
bool CAideHote::bChoisitNumero(int& nNumero)
{
    IProjetHote* pclProjet = m_clEnvironnement.pGetProjetCourant();
    if (!pclProjet) return false;
    _CXErrorModule355 clErreur;
    stCHOIXAIDE st{pclProjet->sGetRepertoire().sGetChaine() + std::u16string(u"\\aide.tsv"), nNumero, false, &clErreur};
    // Set before the window opens, so that its Creation event already finds Remplit.
    CExecuteur::clGet().FixeClient({Recoit, &st});
    CExecuteur::clGet().clOuvre(eOUVERTURE::Modale, u"NumerosAide");
    IApplicationHote* pclHote = pGetApplicationHote();
    if (pclHote && clErreur.bErreur()) pclHote->AfficheErreur(clErreur);
    if (st.bValide) nNumero = st.nNumero;
    return st.bValide;
}
