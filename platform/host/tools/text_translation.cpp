/*
 * Writes the texts of the project's windows and style sheets to a table for translators, and
 * brings a translated table back. Texts pass through one service object: on export an editor
 * pushes them into it, on import the editor pulls them out, so its lists must be prepared before
 * each call of an editor. Rich texts go out with their marks replaced, and RendMarques puts the
 * marks back before the import. After an import the texts are exported once more, and the
 * comparison tells which ones were taken.
 */
#include "platform/host/tools/text_translation.h"

#include "autres/commun_editeur/documents/editor_object_base.h"
#include "autres/commun_editeur/documents/open_documents.h"
#include "base/containers/name_tables.h"
#include "base/errors/error_records.h"
#include "base/files/file_system_operations.h"
#include "base/files/paths.h"
#include "base/text/text_helpers.h"
#include "elements/base/element.h"
#include "elements/properties/following_values.h"
#include "elements/properties/property_records.h"
#include "module/interface/window_editor.h"
#include "objects/window/window_object.h"
#include "platform/host/application/application.h"
#include "platform/host/application/texts.h"
#include "platform/host/interface/application/editor_module.h"
#include "platform/host/project/files_return.h"
#include "platform/host/project/project.h"
#include "platform/host/tools/tool_texts.h"
#include "platform/host/tools/translation_table.h"
#include "platform/language/runtime/rich_text.h"
#include "platform/live/interface/table_cells.h"
#include "templates/model/template_source.h"

#include <algorithm>
#include <map>
#include <optional>
#include <set>

namespace {
enum eTEXTE : UINT
{
    TEXTE_SANSFENETRE = 403,
    TEXTE_FENETREREFUSEE = 404,
    TEXTE_SANSTEXTE = 405,
    TEXTE_TEXTECHANGE = 406,
    TEXTE_NONPRIS = 407,
    TEXTE_BILAN = 408,
    TEXTE_NONENREGISTREE = 415,
    TEXTE_SANSMARQUES = 416,
    TEXTE_DEMODELE = 417,
    TEXTE_EXPORT = 631,
    TEXTE_SANSIMAGE = 632,
};
constexpr const char16_t* DOSSIER_IMAGES = u"_images";

// Names a text within its window or sheet, not across them: the object's own name isn't part of
// it.
std::u16string sCleTexte(const stInfoTraduction& st)
{
    return sChaineFormatee(u"%s\t%d\t%d", st.sCle.sGetChaine(), st.nParam, st.nPropriete).sGetChaine();
}
using CTextes = std::map<std::u16string, CXYString>;

// Translators read rich texts without their marks.
CXYString sPourTraducteur(const CXYString& sTexte) { return sTexteNumerote(sTexte.sGetChaine()).c_str(); }

// Takes the texts of one element, or gives back those that it was handed.
class CServiceTraduction final : public IObjetHote, public ITraductionHote
{
public:
    void RecoitTexte(int, const CXYString& sTexte, const stInfoTraduction& stInfo) override
    {
        // The text lands in sSource whatever language was asked for.
        m_tabRecus.push_back({stInfo, sTexte, {}});
    }
    bool bTexteSuivant(int, CXYString& sTexte, stInfoTraduction& stInfo) override
    {
        // False tells the editor that there are no more texts.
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
        // bTexteSuivant has already moved on, so the text just given is one back.
        sSource = m_tabARendre[m_nRendu - 1]->sSource;
        return true;
    }
    void SignaleTexteModele(const stInfoTraduction&) override
    {
        // Speaks of the text exchanged last, so one must have gone before. An empty list of
        // received texts means that an import is running: whoever exports must have taken its
        // texts out before.
        if (m_tabRecus.empty())
            m_tabDeModele.insert(m_tabARendre[m_nRendu - 1]);
        else
            m_tabRecus.back().bDeModele = true;
    }

    // Leaves the list empty, on which SignaleTexteModele relies.
    std::vector<stTEXTE> tabPrendRecus() { return std::exchange(m_tabRecus, {}); }
    // Takes pointers, so the texts must stay where they are until the next call. That call also
    // forgets which were left to a template, so bDeModele must be asked before it.
    void FixeARendre(std::vector<const stTEXTE*> tab, int nLangueSource)
    {
        m_tabARendre = std::move(tab);
        m_nRendu = 0;
        m_nLangueSource = nLangueSource;
        m_tabDeModele.clear();
    }
    bool bDeModele(const stTEXTE& st) const { return m_tabDeModele.contains(&st); }

private:
    std::vector<stTEXTE> m_tabRecus;
    std::vector<const stTEXTE*> m_tabARendre;
    // By address: ask with the same object that was handed out.
    std::set<const stTEXTE*> m_tabDeModele; // of these, what the element leaves to its template
    std::size_t m_nRendu = 0;
    int m_nLangueSource = 0;
};

// The one instance that is both offered to the editors and filled by the functions below.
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
    // Runs on each way out of the exchange, so editors hear of its end and the settings don't
    // outlast it.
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
        // Modules that offer no editor interface are passed over.
        for (const auto& pcl : m_clHote.clGetModules().tabGetModules())
            if (IModuleEditeur* pclModule = pcl->pGetModule()) pclModule->NotifieModule(nNotice, nModes, nullptr);
    }
    static constexpr const char16_t* REGLAGES_STYLES[] = {u"XTRADOC", u"XTRADOC2"};
    CApplicationHote& m_clHote;
};

// A window, or a sheet by its file.
struct stOBJET
{
    // Hides from the rest that editors take windows by name and sheets by path, with other
    // functions and other results.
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
        // A sheet has no list of languages and answers false; callers that accept sheets ask
        // bFeuille first.
        std::vector<int> tabLangues;
        return !bFeuille() && pclEditeur->bGetLanguesFenetre(sNom, tabLangues) &&
               std::ranges::count(tabLangues, nLangue);
    }
    std::optional<std::vector<stTEXTE>> tabTextes(int nLangue) const
    {
        // Drops what an earlier exchange may have left. No value means that the editor refused, an
        // empty list that there are no texts.
        clGetService().tabPrendRecus();
        if (!bExporte(nLangue)) return std::nullopt;
        return clGetService().tabPrendRecus();
    }
    // The keys of what has texts, in its order: it may get another name with them.
    std::vector<CXYString> tabGetCles(int nLangue) const
    {
        std::vector<CXYString> tab;
        // Only neighbours are compared, which is enough as long as the texts of one control come
        // in a row: A, A, B gives A, B. SignaleRefus pairs the keys before and after an import by
        // their place in this list.
        for (const stTEXTE& st : tabTextes(nLangue).value_or(std::vector<stTEXTE>()))
            if (tab.empty() || !(tab.back() == st.stInfo.sCle)) tab.push_back(st.stInfo.sCle);
        return tab;
    }
    CTextes tabParCle(int nLangue) const
    {
        CTextes tab;
        // sSource holds the text in the language that was asked for, so for the target language
        // these are the translations. Of two texts with one key the later stays.
        for (stTEXTE& st : tabTextes(nLangue).value_or(std::vector<stTEXTE>())) tab[sCleTexte(st.stInfo)] = st.sSource;
        return tab;
    }
};

// Sheets have only names, which are references.
std::vector<stOBJET> tabGetObjets(CApplicationHote& clHote, int nModes)
{
    // Windows and templates come first, then sheets, and those only when the modes ask for names
    // of styles. Importing keeps this order.
    std::vector<stOBJET> tab;
    IProjetHote* pclProjet = clHote.clGetEnvironnement().pGetProjetCourant();
    if (!pclProjet) return tab;
    for (const int nType :
         {TYPEELEMENT_FENETRE, TYPEELEMENT_FENETREINTERNE, TYPEELEMENT_MODELE, TYPEELEMENT_MODELECHAMPS})
        for (const CXYString& sNom : pclProjet->tabGetElements(nType))
            if (IEditeurFenetre* pcl = clHote.clGetModules().pGetEditeurFenetre(nType))
                tab.push_back({sNom, nType, pcl});
    // The editor of windows handles the sheets, too.
    IEditeurFenetre* pclEditeur = nModes ? clHote.clGetModules().pGetEditeurFenetre(TYPEELEMENT_FENETRE) : nullptr;
    if (!pclEditeur) return tab;
    for (const CXYString& sNom : pclProjet->tabGetElements(TYPEELEMENT_FEUILLESTYLE))
        tab.push_back({sNom, TYPEELEMENT_FEUILLESTYLE, pclEditeur, pclProjet->sGetCheminElement(sNom)});
    return tab;
}

std::u16string sNature(int nPropriete)
{
    return nPropriete < TRADUIT_DESCRIPTION ? sNomPropriete(nPropriete, false).sGetChaine() : u"";
}

// How days and hours are written, without words of its own: their names follow the language by themselves.
bool bMasque(int nPropriete)
{
    constexpr int MASQUES[] = {PROP_MASQUETITREDATE, PROP_AFFFORMATAFFICHAGEMOIS, PROP_ATTMASQUETITREHEURE};
    return std::ranges::count(MASQUES, nPropriete);
}

// False for the caption of a calculation that no column of its table shows.
bool bSeLit(const stOBJET& stObjet, const stInfoTraduction& stInfo, CTReference<CObjetFenetre>& clObjet)
{
    // The place of a label in LIBELLES_CALCULS is also the number of its bit in the column's kinds
    // of calculation: the third label is shown if a column has bit 2, value 4.
    const auto it = std::ranges::find(LIBELLES_CALCULS, stInfo.nPropriete);
    if (it == std::end(LIBELLES_CALCULS)) return true;
    // Opened at the first need and kept by the caller, so one export opens a window once for this
    // and for bResteATraduire.
    if (!clObjet) clObjet = stObjet.pclEditeur->pOuvreObjet(stObjet.sNom, {});
    const CEBase* pclTable = clObjet ? stObjet.pclEditeur->pChercheElementParNom(*clObjet, stInfo.sCle) : nullptr;
    for (int i = 0; pclTable && i < pclTable->nGetNbEnfants(); ++i)
        if (pclTable->pGetEnfantBase(i)->nLitProp(PROP_ATTTYPECALCUL) >> (it - LIBELLES_CALCULS) & 1) return true;
    // When the table isn't found, the text is rather kept than lost.
    return !pclTable;
}

// Of a text that was changed since its control was new, the other languages may still have the first one.
bool bResteATraduire(const stOBJET& stObjet, const stTEXTE& stTexte, const CXYString& sTraduction,
                     CTReference<CObjetFenetre>& clObjet)
{
    // Only labels and titles get a first text with a new control. True when the translation is
    // still such a text while the source no longer is; the export then leaves the translation
    // empty.
    if (stTexte.stInfo.nPropriete != PROP_LIBELLE && stTexte.stInfo.nPropriete != PROP_TITRE) return false;
    if (!clObjet) clObjet = stObjet.pclEditeur->pOuvreObjet(stObjet.sNom, {});
    const CXYString& sCle = stTexte.stInfo.sCle; // of a part, "Control:index"
    const int nPartie = sCle.nCherche(u":");
    const CEBase* pcl =
        clObjet ? stObjet.pclEditeur->pChercheElementParNom(*clObjet, nPartie < 0 ? sCle : sCle.Gauche(nPartie))
                : nullptr;
    // "Table:2" is parted at 5 into the control "Table" and its child with index 2.
    if (pcl && nPartie >= 0) pcl = pcl->pGetEnfantBase(_wtoi(sCle.sGetChaine() + nPartie + 1));
    return pcl && bTexteDeNouveau(pcl->nGetTypeElement(), sTraduction) &&
           !bTexteDeNouveau(pcl->nGetTypeElement(), stTexte.sSource);
}

// One picture of a window for each state that shows other controls.
class CImagesFenetre
{
public:
    // Without a folder, or for a sheet, m_clTextes stays null, and Complete then does nothing.
    CImagesFenetre(const stOBJET& stObjet, const std::u16string& sDossier)
        : m_sDossier(sDossier), m_sNom(stObjet.sNom.sGetChaine())
    {
        if (sDossier.empty() || stObjet.bFeuille()) return;
        m_clObjet = stObjet.pclEditeur->pOuvreObjet(stObjet.sNom, {});
        if (m_clObjet) m_clTextes = stObjet.pclEditeur->pCreeObjetTraduction(*m_clObjet);
    }
    // Tells where a text stands in which picture, and makes the picture on first need. On failure
    // both results stay as they were, and the text goes out without them.
    void Complete(const stInfoTraduction& stInfo, std::u16string& sImage, std::u16string& sPlace)
    {
        CXYString sPremierPlan;
        RECT rc{};
        if (!m_clTextes || !m_clTextes->bGenereHCElement(stInfo, sPremierPlan, rc)) return;
        // The state that shows the control is the key, so its other texts share the picture. As
        // the entry is already counted, the first file is "Name.png" and the second "Name-2.png".
        const auto [it, bNouvelle] = m_tabImages.try_emplace(sPremierPlan.sGetChaine());
        stIMAGE& st = it->second;
        if (bNouvelle) {
            const std::u16string sFichier =
                m_sNom +
                (m_tabImages.size() == 1 ? u""
                                         : sChaineFormatee(u"-%d", static_cast<int>(m_tabImages.size())).sGetChaine()) +
                u".png";
            // The name is noted only after success. An empty one keeps the same state from being
            // tried again and lets bEcrites report it.
            if (m_clTextes->bGenereHC(sPremierPlan, CXYString((m_sDossier + u"\\" + sFichier).c_str()), st.ptOrigine))
                st.sFichier = sFichier;
        }
        if (st.sFichier.empty()) return;
        sImage = st.sFichier;
        // Moved by the picture's origin: a place at 10,20 of 100 x 24 with the origin 5,30 gives
        // "15,50 100x24".
        sPlace = sChaineFormatee(u"%d,%d %dx%d", rc.left + st.ptOrigine.x, rc.top + st.ptOrigine.y, rc.nLargeur(),
                                 rc.nHauteur())
                     .sGetChaine();
    }
    bool bEcrites() const
    {
        return std::ranges::none_of(m_tabImages, [](const auto& it) { return it.second.sFichier.empty(); });
    }

private:
    struct stIMAGE
    {
        std::u16string sFichier{};
        POINT ptOrigine{};
    };
    const std::u16string m_sDossier, m_sNom;
    CTReference<CObjetFenetre> m_clObjet;
    // Made from m_clObjet and declared after it, so that it is released first.
    CTReference<IObjetForTraduction> m_clTextes;
    std::map<std::u16string, stIMAGE> m_tabImages;
};

stRESULTAT stSignale(enRESULTAT eGenre, std::u16string sTexte, const std::u16string& sElement = {})
{
    return {.eGenre = eGenre, .sTexte = std::move(sTexte), .sElement = sElement};
}
} // namespace

IObjetHote& clGetServiceTraduction() { return clGetService(); }

// Gives the number of lines written, or -1 after showing why the table couldn't be written.
// Elements that couldn't be read don't stop the export; they are listed in the results.
int nExporteTextesProjet(CApplicationHote& clHote, const stEXPORTTEXTES& st)
{
    const CAnnonce clAnnonce(clHote, NOTICE_TRADUCTIONSORTIE, st.nModes);
    stTABLEAUTEXTES stTableau{st.nLangueSource, st.nLangueCible, st.nModes, {}};
    std::u16string sDossier;
    if (st.bImages) {
        // For "sortie.tsv" the pictures go to "sortie_images" beside it.
        sDossier = st.sFichier.substr(0, st.sFichier.rfind(u'.')) + DOSSIER_IMAGES;
        bCreeRepertoire(sDossier.c_str(), nullptr);
    }
    std::vector<stRESULTAT> tabManquent;
    for (const stOBJET& stObjet : tabGetObjets(clHote, st.nModes)) {
        const auto tabTextes = stObjet.tabTextes(st.nLangueSource);
        if (!tabTextes) {
            // A window that opens but gives no texts is passed over in silence; one that can't be
            // opened is listed as missing.
            if (!stObjet.bFeuille() && !stObjet.pclEditeur->pOuvreObjet(stObjet.sNom, {}))
                tabManquent.push_back(stManque(stObjet.sNom.sGetChaine()));
            continue;
        }
        const CTextes tabCible = stObjet.bALangue(st.nLangueCible) ? stObjet.tabParCle(st.nLangueCible) : CTextes();
        CImagesFenetre clImages(stObjet, sDossier);
        CTReference<CObjetFenetre> clObjet;
        for (const stTEXTE& stTexte : *tabTextes) {
            const CXYString sSource = sPourTraducteur(stTexte.sSource);
            // Left out is what a translator can't use: texts that come from the template and are
            // translated there, blank ones, date masks unless the modes ask for more, and captions
            // that nobody sees.
            if (stTexte.bDeModele || sSource.bEstVideOuBlanc() || (!st.nModes && bMasque(stTexte.stInfo.nPropriete)) ||
                !bSeLit(stObjet, stTexte.stInfo, clObjet))
                continue;
            stTEXTE& stLigne = stTableau.tabTextes.emplace_back(stTexte);
            // The table gets the readable form, while stTexte keeps its marks for the comparison
            // with the target below.
            stLigne.sSource = sSource;
            stLigne.stInfo.sNomObjet = stObjet.sNom;
            stLigne.stInfo.nTypeObjet = stObjet.nType;
            stLigne.sNature = sNature(stTexte.stInfo.nPropriete);
            clImages.Complete(stTexte.stInfo, stLigne.sImage, stLigne.sPlace);
            // A target equal to the source, or still the first text of a new control, counts as
            // not translated: its column stays empty.
            const auto it = tabCible.find(sCleTexte(stTexte.stInfo));
            if (it != tabCible.end() && !(it->second == stTexte.sSource) &&
                !bResteATraduire(stObjet, stTexte, it->second, clObjet))
                stLigne.sTraduction = sPourTraducteur(it->second);
        }
        if (!clImages.bEcrites())
            tabManquent.push_back(
                stSignale(enRESULTAT::Erreur, sTexteHote(TEXTE_SANSIMAGE), stObjet.sNom.sGetChaine()));
    }
    if (!tabManquent.empty()) clHote.MontreResultats(sTexteHote(TEXTE_EXPORT), std::move(tabManquent));
    _CXErrorModule355 clErreur;
    if (bEcritTableauTextes(st.sFichier.c_str(), stTableau, &clErreur))
        return static_cast<int>(stTableau.tabTextes.size());
    clHote.AfficheErreur(clErreur);
    return -1;
}

namespace {
// nTextes has no default, so whoever makes one must say how many texts the table has.
struct stBILAN
{
    int nPris = 0, nTextes;
    std::set<std::pair<std::u16string, std::u16string>> tabDesModeles{}; // texts that the table translates there
};

// Compared without marks: the pairs of the templates are noted before RendMarques runs, and looked
// up after it has changed the texts.
auto GetTraduction(const stTEXTE& st)
{
    return std::pair<std::u16string, std::u16string>(sPourTraducteur(st.sSource).sGetChaine(),
                                                     sPourTraducteur(st.sTraduction).sGetChaine());
}

// Why a text isn't there after its element took all that it wanted. Older tables have those of a template again for
// every window that follows it: nothing is said of them when the template gets them.
void SignaleRefus(const stTABLEAUTEXTES& st, const stOBJET& stObjet, const std::vector<const stTEXTE*>& tab,
                  const CTextes& tabSources, const std::vector<CXYString>& tabCles,
                  std::vector<stRESULTAT>& tabResultats, stBILAN& stBilan)
{
    // Reads the target language again after the import: what counts is what the window has now,
    // not what the editor was offered.
    const CTextes tabApres = stObjet.tabParCle(st.nLangueCible);
    const std::vector<CXYString> tabNouvelles = stObjet.tabGetCles(st.nLangueSource);
    for (const stTEXTE* pst : tab) {
        stInfoTraduction stApres = pst->stInfo;
        // Importing may rename controls, after which a text has another key. Old and new keys are
        // paired by place, which holds only while both lists have the same length; otherwise the
        // old key is used.
        const auto itCle = std::ranges::find(tabCles, stApres.sCle);
        if (itCle != tabCles.end() && tabNouvelles.size() == tabCles.size())
            stApres.sCle = tabNouvelles[static_cast<std::size_t>(itCle - tabCles.begin())];
        const auto itSource = tabSources.find(sCleTexte(pst->stInfo)), itApres = tabApres.find(sCleTexte(stApres));
        const bool bReference = pst->stInfo.nGenre == GENRETRADUCTION_REFERENCE;
        if (itApres != tabApres.end() && itApres->second == pst->sTraduction) {
            ++stBilan.nPris;
            continue;
        }
        // If the table also translates the same text at a template, it is taken out of the total,
        // so that the final count isn't short by it.
        const bool bDeModele = clGetService().bDeModele(*pst);
        if (bDeModele && stBilan.tabDesModeles.contains(GetTraduction(*pst))) {
            --stBilan.nTextes;
            continue;
        }
        // What was renamed may have got a number, as its name was taken.
        const bool bRenomme = pst->stInfo.nPropriete == PROP_NOM && !(stApres.sCle == pst->stInfo.sCle);
        // A reference that was renamed, or is gone under its old key, has done its work and counts
        // as taken even if the text differs.
        if (bReference && itSource != tabSources.end() && (bRenomme || itApres == tabApres.end())) {
            ++stBilan.nPris;
            continue;
        }
        // The first cause that fits is named: left to the template, no such text in the source
        // language, source changed since the export, and else simply not taken.
        const UINT nTexte = bDeModele                                            ? TEXTE_DEMODELE
                            : itSource == tabSources.end()                       ? TEXTE_SANSTEXTE
                            : !bReference && !(itSource->second == pst->sSource) ? TEXTE_TEXTECHANGE
                                                                                 : TEXTE_NONPRIS;
        const CXYString sChamp = stApres.sCle;
        stRESULTAT stLigne = stSignale(
            enRESULTAT::Avertissement,
            sTexteHote(nTexte, sPourTraducteur(pst->sTraduction).sGetChaine(),
                       sPourTraducteur(pst->sSource).sGetChaine()),
            sChamp.bEstVide() ? stObjet.sNom.sGetChaine()
                              : sChaineFormatee(u"%s.%s", stObjet.sNom.sGetChaine(), sChamp.sGetChaine()).sGetChaine());
        if (!stObjet.bFeuille())
            stLigne.pfnOuvre = [stObjet, sChamp] {
                // The window must be open before its control can be shown.
                if (stObjet.pclEditeur->CreeFenetre(stObjet.sNom))
                    stObjet.pclEditeur->bMontreChamp(stObjet.sNom, {}, sChamp);
            };
        tabResultats.push_back(std::move(stLigne));
    }
}

// Marks come from the rich text that is there, or from the one that was translated. Where numbers are missing the text
// is left out.
void RendMarques(const stOBJET& stObjet, stTABLEAUTEXTES& st, std::vector<const stTEXTE*>& tab,
                 std::vector<stRESULTAT>& tabResultats)
{
    const auto bRiche = [](const stTEXTE* pst) { return pst->stInfo.nGenre == GENRETRADUCTION_RTF; };
    // Spares the two exports below when no text of this object is rich.
    if (std::ranges::none_of(tab, bRiche)) return;
    const CTextes tabSources = stObjet.tabParCle(st.nLangueSource),
                  tabCibles = stObjet.bALangue(st.nLangueCible) ? stObjet.tabParCle(st.nLangueCible) : CTextes();
    // tab points into this list but may not change its texts, so the loop runs over the list
    // itself. It must not grow or shrink meanwhile, or the pointers would be lost.
    for (stTEXTE& stTexte : st.tabTextes) {
        const auto it = bRiche(&stTexte) ? std::ranges::find(tab, &stTexte) : tab.end();
        const auto itSource = tabSources.find(sCleTexte(stTexte.stInfo)),
                   itCible = tabCibles.find(sCleTexte(stTexte.stInfo));
        if (it == tab.end() || itSource == tabSources.end() ||
            !(sPourTraducteur(itSource->second) == stTexte.sSource)) // such a text is refused below
            continue;
        const std::u16string sTraduction = stTexte.sTraduction.sGetChaine();
        std::optional<std::u16string> s;
        // The marks of the present translation come first, so that formatting done in the target
        // language survives. They are used if that text is rich, or reads the same as the new one.
        // Else, or if its numbers don't fit, the source's marks are tried.
        if (itCible != tabCibles.end() &&
            (bEstTexteRTF(itCible->second) || sPourTraducteur(itCible->second) == stTexte.sTraduction))
            s = sAvecMarques(itCible->second.sGetChaine(), sTraduction);
        if (!s) s = sAvecMarques(itSource->second.sGetChaine(), sTraduction);
        if (s) {
            // The source gets its marks back as well, since SignaleRefus compares it with the
            // window's own text.
            stTexte.sSource = itSource->second;
            stTexte.sTraduction = s->c_str();
            continue;
        }
        // The text isn't offered to the window any more but stays in the total, so the summary
        // shows it as missing.
        tab.erase(it);
        tabResultats.push_back(stSignale(enRESULTAT::Avertissement, sTexteHote(TEXTE_SANSMARQUES, sTraduction.c_str()),
                                         stObjet.sNom.sGetChaine()));
    }
}

// Whoever imports a table again leaves the windows that took it to the others.
bool bATousLesTextes(const stOBJET& stObjet, int nLangue, const std::vector<const stTEXTE*>& tab)
{
    // An empty list is true as soon as the window has the language, so one that was entered just
    // for the language isn't touched twice.
    if (!stObjet.bFeuille() && !stObjet.bALangue(nLangue)) return false;
    const CTextes tabSiens = stObjet.tabParCle(nLangue);
    return std::ranges::all_of(tab, [&](const stTEXTE* pst) {
        const auto it = tabSiens.find(sCleTexte(pst->stInfo));
        return it != tabSiens.end() && it->second == pst->sTraduction;
    });
}

// Of a window without texts to take.
void DonneLangue(const stOBJET& stObjet, int nLangue)
{
    // Nothing to do when the language is there or the window can't be opened.
    const auto clObjet = stObjet.bALangue(nLangue) ? nullptr : stObjet.pclEditeur->pOuvreObjet(stObjet.sNom, {}, true);
    if (!clObjet) return;
    // Asked before the import, which changes the window itself. With changes of the user in it,
    // the window gets the language but isn't saved.
    const bool bModifie = clObjet->bGetModifie(); // by the user, who will save it or not
    if (stObjet.bImporte(nLangue) && !bModifie) stObjet.pclEditeur->bSauveObjet(*clObjet);
}

// A window without texts to take gets the language while it is open, or the user has checked it out: once it is handed
// in, it would have to be checked out again for that.
bool bAttendLangue(CApplicationHote& clHote, const stOBJET& stObjet)
{
    CEnvironnementHote& clEnvironnement = clHote.clGetEnvironnement();
    const CXYString sChemin = clEnvironnement.pGetProjetCourant()->sGetCheminElement(stObjet.sNom);
    const DWORD dwEtat = clEnvironnement.dwGetEtatSource(sChemin);
    const auto bMontre = [&](const CDocument* pclDoc) { return bMemeChemin(sChemin, pclDoc->GetPathName()); };
    // Outside source control an open document decides, under it the mark of being checked out.
    return !stObjet.bFeuille() && (dwEtat == ETATSOURCE_NONGERE ? std::ranges::any_of(tabGetDocumentsOuverts(), bMontre)
                                                                : (dwEtat & ETATSOURCE_EXTRAIT) != 0);
}

CXYString sGetFichier(CApplicationHote& clHote, const stOBJET& st)
{
    return st.bFeuille() ? st.sChemin : clHote.clGetEnvironnement().pGetProjetCourant()->sGetCheminElement(st.sNom);
}

using CTextesObjets = std::map<const stOBJET*, std::vector<const stTEXTE*>>;

// Who follows a template has its texts once he has the language.
bool bSuitTraduit(CApplicationHote& clHote, const CTextesObjets& tabParObjet, const CXYString& sNom, int nType)
{
    // Climbs from template to template: if A follows B and B follows C, texts for C are enough for
    // A. Templates are matched by name alone, and the climb ends where nothing more is followed.
    return std::ranges::any_of(tabGetModelesSuivis(sNom, nType), [&](const stMODELESUIVI& stModele) {
        const auto bEstLui = [&](const auto& it) { return bMemeNom(it.first->sNom, stModele.sModele); };
        const int nTypeModele = clHote.clGetEnvironnement().pGetProjetCourant()->nGetTypeElement(stModele.sModele);
        return std::ranges::any_of(tabParObjet, bEstLui) ||
               bSuitTraduit(clHote, tabParObjet, stModele.sModele, nTypeModele);
    });
}

// Brings one object its texts. The order matters: marks first, then the question whether anything
// is left to do, then the file, and the state before the import is read before the editor changes
// it.
void ImporteTextes(CApplicationHote& clHote, const stOBJET& stObjet, stTABLEAUTEXTES& st,
                   std::vector<const stTEXTE*>& tab, std::vector<stRESULTAT>& tabResultats, stBILAN& stBilan)
{
    const auto Refuse = [&](const std::u16string& sCause) {
        tabResultats.push_back(stSignale(enRESULTAT::Erreur, sCause, stObjet.sNom.sGetChaine()));
    };
    // Must precede the next test, which compares texts with their marks.
    RendMarques(stObjet, st, tab, tabResultats);
    if (bATousLesTextes(stObjet, st.nLangueCible, tab)) {
        // Counted as taken, though the file is neither fetched nor written.
        stBilan.nPris += static_cast<int>(tab.size());
        return;
    }
    _CXErrorModule355 clErreur;
    // Without the file nothing is imported, and the cause is shown for the window.
    if (!bPrendFichier(clHote, sGetFichier(clHote, stObjet), clErreur)) return Refuse(clErreur.sGetMessage());
    // Empty for those that merely follow a template, or when RendMarques has dropped all texts.
    if (tab.empty()) return DonneLangue(stObjet, st.nLangueCible);
    // Texts and keys as they are before the import; SignaleRefus can't get them afterwards, as
    // controls may have new names.
    const CTextes tabSources = stObjet.tabParCle(st.nLangueSource);
    const std::vector<CXYString> tabCles = stObjet.tabGetCles(st.nLangueSource);
    // Set after the exports above, which leave the list of received texts empty, as
    // SignaleTexteModele needs it during the import.
    clGetService().FixeARendre(tab, st.nLangueSource);
    if (stObjet.bImporte(st.nLangueCible))
        SignaleRefus(st, stObjet, tab, tabSources, tabCles, tabResultats, stBilan);
    else
        Refuse(sTexteHote(TEXTE_FENETREREFUSEE));
    // Lets go of the pointers into the caller's table. DonneLangue relies on this: it imports with
    // nothing to hand out.
    clGetService().FixeARendre({}, 0);
}

void SignaleInconnus(const std::vector<const stTEXTE*>& tabSansObjet, std::vector<stRESULTAT>& tabResultats)
{
    // One message for each unknown name, however many texts it has.
    std::set<std::u16string> tabInconnus;
    for (const stTEXTE* pst : tabSansObjet)
        if (const std::u16string sNom = pst->stInfo.sNomObjet.sGetChaine(); tabInconnus.insert(sNom).second)
            tabResultats.push_back(stSignale(enRESULTAT::Avertissement, sTexteHote(TEXTE_SANSFENETRE), sNom));
}
} // namespace

// Returns what there is to tell, with the summary first. A table that can't be read gives only its
// refused lines, and an empty list means that the user called off the saving.
std::vector<stRESULTAT> tabImporteTextesProjet(CApplicationHote& clHote, const std::u16string& sFichier)
{
    std::vector<stRESULTAT> tabResultats;
    stTABLEAUTEXTES st;
    std::vector<stLIGNEREFUSEE> tabRefusees;
    const bool bLu = bLitTableauTextes(sFichier.c_str(), st, tabRefusees);
    for (const stLIGNEREFUSEE& stRefus : tabRefusees)
        tabResultats.push_back(stSignale(enRESULTAT::Erreur, stRefus.sCause, stRefus.sObjet));
    if (!bLu) return tabResultats;
    // Windows that are open are saved with their new texts: what isn't saved yet is the user's to decide on first.
    if (!clHote.SaveAllModified()) return {};
    const CAnnonce clAnnonce(clHote, NOTICE_TRADUCTIONRETOUR, st.nModes);
    stBILAN stBilan{.nTextes = static_cast<int>(st.tabTextes.size())};
    // Must stay unchanged from here on: addresses of its entries are the keys of tabParObjet.
    std::vector<stOBJET> tabObjets = tabGetObjets(clHote, st.nModes);
    std::vector<const stTEXTE*> tabSansObjet;
    CTextesObjets tabParObjet;
    // Sorts the texts by object, by kind as well as name, and notes beforehand what the table
    // translates in templates, as SignaleRefus needs all of it from the first window on.
    for (const stTEXTE& stTexte : st.tabTextes) {
        if (stTexte.stInfo.nTypeObjet == TYPEELEMENT_MODELE || stTexte.stInfo.nTypeObjet == TYPEELEMENT_MODELECHAMPS)
            stBilan.tabDesModeles.insert(GetTraduction(stTexte));
        const auto it = std::ranges::find_if(tabObjets, [&](const stOBJET& stObjet) {
            return stObjet.nType == stTexte.stInfo.nTypeObjet && bMemeNom(stObjet.sNom, stTexte.stInfo.sNomObjet);
        });
        it == tabObjets.end() ? tabSansObjet.push_back(&stTexte) : tabParObjet[&*it].push_back(&stTexte);
    }
    // Those that follow a translated template get the language; windows come first.
    for (const stOBJET& stObjet : tabObjets)
        if (!stObjet.bFeuille() && bSuitTraduit(clHote, tabParObjet, stObjet.sNom, stObjet.nType))
            tabParObjet[&stObjet];
    // Importing would save what he has just refused to.
    std::erase_if(tabParObjet, [&](const auto& it) {
        // Such an object is taken out of the map and reported, so its texts count as not taken.
        const bool bGarde = bNonEnregistre(sGetFichier(clHote, *it.first));
        if (bGarde)
            tabResultats.push_back(
                stSignale(enRESULTAT::Avertissement, sTexteHote(TEXTE_NONENREGISTREE), it.first->sNom.sGetChaine()));
        return bGarde;
    });
    // Goes by the list, not by the map, whose order is that of addresses.
    for (const stOBJET& stObjet : tabObjets)
        if (const auto it = tabParObjet.find(&stObjet); it != tabParObjet.end())
            ImporteTextes(clHote, stObjet, st, it->second, tabResultats, stBilan);
    SignaleInconnus(tabSansObjet, tabResultats);
    // New windows get it, too, and compiling tells what isn't translated.
    if (stBilan.nPris) {
        // Not reached when no text was taken: a table that fits nothing doesn't bring the project
        // a new language.
        clHote.clGetEnvironnement().pGetProjetCourant()->AjouteLangue(st.nLangueCible);
        // Objects that had their turn above are left out; of the rest, those that are open or
        // checked out get the language now.
        for (const stOBJET& stObjet : tabObjets)
            if (!tabParObjet.contains(&stObjet) && bAttendLangue(clHote, stObjet))
                DonneLangue(stObjet, st.nLangueCible);
    }
    // Put in front at the end, as the counts are known only now.
    tabResultats.insert(tabResultats.begin(),
                        stSignale(enRESULTAT::Information, sTexteHote(TEXTE_BILAN, stBilan.nPris, stBilan.nTextes)));
    return tabResultats;
}
