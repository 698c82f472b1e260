/*
 * Keeps a table of registered format names and a clipboard of the program's own, and exchanges its
 * content with the screen's clipboard through Qt. Opening it first takes in what was put on the
 * screen's since the last look, and closing it after a change hands the content out again. In
 * between, emptying, setting and reading work on one shared table of format and handle pairs,
 * which owns the handles. A pair with a null handle is a promise: reading it sends WM_RENDERFORMAT
 * to the owner, who answers by setting the data. The names have a lock, the table of pairs has
 * none.
 */
#include "platform/windows/desk.h"
#include "platform/windows/file.h"
#include "platform/windows/kernel.h"
#include "platform/windows/shell.h"
#include "platform/windows/text.h"
#include "platform/windows/user/window.h"

#include <algorithm>
#include <cstring>
#include <mutex>
#include <QBuffer>
#include <QClipboard>
#include <QGuiApplication>
#include <QMimeData>
#include <QUrl>
#include <utility>

// Registered names, and the clipboard: ours first, the screen's for what other programs offer.

namespace {
struct stNOMS
{
    std::mutex verrou; // names are registered from any thread
    std::vector<std::u16string> tab;
};
// Built at the first call, so a name can be registered even while other static objects are still
// being constructed.
stNOMS& Noms()
{
    static stNOMS s_noms;
    return s_noms;
}
// A format's number is this plus its index in the table, so the third name gets 0xC002. Names are
// only ever appended, which keeps a number valid once it is given out.
constexpr UINT PREMIER_NOM = 0xC000;

struct stPRESSEPAPIERS
{
    std::vector<std::pair<UINT, HANDLE>> tab; // in the order offered; null: rendered when asked for
    // Whoever had it open when it was emptied becomes the owner, the one asked to render.
    HWND hOuvertPar = nullptr, hProprietaire = nullptr;
    // bChange tells CloseClipboard that there is something to hand out.
    bool bOuvert = false, bChange = false;
    DWORD nSequence = 0;
};
stPRESSEPAPIERS& Presse()
{
    static stPRESSEPAPIERS s_presse;
    return s_presse;
}

// A bitmap is a GDI object, the other formats are taken for global memory.
void Libere(UINT uFormat, HANDLE h)
{
    if (uFormat == CF_BITMAP)
        DeleteObject(h);
    else if (h)
        GlobalFree(h);
}

// Leaves the owner, the sequence number and the screen's clipboard alone; those are up to the
// caller.
void Vide()
{
    for (const auto& [uFormat, h] : Presse().tab) Libere(uFormat, h);
    Presse().tab.clear();
}

// Copies the bytes into a new block that belongs to the caller. Here it goes into the table, which
// frees it later.
HGLOBAL hBloc(const void* p, size_t nTaille)
{
    const HGLOBAL h = GlobalAlloc(GMEM_MOVEABLE, nTaille);
    if (void* pDest = GlobalLock(h)) std::memcpy(pDest, p, nTaille);
    GlobalUnlock(h);
    return h;
}

// A deep copy, so it outlives the unlocking. Its length is that of the block, which may go on
// after the end of a text; a block that can't be locked gives no bytes.
QByteArray octetsDe(HGLOBAL h)
{
    const auto* p = static_cast<const char*>(GlobalLock(h));
    const QByteArray octets(p, p ? static_cast<qsizetype>(GlobalSize(h)) : 0);
    GlobalUnlock(h);
    return octets;
}
} // namespace

// ---- Names ------------------------------------------------------------------------------------------

UINT RegisterClipboardFormatW(LPCWSTR pszName)
{
    // Null, or a small number passed as a pointer, can't be read as a text. 0 means failure.
    if (IS_INTRESOURCE(pszName) || !*pszName) return 0;
    stNOMS& noms = Noms();
    const std::lock_guard garde(noms.verrou);
    // Case makes no difference: a second spelling gets the number of the first, and the first
    // stays in the table.
    const auto it = std::find_if(noms.tab.begin(), noms.tab.end(),
                                 [=](const std::u16string& s) { return _wcsicmp(s.c_str(), pszName) == 0; });
    // Taken before the append, which may move the table and leave the iterator dangling. For a new
    // name this is the old size, just the index it is about to get.
    const auto n = static_cast<UINT>(it - noms.tab.begin());
    if (it == noms.tab.end()) noms.tab.emplace_back(pszName);
    return PREMIER_NOM + n;
}

int GetClipboardFormatNameW(UINT uFormat, LPWSTR pszName, int nMax)
{
    stNOMS& noms = Noms();
    const std::lock_guard garde(noms.verrou);
    // The first test also keeps the unsigned subtraction from wrapping round for the standard
    // formats.
    if (uFormat < PREMIER_NOM || uFormat - PREMIER_NOM >= noms.tab.size() || !pszName || nMax <= 0) return 0;
    const std::u16string& s = noms.tab[uFormat - PREMIER_NOM];
    // One place is kept for the closing zero: with nMax 4, "abcdef" becomes "abc" and the result
    // is 3.
    const size_t n = std::min(s.size(), static_cast<size_t>(nMax) - 1);
    std::copy_n(s.data(), n, pszName);
    pszName[n] = 0;
    return static_cast<int>(n);
}

// Takes the local files alone. Null when there are none, so that Importe can fall back to the
// text.
HGLOBAL hFichiers(const QList<QUrl>& tabUrls, POINT ptDepot)
{
    std::vector<std::u16string> tab;
    for (const QUrl& url : tabUrls)
        if (url.isLocalFile()) tab.push_back(sCheminSysteme(url.toLocalFile().toStdString()));
    return tab.empty() ? nullptr : hCreeListeFichiers(tab, ptDepot);
}

// ---- Other programs ---------------------------------------------------------------------------------

namespace {
const QString MIME_NOMME = QStringLiteral("application/x-bloc;nom=");
constexpr qsizetype ENTETE_BMP = 14;   // of a BMP file, before what the clipboard holds
constexpr const char* NOTRE = "notre"; // marks what comes from here: text fields copy for themselves

QString sNomDe(UINT uFormat)
{
    char16_t szNom[256];
    const int n = GetClipboardFormatNameW(uFormat, szNom, 256);
    return QString::fromUtf16(szNom, n);
}

// Has to run while the clipboard is still open, as GetClipboardData refuses otherwise. Reading
// through it also makes the owner render what was only promised.
void Exporte()
{
    auto* pDonnees = new QMimeData;
    pDonnees->setProperty(NOTRE, true);
    for (const auto& [uFormat, h] : Presse().tab) {
        if (uFormat == CF_UNICODETEXT) {
            const QByteArray octets = octetsDe(GetClipboardData(uFormat));
            const auto* psz = reinterpret_cast<const char16_t*>(octets.constData());
            // Ends at the first zero, or at the end of the block if it holds none.
            QString sTexte = QString::fromUtf16(psz, static_cast<qsizetype>(wcsnlen(psz, octets.size() / 2)));
            pDonnees->setText(sTexte.replace("\r\n", "\n"));
        } else if (uFormat == CF_BITMAP) {
            pDonnees->setImageData(imageDeBitmap(static_cast<HBITMAP>(GetClipboardData(uFormat))));
        } else if (uFormat >= PREMIER_NOM) {
            // The name travels, not the number, which counts only within this table.
            pDonnees->setData(MIME_NOMME + sNomDe(uFormat), octetsDe(GetClipboardData(uFormat)));
        }
    }
    // The clipboard takes ownership of the object.
    QGuiApplication::clipboard()->setMimeData(pDonnees);
}

// What another program, or a text field, put there since, in our formats.
void Importe()
{
    if (bureau::bEnCours() || !qApp) return;
    const QClipboard& clPresse = *QGuiApplication::clipboard();
    // True at first, so that the first call also reads what was there before the signal was
    // connected.
    static bool s_bChange = true;
    static const auto s_clSuivi = QObject::connect(&clPresse, &QClipboard::dataChanged, [] { s_bChange = true; });
    if (!std::exchange(s_bChange, false)) return; // asking the other program again takes time
    const QMimeData* pDonnees = clPresse.mimeData();
    // Our own export is still in the table and needs no reading. Owning the clipboard doesn't
    // prove that, since a text field of this program owns it too; hence the mark.
    if (!pDonnees || (clPresse.ownsClipboard() && pDonnees->property(NOTRE).toBool()) || pDonnees->formats().isEmpty())
        return;
    Vide();
    stPRESSEPAPIERS& presse = Presse();
    // No window here can render this content, so it is copied in full below.
    presse.hProprietaire = nullptr;
    ++presse.nSequence;
    for (const QString& sFormat : pDonnees->formats()) {
        if (!sFormat.startsWith(MIME_NOMME)) continue;
        const QByteArray octets = pDonnees->data(sFormat);
        const UINT uFormat = RegisterClipboardFormatW(sFormat.mid(MIME_NOMME.size()).toStdU16String().c_str());
        if (uFormat) presse.tab.emplace_back(uFormat, hBloc(octets.constData(), static_cast<size_t>(octets.size())));
    }
    // File managers offer the paths as a text, too.
    if (const HGLOBAL h = hFichiers(pDonnees->urls())) {
        presse.tab.emplace_back(CF_HDROP, h);
    } else if (pDonnees->hasText()) {
        // Down to bare \n first, then up again: a \r\n already there would otherwise become
        // \r\r\n.
        const std::u16string s = pDonnees->text().replace("\r\n", "\n").replace("\n", "\r\n").toStdU16String();
        // Two bytes a character and the closing zero: "abc" takes 8.
        presse.tab.emplace_back(CF_UNICODETEXT, hBloc(s.c_str(), (s.size() + 1) * 2));
    }
    if (const QImage image = qvariant_cast<QImage>(pDonnees->imageData()); !image.isNull()) {
        QBuffer tampon;
        tampon.open(QIODevice::WriteOnly);
        image.save(&tampon, "BMP");
        const QByteArray& octets = tampon.data();
        if (octets.size() > ENTETE_BMP)
            presse.tab.emplace_back(
                CF_DIB, hBloc(octets.constData() + ENTETE_BMP, static_cast<size_t>(octets.size() - ENTETE_BMP)));
    }
}
} // namespace

// ---- The clipboard ----------------------------------------------------------------------------------

BOOL OpenClipboard(HWND hWnd)
{
    stPRESSEPAPIERS& presse = Presse();
    // One at a time: a second opening fails until the first is closed, even for the same window.
    if (presse.bOuvert || (hWnd && !IsWindow(hWnd))) return FALSE;
    Importe();
    presse.bOuvert = true;
    // Whoever just reads must not cause an export on closing.
    presse.bChange = false;
    presse.hOuvertPar = hWnd;
    return TRUE;
}

BOOL CloseClipboard()
{
    stPRESSEPAPIERS& presse = Presse();
    if (!presse.bOuvert) return FALSE;
    // Before bOuvert falls, because Exporte reads through GetClipboardData.
    if (presse.bChange && !bureau::bEnCours()) Exporte();
    presse.bOuvert = false;
    return TRUE;
}

BOOL EmptyClipboard()
{
    stPRESSEPAPIERS& presse = Presse();
    if (!presse.bOuvert) return FALSE;
    Vide();
    presse.hProprietaire = presse.hOuvertPar;
    presse.bChange = true;
    ++presse.nSequence;
    return TRUE;
}

// The table takes the handle over and frees it later, so the caller must not. A null handle
// promises the format for later.
HANDLE SetClipboardData(UINT uFormat, HANDLE hData)
{
    stPRESSEPAPIERS& presse = Presse();
    // The owner may render a format on demand, also while somebody else has the clipboard open.
    const auto it =
        std::find_if(presse.tab.begin(), presse.tab.end(), [=](const auto& p) { return p.first == uFormat; });
    const bool bRendu = it != presse.tab.end() && !it->second;
    if (!uFormat || (!presse.bOuvert && !bRendu)) return nullptr;
    presse.bChange = true;
    ++presse.nSequence;
    if (it == presse.tab.end()) {
        presse.tab.emplace_back(uFormat, hData);
    } else {
        // Setting the same handle again must not free it.
        if (it->second != hData) Libere(uFormat, it->second);
        it->second = hData;
    }
    return hData;
}

HANDLE GetClipboardData(UINT uFormat)
{
    stPRESSEPAPIERS& presse = Presse();
    if (!presse.bOuvert) return nullptr;
    const auto Cherche = [&] {
        return std::find_if(presse.tab.begin(), presse.tab.end(), [=](const auto& p) { return p.first == uFormat; });
    };
    if (const auto it = Cherche(); it == presse.tab.end())
        return nullptr;
    else if (!it->second)
        SendMessageW(presse.hProprietaire, WM_RENDERFORMAT, uFormat, 0);
    // Searched again: the owner calls SetClipboardData while handling the message, which may have
    // changed the table. The handle found still belongs to the table.
    const auto it = Cherche();
    return it == presse.tab.end() ? nullptr : it->second;
}

BOOL IsClipboardFormatAvailable(UINT uFormat)
{
    // Not while it is open, as an import would free handles that the opener may be using.
    if (!Presse().bOuvert) Importe();
    const auto& tab = Presse().tab;
    return std::any_of(tab.begin(), tab.end(), [=](const auto& p) { return p.first == uFormat; });
}

UINT EnumClipboardFormats(UINT uFormat)
{
    const auto& tab = Presse().tab;
    if (!Presse().bOuvert || tab.empty()) return 0;
    if (!uFormat) return tab.front().first;
    const auto it = std::find_if(tab.begin(), tab.end(), [=](const auto& p) { return p.first == uFormat; });
    // 0 asks for the first format, and each one for its successor: with A and B, 0 gives A, A
    // gives B, and B gives 0, as does an unknown format.
    return it == tab.end() || it + 1 == tab.end() ? 0 : it[1].first;
}

// The owner may have been destroyed since.
HWND GetClipboardOwner() { return IsWindow(Presse().hProprietaire) ? Presse().hProprietaire : nullptr; }

void FermePressePapiers()
{
    // First, since the assignment drops the pairs without freeing their handles.
    Vide();
    Presse() = {};
}
