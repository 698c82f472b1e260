/*
 * Runs the drag of a separator and shows each step on the real control. bSuit owns the sequence:
 * it measures the start with GetRectSeparateur, passes each new size through nContraint to Montre,
 * and calls FinSuivi to undo the display. The derived classes save what FinSuivi restores in their
 * constructors, so a tracker must be built just before its drag; a change to the control in
 * between would be overwritten. The final size stays in the tracker for the caller.
 */
#include "editing/trackers/separator_trackers.h"

#include "editing/layers/layers.h"
#include "editing/trackers/frame_tracker.h"
#include "editing/trackers/mouse_drag.h"
#include "elements/containers/tables/table_column_element.h"
#include "elements/containers/tables/table_element_base.h"
#include "modifications/common/selected_elements.h"
#include "modifications/tables/column_widths.h"
#include "platform/live/interface/property_ids.h"

#include <algorithm>

// The handles of other controls would stand where those were.
void CSepTrackerBase::PrepareSelection(CWnd* pclCalque) const
{
    auto* pclPoignees = dynamic_cast<CCalquePoignee*>(pclCalque);
    // On another kind of layer the selection is left alone and the drag still goes on.
    if (!pclPoignees) return;
    pclPoignees->RafraichitEtatCommandes();
    pclPoignees->SelectionneElement(&m_clChamp, 0);
}

bool CSepTrackerBase::bSuit(CWnd* pclCalque, POINT pt)
{
    PrepareSelection(pclCalque);
    const RECT rc = GetRectSeparateur();
    const int nDepart = m_nTaille = m_bBordDroit ? rc.nLargeur() : rc.nHauteur();
    const eGLISSE eFin = eSuitSouris(pclCalque, [&](POINT ptSouris) {
        const int nDistance = m_bBordDroit ? ptSouris.x - pt.x : ptSouris.y - pt.y;
        // Back at the start the size is exactly nDepart, without the limits. A start of 10 under a
        // minimum of 14 stays 10 there, while one pixel further gives 14.
        m_nTaille = nDistance ? nContraint(nDepart + nDistance) : nDepart;
        Montre(m_nTaille);
        m_clChamp.AppliquePosition(false);
        return rcGetVisible(m_clChamp);
    });
    // After PERDU nothing more is called on the control, not even FinSuivi.
    if (eFin == eGLISSE::PERDU) return false;
    // Runs after a release and after a cancelled drag alike; m_nTaille isn't touched and still
    // holds the last size shown.
    FinSuivi();
    m_clChamp.AppliquePosition(false);
    return eFin == eGLISSE::LACHE && m_nTaille != nDepart;
}

// ---- Columns --------------------------------------------------------------------------------------------------------

CSepColTracker::CSepColTracker(CEColonneDeTable& clColonne)
    : CSepTrackerBase(*clColonne.pGetTable(), clColonne.bSensVertical()),
      m_clColonne(clColonne),
      m_tabLargeurs(tabGetLargeursColonnes(*clColonne.pGetTable()))
{
}

RECT CSepColTracker::GetRectSeparateur() const { return m_clColonne.GetRect(); }

// The widths must be in the order of tabGetColonnes, with one for each column, as the index isn't
// checked.
void CSepColTracker::MontreLargeurs(const std::vector<int>& tabLargeurs) const
{
    int i = 0;
    for (CEColonneDeTable* pcl : m_clColonne.pGetTable()->tabGetColonnes())
        pcl->bEcritPropBase(PROP_LARGEURINITIALE, CAny(tabLargeurs[i++]));
}

void CSepColTracker::Montre(int nTaille)
{
    // Read at each step, so pressing or releasing a key during the drag changes the next display,
    // and the last state is what bCompense reports.
    m_bCompense = dwGetTouchesSuivi() & (SUIVI_MAJ | SUIVI_ALT);
    // Each step starts from the widths saved at construction, not from those on show, so steps
    // don't accumulate.
    MontreLargeurs(CDeplaceSeparateurColonne::DeplaceSeparateur(m_tabLargeurs, m_clColonne, nTaille, m_bCompense));
}

void CSepColTracker::FinSuivi() { MontreLargeurs(m_tabLargeurs); }

// ---- Rows -----------------------------------------------------------------------------------------------------------

CSepLigneTracker::CSepLigneTracker(CEChampTableBase& clTable)
    : CSepTrackerBase(clTable, !clTable.bSensVertical()),
      m_clTable(clTable),
      m_clAvant(clTable.LitPropValeur(PROP_ATTHAUTEURLIGNESANSMARGE))
{
}

RECT CSepLigneTracker::GetRectSeparateur() const { return m_clTable.GetRectCorps(); }
// A row of 20 dragged up by 30 would come to -10 and is held at 1.
int CSepLigneTracker::nContraint(int nTaille) const { return std::max(1, nTaille); }
void CSepLigneTracker::Montre(int nTaille) { m_clTable.FixeHauteurLigneTotale(nTaille, false); }
void CSepLigneTracker::FinSuivi() { m_clTable.bEcritPropBase(PROP_ATTHAUTEURLIGNESANSMARGE, m_clAvant); }

// ---- Titles ---------------------------------------------------------------------------------------------------------

CSepTitreTableTracker::CSepTitreTableTracker(CEChampTableBase& clTable)
    : CSepTrackerBase(clTable, !clTable.bSensVertical()), m_clTable(clTable), m_nAvant(clTable.nGetHauteurTitre())
{
}

RECT CSepTitreTableTracker::GetRectSeparateur() const { return m_clTable.CalculeRectTitres(); }

int CSepTitreTableTracker::nContraint(int nTaille) const
{
    // The lower limit is applied last and wins: with a maximum of 60, 80 gives 60 and -5 gives 1,
    // and a maximum of 0 still gives 1.
    return std::max(1, std::min(nTaille, m_clTable.nGetHauteurTitreMax()));
}

void CSepTitreTableTracker::Montre(int nTaille)
{
    // The dragged size is that of the whole band, so it is converted first. FinSuivi needs no
    // conversion, as m_nAvant was read as a title height.
    m_clTable.FixeHauteurTitre(m_clTable.nHauteurTitreDepuisBandeau(nTaille));
}

void CSepTitreTableTracker::FinSuivi() { m_clTable.FixeHauteurTitre(m_nAvant); }

// ---- Days of a Gantt chart ------------------------------------------------------------------------------------------

CSepJourGanttTableTracker::CSepJourGanttTableTracker(CEColonneDeTable& clColonne)
    : CSepTrackerBase(*clColonne.pGetTable(), true),
      m_clColonne(clColonne),
      m_clAvant(clColonne.LitPropValeur(PROP_ATTDIMZONEJOURSMIN))
{
}

RECT CSepJourGanttTableTracker::GetRectSeparateur() const
{
    RECT rc;
    m_clColonne.bGetRectJour(rc);
    return rc;
}

int CSepJourGanttTableTracker::nContraint(int nTaille) const
{
    constexpr int MINIMUM = 14;
    // Here the upper limit wins. In a column of 100, 5 gives 14 and 150 gives 99; in a column of
    // 10 the result is 9, below MINIMUM.
    return std::min(std::max(nTaille, MINIMUM), m_clColonne.nGetLargeur() - 1);
}

void CSepJourGanttTableTracker::Montre(int nTaille) { m_clColonne.bEcritProp(PROP_ATTDIMZONEJOURSMIN, nTaille); }
// Restores the property as it was read, not the width measured at the press, so a setting that
// differs from what is drawn survives the drag.
void CSepJourGanttTableTracker::FinSuivi() { m_clColonne.bEcritProp(PROP_ATTDIMZONEJOURSMIN, m_clAvant); }
