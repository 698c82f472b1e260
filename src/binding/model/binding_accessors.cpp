/*
 * Reads the names of files, items and variables out of an element's binding properties, and works
 * out the new value when some are renamed or removed. A factory picks the accessor for a property,
 * bCharge splits the value into parts, and bGetIdentifiantSuivant then goes through them. A part
 * pairs a full identifier, used for comparing, with the piece of text that stands for it.
 * Accessors only compute values; bRenommeDansLiaisons is what writes them to the element.
 */
#include "binding/model/binding_accessors.h"

#include "base/containers/name_tables.h"
#include "binding/model/binding_names.h"
#include "binding/model/binding_paths.h"
#include "binding/model/detail_line_link.h"
#include "binding/model/hierarchical_files.h"
#include "binding/model/live_values.h"
#include "binding/model/property_links.h"
#include "binding/model/text_accessors.h"
#include "elements/base/element.h"
#include "elements/properties/property_records.h"
#include "module/services/resource_strings.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"

#include <algorithm>
#include <ranges>

// ---- All accessors --------------------------------------------------------------------------------------------------

bool CGetSetPropLiaisonFichier::bCharge()
{
    // The state is cleared before each reading, so a second call doesn't add its parts to those of
    // the first. If bLit fails the accessor counts as not loaded, though it may hold part of what
    // was read.
    m_bCharge = false;
    Reinitialise();
    return m_bCharge = bLit();
}

bool CGetSetPropLiaisonFichier::bReferenceIdentifiant(const CXYString& sNom)
{
    // Works on the names already loaded and doesn't read the property itself. Indices are taken
    // off both sides, so an indexed name and a plain one match.
    const std::u16string sCherche = SupprimeIndices(sNom.sGetChaine());
    std::u16string s;
    for (int nCurseur = 0; bGetIdentifiantSuivant(nCurseur, s, true);)
        if (bDesigneNom(s, sCherche)) return true;
    return false;
}

// An item whose file has another name may be written as before.
bool bRenommeTexte(CPropManipLiaisonFichierTexte& clTexte, const CXYString& sAncien, const CXYString& sNouveau)
{
    // Copied before the renaming, which changes the text in place. A bare item PRIX whose file
    // gets a new name has a new identifier but still reads PRIX; that counts as no change, so
    // nothing is written.
    const std::u16string sAvant = clTexte.sGetTexte();
    return clTexte.bRenomme(sAncien.sGetChaine(), sNouveau.sGetChaine()) && clTexte.sGetTexte() != sAvant;
}

// Tells whether an identifier is one of the names or lies below one, as bDesigneNom sees it.
// Indices are left out on both sides.
static bool bDesigneUnDe(const std::u16string& sIdentifiant, std::span<const CXYString> tabNoms)
{
    const std::u16string s = SupprimeIndices(sIdentifiant);
    return std::ranges::any_of(tabNoms, [&](const CXYString& sNom) {
        const std::u16string sCherche = SupprimeIndices(sNom.sGetChaine());
        // A variable may be called like a file.
        return bCommenceParDeuxPoints(s) == bCommenceParDeuxPoints(sCherche) && bDesigneNom(s, sCherche);
    });
}

bool bCiteUnDe(const CPropManipLiaisonFichierTexte& clTexte, std::span<const CXYString> tabNoms)
{
    // No names means everything: a text that isn't empty is then cited whatever it holds. An empty
    // text is never cited, with or without names.
    if (tabNoms.empty() || clTexte.sGetTexte().empty()) return !clTexte.sGetTexte().empty();
    return std::ranges::any_of(clTexte.tabGetParties(),
                               [&](const auto& st) { return bDesigneUnDe(st.sIdentifiant, tabNoms); });
}

// ---- Texts ----------------------------------------------------------------------------------------------------------

void CGetSetPropLiaisonFichier_ChaineBase::Reinitialise() { SetTexte(u""); }

bool CGetSetPropLiaisonFichier_ChaineBase::bLit()
{
    return bPrendTexte(pGetElement()->sLitProp(nGetPropriete()).sGetChaine());
}

// Also takes a text that isn't from the property. The text must be set before bAnalyse runs,
// because the parts are found by their place in it. An empty text has no parts and gives false.
bool CGetSetPropLiaisonFichier_ChaineBase::bPrendTexte(std::u16string_view s)
{
    SetTexte(s);
    return !s.empty() && bAnalyse();
}

bool CGetSetPropLiaisonFichier_ChaineBase::bGetIdentifiantSuivant(int& nCurseur, std::u16string& sNom, bool bSansIndice,
                                                                  bool* pbDernier)
{
    // The cursor is the index of the next part; a walk starts at 0 and ends with false, which
    // leaves the cursor, the name and the flag as they were.
    if (nCurseur < 0 || nCurseur >= std::ssize(tabGetParties())) return false;
    sNom = tabGetParties()[nCurseur++].sIdentifiant;
    if (bSansIndice) sNom = SupprimeIndices(sNom);
    if (pbDernier) *pbDernier = false;
    return true;
}

bool CGetSetPropLiaisonFichier_ChaineBase::bRenomme(const CXYString& sAncien, const CXYString& sNouveau, CAny& clValeur)
{
    // Loads the property again, so it works without an earlier bCharge. clValeur is set only on
    // success.
    if (!bCharge() || !bRenommeTexte(*this, sAncien, sNouveau)) return false;
    clValeur = CAny(sGetTexte().c_str());
    return true;
}

bool CGetSetPropLiaisonFichier_ChaineBase::bSupprime(std::span<const CXYString> tabNoms, CAny& clValeur)
{
    // One cited part empties the whole text. That suits a property with a single binding; those
    // that hold several override this to keep the rest.
    if (!bCharge() || !bCiteUnDe(*this, tabNoms)) return false;
    clValeur = CAny(u"");
    return true;
}

// The pieces are views of the text itself.
void CGetSetPropLiaisonFichier_ChaineBase::Ajoute(std::u16string_view sIdentifiant, std::u16string_view sMorceau,
                                                  int nGenre)
{
    // The offset is the distance between two pointers, so sMorceau has to be a view into
    // sGetTexte(); a copy would give a meaningless one. In "A|BC" the piece "BC" has offset 2 and
    // length 2. The identifier may be any string.
    AjoutePartie(sIdentifiant, static_cast<int>(sMorceau.data() - sGetTexte().data()),
                 static_cast<int>(sMorceau.size()), nGenre);
}

bool CGetSetPropLiaisonFichier_Fichier::bAnalyse()
{
    Ajoute(sGetTexte(), sGetTexte(), GENRE_FICHIER);
    return true;
}

// A bare item is one of the browsed file, which a break has from its table.
void CGetSetPropLiaisonFichier_Rubrique::AjouteRubrique(std::u16string_view s)
{
    // An item written with its file is complete and needs nothing from the element.
    if (SepareCheminLiaison(s).eSeparateur) return Ajoute(s, s, GENRE_ENTIER);
    const CEBase* pclParcours = pGetElement();
    // A break doesn't have the browsed file itself, so its parent is asked.
    if (pclParcours && pclParcours->nGetTypeElement() == TYPE_RUPTURE) pclParcours = pclParcours->pGetParentBase();
    // Looked up for the first bare item and then kept for the others of the same text.
    if (m_sFichier.empty() && pclParcours) m_sFichier = pclParcours->sLitProp(PROP_FICHIERPARCOURU).sGetChaine();
    // With the file VENTE, the text PRIX gets the identifier VENTE.PRIX while its piece stays
    // PRIX. If the browsed file is given by a variable, its name isn't known here and the item
    // gets no part.
    if (!bCommenceParDeuxPoints(m_sFichier)) Ajoute(m_sFichier + u'.' + std::u16string(s), s, GENRE_RUBRIQUE);
}

void CGetSetPropLiaisonFichier_Rubrique::Reinitialise()
{
    CGetSetPropLiaisonFichier_ChaineBase::Reinitialise();
    m_sFichier.clear(); // the file may have another name by now
}

bool CGetSetPropLiaisonFichier_Rubrique::bAnalyse()
{
    const std::u16string_view s = sGetTexte();
    // A leading minus sign belongs to the binding but not to the name. For "-PRIX" the part starts
    // at offset 1, so a renaming leaves the sign in place.
    AjouteRubrique(s.substr(s.starts_with(u'-')));
    return true;
}

bool CGetSetPropLiaisonFichier_RubMultiple::bAnalyse()
{
    for (const std::u16string_view s : tabDecoupe(sGetTexte(), u'|')) AjouteRubrique(s);
    // Without any part, for instance when the browsed file is a variable and all items are bare,
    // the load fails.
    return !tabGetParties().empty();
}

bool CGetSetPropLiaisonFichier_RubMultiple::bSupprime(std::span<const CXYString> tabNoms, CAny& clValeur)
{
    // The inherited method loads the text and checks that a name is cited; its empty value is
    // replaced below by the items that remain.
    if (!CGetSetPropLiaisonFichier_Rubrique::bSupprime(tabNoms, clValeur)) return false;
    std::u16string s;
    // Removing VENTE.B from "A|B|C" of the file VENTE leaves "A|C". The parts are compared by
    // identifier but joined by their own text, so bare items stay bare. With no names nothing is
    // kept.
    for (const auto& st : tabGetParties())
        if (!tabNoms.empty() && !bDesigneUnDe(st.sIdentifiant, tabNoms)) s += (s.empty() ? u"" : u"|") + st.sTexte;
    clValeur = CAny(s.c_str());
    return true;
}

// What is bound; then, behind tabs, the links that lead to it, each as "file.key.item".
void CGetSetPropLiaisonFichier_LienOB::AjouteLien(std::u16string_view sTout)
{
    // A text that starts with a colon is one name and is not split at tabs.
    const auto tabChamps = bCommenceParDeuxPoints(sTout) ? std::vector{sTout} : tabDecoupe(sTout, u'\t');
    Ajoute(tabChamps.front(), tabChamps.front(), GENRE_ENTIER);
    for (const std::u16string_view sLien : std::span(tabChamps).subspan(1)) {
        const auto tab = tabDecoupe(sLien, u'.');
        // For "CLIENT.CLE.NOM" the key is the first 6 + 1 + 3 = 10 characters, "CLIENT.CLE", and
        // the item starts at 11. A link with fewer than three fields is taken whole.
        const std::u16string_view sCle = tab.size() < 3 ? sLien : sLien.substr(0, tab[0].size() + 1 + tab[1].size());
        Ajoute(sCle, sCle, GENRE_ENTIER);
        if (tab.size() < 3) continue;
        const std::u16string_view sRubrique = sLien.substr(sCle.size() + 1);
        // The item belongs to the link's file, not to its key, so the identifier is CLIENT.NOM
        // although just NOM is its piece of the text.
        Ajoute(std::u16string(tab[0]) + u'.' + std::u16string(sRubrique), sRubrique, GENRE_RUBRIQUE);
    }
}

bool CGetSetPropLiaisonFichier_LienOB::bAnalyse()
{
    AjouteLien(sGetTexte());
    return true;
}

bool CGetSetPropLiaisonFichier_LienOB::bGetIdentifiantSuivant(int& nCurseur, std::u16string& sNom, bool bSansIndice,
                                                              bool* pbDernier)
{
    if (!CGetSetPropLiaisonFichier_ChaineBase::bGetIdentifiantSuivant(nCurseur, sNom, bSansIndice, pbDernier))
        return false;
    // The inherited method has already moved the cursor, so it equals the number of parts once the
    // last one is given. Other properties that use this class never report a last name.
    if (pbDernier) *pbDernier = nGetPropriete() == PROP_LIENOB && nCurseur == std::ssize(tabGetParties());
    return true;
}

bool CGetSetPropLiaisonFichier_LiensProprietes::bAnalyse()
{
    // Each line is "property=link", and the first equals sign ends the name. In
    // "Couleur=VENTE.PRIX" the link starts at 8. Lines without a sign or with nothing behind it
    // are left out.
    for (const std::u16string_view sLigne : tabDecoupe(sGetTexte(), u'\n'))
        if (const std::size_t nNom = sLigne.find(u'='); nNom != sLigne.npos && nNom + 1 < sLigne.size())
            AjouteLien(sLigne.substr(nNom + 1));
    return !tabGetParties().empty();
}

bool CGetSetPropLiaisonFichier_LiensProprietes::bSupprime(std::span<const CXYString> tabNoms, CAny& clValeur)
{
    if (!bCharge()) return false;
    std::vector<stLIENPROPRIETE> tab = tabLitLiensProprietes(sGetTexte().c_str());
    // Whole lines go, and the others are kept. Each link is read on its own, because the parts of
    // the loaded text don't tell which line they came from. A link that can't be read is never
    // removed.
    const auto nOtes = std::erase_if(tab, [&](const stLIENPROPRIETE& st) {
        CGetSetPropLiaisonFichier_LienOBInterne clLien;
        return clLien.bPrend(st.sLien) && bCiteUnDe(clLien, tabNoms);
    });
    if (nOtes) clValeur = CAny(sEcritLiensProprietes(tab).sGetChaine());
    return nOtes != 0;
}

// Two items with the same value, then those that are shown, which belong to the second one's file.
bool CGetSetPropLiaisonFichier_LiaisonsDetailLigne::bAnalyse()
{
    const std::u16string_view sTout = sGetTexte();
    // The automatic setting names nothing itself, so the load fails and the property has no
    // accessor to offer.
    if (sTout == LIAISON_DETAIL_AUTO) return false;
    // Without a colon find gives npos, and the minimum turns it into the length, so everything
    // belongs to the link.
    const std::size_t nFin = std::min(sTout.find(u':'), sTout.size());
    const auto tabLien = tabDecoupe(sTout.substr(0, nFin), u'\t');
    // In "CLE\tLIGNE.CLE:QTE,PRIX" the first item is bare and gets the browsed file. If there is
    // only one item it is the second one, whose file the shown items need.
    if (tabLien.size() > 1) AjouteRubrique(tabLien.front());
    Ajoute(tabLien.back(), tabLien.back(), GENRE_ENTIER);
    if (nFin == sTout.size()) return true;
    const std::u16string sFichier(SepareCheminLiaison(tabLien.back()).sTete);
    // The shown items are written without a file, so QTE becomes LIGNE.QTE in the example while
    // its piece of the text stays QTE.
    for (const std::u16string_view s : tabDecoupe(sTout.substr(nFin + 1), u','))
        Ajoute(sFichier + u'.' + std::u16string(s), s, GENRE_RUBRIQUE);
    return true;
}

// ---- The files of a tree --------------------------------------------------------------------------------------------

namespace {
// The files of a table or looper with several levels, kept in an object of their own. Names are
// therefore listed separately and changes are made on that object, which is turned back into text
// afterwards.
class CGetSetPropLiaisonFichier_TableHierachique final : public CGetSetPropLiaisonFichier
{
public:
    using CGetSetPropLiaisonFichier::CGetSetPropLiaisonFichier;

    bool bGetIdentifiantSuivant(int& nCurseur, std::u16string& sNom, bool bSansIndice, bool* pbDernier) override
    {
        if (nCurseur < 0 || nCurseur >= std::ssize(m_tabNoms)) return false;
        sNom = m_tabNoms[nCurseur++].sGetChaine();
        if (bSansIndice) sNom = SupprimeIndices(sNom);
        if (pbDernier) *pbDernier = false;
        return true;
    }
    bool bRenomme(const CXYString& sAncien, const CXYString& sNouveau, CAny& clValeur) override
    {
        if (!bCharge()) return false;
        CXYString sAvant, sApres;
        // The texts before and after are compared to find out whether anything changed; equal ones
        // mean that there is nothing to write.
        m_clOption->bVersTexte(sAvant);
        m_clOption->Renomme(sAncien, sNouveau);
        m_clOption->bVersTexte(sApres);
        if (sAvant == sApres) return false;
        clValeur = CAny(sApres.sGetChaine());
        return true;
    }
    bool bSupprime(std::span<const CXYString> tabNoms, CAny& clValeur) override
    {
        // At least one of the names must be used, or nothing is done. bReferenceIdentifiant reads
        // m_tabNoms, so bCharge has to come first.
        if (!bCharge() || (!tabNoms.empty() &&
                           std::ranges::none_of(tabNoms, [&](const CXYString& s) { return bReferenceIdentifiant(s); })))
            return false;
        CXYString sReste;
        // Without names this loop doesn't run and sReste stays empty, which clears the property.
        for (const CXYString& s : tabNoms) m_clOption->Supprime(s);
        if (!tabNoms.empty()) m_clOption->bVersTexte(sReste);
        clValeur = CAny(sReste.sGetChaine());
        return true;
    }

protected:
    void Reinitialise() override
    {
        m_clOption->Vide();
        m_tabNoms.clear();
    }
    bool bLit() override
    {
        const CXYString s = pGetElement()->sLitProp(nGetPropriete());
        // The order matters: the option must hold the text before its names can be listed, and an
        // option without names counts as not loaded.
        return !s.bEstVide() && m_clOption->bDepuisTexte(s) && m_clOption->nRemplitListeNoms(m_tabNoms) > 0;
    }

private:
    // Made once for the accessor and emptied by Reinitialise before each load, never replaced.
    const CTReference<COptionTHFichier> m_clOption = clCreeCompte<COptionTHFichier>();
    std::vector<CXYString> m_tabNoms;
};

// What a condition names. Words that mean something else are no items of the file, and stay.
class CGetSetPropLiaisonFichier_Filtre final : public CGetSetPropLiaisonFichier_Rubrique
{
public:
    using CGetSetPropLiaisonFichier_Rubrique::CGetSetPropLiaisonFichier_Rubrique;

    // A new name that means something to SQL is quoted.
    bool bRenomme(const CXYString& sAncien, const CXYString& sNouveau, CAny& clValeur) override
    {
        // The inherited method loads and renames. The quotes are then added to a copy, so they are
        // in clValeur but not in the accessor's own text.
        if (!CGetSetPropLiaisonFichier_Rubrique::bRenomme(sAncien, sNouveau, clValeur)) return false;
        std::u16string s = sGetTexte();
        // From the last part to the first, since each quote moves everything behind it and the
        // offsets come from the text without new quotes. For the same reason the closing quote is
        // inserted before the opening one. "PRIX>10" renamed to ORDER gives "\"ORDER\">10".
        for (const auto& st : tabGetParties() | std::views::reverse) {
            const std::size_t nDebut = st.nDebut, nFin = nDebut + st.nLongueur;
            // Ordinary names stay bare, and a part with a quote right before it is already quoted.
            if (!bMotSQL(s.substr(nDebut, st.nLongueur)) || (nDebut && s[nDebut - 1] == u'"')) continue;
            s.insert(nFin, 1, u'"').insert(nDebut, 1, u'"');
        }
        clValeur = CAny(s.c_str());
        return true;
    }

protected:
    bool bAnalyse() override
    {
        // A filter text can be analysed without an element; there is no browsed file to compare
        // with then.
        const CXYString sParcouru = pGetElement() ? pGetElement()->sLitProp(PROP_FICHIERPARCOURU) : CXYString();
        std::u16string sDevant; // a linked file, whose item comes next
        for (const stNOMCONDITION& st : tabGetNomsCondition(sGetTexte())) {
            if (st.sFichier.empty()) {
                // A bare item goes to the browsed file unless another file stood in front of it.
                // After LIGNE, the item QTE becomes LIGNE.QTE.
                if (sDevant.empty() || bMemeNom(sDevant.c_str(), sParcouru))
                    AjouteRubrique(st.sRubrique);
                else
                    Ajoute(sDevant + u'.' + std::u16string(st.sRubrique), st.sRubrique, GENRE_RUBRIQUE);
                // The file counts for one item only; a later bare item belongs to the browsed file
                // again.
                sDevant.clear();
                continue;
            }
            Ajoute(st.sFichier, st.sFichier, GENRE_FICHIER);
            // A file that came without an item is remembered for the next name. When both came
            // together, the file has its own part above and the item gets another, so either can
            // be renamed alone.
            if (st.sRubrique.empty()) {
                sDevant = st.sFichier;
                continue;
            }
            Ajoute(std::u16string(st.sFichier) + u'.' + std::u16string(st.sRubrique), st.sRubrique, GENRE_RUBRIQUE);
        }
        return !tabGetParties().empty();
    }
};
} // namespace

// ---- The right one --------------------------------------------------------------------------------------------------

CTReference<CGetSetPropLiaisonFichier> pCreeGetSetPropLiaisonFichier(int nPropriete, CEBase* pclElement)
{
    // Picks the accessor by property and doesn't load it. The browsed file is the one case that
    // looks at the element: types with several levels store a tree of files there, others a single
    // name. Without an element the single name is assumed.
    switch (nPropriete) {
    case PROP_FICHIERPARCOURU:
        if (pclElement && bParcourtNiveaux(pclElement->nGetTypeElement()))
            return clCreeCompte<CGetSetPropLiaisonFichier_TableHierachique>(nPropriete, pclElement);
        return clCreeCompte<CGetSetPropLiaisonFichier_Fichier>(nPropriete, pclElement);
    case PROP_LIENOB:
        return clCreeCompte<CGetSetPropLiaisonFichier_LienOB>(nPropriete, pclElement);
    case PROP_LIENSPROPRIETES:
        return clCreeCompte<CGetSetPropLiaisonFichier_LiensProprietes>(nPropriete, pclElement);
    case PROP_RUBRIQUEPARCOURUE:
    case PROP_RUBRIQUEMEMORISEE:
    case PROP_ATTRUBRIQUERUPTURE:
        return clCreeCompte<CGetSetPropLiaisonFichier_Rubrique>(nPropriete, pclElement);
    case PROP_FILTRE:
        return clCreeCompte<CGetSetPropLiaisonFichier_Filtre>(nPropriete, pclElement);
    case PROP_RUBRIQUEAFFICHEE:
    case PROP_RUBRIQUEAFFICHEEIMAGE:
        return clCreeCompte<CGetSetPropLiaisonFichier_RubMultiple>(nPropriete, pclElement);
    case PROP_LIAISONSDETAILLIGNE:
        return clCreeCompte<CGetSetPropLiaisonFichier_LiaisonsDetailLigne>(nPropriete, pclElement);
    default:
        return pCreeGetSetAttributLiaison(nPropriete, pclElement);
    }
}

CTReference<CGetSetPropLiaisonFichier> pGetGetSetPropLiaison(int nPropriete, CEBase* pclElement)
{
    // A column has the properties of what it shows, too.
    if (!pclElement || !pclElement->bProprieteExiste(nPropriete)) return nullptr;
    auto cl = pCreeGetSetPropLiaisonFichier(nPropriete, pclElement);
    // What comes back is loaded and has been read from the element; null stands for an empty or
    // unreadable value as well as for a property without an accessor.
    return cl && cl->bCharge() ? cl : nullptr;
}

// Goes through the properties that can hold bindings and gives the next accessor that loads. Start
// with a cursor of 0; it is an index into the table below, so it means nothing outside this
// function. A property missing from the table is neither renamed, removed nor listed by the
// functions at the end.
CTReference<CGetSetPropLiaisonFichier> nAttributLiaisonSuivant(int& nCurseur, CEBase* pclElement)
{
    constexpr int PROPRIETES[] = {PROP_FICHIERPARCOURU,
                                  PROP_RUBRIQUEMEMORISEE,
                                  PROP_RUBRIQUEPARCOURUE,
                                  PROP_RUBRIQUEAFFICHEE,
                                  PROP_RUBRIQUEAFFICHEEIMAGE,
                                  PROP_FILTRE,
                                  PROP_LIENOB,
                                  PROP_ATTBINDINGCOMPLEXE,
                                  PROP_ATTRUBRIQUERUPTURE,
                                  PROP_ATTBINCALCULEAUTO,
                                  PROP_ATTPROCAFFICHAGEDIMENSIONOLAP,
                                  PROP_ATTPROCFILTREDIMENSIONOLAP,
                                  PROP_ATTRUBRIQUEMESUREOLAP,
                                  PROP_ATTLIAISONSTCD,
                                  PROP_LIAISONSDETAILLIGNE,
                                  PROP_ATTSERIES,
                                  PROP_LIENSPROPRIETES};
    // The cursor moves on before the result is tested, so properties without a binding are passed
    // over and the next call starts behind the one returned.
    while (nCurseur >= 0 && nCurseur < std::ssize(PROPRIETES))
        if (auto cl = pGetGetSetPropLiaison(PROPRIETES[nCurseur++], pclElement)) return cl;
    return nullptr;
}

// ---- All at once ----------------------------------------------------------------------------------------------------

bool bRenommeDansLiaisons(CEBase& clElement, const CXYString& sAncien, const CXYString& sNouveau)
{
    bool bChange = false;
    int nCurseur = 0;
    // Each value is written before the next accessor is loaded, so later ones see what was
    // written. The browsed file is first in the table: once it is renamed, the bare items that
    // follow are read with its new name and need no change.
    while (const auto cl = nAttributLiaisonSuivant(nCurseur, &clElement))
        if (CAny clValeur; cl->bRenomme(sAncien, sNouveau, clValeur))
            bChange |= clElement.bEcritProp(cl->nGetPropriete(), clValeur);
    return bChange;
}

std::vector<std::pair<int, CAny>> tabSupprimeLiaisons(CEBase& clElement, std::span<const CXYString> tabNoms)
{
    std::vector<std::pair<int, CAny>> tab;
    int nCurseur = 0;
    // Nothing is written here; the caller gets each property with the value it should have
    // afterwards. The element stays unchanged during the walk, so bare items are still read with
    // the browsed file they had.
    while (const auto cl = nAttributLiaisonSuivant(nCurseur, &clElement))
        if (CAny clValeur; cl->bSupprime(tabNoms, clValeur)) tab.emplace_back(cl->nGetPropriete(), clValeur);
    return tab;
}

std::vector<stLIAISONELEMENT> tabGetLiaisonsElement(CEBase& clElement)
{
    std::vector<stLIAISONELEMENT> tab;
    int nCurseur = 0;
    while (const auto cl = nAttributLiaisonSuivant(nCurseur, &clElement)) {
        // The entry is added before its names are read, so a property whose accessor gives no name
        // still appears, with an empty list.
        tab.push_back({cl->nGetPropriete(), {}});
        std::u16string sNom;
        // The inner cursor belongs to this accessor and starts at 0 for each one. Indices are
        // asked for, so the names come with them where the accessor keeps them.
        for (int n = 0; cl->bGetIdentifiantSuivant(n, sNom, false);) tab.back().tabNoms.push_back(sNom);
    }
    return tab;
}

CXYString sLibelleLiaison(int nPropriete)
{
    const stPROPCONNUE* pst = pGetProprieteConnue(nPropriete);
    // A property that is unknown or has no label borrows that of PROP_LIENOB, which must therefore
    // stay known and keep a label.
    if (!pst || !pst->nIdLibelle) pst = pGetProprieteConnue(PROP_LIENOB);
    return sTexteRessource(pst->nIdLibelle);
}
