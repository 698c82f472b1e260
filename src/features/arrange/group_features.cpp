#include "features/arrange/group_features.h"

#include "autres/commun_editeur/undo/replay.h"
#include "base/containers/name_tables.h"
#include "elements/selection/view_hints.h"
#include "elements/window/window_element.h"
#include "modifications/properties/control_property_change.h"
#include "module/services/resource_strings.h"
#include "platform/host/interface/application/notifications.h"
#include "platform/host/interface/automation/script_command.h"
#include "platform/host/interface/code/declaration_collector.h"
#include "platform/live/interface/live_window.h"
#include "platform/live/interface/property_ids.h"
#include "view/document/window_document.h"

#include <algorithm>

namespace {
using CNoms = std::vector<CXYString>;
using STGroupe = CGroupeArrayState::STGroupe;

const CDeclareFoncUtil<CFoncGroupe> s_clDeclaration(u"ModifieGroupe");

CNoms tabDecoupe(const CXYString& sListe)
{
    CNoms tabNoms;
    for (std::u16string_view s = sListe.sGetChaine(); !s.empty();) {
        const std::size_t nFin = std::min(s.find(u','), s.size());
        if (nFin) tabNoms.emplace_back(s.data(), static_cast<int>(nFin));
        s.remove_prefix(std::min(nFin + 1, s.size()));
    }
    return tabNoms;
}

CXYString sAssemble(const CNoms& tabNoms)
{
    CXYString sListe;
    for (const CXYString& sNom : tabNoms) sListe = sListe.bEstVide() ? sNom : sChaineFormatee(u"%s,%s", sListe, sNom);
    return sListe;
}

bool bContient(const CNoms& tabNoms, const CXYString& sNom)
{
    return std::ranges::any_of(tabNoms, [&](const CXYString& s) { return bMemeNom(s, sNom); });
}

// An empty new name takes the group out.
CXYString sRemplace(const CXYString& sListe, const CXYString& sGroupe, const CXYString& sNouveau)
{
    CNoms tabNoms = tabDecoupe(sListe);
    std::ranges::replace_if(
        tabNoms, [&](const CXYString& s) { return bMemeNom(s, sGroupe); }, sNouveau);
    std::erase_if(tabNoms, [](const CXYString& s) { return s.bEstVide(); });
    return sAssemble(tabNoms);
}

void RemplaceDansChamps(CObjetFenetre& clObjet, const CXYString& sGroupe, const CXYString& sNouveau)
{
    CListeElementsBase tabMembres;
    bElementsDuGroupe(clObjet, sGroupe, tabMembres);
    for (CEBase* pcl : tabMembres)
        pcl->bEcritProp(PROP_GROUPE, sRemplace(pcl->sLitProp(PROP_GROUPE), sGroupe, sNouveau));
}

IFenetreVivante& clGetVivante(const CDocEdite& clDoc) { return *clDoc.pGetElementRacine()->pGetFenetreVivante(); }

CXYString sNomComplet(const CDocEdite& clDoc, const CXYString& sGroupe)
{
    return sChaineFormatee(u"%s.%s", clDoc.pGetObjetFenetre()->sGetNom(), sGroupe);
}
} // namespace

// ---- The window's groups --------------------------------------------------------------------------------------------

std::vector<CXYString> tabGetGroupesFenetre(const CObjetFenetre& clObjet)
{
    CNoms tabNoms;
    const IFenetreVivante* pclVivante = clObjet.pGetFenetre()->pGetFenetreVivante();
    for (int i = 0; pclVivante && i < pclVivante->nGetNbGroupes(); ++i) tabNoms.push_back(pclVivante->sGetGroupe(i));
    return tabNoms;
}

bool bChercheGroupeDansListe(const CXYString& sListe, const CXYString& sGroupe)
{
    return bContient(tabDecoupe(sListe), sGroupe);
}

bool bElementsDuGroupe(CObjetFenetre& clObjet, const CXYString& sGroupe, CListeElementsBase& tabElements)
{
    const std::size_t nAvant = tabElements.size();
    for (int i = 0; i < clObjet.nGetNbElements(); ++i)
        if (CEBase* pcl = clObjet.pGetElement(i); bChercheGroupeDansListe(pcl->sLitProp(PROP_GROUPE), sGroupe))
            tabElements.push_back(pcl);
    return tabElements.size() > nAvant;
}

void AjouteGroupe(CDocEdite& clDoc, const CXYString& sNom)
{
    constexpr int GENRE_GROUPE = 0x3A;
    clGetVivante(clDoc).AjouteGroupe(sNom);
    if (ICollecteurDeclaration* pclExplorateur = clDoc.pGetExplorateur())
        pclExplorateur->Declare(sNomComplet(clDoc, sNom), {GENRE_GROUPE});
}

void SupprimeGroupe(CDocEdite& clDoc, const CXYString& sNom)
{
    if (clGetVivante(clDoc).bRetireGroupe(sNom))
        clDoc.DiffuseEvenementElement(EVENEMENT_RETIRE, sNomComplet(clDoc, sNom));
}

bool RenommeGroupe(CObjetFenetre& clObjet, const CXYString& sAncien, const CXYString& sNouveau)
{
    RemplaceDansChamps(clObjet, sAncien, sNouveau);
    IFenetreVivante* pclVivante = clObjet.pGetFenetre()->pGetFenetreVivante();
    return pclVivante && pclVivante->bRenommeGroupe(sAncien, sNouveau);
}

void RenommeGroupe(CDocEdite& clDoc, const CXYString& sAncien, const CXYString& sNouveau)
{
    if (RenommeGroupe(*clDoc.pGetObjetFenetre(), sAncien, sNouveau))
        static_cast<CDocFenetre&>(clDoc).AnnonceRenommage(sNomComplet(clDoc, sAncien), sNouveau, 0, true);
}

// ---- Their state ----------------------------------------------------------------------------------------------------

void CGroupeArrayState::InitDepuisFenetre(const CObjetFenetre& clObjet)
{
    m_tabGroupes.clear();
    for (const CXYString& sNom : tabGetGroupesFenetre(clObjet)) m_tabGroupes.push_back({sNom, sNom});
}

void CGroupeArrayState::AjouteListe(const CXYString& sListe, bool bPremier)
{
    const CNoms tabNoms = tabDecoupe(sListe);
    for (const CXYString& sNom : tabNoms)
        if (nCherche(sNom, true) < 0) m_tabGroupes.push_back({{}, sNom});
    for (STGroupe& st : m_tabGroupes) {
        const eETAT eEtat = bContient(tabNoms, st.sNouveauNom) ? TOUS : AUCUN;
        st.nEtatInitial = st.nEtat = bPremier || st.nEtat == eEtat ? eEtat : CERTAINS;
    }
}

int CGroupeArrayState::nCherche(const CXYString& sNom, bool bNouveauNom) const
{
    const auto it = std::ranges::find_if(
        m_tabGroupes, [&](const STGroupe& st) { return bMemeNom(bNouveauNom ? st.sNouveauNom : st.sNom, sNom); });
    return sNom.bEstVide() || it == m_tabGroupes.end() ? -1 : static_cast<int>(it - m_tabGroupes.begin());
}

bool CGroupeArrayState::bModifie() const
{
    return std::ranges::any_of(m_tabGroupes, [](const STGroupe& st) { return st.nEtat != st.nEtatInitial; });
}

bool CGroupeArrayState::bAppliqueAListe(CXYString& sListe) const
{
    CNoms tabNoms = tabDecoupe(sListe);
    std::erase_if(tabNoms, [&](const CXYString& sNom) {
        const int nGroupe = nCherche(sNom, true);
        return nGroupe < 0 || m_tabGroupes[nGroupe].nEtat == AUCUN;
    });
    for (const STGroupe& st : m_tabGroupes)
        if (st.nEtat == TOUS && !st.sNouveauNom.bEstVide() && !bContient(tabNoms, st.sNouveauNom))
            tabNoms.push_back(st.sNouveauNom);
    return !(std::exchange(sListe, sAssemble(tabNoms)) == sListe);
}

// ---- Changing the groups --------------------------------------------------------------------------------------------

namespace {
using CRenommages = std::vector<std::pair<CXYString, CXYString>>; // former and new names

// Groups may exchange their names: one that gets the name of another waits under one that nobody has.
void RenommeGroupes(CDocEdite& clDoc, const CRenommages& tab)
{
    CRenommages tabEnAttente;
    for (auto it = tab.begin(); it != tab.end(); ++it) {
        const auto& [sAncien, sNouveau] = *it;
        CXYString sNom = sNouveau;
        if (std::any_of(it + 1, tab.end(), [&](const auto& st) { return bMemeNom(st.first, sNouveau); })) {
            CNoms tabPris = tabGetGroupesFenetre(*clDoc.pGetObjetFenetre());
            for (const auto& st : tab) tabPris.push_back(st.second);
            for (int i = 1; bContient(tabPris, sNom); ++i) sNom = sChaineFormatee(u"%s_%d", sNouveau, i);
            tabEnAttente.emplace_back(sNom, sNouveau);
        }
        RenommeGroupe(clDoc, sAncien, sNom);
    }
    for (const auto& [sAttente, sNouveau] : tabEnAttente) RenommeGroupe(clDoc, sAttente, sNouveau);
}
} // namespace

CFoncGroupe::CFoncGroupe(const CGroupeArrayState& clEtat) : m_clEtat(clEtat)
{
    std::erase_if(m_clEtat.m_tabGroupes, [](const STGroupe& st) { return st.sNom == st.sNouveauNom; });
}

bool CFoncGroupe::bExecute(CDocument* pclDoc, CView*)
{
    auto& clDoc = static_cast<CDocEdite&>(*pclDoc);
    CObjetFenetre& clObjet = *clDoc.pGetObjetFenetre();
    m_tabGroupesAvant = tabGetGroupesFenetre(clObjet);
    m_tabListesAvant.clear();
    for (int i = 0; i < clObjet.nGetNbElements(); ++i)
        if (CEBase* pcl = clObjet.pGetElement(i); !pcl->sLitProp(PROP_GROUPE).bEstVide())
            m_tabListesAvant.emplace_back(pcl, pcl->LitPropValeur(PROP_GROUPE));

    for (const STGroupe& st : m_clEtat.m_tabGroupes)
        if (st.sNouveauNom.bEstVide()) {
            RemplaceDansChamps(clObjet, st.sNom, {});
            SupprimeGroupe(clDoc, st.sNom);
        }
    CRenommages tabRenommages;
    for (const STGroupe& st : m_clEtat.m_tabGroupes)
        if (!st.sNom.bEstVide() && !st.sNouveauNom.bEstVide()) tabRenommages.emplace_back(st.sNom, st.sNouveauNom);
    RenommeGroupes(clDoc, tabRenommages);
    for (const STGroupe& st : m_clEtat.m_tabGroupes)
        if (st.sNom.bEstVide()) AjouteGroupe(clDoc, st.sNouveauNom);
    clDoc.UpdateAllViews(nullptr);
    return true;
}

bool CFoncGroupe::bAnnule(CDocument* pclDoc, CView*)
{
    auto& clDoc = static_cast<CDocEdite&>(*pclDoc);
    for (const STGroupe& st : m_clEtat.m_tabGroupes)
        if (st.sNom.bEstVide()) SupprimeGroupe(clDoc, st.sNouveauNom);
    CRenommages tabRenommages;
    for (const STGroupe& st : m_clEtat.m_tabGroupes)
        if (!st.sNom.bEstVide() && !st.sNouveauNom.bEstVide()) tabRenommages.emplace_back(st.sNouveauNom, st.sNom);
    RenommeGroupes(clDoc, tabRenommages);
    for (const STGroupe& st : m_clEtat.m_tabGroupes)
        if (st.sNouveauNom.bEstVide()) AjouteGroupe(clDoc, st.sNom);

    // Names come back to their places, in the window and in the controls.
    for (const CXYString& sNom : tabGetGroupesFenetre(*clDoc.pGetObjetFenetre()))
        clGetVivante(clDoc).bRetireGroupe(sNom);
    for (const CXYString& sNom : m_tabGroupesAvant) clGetVivante(clDoc).AjouteGroupe(sNom);
    for (const auto& [pclChamp, clListe] : m_tabListesAvant) pclChamp->bEcritProp(PROP_GROUPE, clListe);
    clDoc.UpdateAllViews(nullptr);
    return true;
}

// A name, then "C" to create it, "S" to delete it, or "R" and its new name.
bool CFoncGroupe::bInitialiseDepuisPilote(IPiloteCommande& clParametres, CDocument*, CView*)
{
    const int nNb = clParametres.nGetNbParametre();
    if (nNb != 2 && nNb != 3) return false;
    const CXYString sNom = clParametres.sGetParametre(0), sAction = clParametres.sGetParametre(1);
    if (sNom.bEstVide()) return false;
    if (bMemeNom(sAction, u"C"))
        m_clEtat.m_tabGroupes.push_back({{}, sNom});
    else if (bMemeNom(sAction, u"R") && nNb == 3)
        m_clEtat.m_tabGroupes.push_back({sNom, clParametres.sGetParametre(2)});
    else if (bMemeNom(sAction, u"R") || bMemeNom(sAction, u"S"))
        m_clEtat.m_tabGroupes.push_back({sNom, {}});
    else
        return false;
    return true;
}

std::unique_ptr<CFoncUtil> CFoncGroupe::pCreeCopieRejeu(CDocument*, CView*)
{
    return std::make_unique<CFoncGroupe>(m_clEtat);
}

eREJEU CFoncGroupe::nAjusteRejeu(CDocument* pclDoc, CView*)
{
    const CNoms tabGroupes = tabGetGroupesFenetre(*static_cast<CDocEdite*>(pclDoc)->pGetObjetFenetre());
    CNoms tabRestants = tabGroupes; // groups that keep their names
    std::erase_if(tabRestants, [&](const CXYString& sNom) { return m_clEtat.nCherche(sNom, false) >= 0; });
    std::erase_if(m_clEtat.m_tabGroupes, [&](const STGroupe& st) {
        return (!st.sNom.bEstVide() && !bContient(tabGroupes, st.sNom)) || bContient(tabRestants, st.sNouveauNom);
    });
    return m_clEtat.m_tabGroupes.empty() ? REJEU_RETIRE : REJEU_GARDE;
}

bool CFoncGroupe::bConcerneRejeu(CReplayFoncUtilSelection& clSelection, CDocument* pclDoc, CView*, CReplayFoncUtil&)
{
    return bConcerneElements(clSelection, CListeElementsBase{static_cast<CDocEdite*>(pclDoc)->pGetElementRacine()});
}

// ---- Changing who belongs to them -----------------------------------------------------------------------------------

bool CFoncAppartenanceGroupes::bExecute(CDocument* pclDoc, CView* pclVue)
{
    auto& clDoc = static_cast<CDocEdite&>(*pclDoc);
    Prepare(*clDoc.pGetObjetFenetre());
    for (CEBase* pclChamp : m_tabSelection) {
        bool bAvecGroupes = false;
        const CXYString sListe = pclChamp->sLitProp(PROP_GROUPE, &bAvecGroupes), sNouvelle = sNouvelleListe(sListe);
        if (bAvecGroupes && !(sNouvelle == sListe))
            clDoc.bExecuteFoncUtilSansContexte(
                pCreeModifPropChamp(*pclChamp, PROP_GROUPE, CAny(sNouvelle.sGetChaine()), 0), pclVue);
    }
    return bMontre(clDoc, CGroupeFoncUtil::bExecute(pclDoc, pclVue));
}

bool CFoncAppartenanceGroupes::bAnnule(CDocument* pclDoc, CView* pclVue)
{
    return bMontre(*pclDoc, CGroupeFoncUtil::bAnnule(pclDoc, pclVue));
}

bool CFoncAppartenanceGroupes::bRefait(CDocument* pclDoc, CView* pclVue)
{
    return bMontre(*pclDoc, CGroupeFoncUtil::bRefait(pclDoc, pclVue));
}

bool CFoncAppartenanceGroupes::bMontre(CDocument& clDoc, bool bFait) const
{
    CElementSelectionArrayEx tabChamps;
    for (CEBase* pclChamp : m_tabSelection) tabChamps.Add(pclChamp);
    CIndicationElements clIndication(tabChamps);
    clDoc.UpdateAllViews(nullptr, MAJ_ELEMENTS | MAJ_SELECTIONNETOUS, &clIndication);
    return bFait;
}

void CBasculeGroupe::Prepare(CObjetFenetre&)
{
    const auto bMembre = [&](const CEBase* pcl) {
        return bChercheGroupeDansListe(pcl->sLitProp(PROP_GROUPE), m_sGroupe);
    };
    if (!m_bAjoute) m_bAjoute = !std::ranges::all_of(m_tabSelection, bMembre);
}

CXYString CBasculeGroupe::sNouvelleListe(const CXYString& sListe) const
{
    CNoms tabNoms = tabDecoupe(sListe);
    if (bContient(tabNoms, m_sGroupe) == *m_bAjoute) return sListe;
    if (!*m_bAjoute) return sRemplace(sListe, m_sGroupe, {});
    tabNoms.push_back(m_sGroupe);
    return sAssemble(tabNoms);
}

void CBasculeGroupe::sGetDescription(CXYString& sTexte)
{
    constexpr UINT TEXTE_AJOUTE = 4978, TEXTE_RETIRE = 4979;
    bFormateRessourceXY(m_bAjoute.value_or(true) ? TEXTE_AJOUTE : TEXTE_RETIRE, sTexte, m_sGroupe);
}

std::unique_ptr<CFoncUtil> CBasculeGroupe::pCreeCopieRejeu(CDocument*, CView*)
{
    auto pclCopie = std::make_unique<CBasculeGroupe>(CListeElementsBase(), m_sGroupe);
    pclCopie->m_bAjoute = m_bAjoute;
    return pclCopie;
}

eREJEU CBasculeGroupe::nAjusteRejeu(CDocument* pclDoc, CView* pclVue)
{
    const bool bConnu =
        bContient(tabGetGroupesFenetre(*static_cast<CDocEdite*>(pclDoc)->pGetObjetFenetre()), m_sGroupe);
    return bConnu ? CFoncAppartenanceGroupes::nAjusteRejeu(pclDoc, pclVue) : REJEU_RETIRE;
}

void CModifGroupeChamp::Prepare(CObjetFenetre& clObjet)
{
    const CNoms tabGroupes = tabGetGroupesFenetre(clObjet);
    m_clEtatFenetre = m_clEtat;
    std::erase_if(m_clEtatFenetre.m_tabGroupes,
                  [&](const STGroupe& st) { return !bContient(tabGroupes, st.sNouveauNom); });
}

// Unless some group is left as each control has it, they all get the same list.
CXYString CModifGroupeChamp::sNouvelleListe(const CXYString& sListe) const
{
    const bool bPartielle =
        std::ranges::count(m_clEtatFenetre.m_tabGroupes, CGroupeArrayState::CERTAINS, &STGroupe::nEtat);
    CXYString sNouvelle = bPartielle ? sListe : CXYString();
    m_clEtatFenetre.bAppliqueAListe(sNouvelle);
    return sNouvelle;
}

void CModifGroupeChamp::sGetDescription(CXYString& sTexte)
{
    DecritModifPropriete(PROP_GROUPE, m_tabSelection, sTexte);
}

std::unique_ptr<CFoncUtil> CModifGroupeChamp::pCreeCopieRejeu(CDocument*, CView*)
{
    return std::make_unique<CModifGroupeChamp>(CListeElementsBase(), m_clEtat);
}
