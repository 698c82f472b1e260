// A window's copy for another device, from the project's file to a new one.

#include "base/files/file_system_operations.h"
#include "conversion/copies/copy_engine.h"
#include "conversion/engine/window_engine.h"
#include "module/interface/window_editor.h"
#include "objects/window/window_object.h"

eCONVERSION CMutageneFen::Convertit(const stDEMANDECONVERSION& stDemande, stBILANCONVERSION& stBilan)
{
    const int nGenre = static_cast<int>(stDemande.stSource.dwType);
    stCOPIECONTENEUR stCopie;
    if (!pCopieConteneur(stCopie, stDemande.stSource)) return eCONVERSION::SourceIllisible;
    stORIGINECONTENEUR stOrigine;
    CopieNomValeurConteneur(*stCopie.clConteneur, stOrigine);
    const CTReference<IMutConteneur> clCible = pCreeConteneurNouveau(
        {.pszNom = stDemande.sNom, .dwType = stDemande.stSource.dwType, .pclProjet = stDemande.stSource.pclProjet},
        stOrigine);
    if (!clCible) return eCONVERSION::CopieImpossible;
    CObjetFenetre& clObjet = *clCible->pGetObjetFenetre();
    if (IPlateforme* pclPlateforme = stDemande.pclPlateforme) {
        clObjet.FixePlateforme(CTReference<IPlateforme>(pclPlateforme));
        if (pclPlateforme->nGetCode() != PLATEFORME_BUREAU && pclPlateforme->GetTaille().cx > 0)
            clObjet.pGetFenetre()->ModifieTaille(pclPlateforme->GetTaille(), false);
    }

    CMoteurConversion(*this, m_clGenres.clGetEditeur(nGenre), *stCopie.clConteneur, *clCible, stDemande, stBilan)
        .Convertit();
    clObjet.FinaliseNouvelleFenetre();
    stBilan.tabFichiers.push_back(stDemande.sChemin.sGetChaine());
    if (_CXErrorModule355 clErreur; clObjet.bEcritFichier(stDemande.sChemin, nullptr, &clErreur))
        return eCONVERSION::Faite;
    clObjet.bFermeFichier();
    for (const std::u16string& s : stBilan.tabFichiers) bSupprimeFichier(s.c_str(), nullptr);
    stBilan.tabFichiers.clear();
    return eCONVERSION::EcritureImpossible;
}
