// Instances follow their template through any changes of both: what the window overrode or added stays, everything else
// is the template's.

#include "base/drawing/nested_rectangles.h"
#include "elements/containers/panels/plane_container.h"
#include "elements/containers/tables/break_element.h"
#include "elements/containers/tables/table_column_element.h"
#include "elements/containers/tables/table_element_base.h"
#include "elements/looks/style_values.h"
#include "elements/properties/anchoring_values.h"
#include "features/arrange/group_features.h"
#include "features/layouts/adding_layout.h"
#include "features/templates/control_override_feature.h"
#include "features/templates/override_cancel.h"
#include "features/templates/override_record_cancel.h"
#include "modifications/controls/container_association.h"
#include "modifications/controls/deleting_controls.h"
#include "modifications/controls/indexed_control_switch.h"
#include "modifications/geometry/window_resize.h"
#include "modifications/properties/style_attribute_change.h"
#include "modifications/tables/breaks.h"
#include "modifications/tables/columns.h"
#include "module/entry/module_object.h"
#include "objects/layouts/layout_manager.h"
#include "objects/layouts/temporary_layout_switch.h"
#include "platform/live/interface/live_layouts.h"
#include "platform/live/interface/style_places.h"
#include "platform/live/interface/type_codes.h"
#include "templates/update/project_update.h"
#include "tests/modifications/modeles_essai.h"
#include "view/commands/window_document_models.h"
#include "view/document/window_document_factory.h"

#include <random>

namespace {
// Puts a window that holds template instances next to the template itself, changes both, updates,
// and compares what the window then holds with what it should hold. The fixture supplies the
// random changes and reads properties back as text, so that a control in an instance and its
// counterpart in the template can be compared directly. The longer tests remember what the window
// overrode and read any other expected value from the template. The rest build one situation by
// hand, such as a second layout, an anchor or a vanished container. Where states are compared
// around an update, undoing it must give the earlier state and redoing it the later one.
class CModelesSuivis : public CModeles
{
protected:
    using CCle = std::pair<std::u16string, int>; // full name in the window, property
    // These four are not properties that a control knows. They only steer the switches in sValeur
    // and ChangeAuHasard, and must differ from the real property numbers passed to the same
    // methods, or a real property would be taken for a coordinate.
    static constexpr int X = 30, Y = 31, LARGEUR = 32, HAUTEUR = 33;

    // Coordinates are given relative to the parent, because an instance lies elsewhere in its
    // window than the support does in the template. A control at x = 130 in a parent at x = 100
    // yields "30" on both sides.
    CXYString sValeur(const CEBase& clElement, int nPropriete) const
    {
        // The parent's position counts only if that parent has a parent too. A control directly
        // under the root, or the root itself, is measured from (0, 0), so its values are absolute.
        const POINT pt = clElement.pGetParent() && clElement.pGetParent()->pGetParent()
                             ? clElement.pGetParentBase()->GetPosition()
                             : POINT{};
        const RECT rc = clElement.GetRect();
        switch (nPropriete) {
        case X:
            return sChaineFormatee(u"%d", rc.left - pt.x);
        case Y:
            return sChaineFormatee(u"%d", rc.top - pt.y);
        case LARGEUR:
            return sChaineFormatee(u"%d", rc.nLargeur());
        case HAUTEUR:
            return sChaineFormatee(u"%d", rc.nHauteur());
        case CLIC:
            return sCode(clElement);
        default:
            return clElement.sLitProp(nPropriete);
        }
    }
    // The property gets another value, whoever it belongs to.
    void ChangeAuHasard(CEBase& clElement, int nPropriete)
    {
        // Drawn before the switch, even for code and captions that don't use it, so a call takes
        // exactly one number from the generator whichever property it changes.
        const int n = static_cast<int>(m_clHasard() % 40);
        const RECT rc = clElement.GetRect();
        switch (nPropriete) {
        case X:
        case Y: {
            // The shift is 1 + n, so between 1 and 40. It is never zero, and a move therefore
            // always makes a value that differs from the old one.
            RECT rcNouveau = rc;
            OffsetRect(&rcNouveau, nPropriete == X ? 1 + n : 0, nPropriete == Y ? 1 + n : 0);
            return Place(clElement, rcNouveau);
        }
        case LARGEUR:
            // Sizes only grow, by 1 to 40. However many rounds hit the same control, it can't
            // shrink to nothing.
            return Place(clElement, {rc.left, rc.top, rc.right + 1 + n, rc.bottom});
        case HAUTEUR:
            return Place(clElement, {rc.left, rc.top, rc.right, rc.bottom + 1 + n});
        case CLIC:
            // The serial number goes up with each new text and isn't reset when the generator is
            // seeded again. A value left over from an earlier round can thus never be mistaken for
            // the new one.
            return FixeCode(clElement, sChaineFormatee(u"Info(%d)", ++m_nSerie).sGetChaine());
        default:
            return Change(clElement, nPropriete, CAny(sChaineFormatee(u"Texte %d", ++m_nSerie).sGetChaine()));
        }
    }
    // Names are looked up with the template's own name in front, the way instance names start with
    // that of the instance. The same relative name, for example SC_Boite.BTN_Dedans, therefore
    // serves on both sides.
    CEBase* pclDansModele(const std::u16string& sNom)
    {
        return m_pclModele->pGetObjetFenetre()->pChercheElementParNom(
            (std::u16string(m_sModele.sGetChaine()) + u'.' + sNom).c_str(), true);
    }

    // A second layout, and the instance in it, become narrower as when one pulls the edge of the window.
    void AjouteEtroit(LONG nMoins)
    {
        // The anchor has to be there before the window is resized in the second layout: the resize
        // with TAILLEFENETRE_ANCRE is what is meant to make the instance narrower along with the
        // window.
        stANCRAGE{ANCRAGE_LARGEUR}.Ecrit(cl(u"CMOD_A"));
        ASSERT_TRUE(bFait<CFoncAjouteAgencementEd>(*m_pclDoc));
        CEFenetre& clFenetre = *m_pclDoc->pGetElementRacine();
        clFenetre.clGetAgencements().bSelectionneAgencementIndice(1);
        const SIZE taille = clFenetre.GetTaille();
        ASSERT_TRUE(bFait<CChangeTailleFenetre>(*m_pclDoc, SIZE{taille.cx - nMoins, taille.cy}, TAILLEFENETRE_ANCRE));
        // Back to the first layout, so that the caller goes on where it was and the narrow layout
        // is only looked at when asked for.
        clFenetre.clGetAgencements().bSelectionneAgencementIndice(0);
    }

    // The box of the template, which becomes high, with a table that follows its height.
    CEBase& clBoiteAvecTable(int yTable, int nHauteurTable)
    {
        CEBase& clBoite = clDuModele(u"SC_Boite");
        const POINT pt = clBoite.GetPosition();
        Place(clBoite, {pt.x, pt.y, pt.x + 200, pt.y + 300});
        stANCRAGE{ANCRAGE_HAUTEUR}.Ecrit(
            clAjoute(clBoite, TABLE, u"TABLE_A", {pt.x + 10, pt.y + yTable}, {180, nHauteurTable}));
        return clBoite;
    }

    // Tests seed it with the number of the round. The standard fixes the sequence that mt19937
    // gives for a seed, so a round reported by SCOPED_TRACE draws the same numbers when the test
    // is run again.
    std::mt19937 m_clHasard;
    int m_nSerie = 0;
};
} // namespace

// Twelve rounds pile up on the same documents. Each overrides up to four properties in the
// instances, adds one button of the window's own, changes the template in up to five places and
// gives it a new field. After the update, a property is expected to have the remembered value if
// the window overrode it, and otherwise the value that the template has now.
TEST_F(CModelesSuivis, EveryOverrideStaysAndEverythingElseFollows)
{
    constexpr int PROPRIETES[] = {PROP_LIBELLE, X, Y, LARGEUR, HAUTEUR, CLIC};
    constexpr const char16_t *INSTANCES[] = {u"CMOD_A.", u"CMOD_B."}, *BOITE = u"SC_Boite";
    CreeModele(); // its controls lie so far apart that none ever covers another one
    Place(clDuModele(u"BTN_Deux"), {0, 200, 80, 224});
    Place(clDuModele(u"SC_Boite"), {400, 0, 600, 100});
    clAjoute(clSupport(), ONGLET, u"ONG_O", {0, 400}, {200, 90});
    // The button goes into the first child of the tab control, its first pane. The pane has no
    // part in the name: the button is found as ONG_O.BTN_Volet.
    clAjoute(*clDuModele(u"ONG_O").pGetEnfantBase(0), BOUTON, u"BTN_Volet", {5, 440});
    clAjoute(clSupport(), TABLE, u"TABLE_T", {0, 700}, {90, 60});
    clAjoute(clSupport(), SELECTEUR, u"SEL_S", {0, 1000});
    ASSERT_TRUE(bMetAJour());
    // Inserted after the update, so the two instances come to the same content in different ways:
    // CMOD_A was there before and received the additional controls by update, while CMOD_B is made
    // from a template that already has them.
    clAjouteInstance("CMOD_B");
    std::vector<std::u16string> tabNoms = {u"BTN_Un",          u"BTN_Deux", u"SC_Boite", u"SC_Boite.BTN_Dedans",
                                           u"ONG_O.BTN_Volet", u"TABLE_T",  u"SEL_S"};
    // Kept outside the loop on purpose of the check: what was overridden in round 1 must still
    // hold after the update of round 12, unless a later round changed the same property of the
    // same control again.
    std::map<CCle, CXYString> tabGardes;
    std::vector<std::u16string> tabAjouts;
    for (unsigned nGraine = 1; nGraine <= 12; ++nGraine) {
        SCOPED_TRACE(nGraine);
        m_clHasard.seed(nGraine);
        const auto nTire = [&](std::size_t n) { return static_cast<std::size_t>(m_clHasard() % n); };
        // The developer's part
        for (int i = 0; i < 4; ++i) {
            const std::u16string sNom = INSTANCES[nTire(2)] + tabNoms[nTire(tabNoms.size())];
            const int nPropriete = PROPRIETES[nTire(std::size(PROPRIETES))];
            CEBase& clElement = cl(sNom.c_str());
            // Containers take part with their place and size only. Such a draw is dropped rather
            // than repeated, so a round may override fewer than four properties. The template's
            // part below leaves out the same pairs.
            if (clElement.bEstConteneur() && (nPropriete == PROP_LIBELLE || nPropriete == CLIC)) continue;
            // An inherited control has to be overridden before it is changed. The command runs
            // only if bHeriteDeGabarit() is false, so a control that is drawn again, in this round
            // or a later one, isn't overridden a second time.
            ASSERT_TRUE(clElement.bHeriteDeGabarit() || bFait<CFoncSurchargeChamp>(*m_pclDoc, clElement));
            ChangeAuHasard(clElement, nPropriete);
            // Read back after the change instead of computed from it, so the map holds what the
            // control really took. A pair drawn twice keeps just its latest value.
            tabGardes[{sNom, nPropriete}] = sValeur(clElement, nPropriete);
        }
        tabAjouts.push_back(std::u16string(INSTANCES[nTire(2)]) + BOITE + u".BTN_Propre" +
                            sChaineFormatee(u"%u", nGraine).sGetChaine());
        const std::u16string& sAjout = tabAjouts.back();
        // Cut at the last dot: CMOD_A.SC_Boite.BTN_Propre3 gives the container CMOD_A.SC_Boite and
        // the name BTN_Propre3. The round's number keeps the added names apart.
        const std::size_t nPoint = sAjout.rfind(u'.');
        clAjoute(cl(sAjout.substr(0, nPoint).c_str()), BOUTON, sAjout.substr(nPoint + 1).c_str(), {210, 300});
        // The template's
        for (int i = 0; i < 5; ++i) {
            CEBase& clElement = clExige(pclDansModele(tabNoms[nTire(tabNoms.size())]));
            const int nPropriete = PROPRIETES[nTire(std::size(PROPRIETES))];
            if (!clElement.bEstConteneur() || (nPropriete != PROP_LIBELLE && nPropriete != CLIC))
                ChangeAuHasard(clElement, nPropriete);
        }
        // The name joins the list after this round's draws. The new field is thus checked right
        // after the coming update, but overridden or changed from the next round on at the
        // earliest.
        tabNoms.push_back(sChaineFormatee(u"SAI_Neuf%u", nGraine).sGetChaine());
        // Each new field lies 300 below the one before: y = 1300 in round 1, 4600 in round 12. One
        // random change moves or enlarges a control by 40 at most, so they stay well apart.
        clAjoute(clSupport(), SAISIE, tabNoms.back().c_str(), {0, 1000 + static_cast<int>(nGraine) * 300}, {200, 24});

        const CEtat tabAvant = tabEtat();
        ASSERT_TRUE(bMetAJour());
        const CEtat tabApres = tabEtat();
        for (const std::u16string sInstance : INSTANCES)
            for (const std::u16string& sNom : tabNoms) {
                const CEBase& clElement = cl((sInstance + sNom).c_str());
                for (const int nPropriete : PROPRIETES) {
                    // The key holds the full name with its instance. An override in CMOD_A
                    // therefore says nothing about CMOD_B, which must still follow the template
                    // for that property.
                    const auto it = tabGardes.find({sInstance + sNom, nPropriete});
                    const CXYString sAttendu =
                        it != tabGardes.end() ? it->second : sValeur(clExige(pclDansModele(sNom)), nPropriete);
                    EXPECT_EQ(sValeur(clElement, nPropriete), sAttendu)
                        << s8Bits((sInstance + sNom).c_str()) << " " << nPropriete;
                }
            }
        for (const std::u16string& sNom : tabAjouts) EXPECT_TRUE(pcl(sNom.c_str())) << s8Bits(sNom.c_str());

        // A single step must take back the whole update, in both instances, and a single step must
        // bring it back. Only the window's document is undone; the template keeps its changes.
        m_pclDoc->Annule(1);
        EXPECT_TRUE(tabEtat() == tabAvant) << "undone";
        m_pclDoc->Refait(1);
        EXPECT_TRUE(tabEtat() == tabApres) << "redone";
        // Forced, so it runs although the window is already up to date. An update that added up
        // offsets or took its own result for an override would show here as a difference.
        ASSERT_TRUE(bMajModeles(*m_pclDoc, tabGetTemplates(clObjet()), MAJMODELE_FORCE));
        EXPECT_TRUE(tabEtat() == tabApres) << "the second time changes nothing";
        // State carries over from round to round, so after a mismatch the following rounds would
        // mostly report the same one again.
        if (HasFailure()) return;
    }
}

// The window follows a template that holds an instance of another. What each of the two overrode is its own.
TEST_F(CModelesSuivis, OverridesOfBothLevelsStayInNestedTemplates)
{
    constexpr int PROPRIETES[] = {PROP_LIBELLE, X, Y, LARGEUR, HAUTEUR, CLIC};
    CreeModele();
    m_pclIntermediaire = dynamic_cast<CDocFenTemplate*>(pGetDocTemplateParType(FENETRE_MODELECHAMPS))
                             ->pOuvreDocument(OUVERTURE_NOMMEE, u"MDLC_Entre");
    ASSERT_TRUE(m_pclIntermediaire);
    Place(*m_pclIntermediaire->pGetObjetFenetre()->pGetElementPrincipal(), {0, 0, 400, 300});
    // Adds an instance of the named template to any of the documents. The name is set on the
    // command before it runs, because the command is handed over with std::move and is no longer
    // available afterwards.
    const auto Instancie = [](CDocFenetre& clDoc, const CXYString& sModele, const char16_t* pszNom, POINT pt) {
        auto pclAjout = std::make_unique<CAjouteChamp>(
            stCREATIONCHAMP{.nType = INSTANCE, .nGenre = GENRE_INSTANCEMODELE, .clDonnee = sModele}, nullptr, pt,
            false);
        pclAjout->FixeNom(pszNom);
        return clDoc.bExecuteFoncUtilSansContexte(std::move(pclAjout), nullptr);
    };
    ASSERT_TRUE(Instancie(*m_pclIntermediaire, m_sModele, u"CMOD_N", {10, 20}));
    clAjoute(*m_pclIntermediaire->pGetObjetFenetre()->pGetElementPrincipal(), BOUTON, u"BTN_Entre", {0, 200});
    // The chain is now built from the bottom: m_sModele is held as CMOD_N by MDLC_Entre, which is
    // held as CMOD_E by the window. The middle one is saved before the window refers to it by
    // name.
    ASSERT_TRUE(m_pclIntermediaire->DoSave(u"C:\\projet\\MDLC_Entre.kxt"));
    ASSERT_TRUE(Instancie(*m_pclDoc, u"MDLC_Entre", u"CMOD_E", {5, 250}));
    ASSERT_TRUE(m_pclDoc->DoSave(u"C:\\projet\\FEN_A.kxw"));

    const auto clEntre = [&](const std::u16string& sNom) -> CEBase& {
        return clExige(
            m_pclIntermediaire->pGetObjetFenetre()->pChercheElementParNom((u"MDLC_Entre." + sNom).c_str(), true));
    };
    // The order matters. The first three come from the innermost template, and nTire(3) draws only
    // among them; the last belongs to the template in the middle. substr(7) removes "CMOD_N." and
    // may only be used on the first three.
    const std::u16string NOMS[] = {u"CMOD_N.BTN_Un", u"CMOD_N.BTN_Deux", u"CMOD_N.SC_Boite.BTN_Dedans", u"BTN_Entre"};
    std::map<CCle, CXYString> tabEntre, tabFenetre;
    for (unsigned nGraine = 1; nGraine <= 8; ++nGraine) {
        SCOPED_TRACE(nGraine);
        m_clHasard.seed(nGraine);
        const auto nTire = [&](std::size_t n) { return static_cast<std::size_t>(m_clHasard() % n); };
        // Serves both levels: clDocDe finds the document in which the override has to be executed,
        // and the map passed in is the one of that level. None of the names is a container, so no
        // property has to be left out here.
        const auto Surcharge = [&](CEBase& clElement, const std::u16string& sNom, auto& tab) {
            const int nPropriete = PROPRIETES[nTire(std::size(PROPRIETES))];
            ASSERT_TRUE(clElement.bHeriteDeGabarit() || bFait<CFoncSurchargeChamp>(clDocDe(clElement), clElement));
            ChangeAuHasard(clElement, nPropriete);
            tab[{sNom, nPropriete}] = sValeur(clElement, nPropriete);
        };
        const std::u16string sEntre = NOMS[nTire(3)], sFenetre = NOMS[nTire(std::size(NOMS))];
        Surcharge(clEntre(sEntre), sEntre, tabEntre);
        Surcharge(cl((u"CMOD_E." + sFenetre).c_str()), sFenetre, tabFenetre);
        for (int i = 0; i < 3; ++i)
            ChangeAuHasard(clExige(pclDansModele(NOMS[nTire(3)].substr(7))), PROPRIETES[nTire(std::size(PROPRIETES))]);
        // BTN_Entre originates in the middle template, so there it is simply changed. For the
        // window it is inherited like the others, and must follow unless the window overrode it.
        ChangeAuHasard(clEntre(u"BTN_Entre"), PROPRIETES[nTire(std::size(PROPRIETES))]);

        // Saved from the innermost template outwards, all before the project update, which then
        // has to carry a change of the innermost one through the middle to the window. Afterwards
        // nothing may be left that counts as out of date.
        for (CDocFenetre* pclDoc : {m_pclModele, m_pclIntermediaire, m_pclDoc}) ASSERT_TRUE(pclDoc->DoFileSave());
        ASSERT_TRUE(CReactualisationTemplate().bMajTousModeles(false, false));
        EXPECT_EQ(CReactualisationTemplate().nCompteElementsPasAJour(), 0);
        for (const std::u16string& sNom : NOMS)
            for (const int nPropriete : PROPRIETES) {
                const CEBase& clMilieu = clEntre(sNom);
                // BTN_Entre has no counterpart further in, so at this level there is nothing to
                // compare it with. It is checked only in the window.
                if (sNom.starts_with(u"CMOD_N.")) {
                    EXPECT_EQ(sValeur(clMilieu, nPropriete),
                              tabEntre.contains({sNom, nPropriete})
                                  ? tabEntre.at({sNom, nPropriete})
                                  : sValeur(clExige(pclDansModele(sNom.substr(7))), nPropriete))
                        << s8Bits(sNom.c_str()) << " " << nPropriete << " between";
                }
                // The window falls back on the value in the middle, not on the innermost template.
                // If the middle overrode a caption with "Texte 5" and the window didn't, the
                // window must show "Texte 5", whatever the innermost one says.
                EXPECT_EQ(sValeur(cl((u"CMOD_E." + sNom).c_str()), nPropriete), tabFenetre.contains({sNom, nPropriete})
                                                                                    ? tabFenetre.at({sNom, nPropriete})
                                                                                    : sValeur(clMilieu, nPropriete))
                    << s8Bits(sNom.c_str()) << " " << nPropriete << " in the window";
            }
        if (HasFailure()) return;
    }
}

// What isn't a plain property: looks, columns, breaks, groups.
TEST_F(CModelesSuivis, LooksAndPartsThatTheWindowGaveSurvive)
{
    CreeModele();
    clAjoute(clSupport(), TABLE, u"TABLE_T", {0, 70}, {90, 60});
    clAjoute(clSupport(), 30, u"ZR_Z", {0, 140}, {120, 90});
    AjouteGroupe(*m_pclModele, u"GRP_Du_Modele");
    ASSERT_TRUE(bMetAJour());
    EXPECT_TRUE(bChercheGroupeDansListe(tabGetGroupesFenetre(clObjet()).at(0), u"GRP_Du_Modele"));

    for (const char16_t* pszNom : {u"CMOD_A.BTN_Un", u"CMOD_A.TABLE_T", u"CMOD_A.ZR_Z"})
        ASSERT_TRUE(bFait<CFoncSurchargeChamp>(*m_pclDoc, cl(pszNom)));
    // The background colour is reached through the identifier of its style element. Zero would
    // mean that the button has none, and the comparisons further down would have no object. The
    // same identifier is used until the end of the test.
    const DWORD dwFond = nIdentifiantStyleElement(cl(u"CMOD_A.BTN_Un"), PROP_COULEURFOND);
    ASSERT_TRUE(dwFond);
    CAny clAncien, clRouge;
    ASSERT_TRUE(bLitProprieteStyleChamp(cl(u"CMOD_A.BTN_Un"), dwFond, clAncien));
    ASSERT_TRUE(bFait<CModifAttStyle>(*m_pclDoc, cl(u"CMOD_A.BTN_Un"), dwFond, CAny(0x2020F0)));
    // The new colour is read back, and must differ from the old one. Otherwise the later checks
    // would pass even if the update threw the window's colour away.
    ASSERT_TRUE(bLitProprieteStyleChamp(cl(u"CMOD_A.BTN_Un"), dwFond, clRouge));
    ASSERT_FALSE(clRouge.bEgal(clAncien));
    ASSERT_TRUE(bFait<CFoncColonneInsere>(*m_pclDoc, cl(u"CMOD_A.TABLE_T"), 1, CFoncColonneInsere::CONTENU_SAISIE, -1,
                                          u"COL_Propre"));
    // The table names a column of the window's own.
    CEChampTableBase* pclTable = cl(u"CMOD_A.TABLE_T").pCastCEChampTableBase();
    ASSERT_TRUE((bFait<CFoncRuptureZone>(
        *m_pclDoc, *pclTable, std::vector<CDescriptionRupture>{{CFoncListeParties::NOUVEAU, u"RUPT_TH", u"RUPT_TB"}},
        std::vector<int>{})));
    // The two properties count differently. The inserted column has index 1; here it is written as
    // 2, counted from one, while the break below takes 1, counted from zero. VerifieColonnes
    // therefore expects nPropre + 1 for one and nPropre for the other.
    Change(*pclTable, PROP_ATTCOLONNEVARIABLE, CAny(2));
    Change(*pclTable->pGetRupture(0, true), PROP_ATTATTRIBUTRUPTURE, CAny(1));
    const auto VerifieColonnes = [&] {
        // Fetched by name at every call, so that no pointer from before an update is used after
        // it. The column's index is looked up anew as well: the references must follow the column,
        // not a fixed number.
        pclTable = cl(u"CMOD_A.TABLE_T").pCastCEChampTableBase();
        const int nPropre = pclTable->nIndiceColonne(pcl(u"CMOD_A.TABLE_T.COL_Propre"));
        ASSERT_GE(nPropre, 1);
        EXPECT_EQ(pclTable->nLitProp(PROP_ATTCOLONNEVARIABLE), nPropre + 1);
        EXPECT_EQ(pclTable->pGetRupture(0, true)->nLitProp(PROP_ATTATTRIBUTRUPTURE), nPropre);
    };
    // Called once before any update, to show that the starting point is right. A failure in the
    // loop can then be put down to the update.
    VerifieColonnes();
    CGestionERuptureZone& clZone = *cl(u"CMOD_A.ZR_Z").pCastCGestionERuptureZone();
    ASSERT_TRUE((bFait<CFoncRuptureZone>(
        *m_pclDoc, clZone, std::vector<CDescriptionRupture>{{CFoncListeParties::NOUVEAU, u"RUPT_H", u"RUPT_B"}},
        std::vector<int>{})));
    clAjoute(*clZone.pGetRupture(0, true), 3, u"LIB_Titre", {4, 2}, {40, 12});

    // Procedures of a super-control: one of each side, and one of both.
    const auto Procedure = [](CEBase& clElement, const char16_t* pszNom, const char16_t* pszCode) {
        // The code is kept in the code object of the window or template, under the control's full
        // name followed by .PROCEDURE. and the procedure's name. The same helper thus serves the
        // instance and the template.
        clElement.pGetObjetFenetre()->pGetObjetCode()->FixeCode(
            sChaineFormatee(u"%s.PROCEDURE.%s", clElement.NomComplet().sGetChaine(), pszNom), 0, pszCode);
    };
    const auto sProcedure = [&](const char16_t* pszNom) {
        CXYString s;
        clObjet().pGetObjetCode()->bGetCode(
            sChaineFormatee(u"%s.PROCEDURE.%s", cl(u"CMOD_A.SC_Boite").NomComplet().sGetChaine(), pszNom), 0, s);
        return s;
    };
    ASSERT_TRUE(bFait<CFoncSurchargeChamp>(*m_pclDoc, cl(u"CMOD_A.SC_Boite")));
    Procedure(cl(u"CMOD_A.SC_Boite"), u"Sienne", u"1");
    // Deux exists on both sides with different code. The window's "2" must win over the template's
    // "3", while Sienne stays although the template lacks it, and Modele arrives although the
    // window never had it.
    Procedure(cl(u"CMOD_A.SC_Boite"), u"Deux", u"2");
    Procedure(clDuModele(u"SC_Boite"), u"Deux", u"3");
    Procedure(clDuModele(u"SC_Boite"), u"Modele", u"4");

    // The button is overridden for its colour only. Its caption was left alone, so the template's
    // new one must come through to the same control.
    Change(clDuModele(u"BTN_Un"), PROP_LIBELLE, CAny(u"Neuf"));
    const CEtat tabAvant = tabEtat();
    // The first turn ends with an undo, which must restore the state from before the update. The
    // second updates again from that restored state instead of redoing, and must come to the same
    // results.
    for (int i = 0; i < 2; ++i) {
        ASSERT_TRUE(bMetAJour());
        EXPECT_EQ(sProcedure(u"Sienne"), u"1");
        EXPECT_EQ(sProcedure(u"Deux"), u"2");
        EXPECT_EQ(sProcedure(u"Modele"), u"4");
        CAny clFond;
        ASSERT_TRUE(bLitProprieteStyleChamp(cl(u"CMOD_A.BTN_Un"), dwFond, clFond));
        EXPECT_TRUE(clFond.bEgal(clRouge));
        EXPECT_EQ(cl(u"CMOD_A.BTN_Un").sLitProp(PROP_LIBELLE), u"Neuf");
        VerifieColonnes();
        const CGestionERuptureZone& clRefaite = *cl(u"CMOD_A.ZR_Z").pCastCGestionERuptureZone();
        ASSERT_TRUE(clRefaite.pGetRupture(0, true));
        EXPECT_EQ(clRefaite.pGetRupture(0, false)->sGetNom(), u"RUPT_B");
        EXPECT_EQ(clRefaite.pGetRupture(0, true)->nGetNbEnfants(), 1);
        if (i == 0) {
            m_pclDoc->Annule(1);
            EXPECT_TRUE(tabEtat() == tabAvant);
        }
    }

    // Given back, it has the template's looks again.
    VerifieUnPas([&] { EXPECT_TRUE(bFait<CFoncAnnuleSurchargeChamp>(*m_pclDoc, cl(u"CMOD_A.BTN_Un"))); });
    CAny clRendu;
    ASSERT_TRUE(bLitProprieteStyleChamp(cl(u"CMOD_A.BTN_Un"), dwFond, clRendu));
    // Once the override is cancelled, the button shows the colour read before it was changed.
    EXPECT_TRUE(clRendu.bEgal(clAncien));
}

// Or the next template would paint over it.
TEST_F(CModelesSuivis, AColourOfItsOwnIsStillToldFromTheStyle)
{
    CreeModele();
    clDuModele(u"BTN_Un").clGetSurchargesStyle().FixeGabarit(7, 5, u"BTN_Style");
    ASSERT_TRUE(bMetAJour());
    ASSERT_TRUE(bFait<CFoncSurchargeChamp>(*m_pclDoc, cl(u"CMOD_A.BTN_Un")));
    Change(cl(u"CMOD_A.BTN_Un"), PROP_COULEURFOND, CAny(0x2020F0));
    for (const char16_t* pszLibelle : {u"Neuf", u"Encore"}) {
        // One assigned colour counts as an override for as many parts as PARTIES_BOUTON has. The
        // number is compared before each update and once more after the last, so an update that
        // loses some of them, or adds any, is noticed.
        EXPECT_EQ(cl(u"CMOD_A.BTN_Un").clGetSurchargesStyle().nGetNb(), std::ssize(PARTIES_BOUTON));
        Change(clDuModele(u"BTN_Un"), PROP_LIBELLE, CAny(pszLibelle));
        ASSERT_TRUE(bMetAJour());
    }
    EXPECT_EQ(cl(u"CMOD_A.BTN_Un").clGetSurchargesStyle().nGetNb(), std::ssize(PARTIES_BOUTON));
    EXPECT_EQ(cl(u"CMOD_A.BTN_Deux").clGetSurchargesStyle().nGetNb(), 0);
}

// The button is hidden while the first layout is current, and must stay hidden there and visible
// in the second. The updates run with one layout shown and then with the other, because the shown
// layout must not leave its values in the hidden one.
TEST_F(CModelesSuivis, WhatALayoutHidesStaysHiddenThere)
{
    constexpr const char* INVISIBLE = "Selection(\"CMOD_A.BTN_Un\")\nMenu(35516)";
    CreeModele();
    ASSERT_TRUE(bFait<CFoncAjouteAgencementEd>(*m_pclDoc));
    CAgencementEdManager& clAgencements = m_pclDoc->pGetElementRacine()->clGetAgencements();
    const auto bVisible = [&](int n) {
        // The switch object lives until the lambda returns, so the property is read while layout n
        // is in force.
        const CAgencementTemporaire clBascule(*m_pclDoc->pGetElementRacine(),
                                              clAgencements.pGetAgencement(n)->qwGetIdentifiant());
        return cl(u"CMOD_A.BTN_Un").nLitProp(PROP_VISIBLEINITIAL) != 0;
    };
    // The script below acts on the layout that is current. If adding a layout had also selected
    // it, the button would be hidden in the wrong one.
    ASSERT_EQ(clAgencements.nGetIndiceCourant(), 0);
    ASSERT_EQ(sLance(INVISIBLE), "");
    for (int i = 0; i < 3; ++i) {
        EXPECT_FALSE(bVisible(0)) << i;
        EXPECT_TRUE(bVisible(1)) << i;
        // Turn 0 checks the start, turn 1 what an update left with the first layout shown. From
        // here on the second layout is shown, and turn 2 checks what the update did then.
        if (i == 1) clAgencements.bSelectionneAgencementIndice(1);
        Change(clDuModele(u"BTN_Deux"), PROP_LIBELLE, CAny(sChaineFormatee(u"Neuf %d", i).sGetChaine()));
        ASSERT_TRUE(bMetAJour());
    }
}

TEST_F(CModelesSuivis, EachLayoutKeepsItsPlacesWhicheverIsShown)
{
    CreeModele();
    stANCRAGE{ANCRAGE_LARGEUR}.Ecrit(clDuModele(u"BTN_Un"));
    ASSERT_TRUE(bMetAJour());
    stANCRAGE{ANCRAGE_LARGEUR}.Ecrit(cl(u"CMOD_A"));
    ASSERT_TRUE(bFait<CFoncAjouteAgencementEd>(*m_pclDoc));
    const auto clAgencements = [&]() -> CAgencementEdManager& {
        return m_pclDoc->pGetElementRacine()->clGetAgencements();
    };
    const SIZE taille = clAgencements().pGetAgencement(1)->clGetExec().GetTaille();
    clAgencements().pGetAgencement(1)->clGetExec().FixeTaille({taille.cx - 30, taille.cy});
    // Six rectangles: 0 to 2 are the controls in the first layout, 3 to 5 the same ones in the
    // second. Entries 0 and 3 are thus both CMOD_A.
    const auto tabPlaces = [&] {
        std::vector<RECT> tab;
        for (const int n : {0, 1})
            for (const char16_t* pszNom : {u"CMOD_A", u"CMOD_A.BTN_Un", u"CMOD_A.SC_Boite.BTN_Dedans"})
                tab.push_back(DansAgencement(n, [&] { return cl(pszNom).GetRect(); }));
        return tab;
    };
    // The position is separated before the move, so that moving the instance in the second layout
    // leaves its place in the first alone. The ASSERT_NE below makes sure that the two really
    // differ.
    clAgencements().DissociePosition(cl(u"CMOD_A"));
    DansAgencement(1, [&] { cl(u"CMOD_A").Deplace({20, 30}); });
    const std::vector<RECT> tabAvant = tabPlaces();
    ASSERT_NE(tabAvant[0], tabAvant[3]);
    for (const bool bNouveau : {false, true}) {
        if (bNouveau) clAjoute(clSupport(), SAISIE, u"SAI_Neuf", {0, 70});
        // The flag doubles as the index: the first turn changes just a caption with layout 0
        // shown, the second also adds a control to the template with layout 1 shown.
        clAgencements().bSelectionneAgencementIndice(bNouveau);
        Change(clDuModele(u"BTN_Un"), PROP_LIBELLE, CAny(bNouveau ? u"Deux" : u"Un"));
        EXPECT_TRUE(bMetAJour());
        EXPECT_EQ(tabPlaces(), tabAvant);
        m_pclDoc->Annule(1);
        EXPECT_EQ(tabPlaces(), tabAvant) << "undone";
        m_pclDoc->Refait(1);
        EXPECT_EQ(tabPlaces(), tabAvant) << "redone";
    }
}

// It is narrower where the window is: an update gives it neither the width nor the height of the template.
TEST_F(CModelesSuivis, AnAnchoredInstanceGrowsAsItsTemplateInEachLayout)
{
    constexpr int MOINS = 80, PLUS = 40;
    CreeModele();
    stANCRAGE{ANCRAGE_LARGEUR}.Ecrit(cl(u"CMOD_A"));
    ASSERT_TRUE(bFait<CFoncAjouteAgencementEd>(*m_pclDoc));
    CEFenetre& clFenetre = *m_pclDoc->pGetElementRacine();
    clFenetre.clGetAgencements().bSelectionneAgencementIndice(1);
    clFenetre.ModifieTaille({clFenetre.GetTaille().cx - MOINS, clFenetre.GetTaille().cy}, true);
    const SIZE taille = clSupport().GetTaille();
    for (int n = 1; n <= 2; ++n) {
        // The first turn has layout 1 shown, the second layout 0, so each is once the visible one
        // and once the one in the background during an update.
        clFenetre.clGetAgencements().bSelectionneAgencementIndice(n % 2);
        Place(clSupport(), {0, 0, taille.cx, taille.cy + n * PLUS});
        const std::u16string sNom = u"BTN_Neuf" + std::u16string(1, static_cast<char16_t>(u'0' + n));
        // The button goes into the strip by which the template has just grown. With an original
        // height of 200, the first lies at y = 200 and the second at y = 240, and 24 of the 40 are
        // used.
        clAjoute(clSupport(), BOUTON, sNom.c_str(), {0, static_cast<int>(taille.cy) + (n - 1) * PLUS});
        EXPECT_TRUE(bMetAJour());
        for (const int i : {0, 1}) {
            const SIZE ici = DansAgencement(i, [&] { return cl(u"CMOD_A").GetTaille(); });
            // Both expectations start from the template's original size: the width is that size
            // less 80 in the second layout only, while the height must have grown by 40 per turn
            // in both.
            EXPECT_EQ(ici.cx, taille.cx - i * MOINS);
            EXPECT_GE(ici.cy, taille.cy + n * PLUS) << "in a narrow one its rows may be broken";
            EXPECT_EQ(DansAgencement(i, [&] { return cl((u"CMOD_A." + sNom).c_str()).GetTaille(); }), (SIZE{60, 24}));
        }
    }
}

TEST_F(CModelesSuivis, AnInstanceThatWasPulledWiderGoesBackWithWhatIsAnchoredInIt)
{
    constexpr int PLUS = 100;
    CreeModele();
    stANCRAGE{ANCRAGE_LARGEUR}.Ecrit(clDuModele(u"BTN_Un"));
    ASSERT_TRUE(bMetAJour());
    const auto tabLargeurs = [&] {
        return std::array{cl(u"CMOD_A").GetTaille().cx, cl(u"CMOD_A.BTN_Un").GetTaille().cx};
    };
    const auto tabAvant = tabLargeurs();
    // Three ways to the same end: pulled wider with mode 0, pulled with CHANGETAILLE_CONTENU, and
    // pulled with an update in between. Since each turn must end with the original widths, the
    // next can start from them.
    for (const auto& [dwMode, bMisAJour] : {std::pair{0u, false}, {CHANGETAILLE_CONTENU, false}, {0u, true}}) {
        RECT rc = cl(u"CMOD_A").GetRect();
        rc.right += PLUS;
        ASSERT_TRUE(m_pclDoc->bExecuteFoncUtilSansContexte(
            pCreeChangePosTailleChamp(cl(u"CMOD_A"), rc, nullptr, dwMode), nullptr));
        if (bMisAJour) {
            Change(clDuModele(u"BTN_Deux"), PROP_LIBELLE, CAny(u"Deux"));
            ASSERT_TRUE(bMetAJour());
            // The update must not take back the pull. The instance stays 100 wider, and the button
            // anchored in it, which has no width override of its own, is wider by the same 100.
            EXPECT_EQ(tabLargeurs(), (std::array{tabAvant[0] + PLUS, tabAvant[1] + PLUS}));
        }
        CHeritage& clHeritage = *cl(u"CMOD_A").pGetLienModele();
        // All recorded items are cancelled together. The button isn't named in this call, yet must
        // return to its old width with the instance.
        VerifieUnPas(
            [&] { EXPECT_TRUE(bFait<CFoncAnnuleSurchargeElem>(*m_pclDoc, clHeritage, tabGetItems(clHeritage))); });
        EXPECT_EQ(tabLargeurs(), tabAvant) << dwMode << bMisAJour;
    }
}

TEST_F(CModelesSuivis, AFieldTakesItsCaptionAlongWhoeverMovesIt)
{
    CreeModele();
    clAjoute(clDuModele(u"SC_Boite"), SAISIE, u"SAI_M", {220, 150}, {120, 24});
    ASSERT_TRUE(bMetAJour());
    constexpr const char16_t* CHAMP = u"CMOD_A.SC_Boite.SAI_M";
    const auto Decale = [&](CEBase& clChamp) {
        RECT rc = clChamp.GetRect();
        OffsetRect(&rc, 30, 0);
        Place(clChamp, rc);
    };
    // The room for the caption is the distance between the left edges of the outer and the inner
    // rectangle. With 100 and 160 it is 60, wherever the field stands.
    const auto nLibelle = [&] { return cl(CHAMP).GetRectInterne().left - cl(CHAMP).GetRect().left; };
    const CHeritage& clHeritage = *cl(CHAMP).pGetHeritage(true);
    Decale(cl(CHAMP));
    EXPECT_EQ(clHeritage.nGetNb(), 1) << "its place alone";
    Change(cl(CHAMP), PROP_ATTXINTERNE, CAny(static_cast<int>(cl(CHAMP).GetRectInterne().left) - 10));
    const LONG nAvant = nLibelle();
    // Now the template moves the field, after the window has moved it and changed its inner edge.
    // An update that shifted only one of the two edges would alter the distance.
    Decale(clDuModele(u"SAI_M"));
    ASSERT_TRUE(bMetAJour());
    EXPECT_EQ(nLibelle(), nAvant);
}

TEST_F(CModelesSuivis, WhatIsAddedToAnInstanceFollowsItsSizeInEachLayout)
{
    CreeModele();
    const RECT rc = cl(u"CMOD_A").GetRect();
    // The top is 30 above the instance's bottom and the button is 24 high, which leaves 6 below
    // it. That is the 6 expected at the end in both layouts, after the template has become 40
    // higher.
    stANCRAGE{ANCRAGE_BAS}.Ecrit(
        clAjoute(cl(u"CMOD_A"), BOUTON, u"BTN_Propre", {rc.left + 10, rc.bottom - 30}, {60, 24}));
    AjouteEtroit(80);
    const SIZE taille = clSupport().GetTaille();
    Place(clSupport(), {0, 0, taille.cx, taille.cy + 40});
    ASSERT_TRUE(bMetAJour());
    for (const int i : {0, 1})
        EXPECT_EQ(DansAgencement(
                      i, [&] { return cl(u"CMOD_A").GetRect().bottom - cl(u"CMOD_A.BTN_Propre").GetRect().bottom; }),
                  6)
            << i;
}

TEST_F(CModelesSuivis, ATableBelowAnInstanceThatBecomesWiderStaysAsWideAsItsLayout)
{
    CreeModele();
    CEFenetre& clFenetre = *m_pclDoc->pGetElementRacine();
    const SIZE modele = clSupport().GetTaille();
    const RECT rc{20, 20, 20 + modele.cx, 20 + modele.cy};
    Place(cl(u"CMOD_A"), rc);
    clFenetre.ModifieTaille({rc.right + 300, rc.bottom + 180}, false);
    // The table ends at modele.cx + 290 in a window that is modele.cx + 320 wide. It starts below
    // the instance, so the two share no row.
    clAjoute(clFenetre, TABLE, u"TABLE_A", {20, rc.bottom + 20}, {modele.cx + 270, 120});
    ASSERT_TRUE(bFait<CFoncAjouteAgencementEd>(*m_pclDoc));
    clFenetre.clGetAgencements().bSelectionneAgencementIndice(1);
    ASSERT_TRUE(bFait<CChangeTailleFenetre>(*m_pclDoc, SIZE{rc.right + 60, rc.bottom + 240}, TAILLEFENETRE_ANCRE));
    // Measured with the narrow layout shown, after the window was resized and before the template
    // grows. This, and not the width given at creation, is what must be kept.
    const LONG nLargeur = cl(u"TABLE_A").GetTaille().cx;
    clAjoute(clSupport(), SAISIE, u"SAI_Neuf", {5, 5}, {modele.cx + 50, 24});
    // The instance starts at 20, so its right edge comes to modele.cx + 80, which is exactly the
    // window's width in the second layout. The table beneath must not be widened along with it.
    Place(clSupport(), {0, 0, modele.cx + 60, modele.cy});
    ASSERT_TRUE(bMetAJour());
    EXPECT_EQ(rcLa(u"TABLE_A").nLargeur(), nLargeur);
}

TEST_F(CModelesSuivis, AFrameSurroundsTheSameControlsInANarrowerLayout)
{
    constexpr int FORME = 20;
    constexpr const char16_t *CADRE = u"CMOD_A.FRM_A", *DEDANS[] = {u"CMOD_A.BTN_Gauche", u"CMOD_A.BTN_Droite"};
    CreeModele();
    ASSERT_TRUE(bFait<CFoncAjouteAgencementEd>(*m_pclDoc));
    m_pclDoc->pGetElementRacine()->clGetAgencements().DissocieTaille(cl(u"CMOD_A"));
    // The size was separated first, so only the second layout has the instance at 200. The frame,
    // 290 wide in the template, can't keep its width there.
    DansAgencement(1, [&] { cl(u"CMOD_A").ModifieTaille({200, cl(u"CMOD_A").GetTaille().cy}, false); });
    const SIZE taille = clSupport().GetTaille();
    Place(clSupport(), {0, 0, taille.cx, taille.cy + 80});
    clAjoute(clSupport(), FORME, u"FRM_A", {0, static_cast<int>(taille.cy) + 10}, {290, 60});
    // In the template the buttons span 10 to 130 and 160 to 280, inside the frame and apart from
    // each other. The second would stick out of an instance 200 wide, so containment and
    // separation are checked instead of fixed places.
    for (int i = 0; i < 2; ++i)
        clAjoute(clSupport(), BOUTON, DEDANS[i] + 7, {10 + i * 150, static_cast<int>(taille.cy) + 25}, {120, 24});
    ASSERT_TRUE(bMetAJour());
    for (const char16_t* psz : DEDANS) EXPECT_TRUE(bDedans(rcLa(psz), rcLa(CADRE))) << s8Bits(psz);
    EXPECT_FALSE(bSeCroisent(rcLa(DEDANS[0]), rcLa(DEDANS[1])));
}

TEST_F(CModelesSuivis, WhatLayInAContainerThatIsGoneStaysWhereItWasInEachLayout)
{
    CreeModele();
    // The plain name is kept rather than the full one: once SC_Boite is gone, the path through it
    // no longer exists, but pGet still finds the field by this name.
    const CXYString sNom = clAjoute(cl(u"CMOD_A.SC_Boite"), SAISIE, u"SAI_Propre", {205, 160}).sGetNom();
    ASSERT_TRUE(bFait<CFoncAjouteAgencementEd>(*m_pclDoc));
    const auto pGet = [&] { return static_cast<CEBase*>(clObjet().pChercheElementParNom(sNom)); };
    m_pclDoc->pGetElementRacine()->clGetAgencements().DissociePosition(*pGet());
    DansAgencement(1, [&] { pGet()->Deplace({215, 150}); });
    const auto tabPlaces = [&] {
        return std::pair(DansAgencement(0, [&] { return pGet()->GetRect(); }),
                         DansAgencement(1, [&] { return pGet()->GetRect(); }));
    };
    const auto tabAvant = tabPlaces();
    ASSERT_NE(tabAvant.first, tabAvant.second);
    ASSERT_TRUE(bFait<CSuppChamp>(*m_pclModele, clDuModele(u"SC_Boite")));
    ASSERT_TRUE(bMetAJour());
    EXPECT_EQ(tabPlaces(), tabAvant);
}

// A template of a template: its changes reach the window through both. The window keeps its title and its own controls,
// which stay in the room that the template leaves them.
TEST_F(CModelesDialogues, AWindowFollowsItsTemplateAndThatOneFollowsAnother)
{
    CreeModele();
    Commande(34708);
    // The fixture's helpers work on m_pclDoc, so it has to be turned to whichever document is
    // being tested: first this template, further down FEN_B.
    CDocFenetre* pclFenetreModele = m_pclDoc = pGetActif(); // the window itself is closed
    clAjouteInstance("CMOD_N");
    ASSERT_TRUE(pclFenetreModele->DoFileSave());
    ASSERT_EQ(sLance("CreeFenetre(\"FEN_B\")\nAjouteChamp(4, Rect(300,10,380,34), \"BTN_Propre\")"), "");
    m_pclDoc = pGetActif();
    ASSERT_TRUE(bFait<CFoncTemplateMaj>(*m_pclDoc, CXYString(u"Modèle_FEN_A"), nullptr, MAJMODELE_PRINCIPAL));
    Change(*clObjet().pGetFenetre(), PROP_TITRE, CAny(u"A moi"));
    ASSERT_TRUE(m_pclDoc->DoSave(u"C:\\projet\\FEN_B.kxw"));
    const POINT ptPropre = cl(u"BTN_Propre").GetPosition();

    Change(clDuModele(u"BTN_Un"), PROP_LIBELLE, CAny(u"Du fond"));
    ASSERT_TRUE(m_pclModele->DoFileSave());
    CEBase& clFenetre = *pclFenetreModele->pGetObjetFenetre()->pGetFenetre();
    // Only left and top are set, and the title and these margins are changed in the window's
    // template. The title must not reach FEN_B, which has its own, but the margins must push its
    // own button: from (300, 10) it would go to (305, 40).
    const RECT rcMarges{5, 30, 0, 0};
    CAny clMarges;
    clMarges.FixeBuffer(&rcMarges, sizeof rcMarges);
    for (const auto& [nId, clValeur] :
         {std::pair(PROP_TITRE, CAny(u"Du modèle")), std::pair(PROP_ATTMARGEZONECLIENTECHP, clMarges)})
        ASSERT_TRUE(
            pclFenetreModele->bExecuteFoncUtilSansContexte(pCreeModifPropChamp(clFenetre, nId, clValeur, 0), nullptr));
    ASSERT_TRUE(pclFenetreModele->DoFileSave());
    EXPECT_EQ(CReactualisationTemplate().nCompteElementsPasAJour(), 3) << "both windows, and the template between";
    ASSERT_TRUE(CReactualisationTemplate().bMajTousModeles(false, false));
    EXPECT_EQ(CReactualisationTemplate().nCompteElementsPasAJour(), 0);

    EXPECT_EQ(cl(u"CMOD_N.BTN_Un").sLitProp(PROP_LIBELLE), u"Du fond");
    EXPECT_EQ(clObjet().pGetFenetre()->sLitProp(PROP_TITRE), u"A moi");
    EXPECT_EQ(cl(u"BTN_Propre").GetPosition(), (POINT{ptPropre.x + 5, ptPropre.y + 30}));

    EXPECT_FALSE(m_pclDoc->IsModified());
    // This change is left unsaved before the next update. The update must still bring in the
    // caption from the innermost template, but leave the document marked as modified.
    Change(cl(u"BTN_Propre"), PROP_LIBELLE, CAny(u"Pas encore enregistré"));
    Change(clDuModele(u"BTN_Un"), PROP_LIBELLE, CAny(u"Autre"));
    ASSERT_TRUE(m_pclModele->DoFileSave());
    ASSERT_TRUE(CReactualisationTemplate().bMajTousModeles(false, false));
    EXPECT_EQ(cl(u"CMOD_N.BTN_Un").sLitProp(PROP_LIBELLE), u"Autre");
    EXPECT_TRUE(m_pclDoc->IsModified()) << "only the developer saves what he has begun";
}

// Controls of the template come, go, change their names and their containers. The instances have the same tree then,
// and the window's own controls besides.
TEST_F(CModelesSuivis, InstancesTakeEveryShapeThatTheTemplateTakes)
{
    CreeModele();
    clAjoute(clSupport(), SUPERCHAMP, u"SC_Autre", {0, 150}, {200, 90});
    ASSERT_TRUE(bMetAJour());
    clAjouteInstance("CMOD_B");
    // Own controls that lose their container are seen where they were, in the instance; so are those that the window
    // had overridden and the template dropped.
    const auto tabArbre = [&](CEBase& clRacine) {
        std::vector<std::u16string> tab;
        // Names are relative to the root, so a control that changed its container shows up as a
        // different path. In an instance only controls with bACalque() count, which leaves out the
        // window's own. The lists are sorted, so order among siblings isn't compared.
        for (CEBase* pcl : tabGetArbre(clRacine))
            if (const std::u16string s = pcl->NomRelatif(&clRacine).sGetChaine();
                pcl != &clRacine && pcl->bEstChamp() && (&clRacine == &clSupport() || pcl->bACalque()))
                tab.push_back(s);
        std::ranges::sort(tab);
        return tab;
    };
    for (unsigned nGraine = 1; nGraine <= 25; ++nGraine) {
        SCOPED_TRACE(nGraine);
        m_clHasard.seed(nGraine);
        const auto pclTire = [&](CEBase& clRacine, auto&& bVoulu) -> CEBase* {
            std::vector<CEBase*> tab = tabGetArbre(clRacine);
            // The root itself is never drawn, as it must be neither deleted nor moved. Without a
            // match the result is null, and callers have to check for it.
            std::erase_if(tab, [&](CEBase* pcl) { return pcl == &clRacine || !pcl->bEstChamp() || !bVoulu(*pcl); });
            return tab.empty() ? nullptr : tab[m_clHasard() % tab.size()];
        };
        const auto bTous = [](const CEBase&) { return true; };
        const auto bBoite = [](CEBase& cl) { return cl.pCastCESuperChamp() != nullptr; };
        const std::u16string sNumero = sChaineFormatee(u"%u", nGraine).sGetChaine();

        for (const char16_t* pszInstance : {u"CMOD_A", u"CMOD_B"}) {
            CEBase* pclBoite = pclTire(cl(pszInstance), bBoite);
            if (pclBoite && m_clHasard() % 2)
                clAjoute(*pclBoite, BOUTON, (u"BTN_Propre" + sNumero + pszInstance).c_str(), {15, 15});
            CEBase* pclMembre = pclTire(cl(pszInstance), [](const CEBase& cl) { return cl.bACalque(); });
            // The control is overridden without changing a value. That is enough for the case in
            // which the template later deletes, renames or moves a control that the window has
            // overridden.
            ASSERT_TRUE(!pclMembre || pclMembre->bHeriteDeGabarit() ||
                        bFait<CFoncSurchargeChamp>(*m_pclDoc, *pclMembre));
        }
        for (int i = 0; i < 4; ++i) {
            // Both are drawn anew in each turn, because the turn before may have deleted the
            // control or the box that contained it.
            CEBase* pcl = pclTire(clSupport(), bTous);
            CEBase* pclBoite = pclTire(clSupport(), bBoite);
            const std::u16string sNom = u"BTN_" + sNumero + char16_t(u'a' + i);
            switch (m_clHasard() % 4) {
            case 0:
                if (pcl) bFait<CSuppChamp>(*m_pclModele, *pcl);
                break;
            case 1:
                if (pcl) Change(*pcl, PROP_NOM, CAny(sNom.c_str()));
                break;
            case 2:
                // A box must not be put into itself or into something it contains, or the tree
                // would have a loop. The result of the command isn't checked: a move that is
                // refused just leaves the template as it is.
                if (pcl && pclBoite && pcl != pclBoite && !pclBoite->bEstDescendantDe(pcl))
                    bFait<CFoncAssoParent>(*m_pclModele, *pcl, m_clHasard() % 3 ? pclBoite : &clSupport());
                break;
            default:
                clAjoute(pclBoite && m_clHasard() % 2 ? *pclBoite : clSupport(), m_clHasard() % 4 ? BOUTON : SUPERCHAMP,
                         sNom.c_str(), {5, 5}, {90, 60});
            }
        }
        const CEtat tabAvant = tabEtat();
        ASSERT_TRUE(bMetAJour()) << s8Bits(m_pclDoc->clGetErreur().sGetMessage());
        const CEtat tabApres = tabEtat();
        for (const char16_t* pszInstance : {u"CMOD_A", u"CMOD_B"})
            EXPECT_EQ(tabArbre(cl(pszInstance)), tabArbre(clSupport())) << s8Bits(pszInstance);
        // If the update changed nothing, Annule(1) could take back the override or the button made
        // just before, and the comparison would say nothing about the update.
        if (tabApres != tabAvant) {
            m_pclDoc->Annule(1);
            EXPECT_TRUE(tabEtat() == tabAvant) << "undone";
            m_pclDoc->Refait(1);
            EXPECT_TRUE(tabEtat() == tabApres) << "redone";
        }
        ASSERT_TRUE(bMajModeles(*m_pclDoc, tabGetTemplates(clObjet()), MAJMODELE_FORCE));
        EXPECT_TRUE(tabEtat() == tabApres) << "the second time changes nothing";
        if (HasFailure()) return;
    }
}

// All that stands in the way is told at once, and nothing changes.
TEST_F(CModelesSuivis, ArraysStayArrays)
{
    CreeModele();
    CEBase &clUn = clAjoute(clSupport(), SAISIE, u"SAI_M", {0, 400}),
           &clDeux = clAjoute(clSupport(), SAISIE, u"SAI_N", {0, 430});
    // The second field joins the array of the first and is reached from then on as SAI_M[2]. Their
    // places, 400 and 430, stay 30 apart in the instance.
    ASSERT_TRUE(bFait<CModifChampIndice>(*m_pclModele, clDeux, true, &clUn));
    ASSERT_TRUE(bMetAJour());
    EXPECT_EQ(cl(u"CMOD_A.SAI_M[2]").GetPosition().y - cl(u"CMOD_A.SAI_M[1]").GetPosition().y, 30);
    VerifieUnPas([&] {
        Change(clDeux, PROP_LIBELLE, CAny(u"Second"));
        ASSERT_TRUE(bMetAJour());
    });
    EXPECT_EQ(cl(u"CMOD_A.SAI_M[2]").sLitProp(PROP_LIBELLE), u"Second");
}

TEST_F(CModelesSuivis, NamesThatCollideAreAllTold)
{
    CreeModele();
    for (const char16_t* pszNom : {u"BTN_A", u"BTN_B"}) clAjoute(cl(u"CMOD_A"), BOUTON, pszNom, {110, 180});
    // The template adds the two names in the opposite order to the window. The message must name
    // BTN_B first, which shows that it follows the template's order. BTN_C exists only in the
    // template, collides with nothing and must not be mentioned.
    for (const char16_t* pszNom : {u"BTN_B", u"BTN_A"}) clAjoute(clSupport(), BOUTON, pszNom, {0, 60});
    clAjoute(clSupport(), BOUTON, u"BTN_C", {0, 60});
    const CEtat tabAvant = tabEtat();
    EXPECT_FALSE(bMetAJour());
    EXPECT_TRUE(tabEtat() == tabAvant);
    const CXYString sMessage(m_pclDoc->clGetErreur().sGetMessage());
    const int nB = sMessage.nCherche(u"'BTN_B'"), nA = sMessage.nCherche(u"'BTN_A'");
    EXPECT_TRUE(nB > 0 && nA > nB && sMessage.nCherche(u"'BTN_C'") < 0) << s8Bits(sMessage.sGetChaine());
}
