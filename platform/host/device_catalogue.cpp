/*
 * Makes the platforms that stand for devices, either from a fixed table or from a description kept
 * in a buffer. Both ways end in pCree, which wraps the description in a CAppareil. Ecrit and pLit
 * must keep the same order of fields, as nothing in the buffer marks them.
 */
#include "platform/host/device_catalogue.h"

#include "base/buffers/serialisation_buffer.h"
#include "platform/host/project.h"

namespace {
// Sides up to this limit fit in the 16 bits that nGetIdentifiant keeps of each.
constexpr int COTE_MAX = 0x7FFF;

constexpr struct
{
    int nCode, nAppareil;
    SIZE taille;
    const char16_t* pszNom;
} s_tabAppareils[] = {
    {PLATEFORME_ANDROID, APPAREIL_TELEPHONE, {360, 640}, u"Téléphone Android"},
    {PLATEFORME_ANDROID, APPAREIL_TABLETTE, {800, 1280}, u"Tablette Android"},
    {PLATEFORME_IOS, APPAREIL_TELEPHONE, {375, 667}, u"Téléphone iOS"},
    {PLATEFORME_IOS, APPAREIL_TABLETTE, {768, 1024}, u"Tablette iOS"},
    {PLATEFORME_WINRT, APPAREIL_TELEPHONE, {360, 640}, u"Téléphone Windows"},
    {PLATEFORME_WINRT, APPAREIL_TABLETTE, {768, 1024}, u"Tablette Windows"},
};

// Bars and density are the desktop's.
class CAppareil : public CPlateformeBureau
{
public:
    explicit CAppareil(const stAPPAREIL& st) : m_st(st) {}

    int nGetCode() override { return m_st.nCode; }
    int nGetModele() override { return m_st.nModele; }
    int nGetAppareil() override { return m_st.nAppareil; }
    CXYString sGetNom() override { return m_st.sNom; }
    SIZE GetTaille() override { return m_st.taille; }
    SIZE GetTailleAffichage() override { return m_st.taille; }
    // A copy of the desktop is the desktop.
    ULONGLONG nGetIdentifiant() override
    {
        // Model, width, height and code take 16 bits each, from the top down: 360 by 640 gives
        // 0x01680280 in the middle. The casts keep a negative number from spilling over its
        // neighbours. Devices that differ only in name or nAppareil share an identifier.
        ULONGLONG n = static_cast<WORD>(m_st.nModele);
        for (const LONG nCote : {m_st.taille.cx, m_st.taille.cy}) n = n << 16 | static_cast<WORD>(nCote);
        return n << 16 | static_cast<WORD>(m_st.nCode);
    }

private:
    const stAPPAREIL m_st;
};
} // namespace

CTReference<IPlateforme> CCatalogueAppareils::pGetEntree(int nCode, int nAppareil)
{
    if (nCode == PLATEFORME_BUREAU && nAppareil == APPAREIL_SANSECRAN) return clCreeCompte<CPlateformeBureau>();
    // The model is derived from the pair: code 2 with device 1 would give 2002.
    for (const auto& st : s_tabAppareils)
        if (st.nCode == nCode && st.nAppareil == nAppareil)
            return pCree({nCode, nCode * 1000 + nAppareil + 1, nAppareil, st.taille, CXYString(st.pszNom)});
    return nullptr;
}

CTReference<IPlateforme> CCatalogueAppareils::pCree(const stAPPAREIL& stAppareil)
{
    return clCreeCompte<CAppareil>(stAppareil);
}

void CCatalogueAppareils::Ecrit(IPlateforme& clPlateforme, CKXBuffer& clBuffer)
{
    const stAPPAREIL st = stGetAppareil(clPlateforme);
    clBuffer.pEcritPaireEntiers(st.nCode, st.nModele).EcritEntier(st.nAppareil);
    clBuffer.pEcritPaireEntiers(st.taille.cx, st.taille.cy).EcritXYString(st.sNom);
}

CTReference<IPlateforme> CCatalogueAppareils::pLit(CKXBuffer& clBuffer)
{
    stAPPAREIL st;
    if (clBuffer.nGetReste() < 5 * sizeof(int)) return nullptr;
    clBuffer.pLitPaireEntiers(st.nCode, st.nModele).LitEntier(st.nAppareil);
    clBuffer.pLitPaireEntiers(st.taille.cx, st.taille.cy);
    const auto bCote = [](LONG n) { return n >= 0 && n <= COTE_MAX; };
    // The name is read only once both sides are within 0 to COTE_MAX. The table isn't consulted,
    // so sizes and names of one's own come back as written.
    return bCote(st.taille.cx) && bCote(st.taille.cy) && clBuffer.bLitXYString(st.sNom) ? pCree(st) : nullptr;
}
