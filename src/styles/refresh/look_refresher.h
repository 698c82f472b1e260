#pragma once
// Controls that follow a style take it again after it changed: those of one window, of the open ones, or of the whole
// project.

#include "autres/commun_editeur/undo/undo_manager.h"
#include "base/text/shared_text.h"
#include "elements/properties/property_languages.h"
#include "styles/refresh/refresh_items.h"

class CDocEdite;
class CDocFenTemplate;
class CEBase;
class CEFenetre;
class CReacAspect_OperationKVR;

// What one window has to take.
class CReacAspect_ObjetFen
{
public:
    // Forced: also controls whose style hasn't changed.
    explicit CReacAspect_ObjetFen(CReacAspect_ListeGabarit& clGabarits, bool bForce = false)
        : m_clGabarits(clGabarits), m_bForce(bForce)
    {
    }

    void Evalue(CObjetFenetre& clObjet);
    bool bARafraichir() const { return !m_tabChamps.empty() || !m_tabProprietes.empty() || m_bFichiers; }
    int nGetNbChamps() const { return static_cast<int>(m_tabChamps.size()); }
    int nGetNbFeuillesIntrouvables() const { return m_nFeuillesIntrouvables; }
    int nGetNbStylesIntrouvables() const { return m_nStylesIntrouvables; }
    std::vector<CXYString> ListeGabaritsUtilises(); // by the controls above, each once

    // As one change of the document. It ends at the first control that can't take its style, unless the others are
    // wanted all the same; their names are told then.
    eEXECUTION nApplique(CDocEdite& clDoc, std::vector<CXYString>* ptabRefus = nullptr);

private:
    struct STFichier
    {
        CEBase* pclElement;
        stDEPMULTI stReference;
        CXYString sChemin; // which the file is to have
    };
    bool bTesteElement(const CEBase& clElement);
    void CompareFenetre(CEFenetre& clFenetre, const CGabaritFile& clFeuille);
    std::vector<STFichier> tabChercheFichiers(CObjetFenetre& clObjet, bool bDansProjet);

    CReacAspect_ListeGabarit& m_clGabarits;
    const bool m_bForce;
    std::vector<CEBase*> m_tabChamps;
    struct STPropriete
    {
        CEBase* pclElement;
        int nPropriete;
        CAny clValeur; // which the property is to have
    };
    std::vector<STPropriete> m_tabProprietes; // of the window itself and its action bar
    bool m_bFichiers = false;
    int m_nFeuillesIntrouvables = 0, m_nStylesIntrouvables = 0;
};

class CReacAspect
{
public:
    explicit CReacAspect(const STReacAspectParam& stParam) : m_stParam(stParam), m_clGabarits(stParam) {}

    // Windows that were closed are saved; open ones show the change, which can be undone there. What can't be opened,
    // changed or saved stays whole, and the others go on.
    void Reactualise();
    // In the host's list of results. Without details: only when something went wrong.
    void MontreRapport(bool bDetails) const;

    // Refreshes an open window. With a comparison its templates are brought up to date first.
    static eEXECUTION nReactualiseFenetre(CDocEdite& clDoc, bool bCompare, bool bForce);

    struct STFenetre
    {
        CXYString sNom;
        int nType = 0;
        int nNbChamps = 0;
        bool bOuverte = false;   // and so not saved
        int nNbIntrouvables = 0; // controls whose style there isn't any more
        CXYString sEchec{};
    };
    const std::vector<STFenetre>& tabGetFenetres() const { return m_tabFenetres; } // windows that changed, or couldn't
    const STReacAspectFichiers& stGetFichiers() const { return m_stFichiers; }

private:
    struct _STElement
    {
        CXYString sNom;
        int nType;
        CXYString sChemin;
    };
    std::vector<_STElement> tabListeElements() const;
    void ListeFenetres();
    bool bDetecte();
    void Applique();
    void AppliqueFenetre(const _STElement& st);
    STFenetre& stNote(const _STElement& st);

    const STReacAspectParam m_stParam;
    CReacAspect_ListeGabarit m_clGabarits;
    std::vector<_STElement> m_tabARafraichir;
    std::vector<STFenetre> m_tabFenetres;
    STReacAspectFichiers m_stFichiers;
    bool m_bFenetreIllisible = false; // nobody knows which templates it uses
    bool m_bExtractionRefusee = false;
};

// The editor of a kind of windows; null for another kind of element.
CDocFenTemplate* pGetModeleFenetres(int nType);
