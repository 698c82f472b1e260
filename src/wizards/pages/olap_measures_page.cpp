/*
 * Manages the measures of an OLAP control, each with a calculation and the item it works on, all
 * taken from one source. A measure is a copy of a model row in the window, paired with an object
 * in m_tabMesures that knows the name of the copy. Adding, deleting or changing one updates the
 * buttons and then calls the owner's functions. The owner fills the table with FixeSource and
 * AjouteCalcul and reads it back with LitCalculs.
 */
#include "wizards/pages/olap_measures_page.h"

#include "binding/model/binding_names.h"
#include "dialogs/runtime/list_rows_and_questions.h"

#include <algorithm>

namespace {
constexpr const char16_t *SOURCE = u"CbxFichierSourceMesure", *ZONE = u"SCSourceMesure", *AJOUTER = u"BTN_AJOUTEMESURE",
                         *MODELE = u"SCMesure", *CALCUL = u"CBXCalcul", *RUBRIQUE = u"BtnRubriqueMesureOlap",
                         *SUPPRIMER = u"BTN_SUPPRIMEMESURE";

struct stCALCUL
{
    int nCode;
    UINT nIdTexte;
    int nImage;
};
// The order matters: the combo of each row is filled from this table, so its position p stands for
// CALCULS[p - 1]. Position 4, for example, is MESURE_NOMBRE. The first entry is what a new row
// starts with.
constexpr stCALCUL CALCULS[] = {
    {MESURE_SOMME, 22830, 2},   {MESURE_MOYENNE, 22831, 3},       {MESURE_MOYENNENONNULLE, 23265, 3},
    {MESURE_NOMBRE, 22832, 15}, {MESURE_NOMBRENONNUL, 23268, 15}, {MESURE_MINIMUM, 22833, 7},
    {MESURE_MAXIMUM, 22834, 8},
};
constexpr int IMAGES = 140;

void Appelle(const std::function<void()>& f)
{
    // Calling an empty std::function would throw; the owner may leave any of them unset.
    if (f) f();
}
} // namespace

struct CFITableMesureOLAP::stChampPourMesure
{
    stChampPourMesure(const CXYString& s, CGestionElementLiaison& clGestion, IKXDialChamp* pclParent)
        : sNom(s), clRubrique(sChamp(RUBRIQUE), clGestion, pclParent, 1)
    {
    }
    // Gives the full name of a control in the row, such as SCMesure_2.CBXCalcul. An empty argument
    // gives the prefix with its dot, which nMesureCourante relies on.
    CXYString sChamp(const char16_t* pszChamp) const { return sChaineFormatee(u"%s.%s", sNom, pszChamp); }
    int nCalcul() const
    {
        const int nLigne = nLitValeurChamp(sChamp(CALCUL));
        // Without a valid selection the calculation counts as a sum.
        return nLigne >= 1 && nLigne <= std::ssize(CALCULS) ? CALCULS[nLigne - 1].nCode : int{MESURE_SOMME};
    }

    // Must stay declared before clRubrique: members are built in this order, and the name of the
    // button is made from sNom.
    const CXYString sNom; // of its copy of the row
    CBtnSelectionRubVarProc clRubrique;
};

CFITableMesureOLAP::CFITableMesureOLAP(CGestionElementLiaison& clGestion, IKXDialChamp* pclParent)
    : CKXDialChamp(NOM, pclParent), m_clGestion(clGestion), m_clSource(SOURCE, clGestion, this)
{
}

// Defined here, where stChampPourMesure is complete, as the destruction of its unique_ptr needs.
CFITableMesureOLAP::~CFITableMesureOLAP() = default;

CFITableMesureOLAP::tACTIONS CFITableMesureOLAP::pGetTableActions()
{
    using C = CFITableMesureOLAP;
    static const CActions s_cl(CKXDialChamp::pGetTableActions(), {
                                                                     {u"OnOLAPSupprimeMesure", &C::OnSupprimeMesure},
                                                                     {u"OnOLAPAjouteMesure", &C::AjouteMesure},
                                                                     {u"OnSelCbxCalcul", &C::OnCalcul},
                                                                 });
    return s_cl;
}

void CFITableMesureOLAP::OnApresInitChamps()
{
    m_clSource.clGetArbre().clGetFiltres().AjouteFiltreDeuxListes(clCreeCompte<CELFilterElem_TableauUniquement>(),
                                                                  false);
    m_clSource.SetContexte([](CArbreElementLiaison& clArbre) {
        CGestionElementLiaison& cl = clArbre.clGetGestion();
        clArbre.AjouteElementAucun();
        for (const CPtrElementLiaison& clRacine :
             {cl.pGetRacineAnalyse(), cl.pGetRacineRequete(), cl.pGetRacineRequeteIntegree(), cl.pGetRacineVariable(),
              cl.pGetRacineRequeteKS()})
            clArbre.AjouteElementRacine(clRacine);
        clArbre.bSelectionneChemin(CGIElementLiaison::RACINE_ANALYSE);
    });
    // OnSource reads the source before Actualise sets a context of its own, so the context is set
    // here first.
    m_clSource.AjouteSurFermeture([this](CComboPopupElementLiaison&) {
        const CGardeContexteChamp clContexte(*this);
        OnSource();
    });
    // Shows the source that was kept in m_sSourceInitiale, now that the fields can be used.
    FixeSource(m_sSourceInitiale);
}

CXYString CFITableMesureOLAP::sGetSource()
{
    const CGardeContexteChamp clContexte(*this);
    return m_clSource.sGetValeur();
}

void CFITableMesureOLAP::FixeSource(const CXYString& sSource)
{
    m_sSourceInitiale = sSource;
    const CGardeContexteChamp clContexte(*this);
    m_clSource.bAfficheValeur(sSource);
    Actualise();
    // The owner is told of a source, but not of an empty one.
    if (!sSource.bEstVide()) Appelle(m_fSurSource);
}

// Items of the former source mean nothing any more.
void CFITableMesureOLAP::OnSource()
{
    for (const auto& pst : m_tabMesures) {
        // The item is dropped and the button gets the new source; the calculation of the row
        // stays.
        pst->clRubrique.SetSource(CAttSourceRubVarProc_SourceMesure(), m_clSource.sGetValeur());
        Rafraichit(*pst);
    }
    Actualise();
    Appelle(m_fSurSource);
}

// ---- Rows -----------------------------------------------------------------------------------------------------------

void CFITableMesureOLAP::AjouteMesure()
{
    constexpr int FONCTION_COPIE = 196;
    const CGardeContexteChamp clContexte(*this);
    // The number isn't given back when a row is deleted, so a new copy can't take the name of one
    // that remains. With _0 and _2 left out of three, the next is _3.
    const CXYString sNom = sChaineFormatee(u"%s_%d", MODELE, m_nSuivante++);
    // The copy has to exist before the object below attaches its button to a control of that copy.
    nAppelleKSE(1, FONCTION_COPIE, 0, MODELE, sNom);
    stChampPourMesure& st = *m_tabMesures.emplace_back(std::make_unique<stChampPourMesure>(sNom, m_clGestion, this));
    AfficheChamp(sNom);
    const CXYString sCalcul = st.sChamp(CALCUL);
    nListeVide(sCalcul);
    for (const stCALCUL& stCalcul : CALCULS)
        AjouteElementListeImageValeur(sCalcul, sTexteRessource(stCalcul.nIdTexte), IMAGES, stCalcul.nImage,
                                      stCalcul.nCode);
    nListeSelectionne(sCalcul, 1);
    st.clRubrique.SetSource(CAttSourceRubVarProc_SourceMesure(), m_clSource.sGetValeur());
    // Capturing the reference is possible because the table holds pointers: the measure keeps its
    // address when the table grows or another row goes.
    st.clRubrique.AjouteSurSelection([this, &st](CBtnSelectionRubVarProc&) {
        const CGardeContexteChamp clGarde(*this);
        Rafraichit(st);
        Appelle(m_fSurMesure);
    });
    Rafraichit(st);
    // Needed for the other rows too: from one measure to two, the first gets its delete button
    // back.
    Actualise();
    Appelle(m_fSurListe);
}

void CFITableMesureOLAP::AjouteCalcul(const stMESURE& stMesure)
{
    // Makes a row with the default values, which the stored calculation and item then replace.
    AjouteMesure();
    const CGardeContexteChamp clContexte(*this);
    stChampPourMesure& st = *m_tabMesures.back();
    // The index found becomes a position from 1: MESURE_NOMBRE is at index 3, so row 4 is
    // selected.
    const auto* pst = std::ranges::find(CALCULS, stMesure.nCalcul, &stCALCUL::nCode);
    nListeSelectionne(st.sChamp(CALCUL), static_cast<int>(pst - CALCULS) + 1);
    st.clRubrique.SetSource(stMesure.clSource, m_clSource.sGetValeur());
    Rafraichit(st);
}

int CFITableMesureOLAP::nMesureCourante() const
{
    const CXYString sChamp = sLitNomChamp(MOIMEME, true);
    // Looks for the row whose prefix is in the name of the current field. The dot in the prefix
    // keeps SCMesure_1 from matching a field of SCMesure_10. The result is -1 outside the rows.
    const auto it =
        std::ranges::find_if(m_tabMesures, [&](const auto& pst) { return sChamp.nCherche(pst->sChamp(u"")) >= 0; });
    return it == m_tabMesures.end() ? -1 : static_cast<int>(it - m_tabMesures.begin());
}

void CFITableMesureOLAP::OnSupprimeMesure()
{
    constexpr int FONCTION_SUPPRIME = 235;
    const int n = nMesureCourante();
    if (n < 0 || nGetNbMesures() < 2) return;
    // Copied because the erase destroys the object that holds the name, which is still needed to
    // delete the controls.
    const CXYString sNom = m_tabMesures[n]->sNom;
    m_tabMesures.erase(m_tabMesures.begin() + n);
    nAppelleKSE(1, FONCTION_SUPPRIME, 0, sNom);
    Actualise();
    Appelle(m_fSurListe);
}

void CFITableMesureOLAP::OnCalcul()
{
    const int n = nMesureCourante();
    if (n < 0) return;
    stChampPourMesure& st = *m_tabMesures[n];
    // A count needs no item, so changing to it drops the one chosen. The other calculations keep
    // theirs.
    if (st.nCalcul() == MESURE_NOMBRE)
        st.clRubrique.SetSource(CAttSourceRubVarProc_SourceMesure(), m_clSource.sGetValeur());
    Rafraichit(st);
    Appelle(m_fSurMesure);
}

void CFITableMesureOLAP::Rafraichit(stChampPourMesure& st)
{
    st.clRubrique.Rafraichit();
    // For a count the button is disabled unless an item is set, as can happen with a measure given
    // to AjouteCalcul; it then stays open to change.
    ActiveDesactiveChamp(st.sChamp(RUBRIQUE), st.nCalcul() != MESURE_NOMBRE || st.clRubrique.bGetSource());
}

// The last one can't go.
void CFITableMesureOLAP::Actualise()
{
    const CGardeContexteChamp clContexte(*this);
    const bool bSource = !m_clSource.sGetValeur().bEstVide();
    // Without a source, measures can be neither edited nor added.
    for (const char16_t* psz : {ZONE, AJOUTER}) ActiveDesactiveChamp(psz, bSource);
    for (const auto& pst : m_tabMesures) AfficheMasqueChamp(pst->sChamp(SUPPRIMER), nGetNbMesures() > 1);
}

// ---- Its owner ------------------------------------------------------------------------------------------------------

std::vector<CFITableMesureOLAP::stMESURE> CFITableMesureOLAP::LitCalculs()
{
    const CGardeContexteChamp clContexte(*this);
    std::vector<stMESURE> tab;
    for (const auto& pst : m_tabMesures) {
        stMESURE& st = tab.emplace_back();
        st.nCalcul = pst->nCalcul();
        // Without a chosen item, the rest of the entry keeps its default. The rows come out in the
        // order of the table.
        pst->clRubrique.bGetSource(&st.clSource);
    }
    return tab;
}

bool CFITableMesureOLAP::bMesureUtilisable()
{
    const CXYString sSource = sGetSource();
    // One usable measure is enough. A count is usable by itself; any other calculation needs an
    // item that can still be found under the current source, which rules out a name left from
    // another one.
    return !sSource.bEstVide() && std::ranges::any_of(LitCalculs(), [&](const stMESURE& st) {
        return st.nCalcul == MESURE_NOMBRE ||
               (!st.clSource.bEstVide() &&
                m_clGestion.pChercheElement(sGetNomQualifieLiaison(st.clSource.m_sNom, sSource)));
    });
}
