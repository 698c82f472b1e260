/*
 * Saves which documents of one template are open, with their paths, read-only choice and frame
 * placements, and opens them again later. Everything goes through a key store, in a section named
 * after the template. Sauve numbers the documents without gaps and stores the details under each
 * name; Restaure counts up through the numbers until one is missing, reopens each document and
 * places its frame. Both sides build their keys with the same small functions, so a change to a
 * key format affects reading and writing alike.
 */
#include "description/framework/document_environment.h"

#include "autres/commun_editeur/documents/document_base.h"
#include "autres/commun_editeur/documents/document_template.h"
#include "autres/commun_editeur/documents/open_document_environment.h"
#include "base/files/file_system_operations.h"
#include "base/host/host_services.h"
#include "objects/project/project_object.h"
#include "platform/host/interface/application/frames.h"
#include "platform/host/interface/application/session_store.h"
#include "platform/host/interface/project/modification_control.h"
#include "platform/host/interface/project/project.h"

namespace {
CXYString sGetSection(const CDocKXTemplate& clModele, CDocTemplate::DocStringIndex eTexte)
{
    CString sTexte;
    clModele.GetDocString(sTexte, eTexte);
    return sChaineFormatee(u"KXFEN_%s", sTexte.GetString());
}

// For a first document named Main, the keys are "0" for the name, "Main" for the path, "Main_LE"
// for read-only and "Main_0" for its first frame.
CXYString sCleRang(int n) { return sChaineFormatee(u"%d", n); }
CXYString sCleLectureSeule(const CXYString& sNom) { return sChaineFormatee(u"%s_LE", sNom); }
CXYString sCleCadre(const CXYString& sNom, int n) { return sChaineFormatee(u"%s_%d", sNom, n); }

// Somebody may have to check the file out first.
bool bFichierProtege(IProjetHote& clProjet, const CXYString& sChemin)
{
    auto* pclControle = nAppelleApplicationHote<IControleModification>(SERVICE_ENVIRONNEMENT);
    if (!pclControle || !clProjet.bActif() || !clProjet.bPartageElements() || !pclControle->bSourceActif())
        return false;
    const DWORD dwEtat = pclControle->dwGetEtatSource(sChemin);
    // Protected means under source control but without the modifiable bit. A file that isn't
    // managed is not protected.
    return dwEtat != ETATSOURCE_NONGERE && !(dwEtat & ETATSOURCE_MODIFIABLE);
}

// What somebody else had open, or another instance of the program, may be free next time.
bool bChoisieEnLecture(CDocumentObjetKX& clDoc)
{
    auto* pclControle = nAppelleApplicationHote<IControleModification>(SERVICE_ENVIRONNEMENT);
    bool bBloque = false, bExtrait = false;
    clDoc.bOuvertEnLectureSeule(&bBloque, &bExtrait);
    // Read-only is remembered only when neither a lock, an extraction nor active source control
    // accounts for it.
    return !clDoc.bEstModifiable() && !bBloque && !bExtrait && !(pclControle && pclControle->bSourceActif());
}
} // namespace

CEnvDoc::CEnvDoc(IMagasinEnvironnement& clMagasin, CDocKXTemplate& clModele)
    : m_clMagasin(clMagasin), m_sSection(sGetSection(clModele, CDocTemplate::regFileTypeId)), m_clModele(clModele)
{
}

void CEnvDoc::Sauve()
{
    // The old entries must go first. If five documents were saved before and three now, the
    // numbers 3 and 4 would remain and Restaure would open them too.
    m_clMagasin.SupprimeSection(m_sSection);
    m_clMagasin.SupprimeSection(sGetSection(m_clModele, CDocTemplate::fileNewName));
    int nRang = 0;
    for (POSITION pos = m_clModele.GetFirstDocPosition(); pos;) {
        auto& clDoc = *static_cast<CDocumentObjetKX*>(m_clModele.GetNextDoc(pos));
        // Documents of a project that the store doesn't accept are left out. Those without an
        // object are kept, under their title.
        if (clDoc.pGetObjet() && !m_clMagasin.bAccepteProjet(clDoc.pGetProjet())) continue;
        const CXYString sNom =
            clDoc.pGetObjet() ? clDoc.pGetObjet()->sGetNom() : CXYString(clDoc.GetTitle().GetString());
        // The number advances only for a document that is saved, as a gap would end Restaure
        // early.
        m_clMagasin.Ecrit(m_sSection, sCleRang(nRang++), sNom);
        m_clMagasin.Ecrit(m_sSection, sNom, clDoc.GetPathName().GetString());
        m_clMagasin.EcritEntier(m_sSection, sCleLectureSeule(sNom), bChoisieEnLecture(clDoc));
        SauveCadres(clDoc, sNom);
    }
}

void CEnvDoc::SauveCadres(CDocumentObjetKX& clDoc, const CXYString& sNom)
{
    int nCadre = 0;
    for (POSITION pos = clDoc.GetFirstViewPosition(); pos;) {
        CView* pclVue = clDoc.GetNextView(pos);
        CFrameWnd* pclCadre = pclVue->GetParentFrame();
        WINDOWPLACEMENT stPlacement = {};
        // GetWindowPlacement requires the length to be set beforehand.
        stPlacement.length = sizeof stPlacement;
        // A frame is skipped if another document is active in it. Since nCadre counts saved frames
        // only, the first one gets number 0, the one that RestaureCadre looks for.
        if (!pclCadre || pclCadre->GetActiveDocument() != &clDoc || !pclCadre->GetWindowPlacement(&stPlacement))
            continue;
        const CXYString sCle = sCleCadre(sNom, nCadre++);
        m_clMagasin.Ecrit(m_sSection, sCle, sCodePlacement(stPlacement));
        SauveEnvironnementSupplementaire(clDoc, *pclVue, sCle);
    }
}

bool CEnvDoc::Restaure()
{
    for (int nRang = 0;; ++nRang) {
        const CXYString sNom = m_clMagasin.sLit(m_sSection, sCleRang(nRang));
        // The result tells whether any name was stored, not whether a document could be opened: an
        // empty entry at 0 gives false. A document that can't be reopened doesn't stop the others.
        if (sNom.bEstVide()) return nRang > 0;
        if (CDocumentObjetKX* pclDoc = pRouvre(sNom)) RestaureCadre(*pclDoc, sNom);
    }
}

CDocumentObjetKX* CEnvDoc::pRouvre(const CXYString& sNom)
{
    IProjetHote* pclProjet = m_clMagasin.pGetProjet();
    CXYString sChemin = m_clMagasin.sLit(m_sSection, sNom);
    // The project is asked only if no path was stored. With no path, or no file there, the
    // document is given up.
    if (sChemin.bEstVide() && pclProjet) sChemin = pclProjet->sGetCheminElement(sNom);
    if (sChemin.bEstVide() || !bFichierExiste(sChemin)) return nullptr;
    if (CDocumentObjetKX* pclOuvert = m_clModele.pChercheDocumentParNomLogique(sNom)) return pclOuvert;
    // A remembered choice is enough for read-only, and so is a file that is protected now, even if
    // it was modifiable when saved.
    const bool bLectureSeule = m_clMagasin.nLitEntier(m_sSection, sCleLectureSeule(sNom), 0) ||
                               (pclProjet && bFichierProtege(*pclProjet, sChemin));
    return m_clModele.pOuvreOuCreeDocument(sChemin, 0, true, !bLectureSeule);
}

// Only the first view's frame is placed, with the entry for frame 0. A missing or unreadable
// placement leaves the frame as it opened.
void CEnvDoc::RestaureCadre(CDocumentObjetKX& clDoc, const CXYString& sNom)
{
    POSITION pos = clDoc.GetFirstViewPosition();
    CView* pclVue = pos ? clDoc.GetNextView(pos) : nullptr;
    CFrameWnd* pclCadre = pclVue ? pclVue->GetParentFrame() : nullptr;
    const CXYString sCle = sCleCadre(sNom, 0);
    WINDOWPLACEMENT stPlacement;
    if (!pclCadre || !bDecodePlacement(m_clMagasin.sLit(m_sSection, sCle), stPlacement)) return;
    ICadresHote* pclCadres = pGetApplicationHote() ? pGetApplicationHote()->pGetCadres() : nullptr;
    // A normal placement gives way when the host's frames are maximised. Other saved states, such
    // as minimised, are kept.
    if (pclCadres && pclCadres->bCadresMaximises() && stPlacement.showCmd == SW_SHOWNORMAL)
        stPlacement.showCmd = SW_SHOWMAXIMIZED;
    pclCadre->SetWindowPlacement(&stPlacement);
    RestaureEnvironnementSupplementaire(clDoc, *pclVue, sCle);
}
