#include "templates/model/window_rad_information.h"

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

PFNCREEZONE g_pfnCreeZone = nullptr;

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

void CGabaritInfo::SynchroniseZones()
{
    const size_t nNb = g_pfnCreeZone ? m_clZonesSauvees.tabZones.size() : 0;
    if (m_tabElements.size() > nNb) m_tabElements.resize(nNb);
    while (m_tabElements.size() < nNb) m_tabElements.push_back(g_pfnCreeZone(*this));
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
