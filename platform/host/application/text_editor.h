/*
 * Declares an in-place text editor whose state sits behind m_pclSaisie, so its destructor needs a
 * body where CSaisie is complete.
 */
#pragma once

#include "platform/host/interface/tools/in_place_text_editor.h"

#include <memory>

class CEditeurTexteHote : public IEditeurTexteEnPlace
{
public:
    CEditeurTexteHote();
    ~CEditeurTexteHote() override;

    HWND hEdite(const stEDITIONENPLACE& st) override;
    CXYString sGetTexte() override;
    std::vector<stTEXTELANGUE> tabGetChanges() override;
    void Ferme() override;

private:
    class CSaisie;
    std::unique_ptr<CSaisie> m_pclSaisie;
};
