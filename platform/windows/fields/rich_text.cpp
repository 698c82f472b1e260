/*
 * Shows and edits formatted text in a QTextEdit, and converts between RTF and a QTextDocument. A
 * reader turns the string into blocks and character formats, and a writer turns the document back
 * into RTF. The field sits between them: text given by the program goes through the reader, while
 * a change by the user goes through the writer into the stored string and then becomes an event.
 * The two free functions at the end take the same path with a document of their own, without any
 * window.
 */
#include "platform/windows/colour_dialog.h"
#include "platform/windows/fields/kinds.h"
#include "platform/windows/gdi/surface.h"
#include "platform/windows/text.h"
#include "platform/windows/text_widgets.h"
#include "platform/windows/user.h"

#include <algorithm>
#include <map>
#include <QTextBlock>
#include <QTextEdit>

// The edit whose text is RTF: fonts, colours and the alignment of paragraphs.

namespace {
// Used in both directions: the reader turns the word into the flag, the writer the flag into the
// word, so a pair added here is both read and written.
constexpr std::pair<const char*, Qt::AlignmentFlag> s_tabAlignements[] = {
    {"ql", Qt::AlignLeft}, {"qc", Qt::AlignHCenter}, {"qr", Qt::AlignRight}, {"qj", Qt::AlignJustify}};

// ---- Reading ----------------------------------------------------------------------------------------

class CLecteurRTF
{
public:
    // The string is held by reference and must outlive the reader.
    CLecteurRTF(const QString& s, QTextDocument& document) : m_s(s), m_curseur(&document) {}

    // One pass over the characters. An opening brace copies the current state and a closing one
    // drops the copy, so whatever a group changes ends with it. The bottom state is never dropped,
    // which keeps back() valid; a closing brace too many is taken as an ordinary character. Raw
    // line breaks mean nothing in RTF and are skipped; paragraphs come from \par.
    void Lit()
    {
        while (m_n < m_s.size()) {
            const QChar c = m_s[m_n++];
            if (c == u'{')
                m_tabEtats.push_back(m_tabEtats.back());
            else if (c == u'}' && m_tabEtats.size() > 1)
                m_tabEtats.pop_back();
            else if (c == u'\\')
                Mot();
            else if (c != u'\r' && c != u'\n' && c != u'\0')
                Ajoute(c);
        }
    }

private:
    // Where the characters of a group go: into the document, into a font name, into the colour
    // table, or nowhere. Inner groups inherit it, so all within a skipped group is skipped too.
    enum eCIBLE
    {
        TEXTE,
        POLICES,
        COULEURS,
        RIEN,
    };
    struct stETAT
    {
        QTextCharFormat format;
        eCIBLE eCible = TEXTE;
    };

    // Every character ends here, also those made from control words. A line feed can only come
    // from \par, since Lit drops raw ones.
    void Ajoute(QChar c)
    {
        const stETAT& st = m_tabEtats.back();
        if (st.eCible == POLICES && c != u';') m_tabPolices[m_nPolice] += c;
        // A semicolon closes a colour. In {\colortbl;\red255\green0\blue0;} the first one stores
        // an invalid colour as entry 0, the default, and the second stores red as entry 1.
        if (st.eCible == COULEURS && c == u';') m_tabCouleurs.push_back(std::exchange(m_couleur, {}));
        if (st.eCible != TEXTE) return;
        // A paragraph's end counts once something follows it.
        if (std::exchange(m_bParagraphe, false)) m_curseur.insertBlock();
        // Set again with each character, because the alignment may be named after the paragraph
        // has begun; the last one in force at a character or at \par holds.
        m_curseur.setBlockFormat(m_paragraphe);
        if (c == u'\n')
            m_bParagraphe = true;
        else
            m_curseur.insertText(c, st.format);
    }

    QChar cSuivant() const { return m_n < m_s.size() ? m_s[m_n] : QChar(); }
    // A backslash followed by something other than a letter. After \* the rest of the group is
    // skipped; \'e9 is one byte in hexadecimal, read by code page 1252 as é.
    void Symbole(QChar c)
    {
        if (c == u'*') m_tabEtats.back().eCible = RIEN;
        if (c == u'\\' || c == u'{' || c == u'}') Ajoute(c);
        if (c == u'~') Ajoute(QChar::Nbsp);
        if (c != u'\'') return;
        const char cOctet = static_cast<char>(m_s.mid(m_n, 2).toInt(nullptr, 16));
        m_n += 2;
        for (const char16_t cLu : sLarge(std::string_view(&cOctet, 1), 1252)) Ajoute(cLu);
    }
    // Reads letters, then an optional number with its sign, then a single space that belongs to
    // the word and isn't text. Without a number the value is 1, so \b turns bold on just as \b1
    // does, and \b0 turns it off.
    void Mot()
    {
        const auto bLettre = [](QChar c) { return c.unicode() < 0x80 && c.isLetter(); };
        if (!bLettre(cSuivant())) return m_n < m_s.size() ? Symbole(m_s[m_n++]) : void();
        QString sMot, sNombre;
        while (bLettre(cSuivant())) sMot += m_s[m_n++];
        while (cSuivant().isDigit() || (sNombre.isEmpty() && cSuivant() == u'-')) sNombre += m_s[m_n++];
        if (cSuivant() == u' ') ++m_n;
        const int n = sNombre.isEmpty() ? 1 : sNombre.toInt();
        // Structure comes before Aspect, but both see every word; each picks out those it knows,
        // and an unknown word changes nothing.
        Structure(sMot, n);
        Aspect(sMot, n, m_tabEtats.back().format);
    }

    void Structure(const QString& sMot, int n)
    {
        eCIBLE& eCible = m_tabEtats.back().eCible;
        if (sMot == "fonttbl") eCible = POLICES;
        if (sMot == "colortbl") eCible = COULEURS;
        if (sMot == "stylesheet" || sMot == "info" || sMot == "pict") eCible = RIEN;
        if (sMot == "par") Ajoute(u'\n');
        if (sMot == "line") Ajoute(QChar::LineSeparator);
        if (sMot == "tab") Ajoute(u'\t');
        if (sMot == "u") {
            // The number is a signed 16-bit one in RTF, so the cast brings negative ones back:
            // -4096 becomes 0xF000.
            Ajoute(QChar(static_cast<char16_t>(n)));
            // Steps over the substitute meant for readers without Unicode: four characters for one
            // like \'e9, one for a question mark, otherwise none. Left in place, it would show up
            // as a second character.
            m_n += QStringView(m_s).mid(m_n).startsWith(u"\\'") ? 4 : cSuivant() == u'?';
        }
        // Red starts a new colour and drops what was there; green and blue add to it, so red has
        // to come first.
        if (sMot == "red") m_couleur = QColor(n & 0xFF, 0, 0);
        if (sMot == "green") m_couleur.setGreen(n & 0xFF);
        if (sMot == "blue") m_couleur.setBlue(n & 0xFF);
        if (sMot == "pard") m_paragraphe = {};
        for (const auto& [pszMot, eAlignement] : s_tabAlignements)
            if (sMot == pszMot) m_paragraphe.setAlignment(eAlignement);
    }
    void Aspect(const QString& sMot, int n, QTextCharFormat& format)
    {
        // An index outside the table gives an invalid colour, which \cf and \highlight treat like
        // entry 0: the colour is removed.
        const QColor couleur = n >= 0 && n < std::ssize(m_tabCouleurs) ? m_tabCouleurs[n] : QColor();
        if (sMot == "plain") format = {};
        if (sMot == "b") format.setFontWeight(n ? QFont::Bold : QFont::Normal);
        if (sMot == "i") format.setFontItalic(n);
        if (sMot == "ul" || sMot == "ulnone") format.setFontUnderline(n && sMot == "ul");
        if (sMot == "strike") format.setFontStrikeOut(n);
        // The unit is half a point: \fs24 is 12 points. The limit of 2000 keeps letters at 1000
        // points or less.
        if (sMot == "fs" && n > 0) format.setFontPointSize(std::min(n, 2000) / 2.0);
        if (sMot == "cf") couleur.isValid() ? format.setForeground(couleur) : format.clearForeground();
        if (sMot == "highlight") couleur.isValid() ? format.setBackground(couleur) : format.clearBackground();
        // Within the font table this chooses the entry to which the following characters are
        // added; in the text, the next line looks the name up.
        if (sMot == "f") m_nPolice = n;
        if (sMot == "f" && m_tabPolices.contains(n)) format.setFontFamilies({m_tabPolices[n].trimmed()});
    }

    const QString& m_s;
    qsizetype m_n = 0;
    QTextCursor m_curseur;
    // Starts with one default state, the one that Lit never drops.
    std::vector<stETAT> m_tabEtats{1};
    QTextBlockFormat m_paragraphe;
    bool m_bParagraphe = false;
    std::map<int, QString> m_tabPolices;
    int m_nPolice = 0;
    std::vector<QColor> m_tabCouleurs;
    QColor m_couleur;
};

// Replaces the whole content of the document. Anything that doesn't begin as RTF is taken as plain
// text, without carriage returns so that CR LF makes one break and not two.
void LitRTF(const QString& s, QTextDocument& document)
{
    document.clear();
    if (s.startsWith(u"{\\rtf"))
        CLecteurRTF(s, document).Lit();
    else
        document.setPlainText(QString(s).remove(u'\r'));
}

// ---- Writing ----------------------------------------------------------------------------------------

QString sEchappe(const QString& s)
{
    QString sSortie;
    for (const QChar c : s) {
        if (c == u'\\' || c == u'{' || c == u'}') sSortie += u'\\';
        if (c == u'\t' || c == QChar::LineSeparator)
            sSortie += c == u'\t' ? "\\tab " : "\\line ";
        else if (c.unicode() >= 0x80)
            sSortie += QString("\\u%1?").arg(static_cast<short>(c.unicode()));
        else
            sSortie += c;
    }
    return sSortie;
}

// Collects fonts and colours while it writes the body. They stay in the object, so each document
// gets a writer of its own.
class CRedacteurRTF
{
public:
    QString sEcrit(const QTextDocument& document)
    {
        // The body is made first, since only then are the tables known that must stand before it.
        QString sCorps;
        for (QTextBlock bloc = document.begin(); bloc.isValid(); bloc = bloc.next()) {
            sCorps += "\\pard";
            for (const auto& [pszMot, eAlignement] : s_tabAlignements) // chosen, else that of the control holds
                if (bloc.blockFormat().hasProperty(QTextFormat::BlockAlignment) &&
                    bloc.blockFormat().alignment() & eAlignement)
                    sCorps += QString("\\") + pszMot;
            for (auto it = bloc.begin(); !it.atEnd(); ++it) {
                const QString sMots = sAspect(it.fragment().charFormat());
                // Each run is a group, so its look ends with it. The space separates the last
                // control word from the text; without a control word it would itself be text.
                sCorps += "{" + sMots + (sMots.isEmpty() ? "" : " ") + sEchappe(it.fragment().text()) + "}";
            }
            // The reader counts a paragraph's end only once something follows, so an empty last
            // paragraph needs its own \par. For "A" and an empty one there are two: the first is
            // pending until the second opens the new block.
            if (bloc.next().isValid() || bloc.text().isEmpty()) sCorps += "\\par";
        }
        QString s = "{\\rtf1\\ansi{\\fonttbl";
        for (int i = 0; i < m_tabPolices.size(); ++i) s += QString("{\\f%1 ").arg(i) + sEchappe(m_tabPolices[i]) + ";}";
        s += "}{\\colortbl;";
        for (const QColor& c : m_tabCouleurs)
            s += QString("\\red%1\\green%2\\blue%3;").arg(c.red()).arg(c.green()).arg(c.blue());
        return s + "}" + sCorps + "}";
    }

private:
    template <class T>
    static qsizetype nRang(QList<T>& tab, const T& valeur)
    {
        if (!tab.contains(valeur)) tab.append(valeur);
        return tab.indexOf(valeur);
    }
    QString sAspect(const QTextCharFormat& format)
    {
        QString s;
        if (const QStringList tab = format.fontFamilies().toStringList(); !tab.isEmpty())
            s += QString("\\f%1").arg(nRang(m_tabPolices, tab.first()));
        // Sizes are doubled into half points: 10.5 becomes \fs21. A format without a size answers
        // 0 and writes nothing.
        if (format.fontPointSize() > 0) s += QString("\\fs%1").arg(qRound(2 * format.fontPointSize()));
        if (format.fontWeight() > QFont::Normal) s += "\\b";
        if (format.fontItalic()) s += "\\i";
        if (format.fontUnderline()) s += "\\ul";
        if (format.fontStrikeOut()) s += "\\strike";
        if (format.foreground().style())
            s += QString("\\cf%1").arg(nRang(m_tabCouleurs, format.foreground().color()) + 1);
        if (format.background().style())
            s += QString("\\highlight%1").arg(nRang(m_tabCouleurs, format.background().color()) + 1);
        return s;
    }

    QList<QString> m_tabPolices;
    QList<QColor> m_tabCouleurs;
};

// Holds just the one property, so merging it leaves the rest of the look as it is. A value that
// isn't a number counts as 0 and turns a switch off; a size of 0 or less gives an empty format,
// which changes nothing.
QTextCharFormat formatAttribut(enATTRIBUTRICHE eAttribut, const QString& sValeur)
{
    using enum enATTRIBUTRICHE;
    const double d = sValeur.toDouble();
    // A colour is a decimal COLORREF with red in the lowest byte: 255 is pure red. Bits above the
    // 24 are dropped.
    const QColor couleur = clDepuisCOLORREF(static_cast<COLORREF>(sValeur.toLongLong()) & 0xFFFFFF);
    QTextCharFormat format;
    if (eAttribut == Gras) format.setFontWeight(d != 0 ? QFont::Bold : QFont::Normal);
    if (eAttribut == Italique) format.setFontItalic(d != 0);
    if (eAttribut == Souligne) format.setFontUnderline(d != 0);
    if (eAttribut == Barre) format.setFontStrikeOut(d != 0);
    if (eAttribut == Couleur) format.setForeground(couleur);
    if (eAttribut == Fond) format.setBackground(couleur);
    if (eAttribut == Taille && d > 0) format.setFontPointSize(d);
    if (eAttribut == Police) format.setFontFamilies({sValeur});
    return format;
}

// ---- The field --------------------------------------------------------------------------------------

using CTexteRiche = CTexteLignes<QTextEdit>;

class CSaisieRiche : public CChamp
{
public:
    CSaisieRiche(HWND hWnd, UINT uOptions)
        : CChamp(hWnd, enCHAMP::Saisie, uOptions, new CTexteRiche), m_saisie(*static_cast<CTexteRiche*>(m_pWidget))
    {
        m_saisie.document()->setDocumentMargin(2);
        m_saisie.setBackgroundRole(QPalette::Base);
        if (!(uOptions & CHAMP_MULTILIGNE)) m_saisie.setVerticalScrollBarPolicy(Qt::ScrollBarAlwaysOff);
        QObject::connect(&m_saisie, &QTextEdit::textChanged, &m_saisie, [this] {
            // While the program changes the field, the stored text stays as it was given and no
            // event is sent.
            if (m_nSilence) return;
            // An empty document becomes an empty text and not an RTF frame without content.
            m_sTexte = m_saisie.document()->isEmpty() ? QString() : CRedacteurRTF().sEcrit(*m_saisie.document());
            AjusteFond();
            Signale(enEVTCHAMP::Modification);
        });
    }
    QString sTexte() const override { return m_sTexte; }
    // The text is stored as it came, so sTexte gives back the same string and not a rewritten one.
    // This holds only while m_nSilence is raised: filling the document fires textChanged, whose
    // handler would otherwise store its own version.
    void FixeTexte(const QString& s) override
    {
        m_sTexte = s;
        LitRTF(s, *m_saisie.document());
        // Otherwise undo could take the user back into the filling of the document.
        m_saisie.document()->clearUndoRedoStacks();
        AjusteFond();
    }
    bool bFixeIndice(const QString& s) override { return m_saisie.setPlaceholderText(s), true; }
    bool bFixeLecture(bool b) override { return m_saisie.setReadOnly(b), true; }
    bool bFixeMarges(int nGauche, int nDroite) override
    {
        // The margins lie outside the viewport, so the widget itself has to paint them, in the
        // Base role set by the constructor.
        m_saisie.setAutoFillBackground(true);
        return m_saisie.setViewportMargins(nGauche, 0, nDroite, 0), true;
    }
    // Positions count characters, and each paragraph's end takes one: with "AB" above "C", the C
    // stands at 3.
    bool bLitSelection(int& nDebut, int& nFin) const override
    {
        nDebut = m_saisie.textCursor().selectionStart();
        nFin = m_saisie.textCursor().selectionEnd();
        return true;
    }
    bool bSelectionne(int nDebut, int nFin) override
    {
        return m_saisie.setTextCursor(curseurSur(*m_saisie.document(), nDebut, nFin)), true;
    }
    bool bEdite(UINT uMsg) override
    {
        if (uMsg == WM_CUT) m_saisie.cut();
        if (uMsg == WM_COPY) m_saisie.copy();
        if (uMsg == WM_PASTE) m_saisie.paste();
        if (uMsg == WM_CLEAR) m_saisie.textCursor().removeSelectedText();
        if (uMsg == WM_UNDO) m_saisie.undo();
        return true;
    }
    bool bChangeAttribut(enATTRIBUTRICHE eAttribut) override
    {
        using enum enATTRIBUTRICHE;
        const QTextCharFormat format = m_saisie.currentCharFormat();
        // Both the present state of each switch and the list of attributes that can be toggled;
        // the check below must come before at(), which throws for others.
        const std::map<enATTRIBUTRICHE, bool> tabActifs = {{Gras, format.fontWeight() > QFont::Normal},
                                                           {Italique, format.fontItalic()},
                                                           {Souligne, format.fontUnderline()},
                                                           {Barre, format.fontStrikeOut()}};
        if (m_saisie.isReadOnly() || (eAttribut != Couleur && !tabActifs.contains(eAttribut))) return false;
        if (eAttribut != Couleur) {
            // Sets the opposite of the current state. Without a selection it applies to what is
            // typed next.
            m_saisie.mergeCurrentCharFormat(formatAttribut(eAttribut, tabActifs.at(eAttribut) ? "0" : "1"));
            return true;
        }
        // When the dialog returns, this object may be gone along with its widget, so from there on
        // only pSaisie and locals may be used.
        const QPointer<QTextEdit> pSaisie = &m_saisie; // the dialog may be closed meanwhile
        const QColor couleur = format.foreground().color();
        COLORREF nCouleur = RGB(couleur.red(), couleur.green(), couleur.blue());
        if (!bDialogueCouleur(GetAncestor(m_hWnd, GA_ROOT), nCouleur, {}) || !pSaisie) return false;
        return pSaisie->setTextColor(clDepuisCOLORREF(nCouleur)), true;
    }
    // In a single-line field Enter is left to the dialog.
    bool bVeut(int nVk) const override { return nVk == VK_RETURN && (m_uOptions & CHAMP_MULTILIGNE); }

    // Selects from nDebut to nFin, both brought into the document. They are 64 bits wide so that
    // callers can add a start and a length without overflow.
    static QTextCursor curseurSur(QTextDocument& document, std::int64_t nDebut, std::int64_t nFin)
    {
        // The count includes the end of the last paragraph: "abc" counts 4, and its last position
        // is 3.
        const std::int64_t nTaille = document.characterCount() - 1;
        QTextCursor curseur(&document);
        curseur.setPosition(static_cast<int>(std::clamp<std::int64_t>(nDebut, 0, nTaille)));
        curseur.setPosition(static_cast<int>(std::clamp<std::int64_t>(nFin, 0, nTaille)), QTextCursor::KeepAnchor);
        return curseur;
    }

private:
    // Letters may be meant for a dark button: white ones are read on grey, as are the others beside them.
    void AjusteFond()
    {
        constexpr int PALE = 190;
        bool bPale = false;
        for (QTextBlock bloc = m_saisie.document()->begin(); bloc.isValid(); bloc = bloc.next())
            for (auto it = bloc.begin(); !it.atEnd(); ++it) {
                // A run without a colour of its own has a brush without style and doesn't count.
                const QBrush lettres = it.fragment().charFormat().foreground();
                bPale |= lettres.style() && qGray(lettres.color().rgb()) > PALE;
            }
        QPalette palette = m_saisie.palette();
        if (bPale) palette.setColor(QPalette::Base, Qt::darkGray);
        m_saisie.viewport()->setPalette(palette);
    }

    CTexteRiche& m_saisie;
    QString m_sTexte; // as it was given, until the user changes it
};
} // namespace

std::shared_ptr<CChamp> pCreeSaisieRiche(HWND hWnd, UINT uOptions)
{
    return std::make_shared<CSaisieRiche>(hWnd, uOptions);
}

std::u16string sAvecAttributRiche(const std::u16string& sTexte, enATTRIBUTRICHE eAttribut,
                                  const std::u16string& sValeur, int nDebut, int nLongueur)
{
    QTextDocument document;
    LitRTF(QString::fromStdU16String(sTexte), document);
    // With no characters to format, the text goes back as it came and isn't turned into RTF.
    if (document.isEmpty()) return sTexte;
    CSaisieRiche::curseurSur(document, nDebut, std::int64_t{nDebut} + nLongueur)
        .mergeCharFormat(formatAttribut(eAttribut, QString::fromStdU16String(sValeur)));
    return CRedacteurRTF().sEcrit(document).toStdU16String();
}

std::u16string sAvecTexteRemplace(const std::u16string& sTexte, int nDebut, int nLongueur,
                                  const std::u16string& sNouveau)
{
    QTextDocument document;
    LitRTF(QString::fromStdU16String(sTexte), document);
    QTextCursor curseur = CSaisieRiche::curseurSur(document, nDebut, std::int64_t{nDebut} + nLongueur);
    // charFormat tells the look of the character before the cursor, so this one ends just behind
    // the first replaced character. With start 2 and length 3 it stands at 3 and gives the look of
    // character 2. If nothing is replaced, it stays at the start and takes the look of the
    // character before.
    QTextCursor premier = CSaisieRiche::curseurSur(document, nDebut, std::int64_t{nDebut} + (nLongueur > 0));
    // Inserting replaces the selection, and the format is read before that, while the old
    // character is still there.
    curseur.insertText(QString::fromStdU16String(sNouveau), premier.charFormat());
    return CRedacteurRTF().sEcrit(document).toStdU16String();
}
