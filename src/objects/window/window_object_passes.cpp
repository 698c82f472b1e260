// What changes in all elements of a window at once, and the folder that their files are told from.

#include "autres/commun_editeur/documents/document_template.h"
#include "base/containers/name_tables.h"
#include "base/files/paths.h"
#include "base/text/interface_language.h"
#include "binding/model/binding_accessors.h"
#include "elements/controls/input/edit_control_element.h"
#include "elements/window/window_element.h"
#include "module/services/window_kinds.h"
#include "objects/files/memory_parts.h"
#include "objects/window/dependency_folder.h"
#include "objects/window/kept_queries.h"
#include "objects/window/window_object.h"
#include "platform/host/interface/project/named_part.h"
#include "platform/host/interface/project/queries.h"
#include "platform/live/interface/live_window.h"
#include "platform/live/interface/type_codes.h"
#include "templates/model/template_layers.h"

#include <algorithm>
#include <unordered_map>

// ---- All elements --------------------------------------------------------------------------------------------

void CObjetFenetre::ModifieTailleFenetre(SIZE taille) { m_pclFenetre->ModifieTaille(taille, true); }

// Works on the elements in the table only; the window's own content is not refreshed here, unlike
// in RechargeDependances.
void CObjetFenetre::AppliqueContenuInitialTous()
{
    for (const stENTREE& st : m_tabElements) st.pclElement->RafraichitContenuInitial();
}

void CObjetFenetre::RenommeDansLiaisons(const CXYString& sAncien, const CXYString& sNouveau)
{
    for (const stENTREE& st : m_tabElements) bRenommeDansLiaisons(*st.pclElement, sAncien, sNouveau);
}

void TransmetAuxRequetesIntegrees(CObjetFenetre& clObjet, const std::function<void(IPartieNommee&)>& f)
{
    // Names are collected before f is called, because f may rename parts, as
    // RenommeRequetesIntegrees does, and the walk by index should not run over a list that changes
    // under it.
    std::vector<CXYString> tabNoms;
    CXYString sNom;
    for (int i = 0; clObjet.bGetNomIndice(i, sNom); ++i) tabNoms.push_back(sNom);
    // The reference held by clRequete keeps the part alive while f works on it. A name that no
    // longer leads to a part is passed over.
    for (const CXYString& s : tabNoms)
        if (const auto clRequete = clObjet.pGetPartieAvecReference(s)) f(*clRequete);
}

// Queries that the window keeps are named after it: "FEN_Client_1$Requête". Its controls stay bound to them.
void CObjetFenetre::RenommeRequetesIntegrees()
{
    const std::u16string sFenetre = sGetNom().sGetChaine();
    TransmetAuxRequetesIntegrees(*this, [&](IPartieNommee& clRequete) {
        const CXYString sAncien = clRequete.sGetNom();
        const std::u16string s = sAncien.sGetChaine();
        // The suffix starts at the last underscore before the "$". In "FEN_Client_1$Requête" the
        // "$" is at 12 and that underscore at 10, so a window now called "FEN_Achat" gives
        // "FEN_Achat_1$Requête". Without a "$" the search starts from the end of the name. With no
        // underscore, or only one at position 0, a new name is made from the resource format.
        const std::size_t nSuite = s.rfind(u'_', s.find(u'$'));
        const CXYString sNouveau = nSuite != s.npos && nSuite > 0
                                       ? CXYString((sFenetre + s.substr(nSuite)).c_str())
                                       : sChaineFormatee(NOMS_REQUETES_INTEGREES[nExtraitNombreChaineRessource() != 0],
                                                         sGetNouveauNomPartie().sGetChaine());
        // Bindings are changed only after the part has taken its new name; if RenommePartie fails,
        // controls stay bound to the old name, which is still valid.
        if (nCompareNomLogique(sAncien, sNouveau) != 0 && RenommePartie(&clRequete, sNouveau))
            RenommeDansLiaisons(sAncien, sNouveau);
    });
}

// Edit controls that were read know their place in the array, and its name.
void CObjetFenetre::LieChampsTableau()
{
    // Maps the hash of a relative name to the first control met with it, the head of its array.
    // Different names may share a hash, hence the multimap and the comparison of the names
    // themselves below.
    std::unordered_multimap<DWORD, std::pair<CXYString, CEChampSaisie*>> tabTetes;
    for (const stENTREE& st : m_tabElements) {
        CEChampSaisie* pclSaisie = st.pclElement->pCastCEChampSaisie();
        // Index 0 marks a control that is in no array, so it can't become a head either.
        if (!pclSaisie || pclSaisie->nGetIndice() == 0) continue;
        const CXYString sNom = pclSaisie->NomRelatif(m_pclFenetre.get());
        const DWORD dwHache = nHacheNomLogique(sNom);
        const auto [itDebut, itFin] = tabTetes.equal_range(dwHache);
        const auto it = std::find_if(itDebut, itFin,
                                     [&](const auto& st) { return nCompareNomLogique(st.second.first, sNom) == 0; });
        // The head is the first control in table order, whatever its index. With indices 2, 1 and
        // 3 under one name, the control of index 2 is stored and the other two join it, each with
        // its own index.
        if (it == itFin)
            tabTetes.emplace(dwHache, std::pair(sNom, pclSaisie));
        else
            pclSaisie->IntegreTableau(it->second.second, pclSaisie->nGetIndice());
    }
}

bool CObjetFenetre::bContientSupportIndice()
{
    // The flag sits in the loop condition, so the children are not looked at when it is false.
    // Only direct children of the window count.
    for (int i = 0; m_bSupportIndice && i < m_pclFenetre->nGetNbEnfants(); ++i)
        if (m_pclFenetre->pGetEnfantBase(i)->nGetTypeElement() == TYPE_SUPPORTINDICE) return true;
    return false;
}

void CObjetFenetre::CopiePartiesDepuis(CObjetFenetre& clAutre)
{
    // Starting after PARTIE_ENTETE leaves this window's own header part as it is; the other kinds
    // are taken from the other window.
    for (int nGenre = PARTIE_ENTETE + 1; nGenre < PARTIE_NOMBRE; ++nGenre)
        pGetMagasinParties().bCopieGenre(clAutre.pGetMagasinParties(), nGenre);
}

// ---- Folder of the files that it names -----------------------------------------------------------------------

bool CObjetFenetre::bChangeRepertoireDependances(const CXYString& sRepertoire, bool bFichiers, IModifyRep* pclModif)
{
    CXYString sNouveau = sRepertoire;
    sNouveau.SupprimeFinCar(u'\\');
    // The live window gets its path before the comparison, so it is updated even when the folder
    // turns out to be the same and the result is false.
    MajCheminFichierExecution(sNouveau);
    if (bMemeCheminSansAntislashFinal(sNouveau, m_sRepertoireDependance)) return false;

    if (bFichiers && m_pclFenetre) {
        // The default modifier is built from the old folder and the new one, so this must come
        // before m_sRepertoireDependance is replaced. It is declared in this block because
        // pclModif may point to it until the last template is done.
        CModifRep_ChangeRepertoireDependanceGabarit clModif(m_sRepertoireDependance, sNouveau);
        if (!pclModif) pclModif = &clModif;
        ChangeDependancesElement(*m_pclFenetre, *pclModif);
        for (const stENTREE& st : m_tabElements) ChangeDependancesElement(*st.pclElement, *pclModif);
        for (const CTReference<CTemplateBase>& clTemplate : m_tabTemplates) {
            // Templates keep their path outside the elements' properties, so they are passed
            // through the same modifier separately.
            CXYString sChemin = clTemplate->sGetCheminStocke();
            pclModif->ModifieChemin(sChemin);
            clTemplate->FixeCheminTemplate(sChemin);
        }
    }
    m_sRepertoireDependance = sNouveau;
    return true;
}

// A window without file has the place that one of its kind would have.
void CObjetFenetre::MajCheminFichierExecution(const CXYString& sRepertoire)
{
    // Without a live window there is nothing to update, and the call has no effect.
    IFenetreVivante* pclVivante = m_pclFenetre ? m_pclFenetre->pGetFenetreVivante() : nullptr;
    if (!pclVivante) return;
    const CXYString sFichier = sGetCheminFichier();
    CXYString sChemin = sRepertoire;
    AjouteAntislashFinal(sChemin);
    if (sFichier.bEstVide()) {
        CString sExtension;
        CDocKXTemplate* pclModele = pGetDocTemplateParType(m_nTypeFenetre);
        if (!pclModele || !pclModele->GetDocString(sExtension, CDocTemplate::filterExt)) sExtension = u".KXW";
        sChemin.nAjoute(u"NoNameDepOBJ");
        sChemin.nAjoute(sExtension);
    } else
        sChemin.nAjoute(pGetNomFichier(sFichier));
    pclVivante->FixeChemin(sChemin);
}

void CObjetFenetre::RechargeDependances()
{
    const auto Recharge = [](CEBase& clElement) {
        CListeDepMulti tabFichiers;
        clElement.nListeProprietesFichiers(clElement.nGetAgencementCourant(), tabFichiers);
        for (stDEPMULTI& stFichier : tabFichiers) {
            // The exchange empties the record while keeping its path, so the first write below
            // sends an empty value and the second one restores the path. Properties without a file
            // are not written at all.
            const CXYString sChemin = std::exchange(stFichier.sValeur, {});
            if (sChemin.bEstVide()) continue;
            clElement.bEcritValeurPropAgencement(stFichier); // lets go of the file
            stFichier.sValeur = sChemin;
            clElement.bEcritValeurPropAgencement(stFichier);
        }
        // The initial content is refreshed once per element, after all its files are back in
        // place.
        clElement.RafraichitContenuInitial();
    };
    for (const stENTREE& st : m_tabElements) Recharge(*st.pclElement);
    // The window is not in m_tabElements and has to be reloaded by itself; it must exist when this
    // is called.
    Recharge(*m_pclFenetre);
}

bool CObjetFenetre::CopieFichiersDependancesTous(const CXYString& sRepertoire)
{
    // The window goes first in the list, then the elements of the table. It is dereferenced below,
    // so it must exist.
    std::vector<CEBase*> tabElements{m_pclFenetre.get()};
    for (const stENTREE& st : m_tabElements) tabElements.push_back(st.pclElement);
    // Paths are completed for all elements before the copy starts, because bCopieDependances takes
    // the whole list in one call.
    for (CEBase* pcl : tabElements) CompleteCheminsDependances(*pcl, *pcl);
    return bCopieDependances(tabElements, sRepertoire);
}
