#pragma once

#include "autres/commun_editeur/undo/command_objects.h"

// The answer to a gesture that was understood, and leaves nothing to change.
class CFoncUtilNull final : public CFoncUtil
{
public:
    bool bExecute(CDocument*, CView*) override { return false; }
    bool bAnnule(CDocument*, CView*) override { return false; }
    bool bRefait(CDocument*, CView*) override { return false; }
    const char16_t* pszGetNomCommande() override { return u"NullFen"; }
    bool bEnregistrable() override { return false; }
    bool bModifieDocument() override { return false; }
    void sGetDescription(CXYString& sTexte) override { sTexte.Vide(); }
};
