/*
 * Plays one window of a saved context in a process of its own, and also launches such processes.
 * nJoueEssai joins its arguments into one line, loads the context that the line refers to, finds
 * the element named as first window and rebuilds it as a live window. It then either draws the
 * window as a PNG into a shared memory block, or shows it in a frame until that is closed; it
 * returns 0 for success and 1 for failure. bLanceProgramme composes a command line, starts it and
 * may wait for its end. Both use OPTION_ESSAIBREF, with which a shown window closes by itself.
 */
#include "platform/host/automation/test_player.h"

#include "base/buffers/serialisation_buffer.h"
#include "base/errors/error_records.h"
#include "base/host/run_context.h"
#include "platform/host/application/application.h"
#include "platform/host/interface/tools/program_launcher.h"
#include "platform/language/runtime/text_services.h"
#include "platform/language/runtime/value_operations.h"
#include "platform/live/images/image_service_access.h"
#include "platform/live/interface/gateway.h"
#include "platform/live/interface/image_component.h"
#include "platform/live/interface/live_window.h"
#include "platform/live/objects/objects_module.h"
#include "platform/mfc/gdi.h"
#include "platform/mfc/wnd.h"
#include "platform/windows/desk.h"
#include "platform/windows/file.h"
#include "platform/windows/kernel.h"

#include <algorithm>
#include <cstring>
#include <string>

namespace {
// "/NAME=value" of a line, without its quotes.
std::string sValeur(const std::string& sLigne, const std::string& sNom)
{
    // The value runs to the next " /" or to the end of the line, so it may hold spaces: in " /A=x
    // y /B=z", the name A gives "x y". A name that is absent gives the same empty string as an
    // empty value.
    const std::string sDebut = "/" + sNom + "=";
    const std::size_t n = sLigne.find(sDebut);
    if (n == sLigne.npos) return {};
    const std::size_t nValeur = n + sDebut.size();
    return sLigne.substr(nValeur, sLigne.find(" /", nValeur) - nValeur);
}

// Frame whose destruction posts the quit message; that is what makes clApplication.Run() return in
// nMontre.
class CFenetreEssai : public CWnd
{
public:
    void OnDestroy()
    {
        CWnd::OnDestroy();
        PostQuitMessage(0);
    }
    DECLARE_MESSAGE_MAP()
};
BEGIN_MESSAGE_MAP(CFenetreEssai, CWnd)
ON_WM_DESTROY()
END_MESSAGE_MAP()

CTReference<IFenetreVivante> clLitFenetre(const CElementChampMetier& st)
{
    const auto pfn =
        reinterpret_cast<PFNQUERYPROXYVIVANT>(GetProcAddress(GetModuleHandleW(u"kx250obj.dll"), "pQueryProxy"));
    auto* pclPasserelle = pfn ? static_cast<IPasserelle*>(pfn(PROXY_PASSERELLE)) : nullptr;
    if (!pclPasserelle) return nullptr;
    const auto clFenetre = CTReference<IFenetreVivante>::Adopte(pclPasserelle->pDonneFenetre());
    OnStack<CKXBuffer> clBuffer;
    clBuffer.Remplace(st.tabOctets.data(), static_cast<DWORD>(st.tabOctets.size()));
    // Bytes that cannot be read show up as either exception; both become null, which nJoueEssai
    // turns into its return value 1.
    try {
        clFenetre->Lit(clBuffer);
    } catch (const CXError&) {
        return nullptr;
    } catch (const CErreurLectureBuffer&) {
        return nullptr;
    }
    return clFenetre;
}

// A count and the bytes of a PNG, into the block that the caller has made.
bool bEcritVignette(const IFenetreVivante& clFenetre, const std::string& sBloc)
{
    constexpr std::size_t ENTETE = 8;
    const SIZE taille = clFenetre.GetTailleClient();
    if (taille.cx <= 0 || taille.cy <= 0) return false;
    CClientDC clEcran(nullptr);
    CDC clDC;
    CBitmap clBitmap;
    clDC.CreateCompatibleDC(&clEcran);
    // Made from the screen's context: a fresh memory context holds a monochrome bitmap, and one
    // compatible with it would have no colours.
    clBitmap.CreateCompatibleBitmap(&clEcran, taille.cx, taille.cy);
    CBitmap* pclAvant = clDC.SelectObject(&clBitmap);
    clDC.FillSolidRect(0, 0, taille.cx, taille.cy, RGB(255, 255, 255));
    clFenetre.DessineFenetre(clDC, {}, DESSINEVIVANT_SANSCADRE);
    // The bitmap has to leave the context before it is read as an image, and before it is
    // destroyed.
    clDC.SelectObject(pclAvant);

    const auto clImages = CTReference<IComposantImage>::Adopte(pGetComposantImageVivant());
    const auto clOptions = CTReference<IOptionsDessin>::Adopte(clImages->pCreeOptionsDessin());
    const auto clImage = CTReference<IImagePeinture>::Adopte(clImages->pChargeBitmap(clBitmap, clOptions.pclGet()));
    CSimpleBuffer clOctets;
    if (!clImage || !clImages->bExporteImage(*clImage, FORMATIMAGE_PNG, clOctets, nullptr)) return false;

    const HANDLE h = OpenFileMappingW(FILE_MAP_ALL_ACCESS, FALSE, sLarge(sBloc).c_str());
    auto* pVue = h ? static_cast<BYTE*>(MapViewOfFile(h, FILE_MAP_ALL_ACCESS, 0, 0, 0)) : nullptr;
    const DWORD nTaille = clOctets.nGetTaille();
    DWORD nCapacite = 0;
    // The capacity stands in bytes 4 to 7, the length of the PNG goes to byte 8 and its data to
    // byte 12. Without a view the capacity stays 0, so nothing is written and the result is false.
    if (pVue) std::memcpy(&nCapacite, pVue + ENTETE - sizeof nCapacite, sizeof nCapacite);
    // The capacity counts what follows the header, the length field included: with 1000, a PNG of
    // up to 996 bytes fits. The first test keeps the unsigned subtraction from wrapping round.
    const bool bPlace = nCapacite > sizeof nTaille && nTaille <= nCapacite - sizeof nTaille;
    if (bPlace) {
        std::memcpy(pVue + ENTETE, &nTaille, sizeof nTaille);
        std::memcpy(pVue + ENTETE + sizeof nTaille, clOctets.pGetDonnees(), nTaille);
    }
    if (pVue) UnmapViewOfFile(pVue);
    if (h) CloseHandle(h);
    return bPlace;
}

int nMontre(CWinApp& clApplication, IFenetreVivante& clFenetre, bool bBref)
{
    CFenetreEssai clCadre;
    const SIZE taille = clFenetre.GetTailleClient();
    RECT rc{0, 0, taille.cx, taille.cy};
    // Grows the rectangle by borders and title, so that the client area keeps the size the window
    // asks for. Its left and top become negative, hence the use of width and height below.
    AdjustWindowRectEx(&rc, WS_OVERLAPPEDWINDOW, FALSE, 0);
    const CXYString sNom = clFenetre.sGetNom();
    const int cx = rc.nLargeur(), cy = rc.nHauteur();
    const int x = (GetSystemMetrics(SM_CXSCREEN) - cx) / 2, y = (GetSystemMetrics(SM_CYSCREEN) - cy) / 2;
    if (!clCadre.CreateEx(0, AfxRegisterWndClass(CS_DBLCLKS), sNom, WS_OVERLAPPEDWINDOW, x, y, cx, cy, nullptr,
                          nullptr))
        return 1;
    clApplication.m_pMainWnd = &clCadre;
    const bool bCree = clFenetre.bCreeFenetre(clCadre.m_hWnd, true);
    clCadre.ShowWindow(SW_SHOW);
    clCadre.UpdateWindow();
    // Posted, not sent: the message waits in the queue until Run() takes it, so the brief run and
    // the failed creation end by the same path as a person closing the frame.
    if (bBref || !bCree) clCadre.PostMessage(WM_CLOSE);
    clApplication.Run();
    clFenetre.DetruitFenetre();
    // clCadre is local, so the application must not keep its address after the return.
    clApplication.m_pMainWnd = nullptr;
    return bCree ? 0 : 1;
}
} // namespace

int nJoueEssai(int nNb, char** ppszArguments)
{
    InstalleServicesTexte();
    InstalleOperationsValeurs();
    std::string sLigne;
    for (int i = 0; i < nNb; i++) sLigne += std::string(" ") + ppszArguments[i];
    const std::string sPremiere = sValeur(sLigne, "PREMIEREFENETRE"), sVignette = sValeur(sLigne, "ZMTHUMB");
    const bool bVignette = sValeur(sLigne, "MODE") == "VIGNETTE";
    STContexteGoMetier st;
    if (!st.bRecoit(sLarge(sValeur(sLigne, "PCM")).c_str())) return 1;
    const auto it = std::ranges::find_if(
        st.tabElements, [&](const CElementChampMetier& st) { return s8Bits(st.sNom.sGetChaine()) == sPremiere; });
    if (it == st.tabElements.end()) return 1;
    // Has to precede clInterface, since Qt reads this variable when its application object is
    // built.
    if (bVignette) setenv("QT_QPA_PLATFORM", "offscreen", 1); // nobody is to see it
    int nArguments = 0;
    const CInterface clInterface(nArguments, ppszArguments);
    CWinApp clApplication;
    InstalleObjetsVivants();
    const CTReference<IFenetreVivante> clFenetre = clLitFenetre(*it);
    if (!clFenetre) return 1;
    if (bVignette) return bEcritVignette(*clFenetre, sVignette) ? 0 : 1;
    const bool bBref = std::any_of(ppszArguments, ppszArguments + nNb,
                                   [](const char* psz) { return std::strcmp(psz, OPTION_ESSAIBREF) == 0; });
    return nMontre(clApplication, *clFenetre, bBref);
}

// ---- Starting it ----------------------------------------------------------------------------------------------------

bool CApplicationHote::bLanceProgramme(const CXYString& sProgramme, const CXYString& sParametres,
                                       const CXYString& sRepertoire, DWORD dwOptions,
                                       const std::atomic<bool>* pbAbandon)
{
    constexpr DWORD TOUR = 50, ATTENTE_MAX = 30'000;
    std::u16string sCommande = u"\"" + std::u16string(sProgramme.sGetChaine()) + u"\"";
    // The test program is not started under its own name: the host's "atelier" takes its place,
    // with the option for a test, and the brief one too when the run is automated.
    if (std::u16string_view(sProgramme.sGetChaine()).ends_with(PROGRAMME_ESSAI))
        sCommande = u"\"" + std::u16string(m_clEnvironnement.sGetRepertoireProgrammes().sGetChaine()) +
                    u"\\atelier\" " + sLarge(OPTION_ESSAI) +
                    (m_stConditions.bAutomate ? u" " + sLarge(OPTION_ESSAIBREF) : std::u16string());
    // Added as it comes, with no space between, so the parameters must bring their own leading
    // one.
    sCommande += sParametres.sGetChaine();
    STARTUPINFOW stDemarrage;
    stDemarrage.cb = sizeof stDemarrage;
    PROCESS_INFORMATION st;
    // CreateProcessW may write into the command line, hence a modifiable buffer.
    if (!CreateProcessW(nullptr, sCommande.data(), nullptr, nullptr, FALSE, 0, nullptr,
                        sRepertoire.bEstVide() ? nullptr : sRepertoire.sGetChaine(), &stDemarrage, &st))
        return false;
    // Without LANCE_ATTEND a successful start already counts as finished, and the loop is skipped.
    bool bFini = !(dwOptions & LANCE_ATTEND);
    // Waits in steps of 50 ms, at most 600 of them, so that a request to abandon is noticed
    // between two steps.
    for (DWORD n = 0; !bFini && n < ATTENTE_MAX && !(pbAbandon && *pbAbandon); n += TOUR)
        bFini = WaitForSingleObject(st.hProcess, TOUR) == WAIT_OBJECT_0;
    // Closing the handles does not end the process: after a timeout or an abandon it goes on
    // running, and the result is false. True says nothing of its exit code.
    CloseHandle(st.hThread);
    CloseHandle(st.hProcess);
    return bFini;
}
