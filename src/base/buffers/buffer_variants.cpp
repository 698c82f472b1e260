/*
 * Builds and reads two layouts on top of the serialisation buffers, and sets the kind of a frame.
 * Named parameters are gathered first, then written as sized blocks into a private buffer and
 * copied into shared memory in one go. A table's custom part travels behind the table's own value,
 * closed by that value's length and a marker, so that a reader starts from the end and finds the
 * border. A value without the marker counts as the table's own from end to end.
 */
#include "base/buffers/buffer_variants.h"

#include "platform/live/interface/appearance.h"

#include <string_view>

// ---- Parameters for another process --------------------------------------------------------------------------------

CKXBufferMark& CBlocParametresPartage::pAjouteParametre(const char16_t* pszNom, DWORD nNumero)
{
    // Each parameter is allocated by itself, so the reference handed out stays valid when later
    // additions make the list grow.
    m_tabParametres.push_back(std::make_unique<stPARAMETRE>());
    stPARAMETRE& stParametre = *m_tabParametres.back();
    stParametre.sNom = pszNom;
    stParametre.nNumero = nNumero;
    return stParametre.clOctets;
}

void CBlocParametresPartage::EcritParametre(stPARAMETRE& stParametre, CKXBuffer& clTampon)
{
    // Each parameter is a sized block of its own: name, number, count of bytes, bytes. What
    // opening the block returns must go back to the call that closes it.
    const DWORD nBloc = clTampon.nDebutBlocTaille();
    const DWORD nOctets = stParametre.clOctets.nGetTaille();
    clTampon.EcritTexte(stParametre.sNom).EcritEntier(stParametre.nNumero).EcritEntier(nOctets);
    clTampon.CopieDepuisCurseur(stParametre.clOctets, nOctets);
    clTampon.nFinBlocTaille(nBloc);
}

bool CBlocParametresPartage::bPublie(const char16_t* pszNom)
{
    CKXBuffer clTampon;
    clTampon.EcritEnteteBloc(1, 1);
    const DWORD nChemins = clTampon.nDebutBlocTaille();
    clTampon.EcritTexte(m_clChemin1).EcritTexte(m_clChemin2);
    clTampon.nFinBlocTaille(nChemins);

    const DWORD nParametres = clTampon.nDebutBlocTaille();
    clTampon.EcritEntier(static_cast<DWORD>(m_tabParametres.size()));
    for (const auto& pstParametre : m_tabParametres) EcritParametre(*pstParametre, clTampon);
    clTampon.nFinBlocTaille(nParametres);

    // The shared block can't grow, so everything is written privately first to learn its size.
    // Publishing again closes the block of the time before, even if the new one then fails.
    const DWORD nTaille = clTampon.nGetTaille();
    if (!m_clMemoire.bCree(pszNom, nTaille)) return false;
    clTampon.nLit(m_clMemoire.pGetDonnees(), nTaille);
    return true;
}

// ---- Custom part of a table ----------------------------------------------------------------------------------------

namespace {
// Ends a value that a custom part follows, with its zero.
constexpr std::string_view s_sMarque("\b\b\bPartiePersoTableBase\b\b\b", 27);
// 27 bytes of marker and 4 of length make 31 bytes at the end.
constexpr DWORD s_nFinValeur = s_sMarque.size() + sizeof(DWORD);
constexpr DWORD s_nVersionPartie = 1, s_nNiveauPartie = 1;
} // namespace

int nTrouveFinPartiePerso(const CSimpleBuffer& clValeur)
{
    const DWORD nTaille = clValeur.nGetTaille();
    // Also keeps the subtraction below from wrapping for short values.
    if (nTaille <= s_nFinValeur) return -1;
    const BYTE* pFin = clValeur.pGetDonnees() + nTaille - s_nFinValeur;
    if (std::memcmp(pFin + sizeof(DWORD), s_sMarque.data(), s_sMarque.size()) != 0) return -1;
    DWORD nPropre;
    std::memcpy(&nPropre, pFin, sizeof(nPropre));
    // With 100 bytes of own value and 40 of custom block the total is 171; the stored 100 is
    // accepted because it doesn't exceed 171 - 31 = 140.
    return nPropre <= nTaille - s_nFinValeur ? static_cast<int>(nPropre) : -1;
}

bool SauvePartiePersoTable(IDonneesTable& clTable, CSimpleBuffer& clValeur)
{
    if (!clTable.bDonneValeur(clValeur)) return false;
    CSimpleBuffer clPartie;
    if (!clTable.bDonnePartiePerso(clPartie)) return true;

    CKXBufferMark clTampon;
    clTampon.Ecrit(clValeur.pGetDonnees(), clValeur.nGetTaille());
    clTampon.EcritEnteteBloc(s_nVersionPartie, s_nNiveauPartie);
    const DWORD nBloc = clTampon.nDebutBlocTaille();
    clTampon.EcritEntier(clPartie.nGetTaille()).Ecrit(clPartie.pGetDonnees(), clPartie.nGetTaille());
    clTampon.nFinBlocTaille(nBloc);
    // clValeur still holds only the table's own value here, so its size is the border to record.
    // It is replaced just afterwards.
    clTampon.EcritEntier(clValeur.nGetTaille()).Ecrit(s_sMarque.data(), s_sMarque.size());
    clValeur.Copie(clTampon.pGetDonnees(), clTampon.nGetTaille());
    return true;
}

bool RestaurePartiePersoTable(IDonneesTable& clTable, const CSimpleBuffer& clValeur)
{
    const int nPropre = nTrouveFinPartiePerso(clValeur);
    const DWORD nValeur = nPropre < 0 ? clValeur.nGetTaille() : static_cast<DWORD>(nPropre);
    // The own value goes first and decides the result; from here on, trouble with the custom part
    // still gives true. The table sees the caller's bytes without a copy, through an object that
    // ends with the call.
    if (!clTable.bReprendValeur(CSimpleBufferConveyorForSimpleBuffer(clValeur.pGetDonnees(), nValeur))) return false;
    if (nPropre < 0) return true;

    // The window leaves out the own value in front and the 31 bytes at the end.
    CKXBufferMarkOwnerMemory clTampon(clValeur.pGetDonnees() + nValeur, clValeur.nGetTaille() - nValeur - s_nFinValeur);
    if (clTampon.nLitEnteteBloc(s_nNiveauPartie, s_nVersionPartie) != 0) return true;
    clTampon.nLitTailleBloc();
    DWORD nPartie = 0;
    // The announced length is held against what is left before a view of that many bytes is made.
    if (clTampon.nLitEntierPartiel(nPartie) < sizeof(nPartie) || nPartie > clTampon.nGetReste()) return true;
    clTable.ReprendPartiePerso(
        CSimpleBufferConveyorForSimpleBuffer(clTampon.pGetDonnees() + clTampon.nGetPosition(), nPartie));
    return true;
}

// ---- Frames --------------------------------------------------------------------------------------------------------

void AppliqueEtatObjet(ICadre& clCadre, int nCode)
{
    constexpr int nSimple = 2, nRond = 31;
    // The old kind has to be asked for before the next call replaces it.
    if (nCode == nSimple && clCadre.nGetTypeCadre() == nRond) clCadre.FixeEpaisseur(1);
    clCadre.FixeTypeCadre(nCode);
}
