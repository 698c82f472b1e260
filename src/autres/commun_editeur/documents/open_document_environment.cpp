/*
 * Saves which documents of a template are open, with the places of their windows, in a section of
 * the session store, and opens them again from it. Saving empties the section, then goes through
 * the open documents and writes a numbered list of names with the details under keys made from
 * each name. Restoring follows the numbers until one is missing, and takes the path from the
 * project rather than from the store. A single document is restored by the same RestaureUnDoc.
 */
#include "autres/commun_editeur/documents/open_document_environment.h"

#include "autres/commun_editeur/documents/document_template.h"
#include "base/files/file_object.h"
#include "base/files/file_system_operations.h"
#include "base/host/host_services.h"
#include "objects/project/editor_object.h"
#include "platform/host/interface/application/frames.h"
#include "platform/host/interface/application/session_store.h"
#include "platform/host/interface/project/modification_control.h"
#include "platform/host/interface/project/project.h"

#include <array>

namespace {
// 50 is 2 digits for showCmd plus 8 coordinates of 6 characters.
constexpr int nLONGUEUR_PLACEMENT = 50, nLONGUEUR_COORDONNEE = 6;

// For a first document named Fen, key 0 holds Fen, key Fen holds its path, Fen_LE whether it can
// be modified, and Fen_0 the place of its first frame.
CXYString sCleNumero(int n) { return sChaineFormatee(u"%d", n); }
CXYString sCleModifiable(const CXYString& sNom) { return sChaineFormatee(u"%s_LE", sNom.sGetChaine()); }
CXYString sCleCadre(const CXYString& sNom, int n) { return sChaineFormatee(u"%s_%d", sNom.sGetChaine(), n); }

// The coordinates in the order in which they are written.
std::array<LONG*, 8> tabCoordonnees(WINDOWPLACEMENT& st)
{
    // The pointers lead into st, so the same list serves for writing and reading. Another order
    // would misread the places that are already stored.
    RECT& rc = st.rcNormalPosition;
    return {&st.ptMinPosition.x, &st.ptMinPosition.y, &st.ptMaxPosition.x, &st.ptMaxPosition.y, &rc.left, &rc.top,
            &rc.right,           &rc.bottom};
}
} // namespace

// A showCmd of 1 gives 01, and a coordinate of -8 gives -00008. A coordinate of 100000 takes 7
// characters, which makes the text 51 long, and bDecodePlacement then refuses it.
CXYString sCodePlacement(const WINDOWPLACEMENT& stPlacement)
{
    CXYString sTexte = sChaineFormatee(u"%02d", static_cast<int>(stPlacement.showCmd));
    WINDOWPLACEMENT stCopie = stPlacement;
    for (const LONG* pn : tabCoordonnees(stCopie))
        sTexte = sChaineFormatee(u"%s%+06d", sTexte.sGetChaine(), static_cast<int>(*pn));
    return sTexte;
}

bool bDecodePlacement(const CXYString& sTexte, WINDOWPLACEMENT& stPlacement)
{
    // Checked before anything is written: on false, stPlacement is as it was.
    if (sTexte.nGetLongueur() != nLONGUEUR_PLACEMENT) return false;
    const auto nLit = [&](int nDebut, int nLongueur) {
        return _wtoi(CXYString(sTexte.sGetChaine() + nDebut, nLongueur));
    };
    stPlacement = {};
    stPlacement.length = sizeof stPlacement;
    stPlacement.showCmd = static_cast<UINT>(nLit(0, 2));
    int nDebut = 2;
    // The coordinates start at 2, 8, 14 and so on up to 44, and the last one ends at 50.
    for (LONG* pn : tabCoordonnees(stPlacement)) {
        *pn = nLit(nDebut, nLONGUEUR_COORDONNEE);
        nDebut += nLONGUEUR_COORDONNEE;
    }
    return true;
}

// ---- One document ---------------------------------------------------------------------------------------------------

void CEnvIEdDocumentMFC::RemplitInfoDocument(stDOCUMENTOUVERT& stDocument)
{
    IEdObjet* pclObjet = m_clDocument.pGetObjetEditeSansReference();
    // The name stays empty then, which is how bSauvePlacements sees that there is nothing to save.
    if (!pclObjet) return;
    stDocument.sNom = pclObjet->sGetNom();
    stDocument.sNomPhysique = pclObjet->sGetNomFichier();
    stDocument.bModifiable = m_clDocument.bPeutRejouer();
}

bool CEnvIEdDocumentMFC::bSauvePlacements(stDOCUMENTOUVERT& stDocument)
{
    RemplitInfoDocument(stDocument);
    if (stDocument.sNom.bEstVide()) return false;
    const CDocument* pclDoc = m_clDocument.pGetDocument();
    int nCadre = 0;
    for (POSITION pos = pclDoc->GetFirstViewPosition(); pos;) {
        CView* pclVue = pclDoc->GetNextView(pos);
        CFrameWnd* pclCadre = pclVue->GetParentFrame();
        WINDOWPLACEMENT stPlacement = {};
        // Windows wants the length set before the call.
        stPlacement.length = sizeof stPlacement;
        if (!pclCadre || pclCadre->GetActiveDocument() != pclDoc || !pclCadre->GetWindowPlacement(&stPlacement))
            continue;
        // The number only grows for a frame that is written, so the keys have no gaps and the
        // first one is always _0, the one that RestaurePlacement reads.
        const CXYString sCle = sCleCadre(stDocument.sNom, nCadre++);
        m_clMagasin.Ecrit(m_sSection, sCle, sCodePlacement(stPlacement));
        ApresSauvegardeVue(pclVue, sCle);
    }
    return true;
}

// Only the frame of the first view is placed, from key _0, even when several were saved.
void CEnvIEdDocumentMFC::RestaurePlacement(const stDOCUMENTOUVERT& stDocument)
{
    const CDocument* pclDoc = m_clDocument.pGetDocument();
    POSITION pos = pclDoc->GetFirstViewPosition();
    CView* pclVue = pos ? pclDoc->GetNextView(pos) : nullptr;
    CFrameWnd* pclCadre = pclVue ? pclVue->GetParentFrame() : nullptr;
    if (stDocument.sNom.bEstVide() || !pclCadre) return;
    const CXYString sCle = sCleCadre(stDocument.sNom, 0);
    WINDOWPLACEMENT stPlacement;
    // A missing or malformed text leaves the window where it is.
    if (!bDecodePlacement(m_clMagasin.sLit(m_sSection, sCle), stPlacement)) return;
    IApplicationHote* pclHote = pGetApplicationHote();
    ICadresHote* pclCadres = pclHote ? pclHote->pGetCadres() : nullptr;
    // A stored 1 (normal) becomes 3 (maximised) when the host's frames are maximised; a minimised
    // window stays so.
    if (pclCadres && pclCadres->bCadresMaximises() && stPlacement.showCmd == SW_SHOWNORMAL)
        stPlacement.showCmd = SW_SHOWMAXIMIZED;
    pclCadre->SetWindowPlacement(&stPlacement);
    pclCadre->ActivateFrame(); // brings it back in sight if the area has shrunk since
    ApresRestaurationVue(pclVue, sCle);
}

// ---- All of a template ----------------------------------------------------------------------------------------------

CEnvIEdDocTemplate::CEnvIEdDocTemplate(IMagasinEnvironnement& clMagasin, IEdDocTemplateObjet& clModele,
                                       const CXYString& sSection, int nOption)
    : m_clMagasin(clMagasin), m_clModele(clModele), m_sSection(sSection), m_nOption(nOption)
{
    // Without a section, the name comes from what the template calls a new document, so each kind
    // of document has its own.
    if (!m_sSection.bEstVide()) return;
    CString sNom;
    m_clModele.GetNomNouveauFichier(sNom);
    m_sSection = sChaineFormatee(u"KXFEN_%s", sNom.GetString());
}

void CEnvIEdDocTemplate::SauveEnvironnementComplet()
{
    // Needed because restoring goes on until a number is missing: after five documents, then
    // three, keys 3 and 4 would otherwise bring two old ones back.
    m_clMagasin.SupprimeSection(m_sSection);
    if (const CDocTemplate* pclModele = m_clModele.pGetDocTemplate()) { // what was kept under the name of new documents
        CString sNom;
        pclModele->GetDocString(sNom, CDocTemplate::fileNewName);
        m_clMagasin.SupprimeSection(sChaineFormatee(u"KXFEN_%s", sNom.GetString()));
    }
    int nDocument = 0;
    INT_PTR nPosition = 0;
    // A continue here goes to the test of nPosition, so a skipped document doesn't end the loop.
    // The position may become -1 along with the last document, which is still handled.
    do {
        IEdDocumentObjet* pclDoc = m_clModele.pGetDocumentSuivant(nPosition);
        IEdObjet* pclObjet = pclDoc ? pclDoc->pGetObjetEditeSansReference() : nullptr;
        stDOCUMENTOUVERT st;
        // bSauveEnvironnement has to run before the writes below, since it fills the name and path
        // in st. Skipped documents use up no number, as a gap would end the restoring early.
        if (!pclObjet || !m_clMagasin.bAccepteProjet(pclObjet->pGetProjet()) ||
            !pclDoc->bSauveEnvironnement(m_clMagasin, m_sSection, st, m_nOption))
            continue;
        m_clMagasin.Ecrit(m_sSection, sCleNumero(nDocument++), st.sNom);
        m_clMagasin.Ecrit(m_sSection, st.sNom, st.sNomPhysique);
        m_clMagasin.EcritEntier(m_sSection, sCleModifiable(st.sNom), st.bModifiable);
    } while (nPosition != -1);
}

void CEnvIEdDocTemplate::RestaureEnvironnementComplet()
{
    const CTraceVM clTrace(u"CEnvIEdDocTemplate::RestaureEnvironnementComplet");
    for (int n = 0;; ++n) {
        stDOCUMENTOUVERT st;
        st.sNom = m_clMagasin.sLit(m_sSection, sCleNumero(n));
        if (st.sNom.bEstVide()) return;
        st.sNomPhysique = m_clMagasin.sLit(m_sSection, st.sNom);
        // Without an entry, the document counts as modifiable.
        st.bModifiable = m_clMagasin.nLitEntier(m_sSection, sCleModifiable(st.sNom), 1) != 0;
        RestaureUnDoc(st);
    }
}

void CEnvIEdDocTemplate::RestaureUnDoc(stDOCUMENTOUVERT& stDocument)
{
    const CTraceVM clTrace(sChaineFormatee(u"CEnvIEdDocTemplate::RestaureUnDoc %s", stDocument.sNom));
    IProjetHote* pclProjet = m_clMagasin.pGetProjet();
    if (!pclProjet) return;
    // The stored path is replaced by the project's present one, so an element that has moved is
    // still found, and one that is gone is skipped. The caller's structure is changed too.
    stDocument.sNomPhysique = pclProjet->sGetCheminElement(stDocument.sNom);
    if (stDocument.sNomPhysique.bEstVide() || !bFichierExiste(stDocument.sNomPhysique)) return;
    IEdDocumentObjet* pclDoc = m_clModele.pChercheDocumentParNom(stDocument.sNom, false);
    // Source control knows better than the last session who may write the file.
    auto* pclControle = nAppelleApplicationHote<IControleModification>(SERVICE_ENVIRONNEMENT);
    // A file that source control doesn't manage keeps the stored value.
    if (pclProjet->bActif() && pclControle && pclControle->bSourceActif() &&
        pclControle->dwGetEtatSource(stDocument.sNomPhysique) != ETATSOURCE_NONGERE)
        stDocument.bModifiable = true;
    // The search above must come first, because this call opens a second document even for a file
    // that is open. One that was open already still gets its place back below.
    if (!pclDoc)
        pclDoc = m_clModele.vpclOpenDocumentFileByNomPhysique(stDocument.sNomPhysique, true, stDocument.bModifiable);
    if (pclDoc) pclDoc->vRestaureEnvironnement(m_clMagasin, m_sSection, stDocument, m_nOption);
}

void IEdDocTemplateObjet::RestaureDocument(IMagasinEnvironnement& clMagasin, const CXYString& sSection,
                                           stDOCUMENTOUVERT& stDocument, int nOption)
{
    CEnvIEdDocTemplate(clMagasin, *this, sSection, nOption).RestaureUnDoc(stDocument);
}

void IEdDocTemplateObjet::RestaureDocuments(std::span<const stARESTAURER> tabDocuments, int nOption)
{
    // One that can't be restored is passed over without stopping those after it.
    for (const stARESTAURER& st : tabDocuments) RestaureDocument(st.clMagasin, st.sSection, st.stDocument, nOption);
}
