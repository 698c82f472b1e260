/*
 * Fills a tree control with what can be bound to, and turns its selection into a binding path and
 * a path back into a selection. Branches are known by identifiers: "%R" and a number for a root,
 * "%E" and a path for an entry added by itself, the plain path for an item, and nothing for
 * folders, placeholders and "none". Children are read when a branch is opened, or when a path
 * being selected leads through it. Chosen indices are kept by array path, and captions, index
 * table and resulting path draw on them. Vide has to come first: it reads the normal colours and
 * forgets the entries and indices of the former filling.
 */
#include "binding/dialogs/binding_tree.h"

#include "base/containers/name_tables.h"
#include "base/host/host_services.h"
#include "binding/tree/tree_roots.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "module/services/text_ids.h"
#include "objects/platforms/filter_context.h"
#include "platform/host/interface/application/colours.h"

#include <algorithm>

namespace {
// Both prefixes are two characters long, and the code that takes them off counts on that. ATTENTE
// is the caption of the placeholder child that makes an unread branch openable.
constexpr const char16_t *PREFIXE_RACINE = u"%R", *PREFIXE_ENTREE = u"%E", *ATTENTE = u"Dummy",
                         *IMAGE_TYPESIMPLE = u"FENTYPESIMPLE.GIF";
constexpr int STYLE_BRANCHE = 0x4000;

constexpr UINT TEXTE_LOCALES = 23218, TEXTE_GLOBALES = 16515, TEXTE_TYPESSIMPLES = 16546, TEXTE_VALEURFIXE = 19476,
               TEXTE_VUES = 24819, TEXTE_VUESMATERIALISEES = 24820;

// Which of the folders that are always the same comes first.
int nPoids(UINT nIdTexte)
{
    // A higher weight comes first. Two folders with the same weight don't meet in one sort: those
    // for views are made below the analysis, the others below code.
    switch (nIdTexte) {
    case TEXTE_TYPESSIMPLES:
    case TEXTE_VUES:
        return 1000;
    case TEXTE_LOCALES:
    case TEXTE_VUESMATERIALISEES:
        return 900;
    case TEXTE_GLOBALES:
        return 800;
    default:
        return 0;
    }
}

CXYString sIdentifiantRacine(CGIElementLiaison::eGIEL_Type eRacine)
{
    // A root of type 3 gets "%R3". pGetElementIdentifiant reads the digits back, so both must
    // change together.
    return sChaineFormatee(u"%s%d", PREFIXE_RACINE, static_cast<int>(eRacine));
}

bool bCommence(const CXYString& s, const char16_t* pszPrefixe)
{
    return std::u16string_view(s.sGetChaine()).starts_with(pszPrefixe);
}

bool bEstIdentifiantElement(const CXYString& s)
{
    // Folders, placeholders and the "none" branch have an empty identifier, so they fail here, as
    // roots and entries do.
    return !s.bEstVide() && !bCommence(s, PREFIXE_RACINE) && !bCommence(s, PREFIXE_ENTREE);
}

bool bRetirePrefixeEntree(CXYString& s)
{
    // The string is left as it was when the prefix is missing, so a caller that handles both kinds
    // may ignore the result.
    if (!bCommence(s, PREFIXE_ENTREE)) return false;
    s = s.Milieu(2);
    return true;
}

CXYString sJoint(const CXYString& sChemin, const CXYString& sTexte)
{
    // Levels of a branch path are separated by tabs. An empty parent puts the text at the top of
    // the tree.
    return sChemin.bEstVide() ? sTexte : sChaineFormatee(u"%s\t%s", sChemin, sTexte);
}

CXYString sCheminParent(const CXYString& sChemin)
{
    // "A\tB\tC" gives "A\tB", and "A" gives an empty path, which is what ends the loops that climb
    // to the top.
    const std::u16string_view s = sChemin.sGetChaine();
    const std::size_t n = s.rfind(u'\t');
    return n == s.npos ? CXYString() : sTexteVue(s.substr(0, n));
}

// The binding begins with that path, and goes on below it or ends there.
bool bSousChemin(const CXYString& sLiaison, const CXYString& sChemin)
{
    // The character after the prefix decides. For "Client", "Client.Nom" goes on with a point and
    // is taken, "Client" itself ends there and is taken, and "Clients" goes on with "s" and is
    // refused. A binding shorter than the path gets "x", so that it fails without reading past its
    // end.
    const int n = sChemin.nGetLongueur();
    const char16_t c = n <= sLiaison.nGetLongueur() ? sLiaison[n] : u'x';
    return (!c || c == u'.' || c == u':') && bMemeNom(sLiaison.Gauche(n), sChemin);
}

CXYString sGetDetailType(CGIElementLiaison& clElement)
{
    // Only classes and arrays of classes have a detail; for the rest it is empty and the caption
    // gets no parentheses.
    CXYString sType, sElement;
    if (clElement.nGetType() == LANGAGE_CLASSE) {
        clElement.bGetDescriptionType(sType);
        return sType;
    }
    if (clElement.nGetType() != LANGAGE_TABLEAU || clElement.nGetTypeElement() != LANGAGE_CLASSE) return {};
    clElement.bGetDescriptionType(sType);
    clElement.bGetDescriptionTypeElement(sElement);
    return sChaineFormatee(u"%s %s", sType, sElement);
}

// Procedures have no type to be grouped by.
bool bElementSimple(CGIElementLiaison& cl)
{
    return !cl.bAFils() && !cl.bEstTableau() && cl.bEstElementGenerique() && !cl.bASyntaxes();
}
} // namespace

// ---- Branches -------------------------------------------------------------------------------------------------------

CXYString CArbreElementLiaison::sCheminIdentifiant(const CXYString& sIdentifiant) const
{
    // Empty also for an item whose parent branch hasn't been read yet, since its own branch
    // doesn't exist until then. Load the parent first.
    return sAppelleTexteKSE(1, 303, 0, m_sArbre, sIdentifiant);
}

CXYString CArbreElementLiaison::sGetIdentifiantSelection() const
{
    const CXYString sChemin = sArbreSelection(m_sArbre, true);
    return sChemin.bEstVide() ? CXYString() : sArbreIdentifiant(m_sArbre, sChemin);
}

void CArbreElementLiaison::SelectionneIdentifiant(const CXYString& sIdentifiant)
{
    // Without such a branch the selection stays as it was. SelectionneAucun passes an empty
    // identifier, which is the one that AjouteElementAucun gives its branch.
    const CXYString sChemin = sCheminIdentifiant(sIdentifiant);
    if (!sChemin.bEstVide()) nArbreSelectionne(m_sArbre, sChemin);
}

CPtrElementLiaison CArbreElementLiaison::pGetElementIdentifiant(const CXYString& sIdentifiant)
{
    // For "%R12" the digits after the prefix give 1, then 1 * 10 + 2 = 12. An entry must lose its
    // "%E" before it comes here, or the prefix would be looked up as part of the path.
    if (!bCommence(sIdentifiant, PREFIXE_RACINE)) return m_clGestion.pChercheElement(sIdentifiant);
    int nRacine = 0;
    for (const char16_t c : std::u16string_view(sIdentifiant.sGetChaine()).substr(2))
        nRacine = nRacine * 10 + (c - u'0');
    return m_clGestion.pGetRacine(static_cast<CGIElementLiaison::eGIEL_Type>(nRacine));
}

void CArbreElementLiaison::AjouteBranche(const CXYString& sChemin, const CXYString& sImage,
                                         const CXYString& sIdentifiant, int nStyle)
{
    nArbreAjoute(m_sArbre, sChemin, sImage, sImage, sIdentifiant, nStyle);
}

CXYString CArbreElementLiaison::sFormateTexteNoeud(const CXYString& sTexte, int nIndice, const CXYString& sDetail,
                                                   bool bMarque)
{
    // The mark is put around the caption alone, before the index and the detail are added. An
    // index of 0 or -1 shows nothing.
    CXYString s = sTexte;
    if (bMarque) s = sTexteListeMarque(s, m_nCouleurFond, m_nCouleurTexte);
    if (nIndice > 0) s = sChaineFormatee(u"%s\x1BPG+[%d]\x1BPG-", s, nIndice);
    if (!sDetail.bEstVide())
        s = sChaineFormatee(u"%s%s\x1BPI+ (%s)\x1BPI-", s, sFormateCouleurRole(ROLE_LIAISONDETAIL), sDetail);
    return s;
}

// The caption that the developer gave is the tip of the branch.
void CArbreElementLiaison::InsereNoeud(const CXYString& sParent, CGIElementLiaison& clElement)
{
    const CXYString sLibelle = clElement.pszGetLibelleElement(), sDescription = clElement.pszGetLibelleDescriptif();
    const CXYString sChemin =
        sJoint(sParent, sFormateTexteNoeud(sLibelle, -1, sGetDetailType(clElement), clElement.bEstDeconseille()));
    AjouteBranche(sChemin, clElement.pszGetImage(),
                  clElement.bEstRacine() ? sIdentifiantRacine(clElement.eGetType()) : clElement.pszGetNom(),
                  clElement.nGetStyleArbre() + STYLE_BRANCHE);
    // The row of the new branch is the result left by the call in AjouteBranche, so no other call
    // of that kind may come between the two.
    if (const int nLigne = nResultatEntierKSE(); !sDescription.bEstVide() && !bMemeNom(sDescription, sLibelle))
        EcritPropChampInd(m_sArbre, nLigne, PROP_BULLE, sDescription);
    // Where the filters refuse the expansion there is no placeholder, and ChargeFilsChemin then
    // leaves the branch without children.
    if (clElement.bAFils() && m_clFiltres.bAccepteDeveloppement(m_clGestion, clElement))
        AjouteBranche(sJoint(sChemin, ATTENTE), {}, {});
}

// ---- Filling --------------------------------------------------------------------------------------------------------

void CArbreElementLiaison::Vide()
{
    // Read once, because MajCouleurSelection later writes the background of this same control. A
    // second reading could take the colour of a refused binding for the normal one.
    if (!m_bCouleursLues) {
        m_nCouleurFond = static_cast<COLORREF>(nLitPropEntierChamp(m_sArbre, PROP_COULEURFOND));
        m_nCouleurTexte = static_cast<COLORREF>(nLitPropEntierChamp(m_sArbre, PROP_COULEUR));
        m_bCouleursLues = true;
    }
    m_tabEntrees.clear();
    m_tabIndicesLus.clear();
    nAppelleKSE(1, 45, 0, m_sArbre);
}

void CArbreElementLiaison::AjouteElementRacine(const CPtrElementLiaison& clRacine)
{
    if (clRacine && clRacine->bEstRacine()) InsereNoeud({}, *clRacine);
}

void CArbreElementLiaison::AjouteElementAucun(UINT nIdTexte)
{
    // 0 stands for the usual text. As the branch has no identifier, bGetCheminSelection returns
    // false for it.
    AjouteBranche(sTexteRessource(nIdTexte ? nIdTexte : TEXTE_AUCUNCHOIX), {}, {});
}

void CArbreElementLiaison::AjouteElementValeurFixe()
{
    AjouteBranche(sTexteRessource(TEXTE_VALEURFIXE), IMAGE_TYPESIMPLE, PREFIXE_VALEURFIXE);
}

void CArbreElementLiaison::AjouteElement(const CXYString& sChemin, UINT nIdTexte, const CPtrElementLiaison& clRacine,
                                         bool bSelectionne, const CXYString& sImageDefaut)
{
    const CXYString sIdentifiant = sChaineFormatee(u"%s%s", PREFIXE_ENTREE, sChemin);
    // A path that was already added is left alone. The item's ordinary branch has no "%E", so it
    // doesn't prevent an entry for the same path.
    if (!sCheminIdentifiant(sIdentifiant).bEstVide()) return;
    // The entry is added even if nothing is found for its path; it then has the default image and
    // no children.
    const CPtrElementLiaison clElement = m_clGestion.pChercheElement(sChemin);
    const CXYString sNom = sTexteVue(pszSansDeuxPoints(sChemin.sGetChaine()));
    const CXYString sTexte = nIdTexte ? sChaineFormatee(u"%s (%s)", sTexteRessource(nIdTexte), sNom) : sNom;
    const CXYString sImage = clElement ? clElement->pszGetImage() : CXYString();

    CXYString sParent;
    if (clRacine) {
        // The root is loaded before the entry goes in, because ChargeFilsChemin clears a branch
        // before it fills it and would take the entry away later. If the root isn't in the tree,
        // the entry goes to the top.
        sParent = sCheminIdentifiant(sIdentifiantRacine(clRacine->eGetType()));
        if (!sParent.bEstVide()) ChargeFilsChemin(sParent);
    }
    const CXYString sBranche = sJoint(sParent, sTexte);
    AjouteBranche(sBranche, sImage.bEstVide() ? sImageDefaut : sImage, sIdentifiant);
    m_tabEntrees.push_back(sChemin);
    if (!clElement || !clElement->bAFils()) return;
    // Children of an entry are read at once, with no placeholder, so an entry costs more to add
    // than a root.
    AjouteFils(sBranche, *clElement);
    if (bSelectionne) nArbreDeroule(m_sArbre, sBranche);
}

void CArbreElementLiaison::TermineRemplissage()
{
    nAppelleKSE(1, 232, 0, m_sArbre);
    MasqueTableIndices();
}

bool CArbreElementLiaison::bRafraichitRacine(CGIElementLiaison::eGIEL_Type eRacine)
{
    const CXYString sRacine = sCheminIdentifiant(sIdentifiantRacine(eRacine));
    if (sRacine.bEstVide()) return false;
    CXYString sAvant, sApres;
    // Noted before the branch is cleared, since the selection may lie below it.
    const bool bAvant = bGetCheminSelection(&sAvant);
    nAppelleKSE(1, 47, 0, m_sArbre, sRacine);
    nAppelleKSE(1, 245, 0, m_sArbre, sRacine);
    const CPtrElementLiaison clRacine = m_clGestion.pGetRacine(eRacine);
    // With the placeholder back, the new children are read at the next opening, or just below if
    // the former selection leads through this root.
    if (clRacine && clRacine->bAFils()) AjouteBranche(sJoint(sRacine, ATTENTE), {}, {});
    if (!bAvant || (bGetCheminSelection(&sApres) && bMemeNom(sAvant, sApres))) return false;
    // Selecting the path again reads the branches on its way. If it can't be reached in full, even
    // a nearer branch that got selected is given up for "none", and the caller is told.
    if (bSelectionneLiaison(sAvant)) return false;
    SelectionneAucun();
    return true;
}

// ---- Children -------------------------------------------------------------------------------------------------------

void CArbreElementLiaison::ChargeFilsChemin(const CXYString& sChemin)
{
    // Only a branch that was never opened holds the placeholder.
    const CXYString sAttente = sJoint(sChemin, ATTENTE);
    // The placeholder is known by its caption and its empty identifier together, so that an item
    // whose caption happens to be "Dummy" isn't taken for it.
    if (nAppelleEntierKSE(1, 56, 0, m_sArbre, sAttente) <= 0 || !sArbreIdentifiant(m_sArbre, sAttente).bEstVide())
        return;
    CXYString sIdentifiant = sArbreIdentifiant(m_sArbre, sChemin);
    bRetirePrefixeEntree(sIdentifiant);
    const CPtrElementLiaison clElement = pGetElementIdentifiant(sIdentifiant);
    // The placeholder is still there at this point, so a branch whose item can't be found is tried
    // again at the next opening.
    if (!clElement) return;
    nAppelleKSE(1, 245, 0, m_sArbre, sChemin);
    if (clElement->bAFils()) AjouteFils(sChemin, *clElement);
}

// What can't be found again by its path couldn't be bound to either. The parent is asked first: it is the quickest.
void CArbreElementLiaison::AjouteFils(const CXYString& sChemin, CGIElementLiaison& clElement)
{
    const CBasculeProprieteChamp clSansDessin(m_sArbre);
    CGIElementLiaisonArrayAuto tabFils;
    clElement.bRemplitFilsTries(tabFils);
    CDossiers tabDossiers;
    for (const CPtrElementLiaison& clFils : tabFils) {
        // Below a root the child is asked for by its whole name, without a separator. Below an
        // item only the last part is used, with the separator before it: for "Client.Nom", that is
        // "Nom". The wider search through the manager runs only if the parent doesn't know the
        // child.
        const CXYString& sNom = clFils->pszGetNom();
        const stCHEMINLIAISON st = DecoupeDernier(sNom.sGetChaine());
        const bool bRetrouve = clElement.pChercheFils(clElement.bEstRacine() ? sNom : sTexteVue(st.sReste),
                                                      clElement.bEstRacine() ? SEPARATEUR_AUCUN : st.eSeparateur) ||
                               m_clGestion.pChercheElement(sNom);
        // The folder is chosen after the filters have accepted the child, so no folder is made for
        // refused items.
        if (bRetrouve && m_clFiltres.bAccepteElement(m_clGestion, *clFils))
            InsereNoeud(sChoisitDossier(sChemin, clElement, *clFils, tabDossiers), *clFils);
    }
    // Done once the children are in, because folders are moved to the end, and a child inserted
    // later would land behind them.
    TrieDossiers(std::move(tabDossiers));
}

void CArbreElementLiaison::AjouteDossier(CXYString& sChemin, UINT nIdTexte, const CXYString& sImage,
                                         CDossiers& tabDossiers)
{
    // The caller's path goes one level deeper even if the folder exists already, so that the child
    // is put into it and a second call nests another folder inside.
    sChemin = sJoint(sChemin, sTexteRessource(nIdTexte));
    if (std::ranges::any_of(tabDossiers, [&](const auto& st) { return st.sChemin == sChemin; })) return;
    AjouteBranche(sChemin, sImage, {});
    tabDossiers.push_back({sChemin, nIdTexte});
}

CXYString CArbreElementLiaison::sChoisitDossier(const CXYString& sParent, CGIElementLiaison& clParent,
                                                CGIElementLiaison& clFils, CDossiers& tabDossiers)
{
    // Each call of Fixe extends sChemin, so the order of the calls is the order of nesting. A
    // simple variable of the project goes to parent, then the globals folder, then the simple
    // types folder inside it.
    CXYString sChemin = sParent;
    const auto Fixe = [&](UINT nIdTexte, const char16_t* pszImage) {
        AjouteDossier(sChemin, nIdTexte, pszImage, tabDossiers);
    };

    // Below the analysis only views get folders; its other children stay directly under it.
    if (clParent.eGetType() == CGIElementLiaison::RACINE_ANALYSE) {
        if (clFils.eGetType() == CGIElementLiaison::VUE)
            Fixe(TEXTE_VUES, u"TVDossierVue.png");
        else if (clFils.eGetType() == CGIElementLiaison::VUE_MATERIALISEE)
            Fixe(TEXTE_VUESMATERIALISEES, u"TVDossierVueMaterial.png");
        return sChemin;
    }
    // Without this base the scope of the child can't be asked for, so it stays directly under its
    // parent.
    auto* pclRacine = clParent.pGetRacineIElementGeneriqueBase();
    if (!pclRacine) return sChemin;
    const bool bConteneur = clFils.eGetType() == CGIElementLiaison::CONTENEUR_CODE;
    const auto Simples = [&] {
        if (bElementSimple(clFils)) Fixe(TEXTE_TYPESSIMPLES, IMAGE_TYPESIMPLE);
    };
    switch (pclRacine->nGetPorteeChemin(clFils.pszGetNom())) {
    case PORTEE_SOURCE:
        if (bConteneur) Fixe(TEXTE_LOCALES, u"FENPROCEDURESLOCALES.GIF");
        Simples();
        break;
    case PORTEE_COLLECTION:
        // The text is the same as for PORTEE_PROJET, so below one parent both share a folder, with
        // the image for the child that made it. Here simple items aren't grouped further.
        Fixe(TEXTE_GLOBALES, bConteneur ? u"FENPROCEDURESGLOBALES.GIF" : u"FENGLOBALES.GIF");
        break;
    case PORTEE_DANSCOLLECTION:
        Simples();
        break;
    case PORTEE_PROJET:
        Fixe(TEXTE_GLOBALES, u"FENGLOBALES.GIF");
        Simples();
        break;
    default:
        break;
    }
    return sChemin;
}

// Below everything else.
void CArbreElementLiaison::TrieDossiers(CDossiers tabDossiers)
{
    // With equal weights, shallower folders come first, then the order of their paths, so the
    // result doesn't depend on which child made its folder first.
    std::ranges::sort(tabDossiers, [](const _stOrdreTV& a, const _stOrdreTV& b) {
        if (const int nA = nPoids(a.nIdTexte), nB = nPoids(b.nIdTexte); nA != nB) return nA > nB;
        if (const int nA = nCompteCaractere(a.sChemin, u'\t'), nB = nCompteCaractere(b.sChemin, u'\t'); nA != nB)
            return nA < nB;
        return std::u16string_view(a.sChemin.sGetChaine()) < std::u16string_view(b.sChemin.sGetChaine());
    });
    constexpr int DERNIER = 8192;
    // Each folder in turn goes to the end of its parent, so the sorted order becomes the order
    // shown. Simple types (1000), locals (900) and globals (800) end up in that order after the
    // plain children.
    for (const _stOrdreTV& st : tabDossiers)
        nAppelleKSE(1, 43, 0, m_sArbre, st.sChemin, sCheminParent(st.sChemin), DERNIER);
}

// ---- Events ---------------------------------------------------------------------------------------------------------

void CArbreElementLiaison::OnDeroulement()
{
    const CXYString sChemin = sLitPropChaineChamp(m_sArbre, PROP_NOTE);
    if (!sChemin.bEstVide()) ChargeFilsChemin(sChemin);
}

void CArbreElementLiaison::OnSelection()
{
    // The table comes first, since filling it gives index 1 to an array that has none yet. The
    // registered functions come last, so that they find indices and colour up to date.
    RemplitTableIndices();
    MajCouleurSelection();
    for (const auto& f : std::vector(m_tabSurSelection)) f(); // functions may add others
}

bool CArbreElementLiaison::bConcerneChamp(const CXYString& sChamp) const
{
    // For "Window.Tree" the last part is compared with the tree. For "Window.Table.Column" it is
    // the part before the last that is compared with the table.
    const stCHEMINLIAISON st = DecoupeDernier(sChamp.sGetChaine());
    return bMemeNom(sTexteVue(st.sReste), m_sArbre) ||
           bMemeNom(sTexteVue(DecoupeDernier(st.sTete).sReste), m_sTableIndices);
}

// ---- Selection ------------------------------------------------------------------------------------------------------

bool CArbreElementLiaison::bSelectionPresente() const { return !sArbreSelection(m_sArbre).bEstVide(); }

CPtrElementLiaison CArbreElementLiaison::pGetElementSelection()
{
    // Null for an entry too, because its identifier begins with "%E", although bGetCheminSelection
    // does give its path.
    const CXYString sIdentifiant = sGetIdentifiantSelection();
    return bEstIdentifiantElement(sIdentifiant) ? m_clGestion.pChercheElement(sIdentifiant) : nullptr;
}

CPtrElementLiaison CArbreElementLiaison::pGetRacineSelection()
{
    // The first level of the selected path is the root's branch. An entry at the top has another
    // prefix there, and gives null.
    const CXYString sSelection = sArbreSelection(m_sArbre);
    const std::u16string_view s = sSelection.sGetChaine();
    const std::u16string sRacine(s.substr(0, s.find(u'\t')));
    const CXYString sIdentifiant = sRacine.empty() ? CXYString() : sArbreIdentifiant(m_sArbre, sRacine.c_str());
    return bCommence(sIdentifiant, PREFIXE_RACINE) ? pGetElementIdentifiant(sIdentifiant) : nullptr;
}

bool CArbreElementLiaison::bSelectionneChemin(CGIElementLiaison::eGIEL_Type eRacine)
{
    const CXYString sChemin = sCheminIdentifiant(sIdentifiantRacine(eRacine));
    if (sChemin.bEstVide()) return false;
    ChargeFilsChemin(sChemin);
    nArbreDeroule(m_sArbre, sChemin);
    return true;
}

bool CArbreElementLiaison::bSelectionneLiaison(const CXYString& sChemin)
{
    if (bEstValeurFixe(sChemin.sGetChaine())) {
        SelectionneValeurFixe();
        return true;
    }
    // An entry for the path itself, or for what holds it, comes before the roots.
    const CXYString* psEntree = nullptr;
    // The longest entry that fits is taken: with "Client" and "Client.Nom" added, "Client.Nom" is
    // looked for at the second one.
    for (const CXYString& s : m_tabEntrees)
        if (bSousChemin(sChemin, s) && (!psEntree || s.nGetLongueur() > psEntree->nGetLongueur())) psEntree = &s;
    CXYString sPlusProfond, sDepart;
    if (psEntree) {
        sPlusProfond = sDepart = sCheminIdentifiant(sChaineFormatee(u"%s%s", PREFIXE_ENTREE, *psEntree));
        ChargeFilsChemin(sDepart);
    }
    CGIElementLiaisonArrayAuto tabChaine;
    m_clGestion.bGetCheminElements(sChemin, tabChaine);
    // The chain goes from the root down to the item. Each branch that is found is loaded before
    // the next is looked for, as its children don't exist earlier. Levels without a branch are
    // passed over, such as those above an entry.
    for (const CPtrElementLiaison& clElement : tabChaine) {
        const CXYString sIdentifiant =
            clElement->bEstRacine() ? sIdentifiantRacine(clElement->eGetType()) : clElement->pszGetNom();
        // Once a branch is known, the search starts from it, so that it stays below that entry or
        // root even if the same item appears elsewhere in the tree.
        const CXYString sBranche = sDepart.bEstVide() ? sCheminIdentifiant(sIdentifiant)
                                                      : sAppelleTexteKSE(1, 303, 0, m_sArbre, sIdentifiant, sDepart);
        if (sBranche.bEstVide()) continue;
        ChargeFilsChemin(sBranche);
        sPlusProfond = sDepart = sBranche;
    }
    if (sPlusProfond.bEstVide()) return false;
    nArbreSelectionne(m_sArbre, sPlusProfond);
    CXYString sTrouve = sGetIdentifiantSelection();
    bRetirePrefixeEntree(sTrouve);
    // Indices are left out on both sides: "Tab[2].Nom" has to match the branch "Tab.Nom", and an
    // entry may carry an index of its own. If they differ, the walk stopped early and the nearest
    // branch stays selected.
    if (!bMemeNom(sTexteVue(SupprimeIndices(sTrouve.sGetChaine())), sTexteVue(SupprimeIndices(sChemin.sGetChaine()))))
        return false;
    // The indices of the path must be recorded before the table is filled, or RemplitTableIndices
    // would set the missing ones to 1.
    AppliqueIndicesChemin(sChemin);
    RemplitTableIndices();
    MajCouleurSelection();
    return true;
}

bool CArbreElementLiaison::bSelectionneLiaisonDeroulee(const CXYString& sChemin)
{
    // The result is ignored on purpose here: the nearest branch is opened too, so true doesn't
    // mean that the whole path was found.
    bSelectionneLiaison(sChemin);
    const CXYString sBranche = sArbreSelection(m_sArbre);
    if (sBranche.bEstVide()) return false;
    ChargeFilsChemin(sBranche);
    nArbreDeroule(m_sArbre, sBranche);
    return true;
}

bool CArbreElementLiaison::bGetLiaisonsFils(const CXYString& sChemin, std::vector<CXYString>& tabFils)
{
    const CBasculeProprieteChamp clSansDessin(m_sArbre);
    tabFils.clear();
    if (!bSelectionneLiaisonDeroulee(sChemin)) return false;
    const CXYString sBranche = sArbreSelection(m_sArbre);
    std::vector<CXYString> tabTextes;
    // The captions are gathered before the loop that selects them, because selecting an array can
    // change its caption. The last argument is 1 to begin the listing and 0 to go on.
    for (CXYString s = sAppelleTexteKSE(1, 53, 0, m_sArbre, sBranche, 1); !s.bEstVide();
         s = sAppelleTexteKSE(1, 53, 0, m_sArbre, sBranche, 0))
        tabTextes.push_back(s);
    for (const CXYString& sTexte : tabTextes) {
        nArbreSelectionne(m_sArbre, sJoint(sBranche, sTexte));
        // Gives arrays their index before the path is read. It also calls the registered
        // functions, once for each child.
        OnSelection();
        // Folders have no path and are left out, and what they hold isn't listed.
        if (CXYString sFils; bGetCheminSelection(&sFils)) tabFils.push_back(sFils);
    }
    bSelectionneLiaison(sChemin);
    return !tabFils.empty();
}

void CArbreElementLiaison::MajCouleurSelection()
{
    IServiceCouleurHote* pclCouleurs = pGetServiceCouleurHote();
    CXYString sChemin;
    const bool bSelection = bGetCheminSelection(&sChemin);
    // The normal background comes back for no selection, for a fixed value, or without the colour
    // service. It is 0 until Vide has read it.
    COLORREF nCouleur = m_nCouleurFond;
    if (bSelection && !bEstValeurFixe(sChemin.sGetChaine()) && pclCouleurs) {
        IFilterFoncEd* pclFiltre = m_clGestion.pGetFiltre();
        CFilterFoncGenContextFen clContexte;
        if (!bAccepteNomLiaison(sChemin)) {
            // Leaves before the colour is written, so the one already shown stays.
            if (m_dwOptions & GARDE_COULEUR) return;
            nCouleur = pclCouleurs->nGetCouleur(ROLE_LIAISONREFUSEE);
        } else if (pclFiltre && bCommenceParDeuxPoints(sChemin.sGetChaine()) &&
                   pclFiltre->GetFeatureDispo(0, -1, &clContexte).dwVerdict == DISPO_MIXTE)
            nCouleur = pclCouleurs->nGetCouleur(ROLE_LIAISONPARTIELLE);
    }
    EcritPropChamp(m_sArbre, PROP_COULEURFOND, static_cast<int>(nCouleur));
}

// ---- Indices --------------------------------------------------------------------------------------------------------

bool CArbreElementLiaison::bGetIndicesSelection(CIndices& tabIndices)
{
    tabIndices.clear();
    CXYString sSelection = sGetIdentifiantSelection();
    CGIElementLiaisonArrayAuto tabChaine;
    if (!bEstIdentifiantElement(sSelection) || bEstValeurFixe(sSelection.sGetChaine())) return false;
    m_clGestion.bGetCheminElements(sSelection, tabChaine);
    std::vector<CXYString> tabBranche; // what an entry above them stands for has the indices of that entry
    // Holds the identifiers from the selected branch up to the top; items of the chain that aren't
    // among them are skipped below.
    for (CXYString s = sArbreSelection(m_sArbre); !s.bEstVide(); s = sCheminParent(s))
        tabBranche.push_back(sArbreIdentifiant(m_sArbre, s));
    bool bTableau = false;
    // From the selected item upwards. With "Tab.Nom" selected, Tab needs an index; with "Tab"
    // itself selected, it gets one only if the filters accept "Tab[1]". An index that was recorded
    // is given back only in these cases, otherwise it is -1.
    for (auto it = tabChaine.rbegin(); it != tabChaine.rend(); ++it) {
        CGIElementLiaison& clElement = **it;
        const CXYString& sNom = clElement.pszGetNom();
        if (clElement.bEstRacine() || std::ranges::find(tabBranche, sNom) == tabBranche.end()) continue;
        // What is selected may be bound as a whole.
        const bool bIndice =
            clElement.bEstTableau() &&
            (it != tabChaine.rbegin() || m_clFiltres.bAccepteNom(m_clGestion, sChaineFormatee(u"%s[1]", sNom)));
        const auto itIndice = m_tabIndicesLus.find(sNom.sGetChaine());
        tabIndices.push_back({.sNom = sNom,
                              .sLibelle = clElement.pszGetLibelleElement(),
                              .sChemin = sCheminIdentifiant(sNom),
                              .sDetail = sGetDetailType(clElement),
                              .bIndice = bIndice,
                              .nIndice = bIndice && itIndice != m_tabIndicesLus.end() ? itIndice->second : -1,
                              .bDeconseille = clElement.bEstDeconseille()});
        bTableau |= bIndice;
    }
    // False means that no index is needed, but the levels in tabIndices are filled in all the
    // same.
    return bTableau;
}

bool CArbreElementLiaison::bSelectionRacine() const { return bCommence(sGetIdentifiantSelection(), PREFIXE_RACINE); }

bool CArbreElementLiaison::bGetCheminSelection(CXYString* psChemin)
{
    // Emptied first, so that the caller's path is empty whenever the result is false.
    if (psChemin) psChemin->Vide();
    CXYString sIdentifiant = sGetIdentifiantSelection();
    const bool bEntree = bRetirePrefixeEntree(sIdentifiant);
    if (!bEntree && !bEstIdentifiantElement(sIdentifiant)) return false;
    if (!psChemin) return true;

    std::u16string s = sIdentifiant.sGetChaine();
    CIndices tabIndices;
    // Inserting from the longest path down keeps the shorter positions valid. For "A.B.C" with 3
    // for "A.B" and 2 for "A", the text becomes "A.B[3].C", then "A[2].B[3].C". An index not
    // chosen yet counts as 1.
    if (!bEntree && bGetIndicesSelection(tabIndices))
        for (const stIndiceInfo& st : tabIndices) // the longest path first
            if (st.bIndice)
                s.insert(st.sNom.nGetLongueur(), sChaineFormatee(u"[%d]", std::max(st.nIndice, 1)).sGetChaine());
    // Below an entry for an element of an array, it is that element.
    if (!bEntree)
        for (CXYString sBranche = sCheminParent(sArbreSelection(m_sArbre)); !sBranche.bEstVide();
             sBranche = sCheminParent(sBranche))
        {
            CXYString sEntree = sArbreIdentifiant(m_sArbre, sBranche);
            if (!bRetirePrefixeEntree(sEntree)) continue;
            // Below the entry "Tab[4]", the item "Tab.Nom" begins with "Tab", so the entry's text
            // replaces that part and gives "Tab[4].Nom". The loop ends at the nearest entry,
            // whether it fits or not.
            const std::u16string sSansIndice = SupprimeIndices(sEntree.sGetChaine());
            const CXYString sDebut = sTexteVue(std::u16string_view(s).substr(0, sSansIndice.size()));
            if (bMemeNom(sDebut, sSansIndice.c_str())) {
                s = sEntree.sGetChaine() + s.substr(sSansIndice.size());
            }
            break;
        }
    *psChemin = s.c_str();
    return true;
}

void CArbreElementLiaison::MontreIndice(const stIndiceInfo& st)
{
    // The branch is looked up by identifier, because its path is made of captions, and the caption
    // is what changes here.
    const CXYString sChemin = sCheminIdentifiant(st.sNom);
    if (!sChemin.bEstVide())
        nAppelleKSE(1, 50, 0, m_sArbre, sChemin,
                    sFormateTexteNoeud(st.sLibelle, st.nIndice, st.sDetail, st.bDeconseille));
}

void CArbreElementLiaison::RemplitTableIndices()
{
    if (!bChampExiste(m_sTableIndices)) return;
    CIndices tabIndices;
    nTableVide(m_sTableIndices);
    if (!bGetIndicesSelection(tabIndices)) return MasqueTableIndices();
    // Rows go from the outermost array to the selected item, the reverse of how the levels were
    // gathered.
    for (auto it = tabIndices.rbegin(); it != tabIndices.rend(); ++it) {
        if (!it->bIndice) {
            // An item now bound as a whole loses its recorded index, and its caption is written
            // again without it.
            if (m_tabIndicesLus.erase(it->sNom.sGetChaine())) MontreIndice(*it);
            continue;
        }
        if (it->nIndice <= 0) {
            it->nIndice = m_tabIndicesLus[it->sNom.sGetChaine()] = 1;
            MontreIndice(*it);
        }
        // The path goes into the fourth column, where OnModifIndice reads it to know which array a
        // row belongs to.
        nTableAjoute(m_sTableIndices,
                     sChaineFormatee(u"%s\t%d\t%s\t%s", it->sLibelle, it->nIndice, it->sDetail, it->sNom));
    }
    AfficheChamp(m_sTableIndices);
}

void CArbreElementLiaison::MasqueTableIndices() { AfficheMasqueChampSiExiste(m_sTableIndices, false); }

void CArbreElementLiaison::AppliqueIndicesChemin(const CXYString& sLiaison)
{
    std::u16string sChemin = sLiaison.sGetChaine(), sTableau;
    int nIndice = 0;
    for (std::size_t n = 0; bExtraitIndice(n, sChemin, &nIndice, &sTableau);) {
        // Indices are recorded only for paths that lead to an array, and one below 1 is raised to
        // 1.
        const CPtrElementLiaison clElement = m_clGestion.pChercheElement(sTableau.c_str());
        if (!clElement || !clElement->bEstTableau()) continue;
        nIndice = std::max(nIndice, 1);
        m_tabIndicesLus[sTableau] = nIndice;
        MontreIndice({.sNom = sTableau.c_str(),
                      .sLibelle = clElement->pszGetLibelleElement(),
                      .sDetail = sGetDetailType(*clElement),
                      .nIndice = nIndice,
                      .bDeconseille = clElement->bEstDeconseille()});
    }
}

void CArbreElementLiaison::OnModifIndice()
{
    constexpr int COLONNE_NOM = 4;
    CIndices tabIndices;
    if (!bGetIndicesSelection(tabIndices)) return;
    const int nLignes = nTableNombre(m_sTableIndices);
    for (int nLigne = 1; nLigne <= nLignes; ++nLigne) {
        const CXYString sNom = sLitValeurChampInd2(m_sTableIndices, nLigne, COLONNE_NOM);
        // Rows are matched by path, not by position, since the table and tabIndices run in
        // opposite orders.
        const auto it = std::ranges::find(tabIndices, sNom, &stIndiceInfo::sNom);
        const int nIndice = nLitValeurChampInd2(m_sTableIndices, nLigne);
        if (it == tabIndices.end() || nIndice == it->nIndice) continue;
        if (nIndice < 1) { // no index was typed: the former one stays
            EcritValeurChampIndEntier(sChaineFormatee(u"%s.COL_Indice", m_sTableIndices), nLigne, it->nIndice);
            continue;
        }
        it->nIndice = m_tabIndicesLus[sNom.sGetChaine()] = nIndice;
        MontreIndice(*it);
    }
    // The binding now has another index, so whether it is accepted is checked again. The functions
    // registered for the selection aren't called here.
    MajCouleurSelection();
}
