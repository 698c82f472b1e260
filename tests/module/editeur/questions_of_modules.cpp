// Another module reads, changes and draws windows, and shows descriptions of controls in windows of its own.

#include "base/buffers/buffer_variants.h"
#include "base/errors/error_records.h"
#include "base/host/host_services.h"
#include "base/text/multilingual_string_lists.h"
#include "checks/search/element_type_catalogue.h"
#include "description/framework/control_tab_base.h"
#include "editing/transfer/data_sources.h"
#include "elements/base/code_events.h"
#include "elements/controls/input/drop_down_supports.h"
#include "elements/controls/input/edit_control_element.h"
#include "elements/properties/property_information.h"
#include "modifications/common/selected_elements.h"
#include "module/entry/module_object.h"
#include "module/interface/embedded_description_tab.h"
#include "module/interface/plane_header_interfaces.h"
#include "module/interface/window_editor_interface.h"
#include "platform/host/code/code_events.h"
#include "platform/host/interface/project/control_description.h"
#include "platform/host/interface/project/group_service.h"
#include "platform/live/drawing/drawing.h"
#include "platform/live/interface/live_window.h"
#include "platform/live/interface/property_ids.h"
#include "platform/windows/desk.h"
#include "templates/model/style_override_entries.h"
#include "templates/model/window_rad_information.h"
#include "tests/description/description_essai.h"
#include "view/editview/window_view.h"

namespace {
// What the host keeps of the control of an item.
class CSourceEssai : public IDescriptionChamp
{
public:
    IKXGroup& clGetGroupe() override { return *m_pclGroupe; }
    std::vector<stTEXTE> tabGetTextes() override { return m_tabTextes; }
    // Adds to the list and replaces nothing, so a test that wants to see what one call writes
    // empties m_tabTextes first.
    void FixeTextes(const stTEXTE& st) override { m_tabTextes.push_back(st); }

    // The group comes from a service of the host, so the program must be running before a
    // CSourceEssai is made.
    const std::unique_ptr<IKXGroup> m_pclGroupe =
        nAppelleApplicationHote<IServiceGroupesHote>(SERVICE_GROUPES)->pCreeGroupe();
    std::vector<stTEXTE> m_tabTextes;
};

// Knows one version, under the key hier, and answers it with the bytes given to the constructor.
// Any other key is refused, which lets a test see what the editor does when a version can't be
// read.
class CVersionsEssai : public IEditeurFenetre::ISourceObjets
{
public:
    explicit CVersionsEssai(const CKXBuffer& clOctets) : m_clOctets(clOctets) {}
    bool bLit(const CXYString& sCle, CSimpleBuffer& clOctets) override
    {
        if (sCle != u"hier") return false;
        clOctets.Copie(m_clOctets.pGetDonnees(), m_clOctets.nGetTailleActuelle());
        return true;
    }

private:
    // A reference, not a copy: the buffer must outlive this object.
    const CKXBuffer& m_clOctets;
};
} // namespace

// Asks the editor of normal windows what another module would ask it, on the window in front.
// clFen() looks the document up anew each time, so after a window is opened or closed it may mean
// another one; tests that go on using one window keep a reference or its name.
class QuestionsDesModules : public CDescriptionEssai
{
protected:
    static CEditeurFenetreInterf& clEd() { return *pGetEditeurParType(FENETRE_NORMALE); }
    CObjetFenetre& clFen() { return *clDoc().pGetObjetFenetre(); }
};

TEST_F(QuestionsDesModules, ControlsTellWhatTheyShow)
{
    CEBase &clTexte = clAjoute(TYPE_LIBELLE, "LIB"), &clBouton = clAjoute(TYPE_BOUTON, "BTN"),
           &clTable = clAjoute(TYPE_TABLE, "TABLE"), &clDate = clAjoute(TYPE_SAISIE, "SAI"),
           &clCase = clAjoute(TYPE_INTERRUPTEUR, "INT");
    clTexte.bEcritProp(PROP_CADRAGEH, 2);
    EXPECT_EQ(clEd().nLitValeurControle(clTexte), 2);
    // Plain text doesn't count here; the rich text set next does.
    EXPECT_FALSE(clEd().bTesteLibelle(clTexte));
    clTexte.bEcritProp(PROP_LIBELLE, u"{\\rtf1 Un {\\b gras}}");
    EXPECT_TRUE(clEd().bTesteLibelle(clTexte));
    clBouton.bEcritProp(PROP_ATTTYPEBOUTON, 4);
    EXPECT_EQ(clEd().nGetValeurBouton(clBouton), 4);

    clDate.pCastCEChampSaisie()->AppliqueTypeSaisie(false, SAISIE_DATE);
    // The date type brings a calendar with it, and that is the linked element; a button has none.
    EXPECT_EQ(clEd().pGetElementLieSaisie(clDate), clDate.pCastCEChampSaisie()->pGetCalendrier());
    EXPECT_FALSE(clEd().pGetElementLieSaisie(clBouton));

    EXPECT_FALSE(clEd().bAProprietesAffichage(clCase, false)) << "the user made it";
    // With this flag the answer turns to true for the plain question. Asked with true, the control
    // also needs the data link that follows.
    clCase.nFixeDrapeaux(DRAPEAU_COLLE);
    EXPECT_TRUE(clEd().bAProprietesAffichage(clCase, false));
    EXPECT_FALSE(clEd().bAProprietesAffichage(clCase, true));
    clCase.bEcritProp(PROP_LIENOB, u"CLIENT.Actif");
    EXPECT_TRUE(clEd().bAProprietesAffichage(clCase, true));

    const auto clEntetes = clEd().pCreeManipEnteteColonne(clTable);
    ASSERT_TRUE(clEntetes);
    // One line of headings, with a column for each child of the table.
    EXPECT_EQ(clEntetes->nGetNbLignes(), 1);
    EXPECT_EQ(clEntetes->nGetNbColonnes(), clTable.nGetNbEnfants());
    EXPECT_EQ(CXYString(clEntetes->pGetContenuCellule(0, 0)->sGetTexteLangueRepli(clDoc().nGetLangueCourante())),
              clTable.pGetEnfantBase(0)->sLitProp(PROP_LIBELLE));

    CGrilleSurEntete clGrille;
    // Two lines of three columns, for the columns 1, 2 and 3.
    clGrille.InitGrilleSurEntete(2, {1, 2, 3});
    // Joins the first two columns of the upper line. Cell (1,0) is swallowed by that and has no
    // extent of its own, while (1,1), in the line below, stays whole; the column comes first in
    // these pairs.
    clGrille.FusionneCellules(0, 0, 2, 1);
    const CImplIManipSurEnteteColonne clManip(clGrille), clVide(CGrilleSurEntete{});
    EXPECT_TRUE(clManip.nGetNbLignes() == 2 && clManip.nGetNbColonnes() == 3);
    EXPECT_EQ(clManip.GetEtendueCellule(0, 0).cx, 2);
    EXPECT_TRUE(clManip.bCelluleSansEtendue(1, 0) && !clManip.bCelluleSansEtendue(1, 1));
    // Places outside the grid are answered with the first cell, which an empty grid doesn't have.
    EXPECT_EQ(clManip.pGetContenuCellule(7, -1), clManip.pGetContenuCellule(0, 0));
    EXPECT_TRUE(clVide.nGetNbLignes() == 0 && !clVide.pGetContenuCellule(0, 0));
}

TEST_F(QuestionsDesModules, AWindowTellsItsPlanesAndBars)
{
    clFen().pGetFenetre()->pGetFenetreVivante()->FixeNomPlan(2, u"Adresse");
    const auto clPlans = clEd().pGetEnumerePlans(clFen());
    int nPlan = -1;
    CXYString sNom;
    // Just the plane that was given a name is listed, so plane 2 stands at index 0.
    ASSERT_EQ(clPlans->nGetNbPlans(), 1);
    EXPECT_FALSE(clPlans->bGetPlan(1, &nPlan, &sNom));
    // A refused index leaves the caller's variables alone.
    EXPECT_EQ(nPlan, -1);
    EXPECT_TRUE(clPlans->bGetPlan(0, &nPlan, &sNom));
    EXPECT_TRUE(nPlan == 2 && sNom == u"Adresse");

    int nHauteur = 0;
    EXPECT_FALSE(clEd().pGetObjetAnnexeFenetre(clFen(), &nHauteur));
    clEd().ModifieBarreMessage(clFen(), true);
    EXPECT_TRUE(clEd().pGetObjetAnnexeFenetre(clFen(), &nHauteur));
    EXPECT_GT(nHauteur, 0);
    EXPECT_EQ(clEd().nGetValeurMobile(clFen()), 0) << "not on a phone";
    EXPECT_EQ(clEd().nGetValeurPlateformeProjet(), 1) << "not for Android";
    EXPECT_GT(clEd().nGetValeurRuntimeObjets(), 0);

    CXYString sOuverture, sFermeture;
    clEd().AppliqueParamAnimation(std::array{0x1, 20, 0, 0}, sOuverture, sFermeture);
    EXPECT_NE(sOuverture, sFermeture);
    // Nines, so that anything written by a cancelled dialog would show.
    std::array tabValeurs{9, 9, 9, 9};
    clFen().pGetFenetre()->bEcritProp(PROP_ATTANIMFENTYPEOPEN, 0x1);
    // The answer must be laid ready beforehand: nOuvreParamAnimation comes back only when its
    // dialog has been closed.
    AttendDialogue({}, [](CFenetrePilotee& cl) { cl.Action(u"ESC"); });
    EXPECT_EQ(clEd().nOuvreParamAnimation(*clFen().pGetFenetre(), tabValeurs, nullptr, true, true), DIALOGUE_ANNULE);
    EXPECT_EQ(tabValeurs, (std::array{9, 9, 9, 9}));
    AttendDialogue({}, [](CFenetrePilotee& cl) { cl.Action(u"RET"); });
    EXPECT_EQ(clEd().nOuvreParamAnimation(*clFen().pGetFenetre(), tabValeurs, nullptr, true, true), DIALOGUE_VALIDE);
    // Confirming without a change gives back what the window holds, the 0x1 written above.
    EXPECT_EQ(tabValeurs[0], 0x1);
}

TEST_F(QuestionsDesModules, AFormerVersionOfAWindowIsRead)
{
    clAjoute(TYPE_BOUTON, "BTN");
    ASSERT_EQ(sLance("SauveFenetre()"), "");
    const auto clOctets = clEd().pChargeBufferObjet(clFen().sGetCheminFichier());
    ASSERT_TRUE(clOctets);
    // Yesterday's version is simply the file as it was just saved.
    CVersionsEssai clVersions(*clOctets);
    const auto clHier = clEd().pCreeObjetProjetDepuisSource(u"FEN_Hier", u"hier", clVersions);
    ASSERT_TRUE(clHier);
    EXPECT_TRUE(clEd().pChercheElementParNom(*clHier, u"BTN"));
    // The source refuses this key, so no object is made.
    EXPECT_FALSE(clEd().pCreeObjetProjetDepuisSource(u"FEN_Hier", u"demain", clVersions));
    CSimpleBuffer clImage;
    EXPECT_TRUE(clEd().bGetImageObjet(*clOctets, clImage));
    EXPECT_GT(clImage.nGetTaille(), 1000u);
}

TEST_F(QuestionsDesModules, AWindowIsReadForNobodyAndDeclaredInAnyCode)
{
    clAjoute(TYPE_BOUTON, "BTN");
    STInfoExplorateur stInfo;
    clFen().RemplitInfoExplorateur(stInfo);
    ASSERT_EQ(sLance("SauveFenetre()"), "");
    const CXYString sChemin = clFen().sGetCheminFichier();
    const auto clOctets = clEd().pChargeBufferObjet(sChemin);
    ASSERT_TRUE(clOctets);
    _CXErrorModule355 clErreur;
    // Once from the file and once from its bytes. Both calls are made before the loop starts, and
    // each gives a bare pointer that the loop has to take over.
    for (IEdObjet* pcl :
         {clEd().pChargeObjetFichier(sChemin), clEd().pCreeObjetDepuisSerialisation(*clOctets, clErreur)}) {
        const auto clLue = CTReference<CObjetFenetre>::Adopte(dynamic_cast<CObjetFenetre*>(pcl));
        ASSERT_TRUE(clLue);
        const CEBase* pclBouton = clEd().pChercheElementParNom(*clLue, u"BTN");
        ASSERT_TRUE(pclBouton);
        // Takes the button's code node away from its name, so that MarqueObjet has something to
        // put back.
        clLue->pGetObjetCode()->RenommeNoeud(pclBouton->NomComplet(), u"ailleurs");
        clEd().MarqueObjet(*clLue, nullptr); // for the host's service
        EXPECT_TRUE(clLue->pGetObjetCode()->bNoeudExiste(pclBouton->NomComplet()));
    }
    OnStack<CKXBuffer> clVide;
    EXPECT_FALSE(clEd().pCreeObjetDepuisSerialisation(clVide, clErreur));
    EXPECT_TRUE(clEd().nInfoTypeDefaut(TYPE_BOUTON) && !clEd().nInfoTypeDefaut(9999));
}

TEST_F(QuestionsDesModules, AFileLeadsToTheControlThatShowsIt)
{
    CEBase &clSaisie = clAjoute(TYPE_SAISIE, "SAI"), &clBouton = clAjoute(TYPE_BOUTON, "BTN");
    // The calendar hangs on the edit control, yet the search must end at the edit control itself.
    ASSERT_TRUE(clSaisie.pCastCEChampSaisie()->pGetCalendrierEdition());
    clSaisie.bEcritProp(PROP_ATTIMAGESTYLECADRE1, u"C:\\projet\\images\\cadre.png");
    clBouton.bEcritProp(PROP_IMAGE, u"C:\\projet\\images\\ok.png");
    ASSERT_TRUE(clEd().pGetElementLieSaisie(clSaisie));
    for (CEBase* pcl : {&clSaisie, &clBouton}) {
        CListeDepMulti tabFichiers;
        pcl->nListeProprietesFichiers(pcl->nGetAgencementCourant(), tabFichiers);
        // Properties that hold no file come with an empty value, which leads nowhere.
        std::erase_if(tabFichiers, [](const stDEPMULTI& st) { return st.sValeur.bEstVide(); });
        ASSERT_FALSE(tabFichiers.empty());
        EXPECT_TRUE(clEd().bMontreUtilisationsDependance(clFen().sGetNom(), tabFichiers.front().sValeur));
        // Exactly one control, so what the first round selected must be gone in the second.
        EXPECT_EQ(tabGetSelection(m_pclProgramme->pGetVueActive()), CListeElementsBase{pcl});
    }
}

TEST_F(QuestionsDesModules, ANewNavigationOrderIsToBeSaved)
{
    // Made from bottom to top, so that the order of making and the order on the screen disagree.
    CEBase &clBas = clAjoute(TYPE_SAISIE, "SAI_Bas"), &clHaut = clAjoute(TYPE_SAISIE, "SAI_Haut");
    clBas.Deplace({10, 200});
    clHaut.Deplace({10, 10});
    // Moving may have set the flag; cleared here, it can only come from the ordering.
    clDoc().SetModifiedFlag(FALSE);
    clEd().AppliqueOrdreNavigationAuto(clFen());
    EXPECT_LT(clHaut.nLitProp(PROP_ORDRE), clBas.nLitProp(PROP_ORDRE));
    EXPECT_TRUE(clDoc().IsModified());
}

TEST_F(QuestionsDesModules, WindowsAreMadeCopiedAndFoundByTheirNames)
{
    const auto clFormat = clEd().pCreeObjetFormat(u"FEN_Format", 3);
    ASSERT_TRUE(clFormat);
    EXPECT_EQ(clFormat->pGetGabaritInfo()->nGetIdentifiant(), 3);
    EXPECT_EQ(clEd().nGetLuminositeFond(*clFormat), 0) << "the project has no template";

    clAjoute(TYPE_BOUTON, "BTN");
    ASSERT_EQ(sLance("SauveFenetre()"), "");
    const CXYString sNom = clFen().sGetNom();
    STInfoExplorateur stInfo;
    clFen().RemplitInfoExplorateur(stInfo);
    EXPECT_TRUE(clEd().ReenregistreObjetParNom(stInfo));
    // The window is open already, so its own object must come back and not a second one.
    EXPECT_EQ(clEd().pOuvreOuCreeObjet(sNom).pclGet(), &clFen());
    EXPECT_TRUE(clEd().nCopieFichierObjet(clFen().sGetCheminFichier(), u"C:\\projet\\Copie.kxw", true));
    EXPECT_FALSE(clEd().nCopieFichierObjet(u"C:\\projet\\Rien.kxw", u"C:\\projet\\Copie2.kxw", true));
    const auto clCopie = clEd().pChargeObjetDepuisFichier(u"C:\\projet\\Copie.kxw");
    EXPECT_TRUE(clCopie && clEd().pChercheElementParNom(*clCopie, u"BTN"));
    // A name that no window has gives a new one.
    const auto clNeuve = clEd().pOuvreOuCreeObjet(u"FEN_Neuve");
    EXPECT_TRUE(clNeuve && clNeuve->sGetNom() == u"FEN_Neuve");
}

// Without its editing part a window is what runs of it. Damaged data give none.
TEST_F(QuestionsDesModules, AWindowIsRebuiltFromWhatRuns)
{
    clAjoute(TYPE_BOUTON, "BTN");
    _CXErrorModule355 clErreur;
    OnStack<CKXBuffer> clExecution;
    ASSERT_TRUE(clFen().bEcritExecutionBuffer(clExecution, clErreur));
    const auto clObjet = clEd().pCreeObjet(u"FEN_Execution");
    const DWORD nTaille = clExecution.nGetTailleActuelle();
    // The whole buffer, then ever shorter beginnings of it down to none. The whole one goes first
    // because clErreur is shared: an error left there by a shorter one would otherwise have to be
    // cleared by the load.
    for (const DWORD nLus : {nTaille, nTaille / 2, nTaille / 3, DWORD{9}, DWORD{0}}) {
        OnStack<CKXBufferOwnerMemory> clLu(clExecution.pGetDonnees(), nLus);
        const bool bEntier = nLus == nTaille;
        EXPECT_EQ(clObjet->bChargeExecutionBuffer(clLu, clErreur, 0), bEntier) << nLus;
        EXPECT_EQ(clErreur.bErreur(), !bEntier) << nLus;
        EXPECT_TRUE(!bEntier || clEd().pChercheElementParNom(*clObjet, u"BTN"));
    }
}

TEST_F(QuestionsDesModules, GeneratedControlsAreMadeOnce)
{
    constexpr int ORDINAIRE = 1, UNIQUE = 2; // kinds of a template
    // Same name and type at each call, so only the kind of template decides whether a control is
    // made or found.
    const auto pclCree = [&](int nCode) {
        return clEd().pCreeOuSelectionneChamp(clFen(), TYPE_BOUTON, u"BTN_G", {.nCode = nCode});
    };
    CEBase* const pclUnique = pclCree(UNIQUE);
    ASSERT_TRUE(pclUnique);
    EXPECT_EQ(pclCree(UNIQUE), pclUnique);
    EXPECT_NE(pclCree(ORDINAIRE), pclCree(ORDINAIRE));

    // The second write must win over the first: the search below finds Deux.
    for (const char16_t* psz : {u"Un", u"Deux"}) clEd().EcritSurcharge(clFen(), pclUnique, PROP_LIBELLE, CAny(psz));
    const auto clCherchee = clCreeCompte<CStyleSurchargeElem>();
    // The search goes by the index, so the entry to look for carries no value.
    clCherchee->FixeIndice(PROP_LIBELLE, {});
    EXPECT_TRUE(pclUnique->clGetSurchargesStyle().pChercheSurcharge(*clCherchee)->clGetValeur().bEgal(CAny(u"Deux")));
    // Different to begin with, so that two calls that wrote nothing couldn't pass as equal.
    ULONGLONG tabStyles[2] = {1, 2};
    DWORD tabGabarits[2] = {1, 2};
    clEd().GetValeursElement(*pclUnique, &tabStyles[0], &tabGabarits[0]);
    clEd().GetValeursElementCode(clFen(), *pclUnique, &tabStyles[1], &tabGabarits[1]);
    EXPECT_TRUE(tabStyles[0] == tabStyles[1] && tabGabarits[0] == tabGabarits[1]);
    CXYString sSupport;
    EXPECT_FALSE(clEd().pGetSupportCalqueOuModele(*pclUnique, &sSupport));

    CEBase& clZone = clAjoute(TYPE_ZONEREPETEE, "ZR");
    const CEBase* pclAttribut = clEd().pAjouteAttributZone(clFen(), clZone, u"ATT_A");
    EXPECT_TRUE(pclAttribut && pclAttribut->pGetParentBase() == &clZone);
    EXPECT_FALSE(clEd().pAjouteAttributZone(clFen(), *pclUnique, u"ATT_A"));
    // Returns the value that was in force and sets the new one. Handing nAvant back therefore
    // gives 1, the value just set, and leaves things as they were.
    const int nAvant = clEd().TransmetFenetreViveC(clFen(), 1);
    EXPECT_EQ(clEd().TransmetFenetreViveC(clFen(), nAvant), 1);
}

TEST_F(QuestionsDesModules, TheControlOfAnItemIsDescribedAndBecomesAColumn)
{
    constexpr int RUBRIQUE_TEXTE = 39;
    CSourceEssai clSource;
    CListeLangue clLangues;
    clLangues.nAjouteLangue(clDoc().nGetLangueCourante());
    // Laid ready before the call, which waits for the dialog. The size typed, 33, takes the place
    // of the 20 offered.
    AttendDialogue(u"OngletSaisie", [](CFenetrePilotee& cl) {
        cl.Saisit(u"TAILLE_", u"33");
        cl.Clique(u"BTN_OK");
    });
    ASSERT_TRUE(clEd().bEditeChampSource(clSource, {.nType = TYPE_SAISIE},
                                         {.nType = RUBRIQUE_TEXTE, .nTaille = 20, .sLibelle = u"Ville"}, clLangues));
    EXPECT_EQ(clEd().nGetTypeChampSource(clSource), TYPE_SAISIE);
    // Emptied, so that texts found afterwards come from the copy.
    clSource.m_tabTextes.clear();
    EXPECT_TRUE(clEd().bCopieTextesChampSource(clSource, &clLangues));
    EXPECT_FALSE(clSource.m_tabTextes.empty());

    CEBase &clTable = clAjoute(TYPE_TABLE, "TABLE"), &clBouton = clAjoute(TYPE_BOUTON, "BTN");
    const CEBase* pclColonne = clEd().pCreeColonneDepuisSource(clFen(), clTable, clSource, u"COL_Ville");
    ASSERT_TRUE(pclColonne);
    EXPECT_EQ(pclColonne->sGetNom(), u"COL_Ville");
    // 33 shows that the column was made from the edited description and not from the item's own
    // size.
    EXPECT_EQ(pclColonne->nLitProp(PROP_TAILLE), 33);
    EXPECT_FALSE(clEd().pCreeColonneDepuisSource(clFen(), clBouton, clSource, u"COL_Ville"));
}

TEST_F(QuestionsDesModules, AWindowThatIsDroppedBecomesAnother)
{
    clAjoute(TYPE_BOUTON, "BTN");
    CObjetFenetre& clAvant = clFen();
    const CSourcePtr<COleFenetreDataSource> pclSource(
        new COleFenetreDataSource(clAvant, clAvant.pGetFenetre()->GetRect(), {}, false));
    COleDataObject clDonnees;
    // Attached by hand, the data object reads straight from the source, with no drag in between.
    clDonnees.Attach(pclSource.get());
    const auto clDeposee = clEd().bDeposeDonneesOLE(clDonnees);
    ASSERT_TRUE(clDeposee && clDeposee.pclGet() != &clAvant);
    EXPECT_TRUE(clEd().pChercheElementParNom(*clDeposee, u"BTN"));
    // The original is still open under its name, so the copy needs another.
    EXPECT_NE(clDeposee->sGetNom(), clAvant.sGetNom());
    // Where an image a.png of that window would be looked for; both windows must agree, or the
    // copy would lose its pictures.
    const auto sImage = [](const CObjetFenetre& cl) {
        return sCheminImageObjet(*cl.pGetFenetre()->pGetFenetreVivante(), u"a.png");
    };
    EXPECT_EQ(sImage(*clDeposee), sImage(clAvant));
}

// As the project pane does it with the controls that it lists.
TEST_F(QuestionsDesModules, ControlsAreDraggedAndHaveTheirMenuByName)
{
    constexpr UINT RIEN = 0, EDITE = 33599;
    CEBase& clBouton = clAjoute(TYPE_BOUTON, "BTN");
    clBouton.Deplace({40, 40});
    ASSERT_EQ(sLance("SauveFenetre()"), "");
    const CXYString sNom = clFen().sGetNom();
    const auto& clVue = static_cast<CVueFenetre&>(*m_pclProgramme->pGetVueActive());
    const RECT rc = clBouton.GetRect();
    // Copied out of the view for the steps below, which run later.
    const HWND hVue = clVue.m_hWnd;
    // Two moves and a release at 230, queued before GlisseChampParNom so that the drag finds them.
    // The steps copy what they need, since eQuoi and n are gone by the time they run.
    for (const auto& [eQuoi, n] :
         {std::pair{bureau::enSOURIS::Bouge, 200}, {bureau::enSOURIS::Bouge, 230}, {bureau::enSOURIS::Relache, 230}})
        bureau::Etape([=] { bureau::Souris(hVue, eQuoi, n, n, MK_LBUTTON); });
    clEd().GlisseChampParNom(sNom, u"BTN");
    bureau::Travaille();
    EXPECT_NE(clBouton.GetRect(), rc);
    // Moved and not copied.
    EXPECT_EQ(clFen().nGetNbElements(), 1);

    // Emptied, so that the selection checked next can only come from the menu.
    SelectionneElements(m_pclProgramme->pGetVueActive(), {});
    bureau::RepondMenu(RIEN);
    clEd().MenuContextuelChamp(sNom, u"BTN", {30, 30});
    EXPECT_EQ(tabGetSelection(m_pclProgramme->pGetVueActive()), CListeElementsBase{&clBouton});
    ASSERT_EQ(sLance("SauveFenetre()\nFermeFenetre()"), "");
    // The window is closed now, so this choice has to open it again by name.
    bureau::RepondMenu(EDITE);
    clEd().MenuContextuelChamp(sNom, u"BTN", {30, 30});
    bureau::Travaille();
    ASSERT_TRUE(m_pclProgramme->pGetVueActive());
    EXPECT_TRUE(clEd().bMontreChamp(sNom, {}, u"BTN"));
}

// Each must be refused, and leave the window as it is to the byte.
TEST_F(QuestionsDesModules, WrongNamesIndicesAndKindsChangeNothing)
{
    // The option is a child of the selector, so the window itself holds two controls, with indices
    // 0 and 1; that is why 2 is past the last.
    CEBase &clBouton = clAjoute(TYPE_BOUTON, "BTN"), &clSelecteur = clAjoute(TYPE_SELECTEUR, "SEL"),
           &clOption = *clSelecteur.pGetEnfantBase(0);
    CEditeurFenetreInterf& clEditeur = clEd();
    CObjetFenetre& clObjet = clFen();
    RECT rc{};
    int nType = 9999;
    OnStack<CKXBuffer> clVide;
    CSourceEssai clSource;
    CListeLangue clLangues;
    // Both get a source and languages, so that the type alone is left to be refused: one has none
    // set, the other an unknown one.
    stInfoOngletChamp stSansType, stInconnu;
    stSansType.pclSource = stInconnu.pclSource = &clSource;
    stSansType.pclLangues = stInconnu.pclLangues = &clLangues;
    stInconnu.nType = 9999;
    IEditeurFenetre::stLIBELLECHAMP stLibelle;
    CEBase *pclLibelle = nullptr, *pclHaut = nullptr;

    // Each row makes one call that has to fail, and says so by returning false. Raw pointers turn
    // into bool by themselves; the result for the headers needs the cast, and the last row
    // compares with -1, the answer for an unknown type.
    const struct
    {
        const char* pszCas;
        std::function<bool()> fReussit;
    } tabCas[] = {
        {"child before the first", [&] { return clEditeur.pGetEnfant(clObjet, -1, nullptr); }},
        {"child past the last", [&] { return clEditeur.pGetEnfant(clObjet, 2, nullptr); }},
        {"option past the last", [&] { return clEditeur.bSupprimeOption(clObjet, clSelecteur, 99); }},
        {"options of a button", [&] { return clEditeur.pAjouteOption(clObjet, clBouton); }},
        {"name that is taken", [&] { return clEditeur.bRenommeElement(clObjet, clBouton, u"sel"); }},
        {"control of no such name", [&] { return clEditeur.bMontreChamp(clObjet.sGetNom(), {}, u"BTN_Z"); }},
        {"window of no such name", [&] { return clEditeur.bMontreChampQualifie(u"FEN_Z.BTN"); }},
        {"uses of no file", [&] { return clEditeur.bMontreUtilisationsDependance(clObjet.sGetNom(), {}); }},
        {"unknown type", [&] { return clEditeur.pCreeChampType(clObjet, 9999, u"X"); }},
        {"unknown live type", [&] { return clEditeur.nDecritChampSerialise(nType, clVide, nullptr); }},
        {"binding that stands for nothing",
         [&] { return clEditeur.pCreeChampPourLiaison(clObjet, u"RIEN.Nom", u"X"); }},
        {"columns of a button", [&] { return clEditeur.bAjouteColonnesLiaison(clObjet, clBouton, u"RIEN"); }},
        {"headers of a button", [&] { return bool(clEditeur.pCreeManipEnteteColonne(clBouton)); }},
        {"row of a button", [&] { return clEditeur.bFixeValeurTable(clBouton, 1); }},
        {"state of an option", [&] { return clEditeur.bAppliqueAuControle(0, clObjet, &clOption); }},
        {"series of a button", [&] { return clEditeur.NotifieGraphe(clBouton); }},
        {"ends of a button", [&] { return clEditeur.bGetExtremitesForme(clBouton, nullptr, nullptr); }},
        {"inside of a button", [&] { return clEditeur.bFixeRectContenu(clBouton, rc); }},
        {"caption of an option", [&] { return clEditeur.bGetGeometrieLibelle(clOption, stLibelle); }},
        {"caption of a button", [&] { return clEditeur.bSepareLibelleSaisie(clObjet, clBouton, pclLibelle, nullptr); }},
        {"combo of a button", [&] { return clEditeur.pConvertitSelecteurEnCombo(clBouton) != nullptr; }},
        {"breaks of one name", [&] { return clEditeur.CreeRupturesZone(clObjet, clBouton, u"R", u"r", &pclHaut); }},
        {"style of no such name", [&] { return clEditeur.bAppliqueModeleChampParNom(clObjet, clBouton, u"Rien"); }},
        {"into itself", [&] { return clEditeur.DeplaceDansConteneur(clObjet, clBouton, clBouton); }},
        {"item without control", [&] { return clEditeur.TraiteInfoOnglets(stSansType); }},
        {"item of an unknown type", [&] { return clEditeur.TraiteInfoOnglets(stInconnu); }},
        {"no tab", [&] { return clEditeur.NotifieModification(nullptr, true) != 0; }},
        {"window of no project", [&] { return clEditeur.ImporteFenetre(u"C:\\ailleurs", u"FEN_Z", 0); }},
        {"type of the host", [&] { return clEditeur.nGetIdInfoType(9999) != -1; }},
    };
    // Taken after all preparations, as from here on nothing may change.
    const std::string sAvant = sOctets();
    for (const auto& st : tabCas) {
        EXPECT_FALSE(st.fReussit()) << st.pszCas;
        // Compared after each row and not once at the end, so that the message names the row that
        // left something behind.
        EXPECT_EQ(sEcart(sAvant, sOctets()), "") << st.pszCas;
    }
}

TEST_F(QuestionsDesModules, AnItemIsDescribedInsideAWindowOfTheHost)
{
    CSourceEssai clSource;
    CListeLangue clLangues;
    clLangues.nAjouteLangue(clDoc().nGetLangueCourante());
    stInfoOngletChamp st;
    st.stRubrique.nType = 2;
    st.stRubrique.nTaille = 30;
    st.pclSource = &clSource;
    st.nType = TYPE_SAISIE;
    st.pclLangues = &clLangues;
    st.hParent = hGetFenetrePrincipale();
    // Goes in with no texts and gets them on the next line. The tab must show this caption, since
    // the item itself is given none.
    clSource.m_tabTextes.push_back({CODETEXTE_LIBELLE, {}});
    clSource.m_tabTextes[0].clTextes.AjouteLangue(clDoc().nGetLangueCourante(), u"Ville");
    ASSERT_TRUE(clEd().TraiteInfoOnglets(st));
    EXPECT_EQ(st.pclChamp->sLitProp(PROP_LIBELLE), u"Ville");
    EXPECT_GT(st.rcOnglet.right, 100);
    EXPECT_TRUE(st.rcVolets.left >= 0 && st.rcVolets.right > st.rcVolets.left &&
                st.rcVolets.right <= st.rcOnglet.right);

    CFenetrePilotee cl = clDialogueOuvert(st.pclOnglet->sGetNom().sGetChaine());
    Photographie(cl, "integre");
    EXPECT_EQ(clEd().NotifieModification(st.pclOnglet, true), 0);
    cl.Saisit(u"TAILLE_", u"42");
    // Typing alone is enough to count as a change; asked with false, the answer is 0 all the same.
    EXPECT_EQ(clEd().NotifieModification(st.pclOnglet, true), 1);
    EXPECT_EQ(clEd().NotifieModification(st.pclOnglet, false), 0);
    // Emptied, so that the texts found below were written by NotifieApplication.
    clSource.m_tabTextes.clear();
    ASSERT_TRUE(clEd().NotifieApplication(clSource, &clLangues, st.pclOnglet, st.pclChamp.get()));
    EXPECT_EQ(clEd().nGetTypeChampSource(clSource), TYPE_SAISIE);
    ASSERT_FALSE(clSource.m_tabTextes.empty());
    // Takes the description over and destroys the tab, so neither st.pclOnglet nor st.pclChamp may
    // be used until TraiteInfoOnglets has filled st again.
    EXPECT_TRUE(clEd().bExecuteEtDetruit(*st.pclOnglet, std::move(st.pclChamp)));
    EXPECT_FALSE(cl.bOuverte());

    st.nType = -1; // as the source holds it now
    ASSERT_TRUE(clEd().TraiteInfoOnglets(st));
    // 42 was typed in the first tab and went into the source with NotifieApplication.
    EXPECT_EQ(st.pclChamp->nLitProp(PROP_TAILLE), 42);
    clEd().bExecuteEtDetruit(*st.pclOnglet, std::move(st.pclChamp));
    st.nType = TYPE_LIBELLE; // another control takes over what both have
    ASSERT_TRUE(clEd().TraiteInfoOnglets(st));
    EXPECT_EQ(st.pclChamp->nGetTypeElement(), TYPE_LIBELLE);
    EXPECT_EQ(st.pclChamp->sLitProp(PROP_LIBELLE), u"Ville");
    clEd().bExecuteEtDetruit(*st.pclOnglet, std::move(st.pclChamp));
}

TEST_F(QuestionsDesModules, TheCodeEditorKnowsTypesPropertiesAndEvents)
{
    const auto clListe = clEd().pCreeListeTypeElement();
    const auto bContient = [](const std::vector<IListeTypeElement::stENTREE>& tab, int nCode) {
        // Counts and doesn't just look: a code listed twice fails too.
        return std::ranges::count(tab, nCode, &IListeTypeElement::stENTREE::nCode) == 1;
    };
    EXPECT_TRUE(bContient(clListe->nListeTypes(), TYPE_BOUTON));
    EXPECT_FALSE(bContient(clListe->nListeTypes(), TYPE_FENETRE));
    std::vector<IListeTypeElement::stENTREE> tab;
    EXPECT_GT(clListe->nListeProprietesType(TYPE_BOUTON, tab), 10);
    EXPECT_TRUE(bContient(tab, PROP_LIBELLE));
    // An unknown type gives -1 and not the 0 of an empty list.
    EXPECT_EQ(clListe->nListeProprietesType(9999, tab), -1);
    EXPECT_TRUE(clListe->pGetInfoPropriete(PROP_LIBELLE));
    EXPECT_FALSE(clListe->pGetInfoPropriete(99999));
    EXPECT_EQ(clListe->nListeEvenements().size(), 167u);
    EXPECT_TRUE(bContient(clListe->nListeEvenementsType(TYPE_BOUTON), 18));
    EXPECT_FALSE(bContient(clListe->nListeEvenementsType(TYPE_BOUTON), 19));

    const auto* pclEvenements = nAppelleApplicationHote<CEvenementsCode>(SERVICE_CODE);
    ASSERT_TRUE(pclEvenements);
    EXPECT_EQ(s8Bits(pclEvenements->sGetTitreEvenement(2, TYPE_BOUTON, 18, u"BTN_OK")), "Clic sur BTN_OK");
    // One event, two kinds of control: the title depends on the type as well.
    EXPECT_NE(pclEvenements->sGetTitreEvenement(2, 99, 135, u"X"), pclEvenements->sGetTitreEvenement(2, 76, 135, u"X"));
    // The index belongs to the edition that runs: the same code gives 45 in the phone test below.
    EXPECT_EQ(nIndexEvenement(0x10201), 1);
    EXPECT_EQ(nIndexEvenement(280), 88);
    EXPECT_EQ(nIndexEvenement(0), -1);
    EXPECT_FALSE(bEvenementApplicable(231)) << "only phones refresh by a pull";
}

// Runs under the phone edition, which is handed to the base constructor because the program is
// built there, before SetUp.
class QuestionsSurTelephone : public CDescriptionEssai
{
protected:
    QuestionsSurTelephone() : CDescriptionEssai(EDITIONHOTE_MOBILE) {}
};

TEST_F(QuestionsSurTelephone, EventsHaveTheirNamesThere)
{
    EXPECT_EQ(nIndexEvenement(0x10201), 45);
    EXPECT_TRUE(sGetTitreEvenement(0x10201).bCommenceParSouple(u"Touché"));
    // Pulling to refresh counts here, unlike on the desktop; 235 shows that not every event does.
    EXPECT_TRUE(bEvenementApplicable(231) && !bEvenementApplicable(235));
}
