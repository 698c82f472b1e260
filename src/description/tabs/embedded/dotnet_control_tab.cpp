// The description of a .NET control: the class that it hosts, chosen in the tree of the project's assemblies.

#include "base/containers/name_tables.h"
#include "base/host/host_services.h"
#include "base/text/text_helpers.h"
#include "description/framework/control_tab_base.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "module/services/text_ids.h"
#include "platform/host/interface/tools/embedded_components.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"

#include <algorithm>

namespace {

// Columns are named with their table because they are read row by row. NOM holds what the user
// sees, RETOUR what the choice gives back; for an assembly the two differ.
constexpr const char16_t *CLASSE = u"CbxClasseDotNet", *TABLE = u"TableAssembly",
                         *TYPE = u"TableAssembly.ColTypeInterne", *NOM = u"TableAssembly.ColInfo",
                         *RETOUR = u"TableAssembly.ColValeurRetour";

// The numbers are stored in the TYPE column and index IMAGES_TYPES; less one, they index the three
// parts of a choice in the order of PROPRIETES. A new kind of row must keep all of these in step.
enum eLIGNE
{
    LIGNE_ATTENTE, // stands for what a row holds until it is unfolded
    LIGNE_ASSEMBLY,
    LIGNE_ESPACE,
    LIGNE_CLASSE
};

class CFOngletDotNet20 final : public CFOngletChamp
{
public:
    using CFOngletChamp::CFOngletChamp;

private:
    tACTIONS pGetTableActions() override
    {
        using C = CFOngletDotNet20;
        static const CActions s_cl(CFOngletChamp::pGetTableActions(),
                                   {{u"OnInitPopupAssembly", &C::OnInitPopupAssembly},
                                    {u"OnDerouleNoeudAssembly", &C::OnDerouleNoeudAssembly},
                                    {u"OnSelClasseDotNet", &C::OnSelClasseDotNet},
                                    {u"OnValidePopupAssembly", &C::OnValidePopupAssembly},
                                    {u"OnAjouteAssemblyProjet", &C::OnAjouteAssemblyProjet}});
        return s_cl;
    }

    void nInitDialogue() override
    {
        CFOngletChamp::nInitDialogue();
        if (!m_bModeGabaritChamp) AfficheClasse();
    }
    bool ApresApplication(bool bApplique) override
    {
        if (!CFOngletChamp::ApresApplication(bApplique)) return false;
        if (!m_bModeGabaritChamp) AfficheClasse();
        return true;
    }

    // A new object for each call, owned by the caller; it may be null.
    static std::unique_ptr<IAssembliesHote> pGetHote()
    {
        return pCreeServiceApplicationHote<IAssembliesHote>(FABRIQUE_DOTNET);
    }

    // ---- The present choice: assembly, namespace and class
    static constexpr int PROPRIETES[] = {PROP_ATTNOMASSEMBLYDOTNET, PROP_ATTNAMESPACEDOTNET, PROP_ATTNOMCLASSDOTNET};

    void AfficheClasse()
    {
        const CXYString sAssembly = sGetPropriete(PROPRIETES[0]), sEspace = sGetPropriete(PROPRIETES[1]);
        // The dot is written only after a namespace: "Shop.Forms" and "Basket" give
        // "Shop.Forms.Basket", while an empty namespace gives "Basket" alone.
        const CXYString sClasse =
            sChaineFormatee(u"%s%s%s", sEspace, sEspace.bEstVide() ? u"" : u".", sGetPropriete(PROPRIETES[2]));
        const auto sLigne = [](int nId, const CXYString& sValeur) {
            const stPROPCONNUE* pst = pGetProprieteConnue(nId);
            return sChaineFormatee(u"%s : %s", pst ? sTexteRessource(pst->nIdLibelle) : CXYString(),
                                   sValeur.bEstVide() ? sTexteRessource(TEXTE_AUCUNCHOIX) : sValeur);
        };
        EcritValeurChamp(
            CLASSE, sChaineFormatee(u"%s\r\n%s", sLigne(PROPRIETES[0], sAssembly), sLigne(PROPRIETES[2], sClasse)));
    }

    // A popup that chose no class gives nothing.
    void OnSelClasseDotNet()
    {
        const std::u16string sValeur = sLitValeurChamp(CLASSE).sGetChaine();
        // Three parts need exactly two semicolons. Any other text changes no property, and the
        // present choice is written back over it.
        if (std::ranges::count(sValeur, u';') != 2) return AfficheClasse();
        std::size_t nDebut = 0;
        for (const int nId : PROPRIETES) {
            // For "Lib;Ns;Box" the parts start at 0, 4 and 7. No semicolon follows the last one,
            // so find gives npos and min turns it into the text's length. An empty part, as in
            // "Lib;;Box", clears its property.
            const std::size_t nFin = std::min(sValeur.find(u';', nDebut), sValeur.size());
            SetProprieteTexte(nId, sValeur.substr(nDebut, nFin - nDebut).c_str());
            nDebut = nFin + 1;
        }
        AfficheClasse();
    }

    // ---- The tree of the popup
    static int nAjoute(int nParent, eLIGNE eType, const CXYString& sNom, const CXYString& sRetour, bool bConnue = true)
    {
        constexpr int IMAGES = 135, IMAGE_INCONNUE = 3, IMAGES_TYPES[] = {0, 27, 60, 14};
        // The order of the table's columns: name, type, returned value. The waiting row below
        // relies on it too, with an empty name and type 0.
        const CXYString tabColonnes[] = {sNom, sChaineFormatee(u"%d", static_cast<int>(eType)), sRetour};
        const int nLigne = nTableAjouteFils(TABLE, nParent, tabColonnes);
        const CXYString sImage = sImageElement(IMAGES, bConnue ? IMAGES_TYPES[eType] : IMAGE_INCONNUE);
        EcritPropChampInd(TABLE, nLigne, PROP_IMAGEPLIEE, sImage);
        EcritPropChampInd(TABLE, nLigne, PROP_IMAGEDEPLIEE, sImage);
        // The waiting child is what lets the row be unfolded and tells Deroule that it isn't
        // filled yet. Classes have nothing below them, and rows that the project doesn't know have
        // nothing to load.
        if (bConnue && eType != LIGNE_CLASSE) {
            nTableAjouteFils(TABLE, nLigne, u"\t0");
            nAppelleKSE(1, 318, 0, TABLE, nLigne); // folded
        }
        return nLigne;
    }
    static int nParent(int nLigne) { return nAppelleEntierKSE(1, 322, 0, TABLE, nLigne); }
    // The row itself counts if it has the wanted type. The climb ends at 0 when no row above has
    // it.
    static int nAncetre(int nLigne, eLIGNE eType)
    {
        while (nLigne > 0 && nLitValeurChampInd(TYPE, nLigne) != eType) nLigne = nParent(nLigne);
        return nLigne;
    }

    void OnInitPopupAssembly()
    {
        CXYString tabChoix[std::size(PROPRIETES)];
        {
            const CContexteElementTemporaire clContexte(this);
            // Copied in a block of its own, so that the temporary context ends before the table is
            // touched.
            for (std::size_t i = 0; i < std::size(PROPRIETES); ++i) tabChoix[i] = sGetPropriete(PROPRIETES[i]);
        }
        const CBasculeProprieteChamp clSansDessin(TABLE);
        nTableVide(TABLE);
        if (const auto pclHote = pGetHote())
            for (const auto& [sNom, sChemin] : pclHote->tabGetAssemblies())
                if (!pclHote->tabGetEspaces(sNom).empty()) nAjoute(0, LIGNE_ASSEMBLY, sNom, sNomFichier(sChemin));
        // Only a choice with all three parts filled is looked up in the tree.
        if (std::ranges::none_of(tabChoix, &CXYString::bEstVide)) SelectionneClasse(tabChoix);
    }
    static CXYString sNomFichier(const CXYString& sChemin)
    {
        const std::u16string_view s = sChemin.sGetChaine();
        // Without a separator find_last_of gives npos, and adding 1 wraps it to 0, so the whole
        // text is kept. data() ends properly because the view reaches to the end of sChemin.
        return s.substr(s.find_last_of(u"\\/") + 1).data();
    }

    // What the project doesn't have any more is shown all the same.
    static void SelectionneClasse(const CXYString (&tabChoix)[3])
    {
        int nLigne = 0;
        // Goes down one level a turn: the row found becomes the parent of the next search, and
        // unfolding it puts the children there that this search needs.
        for (const eLIGNE eType : {LIGNE_ASSEMBLY, LIGNE_ESPACE, LIGNE_CLASSE}) {
            const CXYString& sNom = tabChoix[eType - 1];
            int nTrouvee = nAppelleEntierKSE(1, 321, 2, TABLE, nLigne, u"Premier");
            while (nTrouvee > 0 && !(sLitValeurChampInd(RETOUR, nTrouvee) == sNom))
                nTrouvee = nTableFilsOuFrere(TABLE, nTrouvee, false);
            // A part that isn't found is added as an unknown row. It has no waiting child, so
            // Deroule does nothing there and the lower parts are added below it in the same way.
            nLigne = nTrouvee > 0 ? nTrouvee : nAjoute(nLigne, eType, sNom, sNom, false);
            Deroule(nLigne);
        }
        nTableSelectionne(TABLE, nLigne);
    }

    void OnDerouleNoeudAssembly()
    {
        const CWaitCursor clAttente;
        if (const int nLigne = nLitValeurChamp(u"gnLigneEnrouleDeroule"); nLigne > 0) Deroule(nLigne);
    }

    // A branch is filled when it is first opened: until then one row stands for all that lies in it.
    static void Deroule(int nLigne)
    {
        const int nAttente = nTableFilsOuFrere(TABLE, nLigne, true);
        // Once filled, a branch has real rows as children, so unfolding it again loads nothing
        // twice.
        if (nAttente <= 0 || nLitValeurChampInd(TYPE, nAttente) != LIGNE_ATTENTE) return;
        nTableSupprime(TABLE, nAttente);
        const auto pclHote = pGetHote();
        if (!pclHote) return;
        // The host knows an assembly by its name, hence NOM here and not RETOUR, which holds the
        // file name.
        auto tabEspaces = pclHote->tabGetEspaces(sLitValeurChampInd(NOM, nAncetre(nLigne, LIGNE_ASSEMBLY)));
        const auto bAvant = [](const CXYString& a, const CXYString& b) { return nCompareNomLogique(a, b) < 0; };
        std::ranges::sort(tabEspaces, bAvant, &IAssembliesHote::stESPACE::sNom);
        // One list serves both levels: below an assembly come its namespaces that have classes,
        // below a namespace only the classes of the entry with its name.
        for (auto& [sNom, tabClasses] : tabEspaces)
            if (nLitValeurChampInd(TYPE, nLigne) == LIGNE_ASSEMBLY) {
                if (!tabClasses.empty()) nAjoute(nLigne, LIGNE_ESPACE, sNom, sNom);
            } else if (sNom == sLitValeurChampInd(NOM, nLigne)) {
                std::ranges::sort(tabClasses, bAvant);
                for (const CXYString& sClasse : tabClasses) nAjoute(nLigne, LIGNE_CLASSE, sClasse, sClasse);
            }
    }

    void OnValidePopupAssembly()
    {
        const int nClasse = nTableSelection(TABLE, 1);
        CXYString sRetour;
        // With no class selected the returned text stays empty, which OnSelClasseDotNet recognises
        // by its lack of semicolons.
        if (nClasse > 0 && nLitValeurChampInd(TYPE, nClasse) == LIGNE_CLASSE) {
            const int nEspace = nAncetre(nClasse, LIGNE_ESPACE), nAssembly = nAncetre(nClasse, LIGNE_ASSEMBLY);
            sRetour = sChaineFormatee(u"%s;%s;%s", sLitValeurChampInd(RETOUR, nAssembly),
                                      sLitValeurChampInd(RETOUR, nEspace), sLitValeurChampInd(RETOUR, nClasse));
        }
        EcritValeurChamp(u"gsValeurRetour", sRetour);
    }

    void OnAjouteAssemblyProjet()
    {
        const auto pclHote = pGetHote();
        if (!pclHote) return;
        pclHote->AjouteAssembly(pHandleFenetreEnCours());
        // The tree is built anew, so that an added assembly appears in it.
        OnInitPopupAssembly();
    }
};

const CClasseOnglet<CFOngletDotNet20> s_clClasse{TYPE_DOTNET};

} // namespace
