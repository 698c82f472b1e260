// The description of a carousel. Its options, each a caption and a picture, are one text for each language, which the
// tab keeps in a control until it is applied: a line for each option, the caption, a tab and the picture.

#include "base/text/language_catalogue_numbers.h"
#include "base/text/text_helpers.h"
#include "description/framework/control_tab_base.h"
#include "description/framework/part_description.h"
#include "description/tabs/embedded/image_languages.h"
#include "dialogs/runtime/dialog_pilot.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "elements/controls/embedded/xaml_elements.h"
#include "elements/controls/input/drop_down_supports.h"
#include "module/services/text_ids.h"
#include "platform/live/interface/property_ids.h"
#include "platform/windows/kernel.h"

#include <algorithm>
#include <functional>

namespace {

// TABLE is in the tab, the other two are fields of the popup; Edite also gets one of them to tell
// which field takes the input first.
constexpr const char16_t *TABLE = u"TableContenu", *LIBELLE = u"POPUPLIBELLE", *IMAGE = u"POPUPIMAGE";
// Place of a field in its line. The numbers also index CFContenuCarrousel::m_tabValeurs, so they
// must run from 0 without a gap.
constexpr int CHAMP_LIBELLE = 0, CHAMP_IMAGE = 1, NB_CHAMPS = 2;
using CValeurs = std::vector<stANYMULTI>;
using CLignes = std::vector<CXYString>;

CXYString sDe(const CAny& clValeur) { return clValeur.bEstNul() ? CXYString() : clValeur.sVersTexte(); }

// An empty text holds one empty option.
CLignes tabDecoupeLignes(CXYString sTexte)
{
    CLignes tab;
    // With both kinds of line end brought to one, no carriage return stays behind at the end of a
    // picture's name.
    sTexte.Remplace(u"\r\n", u"\n");
    for (std::u16string_view sv = sTexte.sGetChaine();;) {
        const std::size_t n = sv.find(u'\n');
        tab.emplace_back(std::u16string(sv.substr(0, n)).c_str());
        // After the last line find gives npos, for which substr has taken the whole rest. "a\n"
        // gives two lines, "a" and an empty one; the result has at least one line.
        if (n == sv.npos) return tab;
        sv.remove_prefix(n + 1);
    }
}

// Undoes tabDecoupeLignes. Line ends stand between the lines and not after the last, so the count
// of options survives: two empty lines give one line end, which is cut into two empty lines again.
// An empty list gives an empty text.
CXYString sJointLignes(const CLignes& tabLignes)
{
    CXYString s;
    for (std::size_t i = 0; i < tabLignes.size(); ++i) {
        if (i) s += u"\r\n";
        s += tabLignes[i];
    }
    return s;
}

// nLigne counts from 0 and mustn't be negative. A line past the end is empty, since one language
// may hold fewer options than another. In "Sea\tsea.png" the caption is "Sea" and the picture
// "sea.png"; without a tab the whole line is the caption.
CXYString sChamp(const CLignes& tabLignes, int nLigne, int nChamp)
{
    if (nLigne >= std::ssize(tabLignes)) return {};
    const std::u16string_view sv(tabLignes[nLigne].sGetChaine());
    const std::size_t n = sv.find(u'\t');
    if (nChamp == CHAMP_LIBELLE) return std::u16string(sv.substr(0, n)).c_str();
    return n == sv.npos ? CXYString() : CXYString(std::u16string(sv.substr(n + 1)).c_str());
}

// Edits one option of a carousel, in all languages.
class CFContenuCarrousel final : public CKXDialogPilot
{
public:
    CFContenuCarrousel(CProprieteModifieur& clModifieur, const char16_t* pszPremier, HWND hParent,
                       const CTReference<CSaisieImageFDCOptionBase>& pclOptions)
        : CKXDialogPilot(u"PopupCarrouselContenu", hParent),
          m_clModifieur(clModifieur),
          m_pszPremier(pszPremier),
          m_pclLibelle(pCreeSaisieMultilangue(LIBELLE, clGetChamps())),
          m_pclImage(pCreeObjetChampHote(IMAGE, clGetChamps(), pclOptions))
    {
    }

    // A list for each field, with an entry for each language. Edite fills them before the popup
    // opens and reads them after it was validated.
    CValeurs m_tabValeurs[NB_CHAMPS];

    void Valide() override
    {
        // The lists are taken back from the fields before the base class goes on, so they are up
        // to date when Edite resumes.
        for (int i = 0; i < NB_CHAMPS; ++i)
            m_clModifieur.bLitValeurs(stPropriete(i), TYPE_CARROUSEL, m_tabValeurs[i], false);
        CKXDialogPilot::Valide();
    }

private:
    void nInitDialogue() override
    {
        CKXDialogPilot::nInitDialogue();
        for (int i = 0; i < NB_CHAMPS; ++i)
            m_clModifieur.AfficheValeurs(stPropriete(i), TYPE_CARROUSEL, m_tabValeurs[i]);
        nChampReprendSaisie(m_pszPremier);
    }
    static stPROPCONNUE stPropriete(int nChamp)
    {
        // A copy of the known record in which only the control's name changes: the modifier then
        // works on the popup's field, and the shared record stays as it is.
        stPROPCONNUE st = *pGetProprieteConnue(nChamp == CHAMP_IMAGE ? PROP_IMAGE : PROP_LIBELLE);
        st.sControle = nChamp == CHAMP_IMAGE ? IMAGE : LIBELLE;
        return st;
    }

    CProprieteModifieur& m_clModifieur;
    const char16_t* const m_pszPremier;
    const CPtrSaisieMultilangue m_pclLibelle;
    const CPtrObjetChampHote m_pclImage;
};

class CFOngletXamlCarrousel final : public CFOngletChamp
{
public:
    explicit CFOngletXamlCarrousel(const stCREATIONONGLET& stCreation)
        : CFOngletChamp(stCreation),
          m_pclFond(pCreeObjetChampHote(pszGetNomChampPropriete(PROP_IMAGEFOND), clGetChamps(), pCreeSaisieImage()))
    {
    }

private:
    tACTIONS pGetTableActions() override;
    void nInitDialogue() override;
    bool ApresApplication(bool bApplique) override;
    void EditeTexteMultilangue() override
    {
        RecupereSaisiesSpecifiques();
        EditeImageLangues(*this);
    }
    void EcritLibelleApercu(bool bReel) override
    {
        CFOngletChamp::EcritLibelleApercu(bReel);
        // The sample content and the animation 0 go to the working copy, not to m_pclElement;
        // without a copy there is nothing more to do.
        if (!m_pclCopieTravail) return;
        m_pclCopieTravail->RemplitContenuExemple({});
        m_pclCopieTravail->bEcritPropBase(PROP_ANIMATION, CAny(0));
    }
    void OnModeNatif()
    {
        // Called from nInitDialogue as well as by the action, so that the substitution field fits
        // the mode from the start.
        const char16_t* pszSubstitution = pszGetNomChampPropriete(PROP_ATTAUTOSUBSTITUTION);
        // The comma with void() drops what DesactiveChamp returns, so that both branches have the
        // type void, as the conditional operator needs.
        nGetProprieteConvertie(PROP_ATTCHAMPNATIFDOTNET) ? DesactiveChamp(pszSubstitution),
            void()                                       : ActiveChamp(pszSubstitution);
    }

    void OnListeImages()
    {
        // The cast relies on the tab being registered for TYPE_CARROUSEL alone. A carousel that
        // gives no list view leaves the action without effect.
        if (CEBase* pclListe = static_cast<CEChampXamlCarrousel*>(m_pclElement)->pGetSupportListView())
            bDecritPartie(*this, *pclListe);
    }

    // ---- Options: row n of the table is line n - 1 of each language's text
    CValeurs tabLitContenu();
    void EcritContenu(const CValeurs& tabContenu);
    int nCompteOptions(const CValeurs& tabContenu) const;
    void RemplitTable();
    CXYString sCellule(const std::vector<CLignes>& tabTextes, const CValeurs& tabContenu, int nLigne, int nChamp,
                       CXYString& sAide) const;
    void ModifieLignes(int nSelection, const std::function<void(CLignes&)>& fModifie);
    void Edite(const char16_t* pszPremier);

    void OnLibelle() { Edite(LIBELLE); }
    void OnImage() { Edite(IMAGE); }
    void OnAjoute();
    void OnSupprime();
    void OnInsere();
    void OnMonte() { Echange(nTableSelection(TABLE, 1) - 1); }
    void OnDescend() { Echange(nTableSelection(TABLE, 1)); }
    void Echange(int nLigne); // with the one before it, from 0

    void MajEtatAjoute(CKXDialUICmd& clCommande) { ActiveSi(clCommande, true); }
    void MajEtatSelection(CKXDialUICmd& clCommande) { ActiveSi(clCommande, nTableSelection(TABLE, 1) > 0); }
    void MajEtatMonte(CKXDialUICmd& clCommande) { ActiveSi(clCommande, nTableSelection(TABLE, 1) > 1); }
    void MajEtatDescend(CKXDialUICmd& clCommande)
    {
        const int nLigne = nTableSelection(TABLE, 1);
        ActiveSi(clCommande, nLigne > 0 && nLigne < nTableNombre(TABLE));
    }
    // Each button's condition is joined here with bModifiable(), so a description that can't be
    // changed turns them all off.
    void ActiveSi(CKXDialUICmd& clCommande, bool b) { DefinitEtatActivation(clCommande, b && bModifiable()); }

    const CPtrObjetChampHote m_pclFond;
    // Rows count from 1, so 0 means that no closed popup is remembered.
    int m_nLigneFermee = 0; // the row whose popup was closed last, and when
    DWORD m_dwFermee = 0;
};

CKXDialog::tACTIONS CFOngletXamlCarrousel::pGetTableActions()
{
    using C = CFOngletXamlCarrousel;
    static const CActions s_cl(CFOngletChamp::pGetTableActions(), {{u"MODECARROUSEL", &C::OnModeNatif},
                                                                   {u"OuvrePopupLibelleContenu", &C::OnLibelle},
                                                                   {u"OuvrePopupImageContenu", &C::OnImage},
                                                                   {u"EDITSUBST", &C::OnListeImages},
                                                                   {u"AddOption", &C::OnAjoute},
                                                                   {u"DelOption", &C::OnSupprime},
                                                                   {u"InsOption", &C::OnInsere},
                                                                   {u"UpOption", &C::OnMonte},
                                                                   {u"DownOption", &C::OnDescend}});
    return s_cl;
}

void CFOngletXamlCarrousel::nInitDialogue()
{
    CFOngletChamp::nInitDialogue();
    // With m_bModeGabaritChamp set there is no list of options to edit: neither the buttons'
    // states nor the table are set up.
    if (m_bModeGabaritChamp) return;
    OnModeNatif();
    using C = CFOngletXamlCarrousel;
    AjouteMajUI<&C::MajEtatAjoute>(u"BTN_AJOUTE");
    for (const char16_t* psz : {u"BTN_INSERE", u"BTN_LIBELLE", u"BTN_IMAGE", u"BTN_SUPPRIME"})
        AjouteMajUI<&C::MajEtatSelection>(psz);
    AjouteMajUI<&C::MajEtatMonte>(u"BTN_MONTE");
    AjouteMajUI<&C::MajEtatDescend>(u"BTN_DESCEND");
    RemplitTable();
}

bool CFOngletXamlCarrousel::ApresApplication(bool bApplique)
{
    if (!CFOngletChamp::ApresApplication(bApplique)) return false;
    // The content may have changed with the application, so the table is built again from it.
    if (bApplique && !m_bModeGabaritChamp) RemplitTable();
    return true;
}

// ---- Content --------------------------------------------------------------------------------------------------------

CValeurs CFOngletXamlCarrousel::tabLitContenu()
{
    // Comes from the control and so includes changes that aren't applied yet. The list may be
    // empty; nCompteOptions still counts one option then.
    CValeurs tabContenu;
    m_clModifieur.bLitValeursPropriete(PROP_CONTENUINITIAL, TYPE_CARROUSEL, tabContenu);
    return tabContenu;
}

// The table is only a view of the control's texts. Changes go through here so that it is built
// again after each one.
void CFOngletXamlCarrousel::EcritContenu(const CValeurs& tabContenu)
{
    m_clModifieur.AfficheValeursPropriete(PROP_CONTENUINITIAL, TYPE_CARROUSEL, tabContenu);
    RemplitTable();
}

int CFOngletXamlCarrousel::nCompteOptions(const CValeurs& tabContenu) const
{
    // The language with the most lines decides: with 3 lines in one and 2 in another there are 3
    // options. Starting from 1 keeps a row in the table even without any value.
    int nNb = 1;
    for (const stANYMULTI& st : tabContenu)
        nNb = std::max(nNb, static_cast<int>(tabDecoupeLignes(sDe(st.clValeur)).size()));
    return nNb;
}

// A value that differs between languages is told in the tip.
CXYString CFOngletXamlCarrousel::sCellule(const std::vector<CLignes>& tabTextes, const CValeurs& tabContenu, int nLigne,
                                          int nChamp, CXYString& sAide) const
{
    constexpr UINT IDS_PARLANGUE = 11762, IDS_MULTILANGUES = 7101;
    const CXYString sPremier = tabTextes.empty() ? CXYString() : sChamp(tabTextes.front(), nLigne, nChamp);
    bool bDifferent = false;
    sAide = sTexteRessource(IDS_PARLANGUE);
    for (std::size_t i = 0; i < tabTextes.size(); ++i) {
        const CXYString s = sChamp(tabTextes[i], nLigne, nChamp);
        // Each language is compared with the first one; a single difference makes the cell show
        // the common notice in place of a value.
        bDifferent |= !(s == sPremier);
        // The same index serves both lists, so tabTextes must follow the order of tabContenu. A
        // language without a short code is listed with an empty one.
        const char16_t* pszCode = pszCodeCourtLangue(tabContenu[i].nLangue);
        sAide += sChaineFormatee(u"\r\n%s: %s", pszCode ? pszCode : u"", s);
    }
    if (bDifferent) return sChaineFormatee(u"\x1BTRVB(0,0,255)%s", sTexteRessource(IDS_MULTILANGUES));
    // All languages agree, so the tip that was built in the loop isn't wanted.
    sAide = {};
    // An option without a picture is pointed out in red, while an empty caption is simply left
    // empty.
    if (nChamp == CHAMP_IMAGE && sPremier.bEstVide())
        return sChaineFormatee(u"\x1BTRVB(255,0,0)%s", sTexteRessource(TEXTE_AUCUNECHOISIE));
    return sPremier;
}

void CFOngletXamlCarrousel::RemplitTable()
{
    const CFOngletAutoAllUpdateUI clPortee(*this);
    const CBasculeProprieteChamp clSansDessin(TABLE);
    // Read before the table is emptied, which would lose it.
    const int nSelection = nTableSelection(TABLE, 1);
    const CValeurs tabContenu = tabLitContenu();
    std::vector<CLignes> tabTextes;
    // Each text is cut once here and not again for every cell.
    for (const stANYMULTI& st : tabContenu) tabTextes.push_back(tabDecoupeLignes(sDe(st.clValeur)));
    nTableVide(TABLE);
    for (int i = 0, nNb = nCompteOptions(tabContenu); i < nNb; ++i) {
        CXYString sAideLibelle, sAideImage;
        const CXYString sLibelle = sCellule(tabTextes, tabContenu, i, CHAMP_LIBELLE, sAideLibelle);
        const int nLigne =
            nTableAjouteLigne(TABLE, std::array{sLibelle, sCellule(tabTextes, tabContenu, i, CHAMP_IMAGE, sAideImage)});
        EcritPropChampInd(u"COL_LIBELLE", nLigne, PROP_BULLE, sAideLibelle);
        EcritPropChampInd(u"COL_IMAGE", nLigne, PROP_BULLE, sAideImage);
    }
    // No selection (0) becomes row 1, and a row that is gone becomes the last: 3 with two rows
    // left gives 2. The loop adds at least one row, so the upper bound is never below 1, as
    // std::clamp needs.
    nTableSelectionne(TABLE, std::clamp(nSelection, 1, nTableNombre(TABLE)));
}

// ---- Changes of the list: the same in every language ----------------------------------------------------------------

void CFOngletXamlCarrousel::ModifieLignes(int nSelection, const std::function<void(CLignes&)>& fModifie)
{
    CValeurs tabContenu = tabLitContenu();
    // Counted before any language is changed. All lists are then padded to this one length, so an
    // index that fits one of them fits all, and fModifie can use it unchecked.
    const int nNb = nCompteOptions(tabContenu);
    for (stANYMULTI& st : tabContenu) {
        CLignes tabLignes = tabDecoupeLignes(sDe(st.clValeur));
        tabLignes.resize(nNb); // options that this language lacks are empty
        fModifie(tabLignes);
        st.clValeur = CAny(sJointLignes(tabLignes).sGetChaine());
    }
    const CFOngletAutoAllUpdateUI clPortee(*this);
    EcritContenu(tabContenu);
    // EcritContenu has put the old selection back, so the wanted one is set after it. Deleting the
    // last of three rows asks for row 3 and gets row 2.
    nTableSelectionne(TABLE, std::clamp(nSelection, 1, nTableNombre(TABLE)));
}

// The first one takes the place of the empty one that is there.
void CFOngletXamlCarrousel::OnAjoute()
{
    const CValeurs tabContenu = tabLitContenu();
    // If every text is empty, the table shows one blank row, and that row is used. Otherwise each
    // language gets an empty line at its end.
    if (!std::ranges::all_of(tabContenu, [](const stANYMULTI& st) { return sDe(st.clValeur).bEstVide(); }))
        ModifieLignes(nTableNombre(TABLE) + 1, [](CLignes& tab) { tab.emplace_back(); });
    // Edite works on the selected row, so the last one has to be selected even when nothing was
    // added.
    nTableSelectionne(TABLE, nTableNombre(TABLE));
    OnLibelle();
}

void CFOngletXamlCarrousel::OnSupprime()
{
    const int nLigne = nTableSelection(TABLE, 1);
    // Deleting the only option leaves an empty list, which joins to an empty text and reads back
    // as one empty option.
    if (nLigne > 0) ModifieLignes(nLigne, [&](CLignes& tab) { tab.erase(tab.begin() + nLigne - 1); });
}

void CFOngletXamlCarrousel::OnInsere()
{
    const int nLigne = nTableSelection(TABLE, 1);
    if (nLigne <= 0) return;
    // The new option takes the number of the selected row and pushes that one down, so the same
    // selection now opens the popup on the new option.
    ModifieLignes(nLigne, [&](CLignes& tab) { tab.emplace(tab.begin() + nLigne - 1); });
    OnLibelle();
}

void CFOngletXamlCarrousel::Echange(int nLigne)
{
    const int nSelection = nTableSelection(TABLE, 1);
    // Stops the first row from going up (nLigne 0) and the last from going down (nLigne equal to
    // the count).
    if (nSelection <= 0 || nLigne <= 0 || nLigne >= nTableNombre(TABLE)) return;
    // The selection follows the option that moves. From row 3, down has nLigne 3 and selects 4; up
    // has nLigne 2 and selects 2.
    ModifieLignes(nSelection == nLigne ? nLigne + 1 : nLigne,
                  [&](CLignes& tab) { std::swap(tab[nLigne - 1], tab[nLigne]); });
}

void CFOngletXamlCarrousel::Edite(const char16_t* pszPremier)
{
    constexpr int SOUS_LE_CHAMP = 8;
    constexpr DWORD MEME_CLIC = 300; // ms: the click that closed the popup also lands on its row
    const int nLigne = nTableSelection(TABLE, 1);
    if (nLigne <= 0) return;
    // The exchange forgets the row whether it matches or not, so at most one click is swallowed.
    // The unsigned difference stays right when GetTickCount wraps around.
    if (std::exchange(m_nLigneFermee, 0) == nLigne && GetTickCount() - m_dwFermee < MEME_CLIC) return;

    CValeurs tabContenu = tabLitContenu();
    CFContenuCarrousel clPopup(m_clModifieur, pszPremier, pHandleFenetre(), pCreeSaisieImage());
    for (const stANYMULTI& st : tabContenu) {
        const CLignes tabLignes = tabDecoupeLignes(sDe(st.clValeur));
        for (int i = 0; i < NB_CHAMPS; ++i)
            clPopup.m_tabValeurs[i].push_back({st.nLangue, CAny(sChamp(tabLignes, nLigne - 1, i).sGetChaine())});
    }
    if (clPopup.nOuvrePopupRelatif(SOUS_LE_CHAMP, TABLE) != DIALOGUE_VALIDE) return;

    for (stANYMULTI& st : tabContenu) {
        CXYString sTexte = sDe(st.clValeur);
        for (int i = 0; i < NB_CHAMPS; ++i) {
            // Matched by language and not by position; a language that the popup doesn't give back
            // keeps its text.
            const auto it = std::ranges::find(clPopup.m_tabValeurs[i], st.nLangue, &stANYMULTI::nLangue);
            if (it != clPopup.m_tabValeurs[i].end())
                CEChampXamlCarrousel::ModifieChampContenu(sTexte, nLigne - 1, i, sDe(it->clValeur));
        }
        // Cutting and joining once more leaves the same line ends throughout, whichever ones
        // ModifieChampContenu wrote.
        st.clValeur = CAny(sJointLignes(tabDecoupeLignes(sTexte)).sGetChaine());
    }
    EcritContenu(tabContenu);
    m_nLigneFermee = nLigne;
    // Taken after the table was built again, so that this work doesn't use up the time allowed for
    // the repeated click.
    m_dwFermee = GetTickCount();
}

const CClasseOnglet<CFOngletXamlCarrousel> s_clClasse{TYPE_CARROUSEL};

} // namespace
