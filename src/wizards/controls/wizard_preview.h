/*
 * Wraps a preview of an element and shows it on white in a zone of the wizard's window. Callers
 * change the copy through clGetChamp, then call Rafraichit to see the result.
 */
#pragma once
// The new control as it will be, in a control of its wizard.

#include "description/framework/control_preview.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/base/control_element.h"

class CApercuAssistant
{
public:
    CApercuAssistant(CEBase& clElement, HWND hAssistant, UINT nOptionsDessin, int nZoom,
                     const char16_t* pszZone = u"ZoneAcceuil")
        : m_clApercu(clElement, hAssistant, nOptionsDessin, nZoom)
    {
        m_clApercu.clGetStatique().FixeFond(RGB(255, 255, 255));
        m_clApercu.Montre(pHandleChamp(pszZone));
    }

    CEChamp& clGetChamp() { return *m_clApercu.pGetCopie(); }
    SIZE GetTaille() // of the zone
    {
        RECT rc{};
        m_clApercu.clGetStatique().GetClientRect(&rc);
        return {rc.right, rc.bottom};
    }
    void Redimensionne() { m_clApercu.clGetStatique().Redimensionne(); }
    // The style is applied again before the zone is invalidated, and UpdateWindow paints at once
    // instead of waiting for the next paint message.
    void Rafraichit()
    {
        clGetChamp().ReappliqueStyle();
        m_clApercu.clGetStatique().Invalidate();
        m_clApercu.clGetStatique().UpdateWindow();
    }

private:
    CApercuChamp m_clApercu;
};
