#pragma once
// Editing requests of a client elsewhere. Each has a number, a target ("WINDOW", or "WINDOW.CONTROL") and parameters in
// JSON; the editor answers in JSON, or with a picture, and tells what has changed.

#include "base/containers/reference_counting.h"
#include "base/text/shared_text.h"
#include "platform/host/interface/application/host_object.h"
#include "platform/windows/types.h"

#include <string_view>

class CAny;
class INoeudJSON;

class ICloudCmdParam
{
public:
    virtual int nGetVersion() { return 1; }
    virtual WORD nGetIdCommande() = 0;
    virtual int nGetTypeObjet() = 0;                       // kind of the document
    virtual const char16_t* pszGetCible() = 0;             // never null
    virtual CTReference<INoeudJSON> pGetContenuJSON() = 0; // null for a text that can't be read

protected:
    virtual ~ICloudCmdParam() = default;
};

// A command gives at most one answer.
constexpr int REPONSE_IMAGE = 2;
class ICloudCmdReponse
{
public:
    virtual void FixeReponseBinaire(int nGenre, const void* pDonnees, DWORD dwTaille) = 0;
    virtual void SignaleEchec() = 0; // there is no binary answer
    virtual void FixeReponseJSON(const CXYStringA& sJSON) = 0;

protected:
    virtual ~ICloudCmdReponse() = default;
};

// Whoever runs commands of one kind of documents. False: the command is somebody else's, and has no answer.
class ICloudCmd
{
public:
    virtual int nGetVersion() { return 2; }
    virtual int Release() = 0;
    virtual DWORD nGetTypeObjet() = 0;
    virtual bool bExecuteCommande(ICloudCmdParam& clParam, ICloudCmdReponse& clReponse) = 0;
    virtual bool bExecuteCommandeBinaire(ICloudCmdParam& clParam, ICloudCmdReponse& clReponse) = 0;

protected:
    virtual ~ICloudCmd() = default;
};

// The host's own commands, asked of its service SERVICE_CODE: those that no editor knows go there.
class ICommandesDistantesHote
{
public:
    virtual bool bExecuteCommandeDistante(ICloudCmdParam& clParam, ICloudCmdReponse& clReponse) = 0;

protected:
    virtual ~ICommandesDistantesHote() = default;
};

// What the client is told without having asked. A new object of the host's factory for each; none: nobody listens.
constexpr int FABRIQUE_NOTIFICATIONDISTANTE = 105;
class INotificationDistante : public IObjetHote
{
public:
    virtual void FixeCommande(WORD wCommande) = 0;
    virtual void FixeTypeObjet(int nType) = 0;
    virtual void FixeCible(const CXYString& sCible) = 0;
    virtual void FixeJSON(const CXYStringA& sJSON) = 0;
    virtual void Envoie() = 0;
};

// ---- JSON: two components of the objects runtime, by name.

constexpr int VERSION_JSON = 4;

constexpr const char16_t* COMPOSANT_CONTENUJSON = u"ContenuJSON";
class IContenuJSON
{
public:
    virtual CTReference<INoeudJSON> pAnalyse(std::string_view svTexte) = 0; // null for what isn't JSON

protected:
    ~IContenuJSON() = default;
};

constexpr const char16_t* COMPOSANT_GENERATEURJSON = u"GenerateurJSON";
class IGenerateurJSON
{
public:
    virtual bool bGenere(const CAny& clValeur, CXYStringA& sJSON) = 0; // false for a value that JSON can't hold

protected:
    ~IGenerateurJSON() = default;
};
