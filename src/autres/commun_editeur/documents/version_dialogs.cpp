/*
 * Lists the versions of an element and lets the user open, delete or add one; a small second
 * dialog takes the comment for a new version. The list is filled and the buttons are set in
 * nInitDialogue, which runs again after a deletion so that both follow the element. Rows stand in
 * reverse order of the version numbers, and nGetVersionChoisie turns one into the other for
 * opening and deleting.
 */
#include "autres/commun_editeur/documents/version_dialogs.h"

#include "autres/commun_editeur/documents/document_base.h"
#include "autres/commun_editeur/documents/document_template.h"
#include "base/text/interface_language.h"
#include "base/text/local_dates.h"
#include "dialogs/runtime/named_control_access.h"
#include "module/services/resource_strings.h"
#include "objects/files/object_files.h"
#include "objects/project/project_object.h"

#include <ctime>

namespace {
constexpr const char16_t* TABLE = u"TABLEVERSION";

CXYString sTexteDate(LONGLONG llDate)
{
    constexpr int FRANCAIS = 12;
    // Zero stands for no date and gives an empty text.
    if (!llDate) return {};
    return sFormateDateLocale(llDate, nGetLangueInterface() == FRANCAIS ? u"%d/%m/%Y %H:%M:%S" : u"%m/%d/%Y %H:%M:%S");
}

CXYString sTexteLigne(const stENTETEVERSION& stVersion)
{
    constexpr UINT PAR_UTILISATEUR = 28426, PAR_RECUPERATION = 28427;
    // The stored comment is shown unless the version is an automatic or a user's save; then a
    // fixed text takes its place. The tab parts it from the date.
    CXYString sOrigine = stVersion.sCommentaire;
    if (stVersion.nGenre == SAUVEGARDE_AUTOMATIQUE) ChargeChaineDansXYString(PAR_RECUPERATION, sOrigine);
    if (stVersion.nGenre == SAUVEGARDE_UTILISATEUR) ChargeChaineDansXYString(PAR_UTILISATEUR, sOrigine);
    return sChaineFormatee(u"%s\t%s", sTexteDate(stVersion.llDate), sOrigine);
}

bool bPlusieurs(CObjetKX& clObjet) // the only one is the element itself
{
    // Versions count from 1, so being able to read number 2 proves that there are several, without
    // going through them all.
    stENTETEVERSION st;
    return clObjet.bLitVersion(2, st);
}
} // namespace

CKXDialog::tACTIONS CFGestionversion::pGetTableActions()
{
    static const CActions s_cl(CKXDialog::pGetTableActions(), {{u"RET", &CFGestionversion::OuvreVersion},
                                                               {u"ESC", &CFGestionversion::Ferme},
                                                               {u"NOU", &CFGestionversion::NouvelleVersion},
                                                               {u"SUP", &CFGestionversion::SupprimeVersion}});
    return s_cl;
}

void CFGestionversion::nInitDialogue()
{
    constexpr UINT TITRE = 28985;
    constexpr int TYPE_PROJET = 0x1001;
    CObjetKX& clObjet = *m_clDoc.pGetObjet();
    CXYString sTitre;
    bFormateRessourceXY(TITRE, sTitre, clObjet.sGetNom());
    const bool bTexte = clObjet.nGetFormeLue() == FORME_TEXTE;
    if (bTexte) sTitre += u" : un fichier texte n'en garde pas";
    EcritValeurChamp(u"RADTITRE", sTitre);

    // Needed because the method also runs on a dialog that is already filled; the old rows would
    // otherwise stay below the new ones.
    nTableVide(TABLE);
    stENTETEVERSION stVersion;
    // Each row goes in at place 1, which pushes the earlier ones down: versions 1, 2, 3 end up as
    // 3, 2, 1. The loop ends at the first number that can't be read.
    for (int i = 1; clObjet.bLitVersion(i, stVersion); ++i) nTableInsere(TABLE, sTexteLigne(stVersion), 1);
    // The provisional save has the highest number and so the top row. Taking it away leaves the
    // count and the numbers of the other rows in step.
    if (clObjet.nGetGenreSauvegarde() == SAUVEGARDE_AUTOMATIQUE && nTableNombre(TABLE) > 0)
        nTableSupprime(TABLE, 1); // a provisional save is no version

    const bool bVersions = nTableNombre(TABLE) > 0, bModifiable = m_clDoc.bEstModifiable();
    if (bVersions) nTableSelectionne(TABLE, 1);
    ActiveDesactiveChamp(TABLE, bVersions);
    ActiveDesactiveChamp(u"BTN_OUVRE", bVersions && bModifiable && clObjet.nGetType() != TYPE_PROJET);
    ActiveDesactiveChamp(u"BTN_SUPP", bVersions && bModifiable && bPlusieurs(clObjet));
    ActiveDesactiveChamp(u"BTN_NOUV", bModifiable && !bTexte);
    CKXDialog::nInitDialogue();
}

int CFGestionversion::nGetVersionChoisie() const
{
    const int nLigne = nTableSelection(TABLE, 1);
    // With 3 rows, row 1 is version 3 and row 3 is version 1. If a fourth, provisional one was
    // removed, row 1 still gives 3 + 1 - 1 = 3. Without a selection the result is 0, which is no
    // version.
    return nLigne > 0 ? nTableNombre(TABLE) + 1 - nLigne : 0;
}

void CFGestionversion::OuvreVersion()
{
    auto* pclModele = DYNAMIC_DOWNCAST(CDocKXTemplate, m_clDoc.GetDocTemplate());
    const int nVersion = nGetVersionChoisie();
    if (!pclModele || !nVersion) return;
    pclModele->pOuvreOuCreeDocument(m_clDoc.pGetObjet()->sGetNomElement(), nVersion, true, true);
    Ferme();
}

bool CFGestionversion::bConfirme(const stENTETEVERSION& stVersion, bool bDerniere)
{
    constexpr UINT SUPPRIMER = 92076, SUPPRIMER_DERNIERE = 92077;
    CXYString sQuestion;
    bFormateRessourceXY(bDerniere ? SUPPRIMER_DERNIERE : SUPPRIMER, sQuestion,
                        sTexteDate(stVersion.llDate).sGetChaine());
    // The second button, No, is the default, so pressing Enter at once deletes nothing.
    return MessageBoxW(pHandleFenetre(), sQuestion, m_clDoc.GetTitle(), MB_YESNO | MB_ICONQUESTION | MB_DEFBUTTON2) ==
           IDYES;
}

void CFGestionversion::SupprimeVersion()
{
    CObjetKX& clObjet = *m_clDoc.pGetObjet();
    if (!bPlusieurs(clObjet) || !m_clDoc.bPeutModifier()) return;
    const int nVersion = nGetVersionChoisie();
    // The top row counts as the last version only while no numbered version is open. Both the
    // question and the modified flag depend on it, so it is worked out before anything is deleted.
    const bool bDerniere = nVersion == nTableNombre(TABLE) && !clObjet.nGetVersionOuverte();
    stENTETEVERSION stVersion;
    // The header is read before the deletion because the question shows its date.
    if (!clObjet.bLitVersion(nVersion, stVersion) || !bConfirme(stVersion, bDerniere)) return;
    // What is open stands in no file then.
    if (clObjet.bSupprimeVersion(nVersion) && bDerniere) m_clDoc.SetModifiedFlag(TRUE);
    // Numbers and buttons may have changed, so everything is read again, and the selection returns
    // to the top row.
    nInitDialogue();
}

void CFGestionversion::NouvelleVersion()
{
    CFCommentaireVersion clCommentaire(std::time(nullptr), pHandleFenetre());
    // Giving up the comment leaves the list open and saves nothing; a confirmed comment leads to
    // the save, and the list closes.
    if (clCommentaire.nOuvreModal() != DIALOGUE_VALIDE) return;
    m_clDoc.bEnregistreEtCreeVersion(clCommentaire.sGetCommentaire());
    nFermeAvecResultat(DIALOGUE_ANNULE);
}

void CFCommentaireVersion::nInitDialogue()
{
    // This is the time at which the dialog was created, not that of the save which follows.
    EcritValeurChamp(u"DATEHEURE", sTexteDate(m_llDate));
    CKXDialog::nInitDialogue();
}

void CFCommentaireVersion::Valide()
{
    // Kept in a member before the base class ends the dialog, since the caller asks for the text
    // only after nOuvreModal has returned.
    m_sCommentaire = sLitValeurChamp(u"Commentaire");
    CKXDialog::Valide();
}
