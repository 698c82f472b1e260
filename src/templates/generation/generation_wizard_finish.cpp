// What the wizard checks, and what it does when the user finishes.

#include "templates/generation/generation_wizard.h"

#include "base/errors/error_records.h"
#include "base/files/file_system_operations.h"
#include "base/host/host_services.h"
#include "dialogs/runtime/named_control_access.h"
#include "module/services/text_ids.h"
#include "templates/generation/generated_style_sheet.h"
#include "templates/generation/generation_run.h"
#include "templates/generation/generation_wizard_controls.h"
#include "templates/generation/parameter_file.h"
#include "templates/generation/template_folders.h"
#include "templates/generation/template_merge.h"

#include <algorithm>
#include <ctime>
#include <random>

using namespace controlesgeneration;

namespace {
// Checks the user's entries, page by page and once more as a whole, then runs the generation or
// the merge. bPlanValide reads the controls of one page directly, while bVerifieParametres works
// on m_st, which bPeutTerminer first fills from the controls. A failed final check goes through
// bRetourne, which brings back the page with the field concerned. A template that was generated
// then joins the stored list.
constexpr UINT MSG_DOSSIER = 15988, MSG_NOM = 15990, MSG_CREERDOSSIER = 15991, MSG_DOSSIERREFUSE = 15992,
               MSG_PREFIXE = 16012, MSG_SANSNOM = 40911, MSG_SANSSOURCES = 40912;

// Copies of drawings beside pictures are of no use while a template is made. The user's setting comes back.
class CSansCopiesSVG
{
public:
    CSansCopiesSVG() : m_pclContexte(pGetContexteThreadCourant())
    {
        if (!m_pclContexte) return;
        // The result is kept apart from the value, so that the destructor can write a former 0
        // back, yet delete the entry if there was nothing to read.
        m_bAvant = m_pclContexte->bLitEntierSection(CLE, &m_nAvant, nullptr);
        m_pclContexte->EcritEntierSection(CLE, 0, nullptr);
    }
    // With a copy, two destructors would restore the setting, the first of them too early.
    CSansCopiesSVG(const CSansCopiesSVG&) = delete;
    CSansCopiesSVG& operator=(const CSansCopiesSVG&) = delete;
    ~CSansCopiesSVG()
    {
        if (!m_pclContexte) return;
        if (m_bAvant)
            m_pclContexte->EcritEntierSection(CLE, m_nAvant, nullptr);
        else
            m_pclContexte->SupprimeValeurSection(CLE, nullptr);
    }

private:
    static constexpr const char16_t* CLE = u"COPIESVG";
    IContexteThread* const m_pclContexte;
    int m_nAvant = 0;
    bool m_bAvant = false;
};

// The time, then what differs between two of the same second.
ULONGLONG nNouvelIdentifiant64()
{
    // Seeded once per process; later calls continue the same sequence.
    static std::mt19937 s_clHasard{std::random_device{}()};
    // Widened to 64 bits before the shift, which a 32-bit value wouldn't survive. A time of
    // 0x65000000 and a random 0x2A give 0x650000000000002A.
    return static_cast<ULONGLONG>(static_cast<DWORD>(std::time(nullptr))) << 32 | s_clHasard();
}

} // namespace

// ---- Checks ---------------------------------------------------------------------------------------------------------

bool CFAssGenererGabarit::bVerifieRepertoire(const CXYString& sDossier, eABSENT eAbsent)
{
    const auto nRepond = [&](UINT nMessage, UINT nOptions) {
        return nMessageHote(pHandleFenetre(), nMessage, nOptions, sDossier);
    };
    if (!sDossier.bEstVide() && bRepertoireExiste(sDossier)) return true;
    // A path that exists here is no folder, for instance a file, so it can't be created even where
    // creation is allowed.
    if (eAbsent == eABSENT::REFUSE || sDossier.bEstVide() || bCheminExiste(sDossier)) {
        nRepond(MSG_DOSSIER, MB_OK | MB_ICONERROR);
        return false;
    }
    // CREE passes without a question.
    if (eAbsent == eABSENT::CREE_SI_OUI && nRepond(MSG_CREERDOSSIER, MB_YESNO | MB_ICONQUESTION) != IDYES) return false;
    int nAvant = -1; // a drive has nothing above it
    // Must run before the creation, which hides what was missing. For C:\a\b\c where only C:\a
    // exists, it notes C:\a\b\c, then C:\a\b, the deepest first. It also ends once cutting the
    // path no longer shortens it.
    for (CCheminLong cl(sDossier); cl.nGetLongueur() != nAvant && !bCheminExiste(cl); cl.RetireSeparateurFinal()) {
        m_tabDossiersCrees.emplace_back(cl.pszGetTexte());
        nAvant = cl.nGetLongueur();
        cl.GardeRepertoire();
    }
    if (bCreeRepertoire(sDossier, nullptr)) return true;
    nRepond(MSG_DOSSIERREFUSE, MB_OK | MB_ICONERROR);
    return false;
}

bool CFAssGenererGabarit::bVerifieNomGabarit(const CXYString& sNom)
{
    if (!sNom.bEstVide() && bEstNomDeFichier(sNom)) return true;
    nMessageHote(pHandleFenetre(), MSG_NOM, MB_OK | MB_ICONERROR);
    return false;
}

bool CFAssGenererGabarit::bVerifiePrefixe(const CXYString& sPrefixe)
{
    if (!sPrefixe.bEstVide() && bEstNomDeFichier(sPrefixe)) return true;
    // An empty prefix and one with forbidden characters get different messages.
    nMessageHote(pHandleFenetre(), sPrefixe.bEstVide() ? MSG_PREFIXE : TEXTE_CARACTERESINTERDITS, MB_OK | MB_ICONERROR);
    return false;
}

// Without one, the master that ships serves.
bool CFAssGenererGabarit::bVerifieMaitre(const CXYString& sMaitre)
{
    if (!m_st.bFusion && sMaitre.bEstVide()) return true;
    // A merge needs both checks to pass; the second only runs after the first has succeeded.
    return bVerifieFichierParametres(sMaitre, pHandleFenetre()) &&
           (!m_st.bFusion || bVerifieSourcesFusion(sMaitre, pHandleFenetre()));
}

// Its constant false lets callers write "check || bRefuse(field)": the focus only moves when the
// check fails.
bool CFAssGenererGabarit::bRefuse(const char16_t* pszChamp)
{
    nChampDonneFocus(pszChamp);
    return false;
}

bool CFAssGenererGabarit::bPlanValide(int nPlan)
{
    const HWND hFenetre = pHandleFenetre();
    switch (nPlan) {
    case PLAN_SOURCES:
        if (!bVerifieRepertoire(sLitValeurChamp(SOURCES), eABSENT::REFUSE)) return bRefuse(SOURCES);
        return bVerifieMaitre(sLitValeurChamp(MAITRE)) || bRefuse(MAITRE);
    case PLAN_GABARIT:
        if (!bVerifieNomGabarit(sLitValeurChamp(NOM))) return bRefuse(NOM);
        if (!bVerifiePrefixe(sLitValeurChamp(PREFIXE))) return bRefuse(PREFIXE);
        // The name is checked first because sCheminSortie makes it part of the folder. Here the
        // user is asked before the folder is created.
        return bVerifieRepertoire(sCheminSortie(), eABSENT::CREE_SI_OUI) || bRefuse(DESTINATION);
    case PLAN_FUSION:
        if (!bVerifieMaitre(sLitValeurChamp(FUSION_MAITRE))) return bRefuse(FUSION_MAITRE);
        return bVerifieFichierParametres(sLitValeurChamp(FUSION_PARAMETRES), hFenetre) || bRefuse(FUSION_PARAMETRES);
    case PLAN_NOUVEAU:
        // Both fields are tested for emptiness, each with its own message, before the name is
        // examined as a file name.
        for (const auto& [pszChamp, nMessage] :
             {std::pair(NOUVEAU_NOM, MSG_SANSNOM), std::pair(NOUVEAUX_SOURCES, MSG_SANSSOURCES)})
            if (sLitValeurChamp(pszChamp).bEstVide()) {
                nMessageHote(hFenetre, nMessage, MB_OK | MB_ICONERROR);
                return false;
            }
        return bVerifieNomGabarit(sLitValeurChamp(NOUVEAU_NOM)) || bRefuse(NOUVEAU_NOM);
    case PLAN_EXISTANTS:
        return bVerifieFichierParametres(sLitValeurChamp(FICHIER), hFenetre);
    default:
        return true;
    }
}

// Moves to the page before setting the focus, since the field lies on it. Returns false so that
// the final checks can hand its result on.
bool CFAssGenererGabarit::bRetourne(int nPlan, const char16_t* pszChamp)
{
    AllerAuPlan(nPlan);
    ApresEntreePlan(nPlan, false);
    return bRefuse(pszChamp);
}

// Parameter files may come from somebody else: the user sees the folder that they name before it is written to.
bool CFAssGenererGabarit::bDestinationConnue()
{
    CCheminLong clDossier;
    clDossier.AffecteRepertoire(sLitValeurChamp(FICHIER));
    // One of four conditions is enough: the settings don't come from an existing file, the
    // destination was shown, or it lies in the product's template folder or in that of the
    // parameter file.
    return !m_bGabaritExistant || m_bDestinationVue ||
           bCheminDansRepertoire(sRepertoireGabaritsProduit(), m_st.sDestination) ||
           bCheminDansRepertoire(clDossier.pszGetTexte(), m_st.sDestination);
}

bool CFAssGenererGabarit::bVerifieParametres()
{
    // Merging has its own page, so errors must lead there rather than to the page of sources.
    const int nSources = m_st.bFusion ? PLAN_FUSION : PLAN_SOURCES;
    if (!bVerifieMaitre(m_st.sMaitre)) return bRetourne(nSources, m_st.bFusion ? FUSION_MAITRE : MAITRE);
    // In a merge the source folder is derived from the reference parameter file, so that field
    // gets the focus.
    if (!bVerifieRepertoire(m_st.sSource, eABSENT::REFUSE))
        return bRetourne(nSources, m_st.bFusion ? FUSION_PARAMETRES : SOURCES);
    if (!bVerifieNomGabarit(m_st.sNom)) return bRetourne(PLAN_GABARIT, NOM);
    if (!bVerifiePrefixe(m_st.sPrefixe)) return bRetourne(PLAN_GABARIT, PREFIXE);
    // The order matters: CREE makes the folder without asking, so the destination must be known
    // first. If it isn't, the user lands on the page that shows it.
    return (bDestinationConnue() && bVerifieRepertoire(m_st.sDestination, eABSENT::CREE)) ||
           bRetourne(PLAN_GABARIT, DESTINATION);
}

// ---- The end --------------------------------------------------------------------------------------------------------

bool CFAssGenererGabarit::bPeutTerminer()
{
    // Finishing from this page neither checks nor generates anything.
    if (m_nPlan == PLAN_FINNOUVEAU) return true;
    // The shown page and the controls must reach m_st first, as both the checks and the generation
    // read only from there.
    RetientPlan(m_nPlan);
    RecupereParametres();
    return bVerifieParametres() && (m_st.bFusion ? bFusionneGabarit(m_st, pHandleFenetre()) : bGenere());
}

bool CFAssGenererGabarit::bGenere()
{
    constexpr int HEXADECIMAL = 16;
    // An existing template keeps its identifier unless it reads as zero: "000000000000002A" is 42
    // and stays. Otherwise a new one is written as 16 hexadecimal digits with leading zeros.
    if (!m_bGabaritExistant || wcstoull(m_st.sIdentifiant, nullptr, HEXADECIMAL) == 0)
        m_st.sIdentifiant = sChaineFormatee(u"%016llX", nNouvelIdentifiant64());
    // Lives until the function returns, so the setting comes back on every way out.
    const CSansCopiesSVG clSansCopies;
    SupprimeThumbsDb(m_st.sSource);
    const eRESULTATGENERATION eResultat = bGenereGabarit(m_st, pHandleFenetre());
    if (eResultat == eRESULTATGENERATION::REFUSEE) return bRetourne(PLAN_GABARIT, DESTINATION);
    // Results other than REFUSEE still let the wizard finish, but only GENEREE enters the list.
    if (eResultat == eRESULTATGENERATION::GENEREE) RetientGabarit();
    return true;
}

// The list offers it the next time.
void CFAssGenererGabarit::RetientGabarit()
{
    const CXYString sParametres = sCheminParametres(m_st);
    std::vector<stGABARITGENERE> tab = tabLitListeGabarits();
    // The path of the parameter file identifies a template. Generating it again adds no second
    // entry and leaves the stored one as it was.
    if (std::ranges::any_of(tab, [&](const auto& st) { return bMemeChemin(st.sParametres, sParametres); })) return;
    tab.push_back({sVersionCourte(m_st), m_st.sNom, sParametres});
    _CXErrorModule355 clErreur;
    // A list that can't be written is reported, but the generation still counts as done.
    if (!::bEcritListeGabarits(tab, clErreur)) pGetApplicationHote()->AfficheErreur(clErreur);
}
