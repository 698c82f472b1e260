// The view edits the zones of the window's pattern, or its controls.

#include "view/editview/commands/zones.h"
#include "base/host/host_services.h"
#include "editing/layers/control_information_layer.h"
#include "editing/layers/window_handle_layer.h"
#include "elements/window/window_element.h"
#include "features/templates/rad_zone_element.h"
#include "features/templates/template_zones.h"
#include "templates/dialogs/rad_pattern_dialog.h"
#include "templates/model/window_rad_information.h"
#include "view/document/window_document.h"
#include "view/editview/commands/view_commands.h"
#include "view/editview/commands/window_view_commands.h"
#include "view/editview/window_view.h"
#include "view/frame/editor_frame.h"

namespace {
// A COLORREF has blue in its high byte: this is blue 255, green 120, red 120, a light blue.
constexpr COLORREF FOND_BANDEAU = 0xFF7878;

// Common to both directions. The handles and the information layer must get the same root, or the
// user would move one kind of element and read about another. Whether zones are edited is drawn
// from the root itself, so the two settings of the handles can't disagree with it.
void Change(CVueFenetre& clVue, CElementSelection& clRacine, DWORD dwInfos, UINT nIdBandeau)
{
    CCalquePoigneeFenetre& clPoignees = *clVue.pGetCalquePoignee();
    CCalqueInfoChamp& clInfos = *clVue.pGetCalqueInfo();
    const bool bZones = clRacine.nGetGenre() == GENRE_INFOGABARIT;
    clPoignees.RafraichitEtatCommandes();
    clPoignees.FixeRacine(&clRacine);
    clPoignees.FixeHoteIgnore(bZones);
    clPoignees.FixeLassoSimple(bZones);
    clInfos.SetElement(&clRacine);
    clInfos.FixeInfos(dwInfos);
    // The view may have no frame, and then there is no banner to set.
    if (CFrameFenetre* pclCadre = clVue.pGetFrameFenetre()) pclCadre->FixeBandeau(nIdBandeau, FOND_BANDEAU);
    clVue.Invalidate();
}

// Off when it is on. A window without a pattern gets one first.
void OnModeGabarit(CVueFenetre& clVue)
{
    const CGabaritInfo& clInfo = *clVue.pGetObjetFenetre()->pGetGabaritInfo();
    int nModele = clInfo.nGetIdentifiant(), nVariante = clInfo.nGetVariante();
    const bool bQuitte = clVue.bModeGabarit();
    // Tells whether the window already has a pattern to edit. The blank model counts only with a
    // variant: VIERGE with variant 0 leads to the dialog unless a flag or zones say otherwise,
    // while VIERGE with variant 2 doesn't.
    const bool bSuit = (clInfo.dwGetDrapeaux() & GABARITINFO_DEPUISGABARIT) || clInfo.bAZones() ||
                       (nModele != CGabaritInfo::AUCUN && (nModele != CGabaritInfo::VIERGE || nVariante != 0));
    if (bQuitte) {
        nModele = CGabaritInfo::AUCUN;
        nVariante = 1;
    } else if (!bSuit) {
        // How the dialog was closed isn't looked at. The model it holds decides, and with AUCUN
        // the mode stays as it is.
        CFChoixModeleRAD clDialogue(hGetFenetrePrincipale());
        clDialogue.nOuvreModal();
        nModele = clDialogue.nGetModele();
        nVariante = clDialogue.nGetVariante();
        if (nModele == CGabaritInfo::AUCUN) return;
    }
    // The mode isn't switched here but by a change that the document runs, with true to enter and
    // false to leave.
    clVue.pGetDocFenetre()->bExecuteFoncUtil(std::make_unique<CChangeModeEditionGabarit>(!bQuitte, nModele, nVariante),
                                             &clVue);
}
} // namespace

void CVueFenetre::EntreModeEditionZones(CGabaritInfo& clInfo)
{
    constexpr UINT BANDEAU = 11592;
    if (CEBase* pclCourant = pGetElementCourant(); pclCourant != pGetElementRacine())
        QuitteModeEditionSpecifique(*pclCourant); // the mode had hidden the controls around it
    // The flag is set before the zones are shown and before the layers get their new root.
    clInfo.AjouteDrapeaux(GABARITINFO_MODEZONES);
    clInfo.MontreZones();
    Change(*this, clInfo, INFO_NOMS | INFO_ANCRAGESZONES, BANDEAU);
}

// The way back: the flag goes, and the root element of the view takes the place of the pattern.
// The banner stays for a window that has a model; otherwise 0 removes it.
void CVueFenetre::EntreModeEditionChamps(CGabaritInfo& clInfo)
{
    constexpr UINT BANDEAU = 34319, SANS_BANDEAU = 0;
    clInfo.RetireDrapeaux(GABARITINFO_MODEZONES);
    const bool bModele = clInfo.nGetIdentifiant() != CGabaritInfo::AUCUN;
    Change(*this, *pGetElementRacine(), INFO_ANCRAGES | INFOS_TOUJOURS, bModele ? BANDEAU : SANS_BANDEAU);
}

void DeplaceZone(CVueFenetre& clVue, int dx, int dy)
{
    // The cast gives null when nothing is selected or when the main selection isn't a zone, and
    // then nothing moves.
    if (auto* pclZone = dynamic_cast<CEZoneRad*>(clVue.pGetCalquePoignee()->pGetPrincipal()))
        clVue.pGetDocFenetre()->bExecuteFoncUtil(std::make_unique<CChangePosTailleZoneRAD>(*pclZone, dx, dy), &clVue);
}

void SiChamps(CVueFenetre& clVue, CCmdUI& clCommande) { clCommande.Enable(!clVue.bModeGabarit()); }

namespace {
void MajModeGabarit(CVueFenetre& clVue, CCmdUI& clCommande)
{
    // The command is greyed in a document that can't be changed and in a window that is itself a
    // model.
    clCommande.Enable(clVue.pGetDocFenetre()->bEstModifiable() && !clVue.pGetObjetFenetre()->bEstModele());
    clCommande.SetCheck(clVue.bModeGabarit());
}

constexpr UINT ID_GRISE_AVEC_ZONES = 33246; // a command that others run
// Building this list at startup is what makes the commands known. The second entry has no action,
// so the command still goes to those who run it, and only its state is settled here.
const CCommandesVue s_clCommandes{Commande<OnModeGabarit, MajModeGabarit>(ID_MODE_GABARIT),
                                  Commande<nullptr, SiChamps>(ID_GRISE_AVEC_ZONES)};
} // namespace
