#pragma once
// Remote commands that read, write and list properties, by their names in the language. Beside them are a few that a
// client needs to draw the editor.

#include "module/automation/remote_property_notice.h"
#include "platform/host/interface/automation/remote_commands.h"

#include <span>
#include <vector>

class CDocFenetre;
class CEBase;
class CRedacteurJSON;
struct stCHOIXPROPRIETE;

enum ePSEUDOPROPRIETE : int
{
    PSEUDO_RECT_ELEMENT = 65535,
    PSEUDO_CONTENEUR,
    PSEUDO_RECT_ACCUEIL,
    PSEUDO_RECT_ORIGINE,
    PSEUDO_VISIBLE_EDITEUR,
    PSEUDO_TAB_RECT_ACTION,
    PSEUDO_INDICE_IMAGE,
};
int nGetIdPseudoPropriete(const char16_t* pszNom); // -1 for any other name
bool bGetNomPseudoPropriete(int nId, CXYString& sNom);

struct stCIBLEDISTANTE
{
    CDocFenetre* pclDoc = nullptr;
    CEBase* pclElement = nullptr;
};

struct stDESCRIPTEURPROPRIETE
{
    CXYString sNom;
    unsigned nTypeDistant = 0;
    CXYString sLibelle;
    int nTypeCombo = 0;
};

enum eLECTUREDISTANTE : int
{
    LECTURE_RIEN = 0,
    LECTURE_ECRITE = 2
};
enum eECRITUREDISTANTE : int
{
    ECRITURE_ECHEC = 0,
    ECRITURE_ECHECPSEUDO = 1,
    ECRITURE_FAITE = 2
};

class CCloudCmd_CmdGetSetProp
{
public:
    virtual ~CCloudCmd_CmdGetSetProp() = default;

    // False for another command, and for a property that can't be written: those before it are.
    virtual bool bExecuteCommande(ICloudCmdParam& clParam, ICloudCmdReponse& clReponse);

protected:
    virtual bool bResoudCible(ICloudCmdParam& clParam, stCIBLEDISTANTE& stCible) = 0;
    virtual eLECTUREDISTANTE nLitPropriete(const stCIBLEDISTANTE& stCible, int nId, const CXYString& sNom,
                                           CRedacteurJSON& clRedacteur) = 0;
    virtual void FinCommande(const stCIBLEDISTANTE&) {}
    virtual eECRITUREDISTANTE nEcritPropriete(const stCIBLEDISTANTE& stCible, int nId, const INoeudJSON& clValeur,
                                              ICloudNotifModificationPropriete& clNotif) = 0;
    virtual void ListeProprietes(const stCIBLEDISTANTE& stCible, std::vector<stDESCRIPTEURPROPRIETE>& tab) = 0;
    virtual int nGetIdPropriete(const CXYString&) { return -1; }
    virtual bool bGetNomPropriete(int, CXYString&) { return false; }
    virtual void EnvoieNotifications(ICloudNotifModificationPropriete& clNotif) = 0;

    // "PROPS" with the values asked for, and "VERSION"; false when there is nothing to read.
    bool bEcritProprietesJSON(ICloudCmdParam& clParam, CRedacteurJSON& clRedacteur);

private:
    bool bCommandeLitProprietes(ICloudCmdParam& clParam, ICloudCmdReponse& clReponse);
    bool bCommandeEcritProprietes(ICloudCmdParam& clParam, ICloudCmdReponse& clReponse);
};

// The lists of choices that properties take their values from, by number: a value is its place in the list.
constexpr int NB_COMBOSDISTANTS = 140;
int nGetComboDistant(int nType, int nPropriete); // the list of a property for elements of a type; negative without

class CCloudCmdModifieur
{
public:
    bool bExecuteCommande(ICloudCmdParam& clParam, ICloudCmdReponse& clReponse);

private:
    static void EcritCombos(CRedacteurJSON& clRedacteur);
};
