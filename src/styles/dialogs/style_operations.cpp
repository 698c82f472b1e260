/*
 * Adds, replaces and updates styles in sheet files, and brings the open windows in line with them.
 * A change first passes bPeutModifierFeuille, which may reload the sheet or check it out, then
 * alters the sheet in memory and ends in bSauveFichierStyle. A failed save reloads the sheet, so
 * pointers to its styles must not be used afterwards. The looks of a control are first carried
 * over to a temporary control, whose pictures and dependencies can be changed without touching the
 * one in the window. Undo works on the sheet through CFoncMajStyle and on the documents through
 * their own undo groups.
 */
#include "styles/dialogs/style_operations.h"

#include "autres/commun_editeur/documents/open_documents.h"
#include "base/errors/error_records.h"
#include "base/files/file_system_operations.h"
#include "base/host/host_services.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "elements/base/control_element.h"
#include "features/templates/template_style_commands.h"
#include "module/services/editor_options.h"
#include "module/services/text_ids.h"
#include "objects/project/object_manipulator.h"
#include "objects/window/dependency_folder.h"
#include "objects/window/window_object.h"
#include "platform/host/interface/project/modification_control.h"
#include "platform/host/interface/project/source_control.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"
#include "styles/refresh/look_refresher.h"
#include "styles/refresh/style_preview.h"
#include "templates/model/template_manager.h"
#include "view/document/window_document.h"
#include "view/editview/window_view.h"

#include <algorithm>

namespace {
constexpr UINT TEXTE_PROTEGEE = 15803, TEXTE_LECTURESEULE = 15804, TEXTE_PERIMEE = 15805, TEXTE_PROJET = 11176;

// The result is false in all cases, so that a check can tell the reason and refuse in a single
// return statement.
bool bRefuse(UINT nTexte)
{
    nMessageHote(hGetDernierePopupActive(), nTexte, MB_OK | MB_ICONEXCLAMATION);
    return false;
}

// A file whose attributes can't be read counts as writable, which is what a sheet that has no file
// yet needs.
bool bFichierEnLectureSeule(const CXYString& sChemin)
{
    DWORD dw = 0;
    return nLitAttributsFichier(&dw, sChemin, nullptr) && (dw & FILE_ATTRIBUTE_READONLY);
}

// Null stands both for a host without the service and for a project whose source control is off;
// callers test only the pointer.
IControleModification* pGetControleSource()
{
    auto* pclControle = nAppelleApplicationHote<IControleModification>(SERVICE_ENVIRONNEMENT);
    return pclControle && pclControle->bSourceActif() ? pclControle : nullptr;
}

// The sheet's file and its sample window.
std::vector<CXYString> tabGetFichiers(const CGabaritFile& clFeuille)
{
    CCheminLong clExemple(clFeuille.sGetChemin());
    clExemple.ChangeExtension(u".kxy");
    return {clFeuille.sGetChemin(), clExemple.pszGetTexte()};
}

// The one that shows the sheet; null while none is open.
CDocument* pGetDocumentDe(const CGabaritFile& clFeuille)
{
    const std::vector<CDocument*> tab = tabGetDocumentsOuverts();
    const auto it = std::ranges::find_if(
        tab, [&](const CDocument* pcl) { return bMemeChemin(CXYString(pcl->GetPathName()), clFeuille.sGetChemin()); });
    return it == tab.end() ? nullptr : *it;
}

// Files of the sheet that source control holds, or those that it doesn't.
std::vector<CXYString> tabGetFichiers(const CGabaritFile& clFeuille, IControleModification& clControle, bool bGeres)
{
    constexpr DWORD ETATSOURCE_ABSENT = 0x1000;
    std::vector<CXYString> tab = tabGetFichiers(clFeuille);
    // The inner condition is true for a file that isn't under control, and the file is dropped
    // when that equals bGeres. With bGeres true a file whose state has the bit 0x1000 is dropped;
    // with false it is one of those that stay.
    std::erase_if(tab, [&](const CXYString& s) {
        const DWORD dwEtat = clControle.dwGetEtatSource(s);
        return (dwEtat == ETATSOURCE_NONGERE || (dwEtat & ETATSOURCE_ABSENT)) == bGeres;
    });
    return tab;
}

void MontreEchec(CXError& clErreur, const CGabaritFile& clFeuille)
{
    clErreur.InsereMessageRes(gstErrorDef, TEXTE_ECHECSAUVEGARDE, clFeuille.sGetChemin().sGetChaine());
    if (IApplicationHote* pclHote = pGetApplicationHote()) pclHote->AfficheErreur(clErreur);
}

// Empty when the user gives up.
CXYString sDemandeNomStyle(const CGabaritFile& clFeuille, CXYString sNom)
{
    constexpr char16_t ABANDON = 4;
    constexpr const char16_t* QUESTION = u"Saisissez le nom du style";
    // Repeats until the name is free in the sheet or the user gives up. A procedure that returns
    // anything but 0 is treated like an empty entry. After a name that exists, the question comes
    // again with the reason in front and the rejected name as the proposal.
    for (CXYString sMessage = QUESTION;;) {
        sNom = nExecuteProcedure(u"SQ_pszSaisieTexte", sMessage, sNom) == 0 ? pszResultatTexte() : u"";
        if (sNom.bEstVide() || *sNom.sGetChaine() == ABANDON) return {};
        if (!clFeuille.pGetGabaritParNom(sNom)) return sNom;
        sMessage = sChaineFormatee(u"Le Nom <%s> existe déjà.\r\n%s", sNom.sGetChaine(), QUESTION);
    }
}
} // namespace

// ---- Sheets ---------------------------------------------------------------------------------------------------------

void RelitFeuilleOuverte(const CGabaritFile& clFeuille)
{
    constexpr UINT ID_RECHARGER = 34596;
    if (CDocument* pclDoc = pGetDocumentDe(clFeuille)) pclDoc->OnCmdMsg(ID_RECHARGER, CN_COMMAND, nullptr, nullptr);
}

// The project's sheet. The file of a new one is written with its first style.
CTReference<CGabaritFile> pGetFeuilleStyleProjet()
{
    // The default sheet is asked for only when the project has none set. A sheet needs an
    // identifier other than 0 because controls refer to a style by the pair of sheet and style
    // identifiers.
    CTReference<CGabaritFile> clFeuille = pGetGabaritManager()->pGetFeuilleStyle();
    if (!clFeuille) clFeuille = pGetGabaritManager()->pGetFeuilleStyleProjetDefaut();
    if (clFeuille && clFeuille->qwGetIdentifiant() == 0) clFeuille->NouvelIdentifiant();
    return clFeuille;
}

bool bFeuilleEnLectureSeule(const CGabaritFile& clFeuille)
{
    // A sheet of the repository is protected until somebody changes it.
    const auto bAExtraire = [&] {
        // Evaluated only for a file that is read-only on disk. Such a sheet still counts as
        // editable if at least one of its files is under source control and the host checks it out
        // on change.
        auto* pclSource = nAppelleApplicationHote<IControleSourceHote>(SERVICE_ENVIRONNEMENT);
        IControleModification* pclControle = pGetControleSource();
        return pclSource && pclControle && !tabGetFichiers(clFeuille, *pclControle, true).empty() &&
               pclSource->bExtraitAuChangement(clFeuille.sGetChemin());
    };
    return clFeuille.bEndommagee() || (bFichierEnLectureSeule(clFeuille.sGetChemin()) && !bAExtraire()) ||
           (clFeuille.bLivree() && !bModeInterne());
}

// The order matters: unsaved changes in an open document are settled first, then the file is
// repaired, fetched or reloaded, and only then are the rights to write looked at. True means that
// the sheet in memory may have been read again, so callers have to look up its styles anew.
bool bPeutModifierFeuille(CGabaritFile& clFeuille, bool bRemplaceStyle)
{
    if (clFeuille.bLivree()) return bRefuse(TEXTE_PROTEGEE);
    // SaveModified returns false when the user cancels, and true both after saving and after
    // declining to save. That is why the document is read again in either case.
    if (CDocument* pclDoc = pGetDocumentDe(clFeuille); pclDoc && pclDoc->IsModified()) {
        if (!pclDoc->SaveModified()) return false;
        RelitFeuilleOuverte(clFeuille); // who didn't want to save its changes has given them up
    }
    if (clFeuille.bEndommagee()) return bSauveFichierStyle(clFeuille); // which tells why not
    auto* pclSource = nAppelleApplicationHote<IControleSourceHote>(SERVICE_ENVIRONNEMENT);
    // Without a file on disk the host is asked to open both the sheet and its sample window, as a
    // colleague may have added them. The sheet is read only if the file has really appeared.
    if (pclSource && !bFichierExiste(clFeuille.sGetChemin())) { // somebody else may have made it meanwhile
        for (const CXYString& s : tabGetFichiers(clFeuille)) pclSource->nOuverture(s);
        if (bFichierExiste(clFeuille.sGetChemin())) clFeuille.bRecharge();
    }
    if (!bFichierEnLectureSeule(clFeuille.sGetChemin())) {
        // Styles go to the file one by one: what somebody else did to the others stays, or made before there was a
        // file.
        if (bFichierExiste(clFeuille.sGetChemin()) && !clFeuille.clGetConnu().bActuelle(clFeuille.sGetChemin()))
            clFeuille.bRecharge();
        return true;
    }
    IControleModification* pclControle = pGetControleSource();
    // An absent source control leaves this list empty. The test that follows then refuses, so
    // pclControle is not null where it is used further down.
    const std::vector<CXYString> tabGeres =
        pclControle ? tabGetFichiers(clFeuille, *pclControle, true) : std::vector<CXYString>();
    if (std::ranges::count(tabGeres, clFeuille.sGetChemin()) == 0) return bRefuse(TEXTE_LECTURESEULE);
    // Only replacing a style is refused here: it would overwrite looks that the user hasn't seen,
    // whereas a new style leaves the others as they are.
    if (bRemplaceStyle && pclSource && pclSource->bVersionPlusRecente(clFeuille.sGetChemin()))
        return bRefuse(TEXTE_PERIMEE);
    if (bool bRecharge = false; !pclControle->bAutoriseModification(tabGeres, 0, bRecharge)) return false;
    clFeuille.bRecharge();
    // The permission alone isn't enough; the file itself has to be writable by now.
    return !bFichierEnLectureSeule(clFeuille.sGetChemin()) || bRefuse(TEXTE_LECTURESEULE);
}

// The file is written first; only then is it offered to source control and read again by the
// document that shows it. On failure the sheet is brought back to the state of its file, and one
// that was never read is emptied before, so that no style remains that exists only in memory.
bool bSauveFichierStyle(CGabaritFile& clFeuille)
{
    _CXErrorModule355 clErreur;
    if (clFeuille.bEnregistre(clErreur)) {
        bAjouteFeuilleAuKVR(clFeuille); // other users of the repository see the same styles
        RelitFeuilleOuverte(clFeuille);
        return true;
    }
    MontreEchec(clErreur, clFeuille);
    if (!clFeuille.bLue()) clFeuille.Vide();
    clFeuille.bRecharge();
    return false;
}

// Having no source control, or a sheet that was never read, counts as success. Otherwise the
// outcome is told by asking again which files are still not managed, not by what the single calls
// return.
bool bAjouteFeuilleAuKVR(const CGabaritFile& clFeuille)
{
    IControleModification* pclControle = pGetControleSource();
    auto* pclSource = nAppelleApplicationHote<IControleSourceHote>(SERVICE_ENVIRONNEMENT);
    if (!pclControle || !pclSource || !clFeuille.bLue()) return true;
    for (const CXYString& sChemin : tabGetFichiers(clFeuille, *pclControle, false)) pclSource->Ajoute(sChemin);
    return tabGetFichiers(clFeuille, *pclControle, false).empty();
}

// ---- Names ----------------------------------------------------------------------------------------------------------

CXYString sGetNomAffichageFeuille(const CGabaritFile& clFeuille)
{
    // The same object is compared, not the path: the sheet that the project uses has a fixed label
    // instead of its name. Others show name and edition if the edition is known, else the file
    // name without folder and extension.
    if (pGetGabaritManager()->pGetFeuilleStyle().pclGet() == &clFeuille) return sTexteRessource(TEXTE_PROJET);
    if (const CNomEdition clNom = clFeuille.GetNomGabarit(); clNom.nEdition != CNomEdition::INDETERMINEE)
        return sChaineFormatee(u"%s-%s", pszSautePrefixeVersion(clNom.sNom), clNom.sGetCodeEdition());
    CCheminLong clFichier(clFeuille.sGetChemin());
    clFichier.GardeNomSansExtension();
    return clFichier.pszGetTexte();
}

// nDebut is where the final number begins and thus the length of the part to keep: for "Style12"
// it is 5, which leaves "Style". A name with nothing in front of its number stays whole, so the
// result isn't empty because of that.
CXYString sSansNumeroFinal(const CXYString& sNom)
{
    int nNumero = 0;
    const int nDebut = nExtraitNumeroFinal(sNom, &nNumero);
    return nDebut > 0 ? CXYString(std::u16string(sNom.sGetChaine(), nDebut).c_str()) : sNom;
}

// The name is first put into valid form, and returned at once if it is free. If "Style12" is
// taken, the search starts again at the base: "Style", then "Style1", "Style2" and so on, so a gap
// in the numbers is filled.
CXYString RendNomUnique(const CGabaritFile& clFeuille, const CXYString& sNom)
{
    char16_t szNom[256] = {};
    nVerifieNom(szNom, std::ssize(szNom), sNom, sNom.nGetLongueur(), false);
    if (!clFeuille.pGetGabaritParNom(szNom)) return szNom;
    const CXYString sBase = sSansNumeroFinal(szNom);
    CXYString sLibre = sBase;
    for (int n = 1; clFeuille.pGetGabaritParNom(sLibre); ++n) sLibre = sChaineFormatee(u"%s%d", sBase.sGetChaine(), n);
    return sLibre;
}

// ---- Styles ---------------------------------------------------------------------------------------------------------

namespace {
// A control with those looks, which may be another one's.
std::unique_ptr<CEChamp> pEmporte(const CGabaritChamp& clLooks, const CGabaritFile* pclSource, const CEChamp* pclDe)
{
    // Null when the looks can't make a control; callers have to test that. pclSource is the sheet
    // that the looks come from, and pclDe a control from which file paths are completed; both may
    // be null.
    std::unique_ptr<CEChamp> pclChamp = clLooks.pCreeChamp();
    if (!pclChamp) return nullptr;
    bAppliqueGabaritChamp(*pclChamp, pclSource, clLooks, GABARIT_APERCU);
    pclChamp->ModifieTaille(clLooks.taille, false);
    if (pclDe) CompleteCheminsDependances(*pclChamp, *pclDe);
    return pclChamp;
}

// Goes through a record of the looks, so the control passed in is only read. It also serves as the
// source for completing the paths of the files.
std::unique_ptr<CEChamp> pEmporte(const CEChamp& clChamp)
{
    CGabaritChamp clLooks;
    clLooks.PrendStyle(clChamp, {});
    return pEmporte(clLooks, nullptr, &clChamp);
}

const CGabaritChamp* pAjoute(CGabaritFile& clFeuille, const std::unique_ptr<CEChamp>& pclChamp, const CXYString& sNom,
                             bool bDunStyle)
{
    if (!pclChamp) return nullptr;
    // bDunStyle tells that the looks already were a style, whose button picture is meant to stay.
    // Looks taken from a control lose it.
    if (!bDunStyle) PrendImageStyle(*pclChamp);
    // The files are copied to the sheet's folder before the record is taken, because the record is
    // made relative to that same folder.
    pclChamp->CopieDependances(clFeuille.GetRepertoireFichier());
    CGabaritChamp clStyle;
    clStyle.PrendChamp(*pclChamp, clFeuille.GetRepertoireFichier());
    clStyle.sNom = RendNomUnique(clFeuille, sNom);
    // The reference points into the sheet. A failed save reloads the sheet and drops the new
    // style, hence null instead of the address.
    const CGabaritChamp& clAjoute = clFeuille.AjouteChamp(std::move(clStyle));
    return bSauveFichierStyle(clFeuille) ? &clAjoute : nullptr;
}
} // namespace

// Elements other than buttons are left as they are. The picture is written for all layouts;
// without a style it becomes empty, with one its state property is taken over as well.
void PrendImageStyle(CEBase& clElement, const CEBase* pclStyle)
{
    if (clElement.nGetTypeElement() != TYPE_BOUTON) return;
    clElement.bEcritPropTousAgencements(PROP_IMAGE, pclStyle ? pclStyle->LitPropValeur(PROP_IMAGE) : CAny(u""));
    if (pclStyle) clElement.bEcritProp(PROP_IMAGE_ETAT, pclStyle->nLitProp(PROP_IMAGE_ETAT));
}

// The looks are read twice: first from the control, then from a copy made of them whose file paths
// have been completed. If no copy can be made, the first reading is returned with the paths as
// they were.
CGabaritChamp clGetAspectMontre(const CEChamp& clChamp)
{
    CGabaritChamp clLooks;
    clLooks.PrendStyle(clChamp, {});
    if (const std::unique_ptr<CEChamp> pclCopie = clLooks.pCreeChamp()) {
        CompleteCheminsDependances(*pclCopie, clChamp);
        clLooks.PrendChamp(*pclCopie, {});
    }
    return clLooks;
}

const CGabaritChamp* pAjouteStyle(CGabaritFile& clFeuille, const CGabaritChamp& clLooks, const CGabaritFile* pclSource,
                                  const CXYString& sNom)
{
    // The sheet pointer serves as the flag here: looks that come from a sheet keep their button
    // picture, those without one lose it.
    return pAjoute(clFeuille, pEmporte(clLooks, pclSource, nullptr), sNom, pclSource);
}

const CGabaritChamp* pAjouteStyle(CGabaritFile& clFeuille, const CEChamp& clChamp, const CXYString& sNom)
{
    return pAjoute(clFeuille, pEmporte(clChamp), sNom, false);
}

bool bRemplaceStyle(CGabaritFile& clFeuille, CGabaritChamp& clStyle, const CEChamp& clChamp)
{
    const std::unique_ptr<CEChamp> pclChamp = pEmporte(clChamp);
    if (!pclChamp) return false;
    // Only for a control that already follows this very style: a button then hands the style back
    // its own former picture rather than the one shown in the window. The temporary control made
    // from the style lives until the end of this statement, which is long enough for the copy.
    if (clChamp.clGetSurchargesStyle().bSuit(clFeuille.qwGetIdentifiant(), clStyle.dwIdentifiant))
        PrendImageStyle(*pclChamp, pEmporte(clStyle, &clFeuille, nullptr).get());
    pclChamp->CopieDependances(clFeuille.GetRepertoireFichier());
    clFeuille.RemplaceAspect(clStyle, *pclChamp);
    return bSauveFichierStyle(clFeuille);
}

bool bCreeStyleDepuisChamp(CDocFenetre& clDoc, CEChamp& clChamp, bool bApplique)
{
    const CTReference<CGabaritFile> clFeuille = pGetFeuilleStyleProjet();
    // Checked before the question is asked, so that nobody types a name for nothing. An editable
    // sheet skips the longer check here, but goes through it after the question, because the sheet
    // may change while the dialog is open.
    if (!clFeuille || (bFeuilleEnLectureSeule(*clFeuille) && !bPeutModifierFeuille(*clFeuille))) return false;
    const CXYString sNom = sDemandeNomStyle(*clFeuille, RendNomUnique(*clFeuille, clChamp.sGetNom()));
    // Colleagues may have to do without the sheet from here on. A newer window has another control.
    if (sNom.bEstVide() || (bApplique && clDoc.clGetContremaitre().eVerifieModifiable() != eEXECUTION::FAIT) ||
        !bPeutModifierFeuille(*clFeuille))
        return false;
    const CGabaritChamp* pclStyle = pAjouteStyle(*clFeuille, clChamp, sNom);
    // The control takes the new style through an undoable function of the document. Undoing it
    // leaves the style in the sheet.
    if (pclStyle && bApplique)
        clDoc.bExecuteFoncUtil(std::make_unique<CFoncChangeGabaritChamp>(clChamp, *clFeuille, *pclStyle),
                               clDoc.pGetVueFenetre());
    return pclStyle != nullptr;
}

bool bConfirmeMajStyle()
{
    constexpr UINT QUESTION_MAJSTYLE = 15848;
    return nAfficheMessageRes(2, QUESTION_MAJSTYLE) == 1;
}

CFoncMajStyle::CFoncMajStyle(CGabaritFile& clFeuille, const CGabaritChamp& clAvant, const CGabaritChamp& clApres)
    : m_clFeuille(&clFeuille), m_clAvant(clAvant), m_clApres(clApres)
{
}

CXYString CFoncMajStyle::sTexte(const CGabaritChamp& clStyle)
{
    return sChaineFormatee(u"mise à jour du style '%s'", clStyle.sNom.sGetChaine());
}

// The document has its own looks back by itself; the other windows follow the style.
bool CFoncMajStyle::bRemplace(CDocument* pclDoc, const CGabaritChamp& clAncien, const CGabaritChamp& clNouveau) const
{
    // The style is looked up by its identifier each time and no pointer is kept, since
    // bPeutModifierFeuille may reload the sheet in between.
    const auto pGetStyle = [&] { return m_clFeuille->pGetGabaritParIdentifiant(m_clAvant.dwIdentifiant); };
    const auto bEncore = [&] { return pGetStyle() && pGetStyle()->dwCRC == clAncien.dwCRC; };
    // The checksum has to match the looks being replaced both before and after the permission is
    // obtained: the first test avoids needless questions, the second catches a version that came
    // in with the reload. If the style has gone or got other looks, nothing is changed and the
    // step still counts as done.
    if (!bEncore() || !bPeutModifierFeuille(*m_clFeuille, true) || !bEncore()) return true;
    *pGetStyle() = clNouveau;
    if (!bSauveFichierStyle(*m_clFeuille)) return true;
    m_clFeuille->bRecharge(); // the kinds of its styles are sorted then
    ReactualiseStylesOuverts(0, static_cast<CDocFenetre*>(pclDoc));
    return true;
}

void ExecuteAvecMajs(CDocFenetre& clDoc, CListeFoncs tabMajs, std::unique_ptr<CFoncUtil> pclChangement)
{
    // Running the functions may destroy the document; this guard outlives it and is asked before
    // the group is closed.
    const CTReference<CCheckDeleteThis> clGarde = clDoc.pGetCheckDeleteThis();
    const bool bMajs = !tabMajs.empty();
    CXYString sDescription;
    if (bMajs) tabMajs.front()->sGetDescription(sDescription);
    // A group is opened only if styles were updated, and it is named after the first update. If
    // the document refuses the group, none of the functions below run, not even the change itself.
    const bool bGroupe = bMajs && clDoc.clGetContremaitre().DebutModification(sDescription) == eEXECUTION::FAIT;
    // Goes last, so the change runs after the style updates and inside the same group. Without
    // updates it is the only entry and runs as a step of its own.
    if (pclChangement) tabMajs.push_back(std::move(pclChangement));
    for (auto& pcl : tabMajs)
        if (bGroupe || !bMajs) clDoc.bExecuteFoncUtil(std::move(pcl), clDoc.pGetVueFenetre());
    // Still inside the group, so that what the refresh changes in this document is undone together
    // with the rest.
    if (bMajs) ReactualiseStylesOuverts();
    if (bGroupe && clGarde->bVivant()) clDoc.clGetContremaitre().bFinModification();
}

void ReactualiseStylesOuverts(int nMode, const CDocFenetre* pclSauf)
{
    CReacAspect clReactualisation({.bDocumentsOuverts = true, .pDocExclu = pclSauf, .bJauge = true, .nMode = nMode});
    clReactualisation.Reactualise();
    clReactualisation.MontreRapport(false);
}

// Collects one line per control that follows the style, first from the current window as it is in
// memory, then from the project's other windows of the same type, which are opened by name.
// Without a project only the current window is searched.
void MontreUtilisationsStyle(CDocFenetre& clDoc, std::uint64_t qwFeuille, DWORD dwStyle)
{
    CXYString sListe;
    const auto Ajoute = [&](CObjetFenetre& clObjet) {
        for (int i = 0; const CEBase* pcl = clObjet.pGetElement(i); ++i)
            if (pcl->clGetSurchargesStyle().bSuit(qwFeuille, dwStyle))
                sListe.nAjouteFormate(u"\n%s : %s", clObjet.sGetNom().sGetChaine(), pcl->sGetNom().sGetChaine());
    };
    CObjetFenetre& clCourant = *clDoc.pGetObjetFenetre();
    Ajoute(clCourant);
    if (IProjetHote* pclProjet = clCourant.pGetProjet())
        for (const CXYString& sNom : pclProjet->tabGetElements(clCourant.nGetType())) {
            const auto clObjet = clDoc.pGetManipObjet()->pOuvreObjetParNom(sNom, nullptr, false);
            auto* pclAutre = dynamic_cast<CObjetFenetre*>(clObjet.pclGet());
            // The current window is in the project's list too and would otherwise appear twice.
            // Windows that can't be read are passed over silently.
            if (pclAutre && pclAutre != &clCourant && pclAutre->bLitParLecteur()) Ajoute(*pclAutre);
        }
    AfxMessageBox(sListe.bEstVide() ? CXYString(u"Aucun champ n'utilise ce style.")
                                    : sChaineFormatee(u"Ces champs utilisent ce style :\n%s", sListe.sGetChaine()),
                  MB_OK | MB_ICONINFORMATION);
}
