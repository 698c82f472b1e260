// What an opened window is brought in line with: the project's languages, its data files, the rules of the editor.

#include "base/errors/error_records.h"
#include "elements/window/window_element.h"
#include "platform/host/interface/code/element_registry.h"
#include "platform/host/interface/project/database.h"
#include "platform/live/interface/property_ids.h"
#include "view/document/window_document.h"
#include "view/document/window_followers.h"

// ---- Languages -----------------------------------------------------------------------------------------------

void CDocFenetre::RepareLangueCourante()
{
    if (m_clListeLangue.nChercheLangue(m_nLangueCourante) >= 0) return;
    m_nLangueCourante = m_clListeLangue.nGetNb() > 0 ? m_clListeLangue[0].nLangue : 0;
}

bool CDocFenetre::bSynchronisationLanguesNecessaire()
{
    const CEFenetre& clFenetre = *pGetElementRacine();
    bool bNecessaire = false;
    for (const stINFOLANGUE& st : m_clListeLangue) bNecessaire |= !clFenetre.bAgencementExiste(st.nLangue);
    for (int i = 0; i < clFenetre.nGetNbAgencements(); ++i)
        m_clListeLangue.nAjouteLangue(clFenetre.nGetNumeroAgencement(i));
    if (m_pclElements)
        for (const stINFOLANGUE& st : m_clListeLangue)
            bNecessaire |=
                !m_pclElements->bLangueDeclaree(m_clObjetFenetre->nGetType(), m_clObjetFenetre->sGetNom(), st.nLangue);
    RepareLangueCourante();
    return bNecessaire;
}

bool CDocFenetre::bSynchroniseLangues()
{
    const bool bModifiable = bEstModifiable();
    bool bAjoutee = false;
    for (const stINFOLANGUE& st : m_clListeLangue) bAjoutee |= m_clObjetFenetre->bAjouteLangueEtHeritage(st.nLangue);
    const CEFenetre& clFenetre = *pGetElementRacine();
    for (int i = 0; i < clFenetre.nGetNbAgencements(); ++i) {
        const int nLangue = clFenetre.nGetNumeroAgencement(i);
        m_clListeLangue.nAjouteLangue(nLangue);
        if (bModifiable && m_pclElements)
            m_pclElements->DeclareLangue(m_clObjetFenetre->nGetType(), m_clObjetFenetre->sGetNom(), nLangue);
    }
    RepareLangueCourante();
    return bAjoutee && bModifiable;
}

void CDocFenetre::FixeLangueCourante(int nLangue)
{
    if (m_clListeLangue.nChercheLangue(nLangue) < 0) return;
    m_nLangueCourante = nLangue;
    if (!m_clObjetFenetre) return;
    m_clObjetFenetre->SelectionneLangueTous(nLangue);
    m_clObjetFenetre->RechargeDependances();
    AnnonceSuiveurs(&CSuiveurFenetres::FenetreActualisee, *this);
    UpdateAllViews(nullptr);
}

// ---- Elements ------------------------------------------------------------------------------------------------

void CDocFenetre::VerifieFenetre(int nMasque)
{
    if (!(m_clObjetFenetre->nVerifieElements(nMasque) & VERIFIE_NOM_CHANGE)) return;
    if (bEstDansProjet()) NotifieElementOuvert(true);
    SetModifiedFlag(TRUE);
}

IAnalyseGenerique* CDocFenetre::pGetDescriptionDonnees()
{
    IProjetHote* pclProjet = pGetProjet();
    return pclProjet ? pclProjet->pGetAnalyse() : nullptr;
}

// Up to a certain format, windows kept the item of a query that the project's data doesn't know as a file.
void CDocFenetre::CorrigeFichiersParcourus()
{
    constexpr int TYPE_REQUETE = 5;
    IProjetHote* pclProjet = bEstDansProjet() && bProjetActif() ? pGetProjet() : nullptr;
    if (!pclProjet) return;
    IAnalyseGenerique* pclAnalyse = pGetDescriptionDonnees();
    for (int i = 0; i < m_clObjetFenetre->nGetNbElements(); ++i) {
        CEBase& clElement = *m_clObjetFenetre->pGetElement(i);
        const CXYString sFichier = clElement.sLitProp(PROP_FICHIERPARCOURU);
        if (sFichier.bEstVide() || (pclAnalyse && pclAnalyse->bFichierExiste(sFichier))) continue;
        if (pclProjet->nGetTypeElement(sFichier) == TYPE_REQUETE) clElement.bEcritProp(PROP_RUBRIQUEPARCOURUE, u"");
    }
}
