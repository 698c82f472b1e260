/*
 * Runs a numbered maintenance operation over the windows of the current project and writes its log
 * to the trace of the current script pilot. One operation depends on the editor template and
 * refreshes the styles around its work; two others go straight to the windows. Each window is
 * opened as a document, handed to bEntretientFenetre with the operation number, then saved and
 * closed as its state requires.
 */
#include "templates/patches/internal_patches.h"

#include "autres/commun_editeur/automation/automation_pilot.h"
#include "base/host/host_services.h"
#include "module/services/module_state.h"
#include "module/services/window_kinds.h"
#include "objects/files/files_by_path.h"
#include "platform/host/interface/application/environment.h"
#include "styles/refresh/look_refresher.h"
#include "templates/model/template_manager.h"
#include "templates/update/project_update.h"
#include "view/document/window_document.h"
#include "view/document/window_document_factory.h"

namespace {
void TraiteFenetre(const CXYString& sNom, int nType, int nCode)
{
    auto* pclModele = dynamic_cast<CDocFenTemplate*>(pGetDocTemplateParType(nType));
    if (!pclModele) LogErreur(u"Element %s(%d) n'est pas géré", sNom, nType);
    // Looked up before the opening, since afterwards the document would be found in either case.
    const bool bOuverte = pclModele && pclModele->pChercheDocumentParNomLogique(sNom);
    CDocFenetre* pclDoc = pclModele ? pclModele->pOuvreDocument(OUVERTURE_NOM, sNom) : nullptr;
    if (!pclDoc) return LogInfo(u"Document %s(%d) impossible à ouvrir", sNom, nType);
    stRefDocument stDocument;
    stDocument.FixeDocument(pclDoc);
    const bool bChange = bEntretientFenetre(*pclDoc, nCode);
    // The operation may have closed the document; pclDoc must not be used after that.
    if (!stDocument.bDocumentOuvert()) return;
    if (bChange && pclDoc->IsModified()) {
        LogInfo(u"L'element %s à été modifié", sNom);
        // When the save doesn't succeed, the document stays open with its changes.
        if (!pclDoc->bSauveSiModifie(true, IDYES)) return;
    }
    if (!bOuverte || !pclDoc->IsModified()) pclDoc->OnCloseDocument(); // what the user hasn't saved stays
}

// False without any.
bool bTraiteFenetres(int nCode)
{
    // Without a current project the lists are empty, which ends in the same error as a project
    // without windows.
    IProjetHote* pclProjet = pGetProjetCourant();
    bool bAucune = true;
    for (const stGENREFENETRE& stGenre : g_tabGenreFenetre)
        for (const CXYString& sNom : pclProjet ? pclProjet->tabGetElements(stGenre.nType) : std::vector<CXYString>()) {
            bAucune = false;
            TraiteFenetre(sNom, stGenre.nType, nCode);
        }
    if (bAucune) LogErreur(u"Aucune fenêtre dans le projet");
    return !bAucune;
}

void ReactualiseStyles() { CReacAspect({.bJauge = true, .nMode = REAC_GABARITSPRODUIT}).Reactualise(); }

void PasseAuGabaritEditeur(int nCode)
{
    constexpr LONGLONG PREMIERE_VERSION = 3120;
    if (!pGetGabaritManager()->pGetStyleParIdentifiant(GABARIT_EDITEUR))
        return LogErreur(u"Gabarit Editeur non trouvé");
    ReactualiseStyles();
    // Fetched again, as the refresh may have changed what the first test found.
    const auto clFeuille = pGetGabaritManager()->pGetStyleParIdentifiant(GABARIT_EDITEUR);
    if (!clFeuille || nTamponFichierObjet(clFeuille->sGetChemin()) < PREMIERE_VERSION)
        return LogErreur(u"Le Gabarit Editeur n'est pas dans la bonne version");
    // Without a window the operation ends here, before the templates are updated.
    if (!bTraiteFenetres(nCode)) return;
    ReactualiseStyles();
    CReactualisationTemplate().bMajTousModeles(false, false);
    ReactualiseStyles();
}
} // namespace

void EcritLigneJournal(const char16_t* pszNiveau, const std::u16string& sTexte)
{
    // Even an empty level adds the tab and doubles the quotes: INFO with a"b ends in a""b. Only
    // null leaves the text as it is.
    std::u16string sLigne = pszNiveau ? u"\t" + std::u16string(pszNiveau) : std::u16string();
    for (const char16_t c : sTexte) sLigne.append(pszNiveau && c == u'"' ? 2 : 1, c);
    // Passed through %s so that a percent sign in the text isn't read as a format. Without a pilot
    // the line is dropped.
    if (CPiloteEditeur* pclPilote = CPiloteEditeur::pGetCourant()) pclPilote->AfficheTrace(u"%s", sLigne);
}

void CPatchInterneEditeur::ExecutePatchInterne(int nCode)
{
    constexpr int VERS_EDITEUR = 40, ONGLETS = 50, HAUTEURS = 52;
    EcritLigneJournal(u"DEBUT: ", sFormate(u"### Patch Interne %d ###", nCode));
    if (nCode == VERS_EDITEUR) PasseAuGabaritEditeur(nCode);
    if (nCode == ONGLETS || nCode == HAUTEURS) bTraiteFenetres(nCode);
    EcritLigneJournal(u"", sFormate(u"### FIN Patch Interne %d ###", nCode));
}
