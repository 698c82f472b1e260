// An element that people share through source control: the one who checked it out works on a copy.

#include "objects/files/files_by_path.h"
#include "platform/host/interface/project/source_control.h"

bool CObjetKX::bExtraitReintegre(bool bExtrait, IControleSourceHote& clSource)
{
    m_clErreur.Reinitialise();
    if (m_bNouveau || m_nEtat != (bExtrait ? ETAT_PROJET : ETAT_EXTRAIT)) return false;
    const CXYString sChemin = sGetNomElement();
    CXYString sCopie = sGetCheminFichier();
    m_pclVerrou.reset();
    m_pclFichier->Ferme(); // the file is copied
    const bool bFait =
        bExtrait ? clSource.bExtrait(sChemin, sCopie, m_clErreur) : clSource.bReintegre(sChemin, sCopie, m_clErreur);
    if (bFait) {
        FixeChemin(bExtrait ? sCopie : sChemin);
        m_nEtat = bExtrait ? ETAT_EXTRAIT : ETAT_PROJET;
        m_sCheminPropre = bExtrait ? sChemin : CXYString();
    }
    return bPrendFichier(bFait ? true : m_bDetientEcriture) && bFait;
}

bool CObjetKX::bReintegreFermeture(IControleSourceHote& clSource) { return bExtraitReintegre(false, clSource); }
