#pragma once

#include "autres/commun_editeur/undo/command_objects.h"
#include "templates/model/template_name.h"

// Gives a whole window the looks, the decor and the zones of a template. That needs the template's model windows, which
// this editor can't apply: it fails, and changes nothing.
class CFoncFenetreAppliqueGabarit final : public CFoncUtil
{
public:
    CFoncFenetreAppliqueGabarit(const CNomEdition& clGabarit, DWORD /*dwOptions*/) : m_clGabarit(clGabarit) {}

    bool bExecute(CDocument*, CView*) override { return false; }
    bool bAnnule(CDocument*, CView*) override { return false; }
    void sGetDescription(CXYString& sTexte) override { sTexte = m_clGabarit.sNom; }

private:
    const CNomEdition m_clGabarit;
};
