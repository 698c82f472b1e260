/*
 * Measures and draws text for device contexts. DrawTextW and tailleTexte cut a paragraph into
 * lines with CMiseEnPage, which resolves access keys, tabs, word breaks and ellipses; DrawTextW
 * then places those lines one by one through Ecrit. ExtTextOutW skips that layout and hands its
 * text to Ecrit as it stands. All of them take their font from pFonte, and sizes go through a
 * cache that the font holds. The last part describes fonts to callers: metrics for a DC's font,
 * and the enumeration of installed families.
 */
#include "platform/windows/gdi/internal.h"

#include <algorithm>
#include <cmath>
#include <QFontDatabase>

// Text is measured in logical units and drawn under the DC's scale, so lines break at the same words
// at every zoom.

namespace {

// A negative length means that the text ends at its null character; a null pointer gives an empty
// string.
QString sTexte(LPCWSTR psz, int nLength)
{
    return psz ? QString::fromUtf16(psz, nLength < 0 ? -1 : nLength) : QString();
}

// One line with its top left corner at x, y. A background colour fills the line's own box.
void Ecrit(CDc& dc, CFonte& police, int x, int y, const QString& sLigne, int nLargeurLigne)
{
    // An empty line leaves before the background is filled, so it paints nothing even in OPAQUE
    // mode.
    if (sLigne.isEmpty()) return;
    if (dc.m_etat.nModeFond == OPAQUE)
        dc.RemplitUni(dc.rc(x, y, x + nLargeurLigne, y + police.m_nHauteur), dc.nCouleur(dc.m_etat.crFond), NCODECOPIE);

    const QRgb nCouleur = dc.nCouleur(dc.m_etat.crTexte);
    const int nAngle = police.m_log.lfEscapement; // tenths of a degree, counter-clockwise
    // Without zoom or slope the font draws straight at a device point. Otherwise a painter carries
    // the DC's transform, so that the text is scaled or turned with it.
    if (!dc.bZoom() && !nAngle) {
        police.Ecrit(dc, dc.pt(x, y), sLigne, nCouleur);
    } else {
        QPainter& p = dc.peintre();
        p.setPen(QColor::fromRgb(nCouleur));
        QTransform t = dc.transformation();
        // The origin moves to x, y before the turn, so the text pivots on its top left corner.
        // QTransform turns clockwise on a y axis that points down, hence the minus sign: an
        // escapement of 900 becomes -90 degrees and the line runs upwards.
        t.translate(x, y).rotate(-nAngle / 10.0);
        p.setTransform(t);
        police.Ecrit(p, {}, sLigne);
        // The transform is put back, as it was set for this line alone.
        p.resetTransform();
    }
    const int nDebord = police.m_nHauteur; // slanted letters reach beyond their box
    // The margin is one line height on each side: for a height of 16 at y = 100, the rectangle
    // runs from 84 to 132. Turned text has no such simple box, so the whole clip rectangle stands
    // in for it.
    const QRect rc =
        nAngle ? dc.rcClip() : dc.rc(x - nDebord, y - nDebord, x + nLargeurLigne + nDebord, y + 2 * nDebord);
    dc.Binarise(rc);
    dc.Salit(rc);
}

// A paragraph cut into lines as DrawTextW does it.
class CMiseEnPage
{
public:
    // A line ready to draw: prefixes and tabs are already resolved, and nSouligne counts
    // characters of this final text, -1 for no mark.
    struct stLIGNE
    {
        QString sTexte;
        int nSouligne = -1; // character that has the line of an access key
        int nLargeur = 0;
    };

    // The whole layout is done here and doesn't change afterwards. A width limit of 0 or less
    // turns off both word breaks and ellipses.
    CMiseEnPage(CFonte& police, const QString& sTexte, UINT uFormat, int nLargeurMax)
        : m_police(police), m_uFormat(uFormat), m_nLargeurMax(nLargeurMax)
    {
        if (uFormat & DT_SINGLELINE) {
            // On a single line a break becomes one space, "a\r\nb" giving "a b", because the
            // carriage return goes first.
            Ajoute(QString(sTexte).remove(u'\r').replace(u'\n', u' '));
        } else {
            // The pairs are reduced before lone carriage returns; the other way round, "\r\n"
            // would make two breaks. An empty paragraph still yields one line, and so one line of
            // height.
            for (const QString& s : QString(sTexte).replace(u"\r\n"_qs, u"\n"_qs).replace(u'\r', u'\n').split(u'\n'))
                if (uFormat & DT_WORDBREAK)
                    AjouteMots(s);
                else
                    Ajoute(s);
        }
        for (const stLIGNE& st : m_tabLignes) m_nLargeur = std::max(m_nLargeur, st.nLargeur);
    }

    const std::vector<stLIGNE>& tabLignes() const { return m_tabLignes; }
    int nLargeur() const { return m_nLargeur; }
    int nHauteur() const { return static_cast<int>(m_tabLignes.size()) * m_police.m_nHauteur; }

private:
    // "&" marks the next character, "&&" stands for itself, and so does one before a space.
    stLIGNE ligne(const QString& sBrut) const
    {
        stLIGNE st;
        if (m_uFormat & DT_NOPREFIX || !sBrut.contains(u'&')) {
            st.sTexte = sBrut;
        } else {
            for (qsizetype i = 0; i < sBrut.size(); ++i) {
                // The last test steps over the "&" and looks at what follows. "a&&b&c" gives
                // "a&bc" with nSouligne at 3: the pair leaves one "&" without a mark, then c is
                // marked. An "&" that ends the text is kept. With several marks the last one wins.
                if (sBrut[i] == u'&' && i + 1 < sBrut.size() && sBrut[i + 1] != u' ' && sBrut[++i] != u'&')
                    st.nSouligne = st.sTexte.size();
                st.sTexte += sBrut[i];
            }
        }
        // A tab is filled up to the next multiple of 8 characters: in "ab\tc" it stands at 2 and
        // becomes 6 spaces, so c lands at 8. Without DT_EXPANDTABS it is one space.
        for (qsizetype i; (i = st.sTexte.indexOf(u'\t')) >= 0;)
            st.sTexte.replace(i, 1, QString(m_uFormat & DT_EXPANDTABS ? 8 - i % 8 : 1, u' '));
        st.nLargeur = m_police.nLargeur(st.sTexte);
        return st;
    }

    // Takes raw text, still with its prefixes, and shortens it only when an ellipsis flag is set
    // and the line is wider than the limit.
    void Ajoute(const QString& sBrut)
    {
        stLIGNE st = ligne(sBrut);
        if (m_uFormat & (DT_END_ELLIPSIS | DT_PATH_ELLIPSIS | DT_WORD_ELLIPSIS) && m_nLargeurMax > 0 &&
            st.nLargeur > m_nLargeurMax)
        {
            const bool bChemin = m_uFormat & DT_PATH_ELLIPSIS;
            st.sTexte =
                m_police.m_metrique.elidedText(st.sTexte, bChemin ? Qt::ElideMiddle : Qt::ElideRight, m_nLargeurMax);
            // Capped at the limit, so that centring and right alignment never start the shortened
            // line outside the rectangle.
            st.nLargeur = std::min(m_nLargeurMax, m_police.nLargeur(st.sTexte));
            // With the end cut off, the last character is the ellipsis. For a line shortened to 5
            // characters, a mark at 4 or beyond has lost its letter and is dropped.
            if (st.nSouligne >= st.sTexte.size() - 1) st.nSouligne = -1;
        }
        m_tabLignes.push_back(std::move(st));
    }

    // Breaks greedily: as long as the rest is too wide, a line is cut off at a space. Widths come
    // from ligne(), so an "&" that won't be drawn doesn't count.
    void AjouteMots(const QString& sBrut)
    {
        qsizetype nDebut = 0;
        while (m_nLargeurMax > 0 && ligne(sBrut.mid(nDebut)).nLargeur > m_nLargeurMax) {
            // The last space before which the text fits; a word that is too long stays whole.
            qsizetype nCoupe = -1;
            for (qsizetype i = sBrut.indexOf(u' ', nDebut); i >= 0; i = sBrut.indexOf(u' ', i + 1)) {
                // The first space is taken without measuring, which puts an overlong first word on
                // a line of its own. With characters 10 wide and a limit of 50, "aa bb cc" accepts
                // the spaces at 2 and 5 and gives "aa bb", then "cc".
                if (nCoupe >= 0 && ligne(sBrut.mid(nDebut, i - nDebut)).nLargeur > m_nLargeurMax) break;
                nCoupe = i;
            }
            if (nCoupe < 0) break;
            Ajoute(sBrut.mid(nDebut, nCoupe - nDebut));
            // The space at the cut belongs to neither line. Stepping past it also makes each round
            // advance, so the loop ends.
            nDebut = nCoupe + 1;
        }
        Ajoute(sBrut.mid(nDebut));
    }

    // A reference: the font must outlive the layout, which is why callers keep their shared
    // pointer to it meanwhile.
    CFonte& m_police;
    const UINT m_uFormat;
    const int m_nLargeurMax;
    std::vector<stLIGNE> m_tabLignes;
    int m_nLargeur = 0;
};

} // namespace

// Layout is costly, so results are kept by text, format and width limit, all of which can change
// the size.
QSize CFonte::Mesure(const QString& sTexte, UINT uFormat, int nLargeurMax)
{
    constexpr qsizetype NMESURESMAX = 50'000;
    // The table is emptied as a whole when full, and before the reference below is taken, which
    // clearing would invalidate.
    if (m_tabMesures.size() >= NMESURESMAX) m_tabMesures.clear();
    QSize& taille = m_tabMesures[{sTexte, {uFormat, nLargeurMax}}];
    // A new entry holds a default QSize of -1 by -1, which is invalid; computed sizes aren't
    // negative, so each is worked out once while it stays in the table.
    if (!taille.isValid()) {
        const CMiseEnPage page(*this, sTexte, uFormat, nLargeurMax);
        taille = {page.nLargeur(), page.nHauteur()};
    }
    return taille;
}

QSize tailleTexte(const LOGFONTW& police, std::u16string_view sTexte, UINT uFormat, int nLargeurMax)
{
    return pFonte(police)->Mesure(QString::fromUtf16(sTexte.data(), std::ssize(sTexte)), uFormat, nLargeurMax);
}

// Returns the distance from the top of the rectangle to the bottom of the text, or 0 for a bad
// argument.
int DrawTextW(HDC hDC, LPCWSTR pszText, int nLength, RECT* pRect, UINT uFormat)
{
    CDc* p = pDc(hDC);
    if (!p || !pszText || !pRect) return 0;
    const std::shared_ptr<CFonte> pPolice = pFonte(p->m_etat.pPolice->m_log);
    const QRect rc = rcQt(*pRect);
    // Nothing is drawn here: the rectangle keeps its top left corner and takes the text's size.
    // With DT_WORDBREAK its width on entry is the limit, though a word that is too long can make
    // it wider.
    if (uFormat & DT_CALCRECT) {
        const QSize taille = pPolice->Mesure(sTexte(pszText, nLength), uFormat, rc.width());
        pRect->right = pRect->left + taille.width();
        pRect->bottom = pRect->top + taille.height();
        return taille.height();
    }
    const CMiseEnPage page(*pPolice, sTexte(pszText, nLength), uFormat, rc.width());
    const int nHauteur = page.nHauteur();

    int y = rc.top();
    if (uFormat & DT_SINGLELINE && uFormat & DT_VCENTER)
        y += (rc.height() - nHauteur) / 2;
    else if (uFormat & DT_SINGLELINE && uFormat & DT_BOTTOM)
        y += rc.height() - nHauteur;
    // Includes the shift from alignment: in a rectangle 30 high, text of height 16 centred with
    // DT_VCENTER starts 7 down and gives 23. It is returned even when the DC has nothing to draw
    // on.
    const int nFin = y + nHauteur - rc.top();
    if (!p->bPrepare()) return nFin;

    const bool bDeborde = page.nLargeur() > rc.width() || nHauteur > rc.height();
    // The clip is saved by value, since IntersectClipRect changes the DC's own state; FixeClip
    // puts it back after the last line. Text that fits needs no narrowing.
    const std::optional<QRegion> rgnClip = p->m_etat.rgnClip;
    if (bDeborde && !(uFormat & DT_NOCLIP))
        IntersectClipRect(hDC, pRect->left, pRect->top, pRect->right, pRect->bottom);
    // Asked again because the clip may have been narrowed since the first call.
    if (p->bPrepare())
        for (const CMiseEnPage::stLIGNE& st : page.tabLignes()) {
            int x = rc.left();
            if (uFormat & DT_CENTER)
                x += (rc.width() - st.nLargeur) / 2;
            else if (uFormat & DT_RIGHT)
                x += rc.width() - st.nLargeur;
            Ecrit(*p, *pPolice, x, y, st.sTexte, st.nLargeur);
            if (st.nSouligne >= 0) {
                // The mark starts after the width of the text before the letter, and is a bar one
                // logical unit high, just below the baseline.
                const int xDebut = x + pPolice->nLargeur(st.sTexte.left(st.nSouligne));
                const int nLettre = pPolice->nLargeur(st.sTexte.mid(st.nSouligne, 1)),
                          yTrait = y + pPolice->m_nAscendante + 1;
                p->RemplitUni(p->rc(xDebut, yTrait, xDebut + nLettre, yTrait + 1), p->nCouleur(p->m_etat.crTexte),
                              NCODECOPIE);
            }
            y += pPolice->m_nHauteur;
        }
    if (bDeborde && !(uFormat & DT_NOCLIP)) p->FixeClip(rgnClip);
    return nFin;
}

BOOL ExtTextOutW(HDC hDC, int x, int y, UINT uOptions, const RECT* pRect, LPCWSTR pszText, UINT uLength,
                 const INT* pnWidths)
{
    CDc* p = pDc(hDC);
    // Both options refer to the rectangle, so either of them without one is refused.
    if (!p || (uOptions & (ETO_OPAQUE | ETO_CLIPPED) && !pRect)) return FALSE;
    if (!p->bPrepare()) return TRUE;
    // This fill depends on the option, not on the background mode, and comes before the test for
    // text: a call without text can serve to fill a rectangle.
    if (uOptions & ETO_OPAQUE)
        p->RemplitUni(p->rc(pRect->left, pRect->top, pRect->right, pRect->bottom), p->nCouleur(p->m_etat.crFond),
                      NCODECOPIE);
    if (!pszText || !uLength) return TRUE;

    const std::shared_ptr<CFonte> pPolice = pFonte(p->m_etat.pPolice->m_log);
    const QString s = sTexte(pszText, nBorne(uLength));
    int nTotal = pnWidths ? 0 : pPolice->nLargeur(s);
    for (UINT i = 0; pnWidths && i < uLength; ++i) nTotal += pnWidths[i];
    const std::optional<QRegion> rgnClip = p->m_etat.rgnClip;
    if (uOptions & ETO_CLIPPED) IntersectClipRect(hDC, pRect->left, pRect->top, pRect->right, pRect->bottom);
    if (p->bPrepare()) {
        if (!pnWidths) Ecrit(*p, *pPolice, x, y, s, nTotal);
        // With given widths each character is drawn alone, and the width moves x on: from 100,
        // widths 7, 9 and 5 put the characters at 100, 107 and 116.
        for (UINT i = 0; pnWidths && i < uLength; x += pnWidths[i++])
            Ecrit(*p, *pPolice, x, y, s.mid(i, 1), pnWidths[i]);
    }
    if (uOptions & ETO_CLIPPED) p->FixeClip(rgnClip);
    return TRUE;
}

BOOL GetTextExtentPoint32W(HDC hDC, LPCWSTR pszText, int nLength, SIZE* pSize)
{
    const CDc* p = pDc(hDC);
    // A negative length is refused here, as sTexte would read it as "up to the null character". An
    // "&" counts like any other character, and empty text still has the line's height.
    if (!p || !pszText || nLength < 0 || !pSize) return FALSE;
    const std::shared_ptr<CFonte> pPolice = pFonte(p->m_etat.pPolice->m_log);
    *pSize = {pPolice->nLargeur(sTexte(pszText, nLength)), pPolice->m_nHauteur};
    return TRUE;
}

namespace {

TEXTMETRICW metrique(const CFonte& police)
{
    const QFontMetricsF& m = police.m_metrique;
    const int nEm = police.m_police.pixelSize();
    TEXTMETRICW st{};
    st.tmHeight = police.m_nHauteur;
    st.tmAscent = police.m_nAscendante;
    // Taken as the remainder, so that ascent and descent add up to the height exactly despite
    // rounding.
    st.tmDescent = police.m_nHauteur - police.m_nAscendante;
    // What the line has beyond the em: a height of 19 for 16 pixels gives 3.
    st.tmInternalLeading = std::max(0, police.m_nHauteur - nEm);
    st.tmExternalLeading = static_cast<LONG>(std::ceil(std::max(0.0, m.leading())));
    st.tmAveCharWidth = static_cast<LONG>(std::lround(m.averageCharWidth()));
    st.tmMaxCharWidth = static_cast<LONG>(std::ceil(m.maxWidth()));
    st.tmWeight = police.m_log.lfWeight ? police.m_log.lfWeight : FW_NORMAL;
    st.tmDigitizedAspectX = st.tmDigitizedAspectY = 96;
    st.tmFirstChar = st.tmBreakChar = u' ';
    st.tmLastChar = 0xFFFD;
    st.tmDefaultChar = u'?';
    st.tmItalic = police.m_log.lfItalic;
    st.tmUnderlined = police.m_log.lfUnderline;
    st.tmStruckOut = police.m_log.lfStrikeOut;
    st.tmPitchAndFamily = police.m_log.lfPitchAndFamily;
    st.tmCharSet = police.m_log.lfCharSet;
    return st;
}

} // namespace

BOOL GetTextMetricsW(HDC hDC, TEXTMETRICW* pMetrics)
{
    const CDc* p = pDc(hDC);
    if (!p || !pMetrics) return FALSE;
    *pMetrics = metrique(*pFonte(p->m_etat.pPolice->m_log));
    return TRUE;
}

// Of a family that has no Latin letters; the usual one for all others.
static BYTE nJeuCaracteres(const QString& sFamille)
{
    constexpr std::pair<QFontDatabase::WritingSystem, BYTE> JEUX[] = {
        {QFontDatabase::Symbol, SYMBOL_CHARSET},           {QFontDatabase::Hebrew, HEBREW_CHARSET},
        {QFontDatabase::Arabic, ARABIC_CHARSET},           {QFontDatabase::Cyrillic, RUSSIAN_CHARSET},
        {QFontDatabase::Japanese, SHIFTJIS_CHARSET},       {QFontDatabase::Korean, HANGUL_CHARSET},
        {QFontDatabase::SimplifiedChinese, GB2312_CHARSET}};
    const auto tab = QFontDatabase::writingSystems(sFamille);
    if (tab.contains(QFontDatabase::Latin)) return DEFAULT_CHARSET;
    // The first match in table order decides for a family with several of these scripts.
    for (const auto& [eEcriture, nJeu] : JEUX)
        if (tab.contains(eEcriture)) return nJeu;
    return DEFAULT_CHARSET;
}

int EnumFontFamiliesExW(HDC hDC, const LOGFONTW* pFont, FONTENUMPROCW pfn, LPARAM lParam, DWORD)
{
    // An empty face name becomes null, which asks for all families.
    return EnumFontFamiliesW(hDC, pFont && pFont->lfFaceName[0] ? pFont->lfFaceName : nullptr, pfn, lParam);
}

// Without a name, each family is reported once, in its normal style; with one, the matching family
// is reported in four styles. The callback stops the listing by returning 0; otherwise its last
// answer is returned, or 1 if nothing matched.
int EnumFontFamiliesW(HDC hDC, LPCWSTR pszFace, FONTENUMPROCW pfn, LPARAM lParam)
{
    if (!pDc(hDC) || !pfn) return 0;
    struct stSTYLE
    {
        int nGraisse;
        bool bItalique;
    };
    static constexpr stSTYLE s_tabStyles[] = {{FW_NORMAL, false}, {FW_BOLD, false}, {FW_NORMAL, true}, {FW_BOLD, true}};
    const QString sVoulue = sTexte(pszFace, -1);
    int nReponse = 1;
    for (const QString& sFamille : QFontDatabase::families()) {
        if (pszFace && sFamille.compare(sVoulue, Qt::CaseInsensitive) != 0) continue;
        for (const stSTYLE& style : s_tabStyles) {
            LOGFONTW log{};
            log.lfHeight = -32;
            log.lfWeight = style.nGraisse;
            log.lfItalic = style.bItalique;
            log.lfCharSet = nJeuCaracteres(sFamille);
            // One place is left over: the structure was zeroed, so a long name still ends with a
            // null character.
            sFamille.left(LF_FACESIZE - 1).toStdU16String().copy(log.lfFaceName, LF_FACESIZE - 1);
            const TEXTMETRICW st = metrique(CFonte(log));
            if (!(nReponse = pfn(&log, &st, TRUETYPE_FONTTYPE, lParam))) return 0;
            if (!pszFace) break; // one entry stands for the family
        }
    }
    return nReponse;
}
