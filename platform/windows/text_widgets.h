#pragma once

#include <QMimeData>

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
