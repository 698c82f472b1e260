// Asks what becomes of files that a window brings into a project that has others of the same names.

#include "platform/host/project/external_files.h"

#include "base/files/paths.h"
#include "platform/host/application/application.h"
#include "platform/language/runtime/executor.h"
#include "platform/live/interface/property_ids.h"
#include "platform/mfc/wnd.h"
#include "platform/windows/file.h"

namespace {
// Carries the question to Recoit and the answer back to eDemande. It only refers to the caller's
// strings and list, so it must not outlive that call.
struct stDIALOGUE
{
    const CXYString &sTitre, &sRepertoire;
    const std::vector<CXYString>& tabFichiers;
    eFICHIERSEXISTANTS eChoix = FICHIERS_LESDEUX; // nothing is lost by it
};

CChampDialogue& clChamp(const char16_t* pszNom)
{
    return dynamic_cast<CChampDialogue&>(*CExecuteur::clGet().clGetFenetreCourante().pclChercheIci(pszNom));
}

// Creation fills the fields, RET and ESC end the question, and other events are ignored.
void Recoit(void* pCookie, const char16_t* pszEvenement)
{
    auto& st = *static_cast<stDIALOGUE*>(pCookie);
    const std::u16string_view sEvenement = pszEvenement;
    if (sEvenement == u"Creation") {
        clChamp(u"lib_titre").Ecrit(PROP_LIBELLE, 0, std::u16string(st.sTitre.sGetChaine()));
        clChamp(u"sai_dossier").Ecrit(VALEUR_CHAMP, 0, sAvecCheminsReels(st.sRepertoire.sGetChaine()));
        for (const CXYString& s : st.tabFichiers)
            clChamp(u"table_fichiers")
                .clGetLignes()
                .nInsere({std::u16string(pGetNomFichier(s)), sAvecCheminsReels(s.sGetChaine())});
        return;
    }
    if (sEvenement != u"RET" && sEvenement != u"ESC") return;
    // ESC closes the window as well, but leaves eChoix at its initial value.
    if (sEvenement == u"RET")
        st.eChoix = static_cast<eFICHIERSEXISTANTS>(nEntier32De(clChamp(u"sel_action").clLit(VALEUR_CHAMP, 0)));
    CExecuteur::clGet().Ferme(CExecuteur::clGet().clGetFenetreCourante());
}

class CFichiersExternesHote final : public IFichiersExternesHote
{
public:
    eFICHIERSEXISTANTS eDemande(const CXYString& sTitre, const CXYString& sRepertoire,
                                const std::vector<CXYString>& tabFichiers) override
    {
        stDIALOGUE st{sTitre, sRepertoire, tabFichiers};
        // Under automation no window opens, and the initial choice is the answer.
        if (CApplicationHote::clGet().bSousAutomate()) return st.eChoix;
        CExecuteur& clExecuteur = CExecuteur::clGet();
        // Recoit works on a local variable of this method. That holds because the window is modal:
        // it is closed by the time clOuvre returns, and eChoix can be read. Client and parent are
        // set first, as the Creation event already needs the client.
        clExecuteur.FixeClient({Recoit, &st});
        if (CWnd* pclPrincipale = AfxGetMainWnd()) clExecuteur.FixeParent(pclPrincipale->m_hWnd);
        clExecuteur.clOuvre(eOUVERTURE::Modale, u"FichiersExternes");
        return st.eChoix;
    }
};
} // namespace

IFichiersExternesHote& clGetServiceFichiersExternes()
{
    static CFichiersExternesHote s_cl;
    return s_cl;
}
