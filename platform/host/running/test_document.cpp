/*
 * Runs a window from its source as a test, at the size it has on a chosen device. clLit opens the
 * element with the editor of its kind, sets layout, platform and language on it and creates the
 * live window. OnOpenDocument then fits this to the device, fills its contents, hands earlier
 * changes to the edition object and runs some of the controls' code. The source stays open in
 * m_clSource, since code and properties are looked up there; it is null when no editor could open
 * the file. A device has to be given before opening to count in both steps.
 */
#include "platform/host/running/test_document.h"

#include "base/containers/name_tables.h"
#include "base/errors/error_records.h"
#include "base/files/file_system_operations.h"
#include "base/files/paths.h"
#include "base/text/local_dates.h"
#include "elements/base/code_events.h"
#include "elements/base/element.h"
#include "elements/window/window_element.h"
#include "module/interface/templates_for_host.h"
#include "module/interface/window_editor.h"
#include "objects/layouts/layout_manager.h"
#include "objects/layouts/needed_sizes.h"
#include "objects/platforms/mobile_platform_rules.h"
#include "objects/platforms/screen_density.h"
#include "objects/platforms/window_platforms.h"
#include "objects/window/window_object.h"
#include "platform/host/analysis/project_data.h"
#include "platform/host/application/application.h"
#include "platform/host/interface/code/object_code.h"
#include "platform/host/running/running_contents.h"
#include "platform/host/running/running_start.h"
#include "platform/host/running/test_runs.h"
#include "platform/live/interface/lists.h"
#include "platform/live/interface/live_layouts.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/row_contents.h"
#include "platform/live/interface/type_codes.h"

#include <ctime>

IMPLEMENT_DYNCREATE(CDocTest, CDocExecution)

namespace {
// What its users may change: the window says, else the project.
DWORD dwGetDroits(const IFenetreVivante& clFenetre)
{
    CAny clValeur;
    int nDroits = 0;
    // The window's own value wins, even in a mobile project; one that can't be read, or is the
    // default, leaves the choice to the project.
    if (clFenetre.bLitPropriete(PROP_FENEDITIONMODE, clValeur) && clValeur.nGetEntier(&nDroits) == ANY_OK &&
        static_cast<DWORD>(nDroits) != EDITIONAEXEC_DEFAUT)
        return static_cast<DWORD>(nDroits);
    CProjetHote* pclProjet = CApplicationHote::pGetProjet();
    if (pclProjet && pclProjet->bPourMobile()) return EDITIONAEXEC_RIEN; // phones have no such edition
    const DWORD dwProjet = pclProjet ? pclProjet->dwGetEditionDefaut() : 0;
    // A project without a value, or with the default one, gives the usual rights.
    return dwProjet && dwProjet != EDITIONAEXEC_DEFAUT ? dwProjet : DWORD{EDITIONAEXEC_USUELLE};
}
} // namespace

// The editor of its kind knows all forms of its files, and the data that it shows.
CTReference<IFenetreVivante> CDocTest::clLit(const char16_t* pszChemin, int& nLangue, CXError& clErreur)
{
    const CLignesExecution clLignes;
    // Without an editor for this type, or if it can't open the file, m_clSource stays null and the
    // base class reads the file instead.
    IEditeurFenetre* pclEditeur =
        CApplicationHote::clGet().clGetModules().pGetEditeurFenetre(nTypeElementFichier(pszChemin));
    m_clSource = pclEditeur ? pclEditeur->pOuvreObjet({}, pszChemin) : nullptr;
    if (m_clSource) PrendGabaritProjet(*m_clSource);
    std::vector<CEBase*> tabCaches; // what the editor hides for a while is there when the window runs
    if (m_clSource) {
        // The layout is chosen only when a device is set, because nChoisitAgencement reads
        // m_clAppareil.
        if (CAgencementEdManager& clAgencements = m_clSource->pGetFenetre()->clGetAgencements(); m_clAppareil)
            if (const CAgencementEd* pcl = clAgencements.pGetAgencement(
                    nChoisitAgencement(*m_clSource->pGetFenetre()->pGetFenetreVivante()->pGetAgencements())))
                clAgencements.bSelectionneAgencement(pcl->qwGetIdentifiant(), true);
        PrendPlateforme();
        m_clSource->MontreLangue(nLangue); // some controls only know all their parts now
        for (int i = 0; CEBase* pcl = m_clSource->pGetElement(i); ++i) {
            // Visibility is noted before the properties are applied again: a control that is
            // hidden before and visible after was hidden by the editor alone, and is noted to be
            // hidden again later.
            const bool bCache = !pcl->nLitProp(PROP_VISIBLE);
            pcl->ReappliqueProprietes();
            if (bCache && pcl->nLitProp(PROP_VISIBLE)) tabCaches.push_back(pcl);
        }
        const CEFenetre& clFenetre = *m_clSource->pGetFenetre();
        // Changes the caller's language too, so that nGetLangue tells the one really shown.
        if (!clFenetre.bAgencementExiste(nLangue)) nLangue = clFenetre.nGetAgencementCourant();
    }
    const CTReference<IFenetreVivante> clFenetre = m_clSource ? m_clSource->pCreeObjetLangue(nLangue) : nullptr;
    // The live window has been made with these controls visible; now the source gets back the
    // state it had in the editor. This must come before the return below, which would leave them
    // visible.
    for (CEBase* pcl : tabCaches) pcl->bEcritPropBase(PROP_VISIBLE, CAny(0));
    if (!clFenetre) return CDocExecution::clLit(pszChemin, nLangue, clErreur); // which tells why
    clFenetre->FixeChemin(pszChemin);
    clFenetre->FixeNom(m_clSource->sGetNom());
    MetEnCours(*clFenetre);
    return clFenetre;
}

BOOL CDocTest::OnOpenDocument(LPCWSTR lpszPathName)
{
    if (!CDocExecution::OnOpenDocument(lpszPathName)) return FALSE;
    // The steps build on each other: the layout and size are settled before the contents are
    // filled, and m_pclEdition must exist before Initialise, whose bExecute calls run code through
    // it.
    PrendAppareil();
    if (m_clSource) SuitProprietesLiees(*pGetFenetre(), *m_clSource);
    SuitContenus(*pGetFenetre());
    // The start of the run, which GardeModifications writes with the changes.
    m_sDebut = sFormateDateLocale(std::time(nullptr), u"%Y%m%d%H%M%S").sGetChaine();
    m_pclEdition = std::make_unique<CEditionExecution>(*pGetFenetre(), dwGetDroits(*pGetFenetre()));
    m_pclEdition->Reprend(sGetFichier());
    if (m_clSource) m_pclEdition->Anime(*m_clSource);
    Initialise(*pGetFenetre());
    // Must come after Reprend, which is given the same file. GardeModifications writes nothing
    // when there are no changes, so an old file left here would pass for the result of this run.
    bSupprimeFichierForce(sGetFichier(), nullptr); // of the run before
    return TRUE;
}

// False when there is no source, when it has no element for the control, or when there is no code
// for the event; m_pclEdition is reached only once code was found.
bool CDocTest::bExecute(const IObjetVivant& cl, int nEvenement)
{
    const CEBase* pclElement = pGetElementDe(m_clSource.pclGet(), cl);
    ICodeObjet* pclCode = pclElement ? m_clSource->pGetObjetCode() : nullptr;
    CXYString sCode;
    return pclCode && pclCode->bGetCode(pclElement->NomComplet(), nEvenement, sCode) && m_pclEdition->bExecute(sCode);
}

// Labels that name the month of an agenda or a planning, and rows that are ticked once they are chosen.
void CDocTest::Initialise(const IObjetVivant& clConteneur)
{
    PourEnfants(clConteneur, true, [this](IObjetVivant& cl) {
        if (cl.nGetType() == TYPE_AGENDA || cl.nGetType() == TYPE_PLANNING) bExecute(cl, EVENEMENT_INITIALISATION);
        if (cl.nGetType() == TYPE_ZONEREPETEE) CocheRangees(cl);
        // Goes down into the child's own children, so that controls nested in others are reached
        // as well.
        Initialise(cl);
    });
}

// The code that such a looper gets names an attribute, and that one the control with the tick.
void CDocTest::CocheRangees(IObjetVivant& clListe)
{
    // Finds the control with the tick by way of the code, then writes the choice of the rows into
    // it as a string. A looper without such code is left as it is.
    const CEBase* pclElement = pGetElementDe(m_clSource.pclGet(), clListe);
    ICodeObjet* pclCode = pclElement ? m_clSource->pGetObjetCode() : nullptr;
    CXYString sCode;
    if (!pclCode || !pclCode->bGetCode(pclElement->NomComplet(), EVENEMENT_SELECTION, sCode)) return;
    const std::u16string s = sCode.sGetChaine();
    const std::size_t nFin = s.find(u"=MoiMême[MoiMême]..Sélectionnée");
    if (nFin == s.npos) return;
    // The name starts after the last tab, line feed or space before the match: a tab, then
    // ATT_X=MoiMême[MoiMême]..Sélectionnée gives ATT_X. If none comes before it, npos + 1 wraps to
    // 0, the start of the code.
    const std::size_t nDebut = s.find_last_of(u"\t\n ", nFin) + 1;
    const CEBase* pclAttribut = m_clSource->pChercheElementParNom(s.substr(nDebut, nFin - nDebut).c_str());
    const CXYString sCoche = pclAttribut ? pclAttribut->sLitProp(PROP_ATTCHAMPASSOCIE) : CXYString();
    PourEnfants(clListe, false, [&](IObjetVivant& cl) {
        if (!bMemeNom(cl.sGetNom(), sCoche)) return;
        std::u16string sVisibles;
        for (int i = 0; const IObjetVivant* pclItem = clListe.pGet(eListeVivante::ITEMS, i); ++i) {
            // A row takes a fixed number of digits, of which the last tells whether it is chosen.
            // Were the number 3, rows chosen, not chosen and chosen would give 001000001.
            sVisibles.append(CHIFFRES_PROPRIETERANGEE - 1, u'0');
            sVisibles += pclItem->nReglage(REGLAGE_ITEMCHOISI) ? u'1' : u'0';
        }
        cl.FixeReglage(REGLAGE_VISIBLESRANGEES, CXYString(sVisibles.c_str()));
    });
}

void CDocTest::SuitChoix(POINT pt)
{
    // The point may lie on a control inside a row, so the search climbs to the nearest looper
    // around it. The ticks are rebuilt from the choice as it stands, which must have been changed
    // before this call.
    CObjetVivant* pcl = CObjetVivant::pDepuis(pGetSousPoint(*pGetFenetre(), pt));
    while (pcl && pcl->nGetType() != TYPE_ZONEREPETEE) pcl = pcl->pGetParentVivant();
    if (!pcl) return;
    CocheRangees(*pcl);
    pGetFenetre()->Rafraichit();
}

void CDocTest::FixeAppareil(IPlateforme& clAppareil, DWORD dwTenue)
{
    constexpr DWORD COUCHE = 2;
    m_clAppareil = CTReference<IPlateforme>(&clAppareil);
    m_tailleAppareil = clAppareil.GetTaille();
    // A device of 360 by 640 that lies on its side is 640 by 360.
    if (dwTenue == COUCHE) std::swap(m_tailleAppareil.cx, m_tailleAppareil.cy);
}

// The window has the bars of the device's system.
void CDocTest::PrendPlateforme()
{
    const CFenPlateformeBase* pclRegles = m_clSource->pGetFenetre()->pGetPlateforme();
    if (!m_clAppareil || !pclRegles) return;
    // The old device is kept in clAvant for its width, by which both sides of the size are scaled.
    // If the width goes from 360 to 720, a device lying at 640 by 360 becomes 1280 by 720 and
    // keeps its orientation.
    const auto clAvant = std::exchange(m_clAppareil, pGetADensite(*m_clAppareil, pclRegles));
    if (const LONG nAvant = clAvant->GetTaille().cx, nApres = m_clAppareil->GetTaille().cx; nApres != nAvant)
        m_tailleAppareil = {MulDiv(m_tailleAppareil.cx, nApres, nAvant), MulDiv(m_tailleAppareil.cy, nApres, nAvant)};
    // Changing the platform is left out when the window is already for this one.
    if (m_clAppareil->nGetCode() != pclRegles->clGetDescription().nGetCode())
        ChangePlateforme(*m_clSource, m_clAppareil);
}

// What the device's own bars and the window's leave of its screen.
SIZE CDocTest::GetTailleUtile() const
{
    const CTReference<CFenPlateformeBase> clRegles = pCreeFenPlateforme(m_clAppareil.pclGet());
    const CFenPlateformeMobile* pclMobile = clRegles ? clRegles->pGetPlateformeMobile() : nullptr;
    // Without mobile rules or a source there are no bars to take off, and the whole screen counts.
    if (!pclMobile || !m_clSource) return m_tailleAppareil;
    stInfoCadreFenetre st = RemplitInfoCadreFenetre(*m_clSource->pGetFenetre());
    // Wider than high counts as landscape; a square is upright.
    st.nOrientation = m_tailleAppareil.cx > m_tailleAppareil.cy ? st.PAYSAGE : 0;
    return pclMobile->GetTailleUtile(st, false);
}

int CDocTest::nChoisitAgencement(const IAgencementsVivants& clAgencements) const
{
    constexpr int RESOLUTION = 160;
    // Needs a device, as m_clAppareil is read without a test: clLit checks it first, and
    // PrendAppareil goes by the size that FixeAppareil sets with it. Without a source, -1 stands
    // for the current layout.
    return clAgencements.nChoisit(
        {m_clAppareil->nGetCode(), m_clAppareil->nGetAppareil(), RESOLUTION, 0, m_tailleAppareil,
         m_clSource ? m_clSource->pGetFenetre()->clGetAgencements().nGetIndiceCourant() : -1});
}

// From the layout's size to the room on the device, controls follow their anchoring; what is higher scrolls. Popups
// don't fill it.
void CDocTest::PrendAppareil()
{
    // Without a device's size the window keeps the one from its file.
    if (m_tailleAppareil.cx <= 0 || m_tailleAppareil.cy <= 0) return;
    const IAgencementsVivants& clAgencements = *pGetFenetre()->pGetAgencements();
    const auto clChoisi = CTReference<IAgencementVivant>::Adopte(clAgencements.pGet(nChoisitAgencement(clAgencements)));
    // Applied before anything is measured, because the stretching below starts from the size of
    // this layout.
    if (clChoisi) clChoisi->Applique();
    if (m_clSource && RemplitInfoCadreFenetre(*m_clSource->pGetFenetre()).bSansCadre()) return;
    const SIZE taille = GetTailleUtile();
    const LONG nMinimum = nGetHauteurSurAppareil(*pGetFenetre(), pGetFenetre()->GetRectClient().nHauteur(),
                                                 clChoisi.pclGet(), m_tailleAppareil);
    // The width is the device's, but the height never falls below what the layout needs: a room of
    // 360 by 560 and a need of 900 give 360 by 900, which scrolls.
    EtireFenetre(*pGetFenetre(), {taille.cx, std::max(taille.cy, nMinimum)});
}

void CDocTest::OnCloseDocument()
{
    // The pointer is cleared before the call, so that closing again from within TestFerme wouldn't
    // report twice. It has to come before the base class, which normally deletes the document.
    if (CTestsHote* pclTests = std::exchange(m_pclTests, nullptr)) pclTests->TestFerme(*this);
    CDocExecution::OnCloseDocument();
}

// The file lies in the project's folder for runs, in its own, or beside the window.
CXYString CDocTest::sGetFichier() const
{
    // The file takes the live window's name, so the window must be loaded and named before this is
    // called. Reading, deleting and writing changes all go through here and so agree on the path.
    CProjetHote* pclProjet = CApplicationHote::pGetProjet();
    CCheminLong clChemin;
    if (!pclProjet)
        clChemin.AffecteRepertoire(pGetFenetre()->sGetChemin());
    else if (const CXYString sExecution = pclProjet->sGetRepertoireExecution(); !sExecution.bEstVide())
        clChemin = CCheminLong(sExecution);
    else
        clChemin = CCheminLong(pclProjet->sGetRepertoire());
    clChemin.AjouteChemin(sChaineFormatee(u"%s%s", pGetFenetre()->sGetNom().sGetChaine(), EXTENSION_MODIFEXEC));
    return clChemin.pszGetTexte();
}

void CDocTest::GardeModifications() const
{
    // Needs m_pclEdition, which exists once OnOpenDocument has succeeded.
    stFENETREEXEC stFenetre{pGetFenetre()->sGetNom(), nGetLangue(), m_pclEdition->tabGetModifs()};
    if (stFenetre.tabModifs.empty()) return;
    _CXErrorModule355 clErreur;
    // A failure to write is shown to the user and not returned, so callers can't tell.
    if (!bEcritModificationsExec(sGetFichier(), {m_sDebut, {std::move(stFenetre)}}, clErreur))
        CApplicationHote::clGet().AfficheErreur(clErreur);
}
