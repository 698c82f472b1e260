/*
 * Edits a group of currency properties on behalf of a property tab. The caller loads the values
 * from its own modifier with ChargeValeurs, runs the dialog, and after acceptance writes them back
 * with EnregistreValeurs. In between, the dialog works on a modifier of its own, so the tab sees
 * nothing until then. m_tabValeurs changes its role on the way: it holds the values that were
 * loaded, then only those that differ.
 */
#include "dialogs/controls/currency_options_dialog.h"

#include "base/containers/name_tables.h"
#include "base/values/exchange_rates.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "elements/window/window_element.h"
#include "features/filters/feature_filters.h"
#include "module/services/text_ids.h"
#include "objects/window/window_object.h"
#include "platform/live/interface/property_ids.h"
#include "platform/windows/kernel.h"

namespace {
constexpr int s_tabOptions[] = {PROP_ATTCHAMPLIEEURO,    PROP_ATTNBDECIMALEEURO, PROP_ATTBULLEEURO,
                                PROP_ATTMENUEURO,        PROP_ATTBARREEURO,      PROP_ATTTILDEEURO,
                                PROP_ATTDEVISEAFFICHAGE, PROP_ATTDEVISEMEMOIRE,  PROP_ATTDEVISEBULLE};
}

void RemplitListeChampsEuro(CObjetFenetre& clObjet, const CXYString& sSauf)
{
    const char16_t* pszListe = pGetProprieteConnue(PROP_ATTCHAMPLIEEURO)->sControle.c_str();
    nListeVide(pszListe);
    // The first row has an empty value and stands for no linked control.
    AjouteElementListeResValeurChaine(pszListe, TEXTE_AUCUNEVALEUR, u"");
    for (int i = 0; i < clObjet.nGetNbElements(); ++i) {
        const CEBase& clElement = *clObjet.pGetElement(i);
        // The control being edited is left out so that it can't be linked to itself.
        if (clElement.nLitProp(PROP_ATTEURO) > 0 && !bMemeNom(clElement.sGetNom(), sSauf))
            nListeAjoute(pszListe, CXYString(clElement.sGetNom()));
    }
}

CFOptionEuro::CFOptionEuro(CObjetFenetre* pclObjet, const CXYString& sNomChamp, int nType, int nLangue, HWND hParent)
    : CKXDialogPilot(u"OPTIONEURO", hParent),
      m_sNomChamp(sNomChamp),
      m_nType(nType),
      m_pclObjet(pclObjet),
      m_clModifieur(nLangue)
{
    // Without a window the platform counts as not mobile.
    const bool bMobile = pclObjet && pclObjet->pGetFenetre()->bPlateformeMobile();
    m_clModifieur.FixePlateformeMobile(bMobile);
    m_clModifieur.FixeFiltre(pGetFiltreFoncObjet(pclObjet).pclGet());
}

void CFOptionEuro::ChargeValeurs(CProprieteModifieur& clModifieur)
{
    // A property that can't be read for this type gets no entry, and nInitDialogue takes that as
    // the sign to disable its field.
    for (const int nId : s_tabOptions)
        if (CAny clValeur; clModifieur.bLitValeurPropriete(nId, m_nType, clValeur)) m_tabValeurs[nId] = clValeur;
}

void CFOptionEuro::EnregistreValeurs(CProprieteModifieur& clModifieur) const
{
    // After Valide the table only holds changes, so the tab's other values aren't written again.
    for (const auto& [nId, clValeur] : m_tabValeurs) clModifieur.AfficheValeurPropriete(nId, m_nType, clValeur);
}

void CFOptionEuro::nInitDialogue()
{
    if (m_pclObjet) RemplitListeChampsEuro(*m_pclObjet, m_sNomChamp);
    for (const int nId : s_tabOptions) {
        if (!m_tabValeurs.contains(nId)) {
            DesactiveChamp(pGetProprieteConnue(nId)->sControle.c_str());
            continue;
        }
        m_clModifieur.AfficheAidePropriete(nId, m_nType);
        // The choices are filled in before the value is shown among them.
        m_clModifieur.RemplitChoixPropriete(nId, m_nType, true);
        m_clModifieur.AfficheValeurPropriete(nId, m_nType, m_tabValeurs[nId]);
    }
    // The example reads the fields, so it comes after they are filled.
    OnExemple();
    CKXDialogPilot::nInitDialogue();
}

CKXDialog::tACTIONS CFOptionEuro::pGetTableActions()
{
    static const CActions s_cl(CKXDialogPilot::pGetTableActions(), {{u"EXEMPLE", &CFOptionEuro::OnExemple}});
    return s_cl;
}

void CFOptionEuro::OnExemple()
{
    constexpr const char16_t *LIBELLE = u"LIB_EXEMPLE", *RUNTIME = u"kx250obj.dll";
    constexpr double MONTANT = 1000;
    // GetModuleHandleW only finds a module that is already loaded; it neither loads it nor takes a
    // reference.
    const stTABLETAUXDECHANGE* pstTable = pGetTableTauxDeChange(GetModuleHandleW(RUNTIME));
    // A property that can't be read counts as 0.
    const auto nLit = [this](int nId) {
        CAny clValeur;
        return m_clModifieur.bLitValeurPropriete(nId, m_nType, clValeur) ? clValeur.nVersEntier() : 0;
    };
    const auto pstGet = [&](int nId) {
        return pstTable ? pGetTauxDeChange(*pstTable, static_cast<WORD>(nLit(nId))) : nullptr;
    };
    const stTAUXDECHANGE *pstDe = pstGet(PROP_ATTDEVISEMEMOIRE), *pstVers = pstGet(PROP_ATTDEVISEAFFICHAGE);
    // The example is cleared if there is no table or if either currency isn't found in it.
    if (!pstDe || !pstVers) return void(EcritPropChamp(LIBELLE, PROP_LIBELLE, u""));
    const auto sMontant = [](double r, int nDecimales, const stTAUXDECHANGE& st) {
        CXYString s = sChaineFormatee(u"%.*f", nDecimales, r);
        // The format puts in at most one point and no thousands separators, so 1000 with 2
        // decimals becomes "1000,00".
        s.Remplace(u".", u",");
        return sChaineFormatee(u"%s %s", s.sGetChaine(), std::u16string(st.sGetSigne()).c_str());
    };
    // The stored amount uses the decimals of its currency, while the converted one below uses the
    // number typed in the dialog.
    CXYString sExemple = sMontant(MONTANT, pstDe->wDecimales, *pstDe);
    // Both pointers come from the same table, so equal addresses mean the same currency and there
    // is nothing to convert.
    if (pstDe != pstVers)
        sExemple = sChaineFormatee(
            u"%s = %s", sExemple.sGetChaine(),
            sMontant(rConvertitMontant(MONTANT, *pstDe, *pstVers), nLit(PROP_ATTNBDECIMALEEURO), *pstVers)
                .sGetChaine());
    EcritPropChamp(LIBELLE, PROP_LIBELLE, sExemple);
}

void CFOptionEuro::Valide()
{
    std::map<int, CAny> tabChangees;
    for (const auto& [nId, clAvant] : m_tabValeurs)
        if (CAny clValeur;
            m_clModifieur.bLitValeurPropriete(nId, m_nType, clValeur) && !bValeursEgales(clAvant, clValeur))
            tabChangees[nId] = clValeur;
    m_tabValeurs = std::move(tabChangees);
    // If nothing differs the dialog is cancelled, so acceptance means that there is at least one
    // value to write back.
    m_tabValeurs.empty() ? Annule() : CKXDialogPilot::Valide();
}
