#pragma once

#include <algorithm>
#include <QMimeData>
#include <QTextDocument>
#include <QTextFrame>

// A text of several lines. Nothing is pasted while the clipboard is empty: Qt would look at its first format, and
// crash.
template <class TEXTE>
struct CTexteLignes : TEXTE
{
    using TEXTE::setViewportMargins;
    using TEXTE::TEXTE;

protected:
    void insertFromMimeData(const QMimeData* pDonnees) override
    {
        if (pDonnees && !pDonnees->formats().isEmpty()) TEXTE::insertFromMimeData(pDonnees);
    }
};

// A formatted text that comes from anybody. Pictures and style sheets that it names aren't fetched; of tables too deep
// in each other, which would be laid out for ever, only the words are shown.
class CDocumentFerme : public QTextDocument
{
public:
    void setHtml(const QString& sHTML)
    {
        constexpr int NIVEAUX_MAX = 10;
        if (sHTML.count(u"<table", Qt::CaseInsensitive) > NIVEAUX_MAX) {
            CDocumentFerme lu; // never laid out
            lu.QTextDocument::setHtml(sHTML);
            if (nNiveaux(*lu.rootFrame()) > NIVEAUX_MAX) return setPlainText(lu.toPlainText());
        }
        QTextDocument::setHtml(sHTML);
    }

private:
    QVariant loadResource(int, const QUrl&) override { return QByteArray(); }
    static int nNiveaux(const QTextFrame& cadre)
    {
        int n = 0;
        for (const QTextFrame* p : cadre.childFrames()) n = std::max(n, 1 + nNiveaux(*p));
        return n;
    }
};
