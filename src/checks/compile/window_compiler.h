#pragma once
// Compiles the user interface of a window, and keeps what its checks share.

#include "base/containers/name_tables.h"
#include "base/containers/surface_index.h"
#include "binding/tree/binding_manager.h"
#include "checks/compile/compiler_base.h"
#include "objects/window/call_letters.h"

#include <any>
#include <map>
#include <optional>
#include <typeindex>
#include <unordered_map>

class CFenPlateformeBase;

class CCompileIHMFen : public CCompileIHMFenPageCommun
{
public:
    CCompileIHMFen(CObjetFenetre& clObjet, CGestionErreurFenPageCommun& clGestion);
    ~CCompileIHMFen() override;

    // ---- For the checks
    CGestionElementLiaison* pGetGestionElementLiaison() override { return &m_clLiaison; } // of the element compiled
    CFenPlateformeBase* pGetPlateforme() const { return m_clPlateforme.pclGet(); } // the window's; null: the desktop
    const CHashTableKeyInt64ValuePtr& pGetRegistreRaccourcis(); // who has which letter of the Alt key
    // The element that was the first to be compiled under this one's full name; null for one that code can't know.
    CEBase* pPremierElementDuNom(CEBase& clElement);
    IFilterFoncEd* pGetFiltreConfiguration(); // what the current configuration offers; null without one
    bool bConfigurationConcernee();           // the current configuration has this window
    // What a check works out once for all elements, such as a table of them by their texts. T is made of the window.
    template <class T>
    const T& clGetMemo()
    {
        std::any& cl = m_tabMemos[typeid(T)];
        if (!cl.has_value()) cl.emplace<T>(*this);
        return *std::any_cast<T>(&cl);
    }
    struct stENFANTPLACE
    {
        const CEBase* pclEnfant;
        RECT rc;
    };
    // Children that touch the rectangle, in their order. Each parent is asked for its children once.
    std::vector<stENFANTPLACE> tabGetEnfantsDans(const CEBase& clParent, const RECT& rc);
    bool m_bConflitSignale = false; // a window tells only one conflict of names or identifiers

protected:
    bool DebutCompilation() override;
    void DeclareElementLiaison(CEBase& clElement) override;
    int nGetTypeCompileChamp(const CEBase&) override { return COMPILE_CHAMP; }
    CTReference<CCompileChamp> pCreeCompileChamp(int nType) override;
    void FinCompilation() override;

private:
    static constexpr int COMPILE_CHAMP = 1;

    const CTReference<CFenPlateformeBase> m_clPlateforme;
    CGestionElementLiaison m_clLiaison;
    CHashTableKeyInt64ValuePtr m_clRaccourcis;
    bool m_bRaccourcisConstruits = false;
    CHashNomLogique m_clNoms{true};
    struct stENFANTS
    {
        std::vector<stENFANTPLACE> tab;
        std::optional<CIndexSurface> clIndex;
    };
    std::unordered_map<const CEBase*, stENFANTS> m_tabEnfants;
    CTReference<IFilterFoncEd> m_clFiltre;
    std::optional<bool> m_bConcernee;
    std::map<std::type_index, std::any> m_tabMemos;
};

// Of these targets, for a kind of windows; null without a project.
CTReference<IFilterFoncEd> pCreeFiltreFoncCompilation(DWORD dwMasque, int nTypeFenetre, int nModeWidget);
