/*
 * Turns a LOGFONTW into a Qt font and draws single lines of text with it. pFonte finds or makes
 * the calling thread's CFonte; its texte keeps one entry per string, which gathers the width
 * first, then the laid out text, then a picture of the letters. Drawing on a CDc tries that
 * picture, and otherwise goes through the QPainter overload, which lays the text out. Both caches
 * are emptied once they reach their limit, so a reference from texte must not be kept across a
 * call with another string.
 */
#include "platform/windows/gdi/internal.h"

#include <algorithm>
#include <cmath>
#include <cstring>
#include <unordered_map>

namespace {

QFont policeQt(const LOGFONTW& log)
{
    constexpr int NTAILLEMAX = 2000;
    const int nHauteur = std::clamp(log.lfHeight == 0 ? -12 : log.lfHeight, -NTAILLEMAX, NTAILLEMAX);
    QFont police(QString::fromUtf16(log.lfFaceName));
    police.setHintingPreference(QFont::PreferNoHinting); // widths grow evenly with the zoom
    police.setPixelSize(std::abs(nHauteur));
    police.setWeight(static_cast<QFont::Weight>(log.lfWeight ? std::clamp(log.lfWeight, 1, 1000) : FW_NORMAL));
    police.setItalic(log.lfItalic);
    police.setUnderline(log.lfUnderline);
    police.setStrikeOut(log.lfStrikeOut);
    // Scales the size so that ascent plus descent fill the given height: for 20, a font that
    // measures 25 at 20 pixels gets 20 * 20 / 25 = 16.
    if (nHauteur > 0) // height of the whole cell, not of the characters
        police.setPixelSize(std::max(1, qRound(nHauteur * nHauteur / QFontMetricsF(police).height())));
    if (log.lfWidth) {
        const double rNaturelle = std::max(1.0, QFontMetricsF(police).averageCharWidth());
        // In percent of the natural width: 6 over an average of 8 gives 75.
        police.setStretch(std::clamp(qRound(100.0 * std::abs(double(log.lfWidth)) / rNaturelle), 1, 4000));
    }
    return police;
}

} // namespace

CFonte::CFonte(const LOGFONTW& log)
    : m_log(log),
      m_police(policeQt(log)),
      m_metrique(m_police),
      m_nAscendante(static_cast<int>(std::ceil(m_metrique.ascent()))),
      m_nHauteur(m_nAscendante + static_cast<int>(std::ceil(m_metrique.descent())))
{
}

CFonte::stTEXTE& CFonte::texte(const QString& sTexte)
{
    constexpr int NTEXTESMAX = 1000;
    const auto it = m_tabTextes.find(sTexte);
    if (it != m_tabTextes.end()) return *it;
    if (m_tabTextes.size() >= NTEXTESMAX) m_tabTextes.clear();
    return *m_tabTextes.insert(sTexte, {static_cast<int>(std::ceil(m_metrique.horizontalAdvance(sTexte)))});
}

void CFonte::Ecrit(QPainter& peintre, QPointF pt, const QString& sTexte)
{
    if (!peintre.font().isCopyOf(m_police)) peintre.setFont(m_police); // an equal one may be another thread's
    // Qt puts the line of a laid out text elsewhere when the painter has a scale.
    if (m_log.lfUnderline || m_log.lfStrikeOut) return peintre.drawText(pt + QPointF(0, m_nAscendante), sTexte);
    stTEXTE& st = texte(sTexte);
    if (!st.texte) {
        st.texte.emplace(sTexte);
        st.texte->setTextFormat(Qt::PlainText);
        constexpr QChar PREMIER_ACCENT(0x300); // of those that stand outside of what is measured
        // A text with a character from there on leaves rcEncre empty, so no picture of it is kept.
        if (std::ranges::all_of(sTexte, [=](QChar c) { return c < PREMIER_ACCENT; }))
            st.rcEncre =
                m_metrique.boundingRect(sTexte).toAlignedRect().adjusted(-1, m_nAscendante - 1, 1, m_nAscendante + 1);
    }
    peintre.drawStaticText(pt, *st.texte);
}

void CFonte::Ecrit(CDc& dc, QPoint pt, const QString& sTexte, QRgb nCouleur)
{
    stTEXTE& st = texte(sTexte);
    // Empty until the text has been laid out by the call below, so the first drawing leaves no
    // picture.
    const QRect rcEncre = st.rcEncre.translated(pt);
    const std::optional<QRgb> nFond = dc.nCouleurUnie(rcEncre);
    QPainter& p = dc.peintre();
    if (nFond && nFond == st.nFond && nCouleur == st.nCouleur) return p.drawImage(rcEncre.topLeft(), st.image);
    p.setPen(QColor::fromRgb(nCouleur));
    Ecrit(p, pt, sTexte);
    // Letters cut by the clip region would be missing from the picture wherever it is used next.
    if (!nFond || !dc.rcClip().contains(rcEncre)) return;
    st.image = dc.vue().copy(rcEncre);
    st.nFond = nFond;
    st.nCouleur = nCouleur;
}

std::shared_ptr<CFonte> pFonte(const LOGFONTW& log)
{
    constexpr size_t NFONTESMAX = 200;
    thread_local std::unordered_map<std::string, std::shared_ptr<CFonte>> t_tabFontes;
    thread_local std::shared_ptr<CFonte> t_pDerniere;
    if (t_pDerniere && std::memcmp(&t_pDerniere->m_log, &log, sizeof log) == 0) return t_pDerniere;
    if (t_tabFontes.size() >= NFONTESMAX) t_tabFontes.clear();
    // The raw bytes are the key, so whoever fills a LOGFONTW has to clear what stands behind the
    // name.
    std::shared_ptr<CFonte>& p = t_tabFontes[std::string(reinterpret_cast<const char*>(&log), sizeof log)];
    if (!p) p = std::make_shared<CFonte>(log);
    return t_pDerniere = p;
}
