#include "modifications/clipboard/paste_formats.h"

#include "autres/commun_editeur/documents/file_dialogs.h"
#include "base/buffers/growable_buffer.h"
#include "base/drawing/double_buffered_painting.h"
#include "base/files/paths.h"
#include "base/files/whole_files.h"
#include "base/text/text_helpers.h"
#include "binding/model/analysis_clipboard.h"
#include "editing/transfer/drag_outlines.h"
#include "elements/base/element.h"
#include "module/services/module_state.h"
#include "module/services/resource_strings.h"
#include "module/services/static_registrations.h"
#include "objects/window/edited_document.h"
#include "platform/host/interface/automation/script_command.h"
#include "platform/live/interface/gateway.h"
#include "platform/live/interface/image_component.h"
#include "platform/windows/kernel.h"
#include "platform/windows/shell.h"

#include <algorithm>
#include <cstring>

namespace {
// A memory block that is read.
class CBlocLu
{
public:
    explicit CBlocLu(HGLOBAL hBloc)
        : m_hBloc(hBloc), m_pOctets(static_cast<const BYTE*>(GlobalLock(hBloc))), m_nTaille(GlobalSize(hBloc))
    {
    }
    ~CBlocLu()
    {
        if (m_pOctets) GlobalUnlock(m_hBloc);
    }
    CBlocLu(const CBlocLu&) = delete;
    CBlocLu& operator=(const CBlocLu&) = delete;

    const BYTE* pGet() const { return m_pOctets; }
    std::size_t nGetTaille() const { return m_pOctets ? m_nTaille : 0; }

private:
    const HGLOBAL m_hBloc;
    const BYTE* const m_pOctets;
    const std::size_t m_nTaille;
};

// Up to the final zero, or to the end of the block.
template <class C>
std::basic_string<C> sLitJusquauZero(const BYTE* pOctets, std::size_t nTaille)
{
    std::basic_string<C> sTexte(nTaille / sizeof(C), C());
    std::memcpy(sTexte.data(), pOctets, sTexte.size() * sizeof(C));
    sTexte.resize(std::min(sTexte.find(C()), sTexte.size()));
    return sTexte;
}

bool bOffre(COleDataObject& clDonnees, UINT nFormat)
{
    return nFormat && clDonnees.IsDataAvailable(static_cast<CLIPFORMAT>(nFormat));
}

// What a paste looks for, the best first. Data of a group are taken under the name of the group.
struct stFORMATCOLLE
{
    UINT nFormat;
    eGENRECOLLE eGenre;
    UINT nDonnees = 0;                 // the format of the data, when it is another
    bool bSurDemandeSeulement = false; // only for callers that ask for just this format
};

const auto& tabGetFormats()
{
    static const stFORMATCOLLE s_tabFormats[] = {
        {g_cfAnalyse, COLLE_ANALYSE},
        {g_cfAidPageMinimal, COLLE_PAGEAIDE},
        {g_cfSelecteurChamp, COLLE_SELECTEUR, g_cfKXGroup, true},
        {g_cfVariable, COLLE_VARIABLES},
        {g_cfKXGroup, COLLE_GROUPE},
        {g_cfWizDrag, COLLE_ASSISTANT, g_cfKXGroup, true},
        {g_cfTexteRTF, COLLE_RTF},
        {CF_UNICODETEXT, COLLE_TEXTE},
        {CF_ENHMETAFILE, COLLE_METAFICHIER},
        {CF_BITMAP, COLLE_BITMAP},
        {CF_DIB, COLLE_DIB},
        {g_cfGroupExp, COLLE_EXPLORATEUR},
        {CF_HDROP, COLLE_FICHIERS},
    };
    return s_tabFormats;
}

bool bAccepte(const stFORMATCOLLE& st, COleDataObject& clDonnees, UINT nDemande)
{
    if (nDemande != st.nFormat && (st.bSurDemandeSeulement || nDemande != g_cfKXGroup)) return false;
    // A wizard's drag is told by whoever asks, and looks like any group.
    if (st.eGenre != COLLE_ASSISTANT && !bOffre(clDonnees, st.nFormat)) return false;
    return !st.nDonnees || bOffre(clDonnees, st.nDonnees);
}

SIZE tailleDescripteur(COleDataObject& clDonnees)
{
    constexpr std::size_t DECALAGE = 24;
    constexpr LONG TAILLE_MAX = 10'000;
    SIZE taille{};
    const std::vector<BYTE> tab = tabLitDonnees(clDonnees, g_cfObjectDescriptor);
    if (tab.size() < DECALAGE + 2 * sizeof(int)) return taille;
    int tabTaille[2];
    std::memcpy(tabTaille, tab.data() + DECALAGE, sizeof tabTaille);
    taille = {tabTaille[0], tabTaille[1]};
    XCDCGetDC(nullptr).HIMETRICtoDP(&taille);
    const bool bSensee = taille.cx > 0 && taille.cy > 0 && taille.cx <= TAILLE_MAX && taille.cy <= TAILLE_MAX;
    return bSensee ? taille : SIZE{};
}

// Extensions have a tab behind each.
bool bExtensionDans(const CXYString& sChemin, std::u16string_view sExtensions)
{
    const char16_t* pszExtension = pGetExtension(sChemin);
    for (std::size_t nFin; (nFin = sExtensions.find(u'\t')) != sExtensions.npos; sExtensions.remove_prefix(nFin + 1))
        if (nCompareChaine(pszExtension, std::u16string(sExtensions.substr(0, nFin)).c_str(), COMPARE_SANS_CASSE) == 0)
            return nFin > 0;
    return false;
}
} // namespace

bool bEstFichierImage(const CXYString& sChemin)
{
    const CXYString sExtensions = g_pclImageMain ? g_pclImageMain->sGetExtensions() : CXYString();
    return bExtensionDans(sChemin, sExtensions.bEstVide() ? u".BMP\t.EMF\t" : sExtensions.sGetChaine());
}

bool bEstFichierMedia(const CXYString& sChemin)
{
    return g_pclPasserelle && bExtensionDans(sChemin, g_pclPasserelle->sGetExtensions(true).sGetChaine());
}

// ---- Recognition ----------------------------------------------------------------------------------------------------

CColleDataObjet::CColleDataObjet(COleDataObject& clDonnees, POINT pt, const SIZE* ptaille, UINT nFormat) : m_ptColle(pt)
{
    if (ptaille) m_tailleColle = *ptaille;
    bAnalyseDonnees(clDonnees, nFormat);
}

bool CColleDataObjet::bAnalyseDonnees(COleDataObject& clDonnees, UINT nFormat)
{
    m_nGenreColle = COLLE_RIEN;
    LibereMedium();
    if (const std::vector<BYTE> tab = tabLitDonnees(clDonnees, CF_UNICODETEXT); !tab.empty())
        m_sTexteColle = sLitJusquauZero<char16_t>(tab.data(), tab.size()).c_str();
    if (m_tailleColle.cx == 0) m_tailleColle = tailleDescripteur(clDonnees);
    if (const std::vector<BYTE> tab = tabLitDonnees(clDonnees, g_cfLienObjetKX); tab.size() >= sizeof m_stLienColle)
        std::memcpy(&m_stLienColle, tab.data(), sizeof m_stLienColle);
    m_nPourcentageTextes = nLitPourcentageTextes(clDonnees, 0);

    for (const stFORMATCOLLE& st : tabGetFormats()) {
        if (!bAccepte(st, clDonnees, nFormat)) continue;
        if (st.eGenre == COLLE_VARIABLES)
            LitDonneesVariables(m_tabVariables, clDonnees);
        else if (!clDonnees.GetData(static_cast<CLIPFORMAT>(st.nDonnees ? st.nDonnees : st.nFormat), &m_stMedium))
            continue; // offered, and not there after all
        m_nGenreColle = st.eGenre;
        return true;
    }
    return false;
}

bool CColleDataObjet::bPrendPressePapiers(IPiloteCommande& clParametres, int nParametre)
{
    UINT nFormat = g_cfKXGroup;
    if (clParametres.nGetNbParametre() > nParametre) {
        const int nGenre = clParametres.nGetParametreEntier(nParametre);
        const auto& tabFormats = tabGetFormats();
        const auto* pst = std::ranges::find(tabFormats, nGenre, [](const stFORMATCOLLE& st) { return int{st.eGenre}; });
        if (pst == std::end(tabFormats) || pst->eGenre == COLLE_VARIABLES) {
            clParametres.FixeErreur(u"Format inconnu");
            return false;
        }
        nFormat = pst->nFormat;
    }
    COleDataObject clDonnees;
    if (clDonnees.AttachClipboard() && bAnalyseDonnees(clDonnees, nFormat)) return true;
    clParametres.FixeErreur(u"Pas d'info reconnue dans le presse papier");
    return false;
}

// ---- Reading --------------------------------------------------------------------------------------------------------

CXYString CColleDataObjet::sLitTexte() const
{
    const CBlocLu clBloc(m_stMedium.hGlobal);
    if (m_nGenreColle == COLLE_RTF) {
        const std::string sRTF = sLitJusquauZero<char>(clBloc.pGet(), clBloc.nGetTaille());
        const auto bCommence = [&](const char* pszDebut) {
            return std::ranges::equal(sRTF.substr(0, std::strlen(pszDebut)), std::string_view(pszDebut),
                                      [](char a, char b) { return (a | 0x20) == (b | 0x20); });
        };
        if (bCommence("{\\rtf1") || bCommence("{\\rtf{")) {
            std::u16string sTexte(sRTF.size(), u'\0');
            std::ranges::transform(sRTF, sTexte.begin(),
                                   [](char c) { return wCaractere1252(static_cast<unsigned char>(c)); });
            return sTexte.c_str();
        }
    }
    return sLitJusquauZero<char16_t>(clBloc.pGet(), clBloc.nGetTaille()).c_str();
}

bool CColleDataObjet::bLitFichierDepose(CXYString& sChemin, UINT nIndice) const
{
    constexpr UINT NOMBRE = 0xFFFFFFFF;
    const auto hDepose = static_cast<HDROP>(m_stMedium.hGlobal);
    if (nIndice >= DragQueryFileW(hDepose, NOMBRE, nullptr, 0)) return false;
    std::u16string sTampon(DragQueryFileW(hDepose, nIndice, nullptr, 0) + 1, u'\0');
    DragQueryFileW(hDepose, nIndice, sTampon.data(), static_cast<UINT>(sTampon.size()));
    sChemin = sTampon.c_str();
    return !sChemin.bEstVide();
}

bool CColleDataObjet::bLitAnalyse(COleAnalyseRead& clAnalyse, CDocEdite& clDoc) const
{
    constexpr int ANALYSE_INVALIDE = 3550021;
    if (clAnalyse.bGetData(m_stMedium.hGlobal)) return true;
    clDoc.clGetErreur().nFixeErreurDef(gstErrorDef, ANALYSE_INVALIDE);
    clDoc.clGetErreur().AjouteLigneDebug(u"if (!clOleAnalyseRead.bGetData(m_stgMedium.hGlobal))");
    return false;
}

// ---- Pictures -------------------------------------------------------------------------------------------------------

namespace {
// A bitmap as files have it: behind a header that says where its pixels begin.
std::vector<BYTE> tabGetFichierBitmap(const CBlocLu& clDIB)
{
    constexpr DWORD TAILLE_ENTETE = 14, TAILLE_MASQUES = 12, COULEURS_INDEXEES = 8;
    BITMAPINFOHEADER st;
    if (clDIB.nGetTaille() < sizeof st) return {};
    std::memcpy(&st, clDIB.pGet(), sizeof st);
    ULONGLONG ullPixels = st.biSize;
    if (st.biCompression == BI_BITFIELDS && st.biSize == sizeof st) ullPixels += TAILLE_MASQUES;
    if (st.biClrUsed)
        ullPixels += ULONGLONG{st.biClrUsed} * sizeof(RGBQUAD);
    else if (st.biBitCount <= COULEURS_INDEXEES)
        ullPixels += (std::size_t{1} << st.biBitCount) * sizeof(RGBQUAD);
    if (st.biSize < sizeof st || ullPixels > clDIB.nGetTaille()) return {};

    std::vector<BYTE> tab(TAILLE_ENTETE + clDIB.nGetTaille());
    const auto Ecrit = [&](std::size_t nPosition, ULONGLONG ullValeur) {
        const auto dwValeur = static_cast<DWORD>(ullValeur);
        std::memcpy(tab.data() + nPosition, &dwValeur, sizeof dwValeur);
    };
    tab[0] = 'B';
    tab[1] = 'M';
    Ecrit(2, tab.size());
    Ecrit(10, TAILLE_ENTETE + ullPixels);
    std::memcpy(tab.data() + TAILLE_ENTETE, clDIB.pGet(), clDIB.nGetTaille());
    return tab;
}
} // namespace

std::vector<BYTE> CColleDataObjet::tabLitImage() const
{
    if (m_nGenreColle == COLLE_BITMAP) {
        CBitmapIO clBitmap;
        CSimpleBuffer clFichier;
        clBitmap.Attach(m_stMedium.hBitmap);
        const bool bCopie = clBitmap.bCopieDansBuffer(clFichier);
        clBitmap.Detach();
        if (!bCopie) return {};
        return {clFichier.pGetDonnees(), clFichier.pGetDonnees() + clFichier.nGetTaille()};
    }
    const CBlocLu clBloc(m_stMedium.hGlobal);
    if (m_nGenreColle == COLLE_DIB) return tabGetFichierBitmap(clBloc);
    return {clBloc.pGet(), clBloc.pGet() + clBloc.nGetTaille()};
}

bool CColleDataObjet::bSauveImage(CXYString& sChemin, CDocEdite& clDoc) const
{
    constexpr UINT FILTRE_EMF = 4084, FILTRE_BMP = 4085;
    const std::vector<BYTE> tab = tabLitImage();
    if (tab.empty()) return false;

    const bool bEmf = m_nGenreColle == COLLE_METAFICHIER;
    std::u16string sNom = m_sTexteColle.sGetChaine();
    sNom.resize(std::min(sNom.find_first_of(u"\r\n\t\\:.\"/[];=,"), sNom.size()));
    CString sFiltre;
    bChargeChaine(bEmf ? FILTRE_EMF : FILTRE_BMP, sFiltre);
    CFileDialogSQE clDialogue(FALSE, bEmf ? u"emf" : u"bmp", sNom.c_str(), OFN_HIDEREADONLY | OFN_OVERWRITEPROMPT,
                              sFiltre, AfxGetMainWnd());
    const CXYString sRepertoire = clDoc.pGetObjetFenetre()->sGetRepertoireDependance();
    if (!sRepertoire.bEstVide()) clDialogue.m_ofn.lpstrInitialDir = sRepertoire.sGetChaine();
    if (clDialogue.DoModal() != IDOK) return false;
    sChemin = clDialogue.GetPathName().GetString();
    if (bEcritFichierEntier(sChemin, tab.data(), tab.size(), &clDoc.clGetErreur())) return true;
    if (!clDoc.clGetErreur().bErreur()) clDoc.clGetErreur().nFixeErreur(ERREUR_FATALE);
    return false;
}

// ---- Descriptions ---------------------------------------------------------------------------------------------------

void CColleDataObjet::DecritColle(CXYString& sTexte) const
{
    constexpr UINT COLLE_AU_FORMAT = 2564, CHAMP_PREDEFINI = 3293, INCONNU = 2590;
    struct stTEXTE
    {
        int nGenre;
        UINT nTexte;
        bool bCreationSeule = false;
    };
    static constexpr stTEXTE s_tabTextes[] = {{COLLE_SELECTION, 2589},
                                              {COLLE_GROUPE, 2588},
                                              {COLLE_TEXTE, 2586},
                                              {COLLE_BITMAP, 2587},
                                              {COLLE_FICHIERS, 2679},
                                              {COLLE_RTF, 3005},
                                              {COLLE_DIB, 3283},
                                              {COLLE_METAFICHIER, 3289},
                                              {COLLE_ANALYSE, 4401},
                                              {COLLE_EXPLORATEUR, 2588, true},
                                              {COLLE_PAGEAIDE, 12525, true}};
    if (m_nGenreColle == COLLE_ASSISTANT) {
        ChargeChaineDansXYString(CHAMP_PREDEFINI, sTexte);
        return;
    }
    const auto* pst = std::ranges::find(s_tabTextes, m_nGenreColle, &stTEXTE::nGenre);
    const bool bConnu = pst != std::end(s_tabTextes) && (!pst->bCreationSeule || bCreeChamps());
    const CXYString sFormat = sTexteRessource(bConnu ? pst->nTexte : INCONNU);
    std::u16string sLigne = sFormat.sGetChaine();
    sLigne.resize(std::min(sLigne.find_first_of(u"\r\n"), sLigne.size()));
    sLigne.resize(sLigne.find_last_not_of(u' ') + 1);
    bFormateRessourceXY(COLLE_AU_FORMAT, sTexte, sLigne.c_str());
}
