/*
 * Fills a combo with the internal windows that a property can hold, selects the current one, and
 * can import a window shipped with the product. The constructor ties the property to its combo and
 * its predefined window. RemplitCombo then memorises the window object and the element, has
 * ListeEntrees build the entries and copies them into rows whose hidden value is what the property
 * stores. The element is kept by address, so it must outlive the later calls to bGereChangement
 * and ValideValeurVide.
 */
#include "dialogs/controls/internal_window_combo.h"

#include "base/files/file_system_operations.h"
#include "base/host/host_services.h"
#include "base/text/text_helpers.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "elements/base/element.h"
#include "elements/properties/property_modifier.h"
#include "elements/properties/property_records.h"
#include "module/services/text_ids.h"
#include "module/services/window_kinds.h"
#include "platform/live/interface/property_ids.h"
#include "view/document/window_document.h"
#include "view/document/window_document_factory.h"

namespace {
// The value of a row that asks for an import. It isn't meant for the property: bGereChangement
// puts another choice in its place.
constexpr const char16_t* AJOUTE_PREDEFINIE = u"<AjoutePredefini>";

// The windows that come with the product for what lists show above, below and in place of their rows.
constexpr std::pair<int, const char16_t*> PREDEFINIES[] = {{PROP_ATTFIPULLTOREFRESH, u"FI_Tirer"},
                                                           {PROP_ATTFIAJOUTELEMSUPPL, u"FI_Suite"},
                                                           {PROP_ATTFIETATCHARGEMENT, u"FI_Chargement"}};

CXYString sImageDe(const char16_t* pszChamp)
{
    return bChampExiste(pszChamp) ? sLitValeurChamp(pszChamp) : CXYString();
}
} // namespace

CCbxAttFenetreInterne::CCbxAttFenetreInterne(int nPropriete, const CXYString& sNomCombo)
    : m_nPropriete(nPropriete), m_sNomCombo(sNomCombo)
{
    const stPROPCONNUE* pstPropriete = pGetProprieteConnue(nPropriete);
    // A combo name given by the caller wins over the one recorded for the property.
    if (m_sNomCombo.bEstVide() && pstPropriete) m_sNomCombo = pstPropriete->sControle.c_str();
    for (const auto& [nId, pszFenetre] : PREDEFINIES)
        if (nId == nPropriete) FixeFenetrePredefinie(pszFenetre);
}

void CCbxAttFenetreInterne::FixeFenetrePredefinie(const CXYString& sChemin)
{
    const std::size_t nDebut = std::u16string_view(sChemin.sGetChaine()).rfind(u'\\') + 1;
    m_sSousRepPredefini = sChemin.Gauche(static_cast<int>(nDebut));
    m_sNomPredefini = sChemin.sGetChaine() + nDebut;
}

void CCbxAttFenetreInterne::AjouteDessinSimplifie(const CXYString& sImage)
{
    // Merely recorded here; ListeEntrees turns it into a row, so call this before RemplitCombo.
    m_tabElemPerso.push_back({22868, 22869, u"-FI", sImage});
}

CXYString CCbxAttFenetreInterne::sCheminFenetrePredefinie() const
{
    constexpr UINT DOSSIER = 19738;
    char16_t szDossier[MAX_PATH];
    IContexteThread* pclContexte = pGetContexteThreadCourant();
    if (m_sNomPredefini.bEstVide() || !pclContexte ||
        !pclContexte->bGetRepertoire(u"PredefinedWindow", szDossier, MAX_PATH))
        return {};
    const bool bSeparateur = std::u16string_view(szDossier).ends_with(u'\\');
    // The subfolder, when there is one, already ends with its backslash. With the directory C:\P,
    // a folder text T and no subfolder, FI_Suite gives C:\P\T\FI_Suite.kxw.
    return sChaineFormatee(u"%s%s%s\\%s%s.kxw", szDossier, bSeparateur ? u"" : u"\\",
                           sTexteRessource(DOSSIER).sGetChaine(), m_sSousRepPredefini.sGetChaine(),
                           m_sNomPredefini.sGetChaine());
}

// ---- Rows -----------------------------------------------------------------------------------------------------------

void CCbxAttFenetreInterne::ListeEntrees()
{
    constexpr UINT PREDEFINIE = 19741, AJOUTER = 19742;
    CObjetFenetre& clObjet = *m_pclObjet;
    m_clBrowse.Vide();
    m_clBrowse.AjouteFenetresProjet(clObjet.pGetProjet());
    m_clBrowse.AjouteFenetresComposants();
    // Offered when no entry bears that name yet and the file is there. Worked out before the
    // edited window is removed below, so that a window which is itself the predefined one still
    // counts as present.
    const bool bPredefinie = clObjet.pGetProjet() && m_clBrowse.nChercheValeur(m_sNomPredefini) < 0 &&
                             bFichierExiste(sCheminFenetrePredefinie());
    // An internal window must not be offered to itself. This comes before the special entries,
    // whose labels RetireLibelle would find first.
    if (clObjet.nGetType() == FENETRE_INTERNE) m_clBrowse.RetireLibelle(clObjet.sGetNom());
    // Its value is empty, so it is the row selected for a property that holds nothing.
    m_clBrowse.AjouteSpecial(sTexteRessource(TEXTE_AUCUNECHOISIE),
                             m_nIdAucune ? sTexteRessource(m_nIdAucune) : CXYString(), {},
                             sImageDe(u"IMG_NEWFENETREINTERNE"));
    if (bPredefinie)
        m_clBrowse.AjouteSpecial(sTexteRessource(PREDEFINIE), sTexteRessource(AJOUTER), AJOUTE_PREDEFINIE,
                                 sImageDe(u"IMG_ADDFENETREINTERNE"));
    for (const stElemPerso& st : m_tabElemPerso)
        m_clBrowse.AjouteSpecial(sTexteRessource(st.nIdNom), sTexteRessource(st.nIdLibelle), st.sValeur, st.sImage);
}

void CCbxAttFenetreInterne::RemplitCombo(const CProprieteModifieur& clModifieur, CDocFenetre* pclDoc,
                                         const CEBase& clElement, const CXYString* psValeur)
{
    // The description of a part of a control works without the document.
    m_pclObjet = pclDoc ? pclDoc->pGetObjetFenetre() : clElement.pGetObjetFenetre();
    m_pclElement = &clElement;
    // The object and the element are memorised even when the combo is missing.
    if (!m_pclObjet || !clModifieur.bControleExiste(m_sNomCombo)) return;
    ListeEntrees();
    nListeVide(m_sNomCombo);
    for (const CBrowseFenetreInterne::stENTREE& st : m_clBrowse.tabGetEntrees())
        AjouteElementListeTexteValeurChaine(m_sNomCombo, st.sLibelle, nullptr, st.sValeur);
    // A value passed by the caller replaces the property's. The project pointer serves as a yes or
    // no: without a project, a value that isn't in the list is added without being marked as not
    // found.
    Choisit(psValeur ? *psValeur : clElement.sLitProp(m_nPropriete), m_pclObjet->pGetProjet());
}

bool CCbxAttFenetreInterne::bSelectionneValeur(const CXYString& sValeur) const
{
    for (int nLigne = 1; nLigne <= nListeNombre(m_sNomCombo); ++nLigne) {
        // Rows count from 1, and the hidden value is compared rather than the text, which may
        // carry a mark.
        if (nCompareChaineSansCasse(sLitPropChaineChampInd(m_sNomCombo, nLigne, PROP_VALEUR), sValeur) != 0) continue;
        nListeSelectionne(m_sNomCombo, nLigne);
        return true;
    }
    return false;
}

void CCbxAttFenetreInterne::Choisit(const CXYString& sValeur, bool bMarqueInconnue) const
{
    if (bSelectionneValeur(sValeur)) return;
    const CXYString sMarquee =
        sChaineFormatee(u"\x1BTR%s %s", sValeur.sGetChaine(), sTexteRessource(TEXTE_NONTROUVE).sGetChaine());
    // The mark goes into the text alone. A missing FI_X is shown as not found, yet sGetValeur
    // still returns FI_X and the property isn't altered by it.
    AjouteElementListeTexteValeurChaine(m_sNomCombo, bMarqueInconnue ? sMarquee : sValeur, nullptr, sValeur);
    bSelectionneValeur(sValeur);
}

CXYString CCbxAttFenetreInterne::sGetValeur() const { return sListeValeurSelectionnee(m_sNomCombo); }

void CCbxAttFenetreInterne::ValideValeurVide() const
{
    if (m_pclElement && m_pclElement->sLitProp(m_nPropriete).bEstVide()) nListeSelectionne(m_sNomCombo, 1);
}

// ---- The window that the product ships ------------------------------------------------------------------------------

// A copy joins the project, and stays open.
bool CCbxAttFenetreInterne::bAjoutePredefinie() const
{
    // Taken before the import, which opens a document, so that the description can be made active
    // again if the save doesn't succeed.
    const HWND hDescription = hGetDernierePopupActive();
    auto* pclModele = dynamic_cast<CDocFenTemplate*>(pGetDocTemplateParType(FENETRE_INTERNE));
    CDocFenetre* pclDoc = pclModele ? pclModele->pImporteFichierFenetre(sCheminFenetrePredefinie()) : nullptr;
    if (!pclDoc) return false;
    // An import that isn't saved is closed again, and the caller restores the former choice.
    if (!pclDoc->DoFileSave()) {
        pclDoc->OnCloseDocument();
        SetActiveWindow(hDescription);
        return false;
    }
    // The list was filled before this window existed, so Choisit adds a row, without the mark.
    Choisit(pclDoc->pGetObjetFenetre()->sGetNom(), false);
    return true;
}

bool CCbxAttFenetreInterne::bGereChangement()
{
    constexpr UINT QUESTION = 19743;
    // Other rows need no handling; false also tells the caller that no window was added.
    if (!m_pclElement || !(sGetValeur() == CXYString(AJOUTE_PREDEFINIE))) return false;
    // The import is tried after a yes, and true means that it succeeded.
    if (nMessageHote(hGetDernierePopupActive(), QUESTION, MB_YESNO | MB_ICONQUESTION) == IDYES && bAjoutePredefinie())
        return true;
    // After a no or a failed import, the combo goes back to what the property holds, so the
    // request doesn't stay selected.
    Choisit(m_pclElement->sLitProp(m_nPropriete), true);
    return false;
}

CXYString sCreeFenetreInterne()
{
    auto* pclModele = dynamic_cast<CDocFenTemplate*>(pGetDocTemplateParType(FENETRE_INTERNE));
    // The new document stays open and isn't saved here. Without a template or a document, the name
    // is empty.
    CDocFenetre* pclDoc = pclModele ? pclModele->pOuvreDocument(OUVERTURE_VIERGE) : nullptr;
    return pclDoc ? pclDoc->pGetObjetFenetre()->sGetNom() : CXYString();
}
