/*
 * Fills the combos and tables that offer items to bind to, and reads and sets what is selected in
 * them. The shared base takes items from the binding manager, lets the filters refuse some, and
 * hands each remaining one to the combo or table class, which writes the row to the host control.
 * Selecting and searching work on the hidden path of a row, and an empty path stands for no
 * binding. Nothing is cached on this side: counts and values are read from the control at each
 * call. Colour and bar marks are escape sequences put into the row text.
 */
#include "binding/dialogs/binding_controls.h"

#include "base/containers/name_tables.h"
#include "base/host/host_services.h"
#include "base/text/dates_and_colours.h"
#include "binding/model/item_defaults.h"
#include "binding/model/item_types.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "elements/controls/input/edit_control_element.h"
#include "module/services/text_ids.h"
#include "objects/platforms/filter_context.h"
#include "platform/host/interface/application/colours.h"
#include "platform/host/interface/project/item_captions.h"
#include "platform/host/interface/project/project.h"

#include <algorithm>

namespace {
constexpr const char16_t* IMAGE_AUCUN = u"FENAUCUN.BMP";

// Binding variables is a feature that some targets lack.
constexpr int FONCTION_VARIABLES = 0, SANS_TYPE = -1;

std::u16string_view sDernier(const CXYString& s) { return DecoupeDernier(s.sGetChaine()).sReste; }
} // namespace

// ---- Any control ----------------------------------------------------------------------------------------------------

bool CChampElementLiaison::bAccepteNomLiaison(const CXYString& sNom)
{
    // Variables, which bCommenceParDeuxPoints recognises, meet one more test than other names: the
    // target must have the feature. Only the verdict DISPO_NON refuses at once, and any other goes
    // on to the name filters.
    IFilterFoncEd* pclFiltre = m_clGestion.pGetFiltre();
    if (pclFiltre && bCommenceParDeuxPoints(sNom.sGetChaine())) {
        CFilterFoncGenContextFen clContexte;
        if (pclFiltre->GetFeatureDispo(FONCTION_VARIABLES, SANS_TYPE, &clContexte).dwVerdict == DISPO_NON) return false;
    }
    return m_clFiltres.bAccepteNom(m_clGestion, sNom);
}

bool CChampElementLiaison::bSelectionValide()
{
    CXYString sChemin;
    // True also when nothing is selected, or when neither the project nor this control filters
    // names. It means that the selection breaks no rule, not that there is one.
    return (!m_clGestion.pGetFiltre() && !m_clFiltres.bAvecFiltresNom()) || !bGetCheminSelection(&sChemin) ||
           bAccepteNomLiaison(sChemin);
}

// ---- Marks ----------------------------------------------------------------------------------------------------------

CXYString sFormateCouleur(COLORREF n)
{
    // A COLORREF keeps red in its lowest byte, then green, then blue, so 0x0000FF is written as
    // (255,0,0).
    return sChaineFormatee(u"\x1BTRVB(%d,%d,%d)", static_cast<int>(n & 0xFF), static_cast<int>(n >> 8 & 0xFF),
                           static_cast<int>(n >> 16 & 0xFF));
}

CXYString sFormateCouleurRole(int nRole)
{
    // Without the host's colour service the mark is empty, and the text that follows it keeps its
    // normal colour.
    IServiceCouleurHote* pclCouleurs = pGetServiceCouleurHote();
    return pclCouleurs ? sFormateCouleur(pclCouleurs->nGetCouleur(nRole)) : CXYString();
}

CXYString sTexteAbsente(const CXYString& sNom)
{
    return sChaineFormatee(u"%s%s %s", sFormateCouleurRole(ROLE_LIAISONABSENTE), sNom,
                           sTexteRessource(TEXTE_NONTROUVE));
}

CXYString sTexteListeMarque(const CXYString& sTexte, COLORREF nCouleur1, COLORREF nCouleur2)
{
    const CXYString sBarre = sChaineFormatee(u"\x1BPB+%s\x1BPB-", sTexte);
    // A mix needs both colours. With either one missing the text is still struck through, in its
    // own colour.
    if (nCouleur1 == COULEUR_INVALIDE || nCouleur2 == COULEUR_INVALIDE) return sBarre;
    COLORREF nMelange = 0;
    // Each channel is mixed by itself and put back in its place. With 255 and 0, (255 * 154 + 0)
    // >> 8 gives 153. The two parts add up to 256, so a result never exceeds 255 and can't spill
    // into the next channel.
    for (int nDecalage = 0; nDecalage < 24; nDecalage += 8) {
        constexpr DWORD PART1 = 154, PART2 = 102; // 60 and 40 % of 256
        nMelange |=
            ((nCouleur1 >> nDecalage & 0xFF) * PART1 + (nCouleur2 >> nDecalage & 0xFF) * PART2) >> 8 << nDecalage;
    }
    return sChaineFormatee(u"%s%s", sFormateCouleur(nMelange), sBarre);
}

int nCompteCaractere(const CXYString& sTexte, char16_t c)
{
    return static_cast<int>(std::ranges::count(std::u16string_view(sTexte.sGetChaine()), c));
}

// ---- Lists: filling -------------------------------------------------------------------------------------------------

bool CComboTableElementLiaisonBase::bExiste() const { return bChampExiste(m_sNom); }

void CComboTableElementLiaisonBase::AjouteAucunRes(UINT nIdTexte, UINT nIdDetail)
{
    // Kept because the row itself may not show it: a combo ignores the detail, and sGetDetailAucun
    // gives it back while the row without a binding is selected.
    m_sDetailAucun = nIdDetail ? sTexteRessource(nIdDetail) : CXYString();
    AjouteAucun(sTexteRessource(nIdTexte ? nIdTexte : TEXTE_AUCUNCHOIX), m_sDetailAucun);
}

void CComboTableElementLiaisonBase::Ajoute(CGIElementLiaison& clElement)
{
    // The size stays 0 unless the option is set and the item is an array. An array of 3 named T
    // then gets the rows T[1], T[2] and T[3], while a size of 0 or 1 gives one row without an
    // index.
    const int nTaille = m_dwOptions & TABLEAUX_DEPLIES && clElement.bEstTableau() ? clElement.nGetTailleTableau() : 0;
    const CXYString sNom = clElement.pszGetNom(), sLibelle = clElement.pszGetLibelleElement();
    if (nTaille <= 1) return Ajoute(clElement, sNom, sLibelle);
    for (int i = 1; i <= nTaille; ++i)
        Ajoute(clElement, sChaineFormatee(u"%s[%d]", sNom, i), sChaineFormatee(u"%s[%d]", sLibelle, i));
}

bool CComboTableElementLiaisonBase::bAjouteSiAccepte(CGIElementLiaison& clElement)
{
    if (!m_clFiltres.bAccepteElement(m_clGestion, clElement)) return false;
    Ajoute(clElement);
    return true;
}

bool CComboTableElementLiaisonBase::bAjouteFils(CGIElementLiaison* pclParent)
{
    // Rows are added after those already there, so several parents can be put into one list by
    // calling this repeatedly. Vide is a separate call.
    DebutRemplissage();
    if (!pclParent || !pclParent->bAFils()) return false;
    CGIElementLiaisonArrayAuto tabFils;
    if (m_dwOptions & SANS_TRI)
        pclParent->bRemplitFils(tabFils);
    else
        pclParent->bRemplitFilsTries(tabFils);
    // The predicate adds the rows as it counts, so it has to run for every child. With any_of the
    // filling would stop at the first accepted one.
    return std::ranges::count_if(tabFils, [this](const auto& cl) { return bAjouteSiAccepte(*cl); }) > 0;
}

bool CComboTableElementLiaisonBase::bAjouteElement(CGIElementLiaison* pclElement)
{
    DebutRemplissage();
    return pclElement && bAjouteSiAccepte(*pclElement);
}

bool CComboTableElementLiaisonBase::bAjouteElementChemin(const CXYString& sChemin, const CXYString& sTexte)
{
    // The filters are skipped, but the path must still lead to an item of the manager. The given
    // text replaces the item's own label only if it isn't empty.
    const CPtrElementLiaison clElement = m_clGestion.pChercheElement(sChemin);
    if (!clElement) return false;
    Ajoute(*clElement, sChemin, sTexte.bEstVide() ? clElement->pszGetLibelleElement() : sTexte);
    return true;
}

// ---- Lists: selection -----------------------------------------------------------------------------------------------

bool CComboTableElementLiaisonBase::bGetCheminSelection(CXYString* psChemin)
{
    // False covers two cases, no selected row and a selected row with an empty path. Callers that
    // must tell them apart ask bASelection as well.
    const CXYString sValeur = sGetValeurSelection(m_sNom);
    if (psChemin) *psChemin = sValeur;
    return !sValeur.bEstVide();
}

bool CComboTableElementLiaisonBase::bGetNomCourtSelection(CXYString& sNom)
{
    CXYString sValeur;
    if (!bGetCheminSelection(&sValeur)) return false;
    sNom = sTexteVue(sDernier(sValeur));
    return true;
}

CPtrElementLiaison CComboTableElementLiaisonBase::pGetElementSelection()
{
    CXYString sValeur;
    return bGetCheminSelection(&sValeur) ? m_clGestion.pChercheElement(sValeur) : nullptr;
}

bool CComboTableElementLiaisonBase::bSelectionneAucun()
{
    // Only the first row is looked at, which is where AjouteAucun inserts the row without a
    // binding.
    if (!nGetNbLignes() || !sGetValeur(1).bEstVide()) return false;
    Selectionne(1);
    return true;
}

void CComboTableElementLiaisonBase::SelectionnePremier()
{
    const int nNombre = nGetNbLignes();
    // Rows with an empty path are passed over. If there are no others, the selection stays as it
    // was.
    for (int i = 1; i <= nNombre; ++i)
        if (!sGetValeur(i).bEstVide()) return Selectionne(i);
}

bool bTexteUneLigne(CGestionElementLiaison& clGestion, const CXYString& sRubrique)
{
    int nTaille = 0;
    const CPtrElementLiaison cl = clGestion.pChercheElement(sRubrique);
    const auto clRubrique = cl ? cl->pGetIRubrique() : nullptr;
    // The size starts at 0, so the last test can hold only after nGetCategorieType has made it
    // negative. The && makes sure that it is read after the call.
    return clRubrique && nGetCategorieType(clRubrique->nGetType(), nTaille) == SAISIE_TEXTE && nTaille < 0;
}

void CComboTableElementLiaisonBase::SelectionnePremierTexte()
{
    const int nNombre = nGetNbLignes();
    for (int i = 1; i <= nNombre; ++i)
        if (bTexteUneLigne(clGetGestion(), sGetValeur(i))) return Selectionne(i);
    SelectionnePremier();
}

bool CComboTableElementLiaisonBase::bSelectionneValeur(const CXYString& sChemin)
{
    if (sChemin.bEstVide()) return bSelectionneAucun();
    // A path with a separator is compared with the whole value of a row, a bare name with the last
    // component only. With the rows CLIENT.NOM and CLIENT.VILLE, VILLE selects the second. Where
    // several files have the same item, the first row wins.
    const bool bQualifie = DecoupeDernier(sChemin.sGetChaine()).eSeparateur != SEPARATEUR_AUCUN;
    const int nNombre = nGetNbLignes();
    for (int i = 1; i <= nNombre; ++i) {
        const CXYString sValeur = sGetValeur(i);
        if (sValeur.bEstVide() || !bMemeNom(bQualifie ? sValeur : sTexteVue(sDernier(sValeur)), sChemin)) continue;
        Selectionne(i);
        return true;
    }
    return false;
}

bool CComboTableElementLiaisonBase::bSelectionneValeurOuDefaut(const CXYString& sChemin)
{
    // The result tells whether the path itself was found. It is false even when a default row has
    // been selected instead.
    if (bSelectionneValeur(sChemin)) return true;
    if (!bSelectionneAucun()) SelectionnePremier();
    return false;
}

void CComboTableElementLiaisonBase::RemplitValeurs(std::vector<CXYString>& tabValeurs)
{
    tabValeurs.clear();
    // A control that the window doesn't have gives an empty result. The row without a binding is
    // included, as an empty text.
    const int nNombre = bExiste() ? nGetNbLignes() : 0;
    for (int i = 1; i <= nNombre; ++i) tabValeurs.push_back(sGetValeur(i));
}

// ---- Combos ---------------------------------------------------------------------------------------------------------

void CComboElementLiaison::Vide() { nListeVide(m_sNom); }
bool CComboElementLiaison::bASelection() { return nListeSelectionN(m_sNom, 1) > 0; }
void CComboElementLiaison::DeselectionneTout() { nListeDeselectionne(m_sNom); }
int CComboElementLiaison::nGetNbLignes() { return nListeNombre(m_sNom); }
CXYString CComboElementLiaison::sGetValeur(int nLigne) { return sLitPropChaineChampInd(m_sNom, nLigne, PROP_VALEUR); }
void CComboElementLiaison::Selectionne(int nLigne) { nListeSelectionne(m_sNom, nLigne); }

void CComboElementLiaison::MontreAbsente(const CXYString& sChemin)
{
    if (sChemin.bEstVide()) return;
    const bool bPlusieurs = sChemin.nCherche(u"|") >= 0; // which the list can't choose together
    // The path goes unchanged into the hidden value, whatever the label says, so that reading the
    // selection gives back the same binding. The row is added at the end, which is why the last
    // row is then selected.
    AjouteElementListeTexteValeurChaine(m_sNom, bPlusieurs ? sChemin : sTexteAbsente(sChemin), IMAGE_AUCUN, sChemin);
    Selectionne(nGetNbLignes());
}

CXYString CComboElementLiaison::sGetValeurSelection(const char16_t* pszChamp)
{
    const int nLigne = nListeSelectionN(pszChamp, 1);
    return nLigne > 0 ? sLitPropChaineChampInd(pszChamp, nLigne, PROP_VALEUR) : CXYString();
}

void CComboElementLiaison::AjouteAucun(const CXYString& sTexte, const CXYString&)
{
    // Always inserted as row 1, even into a list that is already filled, because bSelectionneAucun
    // looks for it there.
    InsereElementListeTexteValeurChaine(m_sNom, 1, sTexte, IMAGE_AUCUN, u"");
}

void CComboElementLiaison::Ajoute(CGIElementLiaison& clElement, const CXYString& sValeur, const CXYString& sTexte)
{
    const CXYString sLibelle = clElement.pszGetLibelleDescriptif();
    CXYString s = sTexte;
    // The descriptive label is added only if it says something new. For the text Prix[2] and the
    // label Prix, the index is left out of the comparison and the row stays Prix[2].
    if (!sLibelle.bEstVide() && !bMemeNom(sLibelle, sTexteVue(SupprimeIndices(sTexte.sGetChaine()))))
        s = sChaineFormatee(u"%s, %s", sTexte, sLibelle);
    // The control's background comes first and so weighs 60 %, which makes the text fade towards
    // it.
    if (clElement.bEstDeconseille())
        s = sTexteListeMarque(s, static_cast<COLORREF>(nLitPropEntierChamp(m_sNom, PROP_COULEURFOND)),
                              static_cast<COLORREF>(nLitPropEntierChamp(m_sNom, PROP_COULEUR)));
    AjouteElementListeTexteValeurChaine(m_sNom, s, clElement.pszGetImage(), sValeur);
}

// ---- Tables ---------------------------------------------------------------------------------------------------------

void CTableElementLiaison::Vide() { nTableVide(m_sNom); }
bool CTableElementLiaison::bASelection() { return nTableSelection(m_sNom, 1) > 0; }
void CTableElementLiaison::DeselectionneTout() { nTableDeselectionne(m_sNom); }
int CTableElementLiaison::nGetNbLignes() { return nTableNombre(m_sNom); }
CXYString CTableElementLiaison::sGetValeur(int nLigne) { return sLitValeurChampInd(m_sColonneValeur, nLigne); }
void CTableElementLiaison::Selectionne(int nLigne) { nTableSelectionne(m_sNom, nLigne); }

CXYString CTableElementLiaison::sGetValeurSelection(const char16_t* pszChamp)
{
    const int nLigne = nTableSelection(pszChamp, 1);
    return nLigne > 0 ? sLitValeurChampInd(sChaineFormatee(u"%s.Valeur", pszChamp), nLigne) : CXYString();
}

void CTableElementLiaison::AjouteAucun(const CXYString& sTexte, const CXYString& sDetail)
{
    // The empty fields before the first tab and after the last are the image and the value. The
    // empty value is what makes this the row without a binding.
    nTableInsere(m_sNom, sPrepareLigne(sChaineFormatee(u"\t%s\t%s\t", sTexte, sDetail), nullptr), 1);
}

namespace {
// In the main language of the project, where the item has a caption in it. Without any, controls show its name.
CXYString sGetDetail(CGIElementLiaison& clElement, IProjetHote* pclProjet)
{
    const auto clRubrique = clElement.pGetIRubrique();
    // Each step falls through to the next when it has nothing to give: first the caption in the
    // first language of the project, then the descriptive label, and last the name of the item.
    if (auto* pcl = dynamic_cast<IRubriqueMultilingue*>(clRubrique.pclGet()); pcl && pclProjet)
        if (const std::vector<int> tabLangues = pclProjet->tabGetLangues(); !tabLangues.empty())
            if (const CXYString s = pcl->clGetLibelles().sGetTexteLangueRepli(tabLangues.front()); !s.bEstVide())
                return s;
    const CXYString sLibelle = clElement.pszGetLibelleDescriptif();
    return sLibelle.bEstVide() && clRubrique ? clRubrique->sGetNom() : sLibelle;
}
} // namespace

void CTableElementLiaison::Ajoute(CGIElementLiaison& clElement, const CXYString& sValeur, const CXYString& sTexte)
{
    constexpr int ROLE_MARQUE1 = 84, ROLE_MARQUE2 = 79;
    IServiceCouleurHote* pclCouleurs = pGetServiceCouleurHote();
    const CXYString s =
        pclCouleurs && clElement.bEstDeconseille()
            ? sTexteListeMarque(sTexte, pclCouleurs->nGetCouleur(ROLE_MARQUE1), pclCouleurs->nGetCouleur(ROLE_MARQUE2))
            : sTexte;
    // The order of the fields has to match the columns of the table, with the path last.
    // sPrepareLigne may still put a column in front of them.
    const CXYString sLigne = sChaineFormatee(u"%s\t%s\t%s\t%s", sGetImage(clElement), s,
                                             sGetDetail(clElement, clGetGestion().pGetProjet()), sValeur);
    nTableAjoute(m_sNom, sPrepareLigne(sLigne, &clElement));
}

// The column shows its values as the icons of types.
CXYString CTableRubElementLiaison::sGetImage(CGIElementLiaison& clElement)
{
    constexpr int IMAGES_TYPES = 4;
    const auto clRubrique = clElement.pGetIRubrique();
    if (!clRubrique) return {};
    // The literal is cut in two because a hexadecimal escape takes in every hex digit that
    // follows: in one piece, the letter B would become part of the character code. Icon 0 is
    // written as [1].
    return sChaineFormatee(u"\x1B"
                           u"B%d[%d]",
                           IMAGES_TYPES, IOBIcon::nGetIconeRubrique(clRubrique.pclGet()) + 1);
}

CXYString CTableRubMultiElementLiaison::sPrepareLigne(const CXYString& sLigne, CGIElementLiaison* pclElement)
{
    // COCHE_PREMIERE relies on being evaluated before the row is added: the table is empty only
    // for the first one. COCHE_AUCUNE ends in the last comparison and gives false, as does
    // COCHE_SELON without an element.
    const bool bCoche = m_eCoche == COCHE_PREMIERE ? nGetNbLignes() == 0
                        : m_eCoche == COCHE_SELON  ? pclElement && bCocheElement(*pclElement)
                                                   : m_eCoche == COCHE_TOUTES;
    return sChaineFormatee(u"%d\t%s", int{bCoche}, sLigne);
}

void CTableRubMultiElementLiaison::RemplitValeursCochees(std::vector<CXYString>& tabValeurs, const char16_t* pszColonne)
{
    tabValeurs.clear();
    // The ticks come from the column Sel, whichever column the values are read from, so both must
    // belong to the same rows.
    const CXYString sCoches = sColonne(u"Sel"), sValeurs = sColonne(pszColonne);
    const int nNombre = bExiste() ? nGetNbLignes() : 0;
    for (int i = 1; i <= nNombre; ++i)
        if (nLitValeurChampInd(sCoches, i)) tabValeurs.push_back(sLitValeurChampInd(sValeurs, i));
}

int CTableRubMultiElementLiaison::nGetNbCoches()
{
    // Counted through the same reading as the values, so the number agrees with the list, and is 0
    // where the table doesn't exist.
    std::vector<CXYString> tabValeurs;
    RemplitValeursCochees(tabValeurs);
    return static_cast<int>(tabValeurs.size());
}
