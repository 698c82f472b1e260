/*
 * Keeps what the controls of an item share, a group and numbered texts, as one hexadecimal text in
 * a table of the project's database. A card is opened for an item, filled by bLit or by its user,
 * and written by bEnregistre; these two must keep the same layout in the same order. A save that
 * succeeds also goes, with the former description, into the list of the CInfosPartagees that
 * opened the card, until tabPrendChangees empties it.
 */
#include "platform/host/analysis/shared_descriptions.h"

#include "base/buffers/serialisation_buffer.h"
#include "base/text/access_letters.h"
#include "base/text/simple_heap_text.h"
#include "base/text/text_coding.h"
#include "platform/host/analysis/database_analysis.h"
#include "platform/host/project/groups.h"
#include "platform/mfc/wnd.h"

#include <algorithm>

namespace {
constexpr int CODE_LIBELLE = 0; // of stTEXTE

class CFiche final : public IFicheInfosPartagees
{
public:
    CFiche(CAnalyseSqlite& clAnalyse, const CXYString& sFichier, const CXYString& sRubrique,
           CInfosPartagees::CChangees& tabChangees)
        : m_clAnalyse(&clAnalyse), m_sFichier(sFichier), m_sRubrique(sRubrique), m_tabChangees(tabChangees)
    {
    }
    IKXGroup& clGetGroupe() override { return m_clGroupe; }
    std::vector<stTEXTE> tabGetTextes() override { return m_tabTextes; }
    void FixeTextes(const stTEXTE& stTexte) override
    {
        // One text for each number: the new one takes the place of the former, at the end of the
        // list.
        std::erase_if(m_tabTextes, [&](const stTEXTE& st) { return st.nCode == stTexte.nCode; });
        m_tabTextes.push_back(stTexte);
    }
    bool bLit() override;
    bool bEnregistre() override;

private:
    const CTReference<CAnalyseSqlite> m_clAnalyse;
    const CXYString m_sFichier, m_sRubrique;
    // Belongs to the CInfosPartagees that opened the card, which has to outlive it.
    CInfosPartagees::CChangees& m_tabChangees;
    CGroupeHote m_clGroupe;
    std::vector<stTEXTE> m_tabTextes;
};

// The group, then the texts with their numbers.
bool CFiche::bLit()
try {
    // Without a row there is nothing to read, and the card stays empty. NOCASE finds the item
    // whatever the case of its ASCII letters.
    CRequeteSqlite cl = m_clAnalyse->pGetBase()->clPrepare(
        "SELECT description FROM analyse_champs WHERE fichier = ?1 COLLATE NOCASE AND rubrique = ?2 COLLATE NOCASE");
    if (!cl.clLie(1, s8Bits(m_sFichier.sGetChaine())).clLie(2, s8Bits(m_sRubrique.sGetChaine())).bSuivante())
        return false;
    std::vector<BYTE> tab;
    bLitOctetsHexa(sLarge(cl.sTexte(0)), tab);
    OnStack<CKXBuffer> clBuffer;
    clBuffer.AttacheMemoire(tab.data(), static_cast<DWORD>(tab.size()));
    if (!m_clGroupe.bLit(clBuffer)) return false;
    // The count comes before the pairs of number and text. They are added to what the card holds,
    // and those read before a failure stay: this is for a card just opened.
    for (DWORD n = clBuffer.LitEntier<DWORD>(); n > 0; --n) {
        const int nCode = clBuffer.LitEntier<int>();
        CXYString sTextes;
        if (!clBuffer.bLitXYString(sTextes)) return false;
        m_tabTextes.push_back({nCode, CTStringPL(sTextes)});
    }
    return true;
} catch (const CErreurLectureBuffer&) {
    return false;
}

bool CFiche::bEnregistre()
{
    OnStack<CKXBuffer> clBuffer;
    m_clGroupe.Ecrit(clBuffer);
    clBuffer.EcritEntier(static_cast<DWORD>(m_tabTextes.size()));
    for (const stTEXTE& st : m_tabTextes) {
        CTString sTextes;
        st.clTextes.Compose(sTextes);
        clBuffer.EcritEntier(st.nCode).EcritXYString(CXYString(sTextes.pszGetChaine()));
    }
    const CXYString sChemin((m_sFichier.sGetChaine() + std::u16string(u".") + m_sRubrique.sGetChaine()).c_str());
    // Taken before bChange writes, as the former description is gone afterwards.
    const CDescriptionPartagee clAvant(m_clAnalyse.pclGet(), sChemin);
    CXYString sErreur;
    const bool bFait = m_clAnalyse->bChange(
        [&](CBaseSqlite& clBase) {
            // The first save creates the table. Its key lets INSERT OR REPLACE overwrite the
            // item's row instead of adding a second one.
            if (!clBase.bExecute("CREATE TABLE IF NOT EXISTS analyse_champs (fichier TEXT NOT NULL, rubrique TEXT NOT "
                                 "NULL, description TEXT NOT NULL, PRIMARY KEY (fichier, rubrique))"))
                return false;
            CRequeteSqlite cl = clBase.clPrepare("INSERT OR REPLACE INTO analyse_champs VALUES (?1, ?2, ?3)");
            cl.clLie(1, s8Bits(m_sFichier.sGetChaine())).clLie(2, s8Bits(m_sRubrique.sGetChaine()));
            cl.clLie(3, s8Bits(sOctetsEnHexa(
                            std::as_bytes(std::span(clBuffer.pGetDonnees(), clBuffer.nGetTailleActuelle())))))
                .bSuivante();
            // An INSERT has no rows, so bSuivante answers false even when it worked; bEchec tells
            // the two apart.
            return cl.bPrete() && !cl.bEchec();
        },
        sErreur);
    // The item has the caption of its controls.
    const auto it = std::ranges::find(m_tabTextes, CODE_LIBELLE, &stTEXTE::nCode);
    int nLangue = 0;
    const char16_t* pszLibelle = it == m_tabTextes.end()
                                     ? nullptr
                                     : it->clTextes.pszGetTexteDisponible(&nLangue, it->clTextes.nGetLangueCourante());
    // A caption that is missing or empty leaves the item's as it is.
    if (bFait && pszLibelle && *pszLibelle)
        m_clAnalyse->bDecrit(sChemin, CAnalyseSqlite::eTEXTE::LIBELLE, sSansLettreAppel(pszLibelle), sErreur);
    // Only what was written is announced to other windows; a failure shows its reason instead.
    if (bFait)
        m_tabChangees.emplace_back(sChemin, clAvant);
    else
        AfxMessageBox(sErreur.sGetChaine(), MB_OK | MB_ICONEXCLAMATION);
    return bFait;
}
} // namespace

std::unique_ptr<IFicheInfosPartagees> CInfosPartagees::pOuvreFiche(IAnalyseGenerique& clAnalyse,
                                                                   IRubriqueGenerique& clRubrique)
{
    auto* pclAnalyse = dynamic_cast<CAnalyseSqlite*>(&clAnalyse);
    const auto clFichier = clRubrique.pGetFichier();
    // Null unless the item belongs to a data file of an SQLite analysis. The new card is still
    // empty until bLit is called.
    if (!pclAnalyse || !clFichier || clFichier->nGetGenre() != GENREFICHIER_DONNEES) return nullptr;
    return std::make_unique<CFiche>(*pclAnalyse, clFichier->sGetNom(), clRubrique.sGetNom(), m_tabChangees);
}
