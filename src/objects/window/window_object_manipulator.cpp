/*
 * Turns a window type into the object class that stands for it, chooses the id of a save message,
 * and duplicates windows. pCreeObjet hands its own type and itself to the static factory, which
 * can also be called without a manipulator. Copying goes through the source's own manipulator,
 * then gives the copy's live window the source's path.
 */
#include "objects/window/window_object_manipulator.h"

#include "elements/window/window_element.h"
#include "module/services/window_kinds.h"
#include "objects/window/internal_window_objects.h"
#include "platform/live/interface/live_window.h"

std::unique_ptr<CObjetKX> CManipObjetFenetre::pCreeObjet(IProjetHote* pclProjet)
{
    return pCreeObjetFenetre(m_nType, this, pclProjet);
}

std::unique_ptr<CObjetFenetre> CManipObjetFenetre::pCreeObjetFenetre(int nType, CManipObjetKX* pclManip,
                                                                     IProjetHote* pclProjet)
{
    // A type that nGenreDeType knows is replaced by the one in its table row, and the object
    // receives that replacement; an unknown type stays as it is and falls to the default case.
    if (const int nGenre = nGenreDeType(nType); nGenre >= 0) nType = g_tabGenreFenetre[nGenre].nType;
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
    // bCodeModifie counts only once bModifie is set: (true, false) gives 2528, (true, true) 2526.
    if (!bModifie) return CODE;
    return bCodeModifie ? INTERFACE_ET_CODE : INTERFACE;
}

CTReference<CObjetFenetre> CManipObjetFenetre::pCopieFenetre(CObjetFenetre& clSource, const char16_t* pszNom)
{
    CManipObjetKX* pclManip = clSource.pGetManip();
    const CTReference<CObjetFenetre> clCopie(
        pclManip ? static_cast<CObjetFenetre*>(pclManip->pCopieObjet(pszNom, clSource).pclGet()) : nullptr);
    const IFenetreVivante* pclDe = clSource.pGetFenetre()->pGetFenetreVivante();
    IFenetreVivante* pclVers = clCopie ? clCopie->pGetFenetre()->pGetFenetreVivante() : nullptr;
    if (pclDe && pclVers) pclVers->FixeChemin(pclDe->sGetChemin());
    return clCopie;
}
