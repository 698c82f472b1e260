// Check boxes, radio buttons, toggle switches and their options; combo boxes and images; over the real live objects.

#include "base_vivants.h"

#include "autres/commun_editeur/undo/command_objects.h"
#include "base/text/multilingual_string_lists.h"
#include "elements/base/code_events.h"
#include "elements/base/element_factory.h"
#include "elements/base/element_state.h"
#include "elements/base/optional_events.h"
#include "elements/base/part_frames.h"
#include "elements/containers/panels/tab_control_element.h"
#include "elements/controls/basic/button_element.h"
#include "elements/controls/basic/image_control.h"
#include "elements/controls/input/check_box_element.h"
#include "elements/controls/input/combo_box_element.h"
#include "elements/controls/input/option_elements.h"
#include "elements/controls/input/radio_button_element.h"
#include "elements/controls/input/toggle_switch_element.h"
#include "elements/looks/control_pictures.h"
#include "elements/looks/style_element_base.h"
#include "elements/looks/style_element_factory.h"
#include "elements/properties/property_records.h"
#include "elements/window/plane_names.h"
#include "module/services/module_state.h"
#include "platform/host/application/notifications.h"
#include "platform/host/code/code_service.h"
#include "platform/host/interface/code/declaration_collector.h"
#include "platform/live/images/image_service_access.h"
#include "platform/live/interface/inner_zones.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/objects/type_tables.h"
#include "platform/windows/gdi.h"
#include "platform/windows/user.h"

#include <filesystem>
#include <fstream>
#include <limits>
#include <set>

namespace {
// The cast isn't checked at run time, so the factory must really make a T for T::TYPE. The element
// knows its parent but isn't in the parent's list of children: the unique_ptr alone owns it, and
// it must be gone before the window is.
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
    // A successful read must use up the whole buffer; bytes left over would mean that writer and
    // reader disagree. For a failed read the condition holds by itself, since the position then
    // says nothing.
    EXPECT_TRUE(!bLu || clTampon.nGetReste() == 0);
    return bLu;
}

// As files and copies hold it: a live object like that of the element.
CTReference<IObjetVivant> clVivantComme(const CEBase& cl)
{
    // Carries over just what the live object stores about itself. Data kept in the element, such
    // as unique identities, isn't in it and needs tabTampon and bLit as well. The buffer is
    // rewound between writing and reading.
    OnStack<CKXBuffer> clVivant;
    cl.pGetObjetAssocie()->Ecrit(clVivant);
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
        // Compares pointers, not captions: two options with the same text in exchanged places
        // would go unnoticed otherwise. The count after the loop catches live options that have no
        // element.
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
    // The layouts are added to the window before the controls are made, so that the factory can
    // give the new controls the same ones.
    clRacine().AjouteAgencement(1, false);
    clRacine().AjouteAgencement(2, false);
    const auto pclRadio = pclNeuf<CEChampSelecteur>(&clRacine());
    const auto pclCase = pclNeuf<CEChampInterrupteur>(&clRacine());
    ASSERT_TRUE(pclRadio && pclCase);
    EXPECT_EQ(sOptions(*pclRadio), u"Option 1|Option 2");
    EXPECT_EQ(sOptions(*pclCase), u"Option 1");
    pclRadio->CreeOptionsDefaut(2);
    EXPECT_EQ(pclRadio->nGetNbEnfants(), 2) << "whoever asks again gets the same";
    // Defaults that come from the type and not from a user. Each is read through the control, so a
    // property missing from its type would fail here too.
    for (const auto& [nId, nValeur] : {std::pair{PROP_ATTLARGEURIMAGE, 64}, std::pair{PROP_ATTOPTIONMULTILIGNE, 0},
                                       std::pair{PROP_ATTLETTREAPPEL, 65535}, std::pair{PROP_ATTBANDEAUOPTION, 0}})
        EXPECT_EQ(pclRadio->nLitProp(nId), nValeur) << nId;
    bool bTrouve;
    // The value returned isn't used; bTrouve is what tells a property that doesn't exist from one
    // that is 0.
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
    // A line break starts a new option, while \v stands for a break inside one, so "B\vb" becomes
    // a single option with two lines. The two default options grow to five.
    pcl->RemplitOptionsDepuisTexte(u"A\r\nB\vb\r\nC\r\nD\r\nE", 0, true);
    EXPECT_EQ(sOptions(*pcl), u"A|B\r\nb|C|D|E");
    // Returns the former index, and the target is the index the option has afterwards: A goes from
    // 0 to 2 and B and C each move up by one.
    EXPECT_EQ(pcl->nDeplaceOption(pcl->pGetOption(0), 2), 0);
    EXPECT_EQ(sOptions(*pcl), u"B\r\nb|C|A|D|E");
    EXPECT_EQ(pcl->nDeplaceOption(pcl->pGetOption(3), 0), 3);
    // A move to its own place returns its index and changes nothing. D moved to the front just
    // before, hence D in front of B.
    EXPECT_EQ(pcl->DeplaceEnfant(pcl->pGetOption(1), 1), 1);
    EXPECT_EQ(sOptions(*pcl), u"D|B\r\nb|C|A|E");
    // With false as last argument the options beyond the text are kept: X and Y replace the first
    // two captions, and C, A and E stay.
    pcl->RemplitOptionsDepuisTexte(u"X\r\nY", 0, false);
    EXPECT_EQ(sOptions(*pcl), u"X|Y|C|A|E");
    EXPECT_EQ(pcl->pInsereOption(1)->sLitProp(PROP_LIBELLE), u"");
    EXPECT_EQ(sOptions(*pcl), u"X||Y|C|A|E");

    // All languages at once: the shorter text takes nothing from the other.
    CTStringPL clTextes;
    // The two languages have a different number of lines. The number of options follows the longer
    // text, so Trois exists although language 2 has nothing for it, and the six options from
    // before shrink to three.
    clTextes.ModifieTexteLangue(u"Un\r\nDeux\v(2)\r\nTrois", 1);
    clTextes.ModifieTexteLangue(u"One\r\nTwo", 2);
    ASSERT_TRUE(pcl->bEcritTexteTousAgencements(CODETEXTE_CONTENU, clTextes));
    EXPECT_EQ(sOptions(*pcl), u"Un|Deux\r\n(2)|Trois");
    ASSERT_TRUE(pcl->bLitTexteTousAgencements(CODETEXTE_CONTENU, clTextes));
    EXPECT_EQ(CXYString(clTextes.sGetTexteLangue(1)), u"Un\r\nDeux\v(2)\r\nTrois");
    // Just the beginning is compared, as the third option has no text given in language 2 and may
    // add something after Two.
    EXPECT_TRUE(CXYString(clTextes.sGetTexteLangue(2)).bCommenceParSouple(u"One\r\nTwo"));

    // Inside the braces of an RTF text a line break belongs to the text. The cut is made where one
    // group ends and the next begins, which gives two texts and not three.
    const auto tabRTF = CEChampSelecteur::DecoupeTexteOptions(u"{\\rtf1 a\r\nb}{\\rtf1 c}");
    ASSERT_EQ(tabRTF.size(), 2u);
    EXPECT_EQ(tabRTF[0], u"{\\rtf1 a\r\nb}");
}

TEST_F(Elements, OptionsAreStoredWithTheirControl)
{
    clRacine().AjouteAgencement(1, false);
    const auto pcl = pclNeuf<CEChampSelecteur>(&clRacine());
    pcl->RemplitOptionsDepuisTexte(u"A\r\nB\r\nC", 0, true);
    // One value and one identity that differ from the defaults, on different options, so that a
    // mix-up of the options in the buffer would show.
    pcl->pGetOption(2)->bEcritProp(PROP_ATTHAUTEUROPTION, 40);
    pcl->pGetOption(1)->FixeIdentifiantUnique(77);

    const auto clVivant = clVivantComme(*pcl);
    // Building on a copied live object gives the options with their captions. The identity 77
    // comes with the buffer, so it is checked after bLit.
    CEChampSelecteur clLu(&clRacine(), clVivant.pclGet());
    EXPECT_EQ(sOptions(clLu), u"A|B|C") << "built around the live options";
    const std::vector<BYTE> tab = tabTampon(*pcl);
    ASSERT_TRUE(bLit(clLu, tab));
    EXPECT_EQ(clLu.pGetOption(1)->qwGetIdentifiantUnique(), 77u);
    EXPECT_EQ(clLu.pGetOption(2)->nLitProp(PROP_ATTHAUTEUROPTION), 40);
    EXPECT_EQ(tabTampon(clLu), tab);
    // Three bytes short at the end must be refused, although the options themselves have been read
    // by then.
    EXPECT_FALSE(bLit(clLu, {tab.begin(), tab.end() - 3}));
    EXPECT_FALSE(clLu.bAccepteFils(9 | 1 << 8));
    EXPECT_FALSE(clLu.bAccepteFils(10));

    // Pasted over a control with fewer options, then over one with more.
    CGroupeEssai clGroupe;
    CXError clErreur;
    const int nEntree = pcl->nDeclareElement(clGroupe, false, false, nullptr, nullptr);
    // With one option beforehand, pasting has to add two; with five, it has to drop two. Either
    // way the live list must match again, which sOptions checks.
    for (const char16_t* pszAvant : {u"X", u"1\r\n2\r\n3\r\n4\r\n5"}) {
        CEChampSelecteur clColle(&clRacine());
        clColle.RemplitOptionsDepuisTexte(pszAvant, 0, true);
        EXPECT_EQ(clColle.nRelitElementDeclare(clGroupe, nEntree, clErreur), nEntree);
        EXPECT_EQ(sOptions(clColle), u"A|B|C");
        // The window has one layout, and options that are added by pasting must have it too, no
        // more and no less.
        EXPECT_EQ(clColle.pGetOption(2)->nGetNbAgencements(), 1);
    }
}

TEST_F(Elements, OptionsLieBesideTheirBoxes)
{
    auto& cl = Ajoute<CEChampSelecteur>(clRacine(), u"SEL", {100, 50, 300, 150});
    cl.RemplitOptionsDepuisTexte(u"A\r\nB", 0, true);
    // Rectangles of options are in the coordinates of the window, not of the control, so the left
    // edge is at least the 100 of the control. Taken before the next change, it serves as the
    // measure for it.
    const RECT rc = cl.pGetOption(1)->GetRect();
    EXPECT_GE(rc.left, 100);
    EXPECT_GT(rc.top, cl.pGetOption(0)->GetRect().top);
    cl.bEcritProp(PROP_ATTLARGEURIMAGE, 30);
    cl.bEcritProp(PROP_ATTLOOKVISTA, 1);
    // The image takes its 30 from the left side of the option. The right edge stays, so the option
    // becomes narrower and isn't pushed out of the control.
    EXPECT_EQ(cl.pGetOption(1)->GetRect(), (RECT{rc.left + 30, rc.top, rc.right, rc.bottom}));
    // An option has no name of its own in a path; asked for one, it gives that of its control.
    EXPECT_EQ(cl.pGetOption(1)->NomComplet(), u"FEN.SEL");

    std::vector<stLIBELLEDESSIN> tabLibelles;
    cl.bEcritProp(PROP_ATTOPTIONRTF, 1);
    cl.DessineLibelle(tabLibelles);
    // At least the captions of the two options are needed. The last one listed belongs to option
    // 1, and the RTF setting of the control must have reached it.
    ASSERT_GE(tabLibelles.size(), 2u);
    EXPECT_TRUE(tabLibelles.back().bRTF);
    EXPECT_EQ(tabLibelles.back().pclElement, cl.pGetOption(1));
}

TEST_F(Elements, SelectorFitsItsOptions)
{
    clRacine().AjouteAgencement(1, false);
    clRacine().AjouteAgencement(2, false);
    const auto pcl = pclNeuf<CEChampSelecteur>(&clRacine());
    // Smaller than its content, so that the fitted size can't simply be the current one.
    pcl->ModifieRect({0, 0, 40, 10});
    SIZE taille, tailleLongue, tailleHaute;
    RECT rc;
    ASSERT_TRUE(pcl->bGetTailleAjustee(taille, rc, true));
    EXPECT_GT(taille.cy, 2 * 13) << "two boxes";
    // Writes the caption in layout 2 while the current one stays as it is. The width must still
    // grow, so measuring has to go through the layouts and then return to the one it started from,
    // as the check of the options further down confirms.
    pcl->pGetOption(0)->bEcritPropAgencement(PROP_LIBELLE, {2, clTexte(u"A much longer caption of one option")});
    ASSERT_TRUE(pcl->bGetTailleAjustee(tailleLongue, rc, true));
    EXPECT_GT(tailleLongue.cx, taille.cx + 100) << "in the language that needs most";
    // Index 2 is the end of the list here, so this appends an option without caption. It needs
    // height all the same.
    pcl->pInsereOption(2);
    ASSERT_TRUE(pcl->bGetTailleAjustee(tailleHaute, rc, true));
    EXPECT_GT(tailleHaute.cy, taille.cy + 10);
    EXPECT_EQ(sOptions(*pcl), u"Option 1|Option 2|") << "measuring changes nothing";
    pcl->bEcritProp(PROP_ATTNBCOLONNE, 3);
    SIZE tailleColonnes;
    ASSERT_TRUE(pcl->bGetTailleAjustee(tailleColonnes, rc, true));
    // The width is multiplied by the number of columns. The 10 taken off per column allows for
    // margins that the control has once and not in each column.
    EXPECT_GE(tailleColonnes.cx, 3 * (tailleLongue.cx - 10)) << "each column has room for the longest caption";
}

TEST_F(Elements, OptionsRememberTheLanguageTheyCameFrom)
{
    CEOptionSelecteur cl(nullptr);
    // The sequence covers three rules: a later value for the same key replaces the earlier one (4,
    // then 2), another key isn't touched (3 keeps 5), and 0 clears an entry. Setting 0 for a key
    // without an entry, as here, does no harm.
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
    // Only properties that are the same in all layouts are copied: the height 33 arrives, the
    // caption A doesn't.
    cl.CopieProprietesHorsAgencement(clSource);
    EXPECT_EQ(cl.nLitProp(PROP_ATTHAUTEUROPTION), 33);
    EXPECT_EQ(cl.sLitProp(PROP_LIBELLE), u"") << "texts belong to their languages";
}

TEST_F(Elements, CheckBoxShowsItsStates)
{
    const auto pcl = pclNeuf<CEChampInterrupteur>(&clRacine());
    // Reads the option and not the control, because the state has to arrive where it is drawn.
    const auto nValeur = [&] { return pcl->pGetOption(0)->nLitProp(PROP_VALEUR); };
    pcl->RafraichitContenuInitial();
    EXPECT_EQ(nValeur(), 1);
    // No second call of RafraichitContenuInitial follows: changing the property must bring the new
    // state, 3 in place of 1, by itself.
    pcl->bEcritProp(PROP_TROISETAT, 1);
    EXPECT_EQ(nValeur(), 3);
}

TEST_F(Elements, SelectorLooksArePassedOn)
{
    CEChampInterrupteur clSource(nullptr), cl(nullptr);
    clSource.bEcritProp(PROP_CADRAGEH, 2);
    // A file outside the source folder, so it can't be made relative to it. On reading, its name
    // alone is joined to the target folder, which gives C:\Cible\case.png.
    clSource.bEcritProp(PROP_IMAGE, u"D:\\Ailleurs\\case.png");
    clSource.bEcritProp(PROP_ATTNBETAPEANIMATION, 4);
    OnStack<CKXBuffer> clDonnees;
    clSource.bEcritDonneesChamp(clDonnees, u"C:\\Source");
    clDonnees.Deplace(0);
    EXPECT_EQ(cl.nLitDonneesChamp(clDonnees, u"C:\\Source", u"C:\\Cible", 0), CEChamp::LECTURE_OK);
    // The caller may have more data behind this block, so the reader has to stop exactly at its
    // end.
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
    // The children of this control stand for its two positions. They have no area of their own,
    // and the caption of the control itself isn't shown.
    EXPECT_EQ(pcl->pGetEnfantBase(1)->GetRect(), RECT{});
    EXPECT_FALSE(pcl->pGetObjetLibelle()->bAffiche());
    pcl->bEcritProp(PROP_ATTLARGEURCURSEUR_DEMIGLISSIERE, 1);
    pcl->bEcritProp(PROP_ATTMODEAFFICHAGEINTERRUPTEURBASCULE, 3);
    pcl->pGetEnfantBase(1)->bEcritProp(PROP_LIBELLE, u"Oui");

    // The CTReference made here ends with this statement. The element therefore has to hold a
    // reference of its own to the live object, as the following reads depend on it.
    CEChampInterrupteurABascule clLu(&clRacine(), clVivantComme(*pcl).pclGet());
    EXPECT_EQ(clLu.nLitProp(PROP_ATTMODEAFFICHAGEINTERRUPTEURBASCULE), 3);
    EXPECT_EQ(clLu.pGetEnfantBase(1)->sLitProp(PROP_LIBELLE), u"Oui");
    std::vector<BYTE> tab = tabTampon(*pcl);
    // The same element is read into again, so the buffer has to fit the two positions that are
    // already there and must not add two more.
    ASSERT_TRUE(bLit(clLu, tab));
    EXPECT_EQ(tabTampon(clLu), tab);
    // Counted from the end, so the place holds only while the blocks behind the header keep their
    // size. A version that doesn't fit has to be refused, not read as if it did.
    tab[tab.size() - 12] = 1; // version of the header, before the level and the last block
    EXPECT_FALSE(bLit(clLu, tab));
}

// ---- Combo ----------------------------------------------------------------------------------------------------------

TEST_F(Elements, ComboShowsItsContent)
{
    const auto pcl = pclNeuf<CEChampCombo>(&clRacine());
    ASSERT_TRUE(pcl);
    EXPECT_EQ(pcl->GetTaille(), (SIZE{150, 24}));
    // Puts a bar behind each item, the last included, so an empty item still shows as two bars in
    // a row.
    const auto sItems = [&] {
        const IObjetVivant& cl = *pcl->pGetChampVivant();
        CXYString sTout;
        for (int i = 0; i < cl.nNb(eListeVivante::ITEMS); ++i) {
            CAny clLibelle;
            cl.pGet(eListeVivante::ITEMS, i)->bLitPropriete(PROP_LIBELLE, clLibelle);
            const CXYString sLibelle = clLibelle.sVersTexte();
            sTout += sLibelle;
            sTout.nAjoute(u"|");
        }
        return sTout;
    };
    pcl->RafraichitContenuInitial();
    EXPECT_EQ(sItems(), u"Elément 1|");
    // Both \r\n and a single \n end a line, and an empty line remains an item of its own: the two
    // breaks after Vert give "Vert||Bleu". The list follows without another refresh.
    pcl->bEcritProp(PROP_CONTENUINITIAL, u"Rouge\r\nVert\n\nBleu");
    EXPECT_EQ(sItems(), u"Rouge|Vert||Bleu|");

    // Without input the value is the number of a line, and one that doesn't exist counts as the first.
    for (const auto& [nValeur, nMontree] : {std::pair{2, 2}, std::pair{0, 1}, std::pair{4, 4}, std::pair{5, 1}}) {
        pcl->bEcritProp(PROP_VALEURINITIALE, nValeur);
        EXPECT_EQ(pcl->nLitProp(PROP_VALEUR), nMontree);
    }
    // With input the value is text and needs no matching line: Jaune isn't in the list and is
    // kept.
    pcl->bEcritProp(PROP_ATTAVECSAISIE, 1);
    pcl->bEcritProp(PROP_VALEURINITIALE, u"Jaune");
    EXPECT_EQ(pcl->sLitProp(PROP_VALEUR), u"Jaune");
}

TEST_F(Elements, ComboPropertiesDependOnItsParts)
{
    auto& cl = Ajoute<CEChampCombo>(clRacine(), u"COMBO", {10, 10, 210, 34});
    EXPECT_TRUE(cl.nLitProp(PROP_ATTACTIVECLAVIER));
    // The write succeeds although the value then reads as 0. A caller can't tell from the result
    // that the property has no effect at the moment, and has to read it back.
    EXPECT_TRUE(cl.bEcritProp(PROP_ATTSAISIEOBLIGAT, 1));
    EXPECT_FALSE(cl.nLitProp(PROP_ATTSAISIEOBLIGAT)) << "there is no input to be made";
    cl.bEcritProp(PROP_ATTAVECSAISIE, 1);
    cl.bEcritProp(PROP_ATTSAISIEOBLIGAT, 1);
    EXPECT_TRUE(cl.nLitProp(PROP_ATTSAISIEOBLIGAT));

    // Until the list has a width of its own it reports the inner width of the control. Switching
    // that on fixes the current value, so making the control 100 wider afterwards no longer
    // changes it.
    const int nLargeur = cl.GetRectInterne().nLargeur();
    EXPECT_EQ(cl.nLitProp(PROP_ATTLARGEURDEROULE), nLargeur);
    cl.bEcritProp(PROP_ATTLARGDEROULEPERSO, 1);
    cl.ModifieRect({10, 10, 310, 34});
    EXPECT_EQ(cl.nLitProp(PROP_ATTLARGEURDEROULE), nLargeur) << "its own width begins with the one it had";

    int cx, cy;
    // A result of true with cx at 0 means that there is no demand on the width. Once PROP_TAILLE
    // is 20, the width has to hold that many characters.
    EXPECT_TRUE(cl.bGetTailleContenu(cx, cy));
    EXPECT_EQ(cx, 0) << "any width will do";
    cl.bEcritProp(PROP_TAILLE, 20);
    EXPECT_TRUE(cl.bGetTailleContenu(cx, cy));
    EXPECT_GT(cx, 80);

    clRacine().AjouteAgencement(1, false);
    const auto pclRadio = pclNeuf<CEChampSelecteur>(&clRacine());
    const auto pclAutre = pclNeuf<CEChampCombo>(&clRacine());
    // Copying between different types of control translates the content: the options of the radio
    // button become the lines of the combo.
    pclAutre->CopieProprietesDe(*pclRadio);
    EXPECT_EQ(pclAutre->sLitProp(PROP_CONTENUINITIAL), u"Option 1\r\nOption 2");
}

// Files may tell any size; selecting the control makes the frame of that part.
TEST_F(Elements, PartsAreNoLargerThanTheirControl)
{
    // Pairs a type of control with the property that gives the size of one of its inner parts.
    const std::pair<int, int> TAILLES[] = {{TYPE_INTERRUPTEUR, PROP_ATTLARGEURIMAGE},
                                           {TYPE_SELECTEUR, PROP_ATTLARGEURIMAGE},
                                           {TYPE_BOITEAOUTILS, PROP_ATTHAUTEURVOLET},
                                           {TYPE_RUBAN, PROP_ATTDECALAGEVOLET}};
    for (const auto& [nType, nTaille] : TAILLES) {
        const std::unique_ptr<CEBase> pcl(CreeEChampSelonType(nType, &clRacine(), nullptr, true));
        CEChamp& cl = *pcl->pCastCEChamp();
        cl.ModifieRect({10, 10, 400, 300});
        // Both ends of the range are tried because the size enters sums with the rectangle of the
        // control. An unlimited value would overflow there, and signed overflow is undefined in
        // C++.
        for (const int n : {std::numeric_limits<int>::max(), std::numeric_limits<int>::min()}) {
            EXPECT_TRUE(cl.bEcritProp(nTaille, n));
            // Selecting the control is what computes the frames of the parts; writing the property
            // alone wouldn't reach that code.
            cl.CreeTracker();
            EXPECT_TRUE(cl.pGetTracker());
        }
    }
}

TEST_F(Elements, ComboOpensItsListOnItsButton)
{
    auto& cl = Ajoute<CEChampCombo>(clRacine(), u"COMBO", {10, 10, 210, 34});
    cl.CreeTracker();
    std::unique_ptr<CFoncUtil> pclModif;
    RECT rc;
    ASSERT_TRUE(cl.pGetChampVivant()->bGetRectZone(ZONE_BOUTON, -1, rc));
    // The zone is relative to the control, the mouse point to the window. The 10 of the control's
    // corner is therefore added, and 2 more to lie inside the button and not on its edge.
    const POINT ptBouton{10 + rc.left + 2, 10 + rc.top + 2}, ptTexte{100, 20};
    EXPECT_EQ(cl.nGetCurseur(ptTexte), 0);
    EXPECT_NE(cl.nGetCurseur(ptBouton), 0);
    // The same click on the text comes back twice. While the list is closed it does nothing; while
    // it is open it closes the list, and returns false both times.
    EXPECT_FALSE(cl.bGereClicInterne(nullptr, ptTexte, 0, 100, true, pclModif));
    EXPECT_TRUE(cl.bGereClicInterne(nullptr, ptBouton, 0, 100, true, pclModif));
    EXPECT_TRUE(cl.bListeOuverte());
    // An open list changes the answer for the text as well: a click there now has an effect, and
    // the cursor announces it.
    EXPECT_NE(cl.nGetCurseur(ptTexte), 0);
    // Only a height of its own has a handle to drag it by.
    const RECT rcInterne = cl.GetRectInterne();
    const LONG xMilieu = (rcInterne.left + rcInterne.right) / 2;
    // The point lies 122 below the control, just past a list of 120. Without a height set by the
    // user there must be no handle, and the same point finds one after PROP_ATTHAUTEURDEROULE is
    // 120.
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
    // The writes all succeed; values out of range are corrected, not refused. The menu falls back
    // to 0 for 7 and for -1, the zoom is raised from 50 to its minimum of 100. The last row
    // switches the property off, and the check after the buffer relies on that.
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
    // The bytes of the image control itself stand at the end, so cutting two of them must be
    // noticed there.
    EXPECT_FALSE(bLit(clLu, {tab.begin(), tab.end() - 2}));
}

TEST_F(Elements, ImageTakesTheSizeOfItsPicture)
{
    const std::string sImage = std::filesystem::temp_directory_path() / "cases_image.png";
    const auto clPeinture = CTReference<IServicePeinture>::Adopte(pGetServicePeintureVivant());
    const auto clImage = CTReference<IImagePeinture>::Adopte(clPeinture->pclCreeImage());
    // One plain colour is enough, since only the size of the picture matters: 120 by 40 pixels.
    const std::vector<DWORD> tabPixels(120 * 40, 0xFF336699);
    ASSERT_TRUE(clImage->ChargePixels(tabPixels.data(), {120, 40}));
    ASSERT_TRUE(clImage->bSauve(sXYStringDepuisUTF8(sImage.c_str()), FORMATIMAGE_PNG));
    const auto clImages = CTReference<IComposantImage>::Adopte(pGetComposantImageVivant());
    // The elements load their pictures through this global pointer. It holds no reference, so
    // clImages has to live on until the pointer is cleared at the end of the test.
    g_pclImageMain = clImages.pclGet();

    const auto pcl = pclNeuf<CEChampImage>(&clRacine());
    SIZE taille;
    RECT rc;
    EXPECT_FALSE(pcl->bGetTailleAjustee(taille, rc, true)) << "without picture any size is right";
    pcl->bEcritProp(PROP_VALEURINITIALE, sXYStringDepuisUTF8(sImage.c_str()));
    // Writing the initial value also sets the running one, which is the one that gets loaded and
    // measured.
    EXPECT_EQ(pcl->sLitProp(PROP_VALEUR), sXYStringDepuisUTF8(sImage.c_str()));
    EXPECT_TRUE(pcl->bGetTailleAjustee(taille, rc, true));
    EXPECT_EQ(taille, (SIZE{120, 40}));
    // The last two numbers, 4 and 2, divide the picture into columns and rows: 120 / 4 = 30 and 40
    // / 2 = 20.
    pcl->bEcritProp(PROP_ATTANIMPARAM, clEcritEnregistrement(std::array{0, 1, 0, 0, 100, 4, 2}));
    EXPECT_TRUE(pcl->bGetTailleAjustee(taille, rc, true));
    EXPECT_EQ(taille, (SIZE{30, 20})) << "one frame of four by two";

    auto& clSelecteur = Ajoute<CEChampSelecteur>(clRacine(), u"SEL", {0, 0, 200, 300});
    clSelecteur.RemplitOptionsDepuisTexte(u"A\r\nB", 0, true);
    // With automatic height off, the height of an option comes from its own content, so a picture
    // in option 0 pushes option 1 down.
    clSelecteur.bEcritProp(PROP_ATTHAUTEUROPTIONAUTO, 0);
    clSelecteur.bEcritProp(PROP_ATTLOOKVISTA, 1);
    clSelecteur.CreeTracker();
    const LONG yAvant = clSelecteur.pGetOption(1)->GetRect().top;
    clSelecteur.pGetOption(0)->bEcritProp(PROP_IMAGE, sXYStringDepuisUTF8(sImage.c_str()));
    EXPECT_GT(clSelecteur.pGetOption(1)->GetRect().top, yAvant);
    // The frame shown for a selected option has to move along; one left at the old place would no
    // longer mark what is selected.
    EXPECT_EQ(clSelecteur.pGetOption(1)->pGetTracker()->GetRect(), clSelecteur.pGetOption(1)->GetRect());
    g_pclImageMain = nullptr;
    std::filesystem::remove(sImage);
}

TEST_F(Elements, APictureThatMovesIsOneStepOfAButton)
{
    // Two frames of 8 x 6.
    constexpr char GIF[] =
        "\x47\x49\x46\x38\x39\x61\x08\x00\x06\x00\xf0\x00\x00\xff\x00\x00\x00\x00\x00\x21\xf9\x04\x00\x00\x00"
        "\x00\x00\x21\xff\x0b\x4e\x45\x54\x53\x43\x41\x50\x45\x32\x2e\x30\x03\x01\x00\x00\x00\x2c\x00\x00\x00"
        "\x00\x08\x00\x06\x00\x00\x02\x06\x84\x8f\xa9\xcb\x7d\x05\x00\x21\xf9\x04\x00\x00\x00\x00\x00\x2c\x00"
        "\x00\x00\x00\x08\x00\x06\x00\x80\x00\x00\xff\x00\x00\x00\x02\x06\x84\x8f\xa9\xcb\x7d\x05\x00\x3b";
    const std::string sImage = testing::TempDir() + "anime.gif";
    // The literal ends with a zero that isn't part of the picture, hence sizeof less one. The
    // binary mode keeps line feeds among the bytes from being changed on Windows.
    std::ofstream(sImage, std::ios::binary).write(GIF, sizeof GIF - 1);
    const auto clImages = CTReference<IComposantImage>::Adopte(pGetComposantImageVivant());
    g_pclImageMain = clImages.pclGet();
    // Built directly, since the factory would make the button of the tests here, which is no
    // CEChampBouton.
    CEChampBouton cl(&clRacine());
    cl.bEcritProp(PROP_ATTNBETAPEANIMATION, 2);
    cl.bEcritProp(PROP_IMAGEFOND_ETAT, 1);
    cl.bEcritProp(PROP_IMAGEFOND, sXYStringDepuisUTF8(sImage.c_str()));
    SIZE taille;
    RECT rc;
    EXPECT_TRUE(cl.bGetTailleAjustee(taille, rc, true));
    // The size is that of a whole frame. The two steps set above must not divide it, as the frames
    // of such a file lie one behind the other and not side by side.
    EXPECT_EQ(taille, (SIZE{8, 6}));
    g_pclImageMain = nullptr;
    std::filesystem::remove(sImage);
}

// ---- All simple controls --------------------------------------------------------------------------------------------

namespace {
using CValeurs = std::vector<std::pair<int, CAny>>;

// With a caption, its sample and some values, as a user would have made it.
/// The factory of this program makes a test class in place of the button.
std::unique_ptr<CEBase> pclElementDe(int nType, CEBase& clFenetre, IObjetVivant* pclVivant)
{
    if (nType != CEChampBouton::TYPE) return pCreeSousElement(nType, &clFenetre, pclVivant);
    auto pcl = std::make_unique<CEChampBouton>(&clFenetre, pclVivant);
    // When the button is built without the factory, the layouts of the window have to be copied by
    // hand, or its buffers would have none.
    pcl->CopieAgencementsDe(clFenetre);
    return pcl;
}

std::unique_ptr<CEBase> pclGarni(int nType, CEBase& clFenetre, const CValeurs& tabValeurs = {})
{
    std::unique_ptr<CEBase> pcl(nType == CEChampBouton::TYPE ? nullptr
                                                             : CreeEChampSelonType(nType, &clFenetre, nullptr, true));
    if (!pcl) pcl = pclElementDe(nType, clFenetre, nullptr);
    // The order matters from here on. Panes are made first so that the captions below reach them,
    // and the given values come after the captions so that a case can replace "Nom". The refresh
    // comes last and shows all of it.
    if (CEChampAvecVolet* pclOnglet = pcl->pCastCEChampAvecVolet()) pclOnglet->CreeVoletsDefaut(0);
    pcl->ModifieRect({0, 0, 200, 100});
    pcl->bEcritProp(PROP_LIBELLE, u"Nom");
    for (int i = 0; i < pcl->nGetNbEnfants(); ++i)
        pcl->pGetEnfantBase(i)->bEcritProp(PROP_LIBELLE, i ? u"Oui" : u"Non");
    for (const auto& [nId, clValeur] : tabValeurs) EXPECT_TRUE(pcl->bEcritProp(nId, clValeur)) << nId;
    pcl->RafraichitContenuInitial();
    return pcl;
}

// Gives a value that differs from the present one and suits the kind of the property, so that
// reading it back proves something. A boolean is reversed and a number goes up by one, 3 to 4 for
// instance; 65535 becomes 65, as one more would no longer fit in 16 bits.
CAny clAutreValeur(int nId, const CAny& clAvant)
{
    const std::array<int, 16> tabOctets{5, 2};
    CAny cl;
    switch (pstGetProprieteVivante(nId)->eGenre) {
    case eGENREVALEUR::BOOLEEN:
        cl.AffecteBooleen(!clAvant.nVersEntier());
        break;
    case eGENREVALEUR::ENTIER:
        cl.AffecteEntier(clAvant.nVersEntier() == 65535 ? 65 : clAvant.nVersEntier() + 1);
        break;
    case eGENREVALEUR::COULEUR:
        cl.AffecteEntier(0x102030);
        break;
    case eGENREVALEUR::REEL:
        cl.AffecteReel(0.5);
        break;
    case eGENREVALEUR::OCTETS:
        // The array has 16 numbers, or 64 bytes, the larger of the two lengths; the rest behind 5
        // and 2 is zero.
        cl.FixeBuffer(tabOctets.data(), nId == PROP_ATTOPTION9IMAGES ? 64 : 40);
        break;
    default:
        cl.AffecteChaine(u"2");
    }
    return cl;
}

// Draws the live object into a bitmap and samples it. The rectangle is local, so right and bottom
// are also width and height.
std::vector<COLORREF> tabPixels(const CEBase& cl)
{
    const HDC hdcEcran = GetDC(nullptr), hdc = CreateCompatibleDC(hdcEcran);
    const RECT rc = cl.GetRectLocal();
    // Made from the screen's context, not from the memory one: a new memory context holds a bitmap
    // of one bit per pixel, and anything compatible with it would be monochrome.
    const HBITMAP hImage = CreateCompatibleBitmap(hdcEcran, rc.right, rc.bottom);
    const HGDIOBJ hAvant = SelectObject(hdc, hImage);
    // A new bitmap has no defined content. Without the white ground two pictures could differ in
    // places the control doesn't paint.
    FillRect(hdc, &rc, static_cast<HBRUSH>(GetStockObject(WHITE_BRUSH)));
    cl.pGetObjetAssocie()->Dessine(hdc, rc);
    std::vector<COLORREF> tab;
    // Takes one pixel in three, row after row. At 200 by 100 that is 6667 samples out of 20000, so
    // a change has to be wider than a single dot to be sure of being seen.
    for (int i = 0; i < rc.right * rc.bottom; i += 3) tab.push_back(GetPixel(hdc, i % rc.right, i / rc.right));
    // GDI doesn't delete a bitmap that is still selected into a context, so the old one goes back
    // in first.
    SelectObject(hdc, hAvant);
    DeleteObject(hImage);
    DeleteDC(hdc);
    ReleaseDC(nullptr, hdcEcran);
    return tab;
}
} // namespace

TEST_F(Elements, EveryListedPropertyIsReadBackAndStored)
{
    // Those that follow from others, that are read only, or whose values have a form and tests of their own.
    const std::set<int> tabAPart = {26,
                                    46,
                                    284,
                                    PROP_ATTINDICE,
                                    PROP_PARCOURTAUTO,
                                    PROP_ZORDER,
                                    PROP_ATTCOMBOLISTEIMAGE,
                                    PROP_ATTBINCALENDRIERSAISIE,
                                    PROP_ATTPARAMANIMPICTOBOUTON};
    // Values a type needs before some of its properties take effect. pclGarni writes them before
    // the property under test.
    const std::map<int, CValeurs> tabPrealables = {
        {2, {{PROP_TYPESAISIE, CAny(4)}, {PROP_ATTLARGEURINTERNE, CAny(100)}}},
        {14,
         {{PROP_ATTAVECSAISIE, CAny(1)},
          {PROP_ATTLARGDEROULEPERSO, CAny(1)},
          {PROP_ATTLARGEURINTERNE, CAny(100)},
          {PROP_ATTSOURCEREMPLISSAGE, CAny(1)}}}};
    clRacine().AjouteAgencement(1, false);
    for (const int nType : {2, 3, 4, 5, 6, 8, 14, 16, 50, 51, 55, 57, 132, 133}) {
        const CValeurs tabAvant = tabPrealables.contains(nType) ? tabPrealables.at(nType) : CValeurs();
        // Used just for its two lists of properties; the values are tried on elements of their
        // own.
        const auto pclModele = pclGarni(nType, clRacine());
        for (const auto tabIds : {pclModele->pGetListePropHote(), pclModele->pGetListePropType()})
            for (const int nId : tabIds) {
                // Without a name it is a value of the running control, such as its caret.
                if (tabAPart.contains(nId) || (nId < 10000 && !pGetProprieteConnue(nId))) continue;
                SCOPED_TRACE(testing::Message() << "type " << nType << ", property " << nId);
                // A new element for each property, so that a value written earlier can't influence
                // the next check.
                const auto pcl = pclGarni(nType, clRacine(), tabAvant);
                const CAny clValeur = clAutreValeur(nId, pcl->LitPropValeur(nId));
                ASSERT_TRUE(pcl->bEcritProp(nId, clValeur));
                EXPECT_TRUE(pcl->LitPropValeur(nId).bEgal(clValeur)) << "read back";

                const auto pclLu = pclElementDe(nType, clRacine(), clVivantComme(*pcl).pclGet());
                // The live object and the buffer of the element are carried over together, since a
                // property may be kept in either. The ASSERT ends the whole test and not just this
                // property; the trace names type and number.
                ASSERT_TRUE(bLit(*pclLu, tabTampon(*pcl)));
                EXPECT_TRUE(pclLu->LitPropValeur(nId).bEgal(clValeur)) << "stored";
            }
    }
}

TEST_F(Elements, PropertiesWithALookShow)
{
    const std::string sFichier = std::filesystem::temp_directory_path() / "champs_looks.png";
    const auto clImage = CTReference<IImagePeinture>::Adopte(
        CTReference<IServicePeinture>::Adopte(pGetServicePeintureVivant())->pclCreeImage());
    std::vector<DWORD> tabPoints(40 * 20);
    // Makes each pixel different, so that shifting, stretching or cutting the picture shows. Red
    // grows with the column and green with the row: point 41, column 1 and row 1, gives
    // 0xFF060C80. The largest factors, 39 * 6 = 234 and 19 * 12 = 228, still fit in a byte.
    for (std::size_t i = 0; i < tabPoints.size(); ++i)
        tabPoints[i] = 0xFF000080 | (i % 40 * 6) << 16 | (i / 40 * 12) << 8;
    ASSERT_TRUE(clImage->ChargePixels(tabPoints.data(), {40, 20}) &&
                clImage->bSauve(sXYStringDepuisUTF8(sFichier.c_str()), FORMATIMAGE_PNG));
    const CAny clFichier = clTexte(sXYStringDepuisUTF8(sFichier.c_str())), OUI(1), DEUX(2), GRISE(4), ROUGE(0xFF);
    const CAny clMot(u"abc"), clRTF(u"{\\rtf1 a{\\b b}}");

    // The last value is the one that must change the picture.
    const std::pair<int, CValeurs> tabCas[] = {
        {2, {{PROP_VALEURINITIALE, clMot}}},
        {2, {{153, clMot}}},
        {2, {{PROP_VALEURINITIALE, clMot}, {PROP_MOTDEPASSE, OUI}}},
        {2, {{PROP_VALEURINITIALE, clMot}, {PROP_CADRAGEH, DEUX}}},
        {2, {{PROP_VALEURINITIALE, clRTF}, {PROP_RICHEDIT, OUI}}},
        {2, {{PROP_VALEURINITIALE, CAny(u"<b>a</b>")}, {PROP_FORMATHTML, OUI}}},
        {2, {{PROP_VALEURINITIALE, clMot}, {PROP_JETONACTIF, OUI}}},
        {2, {{PROP_MULTILIGNE, OUI}, {PROP_ATTMODEASCVERT, OUI}}},
        {2, {{PROP_TYPESAISIE, DEUX}, {168, OUI}}},
        {2, {{PROP_TYPESAISIE, OUI}, {219, OUI}}},
        {2, {{315, OUI}}},
        {2, {{PROP_ATTIMAGESTYLECADRE1, clFichier}}},
        {2, {{PROP_ETATINITIAL, GRISE}}},
        {2, {{PROP_TYPESAISIE, OUI}, {PROP_VALEURINITIALE, CAny(0)}, {PROP_ATTMISEABLANC, OUI}}},
        {2, {{PROP_VALEURINITIALE, CAny(u"a;b")}, {PROP_JETONACTIF, OUI}, {PROP_JETONLISTESEPARATEUR, CAny(u";")}}},
        {2,
         {{PROP_JETONACTIF, OUI},
          {PROP_MULTILIGNE, OUI},
          {PROP_VALEURINITIALE, CAny(u"un jeton qui prend toute la largeur")},
          {PROP_VALEURINITIALE, CAny(u"un jeton qui prend toute la largeur\nb")}}},
        {2, {{PROP_MULTILIGNE, OUI}, {PROP_RICHEDIT, OUI}, {PROP_ATTBARREOUTILSRTF, DEUX}}},
        {2, {{PROP_MULTILIGNE, OUI}, {PROP_FORMATHTML, OUI}, {PROP_ATTBARREOUTILSRTF, DEUX}}},
        {3, {{PROP_LIBELLE, CAny(u"")}, {PROP_TEXTECONSEIL, clMot}}},
        {3, {{PROP_COULEUR, ROUGE}}},
        {3, {{PROP_CADRAGEV, DEUX}}},
        {3, {{PROP_LIBELLE, clRTF}, {PROP_RICHEDIT, OUI}}},
        {3, {{PROP_ATTIMAGESTYLECADRE, clFichier}}},
        {3, {{PROP_OPACITE, CAny(40)}}},
        {4, {{PROP_IMAGE, clFichier}}},
        {4, {{PROP_ATTMODEBOUTONFLECHE, OUI}}},
        {4, {{PROP_ATTMODEBOUTONFLECHE, OUI}, {PROP_ATTMODEBOUTONFLECHE, DEUX}}},
        {4, {{PROP_IMAGEFOND, clFichier}, {PROP_IMAGEFOND_ETAT, DEUX}}},
        {4, {{PROP_IMAGEFOND, clFichier}, {PROP_ATTMODEETIREMENTIMAGE, CAny(3)}}},
        {4, {{PROP_IMAGEFOND, clFichier}, {PROP_ATTMODEETIREMENTIMAGE, DEUX}}},
        {4, {{PROP_IMAGEFOND, clFichier}, {PROP_ATTLARGEURHALO, CAny(5)}}},
        {5, {{PROP_CADRAGEH, DEUX}}},
        {5, {{PROP_TROISETAT, OUI}}},
        {5, {{PROP_IMAGE, clFichier}}},
        {6, {{PROP_VALEURINITIALE, DEUX}}},
        {6, {{PROP_ATTNBCOLONNE, DEUX}}},
        {6, {{PROP_ATTLOOKVISTA, OUI}}},
        {8, {{PROP_ATTAFFICHEMIRE_ED, CAny(0)}}},
        {8, {{PROP_VALEURINITIALE, clFichier}, {PROP_ATTMODE9IMAGES, OUI}}},
        {8, {{PROP_VALEURINITIALE, clFichier}, {PROP_LARGEURINITIALE, CAny(300)}, {PROP_CADRAGEH, DEUX}}},
        {14, {{PROP_CONTENUINITIAL, CAny(u"zèbre\r\nâne")}, {PROP_TRIEE, OUI}}},
        {14, {{PROP_TEXTECONSEIL, clMot}}},
        {7, {{PROP_CONTENUINITIAL, CAny(u"zèbre\r\nâne")}, {PROP_TRIEE, OUI}}},
        {7, {{PROP_CONTENUINITIAL, CAny(u"a 10\r\na 9")}, {PROP_TRIEE, OUI}, {PROP_OPTIONTRI, CAny(0)}}},
        {99, {{PROP_FINETENDUEVISIBLE, CAny(100)}}},
        {99, {{PROP_ATTMASQUETITREHEURE, CAny(u"MM:SS")}}},
        {110, {{PROP_ATTAVECNUMEROSEMAINE, OUI}, {PROP_ATTMASQUENUMEROSEMAINE, CAny(u"n 99")}}},
        {14, {{PROP_ATTIMAGESTYLECADRE2, clFichier}}},
        {16, {{PROP_ATTPOSVOLET, DEUX}}},
        {16, {{PROP_ATTMODEBOUTONONGLET, OUI}}},
        {16, {{PROP_ATTIMAGESTYLECADRE2, clFichier}}},
        {16, {{PROP_ONGLETDYNAMIQUE, OUI}}},
        {132, {{PROP_VALEURINITIALE, OUI}}},
        {18, {{PROP_VALEURINITIALE, CAny(90)}}},
        {26, {{PROP_COULEUR, ROUGE}}},
        {72, {{PROP_VALEURINITIALE, CAny(90)}}},
        {80, {{PROP_ATTAVECHEURE, OUI}, {PROP_ATTHEUREMINVISIBLE, CAny(u"080000000")}}},
        {80, {{PROP_ATTMODEAFFPLANNING, OUI}, {PROP_ATTAVECHEURE, OUI}}},
        {85, {{PROP_VALEURINITIALE, CAny(u"2.5")}, {PROP_ATTGRANULARITERATING, DEUX}}},
        {132, {{10606, OUI}, {10609, OUI}}},
        {TYPE_ARBRE,
         {{PROP_ATTAVECCOCHE, OUI}, {PROP_ATTIMAGECOLINTERRUPTEUR, clMot}, {PROP_ATTIMAGECOLINTERRUPTEUR, clFichier}}},
    };
    clRacine().AjouteAgencement(1, false);
    // Draws two fresh controls, one with all values but the last and one with all of them. Where
    // the last property also comes just before it, the comparison is between two of its values and
    // not between it and the default. Each row needs at least one value, or end() - 1 would be out
    // of range.
    for (const auto& [nType, tabValeurs] : tabCas)
        EXPECT_TRUE(tabPixels(*pclGarni(nType, clRacine(), {tabValeurs.begin(), tabValeurs.end() - 1})) !=
                    tabPixels(*pclGarni(nType, clRacine(), tabValeurs)))
            << "type " << nType << ", property " << tabValeurs.back().first;
}

TEST_F(Elements, RichCaptionsAreMeasuredByWhatTheyShow)
{
    const std::pair<const char16_t*, const char16_t*> tabCas[] = {
        {uR"({\rtf1{\fonttbl{\f0 Arial;}}{\colortbl;\red255\green0\blue0;}\cf1 Caf\'e9 {\b <1>}\par 5 \u8364?})",
         u"Café <1>\n5 €"},
        {uR"({\rtf1}}}a\{{\*\x y}\)", u"a{"}};
    for (const auto& [pszRTF, pszTexte] : tabCas) {
        const auto pcl = pclGarni(3, clRacine(), {{PROP_RICHEDIT, CAny(1)}, {PROP_LIBELLE, CAny(pszRTF)}});
        EXPECT_EQ(pcl->sLitProp(PROP_TEXTEAFFICHE), pszTexte);
        stLIBELLEDESSIN stLibelle;
        EXPECT_TRUE(pcl->bGetInfoLibelleSousPoint(stLibelle, nullptr) && stLibelle.bRTF) << "not edited in place";
    }
}

TEST_F(Elements, OptionalEventsFollowTheSettings)
{
    CServiceCode clService;
    const auto clCode = clCreeCompte<CCodeObjet>(clService, 2, u"FEN");
    const struct
    {
        int nType, nPropriete, nValeur, nEvenement;
    } tabCas[] = {{4, PROP_ATTMODEBOUTONFLECHE, 2, 161}, {2, PROP_ATTBOUTONCLAVIERMOBILE, 3, 169},
                  {2, PROP_JETONACTIF, 1, 277},          {8, PROP_ATTCLICABLE, 1, 18},
                  {14, PROP_ATTAVECSAISIE, 1, 17},       {14, PROP_ATTSOURCEREMPLISSAGE, 1, 35},
                  {7, PROP_ATTSOURCEREMPLISSAGE, 1, 35}, {19, PROP_ATTAVECSAISIE, 1, 19},
                  {39, PROP_ATTMODEBTNVIDEO, 2, 163},    {97, PROP_ATTMODEBALAYAGELIGNE, 2, 222},
                  {99, PROP_REGLETTEVISIBLE, 1, 176},    {74, PROP_ATTAVECSELECTION, 1, 129}};
    for (const auto& st : tabCas) {
        // The code editor must list the event exactly once for the type. Otherwise it would be
        // offered here with no entry to show it, or with two.
        EXPECT_EQ(std::ranges::count(tabGetEvenementsType(st.nType), st.nEvenement), 1)
            << "the code editor doesn't know event " << st.nEvenement << " of type " << st.nType;
        const auto pcl = pclGarni(st.nType, clRacine());
        pcl->FixeNom(u"X");
        const CXYString sNom = pcl->NomComplet();
        // The code has to know the control before MajEtatCommandes can offer events for it.
        clCode->DeclareNoeud(sNom, 1, nullptr);
        CContexteEtatCommandes clContexte(*clCode);
        // Setting the value and then 0 on the same control checks both ways: the event appears and
        // is withdrawn again.
        for (const int nValeur : {st.nValeur, 0}) {
            pcl->bEcritProp(st.nPropriete, nValeur);
            pcl->MajEtatCommandes(clContexte);
            EXPECT_EQ(clCode->bEvenementOffert(sNom, st.nEvenement), nValeur != 0) << st.nEvenement;
            CXYString sCode;
            // Asks for event 277 in all rows, not for the event of the row. A code text may exist
            // only in the row for 277 and only while the setting is on; after 0 it has to be gone
            // again.
            EXPECT_EQ(clCode->bGetCode(sNom, 277, sCode), nValeur && st.nEvenement == 277) << "begins with a text";
        }
    }
}

TEST_F(Elements, ComboDeclaresWhatItUses)
{
    // Collects the declared names in one string, so that a check covers their order as well as
    // their presence.
    struct : ICollecteurDeclaration
    {
        void Declare(const CXYString&, const stDECLARATIONELEMENT& st) override { s += st.pstSousElement->sNom; }
        CXYString s;
    } clCollecteur;
    const auto pcl = pclGarni(14, clRacine(), {{PROP_ATTFENETREPOPUP, CAny(u"P")}});
    const auto sDeclare = [&](int nPropriete) {
        pcl->DeclareSousElements(clCollecteur, 0, {}, nPropriete);
        // Hands out the names and empties the string at once, so that one call doesn't show up in
        // the next.
        return std::exchange(clCollecteur.s, {});
    };
    // -1 asks for all elements in use, a property number just for those that this property names.
    // PROP_FICHIERPARCOURU gives nothing as long as the content doesn't come from records, and F
    // once the source is 1.
    EXPECT_EQ(sDeclare(-1), u"P");
    EXPECT_EQ(sDeclare(PROP_FICHIERPARCOURU), u"");
    pcl->bEcritProp(PROP_ATTSOURCEREMPLISSAGE, 1);
    pcl->bEcritProp(PROP_FICHIERPARCOURU, u"F");
    EXPECT_EQ(sDeclare(-1), u"FP");
    EXPECT_EQ(sDeclare(PROP_FICHIERPARCOURU), u"F");
    EXPECT_EQ(sDeclare(PROP_ATTFENETREPOPUP), u"P");
}

TEST_F(Elements, AListOfRecordsHasOneChosenOnlyWhereItIsInARun)
{
    for (const int nType : {7, 27}) {
        const auto pcl = pclGarni(nType, clRacine());
        pcl->RafraichitContenuInitial();
        EXPECT_EQ(pcl->nLitProp(PROP_VALEUR), 2) << "among samples";
        pcl->bEcritProp(PROP_ATTSOURCEREMPLISSAGE, 1);
        EXPECT_EQ(pcl->nLitProp(PROP_VALEUR), 0);
        pcl->bEcritProp(PROP_VALEURINITIALE, 3);
        EXPECT_EQ(pcl->nLitProp(PROP_VALEUR), 3);
    }
}

TEST_F(Elements, ButtonTellsTheStatesThatDiffer)
{
    const auto pclElement = pclGarni(4, clRacine());
    auto& cl = *pclElement->pCastCEChampBouton();
    POINT pt;
    EXPECT_FALSE(cl.bGetPositionMaxLettreAppel(pt)) << "all states look alike";
    // The text style is shared with the live button, so setting the font on it changes what cl
    // measures.
    const auto clSurvol = CTReference<ITexteStyle>::Adopte(cl.pGetObjetChamp()->pGetTexte(34));
    LOGFONTW stPolice;
    clSurvol->GetPolice(stPolice);
    // Doubling works for either sign: a negative lfHeight gives the height of the characters, a
    // positive one that of the cell.
    stPolice.lfHeight *= 2;
    clSurvol->FixePolice(stPolice);
    std::vector<stPOSITIONLETTRE> tab;
    cl.bListePositionsLettreAppel(tab);
    // States with the same position are listed once. Now that one differs there are two entries,
    // and the larger font moves the letter further to the right in the second.
    ASSERT_EQ(tab.size(), 2u);
    EXPECT_EQ(tab[1].nEtat, 1);
    EXPECT_GT(tab[1].pt.x, tab[0].pt.x);
    stEtatElement stEtat;
    cl.RemplitEtatElement(stEtat);
    EXPECT_TRUE(stEtat.bLibellesParEtat && stEtat.nLargeur == 200);

    constexpr stPARTIESTYLE FLECHE[] = {{u"CStyleElementBoutonSeparateurFleche", 2, true}};
    const CTReference<CStyleElement> clFleche(pCreePartieStyle(cl, FLECHE, 0));
    ASSERT_TRUE(clFleche);
    // Written into the live button after the style part was made, so LitEtatSource has to fetch
    // the 51 from there; it can't have been taken over at creation.
    cl.pGetObjetChamp()->EcritAttribut(3, 139, 0, CAny(51));
    clFleche->LitEtatSource(*cl.pGetObjetChamp(), false);
    EXPECT_EQ(clFleche->nGetEtatCourant(), 51);
}

TEST_F(Elements, HostKnowsTheNamedPlanes)
{
    // Notes each call with its sign and then passes it to the base class, so the normal
    // bookkeeping goes on while the order of the calls can be checked.
    struct : CNotificationsHote
    {
        void DeclareNom(const CXYString& sNom, int n) override
        {
            s += u"+", s += sNom, CNotificationsHote::DeclareNom(sNom, n);
        }
        void RetireNom(const CXYString& sNom) override { s += u"-", s += sNom, CNotificationsHote::RetireNom(sNom); }
        CXYString s;
    } clHote;
    clRacine().FixeNomPlan(1, u"A");
    clRacine().FixeNomPlan(3, u"C");
    // Without a service nothing may happen, and nothing may be remembered as done either: the next
    // call still has to declare both names.
    SynchronisePlansHote(clRacine()); // without the service
    // The global points to a local object and has to be cleared before that one ends.
    g_pclComposante17 = &clHote;
    SynchronisePlansHote(clRacine());
    clRacine().FixeNomPlan(3, u"D");
    SynchronisePlansHote(clRacine());
    g_pclComposante17 = nullptr;
    // Renaming plane 3 declares the new name first and then removes the old one. FEN.A, which
    // didn't change, isn't declared a second time.
    EXPECT_EQ(clHote.s, u"+FEN.A+FEN.C+FEN.D-FEN.C");

    CListePlansNommes clPlans = RemplitListePlansFenetre(clRacine());
    EXPECT_EQ(clPlans.sGetTexte(), u"1 => A\r\n3 => D");
    // Plane 2 has no name. Removing it is an error that throws and isn't passed over in silence.
    EXPECT_THROW(clPlans.Retire(2), std::invalid_argument);
}
