#pragma once
// The notes of a project, in the table "notes.tsv" of its folder: number, kind of the element, element, place and text.

#include "platform/host/interface/application/host_object.h"

#include <string>

struct stPORTEE;

IObjetHote& clGetServicePostIt();
void RenommePostIts(const std::u16string& sDossier, const std::u16string& sAncien, const std::u16string& sNouveau);
void PortePostIts(const stPORTEE& st); // to another project
