// Property values on their way into the controls of a real dialog, and back.
#include "dialogs/runtime/dialog_pilot.h"
#include "elements/properties/property_modifier.h"
#include "tests/dialogs/dialogues_essai.h"

namespace {
// Writes a series of property values into the controls of a real dialog and reads each one back at
// once through the same CProprieteModifieur. All of it runs while the dialog is being initialised,
// which then closes itself, so no user has to answer. Values are compared as text, whatever type
// they come back with.
class CFProprietes : public CKXDialogPilot
{
public:
    CFProprietes() : CKXDialogPilot(u"FEN_Proprietes", nullptr) {}

private:
    static CXYString sTexte(const CAny& clValeur)
    {
        CXYString s = u"null";
        // Null gets a word of its own, so that it can't pass for an empty string.
        if (!clValeur.bEstNul()) clValeur.nLitChaineW(&s);
        return s;
    }

    void nInitDialogue() override
    {
        CKXDialogPilot::nInitDialogue();
        CAny clNulle;
        clNulle.FixeNul();
        const struct
        {
            const char16_t* pszControle;
            eGENRECONTROLE eGenre;
            CAny clValeur;
        } tabCas[] = {{u"SAISIE_", CONTROLE_TEXTE, CAny(u"été")},
                      {u"SAISIE_", CONTROLE_ENTIER, CAny(-12)},
                      {u"SAISIE_", CONTROLE_TEXTEML, CAny(u"Oui")},
                      {u"LISTE_", CONTROLE_RANG, CAny(2)},
                      {u"LISTE_", CONTROLE_RANG, clNulle},
                      {u"LISTE_", CONTROLE_RANGAVECSENS, CAny(u"-Ville")},
                      {u"LISTE_", CONTROLE_LISTEAJOUT, CAny(u"Rue")},
                      {u"CHOIX_", CONTROLE_SELECTEUR, CAny(1)},
                      {u"CHOIX_", CONTROLE_SELECTEUR, clNulle},
                      {u"CASES_", CONTROLE_BITS, CAny(5)},
                      {u"CASES_", CONTROLE_BITS, clNulle},
                      {u"TEXTES_", CONTROLE_TABLEML, CAny(u"a\tb\r\nc")}};
        CProprieteModifieur clModifieur(1);
        // The order counts: in LISTE_, CHOIX_ and CASES_ a null follows a real value in the same
        // control and has to clear it.
        for (const auto& st : tabCas) {
            stPROPCONNUE stProp;
            stProp.sControle = st.pszControle;
            CAny clLue;
            clModifieur.EcritValeurControle(stProp, st.eGenre, st.clValeur, st.eGenre == CONTROLE_TABLEML);
            clModifieur.LitValeurControle(stProp, st.eGenre, clLue, 1, false);
            EXPECT_EQ(sTexte(clLue), sTexte(st.clValeur)) << &st - tabCas;
        }
        // The test below expects this 7, which shows that the dialog got through the loop.
        nFermeAvecResultat(7);
    }
};
} // namespace

TEST_F(DialoguesEditeur, ControlsGiveBackThePropertyValuesThatTheyShow) { EXPECT_EQ(CFProprietes().nOuvreModal(), 7); }
