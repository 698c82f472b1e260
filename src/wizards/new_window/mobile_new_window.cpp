#include "wizards/new_window/mobile_new_window.h"

#include "base/buffers/serialisation_buffer.h"
#include "base/containers/name_tables.h"
#include "base/files/file_system_operations.h"
#include "base/host/host_services.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "module/services/editor_options.h"
#include "module/services/module_state.h"
#include "module/services/resource_strings.h"
#include "module/services/text_ids.h"
#include "objects/platforms/mobile_platform_rules.h"
#include "platform/host/interface/project/database.h"
#include "platform/host/interface/project/project.h"
#include "templates/model/template_source.h"

#include <algorithm>
#include <string_view>

namespace {
constexpr const char16_t *ZONE = u"ZRListeSTD", *IMAGE = u"ZRListeSTD.ATTImageSTD";

CXYString sGetGroupe(int nAppareil)
{
    constexpr UINT AUTRE_PLATEFORME = 22074;
    for (const stAPPAREILPREDEFINI& st : s_tabAppareils)
        if (st.nAppareil == nAppareil && st.nTexte) return sTexteRessource(st.nTexte);
    return sTexteRessource(AUTRE_PLATEFORME);
}

// Blank windows and their wizards stand behind the others; for the makers of the editor blank ones come first.
int nPlaceGenre(int nGenre)
{
    const bool bInterne = bModeInterne();
    if (nGenre == LIGNE_VIERGE) return bInterne ? 0 : 3;
    if (nGenre == LIGNE_ASSISTANT) return bInterne ? 1 : 2;
    return bInterne ? 2 : 1;
}

bool bAvant(const CFNouvFenetreMobile_Item& a, const CFNouvFenetreMobile_Item& b)
{
    if (a.nAppareil != b.nAppareil) return a.nAppareil < b.nAppareil;
    if (const int nA = nPlaceGenre(a.nGenre), nB = nPlaceGenre(b.nGenre); nA != nB) return nA < nB;
    const auto sCle = [](const CFNouvFenetreMobile_Item& st) {
        return st.sNomTri.bEstVide() ? st.sLibelle : st.sNomTri;
    };
    return _wcsicmp(sCle(a), sCle(b)) < 0;
}
} // namespace

CKXDialog::tACTIONS CFNouvFenetreMobile::pGetTableActions()
{
    using C = CFNouvFenetreMobile;
    static const CActions s_cl(
        CFNouvFenetreBase::pGetTableActions(),
        {{u"RET", &C::Valide}, {u"ESC", &C::Annule}, {u"OnSelectionZRListeSTD", &C::OnSelectionListeStandard}});
    return s_cl;
}

void CFNouvFenetreMobile::nInitDialogue()
{
    CFNouvFenetreBase::nInitDialogue();
    InitialisePlateformes();
    AjouteVierges();
    AjoutePatterns();
    AjoutePredefinies();
    TrieEtAffiche();
    InitialiseOngletModele();
    InitialiseOngletInterne();
    InitialiseListeGabarits();
    EcritValeurChampEntier(u"ONGLETSEL", VOLET_STANDARD);
    // The last choice of the group is the blank window, which most people want.
    const auto it = std::ranges::find(m_tabItems, static_cast<int>(LIGNE_VIERGE), &CFNouvFenetreMobile_Item::nGenre);
    nZoneRepeteeSelectionne(ZONE, it == m_tabItems.end() ? 1 : static_cast<int>(it - m_tabItems.begin()) + 1);
    OnChangeGabarit();
}

// ---- What there is --------------------------------------------------------------------------------------------------

void CFNouvFenetreMobile::AjouteVierges()
{
    constexpr UINT ASSISTANT = 5901, POUR_PLATEFORME = 21898, POPUP = 10049, WIDGET = 22895, POPOVER = 22896;
    const CFenPlateformeMobile* pclMobile = pGetReglesMobiles();
    const int nNombre = m_clPlateformes.nGetNb();
    const auto Ajoute = [&](int nGenre, UINT nTexte, const char16_t* (*pfnImage)(const CFenPlateformeBase*)) {
        for (int i = 0; i < nNombre; ++i) {
            CXYString sLibelle = sTexteRessource(nTexte);
            if (nNombre > 1)
                bFormateRessourceXY(POUR_PLATEFORME, sLibelle, sTexteRessource(nTexte), sGetLibellePlateforme(i));
            m_tabItems.push_back({.nGenre = nGenre,
                                  .nAppareil = m_clPlateformes.pGetPlateforme(i)->nGetAppareil(),
                                  .sLibelle = sLibelle,
                                  .sImage = pfnImage(m_clPlateformes.pCreeRegles(i).pclGet()),
                                  .nPlateforme = i});
        }
    };
    if (pclMobile && pclMobile->bProposeAssistant()) Ajoute(LIGNE_ASSISTANT, ASSISTANT, sGetImageAssistant);
    Ajoute(LIGNE_VIERGE, TEXTE_MODELEVIERGE, sGetImageVierge);
    if (pclMobile && pclMobile->bAccepteFenetrePopup())
        m_tabItems.push_back(
            {.nGenre = LIGNE_POPUP, .sLibelle = sTexteRessource(POPUP), .sImage = u"RadFen_Popup_pocket.png"});
    if (pclMobile && pclMobile->bAccepteWidget())
        m_tabItems.push_back(
            {.nGenre = LIGNE_WIDGET, .sLibelle = sTexteRessource(WIDGET), .sImage = u"Radfen_Widget-Android.png"});
    for (int i = 0; i < nNombre; ++i) {
        const CTReference<CFenPlateformeBase> cl = m_clPlateformes.pCreeRegles(i);
        const CFenPlateformeMobile* pcl = cl ? cl->pGetPlateformeMobile() : nullptr;
        if (!pcl || !pcl->bAccepteFenetrePopover()) continue;
        m_tabItems.push_back({.nGenre = LIGNE_POPOVER,
                              .nAppareil = m_clPlateformes.pGetPlateforme(i)->nGetAppareil(),
                              .sLibelle = sTexteRessource(POPOVER),
                              .sImage = u"Radfen_PopupOver-iPad.png",
                              .nPlateforme = i});
        break;
    }
}

void CFNouvFenetreMobile::AjoutePatterns()
{
    constexpr int VERSION_UTILISABLE = 2;
    auto* pclService = nAppelleApplicationHote<IServiceModelesHote>(SERVICE_MODELES);
    IProjetHote* pclProjet = pGetProjetCourant();
    IAnalyseGenerique* pclAnalyse = pclProjet ? pclProjet->pGetAnalyse() : nullptr;
    if (!pclService || pclService->nGetVersion() < IServiceModelesHote::VERSION || !pclAnalyse ||
        !pclAnalyse->bValide() || !pclAnalyse->nGetNbFichiers() || (m_clRegles && !m_clRegles->bAccepteRAD()))
        return;
    std::vector<IPlateforme*> tabPlateformes;
    for (const CListePlateformePourFenetreItem& st : m_clPlateformes.GetItems())
        tabPlateformes.push_back(st.clPlateforme.pclGet());
    for (const CTReference<IInfoPattern>& clPattern : pclService->tabGetPatterns(tabPlateformes)) {
        if (clPattern->nGetVersion() >= VERSION_UTILISABLE && !clPattern->bUtilisable()) continue;
        for (int i = 0; i < clPattern->nGetNbElements(); ++i) {
            const CTReference<IInfoPatternElt> clFenetre = clPattern->pGetElement(i);
            for (int nAppareil : {APPAREIL_TELEPHONE, APPAREIL_TABLETTE})
                if (const int nPlateforme = nPremierePlateforme(nAppareil);
                    nPlateforme >= 0 && clFenetre && clFenetre->nGetMateriels() & (1 << nAppareil))
                    m_tabItems.push_back({.nGenre = LIGNE_PATTERN,
                                          .nAppareil = nAppareil,
                                          .sLibelle = clFenetre->sGetTitre(),
                                          .nPlateforme = nPlateforme,
                                          .clPattern = clPattern,
                                          .clFenetre = clFenetre});
        }
    }
}

int CFNouvFenetreMobile::nPremierePlateforme(int nAppareil) const
{
    const auto& tab = m_clPlateformes.GetItems();
    const auto it =
        std::ranges::find_if(tab, [=](const auto& st) { return st.clPlateforme->nGetAppareil() == nAppareil; });
    return it == tab.end() ? -1 : static_cast<int>(it - tab.begin());
}

void CFNouvFenetreMobile::AjoutePredefinies()
{
    m_clPredefinies.Recharge();
    const DWORD dwCibles = m_clPlateformes.eCibleFilterFoncPlateforme(),
                dwMateriels = m_clPlateformes.eCibleFFMateriel();
    for (const CTReference<CFenetrePredefiniItem>& cl : m_clPredefinies.tabGetItems()) {
        if (!(cl->dwGetCibles() & dwCibles)) continue;
        for (const stAPPAREILPREDEFINI& st : s_tabAppareils) {
            if (!(cl->dwGetMateriels() & dwMateriels & st.dwBit)) continue;
            const CFenetrePredefiniItemObject* pclObjet = cl->pChercheObjetPourMateriel(st.nAppareil);
            const CXYString sImage = pclObjet ? pclObjet->GetImage(st.nAppareil) : CXYString();
            m_tabItems.push_back({.nGenre = LIGNE_PREDEFINIE,
                                  .nAppareil = st.nAppareil,
                                  .sLibelle = cl->sGetTitre(),
                                  .sImage = sImage.bEstVide() ? cl->sGetImage() : sImage,
                                  .sNomTri = cl->sGetOrdre(),
                                  .nPlateforme = nPremierePlateforme(st.nAppareil),
                                  .clPredefinie = cl});
        }
    }
    constexpr UINT ENDOMMAGEES = 44110;
    CXYString sNoms, sTexte;
    for (const CXYString& sNom : m_clPredefinies.tabGetEndommages())
        sNoms = sNoms.bEstVide() ? sNom : sChaineFormatee(u"%s, %s", sNoms.sGetChaine(), sNom.sGetChaine());
    if (!sNoms.bEstVide()) bFormateRessourceXY(ENDOMMAGEES, sTexte, sNoms);
    EcritValeurChamp(u"LIB_Endommagees", sTexte);
    AfficheMasqueChamp(u"LIB_Endommagees", !sTexte.bEstVide());
}

// ---- The list -------------------------------------------------------------------------------------------------------

void CFNouvFenetreMobile::TrieEtAffiche()
{
    std::ranges::stable_sort(m_tabItems, bAvant);
    nZoneRepeteeVide(ZONE);
    for (const CFNouvFenetreMobile_Item& st : m_tabItems) {
        const int nLigne = nZoneRepeteeAjouteLigne(ZONE, std::vector<CXYString>{st.sLibelle, sGetGroupe(st.nAppareil)});
        AfficheImage(nLigne, st);
    }
}

void CFNouvFenetreMobile::AfficheImage(int nLigne, const CFNouvFenetreMobile_Item& st)
{
    const bool bChemin =
        std::u16string_view(st.sImage.sGetChaine()).find_first_of(u"\\/:*?\"<>|") != std::u16string_view::npos;
    if (bChemin && ChargeFichierDansChamp(IMAGE, nLigne, st.sImage)) return;
    const CTReference<CKXBuffer> clImage = st.sImage.bEstVide() && st.clFenetre ? st.clFenetre->clGetImage() : nullptr;
    if (clImage)
        EcritValeurChampIndTypee(IMAGE, nLigne, clImage->pGetDonnees(), static_cast<int>(clImage->nGetTaille()));
    else
        EcritValeurChampInd(IMAGE, nLigne, st.clFenetre ? CXYString(u"Radfen_Pattern.png") : st.sImage);
}

const CFNouvFenetreMobile_Item* CFNouvFenetreMobile::pstGetSelection() const
{
    const int nLigne = nZoneRepeteeSelection(ZONE, 1);
    return nLigne >= 1 && nLigne <= static_cast<int>(m_tabItems.size()) ? &m_tabItems[nLigne - 1] : nullptr;
}

void CFNouvFenetreMobile::OnSelectionListeStandard()
{
    if (const CFNouvFenetreMobile_Item* pst = pstGetSelection()) ActiveGroupeGabarit(!pst->clFenetre);
}

// ---- The choice -----------------------------------------------------------------------------------------------------

void CFNouvFenetreMobile::Valide()
{
    m_stChoisi = {};
    if (nGetVolet() == VOLET_STANDARD) PrendChoix();
    if (bPopoverAccepte()) CFNouvFenetreBase::Valide();
}

void CFNouvFenetreMobile::PrendChoix()
{
    constexpr std::pair<int, int> s_tabOuvertures[] = {{LIGNE_POPUP, OUVERTURE_POPUP},
                                                       {LIGNE_POPOVER, OUVERTURE_POPOVER},
                                                       {LIGNE_WIDGET, OUVERTURE_WIDGET},
                                                       {LIGNE_PATTERN, OUVERTURE_RAD},
                                                       {LIGNE_PREDEFINIE, OUVERTURE_IMPORT}};
    const CFNouvFenetreMobile_Item* pst = pstGetSelection();
    if (!pst) return;
    m_stChoisi = *pst;
    m_nPlateforme = pst->nPlateforme;
    FixeTypeCreationVierge(pst->nGenre);
    for (const auto& [nGenre, nOuverture] : s_tabOuvertures)
        if (nGenre == pst->nGenre) m_nOuverture = nOuverture;
    if (pst->clPredefinie) PrendPredefinie();
}

// A predefined window may use other windows, which can come along.
void CFNouvFenetreMobile::PrendPredefinie()
{
    constexpr UINT DEPENDANCES = 42074;
    const CFenetrePredefiniItem& clItem = *m_stChoisi.clPredefinie;
    m_tabFichiers.clear();
    const CFenetrePredefiniItemObject* pclObjet = clItem.pChercheObjetPourMateriel(m_stChoisi.nAppareil);
    m_sFichier = pclObjet ? pclObjet->sGetChemin() : CXYString();
    const std::vector<CFenetrePredefiniItemObject*> tabDependances = clItem.GetDependances(m_stChoisi.nAppareil);
    if (tabDependances.empty()) return;
    const int nNombre = static_cast<int>(tabDependances.size());
    CString sQuestion;
    bFormateSectionRessource(nNombre > 1 ? 1 : 0, DEPENDANCES, sQuestion, clItem.sGetTitre(), nNombre);
    if (AfxMessageBox(sQuestion, MB_YESNO | MB_ICONQUESTION) != IDYES) return;
    for (const CFenetrePredefiniItemObject* pcl : tabDependances)
        if (const CXYString sChemin = pcl->sGetChemin(); bCheminExiste(sChemin)) m_tabFichiers.push_back(sChemin);
}

void CFNouvFenetreMobile::CompleteChoix(stNOUVELLEFENETRE& stChoix) const
{
    if (m_nOuverture == OUVERTURE_RAD) {
        stChoix.clPattern = m_stChoisi.clPattern;
        stChoix.clFenetrePattern = m_stChoisi.clFenetre;
    } else if (m_nOuverture == OUVERTURE_IMPORT) {
        stChoix.sNom = m_sFichier;
        stChoix.tabFichiers = m_tabFichiers;
    }
}
