// Windows of older files, brought up to date once they are read. What is written next has the new form.

#include "base/host/host_services.h"
#include "base/text/dates_and_colours.h"
#include "elements/base/control_element.h"
#include "elements/controls/input/option_elements.h"
#include "elements/controls/input/selector_base.h"
#include "elements/looks/series_colours.h"
#include "elements/looks/style_values.h"
#include "elements/window/window_element.h"
#include "module/services/module_state.h"
#include "objects/window/window_object.h"
#include "platform/host/interface/application/application.h"
#include "platform/host/interface/code/object_code.h"
#include "platform/host/interface/project/configuration.h"
#include "platform/live/interface/own_colours.h"
#include "platform/live/interface/property_ids.h"
#include "templates/model/shipped_identifiers.h"
#include "templates/model/template_inheritance.h"
#include "templates/model/template_layers.h"

#include <algorithm>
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

// A project with a target that isn't mobile has the templates of the desktop.
eNUMEROTATION eGetNumerotation(const CObjetFenetre& clObjet)
{
    constexpr int GENRES_BUREAU[] = {1, 6, 7, 8, 9, 10, 12, 13, 14, 15, 18, 19, 21, 22};
    constexpr BYTE EDITION_MOBILE = 6;
    IProjetHote* pclProjet = clObjet.pGetProjet();
    for (int i = 0; pclProjet && i < pclProjet->nGetNbConfigurations(); ++i) {
        IConfigurationProjet& clConfiguration = *pclProjet->pGetConfiguration(i);
        const auto clPlateforme = clConfiguration.pGetPlateforme();
        if (std::ranges::binary_search(GENRES_BUREAU, clConfiguration.nGetType()) &&
            (!clPlateforme || clPlateforme->nGetCode() == PLATEFORME_BUREAU))
            return NUMEROTATION_BUREAU;
    }
    return CodeProduitHote == EDITION_MOBILE ? NUMEROTATION_MOBILE : NUMEROTATION_BUREAU;
}

// The window and its controls name shipped templates by the numbers that those had before each edition got its own.
void MigreIdentifiantsGabarits(CObjetFenetre& clObjet)
{
    const eNUMEROTATION eMode = eGetNumerotation(clObjet);
    CEFenetre& clFenetre = *clObjet.pGetFenetre();
    if (const std::uint64_t qw = clFenetre.qwGetIdentifiantGabarit(); bIdentifiantGabaritRenumerote(qw))
        clFenetre.FixeIdentifiantGabaritFenetre(nNouvelIdentifiantGabarit(eMode, qw));
    for (int i = 0; CEBase* pcl = clObjet.pGetElement(i); ++i) {
        CListeSurchargeStyle& clStyle = pcl->clGetSurchargesStyle();
        const CListeSurchargeStyle::stGABARIT st = clStyle.GetGabarit();
        if (bIdentifiantGabaritRenumerote(st.qwStyle)) {
            const CXYString sNom = clStyle.sGetNomGabarit(pcl->pGetObjetAssocie());
            clStyle.InitialiseDepuisGabarit(st, sNom, true, nNouvelIdentifiantGabarit(eMode, st.qwStyle));
        }
        std::uint64_t& qwInfo = pcl->clGetInfo().qwGabarit;
        qwInfo = nNouvelIdentifiantGabarit(eMode, qwInfo);
    }
}

// Styles didn't tell how the series of a chart are coloured: what they show stays.
void MigreCouleursSeries(CObjetFenetre& clObjet)
{
    for (int i = 0; CEBase* pcl = clObjet.pGetElement(i); ++i) GardeCouleursSeries(*pcl);
}

// The colours of some controls stood where no style reached them.
void MigreCouleursPropres(CObjetFenetre& clObjet)
{
    for (int i = 0; CEBase* pcl = clObjet.pGetElement(i); ++i)
        for (const int nId : COULEURS_PROPRES) {
            IObjetVivant* pclVivant = pcl->pGetObjetAssocie();
            if (!pclVivant || !pclVivant->nReglage(REGLAGE_COULEURREPRISE + nId)) continue;
            GardeAspect(*pcl, nIdentifiantStyleElement(*pcl, nId));
            pclVivant->FixeReglage(REGLAGE_COULEURREPRISE + nId, CAny());
        }
}

// Where a template hid the text colour that somebody had chosen for a whole control, former editors put it aside.
void RendTextesCedes(CObjetFenetre& clObjet)
{
    constexpr stPLACESTYLE CEDE{PARTIE_OBJET, ATTRIBUT_IMAGESTYLE + 75};
    for (int i = 0; CEBase* pcl = clObjet.pGetElement(i); ++i) {
        IApparence* const pclLooks = pcl->pCastCEChamp() ? pcl->pGetObjetChamp() : nullptr;
        CAny clTexte;
        if (!pclLooks || !pclLooks->bLitAttribut(CEDE.nPartie, CEDE.nAttribut, 0, clTexte) || clTexte.bEstVide())
            continue;
        if (!bEstCouleurRGB(pcl->LitPropValeur(PROP_COULEUR).nVersEntierNonSigne()))
            pcl->bEcritProp(PROP_COULEUR, clTexte);
        pclLooks->EcritAttribut(CEDE.nPartie, CEDE.nAttribut, 0, {});
    }
}

// The code knew nothing of optional events.
void MigreEtatsCommandes(CObjetFenetre& clObjet)
{
    clObjet.pGetFenetre()->MajEtatCommandesElement();
    for (int i = 0; CEBase* pcl = clObjet.pGetElement(i); ++i) pcl->MajEtatCommandesElement();
}
} // namespace

// Options once belonged to their control; now each is a member of the template's layer, with overrides of its own.
void CObjetFenetre::MigreOptionsModeles()
{
    constexpr int NIVEAU_OPTIONS = 2; // since then they are members
    for (const CTReference<CTemplateBase>& clTemplate : m_tabTemplates) {
        if (clTemplate->nGetNiveau() >= NIVEAU_OPTIONS) continue;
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
                if (!clOption.pGetLienModele() && clTemplate->nIndiceEnfant(&clOption) < 0) {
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

// Nobody has changed the window or its code yet, whatever the upgrades do.
void CObjetFenetre::MigreApresLecture()
{
    const WORD wVersion = LOWORD(m_dwVersionLue);
    const bool bModifie = bGetModifie();
    ICodeObjet* pclCode = bAEnregistrementCode() ? pGetObjetCode() : nullptr;
    const bool bCodeModifie = pclCode && pclCode->dwGetIndicateurs() & CODE_MODIFIE;

    if (wVersion < 0x217) MigreOptionsModeles();
    if (wVersion < 0x223) MigreMenuVide();
    if (wVersion < 0x22B) MigreEtatsCommandes(*this);
    if (wVersion < 0x228) MigreIdentifiantsGabarits(*this);
    if (wVersion < 0x229) MigreCouleursSeries(*this);
    MigreCouleursPropres(*this);
    RendTextesCedes(*this);

    FixeModifie(bModifie);
    if (pclCode && !bCodeModifie) pclCode->FixeModifie(false);
}
