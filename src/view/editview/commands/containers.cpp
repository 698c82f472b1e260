
#include "base/containers/name_tables.h"
#include "base/host/host_services.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/containers/panels/dockable_pane_element.h"
#include "elements/containers/panels/super_control_element.h"
#include "elements/controls/embedded/internal_window_controls.h"
#include "elements/names/name_scope.h"
#include "elements/selection/view_hints.h"
#include "elements/window/window_element.h"
#include "features/arrange/place_in_order.h"
#include "modifications/controls/adding_control.h"
#include "modifications/controls/container_association.h"
#include "modifications/controls/control_creation_table.h"
#include "modifications/controls/deleting_controls.h"
#include "modifications/properties/control_property_change.h"
#include "module/services/resource_strings.h"
#include "module/services/window_kinds.h"
#include "platform/host/interface/application/frames.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"
#include "platform/windows/kernel.h"
#include "view/commands/window_document_commands.h"
#include "view/document/window_document.h"
#include "view/document/window_document_factory.h"
#include "view/editview/commands/cells.h"
#include "view/editview/commands/view_commands.h"
#include "view/editview/window_view.h"

#include <algorithm>

namespace {
// ---- A container around the selection -------------------------------------------------------------------------------

// Null when the container didn't come. The default size is that of the last type.
CEBase* nCreeConteneurSelection(CVueFenetre& clVue, int nType, int nGenre, int nTypeTaille)
{
    CDocFenetre& clDoc = *clVue.pGetDocFenetre();
    if (!clDoc.bTypeChampDisponible(nType)) {
        SignaleIndisponible();
        return nullptr;
    }
    const SIZE taille = GetTailleDefautTypeCreation(nTypeTaille, -1, clVue.pGetElementFenetre()->pGetPlateforme());
    return clDoc.bCreeChamp(
        nullptr, {.nType = nType, .taille = taille, .nGenre = nGenre, .clDonnee = tabGetSelection(&clVue)}, {});
}

template <int nType, int nGenre, int nTypeTaille = nType>
void CreeConteneur(CVueFenetre& clVue)
{
    nCreeConteneurSelection(clVue, nType, nGenre, nTypeTaille);
}

// A notice is shown a few times in any case, and later only after a pause.
struct stAVISLIMITE
{
    int nRestants;
    DWORD dwIntervalle; // in milliseconds
    DWORD dwDernier = 0;
};

bool bAfficheAvisLimite(stAVISLIMITE& st, int nTexte)
{
    if (st.nRestants == 0 && GetTickCount() - st.dwDernier <= st.dwIntervalle) return false;
    st.nRestants = std::max(0, st.nRestants - 1);
    st.dwDernier = GetTickCount();
    CXYString sTexte = sTexteRessource(nTexte);
    sTexte.Remplace(u"\n", u" ");
    ICadresHote* pclCadres = pGetApplicationHote() ? pGetApplicationHote()->pGetCadres() : nullptr;
    if (pclCadres) pclCadres->AfficheStatut(0, sTexte);
    return true;
}

void CreePanneau(CVueFenetre& clVue)
{
    constexpr int AVIS_NON_ANCRE = 43563;
    static stAVISLIMITE s_stAvis{2, 10'000};
    if (!nCreeConteneurSelection(clVue, TYPE_PANNEAUDOCKABLE, GENRE_CADREDECALE, TYPE_PANNEAUDOCKABLE)) return;
    bAfficheAvisLimite(s_stAvis, AVIS_NON_ANCRE);
}

void SiSelection(CVueFenetre& clVue, CCmdUI& clEtat) { clVue.OnUpdateSelection(&clEtat); }

// Docked panels stay at their side.
void SiContenu(CVueFenetre& clVue, CCmdUI& clEtat)
{
    const bool bReste =
        std::ranges::all_of(tabGetSelection(&clVue), [](const CEBase* pcl) { return bPanneauDocke(*pcl); });
    bReste ? clEtat.Enable(FALSE) : SiSelection(clVue, clEtat);
}

// What the rows of a looper or of a table show stays in them.
template <int nType>
void SiConteneur(CVueFenetre& clVue, CCmdUI& clEtat)
{
    constexpr int REPETENT[] = {TYPE_ZONEREPETEE, TYPE_COLONNE};
    const auto bQuitterait = [&](const CEBase* pcl) {
        return pcl->bAncetreDeType(REPETENT, nullptr) && !pcl->pGetParentBase()->bAccepteEnfantType(nType);
    };
    std::ranges::any_of(tabGetSelection(&clVue), bQuitterait) ? clEtat.Enable(FALSE) : SiContenu(clVue, clEtat);
}

// What a template brought can't be deleted, so nothing can take its place.
template <void (*fSi)(CVueFenetre&, CCmdUI&)>
void SiRemplacable(CVueFenetre& clVue, CCmdUI& clEtat)
{
    std::ranges::any_of(tabGetSelection(&clVue), &CEBase::bACalque) ? clEtat.Enable(FALSE) : fSi(clVue, clEtat);
}

// A carousel is made of nothing else.
void SiBoutonOuImage(CVueFenetre& clVue, CCmdUI& clEtat)
{
    const auto bConvient = [](const CEBase* pcl) {
        return pcl->nGetTypeElement() == TYPE_BOUTON || pcl->nGetTypeElement() == TYPE_IMAGE;
    };
    std::ranges::any_of(tabGetSelection(&clVue), bConvient) ? SiSelection(clVue, clEtat) : clEtat.Enable(FALSE);
}

// ---- A super-control gives its controls back ------------------------------------------------------------------------

// Null unless it is all that is selected.
template <class T>
T* pGetSeul(CVueFenetre& clVue)
{
    const CListeElementsBase tabSelection = tabGetSelection(&clVue);
    return tabSelection.size() == 1 && !clVue.bModeGabarit() ? dynamic_cast<T*>(tabSelection.front()) : nullptr;
}

// The first of what lies in the container whose name is taken in that scope.
const CEBase* pChercheHomonyme(const CEBase& clConteneur, CElementSelection* pclPortee)
{
    for (int i = 0; const CEBase* pcl = clConteneur.pGetEnfantBase(i); ++i) {
        if (!pcl->bTesteEtat(ETAT_SOUSELEMENT) &&
            pcl->pGetObjetFenetre()->bAppliqueNomElement(pclPortee, pcl->sGetNom(), NOM_RECHERCHE | NOM_DEPUIS_MARQUE))
            return pcl;
        if (const CEBase* pclDedans = pcl->bTesteEtat(ETAT_RACINE) ? nullptr : pChercheHomonyme(*pcl, pclPortee))
            return pclDedans;
    }
    return nullptr;
}

// The procedures of a control are among those of the window, behind the control's name.
bool bAProcedures(const CEBase& clElement)
{
    const CObjetFenetre& clObjet = *clElement.pGetObjetFenetre();
    const CXYString sDebut = sChaineFormatee(u"%s.", clElement.NomRelatif(clElement.pGetFenetre()).sGetChaine());
    for (int i = 0; i < clObjet.nGetNbProcedures(); ++i)
        if (nCompareNomLogique(clObjet.sGetNomProcedure(i).Gauche(sDebut.nGetLongueur()), sDebut) == 0) return true;
    return false;
}

void DefaitSuperChamp(CVueFenetre& clVue)
{
    constexpr UINT CONFLIT = 6509, DESCRIPTION = 6510, PROCEDURES = 20455;
    auto* pclSuper = pGetSeul<CESuperChamp>(clVue);
    if (!pclSuper) return;
    if (const CEBase* pcl = pChercheHomonyme(*pclSuper, pPorteeDuNom(*pclSuper))) {
        nMessageHote(clVue.m_hWnd, CONFLIT, MB_OK | MB_ICONSTOP, pcl->sGetNom().sGetChaine());
        return;
    }
    if (bAProcedures(*pclSuper) && nMessageHote(clVue.m_hWnd, PROCEDURES, MB_YESNO | MB_ICONEXCLAMATION) != IDYES)
        return;

    CDocFenetre& clDoc = *clVue.pGetDocFenetre();
    CContremaitre& clContremaitre = clDoc.clGetContremaitre();
    CXYString sDescription;
    DecritElement(DESCRIPTION, *pclSuper, sDescription);
    if (clContremaitre.eVerifieModifiable() != eEXECUTION::FAIT ||
        clContremaitre.DebutModification(sDescription) != eEXECUTION::FAIT)
        return;
    CListeElementsBase tabEnfants;
    for (int i = 0; CEBase* pcl = pclSuper->pGetEnfantBase(i); ++i) tabEnfants.push_back(pcl);
    eEXECUTION eFait = eEXECUTION::FAIT;
    if (!tabEnfants.empty())
        eFait =
            clDoc.bExecuteFoncUtil(std::make_unique<CFoncAssoParent>(tabEnfants, pclSuper->pGetParentBase()), &clVue);
    if (eFait == eEXECUTION::FAIT) PlaceAvantDansOrdre(clDoc, tabEnfants, *pclSuper);
    // The super control stays when some of its controls couldn't leave it.
    if (eFait == eEXECUTION::FAIT && pclSuper->nGetNbEnfants() == 0)
        eFait = clDoc.bExecuteFoncUtil(std::make_unique<CSuppChamp>(*pclSuper), &clVue);
    if (eFait == eEXECUTION::PERDU) return; // and the document with it
    clContremaitre.bFinModification();
    clDoc.UpdateAllViews(nullptr, MAJ_ELEMENTS);
}

void SiSuperChamp(CVueFenetre& clVue, CCmdUI& clEtat)
{
    clEtat.Enable(pGetSeul<CESuperChamp>(clVue) && clVue.bSelectionModifiable());
}

// ---- The window that a control shows --------------------------------------------------------------------------------

CEChampIFrameBase* pGetChampInterne(CVueFenetre& clVue)
{
    auto* pclChamp = pGetSeul<CEChampIFrameBase>(clVue);
    return pclChamp && !pclChamp->sGetNomFenetreInterne().bEstVide() ? pclChamp : nullptr;
}

void OuvreFenetreInterne(CVueFenetre& clVue)
{
    CEChampIFrameBase* pclChamp = pGetChampInterne(clVue);
    auto* pclModele = dynamic_cast<CDocFenTemplate*>(pGetDocTemplateParType(FENETRE_INTERNE));
    if (pclChamp && pclModele && pclModele->pOuvreDocument(OUVERTURE_NOM, pclChamp->sGetNomFenetreInterne()))
        pclChamp->RafraichitContenuInitial();
}

void RafraichitApercuFenetreInterne(CVueFenetre& clVue)
{
    CEChampIFrameBase* pclChamp = pGetChampInterne(clVue);
    if (!pclChamp) return;
    pclChamp->RafraichitContenuInitial();
    clVue.RedessineZoneAvecEnfants(pclChamp->GetRect());
}

void ApercuFenetreInterneTailleReelle(CVueFenetre& clVue)
{
    CEChampIFrameBase* pclChamp = pGetChampInterne(clVue);
    if (!pclChamp) return;
    CClientDC clDC(&clVue);
    pclChamp->ChargeApercu(&clDC, hGetFenetrePrincipale());
    clVue.RedessineZoneAvecEnfants(pclChamp->GetRect());
}

void SiFenetreInterne(CVueFenetre& clVue, CCmdUI& clEtat) { clEtat.Enable(pGetChampInterne(clVue) != nullptr); }

// "Component.Window" belongs to a project that isn't changed from here.
void SiFenetreInterneDuProjet(CVueFenetre& clVue, CCmdUI& clEtat)
{
    const CEChampIFrameBase* pclChamp = pGetChampInterne(clVue);
    clEtat.Enable(pclChamp && pclChamp->sGetNomFenetreInterne().nCherche(u".") < 0);
}

const CCommandesVue s_clCommandes{
    Commande<OnInsererCellule, OnUpdateInsererCellule>(35861),
    Commande<OnSupprimerCellule, OnUpdateSupprimerCellule>(35860),
    Commande<OnCelluleVersDebut, SiDeplacable<OnUpdateDeplaceCellule, true, false>>(35859),
    Commande<OnCelluleVersDebut, SiDeplacable<OnUpdateDeplaceCellule, false, false>>(35876),
    Commande<OnCelluleVersFin, SiDeplacable<OnUpdateDeplaceCellule, true, true>>(35858),
    Commande<OnCelluleVersFin, SiDeplacable<OnUpdateDeplaceCellule, false, true>>(35877),
    Commande<OnVoletPanneauVersDebut, SiDeplacable<OnUpdateDeplaceVoletPanneauDockable, true, false>>(35969),
    Commande<OnVoletPanneauVersDebut, SiDeplacable<OnUpdateDeplaceVoletPanneauDockable, false, false>>(35968),
    Commande<OnVoletPanneauVersFin, SiDeplacable<OnUpdateDeplaceVoletPanneauDockable, true, true>>(35967),
    Commande<OnVoletPanneauVersFin, SiDeplacable<OnUpdateDeplaceVoletPanneauDockable, false, true>>(35966),
    Commande<BasculeTiroir, SiSelection>(34709),
    Commande<CreeConteneur<CESuperChamp::TYPE, GENRE_CADRE>, SiConteneur<CESuperChamp::TYPE>>(33639),
    Commande<CreeConteneur<TYPE_LAYOUT, GENRE_LAYOUT, CESuperChamp::TYPE>, SiConteneur<TYPE_LAYOUT>>(35875),
    Commande<CreeConteneur<TYPE_ZONEREPETEE, GENRE_ZONE>, SiConteneur<TYPE_ZONEREPETEE>>(34569),
    Commande<CreePanneau, SiContenu>(35958),
    Commande<CreeConteneur<CEChampIFrame::TYPE, GENRE_VERSFENETREINTERNE>,
             SiRemplacable<SiConteneur<CEChampIFrame::TYPE>>>(34642),
    Commande<CreeConteneur<TYPE_CARROUSEL, GENRE_LISTE>, SiRemplacable<SiBoutonOuImage>>(34722),
    Commande<CreeConteneur<43, GENRE_NOUVEAUMODELE>, SiRemplacable<SiConteneur<43>>>(34791),
    Commande<DefaitSuperChamp, SiRemplacable<SiSuperChamp>>(33646),
    Commande<OuvreFenetreInterne, SiFenetreInterneDuProjet>(34320),
    Commande<RafraichitApercuFenetreInterne, SiFenetreInterne>(34321),
    Commande<ApercuFenetreInterneTailleReelle, SiFenetreInterne>(34367),
};
} // namespace
