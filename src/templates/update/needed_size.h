#pragma once
// A window that follows a template has room for what it holds: it keeps its size where the template's would be too
// small for what it has of its own, and takes the template's where its own would hide some of what comes from there.
// What was out of sight before the update may be so after it.

#include "platform/windows/types.h"

#include <deque>
#include <vector>

class CEBase;
class IObjetVivant;
struct CMajChampElem;

class CTailleNecessaire
{
public:
    // Before the update.
    CTailleNecessaire(const CEBase& clRacine, const CEBase& clRacineModele, const std::deque<CMajChampElem>& tabElems);
    SIZE GetAuMoins(SIZE taille) const;

private:
    struct stBESOIN // what is smaller than the first takes the second
    {
        SIZE necessaire, taille;
    };
    static stBESOIN stGetBesoin(const CEBase& clRacine, const std::vector<const IObjetVivant*>& tab);

    stBESOIN m_stPropres, m_stModele;
};
