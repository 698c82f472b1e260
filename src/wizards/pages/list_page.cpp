/*
 * Settles what a list shows, gives back, goes through and takes as its picture, once the source is
 * known. Each question has two forms: a table of items when the source is a file, a tree of
 * members when it is an array. OnSourceChoisie makes the default choices for a file and
 * ApresChoixVariable those for a simple array. ValideContenu finally reads the form that fits the
 * source and writes the properties. CreeChamps has to run before the members are used.
 */
#include "wizards/pages/list_page.h"

#include "base/containers/name_tables.h"
#include "binding/model/item_control_types.h"
#include "dialogs/runtime/named_control_access.h"
#include "module/services/text_ids.h"
#include "platform/live/interface/type_codes.h"

namespace {
// These names serve both to build the trees and to test that the window has them; the two uses
// must agree.
constexpr const char16_t *ARBRE_AFFICHE = u"TV_Affiche", *ARBRE_MEMORISEE = u"TV_Memorisee", *ARBRE_IMAGE = u"TV_Image";
constexpr const char16_t *AFFICHEE = u"RUBRIQUEAFFICHEE_", *MEMORISEE = u"RUBRIQUEMEMORISEE_",
                         *PARCOURUE = u"RUBRIQUEPARCOURUE_", *IMAGE = u"RUBRIQUEAFFICHEEIMAGE_";

// A wizard may lack some of the properties, and a missing one is skipped.
void EcritSiExiste(const char16_t* pszChamp, const CXYString& sValeur)
{
    if (bChampExiste(pszChamp)) EcritValeurChamp(pszChamp, sValeur);
}
} // namespace

CFImpOngletContenuAssistantBase::stMEMBRES::stMEMBRES(CGestionElementLiaison& cl)
    : clParcourue(u"TABLERUBRIQUEPARCOURUE", cl),
      clAffichee(u"TABLERUBRIQUEAFFICHEE", cl),
      clMemorisee(u"TABLERUBRIQUEMEMORISEE", cl),
      clImage(u"TABLERUBRIQUEAFFICHEEIMAGE", cl),
      clVarAffichee(ARBRE_AFFICHE, u"TABLE_EnumAffiche", cl),
      clVarMemorisee(ARBRE_MEMORISEE, u"TABLE_EnumMemorisee", cl),
      clVarImage(ARBRE_IMAGE, u"TABLE_EnumImage", cl)
{
}

void CFImpOngletContenuAssistantBase::CreeChamps(CGestionElementLiaison& clGestion)
{
    CFImpOngletContenuAssSourceBase::CreeChamps(clGestion);
    m_stMembres.emplace(clGestion);
}

// ---- Items of a file ------------------------------------------------------------------------------------------------

bool CFImpOngletContenuAssistantBase::bChoixRubriqueParcourue()
{
    // False before CreeChamps, without the table, or when the table has no row to choose from.
    return m_stMembres && m_stMembres->clParcourue.bExiste() && nTableNombre(u"TABLERUBRIQUEPARCOURUE") > 0;
}

void CFImpOngletContenuAssistantBase::OnSourceChoisie(const CXYString& sChemin)
{
    for (CComboTableElementLiaisonBase* pcl :
         {pGetComboRubriqueAffichee(), pGetComboRubriqueMemorisee(), pGetComboRubriqueParcourue()})
    {
        // The former choice is reset before the test for a selection, so a default is taken only
        // where the reset leaves none.
        ReinitialiseChoix(pcl);
        // Nothing would be seen without a displayed item; there is always an order.
        if (!bExiste(pcl) || pcl == pGetComboRubriqueMemorisee() || pcl->bASelection()) continue;
        // The displayed item starts on the first text, the order on the first row whatever its
        // type.
        pcl == pGetComboRubriqueAffichee() ? pcl->SelectionnePremierTexte() : pcl->SelectionnePremier();
    }
    ChoisitImageParDefaut(sChemin);
}

void CFImpOngletContenuAssistantBase::ChoisitImageParDefaut(const CXYString& sChemin)
{
    if (!m_stMembres->clImage.bExiste()) return;
    ReinitialiseChoix(&m_stMembres->clImage);
    // A file that isn't found gives no children, and so no picture is chosen.
    const CPtrElementLiaison clFichier = m_stMembres->clImage.clGetGestion().pChercheElement(sChemin);
    CGIElementLiaisonArrayAuto tabFils;
    if (clFichier) clFichier->bRemplitFils(tabFils);
    // Stops at the first item whose default control is an image and that the table accepts. An
    // item the table refuses doesn't end the search.
    for (const CPtrElementLiaison& cl : tabFils)
        if (const auto clRubrique = cl->pGetIRubrique(); clRubrique && nTypeChampDefaut(*clRubrique) == TYPE_IMAGE &&
                                                         m_stMembres->clImage.bSelectionneValeur(cl->pszGetNom()))
            return;
}

// ---- Members of an array --------------------------------------------------------------------------------------------

std::vector<CArbreElementLiaison*> CFImpOngletContenuAssistantBase::tabGetArbres()
{
    return {&m_stSource->clVariables, &m_stMembres->clVarAffichee, &m_stMembres->clVarMemorisee,
            &m_stMembres->clVarImage};
}

void CFImpOngletContenuAssistantBase::bChoixValide(CArbreElementLiaison& clArbre, bool& bOk)
{
    // Having no displayed member is refused here, without asking the base class. For the other
    // trees an empty choice is left to the base class to judge.
    if (&clArbre == &m_stMembres->clVarAffichee && !clArbre.bGetCheminSelection())
        bOk = false;
    else
        CFImpOngletContenuAssSourceBase::bChoixValide(clArbre, bOk);
}

void CFImpOngletContenuAssistantBase::PrepareMembres()
{
    constexpr UINT DEFAUT = 4988;
    // The trees for the displayed member and for the picture share the text for no choice; the one
    // for the memorised member has its own.
    if (bChampExiste(ARBRE_AFFICHE)) RemplitArbreMembres(m_stMembres->clVarAffichee, TEXTE_AUCUNCHOIX, true);
    if (bChampExiste(ARBRE_MEMORISEE)) RemplitArbreMembres(m_stMembres->clVarMemorisee, DEFAUT, false);
    if (bChampExiste(ARBRE_IMAGE)) RemplitArbreMembres(m_stMembres->clVarImage, TEXTE_AUCUNCHOIX, true);
}

void CFImpOngletContenuAssistantBase::VerifieVariable(const CXYString& sChemin, bool& bOk)
{
    // An earlier refusal stands, and a window without this tree has nothing more to check.
    if (!bOk || !bChampExiste(ARBRE_AFFICHE)) return;
    CXYString sAffichee;
    // The member must also belong to the array given, since the tree can still hold a choice made
    // in another array.
    bOk = m_stMembres->clVarAffichee.bGetCheminSelection(&sAffichee) && bDansTableau(sAffichee, sChemin) &&
          m_stMembres->clVarAffichee.bSelectionValide();
}

void CFImpOngletContenuAssistantBase::ApresChoixVariable(CGIElementLiaison& clVariable, const CXYString& sChemin,
                                                         bool& bSimple)
{
    // A simple array has no members to choose from: the array itself becomes the displayed value,
    // and bSimple reports it to the caller.
    if (!bTableauSimple(clVariable) || !bChampExiste(ARBRE_AFFICHE)) return;
    bSimple = true;
    m_stMembres->clVarAffichee.bSelectionneLiaison(sChemin);
    Selectionne(m_stMembres->clVarAffichee);
}

void CFImpOngletContenuAssistantBase::MajPage(const char16_t* pszArbre, CArbreElementLiaison& clArbre)
{
    // The page of a tree that the window doesn't have leaves the buttons as they are.
    if (!bChampExiste(pszArbre)) return;
    MajSuivant(clArbre);
    MajTerminer();
}

void CFImpOngletContenuAssistantBase::MajPageAffiche() { MajPage(ARBRE_AFFICHE, m_stMembres->clVarAffichee); }
void CFImpOngletContenuAssistantBase::MajPageMemorisee() { MajPage(ARBRE_MEMORISEE, m_stMembres->clVarMemorisee); }
void CFImpOngletContenuAssistantBase::MajPageImage() { MajPage(ARBRE_IMAGE, m_stMembres->clVarImage); }

// ---- End ------------------------------------------------------------------------------------------------------------

void CFImpOngletContenuAssistantBase::ValideContenu()
{
    CFImpOngletContenuAssSourceBase::ValideContenu();
    if (!m_stMembres || !bChampExiste(u"ATTSOURCEREMPLISSAGE_")) return;
    const int nSource = nGetSource();
    // Pairs each property with its item for a file and its member for an array. What the list goes
    // through has no member, hence the null pointer, which must be tested before use.
    const struct
    {
        const char16_t* pszPropriete;
        CComboTableElementLiaisonBase* pclRubrique;
        CArbreElementLiaison* pclMembre;
        const char16_t* pszArbre;
    } tabChoix[] = {
        {AFFICHEE, &m_stMembres->clAffichee, &m_stMembres->clVarAffichee, ARBRE_AFFICHE},
        {MEMORISEE, &m_stMembres->clMemorisee, &m_stMembres->clVarMemorisee, ARBRE_MEMORISEE},
        {IMAGE, &m_stMembres->clImage, &m_stMembres->clVarImage, ARBRE_IMAGE},
        {PARCOURUE, &m_stMembres->clParcourue, nullptr, u""},
    };
    for (const auto& st : tabChoix) {
        CXYString sValeur;
        if (bSourceFichier(nSource)) {
            // A missing table leaves its property untouched, whereas an existing one without a
            // choice goes on to the write below.
            if (!st.pclRubrique->bExiste()) continue;
            st.pclRubrique->bGetNomCourtSelection(sValeur);
        } else if (nSource == SOURCE_VARIABLE && st.pclMembre && bChampExiste(st.pszArbre))
            st.pclMembre->bGetCheminSelection(&sValeur);
        // Also reached with an empty value, which clears the property. With an array as source,
        // for example, PARCOURUE has no tree and is written empty, so no item of a former file
        // remains.
        EcritSiExiste(st.pszPropriete, sValeur);
    }
}
