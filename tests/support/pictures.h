/*
 * Takes pictures of dialogs and windows if the environment names a folder. Both overloads ask for
 * a path first, and an empty one lets their check pass with nothing taken.
 */
#pragma once
// Pictures to look at, in the folder that IMAGES_ONGLETS names; without it, none are taken.

#include "platform/language/dialogs/dialog_driver.h"
#include "platform/windows/desk.h"

#include <cstdlib>
#include <filesystem>
#include <gtest/gtest.h>
#include <string>

inline std::string sCheminImage(const std::string& sNom)
{
    const char* pszDossier = std::getenv("IMAGES_ONGLETS");
    if (!pszDossier) return {};
    std::filesystem::create_directories(pszDossier);
    bureau::Travaille();
    return pszDossier + ("/" + sNom + ".png");
}

inline void Photographie(CFenetrePilotee cl, const std::string& sNom)
{
    const std::string s = sCheminImage(sNom);
    // A capture that fails marks the test as failed, which still goes on.
    EXPECT_TRUE(s.empty() || cl.bCapture(s));
}

inline void Photographie(HWND hWnd, const std::string& sNom)
{
    const std::string s = sCheminImage(sNom);
    EXPECT_TRUE(s.empty() || bureau::bCapture(hWnd, s.c_str()));
}
