/*
 * Keeps the table behind the drawing handles and makes the pens, brushes and fonts that go into
 * it. Creators check and normalise their input, wrap it in an object derived from CObjetGdi and
 * register that through hEnregistre, or through hStock for objects that last as long as the
 * process. Lookups go by handle and kind, and DeleteObject takes the table's reference away.
 * Adding and removing take the lock of the one table, while looking up relies on the generation in
 * the slot and on blocks that stay where they are.
 */
#include "platform/windows/gdi/internal.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <cstring>
#include <mutex>

// ---- Handles ------------------------------------------------------------------------------------

namespace {

// A handle is the number of a slot and how often that slot has been given back. So a dead handle
// is told from the object that took its place, and looking one up needs no lock.
class CTableObjets
{
public:
    // Takes a free slot, adding a block when there is none. Null once all 1024 blocks of 1024
    // slots are in use; the object is then dropped.
    HGDIOBJ hAjoute(std::shared_ptr<CObjetGdi> pObjet)
    {
        std::lock_guard verrou(m_verrou);
        if (m_tabLibres.empty() && !bAgrandit()) return nullptr;
        const uint32_t nCase = m_tabLibres.back();
        m_tabLibres.pop_back();
        stCASE& st = *pCase(nCase);
        st.pObjet = std::move(pObjet);
        ++m_nVivants;
        // Raised after the object is in place, since the new number is what makes a lookup
        // succeed. Slot 5 gives 0x100005 at its first use; given back, its number is 2, and the
        // next use gives 0x300005.
        const uint32_t nGeneration = ++st.nGeneration; // odd while in use
        return reinterpret_cast<HGDIOBJ>((uintptr_t{nGeneration} << NBITSCASE) | nCase);
    }

    const std::shared_ptr<CObjetGdi>* pCherche(HGDIOBJ h) const
    {
        const auto n = reinterpret_cast<uintptr_t>(h);
        const stCASE* p = pCase(static_cast<uint32_t>(n & (NMAX - 1)));
        // A null handle fails on its even number 0, and a number that has moved on marks a dead
        // handle. The pointer leads into the slot itself, so it must not be used once the handle
        // has been given back.
        return p && (n >> NBITSCASE) % 2 && p->nGeneration == n >> NBITSCASE ? &p->pObjet : nullptr;
    }

    // The object itself goes after the lock: its end may give back other handles.
    std::shared_ptr<CObjetGdi> pRetire(HGDIOBJ h)
    {
        std::lock_guard verrou(m_verrou);
        // A handle given back twice is refused here, so its slot can't enter the free list twice.
        if (!pCherche(h)) return nullptr;
        const auto nCase = static_cast<uint32_t>(reinterpret_cast<uintptr_t>(h) & (NMAX - 1));
        // Becomes even, so copies of the handle are dead before the slot can be used again.
        ++pCase(nCase)->nGeneration;
        m_tabLibres.push_back(nCase);
        --m_nVivants;
        // Moved out, not copied: the idle slot would otherwise keep the object alive.
        return std::move(pCase(nCase)->pObjet);
    }

    int nVivants() const { return m_nVivants; }

private:
    struct stCASE
    {
        std::atomic<uint32_t> nGeneration = 0;
        std::shared_ptr<CObjetGdi> pObjet;
    };
    static constexpr int NBITSCASE = 20, NPARBLOC = 1024;
    static constexpr uint32_t NMAX = 1 << NBITSCASE;

    stCASE* pCase(uint32_t n) const
    {
        stCASE* pBloc = m_tabBlocs[n / NPARBLOC];
        return pBloc ? pBloc + n % NPARBLOC : nullptr;
    }
    // To be called with the lock held. Blocks are added but not moved or freed, so a slot's
    // address stays good for lookups without the lock.
    bool bAgrandit()
    {
        if (m_tabMemoire.size() == m_tabBlocs.size()) return false;
        const auto nBloc = static_cast<uint32_t>(m_tabMemoire.size());
        m_tabMemoire.push_back(std::make_unique<stCASE[]>(NPARBLOC));
        m_tabBlocs[nBloc] = m_tabMemoire.back().get();
        // Backwards, because slots are taken from the end: block 1 pushes 2047 down to 1024 and
        // hands out 1024 first.
        for (uint32_t i = NPARBLOC; i-- > 0;) m_tabLibres.push_back(nBloc * NPARBLOC + i);
        return true;
    }

    std::mutex m_verrou;
    std::array<std::atomic<stCASE*>, NMAX / NPARBLOC> m_tabBlocs{};
    std::vector<std::unique_ptr<stCASE[]>> m_tabMemoire;
    std::vector<uint32_t> m_tabLibres;
    std::atomic<int> m_nVivants = 0;
};

// Never destroyed: objects of static duration may still give handles back at the end.
CTableObjets& Table()
{
    static CTableObjets& table = *new CTableObjets;
    return table;
}

std::atomic<int> s_nStock = 0;

template <class T>
HGDIOBJ hStock(std::shared_ptr<T> pObjet)
{
    // Set before anybody can have the handle, as DeleteObject spares what is marked.
    pObjet->m_bStock = true;
    ++s_nStock;
    return Table().hAjoute(std::move(pObjet));
}
HGDIOBJ hPlumeStock(UINT uStyle, COLORREF cr) { return hStock(std::make_shared<CPlume>(LOGPEN{uStyle, {1, 0}, cr})); }
HGDIOBJ hBrosseStock(UINT uStyle, COLORREF cr) { return hStock(std::make_shared<CBrosse>(LOGBRUSH{uStyle, cr, 0})); }
HGDIOBJ hPoliceStock()
{
    LOGFONTW log{};
    log.lfHeight = -11;
    log.lfWeight = FW_NORMAL;
    log.lfCharSet = DEFAULT_CHARSET;
    std::u16string_view(u"MS Shell Dlg").copy(log.lfFaceName, LF_FACESIZE - 1);
    return hStock(std::make_shared<CPolice>(log));
}

// The position is the index GetSysColor and GetSysColorBrush are asked for, so the unused entry
// has to keep its place.
constexpr COLORREF s_tabCouleurs[] = {
    RGB(200, 200, 200), // scroll bar
    RGB(58, 110, 165),  // desktop
    RGB(153, 180, 209), // active caption
    RGB(191, 205, 219), // inactive caption
    RGB(240, 240, 240), // menu
    RGB(255, 255, 255), // window
    RGB(100, 100, 100), // window frame
    RGB(0, 0, 0),       // menu text
    RGB(0, 0, 0),       // window text
    RGB(0, 0, 0),       // caption text
    RGB(180, 180, 180), // active border
    RGB(244, 247, 252), // inactive border
    RGB(171, 171, 171), // workspace
    RGB(0, 120, 215),   // selection
    RGB(255, 255, 255), // selected text
    RGB(240, 240, 240), // button face
    RGB(160, 160, 160), // shadow
    RGB(109, 109, 109), // grey text
    RGB(0, 0, 0),       // button text
    RGB(67, 78, 84),    // inactive caption text
    RGB(255, 255, 255), // highlight
    RGB(105, 105, 105), // dark shadow
    RGB(227, 227, 227), // light
    RGB(0, 0, 0),       // tooltip text
    RGB(255, 255, 225), // tooltip background
    RGB(0, 0, 0),       // not used
    RGB(0, 102, 204),   // link
    RGB(185, 209, 234), // active caption, second colour
    RGB(215, 228, 242), // inactive caption, second colour
    RGB(0, 120, 215),   // selected menu item
    RGB(240, 240, 240), // menu bar
};
constexpr int NCOULEURS = std::size(s_tabCouleurs);

} // namespace

HGDIOBJ hEnregistre(std::shared_ptr<CObjetGdi> pObjet) { return pObjet ? Table().hAjoute(std::move(pObjet)) : nullptr; }

std::shared_ptr<CObjetGdi> pRefObjet(HGDIOBJ h)
{
    const std::shared_ptr<CObjetGdi>* p = Table().pCherche(h);
    return p ? *p : nullptr;
}

// Holds nothing: the pointer is good as long as the table or somebody else keeps the object.
// pRefObjet shares the ownership instead.
CObjetGdi* pObjet(HGDIOBJ h)
{
    const std::shared_ptr<CObjetGdi>* p = Table().pCherche(h);
    return p ? p->get() : nullptr;
}

// The table's reference ends with this statement. The object lives on if somebody else holds it,
// such as a stETATDC with its pPlume.
bool bOublie(HGDIOBJ h) { return Table().pRetire(h) != nullptr; }
int nNombreObjetsGdi() { return Table().nVivants() - s_nStock; }

// ---- All kinds of objects -----------------------------------------------------------------------

BOOL DeleteObject(HGDIOBJ hObj)
{
    const CObjetGdi* p = pObjet(hObj);
    // A DC is refused and keeps its handle. Stock objects report success but stay, since their
    // handles are handed out again.
    if (!p || p->m_uGenre == OBJ_DC) return FALSE;
    return p->m_bStock || bOublie(hObj);
}

// Makes an object when it is first asked for and gives the same handle from then on. An index
// without a case gives null.
HGDIOBJ GetStockObject(int nIndex)
{
    switch (nIndex) {
    case WHITE_BRUSH: {
        static const HGDIOBJ h = hBrosseStock(BS_SOLID, RGB(255, 255, 255));
        return h;
    }
    case LTGRAY_BRUSH: {
        static const HGDIOBJ h = hBrosseStock(BS_SOLID, RGB(192, 192, 192));
        return h;
    }
    case GRAY_BRUSH: {
        static const HGDIOBJ h = hBrosseStock(BS_SOLID, RGB(128, 128, 128));
        return h;
    }
    case DKGRAY_BRUSH: {
        static const HGDIOBJ h = hBrosseStock(BS_SOLID, RGB(64, 64, 64));
        return h;
    }
    case BLACK_BRUSH: {
        static const HGDIOBJ h = hBrosseStock(BS_SOLID, 0);
        return h;
    }
    case NULL_BRUSH: {
        static const HGDIOBJ h = hBrosseStock(BS_NULL, 0);
        return h;
    }
    case WHITE_PEN: {
        static const HGDIOBJ h = hPlumeStock(PS_SOLID, RGB(255, 255, 255));
        return h;
    }
    case BLACK_PEN: {
        static const HGDIOBJ h = hPlumeStock(PS_SOLID, 0);
        return h;
    }
    case NULL_PEN: {
        static const HGDIOBJ h = hPlumeStock(PS_NULL, 0);
        return h;
    }
    case SYSTEM_FONT:
    case DEFAULT_GUI_FONT: {
        static const HGDIOBJ h = hPoliceStock();
        return h;
    }
    }
    return nullptr;
}

UINT GetObjectType(HGDIOBJ hObj)
{
    if (const CDc* p = pObjet<CDc>(hObj)) return p->bFenetre() ? OBJ_DC : OBJ_MEMDC;
    const CObjetGdi* p = pObjet(hObj);
    return p ? p->m_uGenre : 0;
}

namespace {
// Without a buffer this gives the size needed; with one that is too small, 0 and nothing is
// written.
template <class T>
int nDonne(const T& st, int nMax, void* pBuffer)
{
    if (!pBuffer) return sizeof st;
    if (nMax < static_cast<int>(sizeof st)) return 0;
    std::memcpy(pBuffer, &st, sizeof st);
    return sizeof st;
}
} // namespace

int GetObjectW(HGDIOBJ hObj, int nMax, void* pBuffer)
{
    if (const auto* p = pObjet<CPlume>(hObj)) return nDonne(p->m_log, nMax, pBuffer);
    if (const auto* p = pObjet<CBrosse>(hObj)) return nDonne(p->m_log, nMax, pBuffer);
    if (const auto* p = pObjet<CPolice>(hObj)) return nDonne(p->m_log, nMax, pBuffer);
    const auto* p = pObjet<CBitmapGdi>(hObj);
    if (!p) return 0;
    // Rows are counted in whole words of 16 bits: 17 pixels of one bit give (17 + 15) / 16 * 2 = 4
    // bytes. The memory itself holds four bytes a pixel, whatever the depth.
    const LONG nOctets = static_cast<LONG>((int64_t{p->m_nLargeur} * p->m_nBits + 15) / 16 * 2);
    return nDonne(BITMAP{0, p->m_nLargeur, p->m_nHauteur, nOctets, 1, static_cast<WORD>(p->m_nBits), nullptr}, nMax,
                  pBuffer);
}

// ---- Pens and brushes ---------------------------------------------------------------------------

HPEN CreatePenIndirect(const LOGPEN* pPen)
{
    if (!pPen || pPen->lopnStyle > PS_INSIDEFRAME) return nullptr;
    // Cut to range before the sign is dropped, as the smallest int has no positive counterpart. A
    // width of -3 becomes 3.
    return static_cast<HPEN>(hEnregistre(
        std::make_shared<CPlume>(LOGPEN{pPen->lopnStyle, {std::abs(nBorne(pPen->lopnWidth.x)), 0}, pPen->lopnColor})));
}

HPEN CreatePen(UINT uStyle, int nWidth, COLORREF cr)
{
    const LOGPEN log{uStyle, {nWidth, 0}, cr};
    return CreatePenIndirect(&log);
}

HBRUSH CreateSolidBrush(COLORREF cr)
{
    return static_cast<HBRUSH>(hEnregistre(std::make_shared<CBrosse>(LOGBRUSH{BS_SOLID, cr, 0})));
}

HBRUSH CreateHatchBrush(int nHatch, COLORREF cr)
{
    // One byte a row; its highest bit is the pixel on the left.
    static constexpr BYTE s_tabHachures[][8] = {
        {0, 0, 0, 0, 0xFF, 0, 0, 0},                      // horizontal
        {8, 8, 8, 8, 8, 8, 8, 8},                         // vertical
        {0x80, 0x40, 0x20, 0x10, 0x08, 0x04, 0x02, 0x01}, // down to the right
        {0x01, 0x02, 0x04, 0x08, 0x10, 0x20, 0x40, 0x80}, // up to the right
        {8, 8, 8, 8, 0xFF, 8, 8, 8},                      // cross
        {0x81, 0x42, 0x24, 0x18, 0x18, 0x24, 0x42, 0x81}, // diagonal cross
    };
    if (nHatch < 0 || nHatch >= static_cast<int>(std::size(s_tabHachures))) return nullptr;
    QImage motif(8, 8, QImage::Format_RGB32);
    // The shift brings the bit for x down to bit 0: by 7 for the left pixel, by 0 for the right
    // one.
    for (int y = 0; y < 8; ++y)
        for (int x = 0; x < 8; ++x) motif.setPixel(x, y, s_tabHachures[nHatch][y] >> (7 - x) & 1 ? NNOIR : NBLANC);
    return static_cast<HBRUSH>(
        hEnregistre(std::make_shared<CBrosse>(LOGBRUSH{BS_HATCHED, cr, static_cast<ULONG_PTR>(nHatch)}, motif, true)));
}

HBRUSH CreatePatternBrush(HBITMAP hBitmap)
{
    const auto* p = pObjet<CBitmapGdi>(hBitmap);
    if (!p) return nullptr;
    // image() lies over the bitmap's own memory, so the brush needs a copy to stay the same when
    // the bitmap is drawn on or deleted.
    return static_cast<HBRUSH>(
        hEnregistre(std::make_shared<CBrosse>(LOGBRUSH{BS_PATTERN, 0, 0}, p->image().copy(), p->bMono())));
}

// The pattern's origin is read at every fill, so nothing is kept that would have to be forgotten.
BOOL UnrealizeObject(HGDIOBJ hObj) { return pObjet(hObj) != nullptr; }

COLORREF GetSysColor(int nIndex) { return nIndex >= 0 && nIndex < NCOULEURS ? s_tabCouleurs[nIndex] : 0; }

HBRUSH GetSysColorBrush(int nIndex)
{
    // All made at the first call, whatever the index, and marked as stock, so DeleteObject leaves
    // them in place.
    static const auto s_tabBrosses = [] {
        std::array<HGDIOBJ, NCOULEURS> tab;
        for (int i = 0; i < NCOULEURS; ++i) tab[i] = hBrosseStock(BS_SOLID, s_tabCouleurs[i]);
        return tab;
    }();
    return nIndex >= 0 && nIndex < NCOULEURS ? static_cast<HBRUSH>(s_tabBrosses[nIndex]) : nullptr;
}

// ---- Fonts --------------------------------------------------------------------------------------

HFONT CreateFontIndirectW(const LOGFONTW* pFont)
{
    if (!pFont) return nullptr;
    LOGFONTW log = *pFont;
    const auto pFin = std::end(log.lfFaceName) - 1; // the name always ends, with nothing behind it
    // Two equal fonts then have equal bytes, and pFonte finds one CFonte for both. A name without
    // an end in its first LF_FACESIZE - 1 characters is cut there.
    std::fill(std::find(std::begin(log.lfFaceName), pFin, u'\0'), std::end(log.lfFaceName), u'\0');
    return static_cast<HFONT>(hEnregistre(std::make_shared<CPolice>(log)));
}

HFONT CreateFontW(int nHeight, int nWidth, int nEscapement, int nOrientation, int nWeight, DWORD dwItalic,
                  DWORD dwUnderline, DWORD dwStrikeOut, DWORD dwCharSet, DWORD dwOutPrecision, DWORD dwClipPrecision,
                  DWORD dwQuality, DWORD dwPitchAndFamily, LPCWSTR pszFace)
{
    LOGFONTW log{nHeight,
                 nWidth,
                 nEscapement,
                 nOrientation,
                 nWeight,
                 dwItalic != 0,
                 dwUnderline != 0,
                 dwStrikeOut != 0,
                 LOBYTE(dwCharSet),
                 LOBYTE(dwOutPrecision),
                 LOBYTE(dwClipPrecision),
                 LOBYTE(dwQuality),
                 LOBYTE(dwPitchAndFamily),
                 {}};
    if (pszFace) std::u16string_view(pszFace).copy(log.lfFaceName, LF_FACESIZE - 1);
    return CreateFontIndirectW(&log);
}

QFont policeDeHandle(HFONT hFont)
{
    const auto* p = pObjet<CPolice>(hFont);
    // A handle that is null or of another kind gets the default font. The font comes from the
    // calling thread's own cache.
    return pFonte(p ? p->m_log : pObjet<CPolice>(GetStockObject(DEFAULT_GUI_FONT))->m_log)->m_police;
}

QColor clDepuisCOLORREF(COLORREF cr) { return QColor(nRgb(cr)); }
