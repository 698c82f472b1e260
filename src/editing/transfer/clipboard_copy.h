#pragma once

class COleDataSource;

// Takes over the maker's reference. What the source offers is rendered at once, for it may change or go. False while
// another program has the clipboard.
bool bMetDansPressePapier(COleDataSource* pclSource);
