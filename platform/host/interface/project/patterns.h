#pragma once
// Patterns of windows that are made from the files of an analysis: how they are divided into zones.

#include "base/containers/reference_counting.h"
#include "base/text/shared_text.h"
#include "platform/host/interface/application/host_object.h"
#include "platform/windows/types.h"

#include <span>
#include <vector>

class CKXBuffer;
class IImagePeinture;
class IPlateforme;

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
    CXYString sNom, sDescription;
    CXYString sGabarit; // the template that it is made for, with its edition; empty: any
    int nNbVariantes = 1;
    int nNbFichiers = 1;
    std::vector<stZONEMODELE> tabZones;
};

// What is generated: windows that follow their data, or their interface alone.
enum eGENERATION
{
    GENERATION_RAD = 0,
    GENERATION_RID = 1
};

// A window of a pattern.
class IInfoPatternElt : public IInterfaceAddRefRelease
{
public:
    virtual CXYString sGetTitre() = 0;
    virtual CXYString sGetDescription() = 0; // may be empty
    virtual CXYString sGetGroupe() = 0;
    virtual CTReference<CKXBuffer> clGetImage() = 0; // the bytes of an image file; null without
    virtual int nGetMateriels() = 0;                 // 1 phones, 2 tablets
};

// Windows that belong together.
class IInfoPattern : public IInterfaceAddRefRelease
{
public:
    virtual int nGetVersion() = 0;
    virtual CXYString sGetNom() = 0;
    virtual CXYString sGetDescription() = 0;
    virtual CTReference<CKXBuffer> clGetImage() = 0;
    virtual int nGetNbElements() = 0;
    virtual CTReference<IInfoPatternElt> pGetElement(int nIndice) = 0;
    virtual bool bUtilisable() { return true; }      // from version 2 on
    virtual CXYString sGetLibelle() { return {}; }   // from version 3 on; empty: its name
    virtual bool bInterfaceSeule() { return false; } // from version 5 on: it suits GENERATION_RID
};

class IServiceModelesHote : public IObjetHote
{
public:
    static constexpr int VERSION = 5;
    virtual int nGetVersion() = 0; // another version is another service
    virtual const std::vector<stMODELERAD>& tabGetModeles() = 0;

    // ---- For new windows
    virtual std::vector<CTReference<IInfoPattern>> tabGetPatterns(std::span<IPlateforme* const> /*tabPlateformes*/)
    {
        return {};
    }
    virtual CXYString sGetDernierPattern() { return {}; } // the name of the one that was used last
    // A window that the model makes, under a template and in a page layout, from 1. Null when it can't be shown.
    virtual CTReference<IImagePeinture> pGetApercu(const stMODELERAD& stModele, const CXYString& sGabarit,
                                                   int nMiseEnPage) = 0;

    // The next two ask the user for the rest, and show the new window. False when he gives up, or it can't be made.
    virtual bool bGenerePattern(IInfoPattern&, IInfoPatternElt&, eGENERATION, IPlateforme*,
                                const CXYString& /*sGabarit*/)
    {
        return false;
    }
    virtual bool bGenereModele(const stMODELERAD&, eGENERATION, const CXYString& /*sNom*/, HWND /*hParent*/,
                               const CXYString& /*sGabarit*/, int /*nMiseEnPage*/)
    {
        return false;
    }
};
