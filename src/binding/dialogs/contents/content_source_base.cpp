/*
 * Fills the pickers of a pane from the chosen source and writes the browsed item back to the
 * element. The file comes first: RemplitComboFichier lists what can be browsed, then
 * ChargeRubriquesFichier empties the item lists and refills them from that file. RemplitRubriques
 * appends to the lists, so VideRubriques has to run before it. The pickers are reached through
 * virtual getters that may return null, hence the test before each use.
 */
#include "binding/dialogs/contents/content_source_base.h"

#include "base/containers/name_tables.h"
#include "dialogs/runtime/named_control_access.h"

#include <algorithm>

namespace {
constexpr const char16_t* PROP_PARCOURUE = u"RUBRIQUEPARCOURUE_";

// Without a separator find_last_of gives npos, and npos + 1 wraps to 0, so a bare name comes back
// whole. "CLIENT.NOM" gives "NOM".
std::u16string_view sNomCourt(std::u16string_view sChemin) { return sChemin.substr(sChemin.find_last_of(u".:") + 1); }
} // namespace

void EcritRubrique(const char16_t* pszPropriete, const CXYString& sChemin)
{
    if (!bChampExiste(pszPropriete)) return;
    CXYString sAvant = sLitValeurChamp(pszPropriete);
    // The sign is dropped for the comparison only: with "-NOM" stored and "CLIENT.NOM" chosen,
    // both names are "NOM", nothing is written and the descending order survives.
    if (sAvant.sGetChaine()[0] == u'-') sAvant = sAvant.Milieu(1); // from the last record to the first
    const CXYString sNom = sTexteVue(sNomCourt(sChemin.sGetChaine()));
    // A stored value may be the short name or the full path, and either counts as unchanged.
    if (!bMemeNom(sAvant, sNom) && !bMemeNom(sAvant, sChemin)) EcritValeurChamp(pszPropriete, sNom);
}

bool bTableauSimple(CGIElementLiaison& clElement)
{
    constexpr int AUTRES[] = {73, 81, 110, 128, 129, 134};
    // Bits above the low byte don't take part in the comparison.
    const int nType = clElement.nGetTypeElement() & 0xFF;
    return clElement.bEstTableau() && ((nType >= 1 && nType <= 31) || std::ranges::count(AUTRES, nType));
}

void RemplitArbreSource(CFOngletDataMgr& clOnglet, CArbreElementLiaison& clArbre, int nSource)
{
    CGestionElementLiaison& clGestion = clArbre.clGetGestion();
    // The empty choice is added for every source, so it is the sole entry when the source is
    // neither variables nor files.
    clArbre.AjouteElementAucun();
    if (nSource == SOURCE_VARIABLE) {
        clArbre.AjouteElementRacine(clGestion.pGetRacineVariable());
        clArbre.bSelectionneChemin(CGIElementLiaison::RACINE_VARIABLES);
    }
    if (!bSourceFichier(nSource)) return;
    clArbre.AjouteElementRacine(clGestion.pGetRacineAnalyse());
    clArbre.bSelectionneChemin(CGIElementLiaison::RACINE_ANALYSE);
    // The three query roots come after the analysis, and only on tabs that offer queries.
    if (!clOnglet.bAvecRacineRequete()) return;
    clArbre.AjouteElementRacine(clGestion.pGetRacineRequete());
    clArbre.AjouteElementRacine(clGestion.pGetRacineRequeteIntegree());
    clArbre.AjouteElementRacine(clGestion.pGetRacineRequeteKS());
}

void CFImpContenuBase::InstalleFiltres()
{
    // Both filters are counted objects, shared by the pickers they are added to.
    const CPtrFiltreLiaison clDonnees = clCreeCompte<CELFilterElem_NoBinding>();
    const CPtrFiltreLiaison clSimple = clCreeCompte<CELFilterElem_LienOBTypeSimple>();
    const auto Ajoute = [&](CComboTableElementLiaisonBase* pcl) {
        // A null test is enough here, unlike where rows are added: the filters belong to the
        // picker, whether or not its control exists.
        if (pcl) pcl->clGetFiltres().AjouteFiltre(clDonnees, false);
    };
    Ajoute(pGetComboFichier());
    Ajoute(pGetComboRubriqueParcourue());
    Ajoute(pGetComboRubriqueAffichee());
    Ajoute(pGetComboRubriqueMemorisee());
    Ajoute(pGetComboRubriqueImage());

    if (CArbreElementLiaison* pcl = pGetArbreSource()) {
        pcl->clGetFiltres().AjouteFiltre(clDonnees, false);
        pcl->clGetFiltres().AjouteFiltreDeuxListes(clCreeCompte<CELFilterElem_TableauUniquement>(), false);
    }
    if (CArbreElementLiaison* pcl = pGetArbreVariableParcourue())
        pcl->clGetFiltres().AjouteFiltreDeuxListes(clCreeCompte<CELFilterElem_TableauUniquement>(), false);
    const auto AjouteListe = [](CArbreElementLiaison* pcl, std::initializer_list<CPtrFiltreLiaison> tabFiltres) {
        if (!pcl) return;
        // Each tree gets a list of its own. The list for the memorised variable is empty, but is
        // still added as a filter.
        const auto clListe = clCreeCompte<CELFilterElem_CheckBase>();
        for (const CPtrFiltreLiaison& cl : tabFiltres) clListe->AjouteFiltreDeuxListes(cl, false);
        pcl->clGetFiltres().AjouteFiltreDeuxListes(clListe, true);
    };
    AjouteListe(pGetArbreVariableAffichee(), {clSimple});
    AjouteListe(pGetArbreVariableImage(), {clSimple, clCreeCompte<CELFilterElem_ChaineOuMemoImg>()});
    AjouteListe(pGetArbreVariableMemorisee(), {});
}

void CFImpContenuBase::RemplitComboFichier()
{
    CComboTableElementLiaisonBase* pcl = pGetComboFichier();
    CGestionElementLiaison* pclGestion = pGetGestion();
    if (!bExiste(pcl) || !pclGestion) return;
    CXYString sAvant;
    // The selection has to be read before Vide, which loses it. Without one, nothing is selected
    // again at the end.
    const bool bSelection = pcl->bASelection();
    pcl->bGetCheminSelection(&sAvant);
    pcl->Vide();
    pcl->bAjouteFils(pclGestion->pGetRacineAnalyse().pclGet());
    if (m_clOnglet.bAvecRacineRequete())
        for (const CPtrElementLiaison& clRacine :
             {pclGestion->pGetRacineRequete(), pclGestion->pGetRacineRequeteIntegree(),
              pclGestion->pGetRacineRequeteKS()})
            pcl->bAjouteFils(clRacine.pclGet());
    pcl->AjouteAucunRes();
    if (bSelection) pcl->bSelectionneValeur(sAvant);
}

void CFImpContenuBase::VideRubriques()
{
    constexpr UINT TEXTE_DEFAUT = 4988, TEXTE_INDICE = 5303;
    for (CComboTableElementLiaisonBase* pcl : {pGetComboRubriqueParcourue(), pGetComboRubriqueAffichee(),
                                               pGetComboRubriqueMemorisee(), pGetComboRubriqueImage()})
        if (bExiste(pcl)) pcl->Vide();
    // The memorised item may be left out, so its empty choice is there even when no file is
    // loaded.
    if (CComboTableElementLiaisonBase* pcl = pGetComboRubriqueMemorisee(); bExiste(pcl))
        pcl->AjouteAucunRes(TEXTE_DEFAUT, TEXTE_INDICE);
}

void CFImpContenuBase::RemplitRubriques(CGIElementLiaison& clFichier)
{
    constexpr UINT TEXTE_AUTOMATIQUE = 7237, TEXTE_CONSEILLE = 19578;
    if (CComboTableElementLiaisonBase* pcl = pGetComboRubriqueParcourue(); bExiste(pcl)) {
        if (clFichier.bEstRequete()) pcl->AjouteAucunRes(TEXTE_AUTOMATIQUE, TEXTE_CONSEILLE);
        // The key filter depends on the file. If it stayed from a file with keys, the items of a
        // next one without keys would be filtered as well.
        pcl->clGetFiltres().VideFiltres();
        pcl->clGetFiltres().VideFiltresListe2();
        if (clFichier.bAUneCle())
            pcl->clGetFiltres().AjouteFiltreDeuxListes(clCreeCompte<CELFilterElem_RubCleUniquement>(), false);
        pcl->bAjouteFils(&clFichier);
    }
    for (CComboTableElementLiaisonBase* pcl :
         {pGetComboRubriqueAffichee(), pGetComboRubriqueMemorisee(), pGetComboRubriqueImage()})
        if (bExiste(pcl)) pcl->bAjouteFils(&clFichier);
}

void CFImpContenuBase::ChargeRubriquesFichier(const CXYString& sFichier)
{
    VideRubriques();
    CGestionElementLiaison* pclGestion = pGetGestion();
    // An empty or unknown name gives null, and the lists then stay as VideRubriques left them.
    const CPtrElementLiaison clFichier =
        pclGestion && !sFichier.bEstVide() ? pclGestion->pChercheElement(sFichier) : nullptr;
    if (clFichier) RemplitRubriques(*clFichier);
}

void CFImpContenuBase::EcritRubriqueParcourue()
{
    CComboTableElementLiaisonBase* pcl = pGetComboRubriqueParcourue();
    if (!bExiste(pcl)) return;
    CXYString sChemin;
    pcl->bGetCheminSelection(&sChemin);
    // An empty selection gives an empty name, which clears the property if it held one.
    EcritRubrique(PROP_PARCOURUE, sChemin);
    MajInfoRubriqueParcourue();
}

void CFImpContenuBase::MajInfoRubriqueParcourue()
{
    MajInfoCombo(pGetComboRubriqueParcourue());
    m_clOnglet.MajRuptures();
}

void CFImpContenuBase::MajInfoCombo(CComboTableElementLiaisonBase* pclCombo)
{
    if (!bExiste(pclCombo)) return;
    CXYString sChemin;
    pclCombo->bGetCheminSelection(&sChemin);
    // When the path leads to no type, the text that goes with the empty choice is shown instead.
    EcritInfo(pclCombo->sGetNomChamp(), sChemin, pclCombo->sGetDetailAucun());
}
