// The description of a ribbon: its panes and, below each in one tree, the groups of the pane.

#include "base/containers/name_tables.h"
#include "base/host/host_services.h"
#include "description/framework/pane_tab_base.h"
#include "description/framework/part_names.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "elements/containers/panels/plane_container.h"
#include "elements/containers/panels/ribbon_control_element.h"
#include "elements/containers/panels/ribbon_group_element.h"
#include "elements/names/name_scope.h"
#include "elements/names/naming_rules.h"
#include "modifications/parts/ribbon_groups.h"
#include "module/services/resource_strings.h"
#include "objects/window/window_object.h"
#include "platform/host/interface/code/naming.h"
#include "platform/live/interface/property_ids.h"

#include <algorithm>

namespace {

// Shows the panes of a ribbon and their groups as one tree, edits both through records and applies
// them together. Each pane's record owns the records of its groups, and m_nCourant with m_nGroupe
// tells which pane or group the controls show. The controls are therefore saved before either
// number changes or a group is moved. Before changes are counted, the groups are matched with
// those now in the window. Applying then makes the structure, links each group's record to the
// element at its place and writes its properties.
constexpr const char16_t *ARBRE = u"THVoletRuban", *TITRE = u"ColLibelle", *DETAIL = u"FIDescVolet";
constexpr const char16_t *NOM_GROUPE = u"NOM_REGROUPEMENT_", *LIBELLE_GROUPE = u"LIBELLE_REGROUPEMENT",
                         *LIBELLE_VOLET = u"LIBELLE_VOLET";
// Planes of the detail area: one for the controls of a pane, the other for those of a group.
constexpr int PLAN_VOLET = 1, PLAN_GROUPE = 2;

constexpr int CLE_NOMGROUPE = 0, CLE_LIBELLEGROUPE = 1, CLE_IMAGEGROUPE = 2, CLE_BOUTONGROUPE = 3;
constexpr stPROPSOUSELEMENT PROPRIETES_GROUPE[] = {{CLE_NOMGROUPE, PROP_NOM, NOM_GROUPE},
                                                   {CLE_LIBELLEGROUPE, PROP_LIBELLE, LIBELLE_GROUPE},
                                                   {CLE_IMAGEGROUPE, PROP_IMAGE, u"IMAGE_REGROUPEMENT_"},
                                                   {CLE_BOUTONGROUPE, PROP_ATTAVECBOUTON, u"ATTAVECBOUTON_"}};

struct CInfoRegroupement : CInfoPourSubElement
{
    // The size is the number of table entries, which fits only as long as the keys run from 0
    // without a gap.
    CInfoRegroupement() : CInfoPourSubElement(static_cast<int>(std::size(PROPRIETES_GROUPE))) {}
    CXYString sGetNom() const { return sGetTexte(CLE_NOMGROUPE); }
};

// Groups are held by pointer, so a record keeps its address when the list grows or the group goes
// to another pane. SuitGroupes relies on this while it inserts.
struct CInfoVoletRegroupement : CInfoPourSubElement
{
    using CInfoPourSubElement::CInfoPourSubElement;
    std::vector<std::unique_ptr<CInfoRegroupement>> m_tabGroupes;
};

class CFOngletRuban final : public CFOngletAvecVolet
{
public:
    explicit CFOngletRuban(const stCREATIONONGLET& stCreation);

private:
    tACTIONS pGetTableActions() override;
    void nInitDialogue() override;
    int nGetNbModifsSpecifiques() override;
    bool bAppliqueModifsSpecifiques() override;
    bool ApresApplication(bool bApplique) override;

    // ---- The tree: the rows of each pane's groups follow its own
    int nGetNbGroupes(int nVolet) const { return static_cast<int>(clGetVolet(nVolet).m_tabGroupes.size()); }
    // The cast holds because pCreeInfo makes each pane's record with this type. nVolet must be a
    // valid index, as the result of pGetInfo is dereferenced untested.
    CInfoVoletRegroupement& clGetVolet(int nVolet) const
    {
        return static_cast<CInfoVoletRegroupement&>(*pGetInfo(nVolet));
    }
    int nGetLigne(int nVolet, int nGroupe = -1) const;
    CXYString sGetTitreGroupe(const CXYString& sNom, const CXYString& sLibelle) const
    {
        return sLibelle.bEstVide() ? sNom : sChaineFormatee(u"%s - %s", sNom, sLibelle);
    }
    void RemplitListe() override;
    void SelectionneDansListe(int nIndice) override;
    // One pane more or less shifts the rows of all panes after it and brings or takes its groups,
    // so the tree is filled anew.
    void OnInfoInseree(CInfoPourSubElement&, int) override { RemplitListe(); }
    void OnInfoSupprimee(int, CInfoPourSubElement&) override { RemplitListe(); }
    void OnInfoMiseAJour(int nIndice, CInfoPourSubElement& clInfo) override;
    void Montre(int nVolet, int nGroupe); // -1: the pane itself
    void MontreGroupe(int nVolet, int nGroupe);

    // ---- Panes
    std::unique_ptr<CInfoPourSubElement> pCreeInfo(CEBase*) override
    {
        return std::make_unique<CInfoVoletRegroupement>(NB_CLES);
    }
    void OnInfoLue(CEBase& clVolet, CInfoPourSubElement& clInfo) override;
    void InitialiseNouvelleInfo(CInfoPourSubElement& clInfo, int nPosition, int nArgument) override;
    void AvantAffichageInfo() override { EcritPlanChamp(DETAIL, PLAN_VOLET); }
    std::unique_ptr<CFoncUtil> pCreeModificationStructure() override;

    // ---- Groups. While one is shown, what is typed is its, and the pane's controls aren't read.
    CInfoRegroupement* pGetGroupeCourant() const
    {
        // There is no test for an m_nGroupe past the end, so code that removes groups must reset
        // or correct it first.
        return m_nGroupe < 0 || !pGetInfoCourante() ? nullptr : clGetVolet(m_nCourant).m_tabGroupes[m_nGroupe].get();
    }
    bool bLectureSeule() override;
    void AjouteGroupe(int nPosition);
    std::unique_ptr<CInfoRegroupement> pLitGroupe(const CEBase& clGroupe) const;
    void SuitGroupes();
    bool bStructureGroupesModifiee();
    std::unique_ptr<CInfoRegroupement> pCreeGroupe();
    bool bNomPris(const CXYString& sNom, const CInfoRegroupement* pclSauf = nullptr) const;

    void SupprimeSousElement() override;
    void RemonteSousElement() override;
    void DescendSousElement() override;
    void MajEtatSupprimeSousElement(CKXDialUICmd& clCommande) override;
    void MajEtatDescendSousElement(CKXDialUICmd& clCommande) override;
    void MajEtatRemonteSousElement(CKXDialUICmd& clCommande) override;

    void OnSelVolet();
    void OnLibelleVolet();
    void OnModifGroupe();
    void OnSortieNomGroupe();
    // A new group goes to the end of the current pane. Without a pane the position doesn't matter,
    // as AjouteGroupe does nothing then.
    void OnNouveauGroupe() { AjouteGroupe(pGetInfoCourante() ? nGetNbGroupes(m_nCourant) : 0); }
    // Inserts before the group shown. When the pane itself is shown, -1 becomes 0 and the group
    // goes to the front.
    void OnInsereGroupe() { AjouteGroupe(std::max(m_nGroupe, 0)); }

    const CPtrObjetChampHote m_pclImage, m_pclImageGroupe;
    const CPtrSaisieMultilangue m_pclLibelleGroupe;
    const CEBase* const m_pclDemande; // the pane or group that was to be described
    // Learns in OnInfoLue which record stands for which element, and lets SuitGroupes find the
    // elements that have no record yet.
    CPartiesDecrites m_clGroupes;
    int m_nGroupe = -1; // of the current pane; -1: the pane itself is shown
};

CFOngletRuban::CFOngletRuban(const stCREATIONONGLET& stCreation)
    : CFOngletAvecVolet(stCreation),
      m_pclImage(pCreeObjetChampHote(pszGetNomChampPropriete(PROP_IMAGE), clGetChamps(), pCreeSaisieImage())),
      m_pclImageGroupe(pCreeObjetChampHote(u"IMAGE_REGROUPEMENT_", clGetChamps(), pCreeSaisieImage())),
      m_pclLibelleGroupe(pCreeSaisieMultilangue(LIBELLE_GROUPE, clGetChamps())),
      m_pclDemande(&stCreation.clElement)
{
    constexpr unsigned GENRE_CADRE = 12;
    constexpr SIZE TAILLE_VOLET{16, 16}, TAILLE_GROUPE{32, 32};
    // The options of an image input can be absent, so each input is tested before it is set up.
    if (CSaisieImageFDCOptionBase* pclOptions = pGetOptionsSaisieImage(m_pclImage)) {
        pclOptions->RemplaceParValeurUnique(GENRE_CADRE);
        pclOptions->FixeNbEtatsChamp(pszGetNomChampPropriete(PROP_IMAGE_ETAT));
        pclOptions->FixeChampNbEtapes(pszGetNomChampPropriete(PROP_ATTNBETAPEANIMATION));
    }
    if (CSaisieImageFDCOptionBase* pclOptions = pGetOptionsSaisieImage(m_pclImageVolet)) {
        pclOptions->FixeChampNbEtats(pszGetNomChampPropriete(PROP_IMAGE_ETAT));
        pclOptions->m_szTaille = TAILLE_VOLET;
    }
    if (CSaisieImageFDCOptionBase* pclOptions = pGetOptionsSaisieImage(m_pclImageGroupe))
        pclOptions->m_szTaille = TAILLE_GROUPE;
}

CKXDialog::tACTIONS CFOngletRuban::pGetTableActions()
{
    using C = CFOngletRuban;
    // Shared by all tabs of this class and built on top of the base's table. Typing a group's name
    // or its label leads to the same handler, since both make up the title in the tree.
    static const CActions s_cl(CFOngletAvecVolet::pGetTableActions(), {{u"OnSelVolet", &C::OnSelVolet},
                                                                       {u"VLI", &C::OnLibelleVolet},
                                                                       {u"NEWRGP", &C::OnNouveauGroupe},
                                                                       {u"INSRGP", &C::OnInsereGroupe},
                                                                       {u"OnLibelleRegroupement", &C::OnModifGroupe},
                                                                       {u"OnModifNomRgp", &C::OnModifGroupe},
                                                                       {u"OnSortieNomRgp", &C::OnSortieNomGroupe}});
    return s_cl;
}

// For the ribbon itself, the pane that it shows.
void CFOngletRuban::nInitDialogue()
{
    if (!m_bModeGabaritChamp)
        TransmetPrefixeNom(u"MDL_PrefixeRegroupement", sNomSelonCharte(CERegroupementRuban::TYPE, CXYString()));
    CFOngletAvecVolet::nInitDialogue();
    if (m_bModeGabaritChamp) return;
    const CEBase* pclVolet = m_pclDemande;
    // The value of the ribbon counts panes from 1. The result is kept within the existing panes:
    // with 2 panes, a value of 3 gives index 1, the last one.
    if (pclVolet == m_pclElement)
        return Montre(std::clamp(m_pclElement->nLitProp(PROP_VALEUR) - 1, 0, nGetNbInfos() - 1), -1);
    // For a group its own place is noted first, then the search goes up to its parent, whose place
    // is that of the pane. For a pane nGroupe stays -1.
    const int nGroupe = pclVolet->pCastCERegroupementRuban() ? pclVolet->nIndiceDansParent() : -1;
    if (nGroupe >= 0) pclVolet = pclVolet->pGetParentBase();
    Montre(pclVolet->nIndiceDansParent(), nGroupe);
    nChampReprendSaisie(nGroupe < 0 ? LIBELLE_VOLET : NOM_GROUPE);
}

// ---- The tree -------------------------------------------------------------------------------------------------------

int CFOngletRuban::nGetLigne(int nVolet, int nGroupe) const
{
    // Row numbers count from 1 and include the pane rows and the groups of all panes before. The
    // default of -1 for nGroupe adds nothing and gives the row of the pane. With 2 groups in pane
    // 0, pane 1 is at row 1 + 1 + 0 + 2 = 4 and its first group at row 5.
    int nLigne = nVolet + 1 + nGroupe + 1;
    for (int i = 0; i < nVolet; ++i) nLigne += nGetNbGroupes(i);
    return nLigne;
}

void CFOngletRuban::RemplitListe()
{
    constexpr int LISTE_IMAGES = 5, PREMIERE_IMAGE = 233;
    // A row gets the same picture folded and unfolded, so both properties are written.
    const auto Image = [](int nLigne, int nType) {
        const CXYString sImage = sImageElement(LISTE_IMAGES, PREMIERE_IMAGE + stGetTypeElement(nType).nGenreObjet);
        EcritPropChampInd(ARBRE, nLigne, PROP_IMAGEPLIEE, sImage);
        EcritPropChampInd(ARBRE, nLigne, PROP_IMAGEDEPLIEE, sImage);
    };
    const CBasculeProprieteChamp clSansDessin(ARBRE);
    // The labels of the groups are shown in the language that is being edited.
    const int nLangue = m_clModifieur.nGetLangue();
    nTableVide(ARBRE);
    for (int nVolet = 0; nVolet < nGetNbInfos(); ++nVolet) {
        nTableAjoute(ARBRE, sGetLibelleVolet(clGetVolet(nVolet)));
        // The pane was just added at the end, so the count is its row. Adding its groups right
        // away keeps the order that nGetLigne and OnSelVolet compute with.
        const int nLigne = nTableNombre(ARBRE);
        Image(nLigne, TYPE_VOLETRUBAN);
        for (const auto& pcl : clGetVolet(nVolet).m_tabGroupes)
            Image(nTableAjouteFils(ARBRE, nLigne,
                                   sGetTitreGroupe(pcl->sGetNom(), pcl->sGetTexte(CLE_LIBELLEGROUPE, nLangue))),
                  TYPE_REGROUPEMENT);
    }
}

void CFOngletRuban::SelectionneDansListe(int nIndice)
{
    // Selecting by pane index means that the pane itself is shown, so the group is left here.
    m_nGroupe = -1;
    nTableSelectionne(ARBRE, nGetLigne(nIndice));
}

void CFOngletRuban::OnInfoMiseAJour(int nIndice, CInfoPourSubElement& clInfo)
{
    // The record of a pane can be updated before the tree has its row; nothing is written then.
    if (nIndice < nGetNbInfos() && nGetLigne(nIndice) <= nTableNombre(ARBRE))
        EcritValeurChampInd(TITRE, nGetLigne(nIndice), sGetLibelleVolet(clInfo));
}

// Doesn't save what the controls hold: the caller has done so or has dropped the group they
// showed. Both numbers are set first, since the row and the record are found through them, and
// nGroupe must be an existing group.
void CFOngletRuban::MontreGroupe(int nVolet, int nGroupe)
{
    m_nCourant = nVolet;
    m_nGroupe = nGroupe;
    nTableSelectionne(ARBRE, nGetLigne(nVolet, nGroupe));
    EcritPlanChamp(DETAIL, PLAN_GROUPE);
    CInfoRegroupement& clGroupe = *pGetGroupeCourant();
    for (const stPROPSOUSELEMENT& st : PROPRIETES_GROUPE)
        clGroupe.EcritChamp(st.nCle, m_clModifieur, st.nId, TYPE_REGROUPEMENT, st.pszChamp);
}

void CFOngletRuban::Montre(int nVolet, int nGroupe)
{
    const CFOngletAutoAllUpdateUI clPortee(*this);
    // Selecting what is already shown must not write the record over the controls.
    if (nVolet == m_nCourant && nGroupe == m_nGroupe) return;
    // Has to come before the numbers change: the controls are saved to the pane or group that
    // m_nCourant and m_nGroupe designate.
    SauveCourant();
    if (nGroupe >= 0) return MontreGroupe(nVolet, nGroupe);
    m_nCourant = nVolet;
    // Also resets m_nGroupe, so that the pane counts as shown by the time its values are
    // displayed.
    SelectionneDansListe(nVolet);
    AfficheInfo(clGetVolet(nVolet));
}

void CFOngletRuban::OnSelVolet()
{
    // The inverse of nGetLigne: whole panes are taken off until the rest lies within one. With 2
    // and 3 groups, row 5 starts as 4, which exceeds 2, so 3 rows are taken off and 1 remains in
    // pane 1. That is its group 0. A rest of 0 is the pane itself, which gives group -1.
    int nLigne = nTableSelection(ARBRE, 1) - 1, nVolet = 0;
    if (nLigne < 0) return;
    for (; nLigne > nGetNbGroupes(nVolet); ++nVolet) nLigne -= nGetNbGroupes(nVolet) + 1;
    Montre(nVolet, nLigne - 1);
    nChampReprendSaisie(nLigne ? NOM_GROUPE : LIBELLE_VOLET);
}

// ---- Panes ----------------------------------------------------------------------------------------------------------

void CFOngletRuban::OnInfoLue(CEBase& clVolet, CInfoPourSubElement& clInfo)
{
    auto& tabGroupes = static_cast<CInfoVoletRegroupement&>(clInfo).m_tabGroupes;
    const CListeElementsBase tabElements = tabGetEnfants(clVolet);
    // One record for each child, in the order of the children, because Associe receives the two
    // lists side by side.
    for (const CEBase* pcl : tabElements) tabGroupes.push_back(pLitGroupe(*pcl));
    m_clGroupes.Associe(tabGroupes, tabElements);
}

void CFOngletRuban::InitialiseNouvelleInfo(CInfoPourSubElement& clInfo, int nPosition, int nArgument)
{
    CFOngletAvecVolet::InitialiseNouvelleInfo(clInfo, nPosition, nArgument);
    // A new pane comes with one group already in it.
    static_cast<CInfoVoletRegroupement&>(clInfo).m_tabGroupes.push_back(pCreeGroupe());
}

void CFOngletRuban::OnLibelleVolet()
{
    // The title follows the typing, before the record is saved. While a group is shown the pane's
    // label isn't the one being edited.
    if (pGetInfoCourante() && m_nGroupe < 0)
        EcritValeurChampInd(TITRE, nGetLigne(m_nCourant), sLitValeurChamp(LIBELLE_VOLET));
}

// ---- Groups ---------------------------------------------------------------------------------------------------------

bool CFOngletRuban::bLectureSeule()
{
    // Besides answering, this saves the group: its controls are read into its record here. The
    // result true then tells that the pane's controls must be left unread, false that the pane
    // itself is shown.
    CInfoRegroupement* pclGroupe = pGetGroupeCourant();
    if (!pclGroupe) return false;
    for (const stPROPSOUSELEMENT& st : PROPRIETES_GROUPE)
        pclGroupe->LitChamp(st.nCle, m_clModifieur, st.nId, TYPE_REGROUPEMENT, st.pszChamp);
    return true;
}

bool CFOngletRuban::bNomPris(const CXYString& sNom, const CInfoRegroupement* pclSauf) const
{
    // The records come first, as they include groups and names that the window doesn't know yet.
    // pclSauf leaves out the group being renamed, which would otherwise clash with itself.
    for (int i = 0; i < nGetNbInfos(); ++i)
        for (const auto& pcl : clGetVolet(i).m_tabGroupes)
            if (pcl.get() != pclSauf && bMemeNom(pcl->sGetNom(), sNom)) return true;
    CObjetFenetre* pclObjet = m_pclElement->pGetObjetFenetre();
    if (!pclObjet) return false;
    const CEBase* pclHomonyme = pclObjet->pChercheElementParNom(sNom);
    // An element of that name is no obstacle when it is a group of this ribbon, since the records
    // above already speak for those. If group A was renamed B here but not applied, the window
    // still has A, yet the name A can be given again.
    return !pclObjet->bNomAccepte(m_pclElement, sNom) ||
           (pclHomonyme && !(pclHomonyme->pCastCERegroupementRuban() && pclHomonyme->bEstDescendantDe(m_pclElement)));
}

std::unique_ptr<CInfoRegroupement> CFOngletRuban::pLitGroupe(const CEBase& clGroupe) const
{
    auto pcl = std::make_unique<CInfoRegroupement>();
    pcl->LitSousElement(PROPRIETES_GROUPE, m_clModifieur, clGroupe);
    return pcl;
}

std::unique_ptr<CInfoRegroupement> CFOngletRuban::pCreeGroupe()
{
    auto pcl = std::make_unique<CInfoRegroupement>();
    // Numbers are tried until bNomPris accepts the name, so two groups added one after the other
    // don't get the same one.
    const CXYString sNom = sNomNumerote(sNomSelonCharte(TYPE_REGROUPEMENT, sTexteRessource(TEXTE_REGROUPEMENT)),
                                        [this](const CXYString& s) { return bNomPris(s); });
    auto* pclService = nAppelleApplicationHote<IEdServiceNom>(SERVICE_NOMMAGE);
    pcl->SetValeur(CLE_NOMGROUPE, CAny(sNom.sGetChaine()));
    // The naming service can be absent; the name then serves as the label too.
    FixeTexteLangues(*pcl, CLE_LIBELLEGROUPE, pclService ? pclService->sGetLibelle(sNom) : sNom);
    FixeTexteLangues(*pcl, CLE_IMAGEGROUPE, {});
    pcl->SetValeur(CLE_BOUTONGROUPE, CAny(0));
    return pcl;
}

void CFOngletRuban::AjouteGroupe(int nPosition)
{
    const CFOngletAutoAllUpdateUI clPortee(*this);
    if (!pGetInfoCourante()) return;
    // Saved before the insertion, because m_nGroupe would designate another record once the groups
    // have shifted.
    SauveCourant();
    auto& tabGroupes = clGetVolet(m_nCourant).m_tabGroupes;
    tabGroupes.insert(tabGroupes.begin() + nPosition, pCreeGroupe());
    RemplitListe();
    // Not through Montre, which would first save the controls of the old group into the record now
    // standing at its place.
    MontreGroupe(m_nCourant, nPosition);
    nChampReprendSaisie(LIBELLE_GROUPE);
}

void CFOngletRuban::SupprimeSousElement()
{
    if (!pGetGroupeCourant()) return Supprime();
    const CFOngletAutoAllUpdateUI clPortee(*this);
    // Reset before the record is erased, so that no read of the controls can reach it. What was
    // typed for the group is dropped with it.
    const int nGroupe = std::exchange(m_nGroupe, -1);
    auto& tabGroupes = clGetVolet(m_nCourant).m_tabGroupes;
    tabGroupes.erase(tabGroupes.begin() + nGroupe);
    RemplitListe();
    // The group that moved up takes its place, or the last one if the end was removed: erasing
    // index 2 of 3 shows index 1. An emptied pane is shown itself.
    if (!tabGroupes.empty()) return MontreGroupe(m_nCourant, std::min(nGroupe, nGetNbGroupes(m_nCourant) - 1));
    SelectionneDansListe(m_nCourant);
    AfficheInfo(clGetVolet(m_nCourant));
}

// From the edge of its pane a group goes on to the next one.
void CFOngletRuban::RemonteSousElement()
{
    if (!pGetGroupeCourant()) return Remonte();
    const CFOngletAutoAllUpdateUI clPortee(*this);
    // The first group of the first pane has nowhere to go.
    if (m_nGroupe == 0 && m_nCourant == 0) return;
    // The record must take what was typed before it moves.
    SauveCourant();
    int nVolet = m_nCourant, nGroupe = m_nGroupe - 1;
    auto& tabGroupes = clGetVolet(nVolet).m_tabGroupes;
    if (nGroupe >= 0)
        std::swap(tabGroupes[nGroupe], tabGroupes[m_nGroupe]);
    else {
        // The group becomes the last of the previous pane. The move leaves an empty pointer at the
        // front, which the next line removes before anything goes through the list. If the
        // previous pane had 2 groups, the new index is 2.
        clGetVolet(--nVolet).m_tabGroupes.push_back(std::move(tabGroupes.front()));
        tabGroupes.erase(tabGroupes.begin());
        nGroupe = nGetNbGroupes(nVolet) - 1;
    }
    RemplitListe();
    // MontreGroupe and not Montre: the saved controls belong to the moved record, while the old
    // numbers may now designate another one.
    MontreGroupe(nVolet, nGroupe);
}

void CFOngletRuban::DescendSousElement()
{
    if (!pGetGroupeCourant()) return Descend();
    const CFOngletAutoAllUpdateUI clPortee(*this);
    int nVolet = m_nCourant, nGroupe = m_nGroupe + 1;
    auto& tabGroupes = clGetVolet(nVolet).m_tabGroupes;
    // The next index equals the number of groups just when the current group is the last of its
    // pane.
    const bool bDernier = nGroupe == nGetNbGroupes(nVolet);
    if (bDernier && nVolet == nGetNbInfos() - 1) return;
    SauveCourant();
    if (!bDernier)
        std::swap(tabGroupes[nGroupe], tabGroupes[m_nGroupe]);
    else {
        auto& tabSuivants = clGetVolet(++nVolet).m_tabGroupes;
        // The group enters the next pane at the front, so it moves down by one step in the tree,
        // past the row of that pane. Its emptied pointer is then the last one here and is taken
        // off.
        tabSuivants.insert(tabSuivants.begin(), std::move(tabGroupes.back()));
        tabGroupes.pop_back();
        nGroupe = 0;
    }
    RemplitListe();
    MontreGroupe(nVolet, nGroupe);
}

void CFOngletRuban::MajEtatSupprimeSousElement(CKXDialUICmd& clCommande)
{
    const CInfoRegroupement* pclGroupe = pGetGroupeCourant();
    if (!pclGroupe) return MajEtatSupprime(clCommande);
    // A locked group can't be removed.
    DefinitEtatActivation(clCommande, !pclGroupe->m_bVerrouille);
}

void CFOngletRuban::MajEtatRemonteSousElement(CKXDialUICmd& clCommande)
{
    if (!pGetGroupeCourant()) return MajEtatRemonte(clCommande);
    // Enabled in just the cases where RemonteSousElement moves the group; the two conditions have
    // to change together.
    DefinitEtatActivation(clCommande, m_nCourant > 0 || m_nGroupe > 0);
}

void CFOngletRuban::MajEtatDescendSousElement(CKXDialUICmd& clCommande)
{
    if (!pGetGroupeCourant()) return MajEtatDescend(clCommande);
    // The counterpart of the two tests in DescendSousElement: there is a later pane or a later
    // group in this one.
    DefinitEtatActivation(clCommande, m_nCourant < nGetNbInfos() - 1 || m_nGroupe < nGetNbGroupes(m_nCourant) - 1);
}

void CFOngletRuban::OnModifGroupe()
{
    if (pGetGroupeCourant())
        EcritValeurChampInd(TITRE, nGetLigne(m_nCourant, m_nGroupe),
                            sGetTitreGroupe(sLitValeurChamp(NOM_GROUPE), sLitValeurChamp(LIBELLE_GROUPE)));
}

void CFOngletRuban::OnSortieNomGroupe()
{
    const CInfoRegroupement* pclGroupe = pGetGroupeCourant();
    const CXYString sSaisi = sLitValeurChamp(NOM_GROUPE);
    // An unchanged name needs no check and no message.
    if (!pclGroupe || bMemeNom(sSaisi, pclGroupe->sGetNom())) return;
    // An emptied control goes back to the recorded name; other input is first made into a valid
    // element name, and the check that follows is on that form.
    const CXYString sNom = sSaisi.bEstVide() ? pclGroupe->sGetNom() : sNomElementValide(sSaisi);
    const bool bPris = bNomPris(sNom, pclGroupe);
    if (bPris) nMessageHote(pHandleFenetre(), TEXTE_NOMREFUSE, MB_OK, sSaisi);
    // Only the control is corrected here. The record takes the name when the group is saved, so
    // until then it holds the one to fall back on.
    EcritValeurChamp(NOM_GROUPE, bPris ? pclGroupe->sGetNom() : sNom);
    OnModifGroupe();
    // After a refusal the input stays in this control, now with the old name.
    if (bPris) nChampReprendSaisie(NOM_GROUPE);
}

// ---- Applying -------------------------------------------------------------------------------------------------------

// Names change with the structure too: two groups may have exchanged theirs.
bool CFOngletRuban::bStructureGroupesModifiee()
{
    for (int i = 0; const int nSource : tabGetIndicesSource()) {
        const CInfoVoletRegroupement& clVolet = clGetVolet(i++);
        // A pane with a negative source index is new, which is a change in itself.
        const CEBase* pclVolet = nSource < 0 ? nullptr : clVolet.m_pclSource;
        // Comparing the counts first also makes sure that each child has a record at its index in
        // the loop below.
        if (!pclVolet || pclVolet->nGetNbEnfants() != std::ssize(clVolet.m_tabGroupes)) return true;
        for (int j = 0; j < pclVolet->nGetNbEnfants(); ++j) {
            const CInfoRegroupement& clGroupe = *clVolet.m_tabGroupes[j];
            // The order of the tests matters: a new group has no source and is caught by the first
            // one, before the second reads the name of the source.
            if (clGroupe.m_pclSource != pclVolet->pGetEnfantBase(j) ||
                !(clGroupe.sGetNom() == clGroupe.m_pclSource->sGetNom()))
                return true;
        }
    }
    return false;
}

// Groups that came in the window meanwhile join their pane; groups that have gone there are new again.
void CFOngletRuban::SuitGroupes()
{
    // Elements and records are both laid out flat, in the order of the panes, so that they can be
    // compared as two lists.
    CListeElementsBase tabElements;
    std::vector<CInfoRegroupement*> tabGroupes;
    for (const CEBase* pclVolet : tabGetSousElements())
        std::ranges::copy(tabGetEnfants(*pclVolet), std::back_inserter(tabElements));
    for (int i = 0; i < nGetNbInfos(); ++i)
        for (const auto& pcl : clGetVolet(i).m_tabGroupes) {
            // Only the address is compared, since the element may no longer exist. Clearing it
            // comes before all use of the sources, here and in the counting that follows.
            if (nPlacePartie(tabElements, pcl->m_pclSource) < 0) pcl->m_pclSource = nullptr;
            tabGroupes.push_back(pcl.get());
        }
    const std::size_t nAvant = tabGroupes.size();
    m_clGroupes.Suit(tabGroupes, tabElements, [&](int nPlace, CEBase& clGroupe) {
        // The record of the pane is found through the parent of the new element. If no record has
        // that parent, the group joins the first pane.
        const auto it =
            std::ranges::find(m_tabInfos, clGroupe.pGetParentBase(), [](const auto& pcl) { return pcl->m_pclSource; });
        const int nVolet = it == m_tabInfos.end() ? 0 : static_cast<int>(it - m_tabInfos.begin());
        // The place in the window can lie beyond the end when groups were removed or moved here:
        // place 4 in a pane with 2 records becomes 2.
        const int nGroupe = std::min(clGroupe.nIndiceDansParent(), nGetNbGroupes(nVolet));
        auto& tab = clGetVolet(nVolet).m_tabGroupes;
        // The record goes into its pane and its address into the flat list at nPlace, which keeps
        // that list in step with the elements.
        tabGroupes.insert(tabGroupes.begin() + nPlace, tab.insert(tab.begin() + nGroupe, pLitGroupe(clGroupe))->get());
        // A group inserted at or before the one shown pushes it down by one: with group 1 shown,
        // an insertion at 1 makes it 2. The value -1 is below every place and stays.
        m_nGroupe += nVolet == m_nCourant && m_nGroupe >= nGroupe;
    });
    // The list only grows here, so an equal size means that no group has come and the tree can
    // stay.
    if (tabGroupes.size() == nAvant) return;
    RemplitListe();
    // Only the selection is restored. The controls are left alone, because they may hold input
    // that isn't saved yet.
    nTableSelectionne(ARBRE, nGetLigne(m_nCourant, m_nGroupe));
}

int CFOngletRuban::nGetNbModifsSpecifiques()
{
    int nNb = CFOngletAvecVolet::nGetNbModifsSpecifiques();
    if (m_bModeGabaritChamp) return nNb;
    // Must precede the two comparisons below, which read the source elements.
    SuitGroupes();
    if (bStructureGroupesModifiee()) {
        // Notes that the structure has to be applied too, even when the panes themselves haven't
        // changed.
        m_bStructureModifiee = true;
        ++nNb;
    }
    for (int i = 0; i < nGetNbInfos(); ++i)
        for (const auto& pcl : clGetVolet(i).m_tabGroupes)
            nNb += pcl->m_pclSource ? pcl->nCompteDifferences(PROPRIETES_GROUPE, *pcl->m_pclSource) : 1;
    return nNb;
}

std::unique_ptr<CFoncUtil> CFOngletRuban::pCreeModificationStructure()
{
    std::vector<stVOLETRUBANVOULU> tabVolets;
    // Lists the panes in their wanted order, each with its source index and its groups. A group is
    // given by its element, null when it is new, and by its name; a group that changed panes keeps
    // its element.
    for (int i = 0; const int nSource : tabGetIndicesSource()) {
        stVOLETRUBANVOULU& st = tabVolets.emplace_back(nSource);
        for (const auto& pcl : clGetVolet(i++).m_tabGroupes)
            st.tabGroupes.push_back({pcl->m_pclSource, pcl->sGetNom()});
    }
    return std::make_unique<CFoncVoletRuban>(static_cast<CEChampRuban&>(*m_pclElement), std::move(tabVolets));
}

bool CFOngletRuban::bAppliqueModifsSpecifiques()
{
    // The structure has to be made first, since the loop below expects the ribbon to have the same
    // panes and groups as the records.
    if (!bApplique()) return false;
    for (int i = 0; i < nGetNbInfos(); ++i)
        for (int j = 0; j < nGetNbGroupes(i); ++j) {
            CInfoRegroupement& clGroupe = *clGetVolet(i).m_tabGroupes[j];
            // Linked by place: group j of record i is now child j of pane i. That gives new groups
            // their element and renews the links of the others.
            clGroupe.m_pclSource = pGetSousElement(i)->pGetEnfantBase(j);
            // Stops at the first failure; the groups after it keep their differences.
            if (!clGroupe.bAppliqueDifferences(PROPRIETES_GROUPE, *clGroupe.m_pclSource, *this)) return false;
        }
    return true;
}

// What was shown stays so.
bool CFOngletRuban::ApresApplication(bool bApplique)
{
    const CFOngletAutoAllUpdateUI clPortee(*this); // the buttons suit the group, too
    // The base works on panes and may replace their records, so it must not find a group index
    // that belonged to the old ones.
    const int nGroupe = std::exchange(m_nGroupe, -1);
    if (!CFOngletAvecVolet::ApresApplication(bApplique)) return false;
    // The group is shown again only if the pane still has one at that index; otherwise the pane
    // stays shown.
    if (nGroupe >= 0 && pGetInfoCourante() && nGroupe < nGetNbGroupes(m_nCourant)) MontreGroupe(m_nCourant, nGroupe);
    return true;
}

// One tab serves the ribbon, its panes and its groups; nInitDialogue finds the row to show from
// the element that was asked for.
const CClasseOnglet<CFOngletRuban> s_clClasse{TYPE_RUBAN, TYPE_VOLETRUBAN, TYPE_REGROUPEMENT};

} // namespace
