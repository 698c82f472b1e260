#include "dialogs/controls/sort_options_dialog.h"

#include "description/framework/tab_property_access.h"
#include "dialogs/runtime/named_control_access.h"
#include "module/services/resource_strings.h"
#include "objects/platforms/filter_marks.h"
#include "platform/live/interface/property_ids.h"

namespace {

constexpr const char16_t *OPTIONS = u"ZR_OPTION", *MODE = u"SEL_INTMODE";

// Examples: rows parted by ";", the one that the option moves between two "@".
struct stOPTIONTRI
{
    const char16_t* pszLibelle;
    int nBit;
    const char16_t *pszSans, *pszAvec;
    bool bTientCompte = false; // the option heeds what it names; the others ignore it
};
constexpr stOPTIONTRI OPTIONS_TRI[] = {
    {u"MAJUSCULE/Minuscule", TRI_SANSCASSE, u"Abcd;@Bcde@;abcd", u"Abcd;abcd;@Bcde@"},
    {u"Accents", TRI_SANSACCENTS, u"efgh;fghi;@éfgh@", u"efgh;@éfgh@;fghi"},
    {u"Espaces avant et après", TRI_SANSESPACESAUTOUR, u"@  efgh@;abcd;efgh", u"abcd;@  efgh@;efgh"},
    {u"Ponctuation et espaces", TRI_SANSPONCTUATION, u"abcd;@e.f,g h@;efgh", u"abcd;efgh;@e.f,g h@"},
    {u"Ordre lexicographique", TRI_LEXICOGRAPHIQUE, u"efgh;fghi;@éfgh@", u"efgh;@éfgh@;fghi", true},
    {u"Ordre des numériques", TRI_NUMERIQUE, u"1 - Abc;@10 - dzf@;2 - def", u"1 - Abc;2 - def;@10 - dzf@", true},
    {u"Fonctions gXXX", TRI_SANSFONCTIONS, u"@gLien(\"A\")+Z@;B;C", u"B;C;@gLien(\"A\")+Z@"}};

// On one line, the moved row between guillemets.
CXYString sFormateExempleTri(const stOPTIONTRI& st, bool bIgnore)
{
    std::u16string s = bIgnore ? u"Ignorer\n" : u"Tenir compte\n";
    bool bDedans = false;
    for (const char16_t c : std::u16string_view(bIgnore != st.bTientCompte ? st.pszAvec : st.pszSans))
        s += c == u';' ? u"  <  " : c != u'@' ? std::u16string(1, c) : (bDedans = !bDedans) ? u"«" : u"»";
    return s.c_str();
}

} // namespace

CXYString sDecritOptionsTri(int nMasque)
{
    if (nMasque == TRI_PARDEFAUT) return u"Par défaut";
    CXYString s;
    for (const stOPTIONTRI& st : OPTIONS_TRI)
        if (nMasque & st.nBit)
            s.nAjouteFormate(u"%s%s%s", s.bEstVide() ? u"" : u" + ", st.bTientCompte ? u"" : u"Ignorer ",
                             st.pszLibelle);
    return s.bEstVide() ? CXYString(u"Strict") : s;
}

void MajBoutonTriSelonOptions(int nMasque, const char16_t* pszChamp)
{
    constexpr UINT IDS_OPTIONSCOURANTES = 18892;
    EcritPropChamp(u"BTN_TRI", PROP_ENFONCE, nMasque >= 0);
    const CXYString sBulle = sLitPropChaineChamp(pszChamp, PROP_BULLE);
    EcritPropChamp(u"BTN_TRI", PROP_BULLE,
                   sChaineFormatee(u"%s%s%s %s", sBulle, sBulle.bEstVide() ? u"" : u"\r\n\r\n",
                                   sTexteRessource(IDS_OPTIONSCOURANTES), sDecritOptionsTri(nMasque)));
}

// ---- Sorting --------------------------------------------------------------------------------------------------------

CFOptionTri::CFOptionTri(int nMasque, HWND hParent, IFilterFoncEd* pclFiltre)
    : CKXDialogPilot(u"OPTIONTRI", hParent),
      m_nMasqueInitial(nMasque),
      m_nMasque(nMasque),
      m_nOptions(0),
      m_pclFiltre(pclFiltre)
{
    for (const stOPTIONTRI& st : OPTIONS_TRI) m_nOptions |= (nMasque == TRI_PARDEFAUT ? TRI_USUEL : nMasque) & st.nBit;
}

CKXDialog::tACTIONS CFOptionTri::pGetTableActions()
{
    static const CActions s_cl(CKXDialogPilot::pGetTableActions(),
                               {{u"OnModifOptionOui", &CFOptionTri::OnModifOptionOui},
                                {u"OnModifOptionNon", &CFOptionTri::OnModifOptionNon},
                                {u"OnSelMode", &CFOptionTri::Affiche}});
    return s_cl;
}

void CFOptionTri::nInitDialogue()
{
    constexpr int FONC_OPTIONTRI = 10;
    for (const stOPTIONTRI& st : OPTIONS_TRI) {
        const CXYString tabAttributs[] = {st.pszLibelle, sFormateExempleTri(st, false), sFormateExempleTri(st, true)};
        const int nLigne = nZoneRepeteeAjouteLigne(OPTIONS, tabAttributs);
        if (m_pclFiltre)
            nColoreChampFiltre(
                stFiltreValeurFoncPourElement(*m_pclFiltre, FONC_OPTIONTRI, CAny(st.nBit), nullptr, nullptr), OPTIONS,
                nLigne, false);
    }
    EcritValeurChampEntier(MODE, m_nMasqueInitial != TRI_PARDEFAUT);
    CKXDialogPilot::nInitDialogue();
    Affiche();
}

void CFOptionTri::Choisit(bool bIgnore)
{
    const int nLigne = nLitValeurChamp(OPTIONS);
    if (nLigne < 1 || nLigne > std::ssize(OPTIONS_TRI)) return;
    const stOPTIONTRI& st = OPTIONS_TRI[nLigne - 1];
    m_nOptions = bIgnore != st.bTientCompte ? m_nOptions | st.nBit : m_nOptions & ~st.nBit;
    Affiche();
}

void CFOptionTri::Affiche()
{
    const bool bPropre = nLitValeurChamp(MODE) != 0;
    for (int nLigne = 1; const stOPTIONTRI& st : OPTIONS_TRI) {
        const bool bIgnore = ((m_nOptions & st.nBit) != 0) != st.bTientCompte;
        EcritValeurChampIndEntier(u"ATTLIBGAUCHEENFONCE", nLigne, bPropre && !bIgnore);
        EcritValeurChampIndEntier(u"ATTLIBDROITEENFONCE", nLigne++, bPropre && bIgnore);
    }
    ActiveDesactiveChamp(OPTIONS, bPropre);
    m_nMasque = bPropre ? m_nOptions : TRI_PARDEFAUT;
    EcritValeurChamp(u"LIB_TRIENCOURS", sDecritOptionsTri(m_nMasque));
}

void CFOptionTri::Annule()
{
    m_nMasque = m_nMasqueInitial;
    CKXDialogPilot::Annule();
}

// ---- First row ------------------------------------------------------------------------------------------------------

CFOption1Ligne::CFOption1Ligne(int nType, CProprieteModifieur& clAppelant, HWND hParent)
    : CKXDialogPilot(u"OPTION1LIGNE", hParent),
      m_nType(nType),
      m_clModifieur(clAppelant.nGetLangue(), &clAppelant.clGetLangues()),
      m_pclSaisie(pCreeSaisieMultilangue(pszGetNomChampPropriete(PROP_ATT1LIGNEAFF), clGetChamps()))
{
    ChargeValeurs(clAppelant);
}

void CFOption1Ligne::ChargeValeurs(CProprieteModifieur& clSource)
{
    clSource.bLitValeursPropriete(PROP_ATT1LIGNEAFF, m_nType, m_tabAffichees);
    clSource.bLitValeurPropriete(PROP_ATT1LIGNEMEM, m_nType, m_clMemorisee);
}

void CFOption1Ligne::RestitueValeurs(CProprieteModifieur& clAppelant) const
{
    clAppelant.AfficheValeursPropriete(PROP_ATT1LIGNEAFF, m_nType, m_tabAffichees);
    clAppelant.AfficheValeurPropriete(PROP_ATT1LIGNEMEM, m_nType, m_clMemorisee);
}

void CFOption1Ligne::nInitDialogue()
{
    for (const int nId : {PROP_ATT1LIGNEAFF, PROP_ATT1LIGNEMEM}) m_clModifieur.AfficheAidePropriete(nId, m_nType);
    RestitueValeurs(m_clModifieur);
    CKXDialogPilot::nInitDialogue();
}

void CFOption1Ligne::Valide()
{
    ChargeValeurs(m_clModifieur);
    CKXDialogPilot::Valide();
}
