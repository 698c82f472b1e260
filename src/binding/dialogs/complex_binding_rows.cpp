/*
 * Builds one combo for each piece of a complex binding and carries the values between these combos
 * and the property that the tab holds. CreeLignes comes first, because loading, saving, clearing
 * and matching by name all walk the rows it has made. Values go through a generic binding object
 * both ways, and a save is merged into what the tab already has. When a source is chosen, each row
 * looks among the items of that source for one whose name suits its piece.
 */
#include "binding/dialogs/complex_binding_rows.h"

#include "base/containers/name_tables.h"
#include "base/text/interface_language.h"
#include "base/text/text_helpers.h"
#include "description/framework/tab_interfaces.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/base/element.h"
#include "objects/platforms/filter_context.h"
#include "platform/live/interface/property_ids.h"

#include <algorithm>

namespace {
constexpr const char16_t *MODELE = u"SCLien", *LIAISON = u"CBXBaselien", *TYPE = u"LibTypeBaseLien",
                         *IMPORTANT = u"ImgBaseImportant", *GROUPE = u"GRP_COMBORUBRIQUE";
// TOUT_TYPE marks an entry of PIECES that suits every element; the other two are element types,
// compared with nGetTypeElement.
constexpr int TOUT_TYPE = -1, TIMELINE = 99, ORGANIGRAMME = 86;

CXYString sChamp(const CXYString& sLigne, const char16_t* pszChamp)
{
    return sChaineFormatee(u"%s.%s", sLigne, pszChamp);
}

// Without case and accents, to look for a name inside another.
std::u16string sComparable(const CXYString& s)
{
    // Mapping may change the length, so the buffer has room for twice the text, and one unit more
    // so that it is never empty.
    std::u16string sResultat(s.nGetLongueur() * 2 + 1, u'\0');
    const int n = nMappeChaineLocale(COMPARE_SANS_CASSE | COMPARE_SANS_ACCENT, sResultat.data(),
                                     static_cast<int>(sResultat.size()), s.sGetChaine(), s.nGetLongueur());
    // A result of zero or less gives an empty string instead of a huge size.
    sResultat.resize(std::max(n, 0));
    return sResultat;
}

// Short names must be words of their own: "ID" isn't part of "Fidele", but of "ClientID" and "id_client".
bool bContientNom(const CXYString& sNom, const CXYString& sCherche)
{
    // Candidates of up to three characters, such as "ID", "Fin", "End" or "Day", must stand
    // between word breaks; longer ones may be found anywhere.
    constexpr std::size_t COURT = 3;
    const std::u16string s = sComparable(sNom), sPartie = sComparable(sCherche);
    const std::u16string_view sLu = sNom.sGetChaine();
    const auto bCoupure = [&](std::size_t i) { // between two words
        // Both ends of the name count as breaks, and so does any place next to a digit, an
        // underscore or another character that isn't a letter.
        if (i == 0 || i >= sLu.size() || !iswalpha(sLu[i]) || !iswalpha(sLu[i - 1])) return true;
        return iswupper(sLu[i]) && (iswlower(sLu[i - 1]) || (i + 1 < sLu.size() && iswlower(sLu[i + 1])));
    };
    // Positions are found in the mapped text but tested in the original, which needs equal
    // lengths; if they differ, the hit is accepted without the word test. In "Fidele", "id" is
    // found at 1, where the small i is no break, so the search goes on from 2 and ends without a
    // match.
    for (std::size_t n = 0; (n = s.find(sPartie, n)) != s.npos; ++n)
        if (sPartie.size() > COURT || s.size() != sLu.size() || (bCoupure(n) && bCoupure(n + sPartie.size())))
            return true;
    return false;
}
} // namespace

// The first one that suits the element counts.
const CFSuperChampContenuAgenda::stPIECE CFSuperChampContenuAgenda::PIECES[] = {
    {0, true, u"Titre", u"Title", u"Titre;Title", TOUT_TYPE},
    {1, false, u"Identifiant", u"Identifier", u"ID;Ident;IDAuto;Identifiant;Identifier", TOUT_TYPE},
    {2, false, u"Couleur de fond", u"Brush Color", u"CouleurFond;BrushColor;Couleur;Color", TOUT_TYPE},
    {3, true, u"Début", u"Start", u"Debut;Start", TIMELINE},
    {3, true, u"Date de début", u"Start date ", u"DateDebut;StartDate;Debut;Start", TOUT_TYPE},
    {4, true, u"Fin", u"End", u"Fin;End", TIMELINE},
    {4, true, u"Date de fin", u"End date", u"DateFin;EndDate;Fin;End", TOUT_TYPE},
    {101, false, u"Journée entière", u"All Day", u"Entier;Complete;Day;All", TOUT_TYPE},
    {5, false, u"Contenu", u"Content", u"Contenu;Content;Description;SousTitre;SubTitle", TOUT_TYPE},
    {6, false, u"Auteur", u"Author", u"Auteur;Author;Auteur.Nom;Author.Name", TOUT_TYPE},
    {7, false, u"Lieu", u"Location", u"Lieu;Location", TOUT_TYPE},
    {8, false, u"Invité", u"Guest", u"Invité;Guest", TOUT_TYPE},
    {9, false, u"Catégorie", u"Category", u"Catégorie;Category", TOUT_TYPE},
    {10, false, u"Importance", u"Importance", u"Importance;Priority", TOUT_TYPE},
    {11, false, u"Note", u"Note", u"Note", TOUT_TYPE},
    {12, false, u"Image", u"Image", u"Image;Picto;Photo;Picture", TOUT_TYPE},
    {13, false, u"Bulle", u"ToolTip", u"Bulle;ToolTip", TOUT_TYPE},
    {100, true, u"Piste", u"Track", u"Piste;Track", TIMELINE},
    {100, true, u"Ressource", u"Resource", u"Ressource;Resource", TOUT_TYPE},
};

// Null if no entry has this code for this type. Code 3 gives "Début" for type 99, but "Date de
// début" for type 86, which passes over the first entry. Entries for one type must therefore stand
// before the general entry of the same code, or they would never be reached.
const CFSuperChampContenuAgenda::stPIECE* CFSuperChampContenuAgenda::pstPiece(int nCode, int nTypeElement)
{
    const auto* pst = std::ranges::find_if(PIECES, [&](const stPIECE& st) {
        return st.nCode == nCode && (st.nTypeElement == TOUT_TYPE || st.nTypeElement == nTypeElement);
    });
    return pst == std::end(PIECES) ? nullptr : pst;
}

CXYString CFSuperChampContenuAgenda::sLibelle(const stPIECE& st)
{
    return nExtraitNombreChaineRessource() == 0 ? st.pszFrancais : st.pszAnglais;
}

// An unknown code counts as optional.
bool CFSuperChampContenuAgenda::bLienObligatoire(int nPiece, int nTypeElement)
{
    const stPIECE* pst = pstPiece(nPiece, nTypeElement);
    return pst && pst->bObligatoire;
}

CXYString CFSuperChampContenuAgenda::sLibellePiece(int nPiece)
{
    // No entry of PIECES is tied to this type, so the general label is found: code 100 gives
    // "Ressource" and not "Piste". An unknown code gives an empty text.
    const stPIECE* pst = pstPiece(nPiece, ORGANIGRAMME);
    return pst ? sLibelle(*pst) : CXYString();
}

CFSuperChampContenuAgenda::CFSuperChampContenuAgenda(const CXYString& sConteneur, CGestionElementLiaison& clGestion,
                                                     IFOngletBase& clOnglet, IKXDialChamp* pclParent)
    : m_sConteneur(sConteneur), m_clGestion(clGestion), m_clOnglet(clOnglet), m_pclParent(pclParent)
{
}

// ---- The binding ----------------------------------------------------------------------------------------------------

void CFSuperChampContenuAgenda::LitBindingComplexe(CAttBindingComplexeBase& clLiaison) const
{
    CAny clValeur;
    // Emptied first, so that nothing from the caller's object remains when the property can't be
    // read.
    clLiaison.Vide();
    if (m_clOnglet.bGetValeurPropriete(PROP_ATTBINDINGCOMPLEXE, clValeur)) clLiaison.bDepuisAny(clValeur);
}

void CFSuperChampContenuAgenda::EcritBindingComplexe(const CAttBindingComplexeBase& clLiaison) const
{
    // Starts from the whole binding of the tab and lays the given pieces over it. Rows may exist
    // for the mandatory pieces alone, and writing just those would lose the optional ones.
    CAttBindingComplexeGenerique clToute;
    LitBindingComplexe(clToute);
    int nPiece = 0;
    CAny clValeur;
    for (int i = 0; clLiaison.bGetValeurIndice(i, &nPiece, &clValeur); ++i) clToute.bFixeValeur(nPiece, clValeur);
    clToute.bVersAny(clValeur);
    m_clOnglet.SetPropriete(PROP_ATTBINDINGCOMPLEXE, clValeur);
}

// ---- Rows -----------------------------------------------------------------------------------------------------------

void CFSuperChampContenuAgenda::CreeLignes(const CComboPopupElementLiaison::FREMPLIT& fRemplit, int nPieces)
{
    constexpr int FONCTION_LIAISONS = 13;
    const int nType = m_clOnglet.pGetElement()->nGetTypeElement();
    CFilterFoncGenContextFen clContexte;
    // Links stay allowed when there is no filter; only a plain DISPO_NON takes them away.
    IFilterFoncEd* pclFiltre = m_clOnglet.pGetFiltreFonc();
    const bool bLiaisons =
        !pclFiltre || pclFiltre->GetFeatureDispo(FONCTION_LIAISONS, nType, &clContexte).dwVerdict != DISPO_NON;
    const CXYString sModele = sChamp(m_sConteneur, MODELE);

    CAttBindingComplexeGenerique clLiaison;
    LitBindingComplexe(clLiaison);
    int nCode = 0;
    for (int i = 0; clLiaison.bGetValeurIndice(i, &nCode, nullptr); ++i) {
        const stPIECE* pst = pstPiece(nCode, nType);
        // The two flags are bits: with OBLIGATOIRES alone, an optional piece gives 1 & 2 = 0 and
        // is passed over.
        if (!pst || !(nPieces & (pst->bObligatoire ? OBLIGATOIRES : FACULTATIVES))) continue;
        // The number is the index in the binding and not the count of rows made. If index 1 is
        // passed over, SCLien_0 is followed by SCLien_2.
        const CXYString sLigne = sChaineFormatee(u"%s_%d", MODELE, i), sNom = sChamp(m_sConteneur, sLigne);
        nAppelleKSE(1, 196, 0, sModele, sLigne);
        AfficheChamp(sNom);
        if (const CXYString sMarque = sChamp(sNom, IMPORTANT); !pst->bObligatoire)
        { // an empty mark keeps the combos aligned
            EcritValeurChamp(sMarque, u"\u00A0");
            EcritPropChamp(sMarque, PROP_BULLE, u"");
        }
        const CXYString sCombo = sChamp(sNom, LIAISON);
        EcritPropChamp(sCombo, PROP_LIBELLE, sLibelle(*pst));
        // Held by pointer, so the combo keeps its address when the vector of rows grows.
        auto pclCombo = std::make_unique<CComboPopupChainette>(sCombo, m_clGestion, m_pclParent);
        pclCombo->FixeChainetteAutorisee(bLiaisons);
        AjouteFiltreCaseACocher(pclCombo->clGetArbre().clGetFiltres(), clCreeCompte<CELFilterElem_LienOBTypeSimple>());
        pclCombo->SetContexte(fRemplit);
        pclCombo->AjouteSurFermeture([this](CComboPopupElementLiaison& cl) {
            // The list is read when the combo closes, so functions added after the rows were made
            // are called too. Going through a copy lets one of them add another without upsetting
            // the loop. The lambda keeps this object's address, so the object must stay where it
            // is.
            for (const FRAPPEL& f : std::vector(m_tabSurSelection)) f(cl);
        });
        m_tabLignes.push_back({pst, sNom, std::move(pclCombo)});
    }
}

void CFSuperChampContenuAgenda::RestaureCombos(CAttBindingComplexeBase& clLiaison)
{
    for (const _STCplxLienCombo& st : m_tabLignes) {
        // A new value for each row, so that one piece can't inherit what was read for the piece
        // before it.
        CAny clValeur;
        clLiaison.bGetValeur(st.pstPiece->nCode, clValeur);
        CXYString sLiaison = clValeur.sVersTexte();
        st.pclCombo->bAfficheValeur(sLiaison);
    }
}

void CFSuperChampContenuAgenda::ChargeCombos()
{
    CAttBindingComplexeGenerique clLiaison;
    LitBindingComplexe(clLiaison);
    RestaureCombos(clLiaison);
}

// The result names just the pieces that have a row. An empty combo is stored as an empty text and
// not left out; otherwise the merge in EcritBindingComplexe would bring the former item back.
void CFSuperChampContenuAgenda::EnregistreCombos(CAttBindingComplexeBase& clLiaison) const
{
    clLiaison.Vide();
    for (const _STCplxLienCombo& st : m_tabLignes)
        clLiaison.bFixeValeur(st.pstPiece->nCode, CAny(st.pclCombo->sGetValeur().sGetChaine()));
}

void CFSuperChampContenuAgenda::SauveCombos()
{
    CAttBindingComplexeGenerique clLiaison;
    EnregistreCombos(clLiaison);
    EcritBindingComplexe(clLiaison);
}

// Clears the combos alone; the tab keeps its binding until SauveCombos.
void CFSuperChampContenuAgenda::VideCombos()
{
    for (const _STCplxLienCombo& st : m_tabLignes) st.pclCombo->Vide();
}

// Optional pieces may stay empty, and without any rows the answer is false.
bool CFSuperChampContenuAgenda::bUnComboVide() const
{
    return std::ranges::any_of(
        m_tabLignes, [](const auto& st) { return st.pstPiece->bObligatoire && st.pclCombo->sGetValeur().bEstVide(); });
}

void CFSuperChampContenuAgenda::MajLibellesType(const CXYString& sSource)
{
    // The group is optional in a window, so its existence is tested before it is switched.
    if (bElementExiste(GROUPE)) sSource.bEstVide() ? void(DesactiveChamp(GROUPE)) : m_clOnglet.ActiveChamp(GROUPE);
    for (const _STCplxLienCombo& st : m_tabLignes) {
        // Both texts are new in each round, so a row without an item can't show the type of the
        // row before.
        CXYString sRubrique = st.pclCombo->sGetValeur(), sType;
        if (!bCommenceParDeuxPoints(sRubrique.sGetChaine())) sConstruitTexteChainette(sRubrique, &sRubrique);
        if (!sRubrique.bEstVide()) m_clGestion.bGetDescriptionTypeChemin(sType, sRubrique);
        EcritValeurChamp(sChamp(st.sNom, TYPE), sType.bEstVide() ? u"\u00A0" : sType.sGetChaine()); // keeps its place
    }
}

// ---- By name --------------------------------------------------------------------------------------------------------

void CFSuperChampContenuAgenda::AssocieAutomatiquement(const CXYString& sPrefixe, CGIElementLiaison& clSource)
{
    // Each row is matched on its own, so two pieces may take the same item. A row without a match
    // isn't emptied here, it is just refreshed.
    for (_STCplxLienCombo& st : m_tabLignes)
        if (!bAssocieAutomatiquement(sPrefixe, clSource, st)) st.pclCombo->MajAffichage();
}

// Tries one child of the source as the value of a row. It must pass the filters of that combo's
// tree both as an element and by its name, and the combo must accept the text; on false the caller
// goes on to its next candidate.
bool CFSuperChampContenuAgenda::bPropose(const CXYString& sPrefixe, CGIElementLiaison& clSource,
                                         CGIElementLiaison& clFils, _STCplxLienCombo& stLigne)
{
    const CELFilterGroupe& clFiltres = stLigne.pclCombo->clGetArbre().clGetFiltres();
    if (!clFiltres.bAccepteElement(m_clGestion, clFils) || !clFiltres.bAccepteNom(m_clGestion, clFils.pszGetNom()))
        return false;
    // The child's name is taken to begin with the name of the source, which is replaced by the
    // prefix. With a source "RDV", a child "RDV.Titre" and the prefix "Agenda", three characters
    // are cut and "Agenda.Titre" is proposed.
    const CXYString sReste = clFils.pszGetNom().Milieu(clSource.pszGetNom().nGetLongueur());
    return stLigne.pclCombo->bAfficheValeur(sChaineFormatee(u"%s%s", sPrefixe, sReste));
}

// An item of that very name comes first, then one whose name holds it.
bool CFSuperChampContenuAgenda::bAssocieAutomatiquement(const CXYString& sPrefixe, CGIElementLiaison& clSource,
                                                        _STCplxLienCombo& stLigne)
{
    const auto tabCandidats = tabDecoupe(stLigne.pstPiece->pszCandidats, u';');
    for (const std::u16string_view sCandidat : tabCandidats)
        if (const CPtrElementLiaison clFils = clSource.pChercheFils(sTexteVue(sCandidat), SEPARATEUR_POINT))
            if (bPropose(sPrefixe, clSource, *clFils, stLigne)) return true;
    CGIElementLiaisonArrayAuto tabFils;
    clSource.bRemplitFils(tabFils);
    // Candidates are the outer loop, so their order in PIECES outranks the order of the items: for
    // a start date, an item holding "DateDebut" wins over an earlier one that holds just "Debut".
    for (const std::u16string_view sCandidat : tabCandidats)
        for (const CPtrElementLiaison& clFils : tabFils)
            if (bContientNom(clFils->pszGetLibelleElement(), sTexteVue(sCandidat)) &&
                bPropose(sPrefixe, clSource, *clFils, stLigne))
                return true;
    // Without either, one that is named like the item that the other source had.
    const std::u16string sAvant = stLigne.pclCombo->sGetValeur().sGetChaine();
    // Cuts the former source name up to the first point: "Client.Adresse.Ville" becomes
    // "Adresse.Ville". Without a point, find gives npos, and adding 1 wraps to 0, so the whole
    // text is looked for.
    const CPtrElementLiaison clMeme =
        clSource.pChercheFils(sTexteVue(std::u16string_view(sAvant).substr(sAvant.find(u'.') + 1)), SEPARATEUR_POINT);
    return clMeme && bPropose(sPrefixe, clSource, *clMeme, stLigne);
}
