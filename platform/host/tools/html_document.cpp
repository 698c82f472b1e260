/*
 * Assembles an HTML page in strings: one for the contents, one for the body, joined with the style
 * sheet by sTermine. Element and Section write to both, linked by a numbered anchor, while the
 * other methods add to the body alone. Tables and lists are separate objects holding a reference
 * to the body: a table writes itself when destroyed, a list writes as it goes and closes its tags
 * when destroyed. Both must therefore be gone before sTermine is called and before the page itself
 * goes. Pictures are embedded as base64, so the page needs no other file.
 */
#include "platform/host/tools/html_document.h"

#include "base/buffers/growable_buffer.h"
#include "base/text/language_catalogue_numbers.h"
#include "base/text/multilingual_string_lists.h"
#include "base/text/text_coding.h"
#include "base/text/text_helpers.h"
#include "platform/language/dialogs/pictures.h"
#include "platform/live/drawing/rich_text.h"
#include "platform/live/interface/image_component.h"

#include <algorithm>
#include <cstdio>
#include <QBuffer>
#include <QImage>

namespace {
// Class names here, such as large, vide, nombre, titre and langue, are written out by the code
// below; rename them in both places. When printed, the contents are hidden and each element starts
// on a new page.
constexpr const char* STYLE = R"(
:root { color-scheme: light; --trait: #d9dde3; --fond: #f4f6f9; --encre: #1f2a37; --pale: #64748b; --accent: #1d5fa8; }
* { box-sizing: border-box; }
body { margin: 0 auto; max-width: 1180px; padding: 32px 40px 64px; font: 14px/1.45 "Segoe UI", "Noto Sans", "DejaVu Sans", sans-serif; color: var(--encre); }
header { border-bottom: 3px solid var(--accent); margin-bottom: 24px; }
header h1 { margin: 0 0 4px; font-size: 28px; } header p { margin: 0 0 12px; color: var(--pale); }
nav { background: var(--fond); border: 1px solid var(--trait); padding: 12px 24px; margin-bottom: 32px; }
nav ul { margin: 4px 0; padding-left: 20px; } a { color: var(--accent); text-decoration: none; } a:hover { text-decoration: underline; }
h2.element { margin: 48px 0 8px; padding-bottom: 6px; border-bottom: 2px solid var(--accent); font-size: 23px; }
h2.element small { color: var(--pale); font-weight: normal; font-size: 14px; margin-left: 8px; }
h3 { margin: 32px 0 10px; font-size: 18px; color: var(--accent); } h4 { margin: 22px 0 8px; font-size: 15px; } h5 { margin: 16px 0 6px; font-size: 14px; }
.table { overflow-x: auto; margin: 8px 0 16px; } table { border-collapse: collapse; width: 100%; }
caption { text-align: left; font-weight: 600; padding: 4px 0 6px; }
th, td { border: 1px solid var(--trait); padding: 4px 8px; text-align: left; vertical-align: top; overflow-wrap: anywhere; }
thead th { background: var(--fond); font-size: 12px; overflow-wrap: normal; } tbody th { font-weight: 600; background: #fbfcfd; }
th.titre { background: var(--fond); color: var(--accent); } td.nombre { text-align: right; } td.vide { border: 0; padding: 0; }
td img { display: block; width: 16px; height: 16px; }
td .langue { color: var(--pale); font-size: 12px; margin-right: 6px; }
table.large { font-size: 12px; } table.large th, table.large td { overflow-wrap: normal; }
figure { margin: 12px 0 20px; } figure img { max-width: 100%; border: 1px solid var(--trait); } figcaption { color: var(--pale); margin-top: 4px; }
pre { background: var(--fond); border: 1px solid var(--trait); padding: 10px 14px; overflow-x: auto; font: 13px/1.4 "Consolas", "DejaVu Sans Mono", monospace; }
ul.liste { margin: 4px 0 16px; } hr { border: 0; border-top: 1px solid var(--trait); margin: 20px 0; }
@media print { body { max-width: none; padding: 0; font-size: 10pt; } nav { display: none; } h2.element { break-before: page; } h3, h4, h5 { break-after: avoid; } tr, figure { break-inside: avoid; } .table { overflow: visible; } }
)";

// Rows are kept until the destructor because the empty ones, and titles left without rows, can't
// be known earlier. Whatever is added to the page while the table is alive ends up before it.
class CTableHtml final : public ITableDossier
{
public:
    CTableHtml(std::string& sSortie, const CXYString& sLegende) : m_sSortie(sSortie), m_sLegende(sLegende) {}
    ~CTableHtml() override { Ecrit(); }

    // Callers number their columns without the gaps; m_tabReelles turns that number into a
    // position. With a column, a gap and a column it holds 0 and 2, so the caller's column 1 is
    // cell 2.
    void AjouteColonne(const CXYString& sTitre, double dLargeur, eALIGNEMENT eAlignement) override
    {
        m_tabReelles.push_back(m_tabColonnes.size());
        m_tabColonnes.push_back({CPageHtml::sEchappe(sTitre), dLargeur, eAlignement, false});
    }
    void AjouteEspace(double dLargeur) override { m_tabColonnes.push_back({{}, dLargeur, TEXTE, true}); }
    // The row gets as many cells as there are columns now, so all columns and gaps must be
    // declared before the first row: Fixe and EcritLigne index cells by column position.
    void DebutLigne() override { m_tabLignes.push_back({std::vector<std::string>(m_tabColonnes.size()), false}); }
    void FixeTexte(int nColonne, const CXYString& sTexte) override { Fixe(nColonne, CPageHtml::sEchappe(sTexte)); }
    // One line for each language that has a text. The short language code is put in front when the
    // list has more than one entry, even if the others are empty and skipped.
    void FixeTextes(int nColonne, const CTStringPL& clTextes) override
    {
        std::string s;
        for (int i = 0; i < clTextes.nGetNb(); ++i) {
            const int nLangue = clTextes.clGetElement(i).m_nLangue;
            const std::string sTexte = CPageHtml::sEchappe(clTextes.sGetTexteLangue(nLangue));
            if (sTexte.empty()) continue;
            if (!s.empty()) s += "<br>";
            const char16_t* pszLangue = pszCodeCourtLangue(nLangue);
            if (clTextes.nGetNb() > 1 && pszLangue)
                s += "<span class=\"langue\">" + CPageHtml::sEchappe(pszLangue) + "</span>";
            s += sTexte;
        }
        Fixe(nColonne, s);
    }
    void FixeImage(int nColonne, const CXYString& sImage) override
    {
        const QImage image = imageDeValeur(std::u16string(sImage.sGetChaine()));
        QByteArray octets;
        QBuffer sortie(&octets);
        // A picture that can't be read or encoded leaves the cell empty, so it doesn't save its
        // row from being dropped.
        if (!image.isNull() && image.save(&sortie, "PNG"))
            Fixe(nColonne, "<img alt=\"\" src=\"data:image/png;base64," + octets.toBase64().toStdString() + "\">");
    }
    // A title row has a single cell, whatever the number of columns. Call DebutLigne before
    // filling cells again, as Fixe works on the last row.
    void TitreLignes(const CXYString& sTitre) override { m_tabLignes.push_back({{CPageHtml::sEchappe(sTitre)}, true}); }

private:
    struct stCOLONNE
    {
        std::string sTitre;
        double dLargeur;
        eALIGNEMENT eAlignement;
        bool bEspace;
    };
    struct stLIGNE
    {
        std::vector<std::string> tabCellules;
        bool bTitre;
        bool bVide() const { return std::ranges::all_of(tabCellules, &std::string::empty); }
    };
    void Fixe(int nColonne, std::string s)
    {
        // A column number out of range, or a text before the first row, is ignored.
        if (nColonne >= 0 && nColonne < std::ssize(m_tabReelles) && !m_tabLignes.empty())
            m_tabLignes.back().tabCellules.at(m_tabReelles[static_cast<std::size_t>(nColonne)]) = std::move(s);
    }
    // Rows without anything go, and titles without rows.
    void Nettoie()
    {
        // Empty rows go first, since that may leave a title with nothing below it.
        std::erase_if(m_tabLignes, [](const stLIGNE& st) { return !st.bTitre && st.bVide(); });
        // Going backwards lets one removal expose the next: with titles A and B at the end, B goes
        // as the last row, then A has become the last and goes too. It also keeps the indexes
        // still to visit valid.
        for (std::size_t i = m_tabLignes.size(); i-- > 0;)
            if (m_tabLignes[i].bTitre && (i + 1 == m_tabLignes.size() || m_tabLignes[i + 1].bTitre))
                m_tabLignes.erase(m_tabLignes.begin() + static_cast<std::ptrdiff_t>(i));
    }
    void Ecrit()
    {
        constexpr std::size_t COLONNES_LARGE = 9;
        Nettoie();
        // A table with no rows left writes nothing at all, not even its caption.
        if (m_tabLignes.empty()) return;
        const bool bTitres = std::ranges::any_of(m_tabColonnes, [](const stCOLONNE& st) { return !st.sTitre.empty(); });
        // Gaps count among the nine columns. A large table gets smaller type and no fixed widths,
        // so the browser shares out the space by content.
        const bool bLarge = bTitres && m_tabColonnes.size() >= COLONNES_LARGE;
        m_sSortie += bLarge ? "<div class=\"table\"><table class=\"large\">" : "<div class=\"table\"><table>";
        if (!m_sLegende.bEstVide()) m_sSortie += "<caption>" + CPageHtml::sEchappe(m_sLegende) + "</caption>";
        if (!bLarge) {
            m_sSortie += "<colgroup>";
            // Widths are percentages cut to whole numbers: 12.5 becomes 12%.
            for (const stCOLONNE& st : m_tabColonnes)
                m_sSortie += "<col style=\"width:" + std::to_string(static_cast<int>(st.dLargeur)) + "%\">";
            m_sSortie += "</colgroup>";
        }
        if (bTitres) {
            m_sSortie += "<thead><tr>";
            for (const stCOLONNE& st : m_tabColonnes) m_sSortie += "<th scope=\"col\">" + st.sTitre + "</th>";
            m_sSortie += "</tr></thead>";
        }
        m_sSortie += "\n<tbody>\n";
        for (const stLIGNE& st : m_tabLignes) EcritLigne(st);
        m_sSortie += "</tbody></table></div>\n";
    }
    void EcritLigne(const stLIGNE& stLigne)
    {
        // In a table with gaps, empty cells are drawn without a border like the gaps; without gaps
        // they keep their frame.
        const bool bGroupes = std::ranges::any_of(m_tabColonnes, &stCOLONNE::bEspace); // not all rows fill them
        m_sSortie += "<tr>";
        // The title spans gaps as well. The loop below is then skipped by its condition, which
        // matters because this row has no other cells.
        if (stLigne.bTitre)
            m_sSortie += "<th class=\"titre\" colspan=\"" + std::to_string(m_tabColonnes.size()) + "\">" +
                         stLigne.tabCellules[0] + "</th>";
        for (std::size_t i = 0; !stLigne.bTitre && i < m_tabColonnes.size(); ++i) {
            const stCOLONNE& st = m_tabColonnes[i];
            const std::string& s = stLigne.tabCellules[i];
            // The cells are already escaped HTML and are written as they stand; what goes into
            // Fixe must be escaped before.
            if (st.bEspace || (bGroupes && s.empty()))
                m_sSortie += "<td class=\"vide\"></td>";
            else if (st.eAlignement == LIBELLE)
                m_sSortie += "<th scope=\"row\">" + s + "</th>";
            else
                m_sSortie += (st.eAlignement == NOMBRE ? "<td class=\"nombre\">" : "<td>") + s + "</td>";
        }
        m_sSortie += "</tr>\n";
    }

    std::string& m_sSortie;
    const CXYString m_sLegende;
    std::vector<stCOLONNE> m_tabColonnes;
    std::vector<std::size_t> m_tabReelles; // without gaps
    std::vector<stLIGNE> m_tabLignes;
};

// Between calls the last <li> stays open, so that a deeper line can nest its <ul> inside it. Text
// added to the page meanwhile lands in that item.
class CListeHtml final : public IListeDossier
{
public:
    explicit CListeHtml(std::string& sSortie) : m_sSortie(sSortie) {}
    ~CListeHtml() override { Descend(-1); }
    void Ligne(int nNiveau, const CXYString& sTexte) override
    {
        // Levels 0, 1, 0 show the three cases: the first line opens a list, the second opens one
        // inside the item, and the third closes the inner list here, then the item of its own
        // level, before starting a new one.
        Descend(nNiveau);
        if (nNiveau == m_nNiveau) m_sSortie += "</li>\n";
        while (m_nNiveau < nNiveau) {
            m_sSortie += "<ul class=\"liste\">\n";
            ++m_nNiveau;
        }
        m_sSortie += "<li>" + CPageHtml::sEchappe(sTexte);
    }

private:
    void Descend(int nNiveau)
    {
        // Each step closes an item and its list. From the destructor, -1 closes all that are open,
        // and nothing if no line was written.
        for (; m_nNiveau > nNiveau; --m_nNiveau) m_sSortie += "</li></ul>\n";
    }
    std::string& m_sSortie;
    // The level of the deepest open list; -1 when none is.
    int m_nNiveau = -1;
};
} // namespace

std::string CPageHtml::sEchappe(const CXYString& sTexte)
{
    // Rich text is reduced to its plain text first, or its control words would show in the page.
    const CXYString sSimple = bEstTexteRTF(sTexte) ? CXYString(sTexteSansRTF(sTexte)) : sTexte;
    std::string s;
    const CXYStringA sOctets = sUTF8DepuisXYString(sSimple);
    // A single pass over the source, so the '&' of an entity just written isn't escaped again.
    for (const char c : std::string_view(sOctets.sGetChaine())) {
        switch (c) {
        case '&':
            s += "&amp;";
            break;
        case '<':
            s += "&lt;";
            break;
        case '>':
            s += "&gt;";
            break;
        case '"':
            s += "&quot;";
            break;
        case '\'':
            s += "&#39;";
            break;
        case '\n':
            s += "<br>";
            break;
        default:
            // The cast matters: bytes of accented letters in UTF-8 are above 127, and as signed
            // chars they would be negative and dropped. A carriage return is dropped here, so
            // "\r\n" gives a single <br>.
            if (static_cast<unsigned char>(c) >= ' ' || c == '\t') s += c; // other signs may not stand in a page
        }
    }
    return s;
}

// Starts from a blank page: body, contents, pending caption and anchor count are all reset, so one
// object can make several pages in turn.
void CPageHtml::Commence(const std::u16string& sTitre, const std::u16string& sSousTitre)
{
    *this = {};
    m_sTitre = sEchappe(sTitre.c_str());
    m_sSousTitre = sEchappe(sSousTitre.c_str());
}

void CPageHtml::Element(const std::u16string& sNom, const std::u16string& sGenre)
{
    const std::string sId = sAncre(), sTexte = sEchappe(sNom.c_str());
    // Closes the previous element's list of sections, if there was one, and leaves a new one open
    // for the calls to Section that follow.
    m_sSommaire +=
        (m_bSections ? "</ul></li>\n" : "") + std::string("<li><a href=\"#") + sId + "\">" + sTexte + "</a><ul>\n";
    m_bSections = true;
    m_sCorps +=
        "<h2 class=\"element\" id=\"" + sId + "\">" + sTexte + "<small>" + sEchappe(sGenre.c_str()) + "</small></h2>\n";
}

// The entry goes into whichever list is open: that of the current element or, before any Element,
// the contents' outer list.
void CPageHtml::Section(const std::u16string& sTitre)
{
    const std::string sId = sAncre(), sTexte = sEchappe(sTitre.c_str());
    m_sSommaire += "<li><a href=\"#" + sId + "\">" + sTexte + "</a></li>\n";
    m_sCorps += "<h3 id=\"" + sId + "\">" + sTexte + "</h3>\n";
}

// Call it once for a page: it closes the last element's list by adding to m_sSommaire, and
// m_bSections stays set.
std::string CPageHtml::sTermine()
{
    if (m_bSections) m_sSommaire += "</ul></li>\n";
    return "<!DOCTYPE html>\n<html lang=\"fr\">\n<head><meta charset=\"utf-8\"><title>" + m_sTitre + "</title><style>" +
           STYLE + "</style></head>\n<body>\n<header><h1>" + m_sTitre + "</h1><p>" + m_sSousTitre +
           "</p></header>\n<nav><ul>\n" + m_sSommaire + "</ul></nav>\n" + m_sCorps + "</body>\n</html>\n";
}

void CPageHtml::Titre(int nNiveau, const CXYString& sTexte)
{
    // The tag keeps its '>' so that the same string serves to open and to close. Headings begin at
    // h4 because Element and Section use h2 and h3.
    const char* pszBalise = nNiveau <= 1 ? "h4>" : "h5>";
    m_sCorps += std::string("<") + pszBalise + sEchappe(sTexte) + "</" + pszBalise + "\n";
}

void CPageHtml::Paragraphe(const CXYString& sTexte) { m_sCorps += "<p>" + sEchappe(sTexte) + "</p>\n"; }

void CPageHtml::Code(const CXYString& sTitre, const CXYString& sCode)
{
    Titre(2, sTitre);
    std::string s = sEchappe(sCode);
    // In <pre>, line ends count as they are, so the <br> made by sEchappe are turned back. A
    // "<br>" in the code itself was escaped to "&lt;br&gt;" and isn't touched.
    for (std::size_t n; (n = s.find("<br>")) != s.npos;) s.replace(n, 4, "\n");
    m_sCorps += "<pre>" + s + "</pre>\n";
}

void CPageHtml::Image(const IImagePeinture& clImage, const CXYString& sLegende)
{
    CSimpleBuffer clOctets;
    // If the picture can't be exported, its caption is left out too.
    if (!clImage.bExporte(clOctets)) return;
    CXYBuffer clTexte;
    clTexte.nAffecte(clOctets.pGetDonnees(), static_cast<int>(clOctets.nGetTaille()));
    // Encodes in place. The result is then read up to its terminating zero, so the buffer has to
    // hold one.
    EncodeBase64DansTampon(clTexte);
    const std::string sTexte(reinterpret_cast<const char*>(clTexte.pGetDonnees()));
    m_sCorps += "<figure><img alt=\"" + sEchappe(sLegende) + "\" width=\"" + std::to_string(clImage.nGetLargeur()) +
                "\" src=\"data:image/png;base64," + sTexte + "\">";
    if (!sLegende.bEstVide()) m_sCorps += "<figcaption>" + sEchappe(sLegende) + "</figcaption>";
    m_sCorps += "</figure>\n";
}

std::unique_ptr<ITableDossier> CPageHtml::pCreeTable()
{
    // Takes the caption and clears it: a text given to Legende serves the next table only, and a
    // second table has none unless it is set again.
    return std::make_unique<CTableHtml>(m_sCorps, std::exchange(m_sLegende, CXYString()));
}
std::unique_ptr<IListeDossier> CPageHtml::pCreeListe() { return std::make_unique<CListeHtml>(m_sCorps); }
