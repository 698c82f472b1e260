#include "templates/dialogs/template_impact_dialog.h"

#include "dialogs/runtime/list_rows_and_questions.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/base/project_element_images.h"
#include "module/services/resource_strings.h"
#include "templates/update/template_update_tree.h"

namespace {
constexpr const char16_t* MODELES = u"LST_Modele";
constexpr int IMAGES_ELEMENTS = 2; // by the kind of the element

bool bBloque(const CTreeMajNode& clNoeud)
{
    return clNoeud.pclParent && (clNoeud.pst->bBloque || bBloque(*clNoeud.pclParent));
}

// What is updated needs the templates above it to be so; what isn't has nothing to pass on.
void Coche(const CTreeMajNode& clNoeud, bool bCoche)
{
    if (!clNoeud.pclParent || (bCoche && bBloque(clNoeud))) return;
    clNoeud.pst->bAReactualiser = bCoche;
    if (bCoche) return Coche(*clNoeud.pclParent, true);
    for (const auto& pcl : clNoeud.tabEnfants) Coche(*pcl, false);
}
} // namespace

CFMajAllTemplate::tACTIONS CFMajAllTemplate::pGetTableActions()
{
    static const CActions s_cl(CKXDialogPilot::pGetTableActions(),
                               {{u"OnChangeCoche", &CFMajAllTemplate::OnChangeCoche},
                                {u"OnSelTemplate", &CFMajAllTemplate::OnSelTemplate},
                                {u"OnTousTemplate", &CFMajAllTemplate::OnTousTemplate},
                                {u"OnAucunTemplate", &CFMajAllTemplate::OnAucunTemplate},
                                {u"OnTousElement", &CFMajAllTemplate::OnTousElement},
                                {u"OnAucunElement", &CFMajAllTemplate::OnAucunElement}});
    return s_cl;
}

void CFMajAllTemplate::nInitDialogue()
{
    constexpr UINT TITRE_PLUSIEURS = 14750, TITRE_UN = 14751;
    constexpr int PLAN_PLUSIEURS = 1, PLAN_UN = 2;
    const auto& tabRacines = m_clArbre.tabGetRacines();
    for (const auto& pclRacine : tabRacines) nListeAjoute(MODELES, pclRacine->pst->sNom);
    const bool bUn = tabRacines.size() == 1;
    CXYString sTitre;
    bFormateRessourceXY(bUn ? TITRE_UN : TITRE_PLUSIEURS, sTitre, bUn ? tabRacines[0]->pst->sNom.sGetChaine() : u"");
    if (!m_bImpact) EcritPropChamp(u"RADTITRE", PROP_LIBELLE, sTitre);
    m_sTable = bUn ? u"TableHElementMonoTemplate" : u"TableHElementMultiTemplate";
    m_sCoche = sChaineFormatee(u"%s.COL_Inter", m_sTable.sGetChaine());
    m_sNoeud = sChaineFormatee(u"%s.COL_InfoElement", m_sTable.sGetChaine());
    ChangePlanFenetre(bUn ? PLAN_UN : PLAN_PLUSIEURS);
    if (!tabRacines.empty()) EcritValeurChampEntier(MODELES, 1);
    OnSelTemplate();
    CKXDialogPilot::nInitDialogue();
}

// ---- Rows -----------------------------------------------------------------------------------------------------------

CTreeMajNode* CFMajAllTemplate::pGetNoeud(int nLigne) const
{
    return nLigne < 1 ? nullptr : static_cast<CTreeMajNode*>(pLitPointeurChampInd(m_sNoeud, nLigne));
}

void CFMajAllTemplate::AjouteLignes(const CTreeMajNode& clNoeud, int nLigneParent)
{
    for (const auto& pcl : clNoeud.tabEnfants) {
        // The image stands beside the name: the first column is that of the boxes, when there are some.
        const CXYString sImage = sImageElement(IMAGES_ELEMENTS, nGetImageTypeObjet(pcl->pst->nType));
        const CXYString sNom =
            m_bImpact ? pcl->pst->sNom : sChaineFormatee(u"%s%s", sImage.sGetChaine(), pcl->pst->sNom.sGetChaine());
        const CXYString tabColonnes[] = {pcl->pst->bAReactualiser ? u"1" : u"0", sNom, pcl->pst->sUtilisateur,
                                         sFormatePointeur(pcl.get())};
        const int nLigne = nTableAjouteFils(m_sTable, nLigneParent, tabColonnes);
        if (m_bImpact) {
            EcritPropChampInd(m_sTable, nLigne, PROP_IMAGEPLIEE, sImage);
            EcritPropChampInd(m_sTable, nLigne, PROP_IMAGEDEPLIEE, sImage);
        }
        AjouteLignes(*pcl, nLigne);
    }
}

void CFMajAllTemplate::MontreCoches() const
{
    for (int n = nTableNombre(m_sTable); n >= 1; --n)
        EcritValeurChampIndEntier(m_sCoche, n, pGetNoeud(n)->pst->bAReactualiser);
}

// ---- Actions --------------------------------------------------------------------------------------------------------

void CFMajAllTemplate::OnSelTemplate()
{
    nTableVide(m_sTable);
    const int nModele = nLitValeurChamp(MODELES);
    if (nModele >= 1) AjouteLignes(*m_clArbre.tabGetRacines().at(nModele - 1), 0);
}

void CFMajAllTemplate::OnChangeCoche()
{
    const int nLigne = nLitValeurChamp(m_sTable);
    if (const CTreeMajNode* pclNoeud = pGetNoeud(nLigne)) Coche(*pclNoeud, nLitValeurChampInd(m_sCoche, nLigne));
    MontreCoches();
}

void CFMajAllTemplate::CocheModeles(bool bCoche)
{
    m_clArbre.SelectionneTout(bCoche);
    MontreCoches();
}

void CFMajAllTemplate::CocheElements(bool bCoche)
{
    for (int n = nTableNombre(m_sTable); n >= 1; --n) Coche(*pGetNoeud(n), bCoche);
    MontreCoches();
}

void CFMajAllTemplate::Valide()
{
    if (m_clArbre.nNbSelectionnes() > 0)
        CKXDialogPilot::Valide();
    else
        Annule();
}
