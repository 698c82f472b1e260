// The window's tab: its kind, its frame and the buttons of its caption. Each switch keeps the others in step.

#include "base/host/host_services.h"
#include "description/tabs/window/window_mobile_section.h"
#include "description/tabs/window/window_tab.h"
#include "dialogs/fields/bubble_tags.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "platform/host/interface/tools/image_input_choice.h"
#include "platform/live/interface/property_ids.h"

#include <array>

// What becomes of a switch.
enum CFOngletFen::eCOMMANDE : int
{
    // The numbers matter: REGLES holds them as plain integers that AppliqueRegle casts back. There
    // 0 leaves a switch alone, 1 ticks it, 2 unticks it, 3 greys it and 4 enables it. Changing the
    // order here changes the meaning of the whole table.
    RIEN,
    COCHE,
    DECOCHE,
    GRISE,
    ACTIVE,
    DECOCHE_GRISE,
    COCHE_GRISE
};

namespace {

constexpr const char16_t *GRIP = u"SELGRIP", *GROUPE_MDI = u"GRPMDI", *ANIMATIONS = u"GR_AnimationFenetre";
enum eGRIP : int
{
    // Starts at 1 because these values are also used as row numbers of the selector, when
    // MajEtatGrip greys single rows.
    GRIP_STANDARD = 1,
    GRIP_IMAGE,
    GRIP_DANSFOND
};
enum eGENREMDI : int
{
    LIBRE,
    MERE,
    FILLE
};
enum eCADRE : int
{
    // The order is that of REGLE_PAR_CADRE, which is indexed by these values.
    CADRE_STANDARD,
    CADRE_SIMPLE,
    CADRE_AUCUN,
    CADRE_PALETTE
};
constexpr UINT TEXTE_CADREINCOMPATIBLE = 92001, TEXTE_MARGEMENU = 92003, TEXTE_MDIDETOUREE = 92004,
               TEXTE_CONSEIL = 92005, CONSEIL_DEPLACEMENT = 92006, CONSEIL_CADRE = 92007, CONSEIL_IMAGE = 92008,
               TEXTE_BARREMESSAGE = 92009, TEXTE_GRISE = 21068;

// The columns of a rule, and the rules by what has happened: each switch on and off, then the kinds of frame.
constexpr int TITRE[] = {PROP_ATTBARREDETITRE, PROP_ATTMENUSYSTEME, PROP_ATTICONEREDUCTION, PROP_ATTICONEAGRAND};
// These columns are applied to an MDI child as well, while those of the caption are replaced for
// it. The order must match tabAutres, as that of TITRE must match tabTitre.
constexpr int TOUJOURS[] = {PROP_BARREDEMESSAGE, PROP_ATTASCENSEURAUTO, PROP_ATTBTNAIDECTX};
// Rows 0 to 15 go in pairs, on and then off; rows 16 to 20 are the frames. Row 1, for a caption
// just removed, reads {0, 2, 2, 2} and {0, 0, 2}: the caption itself is left alone, the system
// menu, both buttons and the context help are unticked. No row sets nGrip, so it is 4 throughout,
// which enables the grip.
constexpr struct stREGLE
{
    std::array<int, 4> tabTitre;
    std::array<int, 3> tabAutres;
    int nGrip = 4;
} REGLES[] = {
    {{0, 0, 0, 0}, {0, 0, 0}}, {{0, 2, 2, 2}, {0, 0, 2}}, // caption
    {{1, 0, 0, 0}, {0, 0, 0}}, {{0, 0, 2, 2}, {0, 0, 2}}, // system menu
    {{1, 1, 0, 0}, {0, 0, 2}}, {{0, 0, 0, 0}, {0, 0, 0}}, // minimise
    {{1, 1, 0, 0}, {0, 0, 2}}, {{0, 0, 0, 0}, {0, 0, 0}}, // maximise
    {{0, 0, 0, 0}, {0, 0, 0}}, {{0, 0, 0, 0}, {0, 0, 0}}, // message bar
    {{0, 0, 0, 0}, {0, 0, 0}}, {{0, 0, 0, 0}, {0, 0, 0}}, // scroll bars
    {{0, 0, 0, 0}, {0, 0, 0}}, {{0, 0, 0, 0}, {0, 0, 0}}, // grip
    {{1, 1, 2, 2}, {0, 0, 0}}, {{0, 0, 0, 0}, {0, 0, 0}}, // context help
    {{3, 3, 3, 3}, {0, 0, 0}},                            // no frame, or an unknown one
    {{3, 3, 3, 3}, {0, 0, 0}},                            // simple
    {{4, 4, 4, 4}, {0, 0, 0}},                            // standard
    {{4, 4, 4, 4}, {0, 0, 0}},                            // palette
    {{4, 4, 4, 4}, {0, 0, 0}},                            // no frame, cut out along the picture
};
// Positions in REGLES: a row inserted above them shifts these constants and also the numbers given
// to OnInterrupteur.
constexpr int REGLE_MENU = 2, REGLE_GRIP = 12, REGLE_CADRE = 16;
// The table lists the frames in another order than eCADRE, hence this detour: standard (0) gives
// row 18, simple (1) row 17, none (2) row 16 and palette (3) row 19.
constexpr int REGLE_PAR_CADRE[] = {REGLE_CADRE + 2, REGLE_CADRE + 1, REGLE_CADRE, REGLE_CADRE + 3};
constexpr int REGLE_DETOUREE = REGLE_CADRE + 4;

} // namespace

// ---- Rules ----------------------------------------------------------------------------------------------------------

// Opening a description changes nothing: what a window has in store stays until the user touches it.
void CFOngletFen::ImposeValeur(int nId, int nValeur)
{
    if (!m_bRemplissage) SetProprieteEntier(nId, nValeur);
}

// Value and state are handled apart. Ticking alone does not enable a greyed switch and enabling
// does not change its value; the two combined commands do both. The state is set even during the
// filling, when ImposeValeur holds back the value. A switch without a control is skipped.
void CFOngletFen::AppliqueCommande(int nId, eCOMMANDE eCommande)
{
    if (!bAvec(nId)) return;
    const char16_t* pszChamp = pszGetNomChampPropriete(nId);
    if (eCommande == COCHE || eCommande == COCHE_GRISE) ImposeValeur(nId, 1);
    if (eCommande == DECOCHE || eCommande == DECOCHE_GRISE) ImposeValeur(nId, 0);
    if (eCommande == ACTIVE) ActiveChamp(pszChamp);
    if (eCommande == GRISE || eCommande == DECOCHE_GRISE || eCommande == COCHE_GRISE) DesactiveChamp(pszChamp);
}

// The child of an MDI window always has its whole caption. Without message bar the grip is that of the pictures, and
// stays.
void CFOngletFen::AppliqueRegle(int nRegle)
{
    // None of these rules apply to the mobile variant, whose section has its own.
    if (m_bVarianteMobile) return;
    // The number is not checked: it must be from 0 to 20.
    const stREGLE& st = REGLES[nRegle];
    for (std::size_t i = 0; i < std::size(TOUJOURS); ++i)
        AppliqueCommande(TOUJOURS[i], static_cast<eCOMMANDE>(st.tabAutres[i]));
    const bool bFille = nGetPropriete(PROP_ATTGENREMDI) == FILLE;
    for (std::size_t i = 0; i < std::size(TITRE); ++i)
        AppliqueCommande(TITRE[i], bFille ? COCHE_GRISE : static_cast<eCOMMANDE>(st.tabTitre[i]));
    // Comes before the choice of grip is read, because MajEtatGrip may put back the choice kept
    // while there was a message bar.
    MetAJourUIChamp(GRIP);
    // With a message bar, or with the standard grip, the switch follows the rule. With neither, a
    // picture serves as grip, and the switch is ticked and greyed.
    const bool bGripLibre = nGetPropriete(PROP_BARREDEMESSAGE) || nLitValeurChamp(GRIP) == GRIP_STANDARD;
    AppliqueCommande(PROP_ATTGRIP, bGripLibre ? static_cast<eCOMMANDE>(st.nGrip) : COCHE_GRISE);
}

// By the time this runs the property already has its new value, which selects the row. On a device
// the caption is handed to the mobile section instead; if constexpr keeps that test out of the
// other switches.
template <int nId, int nRegleOui, int nRegleNon>
void CFOngletFen::OnInterrupteur()
{
    if constexpr (nId == PROP_ATTBARREDETITRE)
        if (m_bVarianteMobile && m_pclMobile) return m_pclMobile->OnTitre();
    AppliqueRegle(nGetPropriete(nId) ? nRegleOui : nRegleNon);
    RafraichitApercu();
}
// The action table in window_tab.cpp takes the addresses of these functions but sees only the
// declaration of the template. Each triple used there must be listed here, or the link fails.
template void CFOngletFen::OnInterrupteur<PROP_ATTBARREDETITRE, 0, 1>();
template void CFOngletFen::OnInterrupteur<PROP_ATTICONEREDUCTION, 4, 5>();
template void CFOngletFen::OnInterrupteur<PROP_ATTICONEAGRAND, 6, 7>();
template void CFOngletFen::OnInterrupteur<PROP_BARREDEMESSAGE, 8, 9>();
template void CFOngletFen::OnInterrupteur<PROP_ATTASCENSEURAUTO, 10, 11>();
template void CFOngletFen::OnInterrupteur<PROP_ATTBTNAIDECTX, 14, 15>();

// Without frame, the menu opens above the client area: there must be some room.
void CFOngletFen::OnMenuSysteme()
{
    constexpr int EDITE = 1;
    const bool bMenu = nGetPropriete(PROP_ATTMENUSYSTEME) != 0;
    AppliqueRegle(bMenu ? REGLE_MENU : REGLE_MENU + 1);
    RafraichitApercu();
    // The room matters only to a window that has a system menu, is cut out and has no frame; for
    // the others the work is done.
    if (!bMenu || !nGetPropriete(PROP_ATTDETOURE) || nGetPropriete(PROP_ATTTYPECADRE) != CADRE_AUCUN) return;
    // The question is asked only if all four margins are zero, and only the first answer opens
    // their edition.
    if (LitMarges(PROP_ATTMARGEZONENCFLOUVISTA) == RECT{} &&
        nAfficheMessageResIcone(2, ICONE_QUESTION, TEXTE_MARGEMENU) == EDITE)
        OnMarges<PROP_ATTMARGEZONENCFLOUVISTA>();
}

void CFOngletFen::OnGrip()
{
    // Both rows of the grip leave the other switches alone. What counts is the end of
    // AppliqueRegle, which ticks the grip again when a picture stands for it.
    const bool bSans = !nGetPropriete(PROP_ATTGRIP) && nLitValeurChamp(GRIP) == GRIP_STANDARD;
    AppliqueRegle(bSans ? REGLE_GRIP + 1 : REGLE_GRIP);
    RafraichitApercu();
}

// ---- Frame ----------------------------------------------------------------------------------------------------------

// On a device, only a popup with the standard frame can be resized.
void CFOngletFen::OnTypeCadre()
{
    const CFOngletAutoAllUpdateUI clMaj(*this);
    const int nCadre = nGetPropriete(PROP_ATTTYPECADRE);
    if (m_bVarianteMobile) {
        // Counterpart of OnRedimensionnable, which returns to the standard frame when resizing is
        // ticked: the last choice made wins and the two never contradict each other. ImposeValeur
        // leaves the stored value alone while the tab is being filled.
        if (nCadre != CADRE_STANDARD) ImposeValeur(PROP_ATTREDIMEN, 0);
        return RafraichitApercu();
    }
    // A stored value outside the table gets the rule of a window without frame instead of an
    // access past the end.
    const bool bConnu = nCadre >= 0 && nCadre < static_cast<int>(std::size(REGLE_PAR_CADRE));
    // Being cut out matters only without frame: such a window gets row 20, which enables the
    // caption switches, where row 16 would grey them.
    AppliqueRegle(!bConnu                                                   ? REGLE_CADRE
                  : nCadre == CADRE_AUCUN && nGetPropriete(PROP_ATTDETOURE) ? REGLE_DETOUREE
                                                                            : REGLE_PAR_CADRE[nCadre]);
    RafraichitApercu();
}

void CFOngletFen::OnRedimensionnable()
{
    const bool bRedimensionnable = nGetPropriete(PROP_ATTREDIMEN) != 0;
    if (m_bVarianteMobile && bRedimensionnable) SetProprieteEntier(PROP_ATTTYPECADRE, CADRE_STANDARD);
    if (m_bVarianteMobile || bRedimensionnable) return RafraichitApercu();
    // On the desktop a window that can't be resized loses its maximise button. The handler is then
    // called as for a click, to apply row 7 and refresh the preview.
    SetProprieteEntier(PROP_ATTICONEAGRAND, 0);
    OnInterrupteur<PROP_ATTICONEAGRAND, 6, 7>();
}

void CFOngletFen::MajEtatRedimensionnable(CKXDialUICmd& clCommande)
{
    // The text is the reason given for the greyed control: a simple frame can't be resized.
    DefinitEtatActivation(clCommande, nGetPropriete(PROP_ATTTYPECADRE) != CADRE_SIMPLE, TEXTE_CADREINCOMPATIBLE);
}

// ---- MDI ------------------------------------------------------------------------------------------------------------

void CFOngletFen::OnTypeFenetre()
{
    // For information only: the chosen kind is kept whatever its effect on the cut-out.
    if (nGetPropriete(PROP_ATTGENREMDI) != LIBRE && nGetPropriete(PROP_ATTDETOURE))
        nMessageHote(m_hWnd, TEXTE_MDIDETOUREE, MB_OK | MB_ICONINFORMATION);
    AfficheTypeFenetre();
    // Follows AfficheTypeFenetre, which may have changed the frame and has enabled the caption
    // switches again. The background and the sizes are refilled after it for the new kind.
    OnTypeCadre();
    RemplitFond();
    RemplitTailles();
    RafraichitApercu();
}

void CFOngletFen::AfficheTypeFenetre()
{
    if (m_bVarianteMobile) return;
    const int nGenre = nGetPropriete(PROP_ATTGENREMDI);
    const auto Active = [&](const char16_t* pszChamp, bool bActif) {
        if (::bElementExiste(pszChamp)) bActif ? ActiveChamp(pszChamp) : void(DesactiveChamp(pszChamp));
    };
    // The flag is tested here because this write does not go through ImposeValeur; without the
    // test, opening the tab would empty the picture of any window that is not an MDI parent.
    if (nGenre != MERE && !m_bRemplissage) SetProprieteTexte(PROP_IMAGE, {});
    // The frame is set before its control is greyed below, as the user could no longer correct it
    // there.
    if (nGenre == FILLE) ImposeValeur(PROP_ATTTYPECADRE, CADRE_STANDARD);
    Active(GROUPE_MDI, nGenre == MERE);
    Active(pszGetNomChampPropriete(PROP_ATTGROUPEMDI), nGenre == FILLE);
    Active(pszGetNomChampPropriete(PROP_ATTTYPECADRE), nGenre != FILLE);
    Active(ANIMATIONS, nGenre != FILLE);
    for (const int nId : TITRE) AppliqueCommande(nId, nGenre == FILLE ? COCHE_GRISE : ACTIVE);
    // The context help goes the opposite way to the caption buttons: a child has it unticked and
    // greyed.
    AppliqueCommande(PROP_ATTBTNAIDECTX, nGenre == FILLE ? DECOCHE_GRISE : ACTIVE);
}

// ---- Grip -----------------------------------------------------------------------------------------------------------

void CFOngletFen::RemplitChoixGrip()
{
    if (!bChampExiste(GRIP)) return;
    // The choice is not stored as such but worked out from two properties. The grip drawn in the
    // background comes first, even if a picture is also named.
    EcritValeurChampEntier(GRIP, nGetPropriete(PROP_ATTGRIPDANSIMAGE)           ? GRIP_DANSFOND
                                 : !sGetPropriete(PROP_ATTIMAGEGRIP).bEstVide() ? GRIP_IMAGE
                                                                                : GRIP_STANDARD);
}

void CFOngletFen::OnChoixGrip()
{
    OnGrip();
    const int nGrip = nLitValeurChamp(GRIP);
    SetProprieteEntier(PROP_ATTGRIPDANSIMAGE, nGrip == GRIP_DANSFOND);
    // Choosing a picture grip without a picture opens the search for one at once. The cast gives
    // null when the control can't do that, and nothing opens.
    if (nGrip == GRIP_IMAGE && sGetPropriete(PROP_ATTIMAGEGRIP).bEstVide())
        if (auto* pclChoix = dynamic_cast<IChoixImageSaisie*>(m_pclImageGrip.pclGet())) pclChoix->Parcourt();
    RafraichitApercu();
}

// A message bar has a grip of its own; the choice comes back when the bar goes.
void CFOngletFen::MajEtatGrip(CKXDialUICmd&)
{
    constexpr const char16_t* GRISEE = u"100_UpdateUIGrisee";
    const bool bBarre = nGetPropriete(PROP_BARREDEMESSAGE) != 0;
    // State methods run again and again, so the choice is kept only the first time; a later run
    // would replace it with whatever the selector shows under the bar.
    if (bBarre && !m_nGripMemorise) m_nGripMemorise = nLitValeurChamp(GRIP);
    for (const int nLigne : {GRIP_IMAGE, GRIP_DANSFOND})
        bBarre ? void(DesactiveChampInd(GRIP, nLigne)) : ActiveChampInd(GRIP, nLigne);
    if (bBarre)
        MetAJourTexteElementRuntime(GRIP, GRISEE, sTexteRessource(TEXTE_BARREMESSAGE), sTexteRessource(TEXTE_GRISE));
    else
        MetAJourTexteElementRuntimeSimple(GRIP, GRISEE);
    // The exchange empties the memory while reading it, so the choice comes back once and later
    // changes by the user are not overwritten. With row 2 chosen, adding the bar keeps 2, and
    // removing it writes 2 back and leaves nothing kept.
    if (!bBarre && m_nGripMemorise) EcritValeurChampEntier(GRIP, *std::exchange(m_nGripMemorise, std::nullopt));
    if (!::bElementExiste(u"GR_IMAGEGRIP")) return;
    // A picture already named keeps its group enabled even under a message bar.
    if (bBarre && sGetPropriete(PROP_ATTIMAGEGRIP).bEstVide())
        DesactiveChamp(u"GR_IMAGEGRIP");
    else
        ActiveChamp(u"GR_IMAGEGRIP");
}

// ---- Cut out along the picture --------------------------------------------------------------------------------------

void CFOngletFen::OnDetoure()
{
    constexpr int SANS_TRANSPARENCE = 1, AVEC_MAGENTA = 2;
    const bool bDetoure = nGetPropriete(PROP_ATTDETOURE) != 0;
    ActiveDesactiveChampSiExiste(u"GR_DETOURE", bDetoure);
    if (bDetoure) {
        const bool bDeplace = nGetPropriete(PROP_ATTDEPLACECLIENT) != 0;
        const bool bSansCadre = nGetPropriete(PROP_ATTTYPECADRE) == CADRE_AUCUN;
        const bool bOpaque = m_clOptionImage.nGetTransparence() == SANS_TRANSPARENCE;
        CXYString sConseils;
        // One line for each advice that applies, with a line break only between them. A framed,
        // opaque window that can already be moved by its client area gives two lines, the frame
        // and the picture; if none applies, no question is asked.
        for (const auto& [bConseil, nId] :
             {std::pair(!bDeplace, CONSEIL_DEPLACEMENT), {!bSansCadre, CONSEIL_CADRE}, {bOpaque, CONSEIL_IMAGE}})
            if (bConseil)
                sConseils.nAjouteFormate(sConseils.bEstVide() ? u"%s" : u"\r\n%s", sTexteRessource(nId).sGetChaine());
        if (!sConseils.bEstVide() &&
            nMessageHote(m_hWnd, TEXTE_CONSEIL, MB_YESNO | MB_ICONQUESTION, sConseils.sGetChaine()) == IDYES)
        {
            // One yes accepts all the advice. Writing a value that was already right changes
            // nothing, but the transparency is touched only if the picture was opaque, so another
            // choice is kept.
            SetProprieteEntier(PROP_ATTDEPLACECLIENT, 1);
            SetProprieteEntier(PROP_ATTTYPECADRE, CADRE_AUCUN);
            if (bOpaque) m_clOptionImage.SelectionneTransparence(AVEC_MAGENTA);
        }
        // Done whatever the answer, since the control is greyed just below and could not be ticked
        // by hand. When the cut-out is removed the control is enabled again and keeps its value.
        SetProprieteEntier(PROP_ATTMENUOFFICEXP, 1);
    }
    ActiveDesactiveChampSiExiste(pszGetNomChampPropriete(PROP_ATTMENUOFFICEXP), !bDetoure);
    // Comes after the writes above because it reads both the frame and the cut-out to choose its
    // rule.
    OnTypeCadre();
    MajTransparenceSysteme();
}

void CFOngletFen::MajTransparenceSysteme()
{
    // This option makes sense only for a cut-out window; its value is kept while it is greyed.
    ActiveDesactiveChampSiExiste(pszGetNomChampPropriete(PROP_ATTZONENCSYSTEME), nGetPropriete(PROP_ATTDETOURE) != 0);
}
