/*
 * Gives a test a folder of its own as drive C:, and the program's files as drive P:. The
 * constructor empties the folder and mounts both; the destructor unmounts them before it deletes
 * the folder. The code under test uses paths on C:, while Pose() and sLit() reach the same files
 * by their real path.
 */
#pragma once

#include "platform/host/application/application.h"
#include "platform/windows/desk.h"
#include "platform/windows/file.h"
#include "platform/windows/kernel.h"
#include "tests/support/projet.h"

#include <filesystem>
#include <fstream>
#include <gtest/gtest.h>
#include <sstream>

// A folder of the disk that is drive C: for one test.
class CDossierEssai : public testing::Test
{
protected:
    CDossierEssai()
    {
        std::filesystem::remove_all(m_sDossier);
        std::filesystem::create_directories(m_sDossier);
        MonteLecteur(u'C', m_sDossier);
        MonteLecteur(u'P', sFichierProjet("")); // what comes with the program
    }
    ~CDossierEssai() override
    {
        DemonteLecteurs();
        std::filesystem::remove_all(m_sDossier);
    }
    void Pose(const std::string& sNom, const std::string& sContenu) const
    {
        // Makes the folders on the way, so "p/img/logo.png" needs no preparation.
        std::filesystem::create_directories(std::filesystem::path(m_sDossier + "/" + sNom).parent_path());
        std::ofstream(m_sDossier + "/" + sNom, std::ios::binary) << sContenu;
    }
    std::string sLit(const std::string& sNom) const
    {
        std::ostringstream cl;
        cl << std::ifstream(m_sDossier + "/" + sNom, std::ios::binary).rdbuf();
        return cl.str();
    }

    // Holds the process number, so that tests running side by side don't empty each other's
    // folder.
    const std::string m_sDossier = testing::TempDir() + "hote" + std::to_string(GetCurrentProcessId());
};
