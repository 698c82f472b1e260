#include "wizards/new_window/desktop_new_window.h"

#include "base/buffers/serialisation_buffer.h"
#include "base/text/language_catalogue_numbers.h"
#include "dialogs/runtime/named_control_access.h"
#include "features/templates/template_application.h"
#include "module/services/editor_options.h"
#include "module/services/resource_strings.h"
#include "objects/files/files_by_path.h"
#include "objects/platforms/mobile_platform_rules.h"
#include "objects/window/window_object.h"
#include "objects/window/window_object_manipulator.h"
#include "platform/live/interface/image_component.h"
#include "templates/dialogs/template_previews.h"
#include "templates/model/template_manager.h"

#include <algorithm>

namespace {
constexpr const char16_t *ONGLETS = u"ONGLETSEL", *MISEENPAGE = u"MISEENPAGE", *GROUPE_MISEENPAGE = u"GR_MISEENPAGE",
                         *IMAGE = u"IMGFENETRE", *APERCU = u"ZONEAPERCU";
constexpr int MISEENPAGE_BUREAU = 1, MISEENPAGE_MOBILE = 3;
} // namespace

CKXDialog::tACTIONS CFNouvFenetre::pGetTableActions()
{
    using C = CFNouvFenetre;
    static const CActions s_cl(CFNouvFenetreBase::pGetTableActions(),
                               {{u"RET", &C::Valide},
                                {u"ESC", &C::Annule},
                                {u"SELECT_FENETRE", &C::OnSelectFenetre},
                                {u"ACTUALISE_FEN", &C::OnActualiseFen},
                                {u"FINDER_LBUTTONDOWN", &C::OnFinderLButtonDown},
                                {u"OnCreationPopup", &C::OnCreationPopup},
                                {u"OnSelPatternRAD", &C::OnSelPattern},
                                {u"OnSelPatternRADCombo", &C::OnSelPatternRADCombo},
                                {u"OnSelPatternRIDCombo", &C::OnSelPatternRIDCombo}});
    return s_cl;
}

// ---- The start ------------------------------------------------------------------------------------------------------

void CFNouvFenetre::nInitDialogue()
{
    CFNouvFenetreBase::nInitDialogue();
    if (const HWND hApercu = pHandleChamp(APERCU)) m_clApercu.SubclassWindow(hApercu);
    m_clListeStandard.AfficheRuptures(false);
    m_stRAD.clListe.AfficheRuptures(false);
    m_stRID.clListe.AfficheRuptures(false);
    SurSelection(m_clListeStandard, &CFNouvFenetre::OnSelectionStandard);
    SurSelection(m_stRAD.clListe, &CFNouvFenetre::OnSelectionRAD);
    SurSelection(m_stRID.clListe, &CFNouvFenetre::OnSelectionRID);
    InitialisePlateformes();

    const bool bMobile = pGetReglesMobiles() != nullptr;
    if (bMobile) { // mobile windows have one list for all
        MasqueChampInd(ONGLETS, VOLET_STANDARD);
        MasqueChampInd(ONGLETS, VOLET_RID);
        MasqueChampInd(ONGLETS, VOLET_CAPTURE);
        AfficheChampInd(ONGLETS, VOLET_RAD);
        EcritPropChampInd(ONGLETS, VOLET_RAD, PROP_LIBELLE, sGetTitreStandard());
        m_stRAD.clListe.AfficheRuptures(true);
        MasqueChamp(GROUPE_MISEENPAGE);
    }
    CFDCNouvListe& clDefaut = bMobile ? m_stRAD.clListe : m_clListeStandard;
    RemplitListeStandard(clDefaut);
    InitialiseOngletModele();
    InitialiseOngletInterne();
    InitialiseOngletCapture();
    m_nMiseEnPage = bMobile ? MISEENPAGE_MOBILE : MISEENPAGE_BUREAU;
    EcritValeurChampEntier(MISEENPAGE, m_nMiseEnPage);
    InitialiseVolets();
    InitialiseListeGabarits();
    ChoisitDepart(clDefaut);
    OnChangeGabarit();
}

void CFNouvFenetre::InitialiseVolets()
{
    constexpr int ASSEZ_DE_LIGNES = 2; // beside the blank window
    const bool bMobile = pGetReglesMobiles() != nullptr, bPatterns = bChargePatterns();
    const bool bRAD = bMobile || bPatterns;
    const bool bRID = !bMobile && bPatterns && m_stRID.clListe.nNombreLignes() >= ASSEZ_DE_LIGNES;
    for (const auto& [nVolet, bActif] : {std::pair{VOLET_RAD, bRAD}, {VOLET_RID, bRID}}) {
        ActiveDesactiveChampInd(ONGLETS, nVolet, bActif);
        if (!bActif && !bPatterns)
            EcritPropChampInd(ONGLETS, nVolet, PROP_BULLE,
                              u"Le projet n'a pas de données : le volet \"Analyse\" permet d'en choisir.");
    }
    if (bMobile && nListeNombre(m_stRAD.pszCombo) < ASSEZ_DE_LIGNES) MasqueChamp(m_stRAD.pszCombo);
    const int nDernier = nGetNouvFen();
    const bool bDisponible =
        (nDernier == VOLET_RAD && bRAD) || (nDernier == VOLET_RID && bRID) || (nDernier == VOLET_MODELE && bAModeles());
    EcritValeurChampEntier(ONGLETS, bDisponible ? nDernier : bMobile ? VOLET_RAD : VOLET_STANDARD);
}

// The row that was chosen last time, on its platform if that is still there.
void CFNouvFenetre::ChoisitDepart(CFDCNouvListe& clListe)
{
    const int nPlateforme = std::max(m_clPlateformes.nChercheIdentifiant(LitOptionIDPlateformeFenetreVierge()), 0);
    int nLigne = 0;
    for (const int nGenre : {LIGNE_ASSISTANT, LIGNE_VIERGE}) {
        if (nGenre == LIGNE_ASSISTANT && !nGetAssFenetreVierge()) continue;
        for (const int n : {nPlateforme, 0})
            if (nLigne <= 0) nLigne = clListe.nChercheLien(sFormateLien(nGenre, -1, n));
    }
    clListe.SelectionneLigne(std::max(nLigne, 1));
}

void CFNouvFenetre::RemplitListeStandard(CFDCNouvListe& clListe)
{
    constexpr UINT POPUP = 10049, WIDGET = 22895;
    const CFenPlateformeMobile* pclMobile = pGetReglesMobiles();
    const auto Ajoute = [&](UINT nTexte, const char16_t* pszImage, int nGenre) {
        clListe.nAjouteLigne(sTexteRessource(nTexte), pszImage, sFormateLien(nGenre, -1, 0), sGetTitreStandard());
    };
    if (!pclMobile) {
        nAjouteLignesVierge(clListe);
        nAjouteLignesAssistant(clListe);
        return Ajoute(POPUP, u"Radfen_popup.png", LIGNE_POPUP);
    }
    if (pclMobile->bProposeAssistant()) nAjouteLignesAssistant(clListe);
    nAjouteLignesVierge(clListe);
    if (pclMobile->bAccepteFenetrePopup()) Ajoute(POPUP, u"RadFen_Popup_pocket.png", LIGNE_POPUP);
    if (pclMobile->bAccepteWidget()) Ajoute(WIDGET, u"Radfen_Widget-Android.png", LIGNE_WIDGET);
    AjouteLignePopover(clListe);
}

void CFNouvFenetre::AjouteLignePopover(CFDCNouvListe& clListe)
{
    constexpr UINT POPOVER = 22896;
    for (int i = 0; i < m_clPlateformes.nGetNb(); ++i) {
        const CTReference<CFenPlateformeBase> cl = m_clPlateformes.pCreeRegles(i);
        const CFenPlateformeMobile* pclMobile = cl ? cl->pGetPlateformeMobile() : nullptr;
        if (!pclMobile || !pclMobile->bAccepteFenetrePopover()) continue;
        clListe.nAjouteLigne(sTexteRessource(POPOVER), u"Radfen_PopupOver-iPad.png", sFormateLien(LIGNE_POPOVER, -1, i),
                             sGetTitreStandard());
        return;
    }
}

// ---- What is chosen -------------------------------------------------------------------------------------------------

void CFNouvFenetre::ActualiseOngletApresGabarit(int nVolet)
{
    if (nVolet == VOLET_RAD) OnSelectionGenere(m_stRAD);
    if (nVolet == VOLET_RID) OnSelectionGenere(m_stRID);
    if (nVolet == VOLET_STANDARD) OnSelectionStandard(m_clListeStandard);
}

void CFNouvFenetre::OnChangeOngletCourant(int nVolet)
{
    if (nVolet == VOLET_CAPTURE) return OnSelectFenetre();
    ActualiseOngletApresGabarit(nVolet);
}

void CFNouvFenetre::OnSelectionStandard(CFDCNouvListe& clListe)
{
    ActiveDesactiveChamp(GROUPE_MISEENPAGE, true);
    TraiteLigneStandard(stLitLienSelection(clListe));
}

void CFNouvFenetre::TraiteLigneStandard(const stLIEN& stLien)
{
    struct stGENRE
    {
        int nGenre, nOuverture;
        UINT nDescription;
    };
    constexpr stGENRE s_tab[] = {{LIGNE_ASSISTANT, OUVERTURE_ASSISTANT, 92070},
                                 {LIGNE_POPUP, OUVERTURE_POPUP, 10050},
                                 {LIGNE_POPOVER, OUVERTURE_POPOVER, 22897},
                                 {LIGNE_WIDGET, OUVERTURE_WIDGET, 22898}};
    m_nPlateforme = stLien.nPlateforme;
    FixeTypeCreationVierge(stLien.nGenre);
    ActiveGroupeGabarit(true);
    const stGENRE* pst = std::ranges::find(s_tab, stLien.nGenre, &stGENRE::nGenre);
    if (pst != std::end(s_tab)) m_nOuverture = pst->nOuverture;
    const CTReference<IImagePeinture> clApercu = PrepareApercuVierge(FENETRE_NORMALE);
    if (pst != std::end(s_tab)) EcritValeurChamp(u"szDescFen", sTexteRessource(pst->nDescription));
    AfficheApercu(clApercu);
}

void CFNouvFenetre::Decrit(const CXYString& sTitre, const CXYString& sDescription)
{
    EcritValeurChamp(u"szTitreFen", sTitre);
    EcritValeurChamp(u"szDescFen", sDescription);
}

// The texts, and the window as the template makes it look.
CTReference<IImagePeinture> CFNouvFenetre::PrepareApercuVierge(int nType)
{
    constexpr const char16_t* APERCU = u"@@";
    const bool bInterne = nType == FENETRE_INTERNE;
    if (bGabaritChoisi()) {
        CXYString sTitre, sGabarit;
        DecoupeNomGeneration(m_clGabarit.sNom, &sGabarit);
        bFormateRessourceXY(bInterne ? 11600 : 4789, sTitre, sGabarit);
        Decrit(sTitre, sTexteRessource(bInterne ? 11599 : 4790));
    } else {
        Decrit(sTexteRessource(bInterne ? 11598 : 2122), sTexteRessource(bInterne ? 11597 : 2121));
    }
    const CTReference<CObjetFenetre> clObjet(CManipObjetFenetre::pCreeObjetFenetre(nType, nullptr, nullptr).release());
    if (!clObjet) return nullptr;
    clObjet->InitialiseNouvelObjet(APERCU);
    if (!clObjet->InitialiseNouvelleFenetre({}, m_clPlateformes.pGetPlateforme(m_nPlateforme))) return nullptr;
    Preselectionne(*clObjet, m_nOuverture);
    // Internal windows take no more of a template.
    if (bInterne && bGabaritChoisi()) bAssocieGabarit(*clObjet->pGetFenetre(), m_clGabarit);
    return pImageSousGabarit(*clObjet, m_clGabarit, -1, bGabaritChoisi() ? nLitValeurChamp(MISEENPAGE) : 0,
                             APPLIQUE_ARBRE | APPLIQUE_TOUT);
}

// Pictures that are kept somewhere have a control; what is drawn for this choice has one of its own.
void CFNouvFenetre::MontreApercu(const CTReference<IApercuAnime>& clApercu)
{
    const bool bApercu(clApercu);
    m_clApercu.FixeApercu(clApercu);
    AfficheMasqueChamp(APERCU, bApercu);
    AfficheMasqueChamp(IMAGE, !bApercu);
}

void CFNouvFenetre::AfficheImage(const CXYString& sImage)
{
    MontreApercu(nullptr);
    EcritValeurChamp(IMAGE, sImage);
}

void CFNouvFenetre::AfficheImage(CKXBuffer& clImage)
{
    MontreApercu(nullptr);
    EcritValeurChampTypee(IMAGE, clImage.pGetDonnees(), static_cast<int>(clImage.nGetTaille()));
}

void CFNouvFenetre::AfficheApercu(const CTReference<IImagePeinture>& clImage, const CXYString& sImage)
{
    clImage ? MontreApercu(pCreeApercuImage(*clImage)) : AfficheImage(sImage);
}

void CFNouvFenetre::AfficheChoixInterne(int nGenre)
{
    if (nGenre != LIGNE_VIERGE && nGenre != LIGNE_ZONEDROITE) return;
    ActiveDesactiveChamp(GROUPE_MISEENPAGE, true);
    AfficheApercu(PrepareApercuVierge(FENETRE_INTERNE));
}

// A copy takes the template's looks: the model may be open.
static CTReference<IImagePeinture> pDessineModele(const CXYString& sChemin, const CNomEdition& clGabarit)
{
    CManipObjetFenetre clManip(FENETRE_MODELE);
    const CTReference<CObjetKX> clModele = clManip.pOuvreObjetChemin(sChemin, nullptr, false);
    _CXErrorModule355 clErreur;
    if (!clModele || !clModele->bChargeSiNecessaire(clErreur)) return nullptr;
    CEnumGabaritChampThreadCtx clApercus;
    clApercus.SourceFenetre(static_cast<CObjetFenetre&>(*clModele), 0, -1, 0);
    return clApercus.pDessine(clGabarit);
}

void CFNouvFenetre::AfficheChoixModele(const stLIEN& stLien)
{
    constexpr UINT DESCRIPTION = 14781, TITRE = 14782;
    ActiveDesactiveChamp(GROUPE_MISEENPAGE, false);
    if (stLien.nGenre != LIGNE_MODELE) return AfficheApercu(PrepareApercuVierge(FENETRE_NORMALE));
    CXYString sTitre;
    bFormateRessourceXY(TITRE, sTitre, sGetModele(stLien.nIndice));
    Decrit(sTitre, sTexteRessource(DESCRIPTION));
    if (bGabaritChoisi())
        if (const auto clApercu = pDessineModele(sGetCheminModele(), m_clGabarit)) return AfficheApercu(clApercu);
    if (const CTReference<CKXBuffer> clImage = pLitApercuFichier(sGetCheminModele()))
        AfficheImage(*clImage);
    else
        AfficheImage(u"Radfen_modele.png");
}

void CFNouvFenetre::Valide()
{
    if (!bPopoverAccepte()) return;
    m_nMiseEnPage = std::max(nLitValeurChamp(MISEENPAGE), 1);
    m_bIgnoreInconnus = nLitValeurChamp(u"bIgnoreInconnu") != 0;
    if (m_bIgnoreInconnus != (nGetReconstruitImage() != 0)) FixeReconstruitImage(m_bIgnoreInconnus);
    CFNouvFenetreBase::Valide();
}

void CFNouvFenetre::CompleteChoix(stNOUVELLEFENETRE& stChoix) const
{
    stChoix.nMiseEnPage = m_nMiseEnPage;
    stChoix.hAspiree = m_hAspiree;
    stChoix.bIgnoreInconnus = m_bIgnoreInconnus;
    if (m_nOuverture != OUVERTURE_RAD && m_nOuverture != OUVERTURE_RID) return;
    const stGENERATEUR& st = m_nOuverture == OUVERTURE_RAD ? m_stRAD : m_stRID;
    stChoix.clPattern = st.clPatterns.pGetPattern();
    stChoix.clFenetrePattern = st.clPatterns.pGetElement();
    if (!stChoix.clPattern) stChoix.pstModele = m_pstModele;
}
