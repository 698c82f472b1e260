/*
 * Keeps a script of tests for each element of the project: finds, creates, edits and runs it,
 * records into it and follows renames. Commands given by element name get their path from
 * sGetChemin, which is empty without a project or a file. A recording begins in bLance, which puts
 * the element's name in m_sScenario, and ends in bTermineScenario, which appends the recorded
 * lines. Editing and recording both save through bEnregistre, which then tells the declared
 * handlers where the tests lie. Those handlers are borrowed pointers, so they must outlive their
 * place in m_tabManip.
 */
#include "platform/host/automation/element_tests.h"

#include "base/containers/name_tables.h"
#include "base/errors/error_records.h"
#include "base/files/file_stamp.h"
#include "base/files/file_system_operations.h"
#include "base/files/paths.h"
#include "platform/host/application/application.h"
#include "platform/host/application/tab_separated_file.h"
#include "platform/host/automation/names_in_scripts.h"
#include "platform/host/project/files_return.h"
#include "platform/host/shell/shell_texts.h"
#include "platform/host/shell/text_question.h"
#include "platform/windows/file.h"

namespace {
constexpr UINT TEST_NOUVEAU = 34634, TEST_LANCE = 34652, TEST_SCENARIO = 34654;
constexpr const char16_t* EXTENSION = u".script";

// What every test begins with: its window is in front.
std::u16string sDebut(const CXYString& sNom) { return sFormate(u"OuvreFenetre(\"%s\", 1)\n", sNom.sGetChaine()); }
} // namespace

CXYString sTestsACoteDe(const CXYString& sElement)
{
    CCheminLong clChemin(sElement);
    clChemin.ChangeExtension(EXTENSION);
    return clChemin.pszGetTexte();
}

// Never over the tests of another element: then they stay where they are.
void CTestsElements::FichierRenomme(const CXYString& sAncien, const CXYString& sNouveau)
{
    const CXYString sTests = sGetCheminTest(sAncien), sCible = sTestsACoteDe(sNouveau);
    CCheminLong clAncien(sAncien), clNouveau(sNouveau);
    clAncien.GardeNomSansExtension();
    clNouveau.GardeNomSansExtension();
    // Comes before the early return below, because a recording can be under way for an element
    // that has no test file yet.
    if (bScenario() && bMemeNom(m_sScenario.c_str(), clAncien.pszGetTexte())) m_sScenario = clNouveau.pszGetTexte();
    std::string sOctets;
    if (sTests.bEstVide() || bFichierExiste(sCible) || !bLitFichierEntier(sTests, sOctets)) return;
    const std::u16string s = sRenommeDansTests(sLarge(sOctets), clAncien.pszGetTexte(), clNouveau.pszGetTexte());
    // The old file goes only after the new one is written, so a failed write leaves the tests
    // under their old name.
    if (bEcritFichierEntier(sCible, s8Bits(s), nullptr)) bSupprimeFichier(sTests, nullptr);
}

// Parts also get their new names in the macros that lie in the project's folder.
void CTestsElements::PartiesRenommees(std::span<const stPARTIERENOMMEE> tab)
{
    IProjetHote* pclProjet = m_clApplication.clGetEnvironnement().pGetProjetCourant();
    if (!pclProjet || tab.empty()) return;
    // The window is read from the first entry alone, so the entries of one call must all concern
    // the same window and the old name must not be empty.
    const std::u16string sFenetre = tab.front().tabAncien.front();
    const CXYString sSiens = sGetChemin(sFenetre.c_str());
    // Applies the renames one after the other, each to the result of the one before. A file whose
    // text stays the same is not written again. One that cannot be read is passed over silently,
    // while a failed write is shown to the user.
    const auto Renomme = [&](const CXYString& sChemin, const std::u16string& sFenetreAuDebut) {
        std::string sOctets;
        if (!bLitFichierEntier(sChemin, sOctets)) return;
        const std::u16string sAvant = sLarge(sOctets);
        std::u16string s = sAvant;
        for (const stPARTIERENOMMEE& st : tab) s = sRenommeDansScript(s, st, sFenetreAuDebut);
        _CXErrorModule355 clErreur;
        if (s != sAvant && !bEcritFichierEntier(sChemin, s8Bits(s), &clErreur)) m_clApplication.AfficheErreur(clErreur);
    };
    if (!sSiens.bEstVide()) Renomme(sSiens, sFenetre);
    const CXYString sDossier = pclProjet->sGetRepertoire();
    CRechercheFichier stRecherche;
    const CXYString sMotif = sChaineFormatee(u"%s\\*%s", sDossier, EXTENSION);
    for (int n = bPremierFichier(sMotif, stRecherche, 0, FILE_ATTRIBUTE_DIRECTORY); n; n = bFichierSuivant(stRecherche))
    {
        const CXYString sChemin = sChaineFormatee(u"%s\\%s", sDossier, stRecherche.szNom);
        // The element's own script was done above, with its window known from the start. A second
        // pass could rename twice: with B to C and then A to B in the list, the former A would end
        // as C.
        if (!bMemeChemin(sChemin, sSiens)) Renomme(sChemin, {});
    }
}

// Takes the path of the element's file, where sGetChemin takes its name, and looks only beside
// that file, without asking the handlers.
CXYString CTestsElements::sGetCheminTest(const CXYString& sElement)
{
    const CXYString sTests = sTestsACoteDe(sElement);
    return bFichierExiste(sTests) ? sTests : CXYString();
}

CXYString CTestsElements::sGetChemin(const CXYString& sNom) const
{
    IProjetHote* pclProjet = m_clApplication.clGetEnvironnement().pGetProjetCourant();
    const CXYString sElement = pclProjet ? pclProjet->sGetCheminElement(sNom) : CXYString();
    if (sElement.bEstVide()) return {};
    const CXYString sACote = sTestsACoteDe(sElement);
    // The path beside the element stands unless a handler of the same type fills in another. A
    // path outside the project's folder is dropped again at the end.
    CXYString sChemin = sACote;
    for (IManipFichierTest* pclManip : m_tabManip)
        if (pclManip->nGetValeurManip() == pclProjet->nGetTypeElement(sNom))
            pclManip->GetCheminFichier(sNom, pclManip->nGetValeurManip(), sChemin);
    // The element itself says where they are, whoever made it.
    return bCheminDansRepertoire(pclProjet->sGetRepertoire(), sChemin) ? sChemin : sACote;
}

bool CTestsElements::bMetAJour(const CXYString& sNom, CCmdUI& clCommande)
{
    const CXYString sChemin = sGetChemin(sNom);
    if (sChemin.bEstVide()) return false;
    // Decides the commands other than the recording: with a file, true != true disables the
    // creating one and true != false enables the rest; without a file it is the reverse.
    const bool bExiste = bFichierExiste(sChemin);
    if (clCommande.m_nID == TEST_SCENARIO) {
        clCommande.SetCheck(bScenario());
        clCommande.Enable(bScenario() || !m_clApplication.pGetEnregistreurMacro()->bEnregistre()); // not in a macro
    } else
        clCommande.Enable(bExiste != (clCommande.m_nID == TEST_NOUVEAU));
    return true;
}

bool CTestsElements::bLance(const CXYString& sNom, UINT nCommande)
{
    const CXYString sChemin = sGetChemin(sNom);
    m_clApplication.clGetEnvironnement().nOuverture(sChemin);
    std::string sContenu;
    const bool bExiste = !sChemin.bEstVide() && bLitFichierEntier(sChemin, sContenu);
    // The cast is unchecked and relies on the application's recorder being a CEnregistreurHote,
    // since starting a recording and reading its lines go through that class.
    auto& clEnregistreur = static_cast<CEnregistreurHote&>(*m_clApplication.pGetEnregistreurMacro());
    switch (nCommande) {
    case TEST_LANCE: {
        // Having read the file means that the path was not empty, hence that there is a current
        // project, which the dereference below needs.
        if (!bExiste) return false;
        // Whoever starts them may never have read them.
        IProjetHote& clProjet = *m_clApplication.clGetEnvironnement().pGetProjetCourant();
        std::vector<std::u16string> tabDossiers{clProjet.sGetRepertoire().sGetChaine()};
        if (const CDepotSources* pclDepot = m_clApplication.clGetEnvironnement().pGetDepot())
            tabDossiers.push_back(pclDepot->sGetRepertoire());
        m_clApplication.clGetPilotage().AjouteScript(sCheminReel(sChemin.sGetChaine()), std::move(tabDossiers));
        // When the pilot is already running, the script is just added to its work and nothing is
        // started a second time.
        if (!m_clApplication.clGetPilotage().bEnCours()) m_clApplication.clGetPilotage().Demarre();
        return true;
    }
    case TEST_SCENARIO: // the second time it ends
        if (bScenario()) return bTermineScenario();
        // Commence empties the recorder, so starting here during a macro would lose the steps
        // recorded so far.
        if (sChemin.bEstVide() || clEnregistreur.bEnregistre()) return false;
        // The order matters: EnregistreSelection builds its prefix from m_sScenario, and AjoutePas
        // ignores steps until Commence has run.
        m_sScenario = sNom.sGetChaine();
        clEnregistreur.Commence();
        EnregistreSelection(clEnregistreur);
        return true;
    case TEST_NOUVEAU:
        // Nothing is written yet: the opening line is only the text offered for editing, and the
        // file appears when the user saves.
        return !sChemin.bEstVide() && !bExiste && bEdite(sNom, sChemin, sDebut(sNom));
    default:
        return bExiste && bEdite(sNom, sChemin, sLarge(sContenu));
    }
}

// The first steps may be about what was selected before.
void CTestsElements::EnregistreSelection(CEnregistreurHote& clEnregistreur) const
{
    // The final point keeps FEN_Client from matching FEN_Client2. Under FEN_Client, a selection of
    // FEN_Client.BTN_OK and FEN_Client.SAI_Nom is recorded as TEXT(BTN_OK,SAI_Nom); names of other
    // windows are left out, and if none remains the step is Selection(0).
    const std::u16string sFenetre = m_sScenario + u'.';
    std::u16string sNoms;
    for (const std::u16string& sNom : m_clApplication.clGetSelection().tabGetNoms())
        if (sNom.starts_with(sFenetre)) (sNoms.empty() ? sNoms : sNoms += u',') += sNom.substr(sFenetre.size());
    clEnregistreur.AjoutePas(nullptr, u"Selection", sNoms.empty() ? u"0" : u"TEXT(%s)", Arguments(sNoms.c_str()));
}

bool CTestsElements::bTermineScenario()
{
    auto& clEnregistreur = static_cast<CEnregistreurHote&>(*m_clApplication.pGetEnregistreurMacro());
    const CXYString sTeste = m_sScenario.c_str(), sFichier = sGetChemin(sTeste);
    std::string sContenu;
    bLitFichierEntier(sFichier, sContenu);
    if (!sContenu.empty() && !sContenu.ends_with('\n')) sContenu += '\n'; // as its author left it
    // Each recording gets its own opening line, because the steps that follow name parts without
    // their window.
    std::u16string sTexte = sLarge(sContenu) + sDebut(sTeste);
    for (const std::u16string& sLigne : clEnregistreur.tabGetLignes()) (sTexte += sLigne) += u'\n';
    // Leaving before Termine keeps the recorded lines, and as the file is read afresh at the next
    // attempt, they are not added twice.
    if (!bEnregistre(sTeste, sFichier, sTexte)) return false;
    clEnregistreur.Termine();
    m_sScenario.clear();
    return true;
}

bool CTestsElements::bEdite(const CXYString& sNom, const CXYString& sChemin, std::u16string sTexte)
{
    CEmpreinteFichier clConnu;
    // Noted before the editing starts, so that fGarde can hand bPeutRemplacer the state of the
    // file from before the user's changes.
    clConnu.Note(sChemin);
    // For a new test of FEN_Client the opening line has 30 characters with its line break, so the
    // cursor starts at 30, on the empty line below.
    const int nCurseur = bFichierExiste(sChemin) ? 0 : static_cast<int>(sTexte.size()); // a new one goes on there
    // Captures by reference, so it saves sTexte as it stands at the moment of the call, and must
    // not be called once bEdite has returned.
    const auto fGarde = [&] {
        return m_clApplication.clGetEnvironnement().bPeutRemplacer(sChemin, clConnu) &&
               bEnregistre(sNom, sChemin, sTexte);
    };
    bSaisitTexte(sTexteHote(TEXTESHELL_TESTSDE, sNom.sGetChaine()), sTexte, fGarde, nCurseur);
    // Tells that the command was handled, even if the user saved nothing.
    return true;
}

// The element learns where its tests are.
bool CTestsElements::bEnregistre(const CXYString& sNom, const CXYString& sChemin, const std::u16string& sTexte)
{
    _CXErrorModule355 clErreur;
    // A file that exists has to be taken before it is overwritten; a new one has nothing to take.
    // Either failure fills the same clErreur.
    const bool bPris = !bFichierExiste(sChemin) || bPrendFichier(m_clApplication, sChemin, clErreur);
    if (!bPris || !bEcritFichierEntier(sChemin, s8Bits(sTexte), &clErreur)) {
        m_clApplication.AfficheErreur(clErreur);
        return false;
    }
    const int nType = m_clApplication.clGetEnvironnement().pGetProjetCourant()->nGetTypeElement(sNom);
    for (IManipFichierTest* pclManip : m_tabManip) {
        if (pclManip->nGetValeurManip() != nType) continue;
        // An element that cannot be opened is not told of the path, yet the script is already
        // saved and the result stays true. An opened object must be released here.
        if (CObjetKX* pclObjet = pclManip->pOuvreObjet(sNom, nType)) {
            pclManip->bEcritFichierTest(*pclObjet, sChemin);
            pclManip->LibereObjet(*pclObjet);
        }
    }
    return true;
}
