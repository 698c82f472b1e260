#pragma once
// Elements that follow an entry of a dictionary shared between projects.

#include "base/containers/reference_counting.h"
#include "base/text/shared_text.h"
#include "platform/host/interface/project/element_group.h"

#include <functional>
#include <memory>
#include <vector>

class CEBase;
class IProjetHote;
struct stIDENTIFIANTSUIVI;

// What is to be done with an element and its entry.
enum eACTIONDICO
{
    DICO_MISEAJOUR = 0, // the element becomes what the entry is
    DICO_FUSION = 1,
    DICO_STOCKE = 2, // the entry becomes what the element is
    DICO_LIE = 3,
    DICO_RIEN = 4
};

struct stENTREEDICO
{
    void* pProprietaire = nullptr; // null: an element of the document itself
    CEBase* pclElement = nullptr;
};

// All such elements of one document. What the addresses point to is the document's.
struct stABONNEMENTS
{
    IProjetHote* pclProjet = nullptr;
    CXYString sTitre; // of the window in which the user chooses
    std::vector<stENTREEDICO> tabEntrees;
    std::vector<stIDENTIFIANTSUIVI*> tabIdentites;
    std::vector<CXYString> tabNoms;
    std::vector<CXYString> tabTypes;
    // Does to one of them what the user chose.
    std::function<bool(stENTREEDICO& stEntree, stIDENTIFIANTSUIVI& stIdentite, int nAction, const CXYBuffer& clOptions)>
        fnTraite;
};

// One dictionary, open. Records designate its entries.
class IDictionnaireHote : public IInterfaceAddRefRelease
{
public:
    virtual std::unique_ptr<IKXGroup> pLit(const stIDENTIFIANTSUIVI& stIdentite) = 0; // null for an unknown entry
    // The entry becomes what the group holds; a record without entry makes a new one. The record then designates it.
    virtual bool bStocke(const IKXGroup& clGroupe, stIDENTIFIANTSUIVI& stIdentite) = 0;
};

// The dictionaries, beside the groups of the host's service 35.
class IServiceDictionnaireHote
{
public:
    // Shows which entries changed, and lets the user choose. False: the document isn't to be opened, or closed.
    virtual bool bSynchronise(stABONNEMENTS& stAbonnements) = 0;
    virtual CTReference<IDictionnaireHote> pOuvre(IProjetHote*) { return nullptr; } // null without one
    // What the user chose before for this element, one of eACTIONDICO.
    virtual int nGetAction(IProjetHote* pclProjet, const stIDENTIFIANTSUIVI& stIdentite, CXYBuffer& clOptions) = 0;

protected:
    virtual ~IServiceDictionnaireHote() = default;
};
