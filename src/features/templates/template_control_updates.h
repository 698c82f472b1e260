#pragma once
// Instances of a control template take its controls.

#include "features/templates/template_update_feature.h"

class CDocEdite;

// An instance that follows no template yet is only filled: whoever added it takes it away with all that it holds, and
// the history stays.
class CFoncTemplateChampMaj final : public CFoncTemplateMaj
{
public:
    CFoncTemplateChampMaj(const CXYString& sModele, CEBase& clInstance, DWORD dwOptions);

    const char16_t* pszGetNomCommande() override { return u"MajTemplateChp"; }

private:
    CTReference<CTemplateBase> pCreeNouveauTemplate() const override;
    CEBase& pGetElementCible(CObjetFenetre&) const override { return m_clInstance; }
    bool bPeutMettreAJour(CObjetFenetre& clObjet) const override;
    bool bTemplatePrincipal(CObjetFenetre&) const override { return true; }
    bool bAnnulable() const override { return static_cast<bool>(m_clPrecedent); }

    CEBase& m_clInstance;
};

// All instances of the template that this layer follows. It stops at the first that fails.
class CFoncTemplateChampMajAll final : public CFoncMajContenu
{
public:
    CFoncTemplateChampMajAll(CTemplateBase& clTemplate, DWORD dwOptions);
    ~CFoncTemplateChampMajAll() override;

    void sGetDescription(CXYString& sTexte) override;
    const char16_t* pszGetNomCommande() override { return u"MajTemplateChpAll"; }

private:
    eRESULTAT eMetAJour(CDocEdite& clDoc) override;

    const CTReference<CTemplateBase> m_clTemplate;
    const DWORD m_dwOptions;
};
