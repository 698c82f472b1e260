/*
 * Keeps the notes on a project's elements in a table and shows them as small child windows of a
 * view. Changes to the table pass through bChangeTable, which reads, alters and writes it under a
 * lock, because several users may share the folder. A line is found again by its number and the
 * text last known here. The service reaches the windows by their handles through
 * CNote::s_tabNotes, which a note enters on creation and leaves on destruction. Text is saved when
 * the field is left, on request of the view, and at the latest when the window goes. Renaming and
 * carrying notes to another project work on the tables alone.
 */
#include "platform/host/tools/post_its.h"

#include "base/errors/error_records.h"
#include "base/files/file_system_operations.h"
#include "base/files/whole_files.h"
#include "base/host/host_services.h"
#include "platform/host/application/application.h"
#include "platform/host/application/tab_separated_file.h"
#include "platform/host/application/texts.h"
#include "platform/host/interface/tools/post_it_service.h"
#include "platform/host/project/element_move.h"
#include "platform/mfc/gdi.h"
#include "platform/mfc/wnd.h"
#include "platform/windows/command_keys.h"
#include "platform/windows/fields.h"
#include "platform/windows/file.h"
#include "platform/windows/folder_lock.h"

#include <algorithm>
#include <functional>
#include <map>
#include <optional>

namespace {
constexpr const char16_t* TABLE_NOTES = u"\\notes.tsv";

// ---- The table ------------------------------------------------------------------------------------------------------

bool bLitNote(const CLigneTableau& tab, stPOSTIT& st)
{
    // The text may be missing: five fields make a note with an empty text.
    if (tab.size() < 5 || tab.size() > 6) return false;
    int tabNombres[4]{};
    constexpr int CHAMPS[] = {0, 1, 3, 4};
    for (int i = 0; i < 4; ++i) {
        const std::u16string& s = tab[static_cast<std::size_t>(CHAMPS[i])];
        tabNombres[i] = _wtoi(s.c_str());
        // The number must read back exactly as it stands. _wtoi would take "12a" for 12, "007" for
        // 7 and an empty field for 0; such a line is no note and is left as it is.
        if (sFormate(u"%d", tabNombres[i]) != s) return false;
    }
    st = {tabNombres[0], tabNombres[1], CXYString(tab[2].c_str()), {tabNombres[2], tabNombres[3]}, {}};
    if (tab.size() == 6) st.sTexte = tab[5].c_str();
    // Number 0 is that of a note that isn't stored yet, so no line may bear it.
    return st.nNumero > 0;
}

using CLignes = std::vector<CLigneTableau>;

// Lines that are no notes, such as those that a merge leaves, stay where they are. None when there is a table that
// can't be read: it isn't written then.
std::optional<CLignes> pLitLignes(const std::u16string& sTable)
{
    CLignes tabLignes;
    // A missing table is an empty one, which lets the first note create it.
    if (bCheminExiste(sTable.c_str()) && !bLitTableau(sTable.c_str(), tabLignes)) return {};
    return tabLignes;
}

CLigneTableau tabLigne(const stPOSTIT& st)
{
    return {sFormate(u"%d", st.nNumero),
            sFormate(u"%d", st.nGenre),
            st.sElement.sGetChaine(),
            sFormate(u"%d", static_cast<int>(st.pt.x)),
            sFormate(u"%d", static_cast<int>(st.pt.y)),
            st.sTexte.sGetChaine()};
}

// The line of a note as it was last known here: one that somebody else changed meanwhile is his.
CLignes::iterator itNote(CLignes& tabLignes, int nNumero, const CXYString& sTexte)
{
    // Both have to match. If note 4 reads "A" here and somebody has stored "B" under 4 meanwhile,
    // it isn't found, and his text isn't overwritten.
    return std::ranges::find_if(tabLignes, [&](const CLigneTableau& tab) {
        stPOSTIT st;
        return bLitNote(tab, st) && st.nNumero == nNumero && st.sTexte == sTexte;
    });
}

// Changes the table between reading and writing it, while nobody else does. The user learns why that fails.
bool bChangeTable(const std::u16string& sTable, const std::function<bool(CLignes&)>& fChange)
{
    _CXErrorModule355 clErreur;
    {
        // Held from reading to writing, so that no change by another user falls in between. The
        // block ends before a message is shown: nobody has to wait until this user has closed it.
        const CVerrouDossier clVerrou(sTable);
        std::optional<CLignes> ptab = pLitLignes(sTable);
        // fChange returns false when there is nothing to write, which counts as success.
        if (ptab && (!fChange(*ptab) || bEcritTableau(sTable.c_str(), *ptab, &clErreur))) return true;
    }
    // A table that couldn't be read has left no error record, so it gets the general message.
    if (!clErreur.bErreur())
        SignaleFichierNonEcrit(sTable.c_str());
    else if (IApplicationHote* pclHote = pGetApplicationHote())
        pclHote->AfficheErreur(clErreur);
    return false;
}

// In place of the note as it was, with that text; else as a new one, which gets its number.
bool bEnregistre(const std::u16string& sTable, const CXYString& sTexteAvant, stPOSTIT& stNote)
{
    return bChangeTable(sTable, [&](CLignes& tabLignes) {
        // A note with number 0 matches no line and is thus added. So is one whose line was changed
        // or removed by somebody else: both texts are kept then.
        if (const auto it = itNote(tabLignes, stNote.nNumero, sTexteAvant); it != tabLignes.end()) {
            const std::u16string sElement = (*it)[2]; // the element may have got another name since
            *it = tabLigne(stNote);
            (*it)[2] = sElement;
            return true;
        }
        // One more than the highest number: after 1, 2 and 5 comes 6. Gaps aren't filled. The
        // caller sees the number in stNote.
        stNote.nNumero = 1;
        for (const CLigneTableau& tab : tabLignes)
            if (stPOSTIT st; bLitNote(tab, st)) stNote.nNumero = std::max(stNote.nNumero, st.nNumero + 1);
        tabLignes.push_back(tabLigne(stNote));
        return true;
    });
}

// ---- The window of a note -------------------------------------------------------------------------------------------

class CNote : public CWnd
{
public:
    // The table is fixed here, so that a late save goes to the project the note came from,
    // whichever is open by then.
    CNote(std::u16string sTable, CPostItPlace clPlace) : m_sTable(std::move(sTable)), m_clPlace(std::move(clPlace)) {}

    bool bCree(HWND hVue)
    {
        constexpr int LARGEUR = 170, HAUTEUR = 96;
        const LPCWSTR pszClasse = AfxRegisterWndClass(0, ::LoadCursorW(nullptr, MAKEINTRESOURCEW(IDC_ARROW)), nullptr);
        if (!CreateEx(0, pszClasse, nullptr, WS_CHILD | WS_CLIPSIBLINGS | WS_CLIPCHILDREN, RECT{0, 0, LARGEUR, HAUTEUR},
                      CWnd::FromHandle(hVue), 0))
            return false;
        s_tabNotes[m_hWnd] = this;
        // The field leaves the head and a border of one pixel free, which OnPaint fills.
        m_hChamp =
            hCreeChamp(enCHAMP::Saisie, m_hWnd, 1, {1, ENTETE, LARGEUR - 1, HAUTEUR - 1}, UINT{CHAMP_MULTILIGNE});
        bFixeCouleursChamp(m_hChamp, 0, FOND);
        ::SetWindowTextW(m_hChamp, stNote().sTexte);
        // The field is a child of this window and doesn't outlive it, so it may hold the bare
        // pointer.
        EcouteChamp(m_hChamp, [this](const stEVTCHAMP& st) {
            if (st.eGenre == enEVTCHAMP::Sortie) bGardeTexte();
        });
        ::ShowWindow(m_hChamp, SW_SHOWNA);
        // Placed before it is shown, or it would appear in the corner of the view for a moment.
        Place();
        ShowWindow(SW_SHOWNA);
        return true;
    }

    stPOSTIT& stNote() const { return m_clPlace->stGetNote(); }
    void Place()
    {
        // Worked out from the stored point each time, so calling this again after the view has
        // moved its content is enough.
        const POINT pt = m_clPlace->EcranDepuisFenetre(stNote().pt);
        ::SetWindowPos(m_hWnd, HWND_TOP, pt.x, pt.y, 0, 0, SWP_NOSIZE | SWP_NOACTIVATE);
    }
    void Edite() const { ::SetFocus(m_hChamp); }
    std::u16string sGetTexte() const { return sTexteChamp(m_hChamp); }

    bool bDeplace(CPostItPlace clPlace)
    {
        // The note of the new place must bear this one's number, which CopieContenu supplies;
        // otherwise a second note would be added. The old place stays in use until the table is
        // written, and for good when that fails.
        if (!bEnregistre(m_sTable, stNote().sTexte, clPlace->stGetNote())) return false;
        m_clPlace = std::move(clPlace);
        return true;
    }

    bool bSupprime()
    {
        // The flag must be set before the window is destroyed: OnDestroy saves what isn't saved,
        // and that would put the deleted note back. A line that somebody else has changed isn't
        // found and stays in the table; the window closes all the same.
        m_bAbandonnee = bChangeTable(m_sTable, [this](CLignes& tabLignes) {
            const auto it = itNote(tabLignes, stNote().nNumero, stNote().sTexte);
            if (it == tabLignes.end()) return false;
            tabLignes.erase(it);
            return true;
        });
        if (!m_bAbandonnee) return false;
        DestroyWindow(); // and this with it
        return true;
    }

    // The text in the place is the one last stored, so a difference means that something is still
    // to be written.
    bool bGardee() const { return m_bAbandonnee || sGetTexte() == stNote().sTexte.sGetChaine(); }
    // False when it couldn't be written: it is tried again then.
    bool bGardeTexte()
    {
        if (bGardee()) return true;
        // A copy, since the old text is needed until the table is written: it finds the line, and
        // after a failure it keeps bGardee false, so that the next call tries again.
        stPOSTIT st = stNote();
        st.sTexte = sGetTexte().c_str();
        if (!bEnregistre(m_sTable, stNote().sTexte, st)) return false;
        // This brings back the number, too, which is a new one if the line wasn't found.
        stNote() = st;
        return true;
    }

    // What couldn't be written may be given up, so that the window can close.
    bool bPeutFermer()
    {
        constexpr UINT TEXTE_NOTEPERDUE = 543;
        if (bGardee()) return true;
        // No is the default button, so a hasty Enter loses nothing.
        m_bAbandonnee = AfxMessageBox(sTexteHote(TEXTE_NOTEPERDUE, sGetTexte().c_str()).c_str(),
                                      MB_YESNO | MB_DEFBUTTON2 | MB_ICONQUESTION) == IDYES;
        return m_bAbandonnee;
    }

    // Keys are its own while somebody types; Escape leaves it.
    BOOL PreTranslateMessage(MSG* pMsg) override
    {
        // The save command and messages other than keys take their usual way.
        if (pMsg->message < WM_KEYFIRST || pMsg->message > WM_KEYLAST || bToucheEnregistrer(*pMsg)) return FALSE;
        // The text stays as typed: Escape undoes nothing.
        if (pMsg->message == WM_KEYDOWN && pMsg->wParam == VK_ESCAPE)
            GetParent()->SetFocus();
        else {
            ::TranslateMessage(pMsg);
            ::DispatchMessageW(pMsg);
        }
        // The key has been dispatched here already. TRUE keeps it from the shortcuts of the
        // windows around, where Delete, for instance, might mean something else.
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
        // LineTo leaves out its end point. In a square of 7 pixels the first stroke covers columns
        // 0 to 6, so the second has to begin at 6 and aim at -1 to mirror it.
        clDC.MoveTo(rcCroix.right - 1, rcCroix.top);
        clDC.LineTo(rcCroix.left - 1, rcCroix.bottom);
        // The pen must be out of the device context before it is destroyed.
        clDC.SelectObject(pclAvant);
    }

    // The head drags it, the cross in it deletes it.
    void OnLButtonDown(UINT, POINT pt)
    {
        RECT rc = rcFermeture();
        // The cross is 7 pixels wide, the area that takes the click 13.
        InflateRect(&rc, 3, 3);
        if (PtInRect(&rc, pt)) {
            constexpr UINT TEXTE_SUPPRIMER = 544; // nothing brings it back
            const std::u16string sTexte = sGetTexte();
            // An empty note goes without a question. The message is posted, not sent, because
            // deleting the note deletes this object, which must not happen inside its own handler.
            if (sTexte.empty() ||
                AfxMessageBox(sTexteHote(TEXTE_SUPPRIMER, sTexte.c_str()).c_str(), MB_YESNO | MB_ICONQUESTION) == IDYES)
                ::PostMessageW(GetParent()->m_hWnd, WM_POSTIT_SUPPRIME, reinterpret_cast<WPARAM>(m_hWnd), 0);
            return;
        }
        // The point of the note that the mouse holds. It stays under the pointer for the whole
        // move.
        m_ptPrise = pt;
        m_bTenue = true;
        SetCapture();
    }
    void OnMouseMove(UINT, POINT pt)
    {
        if (!m_bTenue) return;
        const POINT ptCoin = ptGetCoin();
        // Taken at (20, 5) and now at (30, 9), the note moves by (10, 4), which brings the held
        // point back under the mouse.
        SetWindowPos(nullptr, ptCoin.x + pt.x - m_ptPrise.x, ptCoin.y + pt.y - m_ptPrise.y, 0, 0,
                     SWP_NOSIZE | SWP_NOZORDER | SWP_NOACTIVATE);
    }
    void OnLButtonUp(UINT, POINT)
    {
        // Releasing the button after a click on the cross ends up here, too, without a drag.
        if (!std::exchange(m_bTenue, false)) return;
        ReleaseCapture();
        const POINT pt = ptGetCoin(), ptFenetre = m_clPlace->EcranDepuisFenetre({0, 0});
        // The view gets the corner relative to the point where (0, 0) of the window lies: a corner
        // at (150, 80) with that point at (30, 20) gives (120, 60). It is sent, so the view has
        // answered, and perhaps given the note a new place, before Place runs.
        GetParent()->SendMessage(WM_POSTIT_DEPLACE, reinterpret_cast<WPARAM>(m_hWnd),
                                 MAKELPARAM(pt.x - ptFenetre.x, pt.y - ptFenetre.y));
        Place(); // back, when it may not lie there
    }

    void OnDestroy()
    {
        // WM_DESTROY reaches a window before its children are destroyed, so the field can still be
        // read.
        bGardeTexte();
        s_tabNotes.erase(m_hWnd);
        CWnd::OnDestroy();
    }
    // The last message of the window; the object belongs to it since pMontre let go of it.
    void PostNcDestroy() override { delete this; }
    DECLARE_MESSAGE_MAP()

    static inline std::map<HWND, CNote*> s_tabNotes; // notes that are shown

private:
    static constexpr int ENTETE = 16, CROIX = 7;
    static constexpr COLORREF FOND = RGB(255, 248, 190), ENTETE_FOND = RGB(240, 215, 110);

    RECT rcFermeture() const
    {
        RECT rc;
        GetClientRect(&rc);
        // In a window 170 pixels wide the cross reaches from 158 to 165, and from 4 to 11
        // downwards.
        return {rc.right - CROIX - 5, 4, rc.right - 5, 4 + CROIX};
    }
    POINT ptGetCoin() const
    {
        RECT rc;
        GetWindowRect(&rc);
        // A child window is positioned in the coordinates of its parent, not of the screen.
        POINT pt{rc.left, rc.top};
        ::ScreenToClient(GetParent()->m_hWnd, &pt);
        return pt;
    }

    const std::u16string m_sTable;
    CPostItPlace m_clPlace;
    HWND m_hChamp = nullptr;
    POINT m_ptPrise{};
    bool m_bTenue = false, m_bAbandonnee = false; // nothing of it is to be kept any more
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
    // A handle may belong to a note that is gone, so callers have to expect null.
    const auto it = CNote::s_tabNotes.find(hNote);
    return it == CNote::s_tabNotes.end() ? nullptr : it->second;
}

std::vector<CNote*> tabGetNotesVue(HWND hVue)
{
    // A list of its own, because destroying a note removes it from the map while the caller is
    // still going through them.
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
        // The order matters: sGetTable needs an open project. A table that can't be read refuses
        // notes, rather than showing some that couldn't be stored.
        return pclProjet && pclProjet->nGetTypeElement(sElement) && pLitLignes(sGetTable());
    }

    std::vector<stPOSTIT> tabGetNotes(const CXYString& sElement, int nGenre) override
    {
        std::vector<stPOSTIT> tabNotes;
        for (const CLigneTableau& tab : pLitLignes(sGetTable()).value_or(CLignes()))
            if (stPOSTIT st; bLitNote(tab, st) && st.nGenre == nGenre && st.sElement.bEgalSouple(sElement))
                tabNotes.push_back(std::move(st));
        return tabNotes;
    }

    HWND hCree(HWND hVue, CPostItPlace clPlace) override
    {
        // Stored before it is shown, so that the window starts with a number and a line to find
        // again.
        if (!bEnregistre(sGetTable(), {}, clPlace->stGetNote())) return nullptr;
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
        // The text as it is in the field now, saved or not. Element, kind and place of stVers stay
        // as they are.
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

    void Garde(HWND hVue) override
    {
        // A failure has been shown by bChangeTable, and the note remains to be saved.
        for (CNote* pcl : tabGetNotesVue(hVue)) pcl->bGardeTexte();
    }
    // Stops at the first note that the user doesn't want to give up.
    bool bPeutFermer(HWND hVue) override { return std::ranges::all_of(tabGetNotesVue(hVue), &CNote::bPeutFermer); }

    void Affiche(HWND hVue, const std::vector<CPostItPlace>& tabPlaces) override
    {
        for (const CPostItPlace& cl : tabPlaces) pMontre(hVue, cl);
    }
    void Masque(HWND hVue) override
    {
        // OnDestroy saves the text on the way.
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
        // A project must be open.
        return pGetProjet()->sGetRepertoire().sGetChaine() + std::u16string(TABLE_NOTES);
    }
    static CNote* pMontre(HWND hVue, CPostItPlace clPlace)
    {
        // Once the window exists, it owns the object and deletes it in PostNcDestroy.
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
    const std::u16string sTable = sDossier + TABLE_NOTES;
    // A project without notes gets neither a lock nor a table.
    if (!bFichierExiste(sTable.c_str())) return;
    bChangeTable(sTable, [&](CLignes& tabLignes) {
        bool bChange = false;
        for (CLigneTableau& tab : tabLignes)
            if (stPOSTIT st; bLitNote(tab, st) && st.sElement.bEgalSouple(CXYString(sAncien.c_str()))) {
                // Windows that are open keep the old name. That is why bEnregistre takes the
                // element's name from the table and not from the note.
                tab[2] = sNouveau;
                bChange = true;
            }
        return bChange;
    });
}

void PortePostIts(const stPORTEE& st)
{
    const std::u16string sTable = st.sDossier + TABLE_NOTES;
    const std::optional<CLignes> ptab = pLitLignes(sTable);
    const auto bSienne = [&](const CLigneTableau& tab, stPOSTIT& stNote) {
        return bLitNote(tab, stNote) && stNote.sElement.bEgalSouple(CXYString(st.sElement.c_str()));
    };
    bool bPortees = false;
    for (const CLigneTableau& tab : ptab.value_or(CLignes())) {
        stPOSTIT stNote;
        if (!bSienne(tab, stNote)) continue;
        stNote.nNumero = 0; // the note gets a number there
        stNote.sElement = st.sNouveauNom.c_str();
        // After a failure nothing is removed from here. Notes written so far are then in both
        // projects, but none is lost.
        if (!bEnregistre(st.sAutreDossier + TABLE_NOTES, {}, stNote)) return;
        bPortees = true;
    }
    // Removing comes last, once the other table holds them all. A copy leaves the originals in
    // place.
    if (!bPortees || st.bCopie) return;
    bChangeTable(sTable, [&](CLignes& tabLignes) {
        stPOSTIT stNote;
        return std::erase_if(tabLignes, [&](const CLigneTableau& tab) { return bSienne(tab, stNote); }) > 0;
    });
}
