#pragma once
// What a description that stays open beside the edited window has besides being a dialog: the editor hands it the
// selection and has it look again.

#include "elements/selection/selection_array.h"
#include "platform/windows/user.h"

class CDocFenetre;
class CDocTemplate;
class CEBase;
class CKXDialog;

// Has the window of a description run the action that the first parameter names, whatever keys are held.
constexpr UINT WM_ACTIONEXTERNE = 0x4FC;

class CFDescNonModalSync
{
public:
    CFDescNonModalSync() = default;
    CFDescNonModalSync(const CFDescNonModalSync&) = delete;
    CFDescNonModalSync& operator=(const CFDescNonModalSync&) = delete;
    virtual ~CFDescNonModalSync();

    // Only one dialog at a time describes the windows of a template; null when none is open.
    static CFDescNonModalSync* pGetDescription(const CDocTemplate* pclModele);
    static void FixeDescriptionNonModale(const CDocTemplate* pclModele, CFDescNonModalSync* pclDescription);

    bool bContientElement(const CEBase* pclElement) const;
    // Nothing is remembered or refreshed until the dialog is ready.
    void MemoriseSelection(const CElementSelectionArrayEx& tabElements); // for the next refresh
    void DemandeRafraichissement(CDocFenetre* pclDoc);                   // once, however often it is asked

    // Dialogs that describe this document turn to what is selected elsewhere.
    static void DocumentFerme(const CDocFenetre& clDoc);

    virtual void DetacheDocument() = 0; // closing it applies nothing any more
    virtual bool bEstFenetreAncrage() const = 0;
    virtual CKXDialog* pGetDialogue() = 0;
    virtual CDocFenetre* pGetDocument() const = 0;

protected:
    CElementSelectionArrayEx m_tabDecrits, m_tabAttente;
    CDocFenetre* m_pclDocAttente = nullptr;
    HWND m_hFenetre = nullptr;
    bool m_bRafraichissement = false; // asked for; the dialog clears it when it has refreshed itself
    bool m_bSuspendu = true;          // the dialog clears it once it is initialised
};
