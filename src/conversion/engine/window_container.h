#pragma once
// A window while the conversion reads or builds it.

#include "elements/window/support_window.h"
#include "objects/window/window_object.h"
#include "platform/host/interface/tools/window_conversion.h"

#include <memory>
#include <optional>
#include <unordered_set>

// The controls that a splitter pushes, as they were when the conversion first asked.
class CMutInfluenceSplitter : public CAddRefRelease
{
public:
    explicit CMutInfluenceSplitter(const CObjetFenetre& clObjet);
    bool bVertical(const CEBase* pcl) const { return m_tabVerticaux.contains(pcl); }
    bool bHorizontal(const CEBase* pcl) const { return m_tabHorizontaux.contains(pcl); }

private:
    std::unordered_set<const CEBase*> m_tabVerticaux, m_tabHorizontaux;
};

// Holds a reference on its window.
class CMutConteneurEditeurBase : public CImplInterfaceAddRefRelease<IMutConteneur>
{
public:
    CMutConteneurEditeurBase(CTReference<CObjetFenetre> clObjet, bool bDepuisFichier)
        : m_clObjet(std::move(clObjet)), m_bDepuisFichier(bDepuisFichier)
    {
    }
    CObjetFenetre* pGetObjetFenetre() const override { return m_clObjet.pclGet(); }
    bool bDepuisFichier() const { return m_bDepuisFichier; }

private:
    const CTReference<CObjetFenetre> m_clObjet;
    const bool m_bDepuisFichier;
};

class CMutConteneurEditeurFen final : public CMutConteneurEditeurBase
{
public:
    using CMutConteneurEditeurBase::CMutConteneurEditeurBase;

    void CreeFenetreSupport(); // controls have live windows then; nothing when they have them already
    void InitialiseInfoSource(const STInfoExplorateur& stSource);
    const stORIGINECONTENEUR& stGetOrigine() const { return m_stOrigine; }
    const CMutInfluenceSplitter& pGetInfluenceSplitter();
    bool bThemeXP(); // as it was when it was first asked

private:
    std::unique_ptr<CXAutoCreateSCSupport> m_pclSupport; // goes before the window
    stORIGINECONTENEUR m_stOrigine;
    CTReference<CMutInfluenceSplitter> m_clInfluence;
    std::optional<bool> m_bTheme;
};

// Null without a window.
CTReference<CMutConteneurEditeurFen> pCreeConteneur(const CTReference<CObjetFenetre>& clObjet, bool bDepuisFichier);
inline CMutConteneurEditeurFen& clConteneurFen(IMutConteneur& cl) { return static_cast<CMutConteneurEditeurFen&>(cl); }
