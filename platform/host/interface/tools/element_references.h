#pragma once
// What description windows ask of the host. A host may have none of it.

#include "base/text/shared_text.h"
#include "platform/windows/types.h"

class IInterfaceAddRefRelease;
class IPartieNommee;
struct STInfoExplorateur;

constexpr int SERVICE_REQUETES = 23;     // IEditeurRequetesHote
constexpr int SERVICE_REGLES = 64;       // IReferencesElementHote; the code's references are those of service 19
constexpr int SERVICE_LOCALISATION = 98; // ILocalisateurChampHote

// Tells what refers to an element of a window.
class IReferencesElementHote
{
public:
    // The internal window of a button that lists the references; empty when there are none.
    virtual CXYString sGetFenetreReferences(const STInfoExplorateur& stFenetre, const CXYString& sElement) = 0;
    // Lists all references, when such a window asks its description to.
    virtual void MontreReferences(const STInfoExplorateur& /*stFenetre*/, const CXYString& /*sElement*/) {}

protected:
    virtual ~IReferencesElementHote() = default;
};

class ILocalisateurChampHote
{
public:
    // Brings the control, or else its group, into view in a dialog that opens, and gives it the keyboard. False when it
    // can't.
    virtual bool bMontreChamp(HWND hDialogue, const CXYString& sChamp, const CXYString& sGroupe) = 0;

protected:
    virtual ~ILocalisateurChampHote() = default;
};

enum class eEDITIONREQUETE
{
    ABANDONNEE,
    INCHANGEE, // accepted as it was
    MODIFIEE
};
class IEditeurRequetesHote
{
public:
    // An editor that stays open and tells the context, an IContexteEditionRequete, of changes. 0 when none opened.
    virtual int nOuvreEditeur(IPartieNommee& clRequete, IInterfaceAddRefRelease& clContexte) = 0;
    virtual void FermeEditeur(int nEditeur) = 0;
    virtual eEDITIONREQUETE eEditeModal(IPartieNommee& clRequete, HWND hParent) = 0;

protected:
    virtual ~IEditeurRequetesHote() = default;
};
