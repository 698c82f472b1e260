// Check boxes, radio buttons, toggle switches and their options; combo boxes and images; over the real live objects.

#include "base_vivants.h"

#include "autres/commun_editeur/command_objects_groups.h"
#include "base/text/multilingual_string_lists.h"
#include "elements/base/property_ids.h"
#include "elements/controls/check_box_element.h"
#include "elements/controls/combo_box_element.h"
#include "elements/controls/image_control.h"
#include "elements/controls/option_elements.h"
#include "elements/controls/part_frames.h"
#include "elements/controls/radio_button_element.h"
#include "elements/controls/toggle_switch_element.h"
#include "module/module_state.h"
#include "objects/element_factory.h"
#include "platform/live/interface/zones_vivantes.h"
#include "platform/live/services_images.h"
#include "platform/windows/user.h"

#include <filesystem>

namespace {
template <class T>
std::unique_ptr<T> pclNeuf(CEBase* pclParent)
{
    return std::unique_ptr<T>(static_cast<T*>(CreeEChampSelonType(T::TYPE, pclParent, nullptr, true)));
}

std::vector<BYTE> tabTampon(CEBase& clElement, DWORD dwOptions = TAMPON_LANGUES | TAMPON_ENFANTS)
{
    OnStack<CKXBufferMark> cl;
    EXPECT_TRUE(clElement.bToBuffer(cl, dwOptions));
    return {cl.pGetDonnees(), cl.pGetDonnees() + cl.nGetTailleActuelle()};
}

bool bLit(CEBase& clElement, const std::vector<BYTE>& tab)
{
    OnStack<CKXBufferMarkOwnerMemory> clTampon(tab.data(), static_cast<DWORD>(tab.size()));
    CXError clErreur;
    const bool bLu = clElement.bLitTampon(clTampon, 0, clErreur);
    EXPECT_TRUE(!bLu || clTampon.nGetReste() == 0);
    return bLu;
}

// As files and copies hold it: a live object like that of the element.
CTReference<IObjetVivant> clVivantComme(const CEChamp& cl)
{
    OnStack<CKXBuffer> clVivant;
    cl.pGetChampVivant()->Ecrit(clVivant);
    clVivant.Deplace(0);
    const auto clCopie = CTReference<IObjetVivant>::Adopte(g_pclPasserelle->pDonneObjet(cl.nGetTypeElement()));
    clCopie->Lit(clVivant);
    return clCopie;
}

// "A|B|C", and whether the live options are in the same order.
CXYString sOptions(const CEChampSelecteurInterrupteurBase& cl)
{
    CXYString sTout;
    for (int i = 0; i < cl.nGetNbEnfants(); ++i) {
        EXPECT_EQ(cl.pGetOption(i)->pGetObjetAssocie(), cl.pGetChampVivant()->pGet(eListeVivante::OPTIONS, i));
        if (i) sTout.nAjoute(u"|");
        sTout += cl.pGetOption(i)->sLitProp(PROP_LIBELLE);
    }
    EXPECT_EQ(cl.nGetNbEnfants(), cl.pGetChampVivant()->nNb(eListeVivante::OPTIONS));
    return sTout;
}
} // namespace

// ---- Options --------------------------------------------------------------------------------------------------------

TEST_F(Elements, NewSelectorsHaveNumberedOptions)
{
    clRacine().AjouteAgencement(1, false);
    clRacine().AjouteAgencement(2, false);
    const auto pclRadio = pclNeuf<CEChampSelecteur>(&clRacine());
    const auto pclCase = pclNeuf<CEChampInterrupteur>(&clRacine());
    ASSERT_TRUE(pclRadio && pclCase);
    EXPECT_EQ(sOptions(*pclRadio), u"Option 1|Option 2");
    EXPECT_EQ(sOptions(*pclCase), u"Option 1");
    pclRadio->CreeOptionsDefaut(2);
    EXPECT_EQ(pclRadio->nGetNbEnfants(), 2) << "whoever asks again gets the same";
    for (const auto& [nId, nValeur] : {std::pair{PROP_ATTLARGEURIMAGE, 64}, std::pair{PROP_ATTOPTIONMULTILIGNE, 0},
                                       std::pair{PROP_ATTLETTREAPPEL, 65535}, std::pair{PROP_ATTBANDEAUOPTION, 0}})
        EXPECT_EQ(pclRadio->nLitProp(nId), nValeur) << nId;
    bool bTrouve;
    pclCase->nLitProp(PROP_ATTVALEURPAROPTION, &bTrouve);
    EXPECT_FALSE(bTrouve) << "only radio buttons return a value of their options";
    EXPECT_TRUE(pclRadio->bEcritProp(PROP_ATTVALEURPAROPTION, 1));
    EXPECT_FALSE(pclRadio->pCreeElementStyle(11));
}

TEST_F(Elements, OptionsFollowTheirLiveOnes)
{
    clRacine().AjouteAgencement(1, false);
    clRacine().AjouteAgencement(2, false);
    const auto pcl = pclNeuf<CEChampSelecteur>(&clRacine());
    pcl->RemplitOptionsDepuisTexte(u"A\r\nB\vb\r\nC\r\nD\r\nE", 0, true);
    EXPECT_EQ(sOptions(*pcl), u"A|B\r\nb|C|D|E");
    EXPECT_EQ(pcl->nDeplaceOption(pcl->pGetOption(0), 2), 0);
    EXPECT_EQ(sOptions(*pcl), u"B\r\nb|C|A|D|E");
    EXPECT_EQ(pcl->nDeplaceOption(pcl->pGetOption(3), 0), 3);
    EXPECT_EQ(pcl->DeplaceEnfant(pcl->pGetOption(1), 1), 1);
    EXPECT_EQ(sOptions(*pcl), u"D|B\r\nb|C|A|E");
    pcl->RemplitOptionsDepuisTexte(u"X\r\nY", 0, false);
    EXPECT_EQ(sOptions(*pcl), u"X|Y|C|A|E");
    EXPECT_EQ(pcl->pInsereOption(1)->sLitProp(PROP_LIBELLE), u"");
    EXPECT_EQ(sOptions(*pcl), u"X||Y|C|A|E");

    // All languages at once: the shorter text takes nothing from the other.
    CTStringPL clTextes;
    clTextes.ModifieTexteLangue(u"Un\r\nDeux\v(2)\r\nTrois", 1);
    clTextes.ModifieTexteLangue(u"One\r\nTwo", 2);
    ASSERT_TRUE(pcl->bEcritTexteTousAgencements(CODETEXTE_CONTENU, clTextes));
    EXPECT_EQ(sOptions(*pcl), u"Un|Deux\r\n(2)|Trois");
    ASSERT_TRUE(pcl->bLitTexteTousAgencements(CODETEXTE_CONTENU, clTextes));
    EXPECT_EQ(CXYString(clTextes.sGetTexteLangue(1)), u"Un\r\nDeux\v(2)\r\nTrois");
    EXPECT_TRUE(CXYString(clTextes.sGetTexteLangue(2)).bCommenceParSouple(u"One\r\nTwo"));

    const auto tabRTF = CEChampSelecteur::DecoupeTexteOptions(u"{\\rtf1 a\r\nb}{\\rtf1 c}");
    ASSERT_EQ(tabRTF.size(), 2u);
    EXPECT_EQ(tabRTF[0], u"{\\rtf1 a\r\nb}");
}

TEST_F(Elements, OptionsAreStoredWithTheirControl)
{
    clRacine().AjouteAgencement(1, false);
    const auto pcl = pclNeuf<CEChampSelecteur>(&clRacine());
    pcl->RemplitOptionsDepuisTexte(u"A\r\nB\r\nC", 0, true);
    pcl->pGetOption(2)->bEcritProp(PROP_ATTHAUTEUROPTION, 40);
    pcl->pGetOption(1)->FixeIdentifiantUnique(77);

    const auto clVivant = clVivantComme(*pcl);
    CEChampSelecteur clLu(&clRacine(), clVivant.pclGet());
    EXPECT_EQ(sOptions(clLu), u"A|B|C") << "built around the live options";
    const std::vector<BYTE> tab = tabTampon(*pcl);
    ASSERT_TRUE(bLit(clLu, tab));
    EXPECT_EQ(clLu.pGetOption(1)->qwGetIdentifiantUnique(), 77u);
    EXPECT_EQ(clLu.pGetOption(2)->nLitProp(PROP_ATTHAUTEUROPTION), 40);
    EXPECT_EQ(tabTampon(clLu), tab);
    EXPECT_FALSE(bLit(clLu, {tab.begin(), tab.end() - 3}));
    EXPECT_FALSE(clLu.bAccepteFils(9 | 1 << 8));
    EXPECT_FALSE(clLu.bAccepteFils(10));

    // Pasted over a control with fewer options, then over one with more.
    CGroupeEssai clGroupe;
    CXError clErreur;
    const int nEntree = pcl->nDeclareElement(clGroupe, false, false, nullptr, nullptr);
    for (const char16_t* pszAvant : {u"X", u"1\r\n2\r\n3\r\n4\r\n5"}) {
        CEChampSelecteur clColle(&clRacine());
        clColle.RemplitOptionsDepuisTexte(pszAvant, 0, true);
        EXPECT_EQ(clColle.nRelitElementDeclare(clGroupe, nEntree, clErreur), nEntree);
        EXPECT_EQ(sOptions(clColle), u"A|B|C");
        EXPECT_EQ(clColle.pGetOption(2)->nGetNbAgencements(), 1);
    }
}

TEST_F(Elements, OptionsLieBesideTheirBoxes)
{
    auto& cl = Ajoute<CEChampSelecteur>(clRacine(), u"SEL", {100, 50, 300, 150});
    cl.RemplitOptionsDepuisTexte(u"A\r\nB", 0, true);
    const RECT rc = cl.pGetOption(1)->GetRect();
    EXPECT_GE(rc.left, 100);
    EXPECT_GT(rc.top, cl.pGetOption(0)->GetRect().top);
    cl.bEcritProp(PROP_ATTLARGEURIMAGE, 30);
    cl.bEcritProp(PROP_ATTLOOKVISTA, 1);
    EXPECT_EQ(cl.pGetOption(1)->GetRect(), (RECT{rc.left + 30, rc.top, rc.right, rc.bottom}));
    EXPECT_EQ(cl.pGetOption(1)->NomComplet(), u"FEN.SEL");

    std::vector<stLIBELLEDESSIN> tabLibelles;
    cl.bEcritProp(PROP_ATTOPTIONRTF, 1);
    cl.DessineLibelle(tabLibelles);
    ASSERT_GE(tabLibelles.size(), 2u);
    EXPECT_TRUE(tabLibelles.back().bRTF);
    EXPECT_EQ(tabLibelles.back().pclElement, cl.pGetOption(1));
}

TEST_F(Elements, SelectorFitsItsOptions)
{
    clRacine().AjouteAgencement(1, false);
    clRacine().AjouteAgencement(2, false);
    const auto pcl = pclNeuf<CEChampSelecteur>(&clRacine());
    pcl->ModifieRect({0, 0, 40, 10});
    SIZE taille, tailleLongue, tailleHaute;
    RECT rc;
    ASSERT_TRUE(pcl->bGetTailleAjustee(taille, rc, true));
    EXPECT_GT(taille.cy, 2 * 13) << "two boxes";
    pcl->pGetOption(0)->bEcritPropAgencement(PROP_LIBELLE, {2, clTexte(u"A much longer caption of one option")});
    ASSERT_TRUE(pcl->bGetTailleAjustee(tailleLongue, rc, true));
    EXPECT_GT(tailleLongue.cx, taille.cx + 100) << "in the language that needs most";
    pcl->pInsereOption(2);
    ASSERT_TRUE(pcl->bGetTailleAjustee(tailleHaute, rc, true));
    EXPECT_GT(tailleHaute.cy, taille.cy + 10);
    EXPECT_EQ(sOptions(*pcl), u"Option 1|Option 2|") << "measuring changes nothing";
}

TEST_F(Elements, OptionsRememberTheLanguageTheyCameFrom)
{
    CEOptionSelecteur cl(nullptr);
    cl.MemoriseLangueMigration(1, 0);
    cl.MemoriseLangueMigration(1, 4);
    cl.MemoriseLangueMigration(3, 5);
    cl.MemoriseLangueMigration(1, 2);
    EXPECT_EQ(cl.nGetLangueMigration(1), 2);
    cl.MemoriseLangueMigration(1, 0);
    EXPECT_EQ(cl.nGetLangueMigration(1), 0);
    EXPECT_EQ(cl.nGetLangueMigration(3), 5);
    EXPECT_FALSE(CEOptionSelecteur::sGetTexteOptionRecuperee(true).bEstVide());

    CEOptionSelecteur clSource(nullptr);
    clSource.bEcritProp(PROP_ATTHAUTEUROPTION, 33);
    clSource.bEcritProp(PROP_LIBELLE, u"A");
    cl.CopieProprietesHorsAgencement(clSource);
    EXPECT_EQ(cl.nLitProp(PROP_ATTHAUTEUROPTION), 33);
    EXPECT_EQ(cl.sLitProp(PROP_LIBELLE), u"") << "texts belong to their languages";
}

TEST_F(Elements, CheckBoxShowsItsStates)
{
    const auto pcl = pclNeuf<CEChampInterrupteur>(&clRacine());
    const auto nValeur = [&] { return pcl->pGetOption(0)->nLitProp(PROP_VALEUR); };
    pcl->RafraichitContenuInitial();
    EXPECT_EQ(nValeur(), 1);
    pcl->bEcritProp(PROP_TROISETAT, 1);
    EXPECT_EQ(nValeur(), 3);
}

TEST_F(Elements, SelectorLooksArePassedOn)
{
    CEChampInterrupteur clSource(nullptr), cl(nullptr);
    clSource.bEcritProp(PROP_CADRAGEH, 2);
    clSource.bEcritProp(PROP_IMAGE, u"D:\\Ailleurs\\case.png");
    clSource.bEcritProp(PROP_ATTNBETAPEANIMATION, 4);
    OnStack<CKXBuffer> clDonnees;
    clSource.bEcritDonneesChamp(clDonnees, u"C:\\Source");
    clDonnees.Deplace(0);
    EXPECT_EQ(cl.nLitDonneesChamp(clDonnees, u"C:\\Source", u"C:\\Cible", 0), CEChamp::LECTURE_OK);
    EXPECT_EQ(clDonnees.nGetReste(), 0u);
    EXPECT_EQ(cl.nLitProp(PROP_CADRAGEH), 2);
    EXPECT_EQ(cl.sLitProp(PROP_IMAGE), u"C:\\Cible\\case.png");
    EXPECT_EQ(cl.nLitProp(PROP_ATTNBETAPEANIMATION), 4);

    // Cut short: an error, and nothing of it.
    OnStack<CKXBufferOwnerMemory> clCoupe(clDonnees.pGetDonnees(), clDonnees.nGetTailleActuelle() - 2);
    CEChampInterrupteur clVierge(nullptr);
    EXPECT_THROW(clVierge.nLitDonneesChamp(clCoupe, {}, {}, 0), CErreurLectureBuffer);
    EXPECT_EQ(clVierge.nLitProp(PROP_CADRAGEH), 0);
}

// ---- Toggle switch --------------------------------------------------------------------------------------------------

TEST_F(Elements, ToggleSwitchHasTwoPositions)
{
    const auto pcl = pclNeuf<CEChampInterrupteurABascule>(&clRacine());
    ASSERT_TRUE(pcl);
    ASSERT_EQ(pcl->nGetNbEnfants(), 2);
    EXPECT_EQ(pcl->pGetEnfantBase(1)->GetRect(), RECT{});
    EXPECT_FALSE(pcl->pGetObjetLibelle()->bAffiche());
    pcl->bEcritProp(PROP_ATTLARGEURCURSEUR_DEMIGLISSIERE, 1);
    pcl->bEcritProp(PROP_ATTMODEAFFICHAGEINTERRUPTEURBASCULE, 3);
    pcl->pGetEnfantBase(1)->bEcritProp(PROP_LIBELLE, u"Oui");

    CEChampInterrupteurABascule clLu(&clRacine(), clVivantComme(*pcl).pclGet());
    EXPECT_EQ(clLu.nLitProp(PROP_ATTMODEAFFICHAGEINTERRUPTEURBASCULE), 3);
    EXPECT_EQ(clLu.pGetEnfantBase(1)->sLitProp(PROP_LIBELLE), u"Oui");
    std::vector<BYTE> tab = tabTampon(*pcl);
    ASSERT_TRUE(bLit(clLu, tab));
    EXPECT_EQ(tabTampon(clLu), tab);
    tab[tab.size() - 12] = 1; // version of the header, before the level and the last block
    EXPECT_FALSE(bLit(clLu, tab));
}

// ---- Combo ----------------------------------------------------------------------------------------------------------

TEST_F(Elements, ComboShowsItsContent)
{
    const auto pcl = pclNeuf<CEChampCombo>(&clRacine());
    ASSERT_TRUE(pcl);
    EXPECT_EQ(pcl->GetTaille(), (SIZE{150, 24}));
    const auto sItems = [&] {
        const IObjetVivant& cl = *pcl->pGetChampVivant();
        CXYString sTout;
        for (int i = 0; i < cl.nNb(eListeVivante::ITEMS); ++i) {
            CAny clLibelle;
            CXYString sLibelle;
            cl.pGet(eListeVivante::ITEMS, i)->bLitPropriete(PROP_LIBELLE, clLibelle);
            clLibelle.nLitChaineW(&sLibelle);
            sTout += sLibelle;
            sTout.nAjoute(u"|");
        }
        return sTout;
    };
    pcl->RafraichitContenuInitial();
    EXPECT_EQ(sItems(), u"Elément 1|");
    pcl->bEcritProp(PROP_CONTENUINITIAL, u"Rouge\r\nVert\n\nBleu");
    EXPECT_EQ(sItems(), u"Rouge|Vert||Bleu|");

    // Without input the value is the number of a line, and one that doesn't exist counts as the first.
    for (const auto& [nValeur, nMontree] : {std::pair{2, 2}, std::pair{0, 1}, std::pair{4, 4}, std::pair{5, 1}}) {
        pcl->bEcritProp(PROP_VALEURINITIALE, nValeur);
        EXPECT_EQ(pcl->nLitProp(PROP_VALEUR), nMontree);
    }
    pcl->bEcritProp(PROP_ATTAVECSAISIE, 1);
    pcl->bEcritProp(PROP_VALEURINITIALE, u"Jaune");
    EXPECT_EQ(pcl->sLitProp(PROP_VALEUR), u"Jaune");
}

TEST_F(Elements, ComboPropertiesDependOnItsParts)
{
    auto& cl = Ajoute<CEChampCombo>(clRacine(), u"COMBO", {10, 10, 210, 34});
    EXPECT_TRUE(cl.nLitProp(PROP_ATTACTIVECLAVIER));
    EXPECT_TRUE(cl.bEcritProp(PROP_ATTSAISIEOBLIGAT, 1));
    EXPECT_FALSE(cl.nLitProp(PROP_ATTSAISIEOBLIGAT)) << "there is no input to be made";
    cl.bEcritProp(PROP_ATTAVECSAISIE, 1);
    cl.bEcritProp(PROP_ATTSAISIEOBLIGAT, 1);
    EXPECT_TRUE(cl.nLitProp(PROP_ATTSAISIEOBLIGAT));

    const int nLargeur = cl.GetRectInterne().right - cl.GetRectInterne().left;
    EXPECT_EQ(cl.nLitProp(PROP_ATTLARGEURDEROULE), nLargeur);
    cl.bEcritProp(PROP_ATTLARGDEROULEPERSO, 1);
    cl.ModifieRect({10, 10, 310, 34});
    EXPECT_EQ(cl.nLitProp(PROP_ATTLARGEURDEROULE), nLargeur) << "its own width begins with the one it had";

    int cx, cy;
    EXPECT_TRUE(cl.bGetTailleContenu(cx, cy));
    EXPECT_EQ(cx, 0) << "any width will do";
    cl.bEcritProp(PROP_TAILLE, 20);
    EXPECT_TRUE(cl.bGetTailleContenu(cx, cy));
    EXPECT_GT(cx, 80);

    clRacine().AjouteAgencement(1, false);
    const auto pclRadio = pclNeuf<CEChampSelecteur>(&clRacine());
    const auto pclAutre = pclNeuf<CEChampCombo>(&clRacine());
    pclAutre->CopieProprietesDe(*pclRadio);
    EXPECT_EQ(pclAutre->sLitProp(PROP_CONTENUINITIAL), u"Option 1\r\nOption 2");
}

TEST_F(Elements, ComboOpensItsListOnItsButton)
{
    auto& cl = Ajoute<CEChampCombo>(clRacine(), u"COMBO", {10, 10, 210, 34});
    cl.CreeTracker();
    std::unique_ptr<CFoncUtil> pclModif;
    RECT rc;
    ASSERT_TRUE(cl.pGetChampVivant()->bGetRectZone(ZONE_BOUTON, -1, rc));
    const POINT ptBouton{10 + rc.left + 2, 10 + rc.top + 2}, ptTexte{100, 20};
    EXPECT_EQ(cl.nGetCurseur(ptTexte), 0);
    EXPECT_NE(cl.nGetCurseur(ptBouton), 0);
    EXPECT_FALSE(cl.bGereClicInterne(nullptr, ptTexte, 0, 100, true, pclModif));
    EXPECT_TRUE(cl.bGereClicInterne(nullptr, ptBouton, 0, 100, true, pclModif));
    EXPECT_TRUE(cl.bListeOuverte());
    EXPECT_NE(cl.nGetCurseur(ptTexte), 0);
    // Only a height of its own has a handle to drag it by.
    const RECT rcInterne = cl.GetRectInterne();
    const LONG xMilieu = (rcInterne.left + rcInterne.right) / 2;
    EXPECT_FALSE(cl.nTestePoigneeElement(nullptr, {xMilieu, rcInterne.bottom + 122}, 0, 100));
    EXPECT_FALSE(cl.bGereClicInterne(nullptr, ptTexte, 0, 100, true, pclModif));
    EXPECT_FALSE(cl.bListeOuverte());
    cl.bEcritProp(PROP_ATTHAUTEURDEROULE, 120);
    EXPECT_TRUE(cl.bGereClicInterne(nullptr, ptBouton, 0, 100, true, pclModif));
    EXPECT_TRUE(cl.nTestePoigneeElement(nullptr, {xMilieu, rcInterne.bottom + 122}, 0, 100));
}

// ---- Image ----------------------------------------------------------------------------------------------------------

TEST_F(Elements, ImagePropertiesStayInTheirRange)
{
    const auto pcl = pclNeuf<CEChampImage>(&clRacine());
    ASSERT_TRUE(pcl);
    EXPECT_FALSE(pcl->pGetObjetLibelle()->bAffiche());
    const struct
    {
        int nId, nEcrit, nLu;
    } tabCas[] = {{PROP_ATTMENUFAAMANIPIMAGE, 5, 5},  {PROP_ATTMENUFAAMANIPIMAGE, 7, 0},
                  {PROP_ATTMENUFAAMANIPIMAGE, -1, 0}, {PROP_ATTZOOMMAXDOIGT, 50, 100},
                  {PROP_ATTZOOMMAXDOIGT, 250, 250},   {PROP_ATTZOOMDOUBLETAP, 1, 1},
                  {PROP_ATTAFFICHEMIRE_ED, 1, 1},     {PROP_ATTAFFICHEMIRE_ED, 0, 0}};
    for (const auto& st : tabCas) {
        EXPECT_TRUE(pcl->bEcritProp(st.nId, st.nEcrit));
        EXPECT_EQ(pcl->nLitProp(st.nId), st.nLu) << st.nId;
    }
    CEChampImage clLu(nullptr);
    const std::vector<BYTE> tab = tabTampon(*pcl);
    ASSERT_TRUE(bLit(clLu, tab));
    EXPECT_FALSE(clLu.nLitProp(PROP_ATTAFFICHEMIRE_ED));
    EXPECT_FALSE(bLit(clLu, {tab.begin(), tab.end() - 2}));
}

TEST_F(Elements, ImageTakesTheSizeOfItsPicture)
{
    const std::string sImage = std::filesystem::temp_directory_path() / "cases_image.png";
    const auto clPeinture = CTReference<IServicePeinture>::Adopte(pGetServicePeintureVivant());
    const auto clImage = CTReference<IImagePeinture>::Adopte(clPeinture->pclCreeImage());
    const std::vector<DWORD> tabPixels(120 * 40, 0xFF336699);
    ASSERT_TRUE(clImage->ChargePixels(tabPixels.data(), {120, 40}));
    ASSERT_TRUE(clImage->bSauve(sXYStringDepuisUTF8(sImage.c_str()), FORMATIMAGE_PNG));
    const auto clImages = CTReference<IComposantImage>::Adopte(pGetComposantImageVivant());
    g_pclImageMain = clImages.pclGet();

    const auto pcl = pclNeuf<CEChampImage>(&clRacine());
    SIZE taille;
    RECT rc;
    EXPECT_FALSE(pcl->bGetTailleAjustee(taille, rc, true)) << "without picture any size is right";
    pcl->bEcritProp(PROP_VALEURINITIALE, sXYStringDepuisUTF8(sImage.c_str()));
    EXPECT_EQ(pcl->sLitProp(PROP_VALEUR), sXYStringDepuisUTF8(sImage.c_str()));
    EXPECT_TRUE(pcl->bGetTailleAjustee(taille, rc, true));
    EXPECT_EQ(taille, (SIZE{120, 40}));
    g_pclImageMain = nullptr;
    std::filesystem::remove(sImage);
}
