#pragma once
// A window takes a template, or what changed in one that it follows.

#include "autres/commun_editeur/undo/command_objects.h"
#include "base/containers/reference_counting.h"
#include "platform/windows/types.h"

class CDocFenetre;
class CEBase;
class CObjetFenetre;
class CTemplateBase;

constexpr DWORD MAJMODELE_PRINCIPAL = 0x1;         // the root takes the template's own properties
constexpr DWORD MAJMODELE_FORCE = 0x10;            // also when the template's file hasn't changed
constexpr DWORD MAJMODELE_SANSNOTIFICATION = 0x20; // the caller tells the host

// The elements are made anew, so the history ends with it: it can't be undone.
class CFoncMajIrreversible : public CGroupeFoncUtil
{
public:
    bool bAnnule(CDocument* pclDoc, CView*) override;
    bool bRefait(CDocument* pclDoc, CView* pclVue) override { return bAnnule(pclDoc, pclVue); }
};

class CFoncTemplateMaj : public CFoncMajIrreversible
{
public:
    // The template by name or by path. Without a former layer it is applied for the first time.
    CFoncTemplateMaj(const CXYString& sModele, CTemplateBase* pclPrecedent, DWORD dwOptions);
    ~CFoncTemplateMaj() override;

    bool bExecute(CDocument* pclDoc, CView* pclVue) override;
    void sGetDescription(CXYString& sTexte) override;
    unsigned nGetTailleObjet() override { return sizeof *this; }
    const char16_t* pszGetNomCommande() override { return u"MajTemplate"; }

protected:
    virtual CTReference<CTemplateBase> pCreeNouveauTemplate() const;
    virtual CEBase& pGetElementCible(CObjetFenetre& clObjet) const;
    virtual bool bPeutMettreAJour(CObjetFenetre& clObjet) const;
    virtual bool bTemplatePrincipal(CObjetFenetre& clObjet) const;
    virtual bool bVideHistorique() const { return true; }

    const CTReference<CTemplateBase> m_clPrecedent;

private:
    bool bReconstruit(CDocFenetre& clDoc, CObjetFenetre& clModele, CTemplateBase& clNouveau);

    const CXYString m_sModele;
    const DWORD m_dwOptions;
    CXYString m_sNom;
};

bool bAccepteModeleFenetre(const CObjetFenetre& clObjet); // a template follows one window template at most

// What brings that layer up to date; of a control template, all its instances in the window.
std::unique_ptr<CFoncUtil> pCreeFoncMaj(CTemplateBase& clTemplate, DWORD dwOptions = 0);
// Updates one after the other what isn't up to date. False when one failed: the others are done all the same.
bool bMajModeles(CDocFenetre& clDoc, std::vector<CTReference<CTemplateBase>> tabTemplates, DWORD dwOptions = 0);
std::vector<CTReference<CTemplateBase>> tabGetTemplates(const CObjetFenetre& clObjet);
