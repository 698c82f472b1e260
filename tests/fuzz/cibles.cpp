/*
 * Feeds arbitrary bytes to the readers of the program and checks what they promise. Each target
 * pairs a function that makes well-formed samples with one that takes a byte string, and
 * s_tabCibles lists the pairs by name. A reader may turn its input down; what counts as a failure
 * is a broken promise, which Exige throws as a logic_error, such as a refusal without an error or
 * something read that cannot be written again. A CMilieuFuzz has to exist while targets run: it
 * makes the folder s_clDossier, mounts it as drive C and sets up the resources and the gateway.
 */
#include "tests/fuzz/cibles.h"

#include "base/buffers/block_compressor.h"
#include "base/buffers/buffer_variants.h"
#include "base/text/language_catalogue_numbers.h"
#include "base/values/json_values.h"
#include "base/values/multilingual_value.h"
#include "binding/model/analysis_clipboard.h"
#include "conversion/capture/capture_engine.h"
#include "editing/transfer/drag_outlines.h"
#include "elements/base/control_element.h"
#include "modifications/clipboard/paste_formats.h"
#include "module/automation/remote_fields.h"
#include "module/services/resource_strings.h"
#include "module/services/static_registrations.h"
#include "objects/files/files_by_path.h"
#include "objects/window/element_creation.h"
#include "objects/window/window_object_manipulator.h"
#include "platform/host/project/groups.h"
#include "platform/host/running/run_time_changes.h"
#include "platform/host/tools/foreign_window.h"
#include "platform/host/tools/xml_component.h"
#include "platform/live/objects/gateway_impl.h"
#include "platform/mfc/ole.h"
#include "platform/windows/file.h"
#include "platform/windows/gdi.h"
#include "platform/windows/kernel.h"
#include "platform/windows/user.h"
#include "templates/generation/parameter_file.h"
#include "templates/model/style_sheet_file.h"
#include "tests/objects/fenetre_complete.h"

#include <cstring>
#include <fstream>

namespace {
// The same file is reached in two ways: the program's code opens it on drive C, while the standard
// streams here use s_clDossier.
constexpr const char16_t* pszFICHIER = u"C:\\fenetre.kxw";
std::filesystem::path s_clDossier;

std::string sOctets(CKXBuffer& clBuffer)
{
    // Takes the buffer from its start to its full size, wherever its current position is.
    const DWORD nTaille = clBuffer.nGetTaille();
    return {reinterpret_cast<const char*>(clBuffer.pGetDonnees()), nTaille};
}

struct stLECTURE : OnStack<CKXBufferMarkOwnerMemory>
{
    explicit stLECTURE(std::string_view s) : OnStack(s.data(), static_cast<DWORD>(s.size())) {}
};

using CRefFenetre = CTReference<CObjetFenetre>;

CRefFenetre clCreeObjet()
{
    // release() gives up the pointer so that the counted reference becomes the one owner. The
    // object has no window in it until one is initialised or loaded.
    return CRefFenetre(CManipObjetFenetre::pCreeObjetFenetre(FENETRE_NORMALE, nullptr, nullptr).release());
}

CRefFenetre clCreeFenetre(bool bTousLesTypes)
{
    const CRefFenetre clObjet = clCreeObjet();
    clObjet->InitialiseNouvelObjet(u"FEN_A");
    clObjet->InitialiseNouvelleFenetre({});
    RemplitFenetre(*clObjet, bTousLesTypes);
    return clObjet;
}

// ---- Windows -------------------------------------------------------------------------------------------------

void Charge(CObjetFenetre& clObjet)
{
    // Shared end of the window and file targets: loads the window and holds the result to three
    // promises.
    _CXErrorModule355 clErreur;
    const int nResultat = clObjet.nCharge(0, clErreur);
    // Results other than CHARGE_OK and CHARGE_ECHEC may leave a window open, but they too must set
    // an error.
    Exige(nResultat == CHARGE_OK || clErreur.bErreur(), "a refusal tells why");
    // Holds both ways: a failed load must leave no window, and any other result must leave one.
    Exige((nResultat == CHARGE_ECHEC) == !clObjet.pGetFenetre(), "a refused window is gone");
    OnStack<CKXBufferMark> clEdition;
    Exige(nResultat == CHARGE_ECHEC || clObjet.bEcritPartieEdition(clEdition, 0), "what was opened can be saved");
}

// The size of the live description, that description, the editing part: as they are before they are compressed.
std::vector<std::string> tabFenetres()
{
    std::vector<std::string> tab;
    for (const bool bTousLesTypes : {false, true}) {
        const CRefFenetre clObjet = clCreeFenetre(bTousLesTypes);
        OnStack<CKXBufferMark> clParties, clEdition;
        // Reserves room for a size that nFinBlocTaille fills in once the description is written.
        // LitFenetre uses this size to find where the editing part begins.
        const DWORD nBloc = clParties.nDebutBlocTaille();
        clObjet->bEcritExecutionBuffer(clParties, clObjet->clGetErreur());
        clParties.nFinBlocTaille(nBloc);
        clObjet->bEcritPartieEdition(clEdition, 0);
        tab.push_back(sOctets(clParties) + sOctets(clEdition));
    }
    return tab;
}

void LitFenetre(const std::string& s)
{
    if (s.size() < sizeof(DWORD)) return;
    // The first four bytes say where the live description ends, themselves included. In 300 bytes
    // that start with 104, bytes 4 to 103 are the live description and 104 to 299 the editing
    // part. The clamp turns 5000 into 300 and 0 into 4, so one part is then empty. It needs at
    // least four bytes in s, which the line above makes sure of.
    const std::size_t nFin = std::clamp<std::size_t>(stLECTURE(s).LitEntier<DWORD>(), sizeof(DWORD), s.size());
    const std::string_view sExecution = std::string_view(s).substr(0, nFin).substr(sizeof(DWORD));
    const CRefFenetre clObjet = clCreeObjet();
    CEltProjetFilePartieMemoire& clParties = clObjet->pGetMagasinParties();
    // The same live description is stored under both languages, with the flag set for language 1
    // alone.
    for (const int nLangue : {1, LANGUE_ANGLAIS})
        clParties.EcritPartie(PARTIE_EXECUTION, stLECTURE(sExecution), nLangue == 1, nLangue);
    clParties.EcritPartie(PARTIE_EDITION, stLECTURE(std::string_view(s).substr(nFin)));
    Charge(*clObjet);
}

// ---- Files ---------------------------------------------------------------------------------------------------

template <eFORME FORME>
std::vector<std::string> tabFichiers()
{
    const CRefFenetre clObjet = clCreeFenetre(false);
    clObjet->nFixeIndicateur(FORME);
    Exige(clObjet->bEcritFichier(pszFICHIER), "a window can be saved");
    // Recorded after the file is written, so that the sample also has a version for LitFichier to
    // ask for.
    clObjet->nEnregistreVersion(u"première");
    std::ifstream clFichier(s_clDossier / "fenetre.kxw", std::ios::binary);
    return {{std::istreambuf_iterator<char>(clFichier), {}}};
}

void LitFichier(const std::string& s)
{
    // The unnamed stream is closed at the end of this statement, so the bytes are in the file
    // before it is opened below.
    std::ofstream(s_clDossier / "fenetre.kxw", std::ios::binary) << s;
    CManipObjetFenetre clManip(FENETRE_NORMALE);
    const CTReference<CObjetKX> clObjet = clManip.pOuvreObjetChemin(pszFICHIER, nullptr, false);
    if (!clObjet) return Exige(clManip.GetErreur().bErreur(), "a refusal tells why");
    stENTETEVERSION stVersion;
    // The results of these three calls are ignored: a damaged version, part or preview may be
    // refused, as long as the call comes back.
    clObjet->bLitVersion(1, stVersion);
    clObjet->pGetMagasinParties().bChargeTout();
    pLitApercuFichier(pszFICHIER);
    Charge(static_cast<CObjetFenetre&>(*clObjet));
}

// ---- Elements: a byte for the type, then the buffer ----------------------------------------------------------

std::vector<std::string> tabElements()
{
    const CRefFenetre clObjet = clCreeFenetre(true);
    std::vector<std::string> tab;
    for (int i = 0; CEBase* pcl = clObjet->pGetFenetre()->pGetEnfantBase(i); ++i) {
        OnStack<CKXBufferMark> clBuffer;
        // The type goes in front because LitElement must create the right element before it can
        // read the rest.
        clBuffer.pEcritOctet(static_cast<BYTE>(pcl->nGetTypeElement()));
        pcl->pGetHeritage(true);
        pcl->bToBuffer(clBuffer, TAMPON_ENFANTS | TAMPON_LANGUES | TAMPON_SUIVI);
        tab.push_back(sOctets(clBuffer));
    }
    return tab;
}

void LitElement(const std::string& s)
{
    // Without the cast to BYTE, a first byte of 0x80 or more could become a negative type. Types
    // that give no element are passed over.
    const std::unique_ptr<CEBase> pclElement(CreeEChampSelonType(static_cast<BYTE>(s[0]), nullptr, nullptr, false));
    if (!pclElement) return;
    stLECTURE clLu(std::string_view(s).substr(1));
    _CXErrorModule355 clErreur;
    if (!pclElement->bLitTampon(clLu, 0, clErreur)) return;
    OnStack<CKXBufferMark> clBuffer;
    Exige(pclElement->bToBuffer(clBuffer, TAMPON_ENFANTS | TAMPON_LANGUES), "what was read can be written");
    // Writing leaves the position at the end, so the buffer is rewound before it is read again.
    clBuffer.SePositionne(0);
    Exige(pclElement->bLitTampon(clBuffer, 0, clErreur), "and read again");
}

// ---- What others copied ------------------------------------------------------------------------------------------

struct stBLOC
{
    // Owns a movable global block with a copy of the bytes, freed by the destructor, so code that
    // is given h must not free it. The string must not be empty: a movable block of size zero has
    // no memory to lock.
    explicit stBLOC(const std::string& s) : h(GlobalAlloc(GMEM_MOVEABLE, s.size()))
    {
        std::memcpy(GlobalLock(h), s.data(), s.size());
        GlobalUnlock(h);
    }
    ~stBLOC() { GlobalFree(h); }
    const HGLOBAL h;
};

std::string sGroupe(const IKXGroup& clGroupe)
{
    const HGLOBAL h = CServiceGroupes().hEcritGroupe(clGroupe, nullptr);
    // GlobalSize may be more than was asked for, so the copy can have extra bytes at its end. It
    // is taken before the block is unlocked and freed.
    const std::string s(static_cast<const char*>(GlobalLock(h)), GlobalSize(h));
    GlobalUnlock(h);
    GlobalFree(h);
    return s;
}

std::vector<std::string> tabCopies()
{
    const CRefFenetre clObjet = clCreeFenetre(true);
    CGroupeHote clTous;
    std::vector<std::string> tab;
    for (int i = 0; CEBase* pcl = clObjet->pGetFenetre()->pGetEnfantBase(i); ++i) {
        CGroupeHote clGroupe;
        pcl->nDeclareElement(clGroupe, false, false, nullptr, nullptr);
        tab.push_back(sGroupe(clGroupe));
        // Children 0, 8, 16 and so on also go into one common group, which gives a sample with
        // several entries beside those with a single element.
        if (i % 8 == 0) pcl->nDeclareElement(clTous, false, false, nullptr, nullptr);
    }
    tab.push_back(sGroupe(clTous));
    const char tabAnalyse[] = "\x04\0\x01\0\0\0\x02\0Analyse\0Client\0Nom\0Source\0"; // an item of a database
    // The length is passed because the text has zeros inside; without it the string would stop at
    // the first one. sizeof also counts the zero that ends the literal.
    tab.emplace_back(tabAnalyse, sizeof tabAnalyse);
    return tab;
}

void LitCopie(const std::string& s)
{
    if (s.empty()) return;
    const stBLOC stBloc(s);
    // The same bytes are first read as an item of a database. The result does not matter, as the
    // block may just as well be a group.
    COleAnalyseRead().bGetData(stBloc.h);
    const std::unique_ptr<IKXGroup> pclGroupe = CServiceGroupes().pLitGroupe(stBloc.h);
    if (!pclGroupe) return;
    const CRefFenetre clObjet = clCreeFenetre(false);
    CIdentitesLues tabIdentites;
    // Keeps the elements until the end. Declared after clObjet, the list is destroyed before the
    // window the elements were made for.
    std::vector<std::unique_ptr<CEBase>> tabArrives;
    for (int i = 0; i < pclGroupe->nGetNbEntrees(); ++i)
        tabArrives.push_back(pCreeElementDepuisBuffer(*pclGroupe, i, clObjet->pGetFenetre(), nullptr, &tabIdentites));
    // The temporary block lives until the end of the whole expression, so its handle is still
    // valid while pLitGroupe reads it.
    Exige(CServiceGroupes().pLitGroupe(stBLOC(sGroupe(*pclGroupe)).h) != nullptr, "what was read can be copied again");
}

// ---- What other programs offer: a byte for its form, then the data -------------------------------------------------

using namespace std::string_literals;

std::vector<std::string> tabDepots()
{
    // The s suffix keeps the zeros inside the literal; a plain literal would be cut at the first
    // one.
    const std::u16string sTexte = u"Référence\tPrix\r\n", sFichiers = u"C:\\a.png\0C:\\b.txt\0\0"s;
    const auto sLarges = [](const std::u16string& s) {
        return std::string(reinterpret_cast<const char*>(s.data()), 2 * s.size());
    };
    OnStack<CKXBuffer> cl;
    cl.EcritEnteteBloc(0, 0);
    // Two sized blocks, one inside the other. The inner one is closed first, so that the outer
    // size covers it whole.
    const DWORD nCorps = cl.nDebutBlocTaille();
    cl.EcritEntier(1).EcritEnteteBloc(0, 0);
    const DWORD nVariable = cl.nDebutBlocTaille();
    cl.EcritEntier(1).Ecrit("gsNom", 6).pEcritOctet(0);
    cl.nFinBlocTaille(nVariable);
    cl.nFinBlocTaille(nCorps);
    // The first byte of each sample is an index into FORMES in LitDepot, so the order here and
    // there must agree.
    return {"\0"s + sOctets(cl), "\1"s + sLarges(sTexte), "\2{\\rtf1 Prix}"s,
            "\3"s + "\x14\0\0\0\0\0\0\0\0\0\0\0\0\0\0\0\1\0\0\0"s + sLarges(sFichiers),
            "\4"s + std::string(24, '\0') + "\0\x10\0\0\0\x10\0\0"s};
}

class CColleLue : public CColleDataObjet
{
public:
    void Lit(COleDataObject& clDonnees)
    {
        // Goes through the reading half of a paste and makes no controls, since bCreeChamps()
        // answers false. Data of no known kind ends here; otherwise m_nGenreColle decides which
        // readers are called.
        if (!bAnalyseDonnees(clDonnees, g_cfKXGroup)) return;
        CXYString sChemin;
        if (m_nGenreColle == COLLE_RTF || m_nGenreColle == COLLE_TEXTE) sLitTexte();
        // Ends when bLitFichierDepose finds no more files. The limit of 1,048,576 turns a list
        // without an end into a failure instead of a hang.
        for (UINT i = 0; m_nGenreColle == COLLE_FICHIERS && bLitFichierDepose(sChemin, i); ++i)
            Exige(i < 0x100000, "the files end");
        if (m_nGenreColle == COLLE_DIB) OuvreImage(tabLitImage());
    }

private:
    bool bCreeChamps() const override { return false; }
    static void OuvreImage(const std::vector<BYTE>& tab)
    {
        // LoadImageW reads a bitmap from a file, header included, while the data offered has no
        // such header, so tabLitImage() has to supply it. An image that is refused is no failure.
        std::ofstream(s_clDossier / "colle.bmp", std::ios::binary) << std::string(tab.begin(), tab.end());
        if (const HANDLE hBitmap = LoadImageW(nullptr, u"C:\\colle.bmp", IMAGE_BITMAP, 0, 0, LR_LOADFROMFILE))
            DeleteObject(hBitmap);
    }
};

void Depose(CLIPFORMAT nForme, std::string_view s)
{
    HGLOBAL hBloc = nullptr;
    if (s.empty() || !bCopieDansGlobal(hBloc, s.data(), s.size())) return;
    COleDataSource clSource;
    // The data source owns the block from here on, so it is not freed in this function. clDonnees
    // is declared after clSource and so goes away before it.
    clSource.CacheGlobalData(nForme, hBloc);
    COleDataObject clDonnees;
    clDonnees.Attach(&clSource);
    CColleLue().Lit(clDonnees);
}

void LitDepot(const std::string& s)
{
    const CLIPFORMAT FORMES[] = {g_cfVariable, CF_UNICODETEXT, g_cfTexteRTF, CF_HDROP, g_cfObjectDescriptor};
    // The remainder makes any first byte a valid index: 7 gives 2, which is g_cfTexteRTF. The cast
    // keeps bytes from 0x80 up from being negative.
    if (!s.empty()) Depose(FORMES[static_cast<unsigned char>(s[0]) % std::size(FORMES)], std::string_view(s).substr(1));
}

// Bitmaps, without the header that files have.
std::vector<std::string> tabBitmaps()
{
    const auto sImage = [](int nHauteur, WORD nBits, DWORD dwCompression, std::initializer_list<DWORD> tabCouleurs) {
        constexpr int LARGEUR = 5;
        BITMAPINFOHEADER st{};
        st.biSize = sizeof st;
        st.biWidth = LARGEUR;
        st.biHeight = nHauteur;
        st.biPlanes = 1;
        st.biBitCount = nBits;
        st.biCompression = dwCompression;
        std::string s(reinterpret_cast<const char*>(&st), sizeof st);
        for (const DWORD dw : tabCouleurs) s.append(reinterpret_cast<const char*>(&dw), sizeof dw);
        // Rows are padded to a multiple of 4 bytes: 5 pixels take 4 bytes at 1 bit, 12 at 16 bits
        // and 16 at 24 bits. A negative height stands for rows from top to bottom, hence std::abs
        // for the size.
        return s.append(static_cast<std::size_t>(std::abs(nHauteur) * ((LARGEUR * nBits + 31) / 32 * 4)), '\x5A');
    };
    return {sImage(3, 1, BI_RGB, {0, 0xFFFFFF}), sImage(-2, 16, BI_BITFIELDS, {0xF800, 0x7E0, 0x1F}),
            sImage(2, 24, BI_RGB, {})};
}

void LitBitmap(const std::string& s) { Depose(CF_DIB, s); }

// ---- Live objects --------------------------------------------------------------------------------------------

std::string sDescription(const IObjetVivant& clVivant)
{
    OnStack<CKXBuffer> clBuffer;
    clVivant.Ecrit(clBuffer, ECRITVIVANT_GROUPANT);
    return sOctets(clBuffer);
}

std::vector<std::string> tabVivants()
{
    return {sDescription(*clCreeFenetre(false)->pGetFenetre()->pGetFenetreVivante()),
            sDescription(*clCreeFenetre(true)->pGetFenetre()->pGetFenetreVivante())};
}

// A CXError is the regular way to refuse a description and becomes false. Other exceptions pass
// through and make the target fail.
bool bLitVivant(IObjetVivant& clVivant, const std::string& s)
try {
    stLECTURE clLu(s);
    clVivant.Lit(clLu);
    return true;
} catch (const CXError&) {
    return false;
}

void LitVivant(const std::string& s)
{
    const auto clFenetre = CTReference<IFenetreVivante>::Adopte(g_pclPasserelle->pDonneFenetre());
    // Described before anything is read, so that a description refused halfway can be shown to
    // have left no trace.
    const std::string sAvant = sDescription(*clFenetre);
    if (!bLitVivant(*clFenetre, s)) return Exige(sDescription(*clFenetre) == sAvant, "a refusal changes nothing");
    Exige(bLitVivant(*clFenetre, sDescription(*clFenetre)), "what was read can be written and read again");
}

// What controls keep for their looks is only read as they are painted.
void LitDessin(const std::string& s)
{
    constexpr SIZE TAILLE{400, 300};
    const auto clFenetre = CTReference<IFenetreVivante>::Adopte(g_pclPasserelle->pDonneFenetre());
    if (!bLitVivant(*clFenetre, s)) return;
    const HDC hEcran = GetDC(nullptr), hDC = CreateCompatibleDC(hEcran);
    // Made from the screen and not from hDC, since a new memory context holds a monochrome bitmap
    // and would give another one.
    const HBITMAP hBitmap = CreateCompatibleBitmap(hEcran, TAILLE.cx, TAILLE.cy);
    const HGDIOBJ hAvant = SelectObject(hDC, hBitmap);
    clFenetre->DessineFenetre(hDC, {}, 0);
    // The bitmap must be taken out of the context before it is deleted, as GDI does not delete one
    // that is selected.
    SelectObject(hDC, hAvant);
    DeleteObject(hBitmap);
    DeleteDC(hDC);
    ReleaseDC(nullptr, hEcran);
}

// ---- Style sheets: a byte for their form, then the body. Their styles make controls. -------------------------------

constexpr const char16_t *FEUILLE = u"C:\\feuille.sty", *DOSSIER_FEUILLE = u"C:\\";

std::vector<std::string> tabFeuilles()
{
    const auto clFeuille = clCreeCompte<CGabaritFile>(FEUILLE);
    // One style from a control of each listed type. The zero byte put in front of the body makes
    // LitFeuille read it in its present form.
    for (const int nType : {2, 4, 9, 10, 16, 76, 132}) {
        const std::unique_ptr<CEBase> pcl(CreeEChampSelonType(nType, nullptr, nullptr, false));
        CGabaritChamp clStyle;
        clStyle.sNom = u"Style";
        clStyle.PrendChamp(*pcl->pCastCEChamp(), DOSSIER_FEUILLE);
        clFeuille->AjouteChamp(std::move(clStyle));
    }
    OnStack<CKXBufferMark> clCorps;
    clFeuille->EcritCorps(clCorps);
    return {std::string(1, '\0') + sOctets(clCorps)};
}

void LitFeuille(const std::string& s)
{
    if (s.empty()) return;
    const auto bLit = [](CGabaritFile& cl, const std::string& sCorps, bool bAncien) {
        return cl.bLitCorps({reinterpret_cast<const BYTE*>(sCorps.data()), sCorps.size()}, bAncien);
    };
    const auto clFeuille = clCreeCompte<CGabaritFile>(FEUILLE);
    // The lowest bit of the first byte chooses the form: 2 reads the body as present, 3 as old.
    // The second reading below passes false, whatever the first form was.
    if (!bLit(*clFeuille, s.substr(1), s[0] & 1)) return Exige(!clFeuille->bLue(), "a refusal changes nothing");
    for (const CGabaritChamp& clStyle : clFeuille->tabGetChamps()) clStyle.pCreeChamp();
    OnStack<CKXBufferMark> clCorps;
    clFeuille->EcritCorps(clCorps);
    Exige(bLit(*clFeuille, sOctets(clCorps), false), "what was read can be written and read again");
}

// ---- Compressed blocks ---------------------------------------------------------------------------------------

const BYTE* pOctets(const std::string& s) { return reinterpret_cast<const BYTE*>(s.data()); }

CZLWCompresseur& clGetCompresseur()
{
    // One compressor serves all blocks, so LitBloc also shows that a damaged block leaves nothing
    // behind that spoils the next one.
    static CZLWCompresseur s_cl;
    return s_cl;
}

std::string sCompresse(const std::string& s)
{
    const auto nTaille = static_cast<DWORD>(s.size());
    std::string sBloc(CZLWCompresseur::nGetTailleTravail(nTaille), '\0');
    // The buffer starts at the working size for this length and is then cut to the number of bytes
    // written.
    sBloc.resize(clGetCompresseur().nCompresseBloc(pOctets(s), nTaille, reinterpret_cast<BYTE*>(sBloc.data())));
    return sBloc;
}

std::string sDecompresse(const std::string& sBloc)
{
    constexpr LONGLONG MAXIMUM = 1 << 20;
    const auto nTaille = static_cast<DWORD>(sBloc.size());
    // The size a block claims is not believed: it is held between 0 and 1,048,576, so a claim of 2
    // GB gets 1 MB of room. Blocks made by sCompresse must come from no more than that to return
    // whole.
    std::vector<BYTE> tab(std::clamp(CZLWCompresseur::nGetTailleOrigine(pOctets(sBloc), nTaille), LONGLONG{}, MAXIMUM));
    const int nLus =
        clGetCompresseur().nDecompresseBloc(pOctets(sBloc), nTaille, tab.data(), static_cast<DWORD>(tab.size()));
    Exige(nLus <= std::ssize(tab), "no more than there is room for");
    // A negative count means a refusal and gives an empty string.
    return {tab.begin(), tab.begin() + std::max(nLus, 0)};
}

std::vector<std::string> tabBlocs()
{
    return {sCompresse(tabVivants().front()), sCompresse("abc"), sCompresse(std::string(5000, 'a'))};
}

void LitBloc(const std::string& s)
{
    sDecompresse(s);
    Exige(sDecompresse(sCompresse(s)) == s, "any bytes come back");
}

// ---- Parameter files of generated templates ------------------------------------------------------------------------

std::vector<std::string> tabParametres()
{
    // In a raw literal both backslashes of the folder reach the parser, and the line breaks belong
    // to the document.
    return {R"(<?xml version="1.0" encoding="UTF-8"?>
<Gabarit Nom="Bleu" ID="1F" Version="1.1"><Generation ProduitCible="0"><Cible>Produit</Cible><Prefixe>B</Prefixe>
<Destination>C:\\sortie</Destination><ModeGeneration>6</ModeGeneration></Generation><TSL Appliquer="1"><Teinte>-9</Teinte></TSL>
<Couleurs PatchMenu="0"><FondFenetre>-16777216</FondFenetre></Couleurs><ActionBarIOS7>HAAAAAQAAABhYmNk</ActionBarIOS7>
<CouleursSerie><Serie_2>7</Serie_2></CouleursSerie><Effets><Btn><EtatGrise><Ombre Couleur="255" Opacite="0.5"/>
<TSL Teinte="1"/></EtatGrise></Btn></Effets><Police><PoliceLight Charset="1">2</PoliceLight></Police></Gabarit>)"};
}

void LitParametres(const std::string& s)
{
    std::ofstream(s_clDossier / "gabarit.kmg", std::ios::binary) << s;
    _CXErrorModule355 clErreur;
    const auto clDocument = pGetGestionnaireXML()->pChargeDocument(u"C:\\gabarit.kmg", clErreur);
    if (!clDocument) return Exige(clErreur.bErreur(), "a refusal tells why");
    stPARAMETRESGENERATION st;
    // A mark to recognise afterwards: if the document is refused, the name must still be this one.
    st.sNom = u"Avant";
    // The function passed in answers Arial for any font number, so the result does not depend on
    // the resources.
    const auto eLecture = eLitDocumentParametres(*clDocument, st, [](int) { return CXYString(u"Arial"); });
    if (eLecture != eLECTUREPARAMETRES::LUS) return Exige(st.sNom == CXYString(u"Avant"), "a refusal changes nothing");
    // Both texts come from the file, so what is accepted must be a plain file name and not a path.
    Exige(bEstNomDeFichier(st.sNom) && bEstNomDeFichier(st.sPrefixe), "no name leads out of the template's folder");
}

// ---- JSON of remote clients ----------------------------------------------------------------------------------

std::vector<std::string> tabJSON()
{
    return {R"({"PROPS":[{"PROP":"LIBELLE","VALUE":{"fr-FR":"\u00c9t\u00e9","en-GB":null}}],"VERSION":12})",
            R"({"ELEMENTS":["FEN_A.BTN"],"OFFSET":{"X":1,"Y":-2},"ELEMENTPARENT":"","VERSION":1})",
            R"({"SID":"12_0","RECTPOSITION":{"X":10,"Y":20,"LARGEUR":1e2,"HAUTEUR":25}})"};
}

void LitJSON(const std::string& s)
{
    // The same tree is offered to all three readers, whichever it was meant for, so each one also
    // meets objects of the wrong shape.
    const CTReference<INoeudJSON> clRacine = pAnalyseJSON(s);
    if (!clRacine) return;
    stMODIFICATIONPROPRIETES stModif;
    stDEPLACEMENTELEMENTS stDeplace;
    stPOSITIONELEMENT stPosition;
    RECT rc{};
    if (bLitModificationProprietes(*clRacine, stModif))
        for (const stPROPRIETEDISTANTE& st : stModif.tabProprietes) {
            CTabAnyML clValeurs;
            // Exige throws when the value is missing, so the next line does not follow an empty
            // reference.
            Exige(static_cast<bool>(st.clValeur), "a change has a value");
            bRemplitMultilingueDepuisJSON(clValeurs, *st.clValeur);
        }
    bLitDeplacementElements(*clRacine, stDeplace);
    // With X 10 and a width of 1e2 the rectangle must be 100 wide. Where the sum of edge and width
    // does not fit, bVersRect has to refuse it, or the size would no longer agree.
    if (bLitPositionsElements(*clRacine, stPosition) && stPosition.stRect.bVersRect(rc))
        Exige(rc.nLargeur() == stPosition.stRect.nLargeur, "a rectangle keeps its size");
}

// ---- What users changed in running windows -------------------------------------------------------------------------

constexpr const char16_t* pszMODIFICATIONS = u"C:\\a.kxmodif";

std::string sModifications(const stMODIFICATIONSEXEC& st)
{
    _CXErrorModule355 clErreur;
    Exige(bEcritModificationsExec(pszMODIFICATIONS, st, clErreur), "changes can be written");
    std::ifstream clFichier(s_clDossier / "a.kxmodif", std::ios::binary);
    return {std::istreambuf_iterator<char>(clFichier), {}};
}

std::vector<std::string> tabModifications()
{
    stFENETREEXEC stFenetre{u"FEN_A", 5, {}};
    // One change for each kind, with the same fields filled in for all of them. The loop relies on
    // the kinds being consecutive numbers.
    for (int nGenre = MODIFEXEC_POSITION; nGenre <= MODIFEXEC_CREATION; ++nGenre)
        stFenetre.tabModifs.push_back({.nGenre = nGenre,
                                       .sNom = u"FEN_A.BTN_A",
                                       .nType = 4,
                                       .tabNombres = {5, -3},
                                       .clValeur = CAny(u"Libellé\t\n"),
                                       .sContenu = "octets"});
    return {sModifications({u"20261231235959", {stFenetre}})};
}

void LitModifications(const std::string& s)
{
    stMODIFICATIONSEXEC st, stEncore;
    if (!bAnalyseModificationsExec(s, st)) return Exige(st.tabFenetres.empty(), "a refusal changes nothing");
    const std::string sEcrit = sModifications(st);
    // The second writing is compared with the first and not with s, because the same changes may
    // be laid out differently in the input. && makes sure stEncore is filled before it is written.
    Exige(bAnalyseModificationsExec(sEcrit, stEncore) && sModifications(stEncore) == sEcrit,
          "what was read can be written and read again");
}

// ---- Windows of other programs, as a file describes them, and the controls that are made of them -------------------

std::vector<std::string> tabEtrangeres()
{
    // Adjacent literals are joined before the text is read, so a line or a class name may run on
    // into the next literal: msctls_ and progress32 are one name.
    return {"fenetre\t10\t10\t400\t300\tCarnet\nmenu\t0\t&Fichier\nmenu\t8\t&Fichier/&Ouvrir/Un\nmenu\t0\t&Fichier/-\n"
            "Edit\t0x10000000\t0x200\t10\t10\t100\t20\tDurand\nButton\t0x10000007\t0xf\t10\t40\t200\t90\tEnvoi\n"
            "Button\t0x10000009\t0\t5\t5\t80\t24\tOui\t2\n",
            "fenetre\t0\t0\t300\t300\t\nComboBox\t0x10000100\t0\t0\t0\t150\t20\tFrance|Suisse\n"
            "SysTabControl32\t0x10000000\t0\t12\t30\t260\t120\tAdresse|"
            "Notes\nSysListView32\t0x10000000\t0\t0\t150\t200\t90\tVille|Code\n"
            "ToolbarWindow32\t0x10000000\t0\t0\t0\t300\t26\tOuvrir|Couper\nmsctls_"
            "progress32\t0x10000000\t0\t0\t250\t60\t16\t\n"};
}

void LitEtrangere(const std::string& s)
{
    std::ofstream(s_clDossier / "etrangere.tsv", std::ios::binary) << s;
    const HWND hFenetre = hOuvreFenetreEtrangere(u"C:\\etrangere.tsv");
    if (!hFenetre) return;
    std::vector<HWND> tabFilles;
    const WNDENUMPROC pfn = [](HWND h, LPARAM l) -> BOOL {
        // The comma makes the result TRUE, which keeps the enumeration going; FALSE would stop it.
        // The lambda captures nothing, as a callback must, so the list comes in through the
        // LPARAM.
        return reinterpret_cast<std::vector<HWND>*>(l)->push_back(h), TRUE;
    };
    EnumChildWindows(hFenetre, pfn, reinterpret_cast<LPARAM>(&tabFilles));
    const CRefFenetre clObjet = clCreeFenetre(false);
    CMoteurAspirateur clMoteur;
    for (const HWND h : tabFilles) {
        char16_t szClasse[100], szTexte[100];
        _stCHAMP_ASPIRE st;
        st.hFenetre = h;
        GetWindowRect(h, &st.rcClient);
        // The returned length is used and not a closing zero: it is 0 on failure, which gives an
        // empty string. Longer texts are cut to 99 characters.
        st.sClasse.assign(szClasse, static_cast<std::size_t>(GetClassNameW(h, szClasse, std::size(szClasse))));
        st.sTexte.assign(szTexte, static_cast<std::size_t>(GetWindowTextW(h, szTexte, std::size(szTexte))));
        st.dwStyle = static_cast<DWORD>(GetWindowLongW(h, GWL_STYLE));
        st.dwStyleEtendu = static_cast<DWORD>(GetWindowLongW(h, GWL_EXSTYLE));
        // Comes after the class, text and styles are filled in, since the model is chosen from st.
        // Only its address is kept, so the model must outlast this call.
        st.pstModele = &ChoisitModele(st);
        clMoteur.pCreeChamp(st, nullptr, *clObjet->pGetFenetre(), *clObjet, false);
    }
    // Destroys the child windows too, so it has to wait until their handles have been used.
    DestroyWindow(hFenetre);
}

// Each row has a name, the maker of samples and the reader. Some share a half: both file forms go
// to LitFichier, and the live descriptions are both read and painted.
constexpr stCIBLEFUZZ s_tabCibles[] = {
    {"fichier", tabFichiers<FORME_BINAIRE>, LitFichier},
    {"yaml", tabFichiers<FORME_TEXTE>, LitFichier},
    {"fenetre", tabFenetres, LitFenetre},
    {"element", tabElements, LitElement},
    {"vivant", tabVivants, LitVivant},
    {"dessin", tabVivants, LitDessin},
    {"feuille", tabFeuilles, LitFeuille},
    {"bloc", tabBlocs, LitBloc},
    {"parametres", tabParametres, LitParametres},
    {"json", tabJSON, LitJSON},
    {"kxmodif", tabModifications, LitModifications},
    {"copie", tabCopies, LitCopie},
    {"depot", tabDepots, LitDepot},
    {"bitmap", tabBitmaps, LitBitmap},
    {"etrangere", tabEtrangeres, LitEtrangere},
};
} // namespace

std::span<const stCIBLEFUZZ> tabGetCiblesFuzz()
{
    // Built on the first call and kept, so the span that is returned stays valid.
    // tabGetCiblesHote() is called twice here, so both calls must refer to the same storage.
    static const std::vector<stCIBLEFUZZ> s_tabToutes = [] {
        std::vector<stCIBLEFUZZ> tab(std::begin(s_tabCibles), std::end(s_tabCibles));
        tab.insert(tab.end(), tabGetCiblesHote().begin(), tabGetCiblesHote().end());
        return tab;
    }();
    return s_tabToutes;
}

void Exige(bool bVrai, const char* pszPromesse)
{
    if (!bVrai) throw std::logic_error(pszPromesse);
}

const std::filesystem::path& CMilieuFuzz::clGetDossier() { return s_clDossier; }

CMilieuFuzz::CMilieuFuzz()
{
    // mkdtemp replaces the six X in place, so it needs a string that can be written to.
    std::string sModele = std::filesystem::temp_directory_path() / "fuzz.XXXXXX";
    s_clDossier = mkdtemp(sModele.data());
    // Has to follow the creation of the folder, which it makes drive C for the paths used above.
    MonteLecteur(u'C', s_clDossier.string());
    bInitialiseRessources(GetModuleHandleW(u"kxfen.dll"));
    g_pclPasserelle = &CPasserelle::clGet();
}

CMilieuFuzz::~CMilieuFuzz()
{
    // Takes things down in the reverse order of the constructor; the folder goes last, once the
    // drive is no longer mounted on it. The folder and the gateway are shared by the whole
    // program, so there should be one CMilieuFuzz at a time.
    g_pclPasserelle = nullptr;
    TermineRessources();
    DemonteLecteurs();
    std::filesystem::remove_all(s_clDossier);
}
