#pragma once
// What could be better about a window or one of its controls, and how to better it.

#include "platform/windows/types.h"

class CDocFenetre;
class CEBase;
class CObjetFenetre;
class CView;

struct stRegleAmeliorationIHM
{
    // The element is the window's own, and the index -1, for rules about the window. Some findings are about two
    // controls.
    using PFNTESTE = bool (*)(CObjetFenetre& clObjet, CEBase& clElement, int nIndice, CEBase** ppclAutre);
    using PFNVALIDE = bool (*)(CObjetFenetre& clObjet, CEBase& clElement, CEBase* pclAutre);
    using PFNAPPLIQUE = bool (*)(CDocFenetre& clDoc, CView* pclVue, CEBase& clElement);

    int nFamille;
    int nPortee;
    int nAffichage;
    UINT nIdMessage; // about one finding: "%2" is the control, "%3" the other one
    PFNTESTE pfnTeste;
    PFNVALIDE pfnValide; // whether a finding still holds
    PFNAPPLIQUE pfnApplique;
    UINT nIdLibelle; // of the proposal to correct all findings; 0 without one
    DWORD dwOptions;
};
constexpr int PORTEE_ENSEMBLE = 0, PORTEE_CHAMP = 2, PORTEE_FENETRE = 3;
constexpr DWORD REGLE_SAUFMOBILE = 0x1, REGLE_SAUFPROJET = 0x20, REGLE_SAUFINTEGRE = 0x40;

const stRegleAmeliorationIHM* pGetRegleAmeliorationIHM(int nIndice); // null outside the table
const stRegleAmeliorationIHM* pChercheRegleParLibelle(UINT nIdLibelle);
