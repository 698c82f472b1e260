#include "conversion/copies/copy_engine.h"

#include "base/files/file_system_operations.h"
#include "base/files/paths.h"
#include "checks/compile/control_compiler.h"
#include "checks/compile/window_compiler.h"
#include "elements/base/control_element.h"
#include "module/interface/window_editor.h"
#include "objects/window/window_object.h"
#include "platform/live/interface/image_component.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"

namespace {
// What is made in place of a kind that the other side can't make, or doesn't have.
constexpr std::pair<int, int> REMPLACANTS[] = {{GENRE_LIBELLE_RTF, GENRE_LIBELLE_RICHE},
                                               {GENRE_LIBELLE_RTF2, GENRE_LIBELLE_RICHE},
                                               {GENRE_IMAGE_ACTIVE, GENRE_IMAGE_CLIQUABLE},
                                               {GENRE_BARREOUTIL, GENRE_SUPERCHAMP},
                                               {GENRE_BOITEAOUTILS, GENRE_ONGLET},
                                               {GENRE_VOLETBOITEAOUTILS, GENRE_VOLET},
                                               {GENRE_RUBAN, GENRE_ONGLET},
                                               {GENRE_VOLETRUBAN, GENRE_VOLET},
                                               {GENRE_REGROUPEMENT, GENRE_SUPERCHAMP}};
constexpr int nRemplacant(int nGenre)
{
    for (const auto& [nDe, nPar] : REMPLACANTS)
        if (nDe == nGenre) return nPar;
    return -1;
}

int nTypeDeCle(int nCle) { return HIWORD(nCle) == 56 ? 56 : LOWORD(nCle); }
} // namespace

CCatalogueCopie::CCatalogueCopie(IMutageneEditeur& clEditeur, IMutConteneur& clConteneur, std::set<int> tabTypes,
                                 DWORD dwCibles)
    : m_clConteneur(clConteneur),
      m_tabTypes(std::move(tabTypes)),
      m_clFiltre(pCreeFiltreFoncCompilation(dwCibles, clConteneur.pGetObjetFenetre()->nGetType(), 0)),
      m_clTous(pCreeFiltreFoncCompilation(CIBLE_WINDOWS | CIBLE_ANDROID, clConteneur.pGetObjetFenetre()->nGetType(), 0))
{
    clEditeur.nEnumereProprietes(*this);
}

void CCatalogueCopie::AnnonceType(int nType, IFFContextGen& clContexte)
{
    if (m_clFiltre && m_tabTypes.contains(nType) &&
        m_clFiltre->GetChampDispo(nType, &clContexte).dwVerdict == DISPO_NON)
        m_tabAbsents.insert(nType);
}

bool CCatalogueCopie::bAccepte(int nType, int nPropriete, const stPROPRIETE& st)
{
    if (st.bConnue) m_tabConnues.insert(nPropriete);
    const auto bRefuse = [&](const CTReference<IFilterFoncEd>& cl) {
        return cl && cl->GetPropAttDispoChampNonDispo(nPropriete, nType, st.pclContexte).dwVerdict == DISPO_NON;
    };
    // What no device is said to have, such as the texts of options, only the filters don't know.
    if (m_tabTypes.contains(nType) && bRefuse(m_clFiltre) && !bRefuse(m_clTous))
        m_tabRefusees.insert({nType, nPropriete});
    return true;
}

std::u16string CMoteurConversion::sDansFenetre(const CXYString& sNomComplet)
{
    const std::u16string s = sNomComplet.sGetChaine();
    return s.substr(s.find(u'.') + 1);
}

std::set<int> CMoteurConversion::tabGetTypes() const
{
    std::set<int> tab;
    for (int i = 0; CEBase* pcl = m_clSource.pGetObjetFenetre()->pGetElement(i); ++i)
        tab.insert(nTypeDeCle(m_clEditeur.nGetTypeMutation(pcl)));
    for (const auto& [nDe, nPar] : REMPLACANTS)
        tab.insert(nTypeDeCle(m_clEditeur.pGetTableTypeChamp()->GetElement(nPar).nCle));
    return tab;
}

stMutageneContexte CMoteurConversion::stQuestionElement(CEBase& cl)
{
    stMutageneContexte st;
    st.bQuestionElement = true;
    st.nNature = cl.nGetTypeElement();
    st.pElement = &cl;
    st.pMutageneEditeur = &m_clEditeur;
    st.pConteneur = &m_clSource;
    return st;
}

// The row that says most about the element: one whose question holds for few goes before one that holds for all.
int CMoteurConversion::nReconnait(CEBase& cl)
{
    const auto& clTypes = *m_clEditeur.pGetTableTypeChamp();
    const int nCle = m_clEditeur.nGetTypeMutation(&cl);
    int nGeneral = -1;
    for (int i = 0; i < clTypes.nGetNb(); ++i) {
        const stMutageneTypeChamp& stLigne = clTypes.GetElement(i);
        if (stLigne.nCle != nCle) continue;
        stMutageneContexte st = stQuestionElement(cl), stVide;
        if (stLigne.pfnRegle(*m_clEditeur.pGetConversion(), st) == MUT_NON || st.pfnApresConversion) continue;
        if (nRemplacant(i) >= 0 && stLigne.pfnRegle(*m_clEditeur.pGetConversion(), stVide) == MUT_NON) return i;
        if (nGeneral < 0) nGeneral = i;
    }
    return nGeneral;
}

// Of some devices, such as watches, the host tells more than the filters do.
bool CMoteurConversion::bExiste(int nType, bool bChamp) const
{
    return m_clCatalogue.bType(nType) &&
           (!bChamp || !m_stDemande.pfnChampPossible || m_stDemande.pfnChampPossible(nType));
}

// Makes it as it is where the other side has it, else what stands for it.
CEBase* CMoteurConversion::pCree(CEBase& cl, CEBase& clParent, int nGenre)
{
    const int nCle = m_clEditeur.nGetTypeMutation(&cl), nAutre = nRemplacant(nGenre);
    const auto& clTypes = *m_clEditeur.pGetTableTypeChamp();
    const bool bChamp = cl.bEstChamp() && !cl.bEstInterne();
    const auto pclFait = [&](int nLigne, int nCleVoulue) -> CEBase* {
        if (!bExiste(nTypeDeCle(nCleVoulue), bChamp)) return nullptr;
        stMutageneContexte st;
        if (nLigne >= 0) clTypes.GetElement(nLigne).pfnRegle(*m_clEditeur.pGetConversion(), st);
        CEBase* pcl = m_clEditeur.pCreeElementSelonType(nCleVoulue, m_clCible, &clParent);
        if (pcl && st.pfnApresConversion) st.pfnApresConversion(*pcl);
        return pcl;
    };
    // A kind without a row in the table is known to this editor alone, and made as it is. Where the replacement has the
    // element's own key, as the panes of a control that was replaced do, only the replacement fits its new parent.
    const int nCleAutre = nAutre >= 0 ? clTypes.GetElement(nAutre).nCle : -1;
    CEBase* pcl = nCleAutre == nCle ? nullptr : pclFait(nGenre, nCle);
    if (!pcl && nAutre >= 0) pcl = pclFait(nAutre, nCleAutre);
    if (pcl && m_clEditeur.nGetTypeMutation(pcl) != nCle) Signale(eREMARQUECONVERSION::Remplace, cl);
    return pcl;
}

// Beside the copy, and named after it and the element; empty when there is a file of that name.
CXYString CMoteurConversion::sEcritImage(const IImagePeinture& clImage, const CXYString& sNomComplet)
{
    std::u16string sFichier = sDansFenetre(sNomComplet);
    std::ranges::replace(sFichier, u'.', u'_');
    CCheminLong clChemin(m_clCible.pGetObjetFenetre()->pGetProjet()->sGetRepertoire());
    clChemin.AjouteChemin(
        (std::u16string(m_clCible.pGetObjetFenetre()->sGetNom().sGetChaine()) + u"_" + sFichier + u".png").c_str());
    if (bFichierExiste(clChemin) || !clImage.bSauve(clChemin.pszGetTexte(), FORMATIMAGE_PNG)) return {};
    m_stBilan.tabFichiers.push_back(clChemin.pszGetTexte());
    return clChemin.pszGetTexte();
}

// A control that the other side doesn't have is shown there as a picture.
CEBase* CMoteurConversion::pCreeImage(CEBase& cl, CEBase& clParent)
{
    const auto clDessin = m_clEditeur.pGetMutChampDessin(&cl);
    const auto clImage = clDessin ? clDessin->pCreeImage() : nullptr;
    if (!clImage) return nullptr;
    CXYString sNom;
    clDessin->GetNomComplet(sNom);
    const CXYString sFichier = sEcritImage(*clImage, sNom);
    if (sFichier.bEstVide()) return nullptr;
    CEBase* pcl = m_clEditeur.pCreeElementSelonType(m_clEditeur.pGetTableTypeChamp()->GetElement(GENRE_IMAGE).nCle,
                                                    m_clCible, &clParent);
    if (pcl) m_clEditeur.bEcritPropriete(&m_clCible, pcl, PROP_VALEURINITIALE, CAny(sFichier));
    return pcl;
}

// An edit leaves what it shows: its caption and its text, no higher than a line.
CEBase* CMoteurConversion::pCreeLibelles(CEBase& cl, CEBase& clParent, std::vector<CEBase*>& tabInitiaux)
{
    CEBase *pclTexte = nullptr, *pclLibelle = nullptr;
    if (!m_clFenetres.bSepareLibelleSaisie(*m_clSource.pGetObjetFenetre(), cl, pclTexte, &pclLibelle)) return nullptr;
    const std::unique_ptr<CEBase> clTexte(pclTexte), clLibelle(pclLibelle);
    LONG nHauteur = 0;
    const auto pclSerre = [&](CEBase& clDe) {
        SIZE taille{};
        CEBase* pcl = Convertit(clDe, clParent, tabInitiaux, true);
        if (!pcl) return pcl;
        m_clFenetres.bCalculeTailleElement(*m_clCible.pGetObjetFenetre(), pcl, taille); // none without a text
        if ((nHauteur = std::max(nHauteur, taille.cy)) > 0) pcl->ModifieTaille({pcl->GetTaille().cx, nHauteur}, false);
        return pcl;
    };
    if (RECT rc; cl.pCastCEChamp()->bGetRectLibelle(rc)) {
        clLibelle->ModifieRect(rc);
        pclSerre(*clLibelle);
    }
    CEBase* pcl = pclSerre(*clTexte);
    m_clEditeur.LibereCacheStyle();
    return pcl;
}
