/*
 * Decodes pictures from files or memory into premultiplied 32-bit images, draws them, and encodes
 * them as PNG, JPEG, BMP or GIF. Bytes go through clImageDonnees, which CImageVivante reaches
 * directly or by way of clImageFichier, and Fixe then stores the result. On drawing, PeintImage
 * has clPrepare change the pixels, asks rcImageAffichee for the place and shrinks large pictures
 * first. Images, sizes and animations read from files stay in three tables, each with its own
 * lock, and are read again when the file's date changes. GIF is written by hand here, the other
 * formats by Qt.
 */
#include "platform/live/images/images.h"

#include "base/buffers/growable_buffer.h"
#include "base/drawing/image_export_record.h"
#include "base/files/whole_files.h"
#include "platform/windows/file.h"
#include "platform/windows/gdi/surface.h"
#include "platform/windows/kernel.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <cstring>
#include <mutex>
#include <optional>
#include <QBuffer>
#include <QFileInfo>
#include <QImageReader>
#include <QtEndian>
#include <unordered_map>

namespace {
// The order matters, since the code computes with these numbers: a centred mode is the even one
// right after its placed twin (5 and 6, 7 and 8), REPETEE is the one even mode that isn't centred,
// and the tests with < and >= take neighbouring modes together.
enum // how an image fills its place, as stored
{
    REELLE = 1,
    CENTREE,
    ETIREE,
    REPETEE,
    PROPORTION,
    PROPORTIONCENTREE,
    ETENDUE,
    ETENDUECENTREE,
    REDUITE,
    REDUITECENTREE
};

constexpr int COTEMAX = 32767;
constexpr QImage::Format FORMAT = QImage::Format_ARGB32_Premultiplied;

// The sides are tested before the product: 32767 * 32767 is 1,073,676,289, which still fits in a
// signed 32-bit number, so the multiplication can't overflow.
bool bTaillePossible(SIZE taille)
{
    return taille.cx > 0 && taille.cy > 0 && taille.cx <= COTEMAX && taille.cy <= COTEMAX &&
           taille.cx * taille.cy <= 100'000'000;
}

QString sQt(const char16_t* psz) { return psz ? QString::fromUtf16(psz) : QString(); }
QString sReel(const char16_t* pszChemin)
{
    return pszChemin ? QString::fromStdString(sCheminReel(pszChemin)) : QString();
}

// The colour that the mode makes transparent; 0 for none.
QRgb nTransparente(const QImage& clImage, int nTransparence)
{
    if (nTransparence == 2) return qRgb(255, 0, 255);
    // Needs an image that isn't null. The corner counts only if it is opaque: then its
    // premultiplied value equals the plain colour, and clPrepare can compare it with the raw
    // pixels.
    const QRgb nCoin = clImage.pixel(0, 0);
    return nTransparence == 3 && qAlpha(nCoin) == 255 ? nCoin : 0;
}
} // namespace

// ---- How an image is shown ------------------------------------------------------------------------------------------

bool stAFFICHAGEIMAGE::bCentree() const { return nMode % 2 == 0 && nMode != REPETEE; }

bool stAFFICHAGEIMAGE::bAgrandit() const { return nMode > CENTREE && nMode < REDUITE; }

// Keeps mode and place in step: the middle is told by the centred mode, with nH and nV at 0, and
// other places by the mode before it. Mode 5 with (1, 1) becomes 6 with (0, 0); mode 6 with (2, 0)
// becomes 5 with (2, 0). Stretched and repeated images have no such twin, so their mode stays.
void stAFFICHAGEIMAGE::FixePlace(int nNouveauH, int nNouveauV)
{
    nH = nNouveauH;
    nV = nNouveauV;
    const bool bAuMilieu = nH == 1 && nV == 1, bAvecPlace = nMode != ETIREE && nMode != REPETEE;
    if (bAvecPlace && bCentree() != bAuMilieu) nMode += bAuMilieu ? 1 : -1;
    if (bCentree()) nH = nV = 0;
}

void stAFFICHAGEIMAGE::FixeDrapeaux(DWORD dw)
{
    constexpr DWORD LISSE = 0x200000;
    // A mode outside 1 to 10 leaves the present one, while smoothing and place are taken from the
    // flags in any case.
    if (const int n = dw & 0xFFFF; n >= 1 && n <= 10) nMode = n;
    bLisse = dw & LISSE;
    // Two bits for each direction, of which the higher wins, so that 3 is read as 2. dwGetDrapeaux
    // writes the same layout back: the default settings give 0x200003.
    nH = dw & 0x80000 ? 2 : dw & 0x40000 ? 1 : 0;
    nV = dw & 0x20000 ? 2 : dw & 0x10000 ? 1 : 0;
}

DWORD stAFFICHAGEIMAGE::dwGetDrapeaux() const
{
    return static_cast<DWORD>(nMode) | (bLisse ? 0x200000 : 0) | static_cast<DWORD>(nH) << 18 |
           static_cast<DWORD>(nV) << 16;
}

void stAFFICHAGEIMAGE::Lit(const void* pDonnees, int nTaille)
{
    std::array<std::int32_t, 10> tab{};
    // Another size than 40 bytes changes nothing at all.
    if (nTaille != sizeof(tab)) return;
    // Copied rather than cast, so the record may lie at any address.
    std::memcpy(tab.data(), pDonnees, sizeof(tab));
    FixeDrapeaux(static_cast<DWORD>(tab[0]));
    if (tab[1] >= 1 && tab[1] <= 3) nTransparence = tab[1];
    // Quarter turns only; 450 becomes 90 and -90 stays negative, which rotate() takes as well.
    // Other angles leave the old rotation.
    if (tab[5] % 90 == 0) nRotation = tab[5] % 360;
    bSymetrieH = tab[8];
    bSymetrieV = tab[9];
}

// For an image of 100 x 50 in a place of 200 x 200, the ratios are 2 and 4. PROPORTION takes the
// smaller and gives 200 x 100, ETENDUE the larger and gives 400 x 200, which sticks out, and
// REDUITE stops at 1 and leaves 100 x 50. Modes below PROPORTION keep the real size.
QRectF rcImageAffichee(const stAFFICHAGEIMAGE& st, QSizeF taille, const QRectF& rc)
{
    // An empty size must leave here, before it becomes a divisor.
    if (taille.isEmpty() || st.nMode == ETIREE || st.nMode == REPETEE) return rc;
    double dEchelle = 1;
    if (st.nMode >= PROPORTION) {
        const double x = rc.width() / taille.width(), y = rc.height() / taille.height();
        dEchelle = st.nMode == ETENDUE || st.nMode == ETENDUECENTREE ? std::max(x, y) : std::min(x, y);
        if (st.nMode >= REDUITE) dEchelle = std::min(dEchelle, 1.0);
    }
    taille *= dEchelle;
    const bool bCentre = st.bCentree();
    // The share of the free space that goes to the left and above: 0, 0.5 or 1. If the image is
    // larger than its place, that space is negative: 400 wide in 200, centred, starts 100 to the
    // left of it.
    const double dH = bCentre ? 0.5 : st.nH / 2.0, dV = bCentre ? 0.5 : st.nV / 2.0;
    // On whole units, so that an image in its real size stays sharp.
    return {QPointF(rc.left() + std::floor((rc.width() - taille.width()) * dH),
                    rc.top() + std::floor((rc.height() - taille.height()) * dV)),
            taille};
}

// The order counts. The transparent colour goes first, because mirroring or turning would bring
// another pixel into the corner that nTransparente looks at; and mirroring before a quarter turn
// gives another picture than mirroring after it.
QImage clPrepare(const QImage& clImage, const stAFFICHAGEIMAGE& st)
{
    QImage cl = clImage;
    if (cl.isNull()) return cl;
    if (const QRgb nCouleur = nTransparente(cl, st.nTransparence))
        for (int y = 0; y < cl.height(); y++) {
            // Takes each pixel as a 32-bit word, so the image must have such a format. scanLine
            // detaches the copy, which leaves the caller's image as it was.
            auto* p = reinterpret_cast<QRgb*>(cl.scanLine(y));
            std::replace(p, p + cl.width(), nCouleur, QRgb(0));
        }
    if (st.bSymetrieH || st.bSymetrieV) cl = cl.mirrored(st.bSymetrieH, st.bSymetrieV);
    if (st.nRotation) cl = cl.transformed(QTransform().rotate(st.nRotation));
    return cl;
}

namespace {
// The painter looks at four pixels for each that it draws: of pictures much larger than their place, it would lose
// lines.
QImage clReduite(const QImage& cl, QSize taille)
{
    constexpr int FINESSE = 4; // what lies closer together can't be told apart anyway, and photos stay quick
    // A tiny place may round to 0 pixels; at least one on each side is kept.
    taille = taille.expandedTo({1, 1});
    if (cl.width() < taille.width() * 2 && cl.height() < taille.height() * 2) return cl;
    // A quick reduction to at most four times the target, then a smooth one for the rest: 8000 x
    // 6000 for a place of 200 x 150 goes through 800 x 600. Both steps are bounded by the present
    // size, so neither side is ever enlarged here.
    return cl.scaled(cl.size().boundedTo(taille * FINESSE))
        .scaled(taille.boundedTo(cl.size()), Qt::IgnoreAspectRatio, Qt::SmoothTransformation);
}
} // namespace

void PeintImage(QPainter& clPeintre, const QRectF& rc, const QImage& clImage, const stAFFICHAGEIMAGE& st)
{
    const QImage cl = clPrepare(clImage, st);
    if (cl.isNull()) return;
    clPeintre.save();
    // ETENDUE and images in their real size may stick out of rc. Intersecting keeps the clip that
    // the caller has set.
    clPeintre.setClipRect(rc, Qt::IntersectClip);
    const QRectF rcImage = rcImageAffichee(st, cl.deviceIndependentSize(), rc);
    if (st.nMode == 4) {
        // Tiles start at the top left corner and the clip cuts the last ones. The null test above
        // guarantees steps greater than 0, without which these loops wouldn't end.
        for (double y = rc.top(); y < rc.bottom(); y += cl.height())
            for (double x = rc.left(); x < rc.right(); x += cl.width()) clPeintre.drawImage(QPointF(x, y), cl);
    } else {
        // Shrinking is smoothed even when bLisse is off; that setting decides for enlarged
        // pictures and those in their real size.
        const bool bReduite = rcImage.width() < cl.width() || rcImage.height() < cl.height();
        clPeintre.setRenderHint(QPainter::SmoothPixmapTransform, st.bLisse || bReduite);
        // The target is measured in device pixels: with a painter that scales by 2, a place 100
        // wide needs 200 pixels, and reducing to 100 would blur it.
        clPeintre.drawImage(rcImage, clReduite(cl, clPeintre.deviceTransform().mapRect(rcImage).size().toSize()));
    }
    clPeintre.restore();
}

// ---- Files ----------------------------------------------------------------------------------------------------------

bool bImageAnimee(const CXYString& sChemin)
{
    QImageReader clLecteur(sReel(sChemin.sGetChaine()));
    return bImageLisible(clLecteur) && clLecteur.imageCount() > 1;
}

// The transparent colour or grey of a PNG file with 16 bits for each. It is taken out of the file, whose pixels would
// be misread.
static std::optional<QRgba64> clRetireTransparente(QByteArray& clOctets)
{
    // A PNG file starts with 8 bytes of signature and a header chunk of 25, hence 33. The depth is
    // the ninth byte of that chunk's content, 8 + 8 + 8 = 24, and the colour type follows it.
    constexpr qsizetype PROFONDEUR = 24, DEBUT = 33; // of the file
    constexpr qsizetype ENTETE = 8, CONTROLE = 4;    // around what a chunk holds: length and name, sum
    if (clOctets.size() < DEBUT || !clOctets.startsWith("\x89PNG") || clOctets[PROFONDEUR] != 16) return {};
    const bool bGris = clOctets[PROFONDEUR + 1] == 0;
    const qsizetype n = clOctets.indexOf("tRNS") + 4, nTaille = bGris ? 2 : 6;
    // If the name isn't found, indexOf gives -1 and n is 3, below ENTETE. The chunk must also come
    // before the pixel data and lie wholly in the file, with its checksum.
    if (n < ENTETE || n > clOctets.indexOf("IDAT") || n + nTaille + CONTROLE > clOctets.size()) return {};
    // Grey has a single value, which is read for all three parts, just as grey pixels look once
    // converted to RGBA64.
    const auto nPart = [&](int i) { return qFromBigEndian<quint16>(clOctets.constData() + n + (bGris ? 0 : 2 * i)); };
    const QRgba64 cl = QRgba64::fromRgba64(nPart(0), nPart(1), nPart(2), 0xFFFF);
    // The whole chunk goes, from its length to its checksum: 14 bytes for grey, 18 for colour. As
    // the array was made by fromRawData, changing it makes a copy and the caller's bytes stay
    // untouched.
    clOctets.remove(n - ENTETE, ENTETE + nTaille + CONTROLE);
    return cl;
}

QImage clImageDonnees(const void* pDonnees, std::size_t nTaille, bool bRedresse)
{
    if (!pDonnees || nTaille > INT_MAX) return {};
    // Refers to the caller's bytes without copying them, so they must stay in place until this
    // function returns.
    QByteArray clOctets = QByteArray::fromRawData(static_cast<const char*>(pDonnees), static_cast<qsizetype>(nTaille));
    const std::optional<QRgba64> clTransparente = clRetireTransparente(clOctets);
    QBuffer clFlux(&clOctets);
    QImageReader clLecteur(&clFlux);
    clLecteur.setAutoTransform(bRedresse);
    if (!bImageLisible(clLecteur)) return {};
    // The size is checked before the pixels are decoded, so that an enormous picture costs no
    // memory. A format that can't tell its size beforehand passes.
    const QSize taille = clLecteur.size();
    if (taille.isValid() && !bTaillePossible({taille.width(), taille.height()})) return {};
    QImage cl = clLecteur.read();
    // Compared with the full 16 bits for each part; in 8 bits, neighbouring colours would fall
    // together and turn transparent too.
    if (clTransparente) cl.convertTo(QImage::Format_RGBA64);
    for (int y = 0; clTransparente && y < cl.height(); y++) {
        auto* p = reinterpret_cast<QRgba64*>(cl.scanLine(y));
        std::replace(p, p + cl.width(), *clTransparente, QRgba64{});
    }
    return cl.convertToFormat(FORMAT);
}

namespace {
// Image files that were read last, by their path.
struct stIMAGESFICHIERS
{
    // What the file was like when it was read; the image holds as long as both date and size still
    // match.
    struct stFICHIER
    {
        QDateTime clDate;
        qint64 nTaille;
        QImage clImage;
    };
    // To be held for every access to tab and nMemoire.
    std::mutex clVerrou;
    std::unordered_map<std::string, stFICHIER> tab;
    qsizetype nMemoire = 0;
};
stIMAGESFICHIERS& stGetImagesFichiers()
{
    // Never destroyed, so that images can still be asked for while other static objects are torn
    // down at exit.
    static auto& s_st = *new stIMAGESFICHIERS;
    return s_st;
}
} // namespace

QImage clImageFichier(const CXYString& sChemin, bool bRedresse)
{
    constexpr qsizetype MEMOIREMAX = 128 << 20;
    const std::string sNom = sCheminReel(sChemin.sGetChaine());
    if (sNom.empty()) return {};
    const QFileInfo clInfo(QString::fromStdString(sNom));
    if (!clInfo.isFile()) return {};
    stIMAGESFICHIERS& st = stGetImagesFichiers();
    // Held during reading and decoding as well: two threads that want the same new file decode it
    // once, but those that want other files wait too.
    const std::lock_guard clVerrou(st.clVerrou);
    // Upright and as the camera held it are two entries. Both keys begin with the path, so
    // OublieImagesFichiers finds both by their folder.
    const std::string sCle = bRedresse ? sNom : sNom + "|";
    const auto it = st.tab.find(sCle);
    if (it != st.tab.end() && it->second.clDate == clInfo.lastModified() && it->second.nTaille == clInfo.size())
        return it->second.clImage;

    QFile clFichier(clInfo.filePath());
    if (!clFichier.open(QIODevice::ReadOnly)) return {};
    const QByteArray clOctets = clFichier.readAll();
    // A file that is no image gives a null image, which is kept like the others and spares another
    // attempt until the file changes.
    const QImage clImage = clImageDonnees(clOctets.constData(), static_cast<std::size_t>(clOctets.size()), bRedresse);
    // When room runs out, everything goes at once, with no order of age. An image that is larger
    // than the limit by itself is still kept, until the next one comes.
    if (st.nMemoire + clImage.sizeInBytes() > MEMOIREMAX) {
        st.tab.clear();
        st.nMemoire = 0;
    }
    st.nMemoire += clImage.sizeInBytes();
    st.tab[sCle] = {clInfo.lastModified(), clInfo.size(), clImage};
    return clImage;
}

// Both sizes are worked out together and kept in one entry for each path, so asking for the other
// orientation doesn't open the file again.
QSize TailleImageFichier(const CXYString& sChemin, bool bRedresse)
{
    struct stTAILLE
    {
        QDateTime clDate;
        QSize taille, tailleRedressee;
    };
    static auto& s_tab = *new std::unordered_map<std::string, stTAILLE>;
    static auto& s_clVerrou = *new std::mutex;
    const std::string sNom = sCheminReel(sChemin.sGetChaine());
    const QFileInfo clInfo(QString::fromStdString(sNom));
    if (sNom.empty() || !clInfo.isFile()) return {};
    const std::lock_guard clVerrou(s_clVerrou);
    stTAILLE& st = s_tab[sNom];
    if (const QDateTime clDate = clInfo.lastModified(); st.clDate != clDate) {
        QImageReader clLecteur(clInfo.filePath());
        const QSize taille = bImageLisible(clLecteur) ? clLecteur.size() : QSize();
        // This bit is set in each transformation that contains a quarter turn, to either side,
        // mirrored or not. Then width and height change places: 4000 x 3000 stands upright as 3000
        // x 4000.
        const bool bCouchee = clLecteur.transformation() & QImageIOHandler::TransformationRotate90;
        st = {clDate, taille, bCouchee ? taille.transposed() : taille};
    }
    return bRedresse ? st.tailleRedressee : st.taille;
}

QImage clMomentImage(const CXYString& sChemin)
{
    constexpr int DELAI_USUEL = 100, DELAI_MIN = 20; // milliseconds; shorter ones are taken for none
    constexpr qsizetype MEMOIREMAX = 64 << 20;
    struct stFILM
    {
        QDateTime clDate;
        // The ends add up from the start of the film: delays of 50, 0 and 80 give 50, 150 and 230,
        // as the 0 counts for 100.
        std::vector<std::pair<int, QImage>> tab; // when each ends
    };
    static auto& s_tab = *new std::unordered_map<std::string, stFILM>;
    static auto& s_clVerrou = *new std::mutex;
    const std::string sNom = sCheminReel(sChemin.sGetChaine());
    if (sNom.empty()) return {};
    const std::lock_guard clVerrou(s_clVerrou);
    stFILM& st = s_tab[sNom];
    const QFileInfo clInfo(QString::fromStdString(sNom));
    if (const QDateTime clDate = clInfo.lastModified(); st.clDate != clDate) {
        st = {clDate, {}};
        QImageReader clLecteur(clInfo.filePath());
        const bool bImage = bImageLisible(clLecteur);
        qsizetype nMemoire = 0;
        // Stops once the frames read reach the limit, so a long film is cut and repeats its
        // beginning. A file with a single image leaves the table empty, and isn't opened again
        // while its date stays.
        for (int nFin = 0; bImage && clLecteur.imageCount() > 1 && nMemoire < MEMOIREMAX;) {
            const QImage cl = clLecteur.read();
            if (cl.isNull()) break;
            const int nDelai = clLecteur.nextImageDelay();
            nMemoire += cl.sizeInBytes();
            st.tab.emplace_back(nFin += nDelai < DELAI_MIN ? DELAI_USUEL : nDelai, cl.convertToFormat(FORMAT));
        }
    }
    if (st.tab.empty()) return {};
    // The system's clock sets the moment, so all places that show the same file are in step. With
    // ends of 50, 150 and 230, a remainder of 160 picks the third frame. The remainder is always
    // below the last end, so the search below finds a frame.
    const int n = static_cast<int>(GetTickCount() % static_cast<DWORD>(st.tab.back().first));
    return std::ranges::find_if(st.tab, [n](const auto& moment) { return n < moment.first; })->second;
}

// Counts entries: a file kept both upright and as held counts twice. The tables of sizes and films
// aren't touched.
int OublieImagesFichiers(const CXYString& sDossier)
{
    std::string sDebut = sCheminReel(sDossier.sGetChaine());
    if (sDebut.empty()) return 0;
    // Without the slash, the folder /a/b would take /a/bc/x.png with it.
    if (sDebut.back() != '/') sDebut += '/';
    stIMAGESFICHIERS& st = stGetImagesFichiers();
    const std::lock_guard clVerrou(st.clVerrou);
    return static_cast<int>(std::erase_if(st.tab, [&](const auto& stEntree) {
        if (!stEntree.first.starts_with(sDebut)) return false;
        st.nMemoire -= stEntree.second.clImage.sizeInBytes();
        return true;
    }));
}

namespace {
// With its own colours as long as they are few enough, else with those that are nearly the same taken together: dots
// would be seen, and don't compress.
QImage clAvecPalette(const QImage& clImage)
{
    constexpr int NB_COULEURS = 256;
    const QImage clSource = clImage.convertToFormat(QImage::Format_ARGB32);
    QImage cl(clSource.size(), QImage::Format_Indexed8);
    QList<QRgb> tabCouleurs;
    // Each round drops one more low bit of red, green and blue until the colours fit. With two
    // bits left for each there are at most 64, plus the transparent one, so it ends by then. The
    // image must have pixels: an empty one would leave the palette empty and the loop running,
    // which is why clEncodeImage refuses null images first.
    for (QRgb nMasque = 0xFFFFFFFF; tabCouleurs.isEmpty(); nMasque = nMasque << 1 & 0xFFFEFEFE) {
        std::unordered_map<QRgb, int> tabRangs;
        for (int y = 0; y < cl.height() && tabCouleurs.size() <= NB_COULEURS; y++)
            for (int x = 0; x < cl.width(); x++) {
                // GIF pixels are either transparent or opaque, so alpha is cut at 128. The
                // transparent entry is 0, and can't merge with black, whose alpha bits survive the
                // mask.
                const QRgb n = clSource.pixel(x, y), nPlein = qAlpha(n) < 128 ? 0 : n | 0xFF000000;
                const auto [it, bNouvelle] = tabRangs.try_emplace(nPlein & nMasque, static_cast<int>(tabRangs.size()));
                // The first colour met stands for its whole group, unmasked; masked values would
                // darken the picture.
                if (bNouvelle) tabCouleurs.append(nPlein);
                // A higher rank doesn't fit in a byte. That round is lost anyway, and starts again
                // with a coarser mask.
                if (it->second < NB_COULEURS) cl.scanLine(y)[x] = static_cast<uchar>(it->second);
            }
        if (tabCouleurs.size() > NB_COULEURS) tabCouleurs.clear();
    }
    cl.setColorTable(tabCouleurs);
    return cl;
}

// A code stands for the longest row of pixels that was met before.
void EcritPixelsGif(QByteArray& cl, const QImage& clPalette)
{
    // Codes 0 to 255 are the pixels themselves, so the first free one is 258; codes grow from 9 to
    // 12 bits. Pixels 5 5 5 give 256, 5, 258, 257: after the first 5, the pair gets code 258,
    // which then stands for the other two.
    constexpr int EFFACE = 256, FIN = 257, BITSCODE = 9, NB_CODES = 4096;
    QByteArray clBloc;
    unsigned nBits = 0, nNombre = 0;
    int nLargeur = BITSCODE, nSuivant = FIN + 1;
    // GIF data comes in blocks of at most 255 bytes, each after a byte with its length.
    const auto Vide = [&] {
        cl.append(static_cast<char>(clBloc.size())).append(clBloc);
        clBloc.clear();
    };
    const auto Code = [&](int n) {
        // Low bits go first; what doesn't fill a byte waits in nBits for the next code.
        nBits |= static_cast<unsigned>(n) << nNombre;
        for (nNombre += nLargeur; nNombre >= 8; nNombre -= 8, nBits >>= 8) {
            clBloc.append(static_cast<char>(nBits & 0xFF));
            if (clBloc.size() == 255) Vide();
        }
        // Widened after writing, as the reader knows each new row one code later. With 512 next,
        // this code still has 9 bits; the following one may be 512 itself and needs 10.
        if (nSuivant == 1 << nLargeur && nSuivant < NB_CODES) ++nLargeur;
    };
    std::unordered_map<int, int> tabCodes;
    int nRangee = -1;
    Code(EFFACE);
    for (int y = 0; y < clPalette.height(); y++)
        for (int x = 0; x < clPalette.width(); x++) {
            // The row's code and the next pixel in one number: codes stay below 4096, so 20 bits
            // are enough.
            const int nPixel = clPalette.constScanLine(y)[x], nCle = nRangee << 8 | nPixel;
            if (const auto it = nRangee < 0 ? tabCodes.end() : tabCodes.find(nCle); it != tabCodes.end()) {
                nRangee = it->second;
                continue;
            }
            if (nRangee >= 0) {
                Code(nRangee);
                if (nSuivant < NB_CODES)
                    tabCodes[nCle] = nSuivant++;
                else {
                    // The table is full. The clearing code must go out in the old width, before
                    // the width and the next code are reset.
                    Code(EFFACE);
                    tabCodes.clear();
                    nLargeur = BITSCODE;
                    nSuivant = FIN + 1;
                }
            }
            nRangee = nPixel;
        }
    // The last row is still pending when the pixels end.
    Code(nRangee);
    Code(FIN);
    if (nNombre) clBloc.append(static_cast<char>(nBits & 0xFF));
    if (!clBloc.isEmpty()) Vide();
}

void EcritGif(QByteArray& cl, const QImage& clImage)
{
    const QImage clPalette = clAvecPalette(clImage);
    // Low byte first, for values up to 65535.
    const auto Mot = [&](int n) { cl.append(static_cast<char>(n & 0xFF)).append(static_cast<char>(n >> 8)); };
    cl.append("GIF89a");
    Mot(clPalette.width());
    Mot(clPalette.height());
    // Announces a common table of 256 colours, so the loop below always writes that many and fills
    // up with black. The length is given because the zeros would end the string.
    cl.append("\xF7\0\0", 3);
    const QList<QRgb> tabCouleurs = clPalette.colorTable();
    int nTransparent = -1;
    for (int i = 0; i < 256; i++) {
        const QRgb n = i < tabCouleurs.size() ? tabCouleurs[i] : 0;
        if (i < tabCouleurs.size() && !qAlpha(n)) nTransparent = i;
        for (const int nCanal : {qRed(n), qGreen(n), qBlue(n)}) cl.append(static_cast<char>(nCanal));
    }
    // The block that names the transparent colour; its flag stays 0 if the palette has none, and
    // the index written after it then means nothing.
    cl.append("\x21\xF9\x04", 3).append(nTransparent >= 0 ? '\1' : '\0').append("\0\0", 2);
    cl.append(static_cast<char>(std::max(nTransparent, 0))).append('\0');
    cl.append("\x2C\0\0\0\0", 5);
    Mot(clPalette.width());
    Mot(clPalette.height());
    // No palette of its own, and pixels of 8 bits, which is what makes the codes start at 9 bits.
    cl.append('\0').append('\x08');
    EcritPixelsGif(cl, clPalette);
    // An empty block ends the pixels, and the semicolon ends the file.
    cl.append("\0;", 2);
}

} // namespace

QByteArray clEncodeImage(const QImage& clImage, int nFormat)
{
    QByteArray cl;
    if (nFormat == FORMATIMAGE_GIF) {
        if (!clImage.isNull()) EcritGif(cl, clImage);
        return cl;
    }
    // Any format number that isn't known is written as PNG.
    const char* pszFormat = nFormat == FORMATIMAGE_BMP ? "BMP" : nFormat == FORMATIMAGE_JPEG ? "JPG" : "PNG";
    QBuffer clFlux(&cl);
    clFlux.open(QIODevice::WriteOnly);
    if (nFormat == FORMATIMAGE_JPEG || nFormat == FORMATIMAGE_BMP) { // JPEG and BMP don't know transparency
        QImage clOpaque(clImage.size(), QImage::Format_RGB32);
        clOpaque.fill(Qt::white);
        // The painter is a temporary that ends with this statement, so it has let go of the image
        // before it is saved.
        QPainter(&clOpaque).drawImage(0, 0, clImage);
        clOpaque.save(&clFlux, pszFormat, nFormat == FORMATIMAGE_JPEG ? 92 : -1);
    } else {
        clImage.save(&clFlux, pszFormat);
    }
    return cl;
}

static int nFormatExtension(const QString& sChemin)
{
    const QString s = QFileInfo(sChemin).suffix().toLower();
    return s == u"bmp"                   ? FORMATIMAGE_BMP
           : s == u"jpg" || s == u"jpeg" ? FORMATIMAGE_JPEG
           : s == u"gif"                 ? FORMATIMAGE_GIF
                                         : FORMATIMAGE_PNG;
}

// ---- The image object -----------------------------------------------------------------------------------------------

void CImageVivante::Fixe(const QImage& clImage)
{
    // Everything that the object holds is in FORMAT. The rectangle goes back to the image's own
    // size, so FixeRectangle has to be called after loading, not before.
    m_clImage = clImage.format() == FORMAT ? clImage : clImage.convertToFormat(FORMAT);
    m_rc = {0, 0, m_clImage.width(), m_clImage.height()};
}

bool CImageVivante::bChargeFichier(const char16_t* pszChemin)
{
    const QImage clImage = clImageFichier(CXYString(pszChemin));
    // If loading fails, the former image and rectangle stay.
    if (!clImage.isNull()) Fixe(clImage);
    return !clImage.isNull();
}

bool CImageVivante::bChargeDonnees(const void* pDonnees, DWORD nTaille)
{
    const QImage clImage = clImageDonnees(pDonnees, nTaille);
    if (!clImage.isNull()) Fixe(clImage);
    return !clImage.isNull();
}

bool CImageVivante::ChargePixels(const void* pPixels, SIZE taille)
{
    if (!pPixels || !bTaillePossible(taille)) return false;
    // The QImage only refers to the caller's pixels, rows of cx * 4 bytes without gaps; the
    // conversion makes the copy that outlives this call.
    Fixe(QImage(static_cast<const uchar*>(pPixels), taille.cx, taille.cy, taille.cx * 4, QImage::Format_ARGB32)
             .convertToFormat(FORMAT));
    return true;
}

bool CImageVivante::bLitPixels(void* pPixels, DWORD nTaille) const
{
    const QImage cl = m_clImage.convertToFormat(QImage::Format_ARGB32);
    // The size must match exactly, at four bytes a pixel: 400 for 10 x 10. The colours are handed
    // out without premultiplication, as ChargePixels takes them.
    if (cl.isNull() || cl.sizeInBytes() != static_cast<qsizetype>(nTaille)) return false;
    std::memcpy(pPixels, cl.constBits(), nTaille);
    return true;
}

bool CImageVivante::bSauve(const char16_t* pszChemin, int nFormat) const
{
    if (m_clImage.isNull() || !pszChemin) return false;
    // Format 0 leaves the choice to the file's extension; one that is unknown or missing gives
    // PNG.
    const QByteArray clOctets = clEncodeImage(m_clImage, nFormat ? nFormat : nFormatExtension(sQt(pszChemin)));
    return !clOctets.isEmpty() &&
           bEcritFichierEntier(pszChemin, {clOctets.constData(), static_cast<std::size_t>(clOctets.size())}, nullptr);
}

bool CImageVivante::bExporte(CSimpleBuffer& clSortie, const stInfoAppelHote* pstInfo) const
{
    const QSize taille = pstInfo ? QSize(pstInfo->nLargeur, pstInfo->nHauteur) : QSize();
    // A wanted size that is empty, impossible or the present one is passed over, and the image
    // goes out as it is.
    const bool bAutreTaille =
        !taille.isEmpty() && taille != m_clImage.size() && bTaillePossible({taille.width(), taille.height()});
    const QImage clImage = bAutreTaille && !m_clImage.isNull()
                               ? m_clImage.scaled(taille, Qt::IgnoreAspectRatio, Qt::SmoothTransformation)
                               : m_clImage;
    const QByteArray clOctets = clImage.isNull() ? QByteArray() : clEncodeImage(clImage, FORMATIMAGE_PNG);
    clSortie.Copie(clOctets.constData(), static_cast<DWORD>(clOctets.size()));
    return !clOctets.isEmpty();
}

bool CImageVivante::Dessine(HDC hdc) const
{
    CPeintreDC clPeintre(hdc);
    if (!clPeintre || m_clImage.isNull()) return false;
    PeintImage(*clPeintre, QRectF(m_rc.left, m_rc.top, m_rc.nLargeur(), m_rc.nHauteur()), m_clImage, m_stAffichage);
    return true;
}

IImagePeinture* CImageVivante::pCoupe(const RECT& rc) const
{
    const SIZE taille = rc.GetTaille();
    // Parts of rc outside the image come out transparent. The new object has default display
    // settings, not those of this one.
    return bTaillePossible(taille) ? new CImageVivante(m_clImage.copy(rc.left, rc.top, taille.cx, taille.cy)) : nullptr;
}

IImagePeinture* CImageVivante::pCopieTaille(SIZE taille) const
{
    if (m_clImage.isNull() || !bTaillePossible(taille)) return nullptr;
    return new CImageVivante(m_clImage.scaled(taille.cx, taille.cy, Qt::IgnoreAspectRatio, Qt::SmoothTransformation));
}

IImagePeinture* CImageVivante::pTourne(int nDegres) const
{
    return m_clImage.isNull()
               ? nullptr
               : new CImageVivante(m_clImage.transformed(QTransform().rotate(nDegres), Qt::SmoothTransformation));
}

IImagePeinture* CImageVivante::pConvertit(int nBitsPixel) const
{
    if (m_clImage.isNull()) return nullptr;
    const QImage::Format eFormat = nBitsPixel <= 1    ? QImage::Format_Mono
                                   : nBitsPixel <= 8  ? QImage::Format_Indexed8
                                   : nBitsPixel <= 16 ? QImage::Format_RGB16
                                   : nBitsPixel <= 24 ? QImage::Format_RGB888
                                                      : FORMAT;
    // The passage through the poorer format takes the colours away; the constructor then brings
    // the pixels back to FORMAT. So the depth reported by nGetBitsPixel is the one asked for,
    // while 32 bits are stored.
    auto* pcl = new CImageVivante(m_clImage.convertToFormat(eFormat));
    pcl->m_nBits = nBitsPixel;
    return pcl;
}
