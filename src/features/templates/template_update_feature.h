#pragma once
// A window takes a template, or what changed in one that it follows. What the developer overrode or added stays.

#include "autres/commun_editeur/undo/command_objects.h"
#include "base/containers/reference_counting.h"
#include "platform/windows/types.h"
#include "templates/model/template_layers.h"

#include <cstdint>
#include <memory>
#include <vector>

class CContenuFenetre;
class CDocEdite;
class CEBase;
class CObjetFenetre;

constexpr DWORD MAJMODELE_PRINCIPAL = 0x1;         // the root takes the template's own properties
constexpr DWORD MAJMODELE_FORCE = 0x10;            // also when the template's file hasn't changed
constexpr DWORD MAJMODELE_SANSNOTIFICATION = 0x20; // the caller tells the host
constexpr DWORD MAJMODELE_GARDEMENUS = 0x40;       // context menus stay as they are
constexpr DWORD MAJMODELE_REGLES = 0x100;          // rulers and guides, too, which otherwise only a new template brings

// A change that makes the elements of a window anew. It is undone by bringing the whole former content back, and so is
// what the history held before it. One that runs inside another is a part of it.
class CFoncMajContenu : public CGroupeFoncUtil
{
public:
    CFoncMajContenu();
    ~CFoncMajContenu() override;

    bool bExecute(CDocument* pclDoc, CView* pclVue) override;
    bool bAnnule(CDocument* pclDoc, CView*) override;
    bool bRefait(CDocument* pclDoc, CView* pclVue) override;
    bool bEnregistrable() override; // false: nothing was to be done
    bool bToutANouveau() override { return bAnnulable(); }
    std::unique_ptr<CFoncUtil> pCreeEntiere(CDocument& clDoc, const CXYString& sTexte) override;

protected:
    enum eRESULTAT
    {
        ECHEC, // nothing changed
        RIEN,
        FAIT
    };
    virtual eRESULTAT eMetAJour(CDocEdite& clDoc) = 0;
    virtual bool bAnnulable() const { return true; } // false: whoever runs it can take all that it does away

    void FixeAutre(CDocEdite& clDoc, std::unique_ptr<CContenuFenetre> pclAutre);

    CXYString m_sNomAutre; // the window's name with the other content; empty when it keeps its own

private:
    bool bEchange(CDocEdite& clDoc);

    std::unique_ptr<CContenuFenetre> m_pclAutre; // the content that undo or redo brings
};

class CFoncTemplateMaj : public CFoncMajContenu
{
public:
    // The template by name or by path. Without a former layer it is applied for the first time.
    CFoncTemplateMaj(const CXYString& sModele, CTemplateBase* pclPrecedent, DWORD dwOptions);
    ~CFoncTemplateMaj() override;

    void sGetDescription(CXYString& sTexte) override;
    const char16_t* pszGetNomCommande() override { return u"MajTemplate"; }

protected:
    eRESULTAT eMetAJour(CDocEdite& clDoc) override;
    virtual CTReference<CTemplateBase> pCreeNouveauTemplate() const;
    virtual CEBase& pGetElementCible(CObjetFenetre& clObjet) const;
    virtual bool bPeutMettreAJour(CObjetFenetre& clObjet) const;
    virtual bool bTemplatePrincipal(CObjetFenetre& clObjet) const;

    const CTReference<CTemplateBase> m_clPrecedent;

private:
    bool bReconstruit(CDocEdite& clDoc, CObjetFenetre& clModele, CTemplateBase& clNouveau);

    const CXYString m_sModele;
    const DWORD m_dwOptions;
    CXYString m_sNom;
};

bool bAccepteModeleFenetre(const CObjetFenetre& clObjet); // a template follows one window template at most

// What brings that layer up to date; of a control template, all its instances in the window.
std::unique_ptr<CFoncUtil> pCreeFoncMaj(CTemplateBase& clTemplate, DWORD dwOptions = 0);
// Updates the templates that aren't up to date, as one change. False when one failed: the others are done all the same.
bool bMajModeles(CDocEdite& clDoc, std::vector<CTReference<CTemplateBase>> tabTemplates, DWORD dwOptions = 0);
std::vector<CTReference<CTemplateBase>> tabGetTemplates(const CObjetFenetre& clObjet);
std::uint64_t qwGetAgencementSuivi(const CDocEdite& clDoc); // the layout that is most like the window's template
// How many of a kind of project elements, or with one of these bits of their state.
constexpr int TOUS_TEMPLATES = -1;
int nCompteObjets(const CObjetFenetre& clObjet, int nType = TOUS_TEMPLATES, int nEtat = TOUS_TEMPLATES);
