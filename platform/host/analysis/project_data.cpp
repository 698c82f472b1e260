/*
 * Opens the database of a project, after making it from its script if need be, and hands out what
 * rests on it: queries, a provider of live rows and a code browser. One analysis object serves for
 * the project's whole life; another database is opened within it. pGetAnalyse brings it up to date
 * at each call. Queries aren't kept: each request reads the file and prepares its text again. The
 * browser is made at first use and calls back here for holders, controls and queries.
 */
#include "platform/host/analysis/project_data.h"

#include "base/files/paths.h"
#include "module/interface/window_editor.h"
#include "objects/window/window_object.h"
#include "platform/host/analysis/analysis_texts.h"
#include "platform/host/analysis/live_rows_provider.h"
#include "platform/host/analysis/queries_service.h"
#include "platform/host/application/application.h"
#include "platform/host/application/tab_separated_file.h"
#include "platform/host/interface/application/editor_module.h"
#include "platform/live/interface/type_codes.h"
#include "platform/windows/file.h"

#include <filesystem>

namespace fs = std::filesystem;

namespace {
constexpr const char16_t* TABLE_DECLARATIONS = u"\\declarations.tsv";

// One query as an element of the project. It counts as one even when it can't be read;
// bRequeteLiable then tells that nothing can be linked to it.
class CElementRequetes : public CImplAddRefRelease<IElementRequetes>
{
public:
    CElementRequetes(CTReference<IFichierGenerique> clRequete, const CXYString& sDescription)
        : m_clRequete(std::move(clRequete)), m_sDescription(sDescription)
    {
    }
    int nGetNbRequetes() override { return 1; }
    bool bRequeteLiable(int nIndice) override { return nIndice == 0 && m_clRequete; }
    CXYString sGetDescription() override { return m_sDescription; }

private:
    const CTReference<IFichierGenerique> m_clRequete; // null when it can't be read
    const CXYString m_sDescription;
};

} // namespace

// The first module that answers to the code wins. The pointer comes as void*, so the module must
// hand it out as an IEditeurFenetre*, or the cast back would give a wrong address.
IEditeurFenetre* pGetEditeurFenetres()
{
    constexpr int CODE_EDITEUR = 1;
    auto* pclHote = dynamic_cast<CApplicationHote*>(AfxGetApp());
    if (!pclHote) return nullptr;
    for (const auto& pclModule : pclHote->clGetModules().tabGetModules())
        if (pclModule->pGetModule())
            if (void* p = pclModule->pGetModule()->GetInterfaceParCode(CODE_EDITEUR))
                return static_cast<IEditeurFenetre*>(p);
    return nullptr;
}

namespace {
// Controls, each below the one that holds it, which must come before.
class CListeChamps
{
public:
    // "FEN_A.TAB_1.SAI_X" gives the name "SAI_X" and the holder "FEN_A.TAB_1". If that holder was
    // added before, the control goes below it, otherwise to the top level, as do those placed
    // straight on the window, which is never entered itself.
    void Ajoute(const std::u16string& sNom, int nTypeChamp)
    {
        constexpr int LANGAGE_BOOLEEN = 1, LANGAGE_CHAINE = 16;
        const std::size_t nFin = sNom.rfind(u'.');
        if (nFin == sNom.npos) return; // the window itself
        auto cl = std::make_shared<stDECLARATION>();
        cl->sNom = sNom.substr(nFin + 1);
        cl->sPorteur = sNom.substr(0, nFin);
        cl->dwMasque = ELEMENTS_CHAMPS;
        cl->nTypeChamp = nTypeChamp;
        cl->nType = cl->nTypeChamp == TYPE_INTERRUPTEUR ? LANGAGE_BOOLEEN : LANGAGE_CHAINE;
        const auto it = m_tabNoms.find(cl->sPorteur);
        (it == m_tabNoms.end() ? m_tab : it->second->tabEnfants).push_back(cl);
        // The map and the tree share the declaration, so children added later through the map show
        // up in the tree.
        m_tabNoms[sNom] = cl;
    }
    const std::vector<CDeclaration>& tabGet() const { return m_tab; }

private:
    std::vector<CDeclaration> m_tab;
    std::map<std::u16string, CDeclaration> m_tabNoms;
};

// Of a window that is open now, or was.
std::vector<CDeclaration> tabGetChamps(const CXYString& sFenetre)
{
    CListeChamps clChamps;
    IEditeurFenetre* pclEditeur = pGetEditeurFenetres();
    if (!pclEditeur) return {};
    // A closed window has no object to ask, so the names that the notifications have kept stand in
    // for it. Entries with a negative type are left out.
    if (!pclEditeur->bFenetreOuverte(sFenetre)) {
        // The cast to a reference would throw on failure, but an editor was found above only
        // because the application has this type.
        const CNotificationsHote& clNoms = dynamic_cast<CApplicationHote&>(*AfxGetApp()).clGetNotifications();
        for (const auto& [sNom, st] : clNoms.tabGetNoms(sFenetre))
            if (st.nTypeChamp >= 0) clChamps.Ajoute(sNom, st.nTypeChamp);
        return clChamps.tabGet();
    }
    const auto clObjet = pclEditeur->pOuvreObjet(sFenetre, {});
    for (int i = 0; clObjet && i < pclEditeur->nGetNbElements(*clObjet); i++)
        if (const CEBase* pclElement = pclEditeur->pGetElement(*clObjet, i))
            clChamps.Ajoute(pclEditeur->sGetNomCompletElement(*pclElement).sGetChaine(),
                            pclEditeur->nGetTypeChamp(pclElement));
    return clChamps.tabGet();
}

// A new window has its code before it is saved.
int nGetTypePorteur(CProjetHote& clProjet, const CXYString& sNom)
{
    // The project's own entry comes first; 0 means that the name is neither an element nor an open
    // window.
    if (const int nType = clProjet.nGetTypeElement(sNom)) return nType;
    IEditeurFenetre* pclEditeur = pGetEditeurFenetres();
    return pclEditeur && pclEditeur->bFenetreOuverte(sNom) ? TYPEELEMENT_FENETRE : 0;
}

} // namespace

CDonneesProjet::CDonneesProjet(CProjetHote& clProjet, const std::u16string& sBase) : m_clProjet(clProjet)
{
    if (!sBase.empty()) OuvreBase(sBase);
}

void CDonneesProjet::OuvreBase(const std::u16string& sBase)
{
    const fs::path clBase = sCheminReel(sBase);
    const fs::path clScript = fs::path(clBase).replace_extension(".sql");
    std::error_code eErreur;
    std::string sScript;
    // The script runs only when the database is missing, lies within the project's directory and
    // has a readable script beside it: "data.db" looks for "data.sql". An existing database is
    // never made again.
    if (!fs::exists(clBase, eErreur) && bCheminDansRepertoire(m_clProjet.sGetRepertoire(), sBase.c_str()) &&
        bLitFichierEntier(sCheminSysteme(clScript.string()).c_str(), sScript))
    { // elsewhere there may only be one
        CBaseSqlite cl;
        std::string sErreur;
        // A failure is only noted for sGetErreur. The analysis is set up below all the same, and
        // its state tells whether it could be opened.
        if (!cl.bCree(clBase.string(), sScript, sErreur))
            m_sErreur = sTexteHote(TEXTEANALYSE_SCRIPT, sLarge(clBase.filename().string()).c_str(),
                                   sLarge(clScript.filename().string()).c_str(), sLarge(sErreur).c_str());
    }
    // The same object goes on with the new file, so those who hold a reference to it follow along.
    if (m_clAnalyse)
        m_clAnalyse->Ouvre(clBase.string());
    else
        m_clAnalyse = clCreeCompte<CAnalyseSqlite>(clBase.string());
}

CAnalyseSqlite* CDonneesProjet::pGetAnalyse()
{
    if (m_clAnalyse) m_clAnalyse->Actualise();
    return m_clAnalyse.pclGet();
}

INavigateurCode* CDonneesProjet::pGetNavigateur()
{
    // The callbacks use this object, which owns the browser and so outlives it.
    if (!m_pclNavigateur)
        m_pclNavigateur = std::make_unique<CNavigateurProjet>(
            sCheminReel(m_clProjet.sGetRepertoire().sGetChaine() + std::u16string(TABLE_DECLARATIONS)),
            CNavigateurProjet::stHOTE{[this](const CXYString& s) { return nGetTypePorteur(m_clProjet, s); },
                                      tabGetChamps,
                                      [this](const CXYString& sNom, const CXYString& sSql) {
                                          CXYString sErreur;
                                          return pCreeRequeteDonnees(m_clProjet, sNom, sSql, sErreur);
                                      }});
    return m_pclNavigateur.get();
}

CTReference<IFichierGenerique> CDonneesProjet::pGetRequete(const CXYString& sNom)
{
    std::string sSql;
    CXYString sErreur;
    if (m_clProjet.nGetTypeElement(sNom) != TYPEELEMENT_REQUETE ||
        !bLitFichierEntier(m_clProjet.sGetCheminElement(sNom), sSql))
        return nullptr;
    return pCreeRequeteDonnees(m_clProjet, sNom, sXYStringDepuisUTF8(sSql.c_str()), sErreur);
}

CTReference<IFournisseurDonnees> CDonneesProjet::pCreeFournisseur()
{
    // pGetAnalyse is called for its refresh as well: bValide then speaks of the file as it is now.
    if (!pGetAnalyse() || !m_clAnalyse->bValide()) return nullptr;
    // The callback doesn't keep this object alive. The provider sees m_pVie expire instead, so its
    // bValide must be asked before it is used again.
    return clCreeCompte<CFournisseurDonnees>(m_clAnalyse, m_pVie,
                                             [this](const CXYString& s) { return pGetRequete(s); });
}

// The comment at the head of a query describes it.
CTReference<IElementRequetes> CDonneesProjet::pGetElement(const CXYString& sNom, int nType)
{
    std::string sSql;
    if (nType != TYPEELEMENT_REQUETE || m_clProjet.nGetTypeElement(sNom) != nType ||
        !bLitFichierEntier(m_clProjet.sGetCheminElement(sNom), sSql))
        return nullptr;
    std::string sDescription;
    // "-- Sales by month" followed by a line end at 17 gives 15 characters from 2 on. Without a
    // line end the length is huge, and substr stops at the end of the text.
    if (sSql.starts_with("--")) sDescription = sSql.substr(2, sSql.find_first_of("\r\n") - 2);
    // When there are only spaces, or nothing, the search gives npos and the whole text is erased.
    sDescription.erase(0, sDescription.find_first_not_of(' '));
    return clCreeCompte<CElementRequetes>(pGetRequete(sNom), sXYStringDepuisUTF8(sDescription.c_str()));
}
