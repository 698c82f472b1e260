/*
 * Keeps three views of a pane's data source in step: the property field, the option on screen with
 * its file mode, and the visible plan. InitialiseVolet prepares the controls and removes what
 * can't be used. nGetSourceChoisie translates the user's choice into a source, and AfficheSource
 * goes the other way and records it. Controls are tested for existence in most places, because
 * panes differ in what they contain.
 */
#include "binding/dialogs/contents/content_pane_base.h"

#include "dialogs/runtime/named_control_access.h"
#include "elements/base/element.h"
#include "elements/properties/property_modifier.h"
#include "features/filters/feature_filters.h"
#include "objects/platforms/filter_context.h"
#include "objects/platforms/filter_marks.h"
#include "platform/live/interface/property_ids.h"

void CFGIOngletContenu::InitialiseControlesFichier()
{
    constexpr const char16_t *MAXIMUM = u"ATTSRCFICMEMNBENRMAX_", *REQUETE = u"BTN_REQUETE", *MODE = u"SEL_MODEFICHIER";
    if (bChampExiste(MAXIMUM)) nAppelleKSE(1, 153, 0, MAXIMUM, u"100 000");
    if (bChampExiste(REQUETE) && !m_clOnglet.bSourceAvecDonnees()) DesactiveChamp(REQUETE);
    if (bChampExiste(MODE)) m_clOnglet.ActiveChamp(MODE);
}

bool CFGIOngletContenu::bActiveSelonAnalyse(bool bActif, bool bAvecAnalyse)
{
    // With bAvecAnalyse, an active pane also needs a source with data; without it, bActif passes
    // through unchanged. The result is what ActiveContenu was given.
    if (bAvecAnalyse) bActif = bActif && m_clOnglet.bSourceAvecDonnees();
    ActiveContenu(bActif);
    return bActif;
}

// Only takes options away; none is enabled again here, even if the source has become available
// since.
void CFGIOngletContenu::MajSourceRemplissage()
{
    constexpr const char16_t* SOURCE = u"SEL_ATTSOURCEREMPLISSAGE";
    constexpr int PROGRAMMATION = 1, VARIABLE = 2, FICHIER = 3;
    if (!bChampExiste(SOURCE)) return;
    const auto Retire = [&](int nOption) {
        DesactiveChampInd(SOURCE, nOption);
        if (nLitValeurChamp(SOURCE) == nOption) ChangeSourceRemplissage(0);
    };
    // A pane can refuse variables by itself, even where the project has data elements.
    if (!m_clOnglet.bExisteElementDonnees() || !bAccepteVariables()) Retire(VARIABLE);
    if (!m_clOnglet.bSourceAvecDonnees()) Retire(FICHIER);

    CEBase* pclElement = m_clOnglet.pGetElement();
    CProprieteModifieur* pclModifieur = m_clOnglet.pGetModifieur();
    IFilterFoncEd* pclFiltre = pclModifieur ? pclModifieur->pGetFiltre() : nullptr;
    // Without an element or a filter, the removals above are all that is done.
    if (!pclElement || !pclFiltre) return;
    const int nType = pclElement->nGetTypeElement();
    CFilterFoncGenContextFen clContexte(m_clOnglet.pGetObjetFenetreLiaison(), pclElement);
    if (!bFiltreAccepteFonc(pclFiltre, nType, PROP_ATTSOURCEREMPLISSAGE, &clContexte)) return;
    const auto Reponse = [&](int nValeur) {
        return pclFiltre->GetValeurPropAttDispo(PROP_ATTSOURCEREMPLISSAGE, nType, CAny(nValeur), &clContexte);
    };
    const auto Applique = [&](int nOption, const stFFReponse& st) {
        if (st.dwVerdict == DISPO_NON) DesactiveChampInd(SOURCE, nOption);
    };
    // The two ways of reading a file stand behind one option.
    Applique(PROGRAMMATION, Reponse(SOURCE_PROGRAMME));
    // The filter expects source values, while Applique takes the option number on screen; the two
    // scales must not be mixed.
    Applique(VARIABLE, Reponse(SOURCE_VARIABLE));
    const stFFReponse stDirect = Reponse(SOURCE_FICHIERDIRECT), stMemoire = Reponse(SOURCE_FICHIERMEMOIRE);
    stFFReponse stFichier = CombineReponsesStrict(stDirect, stMemoire);
    // With direct reading refused and memory reading allowed, a mixed result becomes DISPO_OUI and
    // the file option stays; the user then picks the mode.
    if (stFichier.dwVerdict == DISPO_MIXTE && stDirect.dwVerdict != stMemoire.dwVerdict)
        stFichier.dwVerdict = DISPO_OUI;
    Applique(FICHIER, stFichier);
}

// ---- Sources --------------------------------------------------------------------------------------------------------

namespace {
constexpr const char16_t *PROP_SOURCE = u"ATTSOURCEREMPLISSAGE_", *CHOIX_SOURCE = u"SEL_ATTSOURCEREMPLISSAGE",
                         *CHOIX_MODE = u"SEL_MODEFICHIER", *FICHIER = u"FICHIERPARCOURU_";
// Numbers of the options on screen. They aren't the SOURCE_ values: one file option stands for two
// sources, told apart by the mode.
enum eCHOIXSOURCE
{
    CHOIX_PROGRAMME = 1,
    CHOIX_VARIABLE = 2,
    CHOIX_FICHIER = 3
};
constexpr int MODE_MEMOIRE = 1, MODE_DIRECT = 2;
} // namespace

void CFGIOngletContenu::InitialiseVolet()
{
    // The file controls are prepared before MajSourceRemplissage, which may already call the
    // pane's ChangeSourceRemplissage.
    InitialiseControlesFichier();
    MajSourceRemplissage();
}

void CFGIOngletContenu::OnAction(eACTION eAction)
{
    if (eAction == MODE_REMPLISSAGE) OnModeRemplissage();
}

// The source as last recorded; a window without the field counts as 0.
int CFGIOngletContenu::nGetSource() const { return bChampExiste(PROP_SOURCE) ? nLitValeurChamp(PROP_SOURCE) : 0; }

// What the controls show now, which differs from nGetSource between a click and the next
// AfficheSource. Without the option control, the recorded source is the answer.
int CFGIOngletContenu::nGetSourceChoisie() const
{
    if (!bChampExiste(CHOIX_SOURCE)) return nGetSource();
    switch (nLitValeurChamp(CHOIX_SOURCE)) {
    case CHOIX_VARIABLE:
        return SOURCE_VARIABLE;
    case CHOIX_FICHIER:
        // Direct reading is the default: it also applies when the mode control doesn't exist or
        // holds another value.
        return bChampExiste(CHOIX_MODE) && nLitValeurChamp(CHOIX_MODE) == MODE_MEMOIRE ? SOURCE_FICHIERMEMOIRE
                                                                                       : SOURCE_FICHIERDIRECT;
    default:
        return SOURCE_PROGRAMME;
    }
}

void CFGIOngletContenu::AfficheSource(int nSource)
{
    constexpr const char16_t *PLANS = u"FI_Contenu", *PLANS_MODE = u"FI_Source";
    // A source out of range changes nothing, neither the display nor the property.
    if (nSource < SOURCE_PROGRAMME || nSource > SOURCE_VARIABLE) return;
    const stPLANS st = stGetPlans();
    const bool bFichier = bSourceFichier(nSource), bProgramme = nSource == SOURCE_PROGRAMME;
    if (bChampExiste(CHOIX_SOURCE))
        EcritValeurChampEntier(CHOIX_SOURCE, bFichier ? CHOIX_FICHIER : bProgramme ? CHOIX_PROGRAMME : CHOIX_VARIABLE);
    // The mode is left alone for other sources, so it is still there when the user returns to the
    // file option. A pane without bAccesDirect shows memory mode even for a direct source.
    if (bFichier && bChampExiste(CHOIX_MODE))
        EcritValeurChampEntier(CHOIX_MODE,
                               st.bAccesDirect && nSource == SOURCE_FICHIERDIRECT ? MODE_DIRECT : MODE_MEMOIRE);
    if (bChampExiste(PLANS_MODE)) EcritPlanChamp(PLANS_MODE, bFichier);
    // The plan numbers belong to the pane: appointments, for instance, use 3 for a programmed
    // source and 4 for both a file and a variable.
    if (bChampExiste(PLANS)) EcritPlanChamp(PLANS, bFichier ? st.nFichier : bProgramme ? st.nProgramme : st.nVariable);
    // From here on nGetSource gives the new source, so whoever compares the old one with the new
    // must do it before this call.
    if (bChampExiste(PROP_SOURCE)) EcritValeurChampEntier(PROP_SOURCE, nSource);
}

void CFGIOngletContenu::FixeFichierParcouru(const CXYString& sFichier) { EcritValeurChamp(FICHIER, sFichier); }
CXYString CFGIOngletContenu::sGetFichierParcouru() const { return sLitValeurChamp(FICHIER); }

void CFGIOngletContenu::ActiveSelon(const char16_t* pszChamp, bool bActif)
{
    if (!bChampExiste(pszChamp)) return;
    if (bActif)
        m_clOnglet.ActiveChamp(pszChamp);
    else
        DesactiveChamp(pszChamp);
}

// Null if the tab's manager is of another class; callers have to test it.
CGestionElementLiaison* CFGIOngletContenu::pGetGestion() const
{
    return dynamic_cast<CGestionElementLiaison*>(m_clOnglet.pGetGestionElementLiaison());
}

// Gives an empty text for an empty path, without a manager, or when the path can't be described,
// so callers need to test just one case.
CXYString CFGIOngletContenu::sDecritType(const CXYString& sChemin) const
{
    CXYString sType;
    CGestionElementLiaison* pclGestion = pGetGestion();
    return pclGestion && !sChemin.bEstVide() && pclGestion->bGetDescriptionTypeChemin(sType, sChemin) ? sType
                                                                                                      : CXYString();
}

void CFGIOngletContenu::EcritInfo(const CXYString& sChamp, const CXYString& sChemin, const CXYString& sSansType)
{
    const CXYString sInfo = sChaineFormatee(u"%sI", sChamp);
    if (!bChampExiste(sInfo)) return;
    CXYString sType = sDecritType(sChemin);
    // The caller's replacement text is used only when no type could be found.
    if (sType.bEstVide()) sType = sSansType;
    EcritValeurChamp(sInfo, sType.bEstVide() ? u"\u00A0" : sType.sGetChaine()); // an empty text keeps its place
}
