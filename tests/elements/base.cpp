/*
 * Checks elements against the live objects behind them: flags and identities, the place where a
 * property is kept, the order of children, buffers, inheritance from a template, group entries and
 * block files. The tests build small trees under the window clRacine with Ajoute, change them, and
 * compare what the element says with what its live object, buffer or store holds. tabTampon and
 * bLit form the round trip shared by the buffer tests: write one element, read the bytes into
 * another, write again and compare. Tests with damaged or missing data expect false or -1 back, in
 * some cases with the CXError filled as well.
 */
#include "base_vivants.h"

#include "binding/model/business_control_link.h"
#include "elements/base/element_binary_data.h"
#include "elements/containers/panels/layout_cell.h"
#include "objects/project/storage_point.h"
#include "platform/live/interface/property_ids.h"
#include "templates/model/template_inheritance.h"

namespace {
// Copies the bytes from the start of the buffer up to its current size. The copy is needed because
// tabTampon returns the result while its own buffer goes out of scope.
std::vector<BYTE> tabOctets(CKXBuffer& cl) { return {cl.pGetDonnees(), cl.pGetDonnees() + cl.nGetTailleActuelle()}; }

std::vector<BYTE> tabTampon(CEBase& clElement, DWORD dwOptions)
{
    OnStack<CKXBufferMark> cl;
    // EXPECT and not ASSERT: the ASSERT macros of GoogleTest return without a value, so they don't
    // compile in a function that returns a vector.
    EXPECT_TRUE(clElement.bToBuffer(cl, dwOptions));
    return tabOctets(cl);
}

// The options have to suit the way the bytes were written. Buffers with children and languages are
// read with 0 here, while the one written with TAMPON_SANSIDENTIFIANT gets that option on reading
// too.
bool bLit(CEBase& clElement, const std::vector<BYTE>& tab, CXError& clErreur, DWORD dwOptions = 0)
{
    OnStack<CKXBufferMarkOwnerMemory> cl(tab.data(), static_cast<DWORD>(tab.size()));
    return clElement.bLitTampon(cl, dwOptions, clErreur);
}
} // namespace

// ---- Identity, flags, types -----------------------------------------------------------------------------------------

TEST_F(Elements, FlagsAndTypeCodes)
{
    CBoutonEssai& cl = Ajoute(clRacine(), u"BTN", {0, 0, 10, 10});
    // The first argument is the bits to set, the second the bits to clear, and the result is the
    // new value. A new button starts at 1, so setting 0x100 gives 0x101 and clearing it gives 1
    // again.
    EXPECT_EQ(cl.nModifieDrapeaux(0x100, 0), 0x101u);
    EXPECT_EQ(cl.nModifieDrapeaux(0, 0x100), 1u);
    // Written directly into the record so that both the top byte and a low bit are in use.
    // nFixeDrapeaux(5) then replaces 0x000010 but keeps 0xAB, and bDrapeauxEgalCinq still says
    // yes, so its comparison leaves the top byte out.
    cl.clGetInfo().dwDrapeaux = 0xAB000010;
    EXPECT_EQ(cl.nFixeDrapeaux(5), 0xAB000005) << "the top byte stays";
    EXPECT_TRUE(cl.bDrapeauxEgalCinq());

    EXPECT_EQ(cl.nCodeTypeCorrespondant(false), 0);
    EXPECT_EQ(cl.nCodeTypeCorrespondant(true), 1);
    // Until a code has been set, the argument decides what comes back: 0 for false, 1 for true.
    // Once 77 is set, it wins over that fallback.
    cl.FixeCodeType(77);
    EXPECT_EQ(cl.nCodeTypeCorrespondant(true), 77);
    EXPECT_EQ(CEBaseCommun::nCodeTypePourType(1), 0);

    // An element has two identities, one of its own and one in the live object, renewed by
    // separate calls. Both calls are made on the window and checked on the button, so true has to
    // carry them down to the children.
    const std::uint64_t qw = cl.qwGetIdentifiantUnique(), qwVivant = cl.nGetIdentifiantObjet();
    clRacine().RenouvelleIdentite(true);
    clRacine().MajIdentifiant(true);
    EXPECT_NE(cl.qwGetIdentifiantUnique(), qw);
    EXPECT_NE(cl.nGetIdentifiantObjet(), qwVivant);

    // The result tells whether the property was in the list already, not whether the call worked:
    // false for the first 5, true for the second. Taking the last entry out leaves the list
    // without 5, so the second call can't have added a duplicate.
    EXPECT_FALSE(cl.bAjoutePropModifiee(5));
    EXPECT_TRUE(cl.bAjoutePropModifiee(5));
    cl.RetireDernierePropModifiee();
    EXPECT_FALSE(cl.bPropModifiee(5));
    // In this mode the list no longer matters: 6 was not added and still counts as modified.
    cl.FixeModeProprietesModifiees(CEBaseCommun::MODIFIEES_TOUTES);
    EXPECT_TRUE(cl.bPropModifiee(6));

    // The digits of the mask choose the bytes of storage: 99 fits in one, 999 needs two, 999 999
    // needs four, and ten nines exceed 32 bits and need eight. The space doesn't count as a digit.
    // With the decimal separator passed as second argument the sizes are 4 or 8, and an empty mask
    // gets the widest size, 8.
    const std::pair<const char16_t*, int> tabMasques[] = {
        {u"", 8}, {u"999", 2}, {u"999 999", 4}, {u"9999999999", 8}, {u"99,9", 4}, {u"99", 1}, {u"99999999,99", 8}};
    for (const auto& [pszMasque, nTaille] : tabMasques)
        EXPECT_EQ(CEBaseCommun::nTailleEntierMasque(pszMasque, u','), nTaille)
            << sUTF8DepuisXYString(pszMasque).sGetChaine();
}

TEST_F(Elements, NewControlHasDefaultsAndReadOneDoesnt)
{
    // Without a live object the element makes its own and writes defaults into it. The count works
    // because Construit runs in the constructor body of CBoutonEssai, where its override of
    // bEcritPropBase is already in force.
    CBoutonEssai clNeuf(nullptr);
    EXPECT_EQ(clNeuf.m_nEcritures, 2) << "the caption is emptied, the TAB key reaches it";
    EXPECT_EQ(clNeuf.nLitProp(PROP_ATTTABSTOP), 1);
    EXPECT_EQ(clNeuf.GetTailleDefaut(), (SIZE{80, 24}));
    EXPECT_TRUE(clNeuf.bProprieteExiste(5));
    EXPECT_TRUE(clNeuf.bProprieteExiste(10001));
    EXPECT_FALSE(clNeuf.bProprieteExiste(10002));

    // pDonneObjet hands over a reference that the test must give back itself. The inner block
    // destroys the element first, so the Release after it has to be the last one and return 0.
    IObjetVivant* pclVivant = CPasserelle::clGet().pDonneObjet(4);
    {
        CBoutonEssai clLu(nullptr, pclVivant);
        EXPECT_EQ(clLu.pGetChampVivant(), pclVivant);
        // An existing live object already has its values. Writing the defaults here would
        // overwrite what was read from a file.
        EXPECT_EQ(clLu.m_nEcritures, 0);
    }
    EXPECT_EQ(pclVivant->Release(), 0) << "the element gave its own reference back";
}

// ---- Properties -----------------------------------------------------------------------------------------------------

TEST_F(Elements, PropertiesGoWhereTheyAreKept)
{
    CBoutonEssai& cl = Ajoute(clRacine(), u"BTN", {10, 20, 90, 44});
    bool bTrouve;
    EXPECT_TRUE(cl.bEcritProp(10033, 65)); // a setting
    EXPECT_EQ(cl.nLitProp(10033, &bTrouve), 65);
    EXPECT_TRUE(bTrouve);
    EXPECT_TRUE(cl.bEcritProp(10051, 3)); // in the element itself
    EXPECT_EQ(cl.clGetInfo().nCodeType, 3);

    // A refused property shows in both directions: writing returns false, reading gives an empty
    // text and clears bTrouve. 351 is a real property, but a button is no layout;
    // LayoutCellIsAPartOfItsLayout writes it with effect.
    for (const int nId : {351 /* of layouts */, 9999, 10002, 10616}) {
        EXPECT_FALSE(cl.bEcritProp(nId, 1)) << nId;
        EXPECT_EQ(cl.sLitProp(nId, &bTrouve), u"") << nId;
        EXPECT_FALSE(bTrouve) << nId;
    }

    // A type's own settings; another type's are refused.
    EXPECT_TRUE(cl.bEcritProp(PROP_ATTTYPEBOUTON, 2));
    EXPECT_EQ(cl.nLitProp(PROP_ATTTYPEBOUTON), 2);
    EXPECT_TRUE(clRacine().bEcritProp(PROP_ATTBARREDETITRE, 0));
    EXPECT_FALSE(clRacine().bEcritProp(PROP_ATTTYPEBOUTON, 2));

    // The running state follows its initial twin; raw writes cause nothing.
    EXPECT_TRUE(cl.bEcritPropBase(74, CAny(0)));
    EXPECT_EQ(cl.nLitProp(73), 1);
    EXPECT_TRUE(cl.bEcritProp(74, 0));
    EXPECT_EQ(cl.nLitProp(73), 0);

    // The copy takes over the caption and the setting 10033 but keeps its own name. Two children
    // of one window would otherwise both be called BTN.
    CBoutonEssai& clCopie = Ajoute(clRacine(), u"BTN2", {0, 0, 10, 10});
    cl.bEcritProp(5, u"Valider");
    clCopie.CopieProprietesDe(cl);
    EXPECT_EQ(clCopie.sLitProp(5), u"Valider");
    EXPECT_EQ(clCopie.nLitProp(10033), 65);
    EXPECT_EQ(clCopie.sGetNom(), u"BTN2");
}

TEST_F(Elements, AnchoredControlsFollowTheirContainer)
{
    CCadreEssai& clCadre = Ajoute<CCadreEssai>(clRacine(), u"CADRE", {0, 0, 100, 100});
    CBoutonEssai& cl = Ajoute(clCadre, u"BTN", {10, 10, 50, 30});
    // The shares in 92, 93 and 95 are in thousandths: 1000 is the whole change, 500 is half of it.
    clCadre.bEcritProp(47, 8); // grows to the right, whole
    clCadre.bEcritProp(93, 1000);
    cl.bEcritProp(47, 4 | 2); // goes right by half, grows down
    cl.bEcritProp(92, 500);
    cl.bEcritProp(95, 1000);
    // The frame grows by 40 to the right; it has no bit for its height, so the 10 is dropped. The
    // button follows the real growth of the frame: half of 40 moves it from 10..50 to 30..70, and
    // its height stays although it may grow down, since the frame became no taller.
    clCadre.AppliqueAncrage(40, 10);
    EXPECT_EQ(clCadre.GetRect(), (RECT{0, 0, 140, 100}));
    EXPECT_EQ(cl.GetRect(), (RECT{30, 10, 70, 30}));
}

TEST_F(Elements, BatchOfChangesEndsOnce)
{
    CBoutonEssai& cl = Ajoute(clRacine(), u"BTN", {0, 0, 10, 10});
    {
        // Guards on one element nest, and a guard on null is allowed. Ending the inner one does
        // nothing yet; the outer one triggers ReappliqueStyle, which m_nLots counts. The check
        // after the block shows that the destructors don't end the batch again.
        CGardeElement clGarde(&cl), clDedans(&cl), clSans(nullptr);
        clDedans.Termine();
        EXPECT_EQ(cl.m_nLots, 0);
        clGarde.Termine();
        EXPECT_EQ(cl.m_nLots, 1);
    }
    EXPECT_EQ(cl.m_nLots, 1);
}

// ---- Children -------------------------------------------------------------------------------------------------------

TEST_F(Elements, ChildrenKeepTheirOrderInTheLiveList)
{
    CCadreEssai& cl = Ajoute<CCadreEssai>(clRacine(), u"CADRE", {0, 0, 100, 100});
    CBoutonEssai& clA = Ajoute(cl, u"A", {0, 0, 10, 10});
    Ajoute(cl, u"B", {0, 0, 10, 10});
    auto* pclC = new CBoutonEssai(&cl);
    // Index 0 puts C in front, which gives C, A, B. Ajoute passes -1, which appends.
    cl.AjouteEnfant(pclC, 0);
    // Compares the two lists by count and then by pointer, position by position. The count comes
    // first so that the loop doesn't ask the live list for an index it lacks.
    const auto bDansLOrdre = [&] {
        const IObjetVivant& clVivant = *cl.pGetChampVivant();
        bool bOk = clVivant.nNb(eListeVivante::CHAMPS) == cl.nGetNbEnfants();
        for (int i = 0; bOk && i < cl.nGetNbEnfants(); ++i)
            bOk = clVivant.pGet(eListeVivante::CHAMPS, i) == cl.pGetFils(i)->pGetObjetAssocie();
        return bOk;
    };
    EXPECT_TRUE(bDansLOrdre());

    // Moving returns the former index, here 0, and the order becomes A, B, C. Property 77 counts
    // from one, so index 2 reads as 3.
    EXPECT_EQ(cl.DeplaceEnfant(pclC, 2), 0);
    EXPECT_EQ(cl.pGetEnfant(2), pclC);
    EXPECT_EQ(pclC->nLitProp(77), 3);
    // Taking out also returns the former index, and -1 for an element that is no longer in the
    // list. clA is used afterwards, so RetireEnfant must not delete it.
    EXPECT_EQ(cl.RetireEnfant(&clA), 0);
    EXPECT_EQ(cl.RetireEnfant(&clA), -1);
    EXPECT_TRUE(bDansLOrdre());
    EXPECT_EQ(clA.pGetParent(), &cl) << "an element that was taken out can come back";
    // An index past the end is brought back to the end: with B and C left, 7 becomes 2.
    cl.AjouteEnfant(&clA, 7);
    EXPECT_EQ(clA.nIndiceDansParent(), 2);
    int nPremier, nDernier;
    cl.GetBornesFils(&nPremier, &nDernier);
    EXPECT_EQ(nDernier, 2);
}

namespace {
// A layout whose children go to the live list CELLULES. Construit is called in this class so that
// the overrides of the type and of the list are already in force.
class CLayoutEssai : public CTElementConteneur<CEChamp>
{
public:
    explicit CLayoutEssai(CElementSelection* pclParent) : CTElementConteneur<CEChamp>(pclParent, nullptr)
    {
        Construit();
    }
    int nGetTypeElement() const override { return 126; }
    eListeVivante eGetListeEnfants() const override { return eListeVivante::CELLULES; }
};
} // namespace

TEST_F(Elements, LayoutCellIsAPartOfItsLayout)
{
    CLayoutEssai& clLayout = Ajoute<CLayoutEssai>(clRacine(), u"LAY", {0, 0, 100, 100});
    // The cell is built around a live object that exists beforehand, so the test can check that
    // this same object, and no copy of it, ends up in the list of the layout.
    const auto clVivant = CTReference<IObjetVivant>::Adopte(CPasserelle::clGet().pDonneObjet(127));
    auto* pclCellule = new CECelluleLayout(&clLayout, clVivant.pclGet());
    clLayout.AjouteEnfant(pclCellule, -1);
    CBoutonEssai& clBouton = Ajoute(*pclCellule, u"BTN", {10, 10, 20, 20});
    EXPECT_EQ(clLayout.pGetChampVivant()->pGet(eListeVivante::CELLULES, 0), clVivant.pclGet());
    // The cell is left out of the path of the button, and a state set on the layout is seen when
    // the cell is asked for it. Code that walks up the parents has to allow for this inner level.
    EXPECT_EQ(clBouton.NomCheminComplet(), u"FEN.LAY.BTN");
    EXPECT_TRUE(pclCellule->bEstInterne());
    clLayout.bModifieEtat(ETAT_ACTIF, true);
    EXPECT_TRUE(pclCellule->bEtatActif(ETAT_ACTIF));

    // The four pairs of alignment and disposition must give four different tracker states. 351 is
    // written through the element, 10570 directly into the live object, and the cell has to look
    // both up in its layout when asked.
    const struct
    {
        int nAlignement, nDisposition;
        DWORD dwEtat;
    } tabCas[] = {{0, 0, 0x420201}, {0, 1, 0x440401}, {1, 0, 0x480801}, {1, 1, 0x410101}};
    for (const auto& stCas : tabCas) {
        clLayout.bEcritProp(351, stCas.nDisposition);
        clLayout.pGetChampVivant()->FixeReglage(10570, stCas.nAlignement);
        EXPECT_EQ(pclCellule->dwGetEtatTracker(), stCas.dwEtat) << stCas.dwEtat;
    }
}

// ---- Buffers --------------------------------------------------------------------------------------------------------

TEST_F(Elements, BuffersComeBackByteForByte)
{
    // The source is filled with one item of many kinds: layouts, a text of one layout, flags, an
    // external link, a style override and an inheritance record. A kind that got lost in the
    // buffer would show in one of the checks below.
    CCadreEssai& cl = Ajoute<CCadreEssai>(clRacine(), u"CADRE", {0, 0, 100, 100});
    CBoutonEssai& clBouton = Ajoute(cl, u"BTN", {0, 0, 10, 10});
    cl.AjouteAgencement(1, false);
    clBouton.AjouteAgencement(1, false);
    clBouton.AjouteAgencement(2, false);
    clBouton.bEcritPropAgencement(5, {2, clTexte(u"OK")});
    clBouton.nFixeDrapeaux(6);
    clBouton.FixeIdentifiantFichier(42);
    clBouton.bModifieEtat(ETAT_VERROUILLE, true);
    clBouton.clGetLienExterne().pCreeChampMetier().m_sIdentifiant = u"CLIENT";
    clBouton.clGetSurchargesStyle().FixeGabarit(0x1122334455667788, 9, u"GAB");
    const auto clSurcharge = clCreeCompte<CStyleSurchargeElem>();
    clSurcharge->FixeAttribut(0xFF001002, CAny(3));
    EXPECT_TRUE(clBouton.clGetSurchargesStyle().bAjouteSurcharge(*clSurcharge));
    clBouton.pGetHeritage(true, 5)->bAjouteSurchargeProp(5, 0);

    CCadreEssai& clLu = Ajoute<CCadreEssai>(clRacine(), u"LU", {0, 0, 100, 100});
    // The target has a child of the same name beforehand. clBoutonLu is still used after the read,
    // so the read has to fill this child and not replace it.
    CBoutonEssai& clBoutonLu = Ajoute(clLu, u"BTN", {0, 0, 10, 10});
    const DWORD dwTout = TAMPON_ENFANTS | TAMPON_LANGUES | TAMPON_SUIVI;
    const std::vector<BYTE> tab = tabTampon(cl, dwTout);
    CXError clErreur;
    ASSERT_TRUE(bLit(clLu, tab, clErreur)) << sUTF8DepuisXYString(clErreur.sGetDebug()).sGetChaine();
    // Writing the copy again and comparing the bytes also covers fields that have no check of
    // their own below.
    EXPECT_EQ(tabTampon(clLu, dwTout), tab);

    EXPECT_EQ(clBoutonLu.dwGetIdentifiantFichier(), 42u);
    EXPECT_TRUE(clBoutonLu.bTesteEtat(ETAT_VERROUILLE));
    EXPECT_EQ(clBoutonLu.clGetLienExterne().pGetLien()->pGetChampMetier()->m_sIdentifiant, u"CLIENT");
    EXPECT_TRUE(clBoutonLu.clGetSurchargesStyle().pChercheSurchargeStyle(0x001002)) << "without kind and state";
    EXPECT_TRUE(clBoutonLu.pGetLienModele()->bEstSurcharge(5, 1));
    CAny clValeur;
    EXPECT_TRUE(clBoutonLu.LitPropAgencement(5, 2, clValeur));
    EXPECT_TRUE(clValeur.bEgal(clTexte(u"OK")));
}

TEST_F(Elements, DamagedBuffersAreRefused)
{
    CCadreEssai& cl = Ajoute<CCadreEssai>(clRacine(), u"CADRE", {0, 0, 100, 100});
    Ajoute(cl, u"BTN", {0, 0, 10, 10}).AjouteAgencement(1, false);
    cl.AjouteAgencement(1, false);
    const std::vector<BYTE> tab = tabTampon(cl, TAMPON_ENFANTS | TAMPON_LANGUES);

    // Cuts the buffer at each length from 0 to one byte short. All of them must fail with an error
    // set, and cl has to remain usable, since the next round reads into it again.
    for (size_t n = 0; n < tab.size(); ++n) {
        CXError clErreur;
        EXPECT_FALSE(bLit(cl, {tab.begin(), tab.begin() + static_cast<std::ptrdiff_t>(n)}, clErreur)) << n;
        EXPECT_TRUE(clErreur.bErreur()) << n;
    }
    // Any single byte may be wrong: read or refused, never more than that.
    for (size_t n = 0; n < tab.size(); ++n)
        for (const int nFaux : {0xFF, 0x7F, 0x00, 0x41}) {
            std::vector<BYTE> tabFaux = tab;
            tabFaux[n] = static_cast<BYTE>(nFaux);
            CXError clErreur;
            // The result is dropped on purpose: a changed byte may still make a valid buffer, or
            // may equal the old one. What is tested is that the read returns.
            bLit(cl, tabFaux, clErreur);
        }

    std::vector<BYTE> tabLangues = tabTampon(cl, TAMPON_LANGUES | TAMPON_SANSIDENTIFIANT);
    // Adds up to 58. The ASSERT on the value 1 makes sure that the sum still points at the count;
    // if the layout of the header changes, it fails here and not in a misleading way further down.
    const size_t nPosition = 2 + 42 + 4 + 8 + 2; // of the number of languages
    ASSERT_EQ(tabLangues[nPosition], 1);
    tabLangues[nPosition] = 65;
    CXError clErreur;
    EXPECT_FALSE(bLit(cl, tabLangues, clErreur, TAMPON_SANSIDENTIFIANT));
    // nCherche gives -1 when the text isn't found. The message has to name the element by its path
    // and show the refused count.
    EXPECT_NE(CXYString(clErreur.sGetDebug()).nCherche(u"##(CEBase)-<FEN.CADRE> bFromBuffer Mutlilangue <65>##"), -1);
}

TEST_F(Elements, StoragePointAndLinkKeepTheirData)
{
    CBoutonEssai& cl = Ajoute(clRacine(), u"BTN", {0, 0, 10, 10});
    // With false the point is only looked up and may be null; with true it is made when needed.
    // Later lookups return the same object.
    EXPECT_FALSE(cl.pGetPointStockage(false));
    const CTReference<CPointStockage> clPoint = cl.pGetPointStockage(true);
    EXPECT_EQ(cl.pGetPointStockage(false), clPoint);
    clPoint->AjouteEntree({2, 1, CSimpleBuffer("abc", 3)});
    clPoint->AjouteEntree({3, 1, {}});
    OnStack<CKXBuffer> clBuffer;
    clPoint->bEcrit(clBuffer);
    // Writing leaves the position at the end, so the buffer has to be rewound before it is read.
    clBuffer.Deplace(0);
    OnStack<CPointStockage> clLu;
    clLu.bLit(clBuffer);
    ASSERT_EQ(clLu.pGetEntrees(2).size(), 1u);
    EXPECT_EQ(clLu.pGetEntrees(2)[0]->clBloc.nGetTaille(), 3u);
    clLu.RetireEntree(clLu.pGetEntrees(2)[0]);
    EXPECT_TRUE(clLu.pGetEntrees(2).empty());

    CInfoLienExterneData_ChampMetier clLien;
    clLien.m_qwIdentifiant = 0x100000002;
    EXPECT_EQ(clLien.sGetTexte(), u"CM ID= Version=0 Qw=0000000100000002 Time=0000000000000000");
    OnStack<CKXBuffer> clVide;
    CInfoLienExterne().bEcrit(clVide);
    EXPECT_EQ(clVide.nGetTailleActuelle(), 16u);
    // Seven values make 28 bytes. With 4 left over, the reader has passed over the first six and
    // stopped before the final 5, so data behind an unknown link can still be read.
    OnStack<CKXBuffer> clInconnu; // a kind of link that isn't known, and what follows it
    for (const DWORD dw : {1u, 20u, 7u, 8u, 0xAAAAAAAAu, 0u, 5u}) clInconnu.EcritEntier(dw);
    clInconnu.Deplace(0);
    CInfoLienExterne clHolder;
    clHolder.bLit(clInconnu);
    EXPECT_EQ(clHolder.nGetTypeLien(), 0);
    EXPECT_EQ(clInconnu.nGetReste(), 4u);
}

// ---- Inheritance ----------------------------------------------------------------------------------------------------

TEST_F(Elements, WindowKeepsWhatItChangedAgainstTheTemplate)
{
    CCadreEssai& clCadre = Ajoute<CCadreEssai>(clRacine(), u"CADRE", {100, 100, 200, 200});
    CBoutonEssai& cl = Ajoute(clCadre, u"BTN", {110, 110, 150, 130});
    // Asking with true makes the record and sets ETAT_LIE_MODELE on the element. Its name is the
    // path below the window, without FEN.
    CHeritage& clHeritage = *cl.pGetHeritage(true);
    EXPECT_TRUE(cl.bTesteEtat(ETAT_LIE_MODELE));
    EXPECT_EQ(clHeritage.sGetNom(), u"CADRE.BTN");
    EXPECT_FALSE(clHeritage.nDetecteSurchargesTaillePos());

    // The button moves 5 to the right at the same size, so a single override is found, not one for
    // each edge. The first call also records it, which is why the second finds nothing new.
    cl.ModifieRect({115, 110, 155, 130});
    std::vector<CHeritageElem*> tabNouveaux;
    EXPECT_TRUE(clHeritage.nDetecteSurchargesTaillePos(&tabNouveaux));
    ASSERT_EQ(tabNouveaux.size(), 1u);
    EXPECT_EQ(tabNouveaux[0]->nGetCle(), (1ull << 32) + 30);
    EXPECT_FALSE(clHeritage.nDetecteSurchargesTaillePos()) << "known already";

    cl.bEcritProp(5, u"Le mien");
    EXPECT_TRUE(clHeritage.bAjouteSurchargeProp(5, 0));
    EXPECT_FALSE(clHeritage.bAjouteSurchargeProp(0, 0)) << "names aren't inherited";
    // Plays the part of a template that writes its own caption over the window's.
    // AppliqueSurcharges brings the recorded caption back, and the rectangle is again the one from
    // before the move.
    cl.bEcritProp(5, u"Du gabarit");
    clHeritage.AppliqueSurcharges(cl);
    EXPECT_EQ(cl.sLitProp(5), u"Le mien");
    EXPECT_EQ(cl.GetRect(), (RECT{110, 110, 150, 130}));
    EXPECT_TRUE(clHeritage.bSupprimeSurcharge(5));
    EXPECT_FALSE(clHeritage.bEstSurcharge(5, AGENCEMENT_TOUS));

    cl.LibereLienModele();
    EXPECT_FALSE(cl.bTesteEtat(ETAT_LIE_MODELE));
}

// ---- Groups of entries ----------------------------------------------------------------------------------------------

TEST_F(Elements, ElementsTravelInGroups)
{
    CBoutonEssai& cl = Ajoute(clRacine(), u"BTN", {0, 0, 10, 10});
    CGroupeEssai clGroupe;
    // The result is the index of the new entry in the group, so 0 for the first one. Reading takes
    // that index and returns it again on success.
    const int nEntree = cl.nDeclareElementAvecSuivi(clGroupe, true, true, nullptr);
    ASSERT_EQ(nEntree, 0);
    EXPECT_EQ(clGroupe.tab[0].sNom, u"BTN");
    EXPECT_EQ(clGroupe.tab[0].wType, 3);
    EXPECT_EQ(clGroupe.tab[0].tabDonnees.count(DONNEEGROUPE_PARENT), 1u);

    CBoutonEssai clLu(nullptr);
    CXError clErreur;
    EXPECT_EQ(clLu.nRelitElementDeclare(clGroupe, 0, clErreur), 0);
    EXPECT_EQ(clLu.sGetNom(), u"BTN");
    EXPECT_EQ(clLu.qwGetIdentifiantUnique(), cl.qwGetIdentifiantUnique()) << "pasting renews it";

    // Empties the block of the live object and leaves the entry in place. The read then gives -1
    // and an error that isn't fatal, so a caller may go on with other entries.
    clGroupe.FixeDonnee(0, DONNEEGROUPE_VIVANT, "", 0);
    EXPECT_EQ(clLu.nRelitElementDeclare(clGroupe, 0, clErreur), -1);
    EXPECT_EQ(clErreur.nGetNiveau(), ERREUR_NON_FATALE);
}

// ---- Files made of blocks -------------------------------------------------------------------------------------------

namespace {
// A store in memory for both directions: blocks by number, and a subordinate store for each child
// by its unique identity. A missing block leaves the caller's buffer as it was and returns false.
// With m_bFigee set, an unknown child gets null instead of a new place, which is how a file
// without that child behaves.
class CPlaceEssai : public IEcritureElement, public ILectureElement
{
public:
    void EcritBloc(int n, CKXBuffer& cl) override { m_tabBlocs[n].Copie(cl.pGetDonnees(), cl.nGetTaille()); }
    CPlaceEssai* pGetEnfant(const stIDENTITEVIVANTE& st) override
    {
        const auto it = m_tabEnfants.find(st.qwIdentifiant);
        if (it != m_tabEnfants.end()) return it->second.get();
        if (m_bFigee) return nullptr;
        return m_tabEnfants.emplace(st.qwIdentifiant, std::make_unique<CPlaceEssai>()).first->second.get();
    }
    bool bLitBloc(int n, CSimpleBuffer& cl) override
    {
        const auto it = m_tabBlocs.find(n);
        if (it != m_tabBlocs.end()) cl = it->second;
        return it != m_tabBlocs.end();
    }
    std::map<int, CSimpleBuffer> m_tabBlocs;
    std::map<std::uint64_t, std::unique_ptr<CPlaceEssai>> m_tabEnfants;
    bool m_bFigee = false; // no new children
};
} // namespace

TEST_F(Elements, BlocksOfATreeAreWrittenAndRead)
{
    CCadreEssai& clCadre = Ajoute<CCadreEssai>(clRacine(), u"CADRE", {0, 0, 100, 100});
    CBoutonEssai& clBouton = Ajoute(clCadre, u"BTN", {0, 0, 10, 10});
    clBouton.FixeCodeType(7);
    clBouton.pGetPointStockage(true)->AjouteEntree({3, 1, {}});
    // The frame has a storage point but no entries in it. Such a point must not be written as a
    // block, which the check on the first child of the window confirms.
    clCadre.pGetPointStockage(true); // what was in it was undone
    CPlaceEssai clPlace;
    ASSERT_TRUE(clRacine().bEcritDonnees(clPlace, TAMPON_ENFANTS));
    EXPECT_FALSE(clPlace.m_tabEnfants.begin()->second->m_tabBlocs.contains(BLOC_POINT));

    // Changes the button after writing, so that reading has something to undo: the code goes from
    // 0 back to 7 and entry 4 disappears.
    clBouton.FixeCodeType(0);
    clBouton.pGetPointStockage(true)->AjouteEntree({4, 1, {}});
    clPlace.m_bFigee = true;
    CXError clErreur;
    ASSERT_TRUE(clRacine().bLitDonnees(clPlace, TAMPON_ENFANTS, clErreur));
    EXPECT_EQ(clBouton.nCodeTypeCorrespondant(false), 7);
    EXPECT_EQ(clBouton.pGetPointStockage(false)->pGetEntrees(4).size(), 0u);

    // NEUF has an identity the frozen store doesn't know, so both directions get null for it and
    // fail as a whole.
    Ajoute(clRacine(), u"NEUF", {0, 0, 10, 10});
    EXPECT_FALSE(clRacine().bLitDonnees(clPlace, TAMPON_ENFANTS, clErreur)) << "nothing was stored of it";
    EXPECT_FALSE(clRacine().bEcritDonnees(clPlace, TAMPON_ENFANTS)) << "no place for it";
    // Without its own blocks the window can't be read either, even when no children are asked for.
    clPlace.m_tabBlocs.clear();
    EXPECT_FALSE(clRacine().bLitDonnees(clPlace, 0, clErreur));
}
