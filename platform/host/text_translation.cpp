#include "platform/host/text_translation.h"

#include "autres/commun_editeur/documents/editor_object_base.h"
#include "base/containers/name_tables.h"
#include "base/errors/error_records.h"
#include "base/files/file_system_operations.h"
#include "base/files/paths.h"
#include "base/text/language_catalogue_numbers.h"
#include "elements/properties/property_manipulator.h"
#include "module/interface/window_editor.h"
#include "objects/window/window_object.h"
#include "platform/host/application.h"
#include "platform/host/interface/application/editor_module.h"
#include "platform/host/project.h"
#include "platform/host/tab_separated_file.h"
#include "platform/host/texts.h"

#include <algorithm>
#include <charconv>
#include <map>
#include <optional>

namespace {
enum eTEXTE : UINT
{
    TEXTE_ENTETE = 400,
    TEXTE_PASUNTABLEAU = 401,
    TEXTE_LIGNEILLISIBLE = 402,
    TEXTE_SANSFENETRE = 403,
    TEXTE_FENETREREFUSEE = 404,
    TEXTE_SANSTEXTE = 405,
    TEXTE_TEXTECHANGE = 406,
    TEXTE_NONPRIS = 407,
    TEXTE_BILAN = 408,
    TEXTE_LANGUEINCONNUE = 409,
    TEXTE_RENOMME = 410,
};
constexpr const char16_t* MARQUE_TABLEAU = u"textes";
constexpr const char16_t* DOSSIER_IMAGES = u"_images";
constexpr int VERSION_TABLEAU = 1;

// The columns of the table. People read the last ones.
enum eCOLONNE
{
    COL_OBJET,
    COL_TYPE,
    COL_CLE,
    COL_GENRE,
    COL_PARAM,
    COL_PROPRIETE,
    COL_NATURE,
    COL_IMAGE,
    COL_PLACE,
    COL_SOURCE,
    COL_TRADUCTION,
    NB_COLONNES
};

struct stTEXTE
{
    stInfoTraduction stInfo;
    CXYString sSource, sTraduction;
    int nLigne = 0;
};

std::u16string sCleTexte(const stInfoTraduction& st)
{
    return sChaineFormatee(u"%s\t%d\t%d", st.sCle.sGetChaine(), st.nParam, st.nPropriete).sGetChaine();
}
using CTextes = std::map<std::u16string, CXYString>;

// Takes the texts of one element, or gives back those that it was handed.
class CServiceTraduction final : public IObjetHote, public ITraductionHote
{
public:
    void RecoitTexte(int, const CXYString& sTexte, const stInfoTraduction& stInfo) override
    {
        m_tabRecus.push_back({stInfo, sTexte, {}});
    }
    bool bTexteSuivant(int, CXYString& sTexte, stInfoTraduction& stInfo) override
    {
        if (m_nRendu >= m_tabARendre.size()) return false;
        const stTEXTE& st = *m_tabARendre[m_nRendu++];
        sTexte = st.sTraduction;
        stInfo = st.stInfo;
        return true;
    }
    bool bTexteTraduitSuivant(int nLangue, CXYString& sTexte, int& nLangueSource, CXYString& sSource,
                              stInfoTraduction& stInfo) override
    {
        if (!bTexteSuivant(nLangue, sTexte, stInfo)) return false;
        nLangueSource = m_nLangueSource;
        sSource = m_tabARendre[m_nRendu - 1]->sSource;
        return true;
    }

    std::vector<stTEXTE> tabPrendRecus() { return std::exchange(m_tabRecus, {}); }
    void FixeARendre(std::vector<const stTEXTE*> tab, int nLangueSource)
    {
        m_tabARendre = std::move(tab);
        m_nRendu = 0;
        m_nLangueSource = nLangueSource;
    }

private:
    std::vector<stTEXTE> m_tabRecus;
    std::vector<const stTEXTE*> m_tabARendre;
    std::size_t m_nRendu = 0;
    int m_nLangueSource = 0;
};

CServiceTraduction& clGetService()
{
    static CServiceTraduction s_cl;
    return s_cl;
}

// Editors are told what an exchange is about, for as long as it lasts.
class CAnnonce
{
public:
    CAnnonce(CApplicationHote& clHote, int nNotice, int nModes) : m_clHote(clHote)
    {
        // Names of styles are exchanged only where these settings say so.
        for (const char16_t* psz : REGLAGES_STYLES)
            if (nModes) clHote.clGetReglages().Ecrit(psz, nullptr, 1);
        Notifie(nNotice, nModes);
    }
    ~CAnnonce()
    {
        Notifie(NOTICE_TRADUCTIONFIN, 0);
        for (const char16_t* psz : REGLAGES_STYLES) m_clHote.clGetReglages().bSupprime(psz, nullptr);
    }
    CAnnonce(const CAnnonce&) = delete;
    CAnnonce& operator=(const CAnnonce&) = delete;

private:
    void Notifie(int nNotice, int nModes) const
    {
        for (const auto& pcl : m_clHote.clGetModules().tabGetModules())
            if (IModuleEditeur* pclModule = pcl->pGetModule()) pclModule->NotifieModule(nNotice, nModes, nullptr);
    }
    static constexpr const char16_t* REGLAGES_STYLES[] = {u"XTRADOC", u"XTRADOC2"};
    CApplicationHote& m_clHote;
};

// A window, or a sheet by its file.
struct stOBJET
{
    CXYString sNom;
    int nType = 0;
    IEditeurFenetre* pclEditeur = nullptr;
    CXYString sChemin{}; // of a sheet

    bool bFeuille() const { return nType == TYPEELEMENT_FEUILLESTYLE; }
    bool bExporte(int nLangue) const
    {
        return bFeuille() ? pclEditeur->nExporteTextesGabarit(sChemin, nLangue) != 0
                          : pclEditeur->bExporteTextesFenetre(sNom, nLangue);
    }
    bool bImporte(int nLangue) const
    {
        return bFeuille() ? pclEditeur->nImporteTextesGabarit(sChemin, nLangue) != 0
                          : pclEditeur->nImporteTextesFenetre(sNom, nLangue) != 0;
    }
    bool bALangue(int nLangue) const
    {
        std::vector<int> tabLangues;
        return !bFeuille() && pclEditeur->bGetLanguesFenetre(sNom, tabLangues) && std::ranges::count(tabLangues, nLangue);
    }
    std::optional<std::vector<stTEXTE>> tabTextes(int nLangue) const
    {
        clGetService().tabPrendRecus();
        if (!bExporte(nLangue)) return std::nullopt;
        return clGetService().tabPrendRecus();
    }
    CTextes tabParCle(int nLangue) const
    {
        CTextes tab;
        for (stTEXTE& st : tabTextes(nLangue).value_or(std::vector<stTEXTE>())) tab[sCleTexte(st.stInfo)] = st.sSource;
        return tab;
    }
};

// Sheets have only names, which are references.
std::vector<stOBJET> tabGetObjets(CApplicationHote& clHote, int nModes)
{
    std::vector<stOBJET> tab;
    IProjetHote* pclProjet = clHote.clGetEnvironnement().pGetProjetCourant();
    if (!pclProjet) return tab;
    for (const int nType :
         {TYPEELEMENT_FENETRE, TYPEELEMENT_FENETREINTERNE, TYPEELEMENT_MODELE, TYPEELEMENT_MODELECHAMPS})
        for (const CXYString& sNom : pclProjet->tabGetElements(nType))
            if (IEditeurFenetre* pcl = clHote.clGetModules().pGetEditeurFenetre(nType)) tab.push_back({sNom, nType, pcl});
    IEditeurFenetre* pclEditeur = nModes ? clHote.clGetModules().pGetEditeurFenetre(TYPEELEMENT_FENETRE) : nullptr;
    if (!pclEditeur) return tab;
    for (const CXYString& sNom : pclProjet->tabGetElements(TYPEELEMENT_FEUILLESTYLE))
        tab.push_back({sNom, TYPEELEMENT_FEUILLESTYLE, pclEditeur, pclProjet->sGetCheminElement(sNom)});
    return tab;
}

std::u16string sNature(IEditeurFenetre& clEditeur, int nPropriete)
{
    const auto pclNoms = CTReference<IManipPropEd>::Adopte(clEditeur.pGetEditeurObjet()->pGetManipPropriete());
    return pclNoms && nPropriete < TRADUIT_DESCRIPTION ? pclNoms->sGetLibellePropriete(0, nPropriete).sGetChaine() : u"";
}

// One picture of a window for each state that shows other controls.
class CImagesFenetre
{
public:
    CImagesFenetre(const stOBJET& stObjet, const std::u16string& sDossier) : m_sDossier(sDossier), m_sNom(stObjet.sNom.sGetChaine())
    {
        if (sDossier.empty() || stObjet.bFeuille()) return;
        m_clObjet = stObjet.pclEditeur->pOuvreObjet(stObjet.sNom, {});
        if (m_clObjet) m_clTextes = stObjet.pclEditeur->pCreeObjetTraduction(*m_clObjet);
    }
    void Complete(const stInfoTraduction& stInfo, std::u16string& sImage, std::u16string& sPlace)
    {
        CXYString sPremierPlan;
        RECT rc{};
        if (!m_clTextes || !m_clTextes->bGenereHCElement(stInfo, sPremierPlan, rc)) return;
        const auto [it, bNouvelle] = m_tabImages.try_emplace(sPremierPlan.sGetChaine());
        stIMAGE& st = it->second;
        if (bNouvelle) {
            const std::u16string sFichier =
                m_sNom + (m_tabImages.size() == 1 ? u"" : sChaineFormatee(u"-%d", static_cast<int>(m_tabImages.size())).sGetChaine()) + u".png";
            if (m_clTextes->bGenereHC(sPremierPlan, CXYString((m_sDossier + u"\\" + sFichier).c_str()), st.ptOrigine))
                st.sFichier = sFichier;
        }
        if (st.sFichier.empty()) return;
        sImage = st.sFichier;
        sPlace = sChaineFormatee(u"%d,%d %dx%d", rc.left + st.ptOrigine.x, rc.top + st.ptOrigine.y, rc.right - rc.left,
                                 rc.bottom - rc.top)
                     .sGetChaine();
    }

private:
    struct stIMAGE
    {
        std::u16string sFichier{};
        POINT ptOrigine{};
    };
    const std::u16string m_sDossier, m_sNom;
    CTReference<CObjetFenetre> m_clObjet;
    CTReference<IObjetForTraduction> m_clTextes;
    std::map<std::u16string, stIMAGE> m_tabImages;
};

bool bEntier(const std::u16string& sTexte, int& n)
{
    const std::string s = s8Bits(sTexte);
    const auto [p, eErreur] = std::from_chars(s.data(), s.data() + s.size(), n);
    return eErreur == std::errc{} && p == s.data() + s.size();
}

// ---- The table ------------------------------------------------------------------------------------------------------

struct stTABLEAU
{
    int nLangueSource = 0, nLangueCible = 0, nModes = 0;
    std::vector<stTEXTE> tabTextes;
};

stRESULTAT stSignale(enRESULTAT eGenre, std::u16string sTexte, const std::u16string& sElement = {}, int nProfondeur = 0)
{
    return {.eGenre = eGenre, .sTexte = std::move(sTexte), .sElement = sElement, .nProfondeur = nProfondeur};
}

// Lines that can't be read are told and left out.
bool bLitTableauTextes(const std::u16string& sFichier, stTABLEAU& st, std::vector<stRESULTAT>& tabResultats)
{
    std::vector<CLigneTableau> tabLignes;
    int nVersion = 0;
    const bool bLu = bLitTableau(sFichier.c_str(), tabLignes) && !tabLignes.empty() && tabLignes[0].size() >= 5 &&
                     tabLignes[0][0].ends_with(MARQUE_TABLEAU) && // a spreadsheet may put its mark before it
                     bEntier(tabLignes[0][1], nVersion) && nVersion == VERSION_TABLEAU &&
                     bEntier(tabLignes[0][4], st.nModes);
    if (!bLu) return tabResultats.push_back(stSignale(enRESULTAT::Erreur, sTexteHote(TEXTE_PASUNTABLEAU, sFichier.c_str()))), false;
    for (const auto& [nColonne, pnLangue] : {std::pair(2, &st.nLangueSource), std::pair(3, &st.nLangueCible)})
        if (!bLangueDepuisCulture(tabLignes[0][nColonne].c_str(), pnLangue)) {
            tabResultats.push_back(stSignale(enRESULTAT::Erreur, sTexteHote(TEXTE_LANGUEINCONNUE, tabLignes[0][nColonne].c_str())));
            return false;
        }
    for (std::size_t i = 1; i < tabLignes.size(); ++i) {
        CLigneTableau& tab = tabLignes[i];
        stTEXTE stTexte;
        stInfoTraduction& stInfo = stTexte.stInfo;
        const bool bJuste = tab.size() > COL_SOURCE && tab.size() <= NB_COLONNES && bEntier(tab[COL_TYPE], stInfo.nTypeObjet) &&
                            bEntier(tab[COL_GENRE], stInfo.nGenre) && bEntier(tab[COL_PARAM], stInfo.nParam) &&
                            bEntier(tab[COL_PROPRIETE], stInfo.nPropriete);
        if (!bJuste) {
            tabResultats.push_back(stSignale(enRESULTAT::Erreur, sTexteHote(TEXTE_LIGNEILLISIBLE, static_cast<int>(i) + 1), tab.empty() ? u"" : tab[0]));
            continue;
        }
        if (tab.size() < NB_COLONNES || tab[COL_TRADUCTION].empty()) continue; // not translated yet
        stInfo.sNomObjet = tab[COL_OBJET].c_str();
        stInfo.sCle = tab[COL_CLE].c_str();
        stTexte.sSource = tab[COL_SOURCE].c_str();
        stTexte.sTraduction = tab[COL_TRADUCTION].c_str();
        st.tabTextes.push_back(std::move(stTexte));
    }
    return true;
}

std::u16string sCulture(int nLangue)
{
    const char16_t* psz = pszCultureLangue(nLangue);
    return psz ? psz : u"";
}
} // namespace

IObjetHote& clGetServiceTraduction() { return clGetService(); }

int nExporteTextesProjet(CApplicationHote& clHote, const stEXPORTTEXTES& st)
{
    const CAnnonce clAnnonce(clHote, NOTICE_TRADUCTIONSORTIE, st.nModes);
    std::vector<CLigneTableau> tabLignes{
        {MARQUE_TABLEAU, sChaineFormatee(u"%d", VERSION_TABLEAU).sGetChaine(), sCulture(st.nLangueSource),
         sCulture(st.nLangueCible), sChaineFormatee(u"%d", st.nModes).sGetChaine()}};
    CLigneTableau& tabTitres = tabLignes.emplace_back();
    CXYString sTitre;
    for (int i = 0; CXYString(sTexteHote(TEXTE_ENTETE).c_str()).bChamp(i, u"|", sTitre); ++i)
        tabTitres.emplace_back(sTitre.sGetChaine());

    std::u16string sDossier;
    if (st.bImages) {
        sDossier = st.sFichier.substr(0, st.sFichier.rfind(u'.')) + DOSSIER_IMAGES;
        bCreeRepertoire(sDossier.c_str(), nullptr);
    }
    for (const stOBJET& stObjet : tabGetObjets(clHote, st.nModes)) {
        const auto tabTextes = stObjet.tabTextes(st.nLangueSource);
        if (!tabTextes) continue;
        const CTextes tabCible = stObjet.bALangue(st.nLangueCible) ? stObjet.tabParCle(st.nLangueCible) : CTextes();
        CImagesFenetre clImages(stObjet, sDossier);
        for (const stTEXTE& stTexte : *tabTextes) {
            const stInfoTraduction& stInfo = stTexte.stInfo;
            if (stTexte.sSource.bEstVideOuBlanc()) continue;
            CLigneTableau& tab = tabLignes.emplace_back(NB_COLONNES);
            const auto sEntier = [](int n) { return std::u16string(sChaineFormatee(u"%d", n).sGetChaine()); };
            tab[COL_OBJET] = stObjet.sNom.sGetChaine();
            tab[COL_TYPE] = sEntier(stObjet.nType);
            tab[COL_CLE] = stInfo.sCle.sGetChaine();
            tab[COL_GENRE] = sEntier(stInfo.nGenre);
            tab[COL_PARAM] = sEntier(stInfo.nParam);
            tab[COL_PROPRIETE] = sEntier(stInfo.nPropriete);
            tab[COL_NATURE] = sNature(*stObjet.pclEditeur, stInfo.nPropriete);
            clImages.Complete(stInfo, tab[COL_IMAGE], tab[COL_PLACE]);
            tab[COL_SOURCE] = stTexte.sSource.sGetChaine();
            const auto it = tabCible.find(sCleTexte(stInfo));
            if (it != tabCible.end() && !(it->second == stTexte.sSource)) tab[COL_TRADUCTION] = it->second.sGetChaine();
        }
    }
    _CXErrorModule355 clErreur;
    if (bEcritTableau(st.sFichier.c_str(), tabLignes, &clErreur)) return static_cast<int>(tabLignes.size()) - 2;
    clHote.AfficheErreur(clErreur);
    return -1;
}

namespace {
// Why a text isn't there after its element took all that it wanted.
void SignaleRefus(const stTABLEAU& st, const stOBJET& stObjet, const std::vector<const stTEXTE*>& tab, const CTextes& tabSources,
                  std::vector<stRESULTAT>& tabResultats, int& nPris)
{
    const CTextes tabApres = stObjet.tabParCle(st.nLangueCible);
    for (const stTEXTE* pst : tab) {
        const std::u16string sCle = sCleTexte(pst->stInfo);
        const auto itSource = tabSources.find(sCle), itApres = tabApres.find(sCle);
        const bool bReference = pst->stInfo.nGenre == GENRETRADUCTION_REFERENCE;
        if (itApres != tabApres.end() && itApres->second == pst->sTraduction) {
            ++nPris;
            continue;
        }
        // A renamed element is known by its new name from now on.
        if (bReference && itSource != tabSources.end() && itApres == tabApres.end()) {
            ++nPris;
            continue;
        }
        const UINT nTexte = itSource == tabSources.end()               ? TEXTE_SANSTEXTE
                            : !bReference && !(itSource->second == pst->sSource) ? TEXTE_TEXTECHANGE
                                                                       : TEXTE_NONPRIS;
        const CXYString& sChamp = pst->stInfo.sCle;
        stRESULTAT stLigne = stSignale(enRESULTAT::Avertissement, sTexteHote(nTexte, pst->sTraduction.sGetChaine(), pst->sSource.sGetChaine()),
                                       sChamp.bEstVide() ? stObjet.sNom.sGetChaine()
                                                         : sChaineFormatee(u"%s.%s", stObjet.sNom.sGetChaine(), sChamp.sGetChaine()).sGetChaine());
        if (!stObjet.bFeuille())
            stLigne.pfnOuvre = [stObjet, sChamp] {
                if (stObjet.pclEditeur->CreeFenetre(stObjet.sNom)) stObjet.pclEditeur->bMontreChamp(stObjet.sNom, {}, sChamp);
            };
        tabResultats.push_back(std::move(stLigne));
    }
}
} // namespace

std::vector<stRESULTAT> tabImporteTextesProjet(CApplicationHote& clHote, const std::u16string& sFichier)
{
    std::vector<stRESULTAT> tabResultats;
    stTABLEAU st;
    if (!bLitTableauTextes(sFichier, st, tabResultats)) return tabResultats;
    const CAnnonce clAnnonce(clHote, NOTICE_TRADUCTIONRETOUR, st.nModes);
    int nPris = 0;
    std::vector<stOBJET> tabObjets = tabGetObjets(clHote, st.nModes);
    std::vector<const stTEXTE*> tabSansObjet;
    std::map<const stOBJET*, std::vector<const stTEXTE*>> tabParObjet;
    for (const stTEXTE& stTexte : st.tabTextes) {
        const auto it = std::ranges::find_if(tabObjets, [&](const stOBJET& stObjet) {
            return stObjet.nType == stTexte.stInfo.nTypeObjet && bMemeNom(stObjet.sNom, stTexte.stInfo.sNomObjet);
        });
        it == tabObjets.end() ? tabSansObjet.push_back(&stTexte) : tabParObjet[&*it].push_back(&stTexte);
    }
    for (const stOBJET& stObjet : tabObjets) {
        const auto it = tabParObjet.find(&stObjet);
        if (it == tabParObjet.end()) continue;
        const CTextes tabSources = stObjet.tabParCle(st.nLangueSource);
        clGetService().FixeARendre(it->second, st.nLangueSource);
        const bool bFait = stObjet.bImporte(st.nLangueCible);
        clGetService().FixeARendre({}, 0);
        if (bFait)
            SignaleRefus(st, stObjet, it->second, tabSources, tabResultats, nPris);
        else
            tabResultats.push_back(stSignale(enRESULTAT::Erreur, sTexteHote(TEXTE_FENETREREFUSEE), stObjet.sNom.sGetChaine()));
    }
    std::vector<std::u16string> tabInconnus;
    for (const stTEXTE* pst : tabSansObjet) {
        const std::u16string sNom = pst->stInfo.sNomObjet.sGetChaine();
        if (std::ranges::count(tabInconnus, sNom)) continue;
        tabInconnus.push_back(sNom);
        tabResultats.push_back(stSignale(enRESULTAT::Avertissement, sTexteHote(TEXTE_SANSFENETRE), sNom));
    }
    tabResultats.insert(tabResultats.begin(),
                        stSignale(enRESULTAT::Information, sTexteHote(TEXTE_BILAN, nPris, static_cast<int>(st.tabTextes.size()))));
    return tabResultats;
}
