// Windows whose files are damaged: they open, whole or in part, or they don't; and nothing stays half loaded.

#include "tests/objects/fenetre_essai.h"

#include "base/buffers/buffer_variants.h"
#include "elements/base/property_ids.h"
#include "objects/memory_parts.h"
#include "tests/fuzz/mutations.h"

// Loads a window again and again with one of its saved parts damaged. tabPartiesSaines saves a
// small window once as three parts: execution, language 4 and edition. Each round changes one of
// them, puts all three into the store of a new window object and calls nCharge. The result, the
// error and the window that is there must then agree.
class FuzzFenetre : public Fenetres
{
protected:
    struct stPARTIE
    {
        int nGenre, nNumero;
        std::string sOctets;
    };

    static std::vector<stPARTIE> tabPartiesSaines(CObjetFenetre& clObjet)
    {
        std::vector<stPARTIE> tab;
        // The bytes are copied, because the buffers end with tabPartiesSaines.
        const auto Ajoute = [&](int nGenre, int nNumero, CKXBuffer& clBuffer) {
            tab.push_back({nGenre,
                           nNumero,
                           {reinterpret_cast<const char*>(clBuffer.pGetDonnees()), clBuffer.nGetTailleActuelle()}});
        };
        OnStack<CKXBuffer> clExecution, clAutre;
        OnStack<CKXBufferMark> clEdition;
        EXPECT_TRUE(clObjet.bEcritExecutionBuffer(clExecution, clObjet.clGetErreur()));
        clObjet.pCreeObjetLangue(4)->Ecrit(clAutre, ECRITVIVANT_GROUPANT);
        EXPECT_TRUE(clObjet.bEcritPartieEdition(clEdition, 0));
        Ajoute(PARTIE_EXECUTION, 1, clExecution);
        Ajoute(PARTIE_EXECUTION, 4, clAutre);
        Ajoute(PARTIE_EDITION, 0, clEdition);
        return tab;
    }
    CEBase& clAjoute(CObjetFenetre& clObjet, int nType, const char16_t* pszNom)
    {
        CEFenetre& clFenetre = *clObjet.pGetFenetre();
        CEBase* pcl = CreeEChampSelonType(nType, &clFenetre, nullptr, false);
        pcl->FixeNom(pszNom);
        // The control becomes a child of the window first, and is then entered in the object's own
        // list.
        clFenetre.AjouteEnfant(pcl, -1);
        clObjet.AjouteElementRecursif(pcl);
        return *pcl;
    }
};

TEST_F(FuzzFenetre, DamagedWindowsNeverStayHalfLoaded)
{
    CObjetFenetre& clObjet = clCree(u"FEN_A");
    CEBase& clBouton = clAjoute(clObjet, 4, u"BTN");
    clAjoute(clObjet, 2, u"SAI").FusionneGroupe(&clBouton);
    clAjoute(clObjet, 3, u"LIB");
    clObjet.bAjouteLangue(4);
    clBouton.stGetIdentifiantSuivi().dwIdentifiant = 7;
    const std::vector<stPARTIE> tabSaines = tabPartiesSaines(clObjet);

    Fuzz(1500, [&](CMutations& clMutations) {
        const std::size_t nAbimee = clMutations.nHasard(tabSaines.size());
        const auto pclLue = CManipObjetFenetre::pCreeObjetFenetre(FENETRE_NORMALE, nullptr, nullptr);
        pclLue->nAddRef();
        for (std::size_t i = 0; i < tabSaines.size(); ++i) {
            const std::string s = i == nAbimee ? clMutations.sChange(tabSaines[i].sOctets) : tabSaines[i].sOctets;
            OnStack<CKXBuffer> clPartie;
            clPartie.Ecrit(s.data(), static_cast<DWORD>(s.size()));
            // The language part, number 4, is the one that is stored with false here.
            pclLue->pGetMagasinParties().EcritPartie(tabSaines[i].nGenre, clPartie, tabSaines[i].nNumero != 4,
                                                     tabSaines[i].nNumero);
        }
        _CXErrorModule355 clErreur;
        const int nResultat = pclLue->nCharge(0, clErreur);
        // An error is told exactly when the result isn't CHARGE_OK. Only CHARGE_ECHEC leaves no
        // window, so a window that opened in part comes with an error.
        EXPECT_EQ(clErreur.bErreur(), nResultat != CHARGE_OK);
        EXPECT_EQ(pclLue->pGetFenetre() == nullptr, nResultat == CHARGE_ECHEC);
        if (nResultat == CHARGE_ECHEC) return;
        OnStack<CKXBufferMark> clEdition; // what was opened can be saved
        EXPECT_TRUE(pclLue->bEcritPartieEdition(clEdition, 0));
    });
}
