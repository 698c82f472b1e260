#pragma once
// Two small dialogs of a window's description: four margins, and the limits of its size.

#include "base/values/variant_value.h"
#include "dialogs/runtime/dialog_pilot.h"

#include <array>

class CProprieteModifieur;

class CFZoneCliente : public CKXDialogPilot
{
public:
    CFZoneCliente(const RECT& rcMarges, HWND hParent) : CKXDialogPilot(u"ZoneCliente", hParent), m_rcMarges(rcMarges) {}

    const RECT& rcGetMarges() const { return m_rcMarges; }
    void Valide() override;

protected:
    void nInitDialogue() override;

private:
    RECT m_rcMarges;
};

// A popup, validated only when something changed. The tab calls LitValeurs before it opens, EcritValeurs afterwards.
class CFTailleMinMax : public CKXDialogPilot
{
public:
    CFTailleMinMax(CProprieteModifieur& clModifieur, HWND hParent)
        : CKXDialogPilot(u"PopupTailleMinMax", hParent), m_clModifieur(clModifieur)
    {
    }

    void LitValeurs();
    void EcritValeurs() const;
    void Valide() override;

protected:
    void nInitDialogue() override;

private:
    CProprieteModifieur& m_clModifieur;
    std::array<CAny, 4> m_tabValeurs; // null for a limit that the window doesn't have
    std::array<int, 4> m_tabTailles{};
};
