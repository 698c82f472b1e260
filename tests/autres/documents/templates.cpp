// Documents through their templates: opened, found, named and framed; elements that no document shows.

#include "autres/commun_editeur/documents/document_template.h"
#include "autres/commun_editeur/documents/editor_object_base.h"
#include "base/buffers/growable_buffer.h"
#include "base/files/streams.h"
#include "objects/project/editor_object.h"
#include "tests/autres/documents/document_texte.h"
#include "view/frame/document_frame.h"

#include <fstream>

namespace {
constexpr const char16_t* pszA = u"C:\\projet\\a.txk";

// Opens itself when its template asks for it.
class CDocModele : public CDocTexte
{
    DECLARE_DYNCREATE(CDocModele)
public:
    bool bFinOuverture(const char16_t* pszChemin, bool bOption, bool bEcriture) override
    {
        return m_cl ? CDocTexte::bFinOuverture(pszChemin, bOption, bEcriture) : bOuvre(pszChemin);
    }
};
IMPLEMENT_DYNCREATE(CDocModele, CDocTexte)

class CModele : public CDocKXTemplate
{
public:
    CModele()
        : CDocKXTemplate(0, RUNTIME_CLASS(CDocModele), RUNTIME_CLASS(CFrameObjetKX), RUNTIME_CLASS(CVueTexte),
                         TYPE_TEXTE)
    {
        m_strDocStrings = u"\nTexte\nTexte\nTextes (*.txk)\n.txk\n\n";
    }
};
} // namespace

class Modeles : public CAvecProjet
{
protected:
    Modeles() { m_clHote.AddDocTemplate(m_pclKX = new CModele); }
    ~Modeles() override { m_pclKX->CloseAllDocuments(); }

    CDocModele* pOuvreKX(const char16_t* pszChemin, bool bVisible = true)
    {
        auto* pclDoc = static_cast<CDocModele*>(m_pclKX->OpenDocumentFile(pszChemin, bVisible));
        bureau::Travaille();
        return pclDoc;
    }
    static CFrameObjetKX* pCadre(CDocument* pclDoc)
    {
        POSITION pos = pclDoc->GetFirstViewPosition();
        return pos ? static_cast<CFrameObjetKX*>(pclDoc->GetNextView(pos)->GetParentFrame()) : nullptr;
    }

    CModele* m_pclKX;
};

TEST_F(Modeles, AnElementHasOneDocument)
{
    Cree(u"Élan", u"a");
    Cree(u"b", u"b");
    CDocModele* pclDoc = pOuvreKX(u"C:\\projet\\Élan.txk");
    ASSERT_TRUE(pclDoc);
    CDocModele* pclB = pOuvreKX(u"C:\\projet\\b.txk");
    EXPECT_EQ(pGetVueActive()->GetDocument(), pclB);
    EXPECT_EQ(pOuvreKX(u"c:\\PROJET\\élan.txk"), pclDoc);
    EXPECT_EQ(pGetVueActive()->GetDocument(), pclDoc) << "it comes to the front";
    EXPECT_EQ(m_pclKX->pOuvreDocumentParNomLogique(u"B", false, true), pclB);
    EXPECT_EQ(pGetVueActive()->GetDocument(), pclDoc);
    EXPECT_EQ(m_pclKX->pOuvreDocumentObjet(*pclB->m_cl, true), pclB);
    EXPECT_EQ(pGetVueActive()->GetDocument(), pclB);

    // As the host finds them.
    STInfoExplorateur stInfo;
    stInfo.dwType = TYPE_TEXTE;
    stInfo.pszNom = u"elan";
    EXPECT_EQ(m_pclKX->pChercheDocumentParInfo(stInfo), pclDoc);
    stInfo.dwType++;
    EXPECT_FALSE(m_pclKX->pChercheDocumentParInfo(stInfo));
    INT_PTR nPosition = 0;
    EXPECT_EQ(m_pclKX->pGetDocumentSuivant(nPosition), pclDoc);
    EXPECT_EQ(m_pclKX->pGetDocumentSuivant(nPosition), pclB);
    EXPECT_EQ(nPosition, -1);
    EXPECT_FALSE(m_pclKX->pGetDocumentSuivant(nPosition));
}

TEST_F(Modeles, DocumentsWithoutAWindowLeaveNothing)
{
    Cree(u"a", u"a");
    CDocModele* pclDoc = pOuvreKX(pszA, false);
    ASSERT_TRUE(pclDoc);
    EXPECT_FALSE(pclDoc->GetFirstViewPosition());
    EXPECT_EQ(m_pclKX->vpclOpenDocumentFileByNomPhysique(u"C:\\projet\\rien.txk", false, true), nullptr);
    EXPECT_EQ(m_pclKX->vpclOpenDocumentFileByNomPhysique(u"C:\\projet\\rien.txk", true, true), nullptr);
    bureau::Travaille();
    POSITION pos = m_pclKX->GetFirstDocPosition();
    EXPECT_EQ(m_pclKX->GetNextDoc(pos), pclDoc);
    EXPECT_FALSE(pos);
    EXPECT_FALSE(m_pclKX->pOuvreDocumentParNomLogique(u"inconnu", true, true));
}

TEST_F(Modeles, NewElementsGetFreeNames)
{
    clProjet().bAjouteElement(u"texte1", u"C:\\projet\\1.txk", TYPE_TEXTE);
    EXPECT_EQ(pOuvreKX(nullptr)->GetTitle(), u"Texte2");
    EXPECT_EQ(pOuvreKX(nullptr)->GetTitle(), u"Texte3");
    const std::pair<const char16_t*, const char16_t*> tab[] = {
        {u"", u"Texte4"}, {u"Libre", u"Libre"}, {u"TEXTE1", u"TEXTE4"}, {u"Li:b*re9", u"Li_b_re9"}};
    for (const auto& [pszNom, pszAttendu] : tab) {
        CXYString sNom(pszNom);
        m_pclKX->sGetNomLogiqueUnique(sNom);
        EXPECT_EQ(sNom, pszAttendu);
    }
}

TEST_F(Modeles, FilesOfTheFormerFormatAreTold)
{
    std::string s = "MTNorvane 0.00\xE0\r\n" + std::string(111, '\0');
    s[104] = 53;
    const auto nType = [&](const std::string& sContenu) {
        std::ofstream(m_clDossier / "projet" / "vieux.kxw", std::ios::binary) << sContenu;
        return nLitTypeFichierAncienFormat(u"C:\\projet\\vieux.kxw");
    };
    EXPECT_EQ(nType(s), 53);
    EXPECT_EQ(nType(s.substr(0, 120)), 0);
    EXPECT_EQ(nType("x" + s.substr(1)), 0);
    EXPECT_EQ(nLitTypeFichierAncienFormat(u"C:\\projet\\absent.kxw"), 0);
}

// ---- Frames ---------------------------------------------------------------------------------------------------------

TEST_F(Modeles, TheCaptionTellsHowTheElementStands)
{
    Cree(u"a", u"a");
    CDocModele* pclDoc = pOuvreKX(pszA);
    CFrameObjetKX* pclCadre = pCadre(pclDoc);
    const auto sTitre = [&] {
        CString clTitre;
        pclCadre->OnUpdateFrameTitle(TRUE);
        pclCadre->GetWindowText(clTitre);
        return clTitre;
    };
    EXPECT_EQ(sTitre(), u"a");
    pclDoc->Ecrit(u"b");
    EXPECT_EQ(sTitre(), u"a *");
    m_clHote.m_clEnvironnement.m_sTexteEtat = u" [extrait]";
    EXPECT_EQ(sTitre(), u"a * [extrait]");
    m_clHote.m_clEnvironnement.m_sTexteEtat.Vide();
    pclCadre->m_nWindow = 2;
    pclDoc->m_cl->FixeEtatStockage(ETAT_SANS_FICHIER);
    EXPECT_EQ(sTitre(), u"{{a}} :2 *");
    pclDoc->m_cl->FixeEtatStockage(ETAT_EXTRAIT);
    EXPECT_EQ(sTitre().Left(3), u"¶ a");
    pclDoc->m_cl->FixeEtatStockage(ETAT_PROJET);
    pclCadre->m_nWindow = 0;
    pclDoc->SetModifiedFlag(FALSE);

    int nErreur = -1;
    EXPECT_EQ(pclCadre->pGetDocument(&nErreur), pclDoc);
    EXPECT_EQ(nErreur, 0);
    pclDoc->nRelease();
}

TEST_F(Modeles, TipsDescribeCommands)
{
    Cree(u"a", u"a");
    CFrameObjetKX* pclCadre = pCadre(pOuvreKX(pszA));
    const auto sBulle = [&](UINT nCommande) {
        NMTTDISPINFOW st{};
        st.hdr.code = TTN_NEEDTEXTW;
        st.hdr.idFrom = nCommande;
        pclCadre->SendMessage(WM_NOTIFY, nCommande, reinterpret_cast<LPARAM>(&st));
        return std::u16string(st.szText);
    };
    EXPECT_EQ(sBulle(ID_EDIT_UNDO), u"Impossible d'&annuler");
    EXPECT_EQ(sBulle(33181), u"Basculer les règles");
    EXPECT_EQ(sBulle(1), u"");
}

// ---- Elements that no document shows --------------------------------------------------------------------------------

namespace {
// A text, with what the host makes it do.
class CElementVu : public CElementTexte, public IEdObjet
{
public:
    using CElementTexte::CElementTexte;

    IEdObjet* pGetIEdObjet() override { return this; }
    int nRelease() override { return CObjetKX::nRelease(); }
    IEdEditeurObjet* pGetEditeurType() override { return nullptr; }
    int nGetType() override { return CElementTexte::nGetType(); }
    ULONGLONG nGetIdentifiant() override { return 0; }
    const CXYString& sGetNom() const override { return CObjetKX::sGetNom(); }
    IProjetHote* pGetProjet() const override { return CObjetKX::pGetProjet(); }
    CXYString sGetNomFichier() override { return sGetCheminFichier(); }
    bool bFermeFichier() override { return CObjetKX::bFermeFichier(); }
    bool Sauve() override { return bReouvreFichier(); }
    void ActiveIndicateur() override {}
    void DesactiveIndicateur() override {}
    void Declare(ICollecteurDeclaration*, int, bool) override { s_sJournal += "declare "; }
    void Compile(IServiceCodeHote*) override { s_sJournal += "compile "; }
    bool bDeclareExplorateur(ICollecteurDeclaration*) override { return s_sJournal += "explorer", true; }
    bool bEstSelectionne() override { return false; }
    bool bSerialise(IXStream& clFlux) override { return m_bSauvable && bEcritDansFlux(clFlux); }
    bool bEnregistre(int) override { return bEcritFichier(); }
    ICodeObjet* Ouvre() override { return nullptr; }
    ICodeObjet* OuvreAvec(IServiceCodeHote*) override { return nullptr; }
    ICodeObjet* pOuvreObjetCode(IServiceCodeHote*) override { return nullptr; }
    void RemplitInfoExplorateur(STInfoExplorateur& stInfo) override { CObjetKX::RemplitInfoExplorateur(stInfo); }

    inline static std::string s_sJournal;
};

class CManipVu : public CManipDocuments
{
public:
    std::unique_ptr<CObjetKX> pCreeObjet(IProjetHote* pclProjet) override
    {
        return std::make_unique<CElementVu>(this, pclProjet);
    }
};

class CEditeurTexte : public CEdEditeurObjetBase
{
public:
    explicit CEditeurTexte(CDocKXTemplate* pclModele) : m_pclModele(pclModele) {}

    IEdModuleTarget* pGetModuleTarget() override { return nullptr; }
    IEdDocTemplateObjet* pGetDocTemplateObjet() override { return m_pclModele; }
    bool bEnregistrementAutorise() override { return false; }
    IEdObjet* pOuvreObjetParInfo(const STInfoExplorateur& stInfo, int) override
    {
        CXError clErreur;
        auto cl = CDocTexte::s_pclManip->pOuvreObjetParNom(nullptr, stInfo.pszNomPhysique, true);
        return cl && cl->bChargeSiNecessaire(clErreur) ? cl.pclDetache()->pGetIEdObjet() : nullptr;
    }

private:
    CDocKXTemplate* m_pclModele;
};
} // namespace

class Editeurs : public Modeles
{
protected:
    Editeurs() : m_clEditeur(m_pclKX)
    {
        CDocTexte::s_pclManip = &m_clManipVu;
        Cree(u"a", u"contenu");
        m_stInfo.dwType = TYPE_TEXTE;
        m_stInfo.pszNomPhysique = pszA;
    }
    ~Editeurs() override { m_pclKX->CloseAllDocuments(); }
    std::string sCompile(DWORD dwOptions)
    {
        CElementVu::s_sJournal.clear();
        return m_clEditeur.bCompileObjet(m_stInfo, dwOptions) ? CElementVu::s_sJournal : "failed";
    }

    CManipVu m_clManipVu;
    CEditeurTexte m_clEditeur;
    STInfoExplorateur m_stInfo;
};

TEST_F(Editeurs, ElementsAreCompiledWhereTheyAreOpen)
{
    EXPECT_EQ(sCompile(0), "declare explorer");
    EXPECT_EQ(sCompile(COMPILE_AVECDOCUMENT | COMPILE_OPTIMISEE), "compile ");
    EXPECT_FALSE(m_pclKX->GetFirstDocPosition()) << "it was only open for that";

    CDocModele* pclDoc = pOuvreKX(pszA);
    pclDoc->Ecrit(u"changé");
    EXPECT_EQ(sCompile(0), "");
    EXPECT_TRUE(pclDoc->IsModified());
    sCompile(COMPILE_AVECDOCUMENT);
    EXPECT_FALSE(pclDoc->IsModified());
    EXPECT_EQ(sContenu(pszA), u"changé");

    m_stInfo.pszNomPhysique = u"C:\\projet\\rien.txk";
    EXPECT_EQ(sCompile(0), "failed");
}

TEST_F(Editeurs, ElementsAreReadAndSavedWithoutADocument)
{
    CSimpleBuffer clContenu;
    ASSERT_TRUE(m_clEditeur.bLitContenuFichier(m_stInfo, clContenu));
    const CTReference<IXStream> clFlux = m_clEditeur.SerialiseEnMemoire(m_stInfo);
    ASSERT_TRUE(clFlux);
    EXPECT_EQ(clFlux->nGetPosition(), 0u);
    EXPECT_GT(clFlux->nGetTaille(), 20);

    CTReference<CObjetKX> cl = m_clManipVu.pOuvreObjetParNom(nullptr, pszA, true);
    clTexte(cl)->Change(u"deux");
    EXPECT_FALSE(m_clEditeur.bEnregistreObjet(m_stInfo, 0) || m_clEditeur.bEnregistreObjetEx(m_stInfo, 0, 1));
    EXPECT_EQ(sContenu(pszA), u"contenu");
    EXPECT_TRUE(m_clEditeur.bEnregistreObjet(m_stInfo, 1)); // always allowed
    EXPECT_EQ(sContenu(pszA), u"deux");
    clTexte(cl)->m_bSauvable = false;
    EXPECT_FALSE(m_clEditeur.SerialiseEnMemoire(m_stInfo));

    m_stInfo.pszNomPhysique = u"C:\\projet\\rien.txk";
    EXPECT_FALSE(m_clEditeur.bLitContenuFichier(m_stInfo, clContenu));
    EXPECT_FALSE(m_clEditeur.SerialiseEnMemoire(m_stInfo));
}
