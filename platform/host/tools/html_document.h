#pragma once
// A page that stands alone: texts, tables, lists and pictures in one HTML file. All texts are escaped.

#include "platform/host/interface/tools/documentation.h"

#include <string>

class CPageHtml
{
public:
    void Commence(const std::u16string& sTitre, const std::u16string& sSousTitre);
    // An element of the project, with a place among the contents; sections below it, too.
    void Element(const std::u16string& sNom, const std::u16string& sGenre);
    void Section(const std::u16string& sTitre);
    std::string sTermine(); // the whole page, in UTF-8

    void Titre(int nNiveau, const CXYString& sTexte);
    void Paragraphe(const CXYString& sTexte);
    void Code(const CXYString& sTitre, const CXYString& sCode);
    void Legende(const CXYString& sTexte) { m_sLegende = sTexte; }
    void Image(const IImagePeinture& clImage, const CXYString& sLegende);
    void Separateur() { m_sCorps += "<hr>\n"; }
    std::unique_ptr<ITableDossier> pCreeTable();
    std::unique_ptr<IListeDossier> pCreeListe();

    // Lines of the text become lines of the page.
    static std::string sEchappe(const CXYString& sTexte);

private:
    std::string sAncre() { return "s" + std::to_string(++m_nAncres); }

    std::string m_sTitre, m_sSousTitre, m_sSommaire, m_sCorps;
    CXYString m_sLegende;
    int m_nAncres = 0;
    bool m_bSections = false; // the list of sections of the current element is open
};
