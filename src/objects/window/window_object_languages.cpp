// Languages of a window: each element keeps the values of all of them, the live window shows one, and the file holds a
// description of the live window in each.

#include "base/buffers/serialisation_buffer.h"
#include "base/containers/name_tables.h"
#include "base/errors/error_records.h"
#include "base/host/host_services.h"
#include "base/text/interface_language.h"
#include "base/text/language_catalogue_numbers.h"
#include "base/text/multilingual_string_lists.h"
#include "elements/base/element_factory.h"
#include "elements/base/initial_content_guard.h"
#include "elements/containers/tables/table_column_element.h"
#include "elements/controls/input/drop_down_supports.h"
#include "elements/controls/input/edit_control_element.h"
#include "elements/controls/input/option_elements.h"
#include "elements/controls/input/selector_base.h"
#include "elements/names/name_scope.h"
#include "elements/window/action_bar_element.h"
#include "elements/window/menu_option_elements.h"
#include "elements/window/message_bar_element.h"
#include "elements/window/window_element.h"
#include "objects/window/window_object.h"
#include "platform/host/interface/code/element_accounts.h"
#include "platform/host/interface/code/element_registry.h"
#include "platform/live/interface/gateway.h"
#include "platform/live/interface/live_window.h"
#include "platform/live/interface/property_ids.h"
#include "templates/model/template_inheritance.h"

#include <functional>
#include <unordered_map>

namespace {

constexpr WORD OPTIONS_PAREILLES = 0x217; // from then on options are the same ones in all languages

// Finds the child of a container that stands for a child of its twin in another language: the one at the same place;
// for controls, which may have moved, the one of the same name.
class CCorrespondants
{
public:
    explicit CCorrespondants(CEBase& clConteneur) : m_clConteneur(clConteneur) {}

    CEBase* pCherche(const CEBase& clAutre, int nIndice)
    {
        CEBase* pclMemePlace = m_clConteneur.pGetEnfantBase(nIndice);
        if (!clAutre.bEstChamp()) return pclMemePlace;
        if (pclMemePlace && nCompareNomLogique(sNomPropre(*pclMemePlace), sNomPropre(clAutre)) == 0)
            return pclMemePlace;
        if (m_tabNoms.empty())
            for (int i = 0; CEBase* pcl = m_clConteneur.pGetEnfantBase(i); ++i)
                m_tabNoms.emplace(nHacheNomLogique(sNomPropre(*pcl)), pcl);
        const auto [itDebut, itFin] = m_tabNoms.equal_range(nHacheNomLogique(sNomPropre(clAutre)));
        for (auto it = itDebut; it != itFin; ++it)
            if (nCompareNomLogique(sNomPropre(*it->second), sNomPropre(clAutre)) == 0) return it->second;
        return nullptr;
    }

private:
    CEBase& m_clConteneur;
    std::unordered_multimap<DWORD, CEBase*> m_tabNoms;
};

// What is done with an element of the temporary window and its counterpart in the window.
using PFNPAIRE = std::function<void(CEBase& clTemporaire, CEBase& clReel)>;

void ParcoursPaires(CEBase& clTemporaire, CEBase& clReel, const PFNPAIRE& fPaire)
{
    fPaire(clTemporaire, clReel);
    CCorrespondants clCorrespondants(clReel);
    for (int i = 0; i < clTemporaire.nGetNbEnfants(); ++i) {
        CEBase& clEnfant = *clTemporaire.pGetEnfantBase(i);
        if (CEBase* pclReel = clCorrespondants.pCherche(clEnfant, i)) ParcoursPaires(clEnfant, *pclReel, fPaire);
    }
}

// The whole of a temporary window beside the window: controls, menus and bars.
void ParcoursFenetres(CEFenetre& clTemporaire, CEFenetre& clReelle, const PFNPAIRE& fPaire)
{
    clTemporaire.bConstruitArbre(CreeEChampSelonType); // what can't be made has no counterpart either
    ParcoursPaires(clTemporaire, clReelle, fPaire);

    const auto Menu = [&](IObjetVivant* pclVivant, CEBase* pclReel) {
        if (!pclVivant || !pclReel) return;
        if (const auto pclPartie = pCreeSousElement(CEOptionMenu::TYPE, &clTemporaire, pclVivant))
            ParcoursPaires(*pclPartie, *pclReel, fPaire);
    };
    IFenetreVivante& clVivante = *clTemporaire.pGetFenetreVivante();
    Menu(clVivante.pGetMenu(), clReelle.pGetElementMenuPrincipal());
    for (int i = 0; i < clReelle.nGetNbMenusContextuels(); ++i)
        Menu(clVivante.pGetMenuContextuel(i), clReelle.pGetElementListe(i));
    if (CEBase* pclBarre = clReelle.pGetActionBar()) {
        CEActionBar clBarre(&clTemporaire, clVivante.pGetActionBar());
        ParcoursPaires(clBarre, *pclBarre, fPaire);
    }
    if (CEBase* pclBarre = clReelle.pGetElementBarreMessage()) {
        CEBarreMessage clBarre(&clTemporaire, clVivante.pGetBarreMessage());
        ParcoursPaires(clBarre, *pclBarre, fPaire);
    }
}

// The window element, the table, and what hangs from the window outside the table: bars and empty menus.
std::vector<CEBase*> tabGetTous(CObjetFenetre& clObjet)
{
    CEFenetre& clFenetre = *clObjet.pGetFenetre();
    std::vector<CEBase*> tab{&clFenetre};
    for (int i = 0; i < clObjet.nGetNbElements(); ++i) tab.push_back(clObjet.pGetElement(i));
    for (CEBase* pcl : {clFenetre.pGetElementMenuPrincipal(), static_cast<CEBase*>(clFenetre.pGetActionBar()),
                        clFenetre.pGetElementBarreMessage()})
        for (int i = -1; pcl && i < pcl->nGetNbEnfants(); ++i)
            if (CEBase* pclHors = i < 0 ? pcl : pcl->pGetEnfantBase(i); !clObjet.bContientElement(pclHors))
                tab.push_back(pclHors);
    return tab;
}
} // namespace

// ---- The languages of all elements ---------------------------------------------------------------------------

namespace {
// Nobody counts the languages of a window outside a project.
template <class T>
T* pGetRegistre(const CObjetFenetre& clObjet)
{
    return clObjet.pGetProjet() ? nAppelleApplicationHote<T>(SERVICE_CODE) : nullptr;
}
} // namespace

bool CObjetFenetre::bAjouteLangue(int nLangue, int* pnSource)
{
    if (auto* pclRegistre = pGetRegistre<IRegistreElementsHote>(*this))
        pclRegistre->DeclareLangue(nGetType(), CObjetKX::sGetNom(), nLangue);
    const int nNb = m_pclFenetre->nGetNbAgencements();
    if (m_pclFenetre->bAgencementExiste(nLangue) || nNb >= NB_LANGUES_MAX) return false;

    CListeLangue clLangues;
    for (int i = 0; i < nNb; ++i) clLangues.nAjouteLangue(m_pclFenetre->nGetNumeroAgencement(i));
    const int nRepli = CTStringPL(&clLangues).nChercheLangueRepli(nLangue);
    const int nCourante = m_pclFenetre->nGetAgencementCourant();
    const int nSource = nRepli >= 0 ? clLangues[nRepli].nLangue : nCourante;
    if (nSource != nCourante) SelectionneLangueTous(nSource);
    if (pnSource) *pnSource = nSource;
    for (CEBase* pcl : tabGetTous(*this))
        if (!pcl->bAgencementExiste(nLangue)) pcl->AjouteAgencement(nLangue, true);
    if (nSource != nCourante) SelectionneLangueTous(nCourante);
    return true;
}

bool CObjetFenetre::bAjouteLangueEtHeritage(int nLangue)
{
    int nSource = 0;
    if (!bAjouteLangue(nLangue, &nSource)) return false;
    CopieHeritageLangue(nLangue, nSource);
    return true;
}

void CObjetFenetre::CopieHeritageLangue(int nLangue, int nDepuis)
{
    if (nLangue < 1 || nDepuis < 1 || nLangue == nDepuis) return;
    const auto Copie = [&](const CEBase& clElement) {
        if (CHeritage* pclHeritage = clElement.pGetLienModele())
            pclHeritage->CopieSurchargesAgencement(nLangue, nDepuis);
    };
    Copie(*m_pclFenetre);
    for (const stENTREE& st : m_tabElements) Copie(*st.pclElement);
}

bool CObjetFenetre::bSupprimeLangue(int nLangue)
{
    if (auto* pclRegistre = pGetRegistre<ILanguesElementsHote>(*this))
        pclRegistre->RetireLangue(nGetType(), CObjetKX::sGetNom(), nLangue);
    if (!m_pclFenetre->bAgencementExiste(nLangue)) return false;
    for (CEBase* pcl : tabGetTous(*this)) {
        pcl->SupprimeAgencement(nLangue);
        if (CHeritage* pclHeritage = pcl->pGetLienModele()) pclHeritage->SupprimeSurchargesAgencement(nLangue);
    }
    return true;
}

int CObjetFenetre::SelectionneLangueTous(int nLangue)
{
    const int nAvant = m_pclFenetre->nGetAgencementCourant();
    for (CEBase* pcl : tabGetTous(*this)) pcl->nSelectionneAgencement(nLangue);
    if (IFenetreVivante* pclVivante = m_pclFenetre->pGetFenetreVivante())
        pclVivante->FixeCodePage(nGetCodePageLangue(nLangue));
    return nAvant;
}

void CObjetFenetre::MontreLangue(int nLangue)
{
    if (!m_pclFenetre->pGetVueCourante() && m_pclFenetre->bAgencementExiste(nLangue)) SelectionneLangueTous(nLangue);
    AppliqueContenuInitialTous();
}

// ---- The live window in another language ---------------------------------------------------------------------

// An edit drops a calendar, which isn't among its children; a column may hold such an edit.
static CESupportCalendrier* pGetCalendrier(CEBase& clElement)
{
    const auto* pclColonne = clElement.pCastCEColonneDeTable();
    CEChampSaisie* pclSaisie = (pclColonne ? pclColonne->clGetContenu() : clElement).pCastCEChampSaisie();
    return pclSaisie ? pclSaisie->pGetCalendrier() : nullptr;
}

static void AppliqueLangue(CEBase& clReel, CEBase& clNouveau, int nLangue)
{
    clReel.AppliqueAgencementA(clNouveau, nLangue);
    const CESupportCalendrier* pclReel = pGetCalendrier(clReel);
    CESupportCalendrier* pclNouveau = pclReel ? pGetCalendrier(clNouveau) : nullptr;
    if (pclNouveau) pclReel->AppliqueAgencementA(*pclNouveau, nLangue);
}

CTReference<IFenetreVivante> CObjetFenetre::pCreeObjetLangue(int nLangue)
try {
    const CSansContenuInitial clSans;
    CEFenetre clTemporaire(nullptr);
    IFenetreVivante* pclVivante = clTemporaire.pGetFenetreVivante();
    if (!pclVivante || !m_pclFenetre->pGetFenetreVivante()) return nullptr;
    m_pclFenetre->pGetFenetreVivante()->CopieVers(*pclVivante);
    ParcoursFenetres(clTemporaire, *m_pclFenetre,
                     [nLangue](CEBase& clNouveau, CEBase& clReel) { AppliqueLangue(clReel, clNouveau, nLangue); });
    return CTReference<IFenetreVivante>(pclVivante);
} catch (const CXError& clLevee) {
    ErreurExecution(clGetErreur(), clLevee);
    return nullptr;
}

bool CObjetFenetre::bChargeLangueBuffer(CKXBuffer& clBuffer, int nLangue)
{
    return bChargeLangue(nLangue, [&](IFenetreVivante& clVivante, int) { clVivante.Lit(clBuffer); });
}

bool CObjetFenetre::bChargeLangue(int nLangue, const FLITVIVANTE& fLitVivante)
{
    const CSansContenuInitial clSans;
    CEFenetre clTemporaire(nullptr);
    IFenetreVivante* pclVivante = clTemporaire.pGetFenetreVivante();
    if (!pclVivante) return false;
    try {
        pclVivante->FixeCodePage(nGetCodePageLangue(nLangue));
        fLitVivante(*pclVivante, nLangue);
        pclVivante->FixeNom(m_pclFenetre->sGetNom());
        ParcoursFenetres(clTemporaire, *m_pclFenetre, [&](CEBase& clLu, CEBase& clReel) {
            clReel.CopieValeursAgencement(clLu, nLangue);
            if (LOWORD(m_dwVersionLue) < OPTIONS_PAREILLES) CorrigeOptionsLangue(clLu, clReel, nLangue);
        });
    } catch (const CXError& clLevee) {
        ErreurExecution(clGetErreur(), clLevee);
        return false;
    }
    return true;
}

// ---- Options that a language lacks, in old files -------------------------------------------------------------

// Each option gets a caption that tells from which language it was taken.
void CObjetFenetre::CorrigeOptionsLangue(CEBase& clLu, CEBase& clReel, int nLangue)
{
    constexpr int LANGUE_FRANCAIS = 12;
    CEChampSelecteurInterrupteurBase* pclLu = clLu.pCastCEChampSelecteurInterrupteurBase();
    CEChampSelecteurInterrupteurBase* pclReel = clReel.pCastCEChampSelecteurInterrupteurBase();
    if (!pclLu || !pclReel) return;
    const CXYString sDebut =
        CEOptionSelecteurInterrupteurBase::sGetTexteOptionRecuperee(nGetLangueInterface() != LANGUE_FRANCAIS);
    const auto pszGetCode = [](int nNumero) { // a file may have languages that the catalogue hasn't
        const char16_t* pszCode = pszCodeCourtLangue(nNumero);
        return pszCode ? pszCode : u"";
    };
    const auto clLibelle = [&](const CEBase& clOption, int nSource) {
        CAny clValeur;
        clOption.LitPropAgencement(PROP_LIBELLE, nSource, clValeur);
        const CXYString sLibelle = clValeur.sVersTexte();
        clValeur.AffecteChaine(
            sChaineFormatee(u"%s %s: %s", sDebut.sGetChaine(), pszGetCode(nSource), sLibelle.sGetChaine()));
        return clValeur;
    };

    const int nLues = clLu.nGetNbEnfants(), nReelles = clReel.nGetNbEnfants();
    for (int i = nLues; i < nReelles; ++i) {
        CEOptionSelecteurInterrupteurBase& clOption = *pclReel->pGetOption(i);
        const int nOrigine = clOption.nGetLangueMigration(nLangue);
        const int nSource = nOrigine ? nOrigine : m_pclFenetre->nGetNumeroAgencement(0);
        clOption.bEcritPropAgencement(PROP_LIBELLE, {nLangue, clLibelle(clOption, nSource)});
        clOption.MemoriseLangueMigration(nLangue, nSource);
    }
    for (int i = nReelles; i < nLues; ++i) {
        CEBase& clNouvelle = *clLu.pGetEnfantBase(i);
        CEOptionSelecteurInterrupteurBase& clOption = *pclReel->pInsereOption(i);
        clOption.CopieProprietesHorsAgencement(clNouvelle);
        AjouteElementRecursif(&clOption, nullptr, true);
        CAny clValeur;
        CXYString sLibelle;
        if (clNouvelle.LitPropElement(PROP_LIBELLE, clValeur)) clValeur.nLitChaineW(&sLibelle);
        clValeur.AffecteChaine(
            sChaineFormatee(u"%s %s: %s", sDebut.sGetChaine(), pszGetCode(nLangue), sLibelle.sGetChaine()));
        for (int k = 0; k < clOption.nGetNbAgencements(); ++k) {
            const int nAutre = clOption.nGetNumeroAgencement(k);
            if (nAutre == nLangue) continue;
            clOption.bEcritPropAgencement(PROP_LIBELLE, {nAutre, clValeur});
            clOption.MemoriseLangueMigration(nAutre, nLangue);
        }
    }
    for (int i = 0; i < nReelles && nLues >= nReelles; ++i) pclReel->pGetOption(i)->MemoriseLangueMigration(nLangue, 0);
}
