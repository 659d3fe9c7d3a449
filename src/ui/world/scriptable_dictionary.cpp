/*
 * Names the fields of the table and of its key and data pairs.
 */
#include "ui/world/scriptable_dictionary.h"

namespace pelagor {

const Fields ScriptableDictionary::KeyValue::fields{FIELDS(KeyValue, Key, Data)};
const Fields ScriptableDictionary::fields{FIELDS(ScriptableDictionary, Table)};

}  // namespace pelagor
