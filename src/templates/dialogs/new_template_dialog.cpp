#include "templates/dialogs/new_template_dialog.h"

#include "base/buffers/serialisation_buffer.h"
#include "base/files/file_system_operations.h"
#include "base/host/host_services.h"
#include "dialogs/runtime/named_control_access.h"
#include "module/services/module_state.h"
#include "module/services/resource_strings.h"
#include "module/services/text_ids.h"
#include "objects/files/files_by_path.h"
#include "objects/platforms/platform_rules.h"
#include "objects/platforms/window_platforms.h"
#include "objects/window/window_object.h"
#include "templates/model/template_manager.h"
#include "templates/model/template_source.h"

namespace {
constexpr const char16_t *ZONE = u"ZR_VIERGE", *IMAGE = u"ZR_VIERGE.ATTIMAGE";

// Of an element of the project: the file keeps a picture of it, which is a whole image file.
class CCelluleApercuElement final : public CChampThreadCell
{
public:
    explicit CCelluleApercuElement(const CXYString& sChemin)
    {
        m_clValeur = CAny(sChemin);
        m_pfnPrepareIHM = [](CChampThread&, CChampThreadCell& clCellule) {
            return static_cast<CCelluleApercuElement&>(clCellule).bLit();
        };
        m_pfnLivre = [](CChampThread& clChamp, CChampThreadCell& clCellule, int nLigne) {
            const auto& cl = static_cast<CCelluleApercuElement&>(clCellule);
            EcritValeurChampIndTypee(clChamp.sGetCible(), nLigne, cl.m_clImage->pGetDonnees(),
                                     static_cast<int>(cl.m_clImage->nGetTaille()));
        };
    }

private:
    bool bLit()
    {
        CXYString sChemin = m_clValeur.sVersTexte();
        m_clImage = pLitApercuFichier(sChemin);
        return static_cast<bool>(m_clImage);
    }

    CTReference<CKXBuffer> m_clImage;
};

CTReference<CChampThreadCell> pCreeCelluleFichier(const CXYString& sChemin)
{
    auto clCellule = clCreeCompte<CChampThreadCell>();
    clCellule->m_clValeur = CAny(sChemin);
    clCellule->m_pfnPrepareThread = bPrepareImageFichier;
    clCellule->m_pfnLivre = bLivreImageBitmap;
    return clCellule;
}

bool bPlateformeMobile()
{
    CListePlateformePourFenetre clPlateformes;
    clPlateformes.Remplit(false);
    const CTReference<CFenPlateformeBase> clRegles = clPlateformes.pCreeRegles(0);
    return clRegles ? clRegles->pGetPlateformeMobile() != nullptr : g_bModeMobile;
}
} // namespace

bool bApercuModeleExiste(const CNomEdition& clGabarit, CXYString& sChemin)
{
    CGabaritManager& clManager = *pGetGabaritManager();
    for (const CXYString& s : {sCheminDans(clManager.GetRepertoireGabarit(clGabarit), u"FEN_ExempleGabarit.png"),
                               clManager.GetImageGabarit(clGabarit, 0, true)})
        if (bFichierExiste(s)) {
            sChemin = s;
            return true;
        }
    return false;
}

CFNouvModele::CFNouvModele(int nType, HWND hParent) : CKXDialogPilot(u"NouvModele", hParent), m_nType(nType) {}

CFNouvModele::~CFNouvModele() = default;

void CFNouvModele::nInitDialogue()
{
    constexpr UINT GABARIT_PROJET = 14919, SANS_GABARIT = 14920, AVEC_GABARIT = 14921, AUTRE_GABARIT = 14922,
                   SELON_ELEMENT = 14923;
    constexpr SIZE APERCU{110, 60};
    CKXDialogPilot::nInitDialogue();
    m_clApercus.m_tailleApercu = APERCU;
    m_clApercus.bAttache(ZONE, nullptr, IMAGE);

    const CNomEdition clProjet = clGetGabaritProjet();
    IProjetHote* pclProjet = pGetProjetCourant();
    const bool bDuProjet = pclProjet && !clProjet.sNom.bEstVide();
    if (bDuProjet)
        AjouteLigne(
            {GABARIT_PROJET, TEXTE_MODELEVIERGE, pszSautePrefixeVersion(clProjet.sNom), OUVERTURE_GABARIT, clProjet});
    AjouteLigne({SANS_GABARIT, TEXTE_MODELEVIERGE, {}, OUVERTURE_VIERGE});
    for (const CXYString& sNom : tabGetModelesProjet(m_nType))
        if (bFichierExiste(pclProjet->sGetCheminElement(sNom)))
            AjouteLigne({SELON_ELEMENT, SELON_ELEMENT, sNom, OUVERTURE_MODELE});
    for (const CTReference<IEnumGabaritItem>& cl : pGetGabaritManager()->GetListeGabarits())
        if (!bDuProjet || !cl->GetNomGabarit().bEgal(clProjet))
            AjouteLigne({AVEC_GABARIT, AUTRE_GABARIT, cl->sGetNomAffiche(), OUVERTURE_GABARIT, cl->GetNomGabarit()});
    nZoneRepeteeSelectionne(ZONE, 1);
}

void CFNouvModele::AjouteLigne(const stLIGNE& st)
{
    CXYString sLibelle, sDescription, sApercu;
    ChargeChaineDansXYString(st.nLibelle, sLibelle);
    ChargeChaineDansXYString(st.nDescription, sDescription);
    const bool bElement = st.nOuverture == OUVERTURE_MODELE;
    const char16_t* pszImage = bElement              ? u"RadFen_Modele_pocket.png"
                               : bPlateformeMobile() ? u"RadFen_Vierge_pocket.png"
                                                     : u"RadFen_00.png";
    nZoneRepeteeAjouteLigne(
        ZONE, std::vector<CXYString>{
                  pszImage, sLibelle, sDescription, st.sNom, sChaineFormatee(u"%d", st.nOuverture), st.sNom,
                  st.clGabarit.sNom.bEstVide() ? CXYString() : st.clGabarit.sAjouteSuffixeProduit()});
    if (bElement)
        m_clApercus.AjouteCellule(
            clCreeCompte<CCelluleApercuElement>(pGetProjetCourant()->sGetCheminElement(st.sNom)).pclGet());
    else if (!st.clGabarit.sNom.bEstVide() && bApercuModeleExiste(st.clGabarit, sApercu))
        m_clApercus.AjouteCellule(pCreeCelluleFichier(sApercu).pclGet());
    else
        m_clApercus.AjouteCellule(nullptr);
}

void CFNouvModele::Valide()
{
    const int nLigne = nLitValeurChamp(ZONE);
    if (nLigne < 1) return;
    m_stChoix.nOuverture = nLitValeurChampInd(u"ZR_VIERGE.ATTTYPE", nLigne);
    m_stChoix.clGabarit = {};
    m_stChoix.sNom.Vide();
    if (m_stChoix.nOuverture == OUVERTURE_GABARIT)
        m_stChoix.clGabarit = CNomEdition::clDepuisTexte(sLitValeurChampInd(u"ZR_VIERGE.ATTIDGABARIT", nLigne));
    else if (m_stChoix.nOuverture == OUVERTURE_MODELE)
        m_stChoix.sNom = pGetProjetCourant()->sGetCheminElement(sLitValeurChampInd(u"ZR_VIERGE.ATTEXT", nLigne));
    CKXDialogPilot::Valide();
}
