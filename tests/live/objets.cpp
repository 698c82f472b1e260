// Live objects: how they are given out, what they keep, how they hang together, and their windows.
#include "platform/live/interface/live_layouts.h"
#include "platform/live/objects/gateway_impl.h"
#include "platform/live/objects/live_window_impl.h"
#include "platform/live/objects/masks.h"
#include "platform/live/objects/objects_module.h"

#include "base/drawing/image_options_record.h"
#include "base/errors/error_records.h"
#include "base/host/component_loader.h"
#include "base/values/exchange_rates.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/time_controls.h"
#include "platform/live/interface/type_codes.h"
#include "platform/windows/kernel.h"
#include "platform/windows/user.h"

#include <ctime>
#include <gtest/gtest.h>

namespace {
using CVivant = CTReference<IObjetVivant>;

CVivant clDonne(int nType) { return CVivant::Adopte(CPasserelle::clGet().pDonneObjet(nType)); }
CTReference<IFenetreVivante> clDonneFenetre()
{
    return CTReference<IFenetreVivante>::Adopte(CPasserelle::clGet().pDonneFenetre());
}

CAny clTexte(const char16_t* psz)
{
    CAny cl;
    cl.AffecteChaine(psz);
    return cl;
}

int nLit(const IObjetVivant& cl, int nId)
{
    CAny clValeur;
    return cl.bLitPropriete(nId, clValeur) ? clValeur.nVersEntier() : -999;
}
} // namespace

TEST(ObjetsVivants, TheGatewayIsReachedAsAComponent)
{
    InstalleObjetsVivants();
    stCOMPOSANTE stComposante;
    OnStack<CXError> clErreur;
    ASSERT_TRUE(bChargeComposante(stComposante, &clErreur, nullptr)) << "the loader refuses the module";
    const auto pfn = reinterpret_cast<PFNQUERYPROXYVIVANT>(stComposante.pfnQueryProxy);
    ASSERT_TRUE(pfn);
    auto* pclPasserelle = static_cast<IPasserelle*>(pfn(PROXY_PASSERELLE));
    ASSERT_TRUE(pclPasserelle);
    EXPECT_FALSE(pfn(PROXY_PASSERELLE + 1));
    EXPECT_TRUE(pclPasserelle->bAccepteModule(u"kxfen.dll", u"25.0.173.102"));
    EXPECT_FALSE(pclPasserelle->bAccepteModule(u"kxfen.dll", u"9.00"));
    EXPECT_TRUE(GetModuleHandleW(u"kx250obj.dll"));
    DechargeComposante(stComposante);
}

TEST(ObjetsVivants, ValuesAreShownInTheirMask)
{
    constexpr int SAISIE = 2;
    constexpr int TEXTE = 0, NUMERIQUE = 1, DATE = 2, HEURE = 3, EURO = 4, FRANC = 1, LIRE = 6;
    InstalleObjetsVivants();
    const stTABLETAUXDECHANGE* pstTable = pGetTableTauxDeChange(GetModuleHandleW(u"kx250obj.dll"));
    ASSERT_TRUE(pstTable);
    EXPECT_EQ(nGetNbTauxDeChange(*pstTable), 13);
    constexpr struct
    {
        int nType, nMemorisee, nAffichee;
        const char16_t *pszMasque, *pszValeur, *pszAffiche;
    } CAS[] = {{EURO, DEVISE_PROJET, DEVISE_PROJET, u"MoneySystemMask", u"1000", u"1 000,00 €"},
               {EURO, 0, FRANC, u"MoneySystemMask", u"1000", u"6 559,57 F"},
               {EURO, FRANC, 0, u"$9 999,99", u"-655.957", u"-€100,00"},
               {EURO, LIRE, 0, u"9,99 $", u"100", u"~0,05 €"},
               {NUMERIQUE, 0, FRANC, u"99 $", u"12", u"12 €"},
               {NUMERIQUE, 0, 0, u"99 %%", u"12", u"12 %"},
               {NUMERIQUE, 0, 0, u"9.999,99", u"1 234,5", u"1 234,50"},
               {NUMERIQUE, 0, 0, u"9.999", u"1234,5", u"1 235"},
               {NUMERIQUE, 0, 0, u"9.99", u"1,85", u"1.85"},
               {NUMERIQUE, 0, 0, u"999,999.99", u"125,000.5", u"125,000.50"},
               {NUMERIQUE, 0, 0, u"9,999,999", u"12500", u"12,500"},
               {NUMERIQUE, 0, 0, u"9.999", u"-9007199254740993", u"-9 007 199 254 740 993"},
               {NUMERIQUE, 0, 0, u"9,99", u"-0.004", u"0,00"},
               {NUMERIQUE, 0, 0, u"-999,99", u"39.9", u"39,90"},
               {NUMERIQUE, 0, 0, u"9'999.99", u"1250,5", u"1'250.50"},
               {NUMERIQUE, 0, 0, u"DiskSize", u"1234567", u"1,18 Mo"},
               {NUMERIQUE, 0, 0, u"0xFFFF", u"200", u"0x00C8"},
               {DATE, 0, 0, u"JJ Mmmm HH:mm", u"20180629143000000", u"29 Juin 14:30"}, // as labels have it
               {DATE, 0, 0, u"JJ/MM HH:MM", u"20180629143000000", u"29/06 14:30"},
               {DATE, 0, 0, u"UseDatePickerDateTimeMask", u"29/06/2018 14:30", u"29/06/2018 14:30"},
               {DATE, 0, 0, u"UseDatePickerDateMask", u"29/06/2018 14:30", u"29/06/2018"},
               {DATE, 0, 0, u"Jjj JJ Mmm", u"20180629143000000", u"Ven 29 Juin"},
               {DATE, 0, 0, u"JJ MMM", u"20180729143000000", u"29 JUIL"},
               {DATE, 0, 0, u"MM/JJ/AAAA HH:mm AM", u"20180629143000000", u"06/29/2018 02:30 PM"},
               {HEURE, 0, 0, u"HH:MM AM", u"0007", u"12:07 AM"},
               {HEURE, 0, 0, u"HH:MM:SS AM", u"153000", u"03:30:00 PM"},
               {TEXTE, 0, 0, u"1", u"été", u"Été"},
               {TEXTE, 0, 0, u"2", u"été", u"ÉTÉ"},
               {TEXTE, 0, 0, u"18", u"élève", u"ELEVE"},
               {TEXTE, 0, 0, u"21", u"0123456789", u"01.23.45.67.89"},
               {TEXTE, 0, 0, u"99 99 99 99 99", u"0123456789", u"01 23 45 67 89"},
               {TEXTE, 0, 0, u"21", u"+33 1 23", u"+33 1 23"}};
    const CVivant cl = clDonne(SAISIE);
    cl->FixeReglage(PROP_ATTNBDECIMALEEURO, 2);
    cl->FixeReglage(PROP_ATTTILDEEURO, 1);
    for (const auto& st : CAS) {
        cl->bEcritPropriete(PROP_TYPESAISIE, CAny(st.nType));
        cl->bEcritPropriete(PROP_MASQUESAISIE, clTexte(st.pszMasque));
        cl->bEcritPropriete(PROP_VALEUR, clTexte(st.pszValeur));
        cl->FixeReglage(PROP_ATTDEVISEMEMOIRE, st.nMemorisee);
        cl->FixeReglage(PROP_ATTDEVISEAFFICHAGE, st.nAffichee);
        CAny clAffiche;
        cl->bLitPropriete(PROP_TEXTEAFFICHE, clAffiche);
        CXYString sAffiche = clAffiche.sVersTexte();
        EXPECT_EQ(sAffiche, st.pszAffiche);
    }

    constexpr int ALLEMAND = 3;
    cl->bEcritPropriete(PROP_TYPESAISIE, CAny(DATE));
    cl->bEcritPropriete(PROP_FORMATMEMORISE, clTexte(u"AAAAMMJJ"));
    cl->bEcritPropriete(PROP_MASQUESAISIE, clTexte(u"Jjjj JJ Mmmm"));
    cl->bEcritPropriete(PROP_VALEUR, clTexte(u"20180629"));
    for (const auto& [nLangue, pszAffiche] : {std::pair{0, u"Vendredi 29 Juin"}, {ALLEMAND, u"Freitag 29 Juni"}}) {
        cl->FixeReglage(REGLAGE_LANGUEDATES, nLangue);
        CAny clAffiche;
        cl->bLitPropriete(PROP_TEXTEAFFICHE, clAffiche);
        EXPECT_EQ(clAffiche.sVersTexte(), pszAffiche);
    }
    EXPECT_EQ(sConseilMasque(*CObjetVivant::pDepuis(cl.pclGet())), u"Tttt TT Mmmm") << "an empty one, too";
    cl->bEcritPropriete(PROP_MASQUESAISIE, clTexte(u"MM/JJ/AAAA HH:mm AM"));
    EXPECT_EQ(sConseilMasque(*CObjetVivant::pDepuis(cl.pclGet())), u"MM/TT/JJJJ HH:mm AM");
    EXPECT_EQ(cl->sReglage(PROP_ATTLIBELLEAUJORDHUI), u"Heute") << "below a calendar, where nothing else was typed";
    cl->FixeReglage(REGLAGE_LANGUEDATES, 0);
    cl->bEcritPropriete(PROP_MASQUESAISIE, clTexte(u"UseDateRelativeDurationMask"));
    for (const auto& [nJours, pszAffiche] : {std::pair{-1, u"Hier"}, {0, u"Aujourd'hui"}, {3, u"Dans 3 jours"}}) {
        const std::time_t n = std::time(nullptr) + nJours * 86'400;
        char szJour[9];
        std::strftime(szJour, sizeof szJour, "%Y%m%d", std::localtime(&n));
        cl->bEcritPropriete(PROP_VALEUR, clTexte(sLarge(szJour).c_str()));
        CAny clAffiche;
        cl->bLitPropriete(PROP_TEXTEAFFICHE, clAffiche);
        EXPECT_EQ(clAffiche.sVersTexte(), pszAffiche);
    }

    cl->bEcritPropriete(PROP_MASQUESAISIE, clTexte(u"AAAA-MM-JJ"));
    cl->bEcritPropriete(PROP_VALEUR, clTexte(u"29/06/2018")); // as people type it
    CAny clDate;
    cl->bLitPropriete(PROP_TEXTEAFFICHE, clDate);
    EXPECT_EQ(clDate.sVersTexte(), u"2018-06-29");

    cl->bEcritPropriete(PROP_TYPESAISIE, CAny(HEURE));
    cl->bEcritPropriete(PROP_FORMATMEMORISE, clTexte(u"HHMMSSCC"));
    cl->bEcritPropriete(PROP_MASQUESAISIE, clTexte(u"HH:MM"));
    for (const char16_t* psz : {u"14302500", u"143025000", u"1430", u"14:30"}) {
        cl->bEcritPropriete(PROP_VALEUR, clTexte(psz));
        CAny clAffiche;
        cl->bLitPropriete(PROP_TEXTEAFFICHE, clAffiche);
        EXPECT_EQ(clAffiche.sVersTexte(), u"14:30");
    }

    constexpr int DUREE = 5;
    cl->bEcritPropriete(PROP_TYPESAISIE, CAny(DUREE));
    cl->bEcritPropriete(PROP_FORMATMEMORISE, clTexte(u"JHHMMSSLLL"));
    cl->bEcritPropriete(PROP_MASQUESAISIE, clTexte(u"HH:MM:SS"));
    for (const auto& [pszValeur, pszAffiche] : {std::pair{u"0013015000", u"01:30:15"},
                                                {u"013015", u"01:30:15"},
                                                {u"0130", u"01:30:00"},
                                                {u"1023000000", u"26:30:00"}, // no place for days
                                                {u"-26:00:05", u"-26:00:05"}})
    {
        cl->bEcritPropriete(PROP_VALEUR, clTexte(pszValeur));
        CAny clAffiche;
        cl->bLitPropriete(PROP_TEXTEAFFICHE, clAffiche);
        EXPECT_EQ(clAffiche.sVersTexte(), pszAffiche);
    }
    cl->bEcritPropriete(PROP_MASQUESAISIE, clTexte(u"+2J j HH:MM"));
    CAny clAffiche;
    cl->bLitPropriete(PROP_TEXTEAFFICHE, clAffiche);
    EXPECT_EQ(clAffiche.sVersTexte(), u"-1 j 02:00");
}

TEST(ObjetsVivants, ThePlaceOfAPictureIsOneOfItsDisplayOptions)
{
    constexpr DWORD REELLE = 1, REELLECENTREE = 2, ETIREE = 3, PROPORTION = 5, CENTRE = 0x50000, BAS_DROITE = 0xA0000;
    constexpr struct
    {
        DWORD dwAvant;
        int nPlace;
        DWORD dwApres;
    } CAS[] = {{REELLE, 2, REELLE | BAS_DROITE},
               {REELLECENTREE, 2, REELLE | BAS_DROITE},
               {REELLE | BAS_DROITE, 1, REELLECENTREE},
               {PROPORTION | CENTRE, 1, PROPORTION | CENTRE},
               {ETIREE, 2, ETIREE | BAS_DROITE}};
    for (const auto& st : CAS) {
        SCOPED_TRACE(st.dwAvant);
        const CVivant cl = clDonne(TYPE_IMAGE);
        const stOPTIONAFFIMAGE stOptions{.dwAffichage = st.dwAvant, .nTransparence = 1};
        CAny clOptions;
        clOptions.FixeBuffer(&stOptions, sizeof stOptions);
        cl->FixeReglage(PROP_ATTOPTIONIMAGE, clOptions);
        for (const int nId : {PROP_CADRAGEH, PROP_CADRAGEV}) cl->bEcritPropriete(nId, CAny(st.nPlace));
        for (const int nId : {PROP_CADRAGEH, PROP_CADRAGEV}) EXPECT_EQ(nLit(*cl, nId), st.nPlace);
        cl->LitReglage(PROP_ATTOPTIONIMAGE, clOptions);
        EXPECT_EQ(stOptionAffImageDepuisAny(clOptions).dwAffichage, st.dwApres);
    }
}

TEST(ObjetsVivants, EveryTypeIsGivenAndTakenBack)
{
    CPasserelle& clPasserelle = CPasserelle::clGet();
    const std::size_t nAvant = clPasserelle.nGetNbObjets();
    std::uintptr_t nPoignee = 0;
    for (const auto& [nType, st] : tabGetTypesVivants()) {
        IObjetVivant* pclObjet = clPasserelle.pDonneObjet(nType);
        ASSERT_TRUE(pclObjet) << nType;
        EXPECT_EQ(pclObjet->nGetType(), nType);
        EXPECT_EQ(pclObjet->GetTaille(), st.taille);
        EXPECT_NE(pclObjet->nGetIdentifiant(), 0u);
        nPoignee = pclObjet->nGetPoignee();
        EXPECT_EQ(clPasserelle.pGetObjet(nPoignee), pclObjet);
        clPasserelle.ReprendObjet(pclObjet);
    }
    CAny clValeur(5);
    EXPECT_FALSE(clPasserelle.bLitPropriete(nPoignee, 0, clValeur)) << "a stale handle";
    EXPECT_EQ(clValeur.nVersEntier(), 5);
    EXPECT_EQ(clPasserelle.nGetNbObjets(), nAvant);
    EXPECT_FALSE(clPasserelle.pDonneObjet(999));
}

TEST(ObjetsVivants, PropertiesFollowTheirType)
{
    const struct
    {
        int nType, nId;
        bool bExiste;
        int nDefaut;
    } tab[] = {{4, 74, true, 1}, {4, 73, true, 1},    {4, 5, true, 0},     {4, 49, false, 0},
               {16, 1, true, 1}, {9, 93, true, 1000}, {4, 93, true, 0},    {2, 61, true, 0},
               {4, 30, true, 0}, {4, 32, true, 80},   {4, 9998, false, 0}, {4, 10033, true, 65535}};
    for (const auto& st : tab) {
        const CVivant cl = clDonne(st.nType);
        CAny clValeur;
        SCOPED_TRACE(testing::Message() << st.nType << ", " << st.nId);
        EXPECT_EQ(cl->bLitPropriete(st.nId, clValeur), st.bExiste);
        EXPECT_EQ(CPasserelle::clGet().bProprieteExiste(st.nType, st.nId, false), st.bExiste);
        EXPECT_EQ(clValeur.bEstVide() || clValeur.nGetType() == TYPEANY_DSTRW ? 0 : clValeur.nVersEntier(), st.nDefaut);
        EXPECT_EQ(cl->bEcritPropriete(st.nId, CAny(3)), st.bExiste);
    }

    const CVivant clBouton = clDonne(4);
    EXPECT_TRUE(clBouton->bEcritPropriete(272, CAny(1))) << "previews write it on every type";
    EXPECT_EQ(nLit(*clBouton, 272), 1);
    EXPECT_TRUE(clBouton->bEcritPropriete(0, clTexte(u"BTN_Valider")));
    EXPECT_EQ(clBouton->sGetNom(), u"BTN_Valider");
    EXPECT_TRUE(clBouton->bEcritPropriete(32, CAny(120)));
    EXPECT_EQ(clBouton->GetTaille(), (SIZE{120, 24}));

    clBouton->FixeReglage(10033, 7);
    EXPECT_EQ(clBouton->nReglage(10033), 7);
    clBouton->FixeReglage(10033, CAny());
    EXPECT_EQ(clBouton->nReglage(10033), 65535) << "an empty value brings the default back";
    clBouton->FixeReglage(10377, 2.5);
    EXPECT_EQ(clBouton->dReglage(10377), 2.5);
}

TEST(ObjetsVivants, ChildrenKeepTheOrderOfTheirElements)
{
    const auto clFenetre = clDonneFenetre();
    const CVivant tab[] = {clDonne(4), clDonne(3), clDonne(2), clDonne(5)};
    const auto Ordre = [&] {
        std::vector<int> tabTypes;
        for (int i = 0; i < clFenetre->nGetNbEnfants(); i++) {
            const stDESCENFANTVIVANT st = clFenetre->stGetEnfant(i);
            EXPECT_EQ(st.pclObjet->nGetOrdre(), i + 1);
            tabTypes.push_back(st.nType);
        }
        return tabTypes;
    };
    // As a container does: order number, list, sort.
    const auto Ajoute = [&](const CVivant& cl, int nIndice) {
        cl->FixeOrdre(nIndice + 1);
        clFenetre->Insere(eListeVivante::CHAMPS, nIndice, cl.pclGet());
        clFenetre->RetrieEnfants();
    };
    Ajoute(tab[0], -1);
    Ajoute(tab[1], -1);
    Ajoute(tab[2], 0);
    Ajoute(tab[3], 1);
    EXPECT_EQ(Ordre(), (std::vector{2, 5, 4, 3}));
    EXPECT_TRUE(tab[2]->bEcritPropriete(77, CAny(3)));
    EXPECT_EQ(Ordre(), (std::vector{5, 4, 2, 3}));
    clFenetre->DetacheChamp(tab[0].pclGet());
    EXPECT_FALSE(tab[0]->pGetParent());
    EXPECT_EQ(Ordre(), (std::vector{5, 2, 3}));

    // One list at a time, and nothing inside itself.
    const CVivant clGroupe = clDonne(40);
    clFenetre->AttacheChamp(clGroupe.pclGet(), -1);
    clGroupe->Insere(eListeVivante::CHAMPS, -1, tab[3].pclGet());
    EXPECT_EQ(Ordre(), (std::vector{2, 3, 40}));
    tab[3]->Insere(eListeVivante::CHAMPS, -1, clGroupe.pclGet());
    EXPECT_EQ(clGroupe->pGetParent(), clFenetre.pclGet());

    clGroupe->FixePosition({100, 50});
    tab[3]->FixePosition({10, 20});
    const RECT rcClient = clGroupe->GetRectClient();
    EXPECT_EQ(tab[3]->GetDecalage(), (POINT{100 + rcClient.left, 50 + rcClient.top}));
}

TEST(ObjetsVivants, PlanesAndPropertiesHideControls)
{
    const auto clFenetre = clDonneFenetre();
    const CVivant cl = clDonne(4);
    clFenetre->AttacheChamp(cl.pclGet(), -1);
    const auto* pclBouton = CObjetVivant::pDepuis(cl.pclGet());
    const struct
    {
        CAny clPlans;
        int nPlan;
        bool bVisible;
    } tab[] = {{CAny(), 2, true},
               {CAny(1), 0, true},
               {CAny(1), 2, false},
               {clTexte(u"1,12"), 2, false},
               {clTexte(u"1,12"), 12, true},
               {clTexte(u"0"), 3, true}};
    for (const auto& st : tab) {
        cl->bEcritPropriete(36, st.clPlans);
        clFenetre->bEcritPropriete(36, CAny(st.nPlan));
        EXPECT_EQ(pclBouton->bVisible(), st.bVisible) << &st - tab;
    }
    cl->bEcritPropriete(73, CAny(0));
    EXPECT_FALSE(pclBouton->bVisible());
}

TEST(ObjetsVivants, WindowsFollowTheirObjects)
{
    const HWND hVue = CreateWindowExW(0, u"Static", u"", WS_POPUP, 0, 0, 800, 600, nullptr, nullptr, nullptr, nullptr);
    const auto clFenetre = clDonneFenetre();
    clFenetre->FixePosition({300, 300}); // on the user's screen
    clFenetre->FixeTailleClient({400, 200});
    const CVivant clBouton = clDonne(4);
    clFenetre->AttacheChamp(clBouton.pclGet(), -1);
    clBouton->FixePosition({30, 40});

    EXPECT_FALSE(clBouton->bCreeFenetre(nullptr, false));
    ASSERT_TRUE(clFenetre->bCreeFenetre(hVue, false));
    ASSERT_TRUE(clBouton->bCreeFenetre(clFenetre->hGetFenetre(), false));
    RECT rc;
    GetClientRect(clFenetre->hGetFenetre(), &rc);
    EXPECT_EQ(rc, (RECT{0, 0, 400, 200}));
    const auto Place = [&] {
        POINT pt;
        MapWindowPoints(clBouton->hGetFenetre(), clFenetre->hGetFenetre(), &pt, 1);
        return pt;
    };
    EXPECT_EQ(Place(), (POINT{30, 40}));
    clBouton->FixePosition({50, 60});
    EXPECT_EQ(Place(), (POINT{50, 60}));

    auto* pclPorteur =
        reinterpret_cast<IPorteurVivant*>(SendMessageW(clBouton->hGetFenetre(), WM_VIVANT_PORTEUR, 0, 0));
    ASSERT_TRUE(pclPorteur);
    EXPECT_EQ(CVivant::Adopte(pclPorteur->pPrendObjet()), clBouton);

    DestroyWindow(hVue);
    EXPECT_FALSE(clFenetre->hGetFenetre());
    EXPECT_FALSE(clBouton->hGetFenetre());
}

TEST(ObjetsVivants, LayoutsKeepTheirOwnValues)
{
    const auto clFenetre = clDonneFenetre();
    const CVivant clBouton = clDonne(4);
    clFenetre->AttacheChamp(clBouton.pclGet(), -1);
    IAgencementsVivants* pclEnsemble = clFenetre->pGetAgencements();
    using CAgencement = CTReference<IAgencementVivant>;
    const auto clTelephone = CAgencement::Adopte(pclEnsemble->pCree());
    const auto clTablette = CAgencement::Adopte(pclEnsemble->pCree());
    clTelephone->FixeTaille({320, 480});
    clTelephone->FixeOrientation(0);
    clTelephone->FixeMasqueCible(0x40);
    clTelephone->FixeValeur(clBouton.pclGet(), 30, CAny(5));
    clTablette->FixeTaille({1024, 768});
    clTablette->FixeValeur(clBouton.pclGet(), 30, CAny(500));

    EXPECT_EQ(pclEnsemble->nGetNbObjets(), 1);
    EXPECT_EQ(CVivant::Adopte(pclEnsemble->pGetObjet(0)), clBouton);
    EXPECT_TRUE(pclEnsemble->bDissociee(clBouton.pclGet(), 30));
    EXPECT_FALSE(pclEnsemble->bDissociee(clBouton.pclGet(), 31));
    clTablette->Applique();
    EXPECT_EQ(clBouton->GetPosition().x, 500);
    EXPECT_EQ(clFenetre->GetTailleClient(), (SIZE{1024, 768}));
    clTelephone->Applique();
    EXPECT_EQ(clBouton->GetPosition().x, 5);

    EXPECT_EQ(pclEnsemble->nChoisit({2, 0, 160, 0, {360, 640}}), 0);
    EXPECT_EQ(pclEnsemble->nChoisit({5, 0, 160, 0, {1280, 800}}), 1);

    pclEnsemble->Retire(1);
    EXPECT_EQ(pclEnsemble->nGetNb(), 1);
    pclEnsemble->Insere(0, clTablette.pclGet());
    EXPECT_EQ(CAgencement::Adopte(pclEnsemble->pGet(0)), clTablette);
    pclEnsemble->Reassocie(clBouton.pclGet(), 30);
    EXPECT_EQ(pclEnsemble->nGetNbObjets(), 0);
}

TEST(ObjetsVivants, ADeviceTakesALayoutThatFitsAndWasMadeForItsKind)
{
    constexpr int ANDROID = 2, IOS = 4, MONTRE_IOS = 7, TELEPHONE = 0, TABLETTE = 1, MONTRE = 2, PORTRAIT = 0,
                  PAYSAGE = 1, LIBRE = 2;
    constexpr std::uint32_t CIBLE_ANDROID = 0x40;
    struct stAGENCEMENT
    {
        int nAppareil;
        SIZE taille;
        int nOrientation = PORTRAIT;
        std::uint32_t dwMasque = 0;
    };
    const stAGENCEMENT stTelephone{TELEPHONE, {360, 552}}, stTablette{TABLETTE, {600, 900}},
        stAndroid{TELEPHONE, {360, 552}, PORTRAIT, CIBLE_ANDROID}, stCouche{TELEPHONE, {568, 272}, PAYSAGE};
    const struct
    {
        const char* pszCas;
        std::vector<stAGENCEMENT> tab;
        stAPPAREILVIVANT stAppareil;
        int nAttendu;
    } tabCas[] = {
        {"none", {}, {ANDROID, TELEPHONE, 160, 0, {360, 640}}, -1},
        {"tall phone", {stTablette, stTelephone}, {IOS, TELEPHONE, 160, 0, {375, 812}}, 1},
        {"tablet", {stTelephone, stTablette}, {IOS, TABLETTE, 160, 0, {768, 1024}}, 1},
        {"popup", {{TELEPHONE, {300, 240}}, {TABLETTE, {600, 552}}}, {ANDROID, TELEPHONE, 160, 0, {360, 640}}, 0},
        {"popup as large in both",
         {{TELEPHONE, {300, 240}}, {TABLETTE, {300, 240}}},
         {ANDROID, TABLETTE, 160, 0, {600, 960}},
         1},
        {"small phone", {stTelephone, {TABLETTE, {320, 480}}}, {ANDROID, TELEPHONE, 160, 0, {320, 480}}, 1},
        {"nothing fits", {stTablette, stTelephone}, {ANDROID, TELEPHONE, 160, 0, {320, 480}}, 1},
        {"turned phone", {stTelephone, {TELEPHONE, {640, 272}, PAYSAGE}}, {ANDROID, TELEPHONE, 160, 0, {640, 360}}, 1},
        {"other platform",
         {{TELEPHONE, {360, 552}, LIBRE, CIBLE_ANDROID}, {TELEPHONE, {414, 700}}},
         {IOS, TELEPHONE, 160, 0, {375, 812}},
         1},
        {"other platform, but upright", {stAndroid, stCouche}, {IOS, TELEPHONE, 160, 0, {430, 932}}, 0},
        {"other platform, on an upright tablet", {stAndroid, stCouche}, {IOS, TABLETTE, 160, 0, {768, 1024}}, 0},
        {"other platform, turned", {stAndroid, stCouche}, {IOS, TELEPHONE, 160, 0, {932, 430}}, 1},
        {"other platform, but far narrower", {stAndroid, stTablette}, {IOS, TELEPHONE, 160, 0, {375, 812}}, 0},
        {"turned watch", {stTelephone, {TABLETTE, {1280, 800}, PAYSAGE}}, {MONTRE_IOS, MONTRE, 160, 0, {197, 162}}, 0},
        {"the preferred of two", {stTelephone, stTelephone}, {ANDROID, TELEPHONE, 160, 0, {360, 640}, 1}, 1},
    };
    for (const auto& stCas : tabCas) {
        SCOPED_TRACE(stCas.pszCas);
        const auto clFenetre = clDonneFenetre();
        IAgencementsVivants& clEnsemble = *clFenetre->pGetAgencements();
        for (const stAGENCEMENT& st : stCas.tab) {
            const auto cl = CTReference<IAgencementVivant>::Adopte(clEnsemble.pCree());
            cl->FixeAppareil({0, st.nAppareil, {}});
            cl->FixeTaille(st.taille);
            cl->FixeOrientation(st.nOrientation);
            cl->FixeMasqueCible(st.dwMasque);
        }
        EXPECT_EQ(clEnsemble.nChoisit(stCas.stAppareil), stCas.nAttendu);
    }
}

TEST(ObjetsVivants, AWindowKeepsItsNamesAndMenus)
{
    const auto clFenetre = clDonneFenetre();
    clFenetre->AjouteProcedure({u"Calcule", 7});
    EXPECT_EQ(clFenetre->nChercheProcedure(u"CALCULE"), 0);
    EXPECT_TRUE(clFenetre->bRenommeProcedure(u"calcule", u"Recalcule"));
    EXPECT_EQ(clFenetre->stGetProcedure(0).qwIdentifiant, 7u);
    EXPECT_FALSE(clFenetre->bRetireProcedure(u"Calcule"));
    clFenetre->AjouteGroupe(u"Adresse");
    clFenetre->AjouteGroupe(u"adresse");
    EXPECT_EQ(clFenetre->nGetNbGroupes(), 1);

    const CVivant clMenu = clDonne(GENREVIVANT_MENU);
    IObjetVivant* pclOption = clMenu->pCreeDans(eListeVivante::ITEMS, -1);
    ASSERT_TRUE(pclOption);
    pclOption->pCreeDans(eListeVivante::ITEMS, -1)->FixeReglage(10092, 12);
    const LONG nHaut = clFenetre->GetMargesCadre().top;
    clFenetre->FixeMenu(clMenu.pclGet());
    EXPECT_GT(clFenetre->GetMargesCadre().top, nHaut) << "the menu bar takes its place";
    EXPECT_FALSE(clFenetre->bNumeroMenuLibre(12));
    EXPECT_TRUE(clFenetre->bNumeroMenuLibre(13));
    EXPECT_EQ(clFenetre->nTesteCadre({5, 5}), HTCLIENT);
    EXPECT_EQ(clFenetre->nTesteCadre({5, -1}), HTMENU);
    EXPECT_EQ(clFenetre->nTesteCadre({-50, 5}), HTERROR);
    clFenetre->FixeModeSupport(true);
    EXPECT_EQ(clFenetre->GetTailleClient(), clFenetre->GetTaille());
}
