#pragma once

class CApplicationHote;

// Hands the files that were checked out in to the project's repository, once the user agrees, and lists what became of
// each.
void RendFichiersExtraits(CApplicationHote& clHote);
