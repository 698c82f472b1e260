#include "modifications/tables/column_widths.h"

#include "elements/containers/tables/column_shares.h"
#include "elements/containers/tables/table_column_element.h"
#include "elements/containers/tables/table_element_base.h"
#include "elements/selection/view_hints.h"
#include "elements/window/window_element.h"
#include "modifications/common/recorded_name.h"
#include "modifications/common/selected_elements.h"
#include "modifications/tables/columns.h"
#include "modifications/tables/table_direction.h"
#include "objects/layouts/layout_manager.h"
#include "objects/layouts/temporary_layout_switch.h"
#include "objects/window/edited_document.h"
#include "platform/host/interface/automation/script_command.h"
#include "platform/live/interface/property_ids.h"

#include <algorithm>

namespace {
using CSurcharge = CFoncSurchargePropChampAgencement;
const CDeclareFoncUtil<CChangeTailleColonne> s_clTaille(u"TailleColonne");
const CDeclareFoncUtil<CDeplaceSeparateurColonne> s_clSeparateur(u"DeplaceSeparateurColonne");

int nGetPosition(const CEColonneDeTable& clColonne) { return clColonne.pGetTable()->nIndiceColonne(&clColonne); }

int nBorne(int n)
{
    constexpr int LARGEUR_MAX = 32000;
    return std::clamp(n, -LARGEUR_MAX, LARGEUR_MAX);
}
} // namespace

std::vector<int> tabGetLargeursColonnes(const CEChampTableBase& clTable)
{
    std::vector<int> tabLargeurs;
    for (const CEColonneDeTable* pcl : clTable.tabGetColonnes()) tabLargeurs.push_back(pcl->nGetLargeur());
    return tabLargeurs;
}

static void EcritLargeurs(const CEChampTableBase& clTable, const std::vector<int>& tabLargeurs)
{
    for (int i = 0; i < clTable.nGetNbColonnes(); ++i) clTable.pGetColonneDeTable(i)->EcritLargeur(tabLargeurs[i]);
}

// ---- What both do ---------------------------------------------------------------------------------------------------

void CChangeLargeursColonnes::Echange(CDocument* pclDoc)
{
    CEChampTableBase& clTable = *m_pclColonne->pGetTable();
    EcritLargeurs(clTable, std::exchange(m_tabLargeurs, tabGetLargeursColonnes(clTable)));
    SurRefus(pclDoc, nullptr);
}

// Frames of columns may stand out of the table.
void CChangeLargeursColonnes::SurRefus(CDocument* pclDoc, CView*)
{
    if (m_pclColonne) m_pclColonne->pGetTable()->AppliquePosition(false);
    pclDoc->UpdateAllViews(nullptr, MAJ_POSITION);
}

bool CChangeLargeursColonnes::bExecute(CDocument* pclDoc, CView*)
{
    if (!m_pclColonne) return false;
    auto& clDoc = static_cast<CDocEdite&>(*pclDoc);
    const CEChampTableBase& clTable = *m_pclColonne->pGetTable();
    m_tabLargeurs = tabCalcule(tabGetLargeursColonnes(clTable));
    CListeElementsBase tabChangees;
    for (int i = 0; i < clTable.nGetNbColonnes(); ++i)
        if (CEColonneDeTable* pcl = clTable.pGetColonneDeTable(i); pcl->nGetLargeur() != m_tabLargeurs[i])
            tabChangees.push_back(pcl);
    InitMode(clDoc, m_nMode);
    TailleSelection(clDoc, tabChangees);
    Echange(pclDoc);
    ApresExecution(clDoc);
    for (CEBase* pcl : tabChangees) AjouteTaillePos(*pcl);
    return true;
}

bool CChangeLargeursColonnes::bAnnule(CDocument* pclDoc, CView*)
{
    CFoncSubHeritage::Annule();
    Echange(pclDoc);
    CFoncSubAgencement::Annule(static_cast<CDocEdite&>(*pclDoc));
    return true;
}

bool CChangeLargeursColonnes::bRefait(CDocument* pclDoc, CView*)
{
    CFoncSubAgencement::Refait(static_cast<CDocEdite&>(*pclDoc));
    CFoncSubHeritage::Refait();
    Echange(pclDoc);
    return true;
}

std::unique_ptr<CFoncUtil> CChangeLargeursColonnes::pCreeCopieRejeu(CDocument* pclDoc, CView* pclVue)
{
    return pCreeRepetition(*this, pclDoc, pclVue);
}

bool CChangeLargeursColonnes::bConcerneRejeu(CReplayFoncUtilSelection& clSelection, CDocument*, CView*,
                                             CReplayFoncUtil&)
{
    return bConcerneElements(clSelection, CListeElementsBase{m_pclColonne});
}

eCIBLE CChangeLargeursColonnes::nAssocieElement(int nCible, CDocument*, CView* pclVue)
{
    return ePrendColonne(nCible, pclVue, m_pclColonne);
}

// ---- For columns that come and go -----------------------------------------------------------------------------------

CChangeLargeursPartout::CChangeLargeursPartout(const CEChampTableBase& clTable, bool bPartagees, int nMode)
    : CChangeLargeursColonnes(clTable.pGetColonneDeTable(0), nMode), m_bPartagees(bPartagees)
{
}

bool CChangeLargeursPartout::bExecute(CDocument* pclDoc, CView* pclVue)
{
    if (!CChangeLargeursColonnes::bExecute(pclDoc, pclVue)) return false;
    if (m_nMode != MODE_DISSOCIE) AjusteAilleurs();
    return true;
}

void CChangeLargeursPartout::AjusteAilleurs()
{
    const CEChampTableBase& clTable = *m_pclColonne->pGetTable();
    CEFenetre& clFenetre = *clTable.pGetFenetre();
    const auto tab = clTable.tabGetColonnes();
    const CListeElementsBase tabColonnes(tab.begin(), tab.end());
    m_tabAvant = CSurcharge::tabLitSurcharges(clFenetre, tabColonnes, PROP_LARGEURINITIALE);
    if (m_tabAvant.empty() && (m_bPartagees || clFenetre.clGetAgencements().nGetNb() < 2)) return;
    CListeSubAgencement tabPropres;
    CSurcharge::bPrepareSurcharges(clFenetre, tabColonnes, PROP_LARGEURINITIALE, tabPropres);
    CSurcharge::AppliqueSurcharges(clFenetre, tabPropres, true);
    DansAutresAgencements(
        clFenetre, [&](std::uint64_t) { EcritLargeurs(clTable, tabCalculeAilleurs(tabGetLargeursColonnes(clTable))); });
    CSurcharge::ReassocieProprietesIdentiques(clFenetre, tabPropres);
    m_tabApres = CSurcharge::tabLitSurcharges(clFenetre, tabColonnes, PROP_LARGEURINITIALE);
}

bool CChangeLargeursPartout::bAnnule(CDocument* pclDoc, CView* pclVue)
{
    CEFenetre& clFenetre = *static_cast<CDocEdite*>(pclDoc)->pGetElementRacine();
    CSurcharge::AnnuleSurcharges(clFenetre, m_tabApres);
    CSurcharge::AppliqueSurcharges(clFenetre, m_tabAvant, false);
    return CChangeLargeursColonnes::bAnnule(pclDoc, pclVue);
}

bool CChangeLargeursPartout::bRefait(CDocument* pclDoc, CView* pclVue)
{
    if (!CChangeLargeursColonnes::bRefait(pclDoc, pclVue)) return false;
    CSurcharge::AppliqueSurcharges(*static_cast<CDocEdite*>(pclDoc)->pGetElementRacine(), m_tabApres, false);
    return true;
}

void CChangeLargeursPartout::sGetDescription(CXYString& sTexte) { DecritElement(929, *m_pclColonne, sTexte); }

CAjusteColonnesAncrees::CAjusteColonnesAncrees(const CEChampTableBase& clTable, int nResteAvant, bool bIci)
    : CChangeLargeursPartout(clTable, true, bIci ? MODE_DISSOCIE : MODE_AUCUN),
      m_nResteAvant(nResteAvant),
      m_nPlaceGagnee(m_pclColonne ? nGetReste(clTable) - nResteAvant : 0)
{
}

std::vector<int> CAjusteColonnesAncrees::tabCalcule(std::vector<int> tabLargeurs) const
{
    return tabAjusteColonnesAncrees(*m_pclColonne->pGetTable(), std::move(tabLargeurs), m_nResteAvant);
}

std::vector<int> CAjusteColonnesAncrees::tabCalculeAilleurs(std::vector<int> tabLargeurs) const
{
    const CEChampTableBase& clTable = *m_pclColonne->pGetTable();
    return tabAjusteColonnesAncrees(clTable, std::move(tabLargeurs), nGetReste(clTable) - m_nPlaceGagnee);
}

std::vector<int> CRetailleColonnes::tabCalcule(std::vector<int> tabLargeurs) const
{
    const CEChampTableBase& clTable = *m_pclColonne->pGetTable();
    const bool bVertical = clTable.bSensVertical();
    const stTAILLESTABLE st = stTaillesSelonSens(clTable, clTable.nGetNbColonnes(), bVertical);
    for (int i = 0; i < clTable.nGetNbColonnes(); ++i) {
        CEColonneDeTable& clColonne = *clTable.pGetColonneDeTable(i);
        if (!bVertical) clColonne.GardeLargeurDebout(tabLargeurs[i]);
        tabLargeurs[i] = nLargeurSelonSens(&clColonne, st, bVertical);
    }
    return tabLargeurs;
}

int nGetReste(const CEChampTableBase& clTable)
{
    int cx, cy;
    clTable.bGetTailleContenu(cx, cy);
    return -(clTable.bSensVertical() ? cx : cy);
}

std::vector<int> tabAjusteColonnesAncrees(const CEChampTableBase& clTable, std::vector<int> tabLargeurs,
                                          int nResteAvant)
{
    constexpr int LARGEUR_MIN = 80; // new ones have 100: a border must not bring a scroll bar
    const int nReste = nGetReste(clTable),
              nEcart = std::max(nReste, nResteAvant) < 0 ? 0 : nReste - std::clamp(nReste, 0, std::max(0, nResteAvant));
    return tabPartageLargeur(std::move(tabLargeurs), tabGetTauxColonnes(*clTable.pGetChampVivant()), nEcart, 0,
                             LARGEUR_MIN);
}

// ---- By its frame ---------------------------------------------------------------------------------------------------

CChangeTailleColonne::CChangeTailleColonne(CEColonneDeTable& clColonne, const RECT& rc)
    : CChangeLargeursColonnes(&clColonne)
{
    const RECT rcAvant = clColonne.GetRect();
    const bool bCouchee = clColonne.bSensVertical();
    m_nPres = bCouchee ? rc.left - rcAvant.left : rc.top - rcAvant.top;
    m_nLoin = bCouchee ? rc.right - rcAvant.right : rc.bottom - rcAvant.bottom;
}

std::vector<int> CChangeTailleColonne::tabCalcule(std::vector<int> tabLargeurs) const
{
    int nPres = m_nPres;
    if (const CEColonneDeTable* pclAvant = m_pclColonne->pGetTable()->pGetColonneVisibleAvant(*m_pclColonne)) {
        int& nAvant = tabLargeurs[nGetPosition(*pclAvant)];
        nPres = std::max(nPres, -nAvant);
        nAvant += nPres;
    }
    int& nLargeur = tabLargeurs[nGetPosition(*m_pclColonne)];
    nLargeur = std::max(0, nLargeur + m_nLoin - nPres);
    return tabLargeurs;
}

void CChangeTailleColonne::sGetDescription(CXYString& sTexte) { DecritElement(929, *m_pclColonne, sTexte); }

bool CChangeTailleColonne::bGetParametres(CXYString& sTexte)
{
    sTexte.nFormate(u"%d,%d", m_nPres, m_nLoin);
    return true;
}

bool CChangeTailleColonne::bInitialiseDepuisPilote(IPiloteCommande& clParametres, CDocument*, CView* pclVue)
{
    if (clParametres.nGetNbParametre() != 2) return false;
    if (ePrendColonne(0, pclVue, m_pclColonne) != eCIBLE::PRISE) {
        clParametres.FixeErreur(u"Pas de colonne selectionne");
        return false;
    }
    m_nPres = nBorne(clParametres.nGetParametreEntier(0));
    m_nLoin = nBorne(clParametres.nGetParametreEntier(1));
    return true;
}

CMultiFoncUtilItem* CChangeTailleColonne::pClone(CDocument*, CView*)
{
    auto* pclCopie = new CChangeTailleColonne;
    pclCopie->m_nLargeurVoulue = m_pclColonne ? m_pclColonne->nGetLargeur() : m_nLargeurVoulue;
    return pclCopie;
}

bool CChangeTailleColonne::bRienAFaire(CDocument*, CView*)
{
    m_nLoin = m_nLargeurVoulue - m_pclColonne->nGetLargeur();
    return false;
}

// ---- By its separator -----------------------------------------------------------------------------------------------

std::vector<int> CDeplaceSeparateurColonne::DeplaceSeparateur(std::vector<int> tabLargeurs,
                                                              const CEColonneDeTable& clColonne, int nLargeur,
                                                              bool bCompense)
{
    const CEChampTableBase& clTable = *clColonne.pGetTable();
    const std::size_t nPosition = nGetPosition(clColonne);
    const int nAvant = std::exchange(tabLargeurs[nPosition], std::max(0, nLargeur));
    if (nLargeur >= 0 && bCompense && nPosition + 1 < tabLargeurs.size())
        tabLargeurs[nPosition + 1] = std::max(0, tabLargeurs[nPosition + 1] - (nLargeur - nAvant));
    for (const CEColonneDeTable* pcl = &clColonne; nLargeur < 0 && (pcl = clTable.pGetColonneVisibleAvant(*pcl));) {
        int& nPropre = tabLargeurs[nGetPosition(*pcl)];
        nLargeur += nPropre;
        nPropre = std::max(0, nLargeur);
    }
    return tabLargeurs;
}

std::vector<int> CDeplaceSeparateurColonne::tabCalcule(std::vector<int> tabLargeurs) const
{
    return DeplaceSeparateur(std::move(tabLargeurs), *m_pclColonne, m_nLargeur, m_bCompense);
}

void CDeplaceSeparateurColonne::sGetDescription(CXYString& sTexte) { DecritElement(4233, *m_pclColonne, sTexte); }

bool CDeplaceSeparateurColonne::bGetParametres(CXYString& sTexte)
{
    sTexte.nFormate(u"%d", m_nLargeur); // the mouse takes separators of any table
    sTexte += sSuiteSiAutre(*m_pclColonne->pGetTable()).bEstVide()
                  ? sChaineFormatee(u",%d", nGetPosition(*m_pclColonne))
                  : sChaineFormatee(u",'%s'", sNomPourScript(*m_pclColonne).sGetChaine());
    if (m_bCompense) sTexte += u",1";
    return true;
}

// (width, column[, 1 when the next one makes up for it])
bool CDeplaceSeparateurColonne::bInitialiseDepuisPilote(IPiloteCommande& clParametres, CDocument*, CView* pclVue)
{
    if (clParametres.nGetNbParametre() > 3) return false;
    m_bCompense = clParametres.nGetParametreEntier(2) != 0;
    m_pclColonne = pGetColonnePilote(clParametres, 1, pclVue);
    m_nLargeur = nBorne(clParametres.nGetParametreEntier(0));
    return m_pclColonne;
}

CMultiFoncUtilItem* CDeplaceSeparateurColonne::pClone(CDocument*, CView*)
{
    auto* pclCopie = new CDeplaceSeparateurColonne;
    pclCopie->m_nLargeur = m_nLargeur;
    pclCopie->m_bCompense = m_bCompense;
    return pclCopie;
}
