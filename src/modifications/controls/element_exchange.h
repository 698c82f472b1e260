#pragma once
// An element takes the place of another, with its code and its group. Undo and redo are the same exchange.

#include "autres/commun_editeur/undo/command_objects.h"
#include "base/containers/reference_counting.h"
#include "base/text/shared_text.h"

#include <vector>

class CDocEdite;
class CEBase;
class ICodeDetache;

class CFoncEchangeElement : public CFoncUtil
{
public:
    CFoncEchangeElement(CEBase& clPresent, std::unique_ptr<CEBase> pclAutre);
    ~CFoncEchangeElement() override;

    bool bExecute(CDocument* pclDoc, CView* pclVue) override;
    bool bAnnule(CDocument* pclDoc, CView* pclVue) override { return bExecute(pclDoc, pclVue); }
    void sGetDescription(CXYString& sTexte) override;

protected:
    // What else passes from one to the other while neither is in the window.
    virtual void Transmet(CEBase& /*clAncien*/, CEBase& /*clNouveau*/) {}
    virtual void Montre(CDocEdite& clDoc, CEBase& clNouveau);

    CEBase* m_pclPresent;
    std::unique_ptr<CEBase> m_pclAutre;

private:
    struct stPARTIE
    {
        CXYString sNom;
        CTReference<ICodeDetache> clCode;
    };
    void DeclareContenu(const CEBase& clParent);
    void MetDeCote(const CEBase& clParent, const CEBase& clNouveau);

    std::vector<stPARTIE> m_tabSansPlace; // parts that the present element lacks
};
