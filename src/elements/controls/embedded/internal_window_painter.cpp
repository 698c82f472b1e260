/*
 * Turns the internal window that the owner names into a picture and paints it into the control.
 * Peint asks for the name, Prepare looks for a picture that fits the row, the state and the
 * ground, and on a miss MajApercu has the window drawn by pRend or falls back on a stored
 * thumbnail. Row and state arrive through OnMessage and must come before the paint that they are
 * meant for. The functions that open windows by name serve the painter, the measuring of controls
 * and the making of popups.
 */
#include "elements/controls/embedded/internal_window_painter.h"

#include "base/containers/name_tables.h"
#include "base/host/host_services.h"
#include "base/text/dates_and_colours.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/containers/tables/live_data_service.h"
#include "elements/window/window_element.h"
#include "module/interface/window_editor_interface.h"
#include "module/services/editor_options.h"
#include "module/services/module_state.h"
#include "module/services/resource_strings.h"
#include "module/services/text_ids.h"
#include "module/services/window_kinds.h"
#include "objects/layouts/layout_manager.h"
#include "objects/layouts/temporary_layout_switch.h"
#include "objects/platforms/length_scaling.h"
#include "objects/window/window_object.h"
#include "objects/window/window_object_manipulator.h"
#include "platform/host/interface/application/environment.h"
#include "platform/host/interface/project/component_names.h"
#include "platform/live/interface/image_component.h"
#include "platform/live/interface/live_layouts.h"
#include "platform/live/interface/row_contents.h"
#include "platform/mfc/gdi.h"
#include "platform/windows/user.h"

#include <algorithm>
#include <vector>

namespace {
// Loads nothing: null unless the window is open already and its object has an element.
CObjetFenetre* pGetFenetreOuverte(const CXYString& sNom)
{
    CManipObjetFenetre* pclManip = pGetManipParType(FENETRE_INTERNE);
    auto* pclObjet = static_cast<CObjetFenetre*>(pclManip ? pclManip->pGetObjetOuvert(sNom) : nullptr);
    return pclObjet && pclObjet->pGetFenetre() ? pclObjet : nullptr;
}

// Empty for an element of another kind.
CXYString sGetChemin(CXYString sNom)
{
    IProjetHote* pclProjet = pGetProjetDuNom(pGetProjetCourant(), sNom);
    const CXYString sChemin = pclProjet ? pclProjet->sGetCheminElement(sNom) : CXYString();
    // The kind is told from the type of the file, so a name that belongs to some other element is
    // treated like an unknown one.
    return !sChemin.bEstVide() && nGenreDeType(nTypeDeFichier(sChemin)) == GENRE_FENETREINTERNE ? sChemin : CXYString();
}

// A surface of one colour.
class CAplat
{
public:
    CAplat(CDC& clModele, SIZE taille, COLORREF cl)
    {
        m_clDC.CreateCompatibleDC(&clModele);
        // Made to match the model and not m_clDC: a new memory DC holds a monochrome bitmap, and
        // one compatible with it would have no colours.
        m_clBitmap.CreateCompatibleBitmap(&clModele, taille.cx, taille.cy);
        m_pclAvant = m_clDC.SelectObject(&m_clBitmap);
        m_clDC.FillSolidRect(0, 0, taille.cx, taille.cy, cl);
    }
    // A bitmap can't be deleted while it is selected, so the former one goes back in before the
    // members are destroyed.
    ~CAplat() { m_clDC.SelectObject(m_pclAvant); }
    CDC& clGetDC() { return m_clDC; }

private:
    CBitmap m_clBitmap;
    CDC m_clDC;
    CBitmap* m_pclAvant;
};

// On a yellow label, near the bottom.
void DessineNom(CDC& clDC, RECT rc, const CXYString& sNom)
{
    // A COLORREF has blue in its high byte, so this is white with a little less blue.
    constexpr COLORREF JAUNE = 0xE8FFFF;
    constexpr int MARGE = 10;
    constexpr UINT FORMAT = DT_CENTER | DT_NOPREFIX;
    InflateRect(&rc, -4, -10);
    const int nSauve = clDC.SaveDC();
    clDC.SelectStockObject(DEFAULT_GUI_FONT);
    clDC.SetBkColor(JAUNE);
    clDC.SetTextColor(0);
    RECT rcTexte{};
    // DT_CALCRECT draws nothing and only sets rcTexte to the size of the text.
    clDC.DrawText(sNom, -1, &rcTexte, FORMAT | DT_CALCRECT);
    const LONG nLarge = rcTexte.nLargeur() + MARGE;
    // In a place 200 wide, rc runs from 4 to 196; a text of 82 makes a label of 92, from 54 to
    // 146. A label that is too wide starts at the left edge and is cut at the right one.
    const LONG nGauche = rc.left + std::max<LONG>(0, (rc.nLargeur() - nLarge) / 2);
    RECT rcNom{nGauche, rc.bottom - rcTexte.nHauteur(), std::min(nGauche + nLarge, rc.right), rc.bottom};
    // Empty when the margins leave no width, as in a very narrow control.
    if (!IsRectEmpty(&rcNom)) {
        clDC.FillSolidRect(&rcNom, JAUNE);
        clDC.DrawText(sNom, -1, &rcNom, FORMAT);
    }
    clDC.RestoreDC(nSauve);
}
} // namespace

CTReference<CObjetFenetre> pOuvreObjetFenetreParNom(const CXYString& sNom, int nLangue)
{
    if (sNom.bEstVide()) return nullptr;
    if (CObjetFenetre* pclOuvert = pGetFenetreOuverte(sNom)) {
        const CEFenetre& clFenetre = *pclOuvert->pGetFenetre();
        // An open window is left alone if it lacks that language or shows it already.
        if (clFenetre.bAgencementExiste(nLangue) && clFenetre.nGetAgencementCourant() != nLangue)
            pclOuvert->MontreLangue(nLangue);
        return CTReference<CObjetFenetre>(pclOuvert);
    }
    const CXYString sChemin = sGetChemin(sNom);
    CEditeurFenetreInterf* pclEditeur = pGetEditeurParType(FENETRE_INTERNE);
    const CTReference<CObjetFenetre> clObjet =
        pclEditeur && !sChemin.bEstVide() ? pclEditeur->pOuvreObjet(sNom, sChemin) : nullptr;
    if (clObjet) clObjet->MontreLangue(nLangue);
    return clObjet;
}

CTReference<IFenetreVivante> pCreeFenetrePopup(const CXYString& sNom, int nLangue)
{
    CTReference<CObjetFenetre> clObjet = pOuvreObjetFenetreParNom(sNom, nLangue);
    // Tried when no internal window was found: the same name may belong to a normal one. An empty
    // name skips this and ends in null.
    if (IProjetHote* pclProjet = clObjet || sNom.bEstVide() ? nullptr : pGetProjetCourant()) {
        const CXYString sChemin = pclProjet->sGetCheminElement(sNom);
        CEditeurFenetreInterf* pclEditeur = sChemin.bEstVide() ? nullptr : pGetEditeurParType(FENETRE_NORMALE);
        clObjet = pclEditeur ? pclEditeur->pOuvreObjet(sNom, sChemin) : nullptr;
        if (clObjet) clObjet->MontreLangue(nLangue);
    }
    return clObjet ? clObjet->pCreeObjetLangue(nLangue) : nullptr;
}

CFIPainter::CFIPainter(const IFIPainterQuery& clQuery, bool bVoile) : m_clQuery(clQuery), m_bVoile(bVoile) {}

// Defined here because releasing the pictures needs the full IImagePeinture, which the header only
// declares.
CFIPainter::~CFIPainter() = default;

bool CFIPainter::bGetRectFenetreInterne(const CXYString& sNom, RECT& rc)
{
    const CTReference<CObjetFenetre> clObjet = pOuvreObjetFenetreParNom(sNom);
    if (clObjet) rc = clObjet->pGetFenetre()->GetRect();
    return static_cast<bool>(clObjet);
}

// ---- Painting -------------------------------------------------------------------------------------------------------

void CFIPainter::Peint(HDC hdc, int nLargeur, int nHauteur)
{
    CDC* pclDC = CDC::FromHandle(hdc);
    if (!pclDC) return;
    const RECT rc{0, 0, nLargeur, nHauteur};
    const CXYString sNom = m_clQuery.LitNomFenetre();
    // When windows show each other, drawing one can lead back to this painter while its own
    // picture is being made. The inner paint then skips the picture, which ends the recursion.
    if (!sNom.bEstVide() && !m_bEnCours) {
        Prepare(*pclDC, sNom, {nLargeur, nHauteur});
        if (m_clApercu) DessineApercu(*pclDC, rc);
    }
    if (m_clQuery.bAfficheNom()) DessineNom(*pclDC, rc, sNom.bEstVide() ? sTexteRessource(TEXTE_AUCUNECHOISIE) : sNom);
}

void CFIPainter::OnMessage(WPARAM nQuoi, LPARAM nValeur)
{
    if (nQuoi == PEINTRE_RANGEE) m_nRangee = static_cast<int>(nValeur);
    if (nQuoi == PEINTRE_ETAT) m_nEtat = static_cast<int>(nValeur);
}

// A window that isn't found is looked for once, and not at every paint.
void CFIPainter::Prepare(CDC& clDC, const CXYString& sNom, SIZE taille)
{
    const int nPourcentage = nGetPourcentageTextes(m_clQuery.pGetFenetreAutour());
    // The new size is stored in any case, but makes the pictures stale only if the window has
    // layouts to choose from.
    if (std::exchange(m_taille, taille) != taille && m_bAgencements) m_bPerime = true;
    if (std::exchange(m_nPourcentage, nPourcentage) != nPourcentage) m_bPerime = true;
    // Needed before the lookup, as the ground is part of the key.
    m_clFond = clGetFond(clDC);
    if (m_bPerime || !(sNom == m_sNom)) m_tabApercus.clear();
    // When all rows share one content, row 3 is looked up as row 0, so one picture serves them
    // all.
    const auto [it, bNouveau] = m_tabApercus.try_emplace({m_clQuery.pGetMontrant() ? m_nRangee : 0, m_nEtat, m_clFond});
    if (!bNouveau) {
        m_clApercu = it->second;
        return;
    }
    const bool bCharge = nGetOuvreFenIntChamp() || m_clQuery.bChargeContenu();
    // If the window may not or can't be opened, MajApercu still uses one that is open already, or
    // the thumbnail.
    if (!bCharge || !bChargeApercu(&clDC, hGetFenetrePrincipale())) MajApercu(sNom, clDC, hGetFenetrePrincipale());
    it->second = m_clApercu;
}

void CFIPainter::DessineApercu(CDC& clDC, const RECT& rc) const
{
    constexpr COLORREF GRIS = 0x969696;
    constexpr BYTE OPACITE = 89;
    m_clApercu->FixeRectangle(rc);
    m_clApercu->Dessine(clDC);
    // A thumbnail gets no veil, only a picture that the window drew itself.
    if (!m_bVivant || !m_bVoile) return;
    CAplat clVoile(clDC, {1, 1}, GRIS);
    // One grey pixel is stretched over the picture at 89/255, about 35 percent. The smaller of
    // both sizes keeps the veil off the part of the control that the picture doesn't reach.
    AlphaBlend(clDC, 0, 0, std::min<int>(rc.right, m_clApercu->nGetLargeur()),
               std::min<int>(rc.bottom, m_clApercu->nGetHauteur()), clVoile.clGetDC(), 0, 0, 1, 1,
               {AC_SRC_OVER, 0, OPACITE, 0});
}

// ---- The picture ----------------------------------------------------------------------------------------------------

void CFIPainter::LibereApercu()
{
    m_clApercu = nullptr;
    m_bVivant = false;
    // The stored pictures stay until the next Prepare, which clears them because of this flag.
    m_bPerime = true;
}

bool CFIPainter::bChargeApercu(CDC* pclDC, HWND hwndParent)
{
    const CXYString sNom = m_clQuery.LitNomFenetre();
    // The reference is held while MajApercu runs, which looks the window up again among the open
    // ones.
    const CTReference<CObjetFenetre> clObjet = pOuvreObjetFenetreParNom(sNom, m_clQuery.nGetAgencement());
    if (!clObjet) return false;
    if (pclDC) MajApercu(sNom, *pclDC, hwndParent);
    return true;
}

// What an open window draws; else what it drew before; else the thumbnail in its file.
void CFIPainter::MajApercu(const CXYString& sNom, CDC& clDC, HWND hwndParent)
{
    constexpr DWORD TAILLE_REELLE = 1, CENTREE = 2;
    constexpr int TRANSPARENCE_PROPRE = 1;
    // A picture of another window has to go before the test of m_bVivant below, which would keep
    // it.
    if (!(std::exchange(m_sNom, sNom) == sNom)) LibereApercu();
    // Set after LibereApercu, which marks the picture as stale again.
    m_bPerime = false;
    m_bEnCours = true;
    CObjetFenetre* pclObjet = pGetFenetreOuverte(sNom);
    CEBase* pclMontrant = pclObjet && g_pclServiceDonneesReelles ? m_clQuery.pGetMontrant() : nullptr;
    if (pclMontrant) g_pclServiceDonneesReelles->FixeMontrant(*pclObjet, pclMontrant);
    CTReference<IImagePeinture> clNouveau = pclObjet ? pRend(*pclObjet, clDC, hwndParent) : nullptr;
    // The link to the control's records lasts for the drawing alone, since the window may be open
    // for other uses.
    if (pclMontrant) g_pclServiceDonneesReelles->FixeMontrant(*pclObjet, nullptr);
    m_bEnCours = false;
    // A picture that the window drew earlier is preferred to the thumbnail.
    if (!clNouveau && m_bVivant) return;
    m_bVivant = static_cast<bool>(clNouveau);
    if (const CXYString sChemin = m_bVivant ? CXYString() : sGetChemin(sNom); !sChemin.bEstVide())
        clNouveau = pChargeImageVignette(sChemin);
    if (!clNouveau) return;
    const auto clOptions = CTReference<IOptionsDessin>::Adopte(g_pclImageMain->pCreeOptionsDessin());
    clOptions->FixeDrapeaux(m_bVivant ? TAILLE_REELLE : CENTREE);
    clOptions->FixeMode(TRANSPARENCE_PROPRE);
    clNouveau->FixeOptionsDessin(clOptions.pclGet());
    m_clApercu = std::move(clNouveau);
}

// In the layout that suits the place, but for a window that is being drawn around it. On a denser screen it is as large
// as that window.
CTReference<IImagePeinture> CFIPainter::pRend(CObjetFenetre& clObjet, CDC& clDC, HWND hwndParent)
{
    constexpr DWORD SUR_FOND = 1, SANS_CADRE = 2;
    // Shared by all painters: a stack of the windows around the drawings now in progress, one
    // entry for each nested call.
    static std::vector<const CEFenetre*> s_tabAutour;
    CEFenetre& clFenetre = *clObjet.pGetFenetre();
    const CAgencementEdManager& clAgencements = clFenetre.clGetAgencements();
    m_bAgencements = clAgencements.bAAgencements();
    s_tabAutour.push_back(m_clQuery.pGetFenetreAutour());
    const auto AEchelle = [](SIZE taille, int nDe, int nVers) {
        return SIZE{MulDiv(taille.cx, nVers, nDe), MulDiv(taille.cy, nVers, nDe)};
    };
    // Layouts are chosen in the window's own scale: with texts at 150 percent around it and 100
    // inside, a place 300 wide counts as 200.
    const SIZE place = AEchelle(m_taille, m_nPourcentage, nGetPourcentageTextes(&clFenetre));
    const CAgencementEd* pclAgencement = nullptr;
    // No layout is chosen before a first paint has given a size, nor for a window on the stack,
    // whose layout would change in the middle of its own drawing.
    if (m_bAgencements && m_taille != SIZE{} && !std::ranges::count(s_tabAutour, &clFenetre))
        pclAgencement = clAgencements.pGetAgencement(clFenetre.pGetFenetreVivante()->pGetAgencements()->nChoisit(
            stGetPlace(place, clAgencements.nGetIndiceCourant())));
    const CAgencementTemporaire clBascule(clFenetre, pclAgencement ? pclAgencement->qwGetIdentifiant() : 0);
    // Made after the switch of layout, so that the surface has the size of the layout that is
    // drawn.
    CAplat clAplat(clDC, clFenetre.GetTailleFenetre(), m_clFond);
    clFenetre.pGetFenetreVivante()->FixeReglage(PROP_ETATINITIAL, m_nEtat);
    auto clImage = clObjet.pCreeImageFenetre(clAplat.clGetDC(), hwndParent, SUR_FOND | SANS_CADRE);
    // Put back, so that the live window doesn't stay in the state that this picture needed.
    clFenetre.pGetFenetreVivante()->FixeReglage(PROP_ETATINITIAL, 0);
    s_tabAutour.pop_back();
    // The reverse of the scaling above: a picture of 200x100 drawn at 100 percent becomes 300x150
    // where the texts around it are at 150.
    if (const int nDe = nGetPourcentageTextes(&clFenetre); clImage && nDe != m_nPourcentage)
        clImage = CTReference<IImagePeinture>::Adopte(
            clImage->pCopieTaille(AEchelle({clImage->nGetLargeur(), clImage->nGetHauteur()}, nDe, m_nPourcentage)));
    return clImage;
}

// Through a transparent window people see the colour of its control, or what lies behind that.
COLORREF CFIPainter::clGetFond(CDC& clDC) const
{
    const COLORREF cl = nResoutCouleur(m_clQuery.LitCouleurFond());
    // A value above 0xFFFFFF is no plain colour, so the pixel already in the corner stands for
    // what lies behind. If that corner is clipped, GetPixel can't read it, and the last ground is
    // kept.
    return cl <= 0xFFFFFF ? cl : PtVisible(clDC, 0, 0) ? clDC.GetPixel(0, 0) : m_clFond;
}
