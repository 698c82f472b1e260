/*
 * Runs the panel where the background, the gradient and the buttons of a bar are chosen. The
 * fields hold the state: the background colour of the preview is the chosen colour, and the rows
 * of BOUTONS are the buttons, both read back by LitValeurs. Initialise has to come before
 * FixeMode, which uses the tablet flag and selects the first colour. The methods reached from
 * outside take a CGardeContexteChamp before they use fields by name.
 */
#include "dialogs/window/mobile_bar_settings.h"

#include "base/containers/name_tables.h"
#include "base/drawing/lightness.h"
#include "base/host/host_services.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/controls/embedded/placeholder_painting.h"
#include "platform/host/interface/project/platform.h"
#include "platform/host/interface/tools/colour_chooser.h"

#include <algorithm>

namespace {
constexpr const char16_t *APERCU = u"ImgFondTabBarre", *DEGRADE = u"INT_AvecDegrade", *OFFERTES = u"ZRSrcTabBarre",
                         *IMAGE_OFFERTE = u"AttImageSrc", *BOUTONS = u"ZRTabBarre", *IMAGE_BOUTON = u"AttPicto",
                         *AUTRE = u"BTN_CouleurAutre", *ROND_AUTRE = u"BTN_CouleurAutreRond";
// A COLORREF is 0x00BBGGRR, so this one is red 0x69, green 0x91 and blue 0xBF.
constexpr COLORREF NOIR = 0, BLEU_CLAIR = 0x00BF9169;
// Tells that no other colour has been chosen yet; -1 cannot be mistaken for a colour, whose top
// byte is zero.
constexpr int SANS_COULEUR = -1;

constexpr struct
{
    const char16_t *pszBouton, *pszRond;
    COLORREF cl;
} s_tabCouleurs[] = {{u"BTN_Gris", u"BTN_GrisRond", 0x00E4DFDD},
                     {u"BTN_BleuClaire", u"BTN_BleuClaireRond", BLEU_CLAIR},
                     {u"BTN_BleuFonce", u"BTN_BleuFonceRond", 0x0097673E},
                     {u"BTN_Noir", u"BTN_NoirRond", NOIR}};

CKXDialUICmd::eETAT eEtatSi(bool bPossible)
{
    return bPossible ? CKXDialUICmd::eETAT::ACTIF : CKXDialUICmd::eETAT::GRISE;
}
} // namespace

CKXDialChamp::tACTIONS CFITabToolBarIOS::pGetTableActions()
{
    static const CActions s_cl(CKXDialChamp::pGetTableActions(),
                               {{u"OnDegrade", &CFITabToolBarIOS::OnDegrade},
                                {u"OnCouleurBar", &CFITabToolBarIOS::OnCouleurBar},
                                {u"OnAddBarre", &CFITabToolBarIOS::OnAddBarre},
                                {u"OnDelBarre", &CFITabToolBarIOS::OnDelBarre},
                                {u"OnUpdateUIFromKXTouch", &CFITabToolBarIOS::OnUpdateUI}});
    return s_cl;
}

void CFITabToolBarIOS::Initialise(IPlateforme* pclPlateforme)
{
    const CGardeContexteChamp clGarde(*this);
    // Without a platform the bar is treated as one for a phone.
    m_bTablette = pclPlateforme && pclPlateforme->nGetAppareil() == APPAREIL_TABLETTE;
    m_clUpdateUI.AjouteProc(u"BTN_Ajoute", [](void* p, CKXDialUICmd& clCommande) {
        constexpr int MAX_TELEPHONE = 5, MAX_TABLETTE = 9;
        const int nMax = static_cast<CFITabToolBarIOS*>(p)->m_bTablette ? MAX_TABLETTE : MAX_TELEPHONE;
        // Needs a selected picture and room for it: the fifth button greys the command on a phone,
        // the ninth on a tablet.
        clCommande.m_eEtat = eEtatSi(nZoneRepeteeSelection(OFFERTES, 1) > 0 && nZoneRepeteeNombre(BOUTONS) < nMax);
    });
    m_clUpdateUI.AjouteProc(u"BTN_Supprime", [](void*, CKXDialUICmd& clCommande) {
        clCommande.m_eEtat = eEtatSi(nZoneRepeteeNombre(BOUTONS) > 0);
    });
    for (const auto& st : s_tabCouleurs) EcritPropChamp(st.pszRond, PROP_COULEURFOND, static_cast<int>(st.cl));
    EcritPropChamp(ROND_AUTRE, PROP_COULEURFOND, SANS_COULEUR);
    OnUpdateUI();
}

void CFITabToolBarIOS::OnUpdateUI()
{
    const CGardeContexteChamp clGarde(*this);
    m_clUpdateUI.nMetAJour();
}

void CFITabToolBarIOS::FixeMode(eBARREIOS eBarre)
{
    const CGardeContexteChamp clGarde(*this);
    m_eBarre = eBarre;
    // A navigation bar keeps the colour and gradient fields as they are.
    if (eBarre == BARREIOS_NAVIGATION) return;
    const bool bOnglets = eBarre == BARREIOS_ONGLETS;
    SelectionneCouleur(bOnglets ? NOIR : BLEU_CLAIR);
    // The gradient starts switched on, except for a tab bar on a tablet.
    EcritValeurChampEntier(DEGRADE, !bOnglets || !m_bTablette);
    OnDegrade();
}

void CFITabToolBarIOS::OnDegrade()
{
    const CGardeContexteChamp clGarde(*this);
    CXYBuffer clOctets;
    const char16_t* pszReflet = m_eBarre == BARREIOS_OUTILS ? u"iOS_Top-Bar.png" : u"iOS_Tab-Bar.png";
    // If the picture cannot be read, the preview is emptied just as when the gradient is off.
    if (nLitValeurChamp(DEGRADE) && bLitFichierProduit(pszReflet, clOctets))
        EcritValeurChampTypee(APERCU, clOctets.pGetDonnees(), clOctets.nGetLongueur());
    else
        EcritValeurChamp(APERCU, u"");
}

// ---- Colours: one of the buttons is always pressed ------------------------------------------------------------------

void CFITabToolBarIOS::SelectionneCouleur(COLORREF cl)
{
    bool bConnue = false;
    // Runs through all the buttons even after a match, because the others have to be released.
    // BLEU_CLAIR presses its own button and releases AUTRE; a colour outside the table presses
    // AUTRE and is kept in its round.
    for (const auto& st : s_tabCouleurs) {
        EcritPropChamp(st.pszBouton, PROP_ENFONCE, st.cl == cl);
        bConnue |= st.cl == cl;
    }
    EcritPropChamp(AUTRE, PROP_ENFONCE, !bConnue);
    if (!bConnue) EcritPropChamp(ROND_AUTRE, PROP_COULEURFOND, static_cast<int>(cl));
    EcritPropChamp(APERCU, PROP_COULEURFOND, static_cast<int>(cl));
}

void CFITabToolBarIOS::OnCouleurBar()
{
    // One handler serves all the colour buttons, and the last part of the current field's name
    // tells which was used.
    const CXYString sChamp = sApresDernierPoint(sNomChampEnCours());
    const CGardeContexteChamp clGarde(*this);
    auto clCouleur = static_cast<COLORREF>(nLitPropEntierChamp(APERCU, PROP_COULEURFOND));
    const auto* pst =
        std::ranges::find_if(s_tabCouleurs, [&](const auto& st) { return bMemeNom(st.pszBouton, sChamp); });
    if (pst != std::end(s_tabCouleurs)) return SelectionneCouleur(pst->cl);

    const int nAutre = nLitPropEntierChamp(ROND_AUTRE, PROP_COULEURFOND);
    // A colour chosen earlier is taken up again without opening the chooser, provided that AUTRE
    // now reads as pressed.
    if (nLitPropEntierChamp(AUTRE, PROP_ENFONCE) && nAutre != SANS_COULEUR)
        return SelectionneCouleur(static_cast<COLORREF>(nAutre));
    if (const auto pclSelecteur = pCreeServiceApplicationHote<ISelecteurCouleurHote>(FABRIQUE_COULEUR)) {
        // Colours tried in the chooser reach only the preview; the pressed button and the round
        // wait for the end.
        pclSelecteur->FixeSuivi([this](COLORREF clEssai) {
            const CGardeContexteChamp clGardeEssai(*this);
            EcritPropChamp(APERCU, PROP_COULEURFOND, static_cast<int>(clEssai));
        });
        pclSelecteur->bChoisit(pGetFenetre(), clCouleur);
    }
    // Also runs when no chooser could be created: clCouleur is then still the colour from before,
    // and the matching button is pressed again.
    SelectionneCouleur(clCouleur);
}

// ---- Buttons --------------------------------------------------------------------------------------------------------

void CFITabToolBarIOS::OnAddBarre()
{
    const CGardeContexteChamp clGarde(*this);
    const int nLigne = nZoneRepeteeSelection(OFFERTES, 1);
    if (nLigne < 1) return;
    nZoneRepeteeAjoute(BOUTONS, sLitValeurChampInd(IMAGE_OFFERTE, nLigne));
    // With nothing selected, OnDelBarre removes the last button, so an addition can be taken back
    // at once.
    nZoneRepeteeDeselectionne(BOUTONS);
    OnUpdateUI();
}

void CFITabToolBarIOS::OnDelBarre()
{
    const CGardeContexteChamp clGarde(*this);
    // The selected button goes, or the last one if none is selected; an empty bar gives 0 and
    // nothing happens.
    const int nChoisie = nZoneRepeteeSelection(BOUTONS, 1),
              nLigne = nChoisie > 0 ? nChoisie : nZoneRepeteeNombre(BOUTONS);
    if (nLigne < 1) return;
    nZoneRepeteeSupprime(BOUTONS, nLigne);
    OnUpdateUI();
}

// The bar's pictures are light on all but a pale background.
CInsertionBarreIOS::stBARRE CFITabToolBarIOS::LitValeurs()
{
    constexpr int PALE = 150;
    const CGardeContexteChamp clGarde(*this);
    const auto cl = static_cast<COLORREF>(nLitPropEntierChamp(APERCU, PROP_COULEURFOND));
    // The limit itself is not pale: a grey of 150 takes the BarreClaire_ pictures, 151 the Barre_
    // ones.
    const bool bPale = nGris(cl) > PALE;
    CInsertionBarreIOS::stBARRE st{nLitValeurChamp(DEGRADE) != 0, cl, {}};
    // Rows count from 1, and their order becomes the order of the pictures.
    for (int i = 1; i <= nZoneRepeteeNombre(BOUTONS); ++i)
        st.tabImages.push_back(sChaineFormatee(bPale ? u"Barre_%s.png" : u"BarreClaire_%s.png",
                                               sLitValeurChampInd(IMAGE_BOUTON, i).sGetChaine()));
    return st;
}
