// What every tab does around its controls: the update pass, tooltips, translation, side buttons and image inputs.

#include "base/host/host_services.h"
#include "description/framework/open_tabs.h"
#include "description/framework/tab_base.h"
#include "description/framework/tab_items.h"
#include "dialogs/arrange/groups_dialog.h"
#include "dialogs/controls/multilingual_text_editor.h"
#include "dialogs/pictures/image_options_dialog.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "elements/base/element.h"
#include "modifications/clipboard/pasted_files.h"
#include "objects/platforms/filter_context.h"
#include "objects/platforms/filter_marks.h"
#include "objects/platforms/platform_rules.h"
#include "platform/host/interface/tools/element_references.h"
#include "platform/live/interface/property_ids.h"
#include "templates/model/style_sheet_file.h"
#include "view/document/window_document.h"

#include <algorithm>

namespace {
constexpr const char16_t *BULLE_RTF = u"INT_BULLERTF", *LEGENDE_FILTRE = u"CFI_FilterFoncLegende";

// Properties that are edited in the style pane, on the part that "Element" chooses.
constexpr int s_tabProprietesStyle[] = {10241, 10242, 10243, 10244, 10245, 10246, 10247, 10248, 10249, 10410, 10411,
                                        10523, 10524, 10252, 10251, 10253, 10262, 10300, 10543, 10544, 10560, 10591};
} // namespace

// ---- Update pass ----------------------------------------------------------------------------------------------------

void CFOngletBase::MetAJourUIChamp(const char16_t* pszChamp)
{
    // Lives until the method returns, so it spans the whole pass, with the tab's own hook and the
    // tooltip copy at the end.
    const CBasculeProprieteChamp clSansDessin(MAFENETRE);
    const std::unique_ptr<CKXDialUICmd> pclCommande = pCreeUICmd();
    // Without a command object there is no pass at all: the hook and the tooltip copy below are
    // left out too.
    if (!pclCommande) return;
    // A null or empty name means every control; any other name limits the pass to the procedures
    // of that control.
    if (pszChamp && *pszChamp)
        m_clUpdateUI.MetAJourChamp(pszChamp, *pclCommande);
    else
        m_clUpdateUI.MetAJourTout(*pclCommande);
    // Gets the name just as it came in, so an override has to accept null.
    OnMajUIChamp(pszChamp);
    const char16_t* pszBulle = pszGetNomChampPropriete(PROP_BULLE);
    // Comes after the procedures, since they may have changed the state of the tooltip's control,
    // which the rich text box has to follow. Run earlier, it would copy the state of the previous
    // pass.
    if (!m_bModeGabaritChamp && ::bChampExiste(BULLE_RTF) && ::bChampExiste(pszBulle))
        EcritPropChamp(BULLE_RTF, PROP_ETAT, nLitPropEntierChamp(pszBulle, PROP_ETAT));
}

// Tells which control shows a property. The style properties are looked up first and are answered
// with "Element", and sGroupe then stays as the caller had it. The others come from the table of
// known properties. On false neither output has been touched.
bool CFOngletBase::bGetInfoChampPropriete(int nId, CXYString& sChamp, CXYString& sGroupe)
{
    // The comma first assigns the name, then makes true the returned value.
    if (std::ranges::count(s_tabProprietesStyle, nId)) return sChamp = u"Element", true;
    const stPROPCONNUE* pstProp = pGetProprieteConnue(nId);
    // A known property may still have no control of its own; that counts as not found.
    if (!pstProp || pstProp->sControle.empty()) return false;
    sChamp = pstProp->sControle.c_str();
    sGroupe = pstProp->sGroupe.c_str();
    return true;
}

// ---- Tooltip --------------------------------------------------------------------------------------------------------

void CFOngletBase::InitBulleRTF()
{
    constexpr int FONCTION_BULLE_RTF = 21;
    if (m_bModeGabaritChamp || !::bChampExiste(BULLE_RTF)) return;
    // On a mobile platform the box is only hidden: its value, its state and the format of the
    // editor are left alone.
    if (m_bVarianteMobile || m_pclElement->bPlateformeMobile()) {
        MasqueChamp(BULLE_RTF);
        return;
    }
    // The box has no property of its own. It is derived from the text: one that starts with the
    // RTF header checks it, while a plain or empty one leaves it unchecked.
    const bool bRTF = std::u16string_view(sGetPropriete(PROP_BULLE).sGetChaine()).starts_with(u"{\\rtf");
    EcritValeurChampEntier(BULLE_RTF, bRTF);
    // Only rich text needs a format here; for plain text the editor keeps the one it has.
    if (ISaisieMultilangue* pclBulle = pGetTexteMulti(PROP_BULLE); pclBulle && bRTF)
        pclBulle->FixeFormat(FORMATSAISIE_RTF);
    if (!bModifiable()) FixeEtatChamp1(BULLE_RTF);
    // The filter comes last, when the box already has its value and its read-only state. Without a
    // filter the box stays as it is.
    if (IFilterFoncEd* pclFiltre = pGetFiltreFonc())
        nAppliqueEtatFiltre(BULLE_RTF,
                            stFiltreFoncPourElement(*pclFiltre, FONCTION_BULLE_RTF, pGetObjetFenetre(), m_pclElement));
}

// Switches the format of the editor only; the property itself isn't written here. The focus then
// goes to the tooltip's control, so that typing can go on there.
void CFOngletBase::OnBulleRTF()
{
    if (ISaisieMultilangue* pclBulle = pGetTexteMulti(PROP_BULLE))
        pclBulle->FixeFormat(nLitValeurChamp(BULLE_RTF) ? FORMATSAISIE_RTF : FORMATSAISIE_TEXTE);
    nChampDonneFocus(pszGetNomChampPropriete(PROP_BULLE));
}

void CFOngletBase::CopieBulleChampPropriete(const char16_t* pszChamp, int nId)
{
    // The name is an empty string, not null, when no control shows the property, hence the test of
    // its first character.
    const char16_t* pszPropriete = pszGetNomChampPropriete(nId);
    if (*pszPropriete && ::bChampExiste(pszChamp) && ::bChampExiste(pszPropriete))
        EcritPropChamp(pszChamp, PROP_BULLE, sLitPropChaineChamp(pszPropriete, PROP_BULLE));
}

// ---- Texts in several languages -------------------------------------------------------------------------------------

int CFOngletBase::nGetImagesDrapeaux() { return IMAGES_DRAPEAUX; }

// The name of the table is kept in the note of the translation button. A tab without that button
// gets an empty name.
CXYString CFOngletBase::sGetNomTableMulti()
{
    return ::bChampExiste(u"BTN_TRAD") ? sLitPropChaineChamp(u"BTN_TRAD", PROP_NOTE) : CXYString();
}

void CFOngletBase::EditeTexteMultilangue()
{
    // gszProp holds the name without its closing underscore: "ABC" stands for the control "ABC_".
    const CXYString sChamp = sChaineFormatee(u"%s_", sLitValeurChamp(u"gszProp"));
    const int nId = nIdProprieteParNomControle(sChamp);
    // A name that belongs to no property ends it here, before a dialog is made.
    if (nId == -1) return;
    // The dialog loads its texts from this modifier and stores them into the same one, and only
    // when it is validated. Cancelling leaves the modifier as it was.
    CProprieteModifieur& clModifieur = *pGetModifieur();
    CFEditeMultilangue clEditeur(pGetElement()->nGetType(), nId, clModifieur.nGetLangue(), &clModifieur.clGetLangues(),
                                 sLitPropChaineChamp(sChamp, PROP_LIBELLE), pHandleFenetre());
    clEditeur.m_bTexteAide = nId == PROP_ATTTEXTEFENAIDE;
    clEditeur.ChargeValeurs(clModifieur);
    if (clEditeur.nOuvreModal() == DIALOGUE_VALIDE) clEditeur.EnregistreValeurs(clModifieur);
}

// ---- Banner and side buttons ----------------------------------------------------------------------------------------

void CFOngletBase::AppliqueDroits()
{
    // Does nothing in a tab that may be modified. Otherwise it locks the shared controls, each
    // only if the tab has it, and then shows who holds the document.
    constexpr UINT TEXTE_LECTURE_SEULE = 2997;
    if (bModifiable()) return;
    MarqueLectureSeule();
    if (::bElementExiste(u"GR_DROITTKQ")) FixeEtatChamp1(u"GR_DROITTKQ");
    ActiveDesactiveChampSiExiste(u"BTN_APPLIQUE", false);
    ActiveDesactiveChampSiExiste(u"RADTITRE", false);
    // The tab is already locked at this point; without a document or a status control only the
    // message is missing.
    if (!m_pclDocument || !::bChampExiste(u"RADStatus")) return;
    CXYString sDetenteur;
    // The result is ignored: the call is made for the name of the holder, which may stay empty.
    m_pclDocument->bOuvertEnLectureSeule(nullptr, nullptr, &sDetenteur);
    const CXYString sEtat = sTexteRessource(TEXTE_LECTURE_SEULE);
    // With the resource text T and the holder H this shows "(T : H)"; without a holder it shows
    // "(T)".
    EcritValeurChamp(u"RADStatus", sDetenteur.bEstVide() ? sChaineFormatee(u"(%s)", sEtat)
                                                         : sChaineFormatee(u"(%s : %s)", sEtat, sDetenteur));
    AfficheChamp(u"RADStatus");
}

void CFOngletBase::MajBoutonsGroupeEtLegende()
{
    MajBoutonsSpecifiques();
    MajLegendeFiltre();
    // The button takes the tooltip of the control that shows the groups, if the tab has both.
    CopieBulleChampPropriete(u"BTN_GROUPE", PROP_GROUPE);
}

// The footer closes up by itself around the buttons that are hidden.
void CFOngletBase::MajLegendeFiltre()
{
    constexpr int s_tabPlans[] = {0, 2, 1, 3}; // by the marks that the modifier has set
    if (!::bChampExiste(LEGENDE_FILTRE)) return;
    // The remainder by 4 keeps the two lowest marks, so the index stays inside the table. Marks 1
    // give plane 2, marks 2 give plane 1 and marks 3 give plane 3. Marks 6 count as 2, since 6 % 4
    // is 2.
    const int nPlan = s_tabPlans[m_clModifieur.dwGetDrapeauxFiltre() % std::size(s_tabPlans)];
    EcritPlanChamp(LEGENDE_FILTRE, nPlan);
    // Plane 0 stands for no mark, so the legend has nothing to explain and is hidden.
    AfficheMasqueChamp(LEGENDE_FILTRE, nPlan != 0);
}

// Shows the button only when the host names a window to put into it. The name stays empty if the
// host lacks the service, if the tab has no document or if the service answers with nothing, and
// each of these hides the button.
void CFOngletBase::InitBoutonReference(const char16_t* pszBouton, int nService)
{
    if (!::bChampExiste(pszBouton)) return;
    CXYString sFenetre;
    if (auto* pclReferences = nAppelleApplicationHote<IReferencesElementHote>(nService); pclReferences && m_pclDocument)
    {
        STInfoExplorateur stFenetre;
        pGetObjetFenetre()->RemplitInfoExplorateur(stFenetre);
        sFenetre = pclReferences->sGetFenetreReferences(stFenetre, m_pclElement->NomComplet());
    }
    // Only a real name is passed on; with an empty one the control keeps its content and is hidden
    // below.
    if (!sFenetre.bEstVide()) nFenetreInterneChange(pszBouton, sFenetre);
    AfficheMasqueChamp(pszBouton, !sFenetre.bEstVide());
}

void CFOngletBase::InitBoutonsReference()
{
    InitBoutonReference(u"FI_BtnRefRegle", SERVICE_REGLES);
    InitBoutonReference(u"FI_BtnRefBrowser", SERVICE_UTILISATIONS);
    // Registered as a procedure, so the link is looked up again on each pass and the button
    // follows if the function is set later. It captures nothing and ignores the tab pointer.
    m_clUpdateUI.AjouteProc(u"BTN_BindingProp", [](void*, CKXDialUICmd& clCommande) {
        DefinitEtatActivation(clCommande, stGetLiaisonOnglets().pfnEditeProprietesLiees != nullptr);
    });
}

// A field that holds none would find another one's.
void CFOngletBase::TransmetPrefixeNom(const char16_t* pszChampNom, const CXYString& sPrefixe)
{
    const CXYString sChamp = sChaineFormatee(u"%s.SAI_NOMPREFIXE", pszChampNom);
    if (sPrefixe.bEstVide() || !::bChampExiste(sChamp)) return;
    // A lookup by name can end at a control of another field, so the full name of what was found
    // is compared with the path asked for. For the field "X", "W.X.SAI_NOMPREFIXE" passes and
    // "W.Y.SAI_NOMPREFIXE" doesn't, and the prefix is then not set.
    const std::u16string sTrouve = sLitPropChaineChamp(sChamp, PROP_NOMHOTE).sGetChaine();
    if (sTrouve.ends_with(sChamp.sGetChaine()))
        nExecuteProcedure(sChaineFormatee(u"%s.SetPrefixe", pszChampNom), sPrefixe);
}

void CFOngletBase::EditeGroupes()
{
    if (!m_pclDocument) return;
    CXYString sGroupes = sGetPropriete(PROP_GROUPE);
    CGroupeArrayState clEtat;
    // The state starts from the groups of the window, and the element's own list is added to it.
    // The dialog works on that state, so cancelling leaves the property untouched.
    clEtat.InitDepuisFenetre(*pGetObjetFenetre());
    clEtat.AjouteListe(sGroupes, true);
    if (CFGroupe(clEtat, *m_pclDocument, false, m_bLectureSeule, m_hWnd).nOuvreModal() != DIALOGUE_VALIDE) return;
    // Rewrites the list in place from the validated state; only the next line hands it to the
    // property.
    clEtat.bAppliqueAListe(sGroupes);
    SetProprieteTexte(PROP_GROUPE, sGroupes);
}

void CFOngletBase::OnEditeProprietesLiees()
{
    // The pointer is null until a function has been linked. It is the same one that enables
    // BTN_BindingProp.
    if (const auto pfn = stGetLiaisonOnglets().pfnEditeProprietesLiees) pfn(*this, m_hWnd);
}

// Answers by writing the platform's code into gnPlateformeEnCours rather than by returning it.
// Without platform rules, or without that element, nothing is written.
void CFOngletBase::OnDemandePlateforme()
{
    const CFenPlateformeBase* pclRegles = m_pclElement->pGetPlateformeElement();
    if (pclRegles && ::bElementExiste(u"gnPlateformeEnCours"))
        EcritValeurChampEntier(u"gnPlateformeEnCours", pclRegles->nGetCodePlateforme());
}

// ---- Images ---------------------------------------------------------------------------------------------------------

CXYString CFOngletBase::sGetRepertoireImagesDefaut()
{
    // The directory of a template goes before that of the window. With neither a template nor a
    // window object the result is empty.
    if (m_pclInfoGabarit) return m_pclInfoGabarit->GetRepertoireFichier();
    CObjetFenetre* pclObjet = pGetObjetFenetre();
    return pclObjet ? sGetRepertoireFichiers(*pclObjet) : CXYString();
}

// Prepares the options of an image input. The callbacks are bound to this tab, so it has to exist
// for as long as the options can call it.
CTReference<CSaisieImageFDCOptionBase> CFOngletBase::pCreeSaisieImage()
{
    constexpr int FONCTION_IMAGES_BUREAU = 20;
    auto pclOptions = clCreeCompte<CSaisieImageFDCOptionBase>();
    pclOptions->m_sRepertoire = sGetRepertoireImagesDefaut();
    pclOptions->m_bMobile = m_pclElement->bPlateformeMobile();
    if (IFilterFoncEd* pclFiltre = pGetFiltreFonc()) {
        pclOptions->FixeReference(pclFiltre,
                                  std::make_shared<CFilterFoncGenContextFen>(pGetObjetFenetre(), m_pclElement));
        // The filter is asked only for a mobile element. A verdict of DISPO_NON turns the mobile
        // flag off, and any other verdict keeps it. Without a filter the flag simply follows the
        // platform.
        if (pclOptions->m_bMobile &&
            stFiltreFoncPourElement(*pclFiltre, FONCTION_IMAGES_BUREAU, pGetObjetFenetre(), m_pclElement).dwVerdict ==
                DISPO_NON)
            pclOptions->m_bMobile = false;
    }
    pclOptions->FixeParamCatalogue(this, &CFOngletBase::OnParamCatalogue);
    pclOptions->AjouteRetourCatalogue(this, &CFOngletBase::OnRetourCatalogue);
    // A detail tab gets no action for the validation button, so OnValidationSaisieImage isn't
    // reached from there.
    if (!bOngletDetail())
        pclOptions->FixeActionBouton(ISaisieImageFDCOption::BOUTON_VALIDATION, this,
                                     &CFOngletBase::OnValidationSaisieImage);
    pclOptions->AjouteChangeChemin(this, &CFOngletBase::OnCheminImageModifie);
    return pclOptions;
}

// Fills in the values that the catalogue asks for. Names and values go together by index, so
// tabValeurs must be at least as long as tabChamps. An empty name, or one without a control,
// leaves its value as it was.
void CFOngletBase::OnParamCatalogue(ISaisieImageFDCParamCatalogue* pclParametres)
{
    for (std::size_t i = 0; i < pclParametres->tabChamps.size(); ++i)
        if (const CXYString& sChamp = pclParametres->tabChamps[i]; !sChamp.bEstVide() && ::bChampExiste(sChamp))
            pclParametres->tabValeurs[i] = nLitValeurChamp(sChamp);
}

void CFOngletBase::OnRetourCatalogue(ISaisieImageFDCRetourCatalogue* pclRetour)
{
    for (std::size_t i = 0; i < pclRetour->tabChamps.size(); ++i) {
        const CXYString& sChamp = pclRetour->tabChamps[i];
        // Equal values are skipped, so that the modification code runs only for controls that
        // really change.
        if (sChamp.bEstVide() || !::bChampExiste(sChamp) || nLitValeurChamp(sChamp) == pclRetour->tabValeurs[i])
            continue;
        // The value is written first because the code that runs next reads it from the control.
        EcritValeurChampEntier(sChamp, pclRetour->tabValeurs[i]);
        nExecuteProcedureEx(sChamp, TRAITEMENT_MODIFICATION);
    }
    // Without a description only the control values above are taken over.
    if (!pclRetour->tabDescription) return;
    // The mode is switched to 1 only if a control shows it, and that control's modification code
    // then runs as after an input.
    if (const char16_t* pszMode = pszGetNomChampPropriete(pclRetour->nProprieteMode);
        *pszMode && ::bChampExiste(pszMode)) {
        SetProprieteEntier(pclRetour->nProprieteMode, 1);
        nExecuteProcedureEx(pszMode, TRAITEMENT_MODIFICATION);
    }
    // -1 means that no property receives the image. The mode has been set all the same.
    if (pclRetour->nProprieteImage == -1) return;
    CAny clDecor;
    // sizeof gives the length only because the description holds its bytes inside itself. With a
    // vector it would give the size of the vector object instead.
    clDecor.FixeBuffer(pclRetour->tabDescription->data(), sizeof *pclRetour->tabDescription);
    SetPropriete(pclRetour->nProprieteImage, clDecor);
}

// Posted, so that the catalogue has gone when the tab closes.
void CFOngletBase::OnValidationSaisieImage(IFDCSaisieImage*)
{
    // A current window other than the tab is closed first. The comparison with m_hWnd keeps the
    // tab from closing itself here. SendMessageW returns once the message has been handled, so the
    // action below is posted after that.
    if (const HWND hCourante = pHandleFenetreEnCours(); hCourante && hCourante != m_hWnd)
        SendMessageW(hCourante, WM_SYSCOMMAND, SC_CLOSE, 0);
    PosteActionOnglet(m_hWnd, u"RETExterne");
    if (m_pclDocument) m_pclDocument->FixeLiveDataAFaire();
}

// Returns true only if the dialog was validated and the property set. After a cancel the property
// is as before.
bool CFOngletBase::bEditeOptionsImage(UINT nIdTitre, int nId, DWORD dwOptions)
{
    // Holds for the whole method, so the modal dialog runs inside it too.
    const CContexteElementTemporaire clContexte(this);
    CAny clValeur;
    bGetValeurPropriete(nId, clValeur);
    CFOptionAffImage clDialogue(nIdTitre, clValeur, m_hWnd, dwOptions);
    clDialogue.m_sRepertoire = sGetRepertoireImagesDefaut();
    clDialogue.m_bModifiable = bModifiable();
    if (clDialogue.nOuvreModal() != DIALOGUE_VALIDE) return false;
    // The same variable now carries the result. The options are stored as the raw bytes of the
    // struct, so it can't be given a member that owns memory.
    clValeur.FixeBuffer(&clDialogue.m_stOptions, sizeof clDialogue.m_stOptions);
    SetPropriete(nId, clValeur);
    return true;
}
