/*
 * Lists the cameras that the Linux kernel knows, as sorted text lines, and tells whether the file
 * that a player starts with can be found.
 */
#include "platform/live/objects/media_values.h"

#include "platform/live/interface/property_ids.h"
#include "platform/live/objects/live_object_impl.h"
#include "platform/windows/file.h"

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <vector>

CXYString sCamerasMachine()
{
    std::vector<std::u16string> tabLignes;
    std::error_code clErreur;
    // The error code keeps a machine without this directory from raising an exception: the list is
    // then empty.
    for (const auto& clEntree : std::filesystem::directory_iterator("/sys/class/video4linux", clErreur)) {
        std::string sNom;
        std::getline(std::ifstream(clEntree.path() / "name"), sNom);
        tabLignes.push_back(std::filesystem::path(sNom).u16string() + u"\t/dev/" +
                            clEntree.path().filename().u16string());
    }
    // Directory entries come in no set order.
    std::ranges::sort(tabLignes);
    std::u16string s;
    for (const std::u16string& sLigne : tabLignes) s += (s.empty() ? u"" : u"\r\n") + sLigne;
    return s.c_str();
}

bool bMediaLisible(const CObjetVivant& clLecteur)
{
    const CXYString sFichier = clLecteur.sProp(PROP_VALEURINITIALE);
    return !sFichier.bEstVide() && GetFileAttributesW(sFichier) != INVALID_FILE_ATTRIBUTES;
}
