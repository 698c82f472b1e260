#include "binding/model/live_data.h"

#include "base/containers/name_tables.h"
#include "binding/model/binding_accessors.h"
#include "binding/model/binding_paths.h"
#include "binding/model/link_texts.h"
#include "binding/model/live_values.h"
#include "elements/base/control_element.h"
#include "elements/containers/tables/break_manager.h"
#include "elements/containers/tables/looper_element.h"
#include "elements/controls/input/edit_control_element.h"
#include "module/services/module_steps.h"
#include "objects/window/window_object.h"
#include "platform/host/interface/project/project.h"
#include "platform/host/interface/project/queries.h"
#include "platform/live/interface/lists.h"
#include "platform/live/interface/live_object.h"
#include "platform/live/interface/property_ids.h"

#include <algorithm>
#include <utility>

CLiveDataFenPageKXFen* g_pclLiveData = nullptr;

namespace {
const CEtapeModule s_clDebut(eETAPEMODULE::DonneesVivantes, [](CEditFenetre&) {
    g_pclLiveData = new CLiveDataFenPageKXFen;
    return true;
});
const CEtapeModule s_clFin(eETAPEMODULE::FinOutils, [](CEditFenetre&) {
    delete std::exchange(g_pclLiveData, nullptr);
    return true;
});

enum : int // of PROP_ATTSOURCEREMPLISSAGE
{
    SOURCE_FICHIER = 1,
    SOURCE_FICHIERMEMOIRE = 2,
};

CXYString sTexte(std::u16string_view s) { return CXYString(std::u16string(s).c_str()); }

// A control of a looper that isn't bound itself shows what its attribute is bound to.
stLIE stGetLie(const CEBase& clElement)
{
    stLIE st = stGetLie(clElement.sLitProp(PROP_LIENOB));
    const CEChampZoneRepete* pclZone = pCastCEChampZoneRepete(clElement.pGetParentBase());
    if (!st.sSource.bEstVide() || !pclZone) return st;
    for (const CEBase* pclAttribut : pclZone->tabGetAttributsDe(clElement))
        if (st.sSource.bEstVide()) st = stGetLie(pclAttribut->sLitProp(PROP_LIENOB));
    return st;
}

std::u16string_view sSourceDe(std::u16string_view sNom) // "File" of "File.Item"; a point in front is part of the name
{
    const std::size_t n = sNom.find(u'.');
    return n == sNom.npos || n == 0 ? sNom : sNom.substr(0, n);
}

// How the control, or the one that holds it, goes through the source.
stPARCOURSLIGNES stGetParcours(const CEBase& clElement, const CXYString& sSource)
{
    stPARCOURSLIGNES st;
    for (const CEBase* pcl = &clElement; pcl; pcl = pcl->pGetParentBase()) {
        if (!bMemeNom(pcl->sLitProp(PROP_FICHIERPARCOURU), sSource)) continue;
        const CXYString sRubrique = pcl->sLitProp(PROP_RUBRIQUEPARCOURUE);
        std::u16string_view s = sRubrique.sGetChaine();
        st.bDescendant = s.starts_with(u'-');
        if (st.bDescendant) s.remove_prefix(1);
        st.sOrdre = sTexte(s.substr(s.find(u'.') + 1));
        st.sFiltre = pcl->sLitProp(PROP_FILTRE);
        const bool bEnMemoire = pcl->nLitProp(PROP_ATTSOURCEREMPLISSAGE) == SOURCE_FICHIERMEMOIRE;
        const int nMaximum = bEnMemoire ? pcl->nLitProp(PROP_ATTSRCFICMEMNBENRMAX) : 0;
        if (nMaximum > 0) st.nNombre = std::min(st.nNombre, nMaximum);
        break;
    }
    return st;
}

// As the control's mask expects it: dates as YYYYMMDD, with the time behind them that their format keeps.
CXYString sPourSaisie(const CEChampSaisie& clSaisie, const CXYString& sValeur)
{
    constexpr int LONGUEUR_DATE = 8;
    const int nType = clSaisie.nGetTypeSaisie();
    if (const CXYString sDate = sDateHeure(sValeur); nType == SAISIE_DATE && !sDate.bEstVide())
        return sDate.Gauche(std::max(LONGUEUR_DATE, clSaisie.sLitProp(PROP_FORMATMEMORISE).nGetLongueur()));
    if (nType != SAISIE_DATE && nType != SAISIE_HEURE) return sAffichable(sValeur);
    std::u16string s = sValeur.sGetChaine();
    std::erase_if(s, [](char16_t c) { return c < u'0' || c > u'9'; });
    return CXYString(s.c_str());
}

void RemplitItems(IObjetVivant& clVivant, const std::vector<CXYString>& tabTextes)
{
    clVivant.Vide(eListeVivante::ITEMS);
    for (const CXYString& s : tabTextes)
        if (IObjetVivant* pclItem = clVivant.pCreeDans(eListeVivante::ITEMS, -1))
            pclItem->bEcritPropriete(PROP_LIBELLE, CAny(s.sGetChaine()));
}
} // namespace

// ---- Providers ------------------------------------------------------------------------------------------------------

int CLiveDataFenPage::bChargeDonneesElements(CEBase& clElement)
{
    CEBase* const tabElements[] = {&clElement};
    return bChargeDonnees(tabElements);
}

int CLiveDataFenPage::bChargeDonnees(std::span<CEBase* const> tabElements)
{
    if (tabElements.empty() || !tabElements.front()) return 0;
    CObjetFenetre* pclObjet = pCherche(tabElements.front());
    const auto clFournisseur = pclObjet ? pGetFournisseur(pclObjet->pGetProjet()) : nullptr;
    return clFournisseur ? nParcourtSources(tabElements, clFournisseur.pclGet()) : 0;
}

CTReference<IFournisseurDonnees> CLiveDataFenPage::pGetFournisseur(IProjetHote* pclProjet)
{
    if (!pclProjet) return nullptr;
    const auto it = m_tabFournisseurs.find(pclProjet);
    if (it != m_tabFournisseurs.end() && it->second->bValide()) return it->second;
    if (it != m_tabFournisseurs.end()) m_tabFournisseurs.erase(it);
    const CTReference<IFournisseurDonnees> clFournisseur = pclProjet->pCreeFournisseurDonnees();
    if (clFournisseur) m_tabFournisseurs[pclProjet] = clFournisseur;
    return clFournisseur;
}

void CLiveDataFenPage::ActiveFournisseurs()
{
    for (const auto& [pclProjet, clFournisseur] : m_tabFournisseurs) clFournisseur->Active();
}

void CLiveDataFenPage::DesactiveFournisseurs()
{
    for (const auto& [pclProjet, clFournisseur] : m_tabFournisseurs) clFournisseur->Desactive();
}

// A source that can't be loaded ends the walk over its text.
int CLiveDataFenPage::nParcourtSources(std::span<CEBase* const> tabElements, IConsommateurSources* pclConsommateur)
{
    int nResultat = 0;
    for (CEBase* pclElement : tabElements)
        for (const int nPropriete : {PROP_FICHIERPARCOURU, PROP_LIENOB}) {
            if (!pclConsommateur || !pclElement || nResultat) continue;
            const std::u16string s = pclElement->sLitProp(nPropriete).sGetChaine();
            for (const std::u16string_view sChemin : tabDecoupe(s, u'\t')) {
                const std::u16string_view sSource = sChemin.substr(0, sChemin.find(u'.'));
                if (!sSource.empty()) nResultat = pclConsommateur->nChargeSource(sTexte(sSource));
                if (!sSource.empty() && !nResultat) break;
            }
        }
    return nResultat;
}

int CLiveDataFenPageKXFen::nParcourtSources(std::span<CEBase* const> tabElements, IConsommateurSources* pclConsommateur)
{
    RazSourceProjet();
    if (!pclConsommateur) return 0;
    CHashNomLogique clVues(true);
    int nResultat = 0;
    for (CEBase* pclElement : tabElements) {
        std::vector<std::u16string> tabNoms;
        if (pclElement)
            for (const auto& st : tabGetLiaisonsElement(*pclElement))
                tabNoms.insert(tabNoms.end(), st.tabNoms.begin(), st.tabNoms.end());
        for (const std::u16string& sNom : tabNoms) {
            if (sNom.empty() || bCommenceParDeuxPoints(sNom)) continue;
            const CXYString sSource = sTexte(sSourceDe(sNom));
            if (!clVues.bAjouteNom(sSource, 1)) continue;
            int nReponse = pclConsommateur->nChargeSource(sSource);
            CObjetFenetre* pclObjet = nReponse || nResultat ? nullptr : pCherche(pclElement);
            IProjetHote* pclProjet = pclObjet ? pclObjet->pGetProjet() : nullptr;
            if (pclProjet && pclProjet->nGetTypeElement(sSource) == TYPEELEMENT_REQUETE) {
                m_bSourceProjet = true;
                nReponse = pclConsommateur->nChargeSourceProjet();
            }
            if (!nResultat) nResultat = nReponse;
        }
    }
    return nResultat;
}

// ---- Rows -----------------------------------------------------------------------------------------------------------

auto CLiveDataFenPageKXFen::tabGetLignes(CEBase& clElement, const CXYString& sSource,
                                         const std::vector<CXYString>& tabRubriques, const CXYString& sOrdre) -> CLignes
{
    constexpr int NB_LIES = 10'000;
    std::vector<CXYString> tabPropres(tabRubriques.size());
    for (std::size_t i = 0; i < tabRubriques.size(); ++i) tabRubriques[i].bChamp(0, u"\t", tabPropres[i]);
    stPARCOURSLIGNES stParcours = stGetParcours(clElement, sSource);
    if (!sOrdre.bEstVide()) {
        stParcours.sOrdre = sOrdre;
        stParcours.bDescendant = false;
    }
    CLignes tabLignes = tabLitLignes(clElement, sSource, tabPropres, stParcours);
    for (std::size_t i = 0; i < tabRubriques.size() && !tabLignes.empty(); ++i) {
        CXYString sFichier, sRubrique, sCle;
        for (int nLien = 1; bExtraitPartieLien(tabRubriques[i], nLien, &sFichier, &sRubrique, &sCle); ++nLien) {
            std::map<std::u16string, CXYString> tabValeurs;
            for (const auto& tab : tabLitLignes(clElement, sFichier, {sCle, sRubrique}, {.nNombre = NB_LIES}))
                tabValeurs.emplace(tab[0].sGetChaine(), tab[1]);
            for (auto& tab : tabLignes) tab[i] = tabValeurs[tab[i].sGetChaine()];
        }
    }
    return tabLignes;
}

// Queries that the window keeps come first: the project doesn't know them.
auto CLiveDataFenPageKXFen::tabLitLignes(CEBase& clElement, const CXYString& sSource,
                                         const std::vector<CXYString>& tabRubriques, const stPARCOURSLIGNES& stParcours)
    -> CLignes
{
    CObjetFenetre* pclObjet = sSource.bEstVide() ? nullptr : pCherche(&clElement);
    const auto clRequete = pclObjet ? pclObjet->pGetPartieAvecReference(sSource) : nullptr;
    const CTReference<IFichierGenerique> clFichier = clRequete ? clRequete->pGetFichier() : nullptr;
    if (auto* pclLecteur = dynamic_cast<ILecteurLignes*>(clFichier.pclGet()))
        return pclLecteur->tabGetLignes(tabRubriques, stParcours);
    const auto clFournisseur = pclObjet ? pGetFournisseur(pclObjet->pGetProjet()) : nullptr;
    auto* pclLignes = dynamic_cast<IFournisseurLignes*>(clFournisseur.pclGet());
    return pclLignes ? pclLignes->tabGetLignes(sSource, tabRubriques, stParcours) : CLignes();
}

bool CLiveDataFenPageKXFen::bLitDonnees(std::span<CEBase* const> tabElements, std::vector<CTextes>& tabColonnes)
{
    CEBase& clTable = *tabElements.front();
    const int nSource = clTable.nLitProp(PROP_ATTSOURCEREMPLISSAGE);
    const CXYString sSource = clTable.sLitProp(PROP_FICHIERPARCOURU);
    if (sSource.bEstVide() || (nSource != SOURCE_FICHIER && nSource != SOURCE_FICHIERMEMOIRE)) return false;
    if (clTable.nGetTypeElement() == TYPE_TABLEHIERARCHIQUE) return bLitNiveaux(tabElements, tabColonnes);
    std::vector<CXYString> tabRubriques;
    for (CEBase* pclColonne : tabElements.subspan(1)) {
        const stLIE st = stGetLie(*pclColonne);
        tabRubriques.push_back(bMemeNom(st.sSource, sSource) ? st.sRubrique : CXYString());
    }
    if (tabRubriques.empty()) tabRubriques.emplace_back(); // only the number of rows matters
    const CLignes tabLignes = tabGetLignes(clTable, sSource, tabRubriques);
    LitGroupes(clTable, sSource);
    tabColonnes.assign(tabRubriques.size(), {});
    for (const auto& tabLigne : tabLignes)
        for (std::size_t i = 0; i < tabLigne.size(); ++i) tabColonnes[i].push_back(sAffichable(tabLigne[i]));
    return !tabLignes.empty();
}

// Which break changes from one row to the next.
void CLiveDataFenPageKXFen::LitGroupes(CEBase& clTable, const CXYString& sSource)
{
    auto* pclZone = dynamic_cast<CGestionERuptureZone*>(&clTable);
    IObjetVivant* pclVivant = clTable.pGetObjetAssocie();
    if (!pclZone || !pclVivant) return;
    IGestionRuptureExec& clRuptures = pclZone->clGetGestionRupture();
    std::vector<CXYString> tabRubriques;
    for (int i = 0; i < clRuptures.nGetNbRuptures(); ++i) {
        const std::u16string s = clRuptures.sGetRubrique(i).sGetChaine();
        const CEBase* pclColonne = s.empty() ? pclZone->pGetSousElement(clRuptures.nGetAttribut(i)) : nullptr;
        tabRubriques.push_back(pclColonne ? stGetLie(*pclColonne).sRubrique : sTexte(s.substr(s.find(u'.') + 1)));
    }
    std::u16string sGroupes;
    const CLignes tabLignes = tabRubriques.empty() ? CLignes() : tabGetLignes(clTable, sSource, tabRubriques);
    for (std::size_t i = 0; i < tabLignes.size(); ++i) {
        const auto nPareilles =
            i ? std::ranges::mismatch(tabLignes[i], tabLignes[i - 1]).in1 - tabLignes[i].begin() : 0;
        sGroupes += static_cast<char16_t>(u'0' + nPareilles);
    }
    pclVivant->FixeReglage(REGLAGE_GROUPESLIGNES, CXYString(sGroupes.c_str()));
}

void CLiveDataFenPageKXFen::MontreDonnees(CEBase& clElement)
{
    constexpr int TYPES_CHOIX[] = {TYPE_LISTE, TYPE_COMBO, TYPE_LISTEIMAGE};
    if (!clElement.pGetObjetAssocie() || clElement.pCastCEColonneDeTable()) return;
    if (bMontreEnregistrements(clElement)) return;
    if (!std::ranges::count(TYPES_CHOIX, clElement.nGetTypeElement())) return MontreValeurs(clElement);
    MontreChoix(clElement);
    MontreChoisi(clElement);
}

// Lists show the items of the file that they browse.
void CLiveDataFenPageKXFen::MontreChoix(CEBase& clElement)
{
    const int nSource = clElement.nLitProp(PROP_ATTSOURCEREMPLISSAGE);
    if (nSource != SOURCE_FICHIER && nSource != SOURCE_FICHIERMEMOIRE) return;
    const std::u16string sAffichees = clElement.sLitProp(PROP_RUBRIQUEAFFICHEE).sGetChaine();
    std::vector<CXYString> tabRubriques;
    for (const std::u16string_view s : tabDecoupe(sAffichees, u'|'))
        if (!s.empty()) tabRubriques.push_back(sTexte(s.substr(s.find(u'.') + 1)));
    if (tabRubriques.empty()) return;
    std::vector<CXYString> tabTextes;
    for (const auto& tabLigne : tabGetLignes(clElement, clElement.sLitProp(PROP_FICHIERPARCOURU), tabRubriques)) {
        std::u16string s;
        for (const CXYString& sValeur : tabLigne) s += (s.empty() ? u"" : u" ") + std::u16string(sAffichable(sValeur));
        tabTextes.emplace_back(s.c_str());
    }
    if (!tabTextes.empty()) RemplitItems(*clElement.pGetObjetAssocie(), tabTextes);
}

// The line that the first row chooses: the one that reads like its value, or else the one of that number.
void CLiveDataFenPageKXFen::MontreChoisi(CEBase& clElement)
{
    const stLIE st = stGetLie(clElement);
    const CLignes tabLignes = st.sSource.bEstVide() ? CLignes() : tabGetLignes(clElement, st.sSource, {st.sRubrique});
    if (tabLignes.empty()) return;
    const CXYString sValeur = sAffichable(tabLignes[0][0]);
    if (clElement.nLitProp(PROP_ATTAVECSAISIE)) {
        clElement.bEcritPropBase(PROP_VALEUR, CAny(sValeur.sGetChaine()));
        return;
    }
    IObjetVivant& clVivant = *clElement.pGetObjetAssocie();
    const int nNb = clVivant.nNb(eListeVivante::ITEMS);
    int nLigne = static_cast<int>(wcstol(sValeur, nullptr, 10));
    for (int i = 0; i < nNb; ++i) {
        CAny clLibelle;
        clVivant.pGet(eListeVivante::ITEMS, i)->bLitPropriete(PROP_LIBELLE, clLibelle);
        const CXYString sLibelle = clLibelle.sVersTexte();
        if (!sValeur.bEstVide() && sLibelle == sValeur) nLigne = i + 1;
    }
    if (nLigne >= 1 && nLigne <= nNb) clElement.bEcritPropBase(PROP_VALEUR, CAny(nLigne));
}

// Texts and pictures show one row after the other where a looper repeats them; other controls show the first.
void CLiveDataFenPageKXFen::MontreValeurs(CEBase& clElement)
{
    constexpr int TYPES_TEXTE[] = {TYPE_SAISIE, TYPE_LIBELLE, TYPE_IMAGE}, TYPES_CASE[] = {TYPE_INTERRUPTEUR},
                  TYPES_NOMBRE[] = {TYPE_JAUGE,     TYPE_SPIN,      TYPE_POTAR,    TYPE_POTARROT,
                                    TYPE_ASCENSEUR, TYPE_CARROUSEL, TYPE_NOTATION, TYPE_BASCULE},
                  TYPES_DOCUMENT[] = {TYPE_XAML, TYPE_DOCUMENTTEXTE, TYPE_LECTEURPDF},
                  TYPES_CODE[] = {TYPE_HTML, TYPE_CODEBARRE};
    const int nType = clElement.nGetTypeElement();
    const bool bDocument = std::ranges::count(TYPES_DOCUMENT, nType);
    if (bDocument && !clElement.sLitProp(PROP_LIENOB).bEstVide())
        clElement.bEcritPropBase(PROP_VALEUR, CAny(u"")); // no longer the sample
    const bool bTexte = std::ranges::count(TYPES_TEXTE, nType);
    IObjetVivant& clVivant = *clElement.pGetObjetAssocie();
    const stLIE st = stGetLie(clElement);
    if (bTexte && clVivant.nNb(eListeVivante::ITEMS)) clVivant.Vide(eListeVivante::ITEMS);
    if (st.sSource.bEstVide()) return;
    const CLignes tabLignes = tabGetLignes(clElement, st.sSource, {st.sRubrique});
    if (tabLignes.empty()) return;
    if (bTexte) {
        std::vector<CXYString> tabTextes;
        const CEChampSaisie* pclSaisie = clElement.pCastCEChampSaisie();
        for (const auto& tabLigne : tabLignes)
            tabTextes.push_back(pclSaisie             ? sPourSaisie(*pclSaisie, tabLigne[0])
                                : nType == TYPE_IMAGE ? sFichierValeur(tabLigne[0])
                                                      : sAffichable(tabLigne[0]));
        return RemplitItems(clVivant, tabTextes);
    }
    const CXYString sPremiere = bDocument ? sFichierValeur(tabLignes[0][0]) : tabLignes[0][0];
    if (bDocument) clElement.bEcritPropBase(PROP_VALEUR, CAny(sPremiere.sGetChaine()));
    if (std::ranges::count(TYPES_CODE, nType))
        clElement.bEcritPropBase(PROP_VALEUR, CAny(sAffichable(sPremiere).sGetChaine()));
    const CAny clNombre(static_cast<int>(wcstol(sPremiere, nullptr, 10)));
    if (std::ranges::count(TYPES_NOMBRE, nType)) clElement.bEcritPropBase(PROP_VALEUR, clNombre);
    if (std::ranges::count(TYPES_CASE, nType))
        if (IObjetVivant* pclOption = clVivant.pGet(eListeVivante::OPTIONS, 0))
            pclOption->bEcritPropriete(PROP_VALEUR, clNombre);
}
