// The tab of a control: the small controls that open a picker, or keep options in step.

#include "autres/commun_editeur/undo/command_objects.h"
#include "base/host/host_services.h"
#include "description/framework/control_tab_base.h"
#include "dialogs/arrange/anchoring_button_controller.h"
#include "dialogs/controls/currency_options_dialog.h"
#include "dialogs/controls/mouse_cursor_choice.h"
#include "dialogs/controls/sort_options_dialog.h"
#include "dialogs/fields/keyboard_shortcut_list.h"
#include "dialogs/runtime/named_control_access.h"
#include "dialogs/tables/formatting_rule_list.h"
#include "dialogs/window/call_letter_dialog.h"
#include "dialogs/window/picto_window.h"
#include "elements/base/element.h"
#include "elements/controls/input/edit_control_element.h"
#include "modifications/properties/control_property_change.h"
#include "module/services/resource_strings.h"
#include "platform/host/interface/application/help.h"
#include "platform/host/interface/tools/description_tools.h"
#include "platform/live/interface/property_ids.h"

namespace {

// The position of each entry is its slot in CTaux: the two anchoring callbacks copy rates in and
// out by index. Swapping two entries would write one rate into the other's property, and the list
// must stay as long as CTaux.
constexpr int TAUX_ANCRAGE[] = {PROP_TAUXANCRAGEDROITE, PROP_TAUXANCRAGEBAS, PROP_TAUXANCRAGELARGEUR,
                                PROP_TAUXANCRAGEHAUTEUR};

constexpr int DEVISE_PARDEFAUT = 0xFFFF;
// Each pair is a property and its starting value. InitialiseMonetaire writes the values, while
// pCreeModifEuro uses the ids alone to collect what the tab holds, so a pair added here takes part
// in both. PROP_ATTCHAMPLIEEURO holds text and is handled beside this table.
constexpr std::pair<int, int> OPTIONS_EURO[] = {{PROP_ATTNBDECIMALEEURO, 2},
                                                {PROP_ATTBULLEEURO, 1},
                                                {PROP_ATTMENUEURO, 0},
                                                {PROP_ATTBARREEURO, 0},
                                                {PROP_ATTTILDEEURO, 0},
                                                {PROP_ATTDEVISEAFFICHAGE, DEVISE_PARDEFAUT},
                                                {PROP_ATTDEVISEMEMOIRE, DEVISE_PARDEFAUT},
                                                {PROP_ATTDEVISEBULLE, DEVISE_PARDEFAUT}};

// The properties that go with one that holds an image.
struct stPROPIMAGE
{
    // -1 means that the image has no such companion property.
    int nImage, nEtats = -1, nOptions = -1;
};
// An id other than the two known ones comes back without companions, and so does a negative one:
// ChoisitImage relies on this to test nImage after the call.
stPROPIMAGE stGetPropImage(int nId)
{
    if (nId == PROP_IMAGE) return {nId, PROP_IMAGE_ETAT, PROP_ATTOPTIONIMAGE};
    return nId == PROP_IMAGEFOND ? stPROPIMAGE{nId, PROP_IMAGEFOND_ETAT, PROP_ATTOPTIONIMAGEFOND} : stPROPIMAGE{nId};
}

// The second word of an image's display options.
void FixeOptionsIcone(CAny& clOptions)
{
    constexpr std::int32_t MODE_ICONE = 2;
    std::array<std::int32_t, 10> tabMots{};
    // The stored words are taken over only if the value reads as binary and is exactly 40 bytes
    // long (10 words of 4 bytes). Otherwise the array stays at zero, and only the mode set below
    // differs from that.
    if (CXYBuffer clOctets; clOptions.nLitBinaire(&clOctets) == 0 && clOctets.nGetLongueur() == sizeof tabMots)
        std::memcpy(tabMots.data(), clOctets.pGetDonnees(), sizeof tabMots);
    tabMots[1] = MODE_ICONE;
    clOptions.FixeBuffer(tabMots.data(), sizeof tabMots);
}

} // namespace

// ---- Filling --------------------------------------------------------------------------------------------------------

void CFOngletChamp::InitialiseChampsAuxiliaires()
{
    // The property's own control holds the value, and LETTREAPPEL merely shows it as readable
    // text, so both must be in the window.
    if (bAvecChampPropriete(PROP_ATTLETTREAPPEL) && bChampExiste(u"LETTREAPPEL")) {
        AfficheLettreAppel(m_pclElement->nLitProp(PROP_ATTLETTREAPPEL));
        CopieBulleChampPropriete(u"LETTREAPPEL", PROP_ATTLETTREAPPEL);
    }
    if (bAvecChampPropriete(PROP_CURSEURSOURIS) && bChampExiste(u"CURSEURSOURIS")) {
        // The list is filled before the selection, which needs an entry to select.
        m_pclCurseur->RemplitCurseurs();
        m_pclCurseur->SelectionneCurseur(sLitValeurChamp(pszGetNomChampPropriete(PROP_CURSEURSOURIS)));
        CopieBulleChampPropriete(u"CURSEURSOURIS", PROP_CURSEURSOURIS);
    }
    if (bChampExiste(u"IMG_ANCRAGE") && !m_bInfosPartagees) {
        // The callbacks go in before the first refresh, so that the button can already ask the tab
        // for its anchoring. With shared information the button gets neither.
        m_pclBtnAncrage->FixeRappels(this, &CFOngletChamp::OnRemplitAncrage, &CFOngletChamp::OnChangeAncrage);
        m_pclBtnAncrage->MajAffichage();
    }
    MajBoutonMiseEnForme();
    // The button is shown only when the host offers the help service; OnNumeroAide asks for the
    // service again at each click.
    AfficheMasqueChampSiExiste(u"BTN_NUMEROAIDE", nAppelleApplicationHote<INumeroAideHote>(SERVICE_AIDE) != nullptr);
    MajBoutonTri();
}

void CFOngletChamp::InitialiseOptionsAffichage()
{
    // An option is offered when the tab isn't on shared information, the element has the property
    // and the window has a control for it.
    const auto bOfferte = [&](int nId) {
        return !m_bInfosPartagees && m_pclElement->bProprieteExiste(nId) && bAvecChampPropriete(nId);
    };
    AfficheMasqueChampSiExiste(u"GR_OPACITE", bOfferte(PROP_OPACITE));
    AfficheMasqueChampSiExiste(u"FIScrollParallaxe", bOfferte(PROP_TAUXPARALLAXEY));
    const bool bPicto =
        bOfferte(PROP_ATTPICTOAMI_SURCHARGE) && !m_bModeGabaritChamp && !m_bVarianteMobile && !bPlateformeMobile();
    AfficheMasqueChampSiExiste(u"CFI_PictoAMI", bPicto);
    // The update procedure is attached only when the option is shown.
    if (bPicto) AjouteMajUI<&CFOngletChamp::MajEtatPictoAMI>(u"BTN_PersonaliseAMI");
}

void CFOngletChamp::DeclareMajUI()
{
    AjouteMajUI<&CFOngletChamp::MajEtatUnicode>(pszGetNomChampPropriete(PROP_PROPUNICODE));
    AjouteMajUI<&CFOngletChamp::MajEtatDansRupture>(u"FI_DansRupture");
    AjouteMajUI<&CFOngletChamp::MajEtatColonneAncrage>(pszGetNomChampPropriete(PROP_ATTCOLONNEBASEANCRAGE));
    // The group takes the same procedure as the control inside it, so that the two are enabled and
    // disabled together.
    AjouteMajUI<&CFOngletChamp::MajEtatColonneAncrage>(u"GR_FF_ATTCOLONNEBASEANCRAGE");
}

void CFOngletChamp::LitCurseur()
{
    if (CXYString sCurseur; bAvecChampPropriete(PROP_CURSEURSOURIS) && m_pclCurseur->bLitCurseur(sCurseur)) {
        const char16_t* pszChamp = pszGetNomChampPropriete(PROP_CURSEURSOURIS);
        // "0" isn't written over an empty control, because that alone would make an untouched tab
        // look modified. With an empty control, a choice of "0" leaves it empty; with a file name
        // in it, the same choice replaces the name by "0".
        if (!(sCurseur == u"0") || !sLitValeurChamp(pszChamp).bEstVide()) EcritValeurChamp(pszChamp, sCurseur);
    }
}

void CFOngletChamp::RecupereSaisiesSpecifiques()
{
    // The cursor must reach its property's control first, since the next call sends the properties
    // to the working copy.
    LitCurseur();
    MajProprietesApercu();
}

// ---- Update procedures ----------------------------------------------------------------------------------------------

void CFOngletChamp::MajEtatUnicode(CKXDialUICmd& clCommande)
{
    // This only ever disables the control. Without the host service, or in a configuration that
    // isn't Unicode, the state is left as it was.
    constexpr UINT IDS_CONFIGURATIONUNICODE = 21901;
    auto* pclProjet = nAppelleApplicationHote<IModeUnicodeHote>(SERVICE_ENVIRONNEMENT);
    if (pclProjet && pclProjet->bConfigurationUnicode())
        DefinitEtatActivation(clCommande, false, IDS_CONFIGURATIONUNICODE);
}

void CFOngletChamp::MajEtatPictoAMI(CKXDialUICmd& clCommande)
{
    using enum CKXDialUICmd::eCHOIX;
    clCommande.m_eCoche = nGetProprieteConvertie(PROP_ATTPICTOAMI_SURCHARGE) ? OUI : NON;
}

void CFOngletChamp::MajEtatDansRupture(CKXDialUICmd& clCommande)
{
    using enum CKXDialUICmd::eCHOIX;
    clCommande.m_eVisible = pGetRuptureAutour() ? OUI : NON;
}

void CFOngletChamp::MajEtatColonneAncrage(CKXDialUICmd& clCommande)
{
    const CEBase* pclRupture = pGetRuptureAutour();
    // -1 stands for no break around the element, or a break without a parent. The anchoring column
    // is enabled only for a break whose parent is a table or a hierarchical table.
    const int nType = pclRupture && pclRupture->pGetParentBase() ? pclRupture->pGetParentBase()->nGetTypeElement() : -1;
    DefinitEtatActivation(clCommande, nType == TYPE_TABLE || nType == TYPE_TABLEHIERARCHIQUE);
}

// ---- Small dialogs --------------------------------------------------------------------------------------------------

void CFOngletChamp::OuvreOptionTri()
{
    CFOptionTri clOptions(nGetProprieteDefaut(PROP_OPTIONTRI, TRI_PARDEFAUT), pHandleFenetre(), pGetFiltreFonc());
    // Cancelling leaves the property as it was; the button is brought up to date in both cases.
    if (clOptions.nOuvreModal() == DIALOGUE_VALIDE) SetProprieteEntier(PROP_OPTIONTRI, clOptions.nGetMasque());
    MajBoutonTri();
}

void CFOngletChamp::MajBoutonTri()
{
    if (!bChampExiste(u"BTN_TRI")) return;
    // The options make sense only for a sorted control, so the button needs the sort property to
    // be set and that property's control to be active.
    ActiveDesactiveChamp(u"BTN_TRI",
                         nGetProprieteConvertie(PROP_TRIEE) && bChampActif(pszGetNomChampPropriete(PROP_TRIEE)));
    MajBoutonTriSelonOptions(nGetPropriete(PROP_OPTIONTRI), pszGetNomChampPropriete(PROP_OPTIONTRI));
}

// Used at filling with the element's value and after the dialog with the new one. It changes the
// display only, so a caller that changes the letter must set the property itself.
void CFOngletChamp::AfficheLettreAppel(int nRaccourci)
{
    EcritValeurChamp(u"LETTREAPPEL", CListeRaccourciClavier::sTexteRaccourci(
                                         nRaccourci, true, bPlateformeMobile() ? CListeRaccourciClavier::MOBILE : 0));
}

void CFOngletChamp::OnLettreAppel()
{
    CFLettreAppel clLettre(nGetPropriete(PROP_ATTLETTREAPPEL), bPlateformeMobile(), pHandleFenetre());
    if (clLettre.nOuvreModal() != DIALOGUE_VALIDE) return;
    SetProprieteEntier(PROP_ATTLETTREAPPEL, clLettre.nGetRaccourci());
    AfficheLettreAppel(clLettre.nGetRaccourci());
}

void CFOngletChamp::OnCurseur() { m_pclCurseur->ChoisitFichierCurseur(sGetRepertoireImagesDefaut()); }

void CFOngletChamp::OnNumeroAide()
{
    auto* pclAide = nAppelleApplicationHote<INumeroAideHote>(SERVICE_AIDE);
    // The number goes in as the current value and comes back as the chosen one; it is stored only
    // when the host reports a choice.
    if (int nNumero = nGetPropriete(PROP_NUMEROAIDE); pclAide && pclAide->bChoisitNumero(nNumero))
        SetProprieteEntier(PROP_NUMEROAIDE, nNumero);
}

void CFOngletChamp::OnAideCorrecteur()
{
    if (auto* pclAide = nAppelleApplicationHote<IAideHote>(SERVICE_AIDE)) pclAide->bAffiche(u"1013146");
}

void CFOngletChamp::OnPersonaliseAMI()
{
    CFenPictoAMI(pHandleFenetre()).OuvreEtApplique(*this);
    // The check mark of the button is read from a property that the window may have changed, so it
    // is refreshed at once.
    MetAJourUIChamp(u"BTN_PersonaliseAMI");
}

void CFOngletChamp::AfficheTypeAnimation(const CXYString& sAnimation)
{
    constexpr UINT IDS_ANIMATION = 6713;
    if (CXYString sTexte; bChampExiste(u"TYPEANIMATION") && bFormateRessourceXY(IDS_ANIMATION, sTexte, sAnimation))
        EcritValeurChamp(u"TYPEANIMATION", sTexte);
}

// ---- Conditional formats --------------------------------------------------------------------------------------------

int CFOngletChamp::nGetTypeMiseEnForme() { return m_pclElement->nGetTypeElement(); }

void CFOngletChamp::MajBoutonMiseEnForme()
{
    if (!bAvecChampPropriete(PROP_ATTMISEENFORMECONDITIONNEL) || !bChampExiste(u"BTN_MiseEnForme")) return;
    CAny clRegles;
    bGetValeurPropriete(PROP_ATTMISEENFORMECONDITIONNEL, clRegles);
    AfficheBoutonMiseEnForme(tabLitMisesEnForme(clRegles), nGetTypeMiseEnForme());
}

void CFOngletChamp::OnMiseEnForme()
{
    CAny clRegles;
    bGetValeurPropriete(PROP_ATTMISEENFORMECONDITIONNEL, clRegles);
    CListeMiseEnForme tabRegles = tabLitMisesEnForme(clRegles);
    CAny clTypeSaisie;
    // An element without an input type counts as not numeric.
    const bool bNombre =
        bGetValeurPropriete(PROP_TYPESAISIE, clTypeSaisie) && bSaisieNumerique(clTypeSaisie.nVersEntier());
    // The dialog works on a local list, so leaving it without validating drops the edits and the
    // property keeps its old rules.
    if (nEditeMisesEnForme(tabRegles, nGetTypeMiseEnForme(), pHandleFenetre(), bNombre) != DIALOGUE_VALIDE) return;
    SetPropriete(PROP_ATTMISEENFORMECONDITIONNEL, clEcritMisesEnForme(tabRegles));
    MajBoutonMiseEnForme();
}

// ---- Anchoring ------------------------------------------------------------------------------------------------------

void CFOngletChamp::OnRemplitAncrage(CFDCBtnAncrage* pclBouton)
{
    const CContexteElementTemporaire clContexte(this);
    CFDCBtnAncrage::CTaux tabTaux;
    std::ranges::transform(TAUX_ANCRAGE, tabTaux.begin(), [&](int nId) { return nGetPropriete(nId); });
    pclBouton->FixeAncrage(nGetPropriete(PROP_AUTOEXTENSION), tabTaux);
    pclBouton->FixeElement(m_pclElement);
    const bool bAuContenu =
        bAvecChampPropriete(PROP_ANCRAGEAUCONTENU) && m_pclElement->bProprieteExiste(PROP_ANCRAGEAUCONTENU);
    // -1 tells the button that anchoring to the content isn't available here. OnChangeAncrage
    // tests the sign of the option it gets back and then leaves the property alone.
    pclBouton->FixeOption(bAuContenu ? nGetPropriete(PROP_ANCRAGEAUCONTENU) : -1,
                          m_pclElement->nGetTypeElement() == TYPE_HTML);
}

void CFOngletChamp::OnChangeAncrage(CFDCBtnAncrage* pclBouton)
{
    const CContexteElementTemporaire clContexte(this);
    // The button gets the current value and returns the new one, so it can work out the change
    // from what the tab holds now, not from what it was filled with.
    SetProprieteEntier(PROP_AUTOEXTENSION, pclBouton->nAppliqueChangement(nGetPropriete(PROP_AUTOEXTENSION)));
    CFDCBtnAncrage::CTaux tabTaux;
    // The array starts with the present rates, so a slot that the button doesn't touch is written
    // back with the value it had.
    std::ranges::transform(TAUX_ANCRAGE, tabTaux.begin(), [&](int nId) { return nGetPropriete(nId); });
    pclBouton->GetTaux(tabTaux);
    for (std::size_t i = 0; i < tabTaux.size(); ++i) SetProprieteEntier(TAUX_ANCRAGE[i], tabTaux[i]);
    if (pclBouton->nGetOption() >= 0) SetProprieteEntier(PROP_ANCRAGEAUCONTENU, pclBouton->nGetOption());
}

// ---- Scrolling by finger goes pixel by pixel ------------------------------------------------------------------------

void CFOngletChamp::OnScrollAuDoigt()
{
    if (!bAvecChampPropriete(PROP_ATTSCROLLAUDOIGT)) return;
    const CFOngletAutoAllUpdateUI clMaj(*this);
    // Together with OnScrollPixel this keeps one rule: scrolling by finger implies moving by
    // pixel. Turning the finger on turns pixels on, and turning pixels off turns the finger off.
    // The opposite changes leave the other option alone, so pixels without finger remains possible
    // and the two handlers can't chase each other.
    if (nGetProprieteConvertie(PROP_ATTSCROLLAUDOIGT)) SetProprieteEntier(PROP_ATTDEPLACEMENTPIXEL, 1);
}

void CFOngletChamp::OnScrollPixel()
{
    if (!bAvecChampPropriete(PROP_ATTSCROLLAUDOIGT)) return;
    const CFOngletAutoAllUpdateUI clMaj(*this);
    if (!nGetProprieteConvertie(PROP_ATTDEPLACEMENTPIXEL)) SetProprieteEntier(PROP_ATTSCROLLAUDOIGT, 0);
}

// ---- Two currencies -------------------------------------------------------------------------------------------------

void CFOngletChamp::EditeOptionsEuro(const CXYString& sNom, int nType)
{
    // The dialog loads from the tab's modifier and saves back to it only when validated. The name
    // and type are passed in so that a derived tab can open it for a part of its element.
    CProprieteModifieur& clModifieur = *pGetModifieur();
    CFOptionEuro clOptions(pGetObjetFenetre(), sNom, nType, clModifieur.nGetLangue(), pHandleFenetre());
    clOptions.ChargeValeurs(clModifieur);
    if (clOptions.nOuvreModal() == DIALOGUE_VALIDE) clOptions.EnregistreValeurs(clModifieur);
}

void CFOngletChamp::OnOptionEuro() { EditeOptionsEuro(m_pclElement->sGetNom(), m_pclElement->nGetTypeElement()); }

void CFOngletChamp::InitialiseMonetaire()
{
    for (const auto& [nId, nDefaut] : OPTIONS_EURO) SetProprieteEntier(nId, nDefaut);
    // The linked control is emptied here because it is a text property, which the table of
    // integers can't hold.
    SetProprieteTexte(PROP_ATTCHAMPLIEEURO, {});
}

std::unique_ptr<CFoncUtil> CFOngletChamp::pCreeModifEuro(CEBase& clElement, bool bActif)
{
    auto pclModif = std::make_unique<CModifPropAttEuro>(CListeElementsBase{&clElement}, CAny(bActif), 0);
    std::vector<int> tabIds;
    std::vector<CAny> tabValeurs;
    // The two lists run in parallel: an id is added only together with its value, and a property
    // that can't be read is left out of both. When switching off, nothing is collected and the
    // change carries empty lists.
    const auto Ajoute = [&](int nId) {
        if (CAny clValeur; bActif && bGetValeurPropriete(nId, clValeur)) {
            tabIds.push_back(nId);
            tabValeurs.push_back(std::move(clValeur));
        }
    };
    Ajoute(PROP_ATTCHAMPLIEEURO);
    for (const auto& [nId, nDefaut] : OPTIONS_EURO) Ajoute(nId);
    pclModif->DefinitProprietesEuro(tabIds, tabValeurs);
    return pclModif;
}

// ---- The host's catalogue of images ---------------------------------------------------------------------------------

void CFOngletChamp::OnIcone() { ChoisitImage(true); }
void CFOngletChamp::OnCatalogue() { ChoisitImage(false); }

// The note of the button names the control that takes the image.
void CFOngletChamp::ChoisitImage(bool bIcone)
{
    constexpr int ETATS_USUELS = 5;
    const stPROPIMAGE stProp = stGetPropImage(
        nIdProprieteParNomControle(sLitPropChaineChamp(bIcone ? u"BTN_KXICONE" : u"BTN_GOODIES", PROP_NOTE)));
    const auto pclCatalogue = pCreeServiceApplicationHote<ICatalogueImagesHote>(FABRIQUE_CATALOGUEIMAGES);
    // Nothing is opened when the button's note leads to no property, or when the host has no
    // catalogue.
    if (stProp.nImage < 0 || !pclCatalogue) return;
    ICatalogueImagesHote::stCHOIX st{.bIcones = bIcone, .sRepertoire = sGetRepertoireImagesDefaut(), .sImage = {}};
    if (stProp.nEtats < 0) st.nEtatsMax = 1;
    if (stProp.nEtats >= 0) st.nNbEtats = nGetPropriete(stProp.nEtats);
    // One state with no image yet is taken as a value nobody has chosen, so the usual five are
    // proposed. One state with an image stays 1, and 3 states stay 3 with or without an image.
    if (stProp.nEtats >= 0 && st.nNbEtats == 1 && sGetPropriete(stProp.nImage).bEstVide()) st.nNbEtats = ETATS_USUELS;
    // Animation steps concern only the background image picked from the general catalogue, and
    // only for elements that have the property.
    const bool bEtapes =
        !bIcone && stProp.nImage == PROP_IMAGEFOND && m_pclElement->bProprieteExiste(PROP_ATTNBETAPEANIMATION);
    if (bEtapes) st.nNbEtapes = nGetProprieteDefaut(PROP_ATTNBETAPEANIMATION, 1);
    if (!pclCatalogue->bChoisit(pHandleFenetre(), st)) return;

    // A choice may come back without an image: the image property is then kept, but the numbers of
    // states and steps are still written below.
    if (!st.sImage.bEstVide()) {
        SetProprieteTexte(stProp.nImage, st.sImage);
        ActiveChamp(pszGetNomChampPropriete(stProp.nImage));
    }
    if (stProp.nEtats >= 0) SetProprieteEntier(stProp.nEtats, st.nNbEtats);
    if (bEtapes) SetProprieteEntier(PROP_ATTNBETAPEANIMATION, st.nNbEtapes);
    if (!bIcone || !bAvecChampPropriete(stProp.nOptions)) return;
    CAny clOptions;
    // The present options are read, altered and written back, so that the words other than the
    // display mode survive when they have the expected size.
    bGetValeurPropriete(stProp.nOptions, clOptions);
    FixeOptionsIcone(clOptions);
    SetPropriete(stProp.nOptions, clOptions);
}
