/*
 * Binds the pieces of an appointment to items of the chosen source, in one block for the
 * obligatory pieces and one for the optional ones. Whichever way the source changes, it goes
 * through ChangeSourceAgenda, which keeps its path in m_sSource and binds the pieces again. The
 * obligatory block then decides whether the wizard may go on, and ValideContenu saves both. The
 * blocks exist after CreeChamps, their rows after the first RemplitVolet.
 */
#include "wizards/pages/appointment_page.h"

#include "base/containers/name_tables.h"
#include "description/framework/tab_interfaces.h"
#include "dialogs/runtime/named_control_access.h"

// The casts are to a reference, so a tab that isn't also an IFOngletBase throws std::bad_cast
// here.
CFImpOngletContenuAssistantAgenda::stPIECES::stPIECES(CGestionElementLiaison& clGestion, CFOngletDataMgr& clOnglet)
    : clObligatoires(u"SCSupportLienObligatoire", clGestion, dynamic_cast<IFOngletBase&>(clOnglet),
                     &clOnglet.clGetChamps()),
      clFacultatives(u"SCSupportLienFacultatif", clGestion, dynamic_cast<IFOngletBase&>(clOnglet),
                     &clOnglet.clGetChamps())
{
}

void CFImpOngletContenuAssistantAgenda::CreeChamps(CGestionElementLiaison& clGestion)
{
    CFImpOngletContenuAssSourceBase::CreeChamps(clGestion);
    m_stPieces.emplace(clGestion, m_clOnglet);
    for (CFSuperChampContenuAgenda* pcl : {&m_stPieces->clObligatoires, &m_stPieces->clFacultatives})
        pcl->AjouteSurSelection([this](CComboPopupElementLiaison&) { MajSuivantLigne(); });
}

void CFImpOngletContenuAssistantAgenda::RemplitVolet(bool bInfosPartagees)
{
    if (!m_stPieces) return;
    // The rows are made the first time only. The function reads m_sSource when it is called, not
    // when it is made, so the trees follow a later change of source.
    if (!std::exchange(m_bLignes, true)) {
        const auto fRemplit = [this](CArbreElementLiaison& clArbre) { RemplitElementCourant(clArbre, m_sSource); };
        m_stPieces->clObligatoires.CreeLignes(fRemplit, CFSuperChampContenuAgenda::OBLIGATOIRES);
        m_stPieces->clFacultatives.CreeLignes(fRemplit, CFSuperChampContenuAgenda::FACULTATIVES);
    }
    CFImpOngletContenuAssSourceBase::RemplitVolet(bInfosPartagees);
}

// ---- Source ---------------------------------------------------------------------------------------------------------

// A new source has other items: each piece takes the one that is named like it.
void CFImpOngletContenuAssistantAgenda::ChangeSourceAgenda(const CXYString& sChemin, CGIElementLiaison* pclSource)
{
    CFSuperChampContenuAgenda* const tabPieces[] = {&m_stPieces->clObligatoires, &m_stPieces->clFacultatives};
    // With the same source the combos are left alone; otherwise coming back to the page would lose
    // what the user has bound.
    if (!bMemeNom(sChemin, m_sSource)) {
        m_sSource = sChemin;
        CPtrElementLiaison clTrouve;
        // A caller that has only the path passes null, and the element is looked up. clTrouve
        // holds it for as long as the raw pointer is used below.
        if (!pclSource && !sChemin.bEstVide()) {
            clTrouve = m_stSource->clVariables.clGetGestion().pChercheElement(sChemin);
            pclSource = clTrouve.pclGet();
        }
        for (CFSuperChampContenuAgenda* pcl : tabPieces) {
            // The combos are emptied even when no source is left to bind to.
            pcl->VideCombos();
            if (pclSource && !sChemin.bEstVide()) pcl->AssocieAutomatiquement(sChemin, *pclSource);
        }
    }
    for (CFSuperChampContenuAgenda* pcl : tabPieces) pcl->MajLibellesType(m_sSource);
    MajTerminer();
}

void CFImpOngletContenuAssistantAgenda::ChargeSourceCourante()
{
    if (!m_stPieces) return;
    // The path stays empty for a source that is neither a variable nor a file, or while the tree
    // of files doesn't exist; the pieces are then emptied.
    CXYString sChemin;
    if (const int nSource = nGetSource(); nSource == SOURCE_VARIABLE)
        sChemin = sGetVariable();
    else if (bSourceFichier(nSource) && m_stSource->clFichiers.bArbreExiste())
        m_stSource->clFichiers.bGetCheminSelection(&sChemin);
    ChangeSourceAgenda(sChemin, nullptr);
}

void CFImpOngletContenuAssistantAgenda::ApresChoixVariable(CGIElementLiaison& clVariable, const CXYString& sChemin,
                                                           bool&)
{
    ChangeSourceAgenda(sChemin, &clVariable);
}

void CFImpOngletContenuAssistantAgenda::bChoixValide(CArbreElementLiaison& clArbre, bool& bOk)
{
    // The pieces move to the new variable first, so that they are up to date when the base class
    // handles the choice.
    if (&clArbre == &m_stSource->clVariables) ChangeSourceAgenda(sGetVariable(), nullptr);
    CFImpOngletContenuAssSourceBase::bChoixValide(clArbre, bOk);
}

// ---- Pieces ---------------------------------------------------------------------------------------------------------

bool CFImpOngletContenuAssistantAgenda::bChoixLigneValide()
{
    m_stPieces->clObligatoires.MajLibellesType(m_sSource);
    m_stPieces->clFacultatives.MajLibellesType(m_sSource);
    // An optional piece may stay unbound.
    return !m_stPieces->clObligatoires.bUnComboVide();
}

void CFImpOngletContenuAssistantAgenda::MajSuivantLigne()
{
    ActiveDesactiveChampSiExiste(u"SUIVANT", bChoixLigneValide());
    MajTerminer();
}

bool CFImpOngletContenuAssistantAgenda::bPeutContinuer()
{
    // A source filled by program has no items to bind, so nothing is required.
    return !m_stPieces || nGetSource() == SOURCE_PROGRAMME || !m_stPieces->clObligatoires.bUnComboVide();
}

void CFImpOngletContenuAssistantAgenda::VerifieFichier(const CXYString&, bool& bOk)
{
    // Can refuse but never accept what was already refused. Variables come through here too.
    bOk = bOk && !m_stPieces->clObligatoires.bUnComboVide();
}

void CFImpOngletContenuAssistantAgenda::ValideContenu()
{
    CFImpOngletContenuAssSourceBase::ValideContenu();
    if (!m_stPieces || !bChampExiste(u"ATTSOURCEREMPLISSAGE_")) return;
    for (CFSuperChampContenuAgenda* pcl : {&m_stPieces->clObligatoires, &m_stPieces->clFacultatives}) {
        // Emptied before saving, so that no binding to a former source is kept.
        if (nGetSource() == SOURCE_PROGRAMME) pcl->VideCombos();
        pcl->SauveCombos();
    }
}
