#pragma once
// What stands in a frame before an update goes on doing so: it makes room in there first, and the frame becomes higher
// for it.

#include "platform/windows/types.h"
#include "templates/update/container_neighbours.h"

#include <cstdint>
#include <unordered_map>
#include <vector>

class CEBase;
class CObjetFenetre;

class CCadres
{
public:
    void Note(const CObjetFenetre& clObjet, CPoses& tabPoses); // before it, also there
    // After it: each with what stands in it, the inner ones first.
    struct stCADRE
    {
        CEBase* pcl;
        std::vector<CEBase*> tabDedans;
    };
    std::vector<stCADRE> tabGet(const CObjetFenetre& clObjet, CPoses& tabPoses) const;
    bool bGrandit(const stCADRE& st) const; // where that needs more room now

private:
    struct stAVANTCADRE
    {
        LONG nLibre;  // below what stands in it
        bool bModele; // some of it is the template's, or the frame: what comes there stands in it, too
    };
    std::unordered_map<std::uint64_t, stAVANTCADRE> m_tab;
};
