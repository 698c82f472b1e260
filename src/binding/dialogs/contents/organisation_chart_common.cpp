/*
 * Handles what organisation charts bind: the roles of a node, in m_clRoles, and the two items that
 * link a node to its parent and its children. InitFiltres and InitSuperChamp prepare the pickers,
 * and InitChamps brings their state in line with the browsed file. When that file changes,
 * ChangeFichierParcouru carries the links over by name and, where one is lost, proposes new ones
 * from the links of the analysis. The preview is drawn from the first row that the live data
 * gives.
 */
#include "base/containers/name_tables.h"
#include "binding/dialogs/contents/organisation_chart_content.h"
#include "binding/model/live_data.h"
#include "description/framework/tab_interfaces.h"
#include "dialogs/runtime/named_control_access.h"
#include "objects/window/window_object.h"

namespace {
constexpr const char16_t *CONTENEUR = u"SCSupportLien", *LIEN_PARENT = u"RUBRIQUELIAISONPRECEDENT",
                         *LIEN_ENFANT = u"RUBRIQUELIAISONSUIVANT", *PHOTO = u"IMGEXPPhoto";

// Roles of a node that the preview shows.
constexpr struct
{
    // Index of the role in the binding attribute; the same number gives its label when there is no
    // value.
    int nPiece;
    const char16_t* pszChamp;
} EXEMPLES[] = {{0, u"LIBEXPTITRE"}, {5, u"LIBEXPContenu"}, {13, u"LibFondBulle"}};
// Kept out of EXEMPLES because an image has no label to fall back on and its path is limited in
// length.
constexpr int PIECE_PHOTO = 12;

// Accepts either an item that passes FILTRE or a value that passes clVariables. Both are
// registered twice, for the element and for its name.
template <class FILTRE>
void InstalleFiltre(CComboPopupElementLiaison& clCombo, const CPtrFiltreLiaison& clVariables)
{
    const auto clFiltre = clCreeCompte<CELFilterElem_RubOrBinding>();
    const CPtrFiltreLiaison clRubriques = clCreeCompte<FILTRE>();
    clFiltre->FixeFiltresElement(clRubriques, clVariables);
    clFiltre->FixeFiltresNom(clRubriques, clVariables);
    AjouteFiltreCaseACocher(clCombo.clGetArbre().clGetFiltres(), clFiltre);
}
} // namespace

// The dynamic_cast is to a reference, so a window that doesn't implement IFOngletBase throws
// std::bad_cast here instead of giving a null.
CFImpCommunContenuOrganigramme::CFImpCommunContenuOrganigramme(CGestionElementLiaison& clGestion,
                                                               CFOngletDataMgr& clOnglet)
    : m_clGestion(clGestion),
      m_clFenetre(clOnglet),
      m_clRoles(CONTENEUR, clGestion, dynamic_cast<IFOngletBase&>(clOnglet), &clOnglet.clGetChamps()),
      m_clLienParent(LIEN_PARENT, clGestion, &clOnglet.clGetChamps()),
      m_clLienEnfant(LIEN_ENFANT, clGestion, &clOnglet.clGetChamps())
{
}

// Several nodes have the same parent; each child has a key of its own.
void CFImpCommunContenuOrganigramme::InitFiltres()
{
    // One filter for simple values serves both pickers; only the kind of key differs.
    const CPtrFiltreLiaison clSimple = clCreeCompte<CELFilterElem_LienOBTypeSimple>();
    InstalleFiltre<CELFilterElem_RubCleSansCleUnique>(m_clLienParent, clSimple);
    InstalleFiltre<CELFilterElem_RubCleUniquement>(m_clLienEnfant, clSimple);
    for (CComboPopupElementLiaison* pcl : {&m_clLienParent, &m_clLienEnfant}) {
        // The tree asks for its content through this callback, which reads the browsed file at
        // that moment, so a change of file needs no new callback.
        pcl->SetContexte([this](CArbreElementLiaison& clArbre) { RemplitArbreLiaison(clArbre); });
        AjouteCallbackCombo(*pcl);
    }
    m_clRoles.AjouteSurSelection([this](CComboPopupElementLiaison& cl) { OnModificationCombo(cl); });
}

void CFImpCommunContenuOrganigramme::AjouteCallbackCombo(CComboPopupElementLiaison& clCombo)
{
    clCombo.AjouteSurValidation([this](CComboPopupElementLiaison& cl) { OnModificationCombo(cl); });
}

void CFImpCommunContenuOrganigramme::RemplitArbreLiaison(CArbreElementLiaison& clArbre)
{
    // The result isn't tested: without a file the tree is filled for whatever name is left here,
    // which starts empty.
    CXYString sFichier;
    bGetFichierParcouru(sFichier);
    RemplitElementCourant(clArbre, sFichier);
}

void CFImpCommunContenuOrganigramme::InitSuperChamp()
{
    // The lines of the roles list the same items as the two links, through the same function.
    m_clRoles.CreeLignes([this](CArbreElementLiaison& clArbre) { RemplitArbreLiaison(clArbre); });
}

void CFImpCommunContenuOrganigramme::InitChamps()
{
    // Both links need a file to choose from, so without one they are disabled. The labels of the
    // roles and the preview are refreshed either way.
    CXYString sFichier;
    const bool bFichier = bGetFichierParcouru(sFichier);
    m_clRoles.MajLibellesType(sFichier);
    for (const CComboPopupElementLiaison* pcl : {&m_clLienParent, &m_clLienEnfant}) {
        MajInfoCombo(*pcl);
        if (bFichier)
            m_clFenetre.ActiveChamp(pcl->sGetNom());
        else
            DesactiveChamp(pcl->sGetNom());
    }
    AfficheExemple();
}

void CFImpCommunContenuOrganigramme::MajInfoCombo(const CComboPopupElementLiaison& clCombo)
{
    // The label beside a picker bears its name followed by "I", as in "RUBRIQUELIAISONSUIVANTI". A
    // window without that label is left alone.
    const CXYString sInfo = sChaineFormatee(u"%sI", clCombo.sGetNom()), sValeur = clCombo.sGetValeur();
    if (!bChampExiste(sInfo)) return;
    CXYString sType;
    // The type is asked for the first element, "[1]"; an empty value skips this and clears the
    // label.
    if (!sValeur.bEstVide()) m_clGestion.bGetDescriptionTypeChemin(sType, sChaineFormatee(u"%s[1]", sValeur));
    EcritValeurChamp(sInfo, sType);
}

// ---- Values ---------------------------------------------------------------------------------------------------------

void CFImpCommunContenuOrganigramme::AfficheLiaison(const COTHNiveau& clNiveau)
{
    // Exact reverse of LitCombos: the parent goes with m_sLienPrecedent and the child with
    // m_sLienSuivant. Swapping them in one place only would turn the links round.
    m_clLienParent.bAfficheValeur(clNiveau.m_sLienPrecedent);
    m_clLienEnfant.bAfficheValeur(clNiveau.m_sLienSuivant);
}

void CFImpCommunContenuOrganigramme::LitCombos(COTHNiveau& clNiveau) const
{
    clNiveau.m_sLienPrecedent = m_clLienParent.sGetValeur();
    clNiveau.m_sLienSuivant = m_clLienEnfant.sGetValeur();
}

void CFImpCommunContenuOrganigramme::EffaceCombos()
{
    m_clLienParent.MajAffichage();
    m_clLienEnfant.MajAffichage();
}

// What the new file has, too, stays bound.
void CFImpCommunContenuOrganigramme::RenommeFichierCombo(CComboPopupElementLiaison& clCombo, const CXYString& sAncien,
                                                         const CXYString& sNouveau)
{
    // Only a value that begins with the old name is touched. From "OLD" to "NEW", "OLD.ID" keeps
    // its rest ".ID" and becomes "NEW.ID".
    const CXYString sAvant = clCombo.sGetValeur();
    if (sAvant.bEstVide() || !bMemeNom(sAvant.Gauche(sAncien.nGetLongueur()), sAncien)) return;
    const CXYString sApres = sChaineFormatee(u"%s%s", sNouveau, sAvant.Milieu(sAncien.nGetLongueur()));
    // The new path is kept only if the manager knows it; otherwise the picker is refreshed without
    // a value, which lets ChangeFichierParcouru propose a link.
    if (m_clGestion.pChercheElement(sApres))
        clCombo.bAfficheValeur(sApres);
    else
        clCombo.MajAffichage();
}

void CFImpCommunContenuOrganigramme::ChangeFichierParcouru(const CXYString& sNouveau, const CXYString& sAncien)
{
    // The same file again must not disturb links chosen by hand.
    if (bMemeNom(sNouveau, sAncien)) return;
    if (const CPtrElementLiaison clFichier = m_clGestion.pChercheElement(sNouveau))
        m_clRoles.AssocieAutomatiquement(sNouveau, *clFichier);
    RenommeFichierCombo(m_clLienParent, sAncien, sNouveau);
    RenommeFichierCombo(m_clLienEnfant, sAncien, sNouveau);
    // Tested after both renames. A proposal replaces both pickers, even one that kept its item, so
    // that the two come from the same link.
    if (m_clLienParent.sGetValeur().bEstVide() || m_clLienEnfant.sGetValeur().bEstVide()) // a link needs both items
        ProposeRubriquesLiaison(sNouveau);
}

// Proposes the items of the first link that joins the file with itself. The key with duplicates leads to the parent.
void CFImpCommunContenuOrganigramme::ProposeRubriquesLiaison(const CXYString& sFichier)
{
    IAnalyseGenerique* pclAnalyse = m_clGestion.pGetAnalyse();
    // Without an analysis, a name or a known file the count is 0, and the pickers stay as they
    // are.
    const auto clFichier = pclAnalyse && !sFichier.bEstVide() ? pclAnalyse->pGetFichier(sFichier) : nullptr;
    const WORD nNombre = clFichier ? clFichier->nGetNbRubriques() : 0;
    for (WORD i = 0; i < nNombre; ++i) {
        const auto clRubrique = clFichier->pGetRubrique(i);
        if (!clRubrique) continue;
        for (const stLIENFICHIERS& st : clFichier->tabGetLiens(clRubrique->nGetIdentifiant())) {
            // Both ends must be in this file; links to other files say nothing about parents and
            // children.
            if (!bMemeNom(st.tabBouts[0].sFichier, sFichier) || !bMemeNom(st.tabBouts[1].sFichier, sFichier)) continue;
            const auto clPremiere = clFichier->pGetRubrique(st.tabBouts[0].sRubrique),
                       clSeconde = clFichier->pGetRubrique(st.tabBouts[1].sRubrique);
            // Both items must exist and be keys; a key kind of zero rules the link out.
            if (!clPremiere || !clSeconde || !clPremiere->nGetGenreCle() || !clSeconde->nGetGenreCle()) continue;
            // If the first end has duplicates and the second doesn't, the first leads to the
            // parent. In every other case, including two keys with duplicates, the second does.
            const bool bPremiere =
                clSeconde->nGetGenreCle() != CLE_DOUBLONS && clPremiere->nGetGenreCle() == CLE_DOUBLONS;
            const auto Affiche = [&](CComboPopupElementLiaison& clCombo, IRubriqueGenerique& cl) {
                clCombo.bAfficheValeur(sChaineFormatee(u"%s.%s", sFichier, cl.sGetNom()));
            };
            Affiche(m_clLienParent, bPremiere ? *clPremiere : *clSeconde);
            Affiche(m_clLienEnfant, bPremiere ? *clSeconde : *clPremiere);
            return;
        }
    }
}

// ---- Preview --------------------------------------------------------------------------------------------------------

CXYString CFImpCommunContenuOrganigramme::sGetPremiereValeur(const CXYString& sRubrique)
{
    const CObjetFenetre* pclObjet = m_clFenetre.pGetObjetFenetreLiaison();
    // Splits the path at its end: the head names the source, the rest the item. A role that isn't
    // bound has no head and gives an empty value.
    const stCHEMINLIAISON st = DecoupeDernier(sRubrique.sGetChaine());
    if (!g_pclLiveData || !pclObjet || st.sTete.empty()) return {};
    // The provider may be missing, and so may rows or columns; each case ends as an empty value,
    // which the preview treats as not bound.
    const auto clFournisseur = g_pclLiveData->pGetFournisseur(pclObjet->pGetProjet());
    const auto tabLignes = clFournisseur ? clFournisseur->tabGetLignes(sTexteVue(st.sTete), {sTexteVue(st.sReste)})
                                         : std::vector<std::vector<CXYString>>();
    return tabLignes.empty() || tabLignes[0].empty() ? CXYString() : tabLignes[0][0];
}

// The first node; what isn't bound shows the name of its role.
void CFImpCommunContenuOrganigramme::AfficheExemple()
{
    constexpr int LONGUEUR_MAX = 100;
    CAttBindingComplexeGenerique clLiaison;
    CXYString sFichier;
    // With another source, or no file, the attribute stays empty, so every role below shows its
    // label.
    if (bGetFichierParcouru(sFichier) && bSourceFichier(nGetSourceRemplissage())) m_clRoles.EnregistreCombos(clLiaison);
    const auto sRubrique = [&](int nPiece) {
        CAny clValeur;
        // The result isn't tested: a role without a value leaves clValeur as it was created.
        clLiaison.bGetValeur(nPiece, clValeur);
        return clValeur.sVersTexte();
    };
    for (const auto& [nPiece, pszChamp] : EXEMPLES) {
        if (!bChampExiste(pszChamp)) continue;
        const CXYString sValeur = sGetPremiereValeur(sRubrique(nPiece));
        EcritValeurChamp(pszChamp,
                         sValeur.bEstVide()
                             ? sChaineFormatee(u"\x1BPI+%s\x1BPI-", CFSuperChampContenuAgenda::sLibellePiece(nPiece))
                             : sValeur);
    }
    if (!bChampExiste(PHOTO)) return;
    const CXYString sPhoto = sRubrique(PIECE_PHOTO);
    // The limit is on the length of the bound path, not of the value read: with 99 characters it
    // is read, with 100 the image is emptied.
    EcritValeurChamp(PHOTO, sPhoto.nGetLongueur() < LONGUEUR_MAX ? sGetPremiereValeur(sPhoto) : CXYString());
}
