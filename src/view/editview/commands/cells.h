#pragma once
// Commands of the window view on the cells of a layout, the tabs of dockable panels, and drawers.

class CCmdUI;
class CVueFenetre;

// The cell is the one that the context menu was opened on.
void OnInsererCellule(CVueFenetre& clVue); // before the selected cell; without one, as the last
void OnSupprimerCellule(CVueFenetre& clVue);
void OnCelluleVersDebut(CVueFenetre& clVue);
void OnCelluleVersFin(CVueFenetre& clVue);
void OnUpdateInsererCellule(CVueFenetre& clVue, CCmdUI& clEtat);
void OnUpdateSupprimerCellule(CVueFenetre& clVue, CCmdUI& clEtat);

void OnVoletPanneauVersDebut(CVueFenetre& clVue);
void OnVoletPanneauVersFin(CVueFenetre& clVue);

// Of the four commands that move a part, a menu keeps the two that go the way in which the parts stand.
void OnUpdateDeplaceCellule(CVueFenetre& clVue, CCmdUI& clEtat, bool bVertical, bool bVersFin);
void OnUpdateDeplaceVoletPanneauDockable(CVueFenetre& clVue, CCmdUI& clEtat, bool bVertical, bool bVersFin);
template <auto pfnEtat, bool bVertical, bool bVersFin>
void SiDeplacable(CVueFenetre& clVue, CCmdUI& clEtat)
{
    pfnEtat(clVue, clEtat, bVertical, bVersFin);
}

void BasculeTiroir(CVueFenetre& clVue); // the first one that is selected
