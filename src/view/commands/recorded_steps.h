/*
 * Functions of one common signature, so that a caller can choose one by the recorded name and call
 * them all alike. clDoc receives the change, clCommande holds the parameters, and pclVue gives the
 * selection where a step works on it. True means that the document has carried out the step;
 * false, that it was refused or did not succeed.
 */
#pragma once
// Steps that macros record under names of their own, beside the changes that the automation can make by name.

class CDocUndoRedo;
class CView;
class IPiloteCommande;

// In windows
bool bJoueTailleFenetreGabarit(CDocUndoRedo& clDoc, IPiloteCommande& clCommande, CView* pclVue);
bool bJoueInfoBaseGabarit(CDocUndoRedo& clDoc, IPiloteCommande& clCommande, CView* pclVue);
// Needs a window view, even when the zone is given by its number.
bool bJoueTailleZone(CDocUndoRedo& clDoc, IPiloteCommande& clCommande, CView* pclVue);
bool bJoueColleContenu(CDocUndoRedo& clDoc, IPiloteCommande& clCommande, CView* pclVue);
bool bJoueCopiePartielleStyle(CDocUndoRedo& clDoc, IPiloteCommande& clCommande, CView* pclVue);
bool bJoueTailleRupture(CDocUndoRedo& clDoc, IPiloteCommande& clCommande, CView* pclVue);
bool bJoueCreeGuide(CDocUndoRedo& clDoc, IPiloteCommande& clCommande, CView* pclVue);
bool bJoueSupprimeGuide(CDocUndoRedo& clDoc, IPiloteCommande& clCommande, CView* pclVue);
bool bJoueMarges(CDocUndoRedo& clDoc, IPiloteCommande& clCommande, CView* pclVue);
bool bJoueTailleLigne(CDocUndoRedo& clDoc, IPiloteCommande& clCommande, CView* pclVue);
bool bJoueVoletPanneau(CDocUndoRedo& clDoc, IPiloteCommande& clCommande, CView* pclVue);
bool bJoueProprieteEuro(CDocUndoRedo& clDoc, IPiloteCommande& clCommande, CView* pclVue);

// In style sheets
bool bJoueAjouteStyle(CDocUndoRedo& clDoc, IPiloteCommande& clCommande, CView* pclVue);
bool bJoueColleStyles(CDocUndoRedo& clDoc, IPiloteCommande& clCommande, CView* pclVue);
// Reads no parameters, nor does bJoueCopieStyles: what is selected in pclVue decides.
bool bJoueSupprimeStyles(CDocUndoRedo& clDoc, IPiloteCommande& clCommande, CView* pclVue);
bool bJoueCopieStyles(CDocUndoRedo& clDoc, IPiloteCommande& clCommande, CView* pclVue);
bool bJoueInfoFeuille(CDocUndoRedo& clDoc, IPiloteCommande& clCommande, CView* pclVue);
