#pragma once
// The layer of what a template brought into a window: one for the window's own template, and one for each control that
// follows one.

#include "base/containers/reference_counting.h"
#include "elements/base/layer_element.h"

class CObjetFenetre;

class CTemplateBase : public CElementCalque, public CKXUnknown
{
public:
    explicit CTemplateBase(int nType); // kind of the template's project element
    ~CTemplateBase() override = default;
    CTemplateBase* pGetTemplateBase() override { return this; }

    std::uint64_t nGetIdentifiant() const { return m_qwIdentifiant; }
    int nGetTypeObjet() const { return m_nType; }
    void InitDepuisNom(const CXYString& sNom, const CXYString& sChemin, int nType);
    const CXYString& sGetCheminTemplate() const { return m_sChemin; }
    void FixeCheminTemplate(const CXYString& sChemin) { m_sChemin = sChemin; }

    // With what it knows of the template. What later versions added is passed over.
    bool bEcritCalque(CKXBuffer& clBuffer, const CElementSelection* pclRacine, DWORD dwOptions) const override;
    bool bLitCalque(CKXBuffer& clBuffer, CElementSelection& clRacine, int* pnVersion = nullptr) override;
    int nGetVersionCalque() const override { return 10; }

    // The window that holds the layer; borrowed, null while none does.
    CObjetFenetre* pGetObjetFenetre() const { return m_pclObjet; }
    void FixeObjetFenetre(CObjetFenetre* pclObjet) { m_pclObjet = pclObjet; }

private:
    std::uint64_t m_qwIdentifiant;
    int m_nType;
    CXYString m_sChemin;
    CObjetFenetre* m_pclObjet = nullptr;
};
