// What a window is built from, and what changes in all its elements at once.

#include "base/errors/error_records.h"
#include "base/files/paths.h"
#include "base/text/language_catalogue_numbers.h"
#include "base/text/multilingual_string_lists.h"
#include "elements/base/window_element.h"
#include "objects/dependency_folder.h"
#include "objects/element_factory.h"
#include "objects/window_object.h"
#include "platform/live/interface/composant_image.h"
#include "platform/live/interface/fenetre_vivante.h"
#include "templates/template_layers_window.h"

// ---- Elements around the live window -------------------------------------------------------------------------

bool CObjetFenetre::bConstruitPartieEdition(int nMode, WORD)
{
    VideTable();
    if (!m_pclFenetre->bConstruitArbre(CreeEChampSelonType)) return false;
    for (int i = 0; i < m_pclFenetre->nGetNbEnfants(); ++i)
        PrepareElementEdition(m_pclFenetre->pGetEnfantBase(i), nMode);
    ConstruitMenus(nMode);
    return true;
}

// ---- Reading and writing -------------------------------------------------------------------------------------

int CObjetFenetre::nCharge(int, CXError& clErreur, bool)
{
    constexpr unsigned LECTURE_IMPOSSIBLE = 2520;
    clErreur.nFixeErreur(ERREUR_NON_FATALE);
    clErreur.AjouteMessageRes(gstErrorDef, LECTURE_IMPOSSIBLE);
    return CHARGE_ECHEC;
}

bool CObjetFenetre::bRelitContenu(CXError& clErreur)
{
    Vide();
    return nCharge(0, clErreur) == CHARGE_OK;
}

bool CObjetFenetre::bSauve(CEcritureObjetKX&, int) { return false; }
int CObjetFenetre::nLitPaquet(IKXGroup&, int, CXError&) { return -1; }
int CObjetFenetre::nEcritPaquet(IKXGroup&, HGLOBAL) { return -1; }

int CObjetFenetre::nEcritPaquetAvecInfo(IKXGroup& clPaquet)
{
    m_pclFenetre->InitialiseIdentifiantSuivi(0);
    return nEcritPaquet(clPaquet, m_pclFenetre->hCopieIdentifiantSuivi());
}

void CObjetFenetre::RestaureSuiviFenetre(bool bOublie) { m_pclFenetre->LibereCopieSuivi(bOublie); }

// ---- Images --------------------------------------------------------------------------------------------------

HGLOBAL CObjetFenetre::hCreeVignette(COLORREF) { return nullptr; }
CTReference<IImagePeinture> CObjetFenetre::pCreeImageFenetre(CDC&, HWND, DWORD) { return nullptr; }

// ---- Languages -----------------------------------------------------------------------------------------------

bool CObjetFenetre::bAjouteLangue(int nLangue, int* pnSource)
{
    constexpr int NB_LANGUES_MAX = 64;
    const int nNb = m_pclFenetre->nGetNbAgencements();
    if (m_pclFenetre->bAgencementExiste(nLangue) || nNb >= NB_LANGUES_MAX) return false;

    CListeLangue clLangues;
    for (int i = 0; i < nNb; ++i) clLangues.nAjouteLangue(m_pclFenetre->nGetNumeroAgencement(i));
    const int nRepli = CTStringPL(&clLangues).nChercheLangueRepli(nLangue);
    const int nCourante = m_pclFenetre->nGetAgencementCourant();
    const int nSource = nRepli >= 0 ? clLangues[nRepli].nLangue : nCourante;
    if (nSource != nCourante) SelectionneLangueTous(nSource);
    if (pnSource) *pnSource = nSource;
    m_pclFenetre->AjouteAgencement(nLangue, true);
    for (const stENTREE& st : m_tabElements)
        if (!st.pclElement->bAgencementExiste(nLangue)) st.pclElement->AjouteAgencement(nLangue, true);
    if (nSource != nCourante) SelectionneLangueTous(nCourante);
    return true;
}

bool CObjetFenetre::bSupprimeLangue(int nLangue)
{
    if (!m_pclFenetre->bAgencementExiste(nLangue)) return false;
    m_pclFenetre->SupprimeAgencement(nLangue);
    for (const stENTREE& st : m_tabElements) st.pclElement->SupprimeAgencement(nLangue);
    return true;
}

int CObjetFenetre::SelectionneLangueTous(int nLangue)
{
    const int nAvant = m_pclFenetre->nSelectionneAgencement(nLangue);
    for (const stENTREE& st : m_tabElements) st.pclElement->nSelectionneAgencement(nLangue);
    return nAvant;
}

// ---- All elements --------------------------------------------------------------------------------------------

void CObjetFenetre::ModifieTailleFenetre(SIZE taille) { m_pclFenetre->ModifieTaille(taille, true); }

void CObjetFenetre::AppliqueContenuInitialTous()
{
    for (const stENTREE& st : m_tabElements) st.pclElement->RafraichitContenuInitial();
}

bool CObjetFenetre::bContientSupportIndice()
{
    constexpr int TYPE_SUPPORTINDICE = 21;
    for (int i = 0; m_bSupportIndice && i < m_pclFenetre->nGetNbEnfants(); ++i)
        if (m_pclFenetre->pGetEnfantBase(i)->nGetTypeElement() == TYPE_SUPPORTINDICE) return true;
    return false;
}

// ---- Folder of the files that it names -----------------------------------------------------------------------

bool CObjetFenetre::bChangeRepertoireDependances(const CXYString& sRepertoire, bool bFichiers, IModifyRep* pclModif)
{
    CXYString sNouveau = sRepertoire;
    sNouveau.SupprimeFinCar(u'\\');
    MajCheminFichierExecution(sNouveau);
    if (bMemeCheminSansAntislashFinal(sNouveau, m_sRepertoireDependance)) return false;

    if (bFichiers && m_pclFenetre) {
        CModifRep_ChangeRepertoireDependance clModif(m_sRepertoireDependance, sNouveau);
        if (!pclModif) pclModif = &clModif;
        ChangeDependancesElement(*m_pclFenetre, *pclModif);
        for (const stENTREE& st : m_tabElements) ChangeDependancesElement(*st.pclElement, *pclModif);
        for (const CTReference<CTemplateBase>& clTemplate : m_tabTemplates) {
            CXYString sChemin = clTemplate->sGetCheminTemplate();
            pclModif->ModifieChemin(sChemin);
            clTemplate->FixeCheminTemplate(sChemin);
        }
    }
    m_sRepertoireDependance = sNouveau;
    return true;
}

// A window without file has the place that one would have.
void CObjetFenetre::MajCheminFichierExecution(const CXYString& sRepertoire)
{
    IFenetreVivante* pclVivante = m_pclFenetre ? m_pclFenetre->pGetFenetreVivante() : nullptr;
    if (!pclVivante) return;
    const CXYString sFichier = sGetCheminFichier();
    CXYString sChemin = sRepertoire;
    AjouteAntislashFinal(sChemin);
    sChemin.nAjoute(sFichier.bEstVide() ? u"NoNameDepOBJ.KXW" : pGetNomFichier(sFichier));
    pclVivante->FixeChemin(sChemin);
}

void CObjetFenetre::RechargeDependances()
{
    const auto Recharge = [](CEBase& clElement) {
        CListeDepMulti tabFichiers;
        clElement.nListeProprietesFichiers(clElement.nGetAgencementCourant(), tabFichiers);
        for (stDEPMULTI& stFichier : tabFichiers) {
            const CXYString sChemin = std::exchange(stFichier.sValeur, {});
            clElement.bEcritValeurPropAgencement(stFichier); // lets go of the file
            if (sChemin.bEstVide()) continue;
            stFichier.sValeur = sChemin;
            clElement.bEcritValeurPropAgencement(stFichier);
        }
        clElement.RafraichitContenuInitial();
    };
    for (const stENTREE& st : m_tabElements) Recharge(*st.pclElement);
    Recharge(*m_pclFenetre);
}
