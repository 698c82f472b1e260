/*
 * Opens the windows and templates of the current project through the editor modules, has each
 * compile itself, and turns what was reported into rows of the results pane. While one compiles,
 * its errors arrive in CListeErreursHote between DebutObjet and FinObjet; entries kept from the
 * compilation before let an error that is still there keep its object. The rows hold functions
 * that come back later with an index into m_tabCompiles. Those that reach or change an error first
 * call Connait, so that pGetObjet finds the right window by its identifier. A correction compiles
 * one element again and rebuilds the whole list.
 */
#include "platform/host/project/compilation.h"

#include "autres/commun_editeur/documents/document_host_interface.h"
#include "autres/commun_editeur/documents/document_template.h"
#include "base/buffers/serialisation_buffer.h"
#include "base/errors/error_records.h"
#include "base/host/host_services.h"
#include "module/interface/templates_for_host.h"
#include "module/interface/window_editor.h"
#include "module/interface/window_errors.h"
#include "module/services/ed_module_target.h"
#include "objects/window/disabled_error_list.h"
#include "objects/window/element_object_base.h"
#include "platform/host/analysis/project_data.h"
#include "platform/host/application/application.h"
#include "platform/host/code/code_service.h"
#include "platform/host/interface/application/editor_module.h"
#include "platform/host/interface/project/compilation.h"
#include "platform/host/interface/project/template_updates.h"
#include "platform/host/interface/tools/code_window.h"
#include "platform/host/shell/shell_texts.h"

#include <algorithm>

namespace {
constexpr int ELEMENT = 2, VERSION_INTERFACE = 7;
// CompileProjet goes through the kinds in this order, which is then the order of the pane.
// VerifieCode opens another element only if its kind is here.
constexpr int s_tabTypes[] = {TYPEELEMENT_FENETRE, TYPEELEMENT_FENETREINTERNE, TYPEELEMENT_MODELE,
                              TYPEELEMENT_MODELECHAMPS};

CTReference<CContextReactualisationTemplate> s_clModeles; // as the last compilation of the open project saw them

// A row shows one line.
std::u16string sLigne(const CXYString& sTexte)
{
    std::u16string s = sTexte.sGetChaine();
    std::ranges::replace(s, u'\n', u' ');
    return s;
}

enRESULTAT eGetGenre(ICplErreur& clErreur)
{
    // Upper bounds of the families: up to 2 is an error, 3 to 5 a warning, from 6 on information.
    // Family 4 fails the first test, passes the second and gives Avertissement.
    constexpr int DERNIERE_ERREUR = 2, DERNIER_AVERTISSEMENT = 5;
    IFiltreErreur* pclFiltres = clErreur.pGetFiltres();
    // Goes before the family: a disabled error of family 1 still shows as Information. Without
    // filters, the family decides.
    if (clErreur.bEstDesactivee() || (pclFiltres && pclFiltres->bEstAccesBase())) return enRESULTAT::Information;
    const int nFamille = clErreur.nGetFamilleErreur();
    if (nFamille <= DERNIERE_ERREUR) return enRESULTAT::Erreur;
    return nFamille <= DERNIER_AVERTISSEMENT ? enRESULTAT::Avertissement : enRESULTAT::Information;
}
} // namespace

// ---- The list of errors ---------------------------------------------------------------------------------------------

void CListeErreursHote::DebutObjet(const std::u16string& sNom)
{
    // The name becomes the first half of the key of each entry opened from here on. Entries left
    // open by an element that didn't get to FinObjet are no longer counted as open.
    m_sObjet = sNom;
    m_tabOuvertes.clear();
}

// Elements that share an identifier each have an entry, so a former one only serves once for a compilation.
int CListeErreursHote::nOuvreEntree(int, ULONGLONG ullElement, DWORD, DWORD, ULONGLONG)
{
    const CCle Cle{m_sObjet, ullElement};
    const auto it = m_tabParElement.find(Cle);
    // Say two elements share an identifier, and the first compilation opened entries 1 and 2 for
    // them. At the next, the first element finds 1 again; the second sees that 1 is already open
    // and gets 3. FinObjet then forgets 2.
    if (it != m_tabParElement.end() && std::ranges::find(m_tabOuvertes, it->second) == m_tabOuvertes.end())
        m_nCourante = it->second;
    else
        m_tabEntrees[m_nCourante = ++m_nDerniere].Cle = Cle;
    // The key stays with the first entry. If the second element took it over, the next compilation
    // would give its errors to the first.
    if (it == m_tabParElement.end()) m_tabParElement[Cle] = m_nCourante;
    // All marks go down here, AjouteErreur raises those of the errors met again, and FermeEntree
    // looks at the ones still down.
    for (stERREUR& st : m_tabEntrees[m_nCourante].tabErreurs) st.bTrouvee = false;
    m_tabOuvertes.push_back(m_nCourante);
    return m_nCourante;
}

// Gives back the object of an equal error from the compilation before, or else a new one. Nothing
// is stored yet: the caller passes the result to AjouteErreur, which takes m_nCleDemandee from
// here, so a new error has to be added before the next is asked for.
CTReference<ICplErreur> CListeErreursHote::pCreeErreur(IGestionErreur& clGestion, int nEntree,
                                                       const stCLEERREURCPL& stCle)
{
    // Comparing makes the message of each error anew: only those that may be equal are compared.
    m_nCleDemandee = std::hash<std::u16string>()(stCle.pszMessage ? stCle.pszMessage : u"") * 31 + stCle.nCode;
    // The hash only spares comparisons; two different errors may share it, so bEgaleCle has the
    // last word.
    for (const stERREUR& st : m_tabEntrees[nEntree].tabErreurs)
        if (st.nCle == m_nCleDemandee && clGestion.bEgaleCle(*st.clErreur, stCle)) return st.clErreur;
    return clGestion.pCreeErreurVide(stCle);
}

// Adds to the entry opened last. An error that pCreeErreur took from the entry is recognised by
// its address and only marked, or it would be listed twice.
void CListeErreursHote::AjouteErreur(ICplErreur& clErreur)
{
    std::vector<stERREUR>& tab = m_tabEntrees[m_nCourante].tabErreurs;
    const auto it = std::ranges::find(tab, &clErreur, [](const stERREUR& st) { return st.clErreur.pclGet(); });
    if (it != tab.end()) {
        it->bTrouvee = true;
        return;
    }
    tab.push_back({CTReference<ICplErreur>(&clErreur), true, m_nCleDemandee});
    m_tabParErreur[&clErreur] = m_nCourante;
}

// Drops what this compilation didn't meet again. bRetireFiltre is asked only about those errors,
// and one for which it answers false stays in the entry.
void CListeErreursHote::FermeEntree(int nEntree, int nCle, DWORD dwMarques)
{
    std::erase_if(m_tabEntrees[nEntree].tabErreurs, [&](const stERREUR& st) {
        const bool bFinie = !st.bTrouvee && st.clErreur->bRetireFiltre(nCle, dwMarques);
        // The index holds bare addresses. One left behind could later be that of another error,
        // and would lead to the wrong entry.
        if (bFinie) m_tabParErreur.erase(st.clErreur.pclGet());
        return bFinie;
    });
}

void CListeErreursHote::ErreurRelachee(ICplErreur& clErreur)
{
    const auto it = m_tabParErreur.find(&clErreur);
    if (it == m_tabParErreur.end()) return;
    std::vector<stERREUR>& tab = m_tabEntrees[it->second].tabErreurs;
    // The entry was looked up first, as its number goes with this row. Once the row is gone, a
    // second call for the same error returns at the test above.
    m_tabParErreur.erase(it);
    std::erase_if(tab, [&](const stERREUR& st) { return st.clErreur.pclGet() == &clErreur; });
}

void CListeErreursHote::Oublie(int nEntree)
{
    const auto it = m_tabEntrees.find(nEntree);
    if (it == m_tabEntrees.end()) return;
    for (const stERREUR& st : it->second.tabErreurs) m_tabParErreur.erase(st.clErreur.pclGet());
    // The key may belong to another entry with the same identifier: when 2 is forgotten in favour
    // of 3, it must go on leading to 1.
    if (const auto itCle = m_tabParElement.find(it->second.Cle);
        itCle != m_tabParElement.end() && itCle->second == nEntree)
        m_tabParElement.erase(itCle);
    const stENTREE stFinie = std::move(it->second); // the entry's errors end when nothing refers to them here any more
    m_tabEntrees.erase(it);
}

void CListeErreursHote::FinObjet()
{
    // Empty at the first compilation of an element. set_difference needs both lists sorted; this
    // one can be sorted in place because it is replaced below. With {1, 2} from before and {1, 3}
    // now, {2} is finished.
    std::vector<int>& tabAnciennes = m_tabParObjet[m_sObjet];
    std::ranges::sort(tabAnciennes);
    std::vector<int> tabPresentes = m_tabOuvertes;
    std::ranges::sort(tabPresentes);
    std::vector<int> tabFinies;
    std::ranges::set_difference(tabAnciennes, tabPresentes, std::back_inserter(tabFinies));
    // The unsorted list is kept, since tabGetErreurs gives the errors in the order in which the
    // entries were opened.
    tabAnciennes = std::move(m_tabOuvertes);
    m_tabOuvertes.clear();
    for (const int nEntree : tabFinies) Oublie(nEntree);
}

std::vector<CTReference<ICplErreur>> CListeErreursHote::tabGetErreurs(const std::u16string& sNom) const
{
    std::vector<CTReference<ICplErreur>> tab;
    const auto itObjet = m_tabParObjet.find(sNom);
    if (itObjet == m_tabParObjet.end()) return tab;
    for (const int nEntree : itObjet->second)
        if (const auto it = m_tabEntrees.find(nEntree); it != m_tabEntrees.end())
            for (const stERREUR& st : it->second.tabErreurs) tab.push_back(st.clErreur);
    return tab;
}

void CListeErreursHote::Vide()
{
    // The indexes are emptied first and the entries moved aside, so the references are dropped at
    // the end, when the tables are already empty. m_nDerniere goes on counting: a number from
    // before isn't given out again.
    m_tabParErreur.clear();
    m_tabParElement.clear();
    m_tabParObjet.clear();
    m_tabOuvertes.clear();
    const auto tabFinies = std::move(m_tabEntrees);
    m_tabEntrees.clear();
}

// ---- Project elements -----------------------------------------------------------------------------------------------

IEdObjet* CObjetsOuvertsHote::pOuvre(int nType, const std::u16string& sNom)
{
    STInfoExplorateur stInfo;
    stInfo.pszNom = sNom.c_str();
    stInfo.dwType = static_cast<DWORD>(nType);
    stInfo.pclProjet = m_clApplication.clGetEnvironnement().pGetProjetCourant();
    // The first module that gives an object which can be loaded wins; the others aren't asked.
    for (const auto& pclModule : m_clApplication.clGetModules().tabGetModules()) {
        IModuleEditeur* pclEditeur = pclModule->pGetModule();
        IEdModuleTarget* pclCible = pclEditeur ? pclEditeur->pGetInterfaceModule(VERSION_INTERFACE) : nullptr;
        if (!pclCible) continue;
        // Gives the reference back when the object is of another class or doesn't load. On
        // success, release() hands it to the caller, who has to give it back.
        CPtrEdObjet clObjet(
            static_cast<IEdObjet*>(pclCible->pGetInterfaceObjet(&stInfo, CHOSE_ELEMENT, ELEMENT, nullptr)));
        auto* pclElement = dynamic_cast<CObjetKX*>(clObjet.get());
        _CXErrorModule355 clErreur;
        if (pclElement && pclElement->bChargeSiNecessaire(clErreur)) return clObjet.release();
    }
    return nullptr;
}

void CObjetsOuvertsHote::Connait(ULONGLONG ullIdentifiant, int nType, const std::u16string& sNom)
{
    // The last call wins: of two copies with one identifier, pGetObjet opens the one made known
    // last.
    m_tabConnus[ullIdentifiant] = {nType, sNom};
}

IEdObjet* CObjetsOuvertsHote::pGetObjetCourant()
{
    CView* pclVue = m_clApplication.pGetVueActive();
    auto* pclDoc = pclVue ? dynamic_cast<IEdDocumentObjet*>(pclVue->GetDocument()) : nullptr;
    return pclDoc ? pclDoc->pGetObjetEdite() : nullptr;
}

IEdObjet* CObjetsOuvertsHote::pGetObjet(ULONGLONG ullIdentifiant)
{
    const auto it = m_tabConnus.find(ullIdentifiant);
    CPtrEdObjet clObjet(it == m_tabConnus.end() ? nullptr : pOuvre(it->second.first, it->second.second));
    // Another file may have taken the name since. An object with a different identifier is
    // refused, and its reference given back.
    return clObjet && clObjet->nGetIdentifiant() == ullIdentifiant ? clObjet.release() : nullptr;
}

// ---- Corrections ----------------------------------------------------------------------------------------------------

namespace {
// pCreeAction compares with this number, and gives nothing for any other.
constexpr int ACTION_REMPLACENOM = 1;

class CRemplacementNom : public CActionErreur
{
public:
    CRemplacementNom(const CXYString& sAncien, const CXYString& sNouveau) : m_sAncien(sAncien), m_sNouveau(sNouveau) {}
    bool bStockable() const override { return true; }
    int nGetType() const override { return ACTION_REMPLACENOM; }
    CXYString sGetLibelle() const override
    {
        return sTexteHote(TEXTESHELL_REMPLACERNOM, m_sAncien.sGetChaine(), m_sNouveau.sGetChaine()).c_str();
    }
    // The old name, then the new one: pCreeAction reads them in the same order.
    void Ecrit(CKXBuffer& clBuffer) const override { clBuffer.EcritXYString(m_sAncien).EcritXYString(m_sNouveau); }
    bool bExecute(ICplErreur& clErreur) override { return bRemplaceNomLie(clErreur, m_sAncien, m_sNouveau); }

private:
    const CXYString m_sAncien, m_sNouveau;
};
} // namespace

CTReference<CActionErreur> CActionsErreurHote::pCreeRemplacementNom(const CXYString& sAncien, const CXYString& sNouveau)
{
    return clCreeCompte<CRemplacementNom>(sAncien, sNouveau);
}

CTReference<CActionErreur> CActionsErreurHote::pCreeAction(ICplErreur&, int nType, CKXBuffer& clBuffer)
{
    // A buffer that ends too early gives an empty reference, as an unknown type does, rather than
    // a replacement with half its names.
    CXYString sAncien, sNouveau;
    if (nType != ACTION_REMPLACENOM || !clBuffer.bLitXYString(sAncien) || !clBuffer.bLitXYString(sNouveau)) return {};
    return pCreeRemplacementNom(sAncien, sNouveau);
}

// ---- Compiling ------------------------------------------------------------------------------------------------------

void CCompilationHote::CompileElement(int nType, const std::u16string& sNom)
{
    m_clApplication.tabGardeModifications();
    m_sTitre = sTexteHote(TEXTESHELL_COMPILEFENETRE, sNom);
    // The list then has this element alone, at index 0. It is compiled in its place there, as
    // Montre and the functions of the rows read it from m_tabCompiles.
    m_tabCompiles = {{nType, sNom}};
    Compile(m_tabCompiles.front());
    Montre();
}

// Where the project wants it, its windows are first brought up to date: a template may have changed by a colleague's
// hand, who doesn't have them all.
static void SuitModeles(IProjetHote& clProjet)
{
    auto* pclReglage = dynamic_cast<IMajModelesProjet*>(&clProjet);
    if (!pclReglage || !pclReglage->bMajAutomatique()) return;
    // The context is made at the first need and serves until Vide. Adopte takes over the reference
    // that the call gives. Without a window editor there is none, and the project compiles with
    // its windows as they are.
    if (IEditeurFenetre* pclEditeur = s_clModeles ? nullptr : pGetEditeurFenetres())
        s_clModeles = CTReference<CContextReactualisationTemplate>::Adopte(pclEditeur->pCreeContexteReactualisation());
    if (s_clModeles) s_clModeles->bReactualise();
}

void CCompilationHote::CompileProjet()
{
    IProjetHote* pclProjet = m_clApplication.clGetEnvironnement().pGetProjetCourant();
    if (!pclProjet) return;
    m_clApplication.tabGardeModifications();
    SuitModeles(*pclProjet);
    m_sTitre = sTexteHote(TEXTESHELL_COMPILEPROJET, pclProjet->sGetNom().sGetChaine());
    // The list is complete before the first element is compiled: the gauge needs the total, and
    // adding to it later could move the elements that Compile is given by reference.
    m_tabCompiles.clear();
    for (const int nType : s_tabTypes)
        for (const CXYString& sNom : pclProjet->tabGetElements(nType))
            m_tabCompiles.push_back({nType, sNom.sGetChaine()});
    const std::unique_ptr<IJaugeHote> pclJauge =
        m_clApplication.pCreeJauge(nullptr, nullptr, m_sTitre.c_str(), static_cast<int>(m_tabCompiles.size()));
    for (stCOMPILE& st : m_tabCompiles) {
        pclJauge->FixeEtape(st.sNom.c_str());
        Compile(st);
        pclJauge->Avance(1);
    }
    Montre();
}

void CCompilationHote::Compile(stCOMPILE& st)
{
    m_clErreurs.DebutObjet(st.sNom);
    // 0 stands until the element has compiled. If it can't be opened or compiled, the function
    // returns with it, and AjouteResultats shows a single row for the element instead of the
    // errors of an earlier compilation.
    st.ullObjet = 0;
    st.tabDesactivees.clear();
    st.tabCode.clear();
    const CPtrEdObjet clObjet(m_clObjets.pOuvre(st.nType, st.sNom));
    if (!clObjet || !clObjet->nCompileIHM()) return;
    st.ullObjet = clObjet->nGetIdentifiant();
    // Only after a compilation that succeeded: the entries it didn't open are forgotten here.
    m_clErreurs.FinObjet();
    m_clObjets.Connait(st.ullObjet, st.nType, st.sNom);
    if (IListeErreurDesactive* pclListe = clObjet->pGetErreursDesactivees()) {
        const auto tab = pclListe->pGetListe();
        // The references are copied, so the disabled errors can still be shown once the window's
        // object is released.
        st.tabDesactivees.assign(tab.begin(), tab.end());
    }
    VerifieCode(st, *clObjet);
}

// Errors find their window by its identifier, which a copy of its file has, too.
std::function<void()> CCompilationHote::pfnVise(std::size_t nCompile)
{
    // The values are copied into the function, because the pane may call it after m_tabCompiles
    // has been filled anew.
    const stCOMPILE& st = m_tabCompiles[nCompile];
    return
        [this, ullObjet = st.ullObjet, nType = st.nType, sNom = st.sNom] { m_clObjets.Connait(ullObjet, nType, sNom); };
}

// Code isn't compiled here, but a control that was deleted or renamed elsewhere can be told.
void CCompilationHote::VerifieCode(stCOMPILE& st, IEdObjet& clObjet)
{
    IProjetHote* pclProjet = m_clApplication.clGetEnvironnement().pGetProjetCourant();
    const auto* pclCode = dynamic_cast<CCodeObjet*>(clObjet.Ouvre());
    INavigateurCode* pclDeclare = pclProjet ? pclProjet->pGetNavigateur() : nullptr;
    if (!pclProjet || !pclCode) return;
    // Tells whether a name means something: an element of the project, something the navigator
    // knows, or a part of the element that it is used with. In doubt the answer is yes, so that no
    // false warning appears.
    const auto bAPartie = [&](const std::u16string& sElement, const std::u16string& sNom) {
        const CXYString sPartie = sNom.c_str();
        if (pclProjet->nGetTypeElement(sPartie) ||
            (pclDeclare && (pclDeclare->pCherche(sPartie) || pclDeclare->pGetElement(sPartie))))
            return true;
        // For the window itself, no other element has to be opened: a name that the project
        // doesn't know is lost.
        if (sElement == st.sNom) return false;
        const int nType = pclProjet->nGetTypeElement(sElement.c_str());
        const CPtrEdObjet clAutre(std::ranges::count(s_tabTypes, nType) ? m_clObjets.pOuvre(nType, sElement) : nullptr);
        const auto* pclAutre = clAutre ? dynamic_cast<CCodeObjet*>(clAutre->Ouvre()) : nullptr;
        // An element of another kind, or one that can't be opened or has no such code object,
        // counts as having the part.
        return !pclAutre || pclAutre->bAPartie(sNom);
    };
    for (const CCodeObjet::stREFERENCE& stPerdu : pclCode->tabGetNomsPerdus(bAPartie)) {
        const auto Ouvre = [this, nType = st.nType, sNom = st.sNom, sNoeud = stPerdu.sNoeud] {
            auto* pclEditeur = nAppelleApplicationHote<IEditeurCodeHote>(SERVICE_EDITEURCODE);
            // The element has to be open before its code is shown. If that fails, nothing more
            // happens.
            if (!pclEditeur || !m_clApplication.bOuvreElement(sNom)) return;
            STInfoExplorateur stInfo;
            stInfo.pszNom = sNom.c_str();
            stInfo.dwType = static_cast<DWORD>(nType);
            pclEditeur->OuvreCode(stInfo, sNoeud.c_str(), IEditeurCodeHote::TOUS_EVENEMENTS);
        };
        st.tabCode.push_back({.eGenre = enRESULTAT::Avertissement,
                              .sTexte = sTexteHote(TEXTESHELL_CODENOMMEPERDU, stPerdu.sLigne.c_str()),
                              .sElement = stPerdu.sNoeud,
                              .nProfondeur = 1,
                              .pfnOuvre = Ouvre});
    }
}

void CCompilationHote::Recompile(std::size_t nCompile)
{
    // A row may outlive its list: after a project of 20 windows, compiling a single one leaves
    // index 0 alone, and a call with 12 does nothing.
    if (nCompile >= m_tabCompiles.size()) return;
    Compile(m_tabCompiles[nCompile]);
    Montre();
}

void CCompilationHote::Vide()
{
    // From here on, the bounds tests of Recompile and Reactive stop whatever the rows still ask.
    // The template context goes too, and the next CompileProjet makes another for the project then
    // open.
    m_tabCompiles.clear();
    m_clErreurs.Vide();
    s_clModeles = nullptr;
}

// ---- Results --------------------------------------------------------------------------------------------------------

void CCompilationHote::Montre()
{
    std::vector<stRESULTAT> tab;
    for (std::size_t i = 0; i < m_tabCompiles.size(); i++) AjouteResultats(tab, i);
    m_clApplication.MontreResultats(m_sTitre, std::move(tab));
}

void CCompilationHote::AjouteResultats(std::vector<stRESULTAT>& tab, std::size_t nCompile)
{
    const stCOMPILE& st = m_tabCompiles[nCompile];
    if (!st.ullObjet) {
        tab.push_back(
            {.eGenre = enRESULTAT::Erreur, .sTexte = sTexteHote(TEXTESHELL_ILLISIBLE, st.sNom), .sElement = st.sNom});
        return;
    }
    const std::vector<CTReference<ICplErreur>> tabErreurs = m_clErreurs.tabGetErreurs(st.sNom);
    // Without errors or lost names there is no title, so an element in order adds nothing here.
    if (!tabErreurs.empty() || !st.tabCode.empty()) {
        const auto Desactive = [this, nCompile, tabErreurs, Vise = pfnVise(nCompile)] {
            Vise();
            // The first error's manager disables them all. The list isn't empty, since the action
            // is only offered when there are errors.
            if (IGestionErreur* pclGestion = tabErreurs.front()->pGetGestionErreur())
                pclGestion->bDesactiveErreurs(tabErreurs);
            Recompile(nCompile);
        };
        // Lost names count as well: 3 errors and 2 names give 5. They aren't ICplErreur objects,
        // though, so the action to disable all doesn't cover them.
        const auto nNombre = static_cast<int>(tabErreurs.size() + st.tabCode.size());
        stRESULTAT stTitre{.eGenre = enRESULTAT::Titre,
                           .sTexte = sTexteHote(TEXTESHELL_NOMBREERREURS, st.sNom, nNombre)};
        if (!tabErreurs.empty()) stTitre.tabActions = {{sTexteHote(TEXTESHELL_DESACTIVERTOUT), Desactive}};
        tab.push_back(std::move(stTitre));
    }
    for (const CTReference<ICplErreur>& clErreur : tabErreurs) {
        tab.push_back(stGetResultat(clErreur, nCompile));
        clErreur->FixeSuivi(true); // the pane has it now
    }
    tab.insert(tab.end(), st.tabCode.begin(), st.tabCode.end());
    if (st.tabDesactivees.empty()) return;
    tab.push_back(
        {.eGenre = enRESULTAT::Titre,
         .sTexte = sTexteHote(TEXTESHELL_NOMBREDESACTIVEES, st.sNom, static_cast<int>(st.tabDesactivees.size()))});
    for (std::size_t i = 0; i < st.tabDesactivees.size(); i++) {
        stRESULTAT stRow = stGetResultat(st.tabDesactivees[i], nCompile);
        // Replaces the actions that stGetResultat gave: a disabled error can only be enabled
        // again. The index is its place in tabDesactivees, which Reactive checks.
        stRow.tabActions = {{sTexteHote(TEXTESHELL_REACTIVER), [this, nCompile, i] { Reactive(nCompile, i); }}};
        tab.push_back(std::move(stRow));
    }
}

stRESULTAT CCompilationHote::stGetResultat(const CTReference<ICplErreur>& clErreur, std::size_t nCompile)
{
    // Each function of the row has its own copy and calls it first, as another window with the
    // same identifier may have been made known in between.
    const auto Vise = pfnVise(nCompile);
    stRESULTAT st{.eGenre = eGetGenre(*clErreur),
                  .sTexte = sLigne(clErreur->sGetMessage()),
                  .sElement = clErreur->sGetNomSource().sGetChaine(),
                  .nProfondeur = 1,
                  .pfnOuvre = [Vise, clErreur] {
                      Vise();
                      clErreur->AtteintErreur();
                  }};
    // The functions hold a reference to the error, which therefore lives as long as the row. The
    // element is compiled again only if the action reports success.
    for (int i = 0; i < clErreur->nGetNbActions(); i++)
        st.tabActions.push_back({clErreur->sGetLibelleAction(i).sGetChaine(), [this, Vise, clErreur, nCompile, i] {
                                     Vise();
                                     if (clErreur->bExecuteAction(i)) Recompile(nCompile);
                                 }});
    st.tabActions.push_back({sTexteHote(TEXTESHELL_DESACTIVER), [this, Vise, clErreur, nCompile] {
                                 Vise();
                                 if (clErreur->bDesactive()) Recompile(nCompile);
                             }});
    return st;
}

// The window may have been closed and read again since, with other objects for the same errors.
void CCompilationHote::Reactive(std::size_t nCompile, std::size_t nErreur)
{
    if (nCompile >= m_tabCompiles.size() || nErreur >= m_tabCompiles[nCompile].tabDesactivees.size()) return;
    const stCOMPILE& st = m_tabCompiles[nCompile];
    // A reference of its own, as Recompile empties tabDesactivees.
    const CTReference<ICplErreur> clErreur = st.tabDesactivees[nErreur];
    const CPtrEdObjet clObjet(m_clObjets.pOuvre(st.nType, st.sNom));
    IListeErreurDesactive* pclListe = clObjet ? clObjet->pGetErreursDesactivees() : nullptr;
    if (!pclListe) return;
    const auto tab = pclListe->pGetListe();
    auto it = std::ranges::find(tab, clErreur);
    // The object itself is looked for first; failing that, an error with the same code, source and
    // message stands for it. If there is none, the list stays as it is.
    if (it == tab.end())
        it = std::ranges::find_if(tab, [&](const CTReference<ICplErreur>& cl) {
            return cl->nGetCode() == clErreur->nGetCode() && cl->sGetNomSource() == clErreur->sGetNomSource() &&
                   cl->sGetMessage() == clErreur->sGetMessage();
        });
    if (it == tab.end()) return;
    // The iterator points into the copy made above, so it doesn't matter to it that the window's
    // list changes. Compiling comes last, to show the error among the active ones if it is still
    // found.
    pclListe->Supprime(it->pclGet());
    pclListe->Rafraichit();
    Recompile(nCompile);
}
