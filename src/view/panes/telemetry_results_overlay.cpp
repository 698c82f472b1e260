/*
 * Lays a picture of telemetry over the view of a window and keeps, for each view, what the picture
 * is made from. A repaint or a changed setting leads to MajImageTlm, which needs the data for the
 * current key, then a result for the period, and only then makes the picture. The result may come
 * later: the request object passes it to FixeResultat, which makes the picture and repaints, or
 * passes an error to FixeErreur. Vide drops the lot and cuts the request off, so that a late
 * answer has no effect.
 */
#include "view/panes/telemetry_results_overlay.h"

#include "base/drawing/saved_dc.h"
#include "base/host/host_services.h"
#include "elements/window/window_element.h"
#include "module/services/resource_strings.h"
#include "objects/window/window_object.h"
#include "platform/host/interface/application/frames.h"
#include "platform/live/interface/type_codes.h"
#include "view/document/window_document.h"
#include "view/editview/window_view.h"

#include <algorithm>
#include <map>

namespace {
// Changed options need only a new picture; a changed period also makes the present result useless.
constexpr DWORD MODIF_OPTIONS = 0x1, MODIF_PERIODE = 0x2;
constexpr int MARGE = 15; // around the window, which the picture covers too
constexpr UINT CMD_TELEMETRIE = 35815, TEXTE_ENCOURS = 43853;
// The telemetry popup uses these values as an index and compares with 1, so their order can't
// change alone.
enum
{
    ETAT_ENCOURS,
    ETAT_ECHEC,
    ETAT_PRET
};

std::map<const CVueFenetre*, std::unique_ptr<CAffichageTlm>> s_tabAffichages;

ITelemetrieHote* pGetTelemetrie() { return nAppelleApplicationHote<ITelemetrieHote>(SERVICE_TELEMETRIE); }

stDateHeure stLitJour(const CXYString& sTexte)
{
    // The milliseconds are cleared here as in the constructor, so that they can't make equal dates
    // differ in FixePeriode.
    stDateHeure st;
    st.LitDateHeureTexte(sTexte.sGetChaine());
    st.nMillisecondes = 0;
    return st;
}

// A system that blends wants colours that are multiplied by their opacity.
void Premultiplie(HDC hdc, HBITMAP hImage)
{
    BITMAP st{};
    // Without 32 bits to a pixel there is no opacity byte to multiply by, and the picture stays as
    // it is.
    if (!GetObjectW(hImage, sizeof st, &st) || st.bmBitsPixel != 32) return;
    BITMAPINFO stInfo{};
    stInfo.bmiHeader.biSize = sizeof stInfo.bmiHeader;
    stInfo.bmiHeader.biWidth = st.bmWidth;
    // A negative height asks for the rows from top to bottom. The same header serves for reading
    // and writing back, so the rows return to their places.
    stInfo.bmiHeader.biHeight = -st.bmHeight;
    stInfo.bmiHeader.biPlanes = 1;
    stInfo.bmiHeader.biBitCount = 32;
    std::vector<BYTE> tab(static_cast<std::size_t>(st.bmWidth) * static_cast<std::size_t>(st.bmHeight) * 4);
    const UINT nLignes = static_cast<UINT>(st.bmHeight);
    if (!GetDIBits(hdc, hImage, 0, nLignes, tab.data(), &stInfo, DIB_RGB_COLORS)) return;
    // The fourth byte of a pixel is its opacity and stays unchanged. A colour of 200 with an
    // opacity of 128 becomes 200 * 128 / 255 = 100.
    for (std::size_t n = 0; n < tab.size(); n += 4)
        for (std::size_t i = n; i < n + 3; ++i) tab[i] = static_cast<BYTE>(tab[i] * tab[n + 3] / 255);
    SetDIBits(hdc, hImage, 0, nLignes, tab.data(), &stInfo, DIB_RGB_COLORS);
}
} // namespace

// ---- The request ----------------------------------------------------------------------------------------------------

class CResultatTlmObj : public CImplAddRefRelease<IResultatTlmEdCk>
{
public:
    explicit CResultatTlmObj(CAffichageTlm& clAffichage) : m_pclAffichage(&clAffichage) {}
    void Detache() { m_pclAffichage = nullptr; }

    void SignaleErreur(const CXYString& sTexte) override
    {
        if (m_pclAffichage) m_pclAffichage->FixeErreur(sTexte);
    }
    void SignaleResultat(CTReference<IResultatTlm> clResultat) override
    {
        if (m_pclAffichage) m_pclAffichage->FixeResultat(std::move(clResultat));
    }

private:
    // Not owned. Others may hold this counted object longer than the display lives, so Vide sets
    // it to null and answers are then ignored.
    CAffichageTlm* m_pclAffichage;
};

namespace {
// Built as a temporary for the call of DemandeResultat and tied to the display by reference: the
// receiver has to read it before that call returns.
class CParamResultatTlm : public IParamResultatTlm
{
public:
    CParamResultatTlm(const CAffichageTlm& clAffichage, const CXYString& sFenetre)
        : m_clAffichage(clAffichage), m_sFenetre(sFenetre)
    {
    }
    CXYString sGetFenetre() const override { return m_sFenetre; }
    void GetPeriode(stDateHeure& stDebut, stDateHeure& stFin, CXYString& sGenre) const override
    {
        stDebut = m_clAffichage.stGetDebut();
        stFin = m_clAffichage.stGetFin();
        sGenre = m_clAffichage.sGetPeriode();
    }

private:
    const CAffichageTlm& m_clAffichage;
    const CXYString m_sFenetre;
};
} // namespace

// ---- What is shown --------------------------------------------------------------------------------------------------

// The period begins as this month, up to today.
CAffichageTlm::CAffichageTlm(CVueFenetre& clVue) : m_clVue(clVue)
{
    m_stFin.FixeDateCourante();
    m_stFin.nMillisecondes = 0;
    m_stDebut = m_stFin;
    m_stDebut.FixeJour(1);
}

CAffichageTlm::~CAffichageTlm() { Vide(); }

void CAffichageTlm::FixeOption(DWORD dwOption, bool bActive)
{
    const DWORD dw = bActive ? m_dwOptions | dwOption : m_dwOptions & ~dwOption;
    // exchange stores the new bits and returns the old ones, so setting an option to the value it
    // has marks no change.
    if (std::exchange(m_dwOptions, dw) != dw) m_dwModifications |= MODIF_OPTIONS;
}

void CAffichageTlm::FixeSeuil(int nSeuil)
{
    if (std::exchange(m_nSeuil, nSeuil) != nSeuil) m_dwModifications |= MODIF_OPTIONS;
}

int CAffichageTlm::nGetUtilisationMax() const
{
    // The result gives a fraction; the percentage is cut, not rounded: 0.427 gives 42.
    return m_clResultat ? static_cast<int>(m_clResultat->dGetUtilisationMax() * 100) : 0;
}

void CAffichageTlm::FixePeriode(const CXYString& sDebut, const CXYString& sFin, const CXYString& sPeriode)
{
    const stDateHeure stDebut = stLitJour(sDebut), stFin = stLitJour(sFin);
    if (stDebut == m_stDebut && stFin == m_stFin && sPeriode == m_sPeriode) return;
    m_stDebut = stDebut;
    m_stFin = stFin;
    m_sPeriode = sPeriode;
    m_dwModifications |= MODIF_PERIODE;
}

void CAffichageTlm::Applique()
{
    // Must come before MajImageTlm, which would otherwise find the old result and draw it for the
    // new period. It's done even when the telemetry isn't displayed.
    if (m_dwModifications & MODIF_PERIODE) Vide();
    if (!m_dwModifications) return;
    if (m_clVue.bAffiche(INFO_TELEMETRIE)) MajImageTlm();
    Redessine();
}

// ---- Data and result ------------------------------------------------------------------------------------------------

bool CAffichageTlm::bChargeDonnees()
{
    ITelemetrieHote* pclTelemetrie = pGetTelemetrie();
    const CXYString sCle = pclTelemetrie ? pclTelemetrie->sGetCle() : CXYString();
    if (sCle.bEstVide()) return false;
    if (sCle != m_sCle) {
        // Vide also clears m_sCle, so the new key can be stored only after it.
        Vide(); // a request for the former configuration too
        m_sCle = sCle;
        m_clDonnees = pclTelemetrie->pclGetDonnees();
    }
    return static_cast<bool>(m_clDonnees);
}

// True only with a result in hand. A request that is under way or has failed isn't repeated, so
// repaints don't multiply requests; Vide opens the way for the next.
bool CAffichageTlm::bDemandeResultat()
{
    if (m_clResultat) return true;
    if (!m_clDonnees || m_clDemande) return false;
    // Stored before the call, so that the state is right if the answer comes within it.
    // FixeResultat then makes the picture itself, and false is still the proper return.
    m_clDemande = clCreeCompte<CResultatTlmObj>(*this);
    m_sMessage = CXYString();
    m_clDonnees->DemandeResultat(CParamResultatTlm(*this, m_clVue.pGetObjetFenetre()->sGetNom()), m_clDemande);
    return false;
}

void CAffichageTlm::FixeResultat(CTReference<IResultatTlm> clResultat)
{
    m_sMessage = CXYString();
    m_clResultat = std::move(clResultat);
    MajImageTlm();
    Redessine();
}

void CAffichageTlm::FixeErreur(const CXYString& sMessage)
{
    // The request is kept: together with a message that isn't empty, it's what nGetEtat reports as
    // a failure.
    m_sMessage = sMessage;
    IApplicationHote* pclHote = pGetApplicationHote();
    if (ICadresHote* pclCadres = pclHote ? pclHote->pGetCadres() : nullptr) pclCadres->AfficheStatut(0, sMessage);
}

int CAffichageTlm::nGetEtat(CXYString* psMessage) const
{
    // Having asked for nothing counts as ready, too. The caller's text is left untouched then,
    // which EtatAffichageTlm relies on.
    if (!m_clDemande || m_clResultat) return ETAT_PRET;
    if (psMessage) {
        *psMessage = m_sMessage;
        if (m_sMessage.bEstVide()) ChargeChaineDansXYString(TEXTE_ENCOURS, *psMessage);
    }
    return m_sMessage.bEstVide() ? ETAT_ENCOURS : ETAT_ECHEC;
}

void CAffichageTlm::Vide()
{
    m_sCle = CXYString();
    // Detached before it is released, because the host may still hold it and answer later.
    if (m_clDemande) m_clDemande->Detache();
    m_clDemande = nullptr;
    m_clDonnees = nullptr; // ends its thread
    m_clResultat = nullptr;
    m_clImage.DeleteObject();
}

// ---- The picture ----------------------------------------------------------------------------------------------------

namespace {
// What lies on a pane that isn't in front, or in a closed container, isn't seen either.
void AjouteChamps(CElementSelection& clConteneur, POINT ptDecalage, std::vector<stCHAMPTLM>& tab)
{
    static constexpr int INERTES[] = {TYPE_LIBELLE, TYPE_IMAGE, TYPE_FORME};
    stPOSITIONPARCOURS stPosition;
    while (CElementSelection* pclEnfant = clConteneur.pEnfantSuivant(stPosition)) {
        // Skips the children as well, so nothing inside a hidden container is listed.
        if (!pclEnfant->bTesteEtat(ETAT_VISIBLE)) continue;
        // Internal elements aren't listed themselves, but their children are still visited below
        // if they are containers.
        const auto* pcl = pclEnfant->bEstInterne() ? nullptr : dynamic_cast<const CEBase*>(pclEnfant);
        if (pcl && pcl->bEstChamp()) {
            RECT rc = pcl->GetRect();
            OffsetRect(&rc, ptDecalage.x, ptDecalage.y);
            const bool bInerte = pcl->bEstConteneur() || std::ranges::count(INERTES, pcl->nGetTypeElement());
            tab.push_back({pcl->sGetNom(), rc, !bInerte});
        }
        // The offset is passed on unchanged: the rectangles of nested controls are taken as
        // relative to the window, not to their container.
        if (pclEnfant->bEstConteneur()) AjouteChamps(*pclEnfant, ptDecalage, tab);
    }
}
} // namespace

std::vector<stCHAMPTLM> CAffichageTlm::tabGetChamps() const
{
    std::vector<stCHAMPTLM> tab;
    CEFenetre& clFenetre = *m_clVue.pGetElementFenetre();
    const RECT rcMarges = clFenetre.GetMargesCadre();
    // Goes from the window's inside to the corner of the picture. With a frame of 8 at the left
    // and 30 at the top, controls move by 23 and 45.
    AjouteChamps(clFenetre, {rcMarges.left + MARGE, rcMarges.top + MARGE}, tab);
    return tab;
}

void CAffichageTlm::MajImageTlm()
{
    // Deleted first, so that each early return below leaves no picture rather than an outdated
    // one.
    m_clImage.DeleteObject();
    if (!bChargeDonnees() || !bDemandeResultat()) return;
    if (!m_nSeuil) m_nSeuil = SEUIL_USUEL_TLM;
    m_tabChamps = tabGetChamps();
    const SIZE taille = m_clVue.pGetElementFenetre()->GetTailleFenetre();
    // The margin counts on both sides: a window of 640 x 480 gets a picture of 670 x 510.
    m_tailleImage = {taille.cx + 2 * MARGE, taille.cy + 2 * MARGE};
    const HBITMAP hImage = m_clResultat->hCreeImage(m_tailleImage, m_tabChamps, m_dwOptions, m_nSeuil);
    if (!hImage) return;
    const CClientDC clDC(&m_clVue);
    Premultiplie(clDC.m_hDC, hImage);
    // From here on m_clImage owns the bitmap, and its DeleteObject frees it.
    m_clImage.Attach(hImage);
}

void CAffichageTlm::DessineTlm(const RECT& rcFenetre, CDC& clDC)
{
    RECT rc = rcFenetre;
    InflateRect(&rc, MARGE, MARGE);
    const SIZE taille = rc.GetTaille();
    // The picture follows the controls, whatever moves or hides them, and the project's configuration.
    ITelemetrieHote* pclTelemetrie = pGetTelemetrie();
    // The walk over the controls stands last, so it is spared when a cheaper test has already
    // failed.
    const bool bAJour = m_clImage.GetSafeHandle() && taille.cx == m_tailleImage.cx && taille.cy == m_tailleImage.cy &&
                        pclTelemetrie && pclTelemetrie->sGetCle() == m_sCle && tabGetChamps() == m_tabChamps;
    if (!bAJour) MajImageTlm();
    // No picture is normal while the result is awaited; FixeResultat will ask for another repaint.
    if (!m_clImage.GetSafeHandle()) return;
    CDC clSource;
    if (!clSource.CreateCompatibleDC(&clDC)) return;
    // Declared after clSource, so it ends first. GDI refuses to delete a bitmap that is still
    // selected in a device context, which matters to the next MajImageTlm.
    const CEtatDC clEtat(&clSource);
    clSource.SelectObject(&m_clImage);
    // Both sizes are equal, so nothing is stretched. With 255 as the overall opacity, only that of
    // each pixel counts, and its colours must be premultiplied.
    AlphaBlend(clDC, rc.left, rc.top, taille.cx, taille.cy, clSource, 0, 0, taille.cx, taille.cy,
               {AC_SRC_OVER, 0, 255, AC_SRC_ALPHA});
}

void CAffichageTlm::Redessine() const
{
    // Only marks the view for painting and doesn't wait for it, so DessineTlm isn't run from
    // inside the caller.
    m_clVue.RedrawWindow(nullptr, nullptr, RDW_INVALIDATE | RDW_ERASE | RDW_INTERNALPAINT | RDW_ALLCHILDREN);
}

// ---- Of each view ---------------------------------------------------------------------------------------------------

bool bTelemetrieDisponible()
{
    ITelemetrieHote* pclTelemetrie = pGetTelemetrie();
    return pclTelemetrie && !pclTelemetrie->sGetCle().bEstVide();
}

CAffichageTlm& clGetAffichageTlm(CVueFenetre& clVue)
{
    // The map makes an empty entry for an unknown view, filled just below. The display stays at
    // its address until OublieAffichageTlm, so callers may keep the reference until then.
    std::unique_ptr<CAffichageTlm>& pcl = s_tabAffichages[&clVue];
    if (!pcl) pcl = std::make_unique<CAffichageTlm>(clVue);
    return *pcl;
}

// Destroys the display, whose destructor detaches a pending request. It has to happen before the
// view goes, as the display refers to it.
void OublieAffichageTlm(const CVueFenetre& clVue) { s_tabAffichages.erase(&clVue); }

void BasculeAffichageTlm(CVueFenetre& clVue)
{
    clVue.BasculeAffichage(INFO_TELEMETRIE);
    CAffichageTlm& clAffichage = clGetAffichageTlm(clVue);
    // Switching off frees the data and the result. Switching on asks for nothing here; that is
    // left to DessineTlm.
    if (!clVue.bAffiche(INFO_TELEMETRIE)) clAffichage.Vide();
    clAffichage.Redessine();
}

void EtatAffichageTlm(CVueFenetre* pclVue, CCmdUI& clEtat)
{
    constexpr int COCHE = 1, ENATTENTE = -1;
    CXYString sTexte = sTexteRessource(CMD_TELEMETRIE);
    const std::u16string sTout = sTexte.sGetChaine();
    // Keeps what follows the first line break: "a\nb" gives "b". Without a break, find returns
    // npos, and npos + 1 wraps to 0, so the whole text stays.
    sTexte = CXYString(sTout.substr(sTout.find(u'\n') + 1).c_str());
    int nCoche = 0;
    // bAffiche is tested first, so that a mere update of the command creates no display for a view
    // without telemetry. A failure shows as ENATTENTE, too, with its message as the text.
    if (pclVue && pclVue->bAffiche(INFO_TELEMETRIE))
        nCoche = clGetAffichageTlm(*pclVue).nGetEtat(&sTexte) == ETAT_PRET ? COCHE : ENATTENTE;
    clEtat.Enable(pclVue && bTelemetrieDisponible());
    clEtat.SetCheck(nCoche);
    clEtat.SetText(sTexte);
}
