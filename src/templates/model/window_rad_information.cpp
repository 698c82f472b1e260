/*
 * Keeps the pattern of a generated window with its zones, gives each zone an element while zones
 * are edited, and stores the pattern in a format that has grown by versions. Zones and elements
 * are two lists in the same order: inserting and removing change both, and an exchange of the
 * pattern drops the elements until MontreZones makes them again. Zones that were read without
 * descriptions get them from the host's pattern when they are first shown. Elements come from
 * g_pstEditionZones; without it zones can still be read, changed and written.
 */
#include "templates/model/window_rad_information.h"

#include "autres/commun_editeur/undo/command_objects.h"
#include "base/buffers/checked_fields.h"
#include "base/errors/error_records.h"

#include <algorithm>

namespace {
// Version 1 brought a number for each zone, version 2 the linked number behind it. Before these
// there were only rectangles and values.
constexpr DWORD VERSION = 2, VERSION_NUMEROS = 1, VERSION_NUMEROS_LIES = 2;
// A zone takes 20 bytes in the first list, 16 for its rectangle and 4 for its value. The 8 bytes
// of a lone number include the size that stands in front of it.
constexpr DWORD TAILLE_ZONE = sizeof(RECT) + sizeof(int), TAILLE_NUMERO_SEUL = 8;

// Behind the numbers, where readers that don't know it pass over it: what the zone is for, and its place in the other
// variants.
constexpr DWORD VERSION_DESCRIPTION = 1;

// LitDescription reads the same fields in the same order. A new field can only go to the end,
// where older readers leave it out by the size of the block.
void EcritDescription(CKXBuffer& clBuffer, const stATTRIBUTSZONE& st)
{
    clBuffer.EcritEntier(VERSION_DESCRIPTION).EcritXYString(st.sNom);
    clBuffer.pEcritPaireEntiers(st.nType, st.nRechercheRapide).EcritEntier(st.nBoutonsRecherche);
    clBuffer.EcritXYString(st.sGroupe);
    clBuffer.EcritXYString(st.sZoneRepetee);
    for (int i = 0; i < 2; ++i) {
        clBuffer.EcritXYString(st.tabLibelle[i]);
        clBuffer.EcritXYString(st.tabZoneAssociee[i]);
        clBuffer.pEcritPaireEntiers(st.tabFichier[i], st.tabTypeFichier[i]);
    }
    // From 1, since bEcrit has written the rectangle and value of variant 0 with the first list.
    for (int i = 1; i < st.NB_VARIANTES; ++i) {
        clBuffer.pEcritPaireEntiers(st.tabRect[i].left, st.tabRect[i].top);
        clBuffer.pEcritPaireEntiers(st.tabRect[i].right, st.tabRect[i].bottom).EcritEntier(st.tabValeur[i]);
    }
}

void LitDescription(CKXBuffer& clBuffer, stATTRIBUTSZONE& st)
{
    const auto LitTexte = [&](CXYString& s) {
        // An unreadable text throws, as a number does when the buffer ends, so that bLit is left
        // before it changes the pattern.
        if (!clBuffer.bLitXYString(s)) throw CErreurLectureBuffer();
    };
    clBuffer.LitEntier<DWORD>();
    LitTexte(st.sNom);
    clBuffer.pLitPaireEntiers(st.nType, st.nRechercheRapide).LitEntier(st.nBoutonsRecherche);
    LitTexte(st.sGroupe);
    LitTexte(st.sZoneRepetee);
    for (int i = 0; i < 2; ++i) {
        LitTexte(st.tabLibelle[i]);
        LitTexte(st.tabZoneAssociee[i]);
        clBuffer.pLitPaireEntiers(st.tabFichier[i], st.tabTypeFichier[i]);
    }
    for (int i = 1; i < st.NB_VARIANTES; ++i) {
        RECT& rc = st.tabRect[i];
        clBuffer.pLitPaireEntiers(rc.left, rc.top).pLitPaireEntiers(rc.right, rc.bottom).LitEntier(st.tabValeur[i]);
    }
}

// Zones that were never described are written as they always were.
bool bDecrite(const stATTRIBUTSZONE& st)
{
    // Rectangle and value of variant 0 are made equal first, as every zone is stored with them;
    // whatever differs then is a description.
    stATTRIBUTSZONE stVide;
    stVide.tabRect[0] = st.tabRect[0];
    stVide.tabValeur[0] = st.tabValeur[0];
    return st != stVide;
}

void LitNumeros(CKXBuffer& clBuffer, DWORD dwVersion, std::vector<CZoneGabarit>& tabZones)
{
    for (CZoneGabarit& clZone : tabZones) {
        // Measured from in front of the size, so that nFin - nDebut counts the size, too.
        const DWORD nDebut = clBuffer.nGetPosition(), nFin = nLitBlocEntier(clBuffer);
        // Some old blocks hold something else.
        if (dwVersion == VERSION_NUMEROS && nFin - nDebut != TAILLE_NUMERO_SEUL) {
            // Goes back in front of the block, as if it hadn't been read. This zone and those
            // behind it keep the numbers that bLit gave them by their index.
            clBuffer.SePositionne(nDebut);
            return;
        }
        clBuffer.LitEntier(clZone.nNumero);
        clZone.nNumeroLie = dwVersion >= VERSION_NUMEROS_LIES ? clBuffer.LitEntier() : -1;
        if (clBuffer.nGetPosition() < nFin) LitDescription(clBuffer, clZone);
        // To the end of the block whatever was read of it, so that fields added by a later version
        // are passed over.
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
    const RECT rc = GetRect();
    // Loaded apart, so that a refusal leaves the present pattern as it is. AUCUN and VIERGE are
    // taken without asking the host.
    CGabarit clGabarit{nIdentifiant, nVariante, {}};
    if (nIdentifiant != AUCUN && nIdentifiant != VIERGE &&
        !bChargeModele(nIdentifiant, nVariante, {rc.right, rc.bottom}, clGabarit))
        return false;
    Echange(clGabarit);
    m_bDecrites = true;
    return true;
}

// The elements find their zones by place, so they go before the zones are replaced. The caller
// gets the former pattern in clGabarit and can bring it back by another exchange.
void CGabaritInfo::Echange(CGabarit& clGabarit)
{
    m_tabElements.clear();
    std::swap(m_clGabarit, clGabarit);
}

void CGabaritInfo::CompleteZones()
{
    const RECT rc = GetRect();
    CGabarit clModele;
    // The mark is set in the same step as it is tested: the host isn't asked again at each
    // showing, even when it doesn't offer the pattern.
    if (std::exchange(m_bDecrites, true) ||
        !bChargeModele(m_clGabarit.nIdentifiant, m_clGabarit.nVariante, {rc.right, rc.bottom}, clModele))
        return;
    std::vector<CZoneGabarit>& tabZones = m_clGabarit.tabZones;
    // Matched by index. With two saved zones and three in the pattern, the first two get its
    // descriptions but keep their own rectangle and value, and the third is added. Saved zones
    // beyond those of the pattern stay as they are.
    for (std::size_t i = 0; i < clModele.tabZones.size(); ++i) {
        CZoneGabarit& clZone = clModele.tabZones[i];
        if (i >= tabZones.size()) {
            // The pattern's number could already be taken by a saved zone, and its link could lead
            // to the wrong one.
            clZone.nNumero = m_clGabarit.nGetNumeroLibre();
            clZone.nNumeroLie = -1;
            tabZones.push_back(std::move(clZone));
            continue;
        }
        clZone.tabRect[0] = tabZones[i].tabRect[0];
        clZone.tabValeur[0] = tabZones[i].tabValeur[0];
        // Assigned through the base, so that what CZoneGabarit adds to it, as read from the file,
        // stays.
        static_cast<stATTRIBUTSZONE&>(tabZones[i]) = std::move(clZone);
    }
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
    // Comes first, since it may add zones, which need elements as well.
    CompleteZones();
    if (!g_pstEditionZones) return;
    g_pstEditionZones->pfnCreeCadre(*this); // the window may have another size
    while (m_tabElements.size() < m_clGabarit.tabZones.size()) {
        // The element has to be in the list before its rectangle is asked for, as its place there
        // tells which zone it stands for.
        m_tabElements.push_back(g_pstEditionZones->pfnCreeZone(*this));
        m_tabElements.back()->ModifieRect(m_tabElements.back()->GetRect()); // moves the zone's frame, too
    }
}

// Missing elements are made first, or the two lists would no longer match at nIndice. The index
// may equal the number of zones, which adds the new one at the end.
void CGabaritInfo::InsereZone(int nIndice, const CZoneGabarit& clZone)
{
    MontreZones();
    m_clGabarit.tabZones.insert(m_clGabarit.tabZones.begin() + nIndice, clZone);
    if (!g_pstEditionZones) return;
    const auto it = m_tabElements.insert(m_tabElements.begin() + nIndice, g_pstEditionZones->pfnCreeZone(*this));
    (*it)->ModifieRect(clZone.tabRect[0]);
}

CZoneGabarit CGabaritInfo::clRetireZone(int nIndice)
{
    MontreZones();
    // Moved out before its place is erased. The result can be given to InsereZone with the same
    // index to put the zone back.
    CZoneGabarit clZone = std::move(clGetZone(nIndice));
    m_clGabarit.tabZones.erase(m_clGabarit.tabZones.begin() + nIndice);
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
    // Every answer but AILLEURS gives true, while pclFonc is filled only for a change.
    return nSuivi != AILLEURS;
}

void CGabaritInfo::bEcrit(CKXBuffer& clBuffer) const
{
    clBuffer.EcritEntier(VERSION).EcritEntier(m_clGabarit.nVariante).EcritEntier(m_clGabarit.nIdentifiant);
    clBuffer.EcritEntier(static_cast<DWORD>(m_clGabarit.tabZones.size()));
    for (const CZoneGabarit& clZone : m_clGabarit.tabZones) {
        const RECT& rc = clZone.tabRect[0];
        clBuffer.pEcritPaireEntiers(rc.left, rc.top).pEcritPaireEntiers(rc.right, rc.bottom);
        clBuffer.EcritEntier(clZone.tabValeur[0]);
    }
    // The blocks stand behind the whole first list, so that this list keeps the layout that it had
    // before there were numbers.
    for (const CZoneGabarit& clZone : m_clGabarit.tabZones) {
        const DWORD nBloc = clBuffer.nDebutBlocTaille();
        clBuffer.pEcritPaireEntiers(clZone.nNumero, clZone.nNumeroLie);
        if (bDecrite(clZone)) EcritDescription(clBuffer, clZone);
        clBuffer.nFinBlocTaille(nBloc);
    }
}

bool CGabaritInfo::bLit(CKXBuffer& clBuffer, CXError& clErreur)
{
    const DWORD dwVersion = clBuffer.LitEntier<DWORD>();
    // Versions above VERSION are read, too, since the blocks tell their sizes. Only a number
    // beyond 16 bits is taken for another format.
    if (dwVersion > 0xFFFF) {
        clErreur.AjouteDebug(u"##(CGabaritInfo)-Mauvaise version : lu<%u> attendu<%u> courant<%u>##", dwVersion,
                             VERSION, VERSION);
        return false;
    }
    int nVariante = clBuffer.LitEntier();
    if (nVariante == 0) nVariante = nVarianteDuNom();
    CGabarit clZones;
    // Only the low 16 bits count, with their sign: 0xFFFF becomes -1.
    clZones.nIdentifiant = static_cast<short>(clBuffer.LitEntier());
    const DWORD nNb = clBuffer.LitEntier<DWORD>();
    // Tested before the list is made, so that a damaged number can't ask for huge memory: with 100
    // bytes left, 5 zones pass and 6 throw.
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

    clZones.nVariante = nVariante;
    // One described zone is enough. Without any, CompleteZones will ask the host's pattern.
    m_bDecrites = std::ranges::any_of(clZones.tabZones, bDecrite);
    // The last step, so that an exception on the way leaves the former pattern and its elements in
    // place.
    Echange(clZones);
    return true;
}

// Windows were once told apart by the end of their names.
int CGabaritInfo::nVarianteDuNom() const
{
    const CXYString sNom = pGetParent()->sGetNom();
    const int n = sNom.nGetLongueur();
    // Something has to stand in front of the ending: "Fen_G" gives 2, while "_G" and "FenG" give
    // 0.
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
