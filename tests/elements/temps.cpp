// Calendars, time scales and charts in a window that is shown.

#include "base/text/date_time_records.h"
#include "base/text/local_dates.h"
#include "binding/model/complex_binding_attributes.h"
#include "editing/trackers/frame_tracker.h"
#include "elements/containers/charts/chart_control_element.h"
#include "elements/containers/charts/chart_series.h"
#include "elements/containers/charts/gantt_chart_element.h"
#include "elements/containers/charts/organisation_chart_element.h"
#include "elements/containers/charts/planning_element.h"
#include "elements/containers/tables/table_column_element.h"
#include "elements/containers/tables/table_element_base.h"
#include "elements/properties/anchoring_values.h"
#include "modifications/clipboard/copy.h"
#include "modifications/controls/deleting_controls.h"
#include "modifications/controls/time_bar_creation.h"
#include "modifications/geometry/window_resize.h"
#include "modifications/properties/control_property_change.h"
#include "modifications/tables/columns.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/style_places.h"
#include "platform/live/interface/time_controls.h"
#include "tests/modifications/fenetre_collee.h"
#include "view/editview/commands/window_view_commands.h"

// Drives calendars, plannings, charts and the like through the editor's own paths: modifications,
// mouse, keys and macros. A control is added at a fixed place, left as the selection, then written
// to, dragged or copied. Gestures go through one check that wants a single step of history,
// compares whole states after undo and redo, and replays the recorded macro from the same start.
// Values written straight into a control or its living object leave no such step, so tests use
// them to prepare a state. The document, its view and the selection are shared by the helpers, so
// order within a test matters.
class CTemps : public CFenetreCollee
{
protected:
    // A document of the module's own, which scripts reach.
    void SetUp() override
    {
        // The call names CProgrammeFenetres, so any SetUp that CFenetreCollee has of its own is
        // not run. The document and the view are set by the lines that follow.
        CProgrammeFenetres::SetUp();
        m_pclDoc = pNouvelle();
        // Read once the new document is there. The static_cast checks nothing, so the active view
        // has to be a CVueFenetre.
        m_pclVue = static_cast<CVueFenetre*>(m_pclProgramme->pGetVueActive());
        // Tests count on this size: a planning 560 wide at x 20 still fits, and the anchoring test
        // widens the window from 640 to 740.
        clFenetre().ModifieTaille({640, 420}, false);
        m_pclVue->SetFocus();
    }
    // Selected.
    template <class T = CEChamp>
    T& clPose(int nType, SIZE taille = {500, 300}, int nGenre = GENRE_SIMPLE)
    {
        // Where the control's corner goes, (20, 20), is relied on later: one that is 300 high has
        // its bottom at 320.
        auto pclAjout = std::make_unique<CAjouteChamp>(
            stCREATIONCHAMP{.nType = nType, .taille = taille, .nGenre = nGenre}, nullptr, POINT{20, 20}, false);
        // Taken before the pointer is moved away, as the element is asked for after the
        // modification has run. This holds as long as the modification outlives its execution.
        const CAjouteChamp& clAjout = *pclAjout;
        Selectionne({});
        if (!bVerifie(std::move(pclAjout))) throw std::runtime_error("not added");
        Selectionne({clAjout.pGetElement()});
        Travaille();
        // A wrong T throws std::bad_cast here, which fails the test at once instead of giving a
        // reference to something else.
        return dynamic_cast<T&>(*clAjout.pGetElement());
    }
    // Counts the direct items of the living object. Items inside items are not included, which is
    // why type 86 has 1 here and 16 in a count that goes down.
    static int nNbExemples(const CEBase& cl) { return cl.pGetObjetAssocie()->nNb(eListeVivante::ITEMS); }

    // One step of the history, which is undone exactly, and which its macro makes again.
    void Verifie(const std::function<void()>& fGeste)
    {
        // The recorder is open around the gesture alone. The state and the number of entries are
        // taken before it starts, as all later comparisons refer to them.
        auto& clMacro = *static_cast<CEnregistreurHote*>(m_pclProgramme->pGetEnregistreurMacro());
        const CEtat tabAvant = tabEtat();
        const int nAvant = nEntrees();
        clMacro.Commence();
        fGeste();
        // Pending work is run before the recorder stops, so that what the gesture leads to later
        // still falls within the recording.
        Travaille(1000);
        clMacro.Termine();
        // A fatal failure leaves this helper and not the test that called it, so the caller goes
        // on with its own checks.
        ASSERT_EQ(nEntrees(), nAvant + 1);
        const CEtat tabApres = tabEtat();
        m_pclDoc->Annule(1);
        Compare(tabAvant, "undone");
        m_pclDoc->Refait(1);
        Compare(tabApres, "redone");

        // The macro has to start where the gesture started. Without this undo it would act on the
        // changed control, and a drag by 15 would be made twice.
        m_pclDoc->Annule(1);
        std::string sScript;
        for (const std::u16string& s : clMacro.tabGetLignes()) sScript += s8Bits(s) + "\n";
        std::ostringstream clSortie;
        CPilotageHote clPilotage(*m_pclProgramme, clSortie);
        clPilotage.AjouteLignes("macro", sScript);
        clPilotage.Demarre();
        // The script runs inside the message loop, which goes on till PumpMessage returns zero.
        // Its failure text and the final state mean nothing before that.
        while (m_pclProgramme->PumpMessage()) {
        }
        EXPECT_EQ(clPilotage.sGetEchec(), "");
        // Again one entry more than at the start, not two: the replay takes the place of the step
        // that was undone. From here on the caller sees the document as the macro made it.
        EXPECT_EQ(nEntrees(), nAvant + 1) << sScript;
        Compare(tabApres, sScript.c_str());
    }
    void Tire(POINT pt, int dx, int dy)
    {
        // Both ends are turned into view coordinates separately, so dx and dy are in the
        // coordinates of the control. Any drag made this way is also undone, redone and replayed.
        Verifie([&] { Glisse(ptVue(pt.x, pt.y), ptVue(pt.x + dx, pt.y + dy)); });
    }
    static POINT ptPoignee(const CEChampACadres& cl, int nCadre, int nPoignee)
    {
        // Gives the centre of a handle, or of the whole frame for hitMiddle, where a drag moves
        // the zone instead of resizing it. An edge pair of 10 and 20 gives 15. The frame is
        // dereferenced, so it must exist: a mode that hides the zone has a null one.
        RECT rc = cl.pGetCadre(nCadre)->GetRect();
        if (nPoignee != CRectTracker::hitMiddle) cl.pGetCadre(nCadre)->GetRectPoignee(nPoignee, rc);
        return {(rc.left + rc.right) / 2, (rc.top + rc.bottom) / 2};
    }
};

// ---- All of them ----------------------------------------------------------------------------------------------------

TEST_F(CTemps, EachIsAddedSizedCopiedAndDeletedWithItsSamples)
{
    // Pairs of a type and the number of samples that its living object holds once added. The copy
    // must have the same number, neither none nor twice as many.
    for (const auto& [nType, nExemples] :
         {std::pair{47, 0}, {76, 0}, {80, 20}, {99, 20}, {110, 0}, {33, 0}, {86, 1}, {74, 12}})
    {
        SCOPED_TRACE(nType);
        CEChamp& cl = clPose(nType);
        EXPECT_EQ(nNbExemples(cl), nExemples);
        // Three pixels by two. The drawing code must cope with zones that have no room left.
        EXPECT_TRUE(bVerifie(cl.pCreeModifPosTaille({30, 30, 33, 32}, true)));
        Travaille(); // drawn, however little room there is
        ASSERT_TRUE(bExecute(std::make_unique<CFenCopieDansPressePapier>(CListeElementsBase{&cl})));
        ASSERT_TRUE(bVerifie(pclColle({100, 100}), false));
        EXPECT_EQ(nNbExemples(*tabSelection().at(0)), nExemples);
        // The original and its copy go in one modification, so the next type starts in a window
        // without them.
        EXPECT_TRUE(bVerifie(std::make_unique<CSuppChamp>(CListeElementsBase{&cl, tabSelection().at(0)}), false));
    }
}

TEST_F(CTemps, EveryPropertyOfTheirOwnIsUndoneExactlyAndDrawnWhateverItsValue)
{
    for (const int nType : {47, 76, 80, 99, 110, 33, 86, 74}) {
        CEChamp& cl = clPose(nType, {200, 150});
        // Written directly, before the state is taken, so these values belong to what an undo must
        // restore. Some properties change others: turning PROP_ATTZOOMX on can make this size 20,
        // and an undo that merely recomputed would not give 7 back.
        cl.bEcritProp(PROP_TAILLEZOOMX, 7);
        cl.bEcritProp(PROP_REMPLISSAGE, 1);
        const CEtat tabAvant = tabEtat();
        for (const int nId : cl.pGetListePropType())
            for (const int nValeur : {0, INT_MAX, INT_MIN}) {
                // Even a value that the control clamps or ignores must make an entry, since the
                // undo below counts on one.
                ASSERT_TRUE(bExecute(pCreeModifPropChamp(cl, nId, CAny(nValeur), 0))) << nType << " " << nId;
                // Drawn with the two extreme values, not with 0. The picture is dropped: what
                // matters is that drawing gets to its end.
                if (CAny clImage; nValeur) cl.ImageElement(clImage);
                // Takes back one entry for one value. If the change had made none, this would undo
                // the addition of the control itself, and the comparison would fail.
                m_pclDoc->Annule(1);
                ASSERT_EQ(tabEtat(), tabAvant) << nType << " " << nId << " " << nValeur;
            }
        // The values are all undone by now, so the last entry is the addition of this type's
        // control.
        m_pclDoc->Annule(1);
    }
}

TEST_F(CTemps, ValuesFollowTheirRules)
{
    constexpr int REMPLISSAGE = PROP_REMPLISSAGE, ZOOMX = PROP_TAILLEZOOMX;
    // A row writes a text to one property and reads a number from one that may be another. This
    // shows couplings, as when mode 0 of type 76 gives 5 days, and limits: 2 becomes 1 for a yes
    // or no, and -1 becomes 30. Type 80 keeps 40.5 where type 110 cuts 40.7 to 40.
    const struct
    {
        int nType, nIdEcrit;
        const char16_t* pszValeur;
        int nIdLu;
        double dLue;
    } tabCas[] = {
        {76, PROP_ATTHAUTEURZONEJOURNEEENTIERE, u"30", PROP_ATTHAUTEURZONEJOURNEEENTIERE, 30},
        {76, PROP_ATTEDITINPLACEAJOUTEVENT, u"0", PROP_ATTEDITINPLACEAJOUTEVENT, 0},
        {76, PROP_ATTMODEAFFAGENDA, u"0", PROP_ATTNBJOURAFFICHAGEAGENDA, 5},
        {80, PROP_ATTDIMZONEJOURSMIN, u"40.5", PROP_ATTDIMZONEJOURSMIN, 40.5},
        {80, PROP_ATTAVECBOUTONCHANGEPERIODE, u"2", PROP_ATTAVECBOUTONCHANGEPERIODE, 1},
        {110, PROP_ATTDIMZONEJOURSMIN, u"40.7", PROP_ATTDIMZONEJOURSMIN, 40},
        {110, PROP_ATTDIMANCHEPREMIER, u"1", PROP_ATTDIMANCHEPREMIER, 1},
        {99, PROP_ATTMODEZOOMTIMELINE, u"2", PROP_ATTMODENBJOURSPLANNING, 2},
        {99, PROP_ATTPOSITIONBARRETEMPS, u"1", PROP_ATTPOSITIONBARRETEMPS, 1},
        {33, PROP_ATTANGLEBASE, u"-90", PROP_ATTANGLEBASE, -90},
        {33, PROP_ATTTRANSPARENCE3D, u"1", REMPLISSAGE, 1},
        {33, REMPLISSAGE, u"0", PROP_ATTTRANSPARENCE3D, 1},
        {33, PROP_ATTZOOMX, u"1", ZOOMX, 20},
        {33, ZOOMX, u"0", PROP_ATTZOOMX, 0},
        {33, PROP_ATTPOURCENTAGETROU, u"-1", PROP_ATTPOURCENTAGETROU, 30},
        {33, PROP_ATTGRADUATIONX, u"0.25", PROP_ATTGRADUATIONX, .25},
    };
    // One control for all rows of a type, so a row starts from what those above it left. The order
    // counts: ZOOMX written as 0 turns PROP_ATTZOOMX off, which proves something because the row
    // before had turned it on and made the size 20.
    std::map<int, CEBase*> tabChamps;
    for (const auto& st : tabCas) {
        if (!tabChamps.contains(st.nType)) tabChamps[st.nType] = pAjoute(*m_pclDoc, st.nType);
        EXPECT_TRUE(tabChamps[st.nType]->bEcritProp(st.nIdEcrit, st.pszValeur)) << st.nIdEcrit;
        // Doubles are compared exactly. That works because the expected values, 40.5 and .25
        // included, have an exact binary form.
        EXPECT_EQ(dLitReel(tabChamps[st.nType]->LitPropValeur(st.nIdLu)), st.dLue) << st.nType << " " << st.nIdEcrit;
    }
    // The table writes none of the properties read from here on, so these are the values that a
    // new control brings along.
    EXPECT_EQ(tabChamps[76]->sLitProp(PROP_MASQUETITREDATE), u"JJJ JJ");
    EXPECT_EQ(tabChamps[80]->nLitProp(PROP_GRANULARITEDUREE), 1440);
    for (const int nType : {76, 80, 110}) EXPECT_EQ(tabChamps[nType]->nLitProp(PROP_ATTSEMAINEISO8601), 1) << nType;
    CAny clTitre;
    // Layout 2 is the one that the time bar test calls ANGLAIS, hence a title in English.
    tabChamps[33]->LitPropAgencement(PROP_TITRE, 2, clTitre);
    EXPECT_TRUE(clTitre.bEgal(CAny(u"Chart")));
}

TEST_F(CTemps, OlderBuffersLackTheBlocks)
{
    CEChamp& clAgenda = clPose(76);
    OnStack<CKXBufferMark> clBuffer;
    ASSERT_TRUE(clAgenda.bToBuffer(clBuffer, 0));
    const std::vector<BYTE> tabOctets(clBuffer.pGetDonnees(), clBuffer.pGetDonnees() + clBuffer.nGetTailleActuelle());
    // Three blocks of four bytes, the smallest that a new calendar writes. They are twelve bytes
    // in all, which the arithmetic below relies on.
    const std::vector<BYTE> tabBlocs{4, 0, 0, 0, 4, 0, 0, 0, 4, 0, 0, 0};
    // Compared backwards from the end, so the blocks must be the very last thing in the buffer.
    EXPECT_TRUE(std::equal(tabBlocs.rbegin(), tabBlocs.rend(), tabOctets.rbegin()));

    // Formats before 13 lack the link to a business control, which stands just before the blocks.
    OnStack<CKXBufferMark> clLien;
    // Written alone, just to learn how many bytes it takes.
    clAgenda.clGetLienExterne().bEcrit(clLien);
    // Length of the part that all these formats share. If the whole took 500 bytes and the link
    // 20, this would be 500 - 12 - 20 = 468, version byte included.
    const DWORD nCommun = static_cast<DWORD>(tabOctets.size() - tabBlocs.size()) - clLien.nGetTailleActuelle();
    for (const auto& [nVersion, nBlocs] : {std::pair{12, 3u}, {11, 2u}, {10, 0u}}) {
        OnStack<CKXBufferMark> clAncien;
        // The first byte is the version, replaced by the older one. The copy therefore starts at
        // byte 1 and is one byte shorter than the common part.
        clAncien.pEcritOctet(static_cast<BYTE>(nVersion)).Ecrit(tabOctets.data() + 1, nCommun - 1);
        // All three blocks follow whatever the version, so a reader that takes too many doesn't
        // run out of bytes but stops at a wrong position. The buffer is rewound because reading
        // starts at the current position.
        clAncien.Ecrit(tabBlocs.data(), 12).Deplace(0);
        CXError clErreur;
        EXPECT_TRUE(clAgenda.bLitTampon(clAncien, 0, clErreur));
        // Version 11 must stop after nCommun + 8 bytes and leave the last four unread. Version 10
        // must not touch the blocks.
        EXPECT_EQ(clAncien.nGetPosition(), nCommun + 4 * nBlocs) << nVersion;
    }
}

TEST_F(CTemps, AGanttChartThatOnlyTellsItsFileHasThatAsItsSource)
{
    CEChamp& cl = clPose(TYPE_GANTT);
    cl.bEcritProp(PROP_FICHIERPARCOURU, u"Tache");
    // Set on the living object, behind the back of the element, to get a state with a file but no
    // source. A write through the element's property might settle the source by itself.
    cl.pGetChampVivant()->FixeReglage(PROP_ATTSOURCEREMPLISSAGE, 0);
    // A second element on the same parent and living object. Its construction has to work out the
    // source from the file, and what it finds is 1.
    const CEChampDiagrammeDeGantt clRelu(cl.pGetParent(), cl.pGetChampVivant());
    EXPECT_EQ(clRelu.nLitProp(PROP_ATTSOURCEREMPLISSAGE), 1);
}

TEST_F(CTemps, ABindingIsMergedRoleByRole)
{
    // Packs pairs of a role and a text into the value that the property takes. Roles that are not
    // given are simply absent, which is what makes a merge testable.
    const auto clLiaison = [](std::initializer_list<std::pair<int, const char16_t*>> tabRoles) {
        CAttBindingComplexeGenerique clRoles;
        for (const auto& [nRole, pszTexte] : tabRoles) clRoles.bFixeValeur(nRole, CAny(pszTexte));
        CAny clValeur;
        clRoles.bVersAny(clValeur);
        return clValeur;
    };
    // The second number is how many roles can be read by index: for type 76, index 14 exists and
    // 15 does not.
    for (const auto& [nType, nRoles] : {std::pair{76, 15}, {80, 16}, {99, 13}, {86, 7}}) {
        CEChamp& cl = clPose(nType);
        // The starting binding, roles 0 and 1. The change below gives roles 1 and 100, so role 0
        // must survive it and role 1 must be replaced.
        cl.bEcritProp(PROP_ATTBINDINGCOMPLEXE, clLiaison({{0, u"Rdv:Titre"}, {1, u"Rdv.Id"}}));
        EXPECT_TRUE(
            bVerifie(pCreeModifPropChamp(cl, PROP_ATTBINDINGCOMPLEXE, clLiaison({{1, u":v:w"}, {100, u"R"}}), 0)));
        // Eight bytes that don't make a whole binding. The write must be refused, and the reads
        // below also show that the merged roles are still there afterwards.
        const int tabTronque[] = {2, 0};
        CAny clTronquee;
        clTronquee.FixeBuffer(tabTronque, sizeof tabTronque);
        EXPECT_FALSE(cl.bEcritProp(PROP_ATTBINDINGCOMPLEXE, clTronquee));

        CAttBindingComplexeGenerique clLus;
        ASSERT_TRUE(clLus.bDepuisAny(cl.LitPropValeur(PROP_ATTBINDINGCOMPLEXE)));
        EXPECT_TRUE(clLus.bGetValeurIndice(nRoles - 1, nullptr, nullptr));
        EXPECT_FALSE(clLus.bGetValeurIndice(nRoles, nullptr, nullptr));
        CAny clTexte;
        // The colon of "Rdv:Titre" comes back as a tab, while ":v:w", which begins with a colon,
        // keeps its text as it was.
        EXPECT_TRUE(clLus.bGetValeur(0, clTexte) && clTexte.bEgal(CAny(u"Rdv\tTitre")));
        EXPECT_TRUE(clLus.bGetValeur(1, clTexte) && clTexte.bEgal(CAny(u":v:w")));
        // Role 100 is kept by types 80 and 99. The other two drop it without refusing the rest of
        // the change.
        EXPECT_EQ(clLus.bGetValeur(100, clTexte), nType == 80 || nType == 99);
    }
}

// ---- Gantt charts ---------------------------------------------------------------------------------------------------

TEST_F(CTemps, AGanttTableShowsThreeTasksBesideItsFirstColumn)
{
    auto& clTable = clPose<CEChampTableBase>(9, {500, 200}, GENRE_GANTT);
    ASSERT_EQ(clTable.nGetNbColonnes(), 2);
    CEColonneDeTable& clGantt = *clTable.pGetColonneDeTable(1);
    EXPECT_TRUE(dynamic_cast<CEChampDiagrammeDeGantt*>(&clGantt.clGetContenu()));
    EXPECT_EQ(nNbExemples(clGantt.clGetContenu()), 3);
    EXPECT_EQ(clGantt.nLitProp(PROP_ATTSEMAINEISO8601), 1);
    EXPECT_EQ(clTable.nLitProp(PROP_ATTCOLONNEVARIABLE), 2);
    EXPECT_EQ(sCode(clGantt, 227), u"PROCEDURE ModificationAvancement(tgTâcheModifiée est une TâcheGantt)\n\n");
    // Kept from before the title changes, as the comparison below needs the old top of the body.
    const RECT rcLigne = clTable.GetRectCorps();
    // A point inside the first row, 26 pixels into the column and 7 below the top of the body,
    // where a task must be drawn and not just counted.
    EXPECT_EQ(clPoint(ptVue(clGantt.GetRect().left + 26, rcLigne.top + 7)), RGB(140, 190, 236));
    clGantt.bEcritProp(PROP_MASQUETITREDATE, u"JJJ JJ");
    // A title with fewer lines lets the body begin higher, so its top gets smaller.
    EXPECT_LT(clTable.GetRectCorps().top, rcLigne.top) << "the title has the lines that were chosen";

    RECT rcJour;
    ASSERT_TRUE(clGantt.bGetRectJour(rcJour));
    constexpr COLORREF TITRE = RGB(64, 32, 96);
    // Goes straight to the living object, which doesn't make the view draw. Hence the Invalidate
    // before the pixel is read.
    clTable.pGetObjetChamp()->EcritAttribut(PARTIE_TITRECOLONNE, ATTRIBUT_COULEURFOND, 0, CAny(TITRE));
    m_pclVue->Invalidate();
    EXPECT_EQ(clPoint(ptVue(rcJour.left + 2, rcJour.top + 2)), TITRE) << "its letters are those of the titles";
    Selectionne({&clGantt});
    // Two pixels inside the right edge of the day must still take hold of it. The selected column,
    // not the table, receives the new width.
    Tire({rcJour.right - 2, (rcJour.top + rcJour.bottom) / 2}, 20, 0);
    EXPECT_EQ(clGantt.nLitProp(PROP_ATTDIMZONEJOURSMIN), 50);

    // Inserted at index 0, so the columns that were there move up by one and index 0 is the new
    // one. It must bring its own three tasks.
    ASSERT_TRUE(bVerifie(std::make_unique<CFoncColonneInsere>(clTable, 0, CONTENU_GANTT), false));
    EXPECT_EQ(nNbExemples(clTable.pGetColonneDeTable(0)->clGetContenu()), 3);
}

TEST_F(CTemps, SampleTasksLastAThirdOfTheSpanWithinBounds)
{
    CEChamp& cl = clPose(110);
    IObjetVivant& clVivant = *cl.pGetChampVivant();
    // Mode, step and expected minutes. In mode 0 a third of a day is 480. A step of 600 is longer
    // than that, so it wins and the task lasts 600. Mode 3 stops at 1440, a whole day, and the
    // last row comes down to its step of 30.
    for (const auto& [nMode, nPas, nMinutes] : {std::array{3, 60, 1440}, {0, 60, 480}, {0, 600, 600}, {5, 30, 30}}) {
        cl.bEcritProp(PROP_ATTMODENBJOURSPLANNING, nMode);
        cl.bEcritProp(PROP_GRANULARITEDUREE, nPas);
        // Filled again over the samples that are there. The count must stay at 3, so the call
        // replaces them instead of adding to them.
        CEChampDiagrammeDeGantt::RemplitExempleTaches(clVivant);
        ASSERT_EQ(nNbExemples(cl), 3);
        const IObjetVivant& clSeconde = *clVivant.pGet(eListeVivante::ITEMS, 1);
        stDateHeure stDebut;
        stDebut.LitDateHeureTexte(clSeconde.sReglage(REGLAGE_DEBUTTACHE).sGetChaine());
        // The duration is kept in milliseconds: 480 minutes are 28,800,000.
        EXPECT_EQ(clSeconde.nReglage(REGLAGE_DUREETACHE), nMinutes * 60'000);
        // The second task starts when the first ends. With 480 minutes that is 8:00. With 1440 it
        // is midnight of the next day, hence the remainder.
        EXPECT_EQ(stDebut.nHeure() * 60 + stDebut.nMinute(), nMinutes % 1440);
        EXPECT_EQ(clSeconde.sReglage(REGLAGE_TACHEPREALABLE), u"1");
    }
    stDateHeure st;
    // Read as 12 h 30 min 45 s and a lone 5 for tenths: 45,045 seconds and 500 milliseconds.
    EXPECT_EQ(CEChampDiagrammeDeGantt::FixeHeureTexte(st, u"1230455"), 45'045'500u);
    // A single digit of seconds is not enough: the 4 is dropped and 12:30 remains, 45,000 seconds.
    EXPECT_EQ(CEChampDiagrammeDeGantt::FixeHeureTexte(st, u"12304"), 45'000'000u);
}

// ---- Plannings and time lines ---------------------------------------------------------------------------------------

TEST_F(CTemps, TheZonesOfAPlanningAreDragged)
{
    using C = CEChampARessources;
    // The mode swaps the two directions: days are dragged by their right edge in mode 0 and by
    // their bottom edge in mode 1, and resources the other way round.
    const struct
    {
        int nMode, nCadre, nId;
        bool bADroite;
    } tabCas[] = {
        {0, C::CADRE_ENTETE, PROP_ATTLARGEURZONERESINITIALE, true},
        {0, C::CADRE_JOUR, PROP_ATTDIMZONEJOURSMIN, true},
        {0, C::CADRE_RESSOURCE, PROP_ATTDIMZONERESSOURCEMIN, false},
        {1, C::CADRE_RUPTURE, PROP_ATTHAUTEURRUPTUREJOURS, false},
        {1, C::CADRE_JOUR, PROP_ATTDIMZONEJOURSMIN, false},
        {1, C::CADRE_RESSOURCE, PROP_ATTDIMZONERESSOURCEMIN, true},
    };
    for (const int nType : {80, 99}) {
        C& cl = clPose<C>(nType);
        Photographie(nType == 80 ? "planning.png" : "timeline.png");
        for (const auto& st : tabCas) {
            // The row number comes from the address of st within tabCas, so the loop has to take
            // its rows by reference.
            SCOPED_TRACE(std::to_string(nType) + " " + std::to_string(&st - tabCas));
            cl.bEcritProp(PROP_ATTMODEAFFPLANNING, st.nMode);
            // The other mode's zone has no frame at all. ptPoignee would dereference the null
            // pointer, so a row may name just the zones that its mode shows.
            EXPECT_FALSE(cl.pGetCadre(st.nMode ? C::CADRE_ENTETE : C::CADRE_RUPTURE));
            const int nAvant = cl.nLitProp(st.nId);
            Tire(ptPoignee(cl, st.nCadre, st.bADroite ? CRectTracker::hitRight : CRectTracker::hitBottom),
                 st.bADroite ? 15 : 0, st.bADroite ? 0 : 15);
            // Read after the macro has been replayed, so the 15 pixels must reach the property
            // through the script as well as through the mouse.
            EXPECT_EQ(cl.nLitProp(st.nId), nAvant + 15);
        }
        ASSERT_TRUE(bExecute(std::make_unique<CSuppChamp>(CListeElementsBase{&cl})));
    }
}

TEST_F(CTemps, DaysThatFillAPlanningGoOnFillingIt)
{
    auto& cl = clPose<CEChampPlanning>(80);
    // Mode of days, size of a day, new size of the control, then the day stored and the day shown.
    // With 77 the days fill the width at 500, so at 600 they are stored as 96. With 30 they don't
    // fill it: 96 is shown, but 30 stays stored.
    const struct
    {
        int nModeJours, nJour;
        SIZE taille;
        int nApres, nMontree; // beside the scroll bar, whose place they make up for; they may be larger than that size
    } tabCas[] = {{1, 77, {600, 300}, 96, 96},
                  {1, 77, {500, 200}, 77, 76},
                  {1, 30, {600, 300}, 30, 96},
                  {1, 40, {300, 300}, 40, 36},
                  {4, 13, {600, 300}, 13, 13}};
    for (const auto& st : tabCas) {
        // The case before left another size. Every row must grow or shrink from 500 by 300, since
        // whether the days fill the control is judged from there.
        cl.ModifieTaille({500, 300}, false);
        cl.bEcritProp(PROP_ATTMODENBJOURSPLANNING, st.nModeJours);
        cl.bEcritProp(PROP_ATTDIMZONEJOURSMIN, st.nJour);
        EXPECT_TRUE(bVerifie(cl.pCreeModifPosTaille({20, 20, 20 + st.taille.cx, 20 + st.taille.cy}, true)));
        EXPECT_EQ(cl.rGetTailleJourCourante(), st.nMontree);
        // With this on, days are no longer stretched to fill the width, so the same call now tells
        // the stored size. It is turned off again for the next row.
        cl.bEcritProp(PROP_ATTNBJOURSELONTAILLE, 1); // a large control shows further days
        EXPECT_EQ(cl.rGetTailleJourCourante(), st.nApres);
        cl.bEcritProp(PROP_ATTNBJOURSELONTAILLE, 0);
    }
    // Also when it only follows its window.
    cl.ModifieTaille({500, 300}, false);
    cl.bEcritProp(PROP_ATTMODENBJOURSPLANNING, 1);
    cl.bEcritProp(PROP_ATTDIMZONEJOURSMIN, 77);
    cl.bEcritProp(PROP_AUTOEXTENSION, 10);
    // The window grows by 100 and takes the control from 500 to 600 with it, the same step as in
    // the first row of the table. The result must be the same 96.
    EXPECT_TRUE(bVerifie(std::make_unique<CChangeTailleFenetre>(SIZE{740, 420}, TAILLEFENETRE_ANCRE), false));
    EXPECT_EQ(cl.nLitProp(PROP_ATTDIMZONEJOURSMIN), 96);
}

TEST_F(CTemps, ATimeBarComesAboveItsControlWithNamesOfItsOwn)
{
    // Type 99 is refused whatever its size, and so is a calendar just 100 high.
    EXPECT_FALSE(CCreationBarreTemps(clPose(99)).nCreeBarre(*m_pclDoc));
    EXPECT_FALSE(CCreationBarreTemps(clPose(76, {500, 100})).nCreeBarre(*m_pclDoc)) << "no room";
    // Undoes the two additions. A refusal that left an entry of its own would make this stop too
    // early.
    m_pclDoc->Annule(2);
    // The first bar is kept and the second undone. The calendar's names are therefore taken when
    // the planning gets its bar, which explains the suffix 1.
    for (const auto& [nType, sSuffixe] : {std::pair<int, std::u16string>{76, u""}, {80, u"1"}}) {
        const CEtat tabAvant = tabEtat();
        const int nAvant = nEntrees();
        CEChamp& cl = clPose(nType, {560, 300});
        const std::u16string sNom = cl.sGetNom().sGetChaine();
        // Code that is already there must stay in front of the line that the bar adds. Its
        // trailing space is gone afterwards, as the comparison below shows.
        m_pclDoc->pGetObjetFenetre()->pGetObjetCode()->FixeCode(cl.NomComplet(), 14, u"// Avant \n");
        // The day at which the planning starts, so that its label has a known text. The calendar
        // gets none, and its label must differ.
        if (nType == TYPE_PLANNING) cl.pGetChampVivant()->FixeReglage(REGLAGE_JOURDEPART, u"20250303093000000");
        ASSERT_TRUE(CCreationBarreTemps(cl).nCreeBarre(*m_pclDoc));
        Photographie("barre.png");
        const CEBase &clSuivant = clElement((u"BTN_Suivant" + sSuffixe).c_str()),
                     &clMois = clElement((u"LIB_Mois" + sSuffixe).c_str());
        // The bar takes the place where the control began, and the control gives up height for it:
        // its bottom stays at 20 + 300.
        EXPECT_EQ(clSuivant.GetRect().top, 20);
        EXPECT_EQ(clMois.GetRect().right, cl.GetRect().right) << "it follows the width of the control";
        EXPECT_GT(cl.GetRect().top, clSuivant.GetRect().bottom);
        EXPECT_EQ(cl.GetRect().bottom, 320);
        // A day written as year, month and day without separators, which makes eight characters.
        EXPECT_EQ(clMois.sLitProp(PROP_LIBELLE).nGetLongueur(), 8);
        EXPECT_EQ(clMois.sLitProp(PROP_LIBELLE) == u"20250303", nType == TYPE_PLANNING) << "of the first appointment";
        EXPECT_EQ(cl.sLitProp(PROP_MASQUETITREDATE), u"JJJ JJ");
        // The same line must stand in the button's code and in the control's own, so that the
        // label follows whichever of them changes the period.
        const std::u16string sMontre = u"LIB_Mois" + sSuffixe + u" = " + sNom + u"..DateDébut";
        EXPECT_TRUE(sCode(clSuivant).ends_with(sMontre));
        EXPECT_EQ(sCode(cl, 14), u"// Avant\n" + sMontre);
        if (sSuffixe.empty()) continue;
        // However many entries the control and its bar took, undoing them all must leave the
        // window as it was, names and code included.
        m_pclDoc->Annule(nEntrees() - nAvant);
        Compare(tabAvant, "undone");
    }
    // The month is named in the language that is shown.
    constexpr int ANGLAIS = 2;
    CEBase& clFenetre = *m_pclDoc->pGetElementRacine();
    // The layout is added, then shown. What is created from here on is made while English is on
    // screen.
    clFenetre.AjouteAgencement(ANGLAIS, false);
    clFenetre.nSelectionneAgencement(ANGLAIS);
    CEBase& clPlanning = clPose(TYPE_PLANNING, {560, 300});
    // Written before the bar is made, since its parts take over the anchoring that they find.
    stANCRAGE{ANCRAGE_DROITE}.Ecrit(clPlanning);
    // The planning's earlier bar was undone but the calendar's is still there, so the suffix is 1
    // again.
    ASSERT_TRUE(CCreationBarreTemps(clPlanning).nCreeBarre(*m_pclDoc));
    for (const char16_t* psz : {u"BTN_Suivant1", u"LIB_Mois1"})
        EXPECT_EQ(stANCRAGE::stLit(clElement(psz)).nBits, ANCRAGE_DROITE) << "they go with the planning";
    const auto* pclMois = dynamic_cast<const CEChamp*>(&clElement(u"LIB_Mois1"));
    CEChamp& clTableur = clPose(TYPE_TABLEUR);         // it names its sheets
    CEChamp& clGraphe = clPose(TYPE_GRAPHE);           // and its series
    CEChamp& clNote = clPose(TYPE_POSTIT, {100, 100}); // it says "today"
    ASSERT_TRUE(bExecute(std::make_unique<CFenCopieDansPressePapier>(CListeElementsBase{&clNote})));
    ASSERT_TRUE(bVerifie(pclColle({100, 100}), false));
    const auto* pclCopie = dynamic_cast<const CEChamp*>(tabSelection().at(0));
    // Pasting must have selected the copy. Otherwise the language would be checked on the
    // original, which proves nothing about the clipboard.
    ASSERT_NE(pclCopie, &clNote);
    // The type of the list is spelt out because the pointers differ in constness, and the compiler
    // could not deduce one from them.
    for (const CEChamp* pcl : std::initializer_list<const CEChamp*>{pclMois, &clTableur, &clGraphe, pclCopie})
        EXPECT_EQ(pcl->pGetChampVivant()->nReglage(REGLAGE_LANGUEDATES), ANGLAIS) << pcl->nGetTypeElement();

    constexpr int FRANCAIS = 1;
    CEChamp& clCalendrier = clPose(TYPE_CALENDRIER);
    for (const auto& [nLangue, pszJour] : {std::pair{ANGLAIS, u"Today"}, {FRANCAIS, u"Aujourd'hui"}}) {
        // The control alone changes its layout. Its text for today must follow, though it was
        // created in English.
        clCalendrier.nSelectionneAgencement(nLangue);
        EXPECT_EQ(clCalendrier.sLitProp(PROP_ATTLIBELLEAUJORDHUI), pszJour) << "below a calendar made in English";
    }

    // It follows what is shown below, whatever day it was made on.
    CAny clJour;
    // Refreshing the planning must reach the label as well. The day is read from the label's
    // living item, not from the text stored when the bar was made.
    clPlanning.RafraichitContenuInitial();
    const IObjetVivant* pclJour = pclMois->pGetChampVivant()->pGet(eListeVivante::ITEMS, 0);
    ASSERT_TRUE(pclJour && pclJour->bLitPropriete(PROP_LIBELLE, clJour));
    EXPECT_EQ(clJour.sVersTexte(), sFormateDateLocale(time(nullptr), u"%Y%m%d"));

    // Its buttons follow another period, there and back.
    const auto Verifie = [&](std::u16string_view sPas) {
        // From here on the name Verifie means this lambda, which hides the one of the fixture. It
        // looks for the step inside the button's code.
        EXPECT_NE(sCode(clElement(u"BTN_Suivant1")).find(sPas), std::u16string::npos) << s8Bits(std::u16string(sPas));
    };
    for (const auto& [nMode, sPas] : {std::pair{int{PLANNING_MOIS}, u"..Mois += 1\n"}, {0, u"..Jour += 1\n"}}) {
        m_pclDoc->bExecuteFoncUtil(pCreeModifPropChamp(clPlanning, PROP_ATTMODENBJOURSPLANNING, CAny(nMode), 0),
                                   nullptr);
        Verifie(sPas);
    }
    // Undoing the change of period alone must bring the months back into the code, so the buttons
    // have to be rewritten within that same entry.
    m_pclDoc->Annule(1);
    Verifie(u"..Mois += 1\n");
}

// ---- Organisation charts --------------------------------------------------------------------------------------------

TEST_F(CTemps, TheFirstItemOfAnOrganisationChartSizesThemAll)
{
    auto& cl = clPose<CEChampOrganigramme>(86);
    // Frame 0 is the first item. Its width goes down by 20 to 120, then by 20 more to 100 with the
    // corner.
    Tire(ptPoignee(cl, 0, CRectTracker::hitRight), -20, 0);
    EXPECT_EQ(cl.nLitProp(PROP_LARGEURELEMENT), 120);
    // A corner changes width and height together, yet Verifie accepts a single entry: both
    // properties must go into one modification.
    Tire(ptPoignee(cl, 0, CRectTracker::hitBottomRight), -20, -6);
    EXPECT_EQ(sDescription(), u"Modification des dimensions minimale de l'élément");
    EXPECT_EQ((SIZE{cl.nLitProp(PROP_LARGEURELEMENT), cl.nLitProp(PROP_HAUTEURELEMENT)}), (SIZE{100, 40}));
    Photographie("organigramme.png");

    IObjetVivant& clVivant = *cl.pGetChampVivant();
    // A std::function, because the lambda calls itself by name. An item counts as one plus what is
    // below it, and a null pointer ends a level.
    const std::function<int(const IObjetVivant&)> nCompte = [&](const IObjetVivant& clParent) {
        int n = 0;
        for (int i = 0; const IObjetVivant* pcl = clParent.pGet(eListeVivante::ITEMS, i); ++i) n += 1 + nCompte(*pcl);
        return n;
    };
    EXPECT_EQ(nCompte(clVivant), 16);
    // Without items there is no first one to drag, so the frame must be null.
    clVivant.Vide(eListeVivante::ITEMS);
    EXPECT_FALSE(cl.pGetCadre(0));
    CEChampOrganigramme::RemplitExempleOrganigramme(clVivant, 2);
    EXPECT_EQ(nCompte(clVivant), 5);
}

// ---- Charts ---------------------------------------------------------------------------------------------------------

TEST_F(CTemps, InsideAChartItsZonesAreMovedByMouseAndKeys)
{
    using C = CEChampGraphe;
    C& cl = clPose<C>(33, {400, 300});
    const auto rcZone = [&](int nCadre) { return cl.pGetCadre(nCadre)->GetRect(); };
    // The zoom zone has no frame until its property is turned on, so asking for its handle earlier
    // would dereference null.
    EXPECT_FALSE(cl.pGetCadre(C::CADRE_ZOOMX));
    cl.bEcritProp(PROP_ATTZOOMX, 1);
    // Turning the zoom on gave 20. Pulling the top edge up by 10 makes 30.
    Tire(ptPoignee(cl, C::CADRE_ZOOMX, CRectTracker::hitTop), 0, -10);
    EXPECT_EQ(cl.nLitProp(PROP_TAILLEZOOMX), 30);

    // Within this mode the mouse and the keys act on the zones of the chart instead of on the
    // control.
    Commande(ID_EDITION_SPECIFIQUE);
    ASSERT_TRUE(cl.bModeEditionInterne());
    // All three are taken before anything moves. The later checks need them to show that moving
    // one zone leaves the others alone.
    const RECT rcTrace = rcZone(C::CADRE_TRACE), rcChamp = cl.GetRect();
    RECT rcLegende = rcZone(C::CADRE_LEGENDE);
    const POINT ptLegende = ptPoignee(cl, C::CADRE_LEGENDE, CRectTracker::hitMiddle);
    // The click chooses the legend, which the keys then move.
    Clique(ptVue(ptLegende.x, ptLegende.y));
    Travaille(1000);
    Photographie("graphe.png");
    Verifie([] { Touche("Ctrl+Up"); });
    EXPECT_EQ(sDescription(), u"Modification legende");
    // The expected place is worked out on the saved rectangle: 12 pixels up, nothing sideways.
    OffsetRect(&rcLegende, 0, -12);
    EXPECT_EQ(rcZone(C::CADRE_LEGENDE), rcLegende);
    const int nAvant = nEntrees();
    // Not run through Verifie, which demands an entry: a move that is refused must leave none, and
    // must not move the control instead.
    Touche("Ctrl+Right"); // would leave the control
    EXPECT_EQ(nEntrees(), nAvant);
    EXPECT_EQ(cl.GetRect(), rcChamp);

    // Asks for more height than there is. The move is cut at the top edge of the control, not
    // refused.
    Tire(ptPoignee(cl, C::CADRE_TITRE, CRectTracker::hitMiddle), -100, -25);
    EXPECT_EQ(sDescription(), u"Changement zones");
    EXPECT_EQ(rcZone(C::CADRE_TITRE).top, rcChamp.top) << "it stops at the edge";
    EXPECT_EQ(rcZone(C::CADRE_LEGENDE), rcLegende);
    EXPECT_EQ(rcZone(C::CADRE_TRACE), rcTrace);
    // Starts just inside the upper left corner, so the drag resizes: left and top follow, right
    // and bottom stay.
    Tire({rcTrace.left + 2, rcTrace.top + 2}, 30, 20);
    EXPECT_EQ(rcZone(C::CADRE_TRACE), (RECT{rcTrace.left + 30, rcTrace.top + 20, rcTrace.right, rcTrace.bottom}));

    Touche("Esc");
    EXPECT_FALSE(cl.bModeEditionInterne());
    // Once editing has ended, the same kind of key moves the whole control again, by one pixel.
    Touche("Right");
    EXPECT_EQ(cl.GetRect().left, rcChamp.left + 1);
}

TEST_F(CTemps, ThePicturesOfSeriesAreFilesOfTheChart)
{
    auto& cl = clPose<CEChampGraphe>(33);
    const CTReference<IObjetGraphe> clComposant = pGetComposantGraphe();
    CSeriesGraphe clSeries;
    // The hole in the middle is deliberate: a null series is skipped when writing, so the third
    // comes back at index 1 of 2.
    clSeries.m_tabSeries = {clComposant->pCreeSerie(), nullptr, clComposant->pCreeSerie()};
    clSeries.m_tabSeries[2]->stGetReglages().sImage = u"a.png";
    clSeries.m_pEtiquettes = clComposant->pCreeSerie();
    CAny clValeur;
    clSeries.EcritSeries(clValeur);
    cl.bEcritProp(PROP_ATTSERIES, clValeur);

    CListeDepMulti tabFichiers;
    cl.nListeProprietesFichiers(0, tabFichiers);
    // Just the series with a picture counts, hence 1. The fatal check also protects the line
    // below, which dereferences the result of the search without testing it.
    ASSERT_EQ(std::ranges::count(tabFichiers, PROP_ATTSERIES, &stDEPMULTI::nIdPropriete), 1);
    stDEPMULTI stImage = *std::ranges::find(tabFichiers, PROP_ATTSERIES, &stDEPMULTI::nIdPropriete);
    EXPECT_EQ(stImage.sValeur, u"a.png");
    stImage.sValeur = u"b.png";
    // The file found in the list is written back under another name. It must reach the right
    // series and keep the other one and the labels.
    EXPECT_TRUE(cl.bEcritValeurPropAgencement(stImage));
    ASSERT_TRUE(cl.LitSeries(clSeries));
    ASSERT_EQ(clSeries.m_tabSeries.size(), 2u);
    EXPECT_EQ(clSeries.m_tabSeries[1]->stGetReglages().sImage, u"b.png");
    EXPECT_TRUE(clSeries.m_pEtiquettes);

    // What can't all be read is drawn, but not written anew.
    CXYBuffer clOctets;
    clValeur.nLitBinaire(&clOctets);
    // One byte short, so that the beginning can be read but not the end. Writing the picture's
    // name back would lose what was not understood, so it must be refused.
    clValeur.FixeBuffer(clOctets.pGetDonnees(), clOctets.nGetLongueur() - 1);
    cl.bEcritProp(PROP_ATTSERIES, clValeur);
    EXPECT_FALSE(cl.bEcritValeurPropAgencement(stImage));
    EXPECT_TRUE(cl.ImageElement(clValeur));
}
