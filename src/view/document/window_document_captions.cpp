// A control whose name comes from its caption follows when the caption changes.
#include "base/files/paths.h"
#include "base/host/host_services.h"
#include "base/text/multilingual_string_lists.h"
#include "base/text/text_helpers.h"
#include "elements/base/element.h"
#include "elements/names/name_scope.h"
#include "elements/names/naming_rules.h"
#include "modifications/properties/control_property_change.h"
#include "platform/host/interface/code/naming.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"
#include "view/document/template_renaming.h"
#include "view/document/window_document.h"

namespace {
constexpr int PORTEE = NOM_RECHERCHE | NOM_DEPUIS_MARQUE;

// Labels may say whole sentences: four words of them count.
CXYString sDebut(const CEBase& clElement, CXYString sTexte)
{
    constexpr int MOTS = 4;
    if (clElement.nGetTypeElement() != TYPE_LIBELLE) return sTexte;
    int nMots = 0;
    for (int i = 0; i < sTexte.nGetLongueur(); ++i)
        if (sTexte.sGetChaine()[i] == u' ' && ++nMots == MOTS) return sTexte.Gauche(i);
    return sTexte;
}

CXYString sSans(CXYString sTexte, std::initializer_list<const char16_t*> tabSignes)
{
    for (const char16_t* pszSigne : tabSignes) sTexte.Remplace(pszSigne, u"");
    return sTexte;
}

CXYString sSansNumero(const CXYString& sNom)
{
    int nNumero;
    const int nDebut = nExtraitNumeroFinal(sNom, &nNumero);
    return nDebut < 0 ? sNom : sNom.Gauche(nDebut);
}

// How names of the element's type begin: as the project wants it, else like those that new controls get.
CXYString sGetPrefixe(const CEBase& clElement)
{
    auto* pclService = nAppelleApplicationHote<IEdServiceNom>(SERVICE_NOMMAGE);
    const CXYString sPrefixe =
        pclService ? pclService->sAjoutePrefixe(NOMMAGE_CHAMP, nGetTypeNommage(clElement), {}) : CXYString();
    return sPrefixe.bEstVide() ? sGetPrefixeNom(clElement) : sPrefixe;
}

// Names that do without their prefix go on without it.
class CPrefixe
{
public:
    explicit CPrefixe(const CEBase& clElement) : m_sPrefixe(sGetPrefixe(clElement))
    {
        if (!clElement.sGetNom().bCommenceParSouple(m_sPrefixe)) m_sPrefixe = CXYString();
    }
    CXYString sRetire(const CXYString& sNom) const
    {
        return sNom.bCommenceParSouple(m_sPrefixe) ? sNom.Milieu(m_sPrefixe.nGetLongueur()) : sNom;
    }
    CXYString sAjoute(const CXYString& sNom) const
    {
        CXYString s = sNom.bCommenceParSouple(m_sPrefixe) ? CXYString() : m_sPrefixe;
        return s += sNom;
    }

private:
    CXYString m_sPrefixe;
};

bool bNomVientDe(const CXYString& sNom, const CXYString& sLibelle)
{
    const CXYString sAttendu = sNomElementValide(sLibelle);
    return sNom.bEgalSouple(sAttendu) || sSansNumero(sNom).bEgalSouple(sAttendu);
}

// True also while name and caption are still those that a new control gets. A translation leaves a name alone that
// comes from the text in the main language.
bool bNomSuitLibelle(CDocFenetre& clDoc, CEBase& clElement, const CPrefixe& clPrefixe)
{
    const auto sEpure = [&](const CXYString& s) { return sDebut(clElement, sSans(s, {u"&"})); };
    const CXYString sLibelle = sEpure(clElement.sLitProp(PROP_LIBELLE)), sNom = clPrefixe.sRetire(clElement.sGetNom());
    CAny clPrincipal;
    if (const int nPrincipale = clElement.nGetNumeroAgencement(0);
        nPrincipale != clDoc.nGetLangueCourante() &&
        clElement.LitPropAgencement(PROP_LIBELLE, nPrincipale, clPrincipal) &&
        bNomVientDe(sNom, sEpure(clPrincipal.sVersTexte())))
        return false;
    if (bNomVientDe(sNom, sLibelle)) return true;
    const CTStringPL clDefauts =
        CTStringPL::CTStringPLRessource(static_cast<unsigned>(clElement.nGetIdNomsMultilingues()));
    CXYString sDefaut;
    clDoc.pGetObjetFenetre()->NomParDefaut(clElement, sDefaut, true);
    return sLibelle == clDefauts.sGetTexteLangueRepli(clDoc.nGetLangueCourante()) &&
           sSansNumero(sNom).bEgalSouple(clPrefixe.sRetire(sDefaut));
}
} // namespace

std::unique_ptr<CFoncUtil> CDocFenetre::pRenommeChampDepuisLibelle(CEBase& clElement, const CXYString& sLibelle)
{
    if (!(sNomPropre(clElement) == clElement.sGetNom())) return nullptr; // the rest of its array has that name, too
    const CPrefixe clPrefixe(clElement);
    if (!bNomSuitLibelle(*this, clElement, clPrefixe)) return nullptr;
    CXYString sMots = sSans(sLibelle, {u"&", u".", u"°"});
    sMots.SupprimeEspaces();
    sMots = sDebut(clElement, sMots);
    if (sNomElementValide(sMots).nGetLongueur() < 2) return nullptr;

    CObjetFenetre& clObjet = *m_clObjetFenetre;
    CXYString sNom = sNomElementValide(clPrefixe.sAjoute(sMots));
    if (sNom.bEgalSouple(clElement.sGetNom())) return nullptr;
    if (clObjet.bAppliqueNomElement(pPorteeDuNom(clElement), sNom, PORTEE)) sNom = sSansNumero(sNom);
    if (!clObjet.bNomAccepte(&clElement, sNom)) sNom += u"1";
    if (sNom.bEgalSouple(clElement.sGetNom()) || bNomRetenuAilleurs(*this, clElement)) return nullptr;
    clObjet.CalculeNomUnique(pPorteeDuNom(clElement), sNom, PORTEE);
    return pCreeModifPropChamp(clElement, PROP_NOM, CAny(sNom), 0);
}
