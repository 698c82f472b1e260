#pragma once

#include "base/text/shared_text.h"

#include <cstdint>

class CEBase;

constexpr std::uint16_t DECLARATION_CHAMP = 0x1F; // flags of controls and menu options

// Another element of the project that a control uses: the file that it browses, the window that it drops.
struct stSOUSELEMENTDECLARE
{
    int nGenre = 0; // 11 a data file, 14 a window, 31 a control template
    int nCode = 0;
    CXYString sNom;
    std::uint64_t qwIdentifiant = 0; // by which a template is known whatever it is called
};

// What the host's explorer and code editor learn of one element.
struct stDECLARATIONELEMENT
{
    int nTypeObjetHote = 0;
    std::uint16_t wDrapeaux = 0;
    int nNbVolets = 0;
    std::uint64_t qwIdentifiant = 0;
    CEBase* pclElement = nullptr;
    // When it is about what the element uses: that, and whether it was added, removed, renamed or changed.
    const stSOUSELEMENTDECLARE* pstSousElement = nullptr;
    int nChangement = 0;
    CXYString sFenetreInterne{}; // the internal window that the control shows
    CXYString sComposant{};      // the component that an ActiveX control holds
};

class ICollecteurDeclaration
{
public:
    virtual void Declare(const CXYString& sNom, const stDECLARATIONELEMENT& stElement) = 0;
    virtual void DebutDeclaration() {} // all that a window has comes between the two
    virtual void FinDeclaration() {}

protected:
    virtual ~ICollecteurDeclaration() = default;
};
