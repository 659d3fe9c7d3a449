/*
 * Instantiates the table of screen limits together with its loading code.
 */
#include "config/ui_limits.h"

#include "config/reading/code_table_load.h"

namespace pelagor {

template class CodeTable<UILimited_XML, Data_UILimit>;

}  // namespace pelagor
