/*
 * Applies one template to a list of project windows under a progress gauge.
 * ProjetAppliqueGabarit_JAUGE reserves the files, which may shorten the list, then runs bAppliqueA
 * on each window left, between DebutModifications and FinModifications. A window that fails
 * doesn't stop the loop: its name is collected, and Rapporte shows one message for all of them.
 * One error object goes through all these calls to carry details from the documents to that
 * message.
 */
#include "module/entry/project_template.h"

#include "base/containers/reference_counting.h"
#include "base/errors/error_records.h"
#include "base/host/host_services.h"
#include "base/host/source_control.h"
#include "base/ui/progress_gauge.h"
#include "features/templates/applying_template_window.h"
#include "module/services/resource_strings.h"
#include "module/services/window_kinds.h"
#include "objects/window/window_object.h"
#include "templates/model/template_source.h"
#include "view/document/window_document.h"
#include "view/document/window_document_factory.h"

#include <algorithm>

namespace {
// The file changes only when the window got all of its looks.
bool bAppliqueA(const CXYString& sNom, const CNomEdition& clGabarit, DWORD dwOptions, CXError& clErreur)
{
    auto* pclDocTemplate =
        dynamic_cast<CDocFenTemplate*>(pGetDocTemplateParType(pGetProjetCourant()->nGetTypeElement(sNom)));
    if (!pclDocTemplate) return false;
    // Must be asked before the document is opened below. Afterwards it would be found in any case,
    // and nothing would tell whether to save and close it.
    const bool bOuvert = pclDocTemplate->pChercheDocumentParNomLogique(sNom);
    CDocFenetre* pclDoc = pclDocTemplate->pOuvreDocument(OUVERTURE_NOM, sNom, 0, false);
    if (!pclDoc) return false;
    // Running the command or saving may destroy the document. The guard is held by its own
    // reference, so it can still be asked when pclDoc must not be touched any more.
    const CTReference<CCheckDeleteThis> clGarde = pclDoc->pGetCheckDeleteThis();
    const bool bErreurs = pclDoc->bFixeAffichageErreurs(false); // all are told at the end
    eEXECUTION eResultat = eEXECUTION::REFUS;                   // what another user has open is only read
    if (pclDoc->bEstModifiable())
        eResultat =
            pclDoc->bExecuteFoncUtil(pCreeFoncGabarit(*pclDoc->pGetObjetFenetre(), clGabarit, dwOptions), nullptr);
    if (!clGarde->bVivant()) return false;
    if (eResultat == eEXECUTION::ECHEC) clErreur.Copie(pclDoc->clGetErreur());
    // A refusal counts as not done but copies no error, so such a window is reported by name only.
    bool bFait = eResultat == eEXECUTION::FAIT;
    if (bFait && !bOuvert) bFait = pclDoc->DoFileSave();
    if (!clGarde->bVivant()) return bFait;
    pclDoc->bFixeAffichageErreurs(bErreurs);
    if (!bOuvert) {
        // With the flag cleared the document closes as unmodified, so a change that couldn't be
        // saved is dropped with it and the file keeps its looks.
        pclDoc->SetModifiedFlag(FALSE);
        pclDoc->OnCloseDocument();
    }
    return bFait;
}

// Under source control all files are reserved together. What others have keeps its looks, as the host has told.
std::vector<CXYString> tabReserve(IProjetHote& clProjet, std::vector<CXYString> tabFenetres)
{
    std::vector<CXYString> tabChemins;
    for (const CXYString& sNom : tabFenetres) tabChemins.push_back(clProjet.sGetCheminElement(sNom));
    if (!bReserveFichiers(tabChemins)) return {};
    // Keeps the windows whose path is still in the list after the reservation: of five windows
    // with three paths left, three go on.
    std::erase_if(tabFenetres, [&](const CXYString& sNom) {
        return std::ranges::count(tabChemins, clProjet.sGetCheminElement(sNom)) == 0;
    });
    return tabFenetres;
}

void Rapporte(const std::vector<CXYString>& tabEchecs, const CNomEdition& clGabarit, CXError& clErreur)
{
    IApplicationHote* pclHote = pGetApplicationHote();
    if (tabEchecs.empty() || !pclHote) return;
    CXYString sNoms;
    for (const CXYString& sNom : tabEchecs) sNoms.nAjouteFormate(u"\r\n%s", sNom.sGetChaine());
    // When no document gave an error, as after refusals, the message still needs one to stand on.
    // An error that was copied keeps its own kind.
    if (!clErreur.bErreur()) clErreur.nFixeErreur(ERREUR_NON_FATALE);
    clErreur.InsereTexteMessage(
        sChaineFormatee(u"Ces fenêtres n'ont pas pris le gabarit '%s' et restent comme elles étaient :%s",
                        pszSautePrefixeVersion(clGabarit.sNom), sNoms.sGetChaine()));
    pclHote->AfficheErreur(clErreur);
}
} // namespace

int ProjetAppliqueGabarit_JAUGE(const CNomEdition& clGabarit, DWORD dwOptions, const std::vector<CXYString>& tabVoulues)
{
    constexpr UINT TITRE = 6388, TEXTE_APPLICATION = 17760;
    IProjetHote* pclProjet = pGetProjetCourant();
    if (!pclProjet || !pclProjet->bDroitModification()) return 0;
    const std::vector<CXYString> tabFenetres = tabReserve(*pclProjet, tabVoulues);
    if (tabFenetres.empty()) return 0;
    CXYString sTitre;
    bFormateRessourceXY(TITRE, sTitre, pszSautePrefixeVersion(clGabarit.sNom));
    CJaugeProgression clJauge(nullptr, sTitre, static_cast<int>(tabFenetres.size()));
    clJauge.FixeTexteEtape(TEXTE_APPLICATION);

    int nFaites = 0;
    std::vector<CXYString> tabEchecs;
    _CXErrorModule355 clErreur;
    // The loop has no early exit, so FinModifications is reached however many windows fail.
    pclProjet->DebutModifications();
    for (const CXYString& sNom : tabFenetres) {
        clJauge.FixeEtape(sNom);
        if (bAppliqueA(sNom, clGabarit, dwOptions, clErreur))
            ++nFaites;
        else
            tabEchecs.push_back(sNom);
        clJauge.Avance();
    }
    pclProjet->FinModifications();
    clJauge.Termine();
    Rapporte(tabEchecs, clGabarit, clErreur);
    return nFaites;
}
