/*
 * Walks the elements of a window and hands each to the compiler of its kind, which reports errors
 * back through AjouteErreurInfo. Each element outside a parent's parts gets an entry in the error
 * list, and its parts are compiled within that entry. The list of switched-off errors is prepared
 * before an element's checks, consulted for each report and purged afterwards, so these steps
 * can't change places. The set of languages is worked out before the walk, because the text checks
 * filter by it.
 */
#include "checks/compile/compiler_base.h"

#include "base/host/host_services.h"
#include "base/text/multilingual_string_lists.h"
#include "elements/names/name_scope.h"
#include "elements/window/window_element.h"
#include "module/services/editor_options.h"
#include "objects/window/disabled_error_list.h"
#include "objects/window/window_object.h"
#include "platform/host/interface/application/environment.h"
#include "platform/host/interface/project/compilation.h"

// ---- Languages ------------------------------------------------------------------------------------------------------

void CEnsembleLanguesCompil::Calcule(IProjetHote* pclProjet)
{
    constexpr int LANGUE_CHINOIS = 35;
    // Numbers outside 0 to 95 are ignored, as the bitset's index operator doesn't check its range.
    const auto Fixe = [this](int nLangue, bool bPresente) {
        if (nLangue >= 0 && nLangue < NB_MAX) m_tab[nLangue] = bPresente;
    };
    if (!pclProjet) {
        // Without a project no language can be ruled out, so texts are checked in the whole range.
        m_tab.set();
    } else {
        m_tab.reset();
        // Exclusions are applied after the additions and therefore win: languages 3 and 5 with 5
        // excluded leave 0 and 3. Language 0 is present unless it is excluded too.
        Fixe(0, true);
        for (const int nLangue : pclProjet->tabGetLangues()) Fixe(nLangue, true);
        if (auto* pclCompilation = dynamic_cast<ICompilationProjet*>(pclProjet))
            for (const int nLangue : pclCompilation->tabGetLanguesExclues()) Fixe(nLangue, false);
    }
    if (nGetXDesactiveErreurCompilCN()) Fixe(LANGUE_CHINOIS, false);
}

void CEnsembleLanguesCompil::FiltreListe(CTStringPL& clTextes) const
{
    // Goes backwards so that a removal doesn't shift the entries still to be looked at.
    for (int i = clTextes.nGetNb() - 1; i >= 0; --i)
        if (!bContient(clTextes.clGetElement(i).m_nLangue)) clTextes.bSupprimeIndex(i);
}

// Changes the list it is given. Entries whose text is empty stay, and count as content here.
bool CEnsembleLanguesCompil::bFiltreEtNonVide(CTStringPL& clTextes) const
{
    if (clTextes.bEstVide()) return false;
    FiltreListe(clTextes);
    return !clTextes.bEstVide();
}

// ---- The window -----------------------------------------------------------------------------------------------------

CCompileIHMFenPageCommun::CCompileIHMFenPageCommun(CObjetFenetre& clObjet, CGestionErreurFenPageCommun& clGestion)
    : m_clObjet(&clObjet), m_clGestion(clGestion)
{
    // Taken once, at construction; bDansZoneFenetre compares with this rectangle even if the
    // window is resized later.
    if (const CEFenetre* pclFenetre = clObjet.pGetFenetre()) m_rcFenetre = pclFenetre->GetRect();
}

CCompileIHMFenPageCommun::~CCompileIHMFenPageCommun() = default;

IProjetHote* CCompileIHMFenPageCommun::pGetProjet() const
{
    if (IProjetHote* pclProjet = static_cast<CObjetKX&>(*m_clObjet).pGetProjet()) return pclProjet;
    return pGetProjetCourant();
}

bool CCompileIHMFenPageCommun::bCompile()
{
    CEFenetre* pclFenetre = m_clObjet->pGetFenetre();
    if (!pclFenetre) return false;
    IProjetHote* pclProjet = pGetProjet();
    // Languages and database access are settled before DebutCompilation, so that derived classes
    // find them ready there.
    m_clLangues.Calcule(pclProjet);
    STInfoExplorateur stInfo;
    static_cast<CObjetKX&>(*m_clObjet).RemplitInfoExplorateur(stInfo);
    auto* pclCompilation = dynamic_cast<ICompilationProjet*>(pclProjet);
    m_bVerifieAccesBase = pclCompilation && pclCompilation->bVerifieAccesBase(stInfo);
    m_bDesactivationsPurgees = false;
    // A refusal here ends the run without FinCompilation.
    if (!DebutCompilation()) return false;

    // Parts are skipped because CompileEnfants reaches them through their parent; otherwise they
    // would be compiled twice. The window itself comes last, with index -1.
    for (int i = 0; i < m_clObjet->nGetNbElements(); ++i)
        if (CEBase& clElement = *m_clObjet->pGetElement(i); !clElement.bTesteEtat(ETAT_SOUSELEMENT))
            CompileElement(clElement, i);
    CompileElement(*pclFenetre, -1);

    FinCompilation();
    // One notice for the whole run, however many elements had switched-off errors purged.
    if (m_bDesactivationsPurgees) m_clGestion.NotifieObjetModifie(*m_clObjet);
    return true;
}

// The errors of the element and of its parts stand in one entry of the host's list.
void CCompileIHMFenPageCommun::CompileElement(CEBase& clElement, int nIndice)
{
    CListeErreurDesactiveFenPageCommun& clDesactivees = *m_clObjet->pGetErreursDesactivees();
    m_clGestion.OuvreEntree({sNomDistinct(clElement), m_clObjet.pclGet()}, clElement.nGetIdentifiantObjet());
    clDesactivees.PrepareCompilation(clElement);
    DeclareElementLiaison(clElement);

    CompileElementSeul(clElement, nIndice);
    CompileEnfants(clElement);

    m_clGestion.SoldeContexte();
    // Which entries went unused is known only once the element and its parts have been checked.
    // The operator |= still calls the purge when the flag is already set, which || would not.
    if (bFenetreEnregistrable()) m_bDesactivationsPurgees |= clDesactivees.bPurgeNonUtilisees();
    clDesactivees.FinCompilation();
}

void CCompileIHMFenPageCommun::CompileEnfants(CEBase& clElement)
{
    if (!clElement.bEstConteneur()) return;
    for (int i = 0; i < clElement.nGetNbEnfants(); ++i) {
        CEBase& clEnfant = *clElement.pGetEnfantBase(i);
        // Children that aren't parts are left to the loop in bCompile.
        if (!clEnfant.bTesteEtat(ETAT_SOUSELEMENT)) continue;
        CompileElementSeul(clEnfant, m_clObjet->nIndiceElement(&clEnfant));
        CompileEnfants(clEnfant);
    }
}

void CCompileIHMFenPageCommun::CompileElementSeul(CEBase& clElement, int nIndice)
{
    const int nType = nGetTypeCompileChamp(clElement);
    if (!nType) return;
    // One compiler serves all elements of its kind and stays in the map for later runs, so what it
    // remembers from one element is still there for the next. If none could be made, the empty
    // entry causes another attempt next time.
    CTReference<CCompileChamp>& clCompileur = m_tabCompileurs[nType];
    if (!clCompileur) clCompileur = pCreeCompileChamp(nType);
    if (clCompileur) clCompileur->Compile(clElement, nIndice);
}

bool CCompileIHMFenPageCommun::bFenetreEnregistrable()
{
    // Purging modifies the window, so CompileElement asks for these rights first. Any one bit of
    // the mask is enough.
    return m_clObjet->nGetDroitsAcces(!m_clObjet->bDetientEcriture()) & DROIT_PERDUS_EN_LECTURE;
}

bool CCompileIHMFenPageCommun::bDansZoneFenetre(const CEBase& clElement) const
{
    // Something that isn't a control is judged by the nearest control above it; without one it
    // counts as inside.
    const CEBaseCommun* pcl = &clElement;
    while (pcl && !pcl->bEstChamp()) pcl = pcl->pGetParentCommun();
    RECT rcCommun;
    const RECT rc = pcl ? pcl->GetRect() : RECT{};
    // IntersectRect needs a real overlap: if the window spans 0 to 300 across, a control from 300
    // to 350 only touches it and gives false.
    return !pcl || ::IntersectRect(&rcCommun, &rc, &m_rcFenetre);
}

// ---- Errors ---------------------------------------------------------------------------------------------------------

void CCompileIHMFenPageCommun::AjouteErreur(DWORD nCode, int nLangue, const CXYString& sTexte1,
                                            const CXYString& sTexte2)
{
    AjouteErreurInfo({.nCode = nCode, .nLangue = nLangue, .sTexte1 = sTexte1, .sTexte2 = sTexte2});
}

void CCompileIHMFenPageCommun::AjouteErreurElement(const CEBase* pclElement, DWORD nCode, int nLangue,
                                                   const CXYString& sTexte)
{
    AjouteErreurInfo({.nCode = nCode, .pclElement = pclElement, .nLangue = nLangue, .sTexte1 = sTexte});
}

void CCompileIHMFenPageCommun::AjouteErreurInfo(const stSIGNALERREURCPL& st)
{
    // AjouteErreur and AjouteErreurElement both end here, so their reports get the same test. It
    // relies on the list having been prepared for the current element by CompileElement.
    if (!m_clObjet->pGetErreursDesactivees()->bConsommeDesactivation(st.nCode, st.pclElement, st.nLangue))
        m_clGestion.SignaleErreur(st);
}

// ---- One element ----------------------------------------------------------------------------------------------------

void CCompileChamp::Compile(CEBase& clElement, int nIndice)
{
    // CompileChamp takes no arguments and finds its element through these members. Before the
    // first call clGetElement has nothing to refer to.
    m_pclElement = &clElement;
    m_nIndiceElement = nIndice;
    CompileChamp();
}

bool CCompileChamp::bLitPropMultilangue(const CEBase& clElement, int nPropriete, CTStringPL& clTextes) const
{
    return clElement.LitPropTousAgencementsTexte(nPropriete, clTextes) &&
           m_clCompileIHM.clGetLangues().bFiltreEtNonVide(clTextes);
}

void CCompileChamp::VerifieTexteNonVide(int nPropriete, DWORD nCode)
{
    CTStringPL clTextes;
    if (!bLitPropMultilangue(*m_pclElement, nPropriete, clTextes)) return;
    for (int i = 0; i < clTextes.nGetNb(); ++i) {
        const CTStringML& clTexte = clTextes.clGetElement(i);
        if (!clTexte.m_clTexte.bEstVide()) continue;
        // At most one error for each call: with texts "OK" for language 0 and empty ones for 3 and
        // 5, in that order, language 3 alone is reported.
        m_clCompileIHM.AjouteErreur(nCode, clTexte.m_nLangue);
        return;
    }
}
