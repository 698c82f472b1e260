/*
 * Reads a file that holds a header, a save counter and a chain of version blocks, and keeps the
 * description of one chosen block in m_stBloc. Opening walks the chain, then loads that block's
 * header, table of parts and table of named entries; the contents stay in the file until a part or
 * an entry is asked for. Positions are worked out from m_stBloc, so part and entry queries find
 * nothing before bLitEntete has succeeded. The low-level readers leave the technical reason of a
 * failure in m_sTechnique, and bEchec turns it into an error record. Removing or renaming an entry
 * here changes only the table in memory.
 */
#include "base/files/project_element_file.h"

#include "base/buffers/growable_buffer.h"
#include "base/buffers/serialisation_buffer.h"
#include "base/errors/error_records.h"
#include "base/files/project_element_format.h"
#include "base/text/text_helpers.h"

#include <algorithm>

// ---- Named entries in their table ----------------------------------------------------------------------------

void stENTREENOMMEE::Lit(CKXBuffer& clBuffer, bool bAncienne)
{
    *this = {};
    clBuffer.nLit(&ullDecalage, sizeof ullDecalage);
    clBuffer.LitEntier(dwTaille).LitEntier(dwReserve);
    // Both forms start with 8 + 4 + 4 bytes. The old one adds 261 bytes of name, 277 in all; the
    // present one adds 261 characters of two bytes, 538 in all.
    if (bAncienne) {
        char szNom8[nTAILLE_CHEMIN];
        clBuffer.nLit(szNom8, sizeof szNom8);
        // The name comes from the file and may fill its field without a terminator; the last cell
        // is forced to 0 before the conversion looks for the end.
        szNom8[MAX_PATH] = 0;
        nConvertit1252(szNom8, -1, szNom, nTAILLE_CHEMIN);
    } else {
        clBuffer.nLit(szNom, sizeof szNom);
        szNom[MAX_PATH] = 0;
    }
}

// Writes the wide form whatever form was read, so a table written with it takes 538 bytes per
// entry.
void stENTREENOMMEE::Ecrit(CKXBuffer& clBuffer) const
{
    clBuffer.Ecrit(&ullDecalage, sizeof ullDecalage).EcritEntier(dwTaille).EcritEntier(dwReserve);
    clBuffer.Ecrit(szNom, sizeof szNom);
}

// ---- Reading bytes -------------------------------------------------------------------------------------------

bool CEltProjetFile::bLitOctets(void* pOctets, DWORD dwTaille)
{
    // A short read counts as a failure even when nLit reports success. Both counts are noted for
    // the next bEchec.
    DWORD dwLus = 0;
    if (nLit(pOctets, dwTaille, &dwLus) && dwLus == dwTaille) return true;
    m_sTechnique = sFormate(pszOCTETS, dwTaille, dwLus);
    return false;
}

// Moves the stream; a bLitOctets or bLitTable that follows goes on right after these bytes, and
// the block readers below rely on it.
bool CEltProjetFile::bLitOctetsA(ULONGLONG ullPosition, void* pOctets, DWORD dwTaille)
{
    return nPositionne(static_cast<LONGLONG>(ullPosition), nORIGINE_DEBUT) && bLitOctets(pOctets, dwTaille);
}

// Sizes from the file are checked before room is made for them.
bool CEltProjetFile::bResteOctets(ULONGLONG ullPosition, ULONGLONG ullTaille)
{
    // A failed size query, when negative, counts as an empty file. A position past the end leaves
    // 0, so the subtraction can't wrap and only a size of 0 passes there.
    const auto ullFichier = static_cast<ULONGLONG>(std::max<LONGLONG>(nGetTaille(), 0));
    const ULONGLONG ullReste = ullPosition < ullFichier ? ullFichier - ullPosition : 0;
    if (ullTaille <= ullReste) return true;
    m_sTechnique = sFormate(pszOCTETS, static_cast<DWORD>(ullTaille), static_cast<DWORD>(ullReste));
    return false;
}

bool CEltProjetFile::bLitTable(CKXBuffer& clTable, ULONGLONG ullTaille)
{
    // Reads from the current position. The product of a count and a record size arrives in 64
    // bits, and the bound makes sure that the cast to 32 bits loses nothing.
    return bResteOctets(nGetPosition(), ullTaille) && ullTaille < dwSANS_TAILLE &&
           clTable.bLitDepuisFlux(*this, static_cast<DWORD>(ullTaille));
}

bool CEltProjetFile::bLitContenu(ULONGLONG ullPosition, DWORD dwTaille, CKXBuffer& clBuffer, int nNumero)
{
    // This size stands for no content: the call succeeds and clBuffer is left as it came.
    if (dwTaille == dwSANS_TAILLE) return true;
    DWORD dwLus = 0;
    if (bResteOctets(ullPosition, dwTaille) && clBuffer.bLitDepuisFluxPosition(*this, ullPosition, dwTaille, &dwLus) &&
        dwLus == dwTaille)
        return true;
    return bEchec(nMSG_PARTIE, nNumero);
}

// Builds the error record and returns false, so that callers can return its result directly. The
// technical text is used once and cleared, or a later failure would show the reason of this one.
template <class... A>
bool CEltProjetFile::bEchec(UINT nIdMessage, const A&... a)
{
    CXError& clErreur = *pGetErreur();
    clErreur.nFixeErreur(ERREUR_AUCUNE);
    clErreur.FixeInfosModule(gstErrorDef, true);
    clErreur.nFixeErreur(ERREUR_NON_FATALE);
    clErreur.AjouteLigneDebug(m_sTechnique.c_str());
    clErreur.InsereMessageRes(gstErrorDef, nIdMessage, a...);
    clErreur.nFixeInfo(EIT_SRCFILE, sGetNom());
    m_sTechnique.clear();
    return false;
}

// ---- Opening -------------------------------------------------------------------------------------------------

bool CEltProjetFile::bLitEntete(ULONGLONG& ullPosition)
{
    if (!CKXFileBinary::bLitEntete(ullPosition)) return false;
    // The base class leaves ullPosition at the end of its own header; the counter stands there,
    // and the first version block right after it.
    if (!bLitOctetsA(ullPosition, &m_dwCompteur, sizeof m_dwCompteur)) return bEchec(nMSG_ENTETE, sGetNom());
    m_ullPremierBloc = ullPosition + sizeof m_dwCompteur;

    std::vector<ULONGLONG> tabPositions;
    if (!bLitChaineVersions(m_ullPremierBloc, tabPositions)) return false;
    const int nDerniere = static_cast<int>(tabPositions.size());
    if (m_nVersion < 0 || m_nVersion > nDerniere) {
        m_sTechnique = sFormate(u"##(CEltProjetFile)-Version demandee=<%u>, version max=<%u>##", m_nVersion, nDerniere);
        return bEchec(nMSG_VERSION_ABSENTE, m_nVersion);
    }
    // From here on m_nVersion is a real number: the count of versions when 0 was asked for.
    if (m_nVersion == 0) m_nVersion = nDerniere;
    m_bEntier = m_bProtege = bLitBlocVersion(tabPositions[nDerniere - m_nVersion]);
    return m_bEntier;
}

// The newest version comes first. Each link leads forward, so that a damaged chain ends too.
bool CEltProjetFile::bLitChaineVersions(ULONGLONG ullDebut, std::vector<ULONGLONG>& tabPositions)
{
    // The smallest block: 8 bytes of link, 4 of header length, 4 of version, two offsets of 8,
    // then 4 for the number of parts and 5 for a single part, 41 in all.
    constexpr ULONGLONG ullBLOC_MINIMAL = 41;
    tabPositions.clear();
    for (ULONGLONG ullLien = 0;; ullDebut += ullLien) {
        tabPositions.push_back(ullDebut);
        // A link is the distance from the start of its own block to the next one, and 0 ends the
        // chain.
        if (!bLitOctetsA(ullDebut, &ullLien, sizeof ullLien)) break;
        if (ullLien == 0) {
            std::reverse(tabPositions.begin(), tabPositions.end());
            return true;
        }
        // A shorter link would land inside the block just read, and one of a few bytes could keep
        // the loop going for very long. One that leaves the file is refused before it is added, so
        // ullDebut can't overflow.
        if (ullLien < ullBLOC_MINIMAL || !bResteOctets(ullDebut, ullLien)) break;
    }
    return bEchec(nMSG_CHAINE, sGetNom());
}

bool CEltProjetFile::bLitBlocVersion(ULONGLONG ullPosition)
{
    // Filled aside and moved in only when the three readers succeed; a failure leaves the former
    // m_stBloc whole.
    stBLOC stBloc;
    stBloc.ullPosition = ullPosition;
    if (bLitDescription(stBloc) && bLitParties(stBloc) && bLitEntrees(stBloc)) {
        m_stBloc = std::move(stBloc);
        return true;
    }
    // The readers only say that they failed. The generation and wReserve of the file's own header
    // decide which message the user gets.
    const stENTETEBINAIRE& stEntete = stGetEntete();
    const int nProgramme = stENTETEBINAIRE::nGENERATION, nFichier = stEntete.nGeneration;
    if (stEntete.wReserve == 0 && nFichier == nProgramme) return bEchec(nMSG_ENTETE, sGetNom()); // it was cut off
    if (stEntete.wReserve == 0) return bEchec(nMSG_VERSION, sGetNom(), nProgramme, nFichier);
    return bEchec(nMSG_VERSION_MINEURE, sGetNom(), nProgramme, nFichier, stEntete.wReserve);
}

// Notes the two numbers for developers and fails; bLitBlocVersion makes the record.
bool CEltProjetFile::bRefuseVersion(DWORD dwAttendue, DWORD dwLue)
{
    m_sTechnique = sFormate(u"##(CEltProjetFile)-Version entete majeure attendu=<%u>, Version entete majeure lu=<%u>##",
                            dwAttendue, dwLue);
    return false;
}

bool CEltProjetFile::bLitDescription(stBLOC& st)
{
    ULONGLONG ullParties = 0, ullEntrees = 0;
    // The link was read with the chain, so reading starts 8 bytes into the block and goes on field
    // after field; the order of these calls is the layout of the file.
    if (!bLitOctetsA(st.ullPosition + sizeof(ULONGLONG), &st.dwEntete, sizeof st.dwEntete)) return false;
    if (!bLitOctets(&st.dwVersion, sizeof st.dwVersion)) return false;
    const WORD wMajeure = HIWORD(st.dwVersion), wMineure = LOWORD(st.dwVersion);
    if (wMajeure == 0) return bRefuseVersion(HIWORD(dwVERSION_BLOC), wMajeure);
    if (!bLitOctets(&ullParties, sizeof ullParties) || !bLitOctets(&ullEntrees, sizeof ullEntrees)) return false;
    // That is right behind the fixed fields: 8 + 4 + 4 + 8 + 8 = 32.
    if (wMajeure == 1) ullParties = 32; // whatever the field says
    // Versions 1.0 and 2.0 lack the fields that follow; 1.1, 2.1 and 3.0 have them. The first is
    // the lowest block version a reader must know, and a higher one than ours stops the reading
    // before the rest is interpreted.
    if (wMajeure > 2 || wMineure > 0) {
        DWORD dwLecteur = 0;
        if (!bLitOctets(&dwLecteur, sizeof dwLecteur)) return false;
        if (dwLecteur > dwVERSION_BLOC) return bRefuseVersion(dwVERSION_BLOC, dwLecteur);
        char szBuild[stREDACTEUR::nTAILLE_BUILD];
        if (!bLitOctets(st.stRedacteur.tabVersion.data(), sizeof st.stRedacteur.tabVersion)) return false;
        if (!bLitOctets(szBuild, sizeof szBuild)) return false;
        // Without a terminator in its last byte the build text is left empty, as the conversion is
        // given no length and would run past the buffer.
        if (szBuild[stREDACTEUR::nTAILLE_BUILD - 1] == 0)
            nConvertit1252(szBuild, -1, st.stRedacteur.szBuild, stREDACTEUR::nTAILLE_BUILD);
    }
    // Both offsets count from the start of the block. They are checked before they are added, so
    // the sums stay within the file.
    if (!bResteOctets(st.ullPosition, ullParties) || !bResteOctets(st.ullPosition, ullEntrees)) return false;
    st.ullNbParties = st.ullPosition + ullParties;
    // 0 is kept as it is: it means that there is no table of entries, and bLitEntrees then
    // succeeds with none.
    st.ullEntrees = ullEntrees ? st.ullPosition + ullEntrees : 0;
    return true;
}

bool CEltProjetFile::bLitParties(stBLOC& st)
{
    constexpr WORD wAVEC_INFORMATIONS = 10;
    DWORD dwNombre = 0;
    CKXBuffer clTable;
    // A version without parts is refused.
    if (!bLitOctetsA(st.ullNbParties, &dwNombre, sizeof dwNombre) || dwNombre == 0) return false;
    // The table follows its count directly: one byte of kind and four of size for each part.
    if (!bLitTable(clTable, ULONGLONG{5} * dwNombre)) return false;
    st.tabParties.resize(dwNombre);
    for (stPARTIE& stPartie : st.tabParties) {
        stPartie.nGenre = clTable.nLitOctet();
        clTable.LitEntier(stPartie.dwTaille);
    }
    if (HIWORD(st.dwVersion) < wAVEC_INFORMATIONS) return true;
    // From major version 10 on, a second table of the same count follows the first, with 4 bytes
    // of mode and 4 of prefix for each part.
    if (!bLitTable(clTable, ULONGLONG{8} * dwNombre)) return false;
    for (stPARTIE& stPartie : st.tabParties) clTable.LitEntier(stPartie.dwMode).LitEntier(stPartie.dwPrefixe);
    return true;
}

bool CEltProjetFile::bLitEntrees(stBLOC& st)
{
    constexpr DWORD dwNOMS_8BITS = 0x000C0000; // the last version that has them
    if (!st.ullEntrees) return true;
    DWORD tabTete[2] = {}; // the size of a record, and their number
    if (!bLitOctetsA(st.ullEntrees, tabTete, sizeof tabTete)) return false;
    // Version 12.0 still has records of 277 bytes; 12.1 and 13.0 have those of 538.
    const bool bAnciennes = st.dwVersion <= dwNOMS_8BITS;
    const DWORD dwEntree = bAnciennes ? stENTREENOMMEE::dwTAILLE_ANCIENNE : stENTREENOMMEE::dwTAILLE;
    CKXBuffer clTable;
    if (!bLitTable(clTable, ULONGLONG{dwEntree} * tabTete[1])) return false;
    st.tabEntrees.resize(tabTete[1]);
    for (stENTREENOMMEE& stEntree : st.tabEntrees) stEntree.Lit(clTable, bAnciennes);
    return true;
}

int CEltProjetFile::nGetNbVersions()
{
    std::vector<ULONGLONG> tabPositions;
    return bLitChaineVersions(m_ullPremierBloc, tabPositions) ? static_cast<int>(tabPositions.size()) : 0;
}

// Walks the chain in the file again at each call, which moves the stream. A broken chain gives 0,
// like an absent version.
ULONGLONG CEltProjetFile::nGetPositionVersion(int nVersion)
{
    std::vector<ULONGLONG> tabPositions;
    if (!bLitChaineVersions(m_ullPremierBloc, tabPositions)) return 0;
    const int nDerniere = static_cast<int>(tabPositions.size());
    if (nVersion == 0) nVersion = nDerniere;
    return nVersion > 0 && nVersion <= nDerniere ? tabPositions[nDerniere - nVersion] : 0;
}

// ---- Parts ---------------------------------------------------------------------------------------------------

ULONGLONG CEltProjetFile::nGetPositionPartie(int nPartie) const
{
    // The header length doesn't count the link, hence the 8 bytes more. With a block at 100, a
    // header of 60 and parts of 20 and 30 bytes, part 1 starts at 188 and part 2 would start at
    // 218.
    ULONGLONG ullPosition = m_stBloc.ullPosition + m_stBloc.dwEntete + sizeof(ULONGLONG);
    // The number of parts itself, or more, gives the position just after the last one.
    for (int i = 0; i < std::min(nPartie, nGetNbParties()); ++i) ullPosition += m_stBloc.tabParties[i].dwTaille;
    return ullPosition;
}

BYTE CEltProjetFile::nGetTypePartie(int n) const { return bPartie(n) ? m_stBloc.tabParties[n].nGenre : 0; }
DWORD CEltProjetFile::nGetModePartie(int n) const { return bPartie(n) ? m_stBloc.tabParties[n].dwMode : 0; }
DWORD CEltProjetFile::nGetPrefixePartie(int n) const { return bPartie(n) ? m_stBloc.tabParties[n].dwPrefixe : 0; }

// Compares the low four bits only, so a part of kind 0x13 answers to nature 3. The first match
// wins.
int CEltProjetFile::nChercheNaturePartie(BYTE nNature) const
{
    for (int i = 0; i < nGetNbParties(); ++i)
        if (nGetNaturePartie(i) == nNature) return i;
    return -1;
}

DWORD CEltProjetFile::nGetTaillePartie(int nPartie, int nElement)
{
    if (!bPartie(nPartie)) return 0;
    // The whole size is in memory; an item's size has to be read from the directory in the file.
    if (nElement == 0) return m_stBloc.tabParties[nPartie].dwTaille;
    DWORD dwTaille = 0;
    ULONGLONG ullPosition = 0;
    return bLocaliseSousPartie(nPartie, nElement, dwTaille, ullPosition) ? dwTaille : dwSANS_TAILLE;
}

// A part with items begins with four zero bytes, a 16-bit count, then an identifier and a size for
// each item. The list is emptied first and filled only once the table is read, so it is empty
// after a failure.
bool CEltProjetFile::bLitRepertoire(int nPartie, std::vector<stELEMENT>& tabElements)
{
    DWORD dwZero = 0;
    WORD wNombre = 0;
    CKXBuffer clTable;
    tabElements.clear();
    if (!bPartie(nPartie) || !(nGetTypePartie(nPartie) & nSOUS_PARTIES)) return false;
    if (!bLitOctetsA(nGetPositionPartie(nPartie), &dwZero, sizeof dwZero) || dwZero != 0) return false;
    if (!bLitOctets(&wNombre, sizeof wNombre) || !bLitTable(clTable, ULONGLONG{nELEMENT} * wNombre)) return false;
    tabElements.resize(wNombre);
    for (stELEMENT& st : tabElements) clTable.Lit16(st.wIdentifiant).LitEntier(st.dwTaille);
    return true;
}

bool CEltProjetFile::bLocaliseSousPartie(int nPartie, int nElement, DWORD& dwTaille, ULONGLONG& ullPosition)
{
    if (!bPartie(nPartie)) return false;
    ullPosition = nGetPositionPartie(nPartie);
    dwTaille = m_stBloc.tabParties[nPartie].dwTaille;
    // A part without items gives itself whole, whatever item was asked for. Item 0 of a part that
    // has items includes their directory.
    if (nElement == 0 || !(nGetTypePartie(nPartie) & nSOUS_PARTIES)) return true;

    std::vector<stELEMENT> tabElements;
    // An empty directory fails too, because the lines below need at least one element to fall back
    // on.
    if (!bLitRepertoire(nPartie, tabElements) || tabElements.empty()) return false;
    const int nNombre = static_cast<int>(tabElements.size());
    int nTrouve = 0;
    if (nElement < 0) {
        nTrouve = static_cast<int>(std::clamp<LONGLONG>(-LONGLONG{nElement} - 2, 0, nNombre - 1));
    } else {
        while (nTrouve < nNombre && tabElements[nTrouve].wIdentifiant != nElement) ++nTrouve;
        if (nTrouve == nNombre) nTrouve = 0;
    }
    // Skips the directory: the zero bytes and the count take 4 + 2 bytes, as much as one record,
    // hence the 1 added. The contents follow in the order of the records.
    ullPosition += nELEMENT * (ULONGLONG{1} + nNombre);
    for (int i = 0; i < nTrouve; ++i) ullPosition += tabElements[i].dwTaille;
    dwTaille = tabElements[nTrouve].dwTaille;
    return true;
}

int CEltProjetFile::nGetNbSousParties(int nPartie)
{
    std::vector<stELEMENT> tabElements;
    // The result can be ignored, as a directory that can't be read leaves the list empty and the
    // count 0.
    bLitRepertoire(nPartie, tabElements);
    return static_cast<int>(tabElements.size());
}

bool CEltProjetFile::bGetIdSousParties(int nPartie, std::vector<WORD>& tabIdentifiants)
{
    std::vector<stELEMENT> tabElements;
    const bool bLu = bLitRepertoire(nPartie, tabElements);
    tabIdentifiants.clear();
    for (const stELEMENT& st : tabElements) tabIdentifiants.push_back(st.wIdentifiant);
    return bLu;
}

bool CEltProjetFile::bLitPartie(int nPartie, CKXBuffer& clBuffer, int nElement)
{
    DWORD dwTaille = 0;
    ULONGLONG ullPosition = 0;
    if (!bLocaliseSousPartie(nPartie, nElement, dwTaille, ullPosition)) return bEchec(nMSG_PARTIE, nPartie);
    return bLitContenu(ullPosition, dwTaille, clBuffer, nPartie);
}

bool CEltProjetFile::bLitPartieBrute(int nPartie, CSimpleBuffer& clBloc)
{
    const DWORD dwTaille = nGetTaillePartie(nPartie);
    // The size is checked against the file before SetSize makes room for it.
    if (!bPartie(nPartie) || !bResteOctets(nGetPositionPartie(nPartie), dwTaille)) return bEchec(nMSG_PARTIE, nPartie);
    clBloc.SetSize(dwTaille);
    return bLitOctetsA(nGetPositionPartie(nPartie), clBloc.pGetDonnees(), dwTaille) || bEchec(nMSG_PARTIE, nPartie);
}

// ---- Named entries -------------------------------------------------------------------------------------------

ULONGLONG CEltProjetFile::nGetPositionEntree(int nEntree) const
{
    // Offsets count from the table of entries, not from the block. An unknown entry gives 0.
    return bEntree(nEntree) ? m_stBloc.ullEntrees + m_stBloc.tabEntrees[nEntree].ullDecalage : 0;
}

int CEltProjetFile::nChercheEntree(const char16_t* pszNom) const
{
    for (int i = 0; i < nGetNbEntrees(); ++i)
        if (nCompareChaine(m_stBloc.tabEntrees[i].szNom, pszNom, COMPARE_SANS_CASSE | COMPARE_SANS_ACCENT) == 0)
            return i;
    return -1;
}

void CEltProjetFile::GetNomEntree(int nEntree, CXYString& sNom) const
{
    sNom.nAffecte(bEntree(nEntree) ? m_stBloc.tabEntrees[nEntree].szNom : nullptr);
}

bool CEltProjetFile::bLitEntree(int nEntree, CKXBuffer& clBuffer)
{
    if (!bEntree(nEntree)) return bEchec(nMSG_PARTIE, nEntree);
    return bLitContenu(nGetPositionEntree(nEntree), m_stBloc.tabEntrees[nEntree].dwTaille, clBuffer, nEntree);
}

bool CEltProjetFile::bLitEntreeParNom(const char16_t* pszNom, CKXBuffer& clBuffer)
{
    // An absent name becomes entry -1, which bLitEntree refuses with an error record.
    return bLitEntree(nChercheEntree(pszNom), clBuffer);
}

bool CEltProjetFile::bSupprimeEntree(const char16_t* pszNom)
{
    const int nEntree = nChercheEntree(pszNom);
    if (nEntree < 0) return false;
    // The entries behind move down by one, so indexes obtained earlier no longer hold.
    m_stBloc.tabEntrees.erase(m_stBloc.tabEntrees.begin() + nEntree);
    // Keeps the rule of stBLOC that a version without entries has 0 as the position of its table.
    if (m_stBloc.tabEntrees.empty()) m_stBloc.ullEntrees = 0;
    return true;
}

bool CEltProjetFile::bRenommeEntree(const char16_t* pszAncien, const char16_t* pszNouveau)
{
    const int nEntree = nChercheEntree(pszAncien);
    // A new name that already matches an entry is refused: nChercheEntree stops at the first
    // match, and the second entry could not be reached by name.
    if (nEntree < 0 || nChercheEntree(pszNouveau) >= 0) return false;
    nCopieChaineCapacite(m_stBloc.tabEntrees[nEntree].szNom, nTAILLE_CHEMIN, pszNouveau);
    return true;
}
