/*
 * Lets the user choose a calculation and what it goes over, and keeps the result in a property of
 * the described control. The tree has two sides: a branch for the container's elements, whose
 * identifiers are element pointers, and the branches of the data, which m_clArbre handles.
 * bDansConteneur tells which side the selection is on, and stLit makes a calculation from list and
 * tree. m_stCalcul stays as it was until Valide. CGestionBoutonCalculeAuto reads the property,
 * opens the dialog, and writes the property back once the dialog is accepted.
 */
#include "dialogs/tables/automatic_calculation_dialog.h"

#include "base/containers/name_tables.h"
#include "binding/model/hierarchical_files.h"
#include "binding/model/item_defaults.h"
#include "binding/model/row_sources.h"
#include "description/framework/tab_interfaces.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "elements/base/element.h"
#include "elements/controls/input/edit_control_element.h"
#include "objects/window/window_object.h"
#include "platform/host/interface/project/database.h"
#include "platform/host/interface/project/project.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"

#include <algorithm>

namespace {

constexpr const char16_t *CALCULS = u"CBXCalcul", *ARBRE = u"TVAnalyse", *BOUTON = u"BTN_CalculeAuto";

bool bPartieConteneur(const CEBase& cl)
{
    return cl.nGetTypeElement() == TYPE_ATTRIBUTZONE || cl.nGetTypeElement() == TYPE_COLONNE;
}

// A hierarchical table has a file for each level.
std::vector<CXYString> tabGetFichiersParcourus(const CEBase& clConteneur)
{
    std::vector<CXYString> tabFichiers;
    const CXYString sParcouru = clConteneur.sLitProp(PROP_FICHIERPARCOURU);
    if (clConteneur.nGetTypeElement() == TYPE_TABLEHIERARCHIQUE) {
        const auto clNiveaux = clCreeCompte<COptionTHFichier>();
        // A text that can't be read leaves the list empty, which RemplitDonnees takes as a
        // container without a file.
        if (clNiveaux->bDepuisTexte(sParcouru)) clNiveaux->RemplitListeFichiers(tabFichiers);
        // Levels without a file would otherwise make the list look filled and stop the search in
        // the outer containers.
        std::erase_if(tabFichiers, [](const CXYString& s) { return s.bEstVide(); });
    } else if (!sParcouru.bEstVide())
        tabFichiers.push_back(sParcouru);
    return tabFichiers;
}

} // namespace

// ---- Dialog ---------------------------------------------------------------------------------------------------------

CFAttBinCalculeAuto::CFAttBinCalculeAuto(const CEBase& clChamp, const stAttBinCalculeAuto& stCalcul, HWND hParent)
    : CKXDialogPilot(u"AttBinCalculeAuto", hParent),
      m_stCalcul(stCalcul),
      m_pclConteneur(pGetConteneurCalcul(clChamp)),
      m_clArbre(ARBRE, u"TABLE_IndiceEnumerateurs", m_clGestion, CArbreElementLiaison::GARDE_COULEUR)
{
    if (CObjetFenetre* pclObjet = const_cast<CEBase&>(clChamp).pGetInfoRacine())
        m_clGestion.Initialise(stSourceLiaison(*pclObjet, clChamp), pclObjet->pGetProjet(), pclObjet,
                               pGetFiltreFoncObjet(pclObjet).pclGet());
    m_clArbre.clGetFiltres().AjouteFiltreDeuxListes(clCreeCompte<CELFilterElem_LienOBTypeSimple>(), true);
}

CKXDialog::tACTIONS CFAttBinCalculeAuto::pGetTableActions()
{
    using C = CFAttBinCalculeAuto;
    static const CActions s_cl(CKXDialogPilot::pGetTableActions(), {{u"OnSelCbxCalcul", &C::MajDialogue},
                                                                    {u"LSE", &C::OnSelection},
                                                                    {u"TVANALYSEDEROULE", &C::OnDeroulement},
                                                                    {u"MODIFINDICEENUMERATEUR", &C::OnModifIndice}});
    return s_cl;
}

void CFAttBinCalculeAuto::RemplitCalculs()
{
    // TABIMAGES is indexed by the calculation, so a further one needs its image here. The rows
    // must follow the order of the values, because stLit takes the row less one as the
    // calculation.
    constexpr int IMAGES = 140, TABIMAGES[] = {0, 2, 3, 15};
    nListeVide(CALCULS);
    for (int i = stAttBinCalculeAuto::CALCUL_AUCUN; i <= stAttBinCalculeAuto::CALCUL_NOMBRE; ++i)
        AjouteElementListeImageValeur(
            CALCULS, stAttBinCalculeAuto{i, stAttBinCalculeAuto::SOURCE_COLONNE, u"..."}.sGetDescription(), IMAGES,
            TABIMAGES[i], i);
    // A calculation that isn't in the list falls back to the first row, CALCUL_AUCUN.
    const int nLigne = nListeCherche(CALCULS, m_stCalcul.nCalcul);
    nListeSelectionne(CALCULS, nLigne > 0 ? nLigne : 1);
}

// Breaks, and what they hold, aren't rows.
void CFAttBinCalculeAuto::AjouteElements(const CEBase& clElement, const std::u16string& sChemin)
{
    // The identifier is the element's address as text, which pGetChoisi turns back into a pointer,
    // so the elements must outlive the tree. The path grows by one name a level: under "TABLE1", a
    // column COL1 with a control SAI1 gives "TABLE1\tCOL1\tSAI1".
    nArbreAjoute(ARBRE, sChemin.c_str(), nullptr, nullptr, sFormatePointeur(&clElement), 0);
    for (int i = 0; const CEBase* pcl = clElement.pGetEnfantBase(i); ++i)
        if (pcl->nGetTypeElement() != TYPE_RUPTURE && (pcl->bEstChamp() || bPartieConteneur(*pcl)))
            AjouteElements(*pcl, sChemin + u"\t" + pcl->sGetNom().sGetChaine());
}

// Lists items of the files that the rows come from, or else all. A container without a file may stand in other rows.
void CFAttBinCalculeAuto::RemplitDonnees()
{
    m_clArbre.Vide();
    std::vector<CXYString> tabFichiers;
    // Climbs from container to container until one has files: a table without a file inside a
    // looper over CLIENT gets CLIENT. The step goes through the parent, and ends at an element
    // without one.
    for (const CEBase* pcl = m_pclConteneur; pcl && tabFichiers.empty();
         pcl = pcl->pGetParentBase() ? pGetConteneurCalcul(*pcl->pGetParentBase()) : nullptr)
        tabFichiers = tabGetFichiersParcourus(*pcl);
    if (m_pclConteneur) {
        m_sRacine = m_pclConteneur->sGetNom();
        // The branch must not bear the name of a file, or bDansConteneur would take the file's
        // branch for the container's and pGetChoisi would read its identifier as an element. A
        // table CLIENT over the file CLIENT becomes "CLIENT (champ)".
        const auto bAussiFichier = [this](const CXYString& s) { return bMemeNom(s, m_sRacine); };
        if (std::ranges::any_of(tabFichiers, bAussiFichier)) m_sRacine += u" (champ)";
    }
    if (!tabFichiers.empty()) {
        for (const CXYString& sFichier : tabFichiers)
            if (m_clGestion.pChercheElement(sFichier)) m_clArbre.AjouteElement(sFichier, 0, nullptr, true);
    } else
        for (const CPtrElementLiaison& clRacine :
             {m_clGestion.pGetRacineAnalyse(), m_clGestion.pGetRacineRequete(), m_clGestion.pGetRacineRequeteIntegree(),
              m_clGestion.pGetRacineRequeteKS()})
            m_clArbre.AjouteElementRacine(clRacine);
    m_clArbre.TermineRemplissage();
}

void CFAttBinCalculeAuto::RemplitArbre()
{
    // Comes first, because it empties the tree and sets m_sRacine, with which the container's
    // paths begin.
    RemplitDonnees();
    const bool bRubrique = m_stCalcul.bEstValide() && m_stCalcul.nSource == stAttBinCalculeAuto::SOURCE_RUBRIQUE;
    if (!m_pclConteneur) {
        if (bRubrique) m_clArbre.bSelectionneLiaison(m_stCalcul.sColonne);
        return;
    }
    AjouteElements(*m_pclConteneur, m_sRacine.sGetChaine());
    nArbreDeroule(ARBRE, m_sRacine);
    // Turns the stored name into a tree path: with the root "TABLE1", "COL1.SAI1" becomes
    // "TABLE1\tCOL1\tSAI1", as AjouteElements built it.
    std::u16string sChemin = std::u16string(m_sRacine.sGetChaine()) + u"\t" + m_stCalcul.sColonne.sGetChaine();
    for (char16_t& c : sChemin)
        if (c == u'.') c = u'\t';
    const bool bTrouve = m_stCalcul.bEstValide() && !bRubrique && nAppelleEntierKSE(1, 56, 0, ARBRE, sChemin.c_str());
    // An element that isn't found leaves the root selected, which pGetChoisi doesn't accept as a
    // choice.
    nArbreSelectionne(ARBRE, bTrouve ? sChemin.c_str() : m_sRacine.sGetChaine());
    // Comes last, so that the item replaces the root that was just selected.
    if (bRubrique) m_clArbre.bSelectionneLiaison(m_stCalcul.sColonne);
}

void CFAttBinCalculeAuto::nInitDialogue()
{
    RemplitCalculs();
    RemplitArbre();
    CKXDialogPilot::nInitDialogue();
    // The two procedures must be registered before OnSelection, whose MajDialogue brings the
    // states in line with the selection made above.
    m_clUpdateUI.AjouteProc(u"GR_TVSEL", &MajEtatArbre);
    m_clUpdateUI.AjouteProc(u"BTN_OK", &MajEtatOK);
    OnSelection();
}

bool CFAttBinCalculeAuto::bDansConteneur() const
{
    // Compares the first part of the path: "TABLE1\tCOL1" gives "TABLE1". The tree holds both
    // sides, so the methods below ask this before they read the selection.
    const CXYString sChemin = sArbreSelection(ARBRE);
    CXYString sRacine;
    return m_pclConteneur && sChemin.bChamp(0, u"\t", sRacine) && sRacine == m_sRacine;
}

const CEBase* CFAttBinCalculeAuto::pGetChoisi() const
{
    // The test comes before the identifier is read, since it is the container's branches that hold
    // element pointers. The root is the container itself, and gives null.
    if (!bDansConteneur()) return nullptr;
    const auto* pcl =
        static_cast<const CEBase*>(pDepuisTextePointeur(sArbreIdentifiant(ARBRE, sArbreSelection(ARBRE))));
    return pcl == m_pclConteneur ? nullptr : pcl;
}

CXYString CFAttBinCalculeAuto::sGetRubriqueChoisie()
{
    CXYString sRubrique;
    // Empty on the container's side, so an element and an item are never chosen together.
    if (!bDansConteneur() && m_clArbre.bSelectionValide()) m_clArbre.bGetCheminSelection(&sRubrique);
    return sRubrique;
}

stAttBinCalculeAuto CFAttBinCalculeAuto::stLit()
{
    stAttBinCalculeAuto st;
    const int nCalcul = nLitValeurChamp(CALCULS) - 1;
    // When neither an element nor an item is chosen, as on the root, the source and the column
    // that the dialog had are kept, so changing the calculation alone doesn't lose them.
    if (const CEBase* pcl = pGetChoisi())
        st.Fixe(nCalcul,
                bPartieConteneur(*pcl) ? stAttBinCalculeAuto::SOURCE_COLONNE : stAttBinCalculeAuto::SOURCE_CHAMP,
                pcl->NomRelatif(m_pclConteneur));
    else if (const CXYString sRubrique = sGetRubriqueChoisie(); !sRubrique.bEstVide())
        st.Fixe(nCalcul, stAttBinCalculeAuto::SOURCE_RUBRIQUE, sRubrique);
    else
        st.Fixe(nCalcul, m_stCalcul.nSource, m_stCalcul.sColonne);
    return st;
}

// An array is calculated element by element: which one is told below the tree.
void CFAttBinCalculeAuto::OnSelection()
{
    if (bDansConteneur())
        m_clArbre.MasqueTableIndices();
    else
        m_clArbre.OnSelection();
    MajDialogue();
}

void CFAttBinCalculeAuto::OnModifIndice()
{
    m_clArbre.OnModifIndice();
    MajDialogue();
}

void CFAttBinCalculeAuto::MajDialogue()
{
    m_clUpdateUI.nMetAJour();
    // Describes what is selected now, not m_stCalcul.
    EcritValeurChamp(u"LIB_Description", stLit().sGetDescription());
}

void CFAttBinCalculeAuto::MajEtatArbre(void*, CKXDialUICmd& clCommande)
{
    using enum CKXDialUICmd::eETAT;
    clCommande.m_eEtat = nLitValeurChamp(CALCULS) > 1 ? ACTIF : GRISE;
}

void CFAttBinCalculeAuto::MajEtatOK(void* pDialogue, CKXDialUICmd& clCommande)
{
    using enum CKXDialUICmd::eETAT;
    auto& cl = *static_cast<CFAttBinCalculeAuto*>(pDialogue);
    // A source is needed just when something is calculated. CALCUL_AUCUN can be accepted with
    // anything selected, which is how a calculation is removed.
    const bool bPossible = nLitValeurChamp(CALCULS) <= 1 || cl.pGetChoisi() || !cl.sGetRubriqueChoisie().bEstVide();
    clCommande.m_eEtat = bPossible ? ACTIF : GRISE;
}

void CFAttBinCalculeAuto::Valide()
{
    const stAttBinCalculeAuto st = stLit();
    // An unchanged calculation closes as a cancel, so bEdite returns false and leaves the property
    // alone.
    if (st == m_stCalcul) return Annule();
    m_stCalcul = st;
    CKXDialogPilot::Valide();
}

// ---- The button of a description ------------------------------------------------------------------------------------

stAttBinCalculeAuto CGestionBoutonCalculeAuto::stLit() const
{
    CAny clValeur;
    stAttBinCalculeAuto st;
    if (m_clOnglet.bGetValeurPropriete(PROP_ATTBINCALCULEAUTO, clValeur)) st.bDepuisAny(clValeur);
    return st;
}

// What a column of controls or an attribute shows is the value of one control.
namespace {
const CEBase& clGetChampDe(const CEBase& clPartie)
{
    // A column looks among its own children for its main control; an attribute looks among its
    // siblings, and just when it stands for a control's value. Other parts, and names that aren't
    // found, give the part itself, so the result is usable without a test.
    const CEBase* pclParmi = nullptr;
    CXYString sChamp;
    if (clPartie.nGetTypeElement() == TYPE_COLONNE) {
        pclParmi = &clPartie;
        sChamp = clPartie.sLitProp(PROP_ATTCHAMPPRINCIPAL);
    } else if (clPartie.nGetTypeElement() == TYPE_ATTRIBUTZONE && clPartie.nLitProp(PROP_ATTPROPASSOCIE) == PROP_VALEUR)
    {
        pclParmi = clPartie.pGetParentBase();
        sChamp = clPartie.sLitProp(PROP_ATTCHAMPASSOCIE);
    }
    for (int i = 0; const CEBase* pcl = pclParmi && !sChamp.bEstVide() ? pclParmi->pGetEnfantBase(i) : nullptr; ++i)
        if (pcl != &clPartie && bMemeNom(pcl->sGetNom(), sChamp)) return *pcl;
    return clPartie;
}

// Of an item of the data, told with its file; -1 for one that isn't there.
int nGetTypeRubrique(CObjetFenetre* pclObjet, const CXYString& sNom)
{
    IProjetHote* pclProjet = pclObjet ? pclObjet->pGetProjet() : nullptr;
    IAnalyseGenerique* pclAnalyse = pclProjet ? pclProjet->pGetAnalyse() : nullptr;
    // "CLIENT.SOLDE" has its dot at 6: Gauche(6) is the file CLIENT, and the item SOLDE begins at
    // 7. A dot in first place leaves no file name and gives -1.
    const int nPoint = sNom.nCherche(u".");
    const auto clFichier =
        pclAnalyse && pclAnalyse->bValide() && nPoint > 0 ? pclAnalyse->pGetFichier(sNom.Gauche(nPoint)) : nullptr;
    const auto clRubrique = clFichier ? clFichier->pGetRubrique(sNom.sGetChaine() + nPoint + 1) : nullptr;
    int nTaille;
    return clRubrique ? nGetCategorieType(clRubrique->nGetType(), nTaille) : -1;
}
} // namespace

// Sums and averages are of the kind of what they go over; how many there are is a number, and so is what goes over
// texts, or over something without a kind.
int CGestionBoutonCalculeAuto::nGetTypeResultat() const
{
    const stAttBinCalculeAuto st = stLit();
    if (!st.bEstValide()) return -1;
    int nType = SAISIE_NUMERIQUE;
    if (st.nCalcul == stAttBinCalculeAuto::CALCUL_NOMBRE) return nType;
    if (st.nSource == stAttBinCalculeAuto::SOURCE_RUBRIQUE)
        nType = nGetTypeRubrique(m_clOnglet.pGetObjetFenetre(), st.sColonne);
    else if (const CEBase* pclSource = st.pGetSource(*m_clOnglet.pGetElement()))
        nType = clGetChampDe(*pclSource).nLitProp(PROP_TYPESAISIE);
    return nType > SAISIE_TEXTE ? nType : SAISIE_NUMERIQUE;
}

CXYString CGestionBoutonCalculeAuto::sGetMasqueResultat() const
{
    const stAttBinCalculeAuto st = stLit();
    if (st.nCalcul == stAttBinCalculeAuto::CALCUL_NOMBRE) return u"999 999 999";
    const bool bSomme = st.bEstValide() && st.nCalcul == stAttBinCalculeAuto::CALCUL_SOMME;
    // A sum has the decimals of what it adds, so it takes over that mask. An average can have
    // more, as 1 and 2 give 1.5, and gets the empty mask.
    const CEBase* pclSource = bSomme ? st.pGetSource(*m_clOnglet.pGetElement()) : nullptr;
    return pclSource ? clGetChampDe(*pclSource).sLitProp(PROP_MASQUESAISIE) : CXYString();
}

void CGestionBoutonCalculeAuto::MajBouton(const stAttBinCalculeAuto& st) const
{
    EcritPropChamp(BOUTON, PROP_LIBELLE, st.sGetDescription());
    EcritPropChamp(BOUTON, PROP_BULLE, st.sGetDescription());
}

// Rows that are read directly from a file are never all there.
void CGestionBoutonCalculeAuto::Initialise()
{
    if (!m_clOnglet.bChampExiste(BOUTON)) return;
    const stAttBinCalculeAuto st = stLit();
    MajBouton(st);
    const CEBase* pclRupture = m_clOnglet.pGetElement();
    while (pclRupture && pclRupture->nGetTypeElement() != TYPE_RUPTURE) pclRupture = pclRupture->pGetParentBase();
    const CEBase* pclConteneur = pclRupture ? pclRupture->pGetParentBase() : nullptr;
    // A calculation that already exists keeps the button active whatever the source is, so it can
    // still be changed or taken away.
    if (st.bEstValide() || (pclConteneur && pclConteneur->nLitProp(PROP_ATTSOURCEREMPLISSAGE) != SOURCE_FICHIERDIRECT))
        m_clOnglet.ActiveChamp(BOUTON);
    else
        DesactiveChamp(BOUTON);
}

bool CGestionBoutonCalculeAuto::bEdite()
{
    if (!m_clOnglet.bChampExiste(BOUTON)) return false;
    CFAttBinCalculeAuto clDialogue(*m_clOnglet.pGetElement(), stLit(), m_clOnglet.pHandleFenetre());
    if (clDialogue.nOuvreModal() != DIALOGUE_VALIDE) return false;
    MajBouton(clDialogue.stGetCalcul());
    CAny clValeur;
    clDialogue.stGetCalcul().VersAny(clValeur);
    m_clOnglet.SetPropriete(PROP_ATTBINCALCULEAUTO, clValeur);
    return true;
}
