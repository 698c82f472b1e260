// A window becomes a template, or is associated with one.

#include "base/errors/error_records.h"
#include "base/files/file_system_operations.h"
#include "base/files/paths.h"
#include "base/host/host_services.h"
#include "elements/base/control_element.h"
#include "elements/base/element_factory.h"
#include "elements/window/action_bar_element.h"
#include "elements/window/menu_option_elements.h"
#include "elements/window/window_element.h"
#include "module/services/editor_options.h"
#include "module/services/resource_strings.h"
#include "module/services/text_ids.h"
#include "objects/window/dependency_folder.h"
#include "objects/window/window_object_manipulator.h"
#include "platform/host/interface/project/modification_control.h"
#include "platform/host/interface/project/source_control.h"
#include "platform/live/interface/property_ids.h"
#include "styles/dialogs/style_operations.h"
#include "styles/refresh/look_refresher.h"
#include "templates/dialogs/export_template_dialog.h"
#include "templates/dialogs/template_update_question.h"
#include "templates/generation/generated_folder.h"
#include "templates/model/default_look.h"
#include "templates/model/part_style.h"
#include "templates/model/sample_control.h"
#include "templates/model/template_layers.h"
#include "templates/model/template_manager.h"
#include "templates/model/window_rad_information.h"
#include "view/commands/window_document_commands.h"
#include "view/commands/window_document_models.h"
#include "view/document/window_document.h"
#include "view/document/window_document_factory.h"

#include <algorithm>
#include <map>
#include <set>

namespace {
// Turns an open window into a template and brings a window back in line with the templates its
// controls use. An export starts in OnExporteVersGabarit, which saves the window, asks for a name,
// then writes up to two things: a sheet of styles (MajChampsGabarit) and, for a window that
// follows a pattern, a window file (EcritFichierGabarit). Both work on a renamed copy from
// pCopieFenetre, so the open window isn't altered by changes made for the template. Files are
// shared through source control only after the writing succeeded. The other direction,
// nVerifieReactualisationGabarits, compares the window with its templates and restyles it if the
// answer is yes.
std::vector<CXYString> tabGetFichiersGabarit(const CXYString& sNom)
{
    const CXYString sFeuille = pGetGabaritManager()->sGetCheminPourEcrire({sNom});
    // Whatever lies in the folder of the sheet counts as part of the template, so it is reserved
    // and shared with it.
    return sFeuille.bEstVide() ? std::vector<CXYString>() : tabGetFichiers(sGetRepertoire(sFeuille), u"*", false);
}

// Under source control its files are reserved together.
bool bPeutEcraser(const CXYString& sNom)
{
    constexpr UINT GABARIT_EXISTE = 4569;
    if (nMessageHote(hGetDernierePopupActive(), GABARIT_EXISTE, MB_OKCANCEL, pszSautePrefixeVersion(sNom)) != IDOK)
        return false;
    auto* pclControle = nAppelleApplicationHote<IControleModification>(SERVICE_ENVIRONNEMENT);
    const std::vector<CXYString> tabFichiers = tabGetFichiersGabarit(sNom);
    bool bRecharge = false;
    // Once the user has agreed, only active source control that refuses existing files can still
    // say no; without it, or with no files yet, overwriting goes ahead.
    return !pclControle || !pclControle->bSourceActif() || tabFichiers.empty() ||
           pclControle->bAutoriseModification(tabFichiers, 0, bRecharge);
}

// Who shares the project needs the template for its windows.
void PartageGabarit(const CXYString& sNom)
{
    auto* pclControle = nAppelleApplicationHote<IControleModification>(SERVICE_ENVIRONNEMENT);
    auto* pclSource = nAppelleApplicationHote<IControleSourceHote>(SERVICE_ENVIRONNEMENT);
    if (!pclSource || !pclControle || !pclControle->bSourceActif()) return;
    // Files already managed are skipped, so exporting to the same template again adds only what is
    // new.
    for (const CXYString& s : tabGetFichiersGabarit(sNom))
        if (pclControle->dwGetEtatSource(s) == ETATSOURCE_NONGERE) pclSource->Ajoute(s);
}

// The result is false in every case, so that callers can report a failure and leave in one
// statement.
bool bEchec(CXError& clErreur, const CXYString& sChemin)
{
    // Some failures come from a plain test, such as an empty path, and leave clErreur unset; it
    // needs an error before the message is added.
    if (!clErreur.bErreur()) clErreur.nFixeErreur(ERREUR_NON_FATALE);
    clErreur.InsereMessageRes(gstErrorDef, TEXTE_ECHECSAUVEGARDE, sChemin.sGetChaine());
    if (IApplicationHote* pclHote = pGetApplicationHote()) pclHote->AfficheErreur(clErreur);
    return false;
}

// The menu and the bar of a window are no controls, but windows take their looks from the template, too.
void AjouteAspectPartie(CGabaritFile& clFeuille, const CEBase* pclPartie, int nGenre)
{
    // Null stands for a part the window doesn't have, and then the sheet gets no entry for it.
    if (!pclPartie) return;
    CGabaritChamp clStyle;
    PrendAspectPartie(clStyle, *pclPartie);
    clStyle.sNom = pclPartie->sGetNom();
    clStyle.nTypeRAD = nGenre;
    clStyle.bPrefere = true;
    clFeuille.AjouteChamp(std::move(clStyle));
}

// An ornament is no sample for the controls of its type.
bool bDonneStyle(const CEBase& clElement)
{
    return clElement.bAccepteStyle() && clElement.pCastCEChamp() && !bOrnement(clElement);
}
} // namespace

CTReference<CObjetFenetre> pCopieFenetre(CDocFenetre& clDoc)
{
    CObjetFenetre& clObjet = *clDoc.pGetObjetFenetre();
    // The random number, as eight hex digits, keeps the copy's name apart from the window's: Main
    // with 2a gives Main_0000002a.
    const CXYString sNom = sChaineFormatee(u"%s_%08x", clObjet.sGetNom().sGetChaine(), nIdentifiantAleatoire());
    return CManipObjetFenetre::pCopieFenetre(clObjet, sNom);
}

CXYString sGetGabaritAssocie(const CDocFenetre& clDoc)
{
    const CEFenetre& clFenetre = *clDoc.pGetElementRacine();
    // The identifier is tried first; the name written in the property serves only when no loaded
    // style answers to it. An empty result means that no template is associated.
    const auto clFeuille = pGetGabaritManager()->pGetStyleParIdentifiant(clFenetre.qwGetIdentifiantGabarit());
    return (clFeuille ? clFeuille->GetNomGabarit() : CNomEdition::clDepuisTexte(clFenetre.sLitProp(PROP_ATTGABARIT)))
        .sNom;
}

void CDocFenetre::AppliqueGabaritParNom(const CXYString& sNom)
{
    bAssocieGabarit(*pGetElementRacine(), CNomEdition::clDepuisTexte(sNom));
}

// The controls whose styles changed take them again, as one change, when that was asked for.
eEXECUTION CDocFenetre::nVerifieReactualisationGabarits(bool bSansQuestion, bool* pbAucune)
{
    CReacAspect_ListeGabarit clGabarits({.pObjetFenetre = m_clObjetFenetre.pclGet()});
    clGabarits.Charge();
    CReacAspect_ObjetFen clFenetre(clGabarits);
    clFenetre.Evalue(*m_clObjetFenetre);
    // Set before the early return, so the caller gets its answer whether or not anything needs a
    // restyle.
    if (pbAucune) *pbAucune = clFenetre.nGetNbChamps() == 0;
    if (clFenetre.nGetNbChamps() == 0) return eEXECUTION::FAIT;

    // In a project, the compiler may tell instead.
    bool bOui = bSansQuestion, bMemorise = false;
    // The dialog opens only if the window holds no remembered answer and the choice isn't left to
    // the compiler.
    if (!bSansQuestion && !pGetElementRacine()->bGetMarqueMajGabarit(bOui) &&
        !(bEstDansProjet() && nGetOptionReacAspectAsErrCompile()))
    {
        CFReacAspecGene clQuestion(clFenetre.ListeGabaritsUtilises(), hGetDernierePopupActive());
        bOui = clQuestion.nOuvreModal() == DIALOGUE_VALIDE;
        bMemorise = clQuestion.bMemorise();
    }
    // Remembering a no also changes the window, so permission is needed for that as well as for a
    // restyle. It must come before the mark is written.
    if (!bSansQuestion && (bOui || bMemorise))
        if (const eEXECUTION e = ePermetProposition(*this); e != eEXECUTION::FAIT) return e;
    if (bMemorise) {
        pGetElementRacine()->FixeMarqueMajGabarit(true, bOui);
        SetModifiedFlag(TRUE);
    }
    return bOui ? CReacAspect::nReactualiseFenetre(*this, false, false) : eEXECUTION::FAIT;
}

// ---- Exporting -----------------------------------------------------------------------------------------------

CXYString CDocFenetre::ProposeNomGabarit()
{
    CXYString sBase = sTexteRessource(TEXTE_MOTGABARIT);
    CXYString sNom = sBase;
    // The bare word is tried first, then numbers from 1: if the word and the word with 1 are
    // taken, the word with 2 is proposed.
    for (int n = 1; pGetGabaritManager()->bExisteGabarit({sNom}); ++n)
        sNom = sChaineFormatee(u"%s%d", sBase.sGetChaine(), n);
    return sNom;
}

// A window that everybody has from the project's repository can give its looks without being saved.
void CDocFenetre::OnExporteVersGabarit()
{
    // A cancelled or failed save ends the export here, before any template is touched.
    if ((bASauvegarder() || pGetObjet()->bEstNouveau()) && !DoFileSave()) return;
    CXYString sPropose = sGetGabaritAssocie(*this);
    if (sPropose.bEstVide()) sPropose = clGetGabaritProjet().sNom;
    CFExportGabarit clDialogue(hGetDernierePopupActive(), sPropose, ProposeNomGabarit());
    if (clDialogue.nOuvreModal() != DIALOGUE_VALIDE || clDialogue.sGetGabarit().bEstVide()) return;
    // A window that follows no pattern has only its looks to give.
    const CXYString sNom = clDialogue.sGetGabarit();
    // A new template, or a window without a pattern, goes through EcraseGabarit, which writes the
    // styles. Otherwise only the window file is written and the template's styles stay as they
    // are; true makes that call ask before it replaces a file.
    if (clDialogue.bNouveau() || !bSuitModele(*m_clObjetFenetre) ? EcraseGabarit(sNom)
                                                                 : EcritFichierGabarit(sNom, true))
        PartageGabarit(sNom);
}

bool bSuitModele(const CObjetFenetre& clObjet)
{
    return clObjet.pGetGabaritInfo() && clObjet.pGetGabaritInfo()->nGetIdentifiant() != CGabaritInfo::AUCUN;
}

bool CDocFenetre::EcraseGabarit(const CXYString& sNom)
{
    if (pGetGabaritManager()->bExisteGabarit({sNom}) && !bPeutEcraser(sNom)) return false;
    // The question was already asked above, hence the false. Styles come first, and if they fail
    // no window file is written; without a pattern, the styles alone are a success.
    return MajChampsGabarit(sNom) && (!bSuitModele(*m_clObjetFenetre) || EcritFichierGabarit(sNom, false));
}

bool CDocFenetre::MajChampsGabarit(const CXYString& sNom)
{
    _CXErrorModule355 clErreur;
    const CXYString sChemin = pGetGabaritManager()->sGetCheminPourEcrire({sNom});
    const CTReference<CObjetFenetre> clObjet = sChemin.bEstVide() ? nullptr : pCopieFenetre(*this);
    if (!clObjet) return bEchec(clErreur, sNom);
    const auto clFeuille = clCreeCompte<CGabaritFile>(sChemin);
    clFeuille->bCharge(); // what the window has no say in stays, and who wears the template still does
    clFeuille->Vide();

    const CXYString sRepertoire = clFeuille->GetRepertoireFichier();
    if (!bCreeRepertoire(sRepertoire, &clErreur)) return bEchec(clErreur, sChemin);
    // This takes a pass of its own: the images and then the dependencies are dealt with for the
    // whole copy before the next loop reads any style from it.
    for (int i = 0; CEBase* pclElement = clObjet->pGetElement(i); ++i) PrendImageStyle(*pclElement);
    EmporteDependances(*clObjet, sRepertoire);
    for (int i = 0; CEBase* pclElement = clObjet->pGetElement(i); ++i) {
        if (!bDonneStyle(*pclElement)) continue;
        CGabaritChamp clStyle;
        clStyle.PrendStyle(*pclElement->pCastCEChamp(), sRepertoire);
        clStyle.sNom = pclElement->sGetNom();
        clStyle.bPrefere = pclElement->nLitProp(PROP_STYLEDEFAUT) != 0;
        clFeuille->AjouteChamp(std::move(clStyle));
    }
    CEFenetre& clFenetre = *clObjet->pGetFenetre();
    AjouteAspectPartie(*clFeuille, clFenetre.pGetElementMenu(), RAD_MENUPRINCIPAL);
    AjouteAspectPartie(*clFeuille, clFenetre.bAvecActionBar() ? clFenetre.pGetActionBar() : nullptr, RAD_ACTIONBAR);
    clFeuille->LitProprietesElement(clFenetre);
    // Open sheets and windows are refreshed only once the file is on disk, so a failed save leaves
    // them showing what they had.
    if (!clFeuille->bEnregistre(clErreur)) return bEchec(clErreur, sChemin);
    RelitFeuilleOuverte(*clFeuille);
    ReactualiseStylesOuverts();
    return true;
}

bool CDocFenetre::EcritFichierGabarit(const CXYString& sNom, bool bVerifieExistant, const CXYString& sDossier)
{
    constexpr DWORD DRAPEAUX_GABARIT = 5, MASQUE_DRAPEAUX = 0xFFFFFF;
    // Without a pattern there is no identifier to build the path from; this returns false without
    // a message.
    if (!bSuitModele(*m_clObjetFenetre)) return false;
    const CGabaritInfo& clInfo = *m_clObjetFenetre->pGetGabaritInfo();
    const CXYString sDefaut = pGetGabaritManager()->GetCheminFenetreGabarit(
        {sNom}, clInfo.nGetIdentifiant(), clInfo.nGetVariante(), eLIEUGABARIT::Projet);
    CCheminLong clChemin(sDossier.bEstVide() ? sDefaut : sDossier), clRepertoire;
    // A given folder replaces only the directory, and the file name still comes from the project
    // path: w.x under Project with the folder Out becomes Out/w.x.
    if (!sDossier.bEstVide()) clChemin.AjouteChemin(pGetNomFichier(sDefaut));
    if (bVerifieExistant && bFichierExiste(clChemin) && !bPeutEcraser(sNom)) return false;

    _CXErrorModule355 clErreur;
    clRepertoire.AffecteRepertoire(clChemin);
    const CTReference<CObjetFenetre> clObjet = sDefaut.bEstVide() ? nullptr : pCopieFenetre(*this);
    if (!clObjet || !bCreeRepertoire(clRepertoire, &clErreur)) return bEchec(clErreur, clChemin.pszGetTexte());
    // The copy carries a random name until now; the template's file must hold the window's own.
    clObjet->RenommeSansFenetre(m_clObjetFenetre->sGetNom());
    for (int i = 0; CEBase* pclElement = clObjet->pGetElement(i); ++i)
        pclElement->nModifieDrapeaux(DRAPEAUX_GABARIT, MASQUE_DRAPEAUX);
    EmporteDependances(*clObjet, clRepertoire.pszGetTexte());
    // bEchec returns false, so a failed write is reported and the whole expression is false.
    return clObjet->bEcritCopie(clChemin, &clErreur) || bEchec(clErreur, clChemin.pszGetTexte());
}

void EmporteDependances(CObjetFenetre& clObjet, const CXYString& sRepertoire)
{
    // Copying comes first, while the object still names the original places; the next call then
    // turns its paths to the new folder.
    clObjet.CopieFichiersDependancesTous(sRepertoire); // a file that can't be copied is still named where it is
    clObjet.bChangeRepertoireDependances(sRepertoire, false);
}
