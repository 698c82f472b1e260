#pragma once

#include "autres/commun_editeur/undo/command_objects.h"
#include "base/buffers/growable_buffer.h"

class CEBase;

// A menu, an action bar, or a cell of the message bar takes other looks, as IApparence::Ecrit writes them. Undo and
// redo are the same exchange.
class CModifStyleMenu final : public CFoncUtil
{
public:
    CModifStyleMenu(CEBase& clMenu, const CSimpleBuffer& clLooks) : m_clMenu(clMenu), m_clLooks(clLooks) {}

    bool bExecute(CDocument* pclDoc, CView*) override;
    bool bAnnule(CDocument* pclDoc, CView*) override { return Echange(*pclDoc); }
    bool bRefait(CDocument* pclDoc, CView*) override { return Echange(*pclDoc); }
    void sGetDescription(CXYString& sTexte) override;
    const char16_t* pszGetNomCommande() override { return u"ModifStyleMenu"; }

private:
    bool Echange(CDocument& clDoc); // false, and nothing changed, for looks that can't be read

    CEBase& m_clMenu;
    CSimpleBuffer m_clLooks; // to set next
};
