// Heat maps.
#include "platform/live/drawing/charts/figures.h"
#include "platform/windows/gdi/surface.h"

namespace {
class CDamier : public CFigures
{
public:
    explicit CDamier(const CFigures& cl) : CFigures(cl) {}

    // A row of cells for each series, with their values if those have a format.
    void Dessine() const
    {
        const int n = m_st.nNbCategories, nNb = m_st.nGetNb();
        const CXYString sFormat = m_cl.sReglage(PROP_ATTFORMATVALEURS);
        for (int i = 0; i < nNb; i++)
            for (int j = 0; j < n; j++) {
                if (m_st.bNulle(i, j)) continue;
                const double d = m_st.dGetValeur(i, j);
                const QColor cl = m_st.clCellule(m_st.stGetEchelle(i).dPlace(d));
                const QRectF rc(m_rc.width() * j / n, m_rc.height() * i / nNb, m_rc.width() / n, m_rc.height() / nNb);
                m_clPeintre.setPen(QPen(clDepuisCOLORREF(m_clFond), 1));
                m_clPeintre.setBrush(cl);
                m_clPeintre.drawRect(rc);
                const QString sTexte = QString::fromUtf16(sFormate(sFormat, d).sGetChaine());
                const QSizeF taille = GetTailleEtiquette(sTexte);
                if (!sFormat.bEstVide() && taille.width() <= rc.width() && taille.height() <= rc.height())
                    InscritDedans(rc.center(), sTexte, cl);
            }
    }
};
} // namespace

void DessineDamier(const CFigures& cl) { CDamier(cl).Dessine(); }
