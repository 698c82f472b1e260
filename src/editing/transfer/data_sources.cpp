/*
 * Offers windows, controls, menu options and controls yet to be made to the clipboard and to
 * drags, in several formats. Most formats are only promised in the constructors; when a target
 * asks for one, OnRenderData looks up its renderer with pfnGetRendu and fills a global block, so
 * the elements must live until then. Groups all go through bRendGroupePar, which creates the
 * group, has a method of the class fill it and writes it out. COleDropLBtnUP changes the mouse
 * handling, so that a drag can go on with the button up and end with a later click.
 */
#include "editing/transfer/data_sources.h"

#include "base/buffers/buffer_variants.h"
#include "base/buffers/checked_fields.h"
#include "base/buffers/growable_buffer.h"
#include "base/drawing/double_buffered_painting.h"
#include "base/host/host_services.h"
#include "base/text/simple_heap_text.h"
#include "editing/transfer/source_pane.h"
#include "elements/base/control_element.h"
#include "elements/names/name_scope.h"
#include "elements/window/window_element.h"
#include "features/arrange/drawing_order_command.h"
#include "modifications/clipboard/pasted_queries.h"
#include "module/services/resource_strings.h"
#include "module/services/static_registrations.h"
#include "objects/layouts/layout_manager.h"
#include "objects/layouts/layout_properties.h"
#include "objects/layouts/temporary_layout_switch.h"
#include "objects/platforms/length_scaling.h"
#include "objects/window/window_object.h"
#include "platform/host/interface/project/group_service.h"
#include "platform/host/interface/project/object_link.h"
#include "platform/live/interface/live_layouts.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"
#include "platform/windows/kernel.h"
#include "templates/model/style_sheet_file.h"
#include "templates/model/template_layers.h"
#include "templates/model/template_manager.h"

#include <algorithm>
#include <array>
#include <bit>
#include <unordered_map>
#include <unordered_set>

IMPLEMENT_DYNAMIC(COleChampFenetreDataSource, COleDataSource)

namespace {
constexpr UINT CURSEUR_CREATION = 17005;

bool bCopieTexteDansGlobal(const CXYString& sTexte, HGLOBAL& hBloc)
{
    return bCopieDansGlobal(hBloc, sTexte.sGetChaine(), (sTexte.nGetLongueur() + 1) * sizeof(char16_t));
}

// An element that isn't a CEBaseCommun counts as leaving its children behind.
bool bEmporteEnfants(const CElementSelection& clElement)
{
    const auto* pclElement = dynamic_cast<const CEBaseCommun*>(&clElement);
    return pclElement && pclElement->bEnfantsAvecElement();
}

CXYString sConstruitListeNoms(std::span<CEBase* const> tabElements, const char16_t* pszSeparateur, bool bNomComplet)
{
    CXYString sListe;
    for (const CEBase* pclElement : tabElements) {
        // The test is on the list, not on the position, so unnamed elements at the beginning leave
        // no separator in front.
        if (!sListe.bEstVide()) sListe.nAjoute(pszSeparateur);
        sListe += bNomComplet ? sNomDistinct(*pclElement) : sNomPropre(*pclElement);
    }
    return sListe;
}

void FixeTexte(IKXGroup& clGroupe, int nEntree, int nNumero, const CXYString& sTexte)
{
    clGroupe.FixeDonnee(nEntree, nNumero, sTexte.sGetChaine(),
                        static_cast<DWORD>((sTexte.nGetLongueur() + 1) * sizeof(char16_t)));
}

// A small picture as a BMP file. What stays magenta is transparent.
void DeclareVignette(IKXGroup& clGroupe, int nEntree, CEBase& clChamp)
{
    constexpr int COTE = 48, PAS = 5;
    constexpr COLORREF TRANSPARENT_VIGNETTE = RGB(255, 0, 255);
    const RECT rc = clChamp.GetRect();
    const SIZE taille = rc.GetTaille();
    CDCBitmapIO clDC;
    // Without an area there is nothing to scale, and the division below would have a zero divisor.
    // The entry then simply has no picture.
    if (taille.cx <= 0 || taille.cy <= 0 || !clDC.bCree({COTE, COTE})) return;
    const RECT rcVignette{0, 0, COTE, COTE};
    clDC.FillSolidRect(&rcVignette, TRANSPARENT_VIGNETTE);
    // The longer side decides, and the zoom is rounded down to a multiple of 5 but never below 1.
    // A control of 200 by 100 gets 24, then 20 percent: it is drawn 40 by 20, at 4 and 14 in the
    // square. A side of 1200 gives 4, which would round to 0 and is raised to 1.
    int nZoom = MulDiv(COTE, 100, std::max(taille.cx, taille.cy));
    nZoom = std::max(nZoom - nZoom % PAS, 1);
    clDC.SetMapMode(MM_ISOTROPIC);
    // In this mapping mode the window extent has to be set before the viewport extent, for the
    // latter is adjusted to it.
    clDC.SetWindowExt(100, 100);
    clDC.SetViewportExt(nZoom, nZoom);
    clDC.SetViewportOrg((COTE - MulDiv(taille.cx, nZoom, 100)) / 2, (COTE - MulDiv(taille.cy, nZoom, 100)) / 2);
    clChamp.Dessine(&clDC, 1);
    CSimpleBuffer clFichier;
    if (clDC.bCopieDansBuffer(clFichier))
        clGroupe.FixeDonnee(nEntree, DONNEEGROUPE_FICHIER, clFichier.pGetDonnees(), clFichier.nGetTaille());
}

// Which of the controls, and of those in them, are grouped with each other: the first entry tells it for all.
void DeclareRegroupements(IKXGroup& clGroupe, std::span<CEBase* const> tabChamps)
{
    // Maps each member of a group to the identifier of the member that was met first, which stands
    // for the group.
    std::unordered_map<const CElementSelection*, std::uint64_t> tabGroupes;
    std::vector<std::uint64_t> tabPaires;
    const auto Liste = [&](auto&& fListe, CEBase& clElement) -> void {
        const std::uint64_t qwElement = clElement.qwGetIdentifiantUnique();
        if (clElement.bEstGroupe()) {
            // The first member met enters the whole group, so the later ones find the same number.
            // If 10 and 11 are grouped, the pairs are 10, 10 and 11, 10.
            if (!tabGroupes.contains(&clElement)) {
                CElementSelection::CListeElements tabMembres;
                clElement.ListeGroupe(tabMembres);
                for (const CElementSelection* pcl : tabMembres) tabGroupes.emplace(pcl, qwElement);
            }
            tabPaires.insert(tabPaires.end(), {qwElement, tabGroupes[&clElement]});
        }
        // A lambda can't name itself, so it gets itself as an argument to go down into the
        // children.
        for (int i = 0; i < clElement.nGetNbEnfants(); ++i) fListe(fListe, *clElement.pGetEnfantBase(i));
    };
    for (CEBase* pclChamp : tabChamps) Liste(Liste, *pclChamp);
    // The list hangs on entry 0, so the entries must have been made before.
    if (!tabPaires.empty() && clGroupe.nGetNbEntrees() > 0)
        clGroupe.FixeDonnee(0, DONNEEGROUPE_REGROUPEMENTS, tabPaires.data(),
                            static_cast<DWORD>(tabPaires.size() * sizeof tabPaires.front()));
}

// Where each of the controls stands in the other layouts of the window, behind their identifier in two halves.
std::unordered_map<const CEBase*, std::vector<int>> tabGetPlaces(std::span<CEBase* const> tabChamps)
{
    std::unordered_map<const CEBase*, std::vector<int>> tabPlaces;
    if (tabChamps.empty() || !CAgencementEdManager::pGetManager(*tabChamps.front())) return tabPlaces;
    DansAutresAgencements(*tabChamps.front()->pGetFenetre(), [&](std::uint64_t qwAgencement) {
        const auto tabMoities = std::bit_cast<std::array<int, 2>>(qwAgencement);
        for (const CEBase* pcl : tabChamps) {
            // The rectangle is read inside the callback, where it is that of the layout being
            // visited. Each visit adds six ints per control, in the order in which rcLitPlace
            // reads them.
            const RECT rc = pcl->GetRect();
            std::vector<int>& tab = tabPlaces[pcl];
            tab.insert(tab.end(), {tabMoities[0], tabMoities[1], rc.left, rc.top, rc.right, rc.bottom});
        }
    });
    return tabPlaces;
}

// What each layout of the window has for the controls, and for those in them, where layouts differ.
void DeclareAgencements(IKXGroup& clGroupe, std::span<CEBase* const> tabChamps)
{
    CAgencementEdManager* pclManager =
        tabChamps.empty() ? nullptr : CAgencementEdManager::pGetManager(*tabChamps.front());
    // Entry 0 carries the result, so this must run after the controls were declared and gives up
    // if none could be.
    if (!pclManager || !pclManager->bAAgencements() || clGroupe.nGetNbEntrees() == 0) return;
    OnStack<CKXBuffer> clBuffer;
    for (CEBase* pclChamp : tabChamps) {
        // Comes before the reading of the overrides, so that the manager has taken note of the
        // control's values.
        pclManager->MemoriseValeurs(*pclChamp);
        // Records follow each other without a count: element, layout, property, value. A layout
        // without an override for the property writes nothing, and values differ in length, so a
        // reader must go through them in order.
        for (const auto& [pclElement, nId] : pclManager->tabGetDissociees(*pclChamp))
            for (const auto& cl : pclManager->tabGetAgencements())
                if (CAny clValeur; bLitSurcharge(cl->clGetExec(), *pclElement, nId, clValeur)) {
                    EcritEntier64(clBuffer, pclElement->qwGetIdentifiantUnique());
                    EcritEntier64(clBuffer, cl->qwGetIdentifiant());
                    clBuffer.EcritEntier(nId);
                    clValeur.EcritDansBuffer(clBuffer);
                }
    }
    if (clBuffer.nGetTailleActuelle() > 0)
        clGroupe.FixeDonnee(0, DONNEEGROUPE_AGENCEMENTS, clBuffer.pGetDonnees(), clBuffer.nGetTailleActuelle());
}
} // namespace

// ---- Windows and controls -------------------------------------------------------------------------------------------

COleChampFenetreDataSource::COleChampFenetreDataSource(const CObjetFenetre* pclObjet, POINT ptPrise, bool bGlisser)
    : m_pclObjetFenetre(pclObjet), m_ptReference(ptPrise), m_bGlisser(bGlisser)
{
    // These are promises only. A format whose renderer fails later is refused at that moment,
    // although it was offered.
    for (const CLIPFORMAT cf : {g_cfFenetreChamp, g_cfDescription, g_cfKXGroup, g_cfFenetreInfoRapide, g_cfLienObjetKX})
        DelayRenderData(cf);
}

COleChampFenetreDataSource::PFNREND COleChampFenetreDataSource::pfnGetRendu(CLIPFORMAT cfFormat) const
{
    // CF_DIB has a renderer here but isn't promised by this constructor: derived classes add it
    // when they can draw themselves.
    static const struct
    {
        CLIPFORMAT cf;
        PFNREND pfn;
    } s_tabRendus[] = {{g_cfFenetreChamp, &COleChampFenetreDataSource::bRendFenetreEtChamp},
                       {g_cfDescription, &COleChampFenetreDataSource::bRendDescription},
                       {g_cfKXGroup, &COleChampFenetreDataSource::bRendGroupe},
                       {g_cfFenetreInfoRapide, &COleChampFenetreDataSource::bRendInfoRapide},
                       {g_cfLienObjetKX, &COleChampFenetreDataSource::bRendLienObjet},
                       {CF_DIB, &COleChampFenetreDataSource::bRendImage}};
    for (const auto& st : s_tabRendus)
        if (st.cf == cfFormat) return st.pfn;
    return nullptr;
}

BOOL COleChampFenetreDataSource::OnRenderData(FORMATETC* lpFormatEtc, STGMEDIUM* lpStgMedium)
{
    // A target that names no medium gets a global block. One that brings its own block hands it
    // over in hGlobal, so renderers get either null or a block that isn't theirs to free.
    if (lpStgMedium->tymed == TYMED_NULL) lpStgMedium->tymed = TYMED_HGLOBAL;
    const PFNREND pfnRendu = pfnGetRendu(lpFormatEtc->cfFormat);
    return pfnRendu && (this->*pfnRendu)(lpStgMedium->hGlobal);
}

bool COleChampFenetreDataSource::bRendGroupePar(HGLOBAL& hBloc,
                                                bool (COleChampFenetreDataSource::*pfnRemplit)(IKXGroup&))
{
    // Without the host's service no group is made, and the format is refused. The later uses of
    // pclGroupes rely on that test.
    auto* pclGroupes = nAppelleApplicationHote<IServiceGroupesHote>(SERVICE_GROUPES);
    const std::unique_ptr<IKXGroup> pclGroupe = pclGroupes ? pclGroupes->pCreeGroupe() : nullptr;
    if (!pclGroupe || !(this->*pfnRemplit)(*pclGroupe)) return false;
    const auto clFeuille = pGetGabaritManager()->pGetFeuilleStyle();
    // Zero stands for no style sheet and isn't written. The number hangs on entry 0, which an
    // empty group doesn't have.
    if (const std::uint64_t qwFeuille = clFeuille ? clFeuille->qwGetIdentifiant() : 0;
        qwFeuille && pclGroupe->nGetNbEntrees() > 0)
        pclGroupe->FixeDonnee(0, DONNEEGROUPE_FEUILLE, &qwFeuille, sizeof qwFeuille);
    const HGLOBAL hEcrit = pclGroupes->hEcritGroupe(*pclGroupe, hBloc);
    // On failure the caller's handle stays as it was, since the medium may have come with a block
    // of its own.
    if (hEcrit) hBloc = hEcrit;
    return hEcrit != nullptr;
}

bool COleChampFenetreDataSource::bRendImage(HGLOBAL& hBloc)
{
    const RECT rc = GetRectImage();
    CDCBitmapIO clDC;
    if (IsRectEmpty(&rc) || !clDC.bCree(rc.GetTaille())) return false;
    const RECT rcImage{0, 0, rc.nLargeur(), rc.nHauteur()};
    clDC.FillSolidRect(&rcImage, RGB(255, 255, 255));
    DessineImage(clDC);
    // Remembered because pOuvreGlobal may put a new block into hBloc, and after a failure only
    // such a new one may be freed.
    const HGLOBAL hRecu = hBloc;
    BYTE* pOctets = nullptr;
    // The size is known only while the picture is being written, so the block is opened from the
    // callback. The pointer is kept to tell whether there is a lock to undo.
    const BOOL bEcrit =
        clDC.bEcritDIB([&](int nTaille) { return pOctets = static_cast<BYTE*>(pOuvreGlobal(hBloc, nTaille)); });
    if (pOctets) GlobalUnlock(hBloc);
    // GlobalFree returns null when it succeeds, which also clears the handle in the medium.
    if (!bEcrit && !hRecu) hBloc = GlobalFree(hBloc);
    return bEcrit;
}

bool COleChampFenetreDataSource::bRendLienObjet(HGLOBAL& hBloc)
{
    const CXYString sNom = sGetNomLien();
    // A link is found by its name, so without one the format is refused.
    if (sNom.bEstVide()) return false;
    stLIENOBJET st;
    if (m_pclObjetFenetre) st.dwGenre = static_cast<DWORD>(const_cast<CObjetFenetre*>(m_pclObjetFenetre)->nGetType());
    st.FixeNom(sNom.sGetChaine());
    return bCopieDansGlobal(hBloc, &st, sizeof st);
}

// ---- A whole window -------------------------------------------------------------------------------------------------

COleFenetreDataSource::COleFenetreDataSource(CObjetFenetre& clObjet, const RECT& rcFenetre, POINT ptPrise,
                                             bool bGlisser)
    : COleChampFenetreDataSource(&clObjet, ptPrise, bGlisser), m_clObjet(clObjet), m_rcFenetre(rcFenetre)
{
    DelayRenderData(CF_DIB);
}

void COleFenetreDataSource::TermineGlisser(bool bJeter)
{
    // Counterpart of bRemplitGroupe, which writes the window in another way for a drag than for a
    // copy. After a copy there is nothing to end.
    if (m_bGlisser) m_clObjet.RestaureSuiviFenetre(bJeter);
}

bool COleFenetreDataSource::bRendDescription(HGLOBAL& hBloc)
{
    const CXYString sNom = m_clObjet.sGetNom();
    return !sNom.bEstVide() && bCopieTexteDansGlobal(sNom, hBloc);
}

bool COleFenetreDataSource::bRendInfoRapide(HGLOBAL& hBloc)
{
    return CInfoRapide(m_clObjet, m_rcFenetre, m_ptReference).bEcritDansGlobal(hBloc);
}

bool COleFenetreDataSource::bRemplitGroupe(IKXGroup& clGroupe)
{
    const int nEntree =
        m_bGlisser ? m_clObjet.nEcritPaquetAvecInfo(clGroupe) : m_clObjet.nEcritPaquet(clGroupe, nullptr);
    // A window that couldn't be written makes the whole format fail, unlike a single control among
    // several.
    if (nEntree < 0) return false;
    DeclareRequetesIntegrees(clGroupe, nEntree, *m_clObjet.pGetFenetre());
    return true;
}

void COleFenetreDataSource::DessineImage(CDC& clDC) { m_clObjet.pGetFenetre()->Dessine(&clDC, 0); }

CXYString COleFenetreDataSource::sGetNomLien() const { return m_clObjet.sGetNom(); }

// ---- Elements -------------------------------------------------------------------------------------------------------

void COleElementsDataSource::TermineGlisser(bool bJeter)
{
    if (!m_bGlisser) return;
    // Does for each control what nDeclareElementAvecSuivi calls for when a drag has written it.
    // Must be called at the end of a drag, whether or not it dropped anything.
    for (CEBase* pclChamp : m_tabChamps) pclChamp->LibereCopieSuivi(bJeter);
}

bool COleElementsDataSource::bRendDescription(HGLOBAL& hBloc)
{
    const CXYString sNoms = sConstruitListeNoms(m_tabChamps, u"; ", false);
    return !sNoms.bEstVide() && bCopieTexteDansGlobal(sNoms, hBloc);
}

bool COleElementsDataSource::bRendFenetreEtChamp(HGLOBAL& hBloc)
{
    const CXYString sNoms = sConstruitListeNoms(m_tabChamps, u"\r\n", bNomsComplets());
    return !sNoms.bEstVide() && bCopieTexteDansGlobal(sNoms, hBloc);
}

bool COleElementsDataSource::bRendInfoRapide(HGLOBAL& hBloc)
{
    return CInfoRapide({m_tabChamps.begin(), m_tabChamps.end()}, m_ptReference).bEcritDansGlobal(hBloc);
}

// ---- Controls -------------------------------------------------------------------------------------------------------

COleChampDataSource::COleChampDataSource(const CObjetFenetre* pclObjet, std::span<CEBase* const> tabChamps,
                                         POINT ptPrise, bool bGlisser)
    : COleElementsDataSource(pclObjet, ptPrise, bGlisser)
{
    // A control is left out when an ancestor at any depth is selected too and takes its children
    // along, otherwise it would be copied twice. With a container, a panel in it and a button in
    // the panel all selected, only the container stays if it carries its children. If neither
    // ancestor does, all three stay.
    const std::unordered_set<const CElementSelection*> tabTous(tabChamps.begin(), tabChamps.end());
    for (CEBase* pclChamp : tabChamps) {
        const CElementSelection* pclParent = pclChamp->pGetParent();
        while (pclParent && !(tabTous.contains(pclParent) && bEmporteEnfants(*pclParent)))
            pclParent = pclParent->pGetParent();
        if (!pclParent) m_tabChamps.push_back(pclChamp);
    }
    DelayRenderData(g_cfFenetreEchelle);
    // The picture is drawn by the controls themselves, so one without its window is enough for it
    // not to be offered.
    if (std::ranges::all_of(m_tabChamps, [](const CEBase* pcl) { return pcl->bFenetreExiste(); }))
        DelayRenderData(CF_DIB);
    // The formats below describe one control, and their renderers read the first of the list
    // without a test.
    if (m_tabChamps.size() != 1) return;
    const CEBase& clChamp = *m_tabChamps.front();
    // A label offers its text in one form only, as RTF or as plain text, according to what its
    // caption holds.
    if (clChamp.nGetTypeElement() == TYPE_LIBELLE)
        DelayRenderData(clChamp.nLitProp(PROP_RICHEDIT) ? g_cfTexteRTF : CF_UNICODETEXT);
    if (!clChamp.bEstChamp()) return;
    DelayRenderData(g_cfGabaritInfoRapide);
    DelayRenderData(g_cfGabaritKXGroup);
}

COleChampFenetreDataSource::PFNREND COleChampDataSource::pfnGetRendu(CLIPFORMAT cfFormat) const
{
    using PFNCHAMP = bool (COleChampDataSource::*)(HGLOBAL&);
    // The own renderers are looked up first, then those of the base class. The cast to a pointer
    // for the base is valid because it is called on this same object.
    static const struct
    {
        CLIPFORMAT cf;
        PFNCHAMP pfn;
    } s_tabRendus[] = {{CF_UNICODETEXT, &COleChampDataSource::bRendTexte},
                       {g_cfTexteRTF, &COleChampDataSource::bRendRTF},
                       {g_cfGabaritInfoRapide, &COleChampDataSource::bRendGabaritInfoRapide},
                       {g_cfGabaritKXGroup, &COleChampDataSource::bRendGabaritGroupe},
                       {g_cfFenetreEchelle, &COleChampDataSource::bRendEchelle}};
    for (const auto& st : s_tabRendus)
        if (st.cf == cfFormat) return static_cast<PFNREND>(st.pfn);
    return COleElementsDataSource::pfnGetRendu(cfFormat);
}

bool COleChampDataSource::bRemplitGroupe(IKXGroup& clGroupe)
{
    // The drawing order of the copied controls among themselves. A control's index in it is stored
    // as its rank, so that the order can be restored whatever the order of the selection.
    const CListeElementsBase tabDessin = tabSelonDessin(m_tabChamps);
    std::unordered_map<const CEBase*, std::vector<int>> tabPlaces;
    // A drag doesn't visit the other layouts; its entries then hold the present place only.
    if (!m_bGlisser) tabPlaces = tabGetPlaces(m_tabChamps);
    for (CEBase* pclChamp : m_tabChamps) {
        const int nEntree = m_bGlisser ? pclChamp->nDeclareElementAvecSuivi(clGroupe, true, true, nullptr)
                                       : pclChamp->nDeclareElement(clGroupe, true, true, nullptr, nullptr);
        if (nEntree < 0) continue; // the other controls are copied all the same
        DeclareMenus(clGroupe, nEntree, *pclChamp);
        DeclareRequetesIntegrees(clGroupe, nEntree, *pclChamp);
        const RECT rc = pclChamp->GetRect(); // for those who don't read the element
        const auto nRang = static_cast<int>(std::ranges::find(tabDessin, pclChamp) - tabDessin.begin());
        // Creates an empty list when the control has no other places, so the six ints inserted
        // next are there in each case. They must stay in front and stay six, for rcLitPlace skips
        // just as many before it looks for layouts.
        std::vector<int>& tabPlace = tabPlaces[pclChamp];
        tabPlace.insert(tabPlace.begin(), {rc.left, rc.top, rc.right, rc.bottom, pclChamp->nGetTypeElement(), nRang});
        clGroupe.FixeDonnee(nEntree, DONNEEGROUPE_NOMBRE, tabPlace.data(),
                            static_cast<DWORD>(tabPlace.size() * sizeof tabPlace.front()));
        DeclareVignette(clGroupe, nEntree, *pclChamp);
        const CTemplateBase* pclTemplate = pclChamp->pGetTemplate();
        // The layer is told only if the control and all in it come from the same principal
        // template. With a mixed tree, the path would be wrong for a part of it.
        const auto bDuMeme = [=](const CEBase* pcl) { return pcl->pGetTemplate() == pclTemplate; };
        if (pclTemplate && pclTemplate->bPrincipal() && std::ranges::all_of(tabGetArbre(*pclChamp), bDuMeme))
            FixeTexte(clGroupe, nEntree, DONNEEGROUPE_CALQUE, pclTemplate->sGetCheminTemplate());
        FixeTexte(clGroupe, nEntree, DONNEEGROUPE_TEXTE, pclChamp->sLitProp(PROP_NOTE));
    }
    // Both attach their data to entry 0, so they come after the loop that makes the entries.
    DeclareRegroupements(clGroupe, m_tabChamps);
    DeclareAgencements(clGroupe, m_tabChamps);
    return true;
}

// The window's menus that the element names, or something that goes with it.
void COleChampDataSource::DeclareMenus(IKXGroup& clGroupe, int nEntree, const CEBase& clElement) const
{
    CEFenetre* pclFenetre = clElement.pGetFenetre();
    for (const int nPropriete : {PROP_ATTMENUCONTEXTUEL, PROP_ATTMENUPOPUPFLECHE}) {
        const CXYString sNom = clElement.sLitProp(nPropriete);
        CEBase* pclMenu = pclFenetre && !sNom.bEstVide() ? pclFenetre->pChercheMenuContextuel(sNom) : nullptr;
        // The menu becomes an entry of its own below the control's, so that a paste can tell which
        // control brought it. A name that matches no menu is passed over.
        const int nMenu = pclMenu ? pclMenu->nDeclareElement(clGroupe, true, true, nullptr, nullptr) : -1;
        if (nMenu >= 0) clGroupe.FixeParentEntree(nMenu, nEntree);
    }
    // Children keep the entry of the copied control: their menus hang on it, not on entries of
    // their own.
    for (int i = 0; i < clElement.nGetNbEnfants(); ++i) DeclareMenus(clGroupe, nEntree, *clElement.pGetEnfantBase(i));
}

RECT COleChampDataSource::GetRectImage() const
{
    RECT rcTout{};
    for (const CEBase* pclChamp : m_tabChamps) {
        const RECT rc = pclChamp->GetRect();
        // UnionRect ignores an empty rectangle, so the zeros at the start don't stretch the result
        // to the origin.
        UnionRect(&rcTout, &rcTout, &rc);
    }
    return rcTout;
}

void COleChampDataSource::DessineImage(CDC& clDC)
{
    const RECT rcTout = GetRectImage();
    for (CEBase* pclChamp : m_tabChamps) {
        const RECT rc = pclChamp->GetRect();
        // A control draws from its own origin, so the origin is moved for each. If the whole
        // begins at 100 and the control at 120, it is drawn 20 from the left edge of the picture.
        clDC.SetViewportOrg(rc.left - rcTout.left, rc.top - rcTout.top);
        pclChamp->Dessine(&clDC, 1);
    }
    clDC.SetViewportOrg(0, 0);
}

CXYString COleChampDataSource::sGetNomLien() const
{
    // Of several controls, only the first is linked.
    return m_tabChamps.empty() ? CXYString() : m_tabChamps[0]->NomCheminComplet();
}

bool COleChampDataSource::bRendTexte(HGLOBAL& hBloc)
{
    return bCopieTexteDansGlobal(m_tabChamps[0]->sLitProp(PROP_LIBELLE), hBloc);
}

bool COleChampDataSource::bRendRTF(HGLOBAL& hBloc)
{
    CTStringA sTexte;
    // RTF is a text of bytes, so it leaves as Windows-1252 and its size needs no factor for the
    // character width, just the final zero.
    sTexte.AffecteWin1252(m_tabChamps[0]->sLitProp(PROP_LIBELLE).sGetChaine());
    return bCopieDansGlobal(hBloc, sTexte.pszGetChaine(), sTexte.nLongueur() + 1);
}

bool COleChampDataSource::bRendGabaritInfoRapide(HGLOBAL& hBloc)
{
    // Only the first two numbers are set; the initialiser makes the other five zero. The size of
    // the block is that of all seven.
    const int tabInfo[7] = {m_tabChamps[0]->nGetTypeElement(), m_tabChamps[0]->nCodeTypeCorrespondant(false)};
    return bCopieDansGlobal(hBloc, tabInfo, sizeof tabInfo);
}

bool COleChampDataSource::bRendGabaritGroupe(HGLOBAL& hBloc)
{
    using PFNREMPLIT = bool (COleChampFenetreDataSource::*)(IKXGroup&);
    // Uses the same creation and writing as the ordinary group, with another method to fill it.
    return bRendGroupePar(hBloc, static_cast<PFNREMPLIT>(&COleChampDataSource::bRemplitGabarit));
}

bool COleChampDataSource::bRendEchelle(HGLOBAL& hBloc)
{
    const int nPourcentage = nGetPourcentageTextes(m_tabChamps.empty() ? nullptr : m_tabChamps.front());
    return bCopieDansGlobal(hBloc, &nPourcentage, sizeof nPourcentage);
}

// A template family that holds the control's type, which holds the control's looks.
bool COleChampDataSource::bRemplitGabarit(IKXGroup& clGroupe)
{
    // The two numbers are equal but unrelated: one is a kind of entry, the other the number under
    // which data are stored in an entry.
    constexpr int ENTREE_GABARIT = 21, DONNEE_LOOKS = 21;
    CEChamp* pclChamp = m_tabChamps[0]->pCastCEChamp();
    if (!pclChamp) return false;
    OnStack<CKXBuffer> clLooks;
    OnStack<CKXBufferMark> clElement;
    pclChamp->bEcritDonneesChamp(clLooks, {});
    // The control is written before any entry is added, so a failure here leaves the group empty.
    if (!pclChamp->bToBuffer(clElement, TAMPON_LANGUES)) return false;

    // Returns the new entry, or -1 when the group refuses it. A negative parent means that the
    // entry stands at the top.
    const auto nAjoute = [&](int nGenre, const CXYString& sNom, int nType, int nParent) {
        const int nEntree = clGroupe.nAjouteEntree(nGenre, sNom, nullptr);
        if (nEntree < 0) return -1;
        clGroupe.FixeTypeEntree(nEntree, static_cast<WORD>(nType));
        if (nParent >= 0) clGroupe.FixeParentEntree(nEntree, nParent);
        return nEntree;
    };
    CXYString sType = sTexteRessource(static_cast<UINT>(pclChamp->nGetIdNomType()));
    // Each level needs the entry above it as its parent, so a -1 passes down the chain and one
    // test at the end covers all three. Entries made before the failure don't matter, for the
    // group is then given up.
    const int nFamille = nAjoute(ENTREE_GABARIT, sGetNomGabarit(), pclChamp->nCodeTypeCorrespondant(false), -1);
    const int nType = nFamille < 0 ? -1 : nAjoute(ENTREEGROUPE_ELEMENT, sType, pclChamp->nGetTypeElement(), nFamille);
    const int nChamp = nType < 0 ? -1 : nAjoute(ENTREE_GABARIT, pclChamp->sGetNom(), 0, nType);
    if (nChamp < 0) return false;
    clGroupe.FixeDonnee(nChamp, DONNEE_LOOKS, clLooks.pGetDonnees(), clLooks.nGetTaille());
    clGroupe.FixeDonnee(nChamp, DONNEEGROUPE_ELEMENT, clElement.pGetDonnees(), clElement.nGetTaille());
    return true;
}

// ---- Menu options ---------------------------------------------------------------------------------------------------

COleMenuDataSource::COleMenuDataSource(std::span<CEBase* const> tabOptions) : COleElementsDataSource(nullptr, {}, false)
{
    // Filled directly, without the removal of nested elements that controls go through: each
    // option given is kept.
    m_tabChamps.assign(tabOptions.begin(), tabOptions.end());
    DelayRenderData(g_cfFenetreMenuRapide);
}

// The format has no data: that it is offered says enough.
BOOL COleMenuDataSource::OnRenderData(FORMATETC* lpFormatEtc, STGMEDIUM* lpStgMedium)
{
    // The base class has no renderer for this format and would refuse it. The emptied medium has
    // the type TYMED_NULL, which says that there is nothing to free.
    if (lpFormatEtc->cfFormat != g_cfFenetreMenuRapide)
        return COleElementsDataSource::OnRenderData(lpFormatEtc, lpStgMedium);
    *lpStgMedium = {};
    return TRUE;
}

bool COleMenuDataSource::bRemplitGroupe(IKXGroup& clGroupe)
{
    // An option that can't be declared is passed over, and the others are copied all the same.
    for (CEBase* pclOption : m_tabChamps) pclOption->nDeclareElement(clGroupe, true, true, nullptr, nullptr);
    return true;
}

// ---- A control to make ----------------------------------------------------------------------------------------------

COleCreationChampDataSource::COleCreationChampDataSource(const stENREGISTREMENTCREATION& st,
                                                         bool bDocumentSourceSeulement)
{
    // Here the data are stored at once instead of promised, as the record is only borrowed for the
    // constructor. The source takes over the block.
    const auto Offre = [this](CLIPFORMAT cf, HGLOBAL hBloc) {
        if (hBloc) CacheGlobalData(cf, hBloc);
    };
    HGLOBAL hCreation = nullptr, hInfo = nullptr;
    if (bCopieDansGlobal(hCreation, &st, sizeof st)) Offre(g_cfFenetreCreationChamp, hCreation);
    // The control is held by its middle: one of 80 by 24 is gripped at 40, 12.
    CInfoRapide clInfo({st.nLargeur, st.nHauteur}, {st.nLargeur / 2, st.nHauteur / 2}, st.nType,
                       bDocumentSourceSeulement);
    // Only the lowest bit tells the orientation; the others are masked out.
    clInfo.FixeOrientation(st.nVertical & 1);
    if (clInfo.bEcritDansGlobal(hInfo)) Offre(g_cfFenetreInfoRapide, hInfo);
}

// Back over the pane with the ready-made controls, the user wants another one.
DROPEFFECT COleCreationChampDataSource::nGlisseCreationChamp(bool bDemarreImmediat)
{
    RECT rcVolet{};
    // A hidden or missing pane gives no rectangle, so no part of the screen cancels the drag.
    const bool bVolet = IsWindowVisible(g_hVoletChampsPrets) && GetWindowRect(g_hVoletChampsPrets, &rcVolet);
    COleDropLBtnUP clDepot(CURSEUR_CREATION, bVolet ? &rcVolet : nullptr);
    clDepot.m_bDemarreImmediat = bDemarreImmediat;
    return DoDragDrop(DROPEFFECT_COPY, nullptr, &clDepot);
}

// ---- Drags that end with the next click -----------------------------------------------------------------------------

COleDropLBtnUP::COleDropLBtnUP(UINT nCurseur, const RECT* pRectAnnulation) : m_nCurseur(nCurseur)
{
    if (pRectAnnulation) m_rcAnnulation = *pRectAnnulation;
}

COleDropLBtnUP::eATTENTE COleDropLBtnUP::eTraiteMessage(const MSG& stMessage, DWORD dwDebut) const
{
    switch (stMessage.message) {
    case WM_RBUTTONDOWN:
    case WM_RBUTTONUP:
        return eATTENTE::ABANDONNE;
    case WM_LBUTTONDOWN:
    case WM_LBUTTONUP: // soon after the beginning they still belong to the click that began it
        // With a double-click time of 500 ms, a release after 120 ms changes nothing, while one
        // after 700 ms gives up the drag before it has begun.
        if (GetTickCount() - dwDebut > GetDoubleClickTime()) return eATTENTE::ABANDONNE;
        break;
    case WM_KEYDOWN:
        if (stMessage.wParam == VK_ESCAPE) return eATTENTE::ABANDONNE;
        break;
    default:
        break;
    }
    // Messages that decide nothing by themselves still begin the drag once the mouse has left the
    // start rectangle. Both are in screen coordinates.
    return PtInRect(&m_rectStartDrag, stMessage.pt) ? eATTENTE::CONTINUE : eATTENTE::COMMENCE;
}

BOOL COleDropLBtnUP::OnBeginDrag(CWnd* pWnd)
{
    m_bDragStarted = FALSE;
    // Set here for each drag: the left button drops and the right one cancels, whichever button is
    // down at the start.
    m_dwButtonDrop = MK_LBUTTON;
    m_dwButtonCancel = MK_RBUTTON;

    const DWORD dwDebut = GetTickCount();
    pWnd->SetCapture();
    auto eAttente = m_bDemarreImmediat ? eATTENTE::COMMENCE : eATTENTE::CONTINUE;
    // Waits for the first of these: the mouse moves far enough, the delay runs out, the user gives
    // up, or another window takes the capture. In the last case the state is still CONTINUE, and
    // no drag begins.
    while (eAttente == eATTENTE::CONTINUE && GetCapture() == pWnd->m_hWnd) {
        MSG stMessage{};
        if (bPrendSaisieOuDistribue(stMessage)) eAttente = eTraiteMessage(stMessage, dwDebut);
        if (stMessage.message == WM_QUIT) break;
        const DWORD dwAttendu = GetTickCount() - dwDebut;
        if (eAttente != eATTENTE::CONTINUE) break;
        if (dwAttendu > nDragDelay)
            eAttente = eATTENTE::COMMENCE;
        else
            MsgWaitForMultipleObjects(0, nullptr, FALSE, nDragDelay - dwAttendu + 1, QS_ALLINPUT);
    }
    // A capture that has gone to another window meanwhile must not be taken from it.
    if (GetCapture() == pWnd->m_hWnd) ReleaseCapture();
    m_bBoutonEnfonce = GetKeyState(VK_LBUTTON) < 0; // the click that began it may have ended meanwhile
    // The result is kept as well, because QueryContinueDrag and GiveFeedback depend on it.
    return m_bDragStarted = eAttente == eATTENTE::COMMENCE;
}

HRESULT COleDropLBtnUP::QueryContinueDrag(BOOL bEscapePressed, DWORD dwKeyState)
{
    if (bEscapePressed || dwKeyState & m_dwButtonCancel) {
        m_bDragStarted = FALSE;
        return DRAGDROP_S_CANCEL;
    }
    POINT pt;
    GetCursorPos(&pt);
    // Checked before the buttons, so that a click over the pane can't count as a drop.
    if (PtInRect(&m_rcAnnulation, pt)) return DRAGDROP_S_CANCEL;
    if (dwKeyState & m_dwButtonDrop) {
        // From now on a release means the end. If the button was up at the start, the drag goes on
        // until it is pressed, and the release after that drops; if it was still down, the first
        // release does.
        m_bBoutonEnfonce = true;
        return S_OK;
    }
    // The button hasn't been down since the drag began, so its being up is no release yet.
    if (!m_bBoutonEnfonce) return S_OK;
    return m_bDragStarted ? DRAGDROP_S_DROP : DRAGDROP_S_CANCEL;
}

HRESULT COleDropLBtnUP::GiveFeedback(DROPEFFECT dropEffect)
{
    // The own cursor stands for a copy alone. Other effects, a drag that hasn't begun and a cursor
    // number of 0 are left to the base class.
    if (!m_bDragStarted || dropEffect != DROPEFFECT_COPY || !m_nCurseur)
        return COleDropSource::GiveFeedback(dropEffect);
    SetCursor(LoadCursorW(hGetRessources(), MAKEINTRESOURCEW(m_nCurseur)));
    // Tells OLE that the cursor is already set, so that it doesn't put its default one in place.
    return S_OK;
}
