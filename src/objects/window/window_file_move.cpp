/*
 * Takes the files that a window names along when its own file moves. PrepareReferences runs while
 * the window is at its old place: it notes the files of each element and works out their new
 * names. Applique or AppliqueEtEnregistre then works on the window at its new place and writes
 * those names into it; the latter also renames, leaves the project's styles and saves. In between,
 * elements are known by relative name and child index instead of by pointer, as the window may be
 * opened anew. TermineDeplacement brings open documents and the host's registry up to date.
 */
#include "objects/window/window_file_move.h"

#include "autres/commun_editeur/documents/document_base.h"
#include "autres/commun_editeur/documents/document_template.h"
#include "autres/commun_editeur/documents/editor_object_base.h"
#include "base/containers/name_tables.h"
#include "base/files/paths.h"
#include "base/host/host_services.h"
#include "binding/model/element_references.h"
#include "elements/window/window_element.h"
#include "objects/window/window_object.h"
#include "platform/host/interface/application/environment.h"
#include "platform/host/interface/code/element_registry.h"
#include "platform/host/interface/project/component_names.h"
#include "platform/host/interface/project/queries.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"
#include "templates/model/default_look.h"
#include "templates/model/style_sheet_file.h"
#include "templates/model/template_layers.h"
#include "templates/model/template_manager.h"

#include <algorithm>

namespace {
CXYString sGetNomElement(const CXYString& sChemin)
{
    CCheminLong clNom(sChemin);
    clNom.GardeNomSansExtension();
    return clNom.pszGetTexte();
}
// Another project doesn't have the styles of this one: controls that follow them keep their looks. Whether there were
// any.
bool bQuitteStylesProjet(CObjetFenetre& clObjet, const CXYString& sChemin)
{
    IProjetHote* pclProjet = pGetProjetCourant();
    // Inside the project's directory the styles can still be followed, so nothing is changed
    // there.
    if (!pclProjet || bCheminDansRepertoire(pclProjet->sGetRepertoire(), sChemin)) return false;
    const auto clFeuille = pGetGabaritManager()->pGetFeuilleStyle();
    bool bSuivis = false;
    // Without a style sheet the condition is null at once and the loop doesn't run. The |= lets
    // every element leave the sheet, also after one has answered true.
    for (int i = 0; CEBase* pcl = clFeuille ? clObjet.pGetElement(i) : nullptr; ++i)
        bSuivis |= bQuitteFeuille(*pcl, clFeuille->qwGetIdentifiant());
    return bSuivis;
}
} // namespace

// ---- Lists ----------------------------------------------------------------------------------------------------------

bool CDependanceManipImpl_CDepMultiArray::nAjoute(int nIndice, const CXYString& sNom)
{
    // The variant takes over everything but the value from the entry it belongs to. It has to be a
    // copy: push_back may move the entries, and a reference would dangle.
    stDEPMULTI st = m_tab[m_nDebut + nIndice];
    st.sValeur = sNom;
    m_tab.push_back(std::move(st));
    return true;
}

void AjouteVariantesDensite(DWORD dwOptions, CListeDepMulti& tabFichiers)
{
    CDependanceManipImpl_CDepMultiArray clListe(tabFichiers);
    AjouteVariantesDpi(clListe, dwOptions);
}

// ---- Files of a window ----------------------------------------------------------------------------------------------

CContextPourDeplacementFenPageCommun::CContextPourDeplacementFenPageCommun(CObjetFenetre* pclObjet)
    : m_clObjet(pclObjet), m_bDonne(pclObjet != nullptr)
{
}

CContextPourDeplacementFenPageCommun::~CContextPourDeplacementFenPageCommun() = default;

bool CContextPourDeplacementFenPageCommun::EnumereFichiersExternes(const PFNRECOIT& pfnRecoit)
{
    constexpr int FENETREINTERNE = 8;
    const CTReference<CObjetFenetre> clObjet = pGetObjet(false);
    if (!clObjet) return false;
    // Names are looked up from the window's own project, or from the current one if it has none.
    IProjetHote* pclProjet = clObjet->pGetProjet() ? clObjet->pGetProjet() : pGetProjetCourant();
    const auto Annonce = [&](const CEBase& clElement, int nPropriete, int nType) {
        CXYString sNom = clElement.sLitProp(nPropriete);
        IProjetHote* pclSien = pGetProjetDuNom(pclProjet, sNom);
        // The name must lead to a project in which it has the expected type. That is why the loop
        // below can offer PROP_FICHIERPARCOURU of every element: what isn't a query is passed
        // over.
        if (pclSien && !sNom.bEstVide() && pclSien->nGetTypeElement(sNom) == nType)
            pfnRecoit(pclSien->sGetCheminElement(sNom), FICHIERLIE_CHAMP);
    };
    for (int i = 0; const CEBase* pcl = clObjet->pGetElement(i); ++i) {
        if (pcl->nGetTypeElement() == TYPE_FENETREINTERNE) Annonce(*pcl, PROP_ATTFENETREINTERNE, FENETREINTERNE);
        Annonce(*pcl, PROP_FICHIERPARCOURU, TYPEELEMENT_REQUETE);
    }
    for (int i = 0; CTemplateBase* pclTemplate = clObjet->pGetTemplate(i); ++i)
        if (const CXYString sChemin = pclTemplate->sGetCheminStocke(); !sChemin.bEstVide())
            pfnRecoit(sChemin, FICHIERLIE_CHAMP);
    if (const CXYString sTests = clObjet->GetCheminFichierTest(); !sTests.bEstVide())
        pfnRecoit(sTests, FICHIERLIE_COMPAGNON);
    if (const CGabaritFile* pclGabarit = pGetGabaritFenetre(*clObjet->pGetFenetre()))
        pfnRecoit(pclGabarit->sGetChemin(), FICHIERLIE_CHAMP);
    // A window handed to the constructor stays; only one that was opened here for the listing is
    // let go.
    if (!m_bDonne) LibereObjet();
    return true;
}

bool CContextPourDeplacementFenPageCommun::PrepareReferences(const PFNFILTRE& pfnFiltre,
                                                             std::vector<CXYString>& tabNouveaux)
{
    const CTReference<CObjetFenetre> clObjet = pGetObjet(false);
    if (!clObjet) return false;
    CEBase& clRacine = *clObjet->pGetFenetre();
    // The root is compared with itself, which leaves its name empty. AppliqueReferences takes an
    // empty name for the window.
    AjouteReference(clRacine, clRacine);
    for (int i = 0; CEBase* pcl = clObjet->pGetElement(i); ++i) AjouteReference(*pcl, clRacine);
    CalculeNouveauxNoms();
    RemplitNouveauxNoms(pfnFiltre, tabNouveaux);
    if (!m_bDonne) LibereObjet(); // the window is opened again at its new place
    return true;
}

void CContextPourDeplacementFenPageCommun::AjouteReference(CEBase& clElement, const CEBase& clRacine)
{
    CRefDepChamp st;
    clElement.nListeProprietesFichiers(0, st.tabFichiers); // in every language
    // Empty names go first, so that an element without files leaves no record.
    // AppliqueEtEnregistre reads an empty list of records as a window that names no files.
    std::erase_if(st.tabFichiers, [](const stDEPMULTI& stFichier) { return stFichier.sValeur.bEstVide(); });
    if (st.tabFichiers.empty()) return;
    // Counted before the variants are appended: the first nPropres entries are the element's own.
    // An image with one file and two variants gets nPropres 1 and three entries; three new names
    // are worked out, but only the first is written back.
    st.nPropres = st.tabFichiers.size();
    AjouteVariantesDensite(DPI_VARIANTES, st.tabFichiers);
    const bool bPartie = clElement.bTesteEtat(ETAT_SOUSELEMENT);
    // A part is found again through its parent's name and its index there, so the name noted for
    // it is the parent's.
    if (&clElement != &clRacine)
        st.sElement = (bPartie ? clElement.pGetParentBase() : &clElement)->NomRelatif(&clRacine);
    if (bPartie) st.nIndice = clElement.nIndiceDansParent();
    m_tabReferences.push_back(std::move(st));
}

void CContextPourDeplacementFenPageCommun::CalculeNouveauxNoms()
{
    // m_sSource must still be the old path here. Applique overwrites it with the new one, so the
    // names have to be worked out before that.
    const CXYString sRepertoire = sGetRepertoire(m_sSource);
    for (CRefDepChamp& st : m_tabReferences) {
        st.tabNouveaux.clear();
        for (const stDEPMULTI& stFichier : st.tabFichiers) {
            // One new name for each old one, in the same order, as both lists are read with the
            // same index later. A file that doesn't move keeps its name as its new one.
            CXYString& sNouveau = st.tabNouveaux.emplace_back(stFichier.sValeur);
            if (bDoitDeplacer(stFichier.sValeur, m_sDestination)) bTraduitChemin(sNouveau, sRepertoire, m_sDestination);
        }
    }
}

void CContextPourDeplacementFenPageCommun::RemplitNouveauxNoms(const PFNFILTRE& pfnFiltre,
                                                               std::vector<CXYString>& tabNouveaux) const
{
    for (const CRefDepChamp& st : m_tabReferences)
        for (std::size_t i = 0; i < st.tabFichiers.size(); ++i)
            if (pfnFiltre(st.tabFichiers[i].sValeur)) tabNouveaux.push_back(st.tabNouveaux[i]);
}

bool CContextPourDeplacementFenPageCommun::Applique(const CXYString& sChemin)
{
    // Set before pGetObjet, which opens the window from this path if none is held yet.
    m_sSource = sChemin;
    const CTReference<CObjetFenetre> clObjet = pGetObjet(true);
    if (!clObjet) return false;
    AppliqueReferences(sChemin, *clObjet);
    return true;
}

bool CContextPourDeplacementFenPageCommun::AppliqueEtEnregistre(const CXYString& sChemin)
{
    // A window that names no files stays the same: windows that follow it as a model are up to date.
    const auto bSeule = [&] { return m_tabReferences.empty() && pGetObjet(true)->nGetNbTemplates() == 0; };
    const auto bChange = [&] {
        // A single | so that both run: with || a window that was renamed would skip leaving the
        // project's styles.
        return bAppliqueNoms(*pGetObjet(true)) | bQuitteStylesProjet(*pGetObjet(true), sChemin);
    };
    // bChange stands first because it does the work and must run whatever bSeule says. Saving is
    // left out only if nothing changed and the window has neither file records nor templates.
    const bool bFait = Applique(sChemin) && ((!bChange() && bSeule()) || Enregistre());
    LibereObjet();
    return bFait;
}

// Sets also the names that stay: opening the window at its new place has changed them. The other resolutions of an
// image were only told: the element names one of them.
void CContextPourDeplacementFenPageCommun::AppliqueReferences(const CXYString& sChemin, CObjetFenetre& clObjet) const
{
    clObjet.bChangeRepertoireDependances(sGetRepertoire(sChemin), false);
    for (const CRefDepChamp& st : m_tabReferences) {
        CEBase* pclElement =
            st.sElement.bEstVide() ? clObjet.pGetFenetre() : clObjet.pChercheElementParNom(st.sElement, true);
        // Goes down from the parent to the part. An element that isn't found ends up null, and the
        // loop below then does nothing.
        if (pclElement && st.nIndice >= 0) pclElement = pclElement->pGetEnfantBase(st.nIndice);
        for (std::size_t i = 0; pclElement && i < st.nPropres; ++i) {
            // The entry is copied with its other fields, which say where the value belongs; only
            // the value is exchanged.
            stDEPMULTI stFichier = st.tabFichiers[i];
            stFichier.sValeur = st.tabNouveaux[i];
            pclElement->bEcritValeurPropAgencement(stFichier);
        }
    }
}

bool CContextPourDeplacementFenPageCommun::bAppliqueNoms(CObjetFenetre& clObjet) const
{
    if (!m_sNom.bEstVide()) {
        clObjet.Renomme(m_sNom);
        clObjet.m_bRenommeSeul = false; // the name is its own, also where it was opened beside its original
    }
    // A given name counts as a change without being compared with the old one, so the window is
    // saved then. An empty one means that it keeps its name.
    bool bChange = !m_sNom.bEstVide();
    for (const stNOM& st : m_tabNoms)
        bChange |= bSuitNomElement(clObjet, st.sAncien, st.sNouveau, st.sFichier, st.bMemeVersion);
    return bChange;
}

// ---- Windows --------------------------------------------------------------------------------------------------------

CTReference<CObjetFenetre> CContextPourDeplacementFenetre::pGetObjet(bool bEcriture)
{
    // bEcriture counts only when the window is opened: one that is already held is returned as it
    // is. After reading it therefore has to be released before it can be opened for writing.
    if (!m_clObjet && !m_sSource.bEstVide()) {
        const CPtrEdObjet clOuvert(m_clEditeur.pOuvreObjetFichier(m_sSource, !bEcriture));
        // A file with another kind of object gives null, which the callers report as a failure.
        m_clObjet = CTReference<CObjetFenetre>(dynamic_cast<CObjetFenetre*>(clOuvert.get()));
    }
    return m_clObjet;
}

bool CContextPourDeplacementFenetre::Enregistre() { return m_clObjet && m_clEditeur.nSauveObjet(*m_clObjet); }

bool CContextPourDeplacementFenetre::TermineDeplacement()
{
    const int nType = m_clEditeur.nGetTypeObjet(0);
    CXYString sNom = m_clObjet ? m_clObjet->sGetNom() : CXYString();
    if (m_clObjet && m_clObjet->bEstModifie()) Enregistre();
    // The name comes from the held window, else from the project's entry for the file, else from
    // the file name without its extension. The project is asked only when no window is held.
    if (IProjetHote* pclProjet = m_clObjet ? nullptr : pGetProjetCourant())
        sNom = pclProjet->sGetElementDuFichier(m_sSource);
    if (sNom.bEstVide() && !m_sSource.bEstVide()) sNom = sGetNomElement(m_sSource);

    IEdDocTemplateObjet* pclDocuments = m_clEditeur.pGetDocTemplateObjet();
    auto* pclDoc = pclDocuments && !sNom.bEstVide()
                       ? dynamic_cast<CDocumentObjetKX*>(pclDocuments->pChercheDocumentParNom(sNom, false))
                       : nullptr;
    // Either the held window was saved above, or the open document is saved here, not both.
    if (pclDoc && !m_clObjet && pclDoc->bASauvegarder()) pclDoc->DoFileSave();
    if (pclDoc) pclDoc->UpdateAllViews(nullptr);
    auto* pclElements = nAppelleApplicationHote<IRegistreElementsHote>(SERVICE_CODE);
    if (pclElements && !sNom.bEstVide()) pclElements->Enregistre(nType, sNom);
    LibereObjet();
    return true;
}

// Files of the templates are shared by the windows of a project.
bool CContextPourDeplacementFenetre::bDoitDeplacer(const CXYString& sFichier, const CXYString& sDestination)
{
    CXYString sGabarits;
    pGetGabaritManager()->bGetRepertoireGabarits(sGabarits);
    // Files outside the templates' directory go along, as do all if there is no such directory.
    if (sGabarits.bEstVide() || !bCheminDansRepertoire(sGabarits, sFichier)) return true;
    IProjetHote* pclProjet = pGetProjetCourant();
    // Template files go along only to a known destination outside the project, or when no project
    // is open. A window moved between two folders of its project keeps naming them where they are.
    return !sDestination.bEstVide() &&
           (!pclProjet || !bCheminDansRepertoire(pclProjet->sGetRepertoire(), sDestination));
}
