/*
 * Holds the state that the checks of one window share while it is compiled. DebutCompilation
 * clears what belongs to the previous run and ties the bindings to the project;
 * DeclareElementLiaison then points them at an element, and pCreeCompileChamp makes the object
 * through which controls are checked. Names, children, call letters and the configuration's filter
 * are worked out when a check first asks and then kept. Several of these tables hold plain
 * pointers to elements, so the window must not lose or replace elements before FinCompilation
 * empties them.
 */
#include "checks/compile/window_compiler.h"

#include "base/host/editor_interface.h"
#include "checks/compile/control_compiler.h"
#include "elements/names/name_scope.h"
#include "elements/window/window_element.h"
#include "objects/platforms/platform_rules.h"
#include "objects/platforms/project_configurations.h"
#include "objects/window/window_object.h"
#include "platform/host/interface/project/configuration.h"
#include "platform/windows/user.h"

#include <algorithm>

// An object without a window gives a null platform. The register of call letters is only tied to
// the object here; pGetRegistreRaccourcis fills it.
CCompileIHMFen::CCompileIHMFen(CObjetFenetre& clObjet, CGestionErreurFenPageCommun& clGestion)
    : CCompileIHMFenPageCommun(clObjet, clGestion),
      m_clPlateforme(clObjet.pGetFenetre() ? clObjet.pGetFenetre()->pGetPlateforme() : nullptr),
      m_clRaccourcis(clObjet)
{
}

CCompileIHMFen::~CCompileIHMFen() = default;

bool CCompileIHMFen::DebutCompilation()
{
    m_bConflitSignale = false;
    m_bConcernee.reset();
    m_clNoms.Vide();
    CObjetFenetre& clObjet = clGetObjet();
    if (IProjetHote* pclProjet = pGetProjet()) {
        m_clLiaison.Initialise({clObjet, *clObjet.pGetFenetre()}, pclProjet, &clObjet,
                               pGetFiltreFoncObjet(&clObjet).pclGet());
        // Needs the roots that Initialise has just set, so it stays after it.
        m_clLiaison.FigeRacinesGeneriques();
    } else
        m_clLiaison.Initialise({}, nullptr, nullptr);
    return true;
}

// Without a project the bindings were initialised empty, and there is no source to set.
void CCompileIHMFen::DeclareElementLiaison(CEBase& clElement)
{
    if (m_clLiaison.pGetProjet()) m_clLiaison.FixeSource({clGetObjet(), clElement});
}

// Lets go of everything that is keyed by or points to elements, since these may be gone before the
// next run.
void CCompileIHMFen::FinCompilation()
{
    m_clNoms.Vide();
    m_tabMemos.clear();
    m_tabEnfants.clear();
}

CTReference<CCompileChamp> CCompileIHMFen::pCreeCompileChamp(int nType)
{
    return nType == COMPILE_CHAMP ? clCreeCompte<CCompileChampFenBase>(*this) : nullptr;
}

// ---- What the checks share ------------------------------------------------------------------------------------------

const CHashTableKeyInt64ValuePtr& CCompileIHMFen::pGetRegistreRaccourcis()
{
    // The exchange sets the flag and yields its old value in one step, so the register is built at
    // the first call only and then kept as long as this object.
    if (!std::exchange(m_bRaccourcisConstruits, true)) m_clRaccourcis.bConstruit();
    return m_clRaccourcis;
}

CEBase* CCompileIHMFen::pPremierElementDuNom(CEBase& clElement)
{
    if (!clElement.nGetIdentifiantObjet() || !clElement.bACodeType()) return nullptr;
    const CXYString sNom = sNomDistinct(clElement);
    UINT_PTR nPremier = 0;
    // A name already known gives the element that brought it, which may be clElement itself when
    // it is asked for again. Callers must compare the two before they speak of a conflict.
    if (m_clNoms.nGetValeur(sNom, &nPremier)) return reinterpret_cast<CEBase*>(nPremier);
    m_clNoms.bAjouteNom(sNom, reinterpret_cast<UINT_PTR>(&clElement));
    return &clElement;
}

std::vector<CCompileIHMFen::stENFANTPLACE> CCompileIHMFen::tabGetEnfantsDans(const CEBase& clParent, const RECT& rc)
{
    // Finds or makes the parent's entry with one lookup. The reference taken from it stays valid
    // when other parents are added.
    const auto [it, bNouveau] = m_tabEnfants.try_emplace(&clParent);
    stENFANTS& st = it->second;
    if (bNouveau) {
        RECT rcTous{};
        for (int i = 0; i < clParent.nGetNbEnfants(); ++i) {
            st.tab.push_back({clParent.pGetEnfantBase(i), clParent.pGetEnfantBase(i)->GetRect()});
            ::UnionRect(&rcTous, &rcTous, &st.tab.back().rc);
        }
        // The index is made for the union of all children, so that union must be complete first;
        // hence the second loop.
        st.clIndex.emplace(rcTous, st.tab.size());
        for (int i = 0; i < std::ssize(st.tab); ++i) st.clIndex->Ajoute(i, st.tab[i].rc);
    }
    std::vector<int> tabIndices;
    // Returning false keeps the search going past the first match. The index only proposes
    // children, and the exact test is made here: right and bottom sides are exclusive, so a child
    // from 0 to 10 doesn't meet a rectangle that starts at 10.
    st.clIndex->bUnDans(rc, [&](int i) {
        RECT rcCommun;
        if (::IntersectRect(&rcCommun, &st.tab[i].rc, &rc)) tabIndices.push_back(i);
        return false;
    });
    // The index may propose a child more than once and in any order. Sorting restores the order of
    // the children and brings repeats together for unique: 4, 1, 4 becomes 1, 4.
    std::ranges::sort(tabIndices);
    tabIndices.erase(std::ranges::unique(tabIndices).begin(), tabIndices.end());
    std::vector<stENFANTPLACE> tab;
    for (const int i : tabIndices) tab.push_back(st.tab[i]);
    return tab;
}

IFilterFoncEd* CCompileIHMFen::pGetFiltreConfiguration()
{
    // The configuration is asked for only while there is no filter. Without one the result is
    // null, and the next call tries again. The filter remains owned by this object.
    IConfigurationProjet* pclConfiguration = m_clFiltre ? nullptr : pGetConfigurationCourante();
    if (pclConfiguration)
        m_clFiltre = pCreeFiltreFoncCompilation(pclConfiguration->nGetMasque(), clGetObjet().nGetType(),
                                                clGetObjet().nGetModeWidget());
    return m_clFiltre.pclGet();
}

bool CCompileIHMFen::bConfigurationConcernee()
{
    // A false answer is kept as well, because the optional tells "no" from "not asked yet".
    // DebutCompilation resets it.
    if (m_bConcernee) return *m_bConcernee;
    STInfoExplorateur stInfo;
    // The qualified name calls the version of CObjetKX itself, even if a derived class overrides
    // it.
    clGetObjet().CObjetKX::RemplitInfoExplorateur(stInfo);
    IConfigurationProjet* pclConfiguration = pGetConfigurationCourante();
    m_bConcernee = pclConfiguration && pclConfiguration->bContientElement(stInfo);
    return *m_bConcernee;
}
