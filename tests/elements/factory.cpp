/*
 * Checks what is known of the element types, how elements are made from a type number, a stored
 * group or a description, and how a path in code leads to a declaration. A test button registered
 * for one type lets the factory tests see which first values and texts a new control gets. The
 * same kind of button, stored in a test group, is then the source for the pasted elements. The
 * last part builds a small tree of declarations, hands it to the members filler through a test
 * navigator, and follows paths down that tree.
 */
#include "base/text/language_catalogue_numbers.h"
#include "base/text/multilingual_string_lists.h"
#include "binding/model/members_filler.h"
#include "elements/base/element_factory.h"
#include "objects/window/element_creation.h"
#include "platform/host/interface/project/control_description.h"
#include "platform/host/interface/project/database.h"
#include "platform/live/interface/property_ids.h"
#include "tests/elements/base_vivants.h"

// ---- What is known of the types -------------------------------------------------------------------------------------

TEST(ElementTypes, NumbersAndNames)
{
    // Types 56 and 68 share the object kind 17, the name 3871 and the class, and only the first
    // three columns tell them apart. Types without a class expect an empty text.
    const struct
    {
        int nType;
        bool bUtilisable, bRestreint, bElement;
        int nGenreObjet, nIdNom;
        const char16_t* pszClasse;
    } tabCas[] = {
        {0, false, false, false, 0, 0, u""},
        {1, true, true, false, 0, 166, u"CEFenetre"},
        {2, true, true, true, 2, 222, u"CEChampSaisie"},
        {21, true, false, true, 2, 14809, u"CESupportChampIndice"},
        {32, true, true, false, 39, 11448, u"CESupportFenetreInterne"},
        {56, true, true, true, 17, 3871, u"CEColonneDeTable"},
        {58, false, false, false, 0, 11399, u""}, // groups are no elements, but have a name
        {64, true, false, true, 0, 10618, u""},
        {68, false, false, false, 17, 3871, u"CEColonneDeTable"},
        {134, false, false, false, 0, 0, u""},
    };
    for (const auto& st : tabCas) {
        SCOPED_TRACE(st.nType);
        // The answers are numbers compared with booleans, so yes must be exactly 1 and no exactly
        // 0.
        EXPECT_EQ(nInfoTypeChamp(st.nType, INFOTYPE_UTILISABLE), st.bUtilisable);
        EXPECT_EQ(nInfoTypeChamp(st.nType, INFOTYPE_RESTREINT), st.bRestreint);
        EXPECT_EQ(bEstTypeChampElement(st.nType), st.bElement);
        EXPECT_EQ(nInfoTypeChamp(st.nType, INFOTYPE_GENREOBJET), st.nGenreObjet);
        EXPECT_EQ(nGetIdNomTypeChamp(st.nType), st.nIdNom);
        EXPECT_EQ(CXYString(sGetNomClasseTypeChamp(st.nType)), CXYString(st.pszClasse));
    }

    // An array's support comes back as an edit control; a column only through its table.
    EXPECT_EQ(nTypeChampDepuisTypeObjet(2), 2);
    EXPECT_EQ(nTypeChampDepuisTypeObjet(90), 132);
    // Kind 0 belongs to several rows above, among them 1, 58 and 64, so no single type could be
    // the answer.
    for (const int nGenre : {0, 17, 23, 91}) EXPECT_EQ(nTypeChampDepuisTypeObjet(nGenre), -1) << nGenre;

    // An unknown name gives -1 and not 0, since 0 is itself a number with a row in the table
    // above.
    EXPECT_EQ(nGetTypeChampDepuisNom(u"libelle"), 3);
    EXPECT_EQ(nGetTypeChampDepuisNom(u"POTENTIOMÈTRE"), 12) << "the first of two with that name";
    EXPECT_EQ(nGetTypeChampDepuisNom(u"Colonne"), 108);
    EXPECT_EQ(nGetTypeChampDepuisNom(u"Soucoupe"), -1);
}

// ---- The factory ----------------------------------------------------------------------------------------------------

namespace {
constexpr int TYPE_ESSAI = 4;

// The two hooks leave different traces: the bubble is written without naming a layout, the label
// for layout 2 only. The test can thus tell from the values read back which of them has run.
class CBoutonFabrique : public CBoutonEssai
{
public:
    using CBoutonEssai::CBoutonEssai;
    void InitialiseNouvelElement() override { bEcritProp(PROP_BULLE, u"Bulle"); }
    void InitialiseTextesNouvelElement() override { bEcritPropAgencement(PROP_LIBELLE, {2, clTexte(u"Button")}); }
};
// Being static, it is built before any test runs, and from then on the factory finds
// CBoutonFabrique under type 4.
const CTypeFabrique s_clBouton(TYPE_ESSAI, pNouvelElement<CBoutonFabrique>);
} // namespace

TEST_F(Elements, NewControlsGetSizeValuesAndTexts)
{
    // Both layouts must exist before the button is made, as its label is written for layout 2.
    clRacine().AjouteAgencement(1, false);
    clRacine().AjouteAgencement(2, false);
    // The null stands for the live object, which the factory then has to make itself. The
    // unique_ptr owns the result, as the root doesn't list it among its children.
    const std::unique_ptr<CEBase> pclNeuf(CreeEChampSelonType(TYPE_ESSAI, &clRacine(), nullptr, true));
    ASSERT_TRUE(pclNeuf);
    EXPECT_EQ(clRacine().nGetNbEnfants(), 0) << "the caller puts it where it belongs";
    EXPECT_EQ(pclNeuf->GetTaille(), (SIZE{80, 24}));
    CAny clValeur;
    pclNeuf->LitPropAgencement(PROP_BULLE, 2, clValeur);
    EXPECT_TRUE(clValeur.bEgal(clTexte(u"Bulle"))) << "the first values are those of every language";
    pclNeuf->LitPropAgencement(PROP_LIBELLE, 2, clValeur);
    EXPECT_TRUE(clValeur.bEgal(clTexte(u"Button")));

    // Around a live object nothing is changed.
    const auto clVivant = CTReference<IObjetVivant>::Adopte(CPasserelle::clGet().pDonneObjet(TYPE_ESSAI));
    clVivant->FixeTaille({33, 44});
    const std::unique_ptr<CEBase> pclLu(CreeEChampSelonType(TYPE_ESSAI, &clRacine(), clVivant.pclGet(), true));
    EXPECT_EQ(pclLu->GetTaille(), (SIZE{33, 44}));
    EXPECT_EQ(pclLu->sLitProp(PROP_BULLE), u"");

    // Being usable isn't enough: 1 and 56 are marked so in NumbersAndNames, yet the factory makes
    // neither. The others are numbers without a type to make, and each must give null.
    for (const int nType : {-1, 0, 1, 41, 56, 134, 5000})
        EXPECT_FALSE(CreeEChampSelonType(nType, nullptr, nullptr, true)) << nType;
}

// ---- Elements from elsewhere ----------------------------------------------------------------------------------------

namespace {
// Offers two sources at once, the group with the element's stored data and texts apart from it, so
// that a test can see which one wins.
class CDescriptionEssai : public IDescriptionChamp
{
public:
    IKXGroup& clGetGroupe() override { return m_clGroupe; }
    // Each text begins with the three digits of its language and a bar parts them: 001 goes with
    // Envoyer, 002 with Send.
    std::vector<stTEXTE> tabGetTextes() override { return {{CODETEXTE_LIBELLE, CTStringPL(u"001Envoyer|002Send")}}; }
    CGroupeEssai m_clGroupe;
};
} // namespace

TEST_F(Elements, PastedElementsAreNewOnes)
{
    clRacine().AjouteAgencement(1, false);
    CBoutonEssai& cl = Ajoute(clRacine(), u"BTN", {0, 0, 10, 10});
    cl.CopieAgencementsDe(clRacine());
    cl.bEcritProp(PROP_LIBELLE, u"Valider");
    CDescriptionEssai clDescription;
    CGroupeEssai& clGroupe = clDescription.m_clGroupe;
    // Stores the button as entry 0 of the group, which every creation below reads.
    cl.nDeclareElementAvecSuivi(clGroupe, false, false, nullptr);

    // The same entry is read twice, once without a parent and once with the root. Each copy needs
    // an identifier of its own, different from the button's and from the other copy's.
    const auto pclUn = pCreeElementDepuisBuffer(clGroupe, 0, nullptr, nullptr);
    const auto pclDeux = pCreeElementDepuisBuffer(clGroupe, 0, &clRacine(), nullptr);
    ASSERT_TRUE(pclUn && pclDeux);
    EXPECT_EQ(pclUn->sLitProp(PROP_LIBELLE), u"Valider");
    EXPECT_NE(pclUn->qwGetIdentifiantUnique(), cl.qwGetIdentifiantUnique());
    EXPECT_NE(pclUn->qwGetIdentifiantUnique(), pclDeux->qwGetIdentifiantUnique());

    // The group still says Valider, so reading Envoyer proves that the description's own text
    // replaces the stored one.
    const auto pclDecrit = pCreeElementDepuisDescription(clDescription, &clRacine(), nullptr);
    ASSERT_TRUE(pclDecrit);
    EXPECT_EQ(pclDecrit->sLitProp(PROP_LIBELLE), u"Envoyer");
    EXPECT_TRUE(pclDecrit->clGetInfo().dwDrapeaux & DRAPEAU_COLLE);

    // Data cut short, and parts that only their container makes.
    CSimpleBuffer clDonnees;
    clGroupe.bLitDonnee(0, DONNEEGROUPE_ELEMENT, clDonnees);
    // The entry keeps its type and only half of its bytes, so the refusal must come from reading
    // the data.
    clGroupe.FixeDonnee(0, DONNEEGROUPE_ELEMENT, clDonnees.pGetDonnees(), clDonnees.nGetTaille() / 2);
    EXPECT_FALSE(pCreeElementDepuisBuffer(clGroupe, 0, nullptr, nullptr));
    // 17 is the object kind of table columns in NumbersAndNames.
    clGroupe.FixeTypeEntree(0, 17);
    EXPECT_FALSE(pCreeElementDepuisBuffer(clGroupe, 0, nullptr, nullptr));
}

// ---- What dropped code stands for -----------------------------------------------------------------------------------

namespace {
class CTypeEssai : public CImplAddRefRelease<ITypeGenerique>
{
public:
    explicit CTypeEssai(WORD wType) : m_wType(wType) {}
    WORD nGetType() override { return m_wType; }
    CTReference<ITypeGenerique> pGetTypeElements() override { return {}; }
    CXYString sGetDescription() override { return {}; }
    int nGetDetail() override { return 0; }

private:
    WORD m_wType;
};

// A node of the declaration tree. It shares its children through counted references, and only the
// name, the type, the access and the children say anything; the other answers are empty or zero.
class CDeclarationEssai : public CImplAddRefRelease<IElementGenerique>
{
public:
    CDeclarationEssai(const char16_t* pszNom, WORD wType, std::vector<CTReference<IElementGenerique>> tabEnfants = {})
        : m_sNom(pszNom), m_wType(wType), m_tabEnfants(std::move(tabEnfants))
    {
    }
    CXYString sGetNom() override { return m_sNom; }
    CXYString sGetNom2() override { return m_sNom; }
    CTReference<ITypeGenerique> pGetType() override
    {
        // Every call makes a new type object. Adopte takes over the reference it is born with, so
        // the object goes away with the last holder.
        return CTReference<ITypeGenerique>::Adopte(new CTypeEssai(m_wType));
    }
    CTReference<ITypeGenerique> pGetTypeSecondaire() override { return {}; }
    CTReference<ITypeGenerique> pGetTypeRetour() override { return {}; }
    bool bTableau() override { return false; }
    int nGetTailleTableau() override { return 0; }
    int nGetAcces() override { return ACCES_MEMBRE; }
    int nGetGenre() override { return 0; }
    int nGetNbParametres() override { return 0; }
    bool bAEnfants(DWORD) override { return !m_tabEnfants.empty(); }
    std::vector<CTReference<IElementGenerique>> tabGetEnfants(DWORD) override { return m_tabEnfants; }
    CTReference<IElementGenerique> pGetEnfant(DWORD, const CXYString& sNom) override
    {
        // The first child with that name wins, and an empty reference means there is none.
        for (const auto& cl : m_tabEnfants)
            if (cl->sGetNom() == sNom) return cl;
        return {};
    }
    CTReference<IFichierGenerique> pGetFichier() override { return {}; }
    CTReference<IRubriqueGenerique> pGetRubrique() override { return {}; }
    void GetObsolete(stOBSOLETE&) override {}

private:
    CXYString m_sNom;
    WORD m_wType;
    std::vector<CTReference<IElementGenerique>> m_tabEnfants;
};

// Passes its arguments on to the constructor. A bare list in braces can't be deduced here, which
// is why the trees below spell out LISTE.
template <class... A>
CTReference<IElementGenerique> clDeclare(A&&... a)
{
    return CTReference<IElementGenerique>::Adopte(new CDeclarationEssai(std::forward<A>(a)...));
}

constexpr WORD TYPE_TEXTE = 16, TYPE_STRUCTURE = 37;

class CNavigateurEssai : public INavigateurCode
{
public:
    int nGetNbCollections() override { return 1; }
    CTReference<IElementGenerique> pGetCollection(int) override { return m_clProjet; }
    CTReference<IElementGenerique> pGetElement(const CXYString& sNom) override
    {
        return sNom == u"FEN_Client" ? m_clFenetre : CTReference<IElementGenerique>();
    }
    std::vector<CTReference<IElementGenerique>> tabGetElements(const CXYString&) override { return {}; }

private:
    using LISTE = std::vector<CTReference<IElementGenerique>>;
    CTReference<IElementGenerique> m_clFenetre =
        clDeclare(u"FEN_Client", 0,
                  LISTE{clDeclare(u"Client", TYPE_STRUCTURE,
                                  LISTE{clDeclare(u"Nom", TYPE_TEXTE),
                                        clDeclare(u"Adresse", TYPE_STRUCTURE, LISTE{clDeclare(u"Ville", TYPE_TEXTE)})}),
                        clDeclare(u"Titre", TYPE_TEXTE)});
    // Titre stands here as a structure and in the window as a text, so the type found tells which
    // of the two was taken.
    CTReference<IElementGenerique> m_clProjet =
        clDeclare(u"Projet", 0, LISTE{clDeclare(u"Titre", TYPE_STRUCTURE), clDeclare(u"Taux", TYPE_TEXTE)});
};
} // namespace

TEST(MembersFiller, PathsLeadToDeclarations)
{
    // Declared before the filler that is given it, so it is destroyed after it.
    CNavigateurEssai clNavigateur;
    CMembresRemplisseur cl(clNavigateur, u"FEN_Client");
    // Indices in brackets are passed over: Client[2,3].Adresse[1].Ville goes from Client to
    // Adresse to Ville and ends on a text. A bracket that isn't closed or a member that doesn't
    // exist gives nothing, and so does an empty path.
    const struct
    {
        const char16_t* pszChemin;
        const char16_t* pszMembre; // null: nothing
        WORD wType;
    } tabCas[] = {
        {u"Client.Nom", u"Nom", TYPE_TEXTE},
        {u"Client[2,3].Adresse[1].Ville", u"Ville", TYPE_TEXTE},
        {u":Titre", u"Titre", TYPE_TEXTE}, // the window's comes before the project's
        {u"Taux", u"Taux", TYPE_TEXTE},
        {u"Client.Nom.Initiale", nullptr, 0}, // a text has no members
        {u"Client.Age", nullptr, 0},
        {u"Client[2.Nom", nullptr, 0},
        {u"", nullptr, 0},
    };
    for (const auto& st : tabCas) {
        SCOPED_TRACE(&st - tabCas);
        const CXYString sChemin(st.pszChemin);
        const auto clMembre = cl.pGetMembre(sChemin);
        ASSERT_EQ(bool(clMembre), st.pszMembre != nullptr);
        // A path without a member ends here, as the reference below would be null.
        if (!clMembre) continue;
        EXPECT_EQ(clMembre->sGetNom(), CXYString(st.pszMembre));
        // The type is looked up from the path again, so both ways must reach the same declaration.
        EXPECT_EQ(cl.pGetTypeChemin(sChemin)->nGetType(), st.wType);
    }
}
