#pragma once

class CEBase;

// The control keeps the way its series are coloured against its template, unless it follows none, or does so already.
void GardeCouleursSeries(CEBase& clElement);
