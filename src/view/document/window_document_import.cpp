// Windows that come from elsewhere: from the clipboard, from a dictionary, from a file outside the project.

#include "base/buffers/growable_buffer.h"
#include "base/errors/error_records.h"
#include "base/files/paths.h"
#include "base/host/host_services.h"
#include "elements/names/name_scope.h"
#include "elements/window/support_window.h"
#include "elements/window/window_element.h"
#include "features/templates/template_application.h"
#include "modifications/clipboard/pasted_files.h"
#include "module/services/window_kinds.h"
#include "objects/files/files_by_path.h"
#include "objects/platforms/window_platforms.h"
#include "objects/window/window_object_manipulator.h"
#include "platform/host/interface/application/environment.h"
#include "platform/host/interface/project/element_group.h"
#include "platform/live/interface/property_ids.h"
#include "templates/model/template_manager.h"
#include "view/commands/window_document_commands.h"
#include "view/document/window_document.h"
#include "view/document/window_document_factory.h"

#include <algorithm>
#include <cstring>

namespace {
// Narrows what the manipulator hands out to a window object. An object of another kind gives null
// through the cast, and so does a null reference, so callers need one test for both.
CTReference<CObjetFenetre> clFenetre(const CTReference<CObjetKX>& clObjet)
{
    return CTReference<CObjetFenetre>(dynamic_cast<CObjetFenetre*>(clObjet.pclGet()));
}

// The window fills the screen of another device. Without a wish, that is the project's own of its family.
void PasseALaPlateforme(CObjetFenetre& clObjet, IPlateforme* pclVoulue)
{
    // A window without a platform is left entirely as it is, even when a platform was asked for.
    if (!clObjet.pGetPlateforme()) return;
    // Must run before the next line, which applies whatever platform the object then has when none
    // was wished for.
    if (!pclVoulue) clObjet.bRechoisitPlateforme();
    clObjet.AppliquePlateforme(pclVoulue ? pclVoulue : clObjet.pGetPlateforme());
    CXAutoCreateSCSupport clSupport(clObjet.pGetFenetre()); // what is anchored follows
    clSupport.bCree();
    // Comes last, once the platform is in place and the support exists that moves anchored
    // controls along with the new size.
    AppliqueTailleEcran(clObjet);
}

// Controls take the styles of the same name, and keep what they override. False without a template that can be read.
bool bPrendGabarit(CObjetFenetre& clObjet, const CNomEdition& clGabarit)
{
    // The sheet is looked up before anything is changed, so an unknown template leaves the window
    // untouched.
    const auto clFeuille = pGetGabaritManager()->pChercheElementParNom(clGabarit);
    if (!clFeuille) return false;
    CXYString sRepertoire;
    clObjet.bGetRepertoireProjet(sRepertoire);
    if (!CFenetreAppliqueGabarit(clObjet, sRepertoire)
             .nAppliqueGabarit(clGabarit, -1, APPLIQUE_USUEL | APPLIQUE_MARGES, 0))
        return false;
    // Written only after the styles were applied, so a window whose application failed doesn't
    // name the template.
    clObjet.pGetFenetre()->bEcritProp(PROP_ATTGABARIT, clFeuille->GetNomGabarit().sAjouteSuffixeProduit());
    return true;
}

// Brings the window's languages in line with the project's: missing ones are added, then those
// that the project lacks are removed unless bGardeLangues is set. With project languages 5 and 3
// and a window in 5 and 7, 3 is added, 5 is selected and 7 is removed.
void PrendLanguesProjet(CObjetFenetre& clObjet, bool bGardeLangues)
{
    IProjetHote* pclProjet = pGetProjetCourant();
    const std::vector<int> tabLangues = pclProjet ? pclProjet->tabGetLangues() : std::vector<int>();
    for (const int nLangue : tabLangues) clObjet.bAjouteLangue(nLangue);
    // Without a project, or with one that lists no language, the removal below would match every
    // language of the window, so it has to stop here.
    if (bGardeLangues || tabLangues.empty()) return;
    // The project's first language is selected before the removal, so that the selection doesn't
    // rest on a language about to go.
    clObjet.SelectionneLangueTous(tabLangues.front());
    const CEFenetre& clFenetre = *clObjet.pGetFenetre();
    // Runs from the last index down, because removing a language shifts those behind it; the
    // indices still to be visited stay valid.
    for (int i = clFenetre.nGetNbAgencements() - 1; i >= 0; --i)
        if (const int nLangue = clFenetre.nGetNumeroAgencement(i); std::ranges::count(tabLangues, nLangue) == 0)
            clObjet.bSupprimeLangue(nLangue);
}
} // namespace

// Opens a window that isn't saved anywhere yet.
CDocFenetre* CDocFenTemplate::pOuvreObjetNouveau(CObjetFenetre& clObjet)
{
    // Only the name is passed on, not the object. The object therefore needs its final name by
    // now, and the caller has to hold its reference until the document is open.
    CDocFenetre* pclDoc = pOuvreDocument(OUVERTURE_NOM, clObjet.sGetNom());
    if (!pclDoc) return nullptr;
    pclDoc->SetModifiedFlag(TRUE);
    return pclDoc;
}

// ---- From data -----------------------------------------------------------------------------------------------

CDocumentObjetKX* CDocFenTemplate::pCreeDocumentDepuisObjetHote(IKXGroup& clGroupe)
{
    constexpr int ENTREE_FENETRE = 7;
    _CXErrorModule355 clErreur;
    // The first window entry decides: if it can't be opened the result is null, and later entries
    // aren't tried.
    for (int n = 0; n < clGroupe.nGetNbEntrees(); ++n)
        if (clGroupe.nGetGenreEntree(n) == ENTREE_FENETRE) return pOuvreDepuisDonnees(clGroupe, n, clErreur);
    return nullptr;
}

// Tells whether an entry holds a window of this template's kind. An entry that says nothing about
// its kind passes, and reading it then decides.
bool CDocFenTemplate::bDonneesCompatibles(const IKXGroup& clGroupe, int nEntree) const
{
    constexpr int DONNEE_GENRE = 31;
    CSimpleBuffer clDonnees;
    if (!clGroupe.bLitDonnee(nEntree, DONNEE_GENRE, clDonnees) || clDonnees.bEstVide()) return true;
    DWORD tabMots[2] = {}; // the size of the data, then the kind
    // Copies no more than there is and no more than fits. A record of only 4 bytes fills the first
    // word and leaves the kind at 0; one of 20 bytes gives its first 8.
    std::memcpy(tabMots, clDonnees.pGetDonnees(), std::min<std::size_t>(sizeof tabMots, clDonnees.nGetTaille()));
    return tabMots[1] == nGetTypeDocument();
}

// Builds the window from an entry without opening a document. The kind is checked first, so
// nothing is created for a foreign entry, and a failed read drops the new object with its
// reference.
CTReference<CObjetFenetre> CDocFenTemplate::pCreeObjetDepuisDonnees(IKXGroup& clGroupe, int nEntree, CXError& clErreur)
{
    if (!bDonneesCompatibles(clGroupe, nEntree)) return nullptr;
    CCheminLong clNom(clGroupe.sGetNomEntree(nEntree));
    clNom.GardeNomSansExtension();
    // An entry without a usable file name falls back on the default title. The name is made unique
    // after this step, so both cases end with a free one.
    CXYString sNom = clNom.bEstVide() ? sGetTitreParDefaut() : sNomElementValide(clNom.pszGetTexte());
    sGetNomLogiqueUnique(sNom);
    const CTReference<CObjetFenetre> clObjet = clFenetre(clGetManip().pCreeObjetDepuisBuffer(sNom));
    // A negative result of the read means failure; zero and above are accepted.
    if (!clObjet || clObjet->nLitPaquet(clGroupe, nEntree, clErreur) < 0) return nullptr;
    ColleDependancesFenetre(*clObjet, clGroupe, nEntree);
    clObjet->NouvelleIdentite(nullptr, true); // the window's controls follow their styles, as any that are pasted
    return clObjet;
}

// Adds to pCreeObjetDepuisDonnees the tracking identifier and the document. The identifier is
// written in either case: from the entry if it has a complete one, else as the default value.
CDocFenetre* CDocFenTemplate::pOuvreDepuisDonnees(IKXGroup& clGroupe, int nEntree, CXError& clErreur)
{
    const CTReference<CObjetFenetre> clObjet = pCreeObjetDepuisDonnees(clGroupe, nEntree, clErreur);
    if (!clObjet) return nullptr;
    stIDENTIFIANTSUIVI stSuivi;
    // A record shorter than the structure is ignored as a whole, so no half-filled identifier
    // arises; of a longer one only the beginning is used.
    if (CSimpleBuffer cl; clGroupe.bLitDonnee(nEntree, DONNEEGROUPE_SUIVI, cl) && cl.nGetTaille() >= sizeof stSuivi)
        std::memcpy(&stSuivi, cl.pGetDonnees(), sizeof stSuivi);
    clObjet->pGetFenetre()->stGetIdentifiantSuivi() = stSuivi;
    return pOuvreObjetNouveau(*clObjet);
}

// ---- From a file ---------------------------------------------------------------------------------------------

CTReference<CObjetFenetre> CDocFenTemplate::pChargeObjetFichier(const char16_t* pszChemin, CXYString& sNom)
{
    CEnteteObjetKX clEntete;
    // The header alone shows whether the file can be read and supplies the name. On failure sNom
    // stays as the caller passed it.
    if (nLitEnteteFichierObjet(pszChemin, clEntete, nullptr) <= 0) return nullptr;
    sNom = clEntete.m_sNom;
    sGetNomLogiqueUnique(sNom);
    // An open file is copied from its object in memory under the new name, so the object being
    // worked on is neither detached nor renamed.
    if (CObjetKX* pclOuvert = clGetManip().pGetObjetOuvertParChemin(pszChemin)) // whoever works on it keeps it
        return clFenetre(clGetManip().pCopieObjet(sNom, *pclOuvert));
    // Here the object doesn't get sNom yet; the caller passes a name to bIntegreObjetImporte,
    // which renames it.
    const CTReference<CObjetFenetre> clObjet = clFenetre(clGetManip().pOuvreObjetChemin(pszChemin, nullptr, false));
    if (clObjet) clObjet->bDetacheCommeNouveau();
    return clObjet;
}

// Turns a loaded object into a window of the project: languages, folder of its dependencies, name,
// identity. It fails only when the content can't be loaded, and that is tested before anything is
// changed.
bool CDocFenTemplate::bIntegreObjetImporte(CObjetFenetre& clObjet, const CXYString& sNom, const char16_t* pszChemin,
                                           DWORD dwOptions)
{
    _CXErrorModule355 clErreur;
    if (!clObjet.bChargeSiNecessaire(clErreur)) return false;
    // A window with code is renamed the full way even if silence was asked for; the shorter rename
    // is kept for windows without code.
    const bool bSilence = (dwOptions & IMPORT_SILENCIEUX) && !clObjet.bAEnregistrementCode();
    PrendLanguesProjet(clObjet, dwOptions & IMPORT_GARDELANGUES);
    clObjet.pGetFenetre()->nModifieDrapeaux(1, ~DWORD{0});
    CCheminLong clRepertoire;
    clRepertoire.AffecteRepertoire(pszChemin);
    // The dependencies are first tied to the folder that the file came from. Callers run
    // MajRepertoiresDependances afterwards, which takes them to the project's folder, so this
    // order matters.
    clObjet.bChangeRepertoireDependances(clRepertoire.pszGetTexte());
    if (bSilence)
        clObjet.RenommeSansFenetre(sNom);
    else
        clObjet.Renomme(sNom);
    clObjet.NouvelleIdentite(nullptr);
    return true;
}

// Does nothing when the object has no project folder; the dependencies then keep the folder that
// they have.
void CDocFenTemplate::MajRepertoiresDependances(CObjetFenetre& clObjet)
{
    if (CXYString sRepertoire; clObjet.bGetRepertoireProjet(sRepertoire)) EmporteDependances(clObjet, sRepertoire);
}

// Loads, integrates, fits to the platform, applies the template, and only then opens the document,
// so that a failure in loading or integrating leaves no document behind. A template that can't be
// applied is no failure: the window is opened without it.
CDocFenetre* CDocFenTemplate::pImporteFichierFenetre(const char16_t* pszChemin, const CNomEdition& clGabarit,
                                                     IPlateforme* pclPlateforme)
{
    CXYString sNom;
    const CTReference<CObjetFenetre> clObjet = pChargeObjetFichier(pszChemin, sNom);
    if (!clObjet || !bIntegreObjetImporte(*clObjet, sNom, pszChemin, 0)) return nullptr;
    PasseALaPlateforme(*clObjet, pclPlateforme);
    CEFenetre& clFenetre = *clObjet->pGetFenetre();
    // Value and copies of the background are read before the template is applied, since it may
    // overwrite both; they are put back only if it was applied.
    const std::vector<stANYMULTI> tabFonds = clFenetre.tabGetCopies(PROP_IMAGEFOND);
    const CAny clFond = clFenetre.LitPropValeur(PROP_IMAGEFOND);
    if (bPrendGabarit(*clObjet, clGabarit)) { // the window's background stays
        clFenetre.bEcritProp(PROP_IMAGEFOND, clFond);
        clFenetre.FixeCopies(PROP_IMAGEFOND, tabFonds);
    }
    MajRepertoiresDependances(*clObjet);
    clObjet->FinaliseNouvelleFenetre();
    return pOuvreObjetNouveau(*clObjet);
}

// Imports each file through the template of its kind, as one change of the project.
CDocFenetre* CDocFenTemplate::pImporteFichiers(const stNOUVELLEFENETRE& st)
{
    const auto pImporte = [&](const CXYString& sChemin) {
        // The cast gives null for a file whose kind has no template, or one that isn't for
        // windows. Such a file is passed over, and the others are still imported.
        auto* pclModele = dynamic_cast<CDocFenTemplate*>(pGetDocTemplateParType(nTypeDeFichier(sChemin)));
        return pclModele ? pclModele->pImporteFichierFenetre(sChemin, st.clGabarit, st.clPlateforme.pclGet()) : nullptr;
    };
    if (IProjetHote* pclProjet = pGetProjetCourant()) pclProjet->DebutModifications();
    for (const CXYString& sChemin : st.tabFichiers) pImporte(sChemin);
    if (IProjetHote* pclProjet = pGetProjetCourant()) pclProjet->FinModifications();
    // The named file comes last and its document is the result. Whether the files before it
    // succeeded isn't reported.
    return pImporte(st.sNom);
}
