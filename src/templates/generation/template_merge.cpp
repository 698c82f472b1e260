/*
 * Copies a template's source folder to its destination, merges the style sheet there and writes
 * the list of generated files, so that the whole either succeeds or is undone. The steps share one
 * generation state, whose bAbandon is looked at again before each further step. After a failure
 * the new copies are deleted, the former template is put back and an opened sheet is reloaded, in
 * that order.
 */
#include "templates/generation/template_merge.h"

#include "base/errors/error_records.h"
#include "base/files/file_system_operations.h"
#include "base/host/host_services.h"
#include "templates/generation/generated_folder.h"
#include "templates/generation/generated_style_sheet.h"
#include "templates/generation/generation_reports.h"
#include "templates/model/style_sheet_file.h"
#include "templates/model/template_manager.h"

#include <ranges>

namespace {
constexpr UINT DESTINATION_REFUSEE = 16220;

class CFusion
{
public:
    CFusion(stPARAMETRESGENERATION& stParametres, HWND hParent) : m_st(stParametres, hParent), m_clAncien(m_st) {}

    bool bExecute()
    {
        if (!bCopieSources()) {
            m_st.bAbandon = true;
            nMessageHote(m_st.hParent, DESTINATION_REFUSEE, MB_OK | MB_ICONERROR);
        }
        CTReference<CGabaritFile> clFeuille;
        if (!m_st.bAbandon) clFeuille = pOuvreFeuilleStyle(m_st, sCheminFeuille(m_st));
        if (clFeuille) FusionneFeuilleStyle(m_st, *clFeuille);
        // Here bAbandon alone guards the dereference: pOuvreFeuilleStyle has to set it whenever it
        // gives no sheet.
        if (!m_st.bAbandon) EnregistreFeuilleStyle(m_st, *clFeuille);
        if (!m_st.bAbandon) {
            CompleteListe(m_st);
            if (!bEcritListeFichiersGeneres(m_st)) AbandonneFichier(m_st, sCheminFeuille(m_st, u".KXU"));
        }
        if (!m_st.bAbandon) m_clAncien.Abandonne();
        NettoieDestination(m_st);
        if (m_st.bAbandon) {
            for (const CXYString& s : m_tabCopies | std::views::reverse) // what a folder holds comes after it
                bRepertoireExiste(s) ? bSupprimeRepertoire(s) : bSupprimeFichierForce(s, nullptr);
            // Comes after the deletions, which would otherwise take away a restored file whose
            // path is in m_tabCopies.
            m_clAncien.Remet();
            if (clFeuille) clFeuille->bRecharge();
        }
        pGetGabaritManager()->VideListeGabarits();
        return !m_st.bAbandon;
    }

private:
    // The destination may lie in the source folder: that is listed before anything is written, and not copied into
    // itself.
    bool bCopieSources()
    {
        const CXYString sSource = sSansAntislash(m_st.stParametres.sSource),
                        sDestination = sSansAntislash(m_st.stParametres.sDestination);
        std::vector<CXYString> tabEntrees;
        CParseDir clParcours;
        char16_t sz[nTAILLE_CHEMIN];
        for (int n = clParcours.nPremier(sSource, u"*", true, sz, nTAILLE_CHEMIN, true); n;
             n = clParcours.nSuivant(sz, nTAILLE_CHEMIN))
            if (!bMemeChemin(sz, sDestination) && !bCheminDansRepertoire(sDestination, sz)) tabEntrees.emplace_back(sz);

        // Equal folders are refused before anything is written, and the former template is put
        // aside before the first copy.
        if (bMemeChemin(sSource, sDestination) || !bCreeRepertoire(sDestination, nullptr) || !m_clAncien.bMetDeCote())
            return false;
        for (const CXYString& s : tabEntrees) {
            // With the source C:\A, of length 4, position 5 follows the backslash, so that
            // C:\A\img\x.png gives img\x.png. A final backslash left on the source would cost the
            // first letter.
            const CXYString sCible = sCheminDans(sDestination, s.Milieu(sSource.nGetLongueur() + 1));
            // Noted before the copy is tried, so that one which fails halfway is deleted too.
            if (!bCheminExiste(sCible)) m_tabCopies.push_back(sCible);
            if (bFichierExiste(sCible) && !m_clAncien.bProtege(sCible)) return false;
            if (!(bRepertoireExiste(s) ? bCreeRepertoire(sCible, nullptr) : bCopieOrdinaire(s, sCible))) return false;
        }
        return true;
    }
    static CXYString sSansAntislash(CXYString s)
    {
        RetireAntislashFinal(s);
        return s;
    }

    // Stays declared before m_clAncien, which is built from it.
    stETATGENERATION m_st;
    CAncienGabarit m_clAncien;
    std::vector<CXYString> m_tabCopies; // files and folders that weren't there before
};
} // namespace

bool bFusionneGabarit(stPARAMETRESGENERATION& stParametres, HWND hParent)
{
    return CFusion(stParametres, hParent).bExecute();
}
