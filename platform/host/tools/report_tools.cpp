// Reports that a program changes, and pictures of them.

#include "base/errors/error_records.h"
#include "base/files/paths.h"
#include "base/text/multilingual_string_lists.h"
#include "base/values/variant_value.h"
#include "platform/host/tools/reports.h"
#include "platform/live/images/images.h"

#include <QPainter>

namespace {
// Works on the record it is given by reference, so a colour written here is at once in the report
// that is open, but reaches the file with bEnregistreEtat.
class CCouleursEtat final : public IElementEtat
{
public:
    explicit CCouleursEtat(stCHAMPIMPRIME& st) : m_st(st) {}
    bool bLitProprieteElementEtat(int nId, CAny& clValeur) const override
    {
        const COLORREF* pcl = pGet(nId);
        if (pcl) clValeur.AffecteEntierNonSigne(*pcl);
        return pcl;
    }
    void EcritProprieteElementEtat(int nId, const CAny& clValeur) override
    {
        // A COLORREF has three bytes of colour, so 0xFF112233 is kept as 0x112233. The cast is
        // allowed because m_st refers to a record that isn't const; pGet is shared with reading.
        if (const COLORREF* pcl = pGet(nId)) const_cast<COLORREF&>(*pcl) = clValeur.nVersEntierNonSigne() & 0xFFFFFF;
    }
    bool bLitTexteMultilingueElementEtat(int, CTStringPL&) const override { return false; }
    void EcritTexteMultilingueElementEtat(int, const CTStringPL&) override {}

private:
    const COLORREF* pGet(int nId) const
    {
        return nId == PROPETAT_COULEURTEXTE ? &m_st.clTexte : nId == PROPETAT_COULEURFOND ? &m_st.clFond : nullptr;
    }
    stCHAMPIMPRIME& m_st;
};

// The same picture in all languages.
class CImageEtat final : public IElementEtat
{
public:
    explicit CImageEtat(CXYString& sImage) : m_sImage(sImage) {}
    bool bLitProprieteElementEtat(int nId, CAny& clValeur) const override
    {
        if (nId == PROPETAT_IMAGE) clValeur.AffecteChaine(m_sImage);
        return nId == PROPETAT_IMAGE;
    }
    void EcritProprieteElementEtat(int nId, const CAny& clValeur) override
    {
        if (nId == PROPETAT_IMAGE) clValeur.nLitChaineW(&m_sImage);
    }
    bool bLitTexteMultilingueElementEtat(int nId, CTStringPL& clTextes) const override
    {
        constexpr int FRANCAIS = 5;
        if (nId != PROPETAT_IMAGE) return false;
        // Emptied first, so that the list holds this one entry and nothing the caller had in it.
        clTextes.Vide();
        clTextes.AjouteLangue(FRANCAIS, m_sImage);
        return true;
    }
    void EcritTexteMultilingueElementEtat(int nId, const CTStringPL& clTextes) override
    {
        // The first entry counts, whatever its language; an empty list leaves the picture as it
        // is.
        if (nId == PROPETAT_IMAGE && clTextes.nGetNb()) m_sImage = clTextes.clGetElement(0).m_clTexte.pszGetChaine();
    }

private:
    CXYString& m_sImage;
};

// A report held in memory with its own copy of the record. The elements it hands out belong to it
// and write into that copy, so they must not be used after it is gone.
class CEtatOuvert final : public IEtatOuvert
{
public:
    CEtatOuvert(const CXYString& sChemin, stCHAMPIMPRIME st) : m_sChemin(sChemin), m_st(std::move(st)) {}
    void EcritProprieteEtat(int, const CAny&) override {} // a report's name is that of its file
    void FixeRepertoireImagesEtat(const CXYString& sDossier) override { m_sDossier = sDossier; }
    IElementEtat* pGetElementEtat(int nIndice) override { return nIndice == 0 ? &m_clCouleurs : nullptr; }
    IElementEtat* pGetElementEtatListe2(int nIndice) override
    {
        // A report without a picture has no such element, so one can't be added this way.
        return nIndice == 0 && !m_st.sImage.bEstVide() ? &m_clImage : nullptr;
    }
    bool bEnregistreEtat() override
    {
        CXYString sDossier = m_sDossier;
        AjouteAntislashFinal(sDossier);
        // The length to cut is taken with the final separator, 7 characters for "C:\Img\", so that
        // none is left before the name. The record in memory changes as well: what is read after
        // saving is the shortened path.
        if (!m_sDossier.bEstVide() && bCheminDansRepertoire(m_sDossier, m_st.sImage))
            m_st.sImage = m_st.sImage.Milieu(sDossier.nGetLongueur());
        return bEcritEtat(m_sChemin, m_st, nullptr);
    }

private:
    const CXYString m_sChemin;
    CXYString m_sDossier;
    stCHAMPIMPRIME m_st;
    // Both elements refer to m_st of this very object; in a copy they would still refer to the
    // first one.
    CCouleursEtat m_clCouleurs{m_st};
    CImageEtat m_clImage{m_st.sImage};
};

// A sheet with the head of the table and the lines of its records.
QImage clApercu(const stCHAMPIMPRIME& st, const QImage& clFond)
{
    // An A4 sheet at one pixel per millimetre. The table ends at 14 + 22 + 15 * 12 = 216, well
    // above the lower edge.
    constexpr int LARGEUR = 210, HAUTEUR = 297, MARGE = 14, TITRE = 22, LIGNE = 12, NB_LIGNES = 14;
    const auto cl = [](COLORREF n) { return QColor(GetRValue(n), GetGValue(n), GetBValue(n)); };
    QImage clPage(LARGEUR, HAUTEUR, QImage::Format_ARGB32);
    clPage.fill(Qt::white);
    QPainter clPeintre(&clPage);
    if (!clFond.isNull()) clPeintre.drawImage(clPage.rect(), clFond);
    QFont clPolice = clPeintre.font();
    clPolice.setPixelSize(11);
    clPeintre.setFont(clPolice);
    const QString sChamp = QString::fromUtf16(st.sChamp.sGetChaine());
    // What follows the first underscore, "Clients" of "TABLE_Clients"; a name without one gives an
    // empty title.
    clPeintre.drawText(QRect(MARGE, MARGE, LARGEUR - 2 * MARGE, TITRE), Qt::AlignVCenter, sChamp.section(u'_', 1));

    clPolice.setPixelSize(7);
    clPeintre.setFont(clPolice);
    const int y = MARGE + TITRE, nLargeur = LARGEUR - 2 * MARGE;
    int nTotal = 0, nAvant = 0;
    // A width of 0 or less counts as 1, so that nTotal can't be 0 when the columns divide by it.
    for (const auto& stColonne : st.tabColonnes) nTotal += std::max(stColonne.nLargeur, 1);
    clPeintre.fillRect(MARGE, y, nLargeur, LIGNE, cl(st.clFond));
    clPeintre.setPen(cl(st.clTexte));
    for (const auto& stColonne : st.tabColonnes) {
        // Edges come from the running total and not from rounded widths, so the last column ends
        // exactly at the margin: three equal ones on 182 pixels begin at 0, 60 and 121.
        const int x = MARGE + nLargeur * nAvant / nTotal;
        nAvant += std::max(stColonne.nLargeur, 1);
        const QRect rc(x + 2, y, MARGE + nLargeur * nAvant / nTotal - x - 4, LIGNE);
        clPeintre.drawText(rc, Qt::AlignVCenter, QString::fromUtf16(stColonne.sTitre.sGetChaine()));
        // The bars take 4/6, 5/6 and 3/6 of the column in turn, so that they look like texts of
        // different lengths.
        for (int i = 1; i <= NB_LIGNES; ++i) // a record, as far as a thumbnail shows it
            clPeintre.fillRect(rc.x(), y + i * LIGNE + LIGNE / 2, rc.width() * (3 + i % 3) / 6, 2,
                               QColor(190, 194, 200));
    }
    clPeintre.setPen(QColor(225, 228, 232));
    for (int i = 1; i <= NB_LIGNES + 1; ++i)
        clPeintre.drawLine(MARGE, y + i * LIGNE, MARGE + nLargeur - 1, y + i * LIGNE);
    clPeintre.drawRect(0, 0, LARGEUR - 1, HAUTEUR - 1);
    return clPage;
}

class COutilEtat final : public IOutilEtatHote
{
public:
    // Reads the report and writes it back in the form bEcritEtat gives it. One that can't be read
    // isn't written to.
    bool bTraiteFichierEtat(const CXYString& sEtat) override
    {
        stCHAMPIMPRIME st;
        return bLitEtat(sEtat, st) && bEcritEtat(sEtat, st, nullptr);
    }
    bool bCreeApercuEtat(const CXYString& sEtat, const CXYString& sImage) override
    {
        stCHAMPIMPRIME st;
        if (!bLitEtat(sEtat, st)) return false;
        char16_t szImage[nTAILLE_CHEMIN] = u"";
        CCheminLong clDossier;
        clDossier.AffecteRepertoire(sEtat);
        // A relative path counts from the folder of the report. Without a picture szImage stays
        // empty, and the page is drawn on white.
        if (!st.sImage.bEstVide()) bCheminAbsolu(szImage, st.sImage, clDossier);
        const auto clImage = clCreeCompte<CImageVivante>(clApercu(st, *szImage ? clImageFichier(szImage) : QImage()));
        return clImage->bSauve(sImage, FORMATIMAGE_EXTENSION);
    }
};
} // namespace

std::unique_ptr<IEtatOuvert> CEtatsHote::pOuvreEtat(const CXYString& sChemin)
{
    stCHAMPIMPRIME st;
    // Null when the file can't be read as a report.
    return bLitEtat(sChemin, st) ? std::make_unique<CEtatOuvert>(sChemin, std::move(st)) : nullptr;
}

std::unique_ptr<IOutilEtatHote> CEtatsHote::pCreeOutilEtat() { return std::make_unique<COutilEtat>(); }
