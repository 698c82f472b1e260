/*
 * Turns the text of a window's description into a shared, constant stDESCFENETRE, and keeps a
 * catalogue that reads each window when it is first asked for. One CLecteurDescription serves one
 * reading: its constructor unfolds the file into a tree of lines, and pLit takes that tree through
 * fixed steps. Lines that don't fit the described types go first, names are gathered next, then
 * the lines become controls, and at the end panes and cited groups are joined to them. The steps
 * share m_st, the result under construction, and m_tabNoms, the names already taken. Mistakes in
 * the text end the reading with an error.
 */
#include "platform/language/dialogs/dialog_description.h"

#include "platform/language/dialogs/dialog_element.h"
#include "platform/language/dialogs/property_controls.h"
#include "platform/live/interface/property_ids.h"
#include "platform/windows/text.h"
#include "platform/windows/user.h"

#include <algorithm>
#include <filesystem>

namespace fs = std::filesystem;

// A flag without a value is stored with an empty text, so this gives the same answer for it as for
// a word that isn't there; who must tell them apart looks into tabMots.
std::u16string stDESCCHAMP::sGetMot(std::u16string_view sMot) const
{
    const auto it = tabMots.find(sMot);
    return it == tabMots.end() ? std::u16string() : it->second;
}

// nDefaut stands in for a missing word alone: one that is there without a value goes through
// nEntier32De as an empty text.
int stDESCCHAMP::nGetMot(std::u16string_view sMot, int nDefaut) const
{
    const auto it = tabMots.find(sMot);
    return it == tabMots.end() ? nDefaut : nEntier32De(it->second);
}

// The entries can be patterns, so each is tried in turn instead of looking the name up. The name
// is brought to its sCle form first, as the entries added by the reader are.
bool stDESCFENETRE::bAbsent(const std::u16string& sQuoi) const
{
    const std::u16string s = sCle(sQuoi);
    return std::ranges::any_of(tabAbsents, [&](const std::u16string& sMotif) { return bSuitMotif(sMotif, s); });
}

namespace {
template <class T>
using tMOT = std::pair<std::u16string_view, T>;

// Gives a pointer into the table rather than the value, so that null can mean an unknown word even
// where 0 is a valid value.
template <class T, std::size_t N>
const T* pCherche(const tMOT<T> (&tab)[N], std::u16string_view sMot)
{
    const auto* p = std::ranges::find(tab, sMot, &tMOT<T>::first);
    return p == std::end(tab) ? nullptr : &p->second;
}

// Each of these words makes a control of the group kind; the value tells how it arranges what
// stands inside.
constexpr tMOT<eDISPOSITION> s_tabDispositions[] = {
    {u"section", eDISPOSITION::Groupe}, {u"stack", eDISPOSITION::Pile},   {u"row", eDISPOSITION::Ligne},
    {u"split", eDISPOSITION::Colonnes}, {u"grid", eDISPOSITION::Grille},  {u"canvas", eDISPOSITION::Toile},
    {u"footer", eDISPOSITION::Pied},    {u"space", eDISPOSITION::Espace}, {u"line", eDISPOSITION::Trait},
};

// Keys that are the first value of a property; any other one is p and its number.
constexpr tMOT<int> s_tabProprietes[] = {
    {u"plane", PROP_PLAN},
    {u"state", PROP_ETAT},
    {u"type", PROP_TYPE},
    {u"min", PROP_BORNEMIN},
    {u"max", PROP_BORNEMAX},
    {u"width", PROP_LARGEURVIVANTE},
    {u"height", PROP_HAUTEURVIVANTE},
    {u"value", VALEUR_CHAMP},
    {u"note", 7},
    {u"hint", PROP_TEXTECONSEIL},
    {u"tip", PROP_BULLE},
    {u"minwidth", PROP_LARGEURMIN},
    {u"minheight", PROP_HAUTEURMIN},
    {u"maxwidth", PROP_LARGEURMAX},
    {u"maxheight", PROP_HAUTEURMAX},
};

// These bits are added to those that the kind of control brings along. Two words may stand for one
// bit, as "typed" and "editable" do.
constexpr tMOT<UINT> s_tabOptions[] = {
    {u"multi", CHAMP_MULTISELECTION}, {u"typed", CHAMP_SAISIE},       {u"editable", CHAMP_SAISIE},
    {u"password", CHAMP_MOTDEPASSE},  {u"readonly", CHAMP_LECTURE},   {u"multiline", CHAMP_MULTILIGNE},
    {u"vertical", CHAMP_VERTICAL},    {u"default", CHAMP_DEFAUT},     {u"threestate", CHAMP_TROISETATS},
    {u"boxes", CHAMP_CASES},          {u"tabbed", CHAMP_TABULATIONS},
};

// A word listed here can't be the name of a layout line, because bDrapeau takes it for a flag:
// adding one changes how existing lines such as "row NAME" are read. The words of s_tabOptions
// aren't looked at there.
constexpr tMOT<UINT> s_tabPlaces[] = {
    {u"indent", PLACE_RETRAIT},
    {u"wide", PLACE_LARGE},
    {u"grow", PLACE_GRANDIT},
    {u"fixed", PLACE_FIXE},
    {u"horizontal", PLACE_HORIZONTAL},
    {u"overlay", PLACE_LIBRE},
    {u"under", PLACE_LIBRE | PLACE_DESSOUS},
    {u"scrolled", PLACE_DEFILE},
    {u"drawer", PLACE_TIROIR},
    {u"bare", PLACE_NU},
};

// Holds the state of one reading and can't be used again, since pLit moves the result out of it.
class CLecteurDescription
{
public:
    CLecteurDescription(CFichiersDialogues& clFichiers, const std::string& sFichier, const std::u16string& sFenetre)
        : m_sFichier(sFichier),
          m_stLignes(stDeplieFenetre(clFichiers, sFichier, sFenetre)),
          m_tabTypes(tabTypesDecrits(sFenetre))
    {
    }

    // LitFenetre must come before Elague, which needs the types from the window's line.
    // RetientNoms goes through the whole tree before LitLignes builds anything, so that a line
    // "properties" leaves out what is named further down as well. Panes wait until all controls
    // exist, because their lines may precede the tab control; what is left in m_tabVolets then has
    // no tab control to go to.
    CDescriptionPtr pLit()
    {
        m_st.tabAbsents = std::move(m_stLignes.tabAbsents);
        LitFenetre(m_stLignes.stLigne);
        Elague(m_stLignes.stLigne.tabFils);
        for (const stLIGNEDESC& st : m_stLignes.stLigne.tabFils) RetientNoms(st);
        LitLignes(m_stLignes.stLigne.tabFils, m_st.tabChamps);
        CompleteVolets(m_st.tabChamps);
        if (!m_tabVolets.empty())
            throw CErreurDescription(m_sFichier + ": panes of \"" + s8Bits(m_tabVolets.begin()->first) +
                                     "\", which isn't there");
        MarqueBoutonsFinaux();
        // A group that is cited by group= but has no line of its own is made here, empty, at the
        // end of the window. The insertion into m_tabNoms tells whether it is missing, and keeps
        // two spellings with one key from making two groups.
        for (const std::u16string& sGroupe : m_tabGroupesCites)
            if (m_tabNoms.insert(sCle(sGroupe)).second) m_st.tabChamps.push_back(stChampVide(*m_pstGroupe, sGroupe));
        return std::make_shared<const stDESCFENETRE>(std::move(m_st));
    }

private:
    // What the lines "pane" say of one pane, gathered over all that name it. bGarni: at least one
    // of them put a control there.
    struct stVOLET
    {
        std::u16string sTitre;
        bool bCache = false, bGarni = false;
    };

    // with=NAME keeps a line for the types that have this property; "optional" says it of a property itself.
    void Elague(std::vector<stLIGNEDESC>& tab)
    {
        for (auto it = tab.begin(); it != tab.end();) {
            stLIGNEDESC& st = *it;
            bool bGarde = true;
            // Copied beforehand, because erase_if shifts the words of the line while the test
            // below still needs the name.
            const std::u16string sNom = st.bNommee() ? st.sNom() : u"";
            std::erase_if(st.tabMots, [&](const stMOTDESC& stMot) {
                if (stMot.sCle != u"with" && !(stMot.bNu() && stMot.sTexte == u"optional")) return false;
                const stPROPRIETEDECRITE* pst = pstProprieteDecrite(stMot.bNu() ? sNom : stMot.sTexte);
                if (!pst) ErreurDescription(st, "no property has the control", stMot.bNu() ? sNom : stMot.sTexte);
                // Several conditions on a line must all hold. With no types known, the line stays
                // whatever it asks for, but the property must exist all the same.
                bGarde &= m_tabTypes.empty() || bProprieteDesTypes(*pst, m_tabTypes);
                return true;
            });
            if (bGarde)
                Elague(st.tabFils);
            else
                NoteAbsents(st);
            // erase gives the next line, so the iterator must not advance as well.
            it = bGarde ? it + 1 : tab.erase(it);
        }
    }

    // Notes the names in a dropped line and in everything below it, for bAbsent. A pane is passed
    // over since its name is that of the tab control, which may well remain; a property also takes
    // the name of its group along.
    void NoteAbsents(const stLIGNEDESC& st)
    {
        if (st.bNommee() && st.sMot() != u"pane") m_st.tabAbsents.insert(sCle(st.sNom()));
        if (st.sMot() == u"property") m_st.tabAbsents.insert(sCle(sGroupeDePropriete(st.sNom())));
        for (const stLIGNEDESC& stFils : st.tabFils) NoteAbsents(stFils);
    }

    // Two controls of one name couldn't be told apart, but for columns of different tables, or attributes of loopers.
    void RetientNoms(const stLIGNEDESC& st, const std::u16string& sAutour = {})
    {
        const std::u16string& sMot = st.sMot();
        const bool bNomme = pstGenreDuMot(sMot) || sMot == u"var" || sMot == u"property" ||
                            (pCherche(s_tabDispositions, sMot) && st.bNommee() && !bDrapeau(st.tabMots[1].sTexte));
        // Column NAME of table T1 is kept as "T1.NAME", so it clashes neither with a column NAME
        // of T2 nor with a control NAME. Lines without a name hand sAutour on unchanged, so a
        // layout line in between doesn't hide the table.
        const std::u16string sTable = sMot == u"column" || sMot == u"attribute" ? sAutour + u"." : u"";
        if (bNomme && !m_tabNoms.insert(sCle(sTable + st.sNom())).second) ErreurDescription(st, "a second", st.sNom());
        for (const stLIGNEDESC& stFils : st.tabFils) RetientNoms(stFils, bNomme ? st.sNom() : sAutour);
    }

    void LitFenetre(const stLIGNEDESC& st)
    {
        static constexpr tMOT<int stDESCFENETRE::*> s_tabNombres[] = {{u"width", &stDESCFENETRE::nLargeur},
                                                                      {u"height", &stDESCFENETRE::nHauteur},
                                                                      {u"duration", &stDESCFENETRE::nDuree},
                                                                      {u"margin", &stDESCFENETRE::nMarge},
                                                                      {u"frame", &stDESCFENETRE::nCadre}};
        m_st.sNom = st.sNom();
        // Needed when the constructor found no types by the name it was given, as with a text that
        // comes without a file name. Types from types= are added to these further down.
        if (m_tabTypes.empty()) m_tabTypes = tabTypesDecrits(m_st.sNom);
        // Word 0 is the keyword and word 1 the name, so the rest starts at 2.
        for (std::size_t i = 2; i < st.tabMots.size(); ++i) {
            const stMOTDESC& stMot = st.tabMots[i];
            if (stMot.sCle.empty() && stMot.bGuillemets) {
                m_st.sTitre = stMot.sTexte;
            } else if (const auto* ppn = pCherche(s_tabNombres, stMot.sCle)) {
                m_st.** ppn = nNombre(st, stMot);
            } else if (stMot.sCle.empty() && stMot.sTexte == u"beside") {
                m_st.bAccompagne = true;
            } else if (stMot.sCle.empty() && stMot.sTexte == u"sizable") {
                m_st.bEtirable = true;
            } else if (stMot.sCle.empty() && (stMot.sTexte == u"bare" || stMot.sTexte == u"floating")) {
                // Both words make the window bare and let it accompany another; bFlottante alone
                // tells them apart, and the later word decides.
                m_st.bNue = m_st.bAccompagne = true;
                m_st.bFlottante = stMot.sTexte == u"floating";
            } else if (stMot.sCle == u"types") {
                for (const std::u16string& s : tabDecoupe(stMot.sTexte, u',')) m_tabTypes.push_back(nEntier32De(s));
            } else if (const int nEvenement = nEvenementDuMot(stMot.sCle); nEvenement >= 0) {
                m_st.tabActions[nEvenement] = stMot.sTexte;
            } else {
                ErreurDescription(st, "unknown", stMot.sCle.empty() ? stMot.sTexte : stMot.sCle);
            }
        }
    }

    // Appends to the list it is given, the window's own or that of a control's children.
    // Declarations may be indented at any depth and still go to the window, since LitDeclaration
    // writes to m_st and not to tabChamps.
    void LitLignes(const std::vector<stLIGNEDESC>& tab, std::vector<stDESCCHAMP>& tabChamps)
    {
        for (const stLIGNEDESC& st : tab) {
            const std::u16string& sMot = st.sMot();
            if (const stGENRECHAMP* pst = pstGenreDuMot(sMot))
                tabChamps.push_back(stLitChamp(st, stChampVide(*pst, st.sNom()), 2));
            else if (const eDISPOSITION* pe = pCherche(s_tabDispositions, sMot))
                tabChamps.push_back(stLitDisposition(st, *pe));
            else if (sMot == u"pane")
                LitVolet(st, tabChamps);
            else if (sMot == u"property")
                LitPropriete(st, tabChamps);
            else if (sMot == u"properties")
                AjouteProprietes(st, tabChamps);
            else
                LitDeclaration(st);
        }
    }

    // ---- What belongs to the window

    void LitDeclaration(const stLIGNEDESC& st)
    {
        const std::u16string& sMot = st.sMot();
        if (sMot == u"var") return LitVariable(st);
        if (sMot == u"message") return LitMessage(st);
        // One line can give several names, and each may be a pattern, as bAbsent matches them that
        // way.
        if (sMot == u"absent") {
            for (std::size_t i = 1; i < st.tabMots.size(); ++i) m_st.tabAbsents.insert(sCle(st.tabMots[i].sTexte));
            return;
        }
        // Tested before the number of words, so that a mistyped keyword is reported as unknown and
        // not as a line of the wrong length.
        if (sMot != u"key" && sMot != u"timer") ErreurDescription(st, "unknown", sMot);
        if (st.tabMots.size() != 3) ErreurDescription(st, "expected two words after", sMot);
        if (sMot == u"key")
            m_st.tabTouches.push_back(stTouche(st, st.tabMots[1].sTexte, st.tabMots[2].sTexte));
        else
            m_st.tabTimers.emplace_back(nNombre(st, st.tabMots[1]), st.tabMots[2].sTexte);
    }

    void LitVariable(const stLIGNEDESC& st)
    {
        static constexpr const char16_t* s_tabTypes[] = {u"int", u"bool", u"real", u"text"};
        if (st.tabMots.size() < 3 || st.tabMots.size() > 4) ErreurDescription(st, "expected: var NAME type value");
        const tVALEUR clTexte = st.tabMots.size() > 3 ? st.tabMots[3].sTexte : std::u16string();
        // The value is converted in all four ways and the position of the type's word picks one,
        // so both arrays must keep the same order. For "var X real 2.5" the word is at index 2,
        // which is the result of dReelDe.
        const tVALEUR tabValeurs[] = {nEntierDe(clTexte), nEntierDe(clTexte) != 0, dReelDe(clTexte), clTexte};
        const auto* ppszType = std::find(std::begin(s_tabTypes), std::end(s_tabTypes), st.tabMots[2].sTexte);
        if (ppszType == std::end(s_tabTypes)) ErreurDescription(st, "unknown type", st.tabMots[2].sTexte);
        m_st.tabVariables.push_back({st.sNom(), tabValeurs[ppszType - s_tabTypes]});
    }

    void LitMessage(const stLIGNEDESC& st)
    {
        if (st.tabMots.size() != 3) ErreurDescription(st, "expected: message NUMBER action");
        const std::string s = s8Bits(st.tabMots[1].sTexte);
        char* pszFin = nullptr;
        // Base 0 lets the prefix decide: "0x111" is 273, "111" is 111 and "0111" is octal, thus
        // 73. Text left over after the digits is refused below, and so is a word without digits,
        // which gives 0.
        const unsigned long nMessage = std::strtoul(s.c_str(), &pszFin, 0);
        if (*pszFin || nMessage == 0 || nMessage > 0xFFFF)
            ErreurDescription(st, "no message number", st.tabMots[1].sTexte);
        if (nMessage == WM_KEYDOWN) ErreurDescription(st, "a key is bound by a line \"key\"");
        m_st.tabMessages[static_cast<UINT>(nMessage)] = st.tabMots[2].sTexte;
    }

    // Shared by the lines "key" of the window and the key= of controls. nTouche stays 0 when the
    // text holds no key, which is an error just as an empty action is.
    static stDESCTOUCHE stTouche(const stLIGNEDESC& st, const std::u16string& sTouche, const std::u16string& sActions)
    {
        int nTouche = 0;
        const UINT uModif = uModificateurs(s8Bits(sTouche), nTouche);
        if (!nTouche || sActions.empty()) ErreurDescription(st, "no key and action", sTouche);
        return {nTouche, uModif, sActions};
    }

    // Without a footer, the buttons that end the file are one.
    void MarqueBoutonsFinaux()
    {
        if (m_bPied) return;
        // Walks back from the last control of the window's top level and stops at the first that
        // shows something else. With an edit, button A, a hidden group and button B, it marks B,
        // passes the group, marks A and ends at the edit. Having PROP_VISIBLE at all is enough to
        // be passed over. A toggle button or one on a pane gets no mark and ends the walk like
        // other controls.
        for (auto it = m_st.tabChamps.rbegin(); it != m_st.tabChamps.rend(); ++it) {
            const bool bBouton = it->pstGenre->eChamp == enCHAMP::Bouton && !it->pstGenre->bTitreDevant;
            const bool bVide = it->pstGenre == m_pstGroupe && it->tabFils.empty();
            if (bBouton && it->sOnglet.empty() && !(it->uOptions & CHAMP_BASCULE))
                it->uPlace |= PLACE_FINAL;
            else if (!bVide && !it->tabProprietes.contains(PROP_VISIBLE))
                return;
        }
    }

    // ---- Panes

    // pane TABS 2 "Caption": what is indented below stands on that pane.
    void LitVolet(const stLIGNEDESC& st, std::vector<stDESCCHAMP>& tabChamps)
    {
        constexpr int VOLETS = 100;
        const std::u16string sOnglet = st.sNom();
        const int nVolet = st.tabMots.size() > 2 ? nNombre(st, st.tabMots[2]) : 0;
        // Panes count from 1, and a missing number is read as 0 and refused here. The upper limit
        // bounds the list, which is resized to the number given.
        if (nVolet < 1 || nVolet > VOLETS) ErreurDescription(st, "expected: pane TABS NUMBER");
        // A pane is no control itself: what stands below it joins the surrounding list, and
        // everything from this index on is its content.
        const std::size_t nPremier = tabChamps.size();
        LitLignes(st.tabFils, tabChamps);
        for (std::size_t i = nPremier; i < tabChamps.size(); ++i) {
            // With pane B 2 inside pane A 1, the inner call has already marked its controls with B
            // and 2, and these must keep that mark.
            if (!tabChamps[i].sOnglet.empty()) continue; // on an inner pane
            tabChamps[i].sOnglet = sOnglet;
            tabChamps[i].nVolet = nVolet;
        }

        // Fetched after LitLignes, because a line "pane" further in could enlarge this same list
        // and leave stVolet pointing to freed memory.
        std::vector<stVOLET>& tab = m_tabVolets[sCle(sOnglet)];
        if (std::ssize(tab) < nVolet) tab.resize(nVolet);
        stVOLET& stVolet = tab[nVolet - 1];
        // Added up and not assigned: the same pane may be named by several lines, and an empty one
        // mustn't undo what another has put there.
        stVolet.bGarni |= tabChamps.size() > nPremier;
        for (std::size_t i = 3; i < st.tabMots.size(); ++i) {
            if (st.tabMots[i].bNu() && st.tabMots[i].sTexte == u"hidden")
                stVolet.bCache = true;
            else
                stVolet.sTitre = st.tabMots[i].sTexte;
        }
    }

    // Tab controls have as many panes as anything stands on.
    void CompleteVolets(std::vector<stDESCCHAMP>& tabChamps)
    {
        // Tab controls can stand inside groups or on other panes, hence the descent into the
        // children.
        for (stDESCCHAMP& st : tabChamps) {
            CompleteVolets(st.tabFils);
            if (st.pstGenre->eChamp != enCHAMP::Onglet) continue;
            const auto it = m_tabVolets.find(sCle(st.sNom));
            if (it == m_tabVolets.end()) continue;
            const std::size_t nDonnes = st.tabLignes.size(); // by rows=
            st.tabLignes.resize(std::max(nDonnes, it->second.size()));
            for (std::size_t i = 0; i < it->second.size(); ++i) {
                const stVOLET& stVolet = it->second[i];
                if (!stVolet.sTitre.empty()) st.tabLignes[i] = stVolet.sTitre;
                // An empty pane is hidden unless rows= named it. With one title in rows= and
                // controls on panes 1 and 3, the list grows to 3 and pane 2 is hidden. The stored
                // numbers count from 1, as in the lines.
                if (stVolet.bCache || (!stVolet.bGarni && i >= nDonnes))
                    st.tabVoletsCaches.push_back(static_cast<int>(i) + 1);
            }
            // What has found its tab control leaves the map; pLit reports the rest as an error.
            m_tabVolets.erase(it);
        }
    }

    // ---- Properties of the described element

    void LitPropriete(const stLIGNEDESC& st, std::vector<stDESCCHAMP>& tabChamps)
    {
        // The property supplies a ready control, the words of the line then change it, and the
        // result is wrapped in its group.
        const stPROPRIETEDECRITE* pst = pstProprieteDecrite(st.sNom());
        if (!pst) ErreurDescription(st, "no property has the control", st.sNom());
        tabChamps.push_back(stDansSonGroupe(*pst, stLitChamp(st, stChampDePropriete(*pst, m_tabTypes), 2)));
    }

    // Adds the described properties that the file doesn't name itself. Numbers in the line choose
    // the types; without them those of the window apply.
    void AjouteProprietes(const stLIGNEDESC& st, std::vector<stDESCCHAMP>& tabChamps)
    {
        std::vector<int> tabTypes;
        bool bMontrees = false;
        for (std::size_t i = 1; i < st.tabMots.size(); ++i) {
            if (st.tabMots[i].sTexte == u"shown")
                bMontrees = true;
            else
                tabTypes.push_back(nNombre(st, st.tabMots[i]));
        }
        if (tabTypes.empty()) tabTypes = m_tabTypes;
        if (tabTypes.empty()) ErreurDescription(st, "this window describes no type of control; give its number");
        for (const stPROPRIETEDECRITE& stPropriete : tabProprietesDecrites()) {
            const std::u16string sCleNom = sCle(stPropriete.sNom);
            // The insertion must remain the last test: it takes the name, which mustn't happen for
            // a property that one of the other tests leaves out.
            if (!stPropriete.bDecrite || !bProprieteDesTypes(stPropriete, tabTypes) ||
                m_stLignes.tabRetires.contains(sCleNom) || !m_tabNoms.insert(sCleNom).second)
                continue;
            stDESCCHAMP stChamp = stChampDePropriete(stPropriete, tabTypes);
            // Without "shown" the control starts hidden and carries the word "rest", by which it
            // can be recognised later.
            if (!bMontrees) stChamp.tabProprietes[PROP_VISIBLE] = false, stChamp.tabMots[u"rest"];
            tabChamps.push_back(stDansSonGroupe(stPropriete, std::move(stChamp)));
            // The group around is hidden too; otherwise MarqueBoutonsFinaux would take it for
            // visible content and stop there.
            if (!bMontrees) tabChamps.back().tabProprietes[PROP_VISIBLE] = false;
        }
    }

    // A group that the file names itself keeps the control as a member.
    stDESCCHAMP stDansSonGroupe(const stPROPRIETEDECRITE& stPropriete, stDESCCHAMP stChamp)
    {
        const std::u16string sGroupe = sGroupeDePropriete(stPropriete.sNom);
        // The first property of a group G gets a group named G around it. The next one finds the
        // name taken, so it gets an anonymous group and lists G in tabGroupes instead.
        const bool bLibre = m_tabNoms.insert(sCle(sGroupe)).second;
        stDESCCHAMP stGroupe = stChampVide(*m_pstGroupe, bLibre ? sGroupe : sNomAnonyme());
        if (!bLibre) stChamp.tabGroupes.push_back(sGroupe);
        stGroupe.tabFils.push_back(std::move(stChamp));
        // Such a property gets a check box beside it, named after it with SENS at the end, unless
        // the file or an earlier step already has that name. The box starts hidden if the control
        // does.
        if (stPropriete.bSens && m_tabNoms.insert(sCle(stPropriete.sNom + u"SENS")).second) {
            stGroupe.eDisposition = eDISPOSITION::Ligne;
            stGroupe.tabFils.push_back(stChampVide(*pstGenreDuMot(u"check"), stPropriete.sNom + u"SENS"));
            stGroupe.tabFils.back().sLibelle = u"Décroissant";
            if (stGroupe.tabFils[0].tabProprietes.contains(PROP_VISIBLE))
                stGroupe.tabFils.back().tabProprietes[PROP_VISIBLE] = false;
        }
        return stGroupe;
    }

    // ---- Controls

    static stDESCCHAMP stChampVide(const stGENRECHAMP& stGenre, const std::u16string& sNom)
    {
        stDESCCHAMP st;
        st.pstGenre = &stGenre;
        st.sNom = sNom;
        st.uOptions = stGenre.uOptions;
        return st;
    }

    // Gives "#1", "#2" and so on in reading order. A layout line inserted higher up shifts the
    // later numbers, so nothing lasting should refer to them.
    std::u16string sNomAnonyme() { return u"#" + sLarge(std::to_string(++m_nAnonymes)); }

    // Decides whether the word after a layout keyword is a flag or a name: "row wide" is
    // anonymous, "row Bar wide" is called Bar. RetientNoms asks the same question, and both must
    // get the same answer.
    static bool bDrapeau(const std::u16string& s)
    {
        return s == u"hidden" || s == u"closed" || pCherche(s_tabPlaces, s) || bMotLibre(s);
    }

    stDESCCHAMP stLitDisposition(const stLIGNEDESC& st, eDISPOSITION eDisposition)
    {
        const bool bNommee = st.bNommee() && !bDrapeau(st.tabMots[1].sTexte);
        stDESCCHAMP stGroupe = stChampVide(*m_pstGroupe, bNommee ? st.sNom() : sNomAnonyme());
        stGroupe.eDisposition = eDisposition;
        // One footer anywhere is enough to turn MarqueBoutonsFinaux off for the whole window.
        m_bPied |= eDisposition == eDISPOSITION::Pied;
        return stLitChamp(st, std::move(stGroupe), bNommee ? 2 : 1);
    }

    stDESCCHAMP stLitChamp(const stLIGNEDESC& st, stDESCCHAMP stChamp, std::size_t nPremierMot)
    {
        for (std::size_t i = nPremierMot; i < st.tabMots.size(); ++i) {
            if (st.tabMots[i].sCle.empty())
                LitDrapeau(st, st.tabMots[i], stChamp);
            else
                LitCle(st, st.tabMots[i], stChamp);
        }
        // Kept until the end of pLit, since the line of a cited group may still follow.
        m_tabGroupesCites.insert(stChamp.tabGroupes.begin(), stChamp.tabGroupes.end());
        // Asked after all words are read, because as= may have put another kind in place, one that
        // does or doesn't take children.
        if (!st.tabFils.empty() && !stChamp.pstGenre->bContient)
            ErreurDescription(st.tabFils[0], "no control goes inside", stChamp.sNom);
        if (!st.tabFils.empty()) stChamp.tabFils.clear(); // the columns that a property brings
        LitLignes(st.tabFils, stChamp.tabFils);
        return stChamp;
    }

    // Events are tried first, so a word for an event can't also be a property. A key given twice
    // keeps its last value, except group= and key=, which add up. "p12=5" sets property 12 to the
    // number 5.
    void LitCle(const stLIGNEDESC& st, const stMOTDESC& stMot, stDESCCHAMP& stChamp)
    {
        const std::u16string& s = stMot.sCle;
        if (const int nEvenement = nEvenementDuMot(s); nEvenement >= 0)
            stChamp.tabActions[nEvenement] = stMot.sTexte;
        else if (s == u"rows")
            stChamp.tabLignes = tabDecoupe(stMot.sTexte, u'|');
        else if (s == u"window")
            stChamp.sFenetre = stMot.sTexte;
        else if (s == u"popup")
            stChamp.sPopup = stMot.sTexte;
        else if (s == u"group")
            std::ranges::move(tabDecoupe(stMot.sTexte, u','), std::back_inserter(stChamp.tabGroupes));
        else if (s == u"as")
            ChangeGenre(st, stMot.sTexte, stChamp);
        else if (s == u"key")
            LitTouches(st, stMot.sTexte, stChamp);
        else if (const int* pnPropriete = pCherche(s_tabProprietes, s))
            stChamp.tabProprietes[*pnPropriete] = clValeur(stMot);
        else if (s[0] == u'p' && bNombreDe(s.substr(1)))
            stChamp.tabProprietes[nEntier32De(s.substr(1))] = clValeur(stMot);
        else if (bMotLibre(s))
            stChamp.tabMots[s] = stMot.sTexte;
        else
            ErreurDescription(st, "unknown", s);
    }

    void ChangeGenre(const stLIGNEDESC& st, const std::u16string& sGenre, stDESCCHAMP& stChamp)
    {
        const stGENRECHAMP* pst = pstGenreDuMot(sGenre);
        if (!pst) ErreurDescription(st, "unknown", sGenre);
        // Takes away what the old kind brought, keeps what words have added, and adds what the new
        // kind brings: with 001 from the old kind, 010 from a word and 100 from the new one, the
        // result is 110.
        stChamp.uOptions = (stChamp.uOptions & ~stChamp.pstGenre->uOptions) | pst->uOptions;
        stChamp.pstGenre = pst;
        if (!pst->bContient) stChamp.tabFils.clear();
        // A property turned into radio buttons takes its choices as captions. A rows= before as=
        // is respected here, and one after it replaces them, so the order of the two doesn't
        // matter.
        if (const stPROPRIETEDECRITE* pstPropriete = pstProprieteDecrite(stChamp.sNom);
            pstPropriete && stChamp.tabLignes.empty() && pst->eChamp == enCHAMP::Radio)
            stChamp.tabLignes = pstPropriete->tabLibellesChoix(m_tabTypes);
    }

    // Delete:DEL,Ctrl+Up:DP-
    static void LitTouches(const stLIGNEDESC& st, const std::u16string& sTouches, stDESCCHAMP& stChamp)
    {
        for (const std::u16string& s : tabDecoupe(sTouches, u',')) {
            const std::size_t n = s.find(u':');
            // The first colon divides, so an action may contain further ones but no comma. Without
            // a colon the action is empty, which stTouche refuses.
            stChamp.tabTouches.push_back(stTouche(st, s.substr(0, n), n == s.npos ? u"" : s.substr(n + 1)));
        }
    }

    static void LitDrapeau(const stLIGNEDESC& st, const stMOTDESC& stMot, stDESCCHAMP& stChamp)
    {
        const std::u16string& s = stMot.sTexte;
        // Quotes come first, so that a caption may read "hidden" without hiding anything.
        if (stMot.bGuillemets)
            stChamp.sLibelle = s;
        else if (s == u"hidden")
            stChamp.tabProprietes[PROP_VISIBLE] = false;
        else if (s == u"shown")
            stChamp.tabProprietes.erase(PROP_VISIBLE);
        else if (s == u"closed")
            stChamp.tabProprietes[PROP_TIROIROUVERT] = false;
        else if (s == u"number")
            stChamp.bNombre = true;
        else if (const UINT* puOption = pCherche(s_tabOptions, s))
            stChamp.uOptions |= *puOption;
        else if (const UINT* puPlace = pCherche(s_tabPlaces, s))
            stChamp.uPlace |= *puPlace;
        else if (bMotLibre(s))
            stChamp.tabMots[s];
        else
            ErreurDescription(st, "unknown", s);
    }

    static int nNombre(const stLIGNEDESC& st, const stMOTDESC& stMot)
    {
        if (!bNombreDe(stMot.sTexte)) ErreurDescription(st, "no number", stMot.sTexte);
        return nEntier32De(stMot.sTexte);
    }
    // Quotes keep digits a text: value="12" is stored as text, value=12 as a number.
    static tVALEUR clValeur(const stMOTDESC& stMot)
    {
        if (stMot.bGuillemets || !bNombreDe(stMot.sTexte)) return stMot.sTexte;
        return nEntierDe(stMot.sTexte);
    }

    std::string m_sFichier;
    stFENETREDEPLIEE m_stLignes;
    std::vector<int> m_tabTypes; // of the elements that the window describes
    const stGENRECHAMP* m_pstGroupe = pstGenreDuMot(u"group");
    stDESCFENETRE m_st;
    // m_tabNoms holds names in their sCle form for comparison, m_tabGroupesCites as they were
    // written, since a group made from one takes that spelling as its name.
    std::set<std::u16string> m_tabNoms, m_tabGroupesCites;
    std::map<std::u16string, std::vector<stVOLET>> m_tabVolets; // by tab control
    int m_nAnonymes = 0;
    bool m_bPied = false;
};

// The name without folder and last extension: "forms/colour.txt" gives "colour".
std::u16string sNomDuFichier(const std::string& sFichier) { return sLarge(fs::path(sFichier).stem().string()); }
} // namespace

// The invented file name appears in error messages. The window's name is free here, as it is
// compared with no file.
CDescriptionPtr pLitDescriptionTexte(const std::string& sTexte)
{
    const std::string sFichier = "window";
    CFichiersDialogues clFichiers;
    clFichiers.AjouteTexte(sFichier, sTexte);
    return CLecteurDescription(clFichiers, sFichier, u"").pLit();
}

// Goes past the catalogue: each call reads the file anew, and the window may be named differently
// from its file.
CDescriptionPtr pLitDescription(const std::string& sFichier)
{
    CFichiersDialogues clFichiers;
    clFichiers.bOuvre(fs::path(sFichier).parent_path().string());
    return CLecteurDescription(clFichiers, sFichier, sNomDuFichier(sFichier)).pLit();
}

// ---- Library ------------------------------------------------------------------------------------

bool CCatalogueDialogues::bOuvre(const std::string& sDossier)
{
    // On failure the table of windows stays as it was. On success it is emptied and the aliases
    // are due again; descriptions already handed out live on with their holders.
    if (!m_clFichiers.bOuvre(sDossier)) return false;
    m_tabFenetres.clear();
    m_bAliasLus = false;
    for (const std::string& sFichier : m_clFichiers.tabGetFenetres()) Ajoute(sNomDuFichier(sFichier), sFichier);
    return true;
}

// The first file to claim a name keeps it. A different one is merely noted, so that a clash stops
// the window concerned in pGet and not the whole catalogue; the same file coming again changes
// nothing.
void CCatalogueDialogues::Ajoute(const std::u16string& sNom, const std::string& sFichier) const
{
    const auto [it, bNouvelle] = m_tabFenetres.try_emplace(sCle(sNom), stFENETRE{sNom, sFichier, {}, {}});
    if (!bNouvelle && it->second.sFichier != sFichier) it->second.sAutreFichier = sFichier;
}

void CCatalogueDialogues::LitAlias() const
{
    // Done once for each opened folder; bOuvre resets the flag. As every file is asked, this waits
    // until a name isn't found or the full list is wanted.
    if (std::exchange(m_bAliasLus, true)) return;
    for (const std::string& sFichier : m_clFichiers.tabGetFenetres())
        for (const std::u16string& sAlias : m_clFichiers.tabGetAlias(sFichier)) Ajoute(sAlias, sFichier);
}

bool CCatalogueDialogues::bExiste(const std::u16string& sNom) const
{
    if (!m_tabFenetres.contains(sCle(sNom))) LitAlias();
    return m_tabFenetres.contains(sCle(sNom));
}

CDescriptionPtr CCatalogueDialogues::pGet(const std::u16string& sNom) const
{
    // Null means an unknown name, while a clash or a faulty text throws. bExiste also reads the
    // aliases if need be, so the lookup below finds its entry.
    if (!bExiste(sNom)) return nullptr;
    stFENETRE& st = m_tabFenetres.at(sCle(sNom));
    // Comes before the stored description is returned, because a clash may turn up when aliases
    // are read after the window was.
    if (!st.sAutreFichier.empty())
        throw CErreurDescription(st.sFichier + ":1: " + st.sAutreFichier + " makes a window of the same name");
    if (st.pstLue) return st.pstLue;
    CDescriptionPtr pst = CLecteurDescription(m_clFichiers, st.sFichier, st.sNom).pLit();
    // Compared with the file and not with the name asked for, which may be an alias.
    if (sCle(pst->sNom) != sCle(sNomDuFichier(st.sFichier)))
        throw CErreurDescription(st.sFichier + ":1: the window has another name than its file");
    // Stored after the check has passed, so a failed reading is tried again next time. An alias
    // has an entry of its own and is therefore read separately.
    return st.pstLue = pst;
}

std::vector<std::u16string> CCatalogueDialogues::tabGetNoms() const
{
    // Needed for a complete list: aliases count as names here, each in the spelling it was
    // registered with, not in its key form.
    LitAlias();
    std::vector<std::u16string> tab;
    for (const auto& [sCleNom, st] : m_tabFenetres) tab.push_back(st.sNom);
    return tab;
}
