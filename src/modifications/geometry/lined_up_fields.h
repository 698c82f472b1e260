#pragma once
// The last step of a change of looks or texts: fields that lined up before it do so again.

#include "autres/commun_editeur/undo/command_objects.h"
#include "elements/base/caption_width.h"
#include "modifications/common/saved_geometry.h"

class CFoncAligneChamps final : public CFoncUtil
{
public:
    explicit CFoncAligneChamps(CChampsAlignes clAlignes) : m_clAlignes(std::move(clAlignes)) {}
    bool bExecute(CDocument*, CView*) override
    {
        m_clGeometrie.Memorise(m_clAlignes.tabGetElements());
        m_clAlignes.Aligne();
        m_clGeometrie.tabGardeChanges();
        return true;
    }
    bool bAnnule(CDocument*, CView*) override { return m_clGeometrie.Echange(), true; }
    bool bRefait(CDocument*, CView*) override { return m_clGeometrie.Echange(), true; }
    void sGetDescription(CXYString&) override {} // the group's is shown

private:
    const CChampsAlignes m_clAlignes;
    CGeometrieSauvee m_clGeometrie;
};
