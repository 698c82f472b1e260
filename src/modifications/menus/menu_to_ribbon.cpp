#include "modifications/menus/menu_to_ribbon.h"

#include "base/buffers/growable_buffer.h"
#include "base/host/host_services.h"
#include "base/text/access_letters.h"
#include "base/text/multilingual_string_lists.h"
#include "base/text/text_helpers.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/base/element_factory.h"
#include "elements/containers/panels/pane_elements.h"
#include "elements/containers/panels/ribbon_control_element.h"
#include "elements/controls/input/selector_base.h"
#include "elements/names/naming_rules.h"
#include "elements/properties/following_values.h"
#include "elements/window/docked_bars.h"
#include "elements/window/menu_option_elements.h"
#include "elements/window/window_element.h"
#include "features/layouts/docked_room.h"
#include "modifications/controls/adding_built_element.h"
#include "modifications/controls/default_event_code.h"
#include "modifications/geometry/frame_sizes.h"
#include "modifications/menus/context_menus.h"
#include "modifications/menus/menu_options.h"
#include "modifications/parts/ribbon_groups.h"
#include "modifications/parts/ribbon_layout.h"
#include "module/services/resource_strings.h"
#include "platform/host/interface/project/group_service.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"
#include "templates/model/default_look.h"
#include "view/document/window_document.h"

namespace {
const CDeclareFoncUtil<CFoncTransMenuRuban> s_clDeclaration(u"TransformeMenuRuban");

constexpr char16_t NOM_AIDE[] = u"KorvexHelp";

bool bEstAide(const CEOptionMenu& clMenu)
{
    return nCompareChaine(clMenu.sGetNom(), NOM_AIDE, COMPARE_SANS_CASSE | COMPARE_SANS_ACCENT) == 0;
}

bool bExecuteDans(CDocFenetre& clDoc, std::unique_ptr<CFoncUtil> pclFonc)
{
    return clDoc.bExecuteFoncUtilSansContexte(std::move(pclFonc), nullptr);
}

std::unique_ptr<CEBase> pCreeChamp(int nType, CEBase& clParent, const CXYString& sNom)
{
    std::unique_ptr<CEBase> pclChamp(CreeEChampSelonType(nType, &clParent, nullptr, true));
    if (!pclChamp) return nullptr;
    pclChamp->FixeNom(sNom);
    AppliqueGabaritDefaut(*pclChamp);
    return pclChamp;
}

CXYString sNomDuType(int nType) { return sNomSelonCharte(nType, sTexteRessource(stGetTypeElement(nType).nIdNomCourt)); }

void EcritLibelles(CEBase& clElement, const CTStringPL& clTextes)
{
    for (int i = 0; i < clElement.nGetNbAgencements(); ++i) {
        const int nLangue = clElement.nGetNumeroAgencement(i);
        clElement.bEcritPropAgencement(PROP_LIBELLE, {nLangue, CAny(clTextes.sGetTexteLangueRepli(nLangue))});
    }
}

// Without the keys that a menu shows behind it; tips have no letters for the key Alt either.
void CopieLibelle(const CEOptionMenu& clOption, CEBase& clElement, int nId = PROP_LIBELLE)
{
    std::vector<stANYMULTI> tabLibelles;
    clOption.LitPropTousAgencements(PROP_LIBELLE, tabLibelles);
    for (const auto& [nLangue, clValeur] : tabLibelles) {
        CXYString sLibelle;
        clValeur.nLitChaineW(&sLibelle);
        const std::u16string s = sLibelle.sGetChaine();
        sLibelle = s.substr(0, s.find(u'\t')).c_str();
        if (nId == PROP_BULLE) sLibelle = sSansLettreAppel(sLibelle);
        clElement.bEcritPropAgencement(nId, {nLangue, CAny(sLibelle.sGetChaine())});
    }
}

// Fills the panes of a ribbon that is in its window. What it makes leaves the window with the ribbon.
class CRemplisseur
{
public:
    explicit CRemplisseur(CDocFenetre& clDoc) : m_clDoc(clDoc) {}

    // A menu that opens nothing is a button in its pane, and does what it did.
    void RemplitVolet(CEOptionMenu& clMenu, CEVoletRuban& clVolet)
    {
        if (!clMenu.pGetOption(0) && !bEstAide(clMenu)) CreeBouton(clMenu, clAjouteRegroupement(m_clDoc, clVolet));
        CEBase* pclGroupe = nullptr;
        for (int i = 0; CEOptionMenu* pclOption = clMenu.pGetOption(i); ++i) {
            if (pclOption->nLitProp(PROP_ATTMENUSEPARATEUR)) {
                pclGroupe = nullptr;
                continue;
            }
            if (!pclGroupe) pclGroupe = &clAjouteRegroupement(m_clDoc, clVolet);
            if (pclOption->nLitProp(PROP_ATTMENUCOCHE))
                CreeInterrupteur(*pclOption, *pclGroupe);
            else
                CreeBouton(*pclOption, *pclGroupe);
        }
    }

    // A button that drops the menu of a hidden window.
    void RemplitVoletAide(CEVoletRuban& clVolet)
    {
        constexpr UINT CODE = 22342;
        constexpr int INACTIF = 1;
        const CTStringPL clAide(u"001Aide|006Aide|002Help|004Help|005Help");
        CEBase& clGroupe = clAjouteRegroupement(m_clDoc, clVolet);
        EcritLibelles(clVolet, clAide);
        EcritLibelles(clGroupe, clAide);
        auto pclFenetre = pCreeChamp(TYPE_FENETREINTERNE, clGroupe, sNomDuType(TYPE_FENETREINTERNE));
        if (!pclFenetre) return;
        pclFenetre->bEcritProp(PROP_ATTFENETREINTERNE, u"FI_MenuHKorvexHelp");
        pclFenetre->ModifieTaille({5, 30}, false);
        pclFenetre->bEcritProp(PROP_VISIBLEINITIAL, 0);
        pclFenetre->bEcritProp(PROP_ETATINITIAL, INACTIF);
        const CEBase* pclMenu = pInsere(std::move(pclFenetre));

        auto pclBouton = pNouveauBouton(clGroupe, NOM_AIDE);
        EcritLibelles(*pclBouton, clAide);
        const CEBase* pclAide = pInsere(std::move(pclBouton));
        if (!pclMenu || !pclAide) return;
        CXYString sCode;
        bFormateRessourceXY(CODE, sCode, pclMenu->sGetNom().sGetChaine(), u"MENU_KorvexHelp");
        EcritCodeEvenement(m_clDoc, *pclAide, EVENEMENT_CLIC, sCode);
    }

private:
    CEBase* pInsere(std::unique_ptr<CEBase> pclChamp)
    {
        pclChamp->Deplace(pclChamp->pGetParentBase()->GetPosition());
        return m_clDoc.bAjouteNouvelElement(*pclChamp, false) ? pclChamp.release() : nullptr;
    }

    static std::unique_ptr<CEBase> pNouveauBouton(CEBase& clGroupe, const CXYString& sNom)
    {
        constexpr int REDUCTION_MAX = 2;
        auto pclBouton = pCreeChamp(TYPE_BOUTON, clGroupe, sNom);
        pclBouton->bEcritProp(PROP_IMAGE_ETAT, 1);
        pclBouton->bEcritProp(PROP_ATTREDUTIONDSRUBAN, REDUCTION_MAX);
        return pclBouton;
    }

    // The control does what the option did when it was chosen.
    void InserePourOption(CEOptionMenu& clOption, std::unique_ptr<CEBase> pclChamp, int nEvenement)
    {
        for (const int nId : {PROP_ETATINITIAL, PROP_VISIBLEINITIAL, PROP_MESSAGE, PROP_ATTLETTREAPPEL})
            pclChamp->CopiePropAgencementDe(clOption, nId, nId);
        CopieLibelle(clOption, *pclChamp, PROP_BULLE);
        const CEBase* pclInsere = pInsere(std::move(pclChamp));
        ICodeObjet* pclCode = m_clDoc.pGetObjetFenetre()->pGetObjetCode();
        if (CXYString sCode; pclInsere && pclCode && pclCode->bGetCode(clOption.NomComplet(), EVENEMENT_MENU, sCode))
            EcritCodeEvenement(m_clDoc, *pclInsere, nEvenement, sCode);
    }

    void CreeBouton(CEOptionMenu& clOption, CEBase& clGroupe)
    {
        constexpr int AVEC_FLECHE = 1;
        auto pclBouton = pNouveauBouton(clGroupe, clOption.sGetNom());
        CopieLibelle(clOption, *pclBouton);
        for (const int nId : {PROP_IMAGE, PROP_ATTACTIONCLIC}) pclBouton->CopiePropAgencementDe(clOption, nId, nId);
        for (const auto& [nId, st] : tabSuitePropriete(*pclBouton, PROP_IMAGE, pclBouton->LitPropValeur(PROP_IMAGE)))
            pclBouton->bEcritPropAgencement(nId, st); // the states of that picture
        if (const CEOptionMenu* pclMenu = clOption.bASousMenu() ? pCreeMenuContextuelOption(clOption) : nullptr) {
            pclBouton->bEcritProp(PROP_ATTMENUPOPUPFLECHE, pclMenu->sGetNom().sGetChaine());
            pclBouton->bEcritProp(PROP_ATTMODEBOUTONFLECHE, AVEC_FLECHE);
        }
        InserePourOption(clOption, std::move(pclBouton), EVENEMENT_CLIC);
    }

    void CreeInterrupteur(CEOptionMenu& clOption, CEBase& clGroupe)
    {
        constexpr int EVENEMENT_MODIFICATION = 17;
        auto pclChamp = pCreeChamp(TYPE_INTERRUPTEUR, clGroupe, clOption.sGetNom());
        auto& clCases = static_cast<CEChampSelecteurInterrupteurBase&>(*pclChamp);
        clCases.CreeOptionsNumerotees(1, m_clDoc.nGetLangueCourante());
        CopieLibelle(clOption, *clCases.pGetEnfantBase(0));
        if (IObjetLibelle* pclLibelle = clCases.pGetObjetLibelle()) pclLibelle->FixeAffiche(false);
        InserePourOption(clOption, std::move(pclChamp), EVENEMENT_MODIFICATION);
    }

    // A context menu with the options below that one, and their code.
    const CEOptionMenu* pCreeMenuContextuelOption(CEOptionMenu& clOption)
    {
        auto* pclGroupes = nAppelleApplicationHote<IServiceGroupesHote>(SERVICE_GROUPES);
        const std::unique_ptr<IKXGroup> pclGroupe = pclGroupes ? pclGroupes->pCreeGroupe() : nullptr;
        const int nEntree = pclGroupe ? clOption.nDeclareElement(*pclGroupe, false, true, nullptr, nullptr) : -1;
        auto pclMenu = m_clDoc.pCreeMenuContextuel({});
        CEOptionMenu& clMenu = *pclMenu;
        if (nEntree < 0 || clMenu.nRelitElementDeclare(*pclGroupe, nEntree, m_clDoc.clGetErreur()) < 0) return nullptr;
        clMenu.RenumeroteOptions();
        clMenu.MajIdentifiant(true);
        clMenu.RenouvelleIdentite(true);
        const CXYString sNom = sChaineFormatee(u"MenuCtxRuban_%s", clOption.sGetNom().sGetChaine());
        clMenu.FixeNom(sNomSelonCharte(CEOptionMenu::TYPE, sNom));
        if (!bExecuteDans(m_clDoc, std::make_unique<CFoncAjoutMenuContextuel>(std::move(pclMenu)))) return nullptr;
        if (CSimpleBuffer clCode; pclGroupe->bLitDonnee(nEntree, DONNEEGROUPE_CODE, clCode))
            clMenu.TransmetCodeElement(clCode, pclGroupe->wGetTypeEntree(nEntree), false, nullptr, false);
        return &clMenu;
    }

    CDocFenetre& m_clDoc;
};

// A ribbon with a pane for each menu; it isn't in the window yet.
std::unique_ptr<CEBase> pCreeRuban(CEFenetre& clFenetre)
{
    auto pclRuban = pCreeChamp(CEChampRuban::TYPE, clFenetre, sNomDuType(CEChampRuban::TYPE));
    for (int i = 0; CEOptionMenu* pclOption = clFenetre.pGetElementMenu()->pGetOption(i); ++i)
        pclRuban->pCastCEChampAvecVolet()->pInsereVolet(i)->CopiePropAgencementDe(*pclOption, PROP_LIBELLE,
                                                                                  PROP_LIBELLE);
    const RECT rc = rcRuban(clFenetre, 0);
    pclRuban->Deplace({rc.left, rc.top});
    return pclRuban;
}

void RemplitVolets(CDocFenetre& clDoc, CEChampRuban& clRuban)
{
    CRemplisseur clRemplisseur(clDoc);
    CEVoletRuban* pclAide = nullptr;
    for (int i = 0; CEOptionMenu* pclMenu = clDoc.pGetElementRacine()->pGetElementMenu()->pGetOption(i); ++i) {
        CEVoletRuban* pclVolet = clRuban.pGetVolet(i)->pCastCEVoletRuban();
        clRemplisseur.RemplitVolet(*pclMenu, *pclVolet);
        if (bEstAide(*pclMenu)) pclAide = pclVolet;
    }
    if (pclAide) clRemplisseur.RemplitVoletAide(*pclAide);
    DisposeRuban(clRuban);
}

void DecaleContenuFenetre(CDocFenetre& clDoc, const CEChampRuban& clRuban)
{
    constexpr int MERE_MDI = 1;
    CEFenetre& clFenetre = *clDoc.pGetElementRacine();
    const RECT rc = clRuban.GetRect();
    FaitPlaceBords(clDoc, {{0, rc.nHauteur()}, {}}, {clFenetre.pGetEnfantBase(clRuban.nIndiceDansParent())}, false);
    RECT rcInterne = clFenetre.GetRectInterne();
    const LONG yInterne = std::min(rc.bottom, rcInterne.bottom);
    if (clFenetre.nLitProp(PROP_ATTGENREMDI) != MERE_MDI || rcInterne.top >= yInterne) return;
    rcInterne.top = yInterne;
    bExecuteDans(clDoc, pCreeChangeTailleInterne(clFenetre, rcInterne));
}

void SupprimeMenuPrincipal(CDocFenetre& clDoc)
{
    CEOptionMenu* pclMenu = clDoc.pGetElementRacine()->pGetElementMenu();
    for (int i = pclMenu->nGetNbEnfants(); i > 0; --i)
        if (!bExecuteDans(clDoc, std::make_unique<CFoncSupprimeOptionMenu>(pclMenu, 0))) return;
}

bool bContientRuban(const CEBase& clElement)
{
    for (int i = 0; const CEBase* pcl = clElement.pGetEnfantBase(i); ++i)
        if (pcl->nGetTypeElement() == CEChampRuban::TYPE || bContientRuban(*pcl)) return true;
    return false;
}
} // namespace

bool CFoncTransMenuRuban::bPossible(const CEFenetre& clFenetre)
{
    return clFenetre.pGetElementMenu() && clFenetre.pGetElementMenu()->nGetNbEnfants() > 0 &&
           !bContientRuban(clFenetre);
}

bool CFoncTransMenuRuban::bExecute(CDocument* pclDoc, CView* pclVue)
{
    auto& clDoc = static_cast<CDocFenetre&>(*pclDoc);
    if (!bPossible(*clDoc.pGetElementRacine())) return false;
    auto pclRuban = pCreeRuban(*clDoc.pGetElementRacine());
    m_pclRuban = static_cast<CEChampRuban*>(pclRuban.get());
    if (!bExecuteDans(clDoc, std::make_unique<CAjouteChampSimple>(nullptr, std::move(pclRuban)))) return false;
    RemplitVolets(clDoc, *m_pclRuban);
    DecaleContenuFenetre(clDoc, *m_pclRuban);
    SupprimeMenuPrincipal(clDoc);
    MontreElements(clDoc, m_pclRuban);
    return CGroupeFoncUtil::bExecute(pclDoc, pclVue);
}

// Not the controls that had made room for the ribbon: nobody chose them.
bool CFoncTransMenuRuban::bAnnule(CDocument* pclDoc, CView* pclVue)
{
    if (!CGroupeFoncUtil::bAnnule(pclDoc, pclVue)) return false;
    auto& clDoc = static_cast<CDocFenetre&>(*pclDoc);
    MontreElements(clDoc, clDoc.pGetElementRacine());
    return true;
}

bool CFoncTransMenuRuban::bRefait(CDocument* pclDoc, CView* pclVue)
{
    if (!CGroupeFoncUtil::bRefait(pclDoc, pclVue)) return false;
    MontreElements(static_cast<CDocFenetre&>(*pclDoc), m_pclRuban);
    return true;
}

void CFoncTransMenuRuban::sGetDescription(CXYString& sTexte)
{
    constexpr UINT TEXTE = 6505;
    bFormateRessourceXY(TEXTE, sTexte, sTexteRessource(nGetIdNomTypeChamp(CEChampRuban::TYPE)).sGetChaine(),
                        sTexteRessource(nGetIdNomTypeChamp(CEOptionMenu::TYPE)).sGetChaine());
}

bool CFoncTransMenuRuban::bGetParametres(CXYString& sTexte)
{
    sTexte = CXYString();
    return true;
}
