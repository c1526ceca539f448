#pragma once

#include <string>

namespace quintara::engine {

// Lists the fields and operations that data can use with a class, including those of its bases and of the records in
// its fields. `name` is a registered class, or a record that one of them contains. Throws an Error for other names.
std::string DescribeClass(const std::string& name);

}
