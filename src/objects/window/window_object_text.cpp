// A window and its file in text form. The editing part stands in the window's node without its elements, which have
// nodes of their own, and without the stamp of the last change, which would make every save a conflict.

#include "base/buffers/buffer_variants.h"
#include "elements/window/window_element.h"
#include "module/services/editor_options.h"
#include "module/services/text_ids.h"
#include "objects/files/text_file.h"
#include "objects/window/dependency_folder.h"
#include "objects/window/window_object.h"
#include "objects/window/window_text_form.h"
#include "templates/model/template_layers.h"

namespace {
constexpr int BLOC_EDITION = 6;
constexpr DWORD OPTIONS_ELEMENTS = TAMPON_ENFANTS | TAMPON_SANSIDENTIFIANT;

// While it lives, the window names its files in a way that holds wherever the project lies.
class CCheminsRelatifs : IModifyRep
{
public:
    explicit CCheminsRelatifs(CObjetFenetre& clObjet)
        : m_clObjet(clObjet), m_sRepertoire(clObjet.sGetRepertoireDependance()), m_clRelatif(m_sRepertoire)
    {
        m_clObjet.bChangeRepertoireDependances(u".", true, this);
    }
    ~CCheminsRelatifs() override
    {
        m_bRetour = true;
        m_clObjet.bChangeRepertoireDependances(m_sRepertoire, true, this);
    }

private:
    // The paths come in the same order both times: when they are made relative, and when they get back.
    void ModifieChemin(CXYString& sChemin) override
    {
        if (!m_bRetour) {
            m_tabChemins.push_back(sChemin);
            m_clRelatif.ModifieChemin(sChemin);
        } else if (!m_tabChemins.empty()) {
            sChemin = m_tabChemins.front();
            m_tabChemins.pop_front();
        }
    }

    CObjetFenetre& m_clObjet;
    const CXYString m_sRepertoire;
    CModifRep_PourSerialisationTexte m_clRelatif;
    std::deque<CXYString> m_tabChemins;
    bool m_bRetour = false;
};

std::vector<int> tabLitLangues(IEdDeserializerObject& clNoeud)
{
    std::vector<int> tab;
    const IEdDeserializerSequence* pclLangues = clNoeud.pGetSequence(CLEYAML_LANGUES, false);
    for (auto* pcl = pclLangues ? pclLangues->pGetPremier() : nullptr; pcl; pcl = pcl->pGetSuivant())
        if (const int nLangue = pcl->Lit<stLANGUEYAML>().nLangue; std::ranges::find(tab, nLangue) == tab.end())
            tab.push_back(nLangue);
    if (tab.empty()) tab.push_back(nGetLangueDefaut());
    return tab;
}
} // namespace

// ---- Saving --------------------------------------------------------------------------------------------------

bool CObjetFenetre::bSauveTexte(CEcritureObjetKX& clCible)
{
    const CCheminsRelatifs clRelatifs(*this);
    IEdSerializerObject& clNoeud = clCible.pGetTexte()->pGetPartie(CLEYAML_FENETRE).clGetRacine();
    std::vector<CTReference<IFenetreVivante>> tabFenetres;
    std::vector<stVIVANTLANGUE> tabLangues;
    for (const int nLangue : tabGetLanguesEcrites()) {
        if (nLangue) clNoeud.clGetSequence(CLEYAML_LANGUES).AjouteLangue(nLangue);
        if (!tabFenetres.emplace_back(pGetVivanteLangue(nLangue))) return false;
        tabLangues.push_back({nLangue, tabFenetres.back().pclGet()});
    }
    EcritFenetreVivante(clNoeud, tabLangues);

    OnStack<CKXBuffer> clChangement;
    clChangement.EcritEntier(static_cast<DWORD>(m_nDateModif)).EcritXYString(m_sModificateur);
    clCible.pGetPartieMemoire()->EcritPartie(PARTIE_EDITION, clChangement); // into the cache
    return bSerialiseTexte(clNoeud);
}

bool CObjetFenetre::bSerialiseTexte(IEdSerializerObject& clNoeud)
{
    OnStack<CKXBufferMark> clEdition;
    if (!bEcritPartieEdition(clEdition, EDITION_MODETEST | TAMPON_SANSIDENTIFIANT)) return false;
    clNoeud.EcritBloc(BLOC_EDITION, 0, clEdition);

    CPlaceEcriteTexte clPlace(clNoeud);
    if (!m_pclFenetre->bEcritDonnees(clPlace, OPTIONS_ELEMENTS)) return false;
    CEBase* pclBarre = m_pclFenetre->pGetElementBarreMessage();
    if (pclBarre && !pclBarre->bEcritDonnees(*clPlace.pGetEnfant(pclBarre->GetIdentite()), OPTIONS_ELEMENTS))
        return false;

    for (const CTReference<CTemplateBase>& clTemplate : m_tabTemplates) {
        if (!clTemplate->bEstTemplateChamp() || clTemplate->pGetRacine()) continue; // an instance holds its own
        OnStack<CKXBufferMark> clModele;
        if (!clTemplate->bEcritCalque(clModele, m_pclFenetre.get(), 0)) return false;
        clNoeud.clGetSequence(CLEYAML_MODELES).clAjouteObjet().EcritBloc(BLOC_MODELE, 0, clModele);
    }
    return true;
}

// ---- Loading -------------------------------------------------------------------------------------------------

int CObjetFenetre::nChargeObjetTexte(CFichierTexte& clTexte, CXError& clErreur)
{
    IEdDeserializerPartie& clPartie = *clTexte.clGetLecteur().pGetPartie(CLEYAML_FENETRE, true);
    IEdDeserializerObject* pclNoeud = clPartie.pGetRacine();
    if (!pclNoeud) LeveErreurYAML(TEXTE_RACINEABSENTE, clPartie.sGetNomCle(CLEYAML_FENETRE).sGetChaine());

    const auto LitVivante = [&](IFenetreVivante& clVivante, int nLangue) {
        LitFenetreVivante(*pclNoeud, clVivante, nLangue);
    };
    const int nResultat = nChargeParties(
        tabLitLangues(*pclNoeud), LitVivante, [&] { return bLitEditionTexte(clPartie, clErreur); }, clErreur);

    OnStack<CKXBuffer> clChangement;
    DWORD dwDate = 0;
    if (clTexte.clGetCache().bLitPartie(PARTIE_EDITION, 0, clChangement) && clChangement.nLit(&dwDate, sizeof dwDate) &&
        clChangement.bLitXYString(m_sModificateur))
        m_nDateModif = dwDate;
    return nResultat;
}

bool CObjetFenetre::bLitEditionTexte(IEdDeserializerPartie& clPartie, CXError& clErreur)
{
    IEdDeserializerObject& clNoeud = *clPartie.pGetRacine();
    OnStack<CKXBufferMark> clEdition;
    clNoeud.bGetBloc(BLOC_EDITION, 0, clEdition, false); // an empty one is refused as any other
    CPlaceLueTexte clPlace(clPartie, clNoeud);
    if (!bLitPartieEdition(LECTURE_FICHIER, clEdition, clErreur, TAMPON_SANSIDENTIFIANT, &clPlace)) return false;

    const IEdDeserializerSequence* pclModeles = clNoeud.pGetSequence(CLEYAML_MODELES, false);
    for (auto* pcl = pclModeles ? pclModeles->pGetPremier() : nullptr; pcl; pcl = pcl->pGetSuivant()) {
        OnStack<CKXBufferMark> clModele;
        pcl->clGetObjet().bGetBloc(BLOC_MODELE, 0, clModele, true);
        if (bLitModele(clModele, FENETRE_MODELECHAMPS)) continue;
        ReinitialiseEdition();
        return false;
    }
    return true;
}
