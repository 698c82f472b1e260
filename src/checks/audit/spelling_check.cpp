#include "checks/audit/spelling_check.h"

#include "base/containers/name_tables.h"
#include "base/host/host_services.h"
#include "base/text/language_catalogue_numbers.h"
#include "base/text/multilingual_string_lists.h"
#include "base/text/rich_text.h"
#include "base/text/text_helpers.h"
#include "checks/audit/disabled_finding_kinds.h"
#include "checks/compile/compiler_base.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/base/element.h"
#include "elements/properties/property_records.h"
#include "elements/window/menu_option_elements.h"
#include "objects/window/window_object.h"
#include "platform/host/interface/tools/report_writer.h"
#include "platform/live/interface/property_ids.h"
#include "templates/model/template_source.h"

#include <string>

namespace {
constexpr stCONTROLEAUDIT CONTROLE{
    .nIdentifiant = 24, .nNiveau = 5, .nIdTitre = 19590, .bRapport = true, .nOption21 = 1, .nOption22 = 1};

// Languages without spelling, and those that another one's dictionary serves.
constexpr int LANGUE_PREMIERESANS = 19, LANGUE_DERNIERESANS = 30, LANGUE_ANGLAIS = 2, LANGUE_AMERICAIN = 4;

bool bLibelleOption(const CEBase& clElement, int nPropriete)
{
    return clElement.nGetTypeElement() == TYPE_OPTIONMENU && nPropriete == PROP_LIBELLE;
}

// The marks become colours; what RTF takes for its own is escaped.
CXYString sTexteRiche(const CXYString& sMarque)
{
    std::u16string s =
        u"{\\rtf1\\ansi\\ansicpg1252\\deff0\\deflang1036{\\fonttbl{\\f0\\fswiss\\fcharset0 Arial;}}{\\colortbl "
        u";\\red0\\green0\\blue0;\\red255\\green0\\blue0;}{\\*\\generator Msftedit "
        u"5.41.21.2509;}\\viewkind4\\uc1\\pard\\cf1\\f0\\fs20 ";
    for (const char16_t* psz = sMarque; *psz; ++psz)
        if (*psz == MARQUE_DEBUTFAUTE[0] && (psz[1] == u'D' || psz[1] == u'F'))
            s += *++psz == u'D' ? u"\\cf2\\ul " : u"\\cf1\\ulnone ";
        else
            s += sEchappeRTF({psz, 1}, u"\\line ");
    return (s + u"\\cf0\\par}").c_str();
}
} // namespace

// ---- One finding ----------------------------------------------------------------------------------------------------

void CElemAuditStatiqueOrtho::FixeCorrection(const CCorrectionOrtho& stCorrigee)
{
    m_stCorrigee = stCorrigee;
    DemandeAction();
}

bool CElemAuditStatiqueOrtho::bAppliqueAction(CDocEdite& clDoc, CEBase& clElement)
{
    const CXYString sTexte = sAvecSuffixeTabulation(clElement, m_nPropriete, m_nLangue, m_stCorrigee.sTexte);
    return bCorrigePropriete(clDoc, clElement, m_nPropriete, CAny(sTexte.sGetChaine()), m_nLangue);
}

CTReference<CDesactivationBase> CElemAuditStatiqueOrtho::pCreeDesactivation() const
{
    const auto cl = clCreeCompte<CDesactivationOrtho>();
    cl->Initialise(m_nPropriete, m_nLangue, m_stInitiale.sTexte);
    return cl;
}

void TronqueLibelleAvantTabulation(const CEBase& clElement, int nPropriete, CTStringPL& clTextes)
{
    if (!bLibelleOption(clElement, nPropriete)) return;
    for (int i = 0; i < clTextes.nGetNb(); ++i) {
        CTStringML& clTexte = clTextes.clGetElement(i);
        clTexte.m_clTexte = DecoupeLibelleOption(clTexte.m_clTexte.pszGetChaine()).first;
    }
}

CXYString sAvecSuffixeTabulation(const CEBase& clElement, int nPropriete, int nLangue, const CXYString& sTexte)
{
    CXYString sActuel;
    if (!bLibelleOption(clElement, nPropriete) || !bLitTexteLangue(clElement, nPropriete, nLangue, sActuel))
        return sTexte;
    CXYString sNouveau = DecoupeLibelleOption(sTexte).first;
    sNouveau += DecoupeLibelleOption(sActuel).second;
    return sNouveau;
}

// ---- The check ------------------------------------------------------------------------------------------------------

CIAS_FautesOrthographe::CIAS_FautesOrthographe(CConcentrateurAuditStatique& clConcentrateur)
    : CControleFenetres(CONTROLE, clConcentrateur)
{
}

const STTypeDesactivation* CIAS_FautesOrthographe::pstGetDesactivation() const { return &CDesactivationOrtho::TYPE; }

void CIAS_FautesOrthographe::Reinitialise()
{
    CControleFenetres::Reinitialise();
    m_nFautes = 0;
}

void CIAS_FautesOrthographe::AuditeElement(CObjetFenetre& clObjet, CEBase& clElement, int)
{
    const bool bTitre = clElement.nGetTypeElement() == TYPE_COLONNE || clElement.bProprieteExiste(PROP_TITRE);
    VerifieProprieteOrtho(clObjet, clElement, bTitre ? PROP_TITRE : PROP_LIBELLE);
    VerifieProprieteOrtho(clObjet, clElement, PROP_BULLE);
}

void CIAS_FautesOrthographe::VerifieProprieteOrtho(CObjetFenetre& clObjet, CEBase& clElement, int nPropriete)
{
    CTStringPL clTextes;
    if (!clElement.LitPropTousAgencementsTexte(nPropriete, clTextes)) return;
    CEnsembleLanguesCompil clLangues;
    clLangues.Calcule(pGetProjetCourant());
    if (!clLangues.bFiltreEtNonVide(clTextes)) return;
    TronqueLibelleAvantTabulation(clElement, nPropriete, clTextes);
    for (int i = 0; i < clTextes.nGetNb(); ++i) {
        const CTStringML& clTexte = clTextes.clGetElement(i);
        if (clTexte.m_clTexte.bEstVide() || !bProprieteModifiable(clElement, nPropriete, clTexte.m_nLangue)) continue;
        CCorrectionOrtho st;
        if (nVerifieOrthographe(clTexte.m_clTexte.pszGetChaine(), clTexte.m_nLangue, st) > 0)
            AjouteResultat(clCreeCompte<CElemAuditStatiqueOrtho>(nPropriete, clTexte.m_nLangue, st), clObjet,
                           clElement);
    }
}

int CIAS_FautesOrthographe::nVerifieOrthographe(const CXYString& sTexte, int nLangue, CCorrectionOrtho& st)
{
    st = {.sTexte = sTexte, .sMarque = sTexte, .bRTF = bEstTexteRTF(sTexte)};
    if (!sTexte.bEstVide() && (nLangue < LANGUE_PREMIERESANS || nLangue > LANGUE_DERNIERESANS)) {
        const int nDictionnaire = nLangue == LANGUE_ANGLAIS ? LANGUE_AMERICAIN : nLangue;
        CTReference<CCorrecteurOrthoSimple>& clCorrecteur = m_tabCorrecteurs[nDictionnaire];
        if (!clCorrecteur) {
            clCorrecteur = clCreeCompte<CCorrecteurOrthoSimple>();
            clCorrecteur->m_nLangueDemandee = nDictionnaire;
        }
        st.nFautes = clCorrecteur->nVerifieTexte(sTexte);
        clCorrecteur->MarqueFautes(st.sMarque);
    }
    st.bMultiligne = st.sMarque.nCherche(u"\r\n") >= 0;
    return st.nFautes;
}

void CIAS_FautesOrthographe::DebutComptage() { m_nFautesAvant = std::exchange(m_nFautes, 0); }

void CIAS_FautesOrthographe::CompteElement(CElemAuditStatiqueBase& clElement)
{
    m_nFautes += static_cast<CElemAuditStatiqueOrtho&>(clElement).stGetInitiale().nFautes;
}

bool CIAS_FautesOrthographe::bFinComptage()
{
    TermineComptage(m_nFautes);
    return m_nFautes != m_nFautesAvant;
}

CXYString CIAS_FautesOrthographe::GetResume()
{
    CXYString s = sResumeFenetres(m_nFautes, TEXTES);
    if (!s.bEstVide()) s.nAjoute(u".");
    return s;
}

void CIAS_FautesOrthographe::EcritRapport()
{
    if (!m_pclRapport) return;
    const auto pclElements = pCreeTable(1, 99, true), pclFautes = pCreeTable(1, 24, false);
    pclFautes->AjouteColonne({}, 75, true, ITableRapport::COLONNE_USUELLE);
    CXYString sElement;
    EcritParFenetre(m_nFautes, TEXTES, 0, [&](const CElemAuditStatiqueBase& clElement) {
        const auto& cl = static_cast<const CElemAuditStatiqueOrtho&>(clElement);
        if (!bMemeNom(cl.sGetNomComplet(), sElement)) {
            sElement = cl.sGetNomComplet();
            m_pclRapport->Espace(0.5);
            pclElements->CommenceLigne();
            pclElements->FixeCellule(1, sElement.Milieu(sElement.nCherche(u".") + 1), false);
            pclElements->TermineLigne();
        }
        CTString sLangue;
        ConstruitLibelleParentheses(sLangue, cl.nGetLangue(), nullptr, NOMLANGUE_COMPLET);
        pclFautes->CommenceLigne();
        pclFautes->FixeCellule(
            1, sChaineFormatee(u"%s - %s :", sNomPropriete(cl.nGetPropriete(), false), sLangue.pszGetChaine()), false);
        pclFautes->FixeCellule(2, sTexteRiche(cl.stGetInitiale().sMarque), true);
        pclFautes->TermineLigne();
    });
}
