/*
 * Builds a small window in a test project and offers the helpers with which tests move its
 * controls into a template, change either side and compare the results. SetUp makes the window
 * alone; CreeModele has to run before whatever uses m_pclModele or m_sModele, unless a derived
 * fixture sets them. Edits go as undoable functions to the document that owns the element, which
 * clDocDe finds. After an edit of the template, bMetAJour saves it and brings the window up to
 * date. VerifieUnPas wraps such an action and compares byte snapshots of the window across undo
 * and redo.
 */
#pragma once
// A window whose controls have moved into a control template, which is open too.

#include "base/buffers/buffer_variants.h"
#include "elements/window/window_element.h"
#include "features/templates/template_update_feature.h"
#include "modifications/controls/adding_control.h"
#include "modifications/geometry/control_move_resize.h"
#include "modifications/properties/control_property_change.h"
#include "objects/layouts/layout_manager.h"
#include "objects/layouts/temporary_layout_switch.h"
#include "platform/live/interface/property_ids.h"
#include "templates/model/template_inheritance.h"
#include "templates/model/template_layers.h"
#include "tests/module/editeur/programme_essai.h"
#include "view/document/window_document.h"

// The numbers are control types as AjouteChamp takes them, such as 4 in SetUp's script for its
// buttons. CLIC is the exception: it selects which code of an element FixeCode and sCode work on.
constexpr int SAISIE = 2, BOUTON = 4, SELECTEUR = 6, TABLE = 9, ONGLET = 16, SUPERCHAMP = 40, INSTANCE = 43, CLIC = 18;

class CModeles : public CProgrammeEssai
{
protected:
    explicit CModeles(bool bAutomate = true, int nEdition = EDITIONHOTE_BUREAU) : CProgrammeEssai(bAutomate, nEdition)
    {
    }
    using CEtat = std::vector<BYTE>;

    // A window whose first controls have moved into a template, which is open too.
    void SetUp() override
    {
        CProgrammeEssai::SetUp();
        ASSERT_EQ(sLance("CreeFenetre(\"FEN_A\")\n"
                         "AjouteChamp(4, Rect(100,100,180,124), \"BTN_Un\")\n"
                         "AjouteChamp(4, Rect(100,140,180,164), \"BTN_Deux\")\n"
                         "AjouteChamp(40, Rect(200,100,400,200), \"SC_Boite\")\n"
                         "AjouteChamp(4, Rect(210,110,290,134), \"BTN_Dedans\", 1, \"SC_Boite\")\n"),
                  "");
        m_pclDoc = pGetActif();
        FixeCode(cl(u"BTN_Un"), u"Info(1)");
    }
    // Replaces the three outer controls by the instance CMOD_A, then opens their template beside
    // the window. BTN_Dedans goes along inside SC_Boite.
    void CreeModele()
    {
        SelectionneElements(m_pclProgramme->pGetVueActive(),
                            CListeElementsBase{&cl(u"BTN_Un"), &cl(u"BTN_Deux"), &cl(u"SC_Boite")});
        // Without a script host a file dialog comes up, so its answer must be waiting before the
        // command runs.
        if (!m_pclProgramme->bSousAutomate()) bureau::RepondFichier({u"C:\\projet\\MDLC_A.kxt"});
        ASSERT_EQ(sLance("AjouteChamp(43, Rect(0,0,10,10), \"CMOD_A\", -12)"), "");
        // The name is read back rather than assumed, since under a script host no file name was
        // given.
        m_sModele = pGetTemplatePorte(cl(u"CMOD_A"))->sGetNom();
        const CView* pclVue = m_pclProgramme->pGetVueActive();
        ASSERT_EQ(pclVue->GetDocument(), m_pclDoc);
        ASSERT_EQ(sLance("OuvreFenetre(\"" + s8Bits(m_sModele.sGetChaine()) + "\", 1)"), "");
        m_pclModele = pGetActif();
        // Opening the template made it the active document. The window is brought to the front
        // again, because scripts and pGetActif work on the active one.
        pclVue->GetParentFrame()->ActivateFrame();
    }
    // Needs m_sModele, hence CreeModele first. The name is widened byte by byte, so it has to be
    // plain ASCII.
    CEBase& clAjouteInstance(const char* pszNom)
    {
        const std::string sNom = pszNom;
        EXPECT_EQ(sLance("AjouteChamp(43, Rect(20,240,30,250), \"" + sNom + "\", -11, , \"" +
                         s8Bits(m_sModele.sGetChaine()) + "\")"),
                  "");
        return cl(std::u16string(sNom.begin(), sNom.end()).c_str());
    }
    // The template is saved first, so that the update finds its latest state. The result tells
    // whether the window's update succeeded.
    bool bMetAJour()
    {
        EXPECT_TRUE(m_pclModele->DoFileSave());
        return bMajModeles(*m_pclDoc, tabGetTemplates(clObjet()));
    }

    void Commande(UINT nId)
    {
        // The pilot must be let go, or the command would still run as part of the last script.
        m_pclProgramme->clGetModules().LiberePilote(); // as the end of a script does
        m_pclProgramme->m_pMainWnd->SendMessage(WM_COMMAND, nId);
    }
    CDocFenetre* pGetActif() { return static_cast<CDocFenetre*>(m_pclProgramme->pGetVueActive()->GetDocument()); }
    CObjetFenetre& clObjet() { return *m_pclDoc->pGetObjetFenetre(); }
    CEBase* pcl(const char16_t* pszNom) { return clObjet().pChercheElementParNom(pszNom, true); }
    // Throws instead of returning null, so that a misspelt or lost element ends the test here and
    // not at a null reference later.
    static CEBase& clExige(CEBase* pcl) { return pcl ? *pcl : throw std::runtime_error("no such element"); }
    CEBase& cl(const char16_t* pszNom) { return clExige(pcl(pszNom)); }
    CEBase& clDuModele(const char16_t* pszNom)
    {
        return clExige(m_pclModele->pGetObjetFenetre()->pChercheElementParNom(pszNom));
    }

    // Compares the owning window objects. Whatever belongs to neither of the two listed documents
    // is taken to be the template's, and null documents are skipped, so this also works while the
    // window is closed.
    CDocFenetre& clDocDe(const CEBase& clElement)
    {
        for (CDocFenetre* pclDoc : {m_pclDoc, m_pclIntermediaire})
            if (pclDoc && pclDoc->pGetObjetFenetre() == clElement.pGetObjetFenetre()) return *pclDoc;
        return *m_pclModele;
    }
    template <class T, class... A>
    bool bFait(CDocFenetre& clDoc, A&&... arg)
    {
        return clDoc.bExecuteFoncUtil(std::make_unique<T>(std::forward<A>(arg)...), nullptr) == eEXECUTION::FAIT;
    }
    void Change(CEBase& clElement, int nPropriete, const CAny& clValeur)
    {
        EXPECT_TRUE(clDocDe(clElement).bExecuteFoncUtilSansContexte(
            pCreeModifPropChamp(clElement, nPropriete, clValeur, 0), nullptr));
    }
    void Place(CEBase& clElement, const RECT& rc)
    {
        EXPECT_TRUE(clDocDe(clElement).bExecuteFoncUtilSansContexte(
            pCreeChangePosTailleChamp(clElement, rc, nullptr, 0), nullptr));
    }
    // What is asked there, unseen.
    template <class F>
    auto DansAgencement(int n, F&& fFait)
    {
        CEFenetre& clFenetre = *m_pclDoc->pGetElementRacine();
        // The switch lasts until the end of the function. The result is returned by value and is
        // complete before the former layout comes back.
        const CAgencementTemporaire clBascule(clFenetre,
                                              clFenetre.clGetAgencements().pGetAgencement(n)->qwGetIdentifiant());
        return fFait();
    }
    RECT rcLa(const char16_t* pszNom) // in the second layout
    {
        return DansAgencement(1, [&] { return cl(pszNom).GetRect(); });
    }
    CEBase& clAjoute(CEBase& clParent, int nType, const char16_t* pszNom, POINT pt, SIZE taille = {60, 24})
    {
        auto pclAjout =
            std::make_unique<CAjouteChamp>(stCREATIONCHAMP{.nType = nType, .taille = taille}, &clParent, pt, false);
        pclAjout->FixeNom(pszNom);
        // Ownership moves to the document in the next statement, yet the new element is asked for
        // afterwards. The reference holds only because the document keeps an executed function for
        // undo; a failed one is not touched.
        const CAjouteChamp& clAjout = *pclAjout;
        return clExige(clDocDe(clParent).bExecuteFoncUtilSansContexte(std::move(pclAjout), nullptr)
                           ? clAjout.pGetElement()
                           : nullptr);
    }
    CEBase& clSupport() { return *m_pclModele->pGetObjetFenetre()->pGetElementPrincipal(); }

    static void FixeCode(const CEBase& clElement, const char16_t* pszCode)
    {
        clElement.pGetObjetFenetre()->pGetObjetCode()->FixeCode(clElement.NomComplet(), CLIC, pszCode);
    }
    static CXYString sCode(const CEBase& clElement)
    {
        CXYString s;
        clElement.pGetObjetFenetre()->pGetObjetCode()->bGetCode(clElement.NomComplet(), CLIC, s);
        return s;
    }

    // Gathers in one buffer the code, the edited part with its languages, the live window, its
    // path and the layouts of menus and bars. Equal bytes then mean an equal window for the tests.
    CEtat tabEtat()
    {
        OnStack<CKXBufferMark> clBuffer;
        clObjet().pGetObjetCode()->Ecrit(clBuffer);
        EXPECT_TRUE(clObjet().bEcritPartieEdition(clBuffer, TAMPON_LANGUES));
        clObjet().pGetFenetre()->pGetObjetAssocie()->Ecrit(clBuffer, ECRITVIVANT_GROUPANT);
        clBuffer.EcritXYString(clObjet().pGetFenetre()->pGetFenetreVivante()->sGetChemin()); // where pictures are
        for (CEBase* pclHaut : clObjet().pGetFenetre()->tabGetMenusEtBarre())
            for (const CEBase* pcl : tabGetArbre(*pclHaut)) pcl->bEcritAgencements(clBuffer);
        return {clBuffer.pGetDonnees(), clBuffer.pGetDonnees() + clBuffer.nGetTailleActuelle()};
    }
    // What the function does is one step, which is undone and redone exactly.
    template <class F>
    void VerifieUnPas(F&& fFait)
    {
        const CEtat tabAvant = tabEtat();
        fFait();
        const CEtat tabApres = tabEtat();
        // An action without any effect fails here; otherwise its undo and redo would pass without
        // proving anything.
        EXPECT_TRUE(tabApres != tabAvant);
        // The second round finds what the first undo or redo has used up.
        for (int i = 0; i < 2; ++i) {
            m_pclDoc->Annule(1);
            EXPECT_TRUE(tabEtat() == tabAvant) << "undone";
            m_pclDoc->Refait(1);
            EXPECT_TRUE(tabEtat() == tabApres) << "redone";
        }
    }
    // Stores the window in the given file form and reads it again. Every element pointer taken
    // before is invalid afterwards, so tests have to look their controls up anew.
    void Rouvre(DWORD nForme)
    {
        clObjet().nFixeIndicateur(nForme);
        ASSERT_EQ(sLance("SauveFenetre()\nFermeFenetre()\nOuvreFenetre(\"FEN_A\", 1)"), "");
        m_pclDoc = pGetActif();
        ASSERT_EQ(clObjet().nGetFormeLue(), nForme);
    }

    // The documents belong to the program and are not freed here. m_pclModele stays null until
    // CreeModele or a derived SetUp fills it.
    CDocFenetre *m_pclDoc = nullptr, *m_pclModele = nullptr;
    CDocFenetre* m_pclIntermediaire = nullptr; // a template that holds an instance of the other
    CXYString m_sModele;
};

// Runs without the script host, so that dialogs and questions really come up and can be answered.
// The window is saved at once, which gives it a path for later saves without a file dialog.
class CModelesDialogues : public CModeles
{
protected:
    CModelesDialogues() : CModeles(false) {}
    void SetUp() override
    {
        CModeles::SetUp();
        ASSERT_TRUE(m_pclDoc->DoSave(u"C:\\projet\\FEN_A.kxw"));
    }
};
