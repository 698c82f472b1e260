/*
 * Builds an HTML page in one string. Commence starts it afresh with the style and the title, the
 * other writing methods append their blocks in the order of the calls, and sTermine closes the
 * page and hands it over. A table keeps a reference to its report and appends a row to the same
 * string each time a line ends, so it must not outlive the report.
 */
#include "platform/host/tools/html_report.h"

#include "platform/live/drawing/rich_text.h"
#include "platform/windows/types.h"

#include <vector>

namespace {
std::string sTexteHtml(const CXYString& sTexte)
{
    // Escaping comes first: done after the replacement, it would turn the line breaks into visible
    // text.
    return QString::fromUtf16(sTexte.sGetChaine()).toHtmlEscaped().replace("\n", "<br>").toStdString();
}
} // namespace

// A row is a line of boxes, so that rows of several tables can follow each other.
class CTableHtml : public ITableRapport
{
public:
    explicit CTableHtml(CRapportHtml& clRapport) : m_clRapport(clRapport) {}

    void AjouteColonne(const CXYString& sTitre, int nPourcent, bool bRiche, DWORD) override
    {
        m_tabColonnes.push_back({nPourcent, bRiche});
        // One title that isn't empty is enough for a row of titles. It isn't written yet, because
        // the options of the columns come later.
        m_bTitres |= !sTitre.bEstVide();
        m_tabColonnes.back().sTexte = sTexteHtml(sTitre);
    }
    void FixeOption(eOPTION eOption, int nColonne, bool bValeur) override
    {
        // A column that wasn't added makes at() throw.
        stCOLONNE& st = m_tabColonnes.at(static_cast<std::size_t>(nColonne));
        if (eOption == OPTION_REMPLIT) st.bRemplit = bValeur;
        if (eOption == OPTION_DROITE) st.bDroite = bValeur;
        if (eOption == OPTION_SANSBORD && nColonne == 0) st.bMarge = bValeur;
    }
    void CommenceLigne() override
    {
        // By now the options are set, so the titles get the same widths and alignment as the
        // cells. A table that never begins a line shows no titles.
        if (std::exchange(m_bTitres, false)) TermineLigne();
        for (stCOLONNE& st : m_tabColonnes) st.sTexte.clear();
    }
    void FixeCellule(int nColonne, const CXYString& sTexte, bool bRiche) override
    {
        stCOLONNE& st = m_tabColonnes.at(static_cast<std::size_t>(nColonne));
        st.sTexte = bRiche && bEstRTF(sTexte) ? sHTMLDepuisRTF(sTexte).toStdString() : sTexteHtml(sTexte);
        // The flag outlasts the row: once a text has cleared it, the column stays an ordinary one
        // until the option is set again.
        st.bMarge &= st.sTexte.empty(); // a margin holds nothing
    }
    void TermineLigne() override
    {
        std::string& s = m_clRapport.m_sPage;
        s += "<div class=ligne>";
        for (const stCOLONNE& st : m_tabColonnes) {
            if (st.bMarge) { // one percent is a step to the right
                // A margin of 3 percent becomes 60 pixels and doesn't shrink with the window.
                s += "<div style=\"flex:none;width:" + std::to_string(st.nPourcent * 20) + "px\"></div>";
                continue;
            }
            s += "<div style=\"width:" + std::to_string(st.nPourcent) + "%";
            if (st.bRemplit) s += ";flex:1";
            if (st.bDroite) s += ";text-align:right";
            s += "\">" + st.sTexte + "</div>";
        }
        s += "</div>\n";
    }

private:
    struct stCOLONNE
    {
        int nPourcent;
        bool bRiche;
        bool bRemplit = false, bDroite = false, bMarge = false;
        std::string sTexte{}; // of the present row
    };
    CRapportHtml& m_clRapport;
    std::vector<stCOLONNE> m_tabColonnes;
    bool m_bTitres = false; // still to be written
};

void CRapportHtml::Commence(const std::u16string& sTitre)
{
    const std::string s = sTexteHtml(sTitre.c_str());
    m_sPage = "<!DOCTYPE html>\n<html><head><meta charset=utf-8><title>" + s +
              "</title><style>body{font:14px/1.5 'Segoe UI','Noto Sans','DejaVu Sans',sans-serif;margin:2em auto;"
              "padding:0 2em;max-width:60em;color:#1f2a37}h1{border-bottom:3px solid #1d5fa8;padding-bottom:.3em}"
              "h2{font-size:19px;color:#1d5fa8;margin:2em 0 .3em}h3{font-size:15px;margin:1.2em 0 .4em}"
              ".ligne{display:flex;gap:.5em;border-top:1px solid #e4e8ed;padding:2px 0}"
              "</style></head><body>\n<h1>" +
              s + "</h1>\n";
}

// The page is left empty, so Commence has to come before the next report.
std::string CRapportHtml::sTermine() { return std::exchange(m_sPage, {}) + "</body></html>\n"; }

void CRapportHtml::Titre(int nNiveau, const CXYString& sTexte)
{
    // Level 0 gives h1 and level 9 gives h6. The closing bracket is part of the string, which
    // serves both tags.
    const std::string sBalise = "h" + std::to_string(std::clamp(nNiveau, 1, 6)) + ">";
    m_sPage += "<" + sBalise + sTexteHtml(sTexte) + "</" + sBalise + "\n";
}

void CRapportHtml::Paragraphe(const CXYString& sTexte) { m_sPage += "<p>" + sTexteHtml(sTexte) + "</p>\n"; }

void CRapportHtml::Espace(double dHauteur)
{
    // Two pixels for a unit, cut to whole ones: 2.7 gives 5.
    m_sPage += "<div style=\"height:" + std::to_string(static_cast<int>(dHauteur * 2)) + "px\"></div>\n";
}

std::unique_ptr<ITableRapport> CRapportHtml::pCreeTable() { return std::make_unique<CTableHtml>(*this); }
