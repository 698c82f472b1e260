// A window and its file: a description of the live window in each language, and the editing part.

#include "base/buffers/buffer_variants.h"
#include "base/errors/error_records.h"
#include "base/text/language_catalogue_numbers.h"
#include "elements/base/window_element.h"
#include "module/editor_options.h"
#include "objects/element_factory.h"
#include "objects/object_files.h"
#include "objects/window_object.h"
#include "platform/live/interface/fenetre_vivante.h"
#include "platform/windows/kernel.h"
#include "platform/windows/user.h"
#include "templates/window_rad_information.h"

namespace {
constexpr UINT MSG_EXECUTION = 2520, MSG_CONSTRUCTION = 2521, MSG_EDITION = 2522, MSG_INCONNUE = 2523;
constexpr int COMPRESSION = 1;

// Returns false in each case, so that a caller can report and fail in one statement. The message
// is added to what clErreur holds, so the cause has to be copied in first.
bool bEchec(CXError& clErreur, UINT nMessage)
{
    clErreur.nFixeErreur(ERREUR_NON_FATALE);
    clErreur.AjouteMessageRes(gstErrorDef, nMessage);
    return false;
}
} // namespace

// ---- Elements around the live window -------------------------------------------------------------------------

bool CObjetFenetre::bConstruitPartieEdition(int nMode, WORD)
{
    // The elements are built anew from the live window, so what the table held is dropped first.
    VideTable();
    if (!m_pclFenetre->bConstruitArbre(CreeEChampSelonType)) return false;
    for (int i = 0; i < m_pclFenetre->nGetNbEnfants(); ++i)
        PrepareElementEdition(m_pclFenetre->pGetEnfantBase(i), nMode);
    ConstruitMenus(nMode);
    if (IValeursAgencements* pcl = m_pclFenetre->pGetValeursAgencements()) pcl->bReconstruit();
    return true;
}

// ---- Loading -------------------------------------------------------------------------------------------------

void CObjetFenetre::ErreurExecution(CXError& clErreur, const CXError& clLevee)
{
    clErreur.Copie(clLevee);
    clErreur.AjouteLigneDebug(u"##(CObjetFenetre)-Exception de la dll OBJ##");
}

int CObjetFenetre::nCharge(int, CXError& clErreur, bool)
{
    m_bExecutionSeule = false;
    // Refused before anything is cleared, so the present content stays and clErreur isn't touched.
    if (pGetProjet() && !pGetObjetCode()) return CHARGE_ECHEC;
    clErreur.nFixeErreur(ERREUR_AUCUNE);
    int nResultat = CHARGE_ECHEC;
    try {
        Vide();
        CreeElementFenetre();
        m_pclGabaritInfo = std::make_unique<CGabaritInfo>(m_pclFenetre.get());
        nResultat = nChargeObjetBinaire(clErreur);
        if (nResultat == CHARGE_OK) {
            m_bSupportIndice = true;
            m_bSupportIndice = bContientSupportIndice();
            pReporteLibelleTitre(nullptr);
            MigreApresLecture();
        }
    } catch (const std::exception&) {
        bEchec(clErreur, MSG_INCONNUE);
        nResultat = CHARGE_ECHEC;
    }
    // A partly loaded window is kept. A full failure empties it, also when an exception was the
    // reason.
    if (nResultat == CHARGE_ECHEC) Vide();
    return nResultat;
}

int CObjetFenetre::nChargeObjetBinaire(CXError& clErreur)
{
    std::vector<int> tabLangues;
    pGetMagasinParties().GetNumeros(PARTIE_EXECUTION, tabLangues);
    // Taken before the default language is pushed: without any numbered part, the part is read
    // under nPREMIERE, while its layout is added for the default language.
    const int nPremiere = tabLangues.empty() ? CEltProjetFilePartieMemoire::nPREMIERE : tabLangues.front();
    if (tabLangues.empty()) tabLangues.push_back(nGetLangueDefaut());
    // The layouts come before the parts because nChargePartieExecution takes its code page from
    // the current layout.
    for (const int nLangue : tabLangues) m_pclFenetre->AjouteAgencement(nLangue, false);

    if (nChargePartieExecution(nPremiere, clErreur) != CHARGE_OK) return CHARGE_ECHEC;
    const int nResultat = nChargeEdition(clErreur);
    if (nResultat != CHARGE_OK) return nResultat;
    LieChampsTableau();
    // Index 0 is in the live window already, so with the languages 5 and 3 the loop loads just 3.
    // The first language that fails ends it: those behind it are not loaded, but the window is
    // kept as partly loaded.
    for (std::size_t i = 1; i < tabLangues.size(); ++i) {
        OnStack<CKXBuffer> clPartie;
        if (!pGetMagasinParties().bLitPartie(PARTIE_EXECUTION, tabLangues[i], clPartie))
            clErreur.Copie(pGetMagasinParties().clGetErreur());
        else if (bChargeLangueBuffer(clPartie, tabLangues[i]))
            continue;
        else
            clErreur.Copie(clGetErreur());
        bEchec(clErreur, MSG_EXECUTION);
        return CHARGE_PARTIELLE;
    }
    return CHARGE_OK;
}

int CObjetFenetre::nChargePartieExecution(int nLangue, CXError& clErreur)
{
    IFenetreVivante* pclVivante = m_pclFenetre->pGetFenetreVivante();
    OnStack<CKXBuffer> clPartie;
    if (!pclVivante || !pGetMagasinParties().bLitPartie(PARTIE_EXECUTION, nLangue, clPartie)) {
        clErreur.Copie(pGetMagasinParties().clGetErreur());
        bEchec(clErreur, MSG_EXECUTION);
        return CHARGE_ECHEC;
    }
    try {
        pclVivante->FixeCodePage(nGetCodePageLangue(m_pclFenetre->nGetAgencementCourant()));
        pclVivante->Lit(clPartie);
    } catch (const CXError& clLevee) {
        ErreurExecution(clErreur, clLevee);
        return CHARGE_ECHEC;
    }
    // The stored name is put aside before the object's own name replaces it in the live window.
    m_sNomExecution = pclVivante->sGetNom();
    pclVivante->FixeNom(CObjetKX::sGetNom());
    m_pclFenetre->MajMargesCadre();
    m_pclFenetre->InitialiseValeursAgencement(false, false);
    return CHARGE_OK;
}

// Without it the window can still be shown, from its live description.
int CObjetFenetre::nChargeEdition(CXError& clErreur)
{
    OnStack<CKXBufferMark> clPartie;
    // bLue stays false when the elements are built from the live window, so even a rebuild that
    // works is reported, as a partial load. An empty table is what counts as failure, which is why
    // VideTable clears the remains of a rebuild that didn't work.
    bool bLue = pGetMagasinParties().bLitPartie(PARTIE_EDITION, CEltProjetFilePartieMemoire::nPREMIERE, clPartie);
    if (bLue)
        bLue = bLitPartieEdition(LECTURE_FICHIER, clPartie, clErreur, 0);
    else {
        clErreur.Copie(pGetMagasinParties().clGetErreur());
        if (!bConstruitPartieEdition(LECTURE_FICHIER, VERSION_SANSEDITION)) VideTable();
    }
    if (bLue) return CHARGE_OK;
    bEchec(clErreur, MSG_EDITION);
    return m_tabElements.empty() ? CHARGE_ECHEC : CHARGE_PARTIELLE;
}

bool CObjetFenetre::bRelitContenu(CXError& clErreur)
{
    Vide();
    // A partial load also gives false here, though its content remains.
    return nCharge(0, clErreur) == CHARGE_OK;
}

// ---- Saving --------------------------------------------------------------------------------------------------

bool CObjetFenetre::bSauve(CEcritureObjetKX& clCible, int nOption)
{
    // After bChargeExecutionBuffer there is nothing but a live description, so the window can't be
    // saved until nCharge has run again.
    if (!m_pclFenetre || m_bExecutionSeule) return false;
    if (IValeursAgencements* pcl = m_pclFenetre->pGetValeursAgencements()) pcl->MemoriseEtSynchronise();
    // Both parts go into the memory part of clCible, and the file is written only after they have
    // succeeded. The thumbnail comes last, so its failure gives false although the file has been
    // written.
    if (!bSauvePartiesExecution(clCible) || !bSauvePartieEdition(clCible)) return false;
    if (!bFinitSauvegarde(clCible) || !bEcritFichier(clCible, nOption)) return false;
    return EcritVignette(GetSysColor(COLOR_3DFACE), 0);
}

bool CObjetFenetre::bSauvePartiesExecution(CEcritureObjetKX& clCible)
{
    const int nCourante = m_pclFenetre->nGetAgencementCourant();
    // Without layouts the loop still runs once, for language 0. The current language is written
    // from the live window itself. The object made for another language is held by clAutre until
    // the end of its turn, because pclVivante points to it.
    for (int i = 0; i < std::max(m_pclFenetre->nGetNbAgencements(), 1); ++i) {
        const int nLangue = m_pclFenetre->nGetNbAgencements() ? m_pclFenetre->nGetNumeroAgencement(i) : 0;
        const CTReference<IFenetreVivante> clAutre = nLangue == nCourante ? nullptr : pCreeObjetLangue(nLangue);
        const IFenetreVivante* pclVivante = clAutre ? clAutre.pclGet() : m_pclFenetre->pGetFenetreVivante();
        if (!pclVivante) return false;
        OnStack<CKXBuffer> clPartie(COMPRESSION, 0, CKXBuffer::s_nPasAgrandissement);
        pclVivante->Ecrit(clPartie, ECRITVIVANT_GROUPANT);
        clCible.pGetPartieMemoire()->EcritPartie(PARTIE_EXECUTION, clPartie, i == 0, nLangue);
    }
    return true;
}

bool CObjetFenetre::bSauvePartieEdition(CEcritureObjetKX& clCible)
{
    OnStack<CKXBufferMark> clPartie(COMPRESSION, 0, CKXBuffer::s_nPasAgrandissement);
    // Nothing is added to clCible unless the whole part could be written to the buffer.
    if (!bEcritPartieEdition(clPartie, EDITION_MODETEST)) return false;
    clCible.pGetPartieMemoire()->EcritPartie(PARTIE_EDITION, clPartie);
    return true;
}

// ---- One live description ------------------------------------------------------------------------------------

bool CObjetFenetre::bEcritExecutionBuffer(CKXBuffer& clBuffer, CXError& clErreur)
{
    IFenetreVivante* pclVivante = m_pclFenetre ? m_pclFenetre->pGetFenetreVivante() : nullptr;
    if (!pclVivante) return bEchec(clErreur, MSG_EXECUTION);
    pclVivante->Ecrit(clBuffer, ECRITVIVANT_GROUPANT);
    return true;
}

bool CObjetFenetre::bChargeExecutionBuffer(CKXBuffer& clBuffer, CXError& clErreur, int nLangue)
{
    // The old content goes before the buffer is read, so a failure doesn't bring it back. The mark
    // set below makes bSauve refuse this window.
    FermeSourceFichier();
    Vide();
    CreeElementFenetre();
    m_bExecutionSeule = true;
    if (nLangue) m_pclFenetre->AjouteAgencement(nLangue, false);
    try {
        if (IFenetreVivante* pclVivante = m_pclFenetre->pGetFenetreVivante()) pclVivante->Lit(clBuffer);
    } catch (const CXError& clLevee) {
        ErreurExecution(clErreur, clLevee);
        return false;
    }
    m_pclFenetre->MajMargesCadre();
    return bConstruitPartieEdition(LECTURE_FICHIER, 0) || bEchec(clErreur, MSG_CONSTRUCTION);
}
