#include "dialogs/tables/row_swipe_dialog.h"

#include "base/containers/name_tables.h"
#include "description/framework/tab_interfaces.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/base/element.h"
#include "elements/properties/property_modifier.h"
#include "objects/platforms/filter_context.h"
#include "objects/platforms/filter_marks.h"
#include "platform/live/interface/property_ids.h"

#include <algorithm>

namespace {

constexpr const char16_t *MODE = u"SEL_BALAYAGE", *FENETRES = u"SEL_FIBALAYAGE", *PERSO = u"GR_PARAMETREBALAYAGEPERSO";
constexpr int MODES[] = {0, 2, 1, stParamBalayageZR::MODE_FENETRES}; // by option
constexpr int UNE_FENETRE = 1, DEUX_FENETRES = 2;
constexpr int TRAITEMENT_GLISSEMENT = 1, TRAITEMENT_DEFILEMENT = 2;

int nModeOption(int nOption) { return nOption >= 1 && nOption <= std::ssize(MODES) ? MODES[nOption - 1] : 0; }

} // namespace

// ---- One side -------------------------------------------------------------------------------------------------------

CFBalayageLigneZR::stCHAMPSCOTE::stCHAMPSCOTE(CFBalayageLigneZR& clDialogue, const char16_t* pszSuffixe, int nPropriete)
    : clFenetre(sChaineFormatee(u"FIBALAYAGE%s", pszSuffixe), nPropriete, &clDialogue.clGetChamps(),
                [&clDialogue](auto&) {
                    clDialogue.m_bFenetreAjoutee = true;
                    clDialogue.Valide();
                }),
      sLargeur(sChaineFormatee(u"INT_RESPECTERLARGEUR%s", pszSuffixe)),
      sTraitement(sChaineFormatee(u"SEL_TRAITEMENTBALAYAGE%s", pszSuffixe))
{
    constexpr UINT TEXTE_BLOQUE = 40792;
    clFenetre.clGetCombo().FixeTexteAucune(TEXTE_BLOQUE);
    clFenetre.AjouteSurChangement([&clDialogue](auto&) { clDialogue.MajEtats(); });
}

void CFBalayageLigneZR::stCHAMPSCOTE::Montre(const stParamBalayageZR::stCOTE& st)
{
    clFenetre.clGetCombo().bSelectionneValeur(st.sFenetre);
    EcritValeurChampEntier(sLargeur, st.bRespecteLargeur);
    EcritValeurChampEntier(sTraitement, st.bSurDefilement ? TRAITEMENT_DEFILEMENT : TRAITEMENT_GLISSEMENT);
}

stParamBalayageZR::stCOTE CFBalayageLigneZR::stCHAMPSCOTE::stLit() const
{
    auto& clCombo = const_cast<CFDCComboAttFenetreInterne&>(clFenetre).clGetCombo();
    return {clCombo.sGetValeur(), nLitValeurChamp(sLargeur) != 0,
            nLitValeurChamp(sTraitement) == TRAITEMENT_DEFILEMENT};
}

// ---- Dialog ---------------------------------------------------------------------------------------------------------

CFBalayageLigneZR::CFBalayageLigneZR(const stParamBalayageZR& stParam, HWND hParent, IFOngletBase& clOnglet)
    : CKXDialogPilot(u"BalayageLigneZR", hParent),
      m_stParam(stParam),
      m_clOnglet(clOnglet),
      m_stDeuxCotes(*this, u"GAUCHEDROITE", PROP_ATTFIBALAYAGELIGNEGAUCHE),
      m_stGauche(*this, u"GAUCHE", PROP_ATTFIBALAYAGELIGNEGAUCHE),
      m_stDroite(*this, u"DROITE", PROP_ATTFIBALAYAGELIGNEDROITE)
{
}

CKXDialog::tACTIONS CFBalayageLigneZR::pGetTableActions()
{
    using C = CFBalayageLigneZR;
    static const CActions s_cl(
        CKXDialogPilot::pGetTableActions(),
        {{u"OnModifModeBalayage", &C::MajEtats}, {u"OnModifOrientationBalayage", &C::OnModifOrientation}});
    return s_cl;
}

// Marks what some targets of the window lack.
void CFBalayageLigneZR::Filtre()
{
    IFilterFoncEd* pclFiltre = m_clOnglet.pGetFiltreFonc();
    CEBase* pclZone = m_clOnglet.pGetElement();
    if (!pclFiltre) return;
    CFilterFoncGenContextFen clContexte(nullptr, pclZone);
    if (const int nType = pclZone->nGetTypeElement();
        bFiltreAccepteFonc(pclFiltre, nType, PROP_ATTMODEBALAYAGELIGNE, &clContexte))
        for (int nOption = 1; nOption <= std::ssize(MODES); ++nOption)
            nColoreLigneFiltre(pclFiltre->GetValeurPropAttDispo(PROP_ATTMODEBALAYAGELIGNE, nType,
                                                                CAny(nModeOption(nOption)), &clContexte),
                               MODE, nOption);
    const struct
    {
        int nId;
        std::initializer_list<const CXYString> tabChamps;
    } tabProprietes[] = {
        {PROP_ATTFIBALAYAGELIGNEGAUCHE, {m_stDeuxCotes.clFenetre.sGetNom(), m_stGauche.clFenetre.sGetNom()}},
        {PROP_ATTFIBALAYAGELIGNEDROITE, {m_stDroite.clFenetre.sGetNom()}},
        {PROP_ATTRESPECTLARGFIBALAYAGELIGNE_GAUCHE, {m_stDeuxCotes.sLargeur, m_stGauche.sLargeur}},
        {PROP_ATTRESPECTLARGFIBALAYAGELIGNE_DROITE, {m_stDroite.sLargeur}},
        {PROP_ATTTRTSURVALIDEBALAYAGELIGNE_GAUCHE, {m_stDeuxCotes.sTraitement, m_stGauche.sTraitement}},
        {PROP_ATTTRTSURVALIDEBALAYAGELIGNE_DROITE, {m_stDroite.sTraitement}}};
    for (const auto& [nId, tabChamps] : tabProprietes)
        for (const CXYString& sChamp : tabChamps)
            nAppliqueEtatFiltre(sChamp, stFiltrePropChamp(*pclFiltre, nId, pclZone->nGetTypeElement(), nullptr));
}

void CFBalayageLigneZR::nInitDialogue()
{
    Filtre();
    const auto* pnMode = std::ranges::find(MODES, m_stParam.nMode);
    EcritValeurChampEntier(MODE, pnMode == std::end(MODES) ? 1 : static_cast<int>(pnMode - MODES) + 1);
    m_stDeuxCotes.clFenetre.clGetCombo().FixeFenetrePredefinie(u"FI_Swipe");
    for (stCHAMPSCOTE* pst : {&m_stDeuxCotes, &m_stGauche, &m_stDroite}) {
        const stParamBalayageZR::stCOTE& st = pst == &m_stDroite ? m_stParam.stDroite : m_stParam.stGauche;
        pst->clFenetre.clGetCombo().RemplitCombo(*m_clOnglet.pGetModifieurOnglet(), m_clOnglet.pGetDocument(),
                                                 *m_clOnglet.pGetElement(), &st.sFenetre);
        pst->Montre(st);
    }
    EcritValeurChampEntier(
        FENETRES, bMemeNom(m_stParam.stGauche.sFenetre, m_stParam.stDroite.sFenetre) ? UNE_FENETRE : DEUX_FENETRES);
    if (!m_clOnglet.bModifiable()) FixeEtatChamp1(u"GR_DROITTKQ");

    m_clUpdateUI.AjouteProc(PERSO, &MajEtatPerso);
    for (const auto& [pst, pfn] : {std::pair(&m_stDeuxCotes, &MajEtatCote<&CFBalayageLigneZR::m_stDeuxCotes>),
                                   {&m_stGauche, &MajEtatCote<&CFBalayageLigneZR::m_stGauche>},
                                   {&m_stDroite, &MajEtatCote<&CFBalayageLigneZR::m_stDroite>}})
        for (const CXYString& sChamp : {pst->sLargeur, pst->sTraitement}) m_clUpdateUI.AjouteProc(sChamp, pfn);
    MajEtats();
    CKXDialogPilot::nInitDialogue();
}

// ---- States ---------------------------------------------------------------------------------------------------------

bool CFBalayageLigneZR::bDeuxFenetres() const { return nLitValeurChamp(FENETRES) == DEUX_FENETRES; }

void CFBalayageLigneZR::Active(CKXDialUICmd& clCommande, bool bActif) const
{
    using enum CKXDialUICmd::eETAT;
    clCommande.m_eEtat = !bActif ? GRISE : m_clOnglet.bModifiable() ? ACTIF : INACTIF;
}

void CFBalayageLigneZR::MajEtatPerso(void* pDialogue, CKXDialUICmd& clCommande)
{
    const auto& cl = *static_cast<const CFBalayageLigneZR*>(pDialogue);
    ChangePlanFenetre(cl.bDeuxFenetres() ? 2 : 1);
    cl.Active(clCommande, nModeOption(nLitValeurChamp(MODE)) == stParamBalayageZR::MODE_FENETRES);
}

template <auto pCote>
void CFBalayageLigneZR::MajEtatCote(void* pDialogue, CKXDialUICmd& clCommande)
{
    auto& cl = *static_cast<CFBalayageLigneZR*>(pDialogue);
    cl.Active(clCommande, !(cl.*pCote).stLit().sFenetre.bEstVide());
}

// What was chosen goes along.
void CFBalayageLigneZR::OnModifOrientation()
{
    if (!bDeuxFenetres()) {
        const stParamBalayageZR::stCOTE st = m_stGauche.stLit();
        m_stDeuxCotes.Montre(st.sFenetre.bEstVide() ? m_stDroite.stLit() : st);
    } else if (const stParamBalayageZR::stCOTE st = m_stDeuxCotes.stLit(); !st.sFenetre.bEstVide()) {
        m_stGauche.Montre(st);
        m_stDroite.Montre(st);
    }
    MajEtats();
}

void CFBalayageLigneZR::Valide()
{
    if (!m_clOnglet.bModifiable()) return Annule();
    m_stParam.nMode = nModeOption(nLitValeurChamp(MODE));
    if (m_stParam.nMode == stParamBalayageZR::MODE_FENETRES) {
        m_stParam.stGauche = (bDeuxFenetres() ? m_stGauche : m_stDeuxCotes).stLit();
        m_stParam.stDroite = (bDeuxFenetres() ? m_stDroite : m_stDeuxCotes).stLit();
    } else {
        m_stParam.stGauche.sFenetre.Vide();
        m_stParam.stDroite.sFenetre.Vide();
    }
    CKXDialogPilot::Valide();
}
