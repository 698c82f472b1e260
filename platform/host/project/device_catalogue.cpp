/*
 * Reads the table of devices and makes platform objects from its lines. The table is loaded once,
 * on first use, and shared by the lookups, which copy an entry into a new CAppareil for each
 * answer. The desktop isn't taken from the table: CPlateformeBureau stands for it and is tried or
 * listed first. Devices that come from a project rather than the table go through pCree, which
 * borrows the metrics of the nearest entry.
 */
#include "platform/host/project/device_catalogue.h"

#include "base/buffers/serialisation_buffer.h"
#include "platform/host/application/tab_separated_file.h"
#include "platform/host/application/texts.h"
#include "platform/windows/file.h"
#include "platform/windows/kernel.h"
#include "platform/windows/text.h"
#include "platform/windows/user.h"

#include <algorithm>
#include <array>

namespace {
// The largest side that pLit accepts. It also fits the 16 bits that nGetIdentifiant has for a
// side.
constexpr int COTE_MAX = 0x7FFF;
constexpr ULONGLONG PROFIL_BUREAU = 6001; // the desktop's number among devices

// The defaults serve a device for whose platform the table has no entry: 160 points per inch and
// no bars.
struct stMETRIQUES
{
    int nPointsParPouce = 160;
    bool bDoubleDensite = false;
    std::array<std::array<int, 2>, 3> tabBarres{}; // upright, turned
    int nMenu = 0;
    bool bMenuEnHaut = false;
    int nAscenseur = 0, nReserve = 0;
    std::u16string sHabillage{};
};

struct stENTREE
{
    stAPPAREIL stAppareil;
    stMETRIQUES stMetriques;
};

// A single number counts for both positions: "24" gives {24, 24}, "48/40" gives {48, 40}. The
// first call gets the whole field and relies on the number ending at the slash.
std::array<int, 2> tabHauteurs(const std::u16string& s)
{
    const std::size_t n = s.find(u'/');
    return {nNombreChamp(s), n == s.npos ? nNombreChamp(s) : nNombreChamp(s.substr(n + 1))};
}

std::vector<stENTREE> tabLitEntrees()
{
    // Places of the columns in a line. The bars take three of them, 7 to 9, so the menu comes at
    // 10 and a full line has 16 fields. A new column must be put here where it stands in the
    // table.
    enum
    {
        IDENTIFIANT,
        PLATEFORME,
        GENRE,
        LARGEUR,
        HAUTEUR,
        POINTS,
        DOUBLE,
        BARRES,
        MENU = BARRES + 3,
        MENUENHAUT,
        ASCENSEUR,
        RESERVE,
        HABILLAGE,
        NOM,
        NB_COLONNES
    };
    std::vector<CLigneTableau> tabLignes;
    std::vector<stENTREE> tab;
    bLitTableau((sCheminSysteme(sDossierDonnees()) + u"\\appareils.tsv").c_str(), tabLignes);
    for (const CLigneTableau& Ligne : tabLignes) {
        // A line with another number of fields, or whose identifier reads as 0, such as one of
        // headings, is passed over; the rest is still loaded.
        if (Ligne.size() != NB_COLONNES || !nNombreChamp(Ligne[IDENTIFIANT])) continue;
        const auto n = [&](int nColonne) { return nNombreChamp(Ligne[static_cast<std::size_t>(nColonne)]); };
        // The braces fill the members by position. The heights of the bars stay empty here, since
        // each field has to be split first.
        stENTREE st{
            {n(PLATEFORME), n(IDENTIFIANT), n(GENRE), {n(LARGEUR), n(HAUTEUR)}, Ligne[NOM].c_str()},
            {n(POINTS), n(DOUBLE) != 0, {}, n(MENU), n(MENUENHAUT) != 0, n(ASCENSEUR), n(RESERVE), Ligne[HABILLAGE]}};
        for (std::size_t i = 0; i < 3; ++i) st.stMetriques.tabBarres[i] = tabHauteurs(Ligne[BARRES + i]);
        tab.push_back(std::move(st));
    }
    return tab;
}

const std::vector<stENTREE>& tabGetEntreesLues()
{
    // Initialised at the first call and kept until the program ends, so references to entries stay
    // valid; a table changed meanwhile isn't read again.
    static const std::vector<stENTREE> s_tab = tabLitEntrees();
    return s_tab;
}

class CAppareil : public CImplAddRefRelease<IPlateforme>
{
public:
    CAppareil(const stAPPAREIL& st, const stMETRIQUES& stMetriques) : m_st(st), m_stMetriques(stMetriques) {}

    int nGetCode() override { return m_st.nCode; }
    int nGetModele() override { return m_st.nModele; }
    int nGetAppareil() override { return m_st.nAppareil; }
    CXYString sGetNom() override { return m_st.sNom; }
    CXYString sGetHabillage() override { return m_stMetriques.sHabillage.c_str(); }
    SIZE GetTaille() override { return m_st.taille; }
    SIZE GetTailleAffichage() override
    {
        // The size that the screen would have at 160 points per inch: 1080 pixels at 480 become
        // 360. MulDiv rounds to the nearest number.
        constexpr int POINTS_AFFICHAGE = 160;
        return {MulDiv(m_st.taille.cx, POINTS_AFFICHAGE, m_stMetriques.nPointsParPouce),
                MulDiv(m_st.taille.cy, POINTS_AFFICHAGE, m_stMetriques.nPointsParPouce)};
    }
    int nGetPointsParPouce() override { return m_stMetriques.nPointsParPouce; }
    bool bDoubleDensite() override { return m_stMetriques.bDoubleDensite; }
    int nGetHauteurMenu() override { return m_stMetriques.nMenu; }
    bool bMenuEnHaut() override { return m_stMetriques.bMenuEnHaut; }
    int nGetLargeurAscenseur() override { return m_stMetriques.nAscenseur; }
    int nGetHauteurReservee() override { return m_stMetriques.nReserve; }
    int nGetHauteurBarre(int nBarre, const stBARRESECRAN& stBarres) override
    {
        // In the order of the three columns of bars in the table, as n serves as index for both. A
        // bar that the screen doesn't have counts as 0 high.
        constexpr std::array<DWORD, 3> BARRES{BARRESECRAN_SYSTEME, BARRESECRAN_TITRE, BARRESECRAN_ACTION};
        if (nBarre < 0 || nBarre > 2) return 0;
        const auto n = static_cast<std::size_t>(nBarre);
        return stBarres.dwBarres & BARRES[n] ? m_stMetriques.tabBarres[n][stBarres.bPaysage ? 1 : 0] : 0;
    }
    // Devices of the catalogue have their own number. A copy of the desktop is the desktop.
    ULONGLONG nGetIdentifiant() override
    {
        for (const stENTREE& st : tabGetEntreesLues())
            if (st.stAppareil.nModele == m_st.nModele && st.stAppareil.taille == m_st.taille)
                return static_cast<ULONGLONG>(m_st.nModele);
        // Anything else gets a number packed from model, width, height and platform code, 16 bits
        // each from the top down. With model 0 and size 0 x 0, as the desktop has, only the code
        // is left, which is the number that CPlateformeBureau gives if it fits 16 bits.
        ULONGLONG n = static_cast<WORD>(m_st.nModele);
        for (const LONG nCote : {m_st.taille.cx, m_st.taille.cy}) n = n << 16 | static_cast<WORD>(nCote);
        return n << 16 | static_cast<WORD>(m_st.nCode);
    }

private:
    const stAPPAREIL m_st;
    const stMETRIQUES m_stMetriques;
};

CTReference<IPlateforme> pCreeEntree(const stENTREE& st)
{
    return clCreeCompte<CAppareil>(st.stAppareil, st.stMetriques);
}
} // namespace

CXYString CPlateformeBureau::sGetNom() { return CXYString(sTexteHote(TEXTEHOTE_BUREAU).c_str()); }
int CPlateformeBureau::nGetHauteurMenu() { return GetSystemMetrics(SM_CYMENU); }
int CPlateformeBureau::nGetLargeurAscenseur() { return GetSystemMetrics(SM_CXVSCROLL); }

CTReference<IPlateforme> CCatalogueAppareils::pGetParIdentifiant(ULONGLONG nIdentifiant)
{
    // The desktop answers to both numbers, before the table is searched.
    if (nIdentifiant == PLATEFORME_BUREAU || nIdentifiant == PROFIL_BUREAU) return clCreeCompte<CPlateformeBureau>();
    for (const stENTREE& st : tabGetEntreesLues())
        if (static_cast<ULONGLONG>(st.stAppareil.nModele) == nIdentifiant) return pCreeEntree(st);
    return nullptr;
}

CTReference<IPlateforme> CCatalogueAppareils::pGetDefaut(bool bMobile)
{
    constexpr ULONGLONG TELEPHONE = 2029;
    return pGetParIdentifiant(bMobile ? TELEPHONE : ULONGLONG{PLATEFORME_BUREAU});
}

std::vector<CTReference<IPlateforme>> CCatalogueAppareils::tabGetEntrees()
{
    std::vector<CTReference<IPlateforme>> tab{clCreeCompte<CPlateformeBureau>()};
    for (const stENTREE& st : tabGetEntreesLues()) tab.push_back(pCreeEntree(st));
    return tab;
}

CTReference<IPlateforme> CCatalogueAppareils::pGetEntree(int nCode, int nAppareil)
{
    if (nCode == PLATEFORME_BUREAU && nAppareil == APPAREIL_SANSECRAN) return clCreeCompte<CPlateformeBureau>();
    for (const stENTREE& st : tabGetEntreesLues())
        if (st.stAppareil.nCode == nCode && st.stAppareil.nAppareil == nAppareil) return pCreeEntree(st);
    return nullptr;
}

// A device that isn't listed has the bars of the first that is like it.
CTReference<IPlateforme> CCatalogueAppareils::pCree(const stAPPAREIL& stAppareil)
{
    const std::vector<stENTREE>& tab = tabGetEntreesLues();
    const stENTREE* pstProche = nullptr;
    int nProche = 0;
    for (const stENTREE& st : tab) {
        const bool bCode = st.stAppareil.nCode == stAppareil.nCode;
        // Another platform scores 0, the same one 1, with 1 more for the same kind of device and 2
        // more for the same model. So the model alone (3) beats the kind alone (2), and both make
        // 4. Only a higher score replaces the choice, hence the first of equals wins and 0 is
        // never chosen.
        const int n = !bCode ? 0
                             : 1 + (st.stAppareil.nAppareil == stAppareil.nAppareil) +
                                   2 * (st.stAppareil.nModele == stAppareil.nModele);
        if (n <= nProche) continue;
        nProche = n;
        pstProche = &st;
    }
    return clCreeCompte<CAppareil>(stAppareil, pstProche ? pstProche->stMetriques : stMETRIQUES());
}

void CCatalogueAppareils::Ecrit(IPlateforme& clPlateforme, CKXBuffer& clBuffer)
{
    // The order of the fields is a format that pLit reads back; both must change together.
    const stAPPAREIL st = stGetAppareil(clPlateforme);
    clBuffer.pEcritPaireEntiers(st.nCode, st.nModele).EcritEntier(st.nAppareil);
    clBuffer.pEcritPaireEntiers(st.taille.cx, st.taille.cy).EcritXYString(st.sNom);
}

CTReference<IPlateforme> CCatalogueAppareils::pLit(CKXBuffer& clBuffer)
{
    stAPPAREIL st;
    // Code, model, device, width and height: 20 bytes that must be there before any is read.
    if (clBuffer.nGetReste() < 5 * sizeof(int)) return nullptr;
    clBuffer.pLitPaireEntiers(st.nCode, st.nModele).LitEntier(st.nAppareil);
    clBuffer.pLitPaireEntiers(st.taille.cx, st.taille.cy);
    // Sides outside 0 to 32767 make the whole entry null. The name is read only after both have
    // passed.
    const auto bCote = [](LONG n) { return n >= 0 && n <= COTE_MAX; };
    return bCote(st.taille.cx) && bCote(st.taille.cy) && clBuffer.bLitXYString(st.sNom) ? pCree(st) : nullptr;
}
