#pragma once

#include "base/text/shared_text.h"
#include "platform/host/interface/application/host_object.h"

#include <span>

class CDocTemplate;
class IServiceFichierHote;
struct CRuntimeClass;

struct stBOUTONDEFAUT;

// A command with its picture: the number of a picture strip and the place in it.
struct stIMAGECOMMANDE
{
    DWORD dwOptions;
    UINT nCommande;
    UINT nImage;
    int nIndice;
    INT_PTR nSupplement;
    UINT nTitre;                                   // string resource of its group, 0 for none
    std::span<const stBOUTONDEFAUT> (*pfnListe)(); // of a button that drops down further ones
};

// A button of the default toolbar: a table of command pictures and the place in it. Table 0 is a separator, -1 the
// start.
struct stBOUTONDEFAUT
{
    int nTable;
    int nIndice;
};

// A pane of the status line.
struct stINDICATEUR
{
    UINT nTexte;
    DWORD dwStyle;
    int nLargeur; // -1: what is left
};

// A line of a task list.
struct stTACHE
{
    UINT nTitre;
    UINT nCommande; // 0 for a separator
    DWORD dwOptions;
};

// What a module is given when it is loaded: the host's services, and where it tells what it brings. Texts and tables
// stay the module's, and valid as long as it is loaded; numbers of texts are those of its string resources.
class IHoteModule
{
public:
    virtual int nGetVersion() = 0;
    virtual int nGetCodeProduit() = 0;
    virtual IObjetHote* pGetService(int nNumero) = 0; // the application's shared services
    virtual IServiceFichierHote* pGetServiceFichier() = 0;
    virtual CXYString sGetCheminExecuteur() = 0; // library of the language runtime
    virtual CXYString sGetSectionModule() = 0;   // of the module's settings

    virtual void DeclareModeleDocument(CDocTemplate* pclModele, UINT nRessource) = 0; // the host takes it over
    virtual void DeclareVueMenu(CRuntimeClass* pclVue, UINT nTitre, int nOption, CDocTemplate* pclModele,
                                UINT nGroupe) = 0;
    virtual void DeclareImagesCommandes(int nTable, std::span<const stIMAGECOMMANDE> tabImages) = 0;
    virtual void DeclareIndicateurs(CRuntimeClass* pclVue, std::span<const stINDICATEUR> tabIndicateurs) = 0;
    virtual void DeclareOptions(UINT nCommande, UINT nTexte) = 0; // the command that opens the module's options
    virtual void DeclareBoutonsDefaut(std::span<const stBOUTONDEFAUT> tabBoutons, UINT nTitre) = 0;
    // The families of controls: the submenu of that menu that holds the command, and those beside it.
    virtual void DeclareFamillesChamps(UINT /*nMenu*/, UINT /*nCommande*/) {}
    virtual void DeclareTaches(UINT nTitre, int nPosition, std::span<const stTACHE> tabTaches) = 0;
    virtual void DeclareDictionnaire(const CXYString& sFichier, UINT nTitre, UINT nImage) = 0;

protected:
    virtual ~IHoteModule() = default;
};
