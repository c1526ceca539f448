#pragma once

#include <string>

namespace quintara::engine {

// The fields and operations that data can give a class, with those of its bases and of the records in its fields. The
// name may be of any registered class, or of a record that one of them holds. Throws an Error for others.
std::string DescribeClass(const std::string& name);

}
