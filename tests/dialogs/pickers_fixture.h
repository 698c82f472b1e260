#pragma once

#include "dialogs/runtime/named_control_access.h"
#include "platform/language/dialogs/dialog_driver.h"
#include "platform/windows/file.h"
#include "tests/view/vue_fenetre.h"

// The editor with an open window, for the dialogs in which looks are chosen.
class CChoixEssai : public CVues
{
protected:
    std::unique_ptr<CApplicationHote> pCreeProgramme() override // whose dialogs wait for the user
    {
        return std::make_unique<CApplicationHote>(CApplicationHote::stCONDITIONS{});
    }
    static HWND hChampMontre(const char16_t* pszChamp)
    {
        bureau::Travaille();
        return pHandleChamp(pszChamp);
    }
    using CVues::Photographie;
    static void Photographie(CFenetrePilotee& clFenetre, const char* pszNom)
    {
        if (const char* pszDossier = std::getenv("IMAGES"))
            clFenetre.bCapture(std::string(pszDossier) + "/" + pszNom + ".png");
    }
};
