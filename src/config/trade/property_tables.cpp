/*
 * Instantiates the table templates for goods, technologies, stuff and buildings, together with
 * their loading code.
 */
#include "config/trade/property_tables.h"

#include "config/reading/code_table_load.h"

namespace pelagor {

template class CodeTable<Family_XML, Data_Goods>;
template class CodeTable<Family_XML, Data_Tech>;
template class CodeTable<Family_XML, Data_Stuff>;
template class CodeTable<Family_XML, Data_Building>;

}  // namespace pelagor
