#include "dialogs/controls/multilingual_text_editor.h"

#include "base/text/text_helpers.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "elements/base/element_types.h"
#include "elements/properties/following_values.h"

#include <algorithm>
#include <utility>

namespace {
constexpr const char16_t *TABLE = u"TABLE_", *LISTE = u"LISTEPROP", *TRADUCTION = u"BTN_TRAD";

stPROPCONNUE stProprieteDans(int nId, const char16_t* pszChamp)
{
    const stPROPCONNUE* pstConnue = pGetProprieteConnue(nId);
    stPROPCONNUE st = pstConnue ? *pstConnue : stPROPCONNUE();
    if (pszChamp) st.sControle = pszChamp;
    return st;
}

// The table holds the texts as they are stored, whatever control the property has elsewhere.
stPROPCONNUE stProprieteDansTable(int nId)
{
    stPROPCONNUE st = stProprieteDans(nId, TABLE);
    st.eGenre = CONTROLE_TEXTEMLHOTE;
    return st;
}
} // namespace

CFEditeMultilangue::CFEditeMultilangue(int nType, int nId, int nLangue, const CListeLangue* pclLangues,
                                       const CXYString& sTitre, HWND hParent)
    : CFEditeMultilangue({&nId, 1}, {&sTitre, 1}, nLangue, pclLangues, sTitre, hParent)
{
    m_nType = nType;
}

CFEditeMultilangue::CFEditeMultilangue(std::span<const int> tabIds, std::span<const CXYString> tabLibelles, int nLangue,
                                       const CListeLangue* pclLangues, const CXYString& sTitre, HWND hParent)
    : CTableMultiDialog(u"EDITEMULTILANGUE", hParent),
      m_sTitre(sTitre),
      m_nType(TYPE_TABLE),
      m_clModifieur(nLangue, pclLangues),
      m_pclTable(pCreeSaisieMultilangue(TABLE, clGetChamps()))
{
    for (std::size_t i = 0; i < tabIds.size(); ++i)
        m_tabProprietes.push_back({tabIds[i], i < tabLibelles.size() ? tabLibelles[i] : CXYString(), {}});
}

void CFEditeMultilangue::ChargeValeurs(CProprieteModifieur& clModifieur, const char16_t* pszChamp)
{
    for (stPROPRIETE& st : m_tabProprietes) {
        st.tabValeurs.clear();
        clModifieur.bLitValeurs(stProprieteDans(st.nId, pszChamp), m_nType, st.tabValeurs, false);
    }
}

void CFEditeMultilangue::EnregistreValeurs(CProprieteModifieur& clModifieur, const char16_t* pszChamp) const
{
    for (const stPROPRIETE& st : m_tabProprietes)
        clModifieur.AfficheValeurs(stProprieteDans(st.nId, pszChamp), m_nType, st.tabValeurs);
}

void CFEditeMultilangue::FixeTextes(const CTStringPL& clTextes)
{
    std::vector<stANYMULTI> tabValeurs;
    for (int i = 0; i < clTextes.nGetNb(); ++i)
        tabValeurs.push_back(
            {clTextes.clGetElement(i).m_nLangue, CAny(clTextes.clGetElement(i).m_clTexte.pszGetChaine())});
    FixeValeurs(tabValeurs);
}

void CFEditeMultilangue::GetTextes(CTStringPL& clTextes) const
{
    for (const stANYMULTI& st : m_tabProprietes.at(0).tabValeurs) {
        CXYString sTexte = st.clValeur.sVersTexte();
        clTextes.ModifieTexteLangue(sTexte, st.nLangue);
    }
}

CXYString CFEditeMultilangue::sGetNomTableMulti() { return sLitPropChaineChamp(TRADUCTION, PROP_NOTE); }

CKXDialog::tACTIONS CFEditeMultilangue::pGetTableActions()
{
    static const CActions s_cl(CTableMultiDialog::pGetTableActions(), {
                                                                          {u"RET", &CFEditeMultilangue::Valide},
                                                                          {u"ESC", &CFEditeMultilangue::Annule},
                                                                          {u"PROP", &CFEditeMultilangue::OnPropriete},
                                                                      });
    return s_cl;
}

void CFEditeMultilangue::RemplitListe()
{
    if (m_tabProprietes.size() == 1) {
        MasqueChamp(LISTE); // the table takes its room
        if (m_bTexteAide && m_pclTable) m_pclTable->FixeTextesLongs();
    } else {
        const int nTabulation = m_sTitre.nCherche(u"\t");
        EcritPropChamp(LISTE, PROP_LIBELLE, m_sTitre.Milieu(nTabulation + 1));
        m_sTitre = m_sTitre.Gauche(nTabulation);
    }
    for (int i = 0; i < std::ssize(m_tabProprietes); ++i)
        AjouteElementListeValeur(LISTE, m_tabProprietes[i].sLibelle, i);
    nListeSelectionne(LISTE, 1);
}

void CFEditeMultilangue::nInitDialogue()
{
    ChangePlanFenetre(1);
    m_nCourante = -1;
    RemplitListe();
    OnPropriete();
    if (!m_sTitre.bEstVide()) EcritValeurChamp(u"RADTITRE", m_sTitre);
    // A title that only repeats the table's caption isn't shown twice.
    AfficheMasqueChamp(u"RADTITRE", !m_sTitre.bEstVide() && m_tabProprietes.size() > 1);
    AfficheChamp(TRADUCTION);
    CTableMultiDialog::nInitDialogue();
    nChampDonneFocus(u"SAI_Texte");
}

void CFEditeMultilangue::LitTable()
{
    if (m_nCourante < 0) return;
    stPROPRIETE& st = m_tabProprietes[m_nCourante];
    st.tabValeurs.clear();
    m_clModifieur.bLitValeurs(stProprieteDansTable(st.nId), m_nType, st.tabValeurs, false);
}

void CFEditeMultilangue::OnPropriete()
{
    const int nNouvelle = nLitValeurChamp(LISTE) - 1;
    if (nNouvelle == m_nCourante || nNouvelle < 0 || nNouvelle >= std::ssize(m_tabProprietes)) return;
    LitTable();
    const stPROPRIETE& st = m_tabProprietes[nNouvelle];
    const bool bRTF = std::ranges::any_of(
        st.tabValeurs, [](const stANYMULTI& cl) { return bEstTexteRTF(cl.clValeur.sVersTexte().sGetChaine()); });
    if (m_pclTable) m_pclTable->FixeFormat(bRTF ? FORMATSAISIE_RTF : FORMATSAISIE_TEXTE);
    if (st.tabValeurs.empty() && m_pclTable) m_pclTable->FixeTextes(CTStringPL(pGetListeLangues()));
    m_clModifieur.AfficheValeurs(stProprieteDansTable(st.nId), m_nType, st.tabValeurs);
    if (m_pclTable) m_pclTable->FixeLibelle(st.sLibelle);
    m_nCourante = nNouvelle;
}

void CFEditeMultilangue::Valide()
{
    LitTable();
    CTableMultiDialog::Valide();
}
