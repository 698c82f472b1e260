#pragma once
// A window in the text form: a node for each live object, nested as they are. The window and each control keep their
// description in their node, without the controls inside them; elements add their own data to the same nodes.

#include "elements/base/element_binary_data.h"
#include "objects/yaml/yaml_reader.h"

#include <unordered_set>

// ---- Live objects --------------------------------------------------------------------------------------------

struct stVIVANTLANGUE
{
    int nLangue;
    const IObjetVivant* pclObjet;
};
// The same live window in each of its languages. What is as in the first one is written once.
void EcritFenetreVivante(IEdSerializerObject& clNoeud, const std::vector<stVIVANTLANGUE>& tabLangues);
// Into a new live window. Throws a CXError that names the line.
void LitFenetreVivante(IEdDeserializerObject& clNoeud, IFenetreVivante& clFenetre, int nLangue);

// ---- Elements ------------------------------------------------------------------------------------------------

// An element has the node of its live object. One without, or whose identifier another one has too, gets a node below
// its parent's, and finds it again by its turn.
class CPlaceEcriteTexte : public IEcritureElement
{
public:
    explicit CPlaceEcriteTexte(IEdSerializerObject& clNoeud, CPlaceEcriteTexte* pclRacine = nullptr)
        : m_clNoeud(clNoeud), m_clRacine(pclRacine ? *pclRacine : *this)
    {
    }

    void EcritBloc(int nNumero, CKXBuffer& clBloc) override { m_clNoeud.EcritBloc(nNumero, 0, clBloc); }
    IEcritureElement* pGetEnfant(const stIDENTITEVIVANTE& stIdentite) override; // until the next is asked for

private:
    IEdSerializerObject& m_clNoeud;
    CPlaceEcriteTexte& m_clRacine;
    std::unordered_set<const IEdSerializerObject*> m_tabPris; // in the root
    std::unique_ptr<CPlaceEcriteTexte> m_pclEnfant;
};

class CPlaceLueTexte : public ILectureElement
{
public:
    CPlaceLueTexte(IEdDeserializerPartie& clPartie, IEdDeserializerObject& clNoeud,
                   CPlaceLueTexte* pclRacine = nullptr);

    bool bLitBloc(int nNumero, CSimpleBuffer& clBloc) override;
    ILectureElement* pGetEnfant(const stIDENTITEVIVANTE& stIdentite) override; // until the next is asked for

private:
    IEdDeserializerPartie& m_clPartie;
    IEdDeserializerObject& m_clNoeud;
    CPlaceLueTexte& m_clRacine;
    std::unordered_set<const IEdDeserializerObject*> m_tabPris; // in the root
    const IEdDeserializerSequenceItem* m_pclOrphelin = nullptr; // the next one
    std::unique_ptr<CPlaceLueTexte> m_pclEnfant;
};
