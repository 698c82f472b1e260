#pragma once
// Asks feature filters on behalf of a dialog, and marks the controls that stand for something which targets lack.

#include "base/text/shared_text.h"
#include "features/filters/feature_filters.h"

class CEBaseCommun;
class CObjetFenetre;

// ---- Questions. The window and the element may be null.

stFFReponse stFiltreFoncPourElement(IFilterFoncEd& clFiltre, int nFonctionnalite, CObjetFenetre* pclObjet,
                                    CEBaseCommun* pclElement);
// With the filter of the window, or of the element's window; available without one.
stFFReponse stFiltreFoncGlobal(int nFonctionnalite, CObjetFenetre* pclObjet, CEBaseCommun* pclElement);
stFFReponse stFiltreValeurFoncPourElement(IFilterFoncEd& clFiltre, int nGenre, const CAny& clValeur,
                                          CObjetFenetre* pclObjet, CEBaseCommun* pclElement);
// Available when no target has the control at all: that is said of the control, not of each property.
stFFReponse stFiltrePropChamp(IFilterFoncEd& clFiltre, int nPropriete, int nType, CObjetFenetre* pclObjet);
// Whether some target only has some of the property's values. False without a filter.
bool bFiltreAccepteFonc(IFilterFoncEd* pclFiltre, int nType, int nPropriete, IFFContextGen* pclContexte);

// ---- Marks on the controls of the running dialog. They answer which one was set; answers combine as bits.

constexpr int MARQUE_AUCUNE = 0, MARQUE_INDISPONIBLE = 1, MARQUE_PARTIELLE = 2;
int nAppliqueEtatFiltre(const char16_t* pszChamp, const stFFReponse& stReponse);            // the control may be absent
int nColoreLigneFiltre(const stFFReponse& stReponse, const char16_t* pszChamp, int nLigne); // the caption of an option
// The background of a row, and with bTexte its text in a list.
int nColoreChampFiltre(const stFFReponse& stReponse, const char16_t* pszChamp, int nLigne, bool bTexte);
// Lists the targets in the tip of the control, or of a row above 0.
void MetAJourInfoFiltre(DWORD dwCibles, const char16_t* pszChamp, int nLigne);
CXYString sNomsCibles(DWORD dwCibles); // a line for each
