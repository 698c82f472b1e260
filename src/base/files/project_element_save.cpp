#include "base/buffers/serialisation_buffer.h"
#include "base/errors/error_records.h"
#include "base/files/file_system_operations.h"
#include "base/files/project_element_file.h"
#include "base/files/project_element_format.h"
#include "base/files/stream_window.h"
#include "base/text/text_helpers.h"

#include <algorithm>

namespace {
constexpr DWORD dwLECTEUR_MINIMAL = 0x00138000;
constexpr WORD tabPROGRAMME[] = {25, 0, 173, 102, 0};
constexpr BYTE nNON_ECRIT = 0xFF;

// Offsets in a version block.
constexpr ULONGLONG ullTABLE_ENTREES = 24, ullNB_PARTIES = 57;

// How a buffer stores its content: two bits for its compression, one for its scrambling.
DWORD nModeStockageBuffer(const CKXBuffer& clBuffer)
{
    const int nCompression = clBuffer.nGetCompression();
    const DWORD dwCompression = nCompression == 1 || nCompression == 2 ? nCompression : 0;
    return dwCompression | (clBuffer.bEstCrypte() ? 0x10 : 0);
}
} // namespace

// ---- Where a save goes ---------------------------------------------------------------------------------------

int CEltProjetFile::Ouvre(const char16_t* pszChemin, DWORD dwAcces, DWORD dwPartage, DWORD dwCreation,
                          DWORD dwAttributs, BOOL* pbCree)
{
    m_dwPartage = dwPartage;
    m_dwAttributs = dwAttributs;
    m_bEntier = m_bRatee = m_bProtege = false;
    if (dwCreation != CREATE_ALWAYS || (pGetFlux() && !bFluxCree()) || !bFichierExiste(pszChemin))
        return CKXFileBinary::Ouvre(pszChemin, dwAcces, dwPartage, dwCreation, dwAttributs, pbCree);
    // What is there stays until the new content is whole.
    if (!CKXFileBinary::Ouvre(pszChemin, dwAcces, dwPartage, OPEN_EXISTING, dwAttributs)) return 0;
    if (pbCree) *pbCree = TRUE;
    if (bEcritAilleurs(0) && nFixeFin(0, 0)) return 1;
    Ferme();
    return 0;
}

void CEltProjetFile::Ferme()
{
    bRemplaceOriginal();
    m_stBloc = {};
    CKXFileBinary::Ferme();
}

const char16_t* CEltProjetFile::sGetNom() const
{
    return m_clOriginal ? m_clOriginal->sGetNom() : CKXFileBinary::sGetNom();
}

// Goes on in a file beside, which begins with the first bytes of this one. A stream that isn't a file of the disk is
// written in place.
bool CEltProjetFile::bEcritAilleurs(ULONGLONG ullConserve)
{
    const CTReference<IXStream> clFlux(pGetFlux());
    if (m_clOriginal || !bFluxCree() || !clFlux->pCastCDiskFile()) return true;
    const bool bCree = m_clRemplacant.bCree(clFlux->sGetNom());
    const CTReference<IXStream> clNouveau(m_clRemplacant.pGetFlux());
    if (bCree && clFlux->nPositionne(0, nORIGINE_DEBUT) &&
        clFlux->nCopieDepuis(clNouveau.pclGet(), static_cast<LONGLONG>(ullConserve)))
    {
        m_clOriginal = clFlux;
        RemplaceFlux(clNouveau);
        return true;
    }
    if (clNouveau->pGetErreur()->bErreur()) *pGetErreur() = *clNouveau->pGetErreur();
    m_clRemplacant.Abandonne();
    return false;
}

// Ends the writing beside: a whole element takes the place of the original, anything less goes.
bool CEltProjetFile::bRemplaceOriginal()
{
    if (!m_clOriginal) return true;
    const CXError clErreur(*pGetErreur());
    RemplaceFlux(std::exchange(m_clOriginal, nullptr));
    pGetFlux()->Ferme();
    *pGetErreur() = clErreur;
    if (m_bEntier) return m_clRemplacant.bTermine(pGetErreur());
    m_clRemplacant.Abandonne();
    return false;
}

bool CEltProjetFile::bTermineEcriture()
{
    if (!m_clOriginal) return true;
    const DWORD dwAcces = m_clOriginal->nGetAcces();
    return bRemplaceOriginal() && pGetFlux()->nReouvre(dwAcces, m_dwPartage, OPEN_EXISTING, m_dwAttributs);
}

// Called before anything of a whole element changes.
bool CEltProjetFile::bDebuteChangement(ULONGLONG ullConserve)
{
    if (m_bEntier) {
        if (!bTermineEcriture()) return false;
        m_bProtege = true;
    }
    m_bEntier = m_bRatee = false;
    return !m_bProtege || bEcritAilleurs(ullConserve);
}

// The element is whole once its last part, or its last entry, is written and nothing failed before.
bool CEltProjetFile::bNoteResultat(bool bReussi, bool bDernier)
{
    if (!bReussi) m_bRatee = true;
    m_bEntier = !m_bRatee && (m_bEntier || bDernier);
    return bReussi;
}

bool CEltProjetFile::bEcritOctets(ULONGLONG ullPosition, const void* pOctets, DWORD dwTaille)
{
    DWORD dwEcrits = 0;
    return nEcritA(ullPosition, pOctets, dwTaille, &dwEcrits) && dwEcrits == dwTaille;
}

bool CEltProjetFile::bDeplaceOctets(ULONGLONG ullSource, ULONGLONG ullDestination, ULONGLONG ullTaille)
{
    std::vector<BYTE> tabBloc(std::min<ULONGLONG>(ullTaille, 65536));
    for (ULONGLONG ullFait = 0; ullFait < ullTaille;) {
        const auto dwBloc = static_cast<DWORD>(std::min<ULONGLONG>(ullTaille - ullFait, tabBloc.size()));
        if (!bLitOctetsA(ullSource + ullFait, tabBloc.data(), dwBloc)) return false;
        if (!bEcritOctets(ullDestination + ullFait, tabBloc.data(), dwBloc)) return false;
        ullFait += dwBloc;
    }
    return true;
}

// ---- Headers -------------------------------------------------------------------------------------------------

bool CEltProjetFile::bEcritEntete(ULONGLONG& ullPosition)
{
    if (!CKXFileBinary::bEcritEntete(ullPosition)) return false;
    m_dwCompteur = 1;
    if (!bEcritOctets(ullPosition, &m_dwCompteur, sizeof m_dwCompteur)) return bEchec(nMSG_ECRITURE, sGetNom());
    m_ullPremierBloc = ullPosition + sizeof m_dwCompteur;
    return bEcritBlocVersion(m_ullPremierBloc);
}

// The tables go out as they are. In memory nothing counts as written any more.
bool CEltProjetFile::bEcritBlocVersion(ULONGLONG ullPosition)
{
    const auto dwNombre = static_cast<DWORD>(nGetNbParties());
    const ULONGLONG ullNul = 0;
    m_stBloc.ullPosition = ullPosition;
    m_stBloc.ullNbParties = ullPosition + ullNB_PARTIES;
    m_stBloc.ullEntrees = 0;
    m_stBloc.dwEntete = 53 + 13 * dwNombre;
    m_stBloc.dwVersion = dwVERSION_BLOC;
    m_stBloc.tabEntrees.clear();
    std::copy(std::begin(tabPROGRAMME), std::end(tabPROGRAMME), m_stBloc.stRedacteur.tabVersion.begin());
    nCopieChaineCapacite(m_stBloc.stRedacteur.szBuild, stREDACTEUR::nTAILLE_BUILD, pszGetNumeroBuild());

    char szBuild[stREDACTEUR::nTAILLE_BUILD] = {};
    s8Bits(m_stBloc.stRedacteur.szBuild, 1252).copy(szBuild, stREDACTEUR::nTAILLE_BUILD - 1);
    CKXBuffer clBloc;
    clBloc.Ecrit(&ullNul, sizeof ullNul).EcritEntier(m_stBloc.dwEntete).EcritEntier(dwVERSION_BLOC);
    clBloc.Ecrit(&ullNB_PARTIES, sizeof ullNB_PARTIES).Ecrit(&ullNul, sizeof ullNul).EcritEntier(dwLECTEUR_MINIMAL);
    clBloc.Ecrit(tabPROGRAMME, sizeof tabPROGRAMME).Ecrit(szBuild, sizeof szBuild).EcritEntier(dwNombre);
    for (const stPARTIE& st : m_stBloc.tabParties) clBloc.pEcritOctet(st.nGenre).EcritEntier(st.dwTaille);
    for (const stPARTIE& st : m_stBloc.tabParties) clBloc.pEcritPaireEntiers(st.dwMode, st.dwPrefixe);
    for (stPARTIE& st : m_stBloc.tabParties) {
        st.nGenre = nNON_ECRIT;
        st.dwTaille = st.dwMode = st.dwPrefixe = dwSANS_TAILLE;
        st.wEcrits = 0;
    }
    return bEcritOctets(ullPosition, clBloc.pGetDonnees(), clBloc.nGetTailleActuelle());
}

bool CEltProjetFile::bEcritDebutFichier(bool bAvecEntete)
{
    ++m_dwCompteur;
    const auto dwEntete = static_cast<DWORD>(m_ullPremierBloc - sizeof m_dwCompteur);
    if (!bEcritOctets(dwEntete, &m_dwCompteur, sizeof m_dwCompteur)) return false;
    if (!bAvecEntete && !bForceEcritureEntete() && stGetEntete().dwType == nGetType()) return true;
    ULONGLONG ullPosition = 0;
    if (!CKXFileBinary::bEcritEntete(ullPosition)) return false;
    // A longer header keeps its length: what follows it hasn't moved.
    constexpr ULONGLONG ullTAILLE_ENTETE = 4;
    if (ullPosition != dwEntete && !bEcritOctets(ullTAILLE_ENTETE, &dwEntete, sizeof dwEntete)) return false;
    ApresEcritureEntete();
    return true;
}

bool CEltProjetFile::bDebutEcriture()
{
    const ULONGLONG ullBloc = m_stBloc.ullPosition;
    return bDebuteChangement(ullBloc) && bEcritDebutFichier(HIWORD(m_stBloc.dwVersion) != HIWORD(dwVERSION_BLOC)) &&
           bEcritBlocVersion(ullBloc) && nFixeFin(static_cast<LONGLONG>(nGetPositionPartie(0)), 0);
}

// ---- Parts ---------------------------------------------------------------------------------------------------

void CEltProjetFile::FixeNbParties(int nNombre)
{
    m_stBloc.tabParties.resize(std::max(nNombre, 0));
    for (stPARTIE& st : m_stBloc.tabParties) st.wCapacite = st.wEcrits = 0;
}

void CEltProjetFile::DecritPartie(int nPartie, BYTE nGenre, WORD wCapacite, DWORD dwMode, DWORD dwPrefixe)
{
    if (!bPartie(nPartie)) return;
    stPARTIE& st = m_stBloc.tabParties[nPartie];
    st.nGenre = nGenre;
    st.dwMode = dwMode;
    st.dwPrefixe = dwPrefixe;
    st.wCapacite = wCapacite;
    st.wEcrits = 0;
}

bool CEltProjetFile::bEcritPartie(int nPartie, CKXBuffer& clBuffer, int nElement)
{
    if (!bPartie(nPartie)) return false;
    const bool bPret = nPartie == 0 ? bDebutEcriture() : bPoursuitEcriture();
    return bNoteResultat(bPret && bEcritContenuPartie(nPartie, clBuffer, nElement), nPartie == nGetNbParties() - 1);
}

// Something more is written to an element that may be whole already.
bool CEltProjetFile::bPoursuitEcriture()
{
    if (m_clOriginal || !m_bProtege) return true;
    return bEcritAilleurs(static_cast<ULONGLONG>(std::max<LONGLONG>(nGetTaille(), 0)));
}

bool CEltProjetFile::bToutEcrit(int nNombre) const
{
    const auto itDebut = m_stBloc.tabParties.begin();
    return std::none_of(itDebut, itDebut + nNombre, [](const stPARTIE& st) { return st.dwTaille == dwSANS_TAILLE; });
}

bool CEltProjetFile::bEcritContenuPartie(int nPartie, CKXBuffer& clBuffer, int nElement)
{
    if (!bToutEcrit(nPartie)) return false; // the place of this part isn't known yet
    stPARTIE& st = m_stBloc.tabParties[nPartie];
    ULONGLONG ullContenu = nGetPositionPartie(nPartie);
    const DWORD dwTaille = clBuffer.nChargeToutEtTaille();
    // A kind given before the save is forgotten; that there are items is not. Part 0 never has any.
    if (st.nGenre == nNON_ECRIT) st.nGenre = nPartie > 0 && nElement != 0 && st.wCapacite > 0 ? nSOUS_PARTIES : 0;
    if (nElement != 0 && (st.nGenre & nSOUS_PARTIES)) {
        const ULONGLONG ullPartie = ullContenu;
        if (!bAjouteElement(st, ullPartie, static_cast<WORD>(nElement), dwTaille)) return false;
        ullContenu += st.dwTaille - dwTaille;
    } else {
        st.dwTaille = dwTaille;
    }
    st.dwMode = nModeStockageBuffer(clBuffer);
    st.dwPrefixe = clBuffer.nGetPrefixeClair();
    return bEcritDescriptionPartie(nPartie) && clBuffer.bEcritDansFluxPosition(*this, ullContenu);
}

// Takes the next place of the part's directory, which the first item writes.
bool CEltProjetFile::bAjouteElement(stPARTIE& st, ULONGLONG ullPartie, WORD wIdentifiant, DWORD dwTaille)
{
    if (st.wEcrits >= st.wCapacite) return false;
    CKXBuffer clRepertoire;
    if (st.wEcrits == 0) {
        st.dwTaille = nELEMENT * (st.wCapacite + 1u);
        clRepertoire.EcritEntier(0u).Ecrit16(st.wCapacite);
        clRepertoire.FixeTaille(st.dwTaille);
        if (!bEcritOctets(ullPartie, clRepertoire.pGetDonnees(), st.dwTaille)) return false;
    }
    if (dwTaille >= dwSANS_TAILLE - st.dwTaille) return false;
    CKXBuffer clElement;
    clElement.Ecrit16(wIdentifiant).EcritEntier(dwTaille);
    ++st.wEcrits;
    st.dwTaille += dwTaille;
    return bEcritOctets(ullPartie + nELEMENT * ULONGLONG{st.wEcrits}, clElement.pGetDonnees(), nELEMENT);
}

bool CEltProjetFile::bEcritDescriptionPartie(int nPartie)
{
    constexpr DWORD dwPARTIE = 5, dwINFORMATION = 8;
    const stPARTIE& st = m_stBloc.tabParties[nPartie];
    const ULONGLONG ullTable = m_stBloc.ullNbParties + sizeof(DWORD);
    const ULONGLONG ullInformations = ullTable + dwPARTIE * static_cast<ULONGLONG>(nGetNbParties());
    CKXBuffer clPartie, clInformation;
    clPartie.pEcritOctet(st.nGenre).EcritEntier(st.dwTaille);
    clInformation.pEcritPaireEntiers(st.dwMode, st.dwPrefixe);
    return bEcritOctets(ullTable + dwPARTIE * nPartie, clPartie.pGetDonnees(), dwPARTIE) &&
           bEcritOctets(ullInformations + dwINFORMATION * nPartie, clInformation.pGetDonnees(), dwINFORMATION);
}

// ---- Versions ------------------------------------------------------------------------------------------------

bool CEltProjetFile::bCreeNouvelleVersion()
{
    const ULONGLONG ullDerniere = nGetPositionVersion(0);
    const LONGLONG llFin = nGetTaille();
    if (!ullDerniere || llFin < 0) return false;
    if (m_stBloc.ullPosition != ullDerniere && !bLitBlocVersion(ullDerniere)) return false;
    if (!bDebuteChangement(static_cast<ULONGLONG>(llFin))) return false;

    const stBLOC stAncien = m_stBloc;
    const ULONGLONG ullSource = nGetPositionPartie(0);
    const ULONGLONG ullTaille = nGetPositionPartie(nGetNbParties()) - ullSource;
    const ULONGLONG ullLien = static_cast<ULONGLONG>(llFin) - ullDerniere;
    const bool bCree = bEcritBlocVersion(static_cast<ULONGLONG>(llFin)) && bEcritDebutFichier(false) &&
                       bDeplaceOctets(ullSource, nGetPositionPartie(0), ullTaille) &&
                       bEcritOctets(ullDerniere, &ullLien, sizeof ullLien);
    if (bCree) {
        m_stBloc.tabParties = stAncien.tabParties;
        m_nVersion = 0;
    } else {
        m_stBloc = stAncien;
    }
    return bNoteResultat(bCree, true);
}

bool CEltProjetFile::bSupprimeVersion(int nVersion)
{
    const int nNombre = nGetNbVersions();
    if (nVersion == 0) nVersion = nNombre;
    const ULONGLONG ullPosition = nGetPositionVersion(nVersion);
    if (!ullPosition || nNombre <= 1) return false;
    const int nCourante = m_nVersion ? m_nVersion : nNombre;
    const ULONGLONG ullCourante = m_stBloc.ullPosition;
    if (!bDebuteChangement(static_cast<ULONGLONG>(nGetTaille()))) return false;

    ULONGLONG ullLien = 0, ullLue = ullCourante;
    bool bSupprime = bLitOctetsA(ullPosition, &ullLien, sizeof ullLien);
    if (ullLien) {
        const auto ullFin = static_cast<ULONGLONG>(nGetTaille());
        const ULONGLONG ullSuite = ullPosition + ullLien;
        bSupprime = bSupprime && bDeplaceOctets(ullSuite, ullPosition, ullFin - ullSuite) &&
                    nFixeFin(static_cast<LONGLONG>(ullFin - ullLien), 0);
        if (ullCourante > ullPosition) ullLue -= ullLien;
    } else {
        const ULONGLONG ullPrecedente = nGetPositionVersion(nVersion - 1);
        bSupprime = bSupprime && ullPrecedente && bEcritOctets(ullPrecedente, &ullLien, sizeof ullLien) &&
                    nFixeFin(static_cast<LONGLONG>(ullPosition), 0);
        if (ullCourante == ullPosition) ullLue = ullPrecedente;
    }
    // The current version is the same as before, or the one that took its place.
    bSupprime = bSupprime && bLitBlocVersion(ullLue);
    if (bSupprime) m_nVersion = nCourante > nVersion ? nCourante - 1 : std::min(nCourante, nNombre - 1);
    return bNoteResultat(bSupprime, true);
}

// ---- Named entries -------------------------------------------------------------------------------------------

void CEltProjetFile::FixeNbEntrees(int nNombre) { m_stBloc.tabEntrees.assign(std::max(nNombre, 0), {}); }

// The first entry places the table behind the parts; each further one follows the one before it.
bool CEltProjetFile::bPrepareEntree(int nEntree, const char16_t* pszNom)
{
    if (!bToutEcrit(nGetNbParties()) || !bPoursuitEcriture()) return false;
    stENTREENOMMEE& st = m_stBloc.tabEntrees[nEntree];
    st = {};
    nCopieChaineCapacite(st.szNom, nTAILLE_CHEMIN, pszNom);
    if (nEntree > 0) {
        const stENTREENOMMEE& stAvant = m_stBloc.tabEntrees[nEntree - 1];
        st.ullDecalage = stAvant.ullDecalage + stAvant.dwTaille;
        return stAvant.ullDecalage != 0;
    }
    ULONGLONG ullLien = 0;
    if (!bLitOctetsA(m_stBloc.ullPosition, &ullLien, sizeof ullLien) || ullLien) return false; // a version follows
    m_bEntier = false;
    m_stBloc.ullEntrees = nGetPositionPartie(nGetNbParties());
    const ULONGLONG ullDecalage = m_stBloc.ullEntrees - m_stBloc.ullPosition;
    const DWORD tabTete[] = {stENTREENOMMEE::dwTAILLE, static_cast<DWORD>(nGetNbEntrees())};
    st.ullDecalage = sizeof tabTete + ULONGLONG{tabTete[0]} * tabTete[1];
    return nFixeFin(static_cast<LONGLONG>(m_stBloc.ullEntrees), 0) &&
           bEcritOctets(m_stBloc.ullPosition + ullTABLE_ENTREES, &ullDecalage, sizeof ullDecalage) &&
           bEcritOctets(m_stBloc.ullEntrees, tabTete, sizeof tabTete);
}

bool CEltProjetFile::bEcritDescriptionEntree(int nEntree)
{
    CKXBuffer clEntree;
    m_stBloc.tabEntrees[nEntree].Ecrit(clEntree);
    const ULONGLONG ullTable = m_stBloc.ullEntrees + 2 * sizeof(DWORD);
    return bEcritOctets(ullTable + ULONGLONG{stENTREENOMMEE::dwTAILLE} * nEntree, clEntree.pGetDonnees(),
                        stENTREENOMMEE::dwTAILLE);
}

bool CEltProjetFile::bEcritEntree(int nEntree, CKXBuffer& clBuffer, const char16_t* pszNom)
{
    if (!bEntree(nEntree)) return false;
    bool bEcrit = bPrepareEntree(nEntree, pszNom);
    m_stBloc.tabEntrees[nEntree].dwTaille = clBuffer.nChargeToutEtTaille();
    bEcrit = bEcrit && bEcritDescriptionEntree(nEntree) &&
             clBuffer.bEcritDansFluxPosition(*this, nGetPositionEntree(nEntree));
    return bNoteResultat(bEcrit, nEntree == nGetNbEntrees() - 1);
}

CTReference<IXStream> CEltProjetFile::pOuvreEntree(int nEntree, const char16_t* pszNom)
{
    if (!bEntree(nEntree)) return nullptr;
    if (!bNoteResultat(bPrepareEntree(nEntree, pszNom) && bEcritDescriptionEntree(nEntree), false)) return nullptr;
    const CTReference<IXStream> clFlux(new CXStreamOffset(pGetFlux(), nGetPositionEntree(nEntree)));
    return clFlux->nPositionne(0, nORIGINE_DEBUT) ? clFlux : nullptr;
}

bool CEltProjetFile::bFermeEntree(int nEntree, CTReference<IXStream> clFlux)
{
    if (!bEntree(nEntree) || !clFlux) return false;
    const LONGLONG llTaille = clFlux->nGetTaille();
    const bool bConnue = llTaille >= 0 && llTaille < dwSANS_TAILLE;
    if (bConnue) m_stBloc.tabEntrees[nEntree].dwTaille = static_cast<DWORD>(llTaille);
    return bNoteResultat(bConnue && bEcritDescriptionEntree(nEntree), nEntree == nGetNbEntrees() - 1);
}
