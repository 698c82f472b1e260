#pragma once
// Writes reports as pages for a browser: service 24.

#include "platform/host/interface/application/host_object.h"
#include "platform/host/interface/tools/report_writer.h"

#include <string>

class CRapportHtml : public IObjetHote, public IEcrivainRapport
{
public:
    void Commence(const std::u16string& sTitre);
    std::string sTermine(); // the whole page, in UTF-8

    void Titre(int nNiveau, const CXYString& sTexte) override;
    void Paragraphe(const CXYString& sTexte) override;
    void Espace(double dHauteur) override;
    std::unique_ptr<ITableRapport> pCreeTable() override;

private:
    friend class CTableHtml;
    std::string m_sPage;
};
