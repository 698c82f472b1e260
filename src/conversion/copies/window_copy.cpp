// A window's copy for another device, from the project's file to a new one.

#include "base/errors/error_records.h"
#include "base/files/file_system_operations.h"
#include "conversion/copies/copy_engine.h"
#include "conversion/copies/screen_layout.h"
#include "conversion/engine/window_engine.h"
#include "module/interface/window_editor.h"
#include "objects/platforms/platform_rules.h"
#include "objects/window/window_object.h"
#include "objects/window/window_object_manipulator.h"

#include <ctime>

namespace {
// Whether both devices have the same controls: then the copy is the window itself, with all that only this editor knows
// of it.
bool bMemesChamps(const CObjetFenetre& clSource, IPlateforme* pclPlateforme)
{
    constexpr unsigned REDUITES = REGLES_MONTRE | REGLES_WIDGETIOS;
    const auto clVers = pCreeFenPlateforme(pclPlateforme);
    const CFenPlateformeBase* pclDe = clSource.pGetFenetre()->pGetPlateforme();
    if (!clVers || !pclDe) return !clVers || !clVers->bEstMobile();
    return clVers->nGetCodePlateforme() == pclDe->nGetCodePlateforme() ||
           (clVers->nGetCodeBranche() == pclDe->nGetCodeBranche() && !clVers->bParmi(REDUITES) &&
            !pclDe->bParmi(REDUITES));
}
} // namespace

CTReference<IMutConteneur> CMutageneFen::pCopieEntiere(const stDEMANDECONVERSION& stDemande, IMutConteneur& clSource)
{
    CObjetFenetre& clObjet = *clSource.pGetObjetFenetre();
    const auto clCopie =
        m_clGenres.pGetManip(static_cast<int>(stDemande.stSource.dwType))->pCopieObjet(stDemande.sNom, clObjet);
    const auto clCible = pGetConteneurObjet(static_cast<CObjetFenetre*>(clCopie.pclGet()));
    if (!clCible) return nullptr;
    CObjetFenetre& clFenetre = *clCible->pGetObjetFenetre();
    clFenetre.NouvelleIdentite(nullptr, true);
    if (stDemande.pclPlateforme) SuitAppareil(clFenetre, *stDemande.pclPlateforme);
    return clCible;
}

CTReference<IMutConteneur> CMutageneFen::pRefait(const stDEMANDECONVERSION& stDemande, stBILANCONVERSION& stBilan)
{
    stCOPIECONTENEUR stCopie;
    if (!pCopieConteneur(stCopie, stDemande.stSource)) return nullptr;
    const CTReference<IMutConteneur> clCible = pCreeConteneurNouveau(
        {.pszNom = stDemande.sNom, .dwType = stDemande.stSource.dwType, .pclProjet = stDemande.stSource.pclProjet}, {});
    if (!clCible) return nullptr;
    CObjetFenetre& clObjet = *clCible->pGetObjetFenetre();
    if (stDemande.pclPlateforme) clObjet.FixePlateforme(CTReference<IPlateforme>(stDemande.pclPlateforme));
    IEditeurFenetre& clFenetres = m_clGenres.clGetEditeur(static_cast<int>(stDemande.stSource.dwType));
    CMoteurConversion(*this, clFenetres, *stCopie.clConteneur, *clCible, stDemande, stBilan).Convertit();
    clObjet.FinaliseNouvelleFenetre();
    return clCible;
}

eCONVERSION CMutageneFen::Convertit(const stDEMANDECONVERSION& stDemande, stBILANCONVERSION& stBilan)
{
    const CTReference<IMutConteneur> clSource = pOuvreConteneur(stDemande.stSource);
    if (!clSource) return eCONVERSION::SourceIllisible;
    const CTReference<IMutConteneur> clCible = bMemesChamps(*clSource->pGetObjetFenetre(), stDemande.pclPlateforme)
                                                   ? pCopieEntiere(stDemande, *clSource)
                                                   : pRefait(stDemande, stBilan);
    if (!clCible) return eCONVERSION::CopieImpossible;
    CObjetFenetre& clObjet = *clCible->pGetObjetFenetre();
    clObjet.stGetTampon() = {stDemande.stSource.pszNom, stDemande.stSource.dwType, std::time(nullptr)};
    stBilan.tabFichiers.push_back(stDemande.sChemin.sGetChaine());
    if (_CXErrorModule355 clErreur; clObjet.bEcritFichier(stDemande.sChemin, nullptr, &clErreur))
        return eCONVERSION::Faite;
    clObjet.bFermeFichier();
    for (const std::u16string& s : stBilan.tabFichiers) bSupprimeFichier(s.c_str(), nullptr);
    stBilan.tabFichiers.clear();
    return eCONVERSION::EcritureImpossible;
}
