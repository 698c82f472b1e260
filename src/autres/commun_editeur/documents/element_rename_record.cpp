/*
 * Keeps the record of a rename as a run of bytes: two DWORDs, four strings and a last DWORD. bLit
 * and Ecrit go through the strings in the same order, which must stay so. While bValide is false
 * the record is inert: nothing is written, changes are ignored and no project matches.
 */
#include "autres/commun_editeur/documents/element_rename_record.h"

#include "base/buffers/serialisation_buffer.h"
#include "base/files/paths.h"
#include "base/text/text_helpers.h"

namespace {
constexpr DWORD VERSION_RENOMMAGE = 1;
constexpr DWORD VERSION_MAX = 0xFFFF;

// The same place in the new folder as it has in the old one; a path that can't follow stays as it is.
CXYString sSuitProjet(const CXYString& sChemin, const char16_t* pszAncien, const char16_t* pszNouveau)
{
    // From C:\Old to D:\New, C:\Old\sub\e becomes sub\e, then D:\New\sub\e.
    char16_t szRelatif[nTAILLE_CHEMIN], szAbsolu[nTAILLE_CHEMIN];
    if (!bCheminRelatif(szRelatif, sChemin, pszAncien, false)) return sChemin;
    return bCheminAbsolu(szAbsolu, szRelatif, pszNouveau) ? CXYString(szAbsolu) : sChemin;
}
} // namespace

bool stInfoRenommage::bLit(CKXBuffer& clBuffer)
{
    *this = {};
    if (clBuffer.nGetTaille() == 0) return true;
    try {
        // Filled aside, so that a failure halfway leaves the empty record set above.
        stInfoRenommage st;
        // Ecrit writes 1 and 0 here. A first word of 0x10000 or more, or a second that isn't 0,
        // means other data.
        if (clBuffer.LitEntier<DWORD>() > VERSION_MAX || clBuffer.LitEntier<DWORD>() != 0) return false;
        for (CXYString* ps : {&st.sProjet, &st.sCheminProjet, &st.sNomProjet, &st.sCheminElement})
            if (!clBuffer.bLitXYString(*ps)) return false;
        clBuffer.LitEntier(st.dwValeur);
        st.bValide = true;
        *this = std::move(st);
        return true;
    } catch (const CErreurLectureBuffer&) {
        // The buffer ended too early or couldn't be read.
        return false;
    }
}

void stInfoRenommage::Ecrit(CKXBuffer& clBuffer) const
{
    if (!bValide) return;
    clBuffer.EcritEntier(VERSION_RENOMMAGE).EcritEntier(0);
    for (const CXYString* ps : {&sProjet, &sCheminProjet, &sNomProjet, &sCheminElement}) clBuffer.EcritXYString(*ps);
    clBuffer.EcritEntier(dwValeur);
}

void stInfoRenommage::FixeNomProjet(const CXYString& sNom)
{
    if (bValide) sNomProjet = sNom;
}

void stInfoRenommage::DeplaceProjet(const CXYString& sNouveauChemin)
{
    if (!bValide) return;
    CCheminLong clAncien, clNouveau;
    clAncien.AffecteRepertoire(sCheminProjet);
    clNouveau.AffecteRepertoire(sNouveauChemin);
    if (bMemeCheminSansAntislashFinal(clAncien, clNouveau)) return;
    sCheminElement = sSuitProjet(sCheminElement, clAncien, clNouveau);
    sCheminProjet = sNouveauChemin;
}

bool stInfoRenommage::bEstDuProjet(const CXYString& sIdentifiant) const
{
    CXYString sCopie(sIdentifiant);
    sCopie.SupprimeEspacesGauche();
    sCopie.SupprimeEspaces();
    // Without the bValide test, an empty identifier would match the empty sProjet of an empty
    // record.
    return bValide && nCompareChaineSansCasse(sProjet, sCopie) == 0;
}
