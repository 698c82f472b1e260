// The window's file, templates and notes; and what tools outside the editor say.

#include "base/files/file_system_operations.h"
#include "base/files/file_type.h"
#include "base/host/host_services.h"
#include "base/text/multilingual_string_lists.h"
#include "checks/compile/check_questions.h"
#include "checks/compile/control_compiler.h"
#include "checks/compile/window_compiler.h"
#include "elements/window/window_element.h"
#include "module/services/editor_options.h"
#include "objects/platforms/platform_rules.h"
#include "objects/window/window_object.h"
#include "platform/host/interface/application/application.h"
#include "platform/host/interface/project/element_uses.h"
#include "platform/host/interface/tools/external_check.h"
#include "platform/live/interface/property_ids.h"
#include "styles/refresh/look_refresher.h"
#include "view/document/window_document_factory.h"

namespace {
// In a project this takes the place of the question at opening, unless the user answered that once for all with no.
const CVerifChamp s_clGabarits(enVERIFCHAMP::GabaritsAJour, [](CCompileChampFenBase& cl) {
    // Starts as true so that only a stored answer can turn it to false. The check is dropped for a
    // stored "no", but not when there is no answer or the answer was yes.
    bool bOui = true;
    CObjetFenetre& clObjet = cl.clGetObjet();
    if (!cl.bEstFenetre() || !cl.pGetProjet() || !nGetOptionReacAspectAsErrCompile() ||
        (clObjet.pGetFenetre()->bGetMarqueMajGabarit(bOui) && !bOui))
        return;
    CReacAspect_ListeGabarit clGabarits({.pObjetFenetre = &clObjet});
    // The templates must be loaded before the analysis below, which works on this list and so must
    // not outlive it.
    clGabarits.Charge();
    CReacAspect_ObjetFen clAnalyse(clGabarits);
    clAnalyse.Evalue(clObjet);
    // One error for the window, however many fields differ from their templates.
    if (clAnalyse.nGetNbChamps()) cl.AjouteErreur(ERRIHM_GABARIT_PERIME);
});

const CVerifChamp s_clFormat(enVERIFCHAMP::FormatFenetreMobile, [](CCompileChampFenBase& cl) {
    // Both ends belong to the range: a file of type 0x102 or 0x105 is told, one of 0x106 is not.
    // FORMAT_COURANT is not compared with anything; it only goes into the message.
    constexpr DWORD PREMIER_MOBILE = 0x102, DERNIER_MOBILE = 0x105;
    constexpr int FORMAT_COURANT = 25;
    const CObjetFenetre& clObjet = cl.clGetObjet();
    const CXYString sChemin = clObjet.sGetCheminFichier();
    // A window that has no path yet has no file whose type could be read.
    if (!cl.bEstFenetre() || clObjet.nEtatStockage() > ETAT_PROJET || sChemin.bEstVide()) return;
    // Must stand before the path and the file are touched, and acts until the end of the function:
    // a file that can't be read should not bring up a message during a compilation.
    const CModeErreurSilencieux clSilence;
    if (bEstCheminDistant(sChemin)) return; // a distant file would have to be fetched
    const DWORD dwType = dwLitTypeFichier(sChemin);
    if (dwType >= PREMIER_MOBILE && dwType <= DERNIER_MOBILE)
        cl.AjouteErreur(ERRIHM_FORMAT_PERIME, 0, sChaineFormatee(u"%d", FORMAT_COURANT));
});

// The value itself counts: a window in a unit that no template has never agrees.
const CVerifChamp s_clUnites(enVERIFCHAMP::UniteModeleChamps, [](CCompileChampFenBase& cl) {
    if (cl.nGetType() != TYPE_MODELECHAMPS) return;
    bool bTrouve = false;
    // bTrouve tells a window without this property from one where it is 0. Without it there is
    // nothing to compare, and the check stays silent.
    const int nFenetre = cl.clGetObjet().pGetFenetre()->nLitProp(PROP_ATTUNITEXYMULTIPLATEFORME, &bTrouve);
    const bool bModele = cl.clGetElement().nLitProp(PROP_ATTUNITEXYMULTIPLATEFORME) != 0;
    // The template's value is reduced to 0 or 1 while the window's is taken as it is. A window
    // with 1 agrees with a template with 5, which becomes 1; a window with 2 agrees with neither 0
    // nor 1 and is always told.
    if (bTrouve && nFenetre != int{bModele}) cl.AjouteErreur(ERRIHM_UNITES_DIFFERENTES);
});

const CVerifChamp s_clExterne(enVERIFCHAMP::VerificationExterne, [](CCompileChampFenBase& cl) {
    const CFenPlateformeBase* pclRegles = cl.clGetCompileIHM().pGetPlateforme();
    // The rules pointer is null for a desktop window, so it is tested before it is used.
    if (!cl.bEstFenetre() || !cl.bCible(CIBLE_MONTRE) || !pclRegles || !pclRegles->bParmi(REGLES_MONTRE)) return;
    auto* pclVerificateur = nAppelleApplicationHote<IVerificationExterne>(SERVICE_VERIFICATIONEXTERNE);
    CDocFenTemplate* pclModele = pGetModeleFenetres(cl.clGetObjet().nGetType());
    IVerificationExterne::stPROBLEME st;
    // Each call brings one problem in st, and the next call is expected to bring the next. The
    // loop ends when the checker is satisfied, gives up with ABANDON, or has no text to show. A
    // missing service or template means that it never starts.
    while (pclVerificateur && pclModele && !pclVerificateur->bVerifie(*pclModele, cl.clGetObjet(), st) &&
           st.nCode != IVerificationExterne::stPROBLEME::ABANDON && !st.sTexte.bEstVide())
    {
        // A problem that belongs to no element is told on the window itself, and is the last one
        // asked for.
        if (!st.pclElement) return cl.AjouteErreur(ERRIHM_TEXTE_HOTE, 0, st.sTexte);
        cl.AjouteErreurElement(st.pclElement, ERRIHM_TEXTE_HOTE, 0, st.sTexte);
    }
});

// Translators of the editor's own windows need to know what these are for.
const CVerifChamp s_clNote(enVERIFCHAMP::NoteTraductionFenetre, [](CCompileChampFenBase& cl) {
    constexpr int VERSION_SANSMODE = 93;
    const int nGenre = cl.clGetObjet().nGetType();
    // The note is read from the window itself for a normal window, but from its
    // TYPE_SUPPORTFENETRE element for an internal one. All other elements leave here, so each
    // window is checked in one place.
    if (!(nGenre == FENETRE_NORMALE && cl.bEstFenetre()) &&
        !(nGenre == FENETRE_INTERNE && cl.nGetType() == TYPE_SUPPORTFENETRE))
        return;
    IObjetHote* pclService = nAppelleApplicationHote(SERVICE_UTILISATIONS);
    // Both interfaces are sought on the same service object. A cast gives null if the service is
    // absent or lacks the interface, and the check then ends.
    auto* pclUtilisations = dynamic_cast<IUtilisationsHote*>(pclService);
    auto* pclMode = dynamic_cast<IModeInterne*>(pclService);
    // The version is tested before the mode, so a service of version 93 or lower is never asked
    // for it.
    if (!pclUtilisations || pclUtilisations->nGetVersion() <= VERSION_SANSMODE || !pclMode || !pclMode->bModeInterne())
        return;
    CTStringPL clNotes;
    cl.clGetElement().LitPropTousAgencementsTexte(PROP_NOTE, clNotes);
    // Only an entry that exists and is empty counts, and the first one ends the check. A list
    // without entries gives no error.
    for (int i = 0; i < clNotes.nGetNb(); ++i)
        if (clNotes.clGetElement(i).m_clTexte.bEstVide()) return cl.AjouteErreur(ERRIHM_NOTE_SANSTRADUCTION);
});
} // namespace
