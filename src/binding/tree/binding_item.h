#pragma once
// Something that controls can be bound to, as the binding tree shows it: a file, an item, a variable, a procedure, a
// control, or the root of a source of them. Items are made when somebody asks, and nothing keeps them: windows store
// their paths.

#include "base/containers/reference_counting.h"
#include "base/text/shared_text.h"
#include "binding/model/binding_paths.h"
#include "platform/host/interface/code/code_element.h"
#include "platform/host/interface/project/database.h"

#include <vector>

class CGestionElementLiaison;
class CGIElementLiaison;
class CGIElementLiaisonRootIElementGeneriqueBase;

using CPtrElementLiaison = CTReference<CGIElementLiaison>;
using CGIElementLiaisonArrayAuto = std::vector<CPtrElementLiaison>;

inline CXYString sTexteVue(std::u16string_view s) { return CXYString(s.data(), static_cast<int>(s.size())); }

// Types of the language that the binding tree tells apart.
constexpr WORD LANGAGE_TABLEAU = 34, LANGAGE_CLASSE = 37, LANGAGE_REQUETECODE = 152;

// What the tree, the filters and the panes ask beside the item's place in the tree.
class CGIElementLiaisonInfo
{
public:
    virtual int nGetStyleArbre() { return 0x2000; }
    virtual CXYString pszGetImage() { return {}; }             // a picture's name, or the mark of one
    virtual CXYString pszGetLibelleDescriptif() { return {}; } // caption given by the developer
    virtual void GetMarqueDeconseille(stOBSOLETE&) {}
    bool bEstDeconseille(stOBSOLETE* pstMarque = nullptr);

    // ---- Data
    virtual CTReference<IRubriqueGenerique> pGetIRubrique() { return nullptr; }
    virtual CTReference<IFichierGenerique> pGetIFichierRef() { return nullptr; }
    virtual CTReference<IFichierGenerique> pGetIRequete() { return nullptr; }
    virtual CTReference<IFichierGenerique> pGetFichierAnalyse() { return nullptr; } // of a plain file
    virtual bool bEstSourceDonnees() { return false; }                              // whether it has items
    virtual bool bEstRubrique() { return false; }
    virtual bool bEstFichier() { return false; }
    virtual bool bEstVueMaterialisee() { return false; }
    virtual bool bEstRequete() { return false; }
    virtual bool bEstRequeteIntegree() { return false; }
    virtual int nGetNbParametresRequete() { return 0; }
    virtual bool bEstCleComposee() { return false; }
    virtual WORD nGetTypeCle() { return CLE_AUCUNE; }
    virtual bool bAUneCle() { return false; }

    // ---- Types, as texts; false without one
    virtual bool bGetDescriptionType(CXYString&) { return false; }
    virtual bool bGetDescriptionTypeElement(CXYString&) { return false; } // of an array
    virtual bool bGetDescriptionTypeSecondaire(CXYString&) { return false; }
    virtual int nGetDetailType() { return 0; }

    // ---- Code
    virtual IElementGenerique* pGetIElementGenerique() { return nullptr; } // lives as long as the item
    virtual bool bEstElementGenerique() { return false; }
    virtual bool bEstDansCollection() { return false; }
    virtual int nGetTypeChamp() { return -1; } // of a control
    virtual bool bASyntaxes() { return false; }
    virtual int nGetNbSyntaxes() { return 1; }
    virtual int nGetNbParametres(int /*nSyntaxe*/) { return 0; }
    virtual const stPARAMETREGENERIQUE* pGetParametre(int /*nSyntaxe*/, int /*nParametre*/) { return nullptr; }

protected:
    virtual ~CGIElementLiaisonInfo() = default;
};

class CGIElementLiaison : public CKXUnknown, public CGIElementLiaisonInfo
{
public:
    enum eGIEL_Type : int
    {
        AUCUN = 0,
        RACINE_ANALYSE = 1,
        FICHIER = 2,
        RUBRIQUE = 3,
        VUE = 4,
        VUE_MATERIALISEE = 5,
        RUBRIQUE_VUE = 6,
        RACINE_REQUETES = 7,
        REQUETE = 8,
        RUBRIQUE_REQUETE = 9,
        RACINE_REQUETESINTEGREES = 10,
        RACINE_VARIABLES = 11,
        ELEMENT_CODE = 12,
        RACINE_CHAMPS = 13,
        CHAMP = 16,
        RACINE_PROCEDURES = 28,
        CONTENEUR_CODE = 29,
        RACINE_REQUETESCODE = 30, // queries that the code declares
        REQUETE_CODE = 31,
        COLONNE_REQUETECODE = 32,
    };

    CGIElementLiaison(const CXYString& sNom, CGestionElementLiaison& clGestion) : m_sNom(sNom), m_clGestion(clGestion)
    {
    }

    CGIElementLiaisonInfo* pGetInfo() { return this; }
    const CXYString& pszGetNom() const { return m_sNom; } // the path that windows store; empty for a root
    virtual CXYString pszGetLibelle() = 0;
    virtual CXYString pszGetLibelleElement() { return pszGetLibelle(); }

    virtual eGIEL_Type eGetType() = 0;
    virtual bool bEstRacine() const { return false; }
    virtual CGIElementLiaisonRootIElementGeneriqueBase* pGetRacineIElementGeneriqueBase() { return nullptr; }
    virtual WORD nGetType() { return 0; } // of the language, as is that of an array's elements
    virtual WORD nGetTypeElement() { return 0; }
    virtual bool bATypeSecondaire() { return false; }
    virtual WORD nGetTypeSecondaire() { return 0; }
    virtual bool bEstTableau() { return false; }
    virtual int nGetTailleTableau() { return -1; }

    virtual bool bAFils() { return false; } // without listing them
    // Add the children, and answer whether the list holds anything then.
    virtual bool bRemplitFils(CGIElementLiaisonArrayAuto& tabFils) { return !tabFils.empty(); }
    virtual bool bRemplitFilsTries(CGIElementLiaisonArrayAuto& tabFils) { return bRemplitFils(tabFils); }
    // What a path from here leads to, null for nothing; the separator is the one before the path.
    virtual CPtrElementLiaison pChercheFils(const CXYString& /*sChemin*/, eSEPARATEURLIAISON) { return nullptr; }

protected:
    const CXYString m_sNom;
    CGestionElementLiaison& m_clGestion; // outlives its items
};

// Types are read on one line: a space beside a bracket or behind a digit doesn't break it.
void RendEspacesInsecables(CXYString& sTexte);
