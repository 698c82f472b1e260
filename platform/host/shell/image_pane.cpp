/*
 * Lists the pictures of the catalogue folder with a preview and gives the one that is
 * double-clicked to the current request. FixeDemande stores that request; at idle time the visible
 * pane reads the folder, and Decrit shows what is asked for and enables the list while the request
 * is valid. bPrend then has sPrendImage provide the picture for the window's or project's folder,
 * and passes the resulting name to the request. List rows and m_tabImages must stay in the same
 * order, since a row number serves as index.
 */
#include "platform/host/shell/image_pane.h"

#include "base/drawing/painting_service_access.h"
#include "base/files/file_system_operations.h"
#include "base/files/paths.h"
#include "platform/host/application/application.h"
#include "platform/host/application/tab_separated_file.h"
#include "platform/host/tools/image_catalogue.h"
#include "platform/mfc/doc.h"
#include "platform/mfc/gdi.h"
#include "platform/windows/fields.h"
#include "platform/windows/file.h"

#include <algorithm>
#include <filesystem>

BEGIN_MESSAGE_MAP(CVoletImages, CWnd)
ON_WM_SIZE()
ON_MESSAGE(WM_IDLEUPDATECMDUI, &CVoletImages::OnIdle)
END_MESSAGE_MAP()

namespace {
constexpr int HAUTEUR_DEMANDE = 26;

std::u16string sDossierCatalogue() { return sCheminSysteme(sDossierDonnees()) + u"\\catalogue\\"; }

// States lie side by side, each as wide as it is high.
int nNbEtats(const IImagePeinture& clImage)
{
    // 64 x 16 makes 4 states. A picture narrower than high still counts as 1, and one without
    // height as 0, which means it can't be used.
    return clImage.nGetHauteur() > 0 ? std::max(1, clImage.nGetLargeur() / clImage.nGetHauteur()) : 0;
}

CTReference<IImagePeinture> pPremiersEtats(const IImagePeinture& clImage, int nNombre)
{
    const int nCote = clImage.nGetHauteur();
    return CTReference<IImagePeinture>::Adopte(clImage.pCoupe({0, 0, nNombre * nCote, nCote}));
}

// The window's folder, empty for a window that was never saved.
CXYString sGetDossierFenetre(const CApplicationHote& clHote)
{
    const CView* pclVue = clHote.pGetVueActive();
    const CXYString sFenetre(pclVue && pclVue->GetDocument() ? pclVue->GetDocument()->GetPathName().GetString() : u"");
    // The distance between the two pointers is the length of the folder part, so the file name
    // must point into sFenetre itself. The last separator stays.
    return sFenetre.Gauche(static_cast<int>(pGetNomFichier(sFenetre) - sFenetre.sGetChaine()));
}
} // namespace

BOOL CVoletImages::Create(CWnd* pclParent)
{
    const LPCWSTR pszClasse =
        AfxRegisterWndClass(0, ::LoadCursorW(nullptr, MAKEINTRESOURCEW(IDC_ARROW)), ::GetSysColorBrush(COLOR_WINDOW));
    if (!CreateEx(0, pszClasse, nullptr, WS_CHILD | WS_CLIPCHILDREN, RECT{}, pclParent, 0)) return FALSE;
    m_hDemande = hCreeChamp(enCHAMP::Saisie, m_hWnd, 1, RECT{}, CHAMP_LECTURE | CHAMP_RICHE);
    m_hListe = hCreeChamp(enCHAMP::Liste, m_hWnd, 2, RECT{});
    EcouteChamp(m_hListe, [this](const stEVTCHAMP& st) {
        if (st.eGenre == enEVTCHAMP::DoubleClic && st.nLigne >= 0 && st.nLigne < std::ssize(m_tabImages))
            bPrend(m_tabImages[st.nLigne]);
    });
    ::EnableWindow(m_hListe, FALSE);
    return TRUE;
}

void CVoletImages::OnSize(UINT, int cx, int cy)
{
    ::SetWindowPos(m_hDemande, nullptr, 0, 0, cx, HAUTEUR_DEMANDE, SWP_NOZORDER | SWP_NOACTIVATE);
    ::SetWindowPos(m_hListe, nullptr, 0, HAUTEUR_DEMANDE, cx, std::max(0, cy - HAUTEUR_DEMANDE),
                   SWP_NOZORDER | SWP_NOACTIVATE);
}

// The pictures are read when they are first seen. Nobody tells that a window was closed.
LRESULT CVoletImages::OnIdle(WPARAM, LPARAM)
{
    // Tests the pane's own style, so nothing is read from disk while it is hidden.
    if (!(GetStyle() & WS_VISIBLE)) return 0;
    // Emptiness is the sign that the folder hasn't been read, so an empty folder is looked at
    // again at the next idle turn.
    if (m_tabImages.empty()) Remplit();
    Decrit();
    return 0;
}

// The row that was current for one control is no choice for the next.
void CVoletImages::FixeDemande(CTReference<INotifCatalogue> clDemande)
{
    // The choice is kept just when both requests exist and are the same.
    if (!m_clDemande || !clDemande || !clDemande->bMemeDemande(*m_clDemande)) bFixeLigneCourante(m_hListe, -1);
    m_clDemande = std::move(clDemande);
}

void CVoletImages::Decrit()
{
    const bool bPossible = m_clDemande && m_clDemande->bValide();
    const std::u16string sDecrit = bPossible ? m_clDemande->sGetDescription().sGetChaine() : u"";
    // Runs at each idle turn, so the fields are left alone while the description is the same.
    if (sDecrit == m_sDecrit) return;
    m_sDecrit = sDecrit;
    ::SetWindowTextW(m_hDemande, sDecrit.c_str());
    const SIZE taille = bPossible ? m_clDemande->GetTaille() : SIZE{};
    bFixeBulleChamp(m_hDemande, bPossible ? sFormate(u"%d x %d", taille.cx, taille.cy).c_str() : nullptr);
    ::EnableWindow(m_hListe, bPossible);
}

void CVoletImages::Remplit()
{
    // With an error code, a missing folder gives an empty loop instead of an exception.
    std::error_code clErreur;
    for (const auto& cl :
         std::filesystem::directory_iterator(std::filesystem::path(sDossierDonnees()) / "catalogue", clErreur))
        if (cl.path().extension() == ".png") m_tabImages.push_back(cl.path().filename().u16string());
    // The order of a directory is not defined, and rows are added from the sorted names, so this
    // must come first. Remplit adds to m_tabImages without clearing it and so needs it empty.
    std::ranges::sort(m_tabImages);
    for (const std::u16string& sImage : m_tabImages) {
        const int nLigne = nAjouteLigne(m_hListe, {sImage.substr(0, sImage.rfind(u'.'))});
        stSourceImage stImage(CXYString((sDossierCatalogue() + sImage).c_str()));
        const IImagePeinture* pclImage = stImage.pGetImage();
        const CTReference<IImagePeinture> pclEtat =
            pclImage && nNbEtats(*pclImage) ? pPremiersEtats(*pclImage, 1) : nullptr;
        // A picture that can't be read keeps its row, without a preview, so that the numbers still
        // match.
        if (!pclEtat) continue;
        const int nCote = pclEtat->nGetHauteur();
        CClientDC clEcran(this);
        CDC clDC;
        CBitmap clBitmap;
        clDC.CreateCompatibleDC(&clEcran);
        clBitmap.CreateCompatibleBitmap(&clEcran, nCote, nCote);
        CBitmap* pclAvant = clDC.SelectObject(&clBitmap);
        // Gives transparent parts of the picture the colour of the window.
        clDC.FillSolidRect(0, 0, nCote, nCote, ::GetSysColor(COLOR_WINDOW));
        pclEtat->Dessine(clDC);
        // GDI wants a bitmap taken out of its context before others use it.
        clDC.SelectObject(pclAvant);
        bFixeImageLigne(m_hListe, nLigne, 0, clBitmap);
    }
}

bool CVoletImages::bPrend(const std::u16string& sImage)
{
    auto& clHote = static_cast<CApplicationHote&>(*AfxGetApp());
    const CXYString sFenetre = sGetDossierFenetre(clHote), sSource((sDossierCatalogue() + sImage).c_str());
    IProjetHote* pclProjet = clHote.clGetEnvironnement().pGetProjetCourant();
    // A window that was never saved has no folder; then the project's folder is used, if there is
    // a project.
    const CXYString sDossier = sFenetre.bEstVide() && pclProjet ? pclProjet->sGetRepertoire() : sFenetre;
    stSourceImage stImage(sSource);
    const IImagePeinture* pclImage = stImage.pGetImage();
    // Everything is checked before a file is touched. Without a valid request, a target folder or
    // a readable picture, nothing happens.
    if (!m_clDemande || !m_clDemande->bValide() || sDossier.bEstVide() || !pclImage) return false;

    // The request's mode is the number of states it wants, limited to what there is: 3 wanted of 2
    // gives 2.
    const int nTous = nNbEtats(*pclImage), nNombre = std::clamp(m_clDemande->nGetMode(), 1, std::max(1, nTous));
    // 0 is passed when all states are taken, else their number: 1 of 4 passes 1, 4 of 4 passes 0.
    const CXYString sCible = sPrendImage(sDossier, sSource, nNombre < nTous ? nNombre : 0, 0);
    // Names of pictures are read from the folder of their window.
    return !sCible.bEstVide() &&
           m_clDemande->bApplique(sFenetre.bEstVide() ? sCible : CXYString(pGetNomFichier(sCible)), nNombre);
}
