/*
 * Gives changes their default answers, collects them into groups and makes them from command
 * names. A group absorbs changes that already ran, in the order in which they ran; its own
 * bExecute only closes it. Undo and redo both walk the members from the back and then turn the
 * list round. The names and the factories lie in two tables with a shared index: class
 * declarations fill the second, which pCree and pszGetNomCommande read.
 */
#include "autres/commun_editeur/undo/command_objects.h"

#include "autres/commun_editeur/undo/command_sequences.h"
#include "autres/commun_editeur/undo/document_undo_layer.h"
#include "autres/commun_editeur/undo/replay.h"
#include "base/text/text_helpers.h"
#include "module/services/resource_strings.h"

#include <algorithm>
#include <array>
#include <cassert>
#include <ctime>
#include <ranges>

// ---- One change -----------------------------------------------------------------------------------------------------

void CFoncUtil::SurRefus(CDocument*, CView*) {}
bool CFoncUtil::bAbsorbe(std::unique_ptr<CFoncUtil>&, CDocument*) { return false; }
void CFoncUtil::sGetDescription(CXYString& sTexte) { ChargeChaineDansXYString(nGetTexteDescription(), sTexte); }
bool CFoncUtil::bGetParametres(CXYString&) { return false; }
bool CFoncUtil::bInitialiseDepuisPilote(IPiloteCommande&, CDocument*, CView*) { return false; }

std::unique_ptr<CFoncUtil> CFoncUtil::pCreeCopieRejeu(CDocument*, CView*) { return nullptr; }
eREJEU CFoncUtil::nPrepareRejeu(CDocument*, CView*, CReplayFoncUtil&) { return REJEU_RETIRE; }
bool CFoncUtil::bConcerneRejeu(CReplayFoncUtilSelection&, CDocument*, CView*, CReplayFoncUtil&) { return false; }
eREJEU CFoncUtil::nAjusteRejeu(CDocument*, CView*) { return REJEU_GARDE; }
bool CFoncUtil::bRattacheRejeu(CReplayFoncUtilSelection&) { return false; }
bool CFoncUtil::bEstSemblable(CFoncUtil&) { return false; }

// The bytes are added even when they cross the maximum, and from then on the weight stands still.
// With a maximum of 1000 and a weight of 900, adding 200 gives 1100 and false; adding 50 after
// that is false again and leaves 1100.
bool CFoncUtil::bAjouteTaille(CDocument* pclDoc, std::size_t nOctets)
{
    const std::size_t nMaximum = pclDoc ? static_cast<CDocUndoRedo*>(pclDoc)->nGetTailleMaxAnnulation() : SIZE_MAX;
    if (m_nPoids > nMaximum) return false;
    m_nPoids += nOctets;
    return m_nPoids <= nMaximum;
}

void CFoncUtil::FixeHeureCourante() { m_nHeure = std::time(nullptr); }

// ---- Groups ---------------------------------------------------------------------------------------------------------

bool CGroupeFoncUtil::bExecute(CDocument*, CView*)
{
    // The members have run by now. Closing turns the merge key from FUSION_GROUPE into
    // FUSION_AUCUNE, so the group no longer offers to take what is executed.
    m_bOuvert = false;
    return true;
}

// A member that fails doesn't stop the others: the more is undone, the closer the document is to what it was.
bool CGroupeFoncUtil::bRenverse(bool (CFoncUtil::*pfnSens)(CDocument*, CView*), CDocument* pclDoc, CView* pclVue)
{
    const CExecutionImbriquee clImbrique(pclDoc);
    for (const auto& pclMembre : m_tabMembres | std::views::reverse) (pclMembre.get()->*pfnSens)(pclDoc, pclVue);
    // Brings the next one to run to the back again. Once A, B, C ran, the list is A, B, C; undo
    // runs C, B, A and leaves it as C, B, A; redo then runs A, B, C and restores the first order.
    std::ranges::reverse(m_tabMembres);
    return true;
}

bool CGroupeFoncUtil::bAnnule(CDocument* pclDoc, CView* pclVue)
{
    return bRenverse(&CFoncUtil::bAnnule, pclDoc, pclVue);
}
bool CGroupeFoncUtil::bRefait(CDocument* pclDoc, CView* pclVue)
{
    return bRenverse(&CFoncUtil::bRefait, pclDoc, pclVue);
}

void CGroupeFoncUtil::OublieAnnulation()
{
    for (const auto& pclMembre : m_tabMembres) pclMembre->OublieAnnulation();
}

void CGroupeFoncUtil::OublieRefaire()
{
    for (const auto& pclMembre : m_tabMembres) pclMembre->OublieRefaire();
}

void CGroupeFoncUtil::sGetDescription(CXYString& sTexte)
{
    sTexte.Vide();
    for (const auto& pclMembre : m_tabMembres) {
        pclMembre->sGetDescription(sTexte);
        if (!sTexte.bEstVide()) return;
    }
}

// Takes whatever it is offered. When the total passes the document's maximum, the members held so
// far forget their undo data and are dropped, and the weight starts again from the new one: with a
// maximum of 1000, a group of 900 offered 200 keeps that one member and weighs 200.
bool CGroupeFoncUtil::bAbsorbe(std::unique_ptr<CFoncUtil>& pclFonc, CDocument* pclDoc)
{
    const std::size_t nPoids = pclFonc->nGetPoids();
    if (!bAjouteTaille(pclDoc, nPoids)) {
        OublieAnnulation();
        m_tabMembres.clear();
        FixePoids(nPoids);
    }
    m_tabMembres.push_back(std::move(pclFonc));
    return true;
}

// Members are compared in pairs and in order, so groups of different length don't match. The other
// group must have no merge key, which shuts out one that is still open, and an empty group matches
// nothing, not even another empty one.
bool CGroupeFoncUtil::bEstSemblable(CFoncUtil& clAutre)
{
    if (!clAutre.bIsKindOf(&CGroupeFoncUtil::s_stClasseRuntime)) return false;
    if (!clAutre.bComparableRejeu() || clAutre.nGetCleFusion() != FUSION_AUCUNE || m_tabMembres.empty()) return false;
    return std::ranges::equal(
        m_tabMembres, static_cast<CGroupeFoncUtil&>(clAutre).m_tabMembres,
        [](const auto& pclA, const auto& pclB) { return pclA->bComparableElement() && pclA->bEstSemblable(*pclB); });
}

// ---- The undo manager's groups --------------------------------------------------------------------------------------

void CFoncGroupement::sGetDescription(CXYString& sTexte)
{
    if (m_sDescription.bEstVide())
        CGroupeFoncUtil::sGetDescription(sTexte);
    else
        sTexte = m_sDescription;
}

void CFoncGroupement::sGetDescriptionMembre(int nIndice, CXYString& sTexte)
{
    sTexte.Vide();
    const int nNombre = static_cast<int>(tabGetMembres().size());
    // The next one to run is at the back: of 3 members, index 0 reads position 2 and index 2 reads
    // position 0.
    if (nIndice >= 0 && nIndice < nNombre) tabGetMembres()[nNombre - 1 - nIndice]->sGetDescription(sTexte);
}

// The copy is a CPileFoncUtilGrp because that class runs the changes stacked in it, whereas this
// one only holds changes that ran. A single member without a copy makes the whole answer null.
std::unique_ptr<CFoncUtil> CFoncGroupement::pCreeCopieRejeu(CDocument* pclDoc, CView* pclVue)
{
    auto pclCopie = std::make_unique<CPileFoncUtilGrp>(m_sDescription);
    for (const auto& pclMembre : tabGetMembres()) {
        auto pclCopieMembre = pclMembre->pCreeCopieRejeu(pclDoc, pclVue);
        if (!pclCopieMembre) return nullptr;
        pclCopie->Empile(std::move(pclCopieMembre));
    }
    return pclCopie;
}

bool CFoncGroupement::bConcerneRejeu(CReplayFoncUtilSelection& clSelection, CDocument* pclDoc, CView* pclVue,
                                     CReplayFoncUtil& clRejoueur)
{
    return bUnDeTous(tabGetMembres(),
                     [&](CFoncUtil& clFonc) { return clFonc.bConcerneRejeu(clSelection, pclDoc, pclVue, clRejoueur); });
}

bool CFoncGroupement::bRattacheRejeu(CReplayFoncUtilSelection& clSelection)
{
    return bUnDeTous(tabGetMembres(), [&](CFoncUtil& clFonc) { return clFonc.bRattacheRejeu(clSelection); });
}

// ---- Changes by name ------------------------------------------------------------------------------------------------

namespace {
constexpr const char16_t* s_tabNoms[] = {
    u"AjouteChamp",
    u"SupprimeSelection",
    u"ChangeTailleChamp",
    u"DeplaceSelection",
    u"Propriete",
    u"ProprieteTypeSaisie",
    u"ChangeTailleInterneChamp",
    u"AssocieSelection",
    u"ChangeTailleFenetre",
    u"CollePressePapier",
    u"CopieDansPressePapier",
    u"ProprieteFenetre",
    u"InformationFenetre",
    u"InserePlan",
    u"SupprimePlan",
    u"ModifieGroupe",
    u"OrdreNavSelection",
    u"OrdreNavAutomatique",
    u"ZOrderSelection",
    u"GroupeSelection",
    u"DegroupeSelection",
    u"AligneSelection",
    u"AppliqueGabaritPressePapier",
    u"AppliqueGabaritSurFenetre",
    u"CopieStyleChamp",
    u"DeplaceVolet",
    u"SupprimeVolet",
    u"InsereVolet",
    u"SupprimeRegroupement",
    u"TransformeMenuRuban",
    u"DeplaceColonne",
    u"SupprimeColonne",
    u"InsereColonne",
    u"TailleColonne",
    u"DeplaceSeparateurColonne",
    u"DeplaceSeparateurCaseBarre",
    u"TransformeType",
    u"ChangeModeEditionGabarit",
    u"SurchargeChamp",
    u"AnnuleSurchargeElem",
    u"ChangeTailleSelection",
    u"AjouteOptionMenu",
    u"DeplaceCelluleLayout",
    u"InsereCelluleLayout",
    u"SupprimeCelluleLayout",
    u"AncrageSelection",
    u"ModifAttStyle",
    u"ChangeTailleExterneChamp",
};

// What makes each class of changes. Classes declare themselves while the module loads.
auto& tabFabriques()
{
    struct stFABRIQUE
    {
        const std::type_info* pclType;
        CListeFoncUtil::PFNCREE pfnCree;
    };
    // Made at the first call, so a declaration that runs during the static initialisation of
    // another source finds the table ready. Slots start as null, which marks a name that no class
    // has claimed.
    static std::array<stFABRIQUE, std::size(s_tabNoms)> s_tabFabriques{};
    return s_tabFabriques;
}
} // namespace

std::span<const char16_t* const> CListeFoncUtil::tabGetNoms() { return s_tabNoms; }

// The name must be in s_tabNoms with the same case, although pCree ignores case. Without a type,
// pCree can still make the class, but pszGetNomCommande can't find its name.
void CListeFoncUtil::Declare(const char16_t* pszNom, PFNCREE pfnCree, const std::type_info* pclType)
{
    const auto it = std::ranges::find_if(s_tabNoms, [&](const char16_t* psz) { return wcscmp(psz, pszNom) == 0; });
    assert(it != std::end(s_tabNoms));
    tabFabriques()[it - std::begin(s_tabNoms)] = {pclType, pfnCree};
}

// Compares the exact type of the object: a class derived from a declared one gets the empty name
// unless it is declared itself.
const char16_t* CFoncUtil::pszGetNomCommande()
{
    for (std::size_t i = 0; i < std::size(s_tabNoms); ++i)
        if (const std::type_info* pcl = tabFabriques()[i].pclType; pcl && *pcl == typeid(*this)) return s_tabNoms[i];
    return u"";
}

std::unique_ptr<CFoncUtil> CListeFoncUtil::pCree(const char16_t* pszNom) const
{
    for (std::size_t i = 0; i < std::size(s_tabNoms); ++i)
        if (nCompareChaineSansCasse(s_tabNoms[i], pszNom) == 0)
            return tabFabriques()[i].pfnCree ? tabFabriques()[i].pfnCree() : nullptr;
    return nullptr;
}
