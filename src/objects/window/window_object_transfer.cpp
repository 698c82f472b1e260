// A window as an entry of a group: clipboard, drag and drop, import from another editor.

#include "base/buffers/buffer_variants.h"
#include "base/errors/error_records.h"
#include "base/host/host_services.h"
#include "elements/window/window_element.h"
#include "module/services/module_state.h"
#include "objects/layouts/layout_manager.h"
#include "objects/window/window_object.h"
#include "platform/host/interface/application/environment.h"
#include "platform/host/interface/code/object_code.h"
#include "platform/host/interface/project/element_group.h"
#include "templates/model/window_rad_information.h"

#include <algorithm>
#include <cstring>

namespace {
constexpr int DONNEE_EXECUTION = 7, DONNEE_EDITION = 19, DONNEE_NOM = 26, DONNEE_GENRE = 31;
constexpr int OPTIONENV_AVECNOM = 0x227DD;
constexpr UINT MSG_VERSMOBILE = 11123, MSG_DEPUISMOBILE = 11124;

// The size of the record and the kind of the window.
struct stGENRE
{
    DWORD nTaille = 8;
    DWORD nTypeFenetre = 0;
};

// Without a record, what was packed is an ordinary window.
bool bMemeGenre(const IKXGroup& clPaquet, int nEntree, int nTypeFenetre)
{
    CSimpleBuffer clDonnees;
    if (!clPaquet.bLitDonnee(nEntree, DONNEE_GENRE, clDonnees) || clDonnees.nGetTaille() == 0)
        return nTypeFenetre == FENETRE_NORMALE;
    stGENRE st;
    std::memcpy(&st, clDonnees.pGetDonnees(), std::min<std::size_t>(clDonnees.nGetTaille(), sizeof st));
    return static_cast<int>(st.nTypeFenetre) == nTypeFenetre;
}

// True without code.
bool bLitCode(const IKXGroup& clPaquet, int nEntree, ICodeObjet* pclCode)
{
    CSimpleBuffer clDonnees;
    if (!pclCode || !clPaquet.bLitDonnee(nEntree, DONNEEGROUPE_CODE, clDonnees) || clDonnees.bEstVide()) return true;
    OnStack<CKXBufferOwnerMemory> clCode(clDonnees.pGetDonnees(), clDonnees.nGetTaille());
    if (!pclCode->bLit(clCode)) return false;
    pclCode->FixeModifie(true);
    return true;
}
} // namespace

// ---- Writing -------------------------------------------------------------------------------------------------

int CObjetFenetre::nEcritPaquet(IKXGroup& clPaquet, HGLOBAL hSuivi)
{
    if (!m_pclFenetre || !m_pclGabaritInfo) return -1;
    OnStack<CKXBufferMark> clEdition;
    OnStack<CKXBuffer> clExecution;
    m_pclFenetre->clGetAgencements().MemoriseEtSynchronise();
    const bool bEcrit = bEcritPartieEdition(clEdition, TAMPON_LANGUES | (hSuivi ? TAMPON_SUIVI : 0)) &&
                        bEcritExecutionBuffer(clExecution, clGetErreur());
    if (!bEcrit) return -1;

    const int nEntree = clPaquet.nAjouteEntree(ENTREEGROUPE_FENETRE, CObjetKX::sGetNom(), hSuivi);
    if (nEntree < 0) return -1;
    const stGENRE stGenre{8, static_cast<DWORD>(m_nTypeFenetre)};
    clPaquet.FixeTypeEntree(nEntree, CodeProduitHote);
    clPaquet.FixeDonnee(nEntree, DONNEE_GENRE, &stGenre, sizeof stGenre);
    clPaquet.FixeDonnee(nEntree, DONNEE_EDITION, clEdition.pGetDonnees(), clEdition.nGetTaille());
    clPaquet.FixeDonnee(nEntree, DONNEE_EXECUTION, clExecution.pGetDonnees(), clExecution.nGetTaille());
    if (g_pclProjet && g_pclProjet->bGetOption(OPTIONENV_AVECNOM)) {
        const CXYString& sNom = CObjetKX::sGetNom();
        clPaquet.FixeDonnee(nEntree, DONNEE_NOM, sNom.sGetChaine(),
                            static_cast<DWORD>((sNom.nGetLongueur() + 1) * sizeof(char16_t)));
    }
    if (ICodeObjet* pclCode = pGetObjetCode()) {
        OnStack<CKXBuffer> clCode;
        pclCode->Ecrit(clCode);
        clPaquet.FixeDonnee(nEntree, DONNEEGROUPE_CODE, clCode.pGetDonnees(), clCode.nGetTaille());
    }
    m_pclFenetre->DeclareFichiers(clPaquet, nEntree, nullptr);
    std::vector<CEBase*> tabElements = m_pclFenetre->tabGetMenusEtBarre();
    for (int i = 0; i < m_pclFenetre->nGetNbEnfants(); ++i) tabElements.push_back(m_pclFenetre->pGetEnfantBase(i));
    if (CEBase* pclBarre = m_pclFenetre->pGetElementBarreMessage()) tabElements.push_back(pclBarre);
    for (CEBase* pcl : tabElements) pcl->DeclareFichiers(clPaquet, nEntree, m_pclFenetre.get());
    return nEntree;
}

int CObjetFenetre::nEcritPaquetAvecInfo(IKXGroup& clPaquet)
{
    m_pclFenetre->InitialiseIdentifiantSuivi(0);
    return nEcritPaquet(clPaquet, m_pclFenetre->hCopieIdentifiantSuivi());
}

void CObjetFenetre::RestaureSuiviFenetre(bool bOublie) { m_pclFenetre->LibereCopieSuivi(bOublie); }

// ---- Reading -------------------------------------------------------------------------------------------------

int CObjetFenetre::nLitPaquet(IKXGroup& clPaquet, int nEntree, CXError& clErreur)
{
    if (const WORD wProduit = clPaquet.wGetTypeEntree(nEntree); wProduit != CodeProduitHote) {
        clErreur.nFixeErreur(ERREUR_FATALE);
        clErreur.AjouteMessageRes(gstErrorDef, wProduit == 0 ? MSG_VERSMOBILE : MSG_DEPUISMOBILE);
        return -1;
    }
    CSimpleBuffer clExecution, clEdition;
    if (!bMemeGenre(clPaquet, nEntree, m_nTypeFenetre) ||
        !clPaquet.bLitDonnee(nEntree, DONNEE_EXECUTION, clExecution) ||
        !clPaquet.bLitDonnee(nEntree, DONNEE_EDITION, clEdition))
        return -1;

    if (!m_pclFenetre) CreeElementFenetre();
    if (!m_pclGabaritInfo) m_pclGabaritInfo = std::make_unique<CGabaritInfo>(m_pclFenetre.get());
    IFenetreVivante* pclVivante = m_pclFenetre->pGetFenetreVivante();
    if (!pclVivante) return -1;
    OnStack<CKXBufferOwnerMemory> clVivante(clExecution.pGetDonnees(), clExecution.nGetTaille());
    OnStack<CKXBufferMarkOwnerMemory> clPartie(clEdition.pGetDonnees(), clEdition.nGetTaille());
    try {
        pclVivante->Lit(clVivante);
        m_sNomExecution = pclVivante->sGetNom();
        pclVivante->FixeNom(CObjetKX::sGetNom());
        pclVivante->RenouvelleIdentifiant(false);
        m_pclFenetre->MajMargesCadre();
        if (!bLitPartieEdition(LECTURE_PAQUET, clPartie, clErreur, 0) || !bLitCode(clPaquet, nEntree, pGetObjetCode()))
            return -1;
        // The names of the code's parts begin with that of the window that it came from.
        if (ICodeObjet* pclCode = pGetObjetCode(); pclCode && !(m_sNomExecution == CObjetKX::sGetNom())) {
            pclCode->RenommeNoeud(m_sNomExecution, CObjetKX::sGetNom());
            pclCode->Rafraichit();
        }
        return nEntree;
    } catch (const CXError& clLevee) {
        ErreurExecution(clErreur, clLevee);
    } catch (const std::exception&) { // cut short
        clErreur.nFixeErreur(ERREUR_NON_FATALE);
    }
    return -1;
}
