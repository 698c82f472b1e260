/*
 * Stands in for the host application around a document: a project with a table of elements, source
 * control, settings, messages and listeners. The application object is the entry point; it lends
 * the long-lived services that it holds as members and creates settings and message services anew
 * for each request. Tests steer the answers through public fields and then check the project's
 * table, the journal of notifications or the number of errors. Most other calls give a fixed,
 * neutral answer.
 */
#pragma once
// A host with one project, for documents on small elements.

#include "base/errors/error_records.h"
#include "base/files/paths.h"
#include "base/host/host_services.h"
#include "base/text/text_helpers.h"
#include "platform/host/interface/application/environment.h"
#include "platform/host/interface/application/messages.h"
#include "platform/host/interface/application/notifications.h"
#include "platform/host/interface/application/options.h"
#include "platform/host/interface/code/element_registry.h"
#include "platform/host/interface/project/modification_control.h"
#include "platform/host/interface/project/source_control.h"
#include "platform/mfc/doc.h"
#include "platform/windows/file.h"
#include "platform/windows/user.h"

#include <gtest/gtest.h>
#include <map>
#include <string>

// Elements by name, in a folder. Case doesn't count.
class CProjetEssai : public CImplAddRefRelease<IProjetHote>
{
public:
    struct CSansCasse
    {
        // Serves as the table's order and so also decides which names are equal: "Été" and "ete"
        // are the same key.
        bool operator()(const std::u16string& a, const std::u16string& b) const
        {
            return nCompareChaine(a.c_str(), b.c_str(), COMPARE_SANS_CASSE | COMPARE_SANS_ACCENT) < 0;
        }
    };
    struct stELEMENT
    {
        std::u16string sChemin;
        int nType;
    };

    int nGetVersion() override { return 32; }
    CXYString sGetNom() override { return u"Essai"; }
    CXYString sGetRepertoire() override { return u"C:\\projet"; }
    CXYString sGetCheminElement(const CXYString& sNom) override
    {
        const auto it = m_tabElements.find(sNom.sGetChaine());
        // An unknown name gives an empty path, not an error.
        return it == m_tabElements.end() ? u"" : it->second.sChemin.c_str();
    }
    int nGetFormeElements() override { return 1; }
    ULONGLONG nGetIdentifiant() override { return 7; }
    IEnvironnementHote* pGetEnvironnement() override { return nullptr; }
    bool bActif() override { return true; }
    bool bDroitModification() override { return m_bDroits; }
    bool bPartageElements() override { return m_bPartage; }
    int nGetTypeElement(const CXYString& sNom) override
    {
        const auto it = m_tabElements.find(sNom.sGetChaine());
        return it == m_tabElements.end() ? 0 : it->second.nType;
    }
    CXYString sGetElementDuFichier(const CXYString& sChemin) override
    {
        // The table is sorted by name, so finding a file means going through the entries. Paths
        // are compared by bMemeChemin rather than as plain strings.
        for (const auto& [sNom, st] : m_tabElements)
            if (bMemeChemin(st.sChemin.c_str(), sChemin)) return sNom.c_str();
        return {};
    }
    std::vector<CXYString> tabGetElements(int) override { return {}; }
    bool bAjouteElement(const CXYString& sNom, const CXYString& sChemin, int nType) override
    {
        // Refuses a file that already belongs to an element and a name that is already in use.
        // After "Texte", adding "TEXTE" fails even with another file.
        return sGetElementDuFichier(sChemin).bEstVide() &&
               m_tabElements.emplace(sNom.sGetChaine(), stELEMENT{sChemin.sGetChaine(), nType}).second;
    }
    bool bRenommeElement(const CXYString& sAncien, const CXYString& sNouveau) override
    {
        // Taking the node out keeps its path and type and frees the old name. That is why "texte"
        // can become "Texte", although the two are equal for the table.
        auto clNoeud = m_tabElements.extract(sAncien.sGetChaine());
        if (!clNoeud) return false;
        clNoeud.key() = sNouveau.sGetChaine();
        // If the new name is taken, the insertion hands the node back. It returns under its old
        // name, so a failed renaming loses nothing.
        auto stResultat = m_tabElements.insert(std::move(clNoeud));
        if (stResultat.inserted) return true;
        stResultat.node.key() = sAncien.sGetChaine();
        m_tabElements.insert(std::move(stResultat.node));
        return false;
    }
    bool bFixeCheminElement(const CXYString& sNom, const CXYString& sChemin) override
    {
        // The name must exist: at() throws for an unknown one.
        m_tabElements.at(sNom.sGetChaine()).sChemin = sChemin.sGetChaine();
        return true;
    }
    bool bRetireElement(const CXYString& sNom) override { return m_tabElements.erase(sNom.sGetChaine()) != 0; }
    void ElementFerme(const CXYString&) override {}
    // Counts the open batches. It has to be back at 0 at the end of a test, which CAvecProjet
    // checks.
    void DebutModifications() override { ++m_nLots; }
    void FinModifications() override { --m_nLots; }
    int nGetNbConfigurations() override { return 0; }
    IConfigurationProjet* pGetConfiguration(int) override { return nullptr; }
    IConfigurationProjet* pGetConfigurationCourante() override { return nullptr; }
    IAnalyseGenerique* pGetAnalyse() override { return nullptr; }
    SIZE GetTailleFenetreDefaut() override { return {}; }
    CXYString sGetPremiereFenetre() override { return {}; }
    std::vector<int> tabGetLangues() override { return m_tabLangues; }

    // "name=path" of each element, in order.
    std::string sElements() const
    {
        std::u16string s;
        // The order is that of the names, not of their insertion, with a space between elements:
        // "a=C:\projet\a.txk b=C:\projet\b.txk".
        for (const auto& [sNom, st] : m_tabElements) s += (s.empty() ? u"" : u" ") + sNom + u"=" + st.sChemin;
        return sUTF8DepuisXYString(s.c_str()).sGetChaine();
    }

    std::map<std::u16string, stELEMENT, CSansCasse> m_tabElements;
    // The one language has the number that CDocTexte starts with.
    std::vector<int> m_tabLangues{1};
    bool m_bDroits = true;
    bool m_bPartage = false;
    int m_nLots = 0;
};

// The environment, with a repository that keeps working copies in a folder.
class CEnvironnementDocuments : public IEnvironnementHote, public IControleModification, public IControleSourceHote
{
public:
    // The project is counted and lives as long as this reference. pGetProjetCourant lends a plain
    // pointer to it.
    CEnvironnementDocuments() : m_clProjet(clCreeCompte<CProjetEssai>()) {}

    IProjetHote* pGetProjetCourant() override { return m_clProjet.pclGet(); }
    int nGetVersion() override { return 32; }
    CXYString sGetRepertoireProgrammes() override { return {}; }
    bool bGetOption(int) override { return false; }
    IProjetHote* pGetProjetDuRepertoire(const CXYString&) override { return nullptr; }
    bool bNommageSansQuestion() override { return m_bSansQuestion; }
    void DebutEnregistrement() override {}
    void FinEnregistrement() override {}
    CTReference<IPlateforme> pGetPlateformeDefaut() override { return nullptr; }
    CTReference<IPlateforme> pGetPlateforme(ULONGLONG) override { return nullptr; }
    CXYString sGetFeuilleStyle() override { return {}; }
    void FixeFeuilleStyle(const CXYString&) override {}

    CXYString sGetTexteEtat(const CXYString&) override { return m_sTexteEtat; }
    bool bSourceActif() override { return m_bSource; }
    // The path is ignored, so the same state holds for each file until the test changes the field.
    DWORD dwGetEtatSource(const CXYString&) override { return m_dwEtatSource; }
    bool bGetElementLie(const CXYString&, CXYString&) override { return false; }
    // Grants each request and leaves the caller's bool as it was.
    bool bAutoriseModification(std::span<const CXYString>, DWORD, bool&) override { return true; }
    bool bPeutModifier(const CXYString&, bool&) override { return true; }

    bool bExtrait(const CXYString& sChemin, CXYString& sCopie, CXError&) override
    {
        // There is one fixed place for the working copy. Extracting a second file overwrites the
        // first copy, since FALSE lets CopyFileW replace an existing file.
        sCopie = u"C:\\copie.txk";
        return CopyFileW(sChemin, sCopie, FALSE);
    }
    bool bReintegre(const CXYString& sChemin, const CXYString& sCopie, CXError&) override
    {
        // The same copy in the other direction, over the file in the project. A missing working
        // copy makes it return false.
        return CopyFileW(sCopie, sChemin, FALSE);
    }
    bool bExtraitAuChangement(const CXYString&) override { return false; }
    int nOuverture(const CXYString&) override { return 0; }
    void Notifie(const CXYString&, int) override {}
    void Ajoute(const CXYString&) override {}
    std::unique_ptr<ILienSourceControle> pCreeLien() override { return nullptr; }
    CXYString sGetRepertoirePartage() override { return {}; }
    bool bPartage(const CXYString&, CXError&) override { return false; }

    CTReference<CProjetEssai> m_clProjet;
    bool m_bSansQuestion = false;
    bool m_bSource = false;
    DWORD m_dwEtatSource = ETATSOURCE_NONGERE;
    CXYString m_sTexteEtat;
};

// What the code editor and those who follow the project are told, as a list of words.
class CSuiviDocuments : public IObjetHote, public IRegistreElementsHote, public IServiceNotificationHote
{
public:
    int nGetVersion() override { return 18; }
    int nFermeture(int, const CXYString& sNom, bool bDefinitive) override
    {
        Note(bDefinitive ? "closed" : "closing?", sNom);
        // Closing is announced in two ways: as a question, which m_bRefuse can turn down, and as a
        // fact, which can't be refused any more. Both are noted.
        return m_bRefuse && !bDefinitive ? FERMETURE_REFUSEE : 0;
    }
    void Oublie(int, const CXYString& sNom) override { Note("forget", sNom); }
    void Renomme(int, const CXYString&, const CXYString&) override {}
    void Enregistre(int, const CXYString& sNom) override { Note("saved", sNom); }
    void FenetreActive(int, const CXYString&, bool) override {}
    void ModeOuverture(const STInfoExplorateur&, bool bLectureSeule) override
    {
        // Notes the mode where other entries have the name: "mode:r " for read only, "mode:rw "
        // otherwise.
        Note("mode", bLectureSeule ? u"r" : u"rw");
    }
    // Adds its flags to those the caller passed in, without clearing them.
    void AjouteIndicateurs(const STInfoExplorateur&, DWORD& dwIndicateurs) override { dwIndicateurs |= m_dwCode; }
    int nFixeModeEnregistrement(int) override { return 0; }

    void Diffuse(int, ULONGLONG ullCode, const STInfoExplorateur& stElement, DWORD, const void*) override
    {
        // The code becomes part of the word, so code 5 on Texte1 gives "event5:Texte1 ".
        Note("event" + std::to_string(ullCode), stElement.pszNom);
    }
    void DiffuseEvenement(const stEVENEMENTHOTE&) override {}
    int nAbonne(PFNABONNE, ULONGLONG) override { return 0; }
    void Desabonne(int) override {}
    bool bDroitModification(const STInfoExplorateur&) override { return true; }

    // Reading empties the journal, so each check covers what was noted since the previous one.
    std::string sPris() { return std::exchange(m_sJournal, {}); }

    bool m_bRefuse = false;
    DWORD m_dwCode = 0;

private:
    void Note(const std::string& sQuoi, const char16_t* pszNom)
    {
        // An entry looks like "saved:Texte1 ". The space ends each entry, including the last one,
        // so expected strings end with it too.
        m_sJournal += sQuoi + ":" + sUTF8DepuisXYString(pszNom).sGetChaine() + " ";
    }
    std::string m_sJournal;
};

class CMessagesDocuments : public IServiceMessageHote
{
public:
    void Prepare(int) override {}
    int nAffiche(HWND hParent, LPCWSTR, UINT nOptions, UINT nIdMessage, CListeArguments clArguments) override
    {
        CTString sModele, sTexte;
        // An unknown message number fails the test and prints that number.
        EXPECT_TRUE(sModele.bChargeRessource(nIdMessage)) << nIdMessage;
        sTexte.FormateMessageListe(sModele, clArguments);
        // Shows a real message box, with the caller's options, so the answer comes back the way a
        // user's would.
        return MessageBoxW(hParent, sTexte, u"Essai", nOptions);
    }
};

// Reports that no setting is stored and that none could be written, so nothing from the machine's
// own settings gets into a test. The one real answer is the right below.
class CReglagesDocuments : public IContexteThread
{
public:
    void Initialise(LPCWSTR) override {}
    BOOL bLitEntierSection(LPCWSTR, int*, LPCWSTR) override { return FALSE; }
    BOOL bLitChaineSection(LPCWSTR, LPWSTR, int, LPCWSTR) override { return FALSE; }
    BOOL bLitBinaireSection(LPCWSTR, void*, int, LPCWSTR) override { return FALSE; }
    BOOL EcritEntierSection(LPCWSTR, int, LPCWSTR) override { return FALSE; }
    BOOL EcritChaineSection(LPCWSTR, LPCWSTR, LPCWSTR) override { return FALSE; }
    BOOL EcritBinaireSection(LPCWSTR, const void*, int, LPCWSTR) override { return FALSE; }
    BOOL SupprimeValeurSection(LPCWSTR, LPCWSTR) override { return FALSE; }
    BOOL bGetRepertoire(LPCWSTR, LPWSTR, int) override { return FALSE; }
    BOOL bLitDroit(LPCWSTR, BOOL* pbAccorde, LPCWSTR) override
    {
        *pbAccorde = s_bLecteurSeulement;
        return TRUE;
    }
    // Static, because pCreeService makes a new object for each request and a test has none at hand
    // to set. The value outlives a test, so CAvecProjet resets it.
    inline static bool s_bLecteurSeulement = false;
};

class CHoteDocuments : public CWinApp, public IApplicationHote, public IOptionsHote
{
public:
    CHoteDocuments() : CWinApp(u"Essai") {}

    IObjetHote* pGetService(int nNumero) override
    {
        // The cast gives the whole expression its type, since the two members are of unrelated
        // classes. One object serves both the code and the notification numbers, so their notes
        // share one journal in the order of the calls.
        return nNumero == SERVICE_ENVIRONNEMENT ? static_cast<IObjetHote*>(&m_clEnvironnement)
               : nNumero == SERVICE_CODE || nNumero == SERVICE_NOTIFICATIONS ? &m_clSuivi
                                                                             : nullptr;
    }
    std::unique_ptr<IObjetHote> pCreeService(int nNumero) override
    {
        // The caller owns the object it gets. Other numbers give null.
        if (nNumero == FABRIQUE_CONTEXTE) return std::make_unique<CReglagesDocuments>();
        if (nNumero == FABRIQUE_MESSAGE) return std::make_unique<CMessagesDocuments>();
        return nullptr;
    }
    IServiceCouleurHote* pGetServiceCouleurHote() override { return nullptr; }
    std::unique_ptr<IJaugeHote> pCreeJauge(HWND, LPCWSTR, LPCWSTR, int) override { return nullptr; }
    std::unique_ptr<IJaugeHote> pCreeJauge2(HWND, LPCWSTR, LPCWSTR, int) override { return nullptr; }
    void AfficheErreur(const CXError& clErreur) override
    {
        // A call without an error in it fails the test, so a document has to fill in the error
        // before reporting it. The count tells a test how many were reported.
        EXPECT_TRUE(clErreur.bErreur());
        ++m_nErreurs;
    }
    CXYString sGetNomProduit() override { return u"Atelier"; }
    // The application answers for its own options, so m_bCopieSecours can be changed by a test at
    // any moment.
    IOptionsHote* pGetOptions() override { return this; }

    bool bModeAutomatique() override { return false; }
    bool bCopieSecours() override { return m_bCopieSecours; }
    bool bNouveauxFichiersProjet() override { return true; }
    bool bCadresOuvertsMaximises() override { return false; }

    // Lent out as plain pointers by pGetService, so the host must outlive the documents that use
    // them.
    CEnvironnementDocuments m_clEnvironnement;
    CSuiviDocuments m_clSuivi;
    bool m_bCopieSecours = false;
    int m_nErreurs = 0;
};
