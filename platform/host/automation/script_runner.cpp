/*
 * Runs scripts line by line: sources wait in a queue, Avance takes the next line, and ExecuteLigne
 * parses it, follows #if blocks and hands a command to the table here or to the modules' pilot.
 * With the desk running, a step schedules the one after it before its line executes, so lines go
 * on while a command waits in a dialog; otherwise a caller drives the steps through bTour. A
 * dialog can look ahead, and what it reads waits in m_tabLues. Messages are gathered per command,
 * and the first failure, kept in m_sEchec, ends the run at the next step.
 */
#include "platform/host/automation/script_runner.h"

#include "base/errors/error_records.h"
#include "module/interface/window_editor.h"
#include "objects/window/window_object.h"
#include "platform/host/analysis/analysis_changes.h"
#include "platform/host/analysis/analysis_pane.h"
#include "platform/host/analysis/project_data.h"
#include "platform/host/application/application.h"
#include "platform/host/application/main_window.h"
#include "platform/host/application/modules.h"
#include "platform/host/application/small_services.h"
#include "platform/host/application/texts.h"
#include "platform/host/automation/macro_notices.h"
#include "platform/host/automation/remote_editing.h"
#include "platform/host/interface/automation/editor_pilot.h"
#include "platform/host/interface/project/external_zone.h"
#include "platform/host/shell/shell_texts.h"
#include "platform/host/tools/foreign_window.h"
#include "platform/language/dialogs/control_kinds.h"
#include "platform/language/dialogs/dialog_control.h"
#include "platform/language/dialogs/dialog_driver.h"
#include "platform/language/dialogs/dialog_window.h"
#include "platform/language/dialogs/gestures.h"
#include "platform/language/dialogs/number_input.h"
#include "platform/language/runtime/executor.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"
#include "platform/mfc/doc.h"
#include "platform/windows/desk.h"
#include "platform/windows/file.h"
#include "platform/windows/kernel.h"
#include "platform/windows/session_end.h"

#include <algorithm>
#include <fstream>
#include <iostream>
#include <sstream>

// ExecuteCommande compares these names without regard to case and before it asks the pilot, so an
// entry here hides a command of the same name in a module.
const CPilotageHote::stCOMMANDEHOTE CPilotageHote::s_tabCommandes[] = {
    {u"Capture", &CPilotageHote::bCapture},
    {u"CaptureDialogue", &CPilotageHote::bCaptureDialogue},
    {u"MontreDialogue", &CPilotageHote::bMontreDialogue},
    {u"Souris", &CPilotageHote::bSouris},
    {u"Touche", &CPilotageHote::bTouche},
    {u"Menu", &CPilotageHote::bCommandeMenu},
    {u"Ruban", &CPilotageHote::bRuban},
    {u"Frappe", &CPilotageHote::bFrappe},
    {u"EcritChamp", &CPilotageHote::bEcritChamp},
    {u"LitChamp", &CPilotageHote::bLitChamp},
    {u"CliqueChamp", &CPilotageHote::bCliqueChamp},
    {u"Affiche", &CPilotageHote::bAffiche},
    {u"Repond", &CPilotageHote::bRepond},
    {u"Analyse", &CPilotageHote::bAnalyse},
    {u"ZoneContenu", &CPilotageHote::bZoneContenu},
    {u"ActiveDocument", &CPilotageHote::bActiveDocument},
    {u"Distant", &CPilotageHote::bDistant},
    {u"FenetreEtrangere", &CPilotageHote::bFenetreEtrangere},
    {u"ListeCommandes", &CPilotageHote::bListeCommandes},
    {u"Resultats", &CPilotageHote::bResultats},
};

namespace {
template <class T>
struct stNOMME
{
    const char16_t* pszNom;
    T valeur;
};

// Gives a pointer into the table, so that a value of 0 differs from a name that isn't there. The
// tables are static, and the pointer stays good after the call.
template <class T, std::size_t N>
const T* pCherche(const stNOMME<T> (&tab)[N], const CXYString& sNom)
{
    for (const auto& st : tab)
        if (_wcsicmp(st.pszNom, sNom) == 0) return &st.valeur;
    return nullptr;
}

// Counts for as long as it lives, whatever ends that.
class CCompte
{
public:
    explicit CCompte(int& n) : m_n(n) { m_n++; }
    ~CCompte() { m_n--; }
    CCompte(const CCompte&) = delete;
    CCompte& operator=(const CCompte&) = delete;

private:
    int& m_n;
};

std::string s8Bits(const CXYString& s) { return ::s8Bits(s.sGetChaine()); }

// Mouse keys as a number, or as names joined by "+".
UINT nTouchesSouris(IPiloteCommande& clCommande, int nIndice)
{
    // A number, a variable or a missing parameter is read as an integer, so the missing one gives
    // 0. As text, "Ctrl+Maj" gives MK_CONTROL | MK_SHIFT, which is 8 | 4 = 12; names not in the
    // table are passed over.
    if (clCommande.nGetTypeParametre(nIndice) != TYPEPARAMETRE_TEXTE) return clCommande.nGetParametreEntier(nIndice);
    static constexpr stNOMME<UINT> s_tab[] = {
        {u"Ctrl", MK_CONTROL}, {u"Maj", MK_SHIFT}, {u"Shift", MK_SHIFT}, {u"Droite", MK_RBUTTON}};
    UINT nTouches = 0;
    CXYString sNom;
    const CXYString sNoms = clCommande.sGetParametre(nIndice);
    for (int i = 0; sNoms.bChamp(i, u"+", sNom); i++)
        if (const UINT* pn = pCherche(s_tab, sNom)) nTouches |= *pn;
    return nTouches;
}
} // namespace

CPilotageHote::CPilotageHote(CApplicationHote& clApplication, std::ostream& clSortie)
    : m_clApplication(clApplication), m_clSortie(clSortie)
{
}

CPilotageHote::~CPilotageHote() = default;

// ---- Lines ----------------------------------------------------------------------------------------------------------

void CPilotageHote::AjouteScript(const std::string& sFichier, std::vector<std::u16string> tabDossiers)
{
    // The folders are filed under the script's name, by which Confine finds them again for a line.
    if (!tabDossiers.empty()) m_tabConfines[sFichier] = std::move(tabDossiers);
    auto pclFlux = sFichier == "-" ? nullptr : std::make_unique<std::ifstream>(sFichier);
    // A file that can't be opened fails here already; Avance then ends the run before it takes a
    // line from whatever else was added.
    if (pclFlux && !*pclFlux) Echoue(::s8Bits(sTexteHote(TEXTEHOTE_SANSSCRIPT, sLarge(sFichier).c_str())));
    m_tabSources.push_back({sFichier, std::move(pclFlux)});
}

void CPilotageHote::AjouteLignes(const std::string& sNom, const std::string& sLignes)
{
    m_tabSources.push_back({sNom, std::make_unique<std::istringstream>(sLignes)});
}

void CPilotageHote::Demarre()
{
    m_bEnCours = true;
    Programme();
}

// Schedules one step and no more; Avance asks for the next. Without the desk it does nothing, and
// the caller of bTour does the stepping.
void CPilotageHote::Programme()
{
    if (bureau::bEnCours()) bureau::Etape([this] { Avance(); });
}

// Tests the opposite of what Programme does, so just one of the two drives a script. True means
// that a step was done, also when that step ended the script.
bool CPilotageHote::bTour()
{
    if (!m_bEnCours || bureau::bEnCours()) return false;
    Avance();
    return true;
}

void CPilotageHote::Avance()
{
    std::string sLigne;
    if (!m_sEchec.empty() || !bLigneSuivante(sLigne)) return Termine();
    Programme(); // first, for the line may open a dialog, which the next ones fill
    Confine();
    ExecuteLigne(sLigne);
}

// Until a line of another script comes: what a line sets off may happen after it.
void CPilotageHote::Confine()
{
    m_tabClos.clear();
    // A position looks like "C:/a.txt:12: ". The last colon is the one behind the number and the
    // one before it ends the name, so what is left is "C:/a.txt", with the colon of its own.
    const auto it = m_tabConfines.find(m_sPosition.substr(0, m_sPosition.rfind(':', m_sPosition.rfind(':') - 1)));
    if (it == m_tabConfines.end()) return;
    for (const std::u16string& s : it->second) m_tabClos.push_back(std::make_unique<CDossierClos>(s, true));
}

void CPilotageHote::Termine()
{
    // An open #if at the end is a failure too; after an earlier failure this adds nothing, as
    // Echoue keeps the first.
    if (!m_tabConditions.empty()) Echoue(::s8Bits(sTexteHote(TEXTEHOTE_SANSFIN)));
    m_bEnCours = false;
    AnnonceMacro(eMACRO::FINIE);
    m_tabClos.clear();
    m_tabConfines.clear();
    m_tabSources.clear();
    m_tabLues.clear();
    m_tabConditions.clear();
    // With the desk, m_sEchec is left filled and the message loop is told to end. Otherwise the
    // person at the screen gets the outcome, and the failure is emptied so that the next script
    // doesn't stop at its first step.
    if (bureau::bEnCours()) return PostQuitMessage(0);
    m_clApplication.clGetModules().LiberePilote();
    if (const std::string sEchec = std::exchange(m_sEchec, {}); !sEchec.empty())
        AfxMessageBox(sLarge(sEchec).c_str(), MB_OK | MB_ICONSTOP);
    else
        m_clApplication.AfficheStatut(0, sTexteHote(TEXTESHELL_SCRIPTREUSSI).c_str());
}

// Lines that a dialog looked at go first, with the positions they were read at; without that order
// they would run after later ones.
bool CPilotageHote::bLigneSuivante(std::string& sLigne)
{
    if (m_tabLues.empty()) return bLit(sLigne, m_sPosition);
    std::tie(sLigne, m_sPosition) = m_tabLues.front();
    m_tabLues.pop_front();
    return true;
}

// Goes on to the next source when one is used up; continue runs the loop's pop_front. Positions
// count the lines of a source from 1.
bool CPilotageHote::bLit(std::string& sLigne, std::string& sPosition)
{
    for (; !m_tabSources.empty(); m_tabSources.pop_front()) {
        stSOURCE& st = m_tabSources.front();
        if (!st.pclFlux) {
            const CLectureInterruptible clLecture;
            // Asked before and after: a signal that came earlier keeps getline from waiting, and
            // after one that comes during the wait the line isn't used.
            if (!bSignalRecu()) std::getline(std::cin, sLigne);
            if (bSignalRecu()) return m_clApplication.bFinDemandee(), false;
            if (!std::cin) continue;
        } else if (!std::getline(*st.pclFlux, sLigne))
            continue;
        sPosition = st.sNom + ":" + std::to_string(++st.nLigne) + ": ";
        return true;
    }
    return false;
}

void CPilotageHote::Dit(const std::u16string& sTexte)
{
    m_clSortie << ::s8Bits(sAvecCheminsReels(sTexte)) << std::endl;
}

void CPilotageHote::Echoue(const std::string& sTexte)
{
    if (m_sEchec.empty()) m_sEchec = m_sPosition + sTexte;
}

// The order of the tests matters: a line with a syntax error fails even inside a skipped block,
// lines with # are handled before bActif so that nested #if and #endif still pair up, and commands
// are dropped when the block isn't active. A CEchec thrown on the way becomes the failure of this
// line.
void CPilotageHote::ExecuteLigne(const std::string& sLigne)
try {
    stLIGNESCRIPT stLigne;
    if (const int nColonne = nAnalyseLigne(sLarge(sLigne), stLigne))
        return Echoue(::s8Bits(sTexteHote(TEXTEHOTE_SYNTAXE, nColonne)));
    if (stLigne.sNom.empty()) return;
    if (stLigne.sNom.front() == u'#') return ExecuteCondition(std::move(stLigne));
    if (!bActif()) return;
    // Selection is refreshed just before a command and after a change, so a value that a script
    // puts there itself stays until then.
    if (std::u16string sNoms; m_clApplication.clGetSelection().bPrendChangement(sNoms))
        m_clVariables[VARIABLE_SELECTION] = std::move(sNoms);
    const CCommandePtr clCommande(new CCommandeScript(std::move(stLigne), m_clVariables));
    bExecute(*clCommande);
} catch (const bureau::CEchec& e) {
    Echoue(e.what());
}

namespace {
// Why a command failed: what was said meanwhile, then its own error, each once.
std::string sRaisons(std::vector<std::string> tabDits, IPiloteCommande& clCommande)
{
    // A text that already occurs within those taken is left out, even as part of a longer one.
    // With nothing said, a general message names the command.
    if (clCommande.bEnErreur() && *clCommande.pszGetErreur()) tabDits.push_back(::s8Bits(clCommande.pszGetErreur()));
    std::string sTexte;
    for (const std::string& s : tabDits)
        if (sTexte.find(s) == sTexte.npos) sTexte += (sTexte.empty() ? "" : "\n") + s;
    return sTexte.empty() ? ::s8Bits(sTexteHote(TEXTEHOTE_ECHEC, clCommande.pszGetNom())) : sTexte;
}
} // namespace

// What a command says goes out when it went well, and into the failure when it didn't.
bool CPilotageHote::bExecute(IPiloteCommande& clCommande)
{
    const std::string sPosition = m_sPosition; // lines that run meanwhile, in a dialog, have their own
    std::vector<std::string> tabAutour;
    // The first swap sets aside what an outer command has gathered and gives this one an empty
    // list; the second puts the outer list back and leaves this one's messages in tabAutour. If
    // the outer had {a} and this one says b, tabAutour ends as {b} and m_tabMessages as {a}.
    std::swap(tabAutour, m_tabMessages);
    // Read again after the call, since && goes from left to right, so a reported error fails a
    // command that answered true.
    m_bErreurSignalee = false;
    const bool bFait = [&] {
        // While this count is above 0, SignaleErreur marks the running command instead of failing
        // the script directly. Commands can nest, hence a number and not a flag.
        const CCompte clCompte(m_nCommandes);
        return ExecuteCommande(clCommande);
    }() && !m_bErreurSignalee;
    std::swap(tabAutour, m_tabMessages);
    if (bFait) {
        for (const std::string& s : tabAutour) m_clSortie << s << std::endl;
        return true;
    }
    // Lines run in a dialog have moved m_sPosition, and this failure belongs to the line that
    // opened it.
    m_sPosition = sPosition;
    Echoue(sRaisons(std::move(tabAutour), clCommande));
    return false;
}

// #if Test(...), #else, #endif
void CPilotageHote::ExecuteCondition(stLIGNESCRIPT stLigne)
{
    const std::u16string sNom = stLigne.sNom;
    if (sNom == u"#if") {
        // Inside a skipped block the test isn't evaluated, but the entry is pushed all the same so
        // that the matching #endif finds it. bAutour is kept beside bVraie, because #else flips
        // bVraie there too.
        stCONDITION st{.bAutour = bActif()};
        CPiloteEditeurPtr clPilote = st.bAutour ? m_clApplication.clGetModules().pclGetPilote() : nullptr;
        const CCommandePtr clCommande(new CCommandeScript(std::move(stLigne), m_clVariables));
        std::vector<std::string> tabDits;
        std::swap(tabDits, m_tabMessages);
        // Without a pilot the condition is false, and that alone is no failure. A message said
        // during the test is one, unlike with a command that succeeds.
        st.bVraie = clPilote && clPilote->nEvalueTest(*clCommande) != 0;
        std::swap(tabDits, m_tabMessages);
        m_tabConditions.push_back(st);
        if (clCommande->bEnErreur() || !tabDits.empty()) Echoue(sRaisons(std::move(tabDits), *clCommande));
        return;
    }
    // Directives are compared with their case, and an unknown one such as #elif ends up here even
    // inside an open block.
    if (m_tabConditions.empty() || (sNom != u"#else" && sNom != u"#endif"))
        return Echoue(::s8Bits(sTexteHote(TEXTEHOTE_SANSDEBUT, sNom.c_str())));
    if (sNom == u"#endif")
        m_tabConditions.pop_back();
    else
        m_tabConditions.back().bVraie = !m_tabConditions.back().bVraie;
}

// ---- What modules say -----------------------------------------------------------------------------------------------

void CPilotageHote::AfficheMessageListe(LPCWSTR pszFormat, CListeArguments clArguments)
{
    m_tabMessages.push_back(::s8Bits(sFormateListe(pszFormat, clArguments)));
}

void CPilotageHote::AfficheErreurListe(LPCWSTR pszFormat, CListeArguments clArguments)
{
    AfficheMessageListe(pszFormat, clArguments);
}

void CPilotageHote::AfficheInfoListe(LPCWSTR pszFormat, CListeArguments clArguments)
{
    // Goes out at once, so it stands before the gathered messages of the same command and appears
    // even if that fails.
    m_clSortie << ::s8Bits(sFormateListe(pszFormat, clArguments)) << std::endl;
}

void CPilotageHote::AfficheTraceListe(LPCWSTR pszFormat, CListeArguments clArguments)
{
    AfficheInfoListe(pszFormat, clArguments);
}

void CPilotageHote::SignaleErreur(const CXError& clErreur)
{
    const char16_t* pszTexte = clErreur.sGetMessage();
    const std::string sTexte = ::s8Bits(*pszTexte ? pszTexte : clErreur.sGetDebug());
    if (m_nCommandes == 0) return Echoue(sTexte); // of what a line left to the message loop, or of the start
    // Fails the command even when it answers true, as bExecute checks this flag too.
    m_bErreurSignalee = true;
    m_tabMessages.push_back(sTexte);
}

// A script uses a dialog with mouse and keys, or takes its picture, and may look at something else before.
bool CPilotageHote::bDialogueAttend()
{
    static constexpr const char16_t* s_tabGestes[] = {u"Souris",     u"Touche",      u"Frappe",
                                                      u"EcritChamp", u"CliqueChamp", u"CaptureDialogue"};
    static constexpr const char16_t* s_tabRegards[] = {u"", u"Capture", u"Affiche", u"LitChamp"};
    const auto pfnDans = [](const auto& tab, const std::u16string& sNom) {
        return std::ranges::any_of(tab, [&](const char16_t* psz) { return _wcsicmp(psz, sNom.c_str()) == 0; });
    };
    // Looks ahead without taking lines away: i runs over those in m_tabLues, and further ones are
    // read in when these are used up. With Affiche, a comment and then Touche the answer is true,
    // and the three lines wait to be run in order. A name in neither list, or the end of the
    // scripts, gives false.
    for (std::size_t i = 0; m_bEnCours; i++) {
        std::string sLigne, sPosition;
        if (i == m_tabLues.size()) {
            if (!bLit(sLigne, sPosition)) return false;
            m_tabLues.emplace_back(sLigne, sPosition);
        }
        stLIGNESCRIPT stLigne;
        // A line with an error counts by the name read before it; the error itself is reported
        // when the line is run.
        nAnalyseLigne(sLarge(m_tabLues[i].first), stLigne);
        if (!pfnDans(s_tabRegards, stLigne.sNom)) return pfnDans(s_tabGestes, stLigne.sNom);
    }
    return false;
}

// Looks at the next line that isn't empty. Empty lines are dropped in either case; an event stays
// in the queue unless bRetire is set, and another command or an unreadable line stays for Avance
// to run.
bool CPilotageHote::bPrendEvenement(bool bRetire, std::u16string& sEvenement)
{
    while (m_bEnCours) {
        std::string sLigne, sPosition;
        if (m_tabLues.empty() && bLit(sLigne, sPosition)) m_tabLues.emplace_back(sLigne, sPosition);
        stLIGNESCRIPT stLigne;
        if (m_tabLues.empty() || nAnalyseLigne(sLarge(m_tabLues.front().first), stLigne)) return false;
        const bool bEvenement = _wcsicmp(stLigne.sNom.c_str(), u"Evenement") == 0 && stLigne.tabParametres.size() == 1;
        // Taken as written: a bare name gives the name itself, not a variable's value.
        if (bEvenement) sEvenement = stLigne.tabParametres[0].sTexte;
        if (!stLigne.sNom.empty() && !(bEvenement && bRetire)) return bEvenement;
        m_tabLues.pop_front(); // an empty line or a comment, too
        if (bEvenement) return true;
    }
    return false;
}

// Asks without taking, so the event is still there for bCommandeSuivante.
bool CPilotageHote::bACommandesDialogue(IPiloteEditeur&)
{
    std::u16string s;
    return bPrendEvenement(false, s);
}

bool CPilotageHote::bCommandeSuivante(IPiloteEditeur&, bool& bFin, CXYString& sCommande)
{
    std::u16string s;
    bFin = !bPrendEvenement(true, s);
    sCommande = s.c_str();
    return true;
}

void CPilotageHote::ArreteScript(IPiloteEditeur&, const CXYString& sTexte) { Echoue(::s8Bits(sTexte.sGetChaine())); }

bool CPilotageHote::ExecuteCommande(IPiloteCommande& clCommande)
{
    // The first match ends the search, and its answer is final; the pilot isn't asked after a
    // failure here.
    for (const stCOMMANDEHOTE& st : s_tabCommandes)
        if (_wcsicmp(st.pszNom, clCommande.pszGetNom()) == 0) return (this->*st.pfn)(clCommande);
    if (const CPiloteEditeurPtr clPilote = m_clApplication.clGetModules().pclGetPilote())
        return clPilote->bExecuteCommande(clCommande);
    clCommande.FixeErreur(sTexteHote(TEXTEHOTE_COMMANDEINCONNUE, clCommande.pszGetNom()).c_str());
    return false;
}

// ---- The host's own commands ----------------------------------------------------------------------------------------

bool CPilotageHote::bRefuse(IPiloteCommande& clCommande)
{
    clCommande.FixeErreur(sTexteHote(TEXTEHOTE_PARAMETRES, clCommande.pszGetNom()).c_str());
    return false;
}

// Capture("image.png"): the whole main window. Capture("image.png", 1): the window in front.
bool CPilotageHote::bCapture(IPiloteCommande& clCommande)
{
    if (clCommande.nGetNbParametre() < 1 || clCommande.nGetNbParametre() > 2) return bRefuse(clCommande);
    const CXYString sChemin = clCommande.sGetParametre(0);
    const std::string sReel = sCheminReel(sChemin.sGetChaine());
    const CWnd* pclPrincipale = m_clApplication.m_pMainWnd;
    HWND hFenetre = pclPrincipale ? pclPrincipale->m_hWnd : nullptr;
    // GetLastActivePopup gives the window itself when it has no popup. A missing second parameter
    // reads as 0, which means the main window.
    if (hFenetre && clCommande.nGetParametreEntier(1)) hFenetre = GetLastActivePopup(hFenetre);
    if (hFenetre && !sReel.empty() && bureau::bCapture(hFenetre, sReel.c_str())) return true;
    clCommande.FixeErreur(sTexteHote(TEXTEHOTE_CAPTURE, sChemin).c_str());
    return false;
}

// CaptureDialogue("x"): the dialog in front into x.png, or each of its panes into x-1.png and so on. One that
// MontreDialogue opened is closed afterwards.
bool CPilotageHote::bCaptureDialogue(IPiloteCommande& clCommande)
{
    CExecuteur& clExecuteur = CExecuteur::clGet();
    CFenetreDialogue* pcl = clExecuteur.pclGetFenetreCourante();
    if (clCommande.nGetNbParametre() != 1 || !pcl) return bRefuse(clCommande);
    constexpr std::string_view EXTENSION = ".png"; // may be there, as for the other pictures
    const CXYString sChemin = clCommande.sGetParametre(0);
    std::string sFichier = sCheminReel(sChemin.sGetChaine());
    if (sFichier.ends_with(EXTENSION)) sFichier.resize(sFichier.size() - EXTENSION.size());
    const bool bFait = CFenetrePilotee(*pcl).bCaptureVolets(sFichier);
    // A free window with no client function is one of bMontreDialogue, which sets an empty client.
    // It is closed after the picture, whether that worked or not, and pcl isn't used from here on.
    if (!pcl->m_stClient.pfn && pcl->eGetGenre() == eOUVERTURE::Libre) clExecuteur.Ferme(*pcl);
    if (!bFait) clCommande.FixeErreur(sTexteHote(TEXTEHOTE_CAPTURE, sChemin).c_str());
    return bFait;
}

// MontreDialogue("NAME"[, plane]): a window as its file describes it, with nobody behind it.
bool CPilotageHote::bMontreDialogue(IPiloteCommande& clCommande)
try {
    CExecuteur& clExecuteur = CExecuteur::clGet();
    if (clCommande.nGetNbParametre() < 1 || clCommande.nGetNbParametre() > 2) return bRefuse(clCommande);
    // Has to come before the window opens: bCaptureDialogue knows it by its empty client and
    // closes it.
    clExecuteur.FixeClient({});
    clExecuteur.clOuvre(eOUVERTURE::Libre, clCommande.sGetParametre(0).sGetChaine());
    // Plane 0 and a missing one leave the window as it opened. The one just opened is the last in
    // the list.
    if (const int nPlan = clCommande.nGetParametreEntier(1))
        clExecuteur.tabGetFenetres().back()->Ecrit(PROP_PLAN, 0, std::int64_t{nPlan});
    return true;
} catch (const CErreurLangage& e) {
    clCommande.FixeErreur(sLarge(e.what()).c_str());
    return false;
}

// Souris("appuie", x, y[, keys]): in the dialog in front, else in the active view.
bool CPilotageHote::bSouris(IPiloteCommande& clCommande)
{
    using enum bureau::enSOURIS;
    static constexpr stNOMME<bureau::enSOURIS> s_tabActions[] = {
        {u"appuie", Appuie}, {u"bouge", Bouge}, {u"relache", Relache}, {u"double", Double}};
    const bureau::enSOURIS* peAction = pCherche(s_tabActions, clCommande.sGetParametre(0));
    const int nNombre = clCommande.nGetNbParametre();
    if (!peAction || nNombre < 3 || nNombre > 4) return bRefuse(clCommande);
    const int x = clCommande.nGetParametreEntier(1), y = clCommande.nGetParametreEntier(2);
    const UINT nTouches = nTouchesSouris(clCommande, 3);
    // A dialog gets the mouse even if a view is active. The keys are 0 when the fourth parameter
    // is missing.
    if (const HWND hDialogue = m_clApplication.clGetDialogues().hGetDialogue()) {
        bureau::SourisEcran(hDialogue, *peAction, x, y, nTouches);
        return true;
    }
    const CView* pclVue = m_clApplication.pGetVueActive();
    if (pclVue)
        bureau::Souris(pclVue->m_hWnd, *peAction, x, y, nTouches);
    else
        clCommande.FixeErreur(sTexteHote(TEXTEHOTE_SANSVUE).c_str());
    return pclVue != nullptr;
}

// Touche("Ctrl+Z")
bool CPilotageHote::bTouche(IPiloteCommande& clCommande)
{
    const CXYString sTouche = clCommande.sGetParametre(0);
    const std::string s = s8Bits(sTouche);
    const HWND hDialogue = m_clApplication.clGetDialogues().hGetDialogue();
    if (hDialogue ? bureau::bToucheEcran(hDialogue, s.c_str()) : bureau::bTouche(s.c_str())) return true;
    clCommande.FixeErreur(sTexteHote(TEXTEHOTE_TOUCHE, sTouche).c_str());
    return false;
}

// Menu(number): as chosen in a menu. Fails for a command that nobody runs.
bool CPilotageHote::bCommandeMenu(IPiloteCommande& clCommande)
{
    CWnd* pclFenetre = m_clApplication.m_pMainWnd;
    if (clCommande.nGetNbParametre() != 1 || !pclFenetre) return bRefuse(clCommande);
    // The cast leaves the high word 0, by which WM_COMMAND marks a menu choice, and cuts the
    // number to 16 bits: 65537 would arrive as 1. SendMessage waits for the handler, so its result
    // is there to be tested.
    return pclFenetre->SendMessage(WM_COMMAND, static_cast<WORD>(clCommande.nGetParametreEntier(0))) != 0;
}

// Ruban("BUTTON"[, "entry"]): a click on a button of the ribbon, or a choice in the list that it drops down; "*" only
// opens that.
bool CPilotageHote::bRuban(IPiloteCommande& clCommande)
{
    auto* pclFenetre = dynamic_cast<CFenetreHote*>(m_clApplication.m_pMainWnd);
    const int nNombre = clCommande.nGetNbParametre();
    if (!pclFenetre || nNombre < 1 || nNombre > 2) return bRefuse(clCommande);
    const CXYString sBouton = clCommande.sGetParametre(0);
    const CXYString sEntree = nNombre > 1 ? clCommande.sGetParametre(1) : CXYString();
    if (pclFenetre->clGetRuban().bExecute(sBouton.sGetChaine(), sEntree.sGetChaine())) return true;
    clCommande.FixeErreur(sTexteHote(TEXTESHELL_SANSBOUTON, sBouton.sGetChaine()).c_str());
    return false;
}

// Frappe("text"): as typed on the keyboard.
bool CPilotageHote::bFrappe(IPiloteCommande& clCommande)
{
    const CXYString sTexte = clCommande.sGetParametre(0);
    if (const HWND hDialogue = m_clApplication.clGetDialogues().hGetDialogue())
        bureau::FrappeEcran(hDialogue, sTexte);
    else
        bureau::Frappe(sTexte);
    return true;
}

namespace {
// A popup closes before anything behind it can be clicked.
bool bDerrierePopup(const CXYString& sChamp)
{
    // Roots are compared, not the windows themselves, so a field in a pane of the popup still
    // counts as being in it. An unknown field isn't held to be behind it.
    CExecuteur& clExecuteur = CExecuteur::clGet();
    CFenetreDialogue* pclDevant = clExecuteur.pclGetFenetreCourante();
    if (!pclDevant || pclDevant->clGetRacine().eGetGenre() != eOUVERTURE::Popup) return false;
    const auto* pcl = dynamic_cast<const CChampDialogue*>(clExecuteur.stCherche(sChamp.sGetChaine()).pcl);
    return pcl && &pcl->clGetFenetre().clGetRacine() != &pclDevant->clGetRacine();
}
} // namespace

// The controls of a module's dialog are told by their names. What a user can't reach is refused.
bool CPilotageHote::bSurChamp(IPiloteCommande& clCommande, int nNbParametres, bool bAgit,
                              const std::function<bool(IPiloteEditeur&, LPCWSTR)>& fAction)
{
    // bAgit is false for reading, which works on disabled or hidden fields too. For an action, the
    // field has to exist, be active and visible, and not lie behind a popup.
    constexpr int FONCTION_CHAMPEXISTE = 95;
    const CPiloteEditeurPtr clPilote = m_clApplication.clGetModules().pclGetPilote();
    if (!clPilote || clCommande.nGetNbParametre() != nNbParametres) return bRefuse(clCommande);
    const CXYString sChamp = clCommande.sGetParametre(0);
    // The name goes onto the pilot's stack first, as the argument of the call on the next line.
    clPilote->nEmpile(sChamp.sGetChaine(), KSE_TEXTE);
    const bool bExiste = clPilote->nAppelle(0, FONCTION_CHAMPEXISTE, 0, 1) == 0 && clPilote->nGetResultatEntier() != 0;
    const auto bVaut = [&](int nPropriete, int nValeur) {
        CXYString s;
        return clPilote->bLitProprieteElement(s, sChamp, nPropriete) && clPilote->nGetResultatEntier() == nValeur;
    };
    const bool bPermis =
        bExiste && (!bAgit || (bVaut(PROP_ETAT, ETAT_ACTIF) && bVaut(PROP_VISIBLE, 1) && !bDerrierePopup(sChamp)));
    if (bPermis && fAction(*clPilote, sChamp)) return true;
    const CXYString sCause = clPilote->nGetCodeErreur() ? clPilote->pszGetMessageErreur() : u"";
    clCommande.FixeErreur(sTexteHote(TEXTEHOTE_CHAMP, sChamp, sCause).c_str());
    clPilote->Reprise();
    return false;
}

namespace {
// The branches of a tree are read when they are opened: those above the one that is written, as a person opens them.
void OuvreBranches(IPiloteEditeur& clPilote, LPCWSTR pszChamp, const CXYString& sBranche)
{
    CXYString sType;
    if (!clPilote.bLitProprieteElement(sType, pszChamp, PROP_TYPE) || clPilote.nGetResultatEntier() != TYPE_ARBRE)
        return;
    const std::u16string s = sBranche.sGetChaine();
    // For a branch A, B, C parted by tabs this handles A and then A with B, from the top down, but
    // not the last branch itself. The value goes onto the stack before bEcritProprieteElement, and
    // EVT_PLI follows once it is written. The search starts at 1, so a tab in front is passed
    // over.
    for (std::size_t n = 0; (n = s.find(u'\t', n + 1)) != s.npos;) {
        clPilote.nEmpile(s.substr(0, n).c_str(), KSE_TEXTE);
        clPilote.bEcritProprieteElement(pszChamp, PROP_NOTE);
        clPilote.nExecuteTraitement(pszChamp, EVT_PLI);
    }
}

// Panes and options have numbers for the runtime, and titles for people. 0 for another control, or a number as text.
constexpr int OPTION_INCONNUE = -1;
int nOptionNommee(LPCWSTR pszChamp, const CXYString& sTitre)
{
    // Three answers: the number of the option with this title, OPTION_INCONNUE for an option
    // control without it, and 0 when the value is to be written as it is. "2" gives 0 because of
    // _wtoi, so it goes on as text.
    auto* pcl = dynamic_cast<CChampDialogue*>(CExecuteur::clGet().stCherche(pszChamp).pcl);
    if (!pcl || pcl->stGetGenre().eValeur != eVALEURCHAMP::Option || _wtoi(sTitre)) return 0;
    const int nOption = pcl->clGetLignes().nFilsDeNom(0, sTitre.sGetChaine());
    return nOption ? nOption : OPTION_INCONNUE;
}
} // namespace

// EcritChamp("NOM", value): a text, a number, or the row to choose; a branch with those above it, between tabs.
// Without a dialog, the fields are the properties of the pane, where it has them.
CVoletProprietes* CPilotageHote::pGetProprietes(const std::u16string& sNom)
{
    auto* pclFenetre = static_cast<CFenetreHote*>(m_clApplication.m_pMainWnd);
    // Null with a dialog open, so a field there isn't taken for a property of the same name.
    if (!pclFenetre || m_clApplication.clGetDialogues().hGetDialogue()) return nullptr;
    CVoletProprietes& clVolet = pclFenetre->clGetProprietes();
    clVolet.Actualise();
    return std::ranges::count(clVolet.tabGetLignes(), sNom, &CVoletProprietes::stLIGNE::sNom) ? &clVolet : nullptr;
}

bool CPilotageHote::bEcritChamp(IPiloteCommande& clCommande)
{
    // With another number of parameters it falls through to bSurChamp, which refuses the command.
    if (CVoletProprietes* pclVolet = pGetProprietes(clCommande.sGetParametre(0).sGetChaine());
        pclVolet && clCommande.nGetNbParametre() == 2)
        return pclVolet->bValide(clCommande.sGetParametre(0).sGetChaine(), clCommande.sGetParametre(1).sGetChaine());
    constexpr const char16_t* SANS_CHOIX = u"-1";
    // The steps follow a person's entry: EVT_ENTREE, the write, then EVT_MODIFICATION, EVT_LIGNE
    // and EVT_SORTIE, where the first that fails ends the chain. Branches are opened before, since
    // the row to choose may not have been read yet.
    return bSurChamp(clCommande, 2, true, [&](IPiloteEditeur& clPilote, LPCWSTR pszChamp) {
        // A bare integer chooses by number; the value of a variable counts as text, even if it is
        // "3".
        const bool bTexte = clCommande.nGetTypeParametre(1) != TYPEPARAMETRE_ENTIER;
        if (bTexte) OuvreBranches(clPilote, pszChamp, clCommande.sGetParametre(1));
        const int nOption = bTexte ? nOptionNommee(pszChamp, clCommande.sGetParametre(1)) : 0;
        if (nOption == OPTION_INCONNUE) return false;
        CXYString sVoulu = clCommande.sGetParametre(1);
        auto* pclChamp = dynamic_cast<CChampDialogue*>(CExecuteur::clGet().stCherche(pszChamp).pcl);
        if (pclChamp) {
            CommenceSaisie(*pclChamp);
            if (bTexte) sVoulu = sCommeNombre(*pclChamp, sVoulu.sGetChaine()).c_str(); // as if it were typed
        }
        clPilote.nExecuteTraitement(pszChamp, EVT_ENTREE);
        // Three ways: 3 is written as the integer 3, the title of an option as that option's
        // number, and other text as text.
        const int nCode =
            !bTexte || nOption
                ? clPilote.EcritValeurChampEntier(pszChamp, nOption ? nOption : clCommande.nGetParametreEntier(1))
                : clPilote.EcritValeurChamp(pszChamp, sVoulu);
        if (pclChamp && pclChamp->m_pclComplement) pclChamp->m_pclComplement->OnSaisie();
        // A list that doesn't have the text, or the row, has no choice then.
        const bool bVoulu =
            bTexte ? !sVoulu.bEstVide() && !(sVoulu == SANS_CHOIX) : clCommande.nGetParametreEntier(1) > 0;
        CXYString sChoix;
        // The field reads back "-1" when nothing is chosen, so a row that doesn't exist is caught
        // here. Empty text, "-1" or a number up to 0 asks for no choice, and then the test is
        // skipped.
        if (bVoulu && clPilote.bLitValeurChamp(pszChamp, sChoix) && sChoix == SANS_CHOIX) return false;
        return nCode == 0 && clPilote.nExecuteTraitement(pszChamp, EVT_MODIFICATION) == 0 &&
               clPilote.nExecuteTraitement(pszChamp, EVT_LIGNE) == 0 &&
               clPilote.nExecuteTraitement(pszChamp, EVT_SORTIE) == 0; // which may refuse it
    });
}

// LitChamp("NOM", variable)
bool CPilotageHote::bLitChamp(IPiloteCommande& clCommande)
{
    if (CVoletProprietes* pclVolet = pGetProprietes(clCommande.sGetParametre(0).sGetChaine());
        pclVolet && clCommande.nGetNbParametre() == 2)
    {
        const auto& tab = pclVolet->tabGetLignes();
        const auto it = std::ranges::find(tab, std::u16string(clCommande.sGetParametre(0).sGetChaine()),
                                          &CVoletProprietes::stLIGNE::sNom);
        // The search can't come up empty, since pGetProprietes gives the pane when the name is
        // among its rows. bFixeVariable still fails if the second parameter isn't a bare name.
        return clCommande.bFixeVariable(1, CXYString(it->sValeur.c_str()));
    }
    return bSurChamp(clCommande, 2, false, [&](IPiloteEditeur& clPilote, LPCWSTR pszChamp) {
        CXYString sValeur;
        return clPilote.bLitValeurChamp(pszChamp, sValeur) && clCommande.bFixeVariable(1, sValeur);
    });
}

bool CPilotageHote::bCliqueChamp(IPiloteCommande& clCommande)
{
    return bSurChamp(clCommande, 1, true, [](IPiloteEditeur& clPilote, LPCWSTR pszChamp) {
        if (auto* pcl = dynamic_cast<CChampDialogue*>(CExecuteur::clGet().stCherche(pszChamp).pcl)) {
            // A check box with one row is set to the opposite of its value, 0 to ticked, and
            // returns without the EVT_CLIC below. Other controls go through Bascule and then get
            // the event.
            if (pcl->stGetGenre().eChamp == enCHAMP::Case && pcl->clGetLignes().nNombre() == 1) {
                gestes::Coche(*pcl, 1, nEntierDe(pcl->clLit(VALEUR_CHAMP, 1)) == 0);
                return true;
            }
            gestes::Bascule(*pcl);
        }
        return clPilote.nExecuteTraitement(pszChamp, EVT_CLIC) == 0;
    });
}

bool CPilotageHote::bAffiche(IPiloteCommande& clCommande)
{
    // Printed at once, not gathered, with values for variables: with n at 3, Affiche("n =", n)
    // prints "n = 3".
    for (int i = 0; i < clCommande.nGetNbParametre(); i++)
        m_clSortie << (i ? " " : "") << s8Bits(clCommande.sGetParametre(i));
    m_clSortie << std::endl;
    return true;
}

// What a later question gets: Repond("oui"[, "piece of the text"]), Repond("menu", command), Repond("fichier",
// path...). A question with buttons of its own takes a number, from 1: Repond(2).
bool CPilotageHote::bRepond(IPiloteCommande& clCommande)
{
    static constexpr stNOMME<int> s_tabBoutons[] = {
        {u"ok", IDOK},           {u"annule", IDCANCEL},  {u"oui", IDYES},      {u"non", IDNO},
        {u"abandonne", IDABORT}, {u"reessaie", IDRETRY}, {u"ignore", IDIGNORE}};
    const CXYString sReponse = clCommande.sGetParametre(0);
    if (!bureau::bEnCours()) return false; // a person is there to answer
    if (const int* pnBouton = pCherche(s_tabBoutons, sReponse)) {
        bureau::RepondMessage(*pnBouton, clCommande.sGetParametre(1).sGetChaine());
        return true;
    }
    // Tested after the names and by type: 2 is a button number, while "2" in quotes matches
    // nothing here and fails.
    if (clCommande.nGetTypeParametre(0) == TYPEPARAMETRE_ENTIER) {
        bureau::RepondMessage(clCommande.nGetParametreEntier(0), clCommande.sGetParametre(1).sGetChaine());
        return true;
    }
    if (_wcsicmp(sReponse, u"menu") == 0) {
        bureau::RepondMenu(clCommande.nGetParametreEntier(1));
        return true;
    }
    if (_wcsicmp(sReponse, u"fichier") == 0) {
        std::vector<std::u16string> tabChemins;
        for (int i = 1; i < clCommande.nGetNbParametre(); i++) {
            const std::u16string s = clCommande.sGetParametre(i).sGetChaine(); // a dialog would give "C:\\..."
            // A path that starts with / is turned into the system's form; others go on unchanged.
            // Several paths make up one answer.
            tabChemins.push_back(s.starts_with(u'/') ? sCheminSysteme(::s8Bits(s.c_str())) : s);
        }
        bureau::RepondFichier(std::move(tabChemins));
        return true;
    }
    clCommande.FixeErreur(sTexteHote(TEXTEHOTE_BOUTON, sReponse).c_str());
    return false;
}

// Analyse("renomme", "File.Item", "name"), Analyse("supprime", "File.Item"), Analyse("type", "File.Item", "INTEGER"),
// Analyse("libelle"|"masque"|"note", "File.Item", "text"), and Analyse("glisse", "File.Item", x, y) to a place of the
// active view.
bool CPilotageHote::bAnalyse(IPiloteCommande& clCommande)
{
    const CXYString sAction = clCommande.sGetParametre(0), sChemin = clCommande.sGetParametre(1);
    const int nNombre = clCommande.nGetNbParametre();
    // An action has to match together with its number of parameters; a mismatch, such as "renomme"
    // with two, runs down to bRefuse.
    if (_wcsicmp(sAction, u"renomme") == 0 && nNombre == 3)
        return bRenommeAnalyse(m_clApplication, sChemin, clCommande.sGetParametre(2));
    if (_wcsicmp(sAction, u"supprime") == 0 && nNombre == 2) return bSupprimeAnalyse(m_clApplication, sChemin);
    if (_wcsicmp(sAction, u"type") == 0 && nNombre == 3)
        return bChangeTypeAnalyse(m_clApplication, sChemin, clCommande.sGetParametre(2));
    using eTEXTE = CAnalyseSqlite::eTEXTE;
    static constexpr stNOMME<eTEXTE> s_tabTextes[] = {
        {u"libelle", eTEXTE::LIBELLE}, {u"masque", eTEXTE::MASQUE}, {u"note", eTEXTE::NOTE}};
    if (const eTEXTE* peTexte = pCherche(s_tabTextes, sAction); peTexte && nNombre == 3)
        return bDecritAnalyse(m_clApplication, sChemin, *peTexte, clCommande.sGetParametre(2));
    const CView* pclVue = m_clApplication.pGetVueActive();
    if (_wcsicmp(sAction, u"glisse") != 0 || nNombre != 4 || !pclVue) return bRefuse(clCommande);
    POINT pt{clCommande.nGetParametreEntier(2), clCommande.nGetParametreEntier(3)};
    ::ClientToScreen(pclVue->m_hWnd, &pt);
    // The place is left for the drag before dwGlisseAnalyse starts it, and in screen coordinates,
    // hence ClientToScreen. A drag that ends without effect makes the command fail.
    bureau::RepondGlisser(DROPEFFECT_COPY, pt);
    return dwGlisseAnalyse({sChemin.sGetChaine()}) != DROPEFFECT_NONE;
}

// ZoneContenu(model, Rect(...)[, lines[, accessory]]): a list in the window that is being edited.
bool CPilotageHote::bZoneContenu(IPiloteCommande& clCommande)
{
    RECT rc;
    const CView* pclVue = m_clApplication.pGetVueActive();
    IEditeurFenetre* pclEditeur = pGetEditeurFenetres();
    if (!pclVue || !pclEditeur || !clCommande.bGetParametreRect(1, rc)) return bRefuse(clCommande);
    const auto clObjet = pclEditeur->pOuvreObjet(static_cast<LPCWSTR>(pclVue->GetDocument()->GetTitle()), {});
    const auto pclListe = pclEditeur->pCreeZoneContenuGenerationExterne();
    pclListe->FixeModele(clCommande.nGetParametreEntier(0));
    if (clCommande.nGetNbParametre() > 2) pclListe->FixeNbLignes(clCommande.nGetParametreEntier(2));
    if (clCommande.nGetNbParametre() > 3) pclListe->FixeModePuce(clCommande.nGetParametreEntier(3));
    return clObjet && pclListe->pGenere(*clObjet, rc);
}

bool CPilotageHote::bActiveDocument(IPiloteCommande& clCommande)
{
    const CPiloteEditeurPtr clPilote = m_clApplication.clGetModules().pclGetPilote();
    return clPilote && clPilote->bActiveDocument(clCommande);
}

// Distant(number, kind, "target", "json"): what a remote client would ask. Prints the answer, then what the client is
// told besides. For a picture the last parameter is the file that it goes to.
bool CPilotageHote::bDistant(IPiloteCommande& clCommande)
{
    const int nNombre = clCommande.nGetNbParametre();
    if (nNombre < 3 || nNombre > 4) return bRefuse(clCommande);
    const stDEMANDEDISTANTE st{static_cast<WORD>(clCommande.nGetParametreEntier(0)), clCommande.nGetParametreEntier(1),
                               clCommande.sGetParametre(2), nNombre > 3 ? clCommande.sGetParametre(3) : CXYString()};
    std::string sReponse;
    if (bExecuteDistant(m_clApplication.clGetModules(), st, sReponse)) {
        m_clSortie << sReponse << std::endl;
        return true;
    }
    clCommande.FixeErreur(sTexteHote(TEXTEHOTE_DISTANT, static_cast<int>(st.wCommande)).c_str());
    return false;
}

// FenetreEtrangere(variable[, "file"]): opens a window that isn't the editor's, by default the sample's. The variable
// gets its handle, for AspireFenetre.
bool CPilotageHote::bFenetreEtrangere(IPiloteCommande& clCommande)
{
    const int nNombre = clCommande.nGetNbParametre();
    if (nNombre < 1 || nNombre > 2) return bRefuse(clCommande);
    const std::u16string sFichier = nNombre > 1 ? std::u16string(clCommande.sGetParametre(1).sGetChaine())
                                                : sCheminSysteme(sDossierDonnees() + "/fenetre_etrangere.tsv");
    const HWND hFenetre = hOuvreFenetreEtrangere(sFichier);
    // A window handle has 32 significant bits on 64-bit Windows too, so %d with an int loses
    // nothing; a high one just comes out negative.
    return hFenetre &&
           clCommande.bFixeVariable(0, sChaineFormatee(u"%d", static_cast<int>(reinterpret_cast<INT_PTR>(hFenetre))));
}

bool CPilotageHote::bListeCommandes(IPiloteCommande&)
{
    for (const stCOMMANDEHOTE& st : s_tabCommandes) m_clSortie << ::s8Bits(st.pszNom) << "()" << std::endl;
    const CPiloteEditeurPtr clPilote = m_clApplication.clGetModules().pclGetPilote();
    // No pilot isn't a failure here: the host's own commands have been listed by then.
    return !clPilote || clPilote->bListeCommandes();
}

// Prints the pane of results: its title, then each row, deeper ones indented, with the element behind a tab.
bool CPilotageHote::bResultats(IPiloteCommande&)
{
    if (!m_clApplication.m_pMainWnd) return false;
    const CVoletResultats& clVolet = static_cast<CFenetreHote*>(m_clApplication.m_pMainWnd)->clGetResultats();
    m_clSortie << ::s8Bits(clVolet.sGetTitre()) << std::endl;
    for (const stRESULTAT& st : clVolet.tabGetResultats()) {
        // The title has no indent, so depth 0 gets two blanks and depth 1 four.
        m_clSortie << std::string(2 * static_cast<std::size_t>(st.nProfondeur + 1), ' ') << ::s8Bits(st.sTexte);
        if (!st.sElement.empty()) m_clSortie << '\t' << ::s8Bits(st.sElement);
        m_clSortie << std::endl;
    }
    return true;
}
