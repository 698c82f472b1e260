// Live windows are stored and read back; what is damaged gives an error that names the place, and changes nothing.
#include "platform/live/interface/live_layouts.h"
#include "platform/live/interface/settings.h"
#include "platform/live/interface/time_controls.h"
#include "platform/live/objects/gateway_impl.h"
#include "platform/live/objects/live_window_impl.h"

#include "base/buffers/serialisation_buffer.h"
#include "base/errors/error_records.h"

#include <gtest/gtest.h>

namespace {
using CVivant = CTReference<IObjetVivant>;
using CFenetreLocale = CTReference<IFenetreVivante>;

CVivant clDonne(int nType) { return CVivant::Adopte(CPasserelle::clGet().pDonneObjet(nType)); }
CFenetreLocale clDonneFenetre() { return CFenetreLocale::Adopte(CPasserelle::clGet().pDonneFenetre()); }

std::vector<BYTE> tabOctets(const IObjetVivant& cl, std::uint32_t dwOptions = ECRITVIVANT_GROUPANT)
{
    OnStack<CKXBuffer> clBuffer;
    cl.Ecrit(clBuffer, dwOptions);
    return {clBuffer.pGetDonnees(), clBuffer.pGetDonnees() + clBuffer.nGetTailleActuelle()};
}

void Lit(IObjetVivant& cl, const std::vector<BYTE>& tab)
{
    OnStack<CKXBuffer> clBuffer;
    clBuffer.AttacheMemoire(tab.data(), static_cast<DWORD>(tab.size()));
    cl.Lit(clBuffer);
    EXPECT_EQ(clBuffer.nGetPosition(), tab.size());
}

// Values of each kind, another one for each object, and one object in each list that the type makes by itself.
void Remplit(IObjetVivant& cl, int nProfondeur)
{
    static int s_n = 0;
    s_n++;
    cl.FixeNom(sChaineFormatee(u"OBJ_%d", s_n));
    cl.FixePosition({s_n, 2 * s_n});
    CAny clValeur;
    clValeur.AffecteChaine(sChaineFormatee(u"Libellé %d é\u20AC", s_n));
    cl.bEcritPropriete(5, clValeur);
    cl.bEcritPropriete(74, CAny(0));
    cl.bEcritPropriete(22, CAny(s_n));
    cl.FixeReglage(10377, s_n / 8.0);
    cl.FixeReglage(10024, 1);
    clValeur.FixeBuffer("\1\0\2", 3);
    cl.FixeReglage(10028, clValeur);
    for (int i = 0; nProfondeur && i < static_cast<int>(eListeVivante::NB); i++)
        if (IObjetVivant* pclFils = cl.pCreeDans(static_cast<eListeVivante>(i), -1)) Remplit(*pclFils, nProfondeur - 1);
}

CFenetreLocale clFenetrePleine(bool bTousTypes)
{
    CFenetreLocale clFenetre = clDonneFenetre();
    clFenetre->FixeNom(u"FEN_Essai");
    for (const auto& [nType, st] : tabGetTypesVivants()) {
        if (nType == GENREVIVANT_FENETRE || (!bTousTypes && nType != 4 && nType != 9)) continue;
        const CVivant cl = clDonne(nType);
        Remplit(*cl, 2);
        clFenetre->AttacheChamp(cl.pclGet(), -1);
    }
    const CVivant clMenu = clDonne(GENREVIVANT_MENU);
    Remplit(*clMenu, 2);
    clFenetre->FixeMenu(clMenu.pclGet());
    const CVivant clPopup = clDonne(GENREVIVANT_MENU);
    clFenetre->AjouteMenuContextuel(clPopup.pclGet(), -1);
    clFenetre->pGetBarreMessage()->pCreeDans(eListeVivante::ITEMS, -1);
    clFenetre->AjouteProcedure({u"Calcule", 7});
    clFenetre->AjouteGroupe(u"Adresse");
    clFenetre->FixeNomPlan(3, u"Détail");
    clFenetre->FixePlateforme(2);
    const auto clAgencement = CTReference<IAgencementVivant>::Adopte(clFenetre->pGetAgencements()->pCree());
    clAgencement->FixeTaille({320, 480});
    clAgencement->FixeValeur(clFenetre->pGet(eListeVivante::CHAMPS, 0), 30, CAny(12));
    clFenetre->FixeOrdreInitialisation({clFenetre->pGet(eListeVivante::CHAMPS, 0)->nGetIdentifiant()});
    return clFenetre;
}

CXYString sErreur(IObjetVivant& cl, const std::vector<BYTE>& tab)
{
    try {
        Lit(cl, tab);
    } catch (const CXError& clErreur) {
        return clErreur.sGetMessage();
    }
    return {};
}
} // namespace

TEST(StockageVivant, WhateverSizeSomebodyTypesCanBeReadAgain)
{
    const CVivant cl = clDonne(4), clLu = clDonne(4);
    cl->FixePosition({-2'000'000'000, 999'999'999});
    cl->FixeTaille({999'999'999, 24});
    EXPECT_TRUE(sErreur(*clLu, tabOctets(*cl)).bEstVide());
    EXPECT_EQ(clLu->GetTaille(), cl->GetTaille());
    EXPECT_EQ(clLu->GetPosition(), cl->GetPosition());
}

TEST(StockageVivant, AWindowWithEveryTypeComesBackWhole)
{
    const std::size_t nAvant = CPasserelle::clGet().nGetNbObjets();
    {
        const CFenetreLocale clFenetre = clFenetrePleine(true);
        const std::vector<BYTE> tab = tabOctets(*clFenetre);
        EXPECT_EQ(tab, tabOctets(*clFenetre)) << "the same object gives the same bytes";
        const CFenetreLocale clLue = clDonneFenetre();
        Lit(*clLue, tab);
        EXPECT_EQ(tabOctets(*clLue), tab);

        ASSERT_EQ(clLue->nGetNbEnfants(), clFenetre->nGetNbEnfants());
        EXPECT_EQ(clLue->sGetNom(), u"FEN_Essai");
        EXPECT_EQ(clLue->pGetAgencements()->nGetNbObjets(), 1);
        EXPECT_EQ(clLue->pGetMenu()->pGetParent(), clLue.pclGet());
        EXPECT_EQ(clLue->nGetPlateforme(), 2);
        const CFenetreLocale clCopie = clDonneFenetre();
        clLue->CopieVers(*clCopie);
        EXPECT_EQ(tabOctets(*clCopie), tab);
    }
    EXPECT_EQ(CPasserelle::clGet().nGetNbObjets(), nAvant) << "nobody holds anybody in a ring";
}

// A window that runs is such a copy: it shows what the editor did, from its beginning.
TEST(StockageVivant, CopiesKeepWhatControlsShowButNotHowFarTheyAreScrolled)
{
    const CFenetreLocale clFenetre = clDonneFenetre(), clCopie = clDonneFenetre();
    const std::vector<BYTE> tab = tabOctets(*clFenetre);
    clFenetre->FixeReglage(REGLAGE_VALEURSSERIES, CXYString(u"1;2"));
    clFenetre->FixeReglage(REGLAGE_DEFILEMENTV, 40);
    EXPECT_EQ(tabOctets(*clFenetre), tab) << "neither is stored";
    clFenetre->CopieVers(*clCopie);
    EXPECT_EQ(clCopie->sReglage(REGLAGE_VALEURSSERIES), u"1;2");
    EXPECT_EQ(clCopie->nReglage(REGLAGE_DEFILEMENTV), 0);
}

TEST(StockageVivant, DefaultsAndSampleItemsAreLeftOut)
{
    const CVivant cl = clDonne(7);
    const std::vector<BYTE> tab = tabOctets(*cl);
    cl->bEcritPropriete(74, CAny(0));
    EXPECT_NE(tabOctets(*cl), tab);
    cl->bEcritPropriete(74, CAny(1));
    cl->pCreeDans(eListeVivante::ITEMS, -1);
    EXPECT_EQ(tabOctets(*cl), tab);
}

TEST(StockageVivant, ControlsComeOnlyWithGroupingContainers)
{
    const CVivant clOnglet = clDonne(16);
    IObjetVivant* pclVolet = clOnglet->pCreeDans(eListeVivante::VOLETS, -1);
    pclVolet->Insere(eListeVivante::CHAMPS, -1, clDonne(4).pclGet());
    const auto nChamps = [&](std::uint32_t dwOptions) {
        const CVivant clCopie = clDonne(16);
        Lit(*clCopie, tabOctets(*clOnglet, dwOptions));
        return clCopie->pGet(eListeVivante::VOLETS, 0)->nNb(eListeVivante::CHAMPS);
    };
    EXPECT_EQ(nChamps(ECRITVIVANT_GROUPANT), 1);
    EXPECT_EQ(nChamps(0), 0);
    EXPECT_EQ(nChamps(ECRITVIVANT_GROUPANT | ECRITVIVANT_SANSVOLETS), 0);

    // A container that reads such a block keeps its own controls.
    const CVivant clGroupe = clDonne(40);
    const std::vector<BYTE> tab = tabOctets(*clGroupe, 0);
    clGroupe->Insere(eListeVivante::CHAMPS, -1, clDonne(4).pclGet());
    Lit(*clGroupe, tab);
    EXPECT_EQ(clGroupe->nNb(eListeVivante::CHAMPS), 1);
}

TEST(StockageVivant, RelatedTypesReadEachOther)
{
    const CVivant clInterrupteur = clDonne(5);
    clInterrupteur->FixeNom(u"INT_Choix");
    clInterrupteur->pCreeDans(eListeVivante::OPTIONS, -1)->FixeNom(u"Oui");
    const CVivant clSelecteur = clDonne(6);
    Lit(*clSelecteur, tabOctets(*clInterrupteur));
    ASSERT_EQ(clSelecteur->nNb(eListeVivante::OPTIONS), 1);
    EXPECT_EQ(clSelecteur->pGet(eListeVivante::OPTIONS, 0)->nGetType(), 51);
    EXPECT_GE(sErreur(*clDonne(4), tabOctets(*clInterrupteur)).nCherche(u"type 5 inattendu"), 0);
}

TEST(StockageVivant, DamageIsNamedAndChangesNothing)
{
    const CFenetreLocale clFenetre = clFenetrePleine(false);
    const std::vector<BYTE> tab = tabOctets(*clFenetre);
    const CFenetreLocale clCible = clDonneFenetre();
    const std::vector<BYTE> tabCible = tabOctets(*clCible);

    // Cut anywhere, it is refused.
    for (std::size_t n = 0; n < tab.size(); n += n < 200 ? 1 : 37) {
        const std::vector<BYTE> tabCoupe(tab.begin(), tab.begin() + static_cast<std::ptrdiff_t>(n));
        ASSERT_NE(sErreur(*clCible, tabCoupe), u"") << n;
        ASSERT_EQ(tabOctets(*clCible), tabCible) << n;
    }
    // A changed byte is refused too, or only changes a value.
    const std::size_t nAvant = CPasserelle::clGet().nGetNbObjets();
    for (std::size_t n = 0; n < tab.size(); n++) {
        std::vector<BYTE> tabFausse = tab;
        tabFausse[n] ^= static_cast<BYTE>(1 + n * 37 % 255);
        const CFenetreLocale clAutre = clDonneFenetre();
        const std::vector<BYTE> tabAvant = tabOctets(*clAutre);
        if (sErreur(*clAutre, tabFausse).nGetLongueur()) {
            ASSERT_EQ(tabOctets(*clAutre), tabAvant) << n;
        }
    }
    EXPECT_EQ(CPasserelle::clGet().nGetNbObjets(), nAvant);

    // The place: the block after the name of the table's column has an impossible size.
    IObjetVivant* pclTable = clFenetre->pGet(eListeVivante::CHAMPS, 1);
    pclTable->FixeNom(u"TABLE_Clients");
    pclTable->pGet(eListeVivante::COLONNES, 0)->FixeNom(u"COL_Ville");
    std::vector<BYTE> tabFausse = tabOctets(*clFenetre);
    constexpr std::string_view sColonne = "COL_Ville";
    const auto it = std::search(tabFausse.begin(), tabFausse.end(), sColonne.begin(), sColonne.end());
    ASSERT_NE(it, tabFausse.end());
    std::fill_n(it + sColonne.size() + 5, 8, BYTE{0xFF}); // after the end of the text and its mark
    const CXYString sMessage = sErreur(*clCible, tabFausse);
    EXPECT_GE(sMessage.nCherche(u"FEN_Essai.TABLE_Clients.COL_Ville"), 0) << testing::PrintToString(sMessage);
}

TEST(StockageVivant, UnknownBlocksAreSkipped)
{
    const CVivant cl = clDonne(4);
    cl->FixeNom(u"BTN");
    std::vector<BYTE> tab = tabOctets(*cl);
    // Header of 12 bytes, type, then the size of the object: a block of a later version at its end.
    const BYTE tabBloc[] = {0x77, 0x77, 0, 0, 7, 0, 0, 0, 1, 2, 3};
    DWORD nTaille;
    std::memcpy(&nTaille, &tab[16], sizeof(nTaille));
    nTaille += sizeof(tabBloc);
    std::memcpy(&tab[16], &nTaille, sizeof(nTaille));
    tab.insert(tab.end(), std::begin(tabBloc), std::end(tabBloc));
    const CVivant clLu = clDonne(4);
    Lit(*clLu, tab);
    EXPECT_EQ(clLu->sGetNom(), u"BTN");
}
