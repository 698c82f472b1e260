#include "base/buffers/serialisation_buffer.h"

#include "base/buffers/block_compressor.h"
#include "base/buffers/scrambler.h"
#include "base/host/host_services.h"
#include "base/text/shared_text.h"
#include "base/text/simple_heap_text.h"
#include "platform/mfc/cstring.h"
#include "platform/windows/text.h"

#include <algorithm>
#include <cstdlib>
#include <new>
#include <string_view>
#include <utility>

namespace {
constexpr DWORD s_nTailleLimite = 0x7FFFFF00;
constexpr DWORD s_nAgrandissementMax = 1 << 20;

constexpr DWORD s_nMarqueDebut = 0xF188CEFF, s_nMarqueFin = 0xE198EDFE;
constexpr DWORD s_nMarques = 12; // size of both marks and the length
constexpr UINT s_nPageTextes8 = 1252;

constexpr DWORD s_nEnteteBloc = 12;

DWORD nMot(const void* p)
{
    DWORD n;
    std::memcpy(&n, p, sizeof(n));
    return n;
}

// Without a host, or without the setting, the empty text.
std::u16string sCleParDefaut()
{
    char16_t szCle[MAX_PATH + 1] = {};
    IContexteThread* pclReglages = pGetContexteThreadCourant();
    if (!pclReglages || !pclReglages->bLitChaineSection(u"CleBuffer", szCle, MAX_PATH + 1, nullptr)) return {};
    return szCle;
}
} // namespace

// ---- Construction --------------------------------------------------------------------------------------------------

CKXBuffer::CKXBuffer(DWORD nTailleInitiale, DWORD nPas) : CKXBuffer(0, nTailleInitiale, nPas) {}

CKXBuffer::CKXBuffer(int nCompression, DWORD nTailleInitiale, DWORD nPas) : m_nPas(nPas), m_nCompression(nCompression)
{
    if (nTailleInitiale > 0) nAgrandit(nTailleInitiale);
}

CKXBuffer::CKXBuffer(const char16_t* pszCle, DWORD nTailleInitiale, DWORD nPas) : CKXBuffer(0, nTailleInitiale, nPas)
{
    m_pclCrypt = std::make_unique<CCryptHomeMade>();
    m_pclCrypt->FixeCleTexte(pszCle ? pszCle : sCleParDefaut().c_str());
}

// The bytes are copied as they stand, stored form included.
CKXBuffer::CKXBuffer(const CKXBuffer& clAutre)
    : CKXUnknown(clAutre),
      m_nPas(clAutre.m_nPas),
      m_nPrefixeClair(clAutre.m_nPrefixeClair),
      m_nCompression(clAutre.m_nCompression)
{
    if (clAutre.m_pclCrypt) m_pclCrypt = std::make_unique<CCryptHomeMade>(*clAutre.m_pclCrypt);
    Remplace(clAutre.m_pDonnees, clAutre.m_nTaille);
    m_bFormeStockee = clAutre.m_bFormeStockee;
}

CKXBuffer& CKXBuffer::operator=(const CKXBuffer& clAutre)
{
    if (this == &clAutre) return *this;
    CKXBuffer clCopie(clAutre);
    Transfere(clCopie);
    return *this;
}

CKXBuffer::~CKXBuffer() { Vide(); }

void CKXBuffer::Transfere(CKXBuffer& clAutre)
{
    if (this == &clAutre) return;
    Vide();
    m_pDonnees = std::exchange(clAutre.m_pDonnees, nullptr);
    m_nPosition = std::exchange(clAutre.m_nPosition, 0);
    m_nTaille = std::exchange(clAutre.m_nTaille, 0);
    m_nCapacite = std::exchange(clAutre.m_nCapacite, 0);
    m_bFormeStockee = std::exchange(clAutre.m_bFormeStockee, false);
    m_bEmprunte = std::exchange(clAutre.m_bEmprunte, false);
    m_nPas = clAutre.m_nPas;
    m_nPrefixeClair = clAutre.m_nPrefixeClair;
    m_nCompression = std::exchange(clAutre.m_nCompression, 0);
    m_pclCrypt = std::move(clAutre.m_pclCrypt);
}

// ---- Memory --------------------------------------------------------------------------------------------------------

// Takes that capacity, in memory of its own. The content stays, as far as it fits.
void CKXBuffer::nAgrandit(DWORD nCapacite)
{
    BYTE* pDonnees = static_cast<BYTE*>(m_bEmprunte ? std::malloc(nCapacite) : std::realloc(m_pDonnees, nCapacite));
    if (!pDonnees) throw std::bad_alloc();
    if (m_bEmprunte && m_nTaille > 0) std::memcpy(pDonnees, m_pDonnees, std::min(m_nTaille, nCapacite));
    m_pDonnees = pDonnees;
    m_nCapacite = nCapacite;
    m_bEmprunte = false;
}

void CKXBuffer::Reserve(ULONGLONG nTaille)
{
    if (nTaille >= s_nTailleLimite) throw std::bad_alloc();
    const DWORD nVoulue = static_cast<DWORD>(nTaille);
    if (nVoulue > m_nCapacite)
        nAgrandit(m_nCapacite +
                  std::max(std::max(nVoulue - m_nCapacite, m_nPas), std::min(m_nCapacite / 2, s_nAgrandissementMax)));
    else
        RendPropre();
}

void CKXBuffer::RendPropre()
{
    if (m_bEmprunte) nAgrandit(std::max(m_nCapacite, 1u));
}

void CKXBuffer::Vide()
{
    if (!m_bEmprunte) std::free(m_pDonnees);
    m_pDonnees = nullptr;
    m_nPosition = m_nTaille = m_nCapacite = 0;
    m_bEmprunte = false;
}

// Keeps the memory for what comes next.
void CKXBuffer::VideContenu()
{
    if (m_bEmprunte) Vide();
    m_nPosition = m_nTaille = 0;
    m_bFormeStockee = false;
}

void CKXBuffer::FixeTaille(DWORD nTaille)
{
    if (nTaille == m_nTaille) return;
    if (nTaille == 0) {
        Vide();
        return;
    }
    if (nTaille > m_nTaille) {
        Reserve(nTaille);
        std::memset(m_pDonnees + m_nTaille, 0, nTaille - m_nTaille);
        m_nTaille = nTaille;
        return;
    }
    const bool bRend = !m_bEmprunte && m_nCapacite - nTaille >= m_nPas;
    if (bRend) nAgrandit(nTaille);
    m_nTaille = nTaille;
    if (m_nPosition > nTaille || (m_nPosition == nTaille && !bRend)) m_nPosition = 0;
}

void CKXBuffer::AttacheMemoire(const void* pBloc, DWORD nTaille)
{
    Vide();
    m_pDonnees = static_cast<BYTE*>(const_cast<void*>(pBloc));
    m_nTaille = m_nCapacite = nTaille;
    m_bEmprunte = true;
    m_bFormeStockee = false;
}

void CKXBuffer::Remplace(const void* pBloc, DWORD nTaille)
{
    VideContenu();
    Ecrit(pBloc, nTaille);
    m_nPosition = 0;
}

void CKXBuffer::RazTailleEtPas()
{
    VideContenu();
    m_nPas = s_nPasAgrandissement;
}

bool CKXBuffer::bRazModes()
{
    VideContenu();
    return SupprimeCryptage() && bSupprimeCompression();
}

// ---- Cursor --------------------------------------------------------------------------------------------------------

DWORD CKXBuffer::nGetTaille()
{
    DecodeJusque(m_nTaille);
    m_nPosition = 0;
    return m_nTaille;
}

DWORD CKXBuffer::nChargeToutEtTaille()
{
    Encode();
    m_nPosition = 0;
    return m_nTaille;
}

DWORD CKXBuffer::nGetCible(int nDecalage, int nOrigine) const
{
    const LONGLONG tabOrigines[] = {0, m_nPosition, m_nTaille};
    if (nOrigine < 0 || nOrigine > 2) return m_nPosition;
    return static_cast<DWORD>(std::max<LONGLONG>(tabOrigines[nOrigine] + nDecalage, 0));
}

void CKXBuffer::Deplace(int nDecalage, int nOrigine)
{
    if (nOrigine == 2) ChargeSuite(); // the end is that of the decoded content
    const DWORD nCible = nGetCible(nDecalage, nOrigine);
    if (nCible > m_nTaille) DecodeJusque(nCible);
    if (nCible > m_nTaille) FixeTaille(nCible);
    m_nPosition = nCible;
}

void CKXBuffer::SePositionneBorne(int nDecalage, int nOrigine)
{
    if (nGetCible(nDecalage, nOrigine) > m_nPrefixeClair) ChargeSuite();
    m_nPosition = std::min(nGetCible(nDecalage, nOrigine), m_nTaille);
}

void CKXBuffer::SePositionne(DWORD nDecalage)
{
    if (nDecalage > m_nPrefixeClair) ChargeSuite();
    m_nPosition = std::min(nDecalage, m_nTaille);
}

// ---- Reading and writing -------------------------------------------------------------------------------------------

void CKXBuffer::PrepareEcriture(DWORD nTaille)
{
    DecodeJusque(ULONGLONG{m_nPosition} + nTaille);
    Reserve(ULONGLONG{m_nPosition} + nTaille);
}

void CKXBuffer::PrepareLecture(DWORD nTaille)
{
    DecodeJusque(ULONGLONG{m_nPosition} + nTaille);
    if (nTaille > nGetReste()) throw CErreurLectureBuffer();
}

DWORD CKXBuffer::nLit(void* pBloc, DWORD nTaille)
{
    if (m_bFormeStockee && nTaille > 0 && ULONGLONG{m_nPosition} + nTaille > m_nPrefixeClair && !ChargeSuite())
        return 0;
    if (nTaille == 0 || nTaille > nGetReste()) return 0;
    std::memcpy(pBloc, m_pDonnees + m_nPosition, nTaille);
    m_nPosition += nTaille;
    return nTaille;
}

DWORD CKXBuffer::nLitEntierPartiel(DWORD& nValeur)
{
    DecodeJusque(ULONGLONG{m_nPosition} + sizeof(nValeur));
    return nLit(&nValeur, std::min<DWORD>(sizeof(nValeur), nGetReste()));
}

void CKXBuffer::EcritEntierEnPosition(DWORD nDecalage, DWORD nValeur)
{
    const ULONGLONG nFin = ULONGLONG{nDecalage} + sizeof(nValeur);
    DecodeJusque(nFin);
    if (nFin > m_nTaille) throw std::out_of_range("CKXBuffer::EcritEntierEnPosition");
    RendPropre();
    std::memcpy(m_pDonnees + nDecalage, &nValeur, sizeof(nValeur));
}

void CKXBuffer::CopieDepuisCurseur(CKXBuffer& clAutre, DWORD nTaille)
{
    clAutre.VerifieLecture(nTaille);
    if (nTaille > 0) clAutre.nLit(pPlace(nTaille), nTaille);
}

void CKXBuffer::CopieVers(CKXBuffer& clAutre)
{
    const DWORD nTaille = nGetTaille();
    if (this != &clAutre) clAutre.Remplace(m_pDonnees, nTaille);
}

// ---- Stored form ---------------------------------------------------------------------------------------------------

void CKXBuffer::DecodeJusque(ULONGLONG nFin)
{
    if (m_bFormeStockee && nFin > m_nPrefixeClair && !ChargeSuite()) throw CErreurLectureBuffer();
}

void CKXBuffer::EncodeJusque(ULONGLONG nFin)
{
    if (nFin > m_nPrefixeClair) Encode();
}

BYTE* CKXBuffer::pPlaceStockee(DWORD nTaille)
{
    const ULONGLONG nFin = ULONGLONG{m_nPosition} + nTaille;
    EncodeJusque(nFin);
    Reserve(nFin);
    return m_pDonnees + m_nPosition;
}

void CKXBuffer::EcritStocke(const void* pBloc, DWORD nTaille)
{
    if (nTaille == 0) return;
    std::memcpy(pPlaceStockee(nTaille), pBloc, nTaille);
    m_nPosition += nTaille;
    m_nTaille = std::max(m_nTaille, m_nPosition);
}

void CKXBuffer::Encode()
{
    if (m_bFormeStockee) return;
    if (m_nTaille > m_nPrefixeClair) {
        if (m_nCompression != 0) Compresse();
        if (m_pclCrypt) {
            RendPropre();
            m_pclCrypt->Crypte(m_pDonnees + m_nPrefixeClair, m_nTaille - m_nPrefixeClair);
        }
    }
    m_bFormeStockee = true;
}

bool CKXBuffer::ChargeSuite()
{
    if (!m_bFormeStockee) return true;
    if (m_nTaille > m_nPrefixeClair) {
        BYTE* pStocke = m_pDonnees + m_nPrefixeClair;
        const DWORD nStocke = m_nTaille - m_nPrefixeClair;
        if (m_pclCrypt) m_pclCrypt->Decrypte(pStocke, nStocke);
        if (m_nCompression != 0 && !bDecompresse()) {
            if (m_pclCrypt) m_pclCrypt->Crypte(pStocke, nStocke);
            return false;
        }
    }
    m_bFormeStockee = false;
    return true;
}

void CKXBuffer::Compresse()
{
    const DWORD nClair = m_nTaille - m_nPrefixeClair;
    const auto pBloc = std::make_unique_for_overwrite<BYTE[]>(CZLWCompresseur::nGetTailleTravail(nClair));
    const DWORD nBloc = CCompresseur::nCompresse(m_pDonnees + m_nPrefixeClair, nClair, pBloc.get());
    FixeTaille(m_nPrefixeClair + nBloc);
    RendPropre();
    std::memcpy(m_pDonnees + m_nPrefixeClair, pBloc.get(), nBloc);
}

bool CKXBuffer::bDecompresse()
{
    const BYTE* pBloc = m_pDonnees + m_nPrefixeClair;
    const DWORD nBloc = m_nTaille - m_nPrefixeClair;
    const LONGLONG nClair = CZLWCompresseur::nGetTailleOrigine(pBloc, nBloc);
    const LONGLONG nTaille = m_nPrefixeClair + nClair;
    if (nClair < 0 || nTaille >= s_nTailleLimite) return false;

    CKXBuffer clDecode(static_cast<DWORD>(nTaille), m_nPas);
    if (m_nPrefixeClair > 0) std::memcpy(clDecode.m_pDonnees, m_pDonnees, m_nPrefixeClair);
    if (CCompresseur::nDecompresse(pBloc, nBloc, clDecode.m_pDonnees + m_nPrefixeClair, static_cast<DWORD>(nClair)) !=
        nClair)
        return false;
    std::swap(m_pDonnees, clDecode.m_pDonnees);
    std::swap(m_nCapacite, clDecode.m_nCapacite);
    std::swap(m_bEmprunte, clDecode.m_bEmprunte);
    m_nTaille = static_cast<DWORD>(nTaille);
    m_nPosition = std::min(m_nPosition, m_nTaille);
    return true;
}

bool CKXBuffer::bSupprimeCompression()
{
    if (m_nCompression != 0 && !ChargeSuite()) return false;
    m_nCompression = 0;
    return true;
}

bool CKXBuffer::SupprimeCryptage()
{
    if (m_pclCrypt && !ChargeSuite()) return false;
    m_pclCrypt.reset();
    return true;
}

// ---- Texts ---------------------------------------------------------------------------------------------------------

CKXBuffer& CKXBuffer::EcritTexte(const char16_t* pszTexte)
{
    if (!pszTexte || !*pszTexte) return pEcritOctet(0);
    const std::string sTexte = s8Bits(pszTexte);
    const DWORD nTexte = static_cast<DWORD>(sTexte.size()) + 1;
    return EcritEntier(s_nMarqueDebut)
        .EcritEntier(nTexte + s_nMarques)
        .Ecrit(sTexte.c_str(), nTexte)
        .EcritEntier(s_nMarqueFin);
}

CKXBuffer& CKXBuffer::EcritXYString(const CXYString& sTexte) { return EcritTexte(sTexte.sGetChaine()); }

// A marked record at the cursor, if all of it agrees: marks, length and final zero.
CKXBuffer::stTEXTE CKXBuffer::stChercheMarque(DWORD nLongueurMin) const
{
    const BYTE* p = m_pDonnees + m_nPosition;
    if (nGetReste() < nLongueurMin || nMot(p) != s_nMarqueDebut) return {};
    const DWORD nLongueur = nMot(p + 4);
    if (nLongueur < nLongueurMin || nLongueur > nGetReste() || nMot(p + nLongueur - 4) != s_nMarqueFin) return {};
    const DWORD nTexte = nLongueur - s_nMarques - 1;
    if (std::memchr(p + 8, 0, nTexte + 1) != p + 8 + nTexte) return {};
    return {reinterpret_cast<const char*>(p + 8), nTexte, nLongueur, CP_UTF8};
}

CKXBuffer::stTEXTE CKXBuffer::stChercheTexte(DWORD nFormat, UINT nPageCode)
{
    if (!ChargeSuite() || nGetReste() == 0) return {};
    const char* pTexte = reinterpret_cast<const char*>(m_pDonnees + m_nPosition);
    if (nFormat == FORMATTEXTE_STRICT) return stChercheMarque(s_nMarques + 1);
    if (*pTexte == 0) return {pTexte, 0, 1, nPageCode};
    if (nFormat <= FORMATTEXTE_MARQUE) {
        const stTEXTE stMarque = stChercheMarque(s_nMarques + 2);
        if (stMarque.nAvance > 0 || nFormat == FORMATTEXTE_MARQUE) return stMarque;
    }
    const void* pZero = std::memchr(pTexte, 0, nGetReste());
    if (!pZero) return {};
    const DWORD nTexte = static_cast<DWORD>(static_cast<const char*>(pZero) - pTexte);
    return {pTexte, nTexte, nTexte + 1, nFormat == FORMATTEXTE_UTF8 ? CP_UTF8 : nPageCode};
}

int CKXBuffer::nLitTexte(char16_t* pszTexte, int nCapacite, DWORD nFormat, UINT nPageCode)
{
    const stTEXTE st = stChercheTexte(nFormat, nPageCode);
    if (st.nAvance == 0) return -1;
    const std::u16string sTexte = sLarge({st.pTexte, st.nLongueur}, st.nPageCode);
    if (nCapacite < 0) return static_cast<int>(sTexte.size()) + 1;
    m_nPosition += st.nAvance;
    if (nCapacite == 0) return 0;
    const size_t nCopies = std::min<size_t>(sTexte.size(), nCapacite - 1);
    sTexte.copy(pszTexte, nCopies);
    pszTexte[nCopies] = 0;
    return static_cast<int>(nCopies) + 1;
}

template <class F>
bool CKXBuffer::bLitTexteDans(DWORD nFormat, F&& fAffecte)
{
    const stTEXTE st = stChercheTexte(nFormat, s_nPageTextes8);
    if (st.nAvance == 0) return false;
    fAffecte(sLarge({st.pTexte, st.nLongueur}, st.nPageCode));
    m_nPosition += st.nAvance;
    return true;
}

bool CKXBuffer::LitChaine(CTString& sTexte)
{
    return bLitTexteDans(m_nFormatTexte, [&](const std::u16string& s) { sTexte.Affecte(s.c_str()); });
}

bool CKXBuffer::bLitXYString(CXYString& sTexte)
{
    return bLitTexteDans(FORMATTEXTE_AUTO,
                         [&](const std::u16string& s) { sTexte.nAffecte(s.data(), static_cast<int>(s.size())); });
}

bool CKXBuffer::bLitCString(CString& sTexte)
{
    return bLitTexteDans(FORMATTEXTE_AUTO, [&](const std::u16string& s) { sTexte = CString(std::u16string_view(s)); });
}

bool CKXBuffer::bSauteTexte(DWORD nFormat)
{
    const stTEXTE st = stChercheTexte(nFormat, s_nPageTextes8);
    m_nPosition += st.nAvance;
    return st.nAvance > 0;
}

// ---- Blocks --------------------------------------------------------------------------------------------------------

DWORD CKXBuffer::nDebutBlocTaille()
{
    const DWORD nDecalage = m_nPosition;
    EcritEntier(0);
    return nDecalage;
}

DWORD CKXBuffer::nFinBlocTaille(DWORD nDecalage)
{
    const DWORD nTaille = m_nPosition - nDecalage;
    EcritEntierEnPosition(nDecalage, nTaille);
    return nTaille;
}

DWORD CKXBuffer::nLitTailleBloc(DWORD* pnTaille)
{
    DecodeJusque(ULONGLONG{m_nPosition} + 4);
    const DWORD nDebut = m_nPosition;
    const DWORD nTaille = nGetReste() >= 4 ? LitEntier<DWORD>() : 0;
    if (pnTaille) *pnTaille = nTaille;
    return static_cast<DWORD>(std::clamp<ULONGLONG>(ULONGLONG{nDebut} + nTaille, m_nPosition, m_nTaille));
}

DWORD CKXBuffer::nLitFinBloc()
{
    DWORD nTaille = 0;
    const DWORD nFin = nLitTailleBloc(&nTaille);
    return nTaille ? nFin : 0;
}

void CKXBuffer::EcritEnteteBloc(DWORD nVersion, DWORD nNiveau)
{
    EcritEntier(s_nEnteteBloc).EcritEntier(nVersion).EcritEntier(nNiveau);
}

int CKXBuffer::nLitEnteteBloc(DWORD nNiveauMax, DWORD nVersionMin, DWORD* pnVersion)
{
    DecodeJusque(ULONGLONG{m_nPosition} + s_nEnteteBloc);
    if (nGetReste() < s_nEnteteBloc) return 1;
    const DWORD nEntete = LitEntier<DWORD>(), nVersion = LitEntier<DWORD>(), nNiveau = LitEntier<DWORD>();
    if (nEntete < s_nEnteteBloc) return 2;
    if (pnVersion) *pnVersion = nVersion;
    if (nVersion < nVersionMin) return -2;
    if (nNiveau > nNiveauMax) return -1;
    if (nEntete == s_nEnteteBloc) return 0;
    m_nPosition += std::min(nEntete - s_nEnteteBloc, nGetReste());
    return nGetReste() == 0 ? 2 : 0;
}

void CKXBuffer::DebutEntete(DWORD nVersion)
{
    m_nPosition = 0;
    m_nPrefixeClair = s_nEnteteBloc;
    EcritEnteteBloc(nVersion, 0);
}

int CKXBuffer::nVerifieEntete(DWORD nNiveauMax, DWORD* pnVersion)
{
    m_nPosition = 0;
    m_nPrefixeClair = s_nEnteteBloc;
    return nLitEnteteBloc(nNiveauMax, 0, pnVersion);
}
