#pragma once
// Reaching the controls of a dialog from outside its events, and the control that shows a property.

#include "base/text/shared_text.h"

class CKXDialog;

// During its life the names of controls are those of the dialog's window. Nothing for a dialog that isn't open.
class CContexteElementTemporaire
{
public:
    explicit CContexteElementTemporaire(CKXDialog* pclDialogue);
    CContexteElementTemporaire(const CContexteElementTemporaire&) = delete;
    CContexteElementTemporaire& operator=(const CContexteElementTemporaire&) = delete;
    ~CContexteElementTemporaire() { Restaure(); }

    void Restaure(); // early; only the first call counts

private:
    void* m_pContexte = nullptr; // the context that was current
    bool m_bChange = false;
};

const char16_t* pszGetNomChampPropriete(int nId); // "LIBELLE_"; empty for an unknown property
