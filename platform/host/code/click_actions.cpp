/*
 * Turns the action that a click performs without code into text and back, and keeps the fields
 * that edit it in step with that text. The text is a number and up to two names with tabs between
 * them; it is stored as UTF-8 bytes in a CAny, and in the note of a value field while it is
 * edited. The methods that touch fields first build a CChampsAction, which finds the other fields
 * beside the value field, and do nothing if one is missing. Choosing an action refills the lists
 * of its parameters, reads the choice back and records it if it is complete, or shows the recorded
 * one again.
 */
#include "platform/host/code/click_actions.h"

#include "base/host/host_services.h"
#include "base/text/text_coding.h"
#include "base/values/variant_value.h"
#include "platform/host/application/texts.h"
#include "platform/host/code/stored_click_actions.h"
#include "platform/host/interface/project/project.h"
#include "platform/host/interface/tools/report_editor.h"
#include "platform/host/project/project.h"
#include "platform/language/runtime/executor.h"
#include "platform/live/interface/property_ids.h"
#include "platform/mfc/wnd.h"

#include <array>

namespace {
constexpr std::u16string_view CHAMP_VALEUR = u".ATTACTIONCLIC_";

// Parts that are missing come out empty, and what follows a third tab is dropped: "3", a tab and
// "FEN_A" give "3", "FEN_A" and "". A number at or below CLIC_SANSACTION, or from CLIC_NOMBRE on,
// gives the default action whatever names follow it.
stACTIONCLIC stLitTexteAction(const std::u16string& sTexte)
{
    std::array<std::u16string, 3> tab;
    std::size_t nDebut = 0;
    for (std::u16string& s : tab) {
        const std::size_t nFin = std::min(sTexte.find(u'\t', nDebut), sTexte.size());
        s = sTexte.substr(nDebut, nFin - nDebut);
        // Capped at the size, because substr throws when it starts beyond the end; at the end
        // itself it gives an empty part.
        nDebut = std::min(nFin + 1, sTexte.size());
    }
    const int nAction = nEntier32De(tab[0]);
    if (nAction <= CLIC_SANSACTION || nAction >= CLIC_NOMBRE) return {};
    return {nAction, tab[1], tab[2]};
}

// An action that lacks a name is stored as "0", since sTexte gives that for it.
void EcritAction(const stACTIONCLIC& st, CAny& clAction)
{
    const CXYStringA sOctets = sUTF8DepuisXYString(st.sTexte().c_str());
    clAction.FixeBuffer(sOctets.sGetChaine(), sOctets.nGetLongueur());
}

// The field of the property holds its bytes where nobody sees them, as hexadecimal digits.
std::u16string sLitRecord(CChampDialogue& clValeur)
{
    std::vector<BYTE> tabOctets;
    bLitOctetsHexa(sTexteDe(clValeur.clLit(PROP_NOTE, 0)), tabOctets);
    return sLarge(std::string(tabOctets.begin(), tabOctets.end()));
}

// The way back of sLitRecord: both go through 8-bit text, so one must change with the other.
void EcritRecord(CChampDialogue& clValeur, const std::u16string& sRecord)
{
    const std::string s = s8Bits(sRecord);
    clValeur.Ecrit(PROP_NOTE, 0, sOctetsEnHexa(std::as_bytes(std::span(s))));
}

// Without the service or a current project the list is empty, and callers go on as if the project
// had no such element.
std::vector<CXYString> tabGetElementsProjet(int nType)
{
    auto* pclProjets = nAppelleApplicationHote<IProjetsHote>(SERVICE_ENVIRONNEMENT);
    IProjetHote* pclProjet = pclProjets ? pclProjets->pGetProjetCourant() : nullptr;
    return pclProjet ? pclProjet->tabGetElements(nType) : std::vector<CXYString>();
}

// The fields stand in the same window as the one that holds the value.
class CChampsAction
{
public:
    // A name that isn't found, or isn't a dialog field, leaves m_pclValeur null; pclVoisin then
    // gives null for all the others.
    explicit CChampsAction(const std::u16string& sValeur)
        : m_pclValeur(dynamic_cast<CChampDialogue*>(CExecuteur::clGet().stCherche(sValeur).pcl)),
          m_pclGroupe(pclVoisin(u"GR_ACTIONCLIC")),
          m_pclAction(pclVoisin(u"CBX_ACTIONCLIC")),
          m_pclFenetre(pclVoisin(u"CBX_ACTIONFENETRE")),
          m_pclEtat(pclVoisin(u"CBX_ACTIONETAT")),
          m_pclChamp(pclVoisin(u"CBX_ACTIONCHAMP"))
    {
    }
    // To be asked before any other method, since they use the fields without a test. m_pclValeur
    // needs none here: without it the others are null.
    explicit operator bool() const { return m_pclGroupe && m_pclAction && m_pclFenetre && m_pclEtat && m_pclChamp; }

    void MontreGroupe(bool bMontre) { m_pclGroupe->Ecrit(PROP_VISIBLE, 0, bMontre); }
    void FixeChamps(const std::vector<CXYString>& tabNoms) { Remplit(*m_pclChamp, tabNoms, {}); }

    // Rows count from 1 and actions from 0, so action 2 selects row 3. The group also takes over
    // the state of the value field.
    void Montre()
    {
        const stACTIONCLIC st = stLitTexteAction(sLitRecord(*m_pclValeur));
        m_pclAction->SelectionneLigne(st.nAction + 1);
        MontreParametres(st);
        m_pclGroupe->Ecrit(PROP_ETAT, 0, std::int64_t{m_pclValeur->nGetEtat()});
    }
    // What has nothing to be chosen gives way to the former action.
    void Selectionne()
    {
        constexpr UINT TEXTE_RIENACHOISIR = 640;
        // With empty names each list falls back to its first row, so a name is normally missing
        // just where a list has no rows.
        MontreParametres({m_pclAction->clGetLignes().nCourante() - 1, {}, {}});
        const stACTIONCLIC st = stGet();
        if (st.nAction == CLIC_SANSACTION || st.bComplete()) return Releve();
        AfxMessageBox(sTexteHote(TEXTE_RIENACHOISIR).c_str(), MB_OK | MB_ICONINFORMATION);
        // Releve hasn't run on this path, so the record still holds the former action and showing
        // it undoes the choice.
        Montre();
    }
    void Releve() { EcritRecord(*m_pclValeur, stGet().sTexte()); }

private:
    // Reads lists that may be hidden, too; sTexte leaves out the names that the action has no use
    // for.
    stACTIONCLIC stGet() const
    {
        stACTIONCLIC st{m_pclAction->clGetLignes().nCourante() - 1, {}, sChoisi(*m_pclChamp)};
        st.sElement = sChoisi(st.bAvecEtat() ? *m_pclEtat : *m_pclFenetre);
        return st;
    }
    CChampDialogue* pclVoisin(const char16_t* pszNom) const
    {
        if (!m_pclValeur) return nullptr;
        return dynamic_cast<CChampDialogue*>(m_pclValeur->clGetFenetre().pclChercheIci(sCle(pszNom)));
    }
    static std::u16string sChoisi(CChampDialogue& cl)
    {
        const stLIGNEMAGASIN* pst = cl.clGetLignes().pstLigne(cl.clGetLignes().nCourante());
        return pst ? pst->sTexte() : std::u16string();
    }
    // A name that is gone from the project stays until another is chosen. Without one, the first is.
    static void Remplit(CChampDialogue& cl, const std::vector<CXYString>& tabNoms, const std::u16string& sChoix)
    {
        cl.clGetLignes().Vide();
        for (const CXYString& s : tabNoms) cl.clGetLignes().nInsere({std::u16string(s.sGetChaine())});
        Choisit(cl, sChoix);
    }
    // With rows A and B, an empty choice selects A, "B" selects its own row, and "C" is added and
    // selected. An empty list with an empty choice selects row 0, which is none.
    static void Choisit(CChampDialogue& cl, const std::u16string& sChoix)
    {
        CMagasinLignes& clLignes = cl.clGetLignes();
        int nLigne = sChoix.empty() ? std::min(clLignes.nNombre(), 1) : clLignes.nFilsDeNom(0, sChoix);
        if (!nLigne && !sChoix.empty()) nLigne = clLignes.nInsere({sChoix});
        cl.SelectionneLigne(nLigne);
    }
    // The window list offers internal windows if the action also names a field to show them in.
    // The list of those fields isn't refilled here: FixeChamps must have filled it before.
    void MontreParametres(const stACTIONCLIC& st)
    {
        if (st.bAvecFenetre())
            Remplit(*m_pclFenetre,
                    tabGetElementsProjet(st.bAvecChamp() ? TYPEELEMENT_FENETREINTERNE : TYPEELEMENT_FENETRE),
                    st.sElement);
        if (st.bAvecEtat()) Remplit(*m_pclEtat, tabGetElementsProjet(TYPEELEMENT_ETAT), st.sElement);
        if (st.bAvecChamp()) Choisit(*m_pclChamp, st.sChamp);
        m_pclFenetre->Ecrit(PROP_VISIBLE, 0, st.bAvecFenetre());
        m_pclEtat->Ecrit(PROP_VISIBLE, 0, st.bAvecEtat());
        m_pclChamp->Ecrit(PROP_VISIBLE, 0, st.bAvecChamp());
    }

    // m_pclValeur must stay first: members are initialised in the order of their declaration, and
    // pclVoisin reads it to find the others.
    CChampDialogue *m_pclValeur, *m_pclGroupe, *m_pclAction, *m_pclFenetre, *m_pclEtat, *m_pclChamp;
};

// For the methods that get the name of a description; Initialise and Reinitialise get that of the
// value field itself.
CChampsAction clChampsDe(const CXYString& sDescription)
{
    return CChampsAction(sDescription.sGetChaine() + std::u16string(CHAMP_VALEUR));
}
} // namespace

std::u16string stACTIONCLIC::sTexte() const
{
    if (!bComplete()) return u"0";
    std::u16string s = sLarge(std::to_string(nAction));
    if (bAvecElement()) s += u'\t' + sElement;
    if (bAvecChamp()) s += u'\t' + sChamp;
    return s;
}

// An empty value, or one that can't be read as binary, gives the default action.
stACTIONCLIC stLitAction(const CAny& clAction)
{
    CXYBuffer clOctets;
    if (clAction.bEstVide() || clAction.nLitBinaire(&clOctets) != ANY_OK) return {};
    return stLitTexteAction(sXYStringDepuisUTF8Longueur(reinterpret_cast<const char*>(clOctets.pGetDonnees()),
                                                        static_cast<int>(clOctets.nGetLongueur()))
                                .sGetChaine());
}

void CEditeurActions::Initialise(const CXYString& sCle, const stCONTEXTE& stContexte)
{
    CChampsAction cl(sCle.sGetChaine());
    if (!cl) return;
    // Before Montre, which selects the recorded field in this list; afterwards, filling it would
    // put the choice back to the first row.
    cl.FixeChamps(stContexte.tabFenetresInternes);
    cl.MontreGroupe(true); // with all its fields
    cl.Montre();
}

void CEditeurActions::Reinitialise(const CXYString& sCle)
{
    if (CChampsAction cl(sCle.sGetChaine()); cl) cl.MontreGroupe(false);
}

void CEditeurActions::Edite(const CXYString& sDescription)
{
    if (CChampsAction cl = clChampsDe(sDescription); cl) cl.Releve();
}

void CEditeurActions::Selectionne(const CXYString& sDescription)
{
    if (CChampsAction cl = clChampsDe(sDescription); cl) cl.Selectionne();
}

void CEditeurActions::AffecteFenetreInterne(const CXYString& sDescription) { Edite(sDescription); }

// The one parameter becomes the element's name, and the field's name stays empty. When the action
// is refused, clAction is left as it was.
bool CEditeurActions::bCreeAction(int nAction, const CXYString& sParametre, CAny& clAction)
{
    const stACTIONCLIC st{nAction, sParametre.sGetChaine(), {}};
    if (nAction >= CLIC_NOMBRE || !st.bComplete()) return false;
    EcritAction(st, clAction);
    return true;
}

namespace {
// The member pointers say which name is meant and whether the action has it. fNouveau isn't asked
// about a name that the action doesn't use; null from it means that the name stays, and clAction
// isn't written.
bool bRemplace(CAny& clAction, std::u16string stACTIONCLIC::*psNom, bool (stACTIONCLIC::*pfnAvec)() const,
               const CNouveauNom& fNouveau)
{
    stACTIONCLIC st = stLitAction(clAction);
    const CXYString* psNouveau = (st.*pfnAvec)() ? fNouveau((st.*psNom).c_str()) : nullptr;
    if (!psNouveau) return false;
    st.*psNom = psNouveau->sGetChaine();
    EcritAction(st, clAction);
    return true;
}
} // namespace

bool CEditeurActions::bRemplaceElement(CAny& clAction, const CNouveauNom& fNouveau)
{
    return bRemplace(clAction, &stACTIONCLIC::sElement, &stACTIONCLIC::bAvecElement, fNouveau);
}

bool CEditeurActions::bRemplaceChamp(CAny& clAction, const CNouveauNom& fNouveau)
{
    return bRemplace(clAction, &stACTIONCLIC::sChamp, &stACTIONCLIC::bAvecChamp, fNouveau);
}
