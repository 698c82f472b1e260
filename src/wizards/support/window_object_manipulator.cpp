#include "wizards/support/window_object_manipulator.h"

#include "objects/internal_window_objects.h"

std::unique_ptr<CObjetKX> CManipObjetFenetre::pCreeObjet(IProjetHote* pclProjet)
{
    return pCreeObjetFenetre(m_nType, this, pclProjet);
}

std::unique_ptr<CObjetFenetre> CManipObjetFenetre::pCreeObjetFenetre(int nType, CManipObjetKX* pclManip,
                                                                     IProjetHote* pclProjet)
{
    // The second number of each kind is that of its files.
    constexpr int GENRES[] = {FENETRE_NORMALE, FENETRE_INTERNE, FENETRE_MODELE, FENETRE_MODELECHAMPS}, PREMIER = 258;
    if (nType >= PREMIER && nType < PREMIER + static_cast<int>(std::size(GENRES))) nType = GENRES[nType - PREMIER];
    switch (nType) {
    case FENETRE_INTERNE:
        return std::make_unique<CObjetFenetreInterne>(pclManip, pclProjet, nType);
    case FENETRE_MODELE:
        return std::make_unique<CObjetFenetreModele>(pclManip, pclProjet, nType);
    case FENETRE_MODELECHAMPS:
        return std::make_unique<CObjetFenetreModeleChamps>(pclManip, pclProjet, nType);
    default:
        return std::make_unique<CObjetFenetre>(pclManip, pclProjet, nType);
    }
}

UINT CManipObjetFenetre::nGetIdMessageEnregistrement(bool bCodeModifie, bool bModifie)
{
    constexpr UINT INTERFACE_ET_CODE = 2526, INTERFACE = 2527, CODE = 2528;
    if (!bModifie) return CODE;
    return bCodeModifie ? INTERFACE_ET_CODE : INTERFACE;
}
