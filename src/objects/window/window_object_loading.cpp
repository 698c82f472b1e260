// A window and its file: a description of the live window in each language, and the editing part.

#include "base/buffers/buffer_variants.h"
#include "base/errors/error_records.h"
#include "base/text/language_catalogue_numbers.h"
#include "elements/base/control_element.h"
#include "elements/base/element_factory.h"
#include "elements/window/window_element.h"
#include "module/services/editor_options.h"
#include "objects/files/object_files.h"
#include "objects/layouts/layout_manager.h"
#include "objects/window/window_object.h"
#include "platform/live/interface/live_window.h"
#include "platform/windows/kernel.h"
#include "platform/windows/user.h"
#include "templates/model/template_manager.h"
#include "templates/model/window_rad_information.h"

#include <algorithm>

namespace {
constexpr UINT MSG_EXECUTION = 2520, MSG_CONSTRUCTION = 2521, MSG_EDITION = 2522, MSG_INCONNUE = 2523;
constexpr int COMPRESSION = 1;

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
    VideTable();
    if (!m_pclFenetre->bConstruitArbre(CreeEChampSelonType)) return false;
    for (int i = 0; i < m_pclFenetre->nGetNbEnfants(); ++i)
        PrepareElementEdition(m_pclFenetre->pGetEnfantBase(i), nMode);
    ConstruitMenus(nMode);
    m_pclFenetre->clGetAgencements().bReconstruit();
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
    if (pGetProjet() && !pGetObjetCode()) return CHARGE_ECHEC;
    clErreur.nFixeErreur(ERREUR_AUCUNE);
    int nResultat = CHARGE_ECHEC;
    try {
        Vide();
        CreeElementFenetre();
        m_pclGabaritInfo = std::make_unique<CGabaritInfo>(m_pclFenetre.get());
        CFichierTexte* pclTexte = pGetFichier() ? pGetFichier()->pGetTexte() : nullptr;
        nResultat = pclTexte ? nChargeObjetTexte(*pclTexte, clErreur) : nChargeObjetBinaire(clErreur);
        if (nResultat != CHARGE_ECHEC) {
            m_bSupportIndice = true;
            m_bSupportIndice = bContientSupportIndice();
            pReporteLibelleTitre(nullptr);
            MigreApresLecture();
        }
    } catch (const CXError& clLevee) {
        clErreur.Copie(clLevee);
        bEchec(clErreur, MSG_EDITION);
        nResultat = CHARGE_ECHEC;
    } catch (const std::exception&) {
        bEchec(clErreur, MSG_INCONNUE);
        nResultat = CHARGE_ECHEC;
    }
    if (nResultat == CHARGE_ECHEC) Vide();
    return nResultat;
}

int CObjetFenetre::nChargeObjetBinaire(CXError& clErreur)
{
    CEltProjetFilePartieMemoire& clParties = pGetMagasinParties();
    std::vector<int> tabLangues;
    clParties.GetNumeros(PARTIE_EXECUTION, tabLangues);
    const bool bSansLangue = tabLangues.empty();
    if (bSansLangue) tabLangues.push_back(nGetLangueDefaut());
    const auto LitVivante = [&](IFenetreVivante& clVivante, int nLangue) {
        OnStack<CKXBuffer> clPartie;
        if (!clParties.bLitPartie(PARTIE_EXECUTION, bSansLangue ? clParties.nPREMIERE : nLangue, clPartie))
            throw clParties.clGetErreur();
        clVivante.Lit(clPartie);
    };
    return nChargeParties(
        tabLangues, LitVivante, [&] { return bLitEditionBinaire(clErreur); }, clErreur);
}

// The first language makes the elements; the others only bring their values.
int CObjetFenetre::nChargeParties(const std::vector<int>& tabLangues, const FLITVIVANTE& fLitVivante,
                                  const std::function<bool()>& fLitEdition, CXError& clErreur)
{
    for (const int nLangue : tabLangues) {
        if (m_pclFenetre->bAgencementExiste(nLangue) || m_pclFenetre->nGetNbAgencements() == NB_LANGUES_MAX) {
            bEchec(clErreur, MSG_EXECUTION);
            return CHARGE_ECHEC;
        }
        m_pclFenetre->AjouteAgencement(nLangue, false);
    }
    if (nChargePartieExecution(tabLangues.front(), fLitVivante, clErreur) != CHARGE_OK) return CHARGE_ECHEC;
    int nResultat = CHARGE_OK;
    if (!fLitEdition()) {
        bEchec(clErreur, MSG_EDITION);
        if (m_tabElements.empty()) return CHARGE_ECHEC;
        nResultat = CHARGE_PARTIELLE;
    }
    LieChampsTableau();
    // A window that lacks one part may be opened and saved all the same, and then keeps the others.
    for (const int nLangue : std::span(tabLangues).subspan(1)) {
        if (bChargeLangue(nLangue, fLitVivante)) continue;
        if (nResultat == CHARGE_OK) clErreur.Copie(clGetErreur());
        bEchec(clErreur, MSG_EXECUTION);
        nResultat = CHARGE_PARTIELLE;
    }
    return nResultat;
}

int CObjetFenetre::nChargePartieExecution(int nLangue, const FLITVIVANTE& fLitVivante, CXError& clErreur)
{
    IFenetreVivante* pclVivante = m_pclFenetre->pGetFenetreVivante();
    try {
        if (!pclVivante) throw _CXErrorModule355();
        pclVivante->FixeCodePage(nGetCodePageLangue(nLangue));
        fLitVivante(*pclVivante, nLangue);
    } catch (const CXError& clLevee) {
        ErreurExecution(clErreur, clLevee);
        bEchec(clErreur, MSG_EXECUTION);
        return CHARGE_ECHEC;
    }
    m_sNomExecution = pclVivante->sGetNom();
    pclVivante->FixeNom(CObjetKX::sGetNom());
    m_pclFenetre->MajMargesCadre();
    m_pclFenetre->InitialiseValeursAgencement(false, false);
    return CHARGE_OK;
}

// Without the editing part the window can still be shown, from its live description.
bool CObjetFenetre::bLitEditionBinaire(CXError& clErreur)
{
    OnStack<CKXBufferMark> clPartie;
    if (pGetMagasinParties().bLitPartie(PARTIE_EDITION, CEltProjetFilePartieMemoire::nPREMIERE, clPartie))
        return bLitPartieEdition(LECTURE_FICHIER, clPartie, clErreur, 0);
    clErreur.Copie(pGetMagasinParties().clGetErreur());
    if (!bConstruitPartieEdition(LECTURE_FICHIER, VERSION_SANSEDITION)) VideTable();
    return false;
}

bool CObjetFenetre::bRelitContenu(CXError& clErreur)
{
    Vide();
    return nCharge(0, clErreur) == CHARGE_OK;
}

// ---- Saving --------------------------------------------------------------------------------------------------

bool CObjetFenetre::bSauve(CEcritureObjetKX& clCible, int nOption)
{
    if (!bPrepareSauvegarde()) return false;
    bool bEcrit = false;
    try {
        bEcrit = clCible.pGetTexte() ? bSauveTexte(clCible)
                                     : bSauvePartiesExecution(clCible) && bSauvePartieEdition(clCible);
    } catch (const CXError& clLevee) {
        ErreurExecution(clGetErreur(), clLevee);
    }
    if (!bEcrit || !bFinitSauvegarde(clCible) || !bEcritFichier(clCible, nOption)) return false;
    return EcritVignette(GetSysColor(COLOR_3DFACE), 0);
}

// Running programs know the style of a control by "template.style".
void CObjetFenetre::MajNomsGabarits()
{
    std::map<std::uint64_t, CTReference<CGabaritFile>> tabFeuilles;
    for (int i = 0; CEBase* pcl = pGetElement(i); ++i) {
        const CListeSurchargeStyle::stGABARIT& st = pcl->clGetSurchargesStyle().GetGabarit();
        if (!st.qwStyle || !st.dwA || !pcl->pGetObjetAssocie()) continue;
        const auto [it, bNouvelle] = tabFeuilles.try_emplace(st.qwStyle);
        if (bNouvelle) it->second = pGetGabaritManager()->pGetStyleParIdentifiant(st.qwStyle);
        if (const CGabaritChamp* pclStyle = it->second ? it->second->pGetGabaritParIdentifiant(st.dwA) : nullptr)
            pcl->pGetObjetAssocie()->FixeNomGabarit(
                sChaineFormatee(u"%s.%s", it->second->GetNomGabarit().sNom.sGetChaine(), pclStyle->sNom.sGetChaine()));
    }
}

bool CObjetFenetre::bPrepareSauvegarde()
{
    if (!m_pclFenetre || m_bExecutionSeule) return false;
    MajNomsGabarits();
    m_pclFenetre->clGetAgencements().MemoriseEtSynchronise();
    return true;
}

std::vector<int> CObjetFenetre::tabGetLanguesEcrites() const
{
    std::vector<int> tab(std::max(m_pclFenetre->nGetNbAgencements(), 1));
    for (int i = 0; i < m_pclFenetre->nGetNbAgencements(); ++i) tab[i] = m_pclFenetre->nGetNumeroAgencement(i);
    return tab;
}

CTReference<IFenetreVivante> CObjetFenetre::pGetVivanteLangue(int nLangue)
{
    if (nLangue != m_pclFenetre->nGetAgencementCourant()) return pCreeObjetLangue(nLangue);
    return CTReference<IFenetreVivante>(m_pclFenetre->pGetFenetreVivante());
}

bool CObjetFenetre::bSauvePartiesExecution(CEcritureObjetKX& clCible)
{
    bool bPremiere = true;
    for (const int nLangue : tabGetLanguesEcrites()) {
        const CTReference<IFenetreVivante> clVivante = pGetVivanteLangue(nLangue);
        if (!clVivante) return false;
        OnStack<CKXBuffer> clPartie(COMPRESSION, 0, CKXBuffer::s_nPasAgrandissement);
        clVivante->Ecrit(clPartie, ECRITVIVANT_GROUPANT);
        clCible.pGetPartieMemoire()->EcritPartie(PARTIE_EXECUTION, clPartie, std::exchange(bPremiere, false), nLangue);
    }
    return true;
}

bool CObjetFenetre::bSauvePartieEdition(CEcritureObjetKX& clCible)
{
    OnStack<CKXBufferMark> clPartie(COMPRESSION, 0, CKXBuffer::s_nPasAgrandissement);
    if (!bEcritPartieEdition(clPartie, EDITION_MODETEST)) return false;
    clCible.pGetPartieMemoire()->EcritPartie(PARTIE_EDITION, clPartie);
    return true;
}

// ---- One live description ------------------------------------------------------------------------------------

bool CObjetFenetre::bEcritExecutionBuffer(CKXBuffer& clBuffer, CXError& clErreur)
{
    IFenetreVivante* pclVivante = m_pclFenetre ? m_pclFenetre->pGetFenetreVivante() : nullptr;
    if (!pclVivante) return bEchec(clErreur, MSG_EXECUTION);
    MajNomsGabarits();
    try {
        pclVivante->Ecrit(clBuffer, ECRITVIVANT_GROUPANT);
    } catch (const CXError& clLevee) {
        ErreurExecution(clErreur, clLevee);
        return false;
    }
    return true;
}

bool CObjetFenetre::bChargeExecutionBuffer(CKXBuffer& clBuffer, CXError& clErreur, int nLangue)
{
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
