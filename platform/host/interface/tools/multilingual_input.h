#pragma once
// Controls of a dialog in which a text is typed in each language of the project.

#include "base/containers/reference_counting.h"
#include "base/text/shared_text.h"
#include "platform/host/interface/application/host_object.h"

class CTStringPL;

constexpr int SERVICE_SAISIEMULTILANGUE = 84; // IServiceSaisieMultilangue

enum eFORMATSAISIE
{
    FORMATSAISIE_TEXTE = 1,
    FORMATSAISIE_RTF = 2,
    FORMATSAISIE_HTML = 3,
};

// The texts live with the control, so all objects of one control agree. Without a control there are none.
class ISaisieMultilangue : public IInterfaceAddRefRelease
{
public:
    virtual void Initialise() = 0; // finds its control from the current context; at first use otherwise

    virtual void FixeTextes(const CTStringPL& clTextes) = 0; // the list's languages become the control's
    virtual void GetTextes(CTStringPL& clTextes) = 0;        // each of the control's languages, into the list
    virtual bool bIndetermine() = 0;                         // the control has no language yet
    virtual CXYString sGetTexte(int nLangue) = 0;

    virtual void FixeFormat(eFORMATSAISIE eFormat) = 0;
    virtual void FixeLibelle(const char16_t* pszLibelle) = 0;
    virtual void FixeTextesLongs() = 0; // each language gets room for several lines
};

class IServiceSaisieMultilangue : public IObjetHote
{
public:
    // For a control whose window may not be open yet.
    virtual CTReference<ISaisieMultilangue> pCree(const char16_t* pszChamp) = 0;
    // Of a control that the current context has; null without.
    virtual CTReference<ISaisieMultilangue> pCherche(const char16_t* pszChamp) = 0;
};
