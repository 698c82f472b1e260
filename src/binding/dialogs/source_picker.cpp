#include "binding/dialogs/source_picker.h"

#include "base/containers/name_tables.h"
#include "base/host/host_services.h"
#include "binding/model/binding_names.h"
#include "dialogs/runtime/named_control_access.h"
#include "module/services/resource_strings.h"
#include "module/services/text_ids.h"
#include "objects/window/window_object.h"
#include "platform/host/interface/code/procedures.h"
#include "platform/host/interface/tools/code_window.h"

#include <ranges>

namespace {
constexpr const char16_t *ARBRE = u"TVANALYSE", *INDICES = u"TABLE_IndiceEnumerateurs", *CREE = u"BTN_CreerProcedure",
                         *EDITE = u"BTN_EditerProcedure", *PARAMETRES = u"FIParametre";

CXYString sJoint(const std::vector<CXYString>& tab, std::size_t nPremier)
{
    CXYString s;
    for (std::size_t i = nPremier; i < tab.size(); ++i)
        s.nAjouteFormate(u"%s%s", i > nPremier ? u", " : u"", tab[i].sGetChaine());
    return s;
}

// Without the file, or the array, that it stands in.
CXYString sNomRelatif(const CXYString& sChemin, const CXYString& sElement)
{
    const int n = sElement.nGetLongueur();
    const bool bDedans = n && n < sChemin.nGetLongueur() && (sChemin[n] == u'.' || sChemin[n] == u':');
    return bDedans && bMemeNom(sChemin.Gauche(n), sElement) ? sChemin.Milieu(n + 1) : sChemin;
}

IEditeurCodeHote* pGetEditeurCode() { return nAppelleApplicationHote<IEditeurCodeHote>(SERVICE_EDITEURCODE); }
} // namespace

CFSelRubVarProcParametres::CFSelRubVarProcParametres(CGestionElementLiaison& clGestion, HWND hParent)
    : CKXDialogPilot(u"SelRubVarProcParametres", hParent),
      m_clGestion(clGestion),
      m_bTousAvant(std::exchange(clGestion.m_bTousElements, true)),
      m_tabRacinesAvant(clGestion.tabGetTypesRacines()),
      m_clArbre(ARBRE, INDICES, clGestion),
      m_clParametres(clGestion, &clGetChamps())
{
    // A collection has variables, too: here its name means its procedures.
    std::vector<CGestionElementLiaison::eType> tabRacines = m_tabRacinesAvant;
    std::erase(tabRacines, CGIElementLiaison::RACINE_PROCEDURES);
    tabRacines.insert(tabRacines.begin(), CGIElementLiaison::RACINE_PROCEDURES);
    m_clGestion.FixeTypesRacines(tabRacines);
    m_clArbre.clGetFiltres().AjouteFiltreDeuxListes(clCreeCompte<CELFilterElem_LienOBTypeSimple>(), true);
}

CFSelRubVarProcParametres::~CFSelRubVarProcParametres()
{
    m_clGestion.m_bTousElements = m_bTousAvant;
    m_clGestion.FixeTypesRacines(m_tabRacinesAvant);
}

CFSelRubVarProcParametres::tACTIONS CFSelRubVarProcParametres::pGetTableActions()
{
    using C = CFSelRubVarProcParametres;
    static const CActions s_cl(CKXDialogPilot::pGetTableActions(), {{u"RET", &C::Valide},
                                                                    {u"ESC", &C::Annule},
                                                                    {u"LSE", &C::OnSelection},
                                                                    {u"TVANALYSEDEROULE", &C::OnDeroulement},
                                                                    {u"MODIFINDICEENUMERATEUR", &C::OnModifIndice},
                                                                    {u"OnCreerProcedure", &C::OnCreerProcedure},
                                                                    {u"OnEditerProcedure", &C::OnEditerProcedure},
                                                                    {u"OnRafraichir", &C::OnRafraichir}});
    return s_cl;
}

// ---- Filling --------------------------------------------------------------------------------------------------------

void CFSelRubVarProcParametres::nInitDialogue()
{
    m_clUpdateUI.AjouteProc(u"BTN_OK", &MajEtatOK);
    m_clUpdateUI.AjouteProc(CREE, &MajEtatCreer);
    m_clUpdateUI.AjouteProc(EDITE, &MajEtatEditer);
    m_clParametres.AjouteSurChangement([this] { m_clUpdateUI.nMetAJour(); });
    m_clParametres.AjouteSurCompletion([this] { CompleteProcedure(); });

    const CKXDialAutoAllUpdateUI clPortee(m_clUpdateUI);
    RemplitArbre();
    SelectionneSource();
    RemplitParametres();
    OnSelection();
    AfficheMasqueChamp(CREE, !m_bSansProcedure && pGetProcedures());
    AfficheMasqueChamp(EDITE, !m_bSansProcedure && pGetEditeurCode());
    CKXDialogPilot::nInitDialogue();
}

void CFSelRubVarProcParametres::RemplitArbre()
{
    m_clArbre.Vide();
    m_clArbre.AjouteElementAucun();
    if (!(m_clSource.m_dwSupplement & CAttSourceRubVarProcBase::PROCEDURES_SEULES) && !m_sElement.bEstVide())
        m_clArbre.AjouteElement(m_sElement, TEXTE_ELEMENTCOURANT, nullptr, true);
    if (!m_bSansProcedure) m_clArbre.AjouteElementRacine(m_clGestion.pGetRacineProcedure());
    m_clArbre.TermineRemplissage();
}

void CFSelRubVarProcParametres::SelectionneSource()
{
    if (!m_clSource.bEstVide())
        m_clArbre.bSelectionneLiaison(sGetNomQualifieLiaison(m_clSource.m_sNom, m_sElement));
    else if (!(m_clSource.m_dwSupplement & CAttSourceRubVarProcBase::PROCEDURES_SEULES) && !m_sElement.bEstVide())
        m_clArbre.bSelectionneLiaison(m_sElement);
    else if (!m_bSansProcedure && m_clArbre.bSelectionneChemin(CGIElementLiaison::RACINE_PROCEDURES))
        nArbreSelectionne(ARBRE, m_clGestion.pGetRacineProcedure()->pszGetLibelleElement());
}

void CFSelRubVarProcParametres::RemplitParametres()
{
    m_clParametres.InitialiseCellules(m_clSource.m_dwSupplement);
    m_clParametres.FixeElementCourant(m_sElement);
    const int nReserves = static_cast<int>(m_clSource.m_tabEntiers.size());
    for (int i = 0; i < nReserves; ++i) m_clParametres.AjouteCelluleReserve(m_clSource.sGetTexteEntree(i));
    for (const CXYString& sParametre : m_clSource.m_tabParametres) m_clParametres.AjouteCelluleLien(sParametre);
    m_clParametres.TermineCellules();
}

// ---- What is selected -----------------------------------------------------------------------------------------------

CPtrElementLiaison CFSelRubVarProcParametres::pGetProcedureChoisie()
{
    const CPtrElementLiaison clElement = m_clArbre.pGetElementSelection();
    return clElement && clElement->bASyntaxes() ? clElement : nullptr;
}

void CFSelRubVarProcParametres::OnSelection()
{
    const CKXDialAutoAllUpdateUI clPortee(m_clUpdateUI);
    m_clArbre.OnSelection();
    const CPtrElementLiaison clRacine = m_clArbre.pGetRacineSelection(), clProcedure = pGetProcedureChoisie();
    const bool bRacine = clRacine && clRacine->eGetType() == CGIElementLiaison::RACINE_PROCEDURES;
    MontreParametres(bRacine || clProcedure);
    m_clParametres.FixeProcedure(clProcedure);
}

void CFSelRubVarProcParametres::MontreParametres(bool bMontre)
{
    m_bParametres = bMontre;
    ChangePlanFenetre(bMontre);
}

// Nothing at all can be chosen; a folder or a whole file can't. A procedure needs what its owner counts on.
bool CFSelRubVarProcParametres::bSelectionAcceptable()
{
    using SOURCE = CAttSourceRubVarProcBase;
    const DWORD dw = m_clSource.m_dwSupplement;
    CXYString sChemin;
    if (!m_clArbre.bGetCheminSelection(&sChemin) || sChemin.bEstVide())
        return sArbreSelection(ARBRE) == sTexteRessource(TEXTE_AUCUNCHOIX);
    if (!m_clArbre.bAccepteNomLiaison(sChemin)) return false;
    if (!(dw & (SOURCE::PREMIER_OBLIGATOIRE | SOURCE::PREMIER_SANS_LIAISON)) || !m_bParametres) return true;
    std::vector<CXYString> tabLiens;
    m_clParametres.RemplitLiens(tabLiens);
    const CXYString sPremier = tabLiens.empty() ? CXYString() : tabLiens.front();
    if (dw & SOURCE::PREMIER_OBLIGATOIRE && sPremier.bEstVide()) return false;
    return !(dw & SOURCE::PREMIER_SANS_LIAISON) || sPremier.nCherche(u"\t") < 0 ||
           bCommenceParDeuxPoints(sPremier.sGetChaine());
}

void CFSelRubVarProcParametres::MajEtatOK(void* pDialogue, CKXDialUICmd& clCommande)
{
    using enum CKXDialUICmd::eETAT;
    clCommande.m_eEtat = static_cast<CFSelRubVarProcParametres*>(pDialogue)->bSelectionAcceptable() ? ACTIF : GRISE;
}

void CFSelRubVarProcParametres::MajEtatEditer(void* pDialogue, CKXDialUICmd& clCommande)
{
    using enum CKXDialUICmd::eETAT;
    clCommande.m_eEtat = static_cast<CFSelRubVarProcParametres*>(pDialogue)->pGetProcedureChoisie() ? ACTIF : GRISE;
}

void CFSelRubVarProcParametres::MajEtatCreer(void* pDialogue, CKXDialUICmd& clCommande)
{
    using enum CKXDialUICmd::eETAT;
    auto& cl = *static_cast<CFSelRubVarProcParametres*>(pDialogue);
    IProceduresHote* pclProcedures = cl.pGetProcedures();
    const bool bPossible = !cl.m_bSansProcedure && pclProcedures && pclProcedures->bPeutCreer(cl.stGetPorteur().sNom);
    clCommande.m_eEtat = bPossible ? ACTIF : GRISE;
}

void CFSelRubVarProcParametres::Valide()
{
    if (!bSelectionAcceptable()) return;
    m_clSource.Vide();
    CXYString sChemin;
    if (m_clArbre.bGetCheminSelection(&sChemin) && !sChemin.bEstVide()) {
        m_clSource.m_eGenre = CAttSourceRubVarProcBase::RUBRIQUE;
        m_clSource.m_sNom = sNomRelatif(sChemin, m_sElement);
        if (!bCommenceParDeuxPoints(sChemin.sGetChaine())) m_clSource.m_sSource = m_sElement;
        if (m_bParametres) {
            m_clSource.m_eGenre = CAttSourceRubVarProcBase::PROCEDURE;
            m_clParametres.RemplitLiens(m_clSource.m_tabParametres);
        }
    }
    CKXDialogPilot::Valide();
}

// ---- Code -----------------------------------------------------------------------------------------------------------

IProceduresHote* CFSelRubVarProcParametres::pGetProcedures() const
{
    return dynamic_cast<IProceduresHote*>(m_clGestion.pGetNavigateur());
}

CFSelRubVarProcParametres::stPORTEUR CFSelRubVarProcParametres::stGetPorteur()
{
    CXYString sChemin;
    CGIElementLiaisonArrayAuto tabChaine;
    if (m_clArbre.bGetCheminSelection(&sChemin)) m_clGestion.bGetCheminElements(sChemin, tabChaine);
    for (const CPtrElementLiaison& cl : tabChaine | std::views::reverse)
        if (cl->eGetType() == CGIElementLiaison::CONTENEUR_CODE)
            return {sTexteVue(pszSansDeuxPoints(cl->pszGetNom().sGetChaine())), GENRECODE_COLLECTION, true};
    return {m_clGestion.stGetSource().sObjet, m_clGestion.nGetTypeSource(), false};
}

void CFSelRubVarProcParametres::OnCreerProcedure()
{
    IProceduresHote* pclProcedures = pGetProcedures();
    const stPORTEUR st = stGetPorteur();
    if (!pclProcedures || !pclProcedures->bPeutCreer(st.sNom)) return;
    std::vector<CXYString> tabNoms;
    if (m_bParametres) m_clParametres.CalculeNomsParametres(tabNoms);
    const CXYString sNom = pclProcedures->sCree(st.sNom, sJoint(tabNoms, 0));
    if (sNom.bEstVide()) return;
    MontreCode(st, sNom);
    m_clGestion.RazDisponibilites(); // may be the first procedure
    Rafraichit(st.bConteneur ? sChaineFormatee(u":%s.%s", st.sNom, sNom) : sChaineFormatee(u":%s", sNom));
}

void CFSelRubVarProcParametres::OnEditerProcedure()
{
    if (const CPtrElementLiaison clProcedure = pGetProcedureChoisie())
        MontreCode(stGetPorteur(), clProcedure->pszGetLibelleElement());
}

void CFSelRubVarProcParametres::MontreCode(const stPORTEUR& st, const CXYString& sProcedure) const
{
    IEditeurCodeHote* pclEditeur = pGetEditeurCode();
    if (!pclEditeur) return;
    STInfoExplorateur stElement;
    stElement.pszNom = st.sNom;
    stElement.dwType = static_cast<DWORD>(st.nGenre);
    pclEditeur->OuvreCode(stElement, sChaineFormatee(u"%s.PROCEDURE.%s", st.sNom, sProcedure), 0);
}

void CFSelRubVarProcParametres::Rafraichit(const CXYString& sProcedure)
{
    const CKXDialAutoAllUpdateUI clPortee(m_clUpdateUI);
    m_clArbre.bRafraichitRacine(CGIElementLiaison::RACINE_PROCEDURES);
    if (!sProcedure.bEstVide()) m_clArbre.bSelectionneLiaison(sProcedure);
    OnSelection();
}

// The procedure gets the parameters that it lacks; those that it has stay as they are.
void CFSelRubVarProcParametres::CompleteProcedure()
{
    const CPtrElementLiaison clProcedure = pGetProcedureChoisie();
    IProceduresHote* pclProcedures = pGetProcedures();
    const stPORTEUR st = stGetPorteur();
    CXYString sDeclaration;
    if (!clProcedure || !pclProcedures) return;
    const CXYString sNom = clProcedure->pszGetLibelleElement();
    if (!pclProcedures->bGetDeclaration(st.sNom, sNom, sDeclaration)) return;
    const std::u16string s = sDeclaration.sGetChaine();
    const std::size_t nDebut = s.find(u'('), nFin = s.find(u')', nDebut);
    if (nDebut == s.npos || nFin == s.npos) return;

    const std::u16string sListe = s.substr(nDebut + 1, nFin - nDebut - 1);
    std::vector<CXYString> tabNoms;
    if (sListe.find_first_not_of(u' ') != sListe.npos)
        for (const std::u16string_view sParametre : tabDecoupe(sListe, u',')) {
            const std::size_t n = std::min(sParametre.find_first_not_of(u' '), sParametre.size());
            tabNoms.push_back(sTexteVue(sParametre.substr(n, sParametre.find_first_of(u" :", n) - n)));
        }
    const std::size_t nExistants = tabNoms.size();
    m_clParametres.CalculeNomsParametres(tabNoms);
    if (tabNoms.size() <= nExistants) return;
    const std::u16string sAjout = (nExistants ? u", " : u"") + std::u16string(sJoint(tabNoms, nExistants).sGetChaine());
    if (!pclProcedures->bFixeDeclaration(st.sNom, sNom, (s.substr(0, nFin) + sAjout + s.substr(nFin)).c_str())) return;
    MontreCode(st, sNom);
    Rafraichit(clProcedure->pszGetNom());
}
