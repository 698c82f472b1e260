/*
 * Reads window models, their zones and the patterns built on them from one tab-separated table,
 * and turns a chosen one into a plan for the window editor. The table is read once, when models or
 * patterns are first asked for, and the order of its rows matters, as zones and windows belong to
 * the model or pattern last read. Both ways to generate end in bGenere, which asks the user, then
 * sets the texts, then hands the plan over. A preview asks nothing and takes the first file of the
 * analysis.
 */
#include "platform/host/project/window_patterns.h"

#include "base/buffers/serialisation_buffer.h"
#include "module/interface/window_editor.h"
#include "platform/host/analysis/project_data.h"
#include "platform/host/application/settings.h"
#include "platform/host/application/tab_separated_file.h"
#include "platform/host/interface/project/platform.h"
#include "platform/host/project/window_generation.h"
#include "platform/live/interface/image_component.h"
#include "platform/windows/file.h"
#include "platform/windows/kernel.h"
#include "platform/windows/text.h"
#include "templates/model/rad_pattern_zones.h"

#include <algorithm>
#include <utility>

namespace {
// "left,top,right,bottom,anchoring"
stZONEMODELE::stPLACE stAnalysePlace(const std::u16string& s)
{
    // Numbers that the text doesn't have stay 0: "10,20,110,45" gives that rectangle and anchoring
    // 0.
    int tab[5] = {};
    std::size_t nDebut = 0;
    for (int& n : tab) {
        // Gets all the rest of the text, so this needs nNombreChamp to stop at the comma.
        n = nNombreChamp(s.substr(nDebut));
        const std::size_t nVirgule = s.find(u',', nDebut);
        if (nVirgule == s.npos) break;
        nDebut = nVirgule + 1;
    }
    return {{tab[0], tab[1], tab[2], tab[3]}, tab[4]};
}

// Reads its columns without checking: LitTable lets a row through only when it is long enough for
// nNbVariantes places.
stZONEMODELE stAnalyseZone(const CLigneTableau& tab, int nNbVariantes)
{
    enum
    {
        // Column 0 holds the kind of the row, so the fields count from 1.
        NOM = 1,
        GENRE,
        SECONDAIRE,
        LIBELLE,
        FICHIER,
        TYPEFICHIER,
        ASSOCIEE,
        GROUPE,
        REPETEE,
        RECHERCHE,
        PLACES
    };
    constexpr int BOUTONS = 3, BOUTONS_RECHERCHE = 6;
    stZONEMODELE st;
    st.sNom = tab[NOM].c_str();
    st.nType = nNombreChamp(tab[GENRE]);
    // The table has a type of its own for search buttons. Here it becomes the type of ordinary
    // buttons with a flag, so the flag has to be taken before the type is replaced.
    st.bBoutonsRecherche = st.nType == BOUTONS_RECHERCHE;
    if (st.bBoutonsRecherche) st.nType = BOUTONS;
    st.bSecondaire = nNombreChamp(tab[SECONDAIRE]) != 0;
    st.sLibelle = tab[LIBELLE].c_str();
    st.nFichier = nNombreChamp(tab[FICHIER]);
    st.nTypeFichier = nNombreChamp(tab[TYPEFICHIER]);
    st.sZoneAssociee = tab[ASSOCIEE].c_str();
    st.sGroupe = tab[GROUPE].c_str();
    st.sZoneRepetee = tab[REPETEE].c_str();
    st.bRechercheRapide = nNombreChamp(tab[RECHERCHE]) != 0;
    // One place for each variant: with 2 variants, columns 11 and 12.
    for (int i = 0; i < nNbVariantes; ++i) st.tabVariantes.push_back(stAnalysePlace(tab[PLACES + i]));
    return st;
}

// For columns at the end of a row that may be left out.
CXYString sChamp(const CLigneTableau& tab, std::size_t n) { return n < tab.size() ? tab[n].c_str() : u""; }

// The row must reach NOM, which makes 5 columns; description and template may be missing.
stMODELERAD stAnalyseModele(const CLigneTableau& tab)
{
    enum
    {
        IDENTIFIANT = 1,
        VARIANTES,
        FICHIERS,
        NOM,
        DESCRIPTION,
        GABARIT
    };
    constexpr int IDENTIFIANT_MAX = 0x7FFF, VARIANTES_MAX = 3;
    stMODELERAD st;
    st.nIdentifiant = std::clamp(nNombreChamp(tab[IDENTIFIANT]), 1, IDENTIFIANT_MAX);
    st.sNom = tab[NOM].c_str();
    st.sDescription = sChamp(tab, DESCRIPTION);
    st.sGabarit = sChamp(tab, GABARIT);
    // Also decides how many places each zone row of this model must have: 0 counts as 1, and 5 as
    // 3.
    st.nNbVariantes = std::clamp(nNombreChamp(tab[VARIANTES]), 1, VARIANTES_MAX);
    st.nNbFichiers = nNombreChamp(tab[FICHIERS]);
    return st;
}
} // namespace

// ---- Patterns -------------------------------------------------------------------------------------------------------

namespace {
constexpr const char16_t *SECTION = u"Patterns", *CLE_DERNIER = u"Dernier";
// Bits, so that a pattern can be for both.
constexpr int EDITION_BUREAU = 1, EDITION_MOBILE = 2;

// A file that is empty and one that can't be read both give null.
CTReference<CKXBuffer> pLitImage(const std::u16string& sChemin)
{
    std::string sOctets;
    if (!bLitFichierEntier(sChemin.c_str(), sOctets) || sOctets.empty()) return nullptr;
    auto cl = clCreeCompte<CKXBuffer>();
    cl->Remplace(sOctets.data(), static_cast<DWORD>(sOctets.size()));
    return cl;
}
} // namespace

// One window of a pattern: its texts, and the number of the model that it is made from. It is also
// how bGenerePattern gets from the interface back to that model.
class CModelesHote::CFenetrePattern final : public CImplAddRefRelease<IInfoPatternElt>
{
public:
    explicit CFenetrePattern(const CLigneTableau& tab)
    {
        enum
        {
            TITRE = 1,
            GROUPE,
            MODELE,
            MISEENPAGE,
            MATERIELS,
            DESCRIPTION
        };
        m_sTitre = tab[TITRE].c_str();
        m_sGroupe = tab[GROUPE].c_str();
        m_nModele = nNombreChamp(tab[MODELE]);
        m_nMiseEnPage = nNombreChamp(tab[MISEENPAGE]);
        m_nMateriels = nNombreChamp(tab[MATERIELS]);
        m_sDescription = sChamp(tab, DESCRIPTION);
    }

    CXYString sGetTitre() override { return m_sTitre; }
    CXYString sGetDescription() override { return m_sDescription; }
    CXYString sGetGroupe() override { return m_sGroupe; }
    // Read from the disk at each call; nothing is kept in memory.
    CTReference<CKXBuffer> clGetImage() override { return pLitImage(m_sImage); }
    int nGetMateriels() override { return m_nMateriels; }

    CXYString m_sTitre, m_sGroupe, m_sDescription;
    // Set by LitTable after construction, because the path contains the name of the pattern, which
    // the window's own row doesn't have.
    std::u16string m_sImage;
    int m_nModele = 0, m_nMiseEnPage = 1, m_nMateriels = 0;
};

class CModelesHote::CPattern final : public CImplAddRefRelease<IInfoPattern>
{
public:
    CPattern(const CXYString& sNom, const CXYString& sDescription, bool bInterfaceSeule)
        : m_sNom(sNom), m_sDescription(sDescription), m_bInterfaceSeule(bInterfaceSeule)
    {
    }

    int nGetVersion() override { return VERSION; }
    CXYString sGetNom() override { return m_sNom; }
    CXYString sGetDescription() override { return m_sDescription; }
    CTReference<CKXBuffer> clGetImage() override
    {
        // The first window stands for the whole pattern.
        return m_tabFenetres.empty() ? nullptr : m_tabFenetres.front()->clGetImage();
    }
    int nGetNbElements() override { return static_cast<int>(m_tabFenetres.size()); }
    CTReference<IInfoPatternElt> pGetElement(int n) override
    {
        // Null outside 0 to nGetNbElements() - 1.
        return n >= 0 && n < nGetNbElements() ? CTReference<IInfoPatternElt>(m_tabFenetres[n].pclGet()) : nullptr;
    }
    bool bInterfaceSeule() override { return m_bInterfaceSeule; }

    CXYString m_sNom, m_sDescription;
    bool m_bInterfaceSeule;
    // Only windows whose model was found, so a pattern may have fewer than the table lists, or
    // none.
    std::vector<CTReference<CFenetrePattern>> m_tabFenetres;
};

CModelesHote::CModelesHote(CReglagesHote& clReglages) : m_clReglages(clReglages) {}

// Defined here, where CPattern and CFenetrePattern are complete.
CModelesHote::~CModelesHote() = default;

void CModelesHote::LitTable()
{
    enum
    {
        PATTERN_NOM = 1,
        INTERFACE,
        EDITIONS,
        PATTERN_DESCRIPTION
    };
    // The fewest columns that a row needs, the kind included. Shorter rows are skipped.
    constexpr std::size_t COLONNES_MODELE = 5, COLONNES_FENETRE = 6, COLONNES_ZONE = 11; // a zone's places follow
    // The flag is set before reading, so the table is tried once, whatever comes of it.
    if (std::exchange(m_bLus, true)) return;
    std::vector<CLigneTableau> tabLignes;
    const std::u16string sDossier = sCheminSysteme(sDossierDonnees()) + u"\\";
    bLitTableau((sDossier + u"modeles.tsv").c_str(), tabLignes);
    for (const CLigneTableau& tab : tabLignes) {
        if (tab[0] == u"modele" && tab.size() >= COLONNES_MODELE) {
            m_tabModeles.push_back(stAnalyseModele(tab));
        } else if (tab[0] == u"zone" && !m_tabModeles.empty() &&
                   tab.size() >= COLONNES_ZONE + m_tabModeles.back().nNbVariantes) {
            // Goes to the last model read, whose number of variants also says how many places to
            // read.
            m_tabModeles.back().tabZones.push_back(stAnalyseZone(tab, m_tabModeles.back().nNbVariantes));
        } else if (tab[0] == u"pattern" && tab.size() > EDITIONS) {
            // Windows that follow in the table are added to this pattern, until the next one.
            m_tabPatterns.emplace_back(nNombreChamp(tab[EDITIONS]),
                                       clCreeCompte<CPattern>(tab[PATTERN_NOM].c_str(),
                                                              sChamp(tab, PATTERN_DESCRIPTION),
                                                              nNombreChamp(tab[INTERFACE]) != 0));
        } else if (tab[0] == u"fenetre" && tab.size() >= COLONNES_FENETRE && !m_tabPatterns.empty()) {
            CPattern& clPattern = *m_tabPatterns.back().second;
            auto cl = clCreeCompte<CFenetrePattern>(tab);
            cl->m_sImage =
                sDossier + u"Patterns\\" + clPattern.m_sNom.sGetChaine() + u"\\" + cl->m_sTitre.sGetChaine() + u".png";
            // Looks among the models read so far, so a model has to stand above the windows that
            // use it.
            if (pGetModele(cl->m_nModele)) clPattern.m_tabFenetres.push_back(std::move(cl));
        }
    }
}

const std::vector<stMODELERAD>& CModelesHote::tabGetModeles()
{
    LitTable();
    return m_tabModeles;
}

// Searches only what is loaded, so tabGetModeles or tabGetPatterns must have been called before.
// Of two models with the same number the first is found. The pointer stays good after loading, as
// LitTable alone adds models.
const stMODELERAD* CModelesHote::pGetModele(int nIdentifiant)
{
    const auto it = std::ranges::find(m_tabModeles, nIdentifiant, &stMODELERAD::nIdentifiant);
    return it == m_tabModeles.end() ? nullptr : &*it;
}

std::vector<CTReference<IInfoPattern>> CModelesHote::tabGetPatterns(std::span<IPlateforme* const> tabPlateformes)
{
    LitTable();
    // Without any platform, the desktop's patterns are offered.
    int nEditions = tabPlateformes.empty() ? EDITION_BUREAU : 0;
    for (IPlateforme* pcl : tabPlateformes)
        nEditions |= pcl->nGetCode() == PLATEFORME_BUREAU ? EDITION_BUREAU : EDITION_MOBILE;
    std::vector<CTReference<IInfoPattern>> tab;
    // One common bit is enough: for the desktop and another platform nEditions is 1 | 2 = 3, which
    // lets in patterns for either.
    for (const auto& [nPour, clPattern] : m_tabPatterns)
        if (nPour & nEditions) tab.emplace_back(clPattern.pclGet());
    return tab;
}

CXYString CModelesHote::sGetDernierPattern()
{
    CReglagesHote::CValeur clValeur;
    const bool bConnu = m_clReglages.bLit(CLE_DERNIER, SECTION, clValeur);
    // A setting that is missing, or holds something other than text, counts as no pattern.
    const auto* ps = bConnu ? std::get_if<std::u16string>(&clValeur) : nullptr;
    return ps ? ps->c_str() : u"";
}

CTReference<IImagePeinture> CModelesHote::pGetApercu(const stMODELERAD& stModele, const CXYString& sGabarit,
                                                     int nMiseEnPage)
{
    constexpr const char16_t* APERCU = u"@@Generation";
    IEditeurFenetre* pclEditeur = pGetEditeurFenetres();
    IAnalyseGenerique* pclAnalyse = pGetAnalyseProjet();
    stPLANFENETRE st{.pstModele = &stModele, .nMiseEnPage = nMiseEnPage, .sNom = APERCU, .sGabarit = sGabarit};
    if (pclAnalyse) ChoisitPremierFichier(st, *pclAnalyse);
    // No preview without an editor, or without a file to show in it.
    if (!pclEditeur || st.tabFichiers.empty()) return nullptr;
    // No form is given, so the buttons of a table get no window name.
    FixeTextesGeneration(st, nullptr);
    return pclEditeur->pGetApercuGeneration(st);
}

bool CModelesHote::bGenerePattern(IInfoPattern& clPattern, IInfoPatternElt& clFenetre, eGENERATION eGenre,
                                  IPlateforme* pclPlateforme, const CXYString& sGabarit)
{
    // Only this class's own elements know their model; any other one is refused.
    const auto* pclFenetre = dynamic_cast<const CFenetrePattern*>(&clFenetre);
    const stMODELERAD* pstModele = pclFenetre ? pGetModele(pclFenetre->m_nModele) : nullptr;
    if (!pstModele) return false;
    // Noted before the dialog opens, so the pattern is remembered even when the user then gives
    // up.
    m_clReglages.Ecrit(CLE_DERNIER, SECTION, std::u16string(clPattern.sGetNom().sGetChaine()));
    stPLANFENETRE st{.pstModele = pstModele, .eGenre = eGenre, .nMiseEnPage = pclFenetre->m_nMiseEnPage};
    st.clPlateforme = CTReference<IPlateforme>(pclPlateforme);
    st.sGabarit = sGabarit;
    return bGenere(st, nullptr);
}

bool CModelesHote::bGenereModele(const stMODELERAD& stModele, eGENERATION eGenre, const CXYString& sNom, HWND hParent,
                                 const CXYString& sGabarit, int nMiseEnPage)
{
    stPLANFENETRE st{.pstModele = &stModele, .eGenre = eGenre, .nMiseEnPage = nMiseEnPage, .sNom = sNom};
    st.sGabarit = sGabarit;
    return bGenere(st, hParent);
}

bool CModelesHote::bGenere(stPLANFENETRE& st, HWND hParent)
{
    // The form that a table's buttons open: the first model whose first zone is a form. Without
    // one, they get no window name.
    const auto it = std::ranges::find_if(m_tabModeles, [](const stMODELERAD& stModele) {
        return !stModele.tabZones.empty() && stModele.tabZones.front().nType == ZONE_FICHE;
    });
    IEditeurFenetre* pclEditeur = pGetEditeurFenetres();
    if (!bDemandeGeneration(st, hParent) || !pclEditeur) return false;
    // Has to wait for the dialog: the form is named after the plan's first file, which is there
    // once bDemandeGeneration has said true.
    FixeTextesGeneration(st, it == m_tabModeles.end() ? nullptr : &*it);
    return pclEditeur->bGenereFenetre(st);
}
