// Saving an element: everything goes to a file beside, which takes the place of the old one when it is whole.

#include "base/files/file_system_operations.h"
#include "base/files/memory_streams.h"
#include "objects/files/files_by_path.h"
#include "objects/files/object_files.h"
#include "objects/project/object_manipulator.h"

namespace {
LONGLONG llSecondes1970()
{
    constexpr LONGLONG llPAR_SECONDE = 10'000'000, llDEPUIS_1601 = 11'644'473'600;
    SYSTEMTIME st;
    FILETIME ft;
    GetSystemTime(&st);
    SystemTimeToFileTime(&st, &ft);
    return (LONGLONG{ft.dwHighDateTime} << 32 | ft.dwLowDateTime) / llPAR_SECONDE - llDEPUIS_1601;
}
} // namespace

struct CObjetKX::stSAUVEGARDE
{
    CXYString sChemin;
    IXStream* pclFlux = nullptr; // in place of the path
    bool bCopie = false;         // the element keeps its own file
    bool bTelQuel = false;       // nothing but the description is new
    bool bProvisoire = false;    // beside the last save
    stENTETEVERSION stVersion;
    CEcritureObjetKX clCible;
    std::unique_ptr<CFichierObjetKX> pclFichier;
    bool bEcrite = false;
    int nOption = 0;
};

// ---- Ways to save --------------------------------------------------------------------------------------------

bool CObjetKX::bEcritFichier(const char16_t* pszChemin, CManipObjetKX*, CXError* pclErreur, int nMode)
{
    stSAUVEGARDE st;
    st.sChemin = pszChemin;
    if (st.sChemin.bEstVide()) {
        if (m_nEtat == ETAT_JAMAIS_ECRIT) return true;
        st.sChemin = sGetCheminFichier();
        if (st.sChemin.bEstVide()) return false; // there is no file yet
    }
    st.nOption = nMode;
    return bEcrit(st, pclErreur);
}

bool CObjetKX::bEcritProvisoire(CXError* pclErreur)
{
    if (!nPrendFichierEcriture()) return false;
    stSAUVEGARDE st;
    st.sChemin = sGetCheminFichier();
    st.bProvisoire = true;
    st.stVersion.nGenre = SAUVEGARDE_AUTOMATIQUE;
    return bEcrit(st, pclErreur);
}

bool CObjetKX::bEcritCopie(const char16_t* pszChemin, CXError* pclErreur)
{
    stSAUVEGARDE st;
    st.sChemin = pszChemin;
    st.bCopie = true;
    return bEcrit(st, pclErreur);
}

bool CObjetKX::bEcritDansFlux(IXStream& clFlux)
{
    stSAUVEGARDE st;
    st.pclFlux = &clFlux;
    st.bCopie = true;
    return bEcrit(st, nullptr);
}

bool CObjetKX::bEcritCommentaire(const CXYString& sCommentaire)
{
    stSAUVEGARDE st;
    st.sChemin = sGetCheminFichier();
    st.bTelQuel = true;
    st.stVersion = {SAUVEGARDE_COMMENTEE, 0, sCommentaire};
    return bEcrit(st, nullptr);
}

// ---- The steps -----------------------------------------------------------------------------------------------

bool CObjetKX::bEcrit(stSAUVEGARDE& st, CXError* pclErreur)
{
    std::unique_lock<std::recursive_mutex> clVerrou;
    if (m_pclManip) clVerrou = std::unique_lock(m_pclManip->m_clVerrou);
    m_clErreur.Reinitialise();
    st.stVersion.llDate = llSecondes1970();
    const CXYString sAvant = sGetCheminFichier();
    // A version that the user keeps stays as it is, also when the versions that followed it were deleted.
    const bool bGardee = m_nGenreSauvegarde == SAUVEGARDE_COMMENTEE && !m_nVersionOuverte;
    if (bGardee && !st.bCopie && !st.bTelQuel && !m_bNouveau && bMemeChemin(st.sChemin, sAvant))
        bAjouteVersion(SAUVEGARDE_UTILISATEUR);

    // The parts that were never read come out of the old file.
    const bool bRouvert = m_pclFichier && !m_pclFichier->bEstOuvert() && m_pclFichier->bReouvre(GENERIC_READ);
    bool bReussi = bPrepare(st) && bEcritParties(st);
    if (bReussi && !st.pclFlux) bReussi = bRemplaceFichier(std::move(st.pclFichier), st.bCopie);
    if (bReussi && !st.bCopie && !st.bTelQuel && !st.bProvisoire) {
        OublieChangements();
        if (std::exchange(m_bVersionProvisoire, false)) RetireVersionRemplacee(sAvant);
    }
    if (bRouvert && (!bReussi || st.bCopie)) m_pclFichier->Ferme();
    if (!bReussi && pclErreur) *pclErreur = m_clErreur;
    return bReussi;
}

bool CObjetKX::bPrepare(stSAUVEGARDE& st)
{
    if (m_pclFichier && !m_pclFichier->bEstOuvert() && bFichierExiste(m_pclFichier->sGetChemin()))
        return bErreur(m_pclFichier->clGetErreur());
    // Only the binary form has versions.
    const bool bBinaire = st.bCopie || st.bTelQuel || (st.bProvisoire && m_nFormeLue != FORME_TEXTE);
    st.clCible.Initialise(bBinaire ? FORME_BINAIRE : eGetForme(*this), *this);
    st.pclFichier = std::make_unique<CFichierObjetKX>(*this);
    const bool bPropre = !st.bCopie && m_nFormeLue != FORME_TEXTE && bMemeChemin(st.sChemin, sGetCheminFichier());
    const bool bCree = st.pclFlux                              ? st.pclFichier->bCreeFlux(*st.pclFlux)
                       : st.clCible.nGetForme() == FORME_TEXTE ? st.pclFichier->bCreeTexte(st.sChemin)
                                                               : st.pclFichier->bCree(st.sChemin, bPropre);
    return bCree || bErreur(st.pclFichier->clGetErreur());
}

bool CObjetKX::bEcritParties(stSAUVEGARDE& st)
{
    struct stENCOURS // the last steps of bSauve find the save here
    {
        stENCOURS(stSAUVEGARDE*& pst, stSAUVEGARDE& st) : pstCourante(pst), pstAvant(std::exchange(pst, &st)) {}
        ~stENCOURS() { pstCourante = pstAvant; }
        stSAUVEGARDE*& pstCourante;
        stSAUVEGARDE* pstAvant;
    };
    const stENCOURS stEnCours(m_pstSauvegarde, st);
    CEcritureObjetKX& clCible = st.clCible;
    const bool bSauvee = st.bTelQuel ? bEcritFichier(clCible, 0) && bRecopieApercu(st) : bSauve(clCible, st.nOption);
    if (bSauvee && st.bEcrite) return true;
    bErreur(clCible.pGetPartieMemoire()->clGetErreur());
    return bErreur(*st.pclFichier->pGetEltProjetFile()->pGetErreur());
}

// The element's file must be closed while another one takes its place; then the element goes on with that.
bool CObjetKX::bRemplaceFichier(std::unique_ptr<CFichierObjetKX> pclNouveau, bool bCopie)
{
    const bool bOuvertIci = m_pclFichier && bMemeChemin(m_pclFichier->sGetChemin(), pclNouveau->sGetChemin());
    const bool bEcriture = m_bDetientEcriture;
    if (bOuvertIci) m_pclFichier->Ferme();
    const bool bEnPlace = pclNouveau->bMetEnPlace() || bErreur(pclNouveau->clGetErreur());
    if (bEnPlace && !bCopie) {
        pclNouveau->clGetMagasin().PrendMemoire(pGetMagasinParties());
        m_bNouveau = false;
        AdopteFichier(std::move(pclNouveau), bEcriture || !bOuvertIci); // a file of its own can be changed
    } else if (bOuvertIci) {
        pclNouveau.reset();
        m_pclFichier->bReouvre(bEcriture && !m_bNouveau ? GENERIC_READ | GENERIC_WRITE : GENERIC_READ);
    }
    return bEnPlace;
}

void CObjetKX::OublieChangements()
{
    m_pclFichier->clGetMagasin().Vide();
    m_pclFichier->ChargePourEcrire();
    m_sCheminEnAttente.Vide();
    m_nVersionOuverte = 0;
    m_nGenreSauvegarde = SAUVEGARDE_UTILISATEUR;
    m_bModifie = false;
    if (m_clCode) m_clCode->FixeModifie(false);
}

// ---- The last steps of bSauve --------------------------------------------------------------------------------

bool CObjetKX::bFinitSauvegarde(CEcritureObjetKX& clCible)
{
    CEltProjetFilePartieMemoire& clParties = *clCible.pGetPartieMemoire();
    CKXBuffer clNommees;
    EcritPartiesNommees(clNommees);
    clParties.EcritPartie(PARTIE_NOMMEES, clNommees);

    // Code that nobody changed stays as it is stored, unless the element has another name now: its nodes begin with
    // that.
    std::vector<int> tabNumeros;
    const bool bAutreNom = !m_sNomLecture.bEstVide() && !(m_sNomLecture == m_sNom);
    if (bAutreNom) pGetObjetCode();
    if (m_clCode &&
        (bAutreNom || m_clCode->dwGetIndicateurs() & CODE_MODIFIE || !clParties.GetNumeros(PARTIE_CODE, tabNumeros)))
    {
        CKXBuffer clCode;
        m_clCode->Ecrit(clCode);
        clParties.EcritPartie(PARTIE_CODE, clCode);
    }

    clParties.EcritPartie(PARTIE_DEPENDANCES, CKXBuffer());
    for (int i = 0;; ++i) {
        CKXBuffer clDependances;
        int nLangue = 0;
        if (!bEcritDependances(i, clDependances, nLangue, nullptr)) return true;
        clParties.EcritPartie(PARTIE_DEPENDANCES, clDependances, i == 0, nLangue);
    }
}

bool CObjetKX::bEcritFichier(CEcritureObjetKX& clCible, int)
{
    if (!m_pstSauvegarde) return false;
    CEnteteObjetKX clEntete;
    clEntete.m_sNom = m_sNom;
    clEntete.m_sDescription = m_sDescription;
    clEntete.m_bCodeIntegre = m_bCodeIntegre;
    clEntete.m_stVersion = m_pstSauvegarde->stVersion;
    return m_pstSauvegarde->bEcrite = clCible.bSauve(*m_pstSauvegarde->pclFichier, clEntete);
}

bool CObjetKX::EcritApercu(int, HGLOBAL hBitmap)
{
    if (!m_pstSauvegarde || !hBitmap) return false;
    CKXBuffer clImage;
    const bool bImage = bEcritBMP(clImage, GlobalLock(hBitmap), GlobalSize(hBitmap));
    GlobalUnlock(hBitmap);
    return bImage && bEcritApercu(*m_pstSauvegarde->pclFichier->pGetEltProjetFile(), clImage);
}

bool CObjetKX::bRecopieApercu(stSAUVEGARDE& st)
{
    CKXBuffer clImage;
    CEltProjetFileEditeur* pclAncien = m_pclFichier->pGetEltProjetFile();
    if (pclAncien->nChercheEntree(pszENTREE_APERCU) < 0) return true;
    return pclAncien->bLitEntreeParNom(pszENTREE_APERCU, clImage) &&
           bEcritApercu(*st.pclFichier->pGetEltProjetFile(), clImage);
}
