#include "dialogs/window/test_run_take_over.h"

#include "base/host/host_services.h"
#include "base/text/text_helpers.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/base/control_type_table.h"
#include "elements/base/element_types.h"
#include "elements/properties/property_records.h"
#include "module/services/resource_strings.h"
#include "platform/host/interface/application/environment.h"
#include "platform/host/interface/project/modification_control.h"
#include "platform/live/interface/language_properties.h"
#include "styles/objects/style_object_base.h"
#include "styles/objects/style_object_factory.h"

#include <algorithm>
#include <set>

struct CFRecupModifGoFenetre::stGROUPE
{
    eNIVEAU eNiveau;
    DWORD dwReport;
    UINT nTexte;
    const char16_t *pszOption, *pszOptionNon, *pszLibelle;
};
const CFRecupModifGoFenetre::stGROUPE CFRecupModifGoFenetre::s_tabGroupes[] = {
    {NIVEAU_PLACES, REPORTE_PLACES, 40806, u"OptMENU_TaillePos", u"OptMENU_TaillePosNon", u"sLibFormat_Taille"},
    {NIVEAU_PROPRIETES, REPORTE_PROPRIETES, 40807, u"OptMENU_Prop", u"OptMENU_PropNon", u"sLibFormat_Prop"},
    {NIVEAU_CREATIONS, REPORTE_CREATIONS, 40808, u"OptMENU_Creation", u"OptMENU_CreationNon", u"sLibFormat_Creation"},
};

namespace {
constexpr const char16_t *TABLE = u"TH_Modification", *COL_COCHE = u"ColCoche", *COL_NIVEAU = u"ColIdInfo",
                         *COL_FENETRE = u"ColPtr";
constexpr int ETAT_GRISE = 4, COCHE_PARTIELLE = -1;

const char16_t* IMAGE_FENETRE = u"PetiteFenetre.bmp";

int nGetMere(int nLigne) { return nAppelleEntierKSE(1, 322, 0, TABLE, nLigne); }
void Enroule(int nLigne) { nAppelleKSE(1, 318, 0, TABLE, nLigne); }
bool bGrisee(int nLigne) { return nLitPropEntierChampInd(TABLE, nLigne, PROP_ETAT) == ETAT_GRISE; }
int nGetCoche(int nLigne) { return nLitValeurChampInd(COL_COCHE, nLigne); }

CXYString sImageChamp(int nType)
{
    return nType == TYPE_FENETRE ? sImageElementNommee(IMAGE_FENETRE) : sImageTypeChamp(nType);
}

template <class... A>
CXYString sTexteQuantite(UINT nId, int nNombre, const A&... a)
{
    CTString sTexte;
    bFormateSectionRessourceT(nNombre > 1, nId, sTexte, a...);
    return CXYString(sTexte);
}

// Empty for a property that neither the looks nor the editor know.
CXYString sLibellePropriete(const CInfoIModifE3& cl)
{
    CXYString sNom;
    if (const std::vector<DWORD> tabLooks = nTraduitProprieteStyle(cl.nPropriete, cl.nType); !tabLooks.empty()) {
        const CTReference<CEStyleObjBase> clStyle = CreeStyleObjChamp(cl.nType);
        return clStyle && clStyle->bConstruitNomPropriete(sNom, tabLooks.front(), u".") ? sNom : CXYString();
    }
    if (const stPROPCONNUE* pst = pGetProprieteConnue(nIdProprieteEditeur(cl.nPropriete)))
        ChargeChaineDansXYString(static_cast<UINT>(pst->nIdLibelle), sNom);
    return sNom;
}

CXYString sTexteModif(const CInfoIModifE3& cl)
{
    constexpr UINT TEXTE_PROPRIETE = 40809, TEXTE_CREATION = 40810;
    CXYString sTexte;
    if (cl.nGenre == MODIFEXEC_PROPRIETE) {
        const CXYString sLibelle = sLibellePropriete(cl);
        if (!sLibelle.bEstVide())
            bFormateRessourceXY(TEXTE_PROPRIETE, sTexte, cl.sNom.sGetChaine(), sLibelle.sGetChaine());
    } else if (cl.nGenre == MODIFEXEC_CREATION)
        bFormateRessourceXY(TEXTE_CREATION, sTexte,
                            sTexteRessource(static_cast<UINT>(nGetIdNomTypeChamp(cl.nTypeCree))).sGetChaine());
    else
        sTexte = cl.sNom;
    return sTexte;
}

// When a test run has ended, and when a file of such changes is opened.
const bool s_bPropose = (g_pfnProposeModifs = [](const CListeRecupModif& tab) {
                            CFRecupModifGoFenetre clDialogue(tab, hGetDernierePopupActive());
                            if (clDialogue.nOuvreModal() == DIALOGUE_VALIDE) clDialogue.ReporteModifications();
                        }) != nullptr;
} // namespace

CFRecupModifGoFenetre::tACTIONS CFRecupModifGoFenetre::pGetTableActions()
{
    using C = CFRecupModifGoFenetre;
    static const CActions s_cl(CKXDialogPilot::pGetTableActions(),
                               {{u"OnChangeCoche", &C::OnChangeCoche},
                                {u"OnTous_TaillePos", &C::OnTousNiveau<NIVEAU_PLACES>},
                                {u"OnTous_Prop", &C::OnTousNiveau<NIVEAU_PROPRIETES>},
                                {u"OnTous_Creation", &C::OnTousNiveau<NIVEAU_CREATIONS>},
                                {u"OnTous", &C::OnTous},
                                {u"OnAucun", &C::OnAucun},
                                {u"OnUpdateMenu", &C::OnUpdateMenu}});
    return s_cl;
}

// ---- Rows -----------------------------------------------------------------------------------------------------------

void CFRecupModifGoFenetre::nInitDialogue()
{
    for (const auto& clFenetre : m_tabFenetres) AjouteFenetre(*clFenetre);
    CKXDialogPilot::nInitDialogue();
}

void CFRecupModifGoFenetre::RemplitLigne(int nLigne, const CXYString& sTexte, eNIVEAU eNiveau,
                                         const CRecupModifGoFenetre& clFenetre, int nCoche,
                                         const CXYString& sImage) const
{
    EcritValeurChampInd(u"ColModification", nLigne, sTexte);
    EcritValeurChampIndEntier(COL_COCHE, nLigne, nCoche);
    EcritValeurChampIndEntier(COL_NIVEAU, nLigne, eNiveau);
    EcritValeurChampInd(COL_FENETRE, nLigne, sFormatePointeur(&clFenetre));
    if (sImage.bEstVide()) return;
    EcritPropChampInd(TABLE, nLigne, PROP_IMAGEPLIEE, sImage);
    EcritPropChampInd(TABLE, nLigne, PROP_IMAGEDEPLIEE, sImage);
}

void CFRecupModifGoFenetre::AjouteFenetre(const CRecupModifGoFenetre& clFenetre)
{
    constexpr UINT TEXTE_FENETRE = 40805;
    const int nNombre = clFenetre.nGetNb(REPORTE_TOUT);
    const CXYString tabVide[] = {{}};
    nTableAjouteLigne(TABLE, tabVide);
    const int nLigne = nTableNombre(TABLE);
    RemplitLigne(nLigne, sTexteQuantite(TEXTE_FENETRE, nNombre, clFenetre.sGetNom().sGetChaine(), nNombre),
                 NIVEAU_FENETRE, clFenetre, 1, sImageElementNommee(IMAGE_FENETRE));
    for (const stGROUPE& st : s_tabGroupes)
        if (clFenetre.nGetNb(st.dwReport) > 0) AjouteGroupe(clFenetre, st, nLigne);
}

void CFRecupModifGoFenetre::AjouteGroupe(const CRecupModifGoFenetre& clFenetre, const stGROUPE& stGroupe,
                                         int nLigneFenetre)
{
    const CXYString tabVide[] = {{}};
    const int nNombre = clFenetre.nGetNb(stGroupe.dwReport);
    const int nGroupe = nTableAjouteFils(TABLE, nLigneFenetre, tabVide);
    RemplitLigne(nGroupe, sTexteQuantite(stGroupe.nTexte, nNombre, nNombre), stGroupe.eNiveau, clFenetre, 1, {});
    for (const auto& cl : clFenetre.tabGetModifs()) {
        const CXYString sTexte = dwGetReport(cl->nGenre) == stGroupe.dwReport ? sTexteModif(*cl) : CXYString();
        if (sTexte.bEstVide()) continue;
        const int nLigne = nTableAjouteFils(TABLE, nGroupe, tabVide);
        const bool bReportable = cl->sRaison.bEstVide();
        if (nLigne <= 0) continue;
        RemplitLigne(nLigne, bReportable ? sTexte : sChaineFormatee(u"%s (Non reportable)", sTexte.sGetChaine()),
                     NIVEAU_MODIF, clFenetre, bReportable,
                     sImageChamp(cl->nGenre == MODIFEXEC_CREATION ? cl->nTypeCree : cl->nType));
        if (!bReportable) EcritPropChampInd(TABLE, nLigne, PROP_ETAT, ETAT_GRISE);
    }
    if (m_tabFenetres.size() > 1) Enroule(nGroupe);
}

CRecupModifGoFenetre* CFRecupModifGoFenetre::pGetFenetre(int nLigne) const
{
    return static_cast<CRecupModifGoFenetre*>(pLitPointeurChampInd(COL_FENETRE, nLigne));
}

// ---- Checks ---------------------------------------------------------------------------------------------------------

void CFRecupModifGoFenetre::FixeCoche(int nLigne, int nCoche) const
{
    const auto Ecrit = [=](int n) { EcritValeurChampIndEntier(COL_COCHE, n, bGrisee(n) ? 0 : nCoche); };
    Ecrit(nLigne);
    const int nNombre = nTableNombre(TABLE);
    for (int n = nLigne + 1; n <= nNombre && nGetMere(n) >= nLigne; ++n) Ecrit(n);
    MajParents(nLigne);
}

// What the rows below have in common.
void CFRecupModifGoFenetre::MajParents(int nLigne) const
{
    for (int nMere = nGetMere(nLigne); nMere > 0; nMere = nGetMere(nMere)) {
        int nCommune = 0;
        bool bPremiere = true;
        for (int n = nTableFilsOuFrere(TABLE, nMere, true); n > 0; n = nTableFilsOuFrere(TABLE, n, false)) {
            if (bGrisee(n)) continue;
            nCommune = bPremiere || nCommune == nGetCoche(n) ? nGetCoche(n) : COCHE_PARTIELLE;
            bPremiere = false;
        }
        EcritValeurChampIndEntier(COL_COCHE, nMere, nCommune);
    }
}

void CFRecupModifGoFenetre::OnChangeCoche()
{
    const int nLigne = nLitValeurChamp(TABLE);
    if (nLigne > 0) FixeCoche(nLigne, nGetCoche(nLigne) > 0);
}

void CFRecupModifGoFenetre::CocheNiveau(int nNiveau, int nCoche) const
{
    for (int n = 1, nNombre = nTableNombre(TABLE); n <= nNombre; ++n)
        if (nLitValeurChampInd(COL_NIVEAU, n) == nNiveau) FixeCoche(n, nCoche);
}

template <int nNiveau>
void CFRecupModifGoFenetre::OnTousNiveau()
{
    CocheNiveau(nNiveau, nLitValeurChamp(u"gbCocheMenu") != 0);
}

void CFRecupModifGoFenetre::OnUpdateMenu()
{
    for (const stGROUPE& st : s_tabGroupes) {
        int nTotal = 0;
        for (const auto& cl : m_tabFenetres) nTotal += cl->nGetNb(st.dwReport);
        const CXYString sLibelle = sChaineFormatee(u"%s (%d)", sLitValeurChamp(st.pszLibelle).sGetChaine(), nTotal);
        for (const char16_t* pszOption : {st.pszOption, st.pszOptionNon}) {
            EcritPropChamp(pszOption, PROP_LIBELLE, sLibelle);
            ActiveDesactiveChamp(pszOption, nTotal > 0);
        }
    }
}

// ---- The end --------------------------------------------------------------------------------------------------------

// A kind is taken over for a window entirely, or not at all.
void CFRecupModifGoFenetre::Valide()
{
    for (const auto& cl : m_tabFenetres) cl->FixeOptions(0);
    for (int n = 1, nNombre = nTableNombre(TABLE); n <= nNombre; ++n) {
        const auto* pst = std::ranges::find(s_tabGroupes, nLitValeurChampInd(COL_NIVEAU, n), &stGROUPE::eNiveau);
        CRecupModifGoFenetre* pclFenetre = pGetFenetre(n);
        if (pst != std::end(s_tabGroupes) && pclFenetre && nGetCoche(n) != 0)
            pclFenetre->FixeOptions(pclFenetre->dwGetOptions() | pst->dwReport);
    }
    CKXDialogPilot::Valide();
}

void CFRecupModifGoFenetre::ReporteModifications()
{
    constexpr UINT TOUT_REPORTE = 40972;
    std::erase_if(m_tabFenetres, [](const auto& cl) { return cl->dwGetOptions() == 0; });

    // Files that are shared are checked out first. Windows without a file are nobody else's.
    std::vector<CXYString> tabChemins;
    for (const auto& cl : m_tabFenetres)
        if (!cl->sGetChemin().bEstVide()) tabChemins.push_back(cl->sGetChemin());
    auto* pclControle = nAppelleApplicationHote<IControleModification>(SERVICE_ENVIRONNEMENT);
    bool bRecharge = false;
    if (pclControle && pclControle->bSourceActif() && !tabChemins.empty() &&
        !pclControle->bAutoriseModification(tabChemins, 0, bRecharge))
        return;
    bool bChange = false;
    for (const auto& cl : m_tabFenetres) bChange |= cl->bAppliqueFenetre();
    if (bChange) nMessageHote(hGetDernierePopupActive(), TOUT_REPORTE, MB_OK | MB_ICONINFORMATION);
}
