/*
 * Lets the user type SQL and makes queries of it, of two kinds: those that an element keeps, as
 * CPartieRequete, and those that are .sql files of the project. Both pass through bSaisitRequete,
 * which takes a text only once pCreeRequeteDonnees could prepare it for reading. That function
 * needs an open analysis, so each way in depends on the current project having one. Changes are
 * passed on by the version number of the analysis: whoever has read items under another number
 * reads them again.
 */
#include "platform/host/analysis/queries_service.h"
#include "base/text/interface_language.h"

#include "base/buffers/serialisation_buffer.h"
#include "base/errors/error_records.h"
#include "base/files/file_stamp.h"
#include "base/files/file_system_operations.h"
#include "base/files/paths.h"
#include "base/host/host_services.h"
#include "dialogs/fields/query_editing_context.h"
#include "platform/host/analysis/analysis_changes.h"
#include "platform/host/analysis/analysis_texts.h"
#include "platform/host/analysis/project_data.h"
#include "platform/host/analysis/query_renaming.h"
#include "platform/host/application/application.h"
#include "platform/host/application/environment.h"
#include "platform/host/application/tab_separated_file.h"
#include "platform/host/shell/text_question.h"
#include "platform/language/runtime/executor.h"
#include "platform/mfc/core.h"

namespace {
constexpr const char16_t* REQUETE_NOUVELLE = u"SELECT ";

// A query that an element keeps. Its items are read again after each change.
class CPartieRequete : public CImplAddRefRelease<IPartieNommee>
{
public:
    CPartieRequete(CEnvironnementHote& clEnvironnement, const CXYString& sNom, const CXYString& sSql)
        : m_clEnvironnement(clEnvironnement), m_sNom(sNom), m_sSql(sSql)
    {
    }
    const CXYString& sGetSql() const { return m_sSql; }
    void FixeSql(const CXYString& sSql)
    {
        // The query made from the old text is dropped; pGetFichier makes the next one when it is
        // asked for.
        m_sSql = sSql;
        m_clFichier = nullptr;
        m_bModifiee = true;
    }

    CXYString sGetNom() override { return m_sNom; }
    void FixeNom(const CXYString& sNom) override
    {
        m_sNom = sNom;
        // The name is part of the query that was made, so a new one is needed for it, too.
        m_clFichier = nullptr;
        m_bModifiee = true;
    }
    bool bModifiee() override { return m_bModifiee; }
    void Ecrit(CKXBuffer& clDescription) override
    {
        // Only the SQL is written. The name is kept by the caller, who gives it back to
        // pDecodePartie.
        clDescription.EcritXYString(m_sSql);
        m_bModifiee = false;
    }
    CTReference<IFichierGenerique> pGetFichier() override
    {
        auto* pclProjet = m_clEnvironnement.pGetProjetCourant();
        auto* pclAnalyse = pclProjet ? pclProjet->pGetAnalyseSqlite() : nullptr;
        const DWORD nVersion = pclAnalyse ? pclAnalyse->nGetVersion() : 0;
        CXYString sErreur;
        if (!pclAnalyse) return nullptr;
        // On a line of its own, since || would skip the exchange while there is no file yet. The
        // old number would then stay, and the next call would read everything a second time.
        const bool bPerime = std::exchange(m_nVersion, nVersion) != nVersion;
        // A query that can't be made stays null and is tried again at the next call; the reason
        // isn't passed on.
        if (!m_clFichier || bPerime) m_clFichier = pCreeRequeteDonnees(*pclProjet, m_sNom, m_sSql, sErreur);
        return m_clFichier;
    }

private:
    CEnvironnementHote& m_clEnvironnement;
    CXYString m_sNom, m_sSql;
    CTReference<IFichierGenerique> m_clFichier;
    DWORD m_nVersion = 0; // of the analysis that its items were read from
    bool m_bModifiee = false;
};

// Asks for the query until it can be read, or the user gives up.
bool bSaisitRequete(CProjetHote& clProjet, const CXYString& sNom, CXYString& sSql, HWND hParent)
{
    for (;;) {
        CExecuteur::clGet().FixeParent(hParent);
        std::u16string sTexte = sSql.sGetChaine();
        // When the user gives up, sSql may hold an earlier text that was refused, so callers
        // mustn't use it after false.
        if (!bSaisitTexte(sNom.sGetChaine(), sTexte, static_cast<int>(sTexte.size()))) return false;
        // Taken over before the check, so that a refused text comes back for correction instead of
        // being lost.
        sSql = sTexte.c_str();
        CXYString sErreur;
        // Made only as a test and dropped at once.
        if (pCreeRequeteDonnees(clProjet, sNom, sSql, sErreur)) return true;
        AfxMessageBox(sErreur.sGetChaine(), MB_OK | MB_ICONEXCLAMATION);
    }
}
} // namespace

CXYString sGetSqlRequete(IPartieNommee& clRequete)
{
    const auto* pcl = dynamic_cast<CPartieRequete*>(&clRequete);
    return pcl ? pcl->sGetSql() : CXYString();
}

CTReference<IFichierGenerique> pCreeRequeteDonnees(CProjetHote& clProjet, const CXYString& sNom, const CXYString& sSql,
                                                   CXYString& sErreur)
{
    CAnalyseSqlite* pclAnalyse = clProjet.pGetAnalyseSqlite();
    // Two reasons end here: a project without a database, and one whose database isn't open, which
    // gives its own error.
    if (!pclAnalyse || !pclAnalyse->bValide()) {
        sErreur = pclAnalyse ? pclAnalyse->sGetErreur() : CXYString(sTexteHote(TEXTEANALYSE_AUCUNE).c_str());
        return nullptr;
    }
    const std::string s = s8Bits(sSql.sGetChaine());
    bool bEcrit;
    // Preparing compiles the statement without running it, so nothing is read yet. The query
    // shares the database and refers to the analysis.
    if (pclAnalyse->pGetBase()->clPrepareLecture(s, bEcrit).bPrete())
        return CTReference<IFichierGenerique>::Adopte(new CRequeteDonnees(
            pclAnalyse->pGetBase(), CTReference<IAnalyseGenerique>(pclAnalyse), s8Bits(sNom.sGetChaine()), s));
    // bEcrit tells a statement that would change data from one that SQLite can't compile. SQLite's
    // message belongs to its latest call, so it is read before anything else is prepared.
    sErreur = bEcrit ? sTexteHote(TEXTEANALYSE_ECRIT, sNom).c_str()
                     : sTexteHote(TEXTEANALYSE_REQUETE, sNom,
                                  sXYStringDepuisUTF8(pclAnalyse->pGetBase()->sGetErreur().c_str()))
                           .c_str();
    return nullptr;
}

CTReference<IFichierGenerique> CServiceRequetes::pGetRequete(const CXYString& sNom)
{
    auto* pclProjet = m_clEnvironnement.pGetProjetCourant();
    return pclProjet ? pclProjet->clGetDonnees().pGetRequete(sNom) : nullptr;
}

CTReference<IPartieNommee> CServiceRequetes::pSaisit(const CXYString& sNom, HWND hParent, int& nEtat, CXYString sSql)
{
    auto* pclProjet = m_clEnvironnement.pGetProjetCourant();
    CAnalyseSqlite* pclAnalyse = pclProjet ? pclProjet->pGetAnalyseSqlite() : nullptr;
    // Set beforehand for the return without an analysis. After that, REQUETE_REFUSEE means that
    // the database isn't open and REQUETE_ABANDONNEE that the user gave up; only with
    // REQUETE_CREEE is the result not null.
    nEtat = REQUETE_IMPOSSIBLE;
    if (!pclAnalyse) return nullptr;
    if (!pclAnalyse->bValide()) {
        nEtat = REQUETE_REFUSEE;
        AfxMessageBox(pclAnalyse->sGetErreur().sGetChaine(), MB_OK | MB_ICONEXCLAMATION);
        return nullptr;
    }
    if (sSql.bEstVide()) sSql = REQUETE_NOUVELLE;
    nEtat = bSaisitRequete(*pclProjet, sNom, sSql, hParent) ? REQUETE_CREEE : REQUETE_ABANDONNEE;
    if (nEtat != REQUETE_CREEE) return nullptr;
    return CTReference<IPartieNommee>::Adopte(new CPartieRequete(m_clEnvironnement, sNom, sSql));
}

CTReference<IPartieNommee> CServiceRequetes::pCree(IProjetHote*, const CXYString& sNom, HWND hParent, int& nEtat)
{
    // The comparison gives 0 or 1, which picks the pattern that the name is put into.
    const std::u16string s = sFormate(NOMS_REQUETES_INTEGREES[nExtraitNombreChaineRessource() != 0], sNom.sGetChaine());
    return pSaisit(s.c_str(), hParent, nEtat);
}

CTReference<IPartieNommee> CServiceRequetes::pRenomme(IPartieNommee& clRequete, const CXYString& sAncien,
                                                      const CXYString& sNouveau, CRenommages& tabColonnes)
{
    auto* pclRequete = dynamic_cast<CPartieRequete*>(&clRequete);
    auto* pclProjet = m_clEnvironnement.pGetProjetCourant();
    CAnalyseSqlite* pclAnalyse = pclProjet ? pclProjet->pGetAnalyseSqlite() : nullptr;
    if (!pclRequete || !pclAnalyse || !pclAnalyse->bValide()) return nullptr;
    const stREQUETERENOMMEE st =
        stRenommeDansRequete(*pclAnalyse, s8Bits(pclRequete->sGetSql().sGetChaine()), sAncien, sNouveau);
    // Handed over before the test below, so the caller gets the columns even when the text of the
    // query stays as it is.
    tabColonnes = st.tabColonnes;
    if (st.sSql.empty()) return nullptr;
    // A new part under the same name; the one that was given isn't changed.
    return CTReference<IPartieNommee>::Adopte(
        new CPartieRequete(m_clEnvironnement, clRequete.sGetNom(), sXYStringDepuisUTF8(st.sSql.c_str())));
}

int CServiceRequetes::nCreeDansProjet(HWND hParent)
{
    IProjetHote* pclProjet = m_clEnvironnement.pGetProjetCourant();
    if (!pclProjet) return REQUETE_IMPOSSIBLE;
    std::u16string sNom, sChemin;
    // The empty name lets the loop start. A number is free when neither the project nor the disk
    // has it: with an element REQ_1 and a file REQ_2.sql, the new query is REQ_3. Without the look
    // at the disk, a file that the project doesn't list would be overwritten.
    for (int i = 1; sNom.empty() || pclProjet->nGetTypeElement(sNom.c_str()) || bFichierExiste(sChemin.c_str()); i++) {
        sNom = sFormate(u"REQ_%d", i);
        CCheminLong clChemin(pclProjet->sGetRepertoire());
        clChemin.AjouteChemin((sNom + u".sql").c_str());
        sChemin = clChemin.pszGetTexte();
    }
    // What was typed comes back when it couldn't be written.
    for (CXYString sSql;;) {
        int nEtat;
        const auto clPartie = pSaisit(sNom.c_str(), hParent, nEtat, sSql);
        if (!clPartie) return nEtat;
        // The plain cast holds because pSaisit makes no other kind of part.
        sSql = static_cast<CPartieRequete&>(*clPartie).sGetSql();
        OnStack<CXError> clErreur;
        if (bEcritFichierEntier(sChemin.c_str(), s8Bits(sSql.sGetChaine()), &clErreur)) {
            // The file has to be there before the project and the environment are told of it.
            if (!pclProjet->bAjouteElement(sNom.c_str(), sChemin.c_str(), TYPEELEMENT_REQUETE)) return REQUETE_REFUSEE;
            m_clEnvironnement.Ajoute(sChemin.c_str());
            return REQUETE_CREEE;
        }
        if (IApplicationHote* pclHote = pGetApplicationHote()) pclHote->AfficheErreur(clErreur);
    }
}

// False only when the file can't be read. Giving up or leaving the text unchanged gives true as
// well.
bool CServiceRequetes::bModifie(const CXYString& sRequete)
{
    auto* pclProjet = m_clEnvironnement.pGetProjetCourant();
    const CXYString sChemin = pclProjet ? pclProjet->sGetCheminElement(sRequete) : CXYString();
    std::string sAvant;
    if (!bLitFichierEntier(sChemin, sAvant)) return false;
    CEmpreinteFichier clConnu;
    // Noted before the user starts typing, so that bPeutRemplacer can compare the file with it
    // afterwards.
    clConnu.Note(sChemin);
    CXYString sSql = sXYStringDepuisUTF8(sAvant.c_str());
    while (bSaisitRequete(*pclProjet, sRequete, sSql, AfxGetMainWnd()->m_hWnd)) {
        std::string sApres = s8Bits(sSql.sGetChaine());
        // "SELECT 1\r\nFROM T" becomes "SELECT 1\nFROM T", both for the comparison and in the
        // file.
        std::erase(sApres, '\r');
        if (sApres == sAvant) break;
        // Going on with the loop asks again, with the text just typed.
        if (!m_clEnvironnement.bPeutRemplacer(sChemin, clConnu)) continue;
        // The file may have changed while the user was typing; what follows must start from the
        // text that is really being replaced.
        bLitFichierEntier(sChemin, sAvant);
        auto& clHote = CApplicationHote::clGet();
        // Given to bChangeRequete, which gets the writing as one step. The version goes up only
        // after a successful write, so nobody reads again for nothing.
        const auto bEcrit = [&] {
            OnStack<CXError> clErreur;
            if (!bEcritFichierEntier(sChemin, sApres, &clErreur)) return clHote.AfficheErreur(clErreur), false;
            // The analysis can't be null here, since bSaisitRequete accepts no text without one.
            pclProjet->pGetAnalyseSqlite()->RelitRequetes();
            return true;
        };
        if (bChangeRequete(clHote, sRequete, sAvant, sApres, bEcrit)) break;
    }
    return true;
}

int CServiceRequetes::nOuvreEditeur(IPartieNommee& clRequete, IInterfaceAddRefRelease& clContexte)
{
    auto* pclContexte = dynamic_cast<IContexteEditionRequete*>(&clContexte);
    const HWND hParent = AfxGetMainWnd() ? AfxGetMainWnd()->m_hWnd : nullptr;
    // The context hears only of a real change, not of a text confirmed as it was.
    if (eEditeModal(clRequete, hParent) == eEDITIONREQUETE::MODIFIEE && pclContexte) pclContexte->Notifie(true);
    return 0;
}

eEDITIONREQUETE CServiceRequetes::eEditeModal(IPartieNommee& clRequete, HWND hParent)
{
    auto* pclRequete = dynamic_cast<CPartieRequete*>(&clRequete);
    auto* pclProjet = m_clEnvironnement.pGetProjetCourant();
    if (!pclRequete || !pclProjet) return eEDITIONREQUETE::ABANDONNEE;
    CXYString sSql = pclRequete->sGetSql();
    if (!bSaisitRequete(*pclProjet, clRequete.sGetNom(), sSql, hParent)) return eEDITIONREQUETE::ABANDONNEE;
    // Compared before FixeSql, which would mark the part as modified even for the same text.
    if (sSql == pclRequete->sGetSql()) return eEDITIONREQUETE::INCHANGEE;
    pclRequete->FixeSql(sSql);
    return eEDITIONREQUETE::MODIFIEE;
}

CTReference<IPartieNommee> CServiceRequetes::pDecodePartie(const CXYString& sNom, CKXBuffer& clDescription)
{
    CXYString sSql;
    if (!clDescription.bLitXYString(sSql)) return nullptr;
    return CTReference<IPartieNommee>::Adopte(new CPartieRequete(m_clEnvironnement, sNom, sSql));
}
