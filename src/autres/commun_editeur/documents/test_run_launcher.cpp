/*
 * Runs an element through the host's test environment, by way of its open document if there is
 * one. An open document may first be saved and joined to the project, after which its name and
 * path are taken over; otherwise the path comes from the kept record or from the project. Both
 * ways meet in nDeroule, which calls the preparing and checking steps, starts the project or the
 * single element, and lets a last step reject the answer. A result of 0 means that nothing ran,
 * and a rerun needs an earlier result other than 0.
 */
#include "autres/commun_editeur/documents/test_run_launcher.h"

#include "autres/commun_editeur/documents/add_project_dialog.h"
#include "autres/commun_editeur/documents/document_base.h"
#include "autres/commun_editeur/documents/document_template.h"
#include "base/containers/name_tables.h"
#include "base/host/host_services.h"
#include "module/services/text_ids.h"
#include "objects/project/project_object.h"
#include "platform/host/interface/application/environment.h"
#include "platform/host/interface/tools/report_editor.h"

namespace {
// The host can't do that.
int nIndisponible()
{
    // Callers return this 0 as it is, so telling the user and ending the run are one step.
    nMessageHote(hGetDernierePopupActive(), TEXTE_INDISPONIBLE, MB_OK | MB_ICONINFORMATION);
    return 0;
}
} // namespace

// ---- The record -----------------------------------------------------------------------------------------------------

void CInfoExplorateurGardee::PrendPossession(const STInfoExplorateur& stInfo)
{
    // This also copies the caller's text pointers, which may soon be stale; stGet replaces them
    // with the texts kept here, so nothing should read them from m_st.
    m_st = stInfo;
    m_sNom = stInfo.pszNom;
    m_sNomPhysique = stInfo.pszNomPhysique;
    m_clProjet = CTReference<IProjetHote>(stInfo.pclProjet);
}

STInfoExplorateur CInfoExplorateurGardee::stGet() const
{
    // The pointers in the result hold only while this object lives and its texts stay unchanged.
    STInfoExplorateur st = m_st;
    st.pszNom = m_sNom;
    st.pszNomPhysique = m_sNomPhysique;
    st.pclProjet = m_clProjet.pclGet();
    return st;
}

// ---- What is run ----------------------------------------------------------------------------------------------------

static void AjouteMot(CXYString& sTexte, const CXYString& sMot)
{
    // An empty word is skipped before the blank is added, so "a", "" and "b" give "a b" with a
    // single blank.
    if (sMot.bEstVide()) return;
    if (!sTexte.bEstVide()) sTexte.nAjoute(u" ");
    sTexte += sMot;
}

void CInfoGo::AjouteParametre(const CXYString& sParametre) { AjouteMot(m_sParametres, sParametre); }
void CInfoGo::AjouteTexte4(const CXYString& sTexte) { AjouteMot(m_sTexte4, sTexte); }

// ---- Any element ----------------------------------------------------------------------------------------------------

CLanceGoKXBase::CLanceGoKXBase(const STInfoExplorateur& stInfo, CDocKXTemplate& clModele)
    : m_clInfo(stInfo.pszNom), m_clModele(clModele)
{
    m_clElement.PrendPossession(stInfo);
}

int CLanceGoKXBase::nExecute(bool bRelance)
{
    auto* pclEnvironnement = nAppelleApplicationHote<IEnvironnementTest>(SERVICE_ENVIRONNEMENT);
    if (!pclEnvironnement) return nIndisponible();
    // Looked up at each run, because the document may have been opened or closed since the last
    // one. A document of another class is treated as if none were open.
    IEdDocumentObjet* pclOuvert = m_clModele.pChercheDocumentParInfo(m_clElement.stGet());
    auto* pclDoc = pclOuvert ? dynamic_cast<CDocumentObjetKX*>(pclOuvert->pGetDocument()) : nullptr;
    return pclDoc ? nLanceDocument(*pclEnvironnement, *pclDoc, bRelance)
                  : nLanceSansDocument(*pclEnvironnement, bRelance);
}

int CLanceGoKXBase::nLanceDocument(IEnvironnementTest& clEnvironnement, CDocumentObjetKX& clDoc, bool bRelance)
{
    const bool bProjet = clEnvironnement.bModeProjet();
    // Saving comes first, as a new element has no lasting name or path yet, and the project check
    // may save or rename again. Only then are name and path copied for the run. A rerun skips both
    // steps.
    if (!bRelance && clDoc.pGetObjet()->bEstNouveau() && !clDoc.DoFileSave()) return 0;
    if (bProjet && !bRelance && !bVerifieProjet(clDoc)) return 0;
    SuitNom(clDoc.pGetObjet()->sGetNom());
    m_clElement.FixeNomPhysique(clDoc.pGetObjet()->sGetNomElement());
    return nDeroule({clEnvironnement, bProjet, bRelance, &clDoc});
}

// Saving may have given the element another name.
void CLanceGoKXBase::SuitNom(const CXYString& sNom)
{
    if (sNom == m_clElement.sGetNom()) return;
    CInfoGo clInfo(sNom);
    // The name can't be changed in an existing CInfoGo, so a new one takes over object, value and
    // options. Its parameters and other texts start empty; bPrepare, which fills them, comes
    // later.
    clInfo.FixeObjet(m_clInfo.pGetObjet().pclGet());
    clInfo.FixeValeur(m_clInfo.dwGetValeur());
    clInfo.FixeOptions(m_clInfo.dwGetOptions(), true);
    m_clInfo = clInfo;
    // stGet lends pointers into the object that it is called on. Without this copy,
    // PrendPossession would overwrite the texts that it is still reading from.
    const CInfoExplorateurGardee clAvant = m_clElement;
    STInfoExplorateur st = clAvant.stGet();
    st.pszNom = sNom;
    m_clElement.PrendPossession(st);
}

int CLanceGoKXBase::nLanceSansDocument(IEnvironnementTest& clEnvironnement, bool bRelance)
{
    IProjetHote* pclProjet = m_clElement.pGetProjet();
    if (!pclProjet) pclProjet = pGetProjetCourant();
    const CXYString& sNom = m_clElement.sGetNom();
    // Project mode alone isn't enough: if the project doesn't know the element, which a type of 0
    // shows, the element is run by itself.
    const bool bProjet = clEnvironnement.bModeProjet() && pclProjet && pclProjet->nGetTypeElement(sNom) != 0;
    if (bProjet && m_clElement.sGetNomPhysique().bEstVide())
        m_clElement.FixeNomPhysique(pclProjet->sGetCheminElement(sNom));
    return nDeroule({clEnvironnement, bProjet, bRelance, nullptr});
}

int CLanceGoKXBase::nDeroule(const stRUN& st)
{
    // bVerifie isn't called once bPrepare has refused, so it may count on what that prepared.
    if (!bPrepare(st) || !bVerifie(st)) return 0;
    // The project run receives all of m_clInfo, the single element only its path, type and
    // options.
    const int nReponse = st.bProjet
                             ? st.clEnvironnement.nLanceProjet(m_clInfo)
                             : st.clEnvironnement.nLanceElement(m_clElement.sGetNomPhysique(), m_clElement.dwGetType(),
                                                                m_clInfo.dwGetOptions());
    return bApresLancement(st, nReponse) ? nReponse : 0;
}

// The project must hold the element. One that it doesn't know may join it.
bool CLanceGoKXBase::bVerifieProjet(CDocumentObjetKX& clDoc)
{
    constexpr UINT SANS_DROITS = 28551;
    CObjetKX& clObjet = *clDoc.pGetObjet();
    const DWORD dwEtat = clObjet.nEtatStockage(); // without a file of its own there is nothing to add
    if (dwEtat == ETAT_SANS_FICHIER || dwEtat == ETAT_JAMAIS_ECRIT || clDoc.bElementConnuDuProjet(true)) return true;
    if (!clDoc.bDroitsProjetSuffisants()) {
        nMessageHote(hGetDernierePopupActive(), SANS_DROITS, MB_OK, clObjet.sGetNom().sGetChaine());
        return false;
    }
    CXYString sNom;
    const bool bConflit = clDoc.bCalculeNomElementUnique(clObjet, nullptr, sNom, true);
    // A conflict or unsaved changes lead to a full save; the dialog is only for a document that
    // has neither.
    if (bConflit || clDoc.bASauvegarder()) return clDoc.DoFileSave(); // which asks about the project
    CFAjoutProjet clDialogue(*clDoc.pGetProjet(), false, sNom, hGetDernierePopupActive());
    if (clDialogue.nOuvreModal() != DIALOGUE_VALIDE) return false;
    // A name changed in the dialog means a rename, which has to be saved. With the same name, the
    // element only has to be added to the project.
    if (!bMemeNom(clDialogue.sGetNomLogique(), clObjet.sGetNom())) {
        clDoc.RenommeElement(clDialogue.sGetNomLogique());
        return clDoc.DoFileSave();
    }
    return clDoc.bAjouteAuProjet();
}

// ---- Elements with parameters ---------------------------------------------------------------------------------------

bool CLanceGoKXParamEtat::bPrepare(const stRUN& st)
{
    // A rerun doesn't ask again and goes with what m_clInfo still holds.
    if (st.bRelance) return true;
    auto* pclService = nAppelleApplicationHote<IDemandeParametresGo>(SERVICE_ETATS);
    m_pclParametres = pclService ? pclService->pDemandeParametres(m_clElement.sGetNom(), m_clElement.dwGetType(),
                                                                  hGetFenetrePrincipale())
                                 : nullptr;
    // nIndisponible gives 0, so this shows the message and returns false.
    if (!m_pclParametres) return nIndisponible() != 0;
    // Without parameters there is nothing to ask or to give up, so the run goes on before the
    // state is looked at.
    if (m_pclParametres->nGetNb() == 0) return true;
    if (m_pclParametres->nGetEtat() == IParametresGo::ABANDONNE) {
        m_pclParametres.reset();
        return false;
    }
    FixeParametres(m_pclParametres->sGetValeur());
    return true;
}
