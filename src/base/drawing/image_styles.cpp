/*
 * Guards the settings of an image style and stores them in a versioned binary record. The setters
 * clamp or ignore values out of range, and reading repairs some of the same fields, since a record
 * doesn't pass through the setters. Writing uses the newest layout; reading also takes older ones,
 * so a new field must go at the end, with a higher version and a test for it.
 */
#include "base/drawing/image_styles.h"

#include "base/buffers/serialisation_buffer.h"

#include <algorithm>
#include <bit>

namespace {

constexpr DWORD VERSION_STYLEIMAGE = 12;
constexpr DWORD PREMIERE_VERSION_ECRITE = 10; // before it the record began with the display mode

void EcritReel(CKXBuffer& clBuffer, double d)
{
    const auto q = std::bit_cast<std::uint64_t>(d);
    clBuffer.EcritEntier(static_cast<DWORD>(q)).EcritEntier(static_cast<DWORD>(q >> 32));
}

double dLitReel(CKXBuffer& clBuffer)
{
    // The low half is read in a statement of its own: within one expression the order of the two
    // reads would not be fixed.
    const std::uint64_t qBas = clBuffer.LitEntier<DWORD>();
    return std::bit_cast<double>(qBas | static_cast<std::uint64_t>(clBuffer.LitEntier<DWORD>()) << 32);
}

} // namespace

bool CStyleImage::bTesteModeAffichage() const
{
    constexpr WORD MODE_REEL = 1, MODE_REPETE = 4;
    if (LOWORD(m_st.dwMode) == MODE_REEL) return HIWORD(m_st.dwMode) != 0;
    return LOWORD(m_st.dwMode) != MODE_REPETE;
}

void CStyleImage::FixeOption(DWORD nOption)
{
    constexpr DWORD MAX_OPTION = 6;
    if (nOption <= MAX_OPTION) m_st.nOption = nOption;
}

void CStyleImage::FixeColonnesLignes(int nColonnes, int nLignes)
{
    m_st.nColonnes = std::clamp(nColonnes, 1, 0xFFFF);
    m_st.nLignes = std::clamp(nLignes, 1, 0xFFFF);
    // Back to the first image, as the old index may lie outside the new grid.
    m_nImageCourante = 0;
}

// Numbers start at 1 for callers and at 0 in the field. With 2 stored, a call with 5 stores 4 and
// returns 3, the previous number; 0 and below select the first image.
int CStyleImage::nSelectionneImage(int nImage) { return std::exchange(m_nImageCourante, std::max(nImage, 1) - 1) + 1; }

void CStyleImage::FixeCouleurTransparente(COLORREF cl)
{
    constexpr COLORREF AUCUNE_COULEUR = 0xFFFFFFFF;
    if (cl != COULEUR_TRANSPARENT && cl != AUCUNE_COULEUR && cl != COULEUR_INVALIDE) m_st.clTransparente = cl;
}

bool CStyleImage::bFixeEchelles(double dHorizontale, double dVerticale)
{
    m_st.stEchelles = {dHorizontale, dVerticale};
    return bEstAgrandi();
}

void EcritStyleImage(CKXBuffer& clBuffer, const CStyleImage& clStyle)
{
    const auto& st = clStyle.m_st;
    clBuffer.EcritEntier(VERSION_STYLEIMAGE);
    for (const DWORD n : {st.dwMode, st.nOption, st.nColonnes, st.nLignes, st.nA, st.nB}) clBuffer.EcritEntier(n);
    clBuffer.pEcritPaireEntiers(st.pt.x, st.pt.y).EcritEntier(st.nC).EcritEntier(st.nD);
    clBuffer.EcritEntier(st.clTransparente);
    EcritReel(clBuffer, st.stEchelles.dHorizontale);
    EcritReel(clBuffer, st.stEchelles.dVerticale);
    clBuffer.pEcritPaireEntiers(st.ptDecalage.x, st.ptDecalage.y);
    for (const DWORD n : {st.nE, st.nF, st.nG, st.nH}) clBuffer.EcritEntier(n);
}

void LitStyleImage(CKXBuffer& clBuffer, CStyleImage& clStyle)
{
    // Works on a copy, so an exception leaves clStyle unchanged, and fields that an older record
    // lacks keep their present values.
    auto st = clStyle.m_st;
    DWORD nVersion = clBuffer.LitEntier<DWORD>();
    // A value below 10 is no version but the display mode of an old record. The position goes back
    // by that word so that the mode is read again below, and 9 keeps the later fields from being
    // read.
    if (nVersion < PREMIERE_VERSION_ECRITE) {
        nVersion = PREMIERE_VERSION_ECRITE - 1;
        clBuffer.SePositionne(clBuffer.nGetPosition() - sizeof(DWORD));
    }
    for (DWORD* pn : {&st.dwMode, &st.nOption, &st.nColonnes, &st.nLignes, &st.nA, &st.nB}) clBuffer.LitEntier(*pn);
    clBuffer.pLitPaireEntiers(st.pt.x, st.pt.y).LitEntier(st.nC).LitEntier(st.nD);
    if (nVersion >= 10) clBuffer.LitEntier(st.clTransparente);
    if (nVersion >= 11) {
        st.stEchelles.dHorizontale = dLitReel(clBuffer);
        st.stEchelles.dVerticale = dLitReel(clBuffer);
        clBuffer.pLitPaireEntiers(st.ptDecalage.x, st.ptDecalage.y);
    }
    if (nVersion >= 12)
        for (DWORD* pn : {&st.nE, &st.nF, &st.nG, &st.nH}) clBuffer.LitEntier(*pn);

    constexpr WORD MODE_INCONNU = 255;
    // Replaces the whole word, so the upper half is cleared as well.
    if (st.dwMode == 0 || LOWORD(st.dwMode) == MODE_INCONNU) st.dwMode = 1;
    if (st.nOption == 0) st.nOption = 1;
    // The fields are unsigned, so 0 becomes 1 and a stored -1 becomes 0xFFFF.
    for (DWORD* pn : {&st.nColonnes, &st.nLignes}) *pn = std::clamp<DWORD>(*pn, 1, 0xFFFF);
    clStyle.m_st = st;
}
