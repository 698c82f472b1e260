#include "features/templates/template_paste.h"

#include "base/files/paths.h"
#include "base/host/host_services.h"
#include "base/text/text_helpers.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "elements/base/control_element.h"
#include "elements/base/element_factory.h"
#include "elements/selection/view_hints.h"
#include "elements/window/window_element.h"
#include "features/templates/template_controls.h"
#include "features/templates/template_element_delete.h"
#include "modifications/clipboard/pasted_files.h"
#include "module/services/module_state.h"
#include "module/services/static_registrations.h"
#include "objects/window/edited_document.h"
#include "objects/window/element_creation.h"
#include "platform/host/interface/automation/script_command.h"
#include "platform/host/interface/project/element_group.h"
#include "platform/host/interface/project/group_service.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"
#include "platform/windows/shell.h"
#include "templates/model/part_style.h"

#include <array>
#include <ranges>

namespace {
constexpr std::size_t POIDS_ELEMENT = 12;
constexpr int ANNULER = 5;

int nDemande(const char16_t* pszTitre, const char16_t* pszQuestion, const CXYString& sNom,
             const std::array<CXYString, ANNULER>& tabBoutons)
{
    std::u16string sTexte = pszQuestion;
    sTexte.replace(sTexte.find(u"%1"), 2, sNom.sGetChaine());
    return nQuestion(pszTitre, sTexte.c_str(), tabBoutons, ICONE_QUESTION);
}
} // namespace

// What the user wants done with styles that the sheet has by that name, and with others. Some answers hold for all that
// follow.
struct CGabaritColleDataObjet::stREPONSES
{
    enum eACTION
    {
        IGNORE,
        AJOUTE,
        REMPLACE
    };

    eACTION eChoisit(const CXYString& sNom, bool bExiste)
    {
        constexpr int TOUS = 1, REMPLACER = 2, CREER_NOUVEAU = 3;
        constexpr int CREER = 2, IGNORER_TOUS = 3;
        if (bAnnule) return IGNORE;
        if (bExiste) {
            if (nExistant != TOUS)
                nExistant =
                    nDemande(u"Style existant", u"Le style '%1' exite déjà.\r\nQue voulez-vous faire ?", sNom,
                             {u"Remplacer tous", u"Remplacer", u"Créer un nouveau", u"Ne rien faire", u"Annuler"});
            bAnnule = nExistant == ANNULER;
            return nExistant == TOUS || nExistant == REMPLACER ? REMPLACE
                   : nExistant == CREER_NOUVEAU                ? AJOUTE
                                                               : IGNORE;
        }
        if (nNouveau != TOUS && nNouveau != IGNORER_TOUS)
            nNouveau = nDemande(u"Nouveau Style", u"Le style '%1' est un nouveau style.\r\nQue voulez-vous faire ?",
                                sNom, {u"Créer tous", u"Créer", u"Ignorer tous", u"Ignorer", u"Annuler"});
        bAnnule = nNouveau == ANNULER;
        return nNouveau == TOUS || nNouveau == CREER ? AJOUTE : IGNORE;
    }

    int nExistant = 4, nNouveau = g_bModeInterne ? 4 : 1;
    bool bAnnule = false;
};

CGabaritColleDataObjet::CGabaritColleDataObjet() = default;

CGabaritColleDataObjet::CGabaritColleDataObjet(CEBase* pclParent, COleDataObject& clDonnees, POINT pt, UINT nFormat)
    : CColleDataObjet(clDonnees, pt, nullptr, nFormat), m_pclParent(pclParent)
{
}

CGabaritColleDataObjet::~CGabaritColleDataObjet() = default;

// ---- First time -----------------------------------------------------------------------------------------------------

bool CGabaritColleDataObjet::bExecute(CDocument* pclDoc, CView* pclVue)
{
    auto& clDoc = static_cast<CDocEdite&>(*pclDoc);
    if (!m_pclParent) m_pclParent = clDoc.pGetElementRacine();
    const bool bFait = bColle(clDoc);
    LibereMedium();
    if (!bFait) { // a style that was replaced comes back
        CGroupeFoncUtil::bAnnule(pclDoc, pclVue);
        CGroupeFoncUtil::OublieRefaire();
        return false;
    }
    if (m_nGenreColle == COLLE_GROUPE || m_nGenreColle == COLLE_ASSISTANT) m_nGenreColle = COLLE_SELECTION;
    Montre(clDoc);
    return CGroupeFoncUtil::bExecute(pclDoc, pclVue);
}

bool CGabaritColleDataObjet::bColle(CDocEdite& clDoc)
{
    switch (m_nGenreColle) {
    case COLLE_GROUPE:
    case COLLE_ASSISTANT:
        return bColleGroupeObjets(clDoc);
    case COLLE_TEXTE:
    case COLLE_RTF:
        return bColleTexte(clDoc);
    case COLLE_BITMAP:
    case COLLE_DIB:
    case COLLE_METAFICHIER:
        return bColleImage(clDoc);
    case COLLE_FICHIERS:
        return bColleFichiersWindows(clDoc);
    default:
        return false;
    }
}

void CGabaritColleDataObjet::Montre(CDocEdite& clDoc) const
{
    CElementSelectionArrayEx tabElements;
    for (const stCOLLE& st : m_tabColles) tabElements.Add(st.pclElement);
    CIndicationElements clIndication(tabElements);
    clDoc.UpdateAllViews(nullptr, MAJ_ELEMENTS | MAJ_SELECTIONNETOUS, &clIndication);
}

CEBase* CGabaritColleDataObjet::pChercheHomonyme(CDocEdite& clDoc, const CEBase& clElement)
{
    CEBase* pcl = clDoc.pGetObjetFenetre()->pChercheElementParNom(clElement.sGetNom());
    return pcl && pcl != &clElement && pcl->nGetTypeElement() == clElement.nGetTypeElement() ? pcl : nullptr;
}

// The control that takes another's place is a new state of the same style.
bool CGabaritColleDataObjet::bAjouteChampGabarit(CDocEdite& clDoc, std::unique_ptr<CEBase> pclElement, bool bRemplace)
{
    CEBase& clElement = *pclElement;
    CEBase* pclAncien = bRemplace ? pChercheHomonyme(clDoc, clElement) : nullptr;
    const int nPlace = pclAncien ? pclAncien->nIndiceDansParent() : -1; // the new style keeps this place in the sheet
    FixeIdentiteStyle(clElement);
    for (const int nId : {PROP_STYLEDEFAUT, PROP_STYLEOPTIONS})
        clElement.bEcritProp(nId, pclAncien ? pclAncien->nLitProp(nId) : 0);
    if (pclAncien) {
        const auto stAncien = pclAncien->clGetSurchargesStyle().GetGabarit();
        FixeIdentiteStyle(clElement, stAncien.qwStyle, stAncien.dwA);
        if (!clDoc.bExecuteFoncUtilSansContexte(std::make_unique<CSuppGabarit>(CListeElementsBase{pclAncien}), nullptr))
            return false;
    }
    if (!clDoc.bAjouteNouvelElement(clElement, false, nPlace)) return false;
    pclElement.release();
    clElement.RafraichitContenuInitial();
    m_tabColles.push_back({.pclElement = &clElement});
    bAjouteTaille(&clDoc, POIDS_ELEMENT);
    return true;
}

// ---- Controls -------------------------------------------------------------------------------------------------------

bool CGabaritColleDataObjet::bColleGroupeObjets(CDocEdite& clDoc)
{
    constexpr int ERREUR_CREATION = 3550010;
    auto* pclGroupes = nAppelleApplicationHote<IServiceGroupesHote>(SERVICE_GROUPES);
    const std::unique_ptr<IKXGroup> pclGroupe = pclGroupes ? pclGroupes->pLitGroupe(m_stMedium.hGlobal) : nullptr;
    if (!pclGroupe) return false;

    std::vector<std::unique_ptr<CEBase>> tabArrivees;
    POINT ptDecalage{};
    for (int i = 0; i < pclGroupe->nGetNbEntrees(); ++i) {
        if (pclGroupe->nGetGenreEntree(i) != ENTREEGROUPE_ELEMENT || pclGroupe->nGetParentEntree(i) >= 0) continue;
        auto pclElement = pCreeElementDepuisBuffer(*pclGroupe, i, m_pclParent, nullptr);
        if (!pclElement) {
            clDoc.clGetErreur().nFixeErreurDef(gstErrorDef, ERREUR_CREATION);
            return false;
        }
        if (!pclElement->pCastCEChamp()) continue;
        pclElement->bEcritProp(PROP_PLAN, 0);
        CopieFichiersColles(*pclElement, *pclGroupe, i, clDoc.pGetObjetFenetre()->sGetRepertoireDependance());
        RECT rc = pclElement->GetRect();
        if (!m_bMemePlace) {
            if (tabArrivees.empty()) ptDecalage = {m_ptColle.x - rc.left, m_ptColle.y - rc.top};
            OffsetRect(&rc, ptDecalage.x, ptDecalage.y);
            pclElement->ModifieRect(rc);
        }
        tabArrivees.push_back(std::move(pclElement));
    }

    stREPONSES stReponses;
    for (auto& pclElement : tabArrivees) {
        const auto eAction =
            stReponses.eChoisit(pclElement->sGetNom(), pChercheHomonyme(clDoc, *pclElement) != nullptr);
        if (eAction != stREPONSES::IGNORE)
            bAjouteChampGabarit(clDoc, std::move(pclElement), eAction == stREPONSES::REMPLACE);
    }
    return !m_tabColles.empty();
}

// ---- Texts, pictures and files --------------------------------------------------------------------------------------

bool CGabaritColleDataObjet::bColleTexte(CDocEdite& clDoc)
{
    const CXYString sTexte = sLitTexte();
    std::unique_ptr<CEBase> pclLibelle(CreeEChampSelonType(TYPE_LIBELLE, m_pclParent, nullptr, true));
    if (!pclLibelle || sTexte.bEstVide()) return false;
    pclLibelle->bEcritProp(PROP_RICHEDIT, m_nGenreColle == COLLE_RTF);
    pclLibelle->bEcritPropTousAgencements(PROP_LIBELLE, CAny(sTexte));
    const SIZE taille = pclLibelle->GetTailleDefaut();
    pclLibelle->ModifieRect({m_ptColle.x, m_ptColle.y, m_ptColle.x + taille.cx, m_ptColle.y + taille.cy});
    return bAjouteChampGabarit(clDoc, std::move(pclLibelle), false);
}

bool CGabaritColleDataObjet::bColleFichier(CDocEdite& clDoc, const CXYString& sChemin, const CXYString& sNom)
{
    std::unique_ptr<CEBase> pclImage(CreeEChampSelonType(TYPE_IMAGE, m_pclParent, nullptr, true));
    if (!pclImage) return false;
    if (!sNom.bEstVide()) pclImage->FixeNom(sNom);
    pclImage->bEcritPropTousAgencements(PROP_VALEURINITIALE, CAny(sCheminColle(*clDoc.pGetObjetFenetre(), sChemin)));
    SIZE taille;
    RECT rc;
    if (!pclImage->bGetTailleAjustee(taille, rc, true)) taille = pclImage->GetTailleDefaut();
    pclImage->ModifieRect({m_ptColle.x, m_ptColle.y, m_ptColle.x + taille.cx, m_ptColle.y + taille.cy});
    return bAjouteChampGabarit(clDoc, std::move(pclImage), false);
}

bool CGabaritColleDataObjet::bColleImage(CDocEdite& clDoc)
{
    CXYString sChemin;
    return bSauveImage(sChemin, clDoc) && bColleFichier(clDoc, sChemin, {});
}

bool CGabaritColleDataObjet::bColleFichiersWindows(CDocEdite& clDoc)
{
    CXYString sChemin;
    for (UINT i = 0; bLitFichierDepose(sChemin, i); ++i) {
        if (!bEstFichierImage(sChemin)) continue;
        CCheminLong clNom(sChemin);
        clNom.GardeNomSansExtension();
        char16_t szNom[nTAILLE_CHEMIN];
        nVerifieNom(szNom, nTAILLE_CHEMIN, clNom, -1, true);
        bColleFichier(clDoc, sChemin, szNom);
    }
    return !m_tabColles.empty();
}

// ---- Back and forth -------------------------------------------------------------------------------------------------

bool CGabaritColleDataObjet::bAnnule(CDocument* pclDoc, CView* pclVue)
{
    auto& clDoc = static_cast<CDocEdite&>(*pclDoc);
    for (stCOLLE& st : m_tabColles | std::views::reverse) {
        if (st.pclHors) continue; // out since an attempt that stopped half-way
        if (!clDoc.bRetireElement(*st.pclElement, &st.clCode, &st.nIndice)) return false;
        st.pclHors.reset(st.pclElement);
    }
    const bool bFait = CGroupeFoncUtil::bAnnule(pclDoc, pclVue);
    clDoc.UpdateAllViews(nullptr, MAJ_ELEMENTS);
    return bFait;
}

bool CGabaritColleDataObjet::bRefait(CDocument* pclDoc, CView* pclVue)
{
    auto& clDoc = static_cast<CDocEdite&>(*pclDoc);
    if (!CGroupeFoncUtil::bRefait(pclDoc, pclVue)) return false;
    for (stCOLLE& st : m_tabColles) {
        if (!st.pclHors) continue;
        if (!clDoc.bInsereElement(*st.pclElement, st.clCode.pclGet(), st.nIndice)) return false;
        st.pclHors.release();
        st.clCode = nullptr;
    }
    Montre(clDoc);
    return true;
}

void CGabaritColleDataObjet::OublieRefaire()
{
    CGroupeFoncUtil::OublieRefaire();
    m_tabColles.clear();
}

// ---- Scripts --------------------------------------------------------------------------------------------------------

bool CGabaritColleDataObjet::bGetParametres(CXYString& sTexte)
{
    sTexte.nFormate(u"%d,Point(%d,%d)", m_nGenreColle, m_ptColle.x, m_ptColle.y);
    return true;
}

bool CGabaritColleDataObjet::bInitialiseDepuisPilote(IPiloteCommande& clParametres, CDocument*, CView*)
{
    const int nNb = clParametres.nGetNbParametre();
    if (nNb > 2) return false;
    m_bMemePlace = nNb < 2 || !clParametres.bGetParametrePoint(1, m_ptColle);
    return bPrendPressePapiers(clParametres, 0);
}
