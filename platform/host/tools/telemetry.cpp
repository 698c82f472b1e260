/*
 * Reads the table of measures and shows it in two ways: as lines in the results pane, or as sums
 * per control, painted as a half transparent picture over a window. Both go through
 * stParcourtMesures, which checks each line it reads and picks those of the window and
 * configuration. The sums are made on a worker thread: DemandeResultat starts it, it posts a
 * number to the main window, and Repond finds the request by that number and hands over the
 * result. The map of running requests is used by the user interface's thread alone, so it needs no
 * lock.
 */
#include "platform/host/tools/telemetry.h"

#include "base/drawing/double_buffered_painting.h"
#include "base/host/editor_interface.h"
#include "base/host/host_services.h"
#include "base/host/worker_thread.h"
#include "module/interface/analysis_synchronisation.h"
#include "platform/host/application/application.h"
#include "platform/host/application/main_window.h"
#include "platform/host/application/tab_separated_file.h"
#include "platform/host/application/texts.h"
#include "platform/host/interface/tools/telemetry.h"
#include "platform/windows/file.h"
#include "platform/windows/gdi.h"

#include <algorithm>
#include <map>

namespace {
constexpr const char16_t* TABLE_MESURES = u"\\telemetrie.tsv";
constexpr std::size_t COLONNE_CHAMP = 2; // after its window's name
constexpr UINT TEXTE_ABSENTE = 150, TEXTE_ABIMEE = 151, TEXTE_TITRE = 152, TEXTE_MESURE = 153, TEXTE_ERREURS = 154,
               TEXTE_NONUTILISE = 155;

// Lines hold int values, the sums 64 bits, so adding many lines doesn't overflow.
struct stSOMME
{
    std::int64_t nUtilisations = 0, nDuree = 0, nErreurs = 0;
};
using CSommes = std::map<std::u16string, stSOMME>; // by the name of the control, without case and accents

// The configuration is kept as its sCleNom key, the window and control as they are spelled in the
// table: compare those two through sCleNom.
struct stMESURE
{
    stDateHeure stJour;
    std::u16string sConfiguration, sFenetre, sChamp;
    stSOMME stNombres;
};

// With nTexte 0 the table was read without error. sLigne is filled only for a damaged line.
struct stERREURTABLE
{
    UINT nTexte = 0; // none
    std::u16string sLigne{};
};

// ---- The table ------------------------------------------------------------------------------------------------------

bool bLitJour(const std::u16string& sTexte, stDateHeure& st)
{
    // Zero and negative numbers count days back from today, up to about a hundred years; positive
    // ones are dates.
    constexpr int JOURS_MAX = 36'600;
    int n;
    if (!bNombreChamp(sTexte, n) || n < -JOURS_MAX) return false;
    if (n <= 0) {
        st.FixeDateCourante();
        return st.bAjouteJours(n);
    }
    // 20261231 gives year 2026, month 12 and day 31.
    const int nAnnee = n / 10000, nMois = n / 100 % 100, nJour = n % 100;
    int nNumero;
    // Called to check that the day exists; the number that it gives isn't used.
    if (nAnnee > 9999 || !nGetNumeroJour(nJour, nMois, nAnnee, nNumero)) return false;
    st.FixeDateHeure(nAnnee, nMois, nJour, 0, 0, 0, 0);
    return true;
}

// After false, st may be filled in part and must not be used.
bool bLitMesure(const CLigneTableau& tab, stMESURE& st)
{
    if (tab.size() != 6 || !bLitJour(tab[0], st.stJour)) return false;
    // The first dot parts the names, so "Fen.A.B" is control "A.B" of window "Fen". An empty name
    // on either side makes the line bad.
    const std::size_t nPoint = tab[2].find(u'.');
    if (nPoint == tab[2].npos || nPoint == 0 || nPoint + 1 == tab[2].size()) return false;
    st.sConfiguration = sCleNom(tab[1]);
    st.sFenetre = tab[2].substr(0, nPoint);
    st.sChamp = tab[2].substr(nPoint + 1);
    int nUtilisations, nDuree, nErreurs;
    // All three must be read before std::min looks at them; the order of the conditions sees to
    // that.
    if (!bNombreChamp(tab[3], nUtilisations) || !bNombreChamp(tab[4], nDuree) || !bNombreChamp(tab[5], nErreurs) ||
        std::min({nUtilisations, nDuree, nErreurs}) < 0)
        return false;
    st.stNombres = {nUtilisations, nDuree, nErreurs};
    return true;
}

// One bad line spoils all: sums of a part would be taken for the whole.
template <class F>
stERREURTABLE stParcourtMesures(const std::u16string& sTable, const std::u16string& sConfiguration,
                                const std::u16string& sFenetre, const F& f)
{
    // Calls f for each fitting line until it returns false, which is no error. Lines are checked
    // before they are filtered, so a damaged line of another window ends the reading as well. By
    // then f has had the good lines before it: whoever sums must drop the result when an error
    // comes back.
    std::string sContenu;
    if (!bLitFichierEntier(sTable.c_str(), sContenu, TAILLE_TABLEAU)) return {TEXTE_ABSENTE};
    const std::u16string sCleConfiguration = sCleNom(sConfiguration), sCleFenetre = sCleNom(sFenetre);
    for (const CLigneTableau& tabChamps : tabAnalyseTableau(sContenu)) {
        stMESURE st;
        if (!bLitMesure(tabChamps, st)) {
            std::u16string sLigne;
            // The fields are joined again with blanks, and 80 characters are enough to find the
            // line.
            for (const std::u16string& s : tabChamps) (sLigne += sLigne.empty() ? u"" : u" ") += s;
            return {TEXTE_ABIMEE, sLigne.substr(0, 80)};
        }
        // A line without a configuration counts for all of them.
        if (!st.sConfiguration.empty() && st.sConfiguration != sCleConfiguration) continue;
        if (sCleNom(st.sFenetre) == sCleFenetre && !f(st)) break;
    }
    return {};
}

std::u16string sMessage(const stERREURTABLE& st, const std::u16string& sTable)
{
    return sTexteHote(st.nTexte, sTable.substr(sTable.rfind(u'\\') + 1), st.sLigne);
}

// ---- The picture ----------------------------------------------------------------------------------------------------

constexpr std::uint32_t nCouleur(int nOpacite, std::uint32_t nRvb)
{
    // The opacity goes into the top byte: 60 with 0x2A6FB5 gives 0x3C2A6FB5. The colour isn't
    // scaled by it.
    return static_cast<std::uint32_t>(nOpacite) << 24 | nRvb;
}

// Keeps two layers: pixels with their opacity in an array, which starts out fully transparent, and
// labels in a memory context, as GDI's text output takes no care of opacity. Call Remplit and
// Ecrit as often as needed, then hTermine once, which takes the bitmap out of the context and
// merges both. The size must be positive; hCreeImage checks that.
class CImageTlm
{
public:
    explicit CImageTlm(SIZE taille)
        : m_taille(taille), m_tabPixels(static_cast<std::size_t>(taille.cx) * static_cast<std::size_t>(taille.cy))
    {
        // The screen's context is only the model for the memory one and goes back at once.
        const HDC hEcran = GetDC(nullptr);
        const bool bCree = m_stTextes.bCreeDCMemoire(hEcran, taille.cx, taille.cy);
        ReleaseDC(nullptr, hEcran);
        if (!bCree) return;
        const RECT rc{0, 0, taille.cx, taille.cy};
        FillRect(m_stTextes.hDC, &rc, static_cast<HBRUSH>(GetStockObject(WHITE_BRUSH)));
        SelectObject(m_stTextes.hDC, GetStockObject(DEFAULT_GUI_FONT));
        SetBkMode(m_stTextes.hDC, TRANSPARENT);
        SetTextColor(m_stTextes.hDC, 0);
    }

    void Remplit(const RECT& rc, std::uint32_t nPixel)
    {
        // Replaces what was there instead of blending, so an inner control shows its own colour
        // over that of its container.
        PourChaque(rc, [&](std::size_t n) { m_tabPixels[n] = nPixel; });
    }

    // In the upper right corner of the control, as far as there is room.
    void Ecrit(RECT rc, const std::u16string& sTexte)
    {
        constexpr int MARGE = 3;
        // Without a context the coloured areas remain and only the labels are missing.
        if (!m_stTextes.hDC) return;
        SIZE taille{};
        GetTextExtentPoint32W(m_stTextes.hDC, sTexte.c_str(), static_cast<int>(sTexte.size()), &taille);
        // No wider than the control: between 100 and 200, a text of 40 starts its box at 154, and
        // one of 150 is cut at 100.
        rc.left = std::max(rc.left, rc.right - taille.cx - 2 * MARGE);
        rc.bottom = std::min(rc.bottom, rc.top + taille.cy);
        // What lay there belongs to a control below.
        FillRect(m_stTextes.hDC, &rc, static_cast<HBRUSH>(GetStockObject(WHITE_BRUSH)));
        RECT rcTexte{rc.left + MARGE, rc.top, rc.right, rc.bottom};
        DrawTextW(m_stTextes.hDC, sTexte.c_str(), -1, &rcTexte, DT_SINGLELINE | DT_NOPREFIX);
        // hTermine copies just these boxes from the text layer, so the white around them doesn't
        // reach the picture.
        m_tabEtiquettes.push_back(rc);
    }

    HBITMAP hTermine()
    {
        constexpr int OPACITE = 225;
        std::vector<std::uint32_t> tabTextes(m_tabPixels.size());
        BITMAPINFO stInfo{};
        stInfo.bmiHeader.biSize = sizeof stInfo.bmiHeader;
        stInfo.bmiHeader.biWidth = m_taille.cx;
        // A negative height asks for rows from top to bottom, the order that the indices of
        // PourChaque assume.
        stInfo.bmiHeader.biHeight = -m_taille.cy;
        stInfo.bmiHeader.biPlanes = 1;
        stInfo.bmiHeader.biBitCount = 32;
        SelectObject(m_stTextes.hDC, m_stTextes.hBitmapPrecedent); // the bitmap is read outside a context
        // If the bitmap can't be read, the picture goes out without labels. The mask drops the
        // fourth byte, which has no defined meaning here, before the opacity is set.
        if (m_stTextes.hBitmap && GetDIBits(m_stTextes.hDC, m_stTextes.hBitmap, 0, static_cast<UINT>(m_taille.cy),
                                            tabTextes.data(), &stInfo, DIB_RGB_COLORS))
            for (const RECT& rc : m_tabEtiquettes)
                PourChaque(rc, [&](std::size_t n) { m_tabPixels[n] = nCouleur(OPACITE, tabTextes[n] & 0xFFFFFF); });
        // The bitmap passes to the caller.
        return CreateBitmap(m_taille.cx, m_taille.cy, 1, 32, m_tabPixels.data());
    }

private:
    template <class F>
    void PourChaque(const RECT& rc, const F& f)
    {
        // Cut to the picture, as a control may reach beyond it: from -5 the loop starts at 0, and
        // the index stays inside the array.
        for (LONG y = std::max<LONG>(rc.top, 0); y < std::min(rc.bottom, m_taille.cy); ++y)
            for (LONG x = std::max<LONG>(rc.left, 0); x < std::min(rc.right, m_taille.cx); ++x)
                f(static_cast<std::size_t>(y) * static_cast<std::size_t>(m_taille.cx) + static_cast<std::size_t>(x));
    }

    const SIZE m_taille;
    std::vector<std::uint32_t> m_tabPixels;
    std::vector<RECT> m_tabEtiquettes;
    STDCMemoire m_stTextes; // black on white
};

// ---- The sums -------------------------------------------------------------------------------------------------------

class CResultatTlm : public CImplAddRefRelease<IResultatTlm>
{
public:
    // Total and maximum are taken once, over all controls that have measures, whether or not they
    // are drawn later.
    explicit CResultatTlm(CSommes tabSommes) : m_tabSommes(std::move(tabSommes))
    {
        for (const auto& [sNom, st] : m_tabSommes) {
            m_nTotal += st.nUtilisations;
            m_nMax = std::max(m_nMax, st.nUtilisations);
        }
    }

    double dGetUtilisationMax() const override
    {
        // The share of the most used control: with 30, 10 and 60 uses it is 0.6. Zero when nothing
        // was used.
        return m_nTotal ? static_cast<double>(m_nMax) / static_cast<double>(m_nTotal) : 0;
    }

    HBITMAP hCreeImage(SIZE taille, std::span<const stCHAMPTLM> tabChamps, DWORD dwMesures, int nSeuil) const override
    {
        if (taille.cx <= 0 || taille.cy <= 0) return nullptr;
        CImageTlm clImage(taille);
        std::vector<const stCHAMPTLM*> tabOrdre; // what lies inside another comes after it
        for (const stCHAMPTLM& st : tabChamps) tabOrdre.push_back(&st);
        // Painted from the largest area to the smallest, so a button of 50 x 20 comes after its
        // group of 200 x 100. Equal areas keep the caller's order.
        std::ranges::stable_sort(tabOrdre, std::greater{},
                                 [](const stCHAMPTLM* p) { return std::int64_t{p->rc.nLargeur()} * p->rc.nHauteur(); });
        for (const stCHAMPTLM* pst : tabOrdre) Dessine(clImage, *pst, dwMesures, nSeuil);
        return clImage.hTermine();
    }

private:
    void Dessine(CImageTlm& clImage, const stCHAMPTLM& stChamp, DWORD dwMesures, int nSeuil) const
    {
        // A control without measures gets zeros, which is how it can be shown as unused.
        const auto it = m_tabSommes.find(sCleNom(stChamp.sNom.sGetChaine()));
        const stSOMME st = it == m_tabSommes.end() ? stSOMME{} : it->second;
        std::uint32_t nPixel = 0;
        std::u16string sTexte;
        // Texts add up, but the last measure sets the colour. The order below thus ranks them,
        // with errors on top.
        const auto Ajoute = [&](std::uint32_t nFond, const std::u16string& s) {
            nPixel = nFond;
            (sTexte += sTexte.empty() ? u"" : u", ") += s;
        };
        // The mean for one use: 900 ms in 30 uses gives "30 ms".
        if ((dwMesures & TLM_TEMPSEXEC) && st.nDuree && st.nUtilisations)
            Ajoute(nCouleur(60, 0x2A6FB5), sFormate(u"%d ms", static_cast<int>(st.nDuree / st.nUtilisations)));
        // Threshold and opacity go by the share of the maximum, the text by the share of the
        // total. With 30 uses, a maximum of 60 and a total of 100, nPart is 50, the opacity 100
        // and the text "30 %". A control that has uses makes the total positive, so the division
        // holds.
        const int nPart = m_nMax ? static_cast<int>(st.nUtilisations * 100 / m_nMax) : 0;
        if ((dwMesures & TLM_UTILISATION) && st.nUtilisations && nPart >= nSeuil)
            Ajoute(nCouleur(50 + nPart, 0xF08000),
                   sFormate(u"%d %%", static_cast<int>(st.nUtilisations * 100 / m_nTotal)));
        if ((dwMesures & TLM_CHAMPNONUTILISE) && stChamp.bUtilisable && !st.nUtilisations)
            Ajoute(nCouleur(130, 0x808080), sTexteHote(TEXTE_NONUTILISE));
        if ((dwMesures & TLM_BUG) && st.nErreurs)
            Ajoute(nCouleur(130, 0xD02020), sTexteHote(TEXTE_ERREURS, sFormate(u"%d", static_cast<int>(st.nErreurs))));
        // Each colour above has an opacity, so 0 can only mean that no measure applied.
        if (!nPixel) return;
        clImage.Remplit(stChamp.rc, nPixel);
        clImage.Ecrit(stChamp.rc, sTexte);
    }

    const CSommes m_tabSommes;
    std::int64_t m_nTotal = 0, m_nMax = 0;
};

// Handles one request at a time. While the thread runs, the sums and the error are its own; the
// user interface's thread touches them after bAttend.
class CDonneesTlm : public CImplAddRefRelease<IDonneesTlm>
{
public:
    CDonneesTlm(std::u16string sTable, std::u16string sConfiguration)
        : m_sTable(std::move(sTable)), m_sConfiguration(std::move(sConfiguration))
    {
    }
    // The thread uses the members and must have ended before they go.
    ~CDonneesTlm() override { Arrete(); }

    void DemandeResultat(const IParamResultatTlm& clParam, CTReference<IResultatTlmEdCk> clReceveur) override
    {
        // Shared by all objects, so that a late message can't be taken for a newer request, even
        // one of another object.
        static WPARAM s_nNumero = 0;
        // Comes first, as the running thread reads the fields that are set next.
        Arrete();
        CXYString sGenre;
        clParam.GetPeriode(m_stDebut, m_stFin, sGenre);
        m_sFenetre = clParam.sGetFenetre().sGetChaine();
        m_clReceveur = std::move(clReceveur);
        m_tabSommes.clear();
        m_nNumero = ++s_nNumero;
        // Entered before the start, so that the number is known whenever the message arrives.
        s_tabEnCours[m_nNumero] = this;
        m_hFenetre = hGetFenetrePrincipale();
        m_clThread.Demarre();
        // The next line of a script finds what it asked for.
        auto* pclHote = dynamic_cast<CApplicationHote*>(AfxGetApp());
        if (pclHote && pclHote->bSousAutomate()) m_clThread.bAttend(INFINITE);
    }

private:
    // Waits for the thread to end, then forgets the request. Before the first one the number is 0,
    // which isn't in the map.
    void Arrete()
    {
        m_clThread.DemandeArret();
        m_clThread.bAttend(INFINITE);
        s_tabEnCours.erase(m_nNumero);
    }

    UINT nCalcule(const CProcThread& clThread)
    {
        m_stErreur = stParcourtMesures(m_sTable, m_sConfiguration, m_sFenetre, [&](const stMESURE& st) {
            if (st.stJour.nPaquet() >= m_stDebut.nPaquet() && st.stJour.nPaquet() <= m_stFin.nPaquet()) {
                // Spellings of one control that differ in case or accents fall into the same sum.
                stSOMME& stSomme = m_tabSommes[sCleNom(st.sChamp)];
                stSomme.nUtilisations += st.stNombres.nUtilisations;
                stSomme.nDuree += st.stNombres.nDuree;
                stSomme.nErreurs += st.stNombres.nErreurs;
            }
            return !clThread.bDoitArreter();
        });
        // A stopped reading has only part of the sums and isn't announced. The message is posted,
        // not sent: the other thread may be waiting for this one, and sending would block both.
        if (!clThread.bDoitArreter())
            PostMessageW(m_hFenetre, WM_HOTE_APPELLE, m_nNumero, reinterpret_cast<LPARAM>(&Repond));
        return 0;
    }

    // Data that are gone meanwhile, or were asked anew, aren't found.
    static void Repond(WPARAM nNumero)
    {
        const auto it = s_tabEnCours.find(nNumero);
        if (it == s_tabEnCours.end()) return;
        // Holds the object while the receiver is called, which may let go of its own reference.
        const CTReference<CDonneesTlm> cl(it->second);
        // The thread posts before it has quite ended, so wait before its results are taken.
        cl->m_clThread.bAttend(INFINITE);
        s_tabEnCours.erase(it);
        // Taken out of the member first: the receiver may ask anew from within its call, and the
        // object doesn't hold on to it afterwards.
        const CTReference<IResultatTlmEdCk> clReceveur = std::exchange(cl->m_clReceveur, nullptr);
        if (cl->m_stErreur.nTexte)
            clReceveur->SignaleErreur(CXYString(sMessage(cl->m_stErreur, cl->m_sTable).c_str()));
        else
            clReceveur->SignaleResultat(clCreeCompte<CResultatTlm>(std::move(cl->m_tabSommes)));
    }

    // Plain pointers: the destructor removes its entry through Arrete, so none outlives its
    // object.
    static inline std::map<WPARAM, CDonneesTlm*> s_tabEnCours; // of the user interface's thread
    const std::u16string m_sTable, m_sConfiguration;
    std::u16string m_sFenetre;
    stDateHeure m_stDebut, m_stFin;
    WPARAM m_nNumero = 0;
    HWND m_hFenetre = nullptr;
    CTReference<IResultatTlmEdCk> m_clReceveur;
    CSommes m_tabSommes;
    stERREURTABLE m_stErreur;
    // Stays the last member: it is built after all that its function uses and destroyed before it.
    CProcThread m_clThread{[this](CProcThread& clThread) { return nCalcule(clThread); }};
};

// ---- The service ----------------------------------------------------------------------------------------------------

CProjetHote* pGetProjet()
{
    // Null without a current project, or when the running application isn't this host; callers
    // test for it.
    auto* pclHote = dynamic_cast<CApplicationHote*>(AfxGetApp());
    return pclHote ? dynamic_cast<CProjetHote*>(pclHote->clGetEnvironnement().pGetProjetCourant()) : nullptr;
}
std::u16string sGetTable(CProjetHote& clProjet)
{
    return clProjet.sGetRepertoire().sGetChaine() + std::u16string(TABLE_MESURES);
}
std::u16string sGetConfiguration(const CProjetHote& clProjet)
{
    return clProjet.sGetNomConfiguration(clProjet.nGetConfigurationCourante());
}

class CTelemetrieHote : public IObjetHote, public ITelemetrieHote
{
public:
    void OuvreEditeur(const STInfoExplorateur& stElement) override
    {
        // Held by reference, as each line's pfnOuvre copies it and may run long after this method.
        const CTReference<CProjetHote> clProjet(pGetProjet());
        auto* pclFenetre = dynamic_cast<CFenetreHote*>(AfxGetMainWnd());
        if (!clProjet || !pclFenetre || !stElement.pszNom) return;
        const std::u16string sTable = sGetTable(*clProjet), sFenetre = stElement.pszNom;
        CVoletResultats& clResultats = pclFenetre->clGetResultats();
        clResultats.Commence(sTexteHote(TEXTE_TITRE, sFenetre));
        const auto Nombre = [](std::int64_t n) { return sFormate(u"%d", static_cast<int>(n)); };
        // Shows each fitting line by itself, without sums. An error in the table comes as a last
        // entry behind those already added.
        const stERREURTABLE stErreur =
            stParcourtMesures(sTable, sGetConfiguration(*clProjet), sFenetre, [&](const stMESURE& st) {
                const stCHAMPLIE stChamp{CXYString(sFenetre.c_str()), CXYString(st.sChamp.c_str()), {}};
                clResultats.Ajoute(
                    {.eGenre = st.stNombres.nErreurs ? enRESULTAT::Erreur : enRESULTAT::Information,
                     .sTexte = sTexteHote(TEXTE_MESURE, st.sChamp, Nombre(st.stNombres.nUtilisations),
                                          Nombre(st.stNombres.nDuree), Nombre(st.stNombres.nErreurs)),
                     .sElement = sFormate(u"%02d/%02d/%04d", st.stJour.nJour, st.stJour.nMois, st.stJour.nAnnee),
                     .pfnOuvre = [=] { MontreChampLie(*clProjet, stChamp); }});
                return true;
            });
        if (stErreur.nTexte) clResultats.Ajoute({.eGenre = enRESULTAT::Erreur, .sTexte = sMessage(stErreur, sTable)});
        clResultats.Termine();
        pclFenetre->MontreVolet(ID_HOTE_RESULTATS, true);
    }

    // Differs as soon as project folder or configuration do. A path can't contain "|", so the two
    // parts don't run into each other.
    CXYString sGetCle() override
    {
        CProjetHote* pclProjet = pGetProjet();
        return pclProjet ? CXYString((sGetTable(*pclProjet) + u"|" + sGetConfiguration(*pclProjet)).c_str())
                         : CXYString();
    }

    CTReference<IDonneesTlm> pclGetDonnees() override
    {
        CProjetHote* pclProjet = pGetProjet();
        if (!pclProjet) return nullptr;
        return clCreeCompte<CDonneesTlm>(sGetTable(*pclProjet), sGetConfiguration(*pclProjet));
    }

    void RenommeChamps(const std::vector<std::pair<CXYString, CXYString>>& tabNoms) override
    {
        CProjetHote* pclProjet = pGetProjet();
        if (!pclProjet) return;
        // The function tells by its return value whether it changed the name. Names are compared
        // by key, and the first fitting pair wins.
        RenommeDansColonne(sGetTable(*pclProjet), COLONNE_CHAMP, [&](std::u16string& sChamp) {
            const auto it = std::ranges::find_if(
                tabNoms, [&](const auto& st) { return sCleNom(st.first.sGetChaine()) == sCleNom(sChamp); });
            if (it != tabNoms.end()) sChamp = it->second.sGetChaine();
            return it != tabNoms.end();
        });
    }
};
} // namespace

IObjetHote& clGetServiceTelemetrie()
{
    static CTelemetrieHote s_cl;
    return s_cl;
}
