/*
 * Lets the host's code editor work on windows by name: open and close them, read and write their
 * code and text, check them out, test them and show them. Module steps create one link for each
 * kind of window, declare it to the host, and at the end withdraw and destroy it. A call finds the
 * open object through the manipulator, or the open document through the template, at the moment it
 * is made. CCode2KXx handles what depends only on an element and its file; CCode2KXW adds testing,
 * reloading and showing, which need a real window.
 */
#include "module/entry/code_links.h"

#include "autres/commun_editeur/documents/document_base.h"
#include "autres/commun_editeur/documents/document_template.h"
#include "base/buffers/growable_buffer.h"
#include "base/buffers/serialisation_buffer.h"
#include "base/containers/name_tables.h"
#include "base/errors/error_records.h"
#include "base/host/host_services.h"
#include "editing/layers/layers.h"
#include "elements/window/plane_names.h"
#include "elements/window/window_element.h"
#include "module/entry/module_object.h"
#include "module/interface/elements_for_host.h"
#include "module/services/module_state.h"
#include "module/services/module_steps.h"
#include "objects/files/memory_parts.h"
#include "objects/files/object_files.h"
#include "objects/project/editor_object.h"
#include "objects/window/window_object_manipulator.h"
#include "platform/host/interface/application/environment.h"
#include "platform/host/interface/application/notifications.h"
#include "platform/host/interface/code/code_service.h"
#include "platform/host/interface/project/modification_control.h"
#include "platform/host/interface/project/queries.h"
#include "platform/host/interface/project/source_control.h"
#include "platform/host/interface/tools/test_run.h"
#include "view/document/window_document.h"
#include "view/document/window_document_factory.h"
#include "view/document/window_test_launcher.h"
#include "view/editview/commands/groups.h"
#include "view/editview/window_view.h"

#include <algorithm>

// ---- For the life of the module -------------------------------------------------------------------------------------

namespace {
// Indexed like g_tabGenreFenetre: the link at i serves the kind at i. The entries are null before
// the LiensCode step and after FinLiens.
std::array<std::unique_ptr<CCode2KXW>, NB_GENREFENETRE> s_tabLiens;

// The manipulators are dereferenced without a test, so they must exist before this step runs. The
// document template may be null; the methods that use it check.
const CEtapeModule s_clCree(eETAPEMODULE::LiensCode, [](CEditFenetre& clModule) {
    for (int i = 0; i < NB_GENREFENETRE; ++i)
        s_tabLiens[i] = std::make_unique<CCode2KXW>(*clModule.pGetManip(i), clModule.pGetModeleDocument(i));
    return true;
});

// Declaring a null link for the same type is how a link is withdrawn. Without a registry the loop
// doesn't run at all.
void Declare(bool bPresents)
{
    auto* pclRegistre = nAppelleApplicationHote<IRegistreLiensHote>(SERVICE_LIENSCODE);
    for (int i = 0; pclRegistre && i < NB_GENREFENETRE; ++i)
        pclRegistre->DeclareLien(g_tabGenreFenetre[i].nType, bPresents ? s_tabLiens[i].get() : nullptr);
}

const CEtapeModule s_clDeclare(eETAPEMODULE::LiensEditeurCode, [](CEditFenetre&) { return Declare(true), true; });
// The links are withdrawn before they are destroyed; the other way round the registry would be
// left with pointers to deleted objects.
const CEtapeModule s_clFin(eETAPEMODULE::FinLiens, [](CEditFenetre&) {
    Declare(false);
    for (auto& pcl : s_tabLiens) pcl.reset();
    return true;
});
} // namespace

// ---- Elements that are open -----------------------------------------------------------------------------------------

int CCode2KXx::nGetTypeElements() { return m_clManip.nGetType(); }
void CCode2KXx::GetDerniereErreur(CXError& clErreur) { clErreur.Copie(m_clManip.GetErreur()); }

// Finds only what is already open and gives a borrowed pointer. Methods that load or write wrap it
// in a CTReference, so that the object outlives the operation even if its other owners let go.
CObjetKX* CCode2KXx::pGetObjet(const CXYString& sNom) const { return m_clManip.pGetObjetOuvert(sNom); }

CDocumentObjetKX* CCode2KXx::pGetDocument(const CXYString& sNom) const
{
    return m_pclModele ? m_pclModele->pChercheDocumentParNomLogique(sNom) : nullptr;
}

// The link's own project comes first, the current one is the fallback. Both can be missing, so
// callers test the result.
IProjetHote* CCode2KXx::pGetProjetUtilise() const { return m_clProjet ? m_clProjet.pclGet() : pGetProjetCourant(); }

bool CCode2KXx::bOuvreObjet(const CXYString& sNom, const CXYString& sChemin, bool bEcriture)
{
    return bOuvreObjetEx(sNom, sChemin, bEcriture, {});
}

// With a copy, the copy is the file that gets opened and the element's own path goes along as an
// extra argument: path A with copy B opens B and passes A. With an empty copy, A is opened and the
// extra argument is null.
bool CCode2KXx::bOuvreObjetEx(const CXYString& sNom, const CXYString& sChemin, bool bEcriture, const CXYString& sCopie)
{
    const bool bCopie = !sCopie.bEstVide();
    return m_clManip
               .pOuvreObjetParNom(sNom, bCopie ? sCopie : sChemin, bEcriture, 0,
                                  bCopie ? sChemin.sGetChaine() : nullptr,
                                  nAppelleApplicationHote<IServiceCodeHote>(SERVICE_CODE), m_clProjet.pclGet())
               .pclDetache() != nullptr; // until it is closed
}

// Gives back the reference that bOuvreObjetEx detached or pGetObjetEd added, so each of those
// calls needs exactly one close. True means that the element was open, not that it is gone: other
// references may still hold it.
bool CCode2KXx::bFermeObjet(const CXYString& sNom)
{
    CObjetKX* pcl = pGetObjet(sNom);
    if (pcl) pcl->nLibere();
    return pcl != nullptr;
}

// Closes through the manipulator and reports how that ended, where bFermeObjet only drops a
// reference. An element that isn't open counts as an abandoned close.
int CCode2KXx::nFermeObjetEtat(const CXYString& sNom)
{
    CObjetKX* pcl = pGetObjet(sNom);
    return pcl ? m_clManip.nFermeObjet(*pcl, true) : FERMETURE_ABANDONNE;
}

IEdObjet* CCode2KXx::pChercheObjetOuvert(const CXYString& sNom)
{
    CObjetKX* pcl = pGetObjet(sNom);
    return pcl ? pcl->pGetIEdObjet() : nullptr;
}

// Unlike pChercheObjetOuvert, which only lends, this adds a reference to the object behind the
// interface. The caller must give it back, for instance with bFermeObjet.
IEdObjet* CCode2KXx::pGetObjetEd(const CXYString& sNom)
{
    if (CObjetKX* pcl = pGetObjet(sNom)) pcl->nAddRef();
    return pChercheObjetOuvert(sNom);
}

IProjetHote* CCode2KXx::pGetInterfaceObjet(const CXYString& sNom)
{
    const CObjetKX* pcl = pGetObjet(sNom);
    return pcl ? pcl->pGetProjet() : nullptr;
}

// Null unless the element is open, a project is known and that project has a directory of
// elements. The search uses the object's own name and type, not the name received.
CTReference<IElementRequetes> CCode2KXx::pGetObjetHote(const CXYString& sNom)
{
    CObjetKX* pcl = pGetObjet(sNom);
    IProjetHote* pclProjet = pGetProjetUtilise();
    IRepertoireElements* pclElements = pcl && pclProjet ? pclProjet->pGetRepertoireElements() : nullptr;
    return pclElements ? pclElements->pGetElement(pcl->sGetNom(), pcl->nGetType()) : nullptr;
}

// When the element isn't open, stInfo keeps what the caller had put there; bTeste counts on this
// for its default path.
bool CCode2KXx::bRemplitInfoExplorateur(const CXYString& sNom, STInfoExplorateur& stInfo)
{
    CObjetKX* pcl = pGetObjet(sNom);
    if (pcl) pcl->RemplitInfoExplorateur(stInfo);
    return pcl != nullptr;
}

// The reference lasts only as long as the reading, so this call doesn't keep the element open,
// unlike bOuvreObjetEx. The project comes from stInfo and not from the link.
bool CCode2KXx::bLitObjet(const STInfoExplorateur& stInfo, bool bEcriture)
{
    const CTReference<CObjetKX> clObjet = m_clManip.pOuvreObjetParNom(stInfo.pszNom, stInfo.pszNomPhysique, bEcriture,
                                                                      0, nullptr, nullptr, stInfo.pclProjet);
    return clObjet && clObjet->bLitParLecteur();
}

// ---- Files ----------------------------------------------------------------------------------------------------------

// An element that can't be read whole isn't written either.
static bool bCharge(CObjetKX* pclObjet)
{
    // The reason for a failed load stays in this local error; the callers only learn that it
    // failed. A null object fails too, so they can pass the result of a search directly.
    _CXErrorModule355 clErreur;
    return pclObjet && pclObjet->bChargeSiNecessaire(clErreur);
}

bool CCode2KXx::bEcritObjet(const CXYString& sNom)
{
    const CTReference<CObjetKX> clObjet(pGetObjet(sNom));
    return bCharge(clObjet.pclGet()) && clObjet->bEcritFichier();
}

bool CCode2KXx::bSauveObjet(const CXYString& sNom, bool bForce)
{
    const CTReference<CObjetKX> clObjet(pGetObjet(sNom));
    // An element that was never written to a file is saved only when forced; otherwise the answer
    // is false before anything is touched.
    if (!bCharge(clObjet.pclGet()) || (!bForce && clObjet->nEtatStockage() == ETAT_JAMAIS_ECRIT)) return false;
    if (!m_clManip.bSauveAvecControle(*clObjet)) return false;
    // Reached only once the save has succeeded, so an element that couldn't be saved isn't passed
    // on.
    if (g_pclComposante17) clObjet->DiffuseElement(*g_pclComposante17);
    return true;
}

bool CCode2KXx::bEnregistreObjet(const CXYString& sNom)
{
    const CTReference<CObjetKX> clObjet(pGetObjet(sNom));
    return bCharge(clObjet.pclGet()) && clObjet->bEcritProvisoire();
}

// Opens the element for reading and writing by itself, so it needn't be open beforehand as for
// bEcritObjet. The reference ends with the call.
bool CCode2KXx::bReecritObjet(const CXYString& sNom)
{
    const CTReference<CObjetKX> clObjet = m_clManip.pOuvreObjetLectureEcriture(sNom, m_clProjet.pclGet());
    return bCharge(clObjet.pclGet()) && clObjet->bEcritFichier();
}

bool CCode2KXx::bLibereFichier(const CXYString& sNom)
{
    CObjetKX* pcl = pGetObjet(sNom);
    return pcl && pcl->bLibereFichier();
}

bool CCode2KXx::bRecharge(const CXYString& sNom, bool bRelit, bool& bChange)
{
    CObjetKX* pcl = pGetObjet(sNom);
    return pcl && pcl->nRelitFichier(bRelit, bChange); // source control is asked there
}

// Only one bit of the rights counts: 0x0300 contains 0x200 and gives true, 0x0100 gives false.
// When the element isn't open, neither output is written.
bool CCode2KXx::bGetEtatLecture(const CXYString& sNom, bool& bModifiable, bool& bLectureSeule)
{
    constexpr WORD DROIT_ENREGISTRER = 0x200;
    WORD wDroits = 0;
    if (!bGetEtatAcces(sNom, wDroits, bLectureSeule)) return false;
    bModifiable = wDroits & DROIT_ENREGISTRER;
    return true;
}

bool CCode2KXx::bGetEtatAcces(const CXYString& sNom, WORD& wDroits, bool& bLectureSeule)
{
    CObjetKX* pcl = pGetObjet(sNom);
    if (!pcl) return false;
    // Must be known first, since the rights are computed from it on the next line.
    bLectureSeule = !pcl->bDetientEcriture();
    wDroits = pcl->nGetDroitsAcces(bLectureSeule);
    return true;
}

// ---- Parts ----------------------------------------------------------------------------------------------------------

int CCode2KXx::nGetTaillePartie(const CXYString& sNom)
{
    // Zero is also the answer for an element that isn't open, so it doesn't prove that the code is
    // empty.
    CObjetKX* pcl = pGetObjet(sNom);
    return pcl ? pcl->pGetMagasinParties().nGetTaillePartie(PARTIE_CODE) : 0;
}

// The result tells whether the element was open; what the store returns for the write isn't passed
// on.
bool CCode2KXx::nEcritPartie(const CXYString& sNom, const CSimpleBuffer& clCode)
{
    CObjetKX* pcl = pGetObjet(sNom);
    if (pcl) pcl->pGetMagasinParties().nEcritPartie(PARTIE_CODE, clCode.pGetDonnees(), clCode.nGetTaille());
    return pcl != nullptr;
}

bool CCode2KXx::bFixePartie(const CXYString& sNom, const CKXBuffer& clCode)
{
    CObjetKX* pcl = pGetObjet(sNom);
    if (pcl) pcl->pGetMagasinParties().EcritPartie(PARTIE_CODE, clCode);
    return pcl != nullptr;
}

// Returns the full length of the text even when the buffer is too small, and -1 when the element
// isn't open or the text can't be had. A text of 10 characters fills a buffer of 4 with its first
// 4, without a closing zero, and returns 10; in a buffer of 12 it is followed by two zeros. An
// empty buffer is a way to ask for the length alone.
int CCode2KXx::nLitTexte(const CXYString& sNom, std::span<char16_t> tabTexte)
{
    CObjetKX* pcl = pGetObjet(sNom);
    CXYString sTexte;
    const int nLongueur = pcl ? pcl->pGetMagasinParties().nCopieTexte(PARTIE_TEXTE, sTexte) : -1;
    std::ranges::fill(tabTexte, u'\0');
    if (nLongueur > 0)
        std::copy_n(sTexte.sGetChaine(), std::min<std::size_t>(tabTexte.size(), sTexte.nGetLongueur()),
                    tabTexte.begin());
    return nLongueur < 0 ? -1 : sTexte.nGetLongueur();
}

// The length written is returned, so 0 is a success with an empty text and only -1 means that the
// element isn't open.
int CCode2KXx::nEcritTexte(const CXYString& sNom, const CXYString& sTexte)
{
    CObjetKX* pcl = pGetObjet(sNom);
    if (!pcl) return -1;
    pcl->pGetMagasinParties().EcritTexte(PARTIE_TEXTE, sTexte);
    return sTexte.nGetLongueur();
}

// ---- Documents and commands -----------------------------------------------------------------------------------------

bool CCode2KXx::bDocumentOuvert(const CXYString& sNom) { return pGetDocument(sNom) != nullptr; }
bool CCode2KXx::bSauveDocument(const CXYString& sNom)
{
    return m_pclModele && m_pclModele->bSauveDocumentParNomLogique(sNom, false);
}
bool CCode2KXx::bSauveDocumentSous(const CXYString& sNom)
{
    return m_pclModele && m_pclModele->bSauveDocumentParNomLogique(sNom, true);
}

namespace {
// "element.part": the element.
CXYString sElementDe(const CXYString& sNom)
{
    const int nPoint = sNom.nCherche(u".");
    // For "WIN.BUTTON" the point is at 3 and three characters are kept. A name without a point is
    // already that of the element.
    return nPoint < 0 ? sNom : sNom.Gauche(nPoint);
}

// Null without the service, which is why each use is preceded by a test.
IControleSourceHote* pGetSource() { return nAppelleApplicationHote<IControleSourceHote>(SERVICE_ENVIRONNEMENT); }

// Whether the element is checked out, as a working copy or where it lies.
bool bEstExtrait(CObjetKX& clObjet)
{
    auto* pclControle = nAppelleApplicationHote<IControleModification>(SERVICE_ENVIRONNEMENT);
    return clObjet.nEtatStockage() == ETAT_EXTRAIT ||
           (pclControle && pGetSource() && pGetSource()->bSurPlace() &&
            (pclControle->dwGetEtatSource(clObjet.sGetNomElement()) & ETATSOURCE_EXTRAIT));
}
} // namespace

// Tells which commands can be offered now; bExecuteCommande doesn't consult it, and codes not
// listed here answer false.
bool CCode2KXx::bCommandePossible(int nCommande, const CXYString& sNom)
{
    CObjetKX* pcl = pGetObjet(sNom);
    // True implies that pcl isn't null, so the cases that test bAttache first may use the pointer.
    const bool bAttache = pcl && pcl->nEtatStockage() != ETAT_JAMAIS_ECRIT;
    switch (nCommande) {
    case COMMANDECODE_TESTE:
    case COMMANDECODE_ELEMENT:
        return true;
    // These act on an open document, so a name such as "WIN.BUTTON" is cut down to the window
    // before the search.
    case COMMANDECODE_MONTRE:
    case COMMANDECODE_DECRIT:
    case COMMANDECODE_SELECTIONNE:
        return bDocumentOuvert(sElementDe(sNom));
    case COMMANDECODE_PERIME:
        return bAttache && !pcl->bFichierDetenu();
    case COMMANDECODE_EXTRAIT:
        // Checking out needs an element that has a file, belongs to the project and isn't out
        // already, under a source control that works with checkouts. Checking in only needs it to
        // be out.
        return bAttache && pcl->nEtatStockage() == ETAT_PROJET && pGetSource() && pGetSource()->bAvecExtractions() &&
               !bEstExtrait(*pcl);
    case COMMANDECODE_REINTEGRE:
        return bAttache && bEstExtrait(*pcl);
    case COMMANDECODE_VERIFIE:
        return g_bModeInterne;
    case COMMANDECODE_NOMME:
    case COMMANDECODE_FERME:
    case COMMANDECODE_ROUVRE:
        return pcl != nullptr;
    default:
        return false;
    }
}

// The document and the object are looked up apart, because an element can be open for its code
// without being shown. Commands on the view need the document, those on the file need the object.
bool CCode2KXx::bExecuteCommandeDocument(int nCommande, const CXYString& sNom, CXError* pclErreur)
{
    CDocumentObjetKX* pclDoc = pGetDocument(sNom);
    CObjetKX* pclObjet = pGetObjet(sNom);
    switch (nCommande) {
    case COMMANDECODE_LECTURE:
        if (pclDoc) pclDoc->PasseEnLectureSeule();
        return pclDoc != nullptr;
    case COMMANDECODE_ECRITURE:
        return pclDoc && pclDoc->bPasseEnLectureEcriture(true);
    case COMMANDECODE_METAJOUR:
        if (pclDoc) pclDoc->OnMettreAJour(); // asks about changes
        return pclDoc != nullptr;
    case COMMANDECODE_EXTRAIT:
    // Three routes, in this order: an open document does the work itself; without one, an element
    // under in-place source control is handled by its path; otherwise the object does it with the
    // source control.
    case COMMANDECODE_REINTEGRE: {
        const bool bExtrait = nCommande == COMMANDECODE_EXTRAIT;
        IControleSourceHote* pclSource = pGetSource();
        _CXErrorModule355 clErreur;
        bool bFait = false;
        if (pclDoc)
            bFait = bExtrait ? pclDoc->bExtrait(clErreur, true) : pclDoc->bReintegre(clErreur);
        else if (pclObjet && pclSource && pclSource->bSurPlace()) {
            const CXYString sChemin = pclObjet->sGetNomElement();
            // In place, the working copy is the element's own file, so both paths start out equal.
            CXYString sCopie = sChemin;
            pclObjet->bLibereFichier(); // another version may replace the file
            bFait = bExtrait ? pclSource->bExtrait(sChemin, sCopie, clErreur)
                             : pclSource->bReintegre(sChemin, sCopie, clErreur);
        } else if (pclObjet && pclSource && !(bFait = pclObjet->bExtraitReintegre(bExtrait, *pclSource)))
            clErreur.Copie(pclObjet->clGetErreur());
        // The caller's error is touched only on failure. If neither document nor object is open,
        // the result is false and the error copied is the one just constructed.
        if (!bFait && pclErreur) pclErreur->Copie(clErreur);
        return bFait;
    }
    case COMMANDECODE_NOMME:
        if (pclObjet) pclObjet->m_sNomProjet = sNom;
        return pclObjet != nullptr;
    case COMMANDECODE_FERME:
        return pclObjet && pclObjet->bFermeFichier();
    case COMMANDECODE_ROUVRE:
        return pclObjet && pclObjet->bReouvreFichier();
    default:
        return false;
    }
}

// Handles what has its own rule here and hands the rest to bExecuteCommandeDocument, the only
// place that fills pclErreur.
bool CCode2KXx::bExecuteCommande(int nCommande, const CXYString& sNom, CXError* pclErreur)
{
    switch (nCommande) {
    case COMMANDECODE_RECHARGE: {
        const CTReference<CObjetKX> clObjet(pGetObjet(sNom));
        // An element that isn't open counts as reloaded, since no object of it can be out of date.
        // The reference keeps the object alive while its file is closed and opened again.
        return !clObjet || bRecharge(*clObjet, bDocumentOuvert(sNom));
    }
    case COMMANDECODE_TESTE:
        return bTeste(sNom);
    case COMMANDECODE_MONTRE:
    case COMMANDECODE_DECRIT:
    case COMMANDECODE_SELECTIONNE:
        return bMontre(sNom, nCommande);
    case COMMANDECODE_ELEMENT: {
        IProjetHote* pclProjet = pGetProjetUtilise();
        // The type must match too: a name that the project knows as another kind of element gives
        // false.
        return pclProjet && pclProjet->nGetTypeElement(sNom) == m_clManip.nGetType();
    }
    case COMMANDECODE_VERIFIE:
        if (CObjetKX* pcl = pGetObjet(sNom)) VerifieCode(*pcl);
        return true;
    default:
        return bExecuteCommandeDocument(nCommande, sNom, pclErreur);
    }
}

// ---- Windows --------------------------------------------------------------------------------------------------------

bool CCode2KXW::bTeste(const CXYString& sNom)
{
    IProjetHote* pclProjet = pGetProjetUtilise();
    // stInfo points into this string, so it must live until the test has been launched.
    const CXYString sChemin = pclProjet ? pclProjet->sGetCheminElement(sNom) : CXYString();
    STInfoExplorateur stInfo{.pszNom = sNom,
                             .dwType = static_cast<DWORD>(m_clManip.nGetType()),
                             .pclProjet = pclProjet,
                             .pszNomPhysique = sChemin};
    // If the window is open, its object completes or replaces these values; otherwise the path
    // from the project stands.
    bRemplitInfoExplorateur(sNom, stInfo);
    // The path can be null as well as empty, and without one there is nothing to launch.
    if (!m_pclModele || !stInfo.pszNomPhysique || !*stInfo.pszNomPhysique) return false;
    const auto clLance = CTReference<ILanceGo>::Adopte(m_pclModele->pCreeLanceGoParInfo(stInfo));
    return clLance && bLanceTest(*clLance);
}

// An open document keeps what it shows. The window's files are told from where they were.
bool CCode2KXW::bRecharge(CObjetKX& clObjet, bool bAvecDocument)
{
    auto& clFenetre = static_cast<CObjetFenetre&>(clObjet);
    // Taken before the file is closed and the content read again, because it is put back once the
    // new content is in.
    const CXYString sRepertoire = clFenetre.sGetRepertoireDependance();
    clFenetre.bFermeFichier();
    if (!clFenetre.bReouvreFichier()) return false;
    // Reopening the file is enough in three cases: a document shows the window and keeps its
    // content, no window element is loaded, or the window was never written and has no stored
    // content to read.
    if (bAvecDocument || !clFenetre.bAElementFenetre() || clFenetre.nEtatStockage() == ETAT_JAMAIS_ECRIT) return true;
    _CXErrorModule355 clErreur;
    if (!clFenetre.bRelitContenu(clErreur)) {
        // A content read only in part is emptied, so that nobody goes on working with half a
        // window.
        clFenetre.VideContenu();
        return false;
    }
    if (!sRepertoire.bEstVide()) clFenetre.bChangeRepertoireDependances(sRepertoire);
    return true;
}

void CCode2KXW::VerifieCode(CObjetKX& clObjet) { static_cast<CObjetFenetre&>(clObjet).VerifieNoeudsCode(); }

// The cast also gives null when the document found isn't a window's, and bMontre then answers
// false.
CDocFenetre* CCode2KXW::pChercheDocumentElement(const CXYString& sNom) const
{
    return dynamic_cast<CDocFenetre*>(pGetDocument(sElementDe(sNom)));
}

// A name without a point means the window itself. A qualified name that matches no element gives
// null, which sends bMontre on to groups and planes.
CEBase* CCode2KXW::pChercheElementDocument(const CDocFenetre& clDoc, const CXYString& sNom)
{
    CObjetFenetre* pclObjet = clDoc.pGetObjetFenetre();
    return sNom.nCherche(u".") < 0 ? pclObjet->pGetFenetre() : pGetElementQualifie(pclObjet, sNom);
}

void CCode2KXW::MontreElement(CDocFenetre& clDoc, CEBase& clElement, int nCommande)
{
    const bool bFenetre = clElement.nGetTypeElement() == TYPE_FENETRE;
    if (nCommande == COMMANDECODE_DECRIT)
        return bFenetre ? clDoc.OuvreDescriptionFenetre() : clDoc.OuvreDescription(clElement);
    CVueFenetre* pclVue = clDoc.pGetVueFenetre();
    // To show the window itself, activating its document was enough, and bMontre has done that
    // already. Selecting the window goes on below.
    if (!pclVue || (bFenetre && nCommande == COMMANDECODE_MONTRE)) return;
    pclVue->AssureVisible(&clElement);
    pclVue->SelectionneElement(&clElement, SELECTION_SEUL);
}

// Receives the part after the point when it names no element. A group with that name comes first;
// failing that, the first plane whose name matches is put in front, and an unknown name changes
// nothing.
void CCode2KXW::MontreElementAbsent(CDocFenetre& clDoc, const CXYString& sNom)
{
    CVueFenetre* pclVue = clDoc.pGetVueFenetre();
    if (!pclVue || bSelectionneGroupe(*pclVue, sNom)) return;
    const CListePlansNommes clPlans = RemplitListePlansFenetre(*clDoc.pGetElementRacine());
    for (const stPLANNOMME& st : clPlans.tabGet())
        if (nCompareNomLogique(st.sNom, sNom) == 0) return pclVue->FixePlan(st.nNumero, true);
}

bool CCode2KXW::bMontre(const CXYString& sNom, int nCommande)
{
    CDocFenetre* pclDoc = pChercheDocumentElement(sNom);
    if (!pclDoc) return false;
    // The template can't be null here, as the document was found through it. Describing and
    // selecting don't bring the document to the front.
    if (nCommande == COMMANDECODE_MONTRE) m_pclModele->pActiveDocumentParNomLogique(sElementDe(sNom));
    if (CEBase* pclElement = pChercheElementDocument(*pclDoc, sNom))
        MontreElement(*pclDoc, *pclElement, nCommande);
    else if (nCommande != COMMANDECODE_SELECTIONNE)
        MontreElementAbsent(*pclDoc, sNom.Milieu(sNom.nCherche(u".") + 1));
    // True says that the document is open, not that the name was found: an unknown one, such as
    // "GROUP" cut from "WIN.GROUP", still ends here. When selecting, groups and planes aren't even
    // searched.
    return true;
}
