/*
 * Puts the interface of CChamp over Qt widgets that have rows: one tree widget serves lists,
 * tables and trees, and a combo box and a tab widget serve the rest. Callers name rows by number,
 * and each class turns these into Qt items or indexes and reports what happens through Signale.
 * Looks are not stored in the cells but asked of the owner's callback whenever a delegate paints,
 * measures, edits or shows a tip. An edited cell goes from createEditor through eventFilter or
 * FermeEditeur to setModelData, and from there to the owner as a signal. pCreeLignes chooses the
 * class for a kind of field.
 */
#include "platform/windows/fields/kinds.h"

#include "platform/windows/gdi/surface.h"
#include "platform/windows/text_widgets.h"

#include <algorithm>
#include <QApplication>
#include <QComboBox>
#include <QHeaderView>
#include <QHelpEvent>
#include <QKeyEvent>
#include <QLineEdit>
#include <QPlainTextEdit>
#include <QStandardItemModel>
#include <QStyledItemDelegate>
#include <QStylePainter>
#include <QTabBar>
#include <QTabWidget>
#include <QToolTip>
#include <QTreeWidget>

// Fields with rows.

namespace {
// ---- Cells ------------------------------------------------------------------------------------------

constexpr int MARGE_CELLULE = 3, RETRAIT = 14; // of each level of a tree

// The clip is intersected with the one already set, so the callback can draw neither outside its
// cell nor outside the area being repainted. Saving and restoring keeps its pen and clip from
// reaching the next cell.
void DessineCellule(QPainter& peintre, const stASPECTCELLULE& st, const QRect& rc, const QColor& couleur)
{
    peintre.save();
    peintre.setClipRect(rc, Qt::IntersectClip);
    peintre.setPen(couleur);
    st.pfnDessine(peintre, Rect(rc));
    peintre.restore();
}

// Draws cells as their owner wants them.
class CAspectCellules : public QStyledItemDelegate
{
public:
    // pfnLigne turns an index into the row number that the owner counts by, which in a tree is not
    // index.row().
    CAspectCellules(QObject* pParent, std::function<int(const QModelIndex&)> pfnLigne)
        : QStyledItemDelegate(pParent), m_pfnLigne(std::move(pfnLigne))
    {
    }
    // Nothing is cached: the owner is asked anew at each call, so its callback runs often and its
    // answer may change between two paints. Without a callback or with an invalid index the
    // default aspect comes back.
    stASPECTCELLULE stAspect(const QModelIndex& index) const
    {
        return m_pfnAspect && index.isValid() ? m_pfnAspect(m_pfnLigne(index), index.column()) : stASPECTCELLULE();
    }

    void paint(QPainter* pPeintre, const QStyleOptionViewItem& optionVue, const QModelIndex& index) const override
    {
        const stASPECTCELLULE st = stAspect(index);
        QStyleOptionViewItem option = optionVue;
        initStyleOption(&option, index);
        // CLR_INVALID means that the owner has no wish, and the view's own colour stays.
        if (st.nFond != CLR_INVALID) option.backgroundBrush = clDepuisCOLORREF(st.nFond);
        // Without a group, setColor changes the Active, Inactive and Disabled colours together, so
        // the Disabled one has to be put back from the view's palette afterwards.
        if (st.nTexte != CLR_INVALID) option.palette.setColor(QPalette::Text, clDepuisCOLORREF(st.nTexte));
        // What is greyed is so in any colour.
        option.palette.setColor(QPalette::Disabled, QPalette::Text,
                                optionVue.palette.color(QPalette::Disabled, QPalette::Text));
        // Only this copy of the option is changed: the style draws the cell from the Disabled
        // colours, while the flags of the item stay as they are.
        if (st.bGrisee) option.state &= ~QStyle::State_Enabled;
        // With the text gone the style still draws background, selection, icon and check box, and
        // the callback then draws over that.
        if (st.pfnDessine) option.text.clear();
        // The style is called directly because QStyledItemDelegate::paint would fill an option of
        // its own and lose the changes made here.
        QApplication::style()->drawControl(QStyle::CE_ItemViewItem, &option, pPeintre, option.widget);
        if (!st.pfnDessine) return;
        const auto eGroupe = option.state & QStyle::State_Enabled ? QPalette::Normal : QPalette::Disabled;
        const auto eRole = option.state & QStyle::State_Selected ? QPalette::HighlightedText : QPalette::Text;
        QRect rc = option.rect;
        // The owner's drawing starts to the right of a check box, so that both can be seen in one
        // cell.
        if (option.features & QStyleOptionViewItem::HasCheckIndicator)
            rc.setLeft(QApplication::style()
                           ->subElementRect(QStyle::SE_ItemViewItemCheckIndicator, &option, option.widget)
                           .right());
        DessineCellule(*pPeintre, st, rc.adjusted(MARGE_CELLULE, 0, -MARGE_CELLULE, 0),
                       option.palette.color(eGroupe, eRole));
    }
    // A positive nHauteur wins even if it is small; otherwise the height is Qt's, but at least 20.
    // With a hint of 17 from Qt, an nHauteur of 0 gives 20 and one of 12 gives 12. Without a
    // callback Qt's size is left alone.
    QSize sizeHint(const QStyleOptionViewItem& option, const QModelIndex& index) const override
    {
        constexpr int HAUTEUR_LIGNE = 20;
        const QSize taille = QStyledItemDelegate::sizeHint(option, index);
        if (!m_pfnAspect) return taille;
        const int nHauteur = stAspect(index).nHauteur;
        return {taille.width(), nHauteur > 0 ? nHauteur : std::max(taille.height(), HAUTEUR_LIGNE)};
    }
    // The owner's tip comes first, then the cell's whole text if the cell is narrower than its
    // size hint, and last whatever Qt would show.
    bool helpEvent(QHelpEvent* pEvt, QAbstractItemView* pVue, const QStyleOptionViewItem& option,
                   const QModelIndex& index) override
    {
        QString sBulle = QString::fromStdU16String(stAspect(index).sBulle);
        if (sBulle.isEmpty() && sizeHint(option, index).width() > pVue->visualRect(index).width())
            sBulle = index.data().toString(); // the text is cut off
        if (sBulle.isEmpty()) return QStyledItemDelegate::helpEvent(pEvt, pVue, option, index);
        return QToolTip::showText(pEvt->globalPos(), sBulle, pVue), true;
    }

    PFNASPECTCELLULE m_pfnAspect;

private:
    const std::function<int(const QModelIndex&)> m_pfnLigne;
};

// ---- Lists, tables and trees: one widget, with or without headings and branches ---------------------

class CColonnesSaisie : public CAspectCellules
{
public:
    using CAspectCellules::CAspectCellules;
    // A null result tells the view to open no editor. Whatever is made here is also kept in
    // m_pEditeur, because eventFilter is given only an object and no index, and m_bSuite is noted
    // for the same reason.
    QWidget* createEditor(QWidget* pParent, const QStyleOptionViewItem& option, const QModelIndex& index) const override
    {
        if (!bModifiable(index) || bCases(index.column())) return nullptr;
        // bModifiable has already made sure that the column lies within m_tab.
        m_bSuite = m_tab[index.column()].bSuite;
        const std::vector<std::u16string>& tabChoix = m_tab[index.column()].tabChoix;
        // A text of several lines stays one.
        if (m_tab[index.column()].bMultiligne || sSaisie(index).contains(u'\n'))
            return m_pEditeur = new CTexteLignes<QPlainTextEdit>(pParent);
        if (tabChoix.empty()) return m_pEditeur = QStyledItemDelegate::createEditor(pParent, option, index);
        auto* pCombo = new QComboBox(pParent);
        for (const std::u16string& s : tabChoix) pCombo->addItem(QString::fromStdU16String(s));
        // A choice made with the mouse or from the opened list is final and closes the editor at
        // once. One made by going through the closed combo with the arrows leaves it open, so that
        // the user can go on.
        QObject::connect(pCombo, &QComboBox::activated, pCombo, [this] {
            if (!m_bParTouche) const_cast<CColonnesSaisie*>(this)->FermeEditeur();
        });
        // The flag may still be set from the last cell that was edited.
        m_bParTouche = false;
        return m_pEditeur = pCombo;
    }
    // clSaisie lets the owner give a text for typing that differs from the one shown. A combo
    // always takes Qt's way, which picks the entry equal to the cell's value.
    void setEditorData(QWidget* pEditeur, const QModelIndex& index) const override
    {
        auto* pLigne = qobject_cast<QLineEdit*>(pEditeur);
        if (auto* pLignes = qobject_cast<QPlainTextEdit*>(pEditeur))
            pLignes->setPlainText(sSaisie(index));
        else if (pLigne && stAspect(index).clSaisie)
            pLigne->setText(sSaisie(index));
        else
            QStyledItemDelegate::setEditorData(pEditeur, index);
    }
    void setModelData(QWidget* pEditeur, QAbstractItemModel* pModele, const QModelIndex& index) const override
    {
        // Read before the write: QTreeWidgetItem reports no change when it is given the text it
        // already has, and the comparison below has to find that case.
        const QString sAvant = index.data().toString();
        if (const auto* pLignes = qobject_cast<QPlainTextEdit*>(pEditeur))
            pModele->setData(index, pLignes->toPlainText().replace(u'\n', QStringLiteral("\r\n")));
        else
            QStyledItemDelegate::setModelData(pEditeur, pModele, index);
        // Whoever asked for it is told of texts that stay as they are, too.
        if (m_tab[index.column()].bSuite && index.data().toString() == sAvant) m_pfnInchangee(index);
    }
    // Several lines need room, also in a low row.
    void updateEditorGeometry(QWidget* pEditeur, const QStyleOptionViewItem& option,
                              const QModelIndex& index) const override
    {
        constexpr int LIGNES = 4;
        QStyledItemDelegate::updateEditorGeometry(pEditeur, option, index);
        // The parent's height is needed below to keep the editor in view, and only editors of
        // several lines are enlarged.
        if (!qobject_cast<QPlainTextEdit*>(pEditeur) || !pEditeur->parentWidget()) return;
        QRect rc = pEditeur->geometry();
        rc.setHeight(std::max(rc.height(), LIGNES * option.fontMetrics.lineSpacing()));
        // Moves the editor up if it would reach below the parent, but never above its top. With a
        // parent 200 high, a row at 180 and an editor of 64, the top becomes 136; in a parent 50
        // high it becomes 0.
        rc.moveTop(std::max(0, std::min(rc.top(), pEditeur->parentWidget()->height() - rc.height())));
        pEditeur->setGeometry(rc);
    }
    // Sees the events of the editor before the editor does. It first notes how a combo is being
    // used, then takes Escape, and Enter or Tab in columns with bSuite; everything else goes on to
    // Qt.
    bool eventFilter(QObject* pObjet, QEvent* pEvenement) override
    {
        auto* pEditeur = qobject_cast<QWidget*>(pObjet);
        if (pEvenement->type() == QEvent::MouseButtonPress) m_bParTouche = false;
        if (pEvenement->type() == QEvent::KeyPress) { // the arrows go through the choices; these keys open their list
            const auto& touche = *static_cast<const QKeyEvent*>(pEvenement);
            // Down sets the flag, so the choice it makes leaves the combo open. F4, Space or a key
            // with Alt clears it, so what is then picked from the list is committed at once.
            m_bParTouche =
                touche.key() != Qt::Key_F4 && touche.key() != Qt::Key_Space && !(touche.modifiers() & Qt::AltModifier);
        }
        // An editor that was already left is no longer m_pEditeur, and its late keys must not
        // close the one that followed.
        if (pEvenement->type() != QEvent::KeyPress || !pEditeur || pEditeur != m_pEditeur)
            return QStyledItemDelegate::eventFilter(pObjet, pEvenement);
        const auto& touche = *static_cast<const QKeyEvent*>(pEvenement);
        const bool bEntree = touche.key() == Qt::Key_Return || touche.key() == Qt::Key_Enter;
        // In a text of several lines Enter belongs to the text, and only Ctrl+Enter leaves the
        // cell.
        const bool bNouvelleLigne =
            bEntree && qobject_cast<QPlainTextEdit*>(pEditeur) && !(touche.modifiers() & Qt::ControlModifier);
        if (touche.key() == Qt::Key_Escape) {
            // Cleared before the signal, so that a call of FermeEditeur while the editor closes
            // finds nothing to commit. The owner hears of the cancelled edit only once the editor
            // has been told to close.
            m_pEditeur = nullptr;
            emit closeEditor(pEditeur, RevertModelCache);
            m_pfnAbandon();
            return true;
        }
        if (!m_bSuite || (!bEntree && touche.key() != Qt::Key_Tab) || bNouvelleLigne)
            return QStyledItemDelegate::eventFilter(pObjet, pEvenement);
        // Set just for the time of FermeEditeur: the commit runs through setModelData to
        // SignaleCellule before that call returns, and there the flag turns Cellule into
        // CelluleSuivante. If it stayed set, later changes would be reported as leaving for the
        // next cell.
        m_bSuivante = true;
        FermeEditeur();
        m_bSuivante = false;
        return true;
    }
    void destroyEditor(QWidget* pEditeur, const QModelIndex& index) const override
    {
        // The base deletes the editor later, so the QPointer alone would hold on to it for a
        // while. The test keeps a newer editor from being forgotten when an older one goes.
        if (m_pEditeur == pEditeur) m_pEditeur = nullptr;
        QStyledItemDelegate::destroyEditor(pEditeur, index);
    }
    // This is where Qt toggles check boxes on a click or a key, so a greyed or read-only box has
    // to be stopped here; createEditor is never asked for it.
    bool editorEvent(QEvent* pEvenement, QAbstractItemModel* pModele, const QStyleOptionViewItem& option,
                     const QModelIndex& index) override
    {
        return bCases(index.column()) && bModifiable(index) &&
               QStyledItemDelegate::editorEvent(pEvenement, pModele, option, index);
    }
    // Commits, then closes; the other way round the text would be lost with the editor. m_pEditeur
    // is emptied first, so that a nested call does nothing, and the second test is needed because
    // a handler of the commit may already have destroyed the editor.
    void FermeEditeur()
    {
        const QPointer<QWidget> pEditeur = std::exchange(m_pEditeur, nullptr);
        if (pEditeur) emit commitData(pEditeur);
        if (pEditeur) emit closeEditor(pEditeur);
    }
    bool bCases(int n) const { return n < std::ssize(m_tab) && m_tab[n].bCases; }
    // A column outside m_tab, -1 included, can't be typed into. So nothing can be edited before
    // bFixeColonnes has filled m_tab.
    bool bSaisie(int n) const { return n >= 0 && n < std::ssize(m_tab) && m_tab[n].bSaisie; }
    bool bBouton(int n) const { return n >= 0 && n < std::ssize(m_tab) && m_tab[n].bBouton; }

    std::vector<stCOLONNECHAMP> m_tab;
    mutable QPointer<QWidget> m_pEditeur; // of the cell that is being edited
    mutable bool m_bSuite = false;        // the column of that cell has bSuite
    mutable bool m_bParTouche = false;    // what is chosen in its combo
    bool m_bSuivante = false;             // Enter or Tab is leaving it
    // These two are called without a test for being empty, so they have to be set before the first
    // edit; the constructor of CArbre does it.
    std::function<void(const QModelIndex&)> m_pfnInchangee;
    std::function<void()> m_pfnAbandon;

private:
    // A clSaisie that holds an empty text still counts, and the user then starts from nothing.
    // Only one that isn't set falls back to the cell's own value.
    QString sSaisie(const QModelIndex& index) const
    {
        const std::optional<std::u16string> clSaisie = stAspect(index).clSaisie;
        return clSaisie ? QString::fromStdU16String(*clSaisie) : index.data(Qt::EditRole).toString();
    }
    // The column has to allow typing, and the owner can still refuse it for a single cell by
    // bGrisee or bLecture.
    bool bModifiable(const QModelIndex& index) const
    {
        const stASPECTCELLULE st = stAspect(index);
        return bSaisie(index.column()) && !st.bGrisee && !st.bLecture;
    }
};

class CVueArbre : public QTreeWidget
{
public:
    std::function<bool(const QModelIndex&)> m_pfnBouton;

protected:
    // A click on a button cell in a selected row leaves the selection alone: with three rows
    // selected, the button in one of them can act on all three. In a row that isn't selected the
    // click selects as usual.
    QItemSelectionModel::SelectionFlags selectionCommand(const QModelIndex& index, const QEvent* pEvt) const override
    {
        const bool bSouris =
            pEvt && (pEvt->type() == QEvent::MouseButtonPress || pEvt->type() == QEvent::MouseButtonRelease);
        return bSouris && index.isValid() && m_pfnBouton(index) && selectionModel()->isSelected(index)
                   ? QItemSelectionModel::NoUpdate
                   : QTreeWidget::selectionCommand(index, pEvt);
    }
    // What can't be typed into unfolds with a double click.
    bool edit(const QModelIndex& index, EditTrigger eQuoi, QEvent* pEvt) override
    {
        // The cast relies on the delegate being a CColonnesSaisie, which the constructor of CArbre
        // sets before any row exists. When false is returned for a double click, QTreeView goes on
        // to fold or unfold the row.
        const bool bSaisie = static_cast<const CColonnesSaisie*>(itemDelegate())->bSaisie(index.column());
        return (eQuoi != DoubleClicked || bSaisie) && QTreeWidget::edit(index, eQuoi, pEvt);
    }
    // Qt draws all rows again when another window becomes active, also if they look the same then.
    bool viewportEvent(QEvent* pEvt) override
    {
        const bool bActivite = pEvt->type() == QEvent::WindowActivate || pEvt->type() == QEvent::WindowDeactivate;
        // Skips the item view's handler, which would update the whole viewport. If the two
        // palettes differ, the selection changes its colour with the window's activity and the
        // update is needed.
        return bActivite && palette().isEqual(QPalette::Active, QPalette::Inactive)
                   ? QAbstractScrollArea::viewportEvent(pEvt)
                   : QTreeWidget::viewportEvent(pEvt);
    }
};

// Lists and tables are trees whose rows all have depth 0. Methods that take a row index m_tab with
// it directly, so callers must pass a row that exists; bFixeValeur checks the range itself.
class CArbre : public CChamp
{
public:
    CArbre(HWND hWnd, enCHAMP eGenre, UINT uOptions)
        : CChamp(hWnd, eGenre, uOptions, new CVueArbre),
          m_arbre(*static_cast<CVueArbre*>(m_pWidget)),
          m_saisie(*new CColonnesSaisie(&m_arbre, [this](const QModelIndex& index) { return nLigne(index); }))
    {
        m_arbre.setColumnCount(1);
        m_arbre.setHeaderHidden(true);
        m_arbre.setRootIsDecorated(eGenre == enCHAMP::Arbre);
        m_arbre.setIndentation(RETRAIT);
        // Quick, but right only while all rows are equally high; bFixeAspect switches it off.
        m_arbre.setUniformRowHeights(true);
        m_arbre.setAllColumnsShowFocus(true);
        m_arbre.setItemDelegate(&m_saisie);
        m_arbre.setEditTriggers(QAbstractItemView::DoubleClicked | QAbstractItemView::SelectedClicked |
                                QAbstractItemView::EditKeyPressed);
        m_arbre.header()->setStretchLastSection(true);
        m_arbre.header()->setSectionsClickable(true);
        if (uOptions & CHAMP_MULTISELECTION) m_arbre.setSelectionMode(QAbstractItemView::ExtendedSelection);

        // The signal names no row, so the current one is sent; that can be -1.
        QObject::connect(&m_arbre, &QTreeWidget::itemSelectionChanged, &m_arbre,
                         [this] { Signale(enEVTCHAMP::Ligne, nCourante()); });
        QObject::connect(&m_arbre, &QTreeWidget::itemClicked, &m_arbre,
                         [this](const QTreeWidgetItem* p, int n) { Signale(enEVTCHAMP::Clic, nLigne(p), n); });
        QObject::connect(&m_arbre, &QTreeWidget::itemDoubleClicked, &m_arbre,
                         [this](const QTreeWidgetItem* p, int n) { Signale(enEVTCHAMP::DoubleClic, nLigne(p), n); });
        // Qt also emits itemChanged when the program sets a text, icon or colour of a row in the
        // tree, unless its signals are blocked, and not just after an edit.
        QObject::connect(&m_arbre, &QTreeWidget::itemChanged, &m_arbre,
                         [this](const QTreeWidgetItem* p, int n) { SignaleCellule(nLigne(p), n); });
        m_saisie.m_pfnInchangee = [this](const QModelIndex& index) { SignaleCellule(nLigne(index), index.column()); };
        m_saisie.m_pfnAbandon = [this] { Signale(enEVTCHAMP::CelluleAbandon, nCourante(), m_arbre.currentColumn()); };
        m_arbre.m_pfnBouton = [this](const QModelIndex& index) { return m_saisie.bBouton(index.column()); };
        // Folding and unfolding send the same event; bPliee tells which of them it was.
        QObject::connect(&m_arbre, &QTreeWidget::itemExpanded, &m_arbre,
                         [this](const QTreeWidgetItem* p) { Signale(enEVTCHAMP::Pli, nLigne(p)); });
        QObject::connect(&m_arbre, &QTreeWidget::itemCollapsed, &m_arbre,
                         [this](const QTreeWidgetItem* p) { Signale(enEVTCHAMP::Pli, nLigne(p)); });
        QObject::connect(m_arbre.header(), &QHeaderView::sectionClicked, &m_arbre,
                         [this](int n) { Signale(enEVTCHAMP::Entete, -1, n); });
    }

    int nValeur() const override { return nCourante(); }
    bool bFixeValeur(int n) override { return n >= -1 && n < nLignes() && bFixeCourante(n); }

    // Replaces all columns at once and brings the rows that already exist into line with them. An
    // empty table is refused and changes nothing.
    bool bFixeColonnes(const std::vector<stCOLONNECHAMP>& tab) override
    {
        if (tab.empty()) return false;
        m_arbre.setColumnCount(static_cast<int>(tab.size()));
        // Headings appear only if some visible column has a title, and in a list not even then.
        const bool bTitres = std::ranges::any_of(tab, [](const auto& st) { return st.bVisible && !st.sTitre.empty(); });
        m_arbre.setHeaderHidden(m_eGenre == enCHAMP::Liste || !bTitres);
        // The old columns are kept to compare the widths asked for, not the ones on screen. If 80
        // was asked for and the user dragged it to 120, asking for 80 again leaves 120, while
        // asking for 90 sets 90.
        const std::vector<stCOLONNECHAMP> tabAvant = std::exchange(m_saisie.m_tab, tab);
        m_tabAlignement.clear();
        for (int i = 0; i < static_cast<int>(tab.size()); ++i) {
            m_arbre.headerItem()->setText(i, QString::fromStdU16String(tab[i].sTitre));
            // A width that the user gave stays.
            if (i >= std::ssize(tabAvant) || tabAvant[i].nLargeur != tab[i].nLargeur)
                m_arbre.setColumnWidth(i, tab[i].nLargeur);
            m_arbre.setColumnHidden(i, !tab[i].bVisible);
            m_tabAlignement.push_back(tab[i].uAlignement & DT_CENTER  ? Qt::AlignHCenter
                                      : tab[i].uAlignement & DT_RIGHT ? Qt::AlignRight
                                                                      : Qt::AlignLeft);
        }
        // Qt draws the branches in one column only, and if that were hidden the tree would look
        // flat. The first visible column takes them.
        const auto itVue = std::ranges::find(tab, true, &stCOLONNECHAMP::bVisible);
        m_arbre.setTreePosition(itVue == tab.end() ? 0 : static_cast<int>(itVue - tab.begin())); // branches are seen
        for (QTreeWidgetItem* p : m_tab) Aligne(*p);
        return true;
    }
    int nColonnes() const { return m_arbre.columnCount(); }
    int nLargeur(int n) const override { return n >= 0 && n < nColonnes() ? m_arbre.columnWidth(n) : -1; }

    int nLignes() const override { return static_cast<int>(m_tab.size()); }

    // Returns where the row really went, which can be further down than asked. Take A at depth 0,
    // B below it at 1, C below B at 2, then D at 0: inserting at 2 with depth 1 skips C, so n
    // becomes 3 and the new row follows B as a child of A. n has to be from 0 to nLignes(), and
    // nProf not negative.
    int nInsere(int n, const std::vector<std::u16string>& tab, int nProf) override
    {
        if (m_eGenre != enCHAMP::Arbre) nProf = 0;
        // Not between a deeper row and those above it: the row comes after that whole branch.
        while (n < nLignes() && nProfondeur(n) > nProf) ++n;
        QTreeWidgetItem* pParent = n > 0 ? m_tab[n - 1] : nullptr;
        // Climbs from the row above until the parent is one level higher than the new row. After a
        // row of depth 2, a new one of depth 1 takes two steps. A depth that is too great takes
        // none, and the row simply becomes a child of the one above.
        for (int i = n > 0 ? nProfondeur(n - 1) : -1; i >= nProf; --i) pParent = pParent->parent();
        if (!pParent) pParent = m_arbre.invisibleRootItem();
        // If the row now at n has the same parent, the new one goes right before it; otherwise it
        // becomes the last child.
        const bool bAvant = n < nLignes() && pParentDe(*m_tab[n]) == pParent;
        const int nFils = bAvant ? pParent->indexOfChild(m_tab[n]) : pParent->childCount();

        // Filled while it belongs to no tree yet, so that its texts raise no itemChanged.
        auto* p = new QTreeWidgetItem;
        for (int i = 0; i < static_cast<int>(tab.size()); ++i) Ecrit(*p, i, QString::fromStdU16String(tab[i]));
        // Qt has these flags per row and not per cell, so every row is editable and the delegate
        // decides by column and aspect.
        p->setFlags(p->flags() | Qt::ItemIsEditable);
        Aligne(*p);
        pParent->insertChild(nFils, p);
        m_tab.insert(m_tab.begin() + n, p);
        return n;
    }
    // m_tab goes first: clear() drops the selection and deletes the items, and a handler called
    // meanwhile must not find rows whose items are gone.
    bool bVide() override { return m_tab.clear(), m_arbre.clear(), true; }

    // The counterpart of Ecrit: a check box reads as "1", "0" or "-1" for partly checked. The
    // cell's own data decides, so a cell without a box gives its text even in a column of boxes.
    QString sCellule(int n, int nColonne) const override
    {
        if (!m_tab[n]->data(nColonne, Qt::CheckStateRole).isValid()) return m_tab[n]->text(nColonne);
        const Qt::CheckState eEtat = m_tab[n]->checkState(nColonne);
        return eEtat == Qt::Checked ? "1" : eEtat == Qt::Unchecked ? "0" : "-1";
    }
    bool bFixeCellule(int n, int nColonne, const QString& s) override
    {
        if (nColonne < 0 || nColonne >= nColonnes()) return false;
        Ecrit(*m_tab[n], nColonne, s);
        m_arbre.viewport()->update(); // the same text may have other looks now
        return true;
    }
    bool bFixeImageLigne(int n, int nColonne, const QPixmap& image) override
    {
        return nColonne >= 0 && nColonne < nColonnes() && (m_tab[n]->setIcon(nColonne, image), true);
    }
    bool bFixeCouleursLigne(int n, const QBrush& texte, const QBrush& fond) override
    {
        for (int i = 0; i < nColonnes(); ++i) {
            // A brush without a style means no colour of its own; the empty QVariant removes the
            // stored one and the view's colour returns.
            m_tab[n]->setData(i, Qt::ForegroundRole, texte.style() ? QVariant(texte) : QVariant());
            m_tab[n]->setData(i, Qt::BackgroundRole, fond.style() ? QVariant(fond) : QVariant());
        }
        return true;
    }
    // Counts the parents; parent() is null for a top row, which so has depth 0.
    int nProfondeur(int n) const
    {
        int nProf = 0;
        for (const QTreeWidgetItem* p = m_tab[n]->parent(); p; p = p->parent()) ++nProf;
        return nProf;
    }
    bool bPlie(int n, bool bPlie) override { return m_tab[n]->setExpanded(!bPlie), true; }
    bool bPliee(int n) const override { return !m_tab[n]->isExpanded(); }

    int nCourante() const override
    {
        const QTreeWidgetItem* p = m_arbre.currentItem();
        // Qt may keep a current item that isn't selected. With single selection that counts as no
        // row, but with multiple selection it still counts, for example after Ctrl+click has
        // deselected it.
        return p && (p->isSelected() || (m_uOptions & CHAMP_MULTISELECTION)) ? nLigne(p) : -1;
    }
    bool bFixeCourante(int n) override
    {
        m_arbre.setCurrentItem(n < 0 ? nullptr : m_tab[n]);
        // Cleared separately, so that no row stays marked when there is no current one.
        if (n < 0) m_arbre.clearSelection();
        return true;
    }
    bool bSelectionneLigne(int n, bool b) override { return m_tab[n]->setSelected(b), true; }
    std::vector<int> tabSelection() const override
    {
        std::vector<int> tab;
        for (int i = 0; i < nLignes(); ++i)
            if (m_tab[i]->isSelected()) tab.push_back(i);
        return tab;
    }
    bool bMontre(int n, bool bEnHaut) override
    {
        m_arbre.scrollToItem(m_tab[n], bEnHaut ? QAbstractItemView::PositionAtTop : QAbstractItemView::EnsureVisible);
        return true;
    }
    int nPremiere() const override { return nLigne(m_arbre.itemAt(0, 0)); }
    // Points come in the coordinates of the whole widget, while Qt wants those of the viewport,
    // which starts below the headings. With the viewport at (1, 25), the point (10, 30) becomes
    // (9, 5). rcLigne goes the opposite way.
    int nSous(QPoint pt) const override { return nLigne(m_arbre.itemAt(pt - m_arbre.viewport()->pos())); }
    int nColonneSous(QPoint pt) const override { return m_arbre.columnAt((pt - m_arbre.viewport()->pos()).x()); }
    QRect rcLigne(int n) const override
    {
        const QRect rc = m_arbre.visualItemRect(m_tab[n]);
        // A row within a folded branch has no place on screen and gives a null rectangle, not one
        // moved to the viewport's corner.
        return rc.isEmpty() ? QRect() : rc.translated(m_arbre.viewport()->pos());
    }
    // True says only that the column can be typed into. createEditor may still refuse the cell
    // because the owner greys or locks it.
    bool bEditeCellule(int n, int nColonne) override
    {
        if (!m_saisie.bSaisie(nColonne)) return false;
        m_arbre.setCurrentItem(m_tab[n], nColonne);
        m_arbre.editItem(m_tab[n], nColonne);
        return true;
    }
    bool bVeut(int nVk) const override
    {
        // While a cell is edited.
        return (nVk == VK_RETURN || nVk == VK_ESCAPE || nVk == VK_TAB) && m_saisie.m_pEditeur;
    }
    // Keeps what was typed, unlike Escape. m_bSuivante is false here, so a change is reported as
    // Cellule.
    void QuitteCellule() override { m_saisie.FermeEditeur(); }
    // The editor is a child of the viewport, so its geometry is in the viewport's coordinates and
    // the point has to be moved there first.
    bool bEditeA(QPoint pt) const override
    {
        return m_saisie.m_pEditeur && m_saisie.m_pEditeur->geometry().contains(pt - m_arbre.viewport()->pos());
    }
    bool bCache(int n, bool b) override
    {
        if (m_tab[n]->isHidden() != b) m_tab[n]->setHidden(b);
        return true;
    }
    bool bFixeAspect(PFNASPECTCELLULE pfn) override
    {
        m_saisie.m_pfnAspect = std::move(pfn);
        // From now on each row may have its own nHauteur, so Qt has to ask for every height; the
        // new layout makes it do so for rows that already exist.
        m_arbre.setUniformRowHeights(false);
        m_arbre.doItemsLayout();
        return true;
    }

private:
    // parent() is null for top rows. Giving the invisible root instead lets nInsere treat them as
    // children like any others.
    QTreeWidgetItem* pParentDe(const QTreeWidgetItem& element) const
    {
        return element.parent() ? element.parent() : m_arbre.invisibleRootItem();
    }
    // Searches from the start, so its cost grows with the number of rows. Null and unknown items
    // give -1, which the methods that look for a row under a point rely on.
    int nLigne(const QTreeWidgetItem* p) const
    {
        const auto it = std::find(m_tab.begin(), m_tab.end(), p);
        return it == m_tab.end() ? -1 : static_cast<int>(it - m_tab.begin());
    }
    int nLigne(const QModelIndex& index) const
    {
        // QTreeWidget keeps the item in the index's internal pointer. In lists and tables all rows
        // are at the top, so index.row() already is the position in m_tab and the search is saved
        // at each paint.
        return m_eGenre == enCHAMP::Arbre ? nLigne(static_cast<const QTreeWidgetItem*>(index.internalPointer()))
                                          : index.row();
    }
    // In a column of boxes "0" unchecks, "-1" checks partly and any other text checks, while an
    // empty one removes the box. The column's kind is looked up at the time of writing, so the
    // columns have to be set before the cells.
    void Ecrit(QTreeWidgetItem& element, int nColonne, const QString& s) const
    {
        if (!m_saisie.bCases(nColonne))
            element.setText(nColonne, s);
        else if (s.isEmpty())
            element.setData(nColonne, Qt::CheckStateRole, {});
        else
            element.setCheckState(nColonne, s == "0" ? Qt::Unchecked : s == "-1" ? Qt::PartiallyChecked : Qt::Checked);
    }
    void Aligne(QTreeWidgetItem& element) const
    {
        for (int i = 0; i < static_cast<int>(m_tabAlignement.size()); ++i)
            element.setTextAlignment(i, m_tabAlignement[i] | Qt::AlignVCenter);
    }

    // Both ways of ending an edit meet here, with a changed text through itemChanged and with an
    // unchanged one through m_pfnInchangee.
    void SignaleCellule(int n, int nColonne)
    {
        Signale(m_saisie.m_bSuivante ? enEVTCHAMP::CelluleSuivante : enEVTCHAMP::Cellule, n, nColonne);
    }

    // Declared before m_saisie, because members are initialised in this order and the delegate is
    // made with the tree as its parent. The tree then deletes it.
    CVueArbre& m_arbre;
    CColonnesSaisie& m_saisie;
    // The tree owns the items. The position here is the row number that callers use, so folded and
    // hidden rows count too, and what is inserted into the tree must be inserted here at the
    // matching place.
    std::vector<QTreeWidgetItem*> m_tab; // in the order of a tree that is wholly unfolded
    std::vector<Qt::AlignmentFlag> m_tabAlignement;
};

// ---- Combo ------------------------------------------------------------------------------------------

// A greyed row can't be chosen, neither by mouse nor by keys.
class CLignesCombo : public QStandardItemModel
{
public:
    CLignesCombo(QObject* pParent, const CAspectCellules& aspect) : QStandardItemModel(pParent), m_aspect(aspect) {}
    Qt::ItemFlags flags(const QModelIndex& index) const override
    {
        const Qt::ItemFlags eDrapeaux = QStandardItemModel::flags(index);
        // The owner is asked each time, so a row can become grey or usable again without any
        // change to the model.
        return m_aspect.stAspect(index).bGrisee ? eDrapeaux & ~Qt::ItemIsEnabled : eDrapeaux;
    }

private:
    const CAspectCellules& m_aspect;
};

// Closed, it shows its row as the list does.
class CComboDessinee : public QComboBox
{
public:
    // The delegate is a child of the combo and exists from the start, since the model and
    // paintEvent need it even if the list is never opened.
    CComboDessinee() : m_aspect(*new CAspectCellules(this, [](const QModelIndex& index) { return index.row(); }))
    {
        setModel(new CLignesCombo(this, m_aspect));
        setMaxVisibleItems(20);
    }
    void showPopup() override
    {
        setItemDelegate(&m_aspect); // not before: it makes the list, and most are never opened
        QComboBox::showPopup();
    }
    void paintEvent(QPaintEvent* pEvt) override
    {
        // Without a chosen row the index is invalid and the default aspect comes back, so Qt
        // paints the combo itself, with its hint if it has one.
        const stASPECTCELLULE st = m_aspect.stAspect(model()->index(currentIndex(), 0));
        if (!st.pfnDessine || isEditable()) return QComboBox::paintEvent(pEvt);
        QStylePainter peintre(this);
        QStyleOptionComboBox option;
        initStyleOption(&option);
        // Draws only the frame and the arrow; the label is left out because the owner draws the
        // row there.
        peintre.drawComplexControl(QStyle::CC_ComboBox, option);
        const QRect rc = style()->subControlRect(QStyle::CC_ComboBox, &option, QStyle::SC_ComboBoxEditField, this);
        // The colour passed below is that of an enabled combo, so half opacity is what makes a
        // disabled one look grey.
        if (!isEnabled()) peintre.setOpacity(0.5);
        DessineCellule(peintre, st, rc.adjusted(1, 0, -1, 0), palette().color(QPalette::Normal, QPalette::ButtonText));
    }
    CAspectCellules& m_aspect;
};

class CCombo : public CChamp
{
public:
    CCombo(HWND hWnd, UINT uOptions)
        : CChamp(hWnd, enCHAMP::Combo, uOptions, new CComboDessinee), m_combo(*static_cast<CComboDessinee*>(m_pWidget))
    {
        m_combo.setEditable(uOptions & CHAMP_SAISIE);
        // Otherwise Enter would add the typed text as a new row.
        m_combo.setInsertPolicy(QComboBox::NoInsert);
        if (m_combo.isEditable()) m_combo.setCompleter(nullptr); // the first letter isn't to choose a row
        // Qt emits activated only for what the user chooses, so rows set by the program aren't
        // reported here.
        QObject::connect(&m_combo, &QComboBox::activated, &m_combo,
                         [this](int n) { Signale(enEVTCHAMP::Modification, n); });
        if (!m_combo.lineEdit()) return;
        m_combo.lineEdit()->setReadOnly(uOptions & CHAMP_LECTURE); // the edit shows what a popup chose
        // textEdited leaves out changes by setText, so neither FixeTexte nor bFixeCourante is
        // taken for typing. No row is sent, as the text needn't match any.
        QObject::connect(m_combo.lineEdit(), &QLineEdit::textEdited, &m_combo,
                         [this] { Signale(enEVTCHAMP::Modification); });
    }
    QString sTexte() const override { return m_combo.currentText(); }
    void FixeTexte(const QString& s) override
    {
        // Without an edit only a text from the list can be shown; if findText doesn't find it, the
        // -1 leaves no row chosen.
        if (m_combo.isEditable())
            m_combo.setEditText(s);
        else
            m_combo.setCurrentIndex(m_combo.findText(s));
    }
    bool bSelectionne(int nDebut, int nFin) override
    {
        if (!m_combo.lineEdit()) return false;
        // Qt wants a start and a length: from 2 to 5 selects three characters.
        return m_combo.lineEdit()->setSelection(nDebut, nFin - nDebut), true;
    }
    int nValeur() const override { return nCourante(); }
    bool bFixeValeur(int n) override { return n >= -1 && n < nLignes() && bFixeCourante(n); }
    bool bFixeIndice(const QString& s) override
    {
        const int nCourante = m_combo.currentIndex();
        m_combo.setPlaceholderText(s);
        if (nCourante != m_combo.currentIndex())
            m_combo.setCurrentIndex(nCourante); // an empty hint chooses the first row
        return true;
    }
    int nLignes() const override { return m_combo.count(); }
    // A combo has one column and no depth, so only the first text is used.
    int nInsere(int n, const std::vector<std::u16string>& tab, int) override
    {
        const int nCourante = m_combo.currentIndex();
        m_combo.insertItem(n, tab.empty() ? QString() : QString::fromStdU16String(tab[0]));
        if (nCourante < 0) m_combo.setCurrentIndex(-1); // the first row isn't chosen by itself
        return n;
    }
    bool bVide() override { return m_combo.clear(), true; }
    QString sCellule(int n, int nColonne) const override { return nColonne == 0 ? m_combo.itemText(n) : QString(); }
    bool bFixeCellule(int n, int nColonne, const QString& s) override
    {
        return nColonne == 0 && (m_combo.setItemText(n, s), true);
    }
    bool bFixeImageLigne(int n, int nColonne, const QPixmap& image) override
    {
        return nColonne == 0 && (m_combo.setItemIcon(n, image), true);
    }
    int nCourante() const override { return m_combo.currentIndex(); }
    bool bFixeCourante(int n) override
    {
        // Only taking away the choice in a combo with an edit needs care, because
        // setCurrentIndex(-1) empties the edit. All other cases return on the next line.
        QLineEdit* pSaisie = n < 0 ? m_combo.lineEdit() : nullptr;
        if (!pSaisie) return m_combo.setCurrentIndex(n), true;
        const QString s = pSaisie->text(); // what is typed stays
        const int nCurseur = pSaisie->cursorPosition();
        m_combo.setCurrentIndex(n);
        pSaisie->setText(s);
        // setText puts the cursor at the end, which would disturb someone who is typing in the
        // middle.
        pSaisie->setCursorPosition(nCurseur);
        return true;
    }
    bool bFixeAspect(PFNASPECTCELLULE pfn) override
    {
        m_combo.m_aspect.m_pfnAspect = std::move(pfn);
        // The closed combo shows its row with the new looks at once; the list asks for them when
        // it is painted.
        return m_combo.update(), true;
    }

private:
    CComboDessinee& m_combo;
};

// ---- Tabs -------------------------------------------------------------------------------------------

// Qt fills a surface of more than some ninety lines with a pool of threads, and waking them costs more than filling.
class COngletDessine : public QTabWidget
{
protected:
    // Draws the same whole pane for each strip and lets the clip cut it, so that the strips join
    // without seams. An area from 30 to 179 gives strips at 30, 94 and 158, the last with 22
    // lines; an empty one gives none.
    void paintEvent(QPaintEvent* pEvt) override
    {
        constexpr int NLIGNES = 64;
        QStylePainter peintre(this);
        QStyleOptionTabWidgetFrame option;
        initStyleOption(&option);
        option.rect = style()->subElementRect(QStyle::SE_TabWidgetTabPane, &option, this);
        const QRect rc = pEvt->rect() & option.rect;
        for (int y = rc.top(); y <= rc.bottom(); y += NLIGNES) {
            peintre.setClipRect(QRect(rc.left(), y, rc.width(), NLIGNES) & rc);
            peintre.drawPrimitive(QStyle::PE_FrameTabWidget, option);
        }
    }
};

class COnglet : public CChamp
{
public:
    COnglet(HWND hWnd, UINT uOptions)
        : CChamp(hWnd, enCHAMP::Onglet, uOptions, new COngletDessine), m_onglet(*static_cast<QTabWidget*>(m_pWidget))
    {
        // Qt also emits currentChanged when the program changes the tab, and when the first tab is
        // inserted or the current one removed.
        QObject::connect(&m_onglet, &QTabWidget::currentChanged, &m_onglet,
                         [this](int n) { Signale(enEVTCHAMP::Modification, n); });
    }
    int nValeur() const override { return nCourante(); }
    // Unlike in the lists, -1 is refused here.
    bool bFixeValeur(int n) override { return n >= 0 && n < nLignes() && bFixeCourante(n); }
    int nLignes() const override { return m_onglet.count(); }
    int nInsere(int n, const std::vector<std::u16string>& tab, int) override
    {
        // QTabWidget has no tab without a page, so each gets an empty widget. The result is the
        // place that Qt used, which is the end if n is out of range.
        return m_onglet.insertTab(n, new QWidget, tab.empty() ? QString() : QString::fromStdU16String(tab[0]));
    }
    // Deleting a page also removes its tab. QTabWidget::clear would only take the pages out and
    // leave them existing.
    bool bVide() override
    {
        while (m_onglet.count()) delete m_onglet.widget(0);
        return true;
    }
    QString sCellule(int n, int nColonne) const override { return nColonne == 0 ? m_onglet.tabText(n) : QString(); }
    bool bFixeCellule(int n, int nColonne, const QString& s) override
    {
        return nColonne == 0 && (m_onglet.setTabText(n, s), true);
    }
    bool bFixeImageLigne(int n, int nColonne, const QPixmap& image) override
    {
        return nColonne == 0 && (m_onglet.setTabIcon(n, image), true);
    }
    int nCourante() const override { return m_onglet.currentIndex(); }
    bool bFixeCourante(int n) override { return m_onglet.setCurrentIndex(n), true; }
    // The tab bar counts from its own corner, so its position is subtracted here and added again
    // in rcLigne. A point beside the tabs gives -1.
    int nSous(QPoint pt) const override { return m_onglet.tabBar()->tabAt(pt - m_onglet.tabBar()->pos()); }
    QRect rcLigne(int n) const override { return m_onglet.tabBar()->tabRect(n).translated(m_onglet.tabBar()->pos()); }
    // Only the tab bar itself counts as part of this field; the area of the pages, which are
    // empty, does not.
    bool bTransparent(QPoint pt) const override { return !m_onglet.tabBar()->geometry().contains(pt); }

private:
    QTabWidget& m_onglet;
};
} // namespace

// Lists, tables and trees share a class that is told the kind. A kind without rows gives a null
// pointer, which the caller has to test for.
std::shared_ptr<CChamp> pCreeLignes(HWND hWnd, enCHAMP eGenre, UINT uOptions)
{
    switch (eGenre) {
    case enCHAMP::Liste:
    case enCHAMP::Table:
    case enCHAMP::Arbre:
        return std::make_shared<CArbre>(hWnd, eGenre, uOptions);
    case enCHAMP::Combo:
        return std::make_shared<CCombo>(hWnd, uOptions);
    case enCHAMP::Onglet:
        return std::make_shared<COnglet>(hWnd, uOptions);
    default:
        return nullptr;
    }
}
