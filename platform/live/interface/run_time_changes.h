#pragma once
// What users changed in windows while these ran, as the objects runtime kept it.

#include "base/containers/reference_counting.h"
#include "base/text/shared_text.h"
#include "platform/windows/types.h"

class CAny;
class CKXBuffer;
class CXError;

enum eMODIFEXEC : int
{
    MODIFEXEC_POSITION = 0,
    MODIFEXEC_RECTANGLE = 1,
    MODIFEXEC_PROPRIETE = 2,
    MODIFEXEC_CREATION = 3,
};

// One change. Changes of other kinds may come from later versions.
class IModifE3
{
public:
    virtual int nGetGenre() const = 0;
    virtual CXYString sGetNom() const = 0;                 // "WINDOW.CONTROL", with the containers between the two
    virtual int nGetType() const = 0;                      // of the control
    virtual bool bGetRaison(CXYString& sRaison) const = 0; // why it only holds for this run; false: it can be kept

    // Of the kinds in their order
    virtual POINT GetPosition() const = 0;
    virtual void GetRect(RECT& rc) const = 0; // how much each side moved
    virtual void GetPropriete(int& nPropriete, CAny& clValeur) const = 0;
    virtual void GetCreation(int& nType,
                             CKXBuffer& clContenu) const = 0; // the new control as its live object writes it

protected:
    ~IModifE3() = default;
};

class IVisiteurModifE3ed
{
public:
    virtual void Visite(const IModifE3& clModif) = 0;

protected:
    ~IVisiteurModifE3ed() = default;
};

// The changes of one window, in their order.
class IListeModifE3 : public IInterfaceAddRefRelease
{
public:
    virtual void Parcourt(IVisiteurModifE3ed& clVisiteur) const = 0;
    virtual int nGetAgencement() const = 0; // the language that the window ran in
};

class IVisiteurModifFenE3
{
public:
    virtual void VisiteFenetre(const CXYString& sFenetre, const IListeModifE3& clListe) = 0;

protected:
    ~IVisiteurModifFenE3() = default;
};

// The component "ModifExec" of the objects runtime. A run is told by its start ("20261231235959") and the folder that
// its windows wrote to. A file that can't be read fills the error.
class IModificationsExec
{
public:
    virtual void ParcourtExecution(const CXYString& sDebut, const CXYString& sRepertoire,
                                   IVisiteurModifFenE3& clVisiteur, CXError& clErreur) = 0;
    virtual void ParcourtFichier(const CXYString& sChemin, IVisiteurModifFenE3& clVisiteur, CXError& clErreur) = 0;
    virtual CTReference<IListeModifE3> pGetFenetre(const CXYString& sFenetre, const CXYString& sDebut,
                                                   const CXYString& sRepertoire, CXError& clErreur) = 0; // may be null

protected:
    virtual ~IModificationsExec() = default;
};
constexpr const char16_t* COMPOSANT_MODIFEXEC = u"ModifExec";
constexpr int VERSION_MODIFEXEC = 1;
