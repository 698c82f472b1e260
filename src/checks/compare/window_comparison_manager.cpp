/*
 * Lets the host compare and merge windows: it builds a tree of parts over the elements of a
 * window, and passes each question about a part to the part itself. The manager adds what belongs
 * to the window as a whole: whether the tree is still up to date, lists of properties kept per
 * type of element, paths relative to the folder of the window, the files it uses, and saving
 * through bApresModification. Two or three managers can be bound by a shared
 * CDiffFusionAgencement, which then answers for the pseudo-properties of layouts. Once bPerime
 * answers true, the tree no longer matches the window.
 */
#include "checks/compare/window_comparison_manager.h"

#include "autres/commun_editeur/documents/document_template.h"
#include "base/errors/error_records.h"
#include "base/files/paths.h"
#include "base/text/text_helpers.h"
#include "checks/compare/compared_values.h"
#include "checks/compare/layout_comparison_merge.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/containers/tables/table_column_element.h"
#include "elements/properties/property_converters.h"
#include "elements/window/menu_option_elements.h"
#include "elements/window/window_element.h"
#include "objects/window/dependency_folder.h"
#include "objects/window/name_of_file.h"
#include "objects/window/window_object.h"
#include "platform/host/interface/code/object_code.h"
#include "platform/live/interface/own_colours.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"
#include "styles/objects/style_object_factory.h"
#include "templates/model/template_layers.h"
#include "view/document/window_document.h"

#include <algorithm>
#include <optional>
#include <set>

namespace {
// Stands for no part, and answers nothing.
CDiffChampItemBase& clItem(IDiffObjet* pclPartie)
{
    // One part shared by all managers, with the defaults of its class. Thanks to it, the methods
    // at the end of the file pass on a null part without testing for it.
    static CDiffChampItemBase s_clAucun;
    return pclPartie ? static_cast<CDiffChampItemBase&>(*pclPartie) : s_clAucun;
}
} // namespace

CDiffFenetreEx::CDiffFenetreEx(CObjetFenetre& clObjet, CDocKXTemplate* pclModele)
    : m_clObjet(&clObjet), m_pclModele(pclModele), m_sRepertoire(sGetRepertoire(clObjet.sGetCheminFichier()))
{
    // Set before any list of properties is made: those lists ask m_clModifieur what is available,
    // and are then kept.
    m_clModifieur.FixePlateformeMobile(clObjet.pGetFenetre()->bPlateformeMobile());
    m_clRacine = CTReference<CDiffChampRacineEBase>::Adopte(new CDiffChampRacineEBase(*clObjet.pGetFenetre(), *this));
    m_clRacine->ConstruitArbre();
    // Taken once the tree is complete, so that bPerime measures changes from the state that the
    // tree shows.
    NoteEtat();
    MemoriseRepertoire(clObjet.sGetCheminFichier());
}

CDiffFenetreEx::~CDiffFenetreEx()
{
    // Emptied by hand, while the other members of the manager still exist.
    m_tabDetaches.clear();
    // The other managers share the merge and may outlive this one, so it has to be told that this
    // one goes.
    if (m_clFusion) m_clFusion->Oublie(*this);
}

// ---- The window -----------------------------------------------------------------------------------------------------

CDocFenetre* CDiffFenetreEx::pGetDocument() const
{
    auto* pclDoc = m_pclModele
                       ? DYNAMIC_DOWNCAST(CDocFenetre, m_pclModele->pChercheDocumentParNomLogique(m_clObjet->sGetNom()))
                       : nullptr;
    // The search goes by name alone, and a namesake may be open: only a document on this very
    // object counts.
    return pclDoc && pclDoc->pGetObjetFenetre() == m_clObjet.pclGet() ? pclDoc : nullptr;
}

// A fingerprint of the table of elements. Each term mixes identity and address, so an element
// replaced by another with the same identifier normally shows as well. The sum doesn't depend on
// the order, and an overflow merely wraps around.
std::uint64_t CDiffFenetreEx::qwGetElements() const
{
    std::uint64_t qw = 0;
    for (int i = 0; i < m_clObjet->nGetNbElements(); ++i) {
        const CEBase* pcl = m_clObjet->pGetElement(i);
        // The last bit is forced so that no term is 0 and adding an element always changes the
        // sum: identifier 6 at address 4 gives 2, then 3.
        qw += (pcl->qwGetIdentifiantUnique() ^ reinterpret_cast<std::uintptr_t>(pcl)) | 1;
    }
    return qw;
}

void CDiffFenetreEx::NoteEtat()
{
    const CDocFenetre* pclDoc = pGetDocument();
    // 0 stands for no open document; bPerime has to use the same convention.
    m_nDocument = pclDoc ? pclDoc->nGetNumero() : 0;
    m_qwElements = qwGetElements();
}

bool CDiffFenetreEx::bPerime()
{
    const CDocFenetre* pclDoc = pGetDocument();
    // Out of date when the number of the document is another one, when elements were added,
    // removed or replaced, or when the root has lost its element. Any of these means that parts
    // may point to elements that are gone.
    return m_nDocument != (pclDoc ? pclDoc->nGetNumero() : 0) || m_qwElements != qwGetElements() ||
           !m_clRacine->pGetElement();
}

// Menus and their options aren't all in the table of the window.
bool CDiffFenetreEx::bPresent(const CEBase* pclElement, std::uint64_t qwUnique) const
{
    // The element may have been deleted since its pointer was noted, so the pointer is first
    // looked for among living elements, and its identifier is read only once it is found. The
    // identifier then tells whether a new element has taken the same address.
    const CEFenetre* pclFenetre = m_clObjet->pGetFenetre();
    if (pclElement == pclFenetre) return true;
    if (m_clObjet->bContientElement(pclElement)) return pclElement->qwGetIdentifiantUnique() == qwUnique;
    // A lambda can't name itself, so it gets itself as first argument to go down through the
    // options.
    const auto Cherche = [&](auto&& fCherche, const CEBase* pclMenu) -> bool {
        // Ends both cases at once: no menu gives false, the element sought gives true.
        if (!pclMenu || pclMenu == pclElement) return pclMenu != nullptr;
        for (int i = 0; i < pclMenu->nGetNbEnfants(); ++i)
            if (fCherche(fCherche, pclMenu->pGetEnfantBase(i))) return true;
        return false;
    };
    // The main menu comes first, then the contextual ones until the element is found.
    bool bTrouve = pclFenetre && Cherche(Cherche, pclFenetre->pGetElementMenuPrincipal());
    for (int i = 0; pclFenetre && !bTrouve && i < pclFenetre->nGetNbMenusContextuels(); ++i)
        bTrouve = Cherche(Cherche, pclFenetre->pGetElementListe(i));
    return bTrouve && pclElement->qwGetIdentifiantUnique() == qwUnique;
}

CXYString CDiffFenetreEx::GetNomObjet() { return m_clObjet->sGetCheminFichier(); }
bool CDiffFenetreEx::bEtatObjet1() { return m_clObjet->bAElementFenetre(); }

bool CDiffFenetreEx::bEtatObjet2()
{
    // An open document decides for itself; otherwise the rights on the object do.
    CDocFenetre* pclDoc = pGetDocument();
    return pclDoc ? pclDoc->bEstModifiable()
                  : m_clObjet->nGetDroitsAcces(!m_clObjet->bDetientEcriture()) & DROIT_MODIFIER;
}

CXYString CDiffFenetreEx::sGetListeModeles() const
{
    std::vector<CXYString> tabNoms;
    for (int i = 0; i < m_clObjet->nGetNbTemplates(); ++i) {
        const CTemplateBase& cl = *m_clObjet->pGetTemplate(i);
        // Templates without a window object aren't listed.
        if (cl.pGetObjetFenetre()) tabNoms.push_back(cl.sGetNom());
    }
    constexpr DWORD ORDRE = COMPARE_SANS_CASSE | COMPARE_SANS_ACCENT;
    // Sorted so that two windows with the same templates in a different order give the same text,
    // and no false difference.
    std::ranges::sort(tabNoms, [](const CXYString& a, const CXYString& b) { return nCompareChaine(a, b, ORDRE) < 0; });
    CXYString sListe;
    for (const CXYString& sNom : tabNoms) {
        // The separator goes between names only: two names give one line break, a single name
        // none.
        if (!sListe.bEstVide()) sListe += u"\r\n";
        sListe += sNom;
    }
    return sListe;
}

// Makes a path under the folder of the window relative, so that two copies of a window in
// different folders compare equal. With the folder C:\P, the value C:\P\a.png becomes .\a.png.
// Values that aren't text, or that lie elsewhere, stay as they are.
void CDiffFenetreEx::RendRelatif(CAny& clValeur) const
{
    const char16_t* psz = nullptr;
    const int nDebut = m_sRepertoire.nGetLongueur();
    // An empty folder has to stop here: comparing 0 characters always succeeds, and any text would
    // be taken for a path under it.
    if (nDebut == 0 || !bEstValeurTexte(clValeur) || clValeur.Interne().nGetChaineW(&psz) >= ANY_ERREUR || !psz ||
        _wcsnicmp(psz, m_sRepertoire, nDebut) != 0)
        return;
    // Copied before clValeur is assigned, since psz may point into that value.
    CXYString sChemin(psz);
    AjouteSousChemin(sChemin, m_sRepertoire, u".");
    clValeur = CAny(sChemin.sGetChaine());
}

CAny CDiffFenetreEx::clRendAbsolu(const CAny& clValeur) const
{
    CXYString sChemin;
    if (!bEstValeurTexte(clValeur) || clValeur.nLitChaineW(&sChemin) >= ANY_ERREUR || sChemin.nCherche(u".\\") != 0)
        return clValeur;
    AjouteSousChemin(sChemin, {}, m_sRepertoire);
    return CAny(sChemin.sGetChaine());
}

// ---- Properties -----------------------------------------------------------------------------------------------------

const CEStyleObjBase* CDiffFenetreEx::pGetStyle(const CEBase& clElement)
{
    // Only controls have a style object; the window and other elements get null.
    if (!clElement.bEstChamp()) return nullptr;
    const int nType = clElement.nGetTypeElement();
    auto it = m_tabStyles.find(nType);
    // One object per type, made on first need. A null result is kept too, so a type without styles
    // is asked for only once.
    if (it == m_tabStyles.end()) it = m_tabStyles.emplace(nType, CreeStyleObjChamp(nType)).first;
    return it->second.pclGet();
}

const CDiffFenetreEx::stPROPRIETESTYPE& CDiffFenetreEx::stGetProprietesType(const CEBase& clElement)
{
    // Columns of a table share one type but differ by content, so the content is part of the key;
    // it is 0 for everything else.
    const CEColonneDeTable* pclColonne = clElement.pCastCEColonneDeTable();
    const auto [it, bNouveau] =
        m_tabProprietes.try_emplace({clElement.nGetTypeElement(), pclColonne ? pclColonne->nGetTypeContenu() : 0});
    // The list made from the first element met serves all those with the same key, so it mustn't
    // depend on anything but the type and the content.
    if (bNouveau) RemplitProprietesType(clElement, it->second);
    return it->second;
}

void CDiffFenetreEx::RemplitProprietesType(const CEBase& clElement, stPROPRIETESTYPE& st) const
{
    constexpr UINT LIBELLE_TYPE = 4576, LIBELLE_MODELES = 21066, LIBELLE_POPOVER = 43923;
    // What follows from other properties, or belongs to the machine that the window was last edited on.
    static const std::set<int> s_tabExclues{10499, 10241, 10242, 10243, 10244, 10245, 10246, 10247,
                                            10248, 10249, 10410, 10411, 10523, 10524, 10591};
    static const std::set<int> s_tabExcluesColonne{10182, 10183, 10233, 10241, 10242,         10251,
                                                   10252, 30,    31,    33,    PROP_XINITIAL, PROP_HAUTEURINITIALE};
    const int nType = clElement.nGetTypeElement();
    const CEColonneDeTable* pclColonne = clElement.pCastCEColonneDeTable();
    const bool bTable = nType == TYPE_TABLE || nType == TYPE_TABLEHIERARCHIQUE;

    // Put first by hand, and skipped in the loop below so that it isn't listed twice.
    st.tabPropres.push_back({PROP_TYPE, LIBELLE_TYPE});
    if (nType == TYPE_FENETRE) st.tabPropres.push_back({PROPCOMPAREE_MODELES, LIBELLE_MODELES});
    // A property is dropped if it is on the common list, if it is a colour that the styles cover,
    // or, for a column, if it is on the second list. The image is dropped only for columns with
    // the content CONTENU_INTERRUPTEUR: other columns keep it.
    for (const int nId : tabGetProprietesLues(clElement)) {
        if (nId == PROP_TYPE || s_tabExclues.contains(nId) ||
            bCouleurDesLooks(nId, nType) || // looks are compared below
            (bTable && nId == PROP_RUBRIQUEAFFICHEE) ||
            (pclColonne && (s_tabExcluesColonne.contains(nId) ||
                            (nId == PROP_IMAGE && pclColonne->nGetTypeContenu() == CONTENU_INTERRUPTEUR))))
            continue;
        // What m_clModifieur doesn't offer is left out, so the host never asks for a property that
        // can't be handled here.
        if (const stPROPCONNUE* pst = m_clModifieur.pGetProprieteDisponible(nId))
            st.tabPropres.push_back(
                {nId, nId == PROP_ATTFENPOPOVER ? LIBELLE_POPOVER : static_cast<UINT>(pst->nIdLibelle)});
    }
    // The cast is needed because pGetStyle may add to m_tabStyles, although this method is const.
    // Label 0 means that the text comes from bGetLibelleTexte.
    if (const CEStyleObjBase* pclStyle = const_cast<CDiffFenetreEx*>(this)->pGetStyle(clElement))
        for (const DWORD dw : pclStyle->pGetListeProprietes())
            if (nAccesStyle(dw) != ACCESSTYLE_ELEMENT) // others are among the properties above
                st.tabStyles.push_back({nIdDeStyle(dw), 0});
}

UINT CDiffFenetreEx::nGetIdCategorie(int nId)
{
    constexpr UINT CATEGORIE_STYLE = 2630;
    // Pseudo-properties have to be tested first: they exist only while a merge is bound, and one
    // that is no longer valid gets 0, no category.
    if (m_clFusion && bIdPseudo(nId)) return m_clFusion->bPseudoValide(nId) ? TEXTE_AGENCEMENTS : 0;
    if (bIdStyle(nId)) return CATEGORIE_STYLE;
    const stPROPCONNUE* pst = pGetProprieteConnue(nId);
    return pst ? pst->nIdCategorie : 0;
}

bool CDiffFenetreEx::bGetLibelleTexte(CXYString& sLibelle, int nId)
{
    if (bIdPseudo(nId)) return m_clFusion && m_clFusion->bGetLibellePseudo(nId, sLibelle);
    // Ordinary properties answer false: their label goes out as an identifier in the list of
    // properties.
    return bIdStyle(nId) && bLibelleStyle(dwStyleDeId(nId), sLibelle);
}

bool CDiffFenetreEx::bTypeValeurDansListe(int nId, int nType)
{
    // Styles are left out from the start: they don't vary with the language.
    const stPROPCONNUE* pst = bIdStyle(nId) ? nullptr : m_clModifieur.pGetProprieteDisponible(nId);
    return pst && bGenreMultilangue(eGetGenreControle(*pst, nType));
}

void CDiffFenetreEx::RemplitLangues(std::vector<int>& tabLangues)
{
    const CEFenetre& clFenetre = *m_clObjet->pGetFenetre();
    for (int i = 0; i < clFenetre.nGetNbAgencements(); ++i) tabLangues.push_back(clFenetre.nGetNumeroAgencement(i));
}

// A mask goes with the kind of value that it is made for.
void CDiffFenetreEx::RemplitProprietesLiees(IDiffObjet*, int nId, std::vector<int>& tabIds)
{
    // The link goes both ways, so whichever of the two is merged brings the other.
    if (nId == PROP_MASQUESAISIE) tabIds.push_back(PROP_TYPESAISIE);
    if (nId == PROP_TYPESAISIE) tabIds.push_back(PROP_MASQUESAISIE);
}

// ---- Files ----------------------------------------------------------------------------------------------------------

bool CDiffFenetreEx::bGetFichier(int nIndice, IDiffObjet* pclPartie, CXYString& sChemin)
{
    // The files are those of the whole window, so only the root lists them. The host has to begin
    // at index 0, which builds the list, and go up until the answer is false.
    if (pclPartie != pGetRacine()) return false;
    if (nIndice == 0) { // whoever begins wants those of today
        m_tabFichiers.clear();
        const CXYString sRepertoire = sGetRepertoire(GetNomObjet());
        std::vector<int> tabLangues;
        RemplitLangues(tabLangues);
        // A window without layouts is asked once, for language 0; with an empty list no file would
        // be found at all.
        if (tabLangues.empty()) tabLangues.push_back(0);
        std::set<std::u16string> tabConnus;
        // -1 stands for the window itself, which has files too but isn't in the table: with three
        // elements, i runs from -1 to 2.
        for (int i = -1; i < m_clObjet->nGetNbElements(); ++i) {
            const CEBase& clElement = i < 0 ? *m_clObjet->pGetFenetre() : *m_clObjet->pGetElement(i);
            CListeDepMulti tabFichiers;
            for (const int nLangue : tabLangues) clElement.nListeProprietesFichiers(nLangue, tabFichiers);
            for (stDEPMULTI& st : tabFichiers) {
                // Done before the test for duplicates, so that a file given once in full and once
                // relative to the window counts once. Case still makes a difference in tabConnus.
                AjouteSousChemin(st.sValeur, sRepertoire, u".");
                if (!st.sValeur.bEstVide() && tabConnus.insert(st.sValeur.sGetChaine()).second)
                    m_tabFichiers.push_back(st.sValeur);
            }
        }
    }
    if (nIndice < 0 || nIndice >= std::ssize(m_tabFichiers)) return false;
    sChemin = m_tabFichiers[nIndice];
    return true;
}

// ---- Saving ---------------------------------------------------------------------------------------------------------

bool CDiffFenetreEx::bSauve()
{
    m_clObjet->AssureObjetCode(); // parts of the code are named after the window
    // Made only when no document shows the window, and kept until the method returns, so that it
    // covers the whole of bApresModification.
    std::optional<CNomDuFichier> clNom;
    if (!pGetDocument()) clNom.emplace(*m_clObjet);
    return bApresModification(*m_clObjet);
}

bool CDiffFenetreEx::bPrepareSauvegarde(CObjetKX&)
{
    // Called by bApresModification before either way of writing, so the dependencies are set
    // against the folder of the file by the time it is saved.
    m_clObjet->bChangeRepertoireDependances(sGetRepertoire(GetNomObjet()), false);
    return true;
}

CDocTemplate* CDiffFenetreEx::pGetModeleDocument(CObjetKX&) { return m_pclModele; }

// ---- Layouts --------------------------------------------------------------------------------------------------------

void CDiffFenetreEx::FixeFusion(const CTReference<CDiffFusionAgencement>& clFusion)
{
    // The former merge has to let go of this manager first, or it would go on referring to it
    // after being replaced here.
    if (m_clFusion) m_clFusion->Oublie(*this);
    m_clFusion = clFusion;
}

void CDiffFenetreEx::FusionneAgencements(IDiffObjetManager& clAutre)
{
    // A manager of another kind, such as that of a style sheet, is passed over without a word.
    if (auto* pclAutre = dynamic_cast<CDiffFenetreEx*>(&clAutre)) CDiffFusionAgencement::Lie({this, pclAutre});
}

void CDiffFenetreEx::FusionneAgencements3(IDiffObjetManager& clDeuxieme, IDiffObjetManager& clTroisieme)
{
    auto* pclDeuxieme = dynamic_cast<CDiffFenetreEx*>(&clDeuxieme);
    auto* pclTroisieme = dynamic_cast<CDiffFenetreEx*>(&clTroisieme);
    // All three have to be windows; with one of another kind nothing is bound, not even the other
    // two.
    if (pclDeuxieme && pclTroisieme) CDiffFusionAgencement::Lie({this, pclDeuxieme, pclTroisieme});
}

// ---- What the parts answer ------------------------------------------------------------------------------------------

IDiffObjet* CDiffFenetreEx::pGetEnfant(IDiffObjet* pclPartie, int nIndice)
{
    return clItem(pclPartie).pGetEnfant(nIndice);
}
int CDiffFenetreEx::nGetNbEnfants(IDiffObjet* pclPartie) { return clItem(pclPartie).nGetNbEnfants(); }
IDiffObjet* CDiffFenetreEx::pGetParent(IDiffObjet* pclPartie) { return clItem(pclPartie).pGetParent(); }

IDiffObjet* CDiffFenetreEx::pChercheParIdentifiant(IDiffObjet* pclPartie, std::uint64_t qwIdentifiant)
{
    // The part itself counts, then its direct children; deeper ones aren't looked at, unlike in
    // pChercheParNom.
    if (!pclPartie || clItem(pclPartie).nGetIdentifiant() == qwIdentifiant) return pclPartie;
    for (int i = 0; i < clItem(pclPartie).nGetNbEnfants(); ++i)
        if (clItem(pclPartie).pGetEnfant(i)->nGetIdentifiant() == qwIdentifiant) return clItem(pclPartie).pGetEnfant(i);
    return nullptr;
}

IDiffObjet* CDiffFenetreEx::pChercheParNom(IDiffObjet* pclPartie, const CXYString& sNom)
{
    if (!pclPartie) return nullptr;
    // Case and accents don't count. The search goes down through the whole tree, each child with
    // all its descendants before the next, and the first match wins.
    if (!nCompareChaine(clItem(pclPartie).GetNom(), sNom, COMPARE_SANS_CASSE | COMPARE_SANS_ACCENT)) return pclPartie;
    for (int i = 0; i < clItem(pclPartie).nGetNbEnfants(); ++i)
        if (IDiffObjet* pclTrouve = pChercheParNom(clItem(pclPartie).pGetEnfant(i), sNom)) return pclTrouve;
    return nullptr;
}

std::uint64_t CDiffFenetreEx::nGetIdentifiant(IDiffObjet* pclPartie) { return clItem(pclPartie).nGetIdentifiant(); }
void CDiffFenetreEx::GetNom(IDiffObjet* pclPartie, CXYString& sNom) { sNom = clItem(pclPartie).GetNom(); }
void CDiffFenetreEx::GetNomCourt(IDiffObjet* pclPartie, CXYString& sNom) { sNom = clItem(pclPartie).GetNomCourt(); }
void CDiffFenetreEx::GetNomComplet(IDiffObjet* pclPartie, CXYString& sNom) { sNom = clItem(pclPartie).GetNomComplet(); }
int CDiffFenetreEx::nGetType(IDiffObjet* pclPartie) { return clItem(pclPartie).nGetType(); }
UINT CDiffFenetreEx::nGetIdLibelleType(int nType)
{
    // Layouts are parts without being controls, so their name can't come from the table of control
    // types.
    return nType == TYPECOMPARE_AGENCEMENT ? TEXTE_AGENCEMENTS : nGetIdNomTypeChamp(nType);
}
int CDiffFenetreEx::nGetNumeroType(IDiffObjet* pclPartie) { return clItem(pclPartie).nGetNumeroType(); }
bool CDiffFenetreEx::bEstElement(IDiffObjet* pclPartie) { return clItem(pclPartie).bEstElement(); }
bool CDiffFenetreEx::bEtatMarque(IDiffObjet* pclPartie) { return clItem(pclPartie).bEtatMarque(); }
void CDiffFenetreEx::GetImage(IDiffObjet* pclPartie, stIMAGEPARTIE& stImage) { clItem(pclPartie).GetImage(stImage); }

void CDiffFenetreEx::RemplitProprietes(IDiffObjet* pclPartie, std::vector<stPROPRIETECOMPAREE>& tabProprietes)
{
    clItem(pclPartie).RemplitProprietes(tabProprietes);
}
bool CDiffFenetreEx::bProprieteFusionnable(IDiffObjet* pclPartie, int nId)
{
    return clItem(pclPartie).bProprieteFusionnable(nId);
}
bool CDiffFenetreEx::bProprieteParticuliere(IDiffObjet* pclPartie, int nId)
{
    return clItem(pclPartie).bProprieteParticuliere(nId);
}
bool CDiffFenetreEx::bLitValeur(IDiffObjet* pclPartie, int nId, CAny& clValeur)
{
    return clItem(pclPartie).bLitValeur(nId, clValeur);
}
bool CDiffFenetreEx::bLitValeurAgencement(IDiffObjet* pclPartie, int nId, int nLangue, CAny& clValeur)
{
    return clItem(pclPartie).bLitValeurAgencement(nId, nLangue, clValeur);
}
bool CDiffFenetreEx::bLitTexte(IDiffObjet* pclPartie, int nId, CXYString& sTexte)
{
    return clItem(pclPartie).bLitTexte(nId, sTexte);
}
bool CDiffFenetreEx::bLitTexteAgencement(IDiffObjet* pclPartie, int nId, int nLangue, CXYString& sTexte)
{
    return clItem(pclPartie).bLitTexteAgencement(nId, nLangue, sTexte);
}

// The code belongs to the window as a whole; the two methods below give the entry of one part in
// it.
ICodeObjet* CDiffFenetreEx::pGetObjetAnnexe() { return m_clObjet->pGetObjetCode(); }
int CDiffFenetreEx::nGetEntreeCode(IDiffObjet* pclPartie) { return clItem(pclPartie).nGetEntreeCode(); }
int CDiffFenetreEx::nGetEntreeCodeEvenement(IDiffObjet* pclPartie, const CXYString& sEvenement)
{
    return clItem(pclPartie).nGetEntreeCodeEvenement(sEvenement);
}

bool CDiffFenetreEx::bPeutFusionner(IDiffObjet* pclPartie, DWORD dwOperations, CXError& clErreur)
{
    return clItem(pclPartie).bPeutFusionner(dwOperations, clErreur);
}
// The error isn't filled in: the result alone tells whether the value was written.
bool CDiffFenetreEx::bEcritValeur(IDiffObjet* pclPartie, int nId, const CAny& clValeur, int nLangue, CXError&)
{
    return clItem(pclPartie).bEcritValeur(nId, clValeur, nLangue);
}
bool CDiffFenetreEx::bEcritValeurSansErreur(IDiffObjet* pclPartie, int nId, const CAny& clValeur, int nLangue)
{
    // A throwaway record, needed only for the call.
    CXError clErreur;
    return bEcritValeur(pclPartie, nId, clValeur, nLangue, clErreur);
}
IDiffObjet* CDiffFenetreEx::pCopieVers(IDiffObjet* pclPartie, IDiffObjetManager& clCible, IDiffObjet* pclParent)
{
    // The part copies itself into the other manager, which has to be one of a window; otherwise
    // the answer is null. A null parent reaches the part as the empty one.
    auto* pclCible = dynamic_cast<CDiffFenetreEx*>(&clCible);
    return pclCible ? clItem(pclPartie).pCopieVers(*pclCible, clItem(pclParent)) : nullptr;
}
bool CDiffFenetreEx::bDetache(IDiffObjet* pclPartie) { return clItem(pclPartie).bDetache(); }
bool CDiffFenetreEx::bAjouteEnfant(IDiffObjet* pclPartie, IDiffObjet* pclEnfant)
{
    // A null child is passed as the shared empty part, so bAjouteEnfant of the part has to cope
    // with it.
    return clItem(pclPartie).bAjouteEnfant(clItem(pclEnfant));
}
bool CDiffFenetreEx::bAbandonne(IDiffObjet* pclPartie) { return clItem(pclPartie).bAbandonne(); }
