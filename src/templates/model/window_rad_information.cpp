#include "templates/model/window_rad_information.h"

#include "autres/commun_editeur/undo/command_objects.h"
#include "base/buffers/checked_fields.h"
#include "base/errors/error_records.h"

#include <algorithm>

namespace {
constexpr DWORD VERSION = 2, VERSION_NUMEROS = 1, VERSION_NUMEROS_LIES = 2;
constexpr DWORD TAILLE_ZONE = sizeof(RECT) + sizeof(int), TAILLE_NUMERO_SEUL = 8;

void LitNumeros(CKXBuffer& clBuffer, DWORD dwVersion, std::vector<CZoneGabarit>& tabZones)
{
    for (CZoneGabarit& clZone : tabZones) {
        const DWORD nDebut = clBuffer.nGetPosition(), nFin = nLitBlocEntier(clBuffer);
        // Some old blocks hold something else.
        if (dwVersion == VERSION_NUMEROS && nFin - nDebut != TAILLE_NUMERO_SEUL) {
            clBuffer.SePositionne(nDebut);
            return;
        }
        clBuffer.LitEntier(clZone.nNumero);
        clZone.nNumeroLie = dwVersion >= VERSION_NUMEROS_LIES ? clBuffer.LitEntier() : -1;
        clBuffer.SePositionne(nFin);
    }
}
} // namespace

const stEDITIONZONES* g_pstEditionZones = nullptr;

CGabaritInfo::CGabaritInfo(CElementSelection* pclFenetre) : CElementSelection(pclFenetre)
{
    bModifieEtat(ETAT_INTERNE, true);
}

bool CGabaritInfo::bChoisitGabarit(int nIdentifiant, int nVariante)
{
    if (nIdentifiant != AUCUN && nIdentifiant != VIERGE) return false;
    m_nIdentifiant = nIdentifiant;
    m_nVariante = nVariante;
    return true;
}

CElementSelection* CGabaritInfo::pGetEnfant(int nIndice) const
{
    return nIndice >= 0 && nIndice < nGetNbEnfants() ? m_tabElements[nIndice].get() : nullptr;
}

int CGabaritInfo::nIndiceEnfant(const CElementSelection* pclEnfant) const
{
    const auto it = std::ranges::find(m_tabElements, pclEnfant, &std::unique_ptr<CElementSelection>::get);
    return it == m_tabElements.end() ? -1 : static_cast<int>(it - m_tabElements.begin());
}

void CGabaritInfo::MontreZones()
{
    if (!g_pstEditionZones) return;
    g_pstEditionZones->pfnCreeCadre(*this); // the window may have another size
    while (m_tabElements.size() < m_clZonesSauvees.tabZones.size()) {
        m_tabElements.push_back(g_pstEditionZones->pfnCreeZone(*this));
        m_tabElements.back()->ModifieRect(m_tabElements.back()->GetRect()); // its frame, too
    }
}

int CGabaritInfo::nGetNumeroLibre() const
{
    int n = 0;
    const auto bPris = [&](const CZoneGabarit& cl) { return cl.nNumero == n || cl.nNumeroLie == n; };
    while (std::ranges::any_of(m_clZonesSauvees.tabZones, bPris)) ++n;
    return n;
}

void CGabaritInfo::InsereZone(int nIndice, const CZoneGabarit& clZone)
{
    MontreZones();
    m_clZonesSauvees.tabZones.insert(m_clZonesSauvees.tabZones.begin() + nIndice, clZone);
    if (!g_pstEditionZones) return;
    const auto it = m_tabElements.insert(m_tabElements.begin() + nIndice, g_pstEditionZones->pfnCreeZone(*this));
    (*it)->ModifieRect(clZone.tabRect[0]);
}

CZoneGabarit CGabaritInfo::clRetireZone(int nIndice)
{
    MontreZones();
    CZoneGabarit clZone = std::move(clGetZone(nIndice));
    m_clZonesSauvees.tabZones.erase(m_clZonesSauvees.tabZones.begin() + nIndice);
    if (g_pstEditionZones) m_tabElements.erase(m_tabElements.begin() + nIndice);
    return clZone;
}

// The frame of the window, while its zones are edited.
bool CGabaritInfo::bSuitTracker(CWnd* pclCalque, POINT pt, UINT nOptions, int nZoom,
                                std::unique_ptr<CFoncUtil>& pclFonc)
{
    constexpr int CHANGE = 1, AILLEURS = 2;
    const int nSuivi = nSuitTracker(pclCalque, pt, nOptions, nZoom);
    if (nSuivi == CHANGE) pclFonc = g_pstEditionZones->pfnCadreChange(*this);
    return nSuivi != AILLEURS;
}

int CGabaritInfo::nGetZoneSousPoint(POINT pt) const
{
    for (const CZoneGabarit& clZone : m_clZonesSauvees.tabZones) {
        if (PtInRect(&clZone.tabRect[0], pt)) return clZone.nNumero;
    }
    return -1;
}

void CGabaritInfo::bEcrit(CKXBuffer& clBuffer) const
{
    clBuffer.EcritEntier(VERSION).EcritEntier(m_nVariante).EcritEntier(m_nIdentifiant);
    clBuffer.EcritEntier(static_cast<DWORD>(m_clZonesSauvees.tabZones.size()));
    for (const CZoneGabarit& clZone : m_clZonesSauvees.tabZones) {
        const RECT& rc = clZone.tabRect[0];
        clBuffer.pEcritPaireEntiers(rc.left, rc.top).pEcritPaireEntiers(rc.right, rc.bottom);
        clBuffer.EcritEntier(clZone.tabValeur[0]);
    }
    for (const CZoneGabarit& clZone : m_clZonesSauvees.tabZones) {
        const DWORD nBloc = clBuffer.nDebutBlocTaille();
        clBuffer.pEcritPaireEntiers(clZone.nNumero, clZone.nNumeroLie);
        clBuffer.nFinBlocTaille(nBloc);
    }
}

bool CGabaritInfo::bLit(CKXBuffer& clBuffer, CXError& clErreur)
{
    const DWORD dwVersion = clBuffer.LitEntier<DWORD>();
    if (dwVersion > 0xFFFF) {
        clErreur.AjouteDebug(u"##(CGabaritInfo)-Mauvaise version : lu<%u> attendu<%u> courant<%u>##", dwVersion,
                             VERSION, VERSION);
        return false;
    }
    int nVariante = clBuffer.LitEntier();
    if (nVariante == 0) nVariante = nVarianteDuNom();
    CGabarit clZones;
    clZones.nIdentifiant = static_cast<short>(clBuffer.LitEntier());
    const DWORD nNb = clBuffer.LitEntier<DWORD>();
    if (nNb > clBuffer.nGetReste() / TAILLE_ZONE) throw CErreurLectureBuffer();
    clZones.tabZones.resize(nNb);
    for (DWORD i = 0; i < nNb; ++i) {
        CZoneGabarit& clZone = clZones.tabZones[i];
        clZone.nNumero = static_cast<int>(i);
        RECT& rc = clZone.tabRect[0];
        clBuffer.pLitPaireEntiers(rc.left, rc.top).pLitPaireEntiers(rc.right, rc.bottom);
        clBuffer.LitEntier(clZone.tabValeur[0]);
    }
    if (dwVersion >= VERSION_NUMEROS) LitNumeros(clBuffer, dwVersion, clZones.tabZones);

    m_nVariante = nVariante;
    m_nIdentifiant = clZones.nIdentifiant;
    m_tabElements.clear();
    m_clZonesSauvees = std::move(clZones);
    return true;
}

// Windows were once told apart by the end of their names.
int CGabaritInfo::nVarianteDuNom() const
{
    const CXYString sNom = pGetParent()->sGetNom();
    const int n = sNom.nGetLongueur();
    if (n <= 2 || sNom.sGetChaine()[n - 2] != u'_') return 0;
    switch (sNom.sGetChaine()[n - 1]) {
    case u'D':
        return 1;
    case u'G':
        return 2;
    case u'B':
        return 3;
    default:
        return 0;
    }
}
