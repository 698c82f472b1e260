#include "platform/host/tools/post_its.h"

#include "base/errors/error_records.h"
#include "base/files/file_system_operations.h"
#include "platform/host/application/application.h"
#include "platform/host/application/tab_separated_file.h"
#include "platform/host/interface/tools/post_it_service.h"
#include "platform/mfc/gdi.h"
#include "platform/mfc/wnd.h"
#include "platform/windows/fields.h"
#include "platform/windows/file.h"
#include "platform/windows/folder_lock.h"

#include <algorithm>
#include <map>
#include <optional>

namespace {
constexpr const char16_t* TABLE_NOTES = u"\\notes.tsv";

// ---- The table ------------------------------------------------------------------------------------------------------

bool bLitNote(const CLigneTableau& tab, stPOSTIT& st)
{
    if (tab.size() < 5 || tab.size() > 6) return false;
    int tabNombres[4]{};
    constexpr int CHAMPS[] = {0, 1, 3, 4};
    for (int i = 0; i < 4; ++i) {
        const std::u16string& s = tab[static_cast<std::size_t>(CHAMPS[i])];
        tabNombres[i] = _wtoi(s.c_str());
        if (sFormate(u"%d", tabNombres[i]) != s) return false;
    }
    st = {tabNombres[0], tabNombres[1], CXYString(tab[2].c_str()), {tabNombres[2], tabNombres[3]}, {}};
    if (tab.size() == 6) st.sTexte = tab[5].c_str();
    return st.nNumero > 0;
}

// None when the table is damaged: it isn't written then, so that nothing in it gets lost.
std::optional<std::vector<stPOSTIT>> pLitNotes(const std::u16string& sTable)
{
    std::vector<stPOSTIT> tabNotes;
    if (!bFichierExiste(sTable.c_str())) return tabNotes;
    std::vector<CLigneTableau> tabLignes;
    if (!bLitTableau(sTable.c_str(), tabLignes)) return {};
    for (const CLigneTableau& tab : tabLignes)
        if (!bLitNote(tab, tabNotes.emplace_back())) return {};
    return tabNotes;
}

bool bEcritNotes(const std::u16string& sTable, const std::vector<stPOSTIT>& tabNotes)
{
    std::vector<CLigneTableau> tabLignes;
    for (const stPOSTIT& st : tabNotes)
        tabLignes.push_back({sFormate(u"%d", st.nNumero), sFormate(u"%d", st.nGenre), st.sElement.sGetChaine(),
                             sFormate(u"%d", static_cast<int>(st.pt.x)), sFormate(u"%d", static_cast<int>(st.pt.y)),
                             st.sTexte.sGetChaine()});
    _CXErrorModule355 clErreur;
    if (bEcritTableau(sTable.c_str(), tabLignes, &clErreur)) return true;
    if (auto* pclHote = dynamic_cast<CApplicationHote*>(AfxGetApp())) pclHote->AfficheErreur(clErreur);
    return false;
}

// A new note gets its number.
bool bEnregistre(const std::u16string& sTable, stPOSTIT& stNote)
{
    const CVerrouDossier clVerrou(sTable);
    std::optional<std::vector<stPOSTIT>> ptab = pLitNotes(sTable);
    if (!ptab) return false;
    const auto it = std::ranges::find(*ptab, stNote.nNumero, &stPOSTIT::nNumero);
    if (stNote.nNumero && it != ptab->end())
        *it = stNote;
    else {
        if (!stNote.nNumero) stNote.nNumero = 1;
        for (const stPOSTIT& st : *ptab) stNote.nNumero = std::max(stNote.nNumero, st.nNumero + 1);
        ptab->push_back(stNote);
    }
    return bEcritNotes(sTable, *ptab);
}

// ---- The window of a note -------------------------------------------------------------------------------------------

class CNote : public CWnd
{
public:
    CNote(std::u16string sTable, CPostItPlace clPlace) : m_sTable(std::move(sTable)), m_clPlace(std::move(clPlace)) {}

    bool bCree(HWND hVue)
    {
        constexpr int LARGEUR = 170, HAUTEUR = 96;
        const LPCWSTR pszClasse = AfxRegisterWndClass(0, ::LoadCursorW(nullptr, MAKEINTRESOURCEW(IDC_ARROW)), nullptr);
        if (!CreateEx(0, pszClasse, nullptr, WS_CHILD | WS_CLIPSIBLINGS | WS_CLIPCHILDREN, RECT{0, 0, LARGEUR, HAUTEUR},
                      CWnd::FromHandle(hVue), 0))
            return false;
        s_tabNotes[m_hWnd] = this;
        m_hChamp =
            hCreeChamp(enCHAMP::Saisie, m_hWnd, 1, {1, ENTETE, LARGEUR - 1, HAUTEUR - 1}, UINT{CHAMP_MULTILIGNE});
        bFixeCouleursChamp(m_hChamp, 0, FOND);
        ::SetWindowTextW(m_hChamp, stNote().sTexte);
        EcouteChamp(m_hChamp, [this](const stEVTCHAMP& st) {
            if (st.eGenre == enEVTCHAMP::Sortie) GardeTexte();
        });
        ::ShowWindow(m_hChamp, SW_SHOWNA);
        Place();
        ShowWindow(SW_SHOWNA);
        return true;
    }

    stPOSTIT& stNote() const { return m_clPlace->stGetNote(); }
    void Place()
    {
        const POINT pt = m_clPlace->EcranDepuisFenetre(stNote().pt);
        ::SetWindowPos(m_hWnd, HWND_TOP, pt.x, pt.y, 0, 0, SWP_NOSIZE | SWP_NOACTIVATE);
    }
    void Edite() const { ::SetFocus(m_hChamp); }
    std::u16string sGetTexte() const { return sTexteChamp(m_hChamp); }

    bool bDeplace(CPostItPlace clPlace)
    {
        if (!bEnregistre(m_sTable, clPlace->stGetNote())) return false;
        m_clPlace = std::move(clPlace);
        return true;
    }

    bool bSupprime()
    {
        const CVerrouDossier clVerrou(m_sTable);
        std::optional<std::vector<stPOSTIT>> ptab = pLitNotes(m_sTable);
        if (!ptab) return false;
        std::erase_if(*ptab, [this](const stPOSTIT& st) { return st.nNumero == stNote().nNumero; });
        if (!bEcritNotes(m_sTable, *ptab)) return false;
        m_bSupprimee = true;
        DestroyWindow();
        return true;
    }

    // Keys are its own while somebody types; Escape leaves it.
    BOOL PreTranslateMessage(MSG* pMsg) override
    {
        if (pMsg->message < WM_KEYFIRST || pMsg->message > WM_KEYLAST) return FALSE;
        if (pMsg->message == WM_KEYDOWN && pMsg->wParam == VK_ESCAPE)
            GetParent()->SetFocus();
        else {
            ::TranslateMessage(pMsg);
            ::DispatchMessageW(pMsg);
        }
        return TRUE;
    }

    void OnPaint()
    {
        CPaintDC clDC(this);
        RECT rc;
        GetClientRect(&rc);
        clDC.FillSolidRect(&rc, ENTETE_FOND);
        const RECT rcCroix = rcFermeture();
        CPen clTrait(PS_SOLID, 1, RGB(90, 80, 30));
        CPen* pclAvant = clDC.SelectObject(&clTrait);
        clDC.MoveTo(rcCroix.left, rcCroix.top);
        clDC.LineTo(rcCroix.right, rcCroix.bottom);
        clDC.MoveTo(rcCroix.right - 1, rcCroix.top);
        clDC.LineTo(rcCroix.left - 1, rcCroix.bottom);
        clDC.SelectObject(pclAvant);
    }

    // The head drags it, the cross in it deletes it.
    void OnLButtonDown(UINT, POINT pt)
    {
        RECT rc = rcFermeture();
        InflateRect(&rc, 3, 3);
        if (PtInRect(&rc, pt)) {
            ::PostMessageW(GetParent()->m_hWnd, WM_POSTIT_SUPPRIME, reinterpret_cast<WPARAM>(m_hWnd), 0);
            return;
        }
        m_ptPrise = pt;
        m_bTenue = true;
        SetCapture();
    }
    void OnMouseMove(UINT, POINT pt)
    {
        if (!m_bTenue) return;
        const POINT ptCoin = ptGetCoin();
        SetWindowPos(nullptr, ptCoin.x + pt.x - m_ptPrise.x, ptCoin.y + pt.y - m_ptPrise.y, 0, 0,
                     SWP_NOSIZE | SWP_NOZORDER | SWP_NOACTIVATE);
    }
    void OnLButtonUp(UINT, POINT)
    {
        if (!std::exchange(m_bTenue, false)) return;
        ReleaseCapture();
        const POINT pt = ptGetCoin(), ptFenetre = m_clPlace->EcranDepuisFenetre({0, 0});
        GetParent()->SendMessage(WM_POSTIT_DEPLACE, reinterpret_cast<WPARAM>(m_hWnd),
                                 MAKELPARAM(pt.x - ptFenetre.x, pt.y - ptFenetre.y));
        Place(); // back, when it may not lie there
    }

    void OnDestroy()
    {
        GardeTexte();
        s_tabNotes.erase(m_hWnd);
        CWnd::OnDestroy();
    }
    void PostNcDestroy() override { delete this; }
    DECLARE_MESSAGE_MAP()

    static inline std::map<HWND, CNote*> s_tabNotes; // that are shown

private:
    static constexpr int ENTETE = 16, CROIX = 7;
    static constexpr COLORREF FOND = RGB(255, 248, 190), ENTETE_FOND = RGB(240, 215, 110);

    RECT rcFermeture() const
    {
        RECT rc;
        GetClientRect(&rc);
        return {rc.right - CROIX - 5, 4, rc.right - 5, 4 + CROIX};
    }
    POINT ptGetCoin() const
    {
        RECT rc;
        GetWindowRect(&rc);
        POINT pt{rc.left, rc.top};
        ::ScreenToClient(GetParent()->m_hWnd, &pt);
        return pt;
    }
    void GardeTexte()
    {
        const std::u16string sTexte = m_bSupprimee ? std::u16string() : sGetTexte();
        if (m_bSupprimee || sTexte == stNote().sTexte.sGetChaine()) return;
        stPOSTIT st = stNote();
        st.sTexte = CXYString(sTexte.c_str());
        if (bEnregistre(m_sTable, st)) stNote() = st; // else it is tried again
    }

    const std::u16string m_sTable;
    CPostItPlace m_clPlace;
    HWND m_hChamp = nullptr;
    POINT m_ptPrise{};
    bool m_bTenue = false, m_bSupprimee = false;
};

BEGIN_MESSAGE_MAP(CNote, CWnd)
ON_WM_PAINT()
ON_WM_DESTROY()
ON_WM_LBUTTONDOWN()
ON_WM_MOUSEMOVE()
ON_WM_LBUTTONUP()
END_MESSAGE_MAP()

CNote* pGetNote(HWND hNote)
{
    const auto it = CNote::s_tabNotes.find(hNote);
    return it == CNote::s_tabNotes.end() ? nullptr : it->second;
}

std::vector<CNote*> tabGetNotesVue(HWND hVue)
{
    std::vector<CNote*> tab;
    for (const auto& [hNote, pcl] : CNote::s_tabNotes)
        if (::GetParent(hNote) == hVue) tab.push_back(pcl);
    return tab;
}

// ---- The service ----------------------------------------------------------------------------------------------------

class CServicePostIt : public IObjetHote, public IServicePostIt
{
public:
    bool bAccepte(const CXYString& sElement, int) override
    {
        IProjetHote* pclProjet = pGetProjet();
        return pclProjet && pclProjet->nGetTypeElement(sElement) && pLitNotes(sGetTable());
    }

    std::vector<stPOSTIT> tabGetNotes(const CXYString& sElement, int nGenre) override
    {
        std::vector<stPOSTIT> tab = pLitNotes(sGetTable()).value_or(std::vector<stPOSTIT>());
        std::erase_if(tab,
                      [&](const stPOSTIT& st) { return st.nGenre != nGenre || !st.sElement.bEgalSouple(sElement); });
        return tab;
    }

    HWND hCree(HWND hVue, CPostItPlace clPlace) override
    {
        if (!bEnregistre(sGetTable(), clPlace->stGetNote())) return nullptr;
        CNote* pcl = pMontre(hVue, std::move(clPlace));
        if (pcl) pcl->Edite();
        return pcl ? pcl->m_hWnd : nullptr;
    }

    bool bSupprime(HWND hNote) override
    {
        CNote* pcl = pGetNote(hNote);
        return pcl && pcl->bSupprime();
    }

    void CopieContenu(HWND hNote, stPOSTIT& stVers) override
    {
        const CNote* pcl = pGetNote(hNote);
        if (!pcl) return;
        stVers.nNumero = pcl->stNote().nNumero;
        stVers.sTexte = CXYString(pcl->sGetTexte().c_str());
    }

    bool bRemplace(HWND hNote, CPostItPlace clPlace) override
    {
        CNote* pcl = pGetNote(hNote);
        return pcl && pcl->bDeplace(std::move(clPlace));
    }

    void Attache(HWND hNote, HWND hVue) override
    {
        CNote* pcl = pGetNote(hNote);
        if (!pcl) return;
        if (::GetParent(hNote) != hVue) ::SetParent(hNote, hVue);
        pcl->Place();
    }

    void Affiche(HWND hVue, const std::vector<CPostItPlace>& tabPlaces) override
    {
        for (const CPostItPlace& cl : tabPlaces) pMontre(hVue, cl);
    }
    void Masque(HWND hVue) override
    {
        for (CNote* pcl : tabGetNotesVue(hVue)) pcl->DestroyWindow();
    }
    void Replace(HWND hVue) override
    {
        for (CNote* pcl : tabGetNotesVue(hVue)) pcl->Place();
    }

private:
    static IProjetHote* pGetProjet()
    {
        auto* pclHote = dynamic_cast<CApplicationHote*>(AfxGetApp());
        return pclHote ? pclHote->clGetEnvironnement().pGetProjetCourant() : nullptr;
    }
    static std::u16string sGetTable()
    {
        return pGetProjet()->sGetRepertoire().sGetChaine() + std::u16string(TABLE_NOTES);
    }
    static CNote* pMontre(HWND hVue, CPostItPlace clPlace)
    {
        auto pcl = std::make_unique<CNote>(sGetTable(), std::move(clPlace));
        return pcl->bCree(hVue) ? pcl.release() : nullptr;
    }
};
} // namespace

IObjetHote& clGetServicePostIt()
{
    static CServicePostIt s_cl;
    return s_cl;
}

void RenommePostIts(const std::u16string& sDossier, const std::u16string& sAncien, const std::u16string& sNouveau)
{
    const CVerrouDossier clVerrou(sDossier + TABLE_NOTES);
    std::optional<std::vector<stPOSTIT>> ptab = pLitNotes(sDossier + TABLE_NOTES);
    if (!ptab) return;
    bool bChange = false;
    for (stPOSTIT& st : *ptab)
        if (st.sElement.bEgalSouple(CXYString(sAncien.c_str()))) {
            st.sElement = CXYString(sNouveau.c_str());
            bChange = true;
        }
    if (bChange) bEcritNotes(sDossier + TABLE_NOTES, *ptab);
}
