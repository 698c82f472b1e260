// The attributes of a looper, a row for each: its name, the control and the property that it gives, and its binding.

#include "base/containers/name_tables.h"
#include "base/host/display_scale.h"
#include "base/host/host_services.h"
#include "base/text/text_helpers.h"
#include "binding/model/binding_paths.h"
#include "description/framework/part_names.h"
#include "description/tabs/tables/looper_tab.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "elements/containers/tables/looper_element.h"
#include "elements/names/name_scope.h"
#include "elements/names/naming_rules.h"
#include "modifications/properties/window_property_change.h"
#include "module/services/text_ids.h"
#include "platform/live/interface/language_properties.h"
#include "platform/live/interface/property_ids.h"

#include <algorithm>

namespace {

constexpr const char16_t *TABLE = u"TABLE_SELCOL", *NUMERO = u"COL_Num", *NOM = u"COL_Nom", *CHAMP = u"COL_Champ",
                         *PROPRIETE = u"COL_Prop", *LIAISON = u"COL_LienOB", *VOLETS = u"ONGINFO",
                         *SANS_ATTRIBUT = u"NOM_ZONE_ACTIF";

// ---- Properties that an attribute can give --------------------------------------------------------------------------

struct stPROPRIETECHAMP
{
    int nId;
    CXYString sLibelle;
    // A usual property comes before the others in the list and is shown in bold.
    bool bUsuelle;
};

CXYString sLibellePropriete(int nId) { return sNomPropriete(nId, !pGetProprieteConnue(nId)); }

bool bDonneValeur(const CEBase* pclChamp, int nPropriete)
{
    // For a label the caption plays the part of the value. A missing control gives false, so
    // callers may use the control once this has returned true.
    return pclChamp &&
           (nPropriete == PROP_VALEUR || (nPropriete == PROP_LIBELLE && pclChamp->nGetTypeElement() == TYPE_LIBELLE));
}

// By name, but those that are given most often come first. An initial value that programs change under another number
// would stand there twice: only an attribute that gives it already still shows it.
std::vector<stPROPRIETECHAMP> tabGetProprietes(const CEBase* pclChamp, int nDonnee)
{
    constexpr int DERNIERE = 379;
    constexpr int USUELLES[] = {PROP_VALEUR,      PROP_LIBELLE,        PROP_CONTENUINITIAL, PROP_COULEUR,
                                PROP_COULEURFOND, PROP_ETAT,           PROP_VISIBLE,        PROP_BULLE,
                                PROP_IMAGE,       PROP_LARGEURVIVANTE, PROP_HAUTEURVIVANTE};
    // Gives the place among the usual properties, 0 to 10, or 11 for a property that isn't among
    // them.
    const auto nRang = [&](int nId) { return std::ranges::find(USUELLES, nId) - std::begin(USUELLES); };
    std::vector<stPROPRIETECHAMP> tab;
    for (int nId = 0; pclChamp && nId <= DERNIERE; ++nId) {
        const bool bUsuelle = nRang(nId) < std::ssize(USUELLES);
        // The control must have the property. Beyond that it is enough that it is usual, that
        // programs know it under this same number, or that the attribute gives it already.
        if (!pclChamp->bProprieteExiste(nId) || !(bUsuelle || nIdProprieteLangage(nId) == nId || nId == nDonnee))
            continue;
        if (const CXYString sLibelle = sLibellePropriete(nId); !sLibelle.bEstVide())
            tab.push_back({nId, sLibelle, bUsuelle});
    }
    // Usual properties keep the order of USUELLES. The rest all have rank 11 and are sorted by
    // label, by the plain values of the characters and not by the rules of a language.
    std::ranges::stable_sort(tab, [&](const stPROPRIETECHAMP& a, const stPROPRIETECHAMP& b) {
        if (nRang(a.nId) != nRang(b.nId)) return nRang(a.nId) < nRang(b.nId);
        return std::u16string_view(a.sLibelle.sGetChaine()) < std::u16string_view(b.sLibelle.sGetChaine());
    });
    return tab;
}

int nLigneDePropriete(const std::vector<stPROPRIETECHAMP>& tab, int nId)
{
    // Rows count from 1, so the first property is row 1; -1 stands for a property that isn't in
    // the list.
    const auto it = std::ranges::find(tab, nId, &stPROPRIETECHAMP::nId);
    return it == tab.end() ? -1 : static_cast<int>(it - tab.begin()) + 1;
}

} // namespace

// ---- Reading and showing --------------------------------------------------------------------------------------------

namespace {
CInfoAttribut stLitAttribut(CEBase& cl)
{
    return {&cl, cl.sGetNom(), cl.sLitProp(PROP_ATTCHAMPASSOCIE), cl.nLitProp(PROP_ATTPROPASSOCIE),
            cl.sLitProp(PROP_LIENOB)};
}
} // namespace

std::vector<CEBase*> CFOngletZoneRepetee::tabGetElements() const
{
    std::vector<CEBase*> tab;
    // Ends at the first missing sub-element, so position i in the result is attribute i of the
    // looper.
    for (int i = 0; CEBase* pcl = m_clZone.pGetSousElement(i); ++i) tab.push_back(pcl);
    return tab;
}

void CFOngletZoneRepetee::LitAttributs()
{
    const std::vector<CEBase*> tabElements = tabGetElements();
    m_tabAttributs.clear();
    for (CEBase* pcl : tabElements) m_tabAttributs.push_back(stLitAttribut(*pcl));
    m_clParties.Associe(m_tabAttributs, tabElements);
    // The selection is kept by position. If row 4 was selected and three attributes remain, it
    // becomes 2; with none left the size less one becomes -1, which means no attribute.
    m_nLigneSelectionnee = std::min<int>(m_nLigneSelectionnee, m_tabAttributs.size() - 1);
}

void CFOngletZoneRepetee::RemplitListeChamps()
{
    nListeVide(CHAMP);
    // The first row has an empty value, which is what an attribute without a control looks up in
    // AfficheAttribut.
    AjouteElementListeResValeurChaine(CHAMP, TEXTE_AUCUNCHOIX, u"");
    for (const CEBase* pcl : tabGetChamps())
        AjouteElementListeTexteValeurChaine(CHAMP, pcl->sGetNom(), nullptr, pcl->sGetNom());
    for (const CEBase* pcl : m_tabChampsAjoutes)
        AjouteElementListeTexteValeurChaine(CHAMP, pcl->sGetNom(), nullptr, pcl->sGetNom());
}

void CFOngletZoneRepetee::AfficheChoixProprietes(int nLigne)
{
    const CInfoAttribut& st = m_tabAttributs[nLigne];
    const std::vector<stPROPRIETECHAMP> tab = tabGetProprietes(pGetChamp(st.sChamp), st.nPropriete);
    std::u16string sLignes;
    // The lines have to stay in the order of tab, because the choice is read back as a row number
    // and not as a property.
    for (const stPROPRIETECHAMP& stPropriete : tab) {
        const CXYString sGras = sChaineFormatee(u"\x1BPG+%s\x1BPG-", stPropriete.sLibelle);
        sLignes += sLignes.empty() ? u"" : u"\r\n";
        sLignes += (stPropriete.bUsuelle ? sGras : stPropriete.sLibelle).sGetChaine();
    }
    // The choices are written to the cell and not to the column, since they depend on the control
    // that this row names. Without a control the list is empty and the cell is disabled.
    EcritPropChampInd(PROPRIETE, nLigne + 1, PROP_CONTENU, sLignes.c_str());
    EcritValeurChampIndEntier(PROPRIETE, nLigne + 1, nLigneDePropriete(tab, st.nPropriete));
    if (tab.empty())
        DesactiveChampInd(PROPRIETE, nLigne + 1);
    else
        ActiveChampInd(PROPRIETE, nLigne + 1);
}

// What gives the value of a control has the control's binding, unless it has one of its own.
void CFOngletZoneRepetee::AfficheLiaison(int nLigne)
{
    CInfoAttribut& st = m_tabAttributs[nLigne];
    const CEBase* pclChamp = pGetChamp(st.sChamp);
    const bool bValeur = bDonneValeur(pclChamp, st.nPropriete);
    // bLiaisonLue tells that the control's binding has been taken over already. Going from a
    // colour to the value copies it; showing the row again leaves alone what the user has typed
    // since.
    if (bValeur && !st.bLiaisonLue) {
        st.sLiaison = pclChamp->sLitProp(PROP_LIENOB);
        // For the selected row the pane needs the text too, or SauveAttribut would write the
        // pane's old text back over it.
        if (nLigne == m_nLigneSelectionnee) {
            FixeTexteLiaison(st.sLiaison);
            RemplitVoletLien();
        }
    }
    // Giving up the value clears the flag, so that a later return to the value takes the control's
    // binding again.
    st.bLiaisonLue = bValeur;
    EcritValeurChampInd(LIAISON, nLigne + 1, st.sLiaison);
}

void CFOngletZoneRepetee::AfficheAttribut(int nLigne)
{
    const CInfoAttribut& st = m_tabAttributs[nLigne];
    EcritValeurChampInd(NOM, nLigne + 1, st.sNom);
    int nChamp = nListeCherche(CHAMP, st.sChamp.sGetChaine());
    if (nChamp < 1) {
        const CXYString sMarque =
            sChaineFormatee(u"\x1BTR%s %s", st.sChamp.sGetChaine(), sTexteRessource(TEXTE_NONTROUVE).sGetChaine());
        // A control that isn't found gets a marked row whose value is still its bare name, so the
        // attribute keeps the name and OnSortieChamp reads it back unmarked. The row just added is
        // the last, hence the count as its number.
        AjouteElementListeTexteValeurChaine(CHAMP, sMarque, nullptr, st.sChamp);
        nChamp = nLitPropEntierChamp(CHAMP, PROP_NOMBRE);
    }
    EcritValeurChampIndEntier(CHAMP, nLigne + 1, nChamp);
    AfficheChoixProprietes(nLigne);
    const bool bLiaisonLue = st.bLiaisonLue; // showing it changes nothing
    AfficheLiaison(nLigne);
    // AfficheLiaison has set the flag from the present property alone. A flag that was set before
    // is put back, which matters for an inserted attribute: it starts with the flag set and no
    // control.
    m_tabAttributs[nLigne].bLiaisonLue |= bLiaisonLue;
}

void CFOngletZoneRepetee::AfficheAttributs()
{
    // Lasts to the end of the method, so that the widths are adjusted under it as well.
    const CBasculeProprieteChamp clSansDessin(TABLE);
    nTableVide(TABLE);
    for (int i = 0; i < nGetNbAttributs(); ++i) {
        // The row has to exist before AfficheAttribut writes its cells by number.
        nTableAjoute(TABLE, u"");
        AfficheAttribut(i);
    }
    AjusteLargeurs();
}

// Each column has the room that its longest text needs, in steps, so that typing doesn't move what is beside it.
void CFOngletZoneRepetee::AjusteLargeurs()
{
    constexpr int MINIMUM = 80, MAXIMUM = 250, PAS = 20, BORD = 5, BORD_COMBO = 25, LARGEUR_TEXTE = 61;
    const auto Ajuste = [&](const char16_t* pszColonne, const char16_t* pszTitre, int nBord, auto fTexte) {
        const int nBase = nMetAEchelle(MINIMUM);
        int n = nBase;
        for (const CInfoAttribut& st : m_tabAttributs)
            n = std::max(n, nAppelleEntierKSE(8, LARGEUR_TEXTE, 0, pszColonne, fTexte(st)) + nMetAEchelle(nBord));
        // Rounds up to the next step above the minimum, at least one. Unscaled, a need of 80 or 95
        // gives 100, a need of 100 gives 120, and anything from 250 up gives 260, as the limit
        // applies before the rounding.
        n = nBase + PAS * ((std::min(n, nMetAEchelle(MAXIMUM)) - nBase) / PAS + 1);
        // Leaves the column and its title alone when the width is the same, which is the usual
        // case while a name is typed.
        if (nLitPropEntierChamp(pszColonne, PROP_LARGEURVIVANTE) == n) return;
        EcritPropChamp(pszColonne, PROP_LARGEURVIVANTE, n);
        EcritPropChamp(pszTitre, PROP_LARGEURVIVANTE, n - 2);
    };
    Ajuste(NOM, u"LIB_NomAttribut", BORD, [](const CInfoAttribut& st) { return st.sNom; });
    Ajuste(CHAMP, u"LIB_ChampAttribut", BORD_COMBO, [](const CInfoAttribut& st) { return st.sChamp; });
    Ajuste(PROPRIETE, u"LIB_ProprieteAttribut", BORD_COMBO,
           [](const CInfoAttribut& st) { return st.nPropriete < 0 ? CXYString() : sLibellePropriete(st.nPropriete); });
}

// The attribute whose values the fast scrolling shows.
void CFOngletZoneRepetee::RemplitIndexAlphabetique(const CXYString& sAncien, const CXYString& sNouveau)
{
    const char16_t* pszListe = pszGetNomChampPropriete(PROP_ATTNOMATTRIBUTINDEXATIONALPHAZR);
    if (!bChampExiste(pszListe)) return;
    // An empty list hasn't been filled yet, so the value comes from the looper. Later the list's
    // own selection counts, which may not be applied yet.
    CXYString sValeur = nLitPropEntierChamp(pszListe, PROP_NOMBRE)
                            ? sListeValeurSelectionnee(pszListe)
                            : m_clZone.sLitProp(PROP_ATTNOMATTRIBUTINDEXATIONALPHAZR);
    // A renamed attribute stays chosen under its new name. With an empty sAncien nothing was
    // renamed.
    if (!sAncien.bEstVide() && bMemeNom(sValeur, sAncien)) sValeur = sNouveau;
    nListeVide(pszListe);
    AjouteElementListeResValeurChaine(pszListe, TEXTE_AUCUNCHOIX, u"");
    int nChoisi = 1;
    for (const CInfoAttribut& st : m_tabAttributs) {
        AjouteElementListeTexteValeurChaine(pszListe, st.sNom, nullptr, st.sNom);
        // Read right after the addition, the count is the row of this attribute. If none matches,
        // as after the chosen one was deleted, row 1 with the empty value is selected.
        if (!sValeur.bEstVide() && bMemeNom(st.sNom, sValeur)) nChoisi = nLitPropEntierChamp(pszListe, PROP_NOMBRE);
    }
    nListeSelectionne(pszListe, nChoisi);
}

// ---- The selected one -----------------------------------------------------------------------------------------------

void CFOngletZoneRepetee::SauveAttribut()
{
    // Brings what was typed in the pane and in the name cell into the entry. It works on
    // m_nLigneSelectionnee, so it has to run before the selection or the list changes.
    if (m_nLigneSelectionnee < 0) return;
    CInfoAttribut& st = m_tabAttributs[m_nLigneSelectionnee];
    // A binding that bValideLien refuses isn't stored, and the attribute keeps the one it had.
    if (bool bChange = false; bLienActif() && bValideLien(bChange)) {
        const CXYString sAvant = std::exchange(st.sLiaison, sGetTexteLiaison());
        EcritValeurChampInd(LIAISON, m_nLigneSelectionnee + 1, st.sLiaison);
        if (!(st.sLiaison == sAvant)) RemplitTableRuptures(); // a break may no longer fit
    }
    OnSortieNom();
}

void CFOngletZoneRepetee::SelectionneAttribut(int nLigne, bool bSauve)
{
    // Callers that have changed the list pass false: they have saved already, and the pane still
    // shows the binding of the attribute selected before.
    if (bSauve) SauveAttribut();
    m_nLigneSelectionnee = nLigne;
    MajEtatPage();
}

void CFOngletZoneRepetee::MajEtatPage()
{
    constexpr int VOLET_LIAISON = 4, DERNIER_VOLET = 7;
    const bool bAttribut = m_nLigneSelectionnee >= 0;
    EcritPropChamp(SANS_ATTRIBUT, PROP_ENFONCE, !bAttribut);
    // Goes through all the rows, since the mark has to leave the old row as well as reach the new
    // one.
    for (int i = 0; i < nGetNbAttributs(); ++i)
        EcritValeurChampInd(NUMERO, i + 1, i == m_nLigneSelectionnee ? u"menu-right" : u"");
    if (!bAttribut)
        nTableDeselectionne(TABLE);
    else if (nLitValeurChamp(TABLE) != m_nLigneSelectionnee + 1)
        nTableSelectionne(TABLE, m_nLigneSelectionnee + 1);
    MajLibelleFonctionLien(bAttribut ? CEAttributZone::TYPE : 0);
    MajBoutonsAttribut();

    // Only the binding of an attribute is edited beside the table.
    const bool bSource = bAvecChampPropriete(PROP_ATTSOURCEREMPLISSAGE) && nGetPropriete(PROP_ATTSOURCEREMPLISSAGE);
    for (int nVolet = VOLET_LIAISON; nVolet <= DERNIER_VOLET; ++nVolet) {
        // Pane 4 needs a selected attribute and a source to take its items from; panes 5 to 7
        // belong to the looper and need that no attribute is selected.
        const bool bActif = nVolet == VOLET_LIAISON ? bAttribut && bSource : !bAttribut;
        // An open pane that is about to be disabled first gives way to pane 1.
        if (!bActif && nLitValeurChamp(VOLETS) == nVolet) EcritValeurChampEntier(VOLETS, 1);
        ActiveDesactiveChampInd(VOLETS, nVolet, bActif);
        EcritPropChampInd(VOLETS, nVolet, PROP_BULLE,
                          bActif                    ? u""
                          : nVolet != VOLET_LIAISON ? u"Un attribut n'a pas ce volet : revenez à la zone répétée."
                          : bSource                 ? u"Choisissez d'abord l'attribut à lier."
                                    : u"Choisissez d'abord une source dans « Contenu » : ses rubriques se lient aux "
                                      u"attributs.");
    }
    // What the pane holds goes back into the attribute, also while the pane can't be opened.
    FixeTexteLiaison(bAttribut ? m_tabAttributs[m_nLigneSelectionnee].sLiaison : CXYString());
    RemplitVoletLien();
}

CXYString CFOngletZoneRepetee::sGetFichierParcouru()
{
    // The dialog's value comes first, so that a source chosen but not applied yet counts already.
    return bAvecChampPropriete(PROP_FICHIERPARCOURU) ? sGetPropriete(PROP_FICHIERPARCOURU)
                                                     : m_clZone.sLitProp(PROP_FICHIERPARCOURU);
}

// An attribute can take the members of the variable that fills the looper.
void CFOngletZoneRepetee::RemplitFichiersParents(std::vector<CXYString>& tabFichiers)
{
    // Without an attribute the binding edited is the looper's own, and the base class supplies its
    // files. For an attribute, a source that isn't a variable adds nothing.
    if (m_nLigneSelectionnee < 0) return CFOngletChamp::RemplitFichiersParents(tabFichiers);
    if (const CXYString sSource = sGetFichierParcouru(); bCommenceParDeuxPoints(sSource.sGetChaine()))
        tabFichiers.push_back(sSource);
}

void CFOngletZoneRepetee::MajBoutonsAttribut()
{
    const int i = m_nLigneSelectionnee;
    const auto Active = [this](std::initializer_list<const char16_t*> tabChamps, bool bActif) {
        for (const char16_t* psz : tabChamps)
            if (!bChampExiste(psz))
                continue;
            else if (bActif)
                ActiveChamp(psz);
            else
                DesactiveChamp(psz);
    };
    Active({u"BTN_NOUVEAU", u"OPT_NOUVELLECOLONNE"}, m_clModifieur.bModifiable());
    Active({u"BTN_INSERER", u"BTN_SUPPRIMER", u"OPT_INSERERAVANT", u"OPT_SUPPRIMERCOLONNE"}, i >= 0);
    Active({u"BTN_DEPLACERGAUCHE"}, i > 0);
    Active({u"BTN_DEPLACERDROITE"}, i >= 0 && i + 1 < nGetNbAttributs());
}

void CFOngletZoneRepetee::OnAttribut()
{
    // No selection, be it 0 or negative, becomes -1, and row 3 becomes 2. Going on with the row
    // already selected would save and fill the pane for nothing.
    const int nLigne = std::max(nLitValeurChamp(TABLE), 0) - 1;
    if (nLigne != m_nLigneSelectionnee) SelectionneAttribut(nLigne, true);
}

void CFOngletZoneRepetee::OnVoletAutres()
{
    if (m_nLigneSelectionnee >= 0)
        SelectionneAttribut(-1, true);
    else
        EcritPropChamp(SANS_ATTRIBUT, PROP_ENFONCE, true);
}

// ---- Names and conflicts --------------------------------------------------------------------------------------------

bool CFOngletZoneRepetee::bNomAttribut(CXYString& sNom) const
{
    constexpr UINT TEXTE_ATTRIBUT = 8813;
    // Looks in the list as well as in the surroundings of the looper, since names that aren't
    // applied yet stand in the list alone. An entry that is being renamed must have its own name
    // emptied by the caller.
    const auto bPris = [this](const CXYString& s) {
        return std::ranges::any_of(m_tabAttributs, [&](const CInfoAttribut& st) { return bMemeNom(st.sNom, s); }) ||
               bNomPrisAilleurs(m_clZone, CEAttributZone::TYPE, s);
    };
    // False tells that the name can stay as it is, true that it was made up or numbered.
    if (!sNom.bEstVide() && !bPris(sNom)) return false;
    if (sNom.bEstVide()) sNom = sNomDePartie(m_clZone, CEAttributZone::TYPE, TEXTE_ATTRIBUT);
    sNom = sNomNumerote(sNom, bPris);
    return true;
}

int CFOngletZoneRepetee::nGetConflit(int nLigne, const CXYString& sChamp, int nPropriete) const
{
    // Two attributes may name the same control as long as they give different properties. The row
    // asked about doesn't conflict with itself.
    for (int i = 0; i < std::ssize(m_tabAttributs); ++i)
        if (i != nLigne && m_tabAttributs[i].nPropriete == nPropriete && m_tabAttributs[i].sChamp == sChamp) return i;
    return -1;
}

// ---- Cells ----------------------------------------------------------------------------------------------------------

void CFOngletZoneRepetee::OnSortieNom()
{
    if (m_nLigneSelectionnee < 0) return;
    const int nLigne = m_nLigneSelectionnee + 1;
    CInfoAttribut& st = m_tabAttributs[m_nLigneSelectionnee];
    const CXYString sSaisi = sLitValeurChampInd(NOM, nLigne), sAncien = st.sNom;
    if (sSaisi == sAncien) return; // also a name that nobody could type
    CXYString sNom = sNomElementValide(sSaisi);
    // Emptied so that bNomAttribut doesn't find the attribute's own old name and number it.
    st.sNom.Vide();
    bNomAttribut(sNom);
    if (!(sNom == sSaisi)) EcritValeurChampInd(NOM, nLigne, sNom);
    st.sNom = sNom;
    // Correction can lead back to the old name; the cell has been put right by then and nothing
    // else shows a difference.
    if (sNom == sAncien) return;
    AjusteLargeurs();
    // The list for the fast scrolling and the table of breaks both show attribute names, so they
    // follow the new one.
    RemplitIndexAlphabetique(sAncien, sNom);
    RemplitTableRuptures();
}

void CFOngletZoneRepetee::OnSortiePropriete()
{
    constexpr UINT TEXTE_CONFLIT = 13882;
    if (m_nLigneSelectionnee < 0) return;
    const int nLigne = m_nLigneSelectionnee;
    CInfoAttribut& st = m_tabAttributs[nLigne];
    // Built with the same arguments as in AfficheChoixProprietes, so that row n of the cell is
    // tab[n - 1] here.
    const std::vector<stPROPRIETECHAMP> tab = tabGetProprietes(pGetChamp(st.sChamp), st.nPropriete);
    const int nChoix = nLitValeurChampInd(PROPRIETE, nLigne + 1);
    if (nChoix < 1 || nChoix > std::ssize(tab)) return;
    const stPROPRIETECHAMP& stChoix = tab[nChoix - 1];
    if (const int nAutre = nGetConflit(nLigne, st.sChamp, stChoix.nId); nAutre >= 0) {
        nMessageHote(pHandleFenetre(), TEXTE_CONFLIT, MB_OK | MB_ICONINFORMATION, m_tabAttributs[nAutre].sNom,
                     st.sChamp, stChoix.sLibelle);
        // The entry hasn't changed yet, so a refused choice is undone by showing the row of its
        // present property.
        EcritValeurChampIndEntier(PROPRIETE, nLigne + 1, nLigneDePropriete(tab, st.nPropriete));
        return;
    }
    // The item that gives the value isn't what another property shows.
    const CEBase* pclChamp = pGetChamp(st.sChamp);
    // Clears a binding that came from the control and keeps one that differs from it. A missing
    // control fails the first test, so it isn't dereferenced in the last.
    if (bDonneValeur(pclChamp, st.nPropriete) && !bDonneValeur(pclChamp, stChoix.nId) &&
        st.sLiaison == pclChamp->sLitProp(PROP_LIENOB))
    {
        st.sLiaison.Vide();
        FixeTexteLiaison(st.sLiaison);
        RemplitVoletLien();
    }
    // Stored before the cells are shown, as both methods below read the property from the entry.
    st.nPropriete = stChoix.nId;
    AfficheChoixProprietes(nLigne);
    AfficheLiaison(nLigne);
    AjusteLargeurs();
}

// A property that another attribute gives already makes way for the first that is free.
void CFOngletZoneRepetee::OnSortieChamp()
{
    if (m_nLigneSelectionnee < 0) return;
    const int nLigne = m_nLigneSelectionnee;
    CInfoAttribut& st = m_tabAttributs[nLigne];
    const int nChoix = nLitValeurChampInd(CHAMP, nLigne + 1);
    // The row's value is read and not its text, so the first row gives an empty name and a marked
    // one the name without its mark.
    st.sChamp = nChoix >= 1 ? sLitPropChaineChampInd(CHAMP, nChoix, PROP_VALEUR) : CXYString();
    const std::vector<stPROPRIETECHAMP> tab = tabGetProprietes(pGetChamp(st.sChamp), st.nPropriete);
    if (tab.empty())
        st.nPropriete = CInfoAttribut::SANS_PROPRIETE;
    else if (nLigneDePropriete(tab, st.nPropriete) < 0 || nGetConflit(nLigne, st.sChamp, st.nPropriete) >= 0) {
        // The order of tab decides, with the usual properties first. If one attribute gives the
        // value of a control and a second one names that control, the second gets the caption when
        // the control has one. With all of them taken it gets no property.
        const auto it = std::ranges::find_if(
            tab, [&](const stPROPRIETECHAMP& stLibre) { return nGetConflit(nLigne, st.sChamp, stLibre.nId) < 0; });
        st.nPropriete = it == tab.end() ? CInfoAttribut::SANS_PROPRIETE : it->nId;
    }
    AfficheChoixProprietes(nLigne);
    AfficheLiaison(nLigne);
    AjusteLargeurs();
}

// ---- The list -------------------------------------------------------------------------------------------------------

void CFOngletZoneRepetee::AjouteAttribut(int nLigne)
{
    // The insertion shifts the rows, so what was typed is saved while m_nLigneSelectionnee still
    // points at its attribute.
    SauveAttribut();
    CInfoAttribut st;
    const bool bFin = nLigne == nGetNbAttributs();
    // An attribute inserted before others starts with the flag set, so a value chosen along with
    // its control doesn't bring the control's binding; one added at the end takes it over.
    st.bLiaisonLue = !bFin;
    bNomAttribut(st.sNom);
    m_tabAttributs.insert(m_tabAttributs.begin() + nLigne, st);
    nTableInsere(TABLE, u"", nLigne + 1);
    AfficheAttribut(nLigne);
    AjusteLargeurs();
    // At the end there is no later attribute whose breaks would need another number. The list
    // already holds the new entry, whose name the table of breaks may read.
    if (!bFin) InsereAttribut(nLigne);
    RemplitIndexAlphabetique();
    SelectionneAttribut(nLigne, false);
    nChampDonneFocus(NOM);
}

void CFOngletZoneRepetee::OnInsereAttribut()
{
    if (m_nLigneSelectionnee >= 0) AjouteAttribut(m_nLigneSelectionnee);
}

void CFOngletZoneRepetee::OnSupprimeAttribut()
{
    if (m_nLigneSelectionnee < 0) return;
    SauveAttribut();
    const int nLigne = m_nLigneSelectionnee;
    m_tabAttributs.erase(m_tabAttributs.begin() + nLigne);
    nTableSupprime(TABLE, nLigne + 1);
    // Follows the removal from m_tabAttributs, from which the table of breaks takes its names.
    SupprimeAttribut(nLigne);
    // Selects the attribute that moved up into the place, or the last one; when none is left,
    // min(0, -1) gives no selection.
    SelectionneAttribut(std::min(nLigne, nGetNbAttributs() - 1), false);
    RemplitIndexAlphabetique();
}

void CFOngletZoneRepetee::DeplaceLigneAttribut(int nDe, int nVers)
{
    // Lets the callers pass a neighbour unchecked: moving up from the first row asks for -1,
    // moving down from the last asks for the count, and without a selection nDe is -1.
    if (nDe < 0 || nVers < 0 || nVers >= nGetNbAttributs() || nDe == nVers) return;
    const CBasculeProprieteChamp clSansDessin(TABLE);
    SauveAttribut();
    const auto it = m_tabAttributs.begin();
    // With A, B, C, D, moving 0 to 2 gives B, C, A, D, and moving 2 to 0 gives C, A, B, D. The
    // attributes between the two places shift by one, as DeplaceAttribut then does for the numbers
    // in the breaks.
    if (nDe < nVers)
        std::rotate(it + nDe, it + nDe + 1, it + nVers + 1);
    else
        std::rotate(it + nVers, it + nDe, it + nDe + 1);
    DeplaceAttribut(nDe, nVers);
    // Rows outside the span of the move keep their content and aren't shown again.
    for (int i = std::min(nDe, nVers); i <= std::max(nDe, nVers); ++i) AfficheAttribut(i);
    SelectionneAttribut(nVers, false);
}

void CFOngletZoneRepetee::OnMonteAttribut() { DeplaceLigneAttribut(m_nLigneSelectionnee, m_nLigneSelectionnee - 1); }
void CFOngletZoneRepetee::OnDescendAttribut() { DeplaceLigneAttribut(m_nLigneSelectionnee, m_nLigneSelectionnee + 1); }

// The table has moved its row; the attributes follow, and are shown anew.
void CFOngletZoneRepetee::OnGlisseAttribut()
{
    // Both row numbers count from 1. With the selection cleared, the SauveAttribut inside
    // DeplaceLigneAttribut returns at once instead of storing the name of whatever row now stands
    // there.
    const int nDe = nLitValeurChamp(u"gnLigneSource") - 1, nVers = nLitValeurChamp(u"gnLigneCible") - 1;
    m_nLigneSelectionnee = -1; // the cells of the row have moved
    DeplaceLigneAttribut(nDe, nVers);
}

// ---- Applying -------------------------------------------------------------------------------------------------------

// Attributes that came in the window meanwhile join the list.
bool CFOngletZoneRepetee::bStructureModifiee()
{
    const std::vector<CEBase*> tabElements = tabGetElements();
    const int nAvant = nGetNbAttributs();
    m_clParties.Suit(m_tabAttributs, tabElements, [this](int nPlace, CEBase& cl) {
        m_tabAttributs.insert(m_tabAttributs.begin() + nPlace, stLitAttribut(cl));
        // An attribute that arrives shifts the later ones like one that the user inserts, so the
        // breaks are renumbered here too.
        InsereAttribut(nPlace);
        // Keeps the same attribute selected: with 2 selected, an arrival at 1 makes it 3 and one
        // at 3 leaves it. No selection, -1, stays as it is.
        m_nLigneSelectionnee += m_nLigneSelectionnee >= nPlace;
    });
    if (nGetNbAttributs() > nAvant) {
        AfficheAttributs();
        MajEtatPage();
    }
    // Compares the sources and their order alone; an added attribute isn't tied to an element and
    // so makes the lists differ. Names, controls and bindings are for nCompteDifferences.
    return !std::ranges::equal(m_tabAttributs, tabElements, {}, &CInfoAttribut::m_pclSource);
}

namespace {

// The name isn't among the differences, because bEcritAttributs hands all the names over together.
std::vector<std::pair<int, CAny>> tabGetDifferences(const CInfoAttribut& st, const CEBase& clAttribut)
{
    std::vector<std::pair<int, CAny>> tab;
    if (!(st.sChamp == clAttribut.sLitProp(PROP_ATTCHAMPASSOCIE)))
        tab.emplace_back(PROP_ATTCHAMPASSOCIE, CAny(st.sChamp.sGetChaine()));
    if (st.nPropriete != clAttribut.nLitProp(PROP_ATTPROPASSOCIE))
        tab.emplace_back(PROP_ATTPROPASSOCIE, CAny(st.nPropriete));
    if (!(st.sLiaison == clAttribut.sLitProp(PROP_LIENOB)))
        tab.emplace_back(PROP_LIENOB, CAny(st.sLiaison.sGetChaine()));
    return tab;
}

} // namespace

int CFOngletZoneRepetee::nCompteDifferences() const
{
    const std::vector<CEBase*> tabElements = tabGetElements();
    std::size_t n = 0;
    // An attribute that the looper doesn't have yet counts as one. For the others the name adds
    // one to their differing properties, so a new name and a new binding make 2, which is also the
    // most that is returned.
    for (const CInfoAttribut& st : m_tabAttributs)
        n += nPlacePartie(tabElements, st.m_pclSource) < 0
                 ? 1
                 : !(st.sNom == st.m_pclSource->sGetNom()) + tabGetDifferences(st, *st.m_pclSource).size();
    return static_cast<int>(std::min<std::size_t>(n, 2));
}

bool CFOngletZoneRepetee::bEcritAttributs()
{
    std::vector<std::pair<CEBase*, CXYString>> tabNoms;
    for (int i = 0; i < nGetNbAttributs(); ++i) {
        // Entry i is written to sub-element i, which is right once added, removed and moved
        // attributes have been applied to the looper. Fewer sub-elements than entries is a
        // failure.
        CEBase* pclAttribut = m_clZone.pGetSousElement(i);
        if (!pclAttribut) return false;
        // Names wait until the properties are written and go as one set, since attributes that
        // exchange names could clash if they were renamed one at a time.
        if (!(m_tabAttributs[i].sNom == pclAttribut->sGetNom()))
            tabNoms.emplace_back(pclAttribut, m_tabAttributs[i].sNom);
        for (const auto& [nId, clValeur] : tabGetDifferences(m_tabAttributs[i], *pclAttribut))
            if (!bExecuteModification(pCreeModifProp(*pclAttribut, nId, clValeur, 0))) return false;
    }
    return bRenommeEnsemble(*this, std::move(tabNoms));
}
