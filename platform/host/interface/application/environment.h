#pragma once

#include "platform/host/interface/application/host_object.h"
#include "platform/host/interface/project/platform.h"
#include "platform/host/interface/project/platform_selector.h"
#include "platform/host/interface/project/project.h"

#include <memory>

class ICataloguePlateformes;

// The template of the windows of one target. Families: 0 desktop, 1 mobile, 2 not determined.
struct stGENERATION
{
    CXYString sNom;
    WORD wFamille = 2;
};

// Numbers of the environment's options.
constexpr int OPTIONENV_COMPILE = 7;
constexpr int OPTIONENV_SANSREPARATION = 15; // files are opened as they are
constexpr int OPTIONENV_SANSSOURCE = 18;     // source control isn't asked at opening

// The host's service 2: projects, targets and what the whole environment has one of.
class IEnvironnementHote : public IObjetHote, public IProjetsHote
{
public:
    virtual int nGetVersion() = 0;
    virtual CXYString sGetRepertoireProgrammes() = 0;
    virtual bool bGetOption(int nOption) = 0;
    virtual IProjetHote* pGetProjetDuRepertoire(const CXYString& sRepertoire) = 0; // null: no open project's
    virtual bool bNommageSansQuestion() = 0; // new files get their names without a dialog

    // Around the saving of an element.
    virtual void DebutEnregistrement() = 0;
    virtual void FinEnregistrement() = 0;

    virtual CTReference<IPlateforme> pGetPlateformeDefaut() = 0; // never null
    virtual CTReference<IPlateforme> pGetPlateforme(ULONGLONG nIdentifiant) = 0;
    virtual ICataloguePlateformes* pGetCataloguePlateformes() { return nullptr; }
    virtual bool bPlateformesMobilesInstallees() { return false; }
    virtual std::unique_ptr<ISelecteurPlateforme> pCreeSelecteurPlateforme() { return nullptr; }
    virtual stGENERATION stGetGeneration(int /*nCode*/) { return {}; } // by the code of a configuration

    virtual CXYString sGetFeuilleStyle() = 0; // the path of the open project's own; may be empty
    virtual void FixeFeuilleStyle(const CXYString& sChemin) = 0;
    virtual CXYString sGetGabaritProjet() { return {}; } // for the current configuration, "Bleu#KX"; may be empty
    virtual void FixeGabaritProjet(const CXYString& /*sGabarit*/) {}
};
