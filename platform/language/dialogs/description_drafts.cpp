/*
 * Makes up dialog elements that a program names but no description declares, and saves matching
 * description lines as a starting point. CExecuteur::pclInvente splits the name and finds the
 * window, CFenetreDialogue::clInvente creates a variable or a control and adds its line to the
 * window's draft. EcritBrouillon later appends the collected drafts to files, one for each window
 * name.
 */
#include "platform/language/dialogs/dialog_view.h"
#include "platform/language/runtime/executor.h"
#include "platform/windows/text.h"

#include <algorithm>
#include <filesystem>
#include <fstream>

// Drafts of descriptions: what a client asks for and isn't there is made on the spot, and written down.

namespace {
// Variables are named by what they hold: gnPlan, gsNom, gbFini.
const char* pszTypeVariable(const std::u16string& sNom)
{
    // Tells the type from the second letter, and only if a capital follows: gnPlan is an int,
    // while "gn" or "gnplan" gives null and is treated as a control. The length is tested first so
    // that the third letter exists.
    if (sNom.size() < 3 || sNom[0] != u'g' || sNom[2] < u'A' || sNom[2] > u'Z') return nullptr;
    switch (sNom[1]) {
    case u'n':
    case u'l':
        return "int";
    case u'b':
        return "bool";
    case u's':
        return "text";
    default:
        return nullptr;
    }
}
} // namespace

CElementDialogue* CExecuteur::pclInvente(const std::u16string& sNom)
{
    // The last part of a path is what is missing; what comes before is where.
    CFenetreDialogue* pclFenetre = &clGetFenetreCourante();
    const std::size_t nPoint = sNom.rfind(u'.');
    std::u16string sCourt = nPoint == sNom.npos ? sNom : sNom.substr(nPoint + 1);
    // Drops an index: TABLE_A[3] becomes TABLE_A. Without a bracket, find returns npos and the
    // minimum leaves the name whole.
    sCourt.resize(std::min(sCourt.find(u'['), sCourt.size()));
    // Only a control counts as the surroundings. If the path leads to something else, the cast
    // gives null and the current window takes the new element.
    auto* pclAutour =
        nPoint == sNom.npos ? nullptr : dynamic_cast<CChampDialogue*>(stTrouve(sNom.substr(0, nPoint)).pcl);
    if (pclAutour) pclFenetre = &pclAutour->clGetContexte();
    if (sCourt.empty()) return nullptr;
    const char* pszType = pszTypeVariable(sCourt);
    return &pclFenetre->clInvente(sCourt, pszType ? sLarge(pszType) : u"", pclAutour);
}

CElementDialogue& CFenetreDialogue::clInvente(const std::u16string& sNom, const std::u16string& sTypeVariable,
                                              CChampDialogue* pclAutour)
{
    if (!sTypeVariable.empty()) {
        m_sBrouillon += u"  var " + sNom + u" " + sTypeVariable + u"\n";
        m_tabVariables.push_back(std::make_unique<CVariableDialogue>(*this, stDESCVARIABLE{sNom, std::u16string()}));
        return *(m_tabElements[sCle(sNom)] = m_tabVariables.back().get());
    }
    const stGENRECHAMP& stGenre = stGenreDuNom(sNom);
    // An edit, for instance, can't hold others, so a control named below one is put directly in
    // the window.
    const bool bDedans = pclAutour && pclAutour->stGetGenre().bContient;
    // Held by pointer, so that the description keeps its address when m_tabDescClones grows.
    auto pst = std::make_unique<stDESCCHAMP>();
    pst->pstGenre = &stGenre;
    pst->sNom = pst->sLibelle = sNom;
    m_tabDescClones.push_back(std::move(pst));
    CChampDialogue& cl = clAjouteChamp(*m_tabDescClones.back(), bDedans ? pclAutour : nullptr);
    m_sBrouillon += std::u16string(bDedans ? u"    " : u"  ") + stGenre.pszMot + u" " + sNom + u" \"" + sNom + u"\"";
    // The parent is noted after a #, which the reader of descriptions skips.
    m_sBrouillon += bDedans ? u"  # in " + pclAutour->sNom() + u"\n" : u"\n";
    m_pclVue->SignaleTout();
    return cl;
}

// The lines that the window's file lacks, or a whole file where there is none.
void CExecuteur::EcritBrouillon(const CFenetreDialogue& cl) const
{
    // Internal windows come first, before the early return, so that their drafts are written even
    // if this window has none.
    for (const auto& pclChamp : cl.tabGetChamps())
        if (pclChamp->pclGetInterne()) EcritBrouillon(*pclChamp->pclGetInterne());
    if (cl.sGetBrouillon().empty()) return;
    const std::u16string& sNom = cl.stGetDescription().sNom;
    const std::filesystem::path chemin = std::filesystem::path(m_sDossierBrouillons) / (s8Bits(sNom) + ".txt");
    std::error_code eErreur;
    std::filesystem::create_directories(m_sDossierBrouillons, eErreur);
    // Asked before the stream is opened, since opening creates the file and the "window" line
    // would then never be written.
    const bool bNouveau = !std::filesystem::exists(chemin);
    std::ofstream clFichier(chemin, std::ios::app);
    if (bNouveau) clFichier << "window \"" << s8Bits(sNom) << "\" \"" << s8Bits(sNom) << "\"\n";
    clFichier << s8Bits(cl.sGetBrouillon());
    // Flushed by hand because the destructor would swallow a failed write. A folder that couldn't
    // be created shows up here as well.
    if (!clFichier.flush()) throw CErreurLangage(KSE_ERREUR_ARGUMENT, chemin.string() + " can't be written");
}
