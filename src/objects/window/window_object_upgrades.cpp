// Windows of older files, brought up to date once they are read. What is written next has the new form.

#include "elements/properties/property_ids.h"
#include "elements/window/window_element.h"
#include "elements/controls/input/option_elements.h"
#include "elements/controls/input/selector_base.h"
#include "templates/model/template_inheritance.h"
#include "objects/window/window_object.h"
#include "templates/model/template_layers.h"

#include <map>

namespace {
// Captions that a window keeps against a template, by option and language.
using CLibellesOptions = std::vector<std::map<int, CXYString>>;

CLibellesOptions tabPrendLibelles(CHeritage& clHeritage)
{
    CLibellesOptions tab;
    for (int i = 0; i < clHeritage.nGetNb(); ++i) {
        const CHeritageElem& clItem = *clHeritage.pGetItem(i);
        CAny clValeur;
        CXYString sTexte;
        if (clItem.nGetPropriete() != PROP_ATTLIBELLESOPTIONS || !clItem.LitValeurElement(clValeur)) continue;
        clValeur.nLitChaineW(&sTexte);
        const std::vector<CXYString> tabTextes = CEChampSelecteurInterrupteurBase::DecoupeTexteOptions(sTexte);
        if (tab.size() < tabTextes.size()) tab.resize(tabTextes.size());
        for (std::size_t n = 0; n < tabTextes.size(); ++n) tab[n][clItem.nGetAgencement()] = tabTextes[n];
    }
    clHeritage.bSupprimeSurcharge(PROP_ATTLIBELLESOPTIONS);
    return tab;
}

// The option keeps its own caption from then on.
void GardeLibelles(CEBase& clOption, const std::map<int, CXYString>& tabTextes)
{
    CHeritage& clHeritage = *clOption.pGetHeritage(true);
    for (const auto& [nLangue, sTexte] : tabTextes) {
        CAny clValeur;
        CXYString sLibelle;
        if (clOption.LitPropAgencement(PROP_LIBELLE, nLangue, clValeur)) clValeur.nLitChaineW(&sLibelle);
        if (sLibelle == sTexte) continue;
        clValeur.AffecteChaine(sTexte);
        clOption.bEcritPropAgencement(PROP_LIBELLE, {nLangue, clValeur});
        clHeritage.bAjouteSurchargeProp(PROP_LIBELLE, nLangue);
    }
}
} // namespace

// Options once belonged to their control; now each is a member of the template's layer, with overrides of its own.
void CObjetFenetre::MigreOptionsModeles()
{
    for (const CTReference<CTemplateBase>& clTemplate : m_tabTemplates) {
        std::vector<CEChampSelecteurInterrupteurBase*> tabChamps;
        for (int i = 0; i < clTemplate->nGetNbEnfants(); ++i)
            if (auto* pcl = static_cast<CEBase*>(clTemplate->pGetEnfant(i))->pCastCEChampSelecteurInterrupteurBase())
                tabChamps.push_back(pcl);
        for (CEChampSelecteurInterrupteurBase* pclChamp : tabChamps) {
            CHeritage* pclHeritage = pclChamp->pGetLienModele();
            const CLibellesOptions tabLibelles = pclHeritage ? tabPrendLibelles(*pclHeritage) : CLibellesOptions();
            int nNb = pclChamp->nGetNbEnfants();
            if (!tabLibelles.empty()) nNb = std::min(nNb, static_cast<int>(tabLibelles.size()));
            for (int i = 0; i < nNb; ++i) {
                CEBase& clOption = *pclChamp->pGetOption(i);
                if (!clOption.pGetLienModele()) {
                    clOption.nModifieDrapeaux(DRAPEAU_HERITE, DRAPEAU_HERITE);
                    clTemplate->AjouteEnfant(&clOption, -1);
                }
                if (!tabLibelles.empty()) GardeLibelles(clOption, tabLibelles[i]);
            }
        }
    }
}

// A main menu without options was declared once.
void CObjetFenetre::MigreMenuVide()
{
    const std::vector<CEBase*> tabMenus = m_pclFenetre->tabGetMenusEtBarre();
    if (!m_pclFenetre->pGetElementMenu() || tabMenus.front()->nGetNbEnfants() > 0 || !bAEnregistrementCode()) return;
    if (pGetObjetCode()->bNoeudExiste(tabMenus.front()->NomComplet())) RetireDeclarationElement(*tabMenus.front());
}

void CObjetFenetre::MigreApresLecture()
{
    static constexpr struct
    {
        WORD wAvant;
        void (CObjetFenetre::*pfnMigre)();
    } s_tabMigrations[] = {{0x217, &CObjetFenetre::MigreOptionsModeles}, {0x223, &CObjetFenetre::MigreMenuVide}};

    const bool bModifie = bGetModifie(); // nobody changed it yet
    for (const auto& st : s_tabMigrations)
        if (LOWORD(m_dwVersionLue) < st.wAvant) (this->*st.pfnMigre)();
    if (LOWORD(m_dwVersionLue) < 0x22B) { // the code knew nothing of optional events
        m_pclFenetre->MajEtatCommandesElement();
        for (const stENTREE& st : m_tabElements) st.pclElement->MajEtatCommandesElement();
    }

    FixeModifie(bModifie);
}
