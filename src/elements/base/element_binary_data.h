#pragma once
// Where an element keeps its data in a file that is made of numbered blocks, such as the text form of windows.

#include "platform/live/interface/live_object.h"

class CKXBuffer;
class CSimpleBuffer;

enum eBLOCELEMENT : int
{
    BLOC_ELEMENT = 1,   // the element's buffer
    BLOC_MODELE = 12,   // what its template, or its layer, keeps about it
    BLOC_POINT = 13,    // the element's stored-data point
    BLOC_INSTANCE = 16, // the layer of an instance of a control template
};

// The place of one element, and through it those of its children, which their identities tell apart.
class IEcritureElement
{
public:
    virtual void EcritBloc(int nNumero, CKXBuffer& clBloc) = 0;
    virtual IEcritureElement* pGetEnfant(const stIDENTITEVIVANTE& stIdentite) = 0; // made when new; null: it can't be

protected:
    virtual ~IEcritureElement() = default;
};

class ILectureElement
{
public:
    virtual bool bLitBloc(int nNumero, CSimpleBuffer& clBloc) = 0;                // false without
    virtual ILectureElement* pGetEnfant(const stIDENTITEVIVANTE& stIdentite) = 0; // null without

protected:
    virtual ~ILectureElement() = default;
};
