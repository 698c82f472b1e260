// A style sheet and its file.

#include "templates/model/style_sheet_file.h"

#include "templates/model/shipped_identifiers.h"

#include "base/buffers/buffer_variants.h"
#include "base/buffers/checked_fields.h"
#include "base/errors/error_records.h"
#include "base/files/binary_file_header.h"
#include "base/files/file_system_operations.h"
#include "base/host/host_services.h"
#include "base/text/text_helpers.h"
#include "elements/base/control_element.h"
#include "module/services/module_state.h"
#include "objects/window/dependency_folder.h"
#include "platform/host/interface/project/data_file.h"
#include "platform/live/interface/property_ids.h"
#include "styles/values/colour_palette.h"
#include "templates/model/default_look.h"
#include "templates/model/part_style.h"
#include "templates/model/template_manager.h"

#include <algorithm>
#include <concepts>
#include <ctime>
#include <stdexcept>

namespace {
// The old kind of file holds the size of the body and the body, whose records have no sizes. The host keeps the other.
constexpr DWORD TYPE_ANCIEN = 0x000B0001, TYPE_ACTUEL = 0x000B0004;
constexpr DWORD VERSION = 7, PREMIERES_PROPRIETES = 8;
constexpr int PARTIE_CORPS = 2;
constexpr int s_tabProprietes[] = {PROP_ATTMODE9IMAGES,
                                   PROP_ATTOPTION9IMAGES,
                                   PROP_ATTCOULEURFONDBARRE,
                                   PROP_COULEURFOND,
                                   PROP_IMAGEFOND,
                                   PROP_ATTOPTIONIMAGE,
                                   PROP_IMAGE,
                                   PROP_ATTOPTIONIMAGEMDI,
                                   PROP_ATTDETOURE,
                                   PROP_ATTIMAGEGRIP,
                                   PROP_ATTPOSMENUX,
                                   PROP_ATTPOSMENUY,
                                   PROP_ATTTRANSPARENCEVISTA,
                                   PROP_ATTMARGEZONENCFLOUVISTA,
                                   PROP_ATTFONDDEGARDEFEN,
                                   PROP_COULEURTEXTEAUTOMATIQUE};

constexpr std::uint64_t PREMIER_LIVRE = 0x4B58000000000000, PAS_LIVRES = 0x10, NB_LIVRES = 19;

bool bEstImage(int nPropriete)
{
    return nPropriete == PROP_IMAGE || nPropriete == PROP_IMAGEFOND || nPropriete == PROP_ATTIMAGEGRIP;
}

CXYString sLitTexte(CKXBuffer& clBuffer)
{
    CXYString sTexte;
    if (!clBuffer.bLitXYString(sTexte)) throw CErreurLectureBuffer();
    return sTexte;
}

template <class F>
void EcritBloc(CKXBuffer& clBuffer, const F& fnEcrit)
{
    const DWORD nBloc = clBuffer.nDebutBlocTaille();
    fnEcrit();
    clBuffer.nFinBlocTaille(nBloc);
}

// What later versions put at its end is passed over.
template <class F>
void LitBloc(CKXBuffer& clBuffer, const F& fnLit)
{
    const DWORD nFin = nLitBlocEntier(clBuffer);
    if constexpr (std::invocable<F, DWORD>)
        fnLit(nFin);
    else
        fnLit();
    if (clBuffer.nGetPosition() > nFin) throw CErreurLectureBuffer();
    clBuffer.SePositionne(nFin);
}

bool bLitCorpsAncien(CKXFileBinary& clFichier, std::vector<BYTE>& tabCorps)
{
    BYTE tabTaille[sizeof(DWORD)];
    if (!clFichier.nLit(tabTaille, sizeof tabTaille)) return false;
    const DWORD nCorps = OnStack<CKXBufferOwnerMemory>(tabTaille, DWORD{sizeof tabTaille}).LitEntier<DWORD>();
    if (nCorps == 0 || nCorps > clFichier.nGetTaille()) return false;
    tabCorps.resize(nCorps);
    return clFichier.nLit(tabCorps.data(), nCorps);
}

bool bLitCorpsParHote(const CXYString& sChemin, std::vector<BYTE>& tabCorps)
{
    const auto pclFichier = pCreeServiceApplicationHote<IFichierDonneesHote>(FABRIQUE_FICHIERDONNEES);
    _CXErrorModule355 clErreur;
    return pclFichier && pclFichier->bOuvre(sChemin, IFichierDonneesHote::LECTURE, clErreur) &&
           pclFichier->bLitPartie(PARTIE_CORPS, tabCorps);
}

bool bRefuse(CXError& clErreur, const char16_t* pszRaison)
{
    clErreur.nFixeErreur(ERREUR_NON_FATALE);
    clErreur.AjouteLigneMessage(pszRaison);
    return false;
}
} // namespace

CGabaritFile::CGabaritFile(const CXYString& sChemin) : m_sChemin(sChemin) {}

CGabaritFile::~CGabaritFile() = default;

int CGabaritFile::Release()
{
    constexpr int LE_CACHE_ET_UN_AUTRE = 2;
    if (m_pclCache && nGetReferences() == LE_CACHE_ET_UN_AUTRE) m_pclCache->Retire(*this);
    return CAddRefRelease::Release();
}

CXYString CGabaritFile::GetRepertoireFichier() const
{
    CCheminLong clRepertoire;
    clRepertoire.AffecteRepertoire(m_sChemin);
    return clRepertoire.pszGetTexte();
}

CNomEdition CGabaritFile::GetNomGabarit() const
{
    CNomEdition clNom;
    clNom.bLitDepuisChemin(m_sChemin);
    return clNom;
}

void CGabaritFile::NouvelIdentifiant()
{
    m_qwIdentifiant = CManipGabaritChamp::nNouvelIdentifiant();
    Reclasse();
}

void CGabaritFile::ReprendIdentite(const CXYString& sChemin, std::uint64_t qwIdentifiant)
{
    m_sChemin = sChemin;
    m_qwIdentifiant = qwIdentifiant;
    Reclasse();
}

void CGabaritFile::FixeIndicateurs(bool bCreation, bool bProtege)
{
    m_bDrapeauA = bCreation;
    m_bProduit = bProtege;
}

bool CGabaritFile::bLivree() const
{
    char16_t szDonnees[nTAILLE_CHEMIN];
    IContexteThread* pclContexte = pGetContexteThreadCourant();
    if (m_bProduit) return true;
    if (!pclContexte || !pclContexte->bGetRepertoire(u"Data", szDonnees, nTAILLE_CHEMIN)) return false;
    const CXYString sPartages = pGetGabaritManager()->GetRepertoireGabaritsPartage();
    return bMemeCheminSansAntislashFinal(szDonnees, GetRepertoireFichier()) ||
           (!sPartages.bEstVide() && bCheminDansRepertoire(sPartages, m_sChemin));
}

// ---- The looks of a window ------------------------------------------------------------------------------------------

std::span<const int> CGabaritFile::tabGetProprietes() { return s_tabProprietes; }

const CAny& CGabaritFile::clGetValeur(int nPropriete) const
{
    return GetPropriete(static_cast<int>(std::ranges::find(s_tabProprietes, nPropriete) - s_tabProprietes));
}

const CAny& CGabaritFile::GetPropriete(int nIndice) const
{
    if (nIndice < 0 || nIndice >= NB_PROPRIETES) throw std::invalid_argument("no such property in a style sheet");
    return m_tabProprietes[nIndice];
}

void CGabaritFile::FixePropriete(int nPropriete, const CAny& clValeur)
{
    const int* pn = std::ranges::find(s_tabProprietes, nPropriete);
    if (pn != std::end(s_tabProprietes)) m_tabProprietes[pn - s_tabProprietes] = clValeur;
}

void CGabaritFile::LitProprietesElement(const CEBase& clFenetre)
{
    for (int i = 0; i < NB_PROPRIETES; ++i)
        if (!clFenetre.LitPropElement(s_tabProprietes[i], m_tabProprietes[i])) m_tabProprietes[i] = CAny();
}

void CGabaritFile::EcritProprietesElement(CEBase& clFenetre) const
{
    for (int i = 0; i < NB_PROPRIETES; ++i)
        if (m_tabProprietes[i].nGetType() != 0)
            clFenetre.bEcritPropTousAgencements(s_tabProprietes[i], m_tabProprietes[i]);
}

// ---- Former looks of windows ----------------------------------------------------------------------------------------

std::vector<std::pair<int, CAny>> CGabaritFile::tabGetValeursBarre() const
{
    const CGabaritChamp* pclBarre = pGetChampParDefaut(RAD_ACTIONBAR);
    return pclBarre ? tabGetValeursPartie(*pclBarre) : std::vector<std::pair<int, CAny>>();
}

bool CGabaritFile::bAncienneValeur(int nCle, const CAny& clValeur) const
{
    return std::ranges::any_of(m_tabAnciennes,
                               [&](const auto& paire) { return paire.first == nCle && paire.second.bEgal(clValeur); });
}

void CGabaritFile::Remplace(const CXYString& sAncienne)
{
    m_bRemplace = true;
    CGabaritFile clAvant(sAncienne);
    if (!bFichierExiste(sAncienne) || !clAvant.bCharge()) return;
    m_tabAnciennes = std::move(clAvant.m_tabAnciennes);
    const auto Garde = [this](int nCle, const CAny& clValeur, const CAny& clNouvelle) {
        if (clValeur.nGetType() != 0 && !clValeur.bEgal(clNouvelle) && !bAncienneValeur(nCle, clValeur))
            m_tabAnciennes.emplace_back(nCle, clValeur);
    };
    for (int i = 0; i < NB_PROPRIETES; ++i) Garde(i, clAvant.m_tabProprietes[i], m_tabProprietes[i]);
    static_assert(PROP_COULEUR >= NB_PROPRIETES);
    const auto tabAvant = clAvant.tabGetValeursBarre(), tabApres = tabGetValeursBarre();
    for (std::size_t i = 0; i < std::min(tabAvant.size(), tabApres.size()); ++i)
        if (tabAvant[i].first == tabApres[i].first) Garde(tabAvant[i].first, tabAvant[i].second, tabApres[i].second);
}

// ---- Writing --------------------------------------------------------------------------------------------------------

void CGabaritFile::EcritCorps(CKXBuffer& clBuffer) const
{
    clBuffer.EcritEntier(VERSION);
    EcritEntier64(clBuffer, m_qwIdentifiant);
    clBuffer.EcritXYString(m_sRepertoireEnregistre).EcritEntier(static_cast<DWORD>(m_tabChamps.size()));
    clBuffer.pEcritOctet(m_bDrapeauA).pEcritOctet(m_bProduit).Ecrit16(WORD{0});
    for (const CGabaritChamp& clChamp : m_tabChamps) EcritBloc(clBuffer, [&] { clChamp.Ecrit(clBuffer); });
    EcritBloc(clBuffer, [&] {
        const std::span<const CAny> tabValeurs(m_tabProprietes);
        for (const CAny& cl : tabValeurs.first(PREMIERES_PROPRIETES)) cl.EcritDansBuffer(clBuffer);
        EcritBloc(clBuffer, [&] {
            for (const CGabaritChamp& clChamp : m_tabChamps) clBuffer.EcritXYString(clChamp.sAutreNom);
        });
        clBuffer.EcritEntier(static_cast<DWORD>(tabValeurs.size()) - PREMIERES_PROPRIETES);
        for (const CAny& cl : tabValeurs.subspan(PREMIERES_PROPRIETES)) cl.EcritDansBuffer(clBuffer);
        EcritBloc(clBuffer, [&] {
            clBuffer.EcritEntier(1); // list of colours
            EcritBloc(clBuffer, [&] {
                clBuffer.EcritEntier(1).EcritEntier(static_cast<DWORD>(m_tabCouleursSerie.size()));
                for (const COLORREF cl : m_tabCouleursSerie) clBuffer.EcritEntier(cl);
            });
            if (m_tabAnciennes.empty()) return; // readers that don't know former values pass them over
            clBuffer.EcritEntier(static_cast<DWORD>(m_tabAnciennes.size()));
            for (const auto& [nIndice, clValeur] : m_tabAnciennes)
                clValeur.EcritDansBuffer(clBuffer.EcritEntier(nIndice));
        });
    });
}

// The file is about to name its present folder: the paths in its styles must be of that folder, too.
void CGabaritFile::DeplaceImagesStyles()
{
    CXYString sRepertoire = GetRepertoireFichier();
    RetireAntislashFinal(sRepertoire);
    if (!m_sRepertoireEnregistre.bEstVide() && !bMemeChemin(m_sRepertoireEnregistre, sRepertoire))
        for (CGabaritChamp& clStyle : m_tabChamps) {
            const std::unique_ptr<CEChamp> pclChamp = clStyle.pCreeChamp();
            if (!pclChamp || !bSuitRepertoireFeuille(*pclChamp, m_sRepertoireEnregistre, sRepertoire)) continue;
            CGabaritChamp clDeplace;
            clDeplace.PrendChamp(*pclChamp, GetRepertoireFichier());
            clStyle.tabElement = std::move(clDeplace.tabElement);
        }
    m_sRepertoireEnregistre = sRepertoire;
}

void CGabaritFile::FaitCopieSecours() const
{
    if (!s_bCopiesSecours || !g_bModeInterne || !bFichierExiste(m_sChemin)) return;
    CCheminLong clCopie(GetRepertoireFichier()), clNom(m_sChemin);
    clCopie.AjouteChemin(u"Sauvegarde");
    if (!bCreeRepertoire(clCopie, nullptr)) return;
    clNom.GardeNomSansExtension();
    clCopie.AjouteChemin(sChaineFormatee(u"%s_%d.bty", clNom.pszGetTexte(), static_cast<int>(std::time(nullptr))));
    bCopieFichier(clCopie, m_sChemin, nullptr);
}

bool CGabaritFile::bEnregistre(CXError& clErreur, const CXYString& sNouveauChemin)
{
    if (!sNouveauChemin.bEstVide() && !bMemeChemin(sNouveauChemin, m_sChemin)) {
        m_sChemin = sNouveauChemin;
        m_bEndommagee = false;
    }
    if (m_bEndommagee) return bRefuse(clErreur, u"Le fichier de la feuille de styles est endommagé.");
    if (m_qwIdentifiant == 0) NouvelIdentifiant();
    if (std::exchange(m_bAncien, false)) {
        CCheminLong clChemin(m_sChemin);
        clChemin.ChangeExtension(u".sty");
        m_sChemin = clChemin.pszGetTexte();
    }
    const auto pclFichier = pCreeServiceApplicationHote<IFichierDonneesHote>(FABRIQUE_FICHIERDONNEES);
    if (!pclFichier) return bRefuse(clErreur, u"L'environnement ne sait pas écrire de feuille de styles.");
    if (!pclFichier->bOuvre(m_sChemin, IFichierDonneesHote::ECRITURE, clErreur)) return false;

    if (!m_bRemplace) Remplace(m_sChemin);
    m_bRemplace = false;
    DeplaceImagesStyles();
    FaitCopieSecours();
    for (CGabaritChamp& clChamp : m_tabChamps) clChamp.CalculeCRC();
    OnStack<CKXBuffer> clCorps;
    EcritCorps(clCorps);
    const DWORD nCorps = clCorps.nGetTaille();
    pclFichier->EcritPartie(PARTIE_CORPS, {clCorps.pGetDonnees(), nCorps});
    if (!pclFichier->bValide(clErreur)) return false;

    m_clConnu.Note(m_sChemin);
    m_bModifiee = false;
    m_bLue = true;
    InvalidePalette();
    pGetGabaritManager()->FeuilleEnregistree(*this);
    bEcritFenetreExemple(); // the sheet is whole without it
    return true;
}

// ---- Reading --------------------------------------------------------------------------------------------------------

// All of a body is read before the sheet takes any of it.
struct CGabaritFile::stCONTENU
{
    void Lit(CKXBuffer& clBuffer, bool bEnteteSeule);
    void LitSuite(CKXBuffer& clBuffer);

    bool bAncien = false;
    DWORD dwVersion = 0;
    std::uint64_t qwIdentifiant = 0;
    CXYString sRepertoire;
    bool bDrapeauA = false, bProduit = false;
    std::vector<CGabaritChamp> tabChamps;
    std::array<CAny, NB_PROPRIETES> tabProprietes;
    std::vector<COLORREF> tabCouleursSerie;
    std::vector<std::pair<int, CAny>> tabAnciennes;
};

void CGabaritFile::stCONTENU::Lit(CKXBuffer& clBuffer, bool bEnteteSeule)
{
    dwVersion = clBuffer.LitEntier<DWORD>();
    qwIdentifiant = qwLitEntier64(clBuffer);
    sRepertoire = sLitTexte(clBuffer);
    const DWORD nChamps = clBuffer.LitEntier<DWORD>();
    const DWORD dwDrapeaux = dwVersion >= 2 ? clBuffer.LitEntier<DWORD>() : 0;
    bDrapeauA = (dwVersion >= 3 ? dwDrapeaux & 0xFF : dwDrapeaux) != 0;
    bProduit = dwVersion < 3 || (dwDrapeaux & 0xFF00);
    if (bEnteteSeule) return;
    for (DWORD n = 0; n < nChamps; ++n) {
        CGabaritChamp& clChamp = tabChamps.emplace_back();
        if (bAncien)
            clChamp.Lit(clBuffer);
        else
            LitBloc(clBuffer, [&] { clChamp.Lit(clBuffer); });
    }
    if (dwVersion >= 4) LitBloc(clBuffer, [&] { LitSuite(clBuffer); });
}

void CGabaritFile::stCONTENU::LitSuite(CKXBuffer& clBuffer)
{
    for (DWORD n = 0; n < PREMIERES_PROPRIETES; ++n) tabProprietes[n].nLitDepuisBuffer(clBuffer);
    if (dwVersion < 5) return;
    LitBloc(clBuffer, [&] {
        for (CGabaritChamp& clChamp : tabChamps) clChamp.sAutreNom = sLitTexte(clBuffer);
    });
    if (dwVersion < 6 || bAncien) return;
    for (std::size_t n = PREMIERES_PROPRIETES, nFin = n + clBuffer.LitEntier<DWORD>(); n < nFin; ++n) {
        CAny clInconnue;
        (n < tabProprietes.size() ? tabProprietes[n] : clInconnue).nLitDepuisBuffer(clBuffer);
    }
    if (dwVersion < 7) return;
    LitBloc(clBuffer, [&](DWORD nFinBloc) {
        for (DWORD nListes = clBuffer.LitEntier<DWORD>(); nListes > 0; --nListes)
            LitBloc(clBuffer, [&] {
                clBuffer.LitEntier(); // kind of the list
                for (DWORD n = clBuffer.LitEntier<DWORD>(); n > 0; --n)
                    tabCouleursSerie.push_back(clBuffer.LitEntier<COLORREF>());
            });
        if (clBuffer.nGetPosition() >= nFinBloc) return;
        for (DWORD n = clBuffer.LitEntier<DWORD>(); n > 0; --n) {
            const int nIndice = clBuffer.LitEntier();
            tabAnciennes.emplace_back(nIndice, CAny()).second.nLitDepuisBuffer(clBuffer);
        }
    });
}

bool bIdentifiantGabaritRenumerote(std::uint64_t qwIdentifiant)
{
    const std::uint64_t qwRang = qwIdentifiant - PREMIER_LIVRE;
    return qwRang % PAS_LIVRES == 0 && qwRang / PAS_LIVRES < NB_LIVRES;
}

std::uint64_t nNouvelIdentifiantGabarit(eNUMEROTATION eMode, std::uint64_t qwIdentifiant)
{
    if (!bIdentifiantGabaritRenumerote(qwIdentifiant)) return qwIdentifiant;
    return qwIdentifiant + (eMode == NUMEROTATION_MOBILE ? 2 : 1);
}

void CGabaritFile::AjusteIdentifiantLivre()
{
    if (!bIdentifiantGabaritRenumerote(m_qwIdentifiant)) return;
    const bool bMobile = GetNomGabarit().nEditionEffective() == CNomEdition::MOBILE;
    m_qwIdentifiant = nNouvelIdentifiantGabarit(bMobile ? NUMEROTATION_MOBILE : NUMEROTATION_BUREAU, m_qwIdentifiant);
}

void CGabaritFile::DeplaceImagesFenetre()
{
    for (int i = 0; i < NB_PROPRIETES; ++i) {
        CXYString sImage;
        if (bEstImage(s_tabProprietes[i])) m_tabProprietes[i].nLitChaineW(&sImage);
        if (sImage.bEstVide()) continue;
        AjouteSousChemin(sImage, m_sRepertoireEnregistre, GetRepertoireFichier());
        m_tabProprietes[i].AffecteChaine(sImage);
    }
}

void CGabaritFile::Adopte(stCONTENU& st)
{
    m_bAncien = st.bAncien;
    m_qwIdentifiant = st.qwIdentifiant;
    m_sRepertoireEnregistre = st.sRepertoire;
    m_bDrapeauA = st.bDrapeauA;
    m_bProduit = st.bProduit;
    m_tabProprietes = st.tabProprietes;
    m_tabCouleursSerie = std::move(st.tabCouleursSerie);
    m_tabAnciennes = std::move(st.tabAnciennes);
    m_bModifiee = std::ranges::count(st.tabChamps, 0u, &CGabaritChamp::dwIdentifiant) > 0;
    m_bLue = true;
    m_bEndommagee = false;
    AjusteIdentifiantLivre();
    FusionneChamps(st.tabChamps);
    DeplaceImagesFenetre();
    InvalidePalette();
}

bool CGabaritFile::bLitCorps(std::span<const BYTE> tabCorps, bool bAncien, bool bEnteteSeule)
{
    stCONTENU stContenu;
    stContenu.bAncien = bAncien;
    try {
        OnStack<CKXBufferOwnerMemory> clCorps(tabCorps.data(), static_cast<DWORD>(tabCorps.size()));
        if (!tabCorps.empty()) stContenu.Lit(clCorps, bEnteteSeule);
    } catch (const CErreurLectureBuffer&) {
        return false;
    }
    Adopte(stContenu);
    return true;
}

bool CGabaritFile::bChargeFichier(bool bEnteteSeule)
{
    CCheminLong clChemin(m_sChemin);
    if (!bCheminExiste(clChemin)) clChemin.ChangeExtension(u".gab");
    CKXFileBinary clFichier;
    if (!clFichier.nOuvre(clChemin, 0, GENERIC_READ, FILE_SHARE_READ | FILE_SHARE_WRITE, OPEN_EXISTING, 0))
        return false;
    std::vector<BYTE> tabCorps;
    const bool bAncien = clFichier.nGetType() == TYPE_ANCIEN;
    const bool bLu = bAncien ? bLitCorpsAncien(clFichier, tabCorps)
                             : clFichier.nGetType() == TYPE_ACTUEL && bLitCorpsParHote(m_sChemin, tabCorps);
    if (!bLu || !bLitCorps(tabCorps, bAncien, bEnteteSeule)) return false;
    if (!bEnteteSeule) m_clConnu.Note(m_sChemin);
    return true;
}

bool CGabaritFile::bChangeChemin(const CXYString& sChemin)
{
    if (bMemeChemin(sChemin, m_sChemin)) return true;
    m_sChemin = sChemin;
    return bRecharge();
}

std::uint64_t nLitIdentifiantGabarit(const CNomEdition& clNom)
{
    CGabaritFile clFeuille(pGetGabaritManager()->GetCheminFeuilleStyle(clNom));
    return !clFeuille.sGetChemin().bEstVide() && clFeuille.bChargeFichier(true) ? clFeuille.qwGetIdentifiant() : 0;
}
