/*
 * Reads the picture size of a film straight from its headers, without decoding it. The first bytes
 * decide the way: RIFF leads to a lookup at fixed offsets, everything else to a recursive walk
 * through nested boxes. Both ways end in the same range check, so a side of zero or above 16384
 * gives 0, 0, just as a file that cannot be opened does.
 */
#include "platform/live/images/films.h"

#include "platform/windows/file.h"

#include <QFile>
#include <QFileInfo>
#include <QtEndian>

namespace {
constexpr quint32 COTE_MAX = 16384;

SIZE TailleSensee(quint32 cx, quint32 cy)
{
    return cx && cy && cx <= COTE_MAX && cy <= COTE_MAX ? SIZE{static_cast<LONG>(cx), static_cast<LONG>(cy)} : SIZE{};
}

// The main header comes first, and holds the size.
SIZE TailleAVI(const QByteArray& clDebut)
{
    constexpr int ENTETE = 24, LARGEUR = 64, HAUTEUR = 68;
    if (clDebut.size() < HAUTEUR + 4 || clDebut.mid(ENTETE, 4) != "avih") return {};
    return TailleSensee(qFromLittleEndian<quint32>(clDebut.data() + LARGEUR),
                        qFromLittleEndian<quint32>(clDebut.data() + HAUTEUR));
}

// Boxes in boxes, each behind its size and its name. The header of a track ends with its size, which sound lacks.
SIZE TailleMP4(QFile& clFichier, qint64 nDebut, qint64 nFin, int nNiveau)
{
    constexpr const char* CHEMIN[] = {"moov", "trak", "tkhd"};
    constexpr int ENTETE = 8, TAILLE_LONGUE = 1, FRACTION = 16;
    while (nFin - nDebut >= 2 * ENTETE && clFichier.seek(nDebut)) {
        const QByteArray clEntete = clFichier.read(2 * ENTETE);
        if (clEntete.size() < 2 * ENTETE) break;
        qint64 nTaille = qFromBigEndian<quint32>(clEntete.data());
        if (nTaille == TAILLE_LONGUE) nTaille = qFromBigEndian<qint64>(clEntete.data() + ENTETE);
        // A size below 8 would stop the walk from moving on, and one beyond the parent would leave
        // it.
        if (nTaille < ENTETE || nTaille > nFin - nDebut) break;
        const qint64 nContenu = nDebut + ENTETE;
        // From here on nDebut is the end of this box: the limit for the boxes inside, and the
        // start of the next one.
        nDebut += nTaille;
        if (clEntete.mid(4, 4) != CHEMIN[nNiveau]) continue;
        if (nNiveau + 1 < std::ssize(CHEMIN)) {
            if (const SIZE taille = TailleMP4(clFichier, nContenu, nDebut, nNiveau + 1); taille.cx) return taille;
        } else if (clFichier.seek(nDebut - ENTETE)) {
            // Width and height are the last 8 bytes, in 16.16 fixed point: 0x07800000 >> 16 gives
            // 1920.
            const QByteArray clFin = clFichier.read(ENTETE).leftJustified(ENTETE, '\0');
            return TailleSensee(qFromBigEndian<quint32>(clFin.data()) >> FRACTION,
                                qFromBigEndian<quint32>(clFin.data() + 4) >> FRACTION);
        }
    }
    return {};
}
} // namespace

SIZE TailleFilm(const CXYString& sChemin)
{
    if (sChemin.bEstVide()) return {};
    QFile clFichier(QString::fromStdString(sCheminReel(sChemin.sGetChaine())));
    if (!QFileInfo(clFichier).isFile() || !clFichier.open(QIODevice::ReadOnly)) return {};
    const QByteArray clDebut = clFichier.read(128);
    return clDebut.startsWith("RIFF") ? TailleAVI(clDebut) : TailleMP4(clFichier, 0, clFichier.size(), 0);
}
