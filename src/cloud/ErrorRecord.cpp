#include "cloud/ErrorRecord.hpp"

#include "base/Fields.hpp"

const Fields<ErrorRecord>& ErrorRecord::fields() {
    static const Fields<ErrorRecord> fields = Fields<ErrorRecord>()
                                                  .add("message", &ErrorRecord::message)
                                                  .add("id", &ErrorRecord::id)
                                                  .add("name", &ErrorRecord::name)
                                                  .add("stack", &ErrorRecord::stack);
    return fields;
}
