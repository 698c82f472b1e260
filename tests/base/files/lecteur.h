/*
 * Gives file tests a fixture whose helpers work on real files below m_clDossier, while the code
 * under test reaches the same files through drive C:.
 */
#pragma once

#include "platform/windows/file.h"
#include "platform/windows/kernel.h"
#include "platform/windows/text.h"
#include "tests/support/projet.h"

#include <filesystem>
#include <fstream>
#include <gtest/gtest.h>
#include <iterator>
#include <string>
#include <unistd.h>

// A drive C: of its own for each test, in a folder that goes with it.
class Lecteur : public testing::Test
{
protected:
    Lecteur()
    {
        std::string sModele = (std::filesystem::temp_directory_path() / "essai.XXXXXX").string();
        // mkdtemp writes the name it chose over the six X, so the string must be writable.
        m_clDossier = mkdtemp(sModele.data());
        MonteLecteur(u'C', m_clDossier.string());
        MonteLecteur(u'P', sFichierProjet("")); // what comes with the program
    }
    ~Lecteur() override
    {
        DemonteLecteurs();
        std::filesystem::remove_all(m_clDossier);
    }

    // A missing file reads as an empty string, just like an empty one.
    std::string sOctets(const std::string& sNom) const
    {
        std::ifstream clFichier(m_clDossier / sNom, std::ios::binary);
        return {std::istreambuf_iterator<char>(clFichier), {}};
    }
    // Makes the folders on the way and replaces a file already there.
    void Pose(const std::string& sNom, const std::string& sOctets) const
    {
        std::filesystem::create_directories((m_clDossier / sNom).parent_path());
        std::ofstream(m_clDossier / sNom, std::ios::binary) << sOctets;
    }
    bool bExiste(const std::string& sNom) const { return std::filesystem::exists(m_clDossier / sNom); }
    // Counts folders as well as files, but doesn't go down into them.
    size_t nNbFichiers() const
    {
        return std::distance(std::filesystem::directory_iterator(m_clDossier), std::filesystem::directory_iterator());
    }

    std::filesystem::path m_clDossier;
};
