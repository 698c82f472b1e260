#include "checks/compile/window_compiler.h"

#include "base/host/editor_interface.h"
#include "checks/compile/control_compiler.h"
#include "elements/window/window_element.h"
#include "objects/platforms/platform_rules.h"
#include "objects/platforms/project_configurations.h"
#include "objects/window/window_object.h"
#include "platform/host/interface/project/configuration.h"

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
        m_clLiaison.FigeRacinesGeneriques();
    } else
        m_clLiaison.Initialise({}, nullptr, nullptr);
    return true;
}

void CCompileIHMFen::DeclareElementLiaison(CEBase& clElement)
{
    if (m_clLiaison.pGetProjet()) m_clLiaison.FixeSource({clGetObjet(), clElement});
}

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
    if (!std::exchange(m_bRaccourcisConstruits, true)) m_clRaccourcis.bConstruit();
    return m_clRaccourcis;
}

CEBase* CCompileIHMFen::pPremierElementDuNom(CEBase& clElement)
{
    if (!clElement.nGetIdentifiantObjet() || !clElement.bACodeType()) return nullptr;
    const CXYString sNom = clElement.NomComplet();
    UINT_PTR nPremier = 0;
    if (m_clNoms.nGetValeur(sNom, &nPremier)) return reinterpret_cast<CEBase*>(nPremier);
    m_clNoms.bAjouteNom(sNom, reinterpret_cast<UINT_PTR>(&clElement));
    return &clElement;
}

const std::vector<CCompileIHMFen::stENFANTPLACE>& CCompileIHMFen::tabGetEnfantsPlaces(const CEBase& clParent)
{
    const auto [it, bNouveau] = m_tabEnfants.try_emplace(&clParent);
    for (int i = 0; bNouveau && i < clParent.nGetNbEnfants(); ++i)
        it->second.push_back({clParent.pGetEnfantBase(i), clParent.pGetEnfantBase(i)->GetRect()});
    return it->second;
}

IFilterFoncEd* CCompileIHMFen::pGetFiltreConfiguration()
{
    IConfigurationProjet* pclConfiguration = m_clFiltre ? nullptr : pGetConfigurationCourante();
    if (pclConfiguration)
        m_clFiltre = pCreeFiltreFoncCompilation(pclConfiguration->nGetMasque(), clGetObjet().nGetType(),
                                                clGetObjet().nGetModeWidget());
    return m_clFiltre.pclGet();
}

bool CCompileIHMFen::bConfigurationConcernee()
{
    if (m_bConcernee) return *m_bConcernee;
    STInfoExplorateur stInfo;
    clGetObjet().CObjetKX::RemplitInfoExplorateur(stInfo);
    IConfigurationProjet* pclConfiguration = pGetConfigurationCourante();
    m_bConcernee = pclConfiguration && pclConfiguration->bContientElement(stInfo);
    return *m_bConcernee;
}
