#pragma once
// Views hear of other files in the folder of their window: somebody else may have taken it, or given it back.

class CVueFenetre;

void SuitFichier(const CVueFenetre& clVue); // from the view's first picture on; once more does no harm
void OublieFichier(const CVueFenetre& clVue);
