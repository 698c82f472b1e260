/*
 * Provides the document, the command and the fixtures with which undo tests are written. Each run
 * of the command appends its letter to the document's string, and undoing it checks that the
 * string still ends with that letter, so a wrong order fails instead of passing unseen. What
 * happens to commands that the history already owns is followed through a static journal. The
 * fixtures wrap the manager's calls and hold a host that must outlive the document.
 */
#pragma once

#include "autres/commun_editeur/undo/document_undo_layer.h"
#include "platform/windows/desk.h"
#include "tests/autres/hote_essai.h"

#include <gtest/gtest.h>

// A document that is one text.
class CDocMemoire : public CDocUndoRedo
{
    DECLARE_DYNCREATE(CDocMemoire)
public:
    // Read from the field at each call, so a test can change the limit while entries exist.
    std::size_t nGetTailleMaxAnnulation() override { return m_nTailleMax; }

    std::string m_s;
    std::size_t m_nTailleMax = 10'000;
};

// Writes a letter at the end. The letters tell what is special about it.
class CEcrit : public CFoncUtil
{
public:
    // A weight of 0 means that nothing is added to what the entry weighs by itself.
    explicit CEcrit(char c, std::size_t nPoids = 0) : m_c(c), m_nPoidsGarde(nPoids) {}
    ~CEcrit() override { s_sJournal += std::string("~") + m_c; }

    bool bExecute(CDocument* pclDoc, CView*) override
    {
        // Fails before touching the text and leaves an error in the document, so both the result
        // and the message can be checked.
        if (m_bEchoue) {
            static_cast<CDocMemoire*>(pclDoc)->clGetErreur().AjouteLigneMessage(u"échec");
            static_cast<CDocMemoire*>(pclDoc)->clGetErreur().nFixeErreur(ERREUR_NON_FATALE);
            return false;
        }
        if (m_nPoidsGarde) bAjouteTaille(pclDoc, m_nPoidsGarde);
        // Runs before the letter is written, while the manager is still executing this command. A
        // command started here is a nested one.
        if (m_fnPendant) m_fnPendant();
        if (pclDoc) static_cast<CDocMemoire*>(pclDoc)->m_s += m_c;
        return true;
    }
    // Undoing in the wrong order shows.
    bool bAnnule(CDocument* pclDoc, CView*) override
    {
        std::string& s = static_cast<CDocMemoire*>(pclDoc)->m_s;
        const std::size_t n = m_sAbsorbe.size() + 1;
        // The entry must find its own letter and those it absorbed at the end. With 'A' and "BC",
        // n is 3 and the text must end with "ABC"; otherwise nothing is changed.
        if (m_bEchoue || s.size() < n || s.substr(s.size() - n) != m_c + m_sAbsorbe) return false;
        s.resize(s.size() - n);
        return true;
    }
    bool bRefait(CDocument* pclDoc, CView*) override
    {
        // Writes the absorbed letters again too, so that a redo gives back exactly what the undo
        // removed.
        static_cast<CDocMemoire*>(pclDoc)->m_s += m_c + m_sAbsorbe;
        return true;
    }
    // Marks in the journal: "-" can't be undone any more, "+" can't be redone any more, "!"
    // refused, "~" destroyed.
    void OublieAnnulation() override { s_sJournal += std::string("-") + m_c; }
    void OublieRefaire() override { s_sJournal += std::string("+") + m_c; }
    void SurRefus(CDocument*, CView*) override { s_sJournal += std::string("!") + m_c; }
    void sGetDescription(CXYString& sTexte) override { sTexte.nFormate(u"écrit %c", m_c); }
    int nGetCleFusion() override { return m_nCle; }
    bool bAbsorbe(std::unique_ptr<CFoncUtil>& pclFonc, CDocument*) override
    {
        // Takes the newcomer's own letter and leaves the pointer filled, so the newcomer is
        // destroyed by the caller.
        m_sAbsorbe += static_cast<CEcrit&>(*pclFonc).m_c;
        return true;
    }
    bool bEnregistrable() override { return m_bEnregistrable; }
    bool bConcerneElementLie() override { return m_bLie; }
    bool bGetParametres(CXYString& sTexte) override
    {
        sTexte.nFormate(u"%c", m_c);
        return true;
    }
    const char16_t* pszGetNomCommande() override { return u"Ecrit"; }
    // The copy has the letter alone, without weight, key or other rules.
    std::unique_ptr<CFoncUtil> pCreeCopieRejeu(CDocument*, CView*) override { return std::make_unique<CEcrit>(m_c); }
    eREJEU nPrepareRejeu(CDocument*, CView*, CReplayFoncUtil&) override { return m_eRejeu; }
    bool bComparableElement() override { return true; }
    bool bEstSemblable(CFoncUtil& clAutre) override { return static_cast<CEcrit&>(clAutre).m_c == m_c; }

    static std::string sJournalPris() { return std::exchange(s_sJournal, {}); }

    char m_c;
    std::size_t m_nPoidsGarde;
    std::string m_sAbsorbe;
    int m_nCle = FUSION_AUCUNE;
    bool m_bEchoue = false;
    bool m_bEnregistrable = true;
    bool m_bLie = false;
    eREJEU m_eRejeu = REJEU_GARDE;
    std::function<void()> m_fnPendant;
    // Static, because the journal must still be readable after the commands are gone.
    inline static std::string s_sJournal;
};

inline std::string sUTF8(const std::u16string& s) { return sUTF8DepuisXYString(CXYString(s.c_str())).sGetChaine(); }

template <class... F>
std::unique_ptr<CEcrit> pEcrit(char c, F... fnRegle)
{
    // The rules are applied from left to right before the command is handed over, since afterwards
    // the history owns it.
    auto pcl = std::make_unique<CEcrit>(c);
    (fnRegle(*pcl), ...);
    return pcl;
}

// A host and one document.
class CAvecDocument : public testing::Test
{
protected:
    CAvecDocument()
    {
        bureau::Commence();
        m_pDoc = std::make_unique<CDocMemoire>();
        // The previous test's commands were destroyed with its document, after its last read.
        // Their marks must not count here.
        CEcrit::sJournalPris();
    }
    ~CAvecDocument() override { EXPECT_EQ(bureau::sBilan(), ""); }

    CContremaitre& cl() { return m_pDoc->clGetContremaitre(); }
    eEXECUTION Ecrit(char c) { return m_pDoc->bExecuteFoncUtil(pEcrit(c), nullptr); }
    void Ecrit(const std::string& s)
    {
        // Each letter is a command of its own, and each has to succeed.
        for (char c : s) EXPECT_EQ(Ecrit(c), eEXECUTION::FAIT);
    }
    bool bAnnule(int n = 1) { return cl().bAnnuleDernier(nullptr, n); }
    bool bRefait(int n = 1) { return cl().bRefaitDernier(nullptr, n); }
    // The undo history, the newest entry first.
    std::string sHistorique()
    {
        std::string s;
        CXYString sTexte;
        // Stops at the first index that has no entry, so an empty history gives an empty string.
        for (int i = 0; cl().bGetTexteAnnuler(i, sTexte); ++i)
            s += sUTF8DepuisXYString(sTexte).sGetChaine() + std::string("|");
        return s;
    }

    // Declared before the document and therefore destroyed after it: the document can still reach
    // its host while it goes.
    CHoteEditeurEssai m_clHote;
    std::unique_ptr<CDocMemoire> m_pDoc;
};

class CVueMemoire : public CView
{
    DECLARE_DYNCREATE(CVueMemoire)
public:
    void OnDraw(CDC*) override {}
};

// A main window, in which documents are shown.
class CAvecCadre : public CAvecDocument
{
protected:
    explicit CAvecCadre(CMultiDocTemplate* pclModele) : m_pclModele(pclModele)
    {
        // The application takes over the template and deletes it. The pointer kept here is for use
        // only.
        m_clHote.AddDocTemplate(pclModele);
        auto* pclCadre = new CMDIFrameWnd;
        m_clHote.m_pMainWnd = pclCadre;
        EXPECT_TRUE(pclCadre->Create(nullptr, u"Cadre", WS_OVERLAPPEDWINDOW, RECT{0, 0, 600, 400}));
        pclCadre->ShowWindow(SW_SHOW);
    }
    CDocMemoire* pNouveau()
    {
        // The qualified call goes straight to the base class, past an override in a derived
        // template. A null path asks for a new document.
        auto* pclDoc = static_cast<CDocMemoire*>(m_pclModele->CMultiDocTemplate::OpenDocumentFile(nullptr));
        bureau::Travaille();
        return pclDoc;
    }

    CMultiDocTemplate* m_pclModele;
};
