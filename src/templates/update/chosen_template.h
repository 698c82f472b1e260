#pragma once

class CObjetFenetre;
class CTemplateBase;

// A window that chose a template wears it as a whole. The copy that becomes what it shows of its model is dressed in
// it, too, where the former layer was.
void HabilleCommeAvant(CObjetFenetre& clCopie, const CObjetFenetre& clFenetre, const CTemplateBase& clPrecedent);

// The window got another template from its model: its own controls that follow a template take the new one, too.
void HabilleChampsPropres(CObjetFenetre& clFenetre);
