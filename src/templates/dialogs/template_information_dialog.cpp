/*
 * Lists a window's templates in two tables, one for those of the window and one for those of its
 * controls, and acts on the selected rows. Row n of a table stands for element n-1 of the matching
 * m_tabLignes vector, so both are refilled together in nRemplit. An action takes its templates
 * from the selection, changes the document, then refills what it may have altered. An update or a
 * removal can cost the document its life, which is checked before it is read again.
 */
#include "templates/dialogs/template_information_dialog.h"

#include "autres/commun_editeur/documents/file_dialogs.h"
#include "base/files/paths.h"
#include "base/host/host_services.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/window/window_element.h"
#include "features/templates/template_removal_feature.h"
#include "features/templates/template_update_feature.h"
#include "module/services/resource_strings.h"
#include "module/services/window_kinds.h"
#include "objects/files/files_by_path.h"
#include "objects/files/object_files.h"
#include "platform/windows/file.h"
#include "templates/model/template_layers.h"
#include "templates/model/template_source.h"
#include "view/commands/window_document_models.h"
#include "view/document/window_document.h"
#include "view/document/window_document_factory.h"

namespace {
constexpr const char16_t *ONGLET = u"ONG_MODELE", *PRINCIPAL = u"TABLETEMPLATE.MAJINFOPAGE";
// Indexed, like GROUPES and m_tabLignes, by bChamps: 0 for the window's templates, 1 for the
// controls'.
constexpr const char16_t* TABLES[] = {u"TABLETEMPLATE", u"TABLETEMPLATECHP"};
constexpr const char16_t* GROUPES[] = {u"GR_SELECTION", u"GR_SELECTIONCHP"};

// Compares the version in the template's file with the one the window holds. Only equality counts
// as up to date: a file at 7 for a held 5 gives EN_RETARD, and so would a file at 3. A version of
// 0 gives ABSENT.
CXYString sGetEtat(const CTemplateBase& clTemplate)
{
    constexpr UINT ABSENT = 91302, A_JOUR = 91303, EN_RETARD = 91304;
    const DWORD dwVersion = nVersionFichierModele(clTemplate.sGetCheminTemplate(), clTemplate.nGetTypeObjet());
    CXYString sEtat;
    ChargeChaineDansXYString(dwVersion == 0                           ? ABSENT
                             : dwVersion == clTemplate.dwGetVersion() ? A_JOUR
                                                                      : EN_RETARD,
                             sEtat);
    return sEtat;
}
} // namespace

CFInfoTemplate::CFInfoTemplate(CDocFenetre& clDoc, HWND hParent)
    : CKXDialogPilot(u"InfoTemplate", hParent), m_clDoc(clDoc)
{
}

// Defined here because the header only declares CTemplateBase, and releasing the references in
// m_tabLignes needs the complete type.
CFInfoTemplate::~CFInfoTemplate() = default;

CFInfoTemplate::tACTIONS CFInfoTemplate::pGetTableActions()
{
    static const CActions s_cl(CKXDialogPilot::pGetTableActions(), {{u"PARC", &CFInfoTemplate::OnParcourt},
                                                                    {u"OUVRIR", &CFInfoTemplate::OnOuvre},
                                                                    {u"MAJ", &CFInfoTemplate::OnMaj},
                                                                    {u"DISSOCIER", &CFInfoTemplate::OnDissocie},
                                                                    {u"SUPPRIMER", &CFInfoTemplate::OnSupprime},
                                                                    {u"INSERER", &CFInfoTemplate::OnInsere},
                                                                    {u"MAJINFOPAGE", &CFInfoTemplate::OnPrincipal}});
    return s_cl;
}

void CFInfoTemplate::nInitDialogue()
{
    // Both tables are filled first, as the tab depends on the two counts. If just one has rows its
    // tab is brought forward; with both or neither the tab stays as it is.
    const bool bFenetres = nRemplit(false) > 0, bChamps = nRemplit(true) > 0;
    if (bFenetres != bChamps) EcritValeurChampEntier(ONGLET, bChamps ? 2 : 1);
    if (!m_clDoc.bEstModifiable()) FixeEtatChamp1(u"GR_DROITTKQ");
    CKXDialogPilot::nInitDialogue();
}

// ---- Rows -----------------------------------------------------------------------------------------------------------

bool CFInfoTemplate::bOngletChamps() { return nLitValeurChamp(ONGLET) != 1; }

int CFInfoTemplate::nRemplit(bool bChamps)
{
    CTemplates& tab = m_tabLignes[bChamps];
    // Row and name are read before the vector is replaced and the table emptied, since neither can
    // be found afterwards. Only the first selected row is remembered.
    const int nChoisi = nTableSelection(TABLES[bChamps], 1);
    const CXYString sChoisi = nChoisi < 1 || nChoisi > std::ssize(tab) ? CXYString() : tab[nChoisi - 1]->sGetNom();
    tab = tabGetTemplates(*m_clDoc.pGetObjetFenetre());
    // Erasing keeps the order of the rest, which the rows added below then share.
    std::erase_if(tab, [&](const auto& cl) { return cl->bEstTemplateChamp() != bChamps; });
    nTableVide(TABLES[bChamps]);
    for (const CTReference<CTemplateBase>& cl : tab) {
        const CXYString tabColonnes[] = {sGetEtat(*cl), cl->sGetLibelle(),
                                         sAvecCheminsReels(cl->sGetCheminTemplate().sGetChaine()).c_str(),
                                         cl->bPrincipal() ? u"1" : u"0"};
        nTableAjouteLigne(TABLES[bChamps], tabColonnes);
    }
    // What is done next is meant for the same one, as long as it is there.
    const bool bReste = nChoisi >= 1 && nChoisi <= std::ssize(tab) && tab[nChoisi - 1]->sGetNom() == sChoisi;
    // The name is compared at the same position, not searched for: if row 3 was chosen and still
    // bears its name, it stays chosen; if it was removed or has moved, row 1 is taken.
    if (!tab.empty()) nTableSelectionne(TABLES[bChamps], bReste ? nChoisi : 1);
    ActiveDesactiveChamp(u"BTN_ADDTPL", bAccepteModeleFenetre(*m_clDoc.pGetObjetFenetre()));
    ActiveDesactiveChamp(GROUPES[bChamps], !tab.empty());
    return static_cast<int>(tab.size());
}

void CFInfoTemplate::Remplit()
{
    nRemplit(false);
    nRemplit(true);
}

// Gives the templates selected in the tab on view, the other table being ignored. Rows 2 and 4
// give elements 1 and 3. The vector holds references of its own, so the templates outlive a refill
// of m_tabLignes while an action works on them.
CFInfoTemplate::CTemplates CFInfoTemplate::tabGetSelection() const
{
    const bool bChamps = bOngletChamps();
    CTemplates tab;
    for (int n = 1, nLigne; (nLigne = nTableSelection(TABLES[bChamps], n)) >= 1; ++n)
        tab.push_back(m_tabLignes[bChamps].at(nLigne - 1));
    return tab;
}

// ---- Actions --------------------------------------------------------------------------------------------------------

void CFInfoTemplate::OnOuvre()
{
    for (const CTReference<CTemplateBase>& cl : tabGetSelection()) OuvreDocumentModele(*cl);
}

void CFInfoTemplate::OnMaj()
{
    // Taken before the update, because the document may be gone after it and m_clDoc could then
    // not even be asked. The qualified Annule below bypasses this class's override, which would
    // call Valide.
    const CTReference<CCheckDeleteThis> clGarde = m_clDoc.pGetCheckDeleteThis();
    bMajModeles(m_clDoc, tabGetSelection());
    if (!clGarde->bVivant()) return CKXDialogPilot::Annule();
    Remplit();
}

void CFInfoTemplate::Retire(bool bDissocie)
{
    // Each template is removed by a command of its own, and one without a window object is passed
    // over. PERDU stops the loop and closes without Remplit, which would read m_clDoc; other
    // results let the loop go on.
    for (const CTReference<CTemplateBase>& cl : tabGetSelection())
        if (cl->pGetObjetFenetre() &&
            m_clDoc.bExecuteFoncUtil(pCreeFoncSupprime(*cl, bDissocie), nullptr) == eEXECUTION::PERDU)
            return CKXDialogPilot::Annule();
    Remplit();
}

void CFInfoTemplate::OnSupprime()
{
    constexpr UINT QUESTION = 14183;
    // Only answer 1 removes. OnDissocie goes to Retire without a question.
    if (nAfficheMessageRes(2, QUESTION) == 1) Retire(false);
}

// The one that gives the window its properties is behind from then on.
void CFInfoTemplate::OnPrincipal()
{
    const int nLigne = nLitValeurChamp(TABLES[0]);
    if (nLigne < 1) return;
    CTemplateBase& clChoisi = *m_tabLignes[0].at(nLigne - 1);
    // The column already shows the user's new tick while the template still has the old state;
    // when they agree there is nothing to do.
    const bool bPrincipal = nLitValeurChampInd(PRINCIPAL, nLigne) != 0;
    if (bPrincipal == clChoisi.bPrincipal()) return;
    // The refill writes the column from bPrincipal() again, which takes back a tick that the
    // document refuses.
    if (m_clDoc.clGetContremaitre().eVerifieModifiable() != eEXECUTION::FAIT) return void(nRemplit(false));
    // Keeps at most one principal template: ticking the second of three sets it and clears the
    // first and third, unticking clears them all.
    for (const CTReference<CTemplateBase>& cl : m_tabLignes[0])
        cl->FixePrincipal(bPrincipal && cl.pclGet() == &clChoisi);
    m_clDoc.pGetElementRacine()->FixeModele(bPrincipal ? &clChoisi : nullptr);
    if (bPrincipal) clChoisi.InitDepuisNom(clChoisi.sGetNom(), clChoisi.sGetCheminTemplate(), clChoisi.nGetTypeObjet());
    m_clDoc.SetModifiedFlag(TRUE);
    nRemplit(false);
}

void CFInfoTemplate::OnInsere()
{
    OnInsererModele(m_clDoc);
    Remplit();
}

void CFInfoTemplate::OnParcourt()
{
    constexpr UINT TOUS_FICHIERS = 14708, NOM_PRIS = 12404;
    const CTemplates tabSelection = tabGetSelection();
    IProjetHote* pclProjet = pGetProjetCourant();
    // Tested before the file dialog opens, so that no one chooses a file in vain. The document is
    // asked last, once there is a template and a project.
    if (tabSelection.empty() || !pclProjet || m_clDoc.clGetContremaitre().eVerifieModifiable() != eEXECUTION::FAIT)
        return;
    // Only the first selected template is redirected. tabSelection keeps it alive while the file
    // dialog runs.
    CTemplateBase& clTemplate = *tabSelection.front();
    const int nType = clTemplate.nGetTypeObjet();
    CString sNomFiltre, sExtension;
    pGetDocTemplateParType(nType)->GetDocString(sNomFiltre, CDocTemplate::filterName);
    pGetDocTemplateParType(nType)->GetDocString(sExtension, CDocTemplate::filterExt);
    const CXYString sTous = sTexteRessource(TOUS_FICHIERS);
    CFileDialogSQE clChoix(
        TRUE, sExtension, clTemplate.sGetCheminTemplate(), OFN_HIDEREADONLY,
        sChaineFormatee(u"%s|*%s|%s|", sNomFiltre.GetString(), sExtension.GetString(), sTous.sGetChaine()), nullptr);
    if (clChoix.DoModal() != IDOK) return;
    const CXYString sChemin = clChoix.GetPathName().GetString();
    CEnteteObjetKX clEntete;
    // A file whose header gives another type than the template's ends the action without a
    // message.
    if (nLitEnteteFichierObjet(sChemin, clEntete, nullptr) != nType) return;

    // The name comes from the file's header, not from its path. A name new to the project adds the
    // file to it; a known name must lead to the same path. A failed addition and a name held by
    // another file both end in the message, with the template unchanged.
    const CXYString sCheminProjet = pclProjet->sGetCheminElement(clEntete.m_sNom);
    if (sCheminProjet.bEstVide() ? !pclProjet->bAjouteElement(clEntete.m_sNom, sChemin, nType)
                                 : !bMemeChemin(sCheminProjet, sChemin))
    {
        nMessageHote(pHandleFenetre(), NOM_PRIS, MB_OK, clEntete.m_sNom.sGetChaine());
        return;
    }
    clTemplate.InitDepuisNom(clEntete.m_sNom, sChemin, nType);
    m_clDoc.SetModifiedFlag(TRUE);
    Remplit();
}
