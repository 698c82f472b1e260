#pragma once
// Patterns of windows that are made from the files of an analysis: how they are divided into zones.

#include "base/text/shared_text.h"
#include "platform/host/interface/application/host_object.h"
#include "platform/windows/types.h"

#include <vector>

constexpr int SERVICE_MODELES = 7; // IServiceModelesHote

struct stZONEMODELE
{
    struct stPLACE
    {
        RECT rc{};
        int nAncrage = 0; // 1 bottom, 2 height, 4 right, 8 width
    };

    CXYString sNom;
    int nType = 0;            // 1 form, 2 table, 3 buttons, 4 other, 5 looper
    bool bSecondaire = false; // the second part of the zone that has the same name
    CXYString sLibelle;
    int nFichier = 0;     // 1 to 3
    int nTypeFichier = 0; // of the related files: 0 all, 1 only these, 2 all others
    CXYString sZoneAssociee, sGroupe, sZoneRepetee;
    bool bRechercheRapide = false, bBoutonsRecherche = false;
    std::vector<stPLACE> tabVariantes; // one for each variant of the pattern
};

struct stMODELERAD
{
    int nIdentifiant = 0; // from 1 to 32767
    CXYString sNom;
    int nNbVariantes = 1;
    int nNbFichiers = 1;
    std::vector<stZONEMODELE> tabZones;
};

class IServiceModelesHote : public IObjetHote
{
public:
    static constexpr int VERSION = 5;
    virtual int nGetVersion() = 0; // another one is another service
    virtual const std::vector<stMODELERAD>& tabGetModeles() = 0;
};
