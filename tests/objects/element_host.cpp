// What an element does with the host's services: its code, and the parts that the host keeps with it.

#include "base/host/editor_interface.h"
#include "base/host/host_services.h"
#include "dialogs/pictures/image_browser.h"
#include "module/automation/pilot_recording.h"
#include "platform/host/interface/application/notifications.h"
#include "platform/host/interface/code/code_service.h"
#include "platform/host/interface/tools/image_chooser.h"
#include "platform/mfc/core.h"
#include "tests/base/files/lecteur.h"
#include "tests/objects/element_texte.h"

#include <memory>

namespace {
// A part is stored as a single string, its query. Ecrit writes exactly what
// CServiceEssai::pDecodePartie reads back, so a field added here has to be added on both sides.
// The name isn't in the description: the element hands it to the decoder separately.
class CPartieEssai : public CImplInterfaceAddRefRelease<IPartieNommee>
{
public:
    CPartieEssai(const CXYString& sNom, const CXYString& sRequete) : m_sNom(sNom), m_sRequete(sRequete) {}
    CXYString sGetNom() override { return m_sNom; }
    void FixeNom(const CXYString& sNom) override { m_sNom = sNom; }
    bool bModifiee() override { return m_bModifiee; }
    void Ecrit(CKXBuffer& clDescription) override { clDescription.EcritXYString(m_sRequete); }

    CXYString m_sNom, m_sRequete;
    // Set by hand in the tests; neither the constructor nor FixeNom touches it.
    bool m_bModifiee = false;
};

// Holds one text whatever node or event is asked for, so a test can keep only one piece of code
// per element at a time. FixeCode raises the modified flag, and FixeModifie sets it to whatever
// the caller says.
class CCodeEssai : public CImplInterfaceAddRefRelease<ICodeObjet>
{
public:
    // Answers true even when no code was ever set, so a test has to compare the text and not rely
    // on the result alone.
    bool bGetCode(const CXYString&, int, CXYString& sCode) override { return sCode = m_sCode, true; }
    void FixeCode(const CXYString&, int, const CXYString& sCode) override { m_sCode = sCode, m_bModifie = true; }
    bool bSupprimeCode(const CXYString&, int) override { return false; }
    void DeclareNoeud(const CXYString&, ULONGLONG, ICodeDetache*) override {}
    CTReference<ICodeDetache> RetireNoeud(const CXYString&) override { return nullptr; }
    void RenommeNoeud(const CXYString&, const CXYString&) override {}
    bool bNoeudExiste(const CXYString&) override { return false; }
    bool bGetIdentifiantNoeud(const CXYString&, ULONGLONG&) override { return false; }
    CXYString sChercheNoeud(ULONGLONG) override { return {}; }
    void Renomme(const CXYString&) override {}
    void Rafraichit() override {}
    DWORD dwGetIndicateurs() override { return m_bModifie ? CODE_MODIFIE : 0; }
    void FixeModifie(bool bModifie) override { m_bModifie = bModifie; }
    // Reading leaves the modified flag as it is: loading code is no change to it.
    bool bLit(CKXBuffer& clCode) override { return clCode.bLitXYString(m_sCode); }
    void Ecrit(CKXBuffer& clCode) override { clCode.EcritXYString(m_sCode); }

    CXYString m_sCode;
    bool m_bModifie = false;
};

// One object plays all the services that CHoteEssai::pGetService gives out. It records what the
// element asks of it in m_nDecodees and m_sDit, which the tests read afterwards.
class CServiceEssai : public IObjetHote,
                      public IServiceCodeHote,
                      public IServicePartiesHote,
                      public IServiceNotificationHote
{
public:
    CTReference<ICodeObjet> pCreeCodeObjet(const STInfoExplorateur&) override
    {
        return CTReference<ICodeObjet>::Adopte(new CCodeEssai);
    }
    void CompileOptimisee(const STInfoExplorateur&) override {}

    CTReference<IPartieNommee> pDecodePartie(const CXYString& sNom, CKXBuffer& clDescription) override
    {
        CXYString sRequete;
        // Counted before the description is read, so a decoding that fails counts as well.
        ++m_nDecodees;
        if (!clDescription.bLitXYString(sRequete)) return nullptr;
        return CTReference<IPartieNommee>::Adopte(new CPartieEssai(sNom, sRequete));
    }
    // Lists the names that the host knows beside those stored in the element. Callers count up
    // from 0 until the answer is false; from 3 on, sNom is left as it was.
    bool bGetNomPartie(const STInfoExplorateur&, int nIndice, CXYString& sNom) override
    {
        static constexpr const char16_t* s_tabNoms[] = {u"REQ_A", u"DU_PROJET", u"N_1$X"};
        if (nIndice < 3) sNom = s_tabNoms[nIndice];
        return nIndice < 3;
    }
    void PartieChangee(IPartieNommee& clPartie) override { m_sDit = clPartie.sGetNom(); }

    int nGetVersion() override { return 3; }
    void Diffuse(int, ULONGLONG, const STInfoExplorateur&, DWORD, const void*) override {}
    void DiffuseEvenement(const stEVENEMENTHOTE& st) override
    {
        // The dash tells a removal from a change, as both end in m_sDit: removing REQ_B leaves
        // "-REQ_B", while PartieChangee leaves the bare name. Other events leave the last value in
        // place.
        if (st.ullCode == EVENEMENT_RETIRE) m_sDit = sChaineFormatee(u"-%s", st.pstElement->pszNom);
    }
    int nAbonne(PFNABONNE, ULONGLONG) override { return 0; }
    void Desabonne(int) override {}
    bool bDroitModification(const STInfoExplorateur&) override { return false; }

    int m_nDecodees = 0;
    CXYString m_sDit;
};

class CSelecteurEssai : public ISelecteurImageHote
{
public:
    explicit CSelecteurEssai(const CXYString& sReponse) : m_sReponse(sReponse) {}
    bool bChoisit(const stCHOIXIMAGE& stChoix, CXYString& sChemin) override
    {
        // An empty answer plays the user who cancels: the path isn't touched.
        if (m_sReponse.bEstVide()) return false;
        // Puts the first folder, the answer and the path received into one string, so that a test
        // sees all that reached the chooser. The incoming path is copied first because nFormate
        // writes to the string it would be reading. With "a.png" and "avant" this gives ".\a.png
        // avant".
        sChemin.nFormate(u"%s%s %s", stChoix.tabRepertoires[0].sGetChaine(), m_sReponse.sGetChaine(),
                         CXYString(sChemin).sGetChaine());
        return true;
    }

private:
    CXYString m_sReponse;
};

class CHoteEssai : public CWinApp, public IApplicationHote
{
public:
    CHoteEssai() { m_nThreadID = GetCurrentThreadId(); }
    // Gives the same object for every service number.
    IObjetHote* pGetService(int) override { return &m_clService; }
    std::unique_ptr<IObjetHote> pCreeService(int nNumero) override
    {
        // The chooser takes m_sImage as it stands when it is created, so a test sets the answer
        // before it asks for an image.
        return nNumero == FABRIQUE_IMAGE ? std::make_unique<CSelecteurEssai>(m_sImage) : nullptr;
    }
    IServiceCouleurHote* pGetServiceCouleurHote() override { return nullptr; }
    std::unique_ptr<IJaugeHote> pCreeJauge(HWND, LPCWSTR, LPCWSTR, int) override { return nullptr; }
    std::unique_ptr<IJaugeHote> pCreeJauge2(HWND, LPCWSTR, LPCWSTR, int) override { return nullptr; }
    void AfficheErreur(const CXError&) override {}

    CServiceEssai m_clService;
    CXYString m_sImage;
};

// Two of its commands go through one router.
class CCibleEssai : public CCmdTarget
{
public:
    void OnRouteur(UINT) {}
    void OnAutre() {}
    DECLARE_MESSAGE_MAP()
};
// Commands 10 and 20 to 25 lead to OnRouteur and 11 to OnAutre. The last test depends on these
// exact numbers.
BEGIN_MESSAGE_MAP(CCibleEssai, CCmdTarget)
ON_COMMAND(10, &CCibleEssai::OnRouteur)
ON_COMMAND(11, &CCibleEssai::OnAutre)
ON_COMMAND_RANGE(20, 25, &CCibleEssai::OnRouteur)
END_MESSAGE_MAP()
} // namespace

class HoteObjets : public Lecteur
{
protected:
    // Creates a text under a name and saves it at once, so that it has a path and the tests can
    // later call bEcritFichier without one.
    CRefTexte clEnregistre(const char16_t* pszNom, const char16_t* pszChemin)
    {
        CRefTexte cl = clTexte(m_clManip.pCreeObjetDepuisBuffer(pszNom));
        EXPECT_TRUE(cl->bEcritFichier(pszChemin));
        return cl;
    }

    // Declared before the manipulator, so the host is built first and destroyed last.
    CHoteEssai m_clHote;
    CManipTexte m_clManip;
};

TEST_F(HoteObjets, NamedPartsAreStoredAndDecodedWhenUsed)
{
    {
        // The block ends the life of this element, so that what follows works on one opened again
        // from the file.
        const CRefTexte cl = clEnregistre(u"N", u"C:\\a.txk");
        EXPECT_FALSE(cl->bPeutModifierGroupe());
        const auto clA = CTReference<CPartieEssai>::Adopte(new CPartieEssai(u"REQ_A", u"SELECT 1"));
        const auto clB = CTReference<CPartieEssai>::Adopte(new CPartieEssai(u"REQ_B", u"SELECT 2"));
        cl->AjoutePartie(clA.pclGet());
        EXPECT_EQ(m_clHote.m_clService.m_sDit, u"REQ_A");
        cl->AjoutePartie(clB.pclGet());
        EXPECT_TRUE(cl->bGetModifie());
        // Names are compared without regard to case: "req_a" meets REQ_A.
        EXPECT_FALSE(cl->RenommePartie(clB.pclGet(), u"req_a")) << "the name is taken";
        // Adding parts modifies the element, not the parts. The element asks each part for its own
        // state, which is why raising the flag on REQ_B alone is enough below.
        EXPECT_FALSE(cl->bUnePartieModifiee());
        clB->m_bModifiee = true;
        EXPECT_TRUE(cl->bUnePartieModifiee());
        ASSERT_TRUE(cl->bEcritFichier());
    }
    CRefTexte cl = clTexte(m_clManip.pOuvreObjetChemin(u"C:\\a.txk", nullptr, true));
    std::vector<CXYString> tabNoms;
    // The size of the list serves as the next index, and the loop ends at the first refusal. The
    // element's own names come first, then the host's; REQ_A is in both and must appear once.
    for (CXYString s; cl->bGetNomIndice(static_cast<int>(tabNoms.size()), s);) tabNoms.push_back(s);
    EXPECT_EQ(tabNoms, (std::vector<CXYString>{u"REQ_A", u"REQ_B", u"DU_PROJET", u"N_1$X"})) << "each once";
    // The host's N_1$X is enough to take N_1, though no part is called just that.
    EXPECT_EQ(cl->sGetNouveauNomPartie(), u"N_2") << "N_1 has parts";

    // Listing names must not decode anything. The first use decodes REQ_B, and the second finds
    // the part already made, so the count stops at 1.
    EXPECT_EQ(m_clHote.m_clService.m_nDecodees, 0);
    const auto clPartie = cl->pGetPartieAvecReference(u"req_b");
    ASSERT_TRUE(clPartie);
    EXPECT_EQ(static_cast<CPartieEssai&>(*clPartie).m_sRequete, u"SELECT 2");
    cl->pGetPartieAvecReference(u"REQ_B");
    EXPECT_EQ(m_clHote.m_clService.m_nDecodees, 1);
    // The host names this one, but the element stores no part under it.
    EXPECT_FALSE(cl->pGetPartieAvecReference(u"DU_PROJET"));

    cl->SupprimePartie(clPartie->sGetNom());
    EXPECT_EQ(m_clHote.m_clService.m_sDit, u"-REQ_B");
    ASSERT_TRUE(cl->bEcritFichier());
    cl = nullptr;
    cl = clTexte(m_clManip.pOuvreObjetChemin(u"C:\\a.txk", nullptr, true));
    // REQ_A was never asked for between the opening and the save, so its stored description had to
    // be carried over to the new file as it was.
    EXPECT_TRUE(cl->pGetPartieAvecReference(u"REQ_A")) << "stored again without having been decoded";
    EXPECT_FALSE(cl->pGetPartieAvecReference(u"REQ_B"));
}

TEST_F(HoteObjets, CodeIsKeptWithTheElement)
{
    {
        const CRefTexte cl = clEnregistre(u"N", u"C:\\a.txk");
        EXPECT_FALSE(cl->bAEnregistrementCode());
        cl->pGetObjetCode()->FixeCode(u"N.BTN", 1, u"Ferme()");
        ASSERT_TRUE(cl->bEcritFichier());
        // An ordinary save clears the modified flag of the code, unlike the provisional one at the
        // end of this test.
        EXPECT_EQ(cl->pGetObjetCode()->dwGetIndicateurs(), 0u);
    }
    const CRefTexte cl = clTexte(m_clManip.pOuvreObjetChemin(u"C:\\a.txk", nullptr, true));
    // The code hasn't been asked for since the opening. The save must still carry it over, or the
    // text read next would be lost.
    ASSERT_TRUE(cl->bEcritFichier()) << "without a look at the code";
    CXYString sCode;
    ASSERT_TRUE(cl->pGetObjetCode()->bGetCode(u"N.BTN", 1, sCode));
    EXPECT_EQ(sCode, u"Ferme()");

    cl->pGetObjetCode()->FixeCode(u"N.BTN", 1, u"Essaie()");
    ASSERT_TRUE(cl->bEcritProvisoire());
    EXPECT_NE(cl->pGetObjetCode()->dwGetIndicateurs(), 0u) << "only the user's save ends a change";
}

TEST_F(HoteObjets, ImagesAreChosenThroughTheHost)
{
    CParcoursImageFen clParcours;
    clParcours.AjouteRepertoire(u"C:\\img\\");
    char16_t szChemin[260] = u"avant";
    EXPECT_FALSE(clParcours.ChoisitImage(szChemin));
    EXPECT_EQ(CXYString(szChemin), u"avant");
    m_clHote.m_sImage = u"a.png";
    EXPECT_TRUE(clParcours.ChoisitImage(szChemin));
    EXPECT_EQ(CXYString(szChemin), u".\\a.png avant");
    // The chooser's answer would be 2 + 300 + 1 + 13 = 316 characters, more than the 260 of the
    // buffer. The choice is refused as a whole, and the former path stays uncut.
    m_clHote.m_sImage = std::u16string(300, u'x').c_str();
    EXPECT_FALSE(clParcours.ChoisitImage(szChemin)) << "too long for the buffer";
    EXPECT_EQ(CXYString(szChemin), u".\\a.png avant");
}

TEST(PiloteRecord, CommandsOfTheRouterAreKnown)
{
    const auto clPilote = CTReference<CPiloteRecordEditeurFen>::Adopte(
        new CPiloteRecordEditeurFen(*CCibleEssai::GetThisMessageMap(), AfxMarque<&CCibleEssai::OnRouteur>()));
    // 9 and 26 lie just outside the mapped numbers, 25 is the inclusive end of the range, and 11
    // is mapped but to another handler.
    for (const auto& [nCommande, bRoutee] :
         {std::pair{9u, false}, {10u, true}, {11u, false}, {25u, true}, {26u, false}})
        EXPECT_EQ(clPilote->bEstCommandeRoutee(nCommande), bRoutee) << nCommande;
}
