#include "platform/live/drawing/rich_text.h"

#include "platform/live/drawing/type_routines.h"

#include <algorithm>
#include <QRegularExpression>
#include <QTextDocumentFragment>
#include <string_view>
#include <vector>

namespace {
class CLecteurRTF
{
public:
    explicit CLecteurRTF(std::u16string_view s) : m_s(s) {}

    QString sLit()
    {
        while (!m_s.empty()) {
            const char16_t c = cPrend();
            if (c == u'{')
                m_tabGroupes.push_back(stGroupe());
            else if (c == u'}' && m_tabGroupes.size() > 1)
                m_tabGroupes.pop_back();
            else if (c == u'\\')
                LitCommande();
            else if (c != u'\r' && c != u'\n' && c != u'}')
                Ecrit(c);
        }
        if (!m_sParagraphe.isEmpty()) TermineParagraphe();
        return m_sHTML;
    }

private:
    enum eDESTINATION
    {
        TEXTE,
        COULEURS,
        AUCUNE
    };
    struct stGROUPE
    {
        eDESTINATION eDestination = TEXTE;
        bool bGras = false, bItalique = false, bSouligne = false, bBarre = false;
        int nDemiPoints = 0, nCouleur = 0;
        int nRemplacants = 1; // characters that stand for a wide one, for readers without those
    };

    stGROUPE& stGroupe() { return m_tabGroupes.back(); }
    char16_t cPrend()
    {
        if (m_s.empty()) return 0;
        const char16_t c = m_s.front();
        m_s.remove_prefix(1);
        return c;
    }
    QString sPrendTantQue(char16_t cDe, char16_t cA)
    {
        QString s;
        while (!m_s.empty() && m_s.front() >= cDe && m_s.front() <= cA) s += QChar(cPrend());
        return s;
    }

    void LitCommande()
    {
        const QString sMot = sPrendTantQue(u'a', u'z');
        if (sMot.isEmpty()) return LitSymbole(cPrend());
        const bool bNegatif = m_s.starts_with(u'-');
        if (bNegatif) cPrend();
        const QString sNombre = sPrendTantQue(u'0', u'9');
        if (m_s.starts_with(u' ')) cPrend();
        Applique(sMot, sNombre.isEmpty() ? 1 : bNegatif ? -sNombre.toInt() : sNombre.toInt());
    }

    void LitSymbole(char16_t c)
    {
        if (c == u'*')
            stGroupe().eDestination = AUCUNE;
        else if (c == u'\'') {
            const QChar tab[] = {cPrend(), cPrend()};
            Ecrit(static_cast<char16_t>(QString(tab, 2).toInt(nullptr, 16)));
        } else if (c == u'~')
            Ecrit(u'\u00A0');
        else if (c == u'\\' || c == u'{' || c == u'}')
            Ecrit(c);
    }

    void Applique(const QString& sMot, int n)
    {
        static const std::pair<const char*, bool stGROUPE::*> s_tabLooks[] = {{"b", &stGROUPE::bGras},
                                                                              {"i", &stGROUPE::bItalique},
                                                                              {"ul", &stGROUPE::bSouligne},
                                                                              {"strike", &stGROUPE::bBarre}};
        static const std::pair<const char*, int stGROUPE::*> s_tabNombres[] = {
            {"fs", &stGROUPE::nDemiPoints}, {"cf", &stGROUPE::nCouleur}, {"uc", &stGROUPE::nRemplacants}};
        static const std::pair<const char*, const char*> s_tabAlignements[] = {
            {"pard", ""}, {"ql", "left"}, {"qc", "center"}, {"qr", "right"}};
        stGROUPE& st = stGroupe();
        for (const auto& [psz, pLook] : s_tabLooks)
            if (sMot == psz) st.*pLook = n != 0;
        for (const auto& [psz, pNombre] : s_tabNombres)
            if (sMot == psz) st.*pNombre = std::clamp(n, 0, 1000);
        for (const auto& [psz, pszAlignement] : s_tabAlignements)
            if (sMot == psz) m_pszAlignement = pszAlignement;
        if (const qsizetype i = QStringList{"red", "green", "blue"}.indexOf(sMot); i >= 0)
            m_cl |= static_cast<COLORREF>(n & 0xFF) << 8 * i;
        else if (QStringList{"fonttbl", "stylesheet", "info", "pict", "object"}.contains(sMot))
            st.eDestination = AUCUNE;
        else if (sMot == "colortbl")
            st.eDestination = COULEURS;
        else if (sMot == "ulnone")
            st.bSouligne = false;
        else if (sMot == "plain")
            st = {st.eDestination};
        else if (sMot == "par" && st.eDestination == TEXTE)
            TermineParagraphe();
        else if (sMot == "line" || sMot == "tab")
            Ecrit(sMot == "tab" ? u'\t' : u'\n');
        else if (sMot == "u") {
            Ecrit(static_cast<char16_t>(n));
            m_nASauter = st.nRemplacants;
        }
    }

    void Ecrit(char16_t c)
    {
        const stGROUPE& st = stGroupe();
        if (m_nASauter > 0 && m_nASauter--) return;
        if (st.eDestination == COULEURS && c == u';') m_tabCouleurs.push_back(std::exchange(m_cl, 0));
        if (st.eDestination != TEXTE || !c) return;
        if (const QString sStyle = sGetStyle(st); m_sParagraphe.isEmpty() || sStyle != m_sStyle) {
            m_sParagraphe += (m_sParagraphe.isEmpty() ? "" : "</span>") + ("<span style=\"" + sStyle + "\">");
            m_sStyle = sStyle;
        }
        m_sParagraphe += c == u'\n' ? "<br>" : QString(QChar(c)).toHtmlEscaped();
    }

    QString sGetStyle(const stGROUPE& st) const
    {
        QString s;
        if (st.bGras) s += "font-weight:bold;";
        if (st.bItalique) s += "font-style:italic;";
        if (st.bSouligne || st.bBarre) s += st.bBarre ? "text-decoration:line-through;" : "text-decoration:underline;";
        if (st.nDemiPoints) s += QString("font-size:%1px;").arg(std::max(1, (st.nDemiPoints * 2 + 1) / 3));
        if (st.nCouleur > 0 && st.nCouleur < std::ssize(m_tabCouleurs))
            s += "color:" + clDepuisCOLORREF(m_tabCouleurs[static_cast<std::size_t>(st.nCouleur)]).name();
        return s;
    }

    void TermineParagraphe()
    {
        m_sHTML += QString("<div%1 style=\"white-space:pre-wrap\">")
                       .arg(*m_pszAlignement ? QString(" align=%1").arg(m_pszAlignement) : QString()) +
                   (m_sParagraphe.isEmpty() ? "&nbsp;" : m_sParagraphe + "</span>") + "</div>";
        m_sParagraphe.clear();
    }

    std::u16string_view m_s; // what is left
    std::vector<stGROUPE> m_tabGroupes{1};
    std::vector<COLORREF> m_tabCouleurs;
    COLORREF m_cl = 0;
    int m_nASauter = 0;
    const char* m_pszAlignement = ""; // the control's alignment
    QString m_sHTML, m_sParagraphe, m_sStyle;
};
} // namespace

bool bEstRTF(const CXYString& sTexte) { return std::u16string_view(sTexte.sGetChaine()).starts_with(u"{\\rtf"); }

QString sHTMLDepuisRTF(const CXYString& sRTF) { return CLecteurRTF(sRTF.sGetChaine()).sLit(); }

CXYString sTexteSansRTF(const CXYString& sTexte)
{
    if (!bEstRTF(sTexte)) return sTexte;
    return QTextDocumentFragment::fromHtml(sHTMLDepuisRTF(sTexte)).toPlainText().toStdU16String().c_str();
}

QString sHTMLAvecLiens(const CXYString& sTexte, const QColor& clLien)
{
    static const QRegularExpression s_clAdresse(
        R"(\b(?:(?:https?|ftp)://|www\.)[^\s<>"]*[^\s<>".,;:!?)]|\b[\w.+-]+@[\w-]+(?:\.[\w-]+)+)",
        QRegularExpression::UseUnicodePropertiesOption);
    const QString s = QString::fromUtf16(sTexte.sGetChaine());
    QString sHTML;
    qsizetype nDe = 0;
    for (const QRegularExpressionMatch& cl : s_clAdresse.globalMatch(s)) {
        sHTML += s.mid(nDe, cl.capturedStart() - nDe).toHtmlEscaped() +
                 "<span style=\"text-decoration:underline;color:" + clLien.name() + "\">" +
                 cl.captured().toHtmlEscaped() + "</span>";
        nDe = cl.capturedEnd();
    }
    return nDe ? "<div style=\"white-space:pre-wrap\">" + sHTML + s.mid(nDe).toHtmlEscaped() + "</div>" : QString();
}
