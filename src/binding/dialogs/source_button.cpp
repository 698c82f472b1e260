#include "binding/dialogs/source_button.h"

#include "binding/dialogs/binding_popups.h"
#include "binding/dialogs/source_picker.h"
#include "binding/model/binding_names.h"
#include "description/framework/tab_data_manager.h"
#include "description/framework/tab_items.h"
#include "dialogs/runtime/named_control_access.h"
#include "module/services/resource_strings.h"
#include "module/services/text_ids.h"
#include "platform/live/interface/property_ids.h"

#include <climits>

namespace {
constexpr const char16_t* BOUTON = u"BtnSourceRubVarProc";

constexpr const char16_t *COULEUR_NOM = u"\x1BTRVB(63,150,63)", *COULEUR_NUMERO = u"\x1BTRVB(150,63,63)",
                         *COULEUR_VALEUR = u"\x1BTRVB(0,0,0)";

int nGetNbEntrees(const CAttSourceRubVarProcBase& cl)
{
    return static_cast<int>(cl.m_tabEntiers.size() + cl.m_tabParametres.size());
}

CXYString sNomEntree(CGIElementLiaison* pclProcedure, int nEntree)
{
    const stPARAMETREGENERIQUE* pst = pclProcedure ? pclProcedure->pGetParametre(0, nEntree) : nullptr;
    const CXYString sNom = pst ? pst->sNom : CXYString();
    return sNom.bEstVide() ? sChaineFormatee(u"%s#%d", COULEUR_NUMERO, nEntree + 1) : sNom;
}

CXYString sValeurEntree(const CAttSourceRubVarProcBase& clSource, int nEntree)
{
    const CXYString s = sConstruitTexteChainette(clSource.sGetTexteEntree(nEntree));
    return s.bEstVide() ? sTexteRessource(TEXTE_AUCUNCHOIX) : sTexteVue(pszSansDeuxPoints(s.sGetChaine()));
}
} // namespace

CGestionElementLiaison& clGetGestionLiaison(const CFOngletDataMgr& clOnglet)
{
    static CGestionElementLiaison s_clVide;
    auto* pcl = dynamic_cast<CGestionElementLiaison*>(clOnglet.pGetGestionElementLiaison());
    return pcl ? *pcl : s_clVide;
}

// ---- Drawing --------------------------------------------------------------------------------------------------------

int nAfficheSourceRubVarProc(const CXYString& sElementCourant, const CAttSourceRubVarProcBase& clSource,
                             const CXYString& sChamp, CGestionElementLiaison& clGestion, int nLignesMaxi)
{
    constexpr int X_IMAGE = 1, X_NOM = 20, X_PARAMETRE = 4, BORD = 2, HAUTEUR_SUITE = 5;
    const int nLigne = nAppelleEntierKSE(8, 62, 0, sChamp, u"XXX");
    const int nMaxi = nLignesMaxi > 0 ? nLignesMaxi : INT_MAX;
    const bool bProcedure = clSource.m_eGenre == CAttSourceRubVarProcBase::PROCEDURE;
    const int nEntrees = bProcedure ? nGetNbEntrees(clSource) : 0, nHaut = nEntrees ? 0 : BORD;

    const CPtrElementLiaison clElement =
        clSource.bEstVide() ? nullptr
                            : clGestion.pChercheElement(sGetNomQualifieLiaison(clSource.m_sNom, sElementCourant));
    CXYString sDessin, sBulle;
    if (const CXYString sImage = clElement ? clElement->pszGetImage() : CXYString(); !sImage.bEstVide()) {
        sDessin.nAjouteFormate(u"\x1BX%d\x1BY%d\x1B"
                               u"BN%s[]",
                               X_IMAGE, nHaut, sImage.sGetChaine());
        sBulle.nAjouteFormate(u"\x1B"
                              u"BN%s[]",
                              sImage.sGetChaine());
    }
    CXYString sTitre = sTexteVue(pszSansDeuxPoints(clSource.m_sNom.sGetChaine()));
    if (clSource.bEstVide()) sTitre = sTexteRessource(TEXTE_AUCUNCHOIX);
    if (bProcedure) sTitre = sChaineFormatee(u"\x1BPS+%s\x1BPS-", sTitre);
    sDessin.nAjouteFormate(u"\x1BX%d\x1BY%d%s", X_NOM, nHaut, sTitre.sGetChaine());
    sBulle += sTitre;

    int y = nHaut + BORD + nLigne, nMontre = y, n = 1;
    if (nEntrees) sDessin.nAjoute(u"\x1BPT7T");
    for (int i = 0; i < nEntrees; ++i, ++n, y += nLigne) {
        const CXYString sNom = sChaineFormatee(u"%s%s", COULEUR_NOM, sNomEntree(clElement.pclGet(), i)),
                        sValeur = sChaineFormatee(u"%s%s", COULEUR_VALEUR, sValeurEntree(clSource, i));
        sBulle.nAjouteFormate(u"\r\n\r\n%s\r\n%s", sNom.sGetChaine(), sValeur.sGetChaine());
        if (n >= nMaxi) continue;
        sDessin.nAjouteFormate(u"\x1BX%d\x1BY%d%s=%s", X_PARAMETRE, y, sNom.sGetChaine(), sValeur.sGetChaine());
        nMontre += nLigne;
    }
    if (n > nMaxi) {
        sDessin.nAjoute(u"\x1B"
                        u"CDB(\x1E+++\x1E)"); // more entries follow
        nMontre += HAUTEUR_SUITE;
    }
    EcritValeurChamp(sChamp, sDessin);
    EcritPropChamp(sChamp, PROP_BULLE, sBulle);
    return nLitPropEntierChamp(sChamp, PROP_HAUTEURINITIALE) - 2 * BORD + std::min(y, nMontre) - nLigne;
}

// ---- The button -----------------------------------------------------------------------------------------------------

CBtnSelectionRubVarProc::CBtnSelectionRubVarProc(const CXYString& sFenetreInterne, CGestionElementLiaison& clGestion,
                                                 IKXDialChamp* pclParent, int nLignesMaxi)
    : CKXDialChamp(sFenetreInterne, pclParent), m_clGestion(clGestion), m_nLignesMaxi(nLignesMaxi)
{
    m_clGestion.PlaceProceduresApresVariables(); // what is chosen must be found again
}

CBtnSelectionRubVarProc::tACTIONS CBtnSelectionRubVarProc::pGetTableActions()
{
    using C = CBtnSelectionRubVarProc;
    static const CActions s_cl(CKXDialChamp::pGetTableActions(),
                               {{u"OnClicBtnSelectionRubVarProc", &C::OnClic, &C::bConcerneContexte}});
    return s_cl;
}

void CBtnSelectionRubVarProc::SetSource(const CAttSourceRubVarProcBase& clSource, const CXYString& sElementCourant)
{
    m_clSource.Copie(clSource);
    m_clSource.m_dwSupplement |= m_dwOptions;
    m_sElement = sElementCourant;
    Rafraichit();
}

bool CBtnSelectionRubVarProc::bGetSource(CAttSourceRubVarProcBase* pclSource) const
{
    if (pclSource) pclSource->Copie(m_clSource);
    return !m_clSource.bEstVide();
}

CPtrElementLiaison CBtnSelectionRubVarProc::pGetElementSource() const
{
    if (m_clSource.bEstVide()) return nullptr;
    return m_clGestion.pChercheElement(sGetNomQualifieLiaison(m_clSource.m_sNom, m_sElement));
}

void CBtnSelectionRubVarProc::Rafraichit()
{
    const CGardeContexteChamp clContexte(*this);
    const CXYString &sInterne = sGetNom(), sBouton = sChaineFormatee(u"%s.%s", sInterne, BOUTON);
    if (!bChampExiste(sBouton)) return;
    int nHauteur = nAfficheSourceRubVarProc(m_sElement, m_clSource, sBouton, m_clGestion, m_nLignesMaxi);
    EcritPropChamp(sBouton, PROP_HAUTEURVIVANTE, nHauteur);
    nHauteur +=
        nLitPropEntierChamp(sInterne, PROP_HAUTEURINITIALE) - nLitPropEntierChamp(sBouton, PROP_HAUTEURINITIALE);
    if (nHauteur > 0) EcritPropChamp(sInterne, PROP_HAUTEURVIVANTE, nHauteur);
}

void CBtnSelectionRubVarProc::OnClic()
{
    CFSelRubVarProcParametres clChoix(m_clGestion, pGetFenetre());
    clChoix.SetSource(m_clSource);
    clChoix.FixeElementCourant(m_sElement);
    clChoix.InterditProcedures(m_bSansProcedure);
    if (clChoix.nOuvreModal() != DIALOGUE_VALIDE) return;
    clChoix.GetSource(m_clSource);
    NotifieSelection();
    Rafraichit();
}

void CBtnSelectionRubVarProc::NotifieSelection()
{
    for (const FSELECTION& f : std::vector(m_tabSurSelection)) f(*this); // functions may add others
}
