#pragma once
// A control or a window becomes what its entry of a dictionary is.

#include "autres/commun_editeur/undo/command_objects.h"
#include "elements/selection/selection_base.h"

class CDocEdite;
class CEBase;
class IKXGroup;

// What an update takes from the entry.
enum eOPTIONDICO : unsigned char
{
    DICO_TOUT = 0, // but for name, colours and the next
    DICO_TAILLE = 1,
    DICO_POSITION = 2,
    DICO_REPLACE = 3,
    DICO_LIAISON = 4,
};

// Changes each property that differs from the entry. Fails for an entry that can't be read, or is of another type.
class CFoncMajDico2Objet : public CGroupeFoncUtil
{
public:
    CFoncMajDico2Objet(CEBase& clElement, std::unique_ptr<IKXGroup> pclEntree, const stIDENTIFIANTSUIVI& stIdentite,
                       std::vector<unsigned char> tabOptions);
    ~CFoncMajDico2Objet() override;

    bool bExecute(CDocument* pclDoc, CView* pclVue) override;
    bool bAnnule(CDocument* pclDoc, CView* pclVue) override;
    bool bRefait(CDocument* pclDoc, CView* pclVue) override;
    void sGetDescription(CXYString& sTexte) override;
    const char16_t* pszGetNomCommande() override { return u"x1"; }

protected:
    virtual bool bMetAJour(CDocEdite& clDoc);
    void Reprend(CDocEdite& clDoc, CEBase& clCible, const CEBase& clSource) const; // what the options say

    CEBase& m_clElement;
    std::unique_ptr<IKXGroup> m_pclEntree; // until it has run

private:
    bool bRemplace(CDocEdite& clDoc, std::unique_ptr<CEBase> pclEntree);

    stIDENTIFIANTSUIVI m_stIdentite; // to set next
    const std::vector<unsigned char> m_tabOptions;
};

// Updates also the window's controls that came with the entry, and don't follow one of their own.
class CFoncMajDico2Fenetre final : public CFoncMajDico2Objet
{
public:
    using CFoncMajDico2Objet::CFoncMajDico2Objet;
    void sGetDescription(CXYString& sTexte) override;
    const char16_t* pszGetNomCommande() override { return u"x2"; }

private:
    bool bMetAJour(CDocEdite& clDoc) override;
};
