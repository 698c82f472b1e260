/*
 * Puts Qt widgets for labels, group boxes, edits, buttons and numbers behind the common CChamp
 * interface. pCreeSimple picks the class from the kind and the options; each CChamp subclass here
 * makes its widget in the call of the base constructor and keeps a typed reference to it. The
 * program's writes and questions come in through the overrides, while what the user does arrives
 * as a Qt signal and goes out through Signale. Radios also depend on their neighbours, which they
 * find in the child list of the parent window.
 */
#include "platform/windows/fields/kinds.h"

#include "platform/windows/dialog_focus.h"
#include "platform/windows/text_widgets.h"

#include <QApplication>
#include <QCheckBox>
#include <QGroupBox>
#include <QKeyEvent>
#include <QLabel>
#include <QLineEdit>
#include <QPainter>
#include <QPlainTextEdit>
#include <QProgressBar>
#include <QPushButton>
#include <QRadioButton>
#include <QRegularExpression>
#include <QSlider>
#include <QSpinBox>
#include <QStyle>

#include <algorithm>

// Fields of one text or one value.

namespace {
// ---- Texts and pictures -----------------------------------------------------------------------------

// Where there is no room for a second line the first one ends in dots.
class CLignesLibelle : public QLabel
{
protected:
    // QLabel draws the text itself when two lines fit, when the text has line breaks of its own or
    // when it is narrow enough. With a line height of 16 a rectangle of 20 is below 32, so a text
    // that is too wide gets the dots. A label with a picture has an empty text of width 0 and goes
    // to QLabel, too.
    void paintEvent(QPaintEvent* pclEvenement) override
    {
        const QFontMetrics clMesure = fontMetrics();
        const QRect rc = contentsRect();
        if (rc.height() >= 2 * clMesure.height() || text().contains(u'\n') ||
            clMesure.size(Qt::TextShowMnemonic, text()).width() <= rc.width())
            return QLabel::paintEvent(pclEvenement);
        QPainter clPeintre(this);
        const QString sLigne = clMesure.elidedText(text(), Qt::ElideRight, rc.width(), Qt::TextShowMnemonic);
        style()->drawItemText(&clPeintre, rc, static_cast<int>(alignment()) | (buddy() ? Qt::TextShowMnemonic : 0),
                              palette(), isEnabled(), sLigne, foregroundRole());
    }
};

class CLibelle : public CChamp
{
public:
    CLibelle(HWND hWnd, enCHAMP eGenre, UINT uOptions)
        : CChamp(hWnd, eGenre, uOptions, new CLignesLibelle), m_label(*static_cast<QLabel*>(m_pWidget))
    {
        m_label.setWordWrap(true);
        // By default QLabel guesses the format, and a text that looks like HTML would be shown as
        // such.
        m_label.setTextFormat(Qt::PlainText);
        m_label.setScaledContents(false);
        bFixeAlignement(Qt::AlignLeft | Qt::AlignVCenter);
    }
    QString sTexte() const override { return m_label.text(); }
    void FixeTexte(const QString& s) override { m_label.setText(s); }
    // Texts of several lines begin at the same height, side by side.
    bool bFixeAlignement(Qt::Alignment e) override
    {
        // With CHAMP_MULTILIGNE the vertical part of the wish is dropped: right and centred
        // vertically becomes right and top.
        const bool bEnHaut = m_uOptions & CHAMP_MULTILIGNE;
        return m_label.setAlignment(bEnHaut ? (e & Qt::AlignHorizontal_Mask) | Qt::AlignTop : e), true;
    }
    bool bFixeImage(const QPixmap& image) override { return m_label.setPixmap(image), true; }

private:
    QLabel& m_label;
};

class CGroupe : public CChamp
{
public:
    CGroupe(HWND hWnd, UINT uOptions)
        : CChamp(hWnd, enCHAMP::Groupe, uOptions, new QGroupBox), m_groupe(*static_cast<QGroupBox*>(m_pWidget))
    {
    }
    QString sTexte() const override { return m_groupe.title(); }
    void FixeTexte(const QString& s) override { m_groupe.setTitle(s); }
    bool bTransparent(QPoint) const override { return true; }

private:
    QGroupBox& m_groupe;
};

// ---- Edits ------------------------------------------------------------------------------------------

class CSaisie : public CChamp
{
public:
    CSaisie(HWND hWnd, UINT uOptions)
        : CChamp(hWnd, enCHAMP::Saisie, uOptions, new QLineEdit), m_saisie(*static_cast<QLineEdit*>(m_pWidget))
    {
        if (uOptions & CHAMP_MOTDEPASSE) m_saisie.setEchoMode(QLineEdit::Password);
        m_saisie.setReadOnly(uOptions & CHAMP_LECTURE);
        // textEdited comes from typing and from the edit commands, not from setText, so a text
        // that the program writes isn't signalled as a change.
        QObject::connect(&m_saisie, &QLineEdit::textEdited, &m_saisie, [this](const QString& s) {
            // Nothing is signalled yet for a text with breaks: the insert in MetSurUneLigne emits
            // textEdited again, now without them, and that second pass signals the change once.
            if (s.contains(u'\n') && !m_bLignes) return MetSurUneLigne(s);
            Signale(enEVTCHAMP::Modification);
        });
    }
    QString sTexte() const override { return m_saisie.text(); }
    void FixeTexte(const QString& s) override
    {
        m_bLignes = s.contains(u'\n');
        m_saisie.setText(s);
        if (GetFocus() != m_hWnd) m_saisie.home(false); // a long one is read from its beginning
    }
    bool bFixeAlignement(Qt::Alignment e) override { return m_saisie.setAlignment(e), true; }
    bool bFixeIndice(const QString& s) override { return m_saisie.setPlaceholderText(s), true; }
    bool bFixeTaille(int n) override { return m_saisie.setMaxLength(n), true; }
    bool bFixeLecture(bool b) override { return m_saisie.setReadOnly(b), true; }
    bool bFixeMarges(int nGauche, int nDroite) override
    {
        return m_saisie.setTextMargins(nGauche, 0, nDroite, 0), true;
    }
    bool bLitSelection(int& nDebut, int& nFin) const override
    {
        // Without a selection selectionStart gives -1, so the caret stands for both ends.
        const bool bVide = !m_saisie.hasSelectedText();
        nDebut = bVide ? m_saisie.cursorPosition() : m_saisie.selectionStart();
        nFin = bVide ? nDebut : m_saisie.selectionEnd();
        return true;
    }
    bool bSelectionne(int nDebut, int nFin) override { return m_saisie.setSelection(nDebut, nFin - nDebut), true; }
    bool bEdite(UINT uMsg) override
    {
        if (uMsg == WM_CUT)
            m_saisie.cut();
        else if (uMsg == WM_COPY)
            m_saisie.copy();
        else if (uMsg == WM_PASTE)
            m_saisie.paste();
        else if (uMsg == WM_CLEAR)
            m_saisie.del();
        else
            m_saisie.undo();
        return true;
    }

private:
    // Nobody sees line breaks here: pasted ones become blanks, in the same step of undo. Copied lines end with one
    // more.
    void MetSurUneLigne(const QString& sApres)
    {
        const int nFin = m_saisie.cursorPosition(); // of what was pasted
        {
            // The undo would signal a change back to the old text. The blocker must end before the
            // insert below, whose signal is wanted.
            const QSignalBlocker clMuet(m_saisie);
            m_saisie.undo();
        }
        const QString sAvant = m_saisie.text();
        // What follows the caret is the same in both texts, so its length gives the end of the
        // replaced part in the old one: 6 - (8 - 6) = 4, just behind XY.
        const int nRemplaces = static_cast<int>(sAvant.size() - (sApres.size() - nFin));
        // The common front ends where the replaced part begins; here it is ab, and nDebut becomes
        // 2. Both bounds keep the common tail out of the comparison.
        const auto it =
            std::mismatch(sAvant.begin(), sAvant.begin() + nRemplaces, sApres.begin(), sApres.begin() + nFin);
        const int nDebut = static_cast<int>(it.first - sAvant.begin());
        m_saisie.setSelection(nDebut, nRemplaces - nDebut);
        static const QRegularExpression s_clDernier("[\\r\\n]+$"), s_clSaut("[\\r\\n]+");
        // The breaks at the end go first, or the paste would end in a blank. The example inserts
        // "1 2" and gives ab1 2ef. A run such as \r\n makes one blank.
        m_saisie.insert(sApres.mid(nDebut, nFin - nDebut).remove(s_clDernier).replace(s_clSaut, " "));
    }

    QLineEdit& m_saisie;
    bool m_bLignes = false; // the program wrote some
};

using CTexteSimple = CTexteLignes<QPlainTextEdit>;

// Inside, a line break is one \n; sTexte gives \r\n and FixeTexte takes the \r out. Positions of
// the selection count the inner form: with a, a break and b, the b is at 2 there but at 3 in
// sTexte.
class CSaisieMultiligne : public CChamp
{
public:
    CSaisieMultiligne(HWND hWnd, UINT uOptions)
        : CChamp(hWnd, enCHAMP::Saisie, uOptions, new CTexteSimple), m_saisie(*static_cast<CTexteSimple*>(m_pWidget))
    {
        m_saisie.setReadOnly(uOptions & CHAMP_LECTURE);
        QObject::connect(&m_saisie, &QPlainTextEdit::textChanged, &m_saisie, [this] {
            // The widget has no limit of its own.
            if (m_nMax >= 0 && m_saisie.toPlainText().size() > m_nMax) return m_saisie.undo();
            Signale(enEVTCHAMP::Modification);
        });
    }
    QString sTexte() const override { return m_saisie.toPlainText().replace(u'\n', QStringLiteral("\r\n")); }
    void FixeTexte(const QString& s) override
    {
        m_saisie.setPlainText(QString(s).remove(u'\r'));
        m_saisie.document()->clearUndoRedoStacks();
    }
    bool bFixeAlignement(Qt::Alignment e) override
    {
        QTextOption option = m_saisie.document()->defaultTextOption();
        option.setAlignment(e & Qt::AlignHorizontal_Mask);
        return m_saisie.document()->setDefaultTextOption(option), true;
    }
    bool bFixeIndice(const QString& s) override { return m_saisie.setPlaceholderText(s), true; }
    bool bFixeTaille(int n) override { return m_nMax = n, true; }
    bool bFixeMarges(int nGauche, int nDroite) override
    {
        // The margins lie outside the viewport and are painted by the widget itself, so it needs
        // the colour of the text area, or they would show as strips of another colour.
        m_saisie.setBackgroundRole(QPalette::Base);
        m_saisie.setAutoFillBackground(true);
        return m_saisie.setViewportMargins(nGauche, 0, nDroite, 0), true;
    }
    bool bFixeLecture(bool b) override { return m_saisie.setReadOnly(b), true; }
    bool bLitSelection(int& nDebut, int& nFin) const override
    {
        nDebut = m_saisie.textCursor().selectionStart();
        nFin = m_saisie.textCursor().selectionEnd();
        return true;
    }
    bool bSelectionne(int nDebut, int nFin) override
    {
        // characterCount includes the closing paragraph mark, so an empty document counts 1 and
        // its last position is 0. QTextCursor refuses positions out of range, hence the clamps.
        const int nTaille = m_saisie.document()->characterCount() - 1;
        QTextCursor curseur = m_saisie.textCursor();
        curseur.setPosition(std::clamp(nDebut, 0, nTaille));
        curseur.setPosition(std::clamp(nFin, 0, nTaille), QTextCursor::KeepAnchor);
        m_saisie.setTextCursor(curseur);
        return true;
    }
    bool bEdite(UINT uMsg) override
    {
        if (uMsg == WM_CUT)
            m_saisie.cut();
        else if (uMsg == WM_COPY)
            m_saisie.copy();
        else if (uMsg == WM_PASTE)
            m_saisie.paste();
        else if (uMsg == WM_CLEAR)
            m_saisie.textCursor().removeSelectedText();
        else
            m_saisie.undo();
        return true;
    }
    bool bVeut(int nVk) const override
    {
        // GetKeyState is negative while the key is down, so Shift+Tab isn't wanted even where tabs
        // may be typed.
        const bool bTabulation = nVk == VK_TAB && (m_uOptions & CHAMP_TABULATIONS) && GetKeyState(VK_SHIFT) >= 0;
        return (nVk == VK_RETURN || bTabulation) && !m_saisie.isReadOnly();
    }

private:
    CTexteSimple& m_saisie;
    // Counts a line break as one character; a negative value means no limit.
    int m_nMax = -1;
};

// ---- Buttons ----------------------------------------------------------------------------------------

// Arrows choose among the radios of a group, and go on from its end to its beginning.
class CBoutonRadio final : public QRadioButton
{
public:
    explicit CBoutonRadio(HWND hWnd) : m_hWnd(hWnd) {}

protected:
    void keyPressEvent(QKeyEvent* pEvt) override
    {
        const int n = pEvt->key();
        const bool bAvant = n == Qt::Key_Up || n == Qt::Key_Left;
        if (!bAvant && n != Qt::Key_Down && n != Qt::Key_Right) return QRadioButton::keyPressEvent(pEvt);
        // Hidden and disabled radios are left out, so the arrows step over them. The window must
        // have a parent.
        std::vector<HWND> tab;
        for (const CFenetre* p : pFenetre(m_hWnd)->pParent->tabEnfants)
            if (p->bMontree() && !(p->dwStyle & WS_DISABLED) && eGenreChamp(p->hWnd) == enCHAMP::Radio)
                tab.push_back(p->hWnd);
        const auto nIci = static_cast<std::size_t>(std::ranges::find(tab, m_hWnd) - tab.begin());
        if (nIci == tab.size()) return;
        // Going back adds the size less one, as the index is unsigned: with three radios, back
        // from 0 gives (0 + 2) % 3 = 2, and on from 2 gives (2 + 1) % 3 = 0.
        const HWND hAutre = tab[(nIci + (bAvant ? tab.size() - 1 : 1)) % tab.size()];
        DonneFocusChamp(hAutre);
        // Posted and not sent, so the click is handled after this key event.
        PostMessageW(hAutre, BM_CLICK, 0, 0);
    }

private:
    const HWND m_hWnd;
};

QAbstractButton* pBouton(HWND hWnd, enCHAMP eGenre)
{
    if (eGenre == enCHAMP::Case) return new QCheckBox;
    if (eGenre == enCHAMP::Radio) return new CBoutonRadio(hWnd);
    return new QPushButton;
}

class CBouton : public CChamp
{
public:
    CBouton(HWND hWnd, enCHAMP eGenre, UINT uOptions)
        : CChamp(hWnd, eGenre, uOptions, pBouton(hWnd, eGenre)), m_bouton(*static_cast<QAbstractButton*>(m_pWidget))
    {
        // Several groups of radios may share one parent widget: they are told apart by their windows.
        m_bouton.setAutoExclusive(false);
        if (uOptions & CHAMP_BASCULE) m_bouton.setCheckable(true);
        if (auto* p = qobject_cast<QCheckBox*>(&m_bouton)) p->setTristate(uOptions & CHAMP_TROISETATS);
        if (auto* p = qobject_cast<QPushButton*>(&m_bouton)) {
            p->setAutoDefault(!(uOptions & CHAMP_DEFAUT)); // the default one stays so when the focus leaves
            p->setDefault(uOptions & CHAMP_DEFAUT);
        }
        // clicked doesn't come from setChecked, so a value set by the program signals nothing
        // here. Qt has changed the state by now, and the change is told before the click.
        QObject::connect(&m_bouton, &QAbstractButton::clicked, &m_bouton, [this] {
            // Without the exclusivity of Qt a click on a chosen radio would release it: it is set
            // again, and bFixeValeur releases the neighbours.
            if (m_eGenre == enCHAMP::Radio) bFixeValeur(1);
            if (m_bouton.isCheckable()) Signale(enEVTCHAMP::Modification);
            Signale(enEVTCHAMP::Clic);
        });
    }
    QString sTexte() const override { return m_sTexte; }
    void FixeTexte(const QString& s) override
    {
        m_sTexte = s;
        MontreTexte();
    }
    void FixeLettre(int n) override
    {
        if (std::exchange(m_nLettre, n) != n) MontreTexte();
    }
    int nValeur() const override
    {
        const auto* p = qobject_cast<const QCheckBox*>(&m_bouton);
        return p && p->checkState() == Qt::PartiallyChecked ? -1 : m_bouton.isChecked();
    }
    bool bFixeValeur(int n) override
    {
        if (!m_bouton.isCheckable() || n < -1 || n > 1) return false;
        auto* pCase = qobject_cast<QCheckBox*>(&m_bouton);
        if (n == -1 && !pCase) return false;
        if (pCase) pCase->setTristate(n == -1 || (m_uOptions & CHAMP_TROISETATS)); // a box may show it and not offer it
        if (pCase)
            pCase->setCheckState(n == -1 ? Qt::PartiallyChecked : n ? Qt::Checked : Qt::Unchecked);
        else
            m_bouton.setChecked(n);
        if (n == 1 && m_eGenre == enCHAMP::Radio) RelacheVoisins();
        return true;
    }
    bool bFixeImage(const QPixmap& image) override
    {
        m_bouton.setIcon(image);
        m_bouton.setIconSize(image.size());
        return true;
    }
    bool bVeut(int nVk) const override { return nVk == VK_RETURN && m_eGenre == enCHAMP::Bouton; }

private:
    void MontreTexte()
    {
        QString s = m_sTexte;
        // Qt reads && as an ampersand and &x as an underlined x. Running from the end keeps the
        // places still to come from shifting: A&B with letter 2 becomes A&&B, then A&&&B, shown as
        // A&B with the B underlined.
        for (qsizetype i = s.size(); i-- > 0;)
            if (i == m_nLettre || s[i] == u'&') s.insert(i, u'&');
        m_bouton.setText(s);
        // setText derives a shortcut from the mnemonic, so clearing it must come afterwards.
        m_bouton.setShortcut({}); // the dialog handles it
    }
    void RelacheVoisins()
    {
        // The cast relies on pBouton, which makes a QRadioButton for this kind. setChecked emits
        // no clicked, so the released neighbours signal nothing.
        for (const CFenetre* p : pFenetre(m_hWnd)->pParent->tabEnfants)
            if (p->hWnd != m_hWnd && p->pChamp && eGenreChamp(p->hWnd) == enCHAMP::Radio)
                static_cast<QRadioButton*>(p->pChamp.data())->setChecked(false);
    }
    QAbstractButton& m_bouton;
    QString m_sTexte;
    int m_nLettre = -1;
};

// ---- Numbers ----------------------------------------------------------------------------------------

// Slider, spin box and progress have the same operations, but no common class.
template <class W, enCHAMP GENRE>
class CNombre : public CChamp
{
public:
    // GENRE settles at compile time what applies to W: a spin box has no orientation, and a
    // progress bar signals no change.
    CNombre(HWND hWnd, UINT uOptions) : CChamp(hWnd, GENRE, uOptions, new W), m_nombre(*static_cast<W*>(m_pWidget))
    {
        if constexpr (GENRE != enCHAMP::Compteur)
            m_nombre.setOrientation(uOptions & CHAMP_VERTICAL ? Qt::Vertical : Qt::Horizontal);
        if constexpr (GENRE != enCHAMP::Jauge)
            QObject::connect(&m_nombre, &W::valueChanged, &m_nombre, [this] { Signale(enEVTCHAMP::Modification); });
        m_nombre.setRange(0, 100);
    }
    QString sTexte() const override { return QString::number(m_nombre.value()); }
    void FixeTexte(const QString& s) override { m_nombre.setValue(s.toInt()); }
    int nValeur() const override { return m_nombre.value(); }
    // Tells whether the value was taken: with a range of 0 to 100, 150 leaves a slider or spin box
    // at 100, while a progress bar ignores it; the answer is false.
    bool bFixeValeur(int n) override { return m_nombre.setValue(n), m_nombre.value() == n; }
    bool bFixeBornes(int nMin, int nMax) override { return m_nombre.setRange(nMin, nMax), true; }
    bool bSelectionne(int, int) override
    {
        if constexpr (GENRE == enCHAMP::Compteur) m_nombre.selectAll();
        return GENRE == enCHAMP::Compteur;
    }

private:
    W& m_nombre;
};
} // namespace

// Gives null for a kind that isn't made here, so the caller must test the result.
std::shared_ptr<CChamp> pCreeSimple(HWND hWnd, enCHAMP eGenre, UINT uOptions)
{
    switch (eGenre) {
    case enCHAMP::Libelle:
    case enCHAMP::Image:
        return std::make_shared<CLibelle>(hWnd, eGenre, uOptions);
    case enCHAMP::Groupe:
        return std::make_shared<CGroupe>(hWnd, uOptions);
    case enCHAMP::Saisie:
        // Asked first, so CHAMP_RICHE wins when CHAMP_MULTILIGNE is set as well.
        if (uOptions & CHAMP_RICHE) return pCreeSaisieRiche(hWnd, uOptions);
        if (uOptions & CHAMP_MULTILIGNE) return std::make_shared<CSaisieMultiligne>(hWnd, uOptions);
        return std::make_shared<CSaisie>(hWnd, uOptions);
    case enCHAMP::Case:
    case enCHAMP::Radio:
    case enCHAMP::Bouton:
        return std::make_shared<CBouton>(hWnd, eGenre, uOptions);
    case enCHAMP::Curseur:
        return std::make_shared<CNombre<QSlider, enCHAMP::Curseur>>(hWnd, uOptions);
    case enCHAMP::Compteur:
        return std::make_shared<CNombre<QSpinBox, enCHAMP::Compteur>>(hWnd, uOptions);
    case enCHAMP::Jauge:
        return std::make_shared<CNombre<QProgressBar, enCHAMP::Jauge>>(hWnd, uOptions);
    default:
        return nullptr;
    }
}
