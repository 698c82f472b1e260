/*
 * Runs a table of check functions on one control after another. Constructing a CVerifChamp enters
 * a function in the table, which has to happen before elements are compiled for the check to take
 * part. CompileChamp then calls the functions with this compiler, through which they reach the
 * element, the window and the target platform. Questions that several checks ask are answered by
 * free functions at the end.
 */
#include "checks/compile/control_compiler.h"

#include "base/text/multilingual_string_lists.h"
#include "checks/compile/window_compiler.h"
#include "elements/base/control_element.h"
#include "objects/platforms/platform_rules.h"
#include "objects/platforms/project_configurations.h"
#include "objects/window/window_object.h"
#include "platform/host/interface/code/object_code.h"
#include "platform/live/interface/property_ids.h"

#include <array>

namespace {
std::array<CVerifChamp::PFN, NB_VERIFCHAMP + 1>& tabGetVerifs()
{
    // Being local to the function, the table exists as soon as the first registration asks for it,
    // even one made while globals of another source file are initialised. Unregistered slots are
    // null.
    static std::array<CVerifChamp::PFN, NB_VERIFCHAMP + 1> s_tab{};
    return s_tab;
}
} // namespace

// The check's number is its index, so a second registration under the same number replaces the
// first.
CVerifChamp::CVerifChamp(enVERIFCHAMP eVerif, PFN pfn) { tabGetVerifs()[static_cast<int>(eVerif)] = pfn; }
CVerifChamp::PFN CVerifChamp::pfnGet(enVERIFCHAMP eVerif) { return tabGetVerifs()[static_cast<int>(eVerif)]; }

// ---- The element ----------------------------------------------------------------------------------------------------

CCompileChampFenBase::CCompileChampFenBase(CCompileIHMFen& clCompileIHM) : CCompileChamp(clCompileIHM) {}

// The cast holds because the constructor accepts nothing but a CCompileIHMFen.
CCompileIHMFen& CCompileChampFenBase::clGetCompileIHM() const { return static_cast<CCompileIHMFen&>(m_clCompileIHM); }

void CCompileChampFenBase::CompileChamp()
{
    // Checks run in the order of their numbers, not of their registration.
    for (const CVerifChamp::PFN pfn : tabGetVerifs())
        if (pfn) pfn(*this);
}

bool CCompileChampFenBase::bEstMobile() const
{
    const CFenPlateformeBase* pclRegles = clGetCompileIHM().pGetPlateforme();
    return pclRegles ? pclRegles->bEstMobile() : bEditionMobile();
}

// One common bit is enough: mask 6 matches a current mask of 2. Without a project nothing matches.
bool CCompileChampFenBase::bCible(DWORD dwMasque) const { return pGetProjet() && nGetMasqueCourant() & dwMasque; }

int CCompileChampFenBase::nGetNbElements() const { return clGetObjet().nGetNbElements(); }
CEBase* CCompileChampFenBase::pGetElement(int nIndice) const { return clGetObjet().pGetElement(nIndice); }

void CCompileChampFenBase::VerifieBoutonAssocie(int nPropriete, DWORD nCode)
{
    const CXYString sBouton = clGetElement().sLitProp(nPropriete);
    // An empty name means that no button is associated, which is no error.
    if (!sBouton.bEstVide() && !clGetObjet().pChercheElementParNom(sBouton)) AjouteErreur(nCode);
}

std::vector<CCompileChamp::stPropTraductionPartielle> CCompileChampFenBase::RemplitTraductionPartielle()
{
    const CEBase& clElement = clGetElement();
    const auto* pclChamp = clElement.pCastCEChamp();
    // No entry for something that isn't a control, for a hidden caption or for fewer than two
    // layouts.
    if (!pclChamp || bLibelleCache(clElement) || clElement.nGetNbAgencements() < 2) return {};
    return {{PROP_LIBELLE, static_cast<UINT>(clElement.nGetIdNomsMultilingues()), ERRIHM_LIBELLE_NONTRADUIT}};
}

// ---- Questions that several checks have -----------------------------------------------------------------------------

bool bAncreAuContenu(const CEBase& clElement) { return clElement.nLitProp(PROP_ANCRAGEAUCONTENU) != 0; }

// Controls with panes show the captions of these only.
bool bLibelleCache(const CEBase& clElement)
{
    const CEChamp* pclChamp = clElement.pCastCEChamp();
    const IObjetLibelle* pclLibelle = pclChamp ? pclChamp->pGetObjetLibelle() : nullptr;
    // A control without a caption object isn't taken as hidden, unless it has panes.
    return (pclLibelle && !pclLibelle->bAffiche()) || clElement.pCastCEChampAvecVolet();
}

bool bIdentifiantElementIncoherent(ICodeObjet& clCode, const CEBase& clElement, ULONGLONG* pullIdentifiant)
{
    const ULONGLONG ullElement = clElement.nGetIdentifiantObjet();
    // False here means that there is nothing to compare, and *pullIdentifiant stays unwritten. A
    // caller that must tell this from a match has to set it beforehand.
    if (!ullElement || !clElement.bACodeType()) return false;
    ULONGLONG ullCode = 0;
    // A node that can't be found counts as inconsistent, just like a different identifier: 7 in
    // the element and 9 in the code give true.
    if (!clCode.bGetIdentifiantNoeud(clElement.NomComplet(), ullCode) || ullCode != ullElement) return true;
    if (pullIdentifiant) *pullIdentifiant = ullElement;
    return false;
}
